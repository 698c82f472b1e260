#pragma once
// The letters by which the user reaches the controls of a window with the Alt key.

#include "base/text/shared_text.h"

#include <cstdint>
#include <unordered_map>
#include <vector>

class CEBase;
class CObjetFenetre;

// Who has which letter in which language, as it was when the table was built.
class CHashTableKeyInt64ValuePtr
{
public:
    static constexpr int LETTRE_AUTO = 0xFFFF; // as a control's letter: the one behind the "&" of its caption

    struct stCONFLIT
    {
        CEBase* pclAutre;
        int nLangue;
    };

    explicit CHashTableKeyInt64ValuePtr(const CObjetFenetre& clObjet) : m_clObjet(clObjet) {}
    void bConstruit();

    static DWORD nGetLettreAppel(const CEBase& clElement, int nLangue);    // 0 without
    static bool bConflit(const CEBase& clA, const CEBase& clB);            // the elements may be shown together
    std::vector<stCONFLIT> ChercheConflits(const CEBase& clElement) const; // each pair once, for its first element
    // The caption with "&" before a letter that is free; false when it has one already, or none will do.
    bool bAffecteLettreAuto(const CEBase& clElement, int nLangue, CXYString& sLibelle) const;

private:
    const std::vector<CEBase*>& tabGetElements(DWORD dwLettre, int nLangue) const;

    const CObjetFenetre& m_clObjet;
    std::unordered_map<std::uint64_t, std::vector<CEBase*>> m_tabLettres;
};
