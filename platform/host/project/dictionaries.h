#pragma once

#include "platform/host/interface/project/named_dictionaries.h"
#include "platform/host/project/groups.h"

// A dictionary is a folder, with one for each category. An item is a file there, with its description and its picture
// beside it.
class CServiceDictionnaires : public CServiceGroupes, public IDictionnairesNommesHote
{
public:
    std::vector<CXYString> tabGetCategories(const CXYString& sDictionnaire) override;
    std::vector<CXYString> tabGetElements(const CXYString& sDictionnaire, const CXYString& sCategorie) override;
    std::unique_ptr<IKXGroup> pLitElement(const CXYString& sDictionnaire, const CXYString& sCategorie,
                                          const CXYString& sElement) override;
    bool bAjouteElement(const CXYString& sDictionnaire, const CXYString& sCategorie, const IKXGroup& clGroupe,
                        const stELEMENT& stElement) override;
};
