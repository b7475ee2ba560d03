// The examples in help texts, which are read as they stand there and settled anew: a line "Kod"
// with the calculation code and the settlement date, below it the two tables under the titles of
// their columns. Whatever stands below a calculated column is what the program must say. A third
// table, "Kod", may tell what other codes make of the first payment, or of one with a mark.
#pragma once

#include "core/document_formats.h"
#include "core/row_columns.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/result_texts.h"
#include "rn/rn_document_fields.h"
#include "rn/settlement.h"
#include "rn/table_columns.h"

#include <QRegularExpression>
#include <QStringList>

struct HelpExample {
    QStringList stated;   ///< each line of the tables, and the sums
    QStringList computed; ///< the same as the program has them
};

class HelpExamples
{
public:
    explicit HelpExamples(TPLOAG &tables)
        : tables_(tables)
    {
    }

    std::vector<HelpExample> read(const QStringList &lines)
    {
        std::vector<HelpExample> examples;
        for (qsizetype i = 0; i < lines.size(); ++i) {
            static const QRegularExpression start(
                QStringLiteral("Kod: (\\w+) .*Rozliczenie na: (\\d{4}\\.\\d\\d\\.\\d\\d)"));
            const auto match = start.match(lines[i]);
            if (!match.hasMatch())
                continue;
            qsizetype end = i + 1;
            while (end < lines.size() && !start.match(lines[end]).hasMatch())
                ++end;
            examples.push_back(settled(match.captured(1), TextToDate(match.captured(2)),
                                       lines.mid(i + 1, end - i - 1)));
        }
        return examples;
    }

private:
    template <typename Row>
    struct Table {
        RowColumns<Row> columns;
        std::vector<int> places = {}; ///< of the columns that the text shows
        QList<QStringList> rows = {};
    };

    static QStringList words(const QString &line)
    {
        static const QRegularExpression gap(QStringLiteral(" {2,}"));
        return line.trimmed().split(gap, Qt::SkipEmptyParts);
    }

    template <typename Row>
    static bool begins(Table<Row> &table, const QStringList &titles)
    {
        std::vector<int> places;
        for (const QString &title : titles) {
            int place = 0;
            for (int col = 1; col <= table.columns.fields.Count(); ++col)
                if (table.columns.fields.GetDesc(col).Caption.simplified() == title.simplified())
                    place = col;
            if (place == 0)
                return false;
            places.push_back(place);
        }
        if (places.size() > 2)
            table.places = places;
        return places.size() > 2;
    }

    template <typename Row>
    static std::vector<Row> typed(Table<Row> &table)
    {
        std::vector<Row> rows;
        for (const QStringList &values : table.rows) {
            table.columns.fields.ClearValues();
            for (size_t i = 0; i < table.places.size() && i < size_t(values.size()); ++i)
                table.columns.fields.SetText(table.places[i], values[qsizetype(i)]);
            Row row = table.columns.read();
            row.result = {};
            rows.push_back(row);
        }
        return rows;
    }

    template <typename Row>
    static void compare(Table<Row> &table, const std::vector<Row> &rows, HelpExample &example)
    {
        for (size_t i = 0; i < rows.size(); ++i) {
            (void)table.columns.write(rows[i]);
            QStringList values;
            for (const int place : table.places)
                values += table.columns.fields.GetText(place).trimmed();
            example.stated += table.rows[qsizetype(i)].join(QStringLiteral(" | "));
            example.computed += values.join(QStringLiteral(" | "));
        }
    }

    HelpExample settled(const QString &code, PackedDate date, const QStringList &lines)
    {
        const CalcCode calcCode = CalcCode::of(code);
        Table<Receivable> owed{{receivableFields(), receivableColumns(calcCode)}};
        Table<Payment> paid{{paymentFields(), paymentColumns(calcCode)}};
        QList<QStringList> otherCodes;
        QList<QStringList> *rows = nullptr;
        QStringList sums;
        for (const QString &line : lines) {
            const QStringList values = words(line);
            if (line.contains(QStringLiteral("Do zapłaty: ")))
                sums += line.mid(line.indexOf(QStringLiteral("Do zapłaty: "))).simplified();
            if (begins(owed, values))
                rows = &owed.rows;
            else if (begins(paid, values))
                rows = &paid.rows;
            else if (values.value(0) == QLatin1String("Kod"))
                rows = &otherCodes;
            else if (values.size() > 1 && rows)
                *rows += values;
            else
                rows = nullptr;
        }
        RnDocument document;
        document.header.KWF = code;
        document.header.DtBr = date;
        document.receivables = typed(owed);
        document.payments = typed(paid);
        const Settlement result = settle(document);

        HelpExample example;
        compare(owed, result.document.receivables, example);
        compare(paid, result.document.payments, example);
        ResultSums total;
        for (const Receivable &row : result.document.receivables) {
            total.interestDue = RoundKwota(total.interestDue + row.result.interestDue);
            total.totalDue = RoundKwota(total.totalDue + row.result.totalDue);
        }
        example.stated += sums;
        if (!sums.isEmpty())
            example.computed += resultTexts(total).receivables.simplified();
        for (const QStringList &values : otherCodes) {
            document.header.KWF = values[0];
            if (values[1].startsWith(QLatin1Char('<')))
                document.payments[0].OpisWpl = values[1];
            const PaymentResult paid1 = settle(document).document.payments[0].result;
            QStringList computed = values.first(2);
            for (const double amount : {paid1.principal, paid1.interest, paid1.costs})
                computed += amountInText(amount);
            example.stated += values.join(QStringLiteral(" | "));
            example.computed += computed.join(QStringLiteral(" | "));
        }
        return example;
    }

    Settlement settle(const RnDocument &document)
    {
        const InterestKind kind = CalcCode::of(document.header.KWF).interestKind;
        return ::settle(document, document.header.DtBr,
                        tables_.rates(ratesOfDocumentKind(kind).value_or(InterestKind::US)));
    }

    TPLOAG &tables_;
};
