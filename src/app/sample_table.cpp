#include "app/sample_table.h"

#include "core/dictionary.h"
#include "toolkit/look.h"
#include "toolkit/record_grid.h"
#include "toolkit/status_line.h"
#include "toolkit/summary_grid.h"
#include "toolkit/window_services.h"

#include <QAction>
#include <QToolBar>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

namespace
{

_TSetP receivableFields()
{
    _TSetP fields;
    fields.AddField(u"kwtN"_s, u"Kwota"_s, ValueType::ZD, 14, 2);
    fields.AddField(u"TerZ"_s, u"Termin zapłaty"_s, ValueType::DT, 10, 0, 0, TextOption::NP);
    fields.AddField(u"kod"_s, u"Kod"_s, ValueType::A, 4);
    fields.AddField(u"nazwa"_s, u"Rodzaj należności"_s, ValueType::S, 24);
    fields.AddField(u"opisN"_s, u"Opis"_s, ValueType::S, 60, 0, 30);
    fields.AddField(u"kwtOds"_s, u"Odsetki"_s, ValueType::ZD, 14, 2);
    fields.SetKeyField(4, 3);
    fields.SetStateBits(6, FieldState::Locked);
    return fields;
}

SlownikHandle kinds(const PoleDesc &key)
{
    SlownikHandle dictionary(key);
    dictionary.title = u"Należności"_s;
    dictionary.AddPOWlEntry(u"CZ"_s, u"Czynsz"_s);
    dictionary.AddPOWlEntry(u"OP"_s, u"Opłata eksploatacyjna"_s);
    dictionary.AddPOWlEntry(u"PN"_s, u"Podatek od nieruchomości"_s);
    return dictionary;
}

class SampleTable : public QWidget
{
public:
    SampleTable(const WindowServices &services, QWidget *owner)
        : QWidget(owner, Qt::Window)
        , fields_(receivableFields())
        , kinds_(kinds(fields_.GetDesc(3)))
    {
        setAttribute(Qt::WA_DeleteOnClose);
        setWindowTitle(u"Tabela należności"_s);
        fields_.SetDictHandle(3, &kinds_);
        auto *status = new _TKomLineGOX;
        table_ = new _TTabela(fields_, services.calendar, this, 20);
        table_->OnReportError = [status](int code, const QString &text) {
            status->ShowError(code, text);
        };
        table_->OnMark = [](_TTabela &, bool) {};
        SummaryGrid *sums = table_->Utworz_TabStw();
        table_->RefreshSumsLabel(5, u" *** Suma"_s);

        auto *layout = new QVBoxLayout(this);
        layout->setSpacing(0);
        layout->addWidget(status);
        layout->addWidget(tools(services.prompter, *status));
        layout->addWidget(table_);
        layout->addWidget(sums);
        table_->setFocus();
        resize(sizeHint());
    }

private:
    QToolBar *tools(Prompter &prompter, _TKomLineGOX &status)
    {
        auto *bar = new QToolBar;
        const auto add = [&](const char *icon, const QString &text, auto action) {
            bar->addAction(Look::icon(QString::fromLatin1(icon)), text, this, action);
        };
        add("row-insert", u"Wstaw wiersz"_s, [this] { table_->InsertRow(table_->CurRow()); });
        add("row-delete", u"Usuń wiersz"_s, [this] { table_->DeleteRow(table_->CurRow()); });
        add("accept", u"Zaznacz wiersze"_s, [this] { table_->ZaznaczPlusSelect(); });
        add("sort", u"Sortuj według kolumny"_s, [this] { table_->SortCol(table_->CurCol()); });
        add("calculate", u"Sprawdź tabelę"_s, [this, &status] {
            if (table_->CheckAllRows())
                status.ShowInfo(u"Tabela jest poprawna"_s);
        });
        add("open", u"Wczytaj plik CSV"_s, [this, &prompter, &status] {
            const auto refused = table_->ImportCSV(prompter);
            if (refused && !refused->empty())
                status.ShowError(0, refusedText(table_->rows(), *refused));
        });
        add("save", u"Zapisz plik CSV"_s, [this, &prompter] { table_->ExportCSV(prompter); });
        add("copy", u"Kopiuj tabelę do schowka"_s, [this] { table_->CopyToClipboard(); });
        return bar;
    }

    _TSetP fields_;
    SlownikHandle kinds_;
    _TTabela *table_ = nullptr;
};

} // namespace

void showSampleTable(const WindowServices &services, QWidget *owner)
{
    (new SampleTable(services, owner))->show();
}
