#include "templates/update/dropped_parts.h"

#include "elements/controls/input/selector_base.h"
#include "modifications/parts/panes.h"
#include "modifications/parts/selector_options.h"
#include "objects/window/edited_document.h"

#include <memory>
#include <vector>

static CEChampSelecteurInterrupteurBase* pGetSelecteur(const CEBase& clOption)
{
    return clOption.pGetParentBase()->pCastCEChampSelecteurInterrupteurBase();
}

bool bPartieSupprimable(const CEBase& clPartie) { return clPartie.pCastCEVoletBase() || pGetSelecteur(clPartie); }

void SupprimePartie(CDocEdite& clDoc, CEBase& clPartie)
{
    CEChampSelecteurInterrupteurBase* pclSelecteur = pGetSelecteur(clPartie);
    if (!pclSelecteur) {
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncVoletBaseSupprime>(clPartie), nullptr);
        return;
    }
    const int nIndice = clPartie.nIndiceDansParent();
    std::vector<int> tabReste;
    for (int i = 0; i < pclSelecteur->nGetNbEnfants(); ++i)
        if (i != nIndice) tabReste.push_back(i);
    clDoc.bExecuteFoncUtilSansContexte(
        std::make_unique<CFoncOptionSelInt>(*pclSelecteur, tabReste, std::vector<int>{nIndice}), nullptr);
}
