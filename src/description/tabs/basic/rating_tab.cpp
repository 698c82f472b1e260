// The description of a rating: a row of marks, drawn with one image for all or with one for each of them.

#include "description/framework/control_tab_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"

namespace {

class CFOngletRating final : public CFOngletChamp
{
public:
    explicit CFOngletRating(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_pclImage(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(), pCreeSaisieImage()))
    {
    }

private:
    void InitialiseOngletSpecifique() override
    {
        CFOngletChamp::InitialiseOngletSpecifique();
        CSaisieImageFDCOptionBase* pcl = pGetOptionsSaisieImage(m_pclImage);
        // Without options for the picture control, neither the link to the state field nor the
        // extra extension is set up.
        if (!pcl) return;
        pcl->FixeNbEtatsChamp(pszGetNomChampPropriete(PROP_IMAGE_ETAT));
        pcl->m_tabExtensions.emplace_back(u"svg");
    }

    void nInitDialogue() override
    {
        CFOngletChamp::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        AjouteMajUIPlan<&CFOngletRating::MajPlanNotes>(u"FI_BORNEMAX");
        // Comes after the registration, so that MajPlanNotes can take part in this update.
        MetAJourUIChamp();
    }

    void MajPlanNotes(CKXDialUICmd& clCommande)
    {
        // A non-zero PROP_ATTRATINGNOTEMULTI gives plan 2 and zero gives plan 1.
        clCommande.m_nPlan = nGetProprieteConvertie(PROP_ATTRATINGNOTEMULTI) ? 2 : 1;
    }

    std::span<const int> pGetProprietesTousAgencements() override
    {
        // The array is static because the returned span only points at it; a local one would be
        // gone by the time the caller reads it.
        static constexpr int s_tab[] = {PROP_IMAGE, PROP_IMAGE_ETAT, PROP_BORNEMAX, PROP_ATTRATINGNOTEMULTI};
        return s_tab;
    }

    const CPtrObjetChampHote m_pclImage;
};

const CClasseOnglet<CFOngletRating> s_clClasse{TYPE_NOTATION};

} // namespace
