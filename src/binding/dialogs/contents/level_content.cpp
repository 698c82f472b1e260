/*
 * Edits the chain of files or variables that a hierarchical table or a tree shows, one level for
 * each link of the chain. The chain lives in m_clOption, is stored as one text in the browsed-file
 * property, and is shown by a tree control with five lists for the level that m_sNiveau numbers. A
 * change goes into m_clOption first, then to the controls, and EcritDescription stores it.
 * InitialiseVolet has to create the lists before anything else works; until then the entry points
 * return at once.
 */
#include "binding/dialogs/contents/level_content.h"

#include "base/containers/name_tables.h"
#include "binding/model/live_values.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_types.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"

#include <algorithm>

namespace {
constexpr const char16_t *ARBRE = u"TV_FICHIERNIVEAU", *FICHIER = u"FICHIERPARCOURUNIV",
                         *LIEN_PRECEDENT = u"RUBRIQUELIAISONPRECEDENT", *LIEN_SUIVANT = u"RUBRIQUELIAISONSUIVANT",
                         *PARCOURS = u"RUBRIQUEPARCOURS", *AFFICHEE = u"RUBRIQUEAFFICHEE",
                         *REFLEXIVE = u"INT_REFLEXIVE", *AJOUTE = u"BTN_ADDTVLIAISON", *SUPPRIME = u"BTN_DELTVLIAISON",
                         *MODE = u"SEL_MODEFICHIER";

CXYString sLibelleNiveau(const COTHNiveau& cl)
{
    // A level that has no file yet still needs a text, as its label is also a part of the path in
    // the tree.
    return cl.m_sFichier.bEstVide() ? sTexteRessource(TEXTE_AUCUNCHOIX)
                                    : sTexteVue(pszSansDeuxPoints(cl.m_sFichier.sGetChaine()));
}

// Single items, in the order of the file.
CGIElementLiaisonArrayAuto tabRubriques(CGIElementLiaison* pclFichier)
{
    CGIElementLiaisonArrayAuto tab;
    // A null file gives an empty list, so callers can pass the result of a search as it is.
    if (pclFichier) pclFichier->bRemplitFils(tab);
    std::erase_if(tab,
                  [](const auto& cl) { return cl->bEstSourceDonnees() || cl->bEstTableau() || cl->bEstCleComposee(); });
    return tab;
}
} // namespace

CFImpOngletContenuTableHierachique::stCHAMPS::stCHAMPS(CGestionElementLiaison& cl, IKXDialChamp& clParent)
    : clFichier(FICHIER, cl, &clParent),
      clLienPrecedent(LIEN_PRECEDENT, cl, &clParent),
      clLienSuivant(LIEN_SUIVANT, cl, &clParent),
      clParcours(PARCOURS, cl, &clParent),
      clAffichee(AFFICHEE, cl, &clParent)
{
}

// ---- Loading --------------------------------------------------------------------------------------------------------

CFGIOngletContenu::stPLANS CFImpOngletContenuTableHierachique::stGetPlans()
{
    // Files and variables share a plane, as the same controls edit both kinds of chain.
    return {.nProgramme = m_nType == TYPE_ARBRE ? 5 : 3, .nFichier = 4, .nVariable = 4};
}

void CFImpOngletContenuTableHierachique::InitialiseVolet()
{
    CGestionElementLiaison* pclGestion = pGetGestion();
    if (!pclGestion || !bChampExiste(ARBRE)) return;
    // The lists are made once: a second call must not add the filters and handlers again. Without
    // the tree control they are never made, and the pane stays inert.
    if (!m_stChamps) {
        stCHAMPS& st = m_stChamps.emplace(*pclGestion, m_clOnglet.clGetChamps());
        const auto clRubriques = clCreeCompte<CELFilterElem_RubOrBinding>();
        const CPtrFiltreLiaison clCles = clCreeCompte<CELFilterElem_RubCleUniquement>(),
                                clSimple = clCreeCompte<CELFilterElem_LienOBTypeSimple>();
        clRubriques->FixeFiltresElement(clCles, clSimple);
        clRubriques->FixeFiltresNom(clCles, clSimple);
        st.clFichier.clGetArbre().clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_TableauUniquement>(),
                                                                        false);
        for (CComboPopupElementLiaison* pcl : {&st.clLienPrecedent, &st.clLienSuivant, &st.clParcours})
            AjouteFiltreCaseACocher(pcl->clGetArbre().clGetFiltres(), clRubriques);
        AjouteFiltreCaseACocher(st.clAffichee.clGetArbre().clGetFiltres(), clSimple);

        // The source is read in the context of the file field, and the inner block ends that
        // context before the tree is filled.
        st.clFichier.SetContexte([this](CArbreElementLiaison& clArbre) {
            int nSource = 0;
            {
                const CGardeContexteChamp clContexte(m_stChamps->clFichier);
                nSource = nGetSource();
            }
            RemplitArbreSource(m_clOnglet, clArbre, nSource);
            const COTHNiveau* pclPrecedent = m_clOption.pNiveauPrecedent(pGetNiveau());
            // In a chain of variables a level can start from the one above, so that one is offered
            // as the current element. A level linked to itself has no use for it.
            if (nSource == SOURCE_VARIABLE && pclPrecedent && !m_clOption.bEstReflexive())
                clArbre.AjouteElement(pclPrecedent->m_sFichier, TEXTE_ELEMENTCOURANT,
                                      pGetGestion()->pGetRacineVariable(), false);
        });
        for (CComboPopupElementLiaison* pcl : {&st.clLienPrecedent, &st.clLienSuivant, &st.clParcours, &st.clAffichee})
            pcl->SetContexte([this, pcl](CArbreElementLiaison& clArbre) {
                // The lists offer the items of the selected level's file, but the first link is an
                // item of the level above. With CLIENT over COMMANDE and COMMANDE selected, it
                // lists CLIENT and the others list COMMANDE.
                const COTHNiveau* pclNiveau = pGetNiveau();
                if (pcl == &m_stChamps->clLienPrecedent && !m_clOption.bEstReflexive())
                    pclNiveau = m_clOption.pNiveauPrecedent(pclNiveau);
                if (pclNiveau) RemplitElementCourant(clArbre, pclNiveau->m_sFichier);
            });
        // All five lists report to one handler, which tells them apart by address.
        for (CComboPopupElementLiaison* pcl :
             {&st.clFichier, &st.clLienPrecedent, &st.clLienSuivant, &st.clParcours, &st.clAffichee})
            pcl->AjouteSurValidation([this](CComboPopupElementLiaison& cl) { ListeModifiee(cl); });
    }
    CFGIOngletContenu::InitialiseVolet();
}

// Rows of a tree can't be read while they are shown.
void CFImpOngletContenuTableHierachique::RemplitVolet(bool)
{
    if (!m_stChamps) return;
    const int nSource = nGetSource() == SOURCE_FICHIERDIRECT ? SOURCE_FICHIERMEMOIRE : nGetSource();
    if (bChampExiste(MODE)) {
        DesactiveChampInd(MODE, 2);
        EcritValeurChampEntier(MODE, 1);
    }
    // The chain set aside belongs to the element shown before, and must not come back in this one.
    m_sAutreChaine.Vide();
    RechargeDescription();
    const COTHNiveau* pclPremier = m_clOption.pNiveauIndice(0);
    // The first level tells the kind of the chain by its leading colon; the source decides only
    // when there is no level.
    m_bVariables =
        pclPremier ? bCommenceParDeuxPoints(pclPremier->m_sFichier.sGetChaine()) : nSource == SOURCE_VARIABLE;
    AppliqueSource(nSource);
}

void CFImpOngletContenuTableHierachique::AppliqueSource(int nSource)
{
    AfficheSource(nSource);
    MajEtatChamps();
    m_clOnglet.MajInterface(nSource);
}

void CFImpOngletContenuTableHierachique::EcritDescription()
{
    CXYString sTexte;
    // The property holds the text of all the levels, not the name of one file. RechargeDescription
    // reads the same text back.
    m_clOption.bVersTexte(sTexte);
    FixeFichierParcouru(sTexte);
    m_clOnglet.MajInterface(nGetSource());
}

void CFImpOngletContenuTableHierachique::RechargeDescription()
{
    stCHAMPS& st = *m_stChamps;
    for (CComboPopupElementLiaison* pcl :
         {&st.clFichier, &st.clLienPrecedent, &st.clLienSuivant, &st.clParcours, &st.clAffichee})
        pcl->Vide();
    // A number from the previous chain could match a level of the new one.
    m_sNiveau.Vide();
    const bool bLu = m_clOption.bDepuisTexte(sGetFichierParcouru());
    RemplitArbre();
    const COTHNiveau* pclPremier = bLu ? m_clOption.pNiveauIndice(0) : nullptr;
    if (!pclPremier) return AfficheNiveauCourant();
    // Selecting the node only moves the selection in the tree, so the handler is called to load
    // that level.
    SelectionneNoeud(pclPremier->m_sNumero);
    OnSelectionNiveau();
}

// The chain of the other kind of source comes back when that is chosen again, also by way of no source at all.
void CFImpOngletContenuTableHierachique::OnModeRemplissage()
{
    if (!m_stChamps) return;
    const int nSource = nGetSourceChoisie();
    // Choosing no source changes neither the chain nor m_bVariables, so a later choice is still
    // compared with the kind last edited.
    if (const bool bVariables = nSource == SOURCE_VARIABLE; nSource != SOURCE_PROGRAMME && bVariables != m_bVariables) {
        CXYString sChaine;
        m_clOption.bVersTexte(sChaine);
        // The two chains change places. Going from files to variables sets the file chain aside
        // and stores the earlier variable chain, empty the first time; going back swaps them
        // again.
        FixeFichierParcouru(std::exchange(m_sAutreChaine, sChaine));
        m_bVariables = bVariables;
        RechargeDescription();
    }
    AppliqueSource(nSource);
}

// ---- Levels ---------------------------------------------------------------------------------------------------------

void CFImpOngletContenuTableHierachique::OnAction(eACTION eAction)
{
    if (!m_stChamps) return;
    switch (eAction) {
    case SELECTION_LIAISON:
        return OnSelectionNiveau();
    case LIAISON_REFLEXIVE:
        return OnReflexive();
    case AJOUTE_LIAISON:
        return AjouteNiveau();
    case SUPPRIME_LIAISON:
        return SupprimeNiveau();
    default:
        return CFGIOngletContenu::OnAction(eAction);
    }
}

void CFImpOngletContenuTableHierachique::RemplitArbre()
{
    nAppelleKSE(1, 45, 0, ARBRE);
    CXYString sChemin;
    for (int i = 0; const COTHNiveau* pcl = m_clOption.pNiveauIndice(i); ++i) {
        // Each level is the only child of the one before, so the path grows by a tab and a label:
        // "CLIENT", then "CLIENT", tab, "COMMANDE". The number is kept as the node's identifier,
        // as paths change with the labels.
        sChemin = i ? sChaineFormatee(u"%s\t%s", sChemin, sLibelleNiveau(*pcl)) : sLibelleNiveau(*pcl);
        const CPtrElementLiaison clFichier =
            pcl->m_sFichier.bEstVide() ? nullptr : pGetGestion()->pChercheElement(pcl->m_sFichier);
        const CXYString sImage = clFichier ? clFichier->pszGetImage() : CXYString();
        nArbreAjoute(ARBRE, sChemin, sImage, sImage, pcl->m_sNumero, 0);
        nArbreDeroule(ARBRE, sChemin);
    }
}

void CFImpOngletContenuTableHierachique::SelectionneNoeud(const CXYString& sNumero)
{
    // The number is turned into the node's current path. If there is none, the selection stays as
    // it is.
    const CXYString sChemin = sAppelleTexteKSE(1, 303, 0, ARBRE, sNumero);
    if (!sChemin.bEstVide()) nArbreSelectionne(ARBRE, sChemin);
}

// A level without a file isn't kept once another is looked at.
void CFImpOngletContenuTableHierachique::OnSelectionNiveau()
{
    const CXYString sChemin = sArbreSelection(ARBRE);
    // The number is read before the tree may be rebuilt below, since paths and selection don't
    // outlast that.
    const CXYString sNumero = sChemin.bEstVide() ? CXYString() : sArbreIdentifiant(ARBRE, sChemin);
    // This looks at the level being left, so m_sNiveau may take the new number only afterwards.
    if (const COTHNiveau* pclAvant = pGetNiveau();
        pclAvant && pclAvant->m_sFichier.bEstVide() && !(sNumero == m_sNiveau)) {
        m_clOption.SupprimeNiveau(pclAvant);
        RemplitArbre();
        SelectionneNoeud(sNumero);
    }
    m_sNiveau = sNumero;
    AfficheNiveauCourant();
    MajEtatChamps();
}

void CFImpOngletContenuTableHierachique::AjouteNiveau()
{
    // The number is copied, and the level is found by it from here on. Nothing is stored yet: the
    // chain is written when FichierModifie gives the level a file.
    const CXYString sNumero = m_clOption.pAjouteNiveau()->m_sNumero;
    RemplitArbre();
    SelectionneNoeud(sNumero);
    OnSelectionNiveau();
}

void CFImpOngletContenuTableHierachique::SupprimeNiveau()
{
    const COTHNiveau* pclNiveau = pGetNiveau();
    // The level below is selected next, else the one above. In A, B, C, removing B selects C;
    // removing C selects B and clears its link to the level that goes.
    COTHNiveau* pclVoisin = pclNiveau ? m_clOption.pNiveauSuivant(pclNiveau) : m_clOption.pNiveauIndice(0);
    if (!pclVoisin && (pclVoisin = m_clOption.pNiveauPrecedent(pclNiveau))) pclVoisin->m_sLienSuivant.Vide();
    const CXYString sVoisin = pclVoisin ? pclVoisin->m_sNumero : CXYString();
    m_clOption.SupprimeNiveau(pclNiveau);
    // Cleared so that OnSelectionNiveau doesn't look for the removed level as the one being left.
    m_sNiveau.Vide();
    RemplitArbre();
    SelectionneNoeud(sVoisin);
    OnSelectionNiveau();
    EcritDescription();
}

void CFImpOngletContenuTableHierachique::OnReflexive()
{
    m_clOption.FixeReflexive(nLitValeurChamp(REFLEXIVE) != 0);
    COTHNiveau* pclNiveau = pGetNiveau();
    // Links are proposed only when both are empty, so that a choice already made isn't
    // overwritten.
    if (pclNiveau && m_clOption.bEstReflexive() && pclNiveau->m_sLienPrecedent.bEstVide() &&
        pclNiveau->m_sLienSuivant.bEstVide())
    { // as the analysis links the file to itself
        const CXYString& sFichier = pclNiveau->m_sFichier;
        const auto [sParent, sCle] = GetLien(pGetGestion()->pGetAnalyse(), sFichier, sFichier);
        if (!sParent.bEstVide()) pclNiveau->m_sLienPrecedent = sChaineFormatee(u"%s.%s", sFichier, sParent);
        if (!sCle.bEstVide()) pclNiveau->m_sLienSuivant = sChaineFormatee(u"%s.%s", sFichier, sCle);
    }
    // Shown again in any case, as the flag changes which fields the two link lists stand for.
    AfficheNiveauCourant();
    EcritDescription();
    MajEtatChamps();
}

// ---- The selected level ---------------------------------------------------------------------------------------------

void CFImpOngletContenuTableHierachique::AfficheNiveauCourant()
{
    stCHAMPS& st = *m_stChamps;
    const COTHNiveau* pclNiveau = pGetNiveau();
    const bool bReflexive = m_clOption.bEstReflexive();
    // The two link lists show the item above and the item of this level. With CLIENT over COMMANDE
    // they show CLIENT's m_sLienSuivant and COMMANDE's m_sLienPrecedent. For a file linked to
    // itself both come from the one level. ListeModifiee stores by the same rule, so the two must
    // change together.
    const COTHNiveau* pclPrecedent = pclNiveau && !bReflexive ? m_clOption.pNiveauPrecedent(pclNiveau) : nullptr;
    const auto Affiche = [](CComboPopupElementLiaison& cl, const CXYString& sValeur) { cl.bAfficheValeur(sValeur); };
    Affiche(st.clFichier, pclNiveau ? pclNiveau->m_sFichier : CXYString());
    Affiche(st.clAffichee, pclNiveau ? pclNiveau->m_sAffichee : CXYString());
    Affiche(st.clParcours, pclNiveau ? pclNiveau->m_sParcours : CXYString());
    Affiche(st.clLienPrecedent, pclPrecedent              ? pclPrecedent->m_sLienSuivant
                                : pclNiveau && bReflexive ? pclNiveau->m_sLienPrecedent
                                                          : CXYString());
    Affiche(st.clLienSuivant, !pclNiveau   ? CXYString()
                              : bReflexive ? pclNiveau->m_sLienSuivant
                                           : pclNiveau->m_sLienPrecedent);
    EcritValeurChampEntier(REFLEXIVE, bReflexive);
}

void CFImpOngletContenuTableHierachique::MajEtatChamps()
{
    const COTHNiveau* pclNiveau = pGetNiveau();
    const bool bSeul = m_clOption.nGetNbNiveaux() == 1, bReflexive = m_clOption.bEstReflexive();
    // A link needs a level above, or a file that is linked to itself; the first level of a plain
    // chain has neither.
    const bool bLie = pclNiveau && (bReflexive || !m_clOption.bEstPremierNiveau(m_sNiveau));
    ActiveSelon(REFLEXIVE, pclNiveau && bSeul);
    // A self-linked file stands alone, so nothing can be added under it. A selected level without
    // a file has to get one first, as OnSelectionNiveau would drop it.
    ActiveSelon(AJOUTE, !(bReflexive && bSeul) && !(pclNiveau && pclNiveau->m_sFichier.bEstVide()));
    ActiveSelon(SUPPRIME, pclNiveau);
    for (const char16_t* psz : {LIEN_PRECEDENT, LIEN_SUIVANT}) ActiveSelon(psz, bLie);
    for (const char16_t* psz : {PARCOURS, AFFICHEE}) ActiveSelon(psz, pclNiveau);
}

// The first link belongs to the level above, but for a file that is linked to itself.
void CFImpOngletContenuTableHierachique::ListeModifiee(CComboPopupElementLiaison& clListe)
{
    stCHAMPS& st = *m_stChamps;
    // A new file affects the items, the links and the tree, so it is handled apart from the simple
    // values below.
    if (&clListe == &st.clFichier) return FichierModifie();
    const CXYString sValeur = clListe.sGetValeur();
    COTHNiveau* pclNiveau = pGetNiveau();
    COTHNiveau* pclPrecedent = m_clOption.pNiveauPrecedent(pclNiveau);
    const bool bReflexive = m_clOption.bEstReflexive();
    if (!pclNiveau) return;
    if (&clListe == &st.clLienPrecedent) {
        if (bReflexive)
            pclNiveau->m_sLienPrecedent = sValeur;
        else if (pclPrecedent)
            pclPrecedent->m_sLienSuivant = sValeur;
    } else if (&clListe == &st.clLienSuivant)
        (bReflexive ? pclNiveau->m_sLienSuivant : pclNiveau->m_sLienPrecedent) = sValeur;
    else
        (&clListe == &st.clAffichee ? pclNiveau->m_sAffichee : pclNiveau->m_sParcours) = sValeur;
    MajEtatChamps();
    EcritDescription();
}

void CFImpOngletContenuTableHierachique::FichierModifie()
{
    const CXYString sFichier = m_stChamps->clFichier.sGetValeur();
    // Choosing the empty entry means that the level goes.
    if (sFichier.bEstVide()) return SupprimeNiveau();
    // With nothing selected, the choice of a file starts a new level. It is fetched again
    // afterwards, as AjouteNiveau changes the selection.
    if (!pGetNiveau()) AjouteNiveau();
    COTHNiveau* pclNiveau = pGetNiveau();
    if (!pclNiveau || bMemeNom(pclNiveau->m_sFichier, sFichier)) return;

    // Items that the new file has, too, stay.
    const CXYString sAvant = pclNiveau->m_sFichier;
    for (const auto pm : {&COTHNiveau::m_sParcours, &COTHNiveau::m_sAffichee, &COTHNiveau::m_sLienPrecedent,
                          &COTHNiveau::m_sLienSuivant})
    {
        CXYString& sRubrique = pclNiveau->*pm;
        if (sRubrique.bEstVide()) continue;
        // The old file name at the start is replaced by the new one: from CLIENT to PROSPECT,
        // "CLIENT.NOM" is cut after 6 characters and becomes "PROSPECT.NOM". It is kept if that
        // item exists, and emptied otherwise.
        if (bMemeNom(sRubrique.Gauche(sAvant.nGetLongueur()), sAvant))
            sRubrique = sChaineFormatee(u"%s%s", sFichier, sRubrique.Milieu(sAvant.nGetLongueur()));
        if (!pGetGestion()->pChercheElement(sRubrique)) sRubrique.Vide();
    }
    pclNiveau->m_sFichier = sFichier;
    // The defaults come after the new name is set, since they are looked up by it, and after the
    // loop, since they fill just what it left empty.
    ProposeValeursDefaut(*pclNiveau);
    // The label is part of the paths of this node and of those below it, so the whole tree is
    // rebuilt. The number hasn't changed and finds the node again.
    RemplitArbre();
    SelectionneNoeud(m_sNiveau);
    AfficheNiveauCourant();
    MajEtatChamps();
    EcritDescription();
}

void CFImpOngletContenuTableHierachique::ProposeValeursDefaut(COTHNiveau& clNiveau)
{
    if (clNiveau.m_sParcours.bEstVide())
        if (const auto tab = tabRubriques(pGetGestion()->pChercheElement(clNiveau.m_sFichier).pclGet()); !tab.empty())
            clNiveau.m_sParcours = tab.front()->pszGetNom();
    // This has to follow the choice of the browsed item, which it copies.
    if (clNiveau.m_sAffichee.bEstVide()) clNiveau.m_sAffichee = clNiveau.m_sParcours;
    COTHNiveau* pclPrecedent = m_clOption.pNiveauPrecedent(&clNiveau);
    // Links are proposed between files only: the first level has nothing above it, and variables
    // aren't linked through the analysis.
    if (pclPrecedent && !m_clOption.bEstReflexive() && !bCommenceParDeuxPoints(clNiveau.m_sFichier.sGetChaine()))
        ProposeLien(*pclPrecedent, clNiveau);
}

// As the analysis links the files, else by the first item whose name both have: keys may all be called alike.
void CFImpOngletContenuTableHierachique::ProposeLien(COTHNiveau& clPrecedent, COTHNiveau& clNiveau)
{
    // Both ends are set together, each with its own file name in front: "CLIENT.IDCLIENT" above
    // and "COMMANDE.IDCLIENT" here.
    const auto Lie = [&](const CXYString& sAvant, const CXYString& sApres) {
        clPrecedent.m_sLienSuivant = sChaineFormatee(u"%s.%s", clPrecedent.m_sFichier, sAvant);
        clNiveau.m_sLienPrecedent = sChaineFormatee(u"%s.%s", clNiveau.m_sFichier, sApres);
    };
    const auto [sCle, sCleNiveau] = GetLien(pGetGestion()->pGetAnalyse(), clPrecedent.m_sFichier, clNiveau.m_sFichier);
    if (!sCle.bEstVide()) return Lie(sCle, sCleNiveau);
    const auto tabAvant = tabRubriques(pGetGestion()->pChercheElement(clPrecedent.m_sFichier).pclGet()),
               tab = tabRubriques(pGetGestion()->pChercheElement(clNiveau.m_sFichier).pclGet());
    // The order of the new level's file decides. With IDCLIENT, NOM above and IDCOMMANDE,
    // IDCLIENT, NOM here, IDCLIENT is taken, as IDCOMMANDE has no match. If no name is shared, the
    // links stay as they were.
    for (const CPtrElementLiaison& cl : tab) {
        const CXYString sNom = cl->pszGetLibelleElement();
        if (std::ranges::any_of(tabAvant, [&](const auto& p) { return bMemeNom(p->pszGetLibelleElement(), sNom); }))
            return Lie(sNom, sNom);
    }
}
