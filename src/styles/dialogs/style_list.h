#pragma once
// A list of styles, each with its picture, which a worker thread makes while the list is used.

#include "dialogs/runtime/dialog_control_controllers.h"
#include "styles/refresh/style_cache.h"

#include <functional>

// Drives the looper "ZRListeStyle" of style_looper.inc.
class CFDCZRListeStyle : public CKXDialChamp
{
public:
    explicit CFDCZRListeStyle(IKXDialChamp* pclParent);
    ~CFDCZRListeStyle() override;

    // The user chose a row; he did it with the mouse, with the keys; the list is left; he wants the menu.
    std::vector<std::function<void()>> m_tabSurSelection, m_tabSurClic, m_tabSurClavier, m_tabSurSortie, m_tabSurMenu;

    void Vide();
    void FixeElementSource(const CEBase& clElement); // the styles are seen on a control like this one
    void AjouteLigne(CCacheStyleItem& clItem);
    bool MajLigne(const CCacheStyleItem& clItem); // false for an item without a row

    int nGetNb() const { return static_cast<int>(m_tabItems.size()); }
    CCacheStyleItem* pGetItem(int nIndice) const; // null outside
    CCacheStyleItem* pGetItemCourant();           // null without a selection
    int nLigneSelectionnee();
    int nLigneAffichee();
    void MontreLigne(int nLigne);
    bool bSelectionneCle(std::uint64_t qwFeuille, DWORD dwStyle, bool bPrevient);
    bool bMontreCle(std::uint64_t qwFeuille, DWORD dwStyle); // without choosing it

    // For a popup with the same styles: it begins with the pictures that there are, and hands back those that it made.
    void CopieDepuis(CFDCZRListeStyle& clAutre);
    void RelanceCellules(CFDCZRListeStyle& clAutre);
    void AttendFin(); // of what draws pictures

    // What lies behind the pictures: one of the modes of the choice below, told by its number.
    void AppliqueFond(int nMode, COLORREF cl, const CXYString& sImage);
    int nGetModeFond();
    void MajCouleurFond(COLORREF cl);

protected:
    tACTIONS pGetTableActions() override;
    void OnInitChamps() override;
    void OnFinDialogue(int nResultat) override;

private:
    class CCellule;

    void OnSelectionClic();
    void OnSelectionClavier();
    void OnAffiche();
    void OnSortieLigne();
    void OnMenuContextuel();
    void MajCleCourante();
    void EcritLigne(const CCacheStyleItem& clItem, int nLigne);
    int nChercheLigne(const CCacheStyleItem& clItem);
    int nChercheCle(std::uint64_t qwFeuille, DWORD dwStyle); // the row; 0 without

    std::unique_ptr<CApercuStyle> m_pclApercu;
    std::vector<CTReference<CCacheStyle>> m_tabCaches; // which own the items
    std::vector<CTReference<CCacheStyleItem>> m_tabItems;
    std::uint64_t m_qwFeuille = 0;
    DWORD m_dwStyle = 0;
    CXYString m_sFond;                            // the picture behind those of the styles
    std::unique_ptr<CChampThread> m_pclVignettes; // ends before what it draws with
};
