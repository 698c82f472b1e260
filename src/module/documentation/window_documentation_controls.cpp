// What a window shows: its pictures, and its controls container by container.

#include "module/documentation/window_documentation.h"

#include "base/values/plane_numbers.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_type_table.h"
#include "elements/base/element_types.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/names/name_scope.h"
#include "elements/window/support_window.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/tools/documentation.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/gdi.h"

#include <algorithm>
#include <functional>
#include <map>
#include <set>

namespace {
// The columns of a kind's table, beside those that all have.
constexpr int COMMUNES[] = {PROP_XINITIAL, PROP_YINITIAL,       PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE,
                            PROP_PLAN,     PROP_VISIBLEINITIAL, PROP_ETATINITIAL};
constexpr int ANCRAGE[] = {PROP_TAUXANCRAGEDROITE, PROP_TAUXANCRAGEBAS, PROP_TAUXANCRAGELARGEUR,
                           PROP_TAUXANCRAGEHAUTEUR};
struct stCOLONNES
{
    std::vector<int> tabTypes;
    std::vector<int> tabIds;
    bool bTabulation = true; // the TAB key can reach them
};
const stCOLONNES s_tabColonnes[] = {
    {{TYPE_SAISIE}, {61, 39, 42, 43, 10024, 10066, 10110, 10017, 10025, 10026, 10020, 10021, 10022, 10023}},
    {{TYPE_LIBELLE}, {40, 41, 42, 82}, false},
    {{TYPE_BOUTON}, {10027}},
    {{TYPE_INTERRUPTEUR, TYPE_SELECTEUR}, {10019, 10163, 90}},
    {{TYPE_LISTE}, {10271, 63, 68, 10010, 10011, 10130, 10019}},
    {{TYPE_IMAGE}, {10065, 10111, 82, 10097}, false},
    {{TYPE_TABLE, TYPE_TABLEHIERARCHIQUE},
     {10271, 63, 10141, 10032, 10116, 10010, 10130, 10067, 10011, 10015, 10090, 10142, 10070, 10139}},
    {{TYPE_JAUGE}, {60, 56, 57, 10030}},
    {{TYPE_SPIN}, {60, 56, 57, 15, 10004, 10002, 10003}},
    {{TYPE_POTAR}, {60, 56, 57, 15, 10002, 10003, 10005, 10006, 10007}},
    {{TYPE_POTARROT}, {56, 57, 15, 10002, 10003, 10005, 10006, 10007, 10061, 10062}},
    {{TYPE_COMBO}, {10271, 63, 68, 10016, 10024, 10017, 10110, 10011, 10020}},
    {{TYPE_ONGLET}, {10031, 10055, 10056}},
    {{TYPE_ASCENSEUR}, {60, 56, 57, 15, 10002, 10003}},
    {{TYPE_CODEBARRE}, {10152}, false},
    {{TYPE_LISTEIMAGE}, {10271, 63, 68, 10010, 10011, 10130, 10019, 10160, 10159}},
    {{TYPE_BOITEAOUTILS}, {10179, 10178}},
};
// A column of a table has a width, and what the control in it has.
constexpr int COLONNE_TABLE[] = {PROP_LARGEURINITIALE,
                                 PROP_VISIBLEINITIAL,
                                 PROP_ETATINITIAL,
                                 10037,
                                 84,
                                 10036,
                                 83,
                                 10088,
                                 40,
                                 41,
                                 61,
                                 39,
                                 42,
                                 68,
                                 10016,
                                 10017};

std::vector<int> tabProprietesPrincipales(int nType)
{
    if (nType == TYPE_COLONNE) return {std::begin(COLONNE_TABLE), std::end(COLONNE_TABLE)};
    std::vector<int> tab(std::begin(COMMUNES), std::end(COMMUNES));
    const auto it = std::ranges::find_if(
        s_tabColonnes, [=](const stCOLONNES& st) { return std::ranges::count(st.tabTypes, nType) > 0; });
    if (it == std::end(s_tabColonnes) || it->bTabulation) tab.push_back(PROP_ATTTABSTOP);
    if (it != std::end(s_tabColonnes)) tab.insert(tab.end(), it->tabIds.begin(), it->tabIds.end());
    return tab;
}

// Everything below a container, but for what lies in those that get a section of their own.
void Collecte(const CEBase& clConteneur, std::vector<const CEBase*>& tab)
{
    for (int i = 0; i < clConteneur.nGetNbEnfants(); ++i) {
        const CEBase* pcl = clConteneur.pGetEnfantBase(i);
        if (!pcl->bTesteEtat(ETAT_SOUSELEMENT)) tab.push_back(pcl);
        if (!pcl->bTesteEtat(ETAT_RACINE)) Collecte(*pcl, tab);
    }
}

void Trie(std::vector<const CEBase*>& tab)
{
    std::ranges::stable_sort(tab, {}, [](const CEBase* pcl) { return std::u16string(pcl->sGetNom().sGetChaine()); });
}
} // namespace

// ---- Pictures
// ---------------------------------------------------------------------------------------------------------

std::vector<CDossierFenetre::stPLAN> CDossierFenetre::ListePlans() const
{
    constexpr UINT TEXTE_COMMUN = 6325, TEXTE_PLAN = 3879, TEXTE_SANSPLAN = 6334;
    std::set<int> tabNumeros;
    for (int i = 0; i < m_clObjet->nGetNbElements(); ++i) {
        const CEBase& clElement = *m_clObjet->pGetElement(i);
        bool bTrouve = false;
        const CAny clPlans = clElement.LitPropValeur(PROP_PLAN, &bTrouve);
        if (bEstFondFenetre(clElement.nGetTypeElement()) || !bTrouve) continue;
        for (const int nPlan : tabLitPlans(clPlans)) tabNumeros.insert(nPlan);
    }
    if (tabNumeros.empty() || *tabNumeros.rbegin() <= 0) return {{-1, sTexteRessource(TEXTE_SANSPLAN)}};
    std::vector<stPLAN> tab;
    for (const int nPlan : tabNumeros) {
        stPLAN& st = tab.emplace_back(stPLAN{nPlan, sTexteRessource(TEXTE_COMMUN)});
        if (nPlan != 0) bFormateRessourceXY(TEXTE_PLAN, st.sNom, nPlan);
    }
    return tab;
}

void CDossierFenetre::ImprimeImage(IEcritureDossier& clEcriture, const stPLAN& stPlan)
{
    constexpr DWORD FOND_BLANC = 0x100;
    CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
    CXAutoCreateSCSupport clSupport(&clFenetre);
    if (!clFenetre.bFenetreExiste() && !clSupport.bCree()) return;
    const int nPlanAvant = clFenetre.nLitProp(PROP_PLAN);
    clFenetre.bEcritProp(PROP_PLAN, std::max(stPlan.nNumero, 0));

    std::vector<std::pair<CEBase*, int>> tabOnglets; // with the pane that is shown
    std::vector<CEBase*> tabCaches;                  // at opening only: they belong to the picture
    int nImages = 1;
    for (int i = 0; i < m_clObjet->nGetNbElements(); ++i) {
        CEBase& clElement = *m_clObjet->pGetElement(i);
        bool bTrouve = false;
        if (!clElement.nLitProp(PROP_VISIBLEINITIAL, &bTrouve) && bTrouve && clElement.pGetParentBase() == &clFenetre) {
            tabCaches.push_back(&clElement);
            clElement.bEcritPropBase(PROP_VISIBLE, CAny(1));
        }
        if (clElement.nGetTypeElement() != TYPE_ONGLET) continue;
        tabOnglets.emplace_back(&clElement, clElement.nLitProp(PROP_VALEUR));
        nImages = std::max(nImages, clElement.nGetNbEnfants());
    }
    CClientDC clEcran(nullptr);
    for (int nImage = 0; nImage < nImages && !clEcriture.bArretDemande(); ++nImage) {
        for (const auto& [pclOnglet, nAvant] : tabOnglets)
            pclOnglet->bEcritPropBase(PROP_VALEUR, CAny(pclOnglet->nGetNbEnfants() > nImage ? nImage + 1 : 1));
        const auto clImage = m_clObjet->pCreeImageFenetre(clEcran, nullptr, FOND_BLANC);
        if (clImage) clEcriture.Image(*clImage, stPlan.nNumero < 0 ? CXYString() : stPlan.sNom);
    }
    for (CEBase* pcl : tabCaches) pcl->bEcritPropBase(PROP_VISIBLE, CAny(0));
    for (const auto& [pclOnglet, nAvant] : tabOnglets) pclOnglet->bEcritPropBase(PROP_VALEUR, CAny(nAvant));
    clFenetre.bEcritProp(PROP_PLAN, nPlanAvant);
}

// ---- Tables by kind
// -----------------------------------------------------------------------------------------------------

bool CDossierFenetre::bAChamps() const
{
    for (int i = 0; m_clObjet && i < m_clObjet->nGetNbElements(); ++i)
        if (m_clObjet->pGetElement(i)->bEstChamp()) return true;
    return false;
}

CXYString CDossierFenetre::sTitreConteneur(const CEBase& clConteneur) const
{
    const bool bFenetre = &clConteneur == m_clObjet->pGetFenetre();
    const CXYString sNom = bFenetre ? clConteneur.sGetNom() : clConteneur.NomRelatif(m_clObjet->pGetFenetre());
    return sChaineFormatee(u"%s : %s", sTexteRessource(static_cast<UINT>(clConteneur.nGetIdNomType())).sGetChaine(),
                           sNom.sGetChaine());
}

void CDossierFenetre::ImprimeListeChamps(IEcritureDossier& clEcriture)
{
    ImprimeSectionChamps(clEcriture, *m_clObjet->pGetFenetre());
}

void CDossierFenetre::ImprimeSectionChamps(IEcritureDossier& clEcriture, const CEBase& clConteneur)
{
    if (clConteneur.nGetNbEnfants() == 0) return;
    clEcriture.Espace(6);
    clEcriture.Titre(1, sTitreConteneur(clConteneur));
    CElements tabTous, tabConteneurs;
    Collecte(clConteneur, tabTous);
    std::map<int, CElements> tabParType;
    for (const CEBase* pcl : tabTous) tabParType[pcl->nGetTypeElement()].push_back(pcl);
    for (auto& [nType, tabElements] : tabParType) {
        if (nType != TYPE_COLONNE) Trie(tabElements);
        ImprimeTypeChamps(clEcriture, tabElements, nType);
        for (const CEBase* pcl : tabElements)
            if (pcl->bEstConteneur() && pcl->bTesteEtat(ETAT_RACINE)) tabConteneurs.push_back(pcl);
        if (clEcriture.bArretDemande()) return;
    }
    for (const CEBase* pcl : tabConteneurs) {
        ImprimeSectionChamps(clEcriture, *pcl);
        if (clEcriture.bArretDemande()) return;
    }
}

void CDossierFenetre::ImprimeTypeChamps(IEcritureDossier& clEcriture, const CElements& tabElements, int nType) const
{
    constexpr double LARGEUR_NOM = 16, LARGEUR_IMAGE = 4, LARGEUR = 7;
    constexpr UINT TEXTE_TYPE = 4576;
    clEcriture.Titre(2, sTexteRessource(static_cast<UINT>(nGetIdNomTypeChamp(nType))));
    const auto pclTable = clEcriture.pCreeTable();
    pclTable->AjouteColonne(m_clProprietes->sGetLibelle(PROP_NOM, nType), LARGEUR_NOM, ITableDossier::LIBELLE);
    const bool bColonnes = nType == TYPE_COLONNE; // each column shows the kind of the control in it
    if (bColonnes) pclTable->AjouteColonne(sTexteRessource(TEXTE_TYPE), LARGEUR_IMAGE);
    std::vector<int> tabColonnes;
    for (const int nId : tabProprietesPrincipales(nType)) {
        const CXYString sLibelle = m_clProprietes->sGetLibelle(nId, nType);
        if (sLibelle.bEstVide() || (!bColonnes && !tabElements.front()->bProprieteExiste(nId))) continue;
        pclTable->AjouteColonne(sLibelle, LARGEUR);
        tabColonnes.push_back(nId);
    }
    for (const CEBase* pcl : tabElements) {
        pclTable->DebutLigne();
        pclTable->FixeTexte(0, pcl->sGetNom());
        const auto* pclColonne = bColonnes ? pcl->pCastCEColonneDeTable() : nullptr;
        if (pclColonne) pclTable->FixeImage(1, sImageTypeChamp(pclColonne->nGetTypeContenu()));
        for (std::size_t i = 0; i < tabColonnes.size(); ++i)
            m_clProprietes->bEcritValeur(*pcl, tabColonnes[i], *pclTable, static_cast<int>(i) + 1 + bColonnes,
                                         dwOptions());
    }
}

// ---- Each control
// -------------------------------------------------------------------------------------------------------

void CDossierFenetre::ImprimeDetailChamps(IEcritureDossier& clEcriture)
{
    ImprimeSectionDetails(clEcriture, *m_clObjet->pGetFenetre());
}

void CDossierFenetre::ImprimeSectionDetails(IEcritureDossier& clEcriture, const CEBase& clConteneur)
{
    CElements tabElements;
    Collecte(clConteneur, tabElements);
    if (tabElements.empty()) return;
    clEcriture.Espace(6);
    clEcriture.Titre(1, sTitreConteneur(clConteneur));
    const int nType = clConteneur.nGetTypeElement();
    if (nType != TYPE_TABLE && nType != TYPE_TABLEHIERARCHIQUE) Trie(tabElements);
    for (const CEBase* pcl : tabElements) {
        ImprimeDetail(clEcriture, *pcl);
        if (clEcriture.bArretDemande()) return;
    }
    for (const CEBase* pcl : tabElements)
        if (pcl->bEstConteneur() && pcl->bTesteEtat(ETAT_RACINE)) ImprimeSectionDetails(clEcriture, *pcl);
}

void CDossierFenetre::ImprimeDetail(IEcritureDossier& clEcriture, const CEBase& clElement)
{
    const int nType = clElement.nGetTypeElement();
    m_tabEcrites = tabProprietesPrincipales(nType);
    m_tabEcrites.insert(m_tabEcrites.end(), std::begin(ANCRAGE), std::end(ANCRAGE));
    m_tabEcrites.push_back(PROP_AUTOEXTENSION);
    CXYString sNom = sNomDistinct(clElement, m_clObjet->pGetFenetre());
    if (!clElement.bEstChamp()) sNom.nAjouteFormate(u" (%d)", clElement.nIndiceDansParent() + 1);
    clEcriture.Espace(2);
    clEcriture.Titre(2, sChaineFormatee(u"%s : %s",
                                        sTexteRessource(static_cast<UINT>(clElement.nGetIdNomType())).sGetChaine(),
                                        sNom.sGetChaine()));
    ImprimeNote(clEcriture, clElement);
    {
        const auto pclTable = clEcriture.pCreeTable();
        pclTable->AjouteColonne({}, 30, ITableDossier::LIBELLE);
        pclTable->AjouteColonne({}, 70);
        m_clProprietes->ListeProprietesDocumentation(clElement, *pclTable, m_tabEcrites, dwOptions());
        if (!m_clProprietes->bEcritLigne(clElement, PROP_AUTOEXTENSION, *pclTable)) return;
    }
    ImprimeGroupes(clEcriture, clElement, ANCRAGE, 4);
}
