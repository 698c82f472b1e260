/*
 * Checks that text properties keep one value for French and another for English through editing,
 * undo, changes of type and reopening. The tests add a control, change it in its description
 * dialog or by writing properties directly, and VerifieTextes then reads both layouts from the
 * control itself rather than from what a dialog shows. OuvreMenuLangue clicks the language mark in
 * front of a field, and the reply to the menu that this opens has to be prepared with RepondMenu
 * beforehand. Nested dialogs likewise need their AttendDialogue before the click that opens them.
 */
#include "dialogs/runtime/named_control_access.h"
#include "modifications/properties/window_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"

namespace {

// The numbers select the layout of a property; ANGLAIS also serves as the reply to the language
// menu.
constexpr int FRANCAIS = 1, ANGLAIS = 2;

class ToutesLangues : public CDescriptionEssai
{
protected:
    // At the language's mark in front of the text.
    static void OuvreMenuLangue(CEBase& clChamp, const char16_t* pszSaisie)
    {
        // pHandleChamp gets no more than a field's name, so the tab of this control has to be the
        // current context. The object lives to the end of the function and so covers the lookup,
        // the click and Travaille.
        const CContexteElementTemporaire clContexte(pChercheOngletNonModal(&clChamp));
        bureau::CliqueEcran(pHandleChamp(pszSaisie), 12, 12);
        bureau::Travaille();
    }
    static void VerifieTextes(CEBase& clChamp, int nId, const char16_t* pszFrancais, const char16_t* pszAnglais)
    {
        for (const auto& [nLangue, pszTexte] : {std::pair(FRANCAIS, pszFrancais), std::pair(ANGLAIS, pszAnglais)}) {
            CAny clTexte;
            ASSERT_TRUE(clChamp.LitPropAgencement(nId, nLangue, clTexte));
            EXPECT_TRUE(clTexte.bEgal(CAny(pszTexte))) << nId << ' ' << nLangue;
        }
    }
};

TEST_F(ToutesLangues, ATextIsEditedInEachSideBySide)
{
    constexpr UINT EDITER_TOUTES = 1001;
    CEBase& clChamp = clAjoute(TYPE_CODEBARRE);
    CFenetrePilotee cl = clDecrit(clChamp);
    cl.Saisit(u"LIBELLE_", u"Bonjour");
    bureau::RepondMenu(EDITER_TOUTES);
    AttendDialogue(u"EDITEMULTILANGUE", [](CFenetrePilotee& clTextes) {
        EXPECT_EQ(clTextes.nLignes(u"TABLE_"), 2);
        clTextes.ModifieDansLigne(u"SAI_Texte", 2, u"Hello");
        clTextes.Clique(u"BTN_OK");
    });
    OuvreMenuLangue(clChamp, u"LIBELLE_");
    cl.Clique(u"BTN_OK");
    VerifieTextes(clChamp, PROP_LIBELLE, u"Bonjour", u"Hello");
}

TEST_F(ToutesLangues, AHintHasATextForEach)
{
    CEBase& clChamp = clAjoute(TYPE_SAISIE);
    for (const auto& [pszAvant, pszFrancais, pszAnglais] :
         {std::tuple(u"", u"Votre nom", u"Your name"), std::tuple(u"Votre nom", u"Nom", u"Name")})
    {
        CFenetrePilotee cl = clDecrit(clChamp);
        EXPECT_EQ(cl.sValeur(u"TEXTECONSEIL_"), pszAvant);
        cl.Saisit(u"TEXTECONSEIL_", pszFrancais);
        // From this choice on, the same field edits the English text, so the second Saisit doesn't
        // overwrite the French one. The next pass expects to see Votre nom, which shows that the
        // tab opens in French again.
        bureau::RepondMenu(ANGLAIS);
        OuvreMenuLangue(clChamp, u"TEXTECONSEIL_");
        cl.Saisit(u"TEXTECONSEIL_", pszAnglais);
        cl.Clique(u"BTN_OK");
        VerifieTextes(clChamp, PROP_TEXTECONSEIL, pszFrancais, pszAnglais);
    }
}

TEST_F(ToutesLangues, TheFirstRowOfAListHasATextForEach)
{
    CEBase& clListe = clAjoute(TYPE_LISTE);
    const auto Saisit = [&](const char16_t* psz) {
        CFenetrePilotee cl = clDecrit(clListe);
        AttendDialogue(u"OPTION1LIGNE", [=](CFenetrePilotee& clLigne) {
            clLigne.Saisit(u"ATT1LIGNEAFF_", psz);
            clLigne.Clique(u"BTN_OK");
        });
        cl.Clique(u"BTN_1LIGNE");
        cl.Clique(u"BTN_OK");
    };
    Saisit(u"Tous");
    // The same steps run before and after this menu command; the first text must end up as the
    // French one and the second as the English one.
    ASSERT_EQ(sLance("Menu(33769)"), "");
    Saisit(u"All");
    VerifieTextes(clListe, PROP_ATT1LIGNEAFF, u"Tous", u"All");
}

TEST_F(ToutesLangues, TheButtonOfACalendarIsNamedAfterTheSelection)
{
    CEBase& clChamp = clAjoute(TYPE_CALENDRIER);
    CFenetrePilotee cl = clDecrit(clChamp);
    cl.Choisit(u"SEL_TYPESELECTION", 3);
    cl.Clique(u"BTN_OK");
    VerifieTextes(clChamp, PROP_ATTLIBELLEAUJORDHUI, u"période prédéfinie", u"predefined period");
}

TEST_F(ToutesLangues, TheTitleOfANewColumnFollowsItsName)
{
    constexpr int COL_NOM = 2;
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_TABLE));
    cl.Clique(u"BTN_NOUVEAU");
    // BTN_NOUVEAU puts the new column in the last row, so the row count is its row number. The
    // title drops the prefix COL_ from COL_Etagere and is the same in both languages.
    cl.EcritCellule(u"TABLE_SELCOL", cl.nLignes(u"TABLE_SELCOL"), COL_NOM, u"COL_Etagere");
    cl.Clique(u"BTN_OK");
    VerifieTextes(clElement(u"COL_Etagere"), PROP_TITRE, u"Etagere", u"Etagere");
}

TEST_F(ToutesLangues, AComboThatDropsATableKeepsAll)
{
    CEBase& clCombo = clAjoute(TYPE_COMBO);
    clCombo.bEcritPropAgencement(PROP_LIBELLE, {FRANCAIS, CAny(u"Pays")});
    clCombo.bEcritPropAgencement(PROP_LIBELLE, {ANGLAIS, CAny(u"Country")});
    for (const int nDeroule : {3, 1}) { // a table, and a list again
        // Looked up by name in each pass and after BTN_OK, so the test doesn't rely on clCombo
        // surviving a change of type.
        CFenetrePilotee cl = clDecrit(clElement(u"CHP_A"));
        cl.Choisit(u"TYPEDEROULE", nDeroule);
        cl.Clique(u"BTN_OK");
        bureau::Travaille();
        VerifieTextes(clElement(u"CHP_A"), PROP_LIBELLE, u"Pays", u"Country");
    }
}

TEST_F(ToutesLangues, WhatComesBackIsShownInTheLanguageOfItsWindow)
{
    CEBase& clBouton = clAjoute(TYPE_BOUTON);
    clBouton.bEcritPropAgencement(PROP_LIBELLE, {FRANCAIS, CAny(u"Valider")});
    clBouton.bEcritPropAgencement(PROP_LIBELLE, {ANGLAIS, CAny(u"OK")});
    ASSERT_EQ(sLance("Selection(\"CHP_A\")\nSupprimeSelection()"), "");
    // The language changes while the button is deleted, so the undo has to show it with its
    // English text, not with the one that was current when it was removed.
    clDoc().FixeLangueCourante(ANGLAIS);
    clDoc().Annule(1);
    EXPECT_EQ(clElement(u"CHP_A").sLitProp(PROP_LIBELLE), u"OK");
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
    VerifieTextes(clElement(u"CHP_A"), PROP_LIBELLE, u"Valider", u"OK");
}

// Whichever is shown while the type is chosen with them.
TEST_F(ToutesLangues, MasksStayThoseThatWereChosenWithTheirType)
{
    for (const int nCourante : {FRANCAIS, ANGLAIS}) {
        clDoc().FixeLangueCourante(nCourante);
        CEBase& clChamp = clAjoute(TYPE_SAISIE, "SAI_" + std::to_string(nCourante));
        CFenetrePilotee cl = clDecrit(clChamp);
        cl.Choisit(u"CBX_SOUSTYPESAISIE", u"Date");
        AttendDialogue(u"MASQUEMULTI", [](CFenetrePilotee& clMulti) {
            for (const auto& [nLigne, pszMasque] : {std::pair(1, u"JJ/MM/AAAA"), std::pair(2, u"MM-JJ")}) {
                clMulti.Choisit(u"TABLE_", nLigne);
                clMulti.Saisit(u"COLCOMBO", pszMasque);
            }
            clMulti.Clique(u"BTN_OK");
        });
        cl.Clique(u"BTN_MASQUESAISIE_MULTI");
        cl.Clique(u"BTN_OK");
        VerifieTextes(clChamp, PROP_MASQUESAISIE, u"JJ/MM/AAAA", u"MM-JJ");
    }
}

TEST_F(ToutesLangues, NoLanguageKeepsAFirstValueThatTheNewTypeCannotHave)
{
    // The type is changed once in the dialog and once by a property change. In both, Bonjour can't
    // stay in a numeric control and is emptied, while the English 12 is kept.
    for (const bool bDescription : {true, false}) {
        CEBase& clChamp = clAjoute(TYPE_SAISIE, bDescription ? "SAI_D" : "SAI_P");
        clChamp.bEcritPropAgencement(PROP_VALEURINITIALE, {FRANCAIS, CAny(u"Bonjour")});
        clChamp.bEcritPropAgencement(PROP_VALEURINITIALE, {ANGLAIS, CAny(u"12")});
        if (bDescription) {
            CFenetrePilotee cl = clDecrit(clChamp);
            cl.Choisit(u"CBX_SOUSTYPESAISIE", u"Numérique");
            cl.Clique(u"BTN_OK");
        } else
            clDoc().bExecuteFoncUtil(pCreeModifProp(clChamp, PROP_TYPESAISIE, CAny(1), 0), nullptr);
        VerifieTextes(clChamp, PROP_VALEURINITIALE, u"", u"12");
    }
}

} // namespace
