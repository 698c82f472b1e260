#include "modifications/geometry/frame_sizes.h"

#include "elements/base/element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/recorded_name.h"
#include "modifications/common/selected_elements.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"

#include <utility>

struct stCADRECHAMP
{
    RECT (CEBaseCommun::*pfnLit)() const;
    void (CEBaseCommun::*pfnModifie)(const RECT&);
    const char16_t* pszCommande;
    UINT nDescription;
};

namespace {
constexpr stCADRECHAMP s_stInterne{&CEBaseCommun::GetRectInterne, &CEBaseCommun::ModifieRectInterne,
                                   u"ChangeTailleInterneChamp", 3241};
constexpr stCADRECHAMP s_stExterne{&CEBaseCommun::GetRectExterne, &CEBaseCommun::ModifieRectExterne,
                                   u"ChangeTailleExterneChamp", 14917};

const CDeclareFoncUtil<CChangeTailleInterneBase> s_clInterne(u"ChangeTailleInterneChamp");
const CDeclareFoncUtil<CChangeTailleExterneBase> s_clExterne(u"ChangeTailleExterneChamp");
} // namespace

CChangeTailleCadre::CChangeTailleCadre(const stCADRECHAMP& stCadre, CEBase* pclElement, const RECT& rc)
    : m_stCadre(stCadre), m_pclElement(pclElement), m_rc(rc)
{
}

CChangeTailleInterneBase::CChangeTailleInterneBase() : CChangeTailleCadre(s_stInterne, nullptr, {}) {}
CChangeTailleInterneBase::CChangeTailleInterneBase(CEBase& clElement, const RECT& rcInterne)
    : CChangeTailleCadre(s_stInterne, &clElement, rcInterne)
{
}
CChangeTailleExterneBase::CChangeTailleExterneBase() : CChangeTailleCadre(s_stExterne, nullptr, {}) {}
CChangeTailleExterneBase::CChangeTailleExterneBase(CEBase& clElement, const RECT& rcExterne)
    : CChangeTailleCadre(s_stExterne, &clElement, rcExterne)
{
}

std::unique_ptr<CFoncUtil> pCreeChangeTailleInterne(CEBase& clElement, const RECT& rcInterne)
{
    return std::make_unique<CChangeTailleInterneBase>(clElement, rcInterne);
}

void CChangeTailleCadre::Echange(CDocument* pclDoc)
{
    const RECT rc = std::exchange(m_rc, (m_pclElement->*m_stCadre.pfnLit)());
    (m_pclElement->*m_stCadre.pfnModifie)(rc);
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
}

// The controls of a looper follow its row, which also makes room for a scroll bar.
void CChangeTailleCadre::Applique(CDocument* pclDoc)
{
    auto* const pclZone = pCastCEChampZoneRepete(m_pclElement);
    const SIZE tailleAvant = pclZone ? pclZone->GetRectInterne().GetTaille() : SIZE{};
    Echange(pclDoc);
    if (pclZone) pclZone->ChampsSuiventCellule(tailleAvant);
}

bool CChangeTailleCadre::bExecute(CDocument* pclDoc, CView*)
{
    if (!m_pclElement) return false;
    m_rcVoulu = m_rc;
    m_clAvant.Memorise(*m_pclElement, pCastCEChampZoneRepete(m_pclElement) != nullptr);
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    InitMode(clDoc, MODE_OPTIONFENETRE);
    TailleSelection(clDoc, {&m_pclElement, 1});
    Applique(pclDoc);
    clDoc.SignaleModification(*m_pclElement, SUIVI_TAILLE);
    AjouteTaillePos(*m_pclElement);
    CFoncSubAgencement::ApresExecution(clDoc);
    return true;
}

bool CChangeTailleCadre::bAnnule(CDocument* pclDoc, CView*)
{
    Echange(pclDoc);
    m_clAvant.Rend();
    CFoncSubHeritage::Annule();
    CFoncSubAgencement::Annule(static_cast<CDocEdite&>(*pclDoc));
    return true;
}

bool CChangeTailleCadre::bRefait(CDocument* pclDoc, CView*)
{
    CFoncSubAgencement::Refait(static_cast<CDocEdite&>(*pclDoc));
    m_rc = m_rcVoulu;
    Applique(pclDoc);
    CFoncSubHeritage::Refait();
    return true;
}

void CChangeTailleCadre::SurRefus(CDocument* pclDoc, CView*) { pclDoc->UpdateAllViews(nullptr); }

void CChangeTailleCadre::sGetDescription(CXYString& sTexte)
{
    DecritElement(m_stCadre.nDescription, *m_pclElement, sTexte);
}

const char16_t* CChangeTailleCadre::pszGetNomCommande() { return m_stCadre.pszCommande; }

bool CChangeTailleCadre::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"Rect(%d,%d,%d,%d)", m_rc.left, m_rc.top, m_rc.right, m_rc.bottom);
    sTexte += sSuiteSiAutre(*m_pclElement);
    return true;
}

bool CChangeTailleCadre::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue)
{
    m_pclElement = pGetElementPilote(clParametres, pclDoc, pclVue);
    return m_pclElement && clParametres.bGetParametreRect(0, m_rc);
}
