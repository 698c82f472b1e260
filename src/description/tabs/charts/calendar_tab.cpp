// The description of a calendar, also of the one that drops down from a date edit.

#include "base/text/multilingual_string_lists.h"
#include "description/masks/mask_property_binding.h"
#include "description/sections/style_section.h"
#include "description/tabs/charts/day_layers_section.h"
#include "description/tabs/charts/day_parts_tab.h"
#include "dialogs/controls/input_mask_controllers.h"
#include "dialogs/fields/host_inputs.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"

namespace {

constexpr const char16_t *SELECTION = u"SEL_TYPESELECTION", *VOLETS = u"ONGINFO";

// Adds to the day parts tab what only a calendar has: the mask of its month, the text of its
// button for today, the choice of what can be selected and the layers of day styles. Most
// overrides call the base first and then do their own share.
class CFOngletCalendrier final : public CFOngletPartiesJours
{
public:
    // The base is complete by the time the mask receives `this` and `m_clModifieur`, so both can
    // be used here. Whether the element is the calendar of an edit control is found once and stays
    // fixed for the life of the tab.
    explicit CFOngletCalendrier(const stCREATIONONGLET& stCreation)
        : CFOngletPartiesJours(stCreation),
          m_clMasqueMois(u"AFFFORMATAFFICHAGEMOIS", m_clModifieur, this, TYPE_CALENDRIER, &clGetChamps()),
          m_pclTexteAujourdhui(
              pCreeSaisieMultilangue(pszGetNomChampPropriete(PROP_ATTLIBELLEAUJORDHUI), clGetChamps())),
          m_bSupportCalendrier(m_pclElement->pCastCESupportCalendrier() != nullptr)
    {
        // The month is typed as a date mask from which the parts with a day are excluded.
        m_clMasqueMois.m_clGestion.FixePropriete(PROP_AFFFORMATAFFICHAGEMOIS);
        m_clMasqueMois.m_stInfo.nTypeSaisie = SAISIE_DATE;
        m_clMasqueMois.m_stInfo.nExclusions = MASQUE_SANSJOUR;
    }

private:
    // These are the values of the SELECTION control, which count from 1.
    enum eSELECTION
    {
        UN_JOUR = 1,
        PLUSIEURS_JOURS,
        PERIODE
    };

    // Built once, on the first call, on top of the base's actions, so that those keep working
    // beside the two added here.
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletPartiesJours::pGetTableActions(),
                                   {{u"TypeSelection", &CFOngletCalendrier::OnTypeSelection},
                                    {u"CLIC_BOUTONSTYLE", &CFOngletCalendrier::OnCouche}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        using C = CFOngletCalendrier;
        // Declared first so that it lasts until the function is left, also by the early return for
        // a template.
        const CFOngletAutoAllUpdateUI clPortee(*this, true);
        CFOngletPartiesJours::nInitDialogue();
        // Comes before the test for a template, so that these fields are turned off in both cases.
        // What follows that test needs the values of a real calendar.
        if (m_bSupportCalendrier) RetireProprietesChamp();
        if (m_bModeGabaritChamp) return;
        m_clMasqueMois.Charge();
        AfficheFormatMemorise(sGetPropriete(PROP_FORMATMEMORISE), SAISIE_DATE);
        AfficheSelection();
        AjouteMajUI<&C::MajEtatBouton>(u"GR_BOUTONSELECTION");
        for (const int nId : {PROP_ATTHORSMOISSELECT, PROP_ATTHORSMOISSTYLE})
            AjouteMajUI<&C::MajEtatHorsMois>(pszGetNomChampPropriete(nId));
    }

    // The calendar of an edit control shares its name and place, so that they can't be chosen here.
    void RetireProprietesChamp()
    {
        constexpr int VOLET_LIAISON = 4;
        for (const int nId : {PROP_XINITIAL, PROP_YINITIAL, PROP_PLAN, PROP_ATTSELECTIONPERIODE})
            ActiveDesactiveChampSiExiste(pszGetNomChampPropriete(nId), false);
        for (const char16_t* psz : {COMBO_FORMATMEMORISE, u"LIB_ANCRAGE", u"IMG_ANCRAGE", u"BTN_ANCRAGE", SELECTION,
                                    u"BTN_CODE", u"BTN_GROUPE"})
            ActiveDesactiveChampSiExiste(psz, false);
        // The name is hidden altogether, while the fields above stay in sight but can't be used.
        AfficheMasqueChampSiExiste(pszGetNomChampPropriete(PROP_NOM), false);
        MasqueChampInd(VOLETS, VOLET_LIAISON);
    }

    // The check of the name is also where the masks are taken over. If one is refused, the dialog
    // stays open and the base's check isn't reached.
    int nVerifieNomElement(CEBase& clElement, CXYString* psNom) override
    {
        const auto sStockee = [this](int nId) { return m_pclElement->sLitProp(nId); };
        return bPrendMasques(*this, SAISIE_DATE, sStockee) ? CFOngletPartiesJours::nVerifieNomElement(clElement, psNom)
                                                           : DIALOGUE_RESTE;
    }

    void RecupereSaisiesSpecifiques() override
    {
        CFOngletPartiesJours::RecupereSaisiesSpecifiques();
        // A template never had this field filled by `nInitDialogue`, so reading it back would
        // store a format that nobody chose.
        if (!m_bModeGabaritChamp) SetProprieteTexte(PROP_FORMATMEMORISE, sLitFormatMemorise(SAISIE_DATE));
    }

    // After a successful application the format and the selection are shown again from the
    // properties. A refusal by the base is passed on at once, before anything is redrawn.
    bool ApresApplication(bool bApplique) override
    {
        if (!CFOngletPartiesJours::ApresApplication(bApplique)) return false;
        if (!bApplique || m_bModeGabaritChamp) return true;
        AfficheFormatMemorise(sGetPropriete(PROP_FORMATMEMORISE), SAISIE_DATE);
        AfficheSelection();
        return true;
    }

    // ---- What can be selected
    void AfficheSelection()
    {
        // Two properties are folded into one choice, and the period wins if both are set: 1 and 1
        // show PERIODE, 0 and 1 show PLUSIEURS_JOURS, 0 and 0 show UN_JOUR.
        EcritValeurChampEntier(SELECTION, nGetProprieteConvertie(PROP_ATTSELECTIONPERIODE) ? PERIODE
                                          : nGetProprieteConvertie(PROP_MULTISELECTION)    ? PLUSIEURS_JOURS
                                                                                           : UN_JOUR);
    }

    // The button below picks today, or one of some periods, and is named after that.
    void OnTypeSelection()
    {
        constexpr UINT AUJOURDHUI = 17010, PERIODE_PREDEFINIE = 17011;
        const int nSelection = nLitValeurChamp(SELECTION);
        // Both properties are written on each change, so that they are never left set together.
        // Choice 3 stores 1 and 0, choice 2 stores 0 and 1, and choice 1 clears both.
        SetProprieteEntier(PROP_ATTSELECTIONPERIODE, nSelection == PERIODE);
        SetProprieteEntier(PROP_MULTISELECTION, nSelection == PLUSIEURS_JOURS);
        const CTStringPL clTextes =
            CTStringPL::CTStringPLRessource(nSelection == PERIODE ? PERIODE_PREDEFINIE : AUJOURDHUI);
        std::vector<stANYMULTI> tabTextes;
        // One text for each language that the editor has, with a fallback where the resource lacks
        // that language.
        for (const int nLangue : m_clModifieur.tabGetNumerosLangues())
            tabTextes.push_back({nLangue, CAny(clTextes.sGetTexteLangueRepli(nLangue))});
        m_clModifieur.AfficheValeursPropriete(PROP_ATTLIBELLEAUJORDHUI, TYPE_CALENDRIER, tabTextes);
    }

    void MajEtatBouton(CKXDialUICmd& clCommande)
    {
        DefinitEtatActivation(clCommande, nGetProprieteConvertie(PROP_ATTBOUTONAUJOURDHUI));
    }
    void MajEtatHorsMois(CKXDialUICmd& clCommande)
    {
        // The two settings for the days outside the month matter only while those days are shown,
        // hence the negation.
        DefinitEtatActivation(clCommande, !nGetProprieteConvertie(PROP_ATTHORSMOISMASQUE));
    }

    // ---- Layers of day styles
    void AfficheVoletStyle() override
    {
        CFOngletPartiesJours::AfficheVoletStyle();
        // The layers are drawn from the working copy, which may not exist yet.
        if (m_pclCopieTravail) m_clCouches.DessineToutes(*m_pclCopieTravail);
    }
    void MajApercu() override
    {
        CFOngletPartiesJours::MajApercu();
        if (m_pclCopieTravail) m_clCouches.Actualise(*m_pclCopieTravail);
    }
    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override
    {
        CFOngletPartiesJours::bChangeStyleElement(pclAncien, pclNouveau);
        // The layer follows the part of the new style element, once the base has made the change.
        if (m_pclCopieTravail) m_clCouches.Choisit(*m_pclCopieTravail, nGetPartie(pclNouveau));
        return true;
    }
    // The clicked layer leaves its number in `gnElementStyleCourant`; selecting it in the style
    // section takes the same way as a choice made there.
    void OnCouche() { clGetSectionStyle().Selectionne(nLitValeurChamp(u"gnElementStyleCourant")); }

    std::span<const int> tabGetPartiesAvecPosition() const override
    {
        // Static, because the span that is returned only points to the array.
        static constexpr int PARTIES[] = {PARTIE_LIBELLE};
        return PARTIES;
    }

    CMasqueSaisieDialChamp m_clMasqueMois;
    // Holds no copy of its own to draw from: the calls above hand it the working copy each time.
    CCouchesJours m_clCouches;
    const CPtrSaisieMultilangue m_pclTexteAujourdhui;
    const bool m_bSupportCalendrier;
};

// The class can't be named outside this namespace, so this object is what links it to
// TYPE_CALENDRIER.
const CClasseOnglet<CFOngletCalendrier> s_clClasse{TYPE_CALENDRIER};

} // namespace
