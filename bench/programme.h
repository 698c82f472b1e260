/*
 * Sets up a running program around a temporary project, for benchmarks. The constructor writes the
 * project's files, mounts their folder as drive C, starts the program, then makes, fills, saves
 * and closes one window, so that no window is left open when it returns. Ouvre has to be called
 * before anything that needs the document or its view, and after Ferme the document must not be
 * used until the next Ouvre. Both let the desk do its work before they return, so that work is
 * part of their time.
 */
#pragma once
// The program without a person, for what is measured with a window open.

#include "autres/commun_editeur/documents/document_template.h"
#include "elements/base/element_factory.h"
#include "elements/window/window_element.h"
#include "module/entry/module_object.h"
#include "module/services/module_state.h"
#include "platform/host/application/application.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <filesystem>
#include <fstream>
#include <utility>

// The program, with a project that has one window of so many controls.
class CAtelier
{
public:
    static constexpr const char16_t* FICHIER = u"C:\\FEN_Banc.kxw";

    // A script has no modeless dialogs. With files, the project has a database.
    explicit CAtelier(int nChamps, bool bAutomate = true, int nFichiers = 0)
    {
        // mkdtemp writes the final name over the six X, so it needs a buffer of its own that can
        // be changed.
        std::string sModele = (std::filesystem::temp_directory_path() / "banc.XXXXXX").string();
        m_clDossier = mkdtemp(sModele.data());
        std::ofstream(m_clDossier / "projet.tsv") << "nom\tBanc\nlangue\tfr-FR\n"
                                                  << (nFichiers ? "analyse\tbase.db\n" : "");
        EcritBase(nFichiers);
        // The drives must be there before the program starts and opens the project, which is
        // addressed through C.
        MonteLecteur(u'C', m_clDossier.string());
        MonteLecteur(u'P', sDossierDonnees()); // the dialogs
        bureau::Commence();
        m_pclProgramme = std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{.bAutomate = bAutomate});
        m_pclProgramme->InitInstance();
        m_pclProgramme->bOuvreProjet(u"C:\\");
        const PFNCHOIXFENETRE pfnChoix = std::exchange(g_pfnChoixFenetre, nullptr); // no catalogue: a blank window
        // As in MFC, a null path makes a new document instead of loading one.
        Ouvre(nullptr);
        g_pfnChoixFenetre = pfnChoix;
        Remplit(nChamps);
        Enregistre();
        Ferme();
    }
    ~CAtelier()
    {
        // The program goes first, while its files can still be reached. Left to the destruction of
        // the members, it would outlive the drives and the folder.
        m_pclProgramme.reset();
        DemonteLecteurs();
        std::filesystem::remove_all(m_clDossier);
    }

    void Ouvre(const char16_t* pszFichier = FICHIER)
    {
        m_pclDoc = static_cast<CDocFenetre*>(
            g_pclEditFenetre->pGetModeleDocument(GENRE_FENETRE)->OpenDocumentFile(pszFichier));
        bureau::Travaille();
    }
    void Enregistre() { m_pclDoc->DoSave(FICHIER); }
    void Ferme()
    {
        m_pclDoc->OnCloseDocument();
        bureau::Travaille();
    }
    CDocFenetre& clGetDoc() { return *m_pclDoc; }
    CView* pGetVue() { return m_pclProgramme->pGetVueActive(); }

private:
    void EcritBase(int nFichiers) const
    {
        constexpr int NB_RUBRIQUES = 50;
        std::ofstream clScript(m_clDossier / "base.sql");
        for (int i = 0; i < nFichiers; ++i) {
            clScript << "CREATE TABLE F" << i << " (id INTEGER PRIMARY KEY";
            for (int j = 1; j < NB_RUBRIQUES; ++j) clScript << ", r" << j << " TEXT";
            clScript << ");\n";
        }
    }
    void Remplit(int nChamps)
    {
        constexpr int TYPES[] = {2, 3, 4, 5, 14}, PAR_LIGNE = 20;
        constexpr SIZE PAS{80, 24};
        // The extra row holds a remainder: 1000 controls give 51 rows, so a window of 1600 by
        // 1224.
        m_pclDoc->pGetElementRacine()->ModifieTaille(
            {PAR_LIGNE * PAS.cx, std::max<LONG>(480, (nChamps / PAR_LIGNE + 1) * PAS.cy)}, false); // all are inside
        for (int i = 0; i < nChamps; ++i) {
            CEBase* pcl =
                CreeEChampSelonType(TYPES[i % std::size(TYPES)], m_pclDoc->pGetElementRacine(), nullptr, true);
            const POINT pt{i % PAR_LIGNE * PAS.cx, i / PAR_LIGNE * PAS.cy};
            // Two pixels stay free between neighbours: control 25 takes 400 to 478 across and 24
            // to 46 down.
            pcl->ModifieRect({pt.x, pt.y, pt.x + PAS.cx - 2, pt.y + PAS.cy - 2});
            m_pclDoc->bAjouteNouvelElement(*pcl, false);
        }
    }

    std::filesystem::path m_clDossier;
    std::unique_ptr<CApplicationHote> m_pclProgramme;
    CDocFenetre* m_pclDoc = nullptr;
};
