// A new splitter: how it works, and how far it goes.

#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "platform/live/interface/type_codes.h"
#include "wizards/base/creation_wizard.h"

namespace {
constexpr UINT NE_PLUS_AFFICHER = 16998;

class CFAssSplitter : public CFAssCreation
{
public:
    static constexpr const char16_t* FENETRE = u"AssSplitter";
    using CFAssCreation::CFAssCreation;
    static bool bPropose(const CEBase&) { return !bLitCocheNPA(NE_PLUS_AFFICHER); }

protected:
    void nInitDialogue() override
    {
        if (bMobile()) SetParametreCreation(PAGE_MOBILE);
        CFAssCreation::nInitDialogue();
    }

    int MajNavigationPage(int nPage, bool bAvant) override
    {
        if (bAvant && (nPage == PAGE_BUREAU || nPage == PAGE_MOBILE)) return PAGE_OPTIONS;
        if (!bAvant && nPage == PAGE_OPTIONS) return bMobile() ? PAGE_MOBILE : PAGE_BUREAU;
        return CFAssCreation::MajNavigationPage(nPage, bAvant);
    }

    void Valide() override
    {
        if (bChampExiste(u"INT_NEPLUSAFFICHER") && nLitValeurChamp(u"INT_NEPLUSAFFICHER"))
            EcritCocheNPA(NE_PLUS_AFFICHER);
        CFAssCreation::Valide();
    }

private:
    enum
    {
        PAGE_BUREAU = 1,
        PAGE_MOBILE = 2,
    };
};

const CClasseCreation<CFAssSplitter> s_clClasse{TYPE_SPLITTER};
} // namespace
