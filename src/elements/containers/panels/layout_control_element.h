/*
 * Adds to the shared layout behaviour what the editor needs for this control: its type number, its
 * menu and editing commands, the order of its cells and its storage.
 */
#pragma once
// The layout control of the window editor.

#include "elements/containers/panels/layout_control_base.h"

class CEChampLayout final : public CEChampLayoutCommun
{
public:
    static constexpr int TYPE = 126;

    explicit CEChampLayout(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void InitialiseNouvelElement() override;

    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override; // cells that are in sight
    // Returns the index the child had before, or -1 if it is not a child; an index outside the
    // cells means the last one.
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override;
    // Swaps without placing the cells again, so a caller follows a series of swaps with
    // RecalculeCellules.
    void EchangeCellules(int i, int j);
    void RecalculeCellules() { RepositionneEnfants(); }

    int nGetMenuContextuel(POINT) const override { return 24; }
    int nGetEditionSpecifique() const override { return 7; } // by Space, Enter and the mouse
    int nGetLibelleEditionSpecifique() const override;

    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;
};
