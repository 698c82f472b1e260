// The sections that tabs share, as the tab reaches them.

#include "description/sections/tab_sections.h"

#include "base/host/host_services.h"
#include "description/framework/tab_base.h"
#include "dialogs/controls/click_actions.h"
#include "dialogs/fields/control_previews.h"
#include "dialogs/fields/typing_language.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/host/interface/tools/element_references.h"
#include "view/document/window_document.h"

#include <type_traits>

// Routes the event names of a tab to the style, preview and context menu sections, which live
// together in one stSECTIONSONGLET object built on first use. The table in tabGetActionsSections
// pairs each name with a method: VersSection passes the call to a section, and VersEditeurActions
// passes it to the host's action editor. bTraiteActionSpecifique compares a few more names itself,
// and turns a changed font into the SPO event of that same table. When the sections start, the
// working copy comes first, then the preview, then the style panel if it is wanted at once.
stSECTIONSONGLET& CFOngletBase::stGetSections()
{
    // The object stays in m_pstSections, so later calls reach the same sections with their state.
    // Code that must not build them tests m_pstSections instead of calling this.
    if (!m_pstSections) m_pstSections = std::make_unique<stSECTIONSONGLET>(*this);
    return *m_pstSections;
}

CSectionStyle& CFOngletBase::clGetSectionStyle() { return stGetSections(); }
CSectionMenuContextuel& CFOngletBase::clGetSectionMenu() { return stGetSections(); }
// Builds the sections if there are none yet, so the pointer is never null. A caller that only
// wants to know whether a font field is in use has to test m_pstSections first.
CChampPolice* CFOngletBase::pGetChampPolice() { return &clGetSectionStyle().clGetPolice(); }

// ---- Actions --------------------------------------------------------------------------------------------------------

namespace {
// The conversion to the action's own section stands apart, as the compiler warns of it in the call itself.
template <class S>
void Appelle(void (S::*pfnAction)(), std::type_identity_t<S>& clSection)
{
    (clSection.*pfnAction)();
}
} // namespace

// Each section method gives its own instance of this template, and all instances have the
// signature of a plain CFOngletBase method, which lets one table hold actions of three unrelated
// sections.
template <auto pfnAction>
void CFOngletBase::VersSection()
{
    // S is deduced from the method pointer alone, since type_identity_t keeps the argument out of
    // the deduction. The whole sections object then converts to the one base that owns the method;
    // deducing from both would give two different types and not compile.
    Appelle(pfnAction, stGetSections());
}

// Does nothing when there is no action editor or when the tab doesn't manage click actions. The
// editor gets the full name of the window, so it can tell which one the event came from.
template <void (IEditeurActionsHote::*pfnAction)(const CXYString&)>
void CFOngletBase::VersEditeurActions()
{
    if (IEditeurActionsHote* pclEditeur = pGetEditeurActions(); pclEditeur && bGereActionsClic())
        (pclEditeur->*pfnAction)(sNomCompletFenetre());
}

CKXDialog::tACTIONS CFOngletBase::tabGetActionsSections()
{
    using C = CFOngletBase;
    // Built once, on the first call, and shared by all tabs: the entries are pointers to methods,
    // not bound to a tab. It extends the table of CFOngletDataMgr. Several names may lead to one
    // method, as SPL, SPLPopup and OnSelAnimation do. The popups that take pictures have an
    // opening entry that sets up their container and a closing one that destroys it.
    static const CActions s_cl(
        CFOngletDataMgr::pGetTableActions(),
        {
            {u"SEL", &C::VersSection<&CSectionStyle::OnSelection>},
            {u"SPO", &C::VersSection<&CSectionStyle::OnChoixPolice>},
            {u"SIP", &C::VersSection<&CSectionStyle::OnPolice>},
            {u"SOM", &C::VersSection<&CSectionStyle::OnOmbre>},
            {u"SCP", &C::VersSection<&CSectionStyle::OnCouleurPolice>},
            {u"SCO", &C::VersSection<&CSectionStyle::OnCouleur>},
            {u"SCA", &C::VersSection<&CSectionStyle::OnCadre>},
            {u"SPL", &C::VersSection<&CSectionStyle::OnEtatPropre>},
            {u"SPLPopup", &C::VersSection<&CSectionStyle::OnEtatPropre>},
            {u"OnSelAnimation", &C::VersSection<&CSectionStyle::OnEtatPropre>},
            {u"OnParametre", &C::VersSection<&CSectionStyle::OnParametreAnimation>},

            {u"CCA", &C::VersSection<&CSectionStyle::OnEditeCadre>},
            {u"SCA_InitPopup", &C::VersSection<&CSectionStyle::OnInitArrondi>},
            {u"SCA_UpdatePopup", &C::VersSection<&CSectionStyle::OnArrondi>},
            {u"SCA_InitPopupImage", &C::VersSection<&CSectionStyle::OnInitCadreImage>},
            {u"SCA_UpdatePopupImage", &C::VersSection<&CSectionStyle::OnCadreImage>},
            {u"SCA_FermeturePopupImage", &C::DetruitConteneurSaisieImage},
            {u"SCA_InitPopupImageAsc", &C::VersSection<&CSectionStyle::OnInitImagesAscenseur>},
            {u"SCA_FermeturePopupImageAsc", &C::DetruitConteneurSaisieImage},
            {u"SCA_InitPopupPictoTable", &C::CreeConteneurSaisieImage},
            {u"SCA_FermePopupPictoTable", &C::DetruitConteneurSaisieImage},
            {u"OnInitPopupBlancTournant", &C::VersSection<&CSectionStyle::OnInitMarges>},
            {u"OnUpdatePopupBlancTournant", &C::VersSection<&CSectionStyle::OnMarges>},
            {u"DECOR9STYLE", &C::VersSection<&CSectionStyle::OnDecor9Image>},

            {u"SZA", &C::VersSection<&CSectionApercu::OnClic>},
            {u"SIZEZA", &C::VersSection<&CSectionApercu::OnTaille>},
            {u"FND", &C::VersSection<&CSectionApercu::OnFond>},
            {u"CFD", &C::VersSection<&CSectionApercu::OnChoisitFond>},
            {u"OnZRSelCouleurFondAccueil", &C::VersSection<&CSectionApercu::OnLigneFond>},
            {u"ZOO", &C::VersSection<&CSectionApercu::OnZoom>},
            {u"CVC", &C::VersSection<&CSectionApercu::OnValeur>},
            {u"OnInitPopupPlan", &C::VersSection<&CSectionApercu::OnInitPlans>},
            {u"OnFermePopupPlan", &C::VersSection<&CSectionApercu::OnFermePlans>},
            {u"AfficheLigneZR", &C::VersSection<&CSectionApercu::OnAfficheLignePlan>},
            {u"OnAfficheLigneZRChamp", &C::VersSection<&CSectionApercu::OnAfficheLigneChamp>},

            {u"UpdateMenuCtx", &C::VersSection<&CSectionMenuContextuel::MajEtat>},
            {u"EditerMenuCtx", &C::VersSection<&CSectionMenuContextuel::OnEdite>},
            {u"CreerMenuCtx", &C::VersSection<&CSectionMenuContextuel::OnCree>},
            {u"CollerMenuCtx", &C::VersSection<&CSectionMenuContextuel::OnColle>},
            {u"FAA_OnDerouleMenuCtx", &C::VersSection<&CSectionMenuContextuel::OnDeroule>},
            {u"FAA_OnCreationPopup", &C::VersSection<&CSectionMenuContextuel::OnCreationPopup>},
            {u"FAA_OnFermePopup", &C::VersSection<&CSectionMenuContextuel::OnFermePopup>},
            {u"FAA_OnParametreFAA", &C::VersSection<&CSectionMenuContextuel::OnParametres>},
            {u"FAA_OnEnrouleMenuCtx", &C::VersSection<&CSectionMenuContextuel::OnEnroule>},

            {u"EditeAction", &C::VersEditeurActions<&IEditeurActionsHote::Edite>},
            {u"SelectAction", &C::VersEditeurActions<&IEditeurActionsHote::Selectionne>},
            {u"AffectationFIAction", &C::VersEditeurActions<&IEditeurActionsHote::AffecteFenetreInterne>},
        });
    return s_cl;
}

// The current control names the edit that is typed in the document's language.
static void FixeLangueSaisie(CFOngletBase& clOnglet)
{
    // The note property of the control that raised the event holds the name of another control,
    // the edit to set up.
    const CXYString sSaisie = sLitPropChaineChamp(sNomChampEnCours(), PROP_NOTE);
    // A note may be empty or name a control that this window lacks; the language is then left as
    // it is, as it is without a document to ask.
    if (clOnglet.pGetDocument() && !sSaisie.bEstVide() && ::bChampExiste(sSaisie))
        AssocieLangueSaisie(sSaisie, clOnglet.pGetDocument()->nGetLangueCourante());
}

// The service number is a template argument so that both instances fit the plain function pointer
// used in bTraiteActionSpecifique.
template <int nService>
static void MontreReferences(CFOngletBase& clOnglet)
{
    auto* pclReferences = nAppelleApplicationHote<IReferencesElementHote>(nService);
    // The host may not offer the service, and a tab may have no window object. Either way the
    // action counts as handled, but shows nothing.
    if (!pclReferences || !clOnglet.pGetObjetFenetre()) return;
    STInfoExplorateur stFenetre;
    clOnglet.pGetObjetFenetre()->RemplitInfoExplorateur(stFenetre);
    pclReferences->MontreReferences(stFenetre, clOnglet.pGetElement()->NomComplet());
}

// A font chosen in the combo or in its popup goes to the preview like any other attribute.
bool CFOngletBase::bTraiteActionSpecifique(const char16_t* pszAction)
{
    // The colour popup is asked first, and an action that it takes goes no further.
    if (bTraiteActionPopupCouleur(pHandleFenetre(), pszAction)) return true;
    // These names work without the sections, so they are compared before the test of
    // m_pstSections. The comma expression runs the function, then returns true.
    for (const auto& [sAction, pfn] :
         {std::pair{std::u16string_view(u"OnReferences"), &MontreReferences<SERVICE_UTILISATIONS>},
          {std::u16string_view(u"OnRegleMetier"), &MontreReferences<SERVICE_REGLES>},
          {std::u16string_view(u"OnSetInfoLangueSaisieSelonProjet"), &FixeLangueSaisie}})
        if (sAction == pszAction) return pfn(*this), true;
    // Without sections there is no font field to ask. pGetChampPolice would build them just to
    // refuse the action.
    if (!m_pstSections) return false;
    CChampPolice& clPolice = *pGetChampPolice();
    // The index is read before the font field acts, as the action itself may change it. For
    // example, 3 before and 5 after sends SPO, while 3 and 3 only reports the action as handled.
    const int nAvant = clPolice.clGetCombo().nIndiceCourant();
    if (!clPolice.bTraiteAction(pszAction)) return false;
    if (clPolice.clGetCombo().nIndiceCourant() != nAvant) {
        // Has to live until TraiteEvenement returns: the event is raised from here, not by a
        // control, and runs under this temporary context.
        const CContexteElementTemporaire clContexte(this);
        TraiteEvenement(u"SPO");
    }
    return true;
}

void CFOngletBase::InitialiseActionsClic(int nEvenement)
{
    // A null element tells the action fields that this tab has no click actions to show.
    InitialiseChampsAction(bGereActionsClic() ? m_pclElement : nullptr, pGetObjetFenetre(), nEvenement);
}

// ---- Style and preview ----------------------------------------------------------------------------------------------

void CFOngletBase::InitialiseSectionsCommunes()
{
    // The working copy is made before the sections are filled, as they show it. The calls to the
    // preview name their class because the style section has a Remplit too, and the plain name
    // would be ambiguous.
    CreeCopieTravail();
    stGetSections().CSectionApercu::Remplit();
    if (bRemplitStyleAuDebut()) RemplitVoletStyle();
}

void CFOngletBase::RemplitVoletStyle()
{
    // Prepare comes before Remplit, and the preview is applied last, once the style panel is
    // filled.
    clGetSectionStyle().Prepare();
    clGetSectionStyle().Remplit();
    stGetSections().CSectionApercu::Applique();
}

void CFOngletBase::AppliqueEtRafraichit()
{
    // The old working copy is replaced before the preview is applied, or the preview would still
    // be that of the former copy.
    RecreeCopieTravail();
    stGetSections().CSectionApercu::Applique();
}

void CFOngletBase::SauveOptionsApercu()
{
    // A tab that never used its sections has no options to save, and doesn't build them for that.
    if (m_pstSections) m_pstSections->SauveOptions();
}

void CFOngletBase::RafraichitApercu()
{
    MajApercu();
    // The preview may be absent or have no window yet. RDW_UPDATENOW paints before the call
    // returns, so the change is visible even if the caller goes on working.
    if (CStaticAcceuil* pclApercu = pGetApercu(); pclApercu && pclApercu->m_hWnd)
        pclApercu->RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_UPDATENOW);
}

// List rows count from 1 and style elements from 0: row 3 gives 2. A list without a selection (0)
// and a tab without the list both give -1.
int CFOngletBase::nGetIndiceElement() { return bChampExiste(u"Element") ? nLitValeurChamp(u"Element") - 1 : -1; }

bool CFOngletBase::bOuvrePopupCadre(int nCadre) { return clGetSectionStyle().bOuvrePopupCadre(nCadre); }
bool CFOngletBase::RemplitCadreImage() { return clGetSectionStyle().bRemplitCadreImage(); }
void CFOngletBase::LitCadreImage() { clGetSectionStyle().LitCadreImage(); }
void CFOngletBase::DetruitConteneurSaisieImage() { clGetSectionStyle().DetruitConteneur(); }

void CFOngletBase::CreeConteneurSaisieImage()
{
    // The picture inputs are declared in the new container before it is initialised, and the size
    // is shown last. DetruitConteneurSaisieImage is the counterpart when the popup closes.
    CSectionStyle& clSection = clGetSectionStyle();
    DeclareSaisiesImage(clSection.clNouveauConteneur());
    clSection.InitialiseConteneur();
    clSection.AfficheTailleImageRupture();
}
