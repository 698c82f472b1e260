/*
 * Puts byte values into files of a temporary folder and answers with a mark and the file's path.
 * The folder is made at the first call and lasts until the process ends normally, when its
 * destructor removes it with all it holds. Files are named after checksum and length, so a value
 * that comes again finds its file instead of writing another.
 */
#include "platform/host/analysis/stored_files.h"

#include "base/containers/crc32.h"
#include "base/files/whole_files.h"
#include "platform/host/interface/project/row_reader.h"
#include "platform/windows/file.h"

#include <cstdlib>
#include <filesystem>

namespace {
namespace fs = std::filesystem;

// Nobody else can read it.
class CDossierProvisoire
{
public:
    CDossierProvisoire()
    {
        std::error_code eErreur;
        char16_t szDossier[261] = {};
        // When the buffer is too small, the answer is the length needed, which fails the
        // comparison below and leaves no folder.
        const DWORD nLongueur = GetTempPathW(static_cast<DWORD>(std::size(szDossier)), szDossier);
        const fs::path clDossier = nLongueur < std::size(szDossier) ? sCheminReel(szDossier) : std::string();
        if (clDossier.empty()) return;
        fs::create_directories(clDossier, eErreur);
        std::string s = (clDossier / "atelier-XXXXXX").string();
        // mkdtemp fills in the six X in place; on failure the path stays empty, which
        // sValeurOctets tests.
        if (mkdtemp(s.data())) m_clChemin = s;
    }
    ~CDossierProvisoire()
    {
        std::error_code eErreur;
        if (!m_clChemin.empty()) fs::remove_all(m_clChemin, eErreur);
    }
    CDossierProvisoire(const CDossierProvisoire&) = delete;
    CDossierProvisoire& operator=(const CDossierProvisoire&) = delete;
    const fs::path& clGetChemin() const { return m_clChemin; }

private:
    fs::path m_clChemin;
};

// Whoever shows a file looks at its ending.
const char* pszGetExtension(std::string_view s)
{
    constexpr std::pair<std::string_view, const char*> DEBUTS[] = {
        {"\x89PNG", ".png"}, {"\xFF\xD8\xFF", ".jpg"}, {"GIF8", ".gif"},   {"BM", ".bmp"},         {"RIFF", ".webp"},
        {"%PDF", ".pdf"},    {"<svg", ".svg"},         {"{\\rtf", ".rtf"}, {"PK\x03\x04", ".docx"}};
    for (const auto& [sDebut, pszExtension] : DEBUTS)
        if (s.starts_with(sDebut)) return pszExtension;
    return ".bin";
}
} // namespace

CXYString sValeurOctets(std::string_view sOctets)
{
    // 67108864 bytes; tested before the cast to int below, which such a size fits.
    constexpr std::size_t TAILLE_MAX = 64 << 20;
    static const CDossierProvisoire s_clDossier;
    if (sOctets.empty() || sOctets.size() > TAILLE_MAX || s_clDossier.clGetChemin().empty()) return {};
    const int nTaille = static_cast<int>(sOctets.size());
    // 20480 bytes that begin as a PNG does, with checksum 7, go to "7-20480.png".
    const std::string sNom = std::to_string(nCalculeCRC32(sOctets.data(), nTaille)) + "-" + std::to_string(nTaille);
    const fs::path clFichier = s_clDossier.clGetChemin() / (sNom + pszGetExtension(sOctets));
    std::error_code eErreur;
    if (!fs::exists(clFichier, eErreur)) {
        if (!bEcritFichierEntier(sCheminSysteme(clFichier.string()).c_str(), sOctets, nullptr)) return {};
    }
    return CXYString((MARQUE_OCTETS + sCheminSysteme(clFichier.string())).c_str());
}
