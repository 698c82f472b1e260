/*
 * Keeps values with the number of their language and converts such a list from and to multilingual
 * strings, the current language included.
 */
#include "base/values/multilingual_value.h"

#include "base/text/multilingual_string_lists.h"

// Appends without looking for the language, so adding one twice keeps both entries.
void CTabAnyML::Ajoute(const CAny& clValeur, int nLangue) { m_tabElements.Ajoute(new CAnyML(clValeur, nLangue)); }

void CTabAnyML::Vide()
{
    m_tabElements.Vide();
    m_nLangueCourante = 0;
}

void CTabAnyML::RemplitDepuisStringPL(const CTStringPL& clTextes)
{
    Vide();
    for (int i = 0; i < clTextes.nGetNb(); i++) {
        const int nLangue = clTextes.clGetElement(i).m_nLangue;
        // Number 0 stands for no language, so such a text is passed over.
        if (nLangue != 0) Ajoute(CAny(clTextes.sGetTexteLangue(nLangue)), nLangue);
    }
    m_nLangueCourante = clTextes.nGetLangueCourante();
    // Without a current language the first element's is taken.
    if (m_nLangueCourante == 0 && clTextes.nGetNb() > 0) m_nLangueCourante = clTextes.clGetElement(0).m_nLangue;
}

void CTabAnyML::VersStringPL(CTStringPL& clTextes)
{
    clTextes.Vide();
    for (CAnyML* pclElement : m_tabElements) {
        // Reset for each element, so a value that yields no text can't pass on the one before.
        const char16_t* pszTexte = nullptr;
        pclElement->m_clValeur.nGetChaineW(&pszTexte);
        clTextes.ModifieTexteLangue(pszTexte, pclElement->m_nLangue);
    }
    if (m_nLangueCourante != 0) clTextes.AjouteLangue(m_nLangueCourante);
}
