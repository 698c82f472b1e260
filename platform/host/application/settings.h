#pragma once
// The host's settings and named folders, and the way in which each thread sees them.

#include "platform/host/interface/application/thread_context.h"

#include <map>
#include <mutex>
#include <string>
#include <variant>
#include <vector>

// Names of settings and elements: case doesn't count.
struct stORDRESANSCASSE
{
    bool operator()(const std::u16string& a, const std::u16string& b) const;
};

constexpr const char16_t* REGLAGE_COPIESECOURS = u"CopieSecours";       // saving keeps the former file
constexpr const char16_t* REGLAGE_CADRESMAXIMISES = u"CadresMaximises"; // or stand beside each other

// Settings of a user, by section and name. Any thread may ask.
class CReglagesHote
{
public:
    using CValeur = std::variant<int, std::u16string, std::vector<BYTE>>;

    // Without a file the settings live as long as the object.
    explicit CReglagesHote(std::u16string sFichier = {});

    bool bLit(LPCWSTR pszCle, LPCWSTR pszSection, CValeur& clValeur) const;
    void Ecrit(LPCWSTR pszCle, LPCWSTR pszSection, CValeur clValeur);
    bool bSupprime(LPCWSTR pszCle, LPCWSTR pszSection);
    void SupprimeSection(LPCWSTR pszSection);
    int nLitEntier(LPCWSTR pszCle, int nDefaut) const; // of the common section

    // Adds what another file says in the section, which is never written.
    void LitSection(const std::u16string& sFichier, LPCWSTR pszSection);

    // To the file, when something changed.
    const std::u16string& sGetFichier() const { return m_sFichier; }
    void Abandonne() { m_bModifie = false; } // what couldn't be kept
    bool bEnregistre();

    void FixeRepertoire(const std::u16string& sNom, const std::u16string& sChemin); // an empty path: there is none
    std::u16string sGetRepertoire(const std::u16string& sNom) const;

private:
    using CSection = std::map<std::u16string, CValeur, stORDRESANSCASSE>;
    std::vector<std::vector<std::u16string>> tabGetLignes() const;

    mutable std::mutex m_clVerrou;
    std::map<std::u16string, CSection, stORDRESANSCASSE> m_tabSections;
    std::map<std::u16string, std::u16string, stORDRESANSCASSE> m_tabRepertoires;
    const std::u16string m_sFichier;
    std::vector<std::vector<std::u16string>> m_tabConnues; // the file's lines, as far as this program knows them
    bool m_bModifie = false;
};

class CContexteHote : public IContexteThread
{
public:
    explicit CContexteHote(CReglagesHote& clReglages) : m_clReglages(clReglages) {}

    void Initialise(LPCWSTR) override {} // sections are always named
    BOOL bLitEntierSection(LPCWSTR pszCle, int* pnValeur, LPCWSTR pszSection) override;
    BOOL bLitChaineSection(LPCWSTR pszCle, LPWSTR pszValeur, int nTaille, LPCWSTR pszSection) override;
    BOOL bLitBinaireSection(LPCWSTR pszCle, void* pValeur, int nTaille, LPCWSTR pszSection) override;
    BOOL EcritEntierSection(LPCWSTR pszCle, int nValeur, LPCWSTR pszSection) override;
    BOOL EcritChaineSection(LPCWSTR pszCle, LPCWSTR pszValeur, LPCWSTR pszSection) override;
    BOOL EcritBinaireSection(LPCWSTR pszCle, const void* pValeur, int nTaille, LPCWSTR pszSection) override;
    BOOL SupprimeValeurSection(LPCWSTR pszCle, LPCWSTR pszSection) override;
    BOOL bGetRepertoire(LPCWSTR pszNom, LPWSTR pszChemin, int nTaille) override;
    BOOL bLitDroit(LPCWSTR, BOOL*, LPCWSTR) override { return FALSE; } // projects have no rights of their own here

private:
    CReglagesHote& m_clReglages;
};
