/*
 * Keeps style sheets in memory and finds them by path or identifier, so that those who ask for the
 * same path share an object. The cache holds a counted reference to each sheet, and the sheet
 * points back to the cache; that pointer must be cleared whenever the two part. The table of
 * replacement kinds serves the searches within a sheet.
 */
#include "templates/model/template_cache.h"

#include "base/files/file_object.h"
#include "base/files/file_system_operations.h"

#include <algorithm>

// The kinds that the table leaves out fall back on the styles of no kind.
std::span<const int> tabGetTypesRADCompatibles(int nTypeRAD)
{
    // Replacements stand in order of preference. Kind 9 tries image buttons, then buttons; kind
    // 50, which is in neither list, gets the styles of kind 0; kind 60 gets nothing.
    struct stREMPLACEMENT
    {
        std::vector<int> tabTypes, tabRemplacants;
    };
    static const stREMPLACEMENT s_tabRemplacements[] = {
        {{2, 3, 4, 5, 6, 7, 8, 33, 34, 36, 40, 56, 61, 78, 79}, {RAD_BOUTON}},
        {{9, 10, 11, 12}, {RAD_BOUTONIMAGE, RAD_BOUTON}},
        {{16, 38}, {17, 0}},
        {{32}, {RAD_FENETRE, 0}},
        {{67, 99, 105}, {15, 0}},
        {{84}, {42, 0}},
        {{98}, {86, 0}},
        {{104}, {21, 0}},
        {{118}, {18, 0}}};
    static constexpr int s_tabSansType[] = {0}, s_tabIsoles[] = {0, 60, 63, 64, 65, 96, 101, 116};
    for (const stREMPLACEMENT& st : s_tabRemplacements)
        if (std::ranges::count(st.tabTypes, nTypeRAD)) return st.tabRemplacants;
    return std::ranges::count(s_tabIsoles, nTypeRAD) ? std::span<const int>() : s_tabSansType;
}

CManipGabaritChamp::~CManipGabaritChamp()
{
    // A sheet that others still hold outlives the cache.
    for (const auto& clFeuille : m_tabFeuilles) clFeuille->m_pclCache = nullptr;
}

CGabaritFile* CManipGabaritChamp::pCherche(const CXYString& sChemin) const
{
    for (const auto& clFeuille : m_tabFeuilles)
        if (bMemeChemin(clFeuille->sGetChemin(), sChemin)) return clFeuille.pclGet();
    return nullptr;
}

CTReference<CGabaritFile> CManipGabaritChamp::pGetFichier(const CXYString& sChemin)
{
    if (CGabaritFile* pclConnue = pCherche(sChemin)) return CTReference(pclConnue);
    CTReference<CGabaritFile> clFeuille = clCreeCompte<CGabaritFile>(sChemin);
    if (sChemin.bEstVide() || !clFeuille->bCharge()) {
        // The caller gets a sheet even when nothing could be read. It is kept as well, so the next
        // request doesn't read again.
        clFeuille->NouvelIdentifiant();
        clFeuille->m_bEndommagee = bFichierExiste(sChemin);
    }
    m_tabFeuilles.push_back(clFeuille);
    clFeuille->m_pclCache = this;
    return clFeuille;
}

CTReference<CGabaritFile> CManipGabaritChamp::pGetFichierParIdentifiant(std::uint64_t qwIdentifiant) const
{
    for (const auto& clFeuille : m_tabFeuilles)
        if (clFeuille->qwGetIdentifiant() == qwIdentifiant) return clFeuille;
    return nullptr;
}

bool CManipGabaritChamp::bRecharge(const CXYString& sChemin)
{
    CGabaritFile* pclFeuille = pCherche(sChemin);
    // A sheet that isn't in memory has nothing to renew, which counts as success.
    return !pclFeuille || pclFeuille->bRecharge();
}

void CManipGabaritChamp::RelitChangees()
{
    for (const auto& clFeuille : m_tabFeuilles)
        if (bFichierExiste(clFeuille->sGetChemin()) && !clFeuille->clGetConnu().bActuelle(clFeuille->sGetChemin()))
            clFeuille->bRecharge();
}

void CManipGabaritChamp::ChangeChemin(const CXYString& sChemin, const CXYString& sNouveau)
{
    if (CGabaritFile* pclFeuille = pCherche(sChemin)) pclFeuille->bChangeChemin(sNouveau);
}

void CManipGabaritChamp::Retire(CGabaritFile& clFeuille)
{
    // Cleared first, so that the sheet no longer turns to the cache when its reference goes.
    clFeuille.m_pclCache = nullptr;
    const auto it = std::ranges::find(m_tabFeuilles, &clFeuille, &CTReference<CGabaritFile>::pclGet);
    if (it == m_tabFeuilles.end()) return;
    // Holds the sheet until the vector is in order again; clFeuille may be destroyed on return.
    const CTReference<CGabaritFile> clRetiree = std::move(*it);
    m_tabFeuilles.erase(it);
}

void CManipGabaritChamp::RetireRepertoire(const CXYString& sRepertoire)
{
    // Backwards, since Retire closes the gap: removing entry 1 of 3 only moves entry 2, which was
    // already looked at.
    for (std::size_t n = m_tabFeuilles.size(); n-- > 0;)
        if (bCheminDansRepertoire(sRepertoire, m_tabFeuilles[n]->sGetChemin())) Retire(*m_tabFeuilles[n]);
}

std::uint64_t CManipGabaritChamp::nNouvelIdentifiant() { return nGenereIdentifiant(); }
