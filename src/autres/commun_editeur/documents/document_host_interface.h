#pragma once

#include "base/host/editor_interface.h"
#include "base/text/shared_text.h"

#include <vector>

class CDocument;
class IEdObjet;
class IMagasinEnvironnement;
struct stDOCUMENTOUVERT;

// Keeps the changes of a project together while it lives. Does nothing without a project.
class CXAutoAjoutElement
{
public:
    explicit CXAutoAjoutElement(IProjetHote* pclProjet);
    ~CXAutoAjoutElement();
    CXAutoAjoutElement(const CXAutoAjoutElement&) = delete;
    CXAutoAjoutElement& operator=(const CXAutoAjoutElement&) = delete;

private:
    IProjetHote* m_pclProjet;
};

// One more kind of files that a save dialog offers.
struct stFILTREFICHIER
{
    CXYString sNom;
    CXYString sMotif; // such as "*.txt"
};

// An open document, as the host drives it.
class IEdDocumentObjet : public IEdInterface
{
public:
    int nGetVersionInterface() override { return 10; }
    int nGetIdentifiantInterface() override { return 3; }

    // The element that the document edits, or null. The first adds a reference, which the caller releases.
    virtual IEdObjet* pGetObjetEdite() = 0;
    virtual IEdObjet* pGetObjetEditeSansReference() = 0;
    virtual DWORD nGetTypeElement() = 0;
    virtual CDocument* pGetDocument() = 0;
    virtual IProjetHote* pGetProjetPourChemin(const char16_t* pszChemin) = 0; // null: the current one

    virtual int nVerifieDroits() = 0;        // 1 to 5, 0 without an element
    virtual int nGetValeurDescripteur() = 0; // the kind of elements that its editor has; 0 without an element
    virtual bool bPeutRejouer() = 0;         // whether it may be changed

    // Where the document's windows stand, for the next start.
    virtual bool bSauveEnvironnement(IMagasinEnvironnement& clMagasin, const CXYString& sSection,
                                     stDOCUMENTOUVERT& stDocument, int nOption) = 0;
    virtual void vRestaureEnvironnement(IMagasinEnvironnement& clMagasin, const CXYString& sSection,
                                        stDOCUMENTOUVERT& stDocument, int nOption) = 0;

    virtual bool bEnregistreSiModifie() = 0; // without questions about what else to save; true when it is saved
    virtual bool bEnregistre() = 0;
    virtual bool bEnregistreSous(const char16_t* pszChemin) = 0;
    virtual void Actualise(DWORD dwOptions) = 0; // 1 from the disk, 2 reopens it, 0 its element alone
    virtual void Ferme() = 0;                    // without a question
    virtual void ListeFiltresSupplementaires(std::vector<stFILTREFICHIER>& tabFiltres) = 0;
};
