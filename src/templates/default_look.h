#pragma once

class CEBase;

// A new control takes the style that its window's template has for controls of its kind, and stays linked to it. It
// keeps its size. Nothing happens without a template, or without such a style. Kind 0: the control's own.
void AppliqueGabaritDefaut(CEBase& clElement, int nGenre = 0);
