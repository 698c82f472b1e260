#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

class CXStringArrayLangue;

constexpr int FABRIQUE_OUTILTRADUCTION = 100; // the tool's number in the host's factory

// Translates texts while they are edited. Languages are the product's numbers, 0 for none.
class IOutilTraductionHote : public IObjetHote
{
public:
    virtual bool bDisponible() = 0;
    virtual int nGetLangueSource() = 0;
    virtual int nGetLangueCible() = 0;
    virtual bool bTraduit(const CXYString& sTexte, CXYString& sTraduction) = 0; // between these two

    virtual bool bPlusieursCibles() = 0;
    virtual bool bTraduitTextes(const CXStringArrayLangue& tabTextes, int nLangueSource, HWND hParent,
                                CXStringArrayLangue& tabTraductions) = 0;

    virtual bool bInstantanee() = 0; // any language is offered from any other, in a menu
    virtual bool bTraduitVers(const CXYString& sTexte, int nLangueSource, CXYString& sTraduction, int nLangueCible) = 0;
    virtual CXYString sGetErreur() = 0; // of the last request that failed
};
