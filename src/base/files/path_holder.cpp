#include "base/files/paths.h"
#include "platform/windows/file.h"

#include <algorithm>
#include <string_view>

namespace {
bool bSeparateur(char16_t c) { return c == u'\\' || c == u'/'; }
} // namespace

CCheminLong CCheminLong::CCheminLongMotif(const char16_t* pszRepertoire)
{
    CCheminLong clChemin(pszRepertoire);
    clChemin.AjouteChemin(u"*.*");
    return clChemin;
}

int CCheminLong::nGetLongueur() const { return static_cast<int>(wcslen(pszGetTexte())); }

bool CCheminLong::bSansSeparateurFinal() const
{
    const int nLongueur = nGetLongueur();
    return nLongueur > 0 && !bSeparateur(pszGetTexte()[nLongueur - 1]);
}

void CCheminLong::Affecte(const char16_t* pszTexte, int nLongueur)
{
    if (!pszTexte || !*pszTexte || nLongueur == 0) return Vide();
    const size_t n = nLongueur < 0 ? wcslen(pszTexte) : wcsnlen(pszTexte, nLongueur);
    if (pszTexte == pszGetTexte()) return FixeLongueur(static_cast<int>(n));
    if (n > MAX_PATH) {
        m_clCheminLong.nAffecte(pszTexte, static_cast<int>(n));
        m_szChemin[0] = 0;
        return;
    }
    // The text may be a part of this path.
    std::char_traits<char16_t>::move(m_szChemin, pszTexte, n);
    m_szChemin[n] = 0;
    m_clCheminLong.Vide();
}

void CCheminLong::Vide()
{
    m_szChemin[0] = 0;
    m_clCheminLong.Vide();
}

void CCheminLong::Reserve(int nLongueur)
{
    if (bSurTas()) {
        m_clCheminLong.nReserve(nLongueur);
    } else if (nLongueur > MAX_PATH) {
        const std::u16string sInline(m_szChemin);
        m_clCheminLong.nReserve(nLongueur);
        std::copy_n(sInline.c_str(), sInline.size() + 1, m_clCheminLong.pGetTampon());
        m_clCheminLong.FixeLongueur(static_cast<int>(sInline.size()));
        m_szChemin[0] = 0;
    } else {
        m_szChemin[std::max(nLongueur, 0)] = 0;
    }
}

void CCheminLong::FixeLongueur(int nLongueur)
{
    if (!bSurTas()) {
        m_szChemin[std::clamp(nLongueur, 0, MAX_PATH + 1)] = 0;
        return;
    }
    m_clCheminLong.nRendUnique();
    m_clCheminLong.FixeLongueur(std::clamp(nLongueur, 0, m_clCheminLong.nGetCapacite()));
}

void CCheminLong::FixeCheminComplet(const char16_t* pszChemin)
{
    constexpr std::u16string_view svPREFIXE = u"\\\\?\\";
    const std::u16string sSource(pszChemin);
    std::u16string sComplet(MAX_PATH, 0);
    for (;;) {
        const DWORD dwBesoin =
            GetFullPathNameW(sSource.c_str(), static_cast<DWORD>(sComplet.size() + 1), sComplet.data(), nullptr);
        if (dwBesoin == 0) return Affecte(sSource.c_str());
        const bool bTient = dwBesoin <= sComplet.size();
        sComplet.resize(dwBesoin);
        if (bTient) break;
    }
    if (sComplet.size() > MAX_PATH && !sComplet.starts_with(svPREFIXE)) sComplet.insert(0, svPREFIXE);
    Affecte(sComplet.c_str());
}

void CCheminLong::Ajoute(const char16_t* pszTexte)
{
    if (!pszTexte || !*pszTexte) return;
    // Built aside: the text may be a part of this path.
    std::u16string sChemin(pszGetTexte());
    sChemin += pszTexte;
    Affecte(sChemin.c_str());
}

void CCheminLong::AjouteChemin(const char16_t* pszTexte, int nLongueur)
{
    if (!pszTexte || !*pszTexte || nLongueur == 0) return;
    std::u16string sPartie(pszTexte, nLongueur < 0 ? wcslen(pszTexte) : wcsnlen(pszTexte, nLongueur));
    if (!bSeparateur(sPartie[0]) && bSansSeparateurFinal()) sPartie.insert(0, 1, u'\\');
    Ajoute(sPartie.c_str());
}

void CCheminLong::AjouteSeparateurFinal()
{
    if (bSansSeparateurFinal()) Ajoute(u"\\");
}

void CCheminLong::RetireSeparateurFinal()
{
    if (!bEstVide() && !bSansSeparateurFinal()) FixeLongueur(nGetLongueur() - 1);
}

const char16_t* CCheminLong::pGetNomFichier() const { return ::pGetNomFichier(pszGetTexte()); }
const char16_t* CCheminLong::pGetExtension() const { return ::pGetExtension(pszGetTexte()); }

void CCheminLong::GardeRepertoire() { FixeLongueur(static_cast<int>(pGetNomFichier() - pszGetTexte())); }
void CCheminLong::GardeNomFichier() { Affecte(pGetNomFichier()); }
void CCheminLong::GardeExtension() { Affecte(pGetExtension()); }

void CCheminLong::GardeNomSansExtension()
{
    const char16_t* pszNom = pGetNomFichier();
    Affecte(pszNom, static_cast<int>(pGetExtension() - pszNom));
}

void CCheminLong::AffecteRepertoire(const char16_t* pszChemin)
{
    Affecte(pszChemin, static_cast<int>(::pGetNomFichier(pszChemin) - pszChemin));
}

void CCheminLong::ChangeExtension(const char16_t* pszExtension)
{
    const std::u16string sExtension(pszExtension ? pszExtension : u"");
    FixeLongueur(static_cast<int>(pGetExtension() - pszGetTexte()));
    Ajoute(sExtension.c_str());
}

void CCheminLong::ChangeNomFichier(const char16_t* pszNom)
{
    const std::u16string sNom(pszNom ? pszNom : u"");
    GardeRepertoire();
    Ajoute(sNom.c_str());
}

void CCheminLong::Compose(const char16_t* pszRepertoire, const char16_t* pszNom, const char16_t* pszExtension)
{
    std::u16string sChemin(pszRepertoire ? pszRepertoire : u"");
    if (!sChemin.empty() && !bSeparateur(sChemin.back())) sChemin += u'\\';
    if (pszNom) sChemin += !sChemin.empty() && bSeparateur(*pszNom) ? pszNom + 1 : pszNom;
    if (pszExtension && *pszExtension) {
        if (*pszExtension != u'.') sChemin += u'.';
        sChemin += pszExtension;
    }
    Affecte(sChemin.c_str());
}

void CCheminLong::Decoupe(CCheminLong* pclRepertoire, CCheminLong* pclNomFichier) const
{
    const CCheminLong clChemin(*this); // an output may be this path
    if (pclRepertoire) pclRepertoire->AffecteRepertoire(clChemin);
    if (pclNomFichier) pclNomFichier->Affecte(clChemin.pGetNomFichier());
}
