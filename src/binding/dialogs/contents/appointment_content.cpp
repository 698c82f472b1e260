/*
 * Ties the source combo and the piece rows of an appointment pane to the fields of the tab.
 * InitialiseVolet builds the controls, then RemplitVolet creates the rows once and loads them.
 * Later choices are written back at once, and a change of source kind sets the old bindings aside
 * for a return to it.
 */
#include "binding/dialogs/contents/appointment_content.h"

#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/named_control_access.h"

namespace {
constexpr const char16_t *CONTENEUR = u"SCSupportLien", *SOURCE = u"COMBO_FICHIERPARCOURU",
                         *LIAISON = u"ATTBINDINGCOMPLEXE_";
} // namespace

CFImpOngletContenuAgenda::stCHAMPS::stCHAMPS(CGestionElementLiaison& clGestion, CFOngletDataMgr& clOnglet)
    : clLignes(CONTENEUR, clGestion, dynamic_cast<IFOngletBase&>(clOnglet), &clOnglet.clGetChamps()),
      clSource(SOURCE, clGestion, &clOnglet.clGetChamps())
{
}

void CFImpOngletContenuAgenda::InitialiseVolet()
{
    CGestionElementLiaison* pclGestion = pGetGestion();
    if (!pclGestion || !bChampExiste(SOURCE)) return;
    // Built once, so a second initialisation doesn't register the callbacks again.
    if (!m_stChamps) {
        stCHAMPS& st = m_stChamps.emplace(*pclGestion, m_clOnglet);
        st.clSource.clGetArbre().clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_TableauUniquement>(),
                                                                       false);
        st.clSource.SetContexte([this](CArbreElementLiaison& clArbre) {
            int nSource = 0;
            {
                // The guard ends with this block, so the source is read in the context of the
                // combo, but the tree is filled outside it.
                const CGardeContexteChamp clContexte(m_stChamps->clSource);
                nSource = nGetSource();
            }
            RemplitArbreSource(m_clOnglet, clArbre, nSource);
        });
        st.clSource.AjouteSurValidation([this](CComboPopupElementLiaison&) { OnSource(); });
        st.clLignes.AjouteSurSelection([this](CComboPopupElementLiaison&) {
            MajTypes();
            EcritSource();
        });
    }
    CFGIOngletContenu::InitialiseVolet();
}

void CFImpOngletContenuAgenda::RemplitVolet(bool)
{
    if (!m_stChamps || !bChampExiste(LIAISON)) return;
    if (!std::exchange(m_bLignes, true))
        m_stChamps->clLignes.CreeLignes([this](CArbreElementLiaison& clArbre) {
            // Read when a tree is filled and not when the rows are made, so each combo offers the
            // items of the source shown at that moment.
            CXYString sSource;
            m_stChamps->clSource.bGetTexteValeur(sSource);
            RemplitElementCourant(clArbre, sSource);
        });
    // Sources set aside before this fill must not come back in a later change of mode.
    m_stFichier.sSource.Vide();
    m_stVariable.sSource.Vide();
    Recharge();
    ChangeSource(nGetSource());
}

void CFImpOngletContenuAgenda::ChangeSource(int nSource)
{
    AfficheSource(nSource);
    m_clOnglet.MajInterface(nSource);
}

void CFImpOngletContenuAgenda::Recharge()
{
    m_stChamps->clSource.bAfficheValeur(sGetFichierParcouru());
    m_stChamps->clLignes.ChargeCombos();
    MajTypes();
}

void CFImpOngletContenuAgenda::EcritSource()
{
    FixeFichierParcouru(m_stChamps->clSource.sGetValeur());
    m_stChamps->clLignes.SauveCombos();
}

// Pieces are bound to the items that are named like them.
void CFImpOngletContenuAgenda::OnSource()
{
    const CXYString sSource = m_stChamps->clSource.sGetValeur();
    // Without a selected element there is nothing to match, and the rows keep what they have.
    if (const CPtrElementLiaison clSource = m_stChamps->clSource.pGetElementSelection())
        m_stChamps->clLignes.AssocieAutomatiquement(sSource, *clSource);
    MajTypes();
    EcritSource();
}

void CFImpOngletContenuAgenda::OnModeRemplissage()
{
    if (!m_stChamps) return;
    // The property field still holds the old source here, because AfficheSource writes it only at
    // the end, through ChangeSource.
    const int nAvant = nGetSource(), nSource = nGetSourceChoisie();
    if (nAvant == nSource) return;
    // Both file modes share one store, so going from direct to memory saves and restores the same
    // bindings. The programmed source has none: nothing is set aside, and the rows are emptied on
    // the way in.
    const auto pstGarde = [this](int n) {
        return n == SOURCE_VARIABLE ? &m_stVariable : bSourceFichier(n) ? &m_stFichier : nullptr;
    };
    // Must come before the fields are overwritten below.
    if (stGARDE* pst = pstGarde(nAvant)) {
        m_stChamps->clLignes.EnregistreCombos(pst->clLiaison);
        pst->sSource = m_stChamps->clSource.sGetValeur();
    }
    CAttBindingComplexeGenerique clVide;
    stGARDE* pstNouveau = pstGarde(nSource);
    FixeFichierParcouru(pstNouveau ? pstNouveau->sSource : CXYString());
    m_stChamps->clLignes.RestaureCombos(pstNouveau ? pstNouveau->clLiaison : clVide);
    // Recharge reads from the tab, so the restored rows have to be saved there first, or the old
    // binding would return.
    m_stChamps->clLignes.SauveCombos();
    Recharge();
    ChangeSource(nSource);
}
