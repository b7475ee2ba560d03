// A tenant's document as printouts get it: so many monthly rents, some of them paid.
#pragma once

#include "attachments/document_texts.h"
#include "harness/test_services.h"
#include "parties/debtor.h"
#include "rates/program_tables.h"
#include "rn/settlement.h"

struct SampleDocuments {
    SampleDocuments()
    {
        using namespace Qt::StringLiterals;
        if (!program.LoadTables({}).isEmpty())
            qFatal("the program's own tables are damaged");
        // Rates that come later change no expected page.
        std::vector<RateRow> rates = program.rates(InterestKind::US).GetRates();
        std::erase_if(rates, [](const RateRow &row) { return row.from > PackDate(2025, 5, 8); });
        program.rates(InterestKind::US).SetRates(rates);
        InitDocTextTemplates(program);
        debtor.fields.ReadValuesLine(
            u"RZob|OF|Imie|Jan|Naz|Kowalski|Ul|Lipowa|Dom|14|Lok|12|Mst|Przykładów|KodP|99-999|");
        printouts.UserStampLines = {u"      Gmina Przykładów"_s, u"Referat Gospodarki Lokalowej"_s,
                                    u"     99-999 Przykładów"_s, u"       ul.Ratuszowa 1"_s};
    }

    RnDocument rents(int months, int payments) const
    {
        using namespace Qt::StringLiterals;
        RnDocument document;
        document.header = {u"US1K40"_s, u"Najem lokalu nr 12, ul. Lipowa 14"_s, 0, 0, 0};
        for (int i = 0; i < months; ++i) {
            Receivable row;
            row.kwtN = 742.5 + 10 * (i / 12);
            row.TerZ = PackDate(2021 + i / 12, 1 + i % 12, 10);
            row.OpisN = u"Czynsz za %1.%2"_s.arg(2021 + i / 12).arg(1 + i % 12, 2, 10, QChar(u'0'));
            document.receivables.push_back(row);
        }
        for (int i = 0; i < payments; ++i) {
            Payment row;
            row.kwtWpl = 1500;
            row.dtWpl = PackDate(2021 + i / 6, 2 * (1 + i % 6), 15);
            row.OpisWpl = u"Przelew, wyciąg nr %1"_s.arg(i + 118);
            document.payments.push_back(row);
        }
        return document;
    }
    Settlement settled(const RnDocument &document, PackedDate date = PackDate(2026, 6, 30))
    {
        return settle(document, date, program.rates(InterestKind::US));
    }

    TestCalendar calendar;
    TPLOAG program{calendar};
    TParametryAP printouts;
    _Plt debtor;
};
