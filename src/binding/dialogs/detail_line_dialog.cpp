/*
 * Edits the link by which a table shows records of another file below its rows. nInitDialogue
 * decodes m_sLiaison into the controls and Valide encodes them back into it, so sGetLiaison gives
 * the new text only after validation. In between, the popups and row buttons change the controls,
 * and MajEtats works out again what is enabled. m_sFichierLie holds the file whose items were last
 * listed and tells RemplitRubriques whether the table must be rebuilt.
 */
#include "binding/dialogs/detail_line_dialog.h"

#include "base/containers/name_tables.h"
#include "binding/dialogs/chained_selection_popup.h"
#include "binding/model/binding_names.h"
#include "binding/model/detail_line_link.h"
#include "dialogs/runtime/named_control_access.h"

namespace {
constexpr const char16_t *ACTIF = u"INT_DETAILLIGNE", *MODE = u"SEL_MODELIAISON", *SOURCE = u"COMBO_RUBSRC",
                         *DESTINATION = u"COMBO_RUBDEST", *CHOIX = u"SEL_RUBAAFFICHER", *TABLE = u"TBL_RUBRIQUE",
                         *RUBRIQUE = u"COL_LIAISON", *AJOUT = u"BTN_ADD";
constexpr int PAR_RUBRIQUES = 2,
              RUBRIQUES_CHOISIES = 2; // the second option of each; the first leaves it to the program

template <class FILTRE>
void Filtre(CComboPopupElementLiaison& clPopup)
{
    clPopup.clGetArbre().clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<FILTRE>(), true);
}

void OffreFichier(CArbreElementLiaison& clArbre, const CXYString& sFichier)
{
    if (!sFichier.bEstVide()) clArbre.AjouteElement(sFichier, 0, nullptr, true);
}
} // namespace

CFEditLiaisonDetailLigne::CFEditLiaisonDetailLigne(CGestionElementLiaison& clGestion, const CXYString& sLiaison,
                                                   const CXYString& sFichier, HWND hParent)
    : CKXDialogPilot(u"LiaisonDetailLigne", hParent),
      m_sLiaison(sLiaison),
      m_sFichier(sFichier),
      m_clGestion(clGestion),
      m_clSource(SOURCE, clGestion, &clGetChamps()),
      m_clDestination(DESTINATION, clGestion, &clGetChamps())
{
    Filtre<CELFilterElem_LienOBTypeSimpleEtCleCompose>(m_clSource);
    m_clSource.SetContexte([this](CArbreElementLiaison& clArbre) {
        clArbre.AjouteElementAucun();
        OffreFichier(clArbre, m_sFichier);
    });
    m_clSource.AjouteSurFermeture([this](CComboPopupElementLiaison&) { MajEtats(); });

    Filtre<CELFilterElem_LienOBTypeSimpleEtCleCompose>(m_clDestination);
    InstalleRemplissageRacinesRequetes(m_clDestination);
    // The list is rebuilt before the states, which depend on its rows. Closing the source popup
    // needs no rebuild, as the items come from the destination's file.
    m_clDestination.AjouteSurFermeture([this](CComboPopupElementLiaison&) {
        RemplitRubriques();
        MajEtats();
    });
}

CFEditLiaisonDetailLigne::tACTIONS CFEditLiaisonDetailLigne::pGetTableActions()
{
    using C = CFEditLiaisonDetailLigne;
    // Built at the first call and shared by all instances. Each row action is its own instance of
    // OnLignes, which gives it a plain member function without parameters to register.
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnBtnTop", &C::OnLignes<&CBtnUpDownHelper::MonteEnHaut>},
                                {u"OnBtnUp", &C::OnLignes<&CBtnUpDownHelper::Monte>},
                                {u"OnBtnDown", &C::OnLignes<&CBtnUpDownHelper::Descend>},
                                {u"OnBtnBottom", &C::OnLignes<&CBtnUpDownHelper::DescendEnBas>},
                                {u"OnAjouteTableRubriqueAAfficher", &C::OnAjoute},
                                {u"OnSupprimeTableRubriqueAAfficher", &C::OnLignes<&CBtnUpDownHelper::Supprime>},
                                {u"OnSelectionTableRubrique", &C::MajEtats},
                                {u"OnActiveDetailLigne", &C::MajEtats},
                                {u"OnChangeSelModeLiaison", &C::MajEtats},
                                {u"OnChangeSelRubAAfficher", &C::MajEtats}});
    return s_cl;
}

void CFEditLiaisonDetailLigne::nInitDialogue()
{
    const stLiaisonDetailLigne st = stLitLiaisonDetailLigne(m_sLiaison, m_sFichier);
    EcritValeurChampEntier(ACTIF, st.bActive);
    // The two choices are deduced from the stored link: an empty source gives option 1 of the
    // mode, and an empty list gives option 1 of the items. Valide writes the link so that this
    // reading works.
    EcritValeurChampEntier(MODE, st.sSource.bEstVide() ? 1 : PAR_RUBRIQUES);
    EcritValeurChampEntier(CHOIX, st.tabRubriques.empty() ? 1 : RUBRIQUES_CHOISIES);
    m_clSource.bAfficheValeur(st.sSource);
    // Must be shown before the table is filled, because sGetFichierLie reads the file from this
    // combo.
    m_clDestination.bAfficheValeur(st.sDestination);
    if (st.tabRubriques.empty())
        RemplitRubriques();
    else {
        // Set by hand since RemplitRubriques isn't called here; otherwise closing the popup on the
        // same file would replace the stored selection with the full list.
        m_sFichierLie = sGetFichierLie();
        for (const CXYString& sRubrique : st.tabRubriques) AjouteRubrique(sRubrique);
    }
    MajEtats();
    CKXDialogPilot::nInitDialogue();
}

// Takes what comes before the first dot: a destination "LIGNE.IDCMD" gives "LIGNE".
CXYString CFEditLiaisonDetailLigne::sGetFichierLie() const
{
    CXYString sFichier;
    m_clDestination.sGetValeur().bChamp(0, u".", sFichier);
    return sFichier;
}

void CFEditLiaisonDetailLigne::AjouteRubrique(const CXYString& sRubrique)
{
    // Rows show the name without its file; Valide adds the file again when it reads them.
    nTableAjoute(TABLE, sGetNomSansSource(sGetFichierLie(), sRubrique).sGetChaine());
}

// Offers the items of the file; another item of the same file changes nothing.
void CFEditLiaisonDetailLigne::RemplitRubriques()
{
    const CXYString sFichier = sGetFichierLie();
    // An emptied destination also leaves the rows and m_sFichierLie alone, so choosing none and
    // then the same file again keeps the list.
    if (sFichier.bEstVide() || bMemeNom(sFichier, m_sFichierLie)) return;
    m_sFichierLie = sFichier;
    nTableVide(TABLE);
    CGIElementLiaisonArrayAuto tabRubriques;
    // A file that isn't found leaves the table empty, as it was cleared just before.
    if (const CPtrElementLiaison clFichier = m_clGestion.pChercheElement(sFichier))
        clFichier->bRemplitFils(tabRubriques);
    for (const CPtrElementLiaison& cl : tabRubriques)
        if (!cl->bEstCleComposee()) AjouteRubrique(cl->pszGetNom());
}

void CFEditLiaisonDetailLigne::OnAjoute()
{
    const CXYString sFichier = sGetFichierLie();
    // The popup is limited to the linked file, so there is nothing to choose from until that file
    // is known.
    if (sFichier.bEstVide() || !m_clGestion.pChercheElement(sFichier)) return;
    CFSelectionPopupChainette clChoix(m_clGestion, pHandleFenetre());
    clChoix.FixeSourceFiltre(sFichier);
    clChoix.InterditLiaisons();
    if (clChoix.nOuvreModal() != DIALOGUE_VALIDE) return;
    AjouteRubrique(clChoix.sGetLiaison());
    MajEtats();
}

// Each flag includes the one before it, from active down to the list. With the link active, mode 2
// and a source but no destination, both combos are enabled while the choice of items and the table
// are not. A destination already chosen stays editable even when the source is emptied.
void CFEditLiaisonDetailLigne::MajEtats()
{
    const bool bActif = nLitValeurChamp(ACTIF) != 0, bRubriques = bActif && nLitValeurChamp(MODE) == PAR_RUBRIQUES;
    const bool bLiee = !m_clDestination.sGetValeur().bEstVide();
    const bool bDestination = bRubriques && (bLiee || !m_clSource.sGetValeur().bEstVide());
    const bool bChoix = bDestination && bLiee, bListe = bChoix && nLitValeurChamp(CHOIX) == RUBRIQUES_CHOISIES;
    const std::pair<const char16_t*, bool> ETATS[] = {
        {MODE, bActif},
        {SOURCE, bRubriques},
        {DESTINATION, bDestination},
        {CHOIX, bChoix},
        {u"LIB_RubAAfficher", bChoix},
        {TABLE, bListe},
        {AJOUT, bListe},
        {u"BTN_DELETE", bListe && m_clDeplaceur.bPeutSupprimer()},
        {u"BTN_TOP", bListe && m_clDeplaceur.bPeutMonter()},
        {u"BTN_UP", bListe && m_clDeplaceur.bPeutMonter()},
        {u"BTN_DOWN", bListe && m_clDeplaceur.bPeutDescendre()},
        {u"BTN_BOTTOM", bListe && m_clDeplaceur.bPeutDescendre()},
    };
    for (const auto& [pszChamp, bPossible] : ETATS) ActiveDesactiveChamp(pszChamp, bPossible);
}

// The row operation is a template argument. States follow it because a moved or deleted row
// changes which buttons make sense.
template <void (CBtnUpDownHelper::*pfn)()>
void CFEditLiaisonDetailLigne::OnLignes()
{
    (m_clDeplaceur.*pfn)();
    MajEtats();
}

void CFEditLiaisonDetailLigne::Valide()
{
    stLiaisonDetailLigne st{.bActive = nLitValeurChamp(ACTIF) != 0};
    const CXYString sSource = m_clSource.sGetValeur(), sDestination = m_clDestination.sGetValeur();
    // Unless mode 2 is chosen and both ends are filled, only the active flag is kept.
    if (nLitValeurChamp(MODE) == PAR_RUBRIQUES && !sSource.bEstVide() && !sDestination.bEstVide()) {
        st.sSource = sSource;
        st.sDestination = sDestination;
        // With the first option no row is saved, and the empty list is what nInitDialogue reads
        // back as that option. Rows are numbered from 1.
        const int nRubriques = nLitValeurChamp(CHOIX) == RUBRIQUES_CHOISIES ? nTableNombre(TABLE) : 0;
        for (int i = 1; i <= nRubriques; ++i)
            st.tabRubriques.push_back(sGetNomQualifieLiaison(sLitValeurChampInd(RUBRIQUE, i), sGetFichierLie()));
    }
    m_sLiaison = sEcritLiaisonDetailLigne(st, m_sFichier);
    CKXDialogPilot::Valide();
}
