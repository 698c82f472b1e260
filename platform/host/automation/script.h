#pragma once
// Lines of automation scripts: a command name and its parameters between parentheses. Parameters are integers, texts in
// double or single quotes, Rect(l,t,r,b), Point(x,y), Size(cx,cy), names of variables, or nothing.

#include "platform/host/application/settings.h"
#include "platform/host/interface/automation/script_command.h"

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

struct stPARAMETRESCRIPT
{
    eTYPEPARAMETRE eType = TYPEPARAMETRE_VIDE;
    std::u16string sTexte;           // as a text: what the quotes hold, the name of a variable, else as written
    std::array<int, 4> tabValeurs{}; // of an integer the first one
};

struct stLIGNESCRIPT
{
    std::u16string sNom;
    std::vector<stPARAMETRESCRIPT> tabParametres;
    std::u16string sParametres; // as written
};

// Gives 0, or the column (from 1) where the line can't be understood. The name of an empty line is empty.
int nAnalyseLigne(const std::u16string& sLigne, stLIGNESCRIPT& stLigne);

using CVariablesScript = std::map<std::u16string, std::u16string, stORDRESANSCASSE>;

// Takes the result of the command that gave one last.
constexpr const char16_t* VARIABLE_RESULTAT = u"Resultat";
// Has the full names of what is selected in the active view, parted by commas.
constexpr const char16_t* VARIABLE_SELECTION = u"Selection";

class CCommandeScript : public IPiloteCommande
{
public:
    CCommandeScript(stLIGNESCRIPT stLigne, CVariablesScript& clVariables)
        : m_stLigne(std::move(stLigne)), m_clVariables(clVariables)
    {
    }

    void Release() override { delete this; }
    void Initialise(IPiloteCommande& clCommande, int nPremierParametre) override;
    IPiloteCommande* pCreeSousCommande() override { return new CCommandeScript({}, m_clVariables); }

    LPCWSTR pszGetNom() override { return m_stLigne.sNom.c_str(); }
    int nGetNbParametre() override { return static_cast<int>(m_stLigne.tabParametres.size()); }
    int nGetTypeParametre(int nIndice) override { return stParametre(nIndice).eType; }
    bool GetParametreTexte(int nIndice, CXYString& sTexte) override;
    CXYString sGetParametre(int nIndice) override { return CXYString(sTexte(nIndice).c_str()); }
    int nGetParametreEntier(int nIndice) override;
    bool bGetParametreRect(int nIndice, RECT& rc) override;
    bool bGetParametrePoint(int nIndice, POINT& pt) override;
    bool bGetParametreTaille(int nIndice, SIZE& taille) override;
    bool bFixeVariable(int nIndice, const CXYString& sValeur) override;
    LPCWSTR pszGetParametres() override { return m_stLigne.sParametres.c_str(); }

    bool bEnErreur() override { return m_bErreur; }
    void FixeErreur(LPCWSTR pszErreur) override;
    void FixeErreurFormat(LPCWSTR pszFormat, CListeArguments clArguments) override;
    LPCWSTR pszGetErreur() override { return m_sErreur.c_str(); }
    void FixeResultat(const CAny& clValeur, int nOption) override;

private:
    const stPARAMETRESCRIPT& stParametre(int nIndice) const;
    std::u16string sTexte(int nIndice) const;

    stLIGNESCRIPT m_stLigne;
    CVariablesScript& m_clVariables;
    std::u16string m_sErreur;
    bool m_bErreur = false;
};

struct stLIBERECOMMANDE
{
    void operator()(IPiloteCommande* pclCommande) const { pclCommande->Release(); }
};
using CCommandePtr = std::unique_ptr<IPiloteCommande, stLIBERECOMMANDE>;
