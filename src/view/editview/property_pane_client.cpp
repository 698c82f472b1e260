#include "view/editview/property_pane_client.h"

#include "base/host/host_services.h"
#include "elements/base/control_type_table.h"
#include "elements/base/element.h"
#include "elements/base/element_types.h"
#include "elements/names/name_scope.h"
#include "elements/properties/property_pane.h"
#include "elements/window/menu_option_elements.h"
#include "modifications/common/selected_elements.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "view/menus/menu_bar.h"

// ---- One element ----------------------------------------------------------------------------------------------------

CXYString CModifieurClient_InfoChampEBase::sGetNomQualifie()
{
    const CXYString sNom = sNomDistinct(m_clElement, m_pclContexte);
    if (!m_sNom.bEgalSouple(sNom)) m_sNom = sNom;
    return m_sNom;
}

int CModifieurClient_InfoChampEBase::nGetIcone() { return nGetImageBElement(m_clElement); }

CXYString CModifieurClient_InfoChampEBase::sGetLibelle()
{
    for (const int nId : {PROP_LIBELLE, PROP_TITRE}) {
        CXYString sTexte;
        if (CAny clValeur;
            m_clElement.LitPropBase(nId, clValeur) && clValeur.nLitChaineW(&sTexte) == 0 && !sTexte.bEstVide())
            return m_clElement.nGetTypeElement() == TYPE_OPTIONMENU ? DecoupeLibelleOption(sTexte).first : sTexte;
    }
    return {};
}

// ---- A view ---------------------------------------------------------------------------------------------------------

CModifieurClient_ObjetFenPageCommun::CModifieurClient_ObjetFenPageCommun(CVueFenetre& clVue, CVueMenu* pclMenu)
    : m_pclVue(&clVue), m_pclMenu(pclMenu ? pclMenu : &clVue), m_hVue(clVue.m_hWnd), m_hMenu(m_pclMenu->m_hWnd)
{
}

bool CModifieurClient_ObjetFenPageCommun::bValide()
{
    const auto bLa = [](HWND h, const CWnd* pcl) { return ::IsWindow(h) && CWnd::FromHandlePermanent(h) == pcl; };
    return bLa(m_hVue, m_pclVue) && bLa(m_hMenu, m_pclMenu) && m_pclVue->pGetDocFenetre() &&
           m_pclVue->pGetElementFenetre();
}

std::vector<CEBaseCommun*> CModifieurClient_ObjetFenPageCommun::tabGetElements()
{
    const bool bMenuSeul = m_pclMenu != m_pclVue;
    const CListeElementsBase tabSelection = bMenuSeul ? CListeElementsBase() : tabGetSelection(m_pclVue);
    std::vector<CEBaseCommun*> tab(tabSelection.begin(), tabSelection.end());
    const CBarreMenu* pclMenu = m_pclMenu->pGetBarreMenu();
    if (CEBase* pclOption = pclMenu && tab.empty() ? pclMenu->pGetOptionTravaillee() : nullptr)
        tab.push_back(pclOption);
    if (tab.empty() && bMenuSeul && pclMenu && pclMenu->pGetMenu()) tab.push_back(pclMenu->pGetMenu());
    if (tab.empty()) tab.push_back(m_pclVue->pGetElementRacine());
    return tab;
}

// A new one each time: the former element may be gone.
CTReference<IModifieurClient_InfoChamp> CModifieurClient_ObjetFenPageCommun::pGetInfoChamp()
{
    if (!bValide()) return nullptr;
    return clCreeCompte<CModifieurClient_InfoChampEBase>(*tabGetElements().front());
}

int CModifieurClient_ObjetFenPageCommun::nSelectionne(const std::vector<CXYString>& tabNoms)
{
    if (bValide()) m_pclVue->SelectionneChampsParNom(tabNoms);
    return 1;
}

int CModifieurClient_ObjetFenPageCommun::nEcritPropriete(const stREQUETEDISTANTE& stRequete)
{
    if (bValide()) m_pclVue->bEcritProprieteChamps(stRequete);
    return 1;
}

bool CModifieurClient_ObjetFenPageCommun::bChoisitCouleur(const stREQUETEDISTANTE& stRequete, CAny& clValeur)
{
    return bValide() && m_pclVue->bChoisitCouleur(stRequete, clValeur);
}

bool CModifieurClient_ObjetFenPageCommun::bChoisitImage(const stREQUETEDISTANTE& stRequete, CAny& clValeur)
{
    return bValide() && m_pclVue->bChoisitImage(stRequete, clValeur);
}

void CModifieurClient_ObjetFenPageCommun::ListeProprietes(IPanneauProprietes& clPanneau)
{
    if (!bValide()) return;
    CDocFenetre& clDoc = *m_pclVue->pGetDocFenetre();
    const std::vector<CEBaseCommun*> tabElements = tabGetElements();
    const bool bFigee =
        std::ranges::any_of(tabElements, [](auto* pcl) { return pcl->bTesteEtat(ETAT_FIXE_PAR_MODELE); });
    RemplitInfoProprietes(tabElements, clPanneau, clDoc.nGetLangueCourante(), bFigee || !clDoc.bEstModifiable());
}

bool CModifieurClient_ObjetFenPageCommun::bPrendElement(IElementPanneau& clElement)
{
    if (!bValide()) return false;
    const CProprieteModifieur clModifieur(m_pclVue->pGetDocFenetre()->nGetLangueCourante());
    CListeElementsBase tabChanges;
    int nId = -1;
    CAny clValeur;
    std::u16string sRefus;
    for (CEBaseCommun* pcl : tabGetElements()) {
        if (int nIci; bPrendValeurPane(clModifieur, clElement, *pcl, nIci, clValeur, sRefus)) {
            nId = nIci;
            tabChanges.push_back(static_cast<CEBase*>(pcl));
        }
        if (sRefus.empty()) continue;
        MessageBoxW(m_hMenu, sRefus.c_str(), clElement.sGetNom(), MB_OK | MB_ICONEXCLAMATION);
        return false;
    }
    return tabChanges.empty() || m_pclVue->bEcritProprieteElements(tabChanges, nId, clValeur);
}

void SignaleProprietesChangees()
{
    if (auto* pclPanneau = dynamic_cast<IPanneauProprietesHote*>(pGetApplicationHote()))
        pclPanneau->ProprietesChangees();
}
