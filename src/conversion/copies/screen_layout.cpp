#include "conversion/copies/screen_layout.h"

#include "base/values/plane_numbers.h"
#include "elements/base/caption_width.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_parameters.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/platform_catalogue.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <limits>
#include <map>
#include <tuple>

namespace {
constexpr int MARGE = 12, ECART = 8;

LONG nDispose(std::vector<CEBase*> tabChamps, const RECT& rcZone, int nTauxDessus = 0);

std::vector<CEBase*> tabGetChamps(CEBase& cl)
{
    std::vector<CEBase*> tab;
    for (int i = 0; i < cl.nGetNbEnfants(); ++i)
        if (CEBase* pcl = cl.pGetEnfantBase(i);
            pcl->bEstChamp() && !pcl->pCastCEActionBar() && !pcl->bDrapeauxEgalCinq())
            tab.push_back(pcl);
    return tab;
}

bool bDebordent(const std::vector<CEBase*>& tab, const RECT& rcZone)
{
    return std::ranges::any_of(tab, [&](const CEBase* pcl) {
        return pcl->GetRect().right > rcZone.right || pcl->GetRect().left < rcZone.left;
    });
}

using CPaires = std::vector<std::pair<CEBase*, CEBase*>>;

CPaires tabSeCouvrent(const std::vector<CEBase*>& tab)
{
    CPaires tabPaires;
    for (auto it = tab.begin(); it != tab.end(); ++it)
        for (auto itAutre = it + 1; itAutre != tab.end(); ++itAutre)
            if (RECT rc, rcUn = (*it)->GetRect(), rcAutre = (*itAutre)->GetRect(); IntersectRect(&rc, &rcUn, &rcAutre))
                tabPaires.emplace_back(*it, *itAutre);
    return tabPaires;
}

// Columns follow, as long as something can be read in them: then the table scrolls.
void RetailleTable(CEBase& clTable, SIZE taille)
{
    constexpr int LISIBLE = 70;
    std::vector<int> tabLargeurs;
    for (int i = 0; i < clTable.nGetNbEnfants(); ++i)
        tabLargeurs.push_back(std::min(clTable.pGetEnfantBase(i)->nLitProp(PROP_LARGEURINITIALE), LISIBLE));
    clTable.ModifieTaille(taille, true);
    for (int i = 0; i < clTable.nGetNbEnfants(); ++i)
        if (CEBase& cl = *clTable.pGetEnfantBase(i); cl.nLitProp(PROP_LARGEURINITIALE) < tabLargeurs[i])
            cl.bEcritProp(PROP_LARGEURINITIALE, tabLargeurs[i]);
}

// Rows are all alike: what doesn't fit into the first one side by side stands one below the other in each.
void RetailleLignes(CEChampZoneRepete& clZone)
{
    RECT rcLigne = clZone.GetRectInterne();
    rcLigne.right = std::min(rcLigne.right, clZone.GetRect().right);
    std::vector<CEBase*> tab = tabGetChamps(clZone);
    if (tab.empty() || !bDebordent(tab, rcLigne)) return;
    const LONG nHauteurAvant = rcLigne.nHauteur();
    rcLigne.bottom = nDispose(std::move(tab), rcLigne);
    const SIZE taille = clZone.GetTaille();
    clZone.ModifieTaille({taille.cx, taille.cy + std::max<LONG>(rcLigne.nHauteur() - nHauteurAvant, 0)}, false);
    clZone.ModifieRectInterne(rcLigne);
    clZone.ModifieTaille({taille.cx, clZone.GetTailleLignesEntieres(rcLigne.GetTaille()).cy}, false);
}

// The control takes the width, and the height that its contents then need.
void Retaille(CEBase& cl, const RECT& rc)
{
    if (cl.pCastCEChampTableBase())
        RetailleTable(cl, {rc.nLargeur(), rc.nHauteur()});
    else if (rc.nLargeur() > cl.GetRect().nLargeur()) // what is anchored inside follows
        cl.ModifieTaille({rc.nLargeur(), rc.nHauteur()}, true);
    cl.ModifieRect(rc);
    if (CEChampZoneRepete* pclZone = pCastCEChampZoneRepete(&cl)) return RetailleLignes(*pclZone);
    LONG nManque = 0;
    const auto Contenu = [&](CEBase& clConteneur) {
        RECT rcClient;
        std::vector<CEBase*> tab = tabGetChamps(clConteneur);
        if (tab.empty() || !clConteneur.bGetRectClient(rcClient) || !bDebordent(tab, rcClient)) return;
        nManque = std::max(nManque, nDispose(std::move(tab), rcClient) - rcClient.bottom);
    };
    if (cl.pCastCEChampAvecVolet())
        for (int i = 0; i < cl.nGetNbEnfants(); ++i) Contenu(*cl.pGetEnfantBase(i));
    else if (cl.bEstConteneur() && !cl.pCastCGestionERuptureZone())
        Contenu(cl);
    if (nManque > 0) cl.ModifieTaille({rc.nLargeur(), rc.nHauteur() + nManque + ECART}, false);
}

// Lines of controls that overlap in height, from left to right.
std::vector<std::vector<CEBase*>> tabGetLignes(std::vector<CEBase*> tabChamps)
{
    std::ranges::stable_sort(tabChamps, {}, [](const CEBase* pcl) { return pcl->GetRect().top; });
    std::vector<std::vector<CEBase*>> tabLignes;
    LONG nBas = 0;
    for (CEBase* pcl : tabChamps) {
        const RECT rc = pcl->GetRect();
        if (tabLignes.empty() || rc.top + rc.nHauteur() / 2 >= nBas) {
            tabLignes.emplace_back();
            nBas = rc.bottom;
        }
        tabLignes.back().push_back(pcl);
    }
    for (auto& tabLigne : tabLignes)
        std::ranges::stable_sort(tabLigne, {}, [](const CEBase* pcl) { return pcl->GetRect().left; });
    return tabLignes;
}

using CLignes = std::vector<std::vector<CEBase*>>;

LONG nLargeurLigne(const std::vector<CEBase*>& tabLigne)
{
    LONG n = -ECART;
    for (const CEBase* pcl : tabLigne) n += pcl->GetRect().nLargeur() + ECART;
    return n;
}

// Where the columns end that begin with a line, and where the right one of them stands; without columns, the line
// itself. A line that fits ends the columns above it, and labels that stand alone on the left go with what they name.
std::pair<CLignes::iterator, LONG> FinColonnes(CLignes::iterator it, CLignes::iterator itFinLignes, LONG nPlace)
{
    const auto bTient = [&](const std::vector<CEBase*>& tabLigne) {
        return tabLigne.size() > 1 && nLargeurLigne(tabLigne) <= nPlace;
    };
    const auto bLibelles = [](auto itDebut, auto itFin, LONG x) {
        return std::all_of(itDebut, itFin, [&](const std::vector<CEBase*>& tabLigne) {
            return std::ranges::all_of(tabLigne, [&](const CEBase* pcl) {
                return pcl->GetRect().left >= x || pcl->nGetTypeElement() == TYPE_LIBELLE;
            });
        });
    };
    auto itFin = it;
    LONG xColonne = 0;
    if (nLargeurLigne(*it) <= nPlace) return {itFin, xColonne};
    for (const CEBase* pcl : *it) {
        const LONG x = pcl->GetRect().left;
        if (x <= it->front()->GetRect().left) continue;
        const auto itSuite = std::find_if(it, itFinLignes, [&](const std::vector<CEBase*>& tabLigne) {
            return bTient(tabLigne) || std::ranges::any_of(tabLigne, [&](const CEBase* p) {
                       return p->GetRect().left < x && p->GetRect().right > x;
                   });
        });
        const auto nADroite =
            std::count_if(it, itSuite, [&](const auto& tabLigne) { return tabLigne.back()->GetRect().left >= x; });
        if (nADroite < 2 || itSuite <= itFin || bLibelles(it, itSuite, x)) continue;
        itFin = itSuite;
        xColonne = x;
    }
    return {itFin, xColonne};
}

// Columns that don't fit side by side come one after the other, instead of being mixed line by line. Buttons that
// stood in a column of their own share lines again.
CLignes tabParColonnes(CLignes tabLignes, LONG nPlace)
{
    const auto bBoutons = [](const std::vector<CEBase*>& tabLigne) {
        return std::ranges::all_of(tabLigne, [](const CEBase* pcl) { return pcl->nGetTypeElement() == TYPE_BOUTON; });
    };
    CLignes tab;
    for (auto it = tabLignes.begin(); it != tabLignes.end();) {
        const auto [itFin, xColonne] = FinColonnes(it, tabLignes.end(), nPlace);
        if (itFin == it) {
            tab.push_back(std::move(*it++));
            continue;
        }
        CLignes tabGauche, tabDroite;
        for (; it != itFin; ++it) {
            const auto itDroite =
                std::ranges::find_if(*it, [&](const CEBase* pcl) { return pcl->GetRect().left >= xColonne; });
            if (itDroite != it->begin()) tabGauche.emplace_back(it->begin(), itDroite);
            if (itDroite != it->end()) tabDroite.emplace_back(itDroite, it->end());
        }
        if (std::ranges::all_of(tabDroite, bBoutons)) {
            for (std::size_t i = 1; i < tabDroite.size(); ++i)
                tabDroite[0].insert(tabDroite[0].end(), tabDroite[i].begin(), tabDroite[i].end());
            tabDroite.resize(1);
        }
        for (CLignes* pcl : {&tabGauche, &tabDroite})
            for (std::vector<CEBase*>& tabLigne : tabParColonnes(std::move(*pcl), nPlace))
                tab.push_back(std::move(tabLigne));
    }
    return tab;
}

// Buttons on the right of everything that isn't above them leave the list: they come last. One that is hardly wider
// than high belongs to the field before it.
std::vector<CEBase*> tabRetireBoutons(std::vector<CEBase*>& tabChamps)
{
    const auto bBouton = [](const CEBase* pcl) { return pcl->nGetTypeElement() == TYPE_BOUTON; };
    LONG yBoutons = std::numeric_limits<LONG>::max(), xAutres = 0;
    for (const CEBase* pcl : tabChamps)
        if (bBouton(pcl)) yBoutons = std::min(yBoutons, pcl->GetRect().top);
    for (const CEBase* pcl : tabChamps)
        if (!bBouton(pcl) && pcl->GetRect().bottom > yBoutons) xAutres = std::max(xAutres, pcl->GetRect().right);
    const auto itBoutons = std::stable_partition(tabChamps.begin(), tabChamps.end(), [&](const CEBase* pcl) {
        const RECT rc = pcl->GetRect();
        return !bBouton(pcl) || rc.left < xAutres || rc.nLargeur() < 2 * rc.nHauteur();
    });
    std::vector<CEBase*> tab(itBoutons, tabChamps.end());
    tabChamps.erase(itBoutons, tabChamps.end());
    std::ranges::stable_sort(tab, {}, [](const CEBase* pcl) { return pcl->GetRect().top; });
    return tab;
}

// Where the furthest of them begins, behind their captions.
void AligneChamps(const std::vector<CEBase*>& tabSeuls)
{
    LONG nAligne = 0;
    for (const CEBase* pcl : tabSeuls) nAligne = std::max(nAligne, pcl->GetRectInterne().left);
    for (CEBase* pcl : tabSeuls) {
        RECT rc = pcl->GetRectInterne();
        rc.left = nAligne;
        if (rc.left < rc.right) pcl->ModifieRectInterne(rc);
    }
}

// The control goes down as much as what stands above it grows with the zone. Answers how much it grows itself.
int nSuitDessus(CEBase& cl, int nTauxDessus)
{
    stANCRAGE st = stANCRAGE::stLit(cl);
    if (st.nBits & ANCRAGE_HAUTEUR) return st.nTauxHauteur;
    if (!nTauxDessus || st.nBits & ANCRAGE_BAS) return 0;
    st.nBits |= ANCRAGE_BAS;
    st.nTauxBas = nTauxDessus;
    st.Ecrit(cl);
    return 0;
}

// Answers where the last one ends. Fields that stand alone take the whole width, buttons keep theirs and their side.
LONG nDispose(std::vector<CEBase*> tabChamps, const RECT& rcZone, int nTauxDessus)
{
    const LONG nGauche = rcZone.left + MARGE, nDroite = rcZone.right - MARGE, nPlace = nDroite - nGauche;
    LONG y = rcZone.top + MARGE;
    std::vector<CEBase*> tabSeuls; // with a caption before them
    std::vector<CEBase*> tabBoutons = tabRetireBoutons(tabChamps);
    CLignes tabLignes = tabParColonnes(tabGetLignes(std::move(tabChamps)), nPlace);
    if (!tabBoutons.empty()) tabLignes.push_back(std::move(tabBoutons));
    for (const std::vector<CEBase*>& tabLigne : tabLignes) {
        const LONG nLigne = nLargeurLigne(tabLigne);
        const bool bADroite =
            nLigne <= nPlace && std::ranges::all_of(tabLigne, [](const CEBase* pcl) {
                return pcl->nGetTypeElement() == TYPE_BOUTON && pcl->nLitProp(PROP_AUTOEXTENSION) & ANCRAGE_DROITE;
            });
        LONG x = bADroite ? nDroite - nLigne : nGauche, nBas = y;
        int nTauxLigne = 0;
        for (CEBase* pcl : tabLigne) {
            const RECT rc = pcl->GetRect();
            nTauxLigne = std::max(nTauxLigne, nSuitDessus(*pcl, nTauxDessus));
            if (nLigne > nPlace && pcl->nGetTypeElement() == TYPE_SPLITTER && pcl->nLitProp(PROP_VERTICAL)) {
                // What the splitter parts will stand one below the other.
                pcl->bEcritProp(PROP_VERTICAL, 0);
                if (x > nGauche) y = nBas + ECART;
                nBas = y + rc.nLargeur();
                pcl->ModifieRect({nGauche, y, nDroite, nBas});
                x = nDroite;
                continue;
            }
            LONG nCote = std::min(rc.nLargeur(), nPlace);
            if (x > nGauche && x + nCote > nDroite) {
                x = nGauche;
                y = nBas + ECART;
            }
            const int nType = pcl->nGetTypeElement();
            const bool bSeul = tabLigne.size() == 1 && pcl->pCastCEChampCadreInt();
            if ((bSeul || rc.nLargeur() > nPlace / 2) && nType != TYPE_BOUTON && nType != TYPE_IMAGE) {
                nCote = nDroite - x;
                pcl->bEcritProp(PROP_AUTOEXTENSION, pcl->nLitProp(PROP_AUTOEXTENSION) | ANCRAGE_LARGEUR);
                pcl->bEcritProp(PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER);
            }
            Retaille(*pcl, {x, y, x + nCote, y + rc.nHauteur()});
            if (x == nGauche && pcl->pCastCEChampCadreInt() && pcl->GetRectInterne().left > x &&
                pcl->GetRectInterne().top - y < ECART)
            {
                AjusteAuLibelleSurPlace(*pcl->pCastCEChamp()); // the screen has room for captions that were cut
                tabSeuls.push_back(pcl);
            }
            nBas = std::max(nBas, pcl->GetRect().bottom);
            x += nCote + ECART;
        }
        y = nBas + ECART;
        nTauxDessus = std::min(nTauxDessus + nTauxLigne, TAUX_ENTIER);
    }
    AligneChamps(tabSeuls);
    return y - ECART + MARGE;
}

// What is anchored to the right may go over the others: then the buttons leave the list, to come below them. Where that
// isn't enough, nothing moves.
std::vector<CEBase*> tabRetaille(CEFenetre& clFenetre, SIZE taille, SIZE tailleEcran, bool bAncre,
                                 std::vector<CEBase*>& tabTous)
{
    const auto bSeCouvrent = [&, tabAvant = tabSeCouvrent(tabTous)] {
        return std::ranges::any_of(tabSeCouvrent(tabTous), [&](const CPaires::value_type& clPaire) {
            return !std::ranges::count(tabAvant, clPaire);
        });
    };
    clFenetre.ModifieTaille(tailleEcran, bAncre);
    if (!bAncre || !bSeCouvrent()) return {};
    const std::vector<CEBase*> tabAvecBoutons = tabTous;
    const auto itBoutons = std::stable_partition(tabTous.begin(), tabTous.end(), [](const CEBase* pcl) {
        return pcl->nGetTypeElement() != TYPE_BOUTON || !(pcl->nLitProp(PROP_AUTOEXTENSION) & ANCRAGE_DROITE);
    });
    std::vector<CEBase*> tabBoutons(itBoutons, tabTous.end());
    tabTous.erase(itBoutons, tabTous.end());
    if (!bSeCouvrent()) return tabBoutons;
    tabTous = tabAvecBoutons;
    clFenetre.ModifieTaille(taille, true);
    clFenetre.ModifieTaille(tailleEcran, false);
    return {};
}

// Controls of other planes may stand in the same place.
std::map<std::vector<int>, std::vector<CEBase*>> tabParPlans(const std::vector<CEBase*>& tabTous)
{
    std::map<std::vector<int>, std::vector<CEBase*>> tabPlans;
    for (CEBase* pcl : tabTous) {
        std::vector<int> tabNumeros = tabLitPlans(pcl->LitPropValeur(PROP_PLAN));
        if (std::ranges::count(tabNumeros, 0)) tabNumeros.clear(); // on all planes, as without any
        tabPlans[std::move(tabNumeros)].push_back(pcl);
    }
    return tabPlans;
}

void DisposeSurEcran(CObjetFenetre& clObjet)
{
    const CFenPlateformeBase* pclRegles = clObjet.pGetFenetre()->pGetPlateforme();
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    if (!pclMobile) return;
    SIZE tailleEcran = pclMobile->GetTailleUtile(RemplitInfoCadreFenetre(*clObjet.pGetFenetre()), false);
    const bool bPartie = clObjet.nGetType() == FENETRE_INTERNE || clObjet.nGetType() == FENETRE_MODELECHAMPS;
    const RECT rcCadre = bPartie ? RECT{} : clObjet.pGetFenetre()->GetMargesCadre(); // of the bars that it has itself
    tailleEcran.cx += rcCadre.left + rcCadre.right;
    tailleEcran.cy += rcCadre.top + rcCadre.bottom;
    CEBase& clRacine = *clObjet.pGetElementPrincipal();
    const SIZE taille = clRacine.GetTaille();
    const auto bProche = [](LONG n, LONG nVoulue) { return nVoulue * 5 >= n * 4; };
    const bool bAncre = bProche(taille.cx, tailleEcran.cx);
    if (bPartie)
        tailleEcran = {std::min(taille.cx, tailleEcran.cx), taille.cy}; // a part of what the screen shows
    else if (bAncre && !bProche(taille.cy, tailleEcran.cy))
        tailleEcran.cy = taille.cy;
    std::vector<CEBase*> tabTous = tabGetChamps(clRacine);
    RECT rcClient;
    const auto LitClient = [&] {
        if (!clRacine.bGetRectClient(rcClient)) rcClient = {0, 0, clRacine.GetTaille().cx, clRacine.GetTaille().cy};
    };
    LitClient();
    LONG nDessous = MARGE; // the free room below the controls, which they keep
    for (const CEBase* pcl : tabTous) nDessous = std::clamp<LONG>(rcClient.bottom - pcl->GetRect().bottom, 0, nDessous);
    std::vector<CEBase*> tabBoutons = tabRetaille(*clObjet.pGetFenetre(), taille, tailleEcran, bAncre, tabTous);
    LitClient();
    LONG nBas = 0;
    bool bDispose = false;
    for (auto& [tabNumeros, tabChamps] : tabParPlans(tabTous))
        if (bDebordent(tabChamps, rcClient)) {
            nBas = std::max(nBas, nDispose(std::move(tabChamps), rcClient));
            bDispose = true;
        } else
            for (const CEBase* pcl : tabChamps) nBas = std::max(nBas, pcl->GetRect().bottom);
    if (!tabBoutons.empty()) {
        const bool bGrandit = std::ranges::any_of(
            tabTous, [](const CEBase* pcl) { return pcl->nLitProp(PROP_AUTOEXTENSION) & ANCRAGE_HAUTEUR; });
        RECT rcDessous = rcClient;
        rcDessous.top = nBas + ECART - MARGE;
        nBas = nDispose(std::move(tabBoutons), rcDessous, bGrandit ? TAUX_ENTIER : 0);
        bDispose = true;
    } else if (!bDispose)
        nBas += nDessous;
    if (nBas <= rcClient.bottom && !bDispose) return;
    const SIZE tailleFinale = clRacine.GetTaille();
    clRacine.ModifieTaille({tailleFinale.cx, tailleFinale.cy + nBas - rcClient.bottom}, false);
    if (nBas <= rcClient.bottom) {
        clRacine.ModifieTaille(tailleFinale, true); // what is anchored to the bottom goes there
        return;
    }
    if (!bPartie) clObjet.pGetFenetre()->bEcritProp(PROP_ATTASCENSEURAUTO, 1);
}
} // namespace

// Bands of a template are no controls to arrange: they keep their edge, and follow its length.
void AdapteAEcran(CObjetFenetre& clObjet)
{
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    std::vector<std::pair<CEBase*, RECT>> tabBandes;
    for (int i = 0; CEBase* pcl = clFenetre.pGetEnfantBase(i); ++i)
        if (pcl->bDrapeauxEgalCinq()) tabBandes.emplace_back(pcl, pcl->GetRect());
    const SIZE tailleAvant = clFenetre.GetRectLocal().GetTaille();
    DisposeSurEcran(clObjet);
    const SIZE taille = clFenetre.GetRectLocal().GetTaille();
    for (auto& [pcl, rc] : tabBandes) {
        const int nAncrage = pcl->nLitProp(PROP_AUTOEXTENSION), dx = taille.cx - tailleAvant.cx,
                  dy = taille.cy - tailleAvant.cy;
        OffsetRect(&rc, nAncrage & ANCRAGE_DROITE ? dx : 0, nAncrage & ANCRAGE_BAS ? dy : 0);
        if (nAncrage & ANCRAGE_LARGEUR) rc.right += dx;
        if (nAncrage & ANCRAGE_HAUTEUR) rc.bottom += dy;
        pcl->ModifieRect(rc);
    }
}

namespace {
// Of that system, the one that is most like the other.
CTReference<IPlateforme> pGetAppareilSemblable(IPlateforme& clAppareil, int nPlateforme)
{
    if (CAgencementEd::nGetClasseAppareil(clAppareil) == APPAREIL_SANSECRAN) return pCreeProfilTailleLibre(nPlateforme);
    const auto Rang = [&](const CTReference<IPlateforme>& cl) {
        return std::tuple(cl->nGetCode() == nPlateforme, cl->nGetAppareil() == clAppareil.nGetAppareil(),
                          nScoreProximitePlateforme(cl.pclGet(), &clAppareil));
    };
    ICataloguePlateformes* pclCatalogue = pGetCataloguePlateformes();
    const auto tab = pclCatalogue ? pclCatalogue->tabGetEntrees() : std::vector<CTReference<IPlateforme>>();
    const auto it = std::ranges::max_element(tab, {}, Rang);
    return it != tab.end() && (*it)->nGetCode() == nPlateforme ? *it : nullptr;
}

void SuiventAgencements(CEFenetre& clFenetre, int nPlateforme)
{
    CAgencementEdManager& clAgencements = clFenetre.clGetAgencements();
    for (const auto& cl : clAgencements.tabGetAgencements()) {
        IPlateforme* pclAppareil = cl->pGetDescription();
        if (!pclAppareil || cl->bEstGenerique() || pclAppareil->nGetCode() == nPlateforme) continue;
        const auto clPlateforme = pCreeFenPlateforme(pGetAppareilSemblable(*pclAppareil, nPlateforme).pclGet());
        if (!clPlateforme) continue;
        clAgencements.bSelectionneAgencement(cl->qwGetIdentifiant());
        const stPARAMETRESAGENCEMENT stAvant = stGetParametres(*cl),
                                     st{clPlateforme, stAvant.nOrientation,
                                        CAgencementEd::nMasqueDePlateforme(nPlateforme)};
        const SIZE taille = GetTailleApres(clFenetre, GetTailleEcran(clFenetre, stAvant), GetTailleEcran(clFenetre, st),
                                           clPlateforme.pclGet());
        ChangeParametres(clFenetre, *cl, st);
        const RECT rcCadre = clFenetre.GetMargesCadre();
        clFenetre.ModifieTaille({taille.cx + rcCadre.left + rcCadre.right, taille.cy + rcCadre.top + rcCadre.bottom},
                                true);
    }
}
} // namespace

void SuitAppareil(CObjetFenetre& clObjet, IPlateforme& clPlateforme)
{
    CAgencementEdManager& clAgencements = clObjet.pGetFenetre()->clGetAgencements();
    if (clAgencements.bAAgencements()) { // each layout has a device of its own
        SuiventAgencements(*clObjet.pGetFenetre(), clPlateforme.nGetCode());
        const std::uint64_t qwMontre = clAgencements.nChercheAgencementAppareil(clPlateforme, ORIENTATION_PORTRAIT);
        clAgencements.bSelectionneAgencement(qwMontre);
        clAgencements.SetAgencementsVues(qwMontre, qwMontre);
        return;
    }
    ChangePlateforme(clObjet, CTReference<IPlateforme>(&clPlateforme));
    AdapteAEcran(clObjet);
}
