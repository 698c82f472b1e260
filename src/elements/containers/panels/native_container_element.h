#pragma once
// Stands for a container that the target platform provides. In the editor it holds nothing.

#include "elements/base/control_element.h"

class CEChampConteneurNatif final : public CEChamp
{
public:
    static constexpr int TYPE = 125;

    explicit CEChampConteneurNatif(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

protected:
    void InitialiseChamp(bool bNouveau) override;
};
