// A new planning. Its preview has three resources with an appointment each, and follows the chosen layout.

#include "base/text/date_time_records.h"
#include "dialogs/controls/granularity_dialogs.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/reserved_block_control.h"
#include "elements/properties/mask_catalogue.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"
#include "wizards/controls/agenda_wizard_base.h"
#include "wizards/controls/wizard_preview.h"

#include <algorithm>
#include <optional>

namespace {
// Shows a live preview of the planning while the user sets its layout, period and steps.
// nInitDialogue builds the preview, and later changes go through MajApercuPlanning, which copies
// the current properties to the previewed control, puts the sample appointments back, works out
// the size of a day and redraws. The layout has a page of its own between the options and the last
// page. A day size chosen by the user is kept in m_clTailleJour and from then on replaces the
// computed one.
constexpr const char16_t* DISPOSITION = u"SELMODEAFFPLANNING";
constexpr int MINUTES_JOUR = 1440;
enum eDISPOSITION
{
    RESSOURCES_EN_LIGNES,
    RESSOURCES_EN_COLONNES
};

// Sample appointments, in text form: a resource, its appointment, and when that is.
constexpr struct
{
    const char16_t *pszRessource, *pszTitre;
    int nJours; // from today
} EXEMPLES[] = {{u"Res 1", u"Korvex", 0}, {u"Res 2", u"Selvar", 3}, {u"Res 3", u"Korvex Mobile", 5}};
constexpr const char16_t *MINUIT = u"000000000", *DEBUT = u"090000000", *FIN = u"160000000";

// Gives 17 digits, from the year down to the milliseconds. The time is read from pszHeure after
// the days are added, so the current time of day leaves no trace: with DEBUT the text ends in
// 090000000, whatever the hour of the call.
CXYString sDateHeure(int nJours, const char16_t* pszHeure)
{
    stDateHeure st;
    st.FixeDateHeureCourante();
    st.bAjouteJours(nJours);
    st.bLitHeure(pszHeure);
    return sChaineFormatee(u"%04d%02d%02d%02d%02d%02d%03d", int{st.nAnnee}, int{st.nMois}, int{st.nJour}, st.nHeure(),
                           static_cast<int>(st.nMillisecondes / 60'000 % 60),
                           static_cast<int>(st.nMillisecondes / 1000 % 60), static_cast<int>(st.nMillisecondes % 1000));
}

class CFAssPlanning final : public CFAssAgendaBase
{
public:
    static constexpr const char16_t* FENETRE = u"AssPlanning";
    using CFAssAgendaBase::CFAssAgendaBase;

    void RafraichitApercu() override
    {
        if (m_pclApercu) m_pclApercu->Rafraichit();
    }

private:
    static constexpr int PAGE_DISPOSITION = 9;

    tACTIONS pGetTableActions() override
    {
        using C = CFAssPlanning;
        static const CActions s_cl(CFAssAgendaBase::pGetTableActions(),
                                   {{u"SIZEZA", &C::OnTailleApercu},
                                    {u"OnChangeModeAffPlanning", &C::MajApercuPlanning},
                                    {u"OnGranularitePlanning", &C::OnGranularitePlanning}});
        return s_cl;
    }

    int MajNavigationPage(int nPage, bool bAvant) override
    {
        if (nPage == PAGE_OPTIONS && bAvant) return PAGE_DISPOSITION;
        if (nPage == PAGE_DISPOSITION) return bAvant ? PAGE_FIN : PAGE_OPTIONS;
        return CFAssAgendaBase::MajNavigationPage(nPage, bAvant);
    }

    void nInitDialogue() override
    {
        CFAssAgendaBase::nInitDialogue();
        ConstruitApercuPlanning();
        if (::bChampExiste(DISPOSITION)) {
            AfficheMasqueChamp(DISPOSITION, !bMobile()); // phones have rows only
            // The list counts its rows from 1 and the property from 0: RESSOURCES_EN_COLONNES,
            // which is 1, selects row 2.
            EcritValeurChampEntier(DISPOSITION, nGetPropriete(PROP_ATTMODEAFFPLANNING) + 1);
            nExecuteProcedureEx(DISPOSITION, TRAITEMENT_MODIFICATION);
        }
        MajBoutonModeAffichage();
        MajApercuPlanning();
    }

    void ApresChangementPage(int nPage, bool) override
    {
        if (nPage == PAGE_DISPOSITION) OnTailleApercu(); // the preview has no size before
    }

    // ---- Preview ----------------------------------------------------------------------------------------------------

    IObjetVivant& clGetVivant() { return *m_pclApercu->clGetChamp().pGetChampVivant(); }

    void ConstruitApercuPlanning()
    {
        constexpr UINT OPTIONS_DESSIN = 0x0C00003E;
        m_pclApercu.emplace(*m_pclElement, pHandleFenetre(), OPTIONS_DESSIN, ZOOM_ADAPTE);
    }

    // Some changes of the control give it its usual content.
    void RemplitExemples()
    {
        // Emptying the list first keeps repeated calls from piling samples up, and removes
        // whatever content the control has given itself.
        clGetVivant().Vide(eListeVivante::ITEMS);
        for (const auto& st : EXEMPLES) {
            IObjetVivant& clRessource = *clGetVivant().pCreeDans(eListeVivante::ITEMS, -1);
            clRessource.bEcritPropriete(PROP_LIBELLE, CAny(st.pszRessource));
            IObjetVivant& clRendezVous = *clRessource.pCreeDans(eListeVivante::ITEMS, -1);
            stDateHeure stDebut, stFin;
            stDebut.bLitHeure(DEBUT);
            stFin.bLitHeure(FIN);
            clRendezVous.bEcritPropriete(PROP_LIBELLE, CAny(st.pszTitre));
            clRendezVous.FixeReglage(REGLAGE_DEBUTTACHE, sDateHeure(st.nJours, DEBUT));
            // The duration is in milliseconds: from 09:00 to 16:00 makes 7 hours, or 25,200,000.
            clRendezVous.FixeReglage(REGLAGE_DUREETACHE,
                                     static_cast<int>(stFin.nMillisecondes - stDebut.nMillisecondes));
        }
    }

    void OnTailleApercu()
    {
        if (!m_pclApercu) return;
        m_pclApercu->Redimensionne();
        MajApercuPlanning();
    }

    int nGetDisposition()
    {
        // Rows are forced here whatever the property holds, so callers must take the layout from
        // this method and not from the property.
        return m_bModeGabaritChamp || bMobile() ? int{RESSOURCES_EN_LIGNES} : nGetPropriete(PROP_ATTMODEAFFPLANNING);
    }
    // The finer of the two steps, in minutes. It reaches MINUTES_JOUR only when both are whole
    // days: 1440 and 30 give 30, which counts as a step within the day.
    int nGetPas() { return std::min(nGetPropriete(PROP_GRANULARITEDEPLACEMENT), nGetPropriete(PROP_GRANULARITEDUREE)); }

    // The order matters. The layout and the time settings go to the control before the samples,
    // which such changes can replace, and before CalculeDimensionsZones, which measures the grid
    // as these settings have laid it out. The redraw comes last.
    void MajApercuPlanning()
    {
        constexpr UINT MASQUE_JOURS = 20834;
        if (!m_pclApercu) return;
        const int nDisposition = nGetDisposition();
        CEChamp& clChamp = m_pclApercu->clGetChamp();
        clChamp.bEcritProp(PROP_ATTMODEAFFPLANNING, CAny(nDisposition));

        // The mask from the resources is used only for rows with whole-day steps. In the other
        // cases an empty mask goes to the control and to the field, so that the mask of an earlier
        // choice doesn't stay.
        const CXYString sMasque = nGetPas() >= MINUTES_JOUR && nDisposition == RESSOURCES_EN_LIGNES
                                      ? sTexteRessource(MASQUE_JOURS)
                                      : CXYString();
        const char16_t* pszMasque = pszGetNomChampPropriete(PROP_MASQUETITREDATE);
        clChamp.bEcritPropTousAgencements(PROP_MASQUETITREDATE, CAny(sMasque.sGetChaine()));
        EcritValeurChamp(pszMasque, sChaineFormatee(u"%c%s", MARQUE_MASQUE, sMasque));
        EcritPropChamp(pszMasque, PROP_NOTE, u"");

        for (const int nId : {PROP_GRANULARITEDEPLACEMENT, PROP_GRANULARITEDUREE, PROP_ATTMODENBJOURSPLANNING,
                              PROP_ATTNBJOURSPLANNINGLIBRE, PROP_ATTDIMANCHEPREMIER, PROP_ATTAVECHEURE})
            clChamp.bEcritProp(nId, CAny(nGetPropriete(nId)));
        RemplitExemples();
        CalculeDimensionsZones(nDisposition);
        clGetVivant().FixeReglage(REGLAGE_DATEMONTREE, sDateHeure(0, MINUIT));
        RafraichitApercu();
    }

    // By the mode of the number of days.
    int nGetNbJours()
    {
        constexpr int JOURS[] = {1, 5, 7, 30, 30}, LIBRE = 5, USUELS = 15, SEMAINE = 7, OUVRES = 5;
        const int nMode = nGetPropriete(PROP_ATTMODENBJOURSPLANNING);
        const int nJours = nMode == LIBRE                            ? nGetPropriete(PROP_ATTNBJOURSPLANNINGLIBRE)
                           : nMode >= 0 && nMode < std::ssize(JOURS) ? JOURS[nMode]
                                                                     : USUELS;
        // Steps within a day would make a long range very wide, so it is cut to 5 days: mode 3
        // stands for 30 days, which stay 30 with a step of 1440 minutes but become 5 with one of
        // 30. The lower bound of 1 matters too, as CalculeDimensionsZones divides by the result.
        return nJours > SEMAINE && nGetPas() < MINUTES_JOUR ? OUVRES : std::max(nJours, 1);
    }

    // A week fills the control; longer ranges have days of a fixed size.
    void CalculeDimensionsZones(int nDisposition)
    {
        constexpr int SEMAINE = 7;
        constexpr struct
        {
            int nJour, nRessource;
        } TAILLES[] = {{60, 60}, {40, 200}};
        // The layout is the index into TAILLES, so a value other than 0 or 1 must stop here.
        if (nDisposition < 0 || nDisposition >= std::ssize(TAILLES)) return;
        CEChamp& clChamp = m_pclApercu->clGetChamp();
        const int nJours = nGetNbJours();
        int nJour = TAILLES[nDisposition].nJour;
        // The room for the days runs from the start of the grid to the far edge of the control,
        // across for rows and down for columns. With the grid at 70, the edge at 420 and 7 days, a
        // day gets 350 / 7 = 50.
        if (nJours <= SEMAINE) {
            const RECT rc = clChamp.GetRect();
            RECT rcGrille{};
            clChamp.bGetRectZone(ZONE_VUE, -1, rcGrille);
            nJour = static_cast<int>(nDisposition == RESSOURCES_EN_LIGNES ? rc.right - rcGrille.left
                                                                          : rc.bottom - rcGrille.top) /
                    nJours;
        }
        // The size chosen by the user wins over the computed one, which is at least 1. Both sizes
        // are also written to the wizard's own properties, not just to the preview, so the new
        // planning is created with them.
        for (const auto& [nId, clTaille] :
             {std::pair(PROP_ATTDIMZONEJOURSMIN, m_clTailleJour.value_or(CAny(std::max(nJour, 1)))),
              {PROP_ATTDIMZONERESSOURCEMIN, CAny(TAILLES[nDisposition].nRessource)}})
        {
            SetPropriete(nId, clTaille);
            clChamp.bEcritProp(nId, clTaille);
        }
    }

    // ---- Period -----------------------------------------------------------------------------------------------------

    void MajBoutonModeAffichage()
    {
        EcritPropChamp(u"BTN_ModeAffichagePlanning", PROP_LIBELLE, sResumeGranularitePlanning(*this));
    }

    void OnGranularitePlanning()
    {
        const auto clGetTaille = [this] {
            CAny cl;
            bGetValeurPropriete(PROP_ATTDIMZONEJOURSMIN, cl);
            return cl;
        };
        const CAny clAvant = clGetTaille();
        if (!bEditeGranularitePlanning(*this, false)) return;
        // Only a size that the dialog has really changed is kept as the user's choice. Keeping it
        // every time would freeze the computed size, and the days would no longer adapt to the
        // period or the layout.
        if (const CAny clTaille = clGetTaille(); dLitReel(clTaille) != dLitReel(clAvant)) m_clTailleJour = clTaille;
        MajApercuPlanning();
        MajBoutonModeAffichage();
    }

    // Empty until nInitDialogue has run; a resize or redraw that comes earlier is ignored.
    std::optional<CApercuAssistant> m_pclApercu;
    std::optional<CAny> m_clTailleJour; // as the user chose it
};

const CClasseCreation<CFAssPlanning> s_clClasse{TYPE_PLANNING};
} // namespace
