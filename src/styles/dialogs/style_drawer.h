#pragma once
// The drawer beside the description of a control: the style that it follows, a preview of that, and what the control
// overrides. All but the styles of the sheets themselves only changes when the description is applied.

#include "dialogs/fields/drawing_surface.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "styles/dialogs/style_management_strategies.h"
#include "templates/model/style_sheet_file.h"

class CPositionneurTiroir;

// Opens over its description, and closes again. Its width is kept for the next one.
class CFStyleTiroirBase : public CKXDialog
{
public:
    CFStyleTiroirBase(CPositionneurTiroir& clPositionneur, HWND hParent);

    bool bOuvert() const { return m_hWnd && IsWindow(m_hWnd); }
    void AfficheTiroir(bool bAffiche);
    void nFinDialogue() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnEtendre() { Deploie(true); }
    void OnReduire() { Deploie(false); }
    void OnChangeTaille();
    void Deploie(bool bDeploye);

    CPositionneurTiroir& m_clPositionneur;
    bool m_bDeploye = false;
    int m_nLargeur = 0; // while it isn't open over the description
};

class CFStyleTiroirHeritage final : public CFStyleTiroirBase
{
public:
    CFStyleTiroirHeritage(CPositionneurTiroir& clPositionneur, HWND hParent);
    ~CFStyleTiroirHeritage() override;

    void InitialisePourOnglet(CFOngletChamp& clOnglet, bool bModifiable);
    void FixeChamp(CEChamp* pclChamp) { m_pclChamp = pclChamp; } // the one that the description works on
    void Rafraichit();
    stSTYLECHOISI stGetStyle() const { return {m_clFeuille.pclGet(), m_pclStyle}; }
    bool bStyleMisAJour() const { return !m_tabMajs.empty(); } // a style of a sheet was changed
    CListeFoncs tabPrendMajs() { return std::exchange(m_tabMajs, {}); }

    void nFinDialogue() override;

protected:
    tACTIONS pGetTableActions() override;

private:
    bool bChangeStyle();
    void MajApercu();
    void OnPaint(CWndSubMereEditInPlace::STCallbackPaint& st);
    void AfficheInfos() const;
    void MajActions();
    CXYString sNomParDefaut() const;
    bool bFeuilleProjetModifiable() const;
    void Applique(const CGabaritFile* pclFeuille, const CGabaritChamp& clStyle, DWORD dwOptions);
    void ApresChangement();

    void RendClavier();
    void OnSurcharges();
    void OnSelStyle();
    void OnAjouter();
    void OnModifier();
    void OnDissocier();
    void OnVoirUtilisation();
    void OnVerifieNomStyle();

    CFOngletChamp* m_pclOnglet = nullptr;
    CEChamp* m_pclChamp = nullptr;
    CTReference<CGabaritFile> m_clFeuille, m_clProjet;
    CGabaritChamp* m_pclStyle = nullptr; // of that sheet; null when it isn't found
    std::unique_ptr<CEChamp> m_pclApercu;
    CWndSubMereEditInPlace m_clSurface;
    bool m_bRafraichi = false;
    CListeFoncs m_tabMajs;
};
