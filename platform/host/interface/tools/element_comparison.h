#pragma once
// How the host's comparison sees one version of an element: a tree of parts with properties, which it pairs with those
// of other versions, and through which it carries values and parts from one to another.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <cstdint>
#include <vector>

class CXError;
class ICodeObjet;

// One part. Only the manager that gave it knows what it is; it lives as long as that.
class IDiffObjet
{
protected:
    virtual ~IDiffObjet() = default;
};

struct stPROPRIETECOMPAREE
{
    int nId = 0;       // negative for a look
    UINT nLibelle = 0; // text of the module; 0: ask bGetLibelleTexte
};

struct stIMAGEPARTIE
{
    CXYString sBande; // a strip of images
    SIZE taille;
    int nIndice = 0; // from 1; 0 for a part without one
};

// What bPeutFusionner is asked for.
enum eFUSION : DWORD
{
    FUSION_SEUL = 0x1,   // the part goes to another version without what lies in it
    FUSION_VALEUR = 0x2, // one of the part's values changes
    FUSION_COPIE = 0x4,  // the part goes to another version with all that it has
    FUSION_RETRAIT = 0x8 // the part leaves its place
};

// Null stands for no part everywhere. Everything that changes a version that is open in an editor can be undone there.
class IDiffObjetManager : public CKXUnknown
{
public:
    virtual int nGetVersion() { return 26; }
    virtual CXYString GetNomObjet() = 0; // the element's file
    virtual bool bEtatObjet1() = 0;      // the content is loaded
    virtual bool bEtatObjet2() = 0;      // the content may be changed
    virtual bool bOuvert() = 0;          // in an editor, which asks about unsaved changes
    virtual bool bPerime() = 0;          // closed or changed by others in such a way that it has to be compared anew

    // ---- Tree
    virtual IDiffObjet* pGetRacine() = 0;
    virtual IDiffObjet* pGetEnfant(IDiffObjet* pclPartie, int nIndice) = 0;
    virtual int nGetNbEnfants(IDiffObjet* pclPartie) = 0;
    virtual IDiffObjet* pGetParent(IDiffObjet* pclPartie) = 0;
    // The part itself or one of its children; not those below.
    virtual IDiffObjet* pChercheParIdentifiant(IDiffObjet* pclPartie, std::uint64_t qwIdentifiant) = 0;
    virtual IDiffObjet* pChercheParNom(IDiffObjet* pclPartie, const CXYString& sNom) = 0;

    // ---- One part
    virtual std::uint64_t nGetIdentifiant(IDiffObjet* pclPartie) = 0;
    virtual void GetNom(IDiffObjet* pclPartie, CXYString& sNom) = 0;
    virtual void GetNomCourt(IDiffObjet* pclPartie, CXYString& sNom) = 0;
    virtual void GetNomComplet(IDiffObjet* pclPartie, CXYString& sNom) = 0;
    virtual int nGetType(IDiffObjet* pclPartie) = 0;
    virtual UINT nGetIdLibelleType(int nType) = 0;
    virtual bool bAUnNumeroType(IDiffObjet* pclPartie) = 0; // the host knows it as an object
    virtual int nGetNumeroType(IDiffObjet* pclPartie) = 0;  // -1 without
    virtual bool bEstElement(IDiffObjet* pclPartie) = 0;    // and no layout
    virtual bool bEtatMarque(IDiffObjet* pclPartie) = 0;    // the part's container makes it
    virtual void GetImage(IDiffObjet* pclPartie, stIMAGEPARTIE& stImage) = 0;

    // ---- Properties. A language of 0 is the current one.
    virtual void RemplitProprietes(IDiffObjet* pclPartie, std::vector<stPROPRIETECOMPAREE>& tabProprietes) = 0;
    virtual void RemplitProprietesLiees(IDiffObjet* pclPartie, int nId, std::vector<int>& tabIds) = 0;
    virtual UINT nGetIdCategorie(int nId) = 0; // 0 without
    virtual bool bGetLibelleTexte(CXYString& sLibelle, int nId) = 0;
    virtual bool bTypeValeurDansListe(int nId, int nType) = 0; // one value for each language
    virtual bool bProprieteFusionnable(IDiffObjet* pclPartie, int nId) = 0;
    virtual bool bProprieteParticuliere(IDiffObjet* pclPartie, int nId) = 0; // tells what is shown, not what it is
    virtual void RemplitLangues(std::vector<int>& tabLangues) = 0;
    virtual bool bLitValeur(IDiffObjet* pclPartie, int nId, CAny& clValeur) = 0;
    virtual bool bLitValeurAgencement(IDiffObjet* pclPartie, int nId, int nLangue, CAny& clValeur) = 0;
    virtual bool bLitTexte(IDiffObjet* pclPartie, int nId, CXYString& sTexte) = 0;
    virtual bool bLitTexteAgencement(IDiffObjet* pclPartie, int nId, int nLangue, CXYString& sTexte) = 0;

    // ---- Code, by the names that the companion object knows
    virtual ICodeObjet* pGetObjetAnnexe() = 0; // borrowed
    virtual int nGetEntreeCode(IDiffObjet* pclPartie) = 0;
    virtual int nGetEntreeCodeEvenement(IDiffObjet* pclPartie, const CXYString& sEvenement) = 0;

    // ---- Files that the version names, in the root's list. False past the last one.
    virtual bool bGetFichier(int nIndice, IDiffObjet* pclPartie, CXYString& sChemin) = 0;

    // ---- Carrying over
    // Versions of a window with layouts share, from then on, one property for each layout and value.
    virtual void FusionneAgencements(IDiffObjetManager& clAutre) = 0;
    virtual void FusionneAgencements3(IDiffObjetManager& clDeuxieme, IDiffObjetManager& clTroisieme) = 0;
    virtual bool nGetIdMessageFusionImpossible(UINT& nMessage) = 0; // true: nothing can be carried over, and why
    virtual bool bPeutFusionner(IDiffObjet* pclPartie, DWORD dwOperations, CXError& clErreur) = 0;
    virtual bool bEcritValeur(IDiffObjet* pclPartie, int nId, const CAny& clValeur, int nLangue, CXError& clErreur) = 0;
    virtual bool bEcritValeurSansErreur(IDiffObjet* pclPartie, int nId, const CAny& clValeur, int nLangue) = 0;
    // A new part like this one, below a part of the target. It is given back even when it couldn't join that.
    virtual IDiffObjet* pCopieVers(IDiffObjet* pclPartie, IDiffObjetManager& clCible, IDiffObjet* pclParent) = 0;
    // What was taken out waits to be put elsewhere, or is given up.
    virtual bool bDetache(IDiffObjet* pclPartie) = 0;
    virtual bool bAjouteEnfant(IDiffObjet* pclPartie, IDiffObjet* pclEnfant) = 0;
    virtual bool bAbandonne(IDiffObjet* pclPartie) = 0;
    // What runs in between is undone in one step.
    virtual void DebutFusion(const CXYString& sDescription) = 0;
    virtual void FinFusion() = 0;
    virtual bool bSauve() = 0;
};
