/*
 * Runs two dialogs around the views of a window with several layouts: a bar above a view, and a
 * list with a thumbnail for each layout. Both reach the layouts through the window element's
 * layout manager and act on the views through the enclosing CFrameFenetre. In the list, Remplit
 * makes the rows and stores each layout's identifier in its row, on which the colouring and the
 * menu commands then rely. MetAJourVignettes writes only while rows and layouts are equal in
 * number, so Remplit has to come first after a layout is added or removed.
 */
#include "view/frame/layout_support_dialogs.h"

#include "base/buffers/growable_buffer.h"
#include "base/drawing/painting_service_access.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/menus.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_deletion.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "platform/host/interface/application/colours.h"
#include "platform/host/interface/application/display_scaling.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/live_layouts.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"
#include "view/frame/layout_thumbnails_pane.h"
#include "view/frame/layout_title_bar.h"

#include <algorithm>

namespace {
constexpr int COULEUR_TEXTE = 1, COULEUR_ACTIVE = 78, COULEUR_FOND = 10, COULEUR_FOND2 = 85;
constexpr int IMAGE_PLATEFORMES = 67; // an image for each platform code
// The top byte sets it apart from a real colour: nAssombrit returns only the three lower bytes, so
// its result never equals this.
constexpr int SANS_COULEUR = static_cast<int>(0xFF000000), BLANC = RGB(255, 255, 255);
constexpr UINT ID_CREE = 35501, ID_DECRIT = 35502, ID_ACTIVE = 35504, ID_ACTIVE_COTE = 35505, ID_SUPPRIME = 35511,
               ID_AUTO = 35736, ID_RAFRAICHIT = 35737, ID_RAFRAICHIT_TOUT = 35738, ID_PROPORTIONNELLES = 35830;

int nGetCouleurHote(int nRole)
{
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    return pclCouleurs ? static_cast<int>(pclCouleurs->nGetCouleur(nRole)) : 0;
}

int nAssombrit(int n, int nDe)
{
    // Takes nDe from each of the three colour bytes by itself and stops at 0, so that no byte
    // borrows from its neighbour. With 50, 0xC81E64 becomes 0x960032: 200 gives 150, 30 gives 0
    // and 100 gives 50.
    const auto nComposante = [=](int nRang) { return std::max((n >> 8 * nRang & 0xFF) - nDe, 0) << 8 * nRang; };
    return nComposante(0) | nComposante(1) | nComposante(2);
}

// Of the view in which the user works, or of one beside it.
int nGetCouleurVue(bool bActive) { return nAssombrit(nGetCouleurHote(COULEUR_ACTIVE), bActive ? 0 : 50); }

CXYString sGetImagePlateforme(int nPlateforme) { return sAppelleTexteKSE(70, 77, 2, IMAGE_PLATEFORMES, nPlateforme); }

int nGetCodePlateforme(const CAgencementEd& clAgencement)
{
    return clAgencement.pGetDescription() ? clAgencement.pGetDescription()->nGetCode() : 0;
}

CXYString sIdentifiant(std::uint64_t qw) { return sChaineFormatee(u"%I64u", static_cast<ULONGLONG>(qw)); }
std::uint64_t qwDepuisTexte(const CXYString& s) { return wcstoull(s.sGetChaine(), nullptr, 10); }
// Rows count from 1. The answer 0 means that there is no row, hence no layout.
std::uint64_t qwGetLigne(int nLigne)
{
    return nLigne > 0 ? qwDepuisTexte(sLitValeurChampInd(u"ATTConfigID", nLigne)) : 0;
}

template <class T>
T* pGetAutour(const CWnd* pclFenetre)
{
    // Begins with the window itself. Only handles with a permanent MFC object can match; others
    // are passed over on the way up.
    for (HWND hWnd = pclFenetre ? pclFenetre->m_hWnd : nullptr; hWnd; hWnd = ::GetParent(hWnd))
        if (auto* pcl = dynamic_cast<T*>(CWnd::FromHandlePermanent(hWnd))) return pcl;
    return nullptr;
}

IInterfaceApplication* pGetEchelle()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
}

int nMetAEchelle(HWND hWnd, int n)
{
    IInterfaceApplication* pcl = pGetEchelle();
    return pcl ? pcl->nMetAEchelle(pcl->nGetValeurAffichage(hWnd), n) : n;
}

// The inverse of nMetAEchelle: Remplit scales a stored height for the screen, and
// OnChangeVignetteLayout takes the scale out again before storing it. Both have to treat a missing
// host alike, or the heights would drift.
int nRetireEchelle(HWND hWnd, int n)
{
    IInterfaceApplication* pcl = pGetEchelle();
    return pcl ? pcl->nRetireEchelle(pcl->nGetValeurAffichage(hWnd), n) : n;
}
} // namespace

CXYString sGetTitreAgencement(const CAgencementEd& clAgencement)
{
    CXYString sLibelle;
    clAgencement.GetLibelle(sLibelle);
    // Layouts count from 0 inside and from 1 for the user: index 0 appears as [1].
    return sChaineFormatee(u"[%d] %s", clAgencement.nGetIndice() + 1, sLibelle);
}

// ---- The bar above a view -------------------------------------------------------------------------------------------

CFSupportVueAgencement::CFSupportVueAgencement(CWndSupportVueAgencement& clSupport, HWND hParent)
    : CKXDialog(u"SupportVueMultivue", hParent), m_clSupport(clSupport)
{
}

CFSupportVueAgencement::tACTIONS CFSupportVueAgencement::pGetTableActions()
{
    using C = CFSupportVueAgencement;
    static const CActions s_cl(CKXDialog::pGetTableActions(),
                               {{u"ESC", &C::Annule},
                                {u"OnFermeVue", &C::OnFermeVue},
                                {u"OnSplitVue", &C::OnSplitVue},
                                {u"OnModeAuto", &C::OnModeAuto},
                                {u"OnDescriptionAgencement", &C::OnDescriptionAgencement},
                                {u"OnUpdateTitre", &C::OnUpdateTitre}});
    return s_cl;
}

void CFSupportVueAgencement::nInitDialogue()
{
    m_nHauteurBarre = nLitPropEntierChamp(u"LibFond", PROP_HAUTEURVIVANTE);
    EcritPropChamp(u"LibTitre", PROP_COULEUR, BLANC);
    OnUpdateTitre();
    CKXDialog::nInitDialogue();
}

void CFSupportVueAgencement::OnUpdateTitre()
{
    constexpr const char16_t* AUTO = u"BtnIndep";
    constexpr const char16_t* MARQUE = u"\x1BK$Active$\x1BK"; // what follows it in the tip tells the mode
    constexpr UINT MODE_ACTIVE = 24185, MODE_DESACTIVE = 24186;
    CVueFenetre* pclVue = m_clSupport.pGetVue();
    const CEFenetre* pclFenetre = pclVue ? pclVue->pGetElementFenetre() : nullptr;
    const CFrameFenetre* pclCadre = pclVue ? pclVue->pGetFrameFenetre() : nullptr;
    const bool bActive = pclCadre && pclCadre->GetActiveView() == pclVue;
    const bool bPlusieurs = pclCadre && pclCadre->tabGetSupports().size() > 1;
    CXYString sTitre;
    int nPlateforme = 0;
    if (pclFenetre) {
        const CAgencementEdManager& clManager = pclFenetre->clGetAgencements();
        if (const CAgencementEd* pcl = clManager.pChercheAgencement(m_clSupport.qwGetAgencement())) {
            sTitre = sGetTitreAgencement(*pcl);
            nPlateforme = nGetCodePlateforme(*pcl);
        }
        const bool bAuto = clManager.bModeAuto() && clManager.bAAgencements();
        EcritPropChamp(AUTO, PROP_ENFONCE, bAuto);
        std::u16string sBulle = sLitPropChaineChamp(AUTO, PROP_BULLE).sGetChaine();
        // Cuts off what an earlier update added, or the tip would grow by a line at each call.
        // Without the marker find gives npos, so the size is the smaller one and the whole tip
        // stays.
        sBulle.resize(std::min(sBulle.find(MARQUE), sBulle.size()));
        const CXYString sMode = sTexteRessource(bAuto ? MODE_ACTIVE : MODE_DESACTIVE);
        EcritPropChamp(AUTO, PROP_BULLE, (sBulle + MARQUE + u"\r\n" + sMode.sGetChaine()).c_str());
    }
    EcritValeurChamp(u"LibTitre", sTitre);
    EcritValeurChamp(u"ImgPlatforme", sGetImagePlateforme(nPlateforme));
    EcritPropChamp(u"LibFond", PROP_COULEURFOND, nGetCouleurVue(bActive));
    // Closing is offered only with several views and splitting only without, so the bar itself
    // leads neither to no view nor to a third one.
    AfficheMasqueChamp(u"BTNFerme", bPlusieurs);
    AfficheMasqueChamp(u"BTNSplitVue", !bPlusieurs);
    m_clSupport.PlaceVue();
}

void CFSupportVueAgencement::OnFermeVue()
{
    CVueFenetre* pclVue = m_clSupport.pGetVue();
    // This has to stay the last statement, as no member may be read after it.
    if (CFrameFenetre* pclCadre = pclVue ? pclVue->pGetFrameFenetre() : nullptr)
        pclCadre->FermeVueCote(&m_clSupport); // the end of this dialog
}

// With the next layout beside this one; the thumbnails offer the others.
void CFSupportVueAgencement::OnSplitVue()
{
    CVueFenetre* pclVue = m_clSupport.pGetVue();
    CFrameFenetre* pclCadre = pclVue ? pclVue->pGetFrameFenetre() : nullptr;
    const CAgencementEdManager* pclManager = pclCadre ? pclCadre->pGetAgencements() : nullptr;
    const CAgencementEd* pcl = pclManager ? pclManager->pChercheAgencement(m_clSupport.qwGetAgencement()) : nullptr;
    if (!pcl) return;
    // Wraps round: of 3 layouts, index 2 gives (2 + 1) % 3 = 0. The count can't be 0, since a
    // layout was just found.
    const int nSuivant = (pcl->nGetIndice() + 1) % pclManager->nGetNb();
    pclCadre->AfficheVueCote(pclManager->pGetAgencement(nSuivant)->qwGetIdentifiant());
}

void CFSupportVueAgencement::OnModeAuto()
{
    CVueFenetre* pclVue = m_clSupport.pGetVue();
    CFrameFenetre* pclCadre = pclVue ? pclVue->pGetFrameFenetre() : nullptr;
    CAgencementEdManager* pclManager = pclCadre ? pclCadre->pGetAgencements() : nullptr;
    if (!pclManager) return;
    // The button's pressed state is taken as the new mode, not inverted; OnUpdateTitre writes the
    // state back from the manager.
    pclManager->FixeModeAuto(nLitPropEntierChamp(u"BtnIndep", PROP_ENFONCE) != 0);
    pclCadre->Rafraichit();
    // Gives the keyboard back to the view after the use of the bar.
    pclVue->SetFocus();
}

void CFSupportVueAgencement::OnDescriptionAgencement()
{
    CVueFenetre* pclVue = m_clSupport.pGetVue();
    CFrameFenetre* pclCadre = pclVue ? pclVue->pGetFrameFenetre() : nullptr;
    if (!pclCadre) return;
    pclCadre->AfficheVue(m_clSupport.qwGetAgencement());
    // Posted, so it is handled after this action has returned; it carries no identifier, which is
    // why the layout is shown first.
    pclVue->PostMessage(WM_COMMAND, ID_DECRIT);
}

// ---- The thumbnails -------------------------------------------------------------------------------------------------

CFSupportVignetteAgencementEd::CFSupportVignetteAgencementEd(CDocFenetre& clDoc, HWND hParent)
    : CKXDialog(u"SupportVignetteMultivue", hParent), m_clDoc(clDoc)
{
}

CFSupportVignetteAgencementEd::tACTIONS CFSupportVignetteAgencementEd::pGetTableActions()
{
    using C = CFSupportVignetteAgencementEd;
    static const CActions s_cl(CKXDialog::pGetTableActions(),
                               {{u"ESC", &C::Annule},
                                {u"OnContextMenu", &C::OnContextMenu},
                                {u"OnContextMenuExt", &C::OnContextMenuExt},
                                {u"OnDoubleClic", &C::OnDoubleClic},
                                {u"OnUpdateAll", &C::OnUpdateAll},
                                {u"OnUpdateVignette", &C::OnUpdateVignette},
                                {u"OnUpdateThisVignette", &C::OnUpdateThisVignette},
                                {u"OnUpdateEntete", &C::OnUpdateEntete},
                                {u"OnChangeVignetteLayout", &C::OnChangeVignetteLayout}});
    return s_cl;
}

CAgencementEdManager* CFSupportVignetteAgencementEd::pGetManager() const
{
    // Null while the document has no root element. GetTailleMax, EcritVignette and PrepareMenu
    // don't test for it, so their callers have to.
    return m_clDoc.pGetElementRacine() ? &m_clDoc.pGetElementRacine()->clGetAgencements() : nullptr;
}

CFrameFenetre* CFSupportVignetteAgencementEd::pGetCadre() const
{
    return pGetAutour<CFrameFenetre>(CWnd::FromHandlePermanent(m_hWndParent));
}

void CFSupportVignetteAgencementEd::nInitDialogue()
{
    constexpr int PLUS_SOMBRE = 0xA, ANGLE = 90;
    // The literal is split after the escape because the A that follows is a hexadecimal digit and
    // would be read as part of it.
    EcritValeurChamp(u"IMG_Fond", sChaineFormatee(u"\x1B"
                                                  u"A(%d,%d,%d,2)",
                                                  nAssombrit(nGetCouleurHote(COULEUR_FOND), PLUS_SOMBRE),
                                                  nAssombrit(nGetCouleurHote(COULEUR_FOND2), PLUS_SOMBRE), ANGLE));
    EcritPropChamp(u"LibTitre", PROP_COULEUR, nGetCouleurHote(COULEUR_TEXTE));
    EcritPropChamp(u"ZRVignette", PROP_COULEURFOND, SANS_COULEUR);
    m_bAuto.reset();
    Remplit(false);
    CKXDialog::nInitDialogue();
}

bool CFSupportVignetteAgencementEd::bRafraichissementAuto()
{
    constexpr int LIMITE = 3000; // elements times layouts
    if (!m_bAuto && pGetManager()) {
        // A negative option means always, 0 takes LIMITE and a positive one is the limit itself.
        // With 0, 6 layouts of a window with 400 elements make 2400 and are refreshed
        // automatically; 8 make 3200 and aren't. The decision stays in m_bAuto until that is
        // reset, even if elements are added meanwhile.
        const int nOption = nGetAgencement_LimiteMAJVignette();
        const int nCharge = pGetManager()->nGetNb() * m_clDoc.pGetObjetFenetre()->nGetNbElements();
        m_bAuto = nOption < 0 || nCharge <= (nOption ? nOption : LIMITE);
    }
    // Without a manager nothing was decided: the answer is true but isn't kept.
    return m_bAuto.value_or(true);
}

void CFSupportVignetteAgencementEd::Remplit(bool bForce)
{
    nZoneRepeteeVide(u"ZRVignette");
    const CAgencementEdManager* pclManager = pGetManager();
    if (!pclManager) return;
    for (const auto& cl : pclManager->tabGetAgencements()) {
        nZoneRepeteeAjoute(u"ZRVignette", u"");
        // The row comes from the layout's index and not from the loop, so it is the row just added
        // only if the table is in index order without gaps.
        const int nLigne = cl->nGetIndice() + 1;
        EcritValeurChampIndEntier(u"ATTCouleurTitre", nLigne, SANS_COULEUR);
        EcritValeurChampInd(u"ATTConfigID", nLigne, sIdentifiant(cl->qwGetIdentifiant()));
        EcritPropChampInd(u"ZRVignette", nLigne, PROP_HAUTEURVIVANTE,
                          nMetAEchelle(pHandleFenetre(), cl->nGetHauteurVignette()));
    }
    // The rows have to be complete here, as MetAJourVignettes compares their number with the
    // manager's; ColoreTitres then reads the identifiers written above.
    MetAJourVignettes(0, bForce);
    ColoreTitres();
}

SIZE CFSupportVignetteAgencementEd::GetTailleMax() const
{
    const CAgencementEdManager& clManager = *pGetManager();
    const SIZE tailleFenetre = clManager.clGetFenetre().GetTailleFenetre();
    const RECT rcCadre = clManager.clGetFenetre().GetMargesCadre();
    SIZE tailleMax{};
    for (const auto& cl : clManager.tabGetAgencements()) {
        SIZE taille = cl->clGetExec().GetTaille();
        taille = {taille.cx + rcCadre.left + rcCadre.right, taille.cy + rcCadre.top + rcCadre.bottom};
        // The current layout counts with the window's own size, to which no margins are added.
        // Another one of 320 by 480, with margins of 8 left, 30 above, 8 right and 8 below, counts
        // as 336 by 518.
        if (cl.pclGet() == clManager.pGetCourant()) taille = tailleFenetre;
        tailleMax = {std::max(tailleMax.cx, taille.cx), std::max(tailleMax.cy, taille.cy)};
    }
    return tailleMax;
}

// All have one scale: a smaller layout stands in the middle of the room that the largest takes. None is larger than a
// pane may show it, for pictures of whole screens take long to hand over. A thin line tells a white bar from the pane.
void CFSupportVignetteAgencementEd::EcritVignette(int nLigne, CAgencementEd& clAgencement, SIZE tailleMax) const
{
    constexpr DWORD LISSE_EN_PROPORTION = 0x200006;
    constexpr LONG COTE_MAX = 640;
    constexpr COLORREF CL_BORD = RGB(176, 182, 190);
    CTReference<IImagePeinture> clImage(clAgencement.pCreeVignette(pGetManager()->clGetFenetre()));
    if (!clImage) return;
    const SIZE taille{clImage->nGetLargeur(), clImage->nGetHauteur()},
        tailleTout = m_bProportionnelles ? tailleMax : taille;
    // COTE_MAX takes part in the maximum, so the divisor is never 0 and small pictures aren't
    // enlarged. In proportion to a largest layout of 1280 by 800, nCote is 1280 and a picture of
    // 640 by 800 becomes 320 by 400, on a surface of 640 by 400 and 160 from its left edge.
    const LONG nCote = std::max({tailleTout.cx, tailleTout.cy, COTE_MAX});
    const auto Reduit = [&](SIZE t) { return SIZE{t.cx * COTE_MAX / nCote, t.cy * COTE_MAX / nCote}; };
    const SIZE tailleSurface = Reduit(tailleTout), tailleImage = Reduit(taille);
    const auto clService = pGetServicePeinture();
    if (const auto clSurface =
            CTReference<ISurfacePeinture>::Adopte(clService ? clService->pCreeSurface(tailleSurface) : nullptr))
    {
        const POINT pt{(tailleSurface.cx - tailleImage.cx) / 2, (tailleSurface.cy - tailleImage.cy) / 2};
        RECT rc{pt.x, pt.y, pt.x + tailleImage.cx, pt.y + tailleImage.cy};
        clSurface->Remplit(rc, CL_BORD, 0xFF);
        // The quotient is how many times the surface exceeds TAILLE_VIGNETTE, and the 1 keeps the
        // line from vanishing on a small surface. The line is what remains of the rectangle filled
        // above once the image is drawn inside it.
        const LONG nBord = std::max(tailleSurface.cx, tailleSurface.cy) / TAILLE_VIGNETTE + 1; // as the pane shows it
        InflateRect(&rc, -nBord, -nBord);
        clSurface->DessineImage(*clImage, rc, LISSE_EN_PROPORTION);
        if (auto clSur = CTReference<IImagePeinture>::Adopte(clSurface->pGetImage())) clImage = std::move(clSur);
    }
    if (CSimpleBuffer clOctets; clImage->bExporte(clOctets))
        EcritValeurChampIndTypee(u"ATTImage", nLigne, clOctets.pGetDonnees(), static_cast<int>(clOctets.nGetTaille()));
}

void CFSupportVignetteAgencementEd::MetAJourVignettes(std::uint64_t qwSeul, bool bForce)
{
    const CAgencementEdManager* pclManager = pGetManager();
    // Between a change of the layouts and the next Remplit, writing by index could reach the wrong
    // row or none, so nothing is written then.
    if (!pclManager || nZoneRepeteeNombre(u"ZRVignette") != pclManager->nGetNb()) return;
    // Taken over all layouts even if only one is redrawn, so that it keeps the scale of its
    // neighbours.
    const SIZE tailleMax = GetTailleMax();
    const bool bTous = bForce || bRafraichissementAuto();
    const CFrameFenetre* pclCadre = pGetCadre();
    for (const auto& cl : pclManager->tabGetAgencements()) {
        const std::uint64_t qw = cl->qwGetIdentifiant();
        if (qwSeul && qw != qwSeul) continue;
        const int nLigne = cl->nGetIndice() + 1;
        CVueFenetre* pclVue = pclCadre ? pclCadre->pChercheVue(qw) : nullptr; // shows the same picture
        // A layout that is shown or current is redrawn in spite of the limit. For the rest the row
        // gets its refresh mark and keeps the old picture, but title, tip and platform are still
        // brought up to date.
        const bool bRafraichit = bTous || pclVue || cl.pclGet() == pclManager->pGetCourant();
        EcritValeurChampIndEntier(u"ATTRefrechVisible", nLigne, bRafraichit ? 0 : 1);
        if (bRafraichit) EcritVignette(nLigne, *cl, tailleMax);
        const CXYString sTitre = sGetTitreAgencement(*cl);
        EcritValeurChampInd(u"ATTAgencementTitre", nLigne, sTitre);
        EcritValeurChampInd(u"ATTBulle", nLigne, sTitre);
        EcritValeurChampInd(u"ATTImgPlatforme", nLigne, sGetImagePlateforme(nGetCodePlateforme(*cl)));
        if (pclVue && !pclVue->bVueCourante()) pclVue->Invalidate();
    }
}

// It comes after each change of the window: what stays isn't drawn again, with its picture.
void CFSupportVignetteAgencementEd::ColoreTitres() const
{
    const CFrameFenetre* pclCadre = pGetCadre();
    for (int i = 1; i <= nZoneRepeteeNombre(u"ZRVignette"); ++i) {
        int nTitre = SANS_COULEUR, nTexte = SANS_COULEUR;
        if (pclCadre)
            for (const auto* pclSupport : pclCadre->tabGetSupports())
                if (pclSupport->qwGetAgencement() == qwGetLigne(i)) {
                    const bool bActive = pclSupport->pGetVue() == pclCadre->GetActiveView();
                    if (bActive && nLitValeurChamp(u"ZRVignette") != i) nZoneRepeteeSelectionne(u"ZRVignette", i);
                    nTitre = nGetCouleurVue(bActive);
                    nTexte = BLANC;
                }
        for (const auto& [psz, n] : {std::pair{u"ATTCouleurTitre", nTitre}, {u"ATTCouleurTexte", nTexte}})
            if (nLitValeurChampInd(psz, i) != n) EcritValeurChampIndEntier(psz, i, n);
    }
}

// ---- What the user does there ---------------------------------------------------------------------------------------

std::uint64_t CFSupportVignetteAgencementEd::qwLigneCliquee() { return qwGetLigne(nLitValeurChamp(u"nIndZR")); }

void CFSupportVignetteAgencementEd::OnUpdateThisVignette()
{
    const CWaitCursor clAttente;
    // Forced, so the limit on automatic refreshing doesn't count; 0 would mean all layouts, hence
    // the test.
    if (const std::uint64_t qw = qwLigneCliquee()) MetAJourVignettes(qw, true);
}

void CFSupportVignetteAgencementEd::OnDoubleClic() { ExecuteCommande(ID_ACTIVE, qwLigneCliquee()); }

void CFSupportVignetteAgencementEd::OnChangeVignetteLayout()
{
    const CAgencementEdManager* pclManager = pGetManager();
    // Layouts are looked up by identifier and not by index, so a row whose layout is gone is
    // passed over.
    for (int i = 1; pclManager && i <= nZoneRepeteeNombre(u"ZRVignette"); ++i)
        if (CAgencementEd* pcl = pclManager->pChercheAgencement(qwGetLigne(i)))
            pcl->FixeHauteurVignette(
                nRetireEchelle(pHandleFenetre(), nLitPropEntierChampInd(u"ZRVignette", i, PROP_HAUTEURVIVANTE)));
}

void CFSupportVignetteAgencementEd::PrepareMenu(CMenu& clMenu, std::uint64_t qwAgencement)
{
    const CAgencementEdManager* pclManager = pGetManager();
    const auto Active = [&](UINT nId, bool bActif) { clMenu.EnableMenuItem(nId, bActif ? MF_ENABLED : MF_GRAYED); };
    for (const UINT nId : {ID_ACTIVE, ID_ACTIVE_COTE}) Active(nId, qwAgencement != pclManager->qwGetCourant());
    Active(ID_CREE, m_clDoc.bPeutCreerAgencement());
    Active(ID_SUPPRIME, m_clDoc.bEstModifiable());
    clMenu.CheckMenuItem(ID_PROPORTIONNELLES, m_bProportionnelles ? MF_CHECKED : MF_UNCHECKED);
    // This call also decides m_bAuto if it was still open, so the ID_AUTO case has a value to
    // invert.
    clMenu.CheckMenuItem(ID_AUTO, bRafraichissementAuto() ? MF_CHECKED : MF_UNCHECKED);
}

void CFSupportVignetteAgencementEd::OnContextMenu()
{
    constexpr UINT MENU = 2599;
    constexpr int MULTIVUE_VIGNETTE = 21;
    CSubMenuEx clMenu;
    // Read before the menu runs its own message loop, so the command applies to the row that was
    // clicked.
    const std::uint64_t qw = qwLigneCliquee();
    if (!qw || !pGetManager() || !clMenu.LoadMenu(MENU) || !clMenu.bSelectionneSousMenu(MULTIVUE_VIGNETTE)) return;
    PrepareMenu(clMenu, qw);
    POINT pt;
    GetCursorPos(&pt);
    // The commands are this window's own: the main one, which doesn't know them, would grey them.
    ExecuteCommande(
        TrackPopupMenuEx(clMenu.m_hMenu, TPM_RIGHTBUTTON | TPM_RETURNCMD, pt.x, pt.y, pHandleFenetre(), nullptr), qw);
}

void CFSupportVignetteAgencementEd::OnContextMenuExt()
{
    constexpr UINT MENU = 22706;
    CSubMenuEx clMenu;
    if (!clMenu.LoadMenu(MENU) || !clMenu.bSelectionneSousMenu(clMenu.nChercheSousMenu(u"FEN_Btn_Multivues"))) return;
    clMenu.EnableMenuItem(ID_CREE, m_clDoc.bPeutCreerAgencement() ? MF_ENABLED : MF_GRAYED);
    POINT pt;
    GetCursorPos(&pt);
    const UINT nCommande = nAfficheMenuContextuel(clMenu.m_hMenu, TPM_RIGHTBUTTON | TPM_RETURNCMD, pt.x, pt.y,
                                                  CWnd::FromHandle(pHandleFenetre()));
    // The menu returns 0 when it is closed without a choice, and then nothing is posted. These
    // commands concern no row, so they go straight to the frame and not through ExecuteCommande.
    if (CFrameFenetre* pclCadre = nCommande ? pGetCadre() : nullptr) pclCadre->PostMessage(WM_COMMAND, nCommande);
}

void CFSupportVignetteAgencementEd::ExecuteCommande(UINT nCommande, std::uint64_t qwAgencement)
{
    CFrameFenetre* pclCadre = pGetCadre();
    if (!pclCadre || !nCommande) return;
    const CWaitCursor clAttente;
    const auto OublieAuto = [this] { // refreshing is decided anew for the layouts that there will be
        // Only a decided true is dropped. A false stays, so a change of the layouts doesn't turn
        // automatic refreshing on again.
        if (m_bAuto == true) m_bAuto.reset();
    };
    switch (nCommande) {
    case ID_CREE:
    case ID_DECRIT:
        pclCadre->AfficheVue(qwAgencement);
        pclCadre->PostMessage(WM_COMMAND, nCommande);
        return OublieAuto();
    case ID_ACTIVE:
        pclCadre->AfficheVue(qwAgencement);
        pclCadre->SetFocus(); // keys are for what is selected there
        return;
    case ID_ACTIVE_COTE:
        return pclCadre->AfficheVueCote(qwAgencement);
    case ID_SUPPRIME:
        // Done before the deletion and not after the work as for ID_CREE, because m_bAuto may no
        // longer exist then.
        OublieAuto();
        m_clDoc.bExecuteFoncUtil(std::make_unique<CFoncSupprimeAgencementEd>(qwAgencement), nullptr);
        return; // the deletion may have been the end of this dialog
    case ID_PROPORTIONNELLES:
        m_bProportionnelles = !m_bProportionnelles;
        // Not forced: with automatic refreshing off, only shown and current layouts take the new
        // scale at once.
        return MetAJourVignettes(0, false);
    case ID_AUTO:
        if (m_bAuto) m_bAuto = !*m_bAuto;
        return MetAJourVignettes(0, false);
    case ID_RAFRAICHIT:
        return MetAJourVignettes(qwAgencement, true);
    case ID_RAFRAICHIT_TOUT:
        // Unlike ID_RAFRAICHIT this makes the rows anew, so it also works when their number no
        // longer matches the layouts.
        return Remplit(true);
    default:
        pclCadre->PostMessage(WM_COMMAND, nCommande);
    }
}
