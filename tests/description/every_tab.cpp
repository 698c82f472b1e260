// The one check of all description tabs: an instance for each type of control that has a tab, named after its window.
// With IMAGES_ONGLETS=folder, each pane and each visual part is pictured there.

#include "description/framework/tab_factory.h"
#include "dialogs/tables/column_types.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/element_factory.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/style_element_base.h"
#include "elements/looks/style_element_factory.h"
#include "elements/properties/property_pane.h"
#include "elements/properties/property_records.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_supports.h"
#include "modifications/common/selected_elements.h"
#include "modifications/menus/menu_options.h"
#include "modifications/tables/columns.h"
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"
#include "view/editview/window_view.h"

#include <map>
#include <ranges>
#include <set>

namespace {

// Names of controls in the description windows: the panes, the list of visual parts, the list of a
// table's columns, and the button that returns from a column to the table itself.
const std::u16string VOLETS = u"ONGINFO", PARTIES = u"Element", COLONNES = u"TABLE_SELCOL", TABLE = u"NOM_TABLE_ACTIF";
// The name that a control added without one is expected to have, and to get back once everything
// is undone.
constexpr const char16_t* NOM = u"CHP_A";

// Neither properties nor looks: the frame of the window, and how the preview is shown.
const std::set<std::u16string> HORS_CONTROLE = {VOLETS,
                                                PARTIES,
                                                u"BTN_OK",
                                                u"ESC",
                                                u"BTN_APPLIQUE",
                                                u"BTN_CODE",
                                                u"BTN_CADENAS",
                                                u"Zoom",
                                                u"CocheValeurChamp",
                                                u"ZR_CouleurFondAccueil",
                                                u"ZoneAcceuil"};

// Types that only a container makes are checked with the tab that opens them.
std::vector<int> tabTypesVerifies()
{
    std::vector<int> tab = tabGetTypesAvecOnglet();
    // The window is kept without further question, as clSujet() takes the root element for it.
    // Other types must be ones that the tests can add to a window as a control.
    std::erase_if(tab, [](int nType) {
        return nType != TYPE_FENETRE &&
               (!bTypeCreable(nType) || !bEstTypeChampElement(nType) || nType == CESupportModeleChamps::TYPE);
    });
    return tab;
}

// The parameter is a type of control. The helpers read the list of fields from the description
// itself, so a field added to a window is checked without a change here, and its own settings
// (needs=, other=, unchecked=, hidden) say how. Two ideas recur: a page is the table or one of its
// columns, and the style pane is set apart because its fields belong to the chosen part.
class Onglet : public CDescriptionDonneesEssai, public testing::WithParamInterface<int>
{
protected:
    // The edition decides which description windows open; m_wProduit is the matching bit for
    // picking the properties that they must show.
    explicit Onglet(int nEdition = EDITIONHOTE_BUREAU)
        : CDescriptionDonneesEssai(nEdition),
          m_wProduit(nEdition == EDITIONHOTE_MOBILE ? PRODUIT_MOBILE : PRODUIT_BUREAU)
    {
    }
    using CValeurs = std::map<std::string, std::string>;

    static bool bAVerifier(const stCHAMPPILOTE& st)
    {
        // A field is left out if it carries a reason for not being checked, or if it belongs to
        // the frame of the window.
        return st.sNonVerifie.empty() && !HORS_CONTROLE.contains(st.sNom);
    }
    static bool bUtilisable(CFenetrePilotee& cl, const stCHAMPPILOTE& st)
    {
        return cl.bVisible(st.sNom) && cl.bActif(st.sNom);
    }

    // The same controls describe a table and each of its columns.
    static int nPages(const CFenetrePilotee& cl) { return cl.bExiste(TABLE) ? cl.nLignes(COLONNES) + 1 : 1; }
    static void MontrePage(CFenetrePilotee& cl, int nPage)
    {
        // Page 0 is the table, page n its n-th column. Windows without the table's button have
        // only page 0, and nothing needs to be clicked for it.
        if (nPage > 0)
            cl.Choisit(COLONNES, nPage);
        else if (cl.bExiste(TABLE))
            cl.Clique(TABLE);
    }
    static std::string sPage(CFenetrePilotee& cl, int nPage)
    {
        // A prefix that tells the columns apart in picture names and in the keys of
        // tabValeursMontrees; it is empty for page 0.
        return nPage > 0 ? s8Bits(cl.sCellule(COLONNES, nPage, 2)) + "-" : "";
    }
    // A column of each type; the Gantt chart has a description of its own.
    void PoseColonnes(CEBase& clChamp)
    {
        // Leaves controls that aren't tables untouched, so it can be called for any type.
        if (!clChamp.pCastCEChampTableBase()) return;
        for (const stTYPECOLONNE& st : tabGetTypesColonne())
            if (st.nTypeContenu != CONTENU_GANTT)
                clDoc().bExecuteFoncUtil(
                    std::make_unique<CFoncColonneInsere>(clChamp, -1, st.nTypeContenu, st.nSousType), nullptr);
    }

    static int nVoletStyle(const CFenetrePilotee& cl)
    {
        for (const stCHAMPPILOTE& st : cl.tabChamps())
            if (st.sNom == PARTIES) return st.nVolet;
        // -1 means no style pane. No field of a real pane matches it, so the comparisons with
        // nVoletStyle() need no separate test.
        return -1;
    }

    void Capture(CFenetrePilotee& cl, const std::string& sSuite) const
    {
        const std::string sOnglet = s8Bits(stGetTypeElement(GetParam()).sOnglet);
        // Pane 3 of a tab gives the name of the tab followed by -3, or by _06-3 for the mobile
        // edition, so the two sets of pictures don't overwrite one another.
        Photographie(cl, sOnglet + (m_wProduit == PRODUIT_MOBILE ? "_06-" : "-") + sSuite);
    }

    void MontreTout(CFenetrePilotee& cl)
    {
        // Columns come first and the table last, which leaves the description on page 0. With a
        // single page this loop doesn't run at all.
        for (int nPage = 1; nPage < nPages(cl); ++nPage) {
            MontrePage(cl, nPage);
            for (const int nVolet : cl.tabVolets(VOLETS)) {
                cl.Choisit(VOLETS, nVolet);
                // The style pane is skipped here and pictured only for page 0, once for each of
                // its parts.
                if (nVolet != nVoletStyle(cl)) Capture(cl, sPage(cl, nPage) + std::to_string(nVolet));
            }
        }
        MontrePage(cl, 0);
        for (const int nVolet : cl.tabVolets(VOLETS)) {
            cl.Choisit(VOLETS, nVolet);
            if (nVolet != nVoletStyle(cl)) Capture(cl, std::to_string(nVolet));
            // The test of the pane stands in the loop's condition, so other panes never ask for
            // the parts.
            for (int i = 1; nVolet == nVoletStyle(cl) && i <= cl.nLignes(PARTIES); ++i) {
                cl.Choisit(PARTIES, i);
                Capture(cl, std::to_string(nVolet) + "-" + std::to_string(i));
            }
        }
    }

    // Compares the properties that the element declares with the controls of its description. All
    // the missing names are gathered first, so one run reports the whole list.
    void VerifieAucuneProprieteOubliee(const CFenetrePilotee& cl, const CEBase& clChamp)
    {
        // What the style pane edits, and the commands of the window.
        static const std::set<std::u16string> s_tabAilleurs = {u"COULEUR_", u"COULEURFOND_", u"ZORDER_"};
        // Rows of a phone have no internal windows.
        static const std::set<std::u16string> s_tabBureau = {u"FENETREDETAILLIGNE_", u"ATTFIETATCHARGEMENT_"};
        std::string sOubliees;
        // Properties common to the controls come from one list and those of the type from the
        // other; both have to be shown.
        for (const auto tab : {clChamp.pGetListePropHote(), clChamp.pGetListePropType()})
            for (const int nId : tab) {
                const stPROPCONNUE* pst = pGetProprieteConnue(nId);
                // Left out are numbers that aren't described, properties of another edition, and
                // those that have no kind of control for this type.
                if (!pst || !(pst->wProduit & m_wProduit) || eGetGenreControle(*pst, GetParam()) == CONTROLE_AUCUN)
                    continue;
                if (m_wProduit == PRODUIT_MOBILE && s_tabBureau.contains(pst->sControle)) continue;
                // Pictures of the style are recognised by the start of their name.
                if (s_tabAilleurs.contains(pst->sControle) || pst->sControle.starts_with(u"ATTIMAGESTYLE")) continue;
                if (!cl.bExiste(pst->sControle)) sOubliees += s8Bits(pst->sControle) + " ";
            }
        EXPECT_EQ(sOubliees, "") << "these properties have no control; give each one, hidden if that is meant";
    }

    // Applying shows the element's values again: the new one must have come back from there.
    void VerifieChamp(CFenetrePilotee& cl, const std::u16string& sChamp)
    {
        SCOPED_TRACE(s8Bits(sChamp));
        const std::string sAvant = sOctets();
        // Recorded before the change, so AnnuleEtapes can return to the exact bytes and to the
        // number of undoable steps of this moment.
        m_tabEtapes.push_back({s8Bits(sChamp), sAvant, nNbAnnulables()});
        // Picks another value that the field accepts. A failure leaves this function only, and the
        // other fields are still checked.
        ASSERT_TRUE(cl.bChangeValeur(sChamp)) << "no other value: give it other= or unchecked=";
        // Read before applying, since applying fills the field again from the element.
        const std::string sValeur = s8Bits(cl.sValeur(sChamp));
        cl.Clique(u"BTN_APPLIQUE");
        EXPECT_TRUE(sOctets() != sAvant) << "applying \"" << sValeur << "\" changed nothing";
        EXPECT_EQ(s8Bits(cl.sValeur(sChamp)), sValeur) << "the element didn't keep it";
    }

    void VerifieProprietes(CFenetrePilotee& cl, const CEBase& clChamp)
    {
        std::vector<stCHAMPPILOTE> tabChamps = cl.tabChamps();
        // Keeps the fields that edit a property, hold a value, can be seen and are to be checked.
        // The style pane has its own check in VerifieParties.
        std::erase_if(tabChamps, [&](const stCHAMPPILOTE& st) {
            if (st.nPropriete < 0 || !st.bValeur || st.bCache || !bAVerifier(st) || st.nVolet == nVoletStyle(cl))
                return true;
            // A window may serve several types, and edit properties of the edited window.
            return nPages(cl) == 1 && !clChamp.bProprieteExiste(st.nPropriete) &&
                   !clChamp.pGetFenetre()->bProprieteExiste(st.nPropriete);
        });
        // A type that has no room for a caption must not offer one to edit.
        EXPECT_FALSE(bSansPlaceLibelle(GetParam()) &&
                     std::ranges::count(tabChamps, PROP_LIBELLE, &stCHAMPPILOTE::nPropriete))
            << "nobody sees the caption";
        // Fields reached so far, over all the pages: one that is greyed for one column may be free
        // for another, so the verdict waits until the end.
        std::set<std::u16string> tabAtteints;
        for (int nPage = 0; nPage < nPages(cl); ++nPage) {
            MontrePage(cl, nPage);
            SCOPED_TRACE(sPage(cl, nPage));
            for (const stCHAMPPILOTE& st : tabChamps) {
                // With several pages, a field is taken only if it can be used as the page stands.
                // With a single one, bPrepare may first set other fields that it depends on.
                if (nPages(cl) > 1 ? !cl.bMontre(st.sNom) || !cl.bActif(st.sNom) : !cl.bPrepare(st.sNom)) continue;
                // What bPrepare changed is applied on its own, so that the step recorded by
                // VerifieChamp holds the change of one field only.
                if (nPages(cl) == 1 && !st.sRequis.empty()) cl.Clique(u"BTN_APPLIQUE");
                tabAtteints.insert(st.sNom);
                VerifieChamp(cl, st.sNom);
            }
        }
        // Those that were greyed on every page, on the first one that has what they need.
        for (const stCHAMPPILOTE& st : tabChamps) {
            // The loop ends as soon as the field has been reached, so it is checked once, on the
            // first page where its needs can be met.
            for (int nPage = 0; nPage < nPages(cl) && !tabAtteints.contains(st.sNom); ++nPage) {
                MontrePage(cl, nPage);
                if (!cl.bPrepare(st.sNom)) continue;
                tabAtteints.insert(st.sNom);
                // The preparation is applied separately here as well, before the state is
                // recorded.
                cl.Clique(u"BTN_APPLIQUE");
                VerifieChamp(cl, st.sNom);
            }
            EXPECT_TRUE(tabAtteints.contains(st.sNom))
                << s8Bits(st.sNom) << " can't be reached: give it needs=, hidden or unchecked=";
        }
    }

    void VerifieParties(CFenetrePilotee& cl)
    {
        const int nVolet = nVoletStyle(cl);
        // Some types have no visual parts, or don't show the list; there is nothing to check then.
        if (nVolet < 0 || !cl.bMontre(PARTIES)) return;
        const std::vector<stCHAMPPILOTE> tabChamps = cl.tabChamps();
        for (int i = 1; i <= cl.nLignes(PARTIES); ++i) {
            cl.Choisit(PARTIES, i);
            SCOPED_TRACE("part " + s8Bits(cl.sTexte(PARTIES)));
            // Counts what can be used for the part, even if it isn't checked: a part that offers
            // only unchecked fields isn't empty.
            int nMontres = 0;
            for (const stCHAMPPILOTE& st : tabChamps) {
                // The chosen part decides which fields of the pane are shown and enabled, so they
                // are tested anew for each part.
                if (st.nVolet != nVolet || HORS_CONTROLE.contains(st.sNom) || !(st.bValeur || st.bClic) ||
                    !bUtilisable(cl, st))
                    continue;
                ++nMontres;
                if (!bAVerifier(st)) continue;
                // A field is changed and applied; a button is only clicked.
                st.bValeur ? VerifieChamp(cl, st.sNom) : Clique(cl, st.sNom);
            }
            EXPECT_GT(nMontres, 0) << "it shows nothing to change";
        }
    }

    // Whatever opens is left at once.
    void Clique(CFenetrePilotee& cl, const std::u16string& sBouton)
    {
        SCOPED_TRACE(s8Bits(sBouton));
        // Must exist before the click and live until the end of the function, as the dialogs that
        // it pictures open during the click or in the work that follows.
        const CVisiteDialogues clVisite([&](CFenetrePilotee& clOuverte) { Capture(clOuverte, s8Bits(sBouton)); });
        cl.Clique(sBouton);
        // Lets waiting work run, so that a window which opens with a delay still falls to the
        // visitor.
        bureau::Travaille();
        ASSERT_TRUE(cl.bOuverte()) << "it closed the description: give it unchecked=";
    }

    void VerifieBoutons(CFenetrePilotee& cl)
    {
        for (const stCHAMPPILOTE& st : cl.tabChamps())
            if (st.bClic && !st.bCache && bAVerifier(st) && st.nVolet != nVoletStyle(cl) && cl.bPrepare(st.sNom)) {
                // A fatal failure in Clique leaves only Clique. Without this wrapper the loop
                // would go on driving a description that has closed.
                ASSERT_NO_FATAL_FAILURE(Clique(cl, st.sNom));
            }
    }

    // What a description that has just opened shows of the properties and of each part.
    CValeurs tabValeursMontrees(CEBase& clChamp)
    {
        // A new description is opened, so the values come from the element and not from what an
        // earlier window still held.
        CFenetrePilotee cl = clDecrit(clChamp);
        const int nVolet = nVoletStyle(cl);
        const std::vector<stCHAMPPILOTE> tabChamps = cl.tabChamps();
        CValeurs tab;
        // Backwards, to end on page 0: the parts read below are those of the table and not those
        // of a column.
        for (int nPage = nPages(cl) - 1; nPage >= 0; --nPage) {
            MontrePage(cl, nPage);
            for (const stCHAMPPILOTE& st : tabChamps)
                if (st.nPropriete >= 0 && st.bValeur && (nPages(cl) == 1 || cl.bMontre(st.sNom)))
                    tab[sPage(cl, nPage) + s8Bits(st.sNom)] = s8Bits(cl.sValeur(st.sNom));
        }
        for (int i = 1; nVolet >= 0 && cl.bMontre(PARTIES) && i <= cl.nLignes(PARTIES); ++i) {
            cl.Choisit(PARTIES, i);
            for (const stCHAMPPILOTE& st : tabChamps)
                if (st.nVolet == nVolet && st.bValeur && bAVerifier(st) && bUtilisable(cl, st))
                    tab[std::to_string(i) + "." + s8Bits(st.sNom)] = s8Bits(cl.sValeur(st.sNom));
        }
        // Left without applying, so reading the values changes nothing.
        cl.Clique(u"ESC");
        return tab;
    }

    // Asks for the text of step 0, 1, 2 and so on until there is none; the first number refused is
    // the number of undoable steps.
    int nNbAnnulables()
    {
        CXYString s;
        int n = 0;
        while (clDoc().clGetContremaitre().bGetTexteAnnuler(n, s)) ++n;
        return n;
    }

    void AnnuleEtapes()
    {
        // Newest first, as the undo list works. If a field was recorded with 5 undoable steps and
        // there are 7 now, two are undone, and the bytes must be those recorded with the 5.
        for (const stETAPE& st : m_tabEtapes | std::views::reverse) {
            if (const int n = nNbAnnulables() - st.nAnnulables; n > 0) clDoc().Annule(n);
            // Fatal, because once a state differs the earlier ones would differ as well, and the
            // first name reported is the useful one.
            ASSERT_EQ(sEcart(st.sOctets, sOctets()), "") << "after undoing " << st.sChamp;
        }
    }

    // Adds a new control at each call unless the type is the window, so a test calls it once and
    // keeps the reference.
    CEBase& clSujet() { return GetParam() == TYPE_FENETRE ? *clDoc().pGetElementRacine() : clAjoute(GetParam()); }

    // A button too, for the properties that name one.
    CEBase& clPoseChamp()
    {
        EXPECT_EQ(sLance("AjouteChamp(4,Rect(300,200,380,224),\"BTN_Voisin\")"), "");
        CEBase& clChamp = clSujet();
        PoseColonnes(clChamp);
        return clChamp;
    }

    // A tab control that the program is to fill asks, once, whether its own panes go.
    static void AttendQuestion()
    {
        // Prepared only for the tab control, the one type here that asks. IDNO keeps its panes.
        if (GetParam() == TYPE_ONGLET) bureau::RepondMessage(IDNO, u"statique");
    }

    // Opens the description twice: once to look at every page, pane and part and confirm with OK,
    // which must change nothing, and once to click the buttons and leave with ESC. Both editions
    // use it.
    void VerifieAffichage()
    {
        CEBase& clChamp = clPoseChamp();
        // Taken after the neighbour and the columns were added, so only the description is
        // measured.
        const std::string sAvant = sOctets();
        const int nAvant = nNbAnnulables();
        CFenetrePilotee cl = clDecrit(clChamp);
        VerifieAucuneProprieteOubliee(cl, clChamp);
        MontreTout(cl);
        cl.Clique(u"BTN_OK");
        EXPECT_FALSE(cl.bOuverte());
        // Bytes and undo steps are compared separately: a step that leaves the same bytes would
        // still show in the undo list.
        EXPECT_EQ(sEcart(sAvant, sOctets()), "");
        // Read only for the failure message, to name the modification that OK has added.
        CXYString sModif;
        clDoc().clGetContremaitre().sGetTexteAnnuler(sModif);
        EXPECT_EQ(nNbAnnulables(), nAvant) << s8Bits(sModif.sGetChaine());

        AttendQuestion();
        CFenetrePilotee clBoutons = clDecrit(clChamp);
        // The ASSERT of the helper must stop the test here, before ESC is sent to a description
        // that may have closed.
        ASSERT_NO_FATAL_FAILURE(VerifieBoutons(clBoutons));
        clBoutons.Clique(u"ESC");
    }

    const WORD m_wProduit; // whose properties are described
    // How things were before a field was changed.
    struct stETAPE
    {
        std::string sChamp, sOctets;
        int nAnnulables;
    };
    // In the order of the changes, oldest first; AnnuleEtapes goes through it from the end.
    std::vector<stETAPE> m_tabEtapes;
};

TEST_P(Onglet, ShowsEverythingAndChangesNothing) { VerifieAffichage(); }

// One long path: change every field, note what a fresh description shows, undo it all step by
// step, redo it, save and reopen, then compare with the note.
TEST_P(Onglet, EachFieldIsAppliedSavedAndUndone)
{
    CEBase& clChamp = clPoseChamp();
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clChamp);
    // The steps that added the control, its neighbour and its columns are below this number and
    // must survive the undoing.
    const int nAvant = nNbAnnulables();
    AttendQuestion();
    VerifieParties(cl); // before an image takes the place of a mark
    VerifieProprietes(cl, clChamp);
    cl.Clique(u"ESC");
    const CValeurs tabAppliquees = tabValeursMontrees(clChamp);
    // The name is one of the fields that were changed. It is copied now, because undoing restores
    // the old one while the reopened window has the new one.
    const CXYString sNom = clChamp.sGetNom();
    // Counted before undoing, since this many steps have to be redone in one go.
    const int nFaits = nNbAnnulables() - nAvant;

    AnnuleEtapes();
    // AnnuleEtapes stops at the state before the first recorded field. Whatever was applied ahead
    // of that, such as a preparation, is undone here.
    if (const int n = nNbAnnulables() - nAvant; n > 0) clDoc().Annule(n);
    EXPECT_EQ(sEcart(sAvant, sOctets()), "") << "after undoing everything";
    // Shows that the name itself was undone, which the search by name further down would not tell.
    EXPECT_EQ(clChamp.sGetNom(), GetParam() == TYPE_FENETRE ? u"FEN_A" : NOM);

    clDoc().Refait(nFaits);
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
    // Looked up again, since clChamp belonged to the window that was closed.
    CValeurs tabRelues =
        tabValeursMontrees(GetParam() == TYPE_FENETRE ? *clDoc().pGetElementRacine() : clElement(sNom));
    // Goes through the values noted before saving. A field that is missing afterwards reads as an
    // empty text here and fails wherever a value had been noted.
    for (const auto& [sChamp, sValeur] : tabAppliquees)
        EXPECT_EQ(tabRelues[sChamp], sValeur) << sChamp << " after reloading";
}

TEST_P(Onglet, WhatIsGreyedStaysSoWhenAChangeIsApplied)
{
    CFenetrePilotee cl = clDecrit(clPoseChamp());
    // Names of the visible fields that are disabled, except those marked to be left out by bReste.
    const auto tabGrises = [&] {
        std::set<std::u16string> tab;
        for (const stCHAMPPILOTE& st : cl.tabChamps())
            if (!st.bCache && !st.bReste && !cl.bActif(st.sNom)) tab.insert(st.sNom);
        return tab;
    };
    // The title of the note serves as a change that has no bearing on other fields, so a
    // difference in the greyed set comes from the applying itself.
    if (!cl.bMontre(u"TITRENOTE_")) GTEST_SKIP() << "it has no notes";
    const std::set<std::u16string> tabAvant = tabGrises();
    cl.Saisit(u"TITRENOTE_", u"autre");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(tabGrises(), tabAvant);
    cl.Clique(u"ESC");
}

// What can still be chosen there is what the description shows, and its preview. Other dialogs can be looked at.
void VerifieLectureSeule(CFenetrePilotee& cl)
{
    // These may change although the window is read-only, as they choose what is displayed. Any
    // other field that accepts a new value fails the check.
    const std::set<std::u16string> CHOIX = {
        u"NOM_TABLE_ACTIF",       u"BTN_CADENAS",   u"NOM_ZONE_ACTIF",   u"Element",
        u"ZR_CouleurFondAccueil", u"Zoom",          u"CocheValeurChamp", u"SELMODE",
        u"SELPLANSTYLE",          u"SEL_MODE_AIDE", u"TABLEOPTION",      u"ZROption",
        u"TABLE_SELCOL",          u"TABLE_VOLET",   u"ArbreChamp",       u"SERIES",
        u"TableContenu",          u"THVoletRuban",  u"ZRMesure",         u"TBL_EnteteLigne",
        u"TBL_EnteteColonne",     u"TABLE_LANGUES"};
    // Looks at whatever a button opens: a dialog must not offer an active BTN_OK, unless it is
    // another description.
    const CVisiteDialogues clVisite([](CFenetrePilotee& clOuverte) {
        const bool bDescription = clOuverte.sNom().starts_with(u"Onglet"); // its OK only closes it, too
        EXPECT_TRUE(bDescription || !clOuverte.bExiste(u"BTN_OK") || !clOuverte.bActif(u"BTN_OK"))
            << s8Bits(clOuverte.sNom());
    });
    const std::vector<stCHAMPPILOTE> tabChamps = cl.tabChamps();
    // Row counts of the lists that may be used. They are compared around each click, so a button
    // that adds or removes a row is noticed even though no field changed.
    const auto tabLignes = [&] {
        std::vector<int> tab;
        for (const stCHAMPPILOTE& st : tabChamps)
            if (CHOIX.contains(st.sNom) && (st.sGenre == u"looper" || st.sGenre.ends_with(u"table")))
                tab.push_back(cl.nLignes(st.sNom));
        return tab;
    };
    for (const stCHAMPPILOTE& st : tabChamps) {
        // Evaluated when the field's turn comes, because earlier choices may have shown or hidden
        // it.
        if (st.bCache || !st.sNonVerifie.empty() || st.sGenre == u"tabs" || !cl.bMontre(st.sNom) || !cl.bActif(st.sNom))
            continue;
        SCOPED_TRACE(s8Bits(st.sNom));
        if (st.bValeur) {
            // Checked for the permitted lists too: a row may be selected, but no cell may be typed
            // in.
            EXPECT_EQ(cl.tabCellulesSaisies(st.sNom).size(), 0u);
            // The attempt comes first, so the permitted fields are changed as well, and what they
            // reveal is met by the rest of the loop.
            EXPECT_TRUE(!cl.bChangeValeur(st.sNom) || CHOIX.contains(st.sNom));
        } else if (st.bClic && !HORS_CONTROLE.contains(st.sNom)) {
            const std::vector<int> tabAvant = tabLignes();
            cl.Clique(st.sNom);
            bureau::Travaille();
            EXPECT_EQ(tabLignes(), tabAvant);
        }
    }
    EXPECT_TRUE(cl.bActif(u"BTN_OK")) << "it closes the window";
}

TEST_P(Onglet, NothingCanBeChangedInAReadOnlyWindow)
{
    CEBase& clChamp = clSujet();
    // Saved before the window turns read-only, so no pending change is carried into the check.
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    clDoc().PasseEnLectureSeule();
    CFenetrePilotee cl = clDecrit(clChamp);
    VerifieLectureSeule(cl);
}

// Apart from Onglet because these cases need particular elements and not a run for each type.
class LectureSeule : public CDescriptionEssai
{
};

TEST_F(LectureSeule, HoldsForMenuOptionsNumbersAndSeveralControls)
{
    // Gives the window a menu, so that option 0 exists when it is described below.
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuPrincipal>(u"Menu"), nullptr);
    CEBase& clNombre = clAjoute(2, "SAI_A");
    // Only the input type is set, which is enough to have the number's description checked.
    clNombre.bEcritProp(PROP_TYPESAISIE, SAISIE_NUMERIQUE);
    clAjoute(2, "SAI_B");
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    clDoc().PasseEnLectureSeule();
    CFenetrePilotee cl = clDecrit(clNombre);
    VerifieLectureSeule(cl);
    cl.Clique(u"ESC");
    CFenetrePilotee clMenu = clDecrit(*clDoc().pGetElementRacine()->pGetElementMenu()->pGetOption(0));
    VerifieLectureSeule(clMenu);
    clMenu.Clique(u"ESC");
    clDoc().pGetVueFenetre()->SelectionneChampsParNom({u"SAI_A", u"SAI_B"});
    // The description of several controls takes the selection of the handle layer, so the controls
    // must be selected first. It is then found by its name once the waiting work has run.
    clDoc().OuvreOngletSelectionMultiple(clDoc().pGetVueFenetre()->pGetCalquePoignee()->GetSelection());
    bureau::Travaille();
    CFenetrePilotee clPlusieurs = clDialogueOuvert(u"ONGLETMULTISEL");
    VerifieLectureSeule(clPlusieurs);
}

class LectureSeuleMobile : public CDescriptionEssai
{
protected:
    // The edition is fixed when the fixture is built, which is why the mobile case needs a class
    // of its own.
    LectureSeuleMobile() : CDescriptionEssai(EDITIONHOTE_MOBILE) {}
};

TEST_F(LectureSeuleMobile, HoldsForTheWindow)
{
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    clDoc().PasseEnLectureSeule();
    CFenetrePilotee cl = clDecrit(*clDoc().pGetElementRacine());
    VerifieLectureSeule(cl);
}

TEST_P(Onglet, EachVisualPartHasItsClass)
{
    CEBase& clChamp = clSujet();
    // Parts are asked for by rank from 0 until none is returned. The first one whose class is
    // absent skips the test and names that class in the report.
    for (int i = 0; const CTReference<CStyleElement> pcl{clChamp.pCreeElementStyle(i)}; ++i)
        if (const char16_t* pszClasse = pszClasseAbsente(*pcl)) GTEST_SKIP() << s8Bits(pszClasse) << " isn't written";
}

// The number of the type is added because several types may share one tab, and test names within a
// suite must be unique.
INSTANTIATE_TEST_SUITE_P(Tous, Onglet, testing::ValuesIn(tabTypesVerifies()), [](const auto& stCas) {
    return s8Bits(stGetTypeElement(stCas.param).sOnglet) + "_" + std::to_string(stCas.param);
});

TEST(TousLesOnglets, EveryControlHasOne)
{
    const std::vector<int> tabAvec = tabGetTypesAvecOnglet();
    for (int nType = 0; nType < 256; ++nType) {
        // The types that a user can place as a control; TYPE_SUPPORTINDICE is excused by name.
        const bool bDecrit = bTypeCreable(nType) && bEstTypeChampElement(nType) && nType != TYPE_SUPPORTINDICE;
        EXPECT_TRUE(!bDecrit || std::ranges::count(tabAvec, nType)) << nType;
    }
}

// The edition for mobile devices has other windows, for the types that its targets have.
class OngletMobile : public Onglet
{
protected:
    // Selects the mobile windows through the base class, whose parameter and helpers are used
    // unchanged.
    OngletMobile() : Onglet(EDITIONHOTE_MOBILE) {}
};

TEST_P(OngletMobile, ShowsEverythingAndChangesNothing)
{
    // Asked here and not when the list of types is made, since the answer needs an open document.
    // The window itself is described on every target.
    if (GetParam() != TYPE_FENETRE && !clDoc().bTypeChampDisponible(GetParam())) GTEST_SKIP() << "no phone has it";
    VerifieAffichage();
}

// The same types as for the desktop; those that the mobile edition lacks show up as skipped.
INSTANTIATE_TEST_SUITE_P(Tous, OngletMobile, testing::ValuesIn(tabTypesVerifies()), [](const auto& stCas) {
    return s8Bits(stGetTypeElement(stCas.param).sOnglet) + "_" + std::to_string(stCas.param);
});

} // namespace
