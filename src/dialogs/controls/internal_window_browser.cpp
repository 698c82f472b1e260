/*
 * Gathers the internal windows that may be chosen into one sorted list, and shows that list in a
 * dialog's looper with a filter, a search and previews. The functions that add entries sort at
 * once, so an index found earlier no longer holds after an addition. CListeBrowseFI merely reads
 * the list through its reference; the selection and the search text live in the dialog's fields.
 * Values link the two sides: a selected row gives its value, which leads back to the entry and its
 * picture.
 */
#include "dialogs/controls/internal_window_browser.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/controls/embedded/internal_window_painter.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/components.h"
#include "platform/live/interface/image_component.h"
#include "platform/mfc/gdi.h"

#include <algorithm>

namespace {
constexpr const char16_t *ZONE = u"ZRListeBrowseFI", *VALEUR = u"ATTGlienBFI", *IMAGE = u"ATTImageBFI",
                         *NOMS = u"CBXRecherche", *SAISIE = u"SAI_Recherche";
constexpr int COMME_UN_NOM = COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT;

using stENTREE = CBrowseFenetreInterne::stENTREE;

int nCherche(const std::vector<stENTREE>& tab, CXYString stENTREE::*psTexte, const CXYString& s, int nOptions)
{
    const auto it =
        std::ranges::find_if(tab, [&](const stENTREE& st) { return nCompareChaine(st.*psTexte, s, nOptions) == 0; });
    // The first match in list order, so a special entry comes before a window with the same text.
    return it == tab.end() ? -1 : static_cast<int>(it - tab.begin());
}
} // namespace

void CBrowseFenetreInterne::AjouteFenetresProjet(IProjetHote* pclProjet)
{
    if (!pclProjet) pclProjet = pGetProjetCourant();
    if (!pclProjet) return;
    for (const CXYString& sNom : pclProjet->tabGetElements(FENETRE_INTERNE)) m_tabEntrees.push_back({sNom, sNom, sNom});
    Trie();
}

void CBrowseFenetreInterne::AjouteFenetresComposants()
{
    // Null without a current project, or when it doesn't offer components; nothing is added then.
    auto* pclProjet = dynamic_cast<IComposantsProjet*>(pGetProjetCourant());
    if (!pclProjet) return;
    for (IProjetHote* pclComposant : pclProjet->tabGetComposants())
        for (const CXYString& sNom : pclComposant->tabGetElements(FENETRE_INTERNE)) {
            // Window FI_A of component C has the label and the value C.FI_A, which keeps it apart
            // from the project's own FI_A.
            const CXYString sComplet = sChaineFormatee(u"%s.%s", pclComposant->sGetNom(), sNom);
            m_tabEntrees.push_back({sNom, sComplet, sComplet, {}, false, pclComposant->sGetNom()});
        }
    Trie();
}

void CBrowseFenetreInterne::AjouteInconnue(const CXYString& sNom)
{
    // With no component, it is sorted among the project's windows.
    m_tabEntrees.push_back({sNom, sNom, sNom});
    Trie();
}

void CBrowseFenetreInterne::AjouteSpecial(const CXYString& sNom, const CXYString& sLibelle, const CXYString& sValeur,
                                          const CXYString& sImage)
{
    m_tabEntrees.push_back({sNom, sLibelle.bEstVide() ? sNom : sLibelle, sValeur, sImage, true});
    Trie();
}

void CBrowseFenetreInterne::Trie()
{
    // Three keys in turn: special or not, project before component, then the label. The sort is
    // stable, so labels that differ by case or accents alone keep the order in which they were
    // added.
    std::ranges::stable_sort(m_tabEntrees, [](const stENTREE& a, const stENTREE& b) {
        if (a.bSpecial != b.bSpecial) return a.bSpecial;
        if (a.sComposant.bEstVide() != b.sComposant.bEstVide()) return a.sComposant.bEstVide();
        return nCompareChaine(a.sLibelle, b.sLibelle, COMME_UN_NOM) < 0;
    });
}

void CBrowseFenetreInterne::RetireLibelle(const CXYString& sLibelle)
{
    const int n = nChercheLibelle(sLibelle);
    // Only the first match is looked at, and it stays if it belongs to a component. Special
    // entries have no component and are found first, so call this before adding one that could
    // share the label.
    if (n >= 0 && m_tabEntrees[n].sComposant.bEstVide()) m_tabEntrees.erase(m_tabEntrees.begin() + n);
}

int CBrowseFenetreInterne::nChercheLibelle(const CXYString& sLibelle) const
{
    return nCherche(m_tabEntrees, &stENTREE::sLibelle, sLibelle, COMME_UN_NOM);
}

int CBrowseFenetreInterne::nChercheValeur(const CXYString& sValeur) const
{
    return nCherche(m_tabEntrees, &stENTREE::sValeur, sValeur, COMPARE_SANS_CASSE);
}

CTReference<IImagePeinture> CBrowseFenetreInterne::pCreeApercu(int nIndice) const
{
    constexpr DWORD SUR_BLANC = 0x100;
    // Takes the -1 of a failed search as it comes, so callers needn't test it.
    if (nIndice < 0 || nIndice >= std::ssize(m_tabEntrees) || m_tabEntrees[nIndice].bSpecial) return nullptr;
    const CTReference<CObjetFenetre> clObjet = pOuvreObjetFenetreParNom(m_tabEntrees[nIndice].sValeur);
    // Without a window, this is the device context of the whole screen; the destructor releases
    // it.
    CClientDC clDC(nullptr);
    if (!clObjet) return nullptr;
    const auto clImage = clObjet->pCreeImageFenetre(clDC, hGetFenetrePrincipale(), SUR_BLANC);
    if (clImage || !g_pclPeintureMain) return clImage;
    return CTReference<IImagePeinture>::Adopte(g_pclPeintureMain->pclCreeImage()); // the window has nothing to see
}

// ---- In a dialog ----------------------------------------------------------------------------------------------------

std::vector<CXYString> LitSelectionBrowseFI()
{
    std::vector<CXYString> tab;
    // Selected rows are counted from 1, and a result below 1 ends the list.
    for (int i = 1, nLigne; (nLigne = nZoneRepeteeSelection(ZONE, i)) >= 1; ++i)
        tab.push_back(sLitValeurChampInd(VALEUR, nLigne));
    return tab;
}

void EcritProp156BrowseFI(bool bPlusieurs) { EcritPropChamp(ZONE, PROP_MULTISELECTION, bPlusieurs); }

void CListeBrowseFI::Remplit(const CXYString& sFiltre) const
{
    constexpr UINT IDS_PROJET = 19656, IDS_COMPOSANT = 19657;
    const CBasculeProprieteChamp clSansDessin(ZONE);
    // Read before the looper is emptied, and kept as values because row numbers change with the
    // filter.
    const std::vector<CXYString> tabChoisies = LitSelectionBrowseFI();
    std::vector<int> tabLignes;
    nZoneRepeteeVide(ZONE);
    nListeVide(NOMS);
    for (const stENTREE& st : m_clFenetres.tabGetEntrees()) {
        const bool bChoisie = std::ranges::count(tabChoisies, st.sValeur);
        // A selected window stays in spite of the filter. The filter is sought in the value, so
        // typing a component's name finds its windows.
        if (!bChoisie && !sFiltre.bEstVide() && !pChercheChaineSansCasse(st.sValeur, sFiltre)) continue;
        CXYString sProvenance = st.bSpecial ? CXYString() : sTexteRessource(IDS_PROJET);
        if (!st.sComposant.bEstVide()) bFormateRessourceXY(IDS_COMPOSANT, sProvenance, st.sComposant);
        const int nLigne = nZoneRepeteeAjouteLigne(
            ZONE, std::array{st.sLibelle, sProvenance, st.sValeur, st.sValeur, st.sValeur, st.sImage});
        nListeAjoute(NOMS, st.sLibelle);
        if (bChoisie) tabLignes.push_back(nLigne);
    }
    // Drops whatever selection the refill left, so that the rows chosen before are the ones
    // selected.
    nZoneRepeteeDeselectionne(ZONE);
    for (const int nLigne : tabLignes) nZoneRepeteeSelectionne(ZONE, nLigne);
}

void CListeBrowseFI::Recherche() const
{
    // A name counts when its list is the running field; otherwise the typed text stands. It is
    // copied before Remplit, which empties the list of names.
    if (const int nNom = nListeSelectionN(NOMS, 1); nNom > 0 && bMemeNom(sNomChampEnCours(), NOMS))
        EcritValeurChamp(SAISIE, sLitValeurChampInd(NOMS, nNom));
    Remplit(sLitValeurChamp(SAISIE));
}

void CListeBrowseFI::AfficheLigne() const
{
    // A picture already there is kept, such as the one given with a special entry.
    if (!sLitValeurChamp(IMAGE).bEstVide()) return;
    const auto clImage = m_clFenetres.pCreeApercu(m_clFenetres.nChercheValeur(sLitValeurChamp(VALEUR)));
    if (clImage) AfficheImageExportDansChamp(IMAGE, -1, *clImage);
}

void CListeBrowseFI::CalculeImage() const
{
    constexpr const char16_t* APERCU = u"IMG_ApercuBFI";
    const std::vector<CXYString> tabChoisies = LitSelectionBrowseFI();
    const auto clImage =
        m_clFenetres.pCreeApercu(tabChoisies.empty() ? -1 : m_clFenetres.nChercheValeur(tabChoisies[0]));
    // With no selection the index is -1 and there is no picture, so the old preview is cleared.
    // The same happens for a special entry.
    if (!clImage || !AfficheImageExportDansChamp(APERCU, -1, *clImage)) EcritValeurChamp(APERCU, u"");
}
