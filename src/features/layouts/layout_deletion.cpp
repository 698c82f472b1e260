#include "features/layouts/layout_deletion.h"

#include "elements/window/anchor_memory.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/edited_document.h"

bool CFoncSupprimeAgencementEd::bExecute(CDocument* pclDoc, CView* pclVue)
{
    const CEFenetre& clFenetre = *static_cast<CDocEdite*>(pclDoc)->pGetElementRacine();
    const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    int nIndice;
    m_clAgencement = CTReference(clManager.pChercheAgencement(m_qwAgencement, &nIndice));
    if (!m_clAgencement || !bFenetreAvecAgencements(clFenetre)) return false;
    if (clManager.nGetNb() == 2) m_clAutre = CTReference(clManager.pGetAgencement(1 - nIndice));
    return bRefait(pclDoc, pclVue);
}

// What the other layout knows of its anchored controls depends on when it was shown last.
bool CFoncSupprimeAgencementEd::bRefait(CDocument* pclDoc, CView*)
{
    if (!bRetire(pclDoc, 0)) return false;
    if (CAncresVivantes* pclAncres = pGetAncres(*static_cast<CDocEdite*>(pclDoc)->pGetElementRacine())) {
        if (m_clAncres)
            *pclAncres = *m_clAncres;
        else
            m_clAncres = *pclAncres;
    }
    return true;
}
