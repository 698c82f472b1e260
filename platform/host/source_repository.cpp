#include "platform/host/source_repository.h"

#include "base/containers/crc32.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/files/streams.h"
#include "base/text/text_helpers.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/tab_separated_file.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <ctime>
#include <vector>

namespace {
constexpr DWORD EXTRAIT_ICI = ETATSOURCE_EXTRAIT, DANS_BASE = 0;
constexpr const char16_t* HISTORIQUE = u"historique.tsv"; // what was changed together, and why
constexpr const char16_t* EXTRAITS = u"extraits.tsv";       // in the project: what is checked out
constexpr std::u16string_view RESERVATION = u".extrait"; // beside a file of the repository: who has it, and where

bool bProtege(const char16_t* pszChemin)
{
    DWORD dw = 0;
    return nLitAttributsFichier(&dw, pszChemin, nullptr) && (dw & FILE_ATTRIBUTE_READONLY);
}

bool bProtege(const char16_t* pszChemin, bool bOui)
{
    DWORD dw = 0;
    return nLitAttributsFichier(&dw, pszChemin, nullptr) &&
           bFixeAttributsFichier(pszChemin, bOui ? dw | FILE_ATTRIBUTE_READONLY : dw & ~FILE_ATTRIBUTE_READONLY,
                                 nullptr);
}

std::u16string sSomme(const CXYString& sChemin)
{
    std::string sContenu;
    if (!bLitFichierEntier(sChemin, sContenu)) return {};
    return sChaineFormatee(u"%08X", nCalculeCRC32(sContenu.data(), static_cast<int>(sContenu.size()))).sGetChaine();
}

CXYString sFichierDe(const CXYString& sRepertoire, const char16_t* pszNom)
{
    CCheminLong cl(sRepertoire);
    cl.AjouteChemin(pszNom);
    return cl.pszGetTexte();
}

// Who works in this project's folder. Two machines may have it under one path.
CLigneTableau tabGetQui(const CXYString& sProjet)
{
    const auto sNom = [](BOOL (*pfnNom)(LPWSTR, DWORD*)) {
        char16_t szNom[257] = {};
        DWORD dwTaille = 257;
        return std::u16string(pfnNom(szNom, &dwTaille) && *szNom ? szNom : u"?");
    };
    return {sNom(GetUserNameW), sProjet.sGetChaine(), sNom(GetComputerNameW)};
}

bool bMemePersonne(const CLigneTableau& tab, const CLigneTableau& tabAutre)
{
    return tab.size() == 3 && tab[0] == tabAutre[0] && tab[2] == tabAutre[2];
}

// A repository that has gone, as its disk may, isn't made anew.
bool bAssureRepertoire(const std::u16string& sDepot, const CXYString& sCopie)
{
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(sCopie);
    return !sCopie.bEstVide() && bRepertoireExiste(sDepot.c_str()) &&
           bCreeRepertoire(clRepertoire.pszGetTexte(), nullptr);
}

const CLigneTableau* pChercheExtrait(const std::vector<CLigneTableau>& tab, const CXYString& sChemin)
{
    const auto it = std::ranges::find_if(tab, [&](const CLigneTableau& t) { return bMemeChemin(t[0].c_str(), sChemin); });
    return it == tab.end() ? nullptr : &*it;
}

// What others are writing there, or hold.
bool bDeService(std::u16string_view sNom)
{
    return sNom == HISTORIQUE || sNom.ends_with(RESERVATION) || sNom.ends_with(u".tmp") || sNom.ends_with(u".~") ||
           sNom.find(u".tmp~") != sNom.npos;
}
} // namespace

std::u16string CDepotSources::sDansProjet(const CXYString& sChemin) const
{
    char16_t szRelatif[nTAILLE_CHEMIN];
    if (!bCheminDansRepertoire(m_sProjet, sChemin) || !bCheminRelatif(szRelatif, sChemin, m_sProjet, false)) return {};
    return std::u16string_view(szRelatif).starts_with(u".\\") ? szRelatif + 2 : szRelatif;
}

CXYString CDepotSources::sDansDepot(const CXYString& sChemin) const
{
    const std::u16string sRelatif = sDansProjet(sChemin);
    return sRelatif.empty() ? CXYString() : sFichierDe(CXYString(m_sDepot.c_str()), sRelatif.c_str());
}

DWORD CDepotSources::dwGetEtat(const CXYString& sChemin) const
{
    const CXYString sCopie = sDansDepot(sChemin);
    if (sCopie.bEstVide() || !bFichierExiste(sCopie)) return ETATSOURCE_NONGERE;
    return bProtege(sChemin) ? DANS_BASE : EXTRAIT_ICI;
}

// ---- Checking out ---------------------------------------------------------------------------------------------------

CXYString CDepotSources::sReservation(const CXYString& sChemin) const
{
    return sChaineFormatee(u"%s%s", sDansDepot(sChemin), RESERVATION.data());
}

// Two who ask at once: the file can be created only once.
bool CDepotSources::bReserve(const CXYString& sChemin) const
{
    if (!sGetDetenteur(sChemin).bEstVide()) return !bAUnAutre(sChemin);
    const CXYString sFichier = sReservation(sChemin);
    CDiskFile clFichier;
    if (!bAssureRepertoire(m_sDepot, sDansDepot(sChemin)) ||
        !clFichier.nOuvre(sFichier, GENERIC_WRITE, 0, CREATE_NEW, 0))
        return false;
    clFichier.Ferme();
    const std::vector<CLigneTableau> tab(1, tabGetQui(m_sProjet));
    if (bEcritTableau(sFichier, tab, nullptr)) return true;
    bSupprimeFichierForce(sFichier, nullptr); // an empty one would keep everybody out for good
    return false;
}

// Also one from before the project's folder moved.
void CDepotSources::Libere(const CXYString& sChemin) const
{
    std::vector<CLigneTableau> tab;
    if (!sDansDepot(sChemin).bEstVide() && bLitTableau(sReservation(sChemin), tab) && !tab.empty() &&
        bMemePersonne(tab[0], tabGetQui(m_sProjet)))
        bSupprimeFichier(sReservation(sChemin), nullptr);
}

CXYString CDepotSources::sGetDetenteur(const CXYString& sChemin) const
{
    std::vector<CLigneTableau> tab;
    const bool bLue = !sDansDepot(sChemin).bEstVide() && bLitTableau(sReservation(sChemin), tab) && !tab.empty();
    return bLue ? tab[0][0].c_str() : u"";
}

bool CDepotSources::bAUnAutre(const CXYString& sChemin) const
{
    std::vector<CLigneTableau> tab;
    return !sDansDepot(sChemin).bEstVide() && bLitTableau(sReservation(sChemin), tab) && !tab.empty() &&
           !(bMemePersonne(tab[0], tabGetQui(m_sProjet)) && bMemeChemin(tab[0][1].c_str(), m_sProjet));
}

bool CDepotSources::bNoteExtrait(const CXYString& sChemin) const
{
    std::vector<CLigneTableau> tabExtraits = tabLitExtraits();
    std::erase_if(tabExtraits, [&](const CLigneTableau& tab) { return bMemeChemin(tab[0].c_str(), sChemin); });
    tabExtraits.push_back({sChemin.sGetChaine(), sSomme(sDansDepot(sChemin))});
    return bEcritExtraits(tabExtraits);
}

bool CDepotSources::bExtrait(std::span<const CXYString> tabChemins) const
{
    std::vector<CXYString> tabFaits;
    for (const CXYString& s : tabChemins) {
        if (dwGetEtat(s) != DANS_BASE) continue;
        const bool bPris = bReserve(s);
        if (bPris) tabFaits.push_back(s);
        if (bPris && (bMetAJour(s) || !bPerime(s)) && bNoteExtrait(s) && bProtege(s, false)) continue;
        for (const CXYString& sFait : tabFaits) {
            bProtege(sFait, true);
            Libere(sFait);
        }
        return false;
    }
    return true;
}

// ---- The latest version ---------------------------------------------------------------------------------------------

bool CDepotSources::bPerime(const CXYString& sChemin) const
{
    const DWORD dwEtat = dwGetEtat(sChemin);
    if (dwEtat == ETATSOURCE_NONGERE) return false;
    const std::u16string sActuelle = sSomme(sDansDepot(sChemin));
    if (dwEtat == DANS_BASE) return sActuelle != sSomme(sChemin);
    const std::vector<CLigneTableau> tab = tabLitExtraits();
    const CLigneTableau* ptabExtrait = pChercheExtrait(tab, sChemin);
    return sActuelle != (ptabExtrait ? (*ptabExtrait)[1] : sSomme(sChemin)); // never checked out: somebody else's
}

// A document that shows the former version holds the file, which can be written then, and not replaced.
bool CDepotSources::bMetAJour(const CXYString& sChemin) const
{
    std::string sContenu;
    if (dwGetEtat(sChemin) != DANS_BASE || !bPerime(sChemin) || !bLitFichierEntier(sDansDepot(sChemin), sContenu))
        return false;
    const bool bEcrit = bProtege(sChemin, false) && bEcritFichierEntier(sChemin, sContenu, nullptr);
    return bProtege(sChemin, true) && bEcrit;
}

std::vector<CXYString> CDepotSources::tabMetToutAJour() const
{
    std::vector<CXYString> tabNouveaux;
    CParseDir clParcours;
    char16_t szChemin[nTAILLE_CHEMIN], szRelatif[nTAILLE_CHEMIN];
    for (int n = clParcours.nPremier(m_sDepot.c_str(), u"*.*", true, szChemin, nTAILLE_CHEMIN, false); n;
         n = clParcours.nSuivant(szChemin, nTAILLE_CHEMIN))
    {
        if (bDeService(pGetNomFichier(szChemin))) continue;
        if (!bCheminRelatif(szRelatif, szChemin, m_sDepot.c_str(), false)) continue;
        const CXYString sChemin = sFichierDe(m_sProjet, szRelatif + (std::u16string_view(szRelatif).starts_with(u".\\") ? 2 : 0));
        if (bFichierExiste(sChemin)) {
            // A copy that came here by another way, and wasn't changed, isn't checked out.
            if (!bMetAJour(sChemin) && dwGetEtat(sChemin) == EXTRAIT_ICI && !pChercheExtrait(tabLitExtraits(), sChemin) &&
                !bPerime(sChemin))
                bProtege(sChemin, true);
            continue;
        }
        CCheminLong clRepertoire;
        clRepertoire.AffecteRepertoire(sChemin);
        if (bCreeRepertoire(clRepertoire.pszGetTexte(), nullptr) && bCopieFichier(sChemin, szChemin, nullptr) &&
            bProtege(sChemin, true))
            tabNouveaux.push_back(sChemin);
    }
    return tabNouveaux;
}

// ---- Handing in -----------------------------------------------------------------------------------------------------

std::vector<CLigneTableau> CDepotSources::tabLitExtraits() const
{
    std::vector<CLigneTableau> tab;
    bLitTableau(sFichierDe(m_sProjet, EXTRAITS), tab);
    std::erase_if(tab, [](const CLigneTableau& tabChamps) { return tabChamps.size() < 2; });
    for (CLigneTableau& tabChamps : tab) tabChamps[0] = sFichierDe(m_sProjet, tabChamps[0].c_str()).sGetChaine();
    return tab;
}

bool CDepotSources::bEcritExtraits(const std::vector<CLigneTableau>& tabExtraits) const
{
    std::vector<CLigneTableau> tab = tabExtraits;
    for (CLigneTableau& tabChamps : tab) tabChamps[0] = sDansProjet(CXYString(tabChamps[0].c_str()));
    return bEcritTableau(sFichierDe(m_sProjet, EXTRAITS), tab, nullptr);
}

std::vector<CXYString> CDepotSources::tabGetExtraits() const
{
    std::vector<CXYString> tab;
    for (const CLigneTableau& tabChamps : tabLitExtraits())
        if (const CXYString s = tabChamps[0].c_str(); bFichierExiste(s) && dwGetEtat(s) == EXTRAIT_ICI) tab.push_back(s);
    return tab;
}

CDepotSources::enRETOUR CDepotSources::eRend(const CXYString& sChemin, const CXYString& sCommentaire) const
{
    std::vector<CLigneTableau> tabExtraits = tabLitExtraits();
    const auto it = std::ranges::find_if(
        tabExtraits, [&](const CLigneTableau& tab) { return bMemeChemin(tab[0].c_str(), sChemin); });
    if (it == tabExtraits.end()) return bPerime(sChemin) ? enRETOUR::ChangeParAutre : enRETOUR::Echec;
    if (sSomme(sDansDepot(sChemin)) != (*it)[1]) return enRETOUR::ChangeParAutre;
    const bool bChange = sSomme(sChemin) != (*it)[1];
    if (!(bChange ? bReintegre(sChemin) : bProtege(sChemin, true))) return enRETOUR::Echec;
    tabExtraits.erase(it);
    bEcritExtraits(tabExtraits);
    Libere(sChemin);
    if (bChange) bNoteHistorique(u"modification", {&sChemin, 1}, sCommentaire);
    return enRETOUR::Rendu;
}

// The user goes on with it, and what he has is the version that others change next. It is reserved first: two may give
// new files of one name.
bool CDepotSources::bPublie(const CXYString& sChemin) const
{
    const bool bNouveau = dwGetEtat(sChemin) == ETATSOURCE_NONGERE;
    if (dwGetEtat(sChemin) == DANS_BASE || bPerime(sChemin) || !bReserve(sChemin)) return false;
    if (!bReintegre(sChemin) || !bProtege(sChemin, false) || !bNoteExtrait(sChemin)) {
        if (bNouveau) Libere(sChemin);
        return false;
    }
    bNoteHistorique(bNouveau ? u"ajout" : u"modification", {&sChemin, 1}, {});
    return true;
}

bool CDepotSources::bReintegre(const CXYString& sChemin) const
{
    const CXYString sCopie = sDansDepot(sChemin);
    if (!bAssureRepertoire(m_sDepot, sCopie)) return false;
    // Others read there: they find the former file or the new one, never half of it.
    const CXYString sNouvelle = sChaineFormatee(u"%s.tmp", sCopie.sGetChaine());
    if (!bCopieFichier(sNouvelle, sChemin, nullptr) || !bProtege(sNouvelle, false) ||
        !(bFichierExiste(sCopie) ? bRemplaceFichier(sCopie, sNouvelle, nullptr)
                                 : bRenommeFichier(sCopie, sNouvelle, nullptr))) {
        bSupprimeFichierForce(sNouvelle, nullptr);
        return false;
    }
    return bProtege(sChemin, true);
}

bool CDepotSources::bRepertoireDansBase(const CXYString& sRepertoire) const
{
    const CXYString sCopie = sDansDepot(sRepertoire);
    return !sCopie.bEstVide() && bRepertoireExiste(sCopie);
}

// Additions come first: they may fail, and nothing is lost then.
bool CDepotSources::bValide(std::span<const CXYString> tabAjouts, std::span<const CXYString> tabFichiers,
                            std::span<const CXYString> tabRepertoires, const CXYString& sCommentaire) const
{
    for (std::size_t i = 0; i < tabAjouts.size(); ++i) {
        if (bReintegre(tabAjouts[i])) continue;
        for (const CXYString& s : tabAjouts.first(i)) {
            bSupprimeFichier(sDansDepot(s), nullptr);
            bProtege(s, false);
        }
        return false;
    }
    bool bFait = true;
    for (const CXYString& s : tabFichiers)
        if (const CXYString sCopie = sDansDepot(s); !sCopie.bEstVide() && bFichierExiste(sCopie))
        {
            bFait &= bSupprimeFichierForce(sCopie, nullptr) != 0;
            Libere(s);
        }
    for (const CXYString& s : tabRepertoires)
        if (bRepertoireDansBase(s)) bFait &= bSupprimeArborescenceForce(sDansDepot(s)) != 0;

    const bool bNote = bNoteHistorique(u"ajout", tabAjouts, sCommentaire);
    return bNoteHistorique(u"suppression", tabFichiers, sCommentaire) &&
           bNoteHistorique(u"suppression", tabRepertoires, sCommentaire) && bNote && bFait;
}

bool CDepotSources::bNoteHistorique(const char16_t* pszQuoi, std::span<const CXYString> tab,
                                    const CXYString& sCommentaire) const
{
    if (tab.empty()) return true;
    const CXYString sHistorique = sFichierDe(CXYString(m_sDepot.c_str()), HISTORIQUE);
    std::vector<CLigneTableau> tabLignes;
    if (!bLitTableau(sHistorique, tabLignes) && bFichierExiste(sHistorique)) return false; // not lost for one line
    char szDate[32] = {};
    const std::time_t nMaintenant = std::time(nullptr);
    std::strftime(szDate, sizeof szDate, "%Y-%m-%d %H:%M:%S", std::localtime(&nMaintenant));
    for (const CXYString& s : tab)
        tabLignes.push_back({std::u16string(szDate, szDate + std::strlen(szDate)), pszQuoi,
                             CXYString(pGetNomFichier(s)).sGetChaine(), sCommentaire.sGetChaine()});
    return bEcritTableau(sHistorique, tabLignes, nullptr);
}
