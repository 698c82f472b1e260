/*
 * Sends the host one event per call, labelled with the type's class name, or with the number as
 * text when that name is empty.
 */
#include "elements/base/usage_statistics.h"

#include "base/host/host_services.h"
#include "base/text/shared_text.h"
#include "elements/base/element_types.h"
#include "platform/host/interface/application/statistics.h"

void SignaleCreationChamp(int nType)
{
    auto* pclStatistiques = nAppelleApplicationHote<IStatistiquesHote>(SERVICE_STATISTIQUES);
    // Without the service the event is simply dropped.
    if (!pclStatistiques || nType == -1) return;
    const CXYString sClasse(sGetNomClasseTypeChamp(nType));
    pclStatistiques->Evenement(u"Fenêtres.Création_Champ",
                               sClasse.bEstVide() ? sChaineFormatee(u"%d", nType) : sClasse);
}
