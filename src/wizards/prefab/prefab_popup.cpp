/*
 * Shows the catalogue for choosing a ready-made control, and puts the chosen one into the edited
 * window. RemplitPopup waits for the catalogue, filters it by the search text and the type, then
 * fills the categories and the rows of controls. Each row has a cell of the same rank in
 * m_pclVignettes, empty when its picture was there at once. The cells and rows hold plain pointers
 * into the catalogue, so the work on pictures is stopped before rows are refilled or the catalogue
 * is emptied. With m_bVolet the control is put down at once; otherwise the popup closes first and
 * bChoisit does it.
 */
#include "wizards/prefab/prefab_popup.h"

#include "base/drawing/image_disk_cache.h"
#include "base/ui/screen_place.h"
#include "base/values/variant_value.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/windows/user.h"

namespace {
constexpr const char16_t *RECHERCHE = u"SAI_Recherche", *CATEGORIES = u"ZR_Categorie", *CHAMPS = u"ZR_Champs",
                         *ATTENTE = u"IMG_Attente", *REFUS = u"LIB_Refus";
// ATT_CATEGORIE and ATT_CHAMP keep plain pointers to objects of the catalogue; they mustn't be
// used after its Vide.
constexpr const char16_t *ATT_CATEGORIE = u"ATTPtrCategoriePrefa", *ATT_CHAMP = u"AttPtrChampPrefa",
                         *ATT_VIGNETTE = u"ATTThumbnail", *ATT_BOUTONS = u"ATTBoutonsVisible";

// Both readers return 0 when they succeed. Bytes are tried before a path, and a value that is
// neither leaves the row as it was.
void EcritImage(const CXYString& sCible, int nLigne, const CAny& clImage)
{
    CXYBuffer clOctets;
    CXYString sChemin;
    if (clImage.nLitBinaire(&clOctets) == 0)
        EcritValeurChampIndTypee(sCible, nLigne, clOctets.pGetDonnees(), clOctets.nGetLongueur());
    else if (clImage.nLitChaineW(&sChemin) == 0)
        EcritValeurChampInd(sCible, nLigne, sChemin);
}
// For as long as it lives.
class COccupation
{
public:
    // The count is atomic because the worker and the interface thread both change it. The
    // destructor lowers it on every way out, early returns included.
    explicit COccupation(std::atomic<int>& n) : m_n(n) { ++m_n; }
    ~COccupation() { --m_n; }
    COccupation(const COccupation&) = delete;
    COccupation& operator=(const COccupation&) = delete;

private:
    std::atomic<int>& m_n;
};
} // namespace

// Loading the control needs the interface thread, taking its picture doesn't, and takes long. So the cell goes round
// twice: first for what is to be shown, then for its picture.
class CChampThreadCellChampPrefa final : public CChampThreadCell
{
public:
    static CTReference<CChampThreadCell> CreeCelluleCalcul(CFPopupChampPrefa& clPopup, CChampPrefaBase& clPrefa)
    {
        auto cl = clCreeCompte<CChampThreadCellChampPrefa>();
        cl->m_pclPopup = &clPopup;
        cl->m_pclPrefa = &clPrefa;
        // CalculeVignette fails at first, having no function to run; PrepareVignette then gets one
        // on the interface thread. Livre finds no result and asks for the second round, in which
        // CalculeVignette can make the picture.
        cl->m_pfnPrepareThread = CalculeVignette;
        cl->m_pfnPrepareIHM = PrepareVignette;
        cl->m_pfnLivre = Livre;
        return cl;
    }

private:
    static CChampThreadCellChampPrefa& cl(CChampThreadCell& clCellule)
    {
        return static_cast<CChampThreadCellChampPrefa&>(clCellule);
    }
    static bool CalculeVignette(CChampThread&, CChampThreadCell& clCellule)
    {
        auto& c = cl(clCellule);
        CAny clImage;
        const COccupation clOccupation(c.m_pclPopup->m_nOccupations);
        // The function is tested first because calling an empty std::function throws. The flag
        // goes by reference, so a picture under way sees ArreteVignettes raise it.
        if (!c.m_fVignette || !c.m_fVignette(clImage, c.m_pclPopup->m_bAbandon)) return false;
        c.m_clResultat = clImage;
        return true;
    }
    static bool PrepareVignette(CChampThread&, CChampThreadCell& clCellule)
    {
        auto& c = cl(clCellule);
        // The second call leaves a result even if the path is empty. Livre therefore doesn't ask
        // for another round, and a picture that can't be made doesn't keep the cell going for
        // ever.
        if (std::exchange(c.m_bPreparee, true)) { // and no picture came of it: the one of the folder, if it has one
            CAny clImage;
            clImage.AffecteChaine(c.m_pclPrefa->clGetSource().sGetCheminVignette());
            c.m_clResultat = clImage;
            return true;
        }
        // The source may have no picture to make and return an empty function; CalculeVignette
        // then fails again and the branch above takes over.
        c.m_fVignette = c.m_pclPrefa->clGetSource().pPrepareVignette(c.m_pclPopup->m_fFenetre());
        return true;
    }
    static void Livre(CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne)
    {
        auto& c = cl(clCellule);
        // Rows count from 1 and cells from 0: row 3 is cell 2.
        if (!c.m_clResultat.has_value()) return clChamp.RecalculeCellule(nLigne - 1);
        // The cast must name the type that was stored, CAny; another one would throw.
        CAny clImage = std::any_cast<CAny>(c.m_clResultat);
        // Called before the picture is written and given a reference, so a source that changes the
        // value changes what is shown. It also receives the path of the folder's picture when that
        // stood in.
        c.m_pclPrefa->clGetSource().ConserveVignette(clImage, c.m_pclPopup->m_fFenetre());
        EcritImage(clChamp.sGetCible(), nLigne, clImage);
    }

    // Neither is owned. Both must outlive the work of the cell, which is why ArreteVignettes waits
    // for its end.
    CFPopupChampPrefa* m_pclPopup = nullptr;
    CChampPrefaBase* m_pclPrefa = nullptr;
    CChampPrefa_SourceBase::FVIGNETTE m_fVignette;
    bool m_bPreparee = false;
};

// ---- Life -----------------------------------------------------------------------------------------------------------

CFPopupChampPrefa::CFPopupChampPrefa(CChampPrefaManagerFEN& clManager, FFENETRE fFenetre, HWND hParent, int nType)
    : CKXDialog(u"PopupPrefa", hParent),
      m_clManager(clManager),
      m_fFenetre(std::move(fFenetre)),
      m_nType(clManager.bExisteTypeChamp(nType) ? nType : 0)
{
    // A type that the catalogue doesn't have became 0 above, so the general window opens and shows
    // every control.
    if (m_nType) FixeNom(u"PopupPrefaChamp");
}

CFPopupChampPrefa::~CFPopupChampPrefa() { ArreteVignettes(); }

// The flag goes up before the wait, so that a long picture gives up instead of holding the
// interface thread. It comes down only after the end, or the pictures asked for next would give up
// at once. Without m_pclVignettes, before the dialog starts or after bChoisit has let it go, there
// is nothing to wait for.
void CFPopupChampPrefa::ArreteVignettes()
{
    m_bAbandon = true;
    if (m_pclVignettes) m_pclVignettes->AttendFin();
    m_bAbandon = false;
}

CKXDialog::tACTIONS CFPopupChampPrefa::pGetTableActions()
{
    using C = CFPopupChampPrefa;
    // Built on the first call and shared by all popups; it extends the table of CKXDialog. RET,
    // OnClic and OnClicBtnZR all choose the current row through OnClic.
    static const CActions s_cl(CKXDialog::pGetTableActions(), {{u"RET", &C::OnClic},
                                                               {u"ESC", &CKXDialog::Annule},
                                                               {u"OnBeginDrag", &C::OnBeginDrag},
                                                               {u"OnClic", &C::OnClic},
                                                               {u"OnClicBtnZR", &C::OnClic},
                                                               {u"OnReload", &C::OnReload},
                                                               {u"OnVideRecherche", &C::OnVideRecherche},
                                                               {u"OnRecherche", &C::OnRecherche},
                                                               {u"OnSelectCategorie", &C::OnSelectCategorie},
                                                               {u"OnTester", &C::OnTester},
                                                               {u"OnReinitVignette", &C::OnReinitVignette},
                                                               {u"OnAfficheLigneZR", &C::OnAfficheLigneZR}});
    return s_cl;
}

void CFPopupChampPrefa::nInitDialogue()
{
    constexpr SIZE RENDU{1024, 1024};
    CKXDialog::nInitDialogue();
    m_pclVignettes = std::make_unique<CChampThread>();
    m_pclVignettes->m_tailleApercu = RENDU;
    // The target is "ZR_Champs.ATTThumbnail". Attaching comes before RemplitPopup, which adds
    // cells without testing m_pclVignettes.
    m_pclVignettes->bAttache(CHAMPS, nullptr, sChaineFormatee(u"%s.%s", CHAMPS, ATT_VIGNETTE));
    RemplitPopup(false);
    if (!m_bVolet) PlaceSurEcran(pHandleFenetre(), {m_rcBouton.left, m_rcBouton.bottom});
}

void CFPopupChampPrefa::nFinDialogue()
{
    // First, because Livre writes into rows that belong to the dialog.
    ArreteVignettes();
    CKXDialog::nFinDialogue();
}

// The control is put down once the popup has gone.
bool CFPopupChampPrefa::bChoisit(const RECT& rcBouton)
{
    // Kept for nInitDialogue, which places the popup below the button.
    m_rcBouton = rcBouton;
    const int nResultat = nOuvrePopup();
    // The cells go before the sources are told that nobody looks any more. m_pclChoisi stays
    // valid, as it belongs to the catalogue.
    m_pclVignettes.reset();
    m_clManager.FinUtilisationTous();
    if (nResultat != DIALOGUE_VALIDE || !m_pclChoisi) return false;
    // Handles the messages that the closed popup left, before the edited window is worked on. A
    // drag skips this: its button release must still be in the queue for bPose. WM_QUIT was taken
    // out by the call, so it is posted again for the outer loop, and nothing is put down.
    for (MSG st; !m_bGlisse && ::PeekMessageW(&st, nullptr, 0, 0, PM_REMOVE); ::DispatchMessageW(&st))
        if (st.message == WM_QUIT) return ::PostQuitMessage(static_cast<int>(st.wParam)), false;
    return bPose(*m_pclChoisi);
}

bool CFPopupChampPrefa::bPose(CChampPrefaBase& clPrefa)
{
    // Asked for again each time, as there may be no edited window; then nothing is put down. The
    // same goes for a source that gives no action.
    CObjetFenetre* pclFenetre = m_fFenetre();
    const CTReference<CChampPrefaAction> clAction =
        pclFenetre ? clPrefa.clGetSource().pCreeAction(*pclFenetre) : nullptr;
    return clAction && clAction->bGlisseDepose(*pclFenetre);
}

// ---- Content --------------------------------------------------------------------------------------------------------

// What is shown already stays, with its pictures.
void CFPopupChampPrefa::RemplitPopup(bool bForce)
{
    m_clManager.ChargeEtAttend();
    stResultatFiltrePrefa st;
    m_clManager.Filtre(sLitValeurChamp(RECHERCHE), st, m_nType);
    // If a longer search text leaves the same controls, rows and pictures stay untouched. An empty
    // result is always shown anew, and bForce is for pictures that must be made again although the
    // controls are the same.
    if (!bForce && !st.tabPrefas.empty() && st.tabEnsemble == m_stResultat.tabEnsemble) return;
    m_stResultat = std::move(st);
    // Filling the categories changes their selection, which can call OnSelectCategorie. The flag
    // keeps that from filling the controls, which is done once below.
    m_bRemplissage = true;
    RemplitCategories();
    m_bRemplissage = false;
    RemplitChamps();
    CXYString sRefus;
    for (const CXYString& s : m_clManager.tabGetRefus())
        sRefus.nAjouteFormate(u"%s%s", sRefus.bEstVide() ? u"" : u", ", s.sGetChaine());
    AfficheMasqueChamp(REFUS, !sRefus.bEstVide());
    if (!sRefus.bEstVide())
        EcritValeurChamp(REFUS, sChaineFormatee(u"Description illisible : %s", sRefus.sGetChaine()));
}

void CFPopupChampPrefa::RemplitCategories()
{
    if (!bChampExiste(CATEGORIES)) return;
    const int nLigne = nLitValeurChamp(CATEGORIES);
    // Read before the zone is emptied, and only compared, never followed. The same category is
    // selected again if the search left it; otherwise the first one, or none when there are none.
    const void* pAvant = nLigne > 0 ? pLitPointeurChampInd(ATT_CATEGORIE, nLigne) : nullptr;
    nZoneRepeteeVide(CATEGORIES);
    int nChoisie = m_stResultat.tabCategories.empty() ? 0 : 1;
    for (CChampPrefaCategorieBase* pcl : m_stResultat.tabCategories) {
        nZoneRepeteeAjoute(CATEGORIES, pcl->m_sNom);
        const int nNouvelle = nZoneRepeteeNombre(CATEGORIES);
        EcritPointeurChampInd(ATT_CATEGORIE, nNouvelle, pcl);
        if (pcl == pAvant) nChoisie = nNouvelle;
    }
    if (nChoisie) nZoneRepeteeSelectionne(CATEGORIES, nChoisie);
}

void CFPopupChampPrefa::RemplitChamps()
{
    // The order matters: a picture delivered after the rows had changed would land in another
    // control's row.
    ArreteVignettes();
    m_pclVignettes->SupprimeToutesCellules();
    nZoneRepeteeVide(CHAMPS);
    const int nCategorie = bChampExiste(CATEGORIES) ? nLitValeurChamp(CATEGORIES) : 0;
    const auto* pclCategorie =
        nCategorie > 0 ? static_cast<const CChampPrefaCategorieBase*>(pLitPointeurChampInd(ATT_CATEGORIE, nCategorie))
                       : nullptr;
    const CXYString sAttente = sLitValeurChamp(ATTENTE);
    for (CChampPrefaBase* pcl : pclCategorie ? pclCategorie->m_tabPrefas : m_stResultat.tabPrefas) {
        // The list of a category holds all its controls, not only those that the search left.
        if (!m_stResultat.tabEnsemble.contains(pcl)) continue;
        CChampPrefa_SourceBase& clSource = pcl->clGetSource();
        nZoneRepeteeAjoute(CHAMPS, pcl->m_sTitre);
        const int nLigne = nZoneRepeteeNombre(CHAMPS);
        EcritPointeurChampInd(ATT_CHAMP, nLigne, pcl);
        EcritValeurChampIndEntier(ATT_BOUTONS, nLigne, clSource.bEstExecutable());
        CAny clImage;
        clSource.GetVignetteSiDisponible(clImage, m_fFenetre());
        // An empty value means that the picture is still to be made: the row shows the waiting
        // picture until the cell delivers.
        if (clImage.bEstVide()) {
            EcritValeurChampInd(ATT_VIGNETTE, nLigne, sAttente);
            m_pclVignettes->AjouteCellule(CChampThreadCellChampPrefa::CreeCelluleCalcul(*this, *pcl).pclGet());
        } else {
            EcritImage(ATT_VIGNETTE, nLigne, clImage);
            // An empty cell keeps the ranks equal. Without it, the cells of the rows below would
            // move up and their pictures go to the wrong rows.
            m_pclVignettes->AjouteCellule(nullptr);
        }
    }
}

// ---- Actions --------------------------------------------------------------------------------------------------------

// The pointer is one of those that were written.
CChampPrefaBase* CFPopupChampPrefa::pGetChampCourant() const
{
    // 0 or less means that no row is selected, which gives null.
    const int nLigne = nLitValeurChamp(CHAMPS);
    return nLigne > 0 ? static_cast<CChampPrefaBase*>(pLitPointeurChampInd(ATT_CHAMP, nLigne)) : nullptr;
}

void CFPopupChampPrefa::OnSelectCategorie()
{
    if (!m_bRemplissage) RemplitChamps();
}

// The button is still held down: what ends the drag is for where it goes.
void CFPopupChampPrefa::OnBeginDrag()
{
    // Set before OnClic closes the popup, because bChoisit reads it afterwards to leave the
    // message queue alone.
    m_bGlisse = true;
    OnClic();
}

void CFPopupChampPrefa::OnClic()
{
    m_pclChoisi = pGetChampCourant();
    if (m_bVolet) {
        // Nothing closes here, so the control is put down directly and more can follow.
        if (m_pclChoisi) bPose(*m_pclChoisi);
        return;
    }
    nFermeAvecResultat(m_pclChoisi ? DIALOGUE_VALIDE : DIALOGUE_ANNULE);
}

void CFPopupChampPrefa::OnReload()
{
    // Work on pictures stops before Vide destroys the controls that the cells point to. The last
    // result and the rows are emptied too, as their pointers are no longer valid; RemplitPopup
    // then finds nothing to keep and fills everything from the new load.
    ArreteVignettes();
    m_pclVignettes->SupprimeToutesCellules();
    m_stResultat = {};
    m_clManager.Vide();
    nZoneRepeteeVide(CHAMPS);
    if (bChampExiste(CATEGORIES)) nZoneRepeteeVide(CATEGORIES);
    OnVideRecherche();
}

void CFPopupChampPrefa::OnVideRecherche()
{
    EcritValeurChamp(RECHERCHE, u"");
    RemplitPopup(false);
}

void CFPopupChampPrefa::OnTester()
{
    // Counts as an occupation for as long as Teste runs.
    const COccupation clOccupation(m_nOccupations);
    if (CChampPrefaBase* pcl = pGetChampCourant()) pcl->clGetSource().Teste(pHandleFenetre(), m_fFenetre());
}

void CFPopupChampPrefa::OnReinitVignette()
{
    // Stopped first, so that no picture under way is stored in the cache after it was emptied. A
    // catalogue without a cache just has its rows filled again.
    ArreteVignettes();
    if (CCacheDiskImage* pcl = m_clManager.pGetCacheImage()) pcl->Vide();
    RemplitPopup(true);
}

// A row asks for its picture when it is displayed; row 4 asks for cell 3.
void CFPopupChampPrefa::OnAfficheLigneZR() { m_pclVignettes->AjouteDemande(nLitValeurChamp(CHAMPS) - 1); }
