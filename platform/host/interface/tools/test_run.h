#pragma once
// Test runs: what the host is told of one, who starts it, and what it may ask for before.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/project/platform.h"

#include <memory>

class CObjetFenetre;
class IFenetreVivante;

// How an element is to be run. Texts are null while they are empty.
class IInfoGo
{
public:
    virtual int nGetVersion() const { return 2; }
    virtual const char16_t* pszGetNomElement() const = 0;
    virtual const char16_t* pszGetTexte2() const = 0;
    virtual const char16_t* pszGetParametres() const = 0;
    virtual const char16_t* pszGetTexte4() const = 0;
    virtual DWORD dwGetOptions() const = 0;
    virtual CTReference<IPlateforme> pGetObjet() const = 0; // the device to imitate; null: none
    virtual DWORD dwGetValeur() const = 0;                  // how it is held: 1 upright, 2 lying; 0 doesn't matter

protected:
    ~IInfoGo() = default;
};

// Runs one element, again and again. The answers are the environment's; 0 says that nothing runs, and then the user has
// been told why.
class ILanceGo : public IInterfaceAddRefRelease
{
public:
    virtual int nGetIdentifiantInterface() { return 3; }
    virtual int nLance() = 0;   // after whatever must be saved, asked or updated before
    virtual int nRelance() = 0; // as before, without questions; 0 when it never ran
    virtual int nGetResultat() = 0;
    virtual const IInfoGo& clGetInfo() = 0;
};

// Of service 2: runs elements. There is one run at a time.
class IEnvironnementTest
{
public:
    virtual bool bModeProjet() = 0; // a run is one of the project, which begins with the element
    virtual bool bTestEnCours() { return false; }
    virtual int nLance(ILanceGo& clLance) = 0;
    // For launchers: both answer 0 when nothing runs, and have told the user why.
    virtual int nLanceProjet(const IInfoGo& clInfo) = 0;
    virtual int nLanceElement(const CXYString& sChemin, DWORD dwType, DWORD dwOptions) = 0;
    // The windows that this one shows inside are painted there as in a run, for as long as the answer lives. It has its
    // native window by now, which goes first.
    virtual CTReference<IInterfaceAddRefRelease> pMontreInternes(IFenetreVivante&, CObjetFenetre&, int /*nLangue*/)
    {
        return nullptr;
    }

protected:
    virtual ~IEnvironnementTest() = default;
};

// Of service 84, if it has one: what is typed in that language is so in all.
class ILangueCommune
{
public:
    virtual int nGetLangueCommune() = 0; // 0: each has its own texts

protected:
    virtual ~ILangueCommune() = default;
};

// What the user chose for a run of an element that has parameters.
class IParametresGo
{
public:
    static constexpr int ABANDONNE = 2;

    virtual ~IParametresGo() = default;
    virtual int nGetNb() = 0;
    virtual int nGetEtat() = 0;
    virtual CXYString sGetValeur() = 0; // as the run takes them
};

// Of service 8. Elements without parameters have an object without any; null is a failure.
class IDemandeParametresGo
{
public:
    virtual std::unique_ptr<IParametresGo> pDemandeParametres(const CXYString& sNom, DWORD dwType, HWND hParent) = 0;

protected:
    virtual ~IDemandeParametresGo() = default;
};
