/*
 * Declares the list whose items are picture cells; it takes sample content and dragging from the
 * shared list base and adds cell sizes, default picture and style parts.
 */
#pragma once

#include "elements/controls/input/list_box_element.h"

// A list whose items are cells: a picture above a caption.
class CEChampListView : public CEChampListeBase
{
public:
    static constexpr int TYPE = 27;

    explicit CEChampListView(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    // Changes the picture size on mobile platforms only.
    void InitialiseNouvelElement() override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    // False when the live control doesn't report its view or its cell.
    bool bGetTailleContenu(int& cx, int& cy) const override; // the nearest whole numbers of cells
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;
    CStyleElement* pCreeElementStyle(int nIndice) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
    // Gives each sample two lines, both with the same text.
    void AjouteItemExemple(const CXYString& sTexte) override;
};
