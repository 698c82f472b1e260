/*
 * Handles parts that are a text and its frame at once, and tells in which state a control must be
 * drawn to show a given part. Fonts and positions are written to each label of a part and read
 * from the first. For rows the meaning of the colours shifts: the first is that of the text, and
 * the frame's own first colour becomes the second.
 */
#include "styles/parts/text_frame_parts.h"

#include "styles/parts/toggle_parts.h"

#include <algorithm>

void CStyleElementCadrePolice::DeclareSections()
{
    CStyleElementCadre::DeclareSections();
    if (bAOption(ELTSTYLE_POLICE)) AfficheZonesVoletStyle(false, {ZONESTYLE_POLICE});
    if (!m_tabPositions.empty()) AfficheZonesVoletStyle(false, {ZONESTYLE_POSITIONLIBELLE});
}

void CStyleElementCadrePolice::EcritPolice(IApparence& clCible, const LOGFONTW& stPolice)
{
    if (bAOption(ELTSTYLE_POLICE)) PourChaque(clCible, [&](ILibelle& cl) { clTexteStyle(cl)->FixePolice(stPolice); });
}

bool CStyleElementCadrePolice::bLitPolice(IApparence& clSource, LOGFONTW& stPolice)
{
    if (!bAOption(ELTSTYLE_POLICE)) return false;
    clTexteStyle(*clGetPremiere(clSource))->GetPolice(stPolice);
    return true;
}

void CStyleElementCadrePolice::EcritValeur(IApparence& clCible, const stENTREEVALEUR& st)
{
    PourChaque(clCible, [&](ILibelle& cl) { EcritPositionLibelle(cl, st); });
}

bool CStyleElementCadrePolice::bLitValeur(IApparence& clSource, stENTREEVALEUR& st)
{
    st = stLitPositionLibelle(*clGetPremiere(clSource));
    return true;
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

COLORREF CStyleElementLigneChoisie::AppliqueSurbrillance(IApparence& clSource, COLORREF cl)
{
    Surligne(clSource, {m_tabParties.front().nPartie, ATTRIBUT_COULEURTEXTE}, cl);
    return CStyleElementCadrePolice::AppliqueSurbrillance(clSource, cl);
}

void CStyleElementLigneChoisie::EcritPremiereCouleur(IApparence& clCible, COLORREF cl)
{
    PourChaque(clCible, [&](ILibelle& clLigne) { clTexteStyle(clLigne)->FixeCouleurTexte(cl); });
}

bool CStyleElementLigneChoisie::bLitPremiereCouleur(IApparence& clSource, COLORREF& cl)
{
    cl = clTexteStyle(*clGetPremiere(clSource))->nGetCouleurTexte();
    return true;
}

void CStyleElementLigneChoisie::EcritSecondeCouleur(IApparence& clCible, COLORREF cl1, COLORREF)
{
    // The call names CStyleElementCadre because the override in this class would set the colour of
    // the text instead.
    CStyleElementCadre::EcritPremiereCouleur(clCible, cl1);
}

bool CStyleElementLigneChoisie::bLitSecondeCouleur(IApparence& clSource, COLORREF& cl1, COLORREF& cl2)
{
    // The background is one colour, so both results are the same; cl2 is copied even when the read
    // fails.
    const bool bLue = CStyleElementCadre::bLitPremiereCouleur(clSource, cl1);
    cl2 = cl1;
    return bLue;
}

void CStyleElementLigneChoisie::EcritTypeCadre(IApparence& clCible, int nType)
{
    // A row has a picture or nothing behind it; a request for another type of frame is ignored.
    if (nType == TYPECADRE_AUCUN || nType == TYPECADRE_IMAGE) CStyleElementCadrePolice::EcritTypeCadre(clCible, nType);
}

int nGetEtatMontrant(const CStyleElement& clPartie)
{
    constexpr int AU_REPOS = 0, SURVOL = 1, CHOISI = 2, AVEC_FOCUS = 3, AVEC_ASCENSEUR = 4;
    constexpr int SURVOLEES[] = {22, 53, 62, 65, 152}; // 53: a row of a combo's list
    constexpr int CHOISIES[] = {21,  48,  64,  68,  106, 107, 110, 111, 114, 116,
                                124, 125, 132, 135, 140, 141, 144, 151, 154};
    // Toggles come first, since their position already tells the state. Then the category decides,
    // and the identifier last. A state of 1 gives CHOISI, a state of 4 gives SURVOL; ETATS has
    // five entries, so nEtat must stay below 5.
    if (const int nEtat = stGetPositionBascule(clPartie).nEtat; nEtat >= 0) {
        constexpr int ETATS[] = {AU_REPOS, CHOISI, AU_REPOS, AVEC_FOCUS, SURVOL}; // by eETATSTYLE
        return ETATS[nEtat];
    }
    if (clPartie.nGetCategorie() == CATEGORIESTYLE_CADREFOCUS) return AVEC_FOCUS;
    if (clPartie.nGetCategorie() == CATEGORIESTYLE_ASCENSEUR) return AVEC_ASCENSEUR;
    // Both lists must stay in ascending order, as binary_search() would otherwise miss entries.
    if (std::ranges::binary_search(SURVOLEES, clPartie.nGetIdentifiant())) return SURVOL;
    return std::ranges::binary_search(CHOISIES, clPartie.nGetIdentifiant()) ? CHOISI : AU_REPOS;
}
