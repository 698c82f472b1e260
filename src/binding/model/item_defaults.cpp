/*
 * Turns the description of an item into the settings of a control or table column.
 * RemplitDepuisRubrique gathers the description, and the MASQUES table, searched by type, supplies
 * input type, mask, stored format and size. AppliqueDescriptionRubrique is the widest entry: it
 * writes the caption and, for edit content, goes on to AppliqueMasqueSaisie, which calls
 * AppliqueTypeSource. The mask and size functions only compute, so they also serve without writing
 * to the control. A type that isn't in the table leaves the input settings as they are.
 */
#include "binding/model/item_defaults.h"

#include "binding/model/item_control_types.h"
#include "binding/model/live_data.h"
#include "binding/model/live_values.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/controls/input/selector_base.h"
#include "elements/looks/copied_looks.h"
#include "elements/properties/mask_catalogue.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/project/database.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <array>
#include <cstring>

namespace {
constexpr int RUBRIQUE_DATE = 14;
constexpr int SANS_SIGNE[] = {36, 9, 26, 27}, AUTOMATIQUES[] = {24, 38}, MEMOS[] = {29, 40}, UNICODES[] = {39, 40};

// Below this value nMasque is written as a number, from it on it is the identifier of a resource
// text: type 44 gives the number 79, type 37 loads text 3747.
constexpr int PREMIER_TEXTE = 83; // masks below are codes
struct stMASQUETYPE
{
    int nType;
    int nTaille; // -1: the item's
    int nCategorie = SAISIE_TEXTE;
    int nMasque = 0;
    // Resource text of the stored format; 0 means that the type has none.
    int nFormat = 0;
    const char16_t* pszRouleau = nullptr; // the mask on platforms that offer pickers
};
// Each type has one row, as the search stops at the first match. Omitted fields mean text input,
// mask 0, no stored format and no picker.
constexpr stMASQUETYPE MASQUES[] = {
    {2, -1},
    {37, 0, SAISIE_NUMERIQUE, 3747},
    {4, 0, SAISIE_NUMERIQUE, 3757},
    {3, 0, SAISIE_NUMERIQUE, 3765},
    {5, 0, SAISIE_NUMERIQUE, 3783},
    {25, 0, SAISIE_NUMERIQUE, 4392},
    {36, 0, SAISIE_NUMERIQUE, 3755},
    {9, 0, SAISIE_NUMERIQUE, 3763},
    {26, 0, SAISIE_NUMERIQUE, 3781},
    {27, 0, SAISIE_NUMERIQUE, 4392},
    {38, 0, SAISIE_NUMERIQUE, 3781},
    {24, 0, SAISIE_NUMERIQUE, 4392},
    {6, 0, SAISIE_NUMERIQUE, 3803},
    {7, 0, SAISIE_NUMERIQUE, 4393},
    {41, 0, SAISIE_MONETAIRE, 4393},
    {17, 0, SAISIE_MONETAIREEURO, 12206},
    {11, 0, SAISIE_HEURE, 3816, 7346, u"UseDatePickerTimeMask"},
    {14, 0, SAISIE_DATE, 5466, 7339, u"UseDatePickerDateMask"},
    {34, 0, SAISIE_DATE, 5466, 7354, u"UseDatePickerDateTimeMask"},
    {35, 0, SAISIE_DUREE, 13621, 13681, u"UseDatePickerDurationMask"},
    {29, 0},
    {30, 0},
    {39, -1},
    {40, 0},
    {44, 0, SAISIE_TEXTE, 79},
    {45, 0, SAISIE_TEXTE, 81},
};

const stMASQUETYPE* pstGetMasque(int nType)
{
    const stMASQUETYPE* pst = std::ranges::find(MASQUES, nType, &stMASQUETYPE::nType);
    return pst == std::end(MASQUES) ? nullptr : pst;
}

bool bParmi(std::span<const int> tabTypes, int nType) { return std::ranges::count(tabTypes, nType); }

// "." and "," become the separators of the project.
CAny clMasqueNumerique(std::u16string sMasque)
{
    char16_t cDecimal, cMilliers;
    g_pclPasserelle->GetSeparateurs(cDecimal, cMilliers);
    // One pass over the characters, so that exchanging the two separators can't convert one twice.
    // With a space for thousands and a point for decimals, "9.999,99" becomes "9 999.99".
    for (char16_t& c : sMasque) c = c == u',' ? cDecimal : c == u'.' ? cMilliers : c;
    // A separator may be a null character; left in, it would end the mask early when it is read
    // through c_str().
    std::erase(sMasque, u'\0');
    return CAny(sMasque.c_str());
}

// Digits in groups of three, whatever separators the project has.
std::u16string sMasqueChiffres(const stDescriptionRubrique& st)
{
    std::u16string sMasque = bParmi(SANS_SIGNE, st.nType) ? u"" : u"+";
    // i counts the digits still to come, and a space goes in where that is a multiple of three.
    // Five whole digits and two decimals of a signed type give "+99 999,99".
    for (int i = st.nEntiers - 1; i >= 0; --i) sMasque += i > 0 && i % 3 == 0 ? u"9 " : u"9";
    if (st.nDecimales > 0) sMasque += u',' + std::u16string(st.nDecimales, u'9');
    return sMasque;
}

bool bAvecRouleau(const stMASQUETYPE& st, const CEBase& clElement)
{
    const CFenPlateformeBase* pclPlateforme = clElement.pGetPlateformeElement();
    // The type needs a picker mask, the element must be an edit control, and its platform must
    // offer pickers; otherwise the usual mask is used.
    return st.pszRouleau && clElement.pCastCEChampSaisie() && pclPlateforme && pclPlateforme->bProposeRouleaux();
}

// Makes one box for each element of the item, and no others; the boxes have the caption.
void RemplitCases(const stDescriptionRubrique& st, CEChampSelecteurInterrupteurBase& clCases)
{
    // A dimension of 0 still gives one box.
    const int nCases = std::max(1, st.nDimension);
    // Two line breaks stand between neighbouring empty texts: three boxes take four of them.
    clCases.RemplitOptionsDepuisTexte(std::u16string(2 * (nCases - 1), u'\n').c_str(), 0, true);
    for (int i = 0; i < nCases; ++i) {
        // Makes sure that the child written to below exists, even if the text gave fewer options.
        if (!clCases.pGetEnfant(i)) clCases.pInsereOption(i);
        // Only an array numbers its boxes, from 1; a single box has the plain caption.
        const CXYString sTexte =
            st.nDimension > 1 ? CXYString(sChaineFormatee(u"%s (%d)", st.sLibelle.sGetChaine(), i + 1)) : st.sLibelle;
        clCases.pGetEnfantBase(i)->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sTexte.sGetChaine()));
    }
    clCases.bEcritPropTousAgencements(PROP_LIBELLE, CAny(u""));
    if (clCases.pGetObjetLibelle()) clCases.pGetObjetLibelle()->FixeAffiche(false);
}

void MontreImageReduite(CEBase& clElement)
{
    constexpr WORD REDUITE = 10;
    CAny clValeur;
    CXYBuffer clOptions;
    // Zeroed first, so that options that are empty or shorter than the full size end in zeros.
    std::array<BYTE, TAILLE_OPTIONSIMAGE> tab{};
    if (!clElement.LitPropElement(PROP_ATTOPTIONIMAGE, clValeur)) return;
    // Keeps the existing options but copies no more than the array holds.
    if (clValeur.nLitBinaire(&clOptions) == ANY_OK && !clOptions.bEstVide())
        std::memcpy(tab.data(), clOptions.pGetDonnees(), std::min<std::size_t>(tab.size(), clOptions.nGetLongueur()));
    // The mode fills the first two bytes, low byte first; the other options stay as they were
    // read.
    tab[0] = LOBYTE(REDUITE);
    tab[1] = HIBYTE(REDUITE);
    clValeur.FixeBuffer(tab.data(), TAILLE_OPTIONSIMAGE);
    clElement.bEcritProp(PROP_ATTOPTIONIMAGE, clValeur);
}

void PasseEnMemo(CEBase& clElement)
{
    constexpr int LIGNES = 6, JAMAIS = 2;
    constexpr std::pair<int, int> VALEURS[] = {{PROP_MULTILIGNE, 1},
                                               {PROP_ATTMODEASCVERT, 0},
                                               {PROP_ATTMODEASCHORIZ, JAMAIS},
                                               {PROP_ATTDEFILEMENTV, 1},
                                               {PROP_ATTDEFILEMENTH, 0}};
    for (const auto& [nId, nValeur] : VALEURS) clElement.bEcritProp(nId, nValeur);
    // The new height is relative to the present one: 20 becomes 120, and a second call would make
    // it 720. Hence this is for a control that still has the height of one line.
    const SIZE taille = clElement.GetTaille();
    // A column isn't resized, since its height isn't its own to set.
    if (clElement.bEstChamp()) clElement.ModifieTaille({taille.cx, LIGNES * taille.cy}, false);
}
} // namespace

stDescriptionRubrique RemplitDepuisRubrique(IRubriqueGenerique& clRubrique)
{
    const CXYString sLibelle = clRubrique.sGetLibelle();
    const stFORMATRUBRIQUE stFormat = clRubrique.stGetFormat();
    // The values are matched by position, so their order must follow the fields of
    // stDescriptionRubrique. An item without a caption is shown under its name.
    return {clRubrique.nGetType(),     stFormat.nTaille,       sLibelle.bEstVide() ? clRubrique.sGetNom() : sLibelle,
            stFormat.nEntiers,         stFormat.nDecimales,    clRubrique.nGetDimension(),
            nGetGenreMemo(clRubrique), clRubrique.sGetFormat()};
}

int nGetCategorieType(int nType, int& nTaille)
{
    const stMASQUETYPE* pst = pstGetMasque(nType);
    // -1 here means either an unknown type or the item's own size; only the returned category
    // tells them apart.
    nTaille = pst ? pst->nTaille : -1;
    return pst ? pst->nCategorie : -1;
}

int nGetIdFormatMemoriseType(int nType)
{
    const stMASQUETYPE* pst = pstGetMasque(nType);
    return pst ? pst->nFormat : -1;
}

bool bGetMasqueDefautType(int nType, const CEBase& clElement, CAny& clMasque)
{
    const stMASQUETYPE* pst = pstGetMasque(nType);
    // The order matters: numeric codes aren't resource identifiers and must be sorted out first,
    // then a picker mask takes precedence over the text. Only masks of numbers have their
    // separators exchanged, since points and commas in others are literal.
    if (!pst || pst->nMasque < PREMIER_TEXTE)
        clMasque = CAny(pst ? pst->nMasque : -1);
    else if (bAvecRouleau(*pst, clElement))
        clMasque = CAny(pst->pszRouleau);
    else if (const CXYString sMasque = sTexteRessource(pst->nMasque); bSaisieNumerique(pst->nCategorie))
        clMasque = clMasqueNumerique(sMasque.sGetChaine());
    else
        clMasque = CAny(sMasque.sGetChaine());
    return pst;
}

CAny clMasqueSource(const stDescriptionRubrique& stRubrique, const CEBase& clElement)
{
    int nTaille;
    const int nCategorie = nGetCategorieType(stRubrique.nType, nTaille);
    const stMASQUETYPE* pst = pstGetMasque(stRubrique.nType);
    const CXYString& sMasque = stRubrique.sMasque; // of a former type, it may show nothing
    // The item's own mask comes first, but only if the input type accepts it and no picker
    // replaces it. A refused mask falls through to the digits, then to the default of the type.
    if (!sMasque.bEstVide() && !nRefusMasque(nCategorie, sMasque.sGetChaine()) &&
        !(pst && bAvecRouleau(*pst, clElement)))
        return CAny(sMasque.sGetChaine());
    // Needs a known number of whole digits. SAISIE_MONETAIREEURO is left out and keeps the default
    // mask of its type.
    if (stRubrique.nEntiers > 0 && (nCategorie == SAISIE_NUMERIQUE || nCategorie == SAISIE_MONETAIRE))
        return CAny(sMasqueChiffres(stRubrique).c_str());
    CAny clMasque;
    bGetMasqueDefautType(stRubrique.nType, clElement, clMasque);
    return clMasque;
}

CXYString sMasqueLie(const CEBase& clElement, int nTypeSaisie, const CXYString& sLiaison)
{
    const auto clRubrique = g_pclLiveData && bSaisieNumerique(nTypeSaisie)
                                ? g_pclLiveData->pGetRubrique(clElement, stGetLie(sLiaison))
                                : nullptr;
    if (!clRubrique) return {};
    const stDescriptionRubrique st = RemplitDepuisRubrique(*clRubrique);
    int nTaille;
    const auto sUsuel = [](int nType) { return clMasqueDefaut(nType, false).sVersTexte(); };
    // Compares the usual masks of the two input types as texts. Where they differ, the item's mask
    // doesn't suit the control, which shows the usual one of its own type.
    const bool bMemeGenre =
        sUsuel(nGetCategorieType(st.nType, nTaille)) == sUsuel(nTypeSaisie); // else one has a currency
    return bMemeGenre ? clMasqueSource(st, clElement).sVersTexte() : sUsuel(nTypeSaisie);
}

CXYString sFormatMemoriseSource(const stDescriptionRubrique& stRubrique)
{
    const int nFormat = nGetIdFormatMemoriseType(stRubrique.nType);
    // Excludes both 0, no stored format, and -1, an unknown type.
    return nFormat > 0 ? sTexteRessource(nFormat) : CXYString();
}

int nTailleMasqueSaisie(int nTypeSaisie, const CXYString& sMasque)
{
    constexpr int TAILLE_MONETAIRE = 10;
    if (nTypeSaisie == SAISIE_MONETAIREEURO) return TAILLE_MONETAIRE;
    const std::u16string s = sMasque.sGetChaine();
    const bool bNombre = nTypeSaisie == SAISIE_NUMERIQUE || nTypeSaisie == SAISIE_MONETAIRE;
    // Digits are counted by their "9", without sign, spaces or decimal separator: "+99 999,99"
    // gives 7. Other masks count all their characters.
    return static_cast<int>(bNombre ? std::ranges::count(s, u'9') : s.size());
}

int nTailleSource(const stDescriptionRubrique& stRubrique, const CEBase& clElement)
{
    int nTaille;
    const int nCategorie = nGetCategorieType(stRubrique.nType, nTaille);
    // The stored format comes before everything else, because the size of such a value is that of
    // its stored form and not of the mask on screen.
    if (const int n = sFormatMemoriseSource(stRubrique).nGetLongueur()) return n;
    // Unknown types end here too, as their nTaille is -1.
    if (nTaille < 0 || !bSaisieNumerique(nCategorie)) return stRubrique.nTaille;
    const CXYString sMasque = clMasqueSource(stRubrique, clElement).sVersTexte();
    return nTailleMasqueSaisie(nCategorie, sMasque);
}

void AppliqueTypeSource(const stDescriptionRubrique& stRubrique, CEBase& clElement)
{
    int nTaille;
    const int nCategorie = nGetCategorieType(stRubrique.nType, nTaille);
    if (nCategorie < 0) return;
    const auto nCadrage = [](int nType) -> int { return nType == SAISIE_TEXTE ? CADRAGE_GAUCHE : CADRAGE_DROITE; };
    // Must run before the new input type is written, since it compares the alignment with the
    // usual one of the old type. A left-aligned text that becomes a number moves right; a centred
    // one stays.
    if (clElement.nLitProp(PROP_CADRAGEH) == nCadrage(clElement.nLitProp(PROP_TYPESAISIE))) // else it was chosen
        clElement.bEcritProp(PROP_CADRAGEH, nCadrage(nCategorie));
    clElement.bEcritProp(PROP_TYPESAISIE, nCategorie);
    clElement.bEcritPropTousAgencements(PROP_MASQUESAISIE, clMasqueSource(stRubrique, clElement));
    clElement.bEcritProp(PROP_FORMATMEMORISE, sFormatMemoriseSource(stRubrique).sGetChaine());
    clElement.bEcritProp(PROP_TAILLE, nTaille < 0 ? stRubrique.nTaille : nTaille);
}

void AppliqueMasqueSaisie(const stDescriptionRubrique& stRubrique, CEBase& clElement)
{
    // Repeats the check of AppliqueTypeSource, whose early return can't be seen here; without it,
    // an unknown type would still get assisted input.
    if (!pstGetMasque(stRubrique.nType)) return;
    AppliqueTypeSource(stRubrique, clElement);
    if (bParmi(MEMOS, stRubrique.nType))
        PasseEnMemo(clElement);
    else
        clElement.bEcritProp(PROP_ATTSAISIEASSISTE, 1);
    // Only for plain dates: type 34, although also SAISIE_DATE, gets no button here.
    if (stRubrique.nType == RUBRIQUE_DATE && clElement.pCastCEChampSaisie() && !clElement.bPlateformeMobile())
        clElement.bEcritProp(PROP_BOUTONCALENDRIER, 1);
}

void AppliqueDescriptionRubrique(const stDescriptionRubrique& stRubrique, CEBase& clElement)
{
    constexpr int LARGEUR_IDENTIFIANT = 30, LECTURE_SEULE = 1;
    const CEColonneDeTable* pclColonne = clElement.pCastCEColonneDeTable();
    // What a column contains decides the settings below, not the column itself.
    const int nContenu = pclColonne ? pclColonne->nGetTypeContenu() : clElement.nGetTypeElement();
    const bool bAutomatique = bParmi(AUTOMATIQUES, stRubrique.nType);
    // Tests the element and not its content, as only a control has boxes to fill; a column gets
    // its title.
    if (clElement.nGetTypeElement() == TYPE_INTERRUPTEUR)
        RemplitCases(stRubrique, *clElement.pCastCEChampSelecteurInterrupteurBase());
    else
        clElement.bEcritPropTousAgencements(pclColonne ? PROP_TITRE : PROP_LIBELLE,
                                            CAny(stRubrique.sLibelle.sGetChaine()));
    if (pclColonne && bAutomatique && nContenu == TYPE_LIBELLE)
        clElement.bEcritProp(PROP_LARGEURINITIALE, LARGEUR_IDENTIFIANT);
    clElement.bEcritProp(PROP_PROPUNICODE, bParmi(UNICODES, stRubrique.nType));
    if (nContenu == TYPE_IMAGE) MontreImageReduite(clElement);
    // Labels, images and other content stop here; masks and input settings are for edit content
    // only.
    if (nContenu != CEChampSaisie::TYPE) return;
    AppliqueMasqueSaisie(stRubrique, clElement);
    if (bAutomatique) clElement.bEcritProp(PROP_ETATINITIAL, LECTURE_SEULE);
}
