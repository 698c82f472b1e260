#include "elements/base/anchored_children.h"

#include "elements/base/element.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/splitter_sides.h"
#include "platform/live/interface/type_codes.h"

#include <unordered_map>

void AncreEnfants(CEBase& clConteneur, SIZE ecart)
{
    std::unordered_map<const IObjetVivant*, CEBase*> tab;
    for (int i = 0; i < clConteneur.nGetNbEnfants(); ++i)
        tab.emplace(clConteneur.pGetEnfantBase(i)->pGetObjetAssocie(), clConteneur.pGetEnfantBase(i));
    CCotesSeparateurs clCotes;
    if (const IObjetVivant* pclVivant = clConteneur.pGetObjetAssocie())
        clCotes.Note(*pclVivant, [&](const IObjetVivant& cl) { return tab.contains(&cl); });
    for (int i = 0; i < clConteneur.nGetNbEnfants(); ++i)
        clConteneur.pGetEnfantBase(i)->AppliqueAncrage(ecart.cx, ecart.cy);
    clCotes.Suit([&](const IObjetVivant& cl, POINT pt, SIZE ecartCote) {
        CEBase& clEnfant = *tab.at(&cl);
        const POINT ptAvant = clEnfant.GetPosition();
        if (pt != POINT{}) clEnfant.Deplace({ptAvant.x + pt.x, ptAvant.y + pt.y});
        clEnfant.AppliqueAncrage(ecartCote.cx, ecartCote.cy);
    });
}

SIZE GetTailleDedans(const CEBase& clConteneur)
{
    SIZE taille = clConteneur.GetRect().GetTaille();
    if (clConteneur.nGetTypeElement() != TYPE_TIROIR)
        return clConteneur.bACadreInterne() ? clConteneur.GetRectInterne().GetTaille() : taille;
    const IObjetVivant& clVivant = *clConteneur.pGetObjetAssocie();
    if (clVivant.nReglage(REGLAGE_TIROIRFERME)) taille.cy = clVivant.nReglage(REGLAGE_AUTREHAUTEUR);
    return taille;
}
