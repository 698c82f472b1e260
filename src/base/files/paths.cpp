#include "base/files/paths.h"

#include "base/files/file_system_operations.h"
#include "base/text/simple_heap_text.h"
#include "base/text/text_helpers.h"
#include "platform/mfc/cstring.h"
#include "platform/windows/file.h"

#include <algorithm>
#include <string_view>

namespace {
bool bSeparateur(char16_t c) { return c == u'\\' || c == u'/'; }

// Into a path buffer; null outputs are left out.
void CopieChemin(char16_t* pszDest, std::u16string_view svTexte)
{
    if (!pszDest) return;
    const size_t n = std::min<size_t>(svTexte.size(), MAX_PATH);
    std::copy_n(svTexte.data(), n, pszDest);
    pszDest[n] = 0;
}

// False, and nothing written, for a path that is too long.
bool bRendChemin(char16_t* pszDest, const std::u16string& sChemin)
{
    if (sChemin.size() > MAX_PATH) return false;
    CopieChemin(pszDest, sChemin);
    return true;
}

void RetireSeparateurs(std::u16string& sChemin)
{
    while (!sChemin.empty() && bSeparateur(sChemin.back())) sChemin.pop_back();
}

// Removes the last element; the directory keeps its separator.
void RemonteNiveau(std::u16string& sRepertoire)
{
    RetireSeparateurs(sRepertoire);
    sRepertoire.resize(pGetNomFichier(sRepertoire.c_str()) - sRepertoire.c_str());
}

// A full path without detours; what else there is stays as it is.
std::u16string sSansDetours(const char16_t* pszChemin)
{
    CCheminLong cl(pszChemin);
    if (bCommenceParLecteur(pszChemin)) cl.FixeCheminComplet(pszChemin);
    return cl.pszGetTexte();
}

template <class T>
void AjouteAntislash(T& sChemin, int nLongueur)
{
    if (nLongueur > 0 && static_cast<const char16_t*>(sChemin)[nLongueur - 1] != u'\\') sChemin += u"\\";
}
} // namespace

// ---- Splitting and joining -----------------------------------------------------------------------------------

const char16_t* pGetNomFichier(const char16_t* pszChemin)
{
    const char16_t* pszNom = bCommenceParLecteur(pszChemin) ? pszChemin + 2 : pszChemin;
    for (const char16_t* psz = pszNom; *psz; ++psz)
        if (bSeparateur(*psz)) pszNom = psz + 1;
    return pszNom;
}

CXYString sGetRepertoire(const char16_t* pszChemin)
{
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(pszChemin);
    return clRepertoire.pszGetTexte();
}

const char16_t* pGetExtension(const char16_t* pszChemin)
{
    const char16_t* pszNom = pGetNomFichier(pszChemin);
    const char16_t* pszPoint = wcsrchr(pszNom, u'.');
    return pszPoint ? pszPoint : pszNom + wcslen(pszNom);
}

void DecoupeChemin3(const char16_t* pszChemin, char16_t* pszRepertoire, char16_t* pszNom, char16_t* pszExtension)
{
    const std::u16string sChemin(pszChemin); // an output may be the path itself
    const char16_t* pszFichier = pGetNomFichier(sChemin.c_str());
    const char16_t* pszFin = pGetExtension(sChemin.c_str());
    CopieChemin(pszRepertoire, {sChemin.c_str(), pszFichier});
    CopieChemin(pszNom, {pszFichier, pszFin});
    CopieChemin(pszExtension, pszFin);
}

void DecoupeChemin2(const char16_t* pszChemin, char16_t* pszRepertoire, char16_t* pszNomFichier)
{
    const std::u16string sChemin(pszChemin);
    const char16_t* pszFichier = pGetNomFichier(sChemin.c_str());
    CopieChemin(pszRepertoire, {sChemin.c_str(), pszFichier});
    CopieChemin(pszNomFichier, pszFichier);
}

void FabriqueChemin(char16_t* pszChemin, const char16_t* pszRepertoire, const char16_t* pszNom,
                    const char16_t* pszExtension)
{
    _wmakepath(pszChemin, nullptr, pszRepertoire, pszNom, pszExtension);
}

void ChangeExtension(char16_t* pszChemin, const char16_t* pszExtension)
{
    std::u16string sChemin(pszChemin);
    const size_t nPoint = sChemin.rfind(u'.');
    const size_t nSeparateur = sChemin.rfind(u'\\');
    if (nPoint != std::u16string::npos && (nSeparateur == std::u16string::npos || nPoint > nSeparateur))
        sChemin.resize(nPoint);
    if (*pszExtension != u'.') sChemin += u'.';
    CopieChemin(pszChemin, sChemin + pszExtension);
}

void AjouteAntislashFinal(CString& sChemin) { AjouteAntislash(sChemin, sChemin.GetLength()); }
void AjouteAntislashFinal(CTString& sChemin) { AjouteAntislash(sChemin, sChemin.nLongueur()); }
void AjouteAntislashFinal(CXYString& sChemin) { AjouteAntislash(sChemin, sChemin.nGetLongueur()); }

void AjouteAntislashFinalSz(char16_t* pszChemin)
{
    const size_t n = wcslen(pszChemin);
    if (n > 0 && n < MAX_PATH && pszChemin[n - 1] != u'\\') wcscpy(pszChemin + n, u"\\");
}

void RetireAntislashFinal(CString& sChemin)
{
    const int n = sChemin.GetLength();
    if (n > 0 && sChemin[n - 1] == u'\\') sChemin = sChemin.Left(n - 1);
}

void RetireAntislashFinal(CXYString& sChemin)
{
    const int n = sChemin.nGetLongueur();
    if (n > 0 && sChemin.sGetChaine()[n - 1] == u'\\') sChemin.Tronque(n - 1);
}

int nSupprimeSeparateursFinaux(char16_t* pszChemin)
{
    size_t n = wcslen(pszChemin);
    while (n > 0 && bSeparateur(pszChemin[n - 1])) pszChemin[--n] = 0;
    return static_cast<int>(n);
}

// ---- Comparing and relating ----------------------------------------------------------------------------------

void NormaliseChemin(std::u16string& sNormalise, const char16_t* pszChemin)
{
    sNormalise = pszChemin ? pszChemin : u"";
    CharUpperW(sNormalise.data());
    while (!sNormalise.empty() && iswspace(sNormalise.back())) sNormalise.pop_back();
}

bool bMemeChemin(const char16_t* pszChemin1, const char16_t* pszChemin2)
{
    std::u16string s1, s2;
    NormaliseChemin(s1, pszChemin1);
    NormaliseChemin(s2, pszChemin2);
    return s1 == s2;
}

bool bMemeCheminSansAntislashFinal(const char16_t* pszChemin1, const char16_t* pszChemin2)
{
    std::u16string s1, s2;
    NormaliseChemin(s1, pszChemin1);
    NormaliseChemin(s2, pszChemin2);
    if (s1.ends_with(u'\\')) s1.pop_back();
    if (s2.ends_with(u'\\')) s2.pop_back();
    return s1 == s2;
}

bool bCheminDansRepertoire(const char16_t* pszRepertoire, const char16_t* pszChemin)
{
    return bDansDossier(pszRepertoire, pszChemin);
}

bool bEstCheminUNC(const char16_t* pszChemin)
{
    return pszChemin[0] == u'\\' && pszChemin[1] == u'\\' && wcschr(pszChemin + 2, u'\\');
}

bool bCommenceParLecteur(const char16_t* pszChemin)
{
    const char16_t c = pszChemin[0] | 0x20;
    return c >= u'a' && c <= u'z' && pszChemin[1] == u':';
}

bool bCheminRelatif(char16_t* pszRelatif, const char16_t* pszChemin, const char16_t* pszBase, bool bArretRacine)
{
    if (!*pszBase) return bRendChemin(pszRelatif, pszChemin);
    const std::u16string sDonne = sSansDetours(pszChemin);
    std::u16string sChemin, sBase;
    NormaliseChemin(sChemin, sDonne.c_str());
    NormaliseChemin(sBase, sSansDetours(pszBase).c_str());
    if (!sBase.ends_with(u'\\')) sBase += u'\\';
    const std::u16string sRacine = sBase.substr(0, bCommenceParLecteur(sBase.c_str()) ? 2 : 0) + u'\\';
    if (!sChemin.starts_with(sRacine)) return false;

    std::u16string sRelatif;
    while (!sChemin.starts_with(sBase)) {
        RemonteNiveau(sBase);
        if (bArretRacine && sBase.size() <= sRacine.size()) return false;
        sRelatif += u"..\\";
    }
    if (sRelatif.empty()) sRelatif = u".\\";
    return bRendChemin(pszRelatif, sRelatif + sDonne.substr(sBase.size()));
}

bool bCheminAbsolu(char16_t* pszAbsolu, const char16_t* pszRelatif, const char16_t* pszBase)
{
    if (!*pszBase) return bRendChemin(pszAbsolu, pszRelatif);
    std::u16string_view svReste(pszRelatif);
    if (svReste == u".") return bRendChemin(pszAbsolu, pszBase);
    if (!svReste.starts_with(u'.')) return bRendChemin(pszAbsolu, pszRelatif);

    std::u16string sAbsolu(pszBase);
    RetireSeparateurs(sAbsolu);
    if (svReste.starts_with(u".\\")) {
        svReste.remove_prefix(2);
    } else {
        if (!svReste.starts_with(u"..")) return false;
        while (svReste.starts_with(u"..")) {
            const size_t nAvant = sAbsolu.size();
            RemonteNiveau(sAbsolu);
            RetireSeparateurs(sAbsolu);
            const bool bElement = svReste.size() == 2 || bSeparateur(svReste[2]);
            if (!bElement || sAbsolu.size() == nAvant) return false; // a name that begins with dots, or no folder above
            svReste.remove_prefix(std::min<size_t>(svReste.size(), 3));
        }
    }
    return bRendChemin(pszAbsolu, (sAbsolu += u'\\') += svReste);
}

UINT nCodePageDeCharset(int nCharset)
{
    static constexpr struct
    {
        int nCharset;
        UINT nCodePage;
    } s_tabCodePages[] = {{0, 1252},   {2, 42},     {128, 932},  {129, 949},  {130, 1361}, {134, 936},
                          {136, 950},  {161, 1253}, {162, 1254}, {163, 1258}, {177, 1255}, {178, 1256},
                          {186, 1257}, {204, 1251}, {222, 874},  {238, 1250}, {255, 1252}, {65001, 65001}};
    for (const auto& st : s_tabCodePages)
        if (st.nCharset == nCharset) return st.nCodePage;
    return 0;
}

// ---- Names ---------------------------------------------------------------------------------------------------

namespace {
constexpr std::u16string_view svINTERDITS_FICHIER = u"\"*./:<>?\\|=";
constexpr std::u16string_view svINTERDITS_IDENTIFIANT = u"\"*./:<>?\\|= '-";
constexpr char16_t cRETIRE = 1; // stands for a character to remove, which a name can't hold

bool bCaractereMot(char16_t c)
{
    if ((c >= 0x2000 && c <= 0x209F) || (c >= 0x3000 && c <= 0x303F)) return false;
    return c < 0xFF00 || iswalnum(c);
}

bool bCaractereNom(char16_t c)
{
    if (c >= 256) return bCaractereMot(c);
    return iswalnum(c) || (c && wcschr(u"!#$@_", c));
}

// Characters that a name of files or elements can't hold go; the first one leaves an underscore.
void MarqueInterdits(std::u16string& sNom, std::u16string_view svInterdits)
{
    for (size_t i = 0; i < sNom.size(); ++i) {
        const char16_t c = sNom[i];
        const bool bInterdit = c < 32 || (c >= 256 && !bCaractereMot(c)) || svInterdits.find(c) != svInterdits.npos;
        if (bInterdit) sNom[i] = i == 0 ? u'_' : cRETIRE;
    }
    while (sNom.ends_with(u' ')) sNom.pop_back();
}

void MarqueHorsIdentifiant(std::u16string& sNom)
{
    for (char16_t& c : sNom)
        if (!bCaractereNom(c)) c = cRETIRE;
    if (!sNom.empty() && bEstChiffre(sNom[0])) sNom[0] = u'_';
}

// Marks at both ends go; inside, a run of them leaves one underscore.
std::u16string sSansMarques(std::u16string_view svNom)
{
    const size_t nDebut = svNom.find_first_not_of(cRETIRE);
    if (nDebut == std::u16string_view::npos) return u"_";
    svNom = svNom.substr(nDebut, svNom.find_last_not_of(cRETIRE) + 1 - nDebut);
    std::u16string sNom;
    for (const char16_t c : svNom)
        if (c != cRETIRE)
            sNom += c;
        else if (sNom.back() != u'_')
            sNom += u'_';
    return sNom;
}
} // namespace

bool bEstNomValide(const char16_t* pszNom)
{
    const std::u16string_view svNom(pszNom);
    return std::all_of(svNom.begin(), svNom.end(), bCaractereNom);
}

int nNettoieNom(char16_t* pszNom, int nTaille, const char16_t* pszTexte, int nLongueur, const char16_t* pszInterdits,
                int nInterdits)
{
    constexpr int nMAX_NOM = 256;
    const int nSource = static_cast<int>(wcsnlen(pszTexte, nLongueur < 0 ? nMAX_NOM : std::min(nLongueur, nMAX_NOM)));
    std::u16string sNom(nMAX_NOM, 0);
    // Accents go; upper and lower case stay as the user wrote them.
    const int nMappe = nSource ? nMappeChaineLocale(COMPARE_SANS_ACCENT, sNom.data(), nMAX_NOM, pszTexte, nSource) : 0;
    sNom.resize(std::clamp(nMappe, 0, nMAX_NOM));

    if (pszInterdits)
        MarqueInterdits(sNom, {pszInterdits, static_cast<size_t>(nInterdits)});
    else
        MarqueHorsIdentifiant(sNom);
    return nCopieChaineCapacite(pszNom, nTaille, sSansMarques(sNom).c_str());
}

int nVerifieNom(char16_t* pszNom, int nTaille, const char16_t* pszTexte, int nLongueur, bool bStrict)
{
    return nNettoieNom(pszNom, nTaille, pszTexte, nLongueur, bStrict ? svINTERDITS_FICHIER.data() : nullptr,
                       static_cast<int>(svINTERDITS_FICHIER.size()));
}

int nFabriqueNomIdentifiant(char16_t* pszNom, const char* pszTexte)
{
    constexpr int nTAILLE_NOM = 256;
    char16_t szNom[nTAILLE_NOM];
    nNettoieNom(szNom, nTAILLE_NOM, sLarge(pszTexte, 1252).c_str(), -1, svINTERDITS_IDENTIFIANT.data(),
                static_cast<int>(svINTERDITS_IDENTIFIANT.size()));
    const char16_t* pszDebut = szNom + wcsspn(szNom, u"0123456789_");
    return nCopieChaineCapacite(pszNom, nTAILLE_NOM, *pszDebut ? pszDebut : u"x");
}

int nExtraitNumeroFinal(const char16_t* pszTexte, int* pnNumero)
{
    constexpr size_t CHIFFRES_MAX = 9; // more digits don't fit an int
    const std::u16string_view svTexte(pszTexte);
    size_t nDebut = svTexte.find_last_not_of(u"0123456789") + 1; // npos + 1 is the start
    if (nDebut == svTexte.size()) return -1;
    if (svTexte.size() - nDebut > CHIFFRES_MAX) nDebut = svTexte.size() - CHIFFRES_MAX;
    *pnNumero = _wtoi(pszTexte + nDebut);
    return static_cast<int>(nDebut);
}
