// The captions and texts of controls, as compiling looks at them. Each case has a control that is all right, and what
// makes it wrong.

#include "checks/compile/compile_error_kinds.h"
#include "elements/base/control_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/option_elements.h"
#include "platform/live/interface/property_ids.h"
#include "tests/checks/compile_essai.h"

#include <functional>

namespace {
// Counts the errors that compiling reports about captions, titles and tooltips, before and after a
// control is spoiled. Two tests are tables of cases: a case names an error code, prepares a
// control, spoils it and says how many errors that must add. Verifie runs them one after the other
// in the same document, so it compares counts instead of expecting a total. The tests of the
// window title and of double tooltips change their elements directly and look at the total.
constexpr const char16_t* TROP_LONG =
    u"Un texte beaucoup trop long pour la place que le champ lui donne dans la fenêtre";

// In both languages of the project.
void Ecrit(CEBase& cl, int nPropriete, const char16_t* pszFrancais, const char16_t* pszAnglais)
{
    CTStringPL clTextes;
    clTextes.AjouteLangue(cl.nGetNumeroAgencement(0), pszFrancais);
    clTextes.AjouteLangue(cl.nGetNumeroAgencement(1), pszAnglais);
    ASSERT_TRUE(cl.bEcritPropTousAgencementsTexte(nPropriete, clTextes)) << nPropriete;
}

// What a new control has as its caption.
CXYString sLibelleDefaut(const CEBase& cl, int nLangue)
{
    const CTStringPL clDefauts = CTStringPL::CTStringPLRessource(static_cast<unsigned>(cl.nGetIdNomsMultilingues()));
    return clDefauts.sGetTexteLangueRepli(cl.nGetNumeroAgencement(nLangue));
}

struct stCAS
{
    const char* pszNom;
    DWORD nCode;
    // Errors that fAbime adds, not the total: 1 if one language is spoiled, 2 if both are.
    int nNombre;
    std::function<CEBase*(CEBase&)> fPrepare; // gives the element that is changed
    // Gets what fPrepare returned, which may be a pane, an option or a column instead of the
    // control that was added.
    std::function<void(CEBase&)> fAbime;
    int nType;
};

CEBase* pLuiMeme(CEBase& cl) { return &cl; }
CEBase* pPremier(CEBase& cl) { return cl.pGetEnfantBase(0); }

class CompileTexts : public CCompileEssai
{
protected:
    void Verifie(const stCAS& st)
    {
        SCOPED_TRACE(st.pszNom);
        // Taken before the control is added, because spoiled controls of earlier cases stay in the
        // document: after the narrow label, the narrow button starts with that width error already
        // counted and must add one more.
        const int nAvant = nErreurs(st.nCode);
        CEBase* pcl = st.fPrepare(clAjoute(st.nType, "CHP_" + std::to_string(m_n++)));
        ASSERT_TRUE(pcl);
        // Proves that the preparation is valid by itself; otherwise the errors seen below could
        // come from it.
        EXPECT_EQ(nErreurs(st.nCode), nAvant) << "of a control that is all right";
        st.fAbime(*pcl);
        EXPECT_EQ(nErreurs(st.nCode), nAvant + st.nNombre);
    }
    int m_n = 0;
};
} // namespace

TEST_F(CompileTexts, ThatDontFitAreToldOnceForEachLanguage)
{
    const auto Libelle = [](CEBase& cl) { Ecrit(cl, PROP_LIBELLE, TROP_LONG, u"Ok"); };
    const auto Bas = [](CEBase& cl) {
        Ecrit(cl, PROP_LIBELLE, u"Ok", u"Ok");
        // Top and width stay, and a height of 5 is too low for both texts, short as they are: 2
        // errors.
        const RECT rc = cl.GetRect();
        cl.ModifieRect({rc.left, rc.top, rc.right, rc.top + 5});
    };
    const auto Colonne = [this](CEBase& cl) -> CEBase* {
        CEChampTableBase& clTable = *cl.pCastCEChampTableBase();
        if (clTable.nGetNbColonnes()) return clTable.pGetColonneDeTable(0);
        CEBase* pcl = clTable.pAjouteNouvelleColonne(0, u"COL_A", TYPE_SAISIE);
        clDoc().bAttacheElement(*pcl);
        return pcl;
    };
    const stCAS CAS[] = {
        {"label too narrow", ERRIHM_LARGEUR_LIBELLE, 1,
         [](CEBase& cl) {
             cl.ModifieRect({20, 20, 120, 40});
             return &cl;
         },
         Libelle, TYPE_LIBELLE},
        {"label too low", ERRIHM_HAUTEUR_LIBELLE, 2, pLuiMeme, Bas, TYPE_LIBELLE},
        {"button too narrow", ERRIHM_LARGEUR_LIBELLE, 1,
         [](CEBase& cl) {
             cl.ModifieRect({20, 20, 120, 44});
             return &cl;
         },
         Libelle, TYPE_BOUTON},
        {"button too low", ERRIHM_HAUTEUR_LIBELLE, 2, pLuiMeme, Bas, TYPE_BOUTON},
        {"pane of a tab", ERRIHM_ONGLET_LIBELLETRONQUE, 1,
         [](CEBase& cl) {
             // Set here because fAbime gets the pane and no longer the tab that holds it.
             cl.bEcritProp(PROP_ATTVOLETPROPOR, 1);
             return pPremier(cl);
         },
         Libelle, TYPE_ONGLET},
        {"pane of a side bar", ERRIHM_BOITEAOUTILS_LIBELLETRONQUE, 1, pPremier, Libelle, TYPE_BOITEAOUTILS},
        {"title of a column", ERRIHM_COLONNE_TITRETRONQUE, 1, Colonne,
         [](CEBase& cl) { Ecrit(cl, PROP_TITRE, TROP_LONG, u"Ok"); }, TYPE_TABLE},
        {"option", ERRIHM_OPTION_LIBELLETRONQUE, 1, pPremier, Libelle, TYPE_INTERRUPTEUR},
        {"second line of an option", ERRIHM_OPTION_LIBELLETRONQUE, 1, pPremier,
         [](CEBase& cl) { Ecrit(cl, PROP_SOUSLIBELLE, u"", TROP_LONG); }, TYPE_SELECTEUR},
        {"toggle switch", ERRIHM_BASCULE_LIBELLETRONQUE, 1, pPremier, Libelle, TYPE_BASCULE},
    };
    for (const stCAS& st : CAS) Verifie(st);
}

TEST_F(CompileTexts, ThatAreMissingInALanguageAreTold)
{
    // Makes the spoiling step for a property. The inner lambda has to copy nPropriete, a parameter
    // that is gone by the time the case runs.
    const auto Vide = [](int nPropriete) { return [=](CEBase& cl) { Ecrit(cl, nPropriete, u"Texte", u""); }; };
    const auto Rempli = [](int nPropriete) {
        return [=](CEBase& cl) {
            Ecrit(cl, nPropriete, u"Texte", u"Text");
            return &cl;
        };
    };
    const stCAS CAS[] = {
        {"caption", ERRIHM_LIBELLE_VIDE, 1, Rempli(PROP_LIBELLE), Vide(PROP_LIBELLE), TYPE_BOUTON},
        {"pane", ERRIHM_TITREVOLET_VIDE, 1, pPremier, Vide(PROP_LIBELLE), TYPE_ONGLET},
        {"tooltip", ERRIHM_BULLE_VIDE, 1, Rempli(PROP_BULLE), Vide(PROP_BULLE), TYPE_SAISIE},
        {"help message", ERRIHM_MESSAGE_VIDE, 1, Rempli(PROP_MESSAGE), Vide(PROP_MESSAGE), TYPE_SAISIE},
        {"picture", ERRIHM_IMAGE_VIDE, 1, pLuiMeme, Vide(PROP_IMAGE), TYPE_BOUTON},
        {"background", ERRIHM_IMAGEFOND_VIDE, 1, pLuiMeme, Vide(PROP_IMAGEFOND), TYPE_BOUTON},
        {"option", ERRIHM_OPTION_LIBELLEVIDE, 1, pPremier, Vide(PROP_LIBELLE), TYPE_SELECTEUR},
        {"option from another language", ERRIHM_OPTION_LIBELLECOPIE, 1, pPremier,
         [](CEBase& cl) {
             // The text that marks such an option is asked of the class that provides it, so that
             // the case follows if it is reworded.
             const CXYString s = CEOptionSelecteurInterrupteurBase::sGetTexteOptionRecuperee(false);
             Ecrit(cl, PROP_LIBELLE, u"Oui", s.sGetChaine());
         },
         TYPE_SELECTEUR},
        {"last line of a list", ERRIHM_CONTENU_OPTIONVIDE, 1,
         [](CEBase& cl) {
             // Two lines in both languages. The line break that is added after Two below opens a
             // third, empty line in the second language.
             Ecrit(cl, PROP_CONTENUINITIAL, u"Un\nDeux", u"One\nTwo");
             return &cl;
         },
         [](CEBase& cl) { Ecrit(cl, PROP_CONTENUINITIAL, u"Un\nDeux", u"One\nTwo\n"); }, TYPE_COMBO},
        {"caption never translated", ERRIHM_LIBELLE_NONTRADUIT, 1,
         [](CEBase& cl) { // nobody wrote anything yet: the second language shows what the first one has
             const CXYString s = sLibelleDefaut(cl, 0);
             Ecrit(cl, PROP_LIBELLE, s.sGetChaine(), s.sGetChaine());
             return &cl;
         },
         [](CEBase& cl) { Ecrit(cl, PROP_LIBELLE, u"&Valider", sLibelleDefaut(cl, 1).sGetChaine()); }, TYPE_BOUTON},
        {"translation left as it was", ERRIHM_LIBELLE_NONTRADUIT, 1,
         [](CEBase& cl) { // what a new control is called may do in the main language
             Ecrit(cl, PROP_LIBELLE, sLibelleDefaut(cl, 0).sGetChaine(), u"Confirm");
             return &cl;
         },
         [](CEBase& cl) { Ecrit(cl, PROP_LIBELLE, u"Valider", sLibelleDefaut(cl, 1).sGetChaine()); }, TYPE_BOUTON},
        {"several marks", ERRIHM_PLUSIEURS_ET, 1,
         [](CEBase& cl) {
             // One mark, although there are four ampersands: && stands for the character itself,
             // and the one before the space marks no letter. That leaves &B, whereas &A&B below
             // has two.
             Ecrit(cl, PROP_LIBELLE, u"&&A&B & C", u"Ok");
             return &cl;
         },
         [](CEBase& cl) { Ecrit(cl, PROP_LIBELLE, u"&A&B", u"Ok"); }, TYPE_BOUTON},
    };
    for (const stCAS& st : CAS) Verifie(st);
}

TEST_F(CompileTexts, OfTheWindowAreItsTitle)
{
    CEBase& clFenetre = *clDoc().pGetElementRacine();
    Ecrit(clFenetre, PROP_TITRE, u"Clients", u"Customers");
    EXPECT_EQ(nErreurs(ERRIHM_TITREFENETRE_VIDELANGUE) + nErreurs(ERRIHM_TITREFENETRE_VIDE), 0);
    // One empty title of two is the error of a language; with both empty it gives way to the other
    // code, so that a title isn't reported twice.
    Ecrit(clFenetre, PROP_TITRE, u"Clients", u"");
    EXPECT_EQ(nErreurs(ERRIHM_TITREFENETRE_VIDELANGUE), 1);
    EXPECT_EQ(nErreurs(ERRIHM_TITREFENETRE_VIDE), 0);
    Ecrit(clFenetre, PROP_TITRE, u"", u"");
    EXPECT_EQ(nErreurs(ERRIHM_TITREFENETRE_VIDELANGUE), 0);
    EXPECT_EQ(nErreurs(ERRIHM_TITREFENETRE_VIDE), 1);
    // The title is still empty here; what ends the error is that the window no longer has a title
    // bar.
    clFenetre.bEcritProp(PROP_ATTBARREDETITRE, 0);
    EXPECT_EQ(nErreurs(ERRIHM_TITREFENETRE_VIDE), 0);
}

TEST_F(CompileTexts, OfTooltipsTellControlsApart)
{
    // The first and the last differ by their mark alone, which mustn't count when captions are
    // compared.
    const char16_t* LIBELLES[] = {u"&Valider", u"V&ider", u"Valider"};
    for (int i = 0; i < 3; ++i) {
        CEBase& cl = clAjoute(TYPE_BOUTON, "BTN_" + std::to_string(i));
        Ecrit(cl, PROP_LIBELLE, LIBELLES[i], LIBELLES[i]);
        // AIDE and Aide are the same tooltip, whatever the case. Empty ones in the second language
        // are no doubles. Of the three pairs, BTN_0 with BTN_1 and BTN_1 with BTN_2 remain: 2
        // errors.
        Ecrit(cl, PROP_BULLE, i == 1 ? u"AIDE" : u"Aide", u"");
    }
    EXPECT_EQ(nErreurs(ERRIHM_BULLE_DOUBLE), 2) << "the first and the last say the same, and may have one tooltip";
    EXPECT_EQ(sMessage(ERRIHM_BULLE_DOUBLE), "Les champs 'FEN_A.BTN_0' et 'FEN_A.BTN_1' ont la même bulle en Français");
    clElement(u"BTN_1").bEcritProp(PROP_PLAN, 2);
    clElement(u"BTN_0").bEcritProp(PROP_PLAN, 1);
    clElement(u"BTN_2").bEcritProp(PROP_PLAN, 1);
    EXPECT_EQ(nErreurs(ERRIHM_BULLE_DOUBLE), 0) << "nobody sees them together";
}
