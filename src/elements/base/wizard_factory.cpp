#include "elements/base/wizard_factory.h"

#include "elements/base/element.h"

#include <map>

namespace {
std::map<int, PFNASSISTANT>& tabGetAssistants()
{
    static std::map<int, PFNASSISTANT> s_tabParType;
    return s_tabParType;
}
} // namespace

CClasseAssistant::CClasseAssistant(int nType, PFNASSISTANT pfnNouveau) { tabGetAssistants()[nType] = pfnNouveau; }

CFAssCreation* CEBase::pCreeAssistantCreation(CDocument* pclDoc, HWND hParent, int nSousType)
{
    const auto it = tabGetAssistants().find(nGetTypeElement());
    return it == tabGetAssistants().end() ? nullptr : it->second(*this, pclDoc, hParent, nSousType);
}
