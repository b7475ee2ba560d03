#include "toolkit/typed_date.h"

#include "core/value_types.h"
#include "toolkit/field_messages.h"
#include "toolkit/status_line.h"

#include <QLineEdit>

PackedDate typedDate(QLineEdit &box, const Calendar &calendar, _TKomLineGOX &status,
                     const QString &otherwise)
{
    const QString text = box.text();
    if (const PackedDate date = TextToDate(text, &calendar)) {
        box.setText(DateToText(date));
        return date;
    }
    const int doubt = doubtOf({ValueType::DT, 10}, text.toLatin1(), calendar);
    status.ShowError(0, doubt ? fieldMessage(FieldWording::Panel, doubt, {}, {}) : otherwise);
    box.setFocus();
    box.selectAll();
    return 0;
}
