/*
 * Handles the options around a tab's preview, which are its sample value, zoom and background, and
 * turns a click on the preview into the choice of a visual part. Remplit puts the stored options
 * into the controls, Applique carries them to the preview, and SauveOptions stores them again.
 * m_nCouleurFondApercu keeps the background colour across these steps, even while no background is
 * shown. A click is resolved by painting the parts in distinct colours, drawing them into memory
 * and reading one pixel back, after which the looks are restored. The list of planes lives from
 * OnInitPlans to OnFermePlans.
 */
#include "description/sections/preview_section.h"

#include "base/buffers/buffer_variants.h"
#include "base/text/dates_and_colours.h"
#include "base/text/text_coding.h"
#include "base/values/plane_numbers.h"
#include "description/framework/tab_base.h"
#include "description/sections/style_section.h"
#include "dialogs/arrange/plane_list.h"
#include "dialogs/fields/colour_choices.h"
#include "dialogs/fields/control_previews.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/looks/style_element_base.h"
#include "module/services/editor_options.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

constexpr const char16_t *ZONE = u"ZoneAcceuil", *VALEUR = u"CocheValeurChamp", *ZOOM = u"Zoom";
constexpr const char16_t *AVEC_FOND = u"Interr_fond", *FONDS = u"ZR_CouleurFondAccueil";
constexpr UINT IDS_PERSONNALISEE = 17535;
constexpr UINT PARTIE_LIBELLE = 72000, PARTIE_CADREEXTERIEUR = 72001; // by their names

// The first row stands for no background, the last one opens the colour chooser.
constexpr struct
{
    COLORREF cl;
    UINT nIdLibelle;
} LIGNES_FOND[] = {{COULEUR_AUCUNE, 3106}, {0x000000, 28159}, {0xF5F5F5, 28156}, {0xC0C0C0, 28157},
                   {0xA7A7F2, 28163},      {0xF2C294, 28169}, {0xA7F2AE, 28166}, {COULEUR_AUCUNE, IDS_PERSONNALISEE}};

void AjouteLigneFond(COLORREF cl, const CXYString& sLibelle)
{
    const CXYString sEchantillon = cl == COULEUR_AUCUNE ? CXYString()
                                                        : sChaineFormatee(u"\x1bR(3,2,19,13,RVB(%d,%d,%d),N)",
                                                                          GetRValue(cl), GetGValue(cl), GetBValue(cl));
    // The colour is also the value stored with the row: SelectionneLigneFond searches for it, and
    // OnLigneFond turns it back into a colour.
    AjouteElementListeValeur(FONDS, sChaineFormatee(u"\x1bX24\x1bY0 %s%s", sLibelle, sEchantillon),
                             static_cast<int>(cl));
}

// A box that the tab doesn't have counts as unticked.
bool bCoche(const char16_t* pszCase) { return bChampExiste(pszCase) && nLitValeurChamp(pszCase); }

// A colour that tells a part from the others.
COLORREF clDeReperage(int nIndice, int nNbParties)
{
    // With 3 parts the step is 85, so c is 85, 170 and 255, and part 0 gets RGB(170, 85, 85). Up
    // to 255 parts get different colours. nNbParties must not be 0; the callers' loops don't run
    // in that case.
    const BYTE c = static_cast<BYTE>((nIndice + 1) * (255 / nNbParties));
    return RGB(255 - c, c, c);
}

int nEcart(COLORREF cl1, COLORREF cl2)
{
    // The sum of the differences by channel: 0 for equal colours, 765 between black and white.
    return std::abs(GetRValue(cl1) - GetRValue(cl2)) + std::abs(GetGValue(cl1) - GetGValue(cl2)) +
           std::abs(GetBValue(cl1) - GetBValue(cl2));
}

// For developers: the picture that a click was looked up in.
void CopieImageEssai(STDCMemoire& stImage, POINT pt)
{
    // The neighbours on both sides are marked, so the pixel that was read stays visible.
    for (const int dx : {-1, 1}) SetPixel(stImage.hDC, pt.x + dx, pt.y, RGB(255, 0, 0));
    // A bitmap must leave its device context before the clipboard can take it.
    SelectObject(stImage.hDC, stImage.hBitmapPrecedent);
    if (!OpenClipboard(nullptr)) return;
    EmptyClipboard();
    // After a success the system owns the bitmap, so stImage must let go of it; after a failure it
    // keeps it.
    if (SetClipboardData(CF_BITMAP, stImage.hBitmap)) stImage.hBitmap = nullptr;
    CloseClipboard();
}

} // namespace

CSectionApercu::CSectionApercu(CFOngletBase& clOnglet) : m_clOnglet(clOnglet) {}
// Defined here because deleting the list of planes needs its full type, which the header only
// declares.
CSectionApercu::~CSectionApercu() = default;

// ---- Options --------------------------------------------------------------------------------------------------------

void CSectionApercu::Remplit()
{
    if (bChampExiste(VALEUR)) EcritValeurChampEntier(VALEUR, nGetStyleModele());
    // The zoom isn't a stored option: it starts ticked, and SauveOptions leaves it out.
    if (bChampExiste(ZOOM)) EcritValeurChampEntier(ZOOM, true);
    if (bChampExiste(AVEC_FOND)) EcritValeurChampEntier(AVEC_FOND, nGetStyleFond());
    // Without a stored colour the member keeps the one it has, white at first.
    if (const COLORREF cl = nGetStyleCouleurFond(); cl != COULEUR_AUCUNE) m_nCouleurFondApercu = cl;
    if (!bChampExiste(FONDS)) return;
    nListeVide(FONDS);
    for (const auto& st : LIGNES_FOND) AjouteLigneFond(st.cl, sTexteRessource(st.nIdLibelle));
}

void CSectionApercu::Applique()
{
    // OnSelection sets the current part from the selected row, so it must come before the call
    // below that hands this part to the tab.
    m_clOnglet.clGetSectionStyle().OnSelection();
    OnValeur();
    m_clOnglet.bChangeStyleElement(nullptr, m_clOnglet.m_pclStyleElementCourant);
    OnZoom();
    OnFond();
}

void CSectionApercu::SauveOptions() const
{
    if (bChampExiste(VALEUR)) FixeStyleModele(nLitValeurChamp(VALEUR));
    if (!bChampExiste(AVEC_FOND)) return;
    FixeStyleFond(nLitValeurChamp(AVEC_FOND));
    FixeStyleCouleurFond(static_cast<int>(m_nCouleurFondApercu));
}

void CSectionApercu::OnValeur()
{
    m_clOnglet.EcritLibelleApercu(!bCoche(VALEUR));
    m_clOnglet.RafraichitApercu();
}

void CSectionApercu::OnZoom()
{
    CStaticAcceuil* pclApercu = m_clOnglet.pGetApercu();
    if (!pclApercu || !bChampExiste(ZOOM)) return;
    pclApercu->FixeZoom(bCoche(ZOOM) ? ZOOM_AUTOMATIQUE : 100);
    m_clOnglet.RafraichitApercu();
}

void CSectionApercu::OnTaille()
{
    m_clOnglet.MontreApercu();
    if (CStaticAcceuil* pclApercu = m_clOnglet.pGetApercu()) pclApercu->Redimensionne();
}

// ---- Background -----------------------------------------------------------------------------------------------------

void CSectionApercu::OnFond()
{
    CStaticAcceuil* pclApercu = m_clOnglet.pGetApercu();
    if (!pclApercu) return;
    // A tab without the switch shows the background.
    const bool bAvecFond = !bChampExiste(AVEC_FOND) || bCoche(AVEC_FOND);
    const COLORREF cl = bAvecFond ? nResoutCouleur(m_nCouleurFondApercu) : GetSysColor(COLOR_BTNFACE);
    pclApercu->FixeFond(cl);
    if (IObjetVivant* pclFenetre = m_clOnglet.m_stApercu.pclFenetre)
        pclFenetre->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(cl)));
    if (bChampExiste(ZONE)) EcritPropChamp(ZONE, PROP_COULEURFOND, static_cast<int>(cl));
    if (bChampExiste(FONDS)) SelectionneLigneFond(bAvecFond);
    m_clOnglet.RafraichitApercu();
}

void CSectionApercu::SelectionneLigneFond(bool bAvecFond) const
{
    const COLORREF cl = m_nCouleurFondApercu;
    // A colour from the chooser may have no row yet. It gets one, labelled with its hexadecimal
    // code, so that there is something to select.
    if (bAvecFond && nListeCherche(FONDS, static_cast<int>(cl)) < 1) AjouteLigneFond(cl, sCouleurEnHexa(cl).c_str());
    nListeSelectionne(FONDS, bAvecFond ? nListeCherche(FONDS, static_cast<int>(cl)) : 1);
}

void CSectionApercu::OnChoisitFond()
{
    if (bChoisitCouleurHote(m_clOnglet.pHandleFenetre(), m_nCouleurFondApercu)) EcritValeurChampEntier(AVEC_FOND, true);
    // Also needed when the choice is cancelled: it puts the list back on the row in use, away from
    // the one that opens the chooser.
    OnFond();
}

void CSectionApercu::OnLigneFond()
{
    int nLigne;
    const auto cl = static_cast<COLORREF>(_wtoi(sListeSelectionEtIndice(FONDS, nLigne)));
    // The first and last rows both hold COULEUR_AUCUNE, so the row number tells them apart: row 1
    // means no background, a later one the chooser.
    if (nLigne > 1 && cl == COULEUR_AUCUNE) return OnChoisitFond();
    if (nLigne > 1) m_nCouleurFondApercu = cl;
    EcritValeurChampEntier(AVEC_FOND, nLigne > 1);
    OnFond();
}

// ---- Choosing a part by a click -------------------------------------------------------------------------------------

void CSectionApercu::OnClic()
{
    CStaticAcceuil* pclApercu = m_clOnglet.pGetApercu();
    const auto& tabParties = m_clOnglet.m_tabStyleElements;
    if (!pclApercu || !pclApercu->m_hWnd || tabParties.empty() || !m_clOnglet.m_stApercu.pclObjet) return;
    RECT rc;
    m_clOnglet.GetRectApercu(rc);
    POINT pt{nLitValeurChamp(u"gnPosH"), nLitValeurChamp(u"gnPosV")};
    MapWindowPoints(pHandleChamp(ZONE), pclApercu->m_hWnd, &pt, 1);
    // The point has gone from the zone to the preview's window, and now goes into the object,
    // where rc and the painted picture have their coordinates.
    pt = pclApercu->ptDansObjet(pt);

    // A click outside the object chooses the outer frame, or the first part when there is no such
    // frame.
    const auto itCadre = std::ranges::find(tabParties, PARTIE_CADREEXTERIEUR, &CStyleElement::nGetIdNom);
    const int nDehors = itCadre == tabParties.end() ? 0 : static_cast<int>(itCadre - tabParties.begin());
    m_clOnglet.clGetSectionStyle().Selectionne(PtInRect(&rc, pt) ? nPartieSousPoint(pt, {rc.right, rc.bottom})
                                                                 : nDehors);
}

// Paints each part in a colour of its own; the looks are as they were afterwards.
int CSectionApercu::nPartieSousPoint(POINT pt, SIZE taille)
{
    const auto& tabParties = m_clOnglet.m_tabStyleElements;
    // This is a count, yet the loops below use it as a range of indices: the listed parts must
    // come first in the table.
    const int nNb = static_cast<int>(
        std::ranges::count_if(tabParties, [&](const auto& pcl) { return m_clOnglet.bPartieListee(*pcl); }));
    IApparence& clLooks = *m_clOnglet.m_stApercu.pclObjet;
    OnStack<CKXBuffer> clAvant;
    clLooks.Ecrit(clAvant);

    COLORREF clFond = 0;
    for (int i = 0; i < nNb; ++i) {
        tabParties[i]->AppliqueSurbrillance(clLooks, clDeReperage(i, nNb));
        // The caption's colour also fills the ground, so a click on an empty spot chooses the
        // caption. Without a caption the ground is black, which is nearest to part 0: its distance
        // to a part's colour is 255 + c, and c grows with the index.
        if (tabParties[i]->nGetIdNom() == PARTIE_LIBELLE) clFond = clDeReperage(i, nNb);
    }
    m_clOnglet.MajApercu();
    const COLORREF clPixel = clLitPixel(pt, taille, clFond);
    int nProche = 0;
    // The highlights come off in the opposite order to the one they were put on.
    for (int i = nNb - 1; i >= 0; --i) {
        tabParties[i]->RetireSurbrillance(clLooks);
        // The nearest colour is taken, not an equal one, since smoothed edges can blend colours.
        // With 3 parts, a pixel of (168, 87, 85) is 4 away from part 0 and 251 from part 1.
        if (nEcart(clPixel, clDeReperage(i, nNb)) < nEcart(clPixel, clDeReperage(nProche, nNb))) nProche = i;
    }
    clAvant.Deplace(0);
    clLooks.Lit(clAvant); // what was written back would count as the control's own
    m_clOnglet.MajApercu();
    return nProche;
}

COLORREF CSectionApercu::clLitPixel(POINT pt, SIZE taille, COLORREF clFond)
{
    STDCMemoire stImage;
    const XCDCGetDC clEcran(nullptr);
    // Without a memory image the ground colour is answered, as if the spot were empty.
    if (!stImage.bCreeDCMemoire(clEcran, taille.cx, taille.cy)) return clFond;
    CDC& dc = *CDC::FromHandle(stImage.hDC);
    dc.FillSolidRect(0, 0, taille.cx, taille.cy, clFond);
    m_clOnglet.DessineApercu(dc);
    // Read before CopieImageEssai, which marks the picture and may give it away.
    const COLORREF clPixel = GetPixel(stImage.hDC, pt.x, pt.y);
    if (bModeTestDev()) CopieImageEssai(stImage, pt);
    return clPixel;
}

void CSectionApercu::OnAfficheLigneChamp()
{
    CEBase* pclElement = m_clOnglet.pChercheElementParNom(sLitValeurChamp(u"ATTGlien"));
    if (CAny clImage; pclElement && pclElement->ImageElement(clImage)) EcritValeurChampType7(u"ATTImage", clImage);
}

// ---- Planes ---------------------------------------------------------------------------------------------------------

void CSectionApercu::OnInitPlans()
{
    CObjetFenetre* pclObjet = m_clOnglet.pGetObjetFenetre();
    if (!pclObjet) return;
    const std::vector<int> tabPlans = tabLitPlans(CAny(sLitValeurChamp(u"gsPlanInitiale")));
    m_pclPopupPlanInitial = std::make_unique<CListePlansZR>(*pclObjet);
    // An empty choice is shown as plane 0.
    m_pclPopupPlanInitial->Remplit(tabPlans.empty() ? std::vector{0} : tabPlans);
}

void CSectionApercu::OnFermePlans() { m_pclPopupPlanInitial = nullptr; }

void CSectionApercu::OnAfficheLignePlan()
{
    // There is no list when OnInitPlans found no window object.
    if (m_pclPopupPlanInitial) m_pclPopupPlanInitial->DemandeVignetteLigne();
}
