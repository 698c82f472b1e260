#pragma once
// The spelling engine, over Hunspell and the dictionaries that the system has.

#include "platform/host/interface/tools/spelling.h"

#include <map>
#include <memory>
#include <set>
#include <string>

class CDictionnaire;

class CFabriqueOrtho : public IFabriqueOrtho
{
public:
    std::unique_ptr<IMoteurOrtho> pCreeMoteur() override;
    // Languages that were asked for in vain, such as "de_DE", since the last time that they were taken.
    std::set<std::string> tabPrendManquants() { return std::exchange(m_tabManquants, {}); }
    // Loaded once, for all engines. Null, and noted, when the system has none for the language.
    const CDictionnaire* pGetDictionnaire(const std::string& sLangue, const std::string& sPays);

    static CFabriqueOrtho& clGet();

private:
    std::map<std::string, std::shared_ptr<const CDictionnaire>> m_tabDictionnaires; // null: there is none
    std::set<std::string> m_tabManquants;
};
