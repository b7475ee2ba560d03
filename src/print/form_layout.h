// The text that describes an official form: its parts, their rows and the cells of each, with the
// names of the values that stand in them. form_pages.h puts them on paper.
//
//   heading TYTUŁ WYKONAWCZY           above the first part, a line each
//   running Numer: {NrTW}              on top of all further pages, with values
//   rows address                       a group of rows that several parts use
//   part [OF MW] A.1. Zobowiązany      a part; without a title it is a frame alone
//   part list partners B.#. Wspólnik   one for each record of the list
//     Ulica = ul | Nr domu = dom       a row: captions and the fields of each cell, a line each
//     Rodzaj = RZ (osoba; podmiot)     the value ticks one of the boxes
//     use address 2                    the rows of a group; "2" ends the names of all their fields
//     list positions D.# Kwota = D1P1  a row for each record of the list, behind its sign
//     text Wierzyciel stwierdza ...    a paragraph
//     high 39 Podpis = :65 | ...       millimetres: of a row that is filled by hand, of its cells
//   page                               the next part begins one
//
// Marks in brackets say when a part or a row is there: one of them must hold, of "a+b" both.
#pragma once

#include <QStringList>

#include <vector>

struct FormCell {
    QString caption = {};
    QStringList fields = {};
    QStringList boxes = {};
    double width = 0; ///< millimetres; 0: as its value needs
};

struct FormRow {
    QStringList marks = {};
    QString list = {};  ///< whose records have such a row each
    QString label = {}; ///< of those rows; "#" is the number
    QString text = {};
    double height = 0; ///< millimetres; 0: as its values need
    std::vector<FormCell> cells = {};
};

struct FormPart {
    QStringList marks = {};
    QString list = {}; ///< whose records have such a part each
    QString title = {};
    bool beginsPage = false;
    std::vector<FormRow> rows = {};
};

struct FormLayout {
    QStringList heading = {};
    QString running = {};
    std::vector<FormPart> parts = {};
};

FormLayout readFormLayout(const QString &text);

/// Whether what has the marks of a description is there.
bool isMarked(const QStringList &marks, const QStringList &holding);
