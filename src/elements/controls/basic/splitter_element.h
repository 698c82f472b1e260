#pragma once
// A bar that the user of the window drags, to share the room between the controls at its two sides.

#include "elements/controls/basic/oriented_control.h"

class CEChampSplitter final : public CTChampOriente<CEChamp>
{
public:
    static constexpr int TYPE = 28;

    explicit CEChampSplitter(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    bool bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const override; // up to the end of its container
    void CreeTracker() override;

    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    void RemplitEtatElement(stEtatElement& stEtat) const override;
    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
};
