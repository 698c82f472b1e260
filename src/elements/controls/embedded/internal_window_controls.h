#pragma once
// Controls that show an internal window of the project.

#include "elements/base/control_element.h"
#include "elements/controls/embedded/internal_window_painter.h"
#include "platform/live/interface/property_ids.h"

class CEChampIFrameBase : public CEChamp, private IFIPainterQuery
{
public:
    ~CEChampIFrameBase() override;

    virtual CXYString sGetNomFenetreInterne() const = 0; // empty without one
    virtual bool bGetTailleFenetreInterne(SIZE& taille) const = 0;
    // The window is drawn now, at its real size, whatever the options say. False when it can't be opened.
    bool ChargeApercu(CDC* pclDC, HWND hwndParent)
    {
        const bool bCharge = m_clPeintre.bChargeApercu(pclDC, hwndParent);
        m_clPeintre.Perime(); // in all rows
        return bCharge;
    }

    bool bCreeFenetre(HWND hwndParent) override;
    bool bCreeFenetreApercu(HWND hwndParent) override;
    void DetruitFenetre() override;
    void RemplitContenuExemple(const CAny&) override { m_clPeintre.Perime(); }
    int nGetMenuContextuel(POINT) const override { return 17; }
    bool bGetTailleContenu(int& cx, int& cy) const override;
    CStyleElement* pCreeElementStyle(int nIndice) override;
    bool bTypeCompatible(int nType) const override; // both types of internal windows have the same looks

    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;

    int nGetRevisionFormatType() const override { return 1; }
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;

protected:
    using CEChamp::CEChamp;
    void InitialiseChamp(bool bNouveau) override;

private:
    void DonnePeintre(bool bDonne);

    bool bChargeContenu() const override { return m_bChargeApercu; }
    bool bAfficheNom() const override { return bTesteEtat(ETAT_CALQUE_4); }
    COLORREF LitCouleurFond() const override;
    CXYString LitNomFenetre() const override { return sGetNomFenetreInterne(); }
    int nGetAgencement() const override { return nGetAgencementCourant(); }
    const CEFenetre* pGetFenetreAutour() const override { return pGetFenetre(); }

    bool m_bChargeApercu = false;
    CFIPainter m_clPeintre{*this, true};
};

class CEChampIFrame final : public CEChampIFrameBase
{
public:
    static constexpr int TYPE = 31;

    explicit CEChampIFrame(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void InitialiseNouvelElement() override;

    CXYString sGetNomFenetreInterne() const override;
    bool bGetTailleFenetreInterne(SIZE& taille) const override;
    CEBase* pGetMontrant() const override; // itself, unless all rows around it share one content

    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;
    void CompleteDeclaration(stDECLARATIONELEMENT& stElement) const override;
    bool bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int nPropriete) const override;
};

// Shows the window of the current view of the action bar.
class CEChampIFrameActionBar final : public CEChampIFrameBase
{
public:
    static constexpr int TYPE = 95;

    explicit CEChampIFrameActionBar(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void InitialiseNouvelElement() override;

    CXYString sGetNomFenetreInterne() const override;
    bool bGetTailleFenetreInterne(SIZE& taille) const override; // a size that all the views fit into
};
