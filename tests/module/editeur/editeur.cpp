// The window editor as the host and other modules use it, without a view.

#include "base/text/multilingual_string_lists.h"
#include "base/text/plain_words.h"
#include "elements/properties/internal_window_properties.h"
#include "elements/window/window_element.h"
#include "module/entry/module_object.h"
#include "module/interface/elements_for_host.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/module_state.h"
#include "module/services/quantity_texts.h"
#include "objects/project/editor_object.h"
#include "platform/live/interface/property_ids.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

// Drives the window editor through its host-facing interface, with scripts run by sLance to build
// windows and read results back. Cree() leaves FEN_A saved and closed, so a test can open it
// through the editor by name. The tests then follow an object from opening to saving, a view from
// the host to its document, and check the short texts separately.
class CEditeurEssai : public CProgrammeEssai
{
protected:
    // A window of the project with two buttons, closed.
    void Cree()
    {
        // An empty result means the script printed nothing. ASSERT_EQ returns from the enclosing
        // function on failure, so this helper has to stay void.
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"
                         "AjouteChamp(4,Rect(10,50,90,74),\"BTN_B\")\nSauveFenetre()\nFermeFenetre()"),
                  "");
    }
    IEditeurFenetre& clEditeur() { return *pGetEditeurParType(2); }
};

TEST_F(CEditeurEssai, EachKindOfWindowsHasItsEditorAndDocuments)
{
    // Pairs a code with a document type; the two numberings are distinct. Codes 1 and 41 share the
    // editor of type 2, while 2 itself is no code and gives null below.
    const std::pair<int, int> s_tabCodes[] = {{1, 2}, {41, 2}, {53, 8}, {67, 18}, {68, 20}};
    for (const auto& [nCode, nType] : s_tabCodes) {
        auto* pclEditeur = static_cast<IEditeurFenetre*>(g_pclEditFenetre->GetInterfaceParCode(nCode));
        EXPECT_EQ(pclEditeur, pGetEditeurParType(nType)) << nCode;
        EXPECT_EQ(pclEditeur->pGetDocTemplateFenetre()->nGetTypeDocument(), static_cast<DWORD>(nType));
    }
    EXPECT_EQ(g_pclEditFenetre->GetInterfaceParCode(2), nullptr);
    // Type 259 is 256 + 3, yet it gives the editor of type 8, whereas plain 3 has none.
    EXPECT_EQ(pGetEditeurParType(259), pGetEditeurParType(8));
    EXPECT_EQ(pGetEditeurParType(3), nullptr);
}

TEST_F(CEditeurEssai, WindowsAreChangedAndSavedWithoutAView)
{
    Cree();
    // An empty name and an unknown one both give an empty reference.
    EXPECT_FALSE(clEditeur().pOuvreObjet({}, {}));
    EXPECT_FALSE(clEditeur().pOuvreObjet(u"FEN_Autre", {}));
    {
        // The inner block ends this reference before the script at the end reopens FEN_A. The
        // element pointers taken from the object are used only inside it.
        const CTReference<CObjetFenetre> clObjet = clEditeur().pOuvreObjet(u"FEN_A", {});
        ASSERT_TRUE(clObjet);
        CEBase* pclA = clEditeur().pChercheElementParNom(*clObjet, u"BTN_A", false);
        CEBase* pclB = clEditeur().pChercheElementParNom(*clObjet, u"BTN_B", false);
        ASSERT_TRUE(pclA && pclB);

        // The tab order is exchanged, the place in the drawing order moves, texts are one language's.
        EXPECT_TRUE(clEditeur().EcritProprieteEntier(*clObjet, pclB, PROP_ORDRE, 1));
        EXPECT_EQ(pclA->nLitProp(PROP_ORDRE), 2);
        // 99 is far beyond the two buttons, so the request is brought back to the last place,
        // index 1 when counting from 0.
        EXPECT_TRUE(clEditeur().EcritProprieteEntier(*clObjet, pclA, PROP_ZORDER, 99));
        EXPECT_EQ(clObjet->pGetFenetre()->pGetEnfantBase(1), pclA);
        EXPECT_TRUE(clEditeur().EcritProprieteTexteTousAgencements(*pclA, PROP_LIBELLE, u"Valider"));
        CTStringPL clTextes;
        EXPECT_TRUE(clEditeur().LitProprieteTousAgencementsTexte(clObjet.pclGet(), pclA, PROP_LIBELLE, clTextes));
        // The label was written in one language only, so the text of language 2 must still differ.
        EXPECT_NE(CXYString(clTextes.sGetTexteLangue(2)), u"Valider");

        RECT rc = {0, 0, 100, 100};
        RetireMargesPositionAuto(*pclA, rc);
        EXPECT_TRUE(rc.left > 0 && rc.top > 0 && rc.right < 100 && rc.bottom < 100);
        EXPECT_EQ(nCleAgencementLangue(*pclA, 2), 2);
        // Language 4 has no layout key of its own here and falls back to 2.
        EXPECT_EQ(nCleAgencementLangue(*pclA, 4), 2) << "one English for another";

        EXPECT_TRUE(clEditeur().EcritProprieteTexte(*clObjet, pclA, PROP_NOM, u"BTN_Valider"));
        EXPECT_EQ(clEditeur().sGetNomElementOuFenetre(*clObjet, pclA), u"FEN_A.BTN_Valider");
        // With no element, the name is that of the window alone, without a dot.
        EXPECT_EQ(clEditeur().sGetNomElementOuFenetre(*clObjet, nullptr), u"FEN_A");
        EXPECT_TRUE(clEditeur().bSauveObjet(*clObjet));
        CAny clValeur;
        EXPECT_FALSE(clEditeur().LitProprieteVariant(nullptr, nullptr, PROP_LIBELLE, clValeur));
    }
    // Reading the label by the button's new name from the reopened window shows that both the
    // rename and the text reached the saved window.
    EXPECT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)\nValeurPropriete(\"LIBELLE\",s,\"BTN_Valider\")\nAffiche(s)"),
              "Valider\n");
}

TEST_F(CEditeurEssai, TheHostFindsTheEditorOfADocument)
{
    Cree();
    EXPECT_TRUE(clEditeur().CreeFenetre(u"FEN_A", 0, true));
    constexpr int MODELE = 5;
    int nErreur = 0;
    // The window just opened supplies the active view, which is the starting point of the host's
    // query.
    CView* pclVue = m_pclProgramme->pGetVueActive();
    EXPECT_EQ(g_pclEditFenetre->pGetInterfaceObjet(pclVue, CHOSE_VUE, MODELE, &nErreur),
              pGetEditeurParType(2)->pGetDocTemplateObjet());
    auto& clDoc = static_cast<CDocFenetre&>(*pclVue->GetDocument());
    // Closing by object takes the view away too, so neither pclVue nor clDoc may be used after
    // this call.
    EXPECT_TRUE(clEditeur().FermeDocumentObjet(*clDoc.pGetObjetFenetre()));
    EXPECT_FALSE(m_pclProgramme->pGetVueActive());
}

TEST_F(CEditeurEssai, TextsOfTheEditorsAreShort)
{
    // A month counts 30 days and a year 365. 90 minutes is no whole number of hours and stays in
    // minutes; 302400 is 210 days, which would make 7 months exactly, but is expected as 30 weeks.
    const std::pair<int, const char16_t*> s_tabDurees[] = {
        {90, u"90 minutes"}, {120, u"2 heures"},       {1440, u"1 jour"},       {10080, u"1 semaine"},
        {43200, u"1 mois"},  {129600, u"1 trimestre"}, {259200, u"1 semestre"}, {302400, u"30 semaines"},
        {525600, u"1 an"},   {60, u"1 heure"},         {0, u"0 minutes"}};
    for (const auto& [nMinutes, pszTexte] : s_tabDurees) EXPECT_EQ(sFormateDureeMinutes(nMinutes), pszTexte);
    // At most three decimals are kept, with rounding, and trailing zeros go: 3.1416 gives 3.142
    // and 10.0 gives 10.
    const std::pair<double, const char16_t*> s_tabReels[] = {
        {10.0, u"10"}, {0.25, u"0.25"}, {3.1416, u"3.142"}, {1.5, u"1.5"}, {0, u"0"}};
    for (const auto& [dValeur, pszTexte] : s_tabReels) EXPECT_EQ(sFormateReelCompact(dValeur), pszTexte);
    CXYString sMots(u"un, deux : (trois)");
    // Works in place: punctuation counts as space, runs shrink to one space and none is left at
    // the end.
    NormaliseEspaces(sMots);
    EXPECT_EQ(sMots, u"un deux trois");
    EXPECT_EQ(nProprieteFenetreInterne(9), PROP_FENETREDETAILLIGNE);
    EXPECT_EQ(nProprieteFenetreInterne(10), -1);
}
