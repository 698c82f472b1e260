#pragma once

#include "platform/host/interface/project/element_group.h"

#include <memory>
#include <vector>

// Of service 35: dictionaries of controls and windows to use again, by their paths. Each has categories, and each of
// those its items.
class IDictionnairesNommesHote
{
public:
    struct stELEMENT
    {
        CXYString sNom; // empty: that of what the group holds
        CXYString sDescription;
        CXYString sImage; // a bitmap file, or empty
    };

    // Empty for what is none.
    virtual std::vector<CXYString> tabGetCategories(const CXYString& sDictionnaire) = 0;
    virtual std::vector<CXYString> tabGetElements(const CXYString& sDictionnaire, const CXYString& sCategorie) = 0;
    // Null when it can't be read.
    virtual std::unique_ptr<IKXGroup> pLitElement(const CXYString& sDictionnaire, const CXYString& sCategorie,
                                                  const CXYString& sElement) = 0;
    // False for a name that is taken, and when it can't be written.
    virtual bool bAjouteElement(const CXYString& sDictionnaire, const CXYString& sCategorie, const IKXGroup& clGroupe,
                                const stELEMENT& stElement) = 0;

protected:
    virtual ~IDictionnairesNommesHote() = default;
};
