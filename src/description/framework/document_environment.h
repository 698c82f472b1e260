#pragma once
// The open documents of one template and the places of their frames, kept with the project when it is closed.

#include "base/text/shared_text.h"

class CDocKXTemplate;
class CDocumentObjetKX;
class CView;
class IMagasinEnvironnement;

class CEnvDoc
{
public:
    CEnvDoc(IMagasinEnvironnement& clMagasin, CDocKXTemplate& clModele);
    virtual ~CEnvDoc() = default;

    void Sauve();
    bool Restaure(); // false when no document was listed

protected:
    // What a template keeps beside the place of a frame, under the frame's key.
    virtual bool SauveEnvironnementSupplementaire(CDocumentObjetKX&, CView&, const CXYString& /*sCle*/) { return true; }
    virtual bool RestaureEnvironnementSupplementaire(CDocumentObjetKX&, CView&, const CXYString&) { return true; }

    IMagasinEnvironnement& m_clMagasin;
    const CXYString m_sSection;

private:
    void SauveCadres(CDocumentObjetKX& clDoc, const CXYString& sNom);
    CDocumentObjetKX* pRouvre(const CXYString& sNom);
    void RestaureCadre(CDocumentObjetKX& clDoc, const CXYString& sNom);

    CDocKXTemplate& m_clModele;
};
