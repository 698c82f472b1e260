#pragma once
// The caption beside a control, and the room that it takes.

#include "elements/base/control_element.h"

#include <span>
#include <vector>

// The room follows the caption in the language that has the longest one. Only captions beside an inner frame have some.
void AjusteAuLibelle(CEChamp& clChamp, bool bForce);
// The same for a caption that lacks room: the control keeps its size, unless too little were left of its inner frame,
// or grows by what is lacking.
void AjusteAuLibelleSurPlace(CEChamp& clChamp, bool bAgrandit = false);

// Around a change of the looks: once it takes the caption above the inner frame, or back beside it, that keeps its
// height, and the control becomes as much higher or lower. A caption that was seen whole beside it stays so, and so do
// a line of what is typed there and the text of a label, as far as there is room, and all options; also where layouts
// of the window have a size of their own for it.
class CSuitLibelle
{
public:
    // Layouts may have looks of their own, but no other texts and options.
    explicit CSuitLibelle(CEBase& clElement, bool bApparence = true);
    void Ajuste();

private:
    void AjusteLibelle();
    LONG nAvecContenu(LONG nHauteur) const; // of a control that was as high before
    void AjusteAilleurs(LONG nPlusHaut) const;

    CEChamp* const m_pclChamp; // null without an inner frame
    const bool m_bApparence;
    RECT m_rcAvant{};
    stGEOMETRIELIBELLE m_stAvant;
    int m_nLargeurAvant = 0;                          // of the caption's text
    LONG m_nBesoinAvant = 0, m_nBesoin = 0;           // how high it has to be for its content
    LONG m_nBesoinLargeAvant = 0, m_nBesoinLarge = 0; // and how wide
    LONG m_nPlusAGauche = 0;                          // by how much it begins earlier
    bool m_bEntier = false, m_bContenuEntier = false;
};

// Fields below each other, around a change of all their looks: their inner frames began at one place, and do so again.
class CChampsAlignes
{
public:
    explicit CChampsAlignes(std::span<CEBase* const> tabElements);
    // Those beside shorter captions leave them as much room as the longest one took. They keep their right side.
    void Aligne() const;

private:
    std::vector<std::vector<CEChamp*>> m_tabColonnes;
};
