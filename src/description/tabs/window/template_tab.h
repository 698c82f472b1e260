#pragma once

#include "autres/commun_editeur/documents/deletion_guard.h"
#include "description/tabs/window/window_tab.h"

class CDocFenetre;
class CGabaritFile;

// What a style sheet gives to the windows that follow it. While the tab is open, the window in which the sheet shows
// its styles has these looks.
class CFOngletGabarit final : public CFOngletFen
{
public:
    CFOngletGabarit(CDocFenetre& clDoc, CEBase& clFenetre, HWND hParent, CGabaritFile& clFeuille);
    ~CFOngletGabarit() override;

    bool bAppliqueModifications() override;

protected:
    void nInitDialogue() override;
    void MontreApercu() override;
    int nVerifieAvantApplication(bool bSimpleQuestion) override;
    bool ApresApplication(bool bApplique) override;

private:
    CGabaritFile& m_clFeuille;
    const CTReference<CCheckDeleteThis> m_clGarde; // changing the sheet may bring a newer one in its place
    std::vector<CAny> m_tabAvant;                  // the values that the window had
};
