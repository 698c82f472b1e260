#pragma once
// The context menu of the described element: one of its window's menus, before or after the entries that the running
// program adds by itself, which can be chosen.

#include "base/text/shared_text.h"
#include "dialogs/controls/application_features_list.h"

#include <memory>

class CEOptionMenu;
class CFOngletBase;
class CFoncUtil;

class CSectionMenuContextuel
{
public:
    explicit CSectionMenuContextuel(CFOngletBase& clOnglet) : m_clOnglet(clOnglet) {}

    void Remplit(); // the combo shows what the controls of the properties hold
    void MajEtat();

    // The menu is shown in its own view, and the tab is validated. Without a name a new menu is made.
    void Edite(const CXYString& sMenu);
    void OnEdite();
    void OnCree() { Edite({}); }
    void OnColle();

    // ---- The popup of the combo
    void OnDeroule();
    void OnCreationPopup();
    void OnFermePopup();
    void OnParametres(); // the automatic features of the element
    void OnEnroule();

private:
    struct stCHOIX
    {
        CXYString sMenu;
        bool bAvecFusion = false; // the element has entries of its own
        int nFusion = 0;
        CReglagesFAA clFonctionnalites;
    };
    stCHOIX stLitChoix() const;
    bool bAvecFonctionnalites() const;
    void Ajoute(std::unique_ptr<CFoncUtil> pclAjout);
    void Prend(const CEOptionMenu& clMenu); // a new menu becomes the element's

    CFOngletBase& m_clOnglet;
    stCHOIX m_stPopup; // while the popup is open
};
