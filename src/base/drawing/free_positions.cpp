/*
 * Carries the hand-placed caption and picture of a button to other button sizes, and stores the
 * pair in a value. Coordinates hold for a reference size; merging a request and comparing both go
 * through stPour to bring them to a common one. One table ties each coordinate to its anchoring
 * bit and axis, and one word list gives writing and reading the same order.
 */
#include "base/drawing/free_positions.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/values/variant_value.h"

#include <algorithm>

namespace {

// In the order of the rates.
constexpr struct
{
    int stPositionLibre::*pnValeur;
    int nAncrage;
    LONG SIZE::*pnAxe;
} s_tabCoordonnees[] = {{&stPositionLibre::x, LIBRE_SUIT_X, &SIZE::cx},
                        {&stPositionLibre::y, LIBRE_SUIT_Y, &SIZE::cy},
                        {&stPositionLibre::nLargeur, LIBRE_SUIT_LARGEUR, &SIZE::cx},
                        {&stPositionLibre::nHauteur, LIBRE_SUIT_HAUTEUR, &SIZE::cy}};

// The stored words after the version, in their order.
template <class P, class F>
void PourChaqueMot(P& st, F f)
{
    for (const auto& stCoordonnee : s_tabCoordonnees) f(st.*stCoordonnee.pnValeur);
    f(st.reference.cx);
    f(st.reference.cy);
    f(st.nAncrage);
    for (auto& nTaux : st.tabTaux) f(nTaux);
}

} // namespace

void stPositionLibre::FixeRect(const RECT& rc)
{
    x = rc.left;
    y = rc.top;
    nLargeur = rc.nLargeur();
    nHauteur = rc.nHauteur();
}

// Moves each anchored coordinate by its share of the growth on its axis. With x at 100, a rate of
// 500 and a width going from 1000 to 1200, x becomes 100 + 500 * 200 / 1000 = 200. The division
// drops the fraction, so going to another size and back can be off by a unit.
stPositionLibre stPositionLibre::stPour(SIZE taille) const
{
    constexpr double LIMITE = 1 << 24; // stored values may be anything
    stPositionLibre st = *this;
    for (std::size_t i = 0; i < tabTaux.size(); ++i) {
        const auto& [pnValeur, nSuit, pnAxe] = s_tabCoordonnees[i];
        const std::int64_t nEcart = std::int64_t{taille.*pnAxe} - reference.*pnAxe;
        const std::int64_t nPlus = nAncrage & nSuit ? tabTaux[i] * nEcart / 1000 : 0;
        // Clamped before the cast, because converting a double that int can't hold is undefined;
        // the limit also keeps x + nLargeur within int.
        st.*pnValeur = static_cast<int>(std::clamp<double>(static_cast<double>(st.*pnValeur + nPlus), -LIMITE, LIMITE));
    }
    st.reference = taille;
    return st;
}

void stPositionLibre::Applique(const stPositionLibre& stDemande)
{
    // Brought to the size of the request first, so that its coordinates replace values of the same
    // scale. New rates and anchoring are set before the last conversion, which already uses them.
    stPositionLibre st = stPour(stDemande.reference);
    for (std::size_t i = 0; i < tabTaux.size(); ++i) {
        const auto pnValeur = s_tabCoordonnees[i].pnValeur;
        if (stDemande.*pnValeur != POSITION_INDETERMINEE) st.*pnValeur = stDemande.*pnValeur;
        if (stDemande.tabTaux[i] != ANCRAGE_INDETERMINE) st.tabTaux[i] = stDemande.tabTaux[i];
    }
    if (stDemande.nAncrage != ANCRAGE_INDETERMINE) st.nAncrage = stDemande.nAncrage;
    *this = st.stPour(TAILLE_POSITIONS_LIBRES);
}

bool stPositionLibre::operator==(const stPositionLibre& st) const
{
    return nAncrage == st.nAncrage && tabTaux == st.tabTaux &&
           stPour(reference).GetRect() == st.stPour(reference).GetRect();
}

// Sized: the version, then each position, sized: its version and its words.
CAny stPairePositionLibre::clVersValeur() const
{
    OnStack<CKXBuffer> clBuffer;
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(nVersion);
    for (const stPositionLibre* pst : {&stLibelle, &stImage}) {
        const DWORD nPosition = clBuffer.nDebutBlocTaille();
        clBuffer.EcritEntier(pst->nVersion);
        PourChaqueMot(*pst, [&](int nMot) { clBuffer.EcritEntier(nMot); });
        clBuffer.nFinBlocTaille(nPosition);
    }
    clBuffer.nFinBlocTaille(nBloc);
    CAny clValeur;
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
    return clValeur;
}

bool stPairePositionLibre::bDepuisValeur(const CAny& clValeur)
{
    CXYBuffer clDonnees;
    if (clValeur.nLitBinaire(&clDonnees) != ANY_OK || clDonnees.bEstVide()) return false;
    OnStack<CKXBufferOwnerMemory> clBuffer(clDonnees.pGetDonnees(), static_cast<DWORD>(clDonnees.nGetLongueur()));
    nLitBlocEntier(clBuffer);
    if (clBuffer.LitEntier<int>() == 0) return true;
    // Read into a copy: an exception from a read leaves this pair as it was.
    stPairePositionLibre stLue = *this;
    for (stPositionLibre* pst : {&stLue.stLibelle, &stLue.stImage}) {
        const DWORD nFin = nLitBlocEntier(clBuffer);
        if (clBuffer.LitEntier<int>() != 0) PourChaqueMot(*pst, [&](auto& nMot) { nMot = clBuffer.LitEntier<int>(); });
        // Goes to the block's end whatever was read, so words that follow the known ones in a
        // longer block are skipped.
        clBuffer.SePositionne(nFin);
    }
    *this = stLue;
    return true;
}
