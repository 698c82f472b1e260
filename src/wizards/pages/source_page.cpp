/*
 * Lets the user choose where a control's rows come from, a file, a query or an array, and keeps
 * the wizard's buttons in line with that choice. InitialiseVolet makes the two trees in
 * m_stSource, and RemplitVolet fills them and selects the stored source again. A selection loads
 * the items of the source, tells the derived class through its hooks, and ends in MajSuivant and
 * MajTerminer, which enable SUIVANT and TERMINER. ValideContenu writes the chosen path into the
 * properties. It also decides whether a query made here is kept, which the destructor acts on.
 */
#include "wizards/pages/source_page.h"

#include "base/containers/name_tables.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/project/queries.h"

#include <algorithm>

namespace {
constexpr const char16_t *PROP_SOURCE = u"ATTSOURCEREMPLISSAGE_", *PROP_FICHIER = u"FICHIERPARCOURU_",
                         *MODE_FICHIER = u"ATTSOURCEREMPLISSAGE_EX", *MAXIMUM = u"ATTSRCFICMEMNBENRMAX_",
                         *TYPE_MEMOIRE = u"SELTYPEMEMOIRE";
constexpr int MODE_MEMOIRE = 1;
} // namespace

// Tells whether a path is the array itself or something below it. With the array "tab", the paths
// "tab", "tab.x" and "tab[1]" are accepted, while "table" is refused because its next character is
// "l". An empty array name contains nothing.
bool bDansTableau(const CXYString& sChemin, const CXYString& sTableau)
{
    const int n = sTableau.nGetLongueur();
    if (n == 0 || sChemin.nGetLongueur() < n || !bMemeNom(sChemin.Gauche(n), sTableau)) return false;
    // When both lengths are equal, this reads the terminating zero, which the next line takes as
    // the array itself.
    const char16_t cSuite = sChemin.sGetChaine()[n]; // the name may begin like that of another array
    return !cSuite || cSuite == u'.' || cSuite == u'[';
}

// ---- Opening --------------------------------------------------------------------------------------------------------

CFImpOngletContenuAssSourceBase::~CFImpOngletContenuAssSourceBase()
{
    // Without a query made here there is nothing to undo. Otherwise the query service is ended in
    // both cases, and the query is deleted unless the last ValideContenu found it to be the chosen
    // source. Leaving the wizard without ValideContenu therefore deletes it.
    if (m_sRequete.bEstVide() || !m_stSource) return;
    CGestionElementLiaison& clGestion = m_stSource->clVariables.clGetGestion();
    clGestion.nTermineServiceRequetes();
    if (!m_bRequeteGardee) clGestion.bSupprimeRequeteIntegree(m_sRequete, false);
}

void CFImpOngletContenuAssSourceBase::CreeChamps(CGestionElementLiaison& clGestion)
{
    m_stSource.emplace(clGestion, m_clOnglet.clGetChamps());
    m_stSource->clFichiers.clGetArbre().AjouteSurSelection([this] {
        // OnFichierSource looks up the buttons by name, so the context is set to the controls of
        // the page while it runs.
        const CGardeContexteChamp clContexte(m_clOnglet.clGetChamps());
        OnFichierSource();
    });
}

void CFImpOngletContenuAssSourceBase::InitialiseVolet()
{
    CGestionElementLiaison* pclGestion = pGetGestion();
    // The test of m_stSource makes a second call harmless: the trees and their selection handler
    // are made once.
    if (!pclGestion || m_stSource) return;
    CreeChamps(*pclGestion);
    InstalleFiltres();
    CFImpContenuBase::InitialiseVolet();
}

void CFImpOngletContenuAssSourceBase::RemplitVolet(bool)
{
    if (!m_stSource) return;
    // Both trees must be full before the stored source is looked for in them.
    RemplitArbreFichiers();
    RemplitArbreVariables();
    ChargeSourceInitiale();
}

void CFImpOngletContenuAssSourceBase::RemplitArbreFichiers()
{
    CMDLArbreElementLiaison& clFichiers = m_stSource->clFichiers;
    if (!clFichiers.bArbreExiste()) return;
    CGestionElementLiaison& clGestion = clFichiers.clGetArbre().clGetGestion();
    clFichiers.Vide();
    // Holds the type of the first root that really exists, since the analysis or a kind of query
    // may be absent. If the analysis is missing, for example, the first available query root is
    // the one opened below.
    std::optional<CGIElementLiaison::eGIEL_Type> ePremiere;
    const auto Ajoute = [&](const CPtrElementLiaison& clRacine) {
        if (!clRacine) return;
        if (!ePremiere) ePremiere = clRacine->eGetType();
        clFichiers.AjouteRacine(clRacine);
    };
    if (m_clOnglet.bAvecRacineAnalyse()) Ajoute(clGestion.pGetRacineAnalyse());
    if (m_clOnglet.bAvecRacineRequete()) {
        Ajoute(clGestion.pGetRacineRequete());
        Ajoute(clGestion.pGetRacineRequeteIntegree());
        Ajoute(clGestion.pGetRacineRequeteKS());
    }
    if (ePremiere) clFichiers.bOuvreRacine(*ePremiere);
    clFichiers.TermineRemplissage();
}

void CFImpOngletContenuAssSourceBase::RemplitArbreVariables()
{
    CArbreElementLiaison& clArbre = m_stSource->clVariables;
    if (!bChampExiste(u"TV_Source")) return;
    clArbre.Vide();
    clArbre.AjouteElementRacine(clArbre.clGetGestion().pGetRacineVariable());
    clArbre.bSelectionneChemin(CGIElementLiaison::RACINE_VARIABLES);
    clArbre.TermineRemplissage();
}

void CFImpOngletContenuAssSourceBase::ChargeSourceInitiale()
{
    // The start of the stored text tells an array from a file or query. If the text is empty,
    // neither is selected from it, but ChargeRubriquesSource still runs for whatever the file tree
    // has selected.
    const CXYString sSource = bChampExiste(PROP_FICHIER) ? sGetFichierParcouru() : CXYString();
    const bool bVariable = bCommenceParDeuxPoints(sSource.sGetChaine());
    if (!bVariable && !sSource.bEstVide()) {
        m_stSource->clFichiers.bSelectionneChemin(sSource);
        MajPageFichier();
    }
    ChargeRubriquesSource();
    if (!bVariable || !bChampExiste(u"TV_Source")) return;
    m_stSource->clVariables.bSelectionneLiaison(sSource);
    // Fills the tree again and restores the selection just made, which also updates the buttons;
    // ChoixVariable then tells the derived class about the array.
    RemplitArbreVariablesSelection();
    ChoixVariable();
}

// ---- File or query --------------------------------------------------------------------------------------------------

void CFImpOngletContenuAssSourceBase::OnFichierSource()
{
    ChargeRubriquesSource();
    MajPageFichier();
}

void CFImpOngletContenuAssSourceBase::ChargeRubriquesSource()
{
    CXYString sChemin;
    if (!m_stSource->clFichiers.bArbreExiste() || !m_stSource->clFichiers.bGetCheminSelection(&sChemin)) return;
    // The base loads the items of the file first, then the derived class is told, so its hook can
    // rely on that call having been made.
    ChargeRubriquesFichier(sChemin);
    OnSourceChoisie(sChemin);
}

void CFImpOngletContenuAssSourceBase::MajPageFichier()
{
    if (!m_stSource->clFichiers.bArbreExiste()) return;
    MajSuivant(m_stSource->clFichiers.clGetArbre());
    MajTerminer();
}

void CFImpOngletContenuAssSourceBase::ReinitialiseChoix(CComboTableElementLiaisonBase* pclCombo)
{
    if (bExiste(pclCombo) && !pclCombo->bSelectionneAucun()) pclCombo->DeselectionneTout();
}

// Which property value the choice of a source stands for.
void CFImpOngletContenuAssSourceBase::OnTypeSource()
{
    enum
    {
        PROGRAMME = 1,
        FICHIER = 2,
        REQUETE = 3,
        VARIABLE = 4
    };
    // Both controls are needed: one is read, the other written. Files and queries share the same
    // property values and differ only by the memory mode. For example, choice 3 with mode 1 gives
    // SOURCE_FICHIERMEMOIRE, and choice 3 without the mode control gives SOURCE_FICHIERDIRECT. Any
    // choice other than 2, 3 or 4 gives SOURCE_PROGRAMME.
    if (!bChampExiste(TYPE_MEMOIRE) || !bChampExiste(PROP_SOURCE)) return;
    const int nChoix = nLitValeurChamp(TYPE_MEMOIRE);
    const bool bFichier = nChoix == FICHIER || nChoix == REQUETE;
    const bool bMemoire = bChampExiste(MODE_FICHIER) && nLitValeurChamp(MODE_FICHIER) == MODE_MEMOIRE;
    EcritValeurChampEntier(PROP_SOURCE, nChoix == VARIABLE ? SOURCE_VARIABLE
                                        : !bFichier        ? SOURCE_PROGRAMME
                                        : bMemoire         ? SOURCE_FICHIERMEMOIRE
                                                           : SOURCE_FICHIERDIRECT);
    ActiveSelon(MODE_FICHIER, bFichier);
    // The maximum number only has a use for a file loaded into memory, so both conditions are
    // required.
    ActiveSelon(MAXIMUM, bFichier && bMemoire);
}

void CFImpOngletContenuAssSourceBase::OnAction(eACTION eAction)
{
    if (eAction == REMPLISSAGE_EXECUTION)
        OnModeFichier();
    else
        CFImpContenuBase::OnAction(eAction);
}

void CFImpOngletContenuAssSourceBase::OnModeFichier()
{
    if (!bChampExiste(MODE_FICHIER)) return;
    const bool bMemoire = nLitValeurChamp(MODE_FICHIER) == MODE_MEMOIRE;
    const int nSource = bMemoire ? SOURCE_FICHIERMEMOIRE : SOURCE_FICHIERDIRECT;
    ActiveSelon(MAXIMUM, bMemoire);
    // The property is written before the tab is told, so that whoever reads it in response finds
    // the new mode.
    EcritValeurChampEntier(PROP_SOURCE, nSource);
    m_clOnglet.OnSourceModifiee(nSource);
}

CPtrElementLiaison CFImpOngletContenuAssSourceBase::pGetElementFichier()
{
    return m_stSource && m_stSource->clFichiers.bArbreExiste() ? m_stSource->clFichiers.pGetElementSelection()
                                                               : nullptr;
}

// Edits the query of this wizard, or creates it on the first call, when m_sRequete is still empty.
// It returns 1 when done and -1 when the user's dialog didn't lead to a query or a change; in that
// case the trees stay as they are.
int CFImpOngletContenuAssSourceBase::nEditeRequete()
{
    constexpr int FAIT = 1, RENONCE = -1;
    CGestionElementLiaison& clGestion = m_stSource->clVariables.clGetGestion();
    const HWND hDialogue = m_clOnglet.pHandleFenetre();
    if (!m_sRequete.bEstVide()) {
        CXYString sChoisie;
        CTReference<IPartieNommee> clAvant;
        if (!clGestion.bModifieRequeteIntegree(m_sRequete, hDialogue, &clAvant)) return RENONCE;
        // What was chosen of its items stays while it is as it was.
        if (!clAvant && m_stSource->clFichiers.bGetCheminSelection(&sChoisie) && bMemeNom(sChoisie, m_sRequete))
            return FAIT;
    } else if (clGestion.nCreeRequeteIntegreeDepuisDialogue(m_sRequete, hDialogue) != REQUETE_CREEE)
        return RENONCE;
    Rafraichit();
    return FAIT;
}

void CFImpOngletContenuAssSourceBase::Rafraichit()
{
    // Refilling loses the selection, so the query is selected again by its path before its items
    // are loaded and the buttons updated.
    RemplitArbreFichiers();
    m_stSource->clFichiers.bSelectionneChemin(m_sRequete);
    ChargeRubriquesSource();
    MajPageFichier();
}

// ---- Variables ------------------------------------------------------------------------------------------------------

CPtrElementLiaison CFImpOngletContenuAssSourceBase::pGetElementVariable()
{
    return m_stSource && bChampExiste(u"TV_Source") ? m_stSource->clVariables.pGetElementSelection() : nullptr;
}

CXYString CFImpOngletContenuAssSourceBase::sGetVariable()
{
    CXYString sChemin;
    if (bChampExiste(u"TV_Source")) m_stSource->clVariables.bGetCheminSelection(&sChemin);
    return sChemin;
}

std::vector<CArbreElementLiaison*> CFImpOngletContenuAssSourceBase::tabGetArbres()
{
    // Derived classes with trees of members add them here; pGetArbreCourant can only find an
    // event's tree among those returned.
    return {&m_stSource->clVariables};
}

CArbreElementLiaison* CFImpOngletContenuAssSourceBase::pGetArbreCourant()
{
    // The event is matched by the full name of the control it came from. Null means that it
    // belongs to none of the trees, and the callers then do nothing.
    CKXDialChamp_ValidContext clContexte;
    for (CArbreElementLiaison* pcl : tabGetArbres())
        if (pcl->bConcerneChamp(clContexte.sGetNomComplet())) return pcl;
    return nullptr;
}

void CFImpOngletContenuAssSourceBase::OnDerouleVariable()
{
    if (CArbreElementLiaison* pcl = pGetArbreCourant()) pcl->OnDeroulement();
}

void CFImpOngletContenuAssSourceBase::OnChoixNoeudVariable()
{
    if (CArbreElementLiaison* pcl = pGetArbreCourant()) Selectionne(*pcl);
}

// Members are those of each element of the array: it has no index to choose.
void CFImpOngletContenuAssSourceBase::Selectionne(CArbreElementLiaison& clArbre)
{
    // The tree takes in the click first; the path and the indices read afterwards are those of the
    // new selection.
    clArbre.OnSelection();
    const CXYString sTableau = sGetVariable();
    CArbreElementLiaison::CIndices tabIndices;
    clArbre.bGetIndicesSelection(tabIndices);
    // The table of indices stays visible only if some index belongs to a name other than the
    // chosen array. With "tab" chosen, an index on "tab" alone hides it, while a further index on
    // an array inside its elements keeps it.
    if (std::ranges::none_of(tabIndices, [&](const auto& st) { return st.bIndice && !bMemeNom(st.sNom, sTableau); }))
        clArbre.MasqueTableIndices();
    MajSuivant(clArbre);
}

void CFImpOngletContenuAssSourceBase::OnModifIndiceEnumerateur()
{
    if (CArbreElementLiaison* pcl = pGetArbreCourant()) pcl->OnModifIndice();
}

// Something may have been declared since.
void CFImpOngletContenuAssSourceBase::RemplitArbreVariablesSelection()
{
    if (!bChampExiste(u"TV_Source")) return;
    // Read before the tree is emptied. If the variable can't be found any more, the selection is
    // left as the refill made it, and the buttons are updated accordingly.
    const CXYString sAvant = sGetVariable();
    RemplitArbreVariables();
    if (!sAvant.bEstVide()) m_stSource->clVariables.bSelectionneLiaison(sAvant);
    MajSuivant(m_stSource->clVariables);
    MajTerminer();
}

bool CFImpOngletContenuAssSourceBase::ChoixVariable()
{
    // Stays false unless the derived class sets it in ApresChoixVariable.
    bool bSimple = false;
    const CXYString sVariable = sGetVariable();
    const CPtrElementLiaison clVariable = pGetElementVariable();
    if (!clVariable) return false;
    // The trees of members are prepared before the hook for the chosen array runs, so that the
    // hook finds them filled for that array. Nothing happens without a selected element.
    PrepareMembres();
    ApresChoixVariable(*clVariable, sVariable, bSimple);
    MajTerminer();
    return bSimple;
}

// Refills a tree of members for the chosen array and keeps the earlier choice where it still fits.
// If "tabA.x" was selected and the array is still "tabA", it is selected again. If the array is
// now "tabB", the array itself is proposed when bTableau is set and it is a valid choice;
// otherwise nothing is selected.
void CFImpOngletContenuAssSourceBase::RemplitArbreMembres(CArbreElementLiaison& clArbre, UINT nIdAucun, bool bTableau)
{
    const CXYString sTableau = sGetVariable();
    CXYString sAvant, sApres;
    // The old path must be read before Vide, which takes the selection away.
    const bool bAvant = clArbre.bGetCheminSelection(&sAvant);
    clArbre.Vide();
    if (nIdAucun) clArbre.AjouteElementAucun(nIdAucun);
    if (auto* pclListe = dynamic_cast<CELFilterElem_CheckBase*>(clArbre.clGetFiltres().pGetFiltreCourant()))
        pclListe->DefinitNom(sTableau);
    clArbre.AjouteElement(sTableau, TEXTE_ELEMENTCOURANT, nullptr, true);
    clArbre.TermineRemplissage();

    bool bChoisi = bAvant && bDansTableau(sAvant, sTableau) && clArbre.bSelectionneLiaison(sAvant);
    if (!bChoisi && bTableau) bChoisi = clArbre.bSelectionneLiaison(sTableau) && clArbre.bSelectionValide();
    if (!bChoisi) clArbre.SelectionneAucun();
    clArbre.bGetCheminSelection(&sApres);
    // The handling of a click is repeated only if the selection is empty or has changed. A member
    // that was restored keeps its state.
    if (sApres.bEstVide() || !bMemeNom(sApres, sAvant)) Selectionne(clArbre);
    MajTerminer();
}

// ---- Buttons --------------------------------------------------------------------------------------------------------

void CFImpOngletContenuAssSourceBase::bChoixValide(CArbreElementLiaison& clArbre, bool& bOk)
{
    // Three cases: the file tree needs a valid selection; in a tree of variables without one, only
    // the main tree is refused, because a member may be left out; anything selected must be valid.
    // bOk is only ever lowered, so a refusal by an override that ran earlier stands.
    if (&clArbre == &m_stSource->clFichiers.clGetArbre())
        bOk = bOk && m_stSource->clFichiers.bGetCheminSelection() && m_stSource->clFichiers.bSelectionValide();
    else if (!clArbre.bGetCheminSelection())
        bOk = bOk && &clArbre != &m_stSource->clVariables;
    else
        bOk = bOk && clArbre.bSelectionValide();
}

void CFImpOngletContenuAssSourceBase::MajSuivant(CArbreElementLiaison& clArbre)
{
    bool bOk = true;
    bChoixValide(clArbre, bOk);
    ActiveDesactiveChampSiExiste(u"SUIVANT", bOk);
    MajTerminer();
}

// Each kind of source has its own basic condition, and a hook may then change the result. The
// hooks are called even if that condition failed, possibly with an empty path, so an override has
// to combine its answer with the bOk it receives.
bool CFImpOngletContenuAssSourceBase::bPeutTerminer()
{
    bool bOk = true;
    CXYString sChemin;
    const int nSource = nGetSource();
    if (bSourceFichier(nSource)) {
        bOk = m_stSource->clFichiers.bArbreExiste() && m_stSource->clFichiers.bGetCheminSelection(&sChemin);
        VerifieFichier(sChemin, bOk);
    } else if (nSource == SOURCE_VARIABLE) {
        sChemin = sGetVariable();
        bOk = !sChemin.bEstVide();
        VerifieVariable(sChemin, bOk);
    } else
        VerifieSansSource(bOk);
    return bOk;
}

void CFImpOngletContenuAssSourceBase::MajTerminer() { ActiveDesactiveChampSiExiste(u"TERMINER", bPeutTerminer()); }

// ---- End ------------------------------------------------------------------------------------------------------------

void CFImpOngletContenuAssSourceBase::ValideContenu()
{
    // Reset first, so that an early return or a second call doesn't leave the answer of an earlier
    // one.
    m_bRequeteGardee = false;
    if (!m_stSource || !bChampExiste(PROP_SOURCE) || !bChampExiste(PROP_FICHIER)) return;
    CXYString sSource;
    if (const int nSource = nGetSource(); nSource == SOURCE_VARIABLE)
        sSource = sGetVariable();
    else if (bSourceFichier(nSource) && m_stSource->clFichiers.bArbreExiste())
        m_stSource->clFichiers.bGetCheminSelection(&sSource);
    // For a source filled by program the path is still empty, and this clears what was stored.
    FixeFichierParcouru(sSource);
    // The query is kept only if it is the source finally chosen. One that was made and then given
    // up for another file is left to the destructor.
    m_bRequeteGardee = !m_sRequete.bEstVide() && bMemeNom(sSource, m_sRequete);
    if (m_bRequeteGardee) m_clOnglet.OnRequeteCreee(m_sRequete);
}
