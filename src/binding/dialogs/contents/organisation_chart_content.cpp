/*
 * Fills and reads the pane that binds an organisation chart to the file it browses.
 * InitialiseVolet builds the CChamps object, without which RemplitVolet and OnModeRemplissage
 * return at once. The browsed-file text kept by the pane is the meeting point: LitDonnees parses
 * it into the combos, and a change in a combo writes the text and the roles back. When the kind of
 * source changes, ChangeSource swaps that text and the roles for those put aside earlier.
 */
#include "binding/dialogs/contents/organisation_chart_content.h"

#include "dialogs/runtime/named_control_access.h"

#include <algorithm>

namespace {
constexpr const char16_t *FICHIER = u"FICHIERPARCOURUNIV", *PARCOURS = u"RUBRIQUEPARCOURS", *MODE = u"SEL_MODEFICHIER";

// The first one that holds a single value.
CXYString sProposeRubriqueParcours(CGIElementLiaison* pclFichier)
{
    CGIElementLiaisonArrayAuto tab;
    // Without a file the array stays empty, the search stops at end() and the proposal is an empty
    // name.
    if (pclFichier) pclFichier->bRemplitFils(tab);
    const auto it = std::ranges::find_if(tab, [](const auto& cl) { return !cl->bAFils() && !cl->bEstTableau(); });
    return it == tab.end() ? CXYString() : (*it)->pszGetNom();
}
} // namespace

// The fields of the pane.
class CFImpOngletContenuOrganigramme::CChamps : public CFImpCommunContenuOrganigramme
{
public:
    CChamps(CFImpOngletContenuOrganigramme& clVolet, CGestionElementLiaison& clGestion, CFOngletDataMgr& clOnglet)
        : CFImpCommunContenuOrganigramme(clGestion, clOnglet),
          m_clVolet(clVolet),
          m_clFichier(FICHIER, clGestion, &clOnglet.clGetChamps()),
          m_clParcours(PARCOURS, clGestion, &clOnglet.clGetChamps())
    {
        m_clFichier.clGetArbre().clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_TableauUniquement>(),
                                                                       false);
        m_clFichier.SetContexte([this](CArbreElementLiaison& clArbre) {
            RemplitArbreSource(m_clFenetre, clArbre, nGetSourceRemplissage());
        });
        InitFiltres();
        const auto clFiltre = clCreeCompte<CELFilterElem_RubOrBinding>();
        // The same two filters judge elements and names, so both follow one rule.
        const CPtrFiltreLiaison clCles = clCreeCompte<CELFilterElem_RubCleUniquement>(),
                                clSimple = clCreeCompte<CELFilterElem_LienOBTypeSimple>();
        clFiltre->FixeFiltresElement(clCles, clSimple);
        clFiltre->FixeFiltresNom(clCles, clSimple);
        AjouteFiltreCaseACocher(m_clParcours.clGetArbre().clGetFiltres(), clFiltre);
        m_clParcours.SetContexte([this](CArbreElementLiaison& clArbre) { RemplitArbreLiaison(clArbre); });
        AjouteCallbackCombo(m_clFichier);
        AjouteCallbackCombo(m_clParcours);
    }

    void LitDonnees()
    {
        // The pane can be filled several times, but the roles must be set up once; exchange lets
        // only the first read through.
        if (!std::exchange(m_bRoles, true)) InitSuperChamp();
        m_clRoles.ChargeCombos();
        // What was put aside belongs to the former reading; left here, it would come back at the
        // next change of source.
        m_stFichier = m_stVariable = {};
        LitFichierParcouru();
    }

    // Shows the first level of the text. A text that can't be parsed or has no level leaves
    // pclNiveau null, and the file and item are then shown empty.
    void LitFichierParcouru()
    {
        const auto clOption = clCreeCompte<COptionTHFichier>();
        const bool bLu = clOption->bDepuisTexte(m_clVolet.sGetFichierParcouru()) && clOption->nGetNbNiveaux() > 0;
        // Cleared first because AfficheLiaison runs only when a level was read; the links of the
        // former file would otherwise stay.
        EffaceCombos();
        const COTHNiveau* pclNiveau = bLu ? clOption->pNiveauIndice(0) : nullptr;
        m_clFichier.bAfficheValeur(pclNiveau ? pclNiveau->m_sFichier : CXYString());
        m_clParcours.bAfficheValeur(pclNiveau ? pclNiveau->m_sParcours : CXYString());
        if (pclNiveau) AfficheLiaison(*pclNiveau);
        // Taken from the combo after display, so that the next change of file knows which name it
        // replaces.
        m_sFichier = m_clFichier.sGetValeur();
        MajComboParcours();
    }

    void MajComboParcours()
    {
        MajInfoCombo(m_clParcours);
        m_clVolet.ActiveSelon(PARCOURS, m_clFichier.bASelection() && !m_clFichier.sGetValeur().bEstVide());
        InitChamps();
    }

    // The items that link the file with itself are stored only as those of a tree that has a single level.
    void MajTexteFichierParcouru()
    {
        // Built afresh at each change, so nothing of the former text survives. With no file chosen
        // the option gets no level, and its text is stored all the same to replace the old one.
        const auto clOption = clCreeCompte<COptionTHFichier>();
        if (const CXYString sFichier = m_clFichier.sGetValeur(); !sFichier.bEstVide()) {
            COTHNiveau& clNiveau = *clOption->pAjouteNiveau();
            clNiveau.m_sFichier = sFichier;
            clNiveau.m_sParcours = m_clParcours.sGetValeur();
            LitCombos(clNiveau);
            clOption->FixeReflexive(true);
        }
        CXYString sTexte;
        clOption->bVersTexte(sTexte);
        m_clVolet.FixeFichierParcouru(sTexte);
        m_clRoles.SauveCombos();
    }

    // Of the other kind of source, what was bound comes back.
    void ChangeSource(int nAvant, int nSource)
    {
        // The file sources share one store and the variable has its own; for another kind the
        // answer is null and nothing is put aside.
        const auto pstGarde = [this](int n) {
            return n == SOURCE_VARIABLE ? &m_stVariable : bSourceFichier(n) ? &m_stFichier : nullptr;
        };
        // Going from a variable to a file fills m_stVariable and brings m_stFichier back. Between
        // two file sources both pointers are equal, so the state is saved and read straight back,
        // and the binding is kept.
        if (stGARDE* pst = pstGarde(nAvant)) {
            pst->sTexte = m_clVolet.sGetFichierParcouru();
            m_clRoles.EnregistreCombos(pst->clLiaison);
        }
        stGARDE stVide, *pst = pstGarde(nSource);
        if (!pst) pst = &stVide;
        m_clVolet.FixeFichierParcouru(pst->sTexte);
        m_clRoles.RestaureCombos(pst->clLiaison);
        m_clRoles.SauveCombos();
        // Has to come after FixeFichierParcouru, since it reads the text back from the pane.
        LitFichierParcouru();
    }

private:
    // The browsed-file text and the roles of one kind of source, held while another kind is
    // chosen.
    struct stGARDE
    {
        CXYString sTexte;
        CAttBindingComplexeGenerique clLiaison;
    };

    // The order matters: a new file may empty, rename or propose the item, so states and text are
    // computed afterwards from the final values.
    void OnModificationCombo(CComboPopupElementLiaison& clCombo) override
    {
        if (&clCombo == &m_clFichier) OnChangeFichierParcouru();
        MajComboParcours();
        MajTexteFichierParcouru();
    }

    void OnChangeFichierParcouru()
    {
        const CXYString sAncien = std::exchange(m_sFichier, m_clFichier.sGetValeur());
        // Without a file the roles have nothing to refer to, so they are reset from an empty
        // binding.
        if (m_sFichier.bEstVide()) {
            CAttBindingComplexeGenerique clVide;
            EffaceCombos();
            m_clParcours.MajAffichage();
            return m_clRoles.RestaureCombos(clVide);
        }
        ChangeFichierParcouru(m_sFichier, sAncien);
        RenommeFichierCombo(m_clParcours, sAncien, m_sFichier);
        // Proposes an item only when none is left after the renaming, so a choice that is still
        // there isn't overwritten.
        if (m_clParcours.sGetValeur().bEstVide())
            m_clParcours.bAfficheValeur(sProposeRubriqueParcours(m_clFichier.pGetElementSelection().pclGet()));
    }

    bool bGetFichierParcouru(CXYString& sFichier) override { return m_clFichier.bGetTexteValeur(sFichier); }
    int nGetSourceRemplissage() override
    {
        const CGardeContexteChamp clContexte(m_clFichier);
        return m_clVolet.nGetSource();
    }

    CFImpOngletContenuOrganigramme& m_clVolet;
    CComboPopupElementLiaison m_clFichier, m_clParcours;
    CXYString m_sFichier; // the one that the fields are about
    bool m_bRoles = false;
    stGARDE m_stFichier, m_stVariable;
};

void CFImpOngletContenuOrganigramme::InitialiseVolet()
{
    CGestionElementLiaison* pclGestion = pGetGestion();
    if (!pclGestion || !bChampExiste(FICHIER)) return;
    // Made by the first call that finds the manager and the file combo, then kept; it exists
    // before the base class initialises.
    if (!m_pclChamps) m_pclChamps = std::make_shared<CChamps>(*this, *pclGestion, m_clOnglet);
    CFGIOngletContenu::InitialiseVolet();
}

// A tree of nodes can't be read while it is shown.
void CFImpOngletContenuOrganigramme::RemplitVolet(bool)
{
    if (!m_pclChamps) return;
    // Direct reading is shown as reading into memory; the other sources stay as they are. The mode
    // control follows: option 2 is disabled and option 1 selected.
    const int nSource = nGetSource() == SOURCE_FICHIERDIRECT ? SOURCE_FICHIERMEMOIRE : nGetSource();
    if (bChampExiste(MODE)) {
        DesactiveChampInd(MODE, 2);
        EcritValeurChampEntier(MODE, 1);
    }
    AfficheSource(nSource);
    m_pclChamps->LitDonnees();
    m_clOnglet.MajInterface(nSource);
}

void CFImpOngletContenuOrganigramme::OnModeRemplissage()
{
    if (!m_pclChamps) return;
    // The former source is read before the display moves on, because ChangeSource needs it to know
    // where to put the present binding.
    const int nAvant = nGetSource(), nSource = nGetSourceChoisie();
    AfficheSource(nSource);
    if (nAvant != nSource) m_pclChamps->ChangeSource(nAvant, nSource);
    m_clOnglet.MajInterface(nSource);
}
