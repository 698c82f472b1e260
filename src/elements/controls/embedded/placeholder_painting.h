#pragma once
// A picture that stands for a content which can't run in the editor.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/live/interface/live_object.h"

class CEBase;
class IImagePeinture;

// A file of the product's own collection; false when it has none of that name.
bool bLitFichierProduit(const char16_t* pszNom, CXYBuffer& clContenu);

// A second base of an element. The live window calls it back for as long as that window exists.
class CESubPaintEx : public ICallBackPaintEd
{
public:
    static constexpr DWORD AFFICHAGE_DEFAUT = 0x250009; // smooth, in the middle, never enlarged

    // Once the element has its live window. A display code of 0 is the default one.
    void InitialisePeinture(const char16_t* pszImage, CEBase& clElement, DWORD dwAffichage = 0);
    void TerminePeinture();
    void FixeEnregistrement(bool bEnregistre);
    void ChargeImage(const char16_t* pszImage); // null or empty: none
    void ChargeImageSi(bool bCharge, const char16_t* pszImage)
    {
        if (bCharge) ChargeImage(pszImage);
    }

    void Peint(HDC hdc, int nLargeur, int nHauteur) override;
    void EnregistreRappel(bool bEnregistre) override;

protected:
    CESubPaintEx();
    ~CESubPaintEx() override;

private:
    CTReference<IImagePeinture> m_clImage;
    CEBase* m_pclElementPeint = nullptr;
    CXYString m_sImage;
    bool m_bEnregistre = true;
    DWORD m_dwAffichage = AFFICHAGE_DEFAUT;
};
