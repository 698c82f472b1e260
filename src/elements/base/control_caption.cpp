// The caption of a control.

#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/sizes_elsewhere.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/gdi.h"
#include "styles/values/style_access.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <tuple>

constexpr int SOUSOBJET_LIBELLE = 5;
constexpr int INTERIEUR_MIN = 40;

SIZE TailleTexteChamp(const LOGFONTW& stPolice, const CXYString& sTexte, int nLargeur)
{
    const HDC hdc = CreateCompatibleDC(nullptr);
    const HFONT hPolice = CreateFontIndirectW(&stPolice);
    const HGDIOBJ hAvant = SelectObject(hdc, hPolice);
    RECT rc{0, 0, nLargeur, 0};
    DrawTextW(hdc, sTexte, -1, &rc, DT_CALCRECT | (nLargeur > 0 ? DT_WORDBREAK : 0));
    SelectObject(hdc, hAvant);
    DeleteObject(hPolice);
    DeleteDC(hdc);
    return {rc.right, rc.bottom};
}

// An empty caption has the room that the body leaves at its left.
bool CEChamp::bGetRectLibelle(RECT& rc) const
{
    if (bGetRectZone(ZONE_LIBELLE, -1, rc)) return true;
    if (!m_clLibelle || !m_clLibelle->bAffiche()) return false;
    rc = GetRect();
    rc.right = m_clLibelle->GetRectCorps(rc).left;
    return rc.right > rc.left;
}

void CEChamp::DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const
{
    stLIBELLEDESSIN stLibelle;
    stLibelle.pclElement = this;
    if (bGetRectLibelle(stLibelle.rc)) tabLibelles.push_back(stLibelle);
}

ITexteStyle* CEChamp::pGetPoliceSousObjet(int nPartie, int nIndice) const
{
    if (nPartie != SOUSOBJET_LIBELLE || nIndice != 0 || !m_clApparence) return nullptr;
    return CTReference<ILibelle>::Adopte(m_clApparence->pGetCadreLibelle())->pGetTexte();
}

void CEChamp::CalculeTaillesTexte(std::vector<stTAILLETEXTE>& tabTailles) const
{
    const auto clTexte = CTReference<ITexteStyle>::Adopte(pGetPoliceSousObjet(SOUSOBJET_LIBELLE, 0));
    if (!clTexte) return;
    LOGFONTW stPolice;
    clTexte->GetPolice(stPolice);
    stPolice.lfHeight = nAppliqueEchellePlateforme(pGetPlateformeElement(), stPolice.lfHeight);
    CListeDepMulti tabTextes;
    nListeTextesAgencements(tabTextes, PROP_LIBELLE, 0);
    for (const stDEPMULTI& stTexte : tabTextes)
        tabTailles.push_back({stTexte.nLangue, TailleTexteChamp(stPolice, stTexte.sValeur)});
}

static int nGetLargeurLibelle(const CEChamp& clChamp)
{
    std::vector<stTAILLETEXTE> tabTailles;
    clChamp.CalculeTaillesTexte(tabTailles);
    LONG nLargeur = 0;
    for (const stTAILLETEXTE& st : tabTailles) nLargeur = std::max(nLargeur, st.taille.cx);
    return static_cast<int>(nLargeur);
}

void AjusteAuLibelle(CEChamp& clChamp, bool bForce)
{
    if (const int nLargeur = nGetLargeurLibelle(clChamp); nLargeur > 0) clChamp.AjusteLargeurLibelle(nLargeur, bForce);
}

void AjusteAuLibelleSurPlace(CEChamp& clChamp, bool bAgrandit)
{
    const int nLargeur = nGetLargeurLibelle(clChamp);
    stGEOMETRIELIBELLE stAvant;
    if (nLargeur <= 0 || !clChamp.bSauveGeometrieLibelle(stAvant)) return;
    const RECT rc = clChamp.GetRect(), rcInterneAvant = clChamp.GetRectInterne();
    clChamp.AjusteLargeurLibelle(nLargeur, false);
    const bool bManquait = clChamp.GetTaille().cx > rc.nLargeur();
    if (bManquait && bAgrandit) return;
    if (bManquait) clChamp.ModifieRect(rc);
    const RECT rcInterne = clChamp.GetRectInterne();
    if (bManquait && rcInterne.nLargeur() >= INTERIEUR_MIN && rcInterne.right <= rc.right) return;
    clChamp.RestaureGeometrieLibelle(stAvant);
    clChamp.ModifieRect(rc);
    if (clChamp.bACadreInterne()) clChamp.ModifieRectInterne(rcInterneAvant);
}

namespace {
bool bACote(const stGEOMETRIELIBELLE& st)
{
    return st.nPosition == LIBELLE_GAUCHE || st.nPosition == LIBELLE_GAUCHEDEHORS;
}

bool bLibelleEntier(const CEChamp& clChamp)
{
    RECT rc{};
    clChamp.bGetRectLibelle(rc);
    return nGetLargeurLibelle(clChamp) <= rc.nLargeur();
}

bool bAvecOptions(const CEBase& clElement)
{
    constexpr int TYPES[] = {TYPE_INTERRUPTEUR, TYPE_SELECTEUR, TYPE_BASCULE};
    return std::ranges::count(TYPES, clElement.nGetTypeElement());
}

bool bToutTexte(const CEBase& clElement)
{
    return clElement.nGetTypeElement() == TYPE_LIBELLE || clElement.nGetTypeElement() == TYPE_BOUTON;
}

bool bFenetre(const CEBase& clElement) { return clElement.nGetTypeElement() == TYPE_SUPPORTFENETRE; }

// What lies below the caption keeps its height.
bool bGardeCorps(const CEBase& clElement)
{
    constexpr int JAUGES[] = {TYPE_JAUGE, TYPE_POTAR};
    return bFenetre(clElement) || std::ranges::count(JAUGES, clElement.nGetTypeElement());
}

LONG nGetHauteurCorps(CEChamp& clChamp)
{
    return (bFenetre(clChamp) ? clChamp.pGetChampVivant()->GetRectClient()
                              : clChamp.pGetObjetLibelle()->GetRectCorps(clChamp.GetRect()))
        .nHauteur();
}

LONG nGetHauteurLigne(const CEChamp& clChamp, int nPartie)
{
    LOGFONTW stPolice;
    CTReference<ITexteStyle>::Adopte(clChamp.pGetObjetChamp()->pGetTexte(nPartie))->GetPolice(stPolice);
    stPolice.lfHeight = nAppliqueEchellePlateforme(clChamp.pGetPlateformeElement(), stPolice.lfHeight);
    return TailleTexteChamp(stPolice, u"Ag").cy;
}

constexpr LONG BORDS_BOUTON = 8;

// By how much the control is too low for its options, its words or the caption beside it, or its inner frame for a line
// of what is typed there.
LONG nGetManqueTexte(const CEChamp& clChamp)
{
    if (bAvecOptions(clChamp) || clChamp.nGetTypeElement() == TYPE_LIBELLE) {
        SIZE taille;
        RECT rc;
        return clChamp.bGetTailleAjustee(taille, rc, true) ? rc.bottom - clChamp.GetRect().bottom : 0;
    }
    if (!clChamp.pGetObjetChamp()) return 0;
    constexpr int AVEC_SAISIE[] = {TYPE_SAISIE, TYPE_COMBO, TYPE_COMBOTABLE}, BORDS = 4;
    stGEOMETRIELIBELLE st;
    RECT rc = clChamp.GetRectLocal();
    const bool bACote = clChamp.bSauveGeometrieLibelle(st) && ::bACote(st) && clChamp.bGetRectLibelle(rc);
    const LONG nManque = bACote || clChamp.nGetTypeElement() == TYPE_BOUTON
                             ? nGetHauteurLigne(clChamp, PARTIE_LIBELLE) - rc.nHauteur()
                             : 0;
    if (!std::ranges::count(AVEC_SAISIE, clChamp.nGetTypeElement())) return nManque;
    return std::max(nManque,
                    nGetHauteurLigne(clChamp, PARTIE_TEXTESAISIE) + BORDS - clChamp.GetRectInterne().nHauteur());
}

// How high it has to be when it is so wide: a caption that fits on one line here may need several.
LONG nGetBesoin(CEChamp& clChamp, LONG nLargeur)
{
    const RECT rc = clChamp.GetRect();
    clChamp.ModifieRect({rc.left, rc.top, rc.left + nLargeur, rc.bottom});
    const LONG nBesoin = rc.nHauteur() + nGetManqueTexte(clChamp);
    clChamp.ModifieRect(rc);
    return nBesoin;
}

// Of what is typed, as far as its type or its length tells; else 0.
LONG nGetLargeurContenu(const CEChamp& clChamp)
{
    int cx = 0, cy;
    return clChamp.nGetTypeElement() == TYPE_SAISIE && clChamp.bGetTailleContenu(cx, cy) ? cx : 0;
}

// Words of a label go to the next line where there is room for one.
bool bSurUneLigne(const CEChamp& clChamp)
{
    RECT rc{};
    return clChamp.nGetTypeElement() == TYPE_LIBELLE && clChamp.bGetRectLibelle(rc) &&
           rc.nHauteur() < 2 * nGetHauteurLigne(clChamp, PARTIE_LIBELLE);
}

// By how much the control is too narrow for that, for its options or its line.
LONG nGetManqueLargeur(const CEChamp& clChamp)
{
    SIZE taille;
    RECT rc;
    if (!bAvecOptions(clChamp) && !bSurUneLigne(clChamp))
        return nGetLargeurContenu(clChamp) - clChamp.GetRectInterne().nLargeur();
    return clChamp.bGetTailleAjustee(taille, rc, true) ? rc.nLargeur() - clChamp.GetTaille().cx : 0;
}

// At its sides.
struct stCOTES
{
    LONG nGauche, nDroite;
};

// Before the next control and the edge of their container; in that layout, if one is given.
stCOTES stGetPlaceLibre(const CEChamp& clChamp, const CAgencementEd* pclLa = nullptr)
{
    constexpr LONG ECART = 4;
    const CEBase* pclParent = clChamp.pGetParentBase();
    RECT rcDedans;
    if (!pclParent || !pclParent->bGetRectClient(rcDedans)) return {};
    const SIZE ecart = pclLa ? GetEcartLa(*pclParent, *pclLa) : SIZE{};
    const auto rcGet = [&](const CEBase& cl) { return pclLa ? rcGetLa(cl, *pclLa, ecart) : cl.GetRect(); };
    const RECT rc = rcGet(clChamp);
    rcDedans.right += ecart.cx;
    for (int i = 0; const CEBase* pcl = pclParent->pGetEnfantBase(i); ++i)
        if (const RECT rcAutre = rcGet(*pcl); rcAutre.top < rc.bottom && rcAutre.bottom > rc.top) {
            if (rcAutre.left >= rc.right) rcDedans.right = std::min(rcDedans.right, rcAutre.left);
            if (rcAutre.right <= rc.left) rcDedans.left = std::max(rcDedans.left, rcAutre.right);
        }
    return {std::max(rc.left - ECART - rcDedans.left, LONG{0}), std::max(rcDedans.right - ECART - rc.right, LONG{0})};
}

// As far as there is room, if possible so that the text of a label ends where it ended, or keeps its middle, as it is
// aligned.
stCOTES stElargit(const CEChamp& clChamp, LONG nManque, const CAgencementEd* pclLa = nullptr)
{
    const stCOTES st = stGetPlaceLibre(clChamp, pclLa);
    int nCadrage = CADRAGE_GAUCHE;
    if (clChamp.nGetTypeElement() == TYPE_LIBELLE && !(nCadrage = clChamp.nLitProp(PROP_CADRAGEH)))
        nCadrage = nLitStyle(*clChamp.pGetObjetChamp(), {PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTH});
    if (nCadrage == CADRAGE_GAUCHE) return {0, std::min(nManque, st.nDroite)};
    if (nCadrage == CADRAGE_CENTRE) nManque += nManque % 2;
    const LONG nGauche = std::min(nCadrage == CADRAGE_CENTRE ? nManque / 2 : nManque, st.nGauche),
               nDroite = std::min(nManque - nGauche, st.nDroite);
    return {std::min(nManque - nDroite, st.nGauche), nDroite}; // what one side lacks, the other gives
}
} // namespace

CSuitLibelle::CSuitLibelle(CEBase& clElement, bool bApparence)
    : m_pclChamp(clElement.bACadreInterne() || bAvecOptions(clElement) || bToutTexte(clElement) ||
                         bGardeCorps(clElement)
                     ? clElement.pCastCEChamp()
                     : nullptr),
      m_bApparence(bApparence)
{
    if (!m_pclChamp) return;
    if (bGardeCorps(clElement)) {
        m_rcAvant.bottom = nGetHauteurCorps(*m_pclChamp);
        return;
    }
    m_nBesoinAvant = m_pclChamp->GetTaille().cy + nGetManqueTexte(*m_pclChamp);
    m_nBesoinLargeAvant = m_pclChamp->GetTaille().cx + nGetManqueLargeur(*m_pclChamp);
    m_bContenuEntier = m_pclChamp->GetTaille().cx >= m_nBesoinLargeAvant;
    if (!m_pclChamp->bACadreInterne() || !m_pclChamp->bSauveGeometrieLibelle(m_stAvant)) return;
    m_bEntier = bACote(m_stAvant) && bLibelleEntier(*m_pclChamp);
    m_nLargeurAvant = nGetLargeurLibelle(*m_pclChamp);
    m_rcAvant = m_pclChamp->pGetObjetLibelle()->GetRectCorps(m_pclChamp->GetRect()); // of a looper, not its first row
}

void CSuitLibelle::Ajuste()
{
    if (!m_pclChamp) return;
    const LONG nAvant = m_pclChamp->GetTaille().cy;
    RECT rc = m_pclChamp->GetRect();
    if (bGardeCorps(*m_pclChamp)) {
        rc.bottom += m_rcAvant.nHauteur() - nGetHauteurCorps(*m_pclChamp);
        m_pclChamp->ModifieRect(rc);
        return AjusteAilleurs(rc.nHauteur() - nAvant);
    }
    AjusteLibelle();
    rc = m_pclChamp->GetRect();
    const LONG nPlusHaut = rc.nHauteur() - nAvant;
    m_nBesoinAvant += nPlusHaut;
    m_nBesoin = rc.nHauteur() + nGetManqueTexte(*m_pclChamp);
    if (m_pclChamp->nGetTypeElement() == TYPE_BOUTON) // its letters keep clear of its border, as far as they did
        m_nBesoin += std::clamp(rc.nHauteur() - m_nBesoinAvant, LONG{0}, BORDS_BOUTON);
    rc.bottom = rc.top + nAvecContenu(rc.nHauteur());
    m_nBesoinLarge = rc.nLargeur() + nGetManqueLargeur(*m_pclChamp);
    if (const LONG nManque = m_nBesoinLarge - rc.nLargeur(); m_bContenuEntier && nManque > 0) {
        const stCOTES st = stElargit(*m_pclChamp, nManque);
        m_nPlusAGauche = st.nGauche;
        rc.left -= st.nGauche;
        rc.right += st.nDroite;
    }
    if (rc != m_pclChamp->GetRect()) m_pclChamp->ModifieRect(rc);
    AjusteAilleurs(nPlusHaut);
}

// Options that come never lie on those that there were.
LONG CSuitLibelle::nAvecContenu(LONG nHauteur) const
{
    const bool bEntier = nHauteur >= m_nBesoinAvant || (bAvecOptions(*m_pclChamp) && m_nBesoin > m_nBesoinAvant);
    return bEntier ? std::max(nHauteur, m_nBesoin) : nHauteur;
}

void CSuitLibelle::AjusteAilleurs(LONG nPlusHaut) const
{
    CEChamp& clChamp = *m_pclChamp;
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clChamp);
    const bool bAutreApparence = pclManager && pclManager->bEstDissociee(clChamp, PROP_STYLE);
    if (bAutreApparence && m_bApparence) return;
    const bool bLargeurPropre = pclManager && pclManager->bEstDissociee(clChamp, PROP_LARGEURINITIALE);
    stGEOMETRIELIBELLE stApres;
    RECT rcLibelle{};
    const bool bDeplace =
        clChamp.bACadreInterne() && clChamp.bSauveGeometrieLibelle(stApres) && bACote(stApres) != bACote(m_stAvant);
    const bool bLibelle = m_bEntier && clChamp.bGetRectLibelle(rcLibelle);
    constexpr int ESPACE = 8; // at most, between the caption and the frame
    const LONG nIci = clChamp.nLitProp(PROP_LARGEURLIBELLE), nMarges = nIci - rcLibelle.nLargeur(),
               nLargeur = bLibelle ? nGetLargeurLibelle(clChamp) : 0;
    ChangeTaillesAilleurs(clChamp, [&](stTAILLEAILLEURS& st, const CAgencementEd& clAgencement) {
        if (bAutreApparence) {
            if (m_nBesoin > m_nBesoinAvant) st.nHauteur = MulDiv(st.nHauteur, m_nBesoin, m_nBesoinAvant);
            return;
        }
        st.nHauteur = nAvecContenu(st.nHauteur + nPlusHaut);
        if (bDeplace)
            st.nLargeurLibelle = std::clamp<LONG>(st.nLargeur - INTERIEUR_MIN, 0, nIci);
        else if (bLibelle && st.nLargeurLibelle - nMarges >= m_nLargeurAvant &&
                 st.nLargeur - nLargeur - nMarges >= INTERIEUR_MIN)
            st.nLargeurLibelle = std::max(st.nLargeurLibelle, std::min(nIci, nLargeur + nMarges + ESPACE));
        if (!bLargeurPropre) {
            st.nX -= m_nPlusAGauche;
            return;
        }
        const LONG nSansLibelle = st.nLargeur - (st.nLargeurLibelle - nIci), nManque = m_nBesoinLarge - nSansLibelle;
        if (nSansLibelle >= m_nBesoinLargeAvant && nManque > 0) {
            const stCOTES stPlus = stElargit(clChamp, nManque, &clAgencement);
            st.nX -= stPlus.nGauche;
            st.nLargeur += stPlus.nGauche + stPlus.nDroite;
        }
        if (!bAvecOptions(clChamp) || nGetBesoin(clChamp, st.nLargeur) <= m_nBesoin) return;
        st.nLargeur +=
            stElargit(clChamp, std::max(clChamp.GetTaille().cx - st.nLargeur, LONG{0}), &clAgencement).nDroite;
        st.nHauteur = std::max(st.nHauteur, nGetBesoin(clChamp, st.nLargeur));
    });
}

void CSuitLibelle::AjusteLibelle()
{
    stGEOMETRIELIBELLE st;
    if (!m_pclChamp->bACadreInterne() || !m_pclChamp->bSauveGeometrieLibelle(st)) return;
    if (bACote(st) == bACote(m_stAvant)) {
        if (m_bEntier && !bLibelleEntier(*m_pclChamp)) AjusteAuLibelleSurPlace(*m_pclChamp);
        return;
    }
    IObjetLibelle& clLibelle = *m_pclChamp->pGetObjetLibelle();
    RECT rc = m_pclChamp->GetRect();
    if (bACote(st))
        AjusteAuLibelle(*m_pclChamp, false);
    else {
        clLibelle.FixeTailles(0, st.n2);
        clLibelle.FixeMarges({0, st.rcMarges.top, st.rcMarges.right, st.rcMarges.bottom});
    }
    const RECT rcInterne = clLibelle.GetRectCorps({rc.left, rc.top, rc.right, rc.top + 1000});
    rc.bottom = rcInterne.top + (m_rcAvant.bottom - m_rcAvant.top) + (rc.top + 1000 - rcInterne.bottom);
    m_pclChamp->ModifieRect(rc);
}

// ---- Fields below each other ----------------------------------------------------------------------------------------

static LONG nGetPlaceACote(const CEChamp& clChamp) // that its caption has beside it
{
    stGEOMETRIELIBELLE st;
    return clChamp.bSauveGeometrieLibelle(st) && bACote(st) ? clChamp.GetRectInterne().left - clChamp.GetRect().left
                                                            : 0;
}

CChampsAlignes::CChampsAlignes(std::span<CEBase* const> tabElements)
{
    std::map<std::tuple<const CEBase*, LONG, LONG>, std::vector<CEChamp*>> tabColonnes;
    for (CEBase* pcl : tabElements)
        if (CEChamp* pclChamp = pcl->bACadreInterne() ? pcl->pCastCEChamp() : nullptr)
            if (const LONG nPlace = nGetPlaceACote(*pclChamp))
                tabColonnes[{pcl->pGetParentBase(), pcl->GetRect().left, nPlace}].push_back(pclChamp);
    for (auto& [clCle, tabChamps] : tabColonnes) m_tabColonnes.push_back(std::move(tabChamps));
}

void CChampsAlignes::Aligne() const
{
    for (const std::vector<CEChamp*>& tabChamps : m_tabColonnes) {
        const LONG nVoulue =
            std::ranges::max(tabChamps | std::views::transform([](auto* pcl) { return nGetPlaceACote(*pcl); }));
        for (CEChamp* pcl : tabChamps) {
            const LONG nPlace = nGetPlaceACote(*pcl);
            if (nPlace == nVoulue || nPlace == 0) continue;
            RECT rc = pcl->GetRect(), rcInterne = pcl->GetRectInterne();
            const LONG nAvant = rcInterne.nLargeur(), nMini = std::max<LONG>(INTERIEUR_MIN, nGetLargeurContenu(*pcl)),
                       nReste = nAvant - (nVoulue - nPlace);
            const LONG nLargeur = std::max(nReste, std::min({nAvant, nMini, nReste + stGetPlaceLibre(*pcl).nDroite}));
            rcInterne.left += nVoulue - nPlace;
            rc.right += rcInterne.left + nLargeur - rcInterne.right;
            rcInterne.right = rcInterne.left + nLargeur;
            pcl->ModifieRectAvecInterieur(rc, rcInterne);
        }
    }
}

// ---- What is known of the caption -----------------------------------------------------------------------------------

bool CEChamp::bGetPositionMaxLettreAppel(POINT& pt) const
{
    std::vector<stPOSITIONLETTRE> tabPositions;
    bListePositionsLettreAppel(tabPositions);
    if (tabPositions.empty()) return false;
    pt = tabPositions.front().pt;
    for (const stPOSITIONLETTRE& stPosition : tabPositions)
        pt = {std::max(pt.x, stPosition.pt.x), std::max(pt.y, stPosition.pt.y)};
    return true;
}

bool CEChamp::bSauveGeometrieLibelle(stGEOMETRIELIBELLE& stGeometrie) const
{
    if (!m_clLibelle) return false;
    stGeometrie.nPosition = m_clLibelle->nGetModePosition();
    m_clLibelle->GetTailles(stGeometrie.n1, stGeometrie.n2);
    stGeometrie.nAjoutGauche = m_clLibelle->nGetAjoutGauche();
    m_clLibelle->GetMarges(stGeometrie.rcMarges);
    return true;
}

void CEChamp::RestaureGeometrieLibelle(const stGEOMETRIELIBELLE& stGeometrie)
{
    if (!m_clLibelle) return;
    m_clLibelle->FixeModePosition(stGeometrie.nPosition);
    m_clLibelle->FixeTailles(stGeometrie.n1, stGeometrie.n2);
    m_clLibelle->FixeAjoutGauche(stGeometrie.nAjoutGauche);
    m_clLibelle->FixeMarges(stGeometrie.rcMarges);
    ReappliqueStyle();
}
