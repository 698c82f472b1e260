// Which buttons of the ribbon drop down ready-made looks, and where their catalogues lie.

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "dialogs/fields/docked_dialog.h"
#include "editing/transfer/source_pane.h"
#include "elements/window/window_element.h"
#include "modifications/controls/control_creation_table.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "module/services/static_registrations.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/application/docked_panes.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/application/thread_context.h"
#include "platform/host/interface/tools/ready_controls.h"
#include "platform/windows/user.h"
#include "view/document/template_document.h"
#include "view/document/window_document.h"
#include "view/panes/picker_dialogs.h"
#include "view/ribbon/ribbon_popups.h"
#include "wizards/prefab/prefab_popup.h"

#include <algorithm>
#include <optional>

namespace {
struct stCATALOGUE
{
    UINT nCommande;
    std::vector<int> tabTypes; // the types that are offered of the catalogue
    // Without folder, platform suffix or extension; sGetCheminCatalogue puts these around it.
    const char16_t* pszFichier;
};

// Null for a command that has no ready-made looks. A row that is found stays valid after the
// return because the table is static, so the callers may keep the pointer while they load the
// file.
const stCATALOGUE* pChercheCatalogue(UINT nCommande)
{
    // A row may keep several types of its file: 32897 offers types 5 and 132, 32839 just type 4.
    // The commands must stay unique, since the search stops at the first match.
    static const stCATALOGUE s_tab[] = {{32772, {2}, u"SCSaisie"},      {32839, {4}, u"SCBouton"},
                                        {32896, {6}, u"SCSelecteur"},   {32897, {5, 132}, u"SCInterrupteur"},
                                        {33027, {14}, u"SCCombo"},      {32773, {3, 4}, u"SCLibelle"},
                                        {33641, {40}, u"SCSuperchamp"}, {32958, {10, 113}, u"SCJauge"},
                                        {35228, {85}, u"SCRating"},     {35256, {93}, u"SCPub"},
                                        {35930, {30}, u"SCGalerie"}};
    const auto* pst = std::ranges::find(s_tab, nCommande, &stCATALOGUE::nCommande);
    return pst == std::end(s_tab) ? nullptr : pst;
}

// A catalogue for the window's own platform comes first. Empty when there is none.
CXYString sGetCheminCatalogue(const stCATALOGUE& st, const CEFenetre& clFenetre)
{
    char16_t szDossier[nTAILLE_CHEMIN];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    // Without a thread context or a Data folder the path stays empty, and the callers give up
    // before they try to load anything.
    if (!pclContexte || !pclContexte->bGetRepertoire(u"Data", szDossier, nTAILLE_CHEMIN)) return {};
    const bool bMobile = clFenetre.bPlateformeMobile();
    const CFenPlateformeBase* pclPlateforme = clFenetre.pGetPlateforme();
    const CXYString sPlateforme(pclPlateforme ? pclPlateforme->sGetIdentifiant() : u"");
    // With the folder D, a window that isn't mobile, the file SCBouton and the suffix _X this
    // gives D\KX\SCBouton_X.kxw; with an empty suffix it gives D\KX\SCBouton.kxw.
    const auto sChemin = [&](const CXYString& sSuffixe) {
        return sChaineFormatee(u"%s\\%s\\%s%s.%s", szDossier, bMobile ? u"KM" : u"KX", st.pszFichier,
                               sSuffixe.sGetChaine(), bMobile ? u"kmw" : u"kxw");
    };
    // A missing file for the platform is no error: the search goes on with the general one below.
    if (!sPlateforme.bEstVide())
        if (const CXYString s = sChemin(sChaineFormatee(u"_%s", sPlateforme.sGetChaine())); bFichierExiste(s)) return s;
    const CXYString s = sChemin({});
    return bFichierExiste(s) ? s : CXYString();
}

// Goes from the active view to its document and on to the window object. A result that isn't null
// is sure to have a window, so the callers use pGetFenetre() without a test of their own.
CObjetFenetre* pGetObjetEdite()
{
    const CView* pclVue = pGetVueActive();
    auto* pclDoc = pclVue ? dynamic_cast<CDocFenetre*>(pclVue->GetDocument()) : nullptr;
    CObjetFenetre* pclObjet = pclDoc ? pclDoc->pGetObjetFenetre() : nullptr;
    return pclObjet && pclObjet->pGetFenetre() ? pclObjet : nullptr;
}

// The catalogue of animated images, the same for all windows of an edition. What isn't there isn't looked for all the
// time: the ribbon asks whenever something changes.
CXYString sGetCheminCatalogueImageAnime(bool bMobile, bool bVerifie)
{
    constexpr DWORD ATTENTE = 2000;
    static CXYString s_sChemin;
    // Empty until the first search, so that it equals neither true nor false and the first call
    // can't be taken for a repeated one.
    static std::optional<bool> s_bMobile;
    static DWORD s_dwRegard = 0;
    // The remembered path is tested on the disk again just for callers that ask for it. If the
    // file has gone, a new search follows.
    if (bVerifie && !s_sChemin.bEstVide() && !bFichierExiste(s_sChemin)) s_sChemin.Vide();
    if (s_bMobile != bMobile) s_sChemin.Vide();
    // A known path is returned as it is. After a failure the same edition has to wait: if the
    // search failed at tick 10000, a call at 12000 still gets the empty path and one at 12001
    // searches again. The unsigned difference stays right when the tick count wraps.
    if (!s_sChemin.bEstVide() || (!bVerifie && s_bMobile == bMobile && ::GetTickCount() - s_dwRegard <= ATTENTE))
        return s_sChemin;
    // Noted before the search, so that the early return for a missing folder counts as a look too
    // and is held back for the same time.
    s_dwRegard = ::GetTickCount();
    s_bMobile = bMobile;
    char16_t szDossier[nTAILLE_CHEMIN];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    if (!pclContexte || !pclContexte->bGetRepertoire(u"Data", szDossier, nTAILLE_CHEMIN)) return {};
    const CXYString s = sChaineFormatee(u"%s\\%s\\Animated\\SCAnimated.kmw", szDossier, bMobile ? u"KM" : u"KX");
    if (bFichierExiste(s)) s_sChemin = s;
    return s_sChemin;
}

// Ready-made looks, once there is a catalogue for the edited window.
class CPopupDeroule : public CImplInterfaceAddRefRelease<IPopupKSBarreBouton>
{
public:
    COLORREF nGetCouleurFond() override { return ::GetSysColor(COLOR_WINDOW); }

protected:
    // After a failed load m_clSource is already set, so it doesn't prove success. The derived
    // classes therefore create their controller after a true result and not before.
    bool bChargeCatalogue(const CXYString& sChemin, const std::vector<int>& tabTypes)
    {
        if (sChemin.bEstVide()) return false;
        m_clSource = clCreeCompte<CSCSourceFen>(sChemin);
        if (!m_clSource->bCharge()) return false;
        m_clSource->Filtre(tabTypes);
        return true;
    }

    HWND m_hParent = nullptr;
    CTReference<CSCSourceFen> m_clSource;
    // Created last in bCreePopup, once the catalogue is loaded; nAffiche does nothing without it.
    CTReference<CSCControleurFen> m_clControleur;
};

class CPopupDerouleBouton final : public CPopupDeroule
{
public:
    explicit CPopupDerouleBouton(UINT nCommande) : m_nCommande(nCommande) {}

    bool bCreePopup(HWND hParent) override
    {
        const stCATALOGUE* pst = pChercheCatalogue(m_nCommande);
        CObjetFenetre* pclObjet = pGetObjetEdite();
        if (!pst || !pclObjet) return false;
        if (!bChargeCatalogue(sGetCheminCatalogue(*pst, *pclObjet->pGetFenetre()), pst->tabTypes)) return false;
        m_clControleur = clCreeCompte<CSCControleurFen>(*pclObjet);
        m_hParent = hParent;
        return true;
    }

    int nAffiche(const RECT& rcBouton) override
    {
        if (!m_clSource || !m_clControleur) return 0;
        CFPopupSelecteurChamps clPopup(*m_clSource, *m_clControleur, m_hParent);
        // Must come before bChoisit, which may end with the plain control instead of a look; the
        // dialog then needs this command and message.
        clPopup.FixeVierge(m_nCommande, g_nMsgSelecteurChampNouveau);
        return clPopup.bChoisit(rcBouton);
    }

private:
    const UINT m_nCommande;
};

class CPopupDerouleImageAnimee final : public CPopupDeroule
{
public:
    explicit CPopupDerouleImageAnimee(bool bMobile) : m_bMobile(bMobile) {}

    bool bCreePopup(HWND hParent) override
    {
        CObjetFenetre* pclObjet = pGetObjetEdite();
        // The file is about to be opened, so its path is checked on the disk here, unlike for the
        // repeated questions of the ribbon.
        if (!pclObjet || !bChargeCatalogue(sGetCheminCatalogueImageAnime(m_bMobile, true), {4, 8})) return false;
        m_clControleur = clCreeCompte<CSCControleurFenImageAnimee>(*pclObjet);
        m_hParent = hParent;
        return true;
    }

    int nAffiche(const RECT& rcBouton) override
    {
        // The controller is tested first, since m_clSource is null too when no catalogue was
        // found. The dialog is a temporary that lives until bChoisit has returned, and the result
        // becomes 0 or 1.
        return m_clControleur &&
               CFPopupSelecteurChampsImageAnimee(*m_clSource, *m_clControleur, m_hParent).bChoisit(rcBouton);
    }

private:
    const bool m_bMobile;
};

// The ready-made controls that the program brings, all of them or those of a type.
class CPopupChampPrefaFEN final : public CImplInterfaceAddRefRelease<IPopupKSBarreBouton>
{
public:
    CPopupChampPrefaFEN(CChampPrefaManagerFEN& clManager, int nType) : m_clManager(clManager), m_nType(nType) {}

    bool bCreePopup(HWND hParent) override
    {
        // Kept as proof that there is a window to work on. The dialog gets the function
        // pGetObjetEdite instead of this pointer, so it can ask for the current window itself.
        m_pclObjet = pGetObjetEdite();
        m_hParent = hParent;
        return m_pclObjet != nullptr;
    }
    int nAffiche(const RECT& rcBouton) override
    {
        if (!m_pclObjet) return false;
        CFPopupChampPrefa clPopup(m_clManager, pGetObjetEdite, m_hParent, m_nType);
        // Lets bOccupe reach the local dialog while bChoisit runs. It is cleared before the dialog
        // goes out of scope, as it would dangle otherwise.
        m_pclPopup = &clPopup;
        const bool bChoisi = clPopup.bChoisit(rcBouton);
        m_pclPopup = nullptr;
        return bChoisi;
    }
    bool bOccupe() override { return m_pclPopup && m_pclPopup->bOccupe(); }
    COLORREF nGetCouleurFond() override { return ::GetSysColor(COLOR_WINDOW); }

private:
    CChampPrefaManagerFEN& m_clManager;
    const int m_nType;
    HWND m_hParent = nullptr;
    CObjetFenetre* m_pclObjet = nullptr;
    const CFPopupChampPrefa* m_pclPopup = nullptr; // while the popup is open
};

// With Ctrl the plain control is meant. Style sheets take no ready-made controls.
bool bListePossible()
{
    const CView* pclVue = pGetVueActive();
    // GetKeyState is negative while the key is down, so 0 or more means that Ctrl is up.
    return ::GetKeyState(VK_CONTROL) >= 0 && pclVue && !dynamic_cast<CDocGabaritChamp*>(pclVue->GetDocument());
}

IPopupKSBarreBouton* pCreePopupDerouleBouton(UINT nCommande)
{
    // A command without a row gets null at once. Whether its file exists turns out later, in
    // bCreePopup.
    return bListePossible() && pChercheCatalogue(nCommande) ? new CPopupDerouleBouton(nCommande) : nullptr;
}

IPopupKSBarreBouton* pCreePopupDerouleImageAnimee(bool bMobile)
{
    return bListePossible() ? new CPopupDerouleImageAnimee(bMobile) : nullptr;
}

IPopupKSBarreBouton* pCreePopupChampPrefa(bool bMobile)
{
    return new CPopupChampPrefaFEN(clGetManagerChampPrefa(bMobile), 0);
}

// Edits have a list of their own where ready-made ones are installed; else their button offers looks.
IPopupKSBarreBouton* pCreePopupChampPrefaCommande(bool bMobile, UINT nCommande)
{
    constexpr UINT NOUVELLE_SAISIE = 32772;
    if (bMobile || nCommande != NOUVELLE_SAISIE) return nullptr;
    CChampPrefaManagerFEN& clManager = clGetManagerChampPrefa(false);
    // LanceChargement may still be at work; without this wait the question below could be answered
    // from an incomplete list.
    clManager.AttendChargement();
    return clManager.bExisteTypeChamp(TYPE_SAISIE) ? new CPopupChampPrefaFEN(clManager, TYPE_SAISIE) : nullptr;
}

// A group of the galleries by its name, in the language of the catalogue or the other. The user puts it down.
class COleDropSelecteurChamp
{
public:
    explicit COleDropSelecteurChamp(CObjetFenetre& clObjet) : m_clObjet(clObjet) {}

    bool bCreeGroupeParNom(std::initializer_list<const char16_t*> tabNoms) const
    {
        constexpr UINT GALERIES = 35930; // also for the other gallery command
        // Used below without a test for null, which relies on the row for 35930 in the table.
        const stCATALOGUE* pst = pChercheCatalogue(GALERIES);
        const CXYString sChemin = sGetCheminCatalogue(*pst, *m_clObjet.pGetFenetre());
        if (sChemin.bEstVide()) return false;
        const auto clSource = clCreeCompte<CSCSourceFen>(sChemin);
        if (!clSource->bCharge()) return false;
        clSource->Filtre(pst->tabTypes);
        const auto clControleur = clCreeCompte<CSCControleurFen>(m_clObjet);
        // The first name is looked for in the whole catalogue before the second has its turn,
        // without regard to case. True tells that a group was found, not that it was put down.
        for (const char16_t* pszNom : tabNoms)
            for (int i = 0; const stTYPESC* pstType = clSource->pGetType(i); ++i)
                for (const stCATEGORIESC& stCategorie : pstType->tabCategories)
                    for (const auto& pclGroupe : stCategorie.tabGroupes)
                        if (_wcsicmp(pclGroupe->sGetNom(), pszNom) == 0)
                            return clControleur->pCreeAction(*pclGroupe)->bExecute(), true; // or gives up
        return false;
    }

private:
    CObjetFenetre& m_clObjet;
};

bool bCreeGalerie(CObjetFenetre& clObjet, UINT nCommande)
{
    // This command has no row in the table. It shares the catalogue of 35930 and differs in the
    // group names it looks for; other commands get the row gallery.
    constexpr UINT EN_COLONNES = 35931;
    const COleDropSelecteurChamp cl(clObjet);
    return nCommande == EN_COLONNES ? cl.bCreeGroupeParNom({u"GalerieColonne", u"GalleryColumn"})
                                    : cl.bCreeGroupeParNom({u"GalerieLigne", u"GalleryRow"});
}

// The value doesn't matter. Its initialiser runs with the statics of the module and enters the
// functions above in the ribbon's table.
const bool s_bDeclare = [] {
    stPOPUPSRUBAN& st = clGetPopupsRuban();
    st.pfnDerouleBouton = pCreePopupDerouleBouton;
    st.pfnDerouleImageAnimee = pCreePopupDerouleImageAnimee;
    st.pfnCatalogueImageAnime = [](bool bMobile) { return sGetCheminCatalogueImageAnime(bMobile, false); };
    st.pfnChampPrefa = pCreePopupChampPrefa;
    st.pfnChampPrefaCommande = pCreePopupChampPrefaCommande;
    pfnGetCreationGalerie() = bCreeGalerie;
    return true;
}();

// ---- The pane -------------------------------------------------------------------------------------------------------

class CVoletChampPrefa final : public CDockKXDial
{
public:
    explicit CVoletChampPrefa(HWND hParent) : m_clListe(clGetManagerChampPrefa(g_bModeMobile), pGetObjetEdite, hParent)
    {
        m_clListe.FixeVolet();
        // The pointer must be set before bAttacheDialogue. It leads to a member, so the list lives
        // as long as the pane.
        m_pclDialogue = &m_clListe;
        bAttacheDialogue();
    }

private:
    CFPopupChampPrefa m_clListe;
};

std::unique_ptr<CVoletChampPrefa> s_pclVolet;

const CEtapeModule s_clVolet(eETAPEMODULE::Evenements, [](CEditFenetre&) {
    constexpr UINT IDENTIFIANT = 44260;
    auto* pclVolets = dynamic_cast<IVoletsAncres*>(pGetApplicationHote());
    // Having no panes is no failure of the step, hence true. Without a host pclVolets is null, and
    // the test ends before the host is called.
    if (!g_bModeEditeur || !pclVolets || !pGetApplicationHote()->bVoletsAncres()) return true;
    pclVolets->bEnregistreVolet({.nIdentifiant = IDENTIFIANT, .sTitre = u"Champs prêts", .pfnOuvre = [](HWND hParent) {
                                     s_pclVolet = std::make_unique<CVoletChampPrefa>(hParent);
                                     // A pane whose window couldn't be made isn't kept, and the
                                     // host gets null.
                                     if (!s_pclVolet->m_hWnd) s_pclVolet.reset();
                                     return g_hVoletChampsPrets = s_pclVolet ? s_pclVolet->m_hWnd : nullptr;
                                 }});
    return true;
});

// ---- Life of the catalogues -----------------------------------------------------------------------------------------

int s_nAbonnement = 0;

const CEtapeModule s_clDebut(eETAPEMODULE::Evenements, [](CEditFenetre&) {
    if (!g_bModeEditeur) return true;
    // Started early, so that AttendChargement has less to wait for later. The mobile controls are
    // started below, once the host says that the project has them.
    clGetManagerChampPrefa(false).LanceChargement();
    if (g_pclComposante17)
        s_nAbonnement = g_pclComposante17->nAbonne(
            [](const stEVENEMENTHOTE&) { // the project may have other configurations
                auto* pclHote = nAppelleApplicationHote<IChampsPretsHote>(SERVICE_RUBAN);
                for (const bool bMobile : {false, true})
                    if (pclHote && pclHote->bAvecChampsPrets(bMobile))
                        clGetManagerChampPrefa(bMobile).LanceChargement();
            },
            EVENEMENT_PROJETMODIFIE);
    return true;
});
const CEtapeModule s_clFin(eETAPEMODULE::FinPanneaux, [](CEditFenetre&) {
    // Set to zero as it is read, so a second run can't unsubscribe twice. This comes first, so
    // that no project change starts a load while the managers are being released.
    if (const int n = std::exchange(s_nAbonnement, 0); n && g_pclComposante17) g_pclComposante17->Desabonne(n);
    // The list in the pane was built on one of the managers, so it has to go before them.
    s_pclVolet.reset();
    LibereManagersChampPrefa();
    return true;
});
} // namespace
