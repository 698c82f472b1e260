// The descriptions of a Gantt chart, and of the column of a table that shows one. The looks of such a column are its
// table's; everything else is its own.

#include "description/tabs/charts/gantt_tabs.h"

#include "description/tabs/tables/table_tab_base.h"
#include "dialogs/controls/granularity_dialogs.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/style_element_base.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

// The base is built with the creation data before the hour mask exists. The mask's controller is
// then given m_clModifieur, this tab and the controls of its window, for type TYPE_GANTT.
CFOngletGantt::CFOngletGantt(const stCREATIONONGLET& stCreation)
    : CFOngletAgendaBase(stCreation),
      m_clMasqueHeure(u"ATTMASQUETITREHEURE", m_clModifieur, this, TYPE_GANTT, &clGetChamps())
{
    m_clMasqueHeure.m_clGestion.FixePropriete(PROP_ATTMASQUETITREHEURE);
    FixeMasqueTitre(m_clMasqueHeure.m_stInfo, SAISIE_HEURE, MASQUE_TITREMOIS);
}

void CFOngletGantt::nInitDialogue()
{
    // Held until the end of the method, so it encloses the base's initialisation as well as the
    // loading and registration below.
    const CFOngletAutoAllUpdateUI clPortee(*this, true);
    CFOngletAgendaBase::nInitDialogue();
    // A tab in template mode stops after the base's part: the hour mask isn't loaded and the
    // update of the resource change option isn't registered.
    if (m_bModeGabaritChamp) return;
    m_clMasqueHeure.Charge();
    AjouteMajUI<&CFOngletGantt::MajEtatChangementRessource>(
        pszGetNomChampPropriete(PROP_ATTAUTORISECHANGEMENTRESSOURCEUSER));
}

std::span<const int> CFOngletGantt::tabGetPartiesAvecPosition() const
{
    // Static because the span returned points into the array, which must outlive the call.
    static constexpr int PARTIES[] = {PARTIE_JOURSSEMAINE, PARTIE_JOURSMODEMOIS, PARTIE_ENTETEMOIS,
                                      PARTIE_ENTETESEMAINE};
    return PARTIES;
}

CXYString CFOngletGantt::pszGetFenetreInterneDefaut()
{
    return bLangueAnglaise() ? u"IW_KorvexViewGanttTask" : u"FI_KorvexVueTacheGantt";
}

// What lasts some hours is seen in wide days.
void CFOngletGantt::AfficheModePourPartie(int nPartie)
{
    // Appointments, selected appointments and the selection get days at least 160 wide. Another
    // part puts the element's own minimum back, so the wide setting doesn't outlast the part that
    // needed it.
    constexpr int JOUR_LARGE = 160;
    constexpr int PARTIES[] = {PARTIE_RENDEZVOUS, PARTIE_RENDEZVOUSSELECTION, PARTIE_SELECTION};
    const bool bLarge = std::ranges::count(PARTIES, nPartie);
    pGetGrilleApercu()->FixeReglage(PROP_ATTDIMZONEJOURSMIN,
                                    bLarge ? CAny(JOUR_LARGE) : m_pclElement->LitPropValeur(PROP_ATTDIMZONEJOURSMIN));
}

namespace {

// ---- The column of a table ------------------------------------------------------------------------------------------

class CFOngletGanttPourColonne final : public CFOngletGantt
{
public:
    // m_bStyleSeul is true when the creation data name a window: that window shows the looks
    // alone. The table is reached from the column that the tab describes and is held by reference,
    // so it must outlive the tab.
    explicit CFOngletGanttPourColonne(const stCREATIONONGLET& stCreation)
        : CFOngletGantt(stCreation),
          m_clTable(*m_pclElement->pCastCEColonneDeTable()->pGetTable()),
          m_bStyleSeul(!stCreation.sFenetre.bEstVide())
    {
        // The styles that the base prepared are dropped for those of the table. Parts are asked
        // for by rising index, 0, 1, 2 and so on, until the table gives a null pointer.
        m_tabStyleElements.clear();
        for (int i = 0; CStyleElement* pclPartie = CEChampTableBase::pCreeElementStyleGantt(m_clTable, i); ++i)
            m_tabStyleElements.emplace_back(pclPartie);
    }

private:
    tACTIONS pGetTableActions() override
    {
        // Built at the first call and shared by the instances of the class. It extends the base's
        // table, so the actions of a plain Gantt chart keep working.
        static const CActions s_cl(CFOngletGantt::pGetTableActions(),
                                   {{u"OnGranulariteGantt", &CFOngletGanttPourColonne::OnGranularite}});
        return s_cl;
    }

    CEBase& clGetElementStyle() override { return m_clTable; }

    void nInitDialogue() override
    {
        // The base opens a scope of its own; this one also covers the name, the summary and the
        // hidden panes that follow.
        const CFOngletAutoAllUpdateUI clPortee(*this, true);
        CFOngletGantt::nInitDialogue();
        if (!m_pclDocument) DesactiveChamp(pszGetNomChampPropriete(PROP_NOM)); // the table's description has the name
        AfficheResume();
        if (m_bStyleSeul)
            for (const int nVolet : {1, VOLET_NOTES}) MasqueChampInd(u"ONGINFO", nVolet);
    }

    // The looks-only window has its pane chosen by OnCreationFenetre, so that pane mustn't replace
    // the one remembered for the full description.
    bool bMemorisePaneCourant() override { return !m_bStyleSeul; }
    bool OnCreationFenetre() override
    {
        if (!CFOngletGantt::OnCreationFenetre()) return false;
        if (m_bStyleSeul) {
            // The looks-only window opens on pane 7. The modification procedure is then run
            // explicitly, so that the window follows the value just written.
            EcritValeurChampEntier(u"ONGINFO", VOLET_STYLE);
            nExecuteProcedureEx(u"ONGINFO", TRAITEMENT_MODIFICATION);
        }
        return true;
    }

    void AfficheResume() { EcritPropChamp(u"BTN_ModeAffichagePlanning", PROP_LIBELLE, sResumeGranulariteGantt(*this)); }

    void OnGranularite()
    {
        // The button's summary is rewritten after an accepted dialogue; a cancelled one leaves it
        // as it was.
        if (bEditeGranulariteGantt(*this)) AfficheResume();
    }

    // ---- The preview: the table with that column alone, and three tasks around a holiday
    static bool bDeGantt(const IObjetVivant& clColonne)
    {
        // A column without content gives a null pointer and counts as not being a Gantt column.
        const IObjetVivant* pclContenu = clColonne.pGet(eListeVivante::CONTENU, 0);
        return pclContenu && pclContenu->nGetType() == TYPE_GANTT;
    }

    IObjetVivant* pGetGrilleApercu() override
    {
        using enum eListeVivante;
        // Column 0 is the Gantt column once CreeCopieTravail has removed the others. The result is
        // null when there is no runtime control, no column or no content.
        const IObjetVivant* pclColonne = m_pclChampRuntime ? m_pclChampRuntime->pGet(COLONNES, 0) : nullptr;
        return pclColonne ? pclColonne->pGet(CONTENU, 0) : nullptr;
    }

    void CreeCopieTravail() override
    {
        using enum eListeVivante;
        constexpr double JOURS = 7;
        // Called by its class name, so the version inherited from the classes in between doesn't
        // run.
        CFOngletPartiesJours::CreeCopieTravail();
        if (!m_pclChampRuntime) return;
        // Columns go from the front until the Gantt one is first, then whatever follows it goes.
        // With text, Gantt and number columns, the text is removed, Gantt moves to index 0, and
        // the number, now at index 1, is removed next.
        while (IObjetVivant* pcl = m_pclChampRuntime->pGet(COLONNES, 0)) {
            if (bDeGantt(*pcl)) break;
            m_pclChampRuntime->Retire(COLONNES, pcl);
        }
        while (IObjetVivant* pcl = m_pclChampRuntime->pGet(COLONNES, 1)) m_pclChampRuntime->Retire(COLONNES, pcl);
        // Seven days fill the column: one 700 wide gives days of 100. Column 0 can't be null here,
        // since the chart was just found in it.
        if (IObjetVivant* pclGantt = pGetGrilleApercu())
            pclGantt->FixeReglage(PROP_ATTDIMZONEJOURSMIN,
                                  m_pclChampRuntime->pGet(COLONNES, 0)->GetTaille().cx / JOURS);
        ReinitialiseApercu();
    }

    // The base's version would replace the day width computed in CreeCopieTravail.
    void AfficheModePourPartie(int) override {} // tasks in the preview last whole days

    void PrepareApercu(int nPartie) override
    {
        // The tasks start on 23, 24 and 27 December 2013, around the holiday set on the 25th.
        constexpr struct
        {
            const char16_t* pszDebut;
            int nJours;
        } TACHES[] = {{u"20131223000000000", 1}, {u"20131224000000000", 2}, {u"20131227000000000", 3}};
        constexpr UINT TITRE = 24116;
        IObjetVivant& clGantt = *pGetGrilleApercu();
        // For the part that shows today, the date isn't forced to December 2013, which would take
        // the preview away from the current day.
        if (nPartie != PARTIE_AUJOURDHUI) FixeDateApercu(TACHES[0].pszDebut);
        clGantt.FixeReglage(REGLAGE_JOURSFERIES, CXYString(u"20131225"));
        for (int i = 0; i < static_cast<int>(std::size(TACHES)); ++i) {
            IObjetVivant& clTache = *clGantt.pCreeDans(eListeVivante::ITEMS, -1);
            CXYString sTitre;
            bFormateRessourceXY(TITRE, sTitre, i + 1);
            clTache.bEcritPropriete(PROP_LIBELLE, CAny(sTitre.sGetChaine()));
            // Identifiers count from 0 while titles count from 1: the task with title number 2 has
            // identifier 1 and names task 0 as the one before it. The first task has no
            // predecessor.
            clTache.FixeReglage(REGLAGE_IDTACHE, sChaineFormatee(u"%d", i));
            clTache.FixeReglage(REGLAGE_DEBUTTACHE, CXYString(TACHES[i].pszDebut));
            clTache.FixeReglage(REGLAGE_DUREETACHE, TACHES[i].nJours * MILLISECONDES_PAR_JOUR);
            if (i > 0) clTache.FixeReglage(REGLAGE_TACHEPREALABLE, sChaineFormatee(u"%d", i - 1));
        }
    }

    static constexpr int VOLET_NOTES = 5, VOLET_STYLE = 7;
    CEChampTableBase& m_clTable;
    const bool m_bStyleSeul; // the window for the looks alone
};

const CClasseOnglet<CFOngletGantt> s_clClasse{TYPE_GANTT};

// The initialiser runs for its effect: it stores the function that creates the tab of a column,
// whose class can't be named outside this namespace. The flag itself is never read.
[[maybe_unused]] const bool s_bColonne = [] {
    g_pfnOngletColonneGantt = [](const stCREATIONONGLET& st) -> std::unique_ptr<CFOngletBase> {
        return std::make_unique<CFOngletGanttPourColonne>(st);
    };
    return true;
}();

} // namespace
