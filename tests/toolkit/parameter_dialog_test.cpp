#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/status_line.h"

#include <QApplication>
#include <QLineEdit>
#include <QPushButton>
#include <QScreen>

using namespace Qt::StringLiterals;

class ParameterDialogTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init()
    {
        set_ = _TSetP();
        set_.AddField(u"Naz"_s, u"Nazwa"_s, ValueType::S, 20, 0, 0, TextOption::NP);
        set_.AddField(u"Lp"_s, u"Liczba"_s, ValueType::I, 4);
        program_ = std::make_unique<TestServices>();
        dialog_ = std::make_unique<TFRPAR1>(set_, 400, u"Dane"_s, program_->services);
    }
    void cleanup() { dialog_.reset(); }

    void staysOpenUntilAllIsRight()
    {
        open();
        press(Qt::Key_W, Qt::AltModifier, dialog_.get());
        QTRY_VERIFY(dialog_->StatusLine->text().contains(u"Opuszczona wartość pola : \"Nazwa\""_s));
        QVERIFY(dialog_->isVisible());
        QCOMPARE(QApplication::focusWidget(), dialog_->Panel->input(1));

        type(u"Jan"_s);
        press(Qt::Key_Return);
        type(u"12"_s);
        press(Qt::Key_Return);
        QCOMPARE(QApplication::focusWidget(), dialog_->ButWykonaj);
        press(Qt::Key_Return);
        QCOMPARE(dialog_->result(), int(QDialog::Accepted));
        QVERIFY(!dialog_->isVisible());
        QCOMPARE(set_.GetText(1), u"Jan"_s);
        QCOMPARE(set_.GetLong(2), 12);
    }

    void escapeKeepsWhatWasTyped()
    {
        open();
        type(u"Jan"_s);
        press(Qt::Key_Escape);
        type(u"ina"_s);
        QVERIFY(dialog_->isVisible());
        dialog_->ButWykonaj->click();
        QCOMPARE(set_.GetText(1), u"Janina"_s);
    }

    void startsWhereTheCallerSays()
    {
        int activations = 0;
        dialog_->FirstFocus = 2;
        dialog_->OnFirstActivate = [&] { ++activations; };
        dialog_->Panel->SetFieldHint(2, u"Ile sztuk"_s);
        open();
        QCOMPARE(QApplication::focusWidget(), dialog_->Panel->input(2));
        QCOMPARE(dialog_->StatusLine->text(), u"  Ile sztuk"_s);
        QCOMPARE(activations, 1);
        press(Qt::Key_Up);
        QCOMPARE(dialog_->StatusLine->text(), QString());
    }

    /// A check that has put its own words on the status line answers 1000.
    void ownMessageOfACheckStays()
    {
        dialog_->Panel->OnFieldCheck = [this](_TRPar &) -> FieldVerdict {
            dialog_->StatusLine->ShowError(0, u"Za dużo"_s);
            return {1000, 2};
        };
        open();
        type(u"Jan"_s);
        press(Qt::Key_Return);
        QVERIFY(dialog_->StatusLine->text().endsWith(u"Za dużo"_s));
        QCOMPARE(QApplication::focusWidget(), dialog_->Panel->input(2));
    }

    /// What a narrow screen moves to further lines has room there.
    void growsOnANarrowScreen()
    {
        for (int i = 0; i < 6; ++i)
            set_.AddUnnamedField(u"Opis"_s, ValueType::S, 30);
        dialog_ = std::make_unique<TFRPAR1>(set_, 9999, u"Dane"_s, program_->services);
        open();
        QVERIFY(dialog_->width() <= dialog_->screen()->availableSize().width());
        const QWidget *last = dialog_->Panel->input(set_.Count());
        QCOMPARE(last->visibleRegion().boundingRect(), last->rect());
    }

    void helpIsTheTextOrTheCallers()
    {
        open();
        dialog_->ButPomoc->click();
        QVERIFY(program_->prompter.questions.isEmpty());
        dialog_->Help.AddText(u"Pomoc"_s);
        dialog_->Help.AddText(u"Jak wypełnić"_s);
        press(Qt::Key_F1, dialog_.get());
        QCOMPARE(program_->prompter.questions.size(), 1);
        QVERIFY(program_->prompter.questions.first().text.contains(u"Jak wypełnić"_s));
        bool asked = false;
        dialog_->OnHelp = [&] { asked = true; };
        dialog_->ButPomoc->click();
        QVERIFY(asked);
        QCOMPARE(program_->prompter.questions.size(), 1);
    }

    void helpPictureCountsClicks()
    {
        QString ran;
        dialog_->OnHelpDoubleClick3 = [&] { ran += u'3'; };
        dialog_->OnHelpDoubleClick4 = [&] { ran += u'4'; };
        open();
        auto *picture = partOf<QLabel>(*dialog_, u"ImagePomoc"_s);
        QStringList captions;
        for (int i = 0; i < 5; ++i) {
            QTest::mouseClick(picture, Qt::LeftButton);
            captions += dialog_->windowTitle();
        }
        QCOMPARE(captions, QStringList({u" Dane *1*"_s, u" Dane *2*"_s, u" Dane *3*"_s,
                                        u" Dane *4*"_s, u" Dane"_s}));
        for (int i = 0; i < 2; ++i) { // a double click begins with a click
            QTest::mouseClick(picture, Qt::LeftButton);
            QTest::mouseDClick(picture, Qt::LeftButton);
        }
        QCOMPARE(ran, u"4"_s);
        QCOMPARE(dialog_->windowTitle(), u" Dane"_s);
    }

    void helpPictureGoesWithItsButton()
    {
        dialog_->ButPomoc->hide();
        open();
        QVERIFY(!dialog_->findChild<QLabel *>(u"ImagePomoc"_s)->isVisible());
    }

private:
    void open()
    {
        dialog_->show();
        QVERIFY(QTest::qWaitForWindowActive(dialog_.get()));
    }

    std::unique_ptr<TestServices> program_;
    _TSetP set_;
    std::unique_ptr<TFRPAR1> dialog_;
};

ADD_TESTS(ParameterDialogTest)
#include "parameter_dialog_test.moc"
