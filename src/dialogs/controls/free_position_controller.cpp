/*
 * Edits one or several positions at once through a single set of fields, in an inner window of a
 * dialog. The owner fills m_tabPositions and calls AffichePosition; a field shows a value only
 * where all the positions agree. Typing, a usual place from the menu or a new anchoring changes
 * every position in the list, then calls m_pfnChange so that the owner can store them. The tables
 * AXES and OPTIONS describe both directions, so the same code serves x and y.
 */
#include "dialogs/controls/free_position_controller.h"

#include "dialogs/runtime/named_control_access.h"

#include <algorithm>

namespace {

constexpr auto CONCERNE = &CKXDialChamp::bConcerneContexte;
// The gap, in the units of the position, that the usual places leave at the edge.
constexpr int MARGE = 2;

// The fields of each direction.
constexpr struct
{
    // Member pointers let a loop or Place reach x and width, or y and height, without a case for
    // each direction.
    const char16_t *pszPosition, *pszTaille;
    int stPositionLibre::*pnPosition;
    int stPositionLibre::*pnTaille;
    LONG SIZE::*pnConteneur;
} AXES[] = {{u"XLIBRE", u"LARGEURLIBRE", &stPositionLibre::x, &stPositionLibre::nLargeur, &SIZE::cx},
            {u"YLIBRE", u"HAUTEURLIBRE", &stPositionLibre::y, &stPositionLibre::nHauteur, &SIZE::cy}};

// Bits that can be combined: what a usual place needs to have in its fields before it can be
// worked out.
enum eBESOIN
{
    BESOIN_POSITION = 1,
    BESOIN_TAILLE = 2
};
enum eGENRE
{
    AU_DEBUT,
    A_LA_FIN,
    AU_CENTRE,
    ETENDU,
    POSITION_CORRIGEE,
    TAILLE_CORRIGEE,
};
// The order matters: the action table names these entries by index, as Place<0> to Place<11>.
// Inserting or moving one requires changing the actions as well.
constexpr struct
{
    const char16_t* pszOption;
    int nAxe;
    eGENRE eGenre;
    int nBesoins;
} OPTIONS[] = {{u"Opt_CalerAGauche", 0, AU_DEBUT, 0},
               {u"Opt_CentrerX", 0, AU_CENTRE, BESOIN_TAILLE},
               {u"Opt_CalerADroite", 0, A_LA_FIN, BESOIN_TAILLE},
               {u"Opt_EtendreEnLargeur", 0, ETENDU, BESOIN_POSITION},
               {u"Opt_CorrigerX", 0, POSITION_CORRIGEE, BESOIN_POSITION | BESOIN_TAILLE},
               {u"Opt_CorrigerLargeur", 0, TAILLE_CORRIGEE, BESOIN_POSITION | BESOIN_TAILLE},
               {u"Opt_CalerEnHaut", 1, AU_DEBUT, 0},
               {u"Opt_CentrerY", 1, AU_CENTRE, BESOIN_TAILLE},
               {u"Opt_CalerEnBas", 1, A_LA_FIN, BESOIN_TAILLE},
               {u"Opt_EtendreEnHauteur", 1, ETENDU, BESOIN_POSITION},
               {u"Opt_CorrigerY", 1, POSITION_CORRIGEE, BESOIN_POSITION | BESOIN_TAILLE},
               {u"Opt_CorrigerHauteur", 1, TAILLE_CORRIGEE, BESOIN_POSITION | BESOIN_TAILLE}};

int nLitChamp(const char16_t* pszChamp)
{
    int n = POSITION_INDETERMINEE;
    // An empty field, or text that doesn't start with a number, is undetermined. Text after a
    // number is ignored, so "12px" gives 12.
    return swscanf(sLitValeurChamp(pszChamp), u"%d", &n) == 1 ? n : POSITION_INDETERMINEE;
}

void EcritChamp(const char16_t* pszChamp, int n)
{
    n == POSITION_INDETERMINEE ? EcritValeurChamp(pszChamp, u"") : EcritValeurChampEntier(pszChamp, n);
}

} // namespace

CFDCPositionLibre::CFDCPositionLibre(const char16_t* pszFenetreInterne, IKXDialChamp* pclParent,
                                     std::function<void()> pfnChange)
    : CKXDialChamp(pszFenetreInterne, pclParent), m_pfnChange(std::move(pfnChange))
{
    // The anchoring button has no link to the positions: it asks for its state through the first
    // callback and reports a change through the second.
    m_clAncrage.FixeRappels(this, &CFDCPositionLibre::RemplitAncrage, &CFDCPositionLibre::OnChangeAncrage);
}

CKXDialChamp::tACTIONS CFDCPositionLibre::pGetTableActions()
{
    using C = CFDCPositionLibre;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(), {{u"OnChangePosition", &C::OnChangePosition, CONCERNE},
                                                                  {u"OnUpdateMenuCtx", &C::MajMenuOptions, CONCERNE},
                                                                  {u"OnCalerAGauche", &C::Place<0>, CONCERNE},
                                                                  {u"OnCentrerX", &C::Place<1>, CONCERNE},
                                                                  {u"OnCalerADroite", &C::Place<2>, CONCERNE},
                                                                  {u"OnEtendreLargeur", &C::Place<3>, CONCERNE},
                                                                  {u"OnCorrigerX", &C::Place<4>, CONCERNE},
                                                                  {u"OnCorrigerLargeur", &C::Place<5>, CONCERNE},
                                                                  {u"OnCalerEnHaut", &C::Place<6>, CONCERNE},
                                                                  {u"OnCentrerY", &C::Place<7>, CONCERNE},
                                                                  {u"OnCalerEnBas", &C::Place<8>, CONCERNE},
                                                                  {u"OnEtendreHauteur", &C::Place<9>, CONCERNE},
                                                                  {u"OnCorrigerY", &C::Place<10>, CONCERNE},
                                                                  {u"OnCorrigerHauteur", &C::Place<11>, CONCERNE}});
    return s_cl;
}

void CFDCPositionLibre::AffichePosition()
{
    // Several inner windows may use the same field names, so the fields are accessed while the
    // guard for this one is alive.
    const CGardeContexteChamp clGarde(*this);
    const auto nCommun = [&](int stPositionLibre::*pn) {
        const bool bCommun =
            !m_tabPositions.empty() && std::ranges::all_of(m_tabPositions, [&](const stPositionLibre& st) {
                return st.*pn == m_tabPositions.front().*pn;
            });
        // With x at 10, 10, 12 and 10 in four states the field stays empty; with 10 in all of them
        // it shows 10. An empty list leaves all the fields empty.
        return bCommun ? m_tabPositions.front().*pn : POSITION_INDETERMINEE;
    };
    for (const auto& st : AXES) {
        EcritChamp(st.pszPosition, nCommun(st.pnPosition));
        EcritChamp(st.pszTaille, nCommun(st.pnTaille));
    }
    m_clAncrage.MajAffichage();
}

void CFDCPositionLibre::OnChangePosition()
{
    const CGardeContexteChamp clGarde(*this);
    // An empty field is skipped, so positions that differ keep their own values: typing a width
    // for four states doesn't bring their x together. Clearing a field therefore doesn't reset
    // anything either.
    for (const auto& stAxe : AXES)
        for (const auto& [pszChamp, pnValeur] :
             {std::pair(stAxe.pszPosition, stAxe.pnPosition), {stAxe.pszTaille, stAxe.pnTaille}})
            if (const int n = nLitChamp(pszChamp); n != POSITION_INDETERMINEE)
                for (stPositionLibre& st : m_tabPositions) st.*pnValeur = n;
    m_pfnChange();
}

// ---- Usual places ---------------------------------------------------------------------------------------------------

void CFDCPositionLibre::MajMenuOptions()
{
    for (const auto& st : OPTIONS) {
        // With only x filled in, stretching the width is offered, but centring isn't, as it needs
        // the width.
        const bool bPosition = nLitChamp(AXES[st.nAxe].pszPosition) != POSITION_INDETERMINEE;
        const bool bTaille = nLitChamp(AXES[st.nAxe].pszTaille) != POSITION_INDETERMINEE;
        ActiveDesactiveChamp(st.pszOption, (bPosition || !(st.nBesoins & BESOIN_POSITION)) &&
                                               (bTaille || !(st.nBesoins & BESOIN_TAILLE)));
    }
}

template <int nOption>
void CFDCPositionLibre::Place()
{
    constexpr auto st = OPTIONS[nOption];
    constexpr auto stAxe = AXES[st.nAxe];
    // Apart from the start, each place is computed from the container's size, which only a
    // position can give.
    if (st.eGenre != AU_DEBUT && m_tabPositions.empty()) return;
    const int nPosition = nLitChamp(stAxe.pszPosition), nTaille = nLitChamp(stAxe.pszTaille);
    // The same needs as in MajMenuOptions are checked again here, since the computations below
    // would otherwise use the undetermined value as a number.
    if (((st.nBesoins & BESOIN_POSITION) && nPosition == POSITION_INDETERMINEE) ||
        ((st.nBesoins & BESOIN_TAILLE) && nTaille == POSITION_INDETERMINEE))
        return;
    // The container's size is taken from the first position and serves for all of them.
    const int nConteneur = m_tabPositions.empty() ? 0 : m_tabPositions.front().reference.*stAxe.pnConteneur;
    switch (st.eGenre) {
    case AU_DEBUT:
        EcritChamp(stAxe.pszPosition, MARGE);
        break;
    case A_LA_FIN:
        // In a container of 200, a size of 50 gives 200 - 50 - 2 = 148.
        EcritChamp(stAxe.pszPosition, nConteneur - nTaille - MARGE);
        break;
    case AU_CENTRE:
        // Each half is rounded down by itself: a container of 200 and a size of 50 give 100 - 25 =
        // 75.
        EcritChamp(stAxe.pszPosition, nConteneur / 2 - nTaille / 2);
        break;
    case ETENDU:
        // In a container of 200, position 30 gives a size of 200 - 30 - 2 = 168.
        EcritChamp(stAxe.pszTaille, nConteneur - nPosition - MARGE);
        break;
    case POSITION_CORRIGEE:
        // Position 0 is accepted whatever the size, and so is a positive one that fits. Leaving
        // here reports no change.
        if (nPosition >= 0 && (nPosition == 0 || nPosition + nTaille <= nConteneur)) return;
        // A negative position becomes 2. At 170 with a size of 50, the end would be at 220 in a
        // container of 200, so the position becomes 148.
        EcritChamp(stAxe.pszPosition, nPosition < 0 ? MARGE : nConteneur - nTaille - MARGE);
        break;
    case TAILLE_CORRIGEE:
        if (nPosition + nTaille <= nConteneur) return;
        // Here the position stays: at 170 in a container of 200, a size of 50 is cut to 200 - 170
        // - 2 = 28.
        EcritChamp(stAxe.pszTaille, nConteneur - nPosition - MARGE);
        break;
    }
    // The cases above only write to a field. This carries the result to all the positions and
    // tells the owner.
    OnChangePosition();
}

// ---- Anchoring ------------------------------------------------------------------------------------------------------

void CFDCPositionLibre::RemplitAncrage(CFDCBtnAncrage* pclBouton)
{
    CFDCBtnAncrage::CTaux tabTaux{-1, -1, -1, -1};
    int nAncrage = ANCRAGE_INDETERMINE;
    // The first position gives the starting values; with no position the anchoring stays
    // undetermined.
    if (!m_tabPositions.empty()) {
        nAncrage = m_tabPositions.front().nAncrage;
        tabTaux = m_tabPositions.front().tabTaux;
    }
    for (const stPositionLibre& st : m_tabPositions) {
        // One difference is enough. The anchoring and each rate are compared separately, so the
        // rates that agree are still shown.
        if (st.nAncrage != nAncrage) nAncrage = ANCRAGE_INDETERMINE;
        for (std::size_t i = 0; i < tabTaux.size(); ++i)
            if (st.tabTaux[i] != tabTaux[i]) tabTaux[i] = ANCRAGE_INDETERMINE;
    }
    pclBouton->FixeAncrage(nAncrage, tabTaux);
}

void CFDCPositionLibre::OnChangeAncrage(CFDCBtnAncrage* pclBouton)
{
    for (stPositionLibre& st : m_tabPositions) {
        // The change is applied to each position's own anchoring rather than copied from one to
        // the others.
        st.nAncrage = pclBouton->nAppliqueChangement(st.nAncrage);
        pclBouton->GetTaux(st.tabTaux);
    }
    // The owner is told once, after all the positions are up to date.
    m_pfnChange();
}
