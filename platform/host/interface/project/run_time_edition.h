#pragma once
// What people who use a window may change in it while it runs, and what the project says about that.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

enum eEDITIONAEXEC : DWORD
{
    EDITIONAEXEC_SELECTION = 0x4,
    EDITIONAEXEC_PLACE = 0x8,
    EDITIONAEXEC_TAILLE = 0x10,
    EDITIONAEXEC_VISIBLE = 0x20,
    EDITIONAEXEC_FILS = 0x40,
    EDITIONAEXEC_POSTITS = 0x80,
    EDITIONAEXEC_TEXTEPOSTIT = 0x100,
    EDITIONAEXEC_BULLE = 0x200,
    EDITIONAEXEC_LIAISONFIL = 0x400,
    EDITIONAEXEC_PLUSIEURS = 0x800,
    EDITIONAEXEC_ENROULEPOSTIT = 0x4000,
    EDITIONAEXEC_ENROULEAUTO = 0x8000,
    EDITIONAEXEC_CONTENU = 0x80000, // captions and new controls; only the usual permissions have it

    EDITIONAEXEC_RIEN = 0,
    EDITIONAEXEC_DEFAUT = 0x80000000, // as the project decides
    EDITIONAEXEC_USUELLE = 0x8CBBC,
};

class IEditionAExecProjet
{
public:
    virtual CXYString sGetRepertoireExecution() = 0; // what running windows write goes there; empty: to its folder
    virtual DWORD dwGetEditionDefaut() = 0;          // for windows that don't say; 0: the usual permissions

protected:
    virtual ~IEditionAExecProjet() = default;
};
