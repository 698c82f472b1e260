#pragma once

#include "modifications/menus/menu_options.h"

class CDocFenetre;
class CObjetFenetre;
class COleDataObject;
class IKXGroup;

// A menu that is about to join a window gets a free name. So do those of its options whose names are taken then, once
// the menu and its code are there: their code goes along.
class COptionsHomonymes
{
public:
    COptionsHomonymes(CObjetFenetre& clObjet, CEOptionMenu& clMenu);
    std::vector<std::pair<CXYString, CXYString>> Renomme() const; // the old names, with the new ones

private:
    void Cherche(const CEOptionMenu& clMenu, const CXYString& sMenu);

    CObjetFenetre& m_clObjet;
    std::vector<CEOptionMenu*> m_tabOptions;
};

// A copied option, with those below it and their code, joins a menu. It fails for data without one.
class CMenuColleDataObjet final : public CFoncUtil
{
public:
    // Every option of the data goes to that position. Predefined: they were dragged from the catalogue.
    CMenuColleDataObjet(CEOptionMenu& clCible, COleDataObject& clDonnees, int nPosition, bool bPredefini = false);
    ~CMenuColleDataObjet() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"CollePressePapier"; }

private:
    CEOptionMenu& m_clCible;
    const int m_nPosition;
    const bool m_bPredefini;
    std::unique_ptr<IKXGroup> m_pclGroupe; // until it is pasted
    std::vector<std::unique_ptr<CFoncUtil>> m_tabOptions;
};

// A menu with options in the clipboard, which may become a context menu of the window.
class CMenuCopie
{
public:
    explicit CMenuCopie(CDocFenetre& clDoc);
    ~CMenuCopie();

    explicit operator bool() const { return m_pclMenu != nullptr; }
    CEOptionMenu* pColle(); // with a free name, and its code; null when the document can't be changed

private:
    CDocFenetre& m_clDoc;
    std::unique_ptr<IKXGroup> m_pclGroupe;
    std::unique_ptr<CEOptionMenu> m_pclMenu;
    int m_nEntree = 0;
};
