#pragma once

#include "platform/host/interface/project/data_file.h"

// The header of the product's files, the size of the data, and the data.
class CFichierDonneesHote final : public IFichierDonneesHote
{
public:
    bool bOuvre(const CXYString& sChemin, eMODE eMode, CXError& clErreur) override;
    bool bLitPartie(int nPartie, std::vector<BYTE>& tabDonnees) override;
    void EcritPartie(int nPartie, std::span<const BYTE> tabDonnees) override;
    bool bValide(CXError& clErreur) override;

private:
    bool bLitFichier();

    CXYString m_sChemin;
    eMODE m_eMode = LECTURE;
    std::vector<BYTE> m_tabDonnees;
};
