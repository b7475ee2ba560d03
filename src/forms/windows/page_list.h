// The pages of a form in its designer: images of them are added and removed here, and named as the
// resources of a program that has them built in.
#pragma once

#include "print/form_definition.h"

#include <QWidget>

class QCheckBox;
class QComboBox;
class QLabel;
class QPushButton;
class _TTabela;
struct WindowServices;

class PageList : public QWidget
{
    Q_OBJECT

public:
    /// Works on the pages of that form, which must outlive it.
    PageList(_TSetP_BitMap &form, const WindowServices &services, QWidget *parent = nullptr);

    /// After the form became another.
    void load();
    /// Gives the pages the names of resources that are typed.
    void SyncPageImagesTable();
    void showFolder();
    /// After its pages got other sizes.
    void showSize();
    /// Counted from 1; 0 when there is none.
    int chosenPage() const;
    void choosePage(int page);

Q_SIGNALS:
    void changed();
    void pageChosen(int page);

private:
    QLayout *makeButtons();
    void SBAddObrazClick();
    void SBAddEmptyPageClick();
    void SBDelObrazClick();
    void CBResourceClick();
    void add(const QString &image);
    void showLast();
    void showPage();
    void nameResources();
    void loadResources();

    _TSetP_BitMap &form_;
    const WindowServices &services_;
    _TSetP resource_;
    QComboBox *CBFileList_;
    QPushButton *SBAddObraz_;
    QPushButton *SBAddEmptyPage_;
    QPushButton *SBDelObraz_;
    QLabel *EFolder_;
    QLabel *LRozmiarStrony_;
    QCheckBox *CBResource_;
    _TTabela *pageImages_;
};
