#pragma once
// A spreadsheet, whose cells are its initial content.

#include "elements/base/control_element.h"
#include "elements/base/reserved_block.h"

class CVueFenetre;

class CEChampTableur final : public CTAvecBlocReserve<CEChamp>
{
public:
    static constexpr int TYPE = 114;

    explicit CEChampTableur(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    bool bTypeCompatible(int nType) const override; // the looks of a table, too

    void InitialiseNouvelElement() override;
    void RemplitContenuExemple(const CAny& clContenu) override;
    void RemplitExempleTableur(); // for previews: shown, and never stored
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;

    // ---- Its content is typed in a window over it
    int nGetEditionSpecifique() const override { return 6; } // by Enter and the mouse
    int nGetLibelleEditionSpecifique() const override { return m_bEnEdition ? 23968 : 6137; }
    void FixeModeEditionInterne(bool bEdition) override { m_bEnEdition = bEdition; }
    bool bModeEditionInterne() const override { return m_bEnEdition; }
    void EditeContenu(CVueFenetre& clVue);
    void CommenceALaCellule(POINT pt); // of the window; else it is the first one

private:
    void InitialiseChamp(bool bNouveau) override;

    bool m_bEnEdition = false;
    POINT m_ptCellule{}; // column and row
};
