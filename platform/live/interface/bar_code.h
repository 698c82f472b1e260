#pragma once
// The option word of a live bar code.

constexpr int CODEBARRE_OPTIONS = 10153; // the setting that holds it
constexpr int CODEBARRE_QUART = 0x100000, CODEBARRE_DEMI = 0x80000;

// By how many degrees the code is turned.
constexpr int nGetAngleCodeBarre(int nOptions)
{
    return (nOptions & CODEBARRE_QUART ? 90 : 0) + (nOptions & CODEBARRE_DEMI ? 180 : 0);
}
