/*
 * Steps fixed-size numbers up or down by one and converts single characters between 8-bit and wide
 * text. An integer or float step stores its result even when it answers ANY_DEPASSEMENT, so a
 * caller that needs the old number must keep it beforehand. The character setters without a code
 * page pass 1252 on to those that take one.
 */
#include "base/values/number_values.h"

#include "platform/windows/text.h"

#include <algorithm>
#include <cfloat>
#include <cmath>

int CAny_KSBOOL::nFixeDonnees(const void* pDonnees, int nTaille)
{
    // Clearing comes first because fewer than four bytes may follow: the single byte 1 must give
    // 1, whatever was held before. A negative size copies nothing, a larger one is cut to four.
    m_Valeur = 0;
    std::memcpy(&m_Valeur, pDonnees, static_cast<std::size_t>(std::clamp(nTaille, 0, 4)));
    return ANY_OK;
}

int CAny_KSUIX::nAjoute(int nPas)
{
    std::int32_t n = 0;
    // The low 32 bits count as signed: 0x7FFFFFFF plus 1 overflows to 0x80000000. Storing through
    // uint32_t keeps the sign out of the upper half, so 0 minus 1 gives 0xFFFFFFFF.
    const bool bDepasse = __builtin_add_overflow(static_cast<std::int32_t>(m_Valeur), nPas, &n);
    m_Valeur = static_cast<std::uint32_t>(n);
    return bDepasse ? ANY_DEPASSEMENT : ANY_OK;
}

int CAny_KSR4::nAjoute(double dPas)
{
    const double d = m_Valeur + dPas;
    m_Valeur = static_cast<float>(d);
    // The test is made on the double. An infinity reports an overflow, a NaN compares false and
    // does not.
    return std::fabs(d) > FLT_MAX ? ANY_DEPASSEMENT : ANY_OK;
}

int CAny_KSR8::nAjoute(double dPas)
{
    m_Valeur += dPas;
    return ANY_OK;
}

int CAny_KSCY::nAjoute(int nUnites) { return bAjouteUnitesDecimal6(&m_Valeur, nUnites) ? ANY_OK : ANY_DEPASSEMENT; }

int CAny_KSCARA::nGetChaineA(const char** ppszTexte) const
{
    *ppszTexte = m_Valeur.data();
    return ANY_OK;
}

int CAny_KSCARA::nGetLongueur(int* pnLongueur) const
{
    *pnLongueur = 1;
    return ANY_OK;
}

int CAny_KSCARA::nFixeChaineW(const char16_t* pszTexte, int nLongueur)
{
    return nFixeChaineWOption(1252, pszTexte, nLongueur);
}

int CAny_KSCARA::nFixeChaineWOption(int nCodePage, const char16_t* pszTexte, int nLongueur)
{
    // Nothing to convert leaves the old character in place and answers 0 characters, which is no
    // error code.
    if (!pszTexte || nLongueur == 0) return 0;
    // One character is converted, however long the text, so the second element stays the ending
    // zero. A character that needs two bytes in the code page does not fit and gives 0.
    return WideCharToMultiByte(static_cast<UINT>(nCodePage), 0, pszTexte, 1, m_Valeur.data(), 1, nullptr, nullptr);
}

int CAny_KSCARW::nGetChaineW(const char16_t** ppszTexte) const
{
    *ppszTexte = m_Valeur.data();
    return ANY_OK;
}

int CAny_KSCARW::nGetLongueur(int* pnLongueur) const
{
    *pnLongueur = 1;
    return ANY_OK;
}

int CAny_KSCARW::nFixeChaineA(const char* pszTexte, int nLongueur)
{
    return nFixeChaineAOption(1252, pszTexte, nLongueur);
}

int CAny_KSCARW::nFixeChaineAOption(int nCodePage, const char* pszTexte, int nLongueur)
{
    if (!pszTexte || nLongueur == 0) return 0;
    return MultiByteToWideChar(static_cast<UINT>(nCodePage), 0, pszTexte, 1, m_Valeur.data(), 1);
}
