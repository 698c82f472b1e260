/*
 * Keeps at most one project open for the host and answers questions about it: folders, platforms,
 * masks, style sheet, settings and the source control state of its files. Opening and closing go
 * through bOuvreProjet and FermeProjet, which also remember the folder and broadcast the events.
 * The source control methods ask pGetDepot() first and give a neutral answer when there is no
 * repository; refusals get their text from bRefuseDepot. Saves are bracketed by
 * DebutEnregistrement and FinEnregistrement, which may be nested.
 */
#include "platform/host/environment.h"

#include "base/buffers/buffer_variants.h"
#include "base/values/variant_value.h"
#include "base/files/paths.h"
#include "base/errors/error_records.h"
#include "base/files/replacement_file.h"
#include "base/files/streams.h"
#include "base/host/host_services.h"
#include "platform/host/files_return.h"
#include "platform/host/notifications.h"
#include "platform/host/platform_selector.h"
#include "platform/host/settings.h"
#include "platform/host/texts.h"
#include "platform/mfc/core.h"
#include "platform/mfc/doc.h"
#include "platform/windows/kernel.h"

#include <algorithm>

namespace {
constexpr const char16_t* s_pszPROJET = u"Project";
} // namespace

CEnvironnementHote::CEnvironnementHote(CReglagesHote& clReglages, CNotificationsHote& clNotifications)
    : m_clReglages(clReglages), m_clNotifications(clNotifications)
{
}

bool CEnvironnementHote::bOuvreProjet(const CXYString& sRepertoire, CXError& clErreur)
{
    // The new project is opened before the old one is closed, so a failure leaves the current
    // project, its events and its remembered folder as they were.
    const CTReference<CProjetHote> clProjet = clCreeCompte<CProjetHote>(m_clNotifications, sRepertoire);
    if (!clProjet->bOuvre(clErreur)) return false;
    FermeProjet();
    m_clProjet = clProjet;
    m_clProjet->PrendNouveautes();
    // Has to come after FermeProjet, which empties this same setting.
    m_clReglages.FixeRepertoire(s_pszPROJET, sRepertoire.sGetChaine());
    m_clNotifications.DiffuseEvenement({.ullCode = EVENEMENT_PROJETOUVERT});
    m_clNotifications.DiffuseEvenement({.dwSousCode = EVENEMENTPROJET_RECHARGE, .nClasse = CLASSE_PROJET});
    return true;
}

void CEnvironnementHote::FermeProjet()
{
    if (!m_clProjet) return;
    // Both events go out while m_clProjet is still set, so whoever receives them can still ask
    // about the project that is closing.
    m_clNotifications.DiffuseEvenement({.ullCode = EVENEMENT_PROJETFERME});
    m_clNotifications.DiffuseEvenement({.dwSousCode = EVENEMENTPROJET_FERME, .nClasse = CLASSE_PROJET});
    m_clProjet->Ferme();
    m_clProjet = nullptr;
    m_nLangueCourante = 0;
    m_clReglages.FixeRepertoire(s_pszPROJET, {});
}

IProjetHote* CEnvironnementHote::pGetProjetDuRepertoire(const CXYString& sRepertoire)
{
    // The pointer is borrowed from the open project. With a project in C:\P and a component in
    // C:\P\Lib, a folder under C:\P\Lib gives the component, although it lies in the project's
    // folder too.
    if (!m_clProjet) return nullptr;
    for (IProjetHote* pclComposant : m_clProjet->tabGetComposants()) // one may lie in the project's own folder
        if (bCheminDansRepertoire(pclComposant->sGetRepertoire(), sRepertoire)) return pclComposant;
    return bCheminDansRepertoire(m_clProjet->sGetRepertoire(), sRepertoire) ? m_clProjet.pclGet() : nullptr;
}

bool CEnvironnementHote::bModeInterne() const { return m_clReglages.nLitEntier(u"ModeInterne", 0) != 0; }

CXYString CEnvironnementHote::sGetRepertoireProgrammes()
{
    char16_t szChemin[nTAILLE_CHEMIN] = {};
    GetModuleFileNameW(nullptr, szChemin, nTAILLE_CHEMIN);
    CCheminLong clChemin(szChemin);
    clChemin.GardeRepertoire();
    clChemin.RetireSeparateurFinal();
    return CXYString(clChemin.pszGetTexte());
}

// A save may record the element's new name and file: the project's table is written once, at the end.
// A person chooses where new files go.
bool CEnvironnementHote::bNommageSansQuestion()
{
    // True without an application or under a script, since nobody could answer the question then.
    IApplicationHote* pclHote = pGetApplicationHote();
    return !pclHote || pclHote->bSousAutomate();
}

void CEnvironnementHote::DebutEnregistrement()
{
    // Only the outermost call starts the modifications. The count rises even without a project, so
    // that the matching end stays balanced; a project opened inside such a save isn't picked up by
    // the nested calls.
    if (m_nEnregistrements++ > 0 || !m_clProjet) return;
    // A reference of its own: if the project is closed or replaced during the save,
    // FinEnregistrement still ends the modifications on the one that began them.
    m_clEnregistre = m_clProjet;
    m_clEnregistre->DebutModifications();
}

void CEnvironnementHote::FinEnregistrement()
{
    // An end without a beginning is ignored instead of taking the count below zero. With two
    // nested saves the count goes 2, 1, 0 and only the last step writes.
    if (m_nEnregistrements == 0 || --m_nEnregistrements > 0 || !m_clEnregistre) return;
    m_clEnregistre->FinModifications();
    m_clEnregistre = nullptr;
}

// Of the edition, whatever project is open.
CTReference<IPlateforme> CEnvironnementHote::pGetPlateformeDefaut()
{
    constexpr int PRODUIT_MOBILE = 6;
    IApplicationHote* pclHote = pGetApplicationHote();
    // Without an application the product is unknown and the default is asked for as for a product
    // that isn't mobile.
    return m_clCatalogue.pGetDefaut(pclHote && pclHote->nGetCodeProduit() == PRODUIT_MOBILE);
}

CTReference<IPlateforme> CEnvironnementHote::pGetPlateforme(ULONGLONG nIdentifiant)
{
    return m_clCatalogue.pGetParIdentifiant(nIdentifiant);
}

std::unique_ptr<ISelecteurPlateforme> CEnvironnementHote::pCreeSelecteurPlateforme()
{
    return std::make_unique<CSelecteurPlateforme>(m_clCatalogue);
}

stGENERATION CEnvironnementHote::stGetGeneration(int nCode)
{
    const auto& [sNom, wFamille] = stGetGenerationHote(nCode);
    return {sNom.c_str(), wFamille};
}

CXYString CEnvironnementHote::sGetFeuilleStyle() { return m_clProjet ? m_clProjet->sGetFeuilleStyle() : CXYString(); }

// Without an open project the path is dropped silently, and sGetFeuilleStyle gives an empty one.
void CEnvironnementHote::FixeFeuilleStyle(const CXYString& sChemin)
{
    if (m_clProjet) m_clProjet->FixeFeuilleStyle(sChemin);
}

CXYString CEnvironnementHote::sGetGabaritProjet() { return m_clProjet ? m_clProjet->sGetGabarit() : CXYString(); }

void CEnvironnementHote::FixeGabaritProjet(const CXYString& sGabarit)
{
    if (m_clProjet) m_clProjet->FixeGabarit(sGabarit);
}

// ---- Source control -------------------------------------------------------------------------------------------------

DWORD CEnvironnementHote::dwGetEtatSource(const CXYString& sChemin)
{
    return pGetDepot() ? pGetDepot()->dwGetEtat(sChemin) : ETATSOURCE_NONGERE;
}

namespace {
// RendFichiersExtraits uses texts 434 and 435 as well, under constants of its own: renumber them
// in both places.
constexpr UINT TEXTE_CHANGE = 434, TEXTE_ECHECRETOUR = 435, TEXTE_DETENU = 436, TEXTE_ECHECEXTRACTION = 437,
               TEXTE_ETATEXTRAIT = 438, TEXTE_ETATAUTRE = 439, TEXTE_ETATBASE = 441, TEXTE_ECHECPARTAGE = 442;
} // namespace

// Needs a repository, which it doesn't test. It fills the error and gives false in every case, so
// that callers can end a condition with it. When somebody else has the file, TEXTE_DETENU replaces
// the text that the caller chose: a failed return asked for with 435 is then reported with 436.
bool CEnvironnementHote::bRefuseDepot(const CXYString& sChemin, UINT nIdTexte, CXError& clErreur) const
{
    const bool bAutre = pGetDepot()->bAUnAutre(sChemin);
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(sTexteHote(bAutre ? TEXTE_DETENU : nIdTexte, pGetNomFichier(sChemin),
                                           pGetDepot()->sGetDetenteur(sChemin).sGetChaine())
                                    .c_str());
    return false;
}

// Files are checked out when they are first changed.
bool CEnvironnementHote::bAutoriseModification(std::span<const CXYString> tabChemins, DWORD, bool& bRecharge)
{
    // Set first, because the early returns below leave it as it is.
    bRecharge = false;
    const CDepotSources* pclDepot = pGetDepot();
    if (!pclDepot) return true;
    // What was checked out before may be open with changes that nobody saved: only the others are read again.
    std::vector<CXYString> tabPris(tabChemins.begin(), tabChemins.end());
    // The states have to be read before bExtrait, which changes them; afterwards the files taken
    // just now would look like those that were checked out before.
    std::erase_if(tabPris, [&](const CXYString& s) { return pclDepot->dwGetEtat(s) != 0; });
    if (!pclDepot->bExtrait(tabChemins)) {
        // One message stands for the whole list: it names the first file that somebody else has,
        // or the first of the list when there is none.
        const auto it = std::ranges::find_if(tabChemins, [&](const CXYString& s) { return pclDepot->bAUnAutre(s); });
        _CXErrorModule355 clErreur;
        bRefuseDepot(it == tabChemins.end() ? tabChemins.front() : *it, TEXTE_ECHECEXTRACTION, clErreur);
        if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
        return false;
    }
    bRecharge = bRelitDocuments(tabPris);
    return true;
}

bool CEnvironnementHote::bPeutModifier(const CXYString& sChemin, bool& bArret)
{
    return bAutoriseModification({&sChemin, 1}, 0, bArret);
}

// With a repository, a file is protected because nobody has checked it out: that is what the user has to know.
bool CEnvironnementHote::bAfficheRefus(const CXError& clErreur)
{
    // False means that nothing was shown, for want of a repository or of an application, and the
    // caller still has to deal with the refusal.
    IApplicationHote* pclHote = pGetDepot() ? pGetApplicationHote() : nullptr;
    if (pclHote) pclHote->AfficheErreur(clErreur);
    return pclHote != nullptr;
}

bool CEnvironnementHote::bExtrait(const CXYString& sChemin, CXYString& sCopie, CXError& clErreur)
{
    // There is no separate copy to work on: the file itself is given, even when the checkout
    // fails.
    sCopie = sChemin;
    // Without a repository the result is false and clErreur stays untouched; a failed checkout
    // gives false with the error filled.
    return pGetDepot() && (pGetDepot()->bExtrait({&sChemin, 1}) || bRefuseDepot(sChemin, TEXTE_ECHECEXTRACTION, clErreur));
}

bool CEnvironnementHote::bReintegre(const CXYString& sChemin, const CXYString&, CXError& clErreur)
{
    using enum CDepotSources::enRETOUR;
    // False with an untouched error means that there is no repository, not that the return was
    // refused.
    if (!pGetDepot()) return false;
    const auto eRetour = pGetDepot()->eRend(sChemin, {});
    return eRetour == Rendu ||
           bRefuseDepot(sChemin, eRetour == ChangeParAutre ? TEXTE_CHANGE : TEXTE_ECHECRETOUR, clErreur);
}

bool CEnvironnementHote::bExtraitAuChangement(const CXYString& sChemin)
{
    return pGetDepot() && !pGetDepot()->bAUnAutre(sChemin);
}

CXYString CEnvironnementHote::sGetTexteEtat(const CXYString& sChemin)
{
    const DWORD dwEtat = dwGetEtatSource(sChemin);
    // This also covers a missing repository, for which dwGetEtatSource gives the same state; the
    // next line may therefore use pGetDepot() untested.
    if (dwEtat == ETATSOURCE_NONGERE) return {};
    if (pGetDepot()->bAUnAutre(sChemin)) return sTexteHote(TEXTE_ETATAUTRE, sGetDetenteur(sChemin).sGetChaine()).c_str();
    return sTexteHote(dwEtat & ETATSOURCE_EXTRAIT ? TEXTE_ETATEXTRAIT : TEXTE_ETATBASE).c_str();
}

CXYString CEnvironnementHote::sGetDetenteur(const CXYString& sChemin)
{
    return pGetDepot() ? pGetDepot()->sGetDetenteur(sChemin) : CXYString();
}

// The truth value becomes 1 or 0, and 0 also stands for no repository.
int CEnvironnementHote::nOuverture(const CXYString& sChemin) { return pGetDepot() && pGetDepot()->bMetAJour(sChemin); }

bool CEnvironnementHote::bVersionPlusRecente(const CXYString& sChemin)
{
    return pGetDepot() && pGetDepot()->bPerime(sChemin);
}

void CEnvironnementHote::Ajoute(const CXYString& sChemin)
{
    // Files outside the project's folder are passed over without a message. m_clProjet is used
    // untested after pGetDepot(), so a repository must exist only while a project is open.
    if (!pGetDepot() || !bCheminDansRepertoire(m_clProjet->sGetRepertoire(), sChemin) || pGetDepot()->bPublie(sChemin))
        return;
    _CXErrorModule355 clErreur;
    bRefuseDepot(sChemin, TEXTE_ECHECPARTAGE, clErreur);
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
}

CXYString CEnvironnementHote::sGetRepertoirePartage()
{
    return pGetDepot() ? pGetDepot()->sGetRepertoire().c_str() : u"";
}

CXYString CEnvironnementHote::sGetRepertoireReference()
{
    return m_clProjet ? m_clProjet->sGetRepertoire() : CXYString();
}

// What is checked in already is everybody's as it is.
bool CEnvironnementHote::bPartage(const CXYString& sNom, CXError& clErreur)
{
    const CXYString sChemin = pGetDepot() ? m_clProjet->sGetCheminElement(sNom) : CXYString();
    // No repository, or no path for this element: false, with clErreur left as it was.
    if (sChemin.bEstVide()) return false;
    // A state of 0 leaves nothing to hand over and counts as success; any other state needs
    // bPublie to succeed.
    if (dwGetEtatSource(sChemin) == 0 || pGetDepot()->bPublie(sChemin)) return true;
    return bRefuseDepot(sChemin, pGetDepot()->bPerime(sChemin) ? TEXTE_CHANGE : TEXTE_ECHECPARTAGE, clErreur);
}

bool CEnvironnementHote::bRepertoireDansBase(const CXYString& sRepertoire)
{
    return pGetDepot() && pGetDepot()->bRepertoireDansBase(sRepertoire);
}

bool CEnvironnementHote::bValideModifications(std::span<const CXYString> tabAjouts,
                                              std::span<const CXYString> tabFichiers,
                                              std::span<const CXYString> tabRepertoires, DWORD,
                                              const CXYString& sCommentaire)
{
    return pGetDepot() && pGetDepot()->bValide(tabAjouts, tabFichiers, tabRepertoires, sCommentaire);
}

IXStream* CServiceFichier::pCreeFlux() { return new CDiskFile; }

// Projects have no masks of their own: each language has its usual ones.
std::optional<stMASQUESLANGUE> CEnvironnementHote::stGetMasquesLangue(int nLangue)
{
    constexpr int FRANCAIS = 1, ANGLAIS = 2, AMERICAIN = 4;
    const std::u16string sDuree = u"+2J j HH:MM:SS";
    // No value at all without a project, whereas a language that isn't handled below gets a value
    // whose masks are empty.
    if (!m_clProjet) return {};
    if (nLangue == FRANCAIS)
        return stMASQUESLANGUE{
            u"999 999 999,99", u"999 999 999,99 $", sDuree, {u"JJ/MM/AAAA", u"JJ.MM.AA"}, {u"HH:MM"}};
    // The mask letters stay the French ones, J for the day and A for the year. The two variants
    // differ only in the first date: JJ/MM/AAAA for ANGLAIS, MM/JJ/AAAA for AMERICAIN.
    if (nLangue == ANGLAIS || nLangue == AMERICAIN)
        return stMASQUESLANGUE{u"999,999,999.99",
                               u"$999,999,999.99",
                               sDuree,
                               {nLangue == ANGLAIS ? u"JJ/MM/AAAA" : u"MM/JJ/AAAA", u"AAAA-MM-JJ"},
                               {u"HH:MM AM"}};
    return stMASQUESLANGUE{};
}

// ---- Automatic features: a file beside the project's table ----------------------------------------------------------

namespace {
CXYString sFichierFonctionnalites(IProjetHote& clProjet)
{
    return sChaineFormatee(u"%s\\fonctionnalites.dat", clProjet.sGetRepertoire());
}
} // namespace

CAny CEnvironnementHote::clGetReglagesProjet()
{
    // 1,048,576 bytes. No project, no file, an unsuitable size and a failed read all give the same
    // empty value.
    constexpr LONGLONG TAILLE_MAXI = 1 << 20;
    CAny clReglages;
    CDiskFile clFichier;
    if (!m_clProjet || !clFichier.nOuvre(sFichierFonctionnalites(*m_clProjet), GENERIC_READ,
                                         FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING, 0))
        return clReglages;
    const LONGLONG llTaille = clFichier.nGetTaille();
    // The limit also keeps the size within the DWORD and the int that it is converted to below.
    if (llTaille <= 0 || llTaille > TAILLE_MAXI) return clReglages;
    std::vector<BYTE> tab(static_cast<std::size_t>(llTaille));
    if (clFichier.nLit(tab.data(), static_cast<DWORD>(llTaille)))
        clReglages.FixeBuffer(tab.data(), static_cast<int>(llTaille));
    return clReglages;
}

bool CEnvironnementHote::bFixeReglagesProjet(std::span<const BYTE> tabReglages)
{
    CFichierRemplacant clFichier;
    // The order matters: bTermine, which completes the replacement, is reached only when every
    // step before it has succeeded.
    return m_clProjet && clFichier.bCree(sFichierFonctionnalites(*m_clProjet)) &&
           clFichier.pGetFlux()->nEcrit(tabReglages.data(), static_cast<DWORD>(tabReglages.size())) &&
           clFichier.bTermine(nullptr);
}

bool CEnvironnementHote::bTraduitChemin(CXYString& sFichier, const CXYString& sRepertoire, const CXYString& sDestination)
{
    // When a translation function is set, its answer is final and the rules below aren't tried.
    if (m_pfnTraduction) return m_pfnTraduction(sFichier, sRepertoire, sDestination);
    if (!bCheminDansRepertoire(sRepertoire, sFichier)) return false;
    char16_t szRelatif[nTAILLE_CHEMIN], szAbsolu[nTAILLE_CHEMIN];
    CCheminLong clDossier;
    clDossier.AffecteRepertoire(sDestination);
    // The path is made relative to the old folder and then absolute from the new one:
    // C:\A\img\x.png, moved from C:\A to D:\B, becomes D:\B\img\x.png. sFichier changes only when
    // both steps succeed.
    if (!bCheminRelatif(szRelatif, sFichier, sRepertoire, true) || !bCheminAbsolu(szAbsolu, szRelatif, clDossier))
        return false;
    sFichier = szAbsolu;
    return true;
}
