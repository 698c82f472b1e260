/*
 * Adds an override mask to the common font field. The protected methods read and fill the yes and
 * no lists through bOui and Affiche, and m_nSurcharges decides whether a value is shown as the
 * font's own or as inherited. Call ActualiseSurcharges after a change in the controls and before
 * nGetSurcharges, which just returns the stored mask.
 */
#pragma once
// A font of which each attribute is either overridden or left to the style.

#include "dialogs/fields/font_control.h"

// One bit each, to be combined: 0x2 | 0x4 = 0x6 means that bold and italic are overridden.
constexpr int SURCHARGEPOLICE_NOM = 0x1, SURCHARGEPOLICE_GRAS = 0x2, SURCHARGEPOLICE_ITALIQUE = 0x4;
constexpr int SURCHARGEPOLICE_SOULIGNE = 0x8, SURCHARGEPOLICE_BARRE = 0x10, SURCHARGEPOLICE_TAILLE = 0x20;

// A font field made of the controls of the window "FI_VoletPoliceSurcharge".
class CChampPoliceSurcharge : public CChampPolice
{
public:
    CChampPoliceSurcharge();

    int nGetSurcharges() const { return m_nSurcharges; }
    void ChargePolice(const LOGFONTW& stPolice, int nSurcharges);
    void ActualiseSurcharges(); // from the controls; what isn't overridden is marked
    void Vide() override;

protected:
    // Inherited and "no" both read as 0; the mask tells them apart.
    int nLitGras(const char16_t* pszCase) override { return bOui(pszCase); }
    int nLitItalique(const char16_t* pszCase) override { return bOui(pszCase); }
    int nLitSouligne(const char16_t* pszCase) override { return bOui(pszCase); }
    int nLitBarre(const char16_t* pszCase) override { return bOui(pszCase); }
    void AfficheGras(const char16_t* psz, LONG nGraisse) override
    {
        // Weight 700 alone counts as bold; an overridden weight of 600 shows "no".
        Affiche(psz, SURCHARGEPOLICE_GRAS, nGraisse == 700);
    }
    void AfficheItalique(const char16_t* psz, int n) override { Affiche(psz, SURCHARGEPOLICE_ITALIQUE, n > 0); }
    void AfficheSouligne(const char16_t* psz, int n) override { Affiche(psz, SURCHARGEPOLICE_SOULIGNE, n > 0); }
    void AfficheBarre(const char16_t* psz, int n) override { Affiche(psz, SURCHARGEPOLICE_BARRE, n > 0); }
    void SurAnglesRemplis() override { clGetCombo().FixeOffreNonDefini(true); }
    int nLitAttribut() override { return m_nSurcharges; }
    void AjouteTaillesFixes(const char16_t* pszListe) override;
    // Must match the single entry that AjouteTaillesFixes adds.
    int nNbTaillesFixes() const override { return 1; }
    int nGetIndicePolice() const override;
    CXYString sLitTaille(const char16_t* pszListe) override;
    void FixeValeurs(const stETAT& stEtat) override;
    void RemplitTailles(const char16_t* pszTaille, bool bLectureSeule) override;

private:
    static bool bOui(const char16_t* pszListe);
    void Affiche(const char16_t* pszListe, int nSurcharge, bool bValeur) const;
    bool bNomChoisi() const;

    const CXYString m_sNonDefini;
    int m_nSurcharges = 0;
};
