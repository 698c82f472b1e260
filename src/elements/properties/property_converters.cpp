/*
 * Converts property values both ways between what an element stores and what a control or the
 * host's pane shows. The property's record picks the path: check-box options go through bit masks,
 * lists and selectors through row numbers, and other values through the record's own converter
 * function or, without one, a plain copy. The converters share one signature, in which bVersStocke
 * gives the direction. Their result tells whether the input could be taken, and callers have to
 * look at it, since after a false the output may be untouched or hold a copy that wasn't
 * converted.
 */
#include "elements/properties/property_converters.h"

#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "base/text/typed_instants.h"
#include "base/values/number_bounds.h"
#include "base/values/plane_numbers.h"
#include "dialogs/fields/keyboard_shortcut_list.h"
#include "elements/containers/tables/spreadsheet_content.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <ranges>

namespace {
// ConvertitCodeOuTexte puts it before a shown text and takes it off on the way back; typed text
// without it is read as a number.
constexpr char16_t MARQUE_TEXTE = u'¤';

std::u16string sTexte(const CAny& clValeur)
{
    const CXYString s = clValeur.sVersTexte();
    return s.sGetChaine();
}

void FixeTexte(CAny& clSortie, const std::u16string& s) { clSortie.AffecteChaine(s.c_str()); }

// The search goes on behind the inserted text, so that a replacement containing the searched text,
// as "\r\n" for "\n", isn't found again. sDe must not be empty: an empty text is found at every
// position and the loop would not end.
void Remplace(std::u16string& s, std::u16string_view sDe, std::u16string_view sPar)
{
    for (std::size_t n = s.find(sDe); n != s.npos; n = s.find(sDe, n + sPar.size())) s.replace(n, sDe.size(), sPar);
}

// An empty value counts as converted and stays empty, so that it doesn't turn into 0 or a text.
// Results below ANY_ERREUR are taken as success.
bool ConvertitVers(const CAny& clEntree, CAny& clSortie, int nType)
{
    clSortie = clEntree;
    return clSortie.bEstVide() || clSortie.nConvertit(nType) < ANY_ERREUR;
}

// Without a converter function the stored and shown forms are the same, and any value is accepted.
bool bConvertit(PFNCONVERTIT pfnConvertit, const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType)
{
    if (pfnConvertit) return pfnConvertit(clEntree, clSortie, bVersStocke, nType);
    clSortie = clEntree;
    return true;
}

// A list, or radio buttons, show a choice by its row.
bool bConvertitRang(std::span<const stCHOIXPROPRIETE> tabChoix, const CAny& clEntree, CAny& clSortie, bool bVersStocke)
{
    const int n = clEntree.nVersEntier();
    // With choices of the values 5, 7 and 9, the stored 7 is shown as row 1, and row 1 gives 7
    // back. An unknown value yields the end position, 3, which the next test refuses together with
    // rows out of range; clSortie is then not written.
    const auto nRang = bVersStocke ? n : std::ranges::find(tabChoix, n, &stCHOIXPROPRIETE::nValeur) - tabChoix.begin();
    if (nRang < 0 || nRang >= std::ssize(tabChoix)) return false;
    clSortie.AffecteEntier(bVersStocke ? tabChoix[nRang].nValeur : static_cast<int>(nRang));
    return true;
}

// Option n of a check box is bit n - 1 of the shown value, and any bit of the stored one.
bool bConvertitBits(std::span<const stCHOIXPROPRIETE> tabChoix, const CAny& clEntree, CAny& clSortie, bool bVersStocke)
{
    // With two options of the values 4 and 1, the stored 4 is shown as 1, and the shown 3 is
    // stored as 4 | 1 = 5. Bits that belong to no option are dropped in both directions.
    const int nEntree = clEntree.nVersEntier();
    int nSortie = 0, nBit = 1;
    for (const stCHOIXPROPRIETE& st : tabChoix) {
        if (nEntree & (bVersStocke ? nBit : st.nValeur)) nSortie |= bVersStocke ? st.nValeur : nBit;
        nBit <<= 1;
    }
    clSortie.AffecteEntier(nSortie);
    return true;
}

bool bConvertitPourControle(const stPROPCONNUE& stProp, const CAny& clEntree, CAny& clSortie, bool bVersStocke,
                            int nType)
{
    // Null and empty values skip the choices, because read as a number they could pass for a real
    // choice. They go to the converter, or are copied.
    if (!stProp.tabChoix.empty() && !clEntree.bEstNul() && !clEntree.bEstVide()) {
        if (stProp.eGenre == CONTROLE_BITS) return bConvertitBits(stProp.tabChoix, clEntree, clSortie, bVersStocke);
        if (stProp.eGenre == CONTROLE_RANG || stProp.eGenre == CONTROLE_SELECTEUR ||
            stProp.eGenre == CONTROLE_SELECTEUR2)
            return bConvertitRang(stProp.tabChoix, clEntree, clSortie, bVersStocke);
    }
    return bConvertit(stProp.pfnConvertit, clEntree, clSortie, bVersStocke, nType);
}

// The member pointers name the column to search and the column to return, so one search serves
// both directions. The first match wins, and nTrouve stays as it was when there is none, which
// ConvertitParTable relies on.
bool bChercheCode(int nCode, int stPAIRECODES::*pnDe, int stPAIRECODES::*pnVers, int& nTrouve,
                  std::span<const stPAIRECODES> tabPaires)
{
    const auto it = std::ranges::find(tabPaires, nCode, pnDe);
    if (it != tabPaires.end()) nTrouve = (*it).*pnVers;
    return it != tabPaires.end();
}
} // namespace

bool bEstValeurTexte(const CAny& clValeur)
{
    const int nType = clValeur.nGetType();
    return nType == TYPEANY_DSTRW || nType == TYPE_FORME || nType == TYPEANY_CARW || nType == TYPEANY_PSTRW;
}

// Works in place: "12,5" becomes "12.5" before it is converted. The text is changed even when the
// conversion fails, so a caller that still needs the original has to pass a copy.
bool bConvertitEnReel(CAny& clValeur)
{
    if (bEstValeurTexte(clValeur)) {
        std::u16string s = sSansEspaces(sTexte(clValeur));
        Remplace(s, u",", u".");
        FixeTexte(clValeur, s);
    }
    return clValeur.nConvertit(TYPEANY_R8) < ANY_ERREUR;
}

bool bConvertitVersStocke(int nType, const stPROPCONNUE& stProp, const CAny& clAffiche, CAny& clStocke)
{
    return !clAffiche.bEstNul() && bConvertitPourControle(stProp, clAffiche, clStocke, true, nType);
}

// Unlike the way back, this lets a null through to the property's converter.
bool bConvertitVersAffiche(int nType, const stPROPCONNUE& stProp, const CAny& clStocke, CAny& clAffiche)
{
    return bConvertitPourControle(stProp, clStocke, clAffiche, false, nType);
}

// Names come in the order of the choices, not of the bits: with "A" as 4 and "B" as 1, the value 5
// gives "A, B".
std::u16string sNomsDesBits(const stPROPCONNUE& stProp, int nBits)
{
    std::u16string s;
    for (const stCHOIXPROPRIETE& st : stProp.tabChoix)
        if (nBits & st.nValeur) s += (s.empty() ? u"" : u", ") + st.sLibelle;
    return s;
}

std::optional<int> nBitsDesNoms(const stPROPCONNUE& stProp, const std::u16string& sNoms)
{
    int nBits = 0;
    // No names at all is a valid 0, which differs from the empty optional that an unknown name
    // gives.
    if (sNoms.empty()) return nBits;
    for (const auto cl : std::views::split(sNoms, u',')) {
        const auto it = std::ranges::find_if(stProp.tabChoix, [&](const stCHOIXPROPRIETE& st) {
            // Splitting at the comma leaves the blank of ", " in front of each later name, so the
            // parts are compared loosely and not by equality.
            return nCompareSouple(cl.data(), static_cast<int>(cl.size()), st.sLibelle.c_str(),
                                  static_cast<int>(st.sLibelle.size()), false) == 0;
        });
        if (it == stProp.tabChoix.end()) return {};
        nBits |= it->nValeur;
    }
    return nBits;
}

// The result of the conversion is dropped: after a failure clAffiche may still hold what the
// caller passed.
void ConvertitProprieteVersAffiche(int nType, int nId, const CAny& clStocke, CAny& clAffiche)
{
    if (const stPROPCONNUE* pst = pGetProprieteConnue(nId)) bConvertitVersAffiche(nType, *pst, clStocke, clAffiche);
}

bool bConvertitPaneVersStocke(int nType, const stPROPCONNUE& stProp, const CAny& clPane, CAny& clStocke)
{
    constexpr int DERNIERE_LISTE = 140;
    const eGENREPANE eGenre = nGenrePane(stProp, nType);
    CAny clValeur = clPane;
    // For the kinds 0 to 140 the value is made an unsigned number first, whatever type the pane
    // passed. This changes the local copy and not clPane, and the null test comes after it, so it
    // sees the converted value.
    if (eGenre >= 0 && eGenre <= DERNIERE_LISTE) clValeur.nConvertit(TYPEANY_UI4);
    if (clValeur.bEstNul()) return false;
    if (eGenre == PANE_CHOIX) return bConvertitRang(stProp.tabChoix, clValeur, clStocke, true);
    return bConvertit(stProp.pfnConvertitPane, clValeur, clStocke, true, nType);
}

bool bConvertitVersPane(int nType, const stPROPCONNUE& stProp, const CAny& clStocke, CAny& clPane)
{
    // The false for a null tells the caller that clPane wasn't filled; sGetTexte in the
    // documentation then falls back on the stored value.
    if (clStocke.bEstNul()) return false;
    if (nGenrePane(stProp, nType) == PANE_CHOIX) return bConvertitRang(stProp.tabChoix, clStocke, clPane, false);
    return bConvertit(stProp.pfnConvertitPane, clStocke, clPane, false, nType);
}

// ---- By a table -----------------------------------------------------------------------------------------------------

bool bCodeAffiche(int nStocke, int& nAffiche, std::span<const stPAIRECODES> tabPaires)
{
    return bChercheCode(nStocke, &stPAIRECODES::nStocke, &stPAIRECODES::nAffiche, nAffiche, tabPaires);
}

bool bCodeStocke(int nAffiche, int& nStocke, std::span<const stPAIRECODES> tabPaires)
{
    return bChercheCode(nAffiche, &stPAIRECODES::nAffiche, &stPAIRECODES::nStocke, nStocke, tabPaires);
}

bool ConvertitParTable(std::span<const stPAIRECODES> tabPaires, const CAny& clEntree, CAny& clSortie, bool bVersStocke)
{
    int nCode = clEntree.nVersEntier();
    // nCode goes in by value as the code to search and by reference as the place for the result.
    // Without a match it keeps the input, so the line below writes the code itself and the result
    // alone tells the difference.
    const bool bTrouve = (bVersStocke ? bCodeStocke : bCodeAffiche)(nCode, nCode, tabPaires);
    clSortie.AffecteEntier(nCode);
    return bTrouve;
}

bool ConvertitAncrage(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    // Each pair is stored, then shown: the stored 10 is shown as 5, and 5 is stored as 10. Both
    // columns hold each number from 0 to 15 once, which keeps the conversion reversible; a changed
    // pair must preserve that.
    static constexpr stPAIRECODES s_tab[] = {{0, 0}, {8, 1}, {2, 2},   {4, 3},   {1, 4},   {10, 5},  {5, 6},  {9, 7},
                                             {6, 8}, {7, 9}, {13, 10}, {11, 11}, {14, 12}, {15, 13}, {3, 14}, {12, 15}};
    return ConvertitParTable(s_tab, clEntree, clSortie, bVersStocke);
}

// ---- Numbers and texts ----------------------------------------------------------------------------------------------

bool ConvertitEntier(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    return ConvertitVers(clEntree, clSortie, bVersStocke ? TYPEANY_I4 : TYPEANY_DSTRW);
}

// The second try starts again from clEntree, since the first one has already written to clSortie.
bool ConvertitEntierNonSigne(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    if (!bVersStocke) return ConvertitVers(clEntree, clSortie, TYPEANY_DSTRW);
    // Colours of the system are negative as whole numbers, and stay so.
    return ConvertitVers(clEntree, clSortie, TYPEANY_UI4) || ConvertitVers(clEntree, clSortie, TYPEANY_I4);
}

bool ConvertitReel(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    clSortie = clEntree;
    if (bVersStocke) return clSortie.bEstVide() || bConvertitEnReel(clSortie);
    // The number becomes a text before its point is replaced, so 1.5 is shown as "1,5".
    if (!ConvertitVers(clEntree, clSortie, TYPEANY_DSTRW)) return false;
    std::u16string s = sTexte(clSortie);
    Remplace(s, u".", u",");
    return FixeTexte(clSortie, s), true;
}

// Nine digits are kept: hours, minutes, seconds and thousandths. They may be typed, too.
bool ConvertitHeure(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    constexpr std::size_t LONGUEUR = 9, SANS_MILLIEMES = 6;
    const auto bChiffres = [](const std::u16string& s) { return s.find_first_not_of(u"0123456789") == s.npos; };
    std::u16string s = sTexte(clEntree);
    // Nine digits ending in "000" are shown shorter: "083000000" as "08:30" and "083015000" as
    // "08:30:15". A time with thousandths, such as "083015250", stays as nine digits, so that
    // nothing is lost on the way back.
    const bool bStockee = s.size() == LONGUEUR && bChiffres(s);
    if (!bVersStocke && bStockee && s.ends_with(u"000"))
        s = s.substr(0, 2) + u":" + s.substr(2, 2) + (s.substr(4, 2) == u"00" ? u"" : u":" + s.substr(4, 2));
    // Passed on as they are: whatever is to be shown, nine digits that are already in the stored
    // form, and an empty text.
    if (!bVersStocke || bStockee || s.empty()) return FixeTexte(clSortie, s), true;
    std::u16string sHeure;
    s = sInstantComplet(std::move(s));
    for (const auto cl : std::views::split(s, u':')) {
        std::u16string sPartie(cl.begin(), cl.end());
        if (sPartie.size() == 1) sPartie.insert(0, u"0");
        // Both sides have two digits here, so comparing them as texts orders them as numbers. The
        // first part may go up to 24, the later ones up to 59.
        if (sPartie.size() != 2 || !bChiffres(sPartie) || sPartie > (sHeure.empty() ? u"24" : u"59")) return false;
        sHeure += sPartie;
    }
    // More than six digits means more than three parts. Otherwise zeros fill the rest: the parts
    // "8" and "5" give "0805" and then "080500000".
    if (sHeure.size() > SANS_MILLIEMES) return false;
    sHeure.resize(LONGUEUR, u'0');
    return FixeTexte(clSortie, sHeure), true;
}

// The number that stands for none is shown as a word, and is what an empty text gives.
bool ConvertitOrigine(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    constexpr double AUTOMATIQUE = -2e9;
    constexpr const char16_t* MOT = u"Automatique";
    double d = 0;
    // The test runs on a copy because bConvertitEnReel changes its argument, and clEntree is still
    // needed below when the number is an ordinary one.
    if (CAny cl = clEntree; !bVersStocke && bConvertitEnReel(cl) && cl.nLitReel(&d) < ANY_ERREUR && d == AUTOMATIQUE)
        return FixeTexte(clSortie, MOT), true;
    // When showing, the "-" just keeps bAutomatique false, so that the value goes to ConvertitReel
    // as it is.
    const std::u16string s = bVersStocke ? sTexte(clEntree) : u"-";
    const bool bAutomatique = s.empty() || s == MOT;
    return ConvertitReel(bAutomatique ? CAny(static_cast<int>(AUTOMATIQUE)) : clEntree, clSortie, bVersStocke, 0);
}

bool ConvertitLettreAppel(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    // A value that isn't a text is taken as the code of the key and made a whole number.
    if (bVersStocke && !bEstValeurTexte(clEntree)) return ConvertitEntier(clEntree, clSortie, true, 0);
    if (!bVersStocke) {
        const CXYString s = CListeRaccourciClavier::sTexteRaccourci(clEntree.nVersEntier(), true, 0);
        return FixeTexte(clSortie, s.sGetChaine()), true;
    }
    const std::optional<int> nRaccourci = CListeRaccourciClavier::nRaccourciDeTexte(sTexte(clEntree));
    // A text that names no key leaves clSortie unwritten.
    if (nRaccourci) clSortie.AffecteEntier(*nRaccourci);
    return nRaccourci.has_value();
}

bool ConvertitNombre(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    if (!bVersStocke) return ConvertitVers(clEntree, clSortie, TYPEANY_DSTRW);
    clSortie = clEntree;
    std::string s = s8Bits(sTexte(clEntree));
    const char* pszFin = s.data() + s.size();
    const auto bEntier = [&](auto& n) {
        // from_chars takes neither leading blanks nor a plus sign, and the whole text must be used
        // up, so "12abc" is no number.
        const auto stResultat = std::from_chars(s.data(), pszFin, n);
        return !s.empty() && stResultat.ec == std::errc() && stResultat.ptr == pszFin;
    };
    // Whole numbers are tried first: "12" is stored unsigned. "-3" and "5000000000" don't fit and
    // become reals below, as does "1,5" once its comma is a point. Anything else stays the text
    // that was copied above.
    std::uint32_t dwValeur;
    if (bEntier(dwValeur)) {
        clSortie.AffecteEntierNonSigne(dwValeur);
        return true;
    }
    if (const std::size_t n = s.find(','); n != s.npos) s[n] = '.';
    pszFin = s.data() + s.size();
    double dValeur;
    if (bEntier(dValeur) && std::isfinite(dValeur)) clSortie.AffecteReel(dValeur); // "inf" and "nan" stay texts
    return true;
}

bool ConvertitIdentifiant(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    clSortie = clEntree;
    if (!bVersStocke) return true;
    const std::u16string s = sTexte(clEntree);
    // The name is cleaned into a fixed buffer, whose size is handed over as the limit.
    char16_t szNom[256];
    nNettoieNom(szNom, static_cast<int>(std::size(szNom)), s.c_str(), static_cast<int>(s.size()), nullptr, 0);
    clSortie.AffecteChaine(szNom);
    return true;
}

bool ConvertitLiaison(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    // "A:B" is stored with a tab for the colon and shown with the colon again, while ":B" is
    // stored unchanged.
    std::u16string s = sTexte(clEntree);
    if (!bVersStocke)
        Remplace(s, u"\t", u":");
    else if (!s.starts_with(u':')) // a colon designates a variable
        Remplace(s, u":", u"\t");
    FixeTexte(clSortie, s);
    return true;
}

bool ConvertitContenuInitial(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType)
{
    // Sheets are translated for TYPE_TABLEUR alone, and when showing only if the value is a text;
    // everything else is this plain copy.
    clSortie = clEntree;
    if (nType == TYPE_TABLEUR && (bVersStocke || bEstValeurTexte(clEntree)))
        FixeTexte(clSortie, bVersStocke ? sFeuillesStockees(sTexte(clEntree)) : sFeuillesLisibles(sTexte(clEntree)));
    return true;
}

bool ConvertitTexteMultiligne(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType)
{
    CAny clTexte;
    ConvertitContenuInitial(clEntree, clTexte, bVersStocke, nType);
    std::u16string s = bVersStocke || bEstValeurTexte(clTexte) ? sTexte(clTexte) : std::u16string();
    // Breaks are first brought to a single "\n", the stored form. For showing, stray "\r" are
    // removed and each "\n" becomes "\r\n"; without this first step an existing "\r\n" could not
    // be told from a stray "\r".
    Remplace(s, u"\r\n", u"\n");
    if (!bVersStocke) {
        Remplace(s, u"\r", u"");
        Remplace(s, u"\n", u"\r\n");
    }
    FixeTexte(clSortie, s);
    return true;
}

bool ConvertitCodeOuTexte(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    if (!bEstValeurTexte(clEntree)) {
        if (!bVersStocke) return ConvertitVers(clEntree, clSortie, TYPEANY_DSTRW);
        clSortie = clEntree;
        return true;
    }
    // The stored text "abc" is shown as "¤abc" and loses the mark again when stored. Without the
    // mark, "12" is stored as the number 12 and an empty text as 0.
    const std::u16string s = sTexte(clEntree);
    if (!bVersStocke)
        FixeTexte(clSortie, MARQUE_TEXTE + s);
    else if (s.starts_with(MARQUE_TEXTE))
        FixeTexte(clSortie, s.substr(1));
    else if (s.empty())
        clSortie.AffecteEntier(0);
    else
        return ConvertitVers(clEntree, clSortie, TYPEANY_I4);
    return true;
}

bool ConvertitPlans(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    if (clEntree.bEstNul()) return false;
    // Other characters are refused before the text is read as planes. Where no plane is read, 0
    // stands for that in both forms.
    if (bVersStocke && sTexte(clEntree).find_first_not_of(u"0123456789, ") != std::u16string::npos) return false;
    const std::vector<int> tabPlans = tabLitPlans(clEntree);
    if (bVersStocke)
        clSortie = tabPlans.empty() ? CAny(0) : clEcritPlans(tabPlans);
    else
        clSortie.AffecteChaine(tabPlans.empty() ? CXYString(u"0") : sTextePlans(tabPlans));
    return true;
}

bool ConvertitEchappements(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int)
{
    static constexpr std::pair<std::u16string_view, std::u16string_view> s_tab[] = {{u"\r\n", u"<RC>"},
                                                                                    {u"\t", u"<TAB>"}};
    std::u16string s = sTexte(clEntree);
    // The direction swaps the roles of each pair. A lone "\n" isn't shown as "<RC>", and a "<TAB>"
    // that was typed as such is stored as a tab.
    for (const auto& [sCaractere, sVisible] : s_tab)
        Remplace(s, bVersStocke ? sVisible : sCaractere, bVersStocke ? sCaractere : sVisible);
    FixeTexte(clSortie, s);
    return true;
}

bool bValeurInitialeNombre(int nType)
{
    constexpr int TYPES[] = {TYPE_INTERRUPTEUR, TYPE_SELECTEUR, TYPE_JAUGE,       TYPE_SPIN,         TYPE_POTAR,
                             TYPE_POTARROT,     TYPE_ASCENSEUR, TYPE_RANGESLIDER, TYPE_JAUGEINFINIE, TYPE_NOTATION};
    return std::ranges::count(TYPES, nType);
}

namespace {
// Calendars keep "20261231"; people write "31/12/2026". What is neither stays as it is.
std::u16string sDateCalendrier(std::u16string s, bool bVersStocke)
{
    // Only the length is tested here, and on the way back the length and the two slashes; the
    // digits themselves aren't checked.
    if (!bVersStocke) return s.size() == 8 ? s.substr(6) + u"/" + s.substr(4, 2) + u"/" + s.substr(0, 4) : s;
    s = sInstantComplet(std::move(s));
    return s.size() == 10 && s[2] == u'/' && s[5] == u'/' ? s.substr(6) + s.substr(3, 2) + s.substr(0, 2) : s;
}
} // namespace

bool ConvertitValeurInitiale(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType)
{
    if (nType == TYPE_CALENDRIER) return FixeTexte(clSortie, sDateCalendrier(sTexte(clEntree), bVersStocke)), true;
    clSortie = clEntree;
    // An empty initial value is left empty and not made 0.
    if (!bValeurInitialeNombre(nType) || sTexte(clEntree).empty()) return true;
    if (!bVersStocke) return ConvertitReel(clEntree, clSortie, false, nType);
    double d = 0;
    if (!bConvertitEnReel(clSortie) || clSortie.nLitReel(&d) != ANY_OK) return false;
    // Whole values below 1e9 are stored as int, which they surely fit: "12,0" gives 12, while
    // "12,5" stays a real.
    if (d == std::floor(d) && std::fabs(d) < 1e9) clSortie.AffecteEntier(static_cast<int>(d));
    return true;
}
