#pragma once
// For the host, which asks now and then that windows follow their templates: nothing is done while none changed.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <vector>

class CContextReactualisationTemplate : public CKXUnknown
{
public:
    bool bReactualise(); // false without a project

private:
    struct STContexteTemplate
    {
        CXYString sNom;
        int nType;
        DWORD dwVersion;
        bool operator==(const STContexteTemplate&) const = default;
    };
    static std::vector<STContexteTemplate> tabGetTemplates();

    std::vector<STContexteTemplate> m_tabTemplates; // as they were last
};
