#pragma once
// Fonts as lists show them.

#include "base/text/shared_text.h"
#include "platform/windows/gdi.h"

constexpr DWORD POLICE_IOS = 0x1, POLICE_WINDOWS = 0x2, POLICE_ANDROID = 0x4;
constexpr DWORD POLICE_DECRITE = 0x8;  // the font's description names the face to use
constexpr DWORD POLICE_PERSO = 0x8000; // the project's own
constexpr DWORD TYPEPOLICE_NONDEFINI = 0x1000;
constexpr DWORD TAILLESPOLICE_FIXES = 0x1;
constexpr DWORD STYLEPOLICE_ITALIQUE = 0x1, STYLEPOLICE_GRAS = 0x20, STYLEPOLICE_CHOIX = 0x40;

class iDescFont
{
public:
    virtual const char16_t* pszGetNom() const = 0; // face
    virtual const char16_t* pszGetNomSecondaire() const = 0;
    virtual const char16_t* pszGetPlateforme() const = 0; // or family
    virtual const char16_t* pszGetDescription() const = 0;
    virtual const char16_t* pszGetNomRemplacement() const
    {
        return pszGetNom();
    } // face of samples, for described fonts
    virtual BYTE nGetJeuCaracteres() const = 0;
    virtual BYTE nGetPitchEtFamille() const = 0;
    virtual DWORD nGetDrapeauxType() const = 0;
    virtual DWORD nGetDrapeauxIcone() const = 0;
    virtual DWORD nGetGraisse() const { return 400; }
    virtual DWORD nGetItalique() const { return 0; }
    virtual DWORD nGetPlateformes() const = 0;
    virtual DWORD nGetDrapeauxTailles() const { return 2; }
    virtual DWORD nGetStyles() const { return STYLEPOLICE_CHOIX | STYLEPOLICE_GRAS | STYLEPOLICE_ITALIQUE; }

    // Fonts that belong to somebody count no references.
    virtual int AddRef() { return 1; }
    virtual int Release() { return 1; }

protected:
    virtual ~iDescFont() = default;
};

// The system's dialog font.
class CDescFontMSShellDlg : public iDescFont
{
public:
    const char16_t* pszGetNom() const override { return u"MS Shell Dlg"; }
    const char16_t* pszGetNomSecondaire() const override { return pszGetNom(); }
    const char16_t* pszGetPlateforme() const override { return u"Windows"; }
    const char16_t* pszGetDescription() const override;
    BYTE nGetJeuCaracteres() const override { return DEFAULT_CHARSET; }
    BYTE nGetPitchEtFamille() const override { return 1; }
    DWORD nGetDrapeauxType() const override { return 0x2000; }
    DWORD nGetDrapeauxIcone() const override { return 1; }
    DWORD nGetPlateformes() const override { return 0x7FFF; }

private:
    mutable CXYString m_sDescription; // loaded when first asked
};

// Stands for no font, or for one that isn't installed.
class CDescFontNonDefini : public iDescFont
{
public:
    explicit CDescFontNonDefini(const CXYString& sNom) : m_sNom(sNom) {}
    const char16_t* pszGetNom() const override { return m_sNom.sGetChaine(); }
    const char16_t* pszGetNomSecondaire() const override { return pszGetNom(); }
    const char16_t* pszGetPlateforme() const override { return pszGetNom(); }
    const char16_t* pszGetDescription() const override { return pszGetNom(); }
    BYTE nGetJeuCaracteres() const override { return DEFAULT_CHARSET; }
    BYTE nGetPitchEtFamille() const override { return 0; }
    DWORD nGetDrapeauxType() const override { return TYPEPOLICE_NONDEFINI; }
    DWORD nGetDrapeauxIcone() const override { return 0; }
    DWORD nGetPlateformes() const override { return POLICE_WINDOWS; }

private:
    CXYString m_sNom;
};

// The order of font lists: negative, 0 or positive. The project's own fonts come first, symbols last.
int nCompareDescFont(const iDescFont* pclA, const iDescFont* pclB);
