/*
 * Packs and unpacks blocks of bytes with an LZW coder whose codes grow from 9 to 16 bits.
 * Compressing finds the longest known string, writes its code and enters that string plus the next
 * byte in hash tables; a result that doesn't pay gives way to a stored copy. Decompressing checks
 * the header's lengths, then rebuilds the same dictionary from the codes, as positions in the
 * target. Both must widen and restart at the same code, or the rest is misread. They share bit
 * buffer and code counters, so a mutex admits one caller at a time to the common engine.
 */
#include "base/buffers/block_compressor.h"

#include <algorithm>
#include <cstring>
#include <mutex>

namespace {
constexpr BYTE s_nBrut = 0, s_nComprimeAncien = 2, s_nComprime = 4;
constexpr DWORD s_nEnteteBrut = 5, s_nEnteteComprime = 11;
constexpr DWORD s_nTailleMin = 20; // below, coding can't gain

// Code 0 restarts the dictionary, 1 to 256 stand for the bytes 0 to 255, 257 ends the payload and
// 258 is the first string.
constexpr DWORD s_nCodeVide = 0, s_nCodeFin = 257, s_nPremierCode = 258, s_nLimiteCodes = 65536;
constexpr DWORD s_nLargeurMin = 9, s_nLargeurMax = 16;
constexpr DWORD s_nEssais = 10; // places tried after the first one
constexpr BYTE s_nOctetFinal = 15;

DWORD nMot(const BYTE* p)
{
    DWORD n;
    std::memcpy(&n, p, sizeof(n));
    return n;
}

void EcritMot(BYTE* p, DWORD n) { std::memcpy(p, &n, sizeof(n)); }

bool bEnteteComprime(BYTE nMethode) { return nMethode == s_nComprime || nMethode == s_nComprimeAncien; }

// Strings grow by one byte a code, so that few codes can't have made many bytes.
bool bPlausible(DWORD nCharge, DWORD nOrigine)
{
    // 9 payload bytes hold at most 8 codes of 9 bits, so a claim of more than 8 * 8 = 64 original
    // bytes is refused before decoding.
    const QWORD nCodes = static_cast<QWORD>(nCharge) * 8 / s_nLargeurMin;
    return nOrigine <= nCodes * std::min<QWORD>(nCodes, s_nLimiteCodes);
}

DWORD nEcritBrut(const BYTE* pSource, DWORD nTaille, BYTE* pCible)
{
    pCible[0] = s_nBrut;
    EcritMot(pCible + 1, nTaille);
    if (nTaille > 0) std::memcpy(pCible + s_nEnteteBrut, pSource, nTaille);
    return s_nEnteteBrut + nTaille;
}

// Copies a string of what was decoded before to the end of it. With room to spare, by whole words.
void CopieChaine(BYTE* pCible, const BYTE* pChaine, DWORD nLongueur, DWORD nPlace)
{
    // Whole words write up to 7 bytes past the string: 11 bytes take 16. Later strings overwrite
    // the excess, and this test keeps it inside the target.
    if (nPlace < nLongueur + 8) {
        std::memcpy(pCible, pChaine, nLongueur);
        return;
    }
    for (DWORD n = 0; n < nLongueur; n += 8) {
        QWORD nMots;
        std::memcpy(&nMots, pChaine + n, 8);
        std::memcpy(pCible + n, &nMots, 8);
    }
}
} // namespace

// ---- Blocks --------------------------------------------------------------------------------------------------------

LONGLONG CZLWCompresseur::nGetTailleBloc(const BYTE* pBloc, DWORD nDisponible)
{
    if (nDisponible < s_nEnteteBrut) return -1;
    // Sums in 64 bits, so that a huge announced length can't wrap round to a small one.
    LONGLONG nTaille = -1;
    if (pBloc[0] == s_nBrut)
        nTaille = LONGLONG{s_nEnteteBrut} + nMot(pBloc + 1);
    else if (bEnteteComprime(pBloc[0]))
        nTaille = LONGLONG{s_nEnteteComprime} + nMot(pBloc + 1);
    return nTaille <= nDisponible ? nTaille : -1;
}

LONGLONG CZLWCompresseur::nGetTailleOrigine(const BYTE* pBloc, DWORD nDisponible)
{
    if (nGetTailleBloc(pBloc, nDisponible) < 0) return -1;
    if (pBloc[0] == s_nBrut) return nMot(pBloc + 1);
    // All 11 header bytes are there: nGetTailleBloc counts them in the length that it has just
    // checked.
    const DWORD nOrigine = nMot(pBloc + 5);
    return bPlausible(nMot(pBloc + 1), nOrigine) ? LONGLONG{nOrigine} : -1;
}

// The payload is coded straight into the target, behind room for the header, which is filled in
// once the length is known. A failed try is overwritten from the source, so the two must not
// overlap.
DWORD CZLWCompresseur::nCompresseBloc(const BYTE* pSource, DWORD nTaille, BYTE* pCible)
{
    if (nTaille < s_nTailleMin || !bCode(pSource, nTaille, pCible)) return nEcritBrut(pSource, nTaille, pCible);
    const DWORD nBloc = static_cast<DWORD>(m_pSortie - pCible);
    std::memset(pCible, 0, s_nEnteteComprime);
    pCible[0] = s_nComprime;
    EcritMot(pCible + 1, nBloc - s_nEnteteComprime);
    EcritMot(pCible + 5, nTaille);
    return nBloc;
}

int CZLWCompresseur::nDecompresseBloc(const BYTE* pBloc, DWORD nDisponible, BYTE* pCible, DWORD nCapacite)
{
    // Tested before the lengths, so that an unknown method gives 0 and not -1. Method 2 passes the
    // length functions but isn't decoded here.
    if (nDisponible > 0 && pBloc[0] != s_nBrut && pBloc[0] != s_nComprime) return 0;
    const LONGLONG nOrigine = nGetTailleOrigine(pBloc, nDisponible);
    if (nOrigine < 0) return -1;
    // The result is an int, so a longer original couldn't be reported.
    if (nOrigine > nCapacite || nOrigine > 0x7FFFFFFF) return 0;
    if (pBloc[0] == s_nBrut) {
        if (nOrigine > 0) std::memcpy(pCible, pBloc + s_nEnteteBrut, static_cast<size_t>(nOrigine));
        return static_cast<int>(nOrigine);
    }
    m_pEntree = pBloc + s_nEnteteComprime;
    m_pFinEntree = m_pEntree + nMot(pBloc + 1);
    return nDecode(pCible, static_cast<DWORD>(nOrigine));
}

void CZLWCompresseur::InitDictionnaire()
{
    m_nLargeur = s_nLargeurMin;
    m_nSeuil = 1 << s_nLargeurMin;
    m_nProchain = s_nPremierCode;
    m_dMeilleurGain = 0;
}

// ---- Encoder -------------------------------------------------------------------------------------------------------

// False when the result would be no smaller than the source.
bool CZLWCompresseur::bCode(const BYTE* pSource, DWORD nTaille, BYTE* pCible)
{
    m_pDebutSortie = m_pSortie = pCible + s_nEnteteComprime;
    // From below this limit, one round writes at most two codes of 16 bits, 4 bytes, and so ends
    // by nTaille + 6, within the room of nGetTailleTravail.
    const BYTE* pLimite = pCible + nTaille + 3;
    m_nBits = m_nNbBits = 0;
    VideDictionnaire();

    for (DWORD n = 0; n < nTaille;) {
        if (m_pSortie >= pLimite) return false;
        DWORD nCode = pSource[n] + 1;
        while (++n < nTaille) {
            const DWORD nPlusLong = nChercheCode(nCode, pSource[n]);
            if (nPlusLong == 0) break;
            nCode = nPlusLong;
        }
        EcritCode(nCode);
        // The byte that broke the match completes the new string and also starts the next one,
        // from which the decoder learns it. After the last byte a fixed one stands in, so that the
        // code count and width move on as usual.
        AjouteCodeCompression(nCode, n < nTaille ? pSource[n] : s_nOctetFinal, n);
    }
    if (m_pSortie >= pLimite) return false;
    EcritCode(s_nCodeFin);
    if (m_nNbBits > 0) *m_pSortie++ = static_cast<BYTE>(m_nBits);
    return true;
}

// A new epoch frees all places at once; only when the epochs run out are the tables cleared.
void CZLWCompresseur::VideDictionnaire()
{
    InitDictionnaire();
    // Epochs run from 1 to 255; 0 marks a place never used. After a wrap, old marks could pass for
    // current ones, hence the clearing. m_tabPrefixes needs none, as it is read only through
    // places of the current epoch.
    if (++m_nEpoque != 0 && !m_tabPremieres.empty()) return;
    m_tabPremieres.assign(s_nLimiteCodes, {});
    m_tabSuivantes.assign(s_nLimiteCodes, {});
    m_tabPrefixes.resize(s_nLimiteCodes);
    m_nEpoque = 1;
}

// The string of a prefix and a byte has one first place, which both together determine, and ten more.
DWORD CZLWCompresseur::nChercheCode(DWORD nPrefixe, BYTE nOctet) const
{
    DWORD nPlace = (nOctet * 256 + nPrefixe) & 0xFFFF;
    const stPLACE& stPremiere = m_tabPremieres[nPlace];
    if (stPremiere.nEpoque != m_nEpoque) return 0;
    // Place and byte together fix the prefix, so it needs no comparison: byte 2 after prefix 300
    // and byte 1 after prefix 556 both land on 812, but their bytes differ.
    if (stPremiere.nOctet == nOctet) return stPremiere.nCode;
    nPlace = nPlace * 2 + 1;
    for (DWORD n = 0; n < s_nEssais; ++n) {
        nPlace = (nPlace + 1019 + n) & 0xFFFF;
        const stPLACE& stPlace = m_tabSuivantes[nPlace];
        // Within an epoch no place is freed, so a free one proves that the string isn't further
        // along either.
        if (stPlace.nEpoque != m_nEpoque) return 0;
        if (stPlace.nOctet == nOctet && m_tabPrefixes[stPlace.nCode] == nPrefixe) return stPlace.nCode;
        nPlace *= 2;
    }
    return 0;
}

// Must walk the places exactly as nChercheCode does, or strings entered here aren't found: from
// 812 to 1625 + 1019 = 2644, then to 5288 + 1020 = 6308. Null when all are taken, which makes the
// caller restart the dictionary.
CZLWCompresseur::stPLACE* CZLWCompresseur::pPlaceLibre(DWORD nPrefixe, BYTE nOctet)
{
    DWORD nPlace = (nOctet * 256 + nPrefixe) & 0xFFFF;
    if (m_tabPremieres[nPlace].nEpoque != m_nEpoque) return &m_tabPremieres[nPlace];
    nPlace = nPlace * 2 + 1;
    for (DWORD n = 0; n < s_nEssais; ++n) {
        nPlace = (nPlace + 1019 + n) & 0xFFFF;
        if (m_tabSuivantes[nPlace].nEpoque != m_nEpoque) return &m_tabSuivantes[nPlace];
        nPlace *= 2;
    }
    return nullptr;
}

void CZLWCompresseur::AjouteCodeCompression(DWORD nPrefixe, BYTE nOctet, DWORD nLus)
{
    if (m_nProchain == s_nLimiteCodes) {
        VerifieTaux(nLus);
        return;
    }
    stPLACE* pPlace = pPlaceLibre(nPrefixe, nOctet);
    if (!pPlace) {
        // The decoder, one code behind, has widened its codes by now.
        if (m_nLargeur < s_nLargeurMax && m_nProchain == m_nSeuil) ++m_nLargeur;
        // Must go out before the restart, which sets the width back to 9 bits.
        EcritCode(s_nCodeVide);
        VideDictionnaire();
        return;
    }
    *pPlace = {static_cast<WORD>(m_nProchain), nOctet, m_nEpoque};
    m_tabPrefixes[m_nProchain] = static_cast<WORD>(nPrefixe);
    // The encoder widens to 10 bits after giving code 512, the decoder after 511, since it
    // completes each string one code later. Both have then handled 255 codes.
    if (++m_nProchain > m_nSeuil && m_nLargeur < s_nLargeurMax) {
        m_nSeuil *= 2;
        ++m_nLargeur;
    }
}

// A full dictionary is kept as long as it serves well.
void CZLWCompresseur::VerifieTaux(DWORD nLus)
{
    // The gain counts from the start of the block, not from the last restart.
    const double dGain = 1 - static_cast<double>(m_pSortie - m_pDebutSortie) / nLus;
    if (dGain > m_dMeilleurGain) {
        m_dMeilleurGain = dGain;
        return;
    }
    // A best gain of 0.6 allows a drop of 0.4, so the restart comes below 0.2; a best of 0.9
    // allows only 0.2, so it comes below 0.7.
    if (m_dMeilleurGain <= dGain + std::max(0.2, 1 - m_dMeilleurGain)) return;
    EcritCode(s_nCodeVide);
    VideDictionnaire();
}

void CZLWCompresseur::EcritCode(DWORD nCode)
{
    m_nBits |= static_cast<QWORD>(nCode) << m_nNbBits;
    m_nNbBits += m_nLargeur;
    // At most 7 bits stay pending. The bytes "AB" give codes 66 and 67 at 9 bits: 0x42 goes out,
    // then 0x86, and 2 bits wait.
    for (; m_nNbBits >= 8; m_nNbBits -= 8, m_nBits >>= 8) *m_pSortie++ = static_cast<BYTE>(m_nBits);
}

// ---- Decoder -------------------------------------------------------------------------------------------------------

DWORD CZLWCompresseur::nLitCode()
{
    // Input that runs out reads as the end code, so a payload cut short can't keep nDecode
    // looping.
    if (m_pEntree == m_pFinEntree && m_nBits == 0) return s_nCodeFin;
    for (; m_nNbBits < 24 && m_pEntree < m_pFinEntree; m_nNbBits += 8)
        m_nBits |= static_cast<QWORD>(*m_pEntree++) << m_nNbBits;
    const DWORD nCode = static_cast<DWORD>(m_nBits) & ((1u << m_nLargeur) - 1);
    m_nBits >>= m_nLargeur;
    // The last code may find fewer bits than its width; the missing ones count as zeros, and the
    // count must not drop below 0.
    m_nNbBits -= std::min(m_nNbBits, m_nLargeur);
    return nCode;
}

void CZLWCompresseur::AjouteCodeDecompression(DWORD nDebut, DWORD nLongueur)
{
    if (m_nProchain == s_nLimiteCodes) return;
    m_tabChaines[m_nProchain] = {nDebut, nLongueur};
    if (++m_nProchain >= m_nSeuil && m_nLargeur < s_nLargeurMax) {
        m_nSeuil *= 2;
        ++m_nLargeur;
    }
}

// Every new string is the one before and one byte more: both stand in the target already.
int CZLWCompresseur::nDecode(BYTE* pCible, DWORD nCible)
{
    m_nBits = m_nNbBits = 0;
    m_tabChaines.resize(s_nLimiteCodes);
    InitDictionnaire();

    DWORD nSortie = 0;
    stCHAINE stPrecedente{0, 0}; // none at the start and after a restart
    while (nSortie < nCible) {
        const DWORD nCode = nLitCode();
        // The loop stops at the announced length, so an end code met inside it means that bytes
        // are lacking.
        if (nCode == s_nCodeFin) return -1;
        if (nCode == s_nCodeVide) {
            if (nSortie == 0) return -1;
            InitDictionnaire();
            stPrecedente.nLongueur = 0;
            continue;
        }
        const bool bPremier = stPrecedente.nLongueur == 0;
        stCHAINE stChaine{nSortie, 1};
        if (nCode < s_nCodeFin) {
            pCible[nSortie] = static_cast<BYTE>(nCode - 1);
        } else {
            if (bPremier || nCode > m_nProchain) return -1;
            // A code that is only being defined: the string before, with its own first byte once more.
            const bool bNouveau = nCode == m_nProchain;
            // A source that begins "ABABABA" gives 66, 67, 258, 260. When 260 arrives it is the
            // next code to be given: "AB" is copied from position 2 to 4, and the "A" at 4 is
            // repeated at 6.
            const stCHAINE stSource = bNouveau ? stPrecedente : m_tabChaines[nCode];
            stChaine.nLongueur = stSource.nLongueur + bNouveau;
            if (stChaine.nLongueur > nCible - nSortie) return -1;
            CopieChaine(pCible + nSortie, pCible + stSource.nDebut, stSource.nLongueur, nCible - nSortie);
            if (bNouveau) pCible[nSortie + stSource.nLongueur] = pCible[nSortie];
        }
        // Comes after the copy, because the string's last byte is the first one just written,
        // right behind the string before.
        if (!bPremier) AjouteCodeDecompression(stPrecedente.nDebut, stPrecedente.nLongueur + 1);
        stPrecedente = stChaine;
        nSortie += stChaine.nLongueur;
    }
    return static_cast<int>(nCible);
}

// ---- The shared engine ---------------------------------------------------------------------------------------------

namespace {
std::mutex s_clVerrou;

CZLWCompresseur& clMoteur()
{
    static CZLWCompresseur s_clMoteur;
    return s_clMoteur;
}
} // namespace

DWORD CCompresseur::nCompresse(const BYTE* pSource, DWORD nTaille, BYTE* pCible)
{
    // One lock for both directions, as they use the same engine members. It also covers the
    // engine's creation on first use.
    std::lock_guard clGarde(s_clVerrou);
    return clMoteur().nCompresseBloc(pSource, nTaille, pCible);
}

int CCompresseur::nDecompresse(const BYTE* pBloc, DWORD nDisponible, BYTE* pCible, DWORD nCapacite)
{
    std::lock_guard clGarde(s_clVerrou);
    return clMoteur().nDecompresseBloc(pBloc, nDisponible, pCible, nCapacite);
}
