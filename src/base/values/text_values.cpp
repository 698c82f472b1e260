/*
 * Allocates and replaces owned texts, and turns 8-bit texts into wide ones. A new text is built
 * completely before it takes the place of the old one. An empty text is usually held as a null
 * pointer, which pszTexte shows to readers as a zero-ended text of length 0.
 */
#include "base/values/text_values.h"

#include "platform/language/interface/environment.h"

#include <algorithm>

template <class CAR>
const CAR* CAny_TextePossede<CAR>::pszTexte() const
{
    // Static, so that the address handed out stays valid after the call.
    static constexpr CAR cVide = 0;
    return m_pszTexte ? m_pszTexte.get() : &cVide;
}

template <class CAR>
typename CAny_TextePossede<CAR>::tTEXTE CAny_TextePossede<CAR>::pAlloue(int n)
{
    // The zeros end the text wherever a copy stops. The memory must come from the C heap, as
    // stLibere gives it back with free.
    return tTEXTE(static_cast<CAR*>(std::calloc(static_cast<std::size_t>(n) + 1, sizeof(CAR))));
}

// The copy is made before the old text goes: the source may be part of it.
template <class CAR>
int CAny_TextePossede<CAR>::nAlloueCopieN(int n, const CAR* pszSource)
{
    // Stops at n or at the end of the text, so the source needs no ending zero within n
    // characters. A null source or a negative n gives 0.
    int nCopie = 0;
    while (pszSource && nCopie < n && pszSource[nCopie]) nCopie++;
    tTEXTE pszCopie = nCopie > 0 ? pAlloue(nCopie) : nullptr;
    if (pszCopie) std::copy_n(pszSource, nCopie, pszCopie.get());
    m_pszTexte = std::move(pszCopie);
    return ANY_OK;
}

template <class CAR>
int CAny_TextePossede<CAR>::nAlloueCopie(const CAR* pszSource)
{
    return nAlloueCopieN(ANY_TAILLEMAX, pszSource);
}

template <class CAR>
int CAny_TextePossede<CAR>::nFixeDonneesOption(const void* pDonnees, int nTaille, int nOption)
{
    const auto* pszSource = static_cast<const CAR*>(pDonnees);
    // nTaille counts characters here, not bytes as in nFixeDonnees. With bit 0 set, that much room
    // is reserved even for a shorter text: 10 with "ab" allocates 11 characters.
    if (!(nOption & 1)) return nAlloueCopieN(nTaille, pszSource);
    if (nTaille < 0 || nTaille >= ANY_TAILLEMAX) return ANY_TAILLE;

    tTEXTE pszCopie = pAlloue(nTaille);
    for (int i = 0; pszCopie && pszSource && i < nTaille && pszSource[i]; i++) pszCopie.get()[i] = pszSource[i];
    m_pszTexte = std::move(pszCopie);
    return ANY_OK;
}

// The member bodies stand in this file, so both character types must be instantiated here.
template class CAny_TextePossede<char>;
template class CAny_TextePossede<char16_t>;

int CAny_KSDSTRW::nFixeChaineA(const char* pszTexte, int nLongueur)
{
    // Without an environment the code page is 1252.
    IEnvironnementLangage* pclEnvironnement = g_stServicesTexte.pclEnvironnement;
    return nFixeChaineAOption(pclEnvironnement ? static_cast<int>(pclEnvironnement->nGetCodePage(this)) : 1252,
                              pszTexte, nLongueur);
}

int CAny_KSDSTRW::nFixeChaineAOption(int nCodePage, const char* pszTexte, int nLongueur)
{
    return m_sTexte.nAffecteMultiOctet(pszTexte, nLongueur, 0, static_cast<unsigned>(nCodePage));
}

void ConvertitTexte8BitsEnUnicode(CAny& clValeur, unsigned nCodePage)
{
    const int nType = clValeur.nGetType();
    const char* pszTexte = nullptr;
    if (nType != TYPEANY_PSTRA && nType != TYPEANY_DSTRA) return;
    if (clValeur.Interne().nGetChaineA(&pszTexte) >= ANY_ERREUR || !pszTexte) return;
    // The wide text is complete before the assignment replaces the value that pszTexte points
    // into.
    clValeur.AffecteChaine(sXYStringDepuisMultiOctet(pszTexte, static_cast<int>(nCodePage)));
}
