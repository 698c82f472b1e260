#pragma once
// The pane "Résultats": what a compilation, an audit, a search or a comparison found. A double click on a row leads
// to what it speaks of; its context menu offers what else can be done with it.

#include "platform/host/interface/tools/results.h"
#include "platform/host/shell/list_pane.h"

class CVoletResultats : public CVoletListe
{
public:
    BOOL Create(CWnd* pclParent);

    // A new list in place of the former one. Others reach it through IResultatsHote, which also shows the pane.
    void Commence(const std::u16string& sTitre);
    void Ajoute(stRESULTAT stResultat);
    void Termine(); // an empty list says so
    const std::vector<stRESULTAT>& tabGetResultats() const { return m_tabResultats; }
    const std::u16string& sGetTitre() const { return m_sTitre; }

    void OnSize(UINT nType, int cx, int cy);
    void OnContextMenu(CWnd* pclFenetre, POINT pt);
    DECLARE_MESSAGE_MAP()

private:
    void OuvreLigne(int nLigne) override;

    std::u16string m_sTitre;
    std::vector<stRESULTAT> m_tabResultats;
};
