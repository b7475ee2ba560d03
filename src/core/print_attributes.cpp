// Where and how the fields of a set stand on paper.
#include "core/caption_marks.h"
#include "core/field_set.h"

#include <utility>

static constexpr int fontNameLength = 60;

template <typename Change>
void _TSetP::changePrint(int n, Change change)
{
    if (!HasPrint(n))
        return;
    auto print = std::make_shared<PrintAttr>(GetPrint(n));
    change(*print);
    changeField(n, [&](PoleDesc &desc) { desc.Print = std::move(print); });
}

template <typename Change>
void _TSetP::changePrints(int n, Change change)
{
    if (n != 0)
        return changePrint(n, change);
    for (int i = 1; i <= Count(); ++i)
        changePrint(i, change);
}

_TSetP _TSetP::CreateForPrint()
{
    _TSetP set;
    set.layout_->printAttrsOn = true;
    return set;
}

void _TSetP::EnablePrintAttrs()
{
    layout_.detach();
    layout_->printAttrsOn = true;
    for (int n = 1; n <= Count(); ++n)
        if (!HasPrint(n))
            InitPrintAttr(n);
}

void _TSetP::InitPrintAttr(int n)
{
    if (PrintAttrsOn())
        changeField(n, [](PoleDesc &desc) { desc.Print = std::make_shared<const PrintAttr>(); });
}

int _TSetP::AddPrintField(const QString &name, const QString &caption, ValueType type, int width,
                          int decimals, int editWidth, int options, const PrintAttr &print)
{
    const int n = AddField(name, caption, type, width, decimals, editWidth, options);
    InitPrintAttr(n);
    changePrint(n, [&](PrintAttr &own) { own = print; });
    SetPrintFontName(n, print.FontName);
    return n;
}

int _TSetP::AddPrintFieldFromDesc(const PoleDesc &desc)
{
    if (!desc.Print)
        return AddFieldFromDesc(desc);
    return AddPrintField(desc.Name, desc.Caption, desc.ValueType, desc.Width, desc.Decimals,
                         desc.EditWidth, desc.Options, *desc.Print);
}

const PrintAttr &_TSetP::GetPrint(int n) const
{
    static const PrintAttr none{.FontName = {}, .FontSize = 0};
    return HasPrint(n) ? *GetDesc(n).Print : none;
}

// --- For one field, or with n = 0 for all

void _TSetP::SetPrintFont(int n, int size, int style, const QString &fontName, quint32 color)
{
    SetPrintFontSize(n, size);
    SetPrintFontStyle(n, style);
    SetPrintFontName(n, fontName);
    SetPrintFontColor(n, color);
}

void _TSetP::SetPrintFontName(int n, const QString &fontName)
{
    changePrints(n, [&](PrintAttr &print) { print.FontName = fontName.left(fontNameLength); });
}

void _TSetP::SetPrintFontColor(int n, quint32 color)
{
    changePrints(n, [&](PrintAttr &print) { print.FontColor = color; });
}

void _TSetP::SetPrintFontStyle(int n, int style)
{
    changePrints(n, [&](PrintAttr &print) { print.FontStyle = quint8(style); });
}

void _TSetP::SetPrintFontSize(int n, int size)
{
    changePrints(n, [&](PrintAttr &print) { print.FontSize = size; });
}

void _TSetP::SetPrintMinFontSize(int n, int size)
{
    changePrints(n, [&](PrintAttr &print) { print.MinFS = size; });
}

// --- For one field

void _TSetP::SetPrintBox(int n, int page, double x, double y, double maxW, double maxH,
                         int minFontSize)
{
    changePrint(n, [&](PrintAttr &print) {
        print.Page = page;
        print.X = x;
        print.Y = y;
        print.MaxW = maxW;
        print.MaxH = maxH;
        print.MinFS = minFontSize;
    });
}

void _TSetP::SetPrintPage(int n, int page)
{
    changePrint(n, [&](PrintAttr &print) { print.Page = page; });
}

void _TSetP::SetPrintX(int n, double x)
{
    changePrint(n, [&](PrintAttr &print) { print.X = x; });
}

void _TSetP::SetPrintY(int n, double y)
{
    changePrint(n, [&](PrintAttr &print) { print.Y = y; });
}

void _TSetP::SetPrintMaxW(int n, double maxW)
{
    changePrint(n, [&](PrintAttr &print) { print.MaxW = maxW; });
}

// --- Finding fields for printing

_TSetP::Range _TSetP::FindPrintPageRange(int page) const
{
    Range range;
    for (int n = 1; n <= Count(); ++n) {
        if (GetPrint(n).Page == page)
            range = {range.first < 0 ? n : range.first, n};
        else if (range.first > 0)
            break;
    }
    return range;
}

int _TSetP::FindByNr(int nr) const
{
    return FindByNrPage(nr, -1);
}

int _TSetP::FindByNrPage(int nr, int page) const
{
    for (int n = 1; n <= Count() && nr != 0; ++n)
        if (GetDesc(n).FieldNr == nr && (page == -1 || (HasPrint(n) && GetPrint(n).Page == page)))
            return n;
    return -1;
}

// --- Captions with marks for grids and printouts

QString _TSetP::GetPlainCaption(int n) const
{
    QString caption = GetCaption(n);
    takeMarkNearStart(caption, u"!", 1);
    takeMarkFromEnd(caption, u"!");
    takeMarkNearStart(caption, u"||", 1) || takeMarkNearStart(caption, u"|", 1);
    takeMarkFromEnd(caption, u"||") || takeMarkFromEnd(caption, u"|");
    takeMarkNearStart(caption, u"^^", 3) || takeMarkNearStart(caption, u"^", 3);
    takeMarkNearStart(caption, u"~~", 3) || takeMarkNearStart(caption, u"~", 2);
    takeMarkNearStart(caption, u">", 1);
    takeMarkFromEnd(caption, u"<");
    return caption;
}

void _TSetP::CaptionsToValues()
{
    for (int n = 1; n <= Count(); ++n)
        SetText(n, GetPlainCaption(n));
}
