/*
 * Lets the user pick a binding in a tree that drops down from a combo, and brings the choice back
 * as a path or as a chain of links. Opening fills the tree, notes the combo's value and selects
 * it; each change in the tree or the links then goes through MajBoutons, which decides the value
 * to give back, and closing shows that value and calls the registered functions. The combo holds a
 * single row whose value is the binding, while its text may carry marks or colours. It stands in
 * the dialog behind the popup, so code that runs for the popup must switch context before it
 * touches the combo. The functions at the end install what the tree offers.
 */
#include "binding/dialogs/binding_popups.h"

#include "base/containers/name_tables.h"
#include "binding/model/link_texts.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "module/services/text_ids.h"

namespace {
constexpr const char16_t *ARBRE = u"TV_VARIABLES", *INDICES = u"TABLE_IndiceEnumerateurs",
                         *VALIDE = u"BTN_SelectVariable", *LIENS = u"BTN_Multi", *GR_LIENS = u"GR_Liens",
                         *CHOIX = u"SAI_Choix", *IMAGE_AUCUN = u"FENAUCUN.BMP";
} // namespace

// The names of the tree and of its index table are fixed, so every combo built here works on popup
// controls of the same names, each through its own tree object.
CComboPopupElementLiaison::CComboPopupElementLiaison(const CXYString& sCombo, CGestionElementLiaison& clGestion,
                                                     IKXDialChamp* pclParent)
    : CKXDialChamp(sCombo, pclParent), m_sCombo(sCombo), m_clGestion(clGestion), m_clArbre(ARBRE, INDICES, clGestion)
{
}

CKXDialChamp::tACTIONS CComboPopupElementLiaison::pGetTableActions()
{
    using C = CComboPopupElementLiaison;
    // Built once, on the first call, on top of the actions of the base class.
    static const CActions s_cl(
        CKXDialChamp::pGetTableActions(),
        {{u"TVCONTENUSELECT", &C::OnSelection, &CKXDialChamp::bConcerneContexte},
         {u"TVCONTENUDEROULE", &C::OnDeroulement, &CKXDialChamp::bConcerneContexte},
         {u"OPENCBVAR", &C::OnOuvre, &CKXDialChamp::bConcerneContexte},
         {u"CLOSECBVAR", &C::OnFerme, &CKXDialChamp::bConcerneContexte},
         {u"MODIFINDICEENUMERATEURCONTENU", &C::OnModifIndice, &CKXDialChamp::bConcerneContexte}});
    return s_cl;
}

// ---- Value ----------------------------------------------------------------------------------------------------------

CXYString CComboPopupElementLiaison::sGetValeur() const
{
    // Rows count from 1, so 0 or less means no selection. There is no context guard here: a caller
    // that runs for the popup sets one first, as OnOuvre does. The value is read rather than the
    // text of the row, which may be marked or coloured.
    const int nLigne = nListeSelectionN(m_sCombo, 1);
    return nLigne > 0 ? sLitPropChaineChampInd(m_sCombo, nLigne, PROP_VALEUR) : CXYString();
}

// False for the row that stands for no choice: it is selected, but its value is empty.
bool CComboPopupElementLiaison::bGetTexteValeur(CXYString& sValeur)
{
    const CGardeContexteChamp clContexte(*this);
    sValeur = sGetValeur();
    return !sValeur.bEstVide();
}

bool CComboPopupElementLiaison::bASelection() const { return nListeSelectionN(m_sCombo, 1) > 0; }
void CComboPopupElementLiaison::Vide() { nListeVide(m_sCombo); }

CPtrElementLiaison CComboPopupElementLiaison::pGetElementSelection()
{
    return m_clGestion.pChercheElement(sGetValeur());
}

// Shows that nothing is chosen, with a selected row of empty value; bASelection is therefore true
// afterwards. The result is true because no choice is a valid one, so OnFerme also runs the
// validation functions for it.
bool CComboPopupElementLiaison::MajAffichage()
{
    const CGardeContexteChamp clContexte(*this);
    Vide();
    AjouteElementListeTexteValeurChaine(m_sCombo, sTexteRessource(TEXTE_AUCUNCHOIX), IMAGE_AUCUN, u"");
    nListeSelectionne(m_sCombo, 1);
    EcritPropChamp(m_sCombo, PROP_BULLE, u"");
    return true;
}

// What is gone stays the value, and is shown as such.
bool CComboPopupElementLiaison::bAffiche(const CXYString& sTexte, const CXYString& sValeur, const CXYString& sChemin)
{
    const CGardeContexteChamp clContexte(*this);
    const CXYString sNom = sTexteVue(pszSansDeuxPoints(sTexte.sGetChaine()));
    // A chain passes the path of its last element, as its own value is no path to look up.
    const CPtrElementLiaison clElement = m_clGestion.pChercheElement(sChemin.bEstVide() ? sValeur : sChemin);
    CXYString s = sNom;
    // A missing element gets its own text and makes the result false; a deprecated one is only
    // marked and still counts as found.
    if (!clElement)
        s = sTexteAbsente(sNom);
    else if (clElement->bEstDeconseille())
        s = sTexteListeMarque(s, static_cast<COLORREF>(nLitPropEntierChamp(m_sCombo, PROP_COULEURFOND)),
                              static_cast<COLORREF>(nLitPropEntierChamp(m_sCombo, PROP_COULEUR)));
    // The list is emptied first, which keeps it at one row and makes selecting row 1 right.
    Vide();
    AjouteElementListeTexteValeurChaine(m_sCombo, s, clElement ? clElement->pszGetImage() : CXYString(IMAGE_AUCUN),
                                        sValeur);
    nListeSelectionne(m_sCombo, 1);
    // The tooltip gets the name without the mark for a missing or deprecated element.
    EcritPropChamp(m_sCombo, PROP_BULLE, sNom);
    return bool(clElement);
}

// Shows an index after the enumerator when the value lies under it. With the enumerator "::Tab",
// the value "::Tab.Nom" is shown as "Tab[n].Nom", with [n] in its own colour; the value kept in
// the row stays "::Tab.Nom".
bool CComboPopupElementLiaison::bAfficheValeur(const CXYString& sValeur)
{
    if (sValeur.bEstVide()) return MajAffichage();
    const CXYString sNom = sTexteVue(pszSansDeuxPoints(sValeur.sGetChaine())),
                    sPrefixe = sTexteVue(pszSansDeuxPoints(m_sEnumerateur.sGetChaine()));
    const int n = sPrefixe.nGetLongueur();
    // The character after the prefix must end the name: a dot, a colon or the end of the text.
    // "Table" under the prefix "Tab" gives 'l' and is refused. A name shorter than the prefix gets
    // 'x', which is refused too and avoids reading past its end.
    const char16_t c = n <= sNom.nGetLongueur() ? sNom[n] : u'x';
    if (!n || (c && c != u'.' && c != u':') || !bMemeNom(sNom.Gauche(n), sPrefixe)) return bAffiche(sValeur, sValeur);
    return bAffiche(sChaineFormatee(u"%s%s[n]%s%s", sNom.Gauche(n), sFormateCouleurRole(ROLE_LIAISONDETAIL),
                                    sFormateCouleur(static_cast<COLORREF>(nLitPropEntierChamp(m_sCombo, PROP_COULEUR))),
                                    sNom.Milieu(n)),
                    sValeur);
}

// Takes variables only: a value without the leading colons is replaced by the row for no choice,
// and the result is then true.
bool CComboPopupVariable::bAfficheValeur(const CXYString& sValeur)
{
    return bCommenceParDeuxPoints(sValeur.sGetChaine()) ? CComboPopupElementLiaison::bAfficheValeur(sValeur)
                                                        : MajAffichage();
}

// ---- Popup ----------------------------------------------------------------------------------------------------------

void CComboPopupElementLiaison::OnOuvre()
{
    // The tree is filled anew at each opening, so it follows what has changed since. This comes
    // before the selection below, which needs the entries in place. Without a fill function the
    // tree keeps its content.
    if (m_fRemplit) {
        m_clArbre.Vide();
        m_fRemplit(m_clArbre);
        m_clArbre.TermineRemplissage();
    }
    {
        const CGardeContexteChamp clContexte(*this); // the combo belongs to the dialog behind the popup
        // Kept as the fallback: it is given back when the popup closes with no valid element
        // selected.
        m_sAvant = sGetValeur();
    }
    SelectionneValeur(m_sAvant);
    MajBoutons();
}

void CComboPopupElementLiaison::Appelle(const std::vector<FRAPPEL>& tab)
{
    for (const FRAPPEL& f : std::vector(tab)) f(*this); // functions may add others
}

// The choice is the last one that DonneValeur stored. Validation functions run only when the value
// could be shown as existing or as no choice; the closing functions run in both cases, and after
// them, so they see the combo already updated.
void CComboPopupElementLiaison::OnFerme()
{
    if (bAfficheValeur(m_sChoix)) Appelle(m_tabSurValidation);
    Appelle(m_tabSurFermeture);
}

void CComboPopupElementLiaison::OnSelection()
{
    // The tree handles the event first, because MajBoutons reads its selection.
    m_clArbre.OnSelection();
    MajBoutons();
}

void CComboPopupElementLiaison::OnModifIndice()
{
    m_clArbre.OnModifIndice();
    MajBoutons();
}

// Stores the choice twice: in the member that OnFerme reads and in the popup's own field. It also
// enables the button, so a caller that wants it disabled must do that afterwards.
void CComboPopupElementLiaison::DonneValeur(const CXYString& sValeur)
{
    m_sChoix = sValeur;
    EcritValeurChamp(CHOIX, sValeur); // what the popup gives back
    ActiveChamp(VALIDE);
}

void CComboPopupElementLiaison::MajBoutons()
{
    CXYString sChemin;
    m_clArbre.bGetCheminSelection(&sChemin);
    // A root only groups elements and is no choice. If the combo held "::x" and a root is clicked,
    // "::x" is given back and the button is disabled.
    const bool bChoix = m_clArbre.bSelectionValide() && !m_clArbre.bSelectionRacine();
    DonneValeur(bChoix ? sChemin : m_sAvant); // a click outside takes it, too
    if (!bChoix) DesactiveChamp(VALIDE);
}

// ---- Links ----------------------------------------------------------------------------------------------------------

template <void (CEditeurChainette::*pfn)()>
void CComboPopupChainette::Lien()
{
    (m_clChainette.*pfn)();
    // Each event of the links ends here, since it can complete or break the chain, or remove the
    // link altogether.
    MajBoutons();
}

CKXDialChamp::tACTIONS CComboPopupChainette::pGetTableActions()
{
    using C = CComboPopupChainette;
    using E = CEditeurChainette;
    constexpr auto pfnSi = &CKXDialChamp::bConcerneContexte;
    // Most link events share one handler that takes the editor's method as template argument; the
    // two key events go to OnCle. The actions of the plain popup stay in force.
    static const CActions s_cl(CComboPopupElementLiaison::pGetTableActions(),
                               {{u"OnB2RCBVar", &C::Lien<&E::BasculeLien1>, pfnSi},
                                {u"OnFI1CBVar", &C::Lien<&E::OnFichierLien1>, pfnSi},
                                {u"OnRU1CBVar", &C::Lien<&E::NotifieLien1>, pfnSi},
                                {u"OnCL1CBVar", &C::OnCle, pfnSi},
                                {u"OnR2RCBVar", &C::Lien<&E::BasculeLien2>, pfnSi},
                                {u"OnFI2CBVar", &C::Lien<&E::OnFichierLien2>, pfnSi},
                                {u"OnRU2CBVar", &C::Lien<&E::NotifieLien2>, pfnSi},
                                {u"OnCL2CBVar", &C::OnCle, pfnSi}});
    return s_cl;
}

// A tab separates the parts of a chain, so its presence tells a chain from a plain path.
bool CComboPopupChainette::bValeurEstChainette() const
{
    const CXYString sValeur = sGetValeur();
    return !sValeur.bEstVide() && bContientTabulation(sValeur);
}

// The row shows the readable chain and keeps the raw one as value. Its image, and whether it
// counts as missing, depend on the last element alone.
bool CComboPopupChainette::bAfficheValeur(const CXYString& sValeur)
{
    if (sValeur.bEstVide() || !bContientTabulation(sValeur)) return CComboPopupElementLiaison::bAfficheValeur(sValeur);
    CXYString sDernier;
    const CXYString sTexte = sConstruitTexteChainette(sValeur, &sDernier);
    return bAffiche(sTexte, sValeur, sDernier);
}

// A chain is split: the text before the first tab is selected in the tree, then the editor
// receives the whole. The tree comes first because bGetBase reads the start of the chain from its
// selection. A plain value clears the links, so that none remain from an earlier opening.
void CComboPopupChainette::SelectionneValeur(const CXYString& sValeur)
{
    m_clChainette.InitialiseFichiers();
    if (!m_bAutorisee || !bContientTabulation(sValeur)) {
        m_clChainette.Vide();
        return CComboPopupElementLiaison::SelectionneValeur(sValeur);
    }
    CXYString sBase;
    sValeur.bChamp(0, u"\t", sBase);
    CComboPopupElementLiaison::SelectionneValeur(sBase);
    m_clChainette.FixeLien(sValeur);
}

// The links take the place of the tree, which goes on telling where they start.
void CComboPopupChainette::MontreLiens(bool bMontre)
{
    CXYString sBase;
    m_clArbre.bGetCheminSelection(&sBase);
    EcritValeurChamp(u"LIB_BaseLien", sBase);
    AfficheMasqueChamp(ARBRE, !bMontre);
    AfficheMasqueChamp(GR_LIENS, bMontre);
    // The button that leads to the links shows only beside the tree, and only where chains are
    // allowed.
    AfficheMasqueChamp(LIENS, !bMontre && m_bAutorisee);
}

// While there is a link, the editor decides the value and the rule of the tree is left aside. An
// unfinished chain gives no value and disables the button.
void CComboPopupChainette::MajBoutons()
{
    if (m_bAutorisee && m_clChainette.bAvecLien()) {
        CXYString sLien;
        MontreLiens(true);
        if (m_clChainette.bConstruitLien(sLien)) return DonneValeur(sLien);
        DesactiveChamp(VALIDE);
        return;
    }
    // Sets the value and the button from the tree; the lines after it only arrange the links.
    CComboPopupElementLiaison::MajBoutons();
    MontreLiens(false);
    // A chain starts from a field, so a selected file, root or variable that is no field leaves
    // the button disabled.
    if (bGetBase(nullptr, nullptr))
        ActiveChamp(LIENS);
    else
        DesactiveChamp(LIENS);
}

void CComboPopupChainette::ActiveChampHote(const char16_t* pszChamp) { ActiveChamp(pszChamp); }

// Cuts the selected path at its last part: "CLIENT.NOM" gives the file "CLIENT" and the field
// "NOM". Either pointer may be null, and with both null the call just asks whether a field is
// selected. On false the outputs are left as they were.
bool CComboPopupChainette::bGetBase(CXYString* psFichier, CXYString* psRubrique)
{
    CXYString sChemin;
    const CPtrElementLiaison clElement =
        m_clArbre.bGetCheminSelection(&sChemin) ? m_clGestion.pChercheElement(sChemin) : nullptr;
    if (!clElement || !clElement->bEstRubrique()) return false;
    const stCHEMINLIAISON st = DecoupeDernier(sChemin.sGetChaine());
    if (psFichier) *psFichier = sTexteVue(st.sTete);
    if (psRubrique) *psRubrique = sTexteVue(st.sReste);
    return true;
}
bool CComboPopupChainette::bGetRubriqueBase(CXYString& sRubrique) { return bGetBase(nullptr, &sRubrique); }
bool CComboPopupChainette::bGetFichierBase(CXYString& sFichier) { return bGetBase(&sFichier, nullptr); }

CXYString sConstruitTexteChainette(const CXYString& sLien, CXYString* psDernier)
{
    if (!bContientTabulation(sLien)) {
        if (psDernier) *psDernier = sLien;
        return sLien;
    }
    CXYString sTexte, sNom, sFichier, sRubrique, sCle;
    for (int i = 0; bExtraitPartieLien(sLien, i, &sFichier, &sRubrique, &sCle); ++i) {
        sNom = sChaineFormatee(u"%s.%s", sFichier, sRubrique);
        sTexte.nAjouteFormate(u"%s%s", i ? u" -> " : u"", sNom.sGetChaine());
        if (!sCle.bEstVide()) sTexte.nAjouteFormate(u" (%s)", sCle.sGetChaine());
    }
    // Written only after the loop, which still reads the link at each turn.
    if (psDernier) *psDernier = sNom; // which may be the link itself
    return sTexte;
}

// ---- What popups offer ----------------------------------------------------------------------------------------------

namespace {
// Each root is selected only once it has been added. These selections are provisional: OnOuvre
// selects the value of the combo after the filling.
void RemplitRacinesRequetes(CArbreElementLiaison& clArbre)
{
    CGestionElementLiaison& clGestion = clArbre.clGetGestion();
    clArbre.AjouteElementAucun();
    clArbre.AjouteElementRacine(clGestion.pGetRacineAnalyse());
    clArbre.bSelectionneChemin(CGIElementLiaison::RACINE_ANALYSE);
    clArbre.AjouteElementRacine(clGestion.pGetRacineRequete());
    clArbre.bSelectionneChemin(CGIElementLiaison::RACINE_REQUETES);
    clArbre.AjouteElementRacine(clGestion.pGetRacineRequeteIntegree());
    clArbre.AjouteElementRacine(clGestion.pGetRacineRequeteKS());
}

} // namespace

void RemplitElementCourant(CArbreElementLiaison& clArbre, const CXYString& sTexte)
{
    // The name reaches the filter before the element is added below. The cast gives null for
    // another kind of filter, which is then left alone.
    if (auto* pclListe = dynamic_cast<CELFilterElem_CheckBase*>(clArbre.clGetFiltres().pGetFiltreCourant()))
        pclListe->DefinitNom(sTexte);
    clArbre.AjouteElementAucun();
    // With an empty text, the entry for no choice is the only one offered.
    if (!sTexte.bEstVide()) clArbre.AjouteElement(sTexte, TEXTE_ELEMENTCOURANT, nullptr, true);
}

void InstalleRemplissageRacinesRequetes(CComboPopupElementLiaison& clPopup)
{
    clPopup.SetContexte(RemplitRacinesRequetes);
}

// The variables come last and are not selected, so the root of the queries stays the last one
// selected by the filling.
void InstalleRemplissageToutesRacines(CComboPopupElementLiaison& clPopup)
{
    clPopup.SetContexte([](CArbreElementLiaison& clArbre) {
        RemplitRacinesRequetes(clArbre);
        clArbre.AjouteElementRacine(clArbre.clGetGestion().pGetRacineVariable());
    });
}

void InstalleRemplissageVariables(CComboPopupElementLiaison& clPopup)
{
    clPopup.SetContexte([](CArbreElementLiaison& clArbre) {
        clArbre.AjouteElementAucun();
        clArbre.AjouteElementRacine(clArbre.clGetGestion().pGetRacineVariable());
        clArbre.bSelectionneChemin(CGIElementLiaison::RACINE_VARIABLES);
    });
}

// The second control, when named, replaces the first. Its selected row is read when the tree is
// filled, not now, so the popup offers what that list holds at that moment; without a selected row
// the text is empty.
void InstalleRemplissageElementCourant(CComboPopupElementLiaison& clPopup, const CXYString& sChamp,
                                       const CXYString& sSecondChamp)
{
    clPopup.SetContexte(
        [&clPopup, sLu = sSecondChamp.bEstVide() ? sChamp : sSecondChamp](CArbreElementLiaison& clArbre) {
            CXYString sTexte;
            {
                const CGardeContexteChamp clContexte(clPopup); // the control stands in the dialog, not in the popup
                const int nLigne = nListeSelectionN(sLu, 1);
                if (nLigne > 0) sTexte = sLitPropChaineChampInd(sLu, nLigne, PROP_VALEUR);
            }
            RemplitElementCourant(clArbre, sTexte);
        });
}

void InstalleRemplissageTexteCourant(CComboPopupElementLiaison& clPopup, const CXYString& sTexte)
{
    // The text is copied into the function here, so later changes to the caller's string have no
    // effect on what is offered.
    clPopup.SetContexte([sTexte](CArbreElementLiaison& clArbre) { RemplitElementCourant(clArbre, sTexte); });
}
