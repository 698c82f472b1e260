/*
 * Lets the user set the time steps of agendas, plannings and Gantt charts in a modal dialog, and
 * writes the same settings as short summary texts. A dialog copies the element's properties into
 * members when constructed, shows them in nInitDialogue, reads the fields back in Valide, and
 * writes the properties in Applique, which bEdite calls only once the dialog is validated. Until
 * then the handlers work on the fields alone, so cancelling leaves the element as it was.
 * CFGranularite holds the steps, durations and padlock, and its subclasses add the zoom and the
 * size of a day. The summaries skip the dialogs and read the properties directly.
 */
#include "dialogs/controls/granularity_dialogs.h"

#include "description/framework/tab_interfaces.h"
#include "description/framework/update_scopes.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/update_ui_tables.h"
#include "elements/base/element.h"
#include "elements/base/reserved_block_control.h"
#include "elements/containers/charts/planning_periods.h"
#include "elements/properties/property_records.h"
#include "module/services/quantity_texts.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <climits>
#include <cmath>

namespace {

// Steps and durations are kept in minutes, so a day is 1440 of them.
constexpr int HEURE = 60, JOUR = 24 * HEURE;
constexpr double TAILLE_MINIMALE = 0.001; // in place of none, which nothing can be divided by
constexpr double TAILLE_MAXIMALE = 10000; // of a day, as in the pane of properties

constexpr const char16_t *ZOOM = u"SelModeZoom", *NB_JOURS = u"NombreJours";
constexpr const char16_t *PREMIER_DE5 = u"PremierJoursSemaine5", *PREMIER_DE7 = u"PremierJoursSemaine7";
constexpr const char16_t *CADENAS = u"BTN_CADENAS", *GROUPE_DUREE = u"GR_GRANULARITE_DUREE";

// Cuts the fraction off rather than rounding to the nearest, so 6.6 gives 6. Negative values give
// 0, and values too large for an int stop at INT_MAX instead of overflowing the cast.
int nArrondi(double d) { return static_cast<int>(std::clamp(d, 0.0, double{INT_MAX})); }

// ---- Values with their unit -----------------------------------------------------------------------------------------

// A field, and the list of its units.
struct stMESURE
{
    // Names of the two fields in the open dialog; the values themselves stay in the fields.
    const char16_t *pszValeur, *pszUnite;

    double dGet() const { return pLitValeurChampReel(pszValeur); }
    // For values used as a divisor: an empty or zero field gives 0.001.
    double dGetOuMinimum() const { return std::max(dGet(), TAILLE_MINIMALE); }
    // List lines count from 1 and the table from 0, so the table must follow the order of the
    // list's lines.
    template <class T, std::size_t N>
    T nGetUnite(const T (&tabUnites)[N]) const // what the chosen one stands for; the first without
    {
        const int nLigne = nLitValeurChamp(pszUnite);
        return tabUnites[nLigne >= 1 && nLigne <= static_cast<int>(N) ? nLigne - 1 : 0];
    }
    // nUnite is an index into the table of units, from 0, unlike the line read from the list.
    void Affiche(double dValeur, int nUnite) const
    {
        // BRUIT makes up for binary fractions: 1.005 * 1000 comes out just under 1005, and without
        // it the floor would show 1.004. A real fraction is still cut, so 2.3456 shows as 2.345.
        constexpr double MILLIEMES = 1000, BRUIT = 0.001;
        // Rounded down: what had room in the control still has.
        EcritValeurChampReel(pszValeur, std::floor(dValeur * MILLIEMES + BRUIT) / MILLIEMES);
        nListeSelectionne(pszUnite, nUnite + 1);
    }
    template <class T, std::size_t N>
    void Borne(double dMaxi, const T (&tabUnites)[N]) const // in the first unit
    {
        // The bound applies to the number as typed, so it depends on the chosen unit: 10000 a day
        // becomes 70000 when the list stands on weeks. It has to be set again whenever the unit
        // changes.
        EcritPropChamp(pszValeur, PROP_BORNEMAX, nArrondi(dMaxi * nGetUnite(tabUnites)));
    }
};

// In ascending order, which AfficheMinutes relies on when it searches from the largest down. A
// month counts as 30 days.
constexpr int MINUTES[] = {1, HEURE, JOUR, 7 * JOUR, 30 * JOUR};
constexpr stMESURE DEPLACEMENT{u"SAI_GranulariteDeplacement", u"CBX_GranulariteDeplacement"};
constexpr stMESURE DUREE{u"SAI_GranulariteDuree", u"CBX_GranulariteDuree"};

// A fraction of a unit is accepted, but not of a minute: 1.5 hours give 90, and 1.5 minutes give
// 1.
int nLitMinutes(const stMESURE& st) { return nArrondi(st.dGet() * st.nGetUnite(MINUTES)); }

void AfficheMinutes(const stMESURE& st, int nMinutes)
{
    // Takes the largest unit that divides the minutes exactly, so nothing is lost when they are
    // read back: 120 shows as 2 hours, 90 stays 90 minutes and 10080 is 1 week. Zero ends up as 0
    // minutes.
    int nUnite = std::size(MINUTES) - 1;
    while (nUnite > 0 && (nMinutes < MINUTES[nUnite] || nMinutes % MINUTES[nUnite] != 0)) --nUnite;
    st.Affiche(nMinutes / MINUTES[nUnite], nUnite);
}

// Days, weeks and months.
constexpr double JOURS[] = {1, 7, 30};
struct stQUANTITE
{
    double dValeur;
    int nUnite; // of JOURS
};

// The unit in which the number has the smallest fraction; days when none is better.
stQUANTITE stEnUniteLisible(const double (&tab)[std::size(JOURS)])
{
    // Fractions are compared in whole ten-thousandths, so smaller differences count as equal.
    const auto nFraction = [&](int i) { return static_cast<int>((tab[i] - std::floor(tab[i])) * 10000); };
    for (int i = std::size(JOURS) - 1; i > 0; --i) {
        // The comparison is strict, so a tie goes against the larger unit. 14 days give 14, 2 and
        // 0.47: two weeks are as whole as 14 days, and days are kept.
        const auto bMeilleure = [&](int j) { return i == j || nFraction(i) < nFraction(j); };
        // A larger unit also needs a number above 1, so exactly one week or one month is not
        // chosen.
        if (tab[i] > 1 && bMeilleure(0) && bMeilleure(1) && bMeilleure(2)) return {tab[i], i};
    }
    return {tab[0], 0};
}
// A size grows with the unit, hence the products: 0.5 a day is 3.5 a week and 15 a month, and the
// month wins as the only whole number.
stQUANTITE stTailleLisible(double dParJour)
{
    return stEnUniteLisible({dParJour, dParJour * JOURS[1], dParJour * JOURS[2]});
}
// A length of time shrinks as the unit grows, hence the divisions, the reverse of stTailleLisible.
stQUANTITE stPlageLisible(double dJours) { return stEnUniteLisible({dJours, dJours / JOURS[1], dJours / JOURS[2]}); }

void Affiche(const stMESURE& st, const stQUANTITE& stQuantite) { st.Affiche(stQuantite.dValeur, stQuantite.nUnite); }

// Elements keep the size of a day in single precision.
float fGetTailleJour(IFOngletBase& clOnglet)
{
    CAny clTaille;
    // Gives 0 when the property can't be read; the code that divides by the size puts
    // TAILLE_MINIMALE in its place.
    return clOnglet.bGetValeurPropriete(PROP_ATTDIMZONEJOURSMIN, clTaille) ? static_cast<float>(dLitReel(clTaille)) : 0;
}
void FixeTailleJour(IFOngletBase& clOnglet, float fTaille)
{
    CAny clTaille;
    clTaille.AffecteReel(fTaille);
    clOnglet.SetPropriete(PROP_ATTDIMZONEJOURSMIN, clTaille);
}

// ---- What the three dialogs share -----------------------------------------------------------------------------------

class CFGranularite : public CKXDialogPilot
{
protected:
    // The members are a snapshot taken before the window opens. The element is held by reference
    // and must outlive the dialog, since Applique writes to it after closing.
    CFGranularite(const char16_t* pszFenetre, IFOngletBase& clOnglet)
        : CKXDialogPilot(pszFenetre, clOnglet.pHandleFenetre()),
          m_clOnglet(clOnglet),
          m_nDeplacement(clOnglet.nGetPropriete(PROP_GRANULARITEDEPLACEMENT)),
          m_nDuree(clOnglet.nGetPropriete(PROP_GRANULARITEDUREE)),
          m_nPasMinimal(nGetMinutesPasMinimal(*clOnglet.pGetElement()))
    {
    }

    tACTIONS pGetTableActions() override
    {
        using C = CFGranularite;
        // Built at the first call and chained to the parent's table. The subclasses chain theirs
        // to this one in the same way, so the handlers for steps and padlock serve all three
        // dialogs.
        static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                                   {
                                       {u"OnUpdateUIFromKXTouch", &C::MajEtats},
                                       {u"OnChangeGranulariteDeplacement", &C::CopieSiVerrouillee},
                                       {u"OnBtnCadenas", &C::OnCadenas},
                                       {u"OnGranulariteDeplacementPopup", &C::OnPopupDeplacement},
                                       {u"OnGranulariteDureePopup", &C::OnPopupDuree},
                                   });
        return s_cl;
    }

    // Subclasses fill their own fields and register their state procedures first, then call this,
    // because the update at its end reads the zoom field.
    void nInitDialogue() override
    {
        CKXDialogPilot::nInitDialogue();
        AfficheMinutes(DEPLACEMENT, m_nDeplacement);
        AfficheMinutes(DUREE, m_nDuree);
        // The padlock is not stored in the element: it opens closed when both values are equal.
        EcritPropChamp(CADENAS, PROP_ENFONCE, m_nDeplacement == m_nDuree);
        m_clUpdateUI.AjouteProc(GROUPE_DUREE, &MajEtatDuree);
        MajEtats();
    }

    // Subclasses read their own fields first and call this last, so every member is up to date
    // when the pilot's own validation runs.
    void Valide() override
    {
        m_nDeplacement = nLitMinutes(DEPLACEMENT);
        m_nDuree = nLitMinutes(DUREE);
        CKXDialogPilot::Valide();
    }

    // The steps that suit so many days, for an agenda or planning.
    void ProposePas(int nJours) const
    {
        const int nPas = nGetMinutesPas(nJours);
        AfficheMinutes(DEPLACEMENT, nPas);
        // With the padlock open, durations don't go below the element's minimum, while moves may
        // use the finer step.
        AfficheMinutes(DUREE, std::max(nPas, m_nPasMinimal));
        CopieSiVerrouillee();
    }

    void MajEtats() { m_clUpdateUI.nMetAJour(); }

    // Enabled while that zoom is chosen.
    void ActiveSelonZoom(std::initializer_list<const char16_t*> tabChamps, PFNUPDATEUI pfn)
    {
        // Only registers the procedure; the fields change state at the next update.
        for (const char16_t* psz : tabChamps) m_clUpdateUI.AjouteProc(psz, pfn);
    }
    // The zoom is a template argument because the procedure gets nothing else that could carry it;
    // each zoom gets its own plain function.
    template <int nZoom>
    static void MajEtatSelonZoom(void*, CKXDialUICmd& clCommande)
    {
        Active(clCommande, nLitValeurChamp(ZOOM) == nZoom);
    }
    static void Active(CKXDialUICmd& clCommande, bool bActif)
    {
        clCommande.m_eEtat = bActif ? CKXDialUICmd::eETAT::ACTIF : CKXDialUICmd::eETAT::GRISE;
    }

    // The members below, in minutes, hold the element's values until Valide replaces them with
    // those of the fields.
    IFOngletBase& m_clOnglet;
    int m_nDeplacement, m_nDuree;
    CKXDialUpdateUI m_clUpdateUI{this};

private:
    // The button itself holds the state, so there is no member to keep in step with it.
    static bool bVerrouillee() { return nLitPropEntierChamp(CADENAS, PROP_ENFONCE) != 0; }

    static void MajEtatDuree(void*, CKXDialUICmd& clCommande)
    {
        Active(clCommande, !bVerrouillee());
        // The picture is changed here so that it follows the padlock at each update. Two fields of
        // the window, one for each state, hold its name.
        EcritPropChamp(CADENAS, PROP_IMAGE, sLitValeurChamp(bVerrouillee() ? u"IMG_CADENAFERME" : u"IMG_CADENAOUVERT"));
    }

    // A closed padlock keeps durations to the steps of moves.
    void CopieSiVerrouillee() const
    {
        // Copies the number and its unit as they stand instead of going through minutes: 24 hours
        // stay 24 hours, where AfficheMinutes would turn them into 1 day. The -1 turns the list
        // line into the index that Affiche expects.
        if (bVerrouillee()) DUREE.Affiche(DEPLACEMENT.dGet(), nLitValeurChamp(DEPLACEMENT.pszUnite) - 1);
    }
    // The cast picks the const overload; without it this method would call itself without end.
    void CopieSiVerrouillee() { std::as_const(*this).CopieSiVerrouillee(); }

    void OnCadenas()
    {
        // The scope opens before any field changes and lasts to the end of the handler. If the
        // padlock is now closed, durations take the steps at once; if it is open, they keep their
        // value.
        const CKXDialAutoAllUpdateUI clPortee(m_clUpdateUI);
        CopieSiVerrouillee();
    }

    // The window's own code offers usual durations.
    static bool bPropose(const stMESURE& st)
    {
        // The procedure gets the current minutes. Its result is read only when the call returns 0,
        // and an unchanged choice counts as none, so that the field isn't rewritten in another
        // unit.
        const int nAvant = nLitMinutes(st);
        if (nExecuteProcedure(u"_nPopupGranularite", nAvant) != 0) return false;
        const int nChoisies = nResultatEntierKSE();
        if (nChoisies == nAvant) return false;
        AfficheMinutes(st, nChoisies);
        return true;
    }
    void OnPopupDeplacement()
    {
        if (bPropose(DEPLACEMENT)) CopieSiVerrouillee();
    }
    void OnPopupDuree() { bPropose(DUREE); }

    const int m_nPasMinimal; // of durations
};

// ---- First day of the week ------------------------------------------------------------------------------------------

void RemplitPremiersJours(int nType, int nPremier)
{
    // Both lists offer the same days; only the one for the chosen zoom is enabled and read back.
    // nPremier is used as a position from 0 in the list of choices, hence the +1 when selecting.
    for (const char16_t* pszListe : {PREMIER_DE5, PREMIER_DE7}) {
        nListeVide(pszListe);
        int nJour = 0;
        for (const stCHOIXPROPRIETE& st : pListeChoixPropriete(nType, PROP_ATTDIMANCHEPREMIER))
            AjouteElementListeValeur(pszListe, st.sLibelle.c_str(), nJour++);
        nListeSelectionne(pszListe, nPremier + 1);
    }
}

// Reverses the +1 of RemplitPremiersJours; with nothing selected, the first day of the list is
// taken.
int nLitPremierJour(int nJours) { return std::max(nLitValeurChamp(nJours == 5 ? PREMIER_DE5 : PREMIER_DE7) - 1, 0); }

// ---- Agendas --------------------------------------------------------------------------------------------------------

class CFGranulariteAgenda final : public CFGranularite
{
public:
    explicit CFGranulariteAgenda(IFOngletBase& clOnglet)
        : CFGranularite(u"GranulariteAgenda", clOnglet),
          m_nMode(clOnglet.nGetPropriete(PROP_ATTMODEAFFAGENDA)),
          m_nNbJours(clOnglet.nGetPropriete(PROP_ATTNBJOURAFFICHAGEAGENDA)),
          m_nPremierJour(clOnglet.nGetPropriete(PROP_ATTDIMANCHEPREMIER))
    {
    }

    void Applique() const
    {
        const CFOngletAutoAllUpdateUI clPortee(m_clOnglet);
        m_clOnglet.SetProprieteEntier(PROP_ATTMODEAFFAGENDA, m_nMode);
        m_clOnglet.SetProprieteEntier(PROP_ATTNBJOURAFFICHAGEAGENDA, m_nNbJours);
        m_clOnglet.SetProprieteEntier(PROP_ATTDIMANCHEPREMIER, m_nPremierJour);
        m_clOnglet.SetProprieteEntier(PROP_GRANULARITEDEPLACEMENT, m_nDeplacement);
        m_clOnglet.SetProprieteEntier(PROP_GRANULARITEDUREE, m_nDuree);
    }

private:
    // Values of the zoom field, from 1; nGetJoursMontres also uses them, less 1, as positions in
    // its table.
    enum eZOOM
    {
        ZOOM_JOUR = 1,
        ZOOM_SEMAINE5,
        ZOOM_SEMAINE7,
        ZOOM_MOIS,
        ZOOM_JOURS
    };
    // Values stored in the element. There is no zoom for 3 here: nGetZoom shows it, like any other
    // unlisted value, as ZOOM_JOUR.
    enum eMODE
    {
        MODE_JOUR,
        MODE_SEMAINE,
        MODE_MOIS,
        MODE_JOURS = 4
    };
    static constexpr const char16_t* SEMAINE_DU_JOUR = u"NombreJour1Jour";

    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFGranularite::pGetTableActions(),
                                   {{u"OnChangeSelModeZoom", &CFGranulariteAgenda::OnZoom}});
        return s_cl;
    }

    int nGetZoom() const
    {
        switch (m_nMode) {
        case MODE_SEMAINE:
            // A week has only two zooms, so a stored count of 6 opens as the seven-day one.
            return m_nNbJours <= 5 ? ZOOM_SEMAINE5 : ZOOM_SEMAINE7;
        case MODE_MOIS:
            return ZOOM_MOIS;
        case MODE_JOURS:
            return ZOOM_JOURS;
        default:
            return ZOOM_JOUR;
        }
    }

    void nInitDialogue() override
    {
        constexpr UINT JOURS5 = 18653, JOURS7 = 18654;
        RemplitPremiersJours(TYPE_AGENDA, m_nPremierJour);
        nListeVide(SEMAINE_DU_JOUR);
        // The values 5 and 7 attached to the lines are what Valide reads back when the day zoom is
        // chosen.
        AjouteElementListeResValeur(SEMAINE_DU_JOUR, JOURS5, 5);
        AjouteElementListeResValeur(SEMAINE_DU_JOUR, JOURS7, 7);
        nListeSelectionne(SEMAINE_DU_JOUR, m_nNbJours <= 5 ? 1 : 2);
        EcritValeurChampEntier(NB_JOURS, m_nNbJours);
        EcritValeurChampEntier(ZOOM, nGetZoom());
        ActiveSelonZoom({PREMIER_DE5}, &MajEtatSelonZoom<ZOOM_SEMAINE5>);
        ActiveSelonZoom({PREMIER_DE7}, &MajEtatSelonZoom<ZOOM_SEMAINE7>);
        ActiveSelonZoom({NB_JOURS}, &MajEtatSelonZoom<ZOOM_JOURS>);
        ActiveSelonZoom({SEMAINE_DU_JOUR}, &MajEtatSelonZoom<ZOOM_JOUR>);
        CFGranularite::nInitDialogue();
    }

    static int nGetJoursMontres()
    {
        // In the order of the zooms: ZOOM_SEMAINE7 is 3 and gives the third entry, 7. The clamp
        // makes an empty zoom count as one day, and only ZOOM_JOURS reads the count that was
        // typed.
        constexpr int MONTRES[] = {1, 5, 7, 30};
        const int nZoom = nLitValeurChamp(ZOOM);
        return nZoom == ZOOM_JOURS ? nLitValeurChamp(NB_JOURS) : MONTRES[std::clamp<int>(nZoom, 1, ZOOM_MOIS) - 1];
    }

    void OnZoom()
    {
        constexpr int UN_MOIS = 30; // longer ranges keep its steps
        const CKXDialAutoAllUpdateUI clPortee(m_clUpdateUI);
        // An empty or zero number of days proposes nothing and leaves the steps alone. 90 days get
        // the steps of 30.
        if (const int nJours = nGetJoursMontres(); nJours > 0) ProposePas(std::min(nJours, UN_MOIS));
    }

    void Valide() override
    {
        // Only what the chosen zoom shows is replaced: a month keeps the stored number of days and
        // first day, and a day or a free range keeps the first day.
        switch (nLitValeurChamp(ZOOM)) {
        case ZOOM_SEMAINE5:
        case ZOOM_SEMAINE7:
            m_nMode = MODE_SEMAINE;
            m_nNbJours = nGetJoursMontres();
            m_nPremierJour = nLitPremierJour(m_nNbJours);
            break;
        case ZOOM_MOIS:
            m_nMode = MODE_MOIS;
            break;
        case ZOOM_JOURS:
            m_nMode = MODE_JOURS;
            m_nNbJours = nLitValeurChamp(NB_JOURS);
            break;
        default:
            m_nMode = MODE_JOUR;
            m_nNbJours = _wtoi(sListeValeurSelectionnee(SEMAINE_DU_JOUR));
        }
        CFGranularite::Valide();
    }

    int m_nMode, m_nNbJours, m_nPremierJour;
};

// ---- Plannings ------------------------------------------------------------------------------------------------------

class CFGranularitePlanning final : public CFGranularite
{
public:
    // m_nLongueur is worked out once, because nothing in this dialog changes the properties it
    // comes from. bTailleFigee greys the group of the size.
    CFGranularitePlanning(IFOngletBase& clOnglet, bool bTailleFigee)
        : CFGranularite(u"GranularitePlanning", clOnglet),
          m_nMode(clOnglet.nGetPropriete(PROP_ATTMODENBJOURSPLANNING)),
          m_nNbJours(clOnglet.nGetPropriete(PROP_ATTNBJOURSPLANNINGLIBRE)),
          m_nPremierJour(clOnglet.nGetPropriete(PROP_ATTDIMANCHEPREMIER)),
          m_nAgrandit(clOnglet.nGetProprieteConvertie(PROP_ATTNBJOURSELONTAILLE)),
          m_fTailleJour(fGetTailleJour(clOnglet)),
          m_nLongueur(nGetLongueurPlanning(*clOnglet.pGetElement(),
                                           clOnglet.nGetPropriete(PROP_ATTMODEAFFPLANNING) == 1,
                                           clOnglet.nGetPropriete(PROP_ATTDIMZONERESSOURCEMIN))),
          m_bMobile(clOnglet.pGetElement()->bPlateformeMobile()),
          m_bTailleFigee(bTailleFigee)
    {
    }

    void Applique() const
    {
        const CFOngletAutoAllUpdateUI clPortee(m_clOnglet);
        const bool bUnJour = m_nMode == PLANNING_JOUR;
        // Compares with the mode still stored in the element, so this must come before the new
        // mode is written. Hours are switched only on entering or leaving the single day;
        // otherwise the element's setting stays.
        if (bUnJour != (m_clOnglet.nGetPropriete(PROP_ATTMODENBJOURSPLANNING) == PLANNING_JOUR))
            m_clOnglet.SetProprieteEntier(PROP_ATTAVECHEURE, bUnJour); // a single day is read by its hours
        m_clOnglet.SetProprieteEntier(PROP_ATTMODENBJOURSPLANNING, m_nMode);
        m_clOnglet.SetProprieteEntier(PROP_ATTNBJOURSPLANNINGLIBRE, m_nNbJours);
        m_clOnglet.SetProprieteEntier(PROP_ATTDIMANCHEPREMIER, m_nPremierJour);
        FixeTailleJour(m_clOnglet, m_fTailleJour);
        m_clOnglet.SetProprieteEntier(PROP_GRANULARITEDEPLACEMENT, m_nDeplacement);
        m_clOnglet.SetProprieteEntier(PROP_GRANULARITEDUREE, m_nDuree);
        m_clOnglet.SetProprieteEntier(PROP_ATTNBJOURSELONTAILLE, m_nAgrandit);
    }

private:
    struct stZOOM
    {
        int nMode;
        int nJours; // LIBRE: those of the field
    };
    static constexpr int LIBRE = -1;
    // One row for each line of the zoom field, in its order. LIBRE must stay last, because
    // nGetZoom takes the first match: 180 stored days give zoom 6, while 200 match neither fixed
    // range and give 8.
    static constexpr stZOOM ZOOMS[] = {{0, 1},
                                       {1, 5},
                                       {2, 7},
                                       {PLANNING_TOUT, 0},
                                       {3, 30},
                                       {PLANNING_JOURSLIBRES, 180},
                                       {PLANNING_JOURSLIBRES, 365},
                                       {PLANNING_JOURSLIBRES, LIBRE}};
    // Positions in ZOOMS, from 1; they must move with its rows.
    static constexpr int ZOOM_SEMAINE5 = 2, ZOOM_SEMAINE7 = 3, ZOOM_TOUT = 4, ZOOM_LIBRE = std::size(ZOOMS);

    static constexpr stMESURE TAILLE{u"SAI_DimMinimal", u"CBX_UniteDimMinimal"};
    static constexpr stMESURE PLAGE{u"SAI_Visualiser", u"CBX_UniteVisualise"};
    // Lengths in days, ascending for the search in OnTaille and in the order of the list's lines.
    static constexpr double JOURS_PLAGE[] = {1.0 / JOUR, 1.0 / 24, 1, 7, 30}; // minutes to months
    static constexpr const char16_t* AGRANDIT = u"CBX_NbJourSelonTaille";

    tACTIONS pGetTableActions() override
    {
        using C = CFGranularitePlanning;
        static const CActions s_cl(CFGranularite::pGetTableActions(),
                                   {{u"OnChangeSelModeZoom", &C::OnZoom},
                                    {u"OnChangeVisualiser", &C::OnPlage},
                                    {u"OnChangeVisualiser_Cbx", &C::OnPlage},
                                    {u"OnChangeDimensionMinimal", &C::OnTaille},
                                    {u"OnChangeDimensionMinimal_Cbx", &C::OnTaille}});
        return s_cl;
    }

    int nGetZoom() const
    {
        const auto* pst = std::ranges::find_if(ZOOMS, [&](const stZOOM& st) {
            // The number of days matters only for free ranges; the other modes are found by the
            // mode alone, whatever count the element holds.
            return st.nMode == m_nMode &&
                   (m_nMode != PLANNING_JOURSLIBRES || st.nJours == m_nNbJours || st.nJours == LIBRE);
        });
        return pst == std::end(ZOOMS) ? 1 : static_cast<int>(pst - ZOOMS) + 1;
    }
    static stZOOM stLitZoom()
    {
        const int nZoom = nLitValeurChamp(ZOOM);
        // A copy, so that the typed count can take the place of LIBRE without touching the table.
        stZOOM st = ZOOMS[nZoom >= 1 && nZoom <= ZOOM_LIBRE ? nZoom - 1 : 0];
        if (st.nJours == LIBRE) st.nJours = nLitValeurChamp(NB_JOURS);
        return st;
    }

    void nInitDialogue() override
    {
        constexpr UINT AGRANDIT_JOURS = 42133, AGRANDIT_PLAGE = 42134;
        RemplitPremiersJours(TYPE_PLANNING, m_nPremierJour);
        EcritValeurChampEntier(NB_JOURS, m_nNbJours);
        EcritValeurChampEntier(ZOOM, nGetZoom());
        // On mobile the zoom on everything is hidden, unless the planning already uses it and has
        // to show it.
        if (m_bMobile && m_nMode != PLANNING_TOUT) MasqueChampInd(ZOOM, ZOOM_TOUT);
        AfficheTaille(m_fTailleJour);
        // Called directly to set the bound and work out the range from the size just written.
        OnTaille();
        nListeVide(AGRANDIT);
        AjouteElementListeRes(AGRANDIT, AGRANDIT_JOURS);
        AjouteElementListeRes(AGRANDIT, AGRANDIT_PLAGE);
        nListeSelectionne(AGRANDIT, m_nAgrandit != 0 ? 2 : 1);
        if (m_bTailleFigee) DesactiveChamp(u"GR_Dimension");
        ActiveSelonZoom({PREMIER_DE5}, &MajEtatSelonZoom<ZOOM_SEMAINE5>);
        ActiveSelonZoom({PREMIER_DE7}, &MajEtatSelonZoom<ZOOM_SEMAINE7>);
        ActiveSelonZoom({NB_JOURS}, &MajEtatSelonZoom<ZOOM_LIBRE>);
        m_clUpdateUI.AjouteProc(AGRANDIT, [](void*, CKXDialUICmd& clCommande) {
            constexpr int JOURS_MAX = 30;
            // Everything (0 days) passes this test as well; the ranges of 180 and 365 days grey
            // the list, and a free one follows the number typed.
            Active(clCommande, stLitZoom().nJours <= JOURS_MAX);
        });
        CFGranularite::nInitDialogue();
    }

    // ---- The size of a day, and the range that the control shows at that size
    static double dLitTaille() { return TAILLE.dGet() / TAILLE.nGetUnite(JOURS); }
    // Reading back divides by the unit: 0.5 a day shows as 15 a month, and 15 / 30 gives 0.5
    // again.
    static void AfficheTaille(double dParJour) { Affiche(TAILLE, stTailleLisible(dParJour)); }

    void OnTaille()
    {
        const CKXDialAutoAllUpdateUI clPortee(m_clUpdateUI);
        TAILLE.Borne(TAILLE_MAXIMALE, JOURS);
        // The range is the length over the size of a day: 700 at 100 a day make 7 days, shown as 1
        // week. A length of 50 makes half a day, shown as 12 hours, as the loop stops at the
        // largest unit that fits.
        const double dJours = m_nLongueur / std::max(dLitTaille(), TAILLE_MINIMALE);
        int nUnite = std::size(JOURS_PLAGE) - 1;
        while (nUnite > 0 && dJours < JOURS_PLAGE[nUnite]) --nUnite;
        PLAGE.Affiche(dJours / JOURS_PLAGE[nUnite], nUnite);
    }
    void OnPlage()
    {
        const CKXDialAutoAllUpdateUI clPortee(m_clUpdateUI);
        // The reverse of OnTaille: 2 weeks on a length of 700 give 50 a day. OnTaille isn't called
        // here, as it would write over the range being typed.
        AfficheTaille(std::min(TAILLE_MAXIMALE, m_nLongueur / (PLAGE.dGetOuMinimum() * PLAGE.nGetUnite(JOURS_PLAGE))));
    }

    void OnZoom()
    {
        const CKXDialAutoAllUpdateUI clPortee(m_clUpdateUI);
        const int nJours = stLitZoom().nJours;
        // Everything has 0 days, and a free range may still be empty; both keep the current steps
        // and size.
        if (nJours <= 0) return;
        ProposePas(nJours);
        AfficheTaille(dGetTailleJour(nJours, m_nLongueur));
        // Must follow AfficheTaille, since it reads the size back from the field to work out the
        // range.
        OnTaille();
    }

    void Valide() override
    {
        const stZOOM stZoom = stLitZoom();
        m_nMode = stZoom.nMode;
        // Other zooms leave the stored count alone, so it is still there when the user comes back
        // to a free range.
        if (m_nMode == PLANNING_JOURSLIBRES) m_nNbJours = stZoom.nJours;
        if (const int nZoom = nLitValeurChamp(ZOOM); nZoom == ZOOM_SEMAINE5 || nZoom == ZOOM_SEMAINE7)
            m_nPremierJour = nLitPremierJour(stZoom.nJours);
        m_fTailleJour = static_cast<float>(dLitTaille());
        m_nAgrandit = nLitValeurChamp(AGRANDIT) >= 2;
        CFGranularite::Valide();
    }

    int m_nMode, m_nNbJours, m_nPremierJour, m_nAgrandit;
    float m_fTailleJour;
    const int m_nLongueur;
    const bool m_bMobile, m_bTailleFigee;
};

// ---- Gantt charts: all tasks, or the range that the column has room for ---------------------------------------------

class CFGranulariteGantt final : public CFGranularite
{
public:
    explicit CFGranulariteGantt(IFOngletBase& clOnglet)
        : CFGranularite(u"GranulariteGantt", clOnglet),
          m_nMode(clOnglet.nGetPropriete(PROP_ATTMODENBJOURSPLANNING)),
          m_nLargeur(clOnglet.nGetPropriete(PROP_LARGEURINITIALE)),
          m_fTailleJour(fGetTailleJour(clOnglet))
    {
    }

    void Applique() const
    {
        const CFOngletAutoAllUpdateUI clPortee(m_clOnglet);
        m_clOnglet.SetProprieteEntier(PROP_ATTMODENBJOURSPLANNING, m_nMode);
        FixeTailleJour(m_clOnglet, m_fTailleJour);
        m_clOnglet.SetProprieteEntier(PROP_GRANULARITEDEPLACEMENT, m_nDeplacement);
        m_clOnglet.SetProprieteEntier(PROP_GRANULARITEDUREE, m_nDuree);
        m_clOnglet.SetProprieteEntier(PROP_LARGEURINITIALE, m_nLargeur);
    }

private:
    // The numbers serve both as values of the zoom field and as planes of the window.
    static constexpr int PLAN_TOUT = 1, PLAN_LARGEUR = 2; // the zooms, too
    static constexpr stMESURE TAILLE{u"SAI_DimMinimal", u"CBX_UniteDimMinimal"};
    static constexpr stMESURE TAILLE_COLONNE{u"SAI_DimMinimalLargeurColonne", u"CBX_UniteDimMinimalLargeurColonne"};
    static constexpr stMESURE PLAGE{u"SAI_PlageAAfficher", u"CBX_UnitePlageAAfficher"};
    static constexpr const char16_t* LARGEUR = u"SAI_LargeurColonne";

    tACTIONS pGetTableActions() override
    {
        using C = CFGranulariteGantt;
        static const CActions s_cl(CFGranularite::pGetTableActions(), {{u"OnChangeSelModeZoom", &C::OnZoom},
                                                                       {u"OnChangeDimensionMinimal", &C::OnTaille},
                                                                       {u"OnChangeDimensionMinimal_Cbx", &C::OnTaille},
                                                                       {u"OnChangePlageAAfficher", &C::OnPlage},
                                                                       {u"OnChangeLargeurColonne", &C::OnLargeur}});
        return s_cl;
    }

    static bool bSelonLargeur() { return nLitValeurChamp(ZOOM) == PLAN_LARGEUR; }
    static double dLitTaille()
    {
        // Each plane has its own field for the size; the one on show counts. The minimum keeps
        // AffichePlage from dividing by zero.
        const stMESURE& st = bSelonLargeur() ? TAILLE_COLONNE : TAILLE;
        return st.dGetOuMinimum() / st.nGetUnite(JOURS);
    }
    static double dLitPlage() { return PLAGE.dGet() * PLAGE.nGetUnite(JOURS); }
    // A width of 300 at 10 a day shows 30 days.
    static void AffichePlage() { Affiche(PLAGE, stPlageLisible(nLitValeurChamp(LARGEUR) / dLitTaille())); }

    void nInitDialogue() override
    {
        // Written first, because dLitTaille picks its field by the zoom. Any mode other than the
        // free range opens as all tasks.
        EcritValeurChampEntier(ZOOM, m_nMode == PLANNING_JOURSLIBRES ? PLAN_LARGEUR : PLAN_TOUT);
        Affiche(TAILLE, stTailleLisible(m_fTailleJour));
        Affiche(TAILLE_COLONNE, stTailleLisible(m_fTailleJour));
        for (const stMESURE* pst : {&TAILLE, &TAILLE_COLONNE}) pst->Borne(TAILLE_MAXIMALE, JOURS);
        EcritValeurChampEntier(LARGEUR, m_nLargeur);
        // Needs the width and the sizes, so it comes after them.
        AffichePlage();
        OnZoom();
        CFGranularite::nInitDialogue();
    }

    void OnZoom()
    {
        const CKXDialAutoAllUpdateUI clPortee(m_clUpdateUI);
        ChangePlanFenetre(bSelonLargeur() ? PLAN_LARGEUR : PLAN_TOUT);
    }

    // The size stands on both planes of the dialog: what is typed on one shows on the other.
    void OnTaille()
    {
        const CKXDialAutoAllUpdateUI clPortee(m_clUpdateUI);
        const stMESURE &stChangee = bSelonLargeur() ? TAILLE_COLONNE : TAILLE,
                       &stAutre = bSelonLargeur() ? TAILLE : TAILLE_COLONNE;
        stChangee.Borne(TAILLE_MAXIMALE, JOURS);
        // Number and unit are copied unconverted, so both planes read exactly the same.
        stAutre.Affiche(stChangee.dGet(), nLitValeurChamp(stChangee.pszUnite) - 1);
        // With a range chosen, that range is kept and the column changes: 30 days going from 10 to
        // 20 a day widen it from 300 to 600. Otherwise the width is kept and the range follows.
        if (bSelonLargeur())
            AfficheLargeur();
        else
            AffichePlage();
    }
    static void AfficheLargeur() { EcritValeurChampEntier(LARGEUR, nArrondi(dLitTaille() * dLitPlage())); }

    void OnPlage()
    {
        const CKXDialAutoAllUpdateUI clPortee(m_clUpdateUI);
        // The typed range sets the width, and OnLargeur goes the other way; each handler leaves
        // alone the field that triggered it.
        AfficheLargeur();
        ProposePasPlage();
    }
    void OnLargeur()
    {
        AffichePlage();
        ProposePasPlage();
    }
    static void ProposePasPlage()
    {
        // The half makes up for the cut in nArrondi: 6.6 days count as 7. Less than half a day
        // gives 0 and proposes nothing.
        const int nJours = nArrondi(dLitPlage() + 0.5);
        if (!bSelonLargeur() || nJours <= 0) return;
        // Both fields get the same step, so a closed padlock needs no further copy.
        for (const stMESURE* pst : {&DEPLACEMENT, &DUREE}) AfficheMinutes(*pst, nGetMinutesPas(nJours));
    }

    void Valide() override
    {
        m_nMode = bSelonLargeur() ? PLANNING_JOURSLIBRES : PLANNING_TOUT;
        // The size comes from the plane on show, so m_nMode and the size are read under the same
        // zoom.
        m_fTailleJour = static_cast<float>(dLitTaille());
        m_nLargeur = nLitValeurChamp(LARGEUR);
        CFGranularite::Valide();
    }

    int m_nMode, m_nLargeur;
    float m_fTailleJour;
};

// True means that the dialog was validated and the properties were written, even if no value
// differs.
template <class C, class... A>
bool bEdite(IFOngletBase& clOnglet, A... arg)
{
    C clDialogue(clOnglet, arg...);
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return false;
    clDialogue.Applique();
    return true;
}

// ---- Summaries ------------------------------------------------------------------------------------------------------

std::u16string sLibelleChoix(int nType, int nId, int nValeur)
{
    const auto tab = pListeChoixPropriete(nType, nId);
    const auto it = std::ranges::find(tab, nValeur, &stCHOIXPROPRIETE::nValeur);
    // A value that isn't among the choices gives an empty text.
    return it == tab.end() ? u"" : it->sLibelle;
}

std::u16string sPremierJour(IFOngletBase& clOnglet, int nType)
{
    return u" (" + sLibelleChoix(nType, PROP_ATTDIMANCHEPREMIER, clOnglet.nGetPropriete(PROP_ATTDIMANCHEPREMIER)) +
           u")";
}

// Only whole days are kept: 12.9 days become 12, or 17280 minutes, and less than a day gives 0.
std::u16string sDuree(double dJours) { return sFormateDureeMinutes(nArrondi(std::trunc(dJours) * JOUR)).sGetChaine(); }

std::u16string sTailleJour(IFOngletBase& clOnglet)
{
    // PAR_UNITE follows the order of JOURS, since the unit of the quantity indexes both.
    constexpr UINT DIMENSION = 42020, PAR_UNITE[] = {42023, 42022, 42021}; // day, week, month
    const stQUANTITE st = stTailleLisible(fGetTailleJour(clOnglet));
    CXYString sTaille, sLigne;
    // Two steps: the number goes into the text of its unit, and that text into the line about the
    // size.
    bFormateRessourceXY(PAR_UNITE[st.nUnite], sTaille, sFormateReelCompact(st.dValeur));
    bFormateRessourceXY(DIMENSION, sLigne, sTaille);
    return sLigne.sGetChaine();
}

// Lines on the left of the button.
CXYString sResume(IFOngletBase& clOnglet, std::u16string sPeriode, std::u16string sTaille = {})
{
    constexpr UINT TEXTE_DEPLACEMENT = 21366, TEXTE_DUREE = 19417;
    // The period comes first, then steps and durations, and the size of a day last when there is
    // one; agendas pass none.
    std::vector<std::u16string> tabLignes{std::move(sPeriode)};
    for (const auto& [nId, nTexte] :
         {std::pair(PROP_GRANULARITEDEPLACEMENT, TEXTE_DEPLACEMENT), {PROP_GRANULARITEDUREE, TEXTE_DUREE}})
        tabLignes.push_back(
            sChaineFormatee(u"%s : %s", sTexteRessource(nTexte), sFormateDureeMinutes(clOnglet.nGetPropriete(nId)))
                .sGetChaine());
    if (!sTaille.empty()) tabLignes.push_back(std::move(sTaille));
    std::u16string s;
    // A space starts every line, and the line break comes only between lines.
    for (const std::u16string& sLigne : tabLignes) s += (s.empty() ? u" " : u"\r\n ") + sLigne;
    // The literal is split after \x1B because a hexadecimal escape takes in every hex digit that
    // follows, and the C of CGV is one.
    return (u"\x1B"
            u"CGV(\x1E" +
            s + u"\x1E)")
        .c_str();
}

} // namespace

bool bEditeGranulariteAgenda(IFOngletBase& clOnglet) { return bEdite<CFGranulariteAgenda>(clOnglet); }
bool bEditeGranulariteGantt(IFOngletBase& clOnglet) { return bEdite<CFGranulariteGantt>(clOnglet); }
bool bEditeGranularitePlanning(IFOngletBase& clOnglet, bool bTailleFigee)
{
    return bEdite<CFGranularitePlanning>(clOnglet, bTailleFigee);
}

CXYString sResumeGranulariteAgenda(IFOngletBase& clOnglet)
{
    // The same values as MODE_SEMAINE and MODE_JOURS, which are private to the dialog's class;
    // they have to change together.
    constexpr int SEMAINE = 1, JOURS_LIBRES = 4;
    constexpr UINT SEMAINE5 = 20498, SEMAINE7 = 20499;
    const int nMode = clOnglet.nGetPropriete(PROP_ATTMODEAFFAGENDA);
    const int nJours = clOnglet.nGetPropriete(PROP_ATTNBJOURAFFICHAGEAGENDA);
    std::u16string s = sLibelleChoix(TYPE_AGENDA, PROP_ATTMODEAFFAGENDA, nMode);
    // Weeks of 5 and 7 days have their own texts; any other count keeps the general label of the
    // mode.
    if (nMode == SEMAINE && (nJours == 5 || nJours == 7))
        s = sTexteRessource(nJours == 5 ? SEMAINE5 : SEMAINE7).sGetChaine();
    if (nMode == SEMAINE) s += sPremierJour(clOnglet, TYPE_AGENDA);
    if (nMode == JOURS_LIBRES) s += u" : " + sDuree(nJours);
    return sResume(clOnglet, s);
}

CXYString sResumeGranulariteGantt(IFOngletBase& clOnglet)
{
    const bool bLargeur = clOnglet.nGetPropriete(PROP_ATTMODENBJOURSPLANNING) == PLANNING_JOURSLIBRES;
    // Reduced to the two modes that the dialog offers, so any other stored mode reads as all
    // tasks.
    const int nMode = bLargeur ? PLANNING_JOURSLIBRES : PLANNING_TOUT;
    std::u16string s = sLibelleChoix(TYPE_GANTT, PROP_ATTMODENBJOURSPLANNING, nMode);
    // The tilde marks an approximation, as sDuree drops the part of a day: a width of 300 at 7 a
    // day is 42.86 days and reads as 42. The minimum stands in for a size of 0.
    if (bLargeur)
        s += u" : ~" + sDuree(clOnglet.nGetPropriete(PROP_LARGEURINITIALE) /
                              std::max(double{fGetTailleJour(clOnglet)}, TAILLE_MINIMALE));
    return sResume(clOnglet, s, sTailleJour(clOnglet));
}

CXYString sResumeGranularitePlanning(IFOngletBase& clOnglet)
{
    // Modes of the second and third rows of ZOOMS, the two zooms for which the dialog sets a first
    // day.
    constexpr int SEMAINE5 = 1, SEMAINE7 = 2;
    const int nMode = clOnglet.nGetPropriete(PROP_ATTMODENBJOURSPLANNING);
    std::u16string s = sLibelleChoix(TYPE_PLANNING, PROP_ATTMODENBJOURSPLANNING, nMode);
    if (nMode == SEMAINE5 || nMode == SEMAINE7) s += sPremierJour(clOnglet, TYPE_PLANNING);
    if (nMode == PLANNING_JOURSLIBRES) s += u" : " + sDuree(clOnglet.nGetPropriete(PROP_ATTNBJOURSPLANNINGLIBRE));
    return sResume(clOnglet, s, sTailleJour(clOnglet));
}
