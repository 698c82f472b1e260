// The buttons beside an ordered list, on a list of letters: those selected are capital.

#include "dialogs/fields/row_mover.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>

namespace {

// Puts the buttons that move, delete and show rows to work on a plain string, where each character
// is a row and a capital is a selected one. The buttons' helper is built on this object and
// changes the string through its methods; a table then gives the string and the last row shown.
// Rows count from 1 and string positions from 0, hence each - 1.
class CLettres : public IBtnUpDownHelperCommand
{
public:
    explicit CLettres(const char* psz) : m_s(psz) {}
    int nNombre() override { return static_cast<int>(m_s.size()); }
    int nNombreSelection() override { return static_cast<int>(std::ranges::count_if(m_s, bChoisie)); }
    int nSelection(int n) override
    {
        // Each capital passed takes one from n, so i ends just past the nth, which is its row
        // counted from 1: "ABcdEf" with n = 3 stops after E and gives 5. at() throws when fewer
        // are selected.
        int i = 0;
        while (n > 0) n -= bChoisie(m_s.at(i++));
        return i;
    }
    void Deplace(int nDe, int nVers) override
    {
        const char c = m_s.at(nDe - 1);
        m_s.erase(nDe - 1, 1);
        // The row is already out, so nVers is its place in the finished list: 5 to 4 turns
        // "ABcdEf" into "ABcEdf".
        m_s.insert(nVers - 1, 1, c);
    }
    void Montre(int nLigne) override { m_nMontree = nLigne; }
    void Supprime(int nLigne) override { m_s.erase(nLigne - 1, 1); }
    void Selectionne(int nLigne, bool) override { m_s.at(nLigne - 1) = static_cast<char>(m_s.at(nLigne - 1) - 32); }

    std::string m_s;
    int m_nMontree = 0;

private:
    static bool bChoisie(char c) { return c < 'a'; }
};

} // namespace

TEST(LignesOrdonnees, SelectedRowsMoveTogetherAndCloseUpAtTheEnds)
{
    using C = CBtnUpDownHelper;
    struct stCAS
    {
        const char* pszAvant;
        bool bMonte, bDescend;
        void (C::*pfn)();
        const char* pszApres;
        int nMontree;
    };
    constexpr stCAS CAS[] = {{"ABcdEf", true, true, &C::Monte, "ABcEdf", 1},
                             {"ABcdEf", true, true, &C::Descend, "cABdfE", 6},
                             {"ABcdEf", true, true, &C::MonteEnHaut, "ABEcdf", 1},
                             {"ABcdEf", true, true, &C::DescendEnBas, "cdfABE", 6},
                             {"abcdEF", true, false, &C::Descend, "abcdEF", 6},
                             {"Abcdef", false, true, &C::Monte, "Abcdef", 1},
                             {"abCdEf", true, true, &C::Supprime, "abDf", 3},
                             {"abcdEF", true, false, &C::Supprime, "abcD", 4},
                             {"A", false, false, &C::Supprime, "", 0},
                             {"abc", false, false, &C::MonteEnHaut, "abc", 0}};
    for (const stCAS& st : CAS) {
        CLettres clListe(st.pszAvant);
        C clBoutons(clListe);
        EXPECT_EQ(clBoutons.bPeutMonter(), st.bMonte) << st.pszAvant;
        EXPECT_EQ(clBoutons.bPeutDescendre(), st.bDescend) << st.pszAvant;
        (clBoutons.*st.pfn)();
        EXPECT_EQ(clListe.m_s, st.pszApres) << st.pszAvant;
        EXPECT_EQ(clListe.m_nMontree, st.nMontree) << st.pszAvant;
    }
}
