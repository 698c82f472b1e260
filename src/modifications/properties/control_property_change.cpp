#include "modifications/properties/control_property_change.h"

#include "base/text/dates_and_colours.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/text_helpers.h"
#include "base/values/number_bounds.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/element_references.h"
#include "binding/model/item_defaults.h"
#include "binding/model/live_data.h"
#include "binding/model/live_values.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/containers/charts/chart_control_element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/column_shares.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/looks/shared_colours.h"
#include "elements/looks/style_values.h"
#include "elements/names/name_scope.h"
#include "elements/properties/anchoring_values.h"
#include "elements/properties/following_values.h"
#include "elements/properties/mask_catalogue.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_pane.h"
#include "elements/properties/property_records.h"
#include "elements/selection/view_hints.h"
#include "elements/window/docked_bars.h"
#include "elements/window/window_element.h"
#include "features/arrange/anchoring_feature.h"
#include "features/layouts/layout_dissociation.h"
#include "features/layouts/layout_property_overrides.h"
#include "modifications/common/recorded_name.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/time_bar_creation.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/kept_inside.h"
#include "modifications/geometry/side_bars.h"
#include "modifications/properties/image_catalogue_notice.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/tables/column_widths.h"
#include "modifications/tables/table_direction.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "styles/values/style_access.h"
#include "styles/values/style_property_identifiers.h"
#include "templates/model/default_look.h"
#include "templates/model/style_override_entries.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <climits>
#include <optional>
#include <ranges>

namespace {
constexpr DWORD STYLE_POSITIONLIBELLE = dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE);

const CDeclareFoncUtil<CModifPropChamp> s_clPropriete(u"Propriete");
const CDeclareFoncUtil<CModifPropTypeSaisie> s_clTypeSaisie(u"ProprieteTypeSaisie");

constexpr int s_tabReglagesEuro[] = {
    PROP_ATTCHAMPLIEEURO, PROP_ATTNBDECIMALEEURO,  PROP_ATTBULLEEURO,     PROP_ATTMENUEURO,    PROP_ATTBARREEURO,
    PROP_ATTTILDEEURO,    PROP_ATTDEVISEAFFICHAGE, PROP_ATTDEVISEMEMOIRE, PROP_ATTDEVISEBULLE,
};

// Properties that change with another one.
struct stSUITE
{
    int nPropriete, nSuite;
};
constexpr stSUITE s_tabSuites[] = {
    {PROP_VISIBLEINITIAL, PROP_VISIBLE},
    {PROP_ATTTABSTOP, PROP_ORDRE},
    {PROP_AUTOEXTENSION, PROP_TAUXANCRAGEDROITE},
    {PROP_AUTOEXTENSION, PROP_TAUXANCRAGEBAS},
    {PROP_AUTOEXTENSION, PROP_TAUXANCRAGELARGEUR},
    {PROP_AUTOEXTENSION, PROP_TAUXANCRAGEHAUTEUR},
    {PROP_ATTZOOMX, PROP_TAILLEZOOMX},
    {PROP_ATTZOOMY, PROP_TAILLEZOOMY},
    {PROP_ATTTRANSPARENCE3D, REGLAGE_OPACITEGRAPHE},
    {PROP_REMPLISSAGE, REGLAGE_OPACITEGRAPHE},
    {PROP_ATTTYPEFORME, PROP_STYLE},
    {PROP_COULEUR, PROP_STYLE},     // all states of a button have it
    {PROP_COULEURFOND, PROP_STYLE}, // and a gradient gives way
    {PROP_ATTTYPEFORME, PROP_ATTVERTICAL},
    {PROP_ATTTYPEFORME, REGLAGE_LIGNEX1},
    {PROP_ATTTYPEFORME, REGLAGE_LIGNEY1},
    {PROP_ATTTYPEFORME, REGLAGE_LIGNEX2},
    {PROP_ATTTYPEFORME, REGLAGE_LIGNEY2},
    {PROP_ATTLARGDEROULEPERSO, PROP_ATTLARGEURDEROULE},
    {PROP_ATTAVECSAISIE, PROP_ATTACTIVECLAVIER},
    {PROP_ATTBARREDEFILEMENTH, PROP_ATTMODEASCHORIZ},
    {PROP_ATTBARREDEFILEMENTV, PROP_ATTMODEASCVERT},
    {PROP_MULTISELECTION, PROP_ATTMODESAISIE},
    {PROP_LIENOB, PROP_RUBRIQUEMEMORISEE},
    {PROP_LIENOB, PROP_MASQUESAISIE},
    {PROP_FICHIERPARCOURU, PROP_RUBRIQUEMEMORISEE},
};

constexpr int s_tabAncrages[] = {PROP_AUTOEXTENSION, PROP_TAUXANCRAGEDROITE, PROP_TAUXANCRAGEBAS,
                                 PROP_TAUXANCRAGELARGEUR, PROP_TAUXANCRAGEHAUTEUR};

constexpr std::pair<int, int> s_tabTauxAncrage[] = {{ANCRAGE_DROITE, PROP_TAUXANCRAGEDROITE},
                                                    {ANCRAGE_BAS, PROP_TAUXANCRAGEBAS},
                                                    {ANCRAGE_LARGEUR, PROP_TAUXANCRAGELARGEUR},
                                                    {ANCRAGE_HAUTEUR, PROP_TAUXANCRAGEHAUTEUR}};

constexpr int s_tabGeometrie[] = {PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE, PROP_PLAN};
bool bEstGeometrie(int nPropriete) { return std::ranges::count(s_tabGeometrie, nPropriete) != 0; }

// What the views show beside the control: they learn of it also while a larger change runs.
bool bMontreeToujours(int nPropriete)
{
    return nPropriete == PROP_VISIBLEINITIAL || // shown also in the pictures of layouts
           (nPropriete >= PROP_ATTPICTOAMI_SURCHARGE && nPropriete <= PROP_ATTPICTOAMI_POSITION);
}

constexpr int LIAISONS_REPETEES[] = {PROP_LIENOB, PROP_ATTBINCALCULEAUTO};

// The columns of a table, or what a looper repeats; without the rows that a control in there has of another source.
std::vector<CEBase*> tabGetRepetes(CEBase& clElement)
{
    std::vector<CEBase*> tab;
    if (clElement.nGetTypeElement() == TYPE_TABLE || clElement.nGetTypeElement() == TYPE_ZONEREPETEE)
        tab = tabGetEnfants(clElement);
    for (std::size_t i = 0; i < tab.size(); ++i)
        if (tab[i]->sLitProp(PROP_FICHIERPARCOURU).bEstVide())
            for (CEBase* pcl : tabGetEnfants(*tab[i])) tab.push_back(pcl);
    return tab;
}

int nPhaseSuivi(int nPropriete)
{
    switch (nPropriete) {
    case PROP_XINITIAL:
    case PROP_YINITIAL:
        return SUIVI_POSITION;
    case PROP_LARGEURINITIALE:
    case PROP_HAUTEURINITIALE:
        return SUIVI_TAILLE;
    case PROP_LIENOB:
        return SUIVI_LIAISON;
    default:
        return SUIVI_AUTRE;
    }
}
} // namespace

CModifPropChamp::CModifPropChamp(CListeElementsBase tabElements, int nPropriete, const CAny& clValeur, int nLangue)
    : m_nPropriete(nPropriete), m_stValeur{nLangue, clValeur}
{
    FixeElements(tabElements);
}

void CModifPropChamp::FixeElements(const CListeElementsBase& tabElements)
{
    m_tabChanges.clear();
    for (CEBase* pclElement : tabElements) m_tabChanges.push_back({pclElement});
}

CListeElementsBase CModifPropChamp::tabGetElements() const
{
    CListeElementsBase tabElements;
    for (const stCHANGE& st : m_tabChanges) tabElements.push_back(st.pclElement);
    return tabElements;
}

// ---- Values before the change ---------------------------------------------------------------------------------------

bool CModifPropChamp::bMemorise(stCHANGE& st)
{
    st.stAncienne.nLangue = m_nLangue;
    if (!st.pclElement->LitPropAgencement(m_nPropriete, m_nLangue, st.stAncienne.clValeur)) return false;
    if (m_nPropriete == PROP_NOM)
        st.stAncienne.clValeur.AffecteChaine(st.pclElement->sGetNom()); // without its index
    else
        MemoriseSuite(*st.pclElement, m_nPropriete);
    if (const auto* pclZone = pCastCEChampZoneRepete(st.pclElement->pGetParentBase());
        pclZone && m_nPropriete == PROP_LIENOB)
        for (CEBase* pclAttribut : pclZone->tabGetAttributsDe(*st.pclElement)) MemoriseSuite(*pclAttribut, PROP_LIENOB);
    if (m_nPropriete == PROP_FICHIERPARCOURU)
        for (CEBase* pcl : tabGetRepetes(*st.pclElement))
            for (const int nId : LIAISONS_REPETEES) MemoriseSuite(*pcl, nId);
    for (const stSUITE& stSuite : s_tabSuites)
        if (stSuite.nPropriete == m_nPropriete) MemoriseSuite(*st.pclElement, stSuite.nSuite);
    return true;
}

// ---- One element ----------------------------------------------------------------------------------------------------

namespace {
// The editor's list of children has the drawing order too.
void SuitAltitude(CEBase& clElement, int nAltitude)
{
    const int nIndice = clElement.nIndiceDansParent();
    if (nIndice < 0 || !clElement.bEstChamp()) return;
    CEBase& clParent = *clElement.pGetParentBase();
    const int nPremier = std::max(0, nIndice + 1 - clElement.nLitProp(PROP_ZORDER)); // parts may come before controls
    clParent.DeplaceEnfant(&clElement, std::clamp(nPremier + nAltitude - 1, nPremier, clParent.nGetNbEnfants() - 1));
}

// The control's own name in other letters is no conflict, nor is that of the array that it belongs to.
UINT nRefusNom(CObjetFenetre& clObjet, CEBase& clElement, const CXYString& sNom)
{
    if (nCompareChaine(clElement.sGetNom(), sNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0) return 0;
    if (const UINT nRefus = nRefusNomElement(sNom)) return nRefus;
    return clObjet.bAppliqueNomElement(pPorteeDuNom(clElement), sNom, NOM_RECHERCHE | NOM_DEPUIS_MARQUE)
               ? TEXTE_NOMENCONFLIT
               : 0;
}

// What the host's explorer is told of the elements that a property names; 0 for nothing.
enum eDECLARATION : int
{
    DECLARE_RIEN = 0,
    DECLARE_AJOUT = 0x1000000,
    DECLARE_RETRAIT = 0x2000000,
    DECLARE_CHANGE = 0x8000000
};
eDECLARATION eGetDeclaration(const CEBase& clElement, int nPropriete, const CAny& clValeur)
{
    switch (nPropriete) {
    case PROP_FICHIERPARCOURU:
        return DECLARE_CHANGE;
    case PROP_ATTSOURCEREMPLISSAGE:
        return clValeur.nVersEntier() ? DECLARE_AJOUT : DECLARE_RETRAIT;
    case PROP_ATTFENETREPOPUP:
    case PROP_ATTFENETREINTERNE:
        if (clValeur.sVersTexte().bEstVide()) return DECLARE_RETRAIT;
        return clElement.sLitProp(nPropriete).bEstVide() ? DECLARE_AJOUT : DECLARE_CHANGE;
    default:
        return DECLARE_RIEN;
    }
}

// Lines part the controls of a bar, whichever way it lies.
void TourneSeparateurs(const CEBase& clBarre)
{
    constexpr int FORME_LIGNE = 2;
    for (CEBase* pcl : tabGetEnfants(clBarre)) {
        if (pcl->nGetTypeElement() != TYPE_FORME || pcl->nLitProp(PROP_ATTTYPEFORME) != FORME_LIGNE) continue;
        const SIZE taille = pcl->GetTaille();
        pcl->bEcritProp(PROP_ATTVERTICAL, !pcl->nLitProp(PROP_ATTVERTICAL));
        pcl->ModifieTaille({taille.cy, taille.cx}, true);
    }
}

// A bar that goes to another side lies along it: one that took the whole side does so there, too.
void PlaceBarreAncree(CEFenetre& clFenetre, CEBase& clBarre)
{
    RECT rc = clBarre.GetRect();
    const int nCote = clBarre.nLitProp(PROP_ATTPOSITIONDOCK);
    const bool bDebout = bBordDebout(nCote);
    const LONG dx = rc.nLargeur(), dy = rc.nHauteur();
    if (clBarre.pGetParent() == &clFenetre && nCote <= BORD_DROITE && (bDebout ? dx > dy : dy > dx)) {
        const RECT rcDedans = clFenetre.GetRectLocal();
        const LONG nLarge = rcDedans.nLargeur(), nHaut = rcDedans.nHauteur(),
                   nDebout = clFenetre.GetZoneEntreBarres(&clBarre).nHauteur(); // what lying bars leave it
        TourneSeparateurs(clBarre);
        SIZE enfant{}; // the bar is thick enough for the largest of its controls
        for (const CEBase* pcl : tabGetEnfants(clBarre)) {
            const SIZE taille = pcl->GetTaille();
            enfant = {std::max(enfant.cx, taille.cx), std::max(enfant.cy, taille.cy)};
        }
        rc.right = rc.left + (bDebout ? dy - enfant.cy + enfant.cx : dy >= nDebout ? nLarge : std::min(dy, nLarge));
        rc.bottom = rc.top + (!bDebout ? dx - enfant.cx + enfant.cy : dx >= nLarge ? nHaut : std::min(dx, nHaut));
    }
    clFenetre.AjustePositionBarreOutil(rc, clBarre);
    clBarre.ModifieRect(rc);
    clFenetre.AppliquePosition(false);
}

// What now stands the other way lies along its longer side, as far as its container has room.
void TourneSelonSens(CEBase& clElement, bool bVertical)
{
    RECT rc = clElement.GetRect(), rcParent;
    const SIZE taille = rc.GetTaille();
    if (bVertical ? taille.cx <= taille.cy : taille.cx >= taille.cy) return;
    rc = {rc.left, rc.top, rc.left + taille.cy, rc.top + taille.cx};
    if (const CEBase* pclParent = clElement.pGetParentBase(); pclParent && pclParent->bGetRectClient(rcParent)) {
        if (bVertical && rc.top < rcParent.bottom) rc.bottom = std::min(rc.bottom, rcParent.bottom);
        if (!bVertical && rc.left < rcParent.right) rc.right = std::min(rc.right, rcParent.right);
    }
    clElement.ModifieRect(rc);
    EchangeSensAncrage(clElement);
}

// Cells that will no longer follow the width of their looper get their own; 0 where they have it.
int nGetLargeurCellules(CEBase& clElement, int nPropriete, const CAny& clValeur)
{
    const bool bMode = nPropriete == PROP_ATTMODEANCRAGECOLZR || nPropriete == PROP_ATTMODEAFFICHAGEZR,
               bQuitte = nPropriete == PROP_VERTICAL ? !clValeur.nVersEntier() : bMode && clValeur.nVersEntier();
    const auto* pclZone = bQuitte ? pCastCEChampZoneRepete(&clElement) : nullptr;
    const int nLargeur = pclZone ? pclZone->nGetLargeurPropre() : 0;
    return nLargeur > clElement.nLitProp(PROP_ATTLARGEURCOL) ? nLargeur : 0;
}

// A column that is shown, hidden or gets another width, which the anchored ones make up for. Theirs is as it was typed.
const CEColonneDeTable* pGetColonneSuivie(const CEBase& clElement, int nPropriete)
{
    const CEColonneDeTable* const pcl = clElement.pCastCEColonneDeTable();
    if (!pcl || nPropriete == PROP_VISIBLEINITIAL) return pcl;
    const CEChampTableBase& clTable = *pcl->pGetTable();
    const bool bAncree = tabGetTauxColonnes(*clTable.pGetChampVivant())[clTable.nIndiceColonne(pcl)] != 0;
    return nPropriete == PROP_LARGEURINITIALE && !bAncree ? pcl : nullptr;
}

// The repeated controls show, and compute, the records of the source. What their link leads to from there stays.
void SuitSource(CEBase& clElement, const CXYString& sSource)
{
    for (CEBase* pcl : tabGetRepetes(clElement))
        for (const int nId : LIAISONS_REPETEES) {
            const auto clLiaison = g_pclLiveData ? pGetGetSetPropLiaison(nId, pcl) : nullptr;
            std::u16string sNom;
            int nPremier = 0;
            if (!clLiaison || !clLiaison->bGetIdentifiantSuivant(nPremier, sNom, false)) continue;
            const CXYString sAvant = sNom.c_str(), s = g_pclLiveData->sGetLiaisonDepuis(clElement, sSource, sAvant);
            if (CAny clValeur; !(s == sAvant) && clLiaison->bRenomme(sAvant, s, clValeur))
                pcl->bEcritProp(nId, clValeur);
        }
}

bool bRenvoieCle(const CDocEdite& clDoc, CEBase& clElement)
{
    IProjetHote* pclProjet = clDoc.pGetObjetFenetre()->pGetProjet();
    if (!pclProjet || !clElement.sLitProp(PROP_RUBRIQUEMEMORISEE).bEstVide()) return false;
    const CXYString sCle = sGetCleRenvoyee(pclProjet->pGetAnalyse(), clElement.sLitProp(PROP_LIENOB),
                                           clElement.sLitProp(PROP_FICHIERPARCOURU));
    return !sCle.bEstVide() && clElement.bEcritProp(PROP_RUBRIQUEMEMORISEE, sCle.sGetChaine());
}

// In every language; whether one changed.
template <typename FONCTION>
bool bRemplaceTextes(CEBase& clElement, int nPropriete, const FONCTION& sRemplace)
{
    bool bChange = false;
    for (int i = 0; i < std::max(clElement.nGetNbAgencements(), 1); ++i) {
        const int nLangue = clElement.nGetNbAgencements() ? clElement.nGetNumeroAgencement(i) : 0;
        CAny clValeur;
        if (!clElement.LitPropAgencement(nPropriete, nLangue, clValeur)) continue;
        const CXYString sAvant = clValeur.sVersTexte(), s = sRemplace(sAvant);
        if (!(s == sAvant)) bChange |= clElement.bEcritPropAgencement(nPropriete, {nLangue, CAny(s)});
    }
    return bChange;
}

// Numbers are shown as their item says, unless the user chose another mask than the usual, or than that of the item
// before.
bool bPrendMasque(CEBase& clElement, const CXYString& sLiaisonAvant)
{
    const int nType = clElement.nLitProp(PROP_TYPESAISIE);
    const CXYString sUsuel = clMasqueDefaut(nType, false).sVersTexte(),
                    sAvant = sMasqueLie(clElement, nType, sLiaisonAvant),
                    sMasque = sMasqueLie(clElement, nType, clElement.sLitProp(PROP_LIENOB));
    return !sMasque.bEstVide() && bRemplaceTextes(clElement, PROP_MASQUESAISIE, [&](const CXYString& s) {
        return s == sUsuel || s == sAvant ? sMasque : s;
    });
}

// Two elements of one container can't have the same place in the order of the keyboard.
void PlaceDansOrdre(CDocEdite& clDoc, CEBase& clElement)
{
    if (!clElement.nLitProp(PROP_ATTTABSTOP)) return;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CEBase* pclParent = clElement.pGetParentBase();
    if (clObjet.pChercheEnfantOrdre(pclParent, clElement.nLitProp(PROP_ORDRE), &clElement))
        clElement.bEcritProp(PROP_ORDRE, clObjet.nMaxValeurPropEnfants(pclParent) + 1);
}
} // namespace

bool CModifPropChamp::bRenomme(CDocEdite& clDoc, CEBase& clElement, const stANYMULTI& stValeur, bool bPremiere)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    const CXYString sNom = stValeur.clValeur.sVersTexte();
    if (const UINT nRefus = bPremiere ? nRefusNom(clObjet, clElement, sNom) : 0) {
        CXYString sMessage = sTexteRessource(nRefus);
        clDoc.clGetErreur().nFixeErreur(ERREUR_NON_FATALE);
        clDoc.clGetErreur().AjouteLigneMessage(sMessage);
        return false;
    }
    // What had the new name already, but meant nobody, keeps it when this is undone.
    const auto tabCitants = [&] {
        std::vector<std::pair<CEBase*, int>> tab;
        for (const stREFERENCEELEMENT& st : tabChercheReferences(clObjet, {{&clElement}}, true))
            tab.emplace_back(st.pclElement, st.nPropriete);
        return tab;
    };
    const auto tabAvant = bPremiere ? tabCitants() : std::vector<std::pair<CEBase*, int>>();
    clDoc.RenommeElement(clElement, sNom, true);
    if (bPremiere)
        for (const auto& st : tabCitants())
            if (std::ranges::count(tabAvant, st) == 0) MemoriseSuite(*st.first, st.second);
    std::vector<stANYMULTI> tabTitres;
    if (clElement.bEstTitreFenetre()) clObjet.pReporteLibelleTitre(&clElement, &tabTitres);
    for (const stANYMULTI& st : tabTitres)
        if (bPremiere) AjouteProp(*clDoc.pGetElementRacine(), PROP_TITRE, st.nLangue);
    return true;
}

bool CModifPropChamp::bEcrit(CDocEdite* pclDoc, CEBase& clElement, const stANYMULTI& stValeur, bool bPremiere)
{
    if (m_nPropriete == PROP_NOM && pclDoc) return bRenomme(*pclDoc, clElement, stValeur, bPremiere);
    if (m_nPropriete == PROP_ZORDER) SuitAltitude(clElement, stValeur.clValeur.nVersEntier());

    ICollecteurDeclaration* pclExplorateur = pclDoc ? pclDoc->pGetExplorateur() : nullptr;
    const eDECLARATION eDeclaration =
        pclExplorateur ? eGetDeclaration(clElement, m_nPropriete, stValeur.clValeur) : DECLARE_RIEN;
    const auto Declare = [&] {
        clElement.DeclareSousElements(*pclExplorateur, eDeclaration, CXYString(), m_nPropriete);
    };
    if (eDeclaration == DECLARE_RETRAIT) Declare();
    // With more cells side by side, each is narrower; so are rows that need a scroll bar.
    constexpr int DES_CELLULES[] = {PROP_ATTNBCOLONNE, PROP_ATTMODEANCRAGECOLZR, PROP_HAUTEURLIGNE, PROP_ATTLARGEURCOL};
    auto* const pclZone = std::ranges::count(DES_CELLULES, m_nPropriete) ? pCastCEChampZoneRepete(&clElement) : nullptr;
    // A table that has no columns yet is being made: its wizard sizes them.
    CEChampTableBase* const pclTable =
        m_nPropriete == PROP_VERTICAL && pclDoc && bPremiere ? clElement.pCastCEChampTableBase() : nullptr;
    const bool bSensAvant = pclTable && pclTable->bSensVertical();
    const CEColonneDeTable* const pclColonne =
        pclDoc && bPremiere ? pGetColonneSuivie(clElement, m_nPropriete) : nullptr;
    const int nResteAvant = pclColonne ? nGetReste(*pclColonne->pGetTable()) : 0;
    const SIZE celluleAvant = pclZone ? pclZone->GetRectInterne().GetTaille() : SIZE{};
    const bool bLigne = m_nPropriete == PROP_HAUTEURINITIALE && clElement.pCastCELigneZoneMultiligne();
    const int nLigneAvant = bLigne ? clElement.nLitProp(m_nPropriete) : 0;
    if (const int nLargeur = bPremiere ? nGetLargeurCellules(clElement, m_nPropriete, stValeur.clValeur) : 0) {
        MemoriseSuite(clElement, PROP_ATTLARGEURCOL);
        clElement.bEcritProp(PROP_ATTLARGEURCOL, nLargeur);
    }
    constexpr int AVEC_PERIODE[] = {TYPE_AGENDA, TYPE_PLANNING};
    const bool bPeriode = pclDoc && std::ranges::count(AVEC_PERIODE, clElement.nGetTypeElement());
    const int nPeriode = bPeriode ? nGetPasPeriode(*clElement.pGetObjetAssocie()) : 0;
    if (!clElement.bEcritPropAgencement(m_nPropriete, stValeur)) return false;
    if (bPeriode) SuitPeriode(*pclDoc->pGetObjetFenetre(), clElement, nPeriode);
    if (pclZone) pclZone->ChampsSuiventCellule(celluleAvant);
    if (bLigne) clElement.AppliqueAncrage(0, clElement.nLitProp(m_nPropriete) - nLigneAvant);
    if (pclTable && pclTable->nGetNbColonnes() && pclTable->bSensVertical() != bSensAvant)
        bRetailleSelonSens(*pclDoc, *pclTable);
    if (pclColonne) {
        const bool bIci = clElement.pGetFenetre()->clGetAgencements().bEstDissociee(clElement, m_nPropriete);
        pclDoc->bExecuteFoncUtilSansContexte(
            std::make_unique<CAjusteColonnesAncrees>(*pclColonne->pGetTable(), nResteAvant, bIci), nullptr);
    }
    const SIZE taille = clElement.GetTaille();
    Reagit(pclDoc, clElement, stValeur, bPremiere);
    if (bPremiere && clElement.GetTaille().cx != taille.cx) AjouteProp(clElement, PROP_LARGEURINITIALE);
    if (bPremiere && clElement.GetTaille().cy != taille.cy) AjouteProp(clElement, PROP_HAUTEURINITIALE);
    if (pclDoc && bPremiere) pclDoc->SignaleModification(clElement, nPhaseSuivi(m_nPropriete));
    if (eDeclaration != DECLARE_RIEN && eDeclaration != DECLARE_RETRAIT) Declare();
    clElement.AppliquePosition(true);
    return true;
}

void CModifPropChamp::Reagit(CDocEdite* pclDoc, CEBase& clElement, const stANYMULTI& stValeur, bool bPremiere)
{
    const int nValeur = stValeur.clValeur.nVersEntier();
    CEFenetre* pclFenetre = pclDoc ? pclDoc->pGetElementRacine() : nullptr;
    switch (m_nPropriete) {
    case PROP_LIBELLE:
        if (!pclFenetre || !clElement.bEstTitreFenetre()) break;
        if (bPremiere) AjouteProp(*pclFenetre, PROP_TITRE, stValeur.nLangue);
        pclFenetre->bEcritPropAgencement(PROP_TITRE, stValeur);
        break;
    case PROP_VERTICAL:
    case PROP_ATTVERTICAL:
    case PROP_ATTORIENTATION: {
        const bool bTrait = clElement.nGetTypeElement() == TYPE_FORME;
        if (!bTrait && (!clElement.bOrientationSelonForme() || clElement.nGetTypeElement() == TYPE_JAUGE)) break;
        if (bPremiere)
            for (const int nId : s_tabAncrages) MemoriseSuite(clElement, nId);
        const bool bDegres = m_nPropriete == PROP_ATTORIENTATION;
        TourneSelonSens(clElement, bDegres ? nValeur == 90 || nValeur == 270 : nValeur != 0);
        break;
    }
    case PROP_VISIBLEINITIAL:
        if (nValeur == 0) break;
        clElement.bModifieEtat(ETAT_VISIBLE, true);
        clElement.bEcritProp(PROP_VISIBLE, 1);
        break;
    case PROP_ATTTABSTOP:
        if (pclDoc) PlaceDansOrdre(*pclDoc, clElement);
        break;
    case PROP_ATTPOSITIONDOCK:
        if (bPremiere)
            for (CEBase* pcl : tabGetEnfants(clElement)) MemoriseSuite(*pcl, PROP_ATTVERTICAL);
        if (pclFenetre) PlaceBarreAncree(*pclFenetre, clElement);
        break;
    case PROP_FICHIERPARCOURU:
        SuitSource(clElement, stValeur.clValeur.sVersTexte());
        [[fallthrough]];
    case PROP_LIENOB:
        if (pclDoc && g_pclLiveData) g_pclLiveData->LiaisonPartie(*pclDoc->pGetObjetFenetre(), clElement);
        if (pclDoc && bPremiere && bRenvoieCle(*pclDoc, clElement)) AjouteProp(clElement, PROP_RUBRIQUEMEMORISEE);
        break;
    case PROP_RICHEDIT:
        if (nValeur == 0) OteMiseEnForme(clElement, bPremiere);
        break;
    case PROP_ATTOPTIONRTF:
        for (CEBase* pclOption : nValeur ? CListeElementsBase() : tabGetEnfants(clElement))
            OteMiseEnForme(*pclOption, bPremiere);
        break;
    case PROP_ATTAVECZONEIFRAME:
        if (pclDoc && bPremiere) MajZoneIFrame(*pclDoc, clElement);
        break;
    default:
        break;
    }
}

// A plain text would show the codes of a rich one.
void CModifPropChamp::OteMiseEnForme(CEBase& clElement, bool bPremiere)
{
    for (const int nId : {PROP_LIBELLE, PROP_VALEURINITIALE}) {
        if (bPremiere) MemoriseSuite(clElement, nId);
        if (bRemplaceTextes(clElement, nId, sTexteBrut) && bPremiere) AjoutePropTousAgencements(clElement, nId);
    }
}

// The controls that an action bar switches between lie in a zone of its own, which fills the window.
void CModifPropChamp::MajZoneIFrame(CDocEdite& clDoc, const CEBase& clElement)
{
    bool bTrouve;
    const bool bAvecZone = clElement.nLitProp(PROP_ATTAVECZONEIFRAME, &bTrouve) != 0;
    if (!bTrouve) return;
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    CEBase* pclZone = nullptr;
    for (int i = 0; !pclZone && i < clFenetre.nGetNbEnfants(); ++i)
        if (clFenetre.pGetEnfantBase(i)->nGetTypeElement() == TYPE_IFRAMEACTIONBAR)
            pclZone = clFenetre.pGetEnfantBase(i);
    if (bAvecZone == (pclZone != nullptr)) return;
    if (pclZone) {
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(*pclZone, SUPPRESSION_INTERNE), nullptr);
        return;
    }
    RECT rc;
    if (!clFenetre.bGetRectClient(rc)) return;
    const stCREATIONCHAMP st{TYPE_IFRAMEACTIONBAR, -1, rc.GetTaille(), GENRE_SIMPLE};
    clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CAjouteChamp>(st, nullptr, POINT{rc.left, rc.top}, false),
                                       nullptr);
}

// ---- All of them ----------------------------------------------------------------------------------------------------

namespace {
// The rates of the edges that are anchored now, and weren't, as far as they have none.
std::vector<int> tabTauxNouveaux(const CEBase& clElement, int nBitsAvant, int nBits)
{
    std::vector<int> tab;
    for (const auto& [nBit, nTaux] : s_tabTauxAncrage)
        if ((nBits & ~nBitsAvant & nBit) && clElement.nLitProp(nTaux) == 0) tab.push_back(nTaux);
    return tab;
}

// The element keeps a look against its style, or no longer does, as a part of the change that gave it that look.
class CNoteSurcharge final : public CFoncUtil
{
public:
    CNoteSurcharge(CEBase& clElement, const CTReference<CStyleSurchargeElem>& clSurcharge, bool bGarde)
        : m_clElement(clElement), m_clSurcharge(clSurcharge), m_bGarde(bGarde)
    {
    }
    bool bExecute(CDocument*, CView*) override
    {
        m_bChange = bNote(m_bGarde);
        return true;
    }
    bool bAnnule(CDocument*, CView*) override
    {
        if (m_bChange) bNote(!m_bGarde);
        return true;
    }
    void sGetDescription(CXYString& sTexte) override { sTexte.Vide(); }

private:
    bool bNote(bool bGarde)
    {
        CListeSurchargeStyle& clSurcharges = m_clElement.clGetSurchargesStyle();
        return bGarde ? clSurcharges.bAjouteSurcharge(*m_clSurcharge)
                      : clSurcharges.bRetireSurcharge(m_clSurcharge.pclGet());
    }

    CEBase& m_clElement;
    const CTReference<CStyleSurchargeElem> m_clSurcharge;
    const bool m_bGarde;
    bool m_bChange = false;
};

// Who empties a colour wants the one that the control has without a choice, and the gradient that it covered.
std::unique_ptr<CEChamp> pModeleCouleur(const CEBase& clElement, int nPropriete, const CAny& clValeur)
{
    const bool bVidee = std::ranges::count(COULEURS_PROPRES, nPropriete) && !clValeur.bEstVide() &&
                        clValeur.nVersEntierNonSigne() == COULEUR_INVALIDE;
    return bVidee ? pCreeSansChoix(clElement) : nullptr;
}

// Each state of a button gets its own colour back.
void RendCouleurs(CEBase& clElement, const CEChamp& clModele, int nPropriete)
{
    const auto Rend = [&](int nPartie, int nAttribut) {
        const DWORD dw = dwIdentifiantStyle(nPartie, nAttribut);
        if (CAny cl; bLitProprieteStyleChamp(clModele, dw, cl)) bEcritProprieteStyleChamp(clElement, dw, cl);
    };
    for (const stPLACESTYLE& st : tabPlacesCouleurPropre(clElement.nGetTypeElement(), nPropriete == PROP_COULEUR)) {
        Rend(st.nPartie, st.nAttribut);
        if (nPropriete == PROP_COULEURFOND) Rend(st.nPartie, ATTRIBUT_AVECDEGRADE);
    }
}

// Where new controls of its type, or check boxes of items, have no caption yet. Icons have no room for one.
bool bCommenceSansLibelle(const CEBase& clElement)
{
    constexpr int HAUTEUR_MIN = 48;
    const int nType = clElement.nGetTypeElement();
    if (nType == TYPE_INTERRUPTEUR) return true;
    if (nType == TYPE_IMAGE && clElement.GetTaille().cy < HAUTEUR_MIN) return false;
    const std::unique_ptr<CEBase> pclNouveau(CreeEChampSelonType(nType, clElement.pGetParentBase(), nullptr, true));
    CAny clPosition;
    return pclNouveau && bLitProprieteStyleChamp(*pclNouveau, STYLE_POSITIONLIBELLE, clPosition) &&
           clPosition.nVersEntier() == LIBELLE_AUCUN;
}

// Images, calendars, loopers and the like begin with an empty caption, or the name of their type, that isn't shown. One
// that is typed is.
bool bMontreLibelle(const CEBase& clElement, const CAny& clAvant, const CAny& clLibelle, int nLangue)
{
    if (!clElement.bEstChamp() || clLibelle.sVersTexte().bEstVide()) return false;
    const CXYString sAvant = clAvant.sVersTexte();
    CAny clPosition;
    return (sAvant.bEstVide() || bTexteDeNouveau(clElement.nGetTypeElement(), sAvant)) &&
           nLangue == clElement.nGetAgencementCourant() &&
           bLitProprieteStyleChamp(clElement, STYLE_POSITIONLIBELLE, clPosition) &&
           clPosition.nVersEntier() == LIBELLE_AUCUN && bCommenceSansLibelle(clElement);
}

// A place or a size is the shown layout's own where it would be after a drag.
bool bPourUnAgencement(const CEBase& clElement, int nPropriete, int nValeur)
{
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clElement);
    const auto tabGroupe = tabGetGroupeAgencement(nPropriete);
    const bool bPlace = !tabGroupe.empty() && tabGroupe.front() == PROP_XINITIAL;
    const bool bTaille = !tabGroupe.empty() && tabGroupe.front() == PROP_LARGEURINITIALE;
    if (!pclManager || !pclManager->bAAgencements() || !(bPlace || bTaille)) return false;
    if (clElement.nLitProp(nPropriete) == nValeur) return false;
    if (pclManager->bEstDissociee(clElement, nPropriete)) return bTaille; // also a size that others follow
    return pclManager->bModeAuto();
}

bool bAncragePourUnAgencement(const CEBase& clElement, int nPropriete, int nValeur)
{
    stANCRAGE st = stANCRAGE::stLit(clElement);
    const int nBitsAvant = st.nBits;
    if (!st.bFixe(nPropriete, nValeur)) return false;
    for (const int nTaux : tabTauxNouveaux(clElement, nBitsAvant, st.nBits)) st.bFixe(nTaux, TAUX_ENTIER);
    return bChangeAutresAgencements(clElement, st);
}

// Before the change. Where a new anchoring would change an element in another layout, each keeps its place and size.
void DissocieAgencements(CDocEdite& clDoc, CEBase& clElement, int nPropriete, int nValeur)
{
    const CListeElementsBase tab{&clElement};
    std::vector<int> tabIds;
    if (bPourUnAgencement(clElement, nPropriete, nValeur))
        tabIds = {nPropriete};
    else if (bAncragePourUnAgencement(clElement, nPropriete, nValeur))
        tabIds = {PROP_XINITIAL, PROP_LARGEURINITIALE};
    for (const int nId : tabIds)
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncSurchargePropChampAgencement>(tab, nId), nullptr);
}
} // namespace

void CModifPropChamp::AppliqueATous(CDocEdite* pclDoc, bool bPremiere)
{
    for (stCHANGE& st : m_tabChanges) {
        if (pclDoc && !bPremiere ? !st.bChange : !bMemorise(st)) continue; // done again, on those that took it
        CEBase& clElement = *st.pclElement;
        if (pclDoc && bPremiere)
            DissocieAgencements(*pclDoc, clElement, m_nPropriete, m_stValeur.clValeur.nVersEntier());
        const auto tabDuStyle = bPremiere ? tabLitDuStyle(clElement, m_nPropriete) : CListeSurcharges{};
        CAny clValeur = clInstantComplet(clElement, m_nPropriete, m_stValeur.clValeur);
        const std::unique_ptr<CEChamp> pclModele = pModeleCouleur(clElement, m_nPropriete, clValeur);
        if (pclModele) pclModele->LitPropElement(m_nPropriete, clValeur);
        if (!bEcrit(pclDoc, clElement, {m_nLangue, clValeur}, bPremiere)) continue;
        if (pclModele) RendCouleurs(clElement, *pclModele, m_nPropriete);
        st.bChange = true;
        if (bPremiere) AjouteProp(clElement, m_nPropriete, m_nLangue); // before what follows, as when it is done again
        if (pclDoc && bPremiere && m_nPropriete == PROP_LIBELLE &&
            bMontreLibelle(clElement, st.stAncienne.clValeur, m_stValeur.clValeur, m_nLangue))
            pclDoc->bExecuteFoncUtilSansContexte(
                std::make_unique<CModifAttStyle>(clElement, STYLE_POSITIONLIBELLE, CAny(int{LIBELLE_DESSUS})), nullptr);
        if (pclDoc && bPremiere && m_nPropriete == PROP_LIENOB &&
            bPrendMasque(clElement, st.stAncienne.clValeur.sVersTexte()))
            AjoutePropTousAgencements(clElement, PROP_MASQUESAISIE);
        if (m_nPropriete == PROP_AUTOEXTENSION) // an edge without a rate would stay where it is
            for (const int nTaux : tabTauxNouveaux(clElement, st.stAncienne.clValeur.nVersEntier(),
                                                   clElement.nLitProp(PROP_AUTOEXTENSION)))
            {
                if (bPremiere) AjouteProp(clElement, nTaux);
                clElement.bEcritProp(nTaux, TAUX_ENTIER);
            }
        if (const auto stEntiere = pclModele ? stGetCouleurEntiere(clElement, m_nPropriete) : std::nullopt;
            stEntiere && pclDoc && bPremiere && bLitProprieteStyleChamp(*pclModele, stEntiere->dwLook, clValeur) &&
            !clValeur.bEgal(stEntiere->clValeur))
            pclDoc->bExecuteFoncUtilSansContexte(
                std::make_unique<CModifAttStyle>(clElement, stEntiere->dwLook, clValeur), nullptr);
        const auto bAutre = [&](const CStyleSurchargeElem& clDuStyle) {
            CAny clNouveau;
            return bLitDuStyle(clDuStyle, clElement, clNouveau) && !clNouveau.bEgal(clDuStyle.clGetValeur());
        };
        for (const auto& clDuStyle : tabDuStyle)
            if (pclDoc && (pclModele || bAutre(*clDuStyle)))
                pclDoc->bExecuteFoncUtilSansContexte(std::make_unique<CNoteSurcharge>(clElement, clDuStyle, !pclModele),
                                                     nullptr);
        Complete(clElement);
        st.bDejaModifiee = clElement.bAjoutePropModifiee(m_nPropriete);
    }
}

bool CModifPropChamp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto* pclFenetre = static_cast<CDocEdite*>(pclDoc);
    m_nLangue = m_stValeur.nLangue;
    if (m_nLangue == 0 && !m_tabChanges.empty()) m_nLangue = m_tabChanges.front().pclElement->nGetAgencementCourant();
    bool bDeChamps = true; // else it may be of a bar
    for (CEBase* pcl : tabGetElements()) {
        m_clGeometrie.Memorise(*pcl, true);
        bDeChamps &= pcl->bEstChamp();
    }
    std::optional<CGardeInterieur> clInterieur;
    if (pclFenetre && !bDeChamps) clInterieur.emplace(*pclFenetre);
    if (pclFenetre) MemoriseTitre(*pclFenetre->pGetElementRacine());
    constexpr int POUR_BARRES[] = {PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE, PROP_ATTPOSITIONDOCK};
    const bool bAuBord = pclFenetre && std::ranges::count(POUR_BARRES, m_nPropriete);
    const RECT rcBarres = bAuBord ? pclFenetre->pGetElementRacine()->GetZoneEntreBarres() : RECT{};
    AppliqueATous(pclFenetre, true);
    if (bAuBord) SuitBords(*pclFenetre, tabGetElements(), rcBarres);
    ReagenceParents(tabGetElements());
    if (clInterieur) clInterieur->Retablit();
    if (m_nPropriete == PROP_NOM && std::ranges::none_of(m_tabChanges, &stCHANGE::bChange)) return false;

    std::size_t nPoids = m_clGeometrie.nGetPoids() + m_clSuites.nGetPoids();
    for (const stCHANGE& st : m_tabChanges) nPoids += sizeof st + nPoidsValeur(st.stAncienne.clValeur);
    bAjouteTaille(pclDoc, nPoids);
    const bool bDecrit = m_nPropriete == PROP_NOM || m_nPropriete == PROP_MESSAGE;
    if (CEChamp* pclSeul = m_tabChanges.size() == 1 ? m_tabChanges.front().pclElement->pCastCEChamp() : nullptr;
        pclSeul && pclFenetre && bDecrit)
        NotifieCatalogue(pclSeul, *pclFenetre);
    if (pclFenetre && bEstGeometrie(m_nPropriete)) m_clOrdre.Calcule(*pclFenetre);
    if (pclFenetre && (bMontreeToujours(m_nPropriete) || !pclFenetre->clGetContremaitre().bModificationEnCours()))
        pclFenetre->UpdateAllViews(nullptr, MAJ_POSITION);
    return CFoncInfoRad::bExecute(pclDoc, pclVue);
}

bool CModifPropChamp::bAppliqueDirect()
{
    AppliqueATous(nullptr, false);
    return true;
}

bool CModifPropChamp::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    auto* pclFenetre = static_cast<CDocEdite*>(pclDoc);
    if (!CFoncInfoRad::bAnnule(pclDoc, pclVue)) return false;
    m_clOrdre.Applique(false);
    m_clGeometrie.EchangeAutour([&] { RendValeurs(pclFenetre); });
    CFoncSubHeritage::Annule();
    Montre(pclFenetre, pclVue);
    return true;
}

// A label may show the title of its window, which then follows.
void CModifPropChamp::MemoriseTitre(CEFenetre& clFenetre)
{
    const bool bPeutChanger = m_nPropriete == PROP_NOM || m_nPropriete == PROP_LIBELLE;
    if (bPeutChanger && std::ranges::any_of(m_tabChanges, &CEBase::bEstTitreFenetre, &stCHANGE::pclElement))
        MemoriseSuite(clFenetre, PROP_TITRE);
}

void CModifPropChamp::RendValeurs(CDocEdite* pclDoc)
{
    m_clSuitesApres = m_clSuites.clRelit();
    for (const stCHANGE& st : m_tabChanges | std::views::reverse) {
        if (!st.bChange) continue;
        bEcrit(pclDoc, *st.pclElement, st.stAncienne, false);
        if (!st.bDejaModifiee) st.pclElement->RetireDernierePropModifiee();
    }
    m_clSuites.Restaure();
}

bool CModifPropChamp::bRefait(CDocument* pclDoc, CView* pclVue)
{
    auto* pclFenetre = static_cast<CDocEdite*>(pclDoc);
    m_clGeometrie.EchangeAutour([&] {
        AppliqueATous(pclFenetre, false);
        m_clSuitesApres.Restaure(); // what a control that turned did with its anchoring
    });
    CFoncSubHeritage::Refait();
    m_clOrdre.Applique(true);
    Montre(pclFenetre, pclVue);
    if (!CFoncInfoRad::bRefait(pclDoc, pclVue)) return false;
    // Where layouts differ in it again, or in what follows it, all have what was there before.
    for (const stCHANGE& st : m_tabChanges)
        if (auto* pclManager = CAgencementEdManager::pGetManager(*st.pclElement);
            pclManager && !tabGetGroupeAgencement(m_nPropriete).empty())
            pclManager->MemoriseValeurs(*st.pclElement);
    return true;
}

// After undoing or redoing.
void CModifPropChamp::Montre(CDocEdite* pclDoc, CView* pclVue) const
{
    if (!pclDoc) return;
    const bool bSeul = !pclDoc->clGetContremaitre().bModificationEnCours();
    const bool bMarge = m_nPropriete >= PROP_ATTMARGEGENERIQUEHAUT && m_nPropriete <= PROP_ATTHAUTEURLIGNESANSMARGE;
    if (bSeul && pclVue) SelectionneElements(pclVue, tabGetElements());
    if (bSeul || bMarge || bMontreeToujours(m_nPropriete)) pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

void CModifPropChamp::sGetDescription(CXYString& sTexte)
{
    DecritModifPropriete(m_nPropriete, tabGetElements(), sTexte);
}

void DecritModifPropriete(int nPropriete, std::span<CEBase* const> tabElements, CXYString& sTexte)
{
    constexpr UINT UN = 2659, PLUSIEURS = 2660;
    std::u16string sLibelle = sNomPropriete(nPropriete, false).sGetChaine();
    const bool bSigle = sLibelle.size() > 1 && sLibelle[1] >= u'A' && sLibelle[1] <= u'Z';
    if (sLibelle.size() > 1 && !bSigle) {
        const char16_t cSuite = std::exchange(sLibelle[1], u'\0');
        MinusculeChaine(sLibelle.data());
        sLibelle[1] = cSuite;
    }
    if (tabElements.size() == 1)
        bFormateRessourceXY(UN, sTexte, sLibelle.c_str(), tabElements.front()->sGetNom().sGetChaine());
    else
        bFormateRessourceXY(PLUSIEURS, sTexte, sLibelle.c_str());
}

bool CModifPropChamp::bGetParametres(CXYString& sTexte)
{
    if (!bParametresPropriete(m_nPropriete, m_stValeur.clValeur, sTexte)) return false;
    if (m_tabChanges.empty()) return true;
    const CEBase& clPremier = *m_tabChanges.front().pclElement;
    const CXYString sElement = m_tabChanges.size() == 1 ? sSuiteSiAutre(clPremier) : CXYString();
    sTexte += sElement;
    const CView* pclVue = clPremier.pGetFenetre()->pGetVueCourante();
    if (const int nLangue = m_stValeur.nLangue;
        nLangue && pclVue && nLangue != static_cast<CDocEdite*>(pclVue->GetDocument())->nGetLangueCourante())
        sTexte += sChaineFormatee(sElement.bEstVide() ? u",,%d" : u",%d", nNationLangue(nLangue));
    return true;
}

// The property by number or name, its value, then the element's name and the child in it, and the language, if any.
bool CModifPropChamp::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    const int nNb = clParametres.nGetNbParametre();
    if (nNb < 2 || nNb > 4 || !bPrendPropriete(clParametres, m_nPropriete, m_stValeur.clValeur)) return false;

    CXYString sElement;
    const bool bNomme = nNb > 2 && clParametres.nGetTypeParametre(2) != TYPEPARAMETRE_ENTIER &&
                        clParametres.GetParametreTexte(2, sElement);
    CListeElementsBase tabElements;
    if (!bNomme) {
        if (!bPrendSelection(clParametres, pclVue, tabElements)) return false;
    } else {
        CEBase* pclElement = pChercheDepuisScript(clDoc, sElement);
        if (!pclElement) return false;
        const int nVirgule = sElement.nCherche(u",");
        SelectionneElement(pclVue,
                           nVirgule < 0 ? *pclElement : *pChercheDepuisScript(clDoc, sElement.Gauche(nVirgule)));
        tabElements = {pclElement};
    }
    FixeElements(tabElements);
    m_stValeur.nLangue = nNb > 3 && clParametres.nGetTypeParametre(3) == TYPEPARAMETRE_ENTIER
                             ? nLangueDepuisNation(clParametres.nGetParametreEntier(3))
                             : clDoc.nGetLangueCourante();
    return true;
}

bool bParametresPropriete(int nPropriete, const CAny& clValeur, CXYString& sTexte)
{
    const CXYString sCle = sNomPropriete(nPropriete, true);
    const CXYString sNom = !sCle.bEstVide() && nIdProprieteParNom(sCle) == nPropriete
                               ? sChaineFormatee(u"'%s'", sCle.sGetChaine())
                               : sChaineFormatee(u"%d", nPropriete); // not all have a name of their own
    if (clValeur.nGetType() == TYPEANY_BIN) return false;
    int nEntier = 0;
    if (clValeur.nGetEntier(&nEntier) == ANY_OK || clValeur.nLitNumerique(&nEntier) == ANY_OK) {
        sTexte.nFormate(u"%s,%d", sNom.sGetChaine(), nEntier);
        return true;
    }
    CXYString sValeur = clValeur.sVersTexte();
    sValeur.Remplace(u"\r\n", u"\n"); // as the way back expects it
    sTexte.nFormate(u"%s,'%s'", sNom.sGetChaine(), sValeur.sGetChaine());
    return true;
}

namespace {
bool bReelle(const stPROPCONNUE* pst) { return pst && pst->pfnConvertitPane == ConvertitReel; }

// Why a text can't be the value of a property that holds a number, or yes or no; else nothing.
std::u16string sRefusTexte(int nPropriete, const CXYString& sValeur)
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nPropriete);
    const bool bReel = bReelle(pst);
    const bool bEntier = pst && (pst->pfnConvertitPane == ConvertitEntier ||
                                 pst->pfnConvertitPane == ConvertitAncrage || pst->eGenrePane == PANE_OUINON);
    if ((!bReel && !bEntier) || sValeur.bEstVide()) return {};
    CAny clNombre(sValeur);
    return bConvertitEnReel(clNombre) ? std::u16string() : stBORNESNOMBRE{{}, {}, bEntier}.sRefus();
}
} // namespace

bool bPrendPropriete(IPiloteCommande& clParametres, int& nPropriete, CAny& clValeur)
{
    nPropriete = clParametres.nGetTypeParametre(0) == TYPEPARAMETRE_ENTIER
                     ? clParametres.nGetParametreEntier(0)
                     : nIdProprieteParNom(clParametres.sGetParametre(0));
    if (nPropriete < 0) {
        clParametres.FixeErreur(u"Propriete inconnue");
        return false;
    }
    if (clParametres.nGetTypeParametre(1) == TYPEPARAMETRE_ENTIER) {
        clValeur.AffecteEntier(clParametres.nGetParametreEntier(1));
    } else {
        CXYString sValeur = clParametres.sGetParametre(1);
        if (const std::u16string sRefus = sRefusTexte(nPropriete, sValeur); !sRefus.empty()) {
            clParametres.FixeErreur(sRefus.c_str());
            return false;
        }
        sValeur.Remplace(u"\n", u"\r\n");
        clValeur.AffecteChaine(sValeur);
        // Scripts have no other way to write such a number.
        if (bReelle(pGetProprieteConnue(nPropriete))) bConvertitEnReel(clValeur);
    }
    return true;
}

// ---- The same on other elements -------------------------------------------------------------------------------------

std::unique_ptr<CFoncUtil> CModifPropChamp::pCreeCopieRejeu(CDocument*, CView*)
{
    return pCreeModifPropChampMulti({}, m_nPropriete, m_stValeur.clValeur, m_stValeur.nLangue);
}

eREJEU CModifPropChamp::nPrepareRejeu(CDocument*, CView* pclVue, CReplayFoncUtil&)
{
    return m_nPropriete == PROP_NOM || tabGetSelection(pclVue).empty() ? REJEU_RETIRE : REJEU_GARDE;
}

eREJEU CModifPropChamp::nAjusteRejeu(CDocument*, CView* pclVue)
{
    FixeElements(tabGetSelection(pclVue));
    return m_tabChanges.empty() ? REJEU_RETIRE : REJEU_GARDE;
}

bool CModifPropChamp::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return bConcerneElements(clSelection, tabGetElements());
}

bool CModifPropChamp::bRattacheRejeu(CReplayFoncUtilSelection& clSelection)
{
    CListeElementsBase tabElements;
    for (const stCHANGE& st : m_tabChanges)
        if (st.bChange) tabElements.push_back(st.pclElement);
    bConcerneElements(clSelection, tabElements);
    return true;
}

// ---- Kinds ----------------------------------------------------------------------------------------------------------

CModifPropTypeSaisie::CModifPropTypeSaisie(CListeElementsBase tabElements, const CAny& clValeur, int nLangue)
    : CModifPropChamp(std::move(tabElements), PROP_TYPESAISIE, clValeur, nLangue)
{
}

bool CModifPropTypeSaisie::bMemorise(stCHANGE& st)
{
    if (!CModifPropChamp::bMemorise(st) || !st.pclElement->bProprieteExiste(PROP_MASQUESAISIE)) return false;
    MemoriseSuite(*st.pclElement, PROP_MASQUESAISIE);
    for (const int nId : VALEURS_DU_TYPE) MemoriseSuite(*st.pclElement, nId);
    return true;
}

void CModifPropTypeSaisie::Complete(CEBase& clElement) const
{
    const int nType = clElement.nLitProp(PROP_TYPESAISIE);
    for (const int nId : VALEURS_DU_TYPE)
        bRemplaceTextes(clElement, nId, [=](const CXYString& s) { return bResteAvecType(nType, s) ? s : CXYString(); });
}

CModifPropAttEuro::CModifPropAttEuro(CListeElementsBase tabElements, const CAny& clValeur, int nLangue)
    : CModifPropChamp(std::move(tabElements), PROP_ATTEURO, clValeur, nLangue)
{
}

void CModifPropAttEuro::DefinitProprietesEuro(std::span<const int> tabProprietes, std::span<const CAny> tabValeurs)
{
    m_tabReglages.clear();
    for (std::size_t i = 0; i < std::min(tabProprietes.size(), tabValeurs.size()); ++i)
        m_tabReglages.emplace_back(tabProprietes[i], tabValeurs[i]);
}

bool CModifPropAttEuro::bMemorise(stCHANGE& st)
{
    if (!CModifPropChamp::bMemorise(st)) return false;
    for (const int nId : s_tabReglagesEuro) MemoriseSuite(*st.pclElement, nId);
    return true;
}

void CModifPropAttEuro::Complete(CEBase& clElement) const
{
    for (const auto& [nPropriete, clValeur] : m_tabReglages) clElement.bEcritProp(nPropriete, clValeur);
}

std::unique_ptr<CModifPropChamp> pCreeModifPropChampMulti(CListeElementsBase tabElements, int nPropriete,
                                                          const CAny& clValeur, int nLangue)
{
    if (nPropriete == PROP_TYPESAISIE)
        return std::make_unique<CModifPropTypeSaisie>(std::move(tabElements), clValeur, nLangue);
    if (nPropriete == PROP_ATTEURO)
        return std::make_unique<CModifPropAttEuro>(std::move(tabElements), clValeur, nLangue);
    return std::make_unique<CModifPropChamp>(std::move(tabElements), nPropriete, clValeur, nLangue);
}

std::unique_ptr<CModifPropChamp> pCreeModifPropChamp(CEBase& clElement, int nPropriete, const CAny& clValeur,
                                                     int nLangue)
{
    return pCreeModifPropChampMulti({&clElement}, nPropriete, clValeur, nLangue);
}
