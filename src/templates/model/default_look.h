#pragma once

class CEBase;
class CEChamp;
class CGabaritFile;
struct CGabaritChamp;

// The control takes the looks of a style of that sheet, keeps its size, and stays linked to it. False when it can't.
bool bAppliqueStyleGabarit(CEChamp& clChamp, const CGabaritFile& clFeuille, const CGabaritChamp& clStyle);

// A new control takes the style that its window's template has for controls of its kind, and stays linked to it. It
// keeps its size. Nothing happens without a template, or without such a style. Kind 0: the control's own.
void AppliqueGabaritDefaut(CEBase& clElement, int nGenre = 0);
