// The line below the viewer's text in which the user says what to find.
#pragma once

#include <QTextDocument>
#include <QWidget>

class QCheckBox;
class QLineEdit;

class FindBar : public QWidget
{
    Q_OBJECT

public:
    explicit FindBar(QWidget *parent = nullptr);

    void open(const QString &proposed);
    QString text() const;
    QTextDocument::FindFlags flags() const;

Q_SIGNALS:
    /// Down or up from where the user is.
    void find(bool up);
    void closed();

protected:
    void keyPressEvent(QKeyEvent *event) override;

private:
    QLineEdit *text_;
    QCheckBox *matchCase_;
    QCheckBox *wholeWords_;
};
