/*
 * Shows in a side window the style that a control is linked to, and lets the user change that
 * link. InitialisePourOnglet and FixeChamp come first: without a control, Rafraichit does nothing.
 * Rafraichit turns the link into m_clFeuille and m_pclStyle, which the preview, the texts, the
 * buttons and the actions share. An action that changes the control ends in ApresChangement, which
 * tells the tab and refreshes again. Changes to the sheets themselves collect in m_tabMajs until
 * they are taken. The base class looks after the width and the unfolding.
 */
#include "styles/dialogs/style_drawer.h"

#include "base/host/host_services.h"
#include "description/framework/control_tab_base.h"
#include "dialogs/fields/drawer_positioner.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "styles/dialogs/style_chooser.h"
#include "styles/dialogs/style_operations.h"
#include "styles/dialogs/style_override_removal.h"
#include "styles/refresh/style_preview.h"
#include "templates/model/default_look.h"
#include "templates/model/sample_control.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {
constexpr const char16_t *LIAISON = u"LIB_LIAISON", *SURCHARGES = u"BTN_Surcharge", *NOM_STYLE = u"SAI_NOMSTYLE";
constexpr int PLAN_REDUIT = 1, PLAN_ETENDU = 2;

CXYString sTexteSurcharges(int nNb)
{
    constexpr UINT TEXTE_AUCUNE = 15772, TEXTE_NOMBRE = 15773; // two lines: one, and several
    if (nNb == 0) return sTexteRessource(TEXTE_AUCUNE);
    CXYString sLignes, sTexte;
    bFormateRessourceXY(TEXTE_NOMBRE, sLignes, nNb);
    // The comparison serves as the index of the line: nNb = 1 gives 0, the line for one, and nNb =
    // 3 gives 1, the line for several.
    sLignes.bChamp(nNb > 1, u"\r\n", sTexte);
    return sTexte;
}

bool bPrefixeSeul(const CXYString& sNom) // "POT_" of "POT_1", or nothing at all
{
    const std::u16string_view s = sNom.sGetChaine();
    // An empty name has to count too, as there would be nothing to build a style name from.
    return s.empty() || s.ends_with(u'_');
}
} // namespace

// ---- The window -----------------------------------------------------------------------------------------------------

CFStyleTiroirBase::CFStyleTiroirBase(CPositionneurTiroir& clPositionneur, HWND hParent)
    : CKXDialog(u"FSTYLETIROIRHERITAGE", hParent), m_clPositionneur(clPositionneur)
{
}

CKXDialog::tACTIONS CFStyleTiroirBase::pGetTableActions()
{
    using C = CFStyleTiroirBase;
    static const CActions s_cl(
        CKXDialog::pGetTableActions(),
        {{u"OnEtendre", &C::OnEtendre}, {u"OnReduire", &C::OnReduire}, {u"OnChangeSize", &C::OnChangeTaille}});
    return s_cl;
}

void CFStyleTiroirBase::nInitDialogue()
{
    // The remembered width can widen the window but not make it narrower than it was designed: 200
    // remembered against 260 gives 260. It is written before the base initialises the window.
    m_nLargeur = std::max(nGetStyleTiroirLargeur96(), nLitPropEntierChamp(MAFENETRE, PROP_LARGEURVIVANTE));
    EcritPropChamp(MAFENETRE, PROP_LARGEURVIVANTE, m_nLargeur);
    CKXDialog::nInitDialogue();
    ChangePlanFenetre(PLAN_REDUIT);
}

void CFStyleTiroirBase::nFinDialogue()
{
    // Zero means that no width was ever taken, and would overwrite the remembered one.
    if (m_nLargeur) FixeStyleTiroirLargeur96(m_nLargeur);
    CKXDialog::nFinDialogue();
}

void CFStyleTiroirBase::AfficheTiroir(bool bAffiche)
{
    // Showing the drawer without activating it leaves the keyboard where it was.
    if (bOuvert()) ShowWindow(m_hWnd, bAffiche ? SW_SHOWNOACTIVATE : SW_HIDE);
}

void CFStyleTiroirBase::OnChangeTaille()
{
    // The unfolded width is temporary and mustn't be remembered, so sizes are ignored while
    // m_bDeploye is set. A client area starts at 0, which makes rc.right its width.
    if (RECT rc; !m_bDeploye && bOuvert() && GetClientRect(m_hWnd, &rc)) m_nLargeur = rc.right;
}

void CFStyleTiroirBase::Deploie(bool bDeploye)
{
    constexpr int RESTE_VISIBLE = 110; // of the description
    // Set in both directions, also when folding: the move below can change the size, and
    // OnChangeTaille must not take a width from the middle of it. The real state follows once the
    // positioner is done.
    m_bDeploye = true;
    m_clPositionneur.Deploie(bDeploye, bDeploye ? RESTE_VISIBLE : 0);
    m_bDeploye = bDeploye;
    ChangePlanFenetre(bDeploye ? PLAN_ETENDU : PLAN_REDUIT);
}

// ---- The style ------------------------------------------------------------------------------------------------------

CFStyleTiroirHeritage::CFStyleTiroirHeritage(CPositionneurTiroir& clPositionneur, HWND hParent)
    : CFStyleTiroirBase(clPositionneur, hParent)
{
}

CFStyleTiroirHeritage::~CFStyleTiroirHeritage() = default;

CKXDialog::tACTIONS CFStyleTiroirHeritage::pGetTableActions()
{
    using C = CFStyleTiroirHeritage;
    static const CActions s_cl(CFStyleTiroirBase::pGetTableActions(), {{u"AfficheSurcharge", &C::OnSurcharges},
                                                                       {u"SelStyle", &C::OnSelStyle},
                                                                       {u"Ajouter", &C::OnAjouter},
                                                                       {u"Modifier", &C::OnModifier},
                                                                       {u"Dissocier", &C::OnDissocier},
                                                                       {u"VoirUtilisation", &C::OnVoirUtilisation},
                                                                       {u"VerifieNomStyle", &C::OnVerifieNomStyle},
                                                                       {u"ESC", &C::RendClavier}});
    return s_cl;
}

void CFStyleTiroirHeritage::InitialisePourOnglet(CFOngletChamp& clOnglet, bool bModifiable)
{
    m_pclOnglet = &clOnglet;
    m_clProjet = pGetFeuilleStyleProjet();
    // Makes the next Rafraichit draw the preview even if the style turns out to be the same as
    // before.
    m_bRafraichi = false;
    const CContexteElementTemporaire clContexte(this);
    if (!bModifiable) DesactiveChamp(u"GR_DROITTKQ");
    CWndSubMereEditInPlace::Ajoute(m_clSurface.m_tabPaint, this, &CFStyleTiroirHeritage::OnPaint);
    m_clSurface.Prend(u"IMG_STYLE");
}

void CFStyleTiroirHeritage::nFinDialogue()
{
    // The surface lets go of its image field while the window is still there, so before the base
    // ends the dialogue.
    m_clSurface.Relache();
    CFStyleTiroirBase::nFinDialogue();
}

void CFStyleTiroirHeritage::Rafraichit()
{
    if (!m_pclChamp) return;
    // Done before the test for an open window, so that stGetStyle also answers for the current
    // control while the drawer is closed.
    const bool bChange = bChangeStyle();
    if (!bOuvert()) return;
    const CContexteElementTemporaire clContexte(this);
    // The preview is remade when another style was found or when m_bRafraichi had been cleared;
    // other refreshes only renew the texts and the buttons.
    if (bChange || !std::exchange(m_bRafraichi, true)) MajApercu();
    AfficheInfos();
    MajActions();
}

bool CFStyleTiroirHeritage::bChangeStyle()
{
    const CListeSurchargeStyle::stGABARIT& st = m_pclChamp->clGetSurchargesStyle().GetGabarit();
    // The sheet is only fetched again when its identifier differs. A dwA of 0 means that the
    // control follows no style; a sheet that still matches may then stay, but the style becomes
    // null.
    if (!m_clFeuille || m_clFeuille->qwGetIdentifiant() != st.qwStyle)
        m_clFeuille = st.dwA ? pGetGabaritManager()->pGetStyleParIdentifiant(st.qwStyle) : nullptr;
    CGabaritChamp* pclStyle = m_clFeuille && st.dwA ? m_clFeuille->pGetGabaritParIdentifiant(st.dwA) : nullptr;
    // Compares addresses, not content: a style that was altered in place counts as unchanged.
    // Whoever alters one therefore clears m_bRafraichi to get a new preview.
    return std::exchange(m_pclStyle, pclStyle) != pclStyle;
}

void CFStyleTiroirHeritage::MajApercu()
{
    // The preview is a control of its own, built from the type of the style, so applying the style
    // to it leaves the edited control alone. Without a style, or if none could be created, the
    // text replaces the image.
    m_pclApercu = m_pclStyle ? pCreeChampApercu(m_pclStyle->nType, m_pclChamp) : nullptr;
    if (m_pclApercu) AppliqueStyleAElement(*m_pclApercu, m_clFeuille.pclGet(), *m_pclStyle);
    AfficheMasqueChamp(u"LIB_AUCUNAPERCU", !m_pclApercu);
    AfficheMasqueChamp(u"IMG_STYLE", m_pclApercu != nullptr);
    m_clSurface.Redessine();
}

void CFStyleTiroirHeritage::OnPaint(CWndSubMereEditInPlace::STCallbackPaint& st)
{
    if (m_pclApercu)
        DessineApercuStyle(*m_pclApercu, st.clDC.GetSafeHdc(), {st.rcClient.right, st.rcClient.bottom},
                           RGB(255, 255, 255));
}

void CFStyleTiroirHeritage::AfficheInfos() const
{
    constexpr UINT TEXTE_DISSOCIE = 15774;
    const CListeSurchargeStyle& clLien = m_pclChamp->clGetSurchargesStyle();
    const bool bLie = clLien.GetGabarit().dwA != 0;
    CXYString sLiaison = sTexteRessource(bLie ? TEXTE_INCONNU : TEXTE_DISSOCIE);
    if (bLie) {
        // A link whose target isn't found is still a link. Each half falls back to the unknown
        // text by itself: a sheet that is found with a style that isn't gives that text, then the
        // name of the sheet in brackets.
        const CXYString sStyle = m_pclStyle ? sGetNomAffichageStyle(m_clFeuille.pclGet(), *m_pclStyle) : sLiaison;
        const CXYString sFeuille = m_clFeuille ? sGetNomAffichageFeuille(*m_clFeuille) : sLiaison;
        sLiaison = sChaineFormatee(u"%s (%s)", sStyle, sFeuille);
    }
    EcritValeurChamp(LIAISON, sLiaison);
    EcritPropChamp(LIAISON, PROP_BULLE, sLiaison);
    AfficheMasqueChamp(u"GR_SURCHARGE", bLie);
    EcritPropChamp(SURCHARGES, PROP_LIBELLE, sTexteSurcharges(clLien.nGetNb()));
    ActiveDesactiveChamp(SURCHARGES, clLien.nGetNb() > 0 && m_pclStyle);
}

bool CFStyleTiroirHeritage::bFeuilleProjetModifiable() const { return m_clProjet && !m_clProjet->bLivree(); }

void CFStyleTiroirHeritage::MajActions()
{
    const CListeSurchargeStyle& clLien = m_pclChamp->clGetSurchargesStyle();
    const bool bSurcharge = clLien.nGetNb() > 0;
    // Adding needs something that the sheet doesn't hold yet: a control with 2 overrides
    // qualifies, or one without a style, but not one that follows its style with 0 overrides.
    const bool bAjoute = bFeuilleProjetModifiable() && (bSurcharge || !m_pclStyle);
    // Each refresh that offers the addition replaces what was typed in the name field.
    if (bAjoute) EcritValeurChamp(NOM_STYLE, sNomParDefaut());
    AfficheMasqueChamp(u"GR_AJOUTER", bAjoute);
    // m_clFeuille needs no test of its own: bChangeStyle only finds a style in a sheet that it
    // holds, so a style implies a sheet.
    AfficheMasqueChamp(u"BTN_Modifier", bSurcharge && m_pclStyle && !m_clFeuille->bLivree());
    for (const char16_t* pszBouton : {u"BTN_Dissocier", u"BTN_Utilisation"})
        AfficheMasqueChamp(pszBouton, m_pclStyle != nullptr);
}

// ---- Names ----------------------------------------------------------------------------------------------------------

CXYString CFStyleTiroirHeritage::sNomParDefaut() const
{
    // Callers must have checked m_clProjet, which is dereferenced at the end. A control POT_1
    // without a style gives "POT_", a bare prefix, so the name of its type is used instead.
    const CEBase& clElement = *m_pclOnglet->pGetElement();
    CXYString sNom = sSansNumeroFinal(m_pclStyle ? m_pclStyle->sNom : clElement.sGetNom());
    if (bPrefixeSeul(sNom)) sNom = sTexteRessource(clElement.nGetIdNomType());
    return RendNomUnique(*m_clProjet, sNom);
}

void CFStyleTiroirHeritage::OnVerifieNomStyle()
{
    if (!m_clProjet) return;
    const CXYString sNom = sLitValeurChamp(NOM_STYLE);
    EcritValeurChamp(NOM_STYLE, bPrefixeSeul(sNom) ? sNomParDefaut() : RendNomUnique(*m_clProjet, sNom));
}

// ---- Actions --------------------------------------------------------------------------------------------------------

void CFStyleTiroirHeritage::ApresChangement()
{
    // The tab learns of the change first, then the drawer reads the link again, and the keyboard
    // goes back last.
    m_pclOnglet->ApresChangementStyle();
    Rafraichit();
    RendClavier();
}

void CFStyleTiroirHeritage::Applique(const CGabaritFile* pclFeuille, const CGabaritChamp& clStyle, DWORD dwOptions)
{
    if (bAppliqueGabaritChamp(*m_pclChamp, pclFeuille, clStyle, dwOptions)) ApresChangement();
}

// The drawer stays open beside the description, whose keys are the next ones.
void CFStyleTiroirHeritage::RendClavier() { SetActiveWindow(m_pclOnglet->pHandleFenetre()); }

void CFStyleTiroirHeritage::OnSurcharges()
{
    if (!m_pclStyle) return;
    CListeSurchargeStyle clGardees;
    // The dialogue edits a copy, so leaving it without validating keeps the overrides of the
    // control as they were.
    clGardees.Copie(m_pclChamp->clGetSurchargesStyle());
    CFEditStyleHeritage clDialogue(*m_pclChamp, clGardees, *m_clFeuille, *m_pclStyle, m_hWnd);
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    // Must be worked out before the copy below: it compares the present overrides with the kept
    // ones, and afterwards the two would be equal.
    const DWORD dwOptions = dwOptionsSansSurcharges(m_pclChamp->clGetSurchargesStyle(), clGardees);
    m_pclChamp->clGetSurchargesStyle().Copie(clGardees);
    Applique(m_clFeuille.pclGet(), *m_pclStyle, dwOptions);
}

void CFStyleTiroirHeritage::OnSelStyle()
{
    CFSelStyle clChoix({m_pclChamp}, pGetGabaritFenetre(*m_pclOnglet->pGetElement()), m_hWnd);
    const CPlanSelStyle& clPlan = clChoix.clGetPlan();
    const bool bChoisi = clChoix.nOuvreModal() == DIALOGUE_VALIDE;
    // Taken even after a cancel, since the sheets may have been changed in the chooser before it
    // was left.
    std::ranges::move(clChoix.tabPrendMajs(), std::back_inserter(m_tabMajs));
    m_bRafraichi = false; // the same style may have other looks now
    if (bChoisi)
        Applique(clPlan.pGetFichierSelectionne(), *clPlan.pGetGabaritChampSelectionne(), clChoix.dwGetOptions());
    else
        Rafraichit();
}

void CFStyleTiroirHeritage::OnAjouter()
{
    // Writes a corrected, unique name back into the field, which is why the field is only read
    // afterwards.
    OnVerifieNomStyle();
    const CXYString sNom = sLitValeurChamp(NOM_STYLE);
    if (!m_clProjet || !bPeutModifierFeuille(*m_clProjet)) return Rafraichit();
    const CGabaritChamp* pclStyle = pAjouteStyle(*m_clProjet, *m_pclChamp, sNom);
    if (!pclStyle) return Rafraichit();
    Applique(m_clProjet.pclGet(), *pclStyle, GABARIT_USUEL);
}

void CFStyleTiroirHeritage::OnModifier()
{
    constexpr UINT TEXTE_STYLESUPPRIME = 15806;
    const bool bVoulu = m_pclStyle && bConfirmeMajStyle();
    RendClavier();
    if (!bVoulu || !bPeutModifierFeuille(*m_clFeuille, true)) return;
    Rafraichit(); // checking the sheet out may have changed it
    if (!m_pclStyle) return void(nMessageHote(m_hWnd, TEXTE_STYLESUPPRIME, MB_OK));
    ActualiseStyle(*m_pclChamp); // only what was chosen for the control goes into the style
    // Copied by value before the replacement, because bRemplaceStyle changes the style where it
    // stands and the update needs both its old and its new state.
    const CGabaritChamp clAvant = *m_pclStyle;
    if (!bRemplaceStyle(*m_clFeuille, *m_pclStyle, *m_pclChamp)) return Rafraichit();
    m_tabMajs.push_back(std::make_unique<CFoncMajStyle>(*m_clFeuille, clAvant, *m_pclStyle));
    // The style keeps its address here, so bChangeStyle alone wouldn't notice that its look is
    // new.
    m_bRafraichi = false;
    Applique(m_clFeuille.pclGet(), *m_pclStyle, GABARIT_USUEL);
}

void CFStyleTiroirHeritage::OnDissocier()
{
    constexpr UINT QUESTION_DISSOCIER = 15775;
    // Any answer but the first leaves the link alone.
    if (nAfficheMessageRes(2, QUESTION_DISSOCIER) != 1) return;
    m_pclChamp->clGetSurchargesStyle().Vide();
    ApresChangement();
}

void CFStyleTiroirHeritage::OnVoirUtilisation()
{
    // Works from the identifiers in the link rather than from m_pclStyle, and needs a document to
    // search.
    const CListeSurchargeStyle::stGABARIT& st = m_pclChamp->clGetSurchargesStyle().GetGabarit();
    if (st.dwA && m_pclOnglet->pGetDocument())
        MontreUtilisationsStyle(*m_pclOnglet->pGetDocument(), st.qwStyle, st.dwA);
}
