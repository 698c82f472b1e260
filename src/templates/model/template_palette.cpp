/*
 * Derives a sheet's palette from its background, a fixed set of its styles and its series colours,
 * and carries series colours between sheets and elements. The palette is worked out when it is
 * asked for and kept until InvalidePalette, which a change of the series colours calls. Elements
 * hold their series colours as a block of bytes in their looks, and writing goes through reading
 * so that the colours not replaced are kept.
 */
#include "templates/model/template_palette.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/growable_buffer.h"
#include "base/text/dates_and_colours.h"
#include "elements/base/control_element.h"
#include "elements/looks/style_values.h"
#include "platform/live/interface/series_defaults.h"
#include "platform/live/interface/style_places.h"
#include "styles/values/colour_palette.h"
#include "styles/values/style_access.h"
#include "templates/model/style_sheet_file.h"

#include <algorithm>

namespace {
// Owns a copy of the colours, so later changes to the sheet don't reach it. An index out of range
// throws, through at().
class CPaletteDonneCouleurImpl final : public CImplAddRefRelease<IPaletteDonneCouleur>
{
public:
    explicit CPaletteDonneCouleurImpl(std::span<const COLORREF> tab) : m_tabCouleurs(tab.begin(), tab.end()) {}
    int nGetNbCouleurs() const override { return static_cast<int>(m_tabCouleurs.size()); }
    COLORREF nGetCouleur(int nIndice) const override { return m_tabCouleurs.at(nIndice); }

private:
    const std::vector<COLORREF> m_tabCouleurs;
};

// Where the colour of a role comes from. Of two rows for one role the first that the sheet has counts.
struct stSOURCE
{
    int nRole;
    int nType;
    const char16_t* pszStyle;
    DWORD dwPropriete;
};
// Rows for the same role must stay next to each other, because CalculePalette remembers only the
// last role that it set. Rows for the same style are best kept together too, so that one sample
// field serves them all.
constexpr stSOURCE s_tabSources[] = {
    {1, TYPE_LISTE, u"LISTE_SansLib", 0x5029},
    {5, TYPE_LISTE, u"LISTE_SansLib", 0xB029},
    {15, TYPE_LISTE, u"Liste_SansLib", 0xB00A},
    {21, TYPE_LIBELLE, u"LIB_Interne_Leger", 0x2029},
    {8, TYPE_LIBELLE, u"LIB_Attention", 0x2029},
    {6, TYPE_LIBELLE, u"Lib_FondCouleur_Clair", 0x2029},
    {7, TYPE_LIBELLE, u"LIB_FondCouleur_Sombre", 0x2029},
    {19, TYPE_LIBELLE, u"Lib_Selecteur_Titre", 0x100A},
    {44, TYPE_LIBELLE, u"Lib_Leger", 0x100A},
    {11, TYPE_LIBELLE, u"Lib_Titre_Gras", 0x100A},
    {11, TYPE_LIBELLE, u"Lib_Titre-Fenetre", 0x100A},
    {12, TYPE_LIBELLE, u"Lib_Section", 0x100A},
    {18, TYPE_LIBELLE, u"Lib_Negatif", 0x100A},
    {10, TYPE_SAISIE, u"SAI_Simple", 0x100A},
    {13, TYPE_SAISIE, u"SAI_Simple", 0x400A},
    {16, TYPE_SAISIE, u"SAI_Simple", 0x2027},
    {3, TYPE_SAISIE, u"SAI_Simple", 0x5029},
    {81, TYPE_SAISIE, u"SAI_Simple", 0x5027},
    {14, TYPE_BOUTON, u"Btn_Lien_Simple", 0x100A},
    {20, TYPE_BOUTON, u"Btn_Simple", 0x100A},
    {2, TYPE_BOUTON, u"Btn_Simple", 0x2029},
    {72, TYPE_BOUTON, u"Btn_Simple", 0x2027},
    {73, TYPE_INTERRUPTEUR, u"INT_Simple", 0x9027},
    {56, TYPE_CALENDRIER, u"CAL_Simple", 0x2600A},
};

void FixeRole(CPaletteCouleur& clPalette, int nRole, COLORREF cl)
{
    stREFCOULEUR stReference = clPalette.pAjouteCouleur(nRole);
    clPalette.FixeCouleur(stReference, cl);
}

CTReference<IBlocStyle> clGetBlocSeries(const CEBase& clElement)
{
    if (!bACouleursSerie(clElement)) return nullptr;
    return CTReference<IBlocStyle>::Adopte(
        clElement.pGetObjetChamp()->pGetBloc(PARTIE_DIVERS, ATTRIBUT_COULEURSSERIES));
}
} // namespace

// ---- Palette --------------------------------------------------------------------------------------------------------

void CGabaritFile::CalculePalette()
{
    constexpr int INDICE_FOND = 3, ROLE_FOND = 0, PREMIER_ROLE_SERIE = 123, TROP_PEU = 10;
    // The flag falls before the work starts, so a null result is remembered as well: a sheet with
    // too few styles isn't searched again until InvalidePalette.
    if (!std::exchange(m_bPalettePerimee, false)) return;
    m_clPalette = clCreeCompte<CPaletteCouleur>();
    m_clPalette->m_sNom = m_sChemin;
    FixeRole(*m_clPalette, ROLE_FOND, GetPropriete(INDICE_FOND).nVersEntier());

    const CGabaritChamp* pclMontre = nullptr;
    std::unique_ptr<CEChamp> pclChamp;
    int nDernierRole = ROLE_FOND;
    for (const stSOURCE& st : s_tabSources) {
        const CGabaritChamp* pclStyle = pGetGabaritParNom(st.pszStyle);
        // The role is noted only once its colour was set. For role 11, "Lib_Titre-Fenetre" is
        // therefore tried when "Lib_Titre_Gras" is missing, has another type or gives no colour,
        // and skipped otherwise.
        if (st.nRole == nDernierRole || !pclStyle || pclStyle->nType != st.nType) continue;
        // Properties are read from a field made from the style. It is made anew only when the
        // style changes, so the successive "Btn_Simple" rows share one; if it can't be made, they
        // are all passed over.
        if (std::exchange(pclMontre, pclStyle) != pclStyle) pclChamp = pclStyle->pCreeChamp();
        CAny clCouleur;
        if (!pclChamp || !bLitProprieteStyleChamp(*pclChamp, st.dwPropriete, clCouleur)) continue;
        FixeRole(*m_clPalette, nDernierRole = st.nRole, nResoutCouleur(clCouleur.nVersEntierNonSigne()));
    }
    // Checked before the series colours are added, as these would lift the count of a sheet that
    // lacks the styles. The background is already in.
    if (m_clPalette->nGetNbCouleurs() <= TROP_PEU) {
        m_clPalette = nullptr;
        return;
    }
    // Series colours take the roles from 123 on, so the third gets 125. Those beyond the number of
    // default colours are left out, and a sheet without its own adds none.
    for (int i = 0; i < std::min(std::ssize(m_tabCouleursSerie), std::ssize(COULEURS_SERIES_DEFAUT)); ++i)
        FixeRole(*m_clPalette, PREMIER_ROLE_SERIE + i, m_tabCouleursSerie[i]);
}

CTReference<CPaletteCouleur> CGabaritFile::pGetPalette(int nSelecteur)
{
    if (nSelecteur != 0) return nullptr;
    CalculePalette();
    return m_clPalette;
}

CXYString CGabaritFile::sGetNomPalette() { return m_clPalette ? m_clPalette->m_sNom : CXYString(); }

void CGabaritFile::InvalidePalette()
{
    // Palettes handed out earlier keep their old colours, since CalculePalette builds a new object
    // instead of changing this one.
    m_clPalette = nullptr;
    m_bPalettePerimee = true;
}

// ---- Series colours -------------------------------------------------------------------------------------------------

std::span<const COLORREF> tabGetCouleursSerieDefaut() { return COULEURS_SERIES_DEFAUT; }

CTReference<IPaletteDonneCouleur> pCreePaletteDonneCouleurDefaut()
{
    return clCreeCompte<CPaletteDonneCouleurImpl>(tabGetCouleursSerieDefaut());
}

CTReference<IPaletteDonneCouleur> CGabaritFile::pCreePaletteDonneCouleur(bool bDefautsPermis) const
{
    // The defaults stand in only if the caller permits them and the sheet has no series colours of
    // its own.
    if (bDefautsPermis && m_tabCouleursSerie.empty()) return pCreePaletteDonneCouleurDefaut();
    return clCreeCompte<CPaletteDonneCouleurImpl>(tabGetCouleursSerie());
}

void CGabaritFile::FixeCouleursSerie(std::vector<COLORREF> tabCouleurs)
{
    m_tabCouleursSerie = std::move(tabCouleurs);
    // The palette contains these colours too, so it must be worked out again.
    InvalidePalette();
}

// A sheet without series colours leaves the element as it is, because EcritCouleursSerie does
// nothing with an empty list.
void CGabaritFile::AppliqueCouleursSerie(CEBase& clElement) const { EcritCouleursSerie(clElement, m_tabCouleursSerie); }

bool bACouleursSerie(const CEBase& clElement)
{
    // Tables have them for Gantt columns, which may come later.
    static constexpr int s_tabTypes[] = {TYPE_GRAPHE,   TYPE_TREEMAP, TYPE_AGENDA, TYPE_PLANNING,
                                         TYPE_TIMELINE, TYPE_GANTT,   TYPE_TABLE,  TYPE_TABLEHIERARCHIQUE};
    return clElement.pGetObjetChamp() &&
           (clElement.pCastCEFenetre() || std::ranges::count(s_tabTypes, clElement.nGetTypeElement()) > 0);
}

std::vector<COLORREF> tabLitCouleursSerie(const CEBase& clElement)
{
    CSimpleBuffer clOctets;
    if (const auto clBloc = clGetBlocSeries(clElement)) clBloc->Lit(clOctets);
    OnStack<CKXBufferOwnerMemory> clLecture(clOctets.pGetDonnees(), clOctets.nGetTaille());
    // Four bytes make a colour, so a block of 12 bytes gives 3, and bytes left over at the end are
    // ignored. Without a block the buffer stays empty and so does the result.
    std::vector<COLORREF> tabCouleurs(clOctets.nGetTaille() / sizeof(COLORREF));
    for (COLORREF& cl : tabCouleurs) clLecture.LitEntier(cl);
    return tabCouleurs;
}

void EcritCouleursSerie(CEBase& clElement, std::span<const COLORREF> tabCouleurs)
{
    const auto clBloc = tabCouleurs.empty() ? nullptr : clGetBlocSeries(clElement);
    if (!clBloc) return;
    std::vector<COLORREF> tabToutes = tabLitCouleursSerie(clElement);
    // Only ever grows the list: 3 colours given to an element with 5 replace the first three, and
    // 8 given to it make 8. The zeros that growing adds are all overwritten by the copy.
    tabToutes.resize(std::max(tabToutes.size(), tabCouleurs.size()));
    std::ranges::copy(tabCouleurs, tabToutes.begin());
    OnStack<CKXBuffer> clEcriture;
    for (const COLORREF cl : tabToutes) clEcriture.EcritEntier(cl);
    CSimpleBuffer clOctets;
    clOctets.Copie(clEcriture.pGetDonnees(), clEcriture.nGetTailleActuelle());
    clBloc->Ecrit(clOctets);
    constexpr int COULEURS_DES_LOOKS = 3; // else they wouldn't be seen
    if (!clElement.pCastCEFenetre())
        EcritStyle(*clElement.pGetObjetChamp(), {PARTIE_DIVERS, ATTRIBUT_MODECOULEURSERIES}, COULEURS_DES_LOOKS);
}
