/*
 * Holds the script lines recorded between Commence and Termine, to be read or written to a file
 * afterwards.
 */
#pragma once

#include "platform/host/interface/automation/macro_recorder.h"

#include <string>
#include <vector>

class CXError;

// Writes down what is done, as lines of a script.
class CEnregistreurHote : public IEnregistreurMacro
{
public:
    void Commence();
    // The lines stay until the next Commence, so they can still be read or written once recording
    // has ended.
    void Termine() { m_bEnregistre = false; }

    bool bEnregistre() override { return m_bEnregistre; }
    bool bEnregistreCommande(UINT) override { return false; }
    void AjoutePas(LPCWSTR pszModule, LPCWSTR pszCommande, LPCWSTR pszFormat, CListeArguments clArguments) override;

    const std::vector<std::u16string>& tabGetLignes() const { return m_tabLignes; }
    bool bEcrit(LPCWSTR pszChemin, CXError& clErreur) const;

private:
    std::vector<std::u16string> m_tabLignes;
    bool m_bEnregistre = false;
};
