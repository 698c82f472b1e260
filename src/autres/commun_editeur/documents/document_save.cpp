// Saving: where to, under which name, and what project and host are told once the file is written.

#include "autres/commun_editeur/documents/add_project_dialog.h"
#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/element_rename_record.h"
#include "autres/commun_editeur/documents/file_dialogs.h"
#include "autres/commun_editeur/undo/tried_change.h"
#include "base/containers/name_tables.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "objects/files/files_by_path.h"
#include "objects/files/object_files.h"
#include "objects/project/editor_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/application/options.h"
#include "platform/host/interface/automation/test_service.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/project/element_intake.h"
#include "platform/host/interface/project/file_service.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/source_control.h"
#include "platform/host/interface/project/source_repository.h"
#include "platform/host/interface/tools/save_dialog.h"

// One save of the document's element.
struct CDocumentObjetKX::stENREGISTREMENT
{
    // DoSave fills the first seven members by position, so their order is part of the contract.
    // The element is a bare reference: DoSave holds a counted one for as long as the record lives.
    CObjetKX& clObjet;
    // Copies taken before anything changes: a failed write goes back to them, and the
    // announcements name the former element with them.
    const CXYString sAncienNom, sAncienChemin;
    // Counted, because the element may be moved to another project during the save and must be
    // able to return to this one. Null if it had none.
    const CTReference<IProjetHote> clAncienProjet;
    const bool bConnu; // the project knew the element
    const bool bInteractif;
    const bool bFichierARenommer; // by a rename of before
    bool bSous = false;           // under another name
    bool bRemplace = true;        // the document goes on with the new file
    bool bChemin = false;         // the file was given
    bool bCopieForcee = false;    // for want of rights on the project
    bool bAjoutPermis = true;     // the user didn't keep the element out of the project
    bool bPublie = false;         // the project gets the element
    // Starts as the caller's path, and may be emptied, proposed or redirected before the write.
    CString sChemin{};
    // Empty unless the host's dialog returned a name; a name given there is taken without looking
    // for a free one.
    CXYString sNomChoisi{};
};

namespace {
IOptionsHote* pGetOptionsApplication()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->pGetOptions() : nullptr;
}

bool bFichierEnLectureSeule(const char16_t* pszChemin)
{
    DWORD dwAttributs = 0;
    // A file whose attributes can't be read, such as one that doesn't exist, counts as writable.
    return nLitAttributsFichier(&dwAttributs, pszChemin, nullptr) && (dwAttributs & FILE_ATTRIBUTE_READONLY);
}

// Whether an element of another open document of the same kind has that name.
bool bNomOuvert(const CDocumentObjetKX& clDoc, const CXYString& sNom)
{
    // Without a template the loop doesn't run and the name counts as free.
    const CDocTemplate* pclModele = clDoc.GetDocTemplate();
    for (POSITION pos = pclModele ? pclModele->GetFirstDocPosition() : nullptr; pos;) {
        // GetNextDoc moves the position on, hence the loop without a step of its own.
        auto* pclAutre = dynamic_cast<CDocumentObjetKX*>(pclModele->GetNextDoc(pos));
        if (pclAutre && pclAutre != &clDoc && pclAutre->pGetObjet() && bMemeNom(pclAutre->pGetObjet()->sGetNom(), sNom))
            return true;
    }
    return false;
}
} // namespace

// ---- Entries --------------------------------------------------------------------------------------------------------

BOOL CDocumentObjetKX::DoFileSave()
{
    CObjetKX* pclObjet = pGetObjet();
    if (!pclObjet || !bEnregistrementPermis()) return FALSE;
    bool bNouveauFichier = false;
    // An element with a file gives its path afresh, as it may have changed since the document was
    // opened.
    if (pclObjet->nEtatStockage() != ETAT_SANS_FICHIER) {
        m_strPathName = pclObjet->sGetCheminFichier().sGetChaine();
        IServiceFichierHote* pclFichiers = pGetEnvironnementHote();
        // Without a host to ask, just an empty path calls for a new file.
        bNouveauFichier = pclFichiers ? pclFichiers->bExigeNouveauFichier(m_strPathName) : m_strPathName.IsEmpty();
    }
    // What the project notes meanwhile is written once: by the environment, or by a project that has one of its own.
    const CTReference<IProjetHote> clProjet(bProjetActif() ? pGetProjetDeLElement() : nullptr);
    // Set when the active project has no environment of its own. Otherwise the project does the
    // batching, provided it knows the element's name, so the two are never both in use.
    IEnvironnementHote* pclEnvironnement = clProjet && !clProjet->pGetEnvironnement() ? pGetEnvironnement() : nullptr;
    const bool bParProjet = clProjet && !pclEnvironnement && clProjet->nGetTypeElement(pclObjet->sGetNom()) != 0;
    // Matched by FinEnregistrement below, which a failed save must reach too: don't return in
    // between.
    if (pclEnvironnement) pclEnvironnement->DebutEnregistrement();
    // Declared after clProjet, so it is destroyed first and closes the batch while the project is
    // still held.
    const CXAutoAjoutElement clLot(bParProjet ? clProjet.pclGet() : nullptr);
    // The path before a proposal replaces it; a refused or failed save puts it back.
    const CString sChemin = m_strPathName;
    if (bNouveauFichier && !m_strPathName.IsEmpty()) {
        CXYString sLibre;
        // The name in use counts as taken here. If the project has "Page", the proposal is
        // "Page1", and the element itself isn't renamed yet.
        bCalculeNomElementUnique(*pclObjet, nullptr, sLibre, true);
        ProposeChemin(m_strPathName);
        const CXYString sExtension = ::pGetExtension(m_strPathName);
        CCheminLong clChemin(m_strPathName);
        clChemin.ChangeNomFichier(sChaineFormatee(u"%s%s", sLibre.sGetChaine(), sExtension.sGetChaine()));
        m_strPathName = clChemin.pszGetTexte();
    }
    // A null path turns the save into one under another name, with m_strPathName as the proposal.
    // A document opened read-only goes the same way.
    const BOOL bEnregistre = bNouveauFichier || bOuvertEnLectureSeule() ? DoSave(nullptr, TRUE) : DoSave(sChemin, TRUE);
    if (!bEnregistre) m_strPathName = sChemin;
    if (pclEnvironnement) pclEnvironnement->FinEnregistrement();
    return bEnregistre;
}

BOOL CDocumentObjetKX::DoSave(LPCWSTR pszChemin, BOOL bReplace)
{
    CObjetKX* pclObjet = pGetObjet();
    if (!pclObjet) return FALSE;
    // Reported as a success although nothing is written, so that the caller goes on.
    if (pclObjet->nEtatStockage() == ETAT_JAMAIS_ECRIT) return TRUE;
    // Keeps the element alive to the end, even if the document lets go of it during the save.
    const CTReference<CObjetKX> clGarde(pclObjet);
    stENREGISTREMENT st{*pclObjet,
                        pclObjet->sGetNom(),
                        pclObjet->sGetCheminFichier(),
                        CTReference<IProjetHote>(pclObjet->pGetProjet()),
                        bElementConnuDuProjet(false),
                        bAvecInterface(),
                        !pclObjet->sGetCheminEnAttente().bEstVide()};
    // A path with bReplace is a plain save, no path with bReplace is a save under another name,
    // and without bReplace it is a copy with neither flag set.
    st.bChemin = pszChemin && bReplace;
    st.bSous = !pszChemin && bReplace;
    st.bRemplace = bReplace;
    const CString sAvant = m_strPathName;
    if (bEnregistre(st, pszChemin)) return TRUE;
    m_strPathName = sAvant;
    return FALSE;
}

bool CDocumentObjetKX::bEnregistre(stENREGISTREMENT& st, LPCWSTR pszChemin)
{
    constexpr UINT CHEMIN_TROPLONG = 92073;
    if (!bChoisitCible(st, pszChemin)) return false;
    // MAX_PATH counts the closing null: 259 characters pass, 260 are refused.
    if (st.sChemin.GetLength() >= MAX_PATH) { // the project couldn't be opened again
        nMessageHote(hGetDernierePopupActive(), CHEMIN_TROPLONG, MB_OK, st.sChemin.GetString());
        return false;
    }
    NotifieSauvegarde(CXYString(st.sChemin) == st.sAncienChemin ? nullptr : st.sChemin.GetString());
    // Must come before ChoisitNom, which looks for name conflicts in the project that the element
    // belongs to by then.
    if (st.bSous && !bRattacheAuProjetDuDossier(st.sChemin)) return false;
    const CWaitCursor clAttente;
    ChoisitNom(st);
    // Read before the write, so that the announcement can still tell whether the code had been
    // modified.
    const DWORD dwIndicateurs = dwGetIndicateurs();
    if (!bEcrit(st)) return false;
    AnnonceEnregistrement(st, dwIndicateurs);
    return true;
}

// The version is recorded after a successful save; a refusal at either earlier step ends the
// chain.
bool CDocumentObjetKX::bEnregistreEtCreeVersion(const CXYString& sCommentaire)
{
    return bPeutModifier() && DoFileSave() && pGetObjet()->nEnregistreVersion(sCommentaire);
}

BOOL CDocumentObjetKX::bEnregistreAvantAction()
{
    CObjetKX* pclObjet = pGetObjetStocke();
    const bool bChange = IsModified() || bModificationsEnAttente();
    if (pclObjet && !bChange) pclObjet->LacheFichierEcriture(); // the user went back to what he had saved
    // Nothing to write isn't a failure: the action may go ahead. The same holds without an
    // interface, where changes stay unsaved.
    if (!pclObjet || !bChange || !bAttache() || !bPeutRejouer() || !bAvecInterface()) return TRUE;
    CEssaiModification::TermineSur(*this);
    // Passed as a copy, so the base bEcritDocument doesn't note a requested save.
    return pclObjet->nPrendFichierEcriture() && bEcritDocument(pclObjet->sGetNomElement(), true);
}

// Writes nothing by itself: it notes that a save was asked for while there were changes. A copy
// leaves the note alone, since the document's own changes remain unsaved.
bool CDocumentObjetKX::bEcritDocument(const char16_t*, bool bCopie)
{
    if (!bCopie && (IsModified() || bModificationsEnAttente())) m_bSauvegardeDemandee = true;
    return true;
}

// A real save writes the element's file, a copy to its current file becomes a provisional version,
// and a copy elsewhere is a separate file.
bool CDocumentObjetKX::bEcritObjet(const char16_t* pszChemin, bool bCopie, CXError& clErreur)
{
    CObjetKX& clObjet = *pGetObjet();
    if (!bCopie) return clObjet.bEcritFichier(pszChemin, pGetManipObjet(), &clErreur);
    return bMemeChemin(pszChemin, clObjet.sGetCheminFichier()) ? clObjet.bEcritProvisoire(&clErreur)
                                                               : clObjet.bEcritCopie(pszChemin, &clErreur);
}

// ---- Which file -----------------------------------------------------------------------------------------------------

bool CDocumentObjetKX::bChoisitCible(stENREGISTREMENT& st, LPCWSTR pszChemin)
{
    constexpr UINT SANS_DROITS = 28552;
    // Instead of refusing, the save goes on as a copy: the element keeps its name, project and
    // file, and nobody is notified afterwards.
    if (st.bSous && !bDroitsProjetSuffisants() && bAttache()) {
        if (st.bInteractif) nMessageHote(hGetDernierePopupActive(), SANS_DROITS, MB_OK, st.sAncienChemin.sGetChaine());
        st.bRemplace = false;
        st.bCopieForcee = true;
    }
    // A null path leaves this empty, which is what makes bChoisitCheminEnregistrement look for
    // one.
    st.sChemin = pszChemin;
    if (st.bChemin && st.clObjet.nEtatStockage() == ETAT_SANS_FICHIER) {
        // Without a file of its own the element keeps its path, whatever the caller gave, and the
        // checks on the target are skipped.
        st.sChemin = st.sAncienChemin.sGetChaine();
        return true;
    }
    if (st.bChemin) RenommeFichierEnAttente(st);
    if (st.bChemin && !st.sChemin.IsEmpty() && bFichierPrisParAutreElement(nullptr, st.sChemin)) {
        // The path belongs to another element of the project. It is kept as the proposal, and the
        // emptied target brings up the question for a file.
        m_strPathName = st.sChemin;
        st.sChemin.Empty();
    }
    return bChoisitCheminEnregistrement(st.sChemin, st.bRemplace, st.bInteractif, st.sNomChoisi, st.bAjoutPermis);
}

// The file follows the name that the element got since the last save.
void CDocumentObjetKX::RenommeFichierEnAttente(stENREGISTREMENT& st)
{
    constexpr UINT ECHEC = 28306;
    const CXYString sCible = st.clObjet.sGetCheminEnAttente();
    // Waits unless the element is in the ETAT_PROJET state and is being saved over its own file; a
    // save to another path leaves the rename pending.
    if (sCible.bEstVide() || st.clObjet.nEtatStockage() != ETAT_PROJET ||
        !bMemeChemin(st.sChemin, st.clObjet.sGetCheminFichier()))
        return;
    // Copied before the rename, after which the element gives the new path.
    const CXYString sAvant = st.clObjet.sGetCheminFichier();
    if (!st.clObjet.bRenommeFichier(sCible)) {
        if (st.bInteractif)
            nMessageHote(hGetDernierePopupActive(), ECHEC, MB_ICONEXCLAMATION, st.sAncienChemin.sGetChaine(),
                         sCible.sGetChaine(), st.clObjet.clGetErreur().sGetMessage());
        // The wished path becomes the proposal, and the emptied target makes the caller ask for
        // another one.
        m_strPathName = sCible.sGetChaine();
        st.sChemin.Empty();
        return;
    }
    if (m_pclTests) {
        // The tests service learns of the move first, since the next line asks it for the test
        // path that goes with the new file.
        m_pclTests->FichierRenomme(sAvant, sCible);
        st.clObjet.bFixeNomFichierTest(m_pclTests->sGetCheminTest(sCible));
    }
    // Whatever becomes of the save, that is where the element is now.
    IProjetHote* pclProjet = st.bConnu && m_nModeProjet == eMODEPROJET::NORMAL ? pGetProjet() : nullptr;
    if (pclProjet) pclProjet->bFixeCheminElement(st.clObjet.sGetNom(), sCible);
    st.sChemin = sCible.sGetChaine();
}

bool CDocumentObjetKX::bChoisitCheminEnregistrement(CString& sChemin, bool bReplace, bool bInteractif,
                                                    CXYString& sNomChoisi, bool& bAjoutPermis)
{
    if (sChemin.IsEmpty()) {
        sChemin = m_strPathName;
        // A copy gets no default path; the user starts from an empty one if the document has none.
        if (sChemin.IsEmpty() && bReplace) ProposeChemin(sChemin);
        // An environment that names files itself replaces the dialog, even in an interactive save.
        // Otherwise a save without an interface fails here, having nobody to ask.
        if (m_pclEnvironnement && m_pclEnvironnement->bNommageSansQuestion()) {
            if (sChemin.IsEmpty()) return false;
            EviteFichierPris(sChemin);
        } else if (!bInteractif || !bDemandeNomFichier(sChemin, bReplace, sNomChoisi, bAjoutPermis))
            return false;
    }
    // A path that the caller gave is checked like one that was just chosen.
    return bVerifieCible(sChemin, bInteractif);
}

// A file named after the document, in the project's folder if the user wants that.
void CDocumentObjetKX::ProposeChemin(CString& sChemin)
{
    // Cuts at the first of these characters rather than dropping them: "Devis#2" gives "Devis",
    // and a title that starts with one gives an empty name.
    sChemin = sGetNomFichierDefaut().SpanExcluding(u"#%;/\\");
    CString sExtension;
    if (m_pDocTemplate && m_pDocTemplate->GetDocString(sExtension, CDocTemplate::filterExt)) sChemin += sExtension;
    IOptionsHote* pclOptions = pGetOptionsApplication();
    // Without this option or a project, the proposal is a bare file name with no folder.
    IProjetHote* pclProjet = pclOptions && pclOptions->bNouveauxFichiersProjet() ? pGetProjet() : nullptr;
    if (!pclProjet) return;
    CCheminLong clChemin(pclProjet->sGetRepertoire());
    clChemin.AjouteChemin(sChemin);
    sChemin = clChemin.pszGetTexte();
}

// Without anybody to ask, a file that isn't this element's own is left alone: this one's is named after it.
void CDocumentObjetKX::EviteFichierPris(CString& sChemin)
{
    const CXYString sNom = pGetObjet()->sGetNom(), sExtension = ::pGetExtension(sChemin);
    const CXYString sPropre = pGetObjet()->sGetNomElement();
    CCheminLong clChemin(sChemin);
    // Taken means registered for another element, or present on disk without being this element's
    // own file. The path is captured by reference, so each call tests the latest attempt.
    const auto bPris = [&] {
        return bFichierPrisParAutreElement(nullptr, clChemin) ||
               (bCheminExiste(clChemin) && !bMemeChemin(clChemin, sPropre));
    };
    // A free path is left as it is. If "Devis.x" is taken and the element is called "Client", the
    // attempts are "Client.x", "Client1.x", "Client2.x", in the same folder.
    for (int n = 0; bPris(); ++n) {
        const CXYString sFichier = n ? sChaineFormatee(u"%s%d%s", sNom.sGetChaine(), n, sExtension.sGetChaine())
                                     : sChaineFormatee(u"%s%s", sNom.sGetChaine(), sExtension.sGetChaine());
        clChemin.ChangeNomFichier(sFichier);
    }
    sChemin = clChemin.pszGetTexte();
}

// ---- May it be written? ---------------------------------------------------------------------------------------------

namespace {
// The values are indexes into s_tabObstacles: a new one needs its entry at the same position.
enum class eOBSTACLE
{
    AUCUN,
    EXTRAIT,
    PROTEGE,
    BLOQUE,
    LECTURE_SEULE
};

struct stOBSTACLE
{
    UINT nIdMessage;
    UINT nBoutons; // what goes away can be waited for
};
constexpr stOBSTACLE s_tabObstacles[] = {
    {0, 0}, {28557, MB_OK}, {28190, MB_RETRYCANCEL}, {28419, MB_RETRYCANCEL}, {28421, MB_OK}};

// The checks go from the most telling cause to the least. sQui is filled for two results: the
// project for EXTRAIT, the user for BLOQUE; the others leave it empty.
eOBSTACLE eCherche(const char16_t* pszChemin, bool bPropre, bool bLectureSeule, bool bSourceActif,
                   IProjetHote* pclProjet, CXYString& sQui)
{
    const bool bProtege = bFichierEnLectureSeule(pszChemin);
    // The element's own file, opened for writing, needs just the attribute check; the search for a
    // checkout or a lock is for other files and read-only documents.
    if (bPropre && !bLectureSeule) return bProtege ? eOBSTACLE::PROTEGE : eOBSTACLE::AUCUN;
    stInfoRenommage stInfo;
    _CXErrorModule355 clErreur;
    // Checkout information in the file counts only while source control isn't active.
    if (!bSourceActif && bLitInfoExtractionFichier(pszChemin, stInfo, clErreur, pclProjet) && stInfo.bValide) {
        sQui = stInfo.sProjet;
        return eOBSTACLE::EXTRAIT;
    }
    if (bProtege) return eOBSTACLE::PROTEGE;
    stDETENTEUR stDetenteur;
    if (bVerifieVerrouFichier(pszChemin, stDetenteur, false)) {
        sQui = stDetenteur.sUtilisateur;
        return eOBSTACLE::BLOQUE;
    }
    // Nothing stands in the way on disk, but the document itself was opened read-only and can't
    // write over its own file.
    return bPropre ? eOBSTACLE::LECTURE_SEULE : eOBSTACLE::AUCUN;
}
} // namespace

bool CDocumentObjetKX::bVerifieCible(CString& sChemin, bool bInteractif)
{
    constexpr UINT REDIRIGE = 28558;
    CObjetKX& clObjet = *pGetObjet();
    const CXYString sPropre = clObjet.sGetNomElement();
    if (clObjet.nEtatStockage() == ETAT_SANS_FICHIER) return true;
    if (clObjet.nEtatStockage() == ETAT_EXTRAIT) {
        // Compared with the working copy first, then with the element's place in the project.
        if (bMemeChemin(sChemin, clObjet.sGetCheminFichier())) return true; // the user's own working copy
        if (bMemeChemin(sChemin, sPropre)) {
            if (bInteractif)
                nMessageHote(hGetDernierePopupActive(), REDIRIGE, MB_OK, sChemin.GetString(),
                             clObjet.sGetCheminFichier().sGetChaine());
            // Changes the caller's path: writing to the project's file is turned into writing to
            // the working copy.
            sChemin = clObjet.sGetCheminFichier().sGetChaine();
            return true;
        }
    }
    // Retry runs the checks again from the start, including whether the file still exists; if it
    // went away meanwhile, the target is accepted.
    while (bFichierExiste(sChemin)) {
        CXYString sQui;
        const bool bPropre = bMemeChemin(sChemin, sPropre);
        const eOBSTACLE eObstacle =
            eCherche(sChemin, bPropre, bPropre && bOuvertEnLectureSeule(), bSourceActif(), pGetProjet(), sQui);
        // For the element's own file there is one more question, whether the version on disk may
        // be replaced. Another file is accepted at this point.
        if (eObstacle == eOBSTACLE::AUCUN)
            return !bPropre || clObjet.pGetFichier()->clGetConnu().bPeutRemplacer(sChemin, bInteractif);
        const stOBSTACLE& st = s_tabObstacles[static_cast<int>(eObstacle)];
        // A box with just an OK button can't return IDRETRY, so those obstacles end the save after
        // one message.
        if (!bInteractif || nMessageHote(hGetDernierePopupActive(), st.nIdMessage, st.nBoutons, sChemin.GetString(),
                                         sQui.sGetChaine()) != IDRETRY)
            return false;
    }
    return true;
}

// Beside the file, or in the project's folder of backups: the first one after the element got its file, and the last
// one.
void CDocumentObjetKX::CopieSecoursAvantEnregistrement()
{
    IOptionsHote* pclOptions = pGetOptionsApplication();
    const CXYString sChemin = pGetObjet()->sGetCheminFichier();
    if (!pclOptions || !pclOptions->bCopieSecours() || !bAttache() || !pGetObjetStocke() || !bFichierExiste(sChemin))
        return;
    CString sExtension = ::pGetExtension(sChemin);
    // The dot and two letters are needed, as positions 1 and 2 get replaced. A file in ".c" gets
    // no backup.
    if (sExtension.GetLength() < 3) return;
    // The flag is used up by the first backup: ".xyz" gives ".bkz" once, then ".tkz", overwritten
    // by later saves. A save to a new file sets the flag again.
    sExtension.SetAt(1, std::exchange(m_bPremiereCopieSecours, false) ? u'b' : u't');
    sExtension.SetAt(2, u'k');
    CCheminLong clCopie(sChemin);
    if (bProjetActif()) {
        CCheminLong clRepertoire(pGetProjet()->sGetRepertoire());
        clRepertoire.AjouteChemin(sGetRepertoireSauvegardeProjet());
        // The folder is created on demand, at the first backup in the project.
        if (!bRepertoireExiste(clRepertoire)) bCreeRepertoire(clRepertoire, nullptr);
        clRepertoire.AjouteChemin(::pGetNomFichier(sChemin));
        clCopie = clRepertoire;
    }
    clCopie.ChangeExtension(sExtension);
    if (bCopieFichier(clCopie, pGetObjet()->sGetDerniereSauvegarde(), nullptr))
        RetireVersionProvisoire(clCopie); // without it, the save goes on
}

// A file in the folder of another open project makes the element that project's.
bool CDocumentObjetKX::bRattacheAuProjetDuDossier(const char16_t* pszChemin)
{
    constexpr UINT SANS_DROITS = 28553;
    IEnvironnementHote* pclEnvironnement = pGetEnvironnement();
    // Saving back to the same file can't change the project.
    if (!pclEnvironnement || bMemeCheminSansAntislashFinal(pszChemin, pGetObjet()->sGetCheminFichier())) return true;
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(pszChemin);
    IProjetHote* pclProjet = pclEnvironnement->pGetProjetDuRepertoire(clRepertoire.pszGetTexte());
    auto* pclSien = dynamic_cast<IAccueilElements*>(pGetProjet());
    // The element stays where it is when the folder belongs to no open project or to its own, or
    // when its present project keeps its elements.
    if (!pclProjet || pclProjet == pGetProjet() || (pclSien && pclSien->bGardeElements())) return true;
    if (!pclProjet->bDroitModification()) {
        if (bAvecInterface()) nMessageHote(hGetDernierePopupActive(), SANS_DROITS, MB_OK);
        return false;
    }
    auto* pclAccueil = dynamic_cast<IAccueilElements*>(pclProjet);
    STInfoExplorateur stInfo;
    RemplitInfo(stInfo, pGetObjet()->sGetNom());
    _CXErrorModule355 clErreur;
    // The project is asked before anything is moved. One that doesn't implement this interface
    // isn't asked.
    if (pclAccueil && !pclAccueil->bAccepteElement(stInfo, pszChemin, clErreur)) {
        IApplicationHote* pclHote = bAvecInterface() ? pGetApplicationHote() : nullptr;
        if (pclHote) pclHote->AfficheErreur(clErreur);
        return false;
    }
    // Done before the write; bEcrit puts the former project back if the write fails.
    pGetObjet()->FixeProjet(pclProjet);
    return true;
}

// ---- Which name -----------------------------------------------------------------------------------------------------

bool CDocumentObjetKX::bCalculeNomElementUnique(CObjetKX& clObjet, const char16_t* pszChemin, CXYString& sNom,
                                                bool bVerifieProjet)
{
    constexpr int nMAX_NOM = 255;
    IProjetHote* pclProjet = bVerifieProjet ? pGetProjet() : nullptr;
    // The project's names and those of other open documents of the same kind both count, so two
    // unsaved documents can't end up with one name.
    const auto bPris = [&](const CXYString& s) {
        return (pclProjet && pclProjet->nGetTypeElement(s) != 0) || bNomOuvert(*this, s);
    };
    // This is what the method returns: whether the present name was taken, not whether sNom
    // differs from it.
    const bool bConflit = bPris(clObjet.sGetNom());

    CXYString sBase = clObjet.sGetNom();
    // The file's title becomes the base in a conflict or for a new element; otherwise the element
    // keeps its name whatever the file is called.
    if ((bConflit || clObjet.bEstNouveau()) && pszChemin && *pszChemin) {
        CCheminLong clTitre(pszChemin);
        clTitre.GardeNomSansExtension();
        // When a new element's name already matches the title, its own spelling is kept.
        if (!clObjet.bEstNouveau() || !bMemeNom(clTitre, sBase)) sBase = clTitre.pszGetTexte();
    }
    char16_t szNom[nMAX_NOM + 1];
    // Makes the base a valid name within 255 characters, since a file title may hold what a name
    // can't.
    nVerifieNom(szNom, nMAX_NOM + 1, sBase, sBase.nGetLongueur(), true);
    sNom = szNom;
    // A number at the end is cut off and the count goes on from it, so that numbers don't pile up.
    // A name without one is counted from 1: "Page", then "Page1", "Page2".
    int nNumero = 1;
    const int nDebut = nExtraitNumeroFinal(szNom, &nNumero);
    if (nDebut >= 0)
        szNom[nDebut] = u'\0';
    else
        nNumero = 1;
    while (bPris(sNom)) sNom = sChaineFormatee(u"%s%d", szNom, nNumero++);
    return bConflit;
}

// Whether the element joins the project. The user is asked, and may change the name.
bool CDocumentObjetKX::bAccepteAjoutProjet(const stENREGISTREMENT& st, bool bConflit, CXYString& sNom)
{
    constexpr int nMAX_NOM = 255;
    IOptionsHote* pclOptions = pGetOptionsApplication();
    // No question in automatic mode, without an interface, outside the active project, or when the
    // host's dialog already gave a name. An unattached document brings the question up just for a
    // conflict.
    const bool bDemande = !(pclOptions && pclOptions->bModeAutomatique()) && bProjetActif() && st.bInteractif &&
                          st.sNomChoisi.bEstVide() && (bAttache() || bConflit);
    // Unasked, the element joins if the project may be modified.
    if (!bDemande) return bDroitsProjetSuffisants();
    CCheminLong clTitre(st.sChemin);
    clTitre.GardeNomSansExtension(); // the name that the user gave is free
    CFAjoutProjet clDialogue(*pGetProjet(), bConflit && !bMemeNom(clTitre, sNom), sNom, hGetDernierePopupActive());
    // Cancelling keeps the element out of the project, but the save goes on.
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return false;
    char16_t szNom[nMAX_NOM + 1];
    const CXYString& sChoisi = clDialogue.sGetNomLogique();
    // What the user typed goes through the same check as a computed name.
    nVerifieNom(szNom, nMAX_NOM + 1, sChoisi, sChoisi.nGetLongueur(), true);
    sNom = szNom;
    return true;
}

void CDocumentObjetKX::ChoisitNom(stENREGISTREMENT& st)
{
    // A forced copy and an element without a file keep the name they have.
    if (st.bCopieForcee || (st.bChemin && st.clObjet.nEtatStockage() == ETAT_SANS_FICHIER)) return;
    const bool bNormal = m_nModeProjet == eMODEPROJET::NORMAL;
    const bool bAutreFichier = !bMemeChemin(st.sChemin, st.sAncienChemin);
    CXYString sNom;
    if (!st.bRemplace) {
        if (bCalculeNomElementUnique(st.clObjet, st.sChemin, sNom, bNormal)) st.clObjet.Renomme(sNom);
        return;
    }
    // A known element keeps its name, unless it goes to another file by a save under another name
    // or from a checked-out state. This is the plain save, and the one that makes a backup.
    if (st.bConnu && !(bAutreFichier && (st.bSous || st.clObjet.nEtatStockage() == ETAT_EXTRAIT))) {
        CopieSecoursAvantEnregistrement();
        return;
    }
    bool bConflit = false;
    if (st.sNomChoisi.bEstVide())
        bConflit = bCalculeNomElementUnique(st.clObjet, st.sChemin, sNom, true);
    else
        sNom = st.sNomChoisi;
    // In this mode there is no project to ask: the element is published without a question.
    st.bPublie = m_nModeProjet == eMODEPROJET::SPECIAL;
    if (bNormal && st.bAjoutPermis) st.bPublie = bAccepteAjoutProjet(st, bConflit, sNom);
    // Comes after bPublie is set: an unchanged name may still have to be published.
    if (sNom == st.sAncienNom) return;
    // Called while the element still has its old name.
    if (st.bSous) RenommeApresEnregistrerSous(sNom, st.bPublie);
    st.clObjet.Renomme(sNom);
}

// ---- Writing, and telling about it ----------------------------------------------------------------------------------

// When the file can't be written, the element is what it was.
bool CDocumentObjetKX::bEcrit(stENREGISTREMENT& st)
{
    CObjetKX& clObjet = st.clObjet;
    if (st.bPublie) AjouteAuProjet(clObjet.bEstNouveau());
    MarqueModifieSiObjetModifie();
    // Noted before the write: a failed attempt may leave a partial file behind, and afterwards it
    // couldn't be told from one that was there before.
    const bool bExistait = bFichierExiste(st.sChemin);
    if (bEcritDocument(st.sChemin, st.bCopieForcee)) return true;

    // Removes just what this attempt created at a newly chosen path; a path given by the caller is
    // left alone.
    if (!st.bChemin && !bExistait) bSupprimeFichier(st.sChemin, nullptr);
    // Undoes bRattacheAuProjetDuDossier.
    clObjet.FixeProjet(st.clAncienProjet.pclGet());
    if (clObjet.sGetNom() == st.sAncienNom) return false;
    clObjet.Renomme(st.sAncienNom);
    // The path returns to the current file with the name. A file rename that was already pending
    // before the save is left pending.
    if (!clObjet.bEstNouveau() && !st.bFichierARenommer) clObjet.FixeChemin(clObjet.sGetCheminFichier());
    return false;
}

void CDocumentObjetKX::AnnonceEnregistrement(stENREGISTREMENT& st, DWORD dwIndicateurs)
{
    CObjetKX& clObjet = st.clObjet;
    const CXYString sChemin(st.sChemin);
    if (st.bCopieForcee) return; // the document goes on with its own file
    IProjetHote* pclProjet = m_nModeProjet == eMODEPROJET::NORMAL ? pGetProjet() : nullptr;
    const bool bAutreFichier = !bMemeChemin(sChemin, st.sAncienChemin);
    // From here the document stands for another file, so its former element has to be settled
    // first.
    if (!st.bChemin) {
        AnnonceNouveauFichier(st);
        m_bPremiereCopieSecours = true;
    }
    // Emptied after AnnonceNouveauFichier, which still needs the pending name.
    m_sNomElementEnAttente.Vide();
    if (clObjet.nEtatStockage() == ETAT_EXTRAIT && bAutreFichier) clObjet.RetourOrigineProjet();
    // The same element in a new place: the project gets the new path instead of a second element.
    if (pclProjet && st.bConnu && st.bChemin && bAutreFichier && !st.bPublie)
        pclProjet->bFixeCheminElement(clObjet.sGetNom(), sChemin);

    if (st.bPublie) {
        // A known element that is published again is a copy of the former one, so a project that
        // can take copies is told where it comes from. PublieApresEnregistrement then finds it
        // known and doesn't add it.
        auto* pclAccueil = st.bConnu ? dynamic_cast<IAccueilElements*>(pclProjet) : nullptr;
        if (pclAccueil && !bElementConnuDuProjet(false))
            pclAccueil->bAjouteCopie(st.sAncienNom, clObjet.sGetNom(), sChemin, clObjet.nGetType());
        PublieApresEnregistrement(true);
    } else
        NotifieElementProjet(true);
    // Asked again, because st.bConnu tells what held before the save and publishing may have
    // changed it.
    const bool bConnu = bElementConnuDuProjet(false);
    if (bConnu && pGetProjet()) clObjet.m_sNomProjet = pGetProjet()->sGetNom();
    // The second argument is for the list of recent files: a save without an interface stays out
    // of it.
    SetPathName(sChemin, st.bInteractif);
    if (m_pclElements) m_pclElements->Enregistre(clObjet.nGetType(), clObjet.sGetNom());
    if (bConnu) clObjet.AssureObjetCode();
    SetModifiedFlag(FALSE);

    if ((dwIndicateurs & CODE_MODIFIE) && m_pclTests)
        m_pclTests->ElementEnregistre(clObjet.nGetType(), clObjet.sGetNom());
    if (!st.bChemin) bRafraichitVerrous();
    // Comes last among the notices, when path, name and modified flag are already those of the
    // saved element.
    if (bConnu) AnnonceElement(true, dwIndicateurs);

    // A shared file has another name now: other users get the new one, and the former goes.
    const bool bDeplace = bConnu && st.bFichierARenommer && !bFichierExiste(st.sAncienChemin) &&
                          dwGetEtatSource(st.sAncienChemin) != ETATSOURCE_NONGERE;
    if (bConnu && (st.bPublie || bDeplace)) AjouteAuGestionnaireSources(sChemin);
    auto* pclDepot = bDeplace ? dynamic_cast<IDepotSourcesHote*>(pGetEnvironnement()) : nullptr;
    if (pclDepot) pclDepot->FichierRenomme(st.sAncienChemin, sChemin);
    if (bDeplace) UpdateFrameCounts(); // captions of frames say who has the file
}

// What was changed is in another element now; the one of before is again what its file holds.
void CDocumentObjetKX::AnnonceNouveauFichier(const stENREGISTREMENT& st)
{
    const CXYString& sNom = st.clObjet.sGetNom();
    // The project from before the save, as the element may have been moved to another one since.
    IProjetHote* pclAncien = st.clAncienProjet ? st.clAncienProjet.pclGet() : pGetProjet();
    if (st.bConnu && m_pclNotifications) {
        STInfoExplorateur stInfo;
        RemplitInfo(stInfo, st.sAncienNom);
        // RemplitInfo puts in the present project, but the event concerns the old element, so the
        // former project replaces it.
        stInfo.pclProjet = pclAncien;
        m_pclNotifications->Diffuse(-1, EVENEMENT_ABANDON, stInfo, 0, nullptr);
    }
    if (m_pclElements && !(sNom == st.sAncienNom)) m_pclElements->Renomme(st.clObjet.nGetType(), st.sAncienNom, sNom);
    // A pending name belongs to the element that stays behind in the project; without one there is
    // nothing more to rename.
    if (m_sNomElementEnAttente.bEstVide() || !st.bConnu || !pclAncien) return;
    pclAncien->bRenommeElement(st.sAncienNom, m_sNomElementEnAttente);
    DiffuseRenommage(st.sAncienNom, m_sNomElementEnAttente);
}

void CDocumentObjetKX::AjouteAuGestionnaireSources(const CXYString& sChemin)
{
    IControleSourceHote* pclSource = pGetSource();
    // Taken out of the member at once, so that the link serves for one save and is released on the
    // early returns too.
    const std::unique_ptr<ILienSourceControle> pclLien = std::move(m_pclLienSourceControle);
    if (!pclSource || !bSourceActif()) return;
    // A file that source control already manages is still added if its state says that it waits
    // for that.
    if (!bEstDansGestionnaireSources() || (dwGetEtatSource(sChemin) & ETATSOURCE_A_AJOUTER)) pclSource->Ajoute(sChemin);
    if (!pclLien) return;
    pclLien->Termine(sChemin);
    // Finishing the link may leave the file read-only, and the document has to follow.
    if (bFichierEnLectureSeule(sChemin)) PasseEnLectureSeule();
}

// ---- Asking for a file ----------------------------------------------------------------------------------------------

bool CDocumentObjetKX::bDemandeNomFichier(CString& sChemin, bool bReplace, CXYString& sNomChoisi, bool& bAjoutPermis)
{
    IEnvironnementHote* pclEnvironnement = pGetEnvironnement();
    auto* pclDialogues = dynamic_cast<IDialoguesHote*>(pclEnvironnement);
    // Copies go to the standard dialog, as does a host without dialogs of its own or with them
    // turned off.
    if (!bReplace || !pclDialogues || bSansDialogueHote()) return bDemandeNomFichierStandard(sChemin, bReplace);

    auto* pclSource = bSourceActif() ? dynamic_cast<IControleSourceHote*>(pclEnvironnement) : nullptr;
    // Kept in the document, as it is needed again after the write, in AjouteAuGestionnaireSources.
    m_pclLienSourceControle = pclSource ? pclSource->pCreeLien() : nullptr;
    const auto pclDialogue = pclDialogues->pCreeDialogueEnregistrement(
        hGetDernierePopupActive(), m_pclLienSourceControle.get(), pGetProjet(), *this, sChemin.GetString());
    if (!pclDialogue) return bDemandeNomFichierStandard(sChemin, bReplace);
    AvantDialogueHote(*pclDialogue);
    // On a cancel the caller's path, name and choice about the project stay as they were.
    if (!pclDialogue->bOuvreModal()) return false;
    ApresDialogueHote(*pclDialogue);
    sChemin = pclDialogue->sGetChemin().sGetChaine();
    sNomChoisi = pclDialogue->sGetNomElement();
    bAjoutPermis = pclDialogue->bAjouteAuProjet();
    return !sChemin.IsEmpty();
}

bool CDocumentObjetKX::bDemandeNomFichierStandard(CString& sChemin, bool bReplace)
{
    constexpr int nTAILLE = 1024;
    IProjetHote* pclProjet = pGetProjet();
    CFileDialogObjetKX clDialogue(bElementConnuDuProjet(false) ? CXYString(GetTitle()) : CXYString(), pclProjet);
    OPENFILENAMEW& stOfn = clDialogue.m_ofn;
    stOfn.Flags |= OFN_NOREADONLYRETURN | OFN_PATHMUSTEXIST | OFN_HIDEREADONLY;
    stOfn.Flags &= ~OFN_OVERWRITEPROMPT; // the dialog asks by itself

    CString sGenre, sTitre, sFiltre, sExtension, sTous;
    sGenre.LoadString(bReplace ? AFX_IDS_SAVEFILE : AFX_IDS_SAVEFILECOPY);
    sTitre.Format(u"%s [%s]", sGenre.GetString(), GetTitle().GetString());
    ConstruitFiltreFichiers(sFiltre, stOfn, &sExtension);
    std::vector<stFILTREFICHIER> tabFiltres;
    ListeFiltresSupplementaires(tabFiltres);
    sTous.LoadString(AFX_IDS_ALLFILTER);
    tabFiltres.push_back({sTous.GetString(), u"*.*"});
    // Each filter is a name and a pattern, both closed by a null. The string's own terminator then
    // adds the second null that ends the list.
    for (const stFILTREFICHIER& st : tabFiltres) {
        (sFiltre += st.sNom.sGetChaine()) += u'\0';
        (sFiltre += st.sMotif.sGetChaine()) += u'\0';
        // Used as a count of the filters, which AjouteFiltreType reads to find the index of the
        // default one.
        ++stOfn.nMaxCustFilter;
    }
    const CXYString sRepertoire = pclProjet ? pclProjet->sGetRepertoire() : CXYString();
    // The record holds bare pointers to these local strings, so they mustn't change or go away
    // before DoModal returns.
    stOfn.lpstrFilter = sFiltre;
    stOfn.lpstrTitle = sTitre;
    stOfn.lpstrInitialDir = sRepertoire.bEstVide() ? nullptr : sRepertoire.sGetChaine();
    // The dialog reads the proposed path from this buffer and writes the chosen one into it.
    stOfn.lpstrFile = sChemin.GetBuffer(nTAILLE);
    stOfn.nMaxFile = nTAILLE;
    const bool bChoisi = clDialogue.DoModal() == IDOK;
    // Needed after a cancel too: the string has no valid length until its buffer is released.
    sChemin.ReleaseBuffer();
    return bChoisi;
}

void CDocumentObjetKX::ConstruitFiltreFichiers(CString& sFiltre, OPENFILENAMEW& stOfn, CString* psExtension)
{
    CString sNom, sExtension;
    // A template without an extension or a filter name adds no filter, and the default extension
    // stays unset.
    if (m_pDocTemplate && m_pDocTemplate->GetDocString(sExtension, CDocTemplate::filterExt) &&
        m_pDocTemplate->GetDocString(sNom, CDocTemplate::filterName))
        AjouteFiltreType(sFiltre, stOfn, sNom, sExtension, psExtension);
}

// The text of the default extension must live as long as the record.
void CDocumentObjetKX::AjouteFiltreType(CString& sFiltre, OPENFILENAMEW& stOfn, const CString& sNom,
                                        const CString& sExtension, CString* psExtension)
{
    if (sNom.IsEmpty() || sExtension.IsEmpty()) return;
    // A caller that passes no string adds a filter without making it the default.
    if (psExtension) {
        *psExtension = sExtension.Mid(1); // without its dot
        stOfn.lpstrDefExt = *psExtension;
        // Filter indexes start at 1, so the count before this filter is added, plus one, points to
        // it: the first filter gets 1.
        stOfn.nFilterIndex = stOfn.nMaxCustFilter + 1;
    }
    (sFiltre += sNom) += u'\0';
    (sFiltre += CString(u"*") + sExtension) += u'\0';
    ++stOfn.nMaxCustFilter;
}
