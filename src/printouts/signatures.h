// The places at the end of a document where it is signed, in text and drawn.
#pragma once

class _OZE;
class _OZE_Graphics;

/// Two places, after so many empty lines; all of it stays on one page. Before it the document asks
/// for SignatureKeepCount lines.
void PrintSignatures(_OZE &job, int emptyLines);
/// One place, for name, position and stamp.
void PrintSigner(_OZE &job, int emptyLines);
constexpr int SignatureKeepCount(int emptyLines)
{
    return emptyLines + 3;
}

/// The same, so many millimetres below what was drawn last.
void PrintSignaturesGraphic(_OZE_Graphics &job, double distance);
void PrintSignerGraphic(_OZE_Graphics &job, double distance);
