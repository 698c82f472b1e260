#include "modifications/properties/style_copy.h"

#include "elements/base/element.h"
#include "modifications/common/selected_elements.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/automation/script_command.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
const CDeclareFoncUtil<CCopieStyleChamp> s_clCopie(u"CopieStyleChamp");

std::unique_ptr<COrigineStyle> s_pclOrigine;

const CEtapeModule s_clFin(eETAPEMODULE::FinOutils, [](CEditFenetre&) {
    COrigineStyle::Oublie();
    return true;
});
} // namespace

// ---- Where the looks come from --------------------------------------------------------------------------------------

const COrigineStyle* COrigineStyle::pGet() { return s_pclOrigine.get(); }

void COrigineStyle::Choisit(CEBase& clElement)
{
    auto pcl = std::make_unique<COrigineStyle>();
    if (!clElement.bAppliqueDonneesChamp(nullptr, true, &pcl->m_clDonnees)) return;
    pcl->m_qwElement = clElement.qwGetIdentifiantUnique();
    pcl->m_nType = clElement.nGetTypeElement();
    pcl->m_clSurcharges = clElement.clGetSurchargesStyle();
    s_pclOrigine = std::move(pcl);
}

void COrigineStyle::Oublie() { s_pclOrigine.reset(); }

bool COrigineStyle::bEst(const CEBase& clElement) const { return clElement.qwGetIdentifiantUnique() == m_qwElement; }

bool COrigineStyle::bCompatible(const CEBase& clElement) const
{
    static constexpr std::pair<int, int> s_tabPaires[] = {{9, 35},  {9, 102}, {9, 114}, {35, 9},
                                                          {31, 95}, {95, 31}, {18, 72}, {72, 18}};
    const int nType = clElement.nGetTypeElement();
    return nType == m_nType || std::ranges::count(s_tabPaires, std::pair{m_nType, nType}) > 0;
}

// ---- The change -----------------------------------------------------------------------------------------------------

void CCopieStyleChamp::Prend(const COrigineStyle& clOrigine, CEBase& clElement)
{
    m_pclElement = &clElement;
    m_clDonnees = clOrigine.m_clDonnees;
    m_clSurcharges = clOrigine.m_clSurcharges;
}

bool CCopieStyleChamp::bEchange()
{
    CSimpleBuffer clAvant;
    if (!m_pclElement->bAppliqueDonneesChamp(&m_clDonnees, true, &clAvant)) return false;
    m_clDonnees = clAvant;
    std::swap(m_clSurcharges, m_pclElement->clGetSurchargesStyle());
    return true;
}

bool CCopieStyleChamp::bExecute(CDocument* pclDoc, CView*)
{
    m_clGeometrie.Memorise(*m_pclElement, true);
    if (!bEchange()) return false;
    bAjouteTaille(pclDoc, m_clDonnees.nGetTaille());
    static_cast<CDocFenetre*>(pclDoc)->SignaleModification(*m_pclElement, SUIVI_AUTRE);
    pclDoc->UpdateAllViews(nullptr);
    return true;
}

bool CCopieStyleChamp::bAnnule(CDocument* pclDoc, CView*)
{
    bool bFait = false;
    m_clGeometrie.EchangeAutour([&] { bFait = bEchange(); });
    pclDoc->UpdateAllViews(nullptr);
    return bFait;
}

void CCopieStyleChamp::sGetDescription(CXYString& sTexte)
{
    constexpr UINT TEXTE = 4271;
    ChargeChaineDansXYString(TEXTE, sTexte);
}

bool CCopieStyleChamp::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    if (clParametres.nGetNbParametre() > 0) return false;
    const COrigineStyle* pclOrigine = COrigineStyle::pGet();
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (!pclOrigine)
        clParametres.FixeErreur(u"Il n'y a pas d'origine pour la copie de style");
    else if (tabSelection.size() != 1)
        clParametres.FixeErreur(u"Un seul champ doit être sélectionné");
    else if (tabSelection.front()->nGetTypeElement() != pclOrigine->m_nType)
        clParametres.FixeErreur(u"copie de style sur des champs de type différent impossible");
    else
        Prend(*pclOrigine, *tabSelection.front());
    return m_pclElement != nullptr;
}
