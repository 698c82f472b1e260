#pragma once
// What the host's interfaces on the editor's objects have in common.

#include "platform/windows/types.h"

class IProjetHote;

// Base of the interfaces through which the host reaches editors and what they edit.
class IEdInterface
{
public:
    virtual int nGetVersionInterface() = 0;
    virtual int nGetIdentifiantInterface() = 0; // 1 editor, 2 element, 3 document, 4 frame, 5 document template
    virtual int nRelease() { return 0; }        // the references left, for those who count

protected:
    virtual ~IEdInterface() = default;
};

// An element of the project, as editor and host name it to each other. Texts and project are lent.
struct STInfoExplorateur
{
    DWORD dwTaille = 32;
    const char16_t* pszNom = nullptr;
    DWORD dwType = 0;
    IProjetHote* pclProjet = nullptr;
    const char16_t* pszNomPhysique = nullptr; // the file
    int nIndice = -1;
    DWORD dwReserve1 = 0;
    DWORD dwReserve2 = 0;
};
