/*
 * Keeps the files in a list in order of arrival, each with its count, kind and languages, and
 * finds them through a map from name to position. The references of one element gather in a second
 * list, until CompteReferences turns them into counts or VideReferencesElement drops them. The
 * adapter at the end shows the same list to AjouteVariantesDpi, which can add files to it.
 */
#include "elements/properties/dependency_counting.h"

#include "base/text/text_helpers.h"
#include "objects/project/dependency_lists.h"

#include <algorithm>

namespace {
int nCompareNoms(const CXYString& a, const CXYString& b)
{
    return nCompareChaine(a, b, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT);
}
} // namespace

bool stORDRENOM::operator()(const CXYString& a, const CXYString& b) const { return nCompareNoms(a, b) < 0; }

void CDependanceRefCount::Vide()
{
    m_tabDependances.clear();
    m_tabIndices.clear();
    m_tabReferences.clear();
}

const CDependanceRefCount::stDEPENDANCE* CDependanceRefCount::pstCherche(const CXYString& sNom) const
{
    const auto it = m_tabIndices.find(sNom);
    // Points into the vector, so it holds only until the next file is added or the list is
    // emptied.
    return it == m_tabIndices.end() ? nullptr : &m_tabDependances[it->second];
}

int CDependanceRefCount::nGetCompte(const CXYString& sNom) const
{
    const stDEPENDANCE* pst = pstCherche(sNom);
    return pst ? pst->nCompte : 0;
}

int CDependanceRefCount::nGetGenre(const CXYString& sNom) const
{
    const stDEPENDANCE* pst = pstCherche(sNom);
    return pst ? pst->nGenre : 0;
}

void CDependanceRefCount::AjouteDependance(const CXYString& sNom, int nCompte)
{
    if (sNom.bEstVide()) return;
    // The size before the addition is the position that the new entry gets. A known name keeps its
    // entry and its first spelling.
    const auto [it, bNouveau] = m_tabIndices.try_emplace(sNom, m_tabDependances.size());
    if (bNouveau) m_tabDependances.emplace_back().sNom = sNom;
    stDEPENDANCE& st = m_tabDependances[it->second];
    // The two negative constants are orders, and other values replace the count. COMPTE_INCHANGE
    // still enters a new name, with a count of 0.
    if (nCompte == COMPTE_UN_DE_PLUS)
        ++st.nCompte;
    else if (nCompte != COMPTE_INCHANGE)
        st.nCompte = nCompte;
}

void CDependanceRefCount::FixeGenre(const CXYString& sNom, int nGenre)
{
    const auto it = m_tabIndices.find(sNom);
    // An unknown name is ignored, so AjouteDependance must come first.
    if (it != m_tabIndices.end()) m_tabDependances[it->second].nGenre = nGenre;
}

void CDependanceRefCount::AjouteLangue(const CXYString& sNom, int nLangue)
{
    const auto it = m_tabIndices.find(sNom);
    if (it != m_tabIndices.end()) m_tabDependances[it->second].tabLangues.insert(nLangue);
}

const char16_t* CDependanceRefCount::pszGetDependance(int nIndice, int* pnCompte) const
{
    if (nIndice < 0 || nIndice >= nGetNombreDependances()) return nullptr;
    if (pnCompte) *pnCompte = m_tabDependances[nIndice].nCompte;
    return m_tabDependances[nIndice].sNom;
}

void CDependanceRefCount::AjouteReferenceGenre(const CXYString& sNom, int nLangue, int nPropriete, int nGenre)
{
    const auto bMeme = [&](const stREFERENCE& st) {
        return st.nLangue == nLangue && st.nPropriete == nPropriete && nCompareNoms(st.sNom, sNom) == 0;
    };
    // The same name in the same property and language is kept once, with the kind that came first.
    if (std::ranges::none_of(m_tabReferences, bMeme)) m_tabReferences.push_back({nPropriete, nLangue, sNom, nGenre});
}

void CDependanceRefCount::CompteReferences()
{
    // The property leads the order, as the loop below needs all references of a property side by
    // side.
    std::ranges::sort(m_tabReferences, [](const stREFERENCE& a, const stREFERENCE& b) {
        if (a.nPropriete != b.nPropriete) return a.nPropriete < b.nPropriete;
        return a.nLangue != b.nLangue ? a.nLangue < b.nLangue : nCompareNoms(a.sNom, b.sNom) < 0;
    });
    for (auto it = m_tabReferences.begin(); it != m_tabReferences.end();) {
        const auto itFin = std::find_if(it, m_tabReferences.end(),
                                        [&](const stREFERENCE& st) { return st.nPropriete != it->nPropriete; });
        const bool bUnSeul =
            std::all_of(it, itFin, [&](const stREFERENCE& st) { return nCompareNoms(st.sNom, it->sNom) == 0; });
        // A property with "a.png" in three languages adds 1 to it. With "a.png" in two and "b.png"
        // in the third, it adds 2 and 1.
        for (auto itRef = it; itRef != (bUnSeul ? it + 1 : itFin); ++itRef) {
            AjouteDependance(itRef->sNom, COMPTE_UN_DE_PLUS);
            // After the addition, as a kind is set only on a file that is there.
            FixeGenre(itRef->sNom, itRef->nGenre);
        }
        it = itFin;
    }
    // Otherwise a second call would count the same references again.
    m_tabReferences.clear();
}

namespace {
class CDependanceManipImpl_IDependanceSetAt final : public IDependanceArrayManip
{
public:
    explicit CDependanceManipImpl_IDependanceSetAt(IDependanceSetAt& cl)
        : m_clEnsemble(cl), m_nNombre(cl.nGetNombreDependances())
    {
    }
    int nNombre() const override { return m_nNombre; }
    CXYString pszElement(int nIndice) const override { return m_clEnsemble.pszGetDependance(nIndice, nullptr); }
    bool nAjoute(int, const CXYString& sNom) override
    {
        // The position asked for is ignored: a new name goes to the end, and a known one counts
        // one more.
        m_clEnsemble.AjouteDependance(sNom, COMPTE_UN_DE_PLUS);
        return true;
    }

private:
    IDependanceSetAt& m_clEnsemble;
    const int m_nNombre;
};
} // namespace

void AjouteVariantesDpiEnsemble(DWORD dwOptions, IDependanceSetAt& clEnsemble)
{
    CDependanceManipImpl_IDependanceSetAt clListe(clEnsemble);
    AjouteVariantesDpi(clListe, dwOptions);
}
