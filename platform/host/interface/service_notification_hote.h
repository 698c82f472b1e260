#pragma once

#include "platform/windows/types.h"

struct STInfoExplorateur;

// An element that tells the host of itself.
struct stANNONCEELEMENT
{
    DWORD dwTaille = 36;
    DWORD dwEmpreinte = 0; // of its file
    DWORD dwIndicateurs = 0x10;
    const char16_t* pszNom = nullptr;
};

// The host's service 17: the project explorer and those who follow what happens to the project's elements.
class IServiceNotificationHote
{
public:
    // Codes: 0x10 changed, 4 closed, 0x80 changes dropped, 0x80000000 announced. The data belong to the sub-code.
    virtual void Diffuse(int nCible, ULONGLONG ullCode, const STInfoExplorateur& stElement, DWORD dwSousCode,
                         const void* pDonnees) = 0;

protected:
    virtual ~IServiceNotificationHote() = default;
};
