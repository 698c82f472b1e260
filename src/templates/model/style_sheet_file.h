#pragma once

#include "base/containers/reference_counting.h"
#include "base/values/variant_value.h"
#include "templates/model/control_style_record.h"

#include <array>

class CEBase;
class CXError;
struct CNomEdition;

// The style sheet of a template: the looks of its windows, and a style for each of its controls.
class CGabaritFile : public CAddRefRelease
{
public:
    explicit CGabaritFile(const CXYString& sChemin) : m_sChemin(sChemin) {}

    bool bCharge();                      // false, and it is empty, for a file that is none or is damaged
    bool bEnregistre(CXError& clErreur); // the file stays as it was when it fails

    const CXYString& sGetChemin() const { return m_sChemin; }
    CXYString GetRepertoireFichier() const; // ends with a separator
    CNomEdition GetNomGabarit() const;
    std::uint64_t qwGetIdentifiant() const { return m_qwIdentifiant; }
    void NouvelIdentifiant();

    std::vector<CGabaritChamp>& tabGetChamps() { return m_tabChamps; }
    void AjouteChamp(CGabaritChamp clChamp); // it gets an identifier when it has none
    const CGabaritChamp* pGetGabaritParIdentifiant(DWORD dwIdentifiant) const;

    // The looks of a window.
    void LitProprietesElement(const CEBase& clFenetre);
    void EcritProprietesElement(CEBase& clFenetre) const;

private:
    void EcritCorps(CKXBuffer& clBuffer) const;
    void LitCorps(CKXBuffer& clBuffer, bool bAncien);
    void LitSuite(CKXBuffer& clBuffer, DWORD dwVersion, bool bAncien);

    CXYString m_sChemin;
    std::uint64_t m_qwIdentifiant = 0;
    CXYString m_sRepertoireEnregistre;
    bool m_bDrapeauA = false, m_bDrapeauB = true;
    std::vector<CGabaritChamp> m_tabChamps;
    std::array<CAny, 16> m_tabProprietes;
    std::vector<COLORREF> m_tabCouleursSerie;
};
