#include "templates/generation/generated_folder.h"

#include "base/containers/name_tables.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/files/streams.h"
#include "base/files/whole_files.h"
#include "base/text/text_helpers.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <ranges>

CXYString sColle(std::initializer_list<const char16_t*> tabTextes)
{
    CXYString s;
    for (const char16_t* psz : tabTextes) s.nAjoute(psz);
    return s;
}

namespace {
// A template has files in these folders, and none below them. The last one holds copies from before a save.
constexpr const char16_t *DOSSIERS[] = {u"", u"About", u"Preview", u"Sauvegarde"}, *GARDE = u"~Ancien",
                         *REBUT = u"~Rebut";
constexpr const char16_t* EXTENSIONS_FEUILLE[] = {u".sty", u".kxy", u".ini", u".KXU"};

// Of a file of the template or of its copy: its name, behind that of its folder.
CXYString sRelatif(CXYString sDossier, const CXYString& sFichier)
{
    AjouteAntislashFinal(sDossier);
    return sFichier.Milieu(sDossier.nGetLongueur());
}

CXYString sDansDossier(const CXYString& sDossier, const char16_t* pszNom)
{
    return *pszNom ? sCheminDans(sDossier, pszNom) : sDossier;
}

std::vector<CXYString> tabGetFichiersGabarit(const CXYString& sDossier)
{
    std::vector<CXYString> tab;
    for (const char16_t* psz : DOSSIERS)
        for (CXYString& s : tabGetFichiers(sDansDossier(sDossier, psz), u"*", false)) tab.push_back(std::move(s));
    return tab;
}

bool bPlace(const CXYString& sSource, const CXYString& sDestination, bool bCopie)
{
    return bCreeRepertoire(sGetRepertoire(sDestination), nullptr) &&
           (bCopie ? bCopieFichier(sDestination, sSource, nullptr) : bRemplaceFichier(sDestination, sSource, nullptr));
}

// The sheet, and what stands beside it under its name.
bool bEstFeuille(const stETATGENERATION& st, const char16_t* pszNom)
{
    return std::ranges::any_of(EXTENSIONS_FEUILLE, [&](const char16_t* psz) {
        return bMemeChemin(sColle({st.stParametres.sNom, psz}), pszNom);
    });
}

// The list that a generation leaves of its files; their names only.
std::vector<CXYString> tabLitListe(const CXYString& sListe)
{
    std::vector<CXYString> tab;
    CDiskFile clFichier;
    if (!clFichier.nOuvre(sListe, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING, 0)) return tab;
    char16_t szLigne[nTAILLE_CHEMIN];
    BOOL bTronquee = FALSE;
    while (clFichier.nLitLigneW(szLigne, nTAILLE_CHEMIN, &bTronquee))
        if (*szLigne && !bTronquee) tab.emplace_back(szLigne);
    return tab;
}
} // namespace

// ---- Paths ----------------------------------------------------------------------------------------------------------

CXYString sCheminDestination(const stETATGENERATION& st, const char16_t* pszNom)
{
    return sDansDossier(st.stParametres.sDestination, pszNom);
}

CXYString sCheminFeuille(const stETATGENERATION& st, const char16_t* pszExtension)
{
    return sCheminDestination(st, sColle({st.stParametres.sNom, pszExtension}));
}

CXYString sSousDossier(const CXYString& sDossier, std::initializer_list<const char16_t*> tabNoms)
{
    for (const char16_t* psz : tabNoms)
        if (CXYString s = sCheminDans(sDossier, psz); bRepertoireExiste(s)) {
            AjouteAntislashFinal(s);
            return s;
        }
    return {};
}

std::vector<CXYString> tabGetFichiers(const CXYString& sDossier, const char16_t* pszMotif, bool bRecursif,
                                      bool bAvecDossiers)
{
    std::vector<CXYString> tab;
    CParseDir clParcours;
    char16_t szChemin[nTAILLE_CHEMIN];
    if (sDossier.bEstVide()) return tab;
    for (int b = clParcours.nPremier(sDossier, pszMotif, bRecursif, szChemin, nTAILLE_CHEMIN, bAvecDossiers); b;
         b = clParcours.nSuivant(szChemin, nTAILLE_CHEMIN))
        tab.emplace_back(szChemin);
    return tab;
}

bool bCopieOrdinaire(const CXYString& sSource, const CXYString& sDestination)
{
    const CModeErreurSilencieux clSilence;
    if (bMemeChemin(sSource, sDestination)) return bFichierExiste(sSource);
    if (bFichierExiste(sDestination)) bFixeAttributsFichier(sDestination, FILE_ATTRIBUTE_NORMAL, nullptr);
    return bCopieFichier(sDestination, sSource, nullptr) &&
           bFixeAttributsFichier(sDestination, FILE_ATTRIBUTE_NORMAL, nullptr);
}

void AbandonneFichier(stETATGENERATION& st, const CXYString& sFichier)
{
    if (!std::exchange(st.bAbandon, true)) SignaleFichierNonEcrit(sFichier);
}

// ---- Cleaning -------------------------------------------------------------------------------------------------------

void VideRepertoireDestination(const stETATGENERATION& st)
{
    for (const CXYString& s : tabGetFichiersGabarit(st.stParametres.sDestination))
        if (!st.tabAvant.contains(s.sGetChaine())) bSupprimeFichierForce(s, nullptr);
}

void NettoieDestination(const stETATGENERATION& st)
{
    if (st.bAbandon) return VideRepertoireDestination(st);
    for (const CXYString& s : tabGetFichiersGabarit(st.stParametres.sDestination)) {
        constexpr const char16_t* COPIES[] = {u".bty", u".bke", u".bkw", u".bkt"}; // from before each save
        const char16_t* pszExtension = pGetExtension(s);
        if (!st.tabAvant.contains(s.sGetChaine()) &&
            std::ranges::any_of(COPIES, [&](const char16_t* psz) { return _wcsicmp(psz, pszExtension) == 0; }))
            bSupprimeFichierForce(s, nullptr);
    }
}

void CompleteListe(stETATGENERATION& st)
{
    for (const CXYString& s : tabGetFichiersGabarit(st.stParametres.sDestination)) {
        const char16_t* pszNom = pGetNomFichier(s);
        const bool bConnu = st.tabAvant.contains(s.sGetChaine()) || bEstFeuille(st, pszNom) ||
                            std::ranges::any_of(st.tabFichiersGeneres,
                                                [&](const CXYString& sNom) { return bMemeChemin(sNom, pszNom); });
        if (!bConnu) st.tabFichiersGeneres.emplace_back(pszNom);
    }
}

// ---- The former template --------------------------------------------------------------------------------------------

CXYString sCheminAncienneFeuille(const stETATGENERATION& st)
{
    return sCheminDans(sCheminDestination(st, GARDE), pGetNomFichier(sCheminFeuille(st)));
}

CAncienGabarit::CAncienGabarit(stETATGENERATION& stEtat) : m_stEtat(stEtat), m_sGarde(sCheminDestination(stEtat, GARDE))
{
    if (bRepertoireExiste(m_sGarde)) Remet(); // a run never came to its end
    RetientFichiers();                        // whatever gives up from here on leaves them alone
}

CAncienGabarit::~CAncienGabarit()
{
    if (!m_bGarde) return;
    VideRepertoireDestination(m_stEtat);
    Remet();
}

void CAncienGabarit::Remet()
{
    m_bGarde = false;
    const std::vector<CXYString> tab = tabGetFichiers(m_sGarde, u"*", true, true);
    for (const CXYString& s : tab)
        if (bFichierExiste(s)) bPlace(s, sCheminDestination(m_stEtat, sRelatif(m_sGarde, s)), false);
    // A folder stays when something in it couldn't be put back.
    for (const CXYString& s : tab | std::views::reverse)
        if (bRepertoireExiste(s)) bSupprimeRepertoire(s);
    bSupprimeRepertoire(m_sGarde);
}

bool CAncienGabarit::bProtege(const CXYString& sFichier)
{
    const CXYString sCopie = sCheminDans(m_sGarde, sRelatif(m_stEtat.stParametres.sDestination, sFichier));
    return bFichierExiste(sCopie) || bPlace(sFichier, sCopie, true);
}

std::vector<CXYString> CAncienGabarit::RetientFichiers()
{
    std::vector<CXYString> tab = tabGetFichiersGabarit(m_stEtat.stParametres.sDestination);
    for (const CXYString& s : tab) m_stEtat.tabAvant.emplace(s.sGetChaine(), true);
    return tab;
}

// What the template made goes. Other files stay, but may be written over: there are copies of them.
bool CAncienGabarit::bMetDeCote()
{
    const CXYString& sDestination = m_stEtat.stParametres.sDestination;
    const std::vector<CXYString> tabSiens = tabLitListe(sCheminFeuille(m_stEtat, u".KXU")),
                                 tabFichiers = RetientFichiers();
    m_bGarde = true;
    return std::ranges::all_of(tabFichiers, [&](const CXYString& s) {
        const char16_t* pszNom = pGetNomFichier(s);
        const bool bSien = bEstFeuille(m_stEtat, pszNom) || std::ranges::any_of(tabSiens, [&](const CXYString& sNom) {
                               return bMemeChemin(sNom, pszNom);
                           });
        if (!bPlace(s, sCheminDans(m_sGarde, sRelatif(sDestination, s)), !bSien)) return false;
        if (bSien) m_stEtat.tabAvant.erase(s.sGetChaine());
        return true;
    });
}

// Under another name first: what somebody holds open can't be deleted, and must not come back with the next run.
void CAncienGabarit::Abandonne()
{
    m_bGarde = false;
    const CXYString sRebut = sCheminDestination(m_stEtat, REBUT);
    if (bRepertoireExiste(sRebut)) bSupprimeArborescenceForce(sRebut);
    bSupprimeArborescenceForce(bRenommeFichier(sRebut, m_sGarde, nullptr) ? sRebut : m_sGarde);
}
