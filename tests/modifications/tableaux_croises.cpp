// Pivot tables, their measures and their dimensions.

#include "binding/model/pivot_hierarchy.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/containers/tables/olap_cube_description.h"
#include "elements/containers/tables/olap_table_element.h"
#include "modifications/tables/olap_parts.h"
#include "platform/host/automation/macro_recorder.h"
#include "tests/modifications/fenetre_garnie.h"

namespace {
using CSource = CAttSourceRubVarProcGenerique;

std::u16string s(const CXYString& sTexte) { return sTexte.sGetChaine(); }

// An item, or a procedure when the name begins with ":".
CAny clSource(const char16_t* pszNom, std::vector<CXYString> tabParametres = {})
{
    CSource cl;
    cl.m_eGenre = *pszNom == u':' ? CSource::PROCEDURE : CSource::RUBRIQUE;
    // The colon stays part of the stored name, which is why a procedure reads back as "|:Filtre"
    // in the expectations below.
    cl.m_sNom = pszNom;
    cl.m_tabParametres = std::move(tabParametres);
    CAny clValeur;
    cl.bVersAny(clValeur);
    return clValeur;
}

// Reads the property back and joins source, name and parameters with bars. An item gives
// "Vente|Prix". A procedure has an empty source and so begins with a bar, and an empty last
// parameter leaves one at the end, as in "|:Marge|Vente.Prix|".
std::u16string sSource(const CEBase* pclElement, int nId)
{
    CSource cl;
    // EXPECT rather than ASSERT, because a fatal assertion can only stand in a function that
    // returns void.
    EXPECT_TRUE(cl.bDepuisAny(pclElement->LitPropValeur(nId)));
    std::u16string sTexte = s(cl.m_sSource) + u"|" + s(cl.m_sNom);
    for (const CXYString& sParametre : cl.m_tabParametres) sTexte += u"|" + s(sParametre);
    return sTexte;
}

// The names of the children, a dimension's behind the number of its axis; the live lists must say the same.
std::u16string sParties(const CEChampTableOLAP& cl)
{
    std::u16string sTexte;
    // The children are the measures first and the dimensions after them, so child i is dimension i
    // - n once i reaches n.
    for (int i = 0, n = cl.nGetNbMesures(); i < cl.nGetNbEnfants(); ++i) {
        // The axis becomes a single digit: a dimension $$Dim3 on axis 1 gives "1$$Dim3 ".
        if (i >= n) sTexte += char16_t(u'0' + cl.pGetDimension(i - n)->stGetEntreeAxe().nAxe);
        sTexte += s(cl.pGetEnfant(i)->sGetNom()) + u" ";
        EXPECT_EQ(cl.pGetEnfantBase(i)->pGetObjetAssocie(),
                  i < n ? cl.pGetChampVivant()->pGet(eListeVivante::MESURES, i)
                        : cl.pGetChampVivant()->pGet(eListeVivante::DIMENSIONS, i - n));
    }
    return sTexte;
}

// Editable copies of the three axes of a table, loaded when it is built. Changing them leaves the
// table as it is until a CFoncDimensionOlap carries them over.
struct stAXES
{
    explicit stAXES(const CEChampTableOLAP& clTable)
    {
        for (int i = 0; i < NB_AXES; ++i) tab[i].Charge(clTable, i);
    }
    // These pointers lead into this object, so it has to outlive their use. A temporary passed as
    // an argument lasts until the end of the full expression, which is enough for a direct call.
    operator CFoncDimensionOlap::CAxes() const { return {&tab[0], &tab[1], &tab[2]}; }
    // Gives the first hierarchy of the axis; at(0) throws when the axis has none.
    CInfoHierachyOlapEd& clHierarchie(int nAxe) const { return *tab[nAxe].tabGetHierarchies().at(0); }

    CInfoAxeOlapEd tab[NB_AXES];
};

// Parses the text into a CHierarchieOlap and loads the editable form from that, the form in which
// the tests choose the levels to show.
CTReference<CInfoHierachyOlapEd> clDecrite(const char16_t* pszTexte)
{
    CHierarchieOlap clHierarchie;
    EXPECT_TRUE(clHierarchie.bCharge(pszTexte));
    const auto cl = clCreeCompte<CInfoHierachyOlapEd>();
    cl->Charge(clHierarchie);
    return cl;
}
} // namespace

// The tests create a table in the window, change it through properties, mouse drags or function
// objects, and then compare the names and axes that sParties lists. Where a test makes several
// changes they build on one another, so their order matters.
class CTableauxCroises : public CFenetreGarnie
{
protected:
    CEChampTableOLAP& clTable(const RECT& rc = {20, 60, 520, 360}) { return *pCastCEChampTableOLAP(&clCree(102, rc)); }
    // What a new table holds: two dimensions on axis 0 and three on axis 1. The closing space
    // matches the one sParties leaves, so this can be appended to a list of measures.
    static constexpr const char16_t* DIMENSIONS = u"0$$Dim1 0$$Dim2 1$$Dim3 1$$Dim4 1$$Dim5 ";
};

TEST_F(CTableauxCroises, ItComesWithASampleAndAButtonAndLivesAsOtherControlsDo)
{
    CEChampTableOLAP& cl = clTable();
    EXPECT_EQ(sParties(cl), std::u16string(u"Valeur1 Valeur2 ") + DIMENSIONS);
    const CEBase& clBouton = *clFenetre().pGetEnfantBase(1);
    EXPECT_TRUE(s(clBouton.sGetNom()).ends_with(u"Calculer"));
    // The button sits above the table with a gap of 6: the table's top is 60, and 60 - 6 = 54.
    EXPECT_EQ(clBouton.GetRect().bottom, 54);
    EXPECT_NE(sCode(clBouton).find(u"TCDCalculeTout(" + s(cl.sGetNom())), std::u16string::npos);
    Photographie("tableau_croise.png");

    EXPECT_EQ(sParties(clTable({0, 0, 300, 100})), sParties(cl)) << "its names are its own";
    // A table at the top edge leaves no room above, so its button goes below: 100 + 6 = 106. It is
    // child 3 because the first table and its button are 0 and 1, and this table is 2.
    EXPECT_EQ(clFenetre().pGetEnfantBase(3)->GetRect().top, 106);
    EXPECT_NE(s(clFenetre().pGetEnfant(3)->sGetNom()), s(clBouton.sGetNom()));

    // These two values differ from those of a new table, so reading back or pasting a table that
    // lost them would show up in the comparison.
    ASSERT_TRUE(bChange(*cl.pGetDimension(3), PROP_ATTPROCFILTREDIMENSIONOLAP, clSource(u":Filtre", {u"Fic3.A"})));
    ASSERT_TRUE(bChange(*cl.pGetMesure(1), PROP_ATTLIBTOTALLIGNE, CAny(u"En tout")));
    const auto CompareParties = [&](CEBase* pclAutre) {
        // The names are compared first because the loop takes its count from cl and uses it to
        // index the other table's children. A failure here leaves only the lambda, not the test.
        ASSERT_EQ(sParties(*pCastCEChampTableOLAP(pclAutre)), sParties(cl));
        for (int i = 0; i < cl.nGetNbEnfants(); ++i) ComparePropres(*cl.pGetEnfantBase(i), pclAutre->pGetEnfantBase(i));
    };
    Relit([&](CObjetFenetre& clLue) { CompareParties(clLue.pChercheElementParNom(cl.sGetNom())); });
    ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, &cl));
    ASSERT_TRUE(bVerifie(pclColle({40, 80}), false));
    CompareParties(tabSelection().at(0));
    EXPECT_EQ(tabSelection().at(0)->pGetParent(), &clFenetre());
    VerifieVie(cl);
}

TEST_F(CTableauxCroises, HandlesSizeOneMeasureAlongTheOthersAndAllAcross)
{
    CEChampTableOLAP& cl = clTable({20, 60, 600, 360});
    const auto Tailles = [&] { return std::pair{cl.pGetMesure(0)->GetTaille(), cl.pGetMesure(1)->GetTaille()}; };
    // Drags the middle of the frame's right edge when dx is not zero, otherwise the middle of its
    // bottom edge. The change is then undone, redone, undone again and finally replayed from the
    // recorded macro. It therefore stays in effect when the lambda returns, and the next drag
    // starts from it.
    const auto Tire = [&](int nCadre, int dx, int dy) {
        Selectionne({&cl});
        const CEtat tabAvant = tabEtat();
        const RECT rc = cl.pGetCadre(nCadre)->GetRect();
        const POINT pt = dx ? POINT{rc.right, (rc.top + rc.bottom) / 2} : POINT{(rc.left + rc.right) / 2, rc.bottom};
        auto& clMacro = *static_cast<CEnregistreurHote*>(m_pclProgramme->pGetEnregistreurMacro());
        clMacro.Commence();
        Glisse(ptVue(pt.x, pt.y), ptVue(pt.x + dx, pt.y + dy), MK_SHIFT);
        clMacro.Termine();
        const CEtat tabApres = tabEtat();
        m_pclDoc->Annule(1);
        m_pclDoc->Refait(1);
        Compare(tabApres, "redone");
        m_pclDoc->Annule(1);
        Compare(tabAvant, "undone");
        // Only the recorded lines that set properties are replayed; they alone must lead to the
        // state the drag produced.
        for (const std::u16string& sLigne : clMacro.tabGetLignes())
            if (sLigne.starts_with(u"Propriete")) bExecute(pclDepuisScript(sLigne));
        Compare(tabApres, "from the macro");
        EXPECT_EQ(tabSelection(), CListeElementsBase{&cl});
    };
    // Frame 0 belongs to the first measure, whose height goes from 19 to 19 + 11 = 30 while the
    // second keeps 19.
    Tire(0, 0, 11);
    EXPECT_EQ(Tailles(), (std::pair{SIZE{100, 30}, SIZE{100, 19}}));
    // With two measures, frame 2 is the one across both, so each width goes from 100 to 80.
    Tire(2, -20, 0);
    EXPECT_EQ(Tailles(), (std::pair{SIZE{80, 30}, SIZE{80, 19}}));

    ASSERT_TRUE(bChange(cl, PROP_ATTVALEURSCOTEACOTE, CAny(1)));
    EXPECT_EQ(cl.pGetMesure(1)->GetRect().left, cl.pGetMesure(0)->GetRect().right);
    // Side by side, the widths are separate: only the second measure shrinks, 80 - 15 = 65. The
    // height is shared, so it now shows the first one's 30.
    Tire(1, -15, 0);
    EXPECT_EQ(Tailles(), (std::pair{SIZE{80, 30}, SIZE{65, 30}}));
    // The shared height is only what is shown; the measure's own height is still stored as 19.
    EXPECT_EQ(cl.pGetMesure(1)->nLitProp(PROP_HAUTEURINITIALE), 19);
    Tire(2, 0, 300);
    EXPECT_EQ(cl.pGetMesure(1)->GetRect().bottom, cl.GetRect().bottom) << "not beyond the table";
}

TEST_F(CTableauxCroises, MeasuresComeGoAndMoveInOneStep)
{
    CEChampTableOLAP& cl = clTable();
    constexpr int NOUVEAU = CFoncMesureOlap::NOUVEAU;
    const struct
    {
        // The wanted measures in their new order, given by their present index or as NOUVEAU for
        // one to create, and then the indices to delete.
        std::vector<int> tabVoulues, tabSupprimees;
        const char16_t* pszApres;
    } tabCas[] = {
        {{1, 0}, {}, u"Valeur2 Valeur1 "},
        {{NOUVEAU, 1, NOUVEAU}, {0}, u"VAL_1 Valeur1 VAL_2 "},
        {{}, {0, 1, 2}, u""},
        {{NOUVEAU}, {}, u"VAL_1 "},
    };
    // The cases run on the same table, so the indices refer to the result of the case before. In
    // the second, index 0 is Valeur2, which goes, and index 1 is Valeur1, which stays between two
    // new ones.
    for (const auto& st : tabCas) {
        ASSERT_TRUE(bVerifie(std::make_unique<CFoncMesureOlap>(cl, st.tabVoulues, st.tabSupprimees)));
        EXPECT_EQ(sParties(cl), std::u16string(st.pszApres) + DIMENSIONS);
        // The frame after those of the measures spans them together, and without measures there is
        // none.
        EXPECT_EQ(cl.pGetCadre(cl.nGetNbMesures()) != nullptr, cl.nGetNbMesures() > 0);
    }
    EXPECT_EQ(sDescription(), u"modification de '" + s(cl.sGetNom()) + u"'");
}

TEST_F(CTableauxCroises, DimensionsFollowTheEditedAxes)
{
    CEChampTableOLAP& cl = clTable();
    const auto bApplique = [&](const stAXES& st) {
        EXPECT_TRUE(CFoncDimensionOlap::bAxesDifferents(cl, st));
        const bool bFait = bVerifie(std::make_unique<CFoncDimensionOlap>(cl, st));
        // Axes loaded afresh must match the table whether the change was carried out or refused.
        EXPECT_FALSE(CFoncDimensionOlap::bAxesDifferents(cl, stAXES(cl)));
        return bFait;
    };
    // Dim2 gets a filter procedure that has to follow it through the moves below, where it ends as
    // dimension 0.
    cl.pGetDimension(1)->bEcritProp(PROP_ATTPROCFILTREDIMENSIONOLAP, clSource(u":Filtre"));
    stAXES stEchanges(cl);
    stEchanges.tab[AXE_COLONNES].EchangeHierarchies(stEchanges.tab[AXE_LIGNES]);
    ASSERT_TRUE(bApplique(stEchanges));
    EXPECT_EQ(sParties(cl), u"Valeur1 Valeur2 0$$Dim3 0$$Dim4 0$$Dim5 1$$Dim1 1$$Dim2 ");

    stAXES st(cl);
    // The exchange has put Dim1 and Dim2 on the rows, so level 0 there is Dim1, which this removes
    // from the table.
    st.clHierarchie(AXE_LIGNES).pChercheNiveau(0)->m_bAffiche = false;
    ASSERT_TRUE(st.clHierarchie(AXE_LIGNES).bApplique());
    // The hierarchy moves rather than being copied: Dim3 to Dim5 join axis 1 and nothing is left
    // on axis 0.
    st.tab[AXE_LIGNES].AjouteHierarchie(st.clHierarchie(AXE_COLONNES));
    CInfoLiaisonDimensionOlapEd& clDate = st.tab[AXE_FILTRES].pAjouteHierarchie().pAjouteLiaison();
    clDate.m_sFichier = u"Fic1";
    clDate.m_clAffichage.AffecteNom(u"Livraison");
    // Has to come before the loop, which looks up the date levels by type and dereferences the
    // result at once.
    clDate.ReinitialiseNiveauxDates();
    for (const int nPartie : {PARTIEDATE_ANNEE, PARTIEDATE_MOIS}) {
        clDate.pChercheNiveauType(nPartie)->m_bAffiche = true;
        clDate.pChercheNiveauType(nPartie)->m_sNom = sGetNomTypeDate(nPartie);
    }
    EXPECT_FALSE(bApplique(st)) << "the new levels are in no hierarchy yet";
    ASSERT_TRUE(st.clHierarchie(AXE_FILTRES).bApplique());
    ASSERT_TRUE(bApplique(st));
    EXPECT_EQ(sParties(cl), u"Valeur1 Valeur2 1$$Dim2 1$$Dim3 1$$Dim4 1$$Dim5 2Année 2Mois ");
    EXPECT_EQ(sSource(cl.pGetDimension(0), PROP_ATTPROCFILTREDIMENSIONOLAP), u"|:Filtre");
    Photographie("tableau_croise_filtres.png");

    // Set on the month, the procedure is then read from the year: levels of one date share it.
    ASSERT_TRUE(
        bChange(*cl.pGetDimension(5), PROP_ATTPROCAFFICHAGEDIMENSIONOLAP, clSource(u":Exercice", {u"Fic1.Fin"})));
    EXPECT_EQ(sSource(cl.pGetDimension(4), PROP_ATTPROCAFFICHAGEDIMENSIONOLAP), u"|:Exercice|Fic1.Fin") << "one date";
    EXPECT_EQ(cl.pGetNomsSources().size(), 3U);

    stAXES stOrdre(cl);
    // The first hierarchy cannot go up, but it can go down, since the one from the columns was
    // added behind it.
    EXPECT_FALSE(stOrdre.tab[AXE_LIGNES].bMonte(stOrdre.clHierarchie(AXE_LIGNES)));
    ASSERT_TRUE(stOrdre.tab[AXE_LIGNES].bDescend(stOrdre.clHierarchie(AXE_LIGNES)));
    ASSERT_TRUE(bApplique(stOrdre));
    // The row axis is passed in two of the three places, so its dimensions would stand twice and
    // the function is refused.
    EXPECT_FALSE(bVerifie(
        std::make_unique<CFoncDimensionOlap>(cl, CFoncDimensionOlap::CAxes{&st.tab[1], &st.tab[1], &st.tab[0]})))
        << "a dimension stands in one place";
}

TEST_F(CTableauxCroises, HierarchiesAreToldAsTexts)
{
    // A text holds links separated by tabs, each with five fields divided by dots, or by
    // semicolons in the case of ":tab". The signature is in upper case, lists the links in reverse
    // and keeps the first, fourth and third fields. Neighbouring links on the same source merge: a
    // to b and b to c give "F.A.C".
    const struct
    {
        const char16_t* pszTexte;
        int nAffiche;
        const char16_t *pszConstruit, *pszSignature;
    } tabCas[] = {
        {u"Client.Nom.Id..Nom\tVente...IdClient.", 0, u"Client.Nom.Id..Nom\tVente...IdClient.",
         u"VENTE.IDCLIENT.\tCLIENT..ID"},
        {u"Client.Nom.Id..Nom\tVente.Jour:14...Jour", 4, u"Vente.Jour:14...Jour", u"VENTE..\tCLIENT..ID"},
        {u":tab;Nom;;;Nom", 0, u":tab;Nom;;;Nom", u":TAB.."},
        {u"F..b.a.X\tF..c.b.Y", 1, u"F.Y.c.b.Y", u"F.A.C"},
        {u"F....X", -1, u"", u"F.."},
    };
    for (const auto& st : tabCas) {
        const auto cl = clDecrite(st.pszTexte);
        // No level has the number -1, so in that case nothing is shown and the text is empty,
        // though the signature remains.
        if (CInfoDimensionOlapEd* pcl = cl->pChercheNiveau(st.nAffiche)) pcl->m_bAffiche = true;
        EXPECT_EQ(s(cl->ConstruitTexte()), st.pszConstruit);
        EXPECT_EQ(s(cl->ConstruitSignature()), st.pszSignature);
    }
    const auto cl = clDecrite(u"Vente.Jour:14.b.a.Jour");
    cl->pChercheNiveau(3)->m_bAffiche = true;
    EXPECT_EQ(cl->m_tabLiaisons.at(0)->nMasqueTypes(), 0x81);
    // Case and the displayed item do not count for the structure, but the ":14" behind that item
    // does, as the next line shows.
    EXPECT_TRUE(cl->bMemeStructure(clDecrite(u"VENTE.Fin:14.B.A.Fin")->clGetHierarchie()));
    EXPECT_FALSE(cl->bMemeStructure(clDecrite(u"Vente.Jour.b.a.Jour")->clGetHierarchie()));
    // Refused are an empty text, four fields, an empty source, an empty second link after the tab,
    // and six fields.
    for (const char16_t* psz : {u"", u"F...X", u"....X", u"F....X\t", u"F.....X"})
        EXPECT_FALSE(CHierarchieOlap().bCharge(psz));
}

TEST_F(CTableauxCroises, ItsSourcesFollowTheNamesOfTheData)
{
    CEChampTableOLAP& cl = clTable();
    // The item is given without a source, yet it reads back below as "Vente|Prix", so it was tied
    // to Fic1.
    ASSERT_TRUE(bChange(*cl.pGetMesure(0), PROP_ATTRUBRIQUEMESUREOLAP, clSource(u"Dim2")));
    ASSERT_TRUE(bChange(*cl.pGetMesure(1), PROP_ATTRUBRIQUEMESUREOLAP, clSource(u":Marge", {u"Fic1.Dim2", u""})));
    m_pclDoc->pGetObjetFenetre()->RenommeDansLiaisons(u"Fic1", u"Vente");
    // The file already bears its new name, so the item has to be addressed as Vente.Dim2;
    // Fic1.Dim2 is gone by now.
    m_pclDoc->pGetObjetFenetre()->RenommeDansLiaisons(u"Vente.Dim2", u"Vente.Prix");
    EXPECT_EQ(sSource(cl.pGetMesure(0), PROP_ATTRUBRIQUEMESUREOLAP), u"Vente|Prix");
    EXPECT_EQ(sSource(cl.pGetMesure(1), PROP_ATTRUBRIQUEMESUREOLAP), u"|:Marge|Vente.Prix|");
    EXPECT_EQ(sSource(cl.pGetDimension(1), PROP_ATTPROCAFFICHAGEDIMENSIONOLAP), u"Vente|Prix");
    // Dim1 belongs to Fic2, which neither renaming touches.
    EXPECT_EQ(sSource(cl.pGetDimension(0), PROP_ATTPROCAFFICHAGEDIMENSIONOLAP), u"Fic2|Dim1");

    CAttChainageHierachieOlap clChainage;
    ASSERT_TRUE(clChainage.bDepuisAny(cl.LitPropValeur(PROP_ATTLIAISONSTCD)));
    EXPECT_EQ(clChainage.m_tabLiens.size(), 20U);
    CXYBuffer clOctets;
    cl.LitPropValeur(PROP_ATTLIAISONSTCD).nLitBinaire(&clOctets);
    const CEtat tabAvant = tabEtat();
    // Cuts the value off at 0, 37, 74 bytes and so on, always short of its full length. Each piece
    // must be refused without leaving part of it in the table.
    for (int n = 0; n < clOctets.nGetLongueur(); n += 37) {
        CAny clCoupee;
        clCoupee.FixeBuffer(clOctets.pGetDonnees(), n);
        EXPECT_FALSE(cl.bEcritProp(PROP_ATTLIAISONSTCD, clCoupee));
    }
    Compare(tabAvant, "refused");
}

TEST_F(CTableauxCroises, SomeValuesAreConverted)
{
    CEChampTableOLAP& cl = clTable();
    ASSERT_TRUE(bChange(cl, PROP_ATTPOSITIONTOTAUX, CAny(5)));
    // A position outside the accepted range is not refused: the change succeeds and 0 is stored.
    EXPECT_EQ(cl.nLitProp(PROP_ATTPOSITIONTOTAUX), 0);
    // The first pair names its type because bare braces give the loop nothing to deduce from. It
    // also turns the literals into pointers, so texts of different lengths fit one list.
    for (const auto& [nId, pszValeur] : {std::pair{PROP_ATTMENUCONTEXTUEL, u"<NO CONTEXT MENU>"},
                                         {PROP_ATTMENUCONTEXTUEL, u""},
                                         {PROP_ATTIMAGEPICTOTITRE, u"tri.png"}})
    {
        ASSERT_TRUE(bChange(cl, nId, CAny(pszValeur)));
        EXPECT_EQ(s(cl.sLitProp(nId)), pszValeur);
    }
}
