// Saving and closing a window document.

#include "autres/commun_editeur/documents/open_documents.h"
#include "autres/commun_editeur/undo/change_counter.h"
#include "autres/commun_editeur/undo/tried_change.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "editing/layers/non_modal_description.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "module/services/text_ids.h"
#include "objects/files/files_by_path.h"
#include "objects/files/object_files.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/pending_input.h"
#include "objects/window/ruler_pair.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/template_updates.h"
#include "platform/host/interface/project/window_client.h"
#include "platform/host/interface/tools/post_it_service.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"
#include "templates/model/window_rad_information.h"
#include "templates/update/project_update.h"
#include "view/document/saved_names.h"
#include "view/document/shown_windows.h"
#include "view/document/template_renaming.h"
#include "view/document/window_document.h"
#include "view/document/window_followers.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {

// A record that carries no error yet is first marked as non-fatal. Without a host nothing is
// shown.
void AfficheErreurHote(CXError& clErreur)
{
    if (!clErreur.bErreur()) clErreur.nFixeErreur(ERREUR_NON_FATALE);
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
}

// True only when the frame has rulers and its active view is a window view; otherwise the object
// keeps the rulers it had. A null frame fails the first cast, so its active view is never asked
// for.
bool bCopieRegles(const CFrameWnd* pclCadre, CObjetFenetre& clObjet)
{
    const auto* pclAvecRegles = dynamic_cast<const ICadreAvecRegles*>(pclCadre);
    if (!pclAvecRegles || !DYNAMIC_DOWNCAST(CVueFenetre, pclCadre->GetActiveView())) return false;
    clObjet.CopieReglesDepuis(pclAvecRegles->clGetRegles());
    return true;
}

// A template with changes that elements of the project may want to follow.
bool bEstModeleChange(CDocFenetre& clDoc)
{
    const CObjetFenetre* pclObjet = clDoc.pGetObjetFenetre();
    // New templates are left out, and so are documents without an interface and hosts run by
    // automation. Changes still pending count like those already flagged.
    return pclObjet && pclObjet->bEstModele() && pGetProjetCourant() && !pclObjet->bEstNouveau() &&
           (clDoc.IsModified() || clDoc.bModificationsEnAttente()) && clDoc.bAvecInterface() &&
           !pGetApplicationHote()->bSousAutomate();
}

// Without a current project the cast yields null and the answer is false.
bool bMajAutomatique()
{
    auto* pclProjet = dynamic_cast<IMajModelesProjet*>(pGetProjetCourant());
    return pclProjet && pclProjet->bMajAutomatique();
}

// Where the project wants it, all who follow a template take each of its saves, and what they had missed before.
void MajQuiSuivent(const CObjetFenetre& clModele)
{
    static bool s_bEnCours = false; // windows that follow may be templates, and are saved too
    if (s_bEnCours || !clModele.bEstModele() || !bMajAutomatique()) return;
    s_bEnCours = true;
    const stMODELEVU st{clModele.sGetNom()};
    CReactualisationTemplate().bMajModelesModifies({&st, 1});
    s_bEnCours = false;
}
} // namespace

// Each view's notes are asked in turn, and the first refusal ends the loop. Without the note
// service the loop never starts and closing is allowed.
static bool bPeutFermerNotes(const CDocFenetre& clDoc)
{
    auto* pclNotes = nAppelleApplicationHote<IServicePostIt>(SERVICE_POSTIT);
    for (POSITION pos = pclNotes ? clDoc.GetFirstViewPosition() : nullptr; pos;)
        if (!pclNotes->bPeutFermer(clDoc.GetNextView(pos)->m_hWnd)) return false;
    return true;
}

// ---- A window that its client keeps --------------------------------------------------------------------------

IClientFenetre* CDocFenetre::pGetClient() const
{
    // Null when there is no window object, no template information, or when what that information
    // holds is not a client. DoSave hands the whole write to a client found here.
    const CGabaritInfo* pclInfo = m_clObjetFenetre ? m_clObjetFenetre->pGetGabaritInfo() : nullptr;
    return pclInfo ? dynamic_cast<IClientFenetre*>(pclInfo->pGetObjetTenu()) : nullptr;
}

// The modified flag is cleared only after the client reports success, so a failed or abandoned
// write leaves the document marked as changed.
bool CDocFenetre::bEcritParClient(IClientFenetre& clClient, bool bSous)
{
    _CXErrorModule355 clErreur;
    const HWND hParent = hGetFenetrePrincipale();
    if (!(bSous ? clClient.bEnregistreSous(hParent, clErreur) : clClient.bEnregistre(hParent, clErreur))) return false;
    SetModifiedFlag(FALSE);
    UpdateFrameCounts();
    return true;
}

void CDocFenetre::OnUpdateEnregistrerSousFenetre(CCmdUI* pCmdUI)
{
    // A client's window can be saved as another at any time; the others follow the usual rule.
    if (pGetClient())
        pCmdUI->Enable(TRUE);
    else
        OnUpdateEnregistrerSous(pCmdUI);
}

// ---- Saving --------------------------------------------------------------------------------------------------

BOOL CDocFenetre::DoSave(LPCWSTR pszChemin, BOOL bReplace)
{
    // A change that is only being tried ends first, then pending input is completed. A refusal
    // there returns before anything is written.
    CEssaiModification::TermineSur(*this);
    if (!bTermineSaisiesEtDescriptions(*this)) return FALSE;
    // No path together with bReplace is how MFC asks for Save As: DoSave(nullptr, TRUE) reaches
    // bEnregistreSous, while a given path or a copy reaches bEnregistre. None of the renaming
    // below happens for a client.
    if (IClientFenetre* pclClient = pGetClient()) return bEcritParClient(*pclClient, !pszChemin && bReplace);
    // The file takes the name that its element got meanwhile.
    const CTReference<CObjetFenetre> clObjet = m_clObjetFenetre;
    // The old path, the name in the old file's header, the provisional name and the source state
    // are all read before the save, because afterwards the object answers with its new path and
    // the old file may be gone.
    const CXYString sFichier = clObjet ? clObjet->sGetCheminFichier() : CXYString();
    const CXYString sAncien = clObjet && !clObjet->sGetCheminEnAttente().bEstVide() ? sFichier : CXYString();
    CEnteteObjetKX clEntete;
    // A rename needs a path that is still waiting, an old file whose header can be read, and a
    // name in it that differs from the present one.
    const bool bRenomme = !sAncien.bEstVide() && nLitEnteteFichierObjet(sAncien, clEntete, nullptr) > 0 &&
                          !bMemeNom(clEntete.m_sNom, clObjet->sGetNom());
    const CXYString sProvisoire = clObjet ? sGetNomProvisoire(*clObjet) : CXYString();
    auto* pclSource = bRenomme ? nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT) : nullptr;
    const DWORD dwEtat = pclSource ? pclSource->dwGetEtatSource(sAncien) : ETATSOURCE_NONGERE;
    const bool bSien = dwEtat != ETATSOURCE_NONGERE && (dwEtat & ETATSOURCE_A_AJOUTER); // the file was never shared
    if (!CDocumentObjetKX::DoSave(pszChemin, bReplace)) return FALSE;
    // Taken only once the save succeeded and the document moved with it. A plain copy leaves the
    // functions in m_tabSiAbandon, where OnCloseDocument finds them.
    const auto tabSiAbandon = bReplace ? std::exchange(m_tabSiAbandon, {}) : decltype(m_tabSiAbandon)();
    // If the old file still exists, the window was not moved but doubled, and whoever cites the
    // old name still finds it.
    const bool bSuivi = bRenomme && !bFichierExiste(sAncien);
    if (bSuivi)
        PropageNomElement(clEntete.m_sNom, clObjet->sGetNom(), bSien ? enCITANTS::SaufDesAutres : enCITANTS::Tous);
    if (!sProvisoire.bEstVide()) PropageNomElement(sProvisoire, clObjet->sGetNom());
    // After a followed rename, or a save to the same file, the project learns the new names of the
    // window's parts. Saved from A to B with A left in place, neither test holds: the names are
    // taken without telling anyone, and the functions kept for abandoned changes run, as they do
    // when a document closes.
    if (bSuivi || (clObjet && bMemeChemin(sFichier, clObjet->sGetCheminFichier())))
        PropageNomsParties(*this);
    else if (clObjet && bReplace) {
        stPrendNomsChanges(*this); // nobody knows this one yet
        for (const auto& f : tabSiAbandon) f();
    }
    // Comes last, so that the followers are updated when the names have already been passed on.
    if (bReplace && clObjet) MajQuiSuivent(*clObjet);
    return TRUE;
}

// False means that the window must stay open. With bSansQuestion nothing here can refuse before
// bTraiteFermetureModifiee: input is simply ended, and neither a change in progress nor the notes
// are consulted.
bool CDocFenetre::bSauveSiModifie(bool bSansQuestion, int nReponse)
{
    if (!bSansQuestion && bChangeEnCours(*this)) return false;
    if (bSansQuestion)
        TermineSaisies(*this);
    else if (!bTermineSaisiesEtDescriptions(*this) || !bPeutFermerNotes(*this))
        return false;
    // Pending changes of a client's window are not in the document's own flag, so it is set here
    // for the closing step to see them.
    if (!bSansQuestion && pGetClient() && bModificationsEnAttente()) SetModifiedFlag(TRUE);
    if (bSansQuestion || !bEstModeleChange(*this)) return bTraiteFermetureModifiee(bSansQuestion, nReponse);
    // The answer is taken as yes without a question. DoSave updates the followers itself in this
    // mode.
    if (bMajAutomatique()) return bTraiteFermetureModifiee(true, IDYES);
    if (!CReactualisationTemplate().bEstSuivi(m_clObjetFenetre->sGetNom()))
        return bTraiteFermetureModifiee(false, nReponse);

    constexpr UINT MAJ_FENETRES = 14189;
    // Cancel keeps the window open. No leads to the ordinary question about saving and leaves the
    // followers alone. Yes saves without asking again, and the followers are updated only if that
    // save went through.
    const int nMaj = nMessageHote(hGetDernierePopupActive(), MAJ_FENETRES, MB_YESNOCANCEL | MB_ICONQUESTION);
    if (nMaj == IDCANCEL) return false;
    if (nMaj != IDYES) return bTraiteFermetureModifiee(false, nReponse);
    if (!bTraiteFermetureModifiee(true, IDYES)) return false;
    CReactualisationTemplate().bMajDepuisModele(m_clObjetFenetre->sGetNom(), this);
    return true;
}

// The first view whose frame yields rulers decides; if none does, the object's rulers stay as they
// are.
void CDocFenetre::CopieReglesDuCadre()
{
    for (POSITION pos = GetFirstViewPosition(); pos;)
        if (bCopieRegles(GetNextView(pos)->GetParentFrame(), *m_clObjetFenetre)) return;
}

// The object is moved to the target folder before it is written, since the file must name its
// dependencies from there. After a failure or a copy, the folder is put back.
bool CDocFenetre::bEcritDocument(const char16_t* pszChemin, bool bCopie)
{
    CObjetFenetre& clObjet = *m_clObjetFenetre;
    const CXYString sAncien = clObjet.sGetCheminFichier();
    // A new object counts as going to another file. One that is not new but has no path yet does
    // not.
    const bool bAutreFichier = clObjet.bEstNouveau() || (!sAncien.bEstVide() && !bMemeChemin(pszChemin, sAncien));
    if (!CDocumentObjetKX::bEcritDocument(pszChemin, bCopie)) return false;

    const CWaitCursor clAttente;
    const bool bAutreFenetre = bAutreFichier && !bCopie && !clObjet.bEstNouveau(); // the former file stays
    const ULONGLONG ullIdentifiant = clObjet.nGetIdentifiant();
    // Two windows will exist after this save, so this one gets another identifier before the
    // write. The former one is kept in ullIdentifiant in case the write fails.
    if (bAutreFenetre) {
        clObjet.pGetFenetre()->MajIdentifiant(false);
        clObjet.DeclareIdentifiants(nullptr);
    }
    CopieReglesDuCadre();
    // The stamp is left alone only for an unmodified object in the state ETAT_SANS_FICHIER.
    if (clObjet.nEtatStockage() != ETAT_SANS_FICHIER || IsModified()) clObjet.MajTamponModification();

    // The files that the window names are told from the folder where it will be.
    const CXYString sRepertoire = clObjet.sGetRepertoireDependance();
    const bool bReecrit = (clObjet.bEstNouveau() && !sRepertoire.bEstVide()) ||
                          (bEstDansGestionnaireSources() && bExtraitOuHorsGestionnaire(pGetProjet(), sAncien));
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(pszChemin);
    const CXYString sNouveau = clRepertoire.pszGetTexte();
    // bGarde and bReecrit exclude each other: the file guard is used only when the target is
    // another file, the old folder is known and no rewriting was decided above.
    const bool bGarde = bAutreFichier && !bReecrit && !sRepertoire.bEstVide();
    // One guard for each direction: the second brings the names back if the window does not stay
    // in the new folder.
    CModifRep_GardeFichiers clAller(sRepertoire, sNouveau), clRetour(sNouveau, sRepertoire);
    if (bReecrit || clObjet.nEtatStockage() != ETAT_EXTRAIT)
        clObjet.bChangeRepertoireDependances(sNouveau, bReecrit || bGarde, bGarde ? &clAller : nullptr);
    _CXErrorModule355 clErreur;
    const bool bEcrit = bEcritObjet(pszChemin, bCopie, clErreur);
    if (!bEcrit || bCopie) // the window stays where it was
        clObjet.bChangeRepertoireDependances(sRepertoire, bReecrit || bGarde, bGarde ? &clRetour : nullptr);
    if (!bEcrit) {
        // Undoes the identifier change made before the write, then declares the identifiers again,
        // so that the open window matches its former file.
        if (bAutreFenetre) {
            if (IObjetVivant* pcl = clObjet.pGetFenetre()->pGetObjetAssocie()) pcl->FixeIdentifiant(ullIdentifiant);
            clObjet.DeclareIdentifiants(nullptr);
        }
        clErreur.InsereMessageRes(gstErrorDef, TEXTE_ECHECSAUVEGARDE, pszChemin);
        AfficheErreurHote(clErreur);
        return false;
    }
    // A copy changes nothing in the open window, so neither views nor followers hear of it.
    if (bCopie) return true;

    MajPanneauxHote();
    const bool bSupport = clObjet.nGetType() == FENETRE_INTERNE || clObjet.nGetType() == FENETRE_MODELECHAMPS;
    // The first case that fits wins. An internal window on the desktop gets both flags, but on a
    // mobile platform, saved to another file, it gets MAJ_ELEMENTS alone.
    UpdateAllViews(nullptr, bAutreFichier && bPlateformeMobileDocument() ? MAJ_ELEMENTS
                            : bSupport                                   ? MAJ_ENREGISTRE | MAJ_ELEMENTS
                                                                         : MAJ_ENREGISTRE);
    RafraichitFenetresQuiMontrent(clObjet);
    if (bAvecInterface()) AnnonceSuiveurs(&CSuiveurFenetres::FenetreEnregistree, *this);
    return true;
}

// ---- Closing -------------------------------------------------------------------------------------------------

// Menus aren't edited without their window.
void CDocFenetre::OnChangedViewList()
{
    // With only menu views left, the first one's frame is destroyed. Its view then leaves the
    // list, which calls this method again, until the list is empty and the base class closes the
    // document. While OnCloseDocument runs, m_bAutoDelete is FALSE and this branch stays shut.
    POSITION pos = GetFirstViewPosition();
    const CView* pclPremiere = pos && !pGetVueFenetre() ? DYNAMIC_DOWNCAST(CVueMenu, GetNextView(pos)) : nullptr;
    if (CFrameWnd* pclCadre = pclPremiere && m_bAutoDelete ? pclPremiere->GetParentFrame() : nullptr)
        pclCadre->DestroyWindow();
    else
        CDocumentObjetKX::OnChangedViewList();
}

// The last frame that shows the window asks what becomes of the changes, whatever menus are still open.
BOOL CDocFenetre::CanCloseFrame(CFrameWnd* pFrame)
{
    // The rulers live in the frame, so they are copied before it can go.
    if (m_clObjetFenetre) bCopieRegles(pFrame, *m_clObjetFenetre);
    bool bMenus = false;
    for (POSITION pos = GetFirstViewPosition(); pos;) {
        CView* pclVue = GetNextView(pos);
        if (pclVue->GetParentFrame() == pFrame) continue;
        if (DYNAMIC_DOWNCAST(CVueFenetre, pclVue)) return TRUE;
        bMenus |= DYNAMIC_DOWNCAST(CVueMenu, pclVue) != nullptr;
    }
    // The base class lets a frame close without a question while other frames exist, and menu
    // frames would count among them. SaveModified is therefore called directly.
    return bMenus ? SaveModified() : CDocumentObjetKX::CanCloseFrame(pFrame);
}

void CDocFenetre::OnCloseDocument()
{
    if (pGetTelecommande()) BasculeApercu();
    // Followers are told while the document still holds its window object.
    if (m_clObjetFenetre) AnnonceSuiveurs(&CSuiveurFenetres::FenetreFermee, *this);
    AnnonceFermeture();
    // MFC deletes the document at the end of OnCloseDocument when this flag is set. Clearing it
    // for the call keeps the members usable for the steps below, and the deletion is done here
    // instead.
    const BOOL bAutoDelete = std::exchange(m_bAutoDelete, FALSE);
    CDocumentObjetKX::OnCloseDocument();
    m_bAutoDelete = bAutoDelete;
    CFDescNonModalSync::DocumentFerme(*this);
    clGetContremaitre().VideHistorique();

    // What the undo history and the document held is gone before the window itself.
    CTReference<CObjetFenetre> clObjet = std::exchange(m_clObjetFenetre, nullptr);
    if (clObjet && clObjet->pGetGabaritInfo()) clObjet->pGetGabaritInfo()->FixeObjetTenu(nullptr);
    if (clObjet) clObjet->FixeFichierGabarit(nullptr);
    // Moved to a local because the member dies with the document. When the document is not
    // deleted, the functions are dropped without being run.
    const auto tabSiAbandon = std::exchange(m_tabSiAbandon, {});
    if (!bAutoDelete) return;
    // From here on only locals may be used. The document goes first, then its reference to the
    // window, then the functions run with both released.
    delete this;
    clObjet = nullptr;
    for (const auto& f : tabSiAbandon) f();
}
