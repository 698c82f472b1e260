// The added control shows a control template: one of the project, or a new one that controls move into.

#include "base/host/host_services.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/panels/template_instance_element.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_property_overrides.h"
#include "features/templates/template_control_updates.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/document_from_controls.h"
#include "modifications/menus/context_menus.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_source.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <map>

// A drag only carries a number: the template's rank in the project, from 1.
CXYString CAjouteChamp::sGetModele() const
{
    if (const auto* psModele = std::get_if<CXYString>(&m_st.clDonnee)) return *psModele;
    const int* pnRang = std::get_if<int>(&m_st.clDonnee);
    const std::vector<CXYString> tabModeles = tabGetModelesProjet(FENETRE_MODELECHAMPS);
    return pnRang && *pnRang >= 1 && *pnRang <= std::ssize(tabModeles) ? tabModeles[*pnRang - 1] : CXYString();
}

bool CAjouteChamp::bAppliqueModeleChamps(CDocEdite& clDoc, const CXYString& sModele)
{
    const auto clModele = pOuvreModele(sModele, FENETRE_MODELECHAMPS, clDoc.clGetErreur());
    return clModele && bAccepteModele(*clDoc.pGetObjetFenetre(), clModele->sGetNom()) &&
           clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncTemplateChampMaj>(sModele, *m_pclElement, 0),
                                              nullptr) &&
           clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncSyncAddTemplateMenuCtx>(*m_pclElement), nullptr);
}

namespace {
// The template has one arrangement of the controls. Where the other layouts have them, its first instance has them,
// too.
class CPlacesAilleurs
{
public:
    CPlacesAilleurs(CEFenetre& clFenetre, const CListeElementsBase& tabElements) : m_clFenetre(clFenetre)
    {
        using CSurcharge = CFoncSurchargePropChampAgencement;
        if (CSurcharge::tabLitSurcharges(clFenetre, tabElements, PROP_XINITIAL).empty()) return;
        DansAutresAgencements(m_clFenetre, [&](std::uint64_t qw) {
            for (const CEBase* pcl : tabElements) m_tabPlaces[qw].emplace_back(pcl->sGetNom(), pcl->GetRect());
        });
    }
    void Donne(const CEBase& clInstance) const
    {
        if (m_tabPlaces.empty()) return;
        for (int i = 0; i < clInstance.nGetNbEnfants(); ++i)
            for (const int nId : {PROP_XINITIAL, PROP_LARGEURINITIALE})
                CFoncSurchargePropChampAgencement::bDissocieProprieteElement(clInstance.pGetEnfantBase(i), nId, true);
        DansAutresAgencements(m_clFenetre, [&](std::uint64_t qw) {
            for (const auto& [sNom, rc] : m_tabPlaces.at(qw))
                for (int i = 0; i < clInstance.nGetNbEnfants(); ++i)
                    if (CEBase& cl = *clInstance.pGetEnfantBase(i); cl.sGetNom() == sNom) cl.ModifieRect(rc);
        });
    }

private:
    CEFenetre& m_clFenetre;
    std::map<std::uint64_t, std::vector<std::pair<CXYString, RECT>>> m_tabPlaces; // by layout
};

// Windows that follow this one know its controls again in the instance, and keep what they changed of them.
class CIdentitesGardees
{
public:
    explicit CIdentitesGardees(const CListeElementsBase& tabElements)
    {
        for (CEBase* pclSommet : tabElements)
            for (std::vector<std::uint64_t>& tab = m_tabParNom[pclSommet->sGetNom().sGetChaine()];
                 const CEBase* pcl : tabGetArbre(*pclSommet))
                tab.push_back(pcl->qwGetIdentifiantUnique());
    }
    void Donne(const CEBase& clInstance) const
    {
        for (CEBase* pclSommet : tabGetEnfants(clInstance)) {
            const auto it = m_tabParNom.find(pclSommet->sGetNom().sGetChaine());
            const std::vector<CEBase*> tab = tabGetArbre(*pclSommet);
            if (it == m_tabParNom.end() || it->second.size() != tab.size()) continue;
            for (std::size_t i = 0; i < tab.size(); ++i) tab[i]->FixeIdentifiantUnique(it->second[i]);
        }
    }

private:
    std::map<std::u16string, std::vector<std::uint64_t>> m_tabParNom;
};

// A super control that is made a template alone: the template is what it was, rather than something around it.
CEBase* pGetConteneurSeul(const CListeElementsBase& tabElements)
{
    CEBase* pcl = tabElements.size() == 1 ? tabElements.front() : nullptr;
    return pcl && pcl->pCastCESuperChamp() && pcl->nGetNbEnfants() > 0 ? pcl : nullptr;
}

void DevientConteneur(CEBase& clRacine, CEBase& clConteneur)
{
    clRacine.CopieProprietesDe(clConteneur);
    clRacine.CopiePropAgencementDe(clConteneur, PROP_COULEURFOND, PROP_COULEURFOND);
    clRacine.ModifieTaille(clConteneur.GetTaille(), false);
    CCodeElement(clConteneur).DonneA(clRacine);
}

// The window shows the template's menus beside its own, from which they were copied.
void DistingueMenus(CDocEdite& clNouveau, CObjetFenetre& clSource)
{
    const CObjetFenetre& clObjet = *clNouveau.pGetObjetFenetre();
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) {
        CXYString sNom = pcl->sGetNom();
        if (!pcl->pCastCEOptionMenu() || !clSource.pChercheElementParNom(sNom)) continue;
        do {
            clSource.CalculeNomUnique(clSource.pGetFenetre(), sNom,
                                      NOM_RECHERCHE | NOM_DEPUIS_MARQUE | NOM_TOUJOURS_NOUVEAU);
        } while (clObjet.pChercheElementParNom(sNom));
        clNouveau.RenommeElement(*pcl, sNom);
    }
}
} // namespace

bool CAjouteChamp::bCreeModeleChamps(CDocEdite& clDoc)
{
    const auto* ptabDonnee = std::get_if<std::vector<CEBase*>>(&m_st.clDonnee);
    if (!ptabDonnee || ptabDonnee->empty() || m_st.nType != CEChampModeleChamps::TYPE) return false;
    const CListeElementsBase tabElements = tabSansContenus(*ptabDonnee);
    if (std::ranges::any_of(tabElements, [this](const CEBase* pcl) { return m_pclElement->bEstDescendantDe(pcl); }))
        return false; // the new control would leave with them
    m_pclElement->ModifieRect(UnionRectangles(tabElements));
    EntoureAilleurs(clDoc, tabElements);

    CEBase* const pclConteneur = pGetConteneurSeul(tabElements);
    CListeElementsBase tabContenu = tabElements;
    if (pclConteneur) {
        tabContenu.clear();
        for (int i = 0; i < pclConteneur->nGetNbEnfants(); ++i) tabContenu.push_back(pclConteneur->pGetEnfantBase(i));
    }
    const CPlacesAilleurs clPlaces(*clDoc.pGetElementRacine(), tabContenu);
    const CIdentitesGardees clIdentites(tabContenu);
    const auto Complete = [&](CDocFenetre& clNouveau) {
        CEBase& clRacine = *clNouveau.pGetObjetFenetre()->pGetElementPrincipal();
        if (pclConteneur)
            DevientConteneur(clRacine, *pclConteneur);
        else
            PrendPlansEtGabarit(clNouveau, static_cast<CDocFenetre&>(clDoc));
        DistingueMenus(clNouveau, *clDoc.pGetObjetFenetre());
        clRacine.CopiePropAgencementDe(*clDoc.pGetElementRacine(), PROP_ATTUNITEXYMULTIPLATEFORME,
                                       PROP_ATTUNITEXYMULTIPLATEFORME);
    };
    const auto bRemplace = [&](const CXYString& sNom) {
        if (!clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(tabElements), nullptr) ||
            !bAppliqueModeleChamps(clDoc, sNom))
            return false;
        clPlaces.Donne(*m_pclElement);
        clIdentites.Donne(*m_pclElement);
        if (pclConteneur) m_pclElement->FixeIdentifiantUnique(pclConteneur->qwGetIdentifiantUnique());
        return true;
    };
    return bCreeDocumentDeChamps(static_cast<CDocFenetre&>(clDoc),
                                 {.nType = FENETRE_MODELECHAMPS,
                                  .tabElements = tabContenu,
                                  .rc = UnionRectangles(tabElements),
                                  .sNom = pclConteneur ? pclConteneur->sGetNom() : CXYString(),
                                  .fnComplete = Complete,
                                  .fnRemplace = bRemplace});
}
