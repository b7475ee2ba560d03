#!/usr/bin/env python3
"""Answers the questions of interest.txt again, by a way of its own: it goes from day to day and counts
in exact fractions. After adding a question: answer.py interest.txt
"""
import re
import sys
from datetime import date, timedelta
from fractions import Fraction as F
from itertools import groupby
from pathlib import Path

SOURCE = Path(__file__).parents[3] / "src/rates/built_in_rates.cpp"
DAY = timedelta(1)
NEVER = date(2054, 12, 31)
PLAIN = ("CalcInterest", "CalcInterestMult")


def built_in_rates():
    tables = {}
    for name, rows in re.findall(r"Row (\w\w)\[\] = \{(.*?)\};", SOURCE.read_text(), re.S):
        found = re.findall(r"\{(\d+)'(\d+)'(\d+), ([\d.]+)\}", rows)
        tables[name] = [(date(int(y), int(m), int(d)), F(rate)) for y, m, d, rate in found]
    return tables


TABLES = built_in_rates()


def day(text):
    return date(*map(int, text.split(".")))


def shown(when):
    return f"{when:%Y.%m.%d}"


def grosz(amount, places=2):
    """Halves go away from zero."""
    unit = 10**places
    whole = int(abs(amount) * unit + F(1, 2))
    return F(whole if amount >= 0 else -whole, unit)


def number(amount, places=2):
    return f"{float(grosz(amount, places)):.{places}f}"


def rate_on(table, when):
    """The row of the table in force on a day, none before the first."""
    rows = [row for row in table if row[0] <= when]
    return rows[-1] if rows else None


def pieces(table, first, last, cutoff=NEVER):
    """The days of the period in runs of one row of the table; days without a rate are left out."""

    def row(when):
        if when <= cutoff:
            return rate_on(table, when)
        return rate_on(table, cutoff) or next((r for r in table if cutoff <= r[0] <= last), None)

    def run(when):
        # A row that ends on the cut-off date and its continuation are two runs.
        found = row(when)
        ends_at_cutoff = rate_on(table, cutoff) != rate_on(table, cutoff + DAY) if cutoff < NEVER else False
        return found, ends_at_cutoff and when > cutoff

    days = [first + DAY * i for i in range((last - first).days + 1)]
    for (found, _), run_days in groupby(days, key=run):
        if found:
            yield list(run_days), found[1]


def is_leap(year):
    return date(year, 12, 31).timetuple().tm_yday == 366


def answer(way, kind, amount, start, end, options):
    amount, start, end = F(amount), day(start), day(end)
    multiplier = F(options.get("multiplier", 100)) / 100
    margin = F(options.get("margin", 0))
    cutoff = day(options["cutoff"]) if "cutoff" in options else NEVER
    breaks = [tuple(map(day, b.split("-"))) for b in options.get("breaks", "").split(",") if b]
    if "rate" in options:
        table = [(date(1927, 1, 1), F(options["rate"]))]
    else:
        table = TABLES[kind]

    if way in ("CalcInterestCutoff", "CalcCreditInterest"):
        first, last = start, end - DAY if end != start else end
    else:
        first, last = start + DAY, end

    def interest(days, rate):
        by_year = way in ("CalcCreditInterest", "CalcInterestLeap")
        return sum(amount * (rate + margin) / 100 * multiplier / (366 if by_year and is_leap(d.year) else 365)
                   for d in days)

    lines, total, net, excluded, all_days, excluded_days, runs = [], F(0), F(0), F(0), [], 0, 0
    for days, rate in pieces(table, first, last, cutoff):
        runs += 1
        all_days += days
        free = [d for d in days if any(min(b) <= d <= max(b) for b in breaks)]
        excluded_days += len(free)
        charged = interest(days, rate)
        taken = interest(free, rate)
        total += charged if way == "CalcCreditInterest" else grosz(charged)
        excluded += grosz(taken)
        span = f"    {shown(days[0])} - {shown(days[-1])}"
        if way == "CalcInterestBreaks":
            kept = grosz(charged - taken)
            net += kept
            lines.append(f"{span}{f'{len(days) - len(free)}/{len(days)}':>10}{float(rate):8.2f} %{number(kept):>14}")
            continue
        net += grosz(charged - taken)
        if total == 0:
            continue
        places = 2 if way in PLAIN or way == "CalcInterestCutoff" else 4
        lines.append(f"{span}{len(days):10}{float(rate):8.2f} %{number(charged, places):>14}")
        if way == "CalcInterestLOP":
            lines.append(f"        of these in breaks   {len(free):10}{number(taken, places):>24}")
    places = 4 if way == "CalcCreditInterest" else 2
    lines.append(f"    {number(total, places)} in {len(all_days)} days")
    if way in ("CalcInterestBreaks", "CalcInterestLOP"):
        lines[-1] += f", without breaks {number(net)}, in them {number(excluded)} in {excluded_days} days"
    elif way not in PLAIN and all_days:
        leap = sum(is_leap(d.year) for d in all_days)
        if runs == 1:
            average = rate + margin
        elif way == "CalcInterestCutoff":
            average = grosz(total * 36500 / (amount * len(all_days)))
        else:
            average = total / (amount * (F(len(all_days) - leap, 36500) + F(leap, 36600)))
        lines[-1] += f", {len(all_days)}[{len(all_days) - leap}+{leap}], average {number(average, 4)} %"
    return lines


def main(name):
    out = []
    for line in Path(name).read_text().splitlines():
        if line.startswith("    "):
            continue
        out.append(line)
        if line and not line.startswith("#"):
            words = line.split()
            options = dict(word.split("=") for word in words if "=" in word)
            way, kind, amount, start, _, end = [word for word in words if "=" not in word]
            out += answer(way, kind, amount, start, end, options)
    Path(name).write_text("\n".join(out) + "\n")


main(sys.argv[1])
