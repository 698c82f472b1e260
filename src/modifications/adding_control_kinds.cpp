// What a control brings with it beside itself.

#include "elements/base/element.h"
#include "modifications/adding_control.h"

bool CAjouteChamp::bPrepareGenre(CDocFenetre&)
{
    if (m_st.nGenre == GENRE_ASSISTANT) m_st.nGenre = GENRE_SELONPARENT;
    if (m_st.nGenre == GENRE_COPIEINDICEE) m_pclElement->FixeNom({}); // it gets a name of its own
    return true;
}

bool CAjouteChamp::bAgitSelonGenre(CDocFenetre&, CView*)
{
    switch (m_st.nGenre) {
    case GENRE_SELONPARENT:
    case GENRE_SIMPLE:
    case GENRE_SANSANCRAGE:
    case GENRE_BARREOUTIL:
    case GENRE_TIROIR:
        return true;
    default:
        return false;
    }
}
