#pragma once

class CObjetFenetre;

// The windows of the project that a combo can drop, into the list of a dialog. Without any, the list says so and can't
// be used. The edited window may be left out: it can't drop itself.
void RemplitListeFenetresPopup(const char16_t* pszListe, const CObjetFenetre* pclSauf = nullptr);
