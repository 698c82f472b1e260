#include "modifications/geometry/control_move_resize.h"

#include "elements/base/element.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/docked_bars.h"
#include "elements/window/window_element.h"
#include "modifications/common/recorded_name.h"
#include "modifications/common/recorded_rectangle.h"
#include "modifications/common/selected_elements.h"
#include "modifications/geometry/side_bars.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace {
const CDeclareFoncUtil<CChangePosTailleChamp> s_clDeclaration(u"ChangeTailleChamp");

// True in a bar, which places its controls by itself.
bool bDansBarre(const CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    return pclParent && pclParent->nGetTypeElement() == CEBarreOutil::TYPE;
}
} // namespace

CChangePosTailleChamp::stRECTANGLES CChangePosTailleChamp::stDe(const CEBase& clElement)
{
    return {clElement.GetRect(), clElement.GetRectInterne(), clElement.GetRectExterne()};
}

CChangePosTailleChamp::CChangePosTailleChamp(CEBase& clElement, const RECT& rc, DWORD dwMode)
    : m_pclElement(&clElement), m_dwMode(dwMode)
{
    m_stCible.rc = rc;
    CompareRect();
}

CChangePosTailleChamp::CChangePosTailleChamp(CEBase& clElement, const RECT& rc, const RECT& rcInterne, DWORD dwMode)
    : CChangePosTailleChamp(clElement, rc, rcInterne, {}, dwMode)
{
}

CChangePosTailleChamp::CChangePosTailleChamp(CEBase& clElement, const RECT& rc, const RECT& rcInterne,
                                             const RECT& rcExterne, DWORD dwMode)
    : m_pclElement(&clElement), m_dwChange(CHANGE_POSITION | CHANGE_TAILLE | CHANGE_CADRES), m_dwMode(dwMode)
{
    m_stCible.rc = rc;
    m_stCible.rcInterne = rcInterne;
    m_stCible.rcExterne = rcExterne;
}

void CChangePosTailleChamp::CompareRect()
{
    const RECT rc = m_pclElement->GetRect(), &rcCible = m_stCible.rc;
    const SIZE taille = rc.GetTaille(), tailleCible = rcCible.GetTaille();
    m_dwChange = 0;
    if (rcCible.left != rc.left || rcCible.top != rc.top) m_dwChange |= CHANGE_POSITION;
    if (tailleCible.cx != taille.cx || tailleCible.cy != taille.cy) m_dwChange |= CHANGE_TAILLE;
}

// ---- Execution ------------------------------------------------------------------------------------------------------

bool CChangePosTailleChamp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (!m_pclElement) return false;
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CEBase& clElement = *m_pclElement;
    const bool bContenu = (m_dwMode & CHANGETAILLE_CONTENU) && clElement.bEstConteneur();
    const RECT rcBarres = clDoc.pGetElementRacine()->GetZoneEntreBarres();
    m_stAvant = stDe(clElement);
    m_clGeometrie.Memorise(clElement, bContenu);
    if (!bAjouteTaille(pclDoc, m_clGeometrie.nGetPoids())) return false;

    InitMode(clDoc, m_dwMode & CHANGETAILLE_AGENCEMENTS ? MODE_OPTIONFENETRE : MODE_AUCUN);
    stRECTANGLES stCible = m_stCible;
    if (bDansBarre(clElement)) {
        const int dx = m_stAvant.rc.left - stCible.rc.left, dy = m_stAvant.rc.top - stCible.rc.top;
        OffsetRect(&stCible.rc, dx, dy);
        if (!IsRectEmpty(&stCible.rcInterne)) OffsetRect(&stCible.rcInterne, dx, dy);
    }
    TailleSelection(clDoc, {&m_pclElement, 1});
    if (bContenu) clElement.ModifieTaille(stCible.rc.GetTaille(), true);
    FixeRectangles(stCible);
    ReagenceParents({&m_pclElement, 1});

    if (m_dwChange & CHANGE_POSITION) clDoc.SignaleModification(clElement, SUIVI_POSITION);
    if (m_dwChange & CHANGE_TAILLE) clDoc.SignaleModification(clElement, SUIVI_TAILLE);
    AjouteTaillePos(clElement);
    CFoncSubAgencement::ApresExecution(clDoc);
    m_clOrdre.Calcule(clDoc, clElement.pGetParentBase());
    if (!(m_dwMode & CHANGETAILLE_AUBORD)) SuitBords(clDoc, {&m_pclElement, 1}, rcBarres, false);
    ApresModification(clDoc);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

void CChangePosTailleChamp::FixeRectangles(const stRECTANGLES& st)
{
    CEBase& clElement = *m_pclElement;
    const bool bInterne = clElement.bACadreInterne() && st.rcInterne != RECT{};
    const bool bExterne = clElement.bACadreExterne() && st.rcExterne != RECT{};
    if (!(m_dwChange & CHANGE_CADRES) || (!bInterne && !bExterne)) {
        m_dwChange &= ~CHANGE_CADRES;
        return clElement.ModifieRect(st.rc);
    }
    if (bExterne) clElement.ModifieRectAvecExterieur(st.rc, st.rcExterne);
    if (bInterne) clElement.ModifieRectAvecInterieur(st.rc, st.rcInterne);
}

bool CChangePosTailleChamp::bAnnule(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    m_clOrdre.Applique(false);
    if (!CGroupeFoncUtil::bAnnule(pclDoc, nullptr)) return false; // controls that were pushed away aren't selected
    m_clGeometrie.Echange();
    CFoncSubHeritage::Annule();
    CFoncSubAgencement::Annule(clDoc);
    ApresModification(clDoc);
    return true;
}

bool CChangePosTailleChamp::bRefait(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CFoncSubAgencement::Refait(clDoc);
    m_clGeometrie.Echange();
    CFoncSubHeritage::Refait();
    if (!CGroupeFoncUtil::bRefait(pclDoc, nullptr)) return false;
    m_clOrdre.Applique(true);
    ApresModification(clDoc);
    return true;
}

// Pictures that fill their control are made for its size.
void CChangePosTailleChamp::ApresModification(CDocEdite& clDoc)
{
    const int nType = m_pclElement->nGetTypeElement();
    const bool bImage = nType == TYPE_IMAGE && m_pclElement->pGetObjetAssocie() &&
                        m_pclElement->sLitProp(PROP_LIENOB).bEstVide() &&
                        m_pclElement->sLitProp(PROP_VALEUR).bEstVide();
    if (bImage || nType == TYPE_EDITEURIMAGE) m_pclElement->RafraichitContenuInitial();
    clDoc.UpdateAllViews(nullptr, MAJ_POSITION);
}

void CChangePosTailleChamp::SurRefus(CDocument* pclDoc, CView*)
{
    if (m_pclElement) m_pclElement->AppliquePosition(false);
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

void CChangePosTailleChamp::sGetDescription(CXYString& sTexte)
{
    constexpr UINT DEPLACEMENT = 2103, CHANGEMENT_TAILLE = 929;
    DecritElement(m_dwChange == CHANGE_POSITION ? DEPLACEMENT : CHANGEMENT_TAILLE, *m_pclElement, sTexte);
}

bool CChangePosTailleChamp::bGetParametres(CXYString& sTexte)
{
    const RECT& rc = m_stCible.rc;
    const RECT rcAvant = m_pclElement->GetRect();
    const SIZE taille = rc.GetTaille();
    if (m_dwChange == CHANGE_POSITION)
        sTexte.nFormate(u"Point(%d,%d)", rc.left - rcAvant.left, rc.top - rcAvant.top);
    else if (m_dwChange == CHANGE_TAILLE)
        sTexte.nFormate(u"Size(%d,%d)", taille.cx, taille.cy);
    else
        sTexte.nFormate(u"Rect(%d,%d,%d,%d)", rc.left, rc.top, rc.right, rc.bottom);
    const CXYString sElement = sSuiteSiAutre(*m_pclElement);
    sTexte += sElement.bEstVide() && m_dwMode ? CXYString(u",") : sElement;
    if (m_dwMode) sTexte += sChaineFormatee(u",%d", static_cast<int>(m_dwMode));
    if (m_dwMode && (m_dwChange & CHANGE_CADRES))
        for (const RECT& rcCadre : {m_stCible.rcInterne, m_stCible.rcExterne})
            sTexte += sChaineFormatee(u",Rect(%d,%d,%d,%d)", rcCadre.left, rcCadre.top, rcCadre.right, rcCadre.bottom);
    return true;
}

// (Point(...), Size(...) or Rect(...)[, control[, what the change does besides[, inner frame, outer frame]]])
bool CChangePosTailleChamp::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue)
{
    m_pclElement = pGetElementPilote(clParametres, pclDoc, pclVue);
    if (!m_pclElement) return false;
    m_stCible.rc = m_pclElement->GetRect();
    if (!bLitRectEnregistre(clParametres, 0, m_stCible.rc)) return false;
    CompareRect();
    m_dwMode = static_cast<DWORD>(clParametres.nGetParametreEntier(2));
    if (clParametres.bGetParametreRect(3, m_stCible.rcInterne) &&
        clParametres.bGetParametreRect(4, m_stCible.rcExterne))
        m_dwChange = CHANGE_POSITION | CHANGE_TAILLE | CHANGE_CADRES;
    return true;
}

// ---- The same on another element ------------------------------------------------------------------------------------

std::unique_ptr<CFoncUtil> CChangePosTailleChamp::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CChangePosTailleChamp::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return bConcerneElements(clSelection, {&m_pclElement, 1});
}

CMultiFoncUtilItem* CChangePosTailleChamp::pClone(CDocument*, CView*)
{
    auto* pclCopie = new CChangePosTailleChamp;
    pclCopie->m_stAvant = m_stAvant;
    pclCopie->m_stCible = m_pclElement ? stDe(*m_pclElement) : m_stCible;
    pclCopie->m_dwMode = m_dwMode;
    pclCopie->m_dwChange = m_dwChange;
    return pclCopie;
}

eCIBLE CChangePosTailleChamp::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    m_pclElement = tabSelection[nCible];

    const auto Transpose = [](RECT rc, const RECT& rcAvant, const RECT& rcApres) {
        const SIZE tailleAvant = rcAvant.GetTaille(), tailleApres = rcApres.GetTaille();
        OffsetRect(&rc, rcApres.left - rcAvant.left, rcApres.top - rcAvant.top);
        if (tailleApres.cx != tailleAvant.cx) rc.right = rc.left + tailleApres.cx;
        if (tailleApres.cy != tailleAvant.cy) rc.bottom = rc.top + tailleApres.cy;
        return rc;
    };
    const stRECTANGLES st = stDe(*m_pclElement);
    m_stCible = {Transpose(st.rc, m_stAvant.rc, m_stCible.rc),
                 Transpose(st.rcInterne, m_stAvant.rcInterne, m_stCible.rcInterne),
                 Transpose(st.rcExterne, m_stAvant.rcExterne, m_stCible.rcExterne)};
    return eCIBLE::PRISE;
}

std::unique_ptr<CFoncUtil> pCreeChangePosTailleChamp(CEBase& clElement, const RECT& rc, const RECT* prcInterne,
                                                     DWORD dwMode)
{
    if (prcInterne) return std::make_unique<CChangePosTailleChamp>(clElement, rc, *prcInterne, dwMode);
    return std::make_unique<CChangePosTailleChamp>(clElement, rc, dwMode);
}
