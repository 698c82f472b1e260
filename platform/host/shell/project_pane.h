#pragma once
// The pane "Projet": the elements of the project by family, and the controls of those that are open. A double click
// opens an element.

#include "base/text/shared_text.h"
#include "platform/host/shell/list_pane.h"

#include <string>
#include <vector>

class CApplicationHote;

// The windows that show the element or follow it, and miss it once it has gone, for a question. Empty without any.
std::u16string sTexteUtilisateurs(const CXYString& sElement);

class CVoletProjet : public CVoletListe
{
public:
    explicit CVoletProjet(CApplicationHote& clHote) : m_clHote(clHote) {}
    BOOL Create(CWnd* pclParent);
    void Actualise(); // what changed in the project

    void OnSize(UINT nType, int cx, int cy);
    void OnContextMenu(CWnd* pclFenetre, POINT pt);
    LRESULT OnIdle(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    struct stLIGNE
    {
        std::u16string sTexte{}, sElement{}; // no element: a family
        int nProfondeur = 0;
        bool operator==(const stLIGNE&) const = default;
    };
    std::vector<stLIGNE> tabLignes() const;
    std::u16string sGetElement(int nLigne) const;
    void OuvreLigne(int nLigne) override;
    void RetireElement(const CXYString& sNom);

    CApplicationHote& m_clHote;
    std::vector<stLIGNE> m_tabLignes;
};
