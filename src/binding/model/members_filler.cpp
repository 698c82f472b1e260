/*
 * Follows a dotted path from the element that declares its first name down to the member it ends
 * on, and returns that member or its type. The path is cut into names without indexes, the
 * declaring scope is looked for from the owner outwards, and pSuitChemin then goes down one name
 * at a time. The public methods rest on that walk and give null as soon as a name isn't found.
 */
#include "binding/model/members_filler.h"

#include <algorithm>

namespace {
constexpr int GENRE_COLLECTION = 7;

// The names of a path, without indexes and without the colon that may begin it.
std::vector<CXYString> tabSegments(const CXYString& sChemin)
{
    // Indexes go first, since they may contain dots that would split the path:
    // "Client.Adresse[3].Ville" leaves "Client", "Adresse" and "Ville". A bracket that isn't
    // closed stays in its name.
    std::u16string s(sChemin.sGetChaine());
    for (std::size_t nDebut = s.find(u'['); nDebut != s.npos; nDebut = s.find(u'[')) {
        const std::size_t nFin = s.find(u']', nDebut);
        if (nFin == s.npos) break;
        s.erase(nDebut, nFin - nDebut + 1);
    }
    if (s.starts_with(u':')) s.erase(0, 1);

    std::vector<CXYString> tab;
    // The <= lets a dot at the end give one more, empty name, so "Client." has two. An empty path
    // has none.
    for (std::size_t nDebut = 0; !s.empty() && nDebut <= s.size();) {
        const std::size_t nFin = std::min(s.find(u'.', nDebut), s.size());
        tab.emplace_back(s.substr(nDebut, nFin - nDebut).c_str());
        nDebut = nFin + 1;
    }
    return tab;
}

// Numbers, texts, dates and the like have no members.
bool bTypeSimple(ITypeGenerique* pclType)
{
    constexpr int SIMPLES[] = {73, 81, 110, 128, 129, 134};
    // An unknown type doesn't count as simple, so pSuitChemin still looks for members there.
    if (!pclType) return false;
    constexpr int REFERENCE = 34; // what a reference leads to counts: the elements of an array
    if (const auto clCible = pclType->nGetType() == REFERENCE ? pclType->pGetTypeElements() : nullptr)
        return bTypeSimple(clCible.pclGet());
    const int nType = pclType->nGetType() & 0xFF;
    return (nType >= 1 && nType <= 31) || std::ranges::find(SIMPLES, nType) != std::end(SIMPLES);
}

CTReference<IElementGenerique> pChercheMembre(IElementGenerique& clElement, const CXYString& sNom)
{
    // The list is only gone through when the direct request finds nothing, and there the name has
    // to match as sGetNom gives it.
    if (auto clMembre = clElement.pGetEnfant(ELEMENTS_VARIABLES, sNom)) return clMembre;
    for (const auto& clMembre : clElement.tabGetEnfants(ELEMENTS_VARIABLES))
        if (clMembre->sGetNom() == sNom) return clMembre;
    return {};
}
} // namespace

CTReference<IElementGenerique> CMembresRemplisseur::pGetPorteeVariable(const CXYString& sChemin)
{
    const auto tabNoms = tabSegments(sChemin);
    if (tabNoms.empty()) return {};
    const CXYString& sVariable = tabNoms.front();
    const auto bDeclare = [&](const CTReference<IElementGenerique>& cl) {
        return cl && cl->pGetEnfant(ELEMENTS_VARIABLES, sVariable);
    };
    // The first scope that declares the variable wins: the owner, then the collections in their
    // order, then the project. A local variable so hides a global one of the same name.
    if (auto clFenetre = m_clNavigateur.pGetElement(m_sProprietaire); bDeclare(clFenetre)) return clFenetre;
    for (int i = 0; i < m_clNavigateur.nGetNbCollections(); ++i)
        if (auto clCollection = m_clNavigateur.pGetCollection(i); bDeclare(clCollection)) return clCollection;
    if (auto clProjet = m_clNavigateur.pGetElementProjet(); bDeclare(clProjet)) return clProjet;
    return {};
}

CTReference<IElementGenerique> CMembresRemplisseur::pSuitChemin(const CXYString& sChemin, IElementGenerique* pclPortee)
{
    const auto tabNoms = tabSegments(sChemin);
    // A scope given by the caller is used as it is; otherwise it is looked for by the first name
    // of the path.
    CTReference<IElementGenerique> clElement(pclPortee);
    if (!clElement) clElement = pGetPorteeVariable(sChemin);
    if (!clElement) return {};
    // In a collection the path begins with its name.
    std::size_t nNom = pclPortee && pclPortee->nGetGenre() == GENRE_COLLECTION ? 1 : 0;
    if (nNom >= tabNoms.size()) return {};
    clElement = clElement->pGetEnfant(ELEMENTS_VARIABLES, tabNoms[nNom]);
    // The type is tested only when another name follows, so a path may end on a number or a text
    // but can't go on behind one.
    while (clElement && ++nNom < tabNoms.size()) {
        if (bTypeSimple(clElement->pGetType().pclGet())) return {};
        clElement = pChercheMembre(*clElement.pclGet(), tabNoms[nNom]);
    }
    return clElement;
}

CTReference<ITypeGenerique> CMembresRemplisseur::pGetTypeChemin(const CXYString& sChemin, IElementGenerique* pclPortee)
{
    const auto clElement = pSuitChemin(sChemin, pclPortee);
    return clElement ? clElement->pGetType() : CTReference<ITypeGenerique>();
}

CTReference<IElementGenerique> CMembresRemplisseur::pGetMembre(const CXYString& sChemin)
{
    return pSuitChemin(sChemin, nullptr);
}

CTReference<IElementGenerique> CMembresRemplisseur::pGetMembreQualifie(const CXYString& sNom)
{
    std::u16string sChemin = sNom.sGetChaine();
    std::ranges::replace(sChemin, u':', u'.');
    // The whole path is tried first, then the one without its first name. "FEN_A:gnTotal" is
    // looked up as "FEN_A.gnTotal" and, if that finds nothing, as "gnTotal".
    auto clMembre = pGetMembre(sChemin.c_str());
    if (const std::size_t nPoint = sChemin.find(u'.'); !clMembre && nPoint != sChemin.npos)
        clMembre = pGetMembre(sChemin.substr(nPoint + 1).c_str());
    return clMembre;
}
