/*
 * Lends an item combo to other components through an interface. The host sets the source and the
 * file, and the file is read each time the list is filled. Items and paths go through the combo's
 * own filters and a callback of the host, and closing the popup calls the registered callbacks.
 */
#include "binding/dialogs/external_link_combo.h"

#include "base/host/host_services.h"
#include "platform/host/interface/application/environment.h"

CFIComboPopupChainetteExterne::CFIComboPopupChainetteExterne(const CXYString& sFenetreInterne, IKXDialChamp* pclParent)
    : CKXDialChamp(sFenetreInterne, pclParent), m_clCombo(u"CBXBaselien", m_clGestion, this)
{
    // Gives the manager an empty source at once, so it is initialised even before the host sets
    // one.
    FixeSourceLiaison({});
}

CFIComboPopupChainetteExterne::tACTIONS CFIComboPopupChainetteExterne::pGetTableActions()
{
    using C = CFIComboPopupChainetteExterne;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnInitFI_ComboPopupChainette", &C::NeFaitRien, &CKXDialChamp::bConcerneContexte}});
    return s_cl;
}

// Files and items are those of the project in use.
void CFIComboPopupChainetteExterne::FixeSourceLiaison(const stSourceLiaison& stSource)
{
    m_clGestion.Initialise(stSource, pGetProjetCourant(), nullptr);
}

void CFIComboPopupChainetteExterne::OnInitChamps()
{
    const auto clListe = clCreeCompte<CELFilterElem_CheckBase>();
    clListe->AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_LienOBTypeSimple>(), false);
    clListe->AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_Externe>(*this), false);
    m_clCombo.clGetArbre().clGetFiltres().AjouteFiltreDeuxListes(clListe, true);
    // The captured pointer lets each filling give the filter the current file, so FixeFichier
    // needs no new setup.
    m_clCombo.SetContexte([this, clListe](CArbreElementLiaison& clArbre) {
        clListe->DefinitNom(m_sFichier);
        clArbre.AjouteElementAucun();
        if (!m_sFichier.bEstVide()) clArbre.AjouteElement(m_sFichier, 0, nullptr, true);
    });
    m_clCombo.AjouteSurFermeture([this](CComboPopupElementLiaison&) {
        for (const auto& cl : std::vector(m_tabSurChangement)) cl->Appelle(this); // callbacks may add others
    });
}

bool CFIComboPopupChainetteExterne::bGetLiaison(CXYString& sLiaison)
{
    const CGardeContexteChamp clContexte(*this);
    sLiaison = m_clCombo.sGetValeur();
    return !sLiaison.bEstVide();
}

bool CFIComboPopupChainetteExterne::bDemande(const CXYString& sTexte, eTEST eTest)
{
    // The structure lives on the stack and is valid during the call only; a callback must copy
    // what it wants to keep. An answer of 0 refuses.
    STFiltreLienOB st{this, sTexte.sGetChaine(), eTest};
    return m_clFiltre.Appelle(&st, 1) != 0;
}

bool CFIComboPopupChainetteExterne::bAccepteElement(CGestionElementLiaison&, CGIElementLiaison& clElement)
{
    return bDemande(clElement.pszGetNom(), TEST_ELEMENT);
}

bool CFIComboPopupChainetteExterne::bAccepteChemin(CGestionElementLiaison&, const CXYString& sChemin)
{
    return bDemande(sChemin, TEST_CHEMIN);
}
