#pragma once
// Gives rows of files and queries, as they are now. What is asked again isn't read again, until the data change.

#include "platform/host/analysis/database_analysis.h"
#include "platform/host/interface/project/live_rows.h"

#include <functional>

class CFournisseurDonnees : public CImplAddRefRelease<IFournisseurDonnees>, public IFournisseurLignes
{
public:
    using FREQUETE = std::function<CTReference<IFichierGenerique>(const CXYString& sNom)>;
    // The project's data answer for its queries, as long as they live.
    CFournisseurDonnees(CTReference<CAnalyseSqlite> clAnalyse, std::weak_ptr<const void> pDonnees, FREQUETE fRequete);

    int nChargeSource(const CXYString& sNom) override; // 1 when it can be read
    int nChargeSourceProjet() override { return m_fRequete(m_sDerniere) ? 1 : 0; }
    bool bValide() override;
    void Active() override {}
    void Desactive() override { m_tabLues.clear(); } // read again when they are asked for
    std::vector<std::vector<CXYString>> tabGetLignes(const CXYString& sSource,
                                                     const std::vector<CXYString>& tabRubriques) override
    {
        return tabGetLignes(sSource, tabRubriques, {});
    }
    std::vector<std::vector<CXYString>> tabGetLignes(const CXYString& sSource,
                                                     const std::vector<CXYString>& tabRubriques,
                                                     const stPARCOURSLIGNES& stParcours) override;

private:
    long long nLitVersion();

    const CTReference<CAnalyseSqlite> m_clAnalyse;
    const std::weak_ptr<const void> m_pDonnees;
    const FREQUETE m_fRequete;
    const DWORD m_nSchema;
    const long long m_nDonnees;
    CXYString m_sDerniere; // source
    std::map<std::u16string, std::vector<std::vector<CXYString>>> m_tabLues;
};
