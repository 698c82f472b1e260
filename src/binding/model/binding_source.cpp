#include "binding/model/binding_source.h"

#include "base/buffers/checked_fields.h"
#include "base/text/text_helpers.h"
#include "base/values/variant_value.h"
#include "binding/model/binding_names.h"
#include "module/services/resource_strings.h"

void CAttSourceRubVarProcBase::Vide()
{
    m_eGenre = AUCUN;
    m_sNom.Vide();
    m_tabParametres.clear();
    m_sSource.Vide();
}

void CAttSourceRubVarProcBase::AffecteNom(const CXYString& sNom)
{
    Vide();
    if (sNom.bEstVide()) return;
    const std::u16string_view s = sNom.sGetChaine();
    m_sNom = s[0] == u':' ? sNom : sNom.Milieu(static_cast<int>(s.rfind(u'.') + 1));
    m_eGenre = RUBRIQUE;
}

bool CAttSourceRubVarProcBase::bEgal(const CAttSourceRubVarProcBase& clAutre) const
{
    if (m_sNom.bEstVide() && clAutre.m_sNom.bEstVide()) return true;
    return m_eGenre == clAutre.m_eGenre &&
           nCompareChaine(m_sNom, clAutre.m_sNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
}

CXYString CAttSourceRubVarProcBase::sGetTexte(const CXYString& sSource) const
{
    if (m_eGenre == RUBRIQUE) return sGetNomQualifieLiaison(m_sNom, sSource);
    if (m_eGenre != PROCEDURE || m_tabParametres.empty()) return {};
    // A parameter may name a file and its item, with a tab between them.
    const CXYString& sPremier = m_tabParametres.front();
    const int nTab = sPremier.nCherche(u"\t");
    return nTab < 0 ? sPremier : sGetNomQualifieLiaison(sPremier.Milieu(nTab + 1), sPremier.Gauche(nTab));
}

CXYString CAttSourceRubVarProcBase::sGetTexteEntree(int nIndice) const
{
    const int nEntiers = static_cast<int>(m_tabEntiers.size());
    CXYString sTexte;
    if (nIndice >= 0 && nIndice < nEntiers)
        ChargeChaineDansXYString(m_tabEntiers[nIndice], sTexte);
    else if (nIndice >= nEntiers && nIndice - nEntiers < static_cast<int>(m_tabParametres.size()))
        sTexte = m_tabParametres[nIndice - nEntiers];
    return sTexte;
}

// ---- Stored form ----------------------------------------------------------------------------------------------------
// Header; kind, name; sized: the integers with what is kept beside them; sized: the parameters and, from version 2, the
// source.

namespace {
constexpr DWORD VERSION_SOURCE = 2;

CXYString sLitTexte(CKXBuffer& clBuffer)
{
    CXYString sTexte;
    if (!clBuffer.bLitXYString(sTexte)) throw CErreurLectureBuffer();
    return sTexte;
}
} // namespace

void CAttSourceRubVarProcBase::Ecrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEnteteBloc(VERSION_SOURCE, 0);
    clBuffer.EcritEntier(m_eGenre).EcritXYString(m_sNom);
    const DWORD nEntiers = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(static_cast<DWORD>(m_tabEntiers.size()));
    for (const std::uint32_t dw : m_tabEntiers) clBuffer.EcritEntier(dw);
    clBuffer.EcritEntier(m_dwSupplement);
    clBuffer.nFinBlocTaille(nEntiers);
    const DWORD nParametres = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(static_cast<DWORD>(m_tabParametres.size()));
    for (const CXYString& sParametre : m_tabParametres) clBuffer.EcritXYString(sParametre);
    clBuffer.EcritXYString(m_sSource);
    clBuffer.nFinBlocTaille(nParametres);
}

bool CAttSourceRubVarProcBase::bLit(CKXBuffer& clBuffer)
{
    const auto Efface = [this] {
        Vide();
        if (!bGereParametresEntiers()) return;
        m_tabEntiers.clear();
        m_dwSupplement = 0;
    };
    Efface();
    DWORD nVersion = 0;
    if (clBuffer.nLitEnteteBloc(VERSION_SOURCE, 0, &nVersion) != 0) return false;
    try {
        const auto eGenre = clBuffer.LitEntier<eGENRE>();
        if (eGenre > PROCEDURE) return false;
        m_sNom = sLitTexte(clBuffer);
        const DWORD nFinEntiers = nLitBlocEntier(clBuffer);
        if (bGereParametresEntiers()) {
            for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n) m_tabEntiers.push_back(clBuffer.LitEntier<DWORD>());
            clBuffer.LitEntier(m_dwSupplement);
        }
        clBuffer.SePositionne(nFinEntiers);
        const DWORD nFinParametres = nLitBlocEntier(clBuffer);
        for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n) m_tabParametres.push_back(sLitTexte(clBuffer));
        if (nVersion >= 2) m_sSource = sLitTexte(clBuffer);
        clBuffer.SePositionne(nFinParametres);
        m_eGenre = eGenre;
        return true;
    } catch (const CErreurLectureBuffer&) {
        Efface();
        return false;
    }
}

bool CAttSourceRubVarProcBase::bVersAny(CAny& clValeur) const
{
    OnStack<CKXBuffer> clBuffer;
    Ecrit(clBuffer);
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
    return true;
}

bool CAttSourceRubVarProcBase::bDepuisAny(const CAny& clValeur)
{
    CXYBuffer clDonnees;
    if (clValeur.nLitBinaire(&clDonnees) != ANY_OK || clDonnees.bEstVide()) return false;
    OnStack<CKXBuffer> clBuffer;
    clBuffer.AttacheMemoire(clDonnees.pGetDonnees(), static_cast<DWORD>(clDonnees.nGetLongueur()));
    return bLit(clBuffer);
}

void CAttSourceRubVarProcBase::Copie(const CAttSourceRubVarProcBase& clAutre)
{
    OnStack<CKXBuffer> clBuffer;
    clAutre.Ecrit(clBuffer);
    clBuffer.Deplace(0);
    bLit(clBuffer);
}
