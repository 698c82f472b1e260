#pragma once
// Windows follow their templates, as the host asks for it. The user isn't asked.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>
#include <vector>

class CObjetFenetre;

// Now and then: nothing is done while no template changed.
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

// Who follows these templates, which changed.
void MajQuiSuivent(std::span<const CXYString> tabModeles);
// A window that always wears the project's template.
void PrendGabaritProjet(CObjetFenetre& clObjet);
