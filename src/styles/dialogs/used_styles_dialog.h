#pragma once

#include "autres/commun_editeur/undo/single_step.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "templates/model/style_sheet_file.h"

#include <map>

class CDocFenetre;
class CFoncUtil;

// Lists the controls of a window with their styles; several at once get another one, or none. Validating makes all of
// that one change.
class CFEditeStyleFenetre : public CKXDialogPilot
{
public:
    CFEditeStyleFenetre(CDocFenetre& clDoc, HWND hParent)
        : CKXDialogPilot(u"EditeStyleFenetre", hParent), m_clDoc(clDoc)
    {
    }

    void Valide() override;
    void Annule() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    struct stACTION // what a control will follow; zeros for nothing
    {
        std::uint64_t qwFeuille = 0;
        DWORD dwStyle = 0;
    };

    struct stSUIVI // the style that a control follows now, as it is shown
    {
        CXYString sStyle, sFeuille;
        const CGabaritChamp* pclStyle;
        bool bIntrouvable;
    };

    stSUIVI stGetSuivi(const CEBase& clChamp);
    CGabaritFile* pGetFeuilleStyle(std::uint64_t qwIdentifiant);
    CEBase& clGetElement(int nLigne) const;
    void AjouteLigne(const CEBase& clChamp, int nIndice);
    void FixeAction(const stACTION& stAction, UINT nTexte); // of the selected rows
    std::unique_ptr<CFoncUtil> pCreeChangement(CEBase& clChamp, const stACTION& stAction);
    void OnSelection();
    void OnDissocier();
    void OnModifier();
    void OnRechercher();
    void OnAnnulerAction();
    void OnVoir();

    CDocFenetre& m_clDoc;
    std::map<std::uint64_t, CTReference<CGabaritFile>> m_tabFeuilles; // null for one that wasn't found
    std::map<int, stACTION> m_tabActions;                             // by index of the element
    CListeFoncs m_tabMajs;                                            // of the styles themselves
};
