#include "base/errors/error_records.h"

#include "base/text/shared_text.h"
#include "platform/language/interface/running_program.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <utility>

namespace {
constexpr const char16_t* FIN_LIGNE = u"\r\n";

constexpr stDEFERREUR s_tabErreur[] = {
    {3550001, 0, 0, ERREUR_AUCUNE},
    {3550002, 0, 0, ERREUR_FATALE, u"Le chargement de la DLL %1 a échoué"},
    {3550010, 4086, 0, ERREUR_FATALE},
    {3550011, 10972, 0, ERREUR_FATALE},
    {3550022, 5469, 0, ERREUR_FATALE},
    {3550021, 4406, 0, ERREUR_FATALE},
    {3550023, 6517, 0, ERREUR_FATALE},
    {3550024, 16975, 0, ERREUR_FATALE},
    {3550025, 17386, 0, ERREUR_FATALE},
    {3550031, 0, 0, ERREUR_FATALE,
     u"Impossible de mettre à jour la fenêtre '%1' depuis le modèle '%2'.\n"
     u"Les problèmes suivants ont été détectés :"},
};

void AjouteLigne(CTString& clTexte, const char16_t* pszLigne)
{
    if (!clTexte.bEstVide()) clTexte.Ajoute(FIN_LIGNE);
    clTexte.Ajoute(pszLigne);
}

void InsereLigne(CTString& clTexte, const char16_t* pszLigne)
{
    clTexte.Insere((std::u16string(pszLigne) + FIN_LIGNE).c_str(), 0);
}
} // namespace

const stTABLEERREUR gstErrorDef = {s_tabErreur, static_cast<int>(std::size(s_tabErreur)), MODULE_KXFEN, u"kxfen.dll",
                                   u"25.0.173.102"};

// A build step may write over what follows the mark.
const char16_t* pszGetNumeroBuild()
{
    static constexpr char16_t s_szBuild[] = u"VersionVI: 01F250173a";
    return s_szBuild + 11;
}

// ---- Record ----------------------------------------------------------------------------------

CXError& CXError::operator=(const CXError& cl)
{
    if (this != &cl) Copie(cl);
    return *this;
}

void CXError::Reinitialise() { m_st = {}; }

int CXError::nFixeErreur(int nNiveau)
{
    if (nNiveau == ERREUR_AUCUNE && bErreur()) Reinitialise();
    return m_st.nNiveau = nNiveau;
}

void CXError::FixeErreurDefListe(const stTABLEERREUR& stTable, int nIdentifiant, CListeArguments clArguments)
{
    FixeInfosModule(stTable, true);
    const auto* pstFin = stTable.pstEntree + stTable.nNb;
    const auto* pst =
        std::find_if(stTable.pstEntree, pstFin, [&](const stDEFERREUR& st) { return st.nIdentifiant == nIdentifiant; });
    if (pst == pstFin) {
        nFixeErreur(ERREUR_FATALE);
        AjouteDebug(u"##(CXError)-Pas de definition d'erreur dans gstErrorDef pour l'identifiant <%u>##", nIdentifiant);
        return;
    }
    m_st.nIdentifiant = nIdentifiant;
    if (pst->nMessage || pst->pszMessage) MessageRes(stTable, pst->nMessage, pst->pszMessage, clArguments, true);
    m_st.nDetail = pst->nDetail;
    nFixeErreur(pst->nNiveau);
}

void CXError::FixeInfosModule(const stTABLEERREUR& stTable, bool bForce)
{
    if (!bForce && !m_st.clNomModule.bEstVide()) return;
    m_st.clNomModule = stTable.pszNom;
    m_st.clVersionModule = stTable.pszVersion;
}

// ---- Message and debug lines -----------------------------------------------------------------

void CXError::MessageRes(const stTABLEERREUR& stTable, unsigned nMessage, const char16_t* pszMessage,
                         CListeArguments clArguments, bool bDevant)
{
    FixeInfosModule(stTable, false);
    CTString clModele(pszMessage);
    if (!pszMessage) {
        m_st.tabMessageRes.insert(bDevant ? m_st.tabMessageRes.begin() : m_st.tabMessageRes.end(), nMessage);
        if (!clModele.bChargeRessource(nMessage))
            return AjouteDebug(u"##(CXError)-Ressource <%u> non chargée##", nMessage);
    }
    CTString clLigne;
    if (!clLigne.FormateMessageListe(clModele, clArguments) || clLigne.bEstVide())
        return AjouteDebug(u"##(CXError)-Ressource <%u> vide. LastError = <%u>##", nMessage, GetLastError());
    if (bDevant)
        InsereTexteMessage(clLigne);
    else
        AjouteLigneMessage(clLigne);
}

void CXError::InsereTexteMessage(const char16_t* pszTexte)
{
    if (m_st.clMessage.bEstVide())
        m_st.clMessage = pszTexte;
    else
        InsereLigne(m_st.clMessage, pszTexte);
}

void CXError::AjouteLigneMessage(const char16_t* pszTexte) { AjouteLigne(m_st.clMessage, pszTexte); }

void CXError::AjouteLigneMessageNonVide(const char16_t* pszTexte)
{
    if (pszTexte && *pszTexte) AjouteLigneMessage(pszTexte);
}

void CXError::AjouteDebugFormateListe(const char16_t* pszModele, CListeArguments clArguments)
{
    CTString clLigne;
    if (clLigne.FormateMessageListe(pszModele, clArguments))
        AjouteLigneDebug(clLigne);
    else
        AjouteDebug(u"##(CXError)-Message non formate : <%s>##", pszModele);
}

void CXError::AjouteLigneDebug(const char16_t* pszTexte)
{
    if (pszTexte && *pszTexte) AjouteLigne(m_st.clDebug, pszTexte);
}

void CXError::FixeCodeSysteme(DWORD dwCode)
{
    m_st.dwCodeSysteme = dwCode;
    m_st.clMessageSysteme = dwCode ? sTexteErreurSysteme(dwCode).c_str() : nullptr;
}

void CXError::FixeAppel(const char16_t* pszFonction, int nSyntaxe)
{
    m_st.clFonction = pszFonction;
    m_st.nSyntaxe = nSyntaxe;
}

void CXError::FixeTraitement(const char16_t* pszTraitement, const char16_t* pszPrecision, int nLigne)
{
    m_st.clTraitement = pszTraitement;
    m_st.clPrecision = pszPrecision;
    m_st.nLigne = nLigne;
}

void CXError::TransmetAuRuntime() const
{
    if (IExecutionLangage* pcl = g_stServicesTexte.pclExecution) pcl->TraiteErreur(*this, 100, 0, 0);
}

// ---- Further facts ---------------------------------------------------------------------------

namespace {
enum eGENREINFO
{
    GenreAucun, // not kept
    GenreTexte,
    GenreEntier,
    GenreEntier64,
    GenreObjet,
    GenreException,
    GenrePointeur
};
struct stGENREINFO
{
    eGENREINFO eGenre = GenreAucun;
    const char16_t* pszFormat = nullptr;
};
// By type, from 0.
constexpr stGENREINFO s_tabGenreInfo[] = {
    {},
    {GenreTexte, u"EIT_SRCFILE : <%s>"},
    {GenreTexte, u"EIT_DSTFILE : <%s>"},
    {GenreTexte, u"EIT_USERNAME : <%s>"},
    {GenreTexte, u"EIT_HELPFILE : <%s>"},
    {GenreTexte, u"EIT_PATHKXD : <%s>"},
    {GenreTexte, u"EIT_LOGICALTABLENAME : <%s>"},
    {GenreTexte, u"EIT_ITEMNAME : <%s>"},
    {GenreTexte, u"EIT_PATHFIC : <%s>"},
    {GenreTexte, u"EIT_PATHNDX : <%s>"},
    {GenreTexte, u"EIT_PATHMMO : <%s>"},
    {GenreTexte, u"EIT_LINKNAME : <%s>"},
    {GenreEntier64, u"EIT_RECNUM : <%I64d>"},
    {GenreTexte, u"EIT_ODBCCODE : <%s>"},
    {GenreTexte, u"EIT_ODBCDESCRIPTION : <%s>"},
    {GenreEntier, u"EIT_BASECODE : <%d>"},
    {GenreEntier, u"EIT_NATIVECODE : <%d>"},
    {GenreEntier, u"EIT_ADOCODE : <%d>"},
    {GenreTexte, u"EIT_BASEMESSAGE : <%s>"},
    {GenreTexte, u"EIT_NATIVEMESSAGE : <%s>"},
    {GenreTexte, u"EIT_ADOMESSAGE : <%s>"},
    {GenreObjet, u"EIT_DATAACCESS : <%p>"},
    {GenreTexte, u"EIT_INFOCLIENT : <%s>"},
    {GenreTexte, u"EIT_INFOSERVEUR : <%s>"},
    {GenreTexte, u"EIT_PILEKS :\r\n%s"},
    {GenreTexte, u"EIT_DATEHEURE : %s"},
    {GenreTexte, u"EIT_LOCKINFO : %s"},
    {GenreTexte, u"EIT_CORRIGE_ETAT : %s"},
    {GenreTexte, u"EIT_INFOCS : <%s>"},
    {GenrePointeur},
    {GenreEntier, u"EIT_XINFO : <%d>"},
    {GenreTexte, u"EIT_COMPOSANT :\r\n%s"},
    {GenreTexte, u"EIT_SERVEURCS : <%s>"},
    {GenreTexte, u"EIT_PILEC :\r\n%s"},
    {},
    {},
    {GenreEntier64, u"EIT_HLOCKTIME : <%I64d>"},
    {GenreEntier, u"EIT_HCNXID : <%d>"},
    {GenreException, u"EIT_EXCEPTIONDOTNET"},
    {GenreTexte, u"EIT_POSITION_ERREUR : <%s>"},
    {GenreTexte, u"EIT_EXCEPTION_CLASS_NAME : <%s>"},
    {GenreEntier, u"EIT_TYPE_KXFILE : <%d>"},
    {GenreEntier, u"EIT_IDCODE : <%d>"},
    {GenreException, u"EIT_EXCEPTIONJAVA"},
    {GenreEntier, u"EIT_CODEHTTP : <%d>"},
    {GenreTexte, u"EIT_THREAD : <%s>"},
};
static_assert(std::size(s_tabGenreInfo) == EIT_THREAD + 1);

stGENREINFO stGenreDe(int nType) { return nType >= 0 && nType <= EIT_THREAD ? s_tabGenreInfo[nType] : stGENREINFO{}; }
} // namespace

void FormateInfoErreur(const _stERRORINFO& stInfo, CTString& clSortie)
{
    clSortie.Vide();
    const stGENREINFO stGenre = stGenreDe(stInfo.nType);
    switch (stGenre.eGenre) {
    case GenreTexte:
        if (!stInfo.clTexte.bEstVide()) clSortie.Formate(stGenre.pszFormat, stInfo.clTexte);
        break;
    case GenreEntier:
        clSortie.Formate(stGenre.pszFormat, static_cast<int>(stInfo.nValeur));
        break;
    case GenreEntier64:
        clSortie.Formate(stGenre.pszFormat, stInfo.nValeur);
        break;
    case GenreObjet:
        clSortie.Formate(stGenre.pszFormat, stInfo.clObjet.pclGet());
        break;
    case GenreException:
        clSortie = stGenre.pszFormat;
        break;
    case GenreAucun:
    case GenrePointeur:
        break;
    }
}

bool CXError::bChercheInfo(int nType, int& nIndice) const
{
    const auto it = std::ranges::find(m_st.tabInfo, nType, &_stERRORINFO::nType);
    if (it == m_st.tabInfo.end()) return false;
    nIndice = static_cast<int>(it - m_st.tabInfo.begin());
    return true;
}

_stERRORINFO* CXError::pstInfoDuType(int nType, int nGenre)
{
    if (stGenreDe(nType).eGenre != nGenre) return nullptr;
    int nIndice = 0;
    if (bChercheInfo(nType, nIndice)) return &m_st.tabInfo[nIndice];
    _stERRORINFO& st = m_st.tabInfo.emplace_back();
    st.nType = nType;
    return &st;
}

void CXError::nFixeInfo(int nType, const char16_t* pszTexte)
{
    if (!pszTexte) return;
    const CTString clCopie(pszTexte); // pszTexte may be the text of the fact itself
    if (auto* pst = pstInfoDuType(nType, GenreTexte)) pst->clTexte = clCopie;
}

void CXError::FixeInfoNombre(int nType, long long nValeur)
{
    const int nGenre = stGenreDe(nType).eGenre;
    if (nGenre != GenreEntier && nGenre != GenreEntier64) return;
    pstInfoDuType(nType, nGenre)->nValeur = nValeur;
}

void CXError::nFixeInfo(int nType, CKXUnknown* pclObjet)
{
    if (!pclObjet) return;
    if (auto* pst = pstInfoDuType(nType, GenreObjet)) pst->clObjet = CTReference<CKXUnknown>(pclObjet);
}

void CXError::nFixeInfo(int nType, IInterfaceAddRefRelease* pclException)
{
    if (!pclException) return;
    if (auto* pst = pstInfoDuType(nType, GenreException))
        pst->clException = CTReference<IInterfaceAddRefRelease>(pclException);
}

void CXError::nFixeInfo(int nType, void* pPointeur)
{
    if (!pPointeur) return;
    if (auto* pst = pstInfoDuType(nType, GenrePointeur)) pst->pPointeur = pPointeur;
}

// ---- Sub-errors, copies ----------------------------------------------------------------------

void CXError::AjouteDetail(const CXError& clSource, bool bSansMessage)
{
    AjouteSousErreur(std::make_unique<CXError>(m_nModule, clSource), bSansMessage);
}

void CXError::AjouteDetail(CXError&& clSource, bool bSansMessage)
{
    AjouteSousErreur(std::make_unique<CXError>(m_nModule, std::move(clSource)), bSansMessage);
}

void CXError::AjouteSousErreur(std::unique_ptr<CXError> pclErreur, bool bSansMessage)
{
    m_st.tabSousErreur.push_back(std::move(pclErreur));
    if (!bSansMessage && m_st.tabSousErreur.size() == 1)
        AjouteLigneMessageNonVide(m_st.tabSousErreur.front()->sGetMessage());
}

const CXError* CXError::pGetSousErreur(int nIndice) const
{
    return nIndice >= 0 && nIndice < nGetNbSousErreurs() ? m_st.tabSousErreur[nIndice].get() : nullptr;
}

// An object for data access means nothing outside its module.
void CXError::RetireObjetsEtrangers(int nModuleSource)
{
    if (m_nModule != nModuleSource)
        std::erase_if(m_st.tabInfo, [](const _stERRORINFO& st) { return st.nType == EIT_DATAACCESS; });
}

void CXError::Copie(const CXError& clSource)
{
    if (this == &clSource) return;
    // Built apart: the source may be one of this record's own sub-errors.
    stCONTENU st;
    static_cast<stFAITS&>(st) = clSource.m_st;
    for (const auto& pcl : clSource.m_st.tabSousErreur)
        st.tabSousErreur.push_back(std::make_unique<CXError>(m_nModule, *pcl));
    const int nModuleSource = clSource.m_nModule;
    m_st = std::move(st);
    RetireObjetsEtrangers(nModuleSource);
}

void CXError::Deplace(CXError& clSource)
{
    if (this == &clSource) return;
    const int nModuleSource = clSource.m_nModule;
    m_st = std::exchange(clSource.m_st, {});
    RetireObjetsEtrangers(nModuleSource);
}

// ---- Complete text ---------------------------------------------------------------------------

// Writes lines in blocks: a blank line parts a block from what stands before it.
class CRedacteurErreur
{
public:
    CRedacteurErreur(CTString& clSortie, unsigned nSections) : m_clSortie(clSortie), m_nSections(nSections) {}

    void DebutBloc() { m_bNouveauBloc = true; }
    bool bVeut(unsigned nSection) const { return m_nSections & nSection; }

    void Texte(const char16_t* pszTexte)
    {
        if (std::exchange(m_bNouveauBloc, false) && !m_clSortie.bEstVide()) m_clSortie.Ajoute(FIN_LIGNE);
        m_clSortie.Ajoute(pszTexte);
    }
    void Ligne(const char16_t* pszTexte)
    {
        Texte(pszTexte);
        m_clSortie.Ajoute(FIN_LIGNE);
    }
    template <class... A>
    void Ligne(const char16_t* pszModele, const A&... arg)
    {
        CTString cl;
        cl.FormateMessage(pszModele, arg...);
        Ligne(cl.pszGetChaine());
    }
    // Says that a section is empty, unless the caller doesn't want to know.
    void LigneVide(const char16_t* pszTexte)
    {
        if (!bVeut(TEXTE_SANS_VIDE)) Ligne(pszTexte);
    }

private:
    CTString& m_clSortie;
    unsigned m_nSections;
    bool m_bNouveauBloc = false;
};

namespace {
void EcritNiveau(CRedacteurErreur& cl, int nNiveau)
{
    const auto bEntre = [nNiveau](int a, int b) { return nNiveau >= a && nNiveau <= b; };
    if (nNiveau == ERREUR_AUCUNE)
        cl.Ligne(u"Niveau : pas d'erreur");
    else if (nNiveau == ERREUR_NON_FATALE)
        cl.Ligne(u"Niveau : erreur non fatale");
    else if (nNiveau == ERREUR_FATALE || nNiveau == 0x40000004 || nNiveau == 0x40000008)
        cl.Ligne(u"Niveau : erreur fatale");
    else if (bEntre(0x10001, 0x10006) || nNiveau == 0x20001)
        cl.Ligne(u"Niveau : warning");
    else
        cl.Ligne(u"Niveau : indéterminé (%1!d!)", nNiveau);
}
} // namespace

CTString CXError::sGetTexteComplet(unsigned nSections) const
{
    CTString cl;
    ConstruitTexteComplet(cl, nSections);
    return cl;
}

void CXError::ConstruitTexteComplet(CTString& clSortie, unsigned nSections) const
{
    CRedacteurErreur cl(clSortie, nSections);
    cl.DebutBloc();
    if (cl.bVeut(TEXTE_APPEL)) EcritAppel(cl);

    cl.DebutBloc();
    if (cl.bVeut(TEXTE_MESSAGE) && m_st.clMessage.bEstVide())
        cl.LigneVide(u"Pas de message d'erreur");
    else if (cl.bVeut(TEXTE_MESSAGE)) {
        if (!cl.bVeut(TEXTE_SANS_TITRE)) cl.Ligne(u"Que s'est-il passé ?");
        cl.Ligne(m_st.clMessage.pszGetChaine());
    }

    cl.DebutBloc();
    if (cl.bVeut(TEXTE_IDENTIFIANT)) cl.Ligne(u"Code erreur : %1!d!", m_st.nIdentifiant);
    if (cl.bVeut(TEXTE_NIVEAU)) EcritNiveau(cl, m_st.nNiveau);
    if (cl.bVeut(TEXTE_ANCIEN_CODE) && (m_st.nAncienCode != 0 || !cl.bVeut(TEXTE_SANS_VIDE)))
        cl.Ligne(u"Code erreur KX55 : %1!d!", m_st.nAncienCode);

    cl.DebutBloc();
    if (cl.bVeut(TEXTE_CODE_SYSTEME)) {
        if (m_st.dwCodeSysteme)
            cl.Ligne(u"Code d'erreur système : %1!d!", m_st.dwCodeSysteme);
        else
            cl.LigneVide(u"Pas de code d'erreur système");
    }
    if (cl.bVeut(TEXTE_MSG_SYSTEME)) {
        if (m_st.clMessageSysteme.bEstVide())
            cl.LigneVide(u"Pas de message d'erreur système");
        else {
            cl.Ligne(u"Message d'erreur système :");
            cl.Texte(m_st.clMessageSysteme); // the system's message brings its own line end
        }
    }

    cl.DebutBloc();
    EcritTechnique(cl);

    if (!cl.bVeut(TEXTE_SOUS_ERREURS)) return;
    for (int i = 0; i < nGetNbSousErreurs(); ++i) {
        clSortie.Ajoute(sFormate(u"\r\n----- Sous-erreur n°%d -----\r\n\r\n", i + 1).c_str());
        clSortie.Ajoute(pGetSousErreur(i)->sGetTexteComplet(nSections));
        clSortie.Ajoute(FIN_LIGNE);
    }
}

void CXError::EcritAppel(CRedacteurErreur& cl) const
{
    if (m_st.clFonction.bEstVide() && m_st.clTraitement.bEstVide()) return;
    cl.Ligne(u"Appel KS :");
    CTString clPrecision;
    if (!m_st.clPrecision.bEstVide()) clPrecision.Formate(u" (%s)", m_st.clPrecision);
    if (!m_st.clTraitement.bEstVide() && m_st.nLigne < 0)
        cl.Ligne(u"Traitement de '%1'%2", m_st.clTraitement, clPrecision);
    else if (!m_st.clTraitement.bEstVide())
        cl.Ligne(u"Traitement de '%1'%2, ligne %3!d!", m_st.clTraitement, clPrecision, m_st.nLigne);
    if (!m_st.clFonction.bEstVide()) cl.Ligne(u"Fonction '%1', syntaxe %2!d!", m_st.clFonction, m_st.nSyntaxe);
}

void CXError::EcritTechnique(CRedacteurErreur& cl) const
{
    if (cl.bVeut(TEXTE_MODULE)) {
        const std::u16string sVersion = sFormate(u"%s - %s", pszGetNumeroBuild(), m_st.clVersionModule);
        if (m_st.clNomModule.bEstVide())
            cl.LigneVide(u"Dump de l'erreur de module inconnu.");
        else
            cl.Ligne(u"Dump de l'erreur du module '%1' (%2).", m_st.clNomModule, sVersion);
    }
    if (cl.bVeut(TEXTE_DETAIL)) {
        if (m_st.nDetail)
            cl.Ligne(u"Identifiant des informations détaillées (.err) : %1!d!", m_st.nDetail);
        else
            cl.LigneVide(u"Pas d'identifiant des informations détaillées (.err)");
    }
    if (cl.bVeut(TEXTE_DEBUG)) {
        if (m_st.clDebug.bEstVide())
            cl.LigneVide(u"Pas d'information de débogage");
        else {
            cl.Ligne(u"Informations de débogage :");
            cl.Ligne(m_st.clDebug.pszGetChaine());
        }
    }
    if (!cl.bVeut(TEXTE_INFOS)) return;
    if (m_st.tabInfo.empty()) return cl.LigneVide(u"Pas d'information supplémentaire");
    cl.Texte(u"Informations supplémentaires :");
    for (const _stERRORINFO& stInfo : m_st.tabInfo) {
        CTString clLigne;
        FormateInfoErreur(stInfo, clLigne);
        if (clLigne.bEstVide()) continue;
        cl.Texte(FIN_LIGNE);
        cl.Texte(clLigne);
    }
}
