/*
 * Keeps the one open project and answers for it: opening and closing, consent to outside folders,
 * templates, masks, settings files and translated paths. A new project is read before the old one
 * is closed; then its outside folders and repository are settled, and only after that are
 * listeners told. Many getters go through m_clProjet and give an empty value while it is null.
 * Saves are bracketed by DebutEnregistrement and FinEnregistrement, which share a counter and so
 * must be paired.
 */
#include "platform/host/application/environment.h"

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "base/files/file_stamp.h"
#include "base/files/paths.h"
#include "base/files/streams.h"
#include "base/files/whole_files.h"
#include "base/host/host_services.h"
#include "base/values/variant_value.h"
#include "platform/host/application/application.h"
#include "platform/host/application/notifications.h"
#include "platform/host/application/settings.h"
#include "platform/host/application/texts.h"
#include "platform/host/project/platform_selector.h"
#include "platform/host/project/source_repository.h"
#include "platform/mfc/core.h"
#include "platform/mfc/doc.h"
#include "platform/windows/desk.h"
#include "platform/windows/kernel.h"

#include <algorithm>

namespace {
constexpr const char16_t* s_pszPROJET = u"Project";

// Windows allows '|' in no file name, so two different pairs can't give the same key. Project C:\P
// and folder D:\Q give C:\P|D:\Q: consent given to one project doesn't count for another.
std::u16string sCleLieu(CProjetHote& clProjet, const std::u16string& sLieu)
{
    return std::u16string(clProjet.sGetRepertoire().sGetChaine()) + u'|' + sLieu;
}
} // namespace

// Both are kept by reference and may be used once more by the destructor, through FermeProjet, so
// they must outlive this object.
CEnvironnementHote::CEnvironnementHote(CReglagesHote& clReglages, CNotificationsHote& clNotifications)
    : m_clReglages(clReglages), m_clNotifications(clNotifications)
{
}

bool CEnvironnementHote::bOuvreProjet(const CXYString& sRepertoire, CXError& clErreur)
{
    const CTReference<CProjetHote> clProjet = clCreeCompte<CProjetHote>(m_clNotifications, sRepertoire);
    // A project that can't be read leaves the one that is open untouched.
    if (!clProjet->bOuvre(clErreur)) return false;
    FermeProjet();
    m_clProjet = clProjet;
    OuvreLieux(*m_clProjet);
    if (!pGetDepot()) RendFichiersSansDepot(sRepertoire);
    // The project is read afresh, which closes the instance just stored. The recursion ends with
    // the pass in which bReunitReglages gives false, and only that pass goes on to the lines
    // below.
    if (pGetDepot() && pGetDepot()->bReunitReglages()) return bOuvreProjet(sRepertoire, clErreur); // with those of all
    m_clProjet->PrendNouveautes();
    m_clProjet->ChargePolices();
    m_clReglages.FixeRepertoire(s_pszPROJET, sRepertoire.sGetChaine());
    // Sent last, so that listeners find the project, its fonts and its settings folder in place.
    m_clNotifications.DiffuseEvenement({.ullCode = EVENEMENT_PROJETOUVERT});
    m_clNotifications.DiffuseEvenement({.dwSousCode = EVENEMENTPROJET_RECHARGE, .nClasse = CLASSE_PROJET});
    return true;
}

// With no place left to ask about, the places are opened at once. An early return opens and
// records nothing, so the question comes again next time.
void CEnvironnementHote::OuvreLieux(CProjetHote& clProjet)
{
    constexpr UINT TEXTE_LIEUX = 447, TEXTE_SANSLIEUX = 448;
    std::u16string sLieux;
    for (const std::u16string& s : clProjet.tabGetLieux(true))
        if (!bLieuPermis(clProjet, s)) sLieux += u'\n' + s;
    if (!sLieux.empty()) {
        auto* pclHote = dynamic_cast<CApplicationHote*>(AfxGetApp());
        const bool bConfine = pclHote && pclHote->clGetPilotage().bConfine(); // a script would answer for the user
        // bConfine is tested first: there, even a prepared answer doesn't count.
        if (bConfine || (bureau::bEnCours() && !bureau::bReponsePrete(bureau::enQUESTION::Message))) {
            if (pclHote) pclHote->clGetPilotage().Dit(sTexteHote(TEXTE_SANSLIEUX, sLieux.c_str()));
            return;
        }
        // "No" is the default button, so a hasty Enter refuses.
        if (AfxMessageBox(sTexteHote(TEXTE_LIEUX, sLieux.c_str()).c_str(),
                          MB_YESNO | MB_DEFBUTTON2 | MB_ICONQUESTION) != IDYES)
            return;
    }
    clProjet.OuvreLieux();
    RetientLieux(clProjet);
}

// Consent is the mere presence of the entry; the value read is dropped.
bool CEnvironnementHote::bLieuPermis(CProjetHote& clProjet, const std::u16string& sLieu) const
{
    CReglagesHote::CValeur clValeur;
    return m_clReglages.bLit(sCleLieu(clProjet, sLieu).c_str(), SECTION_LIEUX, clValeur);
}

void CEnvironnementHote::RetientLieux(CProjetHote& clProjet)
{
    for (const std::u16string& s : clProjet.tabGetLieux(false))
        if (!bLieuPermis(clProjet, s)) m_clReglages.Ecrit(sCleLieu(clProjet, s).c_str(), SECTION_LIEUX, 1);
}

// Does nothing without a project, so the destructor can call it in either case. The notifications
// go out before the project is closed and released, while listeners can still reach it through
// pGetProjetCourant.
void CEnvironnementHote::FermeProjet()
{
    if (!m_clProjet) return;
    RetientLieux(*m_clProjet); // also places where the user has saved something meanwhile
    m_clNotifications.DiffuseEvenement({.ullCode = EVENEMENT_PROJETFERME});
    m_clNotifications.DiffuseEvenement({.dwSousCode = EVENEMENTPROJET_FERME, .nClasse = CLASSE_PROJET});
    m_clProjet->Ferme();
    m_clProjet = nullptr;
    OublieTest();
    m_nLangueCourante = 0;
    m_clReglages.FixeRepertoire(s_pszPROJET, {});
}

// With a project in C:\P and a component in C:\P\Comp, both contain C:\P\Comp\x, so the components
// are tried first. Null when neither contains the path.
IProjetHote* CEnvironnementHote::pGetProjetDuRepertoire(const CXYString& sRepertoire)
{
    if (!m_clProjet) return nullptr;
    for (IProjetHote* pclComposant : m_clProjet->tabGetComposants()) // a component may lie in the project's own folder
        if (bCheminDansRepertoire(pclComposant->sGetRepertoire(), sRepertoire)) return pclComposant;
    return bCheminDansRepertoire(m_clProjet->sGetRepertoire(), sRepertoire) ? m_clProjet.pclGet() : nullptr;
}

bool CEnvironnementHote::bModeInterne() const { return m_clReglages.nLitEntier(u"ModeInterne", 0) != 0; }

CXYString CEnvironnementHote::sGetRepertoireProgrammes()
{
    char16_t szChemin[nTAILLE_CHEMIN] = {};
    // A null module means the running executable: C:\App\host.exe ends as C:\App, without a final
    // separator.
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
    IApplicationHote* pclHote = pGetApplicationHote();
    return !pclHote || pclHote->bSousAutomate();
}

void CEnvironnementHote::DebutEnregistrement()
{
    // Saves may nest, and only the outermost begins the modifications. The count rises even
    // without a project, so that each end finds its start.
    if (m_nEnregistrements++ > 0 || !m_clProjet) return;
    // A reference of its own: the end reaches this project even if another has been opened
    // meanwhile.
    m_clEnregistre = m_clProjet;
    m_clEnregistre->DebutModifications();
}

void CEnvironnementHote::FinEnregistrement()
{
    // Two starts count 0, 1, 2; the first end goes to 1 and returns, the second reaches 0 and
    // finishes. An end without a start is ignored.
    if (m_nEnregistrements == 0 || --m_nEnregistrements > 0 || !m_clEnregistre) return;
    m_clEnregistre->FinModifications();
    m_clEnregistre = nullptr;
}

// Of the edition, whatever project is open.
CTReference<IPlateforme> CEnvironnementHote::pGetPlateformeDefaut()
{
    constexpr int PRODUIT_MOBILE = 6;
    IApplicationHote* pclHote = pGetApplicationHote();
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
    return {m_clProjet ? m_clProjet->sGetGabarit(bGenerationMobile(nCode)) : CXYString()};
}

CXYString CEnvironnementHote::sGetFeuilleStyle() { return m_clProjet ? m_clProjet->sGetFeuilleStyle() : CXYString(); }

void CEnvironnementHote::FixeFeuilleStyle(const CXYString& sChemin)
{
    if (m_clProjet) m_clProjet->FixeFeuilleStyle(sChemin);
}

CXYString CEnvironnementHote::sGetGabaritProjet()
{
    return m_clProjet ? m_clProjet->sGetGabarit(m_clProjet->bPourMobile()) : CXYString();
}

void CEnvironnementHote::FixeGabaritProjet(const CXYString& sGabarit)
{
    if (m_clProjet) m_clProjet->FixeGabarit(sGabarit);
}

IXStream* CServiceFichier::pCreeFlux() { return new CDiskFile; }

// Projects have no masks of their own: each language has its usual ones.
std::optional<stMASQUESLANGUE> CEnvironnementHote::stGetMasquesLangue(int nLangue)
{
    constexpr int FRANCAIS = 1, ANGLAIS = 2, AMERICAIN = 4;
    const std::u16string sDuree = u"+2J j HH:MM:SS";
    // No value means no project; a project with another language gets a value whose masks are
    // empty.
    if (!m_clProjet) return {};
    if (nLangue == FRANCAIS)
        return stMASQUESLANGUE{
            u"999 999 999,99", u"999 999 999,99 $", sDuree, {u"JJ/MM/AAAA", u"JJ.MM.AA"}, {u"HH:MM"}};
    // The two differ only in the first date mask: day first for 2, month first for 4.
    if (nLangue == ANGLAIS || nLangue == AMERICAIN)
        return stMASQUESLANGUE{u"999,999,999.99",
                               u"$999,999,999.99",
                               sDuree,
                               {nLangue == ANGLAIS ? u"JJ/MM/AAAA" : u"MM/JJ/AAAA", u"AAAA-MM-JJ"},
                               {u"HH:MM AM"}};
    return stMASQUESLANGUE{};
}

// ---- Settings of the project's controls: files beside its table -----------------------------------------------------

namespace {
CXYString sFichierReglages(IProjetHote& clProjet, const char16_t* pszFichier)
{
    return sChaineFormatee(u"%s\\%s", clProjet.sGetRepertoire(), pszFichier);
}
} // namespace

// Whatever goes wrong, the result is an empty value: no project, no file, an empty or too large
// one, or a failed read.
CAny CEnvironnementHote::clLitReglagesProjet(const char16_t* pszFichier)
{
    // 1048576 bytes; a file of exactly this size is still read. The limit also keeps the casts to
    // DWORD and int below from losing anything.
    constexpr LONGLONG TAILLE_MAXI = 1 << 20;
    CAny clReglages;
    CDiskFile clFichier;
    if (!m_clProjet || !clFichier.nOuvre(sFichierReglages(*m_clProjet, pszFichier), GENERIC_READ,
                                         FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING, 0))
        return clReglages;
    const LONGLONG llTaille = clFichier.nGetTaille();
    if (llTaille <= 0 || llTaille > TAILLE_MAXI) return clReglages;
    std::vector<BYTE> tab(static_cast<std::size_t>(llTaille));
    if (clFichier.nLit(tab.data(), static_cast<DWORD>(llTaille)))
        clReglages.FixeBuffer(tab.data(), static_cast<int>(llTaille));
    return clReglages;
}

// Needs an open project, since m_clProjet is used at once.
bool CEnvironnementHote::bChangeReglagesProjet(const char16_t* pszFichier,
                                               const std::function<bool(CKXBuffer&)>& fChange, CXError& clErreur)
{
    const CXYString sChemin = sFichierReglages(*m_clProjet, pszFichier);
    const CDepotSources* pclDepot = pGetDepot();
    // Fetched first, so that the change is applied to what the others saved last.
    if (pclDepot) pclDepot->bMetAJour(sChemin);
    CEmpreinteFichier clConnu;
    // Noted before the file is read: a save by somebody else that falls between reading and
    // writing then shows as a difference in bPeutRemplacer.
    clConnu.Note(sChemin);
    CXYBuffer clOctets;
    clLitReglagesProjet(pszFichier).nLitBinaire(&clOctets);
    OnStack<CKXBuffer> clReglages;
    clReglages.Remplace(clOctets.pGetDonnees(), clOctets.nGetLongueur());
    // True here though nothing is written: there was nothing to change, or the file may not be
    // replaced.
    if (!fChange(clReglages) || !bPeutRemplacer(sChemin, clConnu)) return true;
    if (!bEcritFichierEntier(sChemin, clReglages.pGetDonnees(), clReglages.nGetTailleActuelle(), &clErreur))
        return false;
    // Settings are everybody's at once, and anybody may change them next.
    if (pclDepot && pclDepot->bPublie(sChemin)) pclDepot->eRend(sChemin, {});
    return true;
}

bool CEnvironnementHote::bTraduitChemin(CXYString& sFichier, const CXYString& sRepertoire,
                                        const CXYString& sDestination)
{
    // A function set by FixeTraduction decides alone, even when it gives false.
    if (m_pfnTraduction) return m_pfnTraduction(sFichier, sRepertoire, sDestination);
    if (!bCheminDansRepertoire(sRepertoire, sFichier)) return false;
    char16_t szRelatif[nTAILLE_CHEMIN], szAbsolu[nTAILLE_CHEMIN];
    CCheminLong clDossier;
    clDossier.AffecteRepertoire(sDestination);
    // From C:\A to C:\B, C:\A\img\x.png becomes img\x.png and then C:\B\img\x.png. sFichier is
    // assigned only when both steps succeed.
    if (!bCheminRelatif(szRelatif, sFichier, sRepertoire, true) || !bCheminAbsolu(szAbsolu, szRelatif, clDossier))
        return false;
    sFichier = szAbsolu;
    return true;
}
