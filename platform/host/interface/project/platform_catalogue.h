#pragma once

#include "platform/host/interface/project/platform.h"

#include <vector>

class CKXBuffer;

// What tells one device from another.
struct stAPPAREIL
{
    int nCode = PLATEFORME_BUREAU;
    int nModele = 0;
    int nAppareil = APPAREIL_SANSECRAN;
    SIZE taille{};
    CXYString sNom;
};

inline stAPPAREIL stGetAppareil(IPlateforme& cl)
{
    return {cl.nGetCode(), cl.nGetModele(), cl.nGetAppareil(), cl.GetTaille(), cl.sGetNom()};
}

// The devices that the host knows.
class ICataloguePlateformes
{
public:
    virtual std::vector<CTReference<IPlateforme>> tabGetEntrees() = 0;
    virtual CTReference<IPlateforme> pGetEntree(int nCode, int nAppareil) = 0; // the first one; null without any
    virtual CTReference<IPlateforme> pCree(const stAPPAREIL& stAppareil) = 0;  // not listed; such as a changed copy
    virtual void Ecrit(IPlateforme& clPlateforme, CKXBuffer& clBuffer) = 0;
    virtual CTReference<IPlateforme> pLit(CKXBuffer& clBuffer) = 0; // null for what is no description

protected:
    ~ICataloguePlateformes() = default;
};
