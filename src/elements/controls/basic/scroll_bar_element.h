/*
 * Declares the scroll bar and its shared base, which takes its orientation from its shape through
 * CTChampOriente.
 */
#pragma once

#include "elements/controls/basic/oriented_control.h"

// What scroll bars and range sliders share.
class CEChampAscenseurBase : public CTChampOriente<CEChamp>
{
public:
    // On a mobile platform the answer is no, whatever the style.
    bool bAccepteStyle() const override { return !bPlateformeMobile(); }
    CStyleElement* pCreeElementStyle(int nIndice) override;

protected:
    using CTChampOriente::CTChampOriente;
};

class CEChampAscenseur : public CEChampAscenseurBase
{
public:
    static constexpr int TYPE = 18;

    explicit CEChampAscenseur(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
};
