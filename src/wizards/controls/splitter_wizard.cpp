// A new splitter: how it works, and how far it goes.

#include "base/host/host_services.h"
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
    // The wizard is offered until the box kept under NE_PLUS_AFFICHER is ticked; Valide stores
    // that tick.
    static bool bPropose(const CEBase&, int) { return !bLitCocheNPA(NE_PLUS_AFFICHER); }

protected:
    void nInitDialogue() override
    {
        if (bMobile()) SetParametreCreation(PAGE_MOBILE);
        CFAssCreation::nInitDialogue();
    }

    int MajNavigationPage(int nPage, bool bAvant) override
    {
        if (bAvant && (nPage == PAGE_BUREAU || nPage == PAGE_MOBILE)) return PAGE_OPTIONS;
        // Crossed bounds hold the user here: the message comes first, then PAGE_RESTE goes back in
        // place of a next page.
        if (bAvant && nPage == PAGE_OPTIONS && bBornesInversees()) {
            constexpr UINT BORNES_INVERSEES = 92068;
            nMessageHote(pHandleFenetre(), BORNES_INVERSEES, MB_OK | MB_ICONWARNING);
            return PAGE_RESTE;
        }
        // Both first pages lead on to the options, so the way back has to ask for the platform
        // again.
        if (!bAvant && nPage == PAGE_OPTIONS) return bMobile() ? PAGE_MOBILE : PAGE_BUREAU;
        return CFAssCreation::MajNavigationPage(nPage, bAvant);
    }

    void Valide() override
    {
        // The field is looked for before it is read, so a window without it leaves the stored
        // choice alone.
        if (bChampExiste(u"INT_NEPLUSAFFICHER") && nLitValeurChamp(u"INT_NEPLUSAFFICHER"))
            EcritCocheNPA(NE_PLUS_AFFICHER);
        CFAssCreation::Valide();
    }

private:
    bool bBornesInversees()
    {
        const int nMini = nLitValeurChamp(u"BORNEMIN_"), nMaxi = nLitValeurChamp(u"BORNEMAX_");
        // A negative maximum is not compared: 50 and -1 pass, 50 and 20 are refused, 20 and 20
        // pass.
        return nMaxi >= 0 && nMini > nMaxi;
    }

    enum
    {
        PAGE_BUREAU = 1,
        PAGE_MOBILE = 2,
    };
};

const CClasseCreation<CFAssSplitter> s_clClasse{TYPE_SPLITTER};
} // namespace
