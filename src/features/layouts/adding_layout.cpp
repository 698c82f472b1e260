#include "features/layouts/adding_layout.h"

#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/property_ids.h"
#include "view/frame/multi_view_frame.h"

namespace {
CDocEdite& clGetDoc(CDocument* pclDoc) { return *static_cast<CDocEdite*>(pclDoc); }
CEFenetre& clGetFenetre(CDocument* pclDoc) { return *clGetDoc(pclDoc).pGetElementRacine(); }
} // namespace

void RafraichitAgencements(CDocEdite& clDoc) { RafraichitVuesAgencements(clDoc, 0); }

bool CFoncListeAgencements::bRetire(CDocument* pclDoc, std::uint64_t qwAMontrer)
{
    CAgencementEdManager& clManager = clGetFenetre(pclDoc).clGetAgencements();
    if (!clManager.bRetireAgencements(*m_clAgencement, m_nIndice, m_clAutre.pclGet(), m_nIndiceAutre)) return false;
    RafraichitVuesAgencements(clGetDoc(pclDoc), qwAMontrer);
    return true;
}

bool CFoncListeAgencements::bRemet(CDocument* pclDoc)
{
    CAgencementEdManager& clManager = clGetFenetre(pclDoc).clGetAgencements();
    if (!clManager.bRemetAgencements(pGetAgencement(), m_nIndice, m_clAutre.pclGet(), m_nIndiceAutre)) return false;
    RafraichitVuesAgencements(clGetDoc(pclDoc), m_clAgencement->qwGetIdentifiant());
    return true;
}

// ---- Adding ---------------------------------------------------------------------------------------------------------

bool CFoncAjouteAgencementEd::bExecute(CDocument* pclDoc, CView*)
{
    if (!bFenetreAvecAgencements(clGetFenetre(pclDoc))) return false;
    CAgencementEdManager& clManager = clGetFenetre(pclDoc).clGetAgencements();
    m_qwAvant = clManager.qwGetCourant();
    bool bInitial;
    m_clAgencement = clManager.pCreeAgencement(&bInitial);
    if (bInitial) m_clAutre = CTReference(clManager.pGetAgencement(0));
    RafraichitVuesAgencements(clGetDoc(pclDoc), 0);
    return pGetAgencement() != nullptr;
}

bool CFoncAjouteAgencementEd::bAnnule(CDocument* pclDoc, CView*) { return bRetire(pclDoc, m_qwAvant); }

// ---- Sharing again --------------------------------------------------------------------------------------------------

bool CFoncAnnuleSurchargePropChampAgencement::bExecute(CDocument* pclDoc, CView*)
{
    CEFenetre& clFenetre = clGetFenetre(pclDoc);
    if (!bFenetreAvecAgencements(clFenetre) || !clFenetre.clGetAgencements().bAAgencements() ||
        tabGetGroupeAgencement(m_nId).empty())
        return false;
    m_tab = CFoncSurchargePropChampAgencement::tabLitSurcharges(clFenetre, m_tabSelection, m_nId);
    Reassocie(clGetDoc(pclDoc));
    if (bEstProprieteGeometrie(m_nId)) AjouteTaillePosTableau(m_tabSelection); // what is chosen for all is the window's
    return true;
}

void CFoncAnnuleSurchargePropChampAgencement::Reassocie(CDocEdite& clDoc)
{
    CFoncSurchargePropChampAgencement::AnnuleSurcharges(*clDoc.pGetElementRacine(), m_tab);
    if (!m_tab.empty()) RafraichitVuesAgencements(clDoc, 0);
}

bool CFoncAnnuleSurchargePropChampAgencement::bAnnule(CDocument* pclDoc, CView*)
{
    CFoncSubHeritage::Annule();
    CFoncSurchargePropChampAgencement::AppliqueSurcharges(clGetFenetre(pclDoc), m_tab, false);
    if (!m_tab.empty()) RafraichitVuesAgencements(clGetDoc(pclDoc), 0);
    return true;
}

bool CFoncAnnuleSurchargePropChampAgencement::bRefait(CDocument* pclDoc, CView*)
{
    CFoncSubHeritage::Refait();
    Reassocie(clGetDoc(pclDoc));
    return true;
}

std::unique_ptr<CFoncUtil> CFoncAnnuleSurchargePropChampAgencement::pCreeCopieRejeu(CDocument*, CView*)
{
    return std::make_unique<CFoncAnnuleSurchargePropChampAgencement>(CListeElementsBase(), m_nId);
}
