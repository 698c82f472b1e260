// The description of a tree map.

#include "description/framework/control_tab_base.h"
#include "dialogs/controls/input_mask_controllers.h"
#include "elements/base/control_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "platform/live/interface/property_ids.h"

namespace {

class CFOngletTreeMap final : public CFOngletChamp
{
public:
    explicit CFOngletTreeMap(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation), m_clMasque(u"MASQUESAISIE", m_clModifieur, this, TYPE_TREEMAP, &clGetChamps())
    {
        // Set in the constructor because both calls to Charge come later.
        m_clMasque.m_stInfo.nTypeSaisie = SAISIE_NUMERIQUE;
    }

private:
    int nGetZoomApercu() override { return 0; } // the tree map fills the zone

    void nInitDialogue() override
    {
        CFOngletChamp::nInitDialogue();
        // Template mode never loads the mask, here or after applying.
        if (m_bModeGabaritChamp) return;
        // The code is copied before the mask is loaded, so Charge works with it in place.
        m_clMasque.m_clGestion.CopieProprieteCode();
        m_clMasque.Charge();
    }

    bool ApresApplication(bool bApplique) override
    {
        // A refusal by the base class ends the step and leaves the mask as it was.
        if (!CFOngletChamp::ApresApplication(bApplique)) return false;
        // Loaded again only when something was really applied.
        if (bApplique && !m_bModeGabaritChamp) m_clMasque.Charge();
        return true;
    }

    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletChamp::EcritLibelleApercu(bReel);
        // The working copy may not exist yet. The sample content goes in after the base class has
        // written the label.
        if (m_pclCopieTravail) m_pclCopieTravail->RemplitContenuExemple({});
    }

    std::span<const int> pGetProprietesTousAgencements() override
    {
        // Static, since the span that is returned doesn't own the values.
        static constexpr int s_tab[] = {PROP_ATTTREEMAPPOURCENTAGE, PROP_ATTMODEAFFLIBELLETREEMAP};
        return s_tab;
    }

    CMasqueSaisieDialChamp m_clMasque;
};

const CClasseOnglet<CFOngletTreeMap> s_clClasse{TYPE_TREEMAP};

} // namespace
