#pragma once
// The pattern that a generated window follows, with the zones that it had when the window was saved.

#include "base/containers/reference_counting.h"
#include "elements/selection/selection_base.h"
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
    static constexpr int AUCUN = CGabarit::AUCUN, VIERGE = CGabarit::VIERGE;

    explicit CGabaritInfo(CElementSelection* pclFenetre);

    int nGetGenre() const override { return GENRE_INFOGABARIT; }
    bool bEstConteneur() const override { return true; }
    CXYString sGetNom() const override { return u"Zone"; }
    RECT GetRect() const override { return pGetParent()->GetRect(); }
    void ModifieRect(const RECT& rc) override { pGetParent()->ModifieRect(rc); }
    int nTestePoigneeElement(CWnd*, POINT, int, int) override { return 0; }
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclFonc) override;

    int nGetIdentifiant() const { return m_clGabarit.nIdentifiant; }
    int nGetVariante() const { return m_clGabarit.nVariante; } // 1 to 3
    // The zones come with it. False for a pattern that the host doesn't offer; the window keeps what it has then.
    bool bChoisitGabarit(int nIdentifiant, int nVariante);
    CGabarit& pGetZonesSauvees() { return m_clGabarit; }
    const CGabarit& pGetZonesSauvees() const { return m_clGabarit; }
    void Echange(CGabarit& clGabarit); // no view may have zones selected

    // ---- The zones on the edited window: each has an element, in the same order
    CElementSelection* pGetEnfant(int nIndice) const override;
    int nGetNbEnfants() const override { return static_cast<int>(m_tabElements.size()); }
    int nIndiceEnfant(const CElementSelection* pclEnfant) const override;
    bool bAZones() const { return !m_clGabarit.tabZones.empty(); }
    CZoneGabarit& clGetZone(int nIndice) { return m_clGabarit.tabZones[nIndice]; }
    void MontreZones();   // makes the elements that are missing, and the frame of the window
    void CompleteZones(); // with what old files leave to the pattern: names, kinds, texts
    void InsereZone(int nIndice, const CZoneGabarit& clZone);
    CZoneGabarit clRetireZone(int nIndice); // the zone's element is gone then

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

    CGabarit m_clGabarit;
    bool m_bDecrites = true; // the zones have all that is known of them
    std::vector<std::unique_ptr<CElementSelection>> m_tabElements;
    DWORD m_dwDrapeaux = 0;
    CTReference<IInterfaceAddRefRelease> m_clObjetTenu;
};
