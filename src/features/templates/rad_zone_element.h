#pragma once
// What the mouse and the arrow keys do to the zones of a window's pattern.

#include "autres/commun_editeur/undo/command_objects.h"
#include "elements/selection/selection_base.h"

class CGabaritInfo;
struct CZoneGabarit;

// A zone that can be selected, moved and resized.
class CEZoneRad final : public CElementSelection
{
public:
    explicit CEZoneRad(CGabaritInfo& clInfo);

    CZoneGabarit& clGetZone() const;
    int nGetAncrage() const; // as the anchoring of controls

    int nGetGenre() const override { return GENRE_ZONERADIO; }
    CXYString sGetNom() const override;
    RECT GetRect() const override;
    void ModifieRect(const RECT& rc) override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclFonc) override;
};

// The controls of the zone go with it. Undo and redo are the same exchange.
class CChangePosTailleZoneRAD final : public CFoncUtil
{
public:
    CChangePosTailleZoneRAD(CEZoneRad& clZone, const RECT& rc) { Vise(clZone, rc); }
    CChangePosTailleZoneRAD(CEZoneRad& clZone, int dx, int dy);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void SurRefus(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"ChangeTailleZoneRAD"; }
    bool bGetParametres(CXYString& sTexte) override;

private:
    static constexpr DWORD POSITION = 0x1, TAILLE = 0x2;

    void Vise(CEZoneRad& clZone, const RECT& rc);
    CEZoneRad& clGetElement(CDocument* pclDoc) const;

    RECT m_rcVise{}, m_rcSuivant{}; // asked for; to set next
    POINT m_decalage{};             // of the corner
    DWORD m_dwChange = 0;
    int m_nIndice = 0; // of the zone: its element may be another one when this is redone
    int m_nNumero = 0; // by which macros find it
    CXYString m_sNom;
};
