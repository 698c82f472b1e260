#pragma once
// The pane "Résultats": what a compilation, an audit, a search or a comparison found. A double click on a row leads
// to what it speaks of; its context menu offers what else can be done with it.

#include "platform/mfc/wnd.h"

#include <functional>
#include <string>
#include <vector>

enum class enRESULTAT
{
    Information,
    Avertissement,
    Erreur,
    Titre, // the rows below it, deeper, are its own
};

struct stRESULTAT
{
    enRESULTAT eGenre = enRESULTAT::Information;
    std::u16string sTexte{};
    std::u16string sElement{}; // where: shown in the second column
    int nProfondeur = 0;
    std::function<void()> pfnOuvre{}; // none: nothing to go to

    struct stACTION
    {
        std::u16string sTexte;
        std::function<void()> pfn;
    };
    std::vector<stACTION> tabActions{};
};

class CVoletResultats : public CWnd
{
public:
    BOOL Create(CWnd* pclParent);

    // A new list in place of the former one. Whoever fills it shows the pane with the main window's MontreResultats.
    void Commence(const std::u16string& sTitre);
    void Ajoute(stRESULTAT stResultat);
    void Termine(); // an empty list says so
    const std::vector<stRESULTAT>& tabGetResultats() const { return m_tabResultats; }
    const std::u16string& sGetTitre() const { return m_sTitre; }

    void OnSize(UINT nType, int cx, int cy);
    void OnContextMenu(CWnd* pclFenetre, POINT pt);
    DECLARE_MESSAGE_MAP()

private:
    HWND m_hArbre = nullptr;
    std::u16string m_sTitre;
    std::vector<stRESULTAT> m_tabResultats;
};
