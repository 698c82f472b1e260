/*
 * Small reference-counted adapters through which the conversion questions a single element of a
 * window, and in places changes it. The element is held by plain reference, so it must outlive the
 * adapter. The animation adapter keeps no copy of what it reads: each getter reads the element's
 * animation record afresh, and setters that go through Fixe work on that same record. The anchor
 * adapter needs its container as well as its element, because the container knows how splitters
 * bear on the element.
 */
#pragma once
// What the conversion asks of buttons, captions, pictures, loopers and anchors.

#include "conversion/engine/animation_record.h"
#include "conversion/engine/window_container.h"
#include "styles/objects/style_object_base.h"

class CEChamp;

class CMutBoutonImplFen final : public CImplInterfaceAddRefRelease<IMutBouton>
{
public:
    explicit CMutBoutonImplFen(CEChamp& clBouton);

    int nGetVersion() override { return 5; }
    void GetRectLibelle(RECT& rc) override;
    int nGetAlignementHorizontal() override { return nGetAlignement(false); }
    int nGetAlignementVertical() override { return nGetAlignement(true); }
    CTReference<IImagePeinture> pCreeImageEtats() override;
    bool bGetImageFond(CXYString& sImage) override;
    bool bGetNomImage(CXYString& sNom) override;
    // The span has a fixed extent, so the caller must hand over room for exactly 16 ints; the type
    // carries that rule.
    void GetModeImageFond(int& nMode, std::span<int, 16> tabNeufImages) override;

private:
    int nGetAlignement(bool bVertical) const;
    void CopiePartie(int nDe, int nVers);

    CEChamp& m_clBouton;
    const CTReference<CEStyleObjBase> m_clStyle;
};

class CMutChampAvecLibelleImplFen final : public CImplInterfaceAddRefRelease<IMutChampAvecLibelle>
{
public:
    CMutChampAvecLibelleImplFen(CEBase& clElement, CObjetFenetre& clObjet) : m_clElement(clElement), m_clObjet(clObjet)
    {
    }
    ~CMutChampAvecLibelleImplFen() override;

    int nGetVersion() override { return 3; }
    bool bDetacheLibelle() override;
    int nGetNbElementsResultat() override;
    CEBase* pGetElementResultat(int nIndice) override; // labels that no window takes go with this object
    bool bLibelleVisible() override;
    int nToujoursUn() override { return 1; }
    int nGetPlacementLibelle() override;

private:
    const CEStyleObjBase* pGetStyle();
    std::optional<int> nLitStyle(int nPartie, int nAttribut);
    std::unique_ptr<CEBase> pCreeLibelle(const RECT& rc);

    CEBase& m_clElement;
    CObjetFenetre& m_clObjet;
    // Starts empty, unlike the button's style, which is const and can only be set when the object
    // is built.
    CTReference<CEStyleObjBase> m_clStyle;
    std::vector<std::unique_ptr<CEBase>> m_tabLibelles;
};

class CMutChampDessinImplFen final : public CImplInterfaceAddRefRelease<IMutChampDessin>
{
public:
    explicit CMutChampDessinImplFen(CEBase& clElement) : m_clElement(clElement) {}
    int nGetVersion() override { return 0; }
    CTReference<IImagePeinture> pCreeImage() override;
    void GetNomComplet(CXYString& sNom) override;

private:
    CEBase& m_clElement;
};

class CMutZRImplFen final : public CImplInterfaceAddRefRelease<IMutZoneRepetee>
{
public:
    explicit CMutZRImplFen(const CEBase& clZone) : m_clZone(clZone) {}
    int nGetVersion() override { return 0; }
    int nGetModeAffichage() override;
    void GetTailleLigne(SIZE& taille) override;
    void GetTailleTotale(SIZE& taille) override;

private:
    const CEBase& m_clZone;
};

// The frames of a picture that are shown one after the other. Values: 0 again and again, 1 backwards, 2 to and fro,
// 3 how long it takes, 4 and 5 the frames across and down.
class CMutPlancheAnimeeFen final : public CImplInterfaceAddRefRelease<IMutPlancheAnimee>
{
public:
    explicit CMutPlancheAnimeeFen(CEBase& clImage) : m_clImage(clImage) {}
    // Static, so that a caller can ask before making an adapter. Texts use the same record with
    // other types: bLitAnimationLibelle takes 1 as running text and 2 as changing colour.
    static bool bAPlanche(const CEBase& clImage) { return CEnregistrementAnimation(clImage).nGetType() == 0; }

    int nGetVersion() override { return 1; }
    // A record too short to hold the value counts as one frame, here and for value 5. A stored 0
    // is handed on as it is.
    int nGetValeur4() override { return nGet(4, 1); }
    int nGetValeur5() override { return nGet(5, 1); }
    // Packs two flags: value 2 gives bit 0, value 1 gives bit 1. To and fro alone is 1, backwards
    // alone is 2, both together are 3, and a missing value counts as unset.
    int nGetMode() override { return (nGet(2, 0) ? 1 : 0) + (nGet(1, 0) ? 2 : 0); }
    int nGetValeur3() override { return nGet(3, 10); }
    // A missing value counts as 0, so an element without a record answers true here.
    bool bValeur0Nulle() override { return nGet(0, 0) == 0; }
    bool bValeur0NonNulle() override { return !bValeur0Nulle(); }
    void SetValeur4(int n) override { Fixe(4, n); }
    void SetValeur5(int n) override { Fixe(5, n); }
    void SetMode(int nMode) override;
    void SetValeur3(int n) override { Fixe(3, n); }
    // The sense is inverted: true stores 0 and false stores 1, whatever other non-zero value was
    // there before.
    void SetValeur0Nulle(bool b) override { Fixe(0, !b); }

private:
    int nGet(int nValeur, int nDefaut) const
    {
        // The record is built again at each call, so a value written through another object is
        // seen at once, at the price of one property read.
        return CEnregistrementAnimation(m_clImage).nGet(nValeur).value_or(nDefaut);
    }
    void Fixe(int nValeur, int n);

    CEBase& m_clImage;
};

class CMutAncrageFen final : public CImplInterfaceAddRefRelease<IMutAncrage>
{
public:
    CMutAncrageFen(const CEBase& clElement, CMutConteneurEditeurFen& clConteneur)
        : m_clElement(clElement), m_clConteneur(&clConteneur)
    {
    }
    int nGetVersion() override { return 1; }
    int nGetAncrageHorizontal() override;
    int nGetAncrageVertical() override;
    int nGetEtirementHorizontal() override;
    int nGetEtirementVertical() override;
    bool bInfluenceSplitterVertical() override
    {
        return m_clConteneur->pGetInfluenceSplitter().bVertical(&m_clElement);
    }
    bool bInfluenceSplitterHorizontal() override
    {
        return m_clConteneur->pGetInfluenceSplitter().bHorizontal(&m_clElement);
    }

private:
    int nGetAncrage(int nBit, int nTaux) const;
    int nGetEtirement(int nContenu, int nBit, int nTaux) const;

    const CEBase& m_clElement;
    // A counted reference to the container, whereas the element beside it is only borrowed.
    const CTReference<CMutConteneurEditeurFen> m_clConteneur;
};
