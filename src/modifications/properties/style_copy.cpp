#include "modifications/properties/style_copy.h"

#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"
#include "elements/looks/style_state.h"
#include "features/templates/saved_looks.h"
#include "modifications/common/selected_elements.h"
#include "modifications/properties/partial_style_copy.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/automation/script_command.h"
#include "templates/model/control_style_record.h"
#include "view/document/window_document.h"

namespace {
const CDeclareFoncUtil<CCopieStyleChamp> s_clCopie(u"CopieStyleChamp");

std::unique_ptr<COrigineStyle> s_pclOrigine;
bool s_bAuClic = false; // else only scripts still give these looks

const CEtapeModule s_clFin(eETAPEMODULE::FinOutils, [](CEditFenetre&) {
    COrigineStyle::Oublie();
    return true;
});
} // namespace

// ---- Where the looks come from --------------------------------------------------------------------------------------

COrigineStyle::~COrigineStyle() = default;

const COrigineStyle* COrigineStyle::pGet() { return s_bAuClic ? s_pclOrigine.get() : nullptr; }

void COrigineStyle::Choisit(CEBase& clElement)
{
    auto pcl = std::make_unique<COrigineStyle>();
    if (!clElement.bAppliqueDonneesChamp(nullptr, true, &pcl->m_clDonnees)) return;
    CGabaritChamp clLooks;
    clLooks.PrendStyle(*clElement.pCastCEChamp(), {});
    pcl->m_pclCopie = clLooks.pCreeChamp();
    if (!pcl->m_pclCopie) return;
    pcl->m_qwElement = clElement.qwGetIdentifiantUnique();
    pcl->m_nType = clElement.nGetTypeElement();
    pcl->m_tabCouleurs = tabGetCouleursCommunes(clElement);
    pcl->m_clSurcharges = clElement.clGetSurchargesStyle();
    s_pclOrigine = std::move(pcl);
    s_bAuClic = true;
}

void COrigineStyle::Oublie() { s_pclOrigine.reset(); }

bool COrigineStyle::bEst(const CEBase& clElement) const { return clElement.qwGetIdentifiantUnique() == m_qwElement; }

std::unique_ptr<CFoncUtil> COrigineStyle::pCreeCopie(CEBase& clElement) const
{
    if (bTypesChampCompatibles(m_nType, clElement.nGetTypeElement()))
        return std::make_unique<CCopieStyleChamp>(*this, clElement);
    return std::make_unique<CCopiePartielStyleChamp>(*m_pclCopie->pGetObjetChamp(), clElement,
                                                     tabCreePartiesStyle(*m_pclCopie));
}

CEBase* COrigineStyle::pGetCiblePilote(IPiloteCommande& clParametres, CView* pclVue)
{
    if (clParametres.nGetNbParametre() > 0) return nullptr;
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (!s_pclOrigine)
        clParametres.FixeErreur(u"Il n'y a pas d'origine pour la copie de style");
    else if (tabSelection.size() != 1)
        clParametres.FixeErreur(u"Un seul champ doit être sélectionné");
    else if (tabSelection.front()->nGetTypeElement() != s_pclOrigine->m_nType)
        clParametres.FixeErreur(u"copie de style sur des champs de type différent impossible");
    else
        return tabSelection.front();
    return nullptr;
}

const COrigineStyle& COrigineStyle::clGetPourPilote()
{
    s_bAuClic = false;
    return *s_pclOrigine;
}

// ---- The change -----------------------------------------------------------------------------------------------------

void CCopieStyleChamp::Prend(const COrigineStyle& clOrigine, CEBase& clElement)
{
    m_pclElement = &clElement;
    m_clDonnees = clOrigine.m_clDonnees;
    m_tabCouleurs = clOrigine.m_tabCouleurs;
    m_clSurcharges = clOrigine.m_clSurcharges;
}

bool CCopieStyleChamp::bEchange()
{
    CSimpleBuffer clAvant;
    if (!m_pclElement->bAppliqueDonneesChamp(&m_clDonnees, true, &clAvant)) return false;
    m_clDonnees = clAvant;
    const CCouleursCommunes tabAvant = tabGetCouleursCommunes(*m_pclElement);
    EcritCouleursCommunes(*m_pclElement, std::exchange(m_tabCouleurs, tabAvant));
    EchangeLienStyle(*m_pclElement, m_clSurcharges);
    return true;
}

bool CCopieStyleChamp::bExecute(CDocument* pclDoc, CView*)
{
    m_clGeometrie.clAvecPlacesAilleurs().Memorise(*m_pclElement, true);
    CSuitLibelle clSuit(*m_pclElement);
    if (!bEchange()) return false;
    clSuit.Ajuste();
    AjouteElemFenetre(*m_pclElement);
    bAjouteTaille(pclDoc, m_clDonnees.nGetTaille());
    static_cast<CDocFenetre*>(pclDoc)->SignaleModification(*m_pclElement, SUIVI_AUTRE);
    pclDoc->UpdateAllViews(nullptr);
    return true;
}

bool CCopieStyleChamp::bRejoue(CDocument& clDoc)
{
    bool bFait = false;
    m_clGeometrie.EchangeAutour([&] { bFait = bEchange(); });
    clDoc.UpdateAllViews(nullptr);
    return bFait;
}

bool CCopieStyleChamp::bAnnule(CDocument* pclDoc, CView*)
{
    CFoncSubHeritage::Annule();
    return bRejoue(*pclDoc);
}

bool CCopieStyleChamp::bRefait(CDocument* pclDoc, CView*)
{
    CFoncSubHeritage::Refait();
    return bRejoue(*pclDoc);
}

void CCopieStyleChamp::sGetDescription(CXYString& sTexte) { ChargeChaineDansXYString(TEXTE_COPIESTYLE, sTexte); }

bool CCopieStyleChamp::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    if (CEBase* pclCible = COrigineStyle::pGetCiblePilote(clParametres, pclVue))
        Prend(COrigineStyle::clGetPourPilote(), *pclCible);
    return m_pclElement != nullptr;
}
