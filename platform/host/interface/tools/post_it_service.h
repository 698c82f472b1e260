#pragma once
// Notes that a developer sticks on the elements that he edits. The host keeps and shows them; the editor knows where on
// the screen a point of its element lies.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <vector>

constexpr int SERVICE_POSTIT = 94;

// What the window of a note sends to the view that it lies on; wParam is that window. A dropped note tells with lParam
// where: from the corner of the edited element, as large as it is shown.
constexpr UINT WM_POSTIT_ATTACHE = WM_USER + 211, WM_POSTIT_SUPPRIME = WM_USER + 212, WM_POSTIT_DEPLACE = WM_USER + 213;

struct stPOSTIT
{
    int nNumero = 0; // the host's; 0 for a new one
    int nGenre = 0;  // of the element
    CXYString sElement{};
    POINT pt{}; // in the element
    CXYString sTexte{};
};

// One note's place in an editor.
class IPostItLocalisation : public IAddRefRelease
{
public:
    virtual stPOSTIT& stGetNote() = 0;
    virtual POINT EcranDepuisFenetre(POINT pt) const = 0; // to the client area of the view
    virtual POINT FenetreDepuisEcran(POINT pt) const = 0;
    virtual int nGetZoom() const = 0;
    virtual bool bPeutModifier() = 0;
    virtual void MarqueModifie() = 0;
};
using CPostItPlace = CTReference<IPostItLocalisation>;

class IServicePostIt
{
public:
    virtual bool bAccepte(const CXYString& sElement,
                          int nGenre) = 0; // the element belongs to the project, whose notes can be read
    virtual std::vector<stPOSTIT> tabGetNotes(const CXYString& sElement, int nGenre) = 0;
    virtual HWND hCree(HWND hVue, CPostItPlace clPlace) = 0; // shown, and ready to be typed; null when it can't be kept
    virtual bool bSupprime(HWND hNote) = 0;
    virtual void CopieContenu(HWND hNote, stPOSTIT& stVers) = 0;
    virtual bool bRemplace(HWND hNote, CPostItPlace clPlace) = 0; // the note lies there from now on
    virtual void Attache(HWND hNote, HWND hVue) = 0;

    virtual void Garde(HWND hVue) = 0;       // what is being typed there
    virtual bool bPeutFermer(HWND hVue) = 0; // false: the user goes on with a text that can't be kept

    virtual void Affiche(HWND hVue, const std::vector<CPostItPlace>& tabPlaces) = 0;
    virtual void Masque(HWND hVue) = 0;
    virtual void Replace(HWND hVue) = 0; // the view was scrolled or zoomed

protected:
    virtual ~IServicePostIt() = default;
};
