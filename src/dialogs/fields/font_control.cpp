/*
 * Carries a LOGFONT to a group of dialog controls (font combo, size list, look boxes, angle list)
 * and builds one back from them. Controls without a name are skipped, so a dialog may have only
 * some of them. RemplitComboAngles fills the font list and has to come before a font is shown; the
 * chosen font then decides which sizes are listed and which boxes are free. For several objects,
 * AccordePolice reduces their fonts to what they share, and CompletePolice later fills the open
 * fields from each object's own font.
 */
#include "dialogs/fields/font_control.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {

constexpr int POINTS_POUCE = 72;
constexpr LONG GRAS = 700;
// Tenths of a degree.
constexpr int ANGLES[] = {-3250, -2700, -2250, -1800, -1350, -900, -450, 0, 450, 900, 1350, 1800, 2250, 2700, 3250};
constexpr int TAILLES[] = {4, 5, 6, 7, 8, 9, 10, 11, 12, 14, 16, 18, 20, 22, 24, 26, 28, 36, 48, 72};
// With no font chosen, bold and italic both count as available and optional, so their boxes stay
// free.
constexpr DWORD STYLES_SANS_POLICE = STYLEPOLICE_CHOIX | STYLEPOLICE_GRAS | STYLEPOLICE_ITALIQUE;

// In these fields 0 can stand for "differs" or "not chosen". In the looks below 0 is a real value,
// so they need CASE_INDETERMINEE for that.
constexpr LONG LOGFONTW::*MESURES[] = {&LOGFONTW::lfHeight, &LOGFONTW::lfWeight};
constexpr BYTE LOGFONTW::*LOOKS[] = {&LOGFONTW::lfItalic, &LOGFONTW::lfUnderline, &LOGFONTW::lfStrikeOut};

// Takes a weight, not a box state: 700 ticks the box, 400 clears it, and 0, the mark for mixed
// weights, gives the third state.
int nEtatGras(LONG nGraisse) { return nGraisse == GRAS ? 1 : nGraisse == 0 ? CASE_INDETERMINEE : 0; }

} // namespace

int nTaillePoints(const LOGFONTW& stPolice, int nPointsParPouce)
{
    // A negative height measures the characters without internal leading, so it converts directly:
    // -16 at 96 dots per inch is 16 * 72 / 96 = 12 points.
    if (stPolice.lfHeight < 0) return -MulDiv(stPolice.lfHeight, POINTS_POUCE, nPointsParPouce);
    TEXTMETRICW stMesures{};
    const HDC hDC = GetDC(nullptr);
    GetTextMetricsW(hDC, &stMesures);
    ReleaseDC(nullptr, hDC);
    return MulDiv(stPolice.lfHeight + stMesures.tmInternalLeading, POINTS_POUCE, nPointsParPouce);
}

// stCommune must start as a copy of the first font; from a zeroed one, name, height and weight
// would stay empty. A field once marked as different stays so: 700 then 400 gives 0, and a third
// font of 400 doesn't bring it back.
void AccordePolice(LOGFONTW& stCommune, const LOGFONTW& st)
{
    if (std::u16string_view(st.lfFaceName) != stCommune.lfFaceName) std::ranges::fill(stCommune.lfFaceName, u'\0');
    for (const auto p : MESURES)
        if (st.*p != stCommune.*p) stCommune.*p = 0;
    for (const auto p : LOOKS)
        if (st.*p != stCommune.*p) stCommune.*p = CASE_INDETERMINEE;
}

void CompletePolice(LOGFONTW& stChoisie, const LOGFONTW& stPropre)
{
    // Character set and pitch belong to the face, so they are taken along with the name and never
    // apart from it.
    if (!stChoisie.lfFaceName[0]) {
        std::ranges::copy(stPropre.lfFaceName, stChoisie.lfFaceName);
        stChoisie.lfCharSet = stPropre.lfCharSet;
        stChoisie.lfPitchAndFamily = stPropre.lfPitchAndFamily;
    }
    for (const auto p : MESURES)
        if (!(stChoisie.*p)) stChoisie.*p = stPropre.*p;
    // The mark is kept in a BYTE and compared as an int, so CASE_INDETERMINEE must fit in a byte.
    for (const auto p : LOOKS)
        if (stChoisie.*p == CASE_INDETERMINEE) stChoisie.*p = stPropre.*p;
}

// ---- Boxes ---------------------------------------------------------------------------------------------------------

int nLitCaseTroisEtats(const char16_t* pszCase)
{
    const int nValeur = nLitValeurChamp(pszCase);
    // Whatever isn't 0 or 1 counts as the third state, including the -1 that EcritCaseTroisEtats
    // writes.
    return nValeur == 0 || nValeur == 1 ? nValeur : CASE_INDETERMINEE;
}

void EcritCaseTroisEtats(const char16_t* pszCase, int nEtat)
{
    constexpr int VALEUR_INDETERMINEE = -1;
    // The third state is allowed before -1 is written and withdrawn only after 0 or 1 is, so the
    // box never holds -1 while it has two states.
    if (nEtat == CASE_INDETERMINEE) EcritPropChamp(pszCase, PROP_TROISETAT, true);
    EcritValeurChampEntier(pszCase, nEtat == CASE_INDETERMINEE ? VALEUR_INDETERMINEE : nEtat);
    if (nEtat != CASE_INDETERMINEE) EcritPropChamp(pszCase, PROP_TROISETAT, false);
}

void CChampPolice::AfficheGras(const char16_t* pszCase, LONG nGraisse)
{
    EcritCaseTroisEtats(pszCase, nEtatGras(nGraisse));
}

void CChampPolice::AfficheCases(const stETAT& stEtat)
{
    const std::pair<const char16_t*, int> tabCases[] = {{m_stNoms.pszGras, stEtat.nGras},
                                                        {m_stNoms.pszItalique, stEtat.nItalique},
                                                        {m_stNoms.pszSouligne, stEtat.nSouligne},
                                                        {m_stNoms.pszBarre, stEtat.nBarre}};
    // The values are box states already. AfficheGras would take a bold state of 1 for a weight and
    // clear the box.
    for (const auto& [pszCase, nEtat] : tabCases)
        if (pszCase) EcritCaseTroisEtats(pszCase, nEtat);
}

CXYString CChampPolice::sLitTaille(const char16_t* pszListe) { return sLitValeurChamp(pszListe); }

// ---- A font to the controls, and back ------------------------------------------------------------------------------

void CChampPolice::RemplitComboAngles(bool bPlateformes, const char16_t* pszAngle)
{
    // Null keeps the control given by an earlier call.
    if (pszAngle) m_pszAngle = pszAngle;
    if (m_pszAngle) {
        nListeVide(m_pszAngle);
        // The label is in degrees but the row's value stays in tenths, the unit of lfEscapement:
        // -3250 is shown as -325°. So values pass to and from a LOGFONT unconverted.
        for (const int nAngle : ANGLES)
            AjouteElementListeValeur(m_pszAngle, sFormate(u"%d°", nAngle / 10).c_str(), nAngle);
    }
    SurAnglesRemplis();
    // Until this has run, nSelectionneLogFont finds no list and returns without selecting.
    m_clCombo.bRemplitListe(POLICES_PREMIERES | (bPlateformes ? POLICES_PLATEFORME : 0));
}

void CChampPolice::AfficheLogFont(const LOGFONTW& stPolice)
{
    // The font comes first and the sizes last: RemplitListeTailles reads the current font, and
    // then corrects the boxes whose look that font doesn't leave open.
    m_clCombo.nSelectionneLogFont(stPolice);
    if (m_stNoms.pszGras) AfficheGras(m_stNoms.pszGras, stPolice.lfWeight);
    if (m_stNoms.pszSouligne) AfficheSouligne(m_stNoms.pszSouligne, stPolice.lfUnderline);
    if (m_stNoms.pszBarre) AfficheBarre(m_stNoms.pszBarre, stPolice.lfStrikeOut);
    if (m_stNoms.pszItalique) AfficheItalique(m_stNoms.pszItalique, stPolice.lfItalic);
    if (m_pszAngle) nListeSelectionne(m_pszAngle, nListeCherche(m_pszAngle, stPolice.lfEscapement));
    RemplitListeTailles(sFormate(u"%d", nTaillePoints(stPolice, nPointsParPouce())).c_str(), true);
}

void CChampPolice::AfficheLogFontProche(const LOGFONTW& stPolice)
{
    // No height gives an empty size rather than a computed one. The string is a named local
    // because the state passed to FixeEtat only points to its text.
    const std::u16string sTaille =
        stPolice.lfHeight ? sFormate(u"%d", nTaillePoints(stPolice, nPointsParPouce())) : std::u16string();
    FixeEtat(eAFFICHAGE::ACTIF, {.nIndice = m_clCombo.nChercheMeilleure(stPolice),
                                 .nGras = nEtatGras(stPolice.lfWeight),
                                 .nItalique = stPolice.lfItalic,
                                 .nSouligne = stPolice.lfUnderline,
                                 .nBarre = stPolice.lfStrikeOut,
                                 .pszTaille = sTaille.c_str()});
}

void CChampPolice::pConstruitLogFont(LOGFONTW& stPolice)
{
    stPolice = {};
    if (nGetIndicePolice() >= 0) m_clCombo.RemplitLogFont(stPolice);
    // 12 points at 96 dots per inch give -96 * 12 / 72 = -16.
    if (m_stNoms.pszTaille) // an empty size gives no height, as a negative one does
        stPolice.lfHeight =
            MulDiv(-nPointsParPouce(), std::max(_wtoi(sLitTaille(m_stNoms.pszTaille).sGetChaine()), 0), POINTS_POUCE);
    // GDI expects the same angle in both fields outside the advanced graphics mode.
    if (m_pszAngle)
        stPolice.lfEscapement = stPolice.lfOrientation = _wtoi(sListeValeurSelectionnee(m_pszAngle).sGetChaine());

    const iDescFont* pclPolice = m_clCombo.pGetCourante();
    const DWORD dwStyles = pclPolice ? pclPolice->nGetStyles() : STYLES_SANS_POLICE;
    const bool bWindows = !pclPolice || (pclPolice->nGetPlateformes() & POLICE_WINDOWS);
    const bool bGrasAuChoix = (dwStyles & STYLEPOLICE_GRAS) && (dwStyles & STYLEPOLICE_CHOIX);
    const bool bItaliqueAuChoix =
        (dwStyles & (STYLEPOLICE_GRAS | STYLEPOLICE_CHOIX)) && (dwStyles & STYLEPOLICE_ITALIQUE);
    // For a font that isn't on Windows, the box counts only if the font offers bold as a choice;
    // otherwise the font's own weight stands.
    if (m_stNoms.pszGras && (bWindows || bGrasAuChoix)) {
        const int nEtat = nLitGras(m_stNoms.pszGras);
        // An unticked box keeps the chosen font's weight, so a light font of 300 isn't raised to
        // 400. Without a font it gives FW_NORMAL, and the third state gives 0, which
        // CompletePolice replaces.
        if (nEtat != 0 || !pclPolice) stPolice.lfWeight = nEtat == 1 ? GRAS : nEtat == 0 ? FW_NORMAL : 0;
    }
    if (m_stNoms.pszItalique && (bWindows || bItaliqueAuChoix))
        stPolice.lfItalic = static_cast<BYTE>(nLitItalique(m_stNoms.pszItalique));
    if (m_stNoms.pszBarre) stPolice.lfStrikeOut = static_cast<BYTE>(nLitBarre(m_stNoms.pszBarre));
    if (m_stNoms.pszSouligne) stPolice.lfUnderline = static_cast<BYTE>(nLitSouligne(m_stNoms.pszSouligne));
}

// ---- Sizes and looks of the chosen font ----------------------------------------------------------------------------

int CChampPolice::nAjouteTailleRaster(const LOGFONTW*, const TEXTMETRICW* pstMesures, DWORD dwType, LPARAM pThis)
{
    constexpr DWORD TYPE_RASTER = 1;
    const CChampPolice& cl = *reinterpret_cast<const CChampPolice*>(pThis);
    const char16_t* pszListe = cl.m_stNoms.pszTaille;
    // Returning 1 asks GDI for the next font; 0 would end the enumeration early.
    if (!(dwType & TYPE_RASTER) || !pszListe) return 1;
    // Cell height less internal leading is the character height: 13 - 2 = 11 pixels at 96 dots per
    // inch is 8.25, which MulDiv rounds to 8.
    const int nTaille =
        MulDiv(pstMesures->tmHeight - pstMesures->tmInternalLeading, POINTS_POUCE, cl.nPointsParPouce());
    const std::u16string sTaille = sFormate(u"%d", nTaille);
    if (nListeCherche(pszListe, sTaille.c_str()) >= 1) return 1;
    // Sizes stay in ascending order below the fixed entries, compared as numbers: 10 goes between
    // 8 and 12. If none is larger, the loop ends one past the last row and the size is appended.
    int nLigne = cl.nNbTaillesFixes() + 1;
    for (const int nNombre = nListeNombre(pszListe); nLigne <= nNombre; ++nLigne)
        if (_wtoi(sLitPropChaineChampInd(pszListe, nLigne, PROP_VALEUR).sGetChaine()) > nTaille) break;
    nListeInsere(pszListe, sTaille.c_str(), nLigne);
    return 1;
}

void CChampPolice::RemplitListeTailles(const char16_t* pszTaille, bool bInitial)
{
    const char16_t* pszListe = m_stNoms.pszTaille;
    CXYString sTaille(pszTaille);
    // Null means keep the size in the control, which has to be read before the list is emptied.
    if (!pszTaille && pszListe) sTaille = sLitTaille(pszListe);
    const iDescFont* pclPolice = nGetIndicePolice() >= 0 ? m_clCombo.pGetCourante() : nullptr;
    if (pszListe) {
        nListeVide(pszListe);
        AjouteTaillesFixes(pszListe);
        if (pclPolice && (pclPolice->nGetDrapeauxTailles() & TAILLESPOLICE_FIXES)) {
            const HDC hDC = GetDC(nullptr);
            EnumFontFamiliesW(hDC, pclPolice->pszGetNom(), nAjouteTailleRaster, reinterpret_cast<LPARAM>(this));
            ReleaseDC(nullptr, hDC);
        }
        // Nothing beyond the fixed entries means that the font has no sizes of its own, or that
        // none were found, so the usual ones are offered.
        if (nListeNombre(pszListe) == nNbTaillesFixes())
            for (const int nTaille : TAILLES) nListeAjoute(pszListe, sFormate(u"%d", nTaille).c_str());
        const int nLigne = nListeCherche(pszListe, sTaille.sGetChaine());
        if (nLigne >= 1)
            nListeSelectionne(pszListe, nLigne);
        else
            EcritValeurChamp(pszListe, sTaille.sGetChaine()); // any size may be typed
        // An empty size leaves the popup's sample at its former height; 10 points at 96 dots per
        // inch give -13.
        if (!sTaille.bEstVide())
            m_clCombo.FixeHauteurExemple(MulDiv(-nPointsParPouce(), _wtoi(sTaille.sGetChaine()), POINTS_POUCE));
    }
    AfficheDisponibles(pclPolice ? pclPolice->nGetStyles() : STYLES_SANS_POLICE,
                       !pclPolice || (pclPolice->nGetPlateformes() & POLICE_WINDOWS), bInitial);
}

// A box whose look the font has or hasn't in any case shows that, greyed.
void CChampPolice::AfficheDisponibles(DWORD dwStyles, bool bWindows, bool bInitial)
{
    const bool bChoix = dwStyles & STYLEPOLICE_CHOIX;
    const bool bGras = (dwStyles & STYLEPOLICE_GRAS) || (bWindows && bChoix);
    const bool bItalique = (dwStyles & STYLEPOLICE_ITALIQUE) || (bWindows && bChoix);
    // Italic can be free without the choice style: on Windows it is enough that the font has bold
    // or italic, elsewhere it needs both.
    const bool bItaliqueLibre = (bGras && bItalique) || (bWindows && (bGras || bItalique));
    const auto Affiche = [&](const char16_t* pszCase, bool bLibre, bool bValeur) {
        if (!pszCase) return;
        if (bInitial) ActiveDesactiveChamp(pszCase, bLibre);
        // A free box keeps its state; only a box that the font decides is overwritten.
        if (bLibre) return;
        // The boxes are told apart by the address of their name, which works because both calls
        // below pass the pointers held in m_stNoms.
        pszCase == m_stNoms.pszGras ? AfficheGras(pszCase, bValeur ? GRAS : 0) : AfficheItalique(pszCase, bValeur);
    };
    Affiche(m_stNoms.pszGras, bGras && bChoix, bGras);
    Affiche(m_stNoms.pszItalique, (bItalique && bChoix) || bItaliqueLibre, bItalique);
}

// ---- All controls at once ------------------------------------------------------------------------------------------

void CChampPolice::Vide()
{
    m_clCombo.nDeselectionne();
    if (m_stNoms.pszTaille) EcritValeurChamp(m_stNoms.pszTaille, u"");
    AfficheCases({});
}

void CChampPolice::FixeValeurs(const stETAT& stEtat)
{
    m_clCombo.nSelectionneIndice(stEtat.nIndice);
    AfficheCases(stEtat);
}

void CChampPolice::FixeEtat(eAFFICHAGE eAffichage, const stETAT& stEtat)
{
    const bool bActif = eAffichage == eAFFICHAGE::ACTIF, bVisible = eAffichage != eAFFICHAGE::MASQUE;
    if (bVisible) m_clCombo.Active(bActif);
    m_clCombo.Affiche(bVisible);
    for (const char16_t* psz : {m_stNoms.pszTaille, m_stNoms.pszGras, m_stNoms.pszSouligne, m_stNoms.pszItalique,
                                m_stNoms.pszBarre, m_pszAngle})
    {
        if (!psz || !bChampExiste(psz)) continue;
        if (bVisible) ActiveDesactiveChamp(psz, bActif);
        AfficheMasqueChamp(psz, bVisible);
    }
    // Hiding leaves the values in place, while disabling clears them.
    if (!bVisible) return;
    if (!bActif) {
        Vide();
        if (m_pszAngle) nListeDeselectionne(m_pszAngle);
        return;
    }
    FixeValeurs(stEtat);
    RemplitTailles(stEtat.pszTaille, stEtat.bLectureSeule);
    // Rows count from 1, so 0 means that no angle was given and the list keeps its selection.
    if (m_pszAngle && stEtat.nLigneAngle > 0) nListeSelectionne(m_pszAngle, stEtat.nLigneAngle);
}

// The returned state points into sTaille, so the caller must keep that string alive and unchanged
// while using the state.
CChampPolice::stETAT CChampPolice::stLitEtat(CXYString& sTaille)
{
    sTaille = m_stNoms.pszTaille ? sLitTaille(m_stNoms.pszTaille) : CXYString();
    return {.nIndice = nGetIndicePolice(),
            .nGras = m_stNoms.pszGras ? nLitGras(m_stNoms.pszGras) : 0,
            .nItalique = m_stNoms.pszItalique ? nLitItalique(m_stNoms.pszItalique) : 0,
            .nSouligne = m_stNoms.pszSouligne ? nLitSouligne(m_stNoms.pszSouligne) : 0,
            .nBarre = m_stNoms.pszBarre ? nLitBarre(m_stNoms.pszBarre) : 0,
            .pszTaille = sTaille.sGetChaine(),
            .nLigneAngle = m_pszAngle ? std::max(nLitValeurChamp(m_pszAngle), 0) : 0,
            .nAttribut = nLitAttribut()};
}
