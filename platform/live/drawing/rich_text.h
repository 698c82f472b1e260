#pragma once
// Texts with looks of their own, as controls display them.

#include "base/text/shared_text.h"
#include "platform/live/objects/appearance.h"

#include <QColor>
#include <QString>

bool bEstRTF(const CXYString& sTexte);
// Paragraphs of the text with their alignment; weight, slant, lines, size and colour of its characters. The rest is
// left out. Words that would be lost on the ground have a colour that is read there.
QString sHTMLDepuisRTF(const CXYString& sRTF);
CXYString sTexteSansRTF(const CXYString& sTexte); // any other text stays as it is
// A plain text with its web and mail addresses in that colour, underlined; empty for one without any.
QString sHTMLAvecLiens(const CXYString& sTexte, const QColor& clLien);
