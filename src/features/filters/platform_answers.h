#pragma once

#include <cstdint>

class IFFContextGen;

// What only code can tell about a target: of a feature filter, for one family of devices. Answers are eDISPO. An older
// version lacks the operations behind the number given.
class IPltFilterFoncGen
{
public:
    virtual ~IPltFilterFoncGen() = default;

    virtual int nGetVersion() = 0;
    virtual int nExtensionImage(int nTypeChamp, const char16_t* pszExtension, IFFContextGen* pclContexte) = 0; // 1
    virtual int nValeurElement(int nTypeChamp, int nValeur, IFFContextGen* pclContexte) = 0;                   // 2
    virtual int nValeurGenre5(int nTypeChamp, int nValeur, IFFContextGen* pclContexte) = 0;                    // 2
    virtual int nValeurGenre6(int nTypeChamp, int nValeur, IFFContextGen* pclContexte) = 0;                    // 3
    virtual int nValeurGenre7(int nTypeChamp, int nValeur, IFFContextGen* pclContexte) = 0;                    // 3
    virtual int nFonctionnalite24(int nTypeChamp, IFFContextGen* pclContexte) = 0;                             // 4
    virtual int nFonctionnalite25(int nTypeChamp, IFFContextGen* pclContexte) = 0;                             // 4
    virtual int nValeurGenre17(int nTypeChamp, int nValeur, IFFContextGen* pclContexte) = 0;                   // 5
    virtual int nValeurGenre18(int nTypeChamp, int nValeur, IFFContextGen* pclContexte) = 0;                   // 6
    virtual int nValeurGenre19(std::uintptr_t nPolice, IFFContextGen* pclContexte) = 0; // 7; an iDescFont
    virtual int nValeurGenre20(int nValeur, IFFContextGen* pclContexte) = 0;            // 8
};
