// Value operations that the language runtime lends: conversion, comparison and arithmetic.
#pragma once

#include "platform/windows/types.h"

#include <cstddef>

class CAny;

// Room for a value made by the runtime. It starts empty, so that giving it back is always safe.
struct alignas(8) stVALEURBRUTE
{
    std::byte tabOctets[20]{};
};

// The runtime's functions that are called here; codes below 100 are successes. A result is in the form that values of
// its type have inside a cell, and whoever takes it owns what it holds.
using PFNCONVERSION = int (*)(const void* pValeur, int nType, void* pResultat, int nTypeVoulu, int nEnPlace, int);
using PFNFINCONVERSION = void (*)(void* pResultat, int nType);
using PFNEGALITE = int (*)(const void* pA, int nMotTypeA, const void* pB, int nMotTypeB, int* pnEgal, int, int);
using PFNDIVISION = int (*)(const void* pA, int nTypeA, const void* pB, int nTypeB, void* pResultat, int* pnType, int,
                            int);

// Called by the host with the runtime's module; the versions are the lowest and highest that it can serve (2 is
// spoken). False when an operation is missing; those found before it are kept.
extern "C" BOOL bInitKSConvFromVM(HMODULE hModule, int nVersionMin, int nVersionMax);
extern "C" BOOL bInitKSCalcFromVM(HMODULE hModule, int nVersionMin, int nVersionMax);

// Without a runtime each of these answers 105.

// bEnPlace tells the runtime whether the value will be replaced by the result or is only read.
int nConvertitValeur(const CAny& clValeur, int nType, bool bEnPlace, stVALEURBRUTE* pstResultat);
// Frees what the result still holds.
void LibereConversion(stVALEURBRUTE* pstResultat, int nType);

// 103 when one of them is null; the answer is then left alone.
int nCompareAny(const CAny& clA, const CAny& clB, int* pnEgal);
// The quotient is null when one of them is. A failure leaves the result as it was.
int nDiviseAny(const CAny& clA, const CAny& clB, CAny* pclResultat);
