// A receivables document with everything that can be attached to it.
#pragma once

#include "attachments/whole_document.h"

inline _DokRN1 sampleDocument()
{
    using namespace Qt::StringLiterals;
    const auto date = [](int year, int month, int day) { return PackDate(year, month, day); };

    _DokRN1 document;
    RnDocument &main = document.main;
    main.header = {u"US1KC3"_s, u"Kowalski {Łódź}"_s, date(2024, 5, 17), 8.5, 0};
    main.receivables.resize(3);
    Receivable &rent = main.receivables[0];
    rent.kpr = 801;
    rent.kwtN = 1000;
    rent.TerZ = date(2023, 1, 31);
    rent.OpisN = u"<#1> Czynsz | styczeń"_s;
    rent.OdsP = 50;
    rent.kwtODP = 200;
    rent.dtODP = date(2024, 1, 2);
    rent.OpisODP = u"umorzenie"_s;
    rent.result.principalDue = 800;
    rent.result.interestDue = 93.15;
    rent.result.totalDue = 893.15;
    Receivable &costs = main.receivables[1];
    costs.kpr = 420;
    costs.kwtN = 11.6;
    costs.TerZ = date(2023, 3, 1);
    costs.OpisN = u"<KU>"_s;
    Receivable &excluded = main.receivables[2];
    excluded.kpr = 801;
    excluded.kwtN = 12345.67;
    excluded.TerZ = date(2023, 2, 28);
    excluded.OpisN = u"<MainDok>"_s;
    excluded.ZAZ = true;
    main.payments.resize(2);
    Payment &paid = main.payments[0];
    paid.kwtWpl = 300;
    paid.dtWpl = date(2023, 5, 10);
    paid.OpisWpl = u"<NG> WB 12"_s;
    paid.kwtZwrt = 20;
    paid.dtZwrt = date(2023, 6, 1);
    paid.OpisZwrt = u"zwrot"_s;
    paid.result.principal = 280;
    paid.result.settled = 280;
    main.payments[1].kwtWpl = 7;
    main.payments[1].dtWpl = date(2023, 7, 10);
    main.payments[1].ZAZ = true;
    document.breaks = {{date(2023, 3, 1), date(2023, 3, 31)}, {date(2023, 6, 1), 0}};
    document.applyBreaks(true);

    document.instalments.header = {u"US1H03"_s, u"Kowalski {Łódź}"_s, date(2024, 6, 1), 0, 0};
    Receivable instalment;
    instalment.kwtN = 400;
    instalment.TerZ = date(2024, 7, 1);
    instalment.OpisN = u"Rata nr 1"_s;
    document.instalments.receivables = {instalment, instalment};

    for (const auto &[field, text] :
         std::initializer_list<std::pair<QString, QString>>{{u"RZob"_s, u"OF"_s},
                                                            {u"Imie"_s, u"Jan"_s},
                                                            {u"Naz"_s, u"Kowalski"_s},
                                                            {u"Ul"_s, u"Długa"_s},
                                                            {u"Dom"_s, u"5"_s},
                                                            {u"Lok"_s, u"12"_s},
                                                            {u"Mst"_s, u"Łódź"_s},
                                                            {u"KodP"_s, u"90-001"_s},
                                                            {u"Pesel"_s, u"44051401359"_s}})
        document.debtor.fields.SetTextByName(field, text);

    _HR &schedule = document.schedule;
    schedule.terms.NazDok = u"Kowalski"_s;
    schedule.terms.DtPSZ = date(2024, 6, 1);
    schedule.terms.KwtNG = 800;
    schedule.DtHR = date(2024, 5, 20);
    schedule.decision.NrDecHR = u"DCR/1"_s;
    schedule.decision.DtDecHR = date(2024, 6, 1);
    schedule.rows.resize(2, {date(2024, 7, 1), 403.12, 400, 0, 3.12, 0});

    document.decision.NrDecUZ = u"DEC/7"_s;
    document.decision.DtDecUZ = date(2024, 2, 1);
    document.decision.document.header = main.header;
    document.decision.document.receivables = {rent};

    ReminderRow reminder;
    reminder.Dluz = u"Jan Kowalski"_s;
    reminder.Adr1 = u"ul.Długa 5/12"_s;
    reminder.Pesel = u"44051401359"_s;
    reminder.NrUPO = u"UPO/3"_s;
    reminder.dtUPO = date(2024, 3, 5);
    reminder.KU = 11.6;
    reminder.opis = u"Czynsz"_s;
    reminder.Kwt = 800;
    reminder.KWF = u"US1KC3"_s;
    document.reminder.rows = {reminder};
    document.reminder.AddCostsRow();

    _TYT &title = document.title;
    title.positions.SetTextByName(u"P6", u"10.05.2024");
    title.positions.SetTextByName(u"P5", u"TW/9");
    title.positions.SetTextByName(u"P10", u"Kowalski Jan");
    title.positions.SetTextByName(u"P78", u"11.60");
    title.rows = {{u"1"_s, u"Czynsz"_s, u"2023.01"_s, 800, 0, 0, date(2023, 2, 1), 93.2}};
    title.status.DtZatw = date(2024, 5, 11);
    title.status.Uwagi = u"pilne"_s;

    document.unknownSections = "<Dok_ID>\r\n12345|Kowalski|\r\n<Obce>\r\nKowalski|\r\n";
    for (const int version : {1, 7}) {
        _TW1 &enforcement = document.titles.Add(_TW1(version));
        enforcement.StatusSet.idTW = 100;
        enforcement.setValue(u"Naz", u"Kowalski"_s);
        enforcement.setValue(u"NrTW", u"T/1"_s);
        enforcement.setValue(u"DtTW", u"17.05.2024"_s);
        enforcement.Positions = {{.amount = 800}};
    }
    return document;
}
