/*
 * Loads ready-made controls from their files, dresses them in the edited window's template, and
 * uses the result for thumbnails, test runs and import into a project. Thumbnails and tests take
 * the same path: the main element and its companions are serialised into a context, the context is
 * shared in memory, and an external program is started that reads it. A finished thumbnail goes
 * into a disk cache shared by both catalogues, under a name made from the state of the control and
 * its template. Import writes the companion files into the project without replacing anything.
 */
#include "wizards/prefab/business_controls.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/drawing/image_disk_cache.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/host/run_context.h"
#include "base/text/interface_language.h"
#include "conversion/copies/screen_layout.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "features/templates/template_application.h"
#include "objects/files/files_by_path.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/tools/program_launcher.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/kernel.h"
#include "templates/model/template_manager.h"
#include "view/document/window_document_factory.h"
#include "wizards/prefab/business_control_drop.h"

#include <algorithm>
#include <cstring>

namespace {
std::unique_ptr<CCacheDiskImage> s_pclCache; // of all catalogues
std::unique_ptr<CChampPrefaManagerFEN> s_tabManagers[2];

enum class eESSAI
{
    GO,
    VIGNETTE
};

// The kind of window that a file holds; 0 for any other file.
int nTypeFenetreFichier(const CXYString& sChemin)
{
    constexpr int TYPES[] = {FENETRE_NORMALE, FENETRE_INTERNE, FENETRE_MODELE, FENETRE_MODELECHAMPS};
    CEnteteObjetKX clEntete;
    const int nType = nLitEnteteFichierObjet(sChemin, clEntete, nullptr);
    return std::ranges::count(TYPES, nType) ? nType : 0;
}

// By which a changed file is told from the one before; empty when there is none.
CXYString sEmpreinteFichier(const CXYString& sChemin)
{
    // Joins the date, the time and the size in hexadecimal, so 4096 bytes end the text with
    // "_1000". A negative size or an unreadable date gives the empty text, which callers put into
    // the cache name as it is.
    stDATEFICHIER st;
    const LONGLONG nTaille = nTailleFichier(sChemin);
    if (nTaille < 0 || !bLitDateFichier(sChemin, st)) return {};
    return sChaineFormatee(u"%02d%02d%04d_%02d%02d%02d_%x", st.wMois, st.wJour, st.wAnnee, st.wHeure, st.wMinute,
                           st.wSeconde, static_cast<unsigned>(nTaille));
}

// Editions whose windows also run with the controls that their template brings.
bool bEditionAvecDecor()
{
    constexpr BYTE EDITIONS[] = {2, 18};
    return std::ranges::count(EDITIONS, CodeProduitHote) > 0;
}

// The mask clears the top bit, so the tick count stays non-negative as an int and prints without a
// sign in the names of the shared blocks.
int nNumeroMoment() { return static_cast<int>(::GetTickCount() & INT_MAX); }

// Starts with a blank so that parameters can simply be appended to one another: MODE and GO give '
// /MODE="GO"'.
CXYString sParametre(const char16_t* pszNom, const CXYString& sValeur)
{
    return sChaineFormatee(u" /%s=\"%s\"", pszNom, sValeur.sGetChaine());
}

// The block must live until the program has read it.
bool bLanceExecutableTest(const STContexteGoMetier& st, const CXYString& sPremiere, eESSAI eMode, HWND hParent,
                          const CXYString& sSupplement, CMemoirePartagee& clBloc, const std::atomic<bool>* pbAbandon)
{
    char16_t szDossier[nTAILLE_CHEMIN];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    IApplicationHote* pclHote = pGetApplicationHote();
    auto* pclLanceur = dynamic_cast<ILanceurProgrammes*>(pclHote);
    if (!pclLanceur || !pclContexte || !pclContexte->bGetRepertoire(u"FrameWork", szDossier, nTAILLE_CHEMIN))
        return false;
    // The name goes to the program as PCM, by which it finds the block. Sharing comes before the
    // start, as the program may read at once.
    const CXYString sBloc = sChaineFormatee(u"GoMetier_%d", nNumeroMoment());
    if (!st.bPartage(sBloc, clBloc)) return false;
    CXYString sInterne = sParametre(u"MODE", eMode == eESSAI::GO ? u"GO" : u"VIGNETTE");
    sInterne += sParametre(u"PREMIEREFENETRE", sPremiere);
    if (hParent) sInterne += sParametre(u"HWND", sFormatePointeur(hParent));
    if (!sSupplement.bEstVide()) sInterne += sChaineFormatee(u" %s", sSupplement.sGetChaine());
    const CXYString sExe = CChampPrefaManagerBase::sGetRepertoireMetierExe();
    CXYString sLigne = sParametre(u"PCM", sBloc);
    sLigne += sParametre(u"REP", sExe);
    sLigne += sParametre(u"PDT", pclHote->sGetNomProduit());
    sLigne += sChaineFormatee(u" /LNG=%d", nExtraitNombreChaineRessource());
    sLigne += sParametre(u"LC", sInterne);
    // Only a thumbnail run asks to wait for the program. A GO run returns while the program may
    // still be starting, so its block has to outlive this call. The working folder stays empty
    // when there is no Exe folder.
    return pclLanceur->bLanceProgramme(sChaineFormatee(u"%s\\%s", szDossier, PROGRAMME_ESSAI), sLigne,
                                       bRepertoireExiste(sExe) ? sExe : CXYString(),
                                       eMode == eESSAI::VIGNETTE ? LANCE_ATTEND : 0, pbAbandon);
}

// The program writes a count and the bytes of a PNG.
bool bProduitVignette(const STContexteGoMetier& st, const CXYString& sPremiere, CAny& clImage,
                      const std::atomic<bool>& bAbandon)
{
    // The capacity includes the count at the start, which leaves 10485760 - 4 = 10485756 bytes for
    // the picture.
    constexpr DWORD CAPACITE = 0xA00000;
    CMemoirePartagee clImagePartagee, clBloc;
    const CXYString sNom = sChaineFormatee(u"VignetteMetier_%d", nNumeroMoment());
    if (!clImagePartagee.bCree(sNom, CAPACITE)) return false;
    const CXYString sSupplement = sChaineFormatee(u"/ZMTHUMB=\"%s\"", sNom.sGetChaine());
    // Both shared blocks are local, which is enough because this mode waits for the program. The
    // abandon flag goes along so that the wait can be given up.
    if (!bLanceExecutableTest(st, sPremiere, eESSAI::VIGNETTE, nullptr, sSupplement, clBloc, &bAbandon)) return false;
    DWORD nTaille;
    std::memcpy(&nTaille, clImagePartagee.pGetDonnees(), sizeof nTaille);
    // The count comes from another process, so it is checked before it is used as a length: zero
    // means no picture, and more than the room behind the count would read past the block.
    if (!nTaille || nTaille > CAPACITE - sizeof nTaille) return false;
    clImage.FixeBuffer(clImagePartagee.pGetDonnees() + sizeof nTaille, static_cast<int>(nTaille));
    return true;
}
} // namespace

// ---- Catalogues -----------------------------------------------------------------------------------------------------

CChampPrefaManagerFEN::CChampPrefaManagerFEN(bool bMobile) : CChampPrefaManagerBase(bMobile ? u"ZT" : u"KX")
{
    // The first catalogue makes the cache and schedules its cleaning; the second one finds it and
    // shares it.
    if (!s_pclCache) {
        s_pclCache = std::make_unique<CCacheDiskImage>();
        s_pclCache->ProgrammeNettoyage();
    }
    // Without built thumbnails, mobile controls neither look in the cache nor start the program:
    // GetVignette falls through to the picture of the base class.
    if (bMobile) m_bVignettesConstruites = false;
}

CCacheDiskImage* CChampPrefaManagerFEN::pGetCacheImage() { return s_pclCache.get(); }

CTReference<CChampPrefa_SourceRepMetier> CChampPrefaManagerFEN::pCreeSource()
{
    return clCreeCompte<CChampPrefa_SourceRepMetierFEN>(*this);
}

CChampPrefaManagerFEN& clGetManagerChampPrefa(bool bMobile)
{
    // false picks slot 0 for desktops and true slot 1 for phones.
    std::unique_ptr<CChampPrefaManagerFEN>& pcl = s_tabManagers[bMobile];
    if (!pcl) pcl = std::make_unique<CChampPrefaManagerFEN>(bMobile);
    return *pcl;
}

// The managers go before the cache whose bare pointer they hand out. References from
// clGetManagerChampPrefa, and those that sources keep to their manager, end here; a later call
// makes a new catalogue.
void LibereManagersChampPrefa()
{
    for (auto& pcl : s_tabManagers) pcl.reset();
    s_pclCache.reset();
}

// ---- Elements -------------------------------------------------------------------------------------------------------

std::optional<CNomEdition> CChampPrefa_SourceRepMetierFEN::clGetGabarit(const CObjetFenetre* pclFenetre) const
{
    // No template applies when the control doesn't follow the window's, or when there is no window
    // to take it from. Otherwise the style sheet found by identifier wins over the name in the
    // window's property, and an empty name counts as none.
    if (!m_bGabaritFenetre || !pclFenetre || !pclFenetre->pGetFenetre()) return {};
    const CEFenetre& clFenetre = *pclFenetre->pGetFenetre();
    const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(clFenetre.qwGetIdentifiantGabarit());
    const CNomEdition clNom =
        clFeuille ? clFeuille->GetNomGabarit() : CNomEdition::clDepuisTexte(clFenetre.sLitProp(PROP_ATTGABARIT));
    return clNom.sNom.bEstVide() ? std::nullopt : std::optional(clNom);
}

// Null means that the file holds no window or couldn't be loaded; pAjouteFichierContexte tells
// these two apart afterwards. The platform and the language layout are set before the template,
// whose size adjustment then works on the final layout.
CTReference<CObjetFenetre> CChampPrefa_SourceRepMetierFEN::pChargeObjetElement(const stUSAGEPREFA& stUsage,
                                                                               const CXYString& sFichier) const
{
    const CXYString sChemin = sGetCheminComplet(sFichier);
    const int nType = nTypeFenetreFichier(sChemin);
    if (!nType) return nullptr;
    CManipObjetFenetre clManip(nType); // of its own: somebody may be working on that very file
    const CTReference<CObjetKX> clOuvert = clManip.pOuvreObjetChemin(sChemin, nullptr, false);
    if (!clOuvert) return nullptr;
    const CTReference<CObjetFenetre> clObjet(static_cast<CObjetFenetre*>(clOuvert.pclGet()));
    _CXErrorModule355 clErreur;
    if (!clObjet->bChargeSiNecessaire(clErreur) || !clObjet->pGetFenetre()) return nullptr;
    // Dependencies are looked up in the control's own folder while it is being prepared.
    // bImporteFichier points them to the project's folder before it writes its copy.
    clObjet->bChangeRepertoireDependances(m_sDossier);
    if (stUsage.pclFenetre) clObjet->AppliquePlateforme(stUsage.pclFenetre->pGetPlateforme());
    SelectionneAgencementLangue(*clObjet);
    return bAppliqueGabaritApercu(*clObjet, stUsage) ? clObjet : nullptr;
}

// The main element being inserted gives only its controls to the edited window, so its own window
// is not styled. Companion windows, and anything shown in a thumbnail or a test, are styled as
// whole windows.
bool CChampPrefa_SourceRepMetierFEN::bAppliqueGabaritApercu(CObjetFenetre& clObjet, const stUSAGEPREFA& stUsage) const
{
    const bool bInsertion = stUsage.eMode == stUSAGEPREFA::INSERTION;
    const std::optional<CNomEdition> clGabarit = clGetGabarit(stUsage.pclFenetre);
    if (clGabarit) {
        DWORD dwOptions =
            APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_PARNOM | APPLIQUE_SURCHARGES | APPLIQUE_NEUFS;
        if (!bInsertion || stUsage.bAnnexe) dwOptions |= APPLIQUE_FENETRE;
        if (!bInsertion) dwOptions |= APPLIQUE_SANSFICHIERS | APPLIQUE_ARBRE;
        if (stUsage.eMode == stUSAGEPREFA::ESSAI && bEditionAvecDecor())
            dwOptions |= APPLIQUE_DECOR | APPLIQUE_RETIREDECOR;
        CFenetreAppliqueGabarit(clObjet, {}).nAppliqueGabarit(*clGabarit, -1, dwOptions, 0);
        // A companion stays a window of its own, so it also keeps the link to the template.
        if (stUsage.bAnnexe) bAssocieGabarit(*clObjet.pGetFenetre(), *clGabarit);
    }
    if (stUsage.bAnnexe || !m_nTypeChamp) return true;

    // A control that its new looks made larger takes the window with it.
    const std::vector<CEBase*> tab = tabGetChampsSansDecor(clObjet);
    // The adjustment makes sense for a single control only: with several, growing one could cover
    // its neighbours.
    if (tab.size() != 1) return true;
    const SIZE tailleAvant = tab[0]->GetTaille();
    SIZE taille{};
    RECT rcLibelle{};
    if (!tab[0]->bGetTailleAjustee(taille, rcLibelle, true)) return true;
    // The control may grow but never shrinks. A size of 100x30 with an adjusted size of 80x40
    // becomes 100x40, and a window of 200x100 grows by the same difference to 200x110.
    taille = {std::max(taille.cx, tailleAvant.cx), std::max(taille.cy, tailleAvant.cy)};
    if (taille.cx == tailleAvant.cx && taille.cy == tailleAvant.cy) return true;
    const SIZE tailleFenetre = clObjet.pGetFenetre()->GetTaille();
    tab[0]->ModifieTaille(taille, true);
    clObjet.ModifieTailleFenetre(
        {tailleFenetre.cx + taille.cx - tailleAvant.cx, tailleFenetre.cy + taille.cy - tailleAvant.cy});
    return true;
}

// ---- Runs -----------------------------------------------------------------------------------------------------------

const CElementChampMetier* CChampPrefa_SourceRepMetierFEN::pAjouteFichierContexte(STContexteGoMetier& st,
                                                                                  const stUSAGEPREFA& stUsage,
                                                                                  const CXYString& sFichier) const
{
    const CXYString sChemin = sGetCheminComplet(sFichier);
    CEnteteObjetKX clEntete;
    const int nType = nLitEnteteFichierObjet(sChemin, clEntete, nullptr);
    if (nType <= 0) return nullptr;
    CElementChampMetier stElement{clEntete.m_sNom, static_cast<DWORD>(nType), {}};
    // A window goes in as its execution form, with the template already applied. Any other object
    // goes in with the bytes of its file.
    if (const CTReference<CObjetFenetre> clObjet = pChargeObjetElement(stUsage, sFichier)) {
        OnStack<CKXBuffer> clBuffer;
        _CXErrorModule355 clErreur;
        if (!clObjet->bEcritExecutionBuffer(clBuffer, clErreur)) return nullptr;
        stElement.tabOctets.assign(clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle());
    } else {
        CSimpleBuffer clContenu;
        // A window that gets here failed to load. It is refused, as its raw file would lack the
        // template and isn't the execution form.
        if (nTypeFenetreFichier(sChemin) || !bLitFichierElement(sChemin, clContenu)) return nullptr;
        stElement.tabOctets.assign(clContenu.pGetDonnees(), clContenu.pGetDonnees() + clContenu.nGetTaille());
    }
    // The pointer leads into st.tabElements and may become invalid as soon as another element is
    // added.
    return &st.tabElements.emplace_back(std::move(stElement));
}

// The main element is required and must have a valid name; a companion that can't be added is
// merely left out. stUsage is a copy, so marking it for the companions doesn't reach the caller.
bool CChampPrefa_SourceRepMetierFEN::bPrepareContexte(STContexteGoMetier& st, stUSAGEPREFA stUsage,
                                                      CXYString& sPremiere)
{
    const CElementChampMetier* pstPremier =
        m_sPrincipal.bEstVide() ? nullptr : pAjouteFichierContexte(st, stUsage, m_sPrincipal);
    if (!pstPremier || !bEstNomValide(pstPremier->sNom)) return false;
    // Copied before the loop below adds elements, which may move the one that pstPremier points
    // to.
    sPremiere = pstPremier->sNom;
    st.sDossier = m_sDossier;
    st.sBibliotheque = m_clManager.sGetCheminModeGo();
    stUsage.bAnnexe = true;
    for (const CXYString& s : ListeFichiersAnnexes()) pAjouteFichierContexte(st, stUsage, s);
    return true;
}

bool CChampPrefa_SourceRepMetierFEN::Teste(HWND hParent, CObjetFenetre* pclFenetre)
{
    STContexteGoMetier st;
    CXYString sPremiere;
    // The context may go at the end of this call, as the program reads the shared block, and that
    // one stays in m_clBlocEssai. The preparation has to come first because it fills sPremiere.
    return bPrepareContexte(st, {stUSAGEPREFA::ESSAI, pclFenetre}, sPremiere) &&
           bLanceExecutableTest(st, sPremiere, eESSAI::GO, hParent, {}, m_clBlocEssai, nullptr);
}

// ---- Thumbnails -----------------------------------------------------------------------------------------------------

// The name changes with the control and with the template.
CXYString CChampPrefa_SourceRepMetierFEN::sNomVignetteCache(const CObjetFenetre* pclFenetre) const
{
    // Part of every name, so raising it makes all thumbnails stored so far miss, for instance
    // after a change in how they are drawn.
    constexpr int VERSION = 1;
    const CXYString sChemin = sGetCheminComplet(m_sPrincipal);
    CCheminLong clNom(m_sPrincipal);
    clNom.GardeNomSansExtension();
    CXYString s = sChaineFormatee(u"%d_%s_%s", VERSION, clNom.pszGetTexte(), sEmpreinteFichier(sChemin).sGetChaine());
    // Without a template the name ends after the control's own fingerprint, so plain and styled
    // pictures lie side by side in the cache.
    if (const std::optional<CNomEdition> clGabarit = clGetGabarit(pclFenetre))
        s += sChaineFormatee(u"_%s_%s", clGabarit->sAjouteSuffixeProduit().sGetChaine(),
                             sEmpreinteFichier(pGetGabaritManager()->GetCheminFeuilleStyle(*clGabarit)).sGetChaine());
    return sChaineFormatee(u"%s.png", s.sGetChaine());
}

// On success the image receives the path of the cached file and not its bytes; on a miss it is
// left as it was.
bool CChampPrefa_SourceRepMetierFEN::bVignetteEnCache(CAny& clImage, const CObjetFenetre* pclFenetre) const
{
    CString sFichier;
    if (!m_clManagerFEN.bVignettesConstruites() ||
        !m_clManagerFEN.pGetCacheImage()->bLitImage(sNomVignetteCache(pclFenetre), sFichier))
        return false;
    clImage.AffecteChaine(sFichier.GetString());
    return true;
}

// Never starts the program. When thumbnails are built and the cache has none, clImage stays
// unchanged and the caller gets no other sign of it.
void CChampPrefa_SourceRepMetierFEN::GetVignetteSiDisponible(CAny& clImage, CObjetFenetre* pclFenetre)
{
    if (!m_bConstruitVignette)
        CChampPrefa_SourceRepMetier::GetVignette(clImage, pclFenetre);
    else
        bVignetteEnCache(clImage, pclFenetre);
}

// Does the work that needs the edited window now and leaves only the program run to the returned
// function. That function owns the context and a copy of the name and refers neither to this
// source nor to the window, so it can run later. An empty function means that there is nothing to
// build.
CChampPrefa_SourceBase::FVIGNETTE CChampPrefa_SourceRepMetierFEN::pPrepareVignette(CObjetFenetre* pclFenetre)
{
    if (!m_bConstruitVignette || !m_clManagerFEN.bVignettesConstruites()) return {};
    const auto pst = std::make_shared<STContexteGoMetier>();
    CXYString sPremiere;
    if (!bPrepareContexte(*pst, {stUSAGEPREFA::VIGNETTE, pclFenetre}, sPremiere)) return {};
    return [pst, sPremiere](CAny& clImage, const std::atomic<bool>& bAbandon) {
        return bProduitVignette(*pst, sPremiere, clImage, bAbandon);
    };
}

// Expects the PNG bytes from the prepared function and replaces them with the path of the stored
// file. If the cache can't write it, the image keeps its bytes.
void CChampPrefa_SourceRepMetierFEN::ConserveVignette(CAny& clImage, CObjetFenetre* pclFenetre)
{
    CXYBuffer clOctets;
    if (clImage.nLitBinaire(&clOctets) != 0) return;
    CString sFichier;
    const CSimpleBufferConveyorForSimpleBuffer clImageFichier(clOctets.pGetTampon(),
                                                              static_cast<DWORD>(clOctets.nGetLongueur()));
    if (m_clManagerFEN.pGetCacheImage()->bEcritImage(sNomVignetteCache(pclFenetre), clImageFichier, sFichier))
        clImage.AffecteChaine(sFichier.GetString());
}

// Tries the cache, then a fresh run, then the picture of the base class. The constant false means
// that this run can't be abandoned, so the call lasts until the program is done.
void CChampPrefa_SourceRepMetierFEN::GetVignette(CAny& clImage, CObjetFenetre* pclFenetre)
{
    if (m_bConstruitVignette && bVignetteEnCache(clImage, pclFenetre)) return;
    const FVIGNETTE f = pPrepareVignette(pclFenetre);
    if (f && f(clImage, false))
        ConserveVignette(clImage, pclFenetre);
    else
        CChampPrefa_SourceRepMetier::GetVignette(clImage, pclFenetre);
}

// ---- Into a project -------------------------------------------------------------------------------------------------

void CChampPrefa_SourceRepMetierFEN::ImporteDansProjet(CObjetFenetre& clFenetre)
{
    IProjetHote* pclProjet = clFenetre.pGetProjet();
    if (!pclProjet) pclProjet = pGetProjetCourant();
    if (!pclProjet) return;
    CXYString sDossier;
    // The folder of the window's own project comes first, then that of the project found above.
    // The backslash matters because bImporteFichier appends the file name directly.
    if (!clFenetre.bGetRepertoireProjet(sDossier)) sDossier = pclProjet->sGetRepertoire();
    AjouteAntislashFinal(sDossier);
    CXError clErreur; // of a file that couldn't be copied: the others come all the same
    pclProjet->DebutModifications();
    // Only companions are imported, as the controls of the main file are already in the window.
    // Results are ignored on purpose: a file that is there already also gives false.
    for (const CXYString& s : ListeFichiersAnnexes())
        bImporteFichier(s, sDossier, *pclProjet, {stUSAGEPREFA::INSERTION, &clFenetre, true}, clErreur);
    pclProjet->FinModifications();

    // What its programs need lies beside ours; nothing there is overwritten.
    auto* pclEnvironnement = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    for (const CXYString& s : m_tabExecutables) {
        if (!pclEnvironnement) break;
        const auto sChemin = [&](const CXYString& sRacine) {
            return sChaineFormatee(u"%s\\%s", sRacine.sGetChaine(), s.sGetChaine());
        };
        const CXYString sSource = sChemin(CChampPrefaManagerBase::sGetRepertoireMetierExe()),
                        sCible = sChemin(pclEnvironnement->sGetRepertoireProgrammes());
        if (bCheminExiste(sCible)) continue;
        // A name in the list may contain subfolders, so the parent of the target is created before
        // anything is copied.
        CCheminLong clParent(sCible);
        clParent.GardeRepertoire();
        bCreeRepertoire(clParent, &clErreur);
        if (bRepertoireExiste(sSource))
            bCopieRepertoire(sSource, sCible, &clErreur);
        else
            bCopieFichier(sCible, sSource, &clErreur);
    }
    // Errors are shown once, after all files have been tried, so that no message interrupts the
    // copying.
    if (IApplicationHote* pclHote = pGetApplicationHote(); pclHote && clErreur.bErreur())
        pclHote->AfficheErreur(clErreur);
}

// False covers both a failure and a file or element that is already there; only a failure can
// leave something in clErreur.
bool CChampPrefa_SourceRepMetierFEN::bImporteFichier(const CXYString& sFichier, const CXYString& sDossier,
                                                     IProjetHote& clProjet, const stUSAGEPREFA& stUsage,
                                                     CXError& clErreur) const
{
    const CXYString sSource = sGetCheminComplet(sFichier),
                    sCible = sChaineFormatee(u"%s%s", sDossier.sGetChaine(), sFichier.sGetChaine());
    if (bCheminExiste(sCible)) return false;
    CEnteteObjetKX clEntete;
    const int nType = nLitEnteteFichierObjet(sSource, clEntete, nullptr);
    // Not an object of the project, such as a picture: it is copied but not registered as an
    // element.
    if (nType <= 0) return bCopieFichier(sCible, sSource, &clErreur);
    // The same name may already belong to an element stored under another file, and a second one
    // would clash with it.
    if (clProjet.nGetTypeElement(clEntete.m_sNom)) return false;
    const int nTypeFenetre = nTypeFenetreFichier(sSource);
    if (!nTypeFenetre)
        return bCopieFichier(sCible, sSource, &clErreur) && clProjet.bAjouteElement(clEntete.m_sNom, sCible, nType);
    // A window is written anew instead of copied, so that the template, the new folder of its
    // dependencies and the screen adaptation get into the project's file.
    const CTReference<CObjetFenetre> clObjet = pChargeObjetElement(stUsage, sFichier);
    if (!clObjet) return false;
    clObjet->bChangeRepertoireDependances(sDossier, false);
    AdapteAEcran(*clObjet);
    return clObjet->bEcritCopie(sCible, &clErreur) && clProjet.bAjouteElement(clEntete.m_sNom, sCible, nTypeFenetre);
}
