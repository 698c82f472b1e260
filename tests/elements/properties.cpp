/*
 * Checks the way of a property value between an element and the controls of a description window.
 * Converters turn stored values into shown ones and back, records say which control and which kind
 * of control a property has, and CProprieteModifieur uses both to fill the controls and to collect
 * what changed in them. The window is a map from control names to plain data, so a test types by
 * changing the map and sees what was written by reading it. The modifier needs its controls first,
 * and an element must be shown before its changes are collected.
 */
#include "base_vivants.h"

#include "description/framework/buffered_properties.h"
#include "dialogs/fields/keyboard_shortcut_list.h"
#include "elements/base/element_factory.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_manipulator.h"
#include "elements/properties/property_modifier.h"
#include "module/services/module_state.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <array>
#include <gtest/gtest.h>
#include <map>

namespace {
// A description window in memory.
class CControlesEssai : public IControlesDescription
{
public:
    // What one control holds. Rows and options are counted from 1 through the interface but from 0
    // in these vectors; a selection of -1 means that no row is chosen.
    struct stCONTROLE
    {
        std::map<int, CAny> tabProprietes;
        std::vector<int> tabOptions;
        std::vector<CXYString> tabLignes;
        int nSelection = -1;
        CXYString sAide;
        CTStringPL clTextes;
    };
    // Keyed by the characters and not by the pointer, so any literal with the same text finds the
    // control.
    std::map<std::u16string, stCONTROLE> tab;
    // The answer of bLitTextes, which copies the texts out whichever it is.
    bool bAvecHote = true;

    bool bExiste(const char16_t* psz) override { return tab.contains(psz); }
    bool bLitPropriete(const char16_t* psz, int n, CAny& cl) override
    {
        // Unlike an index with [], at() throws for a control that isn't there, so a wrong name
        // shows up at once and doesn't make a new control.
        const auto& st = tab.at(psz);
        const auto it = st.tabProprietes.find(n);
        // The number of options isn't stored but counted, so it is found even if nobody wrote it.
        if (n == PROP_NOMBRE)
            cl = CAny(static_cast<int>(st.tabOptions.size()));
        else if (it != st.tabProprietes.end())
            cl = it->second;
        return n == PROP_NOMBRE || it != st.tabProprietes.end();
    }
    void EcritPropriete(const char16_t* psz, int n, const CAny& cl) override { tab.at(psz).tabProprietes[n] = cl; }
    int nLitOption(const char16_t* psz, int n) override { return tab.at(psz).tabOptions.at(n - 1); }
    void EcritOption(const char16_t* psz, int n, int nPropriete, int nValeur) override
    {
        // Only the value of an option is kept; other properties written to it are dropped without
        // an error.
        if (nPropriete == VALEUR_CHAMP) tab.at(psz).tabOptions.at(n - 1) = nValeur;
    }
    int nGetNbLignes(const char16_t* psz) override { return static_cast<int>(tab.at(psz).tabLignes.size()); }
    CXYString sGetLigne(const char16_t* psz, int n) override { return tab.at(psz).tabLignes.at(n - 1); }
    int nChercheLigne(const char16_t* psz, const CXYString& s) override
    {
        const auto& tabLignes = tab.at(psz).tabLignes;
        // Gives the first equal row, counted from 1, or -1, the same values that nSelection takes.
        for (std::size_t i = 0; i < tabLignes.size(); ++i)
            if (tabLignes[i] == s) return static_cast<int>(i) + 1;
        return -1;
    }
    void AjouteLigne(const char16_t* psz, const CXYString& s) override { tab.at(psz).tabLignes.push_back(s); }
    void VideLignes(const char16_t* psz) override { tab.at(psz).tabLignes.clear(); }
    int nGetSelection(const char16_t* psz) override { return tab.at(psz).nSelection; }
    void Selectionne(const char16_t* psz, int n) override { tab.at(psz).nSelection = n; }
    void FixeSectionAide(const char16_t* psz, const char16_t*, const CXYString&, const CXYString& s) override
    {
        tab.at(psz).sAide = s;
    }
    bool bLitTextes(const char16_t* psz, eTEXTES, CTStringPL& cl) override
    {
        cl = tab.at(psz).clTextes;
        return bAvecHote;
    }
    void EcritTextes(const char16_t* psz, eTEXTES, const CTStringPL& cl) override { tab.at(psz).clTextes = cl; }
};

class Modifier : public testing::Test
{
protected:
    Modifier()
    {
        m_clModifieur.FixeControles(&m_clControles);
        m_stProp.sControle = u"CHAMP_";
        // With 1 the property takes part even in a restricted window; the test of such windows
        // sets it to 0.
        m_stProp.nEchange = 1;
    }
    // The first call makes the control, and until then bExiste says no. Tests that need it empty
    // call st() just for that.
    CControlesEssai::stCONTROLE& st() { return m_clControles.tab[u"CHAMP_"]; }
    // Writes a value and reads it back from the same control. What the control held before stays
    // in it, so a kind that failed to write would give back the value of the case before.
    CAny clAllerRetour(eGENRECONTROLE eGenre, const CAny& clValeur)
    {
        m_clModifieur.EcritValeurControle(m_stProp, eGenre, clValeur, 0);
        CAny clLue;
        m_clModifieur.LitValeurControle(m_stProp, eGenre, clLue, 0, false);
        return clLue;
    }
    // Declared before the modifier, which gets its address, so that it is destroyed after it.
    CControlesEssai m_clControles;
    CProprieteModifieur m_clModifieur;
    stPROPCONNUE m_stProp;
};
} // namespace

// ---- Values as people read them -------------------------------------------------------------------------------------

TEST(PropertyConverters, ShownAndStored)
{
    const struct
    {
        PFNCONVERTIT pfn;
        CAny clStocke;
        const char16_t* pszAffiche;
        // What comes back from the shown text. It can differ from the stored value: in "a\nb\rc"
        // the lone \r is lost on the way and "a\nbc" returns.
        CAny clRelu;
    } tabCas[] = {
        {ConvertitEchappements, clTexte(u"a\r\nb\tc"), u"a<RC>b<TAB>c", clTexte(u"a\r\nb\tc")},
        {ConvertitCodeOuTexte, clTexte(u"AAA-999"), u"¤AAA-999", clTexte(u"AAA-999")},
        {ConvertitCodeOuTexte, CAny(12), u"12", CAny(12)},
        {ConvertitEntier, CAny(-3), u"-3", CAny(-3)},
        {ConvertitLettreAppel, CAny(0), u"<Aucune>", CAny(0)},
        {ConvertitLettreAppel, CAny(RACCOURCI_CTRL | 'E'), u"Ctrl+E", CAny(RACCOURCI_CTRL | 'E')},
        {pGetProprieteConnue(PROP_AUTOEXTENSION)->pfnConvertitPane, CAny(8), u"1", CAny(8)},
        {ConvertitTexteMultiligne, clTexte(u"a\nb\rc"), u"a\r\nbc", clTexte(u"a\nbc")},
        {ConvertitLiaison, clTexte(u"CLIENT\tNom"), u"CLIENT:Nom", clTexte(u"CLIENT\tNom")},
        {ConvertitLiaison, clTexte(u":gsNom"), u":gsNom", clTexte(u":gsNom")},
    };
    for (const auto& st : tabCas) {
        SCOPED_TRACE(&st - tabCas);
        CAny clAffiche, clRelu;
        // The third argument gives the direction: false from stored to shown, true from shown to
        // stored. Each case goes both ways, the second step starting from the result of the first.
        EXPECT_TRUE(st.pfn(st.clStocke, clAffiche, false, -1));
        EXPECT_EQ(clAffiche.sVersTexte(), CXYString(st.pszAffiche));
        EXPECT_TRUE(st.pfn(clAffiche, clRelu, true, -1));
        EXPECT_TRUE(clRelu.bEgal(st.clRelu));
    }

    CAny cl;
    ConvertitCodeOuTexte(clTexte(u""), cl, true, -1);
    // Nothing typed is stored as the number 0 and not as an empty text.
    EXPECT_TRUE(cl.bEgal(CAny(0)));
    // Whole numbers that fit 32 bits stay integers; 99999999999 doesn't and becomes a real, as
    // does "1,5" with its decimal comma. "12 kg" and "inf" must stay texts, though the C library
    // would read a number at the start of either.
    const struct
    {
        const char16_t* pszTexte;
        int nType;
    } tabNombres[] = {{u"42", TYPEANY_UI4},
                      {u"1,5", TYPEANY_R8},
                      {u"99999999999", TYPEANY_R8},
                      {u"12 kg", TYPEANY_DSTRW},
                      {u"inf", TYPEANY_DSTRW}};
    for (const auto& st : tabNombres) {
        ConvertitNombre(clTexte(st.pszTexte), cl, true, -1);
        EXPECT_EQ(cl.nGetType(), st.nType) << &st - tabNombres;
    }

    CAny clNote;
    clNote.AffecteReel(7.5);
    ConvertitValeurInitiale(clNote, cl, false, TYPE_NOTATION);
    EXPECT_EQ(cl.sVersTexte(), CXYString(u"7,5"));
    EXPECT_FALSE(ConvertitPlans(clTexte(u"abc,2"), cl, true, -1));
    // Times are stored as nine digits: two each for hours, minutes and seconds, then three for the
    // rest. "8" becomes 080000000 and shows as 08:00, seconds appearing only when they aren't
    // zero. 000000250 has a rest that this form can't show, so its digits are shown as they are
    // instead of losing it.
    for (const auto& [pszTape, pszStocke, pszMontre] : {std::array{u"8", u"080000000", u"08:00"},
                                                        {u"10:30", u"103000000", u"10:30"},
                                                        {u"", u"", u""},
                                                        {u"000005000", u"000005000", u"00:00:05"},
                                                        {u"000000250", u"000000250", u"000000250"}})
    {
        ASSERT_TRUE(ConvertitHeure(clTexte(pszTape), cl, true, -1));
        EXPECT_EQ(cl.sVersTexte(), CXYString(pszStocke));
        ConvertitHeure(clTexte(pszStocke), cl, false, -1);
        EXPECT_EQ(cl.sVersTexte(), CXYString(pszMontre));
    }
    // In turn: no digits, an hour above 23, minutes above 59, minutes left out, and one part too
    // many.
    for (const char16_t* psz : {u"zzz", u"25", u"8:75", u"8:", u"1:2:3:4"})
        EXPECT_FALSE(ConvertitHeure(clTexte(psz), cl, true, -1));

    std::set<int> tabChoix; // each combination of sides has a name of its own
    for (int nBits = 0; nBits <= 15; ++nBits) {
        ASSERT_TRUE(ConvertitAncrage(CAny(nBits), cl, false, -1)) << nBits;
        tabChoix.insert(cl.nVersEntier());
    }
    // A set drops repeated values, so 16 entries mean that no two combinations of the four sides
    // share a choice.
    EXPECT_EQ(tabChoix.size(), 16U);

    CAny clNulle;
    clNulle.FixeNul();
    EXPECT_FALSE(bConvertitVersStocke(-1, *pGetProprieteConnue(PROP_NOM), clNulle, cl)) << "stands for several values";
}

// ---- Records --------------------------------------------------------------------------------------------------------

TEST(PropertyRecords, FoundByNumberNameAndLabel)
{
    // The mask is global and decides which records are found, so the old one is kept here and put
    // back at the end for the tests that follow.
    const WORD wAvant = std::exchange(g_nMasqueProduit, WORD(PRODUIT_BUREAU | PRODUIT_MOBILE));
    const stPROPCONNUE* pst = pGetProprieteConnue(PROP_LIBELLE);
    ASSERT_TRUE(pst);
    EXPECT_EQ(pst->sGroupe, u"GR_FF_LIBELLE");
    // Names are found whatever their case.
    EXPECT_EQ(nIdProprieteParNom(u"libelle"), PROP_LIBELLE);
    EXPECT_EQ(nIdProprieteParNomControle(u"ATTTABSTOP_"), PROP_ATTTABSTOP);
    EXPECT_EQ(nIdProprieteParLibelle(pst->nIdLibelle), PROP_LIBELLE);
    // True asks for the internal name, false for the one that people read.
    EXPECT_EQ(sNomPropriete(PROP_ATTTABSTOP, true), u"ATTTABSTOP");
    EXPECT_EQ(sNomPropriete(PROP_LIBELLE, false), u"Libellé");
    EXPECT_EQ(sNomPropriete(PROP_ATTORDREAUTO, false), u"Ordre Nav. Automatique"); // in no pane
    EXPECT_EQ(nIdProprieteParNom(u"Soucoupe"), -1);
    EXPECT_EQ(pEntreeTableProprietes(PROP_LIBELLE)->sNom, u"LIBELLE");
    // This table doesn't have an entry for each known property, so a caller must expect null, for
    // a number out of range as well.
    EXPECT_FALSE(pEntreeTableProprietes(PROP_ATTTABSTOP) || pEntreeTableProprietes(-1));
    EXPECT_FALSE(pGetProprieteConnue(PROP_DERNIERE_ETENDUE + 1));

    // A caption has a text for each language; a value only in types that say so.
    EXPECT_EQ(eGetGenreControle(*pst, 4), CONTROLE_TEXTEMLHOTE);
    const stPROPCONNUE& stValeur = *pGetProprieteConnue(PROP_VALEURINITIALE);
    EXPECT_EQ(eGetGenreControle(stValeur, 2), CONTROLE_TEXTEMLHOTE);
    // The kind of control depends on the type of element too: the same property is a text for each
    // language in type 2 and an integer in a list.
    EXPECT_EQ(eGetGenreControle(stValeur, TYPE_LISTE), CONTROLE_ENTIER);
    const std::pair<const char16_t*, const char16_t*> tabValeurs[] = {{u"0,5", u"0.5"}, {u"12", u"12"}, {u"", u""}};
    for (const auto& [pszTexte, pszVoulue] : tabValeurs) { // nothing isn't 0
        CAny clLue;
        CXYString sLue;
        // A gauge stores its value as text with a decimal point, and an empty text stays empty,
        // where a conversion by way of a number would have made it "0".
        EXPECT_TRUE(bConvertitVersStocke(TYPE_JAUGE, stValeur, CAny(pszTexte), clLue));
        clLue.nLitChaineW(&sLue);
        EXPECT_EQ(sLue, pszVoulue);
    }

    const int nMobile = PROP_ATTFENPOPOVER;
    g_nMasqueProduit = PRODUIT_BUREAU;
    EXPECT_EQ(nIdProprieteParNomControle(u"ATTFENPOPOVER_"), -1);
    CProprieteModifieur clModifieur;
    clModifieur.FixePlateformeMobile(false);
    EXPECT_FALSE(clModifieur.pGetProprieteDisponible(nMobile));
    // The modifier goes by its own platform setting: the property becomes available although the
    // global mask still names the desktop alone.
    clModifieur.FixePlateformeMobile(true);
    EXPECT_TRUE(clModifieur.pGetProprieteDisponible(nMobile));
    g_nMasqueProduit = wAvant;
}

// ---- Controls -------------------------------------------------------------------------------------------------------

TEST_F(Modifier, ControlsShowAndGiveBack)
{
    st().tabLignes = {u"Rouge", u"Vert", u"-Bleu"};
    // Three options are enough for the bits of 5, binary 101, in the case of CONTROLE_BITS.
    st().tabOptions = {0, 0, 0};
    // The kinds with a direction use a second control for it: "-Rouge" is the row "Rouge" and a
    // sign.
    m_clControles.tab[u"CHAMP_SENS"].tabOptions = {0};
    CAny clOui;
    clOui.AffecteBooleen(true);
    CAny clReel;
    clReel.AffecteReel(1.5);
    const BYTE tabOctets[] = {0x0A, 0xFF};
    CAny clOctets;
    clOctets.FixeBuffer(tabOctets, 2);

    const struct
    {
        eGENRECONTROLE eGenre;
        CAny clValeur;
    } tabCas[] = {
        {CONTROLE_TEXTE, clTexte(u"abc")},
        {CONTROLE_ENTIER, CAny(-7)},
        {CONTROLE_REEL, clReel},
        {CONTROLE_RANG, CAny(1)},
        {CONTROLE_TEXTEDELISTE, clTexte(u"Vert")},
        {CONTROLE_LISTEAJOUT, clTexte(u"Jaune")},
        {CONTROLE_SELECTEUR, CAny(2)},
        {CONTROLE_SELECTEURINVERSE, clOui},
        {CONTROLE_INTERRUPTEUR, clOui},
        {CONTROLE_BITS, CAny(5)},
        {CONTROLE_HEXA, clOctets},
        {CONTROLE_HEXACACHE, clOctets},
        {CONTROLE_BOUTON, clOui},
        {CONTROLE_RANGAVECSENS, clTexte(u"-Rouge")},
        {CONTROLE_RANGAVECSENS, clTexte(u"Vert")},
        {CONTROLE_TEXTEAVECSENS, clTexte(u"-Nom")},
        {CONTROLE_LISTEUNIQUE, clTexte(u"Seul")},
    };
    // The cases run one after the other on the same control, so their order is part of the test.
    for (const auto& stCas : tabCas) {
        const CAny clLue = clAllerRetour(stCas.eGenre, stCas.clValeur);
        EXPECT_TRUE(clLue.bEgal(stCas.clValeur)) << stCas.eGenre;
    }

    // Without value, or with different ones, nothing is chosen.
    for (const eGENRECONTROLE eGenre : {CONTROLE_RANG, CONTROLE_TEXTEDELISTE, CONTROLE_SELECTEUR, CONTROLE_INTERRUPTEUR,
                                        CONTROLE_BITS, CONTROLE_HEXA})
        EXPECT_TRUE(clAllerRetour(eGenre, {}).bEstNul()) << eGenre;

    st().tabLignes = {u"Été"};
    // Neither case nor accents count for this kind, so "ete" selects row 1.
    clAllerRetour(CONTROLE_LISTESANSCASSE, clTexte(u"ete"));
    EXPECT_EQ(st().nSelection, 1);
    // There is one row only, so rank 3 can't be selected. It is written as the value of the
    // control and isn't lost.
    clAllerRetour(CONTROLE_RANG, CAny(3));
    EXPECT_TRUE(st().tabProprietes[VALEUR_CHAMP].bEgal(CAny(3))) << "no such row";
}

TEST_F(Modifier, OneControlHoldsTheTextsOfAllLanguages)
{
    st();
    // Language 0 asks for the value common to all: null while the texts differ, the text itself
    // once they agree.
    const auto Lit = [&](int nLangue) {
        CAny cl;
        m_clModifieur.LitValeurControle(m_stProp, CONTROLE_TEXTEML, cl, nLangue, false);
        return cl;
    };
    m_clModifieur.EcritValeursControle(m_stProp, CONTROLE_TEXTEML, {{1, clTexte(u"Oui")}, {2, clTexte(u"Yes")}});
    EXPECT_EQ(st().tabProprietes[VALEUR_CHAMP].sVersTexte(), u"<Valeurs multi-langues>");
    // Each text follows a vertical tab and a letter that stands for its language, B for 1 and C
    // for 2. The control shows only a mark, so this note is where the texts are read from.
    EXPECT_EQ(st().tabProprietes[PROP_NOTE].sVersTexte(), u"\u000BBOui\u000BCYes");
    EXPECT_TRUE(st().tabProprietes[PROP_ETAT].bEgal(CAny(CONTROLE_INACTIF)));
    EXPECT_NE(std::u16string(st().sAide.sGetChaine()).find(u"FR: Oui"), std::u16string::npos);
    EXPECT_EQ(Lit(2).sVersTexte(), u"Yes");
    EXPECT_EQ(Lit(8).sVersTexte(), u"Oui") << "a language without text";
    EXPECT_TRUE(Lit(0).bEstNul());
    st().tabProprietes[VALEUR_CHAMP] = clTexte(u"Non"); // typed over the mark
    // What is typed replaces the text of language 1 alone; 2 still comes from the note.
    EXPECT_EQ(Lit(1).sVersTexte(), u"Non");
    EXPECT_EQ(Lit(2).sVersTexte(), u"Yes");

    // With equal texts the mark, the help and the inactive state must all go, or the control would
    // stay locked after the difference is gone.
    m_clModifieur.EcritValeursControle(m_stProp, CONTROLE_TEXTEML, {{1, clTexte(u"OK")}, {2, clTexte(u"OK")}});
    EXPECT_EQ(Lit(0).sVersTexte(), u"OK");
    EXPECT_EQ(st().sAide, u"");
    EXPECT_TRUE(st().tabProprietes[PROP_ETAT].bEgal(CAny(CONTROLE_ACTIF)));
}

TEST_F(Modifier, RestrictedWindowsHideWhatTheyDontExchange)
{
    m_clModifieur.EcritValeurControle(m_stProp, CONTROLE_TEXTE, clTexte(u"x"), 0); // no such control: nothing
    EXPECT_TRUE(m_clControles.tab.empty());

    st();
    m_stProp.nEchange = 0;
    m_clModifieur.FixeRestreint(true);
    m_clModifieur.EcritValeurControle(m_stProp, CONTROLE_TEXTE, clTexte(u"x"), 0);
    // Uses count(), as looking with [] would itself create the entry whose absence is checked.
    EXPECT_EQ(st().tabProprietes.count(VALEUR_CHAMP), 0u);
    EXPECT_EQ(st().tabProprietes[PROP_VISIBLE].nVersEntier(), 0);
}

// ---- Whole elements -------------------------------------------------------------------------------------------------

namespace {
// A window with a control for every property, and two languages.
class Exchange : public Elements
{
protected:
    Exchange()
    {
        m_clLangues.nAjouteLangue(1);
        m_clLangues.nAjouteLangue(2);
        m_clModifieur.FixeLangue(1, &m_clLangues);
        m_clModifieur.FixeControles(&m_clControles);
        m_clControles.bAvecHote = false;
        // A control for each record, with as many options as a set of bits has choices and one
        // otherwise. They must exist beforehand, because at() throws for a missing control or
        // option.
        for (const stPROPCONNUE& st : tabGetProprietesConnues())
            m_clControles.tab[st.sControle].tabOptions.resize(st.eGenre == CONTROLE_BITS ? st.tabChoix.size() : 1);
    }
    std::unique_ptr<CEBase> pclCree(int nType)
    {
        // The element has no parent. The result is null for a type that the factory doesn't make;
        // otherwise it gets languages 1 and 2, so that it can hold a text for each.
        std::unique_ptr<CEBase> pcl(CreeEChampSelonType(nType, nullptr, nullptr, true));
        if (pcl) pcl->SynchroniseAgencements(m_clLangues, false);
        return pcl;
    }
    void Affiche(const CEBase& clElement)
    {
        // The choices come first, since a value is shown by selecting it among rows that must
        // already be there.
        m_clModifieur.RemplitChoixElement(clElement, true);
        m_clModifieur.AfficheProprietesElement(clElement);
    }
    // Compares the controls with the element and leaves the element as it is, so a second call
    // reports the same changes again. The values go to m_tabValeurs, in the order of the numbers
    // returned.
    std::vector<int> tabChangees(const CEBase& clElement)
    {
        std::vector<int> tabIds;
        m_tabValeurs.clear();
        m_clModifieur.CollecteModificationsElement(clElement, tabIds, m_tabValeurs);
        return tabIds;
    }
    CControlesEssai::stCONTROLE& st(int nId) { return m_clControles.tab.at(pGetProprieteConnue(nId)->sControle); }

    CListeLangue m_clLangues;
    CControlesEssai m_clControles;
    CProprieteModifieur m_clModifieur;
    std::vector<stANYMULTI> m_tabValeurs;
};
} // namespace

TEST_F(Exchange, NoTypeChangesByBeingShown)
{
    int nNb = 0;
    for (const stTYPEELEMENT& stType : tabGetTypesElements()) {
        const auto pcl = nInfoTypeChamp(stType.nType, INFOTYPE_UTILISABLE) ? pclCree(stType.nType) : nullptr;
        if (!pcl) continue;
        Affiche(*pcl);
        EXPECT_EQ(tabChangees(*pcl), std::vector<int>()) << stType.nType;
        ++nNb;
    }
    // Guards against a loop that skips everything and passes without having tested a type.
    EXPECT_GT(nNb, 40);
}

TEST_F(Exchange, ChoicesAreStoredByTheirValuesAndUnknownOnesAreKept)
{
    const auto pcl = pclCree(TYPE_CODEBARRE);
    Affiche(*pcl);
    st(PROP_ATTORIENTATION).nSelection = 3;
    EXPECT_EQ(tabChangees(*pcl), std::vector{PROP_ATTORIENTATION});
    // The control gives the rank, 3, and the record turns it into the value stored for that
    // choice, 180.
    EXPECT_EQ(m_tabValeurs.at(0).clValeur.nVersEntier(), 180);
    st(PROP_ATTOPTIONCODEBARRE).tabOptions = {0, 0, 1, 1};
    // The third and fourth options stand for bits 21 and 28: the record says which bit an option
    // means, not its position.
    EXPECT_EQ(m_clModifieur.nLitEntier(PROP_ATTOPTIONCODEBARRE, TYPE_CODEBARRE), 1 << 21 | 1 << 28);

    // Neither 99 nor the missing button is among the choices. Showing them must not count as a
    // change, or collecting would replace them with something that nobody chose.
    pcl->bEcritProp(PROP_ATTTYPECODEBARRE, 99);
    pcl->bEcritProp(PROP_CLICDROIT, u"BTN_Disparu");
    Affiche(*pcl);
    EXPECT_EQ(tabChangees(*pcl), std::vector<int>());
    // A value outside the choices reads as the default passed in, here 7.
    EXPECT_EQ(m_clModifieur.nLitEntierDefaut(PROP_ATTTYPECODEBARRE, TYPE_CODEBARRE, 7), 7);
}

TEST_F(Exchange, TextsChangeLanguageByLanguage)
{
    const auto pcl = pclCree(TYPE_BOUTON);
    pcl->bEcritPropTousAgencementsTexte(PROP_LIBELLE, CTStringPL(u"001Oui|002Yes"));
    Affiche(*pcl);
    // The modifier was set to language 1, so only that text changes and 2 keeps "Yes".
    m_clModifieur.SetProprieteTexte(PROP_LIBELLE, TYPE_BOUTON, u"Non");
    EXPECT_EQ(tabChangees(*pcl), std::vector{PROP_LIBELLE});
    EXPECT_EQ(m_clModifieur.sLitTexteLangue(PROP_LIBELLE, TYPE_BOUTON, 2), u"Yes");

    // Room for one field, index 0; index 1 throws at the end of the test.
    CInfoChampBuff clInfo(1);
    clInfo.LitChamp(0, m_clModifieur, PROP_LIBELLE, TYPE_BOUTON);
    EXPECT_EQ(clInfo.sGetTexte(0, 1), u"Non");
    // Null for two reasons: the texts of the languages differ, so there is no common one, and
    // language 3 isn't held at all.
    EXPECT_TRUE(clInfo.pGetValeur(0).bEstNul() && clInfo.pGetValeurAgencement(0, 3).bEstNul());
    clInfo.SetValeur(0, CAny(u"OK"));
    clInfo.EcritChamp(0, m_clModifieur, PROP_LIBELLE, TYPE_BOUTON);
    // One value was set for both languages and differs from both "Oui" and "Yes", so the property
    // is reported twice, once for each.
    EXPECT_EQ(tabChangees(*pcl), (std::vector{PROP_LIBELLE, PROP_LIBELLE}));
    EXPECT_THROW(clInfo.bAValeur(1), std::invalid_argument);
}

TEST_F(Exchange, WhatDiffersInASelectionStaysUntilItIsTyped)
{
    const auto pclBouton = pclCree(TYPE_BOUTON), pclSaisie = pclCree(TYPE_SAISIE);
    // Properties in which the two elements differ or which only one may have. None of them was
    // typed, so none may be among the changes collected at the end.
    pclBouton->bEcritProp(PROP_ETATINITIAL, 4);
    pclBouton->bEcritProp(PROP_GROUPE, u"GR");
    CEBaseCommun* const tabSelection[] = {pclBouton.get(), pclSaisie.get()};
    std::vector<int> tabCommunes, tabIds;
    m_clModifieur.RemplitChoixTousControles();
    // Also works out which properties the elements have in common; the next call needs that list
    // to hide the other controls, such as the type of a button.
    m_clModifieur.AfficheSelectionMultiple(tabSelection, tabCommunes);
    m_clModifieur.AfficheControlesCommuns(tabCommunes);
    EXPECT_EQ(st(PROP_ATTTYPEBOUTON).tabProprietes[PROP_VISIBLE].nVersEntier(), 0);
    EXPECT_EQ(st(PROP_LARGEURINITIALE).tabProprietes[PROP_VISIBLE].nVersEntier(), 1);

    st(PROP_XINITIAL).tabProprietes[VALEUR_CHAMP] = CAny(u"33");
    // Collects element by element into the same lists, which aren't cleared in between; the one
    // position typed therefore appears twice.
    for (const int i : {0, 1})
        m_clModifieur.CollecteModificationsSelection(tabSelection, i, tabCommunes, tabIds, m_tabValeurs);
    EXPECT_EQ(tabIds, (std::vector{PROP_XINITIAL, PROP_XINITIAL}));
}

TEST(PropertyManipulator, InitialValuesGoByTheirNameInTheLanguage)
{
    CManipPropEd cl;
    EXPECT_EQ(cl.sGetLibellePropriete(0, PROP_LIBELLE), u"Libellé");
    // This one answers with its internal name and not with a label; a number that no property has
    // gives an empty text.
    EXPECT_EQ(cl.sGetLibellePropriete(0, PROP_XINITIAL), u"XINITIAL");
    EXPECT_EQ(cl.sGetLibellePropriete(0, 12345), u"");
}

TEST(PropertyValues, ATextThatWasNeverWrittenIsAnEmptyOne)
{
    const CAny tabRien[] = {CAny(), CAny(u"")}, tabAutres[] = {CAny(u"a"), CAny(0)};
    for (const CAny& clRien : tabRien) {
        for (const CAny& cl : tabRien) EXPECT_TRUE(bValeursEgales(clRien, cl));
        for (const CAny& cl : tabAutres) {
            // Tried in both orders, since equality may not depend on which side is empty. The
            // number 0 is a value and must not pass for a missing text.
            EXPECT_FALSE(bValeursEgales(clRien, cl));
            EXPECT_FALSE(bValeursEgales(cl, clRien));
        }
    }
}
