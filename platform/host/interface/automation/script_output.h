#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/text.h"

class CXError;
class IPiloteCommande;
class IPiloteEditeur;

// The host's automation service: what runs scripts, and where the pilots of its modules speak.
class IPiloteSortie
{
public:
    virtual int nGetVersion() = 0;

    virtual void AfficheMessageListe(LPCWSTR pszFormat, CListeArguments clArguments) = 0;
    virtual void AfficheInfoListe(LPCWSTR pszFormat, CListeArguments clArguments) = 0;
    virtual void AfficheTraceListe(LPCWSTR pszFormat, CListeArguments clArguments) = 0;
    virtual void AfficheErreurListe(LPCWSTR pszFormat, CListeArguments clArguments) = 0;

    virtual bool ExecuteCommande(IPiloteCommande& clCommande) = 0; // by the host, or the module that knows it
    virtual void SignaleErreur(const CXError& clErreur) = 0;

    // For the pilot's operations of the same names.
    virtual bool bACommandesDialogue(IPiloteEditeur& /*clPilote*/) { return false; }
    virtual bool bCommandeSuivante(IPiloteEditeur& /*clPilote*/, bool& bFin, CXYString& /*sCommande*/)
    {
        bFin = true;
        return false;
    }
    virtual void FinCommandesDialogue(IPiloteEditeur& /*clPilote*/) {}
    virtual void ArreteScript(IPiloteEditeur& /*clPilote*/, const CXYString& /*sTexte*/) {}
    virtual int nInterroge(int /*nQuestion*/, LPCWSTR /*pszTexte*/, int /*nValeur*/) { return 0; } // from version 2 on

    // A dialog has opened: whether the script's next lines use it. Otherwise the module accepts it by itself.
    virtual bool bDialogueAttend() = 0;

protected:
    virtual ~IPiloteSortie() = default;
};
