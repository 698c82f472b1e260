#pragma once
// The pattern that a generated window follows, with the zones that it had when the window was saved.

#include "base/containers/reference_counting.h"
#include "elements/base/selection_base.h"
#include "templates/model/rad_pattern_zones.h"

#include <memory>
#include <vector>

class CKXBuffer;
class CXError;

// Of its flags: the views edit the zones, not the controls; the window came from a template.
constexpr DWORD GABARITINFO_MODEZONES = 1, GABARITINFO_DEPUISGABARIT = 2;

class CGabaritInfo;

// What elements of this floor leave to those that follow the mouse. Without them zones aren't shown.
struct stEDITIONZONES
{
    // The element by which a zone is selected and dragged; it finds its zone by its own place among the elements.
    std::unique_ptr<CElementSelection> (*pfnCreeZone)(CGabaritInfo& clInfo);
    void (*pfnCreeCadre)(CGabaritInfo& clInfo); // around the window
    std::unique_ptr<CFoncUtil> (*pfnCadreChange)(CGabaritInfo& clInfo);
};
extern const stEDITIONZONES* g_pstEditionZones;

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
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom, std::unique_ptr<CFoncUtil>& pclFonc) override;

    int nGetIdentifiant() const { return m_nIdentifiant; }
    int nGetVariante() const { return m_nVariante; } // 1 to 3
    // False for a pattern that the host doesn't offer; the pattern stays the same then.
    bool bChoisitGabarit(int nIdentifiant, int nVariante);
    CGabarit& pGetZonesSauvees() { return m_clZonesSauvees; }

    // ---- The zones on the edited window: each has an element, in the same order
    CElementSelection* pGetEnfant(int nIndice) const override;
    int nGetNbEnfants() const override { return static_cast<int>(m_tabElements.size()); }
    int nIndiceEnfant(const CElementSelection* pclEnfant) const override;
    bool bAZones() const { return !m_clZonesSauvees.tabZones.empty(); }
    CZoneGabarit& clGetZone(int nIndice) { return m_clZonesSauvees.tabZones[nIndice]; }
    void MontreZones(); // makes the elements that are missing, and the frame of the window
    int nGetNumeroLibre() const;
    void InsereZone(int nIndice, const CZoneGabarit& clZone);
    CZoneGabarit clRetireZone(int nIndice); // its element is gone then
    int nGetZoneSousPoint(POINT pt) const;  // its number; -1 beside all

    DWORD dwGetDrapeaux() const { return m_dwDrapeaux; }
    void AjouteDrapeaux(DWORD dw) { m_dwDrapeaux |= dw; }
    void RetireDrapeaux(DWORD dw) { m_dwDrapeaux &= ~dw; }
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
    std::vector<std::unique_ptr<CElementSelection>> m_tabElements;
    DWORD m_dwDrapeaux = 0;
    CTReference<IInterfaceAddRefRelease> m_clObjetTenu;
};
