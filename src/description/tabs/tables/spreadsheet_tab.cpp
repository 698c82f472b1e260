// The description of a spreadsheet: its cells, and the ribbon that may take the place of its toolbar. Some of its fonts
// only override what the style says: those have a pane of their own.

#include "base/files/paths.h"
#include "description/framework/control_tab_base.h"
#include "dialogs/controls/internal_window_combo_controller.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/tables/spreadsheet_element.h"
#include "elements/looks/style_element_base.h"
#include "elements/properties/property_ids.h"

namespace {

class CFOngletTableur final : public CFOngletChamp
{
public:
    explicit CFOngletTableur(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_clRuban(pszGetNomChampPropriete(PROP_ATTFISOURCERUBAN), PROP_ATTFISOURCERUBAN, &clGetChamps(),
                    [this](auto&) { Valide(); })
    {
    }

private:
    void nInitDialogue() override
    {
        if (!m_bModeGabaritChamp)
            for (const int nId : {PROP_ATTAPPLIQUEGABARITSURRUBAN, PROP_ATTFISOURCERUBAN})
                AjouteMajUI<&CFOngletTableur::MajEtatRuban>(pszGetNomChampPropriete(nId));
        CFOngletChamp::nInitDialogue();
        if (!m_bModeGabaritChamp) RemplitRubans();
    }

    bool ApresApplication(bool bApplique) override
    {
        if (!CFOngletChamp::ApresApplication(bApplique)) return false;
        if (bApplique && !m_bModeGabaritChamp) RemplitRubans();
        return true;
    }

    void RemplitRubans() { m_clRuban.clGetCombo().RemplitCombo(m_clModifieur, m_pclDocument, *m_pclElement); }

    void MajEtatRuban(CKXDialUICmd& cl)
    {
        DefinitEtatActivation(cl, nGetProprieteConvertie(PROP_BARREOUTILSVISIBLE) && nGetProprieteConvertie(PROP_ATTAVECRUBAN));
    }

    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletChamp::EcritLibelleApercu(bReel);
        if (auto* pcl = dynamic_cast<CEChampTableur*>(m_pclCopieTravail)) pcl->RemplitExempleTableur();
    }

    std::span<const int> pGetProprietesTousAgencements() override
    {
        static constexpr int s_tab[] = {PROP_BARREOUTILSVISIBLE, PROP_ATTAVECRUBAN};
        return s_tab;
    }

    CFDCComboAttFenetreInterne m_clRuban;
};

const CClasseOnglet<CFOngletTableur> s_clClasse{TYPE_TABLEUR};

} // namespace
