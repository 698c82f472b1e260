#include "templates/model/style_override_entries.h"

#include "base/buffers/checked_fields.h"

#include <tuple>

constexpr std::uint32_t MASQUE_ATTRIBUT = 0xFFFFFF;
constexpr WORD MOT_ENTREE = 0x3900; // written before every entry, never read

void CStyleSurchargeElem::FixeAttribut(std::uint32_t dwAttribut, const CAny& clValeur)
{
    m_eGenre = GENRE_ATTRIBUT;
    m_dwCle = dwAttribut & MASQUE_ATTRIBUT;
    m_clValeur = clValeur;
}

void CStyleSurchargeElem::FixeIndice(int nIndice, const CAny& clValeur)
{
    m_eGenre = GENRE_INDICE;
    m_dwCle = static_cast<std::uint32_t>(nIndice);
    m_clValeur = clValeur;
}

bool CStyleSurchargeElem::bGetAttribut(std::uint32_t& dwAttribut, CAny& clValeur) const
{
    if (m_eGenre != GENRE_ATTRIBUT) return false;
    dwAttribut = m_dwCle;
    clValeur = m_clValeur;
    return true;
}

void CStyleSurchargeElem::bEcrit(CKXBuffer& clBuffer) const
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.Ecrit16(MOT_ENTREE);
    clBuffer.pEcritOctet(static_cast<BYTE>(m_eGenre));
    if (m_eGenre != GENRE_AUCUN) clBuffer.EcritEntier(m_dwCle);
    m_clValeur.EcritDansBuffer(clBuffer);
    clBuffer.nFinBlocTaille(nBloc);
}

bool CStyleSurchargeElem::bLit(CKXBuffer& clBuffer)
{
    const DWORD nDebut = clBuffer.nGetPosition();
    nLitBlocEntier(clBuffer);
    clBuffer.Lit16();
    const BYTE nGenre = clBuffer.nLitOctet();
    if (nGenre > GENRE_INDICE) {
        clBuffer.SePositionne(nDebut);
        return false;
    }
    m_eGenre = static_cast<eGENRE>(nGenre);
    m_dwCle = m_eGenre == GENRE_AUCUN ? 0 : clBuffer.LitEntier<std::uint32_t>();
    m_clValeur.nLitDepuisBuffer(clBuffer);
    return true;
}

bool CStyleSurchargeElem::bEquivalent(const CStyleSurchargeElem& clAutre) const
{
    if (m_clValeur.bEstVide() || clAutre.m_clValeur.bEstVide()) return true;
    if (m_clValeur.bEstNul() || clAutre.m_clValeur.bEstNul())
        return m_clValeur.bEstNul() == clAutre.m_clValeur.bEstNul();
    return m_clValeur.bEgal(clAutre.m_clValeur);
}

int CStyleSurchargeElem::nCompare(const CStyleSurchargeElem& clA, const CStyleSurchargeElem& clB)
{
    const auto clOrdre = std::tie(clA.m_eGenre, clA.m_dwCle) <=> std::tie(clB.m_eGenre, clB.m_dwCle);
    return clOrdre < 0 ? -1 : clOrdre > 0 ? 1 : 0;
}
