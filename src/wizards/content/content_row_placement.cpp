#include "wizards/content/content_row_placement.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/looper_element.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <utility>

namespace {
RECT rcDe(LONG x, LONG y, SIZE taille) { return {x, y, x + taille.cx, y + taille.cy}; }
} // namespace

// ---- The row --------------------------------------------------------------------------------------------------------

void CIZoneContenuIOSPlacement::PlaceOuMasquePartie(ePARTIEZONE ePartie, const RECT& rc)
{
    AffichePartie(ePartie, !IsRectEmpty(&rc));
    if (!IsRectEmpty(&rc)) PlacePartie(ePartie, rc);
}

// The pictures of a grid are square, and as many as fit stand side by side.
void CIZoneContenuIOSPlacement::FixeTailleLigne(const STDescriptionZoneContenu& st)
{
    constexpr int MARGE = 2;
    const SIZE taille = GetTailleInitiale();
    if (!st.bDescriptionGrille())
        return FixeTailleZone(
            {taille.cx,
             taille.cy + (st.nModeSousTexte == SOUSTEXTE_LIGNES ? 2 * GetTaillePartie(PARTIEZONE_SOUSTEXTE).cy : 0)});
    const LONG nLibelle = GetTaillePartie(PARTIEZONE_LIBELLEGRILLE).cy, nCote = std::max<LONG>(taille.cy, 1);
    const LONG nPlace = taille.cx - MARGE, nNb = std::max<LONG>(nPlace / nCote, 1);
    const LONG nCellule = (nPlace - nNb * nCote) / nNb + nCote;
    FixeTailleZone({nCellule, nCellule + (nLibelle > 0 ? nLibelle + MARGE : 0)});
}

CIZoneContenuIOSPlacement::stCOCHE CIZoneContenuIOSPlacement::CalculeRectCoche(const STDescriptionZoneContenu& st) const
{
    constexpr int MARGE = 4, HAUT = 3;
    if (!st.bAvecOption(OPTIONZONE_COCHE)) return {};
    const SIZE zone = GetTailleZone(), coche = GetTaillePartie(PARTIEZONE_COCHE);
    const LONG nTexte = GetTaillePartie(PARTIEZONE_TEXTE).cy;
    const SIZE taille{coche.cx, nTexte > 0 ? nTexte : coche.cy};
    const LONG nMilieu = (zone.cy - taille.cy) / 2;
    if (st.nModePuce == PUCE_AUCUNE) return {rcDe(zone.cx - taille.cx - MARGE, nMilieu, taille), true};
    if (st.nVignette) return {rcDe(MARGE, nMilieu, taille), false};
    // Beside the caption, wherever the text below it leaves that.
    const LONG nPaire = nTexte + 1 + GetTaillePartie(PARTIEZONE_SOUSTEXTE).cy;
    const LONG nHaut = st.nModeSousTexte == SOUSTEXTE_LIGNES    ? HAUT
                       : st.nModeSousTexte == SOUSTEXTE_DESSOUS ? (zone.cy - nPaire) / 2
                                                                : nMilieu;
    return {rcDe(MARGE, nHaut, taille), false};
}

RECT CIZoneContenuIOSPlacement::CalculeRectVignette(const STDescriptionZoneContenu& st, const stCOCHE& stCoche) const
{
    constexpr int ECART = 2, BORD_GRILLE = 3;
    if (!st.nVignette) return {};
    const SIZE zone = GetTailleZone();
    if (st.bDescriptionGrille()) return {BORD_GRILLE, BORD_GRILLE, zone.cx - BORD_GRILLE - 1, zone.cx - BORD_GRILLE};
    const bool bLignes = st.nTypeChamp == TYPE_ZONEMULTILIGNE;
    const LONG nBord = bLignes ? 6 : 4;
    RECT rc{nBord, nBord, zone.cy - nBord, zone.cy - nBord};
    const bool bApresCoche = !IsRectEmpty(&stCoche.rc) && !stCoche.bADroite;
    OffsetRect(&rc, bApresCoche ? stCoche.rc.right + ECART : bLignes ? ECART : 0, 0);
    return rc;
}

RECT CIZoneContenuIOSPlacement::CalculeRectPuce(const STDescriptionZoneContenu& st)
{
    constexpr int MARGE_FLECHE = 11, MARGE = 4;
    if (st.nModePuce == PUCE_AUCUNE) return {};
    PreparePuce(st);
    const SIZE zone = GetTailleZone(), puce = GetTaillePartie(PARTIEZONE_PUCE);
    const SIZE taille{puce.cx, st.nModePuce == PUCE_INTERRUPTEUR ? puce.cy : zone.cy};
    return rcDe(zone.cx - (st.nModePuce == PUCE_FLECHE ? MARGE_FLECHE : MARGE) - taille.cx, (zone.cy - taille.cy) / 2,
                taille);
}

RECT CIZoneContenuIOSPlacement::CalculeRectTextes(const STDescriptionZoneContenu& st, const stCOCHE& stCoche,
                                                  const RECT& rcVignette, const RECT& rcPuce) const
{
    constexpr int MARGE = 4, ECART_VIGNETTE = 6, ECART = 2, HAUT = 3;
    if (!st.bAvecOption(OPTIONZONE_TEXTE)) return {};
    const SIZE zone = GetTailleZone();
    const bool bCoche = !IsRectEmpty(&stCoche.rc);
    const LONG nGauche = !IsRectEmpty(&rcVignette)     ? rcVignette.right + ECART_VIGNETTE
                         : bCoche && !stCoche.bADroite ? stCoche.rc.right + ECART
                                                       : MARGE;
    const LONG nDroite = !IsRectEmpty(&rcPuce)        ? rcPuce.left - ECART
                         : bCoche && stCoche.bADroite ? stCoche.rc.left - ECART
                                                      : zone.cx - MARGE;
    return {nGauche, HAUT, nDroite, zone.cy - ECART};
}

void CIZoneContenuIOSPlacement::PlaceTextes(const STDescriptionZoneContenu& st, const RECT& rcTextes)
{
    RECT rcTexte{}, rcSousTexte{};
    AligneSousTexte(st);
    if (!IsRectEmpty(&rcTextes)) {
        const LONG nZone = GetTailleZone().cy, nTexte = GetTaillePartie(PARTIEZONE_TEXTE).cy,
                   nSousTexte = GetTaillePartie(PARTIEZONE_SOUSTEXTE).cy;
        const auto Centre = [=](RECT& rc, LONG nHauteur) { OffsetRect(&rc, 0, (nZone - nHauteur) / 2 - rc.top); };
        rcTexte = {rcTextes.left, rcTextes.top, rcTextes.right, rcTextes.top + nTexte};
        rcSousTexte = {rcTextes.left, rcTexte.bottom + 1, rcTextes.right, rcTexte.bottom + 1 + nSousTexte};
        switch (st.nModeSousTexte) {
        case SOUSTEXTE_DESSOUS: {
            const LONG nDecalage = (nZone - (rcSousTexte.bottom - rcTexte.top)) / 2 - rcTexte.top;
            OffsetRect(&rcTexte, 0, nDecalage);
            OffsetRect(&rcSousTexte, 0, nDecalage);
            break;
        }
        case SOUSTEXTE_LIGNES:
            rcSousTexte.bottom = rcTextes.bottom - 2;
            break;
        case SOUSTEXTE_DROITE: {
            const LONG nMilieu = rcTextes.right - rcTextes.nLargeur() / 2;
            Centre(rcTexte, nTexte);
            Centre(rcSousTexte, nSousTexte);
            rcTexte.right = nMilieu;
            rcSousTexte.left = nMilieu + 2;
            break;
        }
        default:
            Centre(rcTexte, nTexte);
            rcSousTexte = {};
        }
    }
    PlaceOuMasquePartie(PARTIEZONE_TEXTE, rcTexte);
    PlaceOuMasquePartie(PARTIEZONE_SOUSTEXTE, rcSousTexte);
}

void CIZoneContenuIOSPlacement::Mesure(const STDescriptionZoneContenu& st)
{
    if (!std::exchange(m_bInitialise, true)) Initialise(st);
}

void CIZoneContenuIOSPlacement::PlaceContenu(const STDescriptionZoneContenu& st)
{
    Mesure(st);
    FixeTailleLigne(st);

    const stCOCHE stCoche = CalculeRectCoche(st);
    const RECT rcVignette = CalculeRectVignette(st, stCoche), rcPuce = CalculeRectPuce(st);
    PlaceOuMasquePartie(PARTIEZONE_COCHE, stCoche.rc);
    PlaceOuMasquePartie(PARTIEZONE_VIGNETTE, rcVignette);
    PlaceOuMasquePartie(PARTIEZONE_PUCE, rcPuce);
    PlaceTextes(st, CalculeRectTextes(st, stCoche, rcVignette, rcPuce));
    if (st.nModeLibelleGrille == 1) {
        constexpr int MARGE = 2;
        const SIZE zone = GetTailleZone();
        const LONG nBas = zone.cy - MARGE;
        PlaceOuMasquePartie(PARTIEZONE_LIBELLEGRILLE,
                            {MARGE, nBas - GetTaillePartie(PARTIEZONE_LIBELLEGRILLE).cy, zone.cx - MARGE, nBas});
    }
    // What the row holds is drawn again only when its height changes.
    const SIZE taille = GetTailleZone();
    FixeTailleZone({taille.cx, taille.cy + 1});
    FixeTailleZone(taille);
}

// ---- Controls of a window -------------------------------------------------------------------------------------------

RECT CIZoneContenuIOSPlacement_EChamp::GetRectLigne() const
{
    const CEBase* pclLigne = m_tabParties[PARTIEZONE_LIGNE];
    return pclLigne->nGetTypeElement() == TYPE_ZONEREPETEE ? pclLigne->GetRectInterne() : pclLigne->GetRect();
}

SIZE CIZoneContenuIOSPlacement_EChamp::GetTailleSimple(SIZE taille) const
{
    return {MulDiv(taille.cx, 100, m_nPourcentage), MulDiv(taille.cy, 100, m_nPourcentage)};
}

SIZE CIZoneContenuIOSPlacement_EChamp::GetTailleZone() const { return GetTailleSimple(GetRectLigne().GetTaille()); }

// The texts fit in at least.
void CIZoneContenuIOSPlacement_EChamp::Initialise(const STDescriptionZoneContenu& st)
{
    constexpr LONG MARGE = 5;
    m_nPourcentage = nAppliqueEchellePlateforme(m_tabParties[PARTIEZONE_LIGNE]->pGetPlateformeElement(), 100);
    for (std::size_t i = PARTIEZONE_TEXTE; i < m_tabParties.size(); ++i)
        m_tabTailles[i] = m_tabParties[i] ? GetTailleSimple(m_tabParties[i]->GetTaille()) : SIZE{};
    m_tailleInitiale = GetTailleZone();
    const bool bDessous = st.nModeSousTexte == SOUSTEXTE_DESSOUS || st.nModeSousTexte == SOUSTEXTE_LIGNES;
    m_tailleInitiale.cy = std::max(m_tailleInitiale.cy, m_tabTailles[PARTIEZONE_TEXTE].cy + MARGE +
                                                            (bDessous ? m_tabTailles[PARTIEZONE_SOUSTEXTE].cy : 0));
}

void CIZoneContenuIOSPlacement_EChamp::FixeTailleZone(SIZE taille)
{
    CEBase& clLigne = *m_tabParties[PARTIEZONE_LIGNE];
    taille = {MulDiv(taille.cx, m_nPourcentage, 100), MulDiv(taille.cy, m_nPourcentage, 100)};
    if (CEChampZoneRepete* pclZone = pCastCEChampZoneRepete(&clLigne))
        pclZone->ModifieRectInterne({0, 0, taille.cx, taille.cy});
    else if (clLigne.nGetTypeElement() == TYPE_LIGNEZONEMULTILIGNE)
        clLigne.bEcritProp(PROP_HAUTEURINITIALE, static_cast<int>(taille.cy));
}

void CIZoneContenuIOSPlacement_EChamp::PlacePartie(ePARTIEZONE ePartie, const RECT& rc)
{
    if (!m_tabParties[ePartie]) return;
    const RECT rcLigne = GetRectLigne();
    RECT rcPartie = rc;
    for (LONG RECT::*pCote : {&RECT::left, &RECT::top, &RECT::right, &RECT::bottom})
        rcPartie.*pCote = MulDiv(rcPartie.*pCote, m_nPourcentage, 100);
    OffsetRect(&rcPartie, rcLigne.left, rcLigne.top);
    m_tabParties[ePartie]->ModifieRect(rcPartie);
}

void CIZoneContenuIOSPlacement_EChamp::AffichePartie(ePARTIEZONE ePartie, bool bVisible)
{
    if (m_tabParties[ePartie]) m_tabParties[ePartie]->bEcritProp(PROP_VISIBLEINITIAL, bVisible);
}

// ---- The example of a dialog ----------------------------------------------------------------------------------------

namespace {
constexpr const char16_t* s_tabNoms[NB_PARTIESZONE] = {
    nullptr, u"LIB_Text", u"LIB_SubText", u"Img_Vignette", u"Img_CheckMark", u"Img_Disclosure", nullptr};
constexpr const char16_t* s_tabImagesPuce[] = {u"", u"chevron-right", u"information-outline", u"toggle-switch"};
// Controls of the example are as large as their texts and icons.
constexpr SIZE s_tabTaillesExemple[NB_PARTIESZONE] = {{}, {120, 20}, {120, 17}, {36, 36}, {20, 20}, {22, 22}, {}};
} // namespace

CIZoneContenuIOSPlacement_Exemple::CIZoneContenuIOSPlacement_Exemple(const CXYString& sZone)
    : m_sZone(sZone.bEstVide() ? CXYString(u"ZRExemple") : sZone)
{
}

void CIZoneContenuIOSPlacement_Exemple::Initialise(const STDescriptionZoneContenu&)
{
    m_tailleInitiale = GetTailleZone();
}

SIZE CIZoneContenuIOSPlacement_Exemple::GetTailleZone() const
{
    return {nLitPropEntierChamp(m_sZone, PROP_LARGEURVIVANTE), nLitPropEntierChamp(m_sZone, PROP_HAUTEURVIVANTE)};
}

void CIZoneContenuIOSPlacement_Exemple::FixeTailleZone(SIZE taille)
{
    EcritPropChamp(m_sZone, PROP_LARGEURVIVANTE, taille.cx);
    EcritPropChamp(m_sZone, PROP_HAUTEURVIVANTE, taille.cy);
}

void CIZoneContenuIOSPlacement_Exemple::PlacePartie(ePARTIEZONE ePartie, const RECT& rc)
{
    if (!s_tabNoms[ePartie]) return;
    EcritPropChamp(s_tabNoms[ePartie], PROP_XVIVANT, nLitPropEntierChamp(m_sZone, PROP_XVIVANT) + rc.left);
    EcritPropChamp(s_tabNoms[ePartie], PROP_YVIVANT, nLitPropEntierChamp(m_sZone, PROP_YVIVANT) + rc.top);
    EcritPropChamp(s_tabNoms[ePartie], PROP_LARGEURVIVANTE, rc.nLargeur());
    EcritPropChamp(s_tabNoms[ePartie], PROP_HAUTEURVIVANTE, rc.nHauteur());
}

SIZE CIZoneContenuIOSPlacement_Exemple::GetTaillePartie(ePARTIEZONE ePartie) const
{
    return s_tabTaillesExemple[ePartie];
}

void CIZoneContenuIOSPlacement_Exemple::AffichePartie(ePARTIEZONE ePartie, bool bVisible)
{
    if (s_tabNoms[ePartie]) AfficheMasqueChamp(s_tabNoms[ePartie], bVisible);
}

void CIZoneContenuIOSPlacement_Exemple::PreparePuce(const STDescriptionZoneContenu& st)
{
    const bool bConnue = st.nModePuce > PUCE_AUCUNE && st.nModePuce <= PUCE_INTERRUPTEUR;
    EcritValeurChamp(s_tabNoms[PARTIEZONE_PUCE], s_tabImagesPuce[bConnue ? st.nModePuce : PUCE_AUCUNE]);
}

void CIZoneContenuIOSPlacement_Exemple::AligneSousTexte(const STDescriptionZoneContenu& st)
{
    EcritPropChamp(s_tabNoms[PARTIEZONE_SOUSTEXTE], PROP_CADRAGEH,
                   st.nModeSousTexte == SOUSTEXTE_DROITE ? CADRAGE_DROITE : CADRAGE_GAUCHE);
}
