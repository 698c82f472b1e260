// The description of a planning, whose resources stand in rows or in columns.

#include "description/tabs/charts/shown_days_controller.h"
#include "description/tabs/charts/time_grid_tab.h"
#include "dialogs/controls/granularity_dialogs.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/containers/charts/planning_periods.h"
#include "elements/controls/input/edit_control_element.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"

#include <cmath>

namespace {

constexpr int EN_COLONNES = 1;

// The display mode decides most of what this tab shows: the plane of the dimensions, the size of a
// resource in the preview and which options are active. The handlers read it through
// nGetModeAffichage, so they agree on it.
class CFOngletPlanning final : public CFOngletAgendaBase
{
public:
    explicit CFOngletPlanning(const stCREATIONONGLET& stCreation)
        : CFOngletAgendaBase(stCreation),
          m_clMasqueHeure(u"ATTMASQUETITREHEURE", m_clModifieur, this, TYPE_PLANNING, &clGetChamps()),
          m_clJoursAffiches(*this, clGetChamps())
    {
        m_clMasqueHeure.m_clGestion.FixePropriete(PROP_ATTMASQUETITREHEURE);
        FixeMasqueTitre(m_clMasqueHeure.m_stInfo, SAISIE_HEURE, MASQUE_TITREMOIS);
    }

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletPlanning;
        // Adds two actions to those of the agenda tab. The table is built once, at the first call.
        static const CActions s_cl(CFOngletAgendaBase::pGetTableActions(),
                                   {{u"OnChangeModeAffPlanning", &C::OnChangeModeAffPlanning},
                                    {u"OnGranularitePlanning", &C::OnGranularitePlanning}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        using C = CFOngletPlanning;
        const CFOngletAutoAllUpdateUI clPortee(*this, true);
        CFOngletAgendaBase::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        // The mask, the shown days and the display mode are brought up to date before the
        // modification procedures below run, so those procedures start from loaded controls.
        m_clMasqueHeure.Charge();
        m_clJoursAffiches.Affiche();
        MajModeAffichage();
        // Running these procedures once brings what depends on the three options in line with
        // their loaded values, as if the user had just changed them.
        for (const int nId : {PROP_ATTDIMZONEJOURSMIN, PROP_ATTDIMZONERESSOURCEMIN, PROP_ATTAVECANCRAGERESSOURCE})
            nExecuteProcedureEx(pszGetNomChampPropriete(nId), TRAITEMENT_MODIFICATION);

        AjouteMajUI<&C::MajEtatLargeurRessources>(pszGetNomChampPropriete(PROP_ATTLARGEURZONERESINITIALE));
        for (const int nId : {PROP_ATTAVECNUMEROSEMAINE, PROP_ATTLARGEURZONERESAUTO})
            AjouteMajUI<&C::MajEtatEnLignes>(pszGetNomChampPropriete(nId));
        AjouteMajUI<&C::MajEtatChangementRessource>(pszGetNomChampPropriete(PROP_ATTAUTORISECHANGEMENTRESSOURCEUSER));
        AjouteMajUI<&C::MajEtatNbJoursSelonTaille>(pszGetNomChampPropriete(PROP_ATTNBJOURSELONTAILLE));
        // The mobile variant stops here: the heights in the title and all-day zones get no update
        // procedure, and there is no summary of the granularity to write. The group for the day
        // size is hidden when that size can't be set.
        if (m_bVarianteMobile) {
            if (!bTailleJourReglable()) AfficheMasqueChampSiExiste(u"GR_FF_ATTDIMZONEJOURSMIN", false);
            return MasqueContenuSansSource();
        }
        AjouteMajUI<&C::MajEtatHauteurTitreJour>(pszGetNomChampPropriete(PROP_ATTHAUTEURRUPTUREJOURS));
        AjouteMajUI<&C::MajEtatHauteurJourneeEntiere>(pszGetNomChampPropriete(PROP_ATTHAUTEURZONEJOURNEEENTIERE));
        AjouteMajUI<&C::MajEtatHauteurJourneeEntiere>(u"GR_FF_ATTHAUTEURZONEJOURNEEENTIERE");
        MajLibelleGranularite();
    }

    // The size of a day can be set when the modifier knows the property for the platforms being
    // described.
    bool bTailleJourReglable() { return m_clModifieur.pGetProprieteDisponible(PROP_ATTDIMZONEJOURSMIN) != nullptr; }

    // ---- Display mode
    int nGetModeAffichage() { return m_bVarianteMobile ? 0 : nGetPropriete(PROP_ATTMODEAFFPLANNING); }

    void MajModeAffichage()
    {
        // Plane 2 holds the dimensions for resources in columns, plane 1 those for the other
        // modes. A window without this control skips the step and still gets its preview updated.
        if (bChampExiste(u"CFIDimensionPlanning"))
            EcritPlanChamp(u"CFIDimensionPlanning", nGetModeAffichage() == EN_COLONNES ? 2 : 1);
        MajApercuModeAffichage();
    }

    // A resource takes most of the preview.
    void MajApercuModeAffichage()
    {
        if (!m_pclChampRuntime) return;
        constexpr int PART = 75, AUTRE_MODE = 100;
        // In template mode the property isn't read and the preview uses mode 0.
        const int nMode = m_bModeGabaritChamp ? 0 : nGetModeAffichage();
        const SIZE taille = m_pclChampRuntime->GetTaille();
        // The resource takes 75 percent of the side along which resources are stacked. A preview
        // 400 wide and 200 high gives 150 in mode 0, from the height, and 300 in columns, from the
        // width. Other modes get a fixed 100.
        m_pclChampRuntime->FixeReglage(PROP_ATTMODEAFFPLANNING, nMode);
        m_pclChampRuntime->FixeReglage(PROP_ATTDIMZONERESSOURCEMIN, nMode == 0 ? MulDiv(taille.cy, PART, 100)
                                                                    : nMode == EN_COLONNES
                                                                        ? MulDiv(taille.cx, PART, 100)
                                                                        : AUTRE_MODE);
    }

    void OnChangeModeAffPlanning()
    {
        // Planes and preview settings follow the new mode before the preview is redrawn with them.
        const CFOngletAutoAllUpdateUI clPortee(*this);
        MajModeAffichage();
        RafraichitApercu();
    }

    // ---- Granularity
    void MajLibelleGranularite()
    {
        EcritPropChamp(u"BTN_ModeAffichagePlanning", PROP_LIBELLE, sResumeGranularitePlanning(*this));
    }

    void OnGranularitePlanning()
    {
        // The second argument is true on mobile when the day size can't be set. A cancelled
        // dialogue changes nothing; an accepted one updates the planes, the preview settings and
        // the summary.
        if (!bEditeGranularitePlanning(*this, m_bVarianteMobile && !bTailleJourReglable())) return;
        MajModeAffichage();
        MajLibelleGranularite();
    }

    // ---- Update procedures
    void MajEtatLargeurRessources(CKXDialUICmd& clCommande)
    {
        // The second test runs only with resources outside columns, so it can't replace the
        // inactive state and its reason. The initial width is then active when the automatic width
        // is off.
        if (bMajEtatSelonModeAffichage(clCommande))
            DefinitEtatActivation(clCommande, !nGetProprieteConvertie(PROP_ATTLARGEURZONERESAUTO));
    }

    bool bMajEtatSelonModeAffichage(CKXDialUICmd& clCommande)
    {
        constexpr UINT EN_COLONNE = 22051;
        // Sets the state and also returns it, so that callers know whether a further condition may
        // still be applied. Text 22051 is handed over as the reason.
        const bool bActif = nGetModeAffichage() != EN_COLONNES;
        DefinitEtatActivation(clCommande, bActif, EN_COLONNE);
        return bActif;
    }
    void MajEtatEnLignes(CKXDialUICmd& clCommande) { bMajEtatSelonModeAffichage(clCommande); }
    void MajEtatOptionSemaine(CKXDialUICmd& clCommande) override
    {
        // The base's condition is asked only when the mode allows the option; otherwise it could
        // activate again what was just made inactive.
        if (bMajEtatSelonModeAffichage(clCommande)) CFOngletAgendaBase::MajEtatOptionSemaine(clCommande);
    }

    void MajEtatHauteurTitreJour(CKXDialUICmd& clCommande)
    {
        // The reverse of the options above: the height of the day title is active with resources
        // in columns.
        DefinitEtatActivation(clCommande, nGetModeAffichage() == EN_COLONNES, u"Les ressources sont en lignes.");
    }

    void MajEtatNbJoursSelonTaille(CKXDialUICmd& clCommande)
    {
        // Adapting the number of days to the size is refused only for a free number above 30: a
        // free 30 is accepted, a free 31 isn't, and the other modes are accepted whatever that
        // number is.
        constexpr int JOURS_MAX = 30;
        DefinitEtatActivation(clCommande, nGetPropriete(PROP_ATTMODENBJOURSPLANNING) != PLANNING_JOURSLIBRES ||
                                              nGetPropriete(PROP_ATTNBJOURSPLANNINGLIBRE) <= JOURS_MAX);
    }

    // ---- Preview: two resources, the first of which has the appointments
    void CreeCopieTravail() override
    {
        CFOngletPartiesJours::CreeCopieTravail();
        if (!m_pclChampRuntime) return;
        // Emptied before the two are created, so that the first one, which pGetLigneApercu
        // returns, is Res 1.
        m_pclChampRuntime->Vide(eListeVivante::ITEMS);
        for (const char16_t* psz : {u"Res 1", u"Res 2"})
            m_pclChampRuntime->pCreeDans(eListeVivante::ITEMS, -1)->bEcritPropriete(PROP_LIBELLE, CAny(psz));
        // Outside mobile the preview is given 35 free days in place of the element's own setting.
        constexpr int CINQ_SEMAINES = 35;
        if (!bPlateformeMobile()) {
            m_pclChampRuntime->FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_JOURSLIBRES);
            m_pclChampRuntime->FixeReglage(PROP_ATTNBJOURSPLANNINGLIBRE, CINQ_SEMAINES);
        }
        // The mode and the resource size are set on the copy before the preview is reset.
        MajApercuModeAffichage();
        ReinitialiseApercu();
    }
    // Hours, and appointments that last some, are seen in wide days.
    void AfficheModePourPartie(int nPartie) override
    {
        constexpr int JOUR_LARGE = 160;
        constexpr int PARTIES[] = {PARTIE_RENDEZVOUS, PARTIE_RENDEZVOUSSELECTION, PARTIE_PLAGEHORAIRE,
                                   PARTIE_HORSBORNES};
        // The four parts listed are shown with days at least 160 wide. Any other part restores the
        // element's own minimum, so passing from one part to another doesn't keep the wide days.
        const bool bLarge = std::ranges::count(PARTIES, nPartie);
        m_pclChampRuntime->FixeReglage(
            PROP_ATTDIMZONEJOURSMIN, bLarge ? CAny(JOUR_LARGE) : m_pclElement->LitPropValeur(PROP_ATTDIMZONEJOURSMIN));
    }
    // Needs the items created by CreeCopieTravail and a runtime control, which isn't tested here.
    IObjetVivant* pGetLigneApercu() override { return m_pclChampRuntime->pGet(eListeVivante::ITEMS, 0); }

    std::span<const int> tabGetPartiesAvecPosition() const override
    {
        static constexpr int PARTIES[] = {PARTIE_LIBELLE,    PARTIE_JOURSSEMAINE, PARTIE_JOURSMODEMOIS,
                                          PARTIE_RESSOURCES, PARTIE_ENTETEMOIS,   PARTIE_ENTETESEMAINE};
        return PARTIES;
    }

    CMasqueSaisieDialChamp m_clMasqueHeure;
    COngletPlanningFenPageCommun m_clJoursAffiches;
};

const CClasseOnglet<CFOngletPlanning> s_clClasse{TYPE_PLANNING};

} // namespace
