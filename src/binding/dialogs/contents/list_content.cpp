/*
 * Keeps the visible pickers of the pane in step with the hidden controls of the properties, in
 * both directions. InitialiseVolet builds the pickers once; RemplitVolet then reads the properties
 * into them, and OnAction and the validation callbacks carry each choice back. A source is either
 * a file with its items or an array with its members, and bCommenceParDeuxPoints on the name tells
 * which. The handlers rely on m_stChamps, so nothing may reach them before the pickers are built.
 * Changes of file, array or source end by refreshing the dependent groups and the interface of the
 * window.
 */
#include "binding/dialogs/contents/list_content.h"

#include "base/containers/name_tables.h"
#include "binding/model/live_values.h"
#include "dialogs/runtime/named_control_access.h"

namespace {
// Names of the controls that the pickers and options are looked up by. Not every window has all of
// them, hence the many tests of existence before a read or a write.
constexpr const char16_t *PARCOURS = u"PARCOURTAUTO_", *TRIEE = u"TRIEE_", *MAXIMUM = u"ATTSRCFICMEMNBENRMAX_",
                         *ASCENSEUR = u"ATTPARCOURAVECASC_", *BOUTON_REQUETE = u"BTN_REQUETE",
                         *MODE = u"SEL_MODEFICHIER", *AUTOMATIQUE = u"GR_AUTOMATIQUE", *MANUEL = u"GR_MANUEL",
                         *REMPLISSAGE = u"GR_AVECREMPLISSAGE", *LIAISON = u"LIENOB_";

// Each property, and where it is chosen: among the items of a file, or the members of an array.
struct stCHOIX
{
    // The hidden control first, then the picker of items, then the picker of variables, both of
    // which write to that one property.
    const char16_t *pszPropriete, *pszRubrique, *pszVariable;
};
// FICHIER holds the browsed file or the browsed array, so clVarParcourue is paired with it and not
// with PARCOURUE. PARCOURUE has no picker of variables, which is why the loops over variables
// leave it out.
constexpr stCHOIX FICHIER{u"FICHIERPARCOURU_", u"COMBO_FICHIERPARCOURU", u"COMBO_VARIABLEPARCOURUE"},
    PARCOURUE{u"RUBRIQUEPARCOURUE_", u"COMBO_RUBRIQUEPARCOURUE", u""},
    AFFICHEE{u"RUBRIQUEAFFICHEE_", u"COMBO_RUBRIQUEAFFICHEE", u"COMBO_VARIABLEAFFICHEE"},
    MEMORISEE{u"RUBRIQUEMEMORISEE_", u"COMBO_RUBRIQUEMEMORISEE", u"COMBO_VARIABLEMEMORISEE"},
    IMAGE{u"RUBRIQUEAFFICHEEIMAGE_", u"COMBO_RUBRIQUEAFFICHEEIMAGE", u"COMBO_VARIABLEIMAGE"};

// Finds the property from the name of a variable picker, so that a callback needs nothing but the
// picker it receives.
const char16_t* pszGetPropriete(const CXYString& sVariable)
{
    for (const stCHOIX& st : {FICHIER, AFFICHEE, MEMORISEE, IMAGE})
        if (sVariable == st.pszVariable) return st.pszPropriete;
    return u"";
}

// Reads a control that the window may lack; a missing one counts as an empty value.
CXYString sLitSiExiste(const char16_t* pszChamp)
{
    return bChampExiste(pszChamp) ? sLitValeurChamp(pszChamp) : CXYString();
}
} // namespace

// Each picker finds its control by the name in its stCHOIX. The four pickers of items ask for
// unfolded arrays, the one of files doesn't, and the pickers of variables also need the parent
// that holds their controls.
CFImpOngletContenuBase::stCHAMPS::stCHAMPS(CGestionElementLiaison& cl, IKXDialChamp& clParent)
    : clFichier(FICHIER.pszRubrique, cl),
      clParcourue(PARCOURUE.pszRubrique, cl, CComboElementLiaison::TABLEAUX_DEPLIES),
      clAffichee(AFFICHEE.pszRubrique, cl, CComboElementLiaison::TABLEAUX_DEPLIES),
      clMemorisee(MEMORISEE.pszRubrique, cl, CComboElementLiaison::TABLEAUX_DEPLIES),
      clImage(IMAGE.pszRubrique, cl, CComboElementLiaison::TABLEAUX_DEPLIES),
      clVarParcourue(FICHIER.pszVariable, cl, &clParent),
      clVarAffichee(AFFICHEE.pszVariable, cl, &clParent),
      clVarMemorisee(MEMORISEE.pszVariable, cl, &clParent),
      clVarImage(IMAGE.pszVariable, cl, &clParent)
{
}

// ---- Loading --------------------------------------------------------------------------------------------------------

void CFImpOngletContenuBase::InitialiseVolet()
{
    // Without a manager or the property of the browsed file, the pickers are never built, and
    // RemplitVolet and OnAction then return at once.
    CGestionElementLiaison* pclGestion = pGetGestion();
    if (!pclGestion || !bChampExiste(FICHIER.pszPropriete)) return;
    // Built a single time: building again would replace the pickers, and with them the filters and
    // callbacks installed below.
    if (!m_stChamps) {
        m_stChamps.emplace(*pclGestion, m_clOnglet.clGetChamps());
        InstalleFiltres();
        InstalleRemplissageVariables(m_stChamps->clVarParcourue);
        // The pickers of members are given the name of the array picker, since what they list
        // depends on the array chosen there.
        for (CComboPopupElementLiaison* pcl :
             {&m_stChamps->clVarAffichee, &m_stChamps->clVarMemorisee, &m_stChamps->clVarImage})
            InstalleRemplissageElementCourant(*pcl, FICHIER.pszVariable);
        // All four share one callback; OnSelectionVariable tells them apart by address.
        for (CComboPopupElementLiaison* pcl : {&m_stChamps->clVarParcourue, &m_stChamps->clVarAffichee,
                                               &m_stChamps->clVarMemorisee, &m_stChamps->clVarImage})
            pcl->AjouteSurValidation([this](CComboPopupElementLiaison& cl) { OnSelectionVariable(cl); });
    }
    // The base comes last because the accessors that it can call, such as pGetComboFichier,
    // dereference m_stChamps.
    CFImpContenuBase::InitialiseVolet();
}

// Shows the name in the picker of its own kind and clears the other, so that a file and an array
// never appear chosen together.
void CFImpOngletContenuBase::MontreFichier(const CXYString& sFichier)
{
    stCHAMPS& st = *m_stChamps;
    if (bCommenceParDeuxPoints(sFichier.sGetChaine())) {
        if (st.clFichier.bExiste()) st.clFichier.bSelectionneAucun();
        if (bChampExiste(FICHIER.pszVariable)) st.clVarParcourue.bAfficheValeur(sFichier);
    } else {
        // A name that isn't in the list is still shown, as absent, so that the user sees what the
        // element is bound to.
        if (st.clFichier.bExiste()) {
            st.clFichier.DeselectionneTout();
            if (!st.clFichier.bSelectionneValeur(sFichier)) st.clFichier.MontreAbsente(sFichier);
        }
        if (bChampExiste(FICHIER.pszVariable)) st.clVarParcourue.MajAffichage();
    }
    MajInfoVariable(st.clVarParcourue);
}

void CFImpOngletContenuBase::RemplitVolet(bool bInfosPartagees)
{
    // Order matters here: the file is shown and its items are loaded before any item can be
    // selected, and the source is applied last.
    if (!m_stChamps) return;
    stCHAMPS& st = *m_stChamps;
    if (bChampExiste(MODE)) m_clOnglet.ActiveChampInd(MODE, 2);
    RemplitComboFichier();

    const CXYString sFichier = sGetFichierParcouru();
    MontreFichier(sFichier);
    ChargeRubriquesFichier(sFichier);
    for (const auto& [pclCombo, pszPropriete] : {std::pair{&st.clParcourue, PARCOURUE.pszPropriete},
                                                 {&st.clMemorisee, MEMORISEE.pszPropriete},
                                                 {&st.clAffichee, AFFICHEE.pszPropriete},
                                                 {&st.clImage, IMAGE.pszPropriete}})
    {
        if (!pclCombo->bExiste()) continue;
        CXYString sValeur = sLitSiExiste(pszPropriete);
        // A leading minus sign isn't part of the name, so "-NAME" is looked up as "NAME".
        if (sValeur.sGetChaine()[0] == u'-') sValeur = sValeur.Milieu(1);
        // An item that isn't found is shown as absent only for a file. For an array the value is a
        // member, which the picker of variables below shows.
        if (!pclCombo->bSelectionneValeur(sValeur) && !bCommenceParDeuxPoints(sFichier.sGetChaine()))
            pclCombo->MontreAbsente(sValeur);
        MajInfoCombo(pclCombo);
    }
    m_clOnglet.MajRuptures();

    for (CComboPopupVariable* pcl : {&st.clVarMemorisee, &st.clVarAffichee, &st.clVarImage}) {
        if (!bChampExiste(pcl->sGetNom())) continue;
        // The prefix goes in before the value, so that the picker already knows which array its
        // members belong to.
        pcl->FixePrefixeEnumerateur(sFichier);
        pcl->bAfficheValeur(sLitSiExiste(pszGetPropriete(pcl->sGetNom())));
        MajInfoVariable(*pcl);
    }
    // Queries need a source with data and a bound window object, and can't be edited while the
    // information is shared.
    if (bChampExiste(BOUTON_REQUETE) &&
        (bInfosPartagees || !m_clOnglet.bSourceAvecDonnees() || !m_clOnglet.pGetObjetFenetreLiaison()))
        DesactiveChamp(BOUTON_REQUETE);
    // ChangeSource copies the pickers back into the properties, so it must run after they are
    // filled from them.
    ChangeSource(nGetSource());

    for (const stCHOIX& stChoix : {FICHIER, AFFICHEE, MEMORISEE, IMAGE}) {
        // The tooltip is set on the hidden control, where nobody would see it; it is copied to
        // whichever of the two pickers exist.
        const CXYString sBulle =
            bChampExiste(stChoix.pszPropriete) ? sLitPropChaineChamp(stChoix.pszPropriete, PROP_BULLE) : CXYString();
        if (sBulle.bEstVide()) continue;
        for (const char16_t* psz : {stChoix.pszRubrique, stChoix.pszVariable})
            if (bChampExiste(psz)) EcritPropChamp(psz, PROP_BULLE, sBulle);
    }
}

// May be called before the window is open, unlike bChoixRubriqueParcourue, which dereferences
// m_stChamps without a test.
bool CFImpOngletContenuBase::bAvecComboRubriqueParcourue() { return m_stChamps && bChoixRubriqueParcourue(); }

bool CFImpOngletContenuBase::bChoixRubriqueParcourue()
{
    // The choice is real only with a file, not an array, and when its picker exists and has at
    // least one item. The order of the tests keeps the list from being counted when there is no
    // picker.
    const CXYString sFichier = sGetFichierParcouru();
    return !sFichier.bEstVide() && !bCommenceParDeuxPoints(sFichier.sGetChaine()) &&
           m_stChamps->clParcourue.bExiste() && nListeNombre(PARCOURUE.pszRubrique) > 0;
}

CTReference<IFichierGenerique> CFImpOngletContenuBase::pGetFichierParcouru()
{
    // Gives null when the control, the manager, the name or the element is missing. It doesn't
    // need the pickers.
    const CXYString sFichier = bChampExiste(FICHIER.pszPropriete) ? sGetFichierParcouru() : CXYString();
    CGestionElementLiaison* pclGestion = pGetGestion();
    const CPtrElementLiaison clElement =
        pclGestion && !sFichier.bEstVide() ? pclGestion->pChercheElement(sFichier) : nullptr;
    return clElement ? clElement->pGetIFichierRef() : nullptr;
}

// ---- Source ---------------------------------------------------------------------------------------------------------

void CFImpOngletContenuBase::ChangeSource(int nSource)
{
    // The properties are written before the options and groups are refreshed. A file mode is
    // remembered so that ChangeFichier can return to it after a spell with another source.
    AfficheSource(nSource);
    CopieChoix(nSource);
    MajOptionsFichier(nSource);
    MajGroupesParcours();
    if (bSourceFichier(nSource)) m_nModeFichier = nSource;
    m_clOnglet.MajInterface(nSource);
}

// The choices of the other sources stay in their pickers, for whoever comes back to them.
void CFImpOngletContenuBase::CopieChoix(int nSource)
{
    stCHAMPS& st = *m_stChamps;
    if (nSource == SOURCE_VARIABLE) {
        for (CComboPopupVariable* pcl : {&st.clVarParcourue, &st.clVarAffichee, &st.clVarMemorisee, &st.clVarImage})
            EcritValeurVariable(*pcl);
        // An array has no browsed item, so the one left from a file is emptied.
        if (bChampExiste(PARCOURUE.pszPropriete)) EcritValeurChamp(PARCOURUE.pszPropriete, u"");
    } else if (bSourceFichier(nSource))
        for (const auto& [pclCombo, pszPropriete] : {std::pair{&st.clFichier, FICHIER.pszPropriete},
                                                     {&st.clAffichee, AFFICHEE.pszPropriete},
                                                     {&st.clMemorisee, MEMORISEE.pszPropriete},
                                                     {&st.clParcourue, PARCOURUE.pszPropriete},
                                                     {&st.clImage, IMAGE.pszPropriete}})
            if (CXYString sChemin; pclCombo->bExiste() && pclCombo->bASelection()) {
                // Only a picker with a selection writes, so an item shown as absent or not chosen
                // yet leaves its property as it was. OnRubrique, by contrast, writes in every
                // case.
                pclCombo->bGetCheminSelection(&sChemin);
                EcritRubrique(pszPropriete, sChemin);
            }
}

void CFImpOngletContenuBase::MajOptionsFichier(int nSource)
{
    // For other sources the two options keep their last state.
    if (!bSourceFichier(nSource)) return;
    ActiveSelon(MAXIMUM, nSource == SOURCE_FICHIERMEMOIRE);
    AfficheMasqueChampSiExiste(ASCENSEUR, nSource == SOURCE_FICHIERDIRECT);
}

void CFImpOngletContenuBase::MajGroupesParcours()
{
    const int nSource = nGetSource();
    CXYString sChoisi;
    // A file source needs a file selected in its list, a variable source needs an array, and any
    // other source turns the groups off. The path itself isn't used, only whether there is one.
    const bool bPossible = bSourceFichier(nSource)
                               ? m_stChamps->clFichier.bExiste() && m_stChamps->clFichier.bGetCheminSelection(&sChoisi)
                               : nSource == SOURCE_VARIABLE && bChampExiste(FICHIER.pszVariable) &&
                                     !m_stChamps->clVarParcourue.sGetValeur().bEstVide();
    for (const char16_t* psz : {AUTOMATIQUE, MANUEL, PARCOURS, REMPLISSAGE}) ActiveSelon(psz, bPossible);
    // Must follow the loop, since it sets AUTOMATIQUE again with stricter conditions than
    // bPossible.
    MajParcoursAutomatique();
    m_clOnglet.MajTableRuptures();
}

void CFImpOngletContenuBase::MajParcoursAutomatique()
{
    // A window without the control counts as automatic. Otherwise 1 means automatic, and the 0
    // that ChangeFichier writes doesn't.
    const bool bAutomatique = !bChampExiste(PARCOURS) || nLitValeurChamp(PARCOURS) == 1;
    ActiveSelon(AUTOMATIQUE, bAutomatique && !m_clOnglet.bRemplissageParProgramme() && bChoixRubriqueParcourue());
    // The records come in the order of the item that they are browsed by.
    ActiveSelon(TRIEE, !bAutomatique || !m_clOnglet.bRemplissageAccesDirect());
    m_clOnglet.MajTri();
}

// ---- File and items -------------------------------------------------------------------------------------------------

void CFImpOngletContenuBase::OnAction(eACTION eAction)
{
    // Before the pickers exist every action is dropped, including those meant for the base.
    if (!m_stChamps) return;
    switch (eAction) {
    case FICHIER_PARCOURU:
        return OnFichierParcouru();
    case MODE_PARCOURS:
        return MajParcoursAutomatique();
    case RUBRIQUE_AFFICHEE:
        return OnRubriqueAffichee();
    case RUBRIQUE_MEMORISEE:
        return OnRubrique(m_stChamps->clMemorisee, MEMORISEE.pszPropriete);
    case RUBRIQUE_PARCOURUE:
        return EcritRubriqueParcourue();
    case RUBRIQUE_IMAGE:
        return OnRubrique(m_stChamps->clImage, IMAGE.pszPropriete);
    case REQUETE:
        return OnRequete();
    default:
        return CFImpContenuBase::OnAction(eAction);
    }
}

void CFImpOngletContenuBase::OnRubrique(CComboElementLiaison& clCombo, const char16_t* pszPropriete)
{
    if (!clCombo.bExiste()) return;
    CXYString sChemin;
    // The result isn't tested, so the property is written even without a selection.
    clCombo.bGetCheminSelection(&sChemin);
    EcritRubrique(pszPropriete, sChemin);
    MajInfoCombo(&clCombo);
}

void CFImpOngletContenuBase::OnFichierParcouru()
{
    CXYString sFichier;
    m_stChamps->clFichier.bGetNomCourtSelection(sFichier);
    // The file is stored first because ChangeFichier takes no argument and reads it back through
    // sGetFichierParcouru.
    FixeFichierParcouru(sFichier);
    ChangeFichier();
}

// Moves every item picker to the new file: reload the items, settle what it is browsed by, use
// that as the fallback for the others, and only then write the properties.
void CFImpOngletContenuBase::ChangeFichier()
{
    stCHAMPS& st = *m_stChamps;
    const CXYString sFichier = sGetFichierParcouru();
    ChargeRubriquesFichier(sFichier);
    CXYString sParcourue = sLitSiExiste(PARCOURUE.pszPropriete);
    // Without a file there is nothing to browse automatically, so the option is set to 0 and
    // disabled, and no fallback item is left.
    if (sFichier.bEstVide() || bCommenceParDeuxPoints(sFichier.sGetChaine())) {
        if (bChampExiste(PARCOURS)) {
            EcritValeurChampEntier(PARCOURS, 0);
            DesactiveChamp(PARCOURS);
        }
        sParcourue.Vide();
    } else if (st.clParcourue.bExiste() && !st.clParcourue.bSelectionneValeurOuDefaut(sParcourue)) {
        // The former item isn't in this file and the picker has taken its default, so the fallback
        // follows it. If the default is "ID" and the shown item "NAME" is unknown here, "ID"
        // becomes the shown one too.
        sParcourue.Vide();
        st.clParcourue.bGetNomCourtSelection(sParcourue);
    }
    // Items of the file before: what it is browsed by takes their place.
    const auto Selectionne = [&](CComboElementLiaison& clCombo, const char16_t* pszPropriete) {
        if (clCombo.bExiste() && !clCombo.bSelectionneValeur(sLitSiExiste(pszPropriete)))
            clCombo.bSelectionneValeur(sParcourue);
    };
    Selectionne(st.clAffichee, AFFICHEE.pszPropriete);
    if (!sFichier.bEstVide() && st.clAffichee.bExiste() && !st.clAffichee.bASelection())
        st.clAffichee.SelectionnePremierTexte(); // queries have no key
    // An empty memorised item is filled with the key that sGetCleRenvoyee finds from the link and
    // the file. A value already there is kept.
    if (st.clMemorisee.bExiste() && sLitValeurChamp(MEMORISEE.pszPropriete).bEstVide())
        EcritValeurChamp(MEMORISEE.pszPropriete,
                         sGetCleRenvoyee(pGetGestion()->pGetAnalyse(), sLitSiExiste(LIAISON), sFichier));
    Selectionne(st.clMemorisee, MEMORISEE.pszPropriete);
    Selectionne(st.clImage, IMAGE.pszPropriete);
    // The shown item goes first, as it may set the browsed one, which is written two steps later.
    OnRubriqueAffichee();
    OnRubrique(st.clMemorisee, MEMORISEE.pszPropriete);
    EcritRubriqueParcourue();
    OnRubrique(st.clImage, IMAGE.pszPropriete);
    // Choosing a file while the source is of another kind switches back to the last file mode.
    // ChangeSource refreshes the interface itself, so only the other branch has to do it.
    if (!sFichier.bEstVide() && !bSourceFichier(nGetSourceChoisie()))
        ChangeSource(m_nModeFichier);
    else
        m_clOnglet.MajInterface(nGetSource());
    MajGroupesParcours();
}

// Without a choice of what the file is browsed by, it is what is shown.
void CFImpOngletContenuBase::OnRubriqueAffichee()
{
    CComboElementLiaison& clAffichee = m_stChamps->clAffichee;
    if (!clAffichee.bExiste()) return;
    CXYString sChemin;
    clAffichee.bGetCheminSelection(&sChemin);
    // Tested before the property is written, so that the browsed item follows the shown one in the
    // same action.
    if (!bChoixRubriqueParcourue() && m_stChamps->clParcourue.bExiste()) {
        m_stChamps->clParcourue.bSelectionneValeur(sChemin);
        EcritRubriqueParcourue();
    }
    OnRubrique(clAffichee, AFFICHEE.pszPropriete);
}

// ---- Variables ------------------------------------------------------------------------------------------------------

void CFImpOngletContenuBase::OnSelectionVariable(CComboPopupElementLiaison& clPopup)
{
    // A new array changes what the other pickers can offer, so it takes its own path; a member
    // only writes its own property.
    if (&clPopup == &m_stChamps->clVarParcourue) return ChangeVariableParcourue();
    EcritValeurVariable(clPopup);
    MajInfoVariable(clPopup);
}

void CFImpOngletContenuBase::EcritValeurVariable(CComboPopupElementLiaison& clPopup)
{
    const char16_t* pszPropriete = pszGetPropriete(clPopup.sGetNom());
    // A picker without a selection writes nothing, so a value that it couldn't show isn't lost.
    if (bChampExiste(clPopup.sGetNom()) && clPopup.bASelection() && bChampExiste(pszPropriete))
        EcritValeurChamp(pszPropriete, clPopup.sGetValeur());
}

// Members are described as those of the first element.
void CFImpOngletContenuBase::MajInfoVariable(CComboPopupElementLiaison& clPopup)
{
    if (!bChampExiste(clPopup.sGetNom())) return;
    const CXYString sValeur = clPopup.sGetValeur();
    // For a member "Tab.Name" the description is asked for "Tab.Name[1]". The array itself is
    // described as it is, and an empty value stays empty instead of becoming "[1]".
    const bool bTableau = &clPopup == &m_stChamps->clVarParcourue || sValeur.bEstVide();
    EcritInfo(clPopup.sGetNom(), bTableau ? sValeur : sChaineFormatee(u"%s[1]", sValeur));
}

void CFImpOngletContenuBase::ChangeVariableParcourue()
{
    stCHAMPS& st = *m_stChamps;
    const CXYString sVariable = st.clVarParcourue.sGetValeur();
    // Confirming the same array again only refreshes its description, so the members already
    // chosen stay.
    if (bMemeNom(sVariable, sGetFichierParcouru())) return MajInfoVariable(st.clVarParcourue);
    for (CComboPopupVariable* pcl : {&st.clVarMemorisee, &st.clVarImage, &st.clVarAffichee}) {
        if (!bChampExiste(pcl->sGetNom())) continue;
        pcl->FixePrefixeEnumerateur(sVariable);
        // Only the shown value can be the array itself. When bTableauSimple accepts the array
        // "Tab", the shown value becomes "Tab"; in all other cases the picker is refreshed without
        // a value.
        const CPtrElementLiaison clElement =
            pcl == &st.clVarAffichee ? st.clVarParcourue.pGetElementSelection() : nullptr;
        if (clElement && bTableauSimple(*clElement))
            pcl->bAfficheValeur(sVariable);
        else
            pcl->MajAffichage();
        EcritValeurVariable(*pcl);
        MajInfoVariable(*pcl);
    }
    // The array is written after its members, and the groups are refreshed after that, since they
    // depend on the array being chosen.
    EcritValeurVariable(st.clVarParcourue);
    MajInfoVariable(st.clVarParcourue);
    MajGroupesParcours();
    m_clOnglet.MajInterface(nGetSource());
}

// ---- Internal windows -----------------------------------------------------------------------------------------------

void CFImpOngletContenuIFrame::InitialiseVolet()
{
    // The mode is set on the control and written as its value before the base loads anything, and
    // this happens even if the base then finds no manager and returns.
    constexpr int DIRECT = 2;
    if (bChampExiste(MODE)) {
        m_clOnglet.ActiveChampInd(MODE, DIRECT);
        EcritValeurChampEntier(MODE, DIRECT);
    }
    CFImpOngletContenuBase::InitialiseVolet();
}
