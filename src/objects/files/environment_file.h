#pragma once

#include "base/files/paths.h"
#include "base/text/shared_text.h"
#include "platform/windows/folder_lock.h"

#include <map>
#include <optional>
#include <string>

// What an open project keeps for the next start of one user, in sections of named texts. For one saving or restoring:
// other programs wait meanwhile.
class CFileEnv
{
public:
    CFileEnv() = default;
    CFileEnv(const CFileEnv&) = delete;
    CFileEnv& operator=(const CFileEnv&) = delete;
    ~CFileEnv() { Ferme(); }

    // A file that is missing is an empty one. False when there is one that can't be read: it stays as it is.
    bool bOuvre(const char16_t* pszRepertoire, const char16_t* pszProjet, const char16_t* pszUtilisateur);
    bool Ferme(); // writes the changes

    CXYString sLit(const char16_t* pszSection, const char16_t* pszCle) const; // empty when absent
    int nLitEntier(const char16_t* pszSection, const char16_t* pszCle) const;
    void Ecrit(const char16_t* pszSection, const char16_t* pszCle, const char16_t* pszValeur);
    void EcritEntier(const char16_t* pszSection, const char16_t* pszCle, int nValeur);
    void SupprimeSection(const char16_t* pszSection);

private:
    void LitLignes(const std::u16string& sTexte);

    CCheminLong m_clChemin;
    std::map<std::u16string, std::map<std::u16string, std::u16string>> m_tabSections;
    std::optional<CVerrouDossier> m_clVerrou;
    bool m_bModifie = false;
};
