/*
 * Reads, edits and writes the levels of a tree, kept as one text with tabs between levels and
 * semicolons between fields. In memory an item carries its file, as "Client.Nom", and in the text
 * it doesn't, so sQualifie and sRelatif must stay each other's inverse. The functions at the end
 * treat that text as if it had properties: they parse it into a temporary object, look at or
 * change its first level, and write it back.
 */
#include "binding/model/hierarchical_files.h"

#include "base/containers/name_tables.h"
#include "base/text/text_helpers.h"
#include "binding/model/binding_names.h"
#include "binding/model/binding_paths.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
constexpr char16_t REFLEXIVE = u'@';

// In the order of the text, behind the file.
constexpr CXYString COTHNiveau::*RUBRIQUES[] = {&COTHNiveau::m_sParcours, &COTHNiveau::m_sAffichee,
                                                &COTHNiveau::m_sLienPrecedent, &COTHNiveau::m_sLienSuivant};

// A view needn't end in a null character, hence the copy before c_str().
CXYString sTexte(std::u16string_view s) { return CXYString(std::u16string(s).c_str()); }

// "Client" and "Nom" give "Client.Nom", while ":Nom" and "..Nom" bring their own separator. An
// empty item stays empty and doesn't become the bare file.
CXYString sQualifie(const CXYString& sFichier, std::u16string_view sRubrique)
{
    if (sRubrique.empty()) return {};
    const bool bSepare = sRubrique[0] == u'.' || sRubrique[0] == u':';
    return CXYString(
        (sFichier.sGetChaine() + std::u16string(bSepare ? u"" : u".") + std::u16string(sRubrique)).c_str());
}

// Without the file and a single point behind it; other separators stay.
std::u16string sRelatif(const COTHNiveau& clNiveau, const CXYString& sRubrique)
{
    const std::u16string s = sRubrique.sGetChaine();
    // Only the length of the file's name counts, not its letters, so file and items must be
    // renamed together. With "Client", "Client.Nom" gives "Nom" and "Client:Nom" gives ":Nom"; an
    // item no longer than its file gives nothing.
    const std::size_t n = clNiveau.m_sFichier.nGetLongueur();
    if (n > 0 && s.size() <= n) return {};
    const std::size_t nSeparateur = s.find_first_of(u".:", n);
    const bool bPoint = nSeparateur != s.npos && s[nSeparateur] == u'.' && s.substr(nSeparateur, 2) != u"..";
    return s.substr(bPoint ? nSeparateur + 1 : n);
}

// Where a name has its separators; a name that begins with one has none.
std::size_t nChercheSeparateur(std::u16string_view s, std::size_t nDebut) { return s.find_first_of(u".:", nDebut); }
std::size_t nFinSeparateur(std::u16string_view s, std::size_t n) { return n + (s.substr(n, 2) == u".." ? 2 : 1); }

// Tells how deep a file's name goes: "A.B" and "A..B" have one separator each, since two points
// count as one.
int nCompteSeparateurs(std::u16string_view s)
{
    int nNb = 0;
    for (std::size_t n = nChercheSeparateur(s, 0); n != s.npos && n > 0;
         n = nChercheSeparateur(s, nFinSeparateur(s, n)))
        ++nNb;
    return nNb;
}

struct stCOUPE
{
    std::u16string sPrefixe, sSeparateur, sReste;
};
// Cuts at the separator of that index, counted from 0: "A.B.Nom" gives "A" and "B.Nom" for 0,
// "A.B" and "Nom" for 1. With too few separators the whole name is the prefix and the rest is
// empty, which Renomme takes for the name of a file.
stCOUPE stCoupe(const CXYString& sNom, int nSeparateur)
{
    const std::u16string s = sNom.sGetChaine();
    std::size_t n = 0, nDebut = 0;
    for (int i = 0; i <= nSeparateur; ++i) {
        n = nChercheSeparateur(s, nDebut);
        if (n == s.npos) return {s, {}, {}};
        nDebut = nFinSeparateur(s, n);
    }
    return {s.substr(0, n), s.substr(n, nDebut - n), s.substr(nDebut)};
}
} // namespace

COTHNiveau::COTHNiveau(int nNumero) : m_nNumero(nNumero), m_sNumero(sChaineFormatee(u"%d", nNumero)) {}

// ---- Text -----------------------------------------------------------------------------------------------------------

void COptionTHFichier::Vide()
{
    m_tabNiveaux.clear();
    m_bReflexive = false;
}

bool COptionTHFichier::bAjouteNiveau(std::u16string_view sTexteNiveau)
{
    const auto tabChamps = tabDecoupe(sTexteNiveau, u';');
    COTHNiveau& clNiveau = *pAjouteNiveau();
    clNiveau.m_sFichier = sTexte(tabChamps[0]);
    // Fields that the text lacks stay empty and those beyond the fifth are dropped, so a lone
    // "Client" makes a level too.
    for (std::size_t i = 0; i < std::size(RUBRIQUES) && i + 1 < tabChamps.size(); ++i)
        clNiveau.*RUBRIQUES[i] = sQualifie(clNiveau.m_sFichier, tabChamps[i + 1]);
    return true;
}

bool COptionTHFichier::bDepuisTexte(const CXYString& sSource)
{
    Vide();
    const std::u16string s = sSource.sGetChaine();
    if (s.empty()) return true;
    m_bReflexive = s[0] == REFLEXIVE;
    // A reflexive text is a single level and isn't cut at tabs. "@" alone makes no level, yet it
    // uses up a number and leaves the object reflexive.
    if (m_bReflexive) {
        if (s.size() > 1) return bAjouteNiveau(std::u16string_view(s).substr(1));
        ++m_nSuivant;
        return false;
    }
    for (const std::u16string_view sNiveau : tabDecoupe(s, u'\t')) bAjouteNiveau(sNiveau);
    return true;
}

bool COptionTHFichier::bVersTexte(CXYString& sResultat) const
{
    sResultat = u"";
    std::u16string s = m_bReflexive && !m_tabNiveaux.empty() ? std::u16string(1, REFLEXIVE) : std::u16string();
    // A reflexive tree is written with its first level only, even if the list holds more.
    const std::size_t nNb = m_bReflexive ? std::min<std::size_t>(1, m_tabNiveaux.size()) : m_tabNiveaux.size();
    bool bFichier = false;
    for (std::size_t i = 0; i < nNb; ++i) {
        const COTHNiveau& cl = *m_tabNiveaux[i];
        bFichier |= !cl.m_sFichier.bEstVide();
        if (i > 0) s += u'\t';
        s += cl.m_sFichier.sGetChaine();
        s += u';' + sRelatif(cl, cl.m_sParcours) + u';' + sRelatif(cl, cl.m_sAffichee) + u';';
        // The first level has no previous one and the last no next one, so those links are left
        // out but their semicolons stay. A reflexive level keeps both. Two levels may give
        // "Client;Nom;Nom;;IDClient" and "Commande;Date;Date;IDClient;".
        if (i > 0 || m_bReflexive) s += sRelatif(cl, cl.m_sLienPrecedent);
        s += u';';
        if (i + 1 < nNb || m_bReflexive) s += sRelatif(cl, cl.m_sLienSuivant);
    }
    // When no level has a file, the result stays empty instead of holding bare semicolons.
    if (bFichier) sResultat = s.c_str();
    return true;
}

// ---- Levels ---------------------------------------------------------------------------------------------------------

COTHNiveau* COptionTHFichier::pNiveauIndice(int nIndice) const
{
    // Null out of range lets callers loop without a count and ask for the neighbour of an end
    // level.
    return nIndice >= 0 && nIndice < nGetNbNiveaux() ? m_tabNiveaux[nIndice].pclGet() : nullptr;
}

COTHNiveau* COptionTHFichier::pChercheNiveau(const CXYString& sNumero) const
{
    // Text that isn't a number gives 0, which matches no level made here, as their numbers start
    // at 1.
    const int nNumero = _wtoi(sNumero);
    const auto it = std::ranges::find_if(m_tabNiveaux, [&](const auto& cl) { return cl->m_nNumero == nNumero; });
    return it == m_tabNiveaux.end() ? nullptr : it->pclGet();
}

int COptionTHFichier::nIndiceNiveau(const COTHNiveau* pclNiveau) const
{
    const auto it = std::ranges::find_if(m_tabNiveaux, [&](const auto& cl) { return cl.pclGet() == pclNiveau; });
    return it == m_tabNiveaux.end() ? -1 : static_cast<int>(it - m_tabNiveaux.begin());
}

COTHNiveau* COptionTHFichier::pNiveauSuivant(const COTHNiveau* pclNiveau) const
{
    const int nIndice = nIndiceNiveau(pclNiveau);
    // The test is needed: for an unknown level, -1 + 1 would give the first one.
    return nIndice < 0 ? nullptr : pNiveauIndice(nIndice + 1);
}

bool COptionTHFichier::bEstPremierNiveau(const CXYString& sNumero) const
{
    // Emptiness is tested first, because front() needs an element.
    return !m_tabNiveaux.empty() && pChercheNiveau(sNumero) == m_tabNiveaux.front().pclGet();
}

COTHNiveau* COptionTHFichier::pAjouteNiveau()
{
    // The list holds the level by reference, so the pointer stays valid when the list grows, but
    // not for certain once the level is removed.
    return m_tabNiveaux.emplace_back(clCreeCompte<COTHNiveau>(m_nSuivant++)).pclGet();
}

void COptionTHFichier::SupprimeNiveau(const COTHNiveau* pclNiveau)
{
    // The neighbours keep their links as they were; an unknown level changes nothing.
    std::erase_if(m_tabNiveaux, [&](const auto& cl) { return cl.pclGet() == pclNiveau; });
}

// ---- Names ----------------------------------------------------------------------------------------------------------

void COptionTHFichier::RemplitListeFichiers(std::vector<CXYString>& tabFichiers) const
{
    for (const auto& cl : m_tabNiveaux) tabFichiers.push_back(cl->m_sFichier);
}

// Adds to what tabNoms already holds, and returns the number of names added, not the size of the
// list.
int COptionTHFichier::nRemplitListeNoms(std::vector<CXYString>& tabNoms) const
{
    CHashNomLogique clVus(true);
    int nNb = 0;
    const auto Ajoute = [&](const CXYString& s) {
        if (s.bEstVide() || !clVus.bAjouteNom(s, 1)) return;
        tabNoms.push_back(s);
        ++nNb;
    };
    for (const auto& cl : m_tabNiveaux) {
        Ajoute(cl->m_sFichier);
        for (const auto pm : RUBRIQUES) Ajoute((*cl).*pm);
    }
    return nNb;
}

void COptionTHFichier::Renomme(const CXYString& sAncien, const CXYString& sNouveau)
{
    for (const auto& cl : m_tabNiveaux) {
        // Files may have separators in their own names, so both names are cut at the depth of this
        // level's file.
        const int nSeparateur = nCompteSeparateurs(cl->m_sFichier.sGetChaine());
        const stCOUPE stDe = stCoupe(sAncien, nSeparateur), stVers = stCoupe(sNouveau, nSeparateur);
        if (cl->m_sFichier.bEstVide() || !bMemeNom(cl->m_sFichier, stDe.sPrefixe.c_str())) continue;
        // With nothing behind the file, the file itself is renamed: "Client" to "Acheteur" turns
        // "Client.Nom" into "Acheteur.Nom". Otherwise an item is renamed, and it keeps its old
        // file whatever file the new name gives.
        const bool bFichier = stDe.sReste.empty();
        if (bFichier) cl->m_sFichier = stVers.sPrefixe.c_str();
        const std::u16string sRemplacement =
            bFichier ? stVers.sPrefixe : stDe.sPrefixe + stVers.sSeparateur + stVers.sReste;
        for (const auto pm : RUBRIQUES) {
            CXYString& sRubrique = (*cl).*pm;
            if (sRubrique.bEstVide() || !bDesigneNom(sRubrique.sGetChaine(), sAncien.sGetChaine())) continue;
            const std::u16string s = sRubrique.sGetChaine();
            // What stands behind the old name is kept. The min keeps substr from throwing when the
            // item is the shorter one.
            sRubrique = (sRemplacement + s.substr(std::min<std::size_t>(sAncien.nGetLongueur(), s.size()))).c_str();
        }
    }
}

void COptionTHFichier::Supprime(const CXYString& sNom)
{
    const auto bDesigne = [&](const CXYString& s) {
        return !s.bEstVide() && bDesigneNom(s.sGetChaine(), sNom.sGetChaine());
    };
    const auto itFin = std::ranges::find_if(m_tabNiveaux, [&](const auto& cl) { return bDesigne(cl->m_sFichier); });
    // The level before loses its link to the one that goes. This must come before the erase, which
    // makes itFin invalid.
    if (itFin != m_tabNiveaux.end() && itFin != m_tabNiveaux.begin()) (*std::prev(itFin))->m_sLienSuivant.Vide();
    // When no file matches, itFin is the end and nothing is erased, so only items are emptied
    // below.
    m_tabNiveaux.erase(itFin, m_tabNiveaux.end());
    for (const auto& cl : m_tabNiveaux)
        for (const auto pm : RUBRIQUES)
            if (CXYString& sRubrique = (*cl).*pm; bDesigne(sRubrique)) sRubrique.Vide();
}

// ---- As properties --------------------------------------------------------------------------------------------------

namespace {
// Any property other than PROP_RUBRIQUEAFFICHEE is taken for the browsed item.
CXYString COTHNiveau::*pmRubrique(int nPropriete)
{
    return nPropriete == PROP_RUBRIQUEAFFICHEE ? &COTHNiveau::m_sAffichee : &COTHNiveau::m_sParcours;
}
} // namespace

bool bParcourtNiveaux(int nType)
{
    return nType == TYPE_TABLEHIERARCHIQUE || nType == TYPE_ARBRE || nType == TYPE_ORGANIGRAMME;
}

// Gives the item without its file; a lone file, or a text without levels, gives an empty one.
CXYString sGetRubriqueNiveaux(const CXYString& sNiveaux, int nPropriete)
{
    const auto cl = clCreeCompte<COptionTHFichier>();
    cl->bDepuisTexte(sNiveaux);
    const COTHNiveau* pcl = cl->pNiveauIndice(0);
    return pcl ? sTexte(sRelatif(*pcl, pcl->*pmRubrique(nPropriete))) : CXYString();
}

CXYString sAvecRubriqueNiveaux(const CXYString& sNiveaux, int nPropriete, const CXYString& sRubrique)
{
    const auto cl = clCreeCompte<COptionTHFichier>();
    cl->bDepuisTexte(sNiveaux);
    COTHNiveau* pcl = cl->pNiveauIndice(0);
    if (!pcl) return sNiveaux;
    const std::u16string s = sRubrique.sGetChaine(), sFichier = pcl->m_sFichier.sGetChaine();
    // An item that already begins with the file and a point is taken as it is; "Nom" alone becomes
    // "Client.Nom".
    pcl->*pmRubrique(nPropriete) = s.starts_with(sFichier + u'.') ? sRubrique : sQualifie(pcl->m_sFichier, s);
    CXYString sResultat;
    cl->bVersTexte(sResultat);
    // When no item or link is left, "Client;;;;" shrinks back to the lone file "Client". A
    // reflexive text keeps its "@" and so stays in full.
    return sResultat == (sFichier + u";;;;").c_str() ? pcl->m_sFichier : sResultat;
}

CXYString sNomsFichiers(const CXYString& sNiveaux)
{
    const auto cl = clCreeCompte<COptionTHFichier>();
    cl->bDepuisTexte(sNiveaux);
    std::u16string s;
    for (int i = 0; const COTHNiveau* pcl = cl->pNiveauIndice(i); ++i)
        (s += i ? u", " : u"") += pcl->m_sFichier.sGetChaine();
    return s.c_str();
}
