// The looks of every type of control: by identifier, and part by part.

#include "base/buffers/buffer_variants.h"
#include "base/drawing/free_positions.h"
#include "base/drawing/lightness.h"
#include "base/text/dates_and_colours.h"
#include "conversion/controls/style_part_copy.h"
#include "elements/base/element_factory.h"
#include "elements/window/window_element.h"
#include "features/templates/applying_template_window.h"
#include "features/templates/template_style_commands.h"
#include "modifications/common/selected_elements.h"
#include "modifications/properties/style_attribute_change.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/drawn_texts.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/only_frame.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/picture_stretching.h"
#include "platform/live/interface/property_ids.h"
#include "styles/objects/button_image_description.h"
#include "styles/objects/style_object_factory.h"
#include "styles/objects/style_object_interface.h"
#include "styles/parts/button_parts.h"
#include "styles/parts/text_frame_parts.h"
#include "styles/parts/toggle_parts.h"
#include "styles/values/style_access.h"
#include "styles/values/style_attribute_vocabulary.h"
#include "templates/model/template_manager.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <set>
#include <sstream>

namespace {
constexpr COLORREF ROSE = RGB(255, 64, 160);

std::string sTexte(const CXYString& s) { return s8Bits(s.sGetChaine()); }

// The looks in the form in which they are saved. Two controls or moments are compared through
// these bytes, which also shows differences that no drawing would.
std::string sOctetsLooks(const IApparence& clLooks)
{
    OnStack<CKXBuffer> cl;
    clLooks.Ecrit(cl);
    return {cl.pGetDonnees(), cl.pGetDonnees() + cl.nGetTailleActuelle()};
}

// The bytes of the control's picture. Tests compare two of them inside EXPECT_TRUE, so a failure
// doesn't print the binary data.
std::string sImage(CEBase& clElement)
{
    CAny clImage;
    EXPECT_TRUE(clElement.ImageElement(clImage));
    const CSimpleBuffer cl = clOctetsValeur(clImage);
    return {cl.pGetDonnees(), cl.pGetDonnees() + cl.nGetTaille()};
}

// What is seen in the lower left corner, inside the frame or at x, when the control stands on pink.
COLORREF clCoinSurRose(const CEBase& clElement, int x = 1)
{
    const HDC hdcEcran = GetDC(nullptr), hdc = CreateCompatibleDC(hdcEcran);
    const RECT rc = clElement.GetRectLocal();
    // The bitmap is made for the screen and not for hdc: a new memory context holds a monochrome
    // bitmap, and one that is compatible with it would have no colours.
    const HBITMAP hImage = CreateCompatibleBitmap(hdcEcran, rc.right, rc.bottom);
    const HGDIOBJ hAvant = SelectObject(hdc, hImage);
    const HBRUSH hRose = CreateSolidBrush(ROSE);
    FillRect(hdc, &rc, hRose);
    clElement.pGetObjetAssocie()->Dessine(hdc, rc);
    // The last row is rc.bottom - 1, so this is the row just above it. With x = 1 the point is
    // inside a frame one pixel thick, with x = 0 it is on the frame.
    const COLORREF cl = GetPixel(hdc, x, rc.bottom - 2);
    // The former bitmap has to go back first, since GDI doesn't delete a bitmap that is still
    // selected in a context.
    SelectObject(hdc, hAvant);
    DeleteObject(hRose);
    DeleteObject(hImage);
    DeleteDC(hdc);
    ReleaseDC(nullptr, hdcEcran);
    return cl;
}

// A valid value of the same sort that differs.
CAny clAutreValeur(DWORD dw, CAny cl)
{
    // The value that was read serves as the start of the new one, so its flags are cleared before
    // it is changed.
    cl.FixeDrapeaux(0);
    // Free positions are asked for before the type of the value, because they need a structure of
    // their own and not just other bytes.
    if (nAttributStyle(dw) == ATTRIBUT_POSITIONSLIBRES) {
        stPairePositionLibre st;
        st.stLibelle.FixeRect({10, 5, 60, 25});
        return st.clVersValeur();
    }
    if (cl.nGetType() == TYPEANY_BOOL) return clValeurBooleenne(!cl.nVersEntier());
    if (cl.nGetType() == TYPEANY_UI4) return clValeurCouleur(ROSE);
    // Only positions from 0 up become LIBELLE_AUCUN. A negative one goes on to the next line and
    // is raised by one.
    if (cl.nGetType() == TYPEANY_I4 && nAttributStyle(dw) == ATTRIBUT_POSITIONLIBELLE && cl.nVersEntier() >= 0)
        return CAny(LIBELLE_AUCUN);
    // A frame gets a fixed type, because its number plus one need not be a type that exists. Other
    // integers just count up.
    if (cl.nGetType() == TYPEANY_I4) return CAny(nAttributStyle(dw) == ATTRIBUT_TYPECADRE ? 3 : cl.nVersEntier() + 1);
    if (cl.nGetType() == TYPEANY_R8)
        cl.AffecteReel(7);
    else if (cl.nGetType() == TYPEANY_BIN) {
        // The new block is as long as the old one but has at least 4 bytes. It is all zeros except
        // for the first: an empty value becomes 2, 0, 0, 0.
        std::vector<BYTE> tabOctets(std::max<DWORD>(clOctetsValeur(cl).nGetTaille(), 4));
        tabOctets[0] = 2;
        cl = clValeurOctets(tabOctets.data(), tabOctets.size());
    } else
        cl.AffecteChaine(u"autre.png");
    return cl;
}

// The types of control that have a style. The list makes one run of the parametrised tests for
// each type and also feeds the loops over types further down.
std::vector<int> tabTypesAvecStyle()
{
    return {2,  3,  4,  5,  6,  7,  8,   9,   10,  11,  12,  13,  14,  15,  16,  17,  18,  19,  20, 22, 23,
            24, 25, 26, 27, 28, 29, 30,  31,  33,  34,  35,  36,  39,  40,  47,  70,  72,  74,  76, 80, 85,
            86, 87, 92, 93, 97, 99, 102, 110, 111, 113, 114, 118, 119, 120, 124, 126, 128, 131, 132};
}
} // namespace

// Runs the editor with one window and one control named ESSAI. Cree makes both along with the
// style object, and the other methods then read and write that control.
class CLooks : public CProgrammeEssai
{
protected:
    // The control is looked up by name at each call. This keeps the method usable after the window
    // was closed and opened again, while a reference kept from before would no longer hold.
    CEBase& clChamp() { return *clDoc().pGetObjetFenetre()->pChercheElementParNom(u"ESSAI"); }
    IApparence& clLooks() { return *clChamp().pGetObjetChamp(); }

    // A failed ASSERT leaves this method but not the test that called it. A test may call Cree
    // several times, and m_clStyle then belongs to the newest control.
    void Cree(int nType)
    {
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_Style\")\nAjouteChamp(" + std::to_string(nType) +
                         ",Rect(20,20,320,200),\"ESSAI\")"),
                  "");
        m_clStyle = CreeStyleObjPourElement(&clChamp());
        ASSERT_TRUE(m_clStyle);
    }
    // A property that can't be read is noted as a failure and comes back as an empty value, so the
    // test goes on.
    CAny clLit(DWORD dw)
    {
        CAny cl;
        EXPECT_TRUE(m_clStyle->bLitPropriete(dw, cl, clChamp())) << std::hex << dw;
        return cl;
    }
    // Writes straight into the looks, without a command, so there is nothing to undo. bModifie
    // makes the same change through the document, and Annule can take that back.
    bool bEcrit(DWORD dw, int n) { return m_clStyle->bEcritPropriete(dw, CAny(n), clChamp()); }
    bool bModifie(DWORD dw, const CAny& cl)
    {
        return clDoc().bExecuteFoncUtil(std::make_unique<CModifAttStyle>(clChamp(), dw, cl), nullptr) ==
               eEXECUTION::FAIT;
    }
    // Some parts only show with certain values of the control.
    void PrepareValeurs(const CStyleElement& clPartie)
    {
        constexpr int NEGATIVE = 58, ORIGINE = 59, PREMIERE_CIRCULAIRE = 97, DERNIERE_CIRCULAIRE = 102, SELECTEUR = 25,
                      EXTERNES = 185, SEMAINES = 163;
        const int n = clPartie.nGetIdentifiant();
        if (GetTypeChamp() == TYPE_JAUGE) {
            // Parts 97 to 102 belong to the circular gauge, so the gauge is circular for these and
            // straight for the others.
            clChamp().bEcritProp(PROP_TYPEJAUGE, n >= PREMIERE_CIRCULAIRE && n <= DERNIERE_CIRCULAIRE);
            // The part for negative values needs a bar below zero: the range starts at -100 and
            // the value is -50. The origin needs the same range but shows with 50.
            clChamp().bEcritProp(PROP_BORNEMIN, n == NEGATIVE || n == ORIGINE ? -100 : 0);
            clChamp().bEcritProp(PROP_VALEURINITIALE, n == NEGATIVE ? -50 : 50);
        }
        // The arrow has to be switched on in the looks themselves, since it isn't a property of
        // the control.
        if (n == SELECTEUR) EcritStyle(clLooks(), {PARTIE_SELECTEURLIGNE, ATTRIBUT_FLECHESELECTEUR}, true);
        if (GetTypeChamp() == TYPE_GRAPHE) clChamp().bEcritProp(PROP_ATTTITREAXEX, u"Mois");
        if (GetTypeChamp() == TYPE_POTAR) clChamp().bEcritProp(PROP_ATTDESSINEREGLESUP, true);
        if (GetTypeChamp() == TYPE_PLANNING) clChamp().bEcritProp(PROP_ATTAVECNUMEROSEMAINE, n == SEMAINES);
        // What follows concerns toggles only. Their options get captions, and the value, display
        // mode and state are set so that the position the part describes is the one that is drawn.
        if (GetTypeChamp() != TYPE_BASCULE) return;
        for (int i = 0; i < clChamp().nGetNbEnfants(); i++)
            clChamp().pGetEnfantBase(i)->bEcritProp(PROP_LIBELLE, u"Oui");
        clChamp().bEcritProp(PROP_VALEURINITIALE, stGetPositionBascule(clPartie).bActive);
        clChamp().bEcritProp(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE, n == EXTERNES ? 3 : 0);
        clChamp().bEcritProp(PROP_ETATINITIAL, stGetPositionBascule(clPartie).nEtat == ETATSTYLE_GRISE ? 4 : 0);
    }
    // What needs columns, data, a month or many panes, or is only seen while the window runs.
    bool bMontreeAilleurs(int nIdentifiant)
    {
        constexpr int PARTOUT[] = {11, 14, 22, 23, 26, 27, 28, 29, 44, 45, 46, 49, 93, 119, 158, 161, 165, 171, 172};
        constexpr std::pair<int, int> SELON_TYPE[] = {{TYPE_SAISIE, 55},
                                                      {TYPE_COMBO, 53},
                                                      {TYPE_COMBO, 21},
                                                      {TYPE_COMBO, 55},
                                                      {TYPE_COMBOTABLE, 4},
                                                      {TYPE_COMBOTABLE, 53},
                                                      {TYPE_COMBOTABLE, 21},
                                                      {TYPE_LISTEIMAGE, 66},
                                                      {TYPE_TABLE, 89},
                                                      {TYPE_ZONEREPETEE, 89},
                                                      {TYPE_ZONEREPETEE, 174},
                                                      {TYPE_ZONEREPETEE, 175},
                                                      {TYPE_ZONEREPETEE, 180},
                                                      {TYPE_AGENDA, 40},
                                                      {111, 138},
                                                      {111, 139},
                                                      {111, 140},
                                                      {111, 141},
                                                      {114, 153},
                                                      {118, 1},
                                                      {131, 69},
                                                      {131, 70},
                                                      {102, 21},
                                                      {110, 120}};
        constexpr int JOURS[] = {42, 43, 47, 113}; // which of them are shown depends on today
        // A calendar is left out of the exception, so its parts for days do have to be drawn.
        if (GetTypeChamp() != TYPE_CALENDRIER && std::ranges::count(JOURS, nIdentifiant)) return true;
        return std::ranges::count(PARTOUT, nIdentifiant) ||
               std::ranges::count(SELON_TYPE, std::pair(GetTypeChamp(), nIdentifiant));
    }
    int GetTypeChamp() { return clChamp().nGetTypeElement(); }
    // Gives null past the last part, which is how the loops over parts end.
    CTReference<CStyleElement> clPartie(int nIndice) { return CTReference(clChamp().pCreeElementStyle(nIndice)); }

    CTReference<CEStyleObjBase> m_clStyle;
};

// Runs each test once per type of control, with the control already made when the test starts.
class CLooksParType : public CLooks, public testing::WithParamInterface<int>
{
protected:
    void SetUp() override
    {
        CLooks::SetUp();
        Cree(GetParam());
    }
    std::string sPerdus();
    void VerifieStyle(); // one that is made of the control leaves it as it looks
};

TEST_P(CLooksParType, EveryLookIsChangedUndoneToTheByteAndSaved)
{
    // The attributes after the blur level, up to and including the vertical offset. They are only
    // changed while there is a blur.
    const auto bAvecOmbre = [](DWORD dw) {
        return nAttributStyle(dw) > ATTRIBUT_NIVEAUFLOU && nAttributStyle(dw) <= ATTRIBUT_DECALAGEFLOUV;
    };
    bEcrit(dwIdentifiantStyle(PARTIE_DIVERS, ATTRIBUT_IMAGEINDEPENDANTE), true);
    std::vector<std::pair<DWORD, CAny>> tabChanges;
    for (const DWORD dw : m_clStyle->pGetListeProprietes()) {
        SCOPED_TRACE(testing::Message() << std::hex << dw);
        CAny clAvant;
        if (!m_clStyle->bLitPropriete(dw, clAvant, clChamp())) continue; // the few that the type lists in vain
        // The blur is set before the bytes are taken. Otherwise it would be a difference that the
        // undo below can't remove.
        if (bAvecOmbre(dw)) bEcrit(dwIdentifiantStyle(PARTIE_DIVERS, ATTRIBUT_NIVEAUFLOU), 5);
        const std::string sAvant = sOctetsLooks(clLooks());
        const RECT rcAvant = clChamp().GetRect(), rcInterneAvant = clChamp().GetRectInterne();
        const CAny clAutre = clAutreValeur(dw, clAvant);
        // Here the command is needed, as its undo is what gets tested. An ASSERT stops the test,
        // because a change that failed would make the following undo take back something else.
        ASSERT_TRUE(bModifie(dw, clAutre));
        EXPECT_FALSE(bMemeValeurStyle(clLit(dw), clAvant));
        clDoc().Annule(1);
        // The undo has to restore the looks to the byte, and also the outer and inner rectangles,
        // which a change of frame or caption may have moved.
        ASSERT_EQ(sOctetsLooks(clLooks()), sAvant);
        EXPECT_EQ(clChamp().GetRect(), rcAvant);
        EXPECT_EQ(clChamp().GetRectInterne(), rcInterneAvant);
        tabChanges.emplace_back(dw, clAutre);
    }
    // Nine of the properties may be unreadable, no more. A type that lists 120 has to reach 111
    // changes, so a style that reads nothing can't pass for want of checks.
    EXPECT_GE(std::ssize(tabChanges), m_clStyle->nGetNbProprietes() - 9);

    // Now all changes are made together. One write may alter another look, so the bytes are taken
    // after the last one and not put together from the single values.
    for (const auto& [dw, clValeur] : tabChanges) m_clStyle->bEcritPropriete(dw, clValeur, clChamp());
    const std::string sChanges = sOctetsLooks(clLooks());
    // The picture isn't compared. The call makes sure that the control can still be drawn with all
    // these values at once.
    sImage(clChamp());
    // Closing and reopening sends the looks through the file. After that m_clStyle isn't used
    // again, and clLooks finds the control that was loaded.
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_Style\",1)"), "");
    EXPECT_EQ(sOctetsLooks(clLooks()), sChanges);
}

TEST_P(CLooksParType, EveryPartIsDrawnAndItsHighlightLeavesNoTrace)
{
    clChamp().bEcritProp(PROP_LIBELLE, u"Essai");
    if (GetParam() == TYPE_SAISIE || GetParam() == TYPE_POSTIT) clChamp().bEcritProp(PROP_VALEURINITIALE, u"Texte");
    if (GetParam() == TYPE_BOUTON) clChamp().bEcritProp(PROP_ATTMODEBOUTONFLECHE, 2);
    if (GetParam() == TYPE_SAISIE) clChamp().bEcritProp(PROP_MULTILIGNE, true);
    if (GetParam() == TYPE_SAISIE || GetParam() == TYPE_COMBO) // with room for a caption above the text
        clChamp().ModifieRect({20, 20, 320, 200});
    // The loop ends with the first null element. The index counts the parts, it isn't their
    // identifier.
    for (int i = 0; const CTReference<CStyleElement> clElement = clPartie(i); i++) {
        // A part whose class is absent is reported, and the loop goes on so that one run names
        // them all.
        if (const char16_t* pszClasse = pszClasseAbsente(*clElement)) {
            ADD_FAILURE() << s8Bits(pszClasse) << " isn't written";
            continue;
        }
        SCOPED_TRACE(std::to_string(i) + " " + sTexte(clElement->sGetNom()));
        EXPECT_FALSE(clElement->sGetNom().bEstVide());
        const std::string sAvant = sOctetsLooks(clLooks());
        // The highlight writes into the looks, so taking it away has to put back each byte it
        // touched.
        clElement->AppliqueSurbrillance(clLooks(), ROSE);
        clElement->RetireSurbrillance(clLooks());
        ASSERT_EQ(sOctetsLooks(clLooks()), sAvant);

        PrepareValeurs(*clElement);
        COLORREF clAvant = 0, clLue = 0;
        // A part without a colour can't be tested by changing one, and some parts don't show in
        // this window. Both end here, after the check of the highlight.
        if (!clElement->bLitPremiereCouleur(clLooks(), clAvant) || bMontreeAilleurs(clElement->nGetIdentifiant()))
            continue;
        if (const auto tab = clElement->pGetTableValeurs(); tab.size() > 1) clElement->EcritValeur(clLooks(), tab[1]);
        // A caption that is hidden would look the same in any colour, so it is switched on first.
        if (dynamic_cast<CStyleElementLibelle*>(clElement.pclGet()))
            clLooks().EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_LIBELLEAFFICHE, 0, CAny(true));
        const auto* pclCadre = dynamic_cast<CStyleElementCadreBouton*>(clElement.pclGet());
        const auto* pclLibelle = dynamic_cast<CStyleElementLibelleBouton*>(clElement.pclGet());
        // A frame or caption of a button knows its state. For other parts the state that shows
        // them is worked out.
        const int nEtat = pclCadre     ? pclCadre->nGetEtatBouton()
                          : pclLibelle ? pclLibelle->nGetEtatBouton()
                                       : nGetEtatMontrant(*clElement);
        // The remainder turns the value that stands for all states into 0, the first state, as the
        // control can only be drawn in one.
        clChamp().pGetObjetAssocie()->FixeEtatDessin(nEtat % ETATSBOUTON_TOUS);

        const std::string sImageAvant = sImage(clChamp());
        // The index is taken off the red byte, so each part has a colour of its own: part 1 gets
        // RGB(254, 230, 160) and part 2 gets RGB(253, 64, 160). From part 1 on it also differs
        // from the pink of the highlight.
        const COLORREF clNeuve = (i % 2 ? RGB(255, 230, 160) : ROSE) - i; // texts that would be lost give way
        clElement->EcritPremiereCouleur(clLooks(), clNeuve);
        clElement->EcritTypeCadre(clLooks(), 6);
        EXPECT_TRUE(clElement->bLitPremiereCouleur(clLooks(), clLue) && clLue == clNeuve);
        // Any change in the picture proves that the part is drawn. Only when there is none does
        // the highlight get a second try.
        if (sImage(clChamp()) != sImageAvant) continue;
        clElement->AppliqueSurbrillance(clLooks(), ROSE); // a text that isn't there may still have a background
        EXPECT_TRUE(sImage(clChamp()) != sImageAvant) << "isn't drawn";
        clElement->RetireSurbrillance(clLooks());
    }
}

// What can't be read in the control, with its ground.
std::string CLooksParType::sPerdus()
{
    // Visited once for each text that is drawn. It collects the unreadable ones into a single
    // string, so an empty string means that everything can be read.
    struct : IVisiteurTexteDessine
    {
        void Visite(int nPartie, COLORREF clTexte, COLORREF clFond) override
        {
            constexpr int VISIBLE = 45;
            // A ground above 0xFFFFFF isn't a plain colour and can't be compared. Otherwise the
            // greys of text and ground must be at least 45 apart: 44 is reported, 45 is not.
            if (clFond <= 0xFFFFFF && nEcartGris(clTexte, clFond) < VISIBLE)
                clPerdus << std::hex << clTexte << " on " << clFond << std::dec << ", part " << nPartie << "; ";
        }
        std::ostringstream clPerdus;
    } clVisiteur;
    clChamp().bEcritProp(PROP_LIBELLE, u"Essai");
    // Options and other children have captions of their own, which have to be there to be visited.
    for (int i = 0; CEBase* pcl = clChamp().pGetEnfantBase(i); ++i) pcl->bEcritProp(PROP_LIBELLE, u"Essai");
    // The cast is to a reference, so a gateway without this interface throws std::bad_cast and
    // doesn't go on with a null pointer.
    dynamic_cast<ITextesDessines&>(*g_pclPasserelle).VisiteTextes(*clChamp().pGetObjetAssocie(), clVisiteur);
    return clVisiteur.clPerdus.str();
}

TEST_P(CLooksParType, TextsThatNobodyColouredCanBeReadOnWhateverGroundIsChosen)
{
    // The control has to be readable as it is made, before a ground is chosen. If it weren't, the
    // failures below would say little about the grounds.
    EXPECT_EQ(sPerdus(), "");
    for (const DWORD dw : m_clStyle->pGetListeProprietes()) {
        if (nAttributStyle(dw) != ATTRIBUT_COULEURFOND) continue;
        const CAny clAvant = clLit(dw);
        // One ground is dark and the other pale, so no single text colour suits both. The text has
        // to follow the ground.
        for (const COLORREF cl : {RGB(0, 0, 96), RGB(255, 255, 200)}) {
            m_clStyle->bEcritPropriete(dw, clValeurCouleur(cl), clChamp());
            EXPECT_EQ(sPerdus(), "") << std::hex << dw;
        }
        // The ground goes back before the next one is tried, so each is tested alone. There is no
        // undo here, because bEcritPropriete was called without a command.
        m_clStyle->bEcritPropriete(dw, clAvant, clChamp());
    }
}

INSTANTIATE_TEST_SUITE_P(Types, CLooksParType, testing::ValuesIn(tabTypesAvecStyle()),
                         [](const auto& st) { return std::to_string(st.param); });

using CLooksDeGabarit = CLooksParType;
// The alias has the same fixture under another name. That makes a suite of its own, which can run
// with fewer types than the tests of CLooksParType.
TEST_P(CLooksDeGabarit, TextsCanBeReadAsTheyCome)
{
    auto& clVue = static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive());
    // The second template is applied over the first, so the check also covers the change from one
    // template to the other.
    for (const char16_t* pszGabarit : {u"250 Azur", u"250 Terre"}) {
        SCOPED_TRACE(s8Bits(pszGabarit));
        clDoc().bExecuteFoncUtil(
            pCreeFoncGabarit(*clDoc().pGetObjetFenetre(), {pszGabarit}, APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS), &clVue);
        EXPECT_EQ(sPerdus(), "");
    }
}
INSTANTIATE_TEST_SUITE_P(Types, CLooksDeGabarit,
                         testing::Values(TYPE_BOUTON, TYPE_BASCULE, TYPE_TABLE, TYPE_ARBRE, TYPE_LISTEIMAGE,
                                         TYPE_CALENDRIER, TYPE_AGENDA, TYPE_PLANNING, TYPE_TABLEUR));

// Makes a style of the control through the command of the view and compares the picture before and
// after. Tests call it again after each change of colour.
void CLooksParType::VerifieStyle()
{
    const std::string sAvant = sImage(clChamp());
    auto& clVue = static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive());
    // The command works on the selection of the view, so the control has to be selected first.
    SelectionneElement(&clVue, clChamp());
    // The answer to the dialog is prepared before the command is sent. SendMessageW returns only
    // when the command has ended, and by then it would be too late to click.
    AttendDialogue(u"SaisieTexte", [](CFenetrePilotee& f) { f.Clique(u"BTN_1"); });
    SendMessageW(clVue.m_hWnd, WM_COMMAND, ID_AJOUTE_STYLE, 0);
    EXPECT_TRUE(sImage(clChamp()) == sAvant);
}

using CLooksEnStyle = CLooksParType;
TEST_P(CLooksEnStyle, AStyleThatIsMadeOfAControlLeavesItAsItLooks)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), ORANGE = RGB(255, 170, 60); // hard to read, but chosen
    clChamp().bEcritProp(PROP_LIBELLE, u"Essai");
    // All texts and grounds that the type lists are written, so the colours can't come from the
    // template or from a default.
    for (const DWORD dw : m_clStyle->pGetListeProprietes())
        if (nAttributStyle(dw) == ATTRIBUT_COULEURTEXTE || nAttributStyle(dw) == ATTRIBUT_COULEURFOND)
            m_clStyle->bEcritPropriete(
                dw, clValeurCouleur(nAttributStyle(dw) == ATTRIBUT_COULEURTEXTE ? BLANC : ORANGE), clChamp());
    VerifieStyle();
}
INSTANTIATE_TEST_SUITE_P(Types, CLooksEnStyle,
                         testing::Values(TYPE_SAISIE, TYPE_BOUTON, TYPE_TABLE, TYPE_LISTEIMAGE, TYPE_GRAPHE));

// One sort of days and the rest, where the template has colours of its own.
using CLooksTemps = CLooksParType;
// The two colours are set one after the other, and the style is checked after each. In the second
// round the first colour is still there.
TEST_P(CLooksTemps, AStyleHasTheTextColoursThatWereChosenInATemplate)
{
    clDoc().bExecuteFoncUtil(
        pCreeFoncGabarit(*clDoc().pGetObjetFenetre(), {u"250 Azur"}, APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS),
        m_pclProgramme->pGetVueActive());
    clChamp().ModifieRect({20, 20, 420, 280});
    for (const int nPartie : {PARTIE_DIMANCHE, PARTIE_DEFAUT}) {
        const std::string sAvant = sImage(clChamp());
        const DWORD dw = dwIdentifiantStyle(nPartie, ATTRIBUT_COULEURTEXTE);
        if (!std::ranges::count(m_clStyle->pGetListeProprietes(), dw)) continue; // a time line has no days
        clDoc().bExecuteFoncUtil(std::make_unique<CModifAttStyle>(clChamp(), dw, clValeurCouleur(RGB(230, 0, 0))),
                                 nullptr);
        // The colour for all days has to show. The one for Sundays may leave the picture as it
        // was, so only the default part is checked.
        EXPECT_TRUE(nPartie != PARTIE_DEFAUT || sImage(clChamp()) != sAvant);
        VerifieStyle();
    }
}
INSTANTIATE_TEST_SUITE_P(Types, CLooksTemps,
                         testing::Values(TYPE_CALENDRIER, TYPE_AGENDA, TYPE_PLANNING, TYPE_TIMELINE));

using CLooksTitres = CLooksParType;
// The colour is given to the titles of all days. Today's title has to take it as well, and the
// style made of the control has to keep this.
TEST_P(CLooksTitres, AStyleGivesTodaysTitleTheColourThatAllTitlesHave)
{
    clDoc().bExecuteFoncUtil(
        pCreeFoncGabarit(*clDoc().pGetObjetFenetre(), {u"250 Terre"}, APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS),
        m_pclProgramme->pGetVueActive());
    clChamp().bEcritProp(PROP_ATTNBJOURAFFICHAGEAGENDA, 7); // with today
    clDoc().bExecuteFoncUtil(
        std::make_unique<CModifAttStyle>(clChamp(), dwIdentifiantStyle(PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE),
                                         clValeurCouleur(RGB(0, 0, 200))),
        nullptr);
    VerifieStyle();
}
INSTANTIATE_TEST_SUITE_P(Types, CLooksTitres, testing::Values(TYPE_AGENDA));

// The check of the common colours is a method because two tests use it, one on the plain window
// and one after a template was applied.
struct CLooksCommuns : CLooksParType
{
    void VerifieCouleursCommunes();
};
void CLooksCommuns::VerifieCouleursCommunes()
{
    auto& clVue = static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive());
    SelectionneElement(&clVue, clChamp());
    // The ASSERT leaves only the lambda, so a command that fails is reported while the checks
    // after it still run.
    const auto Colore = [&](const char* psz) { ASSERT_EQ(sLance(psz), ""); };
    if (clChamp().nGetTypeElement() == TYPE_AGENDA) { // with a Sunday, and narrow appointments
        Colore("ChangeTailleChamp(Rect(10,10,260,170))\nPropriete(\"ATTNBJOURAFFICHAGEAGENDA\", 7)");
        // Colours are decimal COLORREF values, with red in the lowest byte. 10543359 is 0xA0E0FF,
        // which is RGB(255, 224, 160).
        Colore("Propriete(\"COULEURFOND\", 10543359)");
        VerifieStyle();
    }
    // 200 is a dark red, since only the lowest byte is set.
    Colore("Propriete(\"COULEUR\", 200)");
    VerifieStyle();
    Colore("Propriete(\"COULEURFOND\", 11599871)");
    // The picture on pale yellow, RGB(255, 255, 176), is kept to compare with later. The ground
    // then turns light green, RGB(144, 238, 144), and a style is made of that.
    const std::string sAutreFond = sImage(clChamp());
    Colore("Propriete(\"COULEURFOND\", 9498256)");
    VerifieStyle();
    Colore("Propriete(\"COULEURFOND\", 11599871)");
    // The control now has a style whose ground is green. The yellow that is chosen after it has to
    // win, with the same picture as before there was a style.
    EXPECT_TRUE(sImage(clChamp()) == sAutreFond) << "chosen against the style";
    // The reply is set before the command for the same reason as in VerifieStyle: the command asks
    // while SendMessageW is still running.
    bureau::RepondMessage(1, {});
    SendMessageW(clVue.m_hWnd, WM_COMMAND, ID_MAJ_STYLE, 0);
    EXPECT_TRUE(sImage(clChamp()) == sAutreFond) << "the style takes it";
    // 4206624 is RGB(32, 48, 64). The text is still dark red here and turns white two lines
    // further down.
    Colore("Propriete(\"COULEURFOND\", 4206624)"); // dark, where most parts of a template are pale
    if (clChamp().nGetTypeElement() != TYPE_LISTEIMAGE) VerifieStyle();
    Colore("Propriete(\"COULEUR\", 16777215)");
    VerifieStyle();
}
TEST_P(CLooksCommuns, AStyleHasTheColoursThatAllOfTheControlHas) { VerifieCouleursCommunes(); }
TEST_P(CLooksCommuns, AStyleHasTheColoursThatAllOfTheControlHasInATemplate)
{
    clDoc().bExecuteFoncUtil(
        pCreeFoncGabarit(*clDoc().pGetObjetFenetre(), {u"250 Azur"}, APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS),
        m_pclProgramme->pGetVueActive());
    VerifieCouleursCommunes();
}
TEST_P(CLooksCommuns, AStyleThatIsChosenBringsItsColoursInPlaceOfTheFormerOnes)
{
    const auto Colore = [&](int nTexte, int nFond) {
        ASSERT_EQ(sLance("Propriete(\"COULEUR\", " + std::to_string(nTexte) + ")"), "");
        // The type is asked for between the two commands, so a line still gets its first colour.
        if (GetParam() == TYPE_LIENGRAPHIQUE) return; // a line
        ASSERT_EQ(sLance("Propriete(\"COULEURFOND\", " + std::to_string(nFond) + ")"), "");
    };
    // The style is made with dark red on light green. Blue on pale yellow, set after it, has to
    // give another picture, or the last check would prove nothing.
    Colore(200, 9498256);
    VerifieStyle();
    const std::string sStyle = sImage(clChamp());
    Colore(13107200, 11599871);
    EXPECT_TRUE(sImage(clChamp()) != sStyle);
    // The control knows its style by two identifiers: one finds the sheet in the manager, the
    // other the style inside the sheet.
    const CListeSurchargeStyle::stGABARIT& st = clChamp().clGetSurchargesStyle().GetGabarit();
    const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(st.qwStyle);
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncChangeGabaritChamp>(
                                 clChamp(), *clFeuille, *clFeuille->pGetGabaritParIdentifiant(st.dwA), GABARIT_USUEL),
                             nullptr);
    // Choosing the style again has to remove the colours that were set on the control itself. If
    // they stayed, as they do when the style is updated, the picture would still be blue on
    // yellow.
    EXPECT_TRUE(sImage(clChamp()) == sStyle);
}
INSTANTIATE_TEST_SUITE_P(Types, CLooksCommuns,
                         testing::Values(TYPE_FORME, TYPE_RUBAN, TYPE_ONGLET, TYPE_TABLE, TYPE_LISTEIMAGE, TYPE_TREEMAP,
                                         TYPE_ORGANIGRAMME, TYPE_CALENDRIER, TYPE_AGENDA, TYPE_PLANNING, TYPE_TIMELINE,
                                         TYPE_GANTT, TYPE_PANNEAUDOCKABLE, TYPE_BASCULE, TYPE_CODEBARRE,
                                         TYPE_LIENGRAPHIQUE, TYPE_BARREOUTIL));

TEST_F(CLooks, EachKindOfFrameAndOfShadowHasItsOwnPicture)
{
    Cree(TYPE_LIBELLE);
    clChamp().bEcritProp(PROP_LIBELLE, u"Essai");
    // The map goes from picture to value. If a picture is already there, emplace adds nothing and
    // gives the earlier entry, so the message can name both values that look alike.
    const auto VerifieDifferentes = [&](DWORD dw, std::initializer_list<int> tabValeurs) {
        std::map<std::string, int> tabImages;
        for (const int n : tabValeurs) {
            ASSERT_TRUE(bEcrit(dw, n));
            const auto [it, bNouvelle] = tabImages.emplace(sImage(clChamp()), n);
            EXPECT_TRUE(bNouvelle) << std::hex << dw << std::dec << ": " << n << " is drawn as " << it->second;
        }
    };
    EcritCouleurStyle(clLooks(), {PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND}, ROSE);
    // The last value of the list stays set and is the base for what follows. That is why the lists
    // don't simply count up.
    VerifieDifferentes(0x2015,
                       {1, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 17, 18, 19, 20, 21, 22, 23, 25, 28, 29, 31, 2});

    // The colour chosen for a frame is that of its shadow: the light of a relief stays white.
    constexpr int BOSSE = 3;
    EcritCouleurStyle(clLooks(), {PARTIE_CADREEXTERNE, ATTRIBUT_COULEUR}, RGB(170, 176, 184));
    ASSERT_TRUE(bEcrit(0x2015, BOSSE));
    // At x = 0 the point is on the frame itself. The frame was given RGB(170, 176, 184), and its
    // light edge must not take that colour.
    EXPECT_EQ(clCoinSurRose(clChamp(), 0), RGB(255, 255, 255));

    VerifieDifferentes(0x1008, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 0});
    VerifieDifferentes(0x102B, {LIBELLE_AUCUN, LIBELLE_DESSUS, LIBELLE_ACHEVAL, LIBELLE_DANSCADRE});
    // This ends with 9 and not with 0, since writing 0 here would also set 0x3032 back, as a case
    // further down shows.
    VerifieDifferentes(0x3031, {0, 3, 5, 7, 9});
    VerifieDifferentes(0x3032, {20, 50});
}

TEST_F(CLooks, AFileBesideAnImageTellsHowAButtonShowsIt)
{
    // The picture is empty. What is tested comes from the text file of the same name beside it.
    Pose("projet/bouton.png", "");
    Pose("projet/bouton.ini", "[IMAGE]\nNBETATS=4\nMODEETIREMENT=largeurhauteur\nMODETRANSPARENCE=Magenta\n"
                              "[COULEURS]\nLIBELLE_REPOS=#FF0000\nLIBELLE_SURVOL=#FF\n"
                              "[9IMAGES]\nMARGE_GAUCHE=3\nMARGE_HAUT=2\nMARGE_DROITE=3\nMARGE_BAS=2\n"
                              "ZONES_VISIBLES=101010101\nMODE_CENTRE=Repete\n");
    // There is no text file beside this picture, so the answer is false and no description is
    // needed to receive it.
    EXPECT_FALSE(bLitDescriptionImage(u"C:\\projet\\autre.png", nullptr));
    stDescriptionImageBouton st;
    ASSERT_TRUE(bLitDescriptionImage(u"C:\\projet\\bouton.png", &st));
    EXPECT_EQ(st.nNbEtats, 4);
    EXPECT_EQ(st.nEtirement, ETIREMENT_TOUT);
    // #FF0000 is red, and a COLORREF has red in the lowest byte, so the number is 255.
    EXPECT_EQ(st.dwLibelleRepos, 255u);
    EXPECT_EQ(st.dwLibelleSurvol, stDescriptionImageBouton::COULEUR_ABSENTE) << "cut short";
    // Each of the nine digits stands for one tile of the picture.
    EXPECT_EQ(st.st9Images.tabVisibles, (std::array{1, 0, 1, 0, 1, 0, 1, 0, 1}));

    // The window is made only now, and the reference to the control is taken after that.
    Cree(4);
    CEBase& clBouton = clChamp();
    st.AppliqueAElement(clBouton, PROP_IMAGEFOND);
    EXPECT_EQ(clBouton.nLitProp(PROP_ATTMODEETIREMENTIMAGE), st.nEtirement);
    EXPECT_EQ(clBouton.nLitProp(PROP_IMAGEFOND_ETAT), st.nNbEtats);
    CAny clCouleur;
    // This style object is made for the type alone and reads the control that is passed in. The
    // text colour of the file has to have arrived in the looks of the button.
    EXPECT_TRUE(CreeStyleObjChamp(4)->bLitPropriete(0x100A, clCouleur, clBouton));
    EXPECT_EQ(clCouleur.nVersEntierNonSigne(), 255u);
}

TEST_F(CLooks, CopiedPartsBringTheirOwnValuesAlong)
{
    // Three looks of different kinds, each tried with a type of control that has it.
    constexpr stPLACESTYLE IMAGE{PARTIE_CADREINTERNE, ATTRIBUT_IMAGEMOINS}, CREUX{PARTIE_SUPPORT, ATTRIBUT_AVECCREUX},
        PERSO{PARTIE_CONSEIL, ATTRIBUT_CONSEILPERSO};
    Cree(TYPE_BOUTON);
    for (const auto& [nType, stPlace, clValeur] : {std::tuple(int{TYPE_SPIN}, IMAGE, CAny(u"moins.png")),
                                                   {13, CREUX, CAny(1)},
                                                   {int{TYPE_SAISIE}, PERSO, CAny(1)}})
    {
        SCOPED_TRACE(nType);
        // Adds a control of the type and finds it by name. The name is widened byte by byte, which
        // is enough for ASCII such as DE13.
        const auto clCree = [&](const std::string& sNom) -> CEBase& {
            EXPECT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ",Rect(20,220,320,400),\"" + sNom + "\")"), "");
            return *clDoc().pGetObjetFenetre()->pChercheElementParNom(std::u16string(sNom.begin(), sNom.end()).c_str());
        };
        CEBase &clDe = clCree("DE" + std::to_string(nType)), &clVers = clCree("VERS" + std::to_string(nType));
        const CAny clAvant = clLitStyle(*clDe.pGetObjetChamp(), stPlace);
        EcritStyle(*clDe.pGetObjetChamp(), stPlace, clValeur);
        const CAny clApres = clLitStyle(*clDe.pGetObjetChamp(), stPlace);
        // The write must really have changed the value. Otherwise both controls would agree from
        // the start, and the copy could do nothing and still pass.
        ASSERT_FALSE(bMemeValeurStyle(clApres, clAvant));
        CopiePartiesStyle(clDe, clVers);
        EXPECT_TRUE(bMemeValeurStyle(clLitStyle(*clVers.pGetObjetChamp(), stPlace), clApres));
    }
}

TEST_F(CLooks, AHintLooksLikeTheTextAgainWithoutLooksOfItsOwn)
{
    // The first switches the hint's own looks on, the other two are such looks.
    constexpr DWORD PERSO = 0x6055, GRAS = 0x6003, CADRAGE = 0x602C;
    Cree(TYPE_SAISIE);
    clChamp().bEcritProp(PROP_TEXTECONSEIL, CAny(u"Indice"));
    const std::string sAvant = sImage(clChamp());
    for (const DWORD dw : {PERSO, GRAS, CADRAGE}) ASSERT_TRUE(bEcrit(dw, 1));
    EXPECT_TRUE(sImage(clChamp()) != sAvant);
    // Only the switch is taken back. Bold and alignment are still set to 1, but they must no
    // longer have an effect on the picture.
    ASSERT_TRUE(bEcrit(PERSO, 0));
    EXPECT_TRUE(sImage(clChamp()) == sAvant);
}

TEST_F(CLooks, ListsShowTheirPictureAndChosenOptionsTheirBand)
{
    // One red pixel is enough, as the test only asks whether the list looks different with it.
    Pose("projet/rouge.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='1' height='1'><rect x='0' width='1' "
                             "height='1' fill='red'/></svg>");
    for (const int nType : {TYPE_LISTE, TYPE_LISTEIMAGE}) {
        Cree(nType);
        const std::string sAvant = sImage(clChamp());
        clChamp().bEcritProp(PROP_ATTIMAGESTYLECADRE1, CAny(u"C:\\projet\\rouge.svg"));
        EXPECT_TRUE(sImage(clChamp()) != sAvant) << nType;
    }
    Cree(TYPE_INTERRUPTEUR);
    clChamp().bEcritProp(PROP_ATTLOOKVISTA, true);
    // A set keeps equal pictures once, so three entries mean that the three values are drawn
    // differently.
    std::set<std::string> tabBandeaux;
    for (const int n : {0, 1, 2}) {
        clChamp().bEcritProp(PROP_ATTBANDEAUOPTION, n);
        tabBandeaux.insert(sImage(clChamp()));
    }
    EXPECT_EQ(tabBandeaux.size(), 3u);
}

TEST_F(CLooks, TheOnlyFrameOfAControlIsShownAsItIsDrawnAndCanBeTakenAway)
{
    constexpr DWORD CADRE = dwIdentifiantStyle(PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE),
                    FOND = dwIdentifiantStyle(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND),
                    BORD = dwIdentifiantStyle(PARTIE_CADREEXTERNE, ATTRIBUT_COULEUR);
    // Each type goes through the same steps: frame off, border colour changed, frame on again,
    // ground made transparent. Each step is taken back before the last line compares with the
    // start.
    for (const int nType : {TYPE_GRAPHE, TYPE_ORGANIGRAMME, TYPE_TREEMAP, TYPE_CALENDRIER, TYPE_AGENDA, TYPE_PLANNING,
                            TYPE_TIMELINE, TYPE_GANTT, TYPE_CARROUSEL, TYPE_CUBE, TYPE_MULTIMEDIA, TYPE_CARTE,
                            TYPE_CODEBARRE, TYPE_HTML, TYPE_WEBCAM, TYPE_EDITEURIMAGE, TYPE_LECTEURPDF})
    {
        SCOPED_TRACE(nType);
        Cree(nType);
        if (nType == TYPE_ORGANIGRAMME) clChamp().ModifieRect({20, 20, 920, 720}); // no scroll bar at its corner
        const std::string sNeuf = sImage(clChamp()), sLooks = sOctetsLooks(clLooks());
        const CAny clFond = clLit(FOND);
        EXPECT_EQ(clLit(CADRE).nVersEntier(), TYPECADRE_SIMPLE);
        // The ground counts as white exactly for the types that bUnSeulCadre names. The colour is
        // resolved first, because the value may stand for a colour and not be one.
        EXPECT_EQ(nResoutCouleur(clFond.nVersEntierNonSigne()) == RGB(255, 255, 255), bUnSeulCadre(nType));

        bEcrit(CADRE, TYPECADRE_AUCUN);
        const std::string sSansBord = sImage(clChamp());
        EXPECT_TRUE(sSansBord != sNeuf);
        const CAny clBord = clLit(BORD);
        // Without a frame the colour of the border has nothing to colour. If the picture changes
        // all the same, some line is still drawn.
        EXPECT_TRUE(m_clStyle->bEcritPropriete(BORD, clValeurCouleur(ROSE), clChamp()));
        EXPECT_TRUE(sImage(clChamp()) == sSansBord) << "a line is left";
        m_clStyle->bEcritPropriete(BORD, clBord, clChamp());

        bEcrit(CADRE, TYPECADRE_SIMPLE);
        m_clStyle->bEcritPropriete(FOND, clValeurCouleur(COULEUR_TRANSPARENT), clChamp());
        constexpr int COUVERTS[] = {TYPE_AGENDA, TYPE_PLANNING,   TYPE_TIMELINE, TYPE_GANTT,
                                    TYPE_CUBE,   TYPE_MULTIMEDIA, TYPE_CARTE};
        // With a transparent ground the pink behind the control has to show in the corner. This
        // isn't asked of types with more than one frame, nor of those that cover their ground with
        // their content.
        EXPECT_TRUE(!bUnSeulCadre(nType) || std::ranges::count(COUVERTS, nType) || clCoinSurRose(clChamp()) == ROSE);
        m_clStyle->bEcritPropriete(FOND, clFond, clChamp());
        // Both are needed: the picture shows that the control looks as it did, the bytes that no
        // value was left behind.
        EXPECT_TRUE(sImage(clChamp()) == sNeuf && sOctetsLooks(clLooks()) == sLooks);
    }
}

TEST_F(CLooks, ScrollBarsAndAutomaticTextsAreDrawnWithTheirLooks)
{
    Cree(TYPE_SAISIE);
    clChamp().bEcritProp(PROP_MULTILIGNE, true);
    clChamp().bEcritProp(PROP_ATTMODEASCVERT, 1);
    clChamp().ModifieRect({20, 20, 320, 200});
    // The values are kept and add up, so each one is compared with the picture just before it and
    // not with the first.
    for (const auto& [dw, n] : {std::pair{0x7029, 0x4080C0}, {0x7015, 4}, {0x7084, 0}, {0x7037, 0x102030}}) {
        const std::string sAvant = sImage(clChamp());
        ASSERT_TRUE(bEcrit(dw, n));
        EXPECT_TRUE(sImage(clChamp()) != sAvant) << std::hex << dw;
    }

    ASSERT_EQ(sLance("AjouteChamp(40,Rect(20,220,320,300),\"SC\")"), "");
    CEBase& clConteneur = *clDoc().pGetObjetFenetre()->pChercheElementParNom(u"SC");
    // The label is made inside the container and not in the window, because its automatic colour
    // has to come from there.
    CEBase& clLibelle = *CreeEChampSelonType(TYPE_LIBELLE, &clConteneur, nullptr, false);
    clLibelle.FixeNom(u"LIB");
    ASSERT_TRUE(clDoc().bAjouteNouvelElement(clLibelle, true));
    clLibelle.bEcritProp(PROP_LIBELLE, u"Essai");
    EcritCouleurStyle(*clLibelle.pGetObjetChamp(), {PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE}, ROSE);
    const std::string sRose = sImage(clLibelle);
    // With the automatic colour the label gives up its own pink. The last check then colours the
    // container, and the label has to look exactly as it did with a pink of its own.
    EcritCouleurStyle(*clLibelle.pGetObjetChamp(), {PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE}, COULEUR_AUTOMATIQUE);
    EXPECT_TRUE(sImage(clLibelle) != sRose);
    CTReference(clConteneur.pCreeElementStyle(1))->EcritPremiereCouleur(*clConteneur.pGetObjetChamp(), ROSE);
    EXPECT_TRUE(sImage(clLibelle) == sRose);
}

// Whatever copies, moves or renames the files of a control has to know them all.
TEST_F(CLooks, EveryPictureIsAFileOfItsControl)
{
    for (const int nType : tabTypesAvecStyle()) {
        SCOPED_TRACE(nType);
        // The control has no parent and no window, so the test owns it and deletes it after each
        // type.
        const std::unique_ptr<CEBase> pcl(CreeEChampSelonType(nType, nullptr, nullptr, true));
        std::vector<std::pair<DWORD, CXYString>> tabImages;
        for (const DWORD dw : tabGetProprietesStyle(nType)) {
            // Each picture is named after its property, for instance 5018.png for 0x5018, so a
            // value that ends up in the wrong property is noticed.
            const CXYString sImage = sChaineFormatee(u"%x.png", dw);
            // Only text attributes that accept the write are kept. Those of PARTIE_PROPRIETE are
            // left out.
            if (eGetGenreAttribut(nAttributStyle(dw)) == eGenreAttribut::TEXTE &&
                nPartieStyle(dw) != PARTIE_PROPRIETE && bEcritProprieteStyleChamp(*pcl, dw, CAny(sImage.sGetChaine())))
                tabImages.emplace_back(dw, sImage);
        }
        CListeDepMulti tabFichiers;
        pcl->nListeProprietesFichiers(0, tabFichiers);
        // This does what a move of the files does: it takes the list, puts a folder before each
        // name and writes the names back.
        for (stDEPMULTI& st : tabFichiers) {
            if (st.sValeur.bEstVide()) continue;
            st.sValeur = sChaineFormatee(u"autre\\%s", st.sValeur.sGetChaine());
            EXPECT_TRUE(pcl->bEcritValeurPropAgencement(st));
        }
        for (const auto& [dw, sImage] : tabImages) {
            CAny clValeur;
            CXYString sApres;
            EXPECT_TRUE(bLitProprieteStyleChamp(*pcl, dw, clValeur));
            clValeur.nLitChaineW(&sApres);
            // 5018.png must have become autre\5018.png. A picture that the list of files doesn't
            // know would still have its old name.
            EXPECT_EQ(sTexte(sApres), "autre\\" + sTexte(sImage));
        }
    }
}

TEST_F(CLooks, EveryPictureThatAPartOffersIsAFileOfItsControl)
{
    constexpr const char16_t* IMAGE = u"partie.png";
    for (const int nType : tabTypesAvecStyle()) {
        const std::unique_ptr<CEBase> pcl(CreeEChampSelonType(nType, nullptr, nullptr, true));
        IApparence& clLooks = *pcl->pGetObjetChamp();
        // The list is asked for anew at each call, since it has to show the name that was written
        // just before.
        const auto bEstFichier = [&] {
            CListeDepMulti tabFichiers;
            pcl->nListeProprietesFichiers(0, tabFichiers);
            return std::ranges::any_of(tabFichiers, [](const auto& st) { return st.sValeur == IMAGE; });
        };
        for (int i = 0; const CTReference<CStyleElement> clPartie{pcl->pCreeElementStyle(i)}; i++) {
            SCOPED_TRACE(std::to_string(nType) + " " + sTexte(clPartie->sGetNom()));
            if (const auto* pclDecrit = dynamic_cast<CStyleElementDecrit*>(clPartie.pclGet()))
                for (const stPLACESTYLE& st : pclDecrit->tabGetPlaces(eGenreAttribut::TEXTE)) {
                    // One picture is set at a time and emptied again. If two were set, the list
                    // might find the one and hide that the other is missing.
                    EcritStyle(clLooks, st, CAny(IMAGE));
                    EXPECT_TRUE(bEstFichier()) << st.nAttribut;
                    EcritStyle(clLooks, st, CAny(u""));
                }
            CXYString sCadre;
            clPartie->EcritCadreImage(clLooks, IMAGE, {}, 1, 0);
            // Not each part has a frame with a picture. Whether the name can be read back tells if
            // the part took it, and only then is it looked for among the files.
            if (clPartie->bLitCadreImage(clLooks, &sCadre, nullptr, nullptr, nullptr) && sCadre == IMAGE &&
                !dynamic_cast<CStyleElementBaseAscenseur*>(clPartie.pclGet()))
            { // whose pictures are others
                EXPECT_TRUE(bEstFichier());
            }
            clPartie->EcritCadreImage(clLooks, u"", {}, 1, 0);
        }
    }
}

TEST_F(CLooks, NamesAndConversionsDependOnTheType)
{
    // A null name means that the type doesn't have the property, and then building a name has to
    // fail.
    const struct
    {
        int nType;
        DWORD dw;
        const char16_t* pszNom;
    } tabNoms[] = {
        {TYPE_LIBELLE, 0x2029, u"Cadre externe.Couleur de fond"},
        {TYPE_BOUTON, 0x0300100A, u"Bouton au repos.Police : Couleur"},
        {TYPE_SAISIE, 0x7029, u"Ascenseur.Couleur des boutons"},
        {TYPE_SAISIE, 0x7037, u"Ascenseur.Couleur de fond"},
        {TYPE_BASCULE, 0x854027, u"Glissière (valeur ON) (Survol).Couleur"},
        {99, 0x33060, u"Evénement.Titre et fond"},
        {76, 0x33073, nullptr},
        {TYPE_SPIN, 0x100A, nullptr},
    };
    for (const auto& st : tabNoms) {
        CXYString sNom;
        EXPECT_EQ(CreeStyleObjChamp(st.nType)->bConstruitNomPropriete(sNom, st.dw, u"."), st.pszNom != nullptr);
        EXPECT_TRUE(!st.pszNom || sNom == st.pszNom) << sTexte(sNom);
    }
    EXPECT_EQ(CreeStyleObjChamp(TYPE_LIBELLE)->nConvertitIdentifiant(PROP_COULEUR), 0x100AU);
    EXPECT_EQ(CreeStyleObjChamp(TYPE_SAISIE)->nConvertitIdentifiant(PROP_COULEUR), 0x400AU);
    // Zero says that the property has no counterpart among the looks of this type.
    EXPECT_EQ(CreeStyleObjChamp(TYPE_SPIN)->nConvertitIdentifiant(PROP_COULEUR), 0U);
    for (const int nType :
         {TYPE_LISTE, TYPE_INTERRUPTEUR, TYPE_SELECTEUR}) // else a new template would take their colours
        for (const int nId : COULEURS_PROPRES) {
            const auto st = stPlaceCouleurPropre(nType, nId == PROP_COULEUR);
            EXPECT_EQ(CreeStyleObjChamp(nType)->nConvertitIdentifiant(nId),
                      dwIdentifiantStyle(st->nPartie, st->nAttribut));
        }
    EXPECT_EQ(CreeStyleObjChamp(TYPE_COMBO)->nConvertitIdentifiant(PROP_ATTIMAGESTYLECADRE), 0x5018U);
    EXPECT_EQ(CreeStyleObjChamp(TYPE_COMBO)->nConvertitIdentifiant(PROP_ATTIMAGESTYLECADRE1), 0x13018U);
    // Types without a style give a null object, which a caller has to check for.
    for (const int nType : {TYPE_FENETRE, 21, 41, 125}) EXPECT_FALSE(CreeStyleObjChamp(nType));

    CXYString sValeur;
    EXPECT_TRUE(bTexteValeurAttribut(ATTRIBUT_POSITIONCOCHE, CAny(1), sValeur) && sValeur == u"Centre");
    // A number without a frame of its own has no text. The next line shows that a text isn't taken
    // for a number either, even if it reads as one.
    EXPECT_FALSE(bTexteValeurAttribut(ATTRIBUT_TYPECADRE, CAny(16), sValeur));
    EXPECT_FALSE(bTexteValeurAttribut(ATTRIBUT_TYPECADRE, CAny(u"2"), sValeur));
}

// Each case writes its looks in order, then reads one.
TEST_F(CLooks, SomeLooksBringOthersAlong)
{
    const struct
    {
        int nType;
        std::vector<std::pair<DWORD, int>> tabEcrits;
        DWORD dwLu;
        int nAttendu;
    } tabCas[] = {
        {TYPE_LIBELLE, {{0x2015, 31}, {0x201E, 4}, {0x2015, 2}}, 0x201D, 1},
        {TYPE_LIBELLE, {{0x3031, 5}, {0x3032, 10}, {0x3031, 0}}, 0x3032, 50},
        {TYPE_COMBO, {{0x102B, -3}}, 0x102B, -3},
        {TYPE_COMBO, {{0x102B, -3}, {0x102B, 1}, {0x102B, 2}}, 0x102B, 2},
        {TYPE_TABLE, {{0xD02B, -1}, {0xD02B, 0}}, 0xD02B, 3},
        {TYPE_TABLE, {{0x3042, 7}}, 0x3042, 3},
        {TYPE_TABLE, {{0xD057, 5}, {0xD057, 9}}, 0xD057, 1},
        {TYPE_TABLE, {{0xF029, 0x111111}, {0x3F029, 0x222222}}, 0xF029, 0x111111}, // its Gantt column stays apart
    };
    for (const auto& st : tabCas) {
        const std::unique_ptr<CEBase> pcl(CreeEChampSelonType(st.nType, nullptr, nullptr, false));
        // This interface keeps the control it was made for, so unlike the style object of the
        // fixture it is called without one.
        const CTReference<IEStyleObj> clStyle = pCreeStyleObjInterf(pcl.get());
        // Each write has to be accepted, also where the value that is read afterwards is another
        // one.
        for (const auto& [dw, n] : st.tabEcrits) EXPECT_TRUE(clStyle->bEcritPropriete(dw, CAny(n)));
        CAny cl;
        EXPECT_TRUE(clStyle->bLitPropriete(st.dwLu, cl));
        EXPECT_EQ(cl.nVersEntier(), st.nAttendu) << std::hex << st.dwLu;
    }
}

TEST_F(CLooks, TheHostsChangesAreOverridesThatKeepTheFirstValue)
{
    Cree(47);
    // Overrides are counted against a style, so the control is given one first. The identifiers
    // are just numbers here.
    clChamp().clGetSurchargesStyle().FixeGabarit(1, 2, u"Style");
    const CTReference<IEStyleObj> clStyle = pCreeStyleObjInterf(&clChamp());
    constexpr DWORD CADRE = 0x2015, GRAS_SAMEDI = 0x25003;
    const CAny clAvant = clLit(CADRE);
    CAny cl;
    // Writing the value that is already there makes no override.
    EXPECT_TRUE(clStyle->bEcritPropriete(CADRE, clAvant) && !clStyle->bGetValeurSurchargee(CADRE, nullptr));
    for (const int nType : {5, 6}) clStyle->bEcritPropriete(CADRE, CAny(nType));
    // Two changes were made, to 5 and then to 6. The override keeps what was there before the
    // first, not the 5 in between. The extra high bit in the identifier doesn't keep it from being
    // found.
    EXPECT_TRUE(clStyle->bGetValeurSurchargee(0x04000000 | CADRE, &cl) && cl.bEgal(clAvant));
    EXPECT_FALSE(clStyle->bMemeStyleQueFenetre()) << "the window has no template";

    EXPECT_TRUE(clLit(GRAS_SAMEDI).bEstNul()) << "a sort of days has no font of its own at first";
    bEcrit(GRAS_SAMEDI, true);
    EXPECT_FALSE(clLit(GRAS_SAMEDI).bEstNul());
}

// The colours are written to the part for the selection and read from the one for the selected
// cell, so one write has to reach both.
TEST_F(CLooks, ASelectedCellOfAListOfPicturesHasTheColoursOfASelectedRow)
{
    Cree(TYPE_LISTEIMAGE);
    for (const int nAttribut : {ATTRIBUT_COULEURTEXTE, ATTRIBUT_COULEURFOND}) {
        const DWORD dw = dwIdentifiantStyle(PARTIE_SELECTION, nAttribut);
        EXPECT_TRUE(m_clStyle->bEcritPropriete(dw, clValeurCouleur(ROSE), clChamp()));
        EXPECT_EQ(clLitCouleurStyle(clLooks(), {PARTIE_CELLULESELECTION, nAttribut}), ROSE) << nAttribut;
    }
}

TEST_F(CLooks, AllStatesOfAButtonAreReadWhereTheyAgree)
{
    Cree(TYPE_BOUTON);
    // Index 0 is the caption and 1 the frame, both for all states together. Index 10 is the frame
    // of the pressed state alone.
    const auto clLibelle = clPartie(0), clCadre = clPartie(1), clCadreEnfonce = clPartie(10);
    LOGFONTW stPolice;
    EXPECT_TRUE(clLibelle->bLitPolice(clLooks(), stPolice));
    bEcrit(dwIdentifiantStyle(PARTIE_BOUTONSURVOL, ATTRIBUT_GRAS), true);
    bEcrit(dwIdentifiantStyle(PARTIE_BOUTONFOCUS, ATTRIBUT_ITALIQUE), true);
    const std::string sAvant = sOctetsLooks(clLooks());
    // One state is now bold and another italic. The answer is false because the states differ, but
    // the font is filled in all the same.
    EXPECT_FALSE(clLibelle->bLitPolice(clLooks(), stPolice));
    // What differs is marked, with a weight of 0 and 2 for italic. Height and face are the same in
    // all states and keep their values.
    EXPECT_TRUE(stPolice.lfWeight == 0 && stPolice.lfItalic == 2 && stPolice.lfHeight && stPolice.lfFaceName[0]);
    // The marks mean "leave as it is". Writing the font back has to keep the differences between
    // the states, to the byte.
    clLibelle->EcritPolice(clLooks(), stPolice);
    EXPECT_EQ(sOctetsLooks(clLooks()), sAvant);

    int nType = 0;
    double dHauteur = 0, dLargeur = 0;
    clCadre->EcritTypeCadre(clLooks(), TYPECADRE_DEGRADE);
    EXPECT_TRUE(clCadre->bLitTypeCadre(clLooks(), nType) && nType == TYPECADRE_DEGRADE);
    EXPECT_FALSE(clCadre->bLitArrondi(clLooks(), dHauteur, dLargeur));
    // The rounding is set to 0 in each state, so the values above 0 that are read below can only
    // have come with the rounded type.
    for (const int nPartie : PARTIES_BOUTON) clLibelleStyle(clLooks(), nPartie)->FixeArrondi(0, 0);
    clCadre->EcritTypeCadre(clLooks(), TYPECADRE_ARRONDI);
    EXPECT_TRUE(clCadre->bLitArrondi(clLooks(), dHauteur, dLargeur) && dHauteur > 0 && dLargeur > 0);
    clCadreEnfonce->EcritTypeCadre(clLooks(), TYPECADRE_DEGRADESURVOL);
    // One state now has another type, so there is no common one left to read.
    EXPECT_FALSE(clCadre->bLitTypeCadre(clLooks(), nType));

    const auto tabPositions = clLibelle->pGetTableValeurs();
    for (int i = 0; i < std::ssize(tabPositions); i++) {
        clLibelle->EcritValeur(clLooks(), tabPositions[i]);
        // The current position is worked out from the looks, so it has to be read again after each
        // write before it can be compared with the index.
        clLibelle->LitEtatSource(clLooks(), false);
        EXPECT_EQ(clLibelle->nGetEtatCourant(), i);
    }
}
