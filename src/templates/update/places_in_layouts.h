#pragma once
// A window may have what its template brought at another place and size in each layout. Where a layout has it as the
// template did, it follows the template; elsewhere it stays.

#include "platform/windows/types.h"

#include <array>
#include <cstdint>
#include <deque>
#include <optional>
#include <vector>

class CEBase;
class CEFenetre;
class CTemplateBase;
struct CMajChampElem;
struct stElementHerite;

void NotePlaceModele(stElementHerite& st, const CEBase& clModele); // of the template's element, now
// Where that leads to in the shown layout, from the corner of the container. None for what no record tells of.
std::optional<RECT> rcDuModele(const CEBase& clElement);

// How large the root will be in the shown layout once its template has grown from one size to the other: an instance
// grows by as much, and a window where it was as large as the template; not a side that was sized by hand.
SIZE GetTailleRacine(const CEBase& clRacine, SIZE tailleAvant, SIZE tailleApres);

class CPlacesSuivies
{
public:
    // Before the update: what follows, as the former elements lie now. The root may be the window itself.
    CPlacesSuivies(CEBase& clRacine, const std::deque<CMajChampElem>& tabElems, const CTemplateBase& clPrecedent);
    // After it. The root has its size in the shown layout already.
    void Suit(const CTemplateBase& clNouveau) const;

private:
    struct stSUIVIE
    {
        const CMajChampElem* pclElem;
        std::uint64_t qwAgencement;
        std::array<bool, 4> tabSuit; // place and size
    };
    void Note(const std::deque<CMajChampElem>& tabElems, const CTemplateBase& clPrecedent);
    void SuitIci(const CTemplateBase& clNouveau) const;
    void GranditRacine(const CTemplateBase& clNouveau) const;

    CEBase& m_clRacine;
    CEFenetre& m_clFenetre;
    const SIZE m_tailleModele; // when it was last applied
    std::vector<stSUIVIE> m_tab;
};
