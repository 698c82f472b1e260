#pragma once
// What the template manager does on threads of its own: it copies the folders of templates into the project, and finds
// out whether the product has newer templates than the project.

#include "base/host/worker_thread.h"
#include "base/text/shared_text.h"

#include <deque>
#include <vector>

class CTravauxGabarits
{
public:
    CTravauxGabarits();

    void MetEnFileCopie(const CXYString& sDestination, const CXYString& sSource);
    void AttendFinCopie(); // under a gauge when it takes long

    // The count reaches the user-interface thread through the host's main window.
    void LanceVerification(std::vector<CXYString> tabEditionsProjet, const CXYString& sPartages);
    void ArreteVerification() { m_clVerification.DemandeArret(); }
    void AttendFinVerification() { m_clVerification.bAttend(INFINITE); }
    void OublieVerification(); // stops it; the next count is told, whatever it is
    void FixeNombreNouvellesVersions(int nNombre, bool bPrevient);
    int nGetNbNouvellesVersions() const { return m_nNouvelles; }
    const CXYString& sGetMessageVersions() const { return m_sMessage; }

private:
    UINT nCopieRepertoires(CProcThread& clThread);
    UINT nVerifieNouvellesVersions(CProcThread& clThread);

    const DWORD m_dwThreadInterface;
    std::deque<std::pair<std::u16string, std::u16string>> m_tabCopies; // source, destination; under the worker's lock
    std::u16string m_sCopieEnCours;
    std::vector<CXYString> m_tabEditions; // this and the next two change only while no check runs
    CXYString m_sPartages;
    HWND m_hFenetreHote = nullptr;
    int m_nNouvelles = 0;
    CXYString m_sMessage;
    CProcThread m_clCopie, m_clVerification; // last: they end before what they work on
};
