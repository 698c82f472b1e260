// The description of a spreadsheet: its cells, and the ribbon that may take the place of its toolbar. Some of its fonts
// only override what the style says: those have a pane of their own.

#include "description/framework/control_tab_base.h"
#include "description/sections/style_section.h"
#include "dialogs/controls/internal_window_combo_controller.h"
#include "dialogs/runtime/named_control_access.h"
#include "dialogs/tables/row_size.h"
#include "elements/containers/tables/spreadsheet_element.h"
#include "elements/looks/style_element_base.h"
#include "module/services/editor_options.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/spreadsheet_settings.h"
#include "styles/dialogs/font_override_control.h"

#include <algorithm>

namespace {

// Adds to the common control tab a combo of ribbons, a second font pane and a preview filled with
// sample cells. The chosen style element decides which font pane is seen: bSurcharge asks whether
// it only overrides a font, and both the pane and the font control follow its answer. The same
// choice marks the cell or range concerned in the live preview. When m_bModeGabaritChamp is set,
// the ribbon controls are neither filled nor given update handlers.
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
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                                   {{u"SPO_Surcharge", &CFOngletTableur::OnNomPolice},
                                    {u"SIP_Surcharge", &CFOngletTableur::OnAttributPolice}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        // The update handlers are registered before the base sets up the dialog, and the combo is
        // filled after it.
        if (!m_bModeGabaritChamp) {
            AjouteMajUI<&CFOngletTableur::MajEtatForme>(pszGetNomChampPropriete(PROP_ATTAVECRUBAN));
            for (const int nId : {PROP_ATTAPPLIQUEGABARITSURRUBAN, PROP_ATTFISOURCERUBAN})
                AjouteMajUI<&CFOngletTableur::MajEtatRuban>(pszGetNomChampPropriete(nId));
        }
        CFOngletChamp::nInitDialogue();
        if (!m_bModeGabaritChamp) RemplitRubans();
    }

    bool ApresApplication(bool bApplique) override
    {
        // If the base answers false, the ribbons aren't filled again and the answer is passed on.
        if (!CFOngletChamp::ApresApplication(bApplique)) return false;
        if (bApplique && !m_bModeGabaritChamp) RemplitRubans();
        return true;
    }

    void MajBoutonsSpecifiques() override
    {
        if (!m_bModeGabaritChamp) RafraichitMargeEtHauteurLigne(true);
    }

    void RemplitRubans() { m_clRuban.clGetCombo().RemplitCombo(m_clModifieur, m_pclDocument, *m_pclElement); }

    void MajEtatForme(CKXDialUICmd& cl)
    {
        DefinitEtatActivation(cl, nGetProprieteConvertie(PROP_BARREOUTILSVISIBLE) != 0);
    }
    void MajEtatRuban(CKXDialUICmd& cl)
    {
        // Needs the toolbar and the ribbon, whereas the ribbon's own option needs the toolbar
        // alone. With the toolbar on and the ribbon off, that option can be changed and these two
        // controls can't.
        DefinitEtatActivation(cl, nGetProprieteConvertie(PROP_BARREOUTILSVISIBLE) &&
                                      nGetProprieteConvertie(PROP_ATTAVECRUBAN));
    }

    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletChamp::EcritLibelleApercu(bReel);
        // The cast gives null for a missing copy as well as for one of another type, and then no
        // sample is filled in.
        if (auto* pcl = dynamic_cast<CEChampTableur*>(m_pclCopieTravail)) pcl->RemplitExempleTableur();
    }

    std::span<const int> pGetProprietesTousAgencements() override
    {
        // Must be static: the span that is returned points into it.
        static constexpr int s_tab[] = {PROP_BARREOUTILSVISIBLE, PROP_ATTAVECRUBAN};
        return s_tab;
    }

    // ---- Fonts that only override that of the cells

    bool bSurcharge()
    {
        int nSurcharges;
        CStyleElement* pcl = pGetStyleElementCourant();
        // The null tests must precede the call, which dereferences the preview's object.
        // nSurcharges is only there to receive a result; the answer alone counts.
        return pcl && m_stApercu.pclObjet && pcl->bLitAttributPolice(*m_stApercu.pclObjet, nSurcharges);
    }
    CChampPolice* pGetChampPolice() override
    {
        return bSurcharge() ? &m_clSurcharge : CFOngletChamp::pGetChampPolice();
    }
    void InitialiseSectionsCommunes() override
    {
        m_clSurcharge.RemplitComboAngles(nGetPoliceLangue() != 0, nullptr);
        CFOngletChamp::InitialiseSectionsCommunes();
    }
    void OnChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau, int nIndice) override
    {
        CFOngletChamp::OnChangeStyleElement(pclAncien, pclNouveau, nIndice);
        // The two panes get opposite conditions from the same test, so one of them is always
        // hidden.
        AfficheMasqueChamp(u"TIR_PoliceSurcharge", bSurcharge());
        AfficheMasqueChamp(u"FI_VoletPolice", !bSurcharge());
        MontrePartie(pclNouveau);
    }

    // The looks of the chosen cell, of its title and of its row are seen amid others.
    void MontrePartie(const CStyleElement* pcl)
    {
        constexpr int CELLULE = 151, TITRE = 152, LIGNES = 154;
        // Two numbers share one int, the first in the low 16 bits, the second in the high 16: B2
        // is 1 + 65536 = 65537. Read as column and row from 0, that is cell B2. JUSQUA_C4 is 1 + 3
        // * 65536 = 196609, a step of one column and three rows, which leads from B1 to C4.
        constexpr int B2 = 1 | 1 << 16, B1 = 1, JUSQUA_C4 = 1 | 3 << 16;
        if (!m_pclChampRuntime) return;
        // Without an element the identifier is 0, which matches no part, so both settings go back
        // to 0.
        const int nId = pcl ? pcl->nGetIdentifiant() : 0;
        m_pclChampRuntime->FixeReglage(REGLAGE_CELLULECHOISIE, nId == LIGNES                    ? B1
                                                               : nId == CELLULE || nId == TITRE ? B2
                                                                                                : 0);
        m_pclChampRuntime->FixeReglage(REGLAGE_PLAGECHOISIE, nId == LIGNES ? JUSQUA_C4 : 0);
    }
    void OnNomPolice()
    {
        // The overrides are brought up to date before the style section handles the choice.
        m_clSurcharge.ActualiseSurcharges();
        clGetSectionStyle().OnChoixPolice();
    }
    void OnAttributPolice()
    {
        m_clSurcharge.ActualiseSurcharges();
        clGetSectionStyle().OnPolice();
    }

    CChampPoliceSurcharge m_clSurcharge;
    CFDCComboAttFenetreInterne m_clRuban;
};

const CClasseOnglet<CFOngletTableur> s_clClasse{TYPE_TABLEUR};

} // namespace
