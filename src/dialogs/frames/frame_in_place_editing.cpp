/*
 * Lets the user edit a control's frame directly over the view. A borderless window covers the
 * control plus a margin and paints a copy of it on a cached picture of the window behind, while
 * two popups beside it change the shared frame description. SetObjet has to come before opening,
 * since placement and the popups depend on the chosen element. Each paint writes the description
 * into the copy, so the control itself keeps its frame until the modification built at the end is
 * applied.
 */
#include "dialogs/frames/frame_in_place_editing.h"

#include "autres/commun_editeur/undo/command_sequences.h"
#include "base/buffers/buffer_variants.h"
#include "dialogs/frames/live_control_copy.h"
#include "elements/looks/control_pictures.h"
#include "elements/window/window_element.h"
#include "modifications/properties/style_attribute_change.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "view/document/background_colour.h"
#include "view/editview/window_view.h"

namespace {
// Shared with the drawing surface, so that the window's enlargement and the offset at which the
// copy is drawn agree.
constexpr int MARGE = CKXDialEditCadreMain::MARGE;
constexpr DWORD STYLE_TYPECADRE = 0x2015, STYLE_CADREPERSO = 0x2092; // of the outer frame
} // namespace

// ---- The window over the view --------------------------------------------------------------------------------------

void CFMereEditInPlace::nInitDialogue()
{
    CKXDialogPilot::nInitDialogue();
    // The window must exist before it can be restyled and moved, hence after the base class.
    Place();
}

void CFMereEditInPlace::Place()
{
    const RECT rc = CalculeRectFenetre();
    SetWindowLongW(m_hWnd, GWL_STYLE, GetWindowLongW(m_hWnd, GWL_STYLE) & ~(WS_CAPTION | WS_SYSMENU | WS_THICKFRAME));
    // SWP_FRAMECHANGED makes Windows recompute the borders after the style change; without it the
    // old caption could still take up room. SWP_NOACTIVATE leaves the focus where it is.
    SetWindowPos(m_hWnd, HWND_TOP, rc.left, rc.top, rc.nLargeur(), rc.nHauteur(), SWP_NOACTIVATE | SWP_FRAMECHANGED);
}

void CFMereEditInPlace::nFinDialogue()
{
    // Without a window there is nothing to close, and the closing callbacks do not run.
    if (!m_hWnd) return;
    // Dependent popups end while this window still exists; the callbacks come last, once the base
    // class has finished.
    LibereAvantFermeture();
    CKXDialogPilot::nFinDialogue();
    nAppelleCallBacks(m_tabSurFermeture);
}

// ---- With the frame editor and its popups --------------------------------------------------------------------------

CFEditInPlaceCadreBase::CFEditInPlaceCadreBase(HWND hParent)
    : CFMereEditInPlace(hParent),
      m_clPopupCoins(u"FEN_SupportPopupEditInPlace_CadreCoin", hParent),
      m_clPopupTraits(u"FEN_SupportPopupEditInPlace_CadreTrait", hParent)
{
    m_clPopupTraits.m_nCote = CFSupportPopupEditInPlace::COTE_DROITE;
    // The surface calls back for its background and content; the call is virtual, so it reaches
    // the derived class.
    CWndSubMereEditInPlace::Ajoute(m_clSurface.m_tabPaint, this, &CFEditInPlaceCadreBase::OnPeintZone);
}

void CFEditInPlaceCadreBase::SetObjet(CEBase* pclElement)
{
    m_pclElement = pclElement;
    // Also called for a null element, so an implementation must accept one.
    OnObjetChange();
}

RECT CFEditInPlaceCadreBase::CalculeRectFenetre()
{
    if (!m_pclElement) return {};
    RECT rc = GetRectCadre();
    // Grows by the margin on each side: a control from 50 to 150 gives a window from 50 - MARGE to
    // 150 + MARGE.
    InflateRect(&rc, MARGE, MARGE);
    return rc;
}

void CFEditInPlaceCadreBase::AjusteSurface()
{
    const RECT rc = GetRectCadre();
    m_clSurface.FixeTailleCadre(rc.GetTaille(), nGetZoom());
}

void CFEditInPlaceCadreBase::AncrePopups()
{
    // Screen coordinates of the window as it stands now, margin included, so Place has to run
    // first.
    RECT rc{};
    GetWindowRect(m_hWnd, &rc);
    m_clPopupCoins.FixeAncre(rc);
    m_clPopupTraits.FixeAncre(rc);
}

void CFEditInPlaceCadreBase::nInitDialogue()
{
    CFMereEditInPlace::nInitDialogue();
    // With no element, or a frame that can't be edited, the window opens but the popups stay
    // closed.
    if (!m_pclElement || !bCadreModifiable()) return;
    AjusteSurface();
    m_clSurface.Initialise(m_clSurface.sGetNom(), &m_clCadre);
    // The editors refresh when their fields are initialised, so they are tied to the surface
    // before their popups open.
    m_clSurface.AssocieEditeurs(m_clPopupCoins.m_clEditeur, m_clPopupTraits.m_clEditeur);
    AncrePopups();
    m_clPopupCoins.nOuvreNonModal();
    m_clPopupTraits.nOuvreNonModal();
}

void CFEditInPlaceCadreBase::ReplacePopups()
{
    if (!m_hWnd || !m_pclElement) return;
    Place();
    AjusteSurface();
    AncrePopups();
    m_clPopupCoins.DemarreAnimation();
    m_clPopupTraits.DemarreAnimation();
}

void CFEditInPlaceCadreBase::LibereAvantFermeture()
{
    // Only popups that have a window are ended; opening may have stopped before creating them.
    for (CKXDialog* pclPopup : std::initializer_list<CKXDialog*>{&m_clPopupCoins, &m_clPopupTraits})
        if (pclPopup->clGetChamps().pGetFenetre()) pclPopup->Termine();
}

// ---- For a control -------------------------------------------------------------------------------------------------

CFEditInPlaceCadre::CFEditInPlaceCadre(CVueFenetre& clVue) : CFEditInPlaceCadreBase(clVue.GetSafeHwnd()), m_clVue(clVue)
{
}
// Defined here because the header only declares CCopieVivante, and unique_ptr needs the complete
// type to delete it.
CFEditInPlaceCadre::~CFEditInPlaceCadre() = default;

int CFEditInPlaceCadre::nGetZoom() { return m_clVue.nGetZoom(); }

RECT CFEditInPlaceCadre::GetRectCadre()
{
    RECT rc{};
    m_clVue.bGetRectElement(m_pclElement, rc);
    return rc;
}

void CFEditInPlaceCadre::OnObjetChange()
{
    // The cached background belongs to the previous control; dropping it forces the next paint to
    // redraw it, even at an equal size.
    m_stFond.ReinitialiseDCMemoire();
    m_pclApercu.reset();
    if (!m_pclElement || !m_pclElement->pGetObjetChamp()) return;
    m_pclApercu = std::make_unique<CCopieVivante>(*m_pclElement);
    const auto pclCadre = m_pclApercu->pGetCadre();
    // Read before the copy is switched to the custom type, because pCreeModification needs the
    // type the control had.
    m_nTypeInitial = pclCadre->nGetTypeCadre();
    AppliqueEtatObjet(*pclCadre, TYPECADRE_PERSO);
    CSimpleBuffer clDonnees;
    COLORREF cl1 = 0, cl2 = 0, clFond = 0;
    CTReference<IBlocStyle>::Adopte(pclCadre->pGetCadrePerso())->Lit(clDonnees);
    pclCadre->GetCouleurs(cl1, cl2, clFond);
    m_clCadre.Charge(clDonnees, cl1);
    // Taken after loading, so that an untouched frame compares equal later.
    m_stInitial = m_clCadre;
}

void CFEditInPlaceCadre::DessineFond(CDC& clDC, const RECT& rcZone)
{
    // Redrawn only when the size differs from the cached one. The zone is taken to start at 0,0,
    // as right and bottom serve as width and height.
    if (m_stFond.nLargeur != rcZone.right || m_stFond.nHauteur != rcZone.bottom) {
        if (!m_stFond.bCreeDCMemoire(clDC.GetSafeHdc(), rcZone.right, rcZone.bottom)) return;
        const COLORREF clFond = clGetCouleurFond(m_clVue.GetDocument()->GetDocTemplate());
        CDC::FromHandle(m_stFond.hDC)->FillSolidRect(&rcZone, clFond);
        RECT rcOrigine{};
        m_clVue.ConvertitRectClient(rcOrigine);
        const RECT rc = GetRectCadre();
        // Shifts the window's origin so that the control's corner falls on MARGE, MARGE: with the
        // origin at -30 and the control at 100, drawing starts at MARGE - 130.
        const CRepereZoom clRepere(m_stFond.hDC, {rcOrigine.left - rc.left + MARGE, rcOrigine.top - rc.top + MARGE},
                                   nGetZoom());
        IObjetVivant& clChamp = *m_pclElement->pGetObjetAssocie();
        CAny clVisible;
        clChamp.bLitPropriete(PROP_VISIBLE, clVisible);
        // Hidden only while the window is drawn, then given back its former visibility; otherwise
        // the control would show beneath its copy.
        clChamp.bEcritPropriete(PROP_VISIBLE, CAny(0));
        CEFenetre& clFenetre = *m_pclElement->pGetFenetre();
        const RECT rcMarges = clFenetre.pGetFenetreVivante()->GetMargesCadre(); // the title bar may be near
        clFenetre.DessineDans(CDC::FromHandle(m_stFond.hDC), {-rcMarges.left, -rcMarges.top}, 0);
        clChamp.bEcritPropriete(PROP_VISIBLE, clVisible);
    }
    BitBlt(clDC.GetSafeHdc(), 0, 0, rcZone.right, rcZone.bottom, m_stFond.hDC, 0, 0, SRCCOPY);
}

void CFEditInPlaceCadre::OnPeintZone(CKXDialEditCadreMain::STCallbackPaint& st)
{
    if (!m_pclApercu) return;
    DessineFond(st.clDC, st.rcClient);
    CTReference<IBlocStyle>::Adopte(m_pclApercu->pGetCadre()->pGetCadrePerso())->Ecrit(m_clCadre.clGetDonnees());
    m_pclApercu->Dessine(st.clDC.GetSafeHdc(), {MARGE, MARGE}, nGetZoom());
}

std::unique_ptr<CFoncUtil> CFEditInPlaceCadre::pCreeModification() const
{
    const stCADREPERSO& stCadre = m_clCadre;
    if (!m_pclApercu || stCadre == m_stInitial) return nullptr;
    auto pclCadre = std::make_unique<CModifAttStyle>(*m_pclElement, STYLE_CADREPERSO, clEcritEnregistrement(stCadre));
    // A frame that was already custom needs one modification. Otherwise the type change is grouped
    // with it and placed first, under the same description, which is read before the pointer is
    // moved away.
    if (m_nTypeInitial == TYPECADRE_PERSO) return pclCadre;
    CXYString sDescription;
    pclCadre->sGetDescription(sDescription);
    auto pclGroupe = std::make_unique<CPileFoncUtilGrp>(sDescription);
    pclGroupe->Empile(std::make_unique<CModifAttStyle>(*m_pclElement, STYLE_TYPECADRE, CAny(int{TYPECADRE_PERSO})));
    pclGroupe->Empile(std::move(pclCadre));
    return pclGroupe;
}
