#pragma once
// The pattern that a generated window follows, with the zones that it had when the window was saved.

#include "base/containers/reference_counting.h"
#include "elements/base/selection_base.h"
#include "templates/model/rad_pattern_zones.h"

class CKXBuffer;
class CXError;

constexpr DWORD GABARITINFO_SANSVUE = 1, GABARITINFO_DEPUISGABARIT = 2; // of its flags

class CGabaritInfo : public CElementSelection
{
public:
    static constexpr int AUCUN = -1, VIERGE = 0; // identifiers that are no pattern's

    explicit CGabaritInfo(CElementSelection* pclFenetre);

    int nGetGenre() const override { return GENRE_INFOGABARIT; }
    bool bEstConteneur() const override { return true; }
    CXYString sGetNom() const override { return u"Zone"; }
    RECT GetRect() const override { return pGetParent()->GetRect(); }
    void ModifieRect(const RECT& rc) override { pGetParent()->ModifieRect(rc); }
    int nTestePoigneeElement(CWnd*, POINT, int, int) override { return 0; }

    int nGetIdentifiant() const { return m_nIdentifiant; }
    int nGetVariante() const { return m_nVariante; } // 1 to 3
    // False for a pattern that the host doesn't offer; the pattern stays the same then.
    bool bChoisitGabarit(int nIdentifiant, int nVariante);
    CGabarit& pGetZonesSauvees() { return m_clZonesSauvees; }

    DWORD dwGetDrapeaux() const { return m_dwDrapeaux; }
    void AjouteDrapeaux(DWORD dw) { m_dwDrapeaux |= dw; }
    IInterfaceAddRefRelease* pGetObjetTenu() const { return m_clObjetTenu.pclGet(); }
    void FixeObjetTenu(IInterfaceAddRefRelease* pclObjet)
    {
        m_clObjetTenu = CTReference<IInterfaceAddRefRelease>(pclObjet);
    }

    void bEcrit(CKXBuffer& clBuffer) const;
    // False, with the error, for another format; it keeps what it had then, and when the content ends too early.
    bool bLit(CKXBuffer& clBuffer, CXError& clErreur);

private:
    int nVarianteDuNom() const;

    int m_nIdentifiant = AUCUN;
    int m_nVariante = 1;
    CGabarit m_clZonesSauvees;
    DWORD m_dwDrapeaux = 0;
    CTReference<IInterfaceAddRefRelease> m_clObjetTenu;
};
