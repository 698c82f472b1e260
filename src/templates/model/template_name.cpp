/*
 * Turns template names into text, property values and style sheet paths, and reads them back. In
 * text the edition follows a "#"; a missing or unknown code leaves it undetermined. Such a name is
 * written back without a code, and g_bModeMobile settles its edition only where one is needed, as
 * in paths and comparisons. A version number before the name stays in the folder but is dropped
 * from the file.
 */
#include "templates/model/template_name.h"

#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "base/values/variant_value.h"
#include "module/services/module_state.h"

#include <string_view>

namespace {
int nCodeEdition(const char16_t* pszCode)
{
    return !nCompareChaine(pszCode, u"KX", COMPARE_SANS_CASSE)   ? CNomEdition::BUREAU
           : !nCompareChaine(pszCode, u"ZT", COMPARE_SANS_CASSE) ? CNomEdition::MOBILE
                                                                 : CNomEdition::INDETERMINEE;
}
} // namespace

CNomEdition CNomEdition::clDepuisTexte(const CXYString& sTexte)
{
    CNomEdition clNom;
    sTexte.bChamp(0, u"#", clNom.sNom);
    if (CXYString sCode; sTexte.bChamp(1, u"#", sCode)) clNom.nEdition = nCodeEdition(sCode);
    return clNom;
}

CXYString CNomEdition::sAjouteSuffixeProduit() const
{
    return nEdition == INDETERMINEE ? sNom : sChaineFormatee(u"%s#%s", sNom.sGetChaine(), sGetCodeEdition());
}

bool CNomEdition::bLitDepuisValeur(const CAny& clValeur)
{
    *this = {};
    CXYString sTexte;
    if (clValeur.bEstVide()) return false;
    clValeur.nLitChaineW(&sTexte);
    *this = clDepuisTexte(sTexte);
    return !sNom.bEstVide();
}

void CNomEdition::EcritDansValeur(CAny& clValeur) const { clValeur.AffecteChaine(sAjouteSuffixeProduit()); }

void CNomEdition::CompleteEdition()
{
    // From here on the name no longer follows g_bModeMobile; an empty name stays as it is.
    if (!sNom.bEstVide() && nEdition == INDETERMINEE) nEdition = nEditionEffective();
}

int CNomEdition::nEditionEffective() const
{
    return nEdition == BUREAU || nEdition == MOBILE ? nEdition : g_bModeMobile ? MOBILE : BUREAU;
}

bool CNomEdition::bValide() const
{
    const std::u16string_view s(sNom.sGetChaine());
    // Names of dots and spaces alone, such as "..", can't name a folder of their own, and a "#"
    // would be read back as the start of the edition.
    return s.find_first_not_of(u". ") != s.npos && s.find_first_of(u"\\/:*?\"<>|#") == s.npos;
}

CXYString CNomEdition::sGetCheminFeuilleStyle() const
{
    return sChaineFormatee(u"%s\\%s\\%s.sty", sGetCodeEdition(), sNom.sGetChaine(), pszSautePrefixeVersion(sNom));
}

// Goes by the two folders above the file, not by the file's name: "ZT\250 Bleu\Bleu.sty" gives
// "250 Bleu" for MOBILE.
bool CNomEdition::bLitDepuisChemin(const CXYString& sChemin)
{
    CCheminLong clDossier, clEdition;
    clDossier.AffecteRepertoire(sChemin);
    clDossier.RetireSeparateurFinal();
    clEdition.AffecteRepertoire(clDossier);
    clEdition.RetireSeparateurFinal();
    if (clEdition.bEstVide()) return false;
    sNom = clDossier.pGetNomFichier();
    nEdition = nCodeEdition(clEdition.pGetNomFichier());
    return true;
}

bool CNomEdition::bEgal(const CNomEdition& clAutre) const
{
    return nEditionEffective() == clAutre.nEditionEffective() &&
           !nCompareChaine(sNom, clAutre.sNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT);
}

const char16_t* pszSautePrefixeVersion(const char16_t* pszNom, int* pnVersion)
{
    constexpr int VERSION_MIN = 8, VERSION_SANS = 13; // no version 13 ever existed
    if (pnVersion) *pnVersion = 0;
    const char16_t* psz = pszNom;
    long long nNombre = 0;
    // The cap keeps a long run of digits from overflowing, and a tenth of it still fits an int.
    for (; *psz >= u'0' && *psz <= u'9'; ++psz) nNombre = std::min(nNombre * 10 + (*psz - u'0'), 1'000'000'000LL);
    const int nVersion = static_cast<int>(nNombre / 10);
    // "250 Bleu" gives version 25 and "Bleu"; "70 Bleu", "130 Bleu" and "150 " come back whole.
    if (*psz != u' ' || !psz[1] || nVersion < VERSION_MIN || nVersion == VERSION_SANS) return pszNom;
    if (pnVersion) *pnVersion = nVersion;
    return psz + 1;
}
