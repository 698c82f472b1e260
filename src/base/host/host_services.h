#pragma once
// The way to the host's services. Without a host, or before the module is loaded, the answers are null or 0.

#include "base/containers/reference_counting.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/application/thread_context.h"
#include "platform/windows/text.h"

#include <map>
#include <memory>
#include <mutex>

class IProjetHote;
class IServiceFichierHote;

// ---- Application ---------------------------------------------------------------------------------------------

IApplicationHote* pGetApplicationHote();

// The host's shared service of a number, as the interface that the caller expects; null when it is another.
IObjetHote* nAppelleApplicationHote(int nNumero);
template <class T>
T* nAppelleApplicationHote(int nNumero)
{
    return dynamic_cast<T*>(nAppelleApplicationHote(nNumero));
}

IProjetHote* pGetProjetCourant(); // in which the user works; null without, lent

// A new object of the host, by a number of its own list.
std::unique_ptr<IObjetHote> pCreeServiceApplicationHote(int nNumero);
template <class T>
std::unique_ptr<T> pCreeServiceApplicationHote(int nNumero)
{
    std::unique_ptr<IObjetHote> pclObjet = pCreeServiceApplicationHote(nNumero);
    T* pclService = dynamic_cast<T*>(pclObjet.get());
    if (pclService) pclObjet.release();
    return std::unique_ptr<T>(pclService);
}

// Which product the host is; asked at the module's loading, and the same ever after.
extern BYTE CodeProduitHote;

IServiceCouleurHote* pGetServiceCouleurHote();
HWND hGetFenetrePrincipale();   // of the host, the parent of dialogs; null without
HWND hGetDernierePopupActive(); // the last active popup of that window

// The title is a text, or the number of one of the module's (MAKEINTRESOURCEW).
std::unique_ptr<IJaugeHote> pCreeJaugeHote(HWND hParent, LPCWSTR pszTitre, int nNbEtapes);
std::unique_ptr<IJaugeHote> pCreeJaugeHote2(HWND hParent, LPCWSTR pszTitre, int nNbEtapes);

// The host's file service, known from the module's loading to its unloading.
void FixeEnvironnementHote(IServiceFichierHote* pclEnvironnement);
IServiceFichierHote* pGetEnvironnementHote();
INT_PTR nGetValeurEnvironnementHote();

// ---- Messages ------------------------------------------------------------------------------------------------

int nMessageHoteListe(HWND hParent, UINT nIdMessage, UINT nOptions, CListeArguments clArguments);
// Shows a string of the module with its inserts; gives the button pressed.
template <class... A>
int nMessageHote(HWND hParent, UINT nIdMessage, UINT nOptions, const A&... a)
{
    return nMessageHoteListe(hParent, nIdMessage, nOptions, Arguments(a...));
}

// ---- Settings of each thread ---------------------------------------------------------------------------------

// One settings context for each thread that asks. Contexts of threads that ended go away when the main
// thread asks next, at most every ten seconds.
class CTableContextesThread
{
public:
    ~CTableContextesThread();

    IContexteThread* pGetContexte();
    void Vide(); // all but the main thread's

private:
    void Purge();

    std::recursive_mutex m_clVerrou;
    std::unique_ptr<IContexteThread> m_pclContextePrincipal;
    DWORD m_dwThreadPrincipal = 0;
    DWORD m_dwDernierePurge = 0;
    std::map<DWORD, std::unique_ptr<IContexteThread>> m_tabContextes;
};

void CreeTableContextesThread(); // at the module's loading; nothing when it exists
void LibereTableContextesThread();
std::unique_ptr<IContexteThread> pCreeContexteThread();
IContexteThread* pGetContexteThreadCourant();

// ---- Tracking clients ----------------------------------------------------------------------------------------

// Something that can be started and stopped, and knows whether it is running.
class CTrackingIDClientBase : public CKXUnknown
{
public:
    CTrackingIDClientBase();

    virtual bool bEstClient() { return true; }
    virtual BOOL bPeutActiver();
    virtual BOOL bActive(void* pArgument);
    virtual BOOL bEstValide();
    virtual BOOL bDesactive(void* pArgument);
    virtual BOOL bAutoriseActivation() { return TRUE; }
    virtual BOOL bDemarre(void* pArgument) = 0;
    virtual BOOL bValide() { return TRUE; }
    virtual BOOL bArrete(void* pArgument) = 0;

protected:
    BOOL m_bActif = FALSE;
};
