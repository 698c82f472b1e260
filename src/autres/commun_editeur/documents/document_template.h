#pragma once

#include "base/host/editor_interface.h"
#include "base/text/shared_text.h"
#include "platform/mfc/doc.h"

#include <span>

class CDocumentObjetKX;
class CObjetKX;
class IEdDocumentObjet;
class IEdObjet;
class IKXGroup;
class ILanceGo;
class IMagasinEnvironnement;
struct stDOCUMENTOUVERT;

// The documents of one kind of element, as the host opens and finds them. The host never owns it. Documents are null
// when there is none, or when opening failed; the document itself has told the user why.
class IEdDocTemplateObjet : public IEdInterface
{
public:
    int nGetVersionInterface() override { return 6; }
    int nGetIdentifiantInterface() override { return 5; }

    virtual IEdDocumentObjet* pChercheDocumentParObjet(const IEdObjet* pclObjet) = 0;
    virtual IEdDocumentObjet* pChercheDocumentParInfo(const STInfoExplorateur& stInfo) = 0; // by file, else by name
    virtual IEdDocumentObjet* pChercheDocumentParNom(const CXYString& sNom, bool bActive) = 0;
    // An open one is brought to the front when visible, and given back.
    virtual IEdDocumentObjet* pOuvreDocumentParInfo(const STInfoExplorateur& stInfo, bool bVisible) = 0;
    // Always opens another document, even of a file that is open.
    virtual IEdDocumentObjet* vpclOpenDocumentFileByNomPhysique(const char16_t* pszChemin, bool bVisible,
                                                                bool bEcriture) = 0;

    // Runs the element in a test, each time that it is asked to. With a reference for the caller; null for elements
    // that don't run.
    virtual ILanceGo* pCreeLanceGoParInfo(const STInfoExplorateur& stInfo) = 0;
    virtual ILanceGo* pCreeLanceGoParDocument(IEdDocumentObjet& clDoc) = 0;

    // Goes through the open documents: start with 0; -1 says that there are no more.
    virtual IEdDocumentObjet* pGetDocumentSuivant(INT_PTR& nPosition) = 0;
    virtual void GetNomNouveauFichier(CString& sNom) = 0; // what a new document of this kind is called
    virtual CDocTemplate* pGetDocTemplate() = 0;

    // Opens one again, as the store says that it stood. Without a section it is the template's own.
    void RestaureDocument(IMagasinEnvironnement& clMagasin, const CXYString& sSection, stDOCUMENTOUVERT& stDocument,
                          int nOption);
    struct stARESTAURER
    {
        IMagasinEnvironnement& clMagasin;
        CXYString sSection;
        stDOCUMENTOUVERT& stDocument;
    };
    void RestaureDocuments(std::span<const stARESTAURER> tabDocuments, int nOption); // in that order
};

// Makes and finds the documents on one kind of project element. Its document class derives from CDocumentObjetKX.
//
// Elements are known by their logical names, in which case and accents don't count, or by their files.
class CDocKXTemplate : public CMultiDocTemplate, public IEdDocTemplateObjet
{
    DECLARE_DYNAMIC(CDocKXTemplate)
public:
    CDocKXTemplate(UINT nIdRessource, CRuntimeClass* pclDocument, CRuntimeClass* pclCadre, CRuntimeClass* pclVue,
                   DWORD dwTypeDocument);

    // ---- What each kind of document answers for itself

    // The one way to a document. Without a path it makes a new element. Version 0 is the element itself; an older one
    // opens beside it, without a path of its own. When not visible it has no frame.
    virtual CDocumentObjetKX* pOuvreOuCreeDocument(const char16_t* pszChemin, int nVersion, bool bVisible,
                                                   bool bEcriture);
    // One more kind of files that a file dialog offers; false when there is none.
    virtual bool bGetFiltreFichier(int /*nGenre*/, CString& /*sFiltre*/, CString& /*sExtension*/) { return false; }
    virtual void MenuCharge(HMENU) {} // the menu that the frames share
    // A new document with what was copied or dragged; null when there is nothing for it.
    virtual CDocumentObjetKX* pCreeDocumentDepuisObjetHote(IKXGroup& /*clGroupe*/) { return nullptr; }
    // Makes a text a valid name; answers its length.
    virtual int nNettoieNom(char16_t* pszNom, int nTaille, const char16_t* pszTexte, int nLongueur,
                            bool bInterdits) const;
    virtual ILanceGo* pCreeLanceGo(const STInfoExplorateur& stInfo); // see pCreeLanceGoParInfo

    DWORD nGetTypeDocument() const { return m_dwTypeDocument; }

    // ---- Open documents

    CDocumentObjetKX* pGetDocument(POSITION& pos) const; // the next one
    CDocumentObjetKX* pChercheDocumentParNomLogique(const char16_t* pszNom) const;
    CDocumentObjetKX* pChercheDocumentParChemin(const char16_t* pszChemin, bool* pbAvecVue = nullptr) const;
    // Finds the document, and brings its frame to the front.
    CDocumentObjetKX* pActiveDocumentParNomLogique(const char16_t* pszNom) const;
    CDocumentObjetKX* pActiveDocumentParChemin(const char16_t* pszChemin) const;
    bool bSauveDocumentParNomLogique(const char16_t* pszNom, bool bNouveauNom) const; // false without such a document

    // ---- Opening. An open document is given back, and activated when asked.

    CDocumentObjetKX* pOuvreDocumentObjet(CObjetKX& clObjet, bool bActive);
    CDocumentObjetKX* pOuvreDocumentParNomLogique(const char16_t* pszNom, bool bActive, bool bEcriture);
    // The last step of opening: gives the document's element to the project. When that fails the document is gone, and
    // pclAutre is the one to use instead, if there is one.
    bool bTraiteEchecOuverture(const CXYString& sNom, CDocumentObjetKX* pclDoc, CFrameWnd* pclCadre, bool bVisible,
                               CDocumentObjetKX*& pclAutre);

    // ---- Names

    // Makes a name valid, and free in the project and among the open documents, by its number at the end.
    void sGetNomLogiqueUnique(CXYString& sNom) const;
    CXYString sGetTitreParDefaut() const; // of a new document; empty without a project

    // The menu and the accelerators are loaded when the first frame needs them, from these resources when set.
    void FixeRessourceMenu(UINT nIdRessource) { m_nIdRessourceMenu = nIdRessource; }
    void ChargeMenuEtAccelerateurs();

    // ---- As the host sees it

    IEdDocumentObjet* pChercheDocumentParObjet(const IEdObjet* pclObjet) override;
    IEdDocumentObjet* pChercheDocumentParInfo(const STInfoExplorateur& stInfo) override;
    IEdDocumentObjet* pChercheDocumentParNom(const CXYString& sNom, bool bActive) override;
    IEdDocumentObjet* pOuvreDocumentParInfo(const STInfoExplorateur& stInfo, bool bVisible) override;
    IEdDocumentObjet* vpclOpenDocumentFileByNomPhysique(const char16_t* pszChemin, bool bVisible,
                                                        bool bEcriture) override;
    ILanceGo* pCreeLanceGoParInfo(const STInfoExplorateur& stInfo) override { return pCreeLanceGo(stInfo); }
    ILanceGo* pCreeLanceGoParDocument(IEdDocumentObjet& clDoc) override;
    IEdDocumentObjet* pGetDocumentSuivant(INT_PTR& nPosition) override;
    void GetNomNouveauFichier(CString& sNom) override { GetDocString(sNom, fileNewName); }
    CDocTemplate* pGetDocTemplate() override { return this; }

    // ---- Framework

    void LoadTemplate() override {}
    Confidence MatchDocType(LPCWSTR pszChemin, CDocument*& pclOuvert) override;
    void InitialUpdateFrame(CFrameWnd* pclCadre, CDocument* pclDoc, BOOL bVisible = TRUE) override;
    CDocument* OpenDocumentFile(LPCWSTR pszChemin, BOOL bVisible = TRUE) override;
    void SetDefaultTitle(CDocument* pclDoc) override;

private:
    CDocumentObjetKX* pAbandonne(CDocumentObjetKX* pclDoc, CFrameWnd* pclCadre);
    CXYString sNomDeBase(bool bAvecPrefixe) const;
    bool bNomPris(const CXYString& sNom) const;

    UINT m_nIdRessourceMenu = 0;
    const DWORD m_dwTypeDocument;
};

// Type word of an element's file in the format before the present one; 0 for any other file.
WORD nLitTypeFichierAncienFormat(const char16_t* pszChemin);
