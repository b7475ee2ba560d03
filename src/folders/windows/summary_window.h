// The summaries of a folder: what its documents owe, were charged and have paid in a period. The
// table can be printed, copied, and saved as CSV.
#pragma once

#include "folders/summaries.h"
#include "print/windows/grid_printing.h"
#include "toolkit/window_services.h"

#include <QDialog>

class QComboBox;
class QLabel;
class QLineEdit;
class QPushButton;
class QVBoxLayout;
class SummaryGrid;
class _TKomLineGOX;
class _TTabela;

class TFYRT_SUM : public QDialog
{
    Q_OBJECT

public:
    struct Documents {
        QString extension;
        BenefitKinds kinds = allKinds;
        QString unsaved = {}; ///< the file whose document is open and has other changes, if any
    };
    /// The tables must outlive the window. What was chosen last is chosen again.
    TFYRT_SUM(const QString &folder, const Documents &documents, TPLOAG &tables,
              const WindowServices &services, QWidget *owner);

    /// Keeps the choices for the next time.
    void Done();

private:
    QLayout *makeChoices();
    QLayout *makeButtons();
    QString heading() const;
    QString selection() const;
    bool readQuery();
    PackedDate readDate(QLineEdit *box, bool mayBeEmpty, bool &isRight);
    void showForm();
    void calculate();
    void showRows();
    bool hasResult();
    void print(GridOutput output);
    void showRemarks();

    const Documents documents_;
    TPLOAG &tables_;
    const WindowServices services_;
    QString folder_;
    SummaryQuery query_;
    Summary summary_;
    QStringList remarks_; ///< on documents that don't count, or not as they should
    bool isCalculated_ = false;

    QLabel *folderName_;
    QComboBox *kind_;
    QLineEdit *from_;
    QLineEdit *to_;
    QLineEdit *description_;
    QLineEdit *debtor_;
    QLineEdit *address_;
    QPushButton *aggregation_;
    QPushButton *remarksButton_;
    QVBoxLayout *place_; ///< of the table
    _TKomLineGOX *status_;
    _TSetP fields_;
    _TTabela *grid_ = nullptr;
    SummaryGrid *sums_ = nullptr;
};
