#pragma once
// The combos in which the display options of an image are chosen, and the texts that describe such options.

#include "base/drawing/image_options_record.h"
#include "base/text/shared_text.h"

class CObjetFenetre;
class IFilterFoncEd;

// Which combos are edited.
enum ePARTIEAFFIMAGE : DWORD
{
    OPTIMAGE_MODE = 0x1,
    OPTIMAGE_ROTATION = 0x2,
    OPTIMAGE_SYMETRIE = 0x4,
    OPTIMAGE_TRANSPARENCE = 0x8,
    OPTIMAGE_POSITION = 0x10,
    OPTIMAGE_TOUT = 0x1F
};

// Drives "MODEAFFICHAGE", "ROTATION", "SYMETRIE", "MODETRANSPARENCE" and "POSITIONAFFICHAGE", each with the suffix.
// A part that isn't edited reads as its first choice, the mode as 0.
class COptionAffImage
{
public:
    explicit COptionAffImage(DWORD dwParties, const char16_t* pszSuffixe = nullptr);
    virtual ~COptionAffImage() = default;

    // With a filter, the choices that some targets lack are marked.
    void Remplit(IFilterFoncEd* pclFiltre = nullptr, CObjetFenetre* pclObjet = nullptr);
    void AjouteModesAffichage(DWORD dwMode, IFilterFoncEd* pclFiltre, CObjetFenetre* pclObjet); // with its HQ variant
    void MajEtatChamps() const;

    void SelectionneAffichage(DWORD dwAffichage) const;
    void SelectionneTransparence(int nMode) const;
    void SelectionneRotation(int nAngle) const;
    void SelectionneSymetrie(int nVerticale, int nHorizontale) const;
    DWORD nGetAffichage() const;
    int nGetTransparence() const;
    int nGetRotation() const;
    void GetSymetrie(int& nVerticale, int& nHorizontale) const;

    // All parts at once; reading keeps what isn't edited.
    void Selectionne(const stOPTIONAFFIMAGE& stOptions) const;
    void Lit(stOPTIONAFFIMAGE& stOptions) const;

    bool bEdite(DWORD dwPartie) const { return (m_dwParties & dwPartie) != 0; }
    CXYString sGetChamp(DWORD dwPartie) const;

    bool m_bActif = true;        // false: MajEtatChamps leaves the position alone
    bool m_bTousLesModes = true; // false: only those that scale the image freely

private:
    bool bPresente(DWORD dwPartie) const;
    void SelectionneValeur(DWORD dwPartie, int nValeur) const;
    int nGetValeur(DWORD dwPartie) const;
    void AjouteMode(DWORD dwMode, IFilterFoncEd* pclFiltre, CObjetFenetre* pclObjet);

    DWORD m_dwParties;
    CXYString m_sSuffixe;
};

// Numbers of texts; 0 for a value that has none.
UINT nGetLibelleModeAffichage(DWORD dwAffichage);
UINT nGetLibellePosition(DWORD dwAffichage);
UINT nGetLibelleTransparence(int nMode);
UINT nGetLibelleRotation(int nAngle);
UINT nGetLibelleSymetrie(int nVerticale, int nHorizontale);
CXYString sGetLibelleAffichage(DWORD dwAffichage);
CXYString sResumeOptionAffImage(const stOPTIONAFFIMAGE& stOptions);
