#pragma once
// The generic node of a description of documentation, with and without options.

#include "platform/host/interface/tools/documentation.h"

#include <string>

class CDossierDescBase : public CImplAddRefRelease<IDossierDesc>
{
public:
    CDossierDescBase(IDossierDesc* pclParent, DWORD dwCategories, UINT nTitre, const char16_t* pszNom);

    int nGetVersion() override { return 5; }
    DWORD nGetCategories() override { return m_dwCategories; }
    int nGetValeurType() override { return 0xFFFFFF; }
    bool bInitialise() override { return false; }
    bool bGetNom(CXYString& sNom) override { return sNom = m_sNom, !m_sNom.bEstVide(); }
    bool bGetTitre(CXYString& sTitre) override { return sTitre = m_sTitre, !m_sTitre.bEstVide(); }
    int nGetNbFils() override { return static_cast<int>(m_tabFils.size()); }
    IDossierDesc* pGetFils(int nIndice) override;
    IDossierDesc* pGetParent() override { return m_pclParent; }
    IDossierDesc* pGetRacine() override { return m_pclParent ? m_pclParent->pGetRacine() : this; }
    int nGetNbOptions() override { return 0; }
    DWORD nGetOption(int, CXYString*, CXYString*) override { return 0; }
    void FixeOption(int, DWORD) override {}
    bool bEstSelectionne() override { return m_bSelection; }
    bool FixeSelection(bool bSelection) override { return m_bSelection = bSelection; }
    bool bGereType(int) override { return false; }
    bool bListeObjets(std::vector<stOBJETDOSSIER>&, IFiltreDossier*) override { return false; }
    bool bPrepare(const CXYString&, IFiltreDossier*) override { return true; }
    void Ecrit(IEcritureDossier&) override {}
    void Termine() override {}
    int nGetImage() override { return -1; }

protected:
    void AjouteFils(IDossierDesc* pclFils); // a new one, which then builds what is below it

    CXYString m_sNom, m_sTitre;

private:
    IDossierDesc* const m_pclParent; // which holds this one
    const DWORD m_dwCategories;
    std::vector<CTReference<IDossierDesc>> m_tabFils;
    bool m_bSelection = true;
};

// Options of a node, each a switch for printing in detail.
class CDossierOption
{
public:
    int nAjouteOption(const char16_t* pszCle); // on at first; answers its index
    int nGetNombre() const { return static_cast<int>(m_tabOptions.size()); }
    DWORD nGetValeur(int nIndice, CXYString* psLibelle = nullptr, CXYString* psCle = nullptr) const;
    void FixeValeur(int nIndice, DWORD dwValeur);

private:
    struct stOPTION
    {
        DWORD dwValeur;
        CXYString sLibelle, sCle;
    };
    static void Verifie(bool bDedans);
    std::vector<stOPTION> m_tabOptions;
};
