#pragma once

#include "elements/base/reserved_block_control.h"

#include <initializer_list>

// A control with a caption whose body has zones, which the mouse sizes by their frames: charts, agendas.
class CEChampACadres : public CEChampReserve
{
protected:
    CEChampACadres(CElementSelection* pclParent, IObjetVivant* pclVivant);
    void InitialiseChamp(bool bNouveau) override;

    RECT GetRectCorps() const; // what the caption leaves
    void EcritValeurs(std::initializer_list<std::pair<int, int>> tabValeurs);
    void AncreEnLargeurEtHauteur(); // the control grows with its container
};
