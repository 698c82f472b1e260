#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class IPiloteCommande;

// Runs the lines of an automation script in an editor module. The module makes one when the host asks for it.
class IPiloteEditeur : public CKXUnknown
{
public:
    virtual int nGetVersionPilote() = 0;
    virtual LPCWSTR pszGetNomModule() = 0;
    virtual LPCWSTR pszGetVersionModule() = 0;

    // What went wrong is told to the host's automation service.
    virtual bool bExecuteCommande(IPiloteCommande& clCommande) = 0;
    virtual int nEvalueTest(IPiloteCommande& clTest) = 0;
    virtual bool bActiveDocument(IPiloteCommande& clCommande) = 0; // by its title, the first parameter
    virtual bool bListeCommandes() = 0;                            // of all that it understands
    virtual bool bAccepteMode(int /*nMode*/) { return true; }      // of a host's run of scripts: any will do
    virtual int nGetOptions() { return 0; }                        // what the pilot asks of such a run

    // What scripts hold for the dialog that has just opened: the names of its events, one after the other. The host
    // has them. With bFin set, there was no more of them.
    virtual bool bACommandesDialogue() = 0;
    virtual bool bCommandeSuivante(bool& bFin, CXYString& sCommande) = 0;
    virtual void FinCommandesDialogue() = 0;
    virtual void ArreteScript(const CXYString& sTexte) = 0; // nothing can go on, for that reason
    // Anything else that the module wants to know from a host of version 2 or more; 0 from an older one.
    virtual int nInterrogeHote(int nQuestion, LPCWSTR pszTexte, int nValeur) = 0;

    // The executor that runs the module's dialogs. Numbers are its codes, 0 for success; after a failure it refuses
    // everything until Reprise.
    virtual int EcritValeurChamp(LPCWSTR pszChamp, LPCWSTR pszValeur) = 0;
    virtual int EcritValeurChampEntier(LPCWSTR pszChamp, int nValeur) = 0;
    virtual int nExecuteTraitement(LPCWSTR pszChamp, int nTraitement) = 0;
    virtual int nExecute(LPCWSTR pszCode) = 0;
    virtual int nEmpile(const void* pValeur, int nType) = 0;
    virtual int nAppelle(int nFamille, int nFonction, int nSyntaxe, int nArguments) = 0;
    virtual int nGetCodeErreur() = 0;
    virtual LPCWSTR pszGetMessageErreur() = 0;
    virtual void Reprise() = 0;
    virtual int nGetResultatEntier() = 0;
    virtual bool bGetResultatTexte(CXYString& sTexte) = 0; // false for what has no text
    virtual bool bLitValeurChamp(LPCWSTR pszChamp, CXYString& sValeur) = 0;
    virtual bool bLitProprieteElement(CXYString& sValeur, LPCWSTR pszChamp, int nPropriete) = 0;
    virtual bool bLitProprieteElementInd(CXYString& sValeur, LPCWSTR pszChamp, int nPropriete, int nIndice) = 0;
    virtual bool bEcritProprieteElement(LPCWSTR pszChamp, int nPropriete) = 0; // with the value pushed last
    virtual bool bEcritProprieteElementInd(LPCWSTR pszChamp, int nPropriete, int nIndice) = 0;
    virtual void* pModifieContexteElement(void* pContexte) = 0; // the one before
    virtual void RestaureContexteElement(void* pContexte) = 0;
};
