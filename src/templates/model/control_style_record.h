#pragma once

#include "base/text/shared_text.h"
#include "elements/looks/style_overrides.h"

#include <cstdint>
#include <memory>
#include <vector>

class CEChamp;
class CKXBuffer;
struct stEtatElement;

// Kinds of styles (ETYPE_RAD) that are asked for by name.
constexpr int RAD_BOUTON = 1, RAD_BOUTONIMAGE = 8, RAD_FENETRE = 31, RAD_ACTIONBAR = 103;

// Whether controls of the second type can take the whole looks of the first.
bool bTypesChampCompatibles(int nSource, int nCible);

// One style of a sheet: the looks that it gives to controls of a type.
struct CGabaritChamp
{
    static constexpr DWORD OPTION_STYLESEUL = 1;      // the style is applied without the type's own fields
    static constexpr DWORD OPTION_REVISION = 0x10000; // options from here on count the orders to take the style

    // Takes the control's type, size, looks and overrides (MemoriseAspect). Name and identifier stay.
    void PrendChamp(const CEChamp& clChamp, const CXYString& sRepertoire);
    // For a sheet, where the colours that the control has for all its parts are those of the parts.
    void PrendStyle(const CEChamp& clChamp, const CXYString& sRepertoire);
    // The looks alone; the options are those of CEChamp::nLitDonneesChamp. False for a control that can't take them.
    bool bDonneAChamp(CEChamp& clChamp, const CXYString& sRepertoire, DWORD dwLecture) const;
    // A control of no window that has these looks; null when they can't be read.
    std::unique_ptr<CEChamp> pCreeChamp() const;

    // The block of the live object; null when it is empty, or the style is for another type. -1: any type.
    const std::vector<BYTE>* pGetBufferContenu(int nTypeChamp = -1) const;
    void VideContenu() { tabObjet.clear(); }

    int nScore(const stEtatElement& stCible) const; // the higher, the better it suits that control

    void CalculeCRC(); // by which controls know that their style changed
    void Ecrit(CKXBuffer& clBuffer) const;
    void Lit(CKXBuffer& clBuffer); // throws at the end of the content

    int nType = -1;
    int nTypeRAD = 0;
    SIZE taille{};
    CXYString sNom, sAutreNom;
    std::vector<BYTE> tabElement, tabObjet;
    DWORD dwIdentifiant = 0;     // in its sheet; 0 before it has one
    std::uint64_t qwFeuille = 0; // the sheet that holds it
    bool bPrefere = false;       // the default of its type
    DWORD dwCRC = 0, dwOptions = 0;
    CListeSurchargeStyle clSurcharges; // of the control that it was taken from; not stored

private:
    const stEtatElement& stGetEtat() const;

    mutable std::shared_ptr<const stEtatElement> m_pstEtat; // of a control with these looks, once it was needed
};

// A copy whose parts have the colours that cover them: those of the whole control. Null when it has none.
std::unique_ptr<CEChamp> pCreeChampColore(const CEChamp& clChamp);
