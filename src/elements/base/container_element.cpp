#include "elements/base/container_element.h"

void InsereVivant(IObjetVivant* pclConteneur, eListeVivante eListe, int nIndice, CEBase& clEnfant)
{
    IObjetVivant* pclEnfant = clEnfant.pGetObjetAssocie();
    if (!pclConteneur || !pclEnfant || pclEnfant->pGetParent() == pclConteneur) return;
    const POINT ptAvant = pclEnfant->GetDecalage(), pt = pclEnfant->GetPosition();
    pclConteneur->Insere(eListe, nIndice, pclEnfant);
    if (eListe != eListeVivante::CHAMPS && eListe != eListeVivante::WIDGETS) return; // parts lie where their list is
    const POINT ptApres = pclEnfant->GetDecalage(); // where the inside of the container begins
    pclEnfant->FixePosition({ptAvant.x + pt.x - ptApres.x, ptAvant.y + pt.y - ptApres.y});
}

void RetireVivant(IObjetVivant* pclConteneur, eListeVivante eListe, CEBase& clEnfant)
{
    IObjetVivant* pclEnfant = clEnfant.pGetObjetAssocie();
    if (!pclConteneur || !pclEnfant) return;
    const POINT ptDecalage = pclEnfant->GetDecalage();
    pclConteneur->Retire(eListe, pclEnfant);
    pclEnfant->FixeDecalage(ptDecalage);
}
