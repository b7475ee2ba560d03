// A form that a user describes himself: images of its pages, and fields with their places on them,
// in a text file ".frm". What is printed on such forms fills the fields; the designer makes the
// file.
//
//   OPIS_FORMULARZA: Tytuł                              comment
//   SZEROKOŚĆ: 210 WYSOKOŚĆ: 297 DPI: 200               of the pages
//   OBRAZ:
//   strona1.bmp [120 200] <20 60|60 100> RES:NAZWA      a page, its split points and blocks
//   PUSTA.STRONA                                        a blank page
//   POLA:
//   Naz|Nazwisko|30 S|NP|1:25.5:40:1002:10:Arial        a field, as _TSetP::AddFieldDef reads it
#pragma once

#include "core/field_set.h"
#include "print/drawn_page.h"

#include <QImage>

class KeptFile;

struct FormBlock { ///< in millimetres from the upper edge
    double top = 0;
    double bottom = 0;
    bool operator==(const FormBlock &) const = default;
};

struct FormPage {
    QString file = {};     ///< without its folder
    QString resource = {}; ///< under which a program can have the image; written back to the file
    QImage image = {};     ///< none for a blank page and for a missing image
    bool isMissing = false;
    QSizeF size = {}; ///< millimetres
    std::vector<double> splitPoints = {};
    std::vector<FormBlock> blocks = {};
};

/// Of a scan, also a large one; none when it cannot be read.
QImage readPageImage(const QByteArray &bytes);

/// The fields of the form with their values, and its pages.
class _TSetP_BitMap : public _TSetP
{
public:
    enum class Status { Read, NotFound, Unreadable, NoDefinition };

    _TSetP_BitMap();
    /// Reads a definition; the images lie beside it.
    static _TSetP_BitMap Create(const QString &folder, const QString &file);
    /// One that may be written back.
    static _TSetP_BitMap Create(KeptFile &file);
    static _TSetP_BitMap CreateFromLines(const QString &folder, const QStringList &lines);

    Status status = Status::Read;
    QString title;
    QString folder;
    QString file;
    QStringList lines;   ///< the definition as it was read
    QStringList remarks; ///< lines before its pages that mean nothing to the program
    QString fieldsLine;  ///< the one that begins its fields
    QSizeF size = {210, 297};
    int dpi = 200;
    std::vector<FormPage> pages;
    bool hasResources = false; ///< its pages have names as resources
    struct Problem {
        int line; ///< counted from 1
        QString text;
        bool isError; ///< something was lost; a missing image is none
    };
    std::vector<Problem> problems;

    bool drawFields = false;
    bool drawImages = true;
    bool drawSplitPoints = false;
    bool drawBlocks = false;

    static bool IsEmptyPageName(const QString &name);
    /// A page with an image of the folder. A name that leads out of it is missing like one that
    /// isn't there or cannot be read: such a page is blank and bears the name.
    FormPage LoadPageImage(const QString &name) const;

    /// After another size or resolution was set.
    void measurePages();
    /// Has these fields in place of its own; a line that declares none is passed over.
    void setFields(const QStringList &definitions);
    /// Takes them as text from the fields of the same name.
    void CopyValuesByName(const _TSetP &source);

    /// Page n, counted from 1.
    DrawnPage DrawPage(int n) const { return DrawPageWith(*this, n); }
    DrawnPage DrawPageWith(const _TSetP &values, int n) const;
    DrawnPages drawAll() const;
    /// In the font of a field, on a page that is being drawn, at a place in millimetres.
    static void DrawTextAt(QPainter &page, const _TSetP &fields, int n, const QString &text,
                           QPointF place);

private:
    void parse();
    void readSizeLine(const QString &line);
    FormPage readPageLine(const QString &line) const;
};
