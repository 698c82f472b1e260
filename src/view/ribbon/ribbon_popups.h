#pragma once
// Popups of ribbon buttons that other folders make. Each sets its own from a source of its own; what nobody makes
// doesn't open.

#include "platform/host/interface/application/ribbon.h"

class CVueFenetre;

struct stPOPUPSRUBAN
{
    IPopupKSBarreBouton* (*pfnDerouleBouton)(UINT nCommande) = nullptr;    // styled variants of a control
    IPopupKSBarreBouton* (*pfnDerouleImageAnimee)(bool bMobile) = nullptr; // animated images
    IPopupKSBarreBouton* (*pfnChampPrefa)(bool bMobile) = nullptr;         // ready-made controls
    IPopupKSBarreBouton* (*pfnChampPrefaCommande)(bool bMobile, UINT nCommande) = nullptr;
    CXYString (*pfnCatalogueImageAnime)(bool bMobile) = nullptr; // path; empty without one
    void (*pfnTelemetrie)(CVueFenetre& clVue) = nullptr;
};
stPOPUPSRUBAN& clGetPopupsRuban();
