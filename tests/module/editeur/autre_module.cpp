// Another module, which knows nothing of documents and views, works on windows through the editor's interfaces alone.

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/model/item_defaults.h"
#include "description/framework/neutral_tab.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "module/interface/common_editor_interface.h"
#include "module/interface/control_interfaces.h"
#include "module/interface/elements_for_host.h"
#include "module/interface/project_elements.h"
#include "module/interface/window_editor.h"
#include "objects/window/editable_elements.h"
#include "objects/window/window_object.h"
#include "platform/host/code/code_links.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/interface/tools/text_translation.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"
#include "styles/values/control_animations.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <functional>

namespace {
// The numbers are control types, passed to pCreeChampType and pCreeColonneType. INCONNU is one
// that the editor has to refuse, so it must stay outside the types it can create.
constexpr int SAISIE = 2, LIBELLE = 3, BOUTON = 4, SELECTEUR = 6, LISTE = 7, TABLE = 9, ONGLET = 16, INCONNU = 9999;
// These count kinds of data item, not controls: they go into the nType of a stDescriptionRubrique,
// where 5 and 39 mean something else than they would as a control type.
constexpr int RUBRIQUE_TEXTE = 39, RUBRIQUE_ENTIER = 5;
constexpr const char16_t* FICHIER = u"C:\\projet\\FEN_A.kxw";

// Gives each text back with a mark.
class CTraducteur : public ITraductionHote
{
public:
    // Texts are kept in the order in which they come, each with its information, because that
    // order is the one in which bTexteSuivant hands them back. The language is ignored.
    void RecoitTexte(int, const CXYString& sTexte, const stInfoTraduction& st) override
    {
        m_tabTextes.emplace_back(st, sTexte);
    }
    bool bTexteSuivant(int, CXYString& sTexte, stInfoTraduction& st) override
    {
        // Ends the sequence once as many texts were given back as were received. With nothing
        // received, 0 equals 0 and the first call already says no.
        if (m_nRendus == m_tabTextes.size()) return false;
        st = m_tabTextes[m_nRendus].first;
        // The index moves on here, after the information of the same entry was copied, so text and
        // information stay a pair. "Fichier" goes out as "Fichier (en)".
        sTexte = sChaineFormatee(u"%s (en)", m_tabTextes[m_nRendus++].second.sGetChaine());
        return true;
    }
    // Answers like bTexteSuivant but with source language 0 and an empty source text. Both methods
    // advance the same counter, so a text taken through one isn't given again by the other.
    bool bTexteTraduitSuivant(int nLangue, CXYString& sTexte, int& nSource, CXYString& sSource,
                              stInfoTraduction& st) override
    {
        nSource = 0;
        sSource.Vide();
        return bTexteSuivant(nLangue, sTexte, st);
    }

private:
    std::vector<std::pair<stInfoTraduction, CXYString>> m_tabTextes;
    // Nothing sets it back to 0, so one translator gives its texts back a single time.
    std::size_t m_nRendus = 0;
};

// Fixture that reaches the editor through the module registry and the code links. Its tests start
// from clBatit, which builds a window with known controls, from groups made by pGroupe, or from
// both; sEtat gives a picture of the window to compare before and after.
class CAutreModule : public CProgrammeEssai
{
protected:
    CAutreModule() : CProgrammeEssai(false) {} // somebody answers the dialogs
    // The result is dereferenced unchecked, so nType must be one that has an editor. Type 3 has
    // none: the registry answers null for it.
    IEditeurFenetre& clEd(int nType = 2) { return *m_pclProgramme->clGetModules().pGetEditeurFenetre(nType); }
    ICode2KXx& clLien() { return *CRegistreLiens::clGet().pGet(2); }

    // Builds FEN_A with a control of five types and a menu option, and returns the open object.
    // The additions are in memory alone; a test that needs them in the file calls bSauveObjet
    // itself.
    CTReference<CObjetFenetre> clBatit()
    {
        // The script must save and close the window, as the next line opens it again by name
        // through the editor interface. An empty string from sLance means that the script reported
        // nothing.
        EXPECT_EQ(sLance("CreeFenetre(\"FEN_A\")\nSauveFenetre()\nFermeFenetre()"), "");
        CTReference<CObjetFenetre> clObjet = clEd().pOuvreObjet(u"FEN_A", {}, true);
        // The order of this list is the order of the controls in the window, with the tab control
        // last. ControlsAndColumnsAreChangedThroughInterfacesOfTheirOwn counts on it when it moves
        // two of them.
        for (const auto& [nType, pszNom] : {std::pair{BOUTON, u"BTN_A"},
                                            {SAISIE, u"SAI_A"},
                                            {SELECTEUR, u"SEL_A"},
                                            {TABLE, u"TAB_A"},
                                            {ONGLET, u"ONG_A"}})
            EXPECT_TRUE(clEd().pCreeChampType(*clObjet, nType, pszNom));
        EXPECT_TRUE(clEd().pAjouteOptionSousMenu(*clObjet, nullptr, u"OPT_A", -1, u"Fichier"));
        return clObjet;
    }
    // All that a refusal might have touched.
    std::string sEtat(CObjetFenetre& clObjet)
    {
        // One line for each element: full name, caption and the four edges of its rectangle. An
        // element added, removed, renamed or moved therefore changes the string. Other properties
        // don't show in it.
        std::string s;
        for (int i = 0; i < clEd().nGetNbElements(clObjet); ++i) {
            // The index stays below nGetNbElements, which is why the pointer is dereferenced
            // without a test.
            CEBase& cl = *clEd().pGetElement(clObjet, i);
            const RECT rc = clEd().GetRectElement(clObjet, &cl);
            s += s8Bits(sChaineFormatee(u"%s %s %d %d %d %d\n", cl.NomComplet(), cl.sLitProp(PROP_LIBELLE), rc.left,
                                        rc.top, rc.right, rc.bottom)
                            .sGetChaine());
        }
        return s;
    }
    // Gives an empty group from the host's group service. The caller owns it through the
    // unique_ptr.
    static std::unique_ptr<IKXGroup> pGroupe()
    {
        return nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES)->pCreeGroupe();
    }
};
} // namespace

// Follows one window through the editor's interface: texts and a binding, table columns,
// translation, drawing into a bitmap, saving, and the search for windows that depend on it.
TEST_F(CAutreModule, BuildsChangesTranslatesAndDrawsAWindow)
{
    const CTReference<CObjetFenetre> clObjet = clBatit();
    CEBase& clBouton = *clEd().pChercheElementParNom(*clObjet, u"BTN_A");
    EXPECT_TRUE(clEd().EcritProprieteTexte(*clObjet, &clBouton, PROP_LIBELLE, u"Valider"));
    std::vector<stINFOLISTEDETAIL> tabNoms;
    CEBase& clSaisie = *clEd().pChercheElementParNom(*clObjet, u"SAI_A");
    EXPECT_TRUE(clEd().bEcritProprieteTexte(clSaisie, PROP_LIENOB, u"Client.Nom"));
    // The count is that of the bindings found: 1 for the edit control just bound to Client.Nom. A
    // null control is accepted and counts 0.
    EXPECT_EQ(clEd().pGetEditeurFenPageEtatCommun()->TraiteNomsLogiquesLiaisons(&clSaisie, tabNoms), 1);
    EXPECT_EQ(clEd().pGetEditeurFenPageEtatCommun()->TraiteNomsLogiquesLiaisons(nullptr, tabNoms), 0);

    CEBase& clTable = *clEd().pChercheElementParNom(*clObjet, u"TAB_A");
    // The number in brackets sets two columns of one name apart. sGetNom gives the same name for
    // both, while sGetNomChemin still tells them from each other.
    const CEBase* pclPremiere = clEd().pCreeColonneType(*clObjet, clTable, SAISIE, u"COL_X[1]");
    const CEBase* pclSeconde = clEd().pCreeColonneType(*clObjet, clTable, SAISIE, u"COL_X[2]");
    // An ASSERT, because both pointers are dereferenced right after.
    ASSERT_TRUE(pclPremiere && pclSeconde);
    EXPECT_EQ(pclPremiere->sGetNom(), pclSeconde->sGetNom()) << "one group";
    EXPECT_NE(pclPremiere->sGetNomChemin(), pclSeconde->sGetNomChemin());

    // The part behind the tab is the shortcut. It is written for all layouts before the export, so
    // that the translation has a text with keys to deal with.
    CEBase& clOption = *clEd().pChercheElementParNom(*clObjet, u"OPT_A");
    clOption.bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"Fichier\tCtrl+F"));
    const auto clTextes = clEd().pCreeObjetTraduction(*clObjet);
    const int nAnglais = 5;
    CTraducteur clTraducteur;
    // The second number is tried when the first export returns false; after a success the ||
    // leaves it out. Either way the texts collect in the same translator.
    EXPECT_TRUE(clTextes->bExporteTextes(u"FEN_A", 0, clTraducteur) ||
                clTextes->bExporteTextes(u"FEN_A", 1, clTraducteur));
    // The language is added to the translation object before texts are put back in it.
    clTextes->bAjouteLangue(nAnglais);
    // Takes the marked texts back out of clTraducteur, which still holds what the export gave it.
    EXPECT_TRUE(clTextes->bReintegreTextes(u"FEN_A", nAnglais, clTraducteur));
    CAny clTraduit;
    EXPECT_TRUE(clOption.LitPropAgencement(PROP_LIBELLE, nAnglais, clTraduit));
    // CTraducteur puts its mark at the very end of what it receives. Had it been given the whole
    // caption, the result would be "Fichier\tCtrl+F (en)"; the mark before the tab shows that the
    // keys were held back and joined again afterwards.
    EXPECT_EQ(clTraduit.sVersTexte(), u"Fichier (en)\tCtrl+F") << "the keys stay behind the caption";

    const SIZE taille = clObjet->pGetFenetre()->GetTaille();
    const HDC hdcEcran = GetDC(nullptr), hdc = CreateCompatibleDC(hdcEcran);
    // The bitmap is made from the screen's DC: a new memory DC holds a monochrome bitmap of one
    // pixel, and one compatible with that would be monochrome too.
    const HBITMAP hImage = CreateCompatibleBitmap(hdcEcran, taille.cx, taille.cy);
    const HGDIOBJ hAvant = SelectObject(hdc, hImage);
    // The middle pixel is read before and after the drawing and the two are compared, so the test
    // depends on no particular colour of the theme.
    const COLORREF clAvant = GetPixel(hdc, taille.cx / 2, taille.cy / 2);
    clEd().Dessine(*clObjet, nullptr, hdc, {0, 0});
    EXPECT_NE(GetPixel(hdc, taille.cx / 2, taille.cy / 2), clAvant);
    // The old bitmap goes back first, since GDI doesn't delete one that is still selected. The
    // memory DC was created and is deleted; the screen's was borrowed with GetDC and is released.
    SelectObject(hdc, hAvant);
    DeleteObject(hImage);
    DeleteDC(hdc);
    ReleaseDC(nullptr, hdcEcran);

    // The call returns the value that was in force before it. The first gives 0 and sets 2, the
    // second gives 2 and sets 0 again.
    EXPECT_EQ(clEd().TransmetObjetVifValeur(*clObjet, clBouton, 2), 0);
    EXPECT_EQ(clEd().TransmetObjetVifValeur(*clObjet, clBouton, 0), 2) << "as it was drawn before";
    EXPECT_TRUE(clEd().bSauveObjet(*clObjet));

    EXPECT_EQ(sLance("CreeFenetre(\"FEN_B\")\nSauveFenetre()\nFermeFenetre()"), "");
    const CTReference<CObjetFenetre> clAutre = clEd().pOuvreObjet(u"FEN_B", {}, true);
    // FEN_B becomes dependent through its text, which names FEN_A. It is saved before the search.
    clEd().FixeTexteObjet(*clAutre, u"Opened by FEN_A");
    EXPECT_TRUE(clEd().bSauveObjet(*clAutre));
    std::vector<CXYString> tabFenetres;
    ListeFenetresDependantes(tabFenetres, u"FEN_A");
    // The second call adds to the same vector, so the check below covers names that were already
    // in the list when the search began.
    ListeFenetresDependantes(tabFenetres, u"FEN_A");
    EXPECT_EQ(tabFenetres, std::vector<CXYString>{u"FEN_B"}) << "once";
}

// Runs a table of requests that the editor must turn down, and compares the window's state after
// each with the state before the first.
TEST_F(CAutreModule, WhatCantBeIsRefusedAndChangesNothing)
{
    const CTReference<CObjetFenetre> clObjet = clBatit();
    CObjetFenetre& cl = *clObjet;
    IEditeurFenetre& ed = clEd();
    // Dereferences what the search finds, so it may be used just for names that clBatit has made.
    const auto clDe = [&](const char16_t* psz) -> CEBase& { return *ed.pChercheElementParNom(cl, psz); };
    CEBase &clBouton = clDe(u"BTN_A"), &clSaisie = clDe(u"SAI_A"), &clTable = clDe(u"TAB_A"),
           &clOnglet = clDe(u"ONG_A"), &clSelecteur = clDe(u"SEL_A"), &clOption = clDe(u"OPT_A");
    // Shared by the cases that work on a group. It has to stay empty through all of them, which is
    // checked after the loop.
    const std::unique_ptr<IKXGroup> pclVide = pGroupe();
    const CListeLangue clLangues;
    // Each function returns true if the editor did what it should have refused. Cases that end in
    // ", false" or "&& false" don't judge the answer of the call: for them the comparison of
    // states is the check. The lambdas capture by reference, so what they use must be declared
    // before the table and live as long as it does.
    const std::pair<const char*, std::function<bool()>> tabRefus[] = {
        {"a type that nobody knows", [&] { return ed.pCreeChampType(cl, INCONNU, u"X") != nullptr; }},
        {"the same outside", [&] { return ed.bCreeChampDansDonnees(*pclVide, INCONNU, {}, {}, clLangues); }},
        {"the same, described", [&] { return ed.bEditeChampDansDonnees(*pclVide, {.nType = INCONNU}, {}, clLangues); }},
        {"a reaction of nothing", [&] { return ed.pCreeReactionChamp(*pclVide, {}, {}); }},
        {"an interface on nothing", [&] { return ed.pCreeInterfaceChampDepuisBuffer(*pclVide) != nullptr; }},
        {"nothing, placed", [&] { return ed.pCreeChampDepuisFlux(cl, *pclVide, u"X") != nullptr; }},
        {"data that aren't there", [&] { return ed.pCreeChampPourLiaison(cl, u"Rien.Nom", u"X") != nullptr; }},
        {"a name that is taken", [&] { return ed.bRenommeElement(cl, clBouton, u"SAI_A"); }},
        {"a pane of a button", [&] { return ed.pAjouteVolet(cl, clBouton, u"X") != nullptr; }},
        {"a pane before the first", [&] { return ed.bDeplaceElementDansVolet(cl, clOnglet, -1, clBouton); }},
        {"a pane past the last", [&] { return ed.bDeplaceElementDansVolet(cl, clOnglet, 99, clBouton); }},
        {"into itself", [&] { return ed.bDeplaceElementDansConteneur(cl, clOnglet, clOnglet); }},
        {"into an edit control", [&] { return ed.bDeplaceElementDansConteneur(cl, clSaisie, clBouton); }},
        {"an option of an edit control", [&] { return ed.pAjouteOption(cl, clSaisie) != nullptr; }},
        {"an option before the first", [&] { return ed.bSupprimeOption(cl, clSelecteur, -1); }},
        {"an option past the last", [&] { return ed.bSupprimeOption(cl, clSelecteur, 99); }},
        {"a column of a button", [&] { return ed.pCreeColonneType(cl, clBouton, SAISIE, u"X") != nullptr; }},
        {"a list in a column", [&] { return ed.pCreeColonneType(cl, clTable, LISTE, u"X[2]") != nullptr; }},
        {"a column past the last", [&] { return ed.SupprimeColonne(cl, clTable, 99), false; }},
        {"a column before the first", [&] { return ed.SupprimeColonne(cl, clTable, -1), false; }},
        {"a control as a menu", [&] { return ed.pAjouteOptionSousMenu(cl, &clBouton, {}, -1, u"X") != nullptr; }},
        {"a control as an option", [&] { return ed.ModifieOptionMenu(cl, clBouton, u"X", u"X", u"X"), false; }},
        {"an option that is none", [&] { return ed.SupprimeOptionMenu(cl, clBouton); }},
        {"options past the last", [&] { return ed.pGetOptionMenu(cl, &clOption, 9) != nullptr; }},
        {"a template that it doesn't follow",
         [&] { return ed.RemplaceModeles(cl, u"C:\\x.kxt", u"MOD_X", u"MOD_Z", u"C:\\z.kxt") != 0; }},
        {"a template without a name", [&] { return ed.RemplaceModeles(cl, u"C:\\x.kxt", {}, {}, {}) != 0; }},
        {"a window without name and path", [&] { return bool(ed.pOuvreObjet({}, {})); }},
        {"a window that isn't there", [&] { return bool(ed.pOuvreObjet(u"FEN_Z", {})); }},
        {"one of another kind", [&] { return bool(clEd(8).pOuvreObjet({}, FICHIER)) && false; }},
        {"a control of a closed window", [&] { return ed.bMontreChampQualifie(u"FEN_A.BTN_A"); }},
        {"a part without name", [&] { return pGetElementQualifie(&cl, u".BTN_A") != nullptr; }},
        {"a child past the last", [&] { return pGetElementQualifie(&cl, u"FEN_A.ONG_A", 99) != nullptr; }},
        {"a command that nobody runs", [&] { return ed.bInterrogeHote(1) || ed.bInterrogeHote2(1); }},
    };
    // Taken once, after the controls were looked up and before any case runs.
    const std::string sAvant = sEtat(cl);
    for (const auto& [pszCas, pfn] : tabRefus) {
        EXPECT_FALSE(pfn()) << pszCas;
        // Compared after every case and not once at the end, so that the message names the first
        // case that left a trace.
        EXPECT_EQ(sEtat(cl), sAvant) << pszCas;
    }
    EXPECT_EQ(pclVide->nGetNbEntrees(), 0);
    // For a type without an editor the registry gives null, which is why clEd can't be used here.
    EXPECT_EQ(m_pclProgramme->clGetModules().pGetEditeurFenetre(3), nullptr);
    // A qualified name starts with the window and goes on with the element. An empty name stands
    // for the window's main element.
    EXPECT_EQ(pGetElementQualifie(&cl, u"FEN_A.BTN_A"), &clBouton);
    EXPECT_EQ(pGetElementQualifie(&cl, {}), cl.pGetElementPrincipal());
    EXPECT_EQ(pChercheElementParIdentifiant(*cl.pGetFenetre(), clBouton.qwGetIdentifiantUnique()), &clBouton);
}

// It keeps the control, and knows nothing of what is in it.
TEST_F(CAutreModule, HasAControlDescribedThatFollowsItsItem)
{
    // Language 5 is added to a fresh list, which goes to each editing of the control below.
    CListeLangue clLangues;
    clLangues.nAjouteLangue(5);
    const std::unique_ptr<IKXGroup> pclGroupe = pGroupe();
    // The item behind the control. Its size of 20 is what a new control is expected to take over.
    const stDescriptionRubrique stTexte{.nType = RUBRIQUE_TEXTE, .nTaille = 20, .sLibelle = u"Nom"};
    // Builds a new interface from the group at each call, so it reads what was really stored there
    // and not a copy from earlier. It gives 0 if the property can't be read, and needs a group
    // that already holds a control.
    const auto nLit = [&](int nPropriete) {
        int n = 0;
        clEd().pCreeInterfaceChampDepuisBuffer(*pclGroupe)->bLitProprieteEntier(nPropriete, n);
        return n;
    };

    // The answer is prepared before the call that opens the dialog, because that call returns only
    // once the dialog is closed.
    AttendDialogue(u"OngletSaisie", [](CFenetrePilotee& cl) { cl.Clique(u"ESC"); });
    // The group is empty, so the type has to be given. The control made from the item is stored
    // although the dialog was left with Escape.
    ASSERT_TRUE(clEd().bEditeChampDansDonnees(*pclGroupe, {.nType = SAISIE}, stTexte, clLangues))
        << "a new one is kept";
    EXPECT_EQ(clEd().nGetTypeChampDonnees(*pclGroupe), SAISIE);
    EXPECT_EQ(pclGroupe->nGetNbEntrees(), 1);
    EXPECT_EQ(nLit(PROP_TAILLE), 20);

    // The same Escape on a control that exists already: the 33 typed is dropped, the call returns
    // false and the size remains 20.
    AttendDialogue(u"OngletSaisie", [](CFenetrePilotee& cl) {
        cl.Saisit(u"TAILLE_", u"33");
        cl.Clique(u"ESC");
    });
    // The description is left empty from here on, since the type is now known from the group
    // itself.
    EXPECT_FALSE(clEd().bEditeChampDansDonnees(*pclGroupe, {}, stTexte, clLangues));
    EXPECT_EQ(nLit(PROP_TAILLE), 20);
    // With the OK button the typed size replaces the one that came from the item: 33 is stored
    // though stTexte still says 20.
    AttendDialogue(u"OngletSaisie", [](CFenetrePilotee& cl) {
        cl.Saisit(u"TAILLE_", u"33");
        cl.Clique(u"BTN_OK");
    });
    EXPECT_TRUE(clEd().bEditeChampDansDonnees(*pclGroupe, {}, stTexte, clLangues));
    EXPECT_EQ(nLit(PROP_TAILLE), 33);

    // The item turns from a text into an integer of 4 bytes. The type of entry has to change with
    // it, so the old one is kept for the comparison.
    const int nType = nLit(PROP_TYPESAISIE);
    EXPECT_TRUE(clEd().pCreeReactionChamp(*pclGroupe, stTexte, {.nType = RUBRIQUE_ENTIER, .nTaille = 4}));
    EXPECT_NE(nLit(PROP_TYPESAISIE), nType);
    // The control was changed in place: a second entry would mean that the reaction had added a
    // new one.
    EXPECT_EQ(pclGroupe->nGetNbEntrees(), 1);
}

// ---- As the code editor reaches elements ----------------------------------------------------------------------------

TEST_F(CAutreModule, ElementsAreReachedByTheirNames)
{
    // FEN_A doesn't exist yet. Closing and reloading must cope with a window that isn't open,
    // while showing one of its controls isn't possible.
    EXPECT_EQ(clLien().nFermeObjetEtat(u"FEN_A"), IDNO) << "nothing is open";
    EXPECT_TRUE(clLien().bExecuteCommande(COMMANDECODE_RECHARGE, u"FEN_A"));
    EXPECT_FALSE(clLien().bCommandePossible(COMMANDECODE_MONTRE, u"FEN_A.BTN_A"));
    // The object from clBatit is a temporary whose reference goes at the end of the statement.
    // What follows opens the window from the file, through the code link.
    ASSERT_TRUE(clEd().bSauveObjet(*clBatit()));
    ASSERT_TRUE(clLien().bOuvreObjet(u"FEN_A", {}, true));
    EXPECT_EQ(clLien().nEcritTexte(u"FEN_A", u"0123456789"), 10);
    char16_t tabTexte[3];
    // The array holds 3 characters, yet the answer is the full length of 10. Just "012" is copied,
    // without a closing zero, hence the explicit length in the next line.
    EXPECT_EQ(clLien().nLitTexte(u"FEN_A", tabTexte), 10);
    EXPECT_EQ(std::u16string_view(tabTexte, 3), u"012");
    // Both start as the opposite of what is expected, so the check passes only if the call has
    // written them.
    bool bModifiable = false, bLectureSeule = true;
    EXPECT_TRUE(clLien().bGetEtatLecture(u"FEN_A", bModifiable, bLectureSeule));
    EXPECT_TRUE(bModifiable && !bLectureSeule);
    EXPECT_TRUE(clLien().bSauveObjet(u"FEN_A", false));
    EXPECT_TRUE(clLien().bExecuteCommande(COMMANDECODE_RECHARGE, u"FEN_A"));
    // An empty buffer asks for the length alone. The 10 characters survive the reload because the
    // text was saved before it.
    EXPECT_EQ(clLien().nLitTexte(u"FEN_A", {}), 10) << "it is in the file";
    EXPECT_TRUE(clLien().bFermeObjet(u"FEN_A"));
    EXPECT_EQ(clLien().pChercheObjetOuvert(u"FEN_A"), nullptr);

    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)"), "");
    // Asks a script for the full name of the selected element. The line break at the end comes
    // from Affiche.
    const auto sSelection = [&] { return sLance("NomComplet(x)\nAffiche(x)"); };
    EXPECT_TRUE(clLien().bExecuteCommande(COMMANDECODE_MONTRE, u"FEN_A.BTN_A"));
    EXPECT_EQ(sSelection(), "FEN_A.BTN_A\n");
    EXPECT_TRUE(clLien().bExecuteCommande(COMMANDECODE_SELECTIONNE, u"FEN_A.SAI_A"));
    EXPECT_EQ(sSelection(), "FEN_A.SAI_A\n");
    // The window itself and a name that isn't in it are both accepted, but neither moves the
    // selection away from SAI_A.
    for (const char16_t* psz : {u"FEN_A", u"FEN_A.Rien"}) {
        EXPECT_TRUE(clLien().bExecuteCommande(COMMANDECODE_MONTRE, psz));
        EXPECT_EQ(sSelection(), "FEN_A.SAI_A\n") << "it comes to the front, and no more";
    }
    // What the editor offers for an open window addressed by its name alone. The last two rows are
    // numbers outside the known commands: 14 is refused again when it is executed, at the end of
    // the test.
    constexpr std::pair<int, bool> tabPossibles[] = {{COMMANDECODE_TESTE, true},
                                                     {COMMANDECODE_MONTRE, true},
                                                     {COMMANDECODE_ELEMENT, true},
                                                     {COMMANDECODE_EXTRAIT, false},
                                                     {COMMANDECODE_REINTEGRE, false},
                                                     {COMMANDECODE_PERIME, false},
                                                     {COMMANDECODE_FERME, true},
                                                     {COMMANDECODE_VERIFIE, false},
                                                     {14, false},
                                                     {-1, false}};
    for (const auto& [nCommande, bPossible] : tabPossibles)
        EXPECT_EQ(clLien().bCommandePossible(nCommande, u"FEN_A"), bPossible) << nCommande;
    m_pclProgramme->clGetModules().LiberePilote(); // from here on somebody answers
    EXPECT_TRUE(clLien().bExecuteCommande(COMMANDECODE_DECRIT, u"FEN_A.BTN_A"));
    // The command has returned while the description is yet to be answered, so the message loop
    // has to run before the dialog can be looked for.
    bureau::Travaille();
    CFenetrePilotee clDescription = clDialogueOuvert(u"OngletBouton");
    EXPECT_EQ(clDescription.sTexte(u"NOM_"), u"BTN_A");
    clDescription.Clique(u"ESC");
    // No window FEN_Z exists, so there is nothing to bring to the front. That differs from an
    // unknown element of a window that is there, which is accepted above.
    EXPECT_FALSE(clLien().bExecuteCommande(COMMANDECODE_MONTRE, u"FEN_Z.BTN_A"));
    EXPECT_FALSE(clLien().bExecuteCommande(14, u"FEN_A"));
}

// Sends commands by name to a window open in its editor and looks at the view and the object for
// their effect.
TEST_F(CAutreModule, CommandsOfTheCodeEditorReachWhatAWindowIsMadeOf)
{
    constexpr int PLAN = 2;
    ASSERT_TRUE(clEd().bSauveObjet(*clBatit()));
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)"), "");
    // The cast relies on the window opened just above being the active view. The object is taken
    // from that view, not from clBatit, whose reference is gone.
    auto& clVue = *static_cast<CVueFenetre*>(m_pclProgramme->pGetVueActive());
    CObjetFenetre& clObjet = *clVue.pGetObjetFenetre();
    const auto bFait = [&](int nCommande, const char16_t* pszNom = u"FEN_A") {
        return clLien().bExecuteCommande(nCommande, pszNom);
    };
    // A plane can be shown by its name like an element: the command switches the view to plane 2.
    clObjet.pGetFenetre()->FixeNomPlan(PLAN, u"Détails");
    EXPECT_TRUE(bFait(COMMANDECODE_MONTRE, u"FEN_A.Détails"));
    EXPECT_EQ(clVue.nGetPlan(), PLAN);
    // Two controls share a group name. Showing that name selects both, though no element is called
    // so.
    for (const char16_t* psz : {u"BTN_A", u"SAI_A"})
        clObjet.pChercheElementParNom(psz)->bEcritProp(PROP_GROUPE, CAny(u"Saisie"));
    EXPECT_TRUE(bFait(COMMANDECODE_MONTRE, u"FEN_A.Saisie"));
    EXPECT_EQ(tabGetSelection(&clVue).size(), 2);

    // Reading gives up the right to write and the next command takes it back, so the commands
    // after them find the window writable.
    EXPECT_TRUE(bFait(COMMANDECODE_LECTURE));
    EXPECT_FALSE(clObjet.bDetientEcriture());
    EXPECT_TRUE(bFait(COMMANDECODE_ECRITURE));
    EXPECT_TRUE(clObjet.bDetientEcriture());
    EXPECT_TRUE(bFait(COMMANDECODE_NOMME));
    // Closes the view that clVue and clObjet refer to, so neither is used past this line. The next
    // command opens the window again.
    EXPECT_TRUE(bFait(COMMANDECODE_FERME));
    EXPECT_TRUE(bFait(COMMANDECODE_ROUVRE));
    EXPECT_TRUE(bFait(COMMANDECODE_ELEMENT));
    EXPECT_FALSE(bFait(COMMANDECODE_ELEMENT, u"FEN_Z"));
}

// Works on the file of a window through its element name, first while it is closed, then while it
// is open as an object, and last through a document in the editor.
TEST_F(CAutreModule, FilesAreReadAndWrittenByTheNamesOfTheirElements)
{
    const CXYString sNom = u"FEN_A";
    ASSERT_TRUE(clEd().bSauveObjet(*clBatit()));
    STInfoExplorateur stInfo;
    stInfo.pszNom = sNom;
    EXPECT_TRUE(clLien().bLitObjet(stInfo, false));
    EXPECT_EQ(clLien().pChercheObjetOuvert(sNom), nullptr) << "only for the time of it";
    // Rewriting manages without an open window, whereas bEcritObjet writes one that is open and
    // therefore fails here.
    EXPECT_TRUE(clLien().bReecritObjet(sNom));
    EXPECT_FALSE(clLien().bEcritObjet(sNom)) << "nothing is open";

    ASSERT_TRUE(clLien().bOuvreObjet(sNom, {}, true));
    {
        // The holder lives in a block of its own, so its hold ends before the calls that rewrite,
        // release and close the object.
        const CPtrEdObjet clTenu(clLien().pGetObjetEd(sNom));
        EXPECT_EQ(clTenu.get(), clLien().pChercheObjetOuvert(sNom));
        EXPECT_EQ(clLien().pGetInterfaceObjet(sNom), &clProjet());
    }
    OnStack<CKXBuffer> clCode;
    // The real code is copied aside first, as nEcritPartie is about to replace it with a few
    // bytes. bFixePartie puts it back before anything is written to the file.
    clEd().pGetObjetHoteAttache(*clEd().pOuvreObjet(sNom, {}))->Ecrit(clCode);
    CSimpleBuffer clOctets;
    // 6 is the number of characters in "Info()" without the closing zero, and the size of the part
    // has to agree.
    clOctets.Copie("Info()", 6);
    EXPECT_TRUE(clLien().nEcritPartie(sNom, clOctets));
    EXPECT_EQ(clLien().nGetTaillePartie(sNom), 6);
    EXPECT_TRUE(clLien().bFixePartie(sNom, clCode));
    EXPECT_EQ(clLien().nGetTaillePartie(sNom), static_cast<int>(clCode.nGetTailleActuelle()));
    EXPECT_TRUE(clLien().bEcritObjet(sNom));
    EXPECT_TRUE(clLien().bEnregistreObjet(sNom));

    // After the file is released the object reports itself as read only, until bRecharge makes it
    // writable again.
    EXPECT_TRUE(clLien().bLibereFichier(sNom));
    // bChange starts as true because the reload has to clear it: the file is still as it was last
    // written.
    bool bModifiable = false, bLectureSeule = false, bChange = true;
    EXPECT_TRUE(clLien().bGetEtatLecture(sNom, bModifiable, bLectureSeule) && bLectureSeule);
    EXPECT_TRUE(clLien().bRecharge(sNom, true, bChange));
    EXPECT_FALSE(bChange);
    EXPECT_TRUE(clLien().bGetEtatLecture(sNom, bModifiable, bLectureSeule) && !bLectureSeule);
    EXPECT_TRUE(clLien().bFermeObjet(sNom));

    // The object was closed and no document shows it. Saving a document needs one, which the
    // script below opens.
    EXPECT_FALSE(clLien().bSauveDocument(sNom));
    // The added control makes the document modified, so that the save has something to do and
    // IsModified has something to lose.
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)\nAjouteChamp(2, Rect(20,220,120,244), \"SAI_Neuf\")"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    EXPECT_TRUE(clLien().bSauveDocument(sNom));
    EXPECT_FALSE(m_pclProgramme->pGetVueActive()->GetDocument()->IsModified());
    // An empty answer stands for a file dialog that was cancelled. It has to be ready before the
    // call that asks.
    bureau::RepondFichier({});
    EXPECT_FALSE(clLien().bSauveDocumentSous(sNom)) << "the user gave up";
}

TEST_F(CAutreModule, ControlsAndColumnsAreChangedThroughInterfacesOfTheirOwn)
{
    const CTReference<CObjetFenetre> clObjet = clBatit();
    // Makes a new interface at every call. Two of them for the same name work on the same element.
    const auto pclChamp = [&](const char16_t* psz) {
        return clEd().pCreeInterfaceChamp(*clObjet, clEd().pChercheElementParNom(*clObjet, psz));
    };
    const auto pclSaisie = pclChamp(u"SAI_A"), pclBouton = pclChamp(u"BTN_A");
    EXPECT_EQ(pclSaisie->sGetNomComplet(), u"FEN_A.SAI_A");
    EXPECT_EQ(pclSaisie->nGetVersion(), 2);
    // Starts from -1, so a property that couldn't be read isn't taken for one that is 0.
    const auto nLit = [](IChampFenetre& cl, int nId) {
        int n = -1;
        cl.bLitProprieteEntier(nId, n);
        return n;
    };
    // Writing the rank of another control swaps the two. If the edit control had 1 and the button
    // 0, they would end with 0 and 1, so no rank is there twice.
    const int nSaisie = nLit(*pclSaisie, PROP_ORDRE), nBouton = nLit(*pclBouton, PROP_ORDRE);
    ASSERT_NE(nSaisie, nBouton);
    EXPECT_TRUE(pclSaisie->bEcritProprieteEntier(PROP_ORDRE, nBouton));
    EXPECT_TRUE(nLit(*pclSaisie, PROP_ORDRE) == nBouton && nLit(*pclBouton, PROP_ORDRE) == nSaisie)
        << "they exchange it";
    EXPECT_FALSE(pclSaisie->bEcritProprieteEntier(PROP_ATTTYPEBOUTON, 1)) << "it has none";
    EXPECT_TRUE(pclSaisie->bEcritProprieteTexte(PROP_LIBELLE, u"Nom"));
    CXYString sLibelle;
    EXPECT_TRUE(pclSaisie->bLitProprieteTexte(PROP_LIBELLE, sLibelle));
    EXPECT_EQ(sLibelle, u"Nom");
    const auto pclGroupe = pGroupe();
    EXPECT_TRUE(pclSaisie->bEcritDansStockage(*pclGroupe));
    // The control is stored as a single entry, as in the groups that the editor itself fills.
    EXPECT_EQ(pclGroupe->nGetNbEntrees(), 1);

    // In front of the first tab control, which comes last itself.
    const auto sOrdre = [&] {
        // Goes through the window's children until the index gives null. bEstChamp leaves out the
        // children that aren't controls.
        std::string s;
        for (int i = 0; const CEBase* pcl = clObjet->pGetFenetre()->pGetEnfantBase(i); ++i)
            if (pcl->bEstChamp()) s += s8Bits(pcl->sGetNom().sGetChaine()) + " ";
        return s;
    };
    // The controls start as BTN, SAI, SEL, TAB, ONG. The tab control goes in again and stays last;
    // the button then goes in just before it, which gives SAI, SEL, TAB, BTN, ONG.
    pclChamp(u"ONG_A")->InsereDansConteneurParent();
    pclBouton->InsereDansConteneurParent();
    EXPECT_EQ(sOrdre(), "SAI_A SEL_A TAB_A BTN_A ONG_A ");

    CEBase& clColonne =
        *clEd().pCreeColonneType(*clObjet, *clEd().pChercheElementParNom(*clObjet, u"TAB_A"), SAISIE, u"COL_A");
    const auto pclColonne = clEd().pCreeInterfaceColonne(clColonne);
    EXPECT_EQ(pclColonne->nGetTypeColonne(), SAISIE);
    EXPECT_TRUE(pclColonne->bEcritProprieteTexte(PROP_TITRE, u"Article"));
    // Read from the element and not through the interface, to see that the title has reached the
    // column.
    EXPECT_EQ(clColonne.sLitProp(PROP_TITRE), u"Article");
}

// Puts questions to the editor about controls of several kinds. The button serves as the one that
// has no content frame, no columns and no planning value.
TEST_F(CAutreModule, AsksForPlacesLooksAndDrawingsOfControls)
{
    constexpr int ZONE = 30, PLANNING = 80;
    const CTReference<CObjetFenetre> clObjet = clBatit();
    CEBase &clBouton = *clEd().pChercheElementParNom(*clObjet, u"BTN_A"),
           &clZone = *clEd().pCreeChampType(*clObjet, ZONE, u"ZR_A"),
           &clPlanning = *clEd().pCreeChampType(*clObjet, PLANNING, u"PLA_A");
    EXPECT_TRUE(clEd().pGetFenetreVive(*clObjet));
    EXPECT_EQ(clEd().pGetObjetHoteAttache(*clObjet), clObjet->pGetObjetCode());
    EXPECT_EQ(clEd().AppelleCodeObjet(*clObjet, 0), 0);
    // The four numbers are edges: the zone is 301 wide here, and 400 after the second ModifieRect.
    clZone.ModifieRect({20, 300, 321, 400});
    clZone.bEcritProp(PROP_ATTMODEANCRAGECOLZR, 1); // its cells follow its width
    RECT rc{};
    EXPECT_FALSE(clEd().bGetRectContenu(clBouton, rc)) << "it has no frame around its content";
    // The right side is evaluated because the left one is false, so both calls are seen to refuse
    // a button.
    EXPECT_FALSE(clEd().AjusteColonnesZoneRepetee(clBouton) || clEd().FixeNombreColonnesZoneRepetee(clBouton, 2));
    EXPECT_TRUE(clEd().FixeNombreColonnesZoneRepetee(clZone, 2));
    // The width changes after the number of columns was set, which gives AjusteColonnesZoneRepetee
    // a new width to fit them to.
    clZone.ModifieRect({20, 300, 420, 400});
    EXPECT_TRUE(clEd().AjusteColonnesZoneRepetee(clZone));
    EXPECT_GT(clEd().rGetValeurPlanning(clPlanning), 0);
    EXPECT_EQ(clEd().rGetValeurPlanning(clBouton), 0);
    EXPECT_EQ(clEd().nGetValeurObjetChamp(clBouton), 1) << "as the theme has it";
    EXPECT_FALSE(clEd().bDessineChampDansDC(clBouton, nullptr)) << "it is nowhere on show";
    EXPECT_TRUE(clEd().pCreeOngletSansAction());
    EXPECT_TRUE(clEd().pCreeObjetAnimationsProjet(OnStack<CKXBuffer>()));
    // Adopte takes over the pointer that the editor hands out, and the reference releases it at
    // the end of the test.
    const auto clEdition =
        CTReference<IElementEditableDansProduitCourant>::Adopte(clEd().pCreeElementEditableDansProduitCourant());
    // Any answer but EDITABLE_NON will do: the test asks whether FEN_A can be edited, not in which
    // way.
    EXPECT_NE(clEdition->nEstEditable(u"FEN_A", 2), IElementEditableDansProduitCourant::EDITABLE_NON);
}
