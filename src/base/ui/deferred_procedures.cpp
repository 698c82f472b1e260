#include "base/ui/deferred_procedures.h"

#include "platform/windows/user.h"

#include <map>

namespace {
// Never destroyed: some are called off while the program ends.
std::map<UINT_PTR, CProcDiffere*>& tabProgrammes()
{
    static auto& s_tab = *new std::map<UINT_PTR, CProcDiffere*>;
    return s_tab;
}
} // namespace

void CProcDiffere::Programme(UINT nMillisecondes)
{
    if (!nMillisecondes) return;
    Annule();
    m_nIdTimer = SetTimer(nullptr, 0, nMillisecondes, &CProcDiffere::SurTimer);
    if (m_nIdTimer) tabProgrammes()[m_nIdTimer] = this;
}

void CProcDiffere::Annule()
{
    if (!m_nIdTimer) return;
    KillTimer(nullptr, m_nIdTimer);
    tabProgrammes().erase(m_nIdTimer);
    m_nIdTimer = 0;
}

// The function may ask for another run, or destroy the object.
void CProcDiffere::SurTimer(HWND, UINT, UINT_PTR nIdTimer, DWORD)
{
    const auto it = tabProgrammes().find(nIdTimer);
    if (it == tabProgrammes().end()) return;
    CProcDiffere& cl = *it->second;
    cl.Annule();
    std::function<void()>(cl.m_pfn)();
}
