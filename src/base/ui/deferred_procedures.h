#pragma once

#include "platform/windows/types.h"

#include <functional>

// Runs a function once, a little later, on the interface thread. Asked again before then, it waits anew.
class CProcDiffere
{
public:
    explicit CProcDiffere(std::function<void()> pfn) : m_pfn(std::move(pfn)) {}
    CProcDiffere(const CProcDiffere&) = delete;
    CProcDiffere& operator=(const CProcDiffere&) = delete;
    ~CProcDiffere() { Annule(); }

    void Programme(UINT nMillisecondes); // 0: nothing
    void Annule();
    bool bProgramme() const { return m_nIdTimer != 0; }

private:
    static void SurTimer(HWND hWnd, UINT uMsg, UINT_PTR nIdTimer, DWORD dwTemps);

    const std::function<void()> m_pfn;
    UINT_PTR m_nIdTimer = 0;
};
