#include "toolkit/message_lines.h"

#include "core/text_tools.h"
#include "toolkit/prompter.h"

static constexpr int margin = 2;

_TMessSL::_TMessSL(int width)
    : width_(width > 0 ? width : 60)
{
    ClearLine();
}

void _TMessSL::ClearLine()
{
    line_ = QString(margin + width_, u' ');
}

void _TMessSL::ClearBoxLine()
{
    ClearLine();
    frame();
}

void _TMessSL::PutText(const QString &text, int column)
{
    PutAtColumn(text, line_, margin + column);
}

void _TMessSL::AddRule()
{
    ClearLine();
    PutText(QString(width_, u'-'), 1);
    append(line_);
}

void _TMessSL::AddBoxRule()
{
    PutText(QString(width_, u'-'), 1);
    frame();
    append(line_);
}

void _TMessSL::AddEmptyLine()
{
    append(QStringLiteral(" "));
}

void _TMessSL::AddText(const QString &text)
{
    append(Blanks(margin) + text);
}

void _TMessSL::AddBoxText(const QString &text, int column)
{
    ClearBoxLine();
    PutText(text, column);
    append(line_);
}

void _TMessSL::ShowInWindow(Prompter &prompter, QWidget *owner) const
{
    prompter.ShowTextLinesExcl(owner, *this);
}

void _TMessSL::frame()
{
    PutText(QStringLiteral("|"), 1);
    PutText(QStringLiteral("|"), width_);
}
