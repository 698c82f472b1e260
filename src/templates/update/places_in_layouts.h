#pragma once
// A window may have what its template brought at another place and size in each layout. Where a layout has it as the
// template did, it follows the template; elsewhere it stays.

#include "elements/base/caption_width.h"
#include "features/layouts/layout_parameters.h"
#include "platform/windows/types.h"
#include "templates/model/template_places.h"

#include <array>
#include <cstdint>
#include <deque>
#include <optional>
#include <vector>

class CEBase;
class CEFenetre;
class CTemplateBase;
struct CMajChampElem;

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
        CPlaceRelative tabModele;                       // where the former template led to
        std::array<std::optional<LONG>, 4> tabArrondis; // of place and size; none where they aren't the template's
        std::optional<CPlaceRelative> clGardee;         // the whole, where another anchoring would lead elsewhere
        std::optional<CSuitLibelle> clLibelle;          // where it has a size of its own
    };
    void Note(const std::deque<CMajChampElem>& tabElems, const CTemplateBase& clPrecedent);
    void NoteTables(const std::deque<CMajChampElem>& tabElems);
    void SuitIci(const CTemplateBase& clNouveau) const;
    void AjusteColonnes(bool bMontre) const;
    static void SuitLibelle(const stSUIVIE& st);
    void GranditRacine(const CTemplateBase& clNouveau) const;

    CEBase& m_clRacine;
    CEFenetre& m_clFenetre;
    const SIZE m_tailleModele; // when it was last applied
    const std::vector<stAGENCEMENTPLEIN> m_tabPleins;
    std::vector<stSUIVIE> m_tab;
    struct stTABLE // some of its columns have widths of their own there
    {
        const CMajChampElem* pclElem;
        std::uint64_t qwAgencement;
        int nReste;
    };
    std::vector<stTABLE> m_tabTables;
};
