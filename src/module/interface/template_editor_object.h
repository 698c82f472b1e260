#pragma once
// Style sheets, as the host asks for them.

#include "autres/commun_editeur/documents/editor_object_base.h"
#include "objects/project/editor_object.h"

class CGabaritFile;

class CEdEditeurGabarit final : public IEdEditeurObjet
{
public:
    IEdModuleTarget* pGetModuleTarget() override;
    IEdDocTemplateObjet* pGetDocTemplateObjet() override;
    bool bEnregistrementAutorise() override { return false; }
    // Opens a sheet by its file; null when that can't be read.
    IEdObjet* pOuvreObjetParInfo(const STInfoExplorateur& stInfo, int nOptions) override;
    int nGetTypeObjet(int nLequel) override;
    IDiffObjetManager* pCreeDiff(const CXYString& sNom, const CXYString& sChemin, DWORD dwOptions) override;
    bool nSauveObjet(IEdObjet& clObjet) override; // the sheet is read again, with what other programs changed

    // Nothing in a sheet runs.
    bool bCompileObjet(const STInfoExplorateur&, DWORD, ICodeObjet**) override { return false; }
    bool bLitContenuFichier(const STInfoExplorateur&, CSimpleBuffer&) override { return false; }
    CTReference<IXStream> SerialiseEnMemoire(const STInfoExplorateur&) override;
    bool bEnregistreObjet(const STInfoExplorateur&, int) override { return false; }
};
CEdEditeurGabarit& clGetEditeurGabarit();

// One sheet. It has no code, and is no element of a project.
class CEdObjetGabarit final : public IEdObjet
{
public:
    explicit CEdObjetGabarit(const CTReference<CGabaritFile>& clFeuille);
    ~CEdObjetGabarit() override;
    CGabaritFile& clGetFeuille() const { return *m_clFeuille; }

    void AddRef() { ++m_nReferences; }
    int nRelease() override; // made with one reference; the last one ends it
    IEdEditeurObjet* pGetEditeurType() override { return &clGetEditeurGabarit(); }
    int nGetType() override;
    IObjetForTraduction* pCreeObjetTraduction() override;
    ULONGLONG nGetIdentifiant() override { return ~ULONGLONG{0}; }
    const CXYString& sGetNom() const override { return m_sNom; }
    IProjetHote* pGetProjet() const override { return nullptr; }
    CXYString sGetNomFichier() override;
    bool bFermeFichier() override { return false; }
    bool Sauve() override { return false; }
    bool bRienACompiler() override { return true; }
    void ActiveIndicateur() override {}
    void DesactiveIndicateur() override {}
    void Declare(ICollecteurDeclaration*, int, bool) override {}
    void Compile(IServiceCodeHote*) override {}
    bool bDeclareExplorateur(ICollecteurDeclaration*) override { return false; }
    bool bEstSelectionne() override { return false; }
    bool bSerialise(IXStream&) override { return false; }
    bool bEnregistre(int) override { return clGetEditeurGabarit().nSauveObjet(*this); }
    ICodeObjet* Ouvre() override { return nullptr; }
    ICodeObjet* OuvreAvec(IServiceCodeHote*) override { return nullptr; }
    ICodeObjet* pOuvreObjetCode(IServiceCodeHote*) override { return nullptr; }
    void RemplitInfoExplorateur(STInfoExplorateur& stInfo) override { stInfo = {}; }

private:
    const CTReference<CGabaritFile> m_clFeuille;
    const CXYString m_sNom;
    int m_nReferences = 1;
};
