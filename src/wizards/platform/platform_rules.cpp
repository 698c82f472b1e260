#include "wizards/platform/platform_rules.h"

#include "platform/live/interface/objet_vivant.h"
#include "platform/live/interface/reglages.h"

void CFenPlateformeBase::AppliqueAObjet(IObjetVivant* pclVivant) const
{
    if (!pclVivant) return;
    pclVivant->FixeReglage(REGLAGE_PLATEFORME, nGetCodePlateforme());
    pclVivant->FixeReglage(REGLAGE_POURCENTAGE, nGetPourcentageAffichage());
}
