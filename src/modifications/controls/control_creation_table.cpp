#include "modifications/controls/control_creation_table.h"

#include "base/files/data_table.h"
#include "elements/base/element.h"
#include "elements/selection/selection_array.h"
#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

namespace {

struct stTABLECREATION
{
    std::vector<stLIGNECREATION> tabLignes;
    std::unordered_map<UINT, int> tabCommandes; // the first row of each
};

const stTABLECREATION& stGetTable()
{
    static const stTABLECREATION s_st = [] {
        stTABLECREATION st;
        const CTableDonnees clTable("creation.tsv");
        for (int i = 0; i < clTable.nGetNbLignes(); ++i) {
            const int nType = clTable.nGet(i, "type");
            const int nSousType = clTable.sGet(i, "sousType").empty() ? -1 : clTable.nGet(i, "sousType");
            st.tabLignes.push_back({nType,
                                    nSousType,
                                    {},
                                    clTable.nGet(i, "variante"),
                                    clTable.nGet(i, "drapeau") != 0,
                                    stGetTypeElement(nType).nIdNomCourt,
                                    static_cast<UINT>(clTable.nGet(i, "menu")),
                                    static_cast<UINT>(clTable.nGet(i, "outil"))});
            st.tabCommandes.try_emplace(st.tabLignes.back().nCommandeMenu, i);
            st.tabCommandes.try_emplace(st.tabLignes.back().nCommandeOutil, i);
        }
        return st;
    }();
    return s_st;
}

struct stCHOIX
{
    UINT nCommande = 0;
    int nValeur = -1;
};
stCHOIX s_stChoix;
} // namespace

// ---- Table ---------------------------------------------------------------------------------------------------

int nChercheCommandeCreation(UINT nCommande, bool* pbMenu)
{
    const auto& tabCommandes = stGetTable().tabCommandes;
    const auto it = tabCommandes.find(nCommande);
    if (it == tabCommandes.end()) return -1;
    if (pbMenu) *pbMenu = pGetLigneCreation(it->second)->nCommandeMenu == nCommande;
    return it->second;
}

const stLIGNECREATION* pGetLigneCreation(int nIndice)
{
    const auto& tabLignes = stGetTable().tabLignes;
    return nIndice >= 0 && nIndice < static_cast<int>(tabLignes.size()) ? &tabLignes[nIndice] : nullptr;
}

UINT nGetCommandeMenuCreation(int nIndice)
{
    const stLIGNECREATION* pstLigne = pGetLigneCreation(nIndice);
    return pstLigne ? pstLigne->nCommandeMenu : 0;
}

int nGetTypeCreation(int nIndice)
{
    const stLIGNECREATION* pstLigne = pGetLigneCreation(nIndice);
    return pstLigne ? pstLigne->nType : -1;
}

int nGetVarianteCreation(int nIndice)
{
    const stLIGNECREATION* pstLigne = pGetLigneCreation(nIndice);
    return pstLigne ? pstLigne->nVariante : 0;
}

bool bCopieLigneCreation(int nIndice, stLIGNECREATION& stLigne, const CFenPlateformeBase* pclPlateforme)
{
    const stLIGNECREATION* pstLigne = pGetLigneCreation(nIndice);
    if (!pstLigne) return false;
    stLigne = *pstLigne;
    stLigne.taille = GetTailleDefautTypeCreation(stLigne.nType, stLigne.nSousType, pclPlateforme);
    return true;
}

SIZE GetTailleDefautTypeCreation(int nType, int nSousType, const CFenPlateformeBase* pclPlateforme)
{
    constexpr SIZE SANS_TAILLE = {10, 10};
    constexpr int FORME_FLECHE = 1, FORME_LIGNE = 2, HAUTEUR_LIGNE = 12;
    const int nColonne = pclPlateforme ? pclPlateforme->nGetIndiceTailleDefaut() : g_bModeMobile ? 1 : 0;
    SIZE taille = stGetTypeElement(nType).tabTaille[nColonne];
    if (taille.cx == 0) taille = SANS_TAILLE;
    if (nType == TYPE_FORME && (nSousType == FORME_FLECHE || nSousType == FORME_LIGNE)) taille.cy = HAUTEUR_LIGNE;
    return taille;
}

LONG nGetHauteurCreation(const CEBase& clChamp, LONG nHauteur)
{
    const CFenPlateformeBase* pclRegles = clChamp.pGetPlateformeElement();
    SIZE tailleMin;
    RECT rc;
    const bool bLigne = clChamp.nGetTypeElement() == TYPE_SAISIE && !clChamp.nLitProp(PROP_MULTILIGNE) &&
                        (!pclRegles || pclRegles->bRegleDesktopMontreWinRT());
    return bLigne && clChamp.bGetTailleAjustee(tailleMin, rc, true) ? tailleMin.cy : nHauteur;
}

// ---- Choice of the ribbon ------------------------------------------------------------------------------------

PFNGALERIE& pfnGetCreationGalerie()
{
    static PFNGALERIE s_pfn = nullptr;
    return s_pfn;
}

void MemoriseChoixCreation(UINT nCommande, int nValeur) { s_stChoix = {nCommande, nValeur}; }

bool bPrendChoixCreation(UINT nCommande, int& nValeur)
{
    const stCHOIX st = std::exchange(s_stChoix, {});
    if (st.nCommande == 0 || st.nCommande != nCommande) return false;
    nValeur = st.nValeur;
    return true;
}

// ---- Alignment -----------------------------------------------------------------------------------------------

namespace {
constexpr DWORD ALIGNE_CONTENEUR = 0x10000000, ALIGNE_LARGEUR = 0x8400000, ALIGNE_HAUTEUR = 0x2100000;
constexpr DWORD ALIGNE_DANS_HORIZONTAL = 0x2500000, ALIGNE_DANS_VERTICAL = 0x8500000;
constexpr int DISPOSITION_HORIZONTALE = 0, DISPOSITION_VERTICALE = 1;

bool bMobile(const CObjetFenetre& clObjet) { return clObjet.pGetFenetre()->bPlateformeMobile(); }

// Large controls that fill the place where they are put.
bool bTypeRemplissant(int nType, bool bMobile)
{
    constexpr int TYPES[] = {
        TYPE_TABLE,    TYPE_TABLEHIERARCHIQUE, TYPE_TABLEOLAP,     TYPE_TABLEUR,      TYPE_ZONEREPETEE, TYPE_AGENDA,
        TYPE_PLANNING, TYPE_TIMELINE,          TYPE_TREEMAP,       TYPE_ORGANIGRAMME, TYPE_GRAPHE,      TYPE_ONGLET,
        TYPE_CARTE,    TYPE_TABLEAUDEBORD,     TYPE_DOCUMENTTEXTE, TYPE_EDITEURIMAGE, TYPE_LECTEURPDF,  TYPE_HTML};
    return std::ranges::count(TYPES, nType) > 0 || (nType == TYPE_LAYOUT && bMobile);
}

// By another control, which would disappear behind the new one.
bool bPlacePrise(const CEBase& clElement)
{
    const RECT rc = clElement.GetRect();
    const CEBase* pclParent = clElement.pGetParentBase();
    for (int i = 0; const CEBase* pcl = pclParent ? pclParent->pGetEnfantBase(i) : nullptr; ++i)
        if (pcl != &clElement && pcl->bPointDans({(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2})) return true;
    return false;
}

// For controls that go across the window, one at a time, and not when they were put beside such a one. 0 for others.
DWORD dwModeBande(const CEBase& clElement, const CObjetFenetre& clObjet)
{
    const RECT rc = clElement.GetRect();
    if (!clObjet.pGetFenetre()->bPointDans({(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2})) return 0;
    if (clElement.nGetTypeElement() == TYPE_ZONEMULTILIGNE) return ALIGNE_LARGEUR;
    const int nDisposition = clElement.nLitProp(PROP_DISPOSITION);
    return nDisposition == DISPOSITION_HORIZONTALE ? ALIGNE_LARGEUR
           : nDisposition == DISPOSITION_VERTICALE ? ALIGNE_HAUTEUR
                                                   : 0;
}

DWORD dwModeDansLayout(DWORD dwMode, int nDisposition)
{
    if (dwMode == ALIGNE_CONTENEUR)
        return nDisposition == DISPOSITION_HORIZONTALE ? ALIGNE_DANS_HORIZONTAL
               : nDisposition == DISPOSITION_VERTICALE ? ALIGNE_DANS_VERTICAL
                                                       : dwMode;
    const bool bSansObjet = (dwMode == ALIGNE_LARGEUR && nDisposition == DISPOSITION_HORIZONTALE) ||
                            (dwMode == ALIGNE_HAUTEUR && nDisposition == DISPOSITION_VERTICALE);
    return bSansObjet ? 0 : dwMode;
}
} // namespace

bool bTypeAvecAlignementCreation(int nType, const CObjetFenetre& clObjet)
{
    const bool bFenetreMobile = bMobile(clObjet);
    return bTypeRemplissant(nType, bFenetreMobile) || nType == (bFenetreMobile ? TYPE_ZONEMULTILIGNE : TYPE_LAYOUT);
}

DWORD nGetModeAlignementCreation(CElementSelectionArrayEx& tabElements, const CObjetFenetre& clObjet)
{
    if (tabElements.GetSize() == 0) return 0;
    const auto& clPremier = static_cast<const CEBase&>(*tabElements.GetAt(0));
    const int nType = clPremier.nGetTypeElement();
    DWORD dwMode = 0;
    if (bTypeRemplissant(nType, bMobile(clObjet))) {
        tabElements.FiltreTableauPtr(CElementSelectionArrayEx::bEstChampFenetre);
        tabElements.FiltreTableauPtr(CElementSelectionArrayEx::bNestPasSousElement);
        tabElements.SupprimeDescendants();
        if (tabElements.GetSize() > 0 && !bPlacePrise(clPremier)) dwMode = ALIGNE_CONTENEUR;
    } else if (bTypeAvecAlignementCreation(nType, clObjet)) {
        dwMode = dwModeBande(clPremier, clObjet);
        if (dwMode) tabElements.SetSize(1);
    }
    const CEBase* pclParent = clPremier.pGetParentBase();
    const bool bDansLayout = pclParent && pclParent->nGetTypeElement() == TYPE_LAYOUT;
    return bDansLayout ? dwModeDansLayout(dwMode, pclParent->nLitProp(PROP_DISPOSITION)) : dwMode;
}
