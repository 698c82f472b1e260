#pragma once

#include "autres/commun_editeur/automation/pilot_record_interface.h"
#include "platform/host/interface/automation/macro_recorder.h"

#include <functional>
#include <string>
#include <vector>

class CXError;

// Writes down what is done, as lines of a script.
class CEnregistreurHote : public IEnregistreurMacro, public IPilotesMacro
{
public:
    void Commence();
    void Termine();

    bool bEnregistre() override { return m_bEnregistre; }
    bool bEnregistreCommande(UINT nCommande) override { return m_bEnregistre && nCommande == m_nCommande; }
    void AjoutePas(LPCWSTR pszModule, LPCWSTR pszCommande, LPCWSTR pszFormat, CListeArguments clArguments) override;
    void DeclarePilote(CTReference<IPiloteRecordEditeur> clPilote) override { m_tabPilotes.push_back(clPilote); }

    // Runs a menu command that the edited document takes. It is a step of its own when it leaves no other.
    BOOL bSuitCommande(UINT nCommande, const std::function<BOOL()>& pfnLance);

    const std::vector<std::u16string>& tabGetLignes() const { return m_tabLignes; }
    bool bEcrit(LPCWSTR pszChemin, CXError& clErreur) const;

private:
    std::vector<std::u16string> m_tabLignes;
    std::vector<CTReference<IPiloteRecordEditeur>> m_tabPilotes;
    UINT m_nCommande = 0; // the menu command that runs
    bool m_bEnregistre = false;
};
