#include "modifications/controls/adding_built_element.h"

#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/controls/adding_control.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

CAjouteChampSimple::CAjouteChampSimple(CEBase* pclParent, std::unique_ptr<CEBase> pclElement, int nIndice)
    : m_pclParent(pclParent), m_pclElement(pclElement.get()), m_pclHors(std::move(pclElement)), m_nIndice(nIndice)
{
}

CAjouteChampSimple::~CAjouteChampSimple() = default;

bool CAjouteChampSimple::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!m_pclParent) m_pclParent = clDoc.pGetElementRacine();
    if (m_nIndice >= m_pclParent->nGetNbEnfants()) m_nIndice = -1;
    m_pclElement->FixeParent(m_pclParent);
    if (!clDoc.bAjouteNouvelElement(*m_pclElement, false, m_nIndice)) return false;
    m_pclHors.release();
    m_pclElement->ReappliqueProprietes();
    m_pclParent->AppliquePosition(false);
    m_clOrdre.Calcule(clDoc, m_pclParent);
    CIndicationElements clIndication(m_pclElement);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CAjouteChampSimple::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue)) return false;
    m_clOrdre.Applique(false);
    if (!clDoc.bRetireElement(*m_pclElement, &m_clCode, &m_nIndice)) return false;
    m_pclHors.reset(m_pclElement);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

bool CAjouteChampSimple::bRefait(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!clDoc.bInsereElement(*m_pclElement, m_clCode.pclGet(), m_nIndice)) return false;
    m_pclHors.release();
    m_clCode = nullptr;
    m_clOrdre.Applique(true);
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    CIndicationElements clIndication(m_pclElement);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
    return true;
}

void CAjouteChampSimple::OublieRefaire()
{
    CGroupeFoncUtil::OublieRefaire();
    m_pclHors.reset();
    m_clCode = nullptr;
}

void CAjouteChampSimple::sGetDescription(CXYString& sTexte) { DecritAjout(*m_pclElement, sTexte); }

// ---- Scrolling -----------------------------------------------------------------------------------------------

bool bTypeAvecDefilement(int nType)
{
    constexpr int TYPES[] = {
        TYPE_LISTE,   TYPE_TABLE,         TYPE_ARBRE,        TYPE_LISTEIMAGE, TYPE_ZONEREPETEE, TYPE_TABLEHIERARCHIQUE,
        TYPE_AGENDA,  TYPE_PLANNING,      TYPE_CARTE,        TYPE_TIMELINE,   TYPE_TABLEOLAP,   TYPE_GANTT,
        TYPE_TABLEUR, TYPE_DOCUMENTTEXTE, TYPE_EDITEURIMAGE, TYPE_LECTEURPDF};
    return std::ranges::binary_search(TYPES, nType);
}

bool bGereBalayageHorizontal(const CEBase& clElement)
{
    switch (clElement.nGetTypeElement()) {
    case TYPE_TABLE:
    case TYPE_CALENDRIER:
    case TYPE_NOTATION:
    case TYPE_CARTE:
        return true;
    case TYPE_ZONEREPETEE:
        return clElement.nLitProp(PROP_VERTICAL) == 0;
    case TYPE_ONGLET:
    case TYPE_FENETREINTERNE:
    case TYPE_IFRAMEACTIONBAR:
        return clElement.nLitProp(PROP_ATTAVECSWIPE) != 0;
    default:
        return false;
    }
}
