#pragma once
// How an image is drawn, as the painting component reads it.

#include "base/containers/reference_counting.h"
#include "base/text/dates_and_colours.h"
#include "platform/windows/types.h"

class CKXBuffer;
class IImagePeinture;

struct stECHELLES
{
    double dHorizontale = 1, dVerticale = 1;
    bool operator==(const stECHELLES&) const = default;
};

// Settings A to I belong to the component and to those who set them.
class IStyleImage : public IInterfaceAddRefRelease
{
public:
    virtual IStyleImage* pGetStyleImage() = 0;
    void Detruit() { Release(); }

    // Display: the mode in the low word, a detail of it in the high one.
    virtual void FixeModeAffichage(DWORD dwMode) = 0;
    virtual DWORD nGetModeAffichage() const = 0;
    virtual bool bTesteModeAffichage() const = 0; // the image may cover less or more than its own size
    virtual void FixeOption(DWORD nOption) = 0;   // 0 to 6, others change nothing
    virtual DWORD nGetOption() const = 0;

    // An image of several frames, in columns and rows.
    virtual void FixeColonnesLignes(int nColonnes, int nLignes) = 0;
    virtual int nGetColonnes() const = 0;
    virtual int nGetLignes() const = 0;
    virtual int nSelectionneImage(int nImage) = 0; // from 1; the former one
    virtual int nGetImageCourante() const = 0;     // from 0

    // Codes that are no colour change nothing.
    virtual void FixeCouleurTransparente(COLORREF cl) = 0;
    virtual COLORREF nGetCouleurTransparente() const = 0;

    virtual bool bFixeEchelles(double dHorizontale, double dVerticale) = 0; // true: the image is scaled now
    virtual stECHELLES GetEchelles() const = 0;
    virtual void FixeDecalage(int x, int y) = 0;
    virtual int nGetDecalageX() const = 0;
    virtual int nGetDecalageY() const = 0;
    virtual void FixePoint(POINT pt) = 0;
    virtual POINT GetPoint() const = 0;

#define REGLAGE(lettre)                                                                                                \
    virtual void FixeReglage##lettre(DWORD n) = 0;                                                                     \
    virtual DWORD nGetReglage##lettre() const = 0;
    REGLAGE(A)
    REGLAGE(B)
    REGLAGE(C)
    REGLAGE(D)
    REGLAGE(E)
    REGLAGE(F)
    REGLAGE(G)
    REGLAGE(H)
    REGLAGE(I)
#undef REGLAGE
};

class CStyleImage : public IStyleImage
{
public:
    IStyleImage* pGetStyleImage() override { return this; }

    void FixeModeAffichage(DWORD dwMode) override { m_st.dwMode = dwMode; }
    DWORD nGetModeAffichage() const override { return m_st.dwMode; }
    bool bTesteModeAffichage() const override;
    void FixeOption(DWORD nOption) override;
    DWORD nGetOption() const override { return m_st.nOption; }

    void FixeColonnesLignes(int nColonnes, int nLignes) override;
    int nGetColonnes() const override { return static_cast<int>(m_st.nColonnes); }
    int nGetLignes() const override { return static_cast<int>(m_st.nLignes); }
    int nSelectionneImage(int nImage) override;
    int nGetImageCourante() const override { return m_nImageCourante; }

    void FixeCouleurTransparente(COLORREF cl) override;
    COLORREF nGetCouleurTransparente() const override { return m_st.clTransparente; }

    bool bFixeEchelles(double dHorizontale, double dVerticale) override;
    stECHELLES GetEchelles() const override { return m_st.stEchelles; }
    void FixeDecalage(int x, int y) override { m_st.ptDecalage = {x, y}; }
    int nGetDecalageX() const override { return m_st.ptDecalage.x; }
    int nGetDecalageY() const override { return m_st.ptDecalage.y; }
    void FixePoint(POINT pt) override { m_st.pt = pt; }
    POINT GetPoint() const override { return m_st.pt; }

#define REGLAGE(lettre, membre)                                                                                        \
    void FixeReglage##lettre(DWORD n) override { membre = n; }                                                         \
    DWORD nGetReglage##lettre() const override { return membre; }
    REGLAGE(A, m_st.nA)
    REGLAGE(B, m_st.nB)
    REGLAGE(C, m_st.nC)
    REGLAGE(D, m_st.nD)
    REGLAGE(E, m_st.nE)
    REGLAGE(F, m_st.nF)
    REGLAGE(G, m_st.nG)
    REGLAGE(H, m_st.nH)
    REGLAGE(I, m_nI)
#undef REGLAGE

    bool bEstAgrandi() const { return m_st.stEchelles != stECHELLES{}; }

    friend void EcritStyleImage(CKXBuffer& clBuffer, const CStyleImage& clStyle);
    friend void LitStyleImage(CKXBuffer& clBuffer, CStyleImage& clStyle);

private:
    struct stSTOCKE
    {
        DWORD dwMode = 1, nOption = 2, nColonnes = 1, nLignes = 1, nA = 0, nB = 0;
        POINT pt{};
        DWORD nC = 0, nD = 0;
        COLORREF clTransparente = 0xFF00FF;
        stECHELLES stEchelles;
        POINT ptDecalage{};
        DWORD nE = 10, nF = 1, nG = 0, nH = 0;
    };

    stSTOCKE m_st;
    int m_nImageCourante = 0;
    DWORD m_nI = 0;
};

void EcritStyleImage(CKXBuffer& clBuffer, const CStyleImage& clStyle);
void LitStyleImage(CKXBuffer& clBuffer, CStyleImage& clStyle); // any version; throws at the end of the content

// Lives in a frame or in another object: references count nothing.
class CStyleImageLocal : public CStyleImage
{
public:
    int AddRef() override { return 0; }
    int Release() override { return 0; }
};

// Made with new, for several owners; the maker has the first reference.
class CStyleImageNew : public CImplInterfaceAddRefRelease<CStyleImage>
{
};
