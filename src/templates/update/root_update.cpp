#include "templates/update/root_update.h"

#include "editing/layers/selection_view.h"
#include "elements/base/control_element.h"
#include "elements/looks/control_pictures.h"
#include "elements/window/window_element.h"
#include "features/arrange/group_features.h"
#include "features/layouts/layout_parameters.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/menus/action_bar.h"
#include "module/services/editor_options.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_places.h"
#include "templates/model/template_source.h"
#include "templates/update/client_zone_margins.h"
#include "templates/update/followed_action_bar.h"
#include "templates/update/needed_size.h"
#include "templates/update/own_contents.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <optional>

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

void SupprimeSpeciauxPropres(CDocFenetre& clDoc)
{
    CListeElementsBase tab = tabGetSpeciaux(*clDoc.pGetObjetFenetre());
    std::erase_if(tab, [](const CEBase* pcl) { return pcl->bACalque(); });
    if (!tab.empty())
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(std::move(tab), SUPPRESSION_INTERNE), nullptr);
}

void AjouteGroupesModele(CDocFenetre& clDoc, const CObjetFenetre& clModele)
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
// Both follow from the older setting, which an old window may keep.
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

struct stTAILLE
{
    SIZE taille, plus;        // with what it grew by, and by how much that is
    bool bSuit, bAussiGrande; // the template, in both directions; it was as large as that
};

// Anchoring, or a layout, may have given it another size than the template's. One of its own it keeps, with what it
// grew by, and any other one as long as the template stays as large.
stTAILLE stGetTaille(const CEBase& clRacine, const CEBase& clModele, const CTemplateBase* pclPrecedent,
                     CTailleNecessaire& clTaille)
{
    const bool bToujoursVide = pclPrecedent && pclPrecedent->tabGetEntrees().empty() && !clModele.nGetNbEnfants();
    const SIZE avant = clRacine.GetTaille(), modele = clModele.GetTaille(),
               modeleAvant = bToujoursVide  ? modele // which no record tells
                             : pclPrecedent ? pclPrecedent->GetTailleModele()
                                            : SIZE{},
               notee = pclPrecedent ? pclPrecedent->m_taille : SIZE{};
    const bool bFenetre = clRacine.pCastCEFenetre(),
               bSeule = bFenetre && !clRacine.pGetFenetre()->clGetAgencements().bAAgencements();
    SIZE plus = bSeule && pclPrecedent ? pclPrecedent->m_plus : SIZE{};
    for (LONG SIZE::*pn : {&SIZE::cx, &SIZE::cy})
        if (avant.*pn < notee.*pn) plus.*pn = 0; // somebody wants it no larger
    // One that is as large as its template stays so, unless it only grew to that.
    const bool bAussiGrande = avant == modeleAvant && (plus == SIZE{} || avant != notee),
               bSuit = modeleAvant != SIZE{} && (!bSeule || bAussiGrande);
    SIZE suivie = bSuit ? GetTailleRacine(clRacine, modeleAvant, modele) : modele;
    const CHeritage* pclHeritage = clRacine.pGetLienModele();
    for (const auto& [pn, nId] : {std::pair(&SIZE::cx, PROP_LARGEURINITIALE), {&SIZE::cy, PROP_HAUTEURINITIALE}}) {
        const bool bChoisie = pclHeritage && pclHeritage->bEstSurcharge(nId, 0);
        if (bSuit || (!bChoisie && modele.*pn != modeleAvant.*pn)) {
            plus.*pn = 0;
            continue;
        }
        suivie.*pn = avant.*pn;
        if (!bChoisie && pn == &SIZE::cy) clTaille.GardePlusQue(modele.cy);
    }
    const SIZE taille = clTaille.GetAuMoins(suivie);
    return {taille, {plus.cx + taille.cx - suivie.cx, plus.cy + taille.cy - suivie.cy}, bSuit, bAussiGrande};
}
} // namespace

void MajElementRacine(CDocFenetre& clDoc, CEBase& clRacine, CEBase& clModele, const CTemplateBase* pclPrecedent,
                      CZoneClienteChamp& clZone, CTailleNecessaire& clTaille)
{
    // Where it is, and by which name the code knows its menu.
    constexpr int PROPRES[] = {PROP_PLAN,
                               PROP_AUTOEXTENSION,
                               PROP_TAUXANCRAGEDROITE,
                               PROP_TAUXANCRAGEBAS,
                               PROP_TAUXANCRAGELARGEUR,
                               PROP_TAUXANCRAGEHAUTEUR,
                               PROP_ATTNOMMENUPRINCIPAL};
    MigreModeOuverture(clRacine, clModele);
    const SIZE tailleAvant = clRacine.GetTaille();
    const bool bPleine = nGetManque(clRacine) == 0;
    const CActionBarSuivie clActionBar(clRacine, pclPrecedent);
    const bool bFenetre = clRacine.pCastCEFenetre();
    const stTAILLE st = stGetTaille(clRacine, clModele, pclPrecedent, clTaille);
    if (bFenetre && !clRacine.pGetFenetre()->clGetAgencements().bAAgencements())
        pGetTemplatePorte(clRacine)->m_plus = st.plus;
    RECT rcMargesAvant, rcMarges;
    const bool bAvecMarges = CZoneClienteChamp::bLitMarges(clRacine, rcMargesAvant);
    const CTReference<CHeritage> clSurcharges = clRacine.pDetacheLienModele();
    if (clSurcharges && bFenetre && st.bAussiGrande) // also once it had to grow for what it holds
        for (const int nId : {PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE}) clSurcharges->bSupprimeSurcharge(nId);
    if (clSurcharges) clSurcharges->MemoriseValeurs();
    const POINT pt = clRacine.GetPosition();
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
    clRacine.ModifieTaille(st.taille, false);
    if (clRacine.bEstChamp())
        clRacine.Deplace(pt);
    else if (clRacine.bFenetreExiste()) // the view draws it; shown by itself, it would cover the handles
        ShowWindow(clRacine.pGetHwnd(), SW_HIDE);

    const auto Herite = [&] { // from the place that it has now
        CHeritage& clHeritage = *clRacine.pGetHeritage(true);
        if (RECT rc = clHeritage.GetRectSauve(); clRacine.bEstChamp() && clSurcharges) {
            if (clSurcharges->bEstSurcharge(PROP_LARGEURINITIALE, 0)) rc.right = rc.left + clModele.GetTaille().cx;
            if (clSurcharges->bEstSurcharge(PROP_HAUTEURINITIALE, 0)) rc.bottom = rc.top + clModele.GetTaille().cy;
            clHeritage.FixeRectSauve(rc); // to which it goes back
        }
        if (clSurcharges) clSurcharges->AppliqueSurcharges(clRacine);
        // Also where only another layout has its own.
        const SIZE taille = st.bSuit || !bFenetre ? st.taille : clTaille.GetAuMoins(clRacine.GetTaille());
        clTaille.NotePlus(taille, st.plus);
        clRacine.ModifieTaille(taille, false);
    };
    Herite();
    SuitCodeModele(clRacine, clModele);
    if (!bFenetre) return AncrePropres(clRacine, tailleAvant);
    const RECT rcSansBarre = clRacine.GetRect();
    SynchroniseActionBar(clDoc);
    clActionBar.Applique(clDoc, *clModele.pGetFenetre());
    clDoc.pGetElementRacine()->MajMargesCadre(); // the bar is a part of the frame
    if (clRacine.GetRect() != rcSansBarre) {
        clRacine.LibereLienModele();
        Herite();
    }
    if (nGetXNoMajZoneClienteModele()) return;
    const SIZE taille = clRacine.GetTaille();
    const bool bGardeTaille = taille == tailleAvant && tailleAvant != clModele.GetTaille();
    RECT rcZoneAvant = clZone.GetZoneAvant();
    if (bAvecMarges && CZoneClienteChamp::bLitMarges(clRacine, rcMarges) && rcMarges != rcMargesAvant) {
        // At first the zone stays as large as it was. Whatever else the template's size changes is for the anchors.
        if (!bGardeTaille) clRacine.ModifieTaille(tailleAvant, false);
        clZone.bApplique(rcMarges);
        rcZoneAvant = CZoneClienteChamp::GetZone(clRacine);
        if (!bGardeTaille) clRacine.ModifieTaille(taille, false);
    }
    if (bPleine && taille == tailleAvant) // it still fills its screen, with other bars
        clRacine.ModifieTaille({taille.cx, taille.cy + nGetManque(clRacine).value_or(0)}, false);
    AjusteZoneCliente(clRacine, rcZoneAvant, CZoneClienteChamp::GetZone(clRacine));
}

void PrendRegles(CDocFenetre& clDoc, CObjetFenetre& clModele)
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
