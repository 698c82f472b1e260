#pragma once

#include "dialogs/fields/drawing_surface.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "elements/containers/tables/spreadsheet_content.h"

#include <memory>

class CApercuChamp;
class CCurseurTableur;
class CEBase;
class CVueFenetre;
class IObjetVivant;

// A live spreadsheet over the control, into whose cells the user types the initial content.
class CFSupportEditionTableur : public CKXDialogPilot
{
public:
    CFSupportEditionTableur(CEBase& clTableur, CVueFenetre& clVue, POINT ptCellule);
    ~CFSupportEditionTableur() override;

    void Valide() override;
    void Applique(); // what was accepted, as one change; none when no cell differs

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void nFinDialogue() override;

private:
    using STSouris = CWndSubMereEditInPlace::STCallbackMouseEvent;

    IObjetVivant& clGetVivant() const;
    CContenuTableur::stFEUILLE& clGetFeuille() { return m_clContenu.clGetFeuille(m_nFeuille); }
    void Couvre();
    void MontreFeuille();
    void Choisit(int nColonne, int nRangee);
    void AmeneEnVue();
    bool bGetRectCellule(RECT& rc) const;
    void PlaceSaisie(const char16_t* pszSaisie, const RECT& rc);
    void Ecrit(const char16_t* pszDepuis, const char16_t* pszVers);
    bool bModifie() const;

    void OnPaint(CWndSubMereEditInPlace::STCallbackPaint& st);
    void OnTaille(CWndSubMereEditInPlace::STCallbackOnSize& st);
    void OnClic(STSouris& st);
    void OnSouris(STSouris& st); // the mouse moves, or lets go
    void SuitDefilement();
    void OnDoubleClic(STSouris& st);
    void OnCellule();
    void OnContenu();
    void OnNomFeuille();
    void OnRenonce();
    void OnColle();
    void OnHaut() { Choisit(m_nColonne, m_nRangee - 1); }
    void OnBas() { Choisit(m_nColonne, m_nRangee + 1); }
    void OnGauche() { Choisit(m_nColonne - 1, m_nRangee); }
    void OnDroite() { Choisit(m_nColonne + 1, m_nRangee); }

    CEBase& m_clTableur;
    CVueFenetre& m_clVue;
    CContenuTableur m_clContenu;
    std::unique_ptr<CApercuChamp> m_pclSupport;    // a copy of the control, with what has been typed
    std::unique_ptr<CCurseurTableur> m_pclCurseur; // of a scroll bar, while it is held
    CWndSubMereEditInPlace m_clSurface;
    int m_nFeuille = 0, m_nColonne, m_nRangee; // of the chosen cell
    CXYString m_sCelluleAvant;                 // the text of the cell when it was chosen
    bool m_bValide = false;
};
