#pragma once
// The other kinds of window objects, and the roots of their trees.

#include "elements/window/window_element.h"
#include "objects/window/window_object.h"

// Shown inside a control of another window.
class CEFenetreInterne : public CEFenetre
{
public:
    using CEFenetre::CEFenetre;
    int nGetTypeObjetHote() const override { return 71; }
    const char16_t* pszGetNomClasse() const override { return u"CEFenetreInterne"; }
};

// A group of controls that windows place as one.
class CEFenetreModeleChamps : public CEFenetre
{
public:
    using CEFenetre::CEFenetre;
    int nGetTypeObjetHote() const override { return 91; }
    const char16_t* pszGetNomClasse() const override { return u"CEFenetreModeleChamps"; }
};

// A window whose tree holds one element, right below the root, that stands for it and bears its name.
class CObjetFenetreSupport : public CObjetFenetre
{
public:
    CEBase* pGetElementPrincipal() override;
    void Renomme(const CXYString& sNom, int nOption = 0) override;
    void RenommeSansFenetre(const CXYString& sNom, int nOption = 0) override;
    int nLitPaquet(IKXGroup& clPaquet, int nEntree, CXError& clErreur) override;
    bool bConstruitPartieEdition(int nMode, WORD wVersion) override;
    void InitialiseRegles() override; // no margins
    HGLOBAL hCreeVignette(COLORREF clFond) override;
    CTReference<IImagePeinture> pCreeImageFenetre(CDC& clDC, HWND hwndParent, DWORD dwOptions) override;

protected:
    CObjetFenetreSupport(CManipObjetKX* pclManip, IProjetHote* pclProjet, int nTypeFenetre, int nTypeSupport);
    void CreeMenusNouvelleFenetre() override;

private:
    void CreeSupport();
    void RenommeSupport(const CXYString& sNom);

    const int m_nTypeSupport;
};

class CObjetFenetreInterne : public CObjetFenetreSupport
{
public:
    CObjetFenetreInterne(CManipObjetKX* pclManip, IProjetHote* pclProjet, int nTypeFenetre);
    void ApresLecture(int nMode, WORD wVersion) override;

protected:
    std::unique_ptr<CEFenetre> pCreeElementFenetre() override;
};

class CObjetFenetreModeleChamps : public CObjetFenetreSupport
{
public:
    CObjetFenetreModeleChamps(CManipObjetKX* pclManip, IProjetHote* pclProjet, int nTypeFenetre);
    bool bEstModele() const override { return true; }

protected:
    std::unique_ptr<CEFenetre> pCreeElementFenetre() override;
};

class CObjetFenetreModele : public CObjetFenetre
{
public:
    using CObjetFenetre::CObjetFenetre;
    bool bEstModele() const override { return true; }
};
