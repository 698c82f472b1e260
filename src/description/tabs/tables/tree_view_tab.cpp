// The description of a tree.

#include "description/framework/control_tab_base.h"
#include "dialogs/tables/row_size.h"
#include "elements/base/control_element.h"
#include "platform/live/interface/property_ids.h"

namespace {

// Adds to the common control tab the enabling rules of the check box, three-state and deferred
// filling options, each registered under the name of the field that shows its property.
class CFOngletTreeView final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

private:
    void nInitDialogue() override
    {
        // Declared first, so it is destroyed after the rest of the method has run, on the early
        // return too.
        const CFOngletAutoAllUpdateUI clPortee(*this);
        CFOngletChamp::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        using C = CFOngletTreeView;
        AjouteMajUI<&C::MajEtatCoche>(pszGetNomChampPropriete(PROP_ATTAVECCOCHE));
        AjouteMajUI<&C::MajEtatTroisEtats>(pszGetNomChampPropriete(PROP_TROISETAT));
        // The mobile variant gets no procedure for deferred filling.
        if (!m_bVarianteMobile) AjouteMajUI<&C::MajEtatDiffere>(pszGetNomChampPropriete(PROP_ATTREMPLISSAGEFICDIFFERE));
    }

    void MajBoutonsSpecifiques() override
    {
        if (!m_bModeGabaritChamp) RafraichitMargeEtHauteurLigne(true);
    }

    // A row has either a check box or a caption that can be typed.
    void MajEtatCoche(CKXDialUICmd& cl) { DefinitEtatActivation(cl, !nGetProprieteConvertie(PROP_ATTAVECSAISIE)); }
    void MajEtatTroisEtats(CKXDialUICmd& cl)
    {
        // With typing off and the check box on, three states can be chosen; turning typing on
        // disables them, whatever the check box says.
        DefinitEtatActivation(cl,
                              !nGetProprieteConvertie(PROP_ATTAVECSAISIE) && nGetProprieteConvertie(PROP_ATTAVECCOCHE));
    }
    void MajEtatDiffere(CKXDialUICmd& cl)
    {
        using enum CKXDialUICmd::eCHOIX;
        // Set outright, so that a disabled option is still shown.
        cl.m_eVisible = OUI;
        DefinitEtatActivation(cl, nGetPropriete(PROP_ATTSOURCEREMPLISSAGE) != 0);
    }

    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletChamp::EcritLibelleApercu(bReel);
        // There may be no working copy, for instance when none has been made for the preview.
        if (m_pclCopieTravail) m_pclCopieTravail->RemplitContenuExemple({});
    }

    std::span<const int> pGetProprietesTousAgencements() override
    {
        // Static, because the span that is returned only points to it.
        static constexpr int s_tab[] = {PROP_ATTAVECCOCHE};
        return s_tab;
    }
};

const CClasseOnglet<CFOngletTreeView> s_clClasse{TYPE_ARBRE};

} // namespace
