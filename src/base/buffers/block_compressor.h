// Compressed blocks of bytes.
#pragma once

#include "platform/windows/types.h"

#include <vector>

// A dictionary coder with codes of 9 to 16 bits. Its blocks describe themselves, little-endian:
//   compressed  4, payload length (32 bits), original length (32 bits), 0 (16 bits), payload
//   stored      0, original length (32 bits), the bytes: for what wouldn't shrink
// One thread at a time uses an engine; it keeps its tables from block to block.
class CZLWCompresseur
{
public:
    // The room that compressing n bytes needs.
    static DWORD nGetTailleTravail(DWORD nTaille) { return nTaille + 7; }

    // Lengths that a block announces, whole and decoded; -1 when it can't be one, or is cut short.
    static LONGLONG nGetTailleBloc(const BYTE* pBloc, DWORD nDisponible);
    static LONGLONG nGetTailleOrigine(const BYTE* pBloc, DWORD nDisponible);

    // Gives the block's length.
    DWORD nCompresseBloc(const BYTE* pSource, DWORD nTaille, BYTE* pCible);

    // Gives the decoded length; 0 for a method that isn't decoded or a target too small, -1 for a damaged block.
    int nDecompresseBloc(const BYTE* pBloc, DWORD nDisponible, BYTE* pCible, DWORD nCapacite);

private:
    // Where the encoder finds the code of a known string one byte longer. Places of an older epoch are free.
    struct stPLACE
    {
        WORD nCode = 0;
        BYTE nOctet = 0;
        BYTE nEpoque = 0;
    };
    struct stCHAINE // a string of the decoder: it stands in what was decoded before
    {
        DWORD nDebut;
        DWORD nLongueur;
    };

    bool bCode(const BYTE* pSource, DWORD nTaille, BYTE* pCible);
    void InitDictionnaire();
    void VideDictionnaire();
    DWORD nChercheCode(DWORD nPrefixe, BYTE nOctet) const;
    stPLACE* pPlaceLibre(DWORD nPrefixe, BYTE nOctet);
    void AjouteCodeCompression(DWORD nPrefixe, BYTE nOctet, DWORD nLus);
    void VerifieTaux(DWORD nLus);
    void EcritCode(DWORD nCode);

    DWORD nLitCode();
    void AjouteCodeDecompression(DWORD nDebut, DWORD nLongueur);
    int nDecode(BYTE* pCible, DWORD nCible);

    std::vector<stPLACE> m_tabPremieres; // first place of each string, then those for strings that meet there
    std::vector<stPLACE> m_tabSuivantes;
    std::vector<WORD> m_tabPrefixes;
    std::vector<stCHAINE> m_tabChaines;
    BYTE m_nEpoque = 0;

    DWORD m_nLargeur = 0;  // bits of a code
    DWORD m_nSeuil = 0;    // the code at which it grows
    DWORD m_nProchain = 0; // the next code to be given
    double m_dMeilleurGain = 0;

    QWORD m_nBits = 0; // pending, lowest first
    DWORD m_nNbBits = 0;
    const BYTE* m_pEntree = nullptr;
    const BYTE* m_pFinEntree = nullptr;
    BYTE* m_pDebutSortie = nullptr;
    BYTE* m_pSortie = nullptr;
};

// The module's one engine, for callers of any thread: they take turns.
class CCompresseur
{
public:
    static DWORD nCompresse(const BYTE* pSource, DWORD nTaille, BYTE* pCible);
    static int nDecompresse(const BYTE* pBloc, DWORD nDisponible, BYTE* pCible, DWORD nCapacite);
};
