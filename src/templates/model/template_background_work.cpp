/*
 * Runs two jobs beside the user interface. Copies are queued as pairs of folders under the
 * worker's lock, and the worker takes them one by one until the queue is empty. The check for
 * newer templates has no lock for its input: its members are set only after the previous run has
 * ended, and its count goes back as a posted message. FixeNombreNouvellesVersions then keeps the
 * count and its text, and tells the status bar.
 */
#include "templates/model/template_background_work.h"

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/ui/progress_gauge.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "objects/window/dependency_folder.h"
#include "platform/mfc/core.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/user.h"
#include "templates/model/template_folder_comparison.h"
#include "templates/model/template_manager.h"

namespace {
constexpr DWORD PAS_ATTENTE = 500; // milliseconds

// Calls for each file and folder below the source, with its twin below the destination, until the answer is false.
template <class F>
bool bPourTout(const char16_t* pszSource, const char16_t* pszDestination, const F& fnTraite)
{
    CCheminLong clSource(pszSource);
    // The length of the source is used to cut the paths found, so it must not include a final
    // separator. With a source of 4 characters, C:\A, the path C:\A\b\c.txt is cut after 5 and
    // leaves b\c.txt to put below the destination.
    clSource.RetireSeparateurFinal();
    CParseDir clParcours;
    char16_t szChemin[nTAILLE_CHEMIN];
    for (int b = clParcours.nPremier(clSource, u"*", true, szChemin, nTAILLE_CHEMIN, true); b;
         b = clParcours.nSuivant(szChemin, nTAILLE_CHEMIN))
        if (!fnTraite(szChemin, sCheminDans(pszDestination, szChemin + clSource.nGetLongueur() + 1))) return false;
    return true;
}

// Called by way of the message that the check posts, so the count and its text are not written
// from the worker.
void FinVerificationNouvellesVersions(WPARAM nNombre)
{
    if (g_pclEditFenetre)
        pGetGabaritManager()->clGetTravaux().FixeNombreNouvellesVersions(static_cast<int>(nNombre), true);
}
} // namespace

// Remembers the creating thread as that of the interface, so create the object there. Both workers
// capture this, so it must stay at its address.
CTravauxGabarits::CTravauxGabarits()
    : m_dwThreadInterface(GetCurrentThreadId()),
      m_clCopie([this](CProcThread& cl) { return nCopieRepertoires(cl); }),
      m_clVerification([this](CProcThread& cl) { return nVerifieNouvellesVersions(cl); })
{
}

// ---- Copies ---------------------------------------------------------------------------------------------------------

void CTravauxGabarits::MetEnFileCopie(const CXYString& sDestination, const CXYString& sSource)
{
    {
        // The lock ends before the worker is started, as the worker needs it to reach the queue.
        const std::lock_guard clVerrou(m_clCopie.clGetVerrou());
        m_tabCopies.emplace_back(sSource.sGetChaine(), sDestination.sGetChaine());
    }
    m_clCopie.Demarre();
}

// The sheet was copied first and may be in use: a file that is there already, and the same, is left alone.
UINT CTravauxGabarits::nCopieRepertoires(CProcThread& clThread)
{
    while (!clThread.bDoitArreter()) {
        std::u16string sSource, sDestination;
        {
            const std::lock_guard clVerrou(clThread.clGetVerrou());
            if (m_tabCopies.empty()) {
                // Said while the lock is still held, so that no pair can be queued between finding
                // the queue empty and declaring the end.
                clThread.MarqueTermine();
                break;
            }
            std::tie(sSource, sDestination) = m_tabCopies.front();
            m_tabCopies.pop_front();
            // Set under the lock because AttendFinCopie reads it for the gauge from another
            // thread.
            m_sCopieEnCours = sSource;
        }
        // The pair has already left the queue: if its folder can't be created it is given up, and
        // the next one follows.
        if (!bCreeRepertoire(sDestination.c_str(), nullptr)) continue;
        bPourTout(sSource.c_str(), sDestination.c_str(), [&](const char16_t* pszChemin, const CXYString& sJumeau) {
            if (bRepertoireExiste(pszChemin))
                bCreeRepertoire(sJumeau, nullptr);
            else if (!bFichierExiste(sJumeau) || !bMemeContenu(pszChemin, sJumeau))
                bCopieFichier(sJumeau, pszChemin, nullptr);
            return !clThread.bDoitArreter();
        });
    }
    return 0;
}

void CTravauxGabarits::AttendFinCopie()
{
    constexpr UINT TEXTE_REACTUALISATION = 6318;
    constexpr int NB_ETAPES = 100;
    // The interface thread waits half a second before it shows a gauge; another thread just waits
    // for the end.
    if (m_clCopie.bAttend(GetCurrentThreadId() == m_dwThreadInterface ? PAS_ATTENTE : INFINITE)) return;
    CJaugeProgression clJauge(hGetDernierePopupActive(), TEXTE_REACTUALISATION, NB_ETAPES);
    do {
        // Held for the body of the loop only. It is free again during the wait, or the worker
        // couldn't take its next pair.
        const std::lock_guard clVerrou(m_clCopie.clGetVerrou());
        clJauge.FixeEtape(m_sCopieEnCours.c_str());
        clJauge.Avance();
    } while (!m_clCopie.bAttend(PAS_ATTENTE));
}

// ---- Newer templates ------------------------------------------------------------------------------------------------

void CTravauxGabarits::LanceVerification(std::vector<CXYString> tabEditionsProjet, const CXYString& sPartages)
{
    // The worker reads the members below without a lock, so the former run must have ended before
    // they change.
    ArreteVerification();
    AttendFinVerification();
    m_tabEditions = std::move(tabEditionsProjet);
    m_sPartages = sPartages;
    m_hFenetreHote = hGetFenetrePrincipale();
    m_clVerification.Demarre();
    // Under automation the check has ended by the time this returns; its count still arrives as a
    // message.
    if (IApplicationHote* pclHote = pGetApplicationHote(); pclHote && pclHote->bSousAutomate()) AttendFinVerification();
}

UINT CTravauxGabarits::nVerifieNouvellesVersions(CProcThread& clThread)
{
    CListeGabarits tabGabarits;
    for (const CXYString& sEdition : m_tabEditions) CEnumGabarit::ParcourtEditionDansTableau(tabGabarits, sEdition);
    int nNombre = 0;
    for (const auto& clItem : tabGabarits) {
        const CXYString sProduit = sCheminDans(m_sPartages, clItem->GetNomGabarit().sGetCheminFeuilleStyle());
        // A template that has no counterpart in the product doesn't count.
        if (!bFichierExiste(sProduit)) continue;
        CCheminLong clCopie(clItem->sGetChemin()), clProduit(sProduit);
        clCopie.GardeRepertoire();
        clProduit.GardeRepertoire();
        const bool bAdapte = bPlusAncienEtDifferent(sProduit, clItem->sGetChemin());
        const auto tabEcarts = tabCompareDossiers(clProduit.pszGetTexte(), clCopie.pszGetTexte(), bAdapte,
                                                  [&] { return clThread.bDoitArreter(); });
        // Adds 1 at most for a template, however many files differ. Only the last entry of the
        // comparison is looked at, and an empty one adds nothing.
        nNombre += !tabEcarts.empty() && tabEcarts.back().eGenre != STReacAspect_File::INCHANGE;
    }
    if (m_hFenetreHote && !clThread.bDoitArreter())
        PostMessageW(m_hFenetreHote, WM_HOTE_APPELLE, nNombre,
                     reinterpret_cast<LPARAM>(&FinVerificationNouvellesVersions));
    return 0;
}

void CTravauxGabarits::OublieVerification()
{
    ArreteVerification();
    AttendFinVerification();
    // No check counts -1, so even a next count of 0 differs from it and gets past the test for an
    // unchanged number.
    FixeNombreNouvellesVersions(-1, false);
}

void CTravauxGabarits::FixeNombreNouvellesVersions(int nNombre, bool bPrevient)
{
    constexpr UINT TEXTE_NOUVELLES_VERSIONS = 41122;
    const int nAvant = std::exchange(m_nNouvelles, nNombre);
    // The same count again neither renews the text nor touches the status bar.
    if (nAvant == nNombre) return;
    CString sMessage;
    if (nNombre >= 1) bFormateSectionRessource(nNombre > 1, TEXTE_NOUVELLES_VERSIONS, sMessage, nNombre);
    m_sMessage = static_cast<const char16_t*>(sMessage);
    // The first line tells the news; the others name the command.
    if (!AfxGetApp()) return;
    if (CXYString sNouvelle; bPrevient && nNombre >= 1 && m_sMessage.bChamp(0, u"\n", sNouvelle))
        AfxGetApp()->SetStatusText(sNouvelle);
    else if (nAvant >= 1)
        AfxGetApp()->SetStatusText(u"");
}
