#include "platform/host/source_repository.h"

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
} // namespace

CXYString CDepotSources::sDansDepot(const CXYString& sChemin) const
{
    char16_t szRelatif[nTAILLE_CHEMIN];
    if (!bCheminDansRepertoire(m_sProjet, sChemin) || !bCheminRelatif(szRelatif, sChemin, m_sProjet, false)) return {};
    CCheminLong clCopie(m_sDepot.c_str());
    clCopie.AjouteChemin(std::u16string_view(szRelatif).starts_with(u".\\") ? szRelatif + 2 : szRelatif);
    return clCopie.pszGetTexte();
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
    for (const CXYString& s : tabChemins) {
        if (dwGetEtat(s) != DANS_BASE) continue;
        if (!bProtege(s, false)) {
            for (const CXYString& sFait : tabFaits) bProtege(sFait, true);
            return false;
        }
        tabFaits.push_back(s);
    }
    return true;
}

bool CDepotSources::bReintegre(const CXYString& sChemin) const
{
    const CXYString sCopie = sDansDepot(sChemin);
    if (sCopie.bEstVide()) return false;
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(sCopie);
    return bCreeRepertoire(clRepertoire.pszGetTexte(), nullptr) && bCopieFichier(sCopie, sChemin, nullptr) &&
           bProtege(sCopie, false) && bProtege(sChemin, true);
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

    CCheminLong clHistorique(m_sDepot.c_str());
    clHistorique.AjouteChemin(HISTORIQUE);
    std::vector<CLigneTableau> tabLignes;
    bLitTableau(clHistorique.pszGetTexte(), tabLignes);
    char szDate[32] = {};
    const std::time_t nMaintenant = std::time(nullptr);
    std::strftime(szDate, sizeof szDate, "%Y-%m-%d %H:%M:%S", std::localtime(&nMaintenant));
    const auto Note = [&](const char16_t* pszQuoi, std::span<const CXYString> tab) {
        for (const CXYString& s : tab)
            tabLignes.push_back({std::u16string(szDate, szDate + std::strlen(szDate)), pszQuoi,
                                 CXYString(pGetNomFichier(s)).sGetChaine(), sCommentaire.sGetChaine()});
    };
    Note(u"ajout", tabAjouts);
    Note(u"suppression", tabFichiers);
    Note(u"suppression", tabRepertoires);
    return bEcritTableau(clHistorique.pszGetTexte(), tabLignes, nullptr) && bFait;
}
