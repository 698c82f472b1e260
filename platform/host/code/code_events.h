#pragma once
// The events that editors have told the code editor of.

#include "platform/host/interface/code/event_registry.h"

#include <map>
#include <string>
#include <vector>

class CEvenementsCode : public IRegistreEvenementsHote
{
public:
    void OublieEvenements() override;
    void DeclareEvenements(std::span<const stEVENEMENTHOTECODE> tabEvenements) override;
    void DeclareEvenementsType(int nGenreElement, int nType,
                               std::span<const stEVENEMENTHOTECODE> tabEvenements) override;
    void DeclareTypePartie(int nType, const CXYString&, const CXYString& sNom) override
    {
        m_tabTypes[nType] = sNom.sGetChaine();
    }

    // For the user: "Clic sur BTN_OK". An event that nobody has told of goes by its number.
    std::u16string sGetTitreEvenement(int nGenreElement, int nType, int nEvenement,
                                      const std::u16string& sPartie) const;

private:
    std::map<int, std::u16string> m_tabTitres, m_tabTypes;
    std::map<std::pair<int, int>, std::map<int, std::u16string>> m_tabParType;
};
