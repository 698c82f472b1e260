#pragma once

#include "platform/host/interface/project/platform_catalogue.h"

// The desktop, and a phone and a tablet of each mobile system.
class CCatalogueAppareils final : public ICataloguePlateformes
{
public:
    CTReference<IPlateforme> pGetEntree(int nCode, int nAppareil) override;
    CTReference<IPlateforme> pCree(const stAPPAREIL& stAppareil) override;
    void Ecrit(IPlateforme& clPlateforme, CKXBuffer& clBuffer) override;
    CTReference<IPlateforme> pLit(CKXBuffer& clBuffer) override;
};
