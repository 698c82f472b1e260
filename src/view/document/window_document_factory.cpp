/*
 * Opens, creates and fills the editor's window documents, with one MFC document template per kind
 * of window. An opening mode enters through pOuvreDocument or pOuvreChoix and is packed into a
 * stDEMANDE, which is matched first against documents that are open already. If none fits,
 * pCreeEtRemplit makes a document and, for visible openings, a frame, fills them from a file, a
 * fresh window or an object made in advance, and shows them. Updates are proposed last, because an
 * accepted one can close the document and put another in its place. Module steps register the
 * templates and tie the post-it editors to their lifetime.
 */
#include "view/document/window_document_factory.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_reloading.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "editing/layers/non_modal_description.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "features/templates/applying_template_window.h"
#include "features/templates/project_template.h"
#include "module/entry/module_object.h"
#include "module/services/command_pictures.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/project_configurations.h"
#include "objects/window/pending_input.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/colours.h"
#include "platform/host/interface/application/environment.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/default_look.h"
#include "templates/model/template_manager.h"
#include "templates/model/template_source.h"
#include "templates/model/window_rad_information.h"
#include "view/commands/window_document_commands.h"
#include "view/commands/window_document_models.h"
#include "view/document/post_it_editor.h"
#include "view/document/window_document.h"
#include "view/document/window_test_launcher.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"

#include <algorithm>
#include <utility>

IMPLEMENT_DYNAMIC(CDocFenTemplate, CDocKXTemplate)

PFNCHOIXFENETRE g_pfnChoixFenetre = nullptr;
// Both hooks may stay null, with different results: without the choice hook OUVERTURE_CHOIX goes
// on with the defaults of stNOUVELLEFENETRE, whereas without the capture hook OUVERTURE_CAPTURE
// counts as unavailable.
PFNCAPTUREFENETRE g_pfnCaptureFenetre = nullptr;

namespace {
// What nLitTypeFichierAncienFormat answers for a file that OpenDocumentFile refuses with a message
// and that MatchDocType claims with low confidence.
constexpr int TYPE_ANCIENFORMAT = 53;

// The same index i picks the module's slot and the row of g_tabGenreFenetre, so both must list the
// kinds of windows in the same order.
const CEtapeModule s_clModeles(eETAPEMODULE::ModelesDocument, [](CEditFenetre& clModule) {
    for (int i = 0; i < NB_GENREFENETRE; i++)
        if (!clModule.pGetModeleDocument(i)) // somebody else's documents stay
            clModule.DeclareModeleFenetre(i, std::make_unique<CDocFenTemplate>(g_tabGenreFenetre[i]));
    return true;
});

// The method is a template argument rather than a parameter, so that each instance is a plain
// function that CEtapeModule can take. The dynamic_cast passes over empty slots and over templates
// of another class that hold a slot.
template <void (CDocFenTemplate::*PFN)()>
bool bPourTous(CEditFenetre& clModule)
{
    for (int i = 0; i < NB_GENREFENETRE; i++)
        if (auto* pcl = dynamic_cast<CDocFenTemplate*>(clModule.pGetModeleDocument(i))) (pcl->*PFN)();
    return true;
}
// bPourTous finds the templates through the module: creating has an effect only after s_clModeles
// has declared them, and destroying only while they are still registered.
const CEtapeModule s_clPostIts(eETAPEMODULE::Evenements, bPourTous<&CDocFenTemplate::CreePostIt>);
const CEtapeModule s_clFinPostIts(eETAPEMODULE::FinModeles, bPourTous<&CDocFenTemplate::DetruitPostIt>);

bool bCree(int nOuverture) // a new window, rather than one that exists
{
    // The last test is a range of enumeration values. A mode inserted between OUVERTURE_POPUP and
    // OUVERTURE_POPOVER becomes a new window here, whether or not s_tabPreselections has a row for
    // it.
    return nOuverture == OUVERTURE_VIERGE || nOuverture == OUVERTURE_NOMMEE || nOuverture == OUVERTURE_GABARIT ||
           nOuverture == OUVERTURE_MODELE || (nOuverture >= OUVERTURE_POPUP && nOuverture <= OUVERTURE_POPOVER);
}

// Also a range, so the order of the enumeration counts. For these modes sNom is the logical name
// of a window and not a path.
bool bParNom(int nOuverture) { return nOuverture >= OUVERTURE_NOM && nOuverture <= OUVERTURE_NOMGARDE; }

// Tells FiltreSousMenu which commands don't belong to the edition that is running. Commands with a
// row in the picture table carry their editions in the high word of dwOptions; those without a row
// stay, except that the mobile edition drops the ones in s_tabSaufMobile.
bool bCommandeRetiree(UINT nCommande)
{
    constexpr WORD EDITION_BUREAU = 1, EDITION_MOBILE = 8;
    constexpr UINT s_tabSaufMobile[] = {ID_DUPLIQUER_INDICE, 33935, ID_DESCRIPTION_CASE, ID_VERS_BOITEAOUTILS, 33652};
    const std::span<const stIMAGECOMMANDE> tabCommandes = tabImagesCommandes();
    const auto it = std::ranges::find(tabCommandes, nCommande, &stIMAGECOMMANDE::nCommande);
    if (it == tabCommandes.end()) return g_bModeMobile && std::ranges::count(s_tabSaufMobile, nCommande) > 0;
    // A high word of 0 means no restriction. With 8, the desktop edition computes 8 & 1 = 0 and
    // removes the command, while the mobile one computes 8 & 8 and keeps it; with 9 it stays in
    // both.
    return HIWORD(it->dwOptions) && !(HIWORD(it->dwOptions) & (g_bModeMobile ? EDITION_MOBILE : EDITION_BUREAU));
}

// ---- Windows of a special kind ----------------------------------------------------------------------------------

struct stPRESELECTION
{
    // The key of the row. bNouvelleFenetre also uses it to decide whether a window is preselected
    // at all, which changes its name and keeps the project's and the screen's sizes away from it.
    int nOuverture;
    bool bMobile;         // only there
    SIZE taille;          // 0: as it is
    int nProprieteMobile; // 0: none
};
// Each dimension counts on its own: {0, 200} sets the height and leaves the width. The popover's
// {0, 0} is a placeholder that Preselectionne replaces with half the screen when mobile rules are
// there.
constexpr stPRESELECTION s_tabPreselections[] = {
    {OUVERTURE_POPUP, false, {150, 200}, 0},
    {OUVERTURE_SANSBARRES, false, {0, 200}, 0},
    {OUVERTURE_WIDGET, true, {288, 140}, PROP_ATTMODEWIDGETANDROID},
    {OUVERTURE_POPOVER, true, {0, 0}, PROP_ATTFENPOPOVER},
};

const CFenPlateformeMobile* pGetReglesMobiles(const CObjetFenetre& clObjet)
{
    // Null, whether the window has no rules at all or none for mobile devices, is what callers
    // take as a sign to leave their mobile adjustments out.
    const CFenPlateformeBase* pclRegles = clObjet.pGetFenetre()->pGetPlateforme();
    return pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
}

void DeclareCodePopup(CObjetFenetre& clObjet)
{
    constexpr UINT CODE_POPUP = 10052;
    constexpr int EVENEMENT_DECLARATION = 0;
    ICodeObjet* pclCode = clObjet.pGetObjetCode();
    CXYString sCode;
    // A window without a code object, or a text that can't be loaded, leaves the popup without
    // initial code; its creation goes on.
    if (!pclCode || !ChargeChaineDansXYString(CODE_POPUP, sCode)) return;
    sCode.nAjoute(u"\n ");
    pclCode->FixeCode(clObjet.pGetFenetre()->NomComplet(), EVENEMENT_DECLARATION, sCode);
}

// The size that the project gives its new windows, where they are made for the desktop.
void AppliqueTailleDefautProjet(CObjetFenetre& clObjet)
{
    const bool bConcerne = clObjet.nGetType() == FENETRE_NORMALE || clObjet.nGetType() == FENETRE_MODELE;
    if (!bConcerne || clObjet.pGetFenetre()->bPlateformeMobile()) return;
    // Starts at zero and is applied only if both dimensions are positive, so a project without a
    // default size leaves the window as it was made.
    SIZE taille{};
    LitTailleDefautProjet(taille);
    if (taille.cx > 0 && taille.cy > 0) clObjet.ModifieTailleFenetre(taille);
}

// The models of a template's windows look like them.
void PrendDecor(CObjetFenetre& clObjet, const CNomEdition& clGabarit, int nMiseEnPage)
{
    CXYString sRepertoire;
    clObjet.bGetRepertoireProjet(sRepertoire);
    CFenetreAppliqueGabarit(clObjet, sRepertoire)
        .nAppliqueGabarit(clGabarit, -1, APPLIQUE_FENETRE | APPLIQUE_DECOR | APPLIQUE_MARGES, nMiseEnPage);
}

// The window keeps its place on the screen: what is inside gives the bar its room.
void AppliqueActionBarMobile(CDocFenetre& clDoc)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    if (clDoc.pGetObjetFenetre()->nGetType() != FENETRE_NORMALE || !clFenetre.bPlateformeMobile() ||
        clFenetre.bAvecActionBar() || !bPlateformeAvecActionBar(*clDoc.pGetObjetFenetre()))
        return;
    // Read before the bar is switched on and restored at the end, so that the bar takes its height
    // from the inside instead of making the window larger.
    const SIZE taille = clFenetre.GetTailleFenetre();
    clFenetre.bEcritProp(PROP_ATTBARREDETITRE, 1);
    clFenetre.bEcritProp(PROP_ATTACTIONBAR, 1);
    // Has to come between the properties and the default look, because the next line dereferences
    // the action bar.
    clDoc.DeclareActionBar();
    AppliqueGabaritDefaut(*clFenetre.pGetActionBar(), RAD_ACTIONBAR);
    clFenetre.ModifieTaille(taille, true);
}

// Neither a window that hangs on a control nor one of the home screen is shown for several devices at once.
bool bSansVuesMultiples(const CEFenetre& clFenetre)
{
    // The same value as OUVERTURE_MOBILE in Preselectionne. A window made with OUVERTURE_POPOVER
    // on a mobile platform has PROP_ATTFENPOPOVER at 1 and this opening mode at 5, and so gets no
    // multiple views until its mode is changed.
    constexpr int SANS_CADRE = 5;
    return clFenetre.nLitProp(PROP_ATTMODEWIDGETANDROID) ||
           (clFenetre.nLitProp(PROP_ATTFENPOPOVER) && clFenetre.nLitProp(PROP_ATTMODEOUVREMOBILE) == SANS_CADRE);
}

// A line above the window tells that a template is edited.
void MontreBandeau(CFrameFenetre& clCadre, const CObjetFenetre& clObjet, int nType)
{
    constexpr UINT EDITION_CHAMPS = 34319;
    constexpr COLORREF FOND_EDITION = 0xFF7878;
    // This case comes first and ends the method: a window whose template information has the flag
    // shows the editing line even if it is a model, and gets no update button.
    const CGabaritInfo* pclInfo = clObjet.pGetGabaritInfo();
    if (pclInfo && pclInfo->dwGetDrapeaux() & GABARITINFO_DEPUISGABARIT)
        return clCadre.FixeBandeau(EDITION_CHAMPS, FOND_EDITION);
    constexpr UINT TEXTE_MODELE = 14332, TEXTE_MODELECHAMPS = 14685, BULLE_MAJ = 44111, MAJ_ASSOCIEES = 34673;
    constexpr int COULEUR_FOND = 0x67, COULEUR_TEXTE = 0x4F;
    IApplicationHote* pclHote = pGetApplicationHote();
    IServiceCouleurHote* pclCouleurs = pclHote ? pclHote->pGetServiceCouleurHote() : nullptr;
    // The colours come from the host, so without its colour service a model gets neither the line
    // nor the button.
    if (!clObjet.bEstModele() || !pclCouleurs) return;
    clCadre.FixeBandeau(nType == FENETRE_MODELECHAMPS ? TEXTE_MODELECHAMPS : TEXTE_MODELE,
                        pclCouleurs->nGetCouleur(COULEUR_FOND), pclCouleurs->nGetCouleur(COULEUR_TEXTE));
    clCadre.CreeBoutonBandeau(MAJ_ASSOCIEES, BULLE_MAJ);
}
} // namespace

// Turns a window just made into one of the special kinds of s_tabPreselections; other modes leave
// it alone. A row for mobile devices returns on a desktop platform before any property is written.
// OUVERTURE_WIDGET on a mobile platform, for example, loses both bars, becomes 288 by 140, gets
// opening modes 2 and 5, and has PROP_ATTMODEWIDGETANDROID set to 1.
void Preselectionne(CObjetFenetre& clObjet, int nOuverture)
{
    constexpr int OUVERTURE_DESKTOP = 2, OUVERTURE_MOBILE = 5;
    const auto* pst = std::ranges::find(s_tabPreselections, nOuverture, &stPRESELECTION::nOuverture);
    if (pst == std::end(s_tabPreselections)) return;
    const stPRESELECTION& st = *pst;
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    const bool bMobile = clFenetre.bPlateformeMobile();
    if (st.bMobile && !bMobile) return;
    const CFenPlateformeMobile* pclRegles = pGetReglesMobiles(clObjet);
    SIZE taille = st.taille;
    // A popover takes half the width and half the height of the device, rounded down: a screen of
    // 360 by 640 gives 180 by 320. Without mobile rules the size stays {0, 0} and the two tests
    // below write nothing.
    if (st.nOuverture == OUVERTURE_POPOVER && pclRegles) {
        const SIZE ecran = pclRegles->clGetDescription().GetTaille();
        taille = {ecran.cx / 2, ecran.cy / 2};
    }
    clFenetre.bEcritProp(PROP_ATTBARREDETITRE, 0);
    clFenetre.bEcritProp(PROP_ATTACTIONBAR, 0);
    if (taille.cx > 0) clFenetre.bEcritProp(PROP_LARGEURINITIALE, taille.cx);
    if (taille.cy > 0) clFenetre.bEcritProp(PROP_HAUTEURINITIALE, taille.cy);
    if (bMobile) {
        clFenetre.bEcritProp(PROP_ATTMODEOUVREDESKTOP, OUVERTURE_DESKTOP);
        clFenetre.bEcritProp(PROP_ATTMODEOUVREMOBILE, OUVERTURE_MOBILE);
        if (st.nProprieteMobile) clFenetre.bEcritProp(st.nProprieteMobile, 1);
    }
}

// The live window has its own bar inside.
void AppliqueTailleEcran(CObjetFenetre& clObjet)
{
    // Fits normal windows and models to the part of the device's screen that they can use. The
    // action bar must be in place before, since the margins added below are measured on the live
    // window.
    const CFenPlateformeMobile* pclRegles = pGetReglesMobiles(clObjet);
    if (!pclRegles || (clObjet.nGetType() != FENETRE_NORMALE && clObjet.nGetType() != FENETRE_MODELE)) return;
    constexpr int MAXIMISEE = 1, PREMIERE_SURGISSANTE = 4;
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    // Modes from 4 upwards are windows that pop up, and these keep the size they have.
    if (clFenetre.nLitProp(PROP_ATTMODEOUVREMOBILE) >= PREMIERE_SURGISSANTE) return;
    // An unset mode is filled in before the frame information is gathered and the margins are
    // read, so that both come from a window whose mode is settled.
    if (!clFenetre.nLitProp(PROP_ATTMODEOUVREMOBILE)) clFenetre.bEcritProp(PROP_ATTMODEOUVREMOBILE, MAXIMISEE);
    const SIZE taille = pclRegles->GetTailleUtile(RemplitInfoCadreFenetre(clFenetre), false);
    const RECT rc = clFenetre.pGetFenetreVivante()->GetMargesCadre(); // of the bar that it has just got
    // The useful size leaves out what frames the content, so the margins are added back: 360 by
    // 592 with a top margin of 48 and no others gives a window of 360 by 640.
    if (taille.cx > 0 && taille.cy > 0)
        clObjet.ModifieTailleFenetre({taille.cx + rc.left + rc.right, taille.cy + rc.top + rc.bottom});
}

// One request to open or make a window, handed unchanged from pOuvreChoix through the steps that
// serve it. pOuvreChoix initialises it by position, so a field moved or inserted here has to be
// moved there, too.
struct CDocFenTemplate::stDEMANDE
{
    int nOuverture;
    CXYString sNom;
    // Only 0 lets an open document be found by its path, gives the document that path, and allows
    // the proposal to take over the project's languages. Any other value opens a version of its
    // own beside what is open.
    int nVersion;
    bool bVisible;
    bool bEcriture;
    CTReference<IPlateforme> clPlateforme = nullptr;
    CNomEdition clGabarit = {};
    int nMiseEnPage = 0;
    // Once set, it decides the route: pOuvreEnPlace doesn't search by name, bRemplit opens this
    // object instead of a file, and pCreeEtRemplit marks the document as modified and proposes no
    // updates.
    CTReference<CObjetFenetre> clNouveau = nullptr; // made already, and not saved yet
};

CDocFenTemplate::CDocFenTemplate(const stGENREFENETRE& stGenre)
    : CDocKXTemplate(stGenre.nRessource, RUNTIME_CLASS(CDocFenetre), RUNTIME_CLASS(CFrameFenetre),
                     RUNTIME_CLASS(CVueFenetre), static_cast<DWORD>(stGenre.nType))
{
    constexpr UINT MENU_FENETRES = 190; // with its keys; one for all kinds
    FixeRessourceMenu(MENU_FENETRES);
    // CLR_INVALID marks the colours as not loaded yet; tabGetCouleursType fetches them when they
    // are first asked for.
    m_tabCouleursType.fill(CLR_INVALID);
}

CDocFenTemplate::~CDocFenTemplate() = default;

void CDocFenTemplate::CreePostIt()
{
    m_pclPostIt = std::make_unique<CPostItEditeur>(static_cast<int>(nGetTypeDocument()));
}
void CDocFenTemplate::DetruitPostIt() { m_pclPostIt = nullptr; }

void CDocFenTemplate::ChargeCouleursType()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IServiceCouleurHote* pclCouleurs = pclHote ? pclHote->pGetServiceCouleurHote() : nullptr;
    // Without the host's colour service, all entries become the system's workspace colour. That is
    // a valid colour, so the host isn't asked again until ChargeCouleursType is called directly.
    for (int i = 0; i < NB_COULEURTYPE; ++i)
        m_tabCouleursType[i] = pclCouleurs ? pclCouleurs->nGetCouleurType(i, static_cast<int>(nGetTypeDocument()))
                                           : GetSysColor(COLOR_APPWORKSPACE);
}

const std::array<COLORREF, NB_COULEURTYPE>& CDocFenTemplate::tabGetCouleursType()
{
    // Testing one entry is enough, because ChargeCouleursType fills the whole table at once.
    if (m_tabCouleursType[COULEURTYPE_FOND] == CLR_INVALID) ChargeCouleursType();
    return m_tabCouleursType;
}

// Needs a manipulator registered for the type of this template, since the reference returned can't
// stand for a missing one.
CManipObjetKX& CDocFenTemplate::clGetManip() const { return *pGetManipParType(static_cast<int>(nGetTypeDocument())); }

void CDocFenTemplate::RemoveDocument(CDocument* pclDoc)
{
    // The base class takes the document out of the list first, so that GetFirstDocPosition below
    // tells whether it was the last one. While others are open, the tab for multiple selections
    // stays.
    CDocKXTemplate::RemoveDocument(pclDoc);
    if (!m_pclOngletSelectionMultiple || GetFirstDocPosition()) return;
    if (CFDescNonModalSync* pclSelection = CFDescNonModalSync::pGetDescription(this)) pclSelection->DetacheDocument();
    // The member is cleared before the dialogue ends, so that code called back during the closing
    // finds no tab and can't end it a second time.
    std::exchange(m_pclOngletSelectionMultiple, nullptr)->nFinDialogue();
}

// Removes the commands that bCommandeRetiree names, going down into submenus, and the separators
// that would then stand next to each other or at the end. From A, separator, B, separator, C
// without B, it leaves A, separator, C. A submenu itself is kept, whatever is removed from it.
void CDocFenTemplate::FiltreSousMenu(HMENU hMenu)
{
    bool bApresSeparateur = false;
    // The count is read again on each pass and n moves only past an entry that stays, because a
    // deletion shifts the next entry into position n.
    for (int n = 0; n < GetMenuItemCount(hMenu);) {
        const HMENU hSousMenu = GetSubMenu(hMenu, n);
        // GetMenuItemID gives 0 for a separator, but an entry that opens a submenu has no
        // identifier of its own, so that case is excluded first.
        const bool bSeparateur = !hSousMenu && GetMenuItemID(hMenu, n) == 0;
        if (hSousMenu) FiltreSousMenu(hSousMenu);
        if (bSeparateur ? bApresSeparateur : !hSousMenu && bCommandeRetiree(GetMenuItemID(hMenu, n))) {
            DeleteMenu(hMenu, static_cast<UINT>(n), MF_BYPOSITION);
            continue;
        }
        // Not reached after a deletion, so a separator still counts as the last entry kept when
        // the command behind it is gone.
        bApresSeparateur = bSeparateur;
        ++n;
    }
    if (bApresSeparateur) DeleteMenu(hMenu, static_cast<UINT>(GetMenuItemCount(hMenu) - 1), MF_BYPOSITION);
}

// ---- Opening and making ----------------------------------------------------------------------------------------

CDocFenetre* CDocFenTemplate::pOuvreDocument(int nOuverture, const char16_t* pszNom, int nVersion, bool bVisible,
                                             bool bEcriture)
{
    // With OUVERTURE_CHOIX the name passed in is ignored: the hook fills in mode and name, and its
    // false means that the user gave up. In the other modes both come from the arguments.
    stNOUVELLEFENETRE stChoix;
    if (nOuverture != OUVERTURE_CHOIX) {
        stChoix.nOuverture = nOuverture;
        stChoix.sNom = pszNom;
    } else if (g_pfnChoixFenetre && !g_pfnChoixFenetre(*this, stChoix)) {
        return nullptr;
    }
    return pOuvreChoix(stChoix, nVersion, bVisible, bEcriture);
}

CDocFenetre* CDocFenTemplate::pOuvreChoix(const stNOUVELLEFENETRE& stChoix, int nVersion, bool bVisible, bool bEcriture)
{
    // Two separate answers: bDisponible false means that the feature can't be used here, which a
    // visible opening reports, and bFait means that there is nothing left to open. A wizard that
    // is cancelled sets bFait alone and so ends without a message.
    bool bDisponible = true, bFait = false;
    if (stChoix.nOuverture == OUVERTURE_IMPORT) return pImporteFichiers(stChoix);
    if (stChoix.nOuverture == OUVERTURE_RAD || stChoix.nOuverture == OUVERTURE_RID) {
        bDisponible = bGenereParHote(stChoix);
        bFait = true;
    } else if (stChoix.nOuverture == OUVERTURE_ZONECONTENU) {
        // Content zones belong to the template for internal windows, whichever template got the
        // request.
        auto* pcl = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_INTERNE));
        bDisponible = pcl && pcl->bOuvreZoneContenu(stChoix);
        bFait = true;
    }
    stDEMANDE st{stChoix.nOuverture, stChoix.sNom,         nVersion,          bVisible,
                 bEcriture,          stChoix.clPlateforme, stChoix.clGabarit, stChoix.nMiseEnPage};
    // Windows that a template or a wizard shapes are there before their document.
    if (st.nOuverture == OUVERTURE_ASSISTANT || st.nOuverture == OUVERTURE_CAPTURE ||
        (st.nOuverture == OUVERTURE_GABARIT && nGetTypeDocument() == FENETRE_NORMALE))
    {
        if (st.nOuverture == OUVERTURE_CAPTURE) {
            // The window to capture may have been closed since it was chosen, so its handle is
            // tested just before the hook is called.
            bDisponible = g_pfnCaptureFenetre && IsWindow(stChoix.hAspiree);
            if (bDisponible) st.clNouveau = g_pfnCaptureFenetre(*this, stChoix);
        } else
            st.clNouveau = pCreeNouvelObjet(stChoix, bDisponible);
        // From here on the name of the object counts, because it may differ from the one in the
        // choice.
        if (st.clNouveau) st.sNom = st.clNouveau->sGetNom();
        bFait = !st.clNouveau;
    }
    if (!bDisponible && bVisible) SignaleIndisponible();
    if (bFait) return nullptr;
    // Sets bFait if the request is served, which can come with a null result: an internal window
    // is opened by another template and not returned.
    CDocFenetre* pclOuvert = pOuvreEnPlace(st, bFait);
    return bFait ? pclOuvert : pCreeEtRemplit(st);
}

// Opens a file without a frame, outside the usual path of a request. The project mode is switched
// off before the file is read, and the path is set without an entry in the list of recent files.
// On failure, closing the document disposes of it and the caller gets null.
CDocFenetre* pOuvreFichierCache(const CXYString& sChemin, int nTypeFenetre, bool bEcriture)
{
    auto* pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(nTypeFenetre));
    auto* pclDoc = pclModele ? static_cast<CDocFenetre*>(pclModele->CreateNewDocument()) : nullptr;
    if (!pclDoc) return nullptr;
    pclDoc->FixeModeProjet(eMODEPROJET::AUCUN);
    if (pclDoc->bOuvreFenetre(nullptr, sChemin, 0, bEcriture, false)) {
        pclDoc->SetPathName(sChemin, FALSE);
        return pclDoc;
    }
    pclDoc->OnCloseDocument();
    return nullptr;
}

// What needs no new document of this kind.
CDocFenetre* CDocFenTemplate::pOuvreEnPlace(const stDEMANDE& st, bool& bFait)
{
    // A visible request brings the open document to the front, a hidden one merely looks it up.
    // Files are matched by path just for version 0, so that an older version isn't mistaken for
    // the current one that is open.
    CDocumentObjetKX* pclOuvert = nullptr;
    if (bParNom(st.nOuverture) && !st.clNouveau)
        pclOuvert = st.bVisible ? pActiveDocumentParNomLogique(st.sNom) : pChercheDocumentParNomLogique(st.sNom);
    else if (st.nOuverture == OUVERTURE_FICHIER && st.nVersion == 0)
        pclOuvert = st.bVisible ? pActiveDocumentParChemin(st.sNom) : pChercheDocumentParChemin(st.sNom);
    else if (st.nOuverture == OUVERTURE_INTERNE || st.nOuverture == OUVERTURE_INTERNECHOIX) {
        auto* pclInterne = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_INTERNE));
        // The request is translated for the other template: OUVERTURE_INTERNE becomes a blank
        // window and OUVERTURE_INTERNECHOIX asks the user there. Null, for instance after a
        // cancelled choice, leaves no window to dress.
        const int nOuverture = st.nOuverture == OUVERTURE_INTERNE ? OUVERTURE_VIERGE : OUVERTURE_CHOIX;
        if (CDocFenetre* pclDoc = pclInterne ? pclInterne->pOuvreDocument(nOuverture) : nullptr)
            pclDoc->AppliqueGabaritParNom(st.clGabarit.sAjouteSuffixeProduit());
        bFait = true;
    }
    bFait |= pclOuvert != nullptr;
    return static_cast<CDocFenetre*>(pclOuvert);
}

CFrameWnd* CDocFenTemplate::pCreeCadre(CDocument& clDoc)
{
    // A frame that fails while it is being created takes its view along, and MFC would then delete
    // a document that has lost its last view. With automatic deletion off in the meantime, the
    // document survives and the caller decides what becomes of it.
    const BOOL bAutoDelete = std::exchange(clDoc.m_bAutoDelete, FALSE);
    CFrameWnd* pclCadre = CreateNewFrame(&clDoc, nullptr);
    clDoc.m_bAutoDelete = bAutoDelete;
    return pclCadre;
}

// ---- Languages of the project ---------------------------------------------------------------------------------------

static bool bAExtraire(CDocFenetre& clDoc)
{
    // True for a window that the repository controls and that isn't checked out, so it may not be
    // changed before that is settled.
    return clDoc.bHoteControleModifications() && clDoc.bEstDansGestionnaireSources() &&
           !clDoc.bExtraitOuHorsGestionnaire(clDoc.pGetProjet(), clDoc.pGetObjetFenetre()->sGetNomElement());
}

static void PrendLangues(CDocFenetre& clDoc)
{
    // False leaves the modified flag and the undo state as they are, so a window that had nothing
    // to take over doesn't ask to be saved.
    if (!clDoc.bSynchroniseLangues()) return;
    clDoc.FixeLangueCourante(clDoc.nGetLangueCourante());
    clDoc.SetModifiedFlag(TRUE);
    clDoc.clGetContremaitre().OublieEtatSauve(); // new languages can't be undone
}

void SuitLanguesProjet(CDocFenetre& clDoc)
{
    IProjetHote* pclProjet = clDoc.pGetObjetFenetre() ? clDoc.pGetProjet() : nullptr;
    if (!pclProjet) return;
    // The list of languages always follows the project, even for a window that must be checked out
    // first; its texts follow below, where that is allowed.
    for (const int nLangue : pclProjet->tabGetLangues()) clDoc.pGetListeLangues()->nAjouteLangue(nLangue);
    // bFermeDescriptions stands last because it acts on what is open: descriptions are closed only
    // when a synchronisation is really about to happen.
    if (!bAExtraire(clDoc) && clDoc.bSynchronisationLanguesNecessaire() && bFermeDescriptions(clDoc))
        PrendLangues(clDoc);
}

// A window of the repository has to be checked out for the languages that it lacks.
static eEXECUTION eProposeLangues(CDocFenetre& clDoc)
{
    constexpr UINT EXTRAIRE_POUR_LANGUES = 15612;
    // The question comes last, so it appears just for a window that lacks languages and isn't
    // being reloaded. FAIT here also covers "nothing to do" and a refusal: it tells the caller to
    // go on with the same document.
    if (CRechargementDocument::bEnCours() || !bAExtraire(clDoc) || !clDoc.bSynchronisationLanguesNecessaire() ||
        nMessageHote(hGetDernierePopupActive(), EXTRAIRE_POUR_LANGUES, MB_YESNO,
                     clDoc.pGetObjetFenetre()->sGetNom().sGetChaine()) != IDYES)
        return eEXECUTION::FAIT;
    const eEXECUTION eDroit = ePermetProposition(clDoc);
    if (eDroit == eEXECUTION::FAIT) PrendLangues(clDoc);
    return eDroit;
}

// What a window that exists has to follow. Who agrees may get another document: the newest version of the repository.
static void ProposeMisesAJour(CDocFenetre& clDoc, int nVersion)
{
    // PERDU means that clDoc may be gone, so each step that returns it ends the method at once,
    // before the reference is used again. The languages come first and for version 0 alone.
    if (nVersion == 0 && eProposeLangues(clDoc) == eEXECUTION::PERDU) return;
    if (!clDoc.bEstModifiable()) return;
    if (bAttendGabaritProjet(*clDoc.pGetObjetFenetre())) {
        // Three outcomes: PERDU stops everything, FAIT takes the project's template, and any other
        // answer skips that template but still lets the checks below run.
        const eEXECUTION eDroit = ePermetProposition(clDoc);
        if (eDroit == eEXECUTION::PERDU) return;
        if (eDroit == eEXECUTION::FAIT) PrendGabaritProjet(clDoc);
    }
    if (clDoc.nVerifieReactualisationGabarits(false) != eEXECUTION::PERDU) bVerifieModelesAJour(clDoc, true);
}

CDocFenetre* CDocFenTemplate::pCreeEtRemplit(const stDEMANDE& st)
{
    // Order matters here: the document and its frame exist before the filling, the filling is done
    // before the first display, and the proposals come when the window is complete.
    auto* pclDoc = static_cast<CDocFenetre*>(CreateNewDocument());
    CFrameWnd* pclCadre = pclDoc && st.bVisible ? pCreeCadre(*pclDoc) : nullptr;
    if (!pclDoc || (st.bVisible && !pclCadre)) {
        AfxMessageBox(AFX_IDP_FAILED_TO_CREATE_DOC);
        // The document is still there if just the frame failed, because pCreeCadre keeps it from
        // deleting itself; if it is null, delete does nothing.
        delete pclDoc;
        return nullptr;
    }
    if (!bRemplit(*pclDoc, st)) {
        // Destroying the frame closes the document that it shows, so one of the two calls is
        // enough; without a frame the document has to be closed itself.
        if (pclCadre)
            pclCadre->DestroyWindow();
        else
            pclDoc->OnCloseDocument();
        return nullptr;
    }

    const CObjetFenetre& clObjet = *pclDoc->pGetObjetFenetre();
    // Put in place before InitialUpdateFrame shows the frame.
    if (auto* pclCadreFenetre = DYNAMIC_DOWNCAST(CFrameFenetre, pclCadre))
        MontreBandeau(*pclCadreFenetre, clObjet, static_cast<int>(nGetTypeDocument()));
    CDocumentObjetKX* pclAutre = nullptr;
    // When this returns false, pclDoc isn't used any more. The caller gets the document put in its
    // place, or null if there is none.
    if (!bTraiteEchecOuverture(clObjet.sGetNom(), pclDoc, pclCadre, st.bVisible, pclAutre))
        return static_cast<CDocFenetre*>(pclAutre);
    pclDoc->MarqueOuvertureProjet();
    if (pclCadre) InitialUpdateFrame(pclCadre, pclDoc, TRUE);
    pclDoc->MarqueModifieSiObjetModifie();
    // An object made in advance has not been saved yet, so its document starts as modified and has
    // no stored version to compare with the project.
    if (st.clNouveau) {
        pclDoc->SetModifiedFlag(TRUE);
        return pclDoc;
    }
    // Proposals ask questions, so hidden documents get none, and a window just made has nothing to
    // catch up with.
    if (!pclCadre || bCree(st.nOuverture)) return pclDoc;
    // Copied before the proposals, because clObjet belongs to a document that they may close. The
    // copy then serves to find the document that took its place.
    const CXYString sNom = clObjet.sGetNom();
    stRefDocument stOuvert;
    stOuvert.FixeDocument(pclDoc);
    ProposeMisesAJour(*pclDoc, st.nVersion);
    return stOuvert.bDocumentOuvert() ? pclDoc : static_cast<CDocFenetre*>(pChercheDocumentParNomLogique(sNom));
}

void CDocFenTemplate::InitialUpdateFrame(CFrameWnd* pclCadre, CDocument* pclDoc, BOOL bVisible)
{
    // The handle is kept because the window may be destroyed during the first update. IsWindow has
    // to answer before pclCadre is touched again, since the frame object may be gone with it.
    const HWND hCadre = pclCadre->m_hWnd;
    CDocKXTemplate::InitialUpdateFrame(pclCadre, pclDoc, bVisible);
    auto* pcl = IsWindow(hCadre) ? DYNAMIC_DOWNCAST(CFrameFenetre, pclCadre) : nullptr;
    const auto* pclDocFenetre = DYNAMIC_DOWNCAST(CDocFenetre, pclDoc);
    if (pcl && !(pclDocFenetre && bSansVuesMultiples(*pclDocFenetre->pGetElementRacine()))) pcl->MetAJourModeVues(true);
}

bool CDocFenTemplate::bRemplit(CDocFenetre& clDoc, const stDEMANDE& st)
{
    // Must be tested before bCree: a window shaped by a template has the mode OUVERTURE_GABARIT,
    // which bCree accepts too, and would be made a second time.
    if (st.clNouveau) return bOuvreNouvelObjet(clDoc, st);
    if (bCree(st.nOuverture)) return bNouvelleFenetre(clDoc, st);
    const CWaitCursor clAttente;
    if (!bOuvreFenetre(clDoc, st)) return false;
    // Opening plainly with OUVERTURE_NOM leaves the look alone. The later modes, up to
    // OUVERTURE_EXTERNE, ask for a template, which a window that can't be modified doesn't get.
    if (st.nOuverture > OUVERTURE_NOM && st.nOuverture <= OUVERTURE_EXTERNE && clDoc.bEstModifiable())
        AppliqueGabaritDemande(clDoc, st);
    return true;
}

// Without a template of its own, a window of the project takes that of the project.
void CDocFenTemplate::AppliqueGabaritDemande(CDocFenetre& clDoc, const stDEMANDE& st)
{
    // OUVERTURE_NOMGARDE applies LOOKS, so the decoration of the window is neither added to nor
    // taken away; the other modes use TOUT.
    constexpr DWORD LOOKS = APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_FENETRE,
                    TOUT = LOOKS | APPLIQUE_DECOR | APPLIQUE_RETIREDECOR;
    // A file from outside gets a template only if the request names one, and never the project's.
    const CNomEdition clGabarit =
        st.clGabarit.sNom.bEstVide() && st.nOuverture != OUVERTURE_EXTERNE ? GetGenerationDefaut() : st.clGabarit;
    if (clGabarit.sNom.bEstVide()) return;
    clDoc.bExecuteFoncUtil(std::make_unique<CFoncFenetreAppliqueGabarit>(
                               clGabarit, -1, st.nMiseEnPage, st.nOuverture == OUVERTURE_NOMGARDE ? LOOKS : TOUT),
                           nullptr);
}

// The new window is as large as the project or the screen wants it, and mobile windows have their bar.
bool CDocFenTemplate::bOuvreNouvelObjet(CDocFenetre& clDoc, const stDEMANDE& st)
{
    CObjetFenetre& clObjet = *st.clNouveau;
    clDoc.SetTitle(clObjet.sGetNom());
    if (!clDoc.bOuvreFenetre(clObjet.sGetNom(), {}, 0, true, false)) return false;
    // Windows from a wizard or a capture keep the size they were made with. The project's size
    // comes first, then the bar, then the screen, which wins on mobile devices and has to measure
    // the bar.
    if (st.nOuverture == OUVERTURE_GABARIT) {
        AppliqueTailleDefautProjet(clObjet);
        AppliqueActionBarMobile(clDoc);
        AppliqueTailleEcran(clObjet);
    }
    clObjet.FinaliseNouvelleFenetre();
    return true;
}

bool CDocFenTemplate::bNouvelleFenetre(CDocFenetre& clDoc, const stDEMANDE& st)
{
    // Preselected windows follow a branch of their own for name and size, because the project's
    // default size would overwrite the one in the table.
    const bool bPreselection = std::ranges::count(s_tabPreselections, st.nOuverture, &stPRESELECTION::nOuverture) > 0;

    if (st.nOuverture == OUVERTURE_NOMMEE && !st.sNom.bEstVide()) {
        CXYString sNom = st.sNom;
        sGetNomLogiqueUnique(sNom); // the file is named after the window, and another window's must stay
        clDoc.SetTitle(sNom);
    } else if (bPreselection) {
        constexpr UINT NOM_POPUP = 10053;
        // The number is part of the first proposal, and sGetNomLogiqueUnique then changes the name
        // if it is taken.
        CXYString sNom = sTexteRessource(NOM_POPUP);
        sNom.nAjoute(u"1");
        sGetNomLogiqueUnique(sNom);
        clDoc.SetTitle(sNom);
    } else {
        SetDefaultTitle(&clDoc);
    }
    // Marks a document made without a window as such, as MFC does for invisible openings, before
    // the window is created.
    if (!st.bVisible) clDoc.m_bEmbedded = TRUE;
    if (!clDoc.bNouvelleFenetre(st.clPlateforme.pclGet())) return false;
    // Raised only after success, so a failed attempt uses up no number of the default titles.
    ++m_nUntitledCount;

    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    // The template is linked before the sizes are set, so that these are applied to a window that
    // has its look. A model also takes the decoration, to resemble the windows it will be used in.
    const bool bGabarit = bAssocieGabarit(*clObjet.pGetFenetre(), st.clGabarit);
    if (bGabarit && clObjet.nGetType() == FENETRE_MODELE) PrendDecor(clObjet, st.clGabarit, st.nMiseEnPage);
    if (bPreselection) {
        Preselectionne(clObjet, st.nOuverture);
        if (st.nOuverture == OUVERTURE_POPUP) DeclareCodePopup(clObjet);
    } else {
        // A window made under a given name skips the project's size and the action bar, but still
        // follows the screen of its device.
        if (st.nOuverture != OUVERTURE_NOMMEE) {
            AppliqueTailleDefautProjet(clObjet);
            AppliqueActionBarMobile(clDoc);
        }
        AppliqueTailleEcran(clObjet);
        // The width becomes that of the device and the height stays: an internal window of 500 by
        // 200 becomes 360 by 200 on a device 360 wide.
        if (const CFenPlateformeMobile* pclRegles = pGetReglesMobiles(clObjet);
            pclRegles && (clObjet.nGetType() == FENETRE_INTERNE || clObjet.nGetType() == FENETRE_MODELECHAMPS))
            // No wider than what shows it.
            clObjet.ModifieTailleFenetre(
                {pclRegles->clGetDescription().GetTaille().cx, clObjet.pGetFenetre()->GetTailleFenetre().cy});
    }
    clObjet.FinaliseNouvelleFenetre();
    if (st.nOuverture != OUVERTURE_MODELE) return true;
    // With OUVERTURE_MODELE, sNom names the model and not the new window, which is why the title
    // above is the default one. The content is taken over after the window is finished, and the
    // requested look goes on top of it.
    if (!bMajDepuisGabaritCreation(clDoc, st.sNom)) return false;
    if (bGabarit) HabilleCommeDemande(clDoc, st);
    return true;
}

// A model that has the template already is right as it is. What it has of its own stays under another one, too.
void CDocFenTemplate::HabilleCommeDemande(CDocFenetre& clDoc, const stDEMANDE& st)
{
    constexpr DWORD OPTIONS = APPLIQUE_CHAMPS | APPLIQUE_PARNOM | APPLIQUE_SURCHARGES | APPLIQUE_FENETRE |
                              APPLIQUE_DECOR | APPLIQUE_RETIREDECOR;
    CXError clErreur;
    const auto clModele = pOuvreModele(st.sNom, FENETRE_MODELE, clErreur);
    // Null if the model can't be opened or has no template. The requested one is then applied to
    // all fields; if the model has a different template, APPLIQUE_TOUSCHAMPS is left out.
    const CGabaritFile* pclFeuille = clModele ? pGetGabaritFenetre(*clModele->pGetFenetre()) : nullptr;
    if (pclFeuille && pclFeuille->GetNomGabarit().bEgal(st.clGabarit)) return;
    clDoc.bExecuteFoncUtil(std::make_unique<CFoncFenetreAppliqueGabarit>(
                               st.clGabarit, -1, st.nMiseEnPage, OPTIONS | (pclFeuille ? 0 : APPLIQUE_TOUSCHAMPS)),
                           nullptr);
    // The window is still being created, so the user must not be able to undo the template that
    // belongs to its first state.
    clDoc.clGetContremaitre().VideHistorique();
}

bool CDocFenTemplate::bOuvreFenetre(CDocFenetre& clDoc, const stDEMANDE& st)
{
    // Opened from a path but without keeping it, since the document is a copy that NommeCopie may
    // have to rename.
    if (st.nOuverture == OUVERTURE_EXTERNE) {
        if (!clDoc.bOuvreFenetre(nullptr, st.sNom, st.nVersion, true, true)) return false;
        NommeCopie(clDoc);
        return true;
    }
    const bool bNom = bParNom(st.nOuverture);
    IProjetHote* pclProjet = pGetProjetCourant();
    // For a window opened by name the project knows the path; without a project it stays empty,
    // and the document is opened by its name alone.
    const CXYString sChemin = !bNom ? st.sNom : pclProjet ? pclProjet->sGetCheminElement(st.sNom) : CXYString();
    if (!clDoc.bOuvreFenetre(bNom ? st.sNom.sGetChaine() : nullptr, sChemin, st.nVersion, st.bEcriture, false))
        return false;
    // An older version doesn't take the path of the current file. The second argument keeps hidden
    // openings out of the list of recent files.
    if (st.nVersion == 0 && !sChemin.bEstVide()) clDoc.SetPathName(sChemin, st.bVisible);
    return true;
}

// A copy keeps its name only where nothing else has it.
void CDocFenTemplate::NommeCopie(CDocFenetre& clDoc)
{
    CXYString sNom = clDoc.pGetObjetFenetre()->sGetNom();
    IProjetHote* pclProjet = clDoc.pGetProjet();
    // clDoc is open itself, so the search by name normally finds it; any other answer counts as a
    // name in use. A project element of that name does as well, even if it isn't open.
    const bool bPris = (pclProjet && pclProjet->nGetTypeElement(sNom)) || pChercheDocumentParNomLogique(sNom) != &clDoc;
    if (!bPris) return;
    sGetNomLogiqueUnique(sNom);
    clDoc.pGetObjetFenetre()->Renomme(sNom); // the project isn't told: the name that it knows is the original's
    clDoc.SetTitle(sNom);
}

// Gives an open document one more frame. If that fails the document is untouched, because
// pCreeCadre suspends its automatic deletion.
bool CDocFenTemplate::bOuvreNouveauCadre(CDocument& clDoc)
{
    CFrameWnd* pclCadre = pCreeCadre(clDoc);
    if (pclCadre) InitialUpdateFrame(pclCadre, &clDoc, TRUE);
    return pclCadre != nullptr;
}

// ---- As framework and host ask for documents --------------------------------------------------------------------

CDocumentObjetKX* CDocFenTemplate::pOuvreOuCreeDocument(const char16_t* pszChemin, int nVersion, bool bVisible,
                                                        bool bEcriture)
{
    // No path means that the user is asked what to open.
    return pOuvreDocument(pszChemin ? OUVERTURE_FICHIER : OUVERTURE_CHOIX, pszChemin, nVersion, bVisible, bEcriture);
}

CDocument* CDocFenTemplate::OpenDocumentFile(LPCWSTR pszChemin, BOOL bVisible)
{
    constexpr UINT FORMAT_TROPANCIEN = 10223;
    constexpr int VERSION_PRODUIT = 25;
    // Checked for visible openings, where somebody can read the message; a hidden call goes
    // straight on to the opening.
    if (bVisible && pszChemin && nLitTypeFichierAncienFormat(pszChemin) == TYPE_ANCIENFORMAT) {
        nMessageHote(hGetDernierePopupActive(), FORMAT_TROPANCIEN, MB_OK, pszChemin, VERSION_PRODUIT);
        return nullptr;
    }
    return pOuvreOuCreeDocument(pszChemin, 0, bVisible, true);
}

CDocTemplate::Confidence CDocFenTemplate::MatchDocType(LPCWSTR pszChemin, CDocument*& pclOuvert)
{
    const Confidence eConfiance = CDocKXTemplate::MatchDocType(pszChemin, pclOuvert);
    // A firm answer from the base class stands. Otherwise the type stored in the file decides, and
    // a file in the old format gets the weaker yesAttemptForeign, so that it still reaches
    // OpenDocumentFile, which explains the refusal.
    if (eConfiance == yesAlreadyOpen || eConfiance == yesAttemptNative) return eConfiance;
    if (nTypeDeFichier(pszChemin) == static_cast<int>(nGetTypeDocument())) return yesAttemptNative;
    return nLitTypeFichierAncienFormat(pszChemin) == TYPE_ANCIENFORMAT ? yesAttemptForeign : noAttempt;
}

bool CDocFenTemplate::bProposeModeles(CDocFenetre& clDoc) { return bVerifieModelesAJour(clDoc, true); }

ILanceGo* CDocFenTemplate::pCreeLanceGo(const STInfoExplorateur& stInfo) { return new CLanceGoKXFen(stInfo, *this); }

// The files of the edition for mobile devices.
bool CDocFenTemplate::bGetFiltreFichier(int nGenre, CString& sFiltre, CString& sExtension)
{
    constexpr std::pair<int, UINT> s_tabTextes[] = {
        {FENETRE_NORMALE, 10895}, {FENETRE_MODELE, 14100}, {FENETRE_MODELECHAMPS, 14675}};
    for (const auto& [nType, nTexte] : s_tabTextes) {
        CXYString sTexte, sPartie;
        if (nGenre != 0 || nType != static_cast<int>(nGetTypeDocument()) || !ChargeChaineDansXYString(nTexte, sTexte))
            continue;
        // The resource holds several parts separated by line breaks, picked by the MFC indices
        // filterName and filterExt. A part that is missing leaves its output as the caller passed
        // it, and the result is still true.
        if (sTexte.bChamp(filterName, u"\n", sPartie)) sFiltre = sPartie.sGetChaine();
        if (sTexte.bChamp(filterExt, u"\n", sPartie)) sExtension = sPartie.sGetChaine();
        return true;
    }
    return false;
}

// ---- A document remembered --------------------------------------------------------------------------------------

void stRefDocument::FixeDocument(const CDocFenetre* pclNouveau)
{
    pclDoc = pclNouveau;
    // The identifier and the template are noted while the document surely exists; bDocumentOuvert
    // needs nothing else. Null clears the reference.
    nIdentifiant = pclNouveau ? pclNouveau->nGetIdentifiant() : 0;
    pclModele = pclNouveau ? static_cast<const CDocKXTemplate*>(pclNouveau->GetDocTemplate()) : nullptr;
}

bool stRefDocument::bDocumentOuvert() const
{
    // Searches the open documents of the template by identifier and never follows pclDoc, which
    // may point to a deleted document. Comparing addresses wouldn't do either, since a new
    // document can get the memory of an old one. Without a template the answer is false.
    for (POSITION pos = pclModele ? pclModele->GetFirstDocPosition() : nullptr; pos;)
        if (static_cast<const CDocFenetre*>(pclModele->GetNextDoc(pos))->nGetIdentifiant() == nIdentifiant) return true;
    return false;
}
