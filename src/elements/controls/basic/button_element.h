#pragma once

#include "elements/base/control_element.h"

// A push button: pictures, a menu or window behind its arrow, a click action.
class CEChampBouton : public CEChamp
{
public:
    static constexpr int TYPE = 4;

    explicit CEChampBouton(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    using CEChamp::pCastCEChampBouton;
    CEChampBouton* pCastCEChampBouton() override { return this; }

    void InitialiseNouvelElement() override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    std::span<const int> pGetValeursType() const override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;

    // What one state of the background picture asks for; false without such a picture.
    bool bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const override;

    // ---- Captions: one for each of the four states, which may all look alike
    bool bLibellesParEtat() const;
    ITexteStyle* pGetPoliceSousObjet(int nPartie, int nEtat) const override;
    void bListePositionsLettreAppel(std::vector<stPOSITIONLETTRE>& tabPositions) const override;

    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;
    void RemplitEtatElement(stEtatElement& stEtat) const override;
    bool bConstruitTexteInfo(stINFOCATALOGUE& stInfo) const override;

    int nGetRevisionFormatType() const override { return 1; }
    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;
};
