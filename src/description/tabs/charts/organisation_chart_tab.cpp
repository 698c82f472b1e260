// The description of an organisation chart, whose items an internal window may draw.

#include "base/text/interface_language.h"
#include "description/framework/control_tab_base.h"
#include "dialogs/controls/internal_window_combo_controller.h"
#include "elements/base/element.h"
#include "elements/containers/charts/organisation_chart_element.h"
#include "platform/live/interface/property_ids.h"

namespace {

class CFOngletOrganigramme final : public CFOngletChamp
{
public:
    // The combo's controller receives a callback that captures this tab and calls Valide, so the
    // controller mustn't outlive the tab; as a member it doesn't.
    explicit CFOngletOrganigramme(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_clFenetre(pszGetNomChampPropriete(PROP_ATTFENETREINTERNE), PROP_ATTFENETREINTERNE, &clGetChamps(),
                      [this](auto&) { Valide(); })
    {
        // The shipped window has captions in the language of the program: English, Chinese and Spanish share one.
        const int nLangue = nGetLangueInterface();
        // Languages 4, 9 and 10 take the IW_ window and the others the FI_ one. This is set before
        // nInitDialogue fills the combo.
        m_clFenetre.clGetCombo().FixeFenetrePredefinie(
            nLangue == 4 || nLangue == 9 || nLangue == 10 ? u"IW_KorvexViewOrgElement" : u"FI_KorvexVueOrgaElement");
    }

private:
    void nInitDialogue() override
    {
        CFOngletChamp::nInitDialogue();
        // In template mode the combo stays unfilled, here and after an application.
        if (!m_bModeGabaritChamp) RemplitFenetres();
    }

    bool ApresApplication(bool bApplique) override
    {
        // A refusal by the base is passed on at once. After a real application the combo is filled
        // again, from the current document and element.
        if (!CFOngletChamp::ApresApplication(bApplique)) return false;
        if (bApplique && !m_bModeGabaritChamp) RemplitFenetres();
        return true;
    }

    void RemplitFenetres() { m_clFenetre.clGetCombo().RemplitCombo(m_clModifieur, m_pclDocument, *m_pclElement); }

    void EcritLibelleApercu(bool bReel) override
    {
        // The example chart has two levels. The items are emptied first, so that repeated calls
        // don't pile up examples.
        constexpr int NIVEAUX = 2;
        CFOngletChamp::EcritLibelleApercu(bReel);
        if (!m_pclChampRuntime) return;
        m_pclChampRuntime->Vide(eListeVivante::ITEMS);
        CEChampOrganigramme::RemplitExempleOrganigramme(*m_pclChampRuntime, NIVEAUX);
    }

    std::span<const int> pGetProprietesTousAgencements() override
    {
        // Static, since the span returned refers to it after the call.
        static constexpr int s_tab[] = {PROP_LARGEURELEMENT, PROP_HAUTEURELEMENT};
        return s_tab;
    }

    CFDCComboAttFenetreInterne m_clFenetre;
};

const CClasseOnglet<CFOngletOrganigramme> s_clClasse{TYPE_ORGANIGRAMME};

} // namespace
