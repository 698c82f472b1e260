#include "modifications/clipboard/paste_creation.h"

#include "base/containers/name_tables.h"
#include "base/text/multilingual_string_lists.h"
#include "editing/alignment/automatic_anchoring.h"
#include "editing/layers/selection_view.h"
#include "elements/base/usage_statistics.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/names/name_scope.h"
#include "elements/selection/view_hints.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/arrange/group_features.h"
#include "features/templates/template_zones.h"
#include "modifications/common/named_element.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/control_creation_helper.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/side_bars.h"
#include "modifications/properties/stream_list.h"
#include "module/services/editor_options.h"
#include "module/services/static_registrations.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <ranges>
#include <unordered_set>

namespace {
const CDeclareFoncUtil<CFoncColleDataObjetCreation> s_clDeclaration(u"CollePressePapier");

bool bPrendPlan(CEBase& clElement, const CAny& clAncien, int nPlan)
{
    bool bTrouve;
    const CAny clPlan = clElement.LitPropValeur(PROP_PLAN, &bTrouve);
    return bTrouve && clPlan.bEgal(clAncien) && clElement.bEcritProp(PROP_PLAN, nPlan);
}

// The element and what lies in it on the same plane go to the new one.
void ChangePlan(CEBase& clElement, const CAny& clAncien, int nPlan)
{
    bPrendPlan(clElement, clAncien, nPlan);
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) ChangePlan(*clElement.pGetEnfantBase(i), clAncien, nPlan);
}

// A control of the picker is named after what it says, and goes on following it; one that says what any new one of its
// type says gets the name that the project's rules make.
CXYString sNomSelonLibelle(CDocEdite& clDoc, CEBase& clElement)
{
    const CXYString sLibelle = clElement.sLitProp(PROP_LIBELLE);
    const CTStringPL clDefauts =
        CTStringPL::CTStringPLRessource(static_cast<unsigned>(clElement.nGetIdNomsMultilingues()));
    if (sLibelle.bEstVide() || sLibelle == clDefauts.sGetTexteLangueRepli(clDoc.nGetLangueCourante())) return {};
    CXYString sNom;
    clDoc.pGetObjetFenetre()->NomParDefaut(clElement, sNom, true);
    return sNom += sNomElementValide(sLibelle);
}

int nGetIndiceDansBarre(const CEBase& clParent, const CEBase& clElement)
{
    if (clParent.nGetTypeElement() != CEBarreOutil::TYPE) return -1;
    const RECT rc = clElement.GetRect();
    bool bApres;
    const int nIndice = static_cast<const CEBarreOutil&>(clParent).nIndiceElementSousPoint({rc.left, rc.top}, bApres);
    return nIndice >= 0 && bApres ? nIndice + 1 : nIndice;
}
} // namespace

// ---- Making ---------------------------------------------------------------------------------------------------------

CFoncColleDataObjetCreation::CFoncColleDataObjetCreation() = default;

CFoncColleDataObjetCreation::CFoncColleDataObjetCreation(CEBase* pclCible, COleDataObject& clDonnees,
                                                         const SIZE* ptaille, UINT nFormat, POINT pt)
    : CColleDataObjet(clDonnees, pt, ptaille, nFormat), m_pclCible(pGetConteneurMontre(pclCible))
{
}

CFoncColleDataObjetCreation::CFoncColleDataObjetCreation(CEBase* pclCible, std::unique_ptr<IKXGroup> pclGroupe,
                                                         POINT pt)
    : m_pclCible(pGetConteneurMontre(pclCible)), m_pclGroupe(std::move(pclGroupe))
{
    m_nGenreColle = COLLE_GROUPE;
    m_ptColle = pt;
}

CFoncColleDataObjetCreation::~CFoncColleDataObjetCreation() { TransmetFichiersDeposes(); }

CListeElementsBase CFoncColleDataObjetCreation::tabGetElements() const
{
    CListeElementsBase tabElements = m_tabColonnes;
    for (const stCOLLE& st : m_tabColles) tabElements.push_back(st.pclElement);
    return tabElements;
}

CEBase& CFoncColleDataObjetCreation::clGetConteneur(CDocEdite& clDoc) const
{
    return m_pclCible ? *m_pclCible : *clDoc.pGetObjetFenetre()->pGetElementPrincipal();
}

// ---- First time -----------------------------------------------------------------------------------------------------

bool CFoncColleDataObjetCreation::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    auto* pclVueFenetre = dynamic_cast<IVueFenetre*>(pclVue);
    m_pclVue = pclVueFenetre;
    m_bAncrage = nGetAncrageCopierColler() != 0;
    m_pclCible = m_clCellule.pAccueille(clDoc, m_pclCible);
    if (pclVueFenetre && !m_bMemePlace) {
        RECT rc{m_ptColle.x, m_ptColle.y, m_ptColle.x + 1, m_ptColle.y + 1};
        SortDuTitre(clGetConteneur(clDoc), rc);
        pclVueFenetre->MagnetisePoint(m_ptColle, {rc.left, rc.top}, true);
    }
    if (bEstTableOlap(clDoc) && m_nGenreColle != COLLE_ANALYSE && m_nGenreColle != COLLE_EXPLORATEUR)
        m_pclCible = m_pclCible->pGetParentBase(); // such a table only takes data
    const RECT rcBarres = clDoc.pGetElementRacine()->GetZoneEntreBarres();
    const bool bFait = clGetConteneur(clDoc).bEstConteneur() && bColle(clDoc);
    LibereMedium();
    m_pclGroupe.reset();
    m_pclVue = nullptr;
    if (!bFait) {
        Abandonne(clDoc);
        return false;
    }
    if (m_nGenreColle == COLLE_GROUPE || m_nGenreColle == COLLE_ASSISTANT || m_nGenreColle == COLLE_SELECTEUR)
        m_nGenreColle = COLLE_SELECTION;
    m_clCellule.Ajuste(clDoc);
    SuitBords(clDoc, tabGetElements(), rcBarres);
    constexpr DWORD SOUSCODE_COLLE = 1;
    clDoc.DiffuseEvenementElement(EVENEMENT_MODIFIE, clDoc.pGetObjetFenetre()->sGetNom(), SOUSCODE_COLLE);
    AffecteZonesGabarit(clDoc, tabGetElements(), true);
    m_clOrdre.Calcule(clDoc);
    Montre(clDoc, true);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncColleDataObjetCreation::bColle(CDocEdite& clDoc)
{
    switch (m_nGenreColle) {
    case COLLE_GROUPE:
    case COLLE_ASSISTANT:
    case COLLE_SELECTEUR:
        return bColleGroupe(clDoc);
    case COLLE_TEXTE:
    case COLLE_RTF:
        return bColleTexte(clDoc);
    case COLLE_BITMAP:
    case COLLE_DIB:
    case COLLE_METAFICHIER:
        return bColleImage(clDoc);
    case COLLE_FICHIERS:
        return bColleFichiersDeposes(clDoc);
    case COLLE_ANALYSE:
        return bColleAnalyse(clDoc);
    case COLLE_EXPLORATEUR:
        return bColleObjetsExplorateur(clDoc);
    case COLLE_PAGEAIDE:
        return bCollePageAide(clDoc);
    case COLLE_VARIABLES:
        return bColleVariables(clDoc);
    default:
        return false;
    }
}

void CFoncColleDataObjetCreation::Abandonne(CDocEdite& clDoc)
{
    CGroupeFoncUtil::bAnnule(&clDoc, nullptr);
    CGroupeFoncUtil::OublieRefaire();
    m_tabColonnes.clear();
    bRetireTous(clDoc);
    m_clCellule.Annule(clDoc);
    FixeGroupes(clDoc, false);
    while (!m_tabColles.empty()) m_tabColles.pop_back(); // what lies in another one first
}

// ---- An element joins the window ------------------------------------------------------------------------------------

bool CFoncColleDataObjetCreation::bInsereElement(CDocEdite& clDoc, std::unique_ptr<CEBase> pclElement,
                                                 bool bSansAncrage)
{
    constexpr std::size_t POIDS_ELEMENT = 12;
    CEBase& clElement = *pclElement;
    CEBase& clParent = *clElement.pGetParentBase();
    stCOLLE st{.pclElement = &clElement, .sNomLu = clElement.sGetNom()};
    if (!clParent.bAccepteEnfant(clElement)) return false;
    bool bPlan;
    const CAny clPlan = clElement.LitPropValeur(PROP_PLAN, &bPlan);
    if (m_pclVue && bPlan && !clElement.bTesteEtat(ETAT_INTERNE))
        if (const int nPlan = nGetPlanCreation(clDoc, m_pclVue, clParent); !clPlan.bEgal(CAny(nPlan)))
            ChangePlan(clElement, clPlan, nPlan);
    if (m_nGenreColle == COLLE_SELECTEUR) clElement.FixeNom(sNomSelonLibelle(clDoc, clElement));
    AppliqueAncrageAuto(clElement, bSansAncrage);
    if (!clDoc.bAjouteNouvelElement(clElement, false, nGetIndiceDansBarre(clParent, clElement))) return false;
    pclElement.release();
    SignaleCreationChamp(clElement.nGetTypeElement());
    AjouteGroupes(clDoc, clElement);
    CreeFluxManquants(clDoc, clElement);
    if (const CXYString sNom = clElement.sGetNom(); !(sNom == st.sNomLu)) m_tabRenommes.push_back({st.sNomLu, sNom});
    m_tabColles.push_back(std::move(st));
    bAjouteTaille(&clDoc, POIDS_ELEMENT);
    return true;
}

void CFoncColleDataObjetCreation::AppliqueAncrageAuto(CEBase& clElement, bool bSansAncrage)
{
    if (!m_bAncrage || bTientAuBord(clElement)) return;
    CAncrageAuto clAncrage;
    stANCRAGE stAncrage;
    if (clAncrage.bCalcule(&clElement) && clAncrage.bPropose(stAncrage))
        stAncrage.Ecrit(clElement);
    else if (bSansAncrage)
        clElement.bEcritProp(PROP_AUTOEXTENSION, 0);
}

// The groups by which programs speak of several controls.
void CFoncColleDataObjetCreation::AjouteGroupes(CDocEdite& clDoc, const CEBase& clElement)
{
    std::u16string_view sReste;
    const CXYString sGroupes = clElement.sLitProp(PROP_GROUPE);
    IFenetreVivante* pclVivante = clDoc.pGetElementRacine()->pGetFenetreVivante();
    for (sReste = sGroupes.sGetChaine(); pclVivante && !sReste.empty();) {
        const std::size_t nVirgule = std::min(sReste.find(u','), sReste.size());
        std::u16string sNom(sReste.substr(0, nVirgule));
        sReste.remove_prefix(std::min(nVirgule + 1, sReste.size()));
        sNom.erase(0, sNom.find_first_not_of(u' '));
        sNom.erase(sNom.find_last_not_of(u' ') + 1);
        bool bConnu = sNom.empty();
        for (int i = 0; !bConnu && i < pclVivante->nGetNbGroupes(); ++i)
            bConnu = nCompareNomLogique(pclVivante->sGetGroupe(i), sNom.c_str()) == 0;
        if (bConnu) continue;
        ::AjouteGroupe(clDoc, sNom.c_str());
        m_tabGroupes.emplace_back(sNom.c_str());
    }
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) AjouteGroupes(clDoc, *clElement.pGetEnfantBase(i));
}

void CFoncColleDataObjetCreation::FixeGroupes(CDocEdite& clDoc, bool bPresents) const
{
    for (const CXYString& sNom : m_tabGroupes) bPresents ? ::AjouteGroupe(clDoc, sNom) : ::SupprimeGroupe(clDoc, sNom);
}

// Containers and views learn once of everything.
void CFoncColleDataObjetCreation::Montre(CDocEdite& clDoc, bool bSelectionne) const
{
    constexpr int TYPES_AVECCONTENU[] = {TYPE_COLONNE, 9, 35, 30};
    std::unordered_set<CEBase*> tabParents;
    CElementSelectionArrayEx tabElements;
    for (CEBase* pclElement : tabGetElements()) {
        tabParents.insert(pclElement->pGetParentBase());
        tabElements.Add(pclElement);
    }
    for (CEBase* pclParent : tabParents) {
        if (pclParent != clDoc.pGetElementRacine()) pclParent->AppliquePosition(false); // a window arranges nothing
        if (std::ranges::count(TYPES_AVECCONTENU, pclParent->nGetTypeElement())) pclParent->RafraichitContenuInitial();
    }
    if (!bSelectionne) {
        clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
        return;
    }
    for (const stCOLLE& st : m_tabColles) // controls with a window got their content with it
        if (st.pclElement->bEstChamp() && !st.pclElement->bFenetreExiste() && !tabParents.contains(st.pclElement))
            st.pclElement->RafraichitContenuInitial();
    CIndicationElements clIndication(tabElements);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNETOUS, &clIndication);
}

// ---- Back and forth -------------------------------------------------------------------------------------------------

bool CFoncColleDataObjetCreation::bRetireTous(CDocEdite& clDoc)
{
    for (stCOLLE& st : m_tabColles | std::views::reverse) {
        if (st.pclHors) continue; // out since an attempt that stopped half-way
        if (!clDoc.bRetireElement(*st.pclElement, &st.clCode, &st.nIndice)) return false;
        st.pclHors.reset(st.pclElement);
    }
    return true;
}

bool CFoncColleDataObjetCreation::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    m_clOrdre.Applique(false);
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue) || !bRetireTous(clDoc)) return false;
    FixeGroupes(clDoc, false);
    Montre(clDoc, false);
    m_clCellule.Annule(clDoc);
    return true;
}

bool CFoncColleDataObjetCreation::bRefait(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    m_clCellule.Refait(clDoc);
    for (stCOLLE& st : m_tabColles) {
        if (!st.pclHors) continue;
        if (!clDoc.bInsereElement(*st.pclElement, st.clCode.pclGet(), st.nIndice)) return false;
        st.pclHors.release();
        st.clCode = nullptr;
    }
    FixeGroupes(clDoc, true);
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    m_clOrdre.Applique(true);
    Montre(clDoc, true);
    return true;
}

bool CFoncColleDataObjetCreation::bEnregistrable()
{
    TransmetFichiersDeposes();
    return true;
}

void CFoncColleDataObjetCreation::OublieRefaire()
{
    CGroupeFoncUtil::OublieRefaire();
    m_tabColonnes.clear();
    while (!m_tabColles.empty()) m_tabColles.pop_back(); // what lies in another one first
}

// ---- Scripts --------------------------------------------------------------------------------------------------------

bool CFoncColleDataObjetCreation::bGetParametres(CXYString& sTexte)
{
    const bool bCible = m_pclCible && m_pclCible->pGetParent();
    sTexte.nFormate(u"%d", m_nGenreColle);
    if (!m_bMemePlace) sTexte += sChaineFormatee(u",Point(%d,%d)", m_ptColle.x, m_ptColle.y);
    if (bCible)
        sTexte += sChaineFormatee(m_bMemePlace ? u",,'%s'" : u",'%s'", sNomPourScript(*m_pclCible).sGetChaine());
    return true;
}

bool CFoncColleDataObjetCreation::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView*)
{
    const int nNb = clParametres.nGetNbParametre();
    if (nNb > 3) return false;
    m_bMemePlace = nNb < 2 || !clParametres.bGetParametrePoint(1, m_ptColle);
    CEBase* pclNomme = nNb > 2 ? pPrendElementNomme(clParametres, 2, *pclDoc) : nullptr;
    if (nNb > 2 && !pclNomme) return false;
    m_pclCible = pGetConteneurMontre(pclNomme);
    return bPrendPressePapiers(clParametres, 0);
}
