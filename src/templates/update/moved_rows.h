#pragma once
// What a template puts into a row that the window has moved goes along with its neighbour there, and is the window's to
// place from then on, as that is.

#include <deque>

struct CMajChampElem;

void SuiventRangsDeplaces(const std::deque<CMajChampElem>& tabElems); // after an update
// In a window that is higher or lower than the template, buttons stay beside those that follow its lower side, although
// nobody anchored them.
void RestentEnRang(const std::deque<CMajChampElem>& tabElems);
