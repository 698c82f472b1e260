// The controls of a looper's row: which ones the tab will bring in from the window, and which it will take out.

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "description/framework/part_names.h"
#include "description/tabs/tables/looper_tab.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/looper_element.h"
#include "modifications/controls/container_association.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

// Edits to a looper's row are kept as two pending lists, controls to bring in and controls to take
// out, and nothing moves in the window until bDeplaceChamps runs. Adding or removing a control
// changes these lists, refills the tree from them, then updates the name lists that attributes and
// the gallery choose from. tabGetChamps answers with the row as it would be without the pending
// removals, and pGetChamp searches the pending additions too. Applying must take controls out
// first, then rename the incoming ones, then move them under the looper.
constexpr const char16_t *CHAMP = u"COL_Champ", *BOUTONS = u"GR_TVCHAMP";
constexpr UINT TEXTE_CHAMPSENLEVES = 12867;

// What lies in containers that have a name scope of their own isn't the looper's.
void Collecte(const CEBase& clConteneur, std::vector<CEBase*>& tab)
{
    // The loop ends at the first null child. Attributes are skipped with whatever they hold.
    // Breaks and sub-elements aren't listed themselves, but their children are; a container with
    // ETAT_RACINE is listed but not entered.
    for (int i = 0; CEBase* pcl = clConteneur.pGetEnfantBase(i); ++i) {
        if (pcl->nGetTypeElement() == CEAttributZone::TYPE) continue;
        if (pcl->nGetTypeElement() != CERuptureZone::TYPE && !pcl->bTesteEtat(ETAT_SOUSELEMENT)) tab.push_back(pcl);
        if (pcl->bEstConteneur() && !pcl->bTesteEtat(ETAT_RACINE)) Collecte(*pcl, tab);
    }
}

void RetireDescendants(std::vector<CEBase*>& tab, const CEBase& clElement)
{
    // Keeps a list from naming both a container and something inside it, which would then be moved
    // twice.
    std::erase_if(tab, [&](const CEBase* pcl) { return pcl->bEstDescendantDe(&clElement); });
}

int nChercheNom(const char16_t* pszListe, const CXYString& sNom)
{
    // Rows count from 1, which leaves 0 free to mean "not found" and lets callers use the result
    // as a condition.
    for (int i = 1; i <= nLitPropEntierChamp(pszListe, PROP_NOMBRE); ++i)
        if (bMemeNom(sLitPropChaineChampInd(pszListe, i, PROP_VALEUR), sNom)) return i;
    return 0;
}

} // namespace

CFOngletZoneRepetee::CListeChamps CFOngletZoneRepetee::tabGetChamps() const
{
    CListeChamps tab;
    Collecte(m_clZone, tab);
    std::erase_if(tab, [this](const CEBase* pcl) {
        // A pending removal hides its whole content: with a group that holds A and B taken out,
        // all three vanish from the result although they are still in the window.
        return std::ranges::any_of(m_tabChampsEnleves, [pcl](const CEBase* pclEnleve) {
            return pcl == pclEnleve || pcl->bEstDescendantDe(pclEnleve);
        });
    });
    return tab;
}

CEBase* CFOngletZoneRepetee::pGetChamp(const CXYString& sNom) const
{
    // An attribute detached by RetireNomChamp has an empty name and must not match a control.
    if (sNom.bEstVide()) return nullptr;
    // The row comes first, so when a pending addition bears the same name, the control already in
    // the row is the one found.
    for (const CListeChamps& tab : {tabGetChamps(), m_tabChampsAjoutes})
        for (CEBase* pcl : tab)
            if (bMemeNom(pcl->sGetNom(), sNom)) return pcl;
    return nullptr;
}

// ---- The tree -------------------------------------------------------------------------------------------------------

void CFOngletZoneRepetee::InitialiseArbre()
{
    m_clArbreChamps.Initialise(m_clZone, [](const CEBase& cl) { return cl.bEstChamp(); });
    RemplitArbre();
}

void CFOngletZoneRepetee::RemplitArbre()
{
    // Both lists have to be handed over before Remplit. The buttons are then set again, because
    // they depend on the selected element.
    m_clArbreChamps.FixeListeChoisie(m_tabChampsAjoutes);
    m_clArbreChamps.FixeChampsEnleves(m_tabChampsEnleves);
    m_clArbreChamps.Remplit();
    OnSelectionArbre();
}

void CFOngletZoneRepetee::OnSelectionArbre()
{
    const CEBase* pcl = m_clArbreChamps.pGetElementSelectionne();
    if (pcl && pcl != &m_clZone)
        ActiveChamp(BOUTONS);
    else
        DesactiveChamp(BOUTONS);
}

void CFOngletZoneRepetee::OnDecritChamp()
{
    CEBase* pclChamp = m_clArbreChamps.pGetElementSelectionne();
    if (!pclChamp || pclChamp == &m_clZone || !bRecupereSaisie()) return;
    const int nCode = nVerifieApplication();
    if (nCode == DIALOGUE_RESTE) return;
    // Yes goes on only if applying succeeds, No goes on without applying, and Cancel stays here.
    if (nCode == DIALOGUE_VALIDE) {
        const int nReponse = nMessageHote(pHandleFenetre(), TEXTE_APPLIQUERAVANT, MB_YESNOCANCEL | MB_ICONQUESTION);
        if (nReponse == IDCANCEL || (nReponse == IDYES && !nApplique())) return;
    }
    m_pclElementSuivant = pclChamp;
    Annule();
}

void CFOngletZoneRepetee::OnAjouteChamp()
{
    constexpr int REFUSES[] = {TYPE_FENETRE, 32, 42}; // the window, and supports of internal windows and templates
    if (!m_pclDocument) return;
    CListeChamps tabExclus{&m_clZone};
    tabExclus.insert(tabExclus.end(), m_tabChampsAjoutes.begin(), m_tabChampsAjoutes.end());
    CFSelecteurChamp clSelecteur(*pGetObjetFenetre(), true, pHandleFenetre());
    // Pending removals are passed apart from the exclusions because choosing one of them is how a
    // removal is undone.
    clSelecteur.FixeExclusions(tabExclus, m_tabChampsEnleves, TEXTE_CHAMPSENLEVES);
    if (clSelecteur.nOuvreModal() != DIALOGUE_VALIDE) return;
    CEBase& clChamp = *clSelecteur.pGetChoisi();
    // A container that holds the looper is refused too: moving it into the looper would make it
    // its own descendant.
    if (!clChamp.bEstChamp() || std::ranges::count(REFUSES, clChamp.nGetTypeElement()) ||
        m_clZone.bEstDescendantDe(&clChamp))
        return;
    if (clChamp.bEstDescendantDe(&m_clZone))
        std::erase(m_tabChampsEnleves, &clChamp);
    else {
        // A chosen container brings its content along. If A is pending and its group G is then
        // chosen, only G stays in the list.
        RetireDescendants(m_tabChampsAjoutes, clChamp);
        m_tabChampsAjoutes.push_back(&clChamp);
    }
    RemplitArbre();
    AjouteNomChamp(clChamp);
}

void CFOngletZoneRepetee::OnEnleveChamp()
{
    constexpr UINT TEXTE_HOMONYME = 12706;
    CEBase* pclChamp = m_clArbreChamps.pGetElementSelectionne();
    if (!pclChamp || !pclChamp->bEstChamp() || pclChamp == &m_clZone) return;
    // A control from outside the looper was merely pending, so forgetting it is enough.
    if (!pclChamp->bEstDescendantDe(&m_clZone))
        std::erase(m_tabChampsAjoutes, pclChamp);
    else if (const CElementSelection* pclAutre =
                 m_clZone.pGetParent()->pChercheElementParNom(pclChamp->sGetNom(), true, true);
             pclAutre && pclAutre != pclChamp)
    {
        nMessageHote(pHandleFenetre(), TEXTE_HOMONYME, MB_OK | MB_ICONEXCLAMATION);
        return;
    } else {
        RetireDescendants(m_tabChampsEnleves, *pclChamp);
        m_tabChampsEnleves.push_back(pclChamp);
    }
    RemplitArbre();
    RetireNomChamp(*pclChamp);
}

// ---- Lists of their names -------------------------------------------------------------------------------------------

void CFOngletZoneRepetee::AjouteNomChamp(const CEBase& clChamp)
{
    // What is typed for the current attribute is stored first, as AfficheAttributs rewrites those
    // fields.
    SauveAttribut();
    const CXYString sNom = clChamp.sGetNom();
    if (!nChercheNom(CHAMP, sNom)) AjouteElementListeTexteValeurChaine(CHAMP, sNom, nullptr, sNom);
    AfficheAttributs();
    const char16_t* pszGalerie = pszGetNomChampPropriete(PROP_ATTCHAMPPOURGALERIE);
    if (clChamp.nGetTypeElement() == TYPE_IMAGE && bChampExiste(pszGalerie) && !nChercheNom(pszGalerie, sNom))
        AjouteElementListeTexteValeurChaine(pszGalerie, sNom, nullptr, sNom);
    MajEtatPage();
}

void CFOngletZoneRepetee::RetireNomChamp(const CEBase& clChamp)
{
    SauveAttribut();
    const CXYString sNom = clChamp.sGetNom();
    // The loop doesn't stop at the first match, since several attributes may be linked to the same
    // control. The property goes with the link because it belongs to that control.
    for (CInfoAttribut& st : m_tabAttributs)
        if (bMemeNom(st.sChamp, sNom)) {
            st.sChamp.Vide();
            st.nPropriete = CInfoAttribut::SANS_PROPRIETE;
        }
    RemplitListeChamps();
    AfficheAttributs();
    const char16_t* pszGalerie = pszGetNomChampPropriete(PROP_ATTCHAMPPOURGALERIE);
    if (const int nLigne = bChampExiste(pszGalerie) ? nChercheNom(pszGalerie, sNom) : 0) {
        // Has to be read before the row is deleted. A lost choice falls back on row 1, the empty
        // one that RemplitImagesGalerie puts first.
        const bool bChoisi = bMemeNom(sListeValeurSelectionnee(pszGalerie), sNom);
        nListeSupprime(pszGalerie, nLigne);
        if (bChoisi) nListeSelectionne(pszGalerie, 1);
    }
    MajEtatPage();
}

// Before the properties are shown: one that names no control of the row is added then.
void CFOngletZoneRepetee::RemplitImagesGalerie()
{
    const char16_t* pszGalerie = pszGetNomChampPropriete(PROP_ATTCHAMPPOURGALERIE);
    if (!bChampExiste(pszGalerie)) return;
    CListeChamps tab = tabGetChamps();
    std::erase_if(tab, [](const CEBase* pcl) { return pcl->nGetTypeElement() != TYPE_IMAGE; });
    std::ranges::sort(
        tab, [](const CEBase* a, const CEBase* b) { return nCompareNomLogique(a->sGetNom(), b->sGetNom()) < 0; });
    nListeVide(pszGalerie);
    AjouteElementListeResValeurChaine(pszGalerie, TEXTE_AUCUNCHOIX, u"");
    for (const CEBase* pcl : tab)
        AjouteElementListeTexteValeurChaine(pszGalerie, pcl->sGetNom(), nullptr, pcl->sGetNom());
}

// ---- Applying -------------------------------------------------------------------------------------------------------

bool CFOngletZoneRepetee::bDeplaceChamps()
{
    for (CEBase* pcl : m_tabChampsEnleves)
        if (!bExecuteModification(
                std::make_unique<CFoncAssoParent>(CListeElementsBase{pcl}, m_clZone.pGetParentBase(), false)))
            return false;
    // Reached only when every removal has succeeded; a failure returns earlier and keeps the list.
    m_tabChampsEnleves.clear();

    // Attributes know their controls by their names.
    std::vector<const CEBase*> tabAssocies;
    // Controls are looked up before the renaming, while the names in the attributes still match.
    // The entries run parallel to m_tabAttributs, with null for an attribute that has no control.
    for (const CInfoAttribut& st : m_tabAttributs) tabAssocies.push_back(pGetChamp(st.sChamp));
    const auto bPris = [this](const CXYString& s) {
        const CElementSelection* pcl = m_clZone.pChercheElementParNom(s, true);
        return pcl ||
               std::ranges::any_of(m_tabAttributs, [&](const CInfoAttribut& st) { return bMemeNom(st.sNom, s); });
    };
    if (!bRenommeEntrants(*this, m_tabChampsAjoutes, bPris)) return false;
    // Only links to incoming controls are rewritten: if PIC came in as PIC1, an attribute linked
    // to PIC now names PIC1. Null entries match nothing.
    for (std::size_t i = 0; i < tabAssocies.size(); ++i)
        if (std::ranges::count(m_tabChampsAjoutes, tabAssocies[i]))
            m_tabAttributs[i].sChamp = tabAssocies[i]->sGetNom();
    // The pending list is emptied before the move, which is a single modification for all
    // controls. With nothing to add, the result is success.
    const CListeChamps tabAjoutes = std::exchange(m_tabChampsAjoutes, {});
    return tabAjoutes.empty() || bExecuteModification(std::make_unique<CFoncAssoParent>(
                                     CListeElementsBase(tabAjoutes.begin(), tabAjoutes.end()), &m_clZone, false));
}
