/*
 * Puts two pages about the pieces of an appointment between the choice of the data and the options
 * of the creation wizard, and can add a time bar to the new control. The base class holds the
 * order of the pages, and asks the content object of the dialog whether the user may go on or
 * finish. The class for agendas at the end adds a button that edits the granularity and shows a
 * summary of it. Overrides that extend a step of the base class call that step first and then
 * correct its result.
 */
#include "wizards/controls/agenda_wizard_base.h"

#include "dialogs/controls/granularity_dialogs.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/alignment/automatic_anchoring.h"
#include "elements/base/element.h"
#include "modifications/controls/time_bar_creation.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "wizards/pages/appointment_page.h"

namespace {
constexpr const char16_t* NAVIGATION = u"INT_CHAMPNAVIGATION";
constexpr int MINUTES_JOUR = 1440;
} // namespace

CFImpOngletContenuAssistantAgenda* CFAssAgendaBase::pGetContenuAgenda() const
{
    return dynamic_cast<CFImpOngletContenuAssistantAgenda*>(m_pclOngletContenu.pclGet());
}

void CFAssAgendaBase::nInitDialogue()
{
    CFAssCreation::nInitDialogue();
    // On a phone the box is hidden and also cleared, so bLitChoixComplementaires reads 0 there and
    // asks for no bar.
    if (::bChampExiste(NAVIGATION)) {
        AfficheMasqueChamp(NAVIGATION, !bMobile());
        EcritBooleenChampLigne1(NAVIGATION, !bMobile());
    }
    AjouteMajUI<&CFAssAgendaBase::MajEtatDuree>(pszGetNomChampPropriete(PROP_GRANULARITEDUREE));
    MetAJourUIChamp();
}

// Appointments that move by whole days last whole days.
void CFAssAgendaBase::MajEtatDuree(CKXDialUICmd& clCommande)
{
    // Both are in minutes. A move of 2880 sets the duration to 2880 and disables its control; a
    // move of 30 leaves the duration as it is and open to changes.
    const int nDeplacement = nGetPropriete(PROP_GRANULARITEDEPLACEMENT);
    if (nDeplacement >= MINUTES_JOUR) SetProprieteEntier(PROP_GRANULARITEDUREE, nDeplacement);
    DefinitEtatActivation(clCommande, nDeplacement < MINUTES_JOUR);
}

int CFAssAgendaBase::MajNavigationPage(int nPage, bool bAvant)
{
    CFImpOngletContenuAssistantAgenda* pclContenu = pGetContenuAgenda();
    switch (nPage) {
    case PAGE_SOURCE: {
        const int nSuivante = CFAssCreation::MajNavigationPage(nPage, bAvant);
        if (bAvant && pclContenu) pclContenu->ChargeSourceCourante();
        return nSuivante;
    }
    case PAGE_FICHIER:
    case PAGE_VARIABLE: {
        // The base class is called in both directions, but its answer counts only when going back.
        const int nSuivante = CFAssCreation::MajNavigationPage(nPage, bAvant);
        return bAvant ? int{PAGE_OBLIGATOIRES} : nSuivante;
    }
    case PAGE_OBLIGATOIRES:
        return bAvant ? int{PAGE_FACULTATIVES} : m_bVariable ? int{PAGE_VARIABLE} : int{PAGE_FICHIER};
    case PAGE_FACULTATIVES:
        return bAvant ? int{PAGE_OPTIONS} : int{PAGE_OBLIGATOIRES};
    case PAGE_OPTIONS:
        if (bAvant) return PAGE_FIN;
        // Without a source the pages of pieces were not passed, so going back skips them as well.
        return bSansSource() ? int{PAGE_SOURCE} : int{PAGE_FACULTATIVES};
    default:
        return CFAssCreation::MajNavigationPage(nPage, bAvant);
    }
}

void CFAssAgendaBase::InitPageLiaison(int nPage, bool bAvant)
{
    CFAssCreation::InitPageLiaison(nPage, bAvant);
    CFImpOngletContenuAssistantAgenda* pclContenu = pGetContenuAgenda();
    // Going forward, the button depends on the pieces that are already known. Coming back, it
    // stays as the base class left it.
    if (nPage == PAGE_OBLIGATOIRES && bAvant && pclContenu)
        ActiveDesactiveChamp(u"SUIVANT", pclContenu->bPeutContinuer());
}

bool CFAssAgendaBase::bTerminerAutorise(int nPage)
{
    CFImpOngletContenuAssistantAgenda* pclContenu = pGetContenuAgenda();
    // The page of the source can't end the wizard while a template is available. Elsewhere the
    // content object decides, and without one nothing stands in the way.
    return !(nPage == PAGE_SOURCE && bModeleDisponible()) && (!pclContenu || pclContenu->bPeutTerminer());
}

bool CFAssAgendaBase::bLitChoixComplementaires()
{
    return ::bChampExiste(NAVIGATION) && nLitValeurChampInd(NAVIGATION, 1);
}

// Without room for them, the control is fine as it is.
bool CFAssAgendaBase::bCreationComplementaire()
{
    if (!m_pclDocument) return true;
    AncreNouveau(*m_pclElement, false); // the buttons go with it
    CCreationBarreTemps(*m_pclElement).nCreeBarre(*m_pclDocument);
    return true;
}

// ---- Agendas --------------------------------------------------------------------------------------------------------

namespace {
class CFAssAgenda final : public CFAssAgendaBase
{
public:
    static constexpr const char16_t* FENETRE = u"AssAgenda";
    using CFAssAgendaBase::CFAssAgendaBase;

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFAssAgendaBase::pGetTableActions(),
                                   {{u"OnGranulariteAgenda", &CFAssAgenda::OnGranulariteAgenda}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        CFAssAgendaBase::nInitDialogue();
        AfficheResume();
    }

    void AfficheResume() { EcritPropChamp(u"BTN_ModeAffichageAgenda", PROP_LIBELLE, sResumeGranulariteAgenda(*this)); }

    void OnGranulariteAgenda()
    {
        if (bEditeGranulariteAgenda(*this)) AfficheResume();
    }
};

const CClasseCreation<CFAssAgenda> s_clClasse{TYPE_AGENDA};
} // namespace
