/*
 * Serves two groups of controls in a tab. The class takes the actions of a mask combo, its button
 * and its popup, and hands them to m_clGestion together with the shared m_stInfo. The functions
 * after it show PROP_ETATINITIAL as check boxes: AfficheEtatInitial ticks them from the property,
 * ActiveEtatInitial enables them from it, and ValideEtatInitial reads them back after a click,
 * stores the state and enables them anew.
 */
#include "dialogs/controls/input_mask_controllers.h"

#include "base/containers/name_tables.h"
#include "base/text/text_helpers.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/properties/property_modifier.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

CMasqueSaisieDialChamp::CMasqueSaisieDialChamp(const CXYString& sCombo, CProprieteModifieur& clModifieur,
                                               IFOngletBase* pclOnglet, int nType, IKXDialChamp* pclParent)
    : CKXDialChamp(sCombo, pclParent),
      m_clGestion(clModifieur),
      m_clModifieur(clModifieur),
      m_pclOnglet(pclOnglet),
      m_nType(nType)
{
    m_clGestion.FixeCombo(sCombo);
}

CMasqueSaisieDialChamp::tACTIONS CMasqueSaisieDialChamp::pGetTableActions()
{
    using C = CMasqueSaisieDialChamp;
    constexpr auto pfnBouton = static_cast<stACTIONCHAMP::PFNCONDITION>(&C::bDeSonBouton);
    constexpr auto pfnPopup = static_cast<stACTIONCHAMP::PFNCONDITION>(&C::bDeSonPopup);
    // Built on the first call and shared by all instances, so it holds member pointers and no
    // control name. The conditions tell, at each action, whether it belongs to this instance.
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"MSK", &C::OnMasque, &C::bConcerneNomCourt},
                                {u"ENTERMSK", &C::OnEntree, &C::bConcerneNomCourt},
                                {u"EXITMSK", &C::OnSortie, &C::bConcerneNomCourt},
                                {u"MASQUEMULTI", &C::OnMultilangue, pfnBouton},
                                {u"OnInitPopupMasque", &C::OnInitPopup, pfnPopup},
                                {u"OnUpdateRechercheMasque", &C::OnRecherche, pfnPopup},
                                {u"OnSetBorneComboMaque_BORNE", &C::OnBornes, pfnPopup}});
    return s_cl;
}

bool CMasqueSaisieDialChamp::bDeSonBouton(IKXDialChamp_ValidContext& clContexte)
{
    // A control named X answers to the button BTN_X_MULTI.
    return bMemeNom(clContexte.sGetNom(), sChaineFormatee(u"BTN_%s_MULTI", sGetNom().sGetChaine()));
}

bool CMasqueSaisieDialChamp::bDeSonPopup(IKXDialChamp_ValidContext& clContexte)
{
    // The action names are the same for all mask combos, so the popup must also bear this
    // control's name.
    return clContexte.bDansPopup() && bMemeNom(clContexte.sGetNomPopup(), sGetNom());
}

void CMasqueSaisieDialChamp::OnMasque()
{
    const CXYString sFormat = m_clGestion.AppliqueChoix(m_stInfo, m_nType);
    if (m_pfnChoix) m_pfnChoix(sFormat);
}

void CMasqueSaisieDialChamp::OnMultilangue()
{
    // With a tab, its window and its modifier are used; without one, the control's window and the
    // modifier given to the constructor.
    m_clGestion.OuvreMasqueMultilangue(m_stInfo, m_pclOnglet ? m_pclOnglet->pHandleFenetre() : pGetFenetre(), m_nType,
                                       m_pclOnglet ? *m_pclOnglet->pGetModifieurOnglet() : m_clModifieur);
}

// ---- The popup of numeric masks edits the bounds, too ---------------------------------------------------------------

namespace {
// OnInitPopup and OnBornes both run through these pairs, so a bound added here is shown and
// written back.
constexpr std::pair<int, const char16_t*> BORNES[] = {{PROP_BORNEMIN, u"gsPopupSaisieNumerique_BorneMin"},
                                                      {PROP_BORNEMAX, u"gsPopupSaisieNumerique_BorneMax"}};
}

bool CMasqueSaisieDialChamp::bAvecBornes()
{
    // The tab's fields belong to the root context, not to the popup from which this is called.
    const CGardeContexteChamp clGarde(*pGetRacine());
    return m_pclOnglet && m_stInfo.bTypeNumerique() && !(m_stInfo.nOptionsListe & m_stInfo.LIGNE_SPECIALE) &&
           m_pclOnglet->bChampExiste(m_pclOnglet->sGetNomChampPropriete(PROP_BORNEMIN));
}

void CMasqueSaisieDialChamp::OnInitPopup()
{
    m_clGestion.RemplitTableMasques(m_stInfo);
    if (!bAvecBornes()) return;
    for (const auto& [nId, pszChamp] : BORNES) {
        CXYString sBorne;
        {
            // The guard lasts for this block alone: the property is read in the root context, then
            // the popup's field is written once the popup's context is back.
            const CGardeContexteChamp clGarde(*pGetRacine());
            sBorne = m_pclOnglet->sGetPropriete(nId);
        }
        EcritValeurChamp(pszChamp, sBorne);
    }
    AfficheChamp(u"GR_Bornes");
}

void CMasqueSaisieDialChamp::OnBornes()
{
    for (const auto& [nId, pszChamp] : BORNES) {
        // The popup's field is read before the guard switches to the root. The guard ends with
        // each turn, so the next bound is again read in the popup. A tab is required: OnInitPopup
        // shows the bounds after bAvecBornes has found one.
        const CXYString sBorne = sLitValeurChamp(pszChamp);
        const CGardeContexteChamp clGarde(*pGetRacine());
        m_pclOnglet->SetProprieteTexte(nId, sBorne);
    }
}

// ---- Initial state --------------------------------------------------------------------------------------------------

namespace {
constexpr const char16_t *GRISE = u"INT_EtatInitialGrise", *SAISIE = u"INT_EtatInitialSaisie",
                         *SANS_SELECTION = u"INT_SansSelInitial", *COMPATIBLE = u"INT_ModeCompatible";
constexpr int INITIAL_SAISIE = 0, INITIAL_AFFICHAGE = 1, INITIAL_GRISE = 4, INITIAL_SANSSELECTION = 5;

bool bModeSansSelection(IFOngletBase& clOnglet)
{
    // A value of PROP_ATTMODESAISIE, not to be confused with INITIAL_SANSSELECTION, which is also
    // 5 but belongs to PROP_ETATINITIAL.
    constexpr int MODE_SANSSELECTION = 5;
    return clOnglet.nGetPropriete(PROP_ATTMODESAISIE) == MODE_SANSSELECTION;
}

void AjouteBulle(const char16_t* pszChamp, const std::u16string& sTexte)
{
    const std::u16string sBulle = sLitPropChaineChamp(pszChamp, PROP_BULLE).sGetChaine();
    // Showing the state again must not repeat the text: adding B to A gives two lines, and a
    // second call finds B and writes nothing. An empty text is found at once, so it changes
    // nothing either.
    if (sBulle.find(sTexte) == sBulle.npos)
        EcritPropChamp(pszChamp, PROP_BULLE, (sBulle.empty() ? sTexte : sBulle + u"\r\n" + sTexte).c_str());
}

void Active(IFOngletBase& clOnglet, const char16_t* pszChamp, bool bActif)
{
    if (bActif)
        clOnglet.ActiveChamp(pszChamp);
    else
        DesactiveChamp(pszChamp);
}

int nLitEtatInitial(IFOngletBase& clOnglet, int nActuel)
{
    // The order decides when several boxes are ticked: greyed wins over input, and input over no
    // selection.
    if (nLitValeurChamp(GRISE)) return INITIAL_GRISE;
    if (nLitValeurChamp(SAISIE)) return INITIAL_SAISIE;
    const char16_t* pszCase = bModeSansSelection(clOnglet) ? COMPATIBLE : SANS_SELECTION;
    // When the dialog lacks the box for this mode, the stored state speaks for it: a 5 stays 5
    // instead of falling back to 1.
    const bool bSansSelection = bChampExiste(pszCase) ? nLitValeurChamp(pszCase) : nActuel == INITIAL_SANSSELECTION;
    return bSansSelection ? INITIAL_SANSSELECTION : INITIAL_AFFICHAGE;
}
} // namespace

void InitEtatInitial(IFOngletBase& clOnglet)
{
    constexpr int FONCTION_SAISIE = 14;
    // Comes before the filter, because it ends by enabling the boxes and could undo what the
    // filter sets.
    AfficheEtatInitial(clOnglet);
    if (IFilterFoncEd* pclFiltre = clOnglet.pGetModifieur()->pGetFiltre())
        nAppliqueEtatFiltre(SAISIE, stFiltreFoncPourElement(*pclFiltre, FONCTION_SAISIE, clOnglet.pGetObjetFenetre(),
                                                            clOnglet.pGetElement()));
}

void AfficheEtatInitial(IFOngletBase& clOnglet)
{
    const int nEtat = clOnglet.nGetPropriete(PROP_ETATINITIAL);
    const bool bMode = bModeSansSelection(clOnglet), bSansSelection = nEtat == INITIAL_SANSSELECTION;
    EcritValeurChampEntier(GRISE, nEtat == INITIAL_GRISE);
    EcritValeurChampEntier(SAISIE, nEtat == INITIAL_SAISIE);
    EcritValeurChampEntier(SANS_SELECTION, bSansSelection && !bMode);
    // State 5 outside the matching mode keeps the box in sight; otherwise it appears while Ctrl is
    // held down, which GetKeyState reports as a negative value.
    AfficheMasqueChamp(SANS_SELECTION, (bSansSelection && !bMode) || GetKeyState(VK_CONTROL) < 0);
    if (bChampExiste(COMPATIBLE)) EcritValeurChampEntier(COMPATIBLE, bSansSelection && bMode);
    const CXYString sBulle = sLitPropChaineChamp(clOnglet.sGetNomChampPropriete(PROP_ETATINITIAL), PROP_BULLE);
    for (const char16_t* pszCase : {GRISE, SAISIE, SANS_SELECTION}) AjouteBulle(pszCase, sBulle.sGetChaine());
    ActiveEtatInitial(clOnglet);
}

void ActiveEtatInitial(IFOngletBase& clOnglet)
{
    if (!bChampExiste(SAISIE)) return;
    const int nEtat = clOnglet.nGetPropriete(PROP_ETATINITIAL);
    const bool bMode = bModeSansSelection(clOnglet);
    const bool bAffichage = nEtat == INITIAL_AFFICHAGE || nEtat == INITIAL_SANSSELECTION;
    // Unticked as well as disabled, so that leaving the greyed state doesn't bring input back.
    // From 0, ticking greyed stores 4 and clears this box; unticking greyed then gives 1.
    if (nEtat == INITIAL_GRISE) EcritValeurChampEntier(SAISIE, 0);
    Active(clOnglet, SAISIE, nEtat != INITIAL_GRISE);
    Active(clOnglet, SANS_SELECTION, bAffichage && !bMode);
    if (bChampExiste(COMPATIBLE)) Active(clOnglet, COMPATIBLE, bAffichage && bMode);
}

void ValideEtatInitial(IFOngletBase& clOnglet)
{
    constexpr int TRAITEMENT_MODIFICATION = 17;
    const int nActuel = clOnglet.nGetPropriete(PROP_ETATINITIAL);
    if (const int nEtat = nLitEtatInitial(clOnglet, nActuel); nEtat != nActuel) {
        clOnglet.SetProprieteEntier(PROP_ETATINITIAL, nEtat);
        // Runs after the property is set, and not at all when the state is unchanged.
        nExecuteProcedureEx(clOnglet.sGetNomChampPropriete(PROP_ETATINITIAL), TRAITEMENT_MODIFICATION);
    }
    ActiveEtatInitial(clOnglet);
    clOnglet.MetAJourUIChamp();
}
