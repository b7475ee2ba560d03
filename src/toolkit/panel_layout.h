// Where the captions and inputs of a parameter panel stand: fields flow into lines like words, the
// captions of a column end at one edge, section titles and empty lines stand above the line that a
// field begins. Plain arithmetic on measured widths; the panel only moves its widgets accordingly.
#pragma once

#include "core/field_set.h"

#include <QFontMetrics>

#include <set>
#include <vector>

/// What the flow needs to know of a field, in pixels. A hidden one takes no room.
struct FieldSize {
    int caption = 0; ///< with the room between caption and input
    int input = 0;
    bool startsLine = false;
    int emptyLines = 0;    ///< above it, when it begins a line
    bool hasTitle = false; ///< a section title above it; the field then begins a line
    bool operator==(const FieldSize &) const = default;
};

/// The caption as it stands before an input.
QString panelCaption(const PoleDesc &field);

FieldSize measureField(const PoleDesc &field, const QFontMetrics &captions,
                       const QFontMetrics &inputs);

struct PanelSpacing {
    int lineHeight = 0;
    int betweenFields = 0;
    int titleHeight = 0;
    int smallestInput = 0; ///< an input wider than the panel shrinks, but not below this
};

struct FieldPlace {
    int line = 0;   ///< from 1
    int column = 0; ///< of the field within its line, from 1
    int top = 0;    ///< of the line; a section title ends there
    int caption = 0;
    int input = 0;
    int inputWidth = 0;
};

struct PanelPlan {
    std::vector<FieldPlace> fields;
    int height = 0;
};

/// Lays the fields out within a width. In each of the given columns the captions end at one edge; a
/// field that this would push out of the panel begins a new line.
PanelPlan planPanel(const std::vector<FieldSize> &fields, int width, const PanelSpacing &spacing,
                    const std::set<int> &alignedColumns);
