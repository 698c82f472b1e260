#pragma once

#include <functional>
#include <string>

// Asks for one line. False when the user gives up, or leaves the text as it is.
bool bSaisit(const std::u16string& sQuestion, std::u16string& sTexte);
// Several lines; false only when he gives up. The caret stands behind that many characters, a line's end counting as
// one.
bool bSaisitTexte(const std::u16string& sTitre, std::u16string& sTexte, int nCurseur = 0);
// Asks again until the text could be kept: what was typed isn't lost with a failure, of which the user knows.
bool bSaisitTexte(const std::u16string& sTitre, std::u16string& sTexte, const std::function<bool()>& fGarde,
                  int nCurseur = 0);
void MontreTexte(const std::u16string& sTitre, const std::u16string& sTexte); // which can't be changed
