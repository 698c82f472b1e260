#include "binding/model/binding_names.h"

#include "base/containers/name_tables.h"
#include "base/text/text_helpers.h"
#include "binding/model/binding_paths.h"
#include "platform/host/interface/project/database.h"

namespace {
// How much of the name the source takes, with what separates them; 0 when it doesn't begin with the source.
int nLongueurSource(const CXYString& sNom, const CXYString& sSource)
{
    if (sNom.bEstVide() || sSource.bEstVide() || sNom[0] == u':') return 0;
    const CXYString sFichier = sSource[0] == u':' ? sSource.Milieu(1) : sSource;
    const int n = sFichier.nGetLongueur();
    if (n > sNom.nGetLongueur() ||
        nCompareChaine(sNom.Gauche(n), sFichier, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) != 0)
        return 0;
    const char16_t c = sNom[n];
    return c == u'\0' || c == u'.' || c == u':' ? n + 1 : 0;
}
} // namespace

CXYString sGetNomQualifieLiaison(const CXYString& sNom, const CXYString& sSource)
{
    if (sNom.bEstVide() || sSource.bEstVide() || sNom[0] == u':' || sNom.nCherche(u".") >= 0) return sNom;
    if (nLongueurSource(sNom, sSource)) return sNom;
    return sChaineFormatee(u"%s.%s", sSource.sGetChaine(), sNom.sGetChaine()).sGetChaine();
}

CXYString sGetNomSansSource(const CXYString& sSource, const CXYString& sNom)
{
    const int n = nLongueurSource(sNom, sSource);
    return n ? sNom.Milieu(n) : sNom;
}

bool bEstNomQualifie(const CXYString& sNom)
{
    const int n = sNom.nCherche(u".", 1);
    return !sNom.bEstVide() && sNom[0] != u':' && n > 0 && n + 1 < sNom.nGetLongueur();
}

bool bDesigneNom(std::u16string_view sChemin, std::u16string_view sNom)
{
    const std::u16string s(pszSansDeuxPoints(sChemin)), sCherche(pszSansDeuxPoints(sNom));
    const std::size_t n = sCherche.size();
    return s.size() >= n && bMemeNom(s.substr(0, n).c_str(), sCherche.c_str()) &&
           (s.size() == n || s[n] == u'.' || s[n] == u':');
}

CXYString sLiaisonRubrique(const CXYString& sFichier, IRubriqueGenerique& clRubrique)
{
    const char16_t* pszFormat = clRubrique.nGetDimension() > 1 ? u"%s.%s[1]" : u"%s.%s";
    return sChaineFormatee(pszFormat, sFichier.sGetChaine(), clRubrique.sGetNom().sGetChaine());
}
