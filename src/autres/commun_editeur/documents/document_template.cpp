/*
 * Finds, opens, creates and names the documents of one element type on top of an MFC
 * multi-document template. The lookups walk MFC's list of open documents, matching by logical
 * name, path or edited object, and most ways in try such a lookup first so that an element already
 * open is reused. Whatever remains goes through pOuvreOuCreeDocument, which builds document and
 * frame, loads the content and only then shows the frame. Names for new documents are checked
 * against both the current project and the open documents. A free function at the end reads the
 * type stored in the header of older files.
 */
#include "autres/commun_editeur/documents/document_template.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/test_run_launcher.h"
#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/host/message_pump.h"
#include "base/text/text_helpers.h"
#include "objects/files/editor_file.h"
#include "objects/project/editor_object.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/application/options.h"
#include "platform/host/interface/code/naming.h"
#include "platform/host/interface/project/file_service.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <cstring>

namespace {
constexpr DWORD TYPE_SANS_PREFIXE = 4; // documents of this type are titled without the prefix of their names

IEnvironnementHote* pGetEnvironnement() { return nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT); }

// The name of the edited object wins; a document that has no object yet is known by its window
// title, so untitled documents can be found by name too.
CXYString sNomLogique(CDocumentObjetKX& clDoc)
{
    const CObjetKX* pclObjet = clDoc.pGetObjet();
    return pclObjet ? pclObjet->sGetNom() : CXYString(clDoc.GetTitle());
}

// Gives the document back.
CDocumentObjetKX* pActive(CDocumentObjetKX* pclDoc)
{
    // A null document passes straight through, so a lookup can be nested in this call without a
    // test. A document with no view has no frame to bring forward and is returned as it is.
    POSITION pos = pclDoc ? pclDoc->GetFirstViewPosition() : nullptr;
    if (pos) pclDoc->GetNextView(pos)->GetParentFrame()->ActivateFrame(-1);
    return pclDoc;
}
} // namespace

IMPLEMENT_DYNAMIC(CDocKXTemplate, CMultiDocTemplate)

CDocKXTemplate::CDocKXTemplate(UINT nIdRessource, CRuntimeClass* pclDocument, CRuntimeClass* pclCadre,
                               CRuntimeClass* pclVue, DWORD dwTypeDocument)
    : CMultiDocTemplate(nIdRessource, pclDocument, pclCadre, pclVue), m_dwTypeDocument(dwTypeDocument)
{
}

// ---- Open documents -------------------------------------------------------------------------------------------------

CDocumentObjetKX* CDocKXTemplate::pGetDocument(POSITION& pos) const
{
    return static_cast<CDocumentObjetKX*>(GetNextDoc(pos));
}

CDocumentObjetKX* CDocKXTemplate::pChercheDocumentParNomLogique(const char16_t* pszNom) const
{
    for (POSITION pos = GetFirstDocPosition(); pos;) {
        CDocumentObjetKX* pclDoc = pGetDocument(pos);
        if (bMemeNom(sNomLogique(*pclDoc), pszNom)) return pclDoc;
    }
    return nullptr;
}

// Documents without a path, such as new ones, are skipped. *pbAvecVue is written only when a
// document is found, so the caller must give it a value beforehand.
CDocumentObjetKX* CDocKXTemplate::pChercheDocumentParChemin(const char16_t* pszChemin, bool* pbAvecVue) const
{
    char16_t szComplet[MAX_PATH]; // as documents know theirs
    // With C:\Work as current directory, "a.txt" becomes "C:\Work\a.txt". The call returns 0 on
    // failure and the needed size when the buffer is too short; in both cases the path is compared
    // as it was given.
    const DWORD nTaille = GetFullPathNameW(pszChemin, MAX_PATH, szComplet, nullptr);
    if (nTaille > 0 && nTaille < MAX_PATH) pszChemin = szComplet;
    for (POSITION pos = GetFirstDocPosition(); pos;) {
        CDocumentObjetKX* pclDoc = pGetDocument(pos);
        if (pclDoc->GetPathName().IsEmpty() || !bMemeChemin(pclDoc->GetPathName(), pszChemin)) continue;
        if (pbAvecVue) *pbAvecVue = pclDoc->GetFirstViewPosition() != nullptr;
        return pclDoc;
    }
    return nullptr;
}

CDocumentObjetKX* CDocKXTemplate::pActiveDocumentParNomLogique(const char16_t* pszNom) const
{
    return pActive(pChercheDocumentParNomLogique(pszNom));
}

CDocumentObjetKX* CDocKXTemplate::pActiveDocumentParChemin(const char16_t* pszChemin) const
{
    return pActive(pChercheDocumentParChemin(pszChemin));
}

// Returns false when no document of that name is open, as well as when the save itself reports
// failure.
bool CDocKXTemplate::bSauveDocumentParNomLogique(const char16_t* pszNom, bool bNouveauNom) const
{
    CDocumentObjetKX* pclDoc = pChercheDocumentParNomLogique(pszNom);
    if (!pclDoc) return false;
    // A null path makes MFC's DoSave ask for a file name, whereas DoFileSave writes to the path
    // the document already has.
    return bNouveauNom ? pclDoc->DoSave(nullptr, TRUE) : pclDoc->DoFileSave();
}

// ---- Opening --------------------------------------------------------------------------------------------------------

// A document that didn't open goes, with its frame if it has one.
CDocumentObjetKX* CDocKXTemplate::pAbandonne(CDocumentObjetKX* pclDoc, CFrameWnd* pclCadre)
{
    // Destroying the frame destroys its view, and MFC closes an auto-deleting document when its
    // last view goes. Closing it here as well would free it twice, so OnCloseDocument is called
    // only without a frame. The null result lets callers return this call directly.
    if (pclCadre)
        pclCadre->DestroyWindow();
    else
        pclDoc->OnCloseDocument();
    return nullptr;
}

// A null path creates an untitled document, any other path loads one. The frame is made before the
// content is read, so a failed load has to take the frame down too. Nothing here looks for a
// document already open on the same path: callers that care do so first.
CDocumentObjetKX* CDocKXTemplate::pOuvreOuCreeDocument(const char16_t* pszChemin, int nVersion, bool bVisible,
                                                       bool bEcriture)
{
    auto* pclDoc = static_cast<CDocumentObjetKX*>(CreateNewDocument());
    CFrameWnd* pclCadre = nullptr;
    if (pclDoc && bVisible) {
        // When a frame fails to be created, MFC tears down its view and would delete an
        // auto-deleting document with it. Switching the flag off meanwhile keeps pclDoc valid for
        // the delete below.
        const BOOL bAutoDelete = std::exchange(pclDoc->m_bAutoDelete, FALSE);
        pclCadre = CreateNewFrame(pclDoc, nullptr);
        pclDoc->m_bAutoDelete = bAutoDelete;
    }
    if (!pclDoc || (bVisible && !pclCadre)) {
        AfxMessageBox(AFX_IDP_FAILED_TO_CREATE_DOC);
        delete pclDoc;
        return nullptr;
    }

    if (!pszChemin) {
        SetDefaultTitle(pclDoc);
        // MFC treats an embedded document as one without a user interface of its own, which suits
        // a document created without a frame.
        if (!bVisible) pclDoc->m_bEmbedded = TRUE;
        if (!pclDoc->OnNewDocument()) return pAbandonne(pclDoc, pclCadre);
        // Counted only once OnNewDocument has succeeded, so abandoned documents leave the count
        // alone.
        ++m_nUntitledCount;
    } else {
        const CWaitCursor clAttente;
        if (!pclDoc->bFinOuverture(pszChemin, nVersion != 0, bEcriture)) return pAbandonne(pclDoc, pclCadre);
        // A document opened with a non-zero version doesn't take the path as its own, so a search
        // by path won't find it through this call. Only visible documents are added to the recent
        // file list.
        if (nVersion == 0) pclDoc->SetPathName(pszChemin, bVisible);
    }
    // Comes last because it makes the views draw their first content, which must be loaded by
    // then.
    if (pclCadre) InitialUpdateFrame(pclCadre, pclDoc, TRUE);
    return pclDoc;
}

// A path already open gives back its document, activated only if bVisible is set, instead of a
// second copy. A null path skips the search and creates a new document.
CDocument* CDocKXTemplate::OpenDocumentFile(LPCWSTR pszChemin, BOOL bVisible)
{
    if (pszChemin) {
        CDocumentObjetKX* pclOuvert = pChercheDocumentParChemin(pszChemin);
        if (pclOuvert) return bVisible ? pActive(pclOuvert) : pclOuvert;
    }
    CDocumentObjetKX* pclDoc = pOuvreOuCreeDocument(pszChemin, 0, bVisible, true);
    if (pclDoc) pclDoc->MarqueModifieSiObjetModifie();
    return pclDoc;
}

CDocumentObjetKX* CDocKXTemplate::pOuvreDocumentObjet(CObjetKX& clObjet, bool bActive)
{
    CDocumentObjetKX* pclOuvert = pChercheDocumentParNomLogique(clObjet.sGetNom());
    if (pclOuvert) return bActive ? pActive(pclOuvert) : pclOuvert;
    // Write access follows what the object itself already holds, rather than being asked for by
    // the caller.
    return pOuvreOuCreeDocument(clObjet.sGetCheminFichier(), 0, bActive, clObjet.bDetientEcriture());
}

CDocumentObjetKX* CDocKXTemplate::pOuvreDocumentParNomLogique(const char16_t* pszNom, bool bActive, bool bEcriture)
{
    CDocumentObjetKX* pclOuvert = pChercheDocumentParNomLogique(pszNom);
    if (pclOuvert) return bActive ? pActive(pclOuvert) : pclOuvert;
    IProjetHote* pclProjet = pGetProjetCourant();
    // Without a project, or when the project gives no path for the name, the path stays empty and
    // nothing is opened.
    const CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(pszNom) : CXYString();
    return sChemin.bEstVide() ? nullptr : pOuvreOuCreeDocument(sChemin, 0, bActive, bEcriture);
}

// Returns true when the document could be attached to the project and the caller may go on with
// it. After false, pclDoc and pclCadre are destroyed and must not be used; pclAutre then holds the
// document that took its place, or null if there is none.
bool CDocKXTemplate::bTraiteEchecOuverture(const CXYString& sNom, CDocumentObjetKX* pclDoc, CFrameWnd* pclCadre,
                                           bool bVisible, CDocumentObjetKX*& pclAutre)
{
    pclAutre = nullptr;
    if (pclDoc->bRattacheAuProjet()) return true;
    if (pclDoc->eGetEtape() != eETAPE::REMPLACE) {
        pAbandonne(pclDoc, pclCadre);
        return false;
    }
    // The element is open in another document by now: this one only goes, and tells nobody.
    pclDoc->m_bAutoDelete = FALSE;
    // With auto-delete off, destroying the frame leaves the document alive, hence the explicit
    // delete after it. The search by name comes after both, so it can't find the document being
    // dropped.
    if (pclCadre) pclCadre->DestroyWindow();
    delete pclDoc;
    pclAutre = pChercheDocumentParNomLogique(sNom);
    if (bVisible) pActive(pclAutre);
    return false;
}

void CDocKXTemplate::InitialUpdateFrame(CFrameWnd* pclCadre, CDocument* pclDoc, BOOL bVisible)
{
    CMultiDocTemplate::InitialUpdateFrame(pclCadre, pclDoc, bVisible);

    // The host may want new elements saved, and so named, as soon as they are shown.
    auto* pclDocument = dynamic_cast<CDocumentObjetKX*>(pclDoc);
    const CObjetKX* pclObjet = pclDocument ? pclDocument->pGetObjet() : nullptr;
    IOptionsHote* pclOptions = pGetApplicationHote() ? pGetApplicationHote()->pGetOptions() : nullptr;
    if (!bVisible || !pclCadre || !pclObjet || !pclObjet->bEstNouveau() || !pGetProjetCourant() || !pclOptions) return;
    if (!pclOptions->bEnregistreNouveauxElements()) return;
    // The handle is taken before messages are pumped, because handling them may destroy the frame
    // and leave pclCadre dangling. IsWindow then decides whether there is still something to save.
    // The command is posted, not sent, so the save runs after this call has returned.
    const HWND hCadre = pclCadre->GetSafeHwnd();
    PompeMessages();
    if (::IsWindow(hCadre)) ::PostMessageW(hCadre, WM_COMMAND, ID_FILE_SAVE, 0);
}

// The element type reported by the host outranks the file extension. A matching type gives
// yesAttemptNative even if the extension is foreign; an extension match without a type match drops
// to maybeAttemptNative, so another template that recognises the type wins.
CDocTemplate::Confidence CDocKXTemplate::MatchDocType(LPCWSTR pszChemin, CDocument*& pclOuvert)
{
    const Confidence eConfiance = CMultiDocTemplate::MatchDocType(pszChemin, pclOuvert);
    if (eConfiance == yesAlreadyOpen) return eConfiance;
    IServiceFichierHote* pclFichiers = pGetEnvironnementHote();
    if (pclFichiers && static_cast<DWORD>(pclFichiers->nGetTypeElement(pszChemin)) == m_dwTypeDocument)
        return yesAttemptNative;
    return eConfiance == yesAttemptNative ? maybeAttemptNative : noAttempt;
}

// ---- Menu -----------------------------------------------------------------------------------------------------------

void CDocKXTemplate::ChargeMenuEtAccelerateurs()
{
    // The shared menu handle marks the work as done, so repeated calls cost nothing.
    if (m_hMenuShared) return;
    // Calls the grandparent on purpose: CMultiDocTemplate's version would load menu and
    // accelerators from m_nIDResource, while here m_nIdRessourceMenu takes precedence when it is
    // set.
    CDocTemplate::LoadTemplate();
    if (m_nIDResource == 0) return;
    const LPCWSTR pszNom = MAKEINTRESOURCEW(m_nIdRessourceMenu ? m_nIdRessourceMenu : m_nIDResource);
    m_hMenuShared = ::LoadMenuW(AfxFindResourceHandle(pszNom, MAKEINTRESOURCEW(RT_MENU)), pszNom);
    m_hAccelTable = ::LoadAcceleratorsW(AfxFindResourceHandle(pszNom, MAKEINTRESOURCEW(RT_ACCELERATOR)), pszNom);
    if (!m_hMenuShared) return;
    MenuCharge(m_hMenuShared);
    ICadresHote* pclCadres = pGetApplicationHote() ? pGetApplicationHote()->pGetCadres() : nullptr;
    CMenu clMenu;
    clMenu.Attach(m_hMenuShared);
    if (pclCadres) pclCadres->PrendMenu(clMenu);
    // Without the detach, clMenu's destructor would destroy the menu that m_hMenuShared still
    // refers to.
    clMenu.Detach();
}

// ---- Names ----------------------------------------------------------------------------------------------------------

// What names of such elements begin with, before their number.
CXYString CDocKXTemplate::sNomDeBase(bool bAvecPrefixe) const
{
    CString clNom;
    GetDocString(clNom, docName);
    const CXYString sNom(clNom);
    auto* pclNommage = bAvecPrefixe ? nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE) : nullptr;
    return pclNommage ? pclNommage->sAjoutePrefixe(NOMMAGE_ELEMENT, static_cast<int>(m_dwTypeDocument), sNom) : sNom;
}

// Both places are asked because a new document that isn't saved yet may be unknown to the project,
// while a saved element may not be open.
bool CDocKXTemplate::bNomPris(const CXYString& sNom) const
{
    IProjetHote* pclProjet = pGetProjetCourant();
    return (pclProjet && pclProjet->nGetTypeElement(sNom) != 0) || pChercheDocumentParNomLogique(sNom);
}

CXYString CDocKXTemplate::sGetTitreParDefaut() const
{
    // An empty title tells SetDefaultTitle to fall back on MFC's own numbering.
    if (!pGetEnvironnement()) return {};
    constexpr int TAILLE_NOM = 256;
    char16_t szBase[TAILLE_NOM]; // as the name will be once the document is saved
    nNettoieNom(szBase, TAILLE_NOM, sNomDeBase(m_dwTypeDocument != TYPE_SANS_PREFIXE), -1, true);
    CXYString sTitre;
    unsigned nNumero = 0;
    // Numbers start at 1 and the first free one is taken: with base "Page" and Page1 and Page2 in
    // use, the title is Page3. A gap left by a closed document is used again.
    do {
        sTitre.nFormate(u"%s%u", szBase, ++nNumero);
    } while (bNomPris(sTitre));
    return sTitre;
}

void CDocKXTemplate::SetDefaultTitle(CDocument* pclDoc)
{
    const CXYString sTitre = sGetTitreParDefaut();
    if (sTitre.bEstVide())
        CMultiDocTemplate::SetDefaultTitle(pclDoc);
    else
        pclDoc->SetTitle(sTitre);
}

int CDocKXTemplate::nNettoieNom(char16_t* pszNom, int nTaille, const char16_t* pszTexte, int nLongueur,
                                bool bInterdits) const
{
    return nVerifieNom(pszNom, nTaille, pszTexte, nLongueur, bInterdits);
}

// sNom is both input and result. A proposed name is cleaned and kept if free; an empty one is
// replaced by the base name with a number.
void CDocKXTemplate::sGetNomLogiqueUnique(CXYString& sNom) const
{
    constexpr int TAILLE_NOM = 256;
    char16_t szNom[TAILLE_NOM];
    const bool bPropose = !sNom.bEstVide();
    nNettoieNom(szNom, TAILLE_NOM, bPropose ? sNom : sNomDeBase(true), -1, true);

    int nNumero = 1;
    const int nChiffres = bPropose ? nExtraitNumeroFinal(szNom, &nNumero) : -1;
    // A negative count means the whole name is the base; otherwise only the characters before the
    // final number are kept, so that numbering continues from it.
    const CXYString sBase(szNom, nChiffres < 0 ? -1 : nChiffres);
    unsigned nSuivant = static_cast<unsigned>(nNumero);
    if (bPropose)
        sNom = szNom;
    else
        sNom.nFormate(u"%s%u", sBase.sGetChaine(), nSuivant);
    while (bNomPris(sNom)) sNom.nFormate(u"%s%u", sBase.sGetChaine(), nSuivant++);
}

// ---- As the host sees it --------------------------------------------------------------------------------------------

IEdDocumentObjet* CDocKXTemplate::pChercheDocumentParObjet(const IEdObjet* pclObjet)
{
    for (POSITION pos = GetFirstDocPosition(); pos;) {
        CDocumentObjetKX* pclDoc = pGetDocument(pos);
        CObjetKX* pclEdite = pclDoc->pGetObjet();
        if (pclEdite && pclEdite->pGetIEdObjet() == pclObjet) return pclDoc;
    }
    return nullptr;
}

// Empty fields of stInfo are ignored. Path and name are both tried on one document before the
// next, so an earlier document matching by name is returned ahead of a later one matching by path.
IEdDocumentObjet* CDocKXTemplate::pChercheDocumentParInfo(const STInfoExplorateur& stInfo)
{
    if (stInfo.dwType != m_dwTypeDocument) return nullptr;
    const CXYString sNom(stInfo.pszNom), sChemin(stInfo.pszNomPhysique);
    for (POSITION pos = GetFirstDocPosition(); pos;) {
        CDocumentObjetKX* pclDoc = pGetDocument(pos);
        const CObjetKX* pclObjet = pclDoc->pGetObjet();
        if (!pclObjet) continue;
        const CXYString sFichier = pclObjet->sGetNomElement();
        if (!sChemin.bEstVide() && !sFichier.bEstVide() && bMemeChemin(sFichier, sChemin)) return pclDoc;
        if (!sNom.bEstVide() && bMemeNom(pclObjet->sGetNom(), sNom)) return pclDoc;
    }
    return nullptr;
}

IEdDocumentObjet* CDocKXTemplate::pChercheDocumentParNom(const CXYString& sNom, bool bActive)
{
    CDocumentObjetKX* pclDoc = pChercheDocumentParNomLogique(sNom);
    return bActive ? pActive(pclDoc) : pclDoc;
}

IEdDocumentObjet* CDocKXTemplate::pOuvreDocumentParInfo(const STInfoExplorateur& stInfo, bool bVisible)
{
    const CXYString sNom(stInfo.pszNom), sChemin(stInfo.pszNomPhysique);
    auto* pclDoc = sChemin.bEstVide() ? nullptr : static_cast<CDocumentObjetKX*>(OpenDocumentFile(sChemin, bVisible));
    // The condition groups as (pclDoc || sNom.bEstVide()): the name is tried only if the path gave
    // no document and a name exists.
    return pclDoc || sNom.bEstVide() ? pclDoc : pOuvreDocumentParNomLogique(sNom, bVisible, true);
}

IEdDocumentObjet* CDocKXTemplate::vpclOpenDocumentFileByNomPhysique(const char16_t* pszChemin, bool bVisible,
                                                                    bool bEcriture)
{
    return pOuvreOuCreeDocument(pszChemin, 0, bVisible, bEcriture);
}

ILanceGo* CDocKXTemplate::pCreeLanceGo(const STInfoExplorateur& stInfo) { return new CLanceGoKXBase(stInfo, *this); }

ILanceGo* CDocKXTemplate::pCreeLanceGoParDocument(IEdDocumentObjet& clDoc)
{
    const CPtrEdObjet pclObjet(clDoc.pGetObjetEdite());
    if (!pclObjet) return nullptr;
    STInfoExplorateur stInfo;
    pclObjet->RemplitInfoExplorateur(stInfo);
    return pCreeLanceGoParInfo(stInfo);
}

// nPosition is the caller's cursor: 0 starts, -1 means finished, anything else is an MFC POSITION.
// With two documents, the calls return the first, then the second while setting -1, then null. The
// list must not lose the document pointed to between calls.
IEdDocumentObjet* CDocKXTemplate::pGetDocumentSuivant(INT_PTR& nPosition)
{
    constexpr INT_PTR DEBUT = 0, FIN = -1;
    if (nPosition == FIN) return nullptr;
    POSITION pos = nPosition == DEBUT ? GetFirstDocPosition() : reinterpret_cast<POSITION>(nPosition);
    CDocumentObjetKX* pclDoc = pos ? pGetDocument(pos) : nullptr;
    // MFC's end of list is a null POSITION, which equals DEBUT; it is turned into FIN so that the
    // next call doesn't start over.
    nPosition = pos ? reinterpret_cast<INT_PTR>(pos) : FIN;
    return pclDoc;
}

// ---- Files of the former format -------------------------------------------------------------------------------------

WORD nLitTypeFichierAncienFormat(const char16_t* pszChemin)
{
    static constexpr char s_tabSignature[] = "MTNorvane 0.00\xE0\r\n";
    constexpr DWORD TAILLE_ENTETE = 128;
    constexpr int POSITION_TYPE = 104;

    CXFileEditeur clFichier;
    // Sharing for writing as well lets the file be read while another program has it open for
    // changes.
    if (!clFichier.Ouvre(pszChemin, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING,
                         FILE_FLAG_RANDOM_ACCESS))
        return 0;
    BYTE tabEntete[TAILLE_ENTETE] = {};
    DWORD dwLus = 0;
    if (!clFichier.nLitA(0, tabEntete, TAILLE_ENTETE, &dwLus) || dwLus < TAILLE_ENTETE) {
        // The first byte is locked while somebody has the file open.
        dwLus = 0;
        // Skips the locked byte and reads the other 127 at their usual places in the buffer. A
        // file that is merely short also comes here, but can't supply 127 bytes: one of 100 bytes
        // yields 99 and is refused.
        clFichier.nLitA(1, tabEntete + 1, TAILLE_ENTETE - 1, &dwLus);
        if (dwLus != TAILLE_ENTETE - 1) return 0;
        // The byte that couldn't be read is assumed to be right, so the comparison below rests on
        // the rest of the signature.
        tabEntete[0] = static_cast<BYTE>(s_tabSignature[0]);
    }
    // The size less one leaves out the terminating zero of the literal, which isn't part of the
    // file's signature.
    if (std::memcmp(tabEntete, s_tabSignature, sizeof s_tabSignature - 1) != 0) return 0;
    // The low byte comes first: bytes 0x02 then 0x01 give 0x0102.
    return MAKEWORD(tabEntete[POSITION_TYPE], tabEntete[POSITION_TYPE + 1]);
}
