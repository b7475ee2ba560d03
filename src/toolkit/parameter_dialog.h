// The dialog in which one record is typed: a parameter panel under a status line, with "&Wykonaj",
// "&Anuluj" and "&Pomoc". The caller fills a field set, runs the dialog and, when it was accepted,
// finds the checked values in the set.
#pragma once

#include "toolkit/message_lines.h"
#include "toolkit/parameter_panel.h"

#include <QDialog>

#include <functional>

class Prompter;
struct WindowServices;
class _TKomLineGOX;
class QHBoxLayout;
class QPushButton;
class QScrollArea;

class TFRPAR1 : public QDialog
{
    Q_OBJECT

public:
    /// `panelWidth` is the room for a line of fields, where a typed character takes 7.
    TFRPAR1(_TSetP &set, int panelWidth, const QString &caption, const WindowServices &services,
            QWidget *owner = nullptr);

    /// A line above the fields.
    void SetHeader(const QString &text);
    /// A button of the caller's before those that all these dialogs have.
    void addCommand(const QString &text, const QString &hint, const std::function<void()> &routine);

    _TKomLineGOX *const StatusLine;
    QLabel *const LabNag; ///< the header
    _TRPar *const Panel;  ///< its check routines are the caller's
    QPushButton *const ButWykonaj;
    QPushButton *const ButAnuluj;
    QPushButton *const ButPomoc;
    _TMessSL Help; ///< shown by "&Pomoc"; the first line is the caption

    int FirstFocus = 1; ///< the field that the keyboard starts in
    std::function<void()> OnFirstActivate;
    std::function<void()> OnHelp; ///< in place of the help text
    // Two commands behind the help picture, for those who know: counting every click, a double
    // click that ends at 3 or 4 runs them.
    std::function<void()> OnHelpDoubleClick3;
    std::function<void()> OnHelpDoubleClick4;

protected:
    bool event(QEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;
    void showEvent(QShowEvent *event) override;

private:
    void ButWykonajClick();
    void ButPomocClick();
    void ImagePomocClick();
    void ImagePomocDblClick();
    void showHint();
    void fitToPanel();

    Prompter &prompter_;
    QScrollArea *scroll_;
    QHBoxLayout *buttons_;
    QLabel *helpPicture_;
    int lineWidth_;
    QString caption_;
    int clicks_ = 0; ///< on the help picture
    bool fitted_ = false;
    bool activated_ = false;
};
