// The index browser of a dictionary: its entries in the order of an index, found by a key or by any
// text in them. Panels and grids open it to have a key chosen, the dictionary window to fetch
// entries; without a receiver it only shows them.
#pragma once

#include "recordfiles/browser_rows.h"
#include "toolkit/window_services.h"

#include <QDialog>

#include <set>

class _TKomLineGOX;
class QButtonGroup;
class QComboBox;
class QLabel;
class QListWidget;
class QMenu;
class QPushButton;
class QTableView;
class QToolBar;

class TFDic : public QDialog
{
    Q_OBJECT

public:
    /// Gives the key that is current in another dictionary, for indexes that begin with one.
    using LinkedKey = std::function<QString(const QString &dictionary)>;

    TFDic(const std::shared_ptr<RecordFile> &file, const WindowServices &services,
          LinkedKey linkedKey, QWidget *owner = nullptr);
    ~TFDic() override;

    /// What the user takes.
    enum Variant { Chosen = -1, Marked = 1, FirstToLast = 2, FirstToEnd = 3 };
    /// Takes the positions of the entries, and gives what the browser is to say in place of
    /// closing.
    using Take = std::function<QString(const std::vector<qint64> &positions)>;
    /// Without one nothing can be taken. What was added to the menu is gone.
    void SetBrowserGet(const Take &take);
    /// Something else that can be done with the current entry, whose identifier it is given; an
    /// empty one without an entry. It stands in the menu PMUserGet.
    void AddUserCommand(const QString &text,
                        const std::function<void(const QString &identifier)> &routine);

    /// Shows the browser at the first entry that has the key or comes behind it. With
    /// `offersMarked` all marked entries can be taken at once. The first of the masks holds.
    void Open(const QString &key, bool offersMarked = false, const QStringList &masks = {});

    /// The positions of the marked entries, in the order of the index.
    std::vector<qint64> GetMarked(Variant variant) const;
    /// The key texts of the current entry; none without one.
    QStringList currentKey() const;

protected:
    void keyPressEvent(QKeyEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;
    void changeEvent(QEvent *event) override;

private:
    class Model;

    // --- The window
    void makeCommands();
    QWidget *makeSearchPanel();
    QWidget *makeTakePanel();
    QWidget *makeTable();

    // --- Rows
    int index() const; ///< that the user has chosen
    QStringList segmentTexts(int index, QStringList words) const;
    void load();
    void loadAgain();
    void setMask(const QString &mask);
    void makeMaskMenu(const QStringList &masks);
    void enterMask();
    int currentRow() const;
    QStringList keyOf(qint64 position) const;
    void showRow(int row);
    void showPosition(qint64 position);
    void goBy(int rows);
    void toggle(int row);
    bool openOrClose(int key);

    // --- Searching
    void KeySearch();
    void TextSearch();
    void searchField(const QString &typed);
    void search(const QString &text, int from, int field);

    // --- Marking and taking
    void Zaznacz();
    void Zgas_zaznaczone();
    void countMarked();
    void PobierzClick();
    void TakeSelected(Variant variant);
    QString typedKey(int row) const;
    void tellNoEntry();
    void showData();

    const WindowServices services_;
    const LinkedKey linkedKey_;
    Take take_;
    BrowserRows rows_;
    std::set<qint64> marked_; ///< positions of records
    QString mask_;
    QString lastPattern_;
    bool offersMarked_ = false;

    Model *model_;
    QTableView *TabDic;
    _TKomLineGOX *Mess;
    QLabel *PanZazn;
    QToolBar *commands_;
    QMenu *PPM_Opcje;
    QMenu *PMUserGet;
    QAction *AcPobierz;
    QAction *TBtnUserGet; ///< opens PMUserGet
    QAction *SpeedBtnR;   ///< shows the whole entry
    QListWidget *ListBoxR;
    QComboBox *order_; ///< the index
    QComboBox *CBKlucz;
    QComboBox *Klucz2;
    QPushButton *Nasluch; ///< stops a search
    QWidget *PanelPobierz;
    QButtonGroup *RGPobierz;
};
