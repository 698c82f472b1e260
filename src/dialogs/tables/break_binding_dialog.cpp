/*
 * Edits a copy of one break, so the caller's break stays untouched and the result is read with
 * stGetRupture. nInitDialogue fills a list of attributes and a list of items, and Valide reads the
 * one that the selector GENRE points to. Both rely on positions: row n of a list is element n - 1
 * of m_stCandidats.tabChamps or of m_tabValeurs, so rows and vectors must be filled in the same
 * order. The source is held by reference and must outlive the dialog.
 */
#include "dialogs/tables/break_binding_dialog.h"

#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"

#include <algorithm>

namespace {
constexpr const char16_t *GENRE = u"SEL_TypeLiaison", *ATTRIBUTS = u"COMBO_AttRupture",
                         *RUBRIQUES = u"COMBO_RubRupture";
constexpr int SUR_ATTRIBUT = 1, SUR_RUBRIQUE = 2;

const char16_t* pszGetImage(IRubriqueGenerique& clRubrique)
{
    // Tested first, so a composite key gets its own image whatever nGetGenreCle would tell.
    if (clRubrique.bCleComposee()) return u"FENCLECOM.png";
    const int nCle = clRubrique.nGetGenreCle();
    return nCle == CLE_UNIQUE || nCle == CLE_UNIQUEAUTRE ? u"tvcleu.png"
           : nCle == CLE_DOUBLONS                        ? u"TvCleDbl.png"
                                                         : u"tvrub.png";
}

void Interdit(int nGenre, const char16_t* pszListe)
{
    DesactiveChampInd(GENRE, nGenre);
    DesactiveChamp(pszListe);
}

// The first row when there is none that fits.
template <class T, class F>
void Choisit(const char16_t* pszListe, const std::vector<T>& tabLignes, F fConvient)
{
    // A match at index 2 selects row 3. With no lines, nothing is selected and Valide finds no
    // row.
    const auto it = std::ranges::find_if(tabLignes, fConvient);
    if (!tabLignes.empty())
        nListeSelectionne(pszListe, it == tabLignes.end() ? 1 : static_cast<int>(it - tabLignes.begin()) + 1);
}
} // namespace

CFLiaisonRupture::CFLiaisonRupture(HWND hParent, const CInfoRupture& stRupture, const CSourceRupture& clSource)
    : CKXDialogPilot(u"FenEditLiaisonRupture", hParent),
      m_stRupture(stRupture),
      m_clSource(clSource),
      m_stCandidats(clSource.stGetCandidats())
{
}

CFLiaisonRupture::tACTIONS CFLiaisonRupture::pGetTableActions()
{
    static const CActions s_cl(
        CKXDialogPilot::pGetTableActions(),
        {{u"OnCancel", &CFLiaisonRupture::Annule}, {u"OnModifTypeLiaison", &CFLiaisonRupture::OnModifTypeLiaison}});
    return s_cl;
}

void CFLiaisonRupture::nInitDialogue()
{
    // A kind without candidates is greyed out together with its list.
    if (m_stCandidats.tabChamps.empty()) Interdit(SUR_ATTRIBUT, ATTRIBUTS);
    if (m_stCandidats.tabRubriques.empty()) Interdit(SUR_RUBRIQUE, RUBRIQUES);
    for (const int nChamp : m_stCandidats.tabChamps) nListeAjoute(ATTRIBUTS, m_clSource.tabGetChamps()[nChamp].sNom);
    // Fills m_tabValeurs too, which Choisit searches below.
    for (const auto& clRubrique : m_stCandidats.tabRubriques) AjouteRubrique(*clRubrique);

    EcritValeurChampEntier(GENRE, m_stRupture.bSurAttribut ? SUR_ATTRIBUT : SUR_RUBRIQUE);
    if (m_stRupture.bSurAttribut)
        Choisit(ATTRIBUTS, m_stCandidats.tabChamps, [&](int n) { return n == m_stRupture.nAttribut; });
    else
        Choisit(RUBRIQUES, m_tabValeurs,
                [&](const CXYString& s) { return nCompareChaineSansCasse(s, m_stRupture.sRubrique) == 0; });
    CKXDialogPilot::nInitDialogue();
}

// A row for each element of an array.
void CFLiaisonRupture::AjouteRubrique(IRubriqueGenerique& clRubrique)
{
    const CXYString sNom = clRubrique.sGetNom(), sLibelle = clRubrique.sGetLibelle();
    // A label that just repeats the name, in whatever case, isn't shown.
    const bool bLibelle = !sLibelle.bEstVide() && nCompareChaineSansCasse(sLibelle, sNom) != 0;
    const int nDimension = clRubrique.nGetDimension();
    // Dimension 1 gives the plain name; an item TAB of dimension 2 gives TAB[1] and TAB[2].
    // Dimension 0 gives no row.
    for (int i = 1; i <= nDimension; ++i) {
        const CXYString sValeur = nDimension < 2 ? sNom : sChaineFormatee(u"%s[%d]", sNom.sGetChaine(), i);
        const CXYString sTexte =
            bLibelle ? sChaineFormatee(u"%s, %s", sValeur.sGetChaine(), sLibelle.sGetChaine()) : sValeur;
        AjouteElementListeTexteValeurChaine(RUBRIQUES, sTexte, pszGetImage(clRubrique), sValeur);
        m_tabValeurs.push_back(sValeur);
    }
}

void CFLiaisonRupture::OnModifTypeLiaison()
{
    const char16_t* pszListe = nLitValeurChamp(GENRE) == SUR_ATTRIBUT ? ATTRIBUTS : RUBRIQUES;
    // Makes sure that a list with rows has one selected when the kind changes, so Valide has
    // something to read.
    if (nLitValeurChamp(pszListe) < 1 && nListeNombre(pszListe) > 0) nListeSelectionne(pszListe, 1);
}

// With nothing to choose from, the break stays as it is.
void CFLiaisonRupture::Valide()
{
    const bool bSurAttribut = nLitValeurChamp(GENRE) == SUR_ATTRIBUT;
    const int nLigne = nLitValeurChamp(bSurAttribut ? ATTRIBUTS : RUBRIQUES) - 1;
    // The new break keeps its m_pclSource, and the field of the other kind is cleared: no item
    // name for an attribute, -1 for an item.
    if (nLigne >= 0)
        m_stRupture = bSurAttribut ? CInfoRupture{m_stRupture.m_pclSource, true, {}, m_stCandidats.tabChamps.at(nLigne)}
                                   : CInfoRupture{m_stRupture.m_pclSource, false, m_tabValeurs.at(nLigne), -1};
    CKXDialogPilot::Valide();
}
