/*
 * Takes the changes of a document to its undo manager, and tells the host's macro recorder about
 * them before they run. A change enters by bExecuteFoncUtil or bExecuteFoncUtilSansContexte,
 * passes EnregistreMacro, then nExecuteFoncUtilManager; what goes wrong is left in m_clErreur and
 * shown by AfficheErreur. Undo and redo from menus, lists and scripts meet in Annule and Refait,
 * where CMacroJouee may widen one step to a whole played macro. Whether a step is recorded depends
 * on static state shared by all documents: the running change in stENCOURS, CMacroSuspendue and
 * CMembreMacro.
 */
#include "autres/commun_editeur/undo/document_undo_layer.h"

#include "autres/commun_editeur/undo/change_counter.h"
#include "autres/commun_editeur/undo/macro_group.h"
#include "autres/commun_editeur/undo/macro_pause.h"
#include "autres/commun_editeur/undo/played_macro.h"
#include "autres/commun_editeur/undo/tried_change.h"
#include "autres/commun_editeur/undo/undo_history.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "platform/host/interface/automation/macro_recorder.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/project/project_position.h"

#include <algorithm>

namespace {
constexpr const char16_t* s_pszModule = u"KXFEN";

// Commands of the editing view that drop the histories down.
constexpr UINT ID_LISTE_ANNULER = 32907;
constexpr UINT ID_LISTE_REFAIRE = 32908;
constexpr UINT ID_REJOUE_DERNIERE = 35075;
constexpr UINT ID_REJOUE_DERNIERES = 35076;

// What a menu says without an entry, and with one.
struct stTEXTEMENU
{
    // Both are resource ids. This string is shown as it stands; nPossible names a template that
    // takes the entry's description.
    unsigned nImpossible;
    unsigned nPossible;
};
constexpr stTEXTEMENU s_stAnnuler{286, 278};
constexpr stTEXTEMENU s_stRefaire{262, 270};

CXYString sTexteMenu(const stTEXTEMENU& st, bool bPossible, const CXYString& sDescription)
{
    CTString sModele, sTexte;
    sModele.bChargeRessource(bPossible ? st.nPossible : st.nImpossible);
    // When the template can't be filled in, it is shown raw, so that the menu still has a text.
    if (!bPossible || !sTexte.FormateMessage(sModele, sDescription.sGetChaine())) return CXYString(sModele);
    return CXYString(sTexte);
}

// Counts up for each document constructed. CMacroJouee keeps its records by this number, so those
// of a closed document don't match a later one at the same address.
unsigned s_nProchainNumero = 0;

// The document whose change runs; the first one, where one change leads to others.
struct stENCOURS
{
    static inline const CDocUndoRedo* s_pclDoc = nullptr;
    const CDocUndoRedo* const pclAvant;

    // If a change of document A works on B, A's guard stores A, and B's finds A and leaves it
    // there. B's destructor puts A back, A's puts null back. This needs guards that end in the
    // reverse order of their start, as locals do.
    explicit stENCOURS(const CDocUndoRedo& clDoc) : pclAvant(s_pclDoc) { s_pclDoc = pclAvant ? pclAvant : &clDoc; }
    ~stENCOURS() { s_pclDoc = pclAvant; }
};
} // namespace

IEnregistreurMacro* pGetEnregistreurPour(const CDocUndoRedo& clDoc)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IEnregistreurMacro* pclEnregistreur = pclHote ? pclHote->pGetEnregistreurMacro() : nullptr;
    // Null means that no change runs, and then any document may record. In the example of A
    // changing B, this is true for B and false for A.
    const bool bPourUnAutre = stENCOURS::s_pclDoc && stENCOURS::s_pclDoc != &clDoc;
    const bool bSansMacro = bPourUnAutre || CMacroSuspendue::bActive();
    return pclEnregistreur && pclEnregistreur->bEnregistre() && !bSansMacro ? pclEnregistreur : nullptr;
}

// The recorder is asked for once and kept, so the end of the group goes where its start went,
// whatever the state of the manager is by then. With a null recorder the object does nothing and
// leaves s_bOuvert alone.
CGroupeDeMacro::CGroupeDeMacro(CDocUndoRedo& clDoc, const CXYString& sDescription)
    : m_pclEnregistreur(clDoc.clGetContremaitre().bAuRepos() ? pGetEnregistreurPour(clDoc) : nullptr)
{
    if (!m_pclEnregistreur) return;
    s_bOuvert = true;
    m_pclEnregistreur->AjoutePas(s_pszModule, u"DebutGroupe", u"\"%s\"", Arguments(sDescription.sGetChaine()));
}

CGroupeDeMacro::~CGroupeDeMacro()
{
    if (!m_pclEnregistreur) return;
    s_bOuvert = false;
    m_pclEnregistreur->AjoutePas(s_pszModule, u"FinGroupe", u"", {});
}

IMPLEMENT_DYNAMIC(CDocUndoRedo, CDocument)

BEGIN_MESSAGE_MAP(CDocUndoRedo, CDocument)
ON_COMMAND(ID_EDIT_UNDO, &CDocUndoRedo::OnEditUndo)
ON_COMMAND(ID_EDIT_REDO, &CDocUndoRedo::OnEditRedo)
ON_COMMAND(ID_LISTE_ANNULER, &CDocUndoRedo::OnListeAnnulerRefaire)
ON_COMMAND(ID_LISTE_REFAIRE, &CDocUndoRedo::OnListeAnnulerRefaire)
ON_UPDATE_COMMAND_UI(ID_EDIT_UNDO, &CDocUndoRedo::OnUpdateEditUndo)
ON_UPDATE_COMMAND_UI(ID_LISTE_ANNULER, &CDocUndoRedo::OnUpdateEditUndo)
ON_UPDATE_COMMAND_UI(ID_EDIT_REDO, &CDocUndoRedo::OnUpdateEditRedo)
ON_UPDATE_COMMAND_UI(ID_LISTE_REFAIRE, &CDocUndoRedo::OnUpdateEditRedo)
ON_COMMAND(ID_REJOUE_DERNIERE, &CDocUndoRedo::OnRejoueDerniere)
ON_COMMAND(ID_REJOUE_DERNIERES, &CDocUndoRedo::OnRejoueDernieres)
ON_UPDATE_COMMAND_UI(ID_REJOUE_DERNIERE, &CDocUndoRedo::OnUpdateRejoue)
ON_UPDATE_COMMAND_UI(ID_REJOUE_DERNIERES, &CDocUndoRedo::OnUpdateRejoue)
END_MESSAGE_MAP()

CDocUndoRedo::CDocUndoRedo() : m_nNumero(s_nProchainNumero++), m_pclContremaitre(std::make_unique<CContremaitre>(*this))
{
    if (IApplicationHote* pclHote = pGetApplicationHote()) m_bHoteControle = pclHote->bControleModifications();
}

CDocUndoRedo::~CDocUndoRedo() = default;

// ---- Executing ------------------------------------------------------------------------------------------------------

// Only what the user did himself is a step of a macro.
void CDocUndoRedo::EnregistreMacro(CFoncUtil& clFonc)
{
    // Takes the announcement back before any return. If it stayed set, a change that follows from
    // this one would count as a member and be recorded as well.
    const bool bMembre = CMembreMacro::bPrend();
    IEnregistreurMacro* pclEnregistreur = pGetEnregistreurPour(*this);
    CXYString sParametres;
    // A manager that isn't at rest means that this change belongs to another one or to an open
    // group. Then it is a step only if CMembreMacro announced it.
    if (!pclEnregistreur || !(bMembre || m_pclContremaitre->bAuRepos())) return;
    const auto Ajoute = [&](const char16_t* pszCommande, const CXYString& s) {
        pclEnregistreur->AjoutePas(s_pszModule, pszCommande, u"%s", Arguments(s.sGetChaine()));
    };
    // A cross cast, which succeeds when the change's own class implements IGroupeMacro beside
    // CFoncUtil. Other changes are recorded by name and parameters, or not at all if
    // bGetParametres answers false.
    if (const auto* pclGroupe = dynamic_cast<const IGroupeMacro*>(&clFonc)) {
        // One step is written without a group around it. Three steps give five lines: DebutGroupe,
        // the three, FinGroupe.
        if (pclGroupe->tabGetPas().size() == 1) {
            const IGroupeMacro::stPAS& st = pclGroupe->tabGetPas().front();
            return Ajoute(st.pszCommande, st.sParametres);
        }
        clFonc.sGetDescription(sParametres);
        Ajoute(u"DebutGroupe", sChaineFormatee(u"\"%s\"", sParametres.sGetChaine()));
        for (const IGroupeMacro::stPAS& st : pclGroupe->tabGetPas()) Ajoute(st.pszCommande, st.sParametres);
        Ajoute(u"FinGroupe", {});
    } else if (clFonc.bGetParametres(sParametres))
        Ajoute(clFonc.pszGetNomCommande(), sParametres);
}

// What fails inside another change is reported by that one.
void CDocUndoRedo::AfficheErreur()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    // A failure that left no error in the record shows nothing. The record isn't cleared here, so
    // callers can still read it through clGetErreur.
    if (pclHote && m_bAfficheErreurs && m_clErreur.bErreur() && m_pclContremaitre->bAuRepos())
        pclHote->AfficheErreur(m_clErreur);
}

// Recording comes first because the move gives the change away; pclFonc must not be null. A step
// is therefore in the macro even if its change then fails. REFUS is returned without a message,
// unlike in bExecuteFoncUtilSansContexte.
eEXECUTION CDocUndoRedo::bExecuteFoncUtil(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue)
{
    EnregistreMacro(*pclFonc);
    const eEXECUTION eResultat = nExecuteFoncUtilManager(std::move(pclFonc), pclVue);
    if (eResultat == eEXECUTION::ECHEC) AfficheErreur();
    return eResultat;
}

// Records nothing while a temporary manager is installed. The answer shrinks to a bool, so REFUS
// can't be told from ECHEC by the caller and is shown here too.
bool CDocUndoRedo::bExecuteFoncUtilSansContexte(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue)
{
    if (!m_pclContremaitre->bEstTemporaire()) EnregistreMacro(*pclFonc);
    const eEXECUTION eResultat = nExecuteFoncUtilManager(std::move(pclFonc), pclVue);
    if (eResultat == eEXECUTION::ECHEC || eResultat == eEXECUTION::REFUS) AfficheErreur();
    return eResultat == eEXECUTION::FAIT;
}

bool CDocUndoRedo::bExecuteFoncUtilManager(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue)
{
    CEssaiModification::TermineSur(*this);
    return m_pclContremaitre->bExecuteFoncUtil(std::move(pclFonc), pclVue);
}

eEXECUTION CDocUndoRedo::nExecuteFoncUtilManager(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue)
{
    CEssaiModification::TermineSur(*this);
    // Stands until the manager has returned, so that changes made meanwhile to other documents
    // aren't recorded. EnregistreMacro has already run for this change and saw the state before
    // it.
    const stENCOURS stEnCours(*this);
    return m_pclContremaitre->nExecuteFoncUtil(std::move(pclFonc), pclVue);
}

// The caller owns the manager that comes back and has to keep it if it is to be reinstalled. Null
// must not be passed in: the other methods use m_pclContremaitre without a test.
std::unique_ptr<CContremaitre> CDocUndoRedo::pFixeContremaitre(std::unique_ptr<CContremaitre> pclContremaitre)
{
    return std::exchange(m_pclContremaitre, std::move(pclContremaitre));
}

// The count of changes has to be read before the undo. Say the last macro made 3 entries and the
// count is 40: nAnnule turns 1 into 3 and notes 40. If the undo brings the count to 43,
// SuitHistorique moves the note to 43, and the next Refait(1) recognises the macro and redoes all
// 3.
void CDocUndoRedo::Annule(int nNombre)
{
    CEssaiModification::TermineSur(*this);
    const unsigned nAvant = nGetNbChangements();
    // Otherwise AfficheErreur could show the error of an earlier change.
    m_clErreur.Reinitialise();
    if (!m_pclContremaitre->bAnnuleDernier(pGetVueActive(*this), CMacroJouee::nAnnule(*this, nNombre))) AfficheErreur();
    CMacroJouee::SuitHistorique(nAvant);
}
// Mirrors Annule. nRefait finds the macro only while the noted count is still the current one;
// after a new change has been counted, a single entry is redone.
void CDocUndoRedo::Refait(int nNombre)
{
    CEssaiModification::TermineSur(*this);
    const unsigned nAvant = nGetNbChangements();
    m_clErreur.Reinitialise();
    if (!m_pclContremaitre->bRefaitDernier(pGetVueActive(*this), CMacroJouee::nRefait(*this, nNombre))) AfficheErreur();
    CMacroJouee::SuitHistorique(nAvant);
}

BOOL CDocUndoRedo::OnListeAnnulerRefaire(UINT nCommande)
{
    const bool bAnnuler = nCommande == ID_LISTE_ANNULER;
    const int nNombre = CDialUndoRedo(*this, bAnnuler).nDemande();
    // Zero or less changes nothing. A choice of 2 or more is taken literally, since CMacroJouee
    // widens only a count of 1.
    if (nNombre > 0) bAnnuler ? Annule(nNombre) : Refait(nNombre);
    return TRUE;
}

// ---- Saved or modified ----------------------------------------------------------------------------------------------

// What isn't part of a change in the history stays when those are undone.
void CDocUndoRedo::SetModifiedFlag(BOOL bModified)
{
    // Has to come before the return below: a document that is already modified must forget its
    // saved state as well, or undoing could make it look saved.
    if (bModified && !bChangeEnCours(*this)) m_pclContremaitre->OublieEtatSauve();
    // The negations compare truth values, as a BOOL of 2 means the same as 1.
    if (!bModified == !IsModified()) return;
    CDocument::SetModifiedFlag(bModified);
    if (!bModified) m_pclContremaitre->MemoriseEtatSauve();
    UpdateFrameCounts();
}

void CDocUndoRedo::NotifieSauvegarde(const char16_t* pszChemin)
{
    IEnregistreurMacro* pclEnregistreur = pGetEnregistreurPour(*this);
    if (!pclEnregistreur) return;
    // Returns only if the recorder takes neither of the two commands; one is enough.
    if (!pclEnregistreur->bEnregistreCommande(ID_FILE_SAVE) && !pclEnregistreur->bEnregistreCommande(ID_FILE_SAVE_AS))
        return;
    // Without a path the step has no parameter, and PiloteSauveDocument then answers it with
    // DoFileSave.
    const bool bChemin = pszChemin && *pszChemin;
    pclEnregistreur->AjoutePas(s_pszModule, u"SauveDocument", bChemin ? u"%s" : u"",
                               Arguments(bChemin ? pszChemin : u""));
}

// ---- Menus and history lists ----------------------------------------------------------------------------------------

void CDocUndoRedo::OnUpdateEditUndo(CCmdUI* pCmdUI)
{
    const bool bPossible = m_pclContremaitre->bAnnulationPossible() && bPeutRejouer();
    CXYString sDescription;
    if (bPossible) m_pclContremaitre->sGetTexteAnnuler(sDescription);
    pCmdUI->Enable(bPossible);
    // The list command shares this handler to be enabled alike, but keeps its own text.
    if (pCmdUI->m_nID == ID_EDIT_UNDO) pCmdUI->SetText(sTexteMenu(s_stAnnuler, bPossible, sDescription));
}

void CDocUndoRedo::OnUpdateEditRedo(CCmdUI* pCmdUI)
{
    const bool bPossible = m_pclContremaitre->bRefairePossible() && bPeutRejouer();
    CXYString sDescription;
    if (bPossible) m_pclContremaitre->sGetTexteRefaire(sDescription);
    pCmdUI->Enable(bPossible);
    if (pCmdUI->m_nID == ID_EDIT_REDO) pCmdUI->SetText(sTexteMenu(s_stRefaire, bPossible, sDescription));
}

bool CDocUndoRedo::bGetTexteCommande(UINT nCommande, CXYString& sTexte)
{
    CXYString sDescription;
    switch (nCommande) {
    case ID_EDIT_UNDO:
    case ID_LISTE_ANNULER: {
        // Index 0 is the newest entry. bPeutRejouer isn't asked here, so the text can name an
        // entry while the command is disabled.
        const bool bPossible = m_pclContremaitre->bGetTexteAnnuler(0, sDescription);
        sTexte = sTexteMenu(s_stAnnuler, bPossible, sDescription);
        return true;
    }
    case ID_EDIT_REDO:
    case ID_LISTE_REFAIRE: {
        const bool bPossible = m_pclContremaitre->bGetTexteRefaire(0, sDescription);
        sTexte = sTexteMenu(s_stRefaire, bPossible, sDescription);
        return true;
    }
    default:
        return false;
    }
}

namespace {
void CopieDescription(const CXYString& sTexte, bool bBarriere, stDESCANNULATION& stDescription)
{
    // Leaves room for the terminator: of a text of 300 characters 254 are copied, and the zero
    // goes to index 254 of the 256.
    const int nLongueur = std::min(sTexte.nGetLongueur(), 254);
    std::copy_n(sTexte.sGetChaine(), nLongueur, stDescription.szDescription);
    stDescription.szDescription[nLongueur] = u'\0';
    stDescription.bBarriere = bBarriere;
}
} // namespace

bool CDocUndoRedo::bDescriptionAnnuler(DWORD dwDemande, stDESCANNULATION& stDescription)
{
    CXYString sTexte;
    CFoncUtil* pclEntree = nullptr;
    // A request of 0x00280002 asks for entry 2 with at most 40 characters. False means that there
    // is no such entry, and stDescription stays untouched.
    if (!m_pclContremaitre->bGetTexteAnnuler(LOWORD(dwDemande), sTexte, HIWORD(dwDemande), &pclEntree)) return false;
    CopieDescription(sTexte, pclEntree == m_pclContremaitre->pGetBarriere(), stDescription);
    return true;
}

bool CDocUndoRedo::bDescriptionRefaire(DWORD dwDemande, stDESCANNULATION& stDescription)
{
    CXYString sTexte;
    if (!m_pclContremaitre->bGetTexteRefaire(LOWORD(dwDemande), sTexte, HIWORD(dwDemande))) return false;
    CopieDescription(sTexte, false, stDescription);
    return true;
}

void CDocUndoRedo::OnRejoueDerniere() { m_pclContremaitre->RejoueDerniere(); }
void CDocUndoRedo::OnRejoueDernieres() { m_pclContremaitre->RejoueDernieres(); }
// This is the manager's bPeutRejouer, not the document's virtual method of that name, which
// governs undo and redo.
void CDocUndoRedo::OnUpdateRejoue(CCmdUI* pCmdUI) { pCmdUI->Enable(m_pclContremaitre->bPeutRejouer()); }

// ---- Automation -----------------------------------------------------------------------------------------------------

std::span<const stCOMMANDEDOCUMENT> CDocUndoRedo::pGetTableCommandesPilote(int nNiveau)
{
    // Static, because the span that is returned refers to it after the call.
    static constexpr stCOMMANDEDOCUMENT s_tabCommandes[] = {
        {u"Undo", bCommandeDocument<&CDocUndoRedo::PiloteUndo>},
        {u"Redo", bCommandeDocument<&CDocUndoRedo::PiloteRedo>},
        {u"DebutGroupe", bCommandeDocument<&CDocUndoRedo::PiloteDebutGroupe>},
        {u"FinGroupe", bCommandeDocument<&CDocUndoRedo::PiloteFinGroupe>},
        {u"SauveDocument", bCommandeDocument<&CDocUndoRedo::PiloteSauveDocument>},
    };
    // With one derived class that follows the scheme, its commands are level 0 and these level 1;
    // level 2 arrives here as 1 and gets the empty span that ends the search.
    if (nNiveau == 0) return s_tabCommandes;
    return {};
}

// Having nothing to undo is reported through FixeErreur, while the command itself counts as
// handled. During a played macro nAnnule leaves the 1 as it is, so one entry is undone.
bool CDocUndoRedo::PiloteUndo(IPiloteCommande& clCommande, CView*)
{
    if (m_pclContremaitre->bAnnulationPossible() && bPeutRejouer())
        OnEditUndo();
    else
        clCommande.FixeErreur(u"Pas de undo disponible");
    return true;
}

bool CDocUndoRedo::PiloteRedo(IPiloteCommande& clCommande, CView*)
{
    if (m_pclContremaitre->bRefairePossible() && bPeutRejouer())
        OnEditRedo();
    else
        clCommande.FixeErreur(u"Pas de redo disponible");
    return true;
}

bool CDocUndoRedo::PiloteDebutGroupe(IPiloteCommande& clCommande, CView*)
{
    CXYString sDescription;
    if (clCommande.nGetNbParametre() > 0) sDescription = clCommande.sGetParametre(0);
    // The group stays open after the return, until FinGroupe closes it.
    return m_pclContremaitre->DebutModification(sDescription) == eEXECUTION::FAIT;
}

bool CDocUndoRedo::PiloteFinGroupe(IPiloteCommande&, CView*)
{
    m_pclContremaitre->bFinModification();
    return true;
}

bool CDocUndoRedo::PiloteSauveDocument(IPiloteCommande& clCommande, CView*)
{
    const CXYString sChemin = clCommande.nGetNbParametre() ? clCommande.sGetParametre(0) : CXYString();
    // No parameter saves under the document's present name. An empty one goes to DoSave, which in
    // MFC asks the user for a name.
    if (sChemin.bEstVide()) return clCommande.nGetNbParametre() ? DoSave(sChemin) : DoFileSave();
    CCheminLong clComplet; // the project would take another file for it
    clComplet.FixeCheminComplet(sChemin);
    return DoSave(clComplet.pszGetTexte());
}

// ---- Where the user works -------------------------------------------------------------------------------------------

std::unique_ptr<IPositionProjet> CDocUndoRedo::pCreePositionProjet() { return nullptr; }

CView* pGetVueActive()
{
    auto* pclCadre = dynamic_cast<CFrameWnd*>(AfxGetMainWnd());
    // In an MDI application this is the active child window; a plain frame window returns itself.
    CFrameWnd* pclActif = pclCadre ? pclCadre->GetActiveFrame() : nullptr;
    return pclActif ? pclActif->GetActiveView() : nullptr;
}

CView* pGetVueActive(const CDocument& clDoc)
{
    CView* pclVue = pGetVueActive();
    // A document changed by a script or from another document may not be the one in front. Annule
    // and Refait then pass null to the manager as the view.
    return pclVue && pclVue->GetDocument() == &clDoc ? pclVue : nullptr;
}
