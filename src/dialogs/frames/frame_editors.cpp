/*
 * Shows and changes the rounding of selected corners and the thickness, type and colour of
 * selected lines. Both editors hang on one CKXDialEditCadreMain, whose masks say which records of
 * its frame description count and whose callbacks bring a refresh. A user's input goes the other
 * way: an action reads the controls, writes to the records and calls m_tabSurModification, which
 * redraws the surface. AssocieCadre has to come first, since without a surface the selection
 * counts as empty and a refresh does nothing. The static functions for thickness and type are also
 * used by the round frame's editor.
 */
#include "dialogs/frames/frame_editors.h"

#include "dialogs/frames/frame_selection_popup.h"
#include "dialogs/runtime/list_rows_and_questions.h"

#include <optional>

namespace {

constexpr UINT TEXTE_AUCUNE_BORDURE = 23627, TEXTE_TOUTES_BORDURES = 23628, TEXTE_AUCUN_COIN = 23636,
               TEXTE_TOUS_COINS = 23637;
constexpr unsigned TOUS = 0xF;
constexpr DWORD COULEURS_TRAIT = 0x43;
constexpr const char16_t *LARGEUR = u"SAI_LargeurArrondi", *HAUTEUR = u"SAI_HauteurArrondi",
                         *EPAISSEUR = u"SAI_Epaisseur", *EPAISSEURS = u"ZR_Epaisseur", *TYPES = u"ZR_TypeTrait",
                         *VALEUR_EPAISSEUR = u"ATT_ValeurEpaisseur", *VALEUR_TYPE = u"ATT_ValeurTypeTrait";

// The picture of each set of selected corners, and of lines.
constexpr int IMAGES_TRAITS = 68, IMAGES_COINS = 69;
// The index is the mask of the selection, so both tables need 16 entries: corners 0 and 3 give
// mask 9 and picture 11, no corner gives entry 0 and all four give entry 15.
constexpr int s_tabImagesCoins[] = {1, 3, 4, 9, 6, 7, 12, 13, 5, 11, 8, 14, 10, 16, 15, 2};
constexpr int s_tabImagesTraits[] = {33, 35, 36, 41, 37, 39, 42, 48, 38, 43, 40, 47, 44, 46, 45, 34};

// The position is the line's number: nCotesBascule turns it into sides, and Rafraichit tests the
// bit of the same number. Another order would press the wrong buttons.
constexpr const char16_t* s_tabBascules[] = {u"BTN_ToggleLeft", u"BTN_ToggleTop", u"BTN_ToggleRight",
                                             u"BTN_ToggleBottom"};

// ---- Update procedures, from the function that tells the selection

using PFNCHOISIS = unsigned (*)(void*);

void Active(CKXDialUICmd& cl, bool bActif, UINT nIdRaison = 0)
{
    cl.m_eEtat = bActif ? CKXDialUICmd::eETAT::ACTIF : CKXDialUICmd::eETAT::GRISE;
    cl.m_nIdRaison = nIdRaison;
}

// The selection function is a template argument so that each use becomes a plain function that
// AjouteProc can take. The pointer must be the controller itself, because nChoisis casts it back.
template <PFNCHOISIS pfn, UINT nIdAucun>
void SiUnChoisi(void* p, CKXDialUICmd& cl)
{
    Active(cl, pfn(p) != 0, nIdAucun);
}

template <PFNCHOISIS pfn, unsigned nZones, UINT nIdRaison = 0>
void SiNonChoisis(void* p, CKXDialUICmd& cl)
{
    // Greyed once every zone of the command is already selected, as it would have no new target.
    // For nZones 2, a selection of 3 greys it and a selection of 1 leaves it active.
    Active(cl, (pfn(p) & nZones) != nZones, nIdRaison);
}

template <PFNCHOISIS pfn, UINT nIdAucun, UINT nIdTous>
void SiCertainsChoisis(void* p, CKXDialUICmd& cl)
{
    // Applying to others needs a selected zone to start from and an unselected one to go to. The
    // reason follows the side that failed: all are selected, or none is.
    Active(cl, pfn(p) != 0 && pfn(p) != TOUS, pfn(p) ? nIdTous : nIdAucun);
}

// What all selected records have in common; nothing when they differ, or none is selected.
template <class T, class F>
auto valeurCommune(const std::array<T, 4>& tab, unsigned nChoisis, F fValeur)
{
    // An empty optional means both "none yet" and "no common value", so a difference has to return
    // at once. With mask 5, values 4 and 4 in records 0 and 2 give 4, while 4 and 6 give nothing.
    std::optional<std::decay_t<std::invoke_result_t<F, const T&>>> valeur;
    for (int i = 0; i < 4; ++i) {
        if (!(nChoisis >> i & 1)) continue;
        if (valeur && *valeur != std::invoke(fValeur, tab[i])) return decltype(valeur)();
        valeur = std::invoke(fValeur, tab[i]);
    }
    return valeur;
}

tCOTES nCotesBascule()
{
    // The running control is recognised by its name, whatever the case of its letters. Any other
    // control gives 0, which matches no zone, so that the surface does nothing.
    for (int i = 0; i < 4; ++i)
        if (_wcsicmp(sNomChampEnCours(), s_tabBascules[i]) == 0) return nCotesTrait(i);
    return 0;
}

void DonneCouleur(STTraitCadre& st)
{
    // A line that is to be seen can't keep a colour that draws nothing, so it becomes black.
    if (st.cl == COULEUR_TRANSPARENT || st.cl == COULEUR_SANS) st.cl = 0;
}

void RendVisible(STTraitCadre& st)
{
    // Choosing a type or a colour for a line without thickness would otherwise show nothing. A
    // thickness that is already there is kept.
    if (st.dEpaisseur < 0.00001) st.dEpaisseur = 0.1;
    st.bVisible = true;
}

void SelectionneValeur(const char16_t* pszZone, const char16_t* pszAttribut, int nValeur)
{
    // A negative value is never looked for: it means that there is nothing to show, and deselects
    // the list just as a value without a row does.
    const int nLigne = nValeur < 0 ? 0 : nZoneRepeteeCherche(pszAttribut, nValeur);
    nLigne > 0 ? nZoneRepeteeSelectionne(pszZone, nLigne) : nZoneRepeteeDeselectionne(pszZone);
}

// A sample of a line, drawn by the marks of a row: lengths of dashes and gaps in turn.
CXYString sEchantillonTrait(int nEpaisseur, int nLongueur, std::initializer_list<int> tabMotif)
{
    // Even steps are dashes, odd ones gaps. For a length of 41 and the pattern 7, 3 the dashes run
    // from 4 to 11, 14 to 21, 24 to 31 and 34 to 41. A pattern with a single entry must reach the
    // end in one step, or gaps of the same length would follow.
    CXYString sTexte;
    for (int x = 4, i = 0, y = 10 - nEpaisseur / 2; x < nLongueur; x += tabMotif.begin()[i++ % tabMotif.size()])
        if (i % 2 == 0)
            sTexte.nAjouteFormate(u"\033R(%d,%d,%d,%d,RVB(0,0,0),RVB(0,0,0))", x, y,
                                  std::min(nLongueur, x + tabMotif.begin()[i % tabMotif.size()]), y + nEpaisseur);
    return sTexte;
}

} // namespace

// ---- Choosing lines or corners -------------------------------------------------------------------------------------

template <bool bCoins>
void CKXDialPopupSelectTraitCoin::OnOuvreSelection()
{
    RECT rc{};
    GetWindowRect(pHandleChamp(MOIMEME), &rc);
    CFPopupSelectionCadreTrait clPopup(pGetFenetre(), bCoins, !bCoins, m_pclSurface);
    clPopup.OuvreSur(rc);
}

CKXDialChamp::tACTIONS CKXDialPopupSelectTraitCoin::pGetTableActions()
{
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnOuvreSelectionTrait", &CKXDialPopupSelectTraitCoin::OnOuvreSelection<false>},
                                {u"OnOuvreSelectionCoin", &CKXDialPopupSelectTraitCoin::OnOuvreSelection<true>}});
    return s_cl;
}

// ---- Corners -------------------------------------------------------------------------------------------------------

CKXDialEditCadreCoin::CKXDialEditCadreCoin(const CXYString& sNom, IKXDialChamp* pclParent)
    : CKXDialChamp(sNom, pclParent)
{
    // The masks 1, 2, 4 and 8 must be those that the matching actions pass to OnApplique, and the
    // bits that the surface sets for corners 0 to 3. Otherwise a command would be greyed for one
    // corner and change another.
    m_clUpdateUI.AjouteProc(u"BTN_ApplyTo", SiCertainsChoisis<nChoisis, TEXTE_AUCUN_COIN, TEXTE_TOUS_COINS>);
    m_clUpdateUI.AjouteProc(u"CTX_AppiqTousCoins", SiNonChoisis<nChoisis, TOUS, TEXTE_TOUS_COINS>);
    m_clUpdateUI.AjouteProc(u"CTX_AppliqTopLeft", SiNonChoisis<nChoisis, 1>);
    m_clUpdateUI.AjouteProc(u"CTX_AppliqTopRight", SiNonChoisis<nChoisis, 2>);
    m_clUpdateUI.AjouteProc(u"CTX_AppliqBottomLeft", SiNonChoisis<nChoisis, 4>);
    m_clUpdateUI.AjouteProc(u"CTX_AppliqBottomRight", SiNonChoisis<nChoisis, 8>);
    for (const char16_t* pszGroupe : {u"GR_FF_LargeurArrondi", u"GR_FF_HauteurArrondi"})
        m_clUpdateUI.AjouteProc(pszGroupe, SiUnChoisi<nChoisis, TEXTE_AUCUN_COIN>);
}

unsigned CKXDialEditCadreCoin::nChoisis(void* pThis)
{
    // Without a surface nothing counts as selected, which greys the radius inputs and the button
    // that applies them to other corners.
    const CKXDialEditCadreMain* pclSurface = static_cast<CKXDialEditCadreCoin*>(pThis)->m_pclSurface;
    return pclSurface ? pclSurface->nGetCoinsChoisis() : 0;
}

CKXDialChamp::tACTIONS CKXDialEditCadreCoin::pGetTableActions()
{
    using C = CKXDialEditCadreCoin;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(), {{u"OnModifCoin", &C::OnModifCoin},
                                                                  {u"OnAppliqueTousCoins", &C::OnApplique<TOUS>},
                                                                  {u"OnAppliqueTopLeft", &C::OnApplique<1>},
                                                                  {u"OnAppliqueTopRight", &C::OnApplique<2>},
                                                                  {u"OnAppliqueBottomLeft", &C::OnApplique<4>},
                                                                  {u"OnAppliqueBottomRight", &C::OnApplique<8>}});
    return s_cl;
}

void CKXDialEditCadreCoin::AssocieCadre(CKXDialEditCadreMain& clSurface)
{
    // The pointer is still null on the first call only, so the callbacks are attached once. Moved
    // corners are listened to as well, so that the radii follow a drag.
    if (!m_pclSurface)
        for (tCALLBACKSVOID* ptab : {&clSurface.m_tabSurSelection, &clSurface.m_tabSurCoinDeplace})
            AjouteCallBack(*ptab, this, &CKXDialEditCadreCoin::Rafraichit);
    m_pclSurface = m_clSelection.m_pclSurface = &clSurface;
}

void CKXDialEditCadreCoin::Rafraichit()
{
    if (!m_pclSurface || !m_pclSurface->pGetCadre() || !m_bInitialise) return;
    // The call can come from the surface's callbacks, while names mean another controller's
    // controls. The guard makes the names below mean this one's until the method ends.
    const CGardeContexteChamp clGarde(*this);
    const unsigned nCoins = nChoisis(this);
    EcritValeurChamp(m_clSelection.sGetNom(), sImageElement(IMAGES_COINS, s_tabImagesCoins[nCoins]));
    for (const auto& [pszChamp, pdRayon] :
         {std::pair(LARGEUR, &STCoinCadre::dLargeur), {HAUTEUR, &STCoinCadre::dHauteur}}) {
        // Corners that differ empty the input, which Applique reads as "leave it". With no corner
        // selected the input keeps its last text.
        if (const auto dRayon = valeurCommune(m_pclSurface->pGetCadre()->tabCoins, nCoins, pdRayon))
            EcritValeurChampEntier(pszChamp, static_cast<int>(dLongueurCadre(*dRayon)));
        else if (nCoins)
            EcritValeurChamp(pszChamp, u"");
    }
    m_clUpdateUI.nMetAJour();
}

// An input that is empty, because the corners differ there, leaves each corner its radius.
void CKXDialEditCadreCoin::Applique(unsigned nCoins)
{
    if (!m_pclSurface || !nCoins) return;
    for (int i = 0; i < 4; ++i) {
        if (!(nCoins >> i & 1)) continue;
        STCoinCadre& st = m_pclSurface->pGetCadre()->tabCoins[i];
        if (!sLitValeurChamp(LARGEUR).bEstVide()) st.dLargeur = nLitValeurChamp(LARGEUR);
        if (!sLitValeurChamp(HAUTEUR).bEstVide()) st.dHauteur = nLitValeurChamp(HAUTEUR);
        // One radius above 0 is enough to round the corner; with both at 0 it is square. The flag
        // follows from the radii here, so whoever changes these must set it too.
        st.bArrondi = st.dLargeur > 0 || st.dHauteur > 0;
    }
    nAppelleCallBacks(m_tabSurModification);
}

// ---- Thickness and type of a line ----------------------------------------------------------------------------------

void CKXDialEditCadreTrait::RemplitListes()
{
    constexpr int EPAISSEUR_MAXI = 5, COURT = 26, LONG = 41;
    // Lists are emptied first, so that filling them again doesn't double the rows. The part after
    // the tab is the value that is later searched for and read.
    nZoneRepeteeVide(EPAISSEURS);
    for (int n = 0; n <= EPAISSEUR_MAXI; ++n)
        nZoneRepeteeAjoute(EPAISSEURS, sChaineFormatee(u"%s\t%d", n ? sEchantillonTrait(n, COURT, {COURT}) : u"0", n));
    nZoneRepeteeVide(TYPES);
    // The four patterns take successive numbers from TRAIT_CONTINU on, so their order must follow
    // that of the line types.
    int nType = TRAIT_CONTINU;
    for (const std::initializer_list<int> tabMotif : {std::initializer_list<int>{LONG}, {7, 3}, {2, 2}, {7, 3, 2, 3}})
        nZoneRepeteeAjoute(TYPES, sChaineFormatee(u"%s\t%d", sEchantillonTrait(2, LONG, tabMotif), nType++));
}

void CKXDialEditCadreTrait::AfficheTypeTrait(int nType) { SelectionneValeur(TYPES, VALEUR_TYPE, nType); }

int CKXDialEditCadreTrait::nLitTypeTraitSelectionne()
{
    const int nLigne = nZoneRepeteeSelection(TYPES, 1);
    // 0 stands for no type, and callers take it as a reason to change none.
    return nLigne < 1 ? 0 : nLitValeurChampInd(VALEUR_TYPE, nLigne);
}

void CKXDialEditCadreTrait::AfficheEpaisseur(bool bSaisie, double dEpaisseur)
{
    // The input is written only on request, so that it isn't changed under the user's hands. The
    // row always follows, and a negative thickness deselects it.
    const int nEpaisseur = static_cast<int>(dLongueurCadre(dEpaisseur));
    if (bSaisie) EcritValeurChampEntier(EPAISSEUR, nEpaisseur);
    SelectionneValeur(EPAISSEURS, VALEUR_EPAISSEUR, dEpaisseur < 0 ? -1 : nEpaisseur);
}

double CKXDialEditCadreTrait::LitEpaisseurSaisie()
{
    // A typed 3 gives 3. An input at 0 counts as a real 0 only when a row is selected; with no row
    // it gives -1, the sign for no thickness at all, which OnApplique doesn't pass on.
    const int nEpaisseur = nLitValeurChamp(EPAISSEUR);
    return nEpaisseur > 0 ? nEpaisseur : nZoneRepeteeSelection(EPAISSEURS, 1) > 0 ? 0 : -1;
}

void CKXDialEditCadreTrait::CopieEpaisseurChoisie()
{
    if (const int nLigne = nZoneRepeteeSelection(EPAISSEURS, 1); nLigne > 0)
        EcritValeurChampEntier(EPAISSEUR, nLitValeurChampInd(VALEUR_EPAISSEUR, nLigne));
}

// ---- Lines ---------------------------------------------------------------------------------------------------------

CKXDialEditCadreTrait::CKXDialEditCadreTrait(const CXYString& sNom, IKXDialChamp* pclParent)
    : CKXDialChamp(sNom, pclParent), m_clCouleur(u"COMBO_COULEUR_TRAIT", this, COULEURS_TRAIT)
{
    m_clCouleur.m_tabSurChoix.push_back(
        clCreeCompte<CImplSimpleCallBack_1Param<CKXDialEditCadreTrait, CKXDialComboCouleur*>>(
            this, &CKXDialEditCadreTrait::OnCouleur));
    for (const char16_t* pszChamp : {TYPES, u"GR_FF_Epaisseur", u"COMBO_COULEUR_TRAIT"})
        m_clUpdateUI.AjouteProc(pszChamp, SiUnChoisi<nChoisis, TEXTE_AUCUNE_BORDURE>);
    m_clUpdateUI.AjouteProc(u"BTN_ApplyTo", SiCertainsChoisis<nChoisis, TEXTE_AUCUNE_BORDURE, TEXTE_TOUTES_BORDURES>);
    m_clUpdateUI.AjouteProc(u"CTX_AppliqTous", SiNonChoisis<nChoisis, TOUS, TEXTE_TOUTES_BORDURES>);
    // The sides of a line serve as its mask here, so nCotesTrait has to give the very bit that
    // nGetTraitsChoisis sets for that line. The actions further down rely on the same match.
    m_clUpdateUI.AjouteProc(u"CTX_AppliqLeft", SiNonChoisis<nChoisis, nCotesTrait(COTECADRE_GAUCHE)>);
    m_clUpdateUI.AjouteProc(u"CTX_AppliqTop", SiNonChoisis<nChoisis, nCotesTrait(COTECADRE_HAUT)>);
    m_clUpdateUI.AjouteProc(u"CTX_AppliqRight", SiNonChoisis<nChoisis, nCotesTrait(COTECADRE_DROITE)>);
    m_clUpdateUI.AjouteProc(u"CTX_AppliqBottom", SiNonChoisis<nChoisis, nCotesTrait(COTECADRE_BAS)>);
}

unsigned CKXDialEditCadreTrait::nChoisis(void* pThis)
{
    const CKXDialEditCadreMain* pclSurface = static_cast<CKXDialEditCadreTrait*>(pThis)->m_pclSurface;
    return pclSurface ? pclSurface->nGetTraitsChoisis() : 0;
}

void CKXDialEditCadreTrait::AssocieCadre(CKXDialEditCadreMain& clSurface)
{
    // Dragging a corner changes no line, so the selection is all that is listened to.
    if (!m_pclSurface) AjouteCallBack(clSurface.m_tabSurSelection, this, &CKXDialEditCadreTrait::RafraichitTout);
    m_pclSurface = m_clSelection.m_pclSurface = &clSurface;
}

void CKXDialEditCadreTrait::OnApresInitChamps()
{
    // The refresh selects rows by their values, so the lists must have been filled.
    RemplitListes();
    RafraichitTout();
}

void CKXDialEditCadreTrait::Rafraichit(bool bSaisie)
{
    if (!m_pclSurface || !m_pclSurface->pGetCadre() || !m_bInitialise) return;
    const CGardeContexteChamp clGarde(*this);
    const unsigned nTraits = nChoisis(this);
    const auto& tabTraits = m_pclSurface->pGetCadre()->tabTraits;
    // A hidden line counts as 0, whatever thickness it still stores. A hidden line that stores 3
    // and a visible one of 3 therefore differ, and no row is selected.
    const auto dEpaisseur = [](const STTraitCadre& st) { return st.bVisible ? st.dEpaisseur : 0; };
    EcritValeurChamp(m_clSelection.sGetNom(), sImageElement(IMAGES_TRAITS, s_tabImagesTraits[nTraits]));
    AfficheTypeTrait(valeurCommune(tabTraits, nTraits, &STTraitCadre::nType).value_or(0));
    AfficheEpaisseur(bSaisie && nTraits, valeurCommune(tabTraits, nTraits, dEpaisseur).value_or(-1));
    AfficheCouleur(valeurCommune(tabTraits, nTraits, &STTraitCadre::cl).value_or(COULEUR_AUTOMATIQUE));
    // The buttons are set from the mask, since lines can also be picked on the surface or in the
    // popup.
    for (int i = 0; i < 4; ++i) EcritPropChamp(s_tabBascules[i], PROP_ENFONCE, (nTraits >> i & 1) != 0);
    m_clUpdateUI.nMetAJour();
}

void CKXDialEditCadreTrait::AfficheCouleur(COLORREF cl)
{
    constexpr COLORREF BLANC = 0xFFFFFF;
    // Resolved colours below white are shown as they are; white and anything above it give 0,
    // black. The automatic colour is what Rafraichit passes when the lines differ or none is
    // selected, so the combo then shows no colour.
    const COLORREF clResolue = nResoutCouleur(cl);
    EcritPropChamp(u"LIB_Epaisseur", PROP_COULEURFOND, clResolue < BLANC ? static_cast<int>(clResolue) : 0);
    m_clCouleur.clGetOption().SelectionneCouleur(cl == COULEUR_AUTOMATIQUE ? COULEUR_SANS : cl);
}

template <class F>
void CKXDialEditCadreTrait::Modifie(unsigned nTraits, bool bSaisie, F fModifie)
{
    // An empty mask, or no surface, changes no record, but the callbacks and the refresh still
    // follow, and the refresh puts the controls back to what the records say. Records are written
    // before either, so both see the new values.
    for (int i = 0; i < 4; ++i)
        if (m_pclSurface && nTraits >> i & 1) fModifie(m_pclSurface->pGetCadre()->tabTraits[i]);
    nAppelleCallBacks(m_tabSurModification);
    Rafraichit(bSaisie);
}

void CKXDialEditCadreTrait::OnSelectEpaisseur()
{
    CopieEpaisseurChoisie();
    OnModifEpaisseur();
}

void CKXDialEditCadreTrait::OnModifEpaisseur()
{
    const int nEpaisseur = nLitValeurChamp(EPAISSEUR);
    // False keeps the refresh from rewriting the input that is being typed in. A thickness of 0
    // hides the line and leaves its colour; a positive one shows it, in black if it had no visible
    // colour.
    Modifie(nChoisis(this), false, [&](STTraitCadre& st) {
        st.dEpaisseur = nEpaisseur;
        st.bVisible = nEpaisseur > 0;
        if (st.bVisible) DonneCouleur(st);
    });
}

void CKXDialEditCadreTrait::OnSelectTypeTrait()
{
    const int nType = nLitTypeTraitSelectionne();
    // Without a selected type the mask is 0, so that no line gets type 0. With one, a line of
    // thickness 0 becomes visible at 0.1, and black if its colour draws nothing.
    Modifie(nType ? nChoisis(this) : 0, true, [&](STTraitCadre& st) {
        st.nType = nType;
        RendVisible(st);
        DonneCouleur(st);
    });
}

void CKXDialEditCadreTrait::OnCouleur(CKXDialComboCouleur*)
{
    const COLORREF cl = m_clCouleur.clGetOption().nGetCouleurSelectionneeNormalisee();
    // DonneCouleur is left out on purpose here: a transparent colour that the user picks must
    // stay.
    Modifie(nChoisis(this), true, [&](STTraitCadre& st) {
        st.cl = cl;
        RendVisible(st);
    });
}

// What the selected lines don't agree on isn't passed on.
template <unsigned nTraits>
void CKXDialEditCadreTrait::OnApplique()
{
    const COptionCouleurEx& clCouleur = m_clCouleur.clGetOption();
    // The values come from the controls, not from a selected line, and go to the lines of nTraits,
    // selected or not. A thickness of -1, an invalid colour or type 0 leaves the target its own
    // value, while a thickness of 0 hides it.
    const double dEpaisseur = LitEpaisseurSaisie();
    const int nType = nLitTypeTraitSelectionne();
    Modifie(nTraits, true, [&](STTraitCadre& st) {
        if (dEpaisseur >= 0) st.dEpaisseur = dEpaisseur, st.bVisible = dEpaisseur > 0;
        if (clCouleur.bSelectionValide()) st.cl = clCouleur.nGetCouleurSelectionneeNormalisee();
        if (nType) st.nType = nType;
    });
}

void CKXDialEditCadreTrait::OnToggleSelectionTrait()
{
    if (!m_pclSurface) return;
    const tCOTES nCotes = nCotesBascule();
    // The button's new state says what to do, so a line that was already picked elsewhere isn't
    // flipped by mistake. The surface's callback then refreshes all four buttons.
    nLitPropEntierChamp(MOIMEME, PROP_ENFONCE) ? m_pclSurface->SelectionneZone(nCotes)
                                               : m_pclSurface->DeselectionneZone(nCotes);
}

template <bool bDebut>
void CKXDialEditCadreTrait::OnSurvolTrait()
{
    // Both events share this code. Hovering a button lights its line on the surface and changes
    // neither the selection nor the frame.
    if (m_pclSurface)
        bDebut ? m_pclSurface->DebutSurvolZone(nCotesBascule()) : m_pclSurface->FinSurvolZone(nCotesBascule());
}

CKXDialChamp::tACTIONS CKXDialEditCadreTrait::pGetTableActions()
{
    using C = CKXDialEditCadreTrait;
    constexpr auto SI = &CKXDialChamp::bConcerneContexte;
    // The first three names also stand in the table of CKXDialEditCadreTraitSimple, and carry the
    // condition SI in both. The table is static: it is built at the first call and shared by all
    // instances.
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnSelectEpaisseur", &C::OnSelectEpaisseur, SI},
                                {u"OnModifEpaisseur", &C::OnModifEpaisseur, SI},
                                {u"OnSelectTypeTrait", &C::OnSelectTypeTrait, SI},
                                {u"OnAppliqueTousTraits", &C::OnApplique<TOUS>},
                                {u"OnAppliqueLeft", &C::OnApplique<nCotesTrait(COTECADRE_GAUCHE)>},
                                {u"OnAppliqueTop", &C::OnApplique<nCotesTrait(COTECADRE_HAUT)>},
                                {u"OnAppliqueRight", &C::OnApplique<nCotesTrait(COTECADRE_DROITE)>},
                                {u"OnAppliqueBottom", &C::OnApplique<nCotesTrait(COTECADRE_BAS)>},
                                {u"OnToggleSelectionTrait", &C::OnToggleSelectionTrait},
                                {u"OnDebutSurvolTrait", &C::OnSurvolTrait<true>},
                                {u"OnFinSurvolTrait", &C::OnSurvolTrait<false>}});
    return s_cl;
}
