/*
 * Leads the user through the corrector's suggestions in a modal dialog. CCorrecteurIHM::Lance
 * prepares the corrector from the selection, hides the handles, puts up the layer that frames the
 * controls and opens the dialog. Montre then has the corrector describe the current rule into
 * m_stSuggestion and fills the controls from it; applying reads the user's choice back into the
 * same structure before the corrector gets it. Applying or restoring can lose the window, after
 * which the dialog must close without touching the view.
 */
#include "checks/analysis/corrector_dialog.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/host/host_services.h"
#include "checks/analysis/corrector_layer.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/window/window_element.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
constexpr const char16_t *TEXTE = u"szSuggestion", *RETABLIR = u"RETABLIR";
constexpr const char16_t *TAILLE = u"OPTIONTAILLE", *TAILLE_VALEUR = u"TAILLE_VAL", *TAILLE_GROUPE = u"GR_Taille",
                         *TAILLE_SPIN = u"TAILLE_SPIN";
constexpr const char16_t *ESPACE = u"OPTIONESPACE", *ESPACE_VALEUR = u"ESPACE_VAL", *ESPACE_GROUPE = u"GR_Espace",
                         *ESPACE_SPIN = u"ESPACE_SPIN";
// Positions among the radio buttons, counted from 1. They must match the order in which the rules
// read the option: sizes are largest, smallest, mean, custom; spaces are standard, none, custom.
constexpr int TAILLE_PERSO = 4, ESPACE_AUCUN = 2, ESPACE_PERSO = 3;

// The radio buttons of the other planes.
const char16_t* pszGetOptions(int nPlan)
{
    // The suffixes run opposite to those of the planes: a horizontal alignment uses the control in
    // _V. Sizes and spaces get null because MontreTaille, MontreEspace and LitChoix handle them
    // together with their value fields; a plain text has no options.
    switch (nPlan) {
    case SUGGESTION_CADRAGEH:
        return u"OPTIONCADRAGE_V";
    case SUGGESTION_CADRAGEV:
        return u"OPTIONCADRAGE_H";
    case SUGGESTION_PLACE:
        return u"OPTIONFINALE";
    default:
        return nullptr;
    }
}

void Redessine(CVueFenetre& clVue)
{
    clVue.RedrawWindow(nullptr, nullptr,
                       RDW_INVALIDATE | RDW_ERASE | RDW_INTERNALPAINT | RDW_UPDATENOW | RDW_ALLCHILDREN);
}

// Without handles the frames of the suggestion stand out.
class CSansPoignees
{
public:
    explicit CSansPoignees(CVueFenetre& clVue)
        : m_clVue(clVue),
          m_clGarde(clVue.pGetCheckDeleteThis()),
          m_bAvant(clVue.pGetCalquePoignee()->bPoigneesVisibles())
    {
        clVue.pGetCalquePoignee()->FixePoigneesVisibles(false);
    }
    CSansPoignees(const CSansPoignees&) = delete;
    CSansPoignees& operator=(const CSansPoignees&) = delete;
    ~CSansPoignees()
    {
        // The view can be destroyed while the dialog runs. The counted guard outlives it and tells
        // so; without this test the next line would use a dead view.
        if (!m_clGarde->bVivant()) return;
        m_clVue.pGetCalquePoignee()->FixePoigneesVisibles(m_bAvant);
        Redessine(m_clVue);
    }

private:
    CVueFenetre& m_clVue;
    const CTReference<CCheckDeleteThis> m_clGarde;
    const bool m_bAvant;
};
} // namespace

CHarmonie::CHarmonie(CCorrecteurIHM& clCorrecteur, CVueFenetre& clVue, HWND hParent)
    : CKXDialog(u"Harmonie", hParent), m_clCorrecteur(clCorrecteur), m_clVue(clVue)
{
}

CKXDialog::tACTIONS CHarmonie::pGetTableActions()
{
    using C = CHarmonie;
    static const CActions s_cl(CKXDialog::pGetTableActions(), {{u"APL", &C::OnApplique},
                                                               {u"IGN", &C::OnIgnore},
                                                               {u"RET", &C::OnFerme},
                                                               {u"ESC", &C::OnFerme},
                                                               {u"RETABLIR", &C::OnRetablit},
                                                               {u"OPT", &C::OnOption}});
    return s_cl;
}

CKXDialog::tECHANGES CHarmonie::pGetTableEchange()
{
    using C = CHarmonie;
    static const stECHANGEDIALOGUE s_tab[] = {{&C::InitialiseTexte, &C::LitTexte, &C::EcritTexte, &C::SansTexte}};
    return s_tab;
}

void CHarmonie::LitTexte() { m_stSuggestion.sTexte = sLitValeurChamp(TEXTE); }
void CHarmonie::EcritTexte() { EcritValeurChamp(TEXTE, m_stSuggestion.sTexte); }

void CHarmonie::nInitDialogue()
{
    constexpr int OPTION_RESERVEE = 5;
    // MontreTaille handles option 4 by itself and looks up the others in an array of three, so a
    // fifth option must not be selectable.
    MasqueChampInd(TAILLE, OPTION_RESERVEE);
    Montre();
    CKXDialog::nInitDialogue();
    Ecarte(true);
}

// The dialog stays in a corner of the view, or where the user took it, while the controls that it speaks of can be
// seen.
void CHarmonie::Ecarte(bool bPremiere)
{
    constexpr int MARGE = 24;
    RECT rcVue, rc, rcCommun, rcChamps = m_clCorrecteur.clGetCourant().GetRect();
    // The dialog's possible places are in screen coordinates, so the controls' rectangle is
    // brought first to client and then to screen coordinates, in this order, before they are
    // compared.
    m_clVue.ConvertitRectClient(rcChamps);
    m_clVue.ClientToScreen(&rcChamps);
    ::GetWindowRect(m_clVue.m_hWnd, &rcVue);
    ::GetWindowRect(pHandleFenetre(), &rc);
    const LONG xDroite = rcVue.right - MARGE - rc.nLargeur(), yBas = rcVue.bottom - MARGE - rc.nHauteur();
    // Tried in this order. Later calls begin with the present place, so the dialog moves only when
    // it would cover the controls. With a view ending at 1000 and a dialog 300 wide, xDroite is
    // 1000 - 24 - 300 = 676.
    const POINT tabPlaces[] = {bPremiere ? POINT{xDroite, yBas} : POINT{rc.left, rc.top},
                               {xDroite, yBas},
                               {xDroite, rcVue.top + MARGE},
                               {rcVue.left + MARGE, yBas},
                               {rcVue.left + MARGE, rcVue.top + MARGE}};
    const auto* pt = std::ranges::find_if(tabPlaces, [&](POINT ptPlace) {
        const RECT rcPlace{ptPlace.x, ptPlace.y, ptPlace.x + rc.nLargeur(), ptPlace.y + rc.nHauteur()};
        return !IntersectRect(&rcCommun, &rcPlace, &rcChamps);
    });
    // If every place overlaps the controls, the first one is taken.
    if (pt == std::end(tabPlaces)) pt = tabPlaces;
    ::SetWindowPos(pHandleFenetre(), nullptr, pt->x, pt->y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// ---- The suggestion -------------------------------------------------------------------------------------------------

void CHarmonie::Montre()
{
    m_clCorrecteur.DecritRegle(m_stSuggestion);
    Redessine(m_clVue);
    nEchangeDonnees(false);
    if (const char16_t* pszOptions = pszGetOptions(m_stSuggestion.nPlan))
        EcritValeurChampEntier(pszOptions, m_stSuggestion.nOption);
    if (m_stSuggestion.nPlan == SUGGESTION_TAILLE) MontreTaille();
    if (m_stSuggestion.nPlan == SUGGESTION_ESPACE) MontreEspace();
    ChangePlanFenetre(m_stSuggestion.nPlan);
    ActiveDesactiveChamp(RETABLIR, m_clCorrecteur.bPeutRetablir());
    Ecarte(false);
}

void CHarmonie::MontreTaille()
{
    const stSUGGESTION& st = m_stSuggestion;
    // Same order as the radio buttons, so option n is at n - 1: for option 2 the field shows nMin.
    // In a suggestion as described, nValeur is the largest size.
    const int tabValeurs[] = {st.nValeur, st.nMin, st.nMoyenne};
    constexpr const char16_t* OPTIONS[] = {u"La plus grande : %d px", u"La plus petite : %d px", u"La moyenne : %d px"};
    for (int i = 0; i < std::ssize(OPTIONS); ++i)
        EcritPropChampInd(TAILLE, i + 1, PROP_LIBELLE, sChaineFormatee(OPTIONS[i], tabValeurs[i]));
    EcritValeurChampEntier(TAILLE, st.nOption);
    EcritValeurChampEntier(u"TAILLE_VAL_MAX", st.nValeur);
    EcritValeurChampEntier(u"TAILLE_VAL_MIN", st.nMin);
    EcritValeurChampEntier(u"TAILLE_VAL_MOY", st.nMoyenne);
    ActiveDesactiveChamp(TAILLE_GROUPE, st.nOption == TAILLE_PERSO);
    // A custom size keeps what the field holds, so the user starts from the size shown last; the
    // other options overwrite the field.
    if (st.nOption == TAILLE_PERSO)
        EcritValeurChampEntier(TAILLE_SPIN, nLitValeurChamp(TAILLE_VALEUR));
    else
        EcritValeurChampEntier(TAILLE_VALEUR, tabValeurs[st.nOption - 1]);
}

void CHarmonie::MontreEspace()
{
    const stSUGGESTION& st = m_stSuggestion;
    EcritValeurChampEntier(ESPACE, st.nOption);
    EcritValeurChampEntier(u"ESPACE_VAL_DEFAUT", st.nValeur);
    ActiveDesactiveChamp(ESPACE_GROUPE, st.nOption == ESPACE_PERSO);
    if (st.nOption == ESPACE_PERSO)
        EcritValeurChampEntier(ESPACE_SPIN, nLitValeurChamp(ESPACE_VALEUR));
    else
        EcritValeurChampEntier(ESPACE_VALEUR, st.nOption == ESPACE_AUCUN ? 0 : st.nValeur);
}

void CHarmonie::LitChoix()
{
    stSUGGESTION& st = m_stSuggestion;
    if (const char16_t* pszOptions = pszGetOptions(st.nPlan)) st.nOption = nLitValeurChamp(pszOptions);
    if (st.nPlan == SUGGESTION_TAILLE) {
        st.nOption = nLitValeurChamp(TAILLE);
        // From here on nValeur is the size in the field and no longer the largest one; the next
        // Montre has the suggestion described afresh.
        st.nValeur = nLitValeurChamp(TAILLE_VALEUR);
    }
    if (st.nPlan == SUGGESTION_ESPACE) {
        st.nOption = nLitValeurChamp(ESPACE);
        st.nValeur = nLitValeurChamp(ESPACE_VALEUR);
    }
}

// ---- Actions --------------------------------------------------------------------------------------------------------

void CHarmonie::Suivante() { m_clCorrecteur.bSuggestionSuivante() ? Montre() : OnFerme(); }

void CHarmonie::OnOption()
{
    const bool bTaille = m_stSuggestion.nPlan == SUGGESTION_TAILLE;
    // Stored before the plane is shown again, since MontreTaille and MontreEspace write nOption
    // back to the radio buttons.
    m_stSuggestion.nOption = nLitValeurChamp(bTaille ? TAILLE : ESPACE);
    bTaille ? MontreTaille() : MontreEspace();
}

void CHarmonie::OnApplique()
{
    LitChoix();
    // When the window is lost, Suivante could go on to draw in a view that is gone, so the dialog
    // closes instead.
    m_bPerdu = m_clCorrecteur.eAppliqueRegle(m_stSuggestion) == eEXECUTION::PERDU;
    m_bPerdu ? OnFerme() : Suivante();
}

void CHarmonie::OnIgnore()
{
    m_clCorrecteur.Ignore();
    Suivante();
}

void CHarmonie::OnRetablit()
{
    m_bPerdu = !m_clCorrecteur.bRetablit();
    m_bPerdu ? OnFerme() : Montre();
}

void CHarmonie::OnFerme() { nFermeAvecResultat(DIALOGUE_SANSRESULTAT); }

// ---- The command ----------------------------------------------------------------------------------------------------

void CCorrecteurIHM::Lance(CVueFenetre& clVue, CEFenetre& clFenetre)
{
    constexpr UINT RIEN_FENETRE = 4121, RIEN_SELECTION = 4122;
    std::vector<CEBase*> tabSelection;
    CElementSelectionArrayEx tab;
    // A copy, so that removing descendants below leaves the user's selection as it is.
    tab.Copy(clVue.pGetCalquePoignee()->GetSelection());
    tab.SupprimeDescendants(); // contents move with what holds them
    for (CElementSelection* pcl : tab) tabSelection.push_back(static_cast<CEBase*>(pcl));

    const CSansPoignees clSansPoignees(clVue);
    const CWnd* pclPrincipale = AfxGetMainWnd();
    // A failed preparation ends without a message; the message is for a corrector that has found
    // nothing to suggest.
    if (bPrepare(*static_cast<CDocFenetre*>(clVue.GetDocument()), clFenetre, tabSelection)) {
        if (bSuggestionSuivante()) {
            // Lives in this block so that it outlasts the modal dialog but is gone before Vide
            // empties the corrector that it draws from.
            const CCalqueCorrecteurIHM clCalque(clVue, *this);
            Redessine(clVue);
            CHarmonie(*this, clVue, pclPrincipale ? pclPrincipale->m_hWnd : nullptr).nOuvreModal();
        } else
            nMessageHote(hGetDernierePopupActive(), m_bSelection ? RIEN_SELECTION : RIEN_FENETRE,
                         MB_OK | MB_ICONINFORMATION);
    }
    Vide();
}
