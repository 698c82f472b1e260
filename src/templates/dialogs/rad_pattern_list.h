#pragma once

#include "base/text/shared_text.h"

// The list of a dialog in which a pattern is chosen, with its variant: none, those of the host, a blank window.
class CComboModeleRAD
{
public:
    explicit CComboModeleRAD(const char16_t* pszListe) : m_sListe(pszListe) {}

    void Remplit();
    void Selectionne(int nModele, int nVariante); // the variant doesn't matter for a pattern that has only one
    int nGetModeleChoisi() const;                 // -1 for none
    int nGetVarianteChoisie() const;

private:
    CXYString m_sListe;
};
