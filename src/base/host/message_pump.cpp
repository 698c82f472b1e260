#include "base/host/message_pump.h"

#include "platform/mfc/core.h"
#include "platform/windows/user.h"

bool PompeMessages()
{
    MSG stMsg;
    while (::PeekMessageW(&stMsg, nullptr, 0, 0, PM_NOREMOVE)) {
        if (AfxGetThread()->PumpMessage()) continue;
        ::PostQuitMessage(static_cast<int>(stMsg.wParam));
        return false;
    }
    return true;
}
