/*
 * Declares the top-level items under which the binding tree lists files, queries, code elements
 * and controls. File roots share their path handling and differ in how a file is found by name;
 * roots over code elements share theirs and differ in a mask, a name prefix and the paths they
 * accept; the root of controls stands by itself. bAFils tells whether a root can be opened,
 * bRemplitFils fills an array that the caller supplies, and pChercheFils leads from a path to an
 * item.
 */
#pragma once
// The roots of the binding tree: one for each source of things that controls can be bound to. They keep no children.

#include "binding/tree/binding_item.h"

class CObjetKX;
class IProjetHote;

class CGIElementLiaisonRoot : public CGIElementLiaison
{
public:
    bool bEstRacine() const override { return true; }
    bool bAFils() override { return true; }
    CXYString pszGetLibelle() override;

protected:
    // The base class gets an empty first argument; what sets one root apart from another is its
    // type and the label number kept here.
    CGIElementLiaisonRoot(CGestionElementLiaison& clGestion, UINT nIdLibelle)
        : CGIElementLiaison({}, clGestion), m_nIdLibelle(nIdLibelle)
    {
    }

private:
    const UINT m_nIdLibelle;
};

// ---- Data -----------------------------------------------------------------------------------------------------------

class CGIElementLiaisonRoot_BuildIFichierBase : public CGIElementLiaisonRoot
{
public:
    // Shared by the file roots, which supply the lookup of one file by its name in
    // pChercheFichier. A change here reaches the analysis, query and embedded query roots alike.
    CPtrElementLiaison pChercheFils(const CXYString& sChemin, eSEPARATEURLIAISON eSeparateur) override;

protected:
    using CGIElementLiaisonRoot::CGIElementLiaisonRoot;

    // Null for a file that isn't offered, or that has no items.
    CPtrElementLiaison pCreeFichier(const CTReference<IFichierGenerique>& clFichier);
    virtual CPtrElementLiaison pChercheFichier(const CXYString& sNom) = 0;
    void Ajoute(CGIElementLiaisonArrayAuto& tabFils, CPtrElementLiaison clFils);
};

class CGIElementLiaisonRootAnalyse : public CGIElementLiaisonRoot_BuildIFichierBase
{
public:
    CGIElementLiaisonRootAnalyse(IAnalyseGenerique& clAnalyse, CGestionElementLiaison& clGestion);

    eGIEL_Type eGetType() override { return RACINE_ANALYSE; }
    CXYString pszGetImage() override { return u"TvAna.png"; }
    // Views count as well as files: with 0 files and 2 views the root can still be opened. Counts
    // are enough, so no items are built to answer.
    bool bAFils() override { return m_clAnalyse.nGetNbFichiers() || m_clAnalyse.nGetNbVues(); }
    bool bRemplitFils(CGIElementLiaisonArrayAuto& tabFils) override;

protected:
    CPtrElementLiaison pChercheFichier(const CXYString& sNom) override;

private:
    IAnalyseGenerique& m_clAnalyse; // the manager's
};

class CGIElementLiaisonRootRequete : public CGIElementLiaisonRoot_BuildIFichierBase
{
public:
    CGIElementLiaisonRootRequete(IProjetHote& clProjet, CGestionElementLiaison& clGestion);

    eGIEL_Type eGetType() override { return RACINE_REQUETES; }
    CXYString pszGetImage() override { return u"TvReq.png"; }
    bool bAFils() override;
    bool bRemplitFils(CGIElementLiaisonArrayAuto& tabFils) override;

protected:
    CPtrElementLiaison pChercheFichier(const CXYString& sNom) override; // also known as pCreeRequeteDifferee

private:
    // Not owned: the project must outlive the root.
    IProjetHote& m_clProjet;
};

// Of the queries that the described window keeps.
class CGIElementLiaisonRootRequeteIntegree : public CGIElementLiaisonRoot_BuildIFichierBase
{
public:
    CGIElementLiaisonRootRequeteIntegree(CObjetKX& clObjet, CGestionElementLiaison& clGestion);

    eGIEL_Type eGetType() override { return RACINE_REQUETESINTEGREES; }
    CXYString pszGetImage() override { return u"TvReqInt.png"; }
    bool bAFils() override;
    bool bRemplitFils(CGIElementLiaisonArrayAuto& tabFils) override;

protected:
    CPtrElementLiaison pChercheFichier(const CXYString& sNom) override;

private:
    // Held by reference, so the root must not be used once this object is gone.
    CObjetKX& m_clObjet;
};

// ---- Code -----------------------------------------------------------------------------------------------------------

// Who declares what a path leads to.
enum ePORTEE : int
{
    // Zero, so that a result tested as a condition is false when nobody declares the path.
    PORTEE_AUCUNE = 0,
    PORTEE_SOURCE = 1, // the described window
    PORTEE_COLLECTION = 2,
    PORTEE_DANSCOLLECTION = 3,
    PORTEE_PROJET = 4,
    PORTEE_MEMBRE = 5, // of something else
};

struct CRacineIElementGeneriquePourBindingBRW;

class CGIElementLiaisonRootIElementGeneriqueBase : public CGIElementLiaisonRoot
{
public:
    // Lets a caller that holds an item by its base class reach nGetPorteeChemin without a cast.
    CGIElementLiaisonRootIElementGeneriqueBase* pGetRacineIElementGeneriqueBase() override { return this; }
    bool bRemplitFils(CGIElementLiaisonArrayAuto& tabFils) override;
    CPtrElementLiaison pChercheFils(const CXYString& sChemin, eSEPARATEURLIAISON eSeparateur) override;
    ePORTEE nGetPorteeChemin(const CXYString& sChemin);

protected:
    // The mask comes from the derived constructor and stays fixed for the root's life. The derived
    // roots here don't override bRemplitFils, so they differ by this mask and by the virtual
    // methods below.
    CGIElementLiaisonRootIElementGeneriqueBase(CGestionElementLiaison& clGestion, UINT nIdLibelle, DWORD dwMasque)
        : CGIElementLiaisonRoot(clGestion, nIdLibelle), m_dwMasque(dwMasque)
    {
    }

    virtual CPtrElementLiaison pCreeElement(CTReference<IElementGenerique> clElement, const CXYString& sNom) = 0;
    virtual const char16_t* pszGetPrefixe() { return u":"; } // of names at the first level
    // Must agree with pszGetPrefixe: a root whose names start with a colon takes the paths that
    // start with one. So ":Total" belongs to the variable and procedure roots, and "Total" to
    // CGIElementLiaisonRootRequeteKS, which overrides both methods.
    virtual bool bGereChemin(const CXYString& sChemin) { return bCommenceParDeuxPoints(sChemin.sGetChaine()); }
    virtual bool bAccepteRacineGenerique(const CRacineIElementGeneriquePourBindingBRW& stRacine);

private:
    // Who holds the first component of a path; the rest is what leads on from there.
    CTReference<IElementGenerique> pChercheRacineGenerique(const std::u16string& sChemin,
                                                           std::u16string* psReste = nullptr);

    const DWORD m_dwMasque;
};

class CGIElementLiaisonRootVariable : public CGIElementLiaisonRootIElementGeneriqueBase
{
public:
    explicit CGIElementLiaisonRootVariable(CGestionElementLiaison& clGestion);

    eGIEL_Type eGetType() override { return RACINE_VARIABLES; }
    CXYString pszGetImage() override { return u"FENVARIABLE.GIF"; }
    bool bAFils() override;

protected:
    CPtrElementLiaison pCreeElement(CTReference<IElementGenerique> clElement, const CXYString& sNom) override;
};

class CGIElementLiaisonRootProcedure : public CGIElementLiaisonRootIElementGeneriqueBase
{
public:
    explicit CGIElementLiaisonRootProcedure(CGestionElementLiaison& clGestion);

    eGIEL_Type eGetType() override { return RACINE_PROCEDURES; }
    CXYString pszGetImage() override { return u"FENPROCEDURE.GIF"; }
    bool bAFils() override;

protected:
    CPtrElementLiaison pCreeElement(CTReference<IElementGenerique> clElement, const CXYString& sNom) override;
};

// Differs from the variable and procedure roots in three methods that belong together: names carry
// no prefix, paths with a colon are refused, and the holders of elements pass a test of its own.
class CGIElementLiaisonRootRequeteKS : public CGIElementLiaisonRootIElementGeneriqueBase
{
public:
    explicit CGIElementLiaisonRootRequeteKS(CGestionElementLiaison& clGestion);

    eGIEL_Type eGetType() override { return RACINE_REQUETESCODE; }
    CXYString pszGetImage() override { return u"TvReqKS.png"; }
    bool bAFils() override;

protected:
    CPtrElementLiaison pCreeElement(CTReference<IElementGenerique> clElement, const CXYString& sNom) override;
    const char16_t* pszGetPrefixe() override { return u""; }
    bool bGereChemin(const CXYString& sChemin) override { return !bCommenceParDeuxPoints(sChemin.sGetChaine()); }
    bool bAccepteRacineGenerique(const CRacineIElementGeneriquePourBindingBRW& stRacine) override;
};

// Of the controls of the described window.
class CGIElementLiaisonRootChampGenerique : public CGIElementLiaisonRoot
{
public:
    CGIElementLiaisonRootChampGenerique(const CXYString& sObjet, CGestionElementLiaison& clGestion);

    eGIEL_Type eGetType() override { return RACINE_CHAMPS; }
    CXYString pszGetImage() override;
    bool bAFils() override;
    bool bRemplitFils(CGIElementLiaisonArrayAuto& tabFils) override;
    CPtrElementLiaison pChercheFils(const CXYString& sChemin, eSEPARATEURLIAISON eSeparateur) override;

private:
    CTReference<IElementGenerique> pGetElementFenetre();

    // The root keeps its own string object, not a reference to the caller's.
    const CXYString m_sObjet;
};
