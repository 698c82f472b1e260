/*
 * Resizes elements as one whole: in each direction an element takes one part of the whole's change
 * as movement and another as stretch. Initialise has to come first; it reads these rates, spreads
 * them over the full range and finds the least size. A new size or a dragged handle then becomes a
 * change of the whole, which Applique turns into new rectangles. The elements themselves are only
 * written by AppliqueAuxElements.
 */
#include "editing/alignment/group_resize.h"

#include "elements/base/element.h"
#include "elements/properties/anchoring_values.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

constexpr int MILLE = TAUX_ENTIER;

// Multiplies n by nTaux / nTout, rounded first to thousandths and then to a whole number. With
// nTout at MILLE, 15 at a rate of 500 gives 8, but -15 gives -7, as a negative remainder adds
// nothing.
int nPart(int n, int nTaux, int nTout)
{
    const long long nProduit = static_cast<long long>(n) * MILLE * nTaux;
    const long long nMilliemes = (nProduit + (nProduit < 0 ? -nTout / 2 : nTout / 2)) / nTout;
    const int nEntier = static_cast<int>(nMilliemes / MILLE);
    return nMilliemes % MILLE >= MILLE / 2 ? nEntier + 1 : nEntier;
}

// The change of the whole that changes one element by so much; nothing does when it doesn't follow. What hardly follows
// would make the others larger than any control can be.
int nChangementPour(int nDelta, int nTaux)
{
    constexpr int TAILLE_MAX = 20000;
    return nTaux ? std::clamp(MulDiv(nDelta, MILLE, nTaux), -TAILLE_MAX, TAILLE_MAX) : 0;
}

void Etend(RECT& rc, const RECT& rcAutre)
{
    rc = {std::min(rc.left, rcAutre.left), std::min(rc.top, rcAutre.top), std::max(rc.right, rcAutre.right),
          std::max(rc.bottom, rcAutre.bottom)};
}

} // namespace

void CRedimGroupe::Vide()
{
    RemoveAll();
    m_tabDetails.clear();
    m_rcInitial = m_rcCourant = {};
    m_tailleMin = {};
}

void CRedimGroupe::Initialise(const CElementSelectionArrayEx& tabElements, CElementSelection* pclReference)
{
    Vide();
    if (pclReference) Add(pclReference);
    for (CElementSelection* pclElement : tabElements)
        if (pclElement != pclReference) Add(pclElement);
    if (pclReference) GardeFreres(pclReference);
    SupprimeDescendants();
    FiltreTableauPtr(&bEstChampFenetre);

    // The array has to be final before the details are read, since both are walked with the same
    // index.
    for (const CElementSelection* pclElement : *this) {
        stELEMENT st;
        st.rcInitial = st.rcNouveau = pclElement->GetRect();
        const auto& clCommun = static_cast<const CEBaseCommun&>(*pclElement);
        const int nAncrage = clCommun.nLitProp(PROP_AUTOEXTENSION);
        const auto nTaux = [&](int nBit, int nId) { return nAncrage & nBit ? clCommun.nLitProp(nId) : 0; };
        st.stX = {nTaux(ANCRAGE_DROITE, PROP_TAUXANCRAGEDROITE), nTaux(ANCRAGE_LARGEUR, PROP_TAUXANCRAGELARGEUR)};
        st.stY = {nTaux(ANCRAGE_BAS, PROP_TAUXANCRAGEBAS), nTaux(ANCRAGE_HAUTEUR, PROP_TAUXANCRAGEHAUTEUR)};
        if (m_tabDetails.empty())
            m_rcInitial = st.rcInitial;
        else
            Etend(m_rcInitial, st.rcInitial);
        m_tabDetails.push_back(st);
    }
    if (m_tabDetails.empty()) return;
    RendProportionnel(&stELEMENT::stX, &RECT::left, &RECT::right);
    RendProportionnel(&stELEMENT::stY, &RECT::top, &RECT::bottom);
    Normalise(&stELEMENT::stX);
    Normalise(&stELEMENT::stY);

    // Applying the limits shows the least size of the whole; applying no change then puts the
    // initial rectangles back.
    Applique(nReductionMax(&stELEMENT::stX, &RECT::left, &RECT::right),
             nReductionMax(&stELEMENT::stY, &RECT::top, &RECT::bottom));
    m_tailleMin = m_rcCourant.GetTaille();
    Applique(0, 0);
}

// When no element stretches, the rates come from the geometry: in a whole from 0 to 200, an
// element from 50 to 150 gets 250 and 500. One that stretches is enough to keep the anchored rates
// of all.
void CRedimGroupe::RendProportionnel(stANCRAGE stELEMENT::*pAxe, LONG RECT::*pDebut, LONG RECT::*pFin)
{
    const int nTout = m_rcInitial.*pFin - m_rcInitial.*pDebut;
    if (nTout <= 0 || std::ranges::any_of(m_tabDetails, [&](const stELEMENT& st) { return (st.*pAxe).nEtire > 0; }))
        return;
    for (stELEMENT& st : m_tabDetails) {
        const RECT& rc = st.rcInitial;
        st.*pAxe = {nPart(rc.*pDebut - m_rcInitial.*pDebut, MILLE, nTout), nPart(rc.*pFin - rc.*pDebut, MILLE, nTout)};
    }
}

// Elements may only have a part of what their container gains: here the first edge stays, and the last one follows
// whole.
void CRedimGroupe::Normalise(stANCRAGE stELEMENT::*pAxe)
{
    int nPremier = INT_MAX, nDernier = 0;
    for (const stELEMENT& st : m_tabDetails) {
        nPremier = std::min(nPremier, (st.*pAxe).nBouge);
        nDernier = std::max(nDernier, (st.*pAxe).nBouge + (st.*pAxe).nEtire);
    }
    if (nDernier <= nPremier) return;
    const auto nNormal = [=](int n) { return MulDiv(n - nPremier, MILLE, nDernier - nPremier); };
    for (stELEMENT& st : m_tabDetails) {
        const auto [nBouge, nEtire] = st.*pAxe;
        // The stretch lies between two rounded edges, so that edges with equal rates stay
        // together. The pairs 200, 0 and 200, 600 become 0, 0 and 0, 1000.
        st.*pAxe = {nNormal(nBouge), nNormal(nBouge + nEtire) - nNormal(nBouge)};
    }
}

// The first element to get down to TAILLE_MIN sets the limit, hence the maximum: a width of 108 at
// 500 allows -200, one of 58 at 1000 only -50. When nothing stretches the limit is 0, and the
// whole can't shrink.
int CRedimGroupe::nReductionMax(stANCRAGE stELEMENT::*pAxe, LONG RECT::*pDebut, LONG RECT::*pFin) const
{
    constexpr int TAILLE_MIN = 8;
    int nReduction = INT_MIN;
    for (const stELEMENT& st : m_tabDetails)
        if ((st.*pAxe).nEtire)
            nReduction = std::max(nReduction, nChangementPour(TAILLE_MIN - (st.rcInitial.*pFin - st.rcInitial.*pDebut),
                                                              (st.*pAxe).nEtire));
    return nReduction == INT_MIN ? 0 : nReduction;
}

// Starts from the initial rectangles each time, so rounding doesn't add up during a drag. A change
// of 100 with rates 250 and 500 moves the start by 25 and the end by 75.
void CRedimGroupe::Applique(int dx, int dy)
{
    const auto ApplTaux = [](const stANCRAGE& st, int nDelta, LONG& nDebut, LONG& nFin) {
        const int nBouge = nPart(nDelta, st.nBouge, MILLE);
        nDebut += nBouge;
        nFin += nBouge + nPart(nDelta, st.nEtire, MILLE);
    };
    bool bPremier = true;
    for (stELEMENT& st : m_tabDetails) {
        st.rcNouveau = st.rcInitial;
        ApplTaux(st.stX, dx, st.rcNouveau.left, st.rcNouveau.right);
        ApplTaux(st.stY, dy, st.rcNouveau.top, st.rcNouveau.bottom);
        if (std::exchange(bPremier, false))
            m_rcCourant = st.rcNouveau;
        else
            Etend(m_rcCourant, st.rcNouveau);
    }
}

void CRedimGroupe::Decale(int dx, int dy)
{
    for (stELEMENT& st : m_tabDetails) OffsetRect(&st.rcNouveau, dx, dy);
    OffsetRect(&m_rcCourant, dx, dy);
}

bool CRedimGroupe::bRedimensionne(int cx, int cy)
{
    const int cxAvant = m_rcInitial.nLargeur(), cyAvant = m_rcInitial.nHauteur();
    Applique(std::max(cx, int(m_tailleMin.cx)) - cxAvant, std::max(cy, int(m_tailleMin.cy)) - cyAvant);
    return m_rcCourant.nLargeur() != cxAvant || m_rcCourant.nHauteur() != cyAvant;
}

CRedimGroupe::stCHANGEMENT CRedimGroupe::stGetChangement(const stANCRAGE& st, bool bDebut, int nDelta, int nMin)
{
    int nTaille;
    // Here the shift holds the end while the start follows the mouse. With rates 400 and 600 and
    // nDelta 30, the whole grows by 50 and shifts by -50: the start goes by 20 - 50 = -30, the end
    // by 50 - 50 = 0.
    if (bDebut && st.nEtire && st.nBouge)
        nTaille = nChangementPour(nDelta, st.nEtire);
    else if (!st.nBouge && (bDebut || !st.nEtire))
        nTaille = nDelta;
    else
        return {std::max(nMin, nChangementPour(-nDelta, st.nBouge + st.nEtire)), 0};
    // The shift is taken from the limited change, or the whole would slide on once it has reached
    // its least size.
    nTaille = std::max(nMin, nTaille);
    return {nTaille, -nTaille};
}

bool CRedimGroupe::bRedimensionnePoignee(const CElementSelection* pclReference, int nPoignee, int dx, int dy)
{
    // The edges that handles 0 to 7 drag: the corners clockwise from the upper left, then top,
    // right, bottom and left.
    static constexpr struct
    {
        bool bGauche, bDroite, bHaut, bBas;
    } COTES[] = {{true, false, true, false},  {false, true, true, false},  {false, true, false, true},
                 {true, false, false, true},  {false, false, true, false}, {false, true, false, false},
                 {false, false, false, true}, {true, false, false, false}};
    const int nIndiceReference = nIndice(pclReference);
    if (nIndiceReference < 0 || nPoignee < 0 || nPoignee >= static_cast<int>(std::size(COTES))) return false;
    const stELEMENT& st = m_tabDetails[nIndiceReference];
    const auto& stCotes = COTES[nPoignee];
    stCHANGEMENT stX, stY;
    if (stCotes.bGauche || stCotes.bDroite)
        stX = stGetChangement(st.stX, stCotes.bGauche, dx, m_tailleMin.cx - m_rcInitial.nLargeur());
    if (stCotes.bHaut || stCotes.bBas)
        stY = stGetChangement(st.stY, stCotes.bHaut, dy, m_tailleMin.cy - m_rcInitial.nHauteur());
    // Applique rewrites the rectangles, so the shift has to come after it.
    Applique(stX.nTaille, stY.nTaille);
    Decale(stX.nDecalage, stY.nDecalage);
    return m_rcCourant != m_rcInitial;
}

CElementSelection* CRedimGroupe::pGetElementSuivant(int& nIndice, RECT& rcNouveau, RECT& rcInitial) const
{
    if (nIndice < 0 || nIndice >= GetSize()) return nullptr;
    rcNouveau = m_tabDetails[nIndice].rcNouveau;
    rcInitial = m_tabDetails[nIndice].rcInitial;
    return GetAt(nIndice++);
}

// With bNouveaux false the rectangles from Initialise go back in, whatever was computed since.
void CRedimGroupe::AppliqueAuxElements(bool bTailles, bool bNouveaux) const
{
    for (int i = 0; i < GetSize(); ++i) {
        const RECT& rc = bNouveaux ? m_tabDetails[i].rcNouveau : m_tabDetails[i].rcInitial;
        auto& clElement = static_cast<CEBase&>(*GetAt(i));
        if (bTailles && clElement.bEstConteneur()) clElement.ModifieTaille(rc.GetTaille(), true);
        clElement.ModifieRect(rc);
    }
}
