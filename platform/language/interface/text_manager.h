#pragma once

#include <cstdint>

// Stands right before the characters or bytes of every counted buffer.
struct stENTETETAMPON
{
    std::uint32_t dwDrapeaux;
    std::int32_t nReferences; // changed and read atomically only
    std::uint32_t dwCapacite; // in bytes
    std::uint32_t dwLongueur; // in bytes
};
static_assert(sizeof(stENTETETAMPON) == 16);

// Memory of the counted texts and byte buffers, which the runtime and the module hand to each
// other. Every buffer has two more bytes than its capacity, for a terminator. Safe from any thread.
class IGestionnaireTexte
{
public:
    virtual ~IGestionnaireTexte() = default;

    virtual void Libere(void* pTampon) = 0;
    // A new buffer of at least that many bytes, count 1, length 0. Answers 0, or a code and the pointer unchanged.
    virtual int nAlloue(void** ppTampon, std::uint32_t dwOctets, int nOption) = 0;
    // Makes a buffer that nobody shares larger; header and content are kept, the address may change.
    virtual int nAgrandit(void** ppTampon, std::uint32_t dwOctets, int nOption) = 0;
};
