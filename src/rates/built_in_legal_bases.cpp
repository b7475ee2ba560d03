#include "rates/built_in_tables.h"

namespace
{

struct LegalBasis {
    QStringView id;
    QStringView explanation;
    QStringView line1;
    QStringView line2;
};

constexpr LegalBasis legalBases[] = {
    {u"UPEA", u"Podst.prawna TW-1",
     u"Podstawa prawna: art.26 ustawy z dnia 17 czerwca 1966r. o postępowaniu egzekucyjnym w "
     u"administracji",
     u"( Dz. U. z 2023 r. poz. 2505 z późn.zm.), zwanej dalej \"ustawą\""},
    {u"DAFA0", u"Oznaczenie rodzaju należności",
     u"Zwrot świadczenia wypłaconego z fund.alimentacyjnego",
     u"Zwrot świadcz. wypłac. z fund. aliment."},
    {u"DAFA1", u"Akt normat.zwrotu FA",
     u"Art.27 ust.2 ustawy z dnia 7 września 2007 r. o pomocy osobom uprawnionym do alimentów.",
     u"(t.j. Dz.U.z 2017 r. poz. 489 z późn. zm.)"},
    {u"DAFA2", u"Inna podstawa egzek.",
     u"Art.27 ust.3 ustawy z dnia 7 września 2007 r. o pomocy osobom uprawnionym do alimentów",
     u"(t.j. Dz. U. z 2016 r. poz. 169 z późn. zm.)"},
    {u"DAFA3", u"Pierwszeńtwo zaspakajania",
     u"Art.28 ust. 1 pkt.1 oraz ust. 2 pkt. 2 ustawy z dnia 7 września 2007 r. o pomocy",
     u"osobom uprawnionym do alimentów (t. j. Dz. U. z 2016 r. poz. 169 z późn. zm.)"},
    {u"NPFA0", u"Oznaczenie rodzaju należności", u"Zwrot nienależnie pobr.świadcz.z fund.aliment.",
     u"Nienależ.pobrane świadcz. z fund.aliment."},
    {u"NPFA1", u"Akt normat.zwrotu NPFA",
     u"Art.23 ust.1 ustawy z dnia 7 września 2007 r. o pomocy osobom uprawnionym do alimentów",
     u"(t.j. Dz.U.z 2017 r. poz. 489 z późn. zm.)"},
    {u"NPFA2", u"Inna podstawa egzek.",
     u"Art.23 ust.6 ustawy z dnia 7 września 2007 r. o pomocy osobom uprawnionym do alimentów",
     u"(t.j. Dz.U.z 2017 r. poz. 489 z późn. zm.)"},
    {u"NPSR0", u"Oznaczenie rodzaju należności", u"Nienależnie pobrane świadczenie rodzinne",
     u"Nienależnie pobrane świadcz. rodzinne"},
    {u"NPSR1", u"SR Akt normat. zwrotu",
     u"Art.30 ust.6 ustawy z dnia 28 listopada 2003 r. o świadczeniach rodzinnych. ",
     u"(t.j. Dz.U. 2020 r. , poz. 111, z późn.zm.)"},
    {u"NPSR2", u"SR Inna podstawa egzek.",
     u"Art.30 ust.7 ustawy z dnia 28 listopada 2003 r. o świadczeniach rodzinnych. ",
     u"(t.j. Dz.U. 2020 r. , poz. 111, z późn.zm.)"},
    {u"NPSW0", u"Oznaczenie rodzaju należności", u"Nienależnie pobrane świadczenie wychowawcze",
     u"Nienależnie pobrane świadcz. wychowawcze"},
    {u"NPSW1", u"SW Akt normat. zwrotu",
     u"Art.25 ust.1 ustawy z dnia 11 lutego 2016 r. o pomocy państwa w wychowywaniu dzieci.",
     u"(t.j. Dz. U. 2017 r. , poz. 1851, z późn.zm.)"},
    {u"NPSW2", u"SW Inna podstawa egzek.",
     u"Art.25 ust.1 ustawy z dnia 11 lutego 2016 r. o pomocy państwa w wychowywaniu dzieci.",
     u"(t.j. Dz. U. 2017 r. , poz. 1851, z późn.zm.)"},
    {u"NPPZ0", u"Oznaczenie rodzaju należności",
     u"Zwrot nienależnie pobranego świadczenia pieniężn.pieczy zastępczej.",
     u"Zwrot świadcz. pieczy zast. "},
    {u"NPPZ1", u"PZ Akt normat.zwrotu z pieczy ",
     u"Art.92 ust. 1 ustawy z dnia 9 czerwca 2011 r. o wspieraniu rodziny ",
     u"i systemie pieczy zastępczej (Dz. U. 2013 r. poz. 135, z późn.zm. )"},
    {u"NPPZ2", u"PZ Inna podstawa egzek.",
     u"Art.92 ust. 8 ustawy z dnia 9 czerwca 2011 r. o wspieraniu rodziny ",
     u"i systemie pieczy zastępczej (Dz. U. 2013 r. poz. 135, z późn.zm. )"},
    {u"OPPZ0", u"Oznaczenie rodzaju należności", u"Opłata za pobyt dziecka w pieczy zastępczej.",
     u"Opł.za pob.dziecka w pieczy zast."},
    {u"OPPZ1", u"OPPZ Akt normat.zwrotu opłaty",
     u"Art.193 ust. 1 i art. 194 ust. 1 ustawy z dnia 9 czerwca 2011 r. o wspieraniu rodziny ",
     u"i systemie pieczy zastępczej (Dz. U. 2013 r. poz. 135, z późn.zm. )"},
    {u"OPPZ2", u"OPPZ Inna podstawa egzek.",
     u"Art.193 ust. 7b ustawy z dnia 9 czerwca 2011 r. o wspieraniu rodziny ",
     u"i systemie pieczy zastępczej (Dz. U. 2013 r. poz. 135, z późn.zm. )"},
    {u"NPPS0", u"Oznaczenie rodzaju należności",
     u"Zwrot nienależnie pobranego świadczenia pieniężn.pomocy społecznej.",
     u"Zwrot świadcz.pom. społecznej."},
    {u"NPPS1", u"NPPS Akt normat.zwrotu świadcz",
     u"Art. 98 i art. 104 ust. 3 ustawy z dnia 12 marca 2004 r. o pomocy społecznej ",
     u"(t.j. Dz. U. z 2018 r. poz. 1508 z późn. zm.)"},
    {u"NPPS2", u"NPPS Inna podst.egzek.",
     u"Art. 104 ust. 1 ustawy z dnia 12 marca 2004 r. o pomocy społecznej ",
     u"(t.j. Dz. U. z 2018 r. poz. 1508 z późn. zm.)"},
    {u"INFUPO", u"Inf.dodat.upomnienie", u"", u""},
};

} // namespace

void FillDefaultLegalBases(_TbZapDOK &rows)
{
    _TSetP &row = rows.fields();
    for (const LegalBasis &basis : legalBases) {
        row.SetText(1, basis.id);
        row.SetText(2, basis.explanation);
        row.SetText(3, basis.line1);
        row.SetText(4, basis.line2);
        rows.Append();
    }
    row.ClearValues();
}
