#include "templates/model/template_manager.h"

#include "base/files/file_system_operations.h"
#include "base/text/text_helpers.h"
#include "base/host/host_services.h"
#include "module/services/module_state.h"
#include "platform/host/interface/application/environment.h"

#include <algorithm>

namespace {
CXYString sDans(const CXYString& sRepertoire, const char16_t* pszNom)
{
    CCheminLong clChemin(sRepertoire);
    clChemin.AjouteChemin(pszNom);
    return clChemin.pszGetTexte();
}

// The project's comes first.
std::vector<CXYString> tabGetRepertoires()
{
    std::vector<CXYString> tabRepertoires;
    if (IProjetHote* pclProjet = g_pclProjet ? g_pclProjet->pGetProjetCourant() : nullptr) {
        const CXYString sGabarits = sDans(pclProjet->sGetRepertoire(), u"Gabarits"),
                        sTemplates = sDans(pclProjet->sGetRepertoire(), u"Templates");
        tabRepertoires.push_back(!bRepertoireExiste(sGabarits) && bRepertoireExiste(sTemplates) ? sTemplates
                                                                                                : sGabarits);
    }
    char16_t szPartage[nTAILLE_CHEMIN];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    if (pclContexte && pclContexte->bGetRepertoire(u"Templates", szPartage, nTAILLE_CHEMIN))
        tabRepertoires.emplace_back(szPartage);
    return tabRepertoires;
}

bool bFeuilleExiste(const CXYString& sChemin)
{
    CCheminLong clAncienne(sChemin);
    clAncienne.ChangeExtension(u".gab");
    return !sChemin.bEstVide() && (bFichierExiste(sChemin) || bFichierExiste(clAncienne));
}
} // namespace

const CGabaritManager* pGetGabaritManager()
{
    static const CGabaritManager s_clManager;
    return &s_clManager;
}

std::vector<CNomEdition> CGabaritManager::GetListeNomsGabarits() const
{
    std::vector<CNomEdition> tabNoms;
    const CNomEdition clEdition;
    for (const CXYString& sRepertoire : tabGetRepertoires()) {
        CRechercheFichier st;
        const CXYString sMotif = sDans(sDans(sRepertoire, clEdition.sGetCodeEdition()), u"*");
        for (int b = bPremierFichier(sMotif, st, FILE_ATTRIBUTE_DIRECTORY, 0); b; b = bFichierSuivant(st)) {
            const CNomEdition clNom{st.szNom, clEdition.nEditionEffective()};
            const auto bMeme = [&](const CNomEdition& cl) { return cl.bEgal(clNom); };
            if (bExisteGabarit(clNom) && std::ranges::none_of(tabNoms, bMeme)) tabNoms.push_back(clNom);
        }
    }
    std::ranges::sort(tabNoms, [](const CNomEdition& a, const CNomEdition& b) {
        return nCompareChaine(a.sNom, b.sNom, COMPARE_SANS_CASSE) < 0;
    });
    return tabNoms;
}

bool CGabaritManager::bExisteGabarit(const CNomEdition& clNom) const
{
    return bFeuilleExiste(GetCheminFeuilleStyle(clNom));
}

CXYString CGabaritManager::GetCheminFeuilleStyle(const CNomEdition& clNom) const
{
    const std::vector<CXYString> tabRepertoires = tabGetRepertoires();
    if (!clNom.bValide() || tabRepertoires.empty()) return {};
    for (const CXYString& sRepertoire : tabRepertoires)
        if (CXYString sChemin = sDans(sRepertoire, clNom.sGetCheminFeuilleStyle()); bFeuilleExiste(sChemin))
            return sChemin;
    return sDans(tabRepertoires.front(), clNom.sGetCheminFeuilleStyle());
}

CXYString CGabaritManager::GetRepertoireGabarit(const CNomEdition& clNom) const
{
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(GetCheminFeuilleStyle(clNom));
    return clRepertoire.pszGetTexte();
}

CXYString CGabaritManager::GetCheminFenetreGabarit(const CNomEdition& clNom, int nModele, int nVariante) const
{
    constexpr const char16_t* s_tabVariantes[] = {u"", u"_D", u"_G", u"_B"};
    CCheminLong clChemin(GetCheminFeuilleStyle(clNom));
    if (clChemin.bEstVide()) return {};
    clChemin.ChangeExtension(nullptr);
    return sChaineFormatee(u"%s_%d%s%s", clChemin.pszGetTexte(), nModele,
                           s_tabVariantes[nVariante >= 1 && nVariante <= 3 ? nVariante : 0],
                           clNom.sGetExtensionFenetre());
}

CTReference<CGabaritFile> CGabaritManager::pChercheElementParCle(const CXYString& sChemin) const
{
    CTReference<CGabaritFile> clFeuille = clCreeCompte<CGabaritFile>(sChemin);
    return !sChemin.bEstVide() && clFeuille->bCharge() ? clFeuille : nullptr;
}

CTReference<CGabaritFile> CGabaritManager::pChercheElementParNom(const CNomEdition& clNom) const
{
    return pChercheElementParCle(GetCheminFeuilleStyle(clNom));
}

CTReference<CGabaritFile> CGabaritManager::pGetStyleParIdentifiant(std::uint64_t qwIdentifiant) const
{
    if (qwIdentifiant == 0) return nullptr;
    for (const CNomEdition& clNom : GetListeNomsGabarits())
        if (auto clFeuille = pChercheElementParNom(clNom); clFeuille && clFeuille->qwGetIdentifiant() == qwIdentifiant)
            return clFeuille;
    return nullptr;
}
