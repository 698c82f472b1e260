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
#include "objects/layouts/needed_sizes.h"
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
