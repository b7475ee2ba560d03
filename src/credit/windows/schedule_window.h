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
struct CreditExample;

class TFYRT_KKHR : public QWidget, private CalculatorDocument
{
    Q_OBJECT

public:
    /// The tables must outlive the window. It begins with the schedule that was open last.
    TFYRT_KKHR(const WindowServices &services, TPLOAG &tables);
    ~TFYRT_KKHR() override;

protected:
    void closeEvent(QCloseEvent *event) override;

private:
    std::optional<QByteArray> write(WriteFor purpose) override;
    Showing load(QByteArrayView text, const QString &fileName) override;
    void clear() override;
    bool isEmpty() override;
    bool isReadable() override;
    void showCopy(const QStringList &lines, const QString &caption) override;

    QMenuBar *makeMenus();
    void insertExample(int number);

    const WindowServices services_;
    ResultState result_;
    DocumentChanges changes_;
    _TKomLineGOX *KomLine_;
    const CalculatorParts parts_;
    DocumentSession *session_;
    ScheduleForm *form_;
};
