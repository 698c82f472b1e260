// May the document be changed, who else holds its element, and source control.

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_reloading.h"
#include "autres/commun_editeur/documents/element_rename_record.h"
#include "autres/commun_editeur/documents/reader_right.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/host/message_pump.h"
#include "objects/files/files_by_path.h"
#include "objects/project/object_manipulator.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/source_control.h"

namespace {
IControleModification* pGetControle() { return nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT); }

// When the attributes can't be read, the file counts as not protected.
bool bProtege(const char16_t* pszChemin)
{
    DWORD dwAttributs = 0;
    return nLitAttributsFichier(&dwAttributs, pszChemin, nullptr) && (dwAttributs & FILE_ATTRIBUTE_READONLY);
}
} // namespace

// ---- Tests ----------------------------------------------------------------------------------------------------------

bool CDocumentObjetKX::bEstModifiable()
{
    CObjetKX* pclObjet = pGetObjet();
    return pclObjet && (pclObjet->nGetDroitsAcces(false) & DROIT_MODIFIER) && !bOuvertEnLectureSeule();
}

// Goes further than bEstModifiable(): the host is consulted and may ask the user, so this can take
// time and let other commands in. Call it just before a change, not to refresh the state of a
// menu.
bool CDocumentObjetKX::bPeutModifier()
{
    if (!bEstModifiable()) return false;
    IControleModification* pclControle = pGetControle();
    // With no control to ask, or for an object without a file, the first test alone decides.
    if (!pclControle || !bHoteControleModifications() || pGetObjet()->nEtatStockage() == ETAT_SANS_FICHIER) return true;
    bool bArret = false;
    // A stop refuses the change even when the host's return value allows it.
    if (!pclControle->bPeutModifier(m_strPathName.GetString(), bArret) || bArret) return false;
    // The user may have asked for something else while the host asked him.
    MSG stMessage;
    // PM_NOREMOVE only looks. If no WM_COMMAND waits, the change may go on; otherwise the messages
    // are pumped first and the result of that decides.
    return !PeekMessageW(&stMessage, nullptr, WM_COMMAND, WM_COMMAND, PM_NOREMOVE) || PompeMessages();
}

// Looks for a reason in three stages: the object's own refusal, a holder named by source control,
// then a missing write lock. The first stage writes none of the output parameters and the second
// only psDetenteur, so callers must initialise what they pass.
bool CDocumentObjetKX::bOuvertEnLectureSeule(bool* pbBloque, bool* pbExtrait, CXYString* psDetenteur)
{
    CObjetKX* pclObjet = pGetObjet();
    if (pclObjet && !(pclObjet->bPeutModifierGroupe() && pclObjet->bModifiable() && pclObjet->bAccepteModification(0)))
        return true;
    if (!bSansVerrouEcriture()) { // style sheets are no elements with a lock of their own
        const CXYString sChemin(m_strPathName);
        // Source control is asked only for a document that isn't attached, has a path, and while
        // source control is active. In the other cases the holder stays empty, which means not
        // read-only.
        auto* pclSource = !bAttache() && !sChemin.bEstVide() && bSourceActif()
                              ? dynamic_cast<IControleSourceHote*>(pGetEnvironnement())
                              : nullptr;
        const CXYString sDetenteur =
            pclSource && dwGetEtatSource(sChemin) == 0 ? pclSource->sGetDetenteur(sChemin) : CXYString();
        if (psDetenteur) *psDetenteur = sDetenteur;
        return !sDetenteur.bEstVide();
    }
    // From here on the lock is missing, so the answer is true whatever the flags say. They only
    // explain why, as of the last bRafraichitVerrous().
    if (pbBloque) *pbBloque = m_bBloqueParAutre;
    if (pbExtrait) *pbExtrait = m_bExtraitParAutre;
    if (psDetenteur && (m_bBloqueParAutre || m_bExtraitParAutre)) *psDetenteur = m_pstDetenteur->sUtilisateur;
    return true;
}

bool CDocumentObjetKX::bSansVerrouEcriture()
{
    CObjetKX* pclObjet = pGetObjet();
    return pclObjet && !pclObjet->bDetientEcriture() && !bEditableSansVerrou();
}

// Needs an object once the first tests pass; bSansVerrouEcriture() has checked that before it
// calls. True means that the host extracts the file when it is changed, so a lock needn't be held
// beforehand.
bool CDocumentObjetKX::bEditableSansVerrou()
{
    if (!bSourceActif() || !bHoteControleModifications() || !bAvecInterface()) return false;
    auto* pclSource = dynamic_cast<IControleSourceHote*>(pGetEnvironnement());
    const CXYString sChemin = pGetObjet()->sGetNomElement();
    return pclSource && dwGetEtatSource(sChemin) != ETATSOURCE_NONGERE && pclSource->bExtraitAuChangement(sChemin);
}

// ---- Who else holds it ----------------------------------------------------------------------------------------------

bool CDocumentObjetKX::bRafraichitVerrous()
{
    // Under source control the flags aren't recomputed, and callers are told to refresh in any
    // case.
    if (bSourceActif()) return true;
    const bool bAvant = m_bBloqueParAutre || m_bExtraitParAutre;
    CObjetKX* pclObjet = pGetObjet();
    if (bElementDuProjet()) {
        const CXYString sChemin = pclObjet->sGetNomElement();
        m_bExtraitParAutre = false;
        m_bBloqueParAutre = bVerifieVerrouFichier(sChemin, *m_pstDetenteur, m_bBloqueParAutre);
        stInfoRenommage stInfo;
        _CXErrorModule355 clErreur;
        // Extraction is looked up only when no lock blocks the file, so at most one of the two
        // flags is set in this branch.
        if (!m_bBloqueParAutre && pclObjet->bLitInfoExtraction(stInfo, clErreur, pGetProjet()) && stInfo.bValide) {
            m_bExtraitParAutre = true;
            // The holder's field receives the project of the extraction, so messages name that
            // project where they would otherwise name a user.
            m_pstDetenteur->sUtilisateur = stInfo.sProjet;
        }
    } else
        m_bBloqueParAutre = false;
    return bAvant != (m_bBloqueParAutre || m_bExtraitParAutre);
}

void CDocumentObjetKX::AvertitModeVisualisation()
{
    constexpr UINT EXTRAIT = 28573, BLOQUE = 28574;
    if (!bAvecInterface() || !bElementDuProjet() || pGetObjet()->bDetientEcriture()) return;
    if (!m_bExtraitParAutre && !m_bBloqueParAutre) return;
    nMessageHote(hGetDernierePopupActive(), m_bExtraitParAutre ? EXTRAIT : BLOQUE, MB_OK,
                 pGetObjet()->sGetNom().sGetChaine(), m_pstDetenteur->sUtilisateur.sGetChaine());
}

// ---- Reading only, or writing ---------------------------------------------------------------------------------------

void CDocumentObjetKX::PasseEnLectureSeule()
{
    CObjetKX* pclObjet = pGetObjet();
    // Changes must be saved before the file is released. If saving fails, the document stays
    // writable with its changes.
    if (!pclObjet || ((IsModified() || bModificationsEnAttente()) && !DoFileSave())) return;
    pclObjet->bLibereFichier();
    AnnonceModeOuverture(true);
}

// Takes or releases no lock itself; it only spreads the news to the element registry, the frames
// and the views. Callers must have changed the hold on the file first, because
// bRafraichitVerrous() reads the state as it is now.
void CDocumentObjetKX::AnnonceModeOuverture(bool bLectureSeule)
{
    if (bLectureSeule) m_bSauvegardeDemandee = false; // what was written is handed in, or can't be any more
    STInfoExplorateur stInfo;
    RemplitInfo(stInfo, pGetObjet()->sGetNom());
    if (m_pclElements) m_pclElements->ModeOuverture(stInfo, bLectureSeule);
    bRafraichitVerrous();
    UpdateFrameCounts();
    UpdateAllViews(nullptr); // and the properties beside them
}

// Tries to get the write hold, and if the file has changed meanwhile, may replace this document by
// a newly opened one. After a return this object may therefore be deleted, and callers must not
// touch its members.
bool CDocumentObjetKX::bPasseEnLectureEcriture(bool bRechargement)
{
    m_bEchecChangementMode = false;
    CObjetKX* pclObjet = pGetObjet();
    if (!pclObjet) return false;
    bool bChange = false;
    pclObjet->nRelitFichier(!bRechargement, bChange);
    if (!pclObjet->bDetientEcriture()) {
        SignaleModeRefuse();
        return false;
    }
    // Either what is shown still matches the file, or the caller wants no reload: the same
    // document goes on, now writable.
    if (!bChange || !bRechargement) {
        AnnonceModeOuverture(false);
        return true;
    }
    if (!SaveModified()) {
        pclObjet->bLibereFichier(); // what is shown isn't what is in the file
        return false;
    }
    // Copied to locals because TermineDocument() empties the path and may delete this object. Only
    // locals may be used after it.
    CDocTemplate* pclModele = GetDocTemplate();
    const CString sChemin = m_strPathName;
    const bool bVisible = bAvecInterface(); // a document without views is only changed, and closed again
    TermineDocument();
    return pclModele && pclModele->OpenDocumentFile(sChemin, bVisible);
}

void CDocumentObjetKX::SignaleModeRefuse()
{
    constexpr UINT PROTEGE = 28433, BLOQUE = 28434, INCONNU = 28435, EXTRAIT = 28562;
    const CXYString sChemin = pGetObjet()->sGetNomElement();
    UINT nIdMessage = PROTEGE;
    // The read-only attribute comes first, as it explains the refusal without looking for a
    // holder. Otherwise the flags are refreshed, and a lock goes before an extraction; with
    // neither, the reason is given as unknown. Only these latter cases set m_bEchecChangementMode.
    if (!bProtege(sChemin)) {
        bRafraichitVerrous();
        nIdMessage = m_bBloqueParAutre ? BLOQUE : m_bExtraitParAutre ? EXTRAIT : INCONNU;
        m_bEchecChangementMode = true;
    }
    CTString sModele, sTexte;
    sModele.bChargeRessource(nIdMessage);
    sTexte.FormateMessage(sModele, sChemin.sGetChaine(), m_pstDetenteur->sUtilisateur.sGetChaine());
    _CXErrorModule355 clErreur;
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(sTexte.pszGetChaine());
    IControleModification* pclControle = pGetControle();
    // The host may show the refusal in its own way; the message box is for when it doesn't.
    if (pclControle && pclControle->bAfficheRefus(clErreur)) return;
    nMessageHote(hGetDernierePopupActive(), nIdMessage, MB_OK, sChemin.sGetChaine(),
                 m_pstDetenteur->sUtilisateur.sGetChaine());
}

// Closes the document without a question. This object is gone then, but for one that is still being opened: its
// template ends it.
void CDocumentObjetKX::TermineDocument()
{
    // OnCloseDocument() deletes a document whose m_bAutoDelete is set. Clearing it keeps this
    // object alive for the steps below, and the old value decides at the end whether to delete it.
    const BOOL bAutoDelete = std::exchange(m_bAutoDelete, FALSE);
    // Read before closing, since the object may not be reachable through the document afterwards.
    CManipObjetKX* pclManip = pGetObjet()->pGetManip();
    const CXYString sChemin = pGetObjet()->sGetNomElement();
    OnCloseDocument();
    // A comparison may still hold what was there before, which isn't to be shown, and saved, as what is in the file.
    if (CObjetKX* pcl = pclManip ? pclManip->pGetObjetOuvertParChemin(sChemin) : nullptr) pclManip->Oublie(*pcl);
    // An object that outlives this call must no longer carry the path under which its replacement
    // is opened.
    m_strPathName.Empty();
    m_strTitle.Empty();
    // In these steps the document isn't deleted here, only marked as replaced.
    if (m_nEtapeOuverture == eETAPE::OUVERT || m_nEtapeOuverture == eETAPE::RENOMME ||
        m_nEtapeOuverture == eETAPE::RENOMMAGE)
        m_nEtapeOuverture = eETAPE::REMPLACE;
    else if (bAutoDelete)
        delete this;
}

// Where the file can't be read any more, what is open is the last good copy: it stays, to be saved again.
bool CDocumentObjetKX::bFichierSeRelit()
{
    CObjetKX& clObjet = *pGetObjet();
    CManipObjetKX* pclManip = clObjet.bAElementFenetre() ? clObjet.pGetManip() : nullptr;
    // Without a manipulator there is nothing to read the file with, so nothing speaks against
    // reloading.
    if (!pclManip) return true;
    // The file is opened as a second object, so the trial doesn't disturb the one that is open.
    // The reference lets go of it on return.
    const CTReference<CObjetKX> clSurDisque = pclManip->pOuvreSurDisque(clObjet.sGetNomElement());
    CXError clErreur = pclManip->GetErreur();
    if (clSurDisque && clSurDisque->bChargeSiNecessaire(clErreur)) return true;
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
    SetModifiedFlag();
    return false;
}

// Drops what is open and, with bRouvre, shows the file again. With bRouvre the file is tried
// first, because once the document is closed there is no copy to fall back on.
void CDocumentObjetKX::RechargeDocument(bool bRouvre)
{
    CObjetKX* pclObjet = pGetObjet();
    if (!pclObjet || (bRouvre && !bFichierSeRelit())) return;
    // All that is needed after TermineDocument() is gathered here, since it may delete this
    // object.
    CDocTemplate* pclModele = GetDocTemplate();
    IRegistreElementsHote* pclElements = m_pclElements;
    const CXYString sChemin = pclObjet->sGetNomElement(), sNom = pclObjet->sGetNom();
    const int nType = pclObjet->nGetType();
    const bool bVisible = bAvecInterface();
    // IDNO gives the answer in advance, so the user isn't asked about the changes that reloading
    // discards.
    bTraiteFermetureModifiee(true, IDNO);
    TermineDocument();
    if (pclElements) pclElements->Reouvre(nType, sNom);
    // Must be a named local: it lives until the end of the function and so spans the opening
    // below, whereas a temporary would be gone before it.
    const CRechargementDocument clRechargement;
    if (bRouvre && pclModele) pclModele->OpenDocumentFile(sChemin, bVisible);
}

// ---- Source control -------------------------------------------------------------------------------------------------

bool CDocumentObjetKX::bSourceActif()
{
    IControleModification* pclControle = pGetControle();
    return pclControle && pclControle->bSourceActif();
}

DWORD CDocumentObjetKX::dwGetEtatSource(const CXYString& sChemin)
{
    // The second pGetControle() needs no test, as bSourceActif() is true only when there is a
    // control.
    return bSourceActif() ? pGetControle()->dwGetEtatSource(sChemin) : ETATSOURCE_NONGERE;
}

bool CDocumentObjetKX::bEnregistrementPermis()
{
    return !bAttache() || bExtraitOuHorsGestionnaire(pGetProjet(), pGetObjet()->sGetNomElement());
}

bool CDocumentObjetKX::bExtraitOuHorsGestionnaire(IProjetHote* pclProjet, const char16_t* pszChemin)
{
    if (!pclProjet || !pszChemin || !*pszChemin) return true;
    const DWORD dwEtat = dwGetEtatSource(pszChemin);
    // Not managed is a state of its own, compared as a whole, while the right to modify is one bit
    // among others.
    return dwEtat == ETATSOURCE_NONGERE || (dwEtat & ETATSOURCE_MODIFIABLE);
}

bool CDocumentObjetKX::bEstDansGestionnaireSources()
{
    // An unattached document gets an empty path, which answers false without asking source
    // control.
    const CXYString sChemin = bAttache() ? pGetObjet()->sGetNomElement() : CXYString();
    return !sChemin.bEstVide() && dwGetEtatSource(sChemin) != ETATSOURCE_NONGERE;
}

void CDocumentObjetKX::NotifieGestionnaireSources(int nValeur)
{
    auto* pclSource = dynamic_cast<IControleSourceHote*>(pGetEnvironnement());
    if (pclSource && bEstDansGestionnaireSources()) pclSource->Notifie(pGetObjet()->sGetNomElement(), nValeur);
}

int CDocumentObjetKX::nOperationGestionnaireSources()
{
    auto* pclSource = dynamic_cast<IControleSourceHote*>(pGetEnvironnement());
    if (!pclSource || !bAttache() || !bSourceActif()) return 0;
    const CXYString sChemin = pGetObjet()->sGetNomElement();
    // 0 also stands for the cases where there is nothing to ask: no source control, an unattached
    // document or no path.
    return sChemin.bEstVide() ? 0 : pclSource->nOuverture(sChemin);
}

IControleSourceHote* CDocumentObjetKX::pGetSource()
{
    auto* pclSource = dynamic_cast<IControleSourceHote*>(pGetEnvironnement());
    return pclSource && pclSource->bAvecExtractions() ? pclSource : nullptr;
}

bool CDocumentObjetKX::bGereSurPlace()
{
    IControleSourceHote* pclSource = bElementDuProjet() ? pGetSource() : nullptr;
    return pclSource && pclSource->bSurPlace() && bEstDansGestionnaireSources();
}

bool CDocumentObjetKX::bExtraitSurPlace()
{
    return bGereSurPlace() && (dwGetEtatSource(pGetObjet()->sGetNomElement()) & ETATSOURCE_EXTRAIT);
}

// Takes one of two routes: in place, the file itself is extracted and the document may be
// replaced; otherwise the object does it and this document stays.
bool CDocumentObjetKX::bExtrait(CXError& clErreur, bool bEnregistreAvant)
{
    CObjetKX* pclObjet = pGetObjet();
    IControleSourceHote* pclSource = pGetSource();
    if (!pclObjet || !pclSource) return false;
    if (bGereSurPlace()) return bExtraitFichier(clErreur);
    // These refusals return false without filling clErreur, so a caller can't count on finding an
    // explanation there.
    if (bProtege(pclObjet->sGetNomElement()) || (bEnregistreAvant && !DoFileSave())) return false;
    const bool bFait = pclObjet->bExtraitReintegre(true, *pclSource);
    if (!bFait) clErreur = pclObjet->clGetErreur();
    // Done after a failure too, since somebody else's hold may be what caused it.
    bRafraichitVerrous();
    UpdateFrameCounts();
    return bFait;
}

// There is nothing to save: the file was read-only. When somebody has handed in a newer one, another document takes
// this one's place to show it.
bool CDocumentObjetKX::bExtraitFichier(CXError& clErreur)
{
    const CXYString sChemin = pGetObjet()->sGetNomElement();
    CXYString sCopie;
    // A file already extracted in place skips the extraction and only changes mode. The mode
    // change comes last because it may delete this object; bExtrait() returns at once for the same
    // reason.
    return (bExtraitSurPlace() || pGetSource()->bExtrait(sChemin, sCopie, clErreur)) && bPasseEnLectureEcriture(true);
}

bool CDocumentObjetKX::bReintegre(CXError& clErreur)
{
    CObjetKX* pclObjet = pGetObjet();
    IControleSourceHote* pclSource = pGetSource();
    if (!pclObjet || !pclSource) return false;
    const bool bChange = IsModified() || bModificationsEnAttente();
    // An unchanged document managed in place is handed in without saving. In the other mode it is
    // saved even when unchanged.
    if ((bChange || !bGereSurPlace()) && !DoFileSave()) return false; // other users needn't get the same again
    if (bGereSurPlace()) return bReintegreFichier(clErreur);
    const bool bFait = pclObjet->bExtraitReintegre(false, *pclSource);
    if (!bFait)
        clErreur = pclObjet->clGetErreur();
    else if (bLecteurSeulement(pGetProjet()))
        pclObjet->bLibereFichier();
    bRafraichitVerrous();
    UpdateFrameCounts();
    return bFait;
}

bool CDocumentObjetKX::bReintegreFichier(CXError& clErreur)
{
    CObjetKX& clObjet = *pGetObjet();
    const CXYString sChemin = clObjet.sGetNomElement();
    // Let go before handing in, because source control works on this same path.
    clObjet.bLibereFichier();
    const bool bFait = pGetSource()->bReintegre(sChemin, sChemin, clErreur);
    bool bChange = false;
    // After a failure the hold given up above is taken back, so the user can go on editing.
    if (!bFait) clObjet.nRelitFichier(true, bChange);
    // Success leaves the document read-only, failure announces it as writable again.
    AnnonceModeOuverture(bFait);
    return bFait;
}
