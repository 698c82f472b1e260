#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "view/document/test_run_changes.h"

// What users changed in running windows, by window and kind: the user chooses which kinds the edited windows take over.
class CFRecupModifGoFenetre : public CKXDialogPilot
{
public:
    CFRecupModifGoFenetre(const CListeRecupModif& tabFenetres, HWND hParent)
        : CKXDialogPilot(u"RecupModifGoFen", hParent), m_tabFenetres(tabFenetres)
    {
    }
    CFRecupModifGoFenetre(const CTReference<CRecupModifGoFenetre>& clFenetre, HWND hParent)
        : CFRecupModifGoFenetre(CListeRecupModif{clFenetre}, hParent)
    {
    }

    void Valide() override;
    void ReporteModifications(); // once the dialog was accepted

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    enum eNIVEAU
    {
        NIVEAU_FENETRE = 1,
        NIVEAU_PLACES = 100,
        NIVEAU_CREATIONS = 200,
        NIVEAU_PROPRIETES = 300,
        NIVEAU_MODIF = 1000
    };
    struct stGROUPE;
    static const stGROUPE s_tabGroupes[];

    void AjouteFenetre(const CRecupModifGoFenetre& clFenetre);
    void AjouteGroupe(const CRecupModifGoFenetre& clFenetre, const stGROUPE& stGroupe, int nLigneFenetre);
    void RemplitLigne(int nLigne, const CXYString& sTexte, eNIVEAU eNiveau, const CRecupModifGoFenetre& clFenetre,
                      int nCoche, const CXYString& sImage) const;
    CRecupModifGoFenetre* pGetFenetre(int nLigne) const;

    void FixeCoche(int nLigne, int nCoche) const; // of the row, of all below it, and so of those above
    void MajParents(int nLigne) const;
    template <int nNiveau>
    void OnTousNiveau();
    void CocheNiveau(int nNiveau, int nCoche) const;
    void OnTous() { CocheNiveau(NIVEAU_FENETRE, 1); }
    void OnAucun() { CocheNiveau(NIVEAU_FENETRE, 0); }
    void OnChangeCoche();
    void OnUpdateMenu();

    CListeRecupModif m_tabFenetres;
};
