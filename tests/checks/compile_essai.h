#pragma once
// The program with one window, which is compiled.

#include "platform/host/interface/tools/compile_errors.h"
#include "tests/description/description_essai.h"

#include <algorithm>

class CCompileEssai : public CDescriptionEssai
{
protected:
    using CDescriptionEssai::CDescriptionEssai;

    // What the list of errors holds after another compilation, in its order.
    std::vector<CTReference<ICplErreur>> tabCompile(const std::u16string& sFenetre = u"FEN_A", int nType = 2)
    {
        m_pclProgramme->clGetCompilation().CompileElement(nType, sFenetre);
        return m_pclProgramme->clGetCompilation().clGetErreurs().tabGetErreurs(sFenetre);
    }
    // The same as "149 138".
    std::string sCodes()
    {
        std::string s;
        for (const auto& cl : tabCompile()) s += (s.empty() ? "" : " ") + std::to_string(cl->nGetCode());
        return s;
    }
    // How often the window has one error.
    int nErreurs(DWORD nCode)
    {
        return static_cast<int>(std::ranges::count(tabCompile(), nCode, [](const auto& cl) { return cl->nGetCode(); }));
    }
    std::string sMessage(DWORD nCode)
    {
        for (const auto& cl : tabCompile())
            if (cl->nGetCode() == nCode) return s8Bits(cl->sGetMessage().sGetChaine());
        return {};
    }
};
