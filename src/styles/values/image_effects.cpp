/*
 * Implements the effects as tables of typed parameters, each with one filter call. CEffetBase
 * keeps the values as doubles and uses the kind in the table to read and write them as XML or
 * through the dialog. When an effect is applied, the base gets the filter from the image by its
 * code and hands it to the derived class's Filtre, which passes the values on. A parameter's row
 * is also its index in m_tabValeurs, so tables, constructors and Filtre must agree.
 */
#include "styles/values/image_effects.h"

#include "base/text/text_coding.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/tools/xml_element.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <string>

namespace {

// Codes for GetFiltre. Number 3 is used by the blend in CManagerImageEffet::pGenereTransition.
enum
{
    FILTRE_SYMETRIE = 1,
    FILTRE_TSL = 2,
    FILTRE_INCRUSTATION = 4,
    FILTRE_OMBRE = 5,
    FILTRE_CONTOUR = 6
};

// clGetCouleur reads index 0 and fGetOpacite index 1, so colour must stay the first row and
// opacity the second. No table may have more than three rows, the size of m_tabValeurs. Effects
// keep a span on these tables, not a copy.
constexpr stPARAMETREEFFET CONTOUR[] = {{"Couleur", eVALEUREFFET::COULEUR, 0}, {"Epaisseur", eVALEUREFFET::ENTIER, 3}};
constexpr stPARAMETREEFFET VOILE[] = {{"Couleur", eVALEUREFFET::COULEUR, 0}, {"Opacite", eVALEUREFFET::OPACITE, 0}};
constexpr stPARAMETREEFFET SYMETRIE[] = {{"Vertical", eVALEUREFFET::BOOLEEN, 0}};
constexpr stPARAMETREEFFET TSL[] = {{"Teinte", eVALEUREFFET::ENTIER, 0},
                                    {"Saturation", eVALEUREFFET::ENTIER, 0},
                                    {"Luminosite", eVALEUREFFET::ENTIER, 0}};

constexpr const char* CHAMP_SENS = "SEL_SensSymetrie%s";
constexpr int SENS_HORIZONTAL = 1, SENS_VERTICAL = 2;

// Two of the filters take blue in the low byte.
DWORD nBleuRouge(COLORREF cl) { return GetBValue(cl) | GetGValue(cl) << 8 | GetRValue(cl) << 16; }

double dDepuisTexte(const char* psz, eVALEUREFFET eGenre)
{
    if (eGenre == eVALEUREFFET::OPACITE) return rTexteVersReelA(psz);
    // Text that doesn't begin with a number gives 0, and "12px" gives 12. For a boolean, any
    // number but 0 counts as 1.
    const int n = static_cast<int>(std::strtol(psz, nullptr, 10));
    return eGenre == eVALEUREFFET::BOOLEEN ? n != 0 : n;
}

// Cut, not rounded; but 0.29, which is a little less in binary, is 29.
int nPourCent(double d) { return static_cast<int>(std::clamp(d * 100 + std::copysign(1e-6, d), -1e9, 1e9)); }

std::string sVersTexte(double d, eVALEUREFFET eGenre)
{
    // Colours are written as decimal numbers: 0x00C4FD becomes "50429". An opacity gets six
    // decimals, so 0.35 becomes "0.350000".
    return eGenre == eVALEUREFFET::OPACITE ? std::to_string(d) : std::to_string(static_cast<long long>(d));
}

} // namespace

CTReference<IImagePeinture> pclAppliqueEffets(const CListeEffets& tabEffets, CTReference<IImagePeinture> clImage)
{
    // Each effect works on the result of the one before, so order matters. An empty list gives the
    // image back as it is.
    for (const auto& clEffet : tabEffets) clImage = clEffet->pclApplique(clImage);
    return clImage;
}

CEffetBase::CEffetBase(const char* pszNom, std::span<const stPARAMETREEFFET> tabParametres, int nCodeFiltre,
                       bool bOptionFiltre)
    : m_bOptionFiltre(bOptionFiltre), m_pszNom(pszNom), m_tabParametres(tabParametres), m_nCodeFiltre(nCodeFiltre)
{
    // The name and the table are kept by address and must outlive the effect. Places in
    // m_tabValeurs beyond the table stay 0.
    for (size_t i = 0; i < tabParametres.size(); ++i) m_tabValeurs[i] = tabParametres[i].dDefaut;
}

void CEffetBase::Lit(const IElementXML& clElement)
{
    for (size_t i = 0; i < m_tabParametres.size(); ++i) {
        const stPARAMETREEFFET& st = m_tabParametres[i];
        const char* pszValeur = clElement.pszGetAttribut(st.pszAttribut);
        // A missing attribute goes back to its default, so nothing of the earlier values survives
        // a call.
        m_tabValeurs[i] = pszValeur ? dDepuisTexte(pszValeur, st.eGenre) : st.dDefaut;
    }
}

void CEffetBase::Ecrit(IElementXML& clParent) const
{
    const auto clElement = clParent.pAjouteEnfant(m_pszNom);
    if (!clElement) return;
    for (size_t i = 0; i < m_tabParametres.size(); ++i) {
        const stPARAMETREEFFET& st = m_tabParametres[i];
        clElement->FixeAttribut(st.pszAttribut, sVersTexte(m_tabValeurs[i], st.eGenre).c_str());
    }
}

CTReference<IImagePeinture> CEffetBase::pclApplique(const CTReference<IImagePeinture>& clImage) const
{
    // The image must not be null. If it offers no such filter, the effect is passed over and the
    // image comes back unchanged, without any sign of failure.
    if (const auto clFiltre = CTReference<IFiltreImage>::Adopte(clImage->GetFiltre(m_nCodeFiltre))) Filtre(*clFiltre);
    return clImage;
}

// ---- Dialog --------------------------------------------------------------------------------------------------------

std::u16string sChampEffet(const char* pszModele, const char* pszEffet, int nEtat)
{
    // The state number goes after the formatted text: "%s_Couleur", "Ombre" and 3 give
    // "Ombre_Couleur3". The characters are widened one by one, which is right for ASCII names
    // only.
    const std::string s = sFormate(pszModele, pszEffet) + std::to_string(nEtat);
    return {s.begin(), s.end()};
}

// The names of the controls follow those of the parameters.
void CEffetBase::RemplitDialogue(int nEtat) const
{
    const std::u16string sCase = sChampEffet("INT_%s", m_pszNom, nEtat);
    // This undoes, for an effect that is present, the unticking and disabling that
    // CCategorieEffet::RemplitDialogue has just done, so it must run after it.
    EcritValeurChampEntier(sCase.c_str(), 1);
    ActiveChamp(sCase.c_str());
    ActiveChamp(sChampEffet("GP_%s", m_pszNom, nEtat).c_str());
    for (size_t i = 0; i < m_tabParametres.size(); ++i) {
        const stPARAMETREEFFET& st = m_tabParametres[i];
        if (st.eGenre == eVALEUREFFET::COULEUR) {
            EcritPropChamp(sChampEffet("%s_Couleur", m_pszNom, nEtat).c_str(), PROP_COULEURFOND,
                           nGetValeur(static_cast<int>(i)));
        } else if (st.eGenre == eVALEUREFFET::BOOLEEN) {
            // This control's name holds no effect name, so just one effect can have a boolean
            // parameter in this dialog.
            EcritValeurChampEntier(sChampEffet(CHAMP_SENS, "", nEtat).c_str(),
                                   m_tabValeurs[i] != 0 ? SENS_VERTICAL : SENS_HORIZONTAL);
        } else {
            // Opacity is shown in percent, so 0.35 appears as 35.
            const int n =
                st.eGenre == eVALEUREFFET::OPACITE ? nPourCent(m_tabValeurs[i]) : nGetValeur(static_cast<int>(i));
            for (const char* pszGenre : {"SAI_%s_", "POT_%s_"}) { // a field, and maybe a slider beside it
                const std::u16string sChamp =
                    sChampEffet((std::string(pszGenre) + st.pszAttribut).c_str(), m_pszNom, nEtat);
                if (bChampExiste(sChamp.c_str())) EcritValeurChampEntier(sChamp.c_str(), n);
            }
        }
    }
}

void CEffetBase::LitDialogue(int nEtat)
{
    for (size_t i = 0; i < m_tabParametres.size(); ++i) {
        const stPARAMETREEFFET& st = m_tabParametres[i];
        if (st.eGenre == eVALEUREFFET::COULEUR) {
            // Unsigned, so that a colour with its top bit set isn't kept as a negative double,
            // which clGetCouleur couldn't convert properly.
            m_tabValeurs[i] = static_cast<DWORD>(
                nLitPropEntierChamp(sChampEffet("%s_Couleur", m_pszNom, nEtat).c_str(), PROP_COULEURFOND));
        } else if (st.eGenre == eVALEUREFFET::BOOLEEN) {
            m_tabValeurs[i] = nLitValeurChamp(sChampEffet(CHAMP_SENS, "", nEtat).c_str()) == SENS_VERTICAL;
        } else {
            // The field alone is read; the slider that RemplitDialogue may also fill plays no part
            // here.
            const int n = nLitValeurChamp(
                sChampEffet((std::string("SAI_%s_") + st.pszAttribut).c_str(), m_pszNom, nEtat).c_str());
            // Dividing by 100.0 and not 100 keeps the fraction: 35 gives 0.35, where whole numbers
            // would give 0.
            m_tabValeurs[i] = st.eGenre == eVALEUREFFET::OPACITE ? n / 100.0 : n;
        }
    }
}

// ---- The five kinds ------------------------------------------------------------------------------------------------

EffetContour::EffetContour(bool bOptionFiltre) : CEffetBase("Contour", CONTOUR, FILTRE_CONTOUR, bOptionFiltre) {}
EffetContour::EffetContour(COLORREF cl, int nEpaisseur, bool bOptionFiltre) : EffetContour(bOptionFiltre)
{
    // Replaces the table's defaults set by the other constructor; the unused third value becomes
    // 0.
    m_tabValeurs = {static_cast<double>(cl), static_cast<double>(nEpaisseur)};
}
void EffetContour::Filtre(IFiltreImage& clFiltre) const
{
    // The contour filter takes red and blue swapped: 0x00C4FD is passed as 0xFDC400.
    clFiltre.AppliqueContour(nBleuRouge(clGetCouleur()), nGetValeur(1), m_bOptionFiltre);
}

EffetIncrustation::EffetIncrustation(bool bOptionFiltre)
    : CEffetBase("Incrustation", VOILE, FILTRE_INCRUSTATION, bOptionFiltre)
{
}
EffetIncrustation::EffetIncrustation(COLORREF cl, double dOpacite, bool bOptionFiltre)
    : EffetIncrustation(bOptionFiltre)
{
    m_tabValeurs = {static_cast<double>(cl), dOpacite};
}
void EffetIncrustation::Filtre(IFiltreImage& clFiltre) const
{
    // Unlike the contour and the shadow, this filter takes the COLORREF as it is.
    clFiltre.AppliqueIncrustation(clGetCouleur(), fGetOpacite(), m_bOptionFiltre);
}

EffetOmbre::EffetOmbre(bool bOptionFiltre) : CEffetBase("Ombre", VOILE, FILTRE_OMBRE, bOptionFiltre) {}
EffetOmbre::EffetOmbre(COLORREF cl, double dOpacite, bool bOptionFiltre) : EffetOmbre(bOptionFiltre)
{
    m_tabValeurs = {static_cast<double>(cl), dOpacite};
}
void EffetOmbre::Filtre(IFiltreImage& clFiltre) const
{
    constexpr DWORD OPAQUE_TOTAL = 0xFF000000;
    // The swapped colour also needs a full high byte, so black is passed as 0xFF000000. The
    // strength of the shadow goes separately, as the opacity.
    clFiltre.AppliqueOmbre(nBleuRouge(clGetCouleur()) | OPAQUE_TOTAL, fGetOpacite(), m_bOptionFiltre);
}

EffetSymetrie::EffetSymetrie(bool bVerticale) : CEffetBase("Symetrie", SYMETRIE, FILTRE_SYMETRIE)
{
    m_tabValeurs[0] = bVerticale;
}
void EffetSymetrie::Filtre(IFiltreImage& clFiltre) const
{
    // These numbers run the opposite way to SENS_HORIZONTAL and SENS_VERTICAL of the dialog, where
    // 1 is horizontal. The stored boolean stands between the two, so neither pair may be used for
    // the other.
    constexpr int VERTICALE = 1, HORIZONTALE = 2;
    clFiltre.AppliqueSymetrie(nGetValeur(0) ? VERTICALE : HORIZONTALE);
}

EffetTSL::EffetTSL(int nTeinte, int nSaturation, int nLuminosite) : CEffetBase("TSL", TSL, FILTRE_TSL)
{
    m_tabValeurs = {static_cast<double>(nTeinte), static_cast<double>(nSaturation), static_cast<double>(nLuminosite)};
}
void EffetTSL::Filtre(IFiltreImage& clFiltre) const
{
    // The order is that of the TSL table: hue, saturation, lightness.
    clFiltre.AppliqueTSL(nGetValeur(0), nGetValeur(1), nGetValeur(2));
}
