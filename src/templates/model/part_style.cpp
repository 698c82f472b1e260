#include "templates/model/part_style.h"

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "elements/base/element.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/live_object.h"
#include "templates/model/control_style_record.h"

CTReference<IApparence> clGetApparence(const CEBase& clPartie)
{
    IObjetVivant* pclVivant = clPartie.pGetObjetAssocie();
    return pclVivant ? CTReference<IApparence>::Adopte(pclVivant->pGetApparence()) : nullptr;
}

void PrendAspectPartie(CGabaritChamp& clStyle, const CEBase& clPartie)
{
    OnStack<CKXBuffer> clLooks;
    if (const auto clApparence = clGetApparence(clPartie)) clApparence->Ecrit(clLooks);
    clStyle.nType = clPartie.nGetTypeElement();
    clStyle.tabElement.assign(clLooks.pGetDonnees(), clLooks.pGetDonnees() + clLooks.nGetTailleActuelle());
    clStyle.VideContenu();
}

bool bDonneAspectPartie(const CGabaritChamp& clStyle, CEBase& clPartie)
{
    const auto clApparence = clGetApparence(clPartie);
    if (!clApparence || clStyle.nType != clPartie.nGetTypeElement()) return false;
    if (clStyle.tabElement.empty()) return true; // those of the theme
    OnStack<CKXBufferOwnerMemory> clLooks(clStyle.tabElement.data(), static_cast<DWORD>(clStyle.tabElement.size()));
    try {
        clApparence->Lit(clLooks);
    } catch (const CXError&) {
        return false;
    }
    clPartie.ReappliqueStyle();
    return true;
}
