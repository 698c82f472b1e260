#include "templates/update/root_update.h"

#include "editing/layers/selection_view.h"
#include "elements/base/control_element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/looks/control_pictures.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "features/arrange/group_features.h"
#include "features/layouts/layout_parameters.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/menus/action_bar.h"
#include "module/services/editor_options.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"
#include "templates/update/client_zone_margins.h"
#include "templates/update/followed_action_bar.h"

#include <algorithm>
#include <optional>
#include <tuple>

// ---- Controls of the frame ------------------------------------------------------------------------------------------

std::vector<CEBase*> tabGetSpeciaux(CObjetFenetre& clObjet)
{
    std::vector<CEBase*> tab;
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) {
        const CEBase* pclDessus = pcl->pGetParentBase();
        while (pclDessus && !bEstElementSpecial(*pclDessus)) pclDessus = pclDessus->pGetParentBase();
        if (!pclDessus && bEstElementSpecial(*pcl)) tab.push_back(pcl);
    }
    return tab;
}

void RetireSpeciaux(CObjetFenetre& clCopie)
{
    for (CEBase* pcl : tabGetSpeciaux(clCopie)) {
        clCopie.RetireElementRecursif(pcl);
        pcl->pGetParentBase()->RetireEnfant(pcl);
        delete pcl;
    }
}

void SupprimeSpeciauxPropres(CDocEdite& clDoc)
{
    CListeElementsBase tab = tabGetSpeciaux(*clDoc.pGetObjetFenetre());
    std::erase_if(tab, [](const CEBase* pcl) { return pcl->bACalque(); });
    if (!tab.empty())
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(std::move(tab), SUPPRESSION_INTERNE), nullptr);
}

void AjouteGroupesModele(CDocEdite& clDoc, const CObjetFenetre& clModele)
{
    CGroupeArrayState clEtat;
    clEtat.InitDepuisFenetre(*clDoc.pGetObjetFenetre());
    const std::size_t nAvant = clEtat.m_tabGroupes.size();
    for (const CXYString& sNom : tabGetGroupesFenetre(clModele))
        if (clEtat.nCherche(sNom, false) < 0) clEtat.m_tabGroupes.push_back({{}, sNom});
    if (clEtat.m_tabGroupes.size() > nAvant)
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncGroupe>(clEtat), nullptr);
}

// ---- The root -------------------------------------------------------------------------------------------------------

namespace {
// The modes of opening on computers and phones follow from the older setting, which an old window may keep.
void MigreModeOuverture(const CEBase& clRacine, const CEBase& clModele)
{
    CHeritage* pcl = clRacine.pGetLienModele();
    if (!pcl || !pcl->bEstSurcharge(PROP_ATTMODEOUVRE, AGENCEMENT_TOUS) ||
        pcl->bEstSurcharge(PROP_ATTMODEOUVREDESKTOP, AGENCEMENT_TOUS) ||
        pcl->bEstSurcharge(PROP_ATTMODEOUVREMOBILE, AGENCEMENT_TOUS))
        return;
    for (const int nId : {PROP_ATTMODEOUVREDESKTOP, PROP_ATTMODEOUVREMOBILE}) {
        CAny clIci, clLa;
        if (clRacine.LitPropElement(nId, clIci) && clModele.LitPropElement(nId, clLa) && !clIci.bEgal(clLa))
            pcl->bAjouteSurchargeProp(nId, 0);
    }
}

// How much lower a phone's page is than its screen; nothing for what has no screen to fill.
std::optional<LONG> nGetManque(CEBase& clRacine)
{
    const CEFenetre* pcl = clRacine.pCastCEFenetre();
    const LONG nPleine = pcl ? nGetHauteurPleine(*pcl, pcl->clGetAgencements().pGetCourant()) : 0;
    return nPleine ? std::optional(nPleine - pcl->GetRectLocal().nHauteur()) : std::nullopt;
}

void AjusteZoneCliente(CEBase& clRacine, const RECT& rcAvant, const RECT& rcApres)
{
    if (IsRectEmpty(&rcAvant) || IsRectEmpty(&rcApres) || EqualRect(&rcAvant, &rcApres)) return;
    const POINT ptEcart{rcApres.left - rcAvant.left, rcApres.top - rcAvant.top};
    const int dx = rcApres.nLargeur() - rcAvant.nLargeur();
    const int dy = rcApres.nHauteur() - rcAvant.nHauteur();
    for (int i = 0; i < clRacine.nGetNbEnfants(); ++i) {
        CEBase& cl = *clRacine.pGetEnfantBase(i);
        if (cl.bACalque() || !cl.bEstChamp() || bEstElementSpecial(cl)) continue;
        const POINT pt = cl.GetPosition();
        if (ptEcart.x || ptEcart.y) cl.Deplace({pt.x + ptEcart.x, pt.y + ptEcart.y});
        if (dx || dy) cl.AppliqueAncrage(dx, dy);
    }
}

// The controls of an element, with those of its panes.
std::vector<const CEBase*> tabGetChamps(const CEBase& clElement)
{
    std::vector<const CEBase*> tab;
    for (const CEBase* pcl : tabGetEnfants(clElement))
        if (pcl->bEstChamp())
            tab.push_back(pcl);
        else if (pcl->bEstConteneur())
            std::ranges::copy(tabGetChamps(*pcl), std::back_inserter(tab));
    return tab;
}

bool bPlaceParFenetre(const CEBase& clElement)
{
    const CHeritage* pclLien = clElement.pGetLienModele();
    return !clElement.bACalque() ||
           (pclLien && (pclLien->bEstSurcharge(PROP_XINITIAL, 0) || pclLien->bEstSurcharge(PROP_YINITIAL, 0)));
}
} // namespace

SIZE GetPourPropres(const CEBase& clElement)
{
    RECT rcDedans = clElement.GetRectLocal();
    if (clElement.bEstChamp()) {
        rcDedans = clElement.pGetObjetAssocie()->GetRectClient();
        OffsetRect(&rcDedans, clElement.GetPosition().x, clElement.GetPosition().y);
    }
    const SIZE taille = clElement.GetTaille();
    SIZE besoin{};
    for (const CEBase* pcl : tabGetChamps(clElement)) {
        const SIZE tailleSienne = pcl->GetTaille(), besoinSien = GetPourPropres(*pcl);
        const RECT rc = pcl->GetRect();
        const int nAncrage = stANCRAGE::stLit(*pcl).nBits;
        for (const auto& [pn, pnDebut, pnFin, nDeplace, nEtend] :
             {std::tuple(&SIZE::cx, &RECT::left, &RECT::right, ANCRAGE_DROITE, ANCRAGE_LARGEUR),
              {&SIZE::cy, &RECT::top, &RECT::bottom, ANCRAGE_BAS, ANCRAGE_HAUTEUR}})
        {
            const LONG nAvant = rc.*pnDebut - rcDedans.*pnDebut, nApres = rcDedans.*pnFin - rc.*pnFin,
                       nSien = bPlaceParFenetre(*pcl) && !(nAncrage & nEtend) ? tailleSienne.*pn : besoinSien.*pn;
            if (nSien && nAvant >= 0 && nApres >= 0) // the free room on the side that it follows stays
                besoin.*pn = std::max(besoin.*pn, taille.*pn - (nAncrage & nDeplace ? nAvant : nApres) -
                                                      (tailleSienne.*pn - nSien));
        }
    }
    return besoin;
}

void PrendTaille(CEBase& clRacine, const CEBase& clModele)
{
    const CHeritage* pclHeritage = clRacine.pGetLienModele();
    const SIZE avant = clRacine.GetTaille(), moindre = clRacine.bEstChamp() ? SIZE{} : GetPourPropres(clRacine);
    SIZE taille = clModele.GetTaille();
    for (const auto& [pn, nId] : {std::pair(&SIZE::cx, PROP_LARGEURINITIALE), {&SIZE::cy, PROP_HAUTEURINITIALE}})
        if ((pclHeritage && pclHeritage->bEstSurcharge(nId, 0)) || taille.*pn < moindre.*pn) taille.*pn = avant.*pn;
    if (taille != avant) clRacine.ModifieTaille(taille, true);
}

void CopieModele(CEBase& clRacine, CEBase& clModele)
{
    // Where it is, and by which name the code knows its menu.
    constexpr int PROPRES[] = {PROP_PLAN,
                               PROP_AUTOEXTENSION,
                               PROP_TAUXANCRAGEDROITE,
                               PROP_TAUXANCRAGEBAS,
                               PROP_TAUXANCRAGELARGEUR,
                               PROP_TAUXANCRAGEHAUTEUR,
                               PROP_ATTNOMMENUPRINCIPAL};
    std::vector<CAny> tabPropres;
    for (const int nId : PROPRES) tabPropres.push_back(clRacine.LitPropValeur(nId));

    // The template has no caption, and nothing to say about that of the control.
    CEChamp* pclChamp = clRacine.pCastCEChamp();
    const bool bLibelle = pclChamp && pclChamp->pGetObjetLibelle()->bAffiche();
    const int nPlaceLibelle = pclChamp ? pclChamp->pGetObjetLibelle()->nGetModePosition() : 0;
    clRacine.CopieProprietesDe(clModele);
    if (pclChamp) {
        pclChamp->pGetObjetLibelle()->FixeAffiche(bLibelle);
        pclChamp->pGetObjetLibelle()->FixeModePosition(nPlaceLibelle);
    }
    clRacine.CopiePropAgencementDe(clModele, PROP_COULEURFOND, PROP_COULEURFOND);
    for (std::size_t i = 0; i < tabPropres.size(); ++i) clRacine.bEcritProp(PROPRES[i], tabPropres[i]);
}

// From the place that it has now.
void Herite(CEBase& clRacine, const CEBase& clModele, CHeritage* pclSurcharges, SIZE taille)
{
    CHeritage& clHeritage = *clRacine.pGetHeritage(true);
    if (RECT rc = clHeritage.GetRectSauve(); clRacine.bEstChamp() && pclSurcharges) {
        if (pclSurcharges->bEstSurcharge(PROP_LARGEURINITIALE, 0)) rc.right = rc.left + clModele.GetTaille().cx;
        if (pclSurcharges->bEstSurcharge(PROP_HAUTEURINITIALE, 0)) rc.bottom = rc.top + clModele.GetTaille().cy;
        clHeritage.FixeRectSauve(rc); // to which it goes back
    }
    if (pclSurcharges) pclSurcharges->AppliqueSurcharges(clRacine);
    clRacine.ModifieTaille(taille, false); // also where only another layout has a size of its own
}

void MajElementRacine(CDocEdite& clDoc, CEBase& clRacine, CEBase& clModele, const CTemplateBase* pclPrecedent,
                      CZoneClienteChamp& clZone)
{
    MigreModeOuverture(clRacine, clModele);
    const SIZE tailleAvant = clRacine.GetTaille();
    const bool bPleine = nGetManque(clRacine) == 0;
    const CActionBarSuivie clActionBar(clRacine, pclPrecedent);
    const bool bFenetre = clRacine.pCastCEFenetre();
    RECT rcMargesAvant, rcMarges;
    const bool bAvecMarges = CZoneClienteChamp::bLitMarges(clRacine, rcMargesAvant);
    const CTReference<CHeritage> clSurcharges = clRacine.pDetacheLienModele();
    if (clSurcharges) clSurcharges->MemoriseValeurs();
    const POINT pt = clRacine.GetPosition();
    CopieModele(clRacine, clModele);
    clRacine.ModifieTaille(tailleAvant, false);
    if (clRacine.bEstChamp())
        clRacine.Deplace(pt);
    else if (clRacine.bFenetreExiste()) // the view draws it; shown by itself, it would cover the handles
        ShowWindow(clRacine.pGetHwnd(), SW_HIDE);

    Herite(clRacine, clModele, clSurcharges.pclGet(), tailleAvant);
    SuitCodeModele(clRacine, clModele);
    if (!bFenetre) return;
    const RECT rcSansBarre = clRacine.GetRect();
    SynchroniseActionBar(clDoc);
    clActionBar.Applique(clDoc, *clModele.pGetFenetre());
    clDoc.pGetElementRacine()->MajMargesCadre(); // the bar is a part of the frame
    if (clRacine.GetRect() != rcSansBarre) {
        clRacine.LibereLienModele();
        Herite(clRacine, clModele, clSurcharges.pclGet(), tailleAvant);
    }
    if (nGetXNoMajZoneClienteModele()) return;
    const SIZE taille = clRacine.GetTaille();
    RECT rcZoneAvant = clZone.GetZoneAvant();
    if (bAvecMarges && CZoneClienteChamp::bLitMarges(clRacine, rcMarges) && rcMarges != rcMargesAvant) {
        clZone.bApplique(rcMarges);
        rcZoneAvant = CZoneClienteChamp::GetZone(clRacine);
    }
    if (bPleine && taille == tailleAvant) // the window still fills its screen, with other bars
        clRacine.ModifieTaille({taille.cx, taille.cy + nGetManque(clRacine).value_or(0)}, false);
    AjusteZoneCliente(clRacine, rcZoneAvant, CZoneClienteChamp::GetZone(clRacine));
}

void RemplitEcrans(CEFenetre& clFenetre, const std::vector<stAGENCEMENTPLEIN>& tabPleins)
{
    const std::uint64_t qwIci = clFenetre.clGetAgencements().qwGetCourant();
    for (const auto& [qw, bDefile] : tabPleins) {
        if (bDefile || qw == qwIci) continue;
        const CAgencementTemporaire clBascule(clFenetre, qw);
        const SIZE taille = clFenetre.GetTaille();
        if (const LONG nManque = nGetManque(clFenetre).value_or(0))
            clFenetre.ModifieTaille({taille.cx, taille.cy + nManque}, true);
    }
}

void PrendRegles(CDocEdite& clDoc, CObjetFenetre& clModele)
{
    clDoc.pGetObjetFenetre()->CopieReglesDepuis(clModele.clGetRegles());
    for (POSITION pos = clDoc.GetFirstViewPosition(); pos;) {
        if (auto* pclVue = dynamic_cast<IVueFenetre*>(clDoc.GetNextView(pos))) pclVue->RelieRegles();
    }
}

void GardeTitre(CObjetFenetre& clObjet)
{
    const CEFenetre& clFenetre = *clObjet.pGetFenetre();
    const CHeritage* pclHeritage = clFenetre.pGetLienModele();
    if (!pclHeritage || !pclHeritage->bEstSurcharge(PROP_TITRE, AGENCEMENT_TOUS)) return;
    int i = 0;
    while (clObjet.pGetElement(i) && !clObjet.pGetElement(i)->bEstTitreFenetre()) ++i;
    CEBase* pclLibelle = clObjet.pGetElement(i);
    for (int n = 0; pclLibelle && n < clFenetre.nGetNbAgencements(); ++n) {
        const int nLangue = clFenetre.nGetNumeroAgencement(n);
        CAny clTitre, clTexte;
        if (!clFenetre.LitPropAgencement(PROP_TITRE, nLangue, clTitre) || clTitre.bEstVide() ||
            !pclLibelle->LitPropAgencement(PROP_LIBELLE, nLangue, clTexte) || clTitre.bEgal(clTexte))
            continue;
        if (CXYString s; clTitre.nLitChaineW(&s), s.bEstVide()) continue;
        pclLibelle->bEcritPropAgencement(PROP_LIBELLE, {nLangue, clTitre});
        if (!pclLibelle->bACalque()) continue;
        const stElementHerite* pst = pclLibelle->pGetTemplate()->pChercheEntreeElement(pclLibelle);
        pclLibelle->pGetHeritage(true, pst ? pst->qwIdentifiant : 0)->bAjouteSurchargeProp(PROP_LIBELLE, nLangue);
    }
}
