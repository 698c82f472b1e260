#pragma once

#include <cstdint>

// Code page, comparison and mapping of texts as the language has them. A length of -1 means up to the zero.
class IEnvironnementLangage
{
public:
    virtual ~IEnvironnementLangage() = default;

    // Code page in which the 8-bit texts of a value are to be read.
    virtual unsigned nGetCodePage(const void* pObjet) = 0;
    virtual std::uint32_t nGetLangueCourante() = 0;
    // Comparisons answer -1, 0 or 1.
    virtual int nCompareCourante(std::uint32_t dwOptions, const char16_t* pszA, int nA, const char16_t* pszB,
                                 int nB) = 0;
    virtual int nCompare(std::uint32_t dwLangue, std::uint32_t dwOptions, const char16_t* pszA, int nA,
                         const char16_t* pszB, int nB) = 0;
    // Option 1 gives lower case, 2 removes accents. Answers the characters written, 0 when they don't fit.
    virtual int nConvertit(std::uint32_t dwLangue, std::uint32_t dwOptions, char16_t* pszDest, int nCapacite,
                           const char16_t* pszSource, int nSource) = 0;
};
