// A window read as nested rows and columns.

#include "dialogs/runtime/named_control_access.h"
#include "editing/alignment/position_tree.h"
#include "platform/live/interface/type_codes.h"
#include "tests/view/vue_fenetre.h"

namespace {
// "V(H(A B) C)": groups down and across, "?" for what no line parts.
std::u16string sNote(const CArbrePosItemBase& cl)
{
    // Only the first character of the name is kept, so control "B3" of case 3 reads as "B" and the
    // expected text needs no case number.
    if (cl.nGetType() == ARBREPOS_ELEMENT) return {*cl.pGetElement()->sGetNom().sGetChaine()};
    std::u16string s = cl.nGetType() == ARBREPOS_CONTENEUR ? u"["
                       : cl.bEstVGroup()                   ? u"V("
                       : cl.bEstHGroup()                   ? u"H("
                                                           : u"?(";
    // Each child writes its own groups, so the brackets nest as the tree does; the space goes
    // before every child but the first.
    for (int i = 0; i < cl.nGetNbEnfants(); ++i) s += (i ? u" " : u"") + sNote(*cl.pGetEnfant(i));
    return s + (cl.nGetType() == ARBREPOS_CONTENEUR ? u"]" : u")");
}

// Each item comes once, after its parent, and knows its place.
class CVerifieOrdre final : public CArbrePosOperateur_Base
{
public:
    void VisiteGroupeV(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) override { Visite(cl, st); }
    void VisiteGroupeH(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) override { Visite(cl, st); }
    void VisiteACalculer(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) override { Visite(cl, st); }
    void VisiteConteneur(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) override { Visite(cl, st); }
    void VisiteElement(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) override { Visite(cl, st); }

private:
    void Visite(const CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st)
    {
        // The root alone has no parent, and it must be the first item visited.
        EXPECT_EQ(st.pclParent == nullptr, m_tabVus.empty());
        // The root has no place to check and is compared with itself, which holds.
        EXPECT_EQ(st.pclParent ? st.pclParent->pGetEnfant(st.nIndice) : &cl, &cl);
        // Fails when a child comes before its parent, or after a parent that was visited twice.
        EXPECT_TRUE(!st.pclParent || std::ranges::count(m_tabVus, st.pclParent) == 1);
        m_tabVus.push_back(&cl);
    }
    std::vector<const CArbrePosItemBase*> m_tabVus;
};
} // namespace

TEST_F(CVues, ControlsAreReadAsRowsAndColumns)
{
    const struct
    {
        std::vector<RECT> tab; // A, B...
        // Letters follow the order in tab, not the place: in the third case A lies to the right,
        // hence H(B A). Four controls in a grid could be cut either way, and the rows come first.
        // In the last case 49 < 50 and 29 < 30, so neither a vertical nor a horizontal line passes
        // between the two.
        std::u16string sVoulu;
    } tabCas[] = {
        {{}, u"[?()]"},
        {{{10, 10, 50, 30}}, u"[A]"},
        {{{60, 10, 100, 30}, {10, 10, 50, 30}}, u"[H(B A)]"},
        {{{10, 10, 50, 30}, {60, 10, 100, 30}, {10, 40, 50, 60}, {60, 40, 100, 60}}, u"[V(H(A B) H(C D))]"},
        {{{10, 10, 50, 30}, {10, 30, 50, 50}}, u"[V(A B)]"}, // a common edge parts them
        {{{10, 10, 50, 30}, {49, 29, 90, 60}}, u"[?(A B)]"}, // a pixel in common doesn't
    };
    for (int nCas = 0; const auto& [tab, sVoulu] : tabCas) {
        // Each case gets a container of its own, so the controls of earlier cases, which stay in
        // the document, don't enter its tree.
        CEBase* pclConteneur = pAjoute(*m_pclDoc, TYPE_SUPERCHAMP, nullptr, sChaineFormatee(u"S%d", nCas));
        for (std::size_t i = 0; i < tab.size(); ++i)
            pAjoute(*m_pclDoc, 4, pclConteneur, sChaineFormatee(u"%c%d", 'A' + static_cast<int>(i), nCas))
                ->ModifieRect(tab[i]);
        CArbrePosCalcule clArbre;
        clArbre.Calcule(*pclConteneur);
        EXPECT_EQ(sNote(*clArbre.pGetRacine()), sVoulu);
        CVerifieOrdre clOrdre;
        clArbre.pGetRacine()->Parcourt(clOrdre);
        ++nCas;
    }
}

TEST_F(CVues, TheTreeIsShownForAWindow)
{
    pAjoute(*m_pclDoc, 4, nullptr, u"Seul");
    Commande(32789);
    EXPECT_EQ(nTableNombre(u"ArbrePositionnementChamp.THArbre"), 2); // the window, and the control in it
    const HWND hWnd = pHandleChamp(u"ArbrePositionnementChamp");
    // Without IMAGES set no picture is taken, and the checks stay the same.
    if (const char* pszDossier = std::getenv("IMAGES"))
        bureau::bCapture(hWnd, (std::string(pszDossier) + "/arbre_position.png").c_str());
    ::SendMessageW(hWnd, WM_CLOSE, 0, 0);
    Travaille();
    EXPECT_FALSE(bChampExiste(u"ArbrePositionnementChamp"));
}
