/*
 * Edits a font of which single attributes can be left to the style. The controls hold the choices,
 * and m_nSurcharges holds one bit for each attribute that is overridden. ChargePolice and
 * FixeValeurs go from the mask to the controls; ActualiseSurcharges goes back from the controls to
 * the mask and shades what is inherited. Display and reading both look at the mask, so it must be
 * up to date before either.
 */
#include "styles/dialogs/font_override_control.h"

#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"

namespace {

constexpr const char16_t *TAILLE = u"PoliceTailleSurcharge", *SOULIGNE = u"SouligneSurcharge",
                         *BARRE = u"BarreSurcharge";
constexpr const char16_t *ITALIQUE = u"ItaliqueSurcharge", *GRAS = u"GrasSurcharge";
constexpr int LIGNE_HERITE = 1, LIGNE_OUI = 2, LIGNE_NON = 3;
constexpr UINT IDS_NONDEFINI = 16424;

// Name and size are not in this table because they have no list of inherited, yes and no;
// ActualiseSurcharges notes them apart.
constexpr struct
{
    const char16_t *pszListe, *pszOmbrage;
    int nSurcharge;
} ATTRIBUTS[] = {{GRAS, u"Ombrage_GraissePolice", SURCHARGEPOLICE_GRAS},
                 {ITALIQUE, u"Ombrage_Italique", SURCHARGEPOLICE_ITALIQUE},
                 {SOULIGNE, u"Ombrage_Souligne", SURCHARGEPOLICE_SOULIGNE},
                 {BARRE, u"Ombrage_Barre", SURCHARGEPOLICE_BARRE}};

} // namespace

CChampPoliceSurcharge::CChampPoliceSurcharge()
    : CChampPolice({u"PoliceSurcharge", TAILLE, SOULIGNE, BARRE, ITALIQUE, GRAS}),
      m_sNonDefini(sTexteRessource(IDS_NONDEFINI))
{
}

bool CChampPoliceSurcharge::bOui(const char16_t* pszListe) { return nLitValeurChamp(pszListe) == LIGNE_OUI; }

void CChampPoliceSurcharge::Affiche(const char16_t* pszListe, int nSurcharge, bool bValeur) const
{
    nListeSelectionne(pszListe, !(m_nSurcharges & nSurcharge) ? LIGNE_HERITE : bValeur ? LIGNE_OUI : LIGNE_NON);
}

void CChampPoliceSurcharge::AjouteTaillesFixes(const char16_t* pszListe) { nListeAjoute(pszListe, m_sNonDefini); }

bool CChampPoliceSurcharge::bNomChoisi() const
{
    // The base version is called by name: this class's own calls bNomChoisi and would never come
    // back.
    const int nIndice = CChampPolice::nGetIndicePolice();
    return nIndice >= 0 && !clGetCombo().bEstNonDefini(nIndice);
}

int CChampPoliceSurcharge::nGetIndicePolice() const
{
    return (m_nSurcharges & SURCHARGEPOLICE_NOM) && bNomChoisi() ? CChampPolice::nGetIndicePolice() : -1;
}

CXYString CChampPoliceSurcharge::sLitTaille(const char16_t* pszListe)
{
    const CXYString sTaille = CChampPolice::sLitTaille(pszListe);
    return (m_nSurcharges & SURCHARGEPOLICE_TAILLE) && _wtoi(sTaille) ? sTaille : m_sNonDefini;
}

void CChampPoliceSurcharge::Vide()
{
    clGetCombo().nDeselectionne();
    EcritValeurChamp(TAILLE, u"");
    for (const auto& st : ATTRIBUTS) nListeSelectionne(st.pszListe, LIGNE_HERITE);
}

void CChampPoliceSurcharge::FixeValeurs(const stETAT& stEtat)
{
    // Set first, since Affiche reads the mask to tell inherited from "no".
    m_nSurcharges = stEtat.nAttribut;
    if (m_nSurcharges & SURCHARGEPOLICE_NOM)
        clGetCombo().nSelectionneIndice(stEtat.nIndice);
    else
        clGetCombo().SelectionneNonDefini();
    Affiche(SOULIGNE, SURCHARGEPOLICE_SOULIGNE, stEtat.nSouligne == 1);
    Affiche(BARRE, SURCHARGEPOLICE_BARRE, stEtat.nBarre == 1);
    Affiche(GRAS, SURCHARGEPOLICE_GRAS, stEtat.nGras == 1);
    Affiche(ITALIQUE, SURCHARGEPOLICE_ITALIQUE, stEtat.nItalique == 1);
}

void CChampPoliceSurcharge::RemplitTailles(const char16_t* pszTaille, bool bLectureSeule)
{
    RemplitListeTailles(m_nSurcharges & SURCHARGEPOLICE_TAILLE ? pszTaille : nullptr, !bLectureSeule);
    ActualiseSurcharges();
}

void CChampPoliceSurcharge::ChargePolice(const LOGFONTW& stPolice, int nSurcharges)
{
    m_nSurcharges = nSurcharges;
    AfficheLogFont(stPolice);
    // Name and size do not go through Affiche, so their inherited state is put back after
    // AfficheLogFont.
    if (!(nSurcharges & SURCHARGEPOLICE_NOM)) clGetCombo().SelectionneNonDefini();
    if (!(nSurcharges & SURCHARGEPOLICE_TAILLE)) nListeSelectionne(TAILLE, LIGNE_HERITE);
    ActualiseSurcharges();
}

void CChampPoliceSurcharge::ActualiseSurcharges()
{
    m_nSurcharges = 0;
    const auto Note = [this](bool bSurcharge, int nSurcharge, const char16_t* pszOmbrage) {
        if (bSurcharge) m_nSurcharges |= nSurcharge;
        AfficheMasqueChamp(pszOmbrage, !bSurcharge);
    };
    // "No" is an override, too: bold on row 3 sets 0x2, and with a size of 12 the mask becomes
    // 0x22.
    for (const auto& st : ATTRIBUTS) Note(nLitValeurChamp(st.pszListe) > LIGNE_HERITE, st.nSurcharge, st.pszOmbrage);
    Note(bNomChoisi(), SURCHARGEPOLICE_NOM, u"Ombrage_NomPolice");
    // The base reading is needed: the mask was cleared above, so this class's own sLitTaille would
    // return m_sNonDefini whatever the size.
    Note(_wtoi(CChampPolice::sLitTaille(TAILLE)) != 0, SURCHARGEPOLICE_TAILLE, u"Ombrage_TaillePolice");
}
