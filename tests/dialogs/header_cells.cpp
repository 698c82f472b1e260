// The header cells above the columns of a table, edited by mouse.

#include "base/text/language_catalogue_numbers.h"
#include "dialogs/tables/header_cells_dialog.h"
#include "elements/base/element_types.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "platform/live/interface/property_ids.h"
#include "tests/dialogs/pickers_fixture.h"

#include <limits>

namespace {

// Checks merged header cells at three levels: the model that cuts and merges them, the bytes in
// which a cell's look is stored, and the dialog that edits them by mouse. The fixture starts with
// four columns and an empty grid. A model reads that grid through Construit and puts its state
// back through EcritDansGrille, and sGrille turns the grid into one string to compare. The dialog
// test clicks at places computed from LIGNE, COLONNE, X and Y, then hands the resulting grid to a
// real table and looks at the pixels it paints.
constexpr int FRANCAIS = 1, ANGLAIS = 2, LIGNE = 26, COLONNE = 120, X = 46, Y = 10;

class SurEntetes : public CChoixEssai
{
protected:
    void SetUp() override
    {
        CChoixEssai::SetUp();
        m_clLangues.nAjouteLangue(FRANCAIS);
        for (const char16_t* psz : {u"Nom", u"Prenom", u"Ville", u"Pays"}) {
            CFColSurEntete cl{psz, CTStringPL(&m_clLangues), true, 90};
            cl.clTitre.FixeTousTextes(psz);
            m_tabColonnes.push_back(cl);
        }
    }
    // The cells from the top, those of a line parted by "|": caption and span.
    std::u16string sGrille() const
    {
        // A covered cell adds nothing, not even its "|", so a line whose first cell is covered
        // begins with "|".
        std::u16string s;
        for (int l = 0; l < m_clGrille.nGetLignes(); ++l) {
            if (l) s += u"/";
            for (int c = 0; c < m_clGrille.nGetColonnes(); ++c) {
                const stCelluleSurEntete& st = m_clGrille.GetCellule(l, c);
                if (st.bCouverte()) continue;
                s += (c ? u"|" : u"") + std::u16string(st.clTextes.sGetTexteLangue(FRANCAIS));
                // Widths are digits and heights are letters counted from a, so a cell two lines
                // high ends in "c" and one three high in "d". Spans of 1 stay unwritten.
                if (st.nColonnes > 1) s += static_cast<char16_t>(u'0' + st.nColonnes);
                if (st.nLignes > 1) s += static_cast<char16_t>(u'a' + st.nLignes);
            }
        }
        return s;
    }

    CListeLangue m_clLangues;
    std::vector<CFColSurEntete> m_tabColonnes;
    CGrilleSurEntete m_clGrille;
};

TEST_F(SurEntetes, CellsAreCutAndMergedAlongWholeEdges)
{
    CModeleSurEntete cl(m_tabColonnes, m_clLangues);
    // Each check first writes the model into m_clGrille, so the grid that Construit reads at the
    // end holds the last state checked.
    const auto Attend = [&](const char16_t* pszGrille) {
        cl.EcritDansGrille(m_clGrille);
        EXPECT_EQ(sGrille(), pszGrille);
    };
    cl.Construit(m_clGrille);
    EXPECT_FALSE(cl.bASurEntete());
    cl.AjouteLigne(0);
    Attend(u"Sans Nom4/Nom|Prenom|Ville|Pays");
    EXPECT_TRUE(cl.bCoupeOuFusionne(0, 1, ZONECELLULE_DROITE)); // the smaller part is the new one
    cl.FixeTitre(1, 1, CTStringPL(u"001Adresse"));
    Attend(u"Sans Nom|Adresse3/Nom|Prenom|Ville|Pays");
    EXPECT_FALSE(cl.bCoupeOuFusionne(1, 1, ZONECELLULE_BAS)); // not as wide
    EXPECT_EQ(cl.clGetCellule(1, 1).tabMarques[ZONECELLULE_BAS], eMarqueSurEntete::REFUSE);
    // The cell above spans columns 1 to 3, so the right edge of Prenom falls within its width and
    // keeps it from meeting a single cell as wide as itself.
    EXPECT_EQ(cl.clGetCellule(1, 0).tabMarques[ZONECELLULE_DROITE], eMarqueSurEntete::GENE);
    EXPECT_TRUE(cl.bCoupeOuFusionne(0, 0, ZONECELLULE_HAUT));
    Attend(u"Nomc|Adresse3/|Prenom|Ville|Pays");
    cl.AjouteLigne(0); // the high cell goes on
    Attend(u"Nomd|Adresse3/|Sans Nom3/|Prenom|Ville|Pays");
    EXPECT_TRUE(cl.bCoupeOuFusionne(0, 0, ZONECELLULE_HAUT)); // what is left over a column has its title again
    Attend(u"Nomc|Adresse3/|Sans Nom3/Nom|Prenom|Ville|Pays");
    EXPECT_TRUE(cl.bCoupeOuFusionne(0, 0, ZONECELLULE_HAUT));
    EXPECT_TRUE(cl.bCoupeOuFusionne(2, 2, ZONECELLULE_GAUCHE));
    Attend(u"Nomd|Sans Nom|Adresse2/|Sans Nom3/|Prenom|Ville|Pays");
    cl.SupprimeLigne(1);

    // A stored grid comes back as it was; a column that it doesn't know has an empty cell on each line.
    Attend(u"Nomc|Sans Nom|Adresse2/|Prenom|Ville|Pays");
    m_tabColonnes.push_back({u"Neuve", CTStringPL(u"001Neuve"), true, 90});
    // The model isn't given the columns again and still finds the fifth, so it reads m_tabColonnes
    // itself, which must outlive it.
    cl.Construit(m_clGrille);
    Attend(u"Nomc|Sans Nom|Adresse2|/|Prenom|Ville|Pays|Neuve");
}

TEST(SurEntetesStyle, DamagedLooksAreNone)
{
    stSTYLESURENTETE st;
    EXPECT_TRUE(st.tabEcrit().empty());
    // A flag other than 0 lets the loop below tell a look that was read from one that was given
    // up.
    st.dwFixes = stSTYLESURENTETE::FIXE_TYPECADRE;
    st.dArrondiLargeur = std::numeric_limits<double>::quiet_NaN();
    st.sImage = u"cadre.png";
    const std::vector<BYTE> tab = st.tabEcrit();
    const stSTYLESURENTETE stLu = stSTYLESURENTETE::Lit(tab);
    EXPECT_EQ(stLu.dArrondiLargeur, 0);
    EXPECT_EQ(CXYString(stLu.sImage.pszGetChaine()), CXYString(u"cadre.png"));
    // Only the name of the picture may be cut.
    for (std::size_t n = 0; n < tab.size() / 2; ++n)
        EXPECT_EQ(stSTYLESURENTETE::Lit({tab.begin(), tab.begin() + static_cast<std::ptrdiff_t>(n)}).dwFixes, 0u) << n;
}

TEST_F(SurEntetes, TheDialogNamesAndColoursACellThatTheTableThenShows)
{
    CEChampTableBase& clTable = *pPose(TYPE_TABLE, u"TABLE", 20, 20)->pCastCEChampTableBase();
    while (clTable.nGetNbColonnes() > 0) {
        // Fetched before the removal, which leaves the column for the caller to delete.
        CEColonneDeTable* pcl = clTable.pGetColonneDeTable(0);
        clTable.SupprimeColonne(0);
        delete pcl;
    }
    for (const CFColSurEntete& cl : m_tabColonnes) {
        CEColonneDeTable* pcl = clTable.pAjouteNouvelleColonne(clTable.nGetNbColonnes(), cl.sNom, TYPE_SAISIE);
        pcl->EcritLargeur(cl.nLargeur);
    }
    clTable.ModifieTaille({500, 150}, true);
    m_clLangues.nAjouteLangue(ANGLAIS);
    CFEditSurEntete clDialogue(clTable, m_tabColonnes, m_clGrille, m_clLangues, FRANCAIS, nullptr);
    AttendDialogue(u"EditSurEntete", [&](CFenetrePilotee& f) {
        EXPECT_FALSE(bChampActifInd(u"ONGSurEntete", 2));
        HWND hWnd = hChampMontre(u"EditSurEntete.CFISurEnteteColonne.IMG_SupportSurEntete");
        bureau::Clique(hWnd, 32, Y);                       // a line above
        // X + 240 is the limit between the second and third columns. Two pixels short of it hits
        // the right edge of the second, and the cell of 4 becomes two of 2.
        bureau::Clique(hWnd, X + 2 * COLONNE - 2, Y + 12); // cut in halves
        AttendDialogue(u"EDITEMULTILANGUE", [](CFenetrePilotee& p) {
            p.EcritCellule(u"TABLE_", 1, 4, u"Personne");
            p.Clique(u"BTN_OK");
        });
        bureau::Clique(hWnd, X + 60, Y + 12);
        bureau::Souris(hWnd, bureau::enSOURIS::Bouge, X + 60, Y + LIGNE - 2);
        bureau::Travaille();
        Photographie(f, "surentetes");

        f.Choisit(u"ONGSurEntete", 2);
        hWnd = hChampMontre(u"EditSurEntete.CFIStyleSurEnteteColonne.IMG_SupportStyleSurEntete");
        EXPECT_FALSE(f.bVisible(u"COULEURFOND"));
        bureau::Clique(hWnd, 60, 40);
        bureau::Travaille();
        AttendDialogue(u"PopupChoixCouleurAvecDegrade",
                       [](CFenetrePilotee& p) { p.Choisit(u"ZR_CoulStd", 18), p.Clique(u"ZR_CoulStd"); });
        f.Clique(u"COULEURFOND");
        f.Choisit(u"POSITIONLIBELLE3COL", 3);
        f.Choisit(u"GrasSurcharge", 2);
        Photographie(f, "surentetes-style");
        f.Clique(u"BTN_OK");
    });
    ASSERT_EQ(clDialogue.nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_EQ(sGrille(), u"Personne2|Sans Nom2/Nom|Prenom|Ville|Pays");
    EXPECT_EQ(CXYString(m_clGrille.GetCellule(0, 0).clTextes.sGetTexteLangue(ANGLAIS)), CXYString(u"Sans Nom"));
    const stSTYLESURENTETE st = stSTYLESURENTETE::Lit(m_clGrille.GetCellule(0, 0).tabStyle);
    EXPECT_EQ(st.clFond, 0xFFu);
    EXPECT_EQ(st.dwFixes,
              stSTYLESURENTETE::FIXE_FOND | stSTYLESURENTETE::FIXE_ALIGNEMENT | stSTYLESURENTETE::FIXE_GRAS);

    CAny clValeur;
    m_clGrille.EcritGrilleSurEnteteValeur(clValeur);
    clTable.bEcritProp(PROP_ATTSURENTETE, clValeur);
    CGrilleTextes clTextes;
    clTextes.bLitGrilleTextesValeur(clTable.LitPropValeur(PROP_ATTSURENTETES));
    EXPECT_EQ(CXYString(clTextes.sGetTexte(0, 0)), CXYString(u"Personne"));
    m_pclVue->Invalidate();
    const RECT rc = clTable.CalculeRectTitres();
    // The first cell spans two columns of 90, so it ends at 180: 150 lies on its red ground and
    // 200 on the next cell, whose look wasn't changed.
    EXPECT_EQ(clPoint(ptVue(rc.left + 150, rc.top + 4)), 0xFFu);
    EXPECT_NE(clPoint(ptVue(rc.left + 200, rc.top + 4)), 0xFFu);
}

} // namespace
