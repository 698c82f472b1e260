/*
 * Lets the user edit a custom or a round frame and writes the result twice, to the looks and to
 * the style element. The custom dialog loads the stored bytes into m_clCadre, has the surface and
 * its two editors change that description in place, copies it into a live preview at each paint
 * and stores it in Valide. The round popup keeps a thickness and a type in m_clTrait, whose
 * callbacks lead to Applique, and Annule sends the first values down the same path.
 */
#include "dialogs/frames/custom_frame_dialogs.h"

#include "base/buffers/buffer_variants.h"
#include "dialogs/fields/element_context.h"
#include "dialogs/frames/live_control_copy.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/base/element_types.h"
#include "elements/looks/style_element_base.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"

// ---- Custom frame --------------------------------------------------------------------------------------------------

CFCadrePersonnalise::CFCadrePersonnalise(const CEBase& clElement, CStyleElement& clPartie, IApparence& clApparence,
                                         HWND hParent)
    : CKXDialogPilot(u"CadrePersonnalise", hParent),
      m_clElement(clElement),
      m_clPartie(clPartie),
      m_clApparence(clApparence)
{
    // This list is the surface's own: its paint handler goes through it first and draws the zones
    // afterwards, so the picture drawn here lies under the handles.
    CWndSubMereEditInPlace::Ajoute(m_clSurface.m_tabPaint, this, &CFCadrePersonnalise::OnPaint);
}

CFCadrePersonnalise::~CFCadrePersonnalise() = default;

// The outer frame is shown on the control itself, any other on a plain text.
void CFCadrePersonnalise::nInitDialogue()
{
    constexpr SIZE TAILLE_NEUTRE{300, 200}, TAILLE_MAXI{560, 400};
    const int nPartie = nGetPartieElementStyle(m_clPartie.nGetIdentifiant(), m_clElement.nGetTypeElement());
    m_pclApercu = nPartie == PARTIE_LIBELLE || nPartie == PARTIE_CADREEXTERNE
                      ? std::make_unique<CCopieVivante>(m_clElement)
                      : std::make_unique<CCopieVivante>(m_clElement, TYPE_LIBELLE, TAILLE_NEUTRE);
    AppliqueEtatObjet(*m_pclApercu->pGetCadre(), TYPECADRE_PERSO);

    CSimpleBuffer clDonnees;
    COLORREF cl1 = 0, cl2 = 0, clFond = 0;
    m_clPartie.bLitCadrePerso(m_clApparence, clDonnees);
    m_pclApercu->pGetCadre()->GetCouleurs(cl1, cl2, clFond);
    m_clCadre.Charge(clDonnees, cl1);

    // A large control is shown smaller, so that its four corners can be reached.
    constexpr int BORDS = 2 * CKXDialEditCadreMain::MARGE;
    // A control of 800 by 100 becomes 560 by 100. The surface then asks for at least 560 + 40 by
    // 200 + 40, because a frame below the neutral size still gets the neutral room, and
    // GetRectCadre centres the frame in it.
    SIZE taille = m_pclApercu->clGetObjet().GetTaille();
    taille = {std::min(taille.cx, TAILLE_MAXI.cx), std::min(taille.cy, TAILLE_MAXI.cy)};
    m_pclApercu->clGetObjet().FixeTaille(taille);
    EcritPropChamp(m_clSurface.sGetNom(), PROP_LARGEURMIN, std::max<int>(taille.cx, TAILLE_NEUTRE.cx) + BORDS);
    EcritPropChamp(m_clSurface.sGetNom(), PROP_HAUTEURMIN, std::max<int>(taille.cy, TAILLE_NEUTRE.cy) + BORDS);
    m_clSurface.FixeTailleCadre(taille);
    // Initialise comes after FixeTailleCadre, since it ends by placing the zones for that size.
    // The base's own start is last, when the surface, its frame and both editors are already
    // linked.
    m_clSurface.Initialise(m_clSurface.sGetNom(), &m_clCadre);
    m_clSurface.AssocieEditeurs(m_clCoins, m_clTraits);
    CKXDialogPilot::nInitDialogue();
}

void CFCadrePersonnalise::OnPaint(CKXDialEditCadreMain::STCallbackPaint& st)
{
    const stRectPositionTaille rc = m_clSurface.GetRectCadre();
    st.clDC.FillSolidRect(&st.rcClient, RGB(255, 255, 255));
    st.clDC.Draw3dRect(&st.rcClient, GetSysColor(COLOR_BTNSHADOW), GetSysColor(COLOR_BTNSHADOW));
    // The description goes into the preview's frame at each paint, so whoever changes m_clCadre
    // has only to ask for a redraw. Without this the picture would not follow the edits.
    CTReference<IBlocStyle>::Adopte(m_pclApercu->pGetCadre()->pGetCadrePerso())->Ecrit(m_clCadre.clGetDonnees());
    m_pclApercu->Dessine(st.clDC.GetSafeHdc(), {rc.x, rc.y});
}

void CFCadrePersonnalise::Valide()
{
    // One copy of the data serves both writes, so the looks and the style element get the same
    // bytes. The base's Valide runs after them.
    const CSimpleBuffer clDonnees = m_clCadre.clGetDonnees();
    m_clPartie.EcritTypeCadre(m_clApparence, TYPECADRE_PERSO);
    m_clPartie.EcritCadrePerso(m_clApparence, clDonnees);
    m_clPartie.SetCadrePerso(clDonnees);
    CKXDialogPilot::Valide();
}

// ---- Round frame ---------------------------------------------------------------------------------------------------

CKXDialChamp::tACTIONS CKXDialEditCadreTraitSimple::pGetTableActions()
{
    using C = CKXDialEditCadreTraitSimple;
    constexpr auto SI = &CKXDialChamp::bConcerneContexte;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(), {{u"OnSelectEpaisseur", &C::OnSelectEpaisseur, SI},
                                                                  {u"OnModifEpaisseur", &C::OnModifEpaisseur, SI},
                                                                  {u"OnSelectTypeTrait", &C::OnSelectTypeTrait, SI}});
    return s_cl;
}

void CKXDialEditCadreTraitSimple::OnApresInitChamps()
{
    // The lists are filled first because the two display calls look for a row in them. Reading
    // back at the end makes the fields match what the controls show: a type without a row leaves
    // nothing selected and becomes 0.
    CKXDialEditCadreTrait::RemplitListes();
    CKXDialEditCadreTrait::AfficheEpaisseur(true, m_nEpaisseur);
    CKXDialEditCadreTrait::AfficheTypeTrait(m_nTypeTrait);
    m_nEpaisseur = static_cast<int>(CKXDialEditCadreTrait::LitEpaisseurSaisie());
    m_nTypeTrait = CKXDialEditCadreTrait::nLitTypeTraitSelectionne();
}

void CKXDialEditCadreTraitSimple::OnSelectEpaisseur()
{
    CKXDialEditCadreTrait::CopieEpaisseurChoisie();
    OnModifEpaisseur();
}

void CKXDialEditCadreTraitSimple::OnModifEpaisseur()
{
    // The -1 that stands for nothing typed and no row selected becomes 0 here. Passing false
    // leaves the input alone while the user types in it, and only the selected row follows.
    m_nEpaisseur = std::max(0, static_cast<int>(CKXDialEditCadreTrait::LitEpaisseurSaisie()));
    CKXDialEditCadreTrait::AfficheEpaisseur(false, m_nEpaisseur);
    nAppelleCallBacks(m_tabSurModification);
}

void CKXDialEditCadreTraitSimple::OnSelectTypeTrait()
{
    m_nTypeTrait = CKXDialEditCadreTrait::nLitTypeTraitSelectionne();
    nAppelleCallBacks(m_tabSurModification);
}

CFPopupCadreRond::CFPopupCadreRond(CStyleElement& clPartie, IApparence& clApparence, std::function<void()> fRafraichit,
                                   HWND hParent)
    : CKXDialogPilot(u"PopupCadreRond", hParent),
      m_clPartie(clPartie),
      m_clApparence(clApparence),
      m_fRafraichit(std::move(fRafraichit)),
      m_pContexteOnglet(pAppelHoteGetContexteElement())
{
    // The first values are kept apart for Annule. They reach m_clTrait before the callback is
    // attached.
    clPartie.bLitCadreRond(clApparence, m_nEpaisseurInitiale, m_nTypeTraitInitial);
    m_clTrait.m_nEpaisseur = m_nEpaisseurInitiale;
    m_clTrait.m_nTypeTrait = m_nTypeTraitInitial;
    AjouteCallBack(m_clTrait.m_tabSurModification, this, &CFPopupCadreRond::OnModification);
}

void CFPopupCadreRond::Applique(int nEpaisseur, int nTypeTrait)
{
    // The context noted at construction, the tab's, has to hold during the writes and the refresh,
    // since the call comes from an event of the popup. The refresh is last, so that the preview
    // sees both writes.
    const CContexteNote clContexte(m_pContexteOnglet);
    m_clPartie.EcritCadreRond(m_clApparence, nEpaisseur, nTypeTrait);
    m_clPartie.SetCadreRond(nEpaisseur, nTypeTrait);
    m_fRafraichit();
}

void CFPopupCadreRond::Annule()
{
    // Going through Applique refreshes the preview as well. It can bring back a thickness of -1,
    // which typing can't give because OnModifEpaisseur raises it to 0.
    Applique(m_nEpaisseurInitiale, m_nTypeTraitInitial);
    CKXDialogPilot::Annule();
}
