/*
 * Walks folder trees, and counts or copies the files found on the way. CParseDir keeps a stack of
 * open levels: nPremier resets it and opens the root, and nSuivant works on the top level, first
 * through its matching entries, then through its subfolders, each of which may become the new top.
 * Paths go out through the caller's buffer, and m_dwErreur keeps why the walk ended.
 * ParcourtDescriptions does without that stack: it takes folders from a queue, level by level, and
 * hands what it finds to a delegate.
 */
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/ui/progress_gauge.h"

#include <algorithm>
#include <deque>
#include <map>
#include <sys/stat.h>

namespace {
// Folders by what they are: links show one under several names. How often each was walked.
using CPassages = std::map<std::pair<dev_t, ino_t>, int>;

// Device and inode stay the same whatever name or link leads to the folder. When the status can't
// be read the pair is 0, 0, so such folders compare equal.
std::pair<dev_t, ino_t> stIdentite(const std::u16string& sRepertoire)
{
    struct stat st = {};
    return bLitStatutFichier(sRepertoire.c_str(), &st) ? std::pair(st.st_dev, st.st_ino) : std::pair<dev_t, ino_t>();
}

constexpr UINT nMSG_TITRE_COPIE = 25603, nMSG_ERREUR_COPIE = 25605;

// With these two codes a search merely ran out of entries; after another one, part of the tree may
// be absent from the walk.
bool bFinOrdinaire(DWORD dwErreur) { return dwErreur == ERROR_FILE_NOT_FOUND || dwErreur == ERROR_NO_MORE_FILES; }

std::u16string sSansSeparateurFinal(std::u16string sChemin)
{
    sChemin.resize(nSupprimeSeparateursFinaux(sChemin.data()));
    return sChemin;
}
} // namespace

// One open folder of the walk. bSousRepertoires tells its phase, entries or subfolders, and
// bCommence whether the search of that phase has begun. The levels of one walk share one
// pclPassages.
struct CParseDir::stNIVEAU
{
    std::u16string sRepertoire; // with its separator
    bool bSousRepertoires = false;
    bool bCommence = false;
    CRechercheFichier stRecherche;
    std::pair<dev_t, ino_t> stIdentite{};
    std::shared_ptr<CPassages> pclPassages{};
};

CParseDir::CParseDir() = default;
CParseDir::~CParseDir() = default;

int CParseDir::nPremier(const char16_t* pszRepertoire, const char16_t* pszMotif, bool bRecursif, char16_t* pszChemin,
                        int nTaille, bool bRepertoires)
{
    m_sMotif = pszMotif;
    m_bRecursif = bRecursif;
    m_bRepertoires = bRepertoires;
    m_dwErreur = ERROR_NO_MORE_FILES;
    m_tabNiveaux.clear();
    if (!*pszRepertoire) {
        SetLastError(m_dwErreur = ERROR_PATH_NOT_FOUND); // an empty path would be the root, or the current folder
        return 0;
    }
    // A root that can't be found still gets its level: the search in it then fails and supplies
    // the error.
    OuvreNiveau(pszRepertoire);
    return nSuivant(pszChemin, nTaille);
}

// Links that lead back to where the walk is, or together to ever more places, would keep it going without end.
void CParseDir::OuvreNiveau(std::u16string sRepertoire)
{
    constexpr int PASSAGES_MAX = 8;
    sRepertoire = sSansSeparateurFinal(std::move(sRepertoire));
    auto pstNiveau = std::make_unique<stNIVEAU>();
    pstNiveau->stIdentite = stIdentite(sRepertoire + u'\\');
    pstNiveau->pclPassages = m_tabNiveaux.empty() ? std::make_shared<CPassages>() : m_tabNiveaux.back()->pclPassages;
    // A folder already on the stack is one the walk is inside of. For others the count rises:
    // visits one to eight pass, the ninth gives 9 > 8 and is left out with its subtree. The return
    // comes before the callback and the push, so nSuivant simply goes on with the level it had.
    if (std::ranges::count(m_tabNiveaux, pstNiveau->stIdentite, &stNIVEAU::stIdentite) ||
        ++(*pstNiveau->pclPassages)[pstNiveau->stIdentite] > PASSAGES_MAX)
        return;
    if (m_pfnRepertoire) m_pfnRepertoire(sRepertoire.c_str(), m_pUtilisateur);
    pstNiveau->sRepertoire = std::move(sRepertoire) + u'\\';
    m_tabNiveaux.push_back(std::move(pstNiveau));
}

// The next file of the level, or its next subdirectory, as its phase wants.
bool CParseDir::bCherche(stNIVEAU& stNiveau)
{
    if (stNiveau.bCommence) {
        if (bFichierSuivant(stNiveau.stRecherche)) return true;
    } else {
        stNiveau.bCommence = true;
        const bool bSous = stNiveau.bSousRepertoires;
        const DWORD dwRequis = bSous ? FILE_ATTRIBUTE_DIRECTORY : 0;
        const DWORD dwExclus = bSous || m_bRepertoires ? 0 : FILE_ATTRIBUTE_DIRECTORY;
        // The caller's pattern holds for the first phase alone: with "*.txt" the subfolders must
        // still be found, so their search takes every name.
        const std::u16string sMotif = stNiveau.sRepertoire + (bSous ? u"*" : m_sMotif);
        if (bPremierFichier(sMotif.c_str(), stNiveau.stRecherche, dwRequis, dwExclus)) return true;
    }
    const DWORD dwErreur = GetLastError();
    // A real failure isn't wiped out by the ordinary end of a later folder; codes of ordinary ends
    // do replace one another.
    if (bFinOrdinaire(m_dwErreur)) m_dwErreur = dwErreur;
    return false;
}

int CParseDir::nSuivant(char16_t* pszChemin, int nTaille)
{
    while (!m_tabNiveaux.empty()) {
        stNIVEAU& stNiveau = *m_tabNiveaux.back();
        if (bCherche(stNiveau)) {
            const std::u16string sEntree = stNiveau.sRepertoire + stNiveau.stRecherche.szNom;
            if (stNiveau.bSousRepertoires) {
                // This may push a level, so the loop must take the top anew instead of using
                // stNiveau further.
                OuvreNiveau(sEntree);
                continue;
            }
            // Strictly smaller, to leave room for the ending zero: a buffer of 260 takes 259
            // characters. A longer path is passed over and the walk goes on, but the error remains
            // for the end.
            if (sEntree.size() < static_cast<size_t>(nTaille)) {
                wcscpy(pszChemin, sEntree.c_str());
                return 1;
            }
            m_dwErreur = ERROR_FILENAME_EXCED_RANGE;
        } else if (m_bRecursif && !stNiveau.bSousRepertoires) {
            stNiveau.bSousRepertoires = true;
            stNiveau.bCommence = false;
        } else {
            m_tabNiveaux.pop_back();
        }
    }
    SetLastError(m_dwErreur);
    return 0;
}

int nCompteFichiers(const char16_t* pszRepertoire)
{
    CParseDir clParcours;
    char16_t szFichier[nTAILLE_CHEMIN];
    int nNombre = 0;
    // Same pattern and buffer size as in bCopieRepertoire, so that the gauge gets one step for
    // each file the copy will meet.
    int bFichier = clParcours.nPremier(pszRepertoire, u"*.*", true, szFichier, nTAILLE_CHEMIN, false);
    for (; bFichier; bFichier = clParcours.nSuivant(szFichier, nTAILLE_CHEMIN)) ++nNombre;
    return nNombre;
}

namespace {
// A folder copied into itself would find its own files again, without end.
bool bCopieDansElleMeme(const std::u16string& sSource, const std::u16string& sDestination)
{
    return bCheminDansRepertoire(sSource.c_str(), sDestination.c_str()) &&
           !bMemeChemin(sSource.c_str(), sDestination.c_str());
}

int bCopieVers(const std::u16string& sDestination, const char16_t* pszFichier, CXError* pclErreur)
{
    const std::u16string sRepertoire(sDestination, 0, pGetNomFichier(sDestination.c_str()) - sDestination.c_str());
    if (!bCheminExiste(sRepertoire.c_str()) && !bCreeRepertoire(sRepertoire.c_str(), pclErreur)) return 0;
    // A file that is already at the target counts as copied and keeps its content.
    return bCheminExiste(sDestination.c_str()) || bCopieFichier(sDestination.c_str(), pszFichier, pclErreur);
}
} // namespace

int bCopieRepertoire(const char16_t* pszSource, const char16_t* pszDestination, CXError* pclErreur)
{
    const std::u16string sSource = sSansSeparateurFinal(pszSource);
    const std::u16string sDestination = sSansSeparateurFinal(pszDestination);
    CJaugeProgression clJauge(nullptr, nMSG_TITRE_COPIE, nCompteFichiers(sSource.c_str()));
    CParseDir clParcours;
    char16_t szFichier[nTAILLE_CHEMIN];
    bool bCopie = !bCopieDansElleMeme(sSource, sDestination);
    int bFichier = bCopie && clParcours.nPremier(sSource.c_str(), u"*.*", true, szFichier, nTAILLE_CHEMIN, false);
    while (bFichier) {
        const CEtapeJauge clEtape(&clJauge, szFichier);
        // sSource has no final separator, so the rest of the path begins with one: from
        // "C:\A\x\f.txt" the first 4 characters go, and "\x\f.txt" is put after the destination.
        bCopie = bCopieVers(sDestination + (szFichier + sSource.size()), szFichier, pclErreur);
        if (!bCopie && pclErreur) pclErreur->AjouteLigneDebug(szFichier);
        // The first file that fails ends the copy; those copied before it stay.
        bFichier = bCopie && clParcours.nSuivant(szFichier, nTAILLE_CHEMIN);
    }
    if (bCopie) {
        if (bFinOrdinaire(clParcours.dwGetErreur())) return 1;
        // What could not be listed could not be copied either.
        SetLastError(clParcours.dwGetErreur());
        bRapporteErreurSysteme(pclErreur);
    }
    if (!pclErreur) return 0;
    pclErreur->nFixeErreur(ERREUR_FATALE);
    pclErreur->InsereMessageRes(gstErrorDef, nMSG_ERREUR_COPIE, sSource, sDestination);
    return 0;
}

void ParcourtDescriptions(const CParseDirDelegate& clDelegue, const char16_t* pszRacine)
{
    std::deque<std::u16string> tabRepertoires{pszRacine};
    CPassages tabPassages;
    for (bool bRacine = true; !tabRepertoires.empty(); bRacine = false) {
        const std::u16string sRepertoire = std::move(tabRepertoires.front());
        tabRepertoires.pop_front();
        // One visit for each folder in the whole walk, where CParseDir allows several. Folders are
        // marked before the delegate is asked, so a refused one isn't offered again under another
        // name.
        if (tabPassages[stIdentite(sRepertoire)]++) continue;
        // The root isn't announced. A refusal drops the folder with all below it, since its
        // subfolders are queued further down.
        if (!bRacine && clDelegue.m_pclRepertoire && !clDelegue.m_pclRepertoire->bAppelle(sRepertoire.c_str(), nullptr))
            continue;
        const auto Cherche = [&](const char16_t* pszMotif, DWORD dwRequis, DWORD dwExclus, auto pfn) {
            CRechercheFichier stEntree;
            CCheminLong clChemin(sRepertoire.c_str());
            clChemin.AjouteChemin(pszMotif);
            for (int b = bPremierFichier(clChemin, stEntree, dwRequis, dwExclus); b; b = bFichierSuivant(stEntree)) {
                clChemin.Affecte(sRepertoire.c_str());
                clChemin.AjouteChemin(stEntree.szNom);
                pfn(clChemin, stEntree);
            }
        };
        Cherche(u"*", FILE_ATTRIBUTE_DIRECTORY, 0,
                [&](const char16_t* pszChemin, const CRechercheFichier&) { tabRepertoires.emplace_back(pszChemin); });
        if (clDelegue.m_pclFichier)
            Cherche(u"description.json", 0, FILE_ATTRIBUTE_DIRECTORY,
                    [&](const char16_t* pszChemin, const CRechercheFichier& stEntree) {
                        clDelegue.m_pclFichier->bAppelle(pszChemin, &stEntree);
                    });
    }
}
