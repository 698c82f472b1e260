#include "platform/host/project/source_repository.h"

#include "base/containers/crc32.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/files/streams.h"
#include "base/text/text_helpers.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/application/texts.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/project/project.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/folder_lock.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <functional>
#include <iterator>
#include <set>
#include <thread>
#include <tuple>
#include <utility>

namespace {
constexpr DWORD EXTRAIT_ICI = ETATSOURCE_EXTRAIT, DANS_BASE = 0;
constexpr const char16_t* HISTORIQUE = u"historique.tsv";     // what was changed and why, and where files went
constexpr const char16_t* SUIVIS = u"depot.tsv";              // in the project: what it has from the repository
constexpr std::u16string_view RESERVATION = u".extrait";      // beside a file of the repository: who has it, and where
constexpr const char16_t* TABLESCOMMUNES[] = {u"regles.tsv"}; // everybody writes in them
constexpr const char16_t* REGLAGES = u"reglages.tsv";         // of the project's table, what is for all
constexpr const char16_t* REGLAGESCOMMUNS[] = {u"langue", u"gabarit", u"unite",    u"modeles",      u"acces",
                                               u"source", u"edition", u"premiere", u"configuration"};
constexpr const char16_t* DEJAVUE = u"depot-"; // prefix of the common files as the project last saw them
constexpr const char16_t* RENOMMAGES = u"depot-renommages.tsv"; // of the database, while the repository is away
constexpr const char16_t *AJOUT = u"ajout", *MODIFICATION = u"modification", *SUPPRESSION = u"suppression",
                         *RENOMMAGE = u"renommage", *ANALYSE = u"analyse"; // the last one tells names, not files
// In the first line of what is followed: how much of the history has reached the windows, and whose project it is.
constexpr std::size_t VUE = 3, QUI = 4;
constexpr const char16_t* s_tabEtats[] = {u"recu", u"extrait", u"nouveau", u"parti"}; // of what is followed

bool bProtege(const char16_t* pszChemin)
{
    DWORD dw = 0;
    return nLitAttributsFichier(&dw, pszChemin, nullptr) && (dw & FILE_ATTRIBUTE_READONLY);
}

bool bProtege(const char16_t* pszChemin, bool bOui)
{
    DWORD dw = 0;
    return nLitAttributsFichier(&dw, pszChemin, nullptr) &&
           bFixeAttributsFichier(pszChemin, bOui ? dw | FILE_ATTRIBUTE_READONLY : dw & ~FILE_ATTRIBUTE_READONLY,
                                 nullptr);
}

// The digest of a file's first bytes, or of all.
std::u16string sSomme(const CXYString& sChemin, std::size_t nTaille = std::string::npos)
{
    std::string sContenu;
    if (!bLitFichierEntier(sChemin, sContenu)) return {};
    sContenu.resize(std::min(sContenu.size(), nTaille));
    return sChaineFormatee(u"%08X", nCalculeCRC32(sContenu.data(), static_cast<int>(sContenu.size()))).sGetChaine();
}

std::u16string sCle(const CXYString& sChemin)
{
    std::u16string s;
    NormaliseChemin(s, sChemin);
    return s;
}

CXYString sFichierDe(const CXYString& sRepertoire, const char16_t* pszNom)
{
    CCheminLong cl(sRepertoire);
    cl.AjouteChemin(pszNom);
    return cl.pszGetTexte();
}

// Names that somebody else has written: empty for one that leads out of the folder.
CXYString sFichierDedans(const CXYString& sRepertoire, std::u16string sNom)
{
    std::ranges::replace(sNom, u'/', u'\\');
    const CXYString s = sFichierDe(sRepertoire, sNom.c_str());
    return !sNom.empty() && bCheminDansRepertoire(sRepertoire, s) ? s : CXYString();
}

bool bCreeDossierDe(const CXYString& sFichier)
{
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(sFichier);
    return bCreeRepertoire(clRepertoire.pszGetTexte(), nullptr);
}

std::u16string sRelatif(const CXYString& sChemin, const CXYString& sRepertoire)
{
    char16_t szRelatif[nTAILLE_CHEMIN];
    if (!bCheminDansRepertoire(sRepertoire, sChemin) || !bCheminRelatif(szRelatif, sChemin, sRepertoire, false))
        return {};
    return std::u16string_view(szRelatif).starts_with(u".\\") ? szRelatif + 2 : szRelatif;
}

// Who works in this project's folder. Two machines may have it under one path; one path may have several names.
CLigneTableau tabGetQui(const CXYString& sProjet)
{
    const auto sNom = [](BOOL (*pfnNom)(LPWSTR, DWORD*)) {
        char16_t szNom[257] = {};
        DWORD dwTaille = 257;
        return std::u16string(pfnNom(szNom, &dwTaille) && *szNom ? szNom : u"?");
    };
    char16_t szReseau[nTAILLE_CHEMIN] = {};
    return {sNom(GetUserNameW), bGetCheminUNC(szReseau, sProjet) ? szReseau : sProjet.sGetChaine(),
            sNom(GetComputerNameW)};
}

// Whether the second one's project began as a copy of the first one's. Who moved his own, or changed his machine, goes
// on with what he had; so do those who share one folder.
bool bCopieDe(const CLigneTableau& tab, const CLigneTableau& tabQui)
{
    const bool bMemeMachine = tab[2] == tabQui[2], bMemeLieu = bMemeChemin(tab[1].c_str(), tabQui[1].c_str());
    if (tab[0] == tabQui[0]) return bMemeMachine && !bMemeLieu && bRepertoireExiste(tab[1].c_str());
    return !bMemeLieu || (!bMemeMachine && !tabQui[1].starts_with(u"\\\\"));
}

bool bMemePersonne(const CLigneTableau& tab, const CLigneTableau& tabAutre)
{
    return tab.size() == 3 && tab[0] == tabAutre[0] && tab[2] == tabAutre[2];
}

// What others are writing there, or hold.
bool bDeService(std::u16string_view sNom)
{
    return sNom == HISTORIQUE || sNom == REGLAGES || std::ranges::count(TABLESCOMMUNES, sNom) ||
           sNom.ends_with(RESERVATION) || sNom.ends_with(u".tmp") || sNom.ends_with(u".~") ||
           sNom.find(u".tmp~") != sNom.npos || sNom.starts_with(u'$'); // the lock of an open file
}

// Who reads there finds the former file or the new one, never half of it. A document that shows the former one holds
// it, which can be written then, and not replaced.
bool bCopieEntiere(const CXYString& sCible, const CXYString& sSource)
{
    std::string sContenu;
    return bLitFichierEntier(sSource, sContenu) && bCreeDossierDe(sCible) &&
           bEcritFichierEntier(sCible, sContenu, nullptr);
}

std::u16string sNomSurDisque(const CXYString& sFichier)
{
    WIN32_FIND_DATAW st;
    const HANDLE h = FindFirstFileW(sFichier, &st);
    if (h == INVALID_HANDLE_VALUE) return pGetNomFichier(sFichier);
    FindClose(h);
    return st.cFileName;
}

// The name is the file's already, but for its capitals.
void PrendCapitales(const CXYString& sFichier, const std::u16string& sNom)
{
    if (sNomSurDisque(sFichier) == sNom) return;
    CCheminLong clCible;
    clCible.AffecteRepertoire(sFichier);
    clCible.AjouteChemin(sNom.c_str());
    MoveFileExW(sFichier, clCible.pszGetTexte(), 0);
}
} // namespace

std::u16string CDepotSources::sDansProjet(const CXYString& sChemin) const { return sRelatif(sChemin, m_sProjet); }

CXYString CDepotSources::sDansDepot(const CXYString& sChemin) const
{
    const std::u16string s = sDansProjet(sChemin);
    return sFichierDedans(m_sDepot.c_str(), s);
}

// A repository that has gone, as its disk may, isn't made anew. Where a disk is missing, its folder may be there and be
// empty: the repository that this project knows has a history.
bool CDepotSources::bJoignable() const
{
    return bRepertoireExiste(m_sDepot.c_str()) &&
           (bFichierExiste(sFichierDe(m_sDepot.c_str(), HISTORIQUE)) || pGetSuivis()->empty());
}

bool CDepotSources::bContient(const CXYString& sChemin) const
{
    const CXYString sCopie = sDansDepot(sChemin);
    return !sCopie.bEstVide() && bFichierExiste(sCopie);
}

DWORD CDepotSources::dwGetEtat(const CXYString& sChemin) const
{
    const CXYString sCopie = sDansDepot(sChemin);
    if (sCopie.bEstVide()) return ETATSOURCE_NONGERE;
    const bool bCopie = bFichierExiste(sCopie), bLectureSeule = bProtege(sChemin);
    const auto pSuivis = pGetSuivis();
    const auto it = pSuivis->find(sCle(sChemin));
    // Users protect files of their own, too.
    const bool bRecu = it != pSuivis->end() && it->second.eEtat != enSUIVI::ADonner;
    if (bCopie && bLectureSeule && (bRecu || !bPerime(sChemin))) return DANS_BASE;
    if (it == pSuivis->end() || it->second.eEtat == enSUIVI::Parti) // then this is a new one of its name
        return bCopie ? EXTRAIT_ICI | ETATSOURCE_A_AJOUTER : ETATSOURCE_NONGERE;
    if (it->second.eEtat == enSUIVI::ADonner) return EXTRAIT_ICI | ETATSOURCE_A_AJOUTER;
    return bLectureSeule ? DANS_BASE : EXTRAIT_ICI; // also while the repository can't be reached
}

// ---- What the project has from there --------------------------------------------------------------------------------

// The first line names the repository: another one that is new has nothing that came from here.
CDepotSources::CSuivis CDepotSources::tabLitSuivis() const
{
    std::vector<CLigneTableau> tab;
    CSuivis tabSuivis;
    if (!bLitTableau(sFichierDe(m_sProjet, SUIVIS), tab) || tab.empty() ||
        (!bMemeChemin(tab[0][0].c_str(), m_sDepot.c_str()) &&
         !bFichierExiste(sFichierDe(m_sDepot.c_str(), HISTORIQUE))))
        return tabSuivis;
    for (const CLigneTableau& tabChamps : std::span(tab).subspan(1)) {
        const auto it = std::ranges::find(s_tabEtats, tabChamps.size() > 1 ? tabChamps[1] : std::u16string());
        if (it == std::end(s_tabEtats)) continue;
        stSUIVI st{.sChemin = sFichierDedans(m_sProjet, tabChamps[0]),
                   .eEtat = static_cast<enSUIVI>(it - std::begin(s_tabEtats))};
        if (st.sChemin.bEstVide()) continue;
        if (tabChamps.size() > 2) st.sSomme = tabChamps[2];
        if (tabChamps.size() > 3) st.sNouveau = sFichierDedans(m_sProjet, tabChamps[3]);
        tabSuivis[sCle(st.sChemin)] = std::move(st);
    }
    return tabSuivis;
}

std::shared_ptr<const CDepotSources::CSuivis> CDepotSources::pGetSuivis() const
{
    struct stat st
    {
    };
    const std::string sListe = sCheminReel(sFichierDe(m_sProjet, SUIVIS).sGetChaine());
    const bool bLa = ::stat(sListe.c_str(), &st) == 0;
    const std::tuple cle(m_sDepot, sListe, st.st_ino, st.st_size, st.st_mtim.tv_sec, st.st_mtim.tv_nsec);
    thread_local std::remove_const_t<decltype(cle)> s_cle;
    thread_local std::shared_ptr<const CSuivis> s_pSuivis;
    if (!bLa || !s_pSuivis || s_pSuivis->empty() || s_cle != cle) {
        s_cle = cle;
        s_pSuivis = std::make_shared<const CSuivis>(tabLitSuivis());
    }
    return s_pSuivis;
}

bool CDepotSources::bEcritSuivis(const CSuivis& tabAvant, const CSuivis& tabApres, bool bAJour) const
{
    const CVerrouDossier clVerrou(sFichierDe(m_sProjet, SUIVIS).sGetChaine());
    std::vector<CLigneTableau> tab;
    const bool bLue = bLitTableau(sFichierDe(m_sProjet, SUIVIS), tab) && !tab.empty();
    if (bAJour || !bLue || !bRevenuEnArriere()) {
        std::string sHistorique;
        bLitFichierEntier(sFichierDe(m_sDepot.c_str(), HISTORIQUE), sHistorique, TAILLE_TABLEAU);
        const auto nTaille = static_cast<int>(sHistorique.size());
        const std::u16string sTaille = sFormate(u"%d", nTaille);
        tab = {{m_sDepot, sTaille, sFormate(u"%08X", nCalculeCRC32(sHistorique.data(), nTaille)),
                !bAJour && bLue && tab[0].size() > VUE ? tab[0][VUE] : sTaille}};
    }
    tab.resize(1);
    if (tab[0].size() > VUE) tab[0].resize(QUI);
    if (tab[0].size() == QUI) std::ranges::copy(tabGetQui(m_sProjet), std::back_inserter(tab[0]));
    CSuivis tabSuivis = tabLitSuivis();
    if (tabSuivis.empty()) tabSuivis = tabAvant; // somebody deleted it
    for (const auto& [sChemin, st] : tabAvant)
        if (!tabApres.contains(sChemin)) tabSuivis.erase(sChemin);
    for (const auto& [sChemin, st] : tabApres)
        if (const auto it = tabAvant.find(sChemin); it == tabAvant.end() || it->second != st) tabSuivis[sChemin] = st;
    for (const auto& [sChemin, st] : tabSuivis) {
        tab.push_back({sDansProjet(st.sChemin), s_tabEtats[static_cast<int>(st.eEtat)], st.sSomme});
        if (!st.sNouveau.bEstVide()) tab.back().push_back(sDansProjet(st.sNouveau));
    }
    return bEcritTableau(sFichierDe(m_sProjet, SUIVIS), tab, nullptr);
}

bool CDepotSources::bNote(std::span<const CXYString> tabChemins, enSUIVI eEtat) const
{
    const CSuivis tabAvant = tabLitSuivis();
    CSuivis tabSuivis = tabAvant;
    for (const CXYString& s : tabChemins) {
        const bool bParti = eEtat == enSUIVI::Recu && !bContient(s);
        tabSuivis[sCle(s)] = {.sChemin = s, .eEtat = eEtat, .sSomme = sSomme(bParti ? s : sDansDepot(s))};
    }
    return bEcritSuivis(tabAvant, tabSuivis);
}

void RendFichiersSansDepot(const CXYString& sProjet)
{
    std::vector<CLigneTableau> tab;
    if (!bLitTableau(sFichierDe(sProjet, SUIVIS), tab) || tab.empty()) return;
    for (const CLigneTableau& tabChamps : std::span(tab).subspan(1))
        if (const CXYString s = sFichierDedans(sProjet, tabChamps[0]); !s.bEstVide() && bProtege(s)) bProtege(s, false);
}

// ---- Checking out ---------------------------------------------------------------------------------------------------

CXYString CDepotSources::sReservation(const CXYString& sChemin) const
{
    return sChaineFormatee(u"%s%s", sDansDepot(sChemin), RESERVATION.data());
}

// Two may ask at once. What was cut off while it was written names nobody, and keeps nobody out.
bool CDepotSources::bReserve(const CXYString& sChemin) const
{
    CDiskFile clVerrou;
    if (!bJoignable() || !bVerrouille(clVerrou)) return false;
    if (!sGetDetenteur(sChemin).bEstVide()) return !bAUnAutre(sChemin);
    const CXYString sFichier = sReservation(sChemin);
    const std::vector<CLigneTableau> tab(1, tabGetQui(m_sProjet));
    return bCreeDossierDe(sFichier) && bEcritTableau(sFichier, tab, nullptr);
}

// Also gives up a reservation from before the project's folder moved.
void CDepotSources::Libere(const CXYString& sChemin) const
{
    if (!sGetDetenteur(sChemin).bEstVide() && !bAUnAutre(sChemin)) bSupprimeFichier(sReservation(sChemin), nullptr);
}

CXYString CDepotSources::sGetDetenteur(const CXYString& sChemin) const
{
    std::vector<CLigneTableau> tab;
    const bool bLue = !sDansDepot(sChemin).bEstVide() && bLitTableau(sReservation(sChemin), tab) && !tab.empty();
    return bLue ? tab[0][0].c_str() : u"";
}

bool CDepotSources::bAUnAutre(const CXYString& sChemin) const
{
    std::vector<CLigneTableau> tab;
    if (sDansDepot(sChemin).bEstVide() || !bLitTableau(sReservation(sChemin), tab) || tab.empty()) return false;
    const CLigneTableau tabQui = tabGetQui(m_sProjet);
    if (!bMemePersonne(tab[0], tabQui)) return true;
    const CXYString sPlace = tab[0][1].c_str(); // the project's folder may have moved since
    return !bMemeChemin(sPlace, tabQui[1].c_str()) && bRepertoireExiste(sPlace);
}

bool CDepotSources::bExtrait(std::span<const CXYString> tabChemins) const
{
    AnnonceDeparts();
    std::vector<CXYString> tabFaits;
    const CSuivis tabAvant = tabLitSuivis();
    for (const CXYString& s : tabChemins) {
        if (dwGetEtat(s) != DANS_BASE) continue;
        const bool bPris = bReserve(s);
        if (bPris) tabFaits.push_back(s);
        if (bPris && bFichierExiste(sDansDepot(s)) && (bMetAJour(s) || !bPerime(s)) &&
            bNote({&s, 1}, enSUIVI::Extrait) && bProtege(s, false))
            continue;
        const CSuivis tabActuel = tabLitSuivis();
        CSuivis tabRetour = tabActuel;
        for (const CXYString& sFait : tabFaits) {
            tabRetour.erase(sCle(sFait));
            if (const auto it = tabAvant.find(sCle(sFait)); it != tabAvant.end()) tabRetour.insert(*it);
            bProtege(sFait, true);
            Libere(sFait);
        }
        bEcritSuivis(tabActuel, tabRetour);
        return false;
    }
    return true;
}

// ---- The latest version ---------------------------------------------------------------------------------------------

bool CDepotSources::bPerime(const CXYString& sChemin) const
{
    const CXYString sCopie = sDansDepot(sChemin);
    if (sCopie.bEstVide() || !bFichierExiste(sCopie)) return false;
    const auto pSuivis = pGetSuivis();
    const auto it = pSuivis->find(sCle(sChemin));
    const bool bDepart = it != pSuivis->end() && !bProtege(sChemin) && it->second.eEtat != enSUIVI::ADonner;
    return sSomme(sCopie) != (bDepart ? it->second.sSomme : sSomme(sChemin)); // never checked out: somebody else's
}

bool CDepotSources::bRecoit(const CXYString& sChemin) const
{
    if (!bFichierExiste(sChemin)) return bCopieEntiere(sChemin, sDansDepot(sChemin)) && bProtege(sChemin, true);
    const auto pSuivis = pGetSuivis();
    const auto it = pSuivis->find(sCle(sChemin));
    const bool bIci = it == pSuivis->end() || sSomme(sChemin) != it->second.sSomme; // nobody else has what is in it
    return !bIci && (!bRevenuEnArriere() || bMetDeCote(m_sProjet, sChemin)) && bPrend(sChemin);
}

// The history only grows, unless the repository was put back from a backup.
bool CDepotSources::bRevenuEnArriere() const
{
    std::vector<CLigneTableau> tab;
    if (!bLitTableau(sFichierDe(m_sProjet, SUIVIS), tab) || tab.empty() || tab[0].size() < 3) return false;
    return sSomme(sFichierDe(m_sDepot.c_str(), HISTORIQUE), nNombreChamp(tab[0][1])) != tab[0][2];
}

bool CDepotSources::bPrend(const CXYString& sChemin) const
{
    const bool bEcrit = bProtege(sChemin, false) && bCopieEntiere(sChemin, sDansDepot(sChemin));
    if (bEcrit) PrendCapitales(sChemin, sNomSurDisque(sDansDepot(sChemin)));
    return bProtege(sChemin, true) && bEcrit;
}

bool CDepotSources::bMetAJour(const CXYString& sChemin) const
{
    const bool bNouveau = !bFichierExiste(sChemin) && !sDansDepot(sChemin).bEstVide() &&
                          bFichierExiste(sDansDepot(sChemin)) && !pGetSuivis()->contains(sCle(sChemin));
    return (bNouveau || (dwGetEtat(sChemin) == DANS_BASE && bPerime(sChemin))) && bRecoit(sChemin) &&
           bNote({&sChemin, 1}, enSUIVI::Recu);
}

bool CDepotSources::bNomPris(const CXYString& sChemin) const
{
    const CXYString sCopie = sDansDepot(sChemin);
    if (sCopie.bEstVide()) return false;
    const auto pSuivis = pGetSuivis();
    const auto it = pSuivis->find(sCle(sChemin));
    if (bFichierExiste(sCopie))
        return (it == pSuivis->end() || it->second.eEtat == enSUIVI::ADonner) && bPerime(sChemin);
    bool bPris = false;
    if (nTypeElementFichier(sChemin)) // pictures may bear one name in several folders
        PourChaqueFichier(m_sDepot, [&](const CXYString& sAutre) {
            bPris |= _wcsicmp(pGetNomFichier(sAutre), pGetNomFichier(sChemin)) == 0 && !bFichierExiste(sAutre) &&
                     !pSuivis->contains(sCle(sAutre)) && !bDansGabarits(m_sProjet, sAutre);
        });
    return bPris;
}

// Each file of the repository, by its place in the project.
void CDepotSources::PourChaqueFichier(const std::u16string& sDossier,
                                      const std::function<void(const CXYString&)>& pfn) const
{
    CParseDir clParcours;
    char16_t szChemin[nTAILLE_CHEMIN];
    for (int n = clParcours.nPremier(sDossier.c_str(), u"*.*", true, szChemin, nTAILLE_CHEMIN, false); n;
         n = clParcours.nSuivant(szChemin, nTAILLE_CHEMIN))
        if (!bDeService(pGetNomFichier(szChemin)))
            if (const CXYString s = sFichierDedans(m_sProjet, sRelatif(szChemin, m_sDepot.c_str())); !s.bEstVide())
                pfn(s);
}

CDepotSources::stNOUVEAUTES CDepotSources::stMetToutAJour(const FLAISSE& fLaisse) const
{
    stNOUVEAUTES st;
    if (!bJoignable()) return st;
    AnnonceRenommages();
    LaisseAuxAutres();
    st.tabChanges = ReunitTables();
    for (const auto& [sChemin, stSuivi] : tabLitSuivis())
        if (stSuivi.eEtat == enSUIVI::ADonner && bFichierExiste(stSuivi.sChemin)) bPublie(stSuivi.sChemin);
    const CSuivis tabAvant = tabLitSuivis();
    CSuivis tabSuivis = tabAvant;
    TermineDeparts(tabSuivis);
    PourChaqueFichier(m_sDepot, [&](const CXYString& sChemin) { Accorde(sChemin, tabSuivis, st, fLaisse); });
    RetirePartis(tabSuivis, st);
    LitRenommages(st);
    // Somebody may have filled it by hand.
    if (CDiskFile cl; !tabSuivis.empty())
        cl.nOuvre(sFichierDe(m_sDepot.c_str(), HISTORIQUE), GENERIC_WRITE, FILE_SHARE_READ | FILE_SHARE_WRITE,
                  CREATE_NEW, 0);
    bEcritSuivis(tabAvant, tabSuivis, true);
    return st;
}

// Who begins with a copy of a colleague's folder hasn't checked out what that one has.
void CDepotSources::LaisseAuxAutres() const
{
    std::vector<CLigneTableau> tab;
    if (!bLitTableau(sFichierDe(m_sProjet, SUIVIS), tab) || tab.empty() || tab[0].size() != QUI + 3 ||
        !bCopieDe({tab[0].begin() + QUI, tab[0].end()}, tabGetQui(m_sProjet)))
        return;
    const CSuivis tabAvant = tabLitSuivis();
    CSuivis tabSuivis = tabAvant;
    for (auto& [sCle, st] : tabSuivis) {
        const CXYString& s = st.sChemin;
        if (st.eEtat != enSUIVI::Extrait || !bContient(s) || !bFichierExiste(s)) continue;
        if (sSomme(s) != sSomme(sDansDepot(s)) && !(bMetDeCote(m_sProjet, s) && bPrend(s))) continue;
        bProtege(s, true);
        st.eEtat = enSUIVI::Recu;
        st.sSomme = sSomme(s);
    }
    bEcritSuivis(tabAvant, tabSuivis);
}

bool CDepotSources::bAChange() const
{
    if (!bJoignable()) return false;
    const auto pSuivis = pGetSuivis();
    bool bChange = std::ranges::any_of(*pSuivis, [&](const auto& paire) {
        const stSUIVI& st = paire.second;
        return st.eEtat == enSUIVI::Recu && nTypeElementFichier(st.sChemin) &&
               sSomme(sDansDepot(st.sChemin)) != st.sSomme;
    });
    if (!bChange)
        PourChaqueFichier(m_sDepot, [&](const CXYString& s) {
            bChange |= !pSuivis->contains(sCle(s)) && !bFichierExiste(s) && nTypeElementFichier(sDansDepot(s));
        });
    return bChange;
}

void CDepotSources::Accorde(const CXYString& sChemin, CSuivis& tabSuivis, stNOUVEAUTES& st,
                            const FLAISSE& fLaisse) const
{
    const auto it = tabSuivis.find(sCle(sChemin));
    const bool bIci = bFichierExiste(sChemin), bSuivi = it != tabSuivis.end();
    const bool bExtraitIci = bSuivi && it->second.eEtat == enSUIVI::Extrait;
    if (bSuivi && it->second.eEtat == enSUIVI::Parti) return;
    const std::u16string sActuelle = sSomme(sDansDepot(sChemin)), sIci = bIci ? sSomme(sChemin) : std::u16string();
    // Who begins with a copy of a colleague's folder hasn't checked out what he has.
    const bool bSien = bExtraitIci && bAUnAutre(sChemin) && sIci == it->second.sSomme;
    if (bExtraitIci && bIci && !bSien) return;
    if (sActuelle.empty()) return;
    const bool bLaisse = bIci && !bSuivi && fLaisse && fLaisse(sChemin);
    // What was changed without being checked out is this user's own.
    if (sIci != sActuelle && !(bLaisse ? bMetDeCote(m_sProjet, sChemin) && bPrend(sChemin) : bRecoit(sChemin))) return;
    bProtege(sChemin, true);
    if (bExtraitIci && !bSien) Libere(sChemin); // he had checked it out and thrown it away
    if (bSuivi && !(it->second.sChemin == sChemin)) st.tabCapitales.push_back(sChemin);
    tabSuivis[sCle(sChemin)] = {.sChemin = sChemin, .sSomme = sActuelle};
    if (!bIci || bLaisse)
        st.tabNouveaux.push_back(sChemin);
    else if (sIci != sActuelle)
        st.tabChanges.push_back(sChemin);
}

// Only what somebody took away himself goes here too. A file that is missing for another reason becomes this project's
// own again.
void CDepotSources::RetirePartis(CSuivis& tabSuivis, stNOUVEAUTES& st) const
{
    const CHistorique tabHistorique = tabLitHistorique();
    std::erase_if(tabSuivis, [&](const auto& paire) {
        const CXYString& sChemin = paire.second.sChemin;
        if (paire.second.eEtat != enSUIVI::Recu || bFichierExiste(sDansDepot(sChemin)) ||
            !bFichierExiste(sFichierDe(m_sDepot.c_str(), HISTORIQUE))) // everything is missing once the network is
            return false;
        if (!bFichierExiste(sChemin)) return true;
        const auto it = tabHistorique.find(paire.first);
        bProtege(sChemin, false);
        if (it == tabHistorique.end() || !it->second.bParti || sSomme(sChemin) != paire.second.sSomme) return true;
        if (!bSupprimeFichier(sChemin, nullptr)) {
            bProtege(sChemin, true); // somebody has it open: another time
            return false;
        }
        const CXYString sNouveau = sGetPlace(sChemin, tabHistorique);
        st.tabPartis.emplace_back(sChemin, tabSuivis.contains(sCle(sNouveau)) ? sNouveau : CXYString());
        return true;
    });
}

// ---- Deleting and renaming ------------------------------------------------------------------------------------------

bool CDepotSources::bRetire(const CXYString& sChemin, const CXYString& sNouveau) const
{
    const CSuivis tabAvant = tabLitSuivis();
    CSuivis tabSuivis = tabAvant;
    const auto it = tabSuivis.find(sCle(sChemin));
    const bool bADonner = it != tabSuivis.end() && it->second.eEtat == enSUIVI::ADonner;
    if (!bADonner && bAUnAutre(sChemin)) return false; // else that one is another
    // Others may not have heard of the file's former name yet.
    for (auto& [s, st] : tabSuivis)
        if (st.eEtat == enSUIVI::Parti && bMemeChemin(st.sNouveau, sChemin)) st.sNouveau = sNouveau;
    if (bADonner)
        tabSuivis.erase(it);
    else if (it != tabSuivis.end()) {
        it->second.eEtat = enSUIVI::Parti;
        it->second.sNouveau = sNouveau;
    }
    TermineDeparts(tabSuivis);
    return bEcritSuivis(tabAvant, tabSuivis);
}

void CDepotSources::TermineDeparts(CSuivis& tabSuivis) const
{
    if (bJoignable())
        std::erase_if(tabSuivis, [&](const auto& paire) {
            return paire.second.eEtat == enSUIVI::Parti && bTermineDepart(paire.second, tabSuivis);
        });
}

void CDepotSources::AnnonceDeparts() const
{
    AnnonceRenommages();
    const CSuivis tabAvant = tabLitSuivis();
    CSuivis tabSuivis = tabAvant;
    TermineDeparts(tabSuivis);
    if (tabSuivis != tabAvant) bEcritSuivis(tabAvant, tabSuivis);
}

bool CDepotSources::bTermineDepart(const stSUIVI& st, const CSuivis& tabSuivis) const
{
    const CXYString sCopie = sDansDepot(st.sChemin);
    const auto itNouveau = st.sNouveau.bEstVide() ? tabSuivis.end() : tabSuivis.find(sCle(st.sNouveau));
    if (itNouveau != tabSuivis.end() && itNouveau->second.eEtat == enSUIVI::ADonner) return false;
    // Somebody may have gone on with it before he could hear of it: then it stays, and comes back here.
    if (bFichierExiste(sCopie) && !bAUnAutre(st.sChemin) && sSomme(sCopie) == st.sSomme &&
        !bNoteHistorique(
            st.sNouveau.bEstVide() ? SUPPRESSION : RENOMMAGE, {&st.sChemin, 1}, {},
            [&] { return bSupprimeFichierForce(sCopie, nullptr) != 0; }, st.sNouveau))
        return false;
    Libere(st.sChemin);
    return true;
}

// ---- Handing in -----------------------------------------------------------------------------------------------------

// A picture may have been replaced by another one of its name, which isn't read-only.
std::vector<CXYString> CDepotSources::tabGetExtraits() const
{
    std::vector<CXYString> tab;
    for (const auto& [s, st] : tabLitSuivis())
        if (st.eEtat != enSUIVI::Parti && bFichierExiste(st.sChemin) && !bProtege(st.sChemin) &&
            (st.eEtat != enSUIVI::Recu || sSomme(st.sChemin) != st.sSomme))
            tab.push_back(st.sChemin);
    return tab;
}

CDepotSources::enRETOUR CDepotSources::eRend(const CXYString& sChemin, const CXYString& sCommentaire) const
{
    if (!bJoignable() || bAUnAutre(sChemin)) return enRETOUR::Echec;
    CSuivis tabSuivis = tabLitSuivis();
    auto it = tabSuivis.find(sCle(sChemin));
    if (it == tabSuivis.end() || it->second.eEtat != enSUIVI::Extrait) {
        if (!bPublie(sChemin))
            return bNomPris(sChemin) || bPerime(sChemin) ? enRETOUR::ChangeParAutre : enRETOUR::Echec;
        tabSuivis = tabLitSuivis();
        it = tabSuivis.find(sCle(sChemin));
        if (it == tabSuivis.end()) return enRETOUR::Echec;
    }
    const std::u16string sIci = sSomme(sChemin), sActuelle = sSomme(sDansDepot(sChemin));
    const bool bAbsent = !bFichierExiste(sDansDepot(sChemin));
    if (bAbsent ? bRenomme(sChemin) : sActuelle != it->second.sSomme && sActuelle != sIci)
        return enRETOUR::ChangeParAutre;
    const bool bChange = bAbsent || sIci != sActuelle;
    if (bChange ? !bNoteHistorique(MODIFICATION, {&sChemin, 1}, sCommentaire, [&] { return bDonne(sChemin); })
                : !bProtege(sChemin, true))
        return enRETOUR::Echec;
    bNote({&sChemin, 1}, enSUIVI::Recu);
    Libere(sChemin);
    AnnonceDeparts(); // of the former name, too
    return enRETOUR::Rendu;
}

// The user goes on with it, and what he has is the version that others change next. It is reserved first: two may give
// new files of one name.
bool CDepotSources::bPublie(const CXYString& sChemin) const
{
    const CXYString sCopie = sDansDepot(sChemin);
    const auto pSuivis = pGetSuivis();
    const auto it = pSuivis->find(sCle(sChemin));
    // Some programs write over what is read-only.
    if (it != pSuivis->end() && it->second.eEtat != enSUIVI::Parti && bProtege(sChemin) &&
        sSomme(sChemin) != it->second.sSomme)
        bProtege(sChemin, false);
    if (sCopie.bEstVide() || dwGetEtat(sChemin) == DANS_BASE) return false;
    const bool bNouveau = !bFichierExiste(sCopie),
               bExtraitIci = it != pSuivis->end() && it->second.eEtat == enSUIVI::Extrait;
    if (!bNouveau && bExtraitIci && it->second.sSomme == sSomme(sChemin)) return true; // others have it like that
    if (!bNomPris(sChemin) && !bPerime(sChemin) && bReserve(sChemin)) {
        if (bNoteHistorique(bNouveau ? AJOUT : MODIFICATION, {&sChemin, 1}, {}, [&] { return bDonne(sChemin); }) &&
            bProtege(sChemin, false) && bNote({&sChemin, 1}, enSUIVI::Extrait))
            return true;
        bProtege(sChemin, false);
        if (bNouveau) Libere(sChemin);
    }
    // Changed here while somebody else has it, or made anew before anybody could hear that it had gone.
    if (it != pSuivis->end() && (it->second.eEtat == enSUIVI::Recu || it->second.eEtat == enSUIVI::Parti)) {
        CSuivis tabSuivis = *pSuivis;
        tabSuivis[it->first].eEtat = enSUIVI::Extrait;
        bEcritSuivis(*pSuivis, tabSuivis);
    } else if (!bExtraitIci)
        bNote({&sChemin, 1}, enSUIVI::ADonner);
    return false;
}

bool CDepotSources::bDonne(const CXYString& sChemin) const
{
    const CXYString sCopie = sDansDepot(sChemin);
    if (sCopie.bEstVide() || !bJoignable() || !bCopieEntiere(sCopie, sChemin)) return false;
    PrendCapitales(sCopie, sNomSurDisque(sChemin));
    return bProtege(sChemin, true);
}

bool CDepotSources::bRepertoireDansBase(const CXYString& sRepertoire) const
{
    const CXYString sCopie = sDansDepot(sRepertoire);
    return !sCopie.bEstVide() && bRepertoireExiste(sCopie);
}

// Additions come first: they may fail, and nothing is lost then.
bool CDepotSources::bValide(std::span<const CXYString> tabAjouts, std::span<const CXYString> tabFichiers,
                            std::span<const CXYString> tabRepertoires, const CXYString& sCommentaire) const
{
    const auto fDonneTous = [&] {
        const auto it = std::ranges::find_if_not(tabAjouts, [&](const CXYString& s) { return bDonne(s); });
        if (it == tabAjouts.end()) return true;
        for (const CXYString& s : std::span(tabAjouts.begin(), it)) {
            bSupprimeFichier(sDansDepot(s), nullptr);
            bProtege(s, false);
        }
        return false;
    };
    if (!bNoteHistorique(AJOUT, tabAjouts, sCommentaire, fDonneTous)) return false;
    bool bFait = tabAjouts.empty() || bNote(tabAjouts, enSUIVI::Recu);

    std::vector<CXYString> tabPartis;
    for (const CXYString& s : tabFichiers)
        if (const CXYString sCopie = sDansDepot(s); !sCopie.bEstVide() && bFichierExiste(sCopie))
            tabPartis.push_back(s);
    for (const CXYString& s : tabRepertoires)
        if (bRepertoireDansBase(s))
            PourChaqueFichier(sDansDepot(s).sGetChaine(),
                              [&](const CXYString& sChemin) { tabPartis.push_back(sChemin); });
    if (!bNoteHistorique(SUPPRESSION, tabPartis, sCommentaire, [] { return true; })) return false;
    for (const CXYString& s : tabPartis) {
        bFait &= bSupprimeFichierForce(sDansDepot(s), nullptr) != 0;
        Libere(s);
    }
    for (const CXYString& s : tabRepertoires)
        if (bRepertoireDansBase(s)) bFait &= bSupprimeArborescenceForce(sDansDepot(s)) != 0;
    return bFait;
}

// ---- The history ----------------------------------------------------------------------------------------------------

// Who may only read there can lock it, too: he isn't waited for again and again.
bool CDepotSources::bVerrouille(CDiskFile& clHistorique) const
{
    using namespace std::chrono;
    constexpr UINT TEXTE_DEPOTTENU = 466;
    constexpr ULONGLONG OCTETS = 2; // as an exclusive lock of the whole has them
    const CXYString sHistorique = sFichierDe(m_sDepot.c_str(), HISTORIQUE);
    if (!clHistorique.nOuvre(sHistorique, GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_ALWAYS,
                             0))
        return false;
    const auto tFin = steady_clock::now() + (m_bTenu ? 0s : 5s);
    bool bPris = false;
    while (!(bPris = clHistorique.bVerrouille(0, OCTETS)) && steady_clock::now() < tFin)
        std::this_thread::sleep_for(5ms);
    if (!std::exchange(m_bTenu, !bPris) && !bPris)
        AfxMessageBox(sTexteHote(TEXTE_DEPOTTENU, sHistorique).c_str(), MB_OK | MB_ICONEXCLAMATION);
    return bPris;
}

// Comes first: what isn't told here would never reach the others.
bool CDepotSources::bNoteHistorique(const char16_t* pszQuoi, std::span<const CXYString> tab,
                                    const CXYString& sCommentaire, const std::function<bool()>& fFait,
                                    const CXYString& sNouveau) const
{
    if (tab.empty()) return true;
    const auto sPlace = [&](const CXYString& sChemin) {
        std::u16string s = sDansProjet(sChemin);
        std::ranges::replace(s, u'\\', u'/');
        return s;
    };
    std::vector<CLigneTableau> tabLignes;
    for (const CXYString& s : tab)
        tabLignes.push_back(
            {pszQuoi, sPlace(s), sCommentaire.sGetChaine(), sNouveau.bEstVide() ? std::u16string() : sPlace(sNouveau)});
    return bNoteLignes(std::move(tabLignes), fFait);
}

void CDepotSources::NoteRenommageAnalyse(const CXYString& sAncien, const CXYString& sNouveau) const
{
    AnnonceRenommages({{ANALYSE, sAncien.sGetChaine(), {}, sNouveau.sGetChaine()}});
}

void CDepotSources::AnnonceRenommages(const std::vector<CLigneTableau>& tabNouveaux) const
{
    const CXYString sAttente = sFichierDe(m_sProjet, RENOMMAGES);
    std::vector<CLigneTableau> tab;
    bLitTableau(sAttente, tab);
    std::ranges::copy(tabNouveaux, std::back_inserter(tab));
    if (tab.empty()) return;
    if (bJoignable() && bNoteLignes(tab, [] { return true; }))
        bSupprimeFichier(sAttente, nullptr);
    else if (!tabNouveaux.empty())
        bEcritTableau(sAttente, tab, nullptr);
}

// Each line gets the time, and who it was. Several may write at once.
bool CDepotSources::bNoteLignes(std::vector<CLigneTableau> tabLignes, const std::function<bool()>& fFait) const
{
    char szDate[32] = {};
    const std::time_t nMaintenant = std::time(nullptr);
    std::strftime(szDate, sizeof szDate, "%Y-%m-%d %H:%M:%S", std::localtime(&nMaintenant));
    for (CLigneTableau& st : tabLignes) {
        st.emplace(st.begin(), szDate, szDate + std::strlen(szDate));
        std::ranges::copy(tabGetQui(m_sProjet), std::back_inserter(st));
    }
    const std::string sTexte = sTexteTableau(tabLignes);
    CDiskFile clFichier;
    if (!bRepertoireExiste(m_sDepot.c_str()) || !bVerrouille(clFichier)) return false;
    const LONGLONG llFin = clFichier.nVaALaFin();
    const bool bEcrit = llFin >= 0 && clFichier.nEcrit(sTexte.data(), static_cast<DWORD>(sTexte.size())) && fFait();
    if (!bEcrit && llFin >= 0) clFichier.nFixeFin(llFin, 0); // no half line, and nothing that wasn't done
    clFichier.nVerrouilleEx(FALSE, TRUE);
    return bEcrit;
}

CDepotSources::CHistorique CDepotSources::tabLitHistorique() const
{
    std::vector<CLigneTableau> tabLignes;
    CHistorique tabDerniers;
    bLitTableau(sFichierDe(m_sDepot.c_str(), HISTORIQUE), tabLignes);
    const CLigneTableau tabQui = tabGetQui(m_sProjet);
    for (CLigneTableau& tab : tabLignes) {
        tab.resize(std::max<std::size_t>(tab.size(), 6));
        const CXYString sChemin = tab[1] == ANALYSE ? CXYString() : sFichierDedans(m_sProjet, tab[2]);
        if (!sChemin.bEstVide())
            tabDerniers[sCle(sChemin)] = {tab[1] == SUPPRESSION || tab[1] == RENOMMAGE,
                                          sFichierDedans(m_sProjet, tab[4]), tab[5],
                                          std::ranges::equal(std::span(tab).subspan(5), tabQui)};
    }
    return tabDerniers;
}

void CDepotSources::LitRenommages(stNOUVEAUTES& st) const
{
    std::vector<CLigneTableau> tabSuivis;
    std::string sHistorique;
    if (!bLitTableau(sFichierDe(m_sProjet, SUIVIS), tabSuivis) || tabSuivis.empty() || tabSuivis[0].size() <= VUE ||
        bRevenuEnArriere() || !bLitFichierEntier(sFichierDe(m_sDepot.c_str(), HISTORIQUE), sHistorique, TAILLE_TABLEAU))
        return;
    const CLigneTableau tabQui = tabGetQui(m_sProjet);
    const auto nVue = std::min<std::size_t>(nNombreChamp(tabSuivis[0][VUE]), sHistorique.size());
    for (const CLigneTableau& tab : tabAnalyseTableau(std::string_view(sHistorique).substr(nVue)))
        if (tab.size() > 5 && tab[1] == RENOMMAGE)
            st.tabRenommes.push_back({sFichierDedans(m_sProjet, tab[2]), sFichierDedans(m_sProjet, tab[4]),
                                      std::ranges::equal(std::span(tab).subspan(5), tabQui)});
        else if (tab.size() > 5 && tab[1] == ANALYSE)
            st.tabRenommesAnalyse.emplace_back(tab[2].c_str(), tab[4].c_str());
}

// A file may have changed its name several times.
CXYString CDepotSources::sGetPlace(const CXYString& sChemin, const CHistorique& tab) const
{
    CXYString s = sChemin;
    for (std::size_t n = tab.size(); n && !s.bEstVide() && !bFichierExiste(sDansDepot(s)); --n) {
        const auto it = tab.find(sCle(s));
        s = it == tab.end() || !it->second.bParti ? CXYString() : it->second.sNouveau;
    }
    return s;
}

CDepotSources::stDERNIER CDepotSources::stGetDernier(const CXYString& sChemin) const
{
    const CHistorique tab = tabLitHistorique();
    const auto it = tab.find(sCle(sChemin));
    if (it == tab.end()) return {};
    const bool bParti = it->second.bParti && !bFichierExiste(sDansDepot(sChemin));
    return {bParti, bParti ? sGetPlace(sChemin, tab) : CXYString(), it->second.sQui, it->second.bSien};
}

bool CDepotSources::bRenomme(const CXYString& sChemin) const { return !stGetDernier(sChemin).sNouveau.bEstVide(); }

// ---- Two versions of one file ---------------------------------------------------------------------------------------

bool bMetDeCote(const CXYString& sProjet, const CXYString& sFichier)
{
    const CXYString sDossier = sFichierDe(sProjet, DOSSIER_CONFLITS);
    CCheminLong clNom(sFichier);
    clNom.GardeNomSansExtension();
    CXYString sCible = sFichierDe(sDossier, pGetNomFichier(sFichier));
    for (int i = 2; bFichierExiste(sCible); ++i)
        sCible = sFichierDe(sDossier, sChaineFormatee(u"%s (%d)%s", clNom.pszGetTexte(), i, pGetExtension(sFichier)));
    return bCopieEntiere(sCible, sFichier);
}

bool CDepotSources::bReprend(const CXYString& sChemin) const
{
    const bool bLa = bContient(sChemin); // else it goes with the next news
    if (!bJoignable() || (!bLa && !bRenomme(sChemin)) ||
        (sSomme(sChemin) != sSomme(sDansDepot(sChemin)) &&
         !(bMetDeCote(m_sProjet, sChemin) && (!bLa || bPrend(sChemin)))))
        return false;
    bProtege(sChemin, true);
    Libere(sChemin);
    return bNote({&sChemin, 1}, enSUIVI::Recu);
}

bool CDepotSources::bImpose(const CXYString& sChemin) const
{
    const bool bLa = bContient(sChemin);
    return bReserve(sChemin) && (!bLa || bMetDeCote(m_sProjet, sDansDepot(sChemin))) &&
           bNote({&sChemin, 1}, bLa ? enSUIVI::Extrait : enSUIVI::ADonner);
}

bool CDepotSources::bCedeA(const CXYString& sAncien, const CXYString& sNouveau) const
{
    const auto pSuivis = pGetSuivis();
    const auto it = pSuivis->find(sCle(sAncien));
    if (it != pSuivis->end() && it->second.sSomme == sSomme(sAncien)) {
        bSupprimeFichierForce(sAncien, nullptr);
        return false;
    }
    return bImpose(sNouveau) && bSupprimeFichierForce(sNouveau, nullptr);
}

// ---- Tables in which everybody writes -------------------------------------------------------------------------------

std::vector<CXYString> CDepotSources::ReunitTables() const
{
    std::vector<CXYString> tab;
    for (const char16_t* psz : TABLESCOMMUNES)
        if (bReunitTable(psz)) tab.push_back(sFichierDe(m_sProjet, psz));
    return tab;
}

bool CDepotSources::bReunitReglages() const { return bReunitTable(NOM_TABLEPROJET); }

namespace {
// Two values of one setting: a project has several languages, sources and configurations, and a template for phones.
bool bMemeReglage(const CLigneTableau& a, const CLigneTableau& b)
{
    constexpr std::u16string_view PLUSIEURS[] = {u"langue", u"source", u"configuration"};
    const std::size_t nNom = std::ranges::count(PLUSIEURS, a[0]) ? 1 : a[0] == u"gabarit" ? 2 : 0;
    const auto sNom = [&](const CLigneTableau& st) { return nNom < st.size() ? st[nNom] : std::u16string(); };
    return a[0] == b[0] && sNom(a) == sNom(b);
}
} // namespace

// Lines that came or went here since the project last saw the others' do so there. Who changed the same line finds
// both; of a setting, the last change counts. The project's own table keeps what isn't for all.
bool CDepotSources::bReunitTable(const char16_t* pszNom) const
{
    const bool bReglages = std::u16string_view(pszNom) == NOM_TABLEPROJET;
    const auto bSienne = [&](const CLigneTableau& st) {
        return bReglages && !std::ranges::count(REGLAGESCOMMUNS, st[0]);
    };
    const char16_t* pszCommune = bReglages ? REGLAGES : pszNom;
    const CXYString sIci = sFichierDe(m_sProjet, pszNom), sCommune = sFichierDe(m_sDepot.c_str(), pszCommune),
                    sVue = sFichierDe(m_sProjet, (std::u16string(DEJAVUE) + pszCommune).c_str());
    if (!bJoignable() || (!bFichierExiste(sIci) && !bFichierExiste(sCommune))) return false;
    CDiskFile clVerrou; // two may do so at once
    if (!bVerrouille(clVerrou)) return false;
    std::vector<CLigneTableau> tabIci, tabCommune, tabVue;
    const bool bIci = bLitTableau(sIci, tabIci), bCommune = bLitTableau(sCommune, tabCommune);
    if (!bCommune && bFichierExiste(sCommune)) return false;
    if (bIci && bCommune) bLitTableau(sVue, tabVue); // of a table that is missing, nobody took the lines out
    const auto itPourTous = std::stable_partition(tabIci.begin(), tabIci.end(), bSienne);
    std::vector<CLigneTableau> tabSiennes(tabIci.begin(), itPourTous);
    tabIci.erase(tabIci.begin(), itPourTous);
    const std::set<CLigneTableau> tabPresentes(tabIci.begin(), tabIci.end()), tabConnues(tabVue.begin(), tabVue.end());
    std::vector<CLigneTableau> tab = tabCommune;
    // The line of a setting that was changed keeps its place: the first configuration is the one that is proposed.
    const auto itMeme = [&](std::vector<CLigneTableau>& tabOu, const CLigneTableau& st) {
        return std::ranges::find_if(tabOu, [&](const CLigneTableau& stAutre) { return bMemeReglage(st, stAutre); });
    };
    std::erase_if(tab, [&](const CLigneTableau& st) {
        return tabConnues.contains(st) && !tabPresentes.contains(st) &&
               !(bReglages && itMeme(tabIci, st) != tabIci.end());
    });
    for (const CLigneTableau& st : tabIci) {
        if (tabConnues.contains(st) || std::ranges::count(tabCommune, st)) continue;
        if (const auto it = bReglages ? itMeme(tab, st) : tab.end(); it != tab.end())
            *it = st;
        else
            tab.push_back(st);
    }
    if (tab != tabCommune && !bEcritTableau(sCommune, tab, nullptr)) return false;
    std::ranges::copy(tab, std::back_inserter(tabSiennes));
    if (tab != tabIci && !bEcritTableau(sIci, tabSiennes, nullptr)) return false;
    if (tab != tabVue) bEcritTableau(sVue, tab, nullptr);
    return tab != tabIci;
}
