#pragma once

#include "elements/base/control_element.h"

// A static text: a caption, maybe rich, that may also show a formatted date, time or number.
class CEChampLibelle : public CEChamp
{
public:
    static constexpr int TYPE = 3;

    explicit CEChampLibelle(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;

    bool bGetRectClient(RECT& rc, int nOption = 0) const override; // without the caption
    bool bGetTailleContenu(int&, int&) const override { return false; }
    bool bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const override; // all languages fit
    void AjustePositionLibelle(int& nPosition) const override;
    // As the control shows them: an empty date or time counts as the longest one.
    void CalculeTaillesTexte(std::vector<stTAILLETEXTE>& tabTailles) const override;
    void DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const override;

    bool bEstTitreFenetre() const override;
    std::unique_ptr<CCadreTracker> pCreeTrackerCadre() override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;
    bool bCreeFenetre(HWND hwndParent) override;

    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
};
