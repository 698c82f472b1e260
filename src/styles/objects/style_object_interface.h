#pragma once
// The looks of one element, as the host reads and changes them.

#include "base/containers/reference_counting.h"
#include "platform/windows/types.h"

class CAny;
class CEBase;
class IBlocStyle;

class IEStyleObj : public CKXUnknown
{
public:
    virtual int nGetRevisionInterface() const = 0;
    virtual int nGetTypeChamp() const = 0;
    virtual bool bLitPropriete(DWORD dwIdentifiant, CAny& clValeur) const = 0;
    // The element follows one of the styles that are built into mobile platforms.
    virtual bool bUtiliseStyleMobileStandard() const = 0;
    // Whether the standard style has a picture of this file name, for this property or, with -1, for any.
    virtual bool bEstImageDuStyleStandard(const char16_t* pszFichier, int nPropriete) = 0;
    virtual bool bEstStyleStandardPourCode(int nCode) const = 0;
    // The element keeps this look against its style; the value is the one that the style gave.
    virtual bool bGetValeurSurchargee(DWORD dwIdentifiant, CAny* pclValeur) const = 0;
    virtual bool bMemeStyleQueFenetre() const = 0;
    virtual bool bEcritPropriete(DWORD dwIdentifiant, const CAny& clValeur) = 0; // a new value is an override
    // A copy. Null for another attribute, and for a frame that was never drawn by hand.
    virtual CTReference<IBlocStyle> pCreeParametresCadrePersonnalise(DWORD dwIdentifiant) const = 0;
    virtual CTReference<IBlocStyle> pGetPaletteCouleurs() const = 0; // of its series; null for what is no control
};

// Null for an element without style object. The element must outlive it.
CTReference<IEStyleObj> pCreeStyleObjInterf(CEBase* pclElement);
