#include "features/layouts/layout_parameters.h"

#include "autres/commun_editeur/undo/command_sequences.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/column_shares.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "features/layouts/adding_layout.h"
#include "features/layouts/layout_property_overrides.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/tables/column_widths.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/sizes_elsewhere.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/platforms/length_scaling.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <utility>

stPARAMETRESAGENCEMENT stGetParametres(const CAgencementEd& clAgencement)
{
    return {CTReference(clAgencement.pGetPlateforme()), clAgencement.nGetOrientation(),
            clAgencement.clGetExec().dwGetMasqueCible()};
}

bool bMemeAppareil(const CFenPlateformeBase* pclA, const CFenPlateformeBase* pclB)
{
    if (pclA == pclB || !pclA || !pclB) return pclA == pclB;
    return pclA->clGetDescription().sGetNom() == pclB->clGetDescription().sGetNom();
}

namespace {
constexpr LONG SANS_LIMITE = 0x7FFF, MARGE = 16; // below the lowest control

enum class eSENSTAILLE
{
    HAUTEUR,
    LARGEUR
};

struct stSUIVI
{
    RECT rc;                  // on its side where the width counts: a container always becomes lower
    LONG nTauxHaut, nTauxBas; // how far its top and its bottom follow what it lies in, in thousandths
};

RECT rcCouche(const RECT& rc) { return {rc.top, rc.left, rc.bottom, rc.right}; }

stSUIVI stGetSuivi(const IObjetVivant& cl, eSENSTAILLE eSens)
{
    const bool bLargeur = eSens == eSENSTAILLE::LARGEUR;
    const std::array<int, 4> tabTaux = CAncresVivantes::tabGetTaux(cl);
    const LONG nTauxHaut = tabTaux[bLargeur ? 0 : 1], nTauxHauteur = tabTaux[bLargeur ? 2 : 3];
    RECT rc = rcDansParent(cl);
    OffsetRect(&rc, cl.GetDecalage().x, cl.GetDecalage().y);
    return {bLargeur ? rcCouche(rc) : rc, nTauxHaut, nTauxHaut + nTauxHauteur};
}

constexpr LONG nGetEcart(eSENSTAILLE eSens) { return eSens == eSENSTAILLE::LARGEUR ? 8 : 10; } // as buttons have it

LONG nGetBaisse(const IObjetVivant& clConteneur, LONG yBas, eSENSTAILLE eSens, LONG nMarge);

// Of a control that holds others, all panes count. The row of a looper has a height of its own.
LONG nGetBaisseDedans(const IObjetVivant& cl, const RECT& rc, eSENSTAILLE eSens)
{
    if (cl.nGetType() == TYPE_ZONEREPETEE) return SANS_LIMITE;
    const RECT rcClient = cl.GetRectClient();
    const LONG yBas = rc.top + (eSens == eSENSTAILLE::LARGEUR ? rcClient.right : rcClient.bottom);
    LONG nBaisse = nGetBaisse(cl, yBas, eSens, nGetEcart(eSens));
    for (int i = 0; const IObjetVivant* pclVolet = cl.pGet(eListeVivante::VOLETS, i); ++i)
        nBaisse = std::min(nBaisse, nGetBaisse(*pclVolet, yBas, eSens, nGetEcart(eSens)));
    return nBaisse;
}

// How much of one that follows has to be left.
LONG nGetReste(const IObjetVivant& cl, const RECT& rc, LONG yBas, eSENSTAILLE eSens)
{
    constexpr LONG RESTE = 80;
    constexpr int SANS_LIBELLE[] = {TYPE_FORME, TYPE_IMAGE, TYPE_LIBELLE, TYPE_BARREOUTIL, TYPE_RUBAN};
    if (eSens == eSENSTAILLE::LARGEUR)
        return std::ranges::count(SANS_LIBELLE, cl.nGetType()) ? RESTE
                                                               : std::max(RESTE, rc.nHauteur() * 2 / 3); // + caption
    // Nobody knows here what an internal window holds: a low one shows it all.
    return cl.nGetType() == TYPE_FENETREINTERNE ? std::max(RESTE, yBas / 3) : RESTE;
}

// By how much the container may be lower: something is left of the controls that follow it, none comes over those
// above it, and what is seen whole between its sides stays so, with that margin.
LONG nGetBaisse(const IObjetVivant& clConteneur, LONG yBas, eSENSTAILLE eSens, LONG nMarge)
{
    LONG nBaisse = SANS_LIMITE;
    const auto Garde = [&](LONG nPlace, LONG nTaux) {
        if (nTaux > 0) nBaisse = std::min(nBaisse, std::max<LONG>(nPlace, 0) * TAUX_ENTIER / nTaux);
    };
    std::vector<stSUIVI> tab;
    for (int i = 0; const IObjetVivant* pcl = clConteneur.pGet(eListeVivante::CHAMPS, i); ++i) {
        const stSUIVI st = tab.emplace_back(stGetSuivi(*pcl, eSens));
        if (pcl->nGetType() == TYPE_FORME) // a shape's lower side stays below what lies on it
            tab.push_back({{st.rc.left, st.rc.bottom, st.rc.right, st.rc.bottom}, st.nTauxBas, st.nTauxBas});
        if (const LONG nTauxHauteur = st.nTauxBas - st.nTauxHaut; nTauxHauteur > 0)
            Garde(
                std::min(st.rc.nHauteur() - nGetReste(*pcl, st.rc, yBas, eSens), nGetBaisseDedans(*pcl, st.rc, eSens)),
                nTauxHauteur);
        if (st.rc.bottom <= yBas) Garde(yBas - st.rc.bottom - nMarge, TAUX_ENTIER - st.nTauxBas);
        if (st.rc.top >= 0) Garde(st.rc.top - nMarge, st.nTauxHaut);
    }
    constexpr LONG nPres = nGetEcart(eSENSTAILLE::LARGEUR) / 2; // would touch beside each other
    for (const stSUIVI& stDessous : tab) {
        if (stDessous.nTauxHaut == 0) continue; // few move, of many
        for (const stSUIVI& st : tab)
            if (stDessous.rc.top >= st.rc.bottom && stDessous.rc.left < st.rc.right + nPres &&
                stDessous.rc.right > st.rc.left - nPres)
                Garde(stDessous.rc.top - st.rc.bottom - nGetEcart(eSens), stDessous.nTauxHaut - st.nTauxBas);
    }
    return nBaisse;
}
} // namespace

// What ends beyond the window's own edge is for its user to arrange.
LONG nGetHauteurNecessaire(const IObjetVivant& clFenetre, LONG nHauteur)
{
    return std::max<LONG>(0, nHauteur - nGetBaisse(clFenetre, nHauteur, eSENSTAILLE::HAUTEUR, 0));
}

static LONG nGetLargeurNecessaire(const IObjetVivant& clFenetre, LONG nLargeur)
{
    return std::max<LONG>(0, nLargeur - nGetBaisse(clFenetre, nLargeur, eSENSTAILLE::LARGEUR, 0));
}

SIZE GetTailleNecessaire(const IFenetreVivante& clInterne)
{
    const IObjetVivant& clSupport = *clInterne.pGet(eListeVivante::CHAMPS, 0); // of all its controls
    const SIZE taille = GetTailleOccupee(clInterne);
    return {nGetLargeurNecessaire(clSupport, taille.cx), nGetHauteurNecessaire(clSupport, taille.cy)};
}

SIZE GetTailleOccupee(const IFenetreVivante& clInterne)
{
    const IObjetVivant& clSupport = *clInterne.pGet(eListeVivante::CHAMPS, 0);
    const SIZE taille = clSupport.GetTaille();
    SIZE fin{};
    for (int i = 0; const IObjetVivant* pcl = clSupport.pGet(eListeVivante::CHAMPS, i); ++i) {
        const RECT rc = rcDansParent(*pcl);
        fin = {std::max(fin.cx, rc.right), std::max(fin.cy, rc.bottom)};
    }
    const auto nMarge = [](LONG nLibre) { return nLibre <= 2 * MARGE ? std::max<LONG>(nLibre, 0) : MARGE; };
    return {fin.cx + nMarge(taille.cx - fin.cx), fin.cy + nMarge(taille.cy - fin.cy)};
}

// Whether the layout was made for that screen, held like that.
static bool bFaitPour(const IAgencementVivant& clAgencement, SIZE ecran)
{
    const SIZE taille = clAgencement.stGetAppareil().taille;
    const int nOrientation = clAgencement.nGetOrientation();
    return (nOrientation != ORIENTATION_PAYSAGE && ecran == taille) ||
           (nOrientation != ORIENTATION_PORTRAIT && ecran == SIZE{taille.cy, taille.cx});
}

LONG nGetHauteurSurAppareil(const IObjetVivant& clFenetre, LONG nHauteur, const IAgencementVivant* pclAgencement,
                            SIZE ecran)
{
    return pclAgencement && bFaitPour(*pclAgencement, ecran) ? nHauteur : nGetHauteurNecessaire(clFenetre, nHauteur);
}

// A lower screen scrolls, so that all controls stay in reach: a window that is higher than its own screen keeps its
// height. Else 0.
static LONG nGetHauteurVoulue(const CEFenetre& clFenetre)
{
    const CFenPlateformeBase* pclRegles = clFenetre.pGetPlateforme();
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    if (!pclMobile) return 0;
    const RECT rcCadre = clFenetre.GetMargesCadre();
    const LONG nHauteur = clFenetre.GetTailleFenetre().cy - rcCadre.top - rcCadre.bottom;
    if (nHauteur > pclMobile->GetTailleUtile(RemplitInfoCadreFenetre(clFenetre), false).cy) return nHauteur;
    return nGetHauteurNecessaire(*clFenetre.pGetObjetAssocie(), nHauteur);
}

// What the bars leave of it.
static SIZE GetTailleUtile(const CEFenetre& clFenetre, const stPARAMETRESAGENCEMENT& st)
{
    if (!st.clPlateforme) return {};
    IPlateforme& clAppareil = st.clPlateforme->clGetDescription();
    const bool bPopup = RemplitInfoCadreFenetre(clFenetre).bSansCadre(); // a popup keeps its size on all screens
    if (bPopup || CAgencementEd::nGetClasseAppareil(clAppareil) == APPAREIL_SANSECRAN) return {};
    const auto GetTaille = [&](bool bPaysage) {
        const CFenPlateformeMobile* pclMobile = std::as_const(*st.clPlateforme).pGetPlateformeMobile();
        const SIZE taille = clAppareil.GetTaille();
        if (!pclMobile) return bPaysage ? SIZE{taille.cy, taille.cx} : taille;
        constexpr int DEBOUT = 2;
        stInfoCadreFenetre stCadre = RemplitInfoCadreFenetre(clFenetre);
        stCadre.nOrientation = bPaysage ? stCadre.PAYSAGE : DEBOUT;
        stCadre.nHauteurActionBarBas =
            MulDiv(stCadre.nHauteurActionBarBas, nGetPourcentageTextes(&clFenetre, st.clPlateforme.pclGet()),
                   nGetPourcentageTextes(&clFenetre));
        return pclMobile->GetTailleUtile(stCadre, false);
    };
    return {GetTaille(st.nOrientation == ORIENTATION_PAYSAGE).cx,
            GetTaille(st.nOrientation != ORIENTATION_PORTRAIT).cy};
}

LONG nGetHauteurPleine(const CEFenetre& clFenetre, const CAgencementEd* pclAgencement)
{
    const bool bPaysage = clFenetre.nLitProp(PROP_ATTORIENTATIONFENMOBILE) == stInfoCadreFenetre::PAYSAGE;
    const stPARAMETRESAGENCEMENT st =
        pclAgencement ? stGetParametres(*pclAgencement)
                      : stPARAMETRESAGENCEMENT{CTReference(clFenetre.pGetPlateforme()),
                                               bPaysage ? ORIENTATION_PAYSAGE : ORIENTATION_PORTRAIT};
    const bool bMobile = st.clPlateforme && std::as_const(*st.clPlateforme).pGetPlateformeMobile();
    return bMobile ? GetTailleUtile(clFenetre, st).cy : 0;
}

std::vector<stAGENCEMENTPLEIN> tabGetAgencementsPleins(const CEFenetre& clFenetre)
{
    const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const LONG nIci = clFenetre.GetRectLocal().nHauteur();
    std::vector<stAGENCEMENTPLEIN> tab;
    const auto Examine = [&](const CAgencementEd* pcl, LONG nHauteur) {
        const LONG nPleine = nGetHauteurPleine(clFenetre, pcl);
        if (nHauteur >= nPleine) tab.push_back({pcl ? pcl->qwGetIdentifiant() : 0, nPleine > 0 && nHauteur > nPleine});
    };
    if (!clManager.pGetCourant()) Examine(nullptr, nIci);
    for (const auto& cl : clManager.tabGetAgencements())
        Examine(cl.pclGet(), cl.pclGet() == clManager.pGetCourant() ? nIci : cl->clGetExec().GetTaille().cy);
    return tab;
}

SIZE GetTailleEcran(const CEFenetre& clFenetre, const stPARAMETRESAGENCEMENT& st)
{
    const SIZE taille = GetTailleUtile(clFenetre, st);
    if (taille == SIZE{}) return taille;
    const LONG nVoulue =
        MulDiv(nGetHauteurVoulue(clFenetre), nGetPourcentageTextes(&clFenetre, st.clPlateforme.pclGet()),
               nGetPourcentageTextes(&clFenetre));
    return {taille.cx, std::max(taille.cy, nVoulue)};
}

// The columns of tables that have another width in the new layout follow them there, as they do when a table is sized.
// Where next to nothing would be left of one, the table scrolls.
static void SuiventColonnes(CDocEdite& clDoc, const CAgencementEd& clNouveau)
{
    CListeElementsBase tabColonnes;
    CListeSubAgencement tabLargeurs;
    for (int i = 0; const CEBase* pcl = clDoc.pGetObjetFenetre()->pGetElement(i); ++i) {
        const CEChampTableBase* pclTable = pcl->pCastCEChampTableBase();
        int dx = 0, dy = 0;
        if (!pclTable || !pclTable->bSensVertical() || !pclTable->bGetTailleContenu(dx, dy) || dx > 0) continue;
        const LONG nPlus = GetEcartLa(*pclTable, clNouveau).cx;
        const std::vector<int> tabAvant = tabGetLargeursColonnes(*pclTable),
                               tab = tabPartageAilleurs(*pclTable->pGetChampVivant(), tabAvant, nPlus);
        for (int n = 0; n < pclTable->nGetNbColonnes(); ++n) {
            if (tab[n] == tabAvant[n]) continue;
            CEBase* pclColonne = pclTable->pGetColonneDeTable(n);
            const int nLa = MulDiv(tab[n], clNouveau.nGetPourcentage(), nGetPourcentageTextes(pclColonne));
            tabColonnes.push_back(pclColonne);
            tabLargeurs.push_back({pclColonne, PROP_LARGEURINITIALE, CAny(nLa), clNouveau.qwGetIdentifiant()});
        }
    }
    if (tabColonnes.empty()) return;
    for (const auto& st : tabLargeurs) // widths that differ in this layout already
        if (clDoc.pGetElementRacine()->clGetAgencements().bEstDissociee(*st.pclElement, st.nId))
            clNouveau.clGetExec().FixeValeur(st.pclElement->pGetObjetAssocie(), st.nId, st.clValeur);
    clDoc.bExecuteFoncUtil(
        std::make_unique<CFoncSurchargePropChampAgencement>(tabColonnes, PROP_LARGEURINITIALE, std::move(tabLargeurs)),
        nullptr);
}

// From the size of the shown one. What has a place of its own in each layout follows its anchoring there, too; the
// columns of tables come later.
static void PrendTaille(const CDocEdite& clDoc, const CAgencementEd& clNouveau, SIZE taille)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    std::vector<std::pair<CEChampTableBase*, std::vector<int>>> tabTables;
    const CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (CEChampTableBase* pclTable = pcl->pCastCEChampTableBase())
            tabTables.emplace_back(pclTable, tabGetLargeursColonnes(*pclTable));
    const CAgencementTemporaire clBascule(clFenetre, clNouveau.qwGetIdentifiant());
    const SIZE avant = clFenetre.GetRectLocal().GetTaille(), cadre = GetTailleCadre(clFenetre);
    clFenetre.ModifieRect({0, 0, taille.cx + cadre.cx, taille.cy + cadre.cy});
    for (CEBase* pcl : tabGetEnfants(clFenetre)) pcl->AppliqueAncrage(taille.cx - avant.cx, taille.cy - avant.cy);
    for (const auto& [pclTable, tabLargeurs] : tabTables)
        for (int i = 0; i < pclTable->nGetNbColonnes(); ++i)
            pclTable->pGetColonneDeTable(i)->EcritLargeur(tabLargeurs[i]);
}

CAgencementEd* pAjouteAgencement(CDocEdite& clDoc, const stPARAMETRESAGENCEMENT& st, SIZE taille)
{
    constexpr UINT TEXTE_AJOUT = 24189;
    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    const bool bGroupe = clContremaitre.bAuRepos();
    if (bGroupe && clContremaitre.DebutModificationId(TEXTE_AJOUT) != eEXECUTION::FAIT) return nullptr;
    CAgencementEd* pclNouveau = nullptr;
    if (clDoc.bExecuteFoncUtil(std::make_unique<CFoncAjouteAgencementEd>(), nullptr) == eEXECUTION::FAIT) {
        CEFenetre& clFenetre = *clDoc.pGetElementRacine();
        pclNouveau = clFenetre.clGetAgencements().tabGetAgencements().back().pclGet();
        pclNouveau->bSetPlateforme(st.clPlateforme.pclGet());
        pclNouveau->clGetExec().FixeOrientation(st.nOrientation);
        pclNouveau->clGetExec().FixeMasqueCible(st.dwMasque);
        pclNouveau->clGetExec().MetAEchelle(nGetPourcentageTextes(&clFenetre), pclNouveau->nGetPourcentage());
        if (taille == SIZE{}) taille = GetTailleEcran(clFenetre, st);
        if (taille.cx > 0 && taille.cy > 0) PrendTaille(clDoc, *pclNouveau, taille);
        SuiventColonnes(clDoc, *pclNouveau);
    }
    if (bGroupe) clContremaitre.bFinModification();
    return pclNouveau;
}

SIZE GetTailleApres(const CEFenetre& clFenetre, SIZE ecranAvant, SIZE ecran, const CFenPlateformeBase* pclPlateforme)
{
    const RECT rc = clFenetre.GetRectLocal();
    const auto nApres = [nDe = nGetPourcentageTextes(&clFenetre),
                         nVers = nGetPourcentageTextes(&clFenetre, pclPlateforme)](LONG n, LONG nAvant, LONG nEcran) {
        return nEcran && n == nAvant ? nEcran : MulDiv(n, nVers, nDe);
    };
    return {nApres(rc.right, ecranAvant.cx, ecran.cx), nApres(rc.bottom, ecranAvant.cy, ecran.cy)};
}

void ChangeParametres(CEFenetre& clFenetre, CAgencementEd& clAgencement, const stPARAMETRESAGENCEMENT& st)
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const bool bCourant = &clAgencement == clManager.pGetCourant();
    const int nPourcentage = clAgencement.nGetPourcentage();
    if (bCourant) clManager.MemoriseAgencementCourant();
    clAgencement.bSetPlateforme(st.clPlateforme.pclGet());
    clAgencement.clGetExec().FixeOrientation(st.nOrientation);
    clAgencement.clGetExec().FixeMasqueCible(st.dwMasque);
    clAgencement.clGetExec().MetAEchelle(nPourcentage, clAgencement.nGetPourcentage());
    if (bCourant) clAgencement.Applique(clFenetre, nPourcentage);
}

bool CModifParametresAgencement::bExecute(CDocument* pclDoc, CView*)
{
    auto& clDoc = *static_cast<CDocEdite*>(pclDoc);
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    CAgencementEd* pcl = clManager.pChercheAgencement(m_qwAgencement);
    if (!pcl) return false;
    ChangeParametres(*clDoc.pGetElementRacine(), *pcl, std::exchange(m_st, stGetParametres(*pcl)));
    RafraichitAgencements(clDoc);
    return true;
}

std::unique_ptr<CFoncUtil> pCreeModifParametres(const CEFenetre& clFenetre, const CAgencementEd& clAgencement,
                                                stPARAMETRESAGENCEMENT st)
{
    const auto GetEcranFixe = [&](const stPARAMETRESAGENCEMENT& stEcran) {
        return stEcran.nOrientation == ORIENTATION_LIBRE ? SIZE{} : GetTailleEcran(clFenetre, stEcran);
    };
    const CFenPlateformeBase* pclPlateforme = st.clPlateforme.pclGet();
    const SIZE meme = GetTailleApres(clFenetre, {}, {}, pclPlateforme),
               taille = GetTailleApres(clFenetre, GetEcranFixe(stGetParametres(clAgencement)), GetEcranFixe(st),
                                       pclPlateforme);
    auto pclPile = std::make_unique<CPileFoncUtilGrp>(u"");
    pclPile->Empile(std::make_unique<CModifParametresAgencement>(clAgencement.qwGetIdentifiant(), std::move(st)));
    if (&clAgencement == clFenetre.clGetAgencements().pGetCourant() && taille != meme)
        pclPile->Empile(std::make_unique<CChangeTailleFenetre>(taille, TAILLEFENETRE_CLIENT | TAILLEFENETRE_ANCRE));
    return pclPile;
}

void CModifParametresAgencement::sGetDescription(CXYString& sTexte)
{
    ChargeChaineDansXYString(TEXTE_MODIFICATIONAGENCEMENTS, sTexte);
}
