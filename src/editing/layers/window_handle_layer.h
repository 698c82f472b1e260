#pragma once

#include "editing/alignment/automatic_anchoring.h"
#include "editing/layers/layers.h"

class CDocFenetre;

// The handle layer of the window editor. The host, its code editor and an open description follow the selection, and
// controls that will run into the selected one are framed.
class CCalquePoigneeFenetre : public CCalquePoignee
{
public:
    CCalquePoigneeFenetre(CDocFenetre& clDoc, CWnd* pclVue);

    void Invalide(CWnd* pclEmetteur, LPARAM lIndications, CObject* pclObjet) override;
    // What a double click does to the principal element, else to the root. Null: the usual command.
    std::unique_ptr<CFoncUtil> pTraiteDoubleClic(POINT pt) const;
    void DitConflits(bool bVueActive) const; // the status line is that of the active view

    void OnTimer(UINT_PTR nIdTimer);
    DECLARE_MESSAGE_MAP()

protected:
    void SurChangementSelection() override;
    void DessineComplement(CDC* pclDC) override;

private:
    CElementSelection* pGetSeul() const; // the selected element, if there is just one
    void SuitDescription();
    void InformeHote();
    void VerifieAncrageAuto(CElementSelection* pclElement);

    CDocFenetre& m_clDoc;
    UINT_PTR m_nTimer = 0;
    CAncrageAuto m_clAncrage;
};
