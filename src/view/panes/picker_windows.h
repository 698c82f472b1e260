#pragma once
// The control picker of the window editor: its catalogues, which of their groups suit the edited window, and the drag
// that brings one there.

#include "elements/window/support_window.h"
#include "view/panes/picker_catalogue.h"

class CAny;
class CDC;
class CGabaritFile;
struct CGabaritChamp;

class CSCSourceFen : public CSCSourceBase
{
public:
    using CSCSourceBase::CSCSourceBase; // the path of the catalogue

protected:
    CTReference<CObjetFenetre> pOuvreFenetreSource(const CXYString& sCle) override;
};

class CSCActionOleDropFen;

class CSCControleurFen : public CKXUnknown
{
public:
    explicit CSCControleurFen(CObjetFenetre& clObjet) : m_clObjet(clObjet) {}

    bool bGroupeAccepte(const CSCSourceGroupeBase& clGroupe) const;
    bool bDessineApercuGroupe(CSCSourceGroupeBase& clGroupe, CSimpleBuffer& clImage, SIZE& taille, int nZoom);
    std::unique_ptr<CSCActionOleDropFen> pCreeAction(CSCSourceGroupeBase& clGroupe);
    CObjetFenetre& clGetObjet() const { return m_clObjet; }
    COLORREF clGetFond() const; // of the edited window, behind the pictures

protected:
    virtual void AdapteElementsGroupe(CSCSourceGroupeBase& clGroupe) const;
    bool bAppliqueGabaritNomme(CEBase& clElement, const char16_t* pszNom) const;

private:
    void PrepareGroupe(CSCSourceGroupeBase& clGroupe); // once
    void DessineFond(CDC& clDC, SIZE taille, int nZoom) const;
    bool bAppliqueGabaritGroupe(const CSCSourceGroupeBase& clGroupe) const;
    const CGabaritChamp* pGetGabaritProjet(const CEBase& clElement) const; // null without
    void AdapteElement(CEBase& clElement, DWORD dwOptions) const;
    void AdapteTaille(CEBase& clElement) const; // to the control's content
    bool bElementAccepte(const CEBase& clElement) const;
    const CGabaritChamp* pChercheGabarit(const CEBase& clElement, const CXYString& sNom,
                                         const CGabaritFile** ppclFeuille = nullptr) const;

    CObjetFenetre& m_clObjet; // the edited one
};

// Of the catalogue of animated images: its buttons look like links.
class CSCControleurFenImageAnimee final : public CSCControleurFen
{
public:
    using CSCControleurFen::CSCControleurFen;

protected:
    void AdapteElementsGroupe(CSCSourceGroupeBase& clGroupe) const override;
};

class CSCActionOleDropFen
{
public:
    CSCActionOleDropFen(CObjetFenetre& clObjet, CSCSourceGroupeBase& clGroupe)
        : m_clObjet(clObjet), m_clGroupe(clGroupe)
    {
    }
    bool bExecute(); // the user puts the controls down; false when he gives up

private:
    void PrepareElement(CEBase& clElement) const;

    CObjetFenetre& m_clObjet;
    CSCSourceGroupeBase& m_clGroupe;
};
