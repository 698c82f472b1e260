#include "dialogs/arrange/navigation_order_dialog.h"

#include "base/values/plane_numbers.h"
#include "dialogs/arrange/plane_filter_list.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/tab_order_badges.h"
#include "elements/base/control_type_table.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "features/arrange/navigation_order.h"
#include "features/arrange/tab_order_commands.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <climits>
#include <map>
#include <utility>

namespace {
constexpr const char16_t *TABLE = u"TABLEHCHAMP", *AUTOMATIQUE = u"INT_DEFINIRENAUTOMATIQUE", *PLAN = u"CBX_PLAN",
                         *ORDRE = u"ColTabOrder", *TEXTE_CHERCHE = u"ColRecherche";
constexpr int TOUS_PLANS = -1;

// The badges of the view show the numbers of the dialog.
class CCorrelationTabOrderEdition final : public CCorrelationTabOrder
{
public:
    explicit CCorrelationTabOrderEdition(const CTabOrderNode& clRacine) { Ajoute(clRacine); }

private:
    void Ajoute(const CTabOrderNode& clNoeud)
    {
        if (clNoeud.bOrdonne()) m_tabNumeros[clNoeud.pclElement] = clNoeud.nNumero;
        for (const auto& pcl : clNoeud.tabFils) Ajoute(*pcl);
    }
    int nGetOrdre(const CEBaseCommun& clElement) const override
    {
        const auto it = m_tabNumeros.find(&clElement);
        return it == m_tabNumeros.end() ? -1 : it->second;
    }

    std::map<const CEBaseCommun*, int> m_tabNumeros;
};

// What lies in a container is seen where that is.
int nPlanAffichage(const CEBase& clElement)
{
    for (const CEBase* pcl = &clElement; pcl; pcl = pcl->pGetParentBase())
        if (const std::vector<int> tab = tabLitPlans(pcl->LitPropValeur(PROP_PLAN));
            pcl->pGetParentBase() && !tab.empty() && tab.front() > 0)
            return tab.front();
    return 0;
}

bool bContientElementOrdonne(const CEBase& clElement)
{
    if (!clElement.bEstConteneur()) return false;
    for (int i = 0; const CEBase* pcl = clElement.pGetEnfantBase(i); ++i)
        if (pcl->nLitProp(PROP_ORDRE) > 0 || bContientElementOrdonne(*pcl)) return true;
    return false;
}

bool bContientSouple(const CXYString& sTexte, const CXYString& sCherche)
{
    for (int i = 0; i + sCherche.nGetLongueur() <= sTexte.nGetLongueur(); ++i)
        if (CXYString(sTexte.sGetChaine() + i).bCommenceParSouple(sCherche)) return true;
    return false;
}
} // namespace

// ---- A node ---------------------------------------------------------------------------------------------------------

int CTabOrderNode::nIndice() const
{
    const auto it = std::ranges::find(pclParent->tabFils, this, &std::unique_ptr<CTabOrderNode>::get);
    return static_cast<int>(it - pclParent->tabFils.begin());
}

CXYString CTabOrderNode::sNumero() const
{
    std::u16string s;
    for (const CTabOrderNode* pcl = this; pcl; pcl = pcl->pclParent)
        if (pcl->bOrdonne()) s = sFormate(s.empty() ? u"%d%s" : u"%d.%s", pcl->nNumero, s.c_str());
    return s.c_str();
}

// Panes go by the name of their control: their captions tell them apart.
CXYString CTabOrderNode::sNom() const
{
    const CXYString s = pclElement->sGetNom();
    const bool bPartie = pclParent && pclParent->pclParent && pclParent->pclElement->sGetNom() == s;
    if (!s.bEstVide() && !bPartie) return sNomPropre(*pclElement);
    CXYString sPartie = sChaineFormatee(u"%s[%d]", sTexteRessource(pclElement->nGetIdNomType()).sGetChaine(),
                                        pclElement->nIndiceDansParent() + 1);
    if (const CXYString sLibelle = pclElement->sLitProp(PROP_LIBELLE); !sLibelle.bEstVide())
        sPartie.nAjouteFormate(u" %s", sLibelle.sGetChaine());
    return sPartie;
}

// ---- The tree -------------------------------------------------------------------------------------------------------

CFOrdreNavigationCommun::CFOrdreNavigationCommun(CDocFenetre& clDoc, CVueFenetre& clVue, HWND hParent)
    : CKXDialogPilot(u"OrdreNavigationFen", hParent), m_clDoc(clDoc), m_clVue(clVue)
{
}

CKXDialog::tACTIONS CFOrdreNavigationCommun::pGetTableActions()
{
    using C = CFOrdreNavigationCommun;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"MON", &C::OnMonte},
                                {u"DES", &C::OnDescend},
                                {u"BAS", &C::OnBas},
                                {u"HAU", &C::OnHaut},
                                {u"APP", &C::OnApplique},
                                {u"OnSelChamp", &C::OnSelChamp},
                                {u"OnSortieNum", &C::OnSortieNum},
                                {u"OnDndSurvol", &C::OnDndSurvol},
                                {u"OnDoDnd", &C::OnDoDnd},
                                {u"OnDefinirEnAutomatique", &C::OnDefinirEnAutomatique},
                                {u"OnRecherche", &C::OnRecherche},
                                {u"OnSuivant", &C::OnSuivant}});
    return s_cl;
}

void CFOrdreNavigationCommun::ConstruitArbre()
{
    m_pclRacine = std::make_unique<CTabOrderNode>();
    m_pclRacine->pclElement = m_clDoc.pGetElementRacine();
    AjouteEnfants(*m_pclRacine);
    Renumerote(*m_pclRacine);
    if (CCalqueInfoChamp* pclCalque = m_clVue.pGetCalqueInfo())
        pclCalque->FixeCorrelationOrdre(clCreeCompte<CCorrelationTabOrderEdition>(*m_pclRacine));
}

// Controls without a number come last, as they lie in their container.
void CFOrdreNavigationCommun::AjouteEnfants(CTabOrderNode& clNoeud)
{
    for (int i = 0; CEBase* pclEnfant = clNoeud.pclElement->pGetEnfantBase(i); ++i) {
        std::unique_ptr<CTabOrderNode> pcl = pCreeNoeud(*pclEnfant);
        if (!pcl) continue;
        pcl->pclParent = &clNoeud;
        pcl->nPlan = nPlanAffichage(*pclEnfant);
        if (pclEnfant->bEstConteneur()) AjouteEnfants(*pcl);
        clNoeud.tabFils.push_back(std::move(pcl));
    }
    std::ranges::stable_sort(clNoeud.tabFils, {}, [](const std::unique_ptr<CTabOrderNode>& pcl) {
        return std::pair(!pcl->bOrdonne(), pcl->nOrdreLu);
    });
}

void CFOrdreNavigationCommun::Renumerote(CTabOrderNode& clNoeud)
{
    int nNumero = 0;
    for (const auto& pcl : clNoeud.tabFils) {
        if (pcl->bOrdonne()) pcl->nNumero = ++nNumero;
        Renumerote(*pcl);
    }
}

void CFOrdreNavigationCommun::RecupereChangements(const CTabOrderNode& clNoeud, CListeElementsBase& tabElements,
                                                  std::vector<int>& tabNumeros) const
{
    if (clNoeud.bOrdonne() && clNoeud.nNumero != clNoeud.nOrdreLu) {
        tabElements.push_back(clNoeud.pclElement);
        tabNumeros.push_back(clNoeud.nNumero);
    }
    for (const auto& pcl : clNoeud.tabFils) RecupereChangements(*pcl, tabElements, tabNumeros);
}

// ---- The table ------------------------------------------------------------------------------------------------------

void CFOrdreNavigationCommun::AjouteLignes(const CTabOrderNode& clNoeud, int nLigneParent, int nPlan)
{
    constexpr int GRIS = 0x787878;
    for (const auto& pcl : clNoeud.tabFils) {
        if (nPlan >= 0 && pcl->nPlan != nPlan) continue;
        const CXYString sNom = pcl->sNom(), sNumero = pcl->sNumero();
        const CXYString sImage = sImageTypeChamp(pcl->pclElement->nGetTypeElement());
        const bool bOrdonne = pcl->bOrdonne();
        const int nLigne = nTableAjouteFils(
            TABLE, nLigneParent,
            std::array{sNom, bOrdonne ? sNumero : CXYString(),
                       bOrdonne ? sChaineFormatee(u"%s %s", sNom.sGetChaine(), sNumero.sGetChaine()) : sNom});
        EcritPropChampInd(TABLE, nLigne, PROP_IMAGEPLIEE, sImage);
        EcritPropChampInd(TABLE, nLigne, PROP_IMAGEDEPLIEE, sImage);
        if (!bOrdonne) EcritPropChampInd(TABLE, nLigne, PROP_COULEUR, GRIS);
        m_tabLignes.push_back(pcl.get());
        AjouteLignes(*pcl, nLigne, nPlan);
    }
}

void CFOrdreNavigationCommun::RemplitTable(const std::set<CEBase*>& tabChoisis)
{
    EcritPropChamp(TABLE, PROP_AFFICHAGEACTIF, false);
    nTableVide(TABLE);
    m_tabLignes.clear();
    AjouteLignes(*m_pclRacine, 0, nGetPlanFiltre());
    nTableDeselectionne(TABLE);
    int nPremiere = 0;
    for (int i = 1; const CTabOrderNode* pcl : m_tabLignes) {
        if (tabChoisis.contains(pcl->pclElement)) {
            nTableSelectionne(TABLE, i);
            if (!nPremiere) nPremiere = i;
        }
        ++i;
    }
    EcritPropChamp(TABLE, PROP_AFFICHAGEACTIF, true);
    if (nPremiere) nAppelleKSE(1, 79, 0, TABLE, nPremiere); // into sight
}

std::set<CEBase*> CFOrdreNavigationCommun::tabGetChoisis() const
{
    std::set<CEBase*> tab;
    for (int i = 1, n; (n = nTableSelection(TABLE, i)) >= 1; ++i) tab.insert(m_tabLignes.at(n - 1)->pclElement);
    return tab;
}

// Siblings of the first, or of a container around it when one of those is selected, too.
std::vector<CTabOrderNode*> CFOrdreNavigationCommun::RecupereSelection() const
{
    std::vector<CTabOrderNode*> tab;
    for (int i = 1, n; (n = nTableSelection(TABLE, i)) >= 1; ++i) {
        CTabOrderNode* pcl = m_tabLignes.at(n - 1);
        if (!pcl->bOrdonne()) continue;
        if (!tab.empty() && tab.front()->pclParent != pcl->pclParent) {
            const CTabOrderNode* pclAutour = tab.front()->pclParent;
            while (pclAutour && pclAutour != pcl->pclParent) pclAutour = pclAutour->pclParent;
            if (!pclAutour) continue;
            tab.clear();
        }
        tab.push_back(pcl);
    }
    return tab;
}

// ---- Moving ---------------------------------------------------------------------------------------------------------

bool CFOrdreNavigationCommun::bPasse(const CTabOrderNode& clNoeud)
{
    const int nPlan = nGetPlanFiltre();
    return clNoeud.bOrdonne() && (nPlan <= 0 || nPlan == clNoeud.nPlan);
}

namespace {
// To the place of that sibling.
void PlaceNoeud(CTabOrderNode& clNoeud, int nCible)
{
    const int n = clNoeud.nIndice();
    const auto it = clNoeud.pclParent->tabFils.begin();
    if (nCible < n)
        std::rotate(it + nCible, it + n, it + n + 1);
    else
        std::rotate(it + n, it + n + 1, it + nCible + 1);
}
} // namespace

// The control doesn't pass the selected one that was moved before it, so that a block keeps its order.
bool CFOrdreNavigationCommun::bDeplaceNoeud(CTabOrderNode& clNoeud, eSENS eSens, const CTabOrderNode* pclPrecedent)
{
    const auto& tab = clNoeud.pclParent->tabFils;
    const bool bVersHaut = eSens == eSENS::DEBUT || eSens == eSENS::AVANT;
    const int nPas = bVersHaut ? -1 : 1;
    const int nLimite = pclPrecedent ? pclPrecedent->nIndice() : bVersHaut ? -1 : static_cast<int>(tab.size());
    int nCible = -1;
    for (int i = clNoeud.nIndice() + nPas; bVersHaut ? i > nLimite : i < nLimite; i += nPas) {
        if (!bPasse(*tab[i])) continue;
        nCible = i;
        if (eSens == eSENS::AVANT || eSens == eSENS::APRES) break;
    }
    if (nCible < 0) return false;
    PlaceNoeud(clNoeud, nCible);
    return true;
}

void CFOrdreNavigationCommun::Deplace(eSENS eSens)
{
    std::vector<CTabOrderNode*> tab = RecupereSelection();
    if (eSens == eSENS::APRES || eSens == eSENS::FIN) std::ranges::reverse(tab);
    bool bDeplace = false;
    const CTabOrderNode* pclPrecedent = nullptr;
    std::set<CEBase*> tabChoisis;
    for (CTabOrderNode* pcl : tab) {
        bDeplace |= bDeplaceNoeud(*pcl, eSens, pclPrecedent);
        pclPrecedent = pcl;
        tabChoisis.insert(pcl->pclElement);
    }
    if (!bDeplace) return;
    Renumerote(*tab.front()->pclParent);
    RemplitTable(tabChoisis);
}

// The control goes to the number that was typed; anything else but a number is taken back.
void CFOrdreNavigationCommun::OnSortieNum()
{
    const int nLigne = nLitValeurChamp(TABLE);
    if (nLigne < 1 || nLigne > std::ssize(m_tabLignes)) return;
    CTabOrderNode& clNoeud = *m_tabLignes[nLigne - 1];
    const std::u16string sTape = sLitValeurChampInd(ORDRE, nLigne).sGetChaine();
    const bool bNombre =
        !sTape.empty() && std::ranges::all_of(sTape, [](char16_t c) { return c >= u'0' && c <= u'9'; });
    int nNumero = 0;
    if (bNombre)
        for (const char16_t c : sTape) nNumero = std::min(nNumero * 10 + (c - u'0'), INT_MAX / 10 - 1);

    int nCible = -1;
    if (bNombre && clNoeud.bOrdonne() && nNumero != clNoeud.nNumero) {
        const auto& tab = clNoeud.pclParent->tabFils;
        const int nPas = nNumero > clNoeud.nNumero ? 1 : -1;
        for (int i = clNoeud.nIndice() + nPas; i >= 0 && i < std::ssize(tab); i += nPas) {
            if (!bPasse(*tab[i])) continue;
            if (nPas > 0 ? tab[i]->nNumero > nNumero : tab[i]->nNumero < nNumero) break;
            nCible = i;
        }
    }
    if (nCible < 0) {
        EcritValeurChampInd(ORDRE, nLigne, clNoeud.bOrdonne() ? clNoeud.sNumero().sGetChaine() : u"");
        return;
    }
    PlaceNoeud(clNoeud, nCible);
    Renumerote(*clNoeud.pclParent);
    RemplitTable({clNoeud.pclElement});
}

// Controls stay in their container: before one beside them, or where the rows of their container end.
CFOrdreNavigationCommun::stDEPOT CFOrdreNavigationCommun::stGetDepot(int nLigne) const
{
    const std::vector<CTabOrderNode*> tab = RecupereSelection();
    if (tab.empty() || nLigne < 1) return {};
    const CTabOrderNode* pclParent = tab.front()->pclParent;
    const int nNombre = static_cast<int>(m_tabLignes.size());
    if (nLigne > nNombre) return {!pclParent->pclParent || m_tabLignes.back()->pclParent == pclParent};
    CTabOrderNode* pclCible = m_tabLignes[nLigne - 1];
    if (pclCible->pclParent == pclParent) return {true, pclCible};
    const CTabOrderNode* pclDessus = nLigne > 1 ? m_tabLignes[nLigne - 2] : nullptr;
    return {pclDessus && pclDessus->pclParent == pclParent && pclDessus != pclCible->pclParent};
}

void CFOrdreNavigationCommun::OnDndSurvol()
{
    EcritValeurChampEntier(u"gbAutoriseDnd",
                           m_clDoc.bEstModifiable() && stGetDepot(nLitValeurChamp(u"gnDndSurvolEnCours")).bPermis);
}

void CFOrdreNavigationCommun::OnDoDnd()
{
    const stDEPOT st = stGetDepot(nLitValeurChamp(u"gnDndSurvolEnCours"));
    if (!st.bPermis || !m_clDoc.bEstModifiable()) return;
    bool bDeplace = false;
    std::set<CEBase*> tabChoisis;
    const std::vector<CTabOrderNode*> tab = RecupereSelection();
    for (CTabOrderNode* pcl : tab) {
        tabChoisis.insert(pcl->pclElement);
        if (!st.pclAvant) {
            bDeplace |= bDeplaceNoeud(*pcl, eSENS::FIN, nullptr);
        } else if (pcl != st.pclAvant) {
            const int nCible = st.pclAvant->nIndice();
            PlaceNoeud(*pcl, nCible - (nCible > pcl->nIndice()));
            bDeplace = true;
        }
    }
    if (!bDeplace) return;
    Renumerote(*tab.front()->pclParent);
    RemplitTable(tabChoisis);
}

// ---- The view -------------------------------------------------------------------------------------------------------

void CFOrdreNavigationCommun::OnSelChamp()
{
    std::set<CEBase*> tabChoisis;
    for (const CTabOrderNode* pcl : RecupereSelection()) tabChoisis.insert(pcl->pclElement);
    for (CEBase* pcl : m_tabMarques)
        if (!tabChoisis.contains(pcl)) pcl->bModifieEtat(ETAT_MARQUE, false);
    for (CEBase* pcl : tabChoisis) {
        if (m_tabMarques.contains(pcl)) continue;
        pcl->bModifieEtat(ETAT_MARQUE, true);
        RECT rc = pcl->GetRect(), rcVue, rcVisible;
        m_clVue.ConvertitRectClient(rc);
        m_clVue.GetClientRect(&rcVue);
        if (::IntersectRect(&rcVisible, &rc, &rcVue)) continue;
        const POINT ptDefile = m_clVue.GetDeviceScrollPosition();
        m_clVue.CentreSur({ptDefile.x + (rc.left + rc.right) / 2, ptDefile.y + (rc.top + rc.bottom) / 2});
    }
    m_tabMarques = std::move(tabChoisis);
    if (CCalqueInfoChamp* pclCalque = m_clVue.pGetCalqueInfo()) pclCalque->InvalideRect();
}

void CFOrdreNavigationCommun::Cherche(bool bSuivant)
{
    const CXYString sCherche = sLitValeurChamp(u"Recherche");
    const int nNombre = static_cast<int>(m_tabLignes.size()), nCourante = std::max(nTableSelection(TABLE, 1), 1);
    for (int i = 0; i < nNombre && !sCherche.bEstVide(); ++i) {
        const int nLigne = (nCourante - 1 + i + bSuivant) % nNombre + 1;
        if (!bContientSouple(sLitValeurChampInd(TEXTE_CHERCHE, nLigne), sCherche)) continue;
        nTableDeselectionne(TABLE);
        nTableSelectionne(TABLE, nLigne);
        nAppelleKSE(1, 79, 0, TABLE, nLigne);
        return OnSelChamp();
    }
}

// ---- Its life -------------------------------------------------------------------------------------------------------

void CFOrdreNavigationCommun::nInitDialogue()
{
    m_bVueUtilisable = true;
    ConstruitArbre();
    RemplitListePlans();
    RemplitTable({});
    EcritValeurChampEntier(AUTOMATIQUE, bAutomatiqueLu());
    CKXDialogPilot::nInitDialogue();
    m_bOrdreAffiche = m_clVue.bAffiche(INFO_ORDRENAVIGATION);
    if (!m_bOrdreAffiche) m_clVue.BasculeAffichage(INFO_ORDRENAVIGATION);
    MajEtats();
}

void CFOrdreNavigationCommun::MajEtats()
{
    const bool bModifiable = m_clDoc.bEstModifiable(), bManuel = !nLitValeurChamp(AUTOMATIQUE);
    for (const char16_t* psz : {u"GRP_HAUT", u"GRP_BAS", PLAN, u"Recherche", u"Suivant"})
        ActiveInactiveChamp(psz, bModifiable && bManuel);
    for (const char16_t* psz : {u"BTN_OK", u"BTN_APPLIQUE"}) ActiveInactiveChamp(psz, bModifiable);
    if (!bModifiable)
        DesactiveChamp(TABLE);
    else
        ActiveInactiveChamp(TABLE, bManuel);
}

CFOrdreNavigationCommun::eECRITURE CFOrdreNavigationCommun::eEcrit()
{
    const bool bAutomatique = nLitValeurChamp(AUTOMATIQUE) != 0;
    CContremaitre& clContremaitre = m_clDoc.clGetContremaitre();
    const bool bEnUnPas = !bAutomatique && bAutomatiqueLu();
    const eEXECUTION eDebut = bEnUnPas ? clContremaitre.DebutModificationId(TEXTE_EDITIONORDRE) : eEXECUTION::FAIT;
    if (eDebut == eEXECUTION::PERDU) m_bVueUtilisable = false;
    if (eDebut != eEXECUTION::FAIT) return m_bVueUtilisable ? eECRITURE::INUTILE : eECRITURE::PERDU;
    const eECRITURE eAuto = eAppliqueAutomatique(bAutomatique);
    const eECRITURE eManuel = bAutomatique || eAuto == eECRITURE::PERDU ? eAuto : eAppliqueOrdreManuel();
    const eECRITURE eFait = eManuel == eECRITURE::INUTILE ? eAuto : eManuel;
    if (bEnUnPas && eFait != eECRITURE::PERDU) clContremaitre.bFinModification();
    if (eFait == eECRITURE::PERDU) m_bVueUtilisable = false;
    return eFait;
}

void CFOrdreNavigationCommun::OnApplique()
{
    const std::set<CEBase*> tabChoisis = tabGetChoisis();
    const eECRITURE eFait = eEcrit();
    if (eFait == eECRITURE::PERDU) return void(nFermeAvecResultat(DIALOGUE_ANNULE));
    if (eFait == eECRITURE::INUTILE) return;
    ConstruitArbre();
    RemplitTable(tabChoisis);
    OnSelChamp();
}

void CFOrdreNavigationCommun::Valide()
{
    if (eEcrit() == eECRITURE::PERDU) return void(nFermeAvecResultat(DIALOGUE_ANNULE));
    CKXDialogPilot::Valide();
}

// A view that is gone with its document is left alone.
void CFOrdreNavigationCommun::nFinDialogue()
{
    if (std::exchange(m_bVueUtilisable, false)) {
        if (!m_bOrdreAffiche) m_clVue.BasculeAffichage(INFO_ORDRENAVIGATION);
        for (CEBase* pcl : std::exchange(m_tabMarques, {})) pcl->bModifieEtat(ETAT_MARQUE, false);
        if (CCalqueInfoChamp* pclCalque = m_clVue.pGetCalqueInfo()) pclCalque->FixeCorrelationOrdre(nullptr);
    }
    CKXDialogPilot::nFinDialogue();
}

// ---- Of a window ----------------------------------------------------------------------------------------------------

CFOrdreNavigationFen::CFOrdreNavigationFen(CDocFenetre& clDoc, CVueFenetre& clVue, HWND hParent)
    : CFOrdreNavigationCommun(clDoc, clVue, hParent)
{
}

CFOrdreNavigationFen::~CFOrdreNavigationFen() = default;

CKXDialog::tACTIONS CFOrdreNavigationFen::pGetTableActions()
{
    using C = CFOrdreNavigationFen;
    static const CActions s_cl(CFOrdreNavigationCommun::pGetTableActions(),
                               {{u"OnSelPlan", &C::OnSelPlan},
                                {u"OnInitPopupListePlanFiltre", &C::OnInitPopupListePlanFiltre},
                                {u"OnFermePopupListePlanFiltre", &C::OnFermePopupListePlanFiltre},
                                {u"OnAffichePopupListePlanFiltre", &C::OnAffichePopupListePlanFiltre}});
    return s_cl;
}

bool CFOrdreNavigationFen::bAutomatiqueLu() { return bOrdreNavAutomatique(m_clDoc); }

std::unique_ptr<CTabOrderNode> CFOrdreNavigationFen::pCreeNoeud(CEBase& clElement)
{
    const int nOrdre = clElement.nLitProp(PROP_ORDRE);
    if (nOrdre <= 0 && !bContientElementOrdonne(clElement)) return nullptr;
    auto pcl = std::make_unique<CTabOrderNode>();
    pcl->pclElement = &clElement;
    pcl->nOrdreLu = nOrdre > 0 ? nOrdre : -1;
    return pcl;
}

// Lists "all", and the planes on which the keyboard goes somewhere; the one that the view shows is chosen.
void CFOrdreNavigationFen::RemplitListePlans()
{
    constexpr UINT TEXTE_TOUS = 19497, TEXTE_PLAN = 19498;
    std::map<int, int> tabNombres;
    const auto Compte = [&](const auto& fCompte, const CTabOrderNode& clNoeud) -> void {
        if (clNoeud.bOrdonne()) ++tabNombres[clNoeud.nPlan];
        for (const auto& pcl : clNoeud.tabFils) fCompte(fCompte, *pcl);
    };
    Compte(Compte, *m_pclRacine);
    m_tabPlans = {{sTexteRessource(TEXTE_TOUS), TOUS_PLANS}};
    for (const auto& [nPlan, nNombre] : tabNombres) {
        CString sTexte;
        bFormateSectionRessource(nNombre > 1, TEXTE_PLAN, sTexte, nPlan, nNombre);
        m_tabPlans.push_back({sTexte.GetString(), nPlan});
    }
    nListeVide(PLAN);
    int nChoisi = 1;
    for (int i = 1; const stPLAN& st : m_tabPlans) {
        nListeAjoute(PLAN, st.sTexte);
        if (st.nPlan > 0 && st.nPlan == m_clVue.nGetPlan()) nChoisi = i;
        ++i;
    }
    nListeSelectionne(PLAN, nChoisi);
}

int CFOrdreNavigationFen::nGetPlanFiltre()
{
    const int n = nLitValeurChamp(PLAN);
    return n >= 1 && n <= std::ssize(m_tabPlans) ? m_tabPlans[n - 1].nPlan : TOUS_PLANS;
}

void CFOrdreNavigationFen::OnSelPlan()
{
    RemplitTable(tabGetChoisis());
    if (nTableSelection(TABLE, 1) < 1 && nTableNombre(TABLE) > 0) nTableSelectionne(TABLE, 1);
    if (const int nPlan = nGetPlanFiltre(); nPlan >= 0) m_clVue.FixePlan(nPlan, true);
    OnSelChamp();
}

CFOrdreNavigationFen::eECRITURE CFOrdreNavigationFen::eAppliqueAutomatique(bool bAutomatique)
{
    if (bAutomatique == bOrdreNavAutomatique(m_clDoc)) return eECRITURE::INUTILE;
    const eEXECUTION eFait = m_clDoc.bExecuteFoncUtil(
        std::make_unique<CModifPropFenetre>(PROP_ATTORDREAUTO, CAny(static_cast<int>(bAutomatique)), 0), nullptr);
    return eFait == eEXECUTION::PERDU ? eECRITURE::PERDU : eECRITURE::ECRITE;
}

CFOrdreNavigationFen::eECRITURE CFOrdreNavigationFen::eAppliqueOrdreManuel()
{
    CListeElementsBase tabElements;
    std::vector<int> tabNumeros;
    RecupereChangements(*m_pclRacine, tabElements, tabNumeros);
    if (tabElements.empty()) return eECRITURE::INUTILE;
    const eEXECUTION eFait =
        m_clDoc.bExecuteFoncUtil(std::make_unique<CModifTabOrderManuel>(tabElements, tabNumeros), nullptr);
    return eFait == eEXECUTION::PERDU ? eECRITURE::PERDU : eECRITURE::ECRITE;
}

// ---- The popup of the planes, with their pictures -------------------------------------------------------------------

void CFOrdreNavigationFen::OnInitPopupListePlanFiltre()
{
    constexpr const char16_t* ZONE = u"ZRListePerso";
    nZoneRepeteeVide(ZONE);
    for (const stPLAN& st : m_tabPlans)
        nZoneRepeteeAjouteLigne(ZONE, std::array{st.sTexte, CXYString(), CXYString(sFormate(u"%d", st.nPlan).c_str())});
    m_pclPopup = std::make_unique<CZRListePlanFiltre>(*m_clDoc.pGetObjetFenetre());
    m_pclPopup->Initialise();
}

void CFOrdreNavigationFen::OnAffichePopupListePlanFiltre()
{
    if (m_pclPopup) m_pclPopup->DemandeImage();
}

void CFOrdreNavigationFen::OnFermePopupListePlanFiltre() { m_pclPopup.reset(); }
