#pragma once
// The host's pictures by category, for dialogs that show them themselves.

#include "base/containers/reference_counting.h"
#include "base/drawing/nine_image_record.h"
#include "platform/host/interface/application/host_object.h"

#include <optional>
#include <span>

constexpr int SERVICE_CATALOGUEIMAGES = 15; // ICatalogueImages
constexpr int CATEGORIE_FONDGRAPHE = 34;    // behind charts

class IImageCatalogueClipart : public IInterfaceAddRefRelease
{
public:
    virtual std::span<const BYTE> tabGetOctets() = 0;            // of a PNG file
    virtual std::optional<stDECOR9IMAGE> pGetDecor9Images() = 0; // none: it is stretched as a whole
};

class IVisiteurCatalogue
{
public:
    virtual bool bVisiteImage(const CTReference<IImageCatalogueClipart>& clImage) = 0; // false ends the enumeration

protected:
    virtual ~IVisiteurCatalogue() = default;
};

// What a picture is wanted for.
class INotifCatalogue : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual int nGetMode() = 0;              // how many states the picture should have
    virtual int nGetGenre() = 0;             // 1: a control
    virtual CXYString sGetDescription() = 0; // rich text
    virtual bool bMemeDemande(INotifCatalogue& clAutre) = 0;
    virtual SIZE GetTaille() = 0;
    virtual bool bValide() = 0; // who asked is still there, and takes pictures
    virtual bool bApplique(const CXYString& sImage, int nNbEtats) = 0;
};

class ICatalogueImages : public IObjetHote
{
public:
    virtual void Enumere(int nCategorie, IVisiteurCatalogue& clVisiteur) = 0;
    virtual void Notifie(CTReference<INotifCatalogue> clNotif) = 0; // for the pane of pictures; null: nothing is wanted
};
