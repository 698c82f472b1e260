#pragma once
// What the controls of an item have in common: the description of one of them, kept in the project's database.

#include "binding/model/shared_information.h"
#include "platform/host/interface/tools/description_tools.h"

class CInfosPartagees : public IInfosPartageesHote
{
public:
    std::unique_ptr<IFicheInfosPartagees> pOuvreFiche(IAnalyseGenerique& clAnalyse,
                                                      IRubriqueGenerique& clRubrique) override;
    void AbandonneDescription() override {} // none is embedded here

    // Items whose description was written since the last call, with the one before: other windows are to follow.
    using CChangees = std::vector<std::pair<CXYString, CDescriptionPartagee>>;
    CChangees tabPrendChangees() { return std::exchange(m_tabChangees, {}); }

private:
    CChangees m_tabChangees;
};
