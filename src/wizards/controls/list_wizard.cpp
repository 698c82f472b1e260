// New lists and list views: what they show, or the rows that they begin with.

#include "binding/model/binding_paths.h"
#include "binding/tree/binding_manager.h"
#include "elements/base/element.h"
#include "elements/base/element_types.h"
#include "platform/live/interface/property_ids.h"
#include "wizards/base/creation_wizard.h"
#include "wizards/base/wizard_content.h"

namespace {
// The wizard of list views derives from this one and adds its pages for images, so a change to the
// order here shows there too.
class CFAssListe : public CFAssCreation
{
public:
    static constexpr const char16_t* FENETRE = u"AssListe";
    using CFAssCreation::CFAssCreation;

protected:
    enum
    {
        PAGE_LIGNES = 9, // without a source
        PAGE_IMAGE = 10,
        PAGE_VARIABLE_IMAGE = 17,
    };

    int MajNavigationPage(int nPage, bool bAvant) override
    {
        // Without a source the options are followed by the page of rows, and that one by the end.
        if (bAvant && nPage == PAGE_OPTIONS && bSansSource()) return PAGE_LIGNES;
        if (bAvant && nPage == PAGE_LIGNES) return PAGE_FIN;
        return CFAssCreation::MajNavigationPage(nPage, bAvant);
    }

    bool bTerminerAutorise(int nPage) override { return nPage != PAGE_SOURCE || !bModeleDisponible(); }

    // The list keeps texts as Unicode where the item that it shows does.
    void ValideCreation() override
    {
        constexpr int TEXTE_UNICODE = 16, MEMO_UNICODE = 110;
        CFAssCreation::ValideCreation();
        const CXYString sFichier = sGetPropriete(PROP_FICHIERPARCOURU);
        CXYString sAffichee = sGetPropriete(PROP_RUBRIQUEAFFICHEE);
        if (bSansSource() || sAffichee.bEstVide()) return;
        // An item stands without its file, so "NAME" of "CLIENT" is looked up as "CLIENT.NAME".
        // Paths that begin with a colon are used as they are.
        if (!bCommenceParDeuxPoints(sAffichee.sGetChaine())) sAffichee = sChaineFormatee(u"%s.%s", sFichier, sAffichee);
        const CPtrElementLiaison clElement = pChercheLiaison(sAffichee);
        // When the item can't be found, the property keeps its value.
        if (!clElement) return;
        const int nType = clElement->nGetType();
        // Written in both cases, so that an item of another type turns Unicode off.
        SetProprieteEntier(PROP_PROPUNICODE, nType == TEXTE_UNICODE || nType == MEMO_UNICODE);
    }
};
const CClasseCreation<CFAssListe> s_clListe{TYPE_LISTE};

class CFAssListView : public CFAssListe
{
public:
    static constexpr const char16_t* FENETRE = u"AssListView";
    using CFAssListe::CFAssListe;

protected:
    int MajNavigationPage(int nPage, bool bAvant) override
    {
        // With a file, the page of images comes after the displayed item and before the browsed or
        // the memorised one. Each way forward needs its way back here, or Previous would skip the
        // page.
        switch (nPage) {
        case PAGE_AFFICHEE:
            if (bAvant) return PAGE_IMAGE;
            break;
        case PAGE_PARCOURUE:
            if (!bAvant) return PAGE_IMAGE;
            break;
        case PAGE_MEMORISEE:
            // With the page of items, the browsed item stands between the two, so the base class
            // answers.
            if (!bAvant && !bPageRubriques()) return PAGE_IMAGE;
            break;
        case PAGE_IMAGE:
            return !bAvant ? int{PAGE_AFFICHEE} : bPageRubriques() ? int{PAGE_PARCOURUE} : int{PAGE_MEMORISEE};
        case PAGE_OPTIONS:
            // For variables the order is memorised member, image, options.
            if (!bAvant && m_bVariable) return PAGE_VARIABLE_IMAGE;
            break;
        case PAGE_VARIABLE_MEMORISEE:
            if (bAvant) return PAGE_VARIABLE_IMAGE;
            break;
        case PAGE_VARIABLE_IMAGE:
            return bAvant ? PAGE_OPTIONS : PAGE_VARIABLE_MEMORISEE;
        }
        return CFAssListe::MajNavigationPage(nPage, bAvant);
    }

    void InitPageLiaison(int nPage, bool bAvant) override
    {
        CFAssListe::InitPageLiaison(nPage, bAvant);
        // The base class prepares the page before the content fills it.
        if (IContenuAssistant* pclContenu = pGetContenu(); pclContenu && nPage == PAGE_VARIABLE_IMAGE)
            pclContenu->MajPageImage();
    }
};
const CClasseCreation<CFAssListView> s_clListView{TYPE_LISTEIMAGE};
} // namespace
