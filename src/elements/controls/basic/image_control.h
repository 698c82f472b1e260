/*
 * Declares the picture control of the window editor: its properties, preview, editing frame and
 * the two ways in which its state travels. bToBuffer() and bFromBuffer() carry the element itself,
 * while bEcritDonneesChamp() and nLitDonneesChamp() pass its looks on, with directories for the
 * files that go along. In both pairs the reader has to follow the writer field by field.
 */
#pragma once

#include "elements/base/control_element.h"

// A picture. Its place is seen while there is none: a test card stands for it.
class CEChampImage : public CEChamp
{
public:
    static constexpr int TYPE = 8;

    explicit CEChampImage(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    using CEChamp::pCastCEChampImage;
    // An override hides the base's other overloads of the same name; the using declaration above
    // keeps them callable on this class.
    CEChampImage* pCastCEChampImage() override { return this; }

    void InitialiseNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;

    void RemplitContenuExemple(const CAny& clContenu) override;
    void FixeValeurApercu(const CAny& clValeur) override;
    bool bCreeFenetre(HWND hwndParent) override;
    void CreeTracker() override;
    bool bGetTailleContenu(int& cx, int& cy) const override; // the size of one frame; false without a picture
    bool bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const override;

    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;
    bool bConstruitTexteInfo(stINFOCATALOGUE& stInfo) const override;

    int nGetRevisionFormatType() const override { return 1; }
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;
    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;

protected:
    void InitialiseChamp(bool bNouveau) override;

private:
    // Set before the constructor's body runs, so whatever that body calls already finds it true.
    bool m_bMireVisible = true;
};
