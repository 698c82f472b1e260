// Descriptions that edit the parts of a control: attributes and breaks of a looper, lines, widgets. However many of
// them change, OK is one step of the history, and leaving keeps nothing.

#include "base/host/host_services.h"
#include "binding/model/automatic_calculation.h"
#include "dialogs/runtime/named_control_access.h"
#include "dialogs/runtime/text_transposition.h"
#include "dialogs/tables/automatic_calculation_dialog.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "platform/live/interface/looper_display.h"
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"

#include <random>
#include <tuple>

namespace {

// Keeps the bytes of the document as they were before a dialog opens. Tests compare them with the
// current bytes after ESC, or give them to VerifieUnPas after OK. A test that changes the document
// itself before opening the dialog has to take them again, or its own changes would count as the
// dialog's.
class OngletsParties : public CDescriptionEssai
{
protected:
    void SetUp() override
    {
        CDescriptionEssai::SetUp();
        m_sAvant = sOctets();
    }

    // Walks the direct children until pGetEnfantBase returns null, so the names come in child
    // order; children of children are left out.
    std::vector<std::string> tabNoms(const CEBase& clParent)
    {
        std::vector<std::string> tab;
        for (int i = 0; const CEBase* pcl = clParent.pGetEnfantBase(i); ++i)
            tab.push_back(s8Bits(pcl->sGetNom().sGetChaine()));
        return tab;
    }

    std::string m_sAvant;
};

using CListe = std::vector<std::string>;
const std::u16string ATTRIBUTS = u"TABLE_SELCOL", RUPTURES = u"TABLE_RUPTURE", WIDGETS = u"TABLE_WIDGET",
                     LIGNES = u"ZR_LIGNE";

// ---- Looper ---------------------------------------------------------------------------------------------------------

class OngletZoneRepetee : public OngletsParties
{
protected:
    void SetUp() override
    {
        OngletsParties::SetUp();
        m_pclZone = dynamic_cast<CEChampZoneRepete*>(&clAjoute(TYPE_ZONEREPETEE));
        // Two controls go into the looper CHP_A and one stays on the window. The inner ones span
        // 30 to 170, which the width checks rely on. A failed ASSERT in SetUp keeps the test body
        // from running.
        ASSERT_EQ(sLance("AjouteChamp(2,Rect(30,30,130,50),\"SAI_Nom\",1,\"CHP_A\")\n"
                         "AjouteChamp(8,Rect(140,22,170,50),\"IMG_A\",1,\"CHP_A\")\n"
                         "AjouteChamp(2,Rect(300,200,380,220),\"SAI_Dehors\")"),
                  "");
        // The base class took its copy before the looper and its controls were added.
        m_sAvant = sOctets();
    }
    CFenetrePilotee clOuvre() { return clDecrit(*m_pclZone); }
    // Where narrower cells have it, too, below the others.
    void PlaceImageEnBas()
    {
        const RECT rc = m_pclZone->GetRectInterne();
        clElement(u"IMG_A").ModifieRect({rc.left, rc.bottom - 4, rc.left + 4, rc.bottom});
    }

    CEChampZoneRepete* m_pclZone = nullptr;
};

// Three attributes are added, and the third is renamed, bound and moved left to row 2, which is
// sub-element 1 once OK is pressed. The whole sequence must be undone by one step.
TEST_F(OngletZoneRepetee, AttributesAreNamedBoundAndOrderedInOneStep)
{
    CFenetrePilotee cl = clOuvre();
    for (int i = 0; i < 3; ++i) cl.Clique(u"BTN_NOUVEAU");
    EXPECT_EQ(cl.nLignes(ATTRIBUTS), 3);
    cl.ModifieDansLigne(u"COL_Nom", 3, u"Nom du client");
    // Choice 2 of this column binds to SAI_Nom, with the value as the bound property.
    cl.ModifieDansLigne(u"COL_Champ", 3, u"2");
    cl.Clique(u"BTN_DEPLACERGAUCHE");
    EXPECT_TRUE(cl.bActif(u"BTN_DEPLACERDROITE"));
    Photographie(cl, "ZoneRepetee-attributs");
    cl.Clique(u"BTN_OK");
    EXPECT_FALSE(cl.bOuverte());
    ASSERT_EQ(m_pclZone->nGetNbAttributs(), 3);
    const CEBase& clAttribut = *m_pclZone->pGetSousElement(1);
    EXPECT_EQ(s8Bits(clAttribut.sGetNom().sGetChaine()), "Nom_du_client");
    EXPECT_EQ(s8Bits(clAttribut.sLitProp(PROP_ATTCHAMPASSOCIE).sGetChaine()), "SAI_Nom");
    EXPECT_EQ(clAttribut.nLitProp(PROP_ATTPROPASSOCIE), PROP_VALEUR);
    VerifieUnPas(m_sAvant);

    // Opened on an attribute, which then goes; leaving brings it back.
    const std::string sAvecAttributs = sOctets();
    // Describing a part opens the dialog of its looper with that part selected: sub-element 1
    // gives row 2.
    clDoc().OuvreDescription(*m_pclZone->pGetSousElement(1));
    bureau::Travaille();
    CFenetrePilotee clAttributs = clDialogueOuvert(u"OngletZoneRepetee");
    EXPECT_EQ(clAttributs.nValeur(ATTRIBUTS), 2);
    clAttributs.Clique(u"BTN_SUPPRIMER");
    EXPECT_EQ(clAttributs.nLignes(ATTRIBUTS), 2);
    clAttributs.Clique(u"ESC");
    EXPECT_TRUE(sOctets() == sAvecAttributs);
}

// One control is brought in through the chooser and another taken out through the tree. Paths in
// the trees join the names of parents and child with tabs. Taking a control out moves it to the
// window; it does not delete it.
TEST_F(OngletZoneRepetee, ControlsComeInAndGoOut)
{
    CFenetrePilotee cl = clOuvre();
    AttendDialogue(u"SELECTEURCHAMP", [](CFenetrePilotee& clChoix) {
        clChoix.Choisit(u"ArbreChamp", u"FEN_A\tSAI_Dehors");
        clChoix.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_AjouteChamp");
    cl.Choisit(u"ArbreChamp", u"CHP_A\tIMG_A");
    cl.Clique(u"BTN_EnleveChamp");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(tabNoms(*m_pclZone), (CListe{"SAI_Nom", "SAI_Dehors"}));
    EXPECT_EQ(clElement(u"IMG_A").pGetParentBase(), clDoc().pGetElementRacine());
    VerifieUnPas(m_sAvant);

    // A container takes along what was taken out before.
    ASSERT_EQ(sLance("AjouteChamp(40,Rect(180,22,280,60),\"SUP_A\",1,\"CHP_A\")\n"
                     "AjouteChamp(4,Rect(190,25,230,40),\"BTN_A\",1,\"SUP_A\")"),
              "");
    cl = clOuvre();
    // The order is the point here: the other way round, the button would already have left with
    // its container.
    for (const char16_t* psz : {u"CHP_A\tSUP_A\tBTN_A", u"CHP_A\tSUP_A"}) {
        cl.Choisit(u"ArbreChamp", psz);
        cl.Clique(u"BTN_EnleveChamp");
    }
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clElement(u"SUP_A").pGetParentBase(), clDoc().pGetElementRacine());
    EXPECT_EQ(clElement(u"BTN_A").pGetParentBase(), &clElement(u"SUP_A"));
}

// In the looper they meet other names; an attribute follows its control.
TEST_F(OngletZoneRepetee, ControlsThatComeInGetFreeNames)
{
    // A second SAI_Nom, on the window this time, clashes with the one inside the looper when it
    // comes in.
    ASSERT_EQ(sLance("AjouteChamp(2,Rect(300,230,380,250),\"SAI_Nom\")"), "");
    m_sAvant = sOctets();
    CFenetrePilotee cl = clOuvre();
    cl.Clique(u"BTN_NOUVEAU");
    // The attribute takes the name SAI_Dehors, so one incoming control clashes with an attribute
    // and the other with a control.
    cl.ModifieDansLigne(u"COL_Nom", 1, u"SAI_Dehors");
    for (const char16_t* psz : {u"FEN_A\tSAI_Dehors", u"FEN_A\tSAI_Nom"}) {
        AttendDialogue(u"SELECTEURCHAMP", [psz](CFenetrePilotee& clChoix) {
            clChoix.Choisit(u"ArbreChamp", psz);
            clChoix.Clique(u"BTN_OK");
        });
        cl.Clique(u"BTN_AjouteChamp");
    }
    // SAI_Nom is choice 2 and IMG_A follows, so choice 4 is the first control that came in. The
    // binding must hold its final name, SAI_Dehors1.
    cl.Choisit(ATTRIBUTS, 1);
    cl.ModifieDansLigne(u"COL_Champ", 1, u"4");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(tabNoms(*m_pclZone), (CListe{"SAI_Dehors", "SAI_Nom", "IMG_A", "SAI_Dehors1", "SAI_Nom1"}));
    EXPECT_EQ(s8Bits(m_pclZone->pGetSousElement(0)->sLitProp(PROP_ATTCHAMPASSOCIE).sGetChaine()), "SAI_Dehors1");
    VerifieUnPas(m_sAvant);
}

TEST_F(OngletZoneRepetee, OptionsExcludeEachOther)
{
    CFenetrePilotee cl = clOuvre();
    ASSERT_TRUE(cl.bMontre(u"ATTMODEAFFICHAGEZR_"));
    constexpr int INDISPONIBLE = 1;
    EXPECT_NE(nLitPropEntierChamp(u"INT_EtatInitialSaisie", PROP_MARQUECIBLES), INDISPONIBLE);
    const auto nLargeur = [&] { return std::stoi(s8Bits(cl.sTexte(u"ATTLARGEURCOL_"))); };
    const int nAvant = nLargeur();
    // Choosing 2 in either list frees the width from the looper: the field opens and proposes more
    // than 140, the span of the controls from 30 to 170. The first list then goes back to 1, and
    // the width with it. The second, the gallery, disables the first list, so the loop stops there
    // and leaves the gallery chosen for the checks below.
    for (const char16_t* psz : {u"ATTMODEANCRAGECOLZR_", u"ATTMODEAFFICHAGEZR_"}) {
        EXPECT_EQ(nLargeur(), nAvant) << "follows the looper";
        cl.Choisit(psz, 2);
        EXPECT_TRUE(cl.bActif(u"ATTLARGEURCOL_") && nLargeur() > 140) << s8Bits(psz) << ": as wide as its controls";
        if (!cl.bActif(u"ATTMODEANCRAGECOLZR_")) break;
        cl.Choisit(psz, 1);
    }
    EXPECT_EQ(s8Bits(cl.sTexte(u"ATTCHAMPPOURGALERIE_")), "IMG_A") << "the largest image";
    for (const char16_t* psz : {u"ATTNBCOLONNE_", u"VERTICAL_", u"ATTMODEANCRAGECOLZR_", u"BTN_BalayageLigneZR"})
        EXPECT_FALSE(cl.bActif(psz)) << s8Bits(psz);
    cl.Choisit(u"ATTMODEAFFICHAGEZR_", 1);
    EXPECT_TRUE(cl.bActif(u"ATTNBCOLONNE_"));
    ASSERT_TRUE(cl.bMontre(u"ATTDEPLACEMENTPIXEL_"));
    cl.Coche(u"ATTDEPLACEMENTPIXEL_", false);
    cl.Coche(u"ATTSCROLLAUDOIGT_", true);
    EXPECT_EQ(cl.nValeur(u"ATTDEPLACEMENTPIXEL_"), 1) << "a finger goes pixel by pixel";
    cl.Clique(u"ESC");
    EXPECT_TRUE(sOctets() == m_sAvant);
}

// The gallery in rows is chosen once in the dialog and once by script, from the same starting
// point, and the two resulting documents must not differ.
TEST_F(OngletZoneRepetee, AGalleryIsTheSameWhereverItIsChosen)
{
    constexpr int EN_LIGNES = 3;
    CFenetrePilotee cl = clOuvre();
    cl.Choisit(u"ATTMODEAFFICHAGEZR_", EN_LIGNES);
    cl.Clique(u"BTN_OK");
    const std::string sDecrite = sOctets(), sPane = "Selection(\"CHP_A\")\nEcritChamp(\"Mode d'affichage\", ";
    // Undoes the dialog's step, so that the script starts from where the dialog did.
    clDoc().Annule(1);
    ASSERT_EQ(sLance(sPane + "\"Galerie en lignes\")"), "");
    EXPECT_EQ(sEcart(sDecrite, sOctets()), "");
    VerifieUnPas(m_sAvant);
    EXPECT_EQ(m_pclZone->nLitProp(PROP_ATTMODEANCRAGECOLZR), ANCRAGE_AUTANTQUEPOSSIBLE);
    ASSERT_EQ(sLance(sPane + "\"Standard\")"), "");
    EXPECT_EQ(m_pclZone->nLitProp(PROP_ATTMODEANCRAGECOLZR), ANCRAGE_NOMBREFIXE);
}

// The field fills the interior of the cell, and the copy of the bytes is taken after these direct
// changes, so that undoing the dialog's step leads back to them.
TEST_F(OngletZoneRepetee, AnchoredControlsFollowNarrowerCells)
{
    PlaceImageEnBas();
    CEBase& clNom = clElement(u"SAI_Nom");
    clNom.ModifieRect(m_pclZone->GetRectInterne());
    clNom.bEcritProp(PROP_AUTOEXTENSION, 8);
    clNom.bEcritProp(PROP_TAUXANCRAGELARGEUR, 500); // by half of what the cell loses
    m_sAvant = sOctets();
    const LONG nCellule = m_pclZone->GetRectInterne().nLargeur(), nChamp = clNom.GetRect().nLargeur();
    CFenetrePilotee cl = clOuvre();
    cl.Regle(u"ATTNBCOLONNE_", 2);
    cl.Clique(u"BTN_OK");
    // Both sides are negative when the cells narrow. If the interior goes from 300 to 140, it
    // loses 160 and the field must lose 80; the margin of 1 is for rounding.
    EXPECT_NEAR(clNom.GetRect().nLargeur() - nChamp, (m_pclZone->GetRectInterne().nLargeur() - nCellule) / 2, 1);
    VerifieUnPas(m_sAvant);
}

// The field takes the left part of the cell and the label the right part. Going through 2 and 3
// columns must not make them overlap, and the return to 1 must give back the exact rectangles,
// without rounding errors piling up.
TEST_F(OngletZoneRepetee, ControlsStayBesideEachOtherInNarrowerCells)
{
    constexpr int DROITE = 4, LARGEUR = 8;
    ASSERT_EQ(
        sLance("AjouteChamp(3,Rect(30,30,60,50),\"LIB_A\",0,\"" + s8Bits(m_pclZone->sGetNom().sGetChaine()) + "\")"),
        "");
    CEBase &clNom = clElement(u"SAI_Nom"), &clLibelle = clElement(u"LIB_A");
    const RECT rc = m_pclZone->GetRectInterne();
    // Positions are in tenths of the interior: with a left edge of 0 and a width of 300, the field
    // goes from 4 to 150 and the label from 180 to 240.
    const LONG nPart = rc.nLargeur() / 10;
    const RECT rcNom{rc.left + 4, rc.top, rc.left + 5 * nPart, rc.top + 20};
    RECT rcLibelle{rc.left + 6 * nPart, rc.top, rc.left + 8 * nPart, rc.top + 20};
    // The last time the scroll bar covers the end of the label.
    for (const auto& [nDuNom, nDuLibelle, xFin] :
         {std::tuple(LARGEUR, DROITE, rcLibelle.right), {0, 0, rcLibelle.right}, {0, 0, rc.right + 4}})
    {
        // The tuples hold copies made before the loop starts, so this assignment does not change
        // the end used by the cases that follow.
        rcLibelle.right = xFin;
        clNom.bEcritProp(PROP_AUTOEXTENSION, nDuNom);
        clLibelle.bEcritProp(PROP_AUTOEXTENSION, nDuLibelle);
        clNom.ModifieRect(rcNom);
        clLibelle.ModifieRect(rcLibelle);
        const RECT rcSaisie = clNom.GetRectInterne();
        for (const int nColonnes : {2, 3, 1}) {
            CFenetrePilotee cl = clOuvre();
            cl.Regle(u"ATTNBCOLONNE_", nColonnes);
            cl.Clique(u"BTN_OK");
            EXPECT_GT(clLibelle.GetRect().left, clNom.GetRect().right) << nColonnes;
        }
        EXPECT_EQ(clNom.GetRect(), rcNom);
        EXPECT_EQ(clNom.GetRectInterne(), rcSaisie);
        EXPECT_EQ(clLibelle.GetRect(), rcLibelle);
    }
    // Cells with a width of their own are as wide as that.
    for (const char* psz : {"ATTMODEANCRAGECOLZR", "ATTMODEAFFICHAGEZR"}) {
        // After a width of 40 is stored, switching the mode must still leave an interior that
        // reaches the end of the label, and must not move the label. One step back has to bring
        // the 40 back as well.
        m_pclZone->bEcritProp(PROP_ATTLARGEURCOL, CAny(40));
        ASSERT_EQ(sLance(std::string("Propriete('") + psz + "',1,'CHP_A')"), "");
        EXPECT_GE(m_pclZone->GetRectInterne().right, clLibelle.GetRect().right) << psz;
        EXPECT_EQ(clLibelle.GetRect(), rcLibelle) << psz;
        ASSERT_EQ(sLance("Undo()"), "");
        EXPECT_EQ(m_pclZone->nLitProp(PROP_ATTLARGEURCOL), 40);
    }
}

// Its window is another one, with what only a finger does.
TEST_F(OngletZoneRepetee, OnAPhoneTheListIsPulledToRefresh)
{
    PasseSurTelephone();
    // Taken after the switch to a phone, which is not part of the dialog's step.
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clOuvre();
    EXPECT_FALSE(cl.bVisible(u"FENETREDETAILLIGNE_"));
    ASSERT_TRUE(cl.bMontre(u"ATTPULLTOREFRESH_"));
    Photographie(cl, "ZoneRepetee-mobile");
    EXPECT_FALSE(cl.bActif(u"ATTFIPULLTOREFRESH_"));
    cl.Coche(u"ATTPULLTOREFRESH_", true);
    EXPECT_TRUE(cl.bActif(u"ATTFIPULLTOREFRESH_"));
    EXPECT_TRUE(cl.bActif(u"COULEURPULLTOREFRESH"));
    EXPECT_EQ(cl.sValeur(u"COULEURPULLTOREFRESH"), u" Système");
    cl.Choisit(u"COULEURPULLTOREFRESH", 3);
    cl.Clique(u"BTN_OK");
    EXPECT_NE(m_pclZone->nLitProp(PROP_ATTCOULEURPULLTOREFRESH), 0);
    EXPECT_TRUE(m_pclZone->bAccepteEnfantType(TYPE_SAISIE));
    EXPECT_FALSE(m_pclZone->bAccepteEnfantType(TYPE_TABLE));
    EXPECT_TRUE(m_pclZone->nLitProp(PROP_ATTPULLTOREFRESH));
    VerifieUnPas(sAvant);
}

// The swipe starts with one window for both sides, FI_A, and is then split into one for each side.
// The right side inherits FI_A and the left is emptied, so the model must hold FI_A on the right
// only, along with the width option ticked while the window was shared.
TEST_F(OngletZoneRepetee, ASwipeShowsOneWindowOrTwo)
{
    CFenetrePilotee cl = clOuvre();
    ASSERT_TRUE(cl.bMontre(u"BTN_BalayageLigneZR"));
    AttendDialogue(u"BalayageLigneZR", [](CFenetrePilotee& clBalayage) {
        EXPECT_FALSE(clBalayage.bActif(u"SEL_FIBALAYAGE"));
        clBalayage.Choisit(u"SEL_BALAYAGE", 4);
        // Set up first, because entry 2 on the next line raises this question. It is answered no,
        // and the window is then picked by name.
        bureau::RepondMessage(IDNO, u"fenêtre prédéfinie"); // one for this comes with the program
        clBalayage.Choisit(u"FIBALAYAGEGAUCHEDROITE", 2);
        clBalayage.Choisit(u"FIBALAYAGEGAUCHEDROITE", u"FI_A");
        clBalayage.Coche(u"INT_RESPECTERLARGEURGAUCHEDROITE", true);
        clBalayage.Choisit(u"SEL_FIBALAYAGE", 2);
        EXPECT_EQ(s8Bits(clBalayage.sTexte(u"FIBALAYAGEDROITE")), "FI_A");
        clBalayage.Choisit(u"FIBALAYAGEGAUCHE", 1);
        clBalayage.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_BalayageLigneZR");
    EXPECT_EQ(s8Bits(cl.sLibelle(u"BTN_BalayageLigneZR")), "Fenêtres internes");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(m_pclZone->nLitProp(PROP_ATTMODEBALAYAGELIGNE), 3);
    EXPECT_EQ(s8Bits(m_pclZone->sLitProp(PROP_ATTFIBALAYAGELIGNEGAUCHE).sGetChaine()), "");
    EXPECT_EQ(s8Bits(m_pclZone->sLitProp(PROP_ATTFIBALAYAGELIGNEDROITE).sGetChaine()), "FI_A");
    EXPECT_TRUE(m_pclZone->nLitProp(PROP_ATTRESPECTLARGFIBALAYAGELIGNE_DROITE));
    VerifieUnPas(m_sAvant);
}

// Whatever is done to attributes and breaks, in whatever order.
TEST_F(OngletZoneRepetee, RandomEditsAreUndoneExactly)
{
    // A fixed seed, with the remainder taken by hand instead of a library distribution, draws the
    // same sequence of numbers on each run.
    std::mt19937 clHasard(7);
    // Gives 1 to n, as rows are counted from 1. n must not be 0, since it is the divisor.
    const auto nTire = [&](int n) { return static_cast<int>(clHasard() % n) + 1; };
    for (int nTour = 0; nTour < 6; ++nTour) {
        SCOPED_TRACE(nTour);
        const std::string sAvant = sOctets();
        CFenetrePilotee cl = clOuvre();
        for (int i = 0; i < 14; ++i) {
            const int nNb = cl.nLignes(ATTRIBUTS), nRuptures = cl.nLignes(RUPTURES);
            // 1 to 4 remove, move or insert, 5 adds, 6 binds, 7 renames and 8 goes to the breaks.
            // With no attribute in the list, 6 and 7 add one instead, so it fills up again. New
            // names run from ATT_B to ATT_E, only four, so the same one can be typed twice.
            const int nGeste = nTire(8);
            ASSERT_TRUE(cl.bMontre(nGeste == 8 ? RUPTURES : ATTRIBUTS));
            if (nNb && nGeste < 8) cl.Choisit(ATTRIBUTS, nTire(nNb));
            const char16_t* pszBouton = nGeste == 1   ? u"BTN_SUPPRIMER"
                                        : nGeste == 2 ? u"BTN_DEPLACERGAUCHE"
                                        : nGeste == 3 ? u"BTN_DEPLACERDROITE"
                                        : nGeste == 4 ? u"BTN_INSERER"
                                                      : u"BTN_NOUVEAU";
            if (nGeste == 8) {
                const int nAjouts = nTire(2);
                // The lambda holds references to locals of this block, so the dialog must open and
                // close during the click on BTN_MODIFIERRUPTURE. Its loop stops when no possible
                // break is left, since nTire cannot draw from 0 rows.
                AttendDialogue(u"FenModifRupture", [&](CFenetrePilotee& clRuptures) {
                    for (int n = 0; n < nAjouts && clRuptures.nLignes(u"TABLE_RUPTURE_POSSIBLE"); ++n) {
                        clRuptures.Choisit(u"TABLE_RUPTURE_POSSIBLE",
                                           nTire(clRuptures.nLignes(u"TABLE_RUPTURE_POSSIBLE")));
                        clRuptures.Clique(u"BTN_AJOUTE");
                    }
                    clRuptures.Clique(u"BTN_OK");
                });
                cl.Clique(u"BTN_MODIFIERRUPTURE");
                // nRuptures was read before the additions, so the row is drawn within the earlier
                // count.
                if (nRuptures > 1) {
                    cl.Choisit(RUPTURES, nTire(nRuptures));
                    cl.Clique(nTire(2) == 1 && cl.bActif(u"BTN_DEPLACERRUPTUREHAUT") ? u"BTN_DEPLACERRUPTUREHAUT"
                                                                                     : u"BTN_SUPPRIMERRUPTURE");
                }
            } else if (nGeste == 7 && nNb)
                cl.ModifieDansLigne(u"COL_Nom", nTire(nNb),
                                    u"ATT_" + std::u16string(1, static_cast<char16_t>(u'A' + nTire(4))));
            else if (nGeste == 6 && nNb)
                cl.ModifieDansLigne(u"COL_Champ", nTire(nNb),
                                    std::u16string(1, static_cast<char16_t>(u'0' + nTire(3))));
            else if (cl.bActif(pszBouton))
                cl.Clique(pszBouton);
        }
        // Rounds 2 and 5 leave with ESC and must change nothing; rounds 0, 1, 3 and 4 press OK.
        // When their edits happen to cancel out, the bytes are the same and there is no step to
        // check.
        cl.Clique(nTour % 3 == 2 ? u"ESC" : u"BTN_OK");
        ASSERT_FALSE(cl.bOuverte());
        if (nTour % 3 == 2)
            EXPECT_TRUE(sOctets() == sAvant) << "leaving kept something";
        else if (sOctets() != sAvant)
            VerifieUnPas(sAvant);
        // Each round goes on from the document that the last one left, so failures after the first
        // would say little.
        ASSERT_FALSE(HasFailure());
    }
}

// Two attributes and two breaks are applied, then one of each is removed and applied as a second
// step. Undoing that step behind the open dialog brings the parts back in the document, yet OK
// must remove them again, as the dialog had them. Sending only what changed since the last apply
// would miss this.
TEST_F(OngletZoneRepetee, WhatIsUndoneWhileItIsDescribedIsAppliedAgain)
{
    CFenetrePilotee cl = clOuvre();
    for (int i = 0; i < 2; ++i) cl.Clique(u"BTN_NOUVEAU");
    ASSERT_TRUE(cl.bMontre(u"BTN_MODIFIERRUPTURE"));
    AttendDialogue(u"FenModifRupture", [](CFenetrePilotee& clRuptures) {
        for (int i = 0; i < 2; ++i) {
            clRuptures.Choisit(u"TABLE_RUPTURE_POSSIBLE", 1);
            clRuptures.Clique(u"BTN_AJOUTE");
        }
        clRuptures.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_MODIFIERRUPTURE");
    cl.Clique(u"BTN_APPLIQUE");
    const CListe tabToutes = tabNoms(*m_pclZone);
    for (const auto& [sListe, pszBouton] :
         {std::pair(RUPTURES, u"BTN_SUPPRIMERRUPTURE"), {ATTRIBUTS, u"BTN_SUPPRIMER"}}) {
        ASSERT_TRUE(cl.bMontre(sListe));
        cl.Choisit(sListe, 1);
        cl.Clique(pszBouton);
    }
    cl.Clique(u"BTN_APPLIQUE");
    const CListe tabRestantes = tabNoms(*m_pclZone);
    clDoc().Annule(1);
    EXPECT_EQ(tabNoms(*m_pclZone), tabToutes);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(tabNoms(*m_pclZone), tabRestantes);
    EXPECT_EQ(tabRestantes.size(), tabToutes.size() - 3) << "an attribute, and the two parts of a break";
}

// A break has an upper and a lower part, and each opens a description of its own. They are renamed
// and checked one after the other, each as one step.
TEST_F(OngletZoneRepetee, AHeaderIsDescribedByItself)
{
    CFenetrePilotee cl = clOuvre();
    cl.Clique(u"BTN_NOUVEAU");
    ASSERT_TRUE(cl.bMontre(u"BTN_MODIFIERRUPTURE"));
    AttendDialogue(u"FenModifRupture", [](CFenetrePilotee& clRuptures) {
        clRuptures.Choisit(u"TABLE_RUPTURE_POSSIBLE", 1);
        clRuptures.Clique(u"BTN_AJOUTE");
        clRuptures.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_MODIFIERRUPTURE");
    cl.Choisit(RUPTURES, 1);
    AttendDialogue({}, [](CFenetrePilotee& f) {
        Photographie(f, "Rupture-liaison");
        f.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_LIAISONRUPTURE");
    cl.Clique(u"BTN_OK");
    for (const bool bHaut : {true, false}) {
        CEBase* pclRupture = m_pclZone->pGetRupture(0, bHaut);
        ASSERT_TRUE(pclRupture);
        const std::string sAvant = sOctets();
        CFenetrePilotee clRupture = clDecrit(*pclRupture);
        EXPECT_EQ(clRupture.bVisible(u"ATTHAUTRUPTURETOUJOURSVISIBLE_"), bHaut);
        clRupture.Saisit(u"NOM_", bHaut ? u"HautNom" : u"BasNom");
        clRupture.Choisit(u"ONGINFO", 3);
        Photographie(clRupture, bHaut ? "Rupture-haut" : "Rupture-bas");
        if (clRupture.nLignes(u"Element")) {
            EXPECT_TRUE(clRupture.bChangeValeur(u"Cadre"));
            clRupture.Clique(u"BTN_APPLIQUE"); // the looks stay in sight
            const std::u16string sCadre = clRupture.sValeur(u"Cadre");
            // After the apply, a click near the corner of this area must leave the chosen frame as
            // it is.
            const HWND hApercu = pHandleChamp(sChaineFormatee(u"%s.ZoneAcceuil", clRupture.sNom().c_str()));
            bureau::CliqueEcran(hApercu, 5, 5);
            bureau::Travaille();
            EXPECT_EQ(clRupture.sValeur(u"Cadre"), sCadre);
        }
        clRupture.Clique(u"BTN_OK");
        EXPECT_EQ(s8Bits(pclRupture->sGetNom().sGetChaine()), bHaut ? "HautNom" : "BasNom");
        VerifieUnPas(sAvant);
    }
}

// ---- Dashboard ------------------------------------------------------------------------------------------------------

TEST_F(OngletsParties, WidgetsTakeTheFirstFreePlace)
{
    CEBase& clTableau = clAjoute(TYPE_TABLEAUDEBORD);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clTableau);
    EXPECT_FALSE(cl.bActif(u"BTN_SupprimeWidget"));
    for (int i = 0; i < 3; ++i) {
        AttendDialogue(u"FChoixFI", [](CFenetrePilotee& clChoix) {
            Photographie(clChoix, "FChoixFI");
            clChoix.Choisit(u"ZRListeBrowseFI", 1);
            clChoix.Clique(u"BTN_OK");
        });
        cl.Clique(u"BTN_AjouteWidget");
    }
    ASSERT_EQ(cl.nLignes(WIDGETS), 3);
    EXPECT_EQ(cl.nValeur(WIDGETS), 3);
    EXPECT_EQ(s8Bits(cl.sTexte(u"ATTFENETREINTERNE_WIDGET")), "FI_A");
    cl.Coche(u"VISIBLEINITIAL_WIDGET", false);
    cl.Choisit(WIDGETS, 1);
    cl.Clique(u"BTN_SupprimeWidget");
    cl.Saisit(u"LIBELLE_WIDGET", u"Ventes");
    cl.Clique(u"BTN_OK");
    ASSERT_EQ(clTableau.nGetNbEnfants(), 2);
    EXPECT_EQ(s8Bits(clTableau.pGetEnfantBase(0)->sLitProp(PROP_LIBELLE).sGetChaine()), "Ventes");
    EXPECT_FALSE(clTableau.pGetEnfantBase(1)->nLitProp(PROP_VISIBLEINITIAL));
    VerifieUnPas(sAvant);

    // Asked for from one of its widgets, the dashboard's own dialog opens, with both widgets in
    // the list. ESC must give up the removal.
    clDoc().OuvreDescription(*clTableau.pGetEnfantBase(1));
    bureau::Travaille();
    CFenetrePilotee clEncore = clDialogueOuvert(u"OngletTableauDeBord");
    EXPECT_EQ(clEncore.nLignes(WIDGETS), 2);
    clEncore.Clique(u"BTN_SupprimeWidget");
    clEncore.Choisit(u"ATTMODEAFFTDB_", 2);
    EXPECT_GT(std::stoi(s8Bits(clEncore.sTexte(u"LARGEURELEMENT_"))), clTableau.nLitProp(PROP_LARGEURELEMENT))
        << "columns keep the width that they shared";
    clEncore.Clique(u"ESC");
    EXPECT_EQ(clTableau.nGetNbEnfants(), 2);
}

// ---- Multi-line zone ------------------------------------------------------------------------------------------------

TEST_F(OngletsParties, TheDynamicLineStaysTheSameLine)
{
    CEBase& clZone = clAjoute(TYPE_ZONEMULTILIGNE);
    ASSERT_EQ(sLance("AjouteChamp(4,Rect(30,26,90,50),\"BTN_A\")"), "");
    const std::string sAvant = sOctets();
    const int nAvant = clZone.nGetNbEnfants();
    CFenetrePilotee cl = clDecrit(clZone);
    EXPECT_EQ(cl.bActif(u"BTN_SUPPRIME"), nAvant > 1);
    AttendDialogue(u"AssLigneZoneMultiligne", [](CFenetrePilotee& clAssistant) {
        EXPECT_EQ(clAssistant.nLignes(u"ZR_ChoixLigne"), 9) << "without the switches of phones";
        clAssistant.Choisit(u"ZR_ChoixLigne", 8);
        clAssistant.Clique(u"TERMINER");
    });
    cl.Clique(u"Nouveau");
    EXPECT_EQ(s8Bits(cl.sTexte(u"HAUTEURINITIALE_LIGNE")), "48");
    cl.Coche(u"INT_LIGNEDYNAMIQUE", true);
    cl.Clique(u"DPMoins");
    cl.Choisit(LIGNES, nAvant + 1);
    cl.Clique(u"BTN_Dupliquer");
    EXPECT_EQ(cl.nLignes(LIGNES), nAvant + 2);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clZone.nGetNbEnfants(), nAvant + 2);
    EXPECT_EQ(clZone.nLitProp(PROP_ATTNUMLIGNEDYNAMIQUE), nAvant);
    VerifieUnPas(sAvant);

    CFenetrePilotee clEncore = clDecrit(clZone);
    // This row is the dynamic line itself; once it is removed, the number goes back to 0.
    clEncore.Choisit(LIGNES, nAvant);
    clEncore.Clique(u"BTN_SUPPRIME");
    clEncore.Clique(u"BTN_OK");
    EXPECT_EQ(clZone.nLitProp(PROP_ATTNUMLIGNEDYNAMIQUE), 0);
}

// ---- Calculations, and words that change places ---------------------------------------------------------------------

TEST_F(OngletZoneRepetee, ACalculationIsChosenAmongWhatTheRowsHold)
{
    ASSERT_EQ(s8Bits(stAttBinCalculeAuto{1, 1, {}}.sGetDescription().sGetChaine()), "Aucun calcul");
    CAny clValeur;
    const stAttBinCalculeAuto stMoyenne{2, 2, u"SAI_Nom"};
    stAttBinCalculeAuto stLu;
    stMoyenne.VersAny(clValeur);
    EXPECT_TRUE(stLu.bDepuisAny(clValeur) && stLu == stMoyenne);
    CXYString sNom;
    EXPECT_TRUE(stLu.bGetNomCompletColonne(clElement(u"SAI_Nom"), sNom));
    EXPECT_EQ(s8Bits(sNom.sGetChaine()), "FEN_A.CHP_A.SAI_Nom");

    CAny clTronquee;
    // Six bytes are too few for a calculation. The read must fail and leave stLu invalid, although
    // it held a good calculation just before.
    clTronquee.FixeBuffer("\1\0\0\0\xFF\xFF", 6);
    EXPECT_FALSE(stLu.bDepuisAny(clTronquee));
    EXPECT_FALSE(stLu.bEstValide());

    AttendDialogue(u"AttBinCalculeAuto", [](CFenetrePilotee& cl) {
        EXPECT_FALSE(cl.bActif(u"TVAnalyse"));
        cl.Choisit(u"CBXCalcul", 2);
        EXPECT_FALSE(cl.bActif(u"BTN_OK")) << "a sum of nothing";
        cl.Choisit(u"TVAnalyse", u"CHP_A\tSAI_Nom");
        Photographie(cl, "AttBinCalculeAuto");
        cl.Clique(u"BTN_OK");
    });
    CFAttBinCalculeAuto clDialogue(clElement(u"IMG_A"), {}, hGetFenetrePrincipale());
    EXPECT_EQ(clDialogue.nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_TRUE(clDialogue.stGetCalcul() == (stAttBinCalculeAuto{1, stAttBinCalculeAuto::SOURCE_CHAMP, u"SAI_Nom"}));
}

// The calculation decides the type of the total: a sum of durations is a duration, while a count
// is a number whatever is counted.
TEST_F(OngletZoneRepetee, ATotalIsOfTheKindOfWhatItAddsUp)
{
    ASSERT_EQ(sLance("AjouteChamp(2,Rect(180,30,240,50),\"SAI_Duree\",1,\"CHP_A\")"), "");
    clElement(u"SAI_Duree").bEcritProp(PROP_TYPESAISIE, SAISIE_DUREE);
    CEBase& clTotal = clElement(u"SAI_Nom");
    CAny clValeur;
    stAttBinCalculeAuto{1, stAttBinCalculeAuto::SOURCE_CHAMP, u"IMG_A"}.VersAny(clValeur);
    clTotal.bEcritProp(PROP_ATTBINCALCULEAUTO, clValeur);
    const auto Calcule = [&](int nCalcul) {
        CFenetrePilotee cl = clDecrit(clTotal);
        cl.Choisit(u"ONGINFO", 3);
        AttendDialogue(u"AttBinCalculeAuto", [=](CFenetrePilotee& f) {
            f.Choisit(u"CBXCalcul", nCalcul);
            f.Choisit(u"TVAnalyse", u"CHP_A\tSAI_Duree");
            f.Clique(u"BTN_OK");
        });
        cl.Clique(u"BTN_CalculeAuto");
        cl.Clique(u"BTN_OK");
        return clTotal.nLitProp(PROP_TYPESAISIE);
    };
    EXPECT_EQ(Calcule(2), SAISIE_DUREE) << "a sum";
    // Removes the duration that the first call left, so that the number checked next comes from
    // the second.
    clTotal.bEcritProp(PROP_TYPESAISIE, SAISIE_TEXTE);
    EXPECT_EQ(Calcule(4), SAISIE_NUMERIQUE) << "how many there are";
    EXPECT_EQ(clTotal.sLitProp(PROP_MASQUESAISIE), u"999 999 999") << "without decimals";
}

TEST_F(OngletsParties, WordsChangePlacesAloneAndKeepTheirCapitals)
{
    const auto sEchange = [](const char16_t* psz) {
        return s8Bits(sEchangeMots(sEchangeMots(psz, u"colonne", u"ligne"), u"largeur", u"hauteur").sGetChaine());
    };
    EXPECT_EQ(sEchange(u"Colonnes triables"), "Lignes triables");
    // Both words of each pair are present here. Replacing one word and then the other in turn
    // would leave the same word in both places.
    EXPECT_EQ(sEchange(u"largeur de la colonne et hauteur de la ligne"),
              "hauteur de la ligne et largeur de la colonne");
    EXPECT_EQ(sEchange(u"colonne/ligne, colonnette"), "ligne/ligne, colonnette");
}

} // namespace
