#pragma once
// Controls that are placed, moved and described as one.

#include "elements/base/container_element.h"
#include "elements/base/reserved_block.h"
#include "elements/containers/panels/outer_frame_control.h"

class CESuperChamp : public CTAvecBlocReserve<CTElementConteneur<CEChampCadreExt>>
{
public:
    static constexpr int TYPE = 40;

    explicit CESuperChamp(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    using CTElementConteneur::pCastCESuperChamp;
    CESuperChamp* pCastCESuperChamp() override { return this; }

    // Children on the plane that is shown, unless they are scrolled out of sight.
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override;
    RECT GetRectZoneVisible() const override;
    bool bGetTailleContenu(int& cx, int& cy) const override;

    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;

private:
    void FixeEtendueExterne(bool bHauteur, int nEtendue);
};
