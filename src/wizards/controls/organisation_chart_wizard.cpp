// A new organisation chart: the file of its nodes, the link between them, and what each shows.

#include "dialogs/runtime/named_control_access.h"
#include "platform/live/interface/type_codes.h"
#include "wizards/base/creation_wizard.h"
#include "wizards/pages/organisation_chart_page.h"

namespace {
// Steers the wizard from the choice of a source to its last page. The base class handles the
// source, file and variable pages; this class then puts the links page before the browsed source
// and the options, and mirrors that path on the way back. What the pages ask is held by the
// content tab that pGetPage looks up, so each use of it tests for null first.
class CFAssOrganigramme : public CFAssCreation
{
public:
    static constexpr const char16_t* FENETRE = u"AssOrganigramme";
    using CFAssCreation::CFAssCreation;

protected:
    enum
    {
        PAGE_LIENS = 10,
    };

    CFImpOngletContenuAssistantOrganigramme* pGetPage()
    {
        return dynamic_cast<CFImpOngletContenuAssistantOrganigramme*>(m_pclOngletContenu.pclGet());
    }

    void nInitDialogue() override
    {
        CFAssCreation::nInitDialogue();
        MetAJourUIChamp();
    }

    int MajNavigationPage(int nPage, bool bAvant) override
    {
        switch (nPage) {
        case PAGE_SOURCE: {
            const int nSuivante = CFAssCreation::MajNavigationPage(nPage, bAvant);
            if (bAvant && pGetPage()) pGetPage()->PrendSourceSelectionnee();
            return nSuivante;
        }
        case PAGE_FICHIER:
        case PAGE_VARIABLE:
            if (!bAvant) break;
            // The base class still decides whether the step is allowed: its PAGE_RESTE is passed
            // on, and any other page it names is replaced by PAGE_LIENS.
            return CFAssCreation::MajNavigationPage(nPage, bAvant) == PAGE_RESTE ? int{PAGE_RESTE} : PAGE_LIENS;
        case PAGE_PARCOURUE:
            return bAvant ? int{PAGE_OPTIONS} : PAGE_LIENS;
        case PAGE_LIENS:
            return bAvant ? PAGE_PARCOURUE : m_bVariable ? PAGE_VARIABLE : PAGE_FICHIER;
        case PAGE_OPTIONS:
            // Without a source, the way back goes straight to PAGE_SOURCE, past the browsed and
            // links pages.
            return bAvant ? PAGE_FIN : bSansSource() ? PAGE_SOURCE : PAGE_PARCOURUE;
        }
        return CFAssCreation::MajNavigationPage(nPage, bAvant);
    }

    void InitPageLiaison(int nPage, bool bAvant) override
    {
        CFAssCreation::InitPageLiaison(nPage, bAvant);
        if (nPage == PAGE_LIENS && bAvant && pGetPage())
            ActiveDesactiveChamp(u"SUIVANT", pGetPage()->bInitPageLiaison());
    }

    bool bTerminerAutorise(int nPage) override
    {
        return (nPage != PAGE_SOURCE || !bModeleDisponible()) && (!pGetPage() || pGetPage()->bPeutTerminer());
    }

    int nTypeSourceDefaut() override { return 2; }
};

const CClasseCreation<CFAssOrganigramme> s_clClasse{TYPE_ORGANIGRAMME};
} // namespace
