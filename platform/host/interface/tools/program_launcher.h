#pragma once
// Programs that the host starts for an editor. The application is this too: dynamic_cast gives it, or null.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <atomic>

// In the host's folder "FrameWork": shows a window as it runs, or writes its picture.
inline constexpr const char16_t* PROGRAMME_ESSAI = u"Win32x86\\kxtst.exe";

constexpr DWORD LANCE_ATTEND = 0x10; // until it has ended

class ILanceurProgrammes
{
public:
    // From any thread. Waiting ends early, and the answer is false, once the caller gives up.
    virtual bool bLanceProgramme(const CXYString& sProgramme, const CXYString& sParametres,
                                 const CXYString& sRepertoire, DWORD dwOptions,
                                 const std::atomic<bool>* pbAbandon = nullptr) = 0;

protected:
    virtual ~ILanceurProgrammes() = default;
};
