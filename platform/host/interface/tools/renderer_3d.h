#pragma once
// Shows an edited window in space: each control is a picture that stands as far before the window as it is nested.

#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

#include <vector>

class IObjetVivant;

constexpr int FABRIQUE_RENDU3D = 12; // the renderer's number in the host's factory

struct stFACE3D
{
    IObjetVivant* pclObjet = nullptr;
    RECT rc{}; // in pixels of the window
    int nNiveau = 0;
};

// What is shown: the window first, then what stands on it.
class IScene3D
{
public:
    virtual std::vector<stFACE3D> tabGetFaces() = 0;

protected:
    ~IScene3D() = default;
};

struct stVECTEUR3D
{
    float x = 0, y = 0, z = 0;
};

class IRendu3D : public IObjetHote
{
public:
    virtual bool bAttache(IScene3D& clScene, HWND hVue) = 0; // false: the error tells why
    virtual UINT nGetErreur() const = 0;                     // a text of the module, 0 for none in particular

    virtual void Reconstruit() = 0;                                  // the scene has changed
    virtual void Reinitialise() = 0;                                 // forgets how the mouse has turned it, too
    virtual void FixeRotation(const stVECTEUR3D& stRadians) = 0;     // sideways, up and down, around the view
    virtual void FixeTranslation(const stVECTEUR3D& stDecalage) = 0; // in pixels; z comes towards the viewer
    virtual void FixeParametre(int nParametre) = 0;                  // how far the levels stand apart

    virtual void Dessine(HDC hdc) = 0;
    virtual bool bTraiteMessage(const MSG& stMessage) = 0; // of the view; true when it must be drawn again
    // The foremost one at that point of the view, and the point on it; null beside everything.
    virtual IObjetVivant* pObjetSousPoint(POINT pt, POINT& ptObjet) const = 0;
    virtual IObjetVivant* pGetChoisi() const = 0; // marked by a frame
    virtual void FixeChoisi(IObjetVivant* pclObjet) = 0;
};
