#pragma once

#include "binding/model/break_sources.h"
#include "dialogs/runtime/dialog_pilot.h"

class CGestionERuptureZone;

// Chooses the breaks of a table or a looper, and their order, among those that it could have. It changes nothing
// itself.
class CFModifRupture : public CKXDialogPilot
{
public:
    struct _stModifInfoRupture
    {
        const CInfoRupture* pstRupture; // null for one that the control hasn't got yet
        bool bSurAttribut;
        CXYString sNom;
    };
    using CListe = std::vector<_stModifInfoRupture>;

    // The breaks and the source outlive the dialog.
    CFModifRupture(HWND hParent, const CGestionERuptureZone& clZone, std::span<const CInfoRupture> tabRuptures,
                   const CSourceRupture& clSource);

    const CListe& tabGetRuptures() const { return m_stRuptures.tab; }
    void Valide() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    struct stLISTE
    {
        const char16_t* pszTable;
        UINT nSansSelection, nVide; // messages
        CListe tab{};
    };

    bool bEstValide(const _stModifInfoRupture& st) const;
    int nGetPlace(const CListe& tab, const _stModifInfoRupture& st) const;
    CXYString sGetChampsPerdus() const;
    void Rafraichit();
    void Transfere(stLISTE& stDe, stLISTE& stVers);
    void Decale(int nPas);
    void OnAjoutRupture() { Transfere(m_stPossibles, m_stRuptures); }
    void OnEnleveRupture() { Transfere(m_stRuptures, m_stPossibles); }
    void OnMonteRupture() { Decale(-1); }
    void OnDescendRupture() { Decale(1); }

    const CGestionERuptureZone& m_clZone;
    const stCANDIDATSRUPTURE m_stCandidats;
    stLISTE m_stPossibles{u"TABLE_RUPTURE_POSSIBLE", 13445, 13446}, m_stRuptures{u"TABLE_RUPTURE", 13447, 13448};
};
