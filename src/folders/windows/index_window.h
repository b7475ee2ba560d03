// The index of documents: what lies in a folder, sorted and filtered as one types. From here a
// document is opened in its calculator, opened and settled on a day, or its card is shown without
// opening it. Each calculator that has an index keeps one and says how its files are read.
#pragma once

#include "core/dates.h"
#include "folders/document_list.h"
#include "toolkit/window_services.h"

#include <QWidget>

class DocumentTable;
class FolderReader;
class QComboBox;
class QLabel;
class QLineEdit;
class QTableView;
class _TKomLineGOX;

/// What a calculator brings.
struct IndexedCalculator {
    QString title;     ///< "Skorowidz dokumentów   PP NP"
    QString extension; ///< "vyc"
    DescribeDocument describe;
    std::function<QString()> folder;        ///< where it looks for documents now
    std::function<QStringList()> bookmarks; ///< folders that were used before
    /// The file whose document is open there and was changed since it was saved, if any.
    std::function<QString()> unsaved;
    /// With a date the document is settled on that day. False when it was not opened.
    std::function<bool(const QString &file, PackedDate date)> open;
    /// Without opening it. What there is to say of it stands on the line.
    std::function<void(const QString &file, PackedDate date, QWidget *owner, _TKomLineGOX &line)>
        showCard = {};
};

class TFYRT_DIC : public QWidget
{
    Q_OBJECT

public:
    /// A window of its own beside the owner, which it belongs to.
    TFYRT_DIC(IndexedCalculator calculator, const WindowServices &services, QWidget *owner);

protected:
    void showEvent(QShowEvent *event) override;
    void changeEvent(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    QLayout *makeTools();
    QLayout *makeButtons();
    void useFolder(const QString &folder);
    void chooseFolder();
    void showDocuments();
    void showCount();
    const ListedDocument *current();
    void tellProblem();
    std::optional<PackedDate> settlementDate();
    void open(bool settles);
    void showCard();
    void print();

    const IndexedCalculator calculator_;
    const WindowServices services_;
    QString folder_;
    QString today_; ///< as it was proposed

    QComboBox *folders_;
    QLineEdit *search_;
    QLineEdit *date_;
    QTableView *table_;
    QLabel *count_;
    _TKomLineGOX *status_;
    DocumentTable *model_;
    FolderReader *reader_;
};
