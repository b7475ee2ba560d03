// The window in which the schedule of a credit is made, with the yearly rate of all it costs.
#pragma once

#include "calculator/calculator_document.h"
#include "calculator/calculator_parts.h"
#include "calculator/document_session.h"

#include <QWidget>

class DocumentBar;
class QMenuBar;
class ScheduleForm;
class TPLOAG;
class _TKomLineGOX;
struct _Harmonogram;

class TFYRT_KKHR : public QWidget, private CalculatorDocument
{
    Q_OBJECT

public:
    /// The tables must outlive the window. It begins with the schedule that was open last.
    TFYRT_KKHR(const WindowServices &services, TPLOAG &tables);
    ~TFYRT_KKHR() override;

    /// False when the schedule is not taken.
    using InsertSchedule = std::function<bool(const _Harmonogram &schedule)>;
    /// For the schedule of a credit that is settled. Its calculator takes it, and keeps it with its
    /// document, also before it is taken. Another document has another window, because this one
    /// may have a file.
    TFYRT_KKHR(const WindowServices &services, TPLOAG &tables, const _Harmonogram &schedule,
               const InsertSchedule &insert);
    _Harmonogram WindowToSchedule();
    bool isReadable() override;
    QString leftOut() const override;

Q_SIGNALS:
    /// By the user.
    void scheduleChanged();

private:
    std::optional<QByteArray> write(WriteFor purpose) const override;
    Showing load(QByteArrayView text, const QString &fileName) override;
    void clear() override;
    bool isEmpty() override;
    QString heading() const override;
    void showCopy(const QStringList &lines, const QString &caption) override;

    TFYRT_KKHR(const WindowServices &services, TPLOAG &tables, const InsertSchedule &insert,
               const DocumentKind &kind);
    QMenuBar *makeMenus();
    void SBtnWstawHRClick();
    void insertExample(int number);

    const WindowServices services_;
    const InsertSchedule insert_; ///< none in a window that stands alone
    ResultState result_;
    DocumentChanges changes_;
    _TKomLineGOX *KomLine_;
    const CalculatorParts parts_;
    DocumentSession *session_;
    DocumentBar *documentBar_;
    ScheduleForm *form_;
};
