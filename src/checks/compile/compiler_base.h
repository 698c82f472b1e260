#pragma once
// Compiling the user interface of a window or page: the walk through its elements, and what all checks share.

#include "checks/compile/error_manager_base.h"

#include <bitset>
#include <map>
#include <vector>

class CCompileChamp;
class CGestionElementLiaison;
class CTStringPL;
class IProjetHote;

// The languages that texts are checked in: those of the project, without those that it leaves out.
class CEnsembleLanguesCompil
{
public:
    void Calcule(IProjetHote* pclProjet);
    bool bContient(int nLangue) const { return nLangue >= 0 && nLangue < NB_MAX && m_tab[nLangue]; }
    void FiltreListe(CTStringPL& clTextes) const;      // leaves the languages of the set
    bool bFiltreEtNonVide(CTStringPL& clTextes) const; // false when nothing is left that has a text

private:
    static constexpr int NB_MAX = 96;
    std::bitset<NB_MAX> m_tab;
};

class CCompileIHMFenPageCommun : public CKXUnknown
{
public:
    CCompileIHMFenPageCommun(CObjetFenetre& clObjet, CGestionErreurFenPageCommun& clGestion);
    ~CCompileIHMFenPageCommun() override;

    // False when nothing could be compiled.
    bool bCompile();

    // ---- For the checks. Errors that the user switched off are passed over.
    void AjouteErreur(DWORD nCode, int nLangue = 0, const CXYString& sTexte1 = {}, const CXYString& sTexte2 = {});
    void AjouteErreurElement(const CEBase* pclElement, DWORD nCode, int nLangue = 0, const CXYString& sTexte = {});
    void AjouteErreurInfo(const stSIGNALERREURCPL& st);

    CObjetFenetre& clGetObjet() const { return *m_clObjet; }
    IProjetHote* pGetProjet() const; // the window's own, else the current one; null without
    const CEnsembleLanguesCompil& clGetLangues() const { return m_clLangues; }
    bool bVerifieAccesBase() const { return m_bVerifieAccesBase; } // controls that read the database are told
    bool bDansZoneFenetre(const CEBase& clElement) const;          // controls beside the window are never shown
    virtual CGestionElementLiaison* pGetGestionElementLiaison() { return nullptr; }

protected:
    virtual bool DebutCompilation() { return true; } // false: nothing is compiled
    virtual void DeclareElementLiaison(CEBase& clElement) = 0;
    virtual int nGetTypeCompileChamp(const CEBase&) { return 0; } // 0: the element isn't compiled
    virtual CTReference<CCompileChamp> pCreeCompileChamp(int /*nType*/) { return nullptr; }
    virtual void FinCompilation() {}

private:
    void CompileElement(CEBase& clElement, int nIndice);
    void CompileElementSeul(CEBase& clElement, int nIndice);
    void CompileEnfants(CEBase& clElement);
    bool bFenetreEnregistrable();

    const CTReference<CObjetFenetre> m_clObjet;
    CGestionErreurFenPageCommun& m_clGestion;
    std::map<int, CTReference<CCompileChamp>> m_tabCompileurs; // by kind
    RECT m_rcFenetre{};
    bool m_bDesactivationsPurgees = false;
    bool m_bVerifieAccesBase = false;
    CEnsembleLanguesCompil m_clLangues;
};

// Compiles the elements of one kind, one after the other.
class CCompileChamp : public CKXUnknown
{
public:
    explicit CCompileChamp(CCompileIHMFenPageCommun& clCompileIHM) : m_clCompileIHM(clCompileIHM) {}

    void Compile(CEBase& clElement, int nIndice);

    // A text whose default isn't a translation.
    struct stPropTraductionPartielle
    {
        int nPropriete;
        UINT nTexteDefaut; // default text in each language
        DWORD nCode;
    };
    virtual std::vector<stPropTraductionPartielle> RemplitTraductionPartielle() { return {}; }

    CEBase& clGetElement() const { return *m_pclElement; }
    int nGetIndiceElement() const { return m_nIndiceElement; } // in the window's table; -1 for the window itself

    // The texts of a property in the languages that count. False when none of them has any.
    bool bLitPropMultilangue(const CEBase& clElement, int nPropriete, CTStringPL& clTextes) const;
    // An error for the first language whose text is missing while another has one.
    void VerifieTexteNonVide(int nPropriete, DWORD nCode);

protected:
    virtual void CompileChamp() = 0;

    CCompileIHMFenPageCommun& m_clCompileIHM;

private:
    CEBase* m_pclElement = nullptr;
    int m_nIndiceElement = -1;
};
