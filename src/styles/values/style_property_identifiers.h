#pragma once
// A look of a control is told by a number: its attribute in bits 0 to 11, its part from bit 12, its state from bit 21,
// and from bit 24 the way to reach it, which callers may leave out.

#include <cstdint>

enum eACCESSTYLE : int
{
    ACCESSTYLE_INCONNU,
    ACCESSTYLE_ATTRIBUT,
    ACCESSTYLE_CADRE,
    ACCESSTYLE_TEXTE,
    ACCESSTYLE_CADRELIBELLE,
    ACCESSTYLE_ASCENSEUR,
    ACCESSTYLE_SOUSELEMENT, // through the style object of another type
    ACCESSTYLE_SPECIFIQUE,  // a caption and frame that tells what it has of its own
    ACCESSTYLE_ELEMENT      // a property of the element
};

constexpr int nAttributStyle(std::uint32_t dw) { return dw & 0xFFF; }
constexpr int nPartieStyle(std::uint32_t dw) { return dw >> 12 & 0x1FF; }
constexpr int nEtatStyle(std::uint32_t dw) { return dw >> 21 & 7; }
constexpr int nPartieEtEtatStyle(std::uint32_t dw) { return dw >> 12 & 0xFFF; } // the part itself in state 0
constexpr int nAccesStyle(std::uint32_t dw) { return dw >> 24 & 0x3F; }
constexpr std::uint32_t dwSansAcces(std::uint32_t dw) { return dw & 0xFFFFFF; }
constexpr std::uint32_t dwIdentifiantStyle(int nPartie, int nAttribut, int nEtat = 0)
{
    return static_cast<std::uint32_t>(nEtat << 21 | nPartie << 12 | nAttribut);
}
