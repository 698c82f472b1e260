#include "objects/element_factory.h"

#include "elements/base/element.h"

#include <algorithm>
#include <array>

namespace {
constexpr int NB_TYPES = 160;

// Classes join it while the library is loaded.
std::array<PFNNOUVELELEMENT, NB_TYPES>& tabFabrique()
{
    static std::array<PFNNOUVELELEMENT, NB_TYPES> s_tab{};
    return s_tab;
}

// Columns, panes, options, breaks, cells and parts of bars, which their containers make.
constexpr int SOUS_ELEMENTS[] = {1,   41,  44,  45,  46,  48,  49,  50,  51,  52,  53,  54,  55,  56,  57,  58,
                                 59,  60,  61,  62,  63,  64,  65,  66,  67,  68,  69,  71,  73,  75,  77,  78,
                                 79,  82,  83,  84,  88,  89,  90,  91,  94,  96,  98,  100, 101, 103, 104, 105,
                                 106, 107, 108, 109, 112, 115, 116, 117, 121, 122, 123, 127, 129, 130};

PFNNOUVELELEMENT pfnGetType(int nType) { return nType > 0 && nType < NB_TYPES ? tabFabrique()[nType] : nullptr; }
} // namespace

CTypeFabrique::CTypeFabrique(int nType, PFNNOUVELELEMENT pfnNouveau) { tabFabrique().at(nType) = pfnNouveau; }

CEBase* CreeEChampSelonType(int nType, CEBase* pclParent, IObjetVivant* pclVivant, bool)
{
    const PFNNOUVELELEMENT pfnNouveau = pfnGetType(nType);
    if (!pfnNouveau || std::ranges::binary_search(SOUS_ELEMENTS, nType)) return nullptr;

    std::unique_ptr<CEBase> pclElement(pfnNouveau(pclParent, pclVivant));
    if (pclParent) pclElement->CopieAgencementsDe(*pclParent);
    if (!pclVivant) {
        pclElement->ModifieTaille(pclElement->GetTailleDefaut(pclElement->pGetPlateformeElement()), false);
        pclElement->InitialiseNouvelElement();
    }
    if (pclParent) pclElement->InitialiseValeursAgencement(true, !pclVivant);
    if (!pclVivant) pclElement->InitialiseTextesNouvelElement();
    return pclElement.release();
}

std::unique_ptr<CEBase> pCreeSousElement(int nType, CEBase* pclParent, IObjetVivant* pclVivant)
{
    const PFNNOUVELELEMENT pfnNouveau = pfnGetType(nType);
    return std::unique_ptr<CEBase>(pfnNouveau ? pfnNouveau(pclParent, pclVivant) : nullptr);
}
