/*
 * Turns stored database values into the texts that controls show, and takes apart bindings and SQL
 * conditions to find the names in them. Dates written in several ways are first brought to one ISO
 * form, then to a run of digits that sPourType hands on as a date or a time. The constructor of
 * CTexteRubrique settles how the values of one control are shown; its call operator then sends
 * them through sPourType and, where there is a mask, through a live label that it keeps. The
 * functions behind it compare, round and limit, and follow the links between files to find keys.
 */
#include "binding/model/live_values.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "base/text/durations.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/model/binding_paths.h"
#include "binding/model/item_defaults.h"
#include "binding/model/row_sources.h"
#include "elements/base/element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/mask_catalogue.h"
#include "elements/properties/property_pane.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/queries.h"
#include "platform/host/interface/project/row_reader.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <cmath>

namespace {
// A view cut out of a longer text has no zero at its end, and c_str() needs one, hence the copy.
CXYString sTexte(std::u16string_view s) { return CXYString(std::u16string(s).c_str()); }

// Dates are stored as "2025-03-31", with a time behind them or not. "2025-03-0042" is a reference, and stays one.
bool bDateIso(std::u16string_view s)
{
    constexpr std::size_t LONGUEUR = 10;
    if (s.size() < LONGUEUR || s[4] != u'-' || s[7] != u'-') return false;
    const auto bChiffres = [s](std::size_t n, std::size_t nNombre) {
        return s.substr(n, nNombre).find_first_not_of(u"0123456789") == s.npos;
    };
    // Two digits compare as text in the order of their numbers, so nothing is converted. What
    // follows the tenth character has to be empty or begin with a space or a T, and that turns
    // "2025-03-0042" away: its rest is "42".
    const std::u16string_view sMois = s.substr(5, 2), sJour = s.substr(8, 2), sHeure = s.substr(LONGUEUR);
    return bChiffres(0, 4) && bChiffres(5, 2) && bChiffres(8, 2) && sMois >= u"01" && sMois <= u"12" &&
           sJour >= u"01" && sJour <= u"31" &&
           (sHeure.empty() ||
            ((sHeure[0] == u' ' || sHeure[0] == u'T') && sHeure.find_first_not_of(u"0123456789:.+-Z", 1) == s.npos));
}
// "9/12/2026" and "20261209", with a time behind them or not, as other programs write them, in the other form.
std::u16string sEnIso(const std::u16string& s)
{
    constexpr std::size_t DATE = 8, DATEHEURE = 14;
    // Digits alone are a date at 8 characters and a date with its time from 14 on; lengths between
    // them stay as they are. What follows the minutes is kept in one piece, so "20261209143000123"
    // becomes "2026-12-09 14:30:00123", and sDateHeure takes the separators out again.
    if ((s.size() == DATE || s.size() >= DATEHEURE) && s.find_first_not_of(u"0123456789") == s.npos) {
        const std::u16string sDate = s.substr(0, 4) + u"-" + s.substr(4, 2) + u"-" + s.substr(6, 2);
        return s.size() == DATE ? sDate : sDate + u" " + s.substr(8, 2) + u":" + s.substr(10, 2) + u":" + s.substr(12);
    }
    // A missing slash gives npos, and npos + 1 is 0, so the range tests below also turn away texts
    // with fewer than two slashes. The day comes first: in "9/12/2026" nMois is 2 and nAnnee is 5,
    // which leads to "2026-12-09".
    const std::size_t nMois = s.find(u'/') + 1, nAnnee = s.find(u'/', nMois) + 1;
    const auto bChiffre = [](char16_t c) { return c == u'/' || (c >= u'0' && c <= u'9'); };
    if (nMois < 2 || nMois > 3 || nAnnee < nMois + 2 || nAnnee > nMois + 3 || s.size() < nAnnee + 4 ||
        !std::ranges::all_of(s.substr(0, nAnnee + 4), bChiffre))
        return s;
    // Pads a part of one or two digits: "9" becomes "09" and loses nothing, "12" becomes "012" and
    // loses its first character.
    const auto sDeux = [](const std::u16string& sPartie) { return (u"0" + sPartie).substr(sPartie.size() - 1); };
    return s.substr(nAnnee, 4) + u"-" + sDeux(s.substr(nMois, nAnnee - nMois - 1)) + u"-" +
           sDeux(s.substr(0, nMois - 1)) + s.substr(nAnnee + 4);
}
} // namespace

// Splits at the first dot only, so further dots stay in sRubrique. Where there is no binding to
// split both names are empty, and sGetCleRenvoyee relies on that.
stLIE stGetLie(const CXYString& sLiaison)
{
    const std::u16string s = sLiaison.sGetChaine();
    const std::size_t n = s.find(u'.');
    if (s.empty() || bCommenceParDeuxPoints(s) || n == s.npos) return {};
    return {sTexte(s.substr(0, n)), sTexte(s.substr(n + 1))};
}

// What SQL says itself in a condition. One that asks another file has names of its own.
bool bMotSQL(std::u16string_view s)
{
    constexpr std::u16string_view MOTS =
        u" ADD ALL ALTER AND AS ASC AUTOINCREMENT BETWEEN BINARY BY CASE CHECK COLLATE COMMIT CONSTRAINT "
        u"CREATE CURRENT_DATE CURRENT_TIME CURRENT_TIMESTAMP DEFAULT DEFERRABLE DELETE DESC DISTINCT DROP "
        u"ELSE END ESCAPE EXISTS FALSE FOREIGN FROM GLOB GROUP HAVING IN INDEX INSERT INTO IS ISNULL JOIN "
        u"LIKE LIMIT MATCH NOCASE NOT NOTHING NOTNULL NULL ON OR ORDER PRIMARY REFERENCES REGEXP RETURNING "
        u"RTRIM SELECT SET TABLE THEN TO TRANSACTION TRUE UNION UNIQUE UPDATE USING VALUES WHEN WHERE ";
    // The spaces on both sides make the search find whole words: "DE" is not found inside "DESC".
    // Only a to z need capitals, as the list has no other letters.
    std::u16string sMot = u' ' + std::u16string(s) + u' ';
    for (char16_t& c : sMot)
        if (c >= u'a' && c <= u'z') c -= u'a' - u'A';
    return MOTS.find(sMot) != MOTS.npos;
}

// Walks the condition once, with n as the position that the lambdas share and move. ":Client.Nom"
// gives one entry with both names, whereas "Client.Nom = 3" gives two, "Client" as a file and then
// "Nom" as an item. The entries point into the text of sCondition, which has to outlive them.
std::vector<stNOMCONDITION> tabGetNomsCondition(std::u16string_view sCondition)
{
    std::vector<stNOMCONDITION> tab;
    bool bSelect = false;
    std::size_t n = 0;
    const auto bLa = [&](char16_t c) { return n < sCondition.size() && sCondition[n] == c; };
    // A plain word, or anything between quotes.
    const auto sNom = [&]() -> std::u16string_view {
        // The opening quote is skipped before the name is cut and the closing one after it, so
        // neither is part of the view. A quote that is never closed makes the name run to the end.
        const bool bCite = bLa(u'"');
        const std::size_t nDebut = n += bCite;
        while (n < sCondition.size() && (bCite ? !bLa(u'"') : iswalnum(sCondition[n]) || bLa(u'_'))) ++n;
        const std::u16string_view s = sCondition.substr(nDebut, n - nDebut);
        n += bCite && n < sCondition.size();
        return s;
    };
    const auto Ajoute = [&](std::u16string_view s) {
        const bool bFichier = bLa(u'.');
        tab.push_back({s, bFichier ? s : std::u16string_view(), bFichier ? std::u16string_view() : s});
    };
    while (n < sCondition.size()) {
        const std::size_t nDebut = n;
        // A literal names nothing, so n jumps behind its closing quote, or to the end if there is
        // none. A doubled quote, as in 'O''Brien', reads as two literals side by side, which skips
        // the same text.
        if (bLa(u'\''))
            n = std::min(sCondition.find(u'\'', n + 1), sCondition.size() - 1) + 1;
        else if (bLa(u'"')) {
            const std::u16string_view s = sNom();
            if (!s.empty()) Ajoute(s);
        } else if (iswalnum(sCondition[n]) || bLa(u'_')) {
            const std::u16string_view s = sNom();
            // Spaces may stand between a function and its parenthesis, so the test looks at the
            // first character behind them.
            const std::size_t nSuite = std::min(sCondition.find_first_not_of(u' ', n), sCondition.size());
            const bool bFonction = sCondition.substr(nSuite).starts_with(u'(');
            // Once a SELECT has been met, plain words are dropped up to the end, since bSelect is
            // not set back. Names in double quotes or behind a colon are still taken.
            bSelect |= _wcsicmp(std::u16string(s).c_str(), u"SELECT") == 0;
            if (!iswdigit(s[0]) && !bFonction && !bSelect && !bMotSQL(s)) Ajoute(s);
        } else if (++n; sCondition[nDebut] == u':') {
            // The ++n in the condition has already passed the colon. It runs for other characters
            // without a meaning here as well, or the loop would stand still on them. An entry
            // needs both names, so ":Client" alone adds nothing.
            const std::u16string_view sFichier = sNom();
            const std::u16string_view sRubrique = bLa(u'.') ? (++n, sNom()) : std::u16string_view();
            if (!sFichier.empty() && !sRubrique.empty())
                tab.push_back({sCondition.substr(nDebut, n - nDebut), sFichier, sRubrique});
        }
    }
    return tab;
}

// Seconds are dropped: "2025-03-31 14:30:15" gives "31/03/2025 14:30". A text that is no ISO date
// comes back as it is.
CXYString sAffichable(const CXYString& sValeur)
{
    const std::u16string s = sValeur.sGetChaine();
    if (s.starts_with(MARQUE_OCTETS)) return {};
    if (!bDateIso(s)) return sValeur;
    const std::u16string sDate = s.substr(8, 2) + u"/" + s.substr(5, 2) + u"/" + s.substr(0, 4);
    return CXYString((s.size() >= 16 ? sDate + u" " + s.substr(11, 5) : sDate).c_str());
}

namespace {
// Controls read dates and times to the millisecond, whatever form they keep them in. What is none stays as it is.
CXYString sPourType(const CXYString& sValeur, int nTypeSaisie)
{
    constexpr std::size_t LONGUEUR_DATE = 8, LONGUEUR_HEURE = 9;
    const bool bDate = nTypeSaisie == SAISIE_DATE;
    if ((!bDate && nTypeSaisie != SAISIE_HEURE) || sValeur.bEstVide()) return sAffichable(sValeur);
    // Eight digits could also pass for a day in the year 1010. Where a time is wanted they are
    // read as 10:10:11.12 instead, so sDateHeure is not asked.
    const bool bHeureSeule = !bDate && sValeur.nGetLongueur() <= int{LONGUEUR_DATE}; // "10101112" may be either
    std::u16string s = bHeureSeule ? std::u16string() : sDateHeure(sValeur).sGetChaine();
    // A date takes the 17 digits whole, a time only the 9 behind the day: "2025-03-31 14:30" gives
    // "143000000" for a time.
    if (!s.empty()) return CXYString(s.c_str() + (bDate ? 0 : LONGUEUR_DATE));
    s = sValeur.sGetChaine();
    if (bDate) return s.find_first_not_of(u"0-/ :") == s.npos ? CXYString() : sValeur; // "0000-00-00" is empty
    if (s.find_first_not_of(u"0123456789:.") != s.npos) return sValeur;
    if (s.find(u':') == 1) s.insert(0, 1, u'0'); // "8:30"
    std::erase_if(s, [](char16_t c) { return c < u'0' || c > u'9'; });
    // Missing digits become zeros and those beyond the milliseconds are cut. "8:30" goes through
    // "08:30" and "0830" to "083000000"; without the zero put in front its hour would be read as
    // 83.
    s.resize(LONGUEUR_HEURE, u'0');
    return CXYString(s.c_str());
}
} // namespace

// Settles step by step how values will be shown, and returns as soon as that is known. Unless
// MontreDans is reached, m_clLibelle stays null and the call operator gives values without a mask.
CTexteRubrique::CTexteRubrique(const CEBase& clChamp, IRubriqueGenerique* pclRubrique, bool bMasquePropre,
                               const CXYString& sAutreMasque, bool bNombresAussi)
{
    constexpr int TYPES_INSTANT[] = {SAISIE_DATE, SAISIE_HEURE, SAISIE_DUREE};
    constexpr int TYPE_BOOLEEN = 37;
    constexpr UINT TEXTES_NONOUI = 92078;
    constexpr int TYPES_TEXTE[] = {TYPE_SAISIE,     TYPE_LIBELLE, TYPE_COMBO,     TYPE_COMBOTABLE,   TYPE_LISTE,
                                   TYPE_LISTEIMAGE, TYPE_ARBRE,   TYPE_SELECTEUR, TYPE_ORGANIGRAMME, TYPE_TABLEOLAP,
                                   TYPE_GRAPHE,     TYPE_AGENDA,  TYPE_PLANNING,  TYPE_TIMELINE,     TYPE_GANTT};
    const CEColonneDeTable* pclColonne = clChamp.pCastCEColonneDeTable();
    const int nType = pclColonne ? pclColonne->nGetTypeContenu() : clChamp.nGetTypeElement();
    m_bImage = nType == TYPE_IMAGE;
    if (!std::ranges::count(TYPES_TEXTE, nType)) return;
    m_bSansMiseEnForme = nType != TYPE_SAISIE && nType != TYPE_LIBELLE; // which can show rich texts
    if (bMasquePropre) m_nTypeSaisie = clChamp.nLitProp(PROP_TYPESAISIE);
    // With an input type of its own, the control only needs values in the form it reads, so no
    // label is made.
    if (m_nTypeSaisie != SAISIE_TEXTE || !pclRubrique) return;
    stDescriptionRubrique st = RemplitDepuisRubrique(*pclRubrique);
    if (pclColonne && pclColonne->nLitProp(PROP_ATTTYPECALCUL)) st.sMasque = CXYString(); // adds up what it shows
    int nTaille;
    m_bBooleen = st.nType == TYPE_BOOLEEN;
    // Index 0 is the text for no and 1 the one for yes, as the call operator and sSansTraduction
    // index both arrays with the result of "!= 0".
    for (UINT i = 0; m_bBooleen && i < std::size(m_tabNonOui); ++i) {
        const CTStringPL clTextes = CTStringPL::CTStringPLRessource(TEXTES_NONOUI + i);
        m_tabNonOui[i] = clTextes.pszGetTexteDisponible(nullptr, clChamp.nGetAgencementCourant());
        m_tabSansTraduction[i] = clTextes.pszGetTexteDisponible(nullptr, 0);
    }
    // A category below SAISIE_TEXTE counts as text, and text needs no mask.
    m_nTypeSaisie = std::max(nGetCategorieType(st.nType, nTaille), int{SAISIE_TEXTE});
    if (m_nTypeSaisie == SAISIE_TEXTE || m_bBooleen) return;
    if (!sAutreMasque.bEstVide()) {
        // Leaving before a label exists is what hands numbers over as they are stored; dates,
        // times and durations go on to get the mask.
        if (!bNombresAussi && !std::ranges::count(TYPES_INSTANT, m_nTypeSaisie)) return;
        // A mask that is refused for this type is ignored, and the item's own stays.
        if (!nRefusMasque(m_nTypeSaisie, sAutreMasque.sGetChaine())) st.sMasque = sAutreMasque;
    }
    const CXYString& sMasque = st.sMasque;
    // Also tells sNom that the look of a number comes from a default, which it may undo, and not
    // from a mask that somebody set.
    m_bUsuel = sMasque.bEstVide() && m_nTypeSaisie != SAISIE_DUREE; // the usual one has hundredths
    MontreDans(clChamp, m_bUsuel ? clMasqueSource(st, clChamp) : CAny(sMasque.sGetChaine()));
    m_clLibelle->bEcritPropriete(PROP_FORMATMEMORISE, CAny(sFormatMemoriseSource(st).sGetChaine()));
}

CTexteRubrique::CTexteRubrique(const CEBase& clChamp, int nTypeSaisie, const char16_t* pszMasque)
    : m_nTypeSaisie(nTypeSaisie)
{
    MontreDans(clChamp, CAny(pszMasque));
}

// The label gets its language, type and mask once, here. The call operator then only changes its
// text.
void CTexteRubrique::MontreDans(const CEBase& clChamp, const CAny& clMasque)
{
    m_clLibelle = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(TYPE_LIBELLE));
    m_clLibelle->FixeReglage(REGLAGE_LANGUEDATES, CAny(clChamp.nGetAgencementCourant()));
    m_clLibelle->bEcritPropriete(PROP_TYPESAISIE, CAny(m_nTypeSaisie));
    m_clLibelle->bEcritPropriete(PROP_MASQUESAISIE, clMasque);
}

// Although const, it writes each value into the label and reads the shown text back, so the
// label's content changes from call to call. An empty value stays empty: for a yes or no, wcstod
// would make it 0 and so show "no".
CXYString CTexteRubrique::operator()(const CXYString& sValeur) const
{
    if (m_bImage) return sFichierValeur(sValeur);
    if (m_bBooleen && !sValeur.bEstVide()) return m_tabNonOui[wcstod(sValeur, nullptr) != 0];
    const CXYString s = sPourType(m_bSansMiseEnForme ? sTexteBrut(sValeur) : sValeur, m_nTypeSaisie);
    if (!m_clLibelle || s.bEstVide()) return s;
    CAny clTexte;
    m_clLibelle->bEcritPropriete(PROP_LIBELLE, CAny(s.sGetChaine()));
    m_clLibelle->bLitPropriete(PROP_TEXTEAFFICHE, clTexte);
    return clTexte.sVersTexte();
}

CXYString CTexteRubrique::sNom(const CXYString& sValeur) const
{
    const CXYString s = (*this)(sValeur);
    std::u16string sSerre = s.sGetChaine();
    // Compares only digits and minus signs, to see whether the mask did no more than space the
    // number out. If 2024 is shown as "2 024", the digits match and "2024" is returned; for
    // "2024.5" they can't match, as the point is missing, and the masked text stays.
    std::erase_if(sSerre, [](char16_t c) { return !iswdigit(c) && c != u'-'; });
    return m_bUsuel && m_nTypeSaisie == SAISIE_NUMERIQUE && sSerre == sValeur.sGetChaine() ? sValeur : s;
}

CXYString CTexteRubrique::sSansTraduction(const CXYString& sValeur) const
{
    return m_bBooleen && !sValeur.bEstVide() ? m_tabSansTraduction[wcstod(sValeur, nullptr) != 0] : CXYString();
}

CXYString sFichierValeur(const CXYString& sValeur)
{
    const std::u16string s = sValeur.sGetChaine();
    // Cuts off the one character that marks bytes. Other values are taken for a file name already.
    return s.starts_with(MARQUE_OCTETS) ? sTexte(std::u16string_view(s).substr(1)) : sValeur;
}

CXYString sDateHeure(const CXYString& sValeur)
{
    constexpr std::size_t LONGUEUR = 17; // with milliseconds
    std::u16string s = sEnIso(sValeur.sGetChaine());
    if (!bDateIso(s)) return {};
    // Leaves the digits only, then fills or cuts to 17: "2025-03-31 14:30" becomes "202503311430"
    // and then "20250331143000000".
    std::erase_if(s, [](char16_t c) { return c < u'0' || c > u'9'; });
    s.resize(LONGUEUR, u'0');
    return CXYString(s.c_str());
}

CXYString sGetFichierParcouru(const CEBase& clChamp)
{
    return bSourceFichier(clChamp.nLitProp(PROP_ATTSOURCEREMPLISSAGE)) ? clChamp.sLitProp(PROP_FICHIERPARCOURU)
                                                                       : CXYString();
}

int nGetMaximum(const CEBase& clChamp, int nNombre)
{
    const bool bEnMemoire = clChamp.nLitProp(PROP_ATTSOURCEREMPLISSAGE) == SOURCE_FICHIERMEMOIRE;
    // A limit of zero or less means none. With 500 records, a limit of 100 gives 100, and 0 gives
    // 500.
    const int nMaximum = bEnMemoire ? clChamp.nLitProp(PROP_ATTSRCFICMEMNBENRMAX) : 0;
    return nMaximum > 0 ? std::min(nNombre, nMaximum) : nNombre;
}

bool bTrieLignes(const CEBase& clChamp)
{
    const CEColonneDeTable* pclColonne = clChamp.pCastCEColonneDeTable();
    return clChamp.nLitProp(PROP_TRIEE) && !(pclColonne && pclColonne->nGetTypeContenu() == TYPE_COMBO);
}

bool bLitQuantite(const CXYString& s, double& d)
{
    // A duration is tried first, then a number that has to take up the whole text. The empty text
    // is excluded by hand, since wcstod stops at its end as if all had been read. d may be changed
    // even when the result is false.
    if (bLitDuree(s.sGetChaine(), d)) return true;
    char16_t* pszFin = nullptr;
    d = wcstod(s, &pszFin);
    return !s.bEstVide() && !*pszFin;
}

bool bLitCouleurValeur(const CXYString& s, int& nCouleur)
{
    COLORREF cl = 0;
    double d = 0;
    // Names and "#RRGGBB" go before plain numbers, which have to lie between 0 and 0xFFFFFF. On
    // failure nCouleur keeps its value.
    if (bLitCouleur(s.sGetChaine(), cl))
        nCouleur = static_cast<int>(cl);
    else if (bLitQuantite(s, d) && d >= 0 && d <= 0xFFFFFF)
        nCouleur = static_cast<int>(d);
    else
        return false;
    return true;
}

int nGetDecimales(const CXYString& sValeur)
{
    const int nPoint = sValeur.nCherche(u".");
    // "12" and "12.5" both give 2, "12.345" gives 3, and longer fractions stop at 9.
    return nPoint < 0 ? int{DECIMALES_MIN}
                      : std::clamp(sValeur.nGetLongueur() - nPoint - 1, DECIMALES_MIN, DECIMALES_TOUTES);
}

CXYString sResultatCalcul(double d, int nDecimales)
{
    const double dUnite = std::pow(10, nDecimales); // halves are rounded up, as people do
    std::u16string s = sChaineFormatee(u"%.*f", nDecimales, std::round(d * dUnite) / dUnite).sGetChaine();
    // Counts on a decimal point in the text, so nDecimales has to be at least 1; nGetDecimales
    // gives 2 or more. With 2 decimals, 1.5 goes from "1.50" to "1.5", 3 from "3.00" to "3", and
    // -0.001 from "-0.00" to "-0", which becomes "0".
    s.erase(s.find_last_not_of(u'0') + 1);
    if (s.ends_with(u'.')) s.pop_back();
    return s == u"-0" ? u"0" : s.c_str();
}

bool bAvant(const CXYString& a, const CXYString& b)
{
    // Two empty values give false both ways, as a sort requires of equals. Further down, "9" comes
    // before "10" by value, and a quantity comes before a text.
    if (a.bEstVide() || b.bEstVide()) return !a.bEstVide();
    double dA, dB;
    const bool bA = bLitQuantite(a, dA), bB = bLitQuantite(b, dB);
    return bA != bB ? bA : bA ? dA < dB : nCompareNomLogique(a, b) < 0;
}

std::pair<CXYString, CXYString> GetLien(IAnalyseGenerique* pclAnalyse, const CXYString& sDe, const CXYString& sVers,
                                        const CXYString& sRubrique)
{
    // An empty sRubrique accepts whichever link comes first, in the order of the items of sDe.
    // Both ends are tried as the start, because a link may name sDe at either of them.
    const auto bConvient = [&](const CXYString& s) { return sRubrique.bEstVide() || bMemeNom(s, sRubrique); };
    const auto clFichier = pclAnalyse ? pclAnalyse->pGetFichier(sDe) : nullptr;
    for (WORD i = 0; clFichier && i < clFichier->nGetNbRubriques(); ++i)
        for (const stLIENFICHIERS& st : clFichier->tabGetLiens(clFichier->pGetRubrique(i)->nGetIdentifiant()))
            for (const int n : {0, 1})
                if (bMemeNom(st.tabBouts[n].sFichier, sDe) && bMemeNom(st.tabBouts[1 - n].sFichier, sVers) &&
                    bConvient(st.tabBouts[n].sRubrique))
                    return {st.tabBouts[n].sRubrique, st.tabBouts[1 - n].sRubrique};
    return {};
}

CXYString sGetCleRenvoyee(IAnalyseGenerique* pclAnalyse, const CXYString& sLiaison, const CXYString& sFichier)
{
    const stLIE st = stGetLie(sLiaison);
    // Without this test a binding that names no item would reach GetLien with an empty sRubrique,
    // and get the key of some other link.
    return st.sRubrique.bEstVide() ? CXYString() : GetLien(pclAnalyse, st.sSource, sFichier, st.sRubrique).second;
}

CTReference<IFichierGenerique> pGetSource(IAnalyseGenerique* pclAnalyse, const CXYString& sNom)
{
    // A file or view hides a query of the same name. Without an analysis, only the queries are
    // searched.
    if (auto clFichier = pclAnalyse ? pclAnalyse->pGetFichier(sNom) : nullptr) return clFichier;
    auto* pclRequetes = nAppelleApplicationHote<IServiceRequetesHote>(SERVICE_REQUETES);
    return pclRequetes ? pclRequetes->pGetRequete(sNom) : nullptr;
}
