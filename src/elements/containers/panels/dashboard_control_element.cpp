#include "elements/containers/panels/dashboard_control_element.h"

#include "editing/trackers/dashboard_mouse.h"
#include "editing/trackers/mouse_drag.h"
#include "editing/trackers/scroll_bar_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/base/flag_block.h"
#include "elements/base/part_frames.h"
#include "elements/containers/panels/dashboard_widget_element.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"
#include "elements/properties/anchoring_values.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/stack_group.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/dashboard.h"
#include "platform/live/interface/property_ids.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
const CTypeFabrique s_clType(CEChampTableauDeBord::TYPE, pNouvelElement<CEChampTableauDeBord>);

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementLibelleCelluleTdb", 1},
    {u"CStyleElementCadreCelluleTdb", 2},
    {u"CStyleElementLibelleCelluleTdbModif", 1},
    {u"CStyleElementCadreCelluleTdbModif", 2},
    {u"CStyleElementAscenseurTableauDeBord", 3, true},
};
constexpr stPARTIESTYLE PARTIE_MOBILE{u"CStyleElementTDBCouleurBarreBouton", 2};

class CAscenceurTrackerTableauDeBord final : public CAscenceurTracker
{
public:
    CAscenceurTrackerTableauDeBord(const CAscenseurVivant& clAscenseur, const CEChamp& clTableau)
        : CAscenceurTracker(clAscenseur), m_clTableau(clTableau)
    {
    }

private:
    RECT GetRectElement() const override { return m_clTableau.GetRect(); }
    RECT GetRectContenu() const override { return m_clTableau.GetRect(); }

    const CEChamp& m_clTableau;
};
} // namespace

CEChampTableauDeBord::CEChampTableauDeBord(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTElementConteneur(pclParent, pclVivant)
{
    Construit();
}

CEChampTableauDeBord::~CEChampTableauDeBord() { TerminePeinture(); }

void CEChampTableauDeBord::InitialiseChamp(bool bNouveau)
{
    constexpr int LIBELLE_EN_HAUT = 3;
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    if (!bNouveau) return ReconstruitSousElements();
    bEcritProp(PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER);
    bEcritProp(PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER);
    bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_LARGEURETHAUTEUR);
    pGetObjetLibelle()->FixeAffiche(false);
    pGetObjetLibelle()->FixeModePosition(LIBELLE_EN_HAUT);
    bModifieEtat(ETAT_CALQUE_4, true);
}

CStyleElement* CEChampTableauDeBord::pCreeElementStyle(int nIndice)
{
    const bool bMobile = nIndice == std::ssize(PARTIES) - 1 && bPlateformeMobile();
    return bMobile ? pCreePartieStyle(*this, {&PARTIE_MOBILE, 1}, 0) : pCreePartieStyle(*this, PARTIES, nIndice);
}

// ---- Widgets --------------------------------------------------------------------------------------------------------

bool CEChampTableauDeBord::bAccepteEnfantType(int nType) const { return nType == CEWidgetTDB::TYPE; }

CEWidgetTDB& CEChampTableauDeBord::pAjouteWidget(IObjetVivant* pclVivant, int nIndice)
{
    auto pclWidget = std::make_unique<CEWidgetTDB>(this, pclVivant);
    pclWidget->CopieAgencementsDe(*this);
    pclWidget->InitialiseValeursAgencement(true, !pclVivant);
    AjouteFils(pclWidget.get(), nIndice);
    return *pclWidget.release();
}

CEWidgetTDB& CEChampTableauDeBord::pCreeWidget(int nIndice)
{
    CEWidgetTDB& clWidget = pAjouteWidget(nullptr, nIndice);
    clWidget.pGetObjetAssocie()->FixeTaille({1, 1});
    return clWidget;
}

// The elements that are there stand for the widgets that were read.
void CEChampTableauDeBord::ReconstruitSousElements()
{
    IObjetVivant& clVivant = *pGetChampVivant();
    for (int i = 0; i < std::max(nGetNbFils(), clVivant.nNb(eListeVivante::WIDGETS)); ++i) {
        auto* pclWidget = static_cast<CEWidgetTDB*>(pGetFils(i));
        IObjetVivant* pclLu = clVivant.pGet(eListeVivante::WIDGETS, i);
        if (!pclWidget)
            pAjouteWidget(pclLu, -1);
        else if (!pclLu)
            clVivant.Insere(eListeVivante::WIDGETS, -1, pclWidget->pGetObjetAssocie());
        else if (pclLu != pclWidget->pGetObjetAssocie())
            pclWidget->ChangeVivant(pclLu);
    }
}

void CEChampTableauDeBord::EchangeWidgets(int i, int j)
{
    if (i == j || !pGetFils(i) || !pGetFils(j)) return;
    pGetChampVivant()->Echange(eListeVivante::WIDGETS, i, j);
    EchangeFils(i, j);
}

int CEChampTableauDeBord::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    const int nAncien = nIndiceFils(pclEnfant), nCible = pGetFils(nIndice) ? nIndice : nGetNbFils() - 1;
    const int nPas = nCible > nAncien ? 1 : -1;
    for (int i = nAncien; nAncien >= 0 && i != nCible; i += nPas) EchangeWidgets(i, i + nPas);
    return nAncien;
}

SIZE CEChampTableauDeBord::GetTailleCellule(int nLignes) const
{
    const RECT rc = pGetObjetLibelle()->GetRectCorps(GetRect());
    const auto nPart = [](LONG nTout, int nNb, int nMarge) {
        const std::int64_t n = std::max(1, nNb);
        return static_cast<LONG>(std::max<std::int64_t>(1, (nTout - (n + 1) * std::max(0, nMarge)) / n));
    };
    return {nPart(rc.nLargeur(), nLitProp(PROP_ATTNBCOLONNE), nLitProp(PROP_MARGELARGEUR)),
            nPart(rc.nHauteur(), nLignes, nLitProp(PROP_MARGEHAUTEUR))};
}

// ---- Window ---------------------------------------------------------------------------------------------------------

bool CEChampTableauDeBord::bCreeFenetre(HWND hwndParent)
{
    if (!CTElementConteneur::bCreeFenetre(hwndParent)) return false;
    AttacheExemple();
    return true;
}

bool CEChampTableauDeBord::bCreeFenetreApercu(HWND hwndParent)
{
    if (!CTElementConteneur::bCreeFenetreApercu(hwndParent)) return false;
    AttacheExemple();
    return true;
}

void CEChampTableauDeBord::DetruitFenetre()
{
    TerminePeinture();
    CTElementConteneur::DetruitFenetre();
}

void CEChampTableauDeBord::RemplitContenuExemple(const CAny&)
{
    for (CEBase* pclWidget : m_tabFils) pclWidget->RafraichitContenuInitial();
}

// ---- Values ---------------------------------------------------------------------------------------------------------

bool CEChampTableauDeBord::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId == PROP_ATTNBCOLONNE) return LitPropBase(PROP_NBCOLONNEVIVANT, clValeur);
    if (nId != PROP_ATTAPERCUFENINT100) return CEChamp::LitPropEtendue(nId, clValeur);
    clValeur.AffecteBooleen(m_bChargeApercu);
    return true;
}

bool CEChampTableauDeBord::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId == PROP_ATTNBCOLONNE) return bEcritPropBase(PROP_NBCOLONNEVIVANT, clValeur);
    if (nId != PROP_ATTAPERCUFENINT100) return CEChamp::bEcritPropType(nId, clValeur);
    m_bChargeApercu = !clValeur.bEstVide() && clValeur.nVersEntier();
    return true;
}

bool CEChampTableauDeBord::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_ATTAPERCUFENINT100) RafraichitContenuInitial();
    return true;
}

bool CEChampTableauDeBord::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChamp::bToBuffer(clBuffer, dwOptions)) return false;
    EcritBlocIndicateur(clBuffer, m_bChargeApercu);
    return true;
}

bool CEChampTableauDeBord::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    WORD wVersion = 0;
    if (!CEChamp::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    LitBlocIndicateur(clBuffer, wVersion, m_bChargeApercu);
    if (pwVersion) *pwVersion = wVersion;
    return true;
}

// ---- The frame of the cell ------------------------------------------------------------------------------------------

std::unique_ptr<CCadreTracker> CEChampTableauDeBord::pCreeCadre(int)
{
    constexpr UINT STYLE = 10;
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    auto pclCadre = pCreeCadrePartie(GetRect(), STYLE, 0, false);
    pclCadre->FixeDonneesGraphiques(clCreeCompte<CCadreTrackerGraphicData>(ROUGE, ROUGE));
    return pclCadre;
}

CEChamp::stCADRE CEChampTableauDeBord::stGetCadre(int) const
{
    constexpr DWORD DROITE_ET_BAS = 0x641, AIMANTE = 0xF0000;
    RECT rc;
    if (m_bEditionInterne || !bGetRectZone(ZONE_CELLULE, 0, rc)) return {};
    const RECT rcChamp = GetRect();
    IntersectRect(&rc, &rc, &rcChamp);
    if (IsRectEmpty(&rc)) return {};
    return {rc, DROITE_ET_BAS | AIMANTE, pGetObjetLibelle()->GetRectCorps(rcChamp).GetTaille()};
}

void CEChampTableauDeBord::CompleteCadre(CCadreTracker& clCadre) const
{
    constexpr int LIGNES_MAX = 20;
    clCadre.VideTaillesMagnetiques();
    for (int n = 1; n <= LIGNES_MAX; ++n)
        clCadre.AjouteTailleMagnetique({GetTailleCellule(n).cx, GetTailleCellule(n).cy, false});
}

std::unique_ptr<CFoncUtil> CEChampTableauDeBord::pCreeModifCadre(int nCadre, const RECT& rc)
{
    constexpr UINT DESCRIPTION = 24187;
    const RECT rcAvant = stGetCadre(nCadre).rc;
    const auto pModif = [this](int nId, LONG n) { return pCreeModifPropChamp(*this, nId, CAny(std::max(1, n)), 0); };
    auto pclLargeur = rc.right != rcAvant.right ? pModif(PROP_LARGEURELEMENT, rc.nLargeur()) : nullptr;
    auto pclHauteur = rc.bottom != rcAvant.bottom ? pModif(PROP_HAUTEURELEMENT, rc.nHauteur()) : nullptr;
    if (!pclLargeur || !pclHauteur) return pclLargeur ? std::move(pclLargeur) : std::move(pclHauteur);
    auto pclGroupe = std::make_unique<CPileFoncUtilGrpUpdate>(sTexteRessource(DESCRIPTION), MAJ_POSITION);
    pclGroupe->Empile(std::move(pclLargeur));
    pclGroupe->Empile(std::move(pclHauteur));
    return pclGroupe;
}

bool CEChampTableauDeBord::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom)
{
    return CEChamp::bPositionneCurseur(pclCalque, nZoneTouchee, ptOrigine, nZoom) ||
           (m_bEditionInterne && CSourisTDB(*this).bFixeCurseur(pclCalque));
}

bool CEChampTableauDeBord::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                        std::unique_ptr<CFoncUtil>& pclModif)
{
    return !m_bEditionInterne && CEChamp::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
}

// ---- Working inside it ----------------------------------------------------------------------------------------------

void CEChampTableauDeBord::FixeModeEditionInterne(bool bEdition)
{
    m_bEditionInterne = bEdition;
    pGetChampVivant()->FixeReglage(REGLAGE_EDITIONWIDGETS, bEdition);
    if (bEdition) return;
    for (const bool bVertical : {false, true}) CAscenseurVivant(*pGetChampVivant(), bVertical).FixePosition(0);
}

bool CEChampTableauDeBord::bGereClicInterne(CWnd* pclCalque, POINT pt, UINT, int, bool bGauche,
                                            std::unique_ptr<CFoncUtil>& pclModif)
{
    if (!bGauche || !m_bEditionInterne) return false;
    pclModif = nullptr;
    if (!bPointDans(pt)) {
        if (CVueFenetre* pclVue = pGetVueFenetreParente(pclCalque)) pclVue->PosteCommande(ID_EDITION_SPECIFIQUE);
        return true;
    }
    const POINT ptCoin = GetPosition();
    for (const bool bVertical : {true, false}) {
        const CAscenseurVivant clAscenseur(*pGetChampVivant(), bVertical);
        if (clAscenseur.nPartieSousPoint({pt.x - ptCoin.x, pt.y - ptCoin.y}) < 0) continue;
        CAscenceurTrackerTableauDeBord(clAscenseur, *this).Suit(pclCalque, pt);
        return true;
    }
    pclModif = CSourisTDB(*this).TraiteClic(pclCalque, pt);
    return true;
}
