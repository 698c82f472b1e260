// Commands of the menus and of the automation that all documents on project elements have.

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/open_documents.h"
#include "autres/commun_editeur/documents/version_dialogs.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/application/languages.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/application/typed_status.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/automation/test_service.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/source_control.h"
#include "platform/host/interface/tools/element_tools.h"
#include "platform/windows/file.h"

namespace {
// Carries out the menu commands that documents on project elements share, and the automation
// commands that end in the same handlers. The message map pairs commands with handlers and with
// update handlers that grey, check or fill the menu items. Since automation calls the handlers
// without going through a menu, the handlers test the element and the host services themselves.
// Language commands take another road: OnCmdMsg catches them, DiffuseCommande sends them to the
// open documents, and OnLangue applies them in the document that receives them. Some commands can
// close or reopen the document, so the code after them must not count on its members.
enum eCOMMANDE : UINT
{
    ID_RECHARGE_SI_MODIFIE = 28554,
    ID_ACTUALISE_ELEMENT = 28422,
    ID_GESTION_VERSIONS = 32943,
    ID_EXPORTER = 33672,
    ID_ENREGISTRE_AVANT_ACTION = 33710,
    ID_LECTURE_SEULE = 33722,
    ID_LECTURE_ECRITURE = 33723,
    ID_METTRE_A_JOUR = 33724,
    ID_LANGUE_SUIVANTE = 33769,
    ID_LANGUE_PRECEDENTE = 33770,
    ID_EXTRAIRE = 33777,
    ID_REINTEGRER = 33778,
    ID_COMPARER = 34119,
    ID_RECHARGER = 34596,
    ID_PARTAGE = 34619,
    ID_TEST_NOUVEAU = 34634,
    ID_TEST_LANCE = 34652,
    ID_TEST_SCENARIO = 34654,
    ID_TEST_EDITE = 34747,
    ID_CODE_MORT = 35887,
    ID_LANGUE = 40101, // and the language's number
};
// Language numbers run from 0 to 99, so the language commands take up 40101 to 40200. OnCmdMsg
// tests that range, and the menu of languages holds no more items than this.
constexpr UINT NB_LANGUES = 100;
// Passed as nCode on the second pass. It differs from CN_COMMAND, which is 0, so OnCmdMsg applies
// the command instead of spreading it again without end.
constexpr int CODE_DIFFUSE = 2; // the command already goes to every document

CTString sNomLangue(int nLangue)
{
    CTString sNom;
    ConstruitLibelleParentheses(sNom, nLangue, nullptr, NOMLANGUE_COMPLET);
    return sNom;
}

// A working copy, or a file of the project that the user has checked out.
bool bPeutReintegrer(CDocumentObjetKX& clDoc, bool bSurPlace)
{
    CObjetKX* pclObjet = clDoc.pGetObjet();
    // Write access is needed in both cases. A check-out in place leaves the file in the project,
    // so bSurPlace replaces the test of the storage state; otherwise the state must be
    // ETAT_EXTRAIT.
    return pclObjet && !pclObjet->bEstNouveau() && pclObjet->bDetientEcriture() &&
           (bSurPlace || pclObjet->nEtatStockage() == ETAT_EXTRAIT);
}

void AfficheErreurHote(const CXError& clErreur)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    // A call can fail without filling in an error; nothing is shown then.
    if (pclHote && clErreur.bErreur()) pclHote->AfficheErreur(clErreur);
}
} // namespace

// An ON_COMMAND_EX handler returns whether it took the command, and FALSE lets MFC look further.
// What has no entry here goes on to CDocUndoRedo. Version management and "save as" share an update
// handler, since both need a stored element.
BEGIN_MESSAGE_MAP(CDocumentObjetKX, CDocUndoRedo)
ON_COMMAND(ID_GESTION_VERSIONS, &CDocumentObjetKX::OnGestionVersions)
ON_COMMAND(ID_LECTURE_SEULE, &CDocumentObjetKX::OnLectureSeule)
ON_COMMAND(ID_LECTURE_ECRITURE, &CDocumentObjetKX::OnLectureEcriture)
ON_COMMAND(ID_METTRE_A_JOUR, &CDocumentObjetKX::OnMettreAJour)
ON_COMMAND(ID_RECHARGE_SI_MODIFIE, &CDocumentObjetKX::OnRechargeSiFichierModifie)
ON_COMMAND(ID_RECHARGER, &CDocumentObjetKX::OnRecharger)
ON_COMMAND(ID_EXTRAIRE, &CDocumentObjetKX::OnExtraire)
ON_COMMAND(ID_REINTEGRER, &CDocumentObjetKX::OnReintegrer)
ON_COMMAND(ID_COMPARER, &CDocumentObjetKX::OnComparer)
ON_COMMAND(ID_CODE_MORT, &CDocumentObjetKX::OnCodeMort)
ON_COMMAND_RANGE(ID_LANGUE, ID_LANGUE + NB_LANGUES, &CDocumentObjetKX::OnLangue)
ON_COMMAND(ID_LANGUE_SUIVANTE, &CDocumentObjetKX::OnLangueSuivante)
ON_COMMAND(ID_LANGUE_PRECEDENTE, &CDocumentObjetKX::OnLanguePrecedente)
ON_COMMAND(ID_PARTAGE, &CDocumentObjetKX::OnPartage)
ON_COMMAND_EX(ID_TEST_LANCE, &CDocumentObjetKX::OnTest)
ON_COMMAND_EX(ID_TEST_SCENARIO, &CDocumentObjetKX::OnTest)
ON_COMMAND_EX(ID_TEST_NOUVEAU, &CDocumentObjetKX::OnTest)
ON_COMMAND_EX(ID_TEST_EDITE, &CDocumentObjetKX::OnTest)
ON_COMMAND(ID_ACTUALISE_ELEMENT, &CDocumentObjetKX::OnActualiseElement)
ON_COMMAND_EX(ID_ENREGISTRE_AVANT_ACTION, &CDocumentObjetKX::bEnregistreAvantAction)
ON_UPDATE_COMMAND_UI(ID_LECTURE_SEULE, &CDocumentObjetKX::OnUpdateLectureSeule)
ON_UPDATE_COMMAND_UI(ID_LECTURE_ECRITURE, &CDocumentObjetKX::OnUpdateLectureEcriture)
ON_UPDATE_COMMAND_UI(ID_METTRE_A_JOUR, &CDocumentObjetKX::OnUpdateMettreAJour)
ON_UPDATE_COMMAND_UI(ID_GESTION_VERSIONS, &CDocumentObjetKX::OnUpdateEnregistrerSous)
ON_UPDATE_COMMAND_UI(ID_FILE_SAVE_AS, &CDocumentObjetKX::OnUpdateEnregistrerSous)
ON_UPDATE_COMMAND_UI(ID_FILE_SAVE, &CDocumentObjetKX::OnUpdateEnregistrer)
ON_UPDATE_COMMAND_UI(ID_EXPORTER, &CDocumentObjetKX::OnUpdateExporter)
ON_UPDATE_COMMAND_UI(ID_EXTRAIRE, &CDocumentObjetKX::OnUpdateExtraire)
ON_UPDATE_COMMAND_UI(ID_REINTEGRER, &CDocumentObjetKX::OnUpdateReintegrer)
ON_UPDATE_COMMAND_UI(ID_CODE_MORT, &CDocumentObjetKX::OnUpdateCodeMort)
ON_UPDATE_COMMAND_UI_RANGE(ID_LANGUE, ID_LANGUE + NB_LANGUES - 1, &CDocumentObjetKX::OnUpdateLangue)
ON_UPDATE_COMMAND_UI(STATUT_LANGUE, &CDocumentObjetKX::OnUpdateStatutLangue)
ON_UPDATE_COMMAND_UI(ID_PARTAGE, &CDocumentObjetKX::OnUpdatePartage)
ON_UPDATE_COMMAND_UI(ID_TEST_LANCE, &CDocumentObjetKX::OnUpdateTest)
ON_UPDATE_COMMAND_UI(ID_TEST_SCENARIO, &CDocumentObjetKX::OnUpdateTest)
ON_UPDATE_COMMAND_UI(ID_TEST_NOUVEAU, &CDocumentObjetKX::OnUpdateTest)
ON_UPDATE_COMMAND_UI(ID_TEST_EDITE, &CDocumentObjetKX::OnUpdateTest)
END_MESSAGE_MAP()

// An element of the project in its own file: neither new nor checked out.
bool CDocumentObjetKX::bElementDuProjet() { return bAttache() && pGetObjet()->nEtatStockage() == ETAT_PROJET; }

void CDocumentObjetKX::OnGestionVersions()
{
    // Without a main window the dialog opens with no owner.
    const CWnd* pclPrincipale = AfxGetMainWnd();
    if (pGetObjet()) CFGestionversion(*this, pclPrincipale ? pclPrincipale->m_hWnd : nullptr).nOuvreModal();
}

// ---- Reading only, reading again ------------------------------------------------------------------------------------

// The change of mode saves what was changed, which the user may not want.
void CDocumentObjetKX::OnLectureSeule()
{
    constexpr UINT QUESTION = 90178;
    // Pending changes count as well as the modified flag. With neither, the mode changes without a
    // question; with one of them, any answer but Yes leaves the document as it was.
    const bool bEnregistre = pGetObjet() && (IsModified() || bModificationsEnAttente());
    if (bEnregistre && nMessageHote(hGetDernierePopupActive(), QUESTION, MB_YESNO | MB_ICONQUESTION,
                                    pGetObjet()->sGetNom().sGetChaine()) != IDYES)
        return;
    PasseEnLectureSeule();
}

void CDocumentObjetKX::OnLectureEcriture() { bPasseEnLectureEcriture(true); }

void CDocumentObjetKX::OnMettreAJour()
{
    constexpr UINT QUESTION = 28436;
    if (!bAttache() || !pGetObjetStocke()) return;
    // Here Yes means that the changes are lost, while in OnLectureSeule it means that they are
    // saved.
    const bool bPerdu = IsModified() || bModificationsEnAttente();
    if (bPerdu && nMessageHote(hGetDernierePopupActive(), QUESTION, MB_YESNO) != IDYES) return;
    RechargeDocument(true);
}

void CDocumentObjetKX::OnRechargeSiFichierModifie()
{
    // No question is asked on this path, so an element that holds write access, whose changes a
    // reload could drop, is left alone, and so is one whose file is held.
    if (bElementDuProjet() && !pGetObjet()->bDetientEcriture() && !pGetObjet()->bFichierDetenu())
        RechargeDocument(true);
}

void CDocumentObjetKX::OnRecharger()
{
    if (!bAttache()) return;
    const DWORD dwAttributs = GetFileAttributesW(pGetObjet()->sGetNomElement());
    // A file that can be written on disk while the document doesn't hold write access calls for a
    // change of mode, not a mere reload. INVALID_FILE_ATTRIBUTES has all its bits set, so a file
    // that can't be found goes on to the reload.
    if (dwAttributs != INVALID_FILE_ATTRIBUTES && !(dwAttributs & FILE_ATTRIBUTE_READONLY) &&
        !pGetObjet()->bDetientEcriture() && bHoteControleModifications())
    {
        bPasseEnLectureEcriture(true);
        return;
    }
    // The frame in which the user works stays in front, unless it was this document's.
    m_nEtapeOuverture = eETAPE::RECHARGEMENT;
    IApplicationHote* pclHote = pGetApplicationHote();
    ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr;
    CFrameWnd* pclActif = pclCadres ? pclCadres->pGetCadreActif() : nullptr;
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    // Without the service the document is opened again; the service has to ask for it to stay
    // closed. In that case hActif stays null and no frame is brought back to the front.
    const bool bRouvre = !(pclControle && pclControle->bResteFerme());
    // The handle is kept beside the pointer because the reload can destroy the frame. IsWindow
    // tells on the handle whether pclActif may still be used.
    const HWND hActif = pclActif && bRouvre ? pclActif->m_hWnd : nullptr;
    const HWND hZone = pclCadres ? pclCadres->hGetZoneDocuments() : nullptr;
    // Holds back drawing in the documents' area while windows close and open again. Windows allows
    // one locked window at a time, so the lock must be given back right after the reload.
    if (hZone) LockWindowUpdate(hZone);
    RechargeDocument(bRouvre);
    // From here on local variables alone are read, no member: with bRouvre false the reload
    // doesn't open this document again.
    if (hZone) LockWindowUpdate(nullptr);
    if (hZone) InvalidateRect(hZone, nullptr, FALSE);
    if (hActif && IsWindow(hActif) && pclCadres->pGetCadreActif() != pclActif) pclCadres->ActiveCadre(pclActif);
    // The front frame is asked for anew, as the reload or the line above may have changed it.
    if (CFrameWnd* pclDevant = pclCadres ? pclCadres->pGetCadreActif() : nullptr) pclDevant->RecalcLayout(TRUE);
}

void CDocumentObjetKX::OnUpdateLectureSeule(CCmdUI* pCmdUI)
{
    const bool bPossible = bElementDuProjet();
    pCmdUI->Enable(bPossible);
    // For an element in its project file exactly one of the two mode items is checked. For the
    // others both are grey and without a mark, hence bPossible in both calls.
    pCmdUI->SetCheck(bPossible && bOuvertEnLectureSeule());
}

void CDocumentObjetKX::OnUpdateLectureEcriture(CCmdUI* pCmdUI)
{
    const bool bPossible = bElementDuProjet();
    pCmdUI->Enable(bPossible);
    pCmdUI->SetCheck(bPossible && !bOuvertEnLectureSeule());
}

void CDocumentObjetKX::OnUpdateMettreAJour(CCmdUI* pCmdUI)
{
    // bAttache() must come first, since pGetObjet() is used after it without a test for null.
    pCmdUI->Enable(bAttache() && pGetObjet()->nEtatStockage() != ETAT_SANS_FICHIER);
}

// ---- Saving ---------------------------------------------------------------------------------------------------------

void CDocumentObjetKX::OnUpdateEnregistrerSous(CCmdUI* pCmdUI)
{
    // Without an element Enable isn't called, and MFC then decides by itself: the item is on if
    // some handler for the command exists.
    if (pGetObjet()) pCmdUI->Enable(pGetObjetStocke() != nullptr);
}

void CDocumentObjetKX::OnUpdateEnregistrer(CCmdUI* pCmdUI)
{
    if (!pGetObjet()) return;
    // An element that was never written has no plain save, whatever the mode; "save as" has its
    // own rule above.
    pCmdUI->Enable(!bOuvertEnLectureSeule() && pGetObjet()->nEtatStockage() != ETAT_JAMAIS_ECRIT);
}

void CDocumentObjetKX::OnUpdateExporter(CCmdUI* pCmdUI)
{
    IProjetHote* pclProjet = pGetProjet();
    if (pGetObjet()) pCmdUI->Enable(bElementConnuDuProjet(true) && pclProjet && pclProjet->bPartageElements());
}

// ---- Source control -------------------------------------------------------------------------------------------------

void CDocumentObjetKX::OnExtraire()
{
    _CXErrorModule355 clErreur;
    // clErreur is a local and AfficheErreurHote a free function, so showing the failure reads
    // nothing of the document, which may no longer exist by then.
    if (bElementDuProjet() && !bExtrait(clErreur, pGetObjet()->bDetientEcriture())) AfficheErreurHote(clErreur);
    // The document may be gone: another one shows what somebody else had handed in.
}

void CDocumentObjetKX::OnReintegrer()
{
    _CXErrorModule355 clErreur;
    // The same test as in OnUpdateReintegrer, made again because PiloteReintegrer comes here
    // without a menu.
    if (!bPeutReintegrer(*this, bExtraitSurPlace())) return;
    if (!bReintegre(clErreur)) AfficheErreurHote(clErreur);
}

void CDocumentObjetKX::OnUpdateExtraire(CCmdUI* pCmdUI)
{
    // An element checked out in place can still be in ETAT_PROJET, so bElementDuProjet() alone
    // would offer to check it out a second time.
    pCmdUI->Enable(bElementDuProjet() && pGetSource() && !bExtraitSurPlace());
}

void CDocumentObjetKX::OnUpdateReintegrer(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(bPeutReintegrer(*this, bExtraitSurPlace()));
}

void CDocumentObjetKX::OnPartage()
{
    IControleSourceHote* pclSource = pGetSource();
    _CXErrorModule355 clErreur;
    if (!pclSource || !pGetObjet()) return;
    if (!pclSource->bPartage(pGetObjet()->sGetNom(), clErreur)) AfficheErreurHote(clErreur);
    // Makes MFC number the document's frames and write their titles again. It runs after a failure
    // too.
    UpdateFrameCounts();
}

void CDocumentObjetKX::OnUpdatePartage(CCmdUI* pCmdUI)
{
    IControleSourceHote* pclSource = pGetSource();
    const CXYString sPartage = pclSource ? pclSource->sGetRepertoirePartage() : CXYString();
    const CXYString sChemin =
        pGetObjet() && pGetProjet() ? pGetProjet()->sGetCheminElement(pGetObjet()->sGetNom()) : CXYString();
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(sChemin);
    // The order of the tests matters: without source control sPartage is empty, so the condition
    // ends there and pclSource, null in that case, isn't used further on. The folder of the
    // element's file, not the file itself, is compared with the reference folder.
    pCmdUI->Enable(!sPartage.bEstVide() && !sChemin.bEstVide() && bFichierExiste(sChemin) &&
                   bMemeCheminSansAntislashFinal(clRepertoire, pclSource->sGetRepertoireReference()) &&
                   (dwGetEtatSource(sChemin) & ETATSOURCE_A_AJOUTER || // else the others have it already
                    pclSource->sGetTexteEtat(sChemin).bEstVide()));
}

// ---- Tools of the host ----------------------------------------------------------------------------------------------

void CDocumentObjetKX::OnComparer()
{
    auto* pclComparateur = nAppelleApplicationHote<IComparateurHote>(SERVICE_COMPARATEUR);
    if (!pclComparateur || !pGetObjet()) return;
    STInfoExplorateur stInfo;
    RemplitInfo(stInfo, pGetObjet()->sGetNom());
    pclComparateur->Compare(stInfo);
}

void CDocumentObjetKX::OnCodeMort()
{
    auto* pclAnalyse = nAppelleApplicationHote<IAnalyseCodeHote>(SERVICE_UTILISATIONS);
    if (!pclAnalyse || !pGetObjet()) return;
    STInfoExplorateur stInfo;
    RemplitInfo(stInfo, pGetObjet()->sGetNom());
    pclAnalyse->ChercheCodeMort(stInfo);
}

void CDocumentObjetKX::OnUpdateCodeMort(CCmdUI* pCmdUI) { pCmdUI->Enable(pGetObjet() != nullptr); }

BOOL CDocumentObjetKX::OnTest(UINT nCommande)
{
    // FALSE, without a test service or an element or when the service declines, lets MFC offer the
    // command to other handlers. The number of the command tells the service which of the four was
    // chosen.
    return m_pclTests && pGetObjet() && m_pclTests->bLance(pGetObjet()->sGetNom(), nCommande);
}

void CDocumentObjetKX::OnUpdateTest(CCmdUI* pCmdUI)
{
    // The service sets the state of the item itself. The item is greyed here when there is nobody
    // to ask or when the service returns false.
    if (!m_pclTests || !pGetObjet() || !m_pclTests->bMetAJour(pGetObjet()->sGetNom(), *pCmdUI)) pCmdUI->Enable(FALSE);
}

void CDocumentObjetKX::OnActualiseElement()
{
    NotifieElementOuvert(true);
    // The notification goes out even for an element that the project doesn't know; the code object
    // is made sure of for a known one alone.
    if (bElementConnuDuProjet(false)) pGetObjet()->AssureObjetCode();
}

// ---- Languages ------------------------------------------------------------------------------------------------------

// A language is chosen for all documents at once.
BOOL CDocumentObjetKX::OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    // The subtraction is unsigned, so one comparison checks both ends: 40100 wraps round to
    // 4294967295 and is refused, 40200 gives 99 and passes, 40201 gives 100 and is refused. With
    // pHandlerInfo MFC merely asks whether a handler exists, and nothing may be carried out then.
    if (nID - ID_LANGUE >= NB_LANGUES || nCode == CN_UPDATE_COMMAND_UI || pHandlerInfo)
        return CDocUndoRedo::OnCmdMsg(nID, nCode, pExtra, pHandlerInfo);
    // A click arrives with CN_COMMAND and is spread. This document then gets the command again,
    // with CODE_DIFFUSE, like the others in the list, and applies it at that point.
    if (nCode == CODE_DIFFUSE)
        OnLangue(nID);
    else
        DiffuseCommande(nID);
    return TRUE;
}

void CDocumentObjetKX::DiffuseCommande(UINT nCommande)
{
    std::vector<CDocument*> tab = tabGetDocumentsOuverts();
    if (tab.empty()) tab.push_back(this); // of no template
    // A document without this OnCmdMsg normally ignores the call: ON_COMMAND entries are filed
    // under code 0 and don't match code 2.
    for (CDocument* pclDoc : tab) pclDoc->OnCmdMsg(nCommande, CODE_DIFFUSE, nullptr, nullptr);
}

void CDocumentObjetKX::OnLangue(UINT nCommande)
{
    // Bit 32 doesn't fit in 32 bits, hence 1ull.
    constexpr ULONGLONG EVENEMENT_AFFICHAGE = 1ull << 32;
    constexpr DWORD SOUSCODE_LANGUE = 59;
    struct stCHANGEMENT
    {
        int nAvant, nApres;
    };
    // The language is what remains of the command's number: 40106 gives language 5.
    const stCHANGEMENT st{nGetLangueCourante(), static_cast<int>(nCommande - ID_LANGUE)};
    const CListeLangue* pclLangues = pGetListeLangues();
    // The command reaches documents whose lists of languages differ, so one whose list lacks the
    // new language keeps its own. A document without a list takes any number.
    if (st.nApres == st.nAvant || (pclLangues && pclLangues->nChercheLangue(st.nApres) < 0)) return;
    FixeLangueCourante(st.nApres);
    // The cast gives null, and the step is skipped, when there is no environment or when it has no
    // current language.
    if (auto* pclLangue = dynamic_cast<ILangueCouranteHote*>(m_pclEnvironnement))
        pclLangue->FixeLangueCourante(st.nApres);

    IApplicationHote* pclHote = pGetApplicationHote();
    // Many documents can receive the same command; the active one alone writes to the status bar.
    ICadresHote* pclCadres = pclHote && bEstDocumentActif() ? pclHote->pGetCadres() : nullptr;
    const CTString sLangue = sNomLangue(st.nApres);
    if (pclCadres && !sLangue.bEstVide()) pclCadres->AfficheStatut(0, sLangue);
    if (!m_pclNotifications || !pGetObjet()) return;
    STInfoExplorateur stInfo;
    RemplitInfo(stInfo, pGetObjet()->sGetNom());
    // The receivers get the address of a local variable, good until Diffuse returns: the old
    // number first, then the new one.
    m_pclNotifications->Diffuse(-1, EVENEMENT_AFFICHAGE, stInfo, SOUSCODE_LANGUE, &st);
}

namespace {
// The language after or before the current one, round the list; the end of the list for one that isn't in it.
int nLangueVoisine(const CListeLangue& clLangues, int nLangue, int nPas)
{
    const int nNb = clLangues.nGetNb(), nRang = clLangues.nChercheLangue(nLangue);
    // Adding nNb keeps the dividend from being negative, as % keeps its sign in C++. With 4
    // languages, rank 3 and step 1 give 8 % 4 = 0, rank 0 and step -1 give 3 % 4 = 3. The list
    // must not be empty; ChangeLangue checks that.
    const int nVoisin = nRang < 0 ? (nPas > 0 ? 0 : nNb - 1) : (nRang + nPas + nNb) % nNb;
    return clLangues[nVoisin].nLangue;
}
} // namespace

void CDocumentObjetKX::OnLangueSuivante() { ChangeLangue(1); }
void CDocumentObjetKX::OnLanguePrecedente() { ChangeLangue(-1); }

void CDocumentObjetKX::ChangeLangue(int nPas)
{
    const CListeLangue* pclLangues = pGetListeLangues();
    // Goes through the number of a language command, so a step to the next language changes the
    // other open documents too, just as a choice in the menu does.
    if (pclLangues && pclLangues->nGetNb() > 0)
        DiffuseCommande(ID_LANGUE + static_cast<UINT>(nLangueVoisine(*pclLangues, nGetLangueCourante(), nPas)));
}

// Fills the menu of languages when it opens, through its first item: once filled, that may be any language. The first
// ten have a digit as their access key.
void CDocumentObjetKX::OnUpdateLangue(CCmdUI* pCmdUI)
{
    constexpr UINT PAR_COLONNE = 32;
    CMenu* pclMenu = pCmdUI->m_pSubMenu ? pCmdUI->m_pSubMenu : pCmdUI->m_pMenu;
    // When MFC updates the items one by one, the one at index 0 rebuilds the menu. The later ones
    // must leave, or they would empty what was just filled.
    if (!pclMenu || (!pCmdUI->m_pSubMenu && pCmdUI->m_nIndex > 0)) return;
    // Stops as well when an item can't be removed, so a failure doesn't loop for ever.
    while (pclMenu->GetMenuItemCount() > 0 && pclMenu->RemoveMenu(0, MF_BYPOSITION)) {
    }

    std::vector<int> tabLangues;
    // The document's own list goes before the project's languages. With neither, the menu stays
    // empty.
    if (const CListeLangue* pclLangues = pGetListeLangues())
        for (int i = 0; i < pclLangues->nGetNb(); ++i) tabLangues.push_back((*pclLangues)[i].nLangue);
    else if (IProjetHote* pclProjet = pGetProjet())
        tabLangues = pclProjet->tabGetLangues();
    if (tabLangues.size() > NB_LANGUES) tabLangues.resize(NB_LANGUES);

    for (UINT i = 0; i < tabLangues.size(); ++i) {
        CString sTexte;
        // Rank 0 gives "&1 - ", rank 8 "&9 - ", rank 9 "1&0 - ", which reads as 10 with 0 as its
        // key, and rank 10 "11 - " without a key.
        sTexte.Format(i < 9    ? u"&%d - %s"
                      : i == 9 ? u"1&%d - %s"
                               : u"%d - %s",
                      i == 9 ? 0 : i + 1, sNomLangue(tabLangues[i]).pszGetChaine());
        const UINT nID = ID_LANGUE + static_cast<UINT>(tabLangues[i]);
        // Ranks 32, 64 and 96 each start a new column, so a full menu of 100 languages has four.
        const UINT nColonne = i > 0 && i % PAR_COLONNE == 0 ? MF_MENUBARBREAK : 0;
        pclMenu->InsertMenu(i, MF_BYPOSITION | nColonne, nID, sTexte);
        if (tabLangues[i] != nGetLangueCourante()) continue;
        // pCmdUI stands for the item that MFC is updating, so the mark on the current language
        // needs a CCmdUI of its own, set to the new item.
        CCmdUI clMarque;
        clMarque.m_pMenu = pclMenu;
        clMarque.m_nIndex = i;
        clMarque.m_nID = nID;
        clMarque.SetRadio(TRUE);
    }
    // MFC walks a menu up to m_nIndexMax, so the count has to follow the items removed and added
    // here.
    pCmdUI->m_nIndexMax = pclMenu->GetMenuItemCount();
}

// Texts are typed in the language shown, which a window that isn't translated doesn't tell.
void CDocumentObjetKX::OnUpdateStatutLangue(CCmdUI* pCmdUI)
{
    const CListeLangue* pclLangues = pGetListeLangues();
    // With a single language, or no list, the text of the pane is left alone.
    if (pclLangues && pclLangues->nGetNb() > 1) pCmdUI->SetText(sNomLangue(nGetLangueCourante()));
}

// ---- Automation -----------------------------------------------------------------------------------------------------

std::span<const stCOMMANDEDOCUMENT> CDocumentObjetKX::pGetTableCommandesPilote(int nNiveau)
{
    static constexpr stCOMMANDEDOCUMENT s_tabCommandes[] = {
        {u"EditeVersion", bCommandeDocument<&CDocumentObjetKX::PiloteEditeVersion>},
        {u"ModeOuverture", bCommandeDocument<&CDocumentObjetKX::PiloteModeOuverture>},
        {u"Extraire", bCommandeDocument<&CDocumentObjetKX::PiloteExtraire>},
        {u"Reintegrer", bCommandeDocument<&CDocumentObjetKX::PiloteReintegrer>},
        {u"Reouvrir", bCommandeDocument<&CDocumentObjetKX::PiloteReouvrir>},
    };
    // Level 0 is this class's own table; higher levels go to the base class less one, so level 1
    // here is level 0 of CDocUndoRedo. The table is static because the span merely points to it.
    if (nNiveau == 0) return s_tabCommandes;
    return CDocUndoRedo::pGetTableCommandesPilote(nNiveau - 1);
}

bool CDocumentObjetKX::PiloteEditeVersion(IPiloteCommande&, CView*)
{
    OnGestionVersions();
    return true;
}

bool CDocumentObjetKX::PiloteModeOuverture(IPiloteCommande& clCommande, CView*)
{
    // A wrong number of parameters is refused before the mode is touched. A parameter other than 0
    // asks for reading only, which can still bring up the question about saving.
    if (clCommande.nGetNbParametre() != 1) return false;
    if (clCommande.nGetParametreEntier(0))
        OnLectureSeule();
    else
        OnLectureEcriture();
    return true;
}

bool CDocumentObjetKX::PiloteExtraire(IPiloteCommande&, CView*)
{
    // True is returned whatever came of it: a failed check-out is shown through the host's error
    // display, not through this result.
    OnExtraire();
    return true;
}

bool CDocumentObjetKX::PiloteReintegrer(IPiloteCommande&, CView*)
{
    // True also when the element couldn't be handed in at all and OnReintegrer left at once.
    OnReintegrer();
    return true;
}

bool CDocumentObjetKX::PiloteReouvrir(IPiloteCommande&, CView*)
{
    // Goes through the menu's handler, so the question about losing changes is asked here too.
    OnMettreAJour();
    return true;
}
