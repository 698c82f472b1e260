// What the project knows of a document's element, and what it is told.

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/name_in_file.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "objects/project/editor_object.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/automation/test_service.h"
#include "platform/host/interface/code/element_registry.h"

// Finds the project that a document's element belongs to, works out whether that project knows the
// element, and brings the two together. The lookups start from the editor object, then the
// element, and some fall back to the current project; the tests on names and files build on them.
// Publishing registers the element if needed, binds it to the project, then tells listeners, the
// element registry and the tests service. The small guard class opens a batch of modifications on
// a project and closes it when it goes out of scope; a null project makes it do nothing.
CXAutoAjoutElement::CXAutoAjoutElement(IProjetHote* pclProjet) : m_pclProjet(pclProjet)
{
    if (m_pclProjet) m_pclProjet->DebutModifications();
}

CXAutoAjoutElement::~CXAutoAjoutElement()
{
    if (m_pclProjet) m_pclProjet->FinModifications();
}

// ---- Which project --------------------------------------------------------------------------------------------------

IProjetHote* CDocumentObjetKX::pGetProjetDeLElement(CObjetKX* pclObjet)
{
    // A null argument stands for the document's own element.
    if (!pclObjet) pclObjet = pGetObjet();
    const IEdObjet* pclEdite = pclObjet ? pclObjet->pGetIEdObjet() : nullptr;
    // The editor object has the last word: if it exists but has no project, the result is null
    // even when the element itself has one.
    return pclEdite ? pclEdite->pGetProjet() : pclObjet ? pclObjet->pGetProjet() : nullptr;
}

// Because of the fallback, the result may be a project that doesn't contain the element. Code that
// needs the element's own project calls pGetProjetDeLElement.
IProjetHote* CDocumentObjetKX::pGetProjet(CObjetKX* pclObjet)
{
    IProjetHote* pclProjet = pGetProjetDeLElement(pclObjet);
    if (pclProjet) return pclProjet;
    return pGetProjetCourant();
}

IEnvironnementHote* CDocumentObjetKX::pGetEnvironnementDuProjet()
{
    // No fallback to the current project here: its environment would be taken for the element's.
    IProjetHote* pclProjet = pGetProjetDeLElement();
    return pclProjet ? pclProjet->pGetEnvironnement() : nullptr;
}

IEnvironnementHote* CDocumentObjetKX::pGetEnvironnement()
{
    IEnvironnementHote* pclEnvironnement = pGetEnvironnementDuProjet();
    return pclEnvironnement ? pclEnvironnement : m_pclEnvironnement;
}

bool CDocumentObjetKX::bProjetActif()
{
    IProjetHote* pclProjet = pGetProjet();
    return pclProjet && pclProjet->bActif();
}

bool CDocumentObjetKX::bHorsProjetActif() { return !bAttache() || !bProjetActif(); }

// Without a project there is nothing to protect.
bool CDocumentObjetKX::bDroitsProjetSuffisants()
{
    IProjetHote* pclProjet = pGetProjet();
    return !pclProjet || pclProjet->bDroitModification();
}

// ---- Does it know the element? --------------------------------------------------------------------------------------

bool CDocumentObjetKX::bElementConnuDuProjet(bool bStrict)
{
    CObjetKX* pclObjet = pGetObjetStocke();
    if (!pclObjet || m_nModeProjet == eMODEPROJET::AUCUN) return false;
    // In this mode no project is asked: a lenient caller gets yes, a strict one no.
    if (m_nModeProjet == eMODEPROJET::SPECIAL) return !bStrict;
    IProjetHote* pclProjet = pGetProjet();
    if (!pclProjet) return true;
    const CXYString sChemin = pclObjet->sGetNomElement();
    // Knowing the file isn't enough: the project must hold it under this element's name. A file
    // registered under another name counts as unknown.
    return !sChemin.bEstVide() && bMemeNom(pclProjet->sGetElementDuFichier(sChemin), sNomDuFichier(*pclObjet));
}

// A null path means the element's own file. The other name is written just when the answer is
// true, so the caller's string is otherwise untouched.
bool CDocumentObjetKX::bFichierPrisParAutreElement(CXYString* psAutreNom, const char16_t* pszChemin)
{
    CObjetKX* pclObjet = pGetObjetStocke();
    IProjetHote* pclProjet = pGetProjet();
    if (!pclObjet || !pclProjet) return false;
    const CXYString sChemin = pszChemin ? CXYString(pszChemin) : pclObjet->sGetNomElement();
    const CXYString sAutre = sChemin.bEstVide() ? CXYString() : pclProjet->sGetElementDuFichier(sChemin);
    if (sAutre.bEstVide() || bMemeNom(sAutre, sNomDuFichier(*pclObjet))) return false;
    if (psAutreNom) *psAutreNom = sAutre;
    return true;
}

bool CDocumentObjetKX::bRefuseAjoutProjet(const char16_t* pszChemin)
{
    constexpr UINT NOM_PRIS = 25546, FICHIER_PRIS = 25547;
    CObjetKX* pclObjet = pGetObjet();
    IProjetHote* pclProjet = pGetProjet();
    if (!pclObjet || !pclProjet) return false;
    const CXYString& sNom = pclObjet->sGetNom();
    const bool bNomPris = pclProjet->nGetTypeElement(sNom) != 0;
    // A name in use refuses the element even when its file is free. When both are taken, the
    // message is about the name.
    if (!bNomPris && !bFichierPrisParAutreElement(nullptr, pszChemin)) return false;
    if (bAvecInterface())
        nMessageHote(hGetDernierePopupActive(), bNomPris ? NOM_PRIS : FICHIER_PRIS, MB_OK, sNom.sGetChaine(),
                     pszChemin);
    return true;
}

// An element that is in the project already counts as success, and nothing is published again.
bool CDocumentObjetKX::bAjouteAuProjet()
{
    if (bEstDansProjet()) return true;
    CObjetKX* pclObjet = pGetObjetStocke();
    if (!pclObjet || bRefuseAjoutProjet(pclObjet->sGetNomElement())) return false;
    PublieApresEnregistrement(false);
    return true;
}

// ---- What it is told ------------------------------------------------------------------------------------------------

// The texts are the element's, or the caller's: good for one call.
void CDocumentObjetKX::RemplitInfo(STInfoExplorateur& stInfo, const CXYString& sNom)
{
    stInfo = {};
    stInfo.pszNom = sNom;
    stInfo.dwType = nGetTypeElement();
    stInfo.pclProjet = pGetProjet();
}

void CDocumentObjetKX::DiffuseEvenementElement(ULONGLONG ullCode, const CXYString& sNom, DWORD dwSousCode,
                                               const void* pDonnees)
{
    // The lenient test lets elements of the SPECIAL mode send events too.
    if (!m_pclNotifications || !bElementConnuDuProjet(false)) return;
    STInfoExplorateur stInfo;
    RemplitInfo(stInfo, sNom);
    m_pclNotifications->Diffuse(-1, ullCode, stInfo, dwSousCode, pDonnees);
}

void CDocumentObjetKX::NotifieElementProjet(bool bApresEnregistrement)
{
    if (!bElementConnuDuProjet(false)) return;
    CObjetKX& clObjet = *pGetObjet();
    STInfoExplorateur stInfo;
    RemplitInfo(stInfo, clObjet.sGetNom());
    if (m_pclElements) m_pclElements->Declare(stInfo, bApresEnregistrement);
    if (IEdObjet* pclEdite = clObjet.pGetIEdObjet()) pclEdite->DesactiveIndicateur();
}

// The element has its file, under its name: the project takes it, and whoever follows the project hears of it.
void CDocumentObjetKX::PublieApresEnregistrement(bool bApresEnregistrement)
{
    CObjetKX& clObjet = *pGetObjet();
    // Outside the NORMAL mode this is null: registration and ApresPublication are skipped, but a
    // SPECIAL element still goes through the notifications below.
    IProjetHote* pclProjet = m_nModeProjet == eMODEPROJET::NORMAL ? pGetProjet() : nullptr;
    if (pclProjet) {
        // After a save this was already done by bEcrit, before the file was written.
        if (!bApresEnregistrement) AjouteAuProjet(clObjet.bEstNouveau());
        // A copy that the project took in beforehand is known by now, and isn't added twice.
        if (!bElementConnuDuProjet(false))
            pclProjet->bAjouteElement(clObjet.sGetNom(), clObjet.sGetNomElement(), clObjet.nGetType());
        clObjet.FixeProjet(pclProjet);
    }
    if (bElementConnuDuProjet(false)) {
        m_sNomElementEnAttente.Vide();
        if (m_pclNotifications) {
            // The batch ends with this block, before the element is declared.
            const CXAutoAjoutElement clLot(pclProjet);
            NotifieElementOuvert(false);
        }
        NotifieElementProjet(false);
        // After a save, AnnonceEnregistrement does both itself, once the path and the modified
        // flag are up to date.
        if (!bApresEnregistrement) {
            clObjet.AssureObjetCode();
            AnnonceElement(false, 0);
        }
        if (pclProjet) ApresPublication();
        constexpr int TYPE_TESTS = 17; // a test has no tests
        const CXYString sTests = clObjet.nGetType() == TYPE_TESTS ? CXYString() : clObjet.GetCheminFichierTest();
        if (m_pclTests && !sTests.bEstVide()) m_pclTests->FixeCheminTest(sTests);
    }
    ApresRattachementProjet();
}

void CDocumentObjetKX::AnnonceElement(bool bApresEnregistrement, DWORD dwIndicateurs)
{
    if (!m_pclNotifications || !bEstDansProjet()) return;
    DWORD dwTests = dwIndicateurs;
    // bNotifieTests runs after bAccepteAnnonce has agreed, and a no from either stops the
    // broadcast.
    if (bAccepteAnnonce(dwIndicateurs) && bNotifieTests(bApresEnregistrement, dwTests))
        pGetObjet()->DiffuseElement(*m_pclNotifications);
}
