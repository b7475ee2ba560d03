#include "printouts/older_title_pages.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "core/polish_letters.h"
#include "parties/street.h"
#include "platform/files.h"
#include "platform/program_info.h"
#include "print/form_definition.h"
#include "print/form_pages.h"

#include <QFile>
#include <QPainter>

#include <algorithm>
#include <span>
#include <utility>

using namespace Qt::StringLiterals;

// Resources of a library are registered by hand, outside of any namespace.
static void registerForms()
{
    Q_INIT_RESOURCE(title_form);
}

namespace
{

const QString titleDefinition = u"TYT-2(2).frm"_s;
const QString registerDefinition = u"ETW(5).frm"_s;
FormLayout layoutFrom(const QString &name)
{
    registerForms();
    QFile file(u":/printouts/"_s + name);
    return file.open(QIODevice::ReadOnly) ? readFormLayout(QString::fromUtf8(file.readAll()))
                                          : FormLayout();
}

/// Another one would print empty pages, or none.
bool isWhole(const QString &folder, const QString &definition)
{
    const _TSetP_BitMap form = _TSetP_BitMap::Create(folder, definition);
    return !form.pages.empty() && std::ranges::none_of(form.pages, &FormPage::isMissing);
}

QString textOf(const _TYT &data, QStringView name)
{
    return data.positions.GetTrimText(data.positions.FindField(name));
}

/// The number of a code among others, from 1.
QString placeIn(const QString &codes, const QString &code)
{
    const qsizetype place = code.isEmpty() ? -1 : codes.indexOf(code.front());
    return place < 0 ? QString() : QString::number(place + 1);
}

/// Those of one title. One without an amount keeps its place on the form, but nothing stands there.
std::span<const TitleRow> rowsOf(const _TYT &data, int title)
{
    const size_t first = std::min(size_t(title - 1) * _TYT::rowsOfPage, data.rows.size());
    return std::span(data.rows).subspan(
        first, std::min(size_t(_TYT::rowsOfPage), data.rows.size() - first));
}

double amountOf(const _TYT &data, int title)
{
    double amount = 0;
    for (const TitleRow &row : rowsOf(data, title))
        amount += row.P33;
    return amount;
}

bool bearsInterest(const _TYT &data)
{
    return u"234"_s.contains(textOf(data, u"P71").left(1)) && !textOf(data, u"P71").isEmpty();
}

bool isReminded(const _TYT &data)
{
    return data.positions.GetDate(data.positions.FindField(u"P79")) != 0;
}

/// The costs of the reminder are demanded once, with the first title.
QString reminderCosts(const _TYT &data, int title)
{
    if (!isReminded(data))
        return {};
    return title == 1 ? data.positions.GetText(data.positions.FindField(u"P78")) : u"       0.00"_s;
}

/// With the village, where the post office is elsewhere.
QString street(const _TYT &data)
{
    const StreetAddress address{textOf(data, u"P23"), textOf(data, u"P24"), textOf(data, u"P25"),
                                textOf(data, u"P26")};
    const QString post = textOf(data, u"P28");
    const bool isElsewhere = !post.isEmpty() && !EqualNoCase(post, address.place);
    QString name = streetOrPlace(address);
    if (name.isEmpty())
        name = address.place;
    else if (isElsewhere && !EqualNoCase(name, address.place))
        name = address.place + u", "_s + name;
    return name + u' ' + address.house + (address.flat.isEmpty() ? QString() : u'/' + address.flat);
}

QString town(const _TYT &data)
{
    const QString post = textOf(data, u"P28");
    return textOf(data, u"P27") + u' ' + (post.isEmpty() ? textOf(data, u"P26") : post);
}

/// What stands on the forms beside the data themselves.
class Values
{
public:
    explicit Values(const _TYT &data, const _TSetP &creditor)
        : fields(data.positions)
    {
        for (int n = 1; n <= creditor.Count(); ++n)
            fields.copyValue(fields.AddFieldFromDesc(creditor.GetDesc(n)), creditor, n);
    }
    void add(const QString &name, const QString &text, int width = 40)
    {
        fields.SetText(fields.AddField(name, {}, ValueType::S, width), text);
    }
    void add(const QString &name, double amount)
    {
        fields.SetReal(fields.AddField(name, {}, ValueType::ZD, 12, 2), amount);
    }

    _TSetP fields;
};

} // namespace

QString titleNumber(const _TYT &data, int title)
{
    const QString number = data.CalcSummary().number;
    return number.isEmpty() ? QString() : number + u'/' + QString::number(title);
}

OlderTitleForms::OlderTitleForms(const QString &folder, const _TSetP &creditor)
    : folder_(folder)
    , creditor_(creditor)
{
    if (!std::ranges::all_of(usersFiles(), [&](const QString &file) {
            return CheckFileExists(folder + u'/' + file);
        }))
        return;
    hasUsersForms_ = isWhole(folder, titleDefinition) && isWhole(folder, registerDefinition);
    areDamaged_ = !hasUsersForms_;
}

QStringList OlderTitleForms::usersFiles()
{
    return {registerDefinition, u"ETW_1501.bmp"_s, u"ETW_1502.bmp"_s, u"ETW_1503.bmp"_s,
            u"EWDUS.TBS"_s,     titleDefinition,   u"TYT2012.bmp"_s,  u"TYT2022.bmp"_s,
            u"TYT2032.bmp"_s,   u"TYT2042.bmp"_s,  u"TYT2052.bmp"_s};
}

DrawnPages OlderTitleForms::titlePages(const _TYT &data, int title, TitleCopy copy) const
{
    if (hasUsersForms_)
        return usersTitle(data, title, copy);
    static const FormLayout layout = layoutFrom(u"older_title_form.txt"_s);
    Values values(data, creditor_);
    values.add(u"Numer"_s, titleNumber(data, title));
    values.add(u"Egz"_s,
               copy == TitleCopy::Obligor ? u"dla zobowiązanego"_s : u"dla organu egzekucyjnego"_s);
    values.add(u"RodzZob"_s, placeIn(u"MFSI"_s, textOf(data, u"P9")), 1);
    values.add(u"RodzOds"_s, placeIn(u"1234"_s, textOf(data, u"P71")), 1);
    if (title > 1)
        values.fields.ClearValuesByNames(u"P78");
    if (isReminded(data)) // a template may have brought why nobody was
        values.fields.ClearValuesByNames(u"P80_1 P80_2");
    FormData form{.symbol = u"TYT-2"_s, .values = values.fields};
    form.isBlank = !data.HasTitle();
    _TSetP record = titleRowFields();
    for (TitleRow row : rowsOf(data, title)) {
        if (IsZeroAmount(row.P33))
            row = {};
        if (!bearsInterest(data))
            row.P36 = 0, row.P37 = 0;
        (void)toRecord(row, record);
        form.lists[u"rows"_s].push_back(record);
    }
    if (form.isBlank)
        form.lists[u"rows"_s].assign(_TYT::rowsOfPage, titleRowFields());
    return formPages(layout, form);
}

DrawnPages OlderTitleForms::registerPages(const _TYT &data) const
{
    if (hasUsersForms_)
        return usersRegister(data);
    static const FormLayout layout = layoutFrom(u"title_register_form.txt"_s);
    const int titles = data.CalcSummary().pages;
    Values values(data, creditor_);
    values.add(u"Liczba"_s, QString::number(titles), 6);
    values.add(u"Razem"_s, data.CalcPageTotals().total);
    FormData form{.symbol = u"ETW"_s, .values = values.fields};
    for (int title = 1; title <= titles; ++title) {
        Values row(data, {});
        row.add(u"Adres"_s, (town(data) + u", "_s + street(data)).trimmed(), 140);
        row.add(u"Numer"_s, titleNumber(data, title));
        row.add(u"Kwota"_s, amountOf(data, title));
        form.lists[u"titles"_s].push_back(row.fields);
    }
    return formPages(layout, form);
}

// --- Forms that the user has. Their fields are known by numbers.

/// The footer has one on every page.
static void fillFields(_TSetP &form, int number, const QString &text)
{
    for (int n = 1; n <= form.Count(); ++n)
        if (form.GetDesc(n).FieldNr == number)
            form.SetText(n, text);
}

DrawnPages OlderTitleForms::usersTitle(const _TYT &data, int title, TitleCopy copy) const
{
    _TSetP_BitMap form = _TSetP_BitMap::Create(folder_, titleDefinition);
    const auto put = [&](int number, const QString &text) { fillFields(form, number, text); };
    const auto text = [&](QStringView name) { return textOf(data, name); };
    const auto creditor = [&](QStringView name) {
        return creditor_.GetTrimText(creditor_.FindField(name));
    };
    const QString x = u"X"_s;
    const QString number = titleNumber(data, title);
    if (copy == TitleCopy::Obligor)
        put(50, u"(egzemplarz przeznaczony dla zobowiązanego)"_s);
    put(100, creditor(u"NIP"));
    put(200, text(u"P2"));
    for (const int field : {500, 10900, 45900})
        put(field, number);
    for (const int field : {600, 8300, 11000, 46000})
        put(field, text(u"P6"));
    put(701, text(u"P7"));
    put(702, text(u"P7_1"));
    for (const int field : {1701, 3011, 7610, 8101})
        put(field, x);
    const QString interest = text(u"P71").left(1);
    put(u"123"_s.contains(interest) && !interest.isEmpty() ? 7100 + interest.toInt() : 7104, x);
    if (const QString kind = placeIn(u"MFSI"_s, text(u"P9")); !kind.isEmpty())
        put(900 + kind.toInt(), x);
    if (const QString kind = text(u"P9"); !kind.isEmpty() && kind != u"M")
        put(800, u"0"_s);
    for (int position = 10; position <= 28; ++position)
        put(position * 100, text(u"P"_s + QString::number(position)));
    constexpr std::pair<int, QStringView> ofLaw[] = {
        {2901, u"P29_1"}, {2902, u"P29_2"}, {3012, u"P30_1b"}, {3013, u"P30_1c"},
        {7201, u"P72_1"}, {7202, u"P72_2"}, {7700, u"P77"},    {7701, u"P77_1"}};
    for (const auto &[field, name] : ofLaw)
        put(field, text(name));
    put(7300, creditor(u"nab"));
    put(7400, creditor(u"ktob"));
    put(7800, reminderCosts(data, title));
    if (isReminded(data)) {
        put(7900, text(u"P79"));
    } else {
        put(8001, text(u"P80_1"));
        put(8002, text(u"P80_2"));
    }
    int base = 3000;
    for (const TitleRow &row : rowsOf(data, title)) {
        const int field = std::exchange(base, base + 1000);
        if (IsZeroAmount(row.P33))
            continue;
        put(field + 100, row.P31);
        put(field + 200, row.P32);
        put(field + 300, FormatKwota12(row.P33));
        if (bearsInterest(data)) {
            put(field + 600, row.P36 ? DateToTextDMY(row.P36) : u" x  x  x"_s);
            put(field + 700, FormatKwota12(row.P37));
        }
    }
    put(99999, programLine() + u"   "_s + number);
    form.drawFields = true;
    DrawnPages pages = form.drawAll();
    constexpr size_t pagesOfObligor = 2;
    if (copy == TitleCopy::Obligor && pages.size() > pagesOfObligor)
        pages.resize(pagesOfObligor);
    return pages;
}

namespace
{

/// The pages of the user's register: how many titles each holds, and the fields that place them.
struct RegisterPage {
    int image;
    int footer; ///< the page under which the form describes it
    int titles;
    int pageNumber; ///< 0: none
    int firstRow;
    int secondRow;
    int strikeFrom;
    int strikeTo;
};
constexpr RegisterPage firstPage = {1, 1, 14, 10000, 10110, 10120, 10210, 10610};
constexpr RegisterPage furtherPage = {2, 2, 21, 20000, 20110, 20120, 20210, 20610};
constexpr RegisterPage lastPage = {2, 3, 21, 20000, 20110, 20120, 20210, 20610};
constexpr RegisterPage singlePage = {3, 4, 11, 0, 10110, 10120, 10210, 10610};

constexpr double dotsOfMM = 600 / 25.4;

QPointF placeOf(const _TSetP &form, int number)
{
    const int n = form.FindByNr(number);
    const PoleDesc &field = form.GetDesc(n);
    return n > 0 && field.Print ? QPointF(field.Print->X, field.Print->Y) : QPointF();
}

/// A Z over the rows that no title takes.
void strikeRows(QPainter &canvas, const _TSetP &form, const RegisterPage &page, int taken,
                double pitch)
{
    constexpr double widthOfLast = 27;
    const QPointF from = placeOf(form, page.strikeFrom);
    const double right = placeOf(form, page.strikeTo).x() + widthOfLast;
    const double top = from.y() + pitch * taken + 1;
    const double bottom = from.y() + pitch * (page.titles - 1) + 1;
    const QPointF corners[] = {{from.x(), top}, {right, top}, {from.x(), bottom}, {right, bottom}};
    QPolygonF line;
    for (const QPointF &corner : corners)
        line << corner * dotsOfMM;
    canvas.setPen(QPen(Qt::black, 6));
    canvas.drawPolyline(line);
}

} // namespace

DrawnPages OlderTitleForms::usersRegister(const _TYT &data) const
{
    const int titles = data.CalcSummary().pages;
    const auto text = [&](QStringView name) { return textOf(data, name); };
    _TSetP_BitMap form = _TSetP_BitMap::Create(folder_, registerDefinition);
    const auto put = [&](int number, const QString &value) { fillFields(form, number, value); };
    put(100, (text(u"P7") + u' ' + text(u"P7_1")).trimmed());
    put(300, text(u"P2"));
    constexpr std::pair<int, QStringView> ofCreditor[] = {
        {200, u"Naz1"},   {400, u"Naz2"},    {500, u"Reg"},  {600, u"Kraj"}, {700, u"Wojew"},
        {800, u"Powiat"}, {900, u"Ul"},      {1000, u"Dom"}, {1100, u"Lok"}, {1200, u"Mst"},
        {1300, u"KodP"},  {1400, u"Poczta"}, {1500, u"tel"}, {1700, u"fax"}};
    for (const auto &[number, name] : ofCreditor)
        put(number, creditor_.GetTrimText(creditor_.FindField(name)));
    put(1800, QString::number(titles));
    put(1900, FormatKwota12(data.CalcPageTotals().total));
    put(11111, text(u"P5"));

    DrawnPages pages;
    int first = 1;
    const RegisterPage *page = titles <= singlePage.titles ? &singlePage : &firstPage;
    for (bool isLast = false; !isLast;) {
        const int taken = std::clamp(titles - first + 1, 0, page->titles);
        isLast = page == &lastPage || page == &singlePage;
        DrawnPage drawn = form.DrawPage(page->image); // the scan alone
        QPicture drawing;
        QPainter canvas(&drawing);
        canvas.drawPicture(0, 0, drawn.drawing);
        const auto draw = [&](int field, const QString &value, double below = 0) {
            const PoleDesc &place = form.GetDesc(field);
            if (field > 0 && place.Print && !value.isEmpty())
                _TSetP_BitMap::DrawTextAt(canvas, form, field, value,
                                          {place.Print->X, place.Print->Y + below});
        };
        if (page == &furtherPage) // its image has the closing part of the last one
            canvas.fillRect(
                QRectF(24.5 * dotsOfMM, 172.5 * dotsOfMM, 260.5 * dotsOfMM, 21.5 * dotsOfMM),
                Qt::white);
        // The heading stands first in the form, and on the first page whichever that is.
        constexpr int fieldsOfHeading = 20;
        for (int n = 1; pages.empty() && n <= std::min(fieldsOfHeading, form.Count()); ++n)
            draw(n, form.GetNonZeroText(n).trimmed());
        if (page->pageNumber > 0)
            draw(form.FindByNr(page->pageNumber), QString::number(pages.size() + 1));
        draw(form.FindByNrPage(99999, page->footer), programLine() + u"   "_s + text(u"P5"));

        const int row = form.FindByNr(page->firstRow);
        const double pitch = placeOf(form, page->secondRow).y() - placeOf(form, page->firstRow).y();
        for (int i = 0; row > 0 && i < taken; ++i) {
            const int title = first + i;
            const QString number = titleNumber(data, title);
            // Of "TDAFA2405/0001/12" the last part isn't divided: it would read as title 1.
            constexpr qsizetype room = 16;
            const qsizetype end =
                number.size() > room ? std::min(room, text(u"P5").size() + 1) : room;
            const QString cells[] = {QString::number(title),
                                     {},
                                     text(u"P10"),
                                     {},
                                     town(data),
                                     street(data),
                                     number.left(end),
                                     number.mid(end, 10),
                                     FormatKwota12(amountOf(data, title))};
            for (int cell = 0; cell < int(std::size(cells)); ++cell)
                draw(row + cell, cells[cell], pitch * i);
        }
        if (taken < page->titles)
            strikeRows(canvas, form, *page, taken, pitch);
        canvas.end();
        drawn.drawing = drawing;
        pages.push_back(std::move(drawn));
        first += taken;
        page = titles - first + 1 <= lastPage.titles ? &lastPage : &furtherPage;
    }
    return pages;
}
