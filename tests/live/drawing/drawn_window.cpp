/*
 * Builds windows of live controls, draws them into bitmaps in memory and reads the pixels back for
 * tests. CMaquette owns the window, and controls are put into it or into one another. CPhoto draws
 * it once, in its constructor, and its other methods only read that bitmap. The free functions
 * prepare columns, fonts, pictures and chart series, or measure the result. Failures are reported
 * through GoogleTest checks, so these helpers belong inside a running test.
 */
#include "tests/live/drawing/drawn_window.h"

#include "elements/containers/charts/chart_series.h"
#include "platform/live/images/image_service_access.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/objects/chart_series.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <cstdlib>
#include <set>

CAny clTexte(const char16_t* psz)
{
    CAny cl;
    cl.AffecteChaine(psz);
    return cl;
}

CMaquette::CMaquette(SIZE taille) : m_clFenetre(clAdopte(CPasserelle::clGet().pDonneFenetre()))
{
    m_clFenetre->FixeTaille(taille);
    Texte(*m_clFenetre, 35, u"Fiche client");
}

// ASSERT_TRUE can only stand in a function that returns void, and it leaves this function alone:
// after a refused property the calling test goes on, marked as failed.
void CMaquette::Texte(IObjetVivant& cl, int nId, const char16_t* psz)
{
    ASSERT_TRUE(cl.bEcritPropriete(nId, clTexte(psz))) << nId;
}

// The local reference ends with the call, so the object returned lives on through the parent it
// was inserted into. Use it only while that parent exists. An empty label writes nothing, and a
// null one is not allowed.
IObjetVivant& CMaquette::clAjoute(int nType, const RECT& rc, const char16_t* pszLibelle, IObjetVivant* pclDans)
{
    const auto cl = clAdopte(CPasserelle::clGet().pDonneObjet(nType));
    cl->FixePosition({rc.left, rc.top});
    cl->FixeTaille(rc.GetTaille());
    if (*pszLibelle) Texte(*cl, 5, pszLibelle);
    (pclDans ? pclDans : m_clFenetre.pclGet())->Insere(eListeVivante::CHAMPS, -1, cl.pclGet());
    return *cl;
}

IObjetVivant& CMaquette::clAjouteDans(IObjetVivant& clParent, eListeVivante eListe, const char16_t* pszLibelle)
{
    IObjetVivant* pcl = clParent.pCreeDans(eListe, -1);
    // Columns take their title under property 35, as the window does, and other elements their
    // text under 5. Unlike in clAjoute, an empty text is written too.
    Texte(*pcl, eListe == eListeVivante::COLONNES ? 35 : 5, pszLibelle);
    return *pcl;
}

// The bitmap has the size of the window at that zoom plus the offset: 720 by 560 at zoom 150 with
// an offset of 10 gives 1090 by 850 pixels.
CPhoto::CPhoto(const IFenetreVivante& cl, int nZoom, DWORD dwOptions, int nDecalage)
    : m_nZoom(nZoom),
      m_nDecalage(nDecalage),
      m_taille{MulDiv(cl.GetTaille().cx, nZoom, 100) + nDecalage, MulDiv(cl.GetTaille().cy, nZoom, 100) + nDecalage},
      m_hdc(CreateCompatibleDC(nullptr))
{
    // The bitmap is made from the screen's context because a new memory context holds a monochrome
    // bitmap, and one compatible with it would have no colours.
    const HDC hdcEcran = GetDC(nullptr);
    m_hBitmap = CreateCompatibleBitmap(hdcEcran, m_taille.cx, m_taille.cy);
    ReleaseDC(nullptr, hdcEcran);
    SelectObject(m_hdc, m_hBitmap);
    // The extents count only in a scalable mode, so the mode is set first, and an isotropic one
    // wants the window extent before the viewport extent. At zoom 150, 100 units become 150
    // pixels.
    SetMapMode(m_hdc, MM_ISOTROPIC);
    SetWindowExtEx(m_hdc, 100, 100, nullptr);
    SetViewportExtEx(m_hdc, nZoom, nZoom, nullptr);
    cl.DessineFenetre(m_hdc, {nDecalage, nDecalage}, dwOptions);
    // Back to one unit per pixel, since GetPixel goes through the mapping mode and the reading
    // methods apply the zoom themselves. Otherwise it would be applied twice.
    SetMapMode(m_hdc, MM_TEXT);
}

CPhoto::~CPhoto()
{
    // The context goes first: a bitmap cannot be deleted while it is still selected into one.
    DeleteDC(m_hdc);
    DeleteObject(m_hBitmap);
}

// At zoom 150 the point (10, 20) is read at pixel (15, 30). Outside the bitmap GetPixel gives
// CLR_INVALID.
COLORREF CPhoto::clEn(int x, int y) const { return GetPixel(m_hdc, MulDiv(x, m_nZoom, 100), MulDiv(y, m_nZoom, 100)); }

std::vector<COLORREF> CPhoto::tabEn(const RECT& rc) const
{
    std::vector<COLORREF> tab;
    for (LONG y = rc.top; y < rc.bottom; ++y)
        for (LONG x = rc.left; x < rc.right; ++x) tab.push_back(clEn(x, y));
    return tab;
}

// Counts points of the window, not pixels of the bitmap: at zoom 200 a 10 by 10 rectangle still
// gives at most 100. The right and bottom edges are left out.
int CPhoto::nCompte(const RECT& rc, COLORREF cl) const
{
    int n = 0;
    for (LONG y = rc.top; y < rc.bottom; ++y)
        for (LONG x = rc.left; x < rc.right; ++x) n += clEn(x, y) == cl;
    return n;
}

// Adds the offset before the zoom, which clEn does not: with an offset of 5 at zoom 200, x 10 is
// read at pixel 30. The neighbours are one bitmap pixel away, in a cross without diagonals, which
// absorbs rounding.
bool CPhoto::bPasse(int x, int y, COLORREF cl) const
{
    const int nX = MulDiv(x + m_nDecalage, m_nZoom, 100), nY = MulDiv(y + m_nDecalage, m_nZoom, 100);
    for (int i = -1; i <= 1; i++)
        if (GetPixel(m_hdc, nX + i, nY) == cl || GetPixel(m_hdc, nX, nY + i) == cl) return true;
    return false;
}

// Scales the corners and then visits each pixel between them, so thin lines are not skipped at a
// high zoom: 10 by 10 at zoom 200 reads 400 pixels. An empty rectangle gives 0.
std::size_t CPhoto::nCouleurs(const RECT& rc) const
{
    std::set<COLORREF> tab;
    for (LONG y = MulDiv(rc.top, m_nZoom, 100); y < MulDiv(rc.bottom, m_nZoom, 100); y++)
        for (LONG x = MulDiv(rc.left, m_nZoom, 100); x < MulDiv(rc.right, m_nZoom, 100); x++)
            tab.insert(GetPixel(m_hdc, x, y));
    return tab.size();
}

void CPhoto::Garde(const char* pszNom) const
{
    const char* pszDossier = std::getenv("IMAGES_ONGLETS");
    if (!pszDossier) return;
    // The zoom is part of the name, so photos of one window at several zooms do not overwrite each
    // other: "liste" at 150 becomes liste150.png.
    const std::string sChemin = std::string(pszDossier) + "/" + pszNom + std::to_string(m_nZoom) + ".png";
    const auto clImage = clAdopte(clAdopte(pGetComposantImageVivant())->pChargeBitmap(m_hBitmap, nullptr));
    EXPECT_TRUE(clImage->bSauve(sLarge(sChemin).c_str(), FORMATIMAGE_PNG));
}

int nCompteRouges(const CMaquette& clMaquette, const RECT& rc, DWORD dwOptions)
{
    const CPhoto clPhoto(*clMaquette, 100, dwOptions);
    int n = 0;
    // Red must exceed green by more than 80. Pure red gives 255 and red half mixed with white
    // about 127, so both count, while white and greys give 0. Blue is not looked at, so magenta
    // counts as well.
    for (LONG y = rc.top; y < rc.bottom; ++y)
        for (LONG x = rc.left; x < rc.right; ++x)
            n += GetRValue(clPhoto.clEn(x, y)) - GetGValue(clPhoto.clEn(x, y)) > 80;
    return n;
}

RECT rcZone(const IObjetVivant& cl, int nZone, int nIndice)
{
    // Starts as zeros, and a zone that is not found fails the test without stopping it.
    RECT rc{};
    EXPECT_TRUE(cl.bGetRectZone(nZone, nIndice, rc)) << nZone << " " << nIndice;
    return rc;
}

void FixeHauteurLettres(IObjetVivant& cl, int nPartie, LONG nHauteur)
{
    const auto clLooks = clAdopte(cl.pGetApparence());
    const auto clTexte = clAdopte(clLooks->pGetTexte(nPartie));
    LOGFONTW stPolice;
    clTexte->GetPolice(stPolice);
    // A negative height in LOGFONTW measures the characters themselves rather than the line cell,
    // so 12 is stored as -12.
    stPolice.lfHeight = -nHauteur;
    clTexte->FixePolice(stPolice);
    clLooks->EcritAttribut(nPartie, ATTRIBUT_SURCHARGES, 0, CAny(int{SURCHARGE_TAILLEPOLICE}));
}

std::u16string sImageRouge(const char* pszFichier, SIZE taille)
{
    const std::u16string sFichier = sLarge(testing::TempDir() + pszFichier);
    // One value per pixel, opaque red with alpha in the high byte. This is not the order of a
    // COLORREF, where red is the low byte.
    const std::vector<DWORD> tabPixels(static_cast<std::size_t>(taille.cx * taille.cy), 0xFFFF0000);
    const auto clImage = clAdopte(clAdopte(pGetServicePeintureVivant())->pclCreeImage());
    EXPECT_TRUE(clImage->ChargePixels(tabPixels.data(), taille));
    EXPECT_TRUE(clImage->bSauve(sFichier.c_str(), FORMATIMAGE_PNG));
    return sFichier;
}

// Returns the column and not the control inside it, so callers can add rows to it or fetch that
// control from its CONTENU list. An empty pszValeur leaves the control's value as it was.
IObjetVivant& clColonne(IObjetVivant& clTable, const char16_t* pszTitre, int nLargeur, int nContenu,
                        const char16_t* pszValeur)
{
    IObjetVivant& cl = CMaquette::clAjouteDans(clTable, eListeVivante::COLONNES, pszTitre);
    cl.bEcritPropriete(32, CAny(nLargeur));
    const auto clContenu = clAdopte(CPasserelle::clGet().pDonneObjet(nContenu));
    cl.Insere(eListeVivante::CONTENU, 0, clContenu.pclGet());
    if (*pszValeur) clContenu->bEcritPropriete(1, clTexte(pszValeur));
    return cl;
}

// Needs at least one entry in tabCouleurs, because the last series is reached through back().
void PoseSeries(IObjetVivant& clGraphe, const std::vector<std::optional<COLORREF>>& tabCouleurs,
                bool bEchelleSecondaire, int nTypeTrait, int nOpacite)
{
    CSeriesGraphe clSeries;
    const auto clMoteur = clAdopte(pGetComposantGrapheVivant());
    for (const auto& cl : tabCouleurs) {
        stSERIE& stSerie = clSeries.m_tabSeries.emplace_back(clMoteur->pCreeSerie())->stGetReglages();
        stSerie.nTypeSource = SOURCESERIE_FICHIER;
        stSerie.nTypeTrait = nTypeTrait;
        stSerie.nOpacite = nOpacite;
        // Without a colour the setting keeps its initial value, which leaves the choice to the
        // chart.
        if (cl) stSerie.nCouleur = static_cast<int>(*cl);
    }
    clSeries.m_tabSeries.back()->stGetReglages().bEchelleSecondaire = bEchelleSecondaire;
    CAny clValeur;
    // The series travel as one value written into the chart's setting. The local collection is
    // gone after the call, so a later change means writing that setting again.
    clSeries.EcritSeries(clValeur);
    clGraphe.FixeReglage(PROP_ATTSERIES, clValeur);
}

IObjetVivant& clPoseGraphe(CMaquette& clMaquette, int nType, const std::vector<std::optional<COLORREF>>& tabCouleurs)
{
    IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
    PoseSeries(clGraphe, tabCouleurs);
    clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, nType);
    clGraphe.FixeReglage(PROP_ATTLEGENDE, 0);
    return clGraphe;
}
