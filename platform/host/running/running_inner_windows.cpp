/*
 * Shows windows inside the controls of a running window, and draws list items through a window
 * that serves as their pattern. MontreDans walks the live objects; where one names a window,
 * MontreFenetre makes a live copy, scales it to its surroundings, gives it to a CPeintre and
 * attaches that to the native window of the control, then walks on inside the copy. Painters lay
 * their window out again when the place changes size. stGetInterne and stGetToucheDedans go from a
 * point to the control within the innermost window. Montre has to come first: ChangeVue and
 * bChange take the first source it stored for that of the outer window.
 */
#include "platform/host/running/running_inner_windows.h"

#include "base/values/variant_value.h"
#include "elements/containers/tables/live_data_service.h"
#include "elements/controls/embedded/embedded_control_base.h"
#include "elements/controls/embedded/internal_window_controls.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/needed_sizes.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/row_reader.h"
#include "platform/host/running/run_time_edition.h"
#include "platform/host/running/running_controls.h"
#include "platform/host/running/running_start.h"
#include "platform/host/running/running_windows.h"
#include "platform/live/interface/dashboard.h"
#include "platform/live/interface/item_windows.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/row_contents.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <utility>

namespace {
// Windows may show each other, in many places each.
constexpr int PROFONDEUR_MAX = 5, FENETRES_MAX = 200;
// Counts since the last call of Montre, ChangeVue, bChange or the MontreVolets that takes a
// window, each of which starts it at zero. Depth alone would not do: a window that shows itself
// three times would make 3 + 9 + 27 + 81 + 243 = 363 copies in five levels, so the count stops
// them at 200.
int s_nMontrees = 0; // at once
// MontreDans and pGetVivant walk the same lists, so that bChange finds again what Montre could
// reach.
constexpr eListeVivante LISTES[] = {eListeVivante::CHAMPS,  eListeVivante::VOLETS,   eListeVivante::CELLULES,
                                    eListeVivante::WIDGETS, eListeVivante::COLONNES, eListeVivante::CONTENU};

// Views of the action bar count from 1.
CXYString sGetFenetreVue(const CObjetFenetre& clSource, int nVue)
{
    // View 1 is button 0. View 0, a window without an action bar and a missing button all give an
    // empty name.
    const CEActionBar* pclBarre = clSource.pGetFenetre()->pGetActionBar();
    const CEBase* pclVue = pclBarre && nVue > 0 ? pclBarre->pGetBouton(nVue - 1) : nullptr;
    return pclVue ? pclVue->sLitProp(PROP_ATTFENETREINTERNE) : CXYString();
}

// The window below each of its rows.
bool bAvecDetails(const IObjetVivant& cl) { return cl.nGetType() == TYPE_TABLE || cl.nGetType() == TYPE_ZONEREPETEE; }

// Above a document, where its ribbon is shown.
bool bAvecRuban(const IObjetVivant& cl)
{
    constexpr int TYPES[] = {TYPE_DOCUMENTTEXTE, TYPE_LECTEURPDF, TYPE_EDITEURIMAGE};
    // A spreadsheet has a ribbon only when its setting says so, the three other types by their
    // type alone; for all four the toolbar must be visible too.
    const bool bPossible = cl.nGetType() == TYPE_TABLEUR ? cl.nReglage(PROP_ATTAVECRUBAN) != 0
                                                         : std::ranges::count(TYPES, cl.nGetType()) != 0;
    return bPossible && CObjetVivant::pDepuis(&cl)->nProp(PROP_BARREOUTILSVISIBLE);
}

// The type decides first. Widgets are told by the list they were met in, which is why the caller
// hands the list over.
CXYString sGetFenetreMontree(const IObjetVivant& cl, eListeVivante eListe, const CObjetFenetre& clSource)
{
    if (cl.nGetType() == TYPE_IFRAMEACTIONBAR) {
        const CEActionBar* pclBarre = clSource.pGetFenetre()->pGetActionBar();
        // This control names no window itself: the current value of the action bar picks the view.
        return sGetFenetreVue(clSource, pclBarre ? pclBarre->nLitProp(PROP_VALEUR) : 0);
    }
    if (cl.nGetType() == TYPE_FENETREINTERNE) return cl.sReglage(PROP_ATTFENETREINTERNE);
    if (bAvecDetails(cl)) return cl.sReglage(PROP_FENETREDETAILLIGNE);
    if (bAvecRuban(cl)) return cl.sReglage(PROP_ATTFISOURCERUBAN);
    return eListe == eListeVivante::WIDGETS ? CObjetVivant::pDepuis(&cl)->sProp(PROP_FENETREWIDGET) : CXYString();
}

// Whose records the window follows that this control shows; null without.
CEBase* pGetMontrant(const IObjetVivant& cl, CEBase* pclElement)
{
    // An inner window may follow the records of another element, which its own element knows; for
    // a table or a looper the element itself is the one that shows them.
    const auto* pclInterne = dynamic_cast<const CEChampIFrame*>(pclElement);
    return pclInterne ? pclInterne->pGetMontrant() : bAvecDetails(cl) ? pclElement : nullptr;
}

// Searches depth first and returns the first match, or null. Elements are compared by address, not
// by name, since a name may occur more than once. The result still belongs to the tree.
IObjetVivant* pGetVivant(const IObjetVivant& clObjet, const CObjetFenetre& clSource, const CEBase* pclElement)
{
    for (const eListeVivante eListe : LISTES)
        for (int i = 0; IObjetVivant* pcl = clObjet.pGet(eListe, i); ++i) {
            if (pGetElementDe(&clSource, *pcl) == pclElement) return pcl;
            if (IObjetVivant* pclDedans = pGetVivant(*pcl, clSource, pclElement)) return pclDedans;
        }
    return nullptr;
}

// The painter stays with a native window, which is never shown.
void Attache(IObjetVivant& cl, ICallBackPaintEd* pclPeintre)
{
    // Sent rather than posted, so the message has been handled when the call returns. The native
    // window must exist before a painter is attached, and only the bare pointer travels: the
    // painter has to outlive its use there. Null takes the painter away.
    SendMessageW(cl.hGetFenetre(), WM_VIVANT_PEINTRE, reinterpret_cast<WPARAM>(pclPeintre), 0);
}

// Chooses the layout that suits the place. False when the window has it already.
bool bChoisitAgencement(IFenetreVivante& clFenetre, SIZE taille, int& nAgencement)
{
    const IAgencementsVivants& clAgencements = *clFenetre.pGetAgencements();
    // The old index helps to find the place for the choice and is also what the exchange hands
    // back for the comparison.
    const int nAvant = std::exchange(nAgencement, clAgencements.nChoisit(stGetPlace(taille, nAgencement)));
    if (nAgencement == nAvant) return false;
    CTReference<IAgencementVivant>::Adopte(clAgencements.pGet(nAgencement))->Applique();
    // Where the initial visibility is dissociated between layouts, the visible state is written
    // anew from it after the layout was applied. This overrides what was shown or hidden before,
    // and happens only when the layout really changes.
    for (int i = 0; i < clAgencements.nGetNbObjets(); ++i)
        if (const auto cl = CTReference<IObjetVivant>::Adopte(clAgencements.pGetObjet(i));
            clAgencements.bDissociee(cl.pclGet(), PROP_VISIBLEINITIAL))
            cl->bEcritPropriete(PROP_VISIBLE, CAny(nLitEntierVivant(*cl, PROP_VISIBLEINITIAL)));
    return true;
}

// The room for a content that needs so much and follows its place, which scroll bars make smaller.
SIZE GetTailleDefilee(SIZE place, SIZE necessaire)
{
    // The directions cross: content that is too high needs a vertical bar, which costs width, and
    // the other way round. With bars of 17, a place of 300 x 200 and a need of 250 x 400, the
    // result is 283 x 400.
    const LONG nDroite = necessaire.cy > place.cy ? GetSystemMetrics(SM_CXVSCROLL) : 0,
               nBas = necessaire.cx > place.cx ? GetSystemMetrics(SM_CYHSCROLL) : 0;
    return {std::max(place.cx - nDroite, necessaire.cx), std::max(place.cy - nBas, necessaire.cy)};
}

// The inner window's texts are as large as those of the window around it, and all the rest with them.
void SuitDensite(IFenetreVivante& clFenetre, const IObjetVivant& clAutour)
{
    // A percentage below 100, such as a setting left at 0, counts as 100, which also keeps the
    // divisor below from being zero.
    const auto nGet = [](const IObjetVivant& cl) { return std::max(100, cl.nReglage(REGLAGE_POURCENTAGE)); };
    const int nDe = nGet(clFenetre), nVers = nGet(CObjetVivant::pDepuis(&clAutour)->clGetRacine());
    if (nDe == nVers) return;
    // Read before anything is scaled, as the window gets this size times the ratio at the end: 400
    // wide goes from 100 to 150 percent as 600.
    const SIZE taille = clFenetre.GetTaille();
    IAgencementsVivants& clAgencements = *clFenetre.pGetAgencements();
    clFenetre.FixeReglage(REGLAGE_POURCENTAGE, nVers);
    clAgencements.MetAEchelle(nDe, nVers);
    // Each layout is scaled as well, so that one which is applied later has measures that match
    // the window.
    for (int i = 0; i < clAgencements.nGetNb(); ++i)
        CTReference<IAgencementVivant>::Adopte(clAgencements.pGet(i))->MetAEchelle(nDe, nVers);
    clFenetre.FixeTaille({MulDiv(taille.cx, nVers, nDe), MulDiv(taille.cy, nVers, nDe)});
}
} // namespace

// ---- Items that are drawn by an internal window ---------------------------------------------------------------------

namespace {
// While an item is drawn, pOuvreItems returns null on this thread. Otherwise a control in the
// pattern that names the same window would open it again without end.
thread_local bool t_bDessineItems = false; // the window drawn may hold a control that names it, too

// One live window serves all items in turn: Dessine writes the values of an item into it,
// stretches it to the item's size and draws it.
class CFenetreItems final : public IFenetreItems
{
public:
    explicit CFenetreItems(CTReference<IFenetreVivante> clFenetre) : m_clFenetre(std::move(clFenetre))
    {
        AjouteChamps(*m_clFenetre);
        // Labels are put in reading order, by top and then by left, because the texts are handed
        // out by position. Labels at (10,40), (80,10) and (10,10) become (10,10), (80,10),
        // (10,40); those at the same point keep the order of the list.
        std::ranges::stable_sort(m_tabLibelles, {}, [](const IObjetVivant* pcl) {
            const POINT pt = pcl->GetPosition(), ptDecalage = pcl->GetDecalage();
            return std::pair(pt.y + ptDecalage.y, pt.x + ptDecalage.x);
        });
    }
    void Dessine(HDC hdc, SIZE taille, const IObjetVivant* pclItem, std::span<const CXYString> tabTextes) override
    {
        // Text i goes to label i; the shorter of the two lists ends it.
        for (std::size_t i = 0; i < std::min(tabTextes.size(), m_tabLibelles.size()); ++i)
            m_tabLibelles[i]->bEcritPropriete(PROP_LIBELLE, CAny(tabTextes[i].sGetChaine()));
        // Bindings and values alternate: fields 0 and 1 are the first pair, 2 and 3 the next. A
        // binding without a value after it ends the loop. Several controls may have the same
        // binding, and each gets the value.
        const CXYString sLiaisons = pclItem ? pclItem->sReglage(REGLAGE_ITEMLIAISONS) : CXYString();
        CXYString sLiaison, sTexte;
        for (int i = 0;
             sLiaisons.bChamp(i, SEPARATEUR_RANGEES, sLiaison) && sLiaisons.bChamp(i + 1, SEPARATEUR_RANGEES, sTexte);
             i += 2)
            for (IObjetVivant* pcl : m_tabLies)
                if (sGetLiaison(*pcl) == sLiaison) Montre(*pcl, CAny(sTexte.sGetChaine()));
        EtireFenetre(*m_clFenetre, taille);
        t_bDessineItems = true;
        m_clFenetre->DessineFenetre(hdc, {}, DESSINEVIVANT_SANSCADRE);
        t_bDessineItems = false;
    }

private:
    static CXYString sGetLiaison(const IObjetVivant& cl) { return CObjetVivant::pDepuis(&cl)->sProp(PROP_LIENOB); }

    static void Montre(IObjetVivant& cl, const CAny& clValeur)
    {
        constexpr int PAR_ENREGISTREMENT[] = {TYPE_LIBELLE, TYPE_SAISIE, TYPE_IMAGE}; // with an item for each record
        // A control with options, whose type is not listed above, takes the value in its first
        // option rather than in itself.
        IObjetVivant* pclOption = cl.pGet(eListeVivante::OPTIONS, 0);
        if (!std::ranges::count(PAR_ENREGISTREMENT, cl.nGetType())) {
            (pclOption ? *pclOption : cl).bEcritPropriete(PROP_VALEUR, clValeur);
            return;
        }
        // The value of the item drawn before has to go first, as a new entry is added rather than
        // the old one changed.
        cl.Vide(eListeVivante::ITEMS);
        cl.pCreeDans(eListeVivante::ITEMS, -1)->bEcritPropriete(PROP_LIBELLE, clValeur);
    }

    // A binding goes before the type: a label that has one is filled by it and gets no text by
    // position. Controls held by others are gathered as well.
    void AjouteChamps(IObjetVivant& clObjet)
    {
        for (int i = 0; IObjetVivant* pcl = clObjet.pGet(eListeVivante::CHAMPS, i); ++i) {
            if (!sGetLiaison(*pcl).bEstVide())
                m_tabLies.push_back(pcl);
            else if (pcl->nGetType() == TYPE_LIBELLE)
                m_tabLibelles.push_back(pcl);
            AjouteChamps(*pcl);
        }
    }

    CTReference<IFenetreVivante> m_clFenetre;
    // Bare pointers into the live window above, which keeps the controls; its fields must not be
    // replaced while this object lives.
    std::vector<IObjetVivant*> m_tabLibelles, m_tabLies; // without a binding, and with one
};

// Null when an item is being drawn, the window can't be opened or no live window comes of it;
// callers have to expect that.
std::unique_ptr<IFenetreItems> pOuvreItems(const IObjetVivant& clControle, const CXYString& sNom)
{
    const CTReference<CObjetFenetre> clObjet =
        t_bDessineItems ? nullptr : pOuvreObjetFenetreParNom(sNom, nGetLangueExecution());
    if (!clObjet) return nullptr;
    CTReference<IFenetreVivante> clFenetre = clObjet->pCreeObjetLangue(clObjet->pGetFenetre()->nGetAgencementCourant());
    if (!clFenetre) return nullptr;
    // The pattern counts as running only where the window around the control does.
    if (CObjetVivant::pDepuis(&clControle)->clGetRacine().nReglage(REGLAGE_ENCOURS)) MetEnCours(*clFenetre);
    clFenetre->FixeModeSupport(true);
    SuitDensite(*clFenetre, clControle);
    return std::make_unique<CFenetreItems>(std::move(clFenetre));
}
// The constant is there for its initialisation, which puts the function into the global pointer
// when the statics of the program are set up.
const auto s_pfnItems = g_pfnOuvreFenetreItems = pOuvreItems;
} // namespace

// Owns one live inner window with what its user does in it. The native window of the control holds
// only a pointer to this object.
class CFenetresInternesExecution::CPeintre final : public ICallBackPaintEd
{
public:
    CPeintre(CTReference<IFenetreVivante> clFenetre, const CTReference<CObjetFenetre>& clSource, int nAgencement)
        : m_clFenetre(std::move(clFenetre)),
          m_clSource(clSource),
          m_clUsage(*m_clFenetre),
          m_nAgencement(nAgencement),
          m_tailleContenu(m_clFenetre->GetTaille())
    {
    }
    // The native window goes while m_clUsage and the references still exist, since members are
    // destroyed after this body.
    ~CPeintre() override { m_clFenetre->DetruitFenetre(); }

    // The window's anchored controls follow the place, which widgets change in use. A larger content scrolls there.
    void Peint(HDC hdc, int nLargeur, int nHauteur) override
    {
        // The layout is worked out only when the place differs from the one last painted;
        // otherwise the window is just drawn.
        if (const SIZE taille{nLargeur, nHauteur}; std::exchange(m_taille, taille) != taille) {
            // After the last pass the window has the size of the place, but its controls lie as
            // for the content. The stretch must start from the content size, or anchored controls
            // would move by a wrong difference.
            m_clFenetre->FixeTaille(m_tailleContenu);
            // The choice of a layout stands first because it must run each time. The needed size
            // is taken anew only for another layout or the first time, before the stretch.
            if (bChoisitAgencement(*m_clFenetre, taille, m_nAgencement) || m_tailleNecessaire == SIZE{}) {
                m_tailleNecessaire = GetTailleNecessaire(*m_clFenetre);
                OteVide(taille);
            }
            m_tailleContenu =
                m_clFenetre->nReglage(PROP_ATTASCENSEURAUTO) ? GetTailleDefilee(taille, m_tailleNecessaire) : taille;
            EtireFenetre(*m_clFenetre, m_tailleContenu);
            // The window shrinks to the place only after the stretch: what the content has beyond
            // it can be scrolled, and the offset is then brought back within that range.
            m_clFenetre->FixeTaille(taille);
            BorneDefilement(*m_clFenetre);
        }
        m_clFenetre->DessineFenetre(hdc, {}, DESSINEVIVANT_SANSCADRE);
    }
    void OnMessage(WPARAM nQuoi, LPARAM nValeur) override
    {
        if (nQuoi == PEINTRE_ETAT) m_clFenetre->FixeReglage(PROP_ETATINITIAL, static_cast<int>(nValeur));
    }
    void EnregistreRappel(bool) override {}
    // The pointers are borrowed and hold only as long as this painter. The corner is where the
    // inner window begins, in the coordinates of the caller.
    stINTERNE stGet(POINT ptCoin) { return {m_clFenetre.pclGet(), m_clSource.pclGet(), &m_clUsage, ptCoin}; }

private:
    // In a smaller place the empty room beside its controls goes first.
    void OteVide(SIZE place) const
    {
        if (!m_clFenetre->nReglage(PROP_ATTASCENSEURAUTO)) return;
        // Never larger than the window is, never smaller than its controls take up. A window of
        // 500 x 300 with controls in 320 x 280 becomes 400 x 300 in a place of 400 x 350, and 320
        // x 300 in one of 200 x 350.
        const SIZE taille = m_clFenetre->GetTaille(), occupee = GetTailleOccupee(*m_clFenetre),
                   reste{std::max(std::min(place.cx, taille.cx), occupee.cx),
                         std::max(std::min(place.cy, taille.cy), occupee.cy)};
        m_clFenetre->pGet(eListeVivante::CHAMPS, 0)->FixeTaille(reste);
        m_clFenetre->FixeTaille(reste);
    }

    // Must stay ahead of m_clUsage and m_tailleContenu, which are initialised from it; members are
    // built in this order and destroyed in the reverse one.
    CTReference<IFenetreVivante> m_clFenetre;
    CTReference<CObjetFenetre> m_clSource;
    CUsageExecution m_clUsage;
    int m_nAgencement;
    // The size that the controls are laid out for, and the place last painted. They differ where
    // the content scrolls.
    SIZE m_tailleContenu, m_taille{};
    SIZE m_tailleNecessaire{}; // where it scrolls, it never gets smaller
};

// The inner window of a control, or of the pane in front when it has panes; an empty result
// without one.
stINTERNE stGetInterne(const IObjetVivant& cl)
{
    const CObjetVivant& clVivant = *CObjetVivant::pDepuis(&cl);
    if (const IObjetVivant* pclVolet = cl.pGet(eListeVivante::VOLETS, clVivant.nGetNumeroVolet()))
        return stGetInterne(*pclVolet);
    // Native windows may also hold painters of substitutes, which are no CPeintre and give null
    // here.
    auto* pclPeintre = dynamic_cast<CFenetresInternesExecution::CPeintre*>(clVivant.pGetPeintre());
    // The walk begins at the control itself, so neither the detail window of a table or looper nor
    // anything held by one is given.
    for (const CObjetVivant* pcl = &clVivant; pcl && pclPeintre; pcl = pcl->pGetParentVivant())
        if (bAvecDetails(*pcl)) pclPeintre = nullptr;
    if (!pclPeintre) return {};
    const RECT rc = clVivant.GetRect(), rcCorps = clVivant.stGetDisposition().rcCorps;
    return pclPeintre->stGet({rc.left + rcCorps.left, rc.top + rcCorps.top});
}

stINTERNE stGetInterne(const IObjetVivant& cl, POINT pt)
{
    const RECT rc = CObjetVivant::pDepuis(&cl)->GetRect();
    // Zones are asked for in the control's own coordinates, hence the subtraction.
    const stZONEVIVANTE stZone = cl.stZoneSousPoint({pt.x - rc.left, pt.y - rc.top});
    RECT rcContenu;
    if (cl.nGetType() != TYPE_TABLEAUDEBORD || stZone.nZone != ZONE_WIDGET ||
        !cl.bGetRectZone(ZONE_CONTENUWIDGET, stZone.nIndice, rcContenu))
        return stGetInterne(cl);
    // The corner of a widget comes from the content zone of its dashboard and not from its own
    // rectangle. It is set even when the widget has no inner window, so callers have to test
    // pclFenetre.
    stINTERNE st = stGetInterne(*cl.pGet(eListeVivante::WIDGETS, stZone.nIndice));
    st.ptCoin = {rc.left + rcContenu.left, rc.top + rcContenu.top};
    return st;
}

// The caller sets pclSource to the source of the outer window; it changes only when a control
// inside an inner window is hit, and then belongs to the innermost one. Where nothing is hit
// inside, the control that shows the inner window is the answer.
stTOUCHE stGetToucheDedans(const IFenetreVivante& clFenetre, POINT pt, const CObjetFenetre*& pclSource)
{
    const stTOUCHE st = stGetTouche(clFenetre, pt);
    const stINTERNE stInterne = st.pcl ? stGetInterne(*st.pcl, pt) : stINTERNE();
    if (!stInterne.pclFenetre) return st;
    const CObjetFenetre* pclDedans = stInterne.pclSource;
    // With the corner at (40,60), the point (100,90) becomes (60,30) inside.
    const POINT ptDedans{pt.x - stInterne.ptCoin.x, pt.y - stInterne.ptCoin.y};
    const stTOUCHE stDedans = stGetToucheDedans(*stInterne.pclFenetre, ptDedans, pclDedans);
    if (!stDedans.pcl) return st;
    pclSource = pclDedans;
    return stDedans;
}

CFenetresInternesExecution::CFenetresInternesExecution() = default;
CFenetresInternesExecution::~CFenetresInternesExecution() = default;

void CFenetresInternesExecution::Montre(IFenetreVivante& clFenetre, const CTReference<CObjetFenetre>& clSource,
                                        int nLangue)
{
    if (!clSource) return;
    // Stored before any inner source, so that front() is the outer window's. Without a source the
    // list stays empty, and ChangeVue and bChange do nothing.
    m_tabSources.push_back(clSource);
    s_nMontrees = 0;
    MontreDans(clFenetre, *clSource, clFenetre.hGetFenetre(), nLangue, 0);
}

// Children come before the object that holds them. The parent and the depth stay the same within
// one live window; only MontreFenetre goes deeper.
void CFenetresInternesExecution::MontreDans(IObjetVivant& clObjet, const CObjetFenetre& clSource, HWND hwndParent,
                                            int nLangue, int nProfondeur)
{
    for (const eListeVivante eListe : LISTES)
        for (int i = 0; i < clObjet.nNb(eListe); ++i) {
            IObjetVivant& clEnfant = *clObjet.pGet(eListe, i);
            MontreDans(clEnfant, clSource, hwndParent, nLangue, nProfondeur);
            CEBase* pclElement = pGetElementDe(&clSource, clEnfant);
            auto* pclSubstitut = dynamic_cast<CEChampSubstitut*>(pclElement);
            // A substitute paints for itself: its painter belongs to the element and is not kept
            // in m_tabPeintres.
            if (pclSubstitut && clEnfant.bCreeFenetre(hwndParent, false))
                Attache(clEnfant, &pclSubstitut->clGetSubstitut());
            MontreFenetre(clEnfant, sGetFenetreMontree(clEnfant, eListe, clSource), hwndParent, nLangue, nProfondeur,
                          pGetMontrant(clEnfant, pclElement));
            MontreVolets(clEnfant, hwndParent, nLangue, nProfondeur);
        }
}

void CFenetresInternesExecution::MontreFenetre(IObjetVivant& cl, const CXYString& sFenetre, HWND hwndParent,
                                               int nLangue, int nProfondeur, CEBase* pclMontrant)
{
    const CLignesExecution clLignes;
    // Depths 0 to 4 open a window; a control at depth 5 stays without one, which ends windows that
    // show each other.
    const CTReference<CObjetFenetre> clInterne = nProfondeur < PROFONDEUR_MAX && s_nMontrees < FENETRES_MAX
                                                     ? pOuvreObjetFenetreParNom(sFenetre, nLangue)
                                                     : nullptr;
    if (!g_pclServiceDonneesReelles) pclMontrant = nullptr;
    // The showing element is set only while the live window is made and its bound properties are
    // filled, and is taken back even when no live window came of it.
    if (clInterne && pclMontrant) g_pclServiceDonneesReelles->FixeMontrant(*clInterne, pclMontrant);
    CTReference<IFenetreVivante> clMontree = clInterne ? clInterne->pCreeObjetLangue(nLangue) : nullptr;
    if (clMontree) SuitProprietesLiees(*clMontree, *clInterne);
    if (clInterne && pclMontrant) g_pclServiceDonneesReelles->FixeMontrant(*clInterne, nullptr);
    if (!clMontree || !cl.bCreeFenetre(hwndParent, false)) return;
    ++s_nMontrees;
    MetEnCours(*clMontree);
    // Panes and widgets have no setting for scroll bars and always get them, except on phones;
    // other controls decide by their own.
    const bool bSansChoix = cl.nGetType() == TYPE_VOLET || cl.nGetType() == TYPE_WIDGET,
               bDefile = !clMontree->nGetPlateforme() && // phones show no bars
                         (bSansChoix || cl.nReglage(PROP_ATTASCENSEURAUTO));
    clMontree->FixeReglage(PROP_ATTASCENSEURAUTO, bDefile);
    clMontree->FixeModeSupport(true);
    SuitDensite(*clMontree, cl);
    int nAgencement = clInterne->pGetFenetre()->clGetAgencements().nGetIndiceCourant();
    if (bAvecDetails(cl) || bAvecRuban(cl)) {
        // Only the width is given for the layout. The height that results, already scaled, is kept
        // by the control as the room for its details.
        bChoisitAgencement(*clMontree, {cl.GetTaille().cx, 0}, nAgencement);
        cl.FixeReglage(REGLAGE_HAUTEURDETAIL, clMontree->GetRectClient().nHauteur());
    }
    // The controls inside need the native window of the inner window as their parent, so without
    // it the walk ends here.
    if (clMontree->bCreeFenetre(cl.hGetFenetre(), false))
        MontreDans(*clMontree, *clInterne, clMontree->hGetFenetre(), nLangue, nProfondeur + 1);
    m_tabSources.push_back(clInterne);
    // Owned before it is attached. Each painter has its own allocation, so its address stays valid
    // when the vector grows.
    m_tabPeintres.push_back(std::make_unique<CPeintre>(std::move(clMontree), clInterne, nAgencement));
    Attache(cl, m_tabPeintres.back().get());
}

void CFenetresInternesExecution::ChangeVue(IFenetreVivante& clFenetre, int nVue, int nLangue)
{
    if (m_tabSources.empty()) return;
    s_nMontrees = 0;
    clFenetre.pGetActionBar()->bEcritPropriete(PROP_VALEUR, CAny(nVue));
    for (int i = 0; IObjetVivant* pcl = clFenetre.pGet(eListeVivante::CHAMPS, i); ++i) {
        if (pcl->nGetType() != TYPE_IFRAMEACTIONBAR) continue;
        // Taken away first, so that a view without a window leaves the control empty instead of
        // showing the old one.
        Attache(*pcl, nullptr);
        MontreFenetre(*pcl, sGetFenetreVue(*m_tabSources.front(), nVue), clFenetre.hGetFenetre(), nLangue, 0);
    }
    clFenetre.Rafraichit();
}

// Within the native window of their tab control, which is never shown.
void CFenetresInternesExecution::MontreVolets(IObjetVivant& clOnglet, HWND hwndParent, int nLangue, int nProfondeur)
{
    if (clOnglet.nGetType() != TYPE_ONGLET) return;
    // A pane that has a native window already was done before and is passed over, so calling this
    // again for the same tab control fills only the rest.
    for (int i = 0; IObjetVivant* pclVolet = clOnglet.pGet(eListeVivante::VOLETS, i); ++i)
        if (const CXYString sInterne = pclVolet->sReglage(PROP_ATTFENETREINTERNE);
            !sInterne.bEstVide() && !pclVolet->hGetFenetre() && clOnglet.bCreeFenetre(hwndParent, false))
            MontreFenetre(*pclVolet, sInterne, clOnglet.hGetFenetre(), nLangue, nProfondeur);
}

void CFenetresInternesExecution::MontreVolets(const IFenetreVivante& clFenetre, IObjetVivant* pclOnglet, int nLangue)
{
    s_nMontrees = 0;
    if (pclOnglet) MontreVolets(*pclOnglet, clFenetre.hGetFenetre(), nLangue, 0);
}

// False when there is no source, the name is unknown, no live control belongs to it or that is no
// inner window control. True says only that the control was found: the new window may still fail
// to open, which leaves it empty.
bool CFenetresInternesExecution::bChange(IFenetreVivante& clFenetre, const CXYString& sChamp, const CXYString& sInterne,
                                         int nLangue)
{
    CEBase* pclElement = m_tabSources.empty() ? nullptr : m_tabSources.front()->pChercheElementParNom(sChamp);
    IObjetVivant* pcl = pclElement ? pGetVivant(clFenetre, *m_tabSources.front(), pclElement) : nullptr;
    if (!pcl || pcl->nGetType() != TYPE_FENETREINTERNE) return false;
    s_nMontrees = 0;
    Attache(*pcl, nullptr);
    MontreFenetre(*pcl, sInterne, clFenetre.hGetFenetre(), nLangue, 0, pGetMontrant(*pcl, pclElement));
    clFenetre.Rafraichit();
    return true;
}
