#pragma once

#include "base/containers/name_tables.h"
#include "platform/host/interface/project/components.h"
#include "platform/host/interface/project/project.h"

// The project that has the window of that name: for "Component.Window", the component, and the name becomes the one
// that the window has there. Null when the project doesn't use such a component.
inline IProjetHote* pGetProjetDuNom(IProjetHote* pclProjet, CXYString& sNom)
{
    const int nPoint = static_cast<int>(std::u16string_view(sNom.sGetChaine()).find(u'.'));
    if (!pclProjet || nPoint < 0) return pclProjet;
    if (auto* pclComposants = dynamic_cast<IComposantsProjet*>(pclProjet))
        for (IProjetHote* pcl : pclComposants->tabGetComposants())
            if (bMemeNom(pcl->sGetNom(), sNom.Gauche(nPoint))) {
                sNom = sNom.Milieu(nPoint + 1);
                return pcl;
            }
    return nullptr;
}
