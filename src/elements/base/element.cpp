/*
 * Joins an element of the editor to its live object. bEcritPropElement writes a property through
 * bEcritPropBase and then brings up to date what depends on it; ids up to PROP_DERNIERE_VIVANTE go
 * to the live object as properties, higher ones go through bEcritPropType. Changes of size measure
 * the inside before and after, and the difference moves the children. The window and its platform
 * are found by climbing the parents. Elements share the gateway, the property lists cached for
 * each type and the counter of order changes, while the switch for refreshing contents belongs to
 * each thread.
 */
#include "elements/base/element.h"

#include "elements/containers/tables/live_data_service.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/host/host_services.h"
#include "binding/model/hierarchical_files.h"
#include "editing/trackers/element_trackers.h"
#include "elements/base/anchored_children.h"
#include "elements/base/element_state.h"
#include "elements/base/optional_events.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/properties/property_pane.h"
#include "elements/window/anchor_memory.h"
#include "elements/window/layer_element.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/control_move_resize.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/layouts/saved_layout_values.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_inheritance.h"

#include <algorithm>
#include <map>
#include <mutex>

// Null until a gateway is set; tabGetProprietesVivantes then returns an empty list and caches
// nothing.
IPasserelle* g_pclPasserelle = nullptr;
// One switch for each thread: turning it off for a batch doesn't stop the refreshing in a preview
// on another thread.
thread_local bool CEBase::s_bRafraichitContenu = true;

std::span<const int> tabGetProprietesVivantes(int nType)
{
    constexpr int NB_IDS = 380; // the live objects have no property above
    if (!g_pclPasserelle) return {};
    thread_local struct
    {
        const IPasserelle* pclPasserelle = nullptr;
        int nType = 0;
        std::span<const int> tab;
    } s_stDerniers; // many are asked about one element after the other
    // The last answer of this thread is returned without taking the lock. The gateway is part of
    // the comparison, so a list of another gateway isn't reused.
    if (s_stDerniers.pclPasserelle == g_pclPasserelle && s_stDerniers.nType == nType) return s_stDerniers.tab;
    static std::mutex s_clVerrou; // previews have threads of their own
    static std::map<std::pair<const IPasserelle*, int>, std::vector<int>> s_tabParType;
    const std::lock_guard clGarde(s_clVerrou);
    // A map doesn't move its entries when others are added, and a list is filled only once, under
    // the lock. That is why the returned span may be used after the lock is released.
    const auto [it, bNouveau] = s_tabParType.try_emplace({g_pclPasserelle, nType});
    // Ids 0 to 379 are asked in turn, so the list is in rising order, as a search by halving needs
    // it.
    if (bNouveau)
        for (int nId = 0; nId < NB_IDS; ++nId)
            if (g_pclPasserelle->bProprieteExiste(nType, nId, bEditionMobile())) it->second.push_back(nId);
    s_stDerniers = {g_pclPasserelle, nType, it->second};
    return it->second;
}

CEBase::CEBase(CElementSelection* pclParent) : CEBaseCommun(pclParent) {}

CEBase::~CEBase()
{
    // The layer must not keep a pointer to an element that is gone.
    if (pGetCalque()) pGetCalque()->RetireEnfant(this);
}

// ---- Surroundings ---------------------------------------------------------------------------------------------------

CEFenetre* CEBase::pGetFenetre() const
{
    // Climbs to the topmost parent. The result is null if that isn't a window, as for an element
    // that hasn't been put into one yet, so callers must test it.
    auto* pclRacine = const_cast<CEBase*>(this);
    while (CEBase* pclParent = pclRacine->pGetParentBase()) pclRacine = pclParent;
    return pclRacine->pCastCEFenetre();
}

CFenPlateformeBase* CEBase::pGetPlateformeElement() const
{
    const CEFenetre* pclFenetre = pGetFenetre();
    return pclFenetre ? pclFenetre->pGetPlateforme() : nullptr;
}

bool CEBase::bPlateformeMobile() const
{
    const CFenPlateformeBase* pclPlateforme = pGetPlateformeElement();
    // Without a window, or with one that has no platform, the mode of the editor decides.
    return pclPlateforme ? pclPlateforme->bEstMobile() : bEditionMobile();
}

// ---- Properties -----------------------------------------------------------------------------------------------------

DWORD CEBase::dwGetOptionsEvenements() const
{
    constexpr int INITIALISATION = 14; // every object that may hold code has it
    // The object is tested first, so the gateway isn't touched for an element that has none.
    return pGetObjetAssocie() && g_pclPasserelle->bEvenementExiste(nGetTypeElement(), INITIALISATION) ? 1 : 0;
}

namespace {
bool bContient(std::span<const int> tabIds, int nId) { return std::ranges::find(tabIds, nId) != tabIds.end(); }

// A tree keeps the items that it browses and shows with its files, once it has some.
constexpr int RUBRIQUES_NIVEAU[] = {PROP_RUBRIQUEPARCOURUE, PROP_RUBRIQUEAFFICHEE};
bool bDansNiveaux(const CEBase& cl, int nId, CXYString& sNiveaux)
{
    // Reading the file property here can't lead back into this function's work, as that id isn't
    // in RUBRIQUES_NIVEAU. An empty text means that the tree has no files yet, and the item is
    // then an ordinary property.
    if (!bContient(RUBRIQUES_NIVEAU, nId) || !bParcourtNiveaux(cl.nGetTypeElement())) return false;
    sNiveaux = cl.sLitProp(PROP_FICHIERPARCOURU);
    return !sNiveaux.bEstVide();
}

// A file that is told alone is browsed by the same items as the one before.
CXYString sAvecRubriques(const CEBase& cl, CXYString sFichier)
{
    // A text with one of these signs is more than a lone file name and is left as it is, and so is
    // an empty one.
    if (sFichier.bEstVide() ||
        std::u16string_view(sFichier.sGetChaine()).find_first_of(u";\t@") != std::u16string::npos)
        return sFichier;
    for (const int nId : RUBRIQUES_NIVEAU)
        if (const CXYString s = cl.sLitProp(nId); !s.bEstVide()) sFichier = sAvecRubriqueNiveaux(sFichier, nId, s);
    return sFichier;
}
} // namespace

bool CEBase::LitPropBase(int nId, CAny& clValeur) const
{
    // The gateway would only look the object up by its handle, and large windows are read again and again.
    const IObjetVivant* pclVivant = pGetObjetAssocie();
    // Each failure, be it no object, an id above the live ones or a refusal by the object, gives
    // the same answer: an empty text and false.
    if (!pclVivant || nId > PROP_DERNIERE_VIVANTE || !pclVivant->bLitPropriete(nId, clValeur)) {
        clValeur = u"";
        return false;
    }
    // For a tree with files the item just read is replaced by the one that stands in the text of
    // the files.
    if (CXYString sNiveaux; bDansNiveaux(*this, nId, sNiveaux)) clValeur = CAny(sGetRubriqueNiveaux(sNiveaux, nId));
    return true;
}

bool CEBase::bEcritPropBase(int nId, const CAny& clValeur)
{
    // Counted before the write is tried, so the number also rises if the write then fails. A
    // change of the number tells that the order may have changed, not that it has.
    if (nId == PROP_ORDRE) ++s_nGenerationOrdre;
    if (nId > PROP_DERNIERE_VIVANTE) return bEcritPropType(nId, clValeur);
    IObjetVivant* pclVivant = pGetObjetAssocie();
    if (!pclVivant) return false;
    // The mirror of the reading: the item is put into the text of the files, and that text is what
    // gets written. Without files the item goes to its own property below.
    if (CXYString sNiveaux; bDansNiveaux(*this, nId, sNiveaux))
        return pclVivant->bEcritPropriete(PROP_FICHIERPARCOURU,
                                          CAny(sAvecRubriqueNiveaux(sNiveaux, nId, clValeur.sVersTexte())));
    // New files take over the items that the tree has now, so these are read before the old text
    // is replaced.
    if (nId == PROP_FICHIERPARCOURU && bParcourtNiveaux(nGetTypeElement()))
        return pclVivant->bEcritPropriete(nId, CAny(sAvecRubriques(*this, clValeur.sVersTexte())));
    return pclVivant->bEcritPropriete(nId, clValeur);
}

std::atomic<std::uint64_t> CEBase::s_nGenerationOrdre = 0;

bool CEBase::LitPropEtendue(int nId, CAny& clValeur) const
{
    const IObjetVivant* pclVivant = pGetObjetAssocie();
    // Without a live object, or for an id that the type doesn't list, the common base answers.
    if (!pclVivant || !bContient(pGetListePropType(), nId)) return CEBaseCommun::LitPropEtendue(nId, clValeur);
    pclVivant->LitReglage(nId, clValeur);
    return true;
}

bool CEBase::bEcritPropType(int nId, const CAny& clValeur)
{
    IObjetVivant* pclVivant = pGetObjetAssocie();
    // Unlike the reading, an id that the type doesn't list is refused here and not passed on.
    if (!pclVivant || !bContient(pGetListePropType(), nId)) return false;
    pclVivant->FixeReglage(nId, clValeur);
    return true;
}

// What a control shows depends on them.
constexpr int DU_CONTENU[] = {
    PROP_CONTENUINITIAL,
    PROP_TRIEE,
    PROP_OPTIONTRI,
    PROP_FICHIERPARCOURU,
    PROP_RUBRIQUEPARCOURUE,
    PROP_RUBRIQUEAFFICHEE,
    PROP_RUBRIQUEAFFICHEEIMAGE,
    PROP_RUBRIQUEMEMORISEE,
    PROP_FILTRE,
    PROP_PARCOURTAUTO,
    PROP_ATTSOURCEREMPLISSAGE,
    PROP_ATTSRCFICMEMNBENRMAX,
    PROP_ATTBINDINGCOMPLEXE,
    PROP_LIENSPROPRIETES,
    PROP_ATTBINCALCULEAUTO,
    PROP_ATTFENETREINTERNE, // a window that draws the items shows more of their records
    PROP_ATTSERIES,
    PROP_ATTCOLONNETV, // the texts of the branches stand in this column
    PROP_ATTVALEURPAROPTION,
    PROP_ATTMODEAFFAGENDA, // the day that is shown first depends on how many there are
    PROP_ATTNBJOURAFFICHAGEAGENDA,
    PROP_ATTMODENBJOURSPLANNING,
    PROP_ATTDIMANCHEPREMIER,
};

bool CEBase::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (nId == PROP_ANIMATION) return bEcritPropBase(nId, CAny(0)); // nothing moves while a window is edited
    // Nothing below runs after a failed write, so the display never follows a value that wasn't
    // stored.
    if (!bEcritPropBase(nId, clValeur)) return false;
    switch (nId) {
    case PROP_ETATINITIAL:
    case PROP_VISIBLEINITIAL:
        ReappliqueProprietes();
        break;
    case PROP_XINITIAL:
    case PROP_YINITIAL:
    case PROP_LARGEURINITIALE:
    case PROP_HAUTEURINITIALE:
        AppliquePosition(false);
        break;
    case PROP_VALEURINITIALE:
        FixeValeurApercu(clValeur);
        for (const int nSource : {PROP_LIENOB, PROP_FICHIERPARCOURU}) // the record decides, or the value chooses one
            if (bProprieteExiste(nSource) && !sLitProp(nSource).bEstVide()) return RafraichitContenuInitial(), true;
        break;
    case PROP_VALEURRENVOYEE: // the control shows the option that returns its record's value
        // The options are drawn from their parent's value, so the parent is refreshed and not this
        // element.
        if (CEBase* pclParent = pGetParentBase()) pclParent->RafraichitContenuInitial();
        break;
    case PROP_LIENOB:
        // Only a control that lies directly in a looper tells it about its new link.
        if (auto* pclZone = pCastCEChampZoneRepete(pGetParentBase()); pclZone && bEstChamp())
            pclZone->SuitLiaison(*this);
        if (bProprieteExiste(PROP_VALEURINITIALE)) {
            // Read once and used twice: for a linked control the common base shows the value
            // first, then the element's own method does. Without a link only the second call is
            // made.
            const CAny clInitiale = LitPropValeur(PROP_VALEURINITIALE);
            if (!sLitProp(nId).bEstVide()) CEBaseCommun::FixeValeurApercu(clInitiale); // in place of its sample
            FixeValeurApercu(clInitiale);
        }
        // The contents are refreshed before the live object is redrawn in the case below, so that
        // the redrawing shows the new record.
        RafraichitContenuInitial();
        [[fallthrough]];
    case PROP_ATTMISEENFORMECONDITIONNEL:
        if (IObjetVivant* pclVivant = pGetObjetAssocie()) pclVivant->Rafraichit();
        break;
    default:
        // A linear search, so DU_CONTENU may stand in any order.
        if (std::ranges::count(DU_CONTENU, nId)) RafraichitContenuInitial();
        break;
    }
    return true;
}

void CEBase::RafraichitContenuInitial()
{
    // With the switch off neither sample nor real data are fetched, so whoever turns it off must
    // refresh the contents afterwards.
    if (!s_bRafraichitContenu) return;
    // The sample goes in first; real data, if there is a service for them, are shown after it.
    RemplitContenuExemple(LitPropValeur(PROP_CONTENUINITIAL));
    if (g_pclServiceDonneesReelles) g_pclServiceDonneesReelles->MontreDonnees(*this);
}

void CEBase::SignaleModifPropFenetre(int nId, const CAny& clValeur)
{
    if (auto* pclManager = CAgencementEdManager::pGetManager(*this))
        pclManager->bMemoriseValeurDissociee(*this, nId, clValeur);
}

bool CEBase::bProprieteExiste(int nId) const
{
    // The list of live ids must be sorted, as it is searched by halving; the list of the type's
    // own ids is scanned and may have any order.
    return nId <= PROP_DERNIERE_VIVANTE ? std::ranges::binary_search(pGetListePropHote(), nId)
                                        : bContient(pGetListePropType(), nId);
}

bool CEBase::bProprieteFigee(int nId) const
{
    // One of the two flags is enough, but the property must also be among those that the type
    // lists as values.
    return (clGetInfo().dwDrapeaux & (DRAPEAU_GABARIT_4 | DRAPEAU_GABARIT_8)) && bContient(pGetValeursType(), nId);
}

stETATAFFICHAGE CEBase::SauveEtatAffichage() const
{
    return {LitPropValeur(PROP_VALEUR), LitPropValeur(PROP_ETAT), LitPropValeur(PROP_VISIBLE)};
}

void CEBase::RestaureEtatAffichage(const stETATAFFICHAGE& stEtat)
{
    // Written through bEcritPropBase, so that going back to a saved display sets off none of the
    // follow-up work of bEcritPropElement.
    bEcritPropBase(PROP_VALEUR, stEtat.clValeur);
    bEcritPropBase(PROP_ETAT, stEtat.clEtat);
    bEcritPropBase(PROP_VISIBLE, stEtat.clVisible);
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

namespace {
// Tables share their size among their columns themselves.
void AncreContenu(CEBase& clElement, SIZE tailleAvant)
{
    // tailleAvant must be taken before the element changes. If the inside grows from 200 x 100 to
    // 260 x 90, the children are anchored with 60 and -10. An unchanged inside ends the method, so
    // the children aren't arranged for nothing.
    const SIZE taille = GetTailleDedans(clElement);
    if (taille == tailleAvant || clElement.pCastCEChampTableBase()) return;
    AncreEnfants(clElement, {taille.cx - tailleAvant.cx, taille.cy - tailleAvant.cy});
    clElement.RepositionneFilsApres(nullptr); // some have their own order
}
} // namespace

void CEBase::ModifieTaille(SIZE taille, bool bComplet)
{
    const POINT pt = GetPosition();
    // The inner size has to be read before ModifieRect; afterwards the difference would be zero
    // and the children would stay where they are.
    const SIZE tailleAvant = GetTailleDedans(*this);
    ModifieRect({pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy});
    if (bComplet) AncreContenu(*this, tailleAvant);
}

std::unique_ptr<CFoncUtil> CEBase::pCreeModifPosTaille(const RECT& rc, bool bContenu)
{
    // The change covers the layouts in both cases; bContenu only adds whether the contents go
    // along.
    return pCreeChangePosTailleChamp(*this, rc, nullptr,
                                     CHANGETAILLE_AGENCEMENTS | (bContenu ? CHANGETAILLE_CONTENU : 0));
}

void CEBase::Deplace(POINT pt)
{
    const SIZE taille = GetTaille();
    ModifieRect({pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy});
}

void CEBase::AppliquePosition(bool)
{
    CEBaseCommun::ModifieRect(GetRect()); // the tracker alone
}

void CEBase::AppliqueAncrage(int dx, int dy)
{
    // A layout cell hands the change on and is done; it doesn't reach the anchors of a live object
    // below.
    if (auto* pclCellule = dynamic_cast<CECelluleLayout*>(this)) return pclCellule->TransmetAncrage(dx, dy);
    if (pCastCEVoletBase() || pCastCELigneZoneMultiligne() || pCastCESupportFenetreInterne() ||
        pCastCESupportModeleChamps())
        return AncreEnfants(*this, {dx, dy}); // follows what it lies in
    IObjetVivant* const pclVivant = pGetObjetAssocie();
    if (!pclVivant) return;
    const SIZE tailleAvant = GetTailleDedans(*this);
    CAncresVivantes clSansFenetre;
    // Without an anchor memory a temporary one is used, and it is gone at the end of this call.
    CAncresVivantes& clAncres = pGetAncres(*this) ? *pGetAncres(*this) : clSansFenetre;
    clAncres.Suit(*pclVivant, {dx, dy}, [&](POINT pt, SIZE taille) {
        // The element's rectangle need not equal that of the live object, so only differences are
        // carried over. If the live object goes from x = 10 to 25 and from width 100 to 120, the
        // element moves by 15 and widens by 20 from wherever it stands.
        const POINT ptAvant = pclVivant->GetPosition();
        const SIZE tailleVivant = pclVivant->GetTaille();
        RECT rc = GetRect();
        OffsetRect(&rc, pt.x - ptAvant.x, pt.y - ptAvant.y);
        rc.right += taille.cx - tailleVivant.cx;
        rc.bottom += taille.cy - tailleVivant.cy;
        // Unchanged rectangles are left alone, which saves a needless resize.
        if (rc == GetRect()) return;
        if (!pCastCEChampTableBase()) {
            // The direction is read before the resize, because a new shape can turn the element;
            // it is written back only if that happened.
            const int nSens = nLitProp(PROP_VERTICAL);
            ModifieRect(rc);
            if (nLitProp(PROP_VERTICAL) != nSens) bEcritPropBase(PROP_VERTICAL, CAny(nSens)); // only its user turns it
            return;
        }
        // Tables are moved and resized in two steps. AncreContenu skips them, since they share out
        // their width on their own.
        Deplace({rc.left, rc.top});
        ModifieTaille(rc.GetTaille(), true);
    });
    AncreContenu(*this, tailleAvant);
}

// ---- Trackers -------------------------------------------------------------------------------------------------------

bool CEBase::bCreeFenetre(HWND)
{
    CreeTracker();
    return true;
}

void CEBase::CreeTracker()
{
    constexpr int TAILLE_POIGNEE = 5;
    FixeTracker(pCreeTrackerCadre(), TAILLE_POIGNEE);
    if (CCadreTracker* pclTracker = pGetTracker()) pclTracker->nModifieDrapeauxEtat(dwGetEtatTracker(), ~0U);
}

std::unique_ptr<CCadreTracker> CEBase::pCreeTrackerCadre()
{
    return std::make_unique<CCadreTrackerFen>(GetRect(), STYLE_TRACKER, true, true);
}

// In a toolbar the place of a control isn't its own.
DWORD CEBase::dwGetEtatTracker() const
{
    constexpr DWORD BARRE = TRACKER_BORD_DEPLACE | 0x641, PARTOUT = TRACKER_BORD_DEPLACE | TRACKER_POIGNEES | 1;
    const CElementSelection* pclParent = pGetParent();
    return pclParent && pclParent->nGetType() == CEBarreOutil::TYPE ? BARRE : PARTOUT;
}

bool CEBase::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom, std::unique_ptr<CFoncUtil>& pclModif)
{
    constexpr int CHANGE = 1, AILLEURS = 2;
    // Result 1 builds the change. Result 2 returns false, and any other returns true without a
    // change, so a caller must test pclModif and not just the result.
    const int nSuivi = nSuitTracker(pclCalque, pt, nOptions, nZoom);
    if (nSuivi == CHANGE) pclModif = pCreeModifSuivi();
    return nSuivi != AILLEURS;
}

// The element goes where its frame was shown: with Shift, what lies inside stays as it is.
std::unique_ptr<CFoncUtil> CEBase::pCreeModifSuivi()
{
    // Uses the rectangle that the tracker ended with, so it has to run before the tracker is set
    // back.
    return pCreeModifPosTaille(pGetTracker()->GetRect(), !(dwGetTouchesSuivi() & SUIVI_MAJ));
}

std::unique_ptr<CFoncUtil> CEBase::pCreeFoncDoubleClic(POINT) { return nullptr; }

std::unique_ptr<CFoncUtil> CEBase::pCreeFoncColleDataObjet(COleDataObject*, POINT, UINT) { return nullptr; }

bool CEBase::bGetInfoLibelleSousPoint(stLIBELLEDESSIN& stLibelle, const POINT* ppt) const
{
    std::vector<stLIBELLEDESSIN> tabParties;
    // With a point the drawn parts are searched for it. Without one the first part is taken, and
    // if none is drawn, an empty one is made for the title or else for the caption. The test for
    // an empty list keeps it to one of them.
    DessineLibelle(tabParties);
    // A caption that isn't drawn can't be clicked. Charts show their title in its place.
    for (const int nId : {PROP_TITRE, PROP_LIBELLE})
        if (!ppt && tabParties.empty() && bProprieteExiste(nId) &&
            (nId != PROP_LIBELLE || !bSansPlaceLibelle(nGetTypeElement())))
            tabParties.push_back({.pclElement = this, .rc = {}, .nPropriete = nId});
    // A part with an empty rectangle stands for the whole element, as do the parts made above.
    const auto rcGet = [](const stLIBELLEDESSIN& st) { return IsRectEmpty(&st.rc) ? st.pclElement->GetRect() : st.rc; };
    const auto Taille = [&](const stLIBELLEDESSIN& st) {
        const RECT rc = rcGet(st);
        return std::pair(rc.nLargeur(), rc.nHauteur());
    };
    const stLIBELLEDESSIN* pst = nullptr;
    for (const stLIBELLEDESSIN& st : tabParties) {
        const RECT rc = rcGet(st);
        // Where parts overlap, the smaller pair of width and height wins, and the width is
        // compared first: 40 x 30 is taken before 60 x 10. Without a point the first part stays.
        if (ppt ? PtInRect(&rc, *ppt) && (!pst || Taille(st) < Taille(*pst)) : !pst) pst = &st;
    }
    // If no part fits, stLibelle keeps what the caller had in it.
    if (pst) stLibelle = *pst;
    return pst != nullptr;
}

// ---- Templates ------------------------------------------------------------------------------------------------------

void CEBase::RemplitEtatElement(stEtatElement& stEtat) const
{
    stEtat.nCodeType = nCodeTypeCorrespondant(false);
    stEtat.nLargeur = GetTaille().cx;
    stEtat.nHauteur = GetTaille().cy;
}

CHeritage* CEBase::pGetHeritage(bool bCree, std::uint64_t qwGabarit)
{
    // An existing link is returned unchanged, and qwGabarit then has no effect. Without bCree the
    // result may be null.
    if (bCree && !pGetLienModele()) FixeLienModele(clCreeCompte<CHeritage>(*this, qwGabarit).pclGet());
    return pGetLienModele();
}

void CEBase::SauveSurchargesAgencement() { m_clSurchargesAgencement = CAgencementSaveSurcharge::pCree(*this); }

void CEBase::RestaureSurchargesAgencement()
{
    // The saved values are taken out before they are applied, so a second call doesn't apply them
    // again.
    if (const auto clSurcharges = std::exchange(m_clSurchargesAgencement, nullptr))
        static_cast<CAgencementSaveSurcharge&>(*clSurcharges).nRestaure(*this);
    // Runs even if nothing had been saved, as a hidden state can also come from the layout itself.
    if (bCacheParAgencement(*this)) MajEtatVisibilite(*this); // a new part of a hidden table
}

// Saved values never change, so both can hold the same.
void CEBase::CopieSurchargesAgencement(const CEBase& clAutre)
{
    m_clSurchargesAgencement = clAutre.m_clSurchargesAgencement;
}

CTemplateBase* CEBase::pGetTemplate() const { return pGetCalque() ? pGetCalque()->pGetTemplateBase() : nullptr; }

// ---- Declarations ---------------------------------------------------------------------------------------------------

void CEBase::MajEtatCommandesElement()
{
    CContexteEtatCommandes clContexte(*this);
    MajEtatCommandes(clContexte);
}

void CEBase::DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    // Declares the element alone; a type with parts of its own has to add them.
    DeclareElementSeul(clCollecteur, sPrefixe);
}

void CEBase::DeclareElementSeul(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    stDECLARATIONELEMENT stElement{nGetTypeObjetHote(), 0, 0, nGetIdentifiantObjet(), this};
    // Gives the type the chance to fill in the rest before the collector gets the record.
    CompleteDeclaration(stElement);
    clCollecteur.Declare(sNomDeclare(sPrefixe), stElement);
}

void CEBase::DeclareElementSeulDefaut(ICollecteurDeclaration& clCollecteur)
{
    // Without a parent the prefix is empty and the name stands alone.
    DeclareElementSeul(clCollecteur, pGetParent() ? pGetParent()->NomComplet() : CXYString());
}

CXYString CEBase::sNomDeclare(const CXYString& sPrefixe) const
{
    // Prefix A and name B give A.B; an empty prefix gives just B, without a leading point.
    CXYString sNom = sPrefixe;
    if (!sNom.bEstVide()) sNom.nAjoute(u".");
    sNom += sGetNom();
    return sNom;
}

// ---- Batches of changes ---------------------------------------------------------------------------------------------

void CEBase::ReagenceApres(CEBase* pclEnfant)
{
    // The steps below can lead back here through a child that is moved. The flag ends such a
    // nested call at once, as the outer one is still arranging.
    if (m_bReagence) return;
    m_bReagence = true;
    // The style comes first because it can change the size; then the position is applied, and the
    // children behind pclEnfant follow last.
    ReappliqueStyle();
    AppliquePosition(false);
    RepositionneFilsApres(pclEnfant);
    m_bReagence = false;
}

// Only the outermost guard of an element holds it. A guard made while another is active, or for a
// null element, holds nothing, and its Termine does nothing.
CGardeElement::CGardeElement(CEBase* pclElement)
    : m_pclElement(pclElement && !pclElement->m_pclGarde ? pclElement : nullptr)
{
    if (m_pclElement) m_pclElement->m_pclGarde = this;
}

void CGardeElement::Termine()
{
    // Emptying the pointer first makes a second call harmless. The element is released before its
    // style is applied, so a guard made during that work counts as an outermost one again.
    CEBase* pclElement = std::exchange(m_pclElement, nullptr);
    if (!pclElement) return;
    pclElement->m_pclGarde = nullptr;
    pclElement->ReappliqueStyle();
}
