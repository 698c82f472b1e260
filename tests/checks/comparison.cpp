// Two versions of a window, or of a style sheet: what differs, and what becomes of it when it is carried over.

#include "checks/compare/window_comparison_manager.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "features/templates/template_update_feature.h"
#include "modifications/properties/window_property_change.h"
#include "module/interface/window_editor.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/main_window.h"
#include "platform/host/interface/code/part_procedures.h"
#include "platform/host/tools/comparison_pane.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/projet.h"
#include "view/document/window_document.h"

#include <random>
#include <sstream>

namespace {
// Each number is a control type given to AjouteChamp. The random test takes them in turn with i %
// std::size(TYPES): 60 controls over 38 types means that the types from 2 to 35 come twice and
// those from 40 on once.
constexpr int TYPES[] = {2,  3,  4,  5,  6,  7,  8,  9,  10, 12, 13, 14, 16, 18,  19,  20,  26,  27,  29,
                         30, 33, 35, 40, 47, 72, 74, 76, 80, 85, 86, 92, 97, 102, 111, 114, 126, 131, 132};

template <class... A>
std::string sFormate8(const char* psz, A... a)
{
    // What doesn't fit is cut at 399 characters and a terminator, without an error. A script line
    // cut that way would fail or mean something else, so longer formats need a larger buffer.
    char sz[400];
    std::snprintf(sz, sizeof sz, psz, a...);
    return sz;
}

std::u16string sTexteModule(UINT nId) { return CApplicationHote::clGet().sGetTexteModules(nId); }

// The pattern shared by most tests here: Prepare leaves FEN_A open in the editor and its copy on
// disk, a script then changes the open one, and clCompare(A, B) puts the open window on the left
// and the copy on the right. sDifferences turns the result into text that can be compared with one
// string.
class Comparaison : public CProgrammeEssai
{
protected:
    // A window with controls, open in the editor, and a copy of its file as it was then.
    void Prepare(const std::string& sLignes, const std::string& sSuite = {})
    {
        // With no lines the window must already be open, and it is only saved. Otherwise FEN_A is
        // created first. An ASSERT in here leaves Prepare only: the test that called it goes on,
        // already marked as failed.
        ASSERT_EQ(sLance((sLignes.empty() ? "" : "CreeFenetre(\"FEN_A\")\n" + sLignes) + "SauveFenetre()\n"), "");
        // The copy is taken after the save and before sSuite runs. So what sLignes did is in both
        // versions, and what sSuite does is in the open window alone.
        std::filesystem::create_directory(m_clDossier / "autre");
        std::filesystem::copy_file(m_clDossier / "projet/FEN_A.kxw", m_clDossier / "autre/FEN_A.kxw",
                                   std::filesystem::copy_options::overwrite_existing);
        if (!sSuite.empty()) {
            ASSERT_EQ(sLance(sSuite), "");
        }
        m_pclProgramme->clGetModules().LiberePilote();
    }
    CTReference<IDiffObjetManager> clVersion(const char16_t* pszChemin)
    {
        return clOuvreVersion(*m_pclProgramme, pszChemin);
    }
    // Writes straight to a version, without a script. For a version read from a file the new value
    // stays in memory until bSauve is called on it.
    static bool bEcrit(IDiffObjetManager& cl, const char16_t* pszPartie, int nId, const char16_t* pszValeur)
    {
        return cl.bEcritValeurSansErreur(cl.pChercheParNom(cl.pGetRacine(), pszPartie), nId, CAny(pszValeur), 0);
    }
    void CopieDonnees()
    {
        // Both sheets are copies of the same file, so a comparison of the two has to find nothing.
        for (const char* psz : {"un.sty", "deux.sty"})
            std::filesystem::copy_file(sFichierProjet("/data/Standard.sty"), m_clDossier / "projet" / psz);
    }
    // The first path becomes VERSION_GAUCHE and the second VERSION_DROITE. Without an ancestor the
    // third version is null, and nothing tells which side made a change.
    CComparaisonVersions clCompare(const char16_t* pszA, const char16_t* pszB, const char16_t* pszAncetre = nullptr)
    {
        return {clVersion(pszA), clVersion(pszB), pszAncetre ? clVersion(pszAncetre) : nullptr, sTexteModule};
    }
    // One line for each difference, in the order of the list: part, property, left text, right
    // text. A control that only the left has reads "BTN_D|Champ|Bouton|(absent)". The tests
    // compare the whole string, so the order of the differences counts as well.
    static std::string sDifferences(const CComparaisonVersions& cl)
    {
        std::string s;
        for (const stDIFFERENCE& st : cl.tabGetDifferences())
            s += s8Bits(st.sPartie + u"|" + st.sPropriete + u"|" + st.tabTextes[0] + u"|" + st.tabTextes[1] + u"\n");
        return s;
    }
    // Other values for some of its properties; answers how many.
    static int nEcritHasard(IDiffObjetManager& cl, IDiffObjet* pcl, std::mt19937& clHasard)
    {
        // A plain remainder of the generator's output, whose sequence the standard fixes for a
        // given seed. Any draw that is added or left out here shifts all those that follow, and so
        // changes the windows that each seed stands for.
        const auto n = [&](std::size_t nFin) { return static_cast<int>(clHasard() % nFin); };
        std::vector<stPROPRIETECOMPAREE> tab;
        cl.RemplitProprietes(pcl, tab);
        int nEcrites = 0;
        for (const stPROPRIETECOMPAREE& st : tab) {
            const stPROPCONNUE* pst = st.nId > 0 ? pGetProprieteConnue(st.nId) : nullptr;
            CAny clValeur;
            // Elsewhere the kind of value follows from the mask: people can't choose one that doesn't suit it.
            if (st.nId == PROP_TYPESAISIE && cl.nGetType(pcl) != TYPE_SAISIE) continue;
            // n(6) is 0 about once in six, so most properties are left as they are. It is drawn
            // only for a known property, because the conditions are tried from left to right. The
            // value is read last, since a switch is inverted from what it holds.
            if (!pst || n(6) || !cl.bProprieteFusionnable(pcl, st.nId) || !cl.bLitValeur(pcl, st.nId, clValeur))
                continue;
            // A list of choices goes before the kind of property: one that has a list gets a value
            // from it, even where it would also count as a switch or a text. Kinds that fit none
            // of the three cases are skipped and not counted.
            const auto tabChoix = pListeChoixPropriete(cl.nGetType(pcl), st.nId);
            if (!tabChoix.empty())
                clValeur = CAny(tabChoix[n(tabChoix.size())].nValeur);
            else if (pst->eGenre == CONTROLE_INTERRUPTEUR)
                clValeur = CAny(!clValeur.nVersEntier());
            else if (bGenreMultilangue(pst->eGenre))
                clValeur = CAny(sFormate(u"Texte %d", n(99)).c_str());
            else
                continue;
            // Adds 1 if the write was accepted and 0 if it was refused. The new value may happen
            // to equal the old one, so this can be more than the number of differences.
            nEcrites += cl.bEcritValeurSansErreur(pcl, st.nId, clValeur, 0);
        }
        return nEcrites;
    }
    // Paths as the program sees them: C:\projet and C:\autre are the folders projet and autre of
    // m_clDossier, which the tests reach through std::filesystem.
    static constexpr const char16_t *A = u"C:\\projet\\FEN_A.kxw", *B = u"C:\\autre\\FEN_A.kxw";
};

// Created in the order BTN_A, SAI_B, LIB_C, which is also the order that an untouched copy shows
// in the tests about navigation and display.
constexpr const char* CHAMPS = "AjouteChamp(4, Rect(20,20,120,50), \"BTN_A\")\n"
                               "AjouteChamp(2, Rect(20,80,220,104), \"SAI_B\")\n"
                               "AjouteChamp(3, Rect(20,120,220,140), \"LIB_C\")\n";

TEST_F(Comparaison, TellsAndCarriesOverWhatChanged)
{
    Prepare(CHAMPS, "Selection(\"BTN_A\")\nPropriete(\"LIBELLE\", \"Valider\")\n"
                    "AjouteChamp(4, Rect(20,160,120,190), \"BTN_D\")\n");
    // BTN_D exists only in the open window, and BTN_A has another label there. The missing control
    // is listed before the changed property.
    CComparaisonVersions cl = clCompare(A, B);
    EXPECT_EQ(sDifferences(cl), "BTN_D|Champ|Bouton|(absent)\nBTN_A|Libellé (Français)|Valider|Bouton\n");
    IDiffObjetManager& clGauche = cl.clGetVersion(VERSION_GAUCHE);
    std::vector<stPROPRIETECOMPAREE> tabComparees;
    clGauche.RemplitProprietes(clGauche.pChercheParNom(clGauche.pGetRacine(), u"SAI_B"), tabComparees);
    EXPECT_EQ(std::ranges::count(tabComparees, PROP_ATTEURO, &stPROPRIETECOMPAREE::nId), 1) << "phones have none";
    CXError clErreur;
    // The side named is the one that values are taken from, so this changes the right version. The
    // answer is how many differences are left, not how many were carried over.
    EXPECT_EQ(cl.nReporteTout(VERSION_GAUCHE, clErreur), 0) << sDifferences(cl);
    EXPECT_TRUE(cl.clGetVersion(VERSION_DROITE).bSauve());
}

TEST_F(Comparaison, WhatIsCarriedOverToAControlOfAModelStaysWhenThatChanges)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_M\")\nAjouteChamp(2, Rect(20,20,220,44), \"SAI_Nom\")\nSauveFenetre()\n"), "");
    SuitLeModeleFaitDElle("FEN_A");
    // FEN_A already exists here, so Prepare gets no lines and saves and copies it as it stands.
    // The override and the new label come after the copy, and only the left has them.
    Prepare("", "SurchargeChamp(\"SAI_Nom\")\nSelection(\"SAI_Nom\")\nPropriete(\"LIBELLE\", \"Raison sociale\")\n");
    CComparaisonVersions cl = clCompare(A, B);
    CXError clErreur;
    EXPECT_EQ(cl.nReporteTout(VERSION_GAUCHE, clErreur), 0) << sDifferences(cl);
    const CEBase* pcl =
        dynamic_cast<CDiffFenetreEx&>(cl.clGetVersion(VERSION_DROITE)).clGetObjet().pChercheElementParNom(u"SAI_Nom");
    // An equal label isn't enough. The control on the right must still inherit from the model and
    // have its label marked as overridden in all layouts, or the model's own label could replace
    // it at the next update.
    ASSERT_TRUE(pcl->bHeriteDeGabarit());
    EXPECT_TRUE(pcl->pGetLienModele()->bEstSurcharge(PROP_LIBELLE, AGENCEMENT_TOUS));
}

// As many as before, but not the same ones.
TEST_F(Comparaison, AnUndoneReplacementIsComparedAnew)
{
    Prepare(CHAMPS, "Propriete(\"NOM\", \"BTN_Z\", \"BTN_A\")\n");
    CComparaisonVersions cl = clCompare(A, B);
    CXError clErreur;
    // Taken from the right, so it is the open window that changes, and the step lands in the
    // history of its document. That is what Annule(1) takes back below. The comparison isn't stale
    // after its own work, only after a change made behind its back.
    EXPECT_EQ(cl.nReporteTout(VERSION_DROITE, clErreur), 0) << sDifferences(cl);
    EXPECT_FALSE(cl.bPerime());
    static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument()).Annule(1);
    EXPECT_TRUE(cl.bPerime());
}

TEST_F(Comparaison, MembersOfAnArrayAreComparedWithThemselves)
{
    // Deleting the first member doesn't renumber the others: SAI_M[3] is still found by that name
    // afterwards. Matched by position instead of index, the remaining members would be compared
    // with their neighbours and give more than the two differences expected.
    Prepare(
        "AjouteChamp(2, Rect(20,20,220,44), \"SAI_M\")\nMenu(33793)\nMenu(33793)\nMenu(33793)\n",
        "Selection(\"SAI_M[1]\")\nSupprimeSelection()\nSelection(\"SAI_M[3]\")\nPropriete(\"LIBELLE\", \"Trois\")\n");
    CComparaisonVersions cl = clCompare(A, B);
    EXPECT_EQ(sDifferences(cl), "SAI_M[1]|Champ|(absent)|Champ de saisie\n"
                                "SAI_M[3]|Libellé (Français)|Trois|Champ de saisie\n");
    CXError clErreur;
    EXPECT_EQ(cl.nReporteTout(VERSION_DROITE, clErreur), 0) << sDifferences(cl) << "it goes back to its place";
}

TEST_F(Comparaison, AnOrderIsToldOnceAndCarriedOver)
{
    Prepare(CHAMPS, "Selection(\"SAI_B\", \"BTN_A\")\nMenu(33226)\nSelection(\"BTN_A\")\nMenu(33366)\nSauveFenetre()");
    // The left must come first as the source. That pass changes only the copy in memory, which is
    // never saved, so the second pass opens the same file again and finds the same two
    // differences. The other way round, the open window would already have the copy's order by the
    // second pass.
    for (const int nDe : {VERSION_GAUCHE, VERSION_DROITE}) { // the left one is open
        CComparaisonVersions cl = clCompare(A, B);
        EXPECT_EQ(sDifferences(cl), "FEN_A|Ordre de navigation|LIB_C, SAI_B, BTN_A|BTN_A, SAI_B, LIB_C\n"
                                    "FEN_A|Ordre d'affichage|SAI_B, LIB_C, BTN_A|BTN_A, SAI_B, LIB_C\n");
        CXError clErreur;
        // Only the last difference, the display order, is carried over at first. Exactly one may
        // remain, which shows that the two orders are independent of each other.
        EXPECT_TRUE(cl.bReporte({cl.tabGetDifferences().back()}, nDe, clErreur));
        EXPECT_EQ(cl.tabGetDifferences().size(), 1u) << sDifferences(cl);
        EXPECT_EQ(cl.nReporteTout(nDe, clErreur), 0) << sDifferences(cl);
    }
}

TEST_F(Comparaison, AControlThatComesBackTakesItsPlaceInTheOrder)
{
    Prepare(CHAMPS, "Selection(\"BTN_A\")\nSupprimeSelection()\n"
                    "Selection(\"LIB_C\", \"SAI_B\")\nMenu(33226)\nSauveFenetre()");
    CComparaisonVersions cl = clCompare(A, B);
    CXError clErreur;
    // The first difference is carried over alone, while the order of the other controls still
    // differs. The rest follows in a second step, which must then find nothing that it can't
    // settle.
    EXPECT_TRUE(cl.bReporte({cl.tabGetDifferences().front()}, VERSION_DROITE, clErreur));
    EXPECT_EQ(cl.nReporteTout(VERSION_DROITE, clErreur), 0) << sDifferences(cl);
}

TEST_F(Comparaison, AColourDiffersOnce)
{
    std::string sChamps, sCouleurs;
    std::size_t nPlaces = 0; // a button has a colour in each of its states
    for (const int nType : {TYPE_SAISIE, TYPE_LIBELLE, TYPE_BOUTON, TYPE_COMBO, TYPE_COMBOTABLE, TYPE_TABLE}) {
        sChamps +=
            sFormate8("AjouteChamp(%d, Rect(20,%d,120,%d), \"C_%d\")\n", nType, nType * 6, nType * 6 + 24, nType);
        sCouleurs +=
            sFormate8("Selection(\"C_%d\")\nPropriete(\"COULEUR\", 255)\nPropriete(\"COULEURFOND\", 65535)\n", nType);
        // Setting one colour may write several places. Each place counts as a difference, and a
        // type without places of its own counts as one: a list of four for the text and an empty
        // one for the background would add 4 + 1 = 5.
        for (const bool bTexte : {false, true})
            nPlaces += std::max<std::size_t>(tabPlacesCouleurPropre(nType, bTexte).size(), 1);
    }
    Prepare(sChamps, sCouleurs);
    CComparaisonVersions cl = clCompare(A, B);
    EXPECT_EQ(cl.tabGetDifferences().size(), nPlaces) << sDifferences(cl);
    CXError clErreur;
    EXPECT_EQ(cl.nReporteTout(VERSION_GAUCHE, clErreur), 0) << sDifferences(cl);
}

TEST_F(Comparaison, WhatWasNeverChosenIsTheFirstChoice)
{
    // The copy holds 1 and the open window then gets 0. The two values are different, but the
    // comparison has to treat them as the same choice.
    Prepare("AjouteChamp(4, Rect(20,20,120,44), \"BTN_A\")\nPropriete(\"ATTTYPERAD\", 1)\n",
            "Propriete(\"ATTTYPERAD\", 0, \"BTN_A\")\n");
    EXPECT_EQ(sDifferences(clCompare(A, B)), "");
}

TEST_F(Comparaison, ASizeIsCarriedOverWithoutWhatIsAnchoredThere)
{
    constexpr const char* ANCRE = "Propriete(\"AUTOEXTENSION\", 8)\nPropriete(\"TAUXANCRAGELARGEUR\", 1000)\n";
    // The container and the button in it both have the anchor settings, and only the widths of the
    // container and the window change after the copy. The right side's values are then brought
    // back into the open window.
    Prepare(std::string("AjouteChamp(40, Rect(20,20,320,200), \"SC\")\n") + ANCRE +
                "AjouteChamp(4, Rect(40,80,140,104), \"BTN_A\", 1, \"SC\")\n" + ANCRE,
            "Propriete(\"LARGEUR\", 400, \"SC\")\nProprieteFenetre(\"LARGEURINITIALE\", 700)\n");
    CComparaisonVersions cl = clCompare(A, B);
    EXPECT_GE(cl.tabGetDifferences().size(), 2u) << sDifferences(cl);
    CXError clErreur;
    EXPECT_TRUE(cl.bReporte(cl.tabGetDifferences(), VERSION_DROITE, clErreur));
    // If setting a width also moved or stretched what is anchored, the button would end up with a
    // size or place that the right version doesn't have, and would show up here as a new
    // difference.
    EXPECT_EQ(sDifferences(cl), "");
}

// Whatever two windows are like, one becomes the other: the one that is shown undoes that in one step.
class FenetresAuHasard : public Comparaison, public testing::WithParamInterface<unsigned>
{
};
// Each value seeds the generator of a test of its own, so a failure can be repeated by running
// that one value.
INSTANTIATE_TEST_SUITE_P(, FenetresAuHasard, testing::Values(7, 8, 12, 30));

TEST_P(FenetresAuHasard, CarryOverAllThatDiffers)
{
    std::mt19937 clHasard(GetParam());
    const auto n = [&](int nFin) { return static_cast<int>(clHasard() % nFin); };
    std::string sChamps;
    for (int i = 0; i < 60; ++i)
        sChamps += sFormate8("AjouteChamp(%d, Rect(%d,%d,%d,%d), \"C_%d\")\n", TYPES[i % std::size(TYPES)], 10 + i,
                             10 + i * 9, 110 + i, 40 + i * 9, i);
    // Some lie in a pane of a tab control, which is changed with them.
    sChamps += "AjouteChamp(16, Rect(400,20,800,400), \"ONG\")\n";
    for (int i = 0; i < 6; ++i)
        sChamps +=
            sFormate8("AjouteChamp(%d, Rect(420,%d,520,%d), \"D_%d\")\n", i % 2 ? 4 : 2, 80 + i * 40, 110 + i * 40, i);
    // An option is addressed by a name made from its text: "&Edition" becomes OPT_Edition, which
    // the next lines use as the parent of two more options.
    sChamps += "Menu(33198)\nAjouteOptionMenu(\"_Menu\", , \"&Edition\")\nAjouteOptionMenu(\"_Menu\", , \"&Aide\")\n"
               "AjouteOptionMenu(\"OPT_Edition\", , \"&Copier\")\nAjouteOptionMenu(\"OPT_Edition\", , \"C&oller\")\n";
    Prepare(sChamps);
    // The first pass brings the changes into the open window, the second replaces them with what
    // the open window holds. The generator isn't seeded again, so the second pass makes other
    // changes, to a copy freshly read from its file.
    for (const int nDe : {VERSION_DROITE, VERSION_GAUCHE}) {
        CComparaisonVersions cl = clCompare(A, B);
        IDiffObjetManager& clModifiee = cl.clGetVersion(VERSION_DROITE);
        CXError clErreur;
        int nEcrites = 0;
        // A lambda can't call itself by name, so it gets itself as an argument. Children are
        // visited from last to first, because detaching one would shift the index of those after
        // it.
        const auto Modifie = [&](auto&& fModifie, IDiffObjet* pclParent) -> void {
            for (int i = clModifiee.nGetNbEnfants(pclParent); i-- > 0;) {
                IDiffObjet* pcl = clModifiee.pGetEnfant(pclParent, i);
                // About one object in eight is taken out with all it contains, so its children
                // aren't visited. If bDetache refuses, the object stays and gets new values like
                // the others.
                if (n(8) == 0 && clModifiee.bDetache(pcl)) {
                    clModifiee.bAbandonne(pcl);
                    continue;
                }
                nEcrites += nEcritHasard(clModifiee, pcl, clHasard);
                fModifie(fModifie, pcl);
            }
        };
        Modifie(Modifie, clModifiee.pGetRacine());
        // Lower bounds only. They make sure that the window really was changed a lot, since an
        // empty list at the end would otherwise prove little.
        EXPECT_GT(nEcrites, 100);
        // The changes went straight to the version, not through the comparison, so its list has to
        // be made again before it is used.
        cl.Compare();
        EXPECT_GT(cl.tabGetDifferences().size(), 80u);
        const std::string sAvant = sDifferences(cl);
        cl.nReporteTout(nDe, clErreur);
        EXPECT_EQ(sDifferences(cl), "") << s8Bits(clErreur.sGetMessage());
        // In the second pass the copy was changed, not the window in the active view, so there is
        // no step to undo there.
        if (nDe == VERSION_GAUCHE) continue;
        auto& clDoc = static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
        clDoc.Annule(1);
        cl.Compare();
        // Comparing again doesn't make this comparison current after the undo. That is why new
        // ones are built below, with a new version of A.
        EXPECT_TRUE(cl.bPerime());
        // The right version is the same object as before. Its random changes were never saved, so
        // opening B again would lose them and the list couldn't equal sAvant.
        CComparaisonVersions clApres(clVersion(A), CTReference(&clModifiee), nullptr, sTexteModule);
        EXPECT_EQ(sDifferences(clApres), sAvant);
        clDoc.Refait(1);
        CComparaisonVersions clRefait(clVersion(A), CTReference(&clModifiee), nullptr, sTexteModule);
        EXPECT_EQ(sDifferences(clRefait), "");
    }
}

// A file beside its window is the same as the one beside the other window.
TEST_F(Comparaison, FilesAreComparedFromTheFolderOfTheirWindow)
{
    // The image has to be there before the script refers to it, whereas the copy for the other
    // window must wait until Prepare has made the folder autre.
    std::filesystem::copy_file(sFichierProjet("/docs/atelier.png"), m_clDossier / "projet/logo.png");
    Prepare("AjouteChamp(4, Rect(20,20,120,50), \"IMG_A\")\nPropriete(\"IMAGE\", \"C:\\projet\\logo.png\")\n");
    std::filesystem::copy_file(m_clDossier / "projet/logo.png", m_clDossier / "autre/logo.png");
    // This one is put beside the left window only. Carrying the image over therefore has to copy
    // the file too, which the last check looks for in autre.
    std::filesystem::copy_file(m_clDossier / "projet/logo.png", m_clDossier / "projet/neuf.png");
    CComparaisonVersions cl = clCompare(A, B);
    EXPECT_EQ(sDifferences(cl), "");
    ASSERT_EQ(sLance("Selection(\"IMG_A\")\nPropriete(\"IMAGE\", \"C:\\projet\\neuf.png\")\n"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    cl.Compare();
    EXPECT_GE(cl.tabGetDifferences().size(), 1u);
    CXError clErreur;
    EXPECT_EQ(cl.nReporteTout(VERSION_GAUCHE, clErreur), 0) << sDifferences(cl);
    EXPECT_TRUE(std::filesystem::exists(m_clDossier / "autre/neuf.png"));
}

TEST_F(Comparaison, CodeIsCarriedOverWithAndWithoutItsControl)
{
    Prepare(CHAMPS);
    auto& clDoc = static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
    ICodeObjet& clCode = *clDoc.pGetObjetFenetre()->pGetObjetCode();
    // BTN_A is in both versions, so its code is a difference by itself. BTN_D is new, and its code
    // belongs to the missing control: two differences in all, not three.
    clCode.FixeCode(u"FEN_A.BTN_A", 18, u"Info(1)");
    ASSERT_EQ(sLance("AjouteChamp(4, Rect(20,160,120,190), \"BTN_D\")\n"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    clCode.FixeCode(u"FEN_A.BTN_D", 18, u"Info(2)");
    CComparaisonVersions cl = clCompare(A, B);
    EXPECT_EQ(cl.tabGetDifferences().size(), 2u) << sDifferences(cl);
    CXError clErreur;
    EXPECT_EQ(cl.nReporteTout(VERSION_GAUCHE, clErreur), 0) << sDifferences(cl);
    CXYString sCode;
    IDiffObjetManager& clDroite = cl.clGetVersion(VERSION_DROITE);
    for (const auto& [pszNom, pszCode] : {std::pair(u"BTN_A", u"Info(1)"), {u"BTN_D", u"Info(2)"}}) {
        CXYString sNom;
        // Code is filed under the full name of its control, so the right version is asked for that
        // name instead of being given "FEN_A.BTN_A".
        clDroite.GetNomComplet(clDroite.pChercheParNom(clDroite.pGetRacine(), pszNom), sNom);
        EXPECT_TRUE(clDroite.pGetObjetAnnexe()->bGetCode(sNom, 18, sCode));
        EXPECT_EQ(sCode, CXYString(pszCode));
    }
}

// A procedure comes and goes with its code, and one step of the history takes that back.
TEST_F(Comparaison, ProceduresOfAControlAreCarriedOver)
{
    Prepare(CHAMPS);
    auto& clDoc = static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
    // The object that holds the code also implements the procedures. Cast as a reference, it
    // throws std::bad_cast if that ever stops being so.
    auto& clProcedures = dynamic_cast<IProceduresPartie&>(*clDoc.pGetObjetFenetre()->pGetObjetCode());
    clProcedures.sCreeProcedure(u"FEN_A.BTN_A");
    CComparaisonVersions cl = clCompare(A, B);
    EXPECT_EQ(sDifferences(cl), "BTN_A|Procédure Procédure1|PROCÉDURE Procédure1()\r\n|(absent)\n");
    CXError clErreur;
    // The right has no such procedure, so carrying that over means deleting it from the open
    // window.
    EXPECT_EQ(cl.nReporteTout(VERSION_DROITE, clErreur), 0);
    EXPECT_TRUE(clProcedures.tabGetProcedures(u"FEN_A.BTN_A").empty());
    clDoc.Annule(1);
    EXPECT_EQ(clProcedures.tabGetProcedures(u"FEN_A.BTN_A").size(), 1u);
    cl.Compare();
    EXPECT_EQ(cl.nReporteTout(VERSION_GAUCHE, clErreur), 0) << sDifferences(cl);
}

// A window whose name is taken has another one for as long as it is open, but not in its file.
TEST_F(Comparaison, AFileKeepsItsNameWhileANamesakeIsOpen)
{
    Prepare(CHAMPS);
    IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
    // The first pass saves under the borrowed name and the second opens the file again. Only the
    // second shows what was written: sGetNomLecture must still give FEN_A.
    for (const bool bSauve : {true, false}) {
        const CTReference<CObjetFenetre> clObjet = clEditeur.pOuvreObjet({}, B);
        ASSERT_TRUE(clObjet);
        EXPECT_FALSE(clObjet->sGetNom() == CXYString(u"FEN_A"));
        EXPECT_EQ(clObjet->sGetNomLecture(), CXYString(u"FEN_A"));
        if (!bSauve) continue;
        clObjet->FixeModifie(true);
        EXPECT_TRUE(clEditeur.bSauveObjet(*clObjet));
        EXPECT_FALSE(clObjet->sGetNom() == CXYString(u"FEN_A"));
    }
}

TEST_F(Comparaison, ItselfHasNoDifference)
{
    Prepare(CHAMPS);
    // Both sides are the same open window here. The next line compares it with its untouched copy,
    // which has been through a file.
    EXPECT_EQ(sDifferences(clCompare(A, A)), "");
    EXPECT_EQ(sDifferences(clCompare(A, B)), "");
}

TEST_F(Comparaison, AnOpenWindowIsComparedWithWhatWasSaved)
{
    Prepare(CHAMPS);
    const CTReference<IDiffObjetManager> clOuverte = clVersion(A);
    ASSERT_TRUE(bEcrit(*clOuverte, u"BTN_A", PROP_LIBELLE, u"Le mien"));
    // With true as the last argument the same path gives the saved file instead of the open
    // window. So the new label is on the left and the old one on the right.
    EXPECT_EQ(sDifferences({clOuverte, clOuvreVersion(*m_pclProgramme, A, true), nullptr, sTexteModule}),
              "BTN_A|Libellé (Français)|Le mien|Bouton\n");
    // FEN_N has no file yet, so it is named without a path and can only be found among the open
    // windows.
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_N\")\nAjouteChamp(4, Rect(20,20,120,50), \"BTN_N\")\n"), "");
    EXPECT_NE(sDifferences(clCompare(u"FEN_N", B)).find("BTN_N|Champ|Bouton|(absent)"), std::string::npos)
        << "it was never saved";
}

// With an ancestor only what one side changed goes to the other; what both changed is left to the user.
TEST_F(Comparaison, AnAncestorTellsWhoChangedWhat)
{
    Prepare(CHAMPS);
    std::filesystem::copy_file(m_clDossier / "autre/FEN_A.kxw", m_clDossier / "autre/origine.kxw");
    {
        // The block ends the life of this version once it is saved, before clCompare opens the
        // same file again.
        CTReference<IDiffObjetManager> cl = clVersion(B);
        EXPECT_TRUE(bEcrit(*cl, u"BTN_A", PROP_LIBELLE, u"Droite"));
        EXPECT_TRUE(bEcrit(*cl, u"LIB_C", PROP_LIBELLE, u"Droite aussi"));
        EXPECT_TRUE(cl->bSauve());
    }
    ASSERT_EQ(sLance("Selection(\"SAI_B\")\nPropriete(\"LIBELLE\", \"Gauche\")\n"
                     "Selection(\"LIB_C\")\nPropriete(\"LIBELLE\", \"Gauche aussi\")\n"),
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    CComparaisonVersions cl = clCompare(A, B, u"C:\\autre\\origine.kxw");
    // BTN_A was changed on the right only, SAI_B on the left only, and LIB_C on both sides.
    EXPECT_EQ(cl.tabGetDifferences().size(), 3u) << sDifferences(cl);
    CXError clErreur;
    // From the left only SAI_B goes over, which leaves 2. From the right only BTN_A does, which
    // leaves 1. The label of LIB_C, changed by both, is never chosen automatically.
    EXPECT_EQ(cl.nReporteTout(VERSION_GAUCHE, clErreur), 2);
    EXPECT_EQ(cl.nReporteTout(VERSION_DROITE, clErreur), 1);
    EXPECT_EQ(sDifferences(cl), "LIB_C|Libellé (Français)|Gauche aussi|Droite aussi\n");
    EXPECT_TRUE(cl.tabGetDifferences()[0].bConflit(true));
    // Given the difference explicitly, bReporte carries it over in spite of the conflict: this is
    // the user's decision.
    EXPECT_TRUE(cl.bReporte(cl.tabGetDifferences(), VERSION_DROITE, clErreur));
    EXPECT_EQ(sDifferences(cl), "");
}

// Each layout is compared with the one that is most like it.
TEST_F(Comparaison, ValuesOfLayoutsAreCarriedOverOneByOne)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\n" + std::string(CHAMPS)), "");
    auto& clDoc = static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    CAgencementEdManager& clAgencements = clFenetre.clGetAgencements();
    // The second layout is made before Prepare saves and copies the window, so both versions have
    // it. Only the separate position of the button comes later.
    ASSERT_TRUE(clAgencements.pCreeAgencement());
    ASSERT_EQ(clAgencements.nGetNb(), 2);
    CEBase& clBouton = *clDoc.pGetObjetFenetre()->pChercheElementParNom(u"BTN_A");
    m_pclProgramme->clGetModules().LiberePilote();
    Prepare({});
    clAgencements.DissociePosition(clBouton); // the other version doesn't know of it
    {
        // Limits the change of layout to this block, so that the new position belongs to the
        // second layout alone. The index starts at 0 and the displayed number at 1:
        // pGetAgencement(1) is "Agencement #2".
        const CAgencementTemporaire clAutre(clFenetre, clAgencements.pGetAgencement(1)->qwGetIdentifiant());
        ASSERT_TRUE(clDoc.bExecuteFoncUtil(pCreeModifProp(clBouton, PROP_XINITIAL, CAny(300), 0), nullptr) ==
                    eEXECUTION::FAIT);
    }
    CComparaisonVersions cl = clCompare(A, B);
    ASSERT_EQ(cl.tabGetDifferences().size(), 1u) << sDifferences(cl);
    EXPECT_NE(sDifferences(cl).find("Agencement #2"), std::string::npos) << sDifferences(cl);
    IDiffObjetManager& clDroite = cl.clGetVersion(VERSION_DROITE);
    IDiffObjet* pclBouton = clDroite.pChercheParNom(clDroite.pGetRacine(), u"BTN_A");
    // The number of the property in a difference also tells which layout it is about. It can be
    // used to read and write that layout's value on the right, although the button has no separate
    // position there.
    const int nId = cl.tabGetDifferences()[0].nPropriete;
    CAny clLue;
    EXPECT_TRUE(clDroite.bEcritValeurSansErreur(pclBouton, nId, CAny(250), 0));
    EXPECT_TRUE(clDroite.bLitValeur(pclBouton, nId, clLue) && clLue.nVersEntier() == 250);
    CXError clErreur;
    EXPECT_EQ(cl.nReporteTout(VERSION_DROITE, clErreur), 0) << sDifferences(cl);
}

TEST_F(Comparaison, LayoutsThatOnlyOneVersionHasAreComparedWithTheWindowOfTheOther)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\n" + std::string(CHAMPS)), "");
    Prepare({});
    auto& clDoc = static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    CAgencementEdManager& clAgencements = clFenetre.clGetAgencements();
    // Made after the copy, unlike in the test before, so only the open window has a second layout.
    ASSERT_TRUE(clAgencements.pCreeAgencement());
    CEBase& clBouton = *clDoc.pGetObjetFenetre()->pChercheElementParNom(u"BTN_A");
    ASSERT_TRUE(clDoc.bExecuteFoncUtil(pCreeModifProp(clBouton, PROP_XINITIAL, CAny(300), 0), nullptr) ==
                eEXECUTION::FAIT);
    CComparaisonVersions cl = clCompare(A, B);
    ASSERT_EQ(cl.tabGetDifferences().size(), 2u) << sDifferences(cl);
    EXPECT_NE(sDifferences(cl).find("BTN_A|Position X (Agencement #1"), std::string::npos) << sDifferences(cl);
    CXError clErreur;
    // The position is carried over, but the layout itself stays as the one remaining difference.
    EXPECT_EQ(cl.nReporteTout(VERSION_DROITE, clErreur), 1) << sDifferences(cl);
    EXPECT_EQ(sDifferences(cl).find("Agencement #2"), 0u) << "only one has it, and it can't be carried over";
}

TEST_F(Comparaison, FurtherVersionsAreLookedForBesideTheLastOne)
{
    Prepare(CHAMPS);
    // Opened only so that B is the last version used. The reference is dropped at once.
    clVersion(B);
    std::u16string sRepertoire;
    // Stands in for the file dialog: it notes the folder in which the dialog would start and gives
    // an empty answer. The pointer to that folder may be null, which is kept as an empty string.
    bureau::Repond(bureau::enQUESTION::Fichier, [&](const bureau::stQUESTION& st) {
        const LPCWSTR psz = static_cast<CFileDialog*>(st.pObjet)->m_ofn.lpstrInitialDir;
        sRepertoire = psz ? psz : u"";
        return bureau::stREPONSE{};
    });
    static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd)->clGetComparaison().Propose({A, {}}, {});
    EXPECT_EQ(sRepertoire, u"C:\\autre\\");
}

TEST_F(Comparaison, StyleSheetsAreOnlyCompared)
{
    CopieDonnees();
    CComparaisonVersions cl = clCompare(u"C:\\projet\\un.sty", u"C:\\projet\\deux.sty");
    EXPECT_EQ(sDifferences(cl), "");
    // Two sheets that couldn't be read would have no difference either, so this checks that there
    // was something to compare.
    EXPECT_GT(cl.clGetVersion(0).nGetNbEnfants(cl.clGetVersion(0).pGetRacine()), 20);
    std::u16string sRaison;
    EXPECT_FALSE(cl.bFusionPossible(&sRaison));
    EXPECT_FALSE(sRaison.empty());
}
} // namespace
