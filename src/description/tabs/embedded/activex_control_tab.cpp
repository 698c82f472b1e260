// The description of an ActiveX control: which one it is, among those of the machine, and that one's own properties.

#include "base/host/host_services.h"
#include "description/framework/control_tab_base.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/tools/embedded_components.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

namespace {

constexpr const char16_t* LISTE = u"LISTE_ACTIVEX";

class CFOngletAx final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                                   {{u"CID", &CFOngletAx::OnControle}, {u"PAX", &CFOngletAx::OuvreProprietesAx}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        CFOngletChamp::nInitDialogue();
        const auto pclHote = pGetHote();
        // With no list, or no service to name the components, the tab keeps only what the base
        // class set up.
        if (!bChampExiste(LISTE) || !pclHote) return;

        AjouteElementListeResValeurChaine(LISTE, TEXTE_AUCUNEVALEUR, u"");
        for (const auto& [sNom, sIdentifiant] : pclHote->tabGetControles())
            AjouteElementListeTexteValeurChaine(LISTE, sNom, nullptr, sIdentifiant);
        const CXYString sActuel = m_pclElement->sLitProp(PROP_VALEURINITIALE);
        // Tries the stored identifier as it is, then the registered one that the host gives for
        // it.
        if (!bSelectionne(sActuel) && !bSelectionne(pclHote->sGetIdentifiantInscrit(sActuel))) {
            // A component that this machine lacks gets a row of its own, marked as not found. The
            // stored identifier thus stays selected and isn't swapped for another on opening.
            AjouteElementListeTexteValeurChaine(
                LISTE, sChaineFormatee(u"\033TR%s %s", sActuel, sTexteRessource(TEXTE_NONTROUVE)), nullptr, sActuel);
            bSelectionne(sActuel);
        }
        AfficheApercuAx();
    }

    static std::unique_ptr<IActiveXHote> pGetHote()
    {
        // Each call asks for a new service, owned by the caller, who has to test it for null.
        return pCreeServiceApplicationHote<IActiveXHote>(FABRIQUE_ACTIVEX);
    }
    CXYString sGetIdentifiant() { return sListeValeurSelectionnee(LISTE); }
    bool bSelectionne(const CXYString& sIdentifiant)
    {
        // Rows count from 1, and identifiers are compared without regard to case.
        for (int i = 1; i <= nListeNombre(LISTE); ++i)
            if (!_wcsicmp(sLitPropChaineChampInd(LISTE, i, PROP_VALEUR), sIdentifiant))
                return nListeSelectionne(LISTE, i), true;
        return false;
    }

    void OublieProprietes()
    {
        // Reads and clears the flag in one step. If nothing was edited, the property isn't
        // touched; otherwise the element's own value replaces the edits.
        if (!std::exchange(m_bProprietesModifiees, false)) return;
        CAny clProprietes;
        m_pclElement->LitPropElement(PROP_ATTPROPAX, clProprietes);
        SetPropriete(PROP_ATTPROPAX, clProprietes);
    }

    // Another component has other properties.
    void OnControle()
    {
        // Only the tab's value changes here, so the element still tells which component the stored
        // properties belong to.
        SetProprieteTexte(PROP_VALEURINITIALE, sGetIdentifiant());
        AfficheApercuAx();
    }
    void AfficheApercuAx()
    {
        // Edits made for the former component are dropped before the new one is shown. On opening,
        // the flag is false and this does nothing.
        OublieProprietes();
        EcritValeurChamp(u"ApercuActiveX", sGetIdentifiant());
        ActiveDesactiveChampSiExiste(u"BTN_PROPRIETES", !sGetIdentifiant().bEstVide());
    }

    void OuvreProprietesAx()
    {
        const auto pclHote = pGetHote();
        const CXYString sIdentifiant = sGetIdentifiant();
        if (!pclHote) return;
        CAny clProprietes;
        // The current properties are passed on only if they belong to the chosen component: edited
        // since it was chosen, or stored with it in the element. Otherwise the pages start from an
        // empty value, not from another component's data.
        if (m_bProprietesModifiees || !_wcsicmp(m_pclElement->sLitProp(PROP_VALEURINITIALE), sIdentifiant))
            bGetValeurPropriete(PROP_ATTPROPAX, clProprietes);
        // A false result also drops edits kept from an earlier opening, back to what the element
        // holds.
        if (!pclHote->bEditeProprietes(pHandleFenetre(), sIdentifiant, clProprietes)) return OublieProprietes();
        SetPropriete(PROP_ATTPROPAX, clProprietes);
        // Set only after the new value is written, so that a later change of component knows there
        // is something to undo.
        m_bProprietesModifiees = true;
    }

    bool m_bProprietesModifiees = false; // in the pages of the control that is chosen
};

const CClasseOnglet<CFOngletAx> s_clClasse{TYPE_ACTIVEX};

} // namespace
