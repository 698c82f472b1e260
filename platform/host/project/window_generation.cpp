/*
 * Gathers what a generated window needs from the project: the usable analysis, the items and links
 * of a file, and the captions, buttons and proposed name that go into a stPLANFENETRE. The files
 * of the plan come first, chosen by ChoisitPremierFichier or by the dialog, and
 * FixeTextesGeneration follows, because it may name the form after the first of them. Nothing is
 * kept between calls.
 */
#include "platform/host/project/window_generation.h"

#include "base/host/host_services.h"
#include "elements/names/name_scope.h"
#include "platform/host/application/texts.h"
#include "platform/host/code/click_actions.h"
#include "platform/host/code/stored_click_actions.h"
#include "platform/host/interface/project/project.h"

#include <algorithm>
#include <set>
#include <span>

namespace {
constexpr UINT TEXTE_RECHERCHER = 306, TEXTE_RECHERCHE = 307;

struct stBOUTONGENERE
{
    const char16_t* pszNom;
    UINT nTexte; // of the program
    eACTIONCLIC eAction;
};
constexpr stBOUTONGENERE s_tabFiche[] = {{u"BTN_Valider", 300, CLIC_FERMEFENETRE},
                                         {u"BTN_Annuler", 301, CLIC_FERMEFENETRE}};
constexpr stBOUTONGENERE s_tabTable[] = {{u"BTN_Nouveau", 302, CLIC_OUVREFENETRE},
                                         {u"BTN_Modifier", 303, CLIC_OUVREFENETRE},
                                         {u"BTN_Supprimer", 304, CLIC_SANSACTION},
                                         {u"BTN_Fermer", 305, CLIC_FERMEFENETRE}};

// One that opens a window opens this one.
std::vector<stBOUTONPLAN> tabGetBoutons(std::span<const stBOUTONGENERE> tab, bool bActions, const CXYString& sFenetre)
{
    std::vector<stBOUTONPLAN> tabBoutons;
    for (const stBOUTONGENERE& st : tab) {
        // The reference holds only until the next emplace_back, so the action is filled in within
        // the same turn.
        stBOUTONPLAN& stBouton = tabBoutons.emplace_back(st.pszNom, sTexteHote(st.nTexte).c_str());
        if (bActions)
            CEditeurActions().bCreeAction(st.eAction, st.eAction == CLIC_OUVREFENETRE ? sFenetre : CXYString(),
                                          stBouton.clAction);
    }
    return tabBoutons;
}
} // namespace

// With pstFiche, the plan must already have a file, since front() is read.
void FixeTextesGeneration(stPLANFENETRE& st, const stMODELERAD* pstFiche)
{
    // Other kinds get buttons with captions alone.
    const bool bActions = st.eGenre == GENERATION_RAD;
    st.tabBoutonsFiche = tabGetBoutons(s_tabFiche, bActions, {});
    // The form has the name that it gets when it is made.
    st.tabBoutonsTable = tabGetBoutons(
        s_tabTable, bActions, pstFiche ? sNomPropose(*pstFiche, *st.tabFichiers.front().clFichier) : CXYString());
    st.sLibelleRecherche = sTexteHote(TEXTE_RECHERCHE).c_str();
    st.sLibelleRechercher = sTexteHote(TEXTE_RECHERCHER).c_str();
}

void ChoisitPremierFichier(stPLANFENETRE& st, IAnalyseGenerique& clAnalyse)
{
    const auto clPremier = clAnalyse.pGetFichier(WORD{0});
    if (!clPremier) return;
    auto tab = tabGetFichiersLies(clAnalyse, *clPremier);
    tab.insert(tab.begin(), clPremier);
    // Never grows the list, and keeps the first file even when the model says 0. A model of 3
    // files with one linked file gives 2.
    tab.resize(std::min<std::size_t>(tab.size(), std::max(st.pstModele->nNbFichiers, 1)));
    for (const auto& cl : tab) st.tabFichiers.push_back({cl, tabGetRubriquesFiche(*cl), cl->sGetLibelle()});
}

// Model "Fiche" and file "Client" give FEN_Fiche_Client, before sNomElementValide. Whether that
// name is still free is for the caller to find out.
CXYString sNomPropose(const stMODELERAD& stModele, IFichierGenerique& clFichier)
{
    return sNomElementValide(
        sChaineFormatee(u"FEN_%s_%s", stModele.sNom.sGetChaine(), clFichier.sGetNom().sGetChaine()));
}

// Whoever gets an analysis from here can count on at least one file in it.
IAnalyseGenerique* pGetAnalyseProjet()
{
    IProjetHote* pclProjet = pGetProjetCourant();
    IAnalyseGenerique* pclAnalyse = pclProjet ? pclProjet->pGetAnalyse() : nullptr;
    return pclAnalyse && pclAnalyse->bValide() && pclAnalyse->nGetNbFichiers() ? pclAnalyse : nullptr;
}

std::vector<stRUBRIQUEPLAN> tabGetRubriquesFiche(IFichierGenerique& clFichier)
{
    std::vector<stRUBRIQUEPLAN> tab;
    for (WORD i = 0; i < clFichier.nGetNbRubriques(); ++i)
        if (auto cl = clFichier.pGetRubrique(i); cl && !cl->bCleComposee()) tab.push_back({std::move(cl)});
    return tab;
}

std::vector<CTReference<IFichierGenerique>> tabGetFichiersLies(IAnalyseGenerique& clAnalyse,
                                                               IFichierGenerique& clFichier)
{
    std::vector<CTReference<IFichierGenerique>> tabDependants, tabAutres;
    // Starting with the file's own name leaves out links to itself. Each other file is taken once,
    // by the first link that leads to it, and that link alone decides its group.
    std::set<std::u16string> tabVus{clFichier.sGetNom().sGetChaine()};
    for (WORD i = 0; i < clFichier.nGetNbRubriques(); ++i) {
        const auto clRubrique = clFichier.pGetRubrique(i);
        if (!clRubrique) continue;
        // A link on a unique key of this file means that the other side refers to it, so the other
        // file depends on this one.
        const bool bCle = clRubrique->nGetGenreCle() == CLE_UNIQUE || clRubrique->nGetGenreCle() == CLE_UNIQUEAUTRE;
        for (const stLIENFICHIERS& stLien : clFichier.tabGetLiens(clRubrique->nGetIdentifiant()))
            for (const stLIENFICHIERS::stBOUT& stBout : stLien.tabBouts)
                if (tabVus.insert(stBout.sFichier.sGetChaine()).second)
                    if (auto cl = clAnalyse.pGetFichier(stBout.sFichier))
                        (bCle ? tabDependants : tabAutres).push_back(std::move(cl));
    }
    tabDependants.insert(tabDependants.end(), tabAutres.begin(), tabAutres.end());
    return tabDependants;
}
