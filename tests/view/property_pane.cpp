/*
 * Checks which properties a control shows to the user and what becomes of a value typed for one of
 * them. RemplitInfoProprietes fills a CPanneauNote, which keeps each value under the number of its
 * label, and pGetProprieteConnue leads from a property to that number. In the other direction a
 * CSaisie carries typed text to bPrendValeurPane, which gives the property and value to write, or
 * a reason for refusing. Writing goes straight to the control with bEcritProp, or through the view
 * or a modification, whose further effects Annule takes back. A CPanneauNote holds the state at
 * the time it was filled, so a change needs a new one.
 */
#include "elements/properties/property_pane.h"
#include "base/text/dates_and_colours.h"
#include "base/values/plane_numbers.h"
#include "binding/model/item_defaults.h"
#include "elements/base/element_factory.h"
#include "elements/base/reserved_block_control.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/style_values.h"
#include "elements/properties/property_records.h"
#include "elements/window/menu_option_elements.h"
#include "features/arrange/group_features.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/shapes.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "styles/values/style_access.h"
#include "styles/values/style_property_identifiers.h"
#include "tests/view/vue_fenetre.h"
#include "wizards/data/described_items.h"

#include <map>
#include <set>

namespace {
// What the host would show, by the number of its name.
class CPanneauNote : public IPanneauProprietes
{
public:
    int nGetVersion() override { return 4; }
    // Rows for reading only are noted like the others and marked besides, so a test can tell a row
    // that is locked from one that is missing.
    void AjouteEntierLecture(const stTITREPANNEAU& st, int n) override
    {
        Note(st, n);
        m_tabLecture.insert(st.nLibelle);
    }
    void AjouteTexteLecture(const stTITREPANNEAU& st, const CXYString& s) override
    {
        Note(st, s);
        m_tabLecture.insert(st.nLibelle);
    }
    // Rows that bring their own name are dropped: neither the values nor the count of names in
    // EachRowStandsOnce covers them.
    void AjouteTexteNomme(UINT, const CXYString&, const CXYString&) override {}
    void AjouteEntierNomme(UINT, const CXYString&, int) override {}
    void AjouteEntier(const stTITREPANNEAU& st, int n) override { Note(st, n); }
    void AjouteTexte(const stTITREPANNEAU& st, const CXYString& s) override { Note(st, s); }
    void AjouteTexteSpecial(const stTITREPANNEAU& st, const CXYString& s, int nSaisie) override
    {
        Note(st, s);
        // Other kinds of special input are noted by their text alone; only the one for pictures
        // also counts as a choice of picture.
        if (nSaisie == SAISIEPANNEAU_IMAGE) m_tabImages.insert(st.nLibelle);
    }
    void AjouteNombre(const stTITREPANNEAU& st, int n, int) override { Note(st, n); }
    // A choice is noted by its number and the words offered for it are dropped, so tests compare
    // such rows with digits.
    void AjouteChoix(const stTITREPANNEAU& st, const std::vector<CXYString>&, int n) override { Note(st, n); }

    // A label that is noted twice keeps the last value here; only m_tabNoms shows that it came
    // twice.
    std::map<UINT, std::u16string> m_tabValeurs;
    std::multiset<std::u16string> m_tabNoms;
    std::set<UINT> m_tabImages, m_tabLecture; // those that can be chosen, and those that can't be changed

private:
    // Numbers become decimal text, so that one map serves both kinds and 10 is compared as "10".
    void Note(const stTITREPANNEAU& st, int n) { Note(st, sChaineFormatee(u"%d", n)); }
    void Note(const stTITREPANNEAU& st, const CXYString& s)
    {
        m_tabValeurs[st.nLibelle] = s.sGetChaine();
        // Names are counted by their words, not by their number: two labels with different numbers
        // but the same text count as a repeated row.
        m_tabNoms.insert(sTexteRessource(st.nLibelle).sGetChaine());
    }
};
} // namespace

TEST_F(CVues, SeveralControlsShowWhatTheyHaveInCommon)
{
    // Returns a copy of the values, as the pane itself ends with the call.
    const auto tabMontre = [](std::vector<CEBaseCommun*> tab) {
        CPanneauNote clPanneau;
        RemplitInfoProprietes(tab, clPanneau, 0, false);
        return clPanneau.m_tabValeurs;
    };
    // The three share x = 10 and differ in y, and the last is of another type. So x has a common
    // value, y has none, and only the rows that all three know can remain.
    CEBase* const tabChamps[] = {pPose(4, u"BTN_A", 10, 10), pPose(4, u"BTN_B", 10, 60), pPose(2, u"SAI_C", 10, 110)};
    // The empty list of planes has to count as plane 0. Otherwise it would differ from the others
    // and the common value would be empty, as it is for y.
    tabChamps[0]->bEcritProp(PROP_PLAN, clEcritPlans({})); // as controls of older windows have it
    const auto nLibelle = [](int nId) { return static_cast<UINT>(pGetProprieteConnue(nId)->nIdLibelle); };
    const auto tabA = tabMontre({tabChamps[0]});
    const auto tabTous = tabMontre({std::begin(tabChamps), std::end(tabChamps)});
    EXPECT_EQ(tabTous.at(nLibelle(PROP_XINITIAL)), u"10");
    EXPECT_EQ(tabTous.at(nLibelle(PROP_YINITIAL)), u"");
    EXPECT_EQ(tabTous.at(nLibelle(PROP_PLAN)), u"0");
    // The name is left out altogether, whereas a property that merely differs keeps its row with
    // an empty value.
    EXPECT_FALSE(tabTous.contains(nLibelle(PROP_NOM)));
    EXPECT_LT(tabTous.size(), tabA.size());
    // Rows for several controls are a part of those for the first alone; a row that appears only
    // for several would be a mistake.
    for (const auto& cl : tabTous) EXPECT_TRUE(tabA.contains(cl.first)) << cl.first;
}

TEST_F(CVues, EurosAreOfOneTypeOfInput)
{
    CEBase& cl = *pPose(TYPE_SAISIE, u"SAI_A", 10, 10);
    // Fills a new pane at each call, since the type of input changes between the two readings.
    const auto sEuro = [&] {
        CPanneauNote clPanneau;
        RemplitInfoProprietes(cl, clPanneau, 0, false);
        return clPanneau.m_tabValeurs.at(static_cast<UINT>(pGetProprieteConnue(PROP_ATTEURO)->nIdLibelle));
    };
    cl.bEcritProp(PROP_TYPESAISIE, int{SAISIE_MONETAIREEURO});
    cl.bEcritProp(PROP_ATTEURO, 1);
    EXPECT_EQ(sEuro(), u"1");
    // Only the type is written. The euro attribute was last set to 1, yet the row must read "Non"
    // for a text.
    cl.bEcritProp(PROP_TYPESAISIE, int{SAISIE_TEXTE});
    EXPECT_EQ(sEuro(), u"Non");
}

TEST_F(CVues, PicturesCanBeChosen)
{
    // Being shown isn't enough: a label gets into m_tabImages only when its row comes through
    // AjouteTexteSpecial with the input for pictures.
    CPanneauNote clPanneau;
    RemplitInfoProprietes(*pPose(TYPE_BOUTON, u"BTN_A", 10, 10), clPanneau, 0, false);
    for (const int nId : {PROP_IMAGE, PROP_IMAGEFOND})
        EXPECT_TRUE(clPanneau.m_tabImages.contains(static_cast<UINT>(pGetProprieteConnue(nId)->nIdLibelle))) << nId;
}

TEST_F(CVues, EachRowStandsOnce)
{
    for (const stTYPEELEMENT& st : tabGetTypesElements()) {
        // Types that can't be created, or whose first size has no width, are passed over, as is
        // one for which no control comes back.
        const CEBase* pcl = bTypeCreable(st.nType) && st.tabTaille[0].cx ? pAjoute(*m_pclDoc, st.nType) : nullptr;
        if (!pcl) continue;
        CPanneauNote clPanneau;
        RemplitInfoProprietes(*pcl, clPanneau, 0, false);
        for (const std::u16string& s : clPanneau.m_tabNoms)
            EXPECT_EQ(clPanneau.m_tabNoms.count(s), 1U) << st.nType << ' ' << s8Bits(s);
        // The control is taken back before the next type, so that each type is tried in the same
        // window.
        m_pclDoc->Annule(1);
    }
}

// Whichever is given first.
TEST_F(CVues, ATreeShowsTheItemOfItsFile)
{
    constexpr std::pair<int, const char16_t*> DONNEES[] = {{PROP_FICHIERPARCOURU, u"Client"},
                                                           {PROP_RUBRIQUEAFFICHEE, u"Nom"}};
    // With 0 the file is written first, with 1 the item; 1 - nPremiere is the other one.
    for (const int nPremiere : {0, 1}) {
        CEBase& cl = *pPose(TYPE_ARBRE, sChaineFormatee(u"ARB_%d", nPremiere), 10, 10);
        for (const int i : {nPremiere, 1 - nPremiere}) cl.bEcritProp(DONNEES[i].first, DONNEES[i].second);
        // File and item are kept in one text, read here through the property of the file. Each
        // write must leave the other's part alone, and the pane must split the text into two rows
        // again.
        EXPECT_EQ(cl.sLitProp(PROP_FICHIERPARCOURU), u"Client;;Nom;;");
        CPanneauNote clPanneau;
        RemplitInfoProprietes(cl, clPanneau, 0, false);
        for (const auto& [nId, pszValeur] : DONNEES)
            EXPECT_EQ(clPanneau.m_tabValeurs.at(static_cast<UINT>(pGetProprieteConnue(nId)->nIdLibelle)), pszValeur);
    }
}

// A text that was typed for a property.
class CSaisie : public IElementPanneau
{
public:
    // Keeps the pointer and not a copy, so the text has to live as long as the object is used.
    CSaisie(int nId, const char16_t* pszTexte) : m_pszTexte(pszTexte), m_nId(nId) {}
    int nGetIdLibelle() override { return pGetProprieteConnue(m_nId)->nIdLibelle; }
    // No name is given: the number of the label is what tells which property was typed.
    CXYString sGetNom() override { return {}; }
    // The value is text even for a number or a date, as it is when someone types it; turning it
    // into the property's own type is left to bPrendValeurPane.
    CAny clGetValeur() override { return CAny(m_pszTexte); }
    // Open to the tests, so that one object can bring a second text for the same property.
    const char16_t* m_pszTexte;

private:
    const int m_nId;
};

TEST_F(CVues, ACalendarsDateIsTypedAsPeopleWriteIt)
{
    CEBase& clCalendrier = *pPose(TYPE_CALENDRIER, u"CAL_A", 10, 10);
    const CProprieteModifieur clModifieur;
    int nId;
    CAny clValeur;
    // Each text stands beside what is to be stored. Day first becomes year, month and day, the
    // stored form is taken as it is, and a day that doesn't exist or a lone number is refused,
    // marked by an empty text.
    for (const auto& [pszTexte, pszGarde] :
         {std::pair{u"24/12/2026", u"20261224"}, {u"20261225", u"20261225"}, {u"31/02/2026", u""}, {u"12", u""}})
    {
        CSaisie clSaisie(PROP_VALEURINITIALE, pszTexte);
        std::u16string sRefus;
        const bool bPrise = bPrendValeurPane(clModifieur, clSaisie, clCalendrier, nId, clValeur, sRefus);
        // Here a value is either taken without a message or refused with one. Other properties
        // know a third case, not taken and no message.
        EXPECT_EQ(bPrise, sRefus.empty());
        EXPECT_EQ(bPrise ? clValeur.sVersTexte() : CXYString(), pszGarde);
        // The two refused texts write nothing, so 20261225 is what stays and what the pane turns
        // back into 25/12/2026.
        if (bPrise) clCalendrier.bEcritProp(nId, clValeur);
    }
    CPanneauNote clPanneau;
    RemplitInfoProprietes(clCalendrier, clPanneau, 0, false);
    EXPECT_EQ(clPanneau.m_tabValeurs.at(static_cast<UINT>(pGetProprieteConnue(PROP_VALEURINITIALE)->nIdLibelle)),
              u"25/12/2026");
}

TEST_F(CVues, TheFirstValueIsWithinTheBounds)
{
    const CProprieteModifieur clModifieur;
    // Each case sets up a control with tabAvant, then types a text that must be taken and one that
    // must be refused. Bounds work both ways: a rating with the first value 3 takes 3 as its
    // maximum and refuses 2, just as a first value may not pass a maximum.
    const struct
    {
        int nType;
        std::vector<std::pair<int, const char16_t*>> tabAvant;
        int nPropriete;
        // Both are written as people type them. With a minimum of 10, the maximum "10,5" passes
        // with its comma and "2 000" with its space, while 9 is too low and "2 a" is no number. A
        // duration may pass a day: 30:00 is above the minimum of 02:00.
        const char16_t *pszDedans, *pszDehors;
    } tabCas[] = {
        {TYPE_NOTATION, {}, PROP_VALEURINITIALE, u"5", u"6"},
        {TYPE_NOTATION, {{PROP_VALEURINITIALE, u"3"}}, PROP_BORNEMAX, u"3", u"2"},
        {TYPE_SELECTEUR, {}, PROP_VALEURINITIALE, u"0", u"99"},
        {TYPE_ONGLET, {}, PROP_VALEURINITIALE, u"2", u"0"},
        {TYPE_TIROIR, {}, PROP_VALEURINITIALE, u"0", u"Oui"},
        {TYPE_INTERRUPTEUR, {}, PROP_VALEURINITIALE, u"1", u"Oui"},
        {TYPE_INTERRUPTEUR, {}, PROP_VALEURINITIALE, u"-1", u"2"},
        {TYPE_COMBO, {{PROP_CONTENUINITIAL, u"Oui\r\nNon"}}, PROP_VALEURINITIALE, u"Non", u"Autre"},
        {TYPE_LISTE, {{PROP_CONTENUINITIAL, u"Oui\r\nNon"}}, PROP_VALEURINITIALE, u"Non", u"Autre"},
        {TYPE_BOUTON, {}, PROP_XINITIAL, u"0", u""},
        {TYPE_SAISIE, {{PROP_TAILLE, u"5"}}, PROP_VALEURINITIALE, u"court", u"trop long"},
        {TYPE_SAISIE, {{PROP_VALEURINITIALE, u"court"}}, PROP_TAILLE, u"5", u"4"},
        {TYPE_SAISIE, {{PROP_TYPESAISIE, u"1"}, {PROP_VALEURINITIALE, u"12"}}, PROP_BORNEMIN, u"11", u"13"},
        {TYPE_SAISIE, {{PROP_TYPESAISIE, u"1"}}, PROP_BORNEMIN, u"13", u"abc"},
        {TYPE_SAISIE, {{PROP_TYPESAISIE, u"1"}, {PROP_BORNEMIN, u"10"}}, PROP_BORNEMAX, u"10,5", u"9"},
        {TYPE_SAISIE, {{PROP_TYPESAISIE, u"1"}, {PROP_BORNEMIN, u"10"}}, PROP_BORNEMAX, u"2 000", u"2 a"},
        {TYPE_SAISIE, {}, PROP_LARGEURINITIALE, u"1 000", u"100 000"},
        {TYPE_JAUGE, {{PROP_VALEURINITIALE, u""}, {PROP_BORNEMIN, u"10"}}, PROP_BORNEMAX, u"11", u"9"},
        {TYPE_SAISIE, {{PROP_TYPESAISIE, u"1"}}, PROP_MASQUESAISIE, u"99 kg", u"abc"},
        {TYPE_SAISIE, {{PROP_TYPESAISIE, u"1"}}, PROP_MASQUESAISIE, u"Taille de fichier", u"abc"},
        {TYPE_SAISIE, {{PROP_TYPESAISIE, u"1"}}, PROP_MASQUEAFFICHAGE, u"Taille de fichier", u"abc"},
        {TYPE_SAISIE, {}, PROP_MASQUESAISIE, u"AAA-99", u"Jjjj JJ Mmmm AAAA"},
        {TYPE_LIBELLE, {}, PROP_MASQUESAISIE, u"Tout en minuscules", u"Jjjj JJ Mmmm AAAA"},
        {TYPE_LIBELLE, {}, PROP_MASQUESAISIE, u"99 99 99", u"999 999,99 kg"},
        {TYPE_SAISIE,
         {{PROP_TYPESAISIE, u"2"}, {PROP_BORNEMIN, u"20260101"}},
         PROP_VALEURINITIALE,
         u"02/01/2026",
         u"31/12/2025"},
        {TYPE_SAISIE, {{PROP_TYPESAISIE, u"5"}, {PROP_BORNEMIN, u"02:00"}}, PROP_BORNEMAX, u"30:00", u"01:59"},
        {TYPE_AGENDA, {{PROP_HEUREOUVRABLEFIN, u""}}, PROP_HEUREOUVRABLEDEBUT, u"17:30", u"18:00"},
    };
    for (const auto& st : tabCas) {
        CEBase& cl = *pPose(st.nType, u"CHP", 10, 10);
        // These are written straight to the control, in the order given: the type of input comes
        // before the bounds and values that are read according to it.
        for (const auto& [nId, psz] : st.tabAvant) cl.bEcritProp(nId, psz);
        for (const auto* psz : {st.pszDedans, st.pszDehors}) {
            CSaisie clSaisie(st.nPropriete, psz);
            int nId;
            CAny clValeur;
            std::u16string sRefus;
            // The result is ignored on purpose: it is false too for a value that changes nothing,
            // without that being a refusal. Only the message decides.
            bPrendValeurPane(clModifieur, clSaisie, cl, nId, clValeur, sRefus);
            // Compares the pointers, not the words. That suffices, as psz is a copy of one of the
            // two and their texts differ in every case.
            EXPECT_EQ(sRefus.empty(), psz == st.pszDedans) << st.nType << ' ' << st.nPropriete << s8Bits(sRefus);
        }
    }
}

TEST_F(CVues, ACaptionThatIsTypedWhereNoneWasIsShown)
{
    for (const int nType : {TYPE_CALENDRIER, TYPE_ZONEREPETEE, TYPE_INTERRUPTEUR, TYPE_IMAGE, TYPE_NOTATION}) {
        CEBase& cl = *pPose(nType, u"CHP_A", 10, 10);
        // Of the five types only the switch is first fitted to a yes or no item; all of them must
        // then start without a place for the caption.
        if (nType == TYPE_INTERRUPTEUR) AppliqueDescriptionRubrique({.nType = RUBRIQUE_BOOLEEN}, cl);
        if (nType == TYPE_IMAGE) cl.ModifieTaille({100, 100}, false); // no icon
        // Asks the style anew at each call, because the position is read before the change, after
        // it and after the undo.
        const auto nPosition = [&] {
            CAny clPosition;
            bLitProprieteStyleChamp(cl, dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE), clPosition);
            return clPosition.nVersEntier();
        };
        EXPECT_EQ(nPosition(), LIBELLE_AUCUN) << "that of its type";
        // A caption above may need room, so the control may grow but not shrink; the exact height
        // is wanted again after the undo.
        const LONG nHauteur = cl.GetTaille().cy;
        // One modification writes the caption, its position and, where needed, the height. That is
        // why a single Annule must bring back all of it.
        m_pclDoc->bExecuteFoncUtil(pCreeModifPropChamp(cl, PROP_LIBELLE, CAny(u"Livraison"), 0), nullptr);
        EXPECT_EQ(nPosition(), LIBELLE_DESSUS);
        EXPECT_GE(cl.GetTaille().cy, nHauteur) << nType;
        m_pclDoc->Annule(1);
        EXPECT_EQ(nPosition(), LIBELLE_AUCUN);
        EXPECT_EQ(cl.GetTaille().cy, nHauteur) << nType;
    }
}

TEST_F(CVues, ACaptionThatTakesThePlaceOfAnUntranslatedNameIsShown)
{
    CEBase& cl = *pPose(TYPE_CARROUSEL, u"CHP_A", 10, 10);
    const auto clNoms = CTStringPL::CTStringPLRessource(static_cast<unsigned>(cl.nGetIdNomsMultilingues()));
    // The caption is now one of the names that the program itself has for this type. Such a name
    // must count like no caption, so that the first one typed still gets its place above.
    cl.bEcritProp(PROP_LIBELLE, clNoms.clGetElement(1).m_clTexte);
    m_pclDoc->bExecuteFoncUtil(pCreeModifPropChamp(cl, PROP_LIBELLE, CAny(u"Livraison"), 0), nullptr);
    CAny clPosition;
    bLitProprieteStyleChamp(cl, dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE), clPosition);
    EXPECT_EQ(clPosition.nVersEntier(), LIBELLE_DESSUS);
}

TEST_F(CVues, WhatOneOfSeveralControlsIgnoresIsWrittenToTheOthers)
{
    // The same text is typed for a button, which takes it, and for a scrollbar, which has no use
    // for it.
    CSaisie clSaisie(PROP_LIBELLE, u"Nouveau");
    for (const auto& [nType, bPrend] : {std::pair{TYPE_BOUTON, true}, {TYPE_ASCENSEUR, false}}) {
        int nId;
        CAny clValeur;
        std::u16string sRefus;
        EXPECT_EQ(
            bPrendValeurPane(CProprieteModifieur(), clSaisie, *pPose(nType, u"CHP", 10, 10), nId, clValeur, sRefus),
            bPrend);
        // Not taken and no message means that the control ignores the property. A refusal here
        // would stop the writing for the other controls of a selection too.
        EXPECT_TRUE(sRefus.empty());
    }
}

TEST_F(CVues, OptionsAreReadAndTypedByTheirNames)
{
    // No set of options has this value, and the refusal must name the options that could be typed
    // instead.
    CSaisie clSaisie(PROP_ATTOPTIONCODEBARRE, u"-5");
    CEBase& clCode = *pPose(TYPE_CODEBARRE, u"CB_A", 10, 10);
    const CProprieteModifieur clModifieur;
    int nId;
    CAny clValeur;
    std::u16string sRefus;
    EXPECT_FALSE(bPrendValeurPane(clModifieur, clSaisie, clCode, nId, clValeur, sRefus));
    EXPECT_TRUE(sRefus.find(u"Clé de contrôle") != sRefus.npos) << s8Bits(sRefus);
    // The names are typed in another order, with a small first letter and without a space after
    // the comma. The pane gives them back in its own order and spelling.
    clSaisie.m_pszTexte = u"jeu de caractères étendu,Clé de contrôle";
    ASSERT_TRUE(bPrendValeurPane(clModifieur, clSaisie, clCode, nId, clValeur, sRefus));
    clCode.bEcritProp(nId, clValeur);
    CPanneauNote clPanneau;
    RemplitInfoProprietes(clCode, clPanneau, 0, false);
    EXPECT_EQ(clPanneau.m_tabValeurs.at(static_cast<UINT>(clSaisie.nGetIdLibelle())),
              u"Clé de contrôle, Jeu de caractères étendu");
}

// The shortcut of an option, the form of a rich text: what isn't shown stays until the words change.
TEST_F(CVues, OfACaptionOnlyItsWordsAreShownAndTyped)
{
    CEOptionMenu clMenu(m_pclVue->pGetElementFenetre());
    CEBase& clLibelle = *pPose(TYPE_LIBELLE, u"LIB_A", 10, 10);
    clLibelle.bEcritProp(PROP_LIBELLE, CAny(u"{\\rtf1\\ansi \\b Total\\b0  HT}"));
    const struct
    {
        // A reference to the control itself, so clMenu, which the option belongs to, has to
        // outlive the table.
        CEBase& clElement;
        // What the pane shows, what is typed next and what is to be written. The shortcut behind
        // the tab is put back after the new word, while the rich text gives way to plain words.
        const char16_t *pszVu, *pszTape, *pszPris;
    } CAS[] = {{*clMenu.pAjouteSousOption(0, u"Ouvrir\tCtrl+E", 1), u"Ouvrir", u"Imprimer", u"Imprimer\tCtrl+E"},
               {clLibelle, u"Total HT", u"Total TTC", u"Total TTC"}};
    for (const auto& st : CAS) {
        CPanneauNote clPanneau;
        RemplitInfoProprietes(st.clElement, clPanneau, 0, false);
        // First the shown words are typed back unchanged.
        CSaisie clSaisie(PROP_LIBELLE, st.pszVu);
        EXPECT_EQ(clPanneau.m_tabValeurs.at(static_cast<UINT>(clSaisie.nGetIdLibelle())), st.pszVu);
        int nId;
        CAny clValeur;
        std::u16string sRefus;
        // Nothing is to be written then. If it were, "Ouvrir" would replace "Ouvrir\tCtrl+E" and
        // the caption "Total HT" would lose its bold part.
        EXPECT_FALSE(bPrendValeurPane(CProprieteModifieur(), clSaisie, st.clElement, nId, clValeur, sRefus));
        clSaisie.m_pszTexte = st.pszTape;
        ASSERT_TRUE(bPrendValeurPane(CProprieteModifieur(), clSaisie, st.clElement, nId, clValeur, sRefus));
        EXPECT_EQ(clValeur.sVersTexte(), st.pszPris);
    }
}

TEST_F(CVues, AGroupThatIsTypedIsMade)
{
    CEBase* pcl = pPose(TYPE_BOUTON, u"BTN_A", 10, 10);
    // Neither group exists yet: the comma separates two names, and both groups are made in the
    // same step that puts the button into them. One Annule therefore removes the groups as well as
    // the membership.
    ASSERT_TRUE(m_pclVue->bEcritProprieteElements({pcl}, PROP_GROUPE, CAny(u"GR_A,GR_B")));
    EXPECT_EQ(tabGetGroupesFenetre(*m_pclDoc->pGetObjetFenetre()).size(), 2U);
    m_pclDoc->Annule(1);
    EXPECT_TRUE(tabGetGroupesFenetre(*m_pclDoc->pGetObjetFenetre()).empty());
    EXPECT_EQ(pcl->sLitProp(PROP_GROUPE), u"");
}

TEST_F(CVues, AnInputTypeBringsItsMaskAndAlignment)
{
    constexpr int ANGLAIS = 3;
    CEBase* pcl = pPose(TYPE_SAISIE, u"SAI_A", 10, 10);
    ASSERT_TRUE(m_pclDoc->pGetObjetFenetre()->bAjouteLangue(ANGLAIS));
    // The added language is made the current one, to show that the mask reaches all languages and
    // not just the one being edited.
    m_pclDoc->FixeLangueCourante(ANGLAIS);
    // Written through the view, which adds the mask and the alignment that go with a date;
    // bEcritProp on the control is what tests use to set a value by itself.
    ASSERT_TRUE(m_pclVue->bEcritProprieteElements({pcl}, PROP_TYPESAISIE, CAny(int{SAISIE_DATE})));
    for (int i = 0; i < pcl->nGetNbAgencements(); ++i) {
        CAny clMasque;
        pcl->LitPropAgencement(PROP_MASQUESAISIE, pcl->nGetNumeroAgencement(i), clMasque);
        EXPECT_EQ(clMasque.sVersTexte(), u"UseSystemMask") << "in language " << pcl->nGetNumeroAgencement(i);
    }
    EXPECT_EQ(pcl->nLitProp(PROP_CADRAGEH), CADRAGE_DROITE);
    // Type and alignment were changed in one step, so both are back after one Annule.
    m_pclDoc->Annule(1);
    EXPECT_EQ(pcl->nLitProp(PROP_TYPESAISIE), SAISIE_TEXTE);
    EXPECT_EQ(pcl->nLitProp(PROP_CADRAGEH), CADRAGE_GAUCHE);
    ASSERT_TRUE(m_pclVue->bEcritProprieteElements({pcl}, PROP_TYPESAISIE, CAny(int{SAISIE_MONETAIREEURO})));
    EXPECT_EQ(pcl->nLitProp(PROP_ATTEURO), 0) << "amounts are converted only on request";
    m_pclDoc->Annule(1);
    // Here the mask comes first and the type second. The usual mask of the new type may fill a gap
    // but not replace one that was typed.
    ASSERT_TRUE(m_pclVue->bEcritProprieteElements({pcl}, PROP_MASQUESAISIE, CAny(u"99,9 °C")));
    ASSERT_TRUE(m_pclVue->bEcritProprieteElements({pcl}, PROP_TYPESAISIE, CAny(int{SAISIE_NUMERIQUE})));
    EXPECT_EQ(pcl->sLitProp(PROP_MASQUESAISIE), u"99,9 °C") << "it was typed before the type";
}

TEST_F(CVues, TheMainLanguageOfAWindowIsThatOfItsProjectWhicheverCameFirst)
{
    const CEBase& cl = *pPose(TYPE_BOUTON, u"BTN_A", 10, 10);
    const int nPrincipale = cl.nGetNumeroAgencement(0);
    CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
    // Another language than the main one is selected, so that removing the main one doesn't take
    // away the selected one.
    clObjet.SelectionneLangueTous(cl.nGetNumeroAgencement(1));
    // Removed first and then added again, as && goes from left to right. A language that is simply
    // put at the end would now stand behind the other, but the main one must be at index 0 again.
    ASSERT_TRUE(clObjet.bSupprimeLangue(nPrincipale) && clObjet.bAjouteLangue(nPrincipale));
    EXPECT_EQ(cl.nGetNumeroAgencement(0), nPrincipale);
    // The selection is by language and not by index, so it must have survived the change of
    // places.
    EXPECT_EQ(cl.nGetAgencementCourant(), cl.nGetNumeroAgencement(1));
}

TEST_F(CVues, AFirstValueOfAnotherLanguageServesTheMainOneUntilItHasItsOwn)
{
    CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
    CEBase *pclBouton = pPose(TYPE_BOUTON, u"BTN_A", 10, 10), *pclSaisie = pPose(TYPE_SAISIE, u"SAI_A", 10, 60);
    ASSERT_EQ(pclBouton->nGetNbAgencements(), 2);
    const int nPrincipale = pclBouton->nGetNumeroAgencement(0), nAnglais = pclBouton->nGetNumeroAgencement(1);
    // Each case writes a text in English and tells what the main language then holds. Only the
    // first value is lent to it; picture, caption and help stay as they were, so emptying the
    // English caption leaves "Bouton".
    struct
    {
        CEBase* pcl;
        int nId;
        const char16_t *pszAnglais, *pszPrincipale;
    } const CAS[] = {{pclBouton, PROP_IMAGE, u"a.png", u""},
                     {pclBouton, PROP_LIBELLE, u"", u"Bouton"},
                     {pclBouton, PROP_BULLE, u"Help", u""},
                     {pclSaisie, PROP_VALEURINITIALE, u"Smith", u"Smith"}};
    // The writes below go to the current language, so it is English for them and the main one
    // again for the reading.
    m_pclDoc->FixeLangueCourante(nAnglais);
    for (const auto& st : CAS) ASSERT_TRUE(m_pclVue->bEcritProprieteElements({st.pcl}, st.nId, CAny(st.pszAnglais)));
    // Made after the writes and for the main language, to see that the running window agrees with
    // what the editor shows.
    const CTReference<IFenetreVivante> clLancee = clObjet.pCreeObjetLangue(nPrincipale);
    m_pclDoc->FixeLangueCourante(nPrincipale);
    for (const auto& st : CAS) {
        EXPECT_EQ(st.pcl->sLitProp(st.nId), st.pszPrincipale);
        CAny clValeur;
        // The comparison serves as the index of the control: 0 for the button, which was placed
        // first, and 1 for the edit control.
        clLancee->pGet(eListeVivante::CHAMPS, st.pcl == pclSaisie)->bLitPropriete(st.nId, clValeur);
        EXPECT_EQ(clValeur.sVersTexte(), st.pszPrincipale) << "when it runs";
    }
    // The last write was that of the first value. Taking it back must also empty the main
    // language, which had it only through the English one.
    m_pclDoc->Annule(1);
    EXPECT_EQ(pclSaisie->sLitProp(PROP_VALEURINITIALE), u"");
    m_pclDoc->Refait(1);
    // Now the main language gets a first value of its own, and the English one must keep "Smith".
    ASSERT_TRUE(m_pclVue->bEcritProprieteElements({pclSaisie}, PROP_VALEURINITIALE, CAny(u"Dupont")));
    m_pclDoc->FixeLangueCourante(nAnglais);
    EXPECT_EQ(pclSaisie->sLitProp(PROP_VALEURINITIALE), u"Smith");
}

TEST_F(CVues, AListGoesOnBeginningWithTheSameRow)
{
    struct
    {
        // The first value is the number of a row, counted from 1. At the start it is 2, which is
        // Lyon in Paris, Lyon, Aix; pszApres is the number after the change.
        int nId;
        const char16_t *pszValeur, *pszApres;
    } constexpr CAS[] = {{PROP_TRIEE, u"1", u"2"},
                         {PROP_CONTENUINITIAL, u"Metz\r\nParis\r\nLyon\r\nAix", u"3"},
                         {PROP_CONTENUINITIAL, u"Lyon\r\nAix", u"1"},
                         {PROP_CONTENUINITIAL, u"Paris\r\nLyon (69)\r\nAix", u"2"},
                         {PROP_CONTENUINITIAL, u"Paris", u"1"},
                         {PROP_CONTENUINITIAL, u"", u"2"}};
    for (const int nType : {TYPE_COMBO, TYPE_LISTE}) {
        CEBase* pcl = pPose(nType, u"LISTE_A", 10, 10);
        // Lyon is followed to its new place: 2 when sorted as Aix, Lyon, Paris, 3 with Metz put in
        // front, and 1 when Paris goes. Where no row reads Lyon any more, the expected number is 2
        // for three rows and for an empty list, and 1 when only Paris is left.
        pcl->bEcritProp(PROP_CONTENUINITIAL, u"Paris\r\nLyon\r\nAix");
        pcl->bEcritProp(PROP_VALEURINITIALE, 2);
        for (const auto& st : CAS) {
            ASSERT_TRUE(m_pclVue->bEcritProprieteElements({pcl}, st.nId, CAny(st.pszValeur)));
            EXPECT_EQ(pcl->sLitProp(PROP_VALEURINITIALE), st.pszApres) << s8Bits(st.pszValeur);
            // Content and first value were changed in one step; the next case needs both as they
            // were.
            m_pclDoc->Annule(1);
            EXPECT_EQ(pcl->sLitProp(PROP_VALEURINITIALE), u"2");
        }
    }
}

TEST_F(CVues, AValueIsGivenAgainToWhatIsSelectedThen)
{
    constexpr int ANGLAIS = 3;
    constexpr UINT REJOUE_DERNIERE = 35075;
    CEBase *pclA = pPose(TYPE_SAISIE, u"SAI_A", 10, 10), *pclB = pPose(TYPE_SAISIE, u"SAI_B", 10, 60);
    ASSERT_TRUE(m_pclDoc->pGetObjetFenetre()->bAjouteLangue(ANGLAIS));
    // SAI_B has an English help text already, which the repeated value must not overwrite.
    pclB->bEcritPropAgencement(PROP_BULLE, {ANGLAIS, CAny(u"Help")});
    // Writes to SAI_A, then selects SAI_B and repeats the last action, which must go to the new
    // selection. A failed ASSERT_TRUE leaves only this lambda; the test itself goes on.
    const auto Donne = [&](const char16_t* pszTexte) {
        ASSERT_TRUE(m_pclVue->bEcritProprieteElements({pclA}, PROP_BULLE, CAny(pszTexte)));
        Selectionne({pclB});
        Commande(REJOUE_DERNIERE);
    };
    Donne(u"Aide");
    EXPECT_EQ(pclB->sLitProp(PROP_BULLE), u"Aide");
    CAny clAnglais;
    pclB->LitPropAgencement(PROP_BULLE, ANGLAIS, clAnglais);
    EXPECT_EQ(clAnglais.sVersTexte(), u"Help") << "translated already";

    // From here on the template holds the properties of SAI_B. Repeating must pass it by, so the
    // "Aide" of the first round stays.
    pclB->bModifieEtat(ETAT_FIXE_PAR_MODELE, true);
    Donne(u"Autre");
    EXPECT_EQ(pclB->sLitProp(PROP_BULLE), u"Aide") << "its template decides";
}

TEST_F(CVues, OtherDaysOfAPlanningFitIntoIt)
{
    CEBase* pcl = pPose(TYPE_PLANNING, u"PLN_A", 10, 10);
    const double dAvant = dLitReel(pcl->LitPropValeur(PROP_ATTDIMZONEJOURSMIN));
    // Larger than any size to be expected, so that the first comparison passes; after that each
    // size is compared with the one before.
    double dPrecedente = 1e6;
    // In this order the modes must give an ever smaller least size for a day.
    for (const auto& [nId, nValeur] : {std::pair{PROP_ATTMODENBJOURSPLANNING, 0},
                                       {PROP_ATTMODENBJOURSPLANNING, 1},
                                       {PROP_ATTMODENBJOURSPLANNING, 3}})
    {
        ASSERT_TRUE(m_pclVue->bEcritProprieteElements({pcl}, nId, CAny(nValeur)));
        const double d = dLitReel(pcl->LitPropValeur(PROP_ATTDIMZONEJOURSMIN));
        EXPECT_LT(d, dPrecedente);
        dPrecedente = d;
    }
    // Three writes made three steps, and with all of them gone the size must be exactly what it
    // was at first.
    m_pclDoc->Annule(3);
    EXPECT_EQ(dLitReel(pcl->LitPropValeur(PROP_ATTDIMZONEJOURSMIN)), dAvant);
}

TEST_F(CVues, AnotherModeOfAnAgendaHasItsUsualDays)
{
    CEBase* pcl = pPose(TYPE_AGENDA, u"AGD_A", 10, 10);
    // Written straight to the control: it sets the starting point, and the single Annule below
    // goes back to it and not past it.
    pcl->bEcritProp(PROP_ATTNBJOURAFFICHAGEAGENDA, 3);
    // Changing the mode brings its own number of days, 5 in place of 3, in the same step.
    ASSERT_TRUE(m_pclVue->bEcritProprieteElements({pcl}, PROP_ATTMODEAFFAGENDA, CAny(AGENDA_MOIS)));
    EXPECT_EQ(pcl->nLitProp(PROP_ATTNBJOURAFFICHAGEAGENDA), 5);
    m_pclDoc->Annule(1);
    EXPECT_EQ(pcl->nLitProp(PROP_ATTNBJOURAFFICHAGEAGENDA), 3);
}

TEST_F(CVues, WhatAChartWouldIgnoreCantBeChanged)
{
    CEBase* pcl = pPose(TYPE_GRAPHE, u"GRF_A", 10, 10);
    const auto nLibelle = static_cast<UINT>(pGetProprieteConnue(PROP_ATTETIQUETTES)->nIdLibelle);
    // Each type of chart stands with whether it can have labels. The row stays for those that
    // can't, but only for reading.
    for (const auto& [nType, bEtiquettes] : {std::pair{0, true}, {1, false}, {2, false}, {5, false}, {25, true}}) {
        pcl->bEcritProp(PROP_ATTTYPEGRAPHE, nType);
        CPanneauNote clPanneau;
        RemplitInfoProprietes(*pcl, clPanneau, 0, false);
        EXPECT_EQ(clPanneau.m_tabLecture.contains(nLibelle), !bEtiquettes) << nType;
    }
}

TEST_F(CVues, ControlsWithoutTextHaveNoColourForIt)
{
    const auto nLibelle = [](int nId) { return static_cast<UINT>(pGetProprieteConnue(nId)->nIdLibelle); };
    // Checks both colours of one control: a colour that it has no use for must be locked, and one
    // that it uses must be open to change.
    const auto Verifie = [&](const CEBase& cl, bool bTexte, bool bFond) {
        CPanneauNote clPanneau;
        RemplitInfoProprietes(cl, clPanneau, 0, false);
        EXPECT_EQ(clPanneau.m_tabLecture.contains(nLibelle(PROP_COULEUR)), !bTexte) << cl.nGetTypeElement();
        EXPECT_EQ(clPanneau.m_tabLecture.contains(nLibelle(PROP_COULEURFOND)), !bFond) << cl.nGetTypeElement();
    };
    const std::tuple<int, bool, bool> s_tab[] = {{TYPE_BOUTON, true, true},
                                                 {TYPE_RANGESLIDER, false, true},
                                                 {TYPE_LECTEURPDF, false, false},
                                                 {TYPE_ZONEREPETEE, false, true},    // its title isn't shown
                                                 {TYPE_LIENGRAPHIQUE, true, false}}; // that of its line
    for (const auto& [nType, bTexte, bFond] : s_tab)
        Verifie(*pPose(nType, sChaineFormatee(u"C_%d", nType), 10, 10), bTexte, bFond);
    CEBase& clCases = *pPose(TYPE_INTERRUPTEUR, u"INT_A", 10, 10);
    Verifie(clCases, true, true);
    // A blank for each option leaves no words to colour. The same switch that had a text colour
    // just before must then lose it and keep its background.
    for (int i = 0; i < clCases.nGetNbEnfants(); i++) clCases.pGetEnfantBase(i)->bEcritProp(PROP_LIBELLE, u" ");
    Verifie(clCases, false, true); // a switch beside its caption
    CEBase& clForme = *pPose(TYPE_FORME, u"FRM_A", 10, 10);
    // Of the three shapes only the ellipse encloses an area, so it alone has a background colour
    // to change.
    for (const int nForme : {FORME_FLECHE, FORME_SEPARATEUR, FORME_ELLIPSE}) {
        clForme.bEcritProp(PROP_ATTTYPEFORME, nForme);
        Verifie(clForme, true, nForme == FORME_ELLIPSE);
    }
    // The colours are those of the column, which depend on what it contains: only the edit control
    // writes text in it, and all three keep a background.
    CEColonneDeTable& clColonne = *pPose(TYPE_TABLE, u"TABLE_A", 10, 10)->pGetEnfantBase(0)->pCastCEColonneDeTable();
    for (const int nContenu : {CONTENU_SAISIE, CONTENU_INTERRUPTEUR, CONTENU_JAUGE}) {
        clColonne.pChangeTypeContenu(nContenu);
        Verifie(clColonne, nContenu == CONTENU_SAISIE, true);
    }
    CEBase& clBascule = *pPose(TYPE_BASCULE, u"IAB_A", 10, 10);
    clBascule.bEcritProp(PROP_LIBELLE, CAny(u"Sons"));
    // The caption has words both times; whether it is shown decides if its row can be changed.
    for (const bool bAffiche : {false, true}) {
        clBascule.pCastCEChamp()->pGetObjetLibelle()->FixeAffiche(bAffiche);
        CPanneauNote clPanneau;
        RemplitInfoProprietes(clBascule, clPanneau, 0, false);
        EXPECT_EQ(clPanneau.m_tabLecture.contains(nLibelle(PROP_LIBELLE)), !bAffiche)
            << "nor a caption that isn't shown";
    }
}

TEST_F(CVues, AShapeShowsTheColoursThatItsStyleHas)
{
    constexpr COLORREF JAUNE = RGB(255, 255, 0);
    const CEBase& clForme = *pPose(TYPE_FORME, u"FRM_A", 10, 10);
    const auto clCadre = CTReference<ILibelle>::Adopte(clForme.pGetObjetChamp()->pGetCadreLibelle());
    // The frame gets colour 0 and its inside yellow, which as a COLORREF is 65535. The pane must
    // show these colours of the style as the shape's colour and background.
    clCadre->FixeCouleursCadre(0, 0);
    clCadre->FixeCouleurFond(JAUNE);
    CPanneauNote clPanneau;
    RemplitInfoProprietes(clForme, clPanneau, 0, false);
    const auto sValeur = [&](int nId) {
        // A missing row gives an empty text here instead of an exception, so the comparison simply
        // fails.
        return clPanneau.m_tabValeurs[static_cast<UINT>(pGetProprieteConnue(nId)->nIdLibelle)];
    };
    EXPECT_EQ(sValeur(PROP_COULEUR), u"0");
    EXPECT_EQ(sValeur(PROP_COULEURFOND), sChaineFormatee(u"%d", JAUNE).sGetChaine());
}

TEST_F(CVues, AColourThatIsChosenAmongTheLooksOfAWholeControlIsToldAndTakenBack)
{
    constexpr COLORREF JAUNE = RGB(255, 255, 0);
    // Each property stands with the part and attribute of the style where its colour is kept for
    // the whole control.
    const std::pair<int, stPLACESTYLE> CAS[] = {{PROP_COULEUR, {PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE}},
                                                {PROP_COULEURFOND, {PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND}}};
    CEBase& cl = *pPose(TYPE_AGENDA, u"AGD_A", 10, 10);
    CAny clAucune;
    // Writing this value for the property means that no colour is chosen, which takes away the one
    // found in the style.
    clAucune.AffecteEntierNonSigne(COULEUR_INVALIDE);
    for (const auto& [nId, st] : CAS) {
        // Tells whether the pane shows yellow for the property at this moment, from a newly filled
        // pane.
        const auto bDite = [&] {
            CPanneauNote clPanneau;
            RemplitInfoProprietes(cl, clPanneau, 0, false);
            return clPanneau.m_tabValeurs[static_cast<UINT>(pGetProprieteConnue(nId)->nIdLibelle)] ==
                   sChaineFormatee(u"%d", JAUNE).sGetChaine();
        };
        EXPECT_FALSE(bDite());
        // Goes to the style directly, as choosing among the looks does, and not through the
        // property; the pane has to find it there all the same.
        cl.pGetObjetChamp()->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(static_cast<int>(JAUNE)));
        EXPECT_TRUE(bDite());
        m_pclDoc->bExecuteFoncUtil(pCreeModifPropChamp(cl, nId, clAucune, 0), nullptr);
        EXPECT_FALSE(bDite());
        // The undo has to bring back the colour in the style, although it was the property that
        // was written.
        m_pclDoc->Annule(1);
        EXPECT_TRUE(bDite());
    }
}

TEST_F(CVues, AComboChoosesThePicturesOfItsRecordsOnlyWhenItDropsAnImageList)
{
    CEBase* pcl = pPose(TYPE_COMBO, u"COMBO_A", 10, 10);
    const auto nLibelle = static_cast<UINT>(pGetProprieteConnue(PROP_RUBRIQUEAFFICHEEIMAGE)->nIdLibelle);
    for (const int nImages : {0, 1}) {
        // The setting that decides is on the associated object and not among the properties
        // written with bEcritProp. With 0 the row is still there but locked.
        pcl->pGetObjetAssocie()->FixeReglage(PROP_ATTCOMBOLISTEIMAGE, nImages);
        CPanneauNote clPanneau;
        RemplitInfoProprietes(*pcl, clPanneau, 0, false);
        EXPECT_EQ(clPanneau.m_tabLecture.contains(nLibelle), !nImages);
    }
}

TEST_F(CVues, TheListOfAComboHasAWidthOfItsOwnOnlyWhenItSaysSo)
{
    CEBase *pcl = pPose(TYPE_COMBO, u"COMBO_A", 10, 10), *pclTable = pPose(TYPE_COMBOTABLE, u"COMBO_T", 10, 160);
    const auto nLibelle = static_cast<UINT>(pGetProprieteConnue(PROP_ATTLARGEURDEROULE)->nIdLibelle);
    for (CEBase* pclCombo : {pcl, pclTable})
        for (const int nPerso : {0, 1}) {
            // Goes from 0 to 1, so both combos are left with a width of their own; the check of
            // several controls below relies on that for COMBO_A.
            pclCombo->bEcritProp(PROP_ATTLARGDEROULEPERSO, nPerso);
            CPanneauNote clPanneau;
            RemplitInfoProprietes(*pclCombo, clPanneau, 0, false);
            EXPECT_EQ(clPanneau.m_tabLecture.contains(nLibelle), !nPerso) << pclCombo->nGetTypeElement();
        }

    // Of several, until one has it.
    CEBaseCommun* const tab[] = {pPose(TYPE_COMBO, u"COMBO_B", 10, 60), pPose(TYPE_COMBO, u"COMBO_C", 10, 110), pcl};
    for (const bool bAussiElle : {false, true}) {
        CPanneauNote clPanneau;
        // The first two combos are new and have no width of their own; the third is COMBO_A, which
        // has. With it in the span the row opens, though the other two would keep it locked.
        RemplitInfoProprietes(std::span(tab, bAussiElle ? 3 : 2), clPanneau, 0, false);
        EXPECT_EQ(clPanneau.m_tabLecture.contains(nLibelle), !bAussiElle);
    }
}

TEST_F(CVues, AnEditControlHasTheOptionsOfItsType)
{
    CEBase* pcl = pPose(TYPE_SAISIE, u"SAI_A", 10, 10);
    const struct
    {
        // One row for each property, with a flag for each type of input that can use it. A
        // minimum, for one, suits numbers and dates but not texts.
        int nId;
        bool bTexte, bNombre, bDate;
    } s_tab[] = {{PROP_BOUTONCALENDRIER, false, false, true},
                 {PROP_BOUTONCALCULATRICE, false, true, false},
                 {PROP_BORNEMIN, false, true, true},
                 {PROP_ATTSAISIEASSISTE, true, false, false},
                 {PROP_ATTSAISIEOBLIGAT, true, true, true}};
    // The second number picks the flag to compare: 0 for text, 1 for number, 2 for date. The
    // control stays the same and only its type is changed.
    for (const auto& [nType, nColonne] : {std::pair{SAISIE_TEXTE, 0}, {SAISIE_NUMERIQUE, 1}, {SAISIE_DATE, 2}}) {
        pcl->bEcritProp(PROP_TYPESAISIE, int{nType});
        CPanneauNote clPanneau;
        RemplitInfoProprietes(*pcl, clPanneau, 0, false);
        for (const auto& st : s_tab)
            EXPECT_EQ(clPanneau.m_tabLecture.contains(static_cast<UINT>(pGetProprieteConnue(st.nId)->nIdLibelle)),
                      !(nColonne == 0   ? st.bTexte
                        : nColonne == 1 ? st.bNombre
                                        : st.bDate))
                << st.nId << " with type " << nType;
    }
}

TEST_F(CVues, WhatIsShownCanBeTypedAgain)
{
    const CProprieteModifieur clModifieur;
    for (const stTYPEELEMENT& st : tabGetTypesElements()) {
        const CEBase* pcl = bTypeCreable(st.nType) && st.tabTaille[0].cx ? pAjoute(*m_pclDoc, st.nType) : nullptr;
        if (!pcl) continue;
        CPanneauNote clPanneau;
        RemplitInfoProprietes(*pcl, clPanneau, 0, false);
        for (const stPROPCONNUE& stProp : tabGetProprietesConnues()) {
            const auto it = clPanneau.m_tabValeurs.find(static_cast<UINT>(stProp.nIdLibelle));
            // Rows that aren't shown for this type, or are for reading only, can't be typed into
            // and are left out.
            if (it == clPanneau.m_tabValeurs.end() || clPanneau.m_tabLecture.contains(it->first)) continue;
            // The text belongs to the map of clPanneau, which outlives clSaisie, so the pointer
            // stays valid.
            CSaisie clSaisie(stProp.nId, it->second.c_str());
            int nId;
            CAny clValeur;
            std::u16string sRefus;
            // The result may be false, as an unchanged value needs no writing. What must not
            // happen is that the pane refuses the very text it shows.
            bPrendValeurPane(clModifieur, clSaisie, *pcl, nId, clValeur, sRefus);
            // Comparing the message itself, instead of asking whether it is empty, prints the
            // refusal when the check fails.
            EXPECT_EQ(s8Bits(sRefus), "") << st.nType << ' ' << stProp.nId << ' ' << s8Bits(it->second);
        }
        m_pclDoc->Annule(1);
    }
}
