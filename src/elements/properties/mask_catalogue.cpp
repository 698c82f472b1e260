#include "elements/properties/mask_catalogue.h"

#include "base/files/data_table.h"
#include "base/host/host_services.h"
#include "base/text/date_time_records.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/typed_instants.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/property_converters.h"
#include "module/services/module_state.h"
#include "platform/live/interface/style_places.h"

#include <algorithm>
#include <map>
#include <optional>
#include <ranges>

namespace {
constexpr int IMAGES_LANGUES = 11, IMAGES_DECORATIONS = 14;
constexpr char16_t MILLIERS = u'.', DECIMAL = u','; // of the masks in the table

stValeurRetour stLitMasque(const CTableDonnees& clTable, int i)
{
    const auto sColonne = [&](std::string_view sNom, const std::u16string& sDefaut = {}) {
        return clTable.sGet(i, sNom).empty() ? sDefaut : sLarge(clTable.sGet(i, sNom));
    };
    stValeurRetour st{sColonne("libelle"), sColonne("masque"), sColonne("exemple")};
    if (clTable.sGet(i, "listes") != "texte") st.sMasque.insert(0, 1, MARQUE_MASQUE);
    st.sLibelleCourt = sColonne("court", st.sLibelle);
    st.sDescription = sColonne("description", st.sLibelle);
    st.sCategorie = sColonne("categorie");
    st.sFormatRetour = sColonne("retour");
    if (const int nTaille = clTable.nGet(i, "taille")) st.nTaille = nTaille;
    st.nOptions = clTable.nGet(i, "options");
    st.nImage = clTable.nGet(i, "image");
    return st;
}

const char* pszNomListe(int nTypeSaisie, bool bEuro)
{
    constexpr const char* LISTES[] = {"texte", "nombre", "date", "heure", "monnaie", "duree", "", "nombre"};
    if (nTypeSaisie == SAISIE_MONETAIREEURO && bEuro) return "euro";
    return nTypeSaisie >= 0 && nTypeSaisie < std::ssize(LISTES) ? LISTES[nTypeSaisie] : "";
}

const CListeMasques& tabGetCatalogue(int nTypeSaisie, bool bEuro = false)
{
    static const auto s_tabListes = [] {
        std::map<std::string, CListeMasques> tab{{"", {}}};
        const CTableDonnees clTable("masques.tsv");
        for (int i = 0; i < clTable.nGetNbLignes(); ++i)
            for (const std::string_view sListe : tabCoupe(clTable.sGet(i, "listes"), ' '))
                tab[std::string(sListe)].push_back(stLitMasque(clTable, i));
        return tab;
    }();
    return s_tabListes.at(pszNomListe(nTypeSaisie, bEuro));
}

std::u16string sLocalise(std::u16string_view sMasque)
{
    return g_wParamMasqueA ? sChangeSeparateurs(sMasque, MILLIERS, DECIMAL, g_wParamMasqueB, g_wParamMasqueA)
                           : std::u16string(sMasque);
}

std::u16string sDecoration(char16_t cCote, int nListe, int nImage)
{
    return std::u16string(u"\x1B"
                          u"C") +
           cCote + u"(\x1E" + sImageElement(nListe, nImage).sGetChaine() + u" \x1E)";
}
} // namespace

std::u16string sChangeNoyau(const std::u16string& s, char16_t cMilliers, char16_t cDecimal, char16_t cVersMilliers,
                            char16_t cVersDecimal)
{
    const std::size_t nDebut = s.find(u'9');
    if (nDebut == s.npos) return s;
    const std::u16string sNoyau = std::u16string(u"9 .,") + cMilliers + cDecimal;
    const std::size_t nFin = s.rfind(u'9', s.find_first_not_of(sNoyau, nDebut)) + 1;
    return s.substr(0, nDebut) +
           sChangeSeparateurs(s.substr(nDebut, nFin - nDebut), cMilliers, cDecimal, cVersMilliers, cVersDecimal) +
           s.substr(nFin);
}

CListeMasques tabGetMasques(int nTypeSaisie, bool bEuro)
{
    CListeMasques tab = tabGetCatalogue(nTypeSaisie, bEuro);
    if (bSaisieNumerique(nTypeSaisie))
        for (stValeurRetour& st : tab) st.sMasque = sLocalise(st.sMasque);
    return tab;
}

void AjouteMasque(CListeMasques& tabMasques, std::u16string_view sLibelle, std::u16string_view sMasque, bool bLocalise,
                  int nOptions)
{
    const std::u16string s(sLibelle);
    tabMasques.push_back({s, MARQUE_MASQUE + (bLocalise ? sLocalise(sMasque) : std::u16string(sMasque)), s, s, s});
    tabMasques.back().nOptions = nOptions;
}

int nOptionsMasqueTexte(int nMasque)
{
    const CListeMasques& tab = tabGetCatalogue(SAISIE_TEXTE);
    const auto it = std::ranges::find(tab, sLarge(std::to_string(nMasque)), &stValeurRetour::sMasque);
    return it == tab.end() ? 0 : it->nOptions;
}

bool bEstMasqueSysteme(std::u16string_view sMasque, bool bAvecMarque)
{
    constexpr std::u16string_view MASQUES[] = {u"UseSystemMask", u"MoneySystemMask", u"MoneySystemMask$",
                                               u"DureeProjetMask"};
    return (!bAvecMarque || sMasque.starts_with(MARQUE_MASQUE)) &&
           std::ranges::count(MASQUES, sMasque.substr(bAvecMarque));
}

bool bEstSaisieSimple(const CEBaseCommun& clElement)
{
    bool bType = false, bMultiligne = false;
    const int nType = clElement.nLitProp(PROP_TYPESAISIE, &bType);
    clElement.nLitProp(PROP_MULTILIGNE, &bMultiligne);
    if (!bType || nType != SAISIE_TEXTE || !bMultiligne || clElement.nLitProp(PROP_MOTDEPASSE) > 0) return false;
    const CAny clMasque = clElement.LitPropValeur(PROP_MASQUESAISIE);
    return bEstValeurTexte(clMasque) || !(nOptionsMasqueTexte(clMasque.nVersEntier()) & MASQUE_TECHNIQUE);
}

std::u16string sChangeSeparateurs(std::u16string_view s, char16_t cMilliers, char16_t cDecimal, char16_t cVersMilliers,
                                  char16_t cVersDecimal)
{
    std::u16string sNouveau;
    for (const char16_t c : s)
        if (const char16_t cNouveau = c == cDecimal ? cVersDecimal : c == cMilliers ? cVersMilliers : c)
            sNouveau += cNouveau;
    return sNouveau;
}

std::u16string sDecorationSysteme()
{
    constexpr int PRODUIT_EDITEUR = 0, PRODUIT_MOBILES = 6, PRODUIT_RESTREINT = 20;
    const bool bBureau = CodeProduitHote == PRODUIT_EDITEUR || CodeProduitHote == PRODUIT_RESTREINT;
    return sDecoration(u'G', IMAGES_DECORATIONS, bBureau ? 2 : CodeProduitHote == PRODUIT_MOBILES ? 3 : 1);
}

std::u16string sDecorationProjet()
{
    constexpr int PRODUIT_PAGES = 30;
    return sDecoration(u'D', IMAGES_DECORATIONS, CodeProduitHote == PRODUIT_PAGES ? 5 : 4);
}

std::u16string sDrapeauLangue(int nLangue) { return sDecoration(u'G', IMAGES_LANGUES, nDrapeauLangue(nLangue)); }

bool bExempleMasque(int nTypeSaisie, const CAny& clMasque, char16_t cMilliers, char16_t cDecimal, CXYString& sExemple)
{
    const CListeMasques& tab = tabGetCatalogue(nTypeSaisie);
    if (tab.empty()) return false;
    CXYString sValeur = clMasque.sVersTexte();
    const bool bTexte = bEstValeurTexte(clMasque), bNombre = bSaisieNumerique(nTypeSaisie);
    const auto sNeutre = [&](std::u16string_view s) {
        return bNombre ? sChangeSeparateurs(s, cMilliers, cDecimal, MILLIERS, DECIMAL) : std::u16string(s);
    };
    // A blank may be a separator here, and stand before a unit there: the catalogue's masks are taken the same way.
    const auto sMasqueDe = [&](const stValeurRetour& st) {
        return bNombre ? sNeutre(sChangeSeparateurs(st.sMasque, MILLIERS, DECIMAL, cMilliers, cDecimal)) : st.sMasque;
    };
    const std::u16string sMasque = sNeutre(sValeur.sGetChaine());
    const auto it = std::ranges::find(tab, bTexte ? MARQUE_MASQUE + sMasque : sMasque, sMasqueDe);
    if (it == tab.end() && !bTexte) return false;
    if (it != tab.end() && (!it->sExemple.empty() || !bTexte))
        sExemple = (bNombre ? sChangeNoyau(it->sExemple, u' ', DECIMAL, 0, u'.') : it->sExemple).c_str();
    else if (bNombre) // a mask is its own example
        sExemple = sChangeSeparateurs(sChangeSeparateurs(sMasque, u' ', 0, 0, 0), MILLIERS, DECIMAL, 0, u'.').c_str();
    else
        sExemple = sValeur;
    return true;
}

std::span<const stFORMATMEMORISE> tabGetFormatsMemorises(int nTypeSaisie)
{
    static const auto s_tabParType = [] {
        std::map<int, std::vector<stFORMATMEMORISE>> tab;
        const CTableDonnees clTable("formats_memorises.tsv");
        for (int i = 0; i < clTable.nGetNbLignes(); ++i)
            tab[clTable.nGet(i, "type")].push_back(
                {sLarge(clTable.sGet(i, "format")), sLarge(clTable.sGet(i, "exemple"))});
        return tab;
    }();
    const auto it = s_tabParType.find(nTypeSaisie);
    return it == s_tabParType.end() ? std::span<const stFORMATMEMORISE>() : it->second;
}

bool bExempleFormatMemorise(int nTypeSaisie, const CXYString& sFormat, CXYString& sExemple)
{
    const auto tab = tabGetFormatsMemorises(nTypeSaisie);
    const auto it = std::ranges::find(tab, sFormat.sGetChaine(), &stFORMATMEMORISE::sFormat);
    if (sFormat.bEstVide() || it == tab.end()) return false;
    sExemple = it->sExemple.c_str();
    return true;
}

CAny clMasqueDefaut(int nTypeSaisie, bool bEuro)
{
    CAny clMasque;
    switch (nTypeSaisie) {
    case SAISIE_TEXTE:
        clMasque.AffecteEntier(0);
        break;
    case SAISIE_NUMERIQUE:
    case SAISIE_MONETAIRE:
        clMasque.AffecteChaine(u"MoneySystemMask");
        break;
    case SAISIE_MONETAIREEURO:
        clMasque.AffecteChaine(bEuro ? u"MoneySystemMask" : u"MoneySystemMask$");
        break;
    case SAISIE_DATE:
    case SAISIE_HEURE:
        clMasque.AffecteChaine(u"UseSystemMask");
        break;
    case SAISIE_DUREE:
        clMasque.AffecteChaine(u"DureeProjetMask");
        break;
    default:
        break;
    }
    return clMasque;
}

const char16_t* sFormatMemoriseDefaut(int nTypeSaisie)
{
    switch (nTypeSaisie) {
    case SAISIE_DATE:
        return u"AAAAMMJJ";
    case SAISIE_HEURE:
        return u"HHMMSS";
    case SAISIE_DUREE:
        return u"JHHMMSSLLL";
    default:
        return u"";
    }
}

namespace {
// Years, months, days, hours, minutes, seconds and their parts; minutes are "m" behind a date.
constexpr std::u16string_view PARTS_INSTANT = u"AMJHmSCL";

// What comes later is more.
std::optional<long long> nLitSelonForme(std::u16string_view sForme, std::u16string_view sValeur, int nTypeSaisie)
{
    if (sForme.empty() || sForme.size() != sValeur.size()) return {};
    std::map<char16_t, long long> tab;
    for (std::size_t i = 0; i < sForme.size(); ++i) {
        const bool bChiffre = sValeur[i] >= u'0' && sValeur[i] <= u'9';
        if (PARTS_INSTANT.find(sForme[i]) == PARTS_INSTANT.npos) {
            if (sValeur[i] != sForme[i]) return {};
        } else if (!bChiffre)
            return {};
        else
            tab[sForme[i]] = tab[sForme[i]] * 10 + sValeur[i] - u'0';
    }
    const bool bDate = nTypeSaisie == SAISIE_DATE;
    if (std::ranges::count(sForme, u'A') == 2) tab[u'A'] += 2000;
    const long long nMinutes = tab[bDate ? u'm' : u'M'];
    const int nMois = static_cast<int>(tab[u'M']), nAnnee = static_cast<int>(tab[u'A']);
    if ((bDate && (tab[u'J'] < 1 || tab[u'J'] > nJoursDansMois(nMois, nAnnee))) || nMinutes >= 60 || tab[u'S'] >= 60 ||
        (nTypeSaisie != SAISIE_DUREE && tab[u'H'] >= 24))
        return {};
    const long long nJours = bDate ? (tab[u'A'] * 12 + nMois) * 31 + tab[u'J'] : tab[u'J'];
    return (((nJours * 24 + tab[u'H']) * 60 + nMinutes) * 60 + tab[u'S']) * 1000 + tab[u'C'] * 10 + tab[u'L'];
}

std::optional<long long> nLitInstant(int nTypeSaisie, const CXYString& sFormatMemorise, const CXYString& sValeur)
{
    static constexpr const char16_t *DATES[] = {u"JJ/MM/AAAA", u"JJ/MM/AA", u"AAAAMMJJ", u"JJ/MM/AAAA HH:mm",
                                                u"JJ/MM/AAAA HH:mm:SS"},
                                    *HEURES[] = {u"HH:MM", u"HH:MM:SS", u"HHMM", u"HHMMSS"};
    const std::u16string s = sInstantComplet(sValeur.sGetChaine());
    std::optional<long long> n = nLitSelonForme(sFormatMemorise.sGetChaine(), s, nTypeSaisie);
    for (const char16_t* psz : nTypeSaisie == SAISIE_DATE ? std::span<const char16_t* const>(DATES) : HEURES)
        if (!n) n = nLitSelonForme(psz, s, nTypeSaisie);
    return n;
}
} // namespace

CXYString sInstantDansFormat(int nTypeSaisie, const CXYString& sFormat, const CXYString& sNouveau,
                             const CXYString& sValeur)
{
    const std::u16string_view svFormat = sFormat.sGetChaine(), svValeur = sValeur.sGetChaine();
    const std::optional<long long> n = nLitSelonForme(svFormat, svValeur, nTypeSaisie);
    if (!n) return sValeur;
    std::map<char16_t, std::u16string> tabChiffres;
    for (std::size_t i = 0; i < svFormat.size(); ++i) tabChiffres[svFormat[i]] += svValeur[i];
    if (tabChiffres[u'A'].size() == 2) tabChiffres[u'A'].insert(0, u"20");
    std::u16string s = sNouveau.sGetChaine();
    for (const char16_t c : {u'C', u'L'}) tabChiffres[c].resize(std::ranges::count(s, c), u'0'); // of a second
    for (char16_t& c : s | std::views::reverse) {
        if (PARTS_INSTANT.find(c) == PARTS_INSTANT.npos) continue;
        std::u16string& sChiffres = tabChiffres[c];
        c = sChiffres.empty() ? u'0' : sChiffres.back();
        if (!sChiffres.empty()) sChiffres.pop_back();
    }
    return nLitSelonForme(sNouveau.sGetChaine(), s, nTypeSaisie) == n ? CXYString(s.c_str()) : sValeur;
}

CAny clInstantComplet(const CEBaseCommun& clElement, int nId, const CAny& clValeur)
{
    if (!std::ranges::count(VALEURS_DU_TYPE, nId) || !bEstValeurTexte(clValeur)) return clValeur;
    const int nType = clElement.nLitProp(PROP_TYPESAISIE);
    const bool bInstant = nType == SAISIE_DATE || nType == SAISIE_HEURE || nType == SAISIE_DUREE;
    return bInstant ? CAny(sInstantComplet(clValeur.sVersTexte().sGetChaine()).c_str()) : clValeur;
}

UINT nRefusInstant(int nTypeSaisie, const CXYString& sFormatMemorise, const CXYString& sValeur)
{
    constexpr UINT TEXTE_DATE = 92060, TEXTE_HEURE = 92061, TEXTE_DUREE = 92067;
    const bool bDate = nTypeSaisie == SAISIE_DATE, bDuree = nTypeSaisie == SAISIE_DUREE;
    if ((!bDate && !bDuree && nTypeSaisie != SAISIE_HEURE) || sValeur.bEstVide() ||
        nLitInstant(nTypeSaisie, sFormatMemorise, sValeur))
        return 0;
    return bDate ? TEXTE_DATE : bDuree ? TEXTE_DUREE : TEXTE_HEURE;
}

bool bResteAvecType(int nTypeSaisie, const CXYString& sValeur)
{
    CAny clNombre(sValeur.sGetChaine());
    return sValeur.bEstVide() ||
           (bSaisieNumerique(nTypeSaisie) ? bConvertitEnReel(clNombre) : !nRefusInstant(nTypeSaisie, {}, sValeur));
}

UINT nRefusBornesInstant(int nTypeSaisie, const CXYString& sFormatMemorise, const CXYString& sInitiale,
                         const CXYString& sMini, const CXYString& sMaxi)
{
    constexpr UINT BORNES_INVERSEES = 92068, INITIALE_DEHORS = 92069;
    if (bSaisieNumerique(nTypeSaisie)) { // 0 is no upper bound
        CAny clMini(sMini), clMaxi(sMaxi);
        double dMini = 0, dMaxi = 0;
        const bool bDeux = !sMini.bEstVide() && bConvertitEnReel(clMini) && clMini.nLitReel(&dMini) < ANY_ERREUR &&
                           bConvertitEnReel(clMaxi) && clMaxi.nLitReel(&dMaxi) < ANY_ERREUR;
        return bDeux && dMaxi > 0 && dMini > dMaxi ? BORNES_INVERSEES : 0;
    }
    if (nTypeSaisie != SAISIE_DATE && nTypeSaisie != SAISIE_DUREE) return 0;
    const auto nLit = [&](const CXYString& s) { return nLitInstant(nTypeSaisie, sFormatMemorise, s); };
    const std::optional<long long> nInitiale = nLit(sInitiale), nMini = nLit(sMini), nMaxi = nLit(sMaxi);
    if (nMini && nMaxi && *nMini > *nMaxi) return BORNES_INVERSEES;
    return nInitiale && ((nMini && *nInitiale < *nMini) || (nMaxi && *nInitiale > *nMaxi)) ? INITIALE_DEHORS : 0;
}

UINT nRefusLongueur(const CXYString& sValeur, int nTaille)
{
    constexpr UINT TEXTE_TROPLONG = 92062;
    return nTaille > 0 && sValeur.nGetLongueur() > nTaille ? TEXTE_TROPLONG : 0;
}

UINT nRefusMasque(int nTypeSaisie, std::u16string_view sMasque)
{
    constexpr UINT MASQUE_DENOMBRE = 92064, MASQUE_DINSTANT = 92065;
    if (sMasque.starts_with(MARQUE_MASQUE)) sMasque.remove_prefix(1);
    const bool bNombre = bSaisieNumerique(nTypeSaisie), bHexa = sMasque.starts_with(u"0x");
    if (sMasque.empty() || bHexa || bEstMasqueSysteme(sMasque, false)) return 0;
    const auto bConnuPour = [&](int nType) {
        const auto bMemeMasque = [&](const stValeurRetour& st) { return st.sMasque.substr(1) == sMasque; };
        return std::ranges::any_of(tabGetCatalogue(nType), bMemeMasque);
    };
    if (nTypeSaisie == SAISIE_TEXTE)
        return bConnuPour(SAISIE_DATE) || bConnuPour(SAISIE_HEURE) ? MASQUE_DUNAUTRETYPE : 0;
    if (sMasque.find_first_of(bNombre ? u"9" : u"JLMAHSC") != sMasque.npos) return 0;
    if (bConnuPour(nTypeSaisie)) return 0; // some have names
    return bNombre ? MASQUE_DENOMBRE : MASQUE_DINSTANT;
}

std::vector<std::pair<int, CAny>> tabSuiteTypeSaisie(int nTypeSaisie, bool bEuro)
{
    const bool bADroite =
        (nTypeSaisie >= SAISIE_NUMERIQUE && nTypeSaisie <= SAISIE_DUREE) || nTypeSaisie == SAISIE_MONETAIRE;
    std::vector<std::pair<int, CAny>> tab{{PROP_ATTEURO, CAny(bEuro ? 1 : 0)},
                                          {PROP_CADRAGEH, CAny(int{bADroite ? CADRAGE_DROITE : CADRAGE_GAUCHE})},
                                          {PROP_MASQUESAISIE, clMasqueDefaut(nTypeSaisie, bEuro)},
                                          {PROP_FORMATMEMORISE, CAny(sFormatMemoriseDefaut(nTypeSaisie))}};
    if (!bEuro) return tab;
    constexpr int DEVISE_PROJET = 65535;
    constexpr std::pair<int, int> DEFAUTS[] = {
        {PROP_ATTNBDECIMALEEURO, 2},
        {PROP_ATTBULLEEURO, 1},
        {PROP_ATTMENUEURO, 0},
        {PROP_ATTBARREEURO, 0},
        {PROP_ATTTILDEEURO, 0},
        {PROP_ATTDEVISEAFFICHAGE, DEVISE_PROJET},
        {PROP_ATTDEVISEMEMOIRE, DEVISE_PROJET},
        {PROP_ATTDEVISEBULLE, DEVISE_PROJET},
    };
    for (const auto& [nId, nValeur] : DEFAUTS) tab.emplace_back(nId, CAny(nValeur));
    return tab;
}

std::vector<std::pair<int, int>> tabSuiteMultiligne(bool bMultiligne, bool bMobile)
{
    constexpr int ASCENSEUR_TOUJOURS = 1, ASCENSEUR_JAMAIS = 2;
    std::vector<std::pair<int, int>> tab{{PROP_ATTDEFILEMENTV, bMultiligne}, {PROP_ATTDEFILEMENTH, !bMultiligne}};
    tab.emplace_back(bMultiligne ? PROP_MOTDEPASSE : PROP_ATTBARREDEFILEMENTV, 0);
    if (!bMultiligne || !bMobile)
        tab.emplace_back(PROP_ATTMODEASCVERT, bMultiligne ? ASCENSEUR_TOUJOURS : ASCENSEUR_JAMAIS);
    return tab;
}
