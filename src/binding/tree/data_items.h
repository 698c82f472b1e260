/*
 * Presents the project's sources of data and their fields as nodes of the binding tree. The node
 * for a source holds a counted reference that may be null, and a project query derives from it,
 * starting with just a name and replacing the accessor that hands out the source. The node for a
 * field answers straight from its own reference, so type, size, key and label come from the model
 * at each call instead of being kept here.
 */
#pragma once
// Files, views and queries in the binding tree, and their items.

#include "binding/tree/binding_item.h"

class CGIElementLiaisonFichierGenerique : public CGIElementLiaison
{
public:
    CGIElementLiaisonFichierGenerique(CTReference<IFichierGenerique> clFichier, const CXYString& sNom,
                                      CGestionElementLiaison& clGestion)
        : CGIElementLiaison(sNom, clGestion), m_clFichier(std::move(clFichier))
    {
    }

    virtual IFichierGenerique* pGetIFichier() { return m_clFichier.pclGet(); } // may be null

    eGIEL_Type eGetType() override;
    bool bAFils() override { return true; }
    bool bRemplitFils(CGIElementLiaisonArrayAuto& tabFils) override;
    CXYString pszGetLibelle() override;
    WORD nGetType() override { return 47; }
    WORD nGetTypeElement() override { return 49; }
    CPtrElementLiaison pChercheFils(const CXYString& sChemin, eSEPARATEURLIAISON eSeparateur) override;

    int nGetStyleArbre() override { return 0; }
    CXYString pszGetImage() override;
    CTReference<IFichierGenerique> pGetIFichierRef() override;
    CTReference<IFichierGenerique> pGetIRequete() override;
    CTReference<IFichierGenerique> pGetFichierAnalyse() override;
    CXYString pszGetLibelleDescriptif() override;
    bool bEstSourceDonnees() override { return true; }
    bool bEstRequete() override;
    bool bEstRequeteIntegree() override;
    // Asks the virtual eGetType(), so the deferred query, which answers REQUETE, does not pass for
    // a file although it inherits this method.
    bool bEstFichier() override { return eGetType() == FICHIER; }
    bool bEstVueMaterialisee() override;
    bool bAUneCle() override;
    int nGetNbParametresRequete() override;
    void GetMarqueDeconseille(stOBSOLETE& stMarque) override;

protected:
    // Still null after construction of a deferred query, so code that reads it directly has to
    // allow for null.
    CTReference<IFichierGenerique> m_clFichier;

private:
    CPtrElementLiaison pCreeRubrique(const CTReference<IRubriqueGenerique>& clRubrique);
};

// A query of the project, known by its name until somebody needs more.
class CGIElementLiaisonIRequeteDiffere : public CGIElementLiaisonFichierGenerique
{
public:
    CGIElementLiaisonIRequeteDiffere(const CXYString& sNom, CGestionElementLiaison& clGestion)
        : CGIElementLiaisonFichierGenerique(nullptr, sNom, clGestion)
    {
    }

    IFichierGenerique* pGetIFichier() override;
    eGIEL_Type eGetType() override { return REQUETE; }
    // The name is known from construction, so the label can be shown while m_clFichier is still
    // null.
    CXYString pszGetLibelle() override { return pszGetNom(); }
    CXYString pszGetLibelleDescriptif() override;
    bool bEstRequete() override { return true; }
};

class CGIElementLiaisonRubriqueGenerique : public CGIElementLiaison
{
public:
    CGIElementLiaisonRubriqueGenerique(CTReference<IRubriqueGenerique> clRubrique, const CXYString& sNom,
                                       CGestionElementLiaison& clGestion)
        : CGIElementLiaison(sNom, clGestion), m_clRubrique(std::move(clRubrique))
    {
    }

    eGIEL_Type eGetType() override;
    CXYString pszGetLibelle() override { return m_clRubrique->sGetNom(); }
    // A dimension of 1 is a plain value. With dimension 5 the size is 5 and nGetType() gives
    // LANGAGE_TABLEAU; with dimension 1 the size is -1 and nGetType() gives the type of the
    // element.
    bool bEstTableau() override { return m_clRubrique->nGetDimension() > 1; }
    int nGetTailleTableau() override { return bEstTableau() ? m_clRubrique->nGetDimension() : -1; }
    WORD nGetType() override { return bEstTableau() ? LANGAGE_TABLEAU : nGetTypeElement(); }
    WORD nGetTypeElement() override { return m_clRubrique->nGetTypeLangage(); }

    CXYString pszGetImage() override;
    CTReference<IRubriqueGenerique> pGetIRubrique() override { return m_clRubrique; }
    CXYString pszGetLibelleDescriptif() override { return m_clRubrique->sGetLibelle(); }
    bool bEstRubrique() override { return true; }
    bool bEstCleComposee() override { return m_clRubrique->bCleComposee(); }
    WORD nGetTypeCle() override { return m_clRubrique->nGetGenreCle(); }
    // This and the next method exclude each other: for an array this one returns false and leaves
    // sType alone, for a plain value the other does.
    bool bGetDescriptionType(CXYString& sType) override { return !bEstTableau() && bLitType(sType); }
    bool bGetDescriptionTypeElement(CXYString& sType) override { return bEstTableau() && bLitType(sType); }
    void GetMarqueDeconseille(stOBSOLETE& stMarque) override;

private:
    bool bLitType(CXYString& sType);

    // Must not be null: the methods above dereference it without a test.
    const CTReference<IRubriqueGenerique> m_clRubrique;
};
