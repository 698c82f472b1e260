#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"

class CDocTemplate;
class CEBase;
class IEdObjet;

constexpr int SERVICE_VERIFICATIONEXTERNE = 78; // IVerificationExterne; a host without foreign tools has none

// Checks windows with the tools of the system that they are made for.
class IVerificationExterne : public IObjetHote
{
public:
    struct stPROBLEME
    {
        static constexpr int ABANDON = 1; // the user gave up: nothing to tell
        int nCode = 0;
        CXYString sTexte{};
        const CEBase* pclElement = nullptr; // the element concerned; null: the window
    };
    // False: there is one. It looks on behind the element that the record names already.
    virtual bool bVerifie(CDocTemplate& clModele, IEdObjet& clFenetre, stPROBLEME& stProbleme) = 0;
};
