#pragma once

#include "base/buffers/growable_buffer.h"
#include "base/host/worker_thread.h"
#include "base/ui/deferred_procedures.h"
#include "platform/mfc/cstring.h"

// Pictures that took time to make, one file each in the user's folder for such. What nobody used for 30 days goes, a
// while after the last access.
class CCacheDiskImage
{
public:
    using PFNCLE = std::function<CString(LPCWSTR pszCle)>;
    explicit CCacheDiskImage(PFNCLE pfnCle = nullptr); // gives the file's name for a key; without it the key is it
    CCacheDiskImage(const CCacheDiskImage&) = delete;
    CCacheDiskImage& operator=(const CCacheDiskImage&) = delete;

    // Both functions give the picture's file, and count as its use. False, and the path as it was, when there is none.
    bool bLitImage(LPCWSTR pszCle, CString& sChemin);
    bool bEcritImage(LPCWSTR pszCle, const CSimpleBuffer& clImage, CString& sChemin);
    void Vide();

    void ProgrammeNettoyage();
    UINT nNettoie(CProcThread& clThread); // 1 and 2 when it was stopped before, and while, deleting

private:
    CString sGetCheminFichier(LPCWSTR pszCle) const; // empty for a name that would lead elsewhere
    bool bToucheFichier(const CString& sChemin);

    const PFNCLE m_pfnCle;
    CString m_sRepertoire;
    CProcThread m_clThread;
    CProcDiffere m_clNettoyage;
};
