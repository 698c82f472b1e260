/*
 * Finds the runtime's data libraries as folders and reads the files in them. pOuvre turns a name
 * into a folder and keeps one object for it, so the pointer that it hands out stays valid as long
 * as the store. A read searches the folder again and loads the whole file into the caller's
 * buffer; what can't be found or opened is answered with INTROUVABLE.
 */
#include "platform/language/runtime/data_library.h"

#include "base/errors/error_records.h"
#include "base/text/shared_text.h"
#include "platform/language/runtime/values.h"
#include "platform/windows/kernel.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <memory>

namespace fs = std::filesystem;

namespace {
constexpr int INTROUVABLE = 2; // the system's code for no such file

// The entry of that name, whatever its case; nothing for a name that leads elsewhere.
fs::path cheminDe(const fs::path& dossier, const char16_t* pszNom)
{
    // With the error code, a folder that can't be opened gives an empty loop rather than an
    // exception, and the name counts as not found.
    std::error_code eErreur;
    for (const fs::directory_entry& cl : fs::directory_iterator(dossier, eErreur))
        if (sCle(sLarge(cl.path().filename().string())) == sCle(pszNom ? pszNom : u"")) return cl.path();
    return {};
}

class CBibliotheque : public IBibliothequeDonnees
{
public:
    explicit CBibliotheque(fs::path dossier) : m_dossier(std::move(dossier)) {}

    int nLitFichier(const char16_t* pszNom, CXYBuffer& clContenu) override
    {
        return nLit(cheminDe(m_dossier, pszNom), clContenu);
    }
    // An element's file has the number for a name, before any ending.
    int nLitElement(int nNumero, CXYBuffer& clContenu) override
    {
        std::error_code eErreur;
        // 12 finds "12.bmp" or plain "12", but not "012.bmp", since the stem is compared as text.
        for (const fs::directory_entry& cl : fs::directory_iterator(m_dossier, eErreur))
            if (cl.path().stem() == std::to_string(nNumero)) return nLit(cl.path(), clContenu);
        return INTROUVABLE;
    }

private:
    static int nLit(const fs::path& chemin, CXYBuffer& clContenu)
    {
        // The empty path that cheminDe answers for an unknown name fails to open as well, and so
        // ends in the same code.
        std::ifstream clFichier(chemin, std::ios::binary);
        if (!clFichier) return INTROUVABLE;
        const std::string s{std::istreambuf_iterator<char>(clFichier), {}};
        return clContenu.nAffecte(s.data(), static_cast<int>(s.size()));
    }

    fs::path m_dossier;
};

class CBibliotheques : public IBibliothequesLangage
{
public:
    IBibliothequeDonnees* pOuvre(int, int, int, int, const char16_t* pszNom, int, CXError* pclErreur) override
    {
        const fs::path dossier = cheminDe(sDossierDonnees(), pszNom);
        if (dossier.empty() || !fs::is_directory(dossier)) {
            if (pclErreur) pclErreur->FixeCodeSysteme(INTROUVABLE), pclErreur->nFixeErreur(ERREUR_NON_FATALE);
            return nullptr;
        }
        auto& pcl = m_tab[dossier.string()];
        if (!pcl) pcl = std::make_unique<CBibliotheque>(dossier);
        return pcl.get();
    }

private:
    std::map<std::string, std::unique_ptr<CBibliotheque>> m_tab;
};
} // namespace

IBibliothequesLangage& clGetBibliotheques()
{
    static CBibliotheques s_cl;
    return s_cl;
}
