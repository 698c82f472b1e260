/*
 * Lets the user pick columns by one of two routes: items ticked in a table when the source is a
 * file, or members taken from a tree and gathered in a list when it is an array. The controllers
 * of both routes live in m_stColonnes, which stays empty until CreeChamps fills it. For arrays the
 * list control is itself the store: its rows are read back through clChoisis whenever the choice
 * is checked, pruned or handed over. Each time the rows change by hand, the next button follows
 * whether the list still has any.
 */
#include "wizards/pages/table_page.h"

#include "base/containers/name_tables.h"
#include "binding/model/binding_paths.h"
#include "dialogs/runtime/list_rows_and_questions.h"

#include <algorithm>

namespace {
constexpr const char16_t *ARBRE = u"TV_ColonneAffiche", *LISTE = u"LST_ColonneAffiche", *AJOUTER = u"BTN_AJOUTER",
                         *SUIVANT = u"SUIVANT";
}

CFImpOngletContenuAssistantTable::stCOLONNES::stCOLONNES(CGestionElementLiaison& cl)
    : clRubriques(cl),
      clMembres(ARBRE, u"TABLE_EnumColonneAffiche", cl, CArbreElementLiaison::GARDE_COULEUR),
      clChoisis(LISTE, cl)
{
}

void CFImpOngletContenuAssistantTable::CreeChamps(CGestionElementLiaison& clGestion)
{
    CFImpOngletContenuAssistantBase::CreeChamps(clGestion);
    // emplace destroys an earlier set before building the new one, so a tree pointer obtained from
    // tabGetArbres must not be kept across a second call.
    m_stColonnes.emplace(clGestion);
}

// Columns show what a displayed member may be.
void CFImpOngletContenuAssistantTable::InitialiseVolet()
{
    // The base call below is what can fill m_stColonnes, by way of CreeChamps. Its state is noted
    // beforehand so that the filters are added only on the pass that created the controllers; a
    // later pass would add them a second time.
    const bool bPremiere = !m_stColonnes;
    CFImpOngletContenuAssistantBase::InitialiseVolet();
    if (!bPremiere || !m_stColonnes) return;
    // A composed key has no value of its own to show.
    for (const CPtrFiltreLiaison& cl : {CPtrFiltreLiaison(clCreeCompte<CELFilterElem_NoBinding>()),
                                        CPtrFiltreLiaison(clCreeCompte<CELFilterElem_SansCleComposee>())})
        m_stColonnes->clRubriques.clGetFiltres().AjouteFiltre(cl, false);
    // The members offered as columns go through the very filter object that the tree of the
    // displayed variable uses, so both trees accept the same things. If that tree has no current
    // filter, none is added here.
    if (CELFilterElem* pclFiltre = pGetArbreVariableAffichee()->clGetFiltres().pGetFiltreCourant())
        m_stColonnes->clMembres.clGetFiltres().AjouteFiltreDeuxListes(CPtrFiltreLiaison(pclFiltre), true);
}

// ---- Items of a file ------------------------------------------------------------------------------------------------

void CFImpOngletContenuAssistantTable::VideRubriques()
{
    CFImpOngletContenuAssistantBase::VideRubriques();
    if (m_stColonnes->clRubriques.bExiste()) m_stColonnes->clRubriques.Vide();
}

void CFImpOngletContenuAssistantTable::RemplitRubriques(CGIElementLiaison& clFichier)
{
    CFImpOngletContenuAssistantBase::RemplitRubriques(clFichier);
    if (!m_stColonnes->clRubriques.bExiste()) return;
    m_stColonnes->clRubriques.bAjouteFils(&clFichier);
    // A single tick is treated as a default that may be moved to a better item. None or several
    // are left as they are.
    if (m_stColonnes->clRubriques.nGetNbCoches() == 1) CochePremierTexte();
}

// People choose by a name rather than by a number.
void CFImpOngletContenuAssistantTable::CochePremierTexte()
{
    constexpr const char16_t *COCHES = u"TableCOLONNEAFFICHE.Sel", *CHEMINS = u"TableCOLONNEAFFICHE.Valeur";
    const int nNombre = nTableNombre(u"TableCOLONNEAFFICHE");
    // Rows count from 1. With three rows of which the second is the first one-line text, i stops
    // at 2 and the ticks become 0, 1, 0. If no row qualifies, the loop ends without writing and
    // the existing tick stays.
    for (int i = 1; i <= nNombre; ++i) {
        if (!bTexteUneLigne(m_stColonnes->clRubriques.clGetGestion(), sLitValeurChampInd(CHEMINS, i))) continue;
        for (int j = 1; j <= nNombre; ++j) EcritValeurChampIndEntier(COCHES, j, j == i);
        return;
    }
}

void CFImpOngletContenuAssistantTable::FixeModeCoche(CTableRubMultiElementLiaison::eCOCHE eMode)
{
    if (m_stColonnes) m_stColonnes->clRubriques.FixeModeCoche(eMode);
}

int CFImpOngletContenuAssistantTable::nColonnesCochees()
{
    // Zero also stands for controllers not yet created and for a window without the table of
    // items.
    return m_stColonnes && m_stColonnes->clRubriques.bExiste() ? m_stColonnes->clRubriques.nGetNbCoches() : 0;
}

void CFImpOngletContenuAssistantTable::GetColonnesCochees(std::vector<CXYString>& tabRubriques,
                                                          const char16_t* pszColonne)
{
    tabRubriques.clear();
    if (m_stColonnes && m_stColonnes->clRubriques.bExiste())
        m_stColonnes->clRubriques.RemplitValeursCochees(tabRubriques, pszColonne);
}

// ---- Members of an array --------------------------------------------------------------------------------------------

void CFImpOngletContenuAssistantTable::GetColonnesVariables(std::vector<CXYString>& tabMembres)
{
    tabMembres.clear();
    if (m_stColonnes) m_stColonnes->clChoisis.RemplitValeurs(tabMembres);
}

std::vector<CArbreElementLiaison*> CFImpOngletContenuAssistantTable::tabGetArbres()
{
    std::vector<CArbreElementLiaison*> tab = CFImpOngletContenuAssistantBase::tabGetArbres();
    // The address points inside m_stColonnes, so CreeChamps must have run before this is called.
    tab.push_back(&m_stColonnes->clMembres);
    return tab;
}

void CFImpOngletContenuAssistantTable::PrepareMembres()
{
    CFImpOngletContenuAssistantBase::PrepareMembres();
    if (bChampExiste(ARBRE)) RemplitArbreMembres(m_stColonnes->clMembres, 0, true);
    // Rows survive from the array chosen before, so they are pruned once the tree shows the
    // members of the current one.
    MajListeColonnes();
}

void CFImpOngletContenuAssistantTable::AjouteLigne(const CXYString& sChemin)
{
    const CXYString sTableau = sGetVariable();
    const int nTableau = sTableau.nGetLongueur();
    // For the array "tab" and the path "tab.nom", 7 is greater than 3 + 1, so the text starts at
    // index 4 and reads "nom". A path no longer than that, such as the array itself, is shown
    // whole. The hidden value is the full path in both cases.
    const CXYString sTexte = sChemin.nGetLongueur() > nTableau + 1 ? sChemin.Milieu(nTableau + 1) : sChemin;
    AjouteElementListeTexteValeurChaine(LISTE, sTexte, {}, sChemin);
}

bool CFImpOngletContenuAssistantTable::bAjouteColonne(const CXYString& sChemin)
{
    if (!bChampExiste(LISTE) || !m_stColonnes->clMembres.bAccepteNomLiaison(sChemin)) return false;
    std::vector<CXYString> tab;
    m_stColonnes->clChoisis.RemplitValeurs(tab);
    // A column already listed is refused, and bMemeNom decides what counts as the same name.
    if (std::ranges::any_of(tab, [&](const CXYString& s) { return bMemeNom(s, sChemin); })) return false;
    AjouteLigne(sChemin);
    return true;
}

bool CFImpOngletContenuAssistantTable::bAjouteColonnes(const CXYString& sChemin)
{
    std::vector<CXYString> tabFils;
    m_stColonnes->clMembres.bGetLiaisonsFils(sChemin, tabFils);
    bool bAjoutee = false;
    // The operator |= still calls bAjouteColonne for each child after one has succeeded; a
    // short-circuiting || would stop at the first column added.
    for (const CXYString& s : tabFils) bAjoutee |= bAjouteColonne(s);
    return bAjoutee;
}

void CFImpOngletContenuAssistantTable::OnAjouteColonne()
{
    CXYString sChemin;
    CArbreElementLiaison& clArbre = m_stColonnes->clMembres;
    if (!bChampExiste(ARBRE) || !clArbre.bGetCheminSelection(&sChemin)) return;
    // A selection that is valid in itself becomes one column; otherwise its children are tried one
    // by one. When nothing was added, the buttons keep their state.
    if (!(clArbre.bSelectionValide() ? bAjouteColonne(sChemin) : bAjouteColonnes(sChemin))) return;
    ActiveDesactiveChampSiExiste(SUIVANT, true);
    MajTerminer();
}

void CFImpOngletContenuAssistantTable::OnRetireColonne()
{
    const int nLigne = nListeSelectionN(LISTE, 1);
    if (nLigne < 1) return;
    nListeSupprime(LISTE, nLigne);
    ActiveDesactiveChampSiExiste(SUIVANT, nListeNombre(LISTE) > 0);
    MajTerminer();
}

void CFImpOngletContenuAssistantTable::OnSelectionColonneVariable() { Selectionne(m_stColonnes->clMembres); }

void CFImpOngletContenuAssistantTable::MajSuivant(CArbreElementLiaison& clArbre)
{
    // Trees are told apart by address. A selection in the tree of members concerns the add button,
    // whereas the other trees keep the base's handling of the next button.
    if (m_stColonnes && &clArbre == &m_stColonnes->clMembres)
        ActiveSelon(AJOUTER, true);
    else
        CFImpOngletContenuAssistantBase::MajSuivant(clArbre);
}

// What belonged to another array goes.
void CFImpOngletContenuAssistantTable::MajListeColonnes()
{
    if (!bChampExiste(LISTE)) return;
    const CXYString sTableau = sGetVariable();
    std::vector<CXYString> tab;
    // The rows are copied out first because emptying the list loses the only record of them.
    // Adding them again also recomputes the visible text against the current array.
    m_stColonnes->clChoisis.RemplitValeurs(tab);
    m_stColonnes->clChoisis.Vide();
    for (const CXYString& s : tab)
        if (bDansTableau(s, sTableau)) AjouteLigne(s);
    if (nListeNombre(LISTE) == 0) ActiveDesactiveChampSiExiste(SUIVANT, false);
}

void CFImpOngletContenuAssistantTable::VerifieVariable(const CXYString& sChemin, bool& bOk)
{
    CFImpOngletContenuAssistantBase::VerifieVariable(sChemin, bOk);
    if (!bOk || !bChampExiste(ARBRE)) return;
    std::vector<CXYString> tab;
    m_stColonnes->clChoisis.RemplitValeurs(tab);
    // all_of is true for an empty range, hence the separate test: an array without a chosen column
    // is refused.
    bOk = !tab.empty() && std::ranges::all_of(tab, [&](const CXYString& s) { return bDansTableau(s, sChemin); });
}

void CFImpOngletContenuAssistantTable::ApresChoixVariable(CGIElementLiaison& clVariable, const CXYString& sChemin,
                                                          bool& bSimple)
{
    CFImpOngletContenuAssistantBase::ApresChoixVariable(clVariable, sChemin, bSimple);
    if (!bTableauSimple(clVariable) || !bChampExiste(LISTE)) return;
    bSimple = true;
    // A simple array serves as its own single column, so its path replaces whatever the list held.
    m_stColonnes->clChoisis.Vide();
    AjouteLigne(sChemin);
    ActiveDesactiveChampSiExiste(SUIVANT, true);
}

void CFImpOngletContenuAssistantTable::MajPageAffiche()
{
    CFImpOngletContenuAssistantBase::MajPageAffiche();
    if (!bChampExiste(ARBRE)) return;
    MajSuivant(m_stColonnes->clMembres);
    // Without a column there is nothing to go on with.
    if (bChampExiste(LISTE)) ActiveDesactiveChampSiExiste(SUIVANT, nListeNombre(LISTE) > 0);
    MajTerminer();
}
