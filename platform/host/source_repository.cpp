#include "platform/host/source_repository.h"

#include "base/containers/crc32.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/tab_separated_file.h"

#include <algorithm>
#include <ctime>
#include <vector>

namespace {
constexpr DWORD EXTRAIT_ICI = 0x40, DANS_BASE = 0;
constexpr const char16_t* HISTORIQUE = u"historique.tsv"; // what was changed together, and why
constexpr const char16_t* EXTRAITS = u"extraits.tsv";       // in the project: what is checked out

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

bool CDepotSources::bExtrait(std::span<const CXYString> tabChemins) const
{
    std::vector<CXYString> tabFaits;
    std::vector<CLigneTableau> tabExtraits = tabLitExtraits();
    const auto Renonce = [&] {
        for (const CXYString& sFait : tabFaits) bProtege(sFait, true);
        return false;
    };
    for (const CXYString& s : tabChemins) {
        if (dwGetEtat(s) != DANS_BASE) continue;
        if (!bProtege(s, false)) return Renonce();
        tabFaits.push_back(s);
        std::erase_if(tabExtraits, [&](const CLigneTableau& tab) { return bMemeChemin(tab[0].c_str(), s); });
        tabExtraits.push_back({s.sGetChaine(), sSomme(s)});
    }
    return tabFaits.empty() || bEcritExtraits(tabExtraits) || Renonce();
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
    if (it == tabExtraits.end()) return enRETOUR::Echec;
    if (sSomme(sDansDepot(sChemin)) != (*it)[1]) return enRETOUR::ChangeParAutre;
    const bool bChange = sSomme(sChemin) != (*it)[1];
    if (!(bChange ? bReintegre(sChemin) : bProtege(sChemin, true))) return enRETOUR::Echec;
    tabExtraits.erase(it);
    bEcritExtraits(tabExtraits);
    if (bChange) bNoteHistorique(u"modification", {&sChemin, 1}, sCommentaire);
    return enRETOUR::Rendu;
}

bool CDepotSources::bReintegre(const CXYString& sChemin) const
{
    const CXYString sCopie = sDansDepot(sChemin);
    if (sCopie.bEstVide()) return false;
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(sCopie);
    if (!bCreeRepertoire(clRepertoire.pszGetTexte(), nullptr)) return false;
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
            bFait &= bSupprimeFichierForce(sCopie, nullptr) != 0;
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
    bLitTableau(sHistorique, tabLignes);
    char szDate[32] = {};
    const std::time_t nMaintenant = std::time(nullptr);
    std::strftime(szDate, sizeof szDate, "%Y-%m-%d %H:%M:%S", std::localtime(&nMaintenant));
    for (const CXYString& s : tab)
        tabLignes.push_back({std::u16string(szDate, szDate + std::strlen(szDate)), pszQuoi,
                             CXYString(pGetNomFichier(s)).sGetChaine(), sCommentaire.sGetChaine()});
    return bEcritTableau(sHistorique, tabLignes, nullptr);
}
