/*
 * Turns one fixed table of column contents into the choices that dialogs show, and turns a choice
 * back into a pair of content and input type. The position of an entry in that table is the common
 * key: lists and the looper keep it as the value of a row, while table cells hold a choice number
 * that m_tabPositions maps to it. A filter can leave a type out or show it greyed. Filling comes
 * first, since selecting and reading rely on what it stored.
 */
#include "dialogs/tables/column_types.h"

#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "module/services/module_state.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"

#include <algorithm>

namespace {
constexpr const char16_t* ZONE = u"ZRTYPE";

// The index of an entry is the position that rows store, so reordering changes what a stored
// position means. Input is the one content with several entries, told apart by the second field;
// the others are found with 0 there.
constexpr stTYPECOLONNE TYPES[] = {
    {CONTENU_SAISIE, SAISIE_TEXTE, 2, 3867, 2},
    {CONTENU_SAISIE, SAISIE_NUMERIQUE, 3, 3868, 3},
    {CONTENU_SAISIE, SAISIE_MONETAIRE, 3, 15555, 4},
    {CONTENU_SAISIE, SAISIE_MONETAIREEURO, 4, 4662, 5},
    {CONTENU_SAISIE, SAISIE_DATE, 5, 3869, 6},
    {CONTENU_SAISIE, SAISIE_HEURE, 6, 3870, 7},
    {CONTENU_SAISIE, SAISIE_DUREE, 7, 13683, 8},
    {CONTENU_LIBELLE, 0, 8, 4227, 9},
    {CONTENU_COMBO, 0, 9, 4243, 10},
    {CONTENU_INTERRUPTEUR, 0, 10, 4316, 11},
    {CONTENU_IMAGE, 0, 11, 5317, 12},
    {CONTENU_JAUGE, 0, 12, 15295, 13},
    {CONTENU_NOTATION, 0, 14, 21483, 15},
    {CONTENU_SUPERCHAMP, 0, 13, 16671, 14},
    {CONTENU_GANTT, 0, 15, 23610, 16},
    {CONTENU_HTML, 0, 16, 41668, 17},
};

const stTYPECOLONNE* pstTypeColonne(int nPosition)
{
    return nPosition >= 0 && nPosition < std::ssize(TYPES) ? &TYPES[nPosition] : nullptr;
}

// On failure both outputs keep what the caller had put there.
bool bPrendType(int nPosition, int& nTypeContenu, int& nSousType)
{
    const stTYPECOLONNE* pst = pstTypeColonne(nPosition);
    if (!pst) return false;
    nTypeContenu = pst->nTypeContenu;
    nSousType = pst->nSousType;
    return true;
}

// What the targets say of columns with this content.
void MarqueLigne(IFilterFoncEd* pclFiltre, const stTYPECOLONNE& st, const char16_t* pszChamp, int nLigne)
{
    constexpr int FONCTION_TYPECOLONNE = 56;
    if (!pclFiltre) return;
    CAny clValeur;
    clValeur.AffecteEntierNonSigne64(st.nTypeContenu, st.nSousType);
    CFilterFoncGenContextFen clContexte;
    nColoreLigneFiltre(
        pclFiltre->GetValueFeatureDispo(FONCTION_TYPECOLONNE, CEColonneDeTable::TYPE, clValeur, &clContexte), pszChamp,
        nLigne);
}
} // namespace

std::span<const stTYPECOLONNE> tabGetTypesColonne() { return TYPES; }

// Both parts must match: CONTENU_SAISIE with SAISIE_DATE gives 4, CONTENU_COMBO with 0 gives 8,
// and CONTENU_COMBO with anything but 0 gives -1.
int nPositionTypeColonne(int nTypeContenu, int nSousType)
{
    const auto* pst = std::ranges::find_if(
        TYPES, [=](const stTYPECOLONNE& st) { return st.nTypeContenu == nTypeContenu && st.nSousType == nSousType; });
    return pst == std::end(TYPES) ? -1 : static_cast<int>(pst - TYPES);
}

UINT nGetLibelleTypeColonne(int nTypeContenu, int nSousType)
{
    const stTYPECOLONNE* pst = pstTypeColonne(nPositionTypeColonne(nTypeContenu, nSousType));
    return pst ? pst->nIdLibelle : 0;
}

// Flags add up, and one objection is enough. With TYPECOLONNE_LISTECOMBO | TYPECOLONNE_INDICEE a
// combo falls at the second test, a label at the last, and input passes.
bool bTypeColonneDisponible(int nTypeContenu, unsigned nFiltre)
{
    const bool bSuperChamp = nTypeContenu == CONTENU_SUPERCHAMP;
    if (g_bModeMobile && (bSuperChamp || nTypeContenu == CONTENU_GANTT || nTypeContenu == CONTENU_HTML)) return false;
    if ((nFiltre & TYPECOLONNE_LISTECOMBO) && (bSuperChamp || nTypeContenu == CONTENU_COMBO)) return false;
    return !(nFiltre & TYPECOLONNE_INDICEE) || nTypeContenu == CONTENU_SAISIE;
}

// What is unavailable counts as greyed too. Callers that skip unavailable types first therefore
// see grey just for the Gantt chart under TYPECOLONNE_HORIZONTALE.
bool bTypeColonneGrise(int nTypeContenu, unsigned nFiltre)
{
    return !bTypeColonneDisponible(nTypeContenu, nFiltre) ||
           ((nFiltre & TYPECOLONNE_HORIZONTALE) && nTypeContenu == CONTENU_GANTT);
}

// ---- Lists and combos -----------------------------------------------------------------------------------------------

void CTypeColonne::Remplit(unsigned nFiltre, bool bAvecImages, IFilterFoncEd* pclFiltre)
{
    nListeVide(m_sChamp);
    for (int i = 0; i < std::ssize(TYPES); ++i) {
        const stTYPECOLONNE& st = TYPES[i];
        if (!bTypeColonneDisponible(st.nTypeContenu, nFiltre)) continue;
        const CXYString sLibelle = sTexteRessource(st.nIdLibelle);
        if (bAvecImages)
            AjouteElementListeImageValeur(m_sChamp, sLibelle, IMAGES_TYPESCOLONNE, st.nImage, i);
        else
            AjouteElementListeValeur(m_sChamp, sLibelle, i);
        // The row just added is taken to be the last, so the count is its number for greying and
        // marking.
        const int nLigne = nListeNombre(m_sChamp);
        if (bTypeColonneGrise(st.nTypeContenu, nFiltre)) DesactiveChampInd(m_sChamp, nLigne);
        MarqueLigne(pclFiltre, st, m_sChamp, nLigne);
    }
}

void CTypeColonne::SelectionneType(int nTypeContenu, int nSousType) const
{
    const int nPosition = nPositionTypeColonne(nTypeContenu, nSousType);
    // A type that is unknown or was filtered out leaves the selection as it was.
    if (const int nLigne = nPosition < 0 ? 0 : nListeCherche(m_sChamp, nPosition); nLigne > 0)
        nListeSelectionne(m_sChamp, nLigne);
}

bool CTypeColonne::bLitTypeSelectionne(int& nTypeContenu, int& nSousType) const
{
    // Position 0 is a real type, so an empty value is turned away before it becomes a number.
    const CXYString sPosition = sListeValeurSelectionnee(m_sChamp);
    return !sPosition.bEstVide() && bPrendType(CAny(sPosition.sGetChaine()).nVersEntier(), nTypeContenu, nSousType);
}

// ---- Cells ----------------------------------------------------------------------------------------------------------

void CTypeColonneCellule::Remplit(unsigned nFiltre, std::span<const int> tabPresents)
{
    nListeVide(m_sColonne);
    // The vector must follow the choices exactly, so both are emptied and filled together.
    m_tabPositions.clear();
    for (int i = 0; i < std::ssize(TYPES); ++i) {
        // Greyed types are left out here instead of being shown. With TYPECOLONNE_INDICEE and
        // position 8 in tabPresents, m_tabPositions becomes 0 to 6 and then 8, which makes the
        // combo choice 8, at index 7.
        if (bTypeColonneGrise(TYPES[i].nTypeContenu, nFiltre) && !std::ranges::count(tabPresents, i)) continue;
        m_tabPositions.push_back(i);
        AjouteElementListeImage(m_sColonne, sTexteRessource(TYPES[i].nIdLibelle), IMAGES_TYPESCOLONNE, TYPES[i].nImage);
    }
}

void CTypeColonneCellule::EcritType(int nTypeContenu, int nSousType, int nLigne) const
{
    const auto it = std::ranges::find(m_tabPositions, nPositionTypeColonne(nTypeContenu, nSousType));
    if (it != m_tabPositions.end())
        EcritValeurChampIndEntier(m_sColonne, nLigne, static_cast<int>(it - m_tabPositions.begin()) + 1);
}

bool CTypeColonneCellule::bLitType(int& nTypeContenu, int& nSousType, int nLigne) const
{
    const int nChoix = nLitValeurChampInd(m_sColonne, nLigne);
    // Choices count from 1 and the vector from 0; a number outside the range gives false rather
    // than a read beyond the end.
    return nChoix >= 1 && nChoix <= std::ssize(m_tabPositions) &&
           bPrendType(m_tabPositions[nChoix - 1], nTypeContenu, nSousType);
}

// ---- Popup ----------------------------------------------------------------------------------------------------------

void RemplitZoneRepeteeTypes(unsigned nFiltre, IFilterFoncEd* pclFiltre)
{
    nZoneRepeteeVide(ZONE);
    for (int i = 0; i < std::ssize(TYPES); ++i) {
        const stTYPECOLONNE& st = TYPES[i];
        if (!bTypeColonneDisponible(st.nTypeContenu, nFiltre)) continue;
        nZoneRepeteeAjoute(ZONE, u"");
        const int nLigne = nZoneRepeteeNombre(ZONE);
        EcritValeurChampInd(u"ATTIMAGE", nLigne, sImageElement(IMAGES_TYPESCOLONNE, st.nImage));
        EcritValeurChampInd(u"ATTLIBELLE", nLigne, sTexteRessource(st.nIdLibelle));
        // ATTRet carries the position, which SelectionneTypeZoneRepetee searches for; a row number
        // could not replace it, as skipped types shift the rows.
        EcritValeurChampIndEntier(u"ATTRet", nLigne, i);
        if (bTypeColonneGrise(st.nTypeContenu, nFiltre)) DesactiveChampInd(ZONE, nLigne);
        MarqueLigne(pclFiltre, st, ZONE, nLigne);
    }
}

void SelectionneTypeZoneRepetee(int nTypeContenu, int nSousType)
{
    const int nPosition = nPositionTypeColonne(nTypeContenu, nSousType);
    if (const int nLigne = nPosition < 0 ? 0 : nZoneRepeteeCherche(u"ATTRet", nPosition); nLigne > 0)
        nZoneRepeteeSelectionne(ZONE, nLigne);
}
