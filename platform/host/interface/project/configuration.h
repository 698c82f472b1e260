#pragma once

#include "platform/host/interface/project/platform.h"

struct STInfoExplorateur;

// One of the targets that a project is built for.
class IConfigurationProjet
{
public:
    virtual int nGetGenre() = 0; // from 19 on, bAccepteGenre tells whether it has windows
    virtual int nGetType() = 0;  // 20: a service, without any
    virtual bool bContientElement(const STInfoExplorateur& stElement) = 0;
    // The project has it now; whether it was made for this configuration.
    virtual void NouvelElement(const CXYString& /*sNom*/, int /*nType*/, bool /*bInclus*/) {}
    virtual DWORD nGetOptions() = 0;            // 0x400: the mode is the look of its Android windows
    virtual bool bAccepteGenre(int nGenre) = 0; // 0: windows
    virtual int nGetMode() = 0;                 // of its parameters: 1 is Material Design
    virtual DWORD nGetMasque() = 0;             // of its targets: 1 Windows, 0x40 Android, 0x80 iOS
    virtual int nGetCodeGeneration() = 0;
    virtual bool bMaterialDesign() = 0;                  // the look of its Android windows
    virtual bool bBarreSystemeOpaque() { return false; } // windows never show through the phone's own bar

    virtual int nGetVersion() = 0;
    virtual CTReference<IPlateforme> pGetPlateforme() = 0; // the main one
    virtual int nGetNbPlateformes() = 0;
    virtual CTReference<IPlateforme> pGetPlateforme(int nIndice) = 0;

protected:
    virtual ~IConfigurationProjet() = default;
};
