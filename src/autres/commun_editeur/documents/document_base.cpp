/*
 * Keeps a document in step with the one element it edits, the project that knows the element, and
 * the host services that follow it. The element comes from pGetObjet, which answers null in the
 * base class, so most entry points test it first. A rename goes to the project, then to the
 * element, then to the listeners, and the name the project knew is kept until the change is saved
 * or given up. Closing takes two steps: bTraiteFermetureModifiee decides what becomes of the
 * changes and may only note that they are given up, then AnnonceFermeture carries that out and
 * tells the project.
 */
#include "autres/commun_editeur/documents/document_base.h"

#include "autres/commun_editeur/documents/editor_object_base.h"
#include "autres/commun_editeur/documents/open_document_environment.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "objects/files/files_by_path.h"
#include "objects/project/editor_object.h"
#include "objects/project/object_manipulator.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/automation/test_service.h"
#include "platform/host/interface/code/changed_parts.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/project/dictionary_service.h"
#include "platform/host/interface/project/source_control.h"

#include <set>

// MFC creates the document from its runtime class, which is why the constructor takes no
// arguments.
IMPLEMENT_DYNCREATE(CDocumentObjetKX, CDocUndoRedo)

CDocumentObjetKX::CDocumentObjetKX()
    : m_pclEnvironnement(nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT)),
      m_pclElements(nAppelleApplicationHote<IRegistreElementsHote>(SERVICE_CODE)),
      m_pclNotifications(nAppelleApplicationHote<IServiceNotificationHote>(SERVICE_NOTIFICATIONS)),
      m_pclDictionnaires(nAppelleApplicationHote<IServiceDictionnaireHote>(SERVICE_GROUPES)),
      m_pclTests(nAppelleApplicationHote<IServiceTestsHote>(SERVICE_TESTS)),
      m_pstDetenteur(std::make_unique<stDETENTEUR>())
{
}

// Defined here rather than in the header, which only forward-declares the types held by the
// unique_ptr members; destroying them needs the complete types.
CDocumentObjetKX::~CDocumentObjetKX() = default;

bool CDocumentObjetKX::bAttache()
{
    CObjetKX* pclObjet = pGetObjet();
    return pclObjet && !pclObjet->bEstNouveau();
}

CObjetKX* CDocumentObjetKX::pGetObjetStocke()
{
    CObjetKX* pclObjet = pGetObjet();
    // A missing element counts as one without a file, so the single test below covers both cases.
    const DWORD nEtat = pclObjet ? pclObjet->nEtatStockage() : DWORD{ETAT_SANS_FICHIER};
    return nEtat == ETAT_SANS_FICHIER || nEtat == ETAT_JAMAIS_ECRIT ? nullptr : pclObjet;
}

bool CDocumentObjetKX::bAvecInterface() { return GetFirstViewPosition() != nullptr; }

bool CDocumentObjetKX::bEstDocumentActif()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr;
    // Without the host's frames, an active view of this document is enough; with them, the active
    // frame must be showing it.
    if (!pclCadres) return pGetVueActive(*this) != nullptr;
    const CFrameWnd* pclCadre = pclCadres->pGetCadreActif();
    const CView* pclVue = pclCadre ? pclCadre->GetActiveView() : nullptr;
    return pclVue && pclVue->GetDocument() == this;
}

// ---- Path, title, modified ------------------------------------------------------------------------------------------

BOOL CDocumentObjetKX::OnNewDocument()
{
    m_strPathName.Empty();
    m_bBloqueParAutre = false;
    m_bPremiereCopieSecours = true;
    m_nEtapeOuverture = eETAPE::OUVERT;
    return TRUE;
}

// An element of a project knows its file better than the caller.
void CDocumentObjetKX::SetPathName(LPCWSTR pszChemin, BOOL bAddToMRU)
{
    CObjetKX* pclObjet = pGetObjet();
    if (!pclObjet) return;
    // The caller's path counts only while the element has no file or is new. For an element
    // already stored, the path passed in is ignored.
    const bool bChemin = pclObjet->nEtatStockage() == ETAT_SANS_FICHIER || pclObjet->bEstNouveau();
    m_strPathName = bChemin ? pszChemin : pclObjet->sGetNomElement().sGetChaine();
    m_bEmbedded = FALSE;
    // Only an element with a file to return to enters the recent list.
    if (bAddToMRU && pGetObjetStocke() && !m_strPathName.IsEmpty() && AfxGetApp())
        AfxGetApp()->AddToRecentFileList(m_strPathName);
    if (m_strTitle == pclObjet->sGetNom().sGetChaine())
        UpdateFrameCounts();
    else
        SetTitle(pclObjet->sGetNom());
}

void CDocumentObjetKX::SetModifiedFlag(BOOL bModified)
{
    // Compared before the base call, which changes IsModified. The negations turn BOOL values into
    // plain true or false, so 2 against TRUE is no change, and the element hears of real
    // transitions only.
    const bool bChange = !bModified != !IsModified();
    CDocUndoRedo::SetModifiedFlag(bModified);
    CObjetKX* pclObjet = bChange ? pGetObjet() : nullptr;
    if (pclObjet) pclObjet->FixeModifie(bModified);
}

void CDocumentObjetKX::MarqueModifieSiObjetModifie()
{
    CObjetKX* pclObjet = pGetObjet();
    // This only raises the flag: an unmodified element never clears it.
    if (pclObjet && (pclObjet->bEstModifie() || pclObjet->bGetModifie())) SetModifiedFlag(TRUE);
}

DWORD CDocumentObjetKX::dwGetIndicateurs()
{
    DWORD dwIndicateurs = IsModified() ? 1 : 0;
    CObjetKX* pclObjet = pGetObjet();
    if (!pclObjet) return dwIndicateurs;
    // An element that saves code gives its own flags; for the others the registry adds them to the
    // variable it is passed.
    if (pclObjet->bAEnregistrementCode()) return dwIndicateurs | pclObjet->pGetObjetCode()->dwGetIndicateurs();
    STInfoExplorateur stInfo;
    RemplitInfo(stInfo, pclObjet->sGetNom());
    if (m_pclElements) m_pclElements->AjouteIndicateurs(stInfo, dwIndicateurs);
    return dwIndicateurs;
}

bool CDocumentObjetKX::bModificationsEnAttente() { return dwGetIndicateurs() & CODE_MODIFIE; }
// The request flag keeps this true even when neither kind of change is reported any more.
bool CDocumentObjetKX::bASauvegarder() { return m_bSauvegardeDemandee || IsModified() || bModificationsEnAttente(); }

// ---- Another name ---------------------------------------------------------------------------------------------------

namespace {
std::vector<CXYString> tabGetNomsParties(CObjetKX& clObjet)
{
    std::vector<CXYString> tabNoms;
    CXYString sNom;
    // Parts are numbered from 0 without gaps; the first index refused ends the list.
    for (int i = 0; clObjet.bGetNomIndice(i, sNom); ++i) tabNoms.push_back(sNom);
    return tabNoms;
}
} // namespace

// The project goes first because it may refuse the name; at that point neither the element nor the
// title has changed.
void CDocumentObjetKX::AppliqueNouveauNom(const CXYString& sNom)
{
    CObjetKX* pclObjet = pGetObjet();
    if (!pclObjet) return;
    IProjetHote* pclProjet = bElementConnuDuProjet(false) ? pGetProjet() : nullptr;
    const CXYString sAncien = pclObjet->sGetNom();
    const CXYString sNouveau = sNom; // sNom may be the element's own
    const bool bChange = !(sAncien == sNouveau);
    // Must be read before Renomme: the old names are later paired with the new ones by position.
    const std::vector<CXYString> tabAnciens = tabGetNomsParties(*pclObjet);

    // Lives until the method returns, so it spans the project's rename and the broadcasts; it
    // holds null when the project is absent or inactive.
    const CXAutoAjoutElement clLot(pclProjet && pclProjet->bActif() ? pclProjet : nullptr);
    // In the other modes the project isn't asked to rename, but listeners are still told below.
    if (pclProjet && bChange && m_nModeProjet == eMODEPROJET::NORMAL) {
        if (!pclProjet->bRenommeElement(sAncien, sNouveau)) {
            constexpr UINT NOM_PRIS = 28438;
            if (bAvecInterface()) nMessageHote(hGetDernierePopupActive(), NOM_PRIS, MB_OK);
            return;
        }
        // Only the first unsaved rename is noted: after A to B, then B to C, this still holds A,
        // the name to return to if the changes are given up.
        if (m_sNomElementEnAttente.bEstVide()) m_sNomElementEnAttente = sAncien;
    }
    pclObjet->Renomme(sNouveau);
    if (pclProjet) {
        if (bChange) DiffuseRenommage(sAncien, sNouveau);
        DiffuseRenommagesNoms(tabAnciens);
    }
    CDocument::SetTitle(sNouveau);
    MarqueModifieSiObjetModifie(); // the name is saved with the element
    ApresRenommage(sAncien);
}

void CDocumentObjetKX::DiffuseRenommage(const CXYString& sAncien, const CXYString& sNouveau)
{
    if (!m_pclNotifications) return;
    STInfoExplorateur stInfo;
    // Listeners still know the element by its old name, so that one identifies it and the new one
    // travels in the notification.
    RemplitInfo(stInfo, sAncien);
    stInfoNotification stNotification;
    GetInfoNotification(stNotification);
    // Set after GetInfoNotification, which resets the whole structure and would erase it.
    stNotification.pszNom = sNouveau;
    m_pclNotifications->Diffuse(-1, EVENEMENT_MODIFIE, stInfo, SOUSCODE_RENOMMAGE, &stNotification);
}

// The parts of an element are named after it.
void CDocumentObjetKX::DiffuseRenommagesNoms(const std::vector<CXYString>& tabAnciens)
{
    constexpr DWORD TYPE_PARTIE = 5;
    if (!m_pclNotifications) return;
    // Not tested for null: AppliqueNouveauNom has already done so.
    CObjetKX& clObjet = *pGetObjet();
    const std::vector<CXYString> tabNouveaux = tabGetNomsParties(clObjet);
    // Stops at the shorter list: with three old parts and two new ones, two events are sent.
    for (std::size_t i = 0; i < std::min(tabAnciens.size(), tabNouveaux.size()); ++i) {
        STInfoExplorateur stInfo;
        stInfo.pszNom = tabAnciens[i];
        stInfo.dwType = TYPE_PARTIE;
        stInfo.pclProjet = clObjet.pGetProjet();
        stInfoNotification stNotification;
        stNotification.pszNom = tabNouveaux[i];
        m_pclNotifications->DiffuseEvenement(
            {EVENEMENT_MODIFIE, &stInfo, SOUSCODE_RENOMMAGE, &stNotification, clObjet.pGetIEdObjet()});
    }
}

void CDocumentObjetKX::GetInfoNotification(stInfoNotification& stInfo)
{
    stInfo = {};
    if (bAvecInterface()) stInfo.dwDrapeaux = NOTIFICATION_AVEC_VUE;
}

int CDocumentObjetKX::nVerifieNom(char16_t* pszNom, int nTaille, const char16_t* pszTexte, int nLongueur,
                                  bool bInterdits)
{
    // The leading :: reaches the global function; without it the method would call itself.
    return ::nVerifieNom(pszNom, nTaille, pszTexte, nLongueur, bInterdits);
}

// ---- Closing --------------------------------------------------------------------------------------------------------

BOOL CDocumentObjetKX::CanCloseFrame(CFrameWnd* pFrame)
{
    CObjetKX* pclObjet = pGetObjet();
    // A change in a part alone doesn't show in the document's flag. It is raised before the base
    // call, which decides whether the frame may close.
    if (pclObjet && !IsModified() && pclObjet->bUnePartieModifiee()) SetModifiedFlag(TRUE);
    // Tells AnnonceFermeture that the user closes a frame. It is withdrawn if the closing is
    // refused, otherwise it stays until PreCloseFrame.
    m_bFermetureParCadre = true;
    const BOOL bFerme = CDocUndoRedo::CanCloseFrame(pFrame);
    if (!bFerme) m_bFermetureParCadre = false;
    return bFerme;
}

void CDocumentObjetKX::PreCloseFrame(CFrameWnd* pFrame)
{
    // For the last frame, MFC gets here from OnCloseDocument, after AnnonceFermeture has read the
    // flag. When other frames remain, it comes here directly and the document stays open with the
    // flag cleared.
    m_bFermetureParCadre = false;
    CDocUndoRedo::PreCloseFrame(pFrame);
}

// Documents whose changes the user gives up: when they close, as another document may still keep the program open.
static std::set<const CDocumentObjetKX*> s_tabAbandons;

// True lets the document close. An IDNO passed in by the caller undoes the changes at once, while
// one obtained here is only noted, since the closing may still be cancelled.
bool CDocumentObjetKX::bTraiteFermetureModifiee(bool bDejaDemande, int nReponse)
{
    s_tabAbandons.erase(this); // he went on with it, and is asked again
    CObjetKX* pclObjet = pGetObjet();
    if (!pclObjet) return true;
    const int nType = pclObjet->nGetType();
    if (!bDejaDemande && bAvecInterface() && bPeutRejouer() && bAttache() && !bSynchroniseAbonnements()) return false;

    const bool bEnAttente = bModificationsEnAttente();
    // Pending changes of the code don't stop this branch: the registry is asked about them and may
    // refuse the closing.
    if (!bDejaDemande && !IsModified()) {
        if (!m_pclElements) return true;
        if (!bElementConnuDuProjet(true) || !bAttache() || m_bExtraitAOuverture)
            m_pclElements->Oublie(nType, pclObjet->sGetNom());
        // With false as last argument the answer counts; the calls that pass true ignore it.
        return m_pclElements->nFermeture(nType, pclObjet->sGetNom(), false) != FERMETURE_REFUSEE;
    }
    if (!bDejaDemande) {
        CManipObjetKX* pclManip = pGetManipObjet();
        const bool bCode = dwGetIndicateurs() & CODE_MODIFIE & ~CODE_PARTIES;
        // Without a view the changes are given up unasked; with a view but nobody to ask the
        // question, the document stays open.
        nReponse = !bAvecInterface() ? IDNO : pclManip ? pclManip->nFermeObjet(*pclObjet, bCode) : IDCANCEL;
    }
    if (nReponse == IDYES) {
        // A save that fails or is cancelled keeps the document open, so nothing is lost.
        if (!DoFileSave()) return false;
        if (m_pclElements && !bElementConnuDuProjet(true)) m_pclElements->Oublie(nType, pclObjet->sGetNom());
    } else if (nReponse != IDNO)
        return false;
    else if (!bDejaDemande) {
        // Returns before the registry is told of the closing; AnnonceFermeture does that, after
        // dropping the changes.
        s_tabAbandons.insert(this);
        return true;
    } else
        AbandonneModifications(bEnAttente);
    if (m_pclElements) m_pclElements->nFermeture(nType, pclObjet->sGetNom(), true);
    return true;
}

// The project goes back to what is in the file, its name included.
void CDocumentObjetKX::AbandonneModifications(bool bEnAttente)
{
    CObjetKX& clObjet = *pGetObjet();
    const int nType = clObjet.nGetType();
    const CXYString sNom = clObjet.sGetNom();
    // Bit 1 stands for the document's own changes and bit 2 for the pending ones: both together
    // give 3.
    const DWORD dwPerdu = (IsModified() ? 1 : 0) | (bEnAttente ? 2 : 0);
    // The name in the file is the one from before the unsaved rename, or the present one when
    // there was none.
    if (dwPerdu && bEstDansProjet())
        clObjet.m_sNomRestaure = m_sNomElementEnAttente.bEstVide() ? sNom : m_sNomElementEnAttente;
    DiffuseEvenementElement(EVENEMENT_ABANDON, sNom, 1, &dwPerdu);
    if (m_pclElements) {
        m_pclElements->Renomme(nType, sNom, sNom);
        // A document about to be opened again keeps its element in the registry.
        if (m_nEtapeOuverture != eETAPE::RECHARGEMENT) m_pclElements->Oublie(nType, sNom);
    }
    IProjetHote* pclProjet = pGetProjet();
    if (m_sNomElementEnAttente.bEstVide() || !pclProjet || !bElementConnuDuProjet(true)) return;
    // After an unsaved rename from A to B, the project goes back from B to A and listeners hear of
    // it; the element object itself isn't renamed here.
    pclProjet->bRenommeElement(sNom, m_sNomElementEnAttente);
    DiffuseRenommage(sNom, m_sNomElementEnAttente);
    // Emptied last, as both calls above use it, and so that a second pass doesn't rename again.
    m_sNomElementEnAttente.Vide();
}

void CDocumentObjetKX::AnnonceFermeture()
{
    CObjetKX* pclObjet = pGetObjet();
    // Erased before the element is tested, so that an early return leaves no pointer to this
    // document in the set.
    const bool bAbandon = s_tabAbandons.erase(this) > 0;
    if (!pclObjet) return;
    const bool bEnAttente = bModificationsEnAttente();
    // Tested again, because the changes may have been saved since the user gave them up.
    if (bAbandon && (bEnAttente || IsModified())) AbandonneModifications(bEnAttente);
    if (pclObjet->bVersionProvisoire()) pclObjet->LacheFichierEcriture();
    if (m_pclElements) m_pclElements->nFermeture(pclObjet->nGetType(), pclObjet->sGetNom(), true);
    if (!bElementConnuDuProjet(false)) return;
    AvantFermetureElement();
    // All three must hold: a frame is being closed, the opening did the check-out, and the element
    // is still checked out.
    const bool bExtraitIci = m_bFermetureParCadre && m_bExtraitAOuverture && pclObjet->nEtatStockage() == ETAT_EXTRAIT;
    if (bExtraitIci && !bHorsProjetActif() && m_nModeProjet != eMODEPROJET::SPECIAL) {
        ReintegreAFermeture();
        // This path ends here: neither the closing event nor ElementFerme follows.
        return;
    }
    DiffuseEvenementElement(EVENEMENT_FERME, pclObjet->sGetNom());
    IProjetHote* pclProjet = m_nModeProjet == eMODEPROJET::NORMAL ? pGetProjet() : nullptr;
    if (pclProjet) pclProjet->ElementFerme(pclObjet->sGetNom());
}

// What was checked out only because it was opened goes back to the others.
void CDocumentObjetKX::ReintegreAFermeture()
{
    constexpr UINT QUESTION = 28568;
    CObjetKX& clObjet = *pGetObjet();
    // Any answer but yes leaves the element checked out. Without a view, or with nothing to save,
    // no question is asked.
    if (bAvecInterface() && bASauvegarder() &&
        nMessageHote(hGetDernierePopupActive(), QUESTION, MB_YESNO, clObjet.sGetNom().sGetChaine()) != IDYES)
        return;
    if (m_pclElements) {
        m_pclElements->Oublie(clObjet.nGetType(), clObjet.sGetNom());
        m_pclElements->nFermeture(clObjet.nGetType(), clObjet.sGetNom(), true);
    }
    // The environment may not offer source control; the cast then gives null and nothing is
    // checked in.
    auto* pclSource = dynamic_cast<IControleSourceHote*>(pGetEnvironnement());
    // Only a failure that left an error is shown; success, or a failure without one, ends quietly.
    if (!pclSource || clObjet.bReintegreFermeture(*pclSource) || !clObjet.clGetErreur().bErreur()) return;
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clObjet.clGetErreur());
}

// ---- As the host sees it --------------------------------------------------------------------------------------------

IEdDocumentObjet* CDocumentObjetKX::pGetInterfaceDocument(int* pnErreur)
{
    if (pnErreur) *pnErreur = 0;
    AjouteReference();
    return this;
}

IEdObjet* CDocumentObjetKX::pGetObjetEditeSansReference()
{
    CObjetKX* pclObjet = pGetObjet();
    return pclObjet ? pclObjet->pGetIEdObjet() : nullptr;
}

IEdObjet* CDocumentObjetKX::pGetObjetEdite()
{
    IEdObjet* pclEdite = pGetObjetEditeSansReference();
    // The caller gets a reference of its own on the element, unlike with
    // pGetObjetEditeSansReference.
    if (pclEdite) pGetObjet()->nAddRef();
    return pclEdite;
}

DWORD CDocumentObjetKX::nGetTypeElement()
{
    CObjetKX* pclObjet = pGetObjet();
    return pclObjet ? static_cast<DWORD>(pclObjet->nGetType()) : 0;
}

int CDocumentObjetKX::nVerifieDroits()
{
    CObjetKX* pclObjet = pGetObjet();
    return pclObjet ? pclObjet->nNiveauAcces(1, bHoteControleModifications()) : 0;
}

int CDocumentObjetKX::nGetValeurDescripteur()
{
    IEdObjet* pclEdite = pGetObjetEditeSansReference();
    IEdEditeurObjet* pclEditeur = pclEdite ? pclEdite->pGetEditeurType() : nullptr;
    return pclEditeur ? pclEditeur->nGetTypeObjet(0) : 0;
}

// Whoever asks goes on with something else than this document: the host saves its code without asking.
bool CDocumentObjetKX::bEnregistreSiModifie()
{
    if (!pGetObjet()) return false;
    // With nothing to save, success means that the element already has a file of its own.
    if (!IsModified() && !bModificationsEnAttente()) return bAttache();
    const int nAvant = m_pclElements ? m_pclElements->nFixeModeEnregistrement(1) : 0;
    const bool bEnregistre = DoFileSave();
    // The previous mode is put back even when the save failed.
    if (m_pclElements) m_pclElements->nFixeModeEnregistrement(nAvant);
    return bEnregistre;
}

void CDocumentObjetKX::Actualise(DWORD dwOptions)
{
    CObjetKX* pclObjet = pGetObjet();
    if (!pclObjet) return;
    // Bit 1 wins over bit 2: a value of 3 only updates, and 0 refreshes the code of an element
    // that has some.
    if (dwOptions & 1)
        OnMettreAJour();
    else if (dwOptions & 2)
        OnRecharger();
    else if (pclObjet->bAEnregistrementCode())
        pclObjet->pGetObjetCode()->Rafraichit();
}

bool CDocumentObjetKX::bSauveEnvironnement(IMagasinEnvironnement& clMagasin, const CXYString& sSection,
                                           stDOCUMENTOUVERT& stDocument, int)
{
    return CEnvIEdDocumentMFC(clMagasin, *this, sSection).bSauvePlacements(stDocument);
}

void CDocumentObjetKX::vRestaureEnvironnement(IMagasinEnvironnement& clMagasin, const CXYString& sSection,
                                              stDOCUMENTOUVERT& stDocument, int)
{
    CEnvIEdDocumentMFC(clMagasin, *this, sSection).RestaurePlacement(stDocument);
}
