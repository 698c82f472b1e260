/*
 * Declares one base item that holds a browser element and a mask, and three variants of it for
 * controls, procedures and queries. The mask says which children count, and pCreeFils decides of
 * which class they are, so a new variant must supply both. The virtual eGetType steers the rest:
 * pictures, the tests on the kind of item and the array test of queries depend on it. The visitor
 * at the end serves the control items, which learn their type through it when first asked.
 */
#pragma once
// What the project's code declares, in the binding tree: variables and their members, procedures, queries, and the
// controls of windows.

#include "binding/tree/binding_item.h"
#include "platform/host/interface/code/declarations.h"

// Used as it is for variables and their members. A null element is allowed: the item then has type
// AUCUN, no children and empty labels.
class CGIElementLiaisonIElementGenerique : public CGIElementLiaison
{
public:
    CGIElementLiaisonIElementGenerique(CTReference<IElementGenerique> clElement, const CXYString& sNom,
                                       CGestionElementLiaison& clGestion, DWORD dwMasque = ELEMENTS_VARIABLES)
        : CGIElementLiaison(sNom, clGestion), m_clElement(std::move(clElement)), m_dwMasque(dwMasque)
    {
    }

    // The base class uses it to find the root that knows the scope of a path, so a variant must
    // name the root it belongs to.
    virtual eGIEL_Type eGetTypeRacine() { return RACINE_VARIABLES; } // of the root that lists such items

    eGIEL_Type eGetType() override { return m_clElement ? ELEMENT_CODE : AUCUN; }
    // Asks with the same mask as bRemplitFils, so that an item announces children of the kind it
    // will list.
    bool bAFils() override { return m_clElement && m_clElement->bAEnfants(m_dwMasque); }
    bool bRemplitFils(CGIElementLiaisonArrayAuto& tabFils) override;
    bool bRemplitFilsTries(CGIElementLiaisonArrayAuto& tabFils) override;
    CPtrElementLiaison pChercheFils(const CXYString& sChemin, eSEPARATEURLIAISON eSeparateur) override;
    CXYString pszGetLibelle() override { return m_clElement ? m_clElement->sGetNom() : CXYString(); }
    CXYString pszGetLibelleElement() override { return m_clElement ? m_clElement->sGetNom2() : CXYString(); }
    WORD nGetType() override;
    WORD nGetTypeElement() override;
    bool bATypeSecondaire() override { return m_clElement && m_clElement->bATypeSecondaire(); }
    WORD nGetTypeSecondaire() override;
    bool bEstTableau() override { return m_clElement && m_clElement->bTableau(); }
    // -1 means that there is no element to ask.
    int nGetTailleTableau() override { return m_clElement ? m_clElement->nGetTailleTableau() : -1; }

    CXYString pszGetImage() override;
    CTReference<IRubriqueGenerique> pGetIRubrique() override;
    CTReference<IFichierGenerique> pGetIFichierRef() override;
    bool bGetDescriptionType(CXYString& sType) override;
    bool bGetDescriptionTypeElement(CXYString& sType) override;
    bool bGetDescriptionTypeSecondaire(CXYString& sType) override;
    int nGetDetailType() override;
    // The item keeps the reference; the pointer must not outlive the item unless the caller takes
    // a reference of its own.
    IElementGenerique* pGetIElementGenerique() override { return m_clElement.pclGet(); }
    // Goes through the virtual eGetType, so controls, containers, queries and their columns give
    // false.
    bool bEstElementGenerique() override { return eGetType() == ELEMENT_CODE; }
    bool bEstDansCollection() override { return nGetGenreCode() == GENRECODE_COLLECTION; }
    void GetMarqueDeconseille(stOBSOLETE& stMarque) override;

protected:
    // Called for listed children and for those found by path alike. An override has to return an
    // item of its own class.
    virtual CPtrElementLiaison pCreeFils(CTReference<IElementGenerique> clElement, const CXYString& sNom);
    int nGetGenreCode() const; // 0 without code
    bool bConteneurCode() const;

    // Set once: an item stays with the same element for its whole life.
    const CTReference<IElementGenerique> m_clElement; // may be null

private:
    CXYString sGetNomFils(IElementGenerique& clFils) const;

    // Given by the constructor of the variant and used for listing as well as for searching.
    const DWORD m_dwMasque;
};

// A control and the controls below it. They have type CHAMP rather than ELEMENT_CODE, and their
// type of control is found out on demand.
class CGIElementLiaisonChampGenerique : public CGIElementLiaisonIElementGenerique
{
public:
    CGIElementLiaisonChampGenerique(CTReference<IElementGenerique> clElement, const CXYString& sNom,
                                    CGestionElementLiaison& clGestion)
        : CGIElementLiaisonIElementGenerique(std::move(clElement), sNom, clGestion, ELEMENTS_CHAMPS)
    {
    }
    eGIEL_Type eGetTypeRacine() override { return RACINE_CHAMPS; }
    eGIEL_Type eGetType() override { return m_clElement ? CHAMP : AUCUN; }
    CXYString pszGetImage() override;
    CXYString pszGetLibelleDescriptif() override { return pszGetLibelle(); }
    bool bGetDescriptionType(CXYString& sType) override;
    int nGetTypeChamp() override;

protected:
    CPtrElementLiaison pCreeFils(CTReference<IElementGenerique> clElement, const CXYString& sNom) override;

private:
    // Filled by nGetTypeChamp, so that the browser isn't visited again for each picture.
    int m_nTypeChamp = -1; // not known yet
};

// Procedures together with the containers that hold them. Callers should ask bASyntaxes first,
// because nGetNbSyntaxes gives 1 when there is no list.
class CGIElementLiaisonProcedureGenerique : public CGIElementLiaisonIElementGenerique
{
public:
    CGIElementLiaisonProcedureGenerique(CTReference<IElementGenerique> clElement, const CXYString& sNom,
                                        CGestionElementLiaison& clGestion)
        : CGIElementLiaisonIElementGenerique(std::move(clElement), sNom, clGestion, ELEMENTS_PROCEDURES)
    {
    }
    eGIEL_Type eGetTypeRacine() override { return RACINE_PROCEDURES; }
    eGIEL_Type eGetType() override;
    WORD nGetType() override; // of what it returns
    CXYString pszGetImage() override;
    CXYString pszGetLibelleDescriptif() override { return pszGetLibelle(); }
    // True for an empty list too; the count is then 0.
    bool bASyntaxes() override { return pGetSyntaxes() != nullptr; }
    int nGetNbSyntaxes() override;
    int nGetNbParametres(int nSyntaxe) override;
    const stPARAMETREGENERIQUE* pGetParametre(int nSyntaxe, int nParametre) override;

protected:
    CPtrElementLiaison pCreeFils(CTReference<IElementGenerique> clElement, const CXYString& sNom) override;

private:
    using CSyntaxe = std::vector<stPARAMETREGENERIQUE>;
    // Points into the description of the element, so nothing has to be freed.
    const std::vector<CSyntaxe>* pGetSyntaxes() const;
    const CSyntaxe* pGetSyntaxe(int nIndice) const;
};

// A query that the code declares, or one of its columns. Their names have no ":" in front.
class CGIElementLiaisonRequeteKS : public CGIElementLiaisonIElementGenerique
{
public:
    // The colon is removed before the base class stores the name: ":R" is kept as "R". Since
    // pCreeFils uses this constructor too, the same holds for columns.
    CGIElementLiaisonRequeteKS(CTReference<IElementGenerique> clElement, const CXYString& sNom,
                               CGestionElementLiaison& clGestion)
        : CGIElementLiaisonIElementGenerique(std::move(clElement), sTexteVue(pszSansDeuxPoints(sNom.sGetChaine())),
                                             clGestion, ELEMENTS_REQUETES)
    {
    }
    eGIEL_Type eGetTypeRacine() override { return RACINE_REQUETESCODE; }
    eGIEL_Type eGetType() override;
    bool bEstTableau() override;
    CXYString pszGetImage() override;
    // The query itself is the source of data; a column is what can be taken from it, and
    // containers are neither.
    bool bEstSourceDonnees() override { return eGetType() == REQUETE_CODE; }
    bool bEstRequete() override { return eGetType() == REQUETE_CODE; }
    bool bEstRubrique() override { return eGetType() == COLONNE_REQUETECODE; }

protected:
    CPtrElementLiaison pCreeFils(CTReference<IElementGenerique> clElement, const CXYString& sNom) override;
};

// Learns the type of a control from the code browser.
class CBrowserVisiteurGetTypeChamp : public IBrowserVisiteur
{
public:
    // Nodes leave the type as it is.
    bool bVisiteNoeud(int, const CXYString&) override { return true; }
    // The comma stores the type first and then returns true, whatever the type is. After several
    // visits the last control counts.
    bool bVisiteChamp(int nTypeChamp) override { return m_nTypeChamp = nTypeChamp, true; }
    // Stays -1 when no control was visited, which the item reads as not known.
    int m_nTypeChamp = -1;
};
