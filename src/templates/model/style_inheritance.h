#pragma once

#include "templates/model/control_style_record.h"
#include "templates/model/template_inheritance.h"

// The looks that a window keeps for a control that came with a template: all of them, with the style that they follow.
class CHeritageElemSurchargeStyleFen final : public CHeritageElem
{
public:
    static constexpr int GENRE = 2;
    explicit CHeritageElemSurchargeStyleFen(CHeritage& clHeritage) : CHeritageElem(clHeritage, 0, 0) {}

    int nGetGenre() const override { return GENRE; }
    bool MemoriseValeur() override;                                   // MemoriseDescription
    bool LitValeurElement(CAny&) const override { return true; }      // looks have no single value
    void EcritValeurElement(CEBase& clElement, const CAny&) override; // AppliqueSurcharges

    void bEcritBuffer(CKXBuffer& clBuffer) const override;
    bool bLitBuffer(CKXBuffer& clBuffer) override; // false for an old one that keeps nothing

private:
    bool bInutile() const;

    CGabaritChamp m_clDescription; // with the control's overrides
};
