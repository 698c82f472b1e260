// A window document: how it is made, opened and brought in line with its project.

#include "view/document/window_document.h"
#include "objects/window/dependency_folder.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "base/files/file_object.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/window/preview_remote_control.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "module/services/window_kinds.h"
#include "objects/platforms/platform_rules.h"
#include "objects/project/object_manipulator.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/languages.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/live_window.h"
#include "templates/model/template_manager.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_followers.h"

namespace {
constexpr UINT CHARGEMENT_IMPOSSIBLE = 2524;
// Neither mask holds the other: 0x1003 shares bits 0x1 and 0x2 with 0xFFF, while its bit 0x1000
// lies outside it. A window in an old format can therefore go through VerifieFenetre twice, once
// with each.
constexpr int VERIFIE_TOUT = 0xFFF, VERIFIE_ANCIENNES = 0x1003;
// The last formats in which something was stored that is put right at opening.
constexpr WORD FORMAT_EVENEMENTS = 0x206, FORMAT_ELEMENTS = 0x208, FORMAT_PARCOURS = 0x209;

// Null when the object is of another class, so a caller's single null test covers both a failed
// creation and a wrong kind.
CTReference<CObjetFenetre> clFenetre(const CTReference<CObjetKX>& clObjet)
{
    return CTReference<CObjetFenetre>(dynamic_cast<CObjetFenetre*>(clObjet.pclGet()));
}

// The format is the low word of the version that was read: 0x00010208 gives 0x208, which is then
// compared with the FORMAT_ constants.
WORD wGetFormatLu(const CObjetFenetre& clObjet) { return LOWORD(clObjet.dwGetVersionLue()); }

// The system's message on top, and below it why.
void AfficheEchecChargement(CXError clErreur, const char16_t* pszNom)
{
    // Callers may bring an error that was never set, as bNouvelleFenetre does when there is no
    // manipulator. It becomes one here, before the message is put on top.
    if (!clErreur.bErreur()) clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.InsereMessageRes(gstErrorDef, CHARGEMENT_IMPOSSIBLE, pszNom);
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
}

// The template of the project's windows is read once for all that are open.
void RetientGabaritProjet(CObjetFenetre& clObjet)
{
    const CNomEdition clGabarit = clGetGabaritProjet();
    if (clGabarit.sNom.bEstVide()) return;
    clObjet.FixeFichierGabarit(pGetGabaritManager()->pChercheElementParNom(clGabarit).pclGet());
}

// For developers: windows that test the editor itself can be looked at as they were written.
bool bDemandeSansMigration(const char16_t* pszChemin)
{
    // The first two characters of the file name decide: "SCtest" leads to the question, "Test"
    // doesn't. A null path, as for a window opened by its logical name alone, answers false
    // without asking.
    if (!g_bModeInterne || !pszChemin || nCompareChaine(CXYString(pGetNomFichier(pszChemin), 2), u"SC") != 0)
        return false;
    return AfxMessageBox(u"Ouvrir en mode Sans Migration ?", MB_YESNO) == IDYES;
}
} // namespace

IMPLEMENT_DYNCREATE(CDocFenetre, CDocumentObjetKX)

// ---- Life ----------------------------------------------------------------------------------------------------

CDocFenetre::CDocFenetre()
    : m_bOptionModifieur(nGetOptionModifieur()),
      m_bOptionVisuCode(nGetOptionVisuCode()),
      m_nIdentifiant(nGenereIdentifiant()),
      m_clCheckDeleteThis(clCreeCompte<CCheckDeleteThis>())
{
    // Without a current project the language list stays empty and the current language keeps its
    // initial value.
    IProjetHote* pclProjet = m_pclEnvironnement ? m_pclEnvironnement->pGetProjetCourant() : nullptr;
    if (!pclProjet) return;
    for (const int nLangue : pclProjet->tabGetLangues()) m_clListeLangue.nAjouteLangue(nLangue);
    if (auto* pclLangue = dynamic_cast<ILangueCouranteHote*>(m_pclEnvironnement))
        m_nLangueCourante = pclLangue->nGetLangueCourante();
    // Comes last, as it needs both the project's languages and the one that the environment
    // proposes.
    RepareLangueCourante();
}

CDocFenetre::~CDocFenetre() { m_clCheckDeleteThis->Detruit(); }

CEFenetre* CDocFenetre::pGetElementRacine() const
{
    // Null until an opening or a creation has set m_clObjetFenetre. Code that may run earlier has
    // to test for it, as bPlateformeMobileDocument does.
    return m_clObjetFenetre ? m_clObjetFenetre->pGetFenetre() : nullptr;
}

CManipObjetKX* CDocFenetre::pGetManipObjet()
{
    const auto* pclModele = dynamic_cast<const CDocKXTemplate*>(GetDocTemplate());
    // A document whose template isn't a CDocKXTemplate is handled as a normal window.
    return pGetManipParType(pclModele ? static_cast<int>(pclModele->nGetTypeDocument()) : int{FENETRE_NORMALE});
}

bool CDocFenetre::bPlateformeMobileDocument() const
{
    const CEFenetre* pclFenetre = pGetElementRacine();
    // While there is no window element yet, the editor's own mode answers instead.
    return pclFenetre ? pclFenetre->bPlateformeMobile() : g_bModeMobile;
}

// ---- A new window --------------------------------------------------------------------------------------------

bool CDocFenetre::bNouvelleFenetre(IPlateforme* pclPlateforme)
{
    CManipObjetKX* pclManip = pGetManipObjet();
    const auto clObjet = clFenetre(pclManip ? pclManip->pCreeObjetDepuisBuffer(GetTitle()) : nullptr);
    if (!clObjet) {
        AfficheEchecChargement(pclManip ? pclManip->GetErreur() : CXError(), GetTitle());
        return false;
    }
    // Holds the current platform for the length of the initialisation; it is not asked for when
    // the caller gave one.
    const CTReference<IPlateforme> clCourante = pclPlateforme ? nullptr : pGetPlateformeCourante();
    clObjet->InitialiseNouvelleFenetre(m_clListeLangue, pclPlateforme ? pclPlateforme : clCourante.pclGet());
    // From here on pGetElementRacine answers, so the document's own methods that need the window
    // are called after this line.
    m_clObjetFenetre = clObjet;
    if (CXYString sRepertoire; clObjet->bGetRepertoireProjet(sRepertoire)) // where its pictures are looked for
        clObjet->bChangeRepertoireDependances(sRepertoire, false);
    RetientGabaritProjet(*clObjet);
    bSynchroniseLangues();
    clObjet->SelectionneLangueTous(m_nLangueCourante);
    MajPanneauxHote();
    AnnonceSuiveurs(&CSuiveurFenetres::FenetreOuverte, *this);
    return CDocumentObjetKX::OnNewDocument();
}

// ---- Opening -------------------------------------------------------------------------------------------------

struct CDocFenetre::stOUVERTURE
{
    CXYString sNom; // for messages
    CXYString sNomLogique;
    CXYString sChemin;
    // 0 is the window as it stands now, anything else a former version.
    int nVersion;
    bool bEcriture;
    bool bImport;
    bool bRepare = false;    // a crash had left it
    CXYString sOrigine = {}; // of a working copy
    CTReference<CObjetFenetre> clObjet = nullptr;
};

bool CDocFenetre::bOuvreFenetre(const char16_t* pszNomLogique, const char16_t* pszChemin, int nVersion,
                                bool bLectureEcriture, bool bImport)
{
    // Writing is granted to the present state of a window that isn't being imported: version 3, or
    // an import, gives bEcriture = false even when the caller asked for writing. bOuvreObjet can
    // still take the right away, but doesn't give it back.
    stOUVERTURE st{pszNomLogique ? pszNomLogique : pszChemin,     pszNomLogique, pszChemin, nVersion,
                   bLectureEcriture && nVersion == 0 && !bImport, bImport};
    if (!bOuvreObjet(st)) return false;
    // An object that already has its window element is not read again. The member is set after
    // both steps, so a failure up to here leaves the document without a window.
    if (!st.clObjet->bAElementFenetre() && !bLitFenetre(st)) return false;
    m_clObjetFenetre = st.clObjet;
    AnnonceSuiveurs(&CSuiveurFenetres::FenetreOuverte, *this);

    // What was repaired exists in memory, so the document is marked as modified to get it saved;
    // this makes sense only where writing is possible.
    if (st.bRepare && st.bEcriture && bEstModifiable()) SetModifiedFlag(TRUE);
    SuitRepertoire(st);
    if (CXYString sProjet; bImport && m_clObjetFenetre->bGetRepertoireProjet(sProjet))
        EmporteDependances(*m_clObjetFenetre, sProjet);
    // The imported window would otherwise share its identity with the one it was taken from.
    if (bImport && nVersion == 0) m_clObjetFenetre->NouvelleIdentite(nullptr);
    // Named with its class to go straight to the base, since the object is already open and the
    // override has nothing to add.
    if (!CDocumentObjetKX::bFinOuverture(st.sChemin, nVersion != 0, st.bEcriture)) return false;
    if (nGetVerifFenetre()) VerifieFenetre(VERIFIE_TOUT);
    RetientGabaritProjet(*m_clObjetFenetre);
    if (bAvecInterface()) {
        PrepareEdition(st);
    } else {
        bSynchroniseLangues();
        // Without an interface the document follows the layout that the window is in.
        // PrepareEdition goes the other way and switches the window to the document's language.
        m_nLangueCourante = pGetElementRacine()->nGetAgencementCourant();
    }
    // The limit itself is included: a window read in format 0x209 is corrected, one in 0x20A is
    // left as it is.
    if (wGetFormatLu(*m_clObjetFenetre) <= FORMAT_PARCOURS) CorrigeFichiersParcourus();
    if (pGetElementRacine()->bAvecActionBar()) DeclareActionBar(); // a new window made of a pattern has just got it
    if (IsModified()) clGetContremaitre().OublieEtatSauve();       // what opening changed can't be undone
    return true;
}

bool CDocFenetre::bFinOuverture(const char16_t* pszNom, bool bOption, bool bEcriture)
{
    // Called before there is an object, this does the whole opening, with the path serving as name
    // too. bOuvreFenetre then calls the base version directly, so the two don't call each other in
    // a circle.
    return m_clObjetFenetre ? CDocumentObjetKX::bFinOuverture(pszNom, bOption, bEcriture)
                            : bOuvreFenetre(nullptr, pszNom, 0, bEcriture, false);
}

bool CDocFenetre::bOuvreObjet(stOUVERTURE& st)
{
    CManipObjetKX* pclManip = pGetManipObjet();
    if (!pclManip) return false;
    // A window known by its logical name alone has no path to check, and keeps the access that was
    // asked for.
    if (!st.sChemin.bEstVide()) {
        WORD wDroits = 0;
        CXYString sAutreChemin;
        if (!bVerifieAccesOuverture(st.sChemin, st.nVersion, pclManip, st.bRepare, wDroits, sAutreChemin)) return false;
        st.bEcriture = st.bEcriture && (wDroits & DROIT_MODIFIER);
        // The path asked for moves to sOrigine and the working copy takes its place. If "a" was
        // asked for and "b" came back, sOrigine is "a" and sChemin is "b", and the object is
        // opened from "b".
        if (!sAutreChemin.bEstVide()) st.sOrigine = std::exchange(st.sChemin, sAutreChemin);
    }
    if (CObjetKX* pclOuvert = st.bImport ? pclManip->pGetObjetOuvertParChemin(st.sChemin) : nullptr) {
        // Somebody works on it: the new window begins as that one is now, and leaves it alone.
        CXYString sNom = pclOuvert->sGetNom();
        // The name is changed in place, so that the copy doesn't bear the name of the window that
        // is open. Without such a template it stays the same.
        if (const auto* pclModele = dynamic_cast<const CDocKXTemplate*>(GetDocTemplate()))
            pclModele->sGetNomLogiqueUnique(sNom);
        st.clObjet = clFenetre(pclManip->pCopieObjet(sNom, *pclOuvert));
        return st.clObjet != nullptr;
    }
    st.clObjet =
        clFenetre(pclManip->pOuvreObjetParNom(st.sNomLogique, st.sChemin, st.bEcriture, st.nVersion, st.sOrigine));
    if (!st.clObjet) {
        // Without an interface nothing is shown, and the caller learns of the failure from the
        // result alone.
        if (bAvecInterface()) AfficheEchecChargement(pclManip->GetErreur(), st.sNom);
        return false;
    }
    // Detaching hands back the name the object had. An import gets that name again as it was,
    // while a former version gets one made unique first, to stand beside the present window.
    if (st.nVersion > 0 || st.bImport) {
        CXYString sAncien;
        st.clObjet->bDetacheCommeNouveau(&sAncien);
        if (const auto* pclModele = dynamic_cast<const CDocKXTemplate*>(GetDocTemplate()); pclModele && st.nVersion > 0)
            pclModele->sGetNomLogiqueUnique(sAncien); // the window itself keeps its name
        st.clObjet->Renomme(sAncien);
    }
    return bVerifieDroitLectureEtVersion(*st.clObjet);
}

bool CDocFenetre::bLitFenetre(stOUVERTURE& st)
{
    _CXErrorModule355 clErreur;
    const int nResultat = st.clObjet->nCharge(0, clErreur, bDemandeSansMigration(st.sChemin));
    // A partial load is left to the user: on refusal the opening ends like a failed one, but
    // without a second message.
    if (nResultat == CHARGE_PARTIELLE) return bConfirmeChargementPartiel(st.sNom, clErreur);
    if (nResultat == CHARGE_ECHEC) AfficheEchecChargement(clErreur, st.sNom);
    return nResultat == CHARGE_OK;
}

namespace {
// Tells whether a path really became another. Elements of the project, such as templates, are found by their names.
class CSuitRepertoire final : public CModifRep_ChangeRepertoireDependanceGabarit
{
public:
    CSuitRepertoire(const CXYString& sAncien, const CXYString& sNouveau, IProjetHote* pclProjet)
        : CModifRep_ChangeRepertoireDependanceGabarit(sAncien, sNouveau), m_pclProjet(pclProjet)
    {
    }
    void ModifieChemin(CXYString& sChemin) override
    {
        // The base class rewrites the path in place, so the old value has to be kept for the
        // comparison.
        const CXYString sAvant = sChemin;
        if (sAvant.Gauche(1) == u".") return; // told from the window's folder, it goes along
        CModifRep_ChangeRepertoireDependanceGabarit::ModifieChemin(sChemin);
        // Adds up over all paths visited: one real change is enough, and later unchanged paths
        // don't clear it. The new path is looked up in the project, and one that belongs to an
        // element there doesn't count. Without a project, each difference counts.
        m_bChange |= !(sChemin == sAvant) && (!m_pclProjet || m_pclProjet->sGetElementDuFichier(sChemin).bEstVide());
    }
    bool m_bChange = false;

private:
    IProjetHote* const m_pclProjet;
};
} // namespace

// The files that a window names are told from its own folder. One that was moved with its project is only changed when
// it names some. A former version has no file yet, and finds them beside the window that it was.
void CDocFenetre::SuitRepertoire(const stOUVERTURE& st)
{
    // Needs a window that is already loaded, as the window element is used at the end without a
    // test.
    const CXYString sChemin = st.nVersion ? st.sChemin : CXYString(st.clObjet->sGetNomElement());
    if (sChemin.bEstVide()) return;
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(sChemin);
    const CXYString sAncien = st.clObjet->sGetRepertoireDependance(), sNouveau = clRepertoire.pszGetTexte();
    // With an old folder that is empty or ".", the paths are still adapted below, but the document
    // isn't marked as modified for it.
    const bool bAilleurs = !sAncien.bEstVide() && !(sAncien == u"."); // relative files follow the window's file
    CSuitRepertoire clSuite(sAncien, sNouveau, st.clObjet->pGetProjet());
    st.clObjet->bChangeRepertoireDependances(sNouveau, true, &clSuite);
    // The flag is set only if a path really changed, the window can be modified, no source manager
    // looks after it, and it has a file. Otherwise the new paths hold in memory without a request
    // to save.
    if (clSuite.m_bChange && bAilleurs && bEstModifiable() && !bEstDansGestionnaireSources() &&
        st.clObjet->nEtatStockage() != ETAT_SANS_FICHIER)
        SetModifiedFlag(TRUE);
    if (IFenetreVivante* pclVivante = st.clObjet->pGetFenetre()->pGetFenetreVivante()) pclVivante->FixeChemin(sChemin);
}

// What only matters when somebody is to work on the window.
void CDocFenetre::PrepareEdition(const stOUVERTURE& st)
{
    // A former version doesn't get the path, since the document would then be saved over the
    // present window's file.
    if (!st.sChemin.bEstVide() && st.nVersion == 0) SetPathName(st.sChemin);

    const bool bAExtraire = bHoteControleModifications() && bEstDansGestionnaireSources() &&
                            !bExtraitOuHorsGestionnaire(pGetProjet(), m_clObjetFenetre->sGetNomElement());
    // The order of the test matters: for a window still to be checked out, the languages aren't
    // even synchronised, so it stays as it was stored.
    if (!bAExtraire && bSynchroniseLangues()) SetModifiedFlag(TRUE);
    // Follows the synchronisation, which may change the languages, and precedes the selection,
    // which hands the result to the elements.
    RepareLangueCourante();
    m_clObjetFenetre->SelectionneLangueTous(m_nLangueCourante);
    // Exactly this format, not the older ones, unlike the test below: 0x206 passes through both
    // steps, 0x205 and 0x208 through the second, 0x209 through neither. The loop ends at the first
    // null element.
    if (wGetFormatLu(*m_clObjetFenetre) == FORMAT_EVENEMENTS)
        for (int i = 0; CEBase* pcl = m_clObjetFenetre->pGetElement(i); ++i) pcl->MajEtatCommandesElement();
    if (wGetFormatLu(*m_clObjetFenetre) <= FORMAT_ELEMENTS) VerifieFenetre(VERIFIE_ANCIENNES);
}

bool CDocFenetre::bConfirmeChargementPartiel(const CXYString& sNom, const CXError& clErreur)
{
    constexpr UINT QUESTION = 2525, DETAIL_INCONNU = 2522;
    CTString sDetail(clErreur.sGetMessage());
    if (sDetail.bEstVide()) sDetail.bChargeRessource(DETAIL_INCONNU);
    // Any answer other than No goes on with the partial window.
    return nMessageHote(hGetDernierePopupActive(), QUESTION, MB_YESNO | MB_ICONEXCLAMATION, sNom.sGetChaine(),
                        sDetail.pszGetChaine()) != IDNO;
}

// ---- As host and project see it ------------------------------------------------------------------------------

void CDocFenetre::GetInfoNotification(stInfoNotification& stInfo)
{
    CDocumentObjetKX::GetInfoNotification(stInfo);
    // Replaces what the base filled in with the identifier of the window object, not the
    // document's m_nIdentifiant. Before a window is there, the base's value stays.
    if (m_clObjetFenetre) stInfo.nIdentifiant = m_clObjetFenetre->nGetIdentifiant();
}

std::unique_ptr<IPositionProjet> CDocFenetre::pCreePositionProjet()
{
    if (!m_clObjetFenetre) return nullptr;
    return std::make_unique<CPositionProjetFenPage>(m_clObjetFenetre->sGetNom(), m_clObjetFenetre->nGetType());
}

// ---- Preview -------------------------------------------------------------------------------------------------

CFTelecommande* CDocFenetre::pGetTelecommande() const
{
    // A remote control that the user closed may still be held here, and counts as none. The
    // document keeps ownership of the one returned.
    return m_pclTelecommande && m_pclTelecommande->bOuverte() ? m_pclTelecommande.get() : nullptr;
}

void CDocFenetre::BasculeApercu()
{
    // Has to be worked out before the reset, after which there would seem to be no preview and
    // each call would open one.
    const bool bOuvre = !pGetTelecommande();
    m_pclTelecommande.reset();
    if (!bOuvre) return;
    m_pclTelecommande = std::make_unique<CFTelecommande>(*this, AfxGetMainWnd()->GetSafeHwnd());
    // Returns while the preview is still on screen, which is why a member holds it and not a local
    // variable.
    m_pclTelecommande->nOuvreNonModal();
}
