#pragma once

#include "dialogs/runtime/executor_client.h"

// During its life the names of controls are looked up in a context noted before; null changes nothing.
class CContexteNote
{
public:
    explicit CContexteNote(void* pContexte) : m_bChange(pContexte && pContexte != pAppelHoteGetContexteElement())
    {
        if (m_bChange) m_pAvant = pAppelHoteModifieContexteElement(pContexte);
    }
    ~CContexteNote()
    {
        if (m_bChange) pAppelHoteRestaureContexteElement(m_pAvant);
    }
    CContexteNote(const CContexteNote&) = delete;
    CContexteNote& operator=(const CContexteNote&) = delete;

private:
    const bool m_bChange;
    void* m_pAvant = nullptr;
};
