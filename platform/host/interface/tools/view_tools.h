#pragma once
// What a host may offer to the view of an edited window. Each is asked of the object of a service, or of the factory,
// and a host that lacks it simply doesn't implement it.

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

struct stIDENTIFIANTSUIVI;

// Of the main window: the boxes in which the user reads and sets a zoom, in percent. A null box is the active one.
class IBoiteZoomHote
{
public:
    virtual int nGetZoom(HWND hBoite) = 0;
    virtual void FixeZoom(HWND hBoite, int nZoom) = 0;

protected:
    virtual ~IBoiteZoomHote() = default;
};

// Of SERVICE_RUBAN: ready-made controls. The gallery is named by a text of the module.
class IGalerieHote
{
public:
    virtual void OuvreGalerie(UINT nIdGalerie, const CXYString& sCategorie) = 0;

protected:
    virtual ~IGalerieHote() = default;
};

// Of SERVICE_GROUPES: tells the user how an element stands to the entry of a dictionary that it follows.
class IEtatAbonnementHote
{
public:
    virtual void AfficheEtatAbonnement(const stIDENTIFIANTSUIVI& stIdentite) = 0;

protected:
    virtual ~IEtatAbonnementHote() = default;
};

// Of SERVICE_ENVIRONNEMENT: a file that a window of that folder is to depend on. The host may copy it and give another
// path; false refuses it.
class IFichiersDependantsHote
{
public:
    virtual bool bAccepteFichier(CXYString& sChemin, const CXYString& sDossier) = 0;

protected:
    virtual ~IFichiersDependantsHote() = default;
};
