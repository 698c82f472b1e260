// Where the title of a chart, and its legend, stand: on a side, or where they are put by hand.

#include "description/tabs/charts/chart_tab_base.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

constexpr const char16_t *TYPE_LEGENDE = u"SEL_TYPEPOSLEGENDE", *POS_LEGENDE = u"SEL_POSLEGENDE",
                         *ALIGNEMENT = u"SEL_ALIGNEMENTLEGENDE", *TYPE_TITRE = u"SEL_TYPEPOSTITRE",
                         *POS_TITRE = u"SEL_POSTITRE";

// The values are the rows of the selector, from 1 on; the range checks below rely on their order.
enum eTYPEPOSITION
{
    POSITION_AUCUNE = 1,
    POSITION_COTE,
    POSITION_MANUELLE
};

// What is stored for each choice, from the first on.
constexpr int COTES_LEGENDE[] = {2, 1, 3, 4}, ALIGNEMENTS_LEGENDE[] = {2, 3}, COTES_TITRE[] = {3, 4};

// Gives a row counted from 1: in COTES_LEGENDE the value 3 is in row 3, but 2 is in row 1. A value
// that isn't in the table, such as 0 for no place, gives nDefaut.
int nLigneDe(std::span<const int> tab, int nValeur, int nDefaut = 1)
{
    const auto it = std::ranges::find(tab, nValeur);
    return it == tab.end() ? nDefaut : static_cast<int>(it - tab.begin()) + 1;
}

} // namespace

void CFOngletGrapheCommun::InitPositions()
{
    const bool bLegende = m_eMode == MODE_LEGENDE;
    const char16_t* pszType = bLegende ? TYPE_LEGENDE : TYPE_TITRE;
    const int nPosition = nGetPropriete(bLegende ? PROP_ATTLEGENDE : PROP_ATTTITREPOSITION);
    if (pGetFiltreFonc())
        nColoreLigneFiltre(stFiltrePropChamp(*pGetFiltreFonc(), PROP_ATTPOSITIONNEMENTMANUEL,
                                             m_pclElement->nGetTypeElement(), nullptr),
                           pszType, POSITION_MANUELLE);
    // A position of 0 comes first: nothing is shown then, whatever the manual flag says.
    const int nType = nPosition == 0                                ? POSITION_AUCUNE
                      : nGetPropriete(PROP_ATTPOSITIONNEMENTMANUEL) ? POSITION_MANUELLE
                                                                    : POSITION_COTE;
    // Set only here, so it describes the state at opening and doesn't follow later choices.
    m_bSansPosition = nPosition == 0;
    EcritValeurChampEntier(pszType, nType);
    const char16_t* pszCotes = bLegende ? POS_LEGENDE : POS_TITRE;
    // The tables differ in length, so one of them is made a span by name to give both branches a
    // common type.
    EcritValeurChampEntier(pszCotes, nLigneDe(bLegende ? std::span<const int>(COTES_LEGENDE) : COTES_TITRE, nPosition));
    nType == POSITION_COTE ? ActiveChamp(pszCotes) : void(DesactiveChamp(pszCotes));
    if (!bLegende) return;
    AfficheMasqueChampSiExiste(u"GR_ASPECTLEGENDE", true);
    // Positions 1 and 2 go with the first alignment, 3 and 4 with the second, the same split as in
    // OnAlignementLegende.
    EcritValeurChampEntier(ALIGNEMENT, nPosition > 2 ? 2 : 1);
    nType == POSITION_MANUELLE ? ActiveChamp(ALIGNEMENT) : void(DesactiveChamp(ALIGNEMENT));
    ActiveProp(PROP_ATTTAILLELEGENDEAUTO, nType == POSITION_MANUELLE);
}

void CFOngletGrapheCommun::OnTypePositionLegende()
{
    const int nType = nLitValeurChamp(TYPE_LEGENDE);
    // With no row selected there is nothing to apply.
    if (nType < POSITION_AUCUNE || nType > POSITION_MANUELLE) return;
    nType == POSITION_COTE ? ActiveChamp(POS_LEGENDE) : void(DesactiveChamp(POS_LEGENDE));
    nType == POSITION_MANUELLE ? ActiveChamp(ALIGNEMENT) : void(DesactiveChamp(ALIGNEMENT));
    ActiveProp(PROP_ATTTAILLELEGENDEAUTO, nType == POSITION_MANUELLE);
    // The manual flag is left as it was; with a position of 0 it doesn't count in InitPositions.
    if (nType == POSITION_AUCUNE) return SetProprieteEntier(PROP_ATTLEGENDE, 0);
    // Without a place until now there is none to keep by hand: the chart chooses it first.
    SetProprieteEntier(PROP_ATTPOSITIONNEMENTMANUEL, nType == POSITION_MANUELLE && !m_bSansPosition);
    // The flag is already stored here; what remains is the position, taken from whichever selector
    // is active now.
    nType == POSITION_COTE ? OnPositionLegende() : OnAlignementLegende();
}

void CFOngletGrapheCommun::OnPositionLegende()
{
    // Row 2 stores 1 and row 1 stores 2, as the table has them in this order.
    if (const int n = nLitValeurChamp(POS_LEGENDE); n >= 1 && n <= std::ssize(COTES_LEGENDE))
        SetProprieteEntier(PROP_ATTLEGENDE, COTES_LEGENDE[n - 1]);
}

void CFOngletGrapheCommun::OnAlignementLegende()
{
    const int n = nLitValeurChamp(ALIGNEMENT), nCote = nGetPropriete(PROP_ATTLEGENDE);
    // With position 4 and the second alignment the position already fits and stays 4; writing
    // would turn it into 3. A position of 0 fits neither, so one is written.
    if (n < 1 || n > std::ssize(ALIGNEMENTS_LEGENDE) || (nCote && (nCote > 2) == (n == 2))) return; // same side
    SetProprieteEntier(PROP_ATTLEGENDE, ALIGNEMENTS_LEGENDE[n - 1]);
}

void CFOngletGrapheCommun::OnTypePositionTitre()
{
    const int nType = nLitValeurChamp(TYPE_TITRE);
    if (nType < POSITION_AUCUNE || nType > POSITION_MANUELLE) return;
    nType == POSITION_COTE ? ActiveChamp(POS_TITRE) : void(DesactiveChamp(POS_TITRE));
    if (nType == POSITION_AUCUNE) return SetProprieteEntier(PROP_ATTTITREPOSITION, 0);
    SetProprieteEntier(PROP_ATTPOSITIONNEMENTMANUEL, nType == POSITION_MANUELLE && !m_bSansPosition);
    if (nType == POSITION_COTE) return OnPositionTitre();
    // A title placed by hand still needs a position other than 0, which would mean no title, so
    // the first side is stored. An existing one is kept.
    if (!nGetPropriete(PROP_ATTTITREPOSITION)) SetProprieteEntier(PROP_ATTTITREPOSITION, COTES_TITRE[0]);
}

void CFOngletGrapheCommun::OnPositionTitre()
{
    if (const int n = nLitValeurChamp(POS_TITRE); n >= 1 && n <= std::ssize(COTES_TITRE))
        SetProprieteEntier(PROP_ATTTITREPOSITION, COTES_TITRE[n - 1]);
}
