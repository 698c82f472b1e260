/*
 * Prepares the test run of a window and tidies up after it. Preparing completes pending input and,
 * unless a device was chosen beforehand, lets the window's layouts set up the run. Verifying then
 * remembers the document in m_stDocument and passes its language to the host. After the launch
 * that record tells whether the document is still open and its views can be refreshed.
 */
#include "view/document/window_test_launcher.h"

#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "objects/window/pending_input.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/languages.h"
#include "view/document/test_run_changes.h"
#include "view/document/window_document.h"

bool bLanceTest(ILanceGo& clLance)
{
    auto* pclEnvironnement = nAppelleApplicationHote<IEnvironnementTest>(SERVICE_ENVIRONNEMENT);
    // A missing service and a launch that returns 0 both count as failure.
    return pclEnvironnement && pclEnvironnement->nLance(clLance) != 0;
}

bool CLanceGoKXFenPageEtat::bPrepare(const stRUN& st)
{
    if (auto* pclDoc = dynamic_cast<CDocFenetre*>(st.pclDoc)) {
        // Input that cannot be completed stops the run before the base class prepares anything.
        if (!bTermineSaisiesEtDescriptions(*pclDoc)) return false;
        if (pclDoc->bEstModifiable() && pclDoc->bEnregistrementPermis()) CDocFenTemplate::bProposeModeles(*pclDoc);
    }
    return CLanceGoKXParamEtat::bPrepare(st);
}

void CLanceGoKXFen::FixeEnvironnementApercu(IPlateforme& clAppareil, int nOrientation)
{
    // A device chosen for the preview must not be replaced by the one that a layout would suggest
    // in bPrepare.
    m_bSuitAgencement = false;
    FixeAppareil(clAppareil);
    FixeOrientation(nOrientation);
}

bool CLanceGoKXFen::bPrepare(const stRUN& st)
{
    constexpr UINT ANCIEN_FORMAT = 40989;
    const CXYString& sChemin = m_clElement.sGetNomPhysique();
    // Checked before the base class, so a file in the old format is turned down before pending
    // input is touched.
    if (!sChemin.bEstVide() && nLitTypeFichierAncienFormat(sChemin)) {
        const CXYString sProduit = pGetApplicationHote()->sGetNomProduit();
        nMessageHote(hGetDernierePopupActive(), ANCIEN_FORMAT, MB_OK | MB_ICONHAND, sChemin.sGetChaine(),
                     sProduit.sGetChaine());
        return false;
    }
    if (!CLanceGoKXFenPageEtat::bPrepare(st)) return false;
    // A relaunch keeps the device and orientation of the run before.
    if (!st.bRelance && m_bSuitAgencement) SuitAgencement(st.pclDoc);
    return true;
}

// Templates aren't made for a device.
void CLanceGoKXFen::SuitAgencement(CDocumentObjetKX* pclDoc)
{
    const int nType = static_cast<int>(m_clElement.dwGetType());
    m_bSuitAgencement = nType == FENETRE_NORMALE || nType == FENETRE_INTERNE;
    if (!m_bSuitAgencement) return;
    // An open document supplies its own object, with changes not yet saved; otherwise the window
    // is opened by name.
    const CTReference<CObjetKX> clObjet =
        pclDoc ? CTReference<CObjetKX>(pclDoc->pGetObjet())
               : static_cast<CDocFenTemplate&>(m_clModele)
                     .clGetManip()
                     .pOuvreObjetParNom(m_clElement.sGetNom(), m_clElement.sGetNomPhysique(), false);
    auto* pclFenetre = dynamic_cast<CObjetFenetre*>(clObjet.pclGet());
    _CXErrorModule355 clErreur;
    if (!pclFenetre || !pclFenetre->bChargeSiNecessaire(clErreur)) return; // the run itself tells of a bad file
    const CAgencementEdManager& clAgencements = pclFenetre->pGetFenetre()->clGetAgencements();
    if (clAgencements.bAAgencements()) clAgencements.bPrepareTest(*this);
}

bool CLanceGoKXFen::bVerifie(const stRUN& st)
{
    auto* pclDoc = dynamic_cast<CDocFenetre*>(st.pclDoc);
    // Done even for null, which forgets the document of an earlier run.
    m_stDocument.FixeDocument(pclDoc);
    if (!pclDoc) return true;
    clGetSuiviGoFenetre().PrepareTestFenetre(*pclDoc);
    // The window runs in the language in which it is shown.
    auto* pclEnvironnement = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    if (auto* pclLangue = dynamic_cast<ILangueCouranteHote*>(pclEnvironnement))
        pclLangue->FixeLangueCourante(pclDoc->nGetLangueCourante());
    return true;
}

// Saving may have changed what the views show, such as the mark of an unsaved window.
bool CLanceGoKXFen::bApresLancement(const stRUN& st, int)
{
    constexpr LPARAM MAJ_TOUT = 1;
    // The pointer is followed only after the record says that the document is open, since it may
    // have been closed meanwhile.
    if (m_stDocument.bDocumentOuvert()) st.pclDoc->UpdateAllViews(nullptr, MAJ_TOUT);
    m_stDocument.FixeDocument(nullptr);
    return true;
}
