#pragma once
// Documents that were open when the editor ended, and where their frames stood.

#include "autres/commun_editeur/documents/document_host_interface.h"

class CView;
class IEdDocTemplateObjet;
class IMagasinEnvironnement;
struct WINDOWPLACEMENT;

struct stDOCUMENTOUVERT
{
    CXYString sNom;
    CXYString sNomPhysique;
    bool bModifiable = true;
};

// One document: keeps the places of its frames, and puts the first one there again.
class CEnvIEdDocumentMFC
{
public:
    CEnvIEdDocumentMFC(IMagasinEnvironnement& clMagasin, IEdDocumentObjet& clDocument, const CXYString& sSection)
        : m_clMagasin(clMagasin), m_clDocument(clDocument), m_sSection(sSection)
    {
    }
    virtual ~CEnvIEdDocumentMFC() = default;

    bool bSauvePlacements(stDOCUMENTOUVERT& stDocument); // false for a document without element
    void RestaurePlacement(const stDOCUMENTOUVERT& stDocument);

    virtual void RemplitInfoDocument(stDOCUMENTOUVERT& stDocument);
    virtual void ApresRestaurationVue(CView*, const CXYString& /*sCle*/) {}
    virtual void ApresSauvegardeVue(CView*, const CXYString& /*sCle*/) {}

private:
    IMagasinEnvironnement& m_clMagasin;
    IEdDocumentObjet& m_clDocument;
    CXYString m_sSection;
};

// All documents of one template. Without a section, it has one of its own.
class CEnvIEdDocTemplate
{
public:
    CEnvIEdDocTemplate(IMagasinEnvironnement& clMagasin, IEdDocTemplateObjet& clModele, const CXYString& sSection = {},
                       int nOption = 0);

    void SauveEnvironnementComplet();
    void RestaureEnvironnementComplet();
    void RestaureUnDoc(stDOCUMENTOUVERT& stDocument); // nothing for an element or a file that is gone

private:
    IMagasinEnvironnement& m_clMagasin;
    IEdDocTemplateObjet& m_clModele;
    CXYString m_sSection;
    int m_nOption;
};

// 50 characters: how the frame is shown, then eight coordinates. False for any other text.
CXYString sCodePlacement(const WINDOWPLACEMENT& stPlacement);
bool bDecodePlacement(const CXYString& sTexte, WINDOWPLACEMENT& stPlacement);
