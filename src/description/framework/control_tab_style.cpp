// The tab of a control: its working copy, its style pane, and what the control overrides of its style.

#include "description/framework/control_preview.h"
#include "description/framework/control_tab_base.h"
#include "description/sections/context_menu_section.h"
#include "description/sections/style_section.h"
#include "dialogs/frames/custom_frame_dialogs.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/looks/shared_colours.h"
#include "elements/looks/style_element_base.h"
#include "elements/looks/style_snapshot.h"
#include "features/templates/template_style_commands.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/control_style_change.h"
#include "modifications/properties/style_attribute_change.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "styles/dialogs/style_management_strategies.h"
#include "styles/objects/style_object_factory.h"
#include "styles/parts/text_frame_parts.h"
#include "styles/values/style_access.h"
#include "templates/model/default_look.h"

#include <algorithm>

namespace {

constexpr const char16_t *ZONE_APERCU = u"ZoneAcceuil", *TEXTE_EXEMPLE = u"CocheValeurChamp";
constexpr DWORD POSITION_LIBELLE = 4139;
// The preview follows these for every type.
constexpr int MARGES[] = {PROP_RETRAITGAUCHE,        PROP_ATTHAUTEURLIGNESANSMARGE, PROP_ATTMARGEGENERIQUEHAUT,
                          PROP_ATTMARGEGENERIQUEBAS, PROP_ATTMARGEGENERIQUEGAUCHE,  PROP_ATTMARGEGENERIQUEDROITE};

// A list counts as following a style when the dwA of its GetGabarit is nonzero. This one test
// decides whether a baseline snapshot is kept and whether the parts start out read-only.
bool bSuitUnStyle(const CListeSurchargeStyle& clSurcharges) { return clSurcharges.GetGabarit().dwA != 0; }

// No part counts as state 0, so callers can compare a part with null without a special case.
int nEtatMontrant(const CStyleElement* pclPartie) { return pclPartie ? nGetEtatMontrant(*pclPartie) : 0; }

} // namespace

// ---- Working copy ---------------------------------------------------------------------------------------------------

UINT CFOngletChamp::nGetOptionsApercu()
{
    // These are WM_PRINT flags. PRF_CHECKVISIBLE isn't among them, so they don't make drawing
    // depend on the window being visible.
    return PRF_NONCLIENT | PRF_CLIENT | PRF_ERASEBKGND | PRF_CHILDREN | PRF_OWNED;
}

// Builds the preview and takes the working copy, its live control and its drawing object from it.
// These pointers are reached through m_pclApercu, so DetruitCopieTravail has to drop them together
// with it.
void CFOngletChamp::CreeCopieTravail()
{
    // The callback captures this, so the preview must not call it after the tab is gone.
    m_pclApercu = std::make_unique<CApercuChamp>(clGetElementStyle(), pHandleFenetre(), nGetOptionsApercu(),
                                                 nGetZoomApercu(), [this](IObjetVivant& cl) { PrepareApercu(cl); });
    // The copy may be null. The style section is told even then, so that it doesn't keep an
    // earlier control, and the steps that need a copy are skipped.
    m_pclCopieTravail = m_pclApercu->pGetCopie();
    if (m_pclCopieTravail) MontreCouleursEntieres(*m_pclCopieTravail);
    clGetSectionStyle().FixeChamp(m_pclCopieTravail);
    if (!m_pclCopieTravail) return;
    m_pclChampRuntime = m_pclCopieTravail->pGetChampVivant();
    m_stApercu = {m_pclCopieTravail->pGetObjetChamp(), &m_pclApercu->clGetFenetre()};
    EcritLibelleApercu(true);
}

// Whatever points into the preview is cleared first and the preview is released last. With the
// reset at the top, the style section would still hold a control that is gone.
void CFOngletChamp::DetruitCopieTravail()
{
    m_stApercu = {};
    clGetSectionStyle().FixeChamp(nullptr);
    m_pclCopieTravail = nullptr;
    m_pclChampRuntime = nullptr;
    m_pclApercu.reset();
}

// The new copy has the element's values, and the looks and overrides that the former one had come to.
void CFOngletChamp::RecreeCopieTravail()
{
    // Without a former copy there is nothing to carry over.
    if (!m_pclCopieTravail) return CreeCopieTravail();
    CListeSurchargeStyle clSurcharges;
    clSurcharges.Copie(m_pclCopieTravail->clGetSurchargesStyle());
    // The section's current entries are read before the parts are asked whether they changed, so
    // that an entry still in progress counts too.
    clGetSectionStyle().LitCourant();
    CSimpleBuffer clLooks;
    const bool bLooksModifies = std::ranges::any_of(m_tabStyleElements, &CStyleElement::bEstModifie) ||
                                !clSurcharges.bEgale(clGetElementStyle().clGetSurchargesStyle()); // the style changed
    // The same call works both ways: with a null first argument it fills clLooks from the old
    // copy, and below, with clLooks as the first argument, it puts those looks into the new one.
    if (bLooksModifies) m_pclCopieTravail->bAppliqueDonneesChamp(nullptr, false, &clLooks);
    // Noted now, as the static control goes away with the old preview. Only a preview that was on
    // screen is shown again.
    const bool bMontre = m_pclApercu->clGetStatique().m_hWnd != nullptr;

    DetruitCopieTravail();
    CreeCopieTravail();
    if (bLooksModifies) m_pclCopieTravail->bAppliqueDonneesChamp(&clLooks, false, nullptr);
    // Restored even when no look was modified, and after the looks, so that the list ends up
    // exactly as the former copy had it.
    m_pclCopieTravail->clGetSurchargesStyle().Copie(clSurcharges);
    if (bMontre) MontreApercu();
    // The style management was handed the old copy when the pane first opened. It needs the new
    // one, or it would go on working with an element that was destroyed.
    if (m_bGestionStylePrete) m_pclGestionStyle->FixeElement(m_pclCopieTravail);
}

CStaticAcceuil* CFOngletChamp::pGetApercu() { return m_pclCopieTravail ? &m_pclApercu->clGetStatique() : nullptr; }

void CFOngletChamp::MontreApercu()
{
    if (m_pclApercu && bChampExiste(ZONE_APERCU)) m_pclApercu->Montre(pHandleChamp(ZONE_APERCU));
}

void CFOngletChamp::MajApercu()
{
    if (m_pclApercu) m_pclApercu->Actualise();
}

void CFOngletChamp::GetRectApercu(RECT& rc)
{
    // Without a preview the size is zero and the rectangle is 0, 0, 0, 0.
    const SIZE taille = m_pclApercu ? m_pclApercu->GetTaille() : SIZE{};
    rc = {0, 0, taille.cx, taille.cy};
}

void CFOngletChamp::DessineApercu(CDC& dc)
{
    if (m_pclApercu) m_pclApercu->Dessine(dc);
}

// Settles colours between the whole control and its parts, lets the base class refresh, and then
// brings the overrides up to date. MajSurcharges comes last because it compares the copy as it
// stands after those steps.
void CFOngletChamp::RafraichitApercu()
{
    if (m_pclCopieTravail) {
        const int nType = m_pclCopieTravail->nGetTypeElement();
        // With no current part, the chosen colour is reported for part 0.
        const stCOULEURCHOISIE stChoisie{
            m_pclStyleElementCourant ? nGetPartieElementStyle(m_pclStyleElementCourant->nGetIdentifiant(), nType) : 0,
            clGetSectionStyle().clPrendChoisie()};
        // When colours went back to the parts, the values that the other parts hold are reset. The
        // current part and modified ones are left out, as a reset there would lose what the user
        // entered.
        if (bRendCouleursAuxParties(*m_pclCopieTravail, clGetElementStyle(), stChoisie))
            for (const CTReference<CStyleElement>& pcl : m_tabStyleElements)
                if (pcl.pclGet() != m_pclStyleElementCourant && !pcl->bEstModifie()) pcl->RazValeurs();
    }
    CFOngletBase::RafraichitApercu();
    // Overrides are only recomputed once the style pane was opened and if its management handles
    // inheritance.
    if (m_bGestionStylePrete && m_pclGestionStyle->bGereHeritage()) MajSurcharges();
}

// Writes either the element's own text or a sample from the resources. The copy alone is changed,
// never the element.
void CFOngletChamp::EcritTexteApercu(int nId, bool bReel, UINT nIdExemple)
{
    if (!m_pclCopieTravail) return;
    m_pclCopieTravail->bEcritProp(nId, bReel ? m_pclElement->sLitProp(nId) : sTexteRessource(nIdExemple));
    // The element's value may be older than what stands in the description, so a followed property
    // is written a second time from there. A caption edited from A to B but not yet applied is
    // first written as A, then as B.
    if (bReel && std::ranges::count(m_tabProprietesSuivies, nId)) EcritProprieteTousAgencements(nId);
}

void CFOngletChamp::EcritLibelleApercu(bool bReel) { EcritTexteApercu(PROP_LIBELLE, bReel, TEXTE_MOTLIBELLE); }

// Some parts are only seen on a control that is hovered, has something chosen, or has the focus.
bool CFOngletChamp::bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau)
{
    // The drawing state is set only if it differs between the two parts, and the result tells
    // whether it was. Passing null as the old part compares with state 0: a part of state 2 sets
    // it again, one of state 0 does nothing.
    if (!m_pclChampRuntime || nEtatMontrant(pclAncien) == nEtatMontrant(pclNouveau)) return false;
    m_pclChampRuntime->FixeEtatDessin(nEtatMontrant(pclNouveau));
    return true;
}

// ---- Properties that the preview follows ----------------------------------------------------------------------------

std::vector<int> CFOngletChamp::tabGetProprietesApercu()
{
    // The properties of the control's type come first, then the margins, so a type without any of
    // its own still yields the margins.
    const std::span<const int> tabPropres = pGetProprietesTousAgencements();
    std::vector<int> tab(tabPropres.begin(), tabPropres.end());
    tab.insert(tab.end(), std::begin(MARGES), std::end(MARGES));
    return tab;
}

// A value that is written becomes the control's own, so one that is there already is left alone.
void CFOngletChamp::EcritProprieteTousAgencements(int nId)
{
    // The value comes from the description through m_clModifieur. If it can't be read, or is
    // empty, the copy keeps what it has.
    CAny clValeur;
    if (!m_pclCopieTravail || !m_clModifieur.bLitValeurPropriete(nId, m_pclCopieTravail->nGetTypeElement(), clValeur))
        return;
    if (!clValeur.bEstVide() && !clValeur.bEgal(m_pclCopieTravail->LitPropValeur(nId)))
        m_pclCopieTravail->bEcritProp(nId, clValeur);
}

// The way back from EcritProprieteTousAgencements: the copy's value goes into the field of the
// description. Types without a field for this property are skipped.
void CFOngletChamp::ActualiseChampPropriete(int nId)
{
    if (!m_pclCopieTravail || !bAvecChampPropriete(nId)) return;
    m_clModifieur.AffichePropriete(nId, m_pclCopieTravail->nGetTypeElement(), *m_pclCopieTravail);
    // Runs the field's own modification code, as if the user had edited it. ApresChangementStyle
    // raises m_bMajStyleEnCours around these calls, so code that ends up in MajProprietesApercu
    // returns at once.
    nAppelHoteExecuteTraitement(pszGetNomChampPropriete(nId), TRAITEMENT_MODIFICATION, 0);
}

void CFOngletChamp::MajProprietesApercu()
{
    // The flag stops this method from entering itself while it writes. In template mode the
    // properties aren't passed on from here at all.
    if (m_bMajStyleEnCours || m_bModeGabaritChamp || !m_pclCopieTravail) return;
    const CContexteElementTemporaire clContexte(this);
    m_bMajStyleEnCours = true;
    for (const int nId : tabGetProprietesApercu()) EcritProprieteTousAgencements(nId);
    // Overrides are worked out from differences in the copy, so all properties have to be written
    // before this.
    MajSurcharges();
    RafraichitApercu();
    m_bMajStyleEnCours = false;
}

// What was changed back is written again, too.
void CFOngletChamp::SuitAutresVolets()
{
    // Changes to these are not collected for the preview: name, plane, place, size, visibility and
    // initial value.
    constexpr int SANS_LOOK[] = {PROP_NOM,
                                 PROP_PLAN,
                                 PROP_XINITIAL,
                                 PROP_YINITIAL,
                                 PROP_LARGEURINITIALE,
                                 PROP_HAUTEURINITIALE,
                                 PROP_VISIBLEINITIAL,
                                 PROP_VALEURINITIALE};
    if (!m_pclCopieTravail) return;
    std::vector<int> tabIds;
    std::vector<stANYMULTI> tabValeurs;
    m_clModifieur.CollecteModificationsElement(*m_pclElement, tabIds, tabValeurs);
    // An id is added once and not taken out here. If a property goes from 10 to 20 and back to 10,
    // it is no longer among the modifications, but it is still in the list, so the copy gets 10
    // again instead of staying at 20.
    for (const int nId : tabIds)
        if (!std::ranges::count(SANS_LOOK, nId) && !std::ranges::count(m_tabProprietesSuivies, nId))
            m_tabProprietesSuivies.push_back(nId);
    for (const int nId : m_tabProprietesSuivies) EcritProprieteTousAgencements(nId);
    // The loop above may have put the real caption over the sample. The box decides again: 0
    // writes the element's caption, anything else the sample text.
    if (!m_tabProprietesSuivies.empty() && bChampExiste(TEXTE_EXEMPLE))
        EcritLibelleApercu(!nLitValeurChamp(TEXTE_EXEMPLE));
    // The part may want another text, or another kind of control.
    if (m_pclStyleElementCourant) bChangeStyleElement(nullptr, m_pclStyleElementCourant);
    RafraichitApercu();
}

void CFOngletChamp::OnCheminImageModifie(const ISaisieImageFDCOption::STUserChangeChemin* pstChemin)
{
    if (pstChemin->bChange) MajProprietesApercu();
}

// ---- Style pane -----------------------------------------------------------------------------------------------------

void CFOngletChamp::InitialiseSectionsCommunes()
{
    CFOngletBase::InitialiseSectionsCommunes();
    PrendSurchargesElement();
    // Outside template mode, the parts of a control that follows a style start read-only.
    // AfficheVoletStyle lifts this once the style management is ready.
    FixeEtatSurcharge(!m_bModeGabaritChamp && bSuitUnStyle(m_clSurchargesSauvees));
}

void CFOngletChamp::AfficheVoletStyle()
{
    // Entries from the other panes are collected and written to the copy before anything is shown,
    // so the pane opens with the current state of the control.
    RecupereSaisiesSpecifiques();
    SuitAutresVolets();
    // The pane is filled on the first opening only. Later openings keep what it contains.
    if (!m_bModeGabaritChamp && !m_bGestionStylePrete) RemplitVoletStyle();
    MontreApercu();
    AfficheMasqueChampSiExiste(u"SELPLANSTYLE", false);
    // The flag is raised before the setup runs, so code called from within already finds the
    // management ready, and the block can't run twice.
    if (!std::exchange(m_bGestionStylePrete, true)) {
        m_pclGestionStyle->Initialise(pHandleFenetre());
        if (m_pclDocument) m_pclGestionStyle->FixeObjetFenetre(*pGetObjetFenetre());
        // Has to follow the creation of the copy. RecreeCopieTravail repeats this call whenever it
        // replaces the copy.
        m_pclGestionStyle->FixeElement(m_pclCopieTravail);
        m_pclGestionStyle->OuvreTiroir(*this, bModifiable());
        m_pclGestionStyle->Actualise();
        FixeEtatSurcharge(false);
        clGetSectionStyle().RechargeCourant();
    }
    ChangePlanFenetre(1);
    m_pclGestionStyle->AfficheTiroir(true);
}

void CFOngletChamp::AppliqueEtRafraichit()
{
    CFOngletBase::AppliqueEtRafraichit();
    FixeEtatSurcharge(false);
    if (!m_bGestionStylePrete) return;
    m_pclGestionStyle->MetAJourApercu();
    m_pclGestionStyle->Actualise();
}

// Passing false doesn't guarantee editable parts: when bModifiable() is false they stay read-only.
void CFOngletChamp::FixeEtatSurcharge(bool bLectureSeule)
{
    if (m_bInfosPartagees) AfficheMasqueChampSiExiste(u"GR_CHPASPDETAIL", false);
    for (const CTReference<CStyleElement>& pcl : m_tabStyleElements)
        pcl->FixeLectureSeule(bLectureSeule || !bModifiable());
}

void CFOngletChamp::RemplitInfoStyle(int nIdentifiant, CXYString& sInfo)
{
    constexpr DWORD PREMIERE_PROPRIETE = 1;
    sInfo = {};
    const CTReference<CEStyleObjBase> pclStyle = CreeStyleObjPourElement(m_pclCopieTravail);
    if (!pclStyle) return;
    const int nPartie = nGetPartieElementStyle(nIdentifiant, m_pclCopieTravail->nGetTypeElement());
    // Builds a property number with the part above the low 12 bits and property 1 in them: part 5
    // gives 5 << 12 | 1 = 0x5001, part 0x12 gives 0x12001. Bits of the part above 0xFFF are cut
    // off. Without a style object, sInfo stays empty.
    pclStyle->bPrefixeNomPropriete(sInfo, (nPartie & 0xFFF) << 12 | PREMIERE_PROPRIETE);
}

bool CFOngletChamp::bOuvrePopupCadre(int nCadre)
{
    // With no current part there are no options, so both special frames are ruled out and the base
    // class decides.
    const DWORD dwOptions = m_pclStyleElementCourant ? m_pclStyleElementCourant->dwGetOptions() : 0;
    if (nCadre == TYPECADRE_PERSO && (dwOptions & ELTSTYLE_CADREPERSO))
        CFCadrePersonnalise(*m_pclCopieTravail, *m_pclStyleElementCourant, *m_stApercu.pclObjet, pHandleFenetre())
            .nOuvreModal();
    else if (nCadre == TYPECADRE_ROND && (dwOptions & ELTSTYLE_CADREROND))
        CFPopupCadreRond(
            *m_pclStyleElementCourant, *m_stApercu.pclObjet, [this] { RafraichitApercu(); }, pHandleFenetre())
            .nOuvrePopup();
    else
        return CFOngletBase::bOuvrePopupCadre(nCadre);
    // True means that a dialog was opened for the frame, whatever the user did in it. The results
    // of the dialogs are not looked at.
    return true;
}

// ---- Overrides ------------------------------------------------------------------------------------------------------

void CFOngletChamp::PrendSurchargesElement()
{
    // The saved list is what MajSurcharges starts from. It is taken from the element even when
    // there is no copy.
    m_clSurchargesSauvees.Copie(clGetElementStyle().clGetSurchargesStyle());
    if (!m_pclCopieTravail) return;
    m_pclCopieTravail->clGetSurchargesStyle().Copie(m_clSurchargesSauvees);
    // The snapshot is the baseline that later changes are measured against, so it is taken after
    // the list was copied. It is null for a control that follows no style, which makes
    // MajSurcharges do nothing.
    m_pclEtatGabarit =
        bSuitUnStyle(m_clSurchargesSauvees) ? std::make_unique<CCopieStyleElement>(*m_pclCopieTravail) : nullptr;
}

// The copy overrides what it did at first, and whatever has changed since; a look that is as it was is the style's
// again.
void CFOngletChamp::MajSurcharges()
{
    if (!m_pclEtatGabarit) return;
    CListeSurchargeStyle& clSurcharges = m_pclCopieTravail->clGetSurchargesStyle();
    // Starting over from the saved list is what lets an override disappear. With A saved, changing
    // B gives A and B; once B is back at its baseline it is no longer a difference, and the list
    // is A again.
    clSurcharges.Copie(m_clSurchargesSauvees);
    CListeSurcharges tabChanges;
    CCopieStyleElement(*m_pclCopieTravail).nDifferences(*m_pclEtatGabarit, &tabChanges);
    for (const CTReference<CStyleSurchargeElem>& pcl : tabChanges) clSurcharges.bAjouteSurcharge(*pcl);
    m_pclGestionStyle->Actualise();
}

// Takes the copy as a new starting point after another style was chosen, then carries its values
// to the fields, the parts and the preview.
void CFOngletChamp::ApresChangementStyle()
{
    if (!m_pclCopieTravail) return;
    const CContexteElementTemporaire clContexte(this);
    clGetSectionStyle().LitCourant();
    m_clSurchargesSauvees.Copie(m_pclCopieTravail->clGetSurchargesStyle());
    // A fresh baseline is needed here. Compared with the old one, the looks that the new style
    // brought would count as overrides of the control.
    m_pclEtatGabarit =
        bSuitUnStyle(m_clSurchargesSauvees) ? std::make_unique<CCopieStyleElement>(*m_pclCopieTravail) : nullptr;
    m_bMajStyleEnCours = true;
    if (!m_bModeGabaritChamp)
        for (const int nId : tabGetProprietesApercu())
            if (nId != PROP_VALEURINITIALE) ActualiseChampPropriete(nId); // the copy may hold a sample
    m_bMajStyleEnCours = false;
    clGetSectionStyle().RechargeTous();
    RafraichitApercu();
}

// ---- Applying -------------------------------------------------------------------------------------------------------

bool CFOngletChamp::bDetecteStyleModifie(bool bSimpleQuestion)
{
    // A simple question recomputes these two flags but leaves the buffer and the caption position
    // alone, so asking between detection and application doesn't lose what is to be applied.
    m_bGabaritModifie = m_bSurchargesModifiees = false;
    if (!bSimpleQuestion) {
        m_pclBufferStyle.reset();
        m_clPositionLibelle.Vide();
    }
    if (!m_pclCopieTravail) return false;
    bool bChange = bStyleSpecifiqueModifie(bSimpleQuestion);
    // If the style pane was never opened, outside template mode, the parts and returned colours
    // are not examined. Type-specific changes and overrides still are.
    if (m_bGestionStylePrete || m_bModeGabaritChamp) {
        clGetSectionStyle().LitCourant();
        bChange |= std::ranges::any_of(m_tabStyleElements, &CStyleElement::bEstModifie) ||
                   !tabGetCouleursRendues(*m_pclCopieTravail, clGetElementStyle()).empty();
    }
    const CListeSurchargeStyle& clSurcharges = m_pclCopieTravail->clGetSurchargesStyle();
    m_bGabaritModifie = !clSurcharges.bMemeGabarit(clGetElementStyle().clGetSurchargesStyle());
    // Any difference in the list counts as a change, and bAppliqueGabarit tests this flag first.
    // The flag above then tells it whether the style itself is another one.
    m_bSurchargesModifiees = !clSurcharges.bEgale(clGetElementStyle().clGetSurchargesStyle());
    bChange |= m_bSurchargesModifiees;
    if (bChange && !bSimpleQuestion) {
        m_pclBufferStyle = std::make_unique<CSimpleBuffer>();
        // The whole-control colours are hidden only while the looks are written to the buffer,
        // then shown again for the preview.
        CacheCouleursEntieres(*m_pclCopieTravail, clGetElementStyle());
        m_pclCopieTravail->bAppliqueDonneesChamp(nullptr, false, m_pclBufferStyle.get());
        MontreCouleursEntieres(*m_pclCopieTravail);
        // Looks leave the caption where it stands.
        CAny clAvant, clPosition;
        // Both positions must be readable and different. The new one is then kept apart, and
        // bAppliqueStyle sends it as a modification of its own.
        if (bLitProprieteStyleChamp(clGetElementStyle(), POSITION_LIBELLE, clAvant) &&
            bLitProprieteStyleChamp(*m_pclCopieTravail, POSITION_LIBELLE, clPosition) && !clPosition.bEgal(clAvant))
            m_clPositionLibelle = clPosition;
    }
    return bChange;
}

bool CFOngletChamp::bAppliqueStyle(bool bPermis)
{
    // Moving the buffer out means that one detection is applied once at most, even if permission
    // is refused.
    const std::unique_ptr<CSimpleBuffer> pclLooks = std::move(m_pclBufferStyle);
    // A refusal returns false. With permission but no buffer there is nothing to do, which counts
    // as success.
    if (!bPermis || !pclLooks) return bPermis;
    const std::vector<int> tabRendues = tabGetCouleursRendues(*m_pclCopieTravail, clGetElementStyle());
    for (const int nId : tabRendues) // first, as they take the looks for the whole control back, too
        if (!bExecuteModification(
                pCreeModifPropChamp(clGetElementStyle(), nId, m_pclCopieTravail->LitPropValeur(nId), 0)))
            return false;
    if (!bExecuteModification(std::make_unique<CModifStyleChamp>(clGetElementStyle(), *pclLooks, true))) return false;
    // Comes after the looks, which don't move the caption. An empty value means that the position
    // didn't change.
    if (!m_clPositionLibelle.bEstVide() && !bExecuteModification(std::make_unique<CModifAttStyle>(
                                               clGetElementStyle(), POSITION_LIBELLE, m_clPositionLibelle)))
        return false;
    // Reached only when every modification succeeded. After a failure the parts still count as
    // modified, and modifications already executed are not taken back here.
    for (const CTReference<CStyleElement>& pcl : m_tabStyleElements) pcl->MemoriseValeurs();
    return true;
}

bool CFOngletChamp::bAppliqueGabarit()
{
    if (!m_bSurchargesModifiees) return true;
    CEChamp& clChamp = *clGetElementStyle().pCastCEChamp();
    const CListeSurchargeStyle& clSurcharges = m_pclCopieTravail->clGetSurchargesStyle();
    // The chosen style is read only if the style changed. Otherwise it stays empty and only the
    // overrides are written.
    const stSTYLECHOISI stStyle = m_bGabaritModifie ? m_pclGestionStyle->stGetStyleChoisi() : stSTYLECHOISI();
    // Another style with nothing to follow, or nothing chosen, means that the control is detached
    // from its style.
    if (m_bGabaritModifie && (!bSuitUnStyle(clSurcharges) || !stStyle.pclStyle))
        return bExecuteModification(std::make_unique<CFoncDissocieGabaritChamp>(clChamp));
    // The override list goes in first. With the same style the work ends there; with another one,
    // the change of style follows.
    if (!bExecuteModification(std::make_unique<CFoncChangeIDGabaritChamp>(clChamp, clSurcharges))) return false;
    return !m_bGabaritModifie || bExecuteModification(std::make_unique<CFoncChangeGabaritChamp>(
                                     CListeElementsBase{&clChamp}, stStyle.pclFeuille, *stStyle.pclStyle,
                                     GABARIT_USUEL | GABARIT_GARDESURCHARGES));
}

// The preview shows what the element has become: its caption, its content, and looks that properties have changed.
bool CFOngletChamp::ApresApplication(bool bApplique)
{
    if (!bApplique) return true;
    m_clModifieur.AfficheProprietesElement(*m_pclElement);
    MetAJourUIChamp(); // the values bring their own states
    clGetSectionMenu().Remplit();
    MajBoutonsGroupeEtLegende();
    if (m_pclCopieTravail) {
        // The copy gets the element's list before the base class refreshes, and
        // PrendSurchargesElement comes afterwards, so that the new baseline includes the looks
        // just applied.
        m_pclCopieTravail->clGetSurchargesStyle().Copie(clGetElementStyle().clGetSurchargesStyle());
        AppliqueEtRafraichit();
    }
    PrendSurchargesElement();
    clGetSectionStyle().RechargeTous();
    RafraichitApercu();
    return true;
}
