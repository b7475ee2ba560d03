#!/usr/bin/env python3
"""Answers the questions of schedules.txt in exact fractions: answer.py schedules.txt > new && mv new schedules.txt

It shares no code with the program, and looks for equal instalments grosz by grosz."""
import calendar
import datetime
import sys
from fractions import Fraction as F

FREQUENCIES = {"monthly": (1, False), "month-ends": (1, True), "quarterly": (3, False), "quarter-ends": (3, True),
               "yearly": (12, False), "half-yearly": (6, False), "half-year-ends": (6, True)}


def rounded(x):
    return F(int(abs(x) * 100 + F(1, 2)), 100) * (1 if x >= 0 else -1)


def date(text):
    return datetime.date(*map(int, text.split(".")))


def add_months(day, months, to_end):
    month = day.year * 12 + day.month - 1 + months
    last = calendar.monthrange(month // 12, month % 12 + 1)[1]
    return datetime.date(month // 12, month % 12 + 1, last if to_end else min(day.day, last))


def by_year_length(start, end):
    leap = sum(calendar.isleap((start + datetime.timedelta(i)).year) for i in range((end - start).days))
    return (end - start).days - leap, leap


class Credit:
    def __init__(self, line):
        words = line.split()
        self.kind, self.basis, self.frequency = words[:3]
        self.amount = F(words[3])
        option = dict(word.split("=") for word in words[4:] if "=" in word)
        self.start, self.first = date(option["from"]), date(option["first"])
        self.count, self.wanted = int(option["count"]), F(option.get("wanted", 0))
        self.margin = F(option.get("margin", 0))
        self.rates = [(date(r.split(":")[0]), F(r.split(":")[1])) if ":" in r else (datetime.date(1927, 1, 1), F(r))
                      for r in option["rate"].split(",")]
        self.summary = "summary" in words

    def years(self, start, end):
        if self.basis == "months":
            months = (end.year - start.year) * 12 + end.month - start.month
            return F(max(months, 1), 12)
        common, leap = by_year_length(start, end)
        return F(common, 365) + F(leap, 366)

    def rate(self, start, end):
        """On average over the days of the period that have one."""
        interest = years = 0
        day = max(start, self.rates[0][0])
        while day < end:
            rate = [r for since, r in self.rates if since <= day][-1] + self.margin
            part = F(1, 366 if calendar.isleap(day.year) else 365)
            interest, years = interest + rate * part, years + part
            day += datetime.timedelta(1)
        return interest / years

    def rows(self):
        months, to_end = FREQUENCIES[self.frequency]
        dates = [self.start] + [add_months(self.first, i * months, to_end) for i in range(self.count)]
        return self.equal(dates, months) if self.kind == "equal" else self.equal_principal(dates)

    def repay(self, dates, debt, rate, wanted):
        rows = []
        for i in range(1, len(dates)):
            interest = rounded(debt * rate / 100 * self.years(dates[i - 1], dates[i]))
            principal = debt if i == len(dates) - 1 else max(F(0), wanted - interest)
            debt -= principal
            rows.append((dates[i], principal, interest, debt))
        return rows

    def equal(self, dates, months):
        rows, rate = [], None
        for i in range(1, len(dates)):
            new = self.rate(dates[i - 1], dates[i])
            if new != rate:
                rate = new
                debt = rows[-1][3] if rows else self.amount
                step = months * rate / 1200
                count = len(dates) - i
                self.estimate = rounded(debt * step / (1 - (1 + step) ** -count))
                self.instalment = self.wanted or self.search(dates[i - 1:], debt, rate)
                left = self.repay(dates[i - 1:], debt, rate, self.instalment)
            rows.append(left[len(left) - len(dates) + i])
        return rows

    def search(self, dates, debt, rate):
        def difference(wanted):
            _, principal, interest, _ = self.repay(dates, debt, rate, wanted)[-1]
            return principal + interest - wanted
        wanted = before = self.estimate
        found = nearness = difference(wanted)
        sign = -1 if found < 0 else 1
        while sign * found > F(9, 100):
            before, nearness = wanted, found
            wanted += F(sign, 100)
            found = difference(wanted)
        return before if abs(found) >= abs(nearness) else wanted

    def equal_principal(self, dates):
        rows, debt = [], self.amount
        for i in range(1, len(dates)):
            principal = debt if i == self.count else rounded(self.amount / self.count)
            start, basis = (self.start, principal) if self.kind == "increasing" else (dates[i - 1], debt)
            rate = self.rate(start, dates[i])
            rows.append((dates[i], principal, rounded(basis * rate / 100 * self.years(start, dates[i])), debt))
            debt -= principal
        return rows

    def answer(self):
        rows = self.rows()
        lines = [] if self.summary else [
            f"    {day:%Y.%m.%d}{principal:12.2f}{interest:11.2f}{principal + interest:12.2f}{debt:13.2f}"
            for day, principal, interest, debt in ((d, float(p), float(i), float(b)) for d, p, i, b in rows)]
        last = f"    interest {float(sum(row[2] for row in rows)):.2f}"
        if self.kind == "equal":
            last += f", instalment {float(self.instalment):.2f}, last {float(rows[-1][1] + rows[-1][2]):.2f}"
        return lines + [last]


for line in open(sys.argv[1], encoding="utf-8"):
    if line.startswith("    "):
        continue
    print(line, end="")
    if line.split(" ")[0] in ("equal", "decreasing", "increasing"):
        print(*Credit(line).answer(), sep="\n")
