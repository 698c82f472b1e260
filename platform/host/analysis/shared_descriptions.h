#pragma once
// What the controls of an item have in common: the description of one of them, kept in the project's database.

#include "platform/host/interface/tools/description_tools.h"

class CInfosPartagees : public IInfosPartageesHote
{
public:
    std::unique_ptr<IFicheInfosPartagees> pOuvreFiche(IAnalyseGenerique& clAnalyse,
                                                      IRubriqueGenerique& clRubrique) override;
    void AbandonneDescription() override {} // none is embedded here

    // Items whose description was written since the last call: other windows are to follow.
    std::vector<CXYString> tabPrendChangees() { return std::exchange(m_tabChangees, {}); }

private:
    std::vector<CXYString> m_tabChangees;
};
