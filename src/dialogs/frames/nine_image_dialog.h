#pragma once
// Sets up a nine-image decor: four bars are dragged over the picture, and a click on a zone hides or shows it.

#include "base/drawing/nine_image_record.h"
#include "dialogs/fields/drawing_surface.h"
#include "dialogs/runtime/dialog_pilot.h"

class CFApercu9Images;
class IFilterFoncEd;
class IImagePeinture;

struct stINFOIMAGE9
{
    int nMode = 1;                  // 0: the picture of a frame
    int nColonnes = 1, nLignes = 1; // of the sub-images in the file
    int nModeAffichage = 1;         // how the preview treats transparency
    int bAvecModes = 1;             // the choice between stretching and repeating is offered
};

class CFDecor9Image : public CKXDialogPilot
{
public:
    // The image's path is complete. The rectangle is that of the decorated control, and may be empty.
    CFDecor9Image(const CXYString& sImage, const RECT& rcChamp, const stDECOR9IMAGE& stDecor,
                  const stINFOIMAGE9& stInfo, HWND hParent, IFilterFoncEd* pclFiltre = nullptr);
    ~CFDecor9Image() override;

    const stDECOR9IMAGE& stGetDecor() const { return m_stDecor; } // as it was given, after cancelling
    CTReference<IImagePeinture> pCreeImageSelectionnee() const;   // null without a readable file
    void NotifieFermetureApercu() { m_bApercuFerme = true; }

    void Valide() override;
    void Annule() override;
    void nFinDialogue() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    using STSouris = CWndSubMereEditInPlace::STCallbackMouseEvent;

    void RemplitChamps();
    void MarqueSelonFiltre();
    void PrepareSurface();
    void LitChamps();
    void OnRechargeImage();
    void OnOuvreApercu();
    void OnDeplaceFenetre();
    bool bApercuOuvert() const { return m_pclApercu && !m_bApercuFerme; }

    RECT rcGetImage() const; // in the surface
    RECT rcGetBarres() const;
    RECT rcGetZone(int nZone) const;
    int nBarreSous(POINT pt) const; // left, top, right, bottom; -1 for none, as the next
    int nZoneSous(POINT pt) const;
    void OnPaint(CWndSubMereEditInPlace::STCallbackPaint& st);
    void OnMouseMove(STSouris& st);
    void OnLButtonDown(STSouris& st);
    void OnLButtonUp(STSouris&) { m_nBarreTenue = -1; }
    void BougeMarge(POINT pt);

    const CXYString m_sImage;
    const RECT m_rcChamp;
    const stDECOR9IMAGE m_stInitial;
    stDECOR9IMAGE m_stDecor;
    stINFOIMAGE9 m_stInfo;
    IFilterFoncEd* m_pclFiltre;
    int m_nColonne = 1, m_nLigne = 1;
    CTReference<IImagePeinture> m_pclImage; // the chosen sub-image
    SIZE m_tailleCellule{347, 233};
    CWndSubMereEditInPlace m_clSurface;
    int m_nBarreTenue = -1, m_nZoneSurvolee = -1;
    std::unique_ptr<CFApercu9Images> m_pclApercu;
    bool m_bApercuFerme = true;
};

// Stands beside the dialog, and shows the decor at whatever size the user gives it.
class CFApercu9Images : public CKXDialogPilot
{
public:
    CFApercu9Images(const RECT& rcApercu, CFDecor9Image& clDecor, HWND hParent);

    void RafraichitApercu();
    void PlaceACoteDuDecor();
    void Annule() override;
    void nFinDialogue() override;

    int m_nModeAffichage = 1;

protected:
    void nInitDialogue() override;

private:
    void OnPaint(CWndSubMereEditInPlace::STCallbackPaint& st);

    CFDecor9Image& m_clDecor;
    const RECT m_rcApercu;
    CTReference<IImagePeinture> m_pclImage;
    CWndSubMereEditInPlace m_clSurface;
};
