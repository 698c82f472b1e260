#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/project/live_rows.h"

#include <vector>

class IAnalyseGenerique;
class IConfigurationProjet;
class IEnvironnementHote;
class INavigateurCode;
class IRepertoireElements;

// A project that the host has open: elements by name, each in a file of its own. Its elements keep a reference on it.
// Names ignore case and accents.
class IProjetHote : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0; // of this interface; before 21 there is no choice of form
    virtual CXYString sGetNom() = 0;
    virtual CXYString sGetRepertoire() = 0;
    // The file of an element by its name, empty for one that the project doesn't know.
    virtual CXYString sGetCheminElement(const CXYString& sNom) = 0;
    virtual int nGetFormeElements() = 0; // how their files are written: 1 binary, 2 text

    virtual ULONGLONG nGetIdentifiant() = 0;
    virtual IEnvironnementHote* pGetEnvironnement() = 0; // an environment of its own, else null
    virtual bool bActif() = 0;
    virtual bool bDroitModification() = 0;
    virtual bool bPartageElements() = 0;               // with other people, through source control
    virtual bool OuvrePolicesPerso() { return false; } // the dialog of its own fonts; false: the host has none

    // ---- Elements
    virtual int nGetTypeElement(const CXYString& sNom) = 0;               // 0 for one that the project doesn't know
    virtual CXYString sGetElementDuFichier(const CXYString& sChemin) = 0; // empty when the file is nobody's
    virtual std::vector<CXYString> tabGetElements(int nType) = 0;         // names in order; type 0: all
    // False, with nothing changed, when the name or the file is taken, or another's.
    virtual bool bAjouteElement(const CXYString& sNom, const CXYString& sChemin, int nType) = 0;
    virtual bool bRenommeElement(const CXYString& sAncien, const CXYString& sNouveau) = 0;
    virtual bool bFixeCheminElement(const CXYString& sNom, const CXYString& sChemin) = 0;
    virtual bool bRetireElement(const CXYString& sNom) = 0; // the element's file stays
    virtual void ElementFerme(const CXYString& sNom) = 0;
    // Between the two, changes are kept together: written, and told, at the end.
    virtual void DebutModifications() = 0;
    virtual void FinModifications() = 0;

    // ---- Targets and data
    virtual int nGetNbConfigurations() = 0;
    virtual IConfigurationProjet* pGetConfiguration(int nIndice) = 0;
    virtual IConfigurationProjet* pGetConfigurationCourante() = 0;
    virtual IAnalyseGenerique* pGetAnalyse() = 0;                             // null without a database
    virtual INavigateurCode* pGetNavigateur() { return nullptr; }             // null when the code declares nothing
    virtual IRepertoireElements* pGetRepertoireElements() { return nullptr; } // null: only names are known
    virtual CTReference<IFournisseurDonnees> pCreeFournisseurDonnees() { return nullptr; } // null without rows
    virtual SIZE GetTailleFenetreDefaut() = 0;
    virtual CXYString sGetPremiereFenetre() = 0;
    virtual bool bFixePremiereFenetre(const CXYString& /*sNom*/) { return false; } // empty: none
    virtual std::vector<int> tabGetLangues() = 0;                                  // the first is the main one
};

// What service 2 says about projects.
class IProjetsHote
{
public:
    virtual IProjetHote* pGetProjetCourant() = 0; // null without one; lent

protected:
    virtual ~IProjetsHote() = default;
};
