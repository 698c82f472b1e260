#include "objects/layouts/temporary_layout_switch.h"

#include "elements/window/anchor_memory.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/doc.h"

CAgencementTemporaire::CAgencementTemporaire(CEFenetre& clFenetre, std::uint64_t qwAgencement) : m_clFenetre(clFenetre)
{
    if (qwAgencement == 0 || qwAgencement == clFenetre.clGetAgencements().qwGetCourant()) return;
    Prepare();
    CAgencementEdManager::bSelectionneDansFenetre(clFenetre, qwAgencement);
}

CAgencementTemporaire::CAgencementTemporaire(CEFenetre& clFenetre) : m_clFenetre(clFenetre) { Prepare(); }

void CAgencementTemporaire::NoteAncres(const CEBase& clParent)
{
    for (int i = 0; i < clParent.nGetNbEnfants(); ++i) {
        CEBase* pclEnfant = clParent.pGetEnfantBase(i);
        if (pclEnfant->bEstChamp() &&
            (pclEnfant->nLitProp(PROP_AUTOEXTENSION) || pclEnfant->nGetTypeElement() == TYPE_BARREOUTIL))
            m_tabAncres.emplace_back(pclEnfant, pclEnfant->GetRect());
        NoteAncres(*pclEnfant);
    }
}

void CAgencementTemporaire::Prepare()
{
    m_bPrepare = true;
    m_qwAvant = m_clFenetre.clGetAgencements().qwGetCourant();
    NoteAncres(m_clFenetre);
    if (const CAncresVivantes* pclAncres = pGetAncres(m_clFenetre)) m_clAncres = *pclAncres;

    const HWND hwnd = m_clFenetre.pGetHwnd();
    m_bAffichageCoupe = hwnd && m_clFenetre.nLitProp(PROP_AFFICHAGEACTIF);
    if (m_bAffichageCoupe) m_clFenetre.bEcritProp(PROP_AFFICHAGEACTIF, 0);
    m_bCachee = IsWindowVisible(hwnd);
    if (m_bCachee) ShowWindow(hwnd, SW_HIDE);
    const CView* pclVue = m_clFenetre.pGetVueCourante();
    const CFrameWnd* pclCadre = pclVue ? pclVue->GetParentFrame() : nullptr;
    m_bVerrou = pclCadre && ::LockWindowUpdate(pclCadre->m_hWnd);
    m_clFenetre.FixeChangementAgencement(true);
}

CAgencementTemporaire::~CAgencementTemporaire()
{
    if (!m_bPrepare) return;
    if (CAgencementEdManager::bSelectionneDansFenetre(m_clFenetre, m_qwAvant)) {
        for (const auto& [pclElement, rc] : m_tabAncres)
            if (pclElement->GetRect() != rc) pclElement->ModifieRect(rc);
        if (CAncresVivantes* pclAncres = pGetAncres(m_clFenetre)) *pclAncres = m_clAncres;
    }
    m_clFenetre.FixeChangementAgencement(false);
    if (m_bAffichageCoupe) m_clFenetre.bEcritProp(PROP_AFFICHAGEACTIF, 1);
    if (m_bCachee) ShowWindow(m_clFenetre.pGetHwnd(), SW_SHOWNA);
    if (m_bVerrou) ::LockWindowUpdate(nullptr);
}

void DansChaqueAgencement(CEFenetre& clFenetre, const std::function<void(std::uint64_t)>& f)
{
    f(clFenetre.clGetAgencements().qwGetCourant()); // first, as the others give its places back
    DansAutresAgencements(clFenetre, f);
}

void DansAutresAgencements(CEFenetre& clFenetre, const std::function<void(std::uint64_t)>& f)
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    if (clManager.nGetNb() < 2) return;
    const std::uint64_t qwIci = clManager.qwGetCourant();
    const CAgencementTemporaire clBascule(clFenetre);
    for (const auto& cl : clManager.tabGetAgencements())
        if (const std::uint64_t qw = cl->qwGetIdentifiant(); qw != qwIci) {
            clManager.bSelectionneAgencement(qw);
            f(qw);
        }
}
