/*
 * Keeps each answer under a key made of the whole request, and reads the file or query only for a
 * key that is new. The versions of schema and data are taken once, at construction; when bValide
 * finds another one, a new provider is needed.
 */
#include "platform/host/analysis/live_rows_provider.h"

#include "platform/windows/text.h"

// Members are set in the order of their declaration: the last two read m_clAnalyse, as the
// parameter has been moved from by then.
CFournisseurDonnees::CFournisseurDonnees(CTReference<CAnalyseSqlite> clAnalyse, std::weak_ptr<const void> pDonnees,
                                         FREQUETE fRequete)
    : m_clAnalyse(std::move(clAnalyse)),
      m_pDonnees(std::move(pDonnees)),
      m_fRequete(std::move(fRequete)),
      m_nSchema(m_clAnalyse->nGetVersion()),
      m_nDonnees(nLitVersion())
{
}

// Another number after each change that another connection has made.
long long CFournisseurDonnees::nLitVersion()
{
    CRequeteSqlite cl = m_clAnalyse->pGetBase()->clPrepare("PRAGMA data_version");
    return cl.bSuivante() ? cl.nEntier(0) : -1;
}

// The next project may lie where this one did, in memory.
bool CFournisseurDonnees::bValide()
{
    // Actualise must come before the comparison, as it is what notices a changed schema.
    if (m_pDonnees.expired()) return false;
    m_clAnalyse->Actualise();
    return m_clAnalyse->bValide() && m_clAnalyse->nGetVersion() == m_nSchema && nLitVersion() == m_nDonnees;
}

int CFournisseurDonnees::nChargeSource(const CXYString& sNom)
{
    // Kept even when the answer is 0, for nChargeSourceProjet then looks for a query of that name.
    m_sDerniere = sNom;
    return m_clAnalyse->bFichierExiste(sNom) ? 1 : 0;
}

std::vector<std::vector<CXYString>> CFournisseurDonnees::tabGetLignes(const CXYString& sSource,
                                                                      const std::vector<CXYString>& tabRubriques,
                                                                      const stPARCOURSLIGNES& stParcours)
{
    std::u16string sCle = sFormate(u"%s\n%s\n%s\n%d %d", sSource.sGetChaine(), stParcours.sOrdre.sGetChaine(),
                                   stParcours.sFiltre.sGetChaine(), stParcours.bDescendant, stParcours.nNombre);
    for (const CXYString& s : tabRubriques) sCle += u'\t' + std::u16string(s.sGetChaine());
    (sCle += u'\n') += stParcours.sCle;
    for (const CXYString& s : stParcours.tabCles) sCle += u'\t' + std::u16string(s.sGetChaine());
    // An unknown source leaves an empty entry, which answers until Desactive clears the map.
    const auto [it, bNouvelle] = m_tabLues.try_emplace(sCle);
    if (bNouvelle) {
        auto clFichier = m_clAnalyse->pGetFichier(sSource);
        if (!clFichier) clFichier = m_fRequete(sSource);
        if (auto* pclSource = dynamic_cast<CSourceDonnees*>(clFichier.pclGet()))
            it->second = pclSource->tabGetLignes(tabRubriques, stParcours);
    }
    return it->second;
}
