#pragma once
// Bars of phones, made of ordinary controls: a navigation bar above; a tab bar or a toolbar below. Each is one step.

#include "modifications/controls/control_creation_helper.h"

#include <vector>

class CDocEdite;

enum eBARREIOS
{
    BARREIOS_NAVIGATION = 1,
    BARREIOS_ONGLETS = 2,
    BARREIOS_OUTILS = 3,
};

class CInsertionBarreIOS : public CHelperChampCreation
{
public:
    struct stBARRE
    {
        bool bDegrade = true;
        COLORREF clCouleur = 0;
        std::vector<CXYString> tabImages; // a file of the program for each button
    };

    // In the plane that the window shows.
    CInsertionBarreIOS(CObjetFenetre& clObjet, CDocEdite* pclDoc);

    // False when the document refuses, or when the background couldn't be made.
    bool bInsereNavBar();
    bool bInsereTabBar(const stBARRE& st) { return bInsereBarreBas(BARREIOS_ONGLETS, st); }
    bool bInsereToolBar(const stBARRE& st) { return bInsereBarreBas(BARREIOS_OUTILS, st); }

    // Whether the plane shows such a bar already.
    static bool bExisteNavBar(const CObjetFenetre& clObjet);
    static bool bExisteTabToolBar(const CObjetFenetre& clObjet); // a tab bar or a tool bar

    // Buttons stand at equal distances in the middle.
    struct stPLACE
    {
        int nX, nLargeur;
    };
    static stPLACE stPositionBouton(int nBouton, int nNbBoutons, int nLargeurBarre, bool bEtroits);

private:
    bool bEtroits() const; // a small phone
    bool bInsereBarreBas(eBARREIOS eBarre, const stBARRE& st);
    CEBase* pCreeImageBarre(const RECT& rc, const char16_t* pszNom, const stBARRE& st, const char16_t* pszReflet,
                            bool bEnBas);
    CEBase* pCreeBoutonRetour(POINT pt);
    void CreeTitre(const RECT& rc);
    void CreeBoutonsBarre(const stBARRE& st, int nHauteur, int nMargeBas);
};
