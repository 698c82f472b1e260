/*
 * Writes the properties of an element into a documentation table, as labels and readable values.
 * ListeProprietesDocumentation picks and sorts the properties, then bEcritLigne makes a row for
 * each, for which bEcritValeur supplies the value. Values kept per language are handed over as a
 * set of texts; others are read in the language of the modifier and turned into one text by
 * sGetTexte. The modifier is held by reference and has to outlive the object.
 */
#include "elements/properties/property_documentation.h"

#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "elements/base/shared_element_base.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_information.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/tools/documentation.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <climits>
#include <tuple>

namespace {
constexpr UINT CATEGORIE_GENERAL = 2601, LIBELLE_VERTICAL = 3407, LIBELLE_FICHIER = 3458;

// A property is told only if it has a label, isn't hidden in the language table, and has either a
// kind in the pane or a control with texts per language. One that is missing from the language
// table doesn't count as hidden.
bool bDocumentee(const stPROPCONNUE& stProp, int nType)
{
    const stPROPLANGAGE* pstLangage = pEntreeTableProprietes(stProp.nId);
    return stProp.nIdLibelle != 0 && !(pstLangage && pstLangage->bMasquee) &&
           (nGenrePane(stProp, nType) != PANE_AUCUN || bGenreMultilangue(eGetGenreControle(stProp, nType)));
}
} // namespace

CXYString CDocumentationProprietes::sGetLibelle(int nId, int nType)
{
    // These two take fixed labels before any lookup, so they have one even where bDocumentee would
    // refuse them.
    if (nId == PROP_VERTICAL) return sTexteRessource(LIBELLE_VERTICAL);
    if (nId == PROP_ATTSOURCEREMPLISSAGE) return sTexteRessource(LIBELLE_FICHIER);
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    return pst && bDocumentee(*pst, nType) ? sTexteRessource(static_cast<UINT>(pst->nIdLibelle)) : CXYString();
}

bool CDocumentationProprietes::bLitTextes(const CEBaseCommun& clElement, int nId, CTStringPL& clTextes) const
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    // The calls run from left to right, so the texts are read only for a property with a
    // multilingual control that the element really has.
    return pst && bGenreMultilangue(eGetGenreControle(*pst, clElement.nGetTypeElement())) &&
           clElement.nIndicePropAgencement(nId) >= 0 && clElement.LitPropTousAgencementsTexte(nId, clTextes);
}

CXYString CDocumentationProprietes::sGetTexte(const CEBaseCommun& clElement, int nId, const CAny& clValeur) const
{
    const int nType = clElement.nGetTypeElement();
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    CXYString sTexte;
    if (!pst || clValeur.bEstVide() || clValeur.bEstNul()) return sTexte;
    const auto tabChoix = pListeChoixPropriete(nType, nId);
    // Bits come before the list of choices, since a sum of several options would match no single
    // choice.
    if (pst->eGenre == CONTROLE_BITS) return sNomsDesBits(*pst, clValeur.nVersEntier()).c_str();
    if (!tabChoix.empty()) {
        // A value that is none of the choices isn't dropped: it goes on to the general conversion
        // below.
        const auto it = std::ranges::find(tabChoix, clValeur.nVersEntier(), &stCHOIXPROPRIETE::nValeur);
        if (it != tabChoix.end()) return it->sLibelle.c_str();
    }
    if (nGenrePane(*pst, nType) == PANE_COULEUR) {
        constexpr COLORREF BLANC = RGB(255, 255, 255);
        // Read unsigned, so that negative system colours become large numbers and land above
        // white.
        const COLORREF cl = clValeur.nVersEntierNonSigne();
        return cl > BLANC ? CXYString() : sTexteCouleur(cl); // beyond it stands what the system chooses
    }
    CAny clAffichee;
    // A value that can't be converted is told in its stored form.
    if (!bConvertitVersPane(nType, *pst, clValeur, clAffichee)) clAffichee = clValeur;
    constexpr int COMME_LE_PROJET = INT_MIN;
    if (clAffichee.nVersEntier() == COMME_LE_PROJET) return {};
    const int nValeur = clAffichee.nGetType();
    if (nValeur == TYPEANY_BIN || nValeur == TYPEANY_BUFFER || clAffichee.nLitChaineW(&sTexte) >= ANY_ERREUR) return {};
    return sTexte;
}

bool CDocumentationProprietes::bEcritValeur(const CEBaseCommun& clElement, int nId, ITableDossier& clTable,
                                            int nColonne, DWORD dwOptions) const
{
    // Texts in several languages go into the cell together; when they can't be read, the value is
    // written as a single text below.
    if (CTStringPL clTextes; bLitTextes(clElement, nId, clTextes)) {
        if (dwOptions & DOCPROP_SANSVIDE && clTextes.bEstVide()) return false;
        clTable.FixeTextes(nColonne, clTextes);
        return true;
    }
    CAny clValeur;
    if (!clElement.LitPropAgencement(nId, m_clModifieur.nGetLangue(), clValeur)) return false;
    const CXYString sTexte = sGetTexte(clElement, nId, clValeur);
    if (dwOptions & DOCPROP_SANSVIDE && sTexte.bEstVideOuBlanc()) return false;
    clTable.FixeTexte(nColonne, sTexte);
    return true;
}

bool CDocumentationProprietes::bEcritLigne(const CEBaseCommun& clElement, int nId, ITableDossier& clTable,
                                           DWORD dwOptions) const
{
    const CXYString sLibelle = sGetLibelle(nId, clElement.nGetTypeElement());
    if (sLibelle.bEstVide() || !bElementAPropriete(clElement, nId)) return false;
    clTable.DebutLigne();
    // The value goes straight into the table, so the row has to be begun before it. The label
    // follows last, and a value that is left out gets none.
    if (!bEcritValeur(clElement, nId, clTable, 1, dwOptions)) return false;
    clTable.FixeTexte(0, sLibelle);
    return true;
}

void CDocumentationProprietes::ListeProprietesDocumentation(const CEBaseCommun& clElement, ITableDossier& clTable,
                                                            const CProprietesEcrites& tabEcrites, DWORD dwOptions) const
{
    std::vector<const stPROPCONNUE*> tabProprietes;
    for (const int nId : tabGetProprietesLues(clElement)) {
        const stPROPCONNUE* pst = m_clModifieur.pGetProprieteDisponible(nId);
        if (pst && !std::ranges::count(tabEcrites, nId) && bDocumentee(*pst, clElement.nGetTypeElement()))
            tabProprietes.push_back(pst);
    }
    // Sorting by category brings equal titles together, which the loop below needs to write each
    // title once. Properties with the same category and order keep the order in which the element
    // lists them.
    std::ranges::stable_sort(tabProprietes, {}, [](const stPROPCONNUE* pst) {
        return std::tuple(static_cast<UINT>(pst->nIdCategorie), pst->nOrdre);
    });
    CXYString sCategorie;
    for (const stPROPCONNUE* pst : tabProprietes) {
        const CXYString sTitre =
            sTexteRessource(pst->nIdCategorie ? static_cast<UINT>(pst->nIdCategorie) : CATEGORIE_GENERAL);
        // A title is written only when it differs from the previous one. Properties without a
        // category go under the general title.
        if (!(sTitre == sCategorie)) clTable.TitreLignes(sCategorie = sTitre);
        bEcritLigne(clElement, pst->nId, clTable, dwOptions);
    }
}
