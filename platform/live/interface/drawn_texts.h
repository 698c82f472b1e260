#pragma once
// The texts that a control shows, as they are seen: for whoever wants to know whether they can be read.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <functional>

class IObjetVivant;

class IVisiteurTexteDessine
{
public:
    // The part whose looks the text has (ePARTIESTYLE), its colour and what lies behind most of it.
    virtual void Visite(int nPartie, COLORREF clTexte, COLORREF clFond) = 0;

protected:
    ~IVisiteurTexteDessine() = default;
};

// The gateway offers it.
class ITextesDessines
{
public:
    // Of the object alone, without the controls inside it. Greyed texts, those with colours of their own, those on the
    // picture of a container and those out of sight aren't told.
    virtual void VisiteTextes(IObjetVivant& clObjet, IVisiteurTexteDessine& clVisiteur) const = 0;
    // Draws the same on two grounds: the second time, texts have the colours of the first.
    virtual void DessineDeuxFois(const std::function<void()>& fPremiere,
                                 const std::function<void()>& fSeconde) const = 0;
    virtual CXYString sGetTexteBrut(const CXYString& sRTF) const = 0; // any other text stays as it is
    virtual SIZE GetTailleRTF(const LOGFONTW& stPolice, const CXYString& sRTF, int nLargeur) const = 0; // 0: as it is

protected:
    ~ITextesDessines() = default;
};
