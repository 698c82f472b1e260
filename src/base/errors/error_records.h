#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/simple_heap_text.h"

#include <concepts>
#include <memory>
#include <vector>

// How bad an error is; other modules have warnings and fatal errors of their own numbers.
constexpr int ERREUR_AUCUNE = 1;
constexpr int ERREUR_NON_FATALE = 2;
constexpr int ERREUR_FATALE = 3;

constexpr int MODULE_KXFEN = 355;

// One error that a module knows: its number, its text, its entry in the detail file, its level.
struct stDEFERREUR
{
    int nIdentifiant;
    unsigned nMessage; // number of the text; 0 for none, or when the text stands here
    int nDetail;
    int nNiveau;
    const char16_t* pszMessage = nullptr;
};
// All errors of a module.
struct stTABLEERREUR
{
    const stDEFERREUR* pstEntree;
    int nNb;
    int nModule;
    const char16_t* pszNom;
    const char16_t* pszVersion;
};
extern const stTABLEERREUR gstErrorDef;
// Identifies the build: 10 characters.
const char16_t* pszGetNumeroBuild();

// Further facts about an error, at most one of each type. Types that are missing here aren't kept.
enum eINFOERREUR
{
    EIT_SRCFILE = 1,
    EIT_DSTFILE,
    EIT_USERNAME,
    EIT_HELPFILE,
    EIT_PATHKXD,
    EIT_LOGICALTABLENAME,
    EIT_ITEMNAME,
    EIT_PATHFIC,
    EIT_PATHNDX,
    EIT_PATHMMO,
    EIT_LINKNAME,
    EIT_RECNUM,
    EIT_ODBCCODE,
    EIT_ODBCDESCRIPTION,
    EIT_BASECODE,
    EIT_NATIVECODE,
    EIT_ADOCODE,
    EIT_BASEMESSAGE,
    EIT_NATIVEMESSAGE,
    EIT_ADOMESSAGE,
    EIT_DATAACCESS,
    EIT_INFOCLIENT,
    EIT_INFOSERVEUR,
    EIT_PILEKS,
    EIT_DATEHEURE,
    EIT_LOCKINFO,
    EIT_CORRIGE_ETAT,
    EIT_INFOCS,
    EIT_POINTEUR,
    EIT_XINFO,
    EIT_COMPOSANT,
    EIT_SERVEURCS,
    EIT_PILEC,
    EIT_HLOCKTIME = 36,
    EIT_HCNXID,
    EIT_EXCEPTIONDOTNET,
    EIT_POSITION_ERREUR,
    EIT_EXCEPTION_CLASS_NAME,
    EIT_TYPE_KXFILE,
    EIT_IDCODE,
    EIT_EXCEPTIONJAVA,
    EIT_CODEHTTP,
    EIT_THREAD
};
struct _stERRORINFO
{
    int nType = 0;
    CTString clTexte;
    long long nValeur = 0;
    void* pPointeur = nullptr;
    CTReference<CKXUnknown> clObjet;
    CTReference<IInterfaceAddRefRelease> clException;
};
// The line that the complete text has for a fact, without line end; empty for an empty text.
void FormateInfoErreur(const _stERRORINFO& stInfo, CTString& clSortie);

// Sections of the complete text.
enum eTEXTEERREUR : unsigned
{
    TEXTE_MODULE = 0x1,
    TEXTE_APPEL = 0x2,
    TEXTE_NIVEAU = 0x4,
    TEXTE_IDENTIFIANT = 0x8,
    TEXTE_ANCIEN_CODE = 0x10,
    TEXTE_CODE_SYSTEME = 0x20,
    TEXTE_MSG_SYSTEME = 0x40,
    TEXTE_MESSAGE = 0x80,
    TEXTE_DEBUG = 0x100,
    TEXTE_INFOS = 0x200,
    TEXTE_DETAIL = 0x400,
    TEXTE_SOUS_ERREURS = 0x800,
    TEXTE_TOUT = 0xFFF,
    TEXTE_SANS_TITRE = 0x40000000, // no title above the message
    TEXTE_SANS_VIDE = 0x80000000   // says nothing of empty sections
};

class CRedacteurErreur;

// What went wrong, for the user and for developers. A record without error has level 1.
class CXError : public CKXUnknown
{
public:
    CXError() = default;
    CXError(const CXError& cl) : CKXUnknown() { Copie(cl); }
    CXError(int nModule, const CXError& clSource) : m_nModule(nModule) { Copie(clSource); }
    CXError(int nModule, CXError&& clSource) : m_nModule(nModule) { Deplace(clSource); }
    ~CXError() override = default;
    CXError& operator=(const CXError& cl);

    // Forgets everything but the module number.
    void Reinitialise();
    // Level 1 clears the record. Answers the level.
    int nFixeErreur(int nNiveau);

    int nGetNiveau() const { return m_st.nNiveau; }
    bool bErreur() const { return m_st.nNiveau != ERREUR_AUCUNE; }
    int nGetIdentifiant() const { return m_st.nIdentifiant; }
    int nGetModule() const { return m_nModule; }

    // --- From a module's table; the arguments fill the numbered inserts of the message ---
    template <class... A>
    void nFixeErreurDef(const stTABLEERREUR& stTable, int nIdentifiant, const A&... arg)
    {
        Reinitialise();
        FixeErreurDefListe(stTable, nIdentifiant, Arguments(arg...));
    }
    // Adds the error to what the record holds.
    template <class... A>
    void nAjouteErreurDef(const stTABLEERREUR& stTable, int nIdentifiant, const A&... arg)
    {
        FixeErreurDefListe(stTable, nIdentifiant, Arguments(arg...));
    }
    void FixeErreurDefListe(const stTABLEERREUR& stTable, int nIdentifiant, CListeArguments clArguments);
    void FixeInfosModule(const stTABLEERREUR& stTable, bool bForce);

    // --- Message: lines, the newest context first when inserted ---
    template <class... A>
    void AjouteMessageRes(const stTABLEERREUR& stTable, unsigned nMessage, const A&... arg)
    {
        MessageRes(stTable, nMessage, nullptr, Arguments(arg...), false);
    }
    template <class... A>
    void InsereMessageRes(const stTABLEERREUR& stTable, unsigned nMessage, const A&... arg)
    {
        MessageRes(stTable, nMessage, nullptr, Arguments(arg...), true);
    }
    void InsereTexteMessage(const char16_t* pszTexte);
    void AjouteLigneMessage(const char16_t* pszTexte);
    void AjouteLigneMessageNonVide(const char16_t* pszTexte);
    const char16_t* sGetMessage() const { return m_st.clMessage; }
    // Numbers of the texts that made the message, in the order of its lines.
    const std::vector<unsigned>& GetMessagesRes() const { return m_st.tabMessageRes; }

    // --- For developers ---
    template <class... A>
    void AjouteDebug(const char16_t* pszFormat, const A&... arg)
    {
        AjouteLigneDebug(sFormateListe(pszFormat, Arguments(arg...)).c_str());
    }
    // With numbered inserts.
    template <class... A>
    void AjouteDebugFormate(const char16_t* pszModele, const A&... arg)
    {
        AjouteDebugFormateListe(pszModele, Arguments(arg...));
    }
    void AjouteDebugFormateListe(const char16_t* pszModele, CListeArguments clArguments);
    void AjouteLigneDebug(const char16_t* pszTexte);
    const char16_t* sGetDebug() const { return m_st.clDebug; }

    // --- The system's part; the text of the code comes with it ---
    void FixeCodeSysteme(DWORD dwCode);
    DWORD dwGetCodeSysteme() const { return m_st.dwCodeSysteme; }
    const char16_t* sGetMessageSysteme() const { return m_st.clMessageSysteme; }
    void FixeIdentifiantErr(int nIdentifiant) { m_st.nDetail = nIdentifiant; }
    int nGetIdentifiantErr() const { return m_st.nDetail; }

    // --- Where in the language the error arose; line -1 for none ---
    void FixeAppel(const char16_t* pszFonction, int nSyntaxe);
    void FixeTraitement(const char16_t* pszTraitement, const char16_t* pszPrecision, int nLigne);

    // --- Further facts ---
    void nFixeInfo(int nType, const char16_t* pszTexte);
    template <std::integral N>
    void nFixeInfo(int nType, N nValeur)
    {
        FixeInfoNombre(nType, static_cast<long long>(nValeur));
    }
    void nFixeInfo(int nType, CKXUnknown* pclObjet);
    void nFixeInfo(int nType, IInterfaceAddRefRelease* pclException);
    void nFixeInfo(int nType, void* pPointeur);
    void VideInfos() { m_st.tabInfo.clear(); }
    int nGetNbInfos() const { return static_cast<int>(m_st.tabInfo.size()); }
    const _stERRORINFO& GetInfo(int nIndice) const { return m_st.tabInfo.at(nIndice); }
    bool bChercheInfo(int nType, int& nIndice) const;

    // --- Sub-errors; the first one lends its message unless told not to ---
    void AjouteDetail(const CXError& clSource, bool bSansMessage = false);
    void AjouteDetail(CXError&& clSource, bool bSansMessage = false);
    void AjouteSousErreur(const CXError& clSource) { AjouteDetail(clSource); }
    void VideDetails() { m_st.tabSousErreur.clear(); }
    int nGetNbSousErreurs() const { return static_cast<int>(m_st.tabSousErreur.size()); }
    const CXError* pGetSousErreur(int nIndice) const;

    // Takes everything but the module number from the source; Deplace leaves that cleared.
    void Copie(const CXError& clSource);
    void Deplace(CXError& clSource);

    // Hands the record to the language, which reports it.
    void TransmetAuRuntime() const;

    CTString sGetTexteComplet(unsigned nSections = TEXTE_TOUT) const;
    void ConstruitTexteComplet(CTString& clSortie, unsigned nSections) const;

private:
    struct stFAITS
    {
        int nNiveau = ERREUR_AUCUNE;
        int nIdentifiant = 0;
        int nDetail = 0;
        int nAncienCode = 0;
        int nSyntaxe = 0;
        int nLigne = -1;
        DWORD dwCodeSysteme = 0;
        CTString clMessage, clDebug, clMessageSysteme;
        CTString clFonction, clTraitement, clPrecision;
        CTString clNomModule, clVersionModule;
        std::vector<unsigned> tabMessageRes;
        std::vector<_stERRORINFO> tabInfo;
    };
    struct stCONTENU : stFAITS
    {
        std::vector<std::unique_ptr<CXError>> tabSousErreur;
    };

    void MessageRes(const stTABLEERREUR& stTable, unsigned nMessage, const char16_t* pszMessage,
                    CListeArguments clArguments, bool bDevant);
    _stERRORINFO* pstInfoDuType(int nType, int nGenre);
    void FixeInfoNombre(int nType, long long nValeur);
    void AjouteSousErreur(std::unique_ptr<CXError> pclErreur, bool bSansMessage);
    void RetireObjetsEtrangers(int nModuleSource);
    void EcritAppel(CRedacteurErreur& cl) const;
    void EcritTechnique(CRedacteurErreur& cl) const;

    int m_nModule = MODULE_KXFEN;
    stCONTENU m_st;
};

// A record made in this module.
class _CXErrorModule355 : public CXError
{
public:
    using CXError::CXError;
};
