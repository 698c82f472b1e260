/*
 * Works out the names that an image has in other resolutions. A fixed table gives each suffix its
 * level and family; nAnalyseSuffixeDpi cuts a name into stem, suffix and extension, and
 * AjouteVariantesDpi puts the other suffixes of the same family between that stem and extension.
 * The results go to a list through nAjoute, which in the array version drops names that it has
 * already.
 */
#include "objects/project/dependency_lists.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/text/text_helpers.h"

#include <string_view>

namespace {
constexpr char16_t DEBUT[] = u"@dpi";
constexpr int FAMILLE_POINTS = 1, FAMILLE_ECHELLE = 2;

struct STSuffixeDpi
{
    std::u16string_view sTexte;
    int nNiveau;
    float fEchelle;
    int nFamille;
};
// The two families run through the same levels: 3 is @dpi2x in one and @dpi320 in the other. The
// texts must stay literals, since their data() is handed out and formatted as null-terminated
// text.
constexpr STSuffixeDpi s_tabSuffixes[] = {
    {u"@dpi1x", 1, 1.0f, FAMILLE_ECHELLE}, {u"@dpi1_5x", 2, 1.5f, FAMILLE_ECHELLE},
    {u"@dpi2x", 3, 2.0f, FAMILLE_ECHELLE}, {u"@dpi3x", 4, 3.0f, FAMILLE_ECHELLE},
    {u"@dpi4x", 5, 4.0f, FAMILLE_ECHELLE}, {u"@dpi160", 1, 1.0f, FAMILLE_POINTS},
    {u"@dpi240", 2, 1.5f, FAMILLE_POINTS}, {u"@dpi320", 3, 2.0f, FAMILLE_POINTS},
    {u"@dpi480", 4, 3.0f, FAMILLE_POINTS}, {u"@dpi640", 5, 4.0f, FAMILLE_POINTS},
};

bool bCommencePar(const CXYString& s, std::u16string_view sDebut)
{
    return nCompareChaine(s.Gauche(static_cast<int>(sDebut.size())), CXYString(std::u16string(sDebut).c_str()),
                          COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
}

// Null for a text that isn't one of them, or that goes on behind it.
const STSuffixeDpi* pstGetSuffixe(const CXYString& sFin)
{
    for (const STSuffixeDpi& st : s_tabSuffixes) {
        const int nLongueur = static_cast<int>(st.sTexte.size());
        if (!bCommencePar(sFin, st.sTexte)) continue;
        // What follows the suffix must be nothing or begin with a point: @dpi2x.png leaves .png
        // and is accepted, @dpi2xl.png leaves l.png and isn't.
        const CXYString sReste = sFin.Milieu(nLongueur);
        if (sReste.bEstVide() || sReste.nCherche(u".") == 0) return &st;
    }
    return nullptr;
}
} // namespace

const char16_t* pszGetSuffixeDpi(int nIndice, int* pnNiveau)
{
    if (nIndice < 0 || nIndice >= std::ssize(s_tabSuffixes)) return nullptr;
    if (pnNiveau) *pnNiveau = s_tabSuffixes[nIndice].nNiveau;
    return s_tabSuffixes[nIndice].sTexte.data();
}

int nAnalyseSuffixeDpi(const CXYString& sNom, CXYString* psRadical, CXYString* psExtension, int* pnFamille)
{
    if (pnFamille) *pnFamille = 0;
    const char16_t* pszExtension = pGetExtension(sNom);
    if (psExtension) *psExtension = pszExtension;
    const std::u16string_view sVue(sNom.sGetChaine());
    // The extension has to point into the text of sNom, for its distance from the start is the
    // length of the stem. This stem is the answer for a name without suffix; a recognised one
    // shortens it below.
    if (psRadical) *psRadical = sNom.Gauche(static_cast<int>(pszExtension - sNom.sGetChaine()));
    const std::size_t nArobase = sVue.rfind(u'@');
    if (nArobase == sVue.npos || sVue.find_first_of(u"\\/", nArobase) != sVue.npos) return 0; // a folder's
    const CXYString sFin = sNom.Milieu(static_cast<int>(nArobase));
    const STSuffixeDpi* pst = bCommencePar(sFin, DEBUT) ? pstGetSuffixe(sFin) : nullptr;
    if (!pst) return 0;
    if (pnFamille) *pnFamille = pst->nFamille;
    if (psRadical) *psRadical = sNom.Gauche(static_cast<int>(nArobase));
    return pst->nNiveau;
}

void AjouteVariantesDpi(IDependanceArrayManip& clListe, DWORD dwOptions)
{
    if (!(dwOptions & DPI_VARIANTES)) return;
    const int nNombre = clListe.nNombre();
    for (int i = 0; i < nNombre; ++i) {
        CXYString sRadical, sExtension;
        int nFamille;
        const int nNiveau = nAnalyseSuffixeDpi(clListe.pszElement(i), &sRadical, &sExtension, &nFamille);
        for (const STSuffixeDpi& st : s_tabSuffixes) {
            if (nNiveau == 0 || st.nNiveau == nNiveau || st.nFamille != nFamille) continue;
            const CXYString sVariante =
                sChaineFormatee(u"%s%s%s", sRadical.sGetChaine(), st.sTexte.data(), sExtension.sGetChaine());
            if (!(dwOptions & DPI_EXISTANTES) || bCheminExiste(sVariante)) clListe.nAjoute(i, sVariante);
        }
    }
}

bool CDependanceManipImpl_StringArray::nAjoute(int, const CXYString& sNom)
{
    // The names present at construction enter the hash before the first new one is tested, or a
    // variant that the list already holds would be added again. Those before m_nDebut aren't
    // entered, so they don't keep a name out.
    if (!std::exchange(m_bRempli, true))
        for (int i = 0; i < m_nNombre; ++i)
            if (const CXYString s = pszElement(i); !s.bEstVide()) m_clNoms.bAjouteNom(s, 0);
    if (m_clNoms.bAjouteNom(sNom, 0)) m_tab.push_back(sNom);
    return true;
}

void AjouteVariantesDpiTableau(DWORD dwOptions, std::vector<CXYString>& tabFichiers)
{
    CDependanceManipImpl_StringArray clListe(tabFichiers);
    AjouteVariantesDpi(clListe, dwOptions);
}
