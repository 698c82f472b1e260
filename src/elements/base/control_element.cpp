#include "elements/base/control_element.h"

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/trackers/control_resize_tracker.h"
#include "elements/base/caption_width.h"
#include "elements/base/element_state.h"
#include "elements/window/window_element.h"
#include "modifications/clipboard/paste_content.h"
#include "modifications/common/stack_group.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/user.h"

#include <algorithm>

// ---- Life -----------------------------------------------------------------------------------------------------------

CEChamp::CEChamp(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEBase(pclParent), m_pclVivant(pclVivant)
{
    if (m_pclVivant) m_pclVivant->AddRef();
}

CEChamp::~CEChamp()
{
    if (m_pclVivant) m_pclVivant->DetruitFenetre();
    m_clLibelle = nullptr;
    m_clApparence = nullptr;
    if (m_pclVivant && g_pclPasserelle) g_pclPasserelle->ReprendObjet(m_pclVivant);
}

void CEChamp::Construit()
{
    const bool bNouveau = !m_pclVivant;
    if (bNouveau && g_pclPasserelle) m_pclVivant = g_pclPasserelle->pDonneObjet(nGetTypeElement());
    InitialiseChamp(bNouveau);
    constexpr int SANS_FOCUS[] = {TYPE_JAUGE, TYPE_CODEBARRE, TYPE_IFRAMEACTIONBAR, TYPE_ZONEMULTILIGNE, TYPE_LAYOUT};
    if (bNouveau && !std::ranges::count(SANS_FOCUS, nGetTypeElement()) && bProprieteExiste(PROP_ATTTABSTOP))
        bEcritPropBase(PROP_ATTTABSTOP, CAny(1));
}

void CEChamp::InitialiseChamp(bool bNouveau)
{
    if (m_pclVivant && !m_clApparence) m_clApparence = CTReference<IApparence>::Adopte(m_pclVivant->pGetApparence());
    clGetSurchargesStyle().FixeTypeElement(nGetTypeElement());
    if (bNouveau) bEcritPropBase(PROP_LIBELLE, CAny(u""));
}

void CEChamp::PrendObjetLibelle()
{
    if (m_clApparence) m_clLibelle = CTReference<IObjetLibelle>::Adopte(m_clApparence->pGetObjetLibelle());
}

CTReference<IObjetVivant> CEChamp::clCopieVivante() const
{
    const auto clCopie = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(nGetTypeElement()));
    OnStack<CKXBuffer> clVivant;
    m_pclVivant->Ecrit(clVivant);
    clVivant.Deplace(0);
    clCopie->Lit(clVivant);
    clCopie->FixeReglage(REGLAGE_DENSITE, m_pclVivant->nReglage(REGLAGE_DENSITE));
    return clCopie;
}

SIZE CEChamp::GetTailleDefaut(const CFenPlateformeBase* pclPlateforme) const
{
    if (!pclPlateforme) pclPlateforme = pGetPlateformeElement();
    const int nIndice = pclPlateforme ? pclPlateforme->nGetIndiceTailleDefaut() : bPlateformeMobile() ? 1 : 0;
    SIZE taille = stGetType().tabTaille[nIndice];
    if (pclPlateforme) pclPlateforme->AjusteTailleNouveauChamp(nGetTypeElement(), taille);
    return taille;
}

// ---- Window ---------------------------------------------------------------------------------------------------------

HWND CEChamp::pGetHwnd(const CEBase*) const { return m_pclVivant ? m_pclVivant->hGetFenetre() : nullptr; }

bool CEChamp::bFenetreExiste() const { return IsWindow(pGetHwnd()); }

bool CEChamp::bCreeFenetre(HWND hwndParent)
{
    if (m_pclVivant) {
        if (!bFenetreExiste() && !m_pclVivant->bCreeFenetre(hwndParent, false)) return false;
        bEcritPropBase(PROP_VISIBLE, CAny(0));
        ReappliqueProprietes();
    }
    RafraichitContenuInitial();
    return CEBase::bCreeFenetre(hwndParent); // the frames follow what it shows
}

bool CEChamp::bCreeFenetreApercu(HWND hwndParent)
{
    return !m_pclVivant || bFenetreExiste() || m_pclVivant->bCreeFenetre(hwndParent, true);
}

void CEChamp::RecreeFenetre()
{
    if (!bFenetreExiste()) return;
    const HWND hwndParent = GetParent(pGetHwnd());
    m_pclVivant->DetruitFenetre();
    bCreeFenetre(hwndParent);
}

void CEChamp::DetruitFenetre()
{
    if (m_pclVivant) m_pclVivant->DetruitFenetre();
    CEBase::DetruitFenetre();
}

void CEChamp::ReappliqueProprietes()
{
    CAny clValeur;
    if (LitPropBase(PROP_ETATINITIAL, clValeur)) bEcritPropBase(PROP_ETAT, clValeur);
    if (LitPropBase(PROP_VISIBLEINITIAL, clValeur)) bEcritPropBase(PROP_VISIBLE, clValeur);
}

void CEChamp::ReappliqueStyle()
{
    if (m_pclVivant) m_pclVivant->TermineLot();
}

// ---- Name and state -------------------------------------------------------------------------------------------------

CXYString CEChamp::sGetNom() const { return m_pclVivant ? m_pclVivant->sGetNom() : CXYString(); }

void CEChamp::FixeNom(const CXYString& sNom)
{
    if (m_pclVivant) m_pclVivant->FixeNom(sNom);
}

namespace {
// Toolbars leave no gaps, and nothing overlaps in them.
void ReagenceBarre(CEBase& clElement)
{
    CEBase* pclParent = clElement.pGetParentBase();
    if (pclParent && pclParent->nGetTypeElement() == TYPE_BARREOUTIL) pclParent->RepositionneFilsApres(&clElement);
}
} // namespace

DWORD CEChamp::nSetEtat(DWORD dwValeur)
{
    const DWORD dwAvant = dwGetEtat();
    const DWORD dwApres = CEBase::nSetEtat(dwValeur);
    if (((dwAvant ^ dwApres) & ETAT_VISIBLE) && bFenetreExiste()) {
        const bool bVisible = dwApres & ETAT_VISIBLE;
        bEcritPropBase(PROP_VISIBLE, CAny(bVisible ? 1 : 0));
        ReagenceBarre(*this);
    }
    return dwApres;
}

bool CEChamp::bEstCache() const { return CEBase::bEstCache() || !bTesteEtat(ETAT_VISIBLE); }

// ---- Geometry -------------------------------------------------------------------------------------------------------

RECT CEChamp::GetRect() const
{
    if (!m_pclVivant) return {};
    const POINT ptDecalage = m_pclVivant->GetDecalage(), pt = m_pclVivant->GetPosition();
    const SIZE taille = m_pclVivant->GetTaille();
    const int x = ptDecalage.x + pt.x, y = ptDecalage.y + pt.y;
    return {x, y, x + taille.cx, y + taille.cy};
}

void CEChamp::ModifieRect(const RECT& rc)
{
    const RECT rcAvant = GetRect();
    if (m_pclVivant) {
        const POINT ptDecalage = m_pclVivant->GetDecalage();
        m_pclVivant->FixePosition({rc.left - ptDecalage.x, rc.top - ptDecalage.y});
        m_pclVivant->FixeTaille(rc.GetTaille());
    }
    CEBase::ModifieRect(rc);

    const RECT rcApres = GetRect();
    const auto Signale = [&](int nId, int nAvant, int nApres) {
        if (nAvant != nApres) SignaleModifPropFenetre(nId, LitPropValeur(nId));
    };
    Signale(PROP_XINITIAL, rcAvant.left, rcApres.left);
    Signale(PROP_YINITIAL, rcAvant.top, rcApres.top);
    Signale(PROP_LARGEURINITIALE, rcAvant.nLargeur(), rcApres.nLargeur());
    Signale(PROP_HAUTEURINITIALE, rcAvant.nHauteur(), rcApres.nHauteur());
    if (rcApres.nLargeur() != rcAvant.nLargeur() || rcApres.nHauteur() != rcAvant.nHauteur()) ReagenceBarre(*this);
}

void CEChamp::ModifieTaille(SIZE taille, bool bComplet)
{
    CEBase::ModifieTaille(taille, bComplet);
    if (bComplet) AppliquePosition(false);
}

void CEChamp::AppliquePosition(bool bTransmet)
{
    if (bTransmet && m_pclVivant) {
        m_pclVivant->FixePosition(m_pclVivant->GetPosition());
        m_pclVivant->FixeTaille(m_pclVivant->GetTaille());
    }
    CEBase::AppliquePosition(bTransmet);
}

void CEChamp::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    if (m_pclVivant && pclTracker == pGetTracker()) m_pclVivant->AjusteRect(rc, nPoignee);
}

void CEChamp::CorrigeRect(RECT& rc) const
{
    constexpr int COIN_BAS_DROIT = 2;
    if (m_pclVivant) m_pclVivant->AjusteRect(rc, COIN_BAS_DROIT);
}

std::unique_ptr<CCadreTracker> CEChamp::pCreeTrackerCadre()
{
    return std::make_unique<CCadreTrackerFenResizeChamp>(GetRect(), STYLE_TRACKER);
}

std::unique_ptr<CFoncUtil> CEChamp::pCreeModifSuivi()
{
    const auto* pclTracker = dynamic_cast<CCadreTrackerFenResizeChamp*>(pGetTracker());
    const auto tabSuivent = pclTracker ? pclTracker->tabRecupereModifications() : CCadreTrackerFenResizeChamp::CListe();
    if (tabSuivent.empty()) return CEBase::pCreeModifSuivi();
    const bool bContenu = !(dwGetTouchesSuivi() & SUIVI_MAJ);
    auto pclPile = std::make_unique<CPileMacro>(u"");
    for (const auto& [pclElement, rc] : tabSuivent)
        if (auto pclFonc = pclElement->pCreeModifPosTaille(rc, bContenu)) pclPile->Empile(std::move(pclFonc));
    return pclPile;
}

bool CEChamp::bGetRectZone(int nZone, int nIndice, RECT& rc) const
{
    if (!m_pclVivant || !m_pclVivant->bGetRectZone(nZone, nIndice, rc)) return false;
    const POINT pt = GetPosition();
    OffsetRect(&rc, pt.x, pt.y);
    return true;
}

// Around the view in which the content scrolls, without the bars that go once all of it is seen.
static SIZE GetBordsVue(const CEChamp& clChamp, SIZE tailleCorps)
{
    constexpr int ASCENSEUR_TOUJOURS = 1;
    RECT rcVue;
    if (!clChamp.bGetRectZone(ZONE_VUE, -1, rcVue)) return {};
    const auto tailleBarre = [&](int nZone, int nMode) {
        RECT rc;
        const bool bPart = clChamp.bGetRectZone(nZone, -1, rc) && clChamp.nLitProp(nMode) != ASCENSEUR_TOUJOURS;
        return bPart ? rc.GetTaille() : SIZE{};
    };
    return {tailleCorps.cx - rcVue.nLargeur() - tailleBarre(ZONE_ASCENSEURV, PROP_ATTMODEASCVERT).cx,
            tailleCorps.cy - rcVue.nHauteur() - tailleBarre(ZONE_ASCENSEURH, PROP_ATTMODEASCHORIZ).cy};
}

bool CEChamp::bGetTailleContenu(int& cx, int& cy) const
{
    SIZE taille{}, tailleBords{};
    if (m_pclVivant && m_pclVivant->bGetTailleContenu(taille))
        tailleBords = GetBordsVue(*this, (m_clLibelle ? m_clLibelle->GetRectCorps(GetRect()) : GetRect()).GetTaille());
    cx = taille.cx ? taille.cx + tailleBords.cx : 0;
    cy = taille.cy ? taille.cy + tailleBords.cy : 0;
    return true;
}

// What the caption and the frame take around the body, also where the control is too small for them.
static SIZE GetBordsCorps(const CEChamp& clChamp)
{
    constexpr LONG ASSEZ = 10'000;
    const RECT rc = clChamp.GetRect(), rcLarge{rc.left, rc.top, rc.right + ASSEZ, rc.bottom},
               rcHaut{rc.left, rc.top, rc.right, rc.bottom + ASSEZ};
    const IObjetLibelle* const pclLibelle = clChamp.pGetObjetLibelle();
    if (!pclLibelle) return {};
    return {rcLarge.nLargeur() - pclLibelle->GetRectCorps(rcLarge).nLargeur(),
            rcHaut.nHauteur() - pclLibelle->GetRectCorps(rcHaut).nHauteur()};
}

// Of a caption beside the body; 0 for any other.
static LONG nGetHauteurLibelleACote(const CEChamp& clChamp)
{
    std::vector<stTAILLETEXTE> tabTailles;
    if (bLibelleACote(clChamp) && clChamp.pGetObjetLibelle()->bAffiche()) clChamp.CalculeTaillesTexte(tabTailles);
    LONG nHauteur = 0;
    for (const stTAILLETEXTE& st : tabTailles) nHauteur = std::max(nHauteur, st.taille.cy);
    return nHauteur;
}

bool CEChamp::bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const
{
    int cx, cy;
    if (!bGetTailleContenu(cx, cy) || (cx == 0 && cy == 0)) return false;
    rc = GetRect();
    const SIZE bords = GetBordsCorps(*this);
    taille = {cx ? cx : rc.nLargeur() - bords.cx, cy ? cy : rc.nHauteur() - bords.cy}; // without a wish it stays
    if (bAvecLibelle)
        taille = {taille.cx + bords.cx, std::max<LONG>(taille.cy, nGetHauteurLibelleACote(*this)) + bords.cy};
    rc.right = rc.left + taille.cx;
    rc.bottom = rc.top + taille.cy;
    return true;
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

void CEChamp::Dessine(CDC* pclDC, DWORD)
{
    if (m_pclVivant) m_pclVivant->Dessine(*pclDC, GetRectLocal());
}

// ---- What the control tells others ----------------------------------------------------------------------------------

void CEChamp::CompleteDeclaration(stDECLARATIONELEMENT& stElement) const { stElement.wDrapeaux = DECLARATION_CHAMP; }

void CEChamp::DeclareSousElements(ICollecteurDeclaration& clCollecteur, int nChangement, const CXYString&,
                                  int nPropriete)
{
    stSOUSELEMENTDECLARE stSousElement;
    for (int i = 0; bGetSousElementDeclare(stSousElement, i, nPropriete); ++i)
        clCollecteur.Declare(NomComplet(),
                             {nGetTypeObjetHote(), 0, 0, nGetIdentifiantObjet(), this, &stSousElement, nChangement});
}

void CEChamp::RemplitEtatElement(stEtatElement& stEtat) const
{
    CEBase::RemplitEtatElement(stEtat);
    if (!m_clLibelle) return;
    stEtat.nLibelle = m_clLibelle->bAffiche();
    stEtat.nPositionLibelle = m_clLibelle->nGetModePosition();
}

bool CEChamp::bConstruitTexteInfo(stINFOCATALOGUE& stInfo) const
{
    stInfo.sDescription.nFormate(u"{\\rtf1{\\b %s} (%s)}", sGetNom().sGetChaine(),
                                 sTexteRessource(nGetIdNomType()).sGetChaine());
    stInfo.taille = GetTaille();
    return true;
}

// ---- Pasting --------------------------------------------------------------------------------------------------------

bool CEChamp::bAccepteColleDataObjet(std::span<const UINT> tabFormats) const
{
    return bAccepteContenuColle(nGetTypeElement(), tabFormats);
}

std::unique_ptr<CFoncUtil> CEChamp::pCreeFoncColleDataObjet(COleDataObject* pclDonnees, POINT pt, UINT nFormat)
{
    const int nPropriete = nGetProprieteColle(nGetTypeElement());
    if (nPropriete < 0 || !pclDonnees) return nullptr;
    return std::make_unique<CFoncColleDataObjetModif>(*this, nPropriete, *pclDonnees, pt, nFormat);
}
