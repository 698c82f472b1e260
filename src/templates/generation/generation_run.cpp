/*
 * Runs one generation from checked settings to a finished template, or back to what was there
 * before. After the preparation a table of steps works on one shared state and one open style
 * sheet, then Finalise keeps or undoes the result. A step gives up by setting bAbandon in the
 * state: the following ones are skipped, but Finalise still runs. The former template is set aside
 * before anything is written, and is either put back or dropped at the end.
 */
#include "templates/generation/generation_run.h"

#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "base/ui/progress_gauge.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/notifications.h"
#include "templates/generation/generated_folder.h"
#include "templates/generation/generated_images.h"
#include "templates/generation/generated_print_reports.h"
#include "templates/generation/generated_style_sheet.h"
#include "templates/generation/generated_windows.h"
#include "templates/generation/generation_reports.h"
#include "templates/generation/parameter_file.h"
#include "templates/generation/platform_patches.h"
#include "templates/generation/template_folders.h"
#include "templates/model/template_manager.h"

namespace {
constexpr UINT TITRE = 17958, TEXTE_INITIALISATION = 17965, TEXTE_STYLES = 17959, TEXTE_FENETREVIERGE = 17960,
               TEXTE_IMAGES = 17961, TEXTE_ENREGISTREMENT = 17962, TEXTE_FENETRES = 17963, TEXTE_ETATS = 18025,
               TEXTE_FINALISATION = 17964, DESTINATION_REFUSEE = 16220;

// The host is told that the files of a template change, until they no longer do.
class CAnnonceGeneration
{
public:
    // The closing event is tied to the destructor, so it is sent on each way out of the scope.
    CAnnonceGeneration() { Annonce(ETAT_DEBUTGENERATION); }
    // A copy would announce the end a second time when destroyed.
    CAnnonceGeneration(const CAnnonceGeneration&) = delete;
    CAnnonceGeneration& operator=(const CAnnonceGeneration&) = delete;
    ~CAnnonceGeneration() { Annonce(ETAT_FINGENERATION); }

private:
    static void Annonce(DWORD dwCode)
    {
        if (g_pclComposante17) g_pclComposante17->DiffuseEvenement({.dwSousCode = dwCode, .nClasse = CLASSE_ETAT});
    }
};

// One object serves one run: eExecute is called once, as Finalise lets go of the sheet and settles
// the fate of the former template.
class CGeneration
{
public:
    // m_st refers to the caller's settings and doesn't copy them. m_clAncien is built while
    // pclPlateforme is still null, since the body sets it afterwards.
    CGeneration(stPARAMETRESGENERATION& stParametres, HWND hParent)
        : m_clPlateforme(stParametres.tabCouleurs), m_st(stParametres, hParent), m_clAncien(m_st)
    {
        m_st.pclPlateforme = &m_clPlateforme;
    }

    eRESULTATGENERATION eExecute()
    {
        // One for the preparation, seven for the table below and one for Finalise. A new row in
        // the table needs one more here, or the gauge no longer matches the work.
        constexpr int NB_ETAPES = 9;
        CXYString sTitre = sTexteRessource(TITRE);
        sTitre.nAjouteFormate(u" <%s>", m_st.stParametres.sNom.sGetChaine());
        CJaugeProgression clJauge(m_st.hParent, sTitre.sGetChaine(), NB_ETAPES);
        clJauge.FixeTexteEtape(TEXTE_INITIALISATION);
        // A refusal leaves before any step and without Finalise: there is no sheet to work on yet.
        if (!bPrepare()) {
            clJauge.Termine();
            nMessageHote(m_st.hParent, DESTINATION_REFUSEE, MB_OK | MB_ICONERROR);
            return eRESULTATGENERATION::REFUSEE;
        }
        clJauge.Avance();

        static constexpr struct
        {
            UINT nTexte;
            void (CGeneration::*pfn)();
        } ETAPES[] = {{TEXTE_STYLES, &CGeneration::Styles},     {TEXTE_FENETREVIERGE, &CGeneration::FenetreVierge},
                      {TEXTE_IMAGES, &CGeneration::Images},     {TEXTE_ENREGISTREMENT, &CGeneration::Enregistrement},
                      {TEXTE_FENETRES, &CGeneration::Fenetres}, {TEXTE_ETATS, &CGeneration::Etats},
                      {TEXTE_ETATS, &CGeneration::Exemple}};
        for (const auto& st : ETAPES) {
            clJauge.FixeTexteEtape(st.nTexte);
            // The flag is tested before each step but the gauge moves on regardless. If Images
            // gives up, the four steps after it do nothing and the count still reaches nine.
            if (!m_st.bAbandon) (this->*st.pfn)();
            clJauge.Avance();
        }
        clJauge.FixeTexteEtape(TEXTE_FINALISATION);
        Finalise();
        clJauge.Avance();
        return m_st.bAbandon ? eRESULTATGENERATION::ABANDONNEE : eRESULTATGENERATION::GENEREE;
    }

private:
    // False: the destination can't be written to.
    bool bPrepare()
    {
        stPARAMETRESGENERATION& st = m_st.stParametres;
        // The order counts: the folder is made only for names that can be used, and the former
        // template is set aside only once the folder is there.
        if (st.sNom.bEstVideOuBlanc() || !bEstNomDeFichier(st.sNom) || !bEstNomDeFichier(st.sPrefixe) ||
            st.sDestination.bEstVide() || !bCreeRepertoire(st.sDestination, nullptr) || !m_clAncien.bMetDeCote())
            return false;
        ChargeExclusions(m_st);
        // A null sheet is no refusal: bPrepare still returns true, so that Finalise can put the
        // former template back.
        m_clFeuille = pOuvreFeuilleStyle(m_st, sCheminFeuille(m_st));
        EcritParametres();
        // Without chosen series colours the sheet keeps those that it was opened with.
        if (m_clFeuille && !st.tabCouleursSerie.empty()) m_clFeuille->FixeCouleursSerie(st.tabCouleursSerie);
        return true;
    }

    void EcritParametres()
    {
        _CXErrorModule355 clErreur;
        // A parameter file that can't be written is reported through the host, if there is one,
        // but doesn't stop the run.
        if (bEcritParametres(m_st.stParametres, false, clErreur)) return;
        if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
    }

    // The steps use m_clFeuille without testing it. They count on bAbandon being set when no sheet
    // could be opened, which keeps eExecute from calling them.
    void Styles() { GenereStyles(m_st, *m_clFeuille); }
    void FenetreVierge() { EnregistreFenetreVierge(m_st, *m_clFeuille); }
    void Images() { GenereImagesAutres(m_st); }
    void Enregistrement()
    {
        // The settings file follows only a sheet that was really saved.
        if (EnregistreFeuilleStyle(m_st, *m_clFeuille)) EcritIniGabaritUtilisateur(m_st);
    }
    void Fenetres() { AppliqueGabaritFenetresPredefinies(m_st, *m_clFeuille); }
    void Etats() { GenereEtats(m_st); }
    void Exemple() { GenereFenetreExemple(m_st, *m_clFeuille); }

    void Finalise()
    {
        if (!m_st.bAbandon) {
            NettoieDestination(m_st);
            CompleteListe(m_st);
            // Without the list the next run wouldn't know what is the template's own.
            if (!bEcritListeFichiersGeneres(m_st)) AbandonneFichier(m_st, sCheminFeuille(m_st, u".KXU"));
        }
        // Tested anew, not with an else: a list that can't be written turns a successful run into
        // an abandoned one just above. The clean-up then runs a second time.
        if (m_st.bAbandon) {
            NettoieDestination(m_st);
            // The former files return after the clean-up and before the reload, so that the sheet
            // is read again from the restored file.
            m_clAncien.Remet();
            if (m_clFeuille) m_clFeuille->bRecharge(); // windows may hold it
        } else {
            m_clAncien.Abandonne(); // before the reports, which look through the folder
            // The results of the three reports are ignored: the template is complete without them.
            bEcritImagesInutilisees(m_st);
            bEcritRapportDependances(m_st, m_st.clManquantes, u"DependancesManquantes.txt");
            bEcritRapportDependances(m_st, m_st.clListees, u"DependancesListees.txt");
        }
        // The run's own reference goes before the manager empties its list.
        m_clFeuille = nullptr;
        pGetGabaritManager()->VideListeGabarits();
    }

    // The order of these members matters: m_st points to m_clPlateforme and m_clAncien is built
    // from m_st, so each must come after what it uses. The sheet, declared last, is released
    // first.
    CGenerationGabaritPlateforme m_clPlateforme;
    stETATGENERATION m_st;
    CAncienGabarit m_clAncien;
    CTReference<CGabaritFile> m_clFeuille;
};
} // namespace

eRESULTATGENERATION bGenereGabarit(stPARAMETRESGENERATION& stParametres, HWND hParent)
{
    // Declared first, so the end is announced only after the CGeneration temporary is gone.
    const CAnnonceGeneration clAnnonce;
    // The default goes into the caller's settings, and so into the parameter file too.
    if (stParametres.sMaitre.bEstVide()) stParametres.sMaitre = sCheminMaitreParDefaut();
    return CGeneration(stParametres, hParent).eExecute();
}
