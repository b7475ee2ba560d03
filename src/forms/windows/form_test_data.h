// Values with which a form is tried in its designer: samples that fill every field, or what the
// user has typed for them, which he can keep in a file.
#pragma once

#include "print/form_definition.h"

#include <QObject>

#include <functional>

class QMenu;
class QWidget;
struct WindowServices;

class FormTestData : public QObject
{
    Q_OBJECT

public:
    /// The form as it is whenever data are made for it.
    using Form = std::function<_TSetP_BitMap()>;
    FormTestData(Form form, const WindowServices &services, QWidget *window);

    QMenu *makeMenu();
    void fill(_TSetP_BitMap &form) const;
    /// For another form.
    void clear() { values_ = {}; }

Q_SIGNALS:
    void changed();

private:
    void TMIIniDataTestClick();
    void SBtnDTNowyClick();
    void SBtnDTReadClick();
    void SBtnDTSaveClick();

    const Form form_;
    const WindowServices &services_;
    QWidget *window_;
    _TSetP values_;
};
