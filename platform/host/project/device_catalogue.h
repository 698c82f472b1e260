/*
 * Declares the desktop as a platform and the catalogue that finds, lists, creates, writes and
 * reads platforms. The desktop answers with fixed values, apart from its name, menu height and
 * scroll bar width, which are asked for at each call. The catalogue keeps no state of its own and
 * hands out counted references.
 */
#pragma once

#include "platform/host/interface/project/platform_catalogue.h"
#include "platform/host/interface/project/platform_selector.h"

// The desktop, with windows of any size.
class CPlateformeBureau : public CImplAddRefRelease<IPlateforme>
{
public:
    int nGetCode() override { return PLATEFORME_BUREAU; }
    int nGetModele() override { return 0; }
    int nGetAppareil() override { return APPAREIL_SANSECRAN; }
    ULONGLONG nGetIdentifiant() override { return PLATEFORME_BUREAU; }
    CXYString sGetNom() override;
    CXYString sGetHabillage() override { return {}; }
    // No fixed size: 0 x 0 passes the range check when the desktop is written and read back.
    SIZE GetTaille() override { return {0, 0}; }
    SIZE GetTailleAffichage() override { return {0, 0}; }
    int nGetPointsParPouce() override { return 96; }
    bool bDoubleDensite() override { return false; }
    int nGetHauteurMenu() override;
    bool bMenuEnHaut() override { return true; }
    int nGetHauteurBarre(int, const stBARRESECRAN&) override { return 0; }
    int nGetLargeurAscenseur() override;
    int nGetHauteurReservee() override { return 0; }
};

// The desktop and the devices of data/appareils.tsv.
class CCatalogueAppareils final : public ICataloguePlateformes
{
public:
    CTReference<IPlateforme> pGetParIdentifiant(ULONGLONG nIdentifiant); // null for a stranger
    // Null when a phone is asked for and the table doesn't have the default one.
    CTReference<IPlateforme> pGetDefaut(bool bMobile);

    std::vector<CTReference<IPlateforme>> tabGetEntrees() override;
    CTReference<IPlateforme> pGetEntree(int nCode, int nAppareil) override;
    CTReference<IPlateforme> pCree(const stAPPAREIL& stAppareil) override;
    void Ecrit(IPlateforme& clPlateforme, CKXBuffer& clBuffer) override;
    CTReference<IPlateforme> pLit(CKXBuffer& clBuffer) override;
};
