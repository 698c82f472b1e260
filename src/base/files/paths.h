#pragma once
// Paths: a holder for short and long ones, splitting, joining and comparing them, cleaning names,
// and walking directories. Path buffers hold nTAILLE_CHEMIN characters unless a size is given.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <memory>
#include <string>
#include <vector>

class CString;
class CTString;
class CXError;
struct CRechercheFichier;

constexpr int nTAILLE_CHEMIN = MAX_PATH + 1; // 260 characters and the terminator

// Holds a path: up to 260 characters inline, a longer one in a heap text.
class CCheminLong
{
public:
    CCheminLong() = default;
    explicit CCheminLong(const char16_t* pszChemin) { Affecte(pszChemin); }
    // The directory followed by the pattern of all its files.
    static CCheminLong CCheminLongMotif(const char16_t* pszRepertoire);

    CCheminLong& operator=(const char16_t* pszChemin)
    {
        Affecte(pszChemin);
        return *this;
    }
    const char16_t* pszGetTexte() const { return bSurTas() ? m_clCheminLong.sGetChaine() : m_szChemin; }
    operator const char16_t*() const { return pszGetTexte(); }
    int nGetLongueur() const;
    bool bEstVide() const { return *pszGetTexte() == 0; }

    void Affecte(const char16_t* pszTexte, int nLongueur = -1);
    void Vide();
    // For writing in place: room for that many characters, then their number once they are written.
    void Reserve(int nLongueur);
    char16_t* pszGetTampon() { return bSurTas() ? m_clCheminLong.pGetTampon() : m_szChemin; }
    void FixeLongueur(int nLongueur);
    // Stores the absolute form, with the prefix of long paths when it needs one.
    void FixeCheminComplet(const char16_t* pszChemin);

    void Ajoute(const char16_t* pszTexte);
    void AjouteChemin(const char16_t* pszTexte, int nLongueur = -1); // with a separator between the two
    void AjouteSeparateurFinal();
    void RetireSeparateurFinal();

    const char16_t* pGetNomFichier() const;
    const char16_t* pGetExtension() const; // from its dot on; the terminator when there is none
    void GardeRepertoire();
    void GardeNomFichier();
    void GardeNomSansExtension();
    void GardeExtension();
    void AffecteRepertoire(const char16_t* pszChemin);
    void ChangeExtension(const char16_t* pszExtension); // null removes it
    void ChangeNomFichier(const char16_t* pszNom);

    // Any part may be null or empty.
    void Compose(const char16_t* pszRepertoire, const char16_t* pszNom, const char16_t* pszExtension);
    void Decoupe(CCheminLong* pclRepertoire, CCheminLong* pclNomFichier) const;

private:
    bool bSurTas() const { return m_clCheminLong.nGetCapacite() > 0; }
    bool bSansSeparateurFinal() const;

    char16_t m_szChemin[MAX_PATH + 2] = {};
    CXYString m_clCheminLong; // holds the whole path when it has a buffer; the inline text is then empty
};

// ---- Splitting and joining. Outputs may be null. -------------------------------------------------------------

void DecoupeChemin3(const char16_t* pszChemin, char16_t* pszRepertoire, char16_t* pszNom, char16_t* pszExtension);
void DecoupeChemin2(const char16_t* pszChemin, char16_t* pszRepertoire, char16_t* pszNomFichier);
void FabriqueChemin(char16_t* pszChemin, const char16_t* pszRepertoire, const char16_t* pszNom,
                    const char16_t* pszExtension);
const char16_t* pGetNomFichier(const char16_t* pszChemin);
CXYString sGetRepertoire(const char16_t* pszChemin); // with the backslash at its end; empty for a name alone
const char16_t* pGetExtension(const char16_t* pszChemin);
void ChangeExtension(char16_t* pszChemin, const char16_t* pszExtension);

// Appends a backslash to a text that is not empty and has none at its end.
void AjouteAntislashFinal(CString& sChemin);
void AjouteAntislashFinal(CTString& sChemin);
void AjouteAntislashFinal(CXYString& sChemin);
void AjouteAntislashFinalSz(char16_t* pszChemin);
void RetireAntislashFinal(CString& sChemin);
void RetireAntislashFinal(CXYString& sChemin);
int nSupprimeSeparateursFinaux(char16_t* pszChemin); // the new length

// ---- Comparing and relating ----------------------------------------------------------------------------------

void NormaliseChemin(std::u16string& sNormalise, const char16_t* pszChemin); // upper case, no blanks at the end
bool bMemeChemin(const char16_t* pszChemin1, const char16_t* pszChemin2);
bool bMemeCheminSansAntislashFinal(const char16_t* pszChemin1, const char16_t* pszChemin2);
bool bCheminDansRepertoire(const char16_t* pszRepertoire, const char16_t* pszChemin);
bool bEstCheminUNC(const char16_t* pszChemin);
bool bCommenceParLecteur(const char16_t* pszChemin);
// The path as seen from the base: ".\" and the rest below it, else one "..\" for each level climbed.
bool bCheminRelatif(char16_t* pszRelatif, const char16_t* pszChemin, const char16_t* pszBase, bool bArretRacine);
bool bCheminAbsolu(char16_t* pszAbsolu, const char16_t* pszRelatif, const char16_t* pszBase);

UINT nCodePageDeCharset(int nCharset); // 0 for an unknown one

// ---- Names ---------------------------------------------------------------------------------------------------

bool bEstNomValide(const char16_t* pszNom);
// Turns a text into a name without the forbidden characters; without a set, into an identifier. Gives its length.
int nNettoieNom(char16_t* pszNom, int nTaille, const char16_t* pszTexte, int nLongueur, const char16_t* pszInterdits,
                int nInterdits);
int nVerifieNom(char16_t* pszNom, int nTaille, const char16_t* pszTexte, int nLongueur, bool bStrict);
int nFabriqueNomIdentifiant(char16_t* pszNom, const char* pszTexte); // into 256 characters
// Index where the final digits start, and their value; -1 when the text doesn't end with a digit.
int nExtraitNumeroFinal(const char16_t* pszTexte, int* pnNumero);

// ---- Directories ---------------------------------------------------------------------------------------------

// Lists the files of a directory tree, those of a directory before those of its subdirectories.
class CParseDir
{
public:
    // Told of each directory when its walk begins; the path has no separator at its end.
    using PFNREPERTOIRE = void (*)(const char16_t* pszRepertoire, void* pUtilisateur);

    CParseDir();
    ~CParseDir();

    // nPremier and nSuivant give the full path of an entry, and 0 when there is none left.
    int nPremier(const char16_t* pszRepertoire, const char16_t* pszMotif, bool bRecursif, char16_t* pszChemin,
                 int nTaille, bool bRepertoires);
    int nSuivant(char16_t* pszChemin, int nTaille);
    // After the end: an ordinary error (2 or 18), or why a part of the tree could not be listed. Also the last error.
    DWORD dwGetErreur() const { return m_dwErreur; }

    PFNREPERTOIRE m_pfnRepertoire = nullptr;
    void* m_pUtilisateur = nullptr;

private:
    struct stNIVEAU;

    void OuvreNiveau(std::u16string sRepertoire);
    bool bCherche(stNIVEAU& stNiveau);

    std::u16string m_sMotif;
    bool m_bRecursif = false;
    bool m_bRepertoires = false;
    DWORD m_dwErreur = ERROR_NO_MORE_FILES;
    std::vector<std::unique_ptr<stNIVEAU>> m_tabNiveaux;
};

// The two questions of a search for description files; either may be left out.
class CParseDirDelegate
{
public:
    class ICallbackFichier
    {
    public:
        virtual ~ICallbackFichier() = default;
        // For a directory there is no entry, and false leaves it out of the search.
        virtual bool bAppelle(const char16_t* pszChemin, const CRechercheFichier* pstEntree) = 0;
    };

    ICallbackFichier* m_pclRepertoire = nullptr;
    ICallbackFichier* m_pclFichier = nullptr;
};

int nCompteFichiers(const char16_t* pszRepertoire);
// Copies a tree under a progress gauge; files that the destination has already are kept.
int bCopieRepertoire(const char16_t* pszSource, const char16_t* pszDestination, CXError* pclErreur);
// Finds every "description.json" below the root, breadth first.
void ParcourtDescriptions(const CParseDirDelegate& clDelegue, const char16_t* pszRacine);
