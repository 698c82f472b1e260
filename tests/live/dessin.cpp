// What live objects look like, and that what is seen is what is hit.
#include "base/drawing/custom_frame_record.h"
#include "base/drawing/lightness.h"
#include "base/text/dates_and_colours.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/containers/charts/chart_types.h"
#include "platform/live/drawing/fast_scrolling.h"
#include "platform/live/images/image_service_access.h"
#include "platform/live/interface/action_bar.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/bar_code.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/olap_cube.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/row_contents.h"
#include "platform/live/interface/series_defaults.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/spreadsheet_settings.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/chart_series.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/live/objects/masks.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "elements/containers/tables/spreadsheet_mouse.h"
#include "elements/properties/conditional_formatting.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/gdi.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"
#include "styles/values/style_access.h"
#include "tests/support/projet.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <numbers>
#include <optional>
#include <set>
#include <tuple>

namespace {
template <class I>
CTReference<I> clAdopte(I* pcl)
{
    return CTReference<I>::Adopte(pcl);
}

CAny clTexte(const char16_t* psz)
{
    CAny cl;
    cl.AffecteChaine(psz);
    return cl;
}

// Series on a file, each in its colour or in the one that charts choose. The last one may have a scale of its own.
void PoseSeries(IObjetVivant& clGraphe, const std::vector<std::optional<COLORREF>>& tabCouleurs,
                bool bEchelleSecondaire = false, int nTypeTrait = 0, int nOpacite = -1)
{
    CSeriesGraphe clSeries;
    const auto clMoteur = clAdopte(pGetComposantGrapheVivant());
    for (const auto& cl : tabCouleurs) {
        stSERIE& stSerie = clSeries.m_tabSeries.emplace_back(clMoteur->pCreeSerie())->stGetReglages();
        stSerie.nTypeSource = SOURCESERIE_FICHIER;
        stSerie.nTypeTrait = nTypeTrait;
        stSerie.nOpacite = nOpacite;
        if (cl) stSerie.nCouleur = static_cast<int>(*cl);
    }
    clSeries.m_tabSeries.back()->stGetReglages().bEchelleSecondaire = bEchelleSecondaire;
    CAny clValeur;
    clSeries.EcritSeries(clValeur);
    clGraphe.FixeReglage(PROP_ATTSERIES, clValeur);
}

// A window with controls, drawn into a bitmap at any zoom.
class CMaquette
{
public:
    explicit CMaquette(SIZE taille = {720, 560}) : m_clFenetre(clAdopte(CPasserelle::clGet().pDonneFenetre()))
    {
        m_clFenetre->FixeTaille(taille);
        Texte(*m_clFenetre, 35, u"Fiche client");
    }

    static void Texte(IObjetVivant& cl, int nId, const char16_t* psz)
    {
        ASSERT_TRUE(cl.bEcritPropriete(nId, clTexte(psz))) << nId;
    }

    IObjetVivant& clAjoute(int nType, const RECT& rc, const char16_t* pszLibelle = u"", IObjetVivant* pclDans = nullptr)
    {
        const auto cl = clAdopte(CPasserelle::clGet().pDonneObjet(nType));
        cl->FixePosition({rc.left, rc.top});
        cl->FixeTaille(rc.GetTaille());
        if (*pszLibelle) Texte(*cl, 5, pszLibelle);
        (pclDans ? pclDans : m_clFenetre.pclGet())->Insere(eListeVivante::CHAMPS, -1, cl.pclGet());
        return *cl;
    }
    static IObjetVivant& clAjouteDans(IObjetVivant& clParent, eListeVivante eListe, const char16_t* pszLibelle)
    {
        IObjetVivant* pcl = clParent.pCreeDans(eListe, -1);
        Texte(*pcl, eListe == eListeVivante::COLONNES ? 35 : 5, pszLibelle);
        return *pcl;
    }

    IFenetreVivante& operator*() const { return *m_clFenetre; }
    IFenetreVivante* operator->() const { return m_clFenetre.pclGet(); }

private:
    const CTReference<IFenetreVivante> m_clFenetre;
};

// A chart without a legend, whose series have these colours.
IObjetVivant& clPoseGraphe(CMaquette& clMaquette, int nType, const std::vector<std::optional<COLORREF>>& tabCouleurs)
{
    IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
    PoseSeries(clGraphe, tabCouleurs);
    clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, nType);
    clGraphe.FixeReglage(PROP_ATTLEGENDE, 0);
    return clGraphe;
}

class CPhoto
{
public:
    CPhoto(const IFenetreVivante& cl, int nZoom, DWORD dwOptions = 0, int nDecalage = 0)
        : m_nZoom(nZoom),
          m_nDecalage(nDecalage),
          m_taille{MulDiv(cl.GetTaille().cx, nZoom, 100) + nDecalage,
                   MulDiv(cl.GetTaille().cy, nZoom, 100) + nDecalage},
          m_hdc(CreateCompatibleDC(nullptr))
    {
        const HDC hdcEcran = GetDC(nullptr);
        m_hBitmap = CreateCompatibleBitmap(hdcEcran, m_taille.cx, m_taille.cy);
        ReleaseDC(nullptr, hdcEcran);
        SelectObject(m_hdc, m_hBitmap);
        SetMapMode(m_hdc, MM_ISOTROPIC);
        SetWindowExtEx(m_hdc, 100, 100, nullptr);
        SetViewportExtEx(m_hdc, nZoom, nZoom, nullptr);
        cl.DessineFenetre(m_hdc, {nDecalage, nDecalage}, dwOptions);
        SetMapMode(m_hdc, MM_TEXT);
    }
    ~CPhoto()
    {
        DeleteDC(m_hdc);
        DeleteObject(m_hBitmap);
    }
    CPhoto(const CPhoto&) = delete;
    CPhoto& operator=(const CPhoto&) = delete;

    COLORREF clEn(int x, int y) const { return GetPixel(m_hdc, MulDiv(x, m_nZoom, 100), MulDiv(y, m_nZoom, 100)); }
    // Row after row.
    std::vector<COLORREF> tabEn(const RECT& rc) const
    {
        std::vector<COLORREF> tab;
        for (LONG y = rc.top; y < rc.bottom; ++y)
            for (LONG x = rc.left; x < rc.right; ++x) tab.push_back(clEn(x, y));
        return tab;
    }
    // Pixels of that colour inside a rectangle of the window.
    int nCompte(const RECT& rc, COLORREF cl) const
    {
        int n = 0;
        for (LONG y = rc.top; y < rc.bottom; ++y)
            for (LONG x = rc.left; x < rc.right; ++x) n += clEn(x, y) == cl;
        return n;
    }
    // Whether that colour is at the point, or right beside it.
    bool bPasse(int x, int y, COLORREF cl) const
    {
        const int nX = MulDiv(x + m_nDecalage, m_nZoom, 100), nY = MulDiv(y + m_nDecalage, m_nZoom, 100);
        for (int i = -1; i <= 1; i++)
            if (GetPixel(m_hdc, nX + i, nY) == cl || GetPixel(m_hdc, nX, nY + i) == cl) return true;
        return false;
    }
    // Colours inside a rectangle of the window: one where nothing was drawn.
    std::size_t nCouleurs(const RECT& rc) const
    {
        std::set<COLORREF> tab;
        for (LONG y = MulDiv(rc.top, m_nZoom, 100); y < MulDiv(rc.bottom, m_nZoom, 100); y++)
            for (LONG x = MulDiv(rc.left, m_nZoom, 100); x < MulDiv(rc.right, m_nZoom, 100); x++)
                tab.insert(GetPixel(m_hdc, x, y));
        return tab.size();
    }
    // Where IMAGES_ONGLETS names a folder, pictures are left there to be looked at.
    void Garde(const char* pszNom) const
    {
        const char* pszDossier = std::getenv("IMAGES_ONGLETS");
        if (!pszDossier) return;
        const std::string sChemin = std::string(pszDossier) + "/" + pszNom + std::to_string(m_nZoom) + ".png";
        const auto clImage = clAdopte(clAdopte(pGetComposantImageVivant())->pChargeBitmap(m_hBitmap, nullptr));
        EXPECT_TRUE(clImage->bSauve(sLarge(sChemin).c_str(), FORMATIMAGE_PNG));
    }

private:
    int m_nZoom, m_nDecalage;
    SIZE m_taille;
    HDC m_hdc;
    HBITMAP m_hBitmap;
};

std::u16string sImageRouge(const char* pszFichier, SIZE taille)
{
    const std::u16string sFichier = sLarge(testing::TempDir() + pszFichier);
    const std::vector<DWORD> tabPixels(static_cast<std::size_t>(taille.cx * taille.cy), 0xFFFF0000);
    const auto clImage = clAdopte(clAdopte(pGetServicePeintureVivant())->pclCreeImage());
    EXPECT_TRUE(clImage->ChargePixels(tabPixels.data(), taille));
    EXPECT_TRUE(clImage->bSauve(sFichier.c_str(), FORMATIMAGE_PNG));
    return sFichier;
}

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

// One of each of the types that nearly every window has.
void Remplit(CMaquette& cl)
{
    const auto Menu = clAdopte(CPasserelle::clGet().pDonneObjet(GENREVIVANT_MENU));
    for (const char16_t* psz : {u"&Fichier", u"&Edition", u"&Affichage", u"?"})
        CMaquette::clAjouteDans(*Menu, eListeVivante::ITEMS, psz);
    cl->FixeMenu(Menu.pclGet());
    cl->bEcritPropriete(123, CAny(1));
    IObjetVivant& clEtat = CMaquette::clAjouteDans(*cl->pGetBarreMessage(), eListeVivante::ITEMS, u"Prêt");
    clEtat.FixeReglage(10174, 2);
    CMaquette::clAjouteDans(*cl->pGetBarreMessage(), eListeVivante::ITEMS, u"12 clients")
        .bEcritPropriete(32, CAny(120));

    cl.clAjoute(3, {20, 12, 320, 32}, u"Renseignez la fiche, puis validez :");
    cl.clAjoute(2, {20, 40, 320, 64}, u"Société").bEcritPropriete(1, clTexte(u"Dupont & fils"));
    cl.clAjoute(2, {20, 70, 320, 94}, u"Ville").bEcritPropriete(153, clTexte(u"Ville ou code postal"));
    IObjetVivant& clCombo = cl.clAjoute(14, {20, 100, 320, 124}, u"Pays");
    for (const char16_t* psz : {u"France", u"Belgique"}) CMaquette::clAjouteDans(clCombo, eListeVivante::ITEMS, psz);
    clCombo.bEcritPropriete(1, CAny(1));
    IObjetVivant& clCases = cl.clAjoute(5, {20, 134, 160, 184});
    CMaquette::clAjouteDans(clCases, eListeVivante::OPTIONS, u"Client actif").bEcritPropriete(1, CAny(1));
    CMaquette::clAjouteDans(clCases, eListeVivante::OPTIONS, u"Newsletter");
    IObjetVivant& clRadios = cl.clAjoute(6, {170, 134, 320, 184});
    for (const char16_t* psz : {u"Particulier", u"Entreprise"})
        CMaquette::clAjouteDans(clRadios, eListeVivante::OPTIONS, psz);
    clRadios.bEcritPropriete(1, CAny(2));
    IObjetVivant& clListe = cl.clAjoute(7, {340, 12, 480, 184}, u"Catégories");
    for (int i = 1; i <= 20; i++)
        CMaquette::clAjouteDans(clListe, eListeVivante::ITEMS, (u"Elément " + sLarge(std::to_string(i))).c_str());
    clListe.bEcritPropriete(1, CAny(2));
    cl.clAjoute(8, {500, 12, 690, 124});
    cl.clAjoute(20, {500, 134, 590, 184}).FixeReglage(10071, 3);
    cl.clAjoute(20, {600, 134, 690, 184}).FixeReglage(10071, 4);

    IObjetVivant& clOnglet = cl.clAjoute(16, {20, 196, 320, 420});
    for (const char16_t* psz : {u"Adresse", u"Contacts", u"Notes"})
        CMaquette::clAjouteDans(clOnglet, eListeVivante::VOLETS, psz);
    cl.clAjoute(2, {12, 12, 280, 36}, u"Rue", clOnglet.pGet(eListeVivante::VOLETS, 0));
    cl.clAjoute(4, {12, 48, 132, 76}, u"Rechercher", clOnglet.pGet(eListeVivante::VOLETS, 0));

    IObjetVivant& clTable = cl.clAjoute(9, {340, 196, 690, 420});
    clColonne(clTable, u"Désignation", 150, 2, u"Chaise pliante");
    clColonne(clTable, u"Prix", 100, 2, u"12,50 €").pGet(eListeVivante::CONTENU, 0)->bEcritPropriete(40, CAny(2));
    clColonne(clTable, u"Livré", 80, 5, u"").pGet(eListeVivante::CONTENU, 0)->bEcritPropriete(1, CAny(1));

    cl.clAjoute(4, {490, 436, 580, 462}, u"&Valider");
    cl.clAjoute(4, {600, 436, 690, 462}, u"Annuler").bEcritPropriete(29, CAny(4));
}
} // namespace

TEST(DessinVivant, EveryUsualControlShowsInsideItsRectangle)
{
    CMaquette clMaquette;
    Remplit(clMaquette);
    const RECT rcCadre = clMaquette->GetMargesCadre();
    for (const int nZoom : {100, 150, 200}) {
        const CPhoto clPhoto(*clMaquette, nZoom);
        clPhoto.Garde("fenetre");
        for (int i = 0; i < clMaquette->nGetNbEnfants(); i++) {
            const IObjetVivant& cl = *clMaquette->stGetEnfant(i).pclObjet;
            const POINT pt{rcCadre.left + cl.GetPosition().x, rcCadre.top + cl.GetPosition().y};
            const SIZE taille = cl.GetTaille();
            EXPECT_GT(clPhoto.nCouleurs({pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy}), 1u)
                << cl.nGetType() << " at " << nZoom;
            EXPECT_EQ(clPhoto.nCouleurs({pt.x - 4, pt.y, pt.x - 1, pt.y + taille.cy}), 1u)
                << cl.nGetType() << " spills at " << nZoom;
        }
    }
}

TEST(DessinVivant, OnADenseScreenSignsAreAsLargeAsTexts)
{
    constexpr RECT RC{10, 10, 110, 60};
    constexpr int VISIBLE = 20;
    for (const int nType : {TYPE_SELECTEUR, TYPE_POTAR, TYPE_RANGESLIDER}) {
        const auto nPixels = [&](int n) {
            CMaquette clMaquette({120 * n, 130 * n});
            clMaquette->FixeReglage(REGLAGE_POURCENTAGE, 100 * n);
            IObjetVivant& cl = clMaquette.clAjoute(nType, {RC.left * n, RC.top * n, RC.right * n, RC.bottom * n});
            if (nType == TYPE_SELECTEUR) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u" ");
            cl.bEcritPropriete(PROP_VALEUR, CAny(1));
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            const int nFond = GetGValue(clPhoto.clEn(1, 1));
            return std::ranges::count_if(clPhoto.tabEn({RC.left * n, RC.top * n, RC.right * n, RC.bottom * n}),
                                         [=](COLORREF c) { return std::abs(GetGValue(c) - nFond) > VISIBLE; });
        };
        EXPECT_GT(2 * nPixels(2), 5 * nPixels(1)) << nType << ": lines alone are only longer";
    }
}

TEST(DessinVivant, OnADenseScreenPicturesAreAsLargeAsTheWordsBesideThem)
{
    for (const int nType : {TYPE_BOUTON, TYPE_SELECTEUR}) {
        const auto nRouges = [&](int n) {
            CMaquette clMaquette({120 * n, 80 * n});
            clMaquette->FixeReglage(REGLAGE_POURCENTAGE, 100 * n);
            IObjetVivant& cl = clMaquette.clAjoute(nType, {10 * n, 10 * n, 110 * n, 70 * n}, u"Ok");
            cl.FixeReglage(PROP_ATTLOOKVISTA, 1);
            cl.FixeReglage(PROP_ATTLARGEURIMAGE, 30 * n);
            IObjetVivant& clImagee =
                nType == TYPE_BOUTON ? cl : CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"Ok");
            clImagee.bEcritPropriete(PROP_IMAGE, CAny(sImageRouge("rouge.png", {18, 18}).c_str()));
            return CPhoto(*clMaquette, 100).nCompte({0, 0, 120 * n, 80 * n}, RGB(255, 0, 0));
        };
        EXPECT_EQ(nRouges(1), 18 * 18) << nType;
        EXPECT_EQ(nRouges(2), 36 * 36) << nType;
    }
}

TEST(DessinVivant, LettersThatDontFitAreLeftOut)
{
    std::set<int> tabFins;
    for (LONG nLargeur = 40; nLargeur < 60; ++nLargeur) {
        CMaquette clMaquette({200, 100});
        clMaquette.clAjoute(TYPE_LIBELLE, {10, 10, 10 + nLargeur, 30}, u"MMMMMMMMMMMM");
        const CPhoto clPhoto(*clMaquette, 100);
        int x = 150;
        while (x > 20 && clPhoto.nCouleurs({x, 40, x + 1, 65}) == 1) --x;
        tabFins.insert(x);
    }
    EXPECT_LE(tabFins.size(), 4u) << "half a letter would end elsewhere in each of them";
    EXPECT_GT(*tabFins.begin(), 20);

    // Nor is a line that has only half of its height, where dots were chosen.
    for (const int nFin : {0, int{DT_END_ELLIPSIS}, int{DT_PATH_ELLIPSIS}}) {
        CMaquette clMaquette({200, 100});
        IObjetVivant& cl =
            clMaquette.clAjoute(TYPE_LIBELLE, {10, 10, 110, 47}, u"Le total de la commande que le client doit payer");
        cl.bEcritPropriete(PROP_ELLIPSE, CAny(nFin));
        const LONG y = clMaquette->GetMargesCadre().top + 10;
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCouleurs({12, y + 30, 108, y + 37}) > 1, !nFin) << nFin;
    }
    // Where there is room for one line, a word that is too long is begun.
    CMaquette clMaquette({200, 100});
    clMaquette.clAjoute(TYPE_BOUTON, {10, 10, 110, 34}, u"Le WWWWWWWWWWWWWWWW");
    const LONG y = clMaquette->GetMargesCadre().top + 10;
    EXPECT_GT(CPhoto(*clMaquette, 100).nCouleurs({85, y + 6, 100, y + 18}), 1u);
    // Of a long number on the right, the first digits are seen, and dots.
    constexpr char16_t NOMBRE[] = u"8888888888888888888888888888888888888888";
    for (const int nType : {TYPE_SAISIE, TYPE_LIBELLE}) {
        CMaquette clSeul({200, 100});
        IObjetVivant& clNombre = clSeul.clAjoute(nType, {10, 50, 190, 74}, NOMBRE);
        clNombre.bEcritPropriete(PROP_CADRAGEH, CAny(2));
        clNombre.bEcritPropriete(PROP_VALEUR, clTexte(NOMBRE));
        const CPhoto clPhoto(*clSeul, 100);
        EXPECT_GT(clPhoto.nCouleurs({120, y + 44, 140, y + 52}), 1u) << nType;
        EXPECT_EQ(clPhoto.nCouleurs({180, y + 44, 186, y + 52}), 1u) << nType;
    }
}

TEST(DessinVivant, FramesStayWholeInASmallerPicture)
{
    constexpr int TABLES = 12;
    CMaquette clMaquette;
    for (int i = 0; i < TABLES; i++) clColonne(clMaquette.clAjoute(9, {0, 0, 50, 80}), u"A", 40, 2, u"");
    const RECT rcCadre = clMaquette->GetMargesCadre();
    for (int i = 0; i < TABLES; i++) clMaquette->stGetEnfant(i).pclObjet->FixePosition({10 + 57 * i, 20 + i});
    const CPhoto clEntiere(*clMaquette, 100), clReduite(*clMaquette, 85);
    for (int i = 0; i < TABLES; i++) {
        const int x = rcCadre.left + 10 + 57 * i, y = rcCadre.top + 20 + i;
        EXPECT_EQ(clReduite.clEn(x, y + 40), clEntiere.clEn(x, y + 40)) << "left of " << i;
        EXPECT_EQ(clReduite.clEn(x + 25, y), clEntiere.clEn(x + 25, y)) << "top of " << i;
    }
    // Wherever the window lies in the view.
    const SIZE taille = clMaquette->GetTaille();
    for (int nDecalage = 0; nDecalage < 4; nDecalage++) {
        const CPhoto clPhoto(*clMaquette, 75, 0, nDecalage);
        for (const LONG x : {0, taille.cx - 1})
            EXPECT_TRUE(clPhoto.bPasse(x, 60, clEntiere.clEn(0, 60))) << "side " << x << " at " << nDecalage;
        for (const LONG y : {0, taille.cy - 1})
            EXPECT_TRUE(clPhoto.bPasse(60, y, clEntiere.clEn(0, 60))) << "side " << y << " at " << nDecalage;
    }
}

namespace {
struct stATTENDUE
{
    const char* pszOu;
    int nEnfant; // of the window; -1 for the window itself
    POINT pt;
    stZONEVIVANTE stZone;
};

RECT rcZone(const IObjetVivant& cl, int nZone, int nIndice = -1)
{
    RECT rc{};
    EXPECT_TRUE(cl.bGetRectZone(nZone, nIndice, rc)) << nZone << " " << nIndice;
    return rc;
}
POINT ptMilieu(const RECT& rc) { return {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2}; }
} // namespace

TEST(DessinVivant, WhatIsSeenIsHit)
{
    CMaquette clMaquette;
    Remplit(clMaquette);
    const auto clEnfant = [&](int nType) -> const IObjetVivant& {
        for (int i = 0;; i++)
            if (const auto st = clMaquette->stGetEnfant(i); st.nType == nType) return *st.pclObjet;
    };
    const stATTENDUE tab[] = {
        {"second check box", 5, {30, 20}, {ZONE_OPTION, 1}},
        {"drop button", 14, {290, 12}, {ZONE_BOUTON, -1}},
        {"third item", 7, {20, 60}, {ZONE_ITEM, 2}},
        {"first header", 16, {20, 10}, {ZONE_VOLET, 0}},
        {"inside of a pane", 16, {20, 100}, {}},
        {"second title", 9, {170, 10}, {ZONE_TITRECOLONNE, 1}},
        {"between two columns", 9, {151, 100}, {ZONE_SEPARATEURCOLONNE, 0}},
        {"below the titles", 9, {60, 25}, {ZONE_SEPARATEURTITRE, -1}},
    };
    for (const stATTENDUE& st : tab) {
        const stZONEVIVANTE stZone = clEnfant(st.nEnfant).stZoneSousPoint(st.pt);
        EXPECT_EQ(stZone.nZone, st.stZone.nZone) << st.pszOu;
        EXPECT_EQ(stZone.nIndice, st.stZone.nIndice) << st.pszOu;
    }
    clMaquette->bEcritPropriete(PROP_ATTBTNAIDECTX, CAny(1));
    for (const int nZone : {HTCLOSE, HTMAXBUTTON, HTMINBUTTON, HTHELP, HTSYSMENU}) {
        const POINT pt = ptMilieu(rcZone(*clMaquette, nZone));
        const RECT rcMarges = clMaquette->GetMargesCadre();
        EXPECT_EQ(clMaquette->nTesteCadre({pt.x - rcMarges.left, pt.y - rcMarges.top}), nZone);
    }
    EXPECT_EQ(clMaquette->stZoneSousPoint(ptMilieu(rcZone(*clMaquette, HTMENU, 2))).nIndice, 2);
    constexpr int PALETTE = 3;
    const LONG nTitre = rcZone(*clMaquette, HTCAPTION).nHauteur();
    clMaquette->bEcritPropriete(PROP_ATTTYPECADRE, CAny(PALETTE));
    EXPECT_LT(rcZone(*clMaquette, HTCAPTION).nHauteur(), nTitre);
}

TEST(DessinVivant, CellsOfTheMessageBarShareTheWindowsWidth)
{
    CMaquette clMaquette({420, 300});
    const SIZE tailleAvant = clMaquette->GetTailleClient();
    clMaquette->bEcritPropriete(123, CAny(1));
    const SIZE tailleClient = clMaquette->GetTailleClient();
    IObjetVivant& clBarre = *clMaquette->pGetBarreMessage();
    EXPECT_EQ(clBarre.GetTaille(), (SIZE{tailleClient.cx, tailleAvant.cy - tailleClient.cy}));
    EXPECT_EQ(clBarre.GetDecalage().y + clBarre.GetPosition().y, tailleClient.cy) << "right below the inside";

    IObjetVivant* tabCases[3];
    for (IObjetVivant*& pcl : tabCases) pcl = &CMaquette::clAjouteDans(clBarre, eListeVivante::ITEMS, u"Case");
    tabCases[0]->FixeReglage(10174, 2);
    tabCases[1]->bEcritPropriete(32, CAny(80));
    EXPECT_EQ(tabCases[0]->GetTaille().cx, tailleClient.cx - 180);
    EXPECT_EQ(tabCases[2]->GetPosition().x, tailleClient.cx - 100);
    clMaquette->FixeTaille({520, 300});
    EXPECT_EQ(tabCases[0]->GetTaille().cx, tailleClient.cx - 80) << "it takes what the others leave";

    tabCases[2]->FixeReglage(10174, 1);
    const LONG nLargeur = tabCases[2]->GetTaille().cx;
    tabCases[2]->bEcritPropriete(34, CAny(u"Douze clients"));
    EXPECT_GT(tabCases[2]->GetTaille().cx, nLargeur) << "as wide as what it shows";
}

TEST(DessinVivant, PanesLieBesideTheirHeaders)
{
    CMaquette clMaquette;
    IObjetVivant& clOnglet = clMaquette.clAjoute(16, {10, 20, 210, 220});
    for (const char16_t* psz : {u"A", u"B", u"C"}) CMaquette::clAjouteDans(clOnglet, eListeVivante::VOLETS, psz);
    const IObjetVivant& clVolet = *clOnglet.pGet(eListeVivante::VOLETS, 1);
    clOnglet.FixeReglage(REGLAGE_HAUTEURVOLET, 20);
    clOnglet.FixeReglage(10056, 1);
    const struct
    {
        int nCote;
        POINT ptVolet;
        SIZE taille;
    } tab[] = {{0, {0, 62}, {200, 138}}, {1, {0, 0}, {200, 138}}, {2, {62, 0}, {138, 200}}, {3, {0, 0}, {138, 200}}};
    for (const auto& st : tab) {
        clOnglet.FixeReglage(10031, st.nCote);
        EXPECT_EQ(clVolet.GetPosition(), st.ptVolet) << st.nCote;
        EXPECT_EQ(clVolet.GetTaille(), st.taille) << st.nCote;
        EXPECT_EQ(clVolet.GetDecalage(), (POINT{10, 20})) << st.nCote;
    }
    clOnglet.FixeReglage(10458, 2);
    EXPECT_EQ(clVolet.GetTaille(), (SIZE{200, 200})) << "no headers";

    // More headers than fit: the current one is shown, the others are reached by buttons.
    clOnglet.FixeReglage(10458, 0);
    clOnglet.FixeReglage(10031, 0);
    clOnglet.FixeReglage(10056, 0);
    for (int i = 0; i < 20; i++) CMaquette::clAjouteDans(clOnglet, eListeVivante::VOLETS, u"Encore un");
    clOnglet.bEcritPropriete(1, CAny(15));
    EXPECT_LE(rcZone(clOnglet, ZONE_VOLET, 14).right, rcZone(clOnglet, ZONE_VOLETPRECEDENT).left);
    RECT rc;
    EXPECT_FALSE(clOnglet.bGetRectZone(ZONE_VOLET, 0, rc));

    clOnglet.FixeReglage(REGLAGE_HAUTEURVOLET, 0);
    const LONG nHauteur = rcZone(clOnglet, ZONE_VOLET, 14).nHauteur();
    constexpr int EN_HAUT = 2;
    clOnglet.pGet(eListeVivante::VOLETS, 14)->bEcritPropriete(PROP_IMAGE, CAny(u"logo.png"));
    EXPECT_EQ(rcZone(clOnglet, ZONE_VOLET, 14).nHauteur(), nHauteur);
    clAdopte(clOnglet.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_POSITIONIMAGE, 0, CAny(EN_HAUT));
    EXPECT_GE(rcZone(clOnglet, ZONE_VOLET, 14).nHauteur(), nHauteur + 16) << "so has a picture above them";
    clOnglet.pGet(eListeVivante::VOLETS, 14)->bEcritPropriete(PROP_IMAGE, CAny());
    LOGFONTW stPolice{};
    stPolice.lfHeight = -11;
    stPolice.lfEscapement = 900;
    clAdopte(clAdopte(clOnglet.pGetApparence())->pGetTexte(PARTIE_VOLETINACTIF))->FixePolice(stPolice);
    EXPECT_GT(rcZone(clOnglet, ZONE_VOLET, 14).nHauteur(), nHauteur + 20) << "captions that stand upright have room";
}

TEST(DessinVivant, TablesLayTheirColumnsOutBothWays)
{
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(9, {0, 0, 300, 200});
    IObjetVivant& clPremiere = clColonne(clTable, u"A", 100, 2, u"x");
    clColonne(clTable, u"B", 120, 2, u"y");
    const RECT rcClient = clTable.GetRectClient();
    EXPECT_EQ(rcZone(clTable, ZONE_COLONNE, 1),
              (RECT{rcClient.left + 100, rcClient.top, rcClient.left + 220, rcClient.bottom}));

    clPremiere.bEcritPropriete(73, CAny(0));
    EXPECT_EQ(rcZone(clTable, ZONE_COLONNE, 1).left, rcClient.left) << "hidden columns take no room";
    clPremiere.bEcritPropriete(73, CAny(1));
    clPremiere.bEcritPropriete(PROP_PLAN, CAny(2));
    for (const int nPlan : {1, 2, 0}) {
        clMaquette->bEcritPropriete(PROP_PLAN, CAny(nPlan));
        EXPECT_EQ(rcZone(clTable, ZONE_COLONNE, 1).left, rcClient.left + (nPlan == 1 ? 0 : 100)) << nPlan;
    }
    clPremiere.bEcritPropriete(32, CAny(500));
    EXPECT_LT(clTable.GetRectClient().bottom, rcClient.bottom) << "a scroll bar appears";
    EXPECT_EQ(clTable.stZoneSousPoint({rcClient.left + 4, rcClient.bottom - 4}).nZone, ZONE_ASCENSEURH);

    clPremiere.bEcritPropriete(32, CAny(static_cast<int>(rcClient.nLargeur()) - 120));
    const auto clApparence = CTReference<IApparence>::Adopte(clTable.pGetApparence());
    RECT rcAscenseur;
    for (const auto& [nPartie, nCadre] : {std::pair{PARTIE_CADREEXTERNE, 2}, {PARTIE_CADREINTERNE, 5}}) {
        clApparence->EcritAttribut(nPartie, ATTRIBUT_TYPECADRE, 0, CAny(nCadre));
        EXPECT_FALSE(clTable.bGetRectZone(ZONE_ASCENSEURH, -1, rcAscenseur))
            << "a frame takes its room from the last one";
        clApparence->EcritAttribut(nPartie, ATTRIBUT_TYPECADRE, 0, CAny());
    }

    clPremiere.bEcritPropriete(32, CAny(40));
    clTable.bEcritPropriete(60, CAny(0));
    EXPECT_EQ(rcZone(clTable, ZONE_COLONNE, 1),
              (RECT{rcClient.left, rcClient.top + 40, rcClient.right, rcClient.top + 160}));
}

// The others move behind them, as long as there is room.
TEST(DessinVivant, FixedColumnsStayInSight)
{
    for (const auto& [nFixe, bReste, bEnCours] :
         {std::tuple{100, true, true}, {100, true, false}, {500, false, true}, {500, false, false}})
    {
        CMaquette clMaquette;
        IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 300, 200});
        clColonne(clTable, u"Client", nFixe, TYPE_SAISIE, u"Aubert").FixeReglage(PROP_ATTFIXEAGAUCHE, 1);
        for (const char16_t* psz : {u"Rue", u"Ville", u"Pays"}) clColonne(clTable, psz, 120, TYPE_SAISIE, psz);
        clTable.FixeReglage(REGLAGE_ENCOURS, bEnCours);
        const RECT rcFixe = rcZone(clTable, ZONE_COLONNE, 0), rcAutre = rcZone(clTable, ZONE_COLONNE, 1);
        const CPhoto clAvant(*clMaquette, 100);
        clTable.FixeReglage(REGLAGE_DEFILEMENTH, 70);
        const CPhoto clApres(*clMaquette, 100);
        EXPECT_EQ(rcZone(clTable, ZONE_COLONNE, 0).left, rcFixe.left - (bReste ? 0 : 70));
        EXPECT_EQ(rcZone(clTable, ZONE_COLONNE, 1).left, rcAutre.left - 70);
        const stZONEVIVANTE stTitre = clTable.stZoneSousPoint({rcFixe.left + 50, rcFixe.top + 5});
        EXPECT_EQ(stTitre.nZone, ZONE_TITRECOLONNE);
        EXPECT_EQ(stTitre.nIndice, 0) << "what has moved behind isn't meant";
        int nEcarts = 0;
        for (LONG y = rcFixe.top; y < rcFixe.top + 100; ++y)
            for (LONG x = rcFixe.left; x < rcFixe.left + 100; ++x) nEcarts += clAvant.clEn(x, y) != clApres.clEn(x, y);
        EXPECT_EQ(nEcarts == 0, bReste);
    }
}

TEST(DessinVivant, WhatIsChosenForAChartOrATimeScaleIsSeen)
{
    constexpr struct
    {
        int nType, nReglage, nValeur, nGraphe = 0;
    } CAS[] = {{86, 10072, 1},      // arrows of an organisation chart
               {33, 10217, 1},      // labels of a pie
               {33, 10344, 12},     // its parts stand apart
               {33, 10367, 1},      // round corners of its legend
               {33, 10217, 1, 25},  // the names around a radar
               {33, 10217, 1, 33},  // the shares on a funnel
               {33, 10334, 1},      // light falls on them
               {33, 10324, 1, 1},   // bars whose borders have their own colour
               {33, 10269, 0, 2},   // lines with steps
               {33, 10218, 9, 1},   // values over bars
               {33, 10218, 9, 2},   // and over the points of a line
               {33, 10337, 3, 1},   // upright graduations
               {33, 10339, 2, 2},   // a line without its first value
               {33, 10423, 1, 2},   // the same, with room for it
               {33, 10208, 0, 25},  // a radar without its web
               {33, 10211, 9, 25},  // the points of its lines
               {33, 10211, 9, 24},  // and those of an area
               {33, 10366, 1, 32},  // bubbles whose values give the radius
               {33, 10420, 50, 33}, // the spout of a funnel
               {33, 10424, 1, 33},  // a funnel whose values give the area
               {33, 10447, 1, 34},  // the mesh of a surface
               {33, 10442, 30, 34}, // one that is turned
               {33, 10444, 1, 38},  // the floor below points in space
               {33, 10201, 5, 38},  // the title of an axis there
               {33, 10342, 2, 34},  // a surface without its last series
               {33, 10218, 9, 37},  // values in a heat map
               {33, 10326, 60, 36}, // the hole in the middle of rings
               {33, 10210, 1, 32},  // bubbles with a gradient
               {33, 10214, 50, 6},  // candles that stand apart
               {23, 10413, 1},      // zoom buttons of a page
               {80, 10393, 1},      // buttons that change the period
               {80, 10415, 1},      // week numbers
               {80, 10464, 1},      // a band for whole days
               {80, 10478, 1},      // resources that fill the control
               {99, 10378, 7},      // milliseconds
               {92, 10413, 1}};     // zoom buttons of a map
    for (const auto& st : CAS) {
        CMaquette cl({340, 260});
        IObjetVivant& clChamp = cl.clAjoute(st.nType, {10, 10, 330, 250});
        for (const char16_t* psz : {u"A", u"B"})
            if (IObjetVivant* pclItem = clChamp.pCreeDans(eListeVivante::ITEMS, -1)) {
                CMaquette::Texte(*pclItem, 5, psz);
                pclItem->pCreeDans(eListeVivante::ITEMS, -1);
            }
        clChamp.FixeReglage(PROP_ATTTYPEGRAPHE, st.nGraphe);
        if (st.nType == TYPE_GRAPHE)
            clAdopte(clChamp.pGetApparence())->EcritAttribut(PARTIE_LEGENDE, ATTRIBUT_COULEURFOND, 0, CAny(255));
        const CPhoto clAvant(*cl, 100);
        clChamp.FixeReglage(st.nReglage, st.nValeur);
        const CPhoto clApres(*cl, 100);
        bool bChange = false;
        for (int i = 0; i < 340 * 260 && !bChange; ++i)
            bChange = clAvant.clEn(i % 340, i / 340) != clApres.clEn(i % 340, i / 340);
        EXPECT_TRUE(bChange) << st.nType << " " << st.nReglage;
    }
}

TEST(DessinVivant, WhatAKindOfChartDoesntOfferWouldChangeNothing)
{
    constexpr int NB_TYPES = 41;
    for (int nType = 0; nType < NB_TYPES; ++nType) {
        const auto Photo = [=](int nReglage) {
            CMaquette clMaquette({200, 190});
            IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {0, 0, 200, 150});
            clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, nType);
            clGraphe.FixeReglage(PROP_ATTLEGENDE, 0);
            if (nReglage) clGraphe.FixeReglage(nReglage, 1);
            return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({0, 0, 200, 150});
        };
        const std::vector<COLORREF> tabSans = Photo(0);
        for (int nReglage = PROP_ATTTITREAXEX; nReglage <= PROP_ATTREPEREGRAPHEORTHONORME; ++nReglage)
            if (bSansEffetGraphe(nType, nReglage)) {
                EXPECT_TRUE(Photo(nReglage) == tabSans) << nType << " " << nReglage;
            }
    }
}

TEST(DessinVivant, ChartsOfOldFilesAreDrawnAsTheirDescriptionNamesThem)
{
    constexpr std::pair<int, int> MEMES[] = {{3, 0}, {10, 0}, {31, 17}, {4, 1}}; // pies, a pie in space, bars
    CMaquette cl({340, 260});
    IObjetVivant& clGraphe = cl.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
    const auto Photo = [&](int nGenre) {
        clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, nGenre);
        return CPhoto(*cl, 100);
    };
    for (const auto& [nAncien, nNouveau] : MEMES) {
        const CPhoto clAncien = Photo(nAncien), clNouveau = Photo(nNouveau);
        int nEcarts = 0;
        for (int i = 0; i < 340 * 260; ++i)
            nEcarts += clAncien.clEn(i % 340, i / 340) != clNouveau.clEn(i % 340, i / 340);
        EXPECT_EQ(nEcarts, 0) << nAncien;
    }
}

TEST(DessinVivant, TheTitleOfAnAxisStaysWithItsTexts)
{
    constexpr int COLONNES = 1, COUCHE = 27;
    for (const int nGenre : {COLONNES, COUCHE})
        for (const int nTitre : {PROP_ATTTITREAXEX, PROP_ATTTITREAXEY}) {
            CMaquette cl({340, 260});
            IObjetVivant& clGraphe = cl.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
            clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, nGenre);
            const CPhoto clSans(*cl, 100);
            clGraphe.FixeReglage(nTitre, CAny(u"Mois"));
            const CPhoto clAvec(*cl, 100);
            int nEcarts = 0; // above the vertical axis
            for (int y = 44; y < 60; ++y)
                for (int x = 12; x < 72; ++x) nEcarts += clSans.clEn(x, y) != clAvec.clEn(x, y);
            EXPECT_EQ(nEcarts > 0, (nGenre == COUCHE) == (nTitre == PROP_ATTTITREAXEX)) << nGenre << " " << nTitre;
        }
}

TEST(DessinVivant, LargeMeasuresAreReadAndRecordsWithoutANameKeepTheirPlace)
{
    for (const auto& [d, pszTexte] :
         {std::pair{2500000., u"2 500 000"}, {-123456.7, u"-123 457"}, {1234.56, u"1 234,6"}, {.125, u"0,125"}})
        EXPECT_EQ(sMesure(d, 5), pszTexte);

    CMaquette clMaquette({640, 460});
    IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 610, 350});
    PoseSeries(clGraphe, {std::nullopt});
    std::set<std::vector<COLORREF>> tabPixels;
    for (const char16_t* psz :
         {u"Lyon;;Metz\n4;2;3", u"Lyon;Metz\n4;2;3", u"Lyon;Metz;\n4;2;3", u"Lyon;;Metz\n4;?;3", u"Lyon;;Metz\n4;3"})
    {
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(psz));
        const CPhoto clPhoto(*clMaquette, 100);
        std::vector<COLORREF> tab;
        for (int y = 40; y < 380; ++y)
            for (int x = 10; x < 610; ++x) tab.push_back(clPhoto.clEn(x, y));
        tabPixels.insert(tab);
    }
    EXPECT_EQ(tabPixels.size(), 4u);
}

TEST(DessinVivant, WholeDaysHaveTheirBandInAnAgenda)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const bool bBande : {false, true})
        for (const int nHeures : {24, 23}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 700, 400});
            cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
            cl.FixeReglage(PROP_ATTJOURNEEENTIERE, bBande);
            cl.FixeReglage(PROP_ATTHAUTEURZONEJOURNEEENTIERE, 40);
            clAdopte(cl.pGetApparence())
                ->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(ROUGE)));
            IObjetVivant& clItem = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
            clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"20250303000000000");
            clItem.FixeReglage(REGLAGE_DUREETACHE, nHeures * 3'600'000);
            RECT rcHeures;
            ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcHeures));
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            const bool bDansBande = bBande && nHeures == 24;
            EXPECT_EQ(clPhoto.nCompte({0, 0, 700, rcHeures.top}, ROUGE) > 1000, bDansBande);
            EXPECT_EQ(clPhoto.nCompte(rcHeures, ROUGE) > 1000, !bDansBande);
        }
}

// Its second line has no room, and isn't begun.
TEST(DessinVivant, ACellShowsTheWordsOfARichText)
{
    const auto tabCellule = [](const char16_t* psz, int nRiche, int nType = TYPE_SAISIE) {
        CMaquette clMaquette;
        IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 400, 200});
        clColonne(clTable, u"Note", 300, nType, psz)
            .pGet(eListeVivante::CONTENU, 0)
            ->bEcritPropriete(PROP_RICHEDIT, CAny(nRiche));
        return CPhoto(*clMaquette, 100).tabEn({0, 0, 400, 200});
    };
    EXPECT_NE(tabCellule(u"{\\rtf1 Metz}", 1), tabCellule(u"{\\rtf1 Metz}", 0));
    EXPECT_EQ(tabCellule(u"{\\rtf1 Metz}", 1), tabCellule(u"{\\rtf1 Metz\\par Lyon}", 1));
    EXPECT_EQ(tabCellule(u"<p>Metz</p>", 0, TYPE_HTML), tabCellule(u"Metz", 0, TYPE_HTML));
}

TEST(DessinVivant, ALongWeekNumberIsSeenInAnAgenda)
{
    const auto tabPhoto = [](COLORREF clTexte) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 400, 200});
        cl.FixeReglage(PROP_ATTAVECNUMEROSEMAINE, 1);
        cl.bEcritPropriete(PROP_ATTMASQUENUMEROSEMAINE, CAny(u"Semaine 99"));
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_ENTETESEMAINE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(clTexte)));
        return CPhoto(*clMaquette, 100).tabEn({0, 0, 400, 200});
    };
    EXPECT_NE(tabPhoto(RGB(255, 0, 0)), tabPhoto(RGB(0, 0, 255)));
}

TEST(DessinVivant, WeeksThatNobodyNamedHaveTheLetterOfTheLanguage)
{
    constexpr int FRANCAIS = 0, ANGLAIS = 2;
    const auto tabPhoto = [](int nLangue, const char16_t* pszMasque) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 400, 200});
        cl.FixeReglage(PROP_ATTAVECNUMEROSEMAINE, 1);
        cl.FixeReglage(REGLAGE_LANGUEDATES, nLangue);
        cl.bEcritPropriete(PROP_ATTMASQUENUMEROSEMAINE, CAny(pszMasque));
        return CPhoto(*clMaquette, 100).tabEn({0, 0, 400, 200});
    };
    EXPECT_EQ(tabPhoto(FRANCAIS, u""), tabPhoto(FRANCAIS, u"S9"));
    EXPECT_EQ(tabPhoto(ANGLAIS, u""), tabPhoto(ANGLAIS, u"W9"));
}

TEST(DessinVivant, AppointmentsShowWhatTheyHaveRoomFor)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    const std::u16string sFichier = sImageRouge("rendez-vous.png", {32, 32});
    for (const int nType : {TYPE_AGENDA, TYPE_PLANNING})
        for (const int nHeures : {1, 8}) {
            SCOPED_TRACE(testing::Message() << nType << ", " << nHeures);
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 700, 400});
            cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
            cl.FixeReglage(PROP_ATTMODEAFFPLANNING, 1);
            cl.FixeReglage(PROP_ATTDIMZONERESSOURCEMIN, 200);
            cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, 300);
            IObjetVivant& clParent =
                nType == TYPE_AGENDA ? cl : CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Salle");
            IObjetVivant& clItem = CMaquette::clAjouteDans(clParent, eListeVivante::ITEMS, u"Devis");
            clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"20250303090000000");
            clItem.FixeReglage(REGLAGE_DUREETACHE, nHeures * 3'600'000);
            const auto tabPhoto = [&] { return CPhoto(*clMaquette, 100).tabEn({0, 0, 700, 400}); };
            const auto tabTitre = tabPhoto();
            clItem.FixeReglage(REGLAGE_CONTENUITEM, u"Metz\nAubert");
            EXPECT_EQ(tabPhoto() != tabTitre, nHeures > 1);
            clItem.FixeReglage(REGLAGE_ITEMIMAGE, CXYString(sFichier.c_str()));
            const bool bImage = nHeures > 1 || nType == TYPE_AGENDA; // whose hours are higher
            EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte({0, 0, 700, 400}, ROUGE) > 50, bImage);
        }
}

TEST(DessinVivant, LightTitlesAreReadOnTheGradientOfTheirAppointment)
{
    constexpr int DEGRADE = 1, BLANC = RGB(255, 255, 255), MILIEU = 110, BORD = 4;
    for (const bool bChoisi : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 700, 400});
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
        const auto clApparence = clAdopte(cl.pGetApparence());
        clApparence->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_MODEDEGRADE, 0, CAny(DEGRADE));
        clApparence->EcritAttribut(PARTIE_RENDEZVOUSSELECTION, ATTRIBUT_COULEURTEXTE, 0, CAny(BLANC));
        IObjetVivant& clItem = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"20250303090000000");
        clItem.FixeReglage(REGLAGE_DUREETACHE, 4 * 3'600'000);
        clItem.FixeReglage(REGLAGE_ITEMCHOISI, bChoisi);
        const CPhoto clAvec(*clMaquette, 100);
        clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"20240303090000000"); // out of sight
        const CPhoto clSans(*clMaquette, 100);
        int y = 0;
        while (y < 400 && clAvec.clEn(MILIEU, y) == clSans.clEn(MILIEU, y)) ++y;
        EXPECT_EQ(GetRValue(clAvec.clEn(MILIEU, y + BORD)) < 128, bChoisi) << y;
    }
}

TEST(DessinVivant, WholeDaysHaveTheirBandInAPlanning)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const bool bColonnes : {false, true})
        for (const bool bBande : {false, true})
            for (const int nHeures : {24, 23}) {
                SCOPED_TRACE(testing::Message() << bColonnes << bBande << nHeures);
                CMaquette clMaquette;
                IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 700, 400});
                cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
                cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
                cl.FixeReglage(PROP_ATTDIMZONERESSOURCEMIN, 100);
                cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, 100);
                cl.FixeReglage(PROP_ATTJOURNEEENTIERE, bBande);
                cl.FixeReglage(PROP_ATTHAUTEURZONEJOURNEEENTIERE, 30);
                clAdopte(cl.pGetApparence())
                    ->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(ROUGE)));
                IObjetVivant& clItem = CMaquette::clAjouteDans(
                    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Salle"), eListeVivante::ITEMS, u"");
                clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"20250303000000000");
                clItem.FixeReglage(REGLAGE_DUREETACHE, nHeures * 3'600'000);
                RECT rc;
                ASSERT_TRUE(cl.bGetRectZone(ZONE_PREMIERJOUR, -1, rc));
                const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
                const auto bRouge = [&](LONG y) { return clPhoto.clEn((rc.left + rc.right) / 2, rc.top + y) == ROUGE; };
                EXPECT_EQ(bRouge(10), !bBande || nHeures == 24);
                EXPECT_EQ(bRouge(60), !bBande || nHeures == 23);
            }
}

TEST(DessinVivant, ATimeLineScrollsToItsEnd)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TIMELINE, {0, 0, 600, 200});
    cl.bEcritPropriete(PROP_FINETENDUEVISIBLE, CAny(10));
    cl.bEcritPropriete(PROP_FINETENDUETOTALE, CAny(60));
    cl.FixeReglage(REGLAGE_JOURDEPART, u"19700101000000000");
    clAdopte(cl.pGetApparence())
        ->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(ROUGE)));
    IObjetVivant& clItem =
        CMaquette::clAjouteDans(CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Piste"), eListeVivante::ITEMS, u"");
    clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"19700101000055000");
    clItem.FixeReglage(REGLAGE_DUREETACHE, 2000);
    for (const bool bFin : {false, true}) {
        cl.FixeReglage(REGLAGE_DEFILEMENTH, bFin ? 100'000 : 0);
        const int nVus = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({0, 0, 600, 200}, ROUGE);
        EXPECT_EQ(nVus > 100, bFin);
    }
    constexpr COLORREF REGLETTE = RGB(222, 72, 60);
    cl.FixeReglage(PROP_ATTLARGEURZONERESINITIALE, 100);
    for (const int nDefilement : {0, 150}) {
        cl.FixeReglage(REGLAGE_DEFILEMENTH, nDefilement);
        const int nVus = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({0, 0, 600, 200}, REGLETTE);
        EXPECT_EQ(nVus > 50, nDefilement == 0) << "it doesn't go over the names";
    }
}

TEST(DessinVivant, DaysThatDontFitIntoAPlanningAreScrolledTo)
{
    constexpr int SEMAINE = 2;
    for (const bool bColonnes : {false, true})
        for (const int nJour : {20, 90}) {
            SCOPED_TRACE(testing::Message() << bColonnes << nJour);
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 400, 300});
            cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
            cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, SEMAINE);
            cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, nJour);
            for (int i = 0; i < 20; ++i) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Salle");
            const int nZone = bColonnes ? ZONE_ASCENSEURV : ZONE_ASCENSEURH;
            RECT rc, rcVue, rcJours;
            EXPECT_EQ(cl.bGetRectZone(nZone, -1, rc), nJour == 90);
            for (const bool bFin : {false, true}) {
                cl.FixeReglage(bColonnes ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH, bFin ? 10'000 : 0);
                ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcVue) && cl.bGetRectZone(ZONE_GRILLE, -1, rcJours));
                const LONG nReste = bColonnes ? rcJours.bottom - rcVue.bottom : rcJours.right - rcVue.right;
                EXPECT_EQ(nReste > 0, nJour == 90 && !bFin) << "further days";
                ASSERT_TRUE(cl.bGetRectZone(ZONE_PREMIERJOUR, -1, rc));
                EXPECT_TRUE(rc.left >= rcVue.left && rc.top >= rcVue.top) << "its size is changed there";
            }
            const int nRessources = bColonnes ? ZONE_ASCENSEURH : ZONE_ASCENSEURV; // the bar lies on further days
            ASSERT_TRUE(cl.bGetRectZone(nRessources, ASCENSEUR_CURSEUR, rc));
            EXPECT_EQ(cl.stZoneSousPoint(ptMilieu(rc)).nZone, nRessources);
        }
}

TEST(DessinVivant, APeriodBeginsWithItsFirstDayAndShowsTheOneThatWasChosen)
{
    constexpr int JOUR = 50;
    for (const int i : {0, 1, 2, 3}) {
        const bool bColonnes = i % 2, bTous = i / 2;
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 400, 300});
        cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, bTous ? PLANNING_TOUT : PLANNING_MOIS);
        cl.FixeReglage(REGLAGE_PREMIERJOUR, u"20250201"); // of all appointments
        cl.FixeReglage(REGLAGE_DERNIERJOUR, u"20250430");
        cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, JOUR);
        const auto nAvant = [&](const char16_t* pszDepart) { // its days that are scrolled out of sight
            cl.FixeReglage(REGLAGE_JOURDEPART, pszDepart);
            RECT rcVue, rcJours;
            EXPECT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcVue) && cl.bGetRectZone(ZONE_GRILLE, -1, rcJours));
            return (bColonnes ? rcVue.top - rcJours.top : rcVue.left - rcJours.left) / JOUR;
        };
        EXPECT_EQ(nAvant(u"20250312000000000"), bTous ? 28 + 11 : 11);
        cl.FixeReglage(bColonnes ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH, 2 * JOUR);
        EXPECT_EQ(nAvant(u"20250312000000000"), 2) << "then it is scrolled";
        cl.FixeReglage(bColonnes ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH, u"");
        cl.FixeReglage(REGLAGE_PREMIERJOUR, u"20250310");
        cl.FixeReglage(REGLAGE_DERNIERJOUR, u"20250312");
        EXPECT_EQ(nAvant(u"20250312000000000"), bTous ? 0 : 9) << "with those before it, as all of them fit";
        if (bTous) continue;
        EXPECT_EQ(nAvant(u"20250320000000000"), 19) << "there are none around it";
    }
}

// Marks of the first of two series, in red, by how many of their pixels are seen.
TEST(DessinVivant, ChartsKeepValuesApartAndCountFromZero)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr int MINMAX = 8, EMPILES = 9, AIRES_EMPILEES = 18, AIRES = 24, COUCHES = 27;
    const struct
    {
        int nType;
        const char16_t* pszValeurs;
        int nMini;
        bool bEchelleSecondaire = false;        // of the second series
    } CAS[] = {{MINMAX, u"A\n100\n104", 200},   // on a scale for such small differences
               {EMPILES, u"A\n-40\n30", 12000}, // neither covers the other
               {EMPILES, u"A\n48\n80000", 12000, true},
               {COUCHES, u"A\n48\n80000", 12000, true},
               {AIRES_EMPILEES, u"A;B\n30;30\n30;30", 5000},
               {AIRES, u"A;B\n-40;-40\n0", 700}}; // its sides reach up to zero
    for (const auto& st : CAS) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
        PoseSeries(clGraphe, {ROUGE, RGB(0, 0, 255)}, st.bEchelleSecondaire);
        clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, st.nType);
        clGraphe.FixeReglage(PROP_ATTLEGENDE, 0);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(st.pszValeurs));
        EXPECT_GT(CPhoto(*clMaquette, 100).nCompte({10, 10, 330, 250}, ROUGE), st.nMini) << st.nType;
    }
}

TEST(DessinVivant, EveryFigureThatIsFilledMayHaveAGradient)
{
    constexpr int SECTEURS = 0, BARRES = 1, NUANCES = 30;
    for (const auto& [nType, nRelief] : {std::pair{SECTEURS, 0}, {BARRES, 0}, {SECTEURS, 50}, {BARRES, 50}}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {RGB(255, 0, 0)});
        clGraphe.FixeReglage(PROP_ATTPROFONDEUR, nRelief);
        const auto nCouleurs = [&] { return CPhoto(*clMaquette, 100).nCouleurs({10, 10, 330, 250}); };
        const std::size_t nAvant = nCouleurs();
        clGraphe.FixeReglage(PROP_ATTDEGRADE, 1);
        EXPECT_GT(nCouleurs(), nAvant + NUANCES) << nType << ", " << nRelief;
    }
}

TEST(DessinVivant, ValuesThatWereReadAreNotInvented)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr int BARRES = 1;
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, BARRES, {ROUGE});
    for (const char16_t* psz : {u"Lyon;Metz", u"Lyon;Metz\n;"}) {
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(psz));
        const bool bLues = psz[9] != 0;
        EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 330, 250}, ROUGE) == 0, bLues);
    }
}

// Of three records, one of them without a date, the later one was kept first.
TEST(DessinVivant, OnATimeScaleValuesLieAsFarApartAsTheirDates)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr int BARRES = 1, COURBE = 2;
    for (const int nType : {BARRES, COURBE})
        for (const bool bTemps : {false, true}) {
            SCOPED_TRACE(testing::Message() << nType << bTemps);
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {ROUGE});
            clGraphe.FixeReglage(PROP_ATTTAILLEPOINTS, 20);
            clGraphe.FixeReglage(PROP_ATTECHELLETEMPS, bTemps);
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"01/03;03/01;01/01;\n5;5;5;5");
            clGraphe.FixeReglage(REGLAGE_MOMENTSSERIES, u"60;3;1;;");
            RECT rc;
            ASSERT_TRUE(clGraphe.bGetRectZone(ZONE_TRACE, -1, rc));
            const int nMilieu = 10 + (rc.left + rc.right) / 2;
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            // Between January and March there is nothing but the line itself.
            EXPECT_EQ(clPhoto.nCompte({nMilieu - 20, 10, nMilieu + 40, 250}, ROUGE) > 250, !bTemps);
            EXPECT_GT(clPhoto.nCompte({nMilieu + 60, 10, 330, 250}, ROUGE), 20);
            clGraphe.FixeReglage(PROP_ATTGRAPHETEMPSREEL, 5); // only the last one, in the middle
            const CPhoto clFin(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            EXPECT_EQ(clFin.nCompte({nMilieu + 60, 10, 330, 250}, ROUGE) == 0, bTemps);
        }
}

// Of an interval of 35 s, which began again 15 s before the last value.
TEST(DessinVivant, ATimeScaleScrollsOrIsSwept)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr int BARRES = 1;
    for (const bool bBalayage : {false, true}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, BARRES, {ROUGE});
        clGraphe.FixeReglage(PROP_ATTECHELLETEMPS, 1);
        clGraphe.FixeReglage(PROP_ATTGRAPHETEMPSREEL, 35);
        clGraphe.FixeReglage(PROP_ATTMODEAFFICHAGEECHELLETEMPORELLE, bBalayage);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b;c;d;e;f\n0;0;0;0;0;5");
        clGraphe.FixeReglage(REGLAGE_MOMENTSSERIES, u"0;10;20;30;40;50");
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.nCompte({10, 10, 190, 250}, ROUGE) > 100, bBalayage);
        EXPECT_EQ(clPhoto.nCompte({190, 10, 330, 250}, ROUGE) > 100, !bBalayage);
    }
}

TEST(DessinVivant, AYearsMonthsCanBeToldApartInAPie)
{
    constexpr int SECTEURS = 0, MOIS = 12;
    for (const int nLegende : {1, 4}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
        PoseSeries(clGraphe, {std::nullopt});
        clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, SECTEURS);
        clGraphe.FixeReglage(PROP_ATTLEGENDE, nLegende);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"jan;fév;mar;avr;mai;juin;juil;août;sept;oct;nov;déc\n"
                                                    u"1;1;1;1;1;1;1;1;1;1;1;1");
        RECT rcLegende, rc;
        EXPECT_TRUE(clGraphe.bGetRectZone(ZONE_LEGENDE, -1, rcLegende)) << "in several columns or lines";
        ASSERT_TRUE(clGraphe.bGetRectZone(ZONE_TRACE, -1, rc));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        std::set<COLORREF> tabCouleurs;
        for (int i = 0; i < MOIS; ++i) {
            const double d = (i + .5) * 2 * std::numbers::pi / MOIS,
                         dRayon = std::min(rc.nLargeur(), rc.nHauteur()) / 3.;
            tabCouleurs.insert(clPhoto.clEn(10 + (rc.left + rc.right) / 2 + static_cast<int>(dRayon * std::sin(d)),
                                            10 + (rc.top + rc.bottom) / 2 - static_cast<int>(dRayon * std::cos(d))));
        }
        EXPECT_EQ(std::ssize(tabCouleurs), MOIS);
    }
}

// Half on them, half on the ground they would be lost in a dark window.
TEST(DessinVivant, LabelsStandOnTheirPartsOrBesideThem)
{
    constexpr int ANNEAUX = 36, PYRAMIDE = 39;
    for (const int nType : {ANNEAUX, PYRAMIDE}) {
        CMaquette clMaquette({220, 220});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, std::vector<std::optional<COLORREF>>(3));
        clGraphe.FixeTaille({190, 160});
        RECT rc = rcZone(clGraphe, ZONE_TRACE);
        OffsetRect(&rc, 10, 10);
        if (nType == PYRAMIDE) rc.bottom = rc.top + rc.nHauteur() / 6; // its top
        clGraphe.FixeReglage(PROP_ATTETIQUETTES, 0);
        const std::vector<COLORREF> tabSans = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(rc);
        clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
        const std::vector<COLORREF> tabAvec = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(rc);
        int nSurFond = 0, nSurParts = 0;
        for (std::size_t i = 0; i < tabSans.size(); ++i)
            if (tabSans[i] != tabAvec[i]) ++(tabSans[i] == RGB(255, 255, 255) ? nSurFond : nSurParts);
        EXPECT_EQ(nSurFond > 10, nType == PYRAMIDE);
        EXPECT_EQ(nSurParts > 10, nType == ANNEAUX);
    }
}

TEST(DessinVivant, AWholeDiscHasNoLineFromItsMiddle)
{
    CMaquette clMaquette({340, 300});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, 0, {std::nullopt});
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b\n5;0");
    const POINT pt = ptMilieu(rcZone(clGraphe, ZONE_TRACE));
    EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs({pt.x, pt.y - 40, pt.x + 20, pt.y + 40}), 1U);
}

TEST(DessinVivant, TheLegendOfASmallPieStaysInOneColumn)
{
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, 0, {std::nullopt});
    clGraphe.FixeReglage(PROP_ATTLEGENDE, 1);
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"Pommes;Conférences;Mirabelles;Quetsches;Cerises\n1;1;1;1;1");
    LONG tabLargeurs[2];
    for (const LONG nHaut : {98, 150}) {
        clGraphe.FixeTaille({280, nHaut});
        RECT rc;
        ASSERT_TRUE(clGraphe.bGetRectZone(ZONE_LEGENDE, -1, rc));
        tabLargeurs[nHaut == 150] = rc.nLargeur();
    }
    EXPECT_EQ(tabLargeurs[0], tabLargeurs[1]);
}

TEST(DessinVivant, ValuesAroundAPieCanBeReadOnADarkGround)
{
    constexpr int SECTEURS = 0;
    constexpr COLORREF SOMBRE = RGB(30, 32, 40);
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, SECTEURS, {RGB(255, 0, 0)});
    clGraphe.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(SOMBRE)));
    clAdopte(clGraphe.pGetApparence())
        ->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(SOMBRE)));
    clGraphe.FixeReglage(PROP_ATTETIQUETTESSECTEUREXTERIEURES, 1);
    const auto nBlancs = [&](int nEtiquettes) {
        clGraphe.FixeReglage(PROP_ATTETIQUETTES, nEtiquettes);
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 60, 330, 250}, RGB(255, 255, 255));
    };
    EXPECT_GT(nBlancs(1), nBlancs(0));
}

TEST(DessinVivant, WhatPartsADarkChartDoesntGlare)
{
    constexpr int BARRES = 1, DAMIER = 37, SOMBRE = RGB(30, 32, 40);
    constexpr COLORREF BLANC = RGB(255, 255, 255), ZOOM = RGB(190, 205, 222);
    for (const auto& [nType, cl] : {std::pair{BARRES, ZOOM}, {DAMIER, BLANC}}) {
        CMaquette clMaquette({340, 300});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {std::nullopt, std::nullopt});
        clGraphe.FixeReglage(PROP_TAILLEZOOMX, 20);
        const auto nVus = [&] {
            return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({12, 12, 328, 248}, cl);
        };
        EXPECT_GT(nVus(), 100) << nType;
        clGraphe.bEcritPropriete(PROP_COULEURFOND, CAny(SOMBRE));
        EXPECT_EQ(nVus(), 0) << nType;
    }
}

TEST(DessinVivant, TheOuterOneOfManyRingsCanBeSeen)
{
    constexpr int ANNEAUX = 36, SERIES = 8, BORD = 8, CLAIR = 215;
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
    PoseSeries(clGraphe, std::vector<std::optional<COLORREF>>(SERIES));
    clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, ANNEAUX);
    std::u16string sValeurs = u"A;B;C;D";
    for (int i = 0; i < SERIES; ++i) sValeurs += u"\n1;1;1;1";
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(sValeurs.c_str()));
    RECT rc;
    ASSERT_TRUE(clGraphe.bGetRectZone(ZONE_TRACE, -1, rc));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    const double d = (std::min(rc.nLargeur(), rc.nHauteur()) / 2. - BORD) / std::numbers::sqrt2;
    for (const auto& [x, y] : {std::pair{d, d}, {d, -d}, {-d, d}, {-d, -d}}) {
        const COLORREF cl = clPhoto.clEn(10 + (rc.left + rc.right) / 2 + static_cast<int>(x),
                                         10 + (rc.top + rc.bottom) / 2 + static_cast<int>(y));
        EXPECT_LT(std::min({GetRValue(cl), GetGValue(cl), GetBValue(cl)}), CLAIR);
    }
}

TEST(DessinVivant, TitleAndLegendPlacedByHandFollowTheSizeOfTheChartAndTheirTexts)
{
    constexpr SIZE TAILLE{400, 300};
    CMaquette clMaquette({640, 480});
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_GRAPHE, {0, 0, TAILLE.cx, TAILLE.cy});
    PoseSeries(cl, {std::nullopt, std::nullopt});
    cl.bEcritPropriete(PROP_TITRE, CAny(u"Ventes"));
    const auto rcZone = [&](int nZone, LONG dx = 0, LONG dy = 0) {
        RECT rc{};
        cl.bGetRectZone(nZone, -1, rc);
        OffsetRect(&rc, -dx, -dy);
        return rc;
    };
    const RECT rcTitre = rcZone(ZONE_TITREGRAPHE), rcLegende = rcZone(ZONE_LEGENDE);
    cl.FixeReglage(PROP_ATTPOSITIONNEMENTMANUEL, 1);
    cl.FixeReglage(PROP_ATTLARGEURREF, TAILLE.cx);
    cl.FixeReglage(PROP_ATTHAUTEURREF, TAILLE.cy);
    for (const auto& [nReglage, rc] : {std::pair(PROP_ATTTITREY, rcTitre), std::pair(PROP_ATTLEGENDEY, rcLegende)})
        for (int i = 0; const LONG n : {rc.top, rc.nHauteur(), rc.left, rc.nLargeur()})
            cl.FixeReglage(nReglage + i++, static_cast<int>(n));
    for (const SIZE plus : {SIZE{0, 0}, SIZE{200, 100}, SIZE{-200, -100}}) {
        cl.FixeTaille({TAILLE.cx + plus.cx, TAILLE.cy + plus.cy});
        EXPECT_EQ(rcZone(ZONE_TITREGRAPHE, plus.cx / 2), rcTitre);
        EXPECT_EQ(rcZone(ZONE_LEGENDE, plus.cx, plus.cy / 2), rcLegende);
    }
    cl.FixeTaille(TAILLE);
    cl.bEcritPropriete(PROP_TITRE, CAny(u"Ventes de toutes les régions"));
    const RECT rc = rcZone(ZONE_TITREGRAPHE);
    EXPECT_GT(rc.nLargeur(), rcTitre.nLargeur() + 50);
    EXPECT_NEAR(rc.left + rc.right, rcTitre.left + rcTitre.right, 2);
}

TEST(DessinVivant, LabelsThatAreWiderThanTheirSectorStandBesideIt)
{
    constexpr int SECTEURS = 0, BEIGNET = 23;
    for (const auto& [nType, nHaut, bDehors] :
         {std::tuple{SECTEURS, 250, true}, {BEIGNET, 250, true}, {SECTEURS, 90, false}})
    {
        int tabFonds[2]; // how much is seen beside the disc: small ones stay as large as they are
        for (const bool bLong : {false, true}) {
            CMaquette clMaquette({340, 300});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {std::nullopt});
            clGraphe.FixeTaille({320, nHaut});
            clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
            clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, bLong ? u"999 999,00 €" : u"9 999");
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n1100;1100;1100;1100;1100;1100;1100;1100;1100;1100");
            tabFonds[bLong] =
                CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 330, 10 + nHaut}, 0xFFFFFF);
        }
        EXPECT_EQ(tabFonds[1] > tabFonds[0] + 3000, bDehors) << nType << ", " << nHaut;
    }
}

// The bitmap is black before something is drawn there.
TEST(DessinVivant, ThroughATransparentInternalWindowPeopleSeeWhatLiesBehindIt)
{
    for (const bool bTransparente : {false, true}) {
        CMaquette clMaquette({100, 60});
        clMaquette->FixeModeSupport(true);
        IObjetVivant& clSupport = clMaquette.clAjoute(TYPE_SUPPORTFENETRE, {0, 0, 100, 60});
        if (bTransparente) clSupport.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(COULEUR_TRANSPARENT)));
        EXPECT_EQ(CPhoto(*clMaquette, 100).clEn(50, 30) == 0, bTransparente);
    }
}

TEST(DessinVivant, WordsAcrossTwoTonesAreReadOnBoth)
{
    constexpr LONG MILIEU = 60;
    CMaquette clMaquette({200, 60});
    for (const auto& [x, cl] : {std::pair<LONG, COLORREF>{0, RGB(16, 32, 64)}, {MILIEU, RGB(244, 240, 224)}})
        clMaquette.clAjoute(TYPE_LIBELLE, {x, 0, x + 140, 60})
            .bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(cl)));
    clMaquette.clAjoute(TYPE_LIBELLE, {5, 4, 115, 24}).bEcritPropriete(PROP_LIBELLE, CAny(u"Informations"));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    int nSombres = 0, nClairs = 0;
    for (LONG y = 4; y < 24; ++y)
        for (LONG x = 0; x < 120; ++x) {
            const int nEclat = nGris(clPhoto.clEn(x, y));
            (x < MILIEU ? nClairs : nSombres) += x < MILIEU ? nEclat > 128 : nEclat < 128;
        }
    EXPECT_GT(nClairs, 20);
    EXPECT_GT(nSombres, 20);
}

TEST(DessinVivant, TheTitlesOfADarkAgendaDontGlare)
{
    constexpr COLORREF NUIT = RGB(20, 30, 45);
    CMaquette clMaquette({420, 300});
    IObjetVivant& clAgenda = clMaquette.clAjoute(TYPE_AGENDA, {10, 10, 410, 290});
    clAgenda.FixeReglage(PROP_ATTAVECBOUTONCHANGEPERIODE, 1);
    for (const int nPartie : {PARTIE_DEFAUT, PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE})
        clAdopte(clAgenda.pGetApparence())
            ->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(NUIT)));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    for (int y = 14; y < 80; y += 4) EXPECT_LT(clPhoto.clEn(14, y) & 0xFF, 128U) << y;
}

TEST(DessinVivant, LabelsOfEveryRoundChartShowTheValuesThatWereChosen)
{
    for (const int nType : {0, 23, 26, 33, 36}) {
        std::set<std::vector<COLORREF>> tabPixels;
        for (const auto& [pszFormat, pszValeurs] :
             {std::pair{u"", u"a;b\n150;250"}, {u"999 999", u"a;b\n150;250"}, {u"999 999", u"a;b\n-150;250"}})
        {
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {std::nullopt});
            clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, pszValeurs);
            clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, pszFormat);
            tabPixels.insert(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({10, 10, 330, 250}));
        }
        EXPECT_EQ(tabPixels.size(), 3U) << "type " << nType;
    }
}

TEST(DessinVivant, BubblesBesideAMissingOneAndThinSlicesHaveTheirLabelsWhereTheseAreWanted)
{
    constexpr int SECTEURS = 0, BULLES = 32;
    for (const auto& [nType, nReglage, pszValeurs] :
         {std::tuple{BULLES, PROP_ATTETIQUETTES, u"a;b;c\n30;;80"},
          {SECTEURS, PROP_ATTAUTORISECHEVAUCHEMENTETIQUETTES, u"a;b\n99;1"},
          {SECTEURS, PROP_ATTAUTORISECHEVAUCHEMENTETIQUETTES, u"a;b;c;d;e;f;g;h\n1;1;1;1;1;1;1;1;1;1;1;1;1;1;1;1"}})
    {
        std::vector<COLORREF> tabPixels[2];
        for (const bool bVoulues : {false, true}) {
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {std::nullopt});
            clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
            clGraphe.FixeReglage(nReglage, int{bVoulues});
            clGraphe.FixeReglage(PROP_ATTFORMATPOURCENTAGE, u"999,9999 %"); // wide enough to lie over each other
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, pszValeurs);
            tabPixels[bVoulues] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({10, 10, 330, 250});
        }
        EXPECT_NE(tabPixels[0], tabPixels[1]) << nType;
    }
}

TEST(DessinVivant, ValuesInDarkBarsAreReadWhateverColourTheLooksHaveForThem)
{
    constexpr int HISTOEMPILE = 9;
    constexpr COLORREF MARINE = RGB(0, 0, 128), BRUN = RGB(70, 45, 30);
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, HISTOEMPILE, {MARINE});
    clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999");
    clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(int{BRUN}));
    EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 330, 250}, BRUN), 0);
}

TEST(DessinVivant, TheLowestValueLeavesTheNamesBelowItFree)
{
    constexpr int BARRES = 1, COURBE = 2, NOMS = 14;
    for (const int nType : {BARRES, COURBE}) {
        std::vector<COLORREF> tabNoms[2];
        for (const bool bValeurs : {false, true}) {
            CMaquette clMaquette({340, 300});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {std::nullopt});
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b;c\n12;-10;30");
            if (bValeurs) clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999");
            RECT rc;
            ASSERT_TRUE(clGraphe.bGetRectZone(ZONE_TRACE, -1, rc));
            tabNoms[bValeurs] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE)
                                    .tabEn({10, 10 + rc.bottom - NOMS, 330, 10 + rc.bottom});
        }
        EXPECT_TRUE(tabNoms[0] == tabNoms[1]) << nType;
    }
}

// It has an end: what lies below a hill is the ground.
TEST(DessinVivant, ASmoothLineInReliefIsARibbon)
{
    constexpr int COURBE = 2;
    for (const int nLisse : {0, 1}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {RGB(255, 0, 0)});
        clGraphe.FixeReglage(PROP_ATTLISSAGE, nLisse);
        clGraphe.FixeReglage(PROP_ATTPROFONDEUR, 50);
        clGraphe.FixeReglage(PROP_ATTQUADRILLAGEY, 0);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b;c\n0;100;0");
        RECT rc;
        ASSERT_TRUE(clGraphe.bGetRectZone(ZONE_TRACE, -1, rc));
        const int x = 10 + (rc.left + rc.right) / 2;
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        const COLORREF clFond = clPhoto.clEn(x, 10 + (rc.top + rc.bottom) / 2);
        EXPECT_EQ(clPhoto.nCompte({x, 10 + rc.bottom - 40, x + 1, 10 + rc.bottom - 25}, clFond), 15) << nLisse;
    }
}

TEST(DessinVivant, ChartsOfEveryKindDrawIncompleteAndExtremeValues)
{
    constexpr int NB_TYPES = 41;
    constexpr const char16_t* VALEURS[] = {
        u"", u"a\n", u"a\n5", u"a;b;c;d\n30;45;;80", u"a;b\n;7\n-3;", u"a;b\n0;0\n0;0", u"a;b;c\n-1e300;1e300;1e-300"};
    for (int nType = 0; nType < NB_TYPES; nType++)
        for (const char16_t* pszValeurs : VALEURS)
            for (const int nRelief : {0, 50}) {
                CMaquette clMaquette({200, 160});
                IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {RGB(255, 0, 0), RGB(0, 0, 255)});
                clGraphe.FixeReglage(PROP_ATTPROFONDEUR, nRelief);
                clGraphe.FixeReglage(PROP_ATTLISSAGE, nRelief);
                clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
                clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, pszValeurs);
                EXPECT_FALSE(CPhoto(*clMaquette, 100).tabEn({10, 10, 190, 150}).empty());
            }
}

TEST(DessinVivant, TheLegendHasOnlyColoursThatAreInTheChart)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0), VERT = RGB(0, 255, 0);
    constexpr std::pair<int, bool> CAS[] = {{1, true}, {6, false}, {37, false}}; // bars, candlesticks, heat map
    for (const auto& [nType, bVert] : CAS) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {ROUGE, VERT});
        clGraphe.FixeReglage(PROP_ATTLEGENDE, 1);
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte({10, 10, 330, 250}, VERT) > 0, bVert) << nType;
    }
}

TEST(DessinVivant, SeriesWithoutATitleAreNamedInTheLanguageOfTheWindow)
{
    constexpr int BARRES = 1, ANGLAIS = 2;
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, BARRES, {std::nullopt});
    clGraphe.FixeReglage(PROP_ATTLEGENDE, 1);
    const LONG nSerie = rcZone(clGraphe, ZONE_LEGENDE).nLargeur();
    clGraphe.FixeReglage(REGLAGE_LANGUEDATES, ANGLAIS);
    EXPECT_GT(rcZone(clGraphe, ZONE_LEGENDE).nLargeur(), nSerie) << "Series";
}

TEST(DessinVivant, OnADenseScreenLinesAndSignsOfChartsAreAsLargeAsTheirTexts)
{
    constexpr int COURBE = 2;
    int tabRouges[3];
    for (const int n : {1, 2}) {
        CMaquette clMaquette({340 * n, 300 * n});
        clMaquette->FixeReglage(REGLAGE_POURCENTAGE, 100 * n);
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {RGB(255, 0, 0)});
        clGraphe.FixeTaille({320 * n, 240 * n});
        clGraphe.FixeReglage(PROP_ATTLEGENDE, 1);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b;c\n60;5;70");
        tabRouges[n] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE)
                           .nCompte({10, 10, 10 + 320 * n, 10 + 240 * n}, RGB(255, 0, 0));
    }
    EXPECT_GT(tabRouges[2], 3 * tabRouges[1]) << "lines alone are only longer";
}

TEST(DessinVivant, OnADenseScreenTitlesOfMonthsHaveRoomAroundTheirLetters)
{
    for (const int nType : {TYPE_CALENDRIER, TYPE_AGENDA}) {
        const auto nHauteur = [=](int nPourcentage) {
            CMaquette clMaquette({800, 800});
            clMaquette->FixeReglage(REGLAGE_POURCENTAGE, nPourcentage);
            IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 600, 600});
            cl.FixeReglage(PROP_ATTAVECBOUTONCHANGEPERIODE, 1);
            return rcZone(cl, ZONE_PERIODESUIVANTE).nHauteur();
        };
        EXPECT_EQ(nHauteur(200), 2 * nHauteur(100)) << nType;
    }
}

TEST(DessinVivant, PointsOfADashedLineAreWhole)
{
    constexpr int COURBE = 2, TIRETS = 1;
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    int nTrait[2] = {};
    for (const int nType : {0, TIRETS}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {ROUGE});
        PoseSeries(clGraphe, {ROUGE}, false, nType);
        clGraphe.FixeReglage(PROP_ATTTAILLEPOINTS, 30);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n100"); // a point without a line
        nTrait[nType] = CPhoto(*clMaquette, 100).nCompte({10, 10, 330, 250}, ROUGE);
    }
    EXPECT_GT(nTrait[0], 0);
    EXPECT_EQ(nTrait[0], nTrait[TIRETS]);
}

TEST(DessinVivant, ALineOfHundredsOfValuesKeepsItsDashesAndItsOpacity)
{
    constexpr int COURBE = 2, TIRETS = 1, PALE = 120;
    constexpr COLORREF BLEU = RGB(0, 0, 255);
    std::u16string sValeurs = u"a\n50";
    for (int i = 0; i < 700; ++i) sValeurs += u";50";
    int tabBleus[3], *pBleus = tabBleus;
    for (const auto& [nTrait, nOpacite] : {std::pair{0, -1}, {TIRETS, -1}, {0, PALE}}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {BLEU});
        PoseSeries(clGraphe, {BLEU}, false, nTrait, nOpacite);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(sValeurs.c_str()));
        *pBleus++ = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 330, 250}, BLEU);
    }
    EXPECT_GT(tabBleus[0], 200);
    EXPECT_GT(tabBleus[1], tabBleus[0] / 2);
    EXPECT_LT(tabBleus[1], tabBleus[0] * 9 / 10) << "gaps";
    EXPECT_EQ(tabBleus[2], 0) << "where its stretches meet";
}

TEST(DessinVivant, HeadersOfARibbonHaveRoomForTheirTypeWhicheverIsLarger)
{
    for (const int nPartie : {PARTIE_VOLETACTIF, PARTIE_VOLETINACTIF}) {
        CMaquette clMaquette({640, 260});
        IObjetVivant& clRuban = clMaquette.clAjoute(TYPE_RUBAN, {0, 0, 600, 120});
        for (int i = clRuban.nNb(eListeVivante::VOLETS); i < 2; ++i) clRuban.pCreeDans(eListeVivante::VOLETS, -1);
        clRuban.pGet(eListeVivante::VOLETS, 1)->bEcritPropriete(PROP_LIBELLE, CAny(u"Affichage"));
        const LONG nAvant = rcZone(clRuban, ZONE_VOLET, 1).nLargeur();
        LOGFONTW stPolice{};
        stPolice.lfHeight = -30;
        clAdopte(clAdopte(clRuban.pGetApparence())->pGetTexte(nPartie))->FixePolice(stPolice);
        EXPECT_GT(rcZone(clRuban, ZONE_VOLET, 1).nLargeur(), 3 * nAvant / 2);
        EXPECT_GT(rcZone(clRuban, ZONE_VOLET, 1).nHauteur(), 30);
    }
}

TEST(DessinVivant, ButtonsThatAreAlignedInTheirRibbonBeginAtOneSide)
{
    CMaquette clMaquette({640, 260});
    IObjetVivant& clRuban = clMaquette.clAjoute(TYPE_RUBAN, {0, 0, 600, 120});
    IObjetVivant& clGroupe = clMaquette.clAjouteDans(
        clMaquette.clAjouteDans(clRuban, eListeVivante::VOLETS, u"Accueil"), eListeVivante::REGROUPEMENTS, u"Ventes");
    const auto rcDans = [&](const char16_t* pszLibelle, const char16_t* pszImage, int nZone) {
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 200, 24}, pszLibelle, &clGroupe);
        cl.bEcritPropriete(PROP_IMAGE, CAny(pszImage));
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_ALIGNEMENTRUBAN, 0, CAny(1));
        return rcZone(cl, nZone);
    };
    const RECT rcPicto = rcDans(u"Devis", u"absente.png", ZONE_PICTO);
    EXPECT_EQ(rcDans(u"Imprimer la fiche", u"absente.png", ZONE_PICTO), rcPicto);
    const RECT rcSeul = rcDans(u"Devis", u"", ZONE_LIBELLE);
    EXPECT_EQ(rcSeul.left, rcPicto.left);
    EXPECT_LT(rcSeul.right, 100) << "no more room than the words need, in which they were centred";
}

TEST(DessinVivant, APictureFillsAButtonThatIsTooNarrowForWords)
{
    CMaquette clMaquette({200, 100});
    IObjetVivant& clBouton = clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 34, 34});
    clBouton.bEcritPropriete(PROP_LIBELLE, CAny(u"Imprimer"));
    clBouton.bEcritPropriete(PROP_IMAGE, CAny(u"absente.png"));
    EXPECT_EQ(rcZone(clBouton, ZONE_PICTO).left, 34 - rcZone(clBouton, ZONE_PICTO).right);
}

TEST(DessinVivant, BelowAPictureOfAnySizeACaptionTakesTheLinesThatItNeeds)
{
    for (const std::u16string& sImage :
         {std::u16string(u"absente.png"), sLarge(sFichierProjet("/data/VMData/ImgDefault_192.png"))})
    {
        CMaquette clMaquette({200, 100});
        IObjetVivant& clBouton = clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 120, 100});
        clBouton.bEcritPropriete(PROP_IMAGE, CAny(sImage.c_str()));
        clBouton.bEcritPropriete(PROP_LIBELLE, CAny(u"Patients"));
        const LONG nLigne = rcZone(clBouton, ZONE_LIBELLE).nHauteur(), nPicto = rcZone(clBouton, ZONE_PICTO).nHauteur();
        clBouton.bEcritPropriete(PROP_LIBELLE, CAny(u"Patients de la semaine"));
        EXPECT_EQ(rcZone(clBouton, ZONE_LIBELLE).nHauteur(), 2 * nLigne);
        EXPECT_GE(rcZone(clBouton, ZONE_PICTO).nHauteur(), nPicto - nLigne);
        clBouton.FixeTaille({190, 100});
        EXPECT_LT(rcZone(clBouton, ZONE_PICTO).bottom, rcZone(clBouton, ZONE_LIBELLE).top) << "in wide ones, too";
    }
}

TEST(DessinVivant, EqualButtonsHaveEqualPicturesHoweverLongTheirWordsAre)
{
    CMaquette clMaquette({200, 100});
    for (const SIZE taille : {SIZE{80, 42}, SIZE{120, 40}, SIZE{110, 24}}) {
        const auto GetTaillePicto = [&](const char16_t* pszTexte) {
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, {0, 0, taille.cx, taille.cy}, pszTexte);
            cl.bEcritPropriete(PROP_IMAGE, CAny(u"absente.png"));
            return rcZone(cl, ZONE_PICTO).GetTaille();
        };
        EXPECT_EQ(GetTaillePicto(u"OK"), GetTaillePicto(u"Supprimer")) << taille.cx;
    }
}

TEST(DessinVivant, ACaptionOfSeveralLinesThatIsTooLongEndsWithDots)
{
    constexpr COLORREF FOND = RGB(255, 255, 128);
    const auto nVides = [](const char16_t* pszTexte) {
        CMaquette clMaquette({100, 100});
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 70, 42}, pszTexte);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURFOND, 0, CAny(int{FOND}));
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({3, 3, 67, 39}, FOND);
    };
    EXPECT_NE(nVides(u"Patients semaine prochaine"), nVides(u"Patients semaine"));
}

TEST(DessinVivant, AButtonHasRoomForTheLettersOfEachState)
{
    CMaquette clMaquette({200, 100});
    IObjetVivant& clBouton = clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 190, 24});
    clBouton.bEcritPropriete(PROP_LIBELLE, CAny(u"Photographier"));
    clBouton.bEcritPropriete(PROP_IMAGE, CAny(u"absente.png"));
    LOGFONTW stPolice{};
    stPolice.lfHeight = -16;
    clAdopte(clAdopte(clBouton.pGetApparence())->pGetTexte(PARTIE_BOUTONSURVOL))->FixePolice(stPolice);
    const LONG nAuRepos = rcZone(clBouton, ZONE_LIBELLE).nLargeur();
    clBouton.FixeEtatDessin(1);
    EXPECT_GT(rcZone(clBouton, ZONE_LIBELLE).nLargeur(), nAuRepos + 10);
    clBouton.FixeEtatDessin(0);
    EXPECT_EQ(rcZone(clBouton, ZONE_LIBELLE).nLargeur(), nAuRepos);
}

TEST(DessinVivant, ARichCaptionUnderlinesItsLetterAsAPlainOneDoes)
{
    const auto nEncre = [](const char16_t* pszTexte) {
        CMaquette clMaquette({200, 60});
        clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 200, 60}).bEcritPropriete(PROP_LIBELLE, CAny(pszTexte));
        return CPhoto(*clMaquette, 100).nCompte({10, 10, 190, 50}, 0);
    };
    EXPECT_EQ(nEncre(u"{\\rtf1 V&alider R&&D}"), nEncre(u"{\\rtf1 V{\\ul a}lider R&D}"));
}

TEST(DessinVivant, ASquareBarCodeStandsWhereItsAlignmentSays)
{
    constexpr int QR = 23;
    for (const int nCadrage : {0, 1, 2}) {
        CMaquette clMaquette({320, 120});
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CODEBARRE, {10, 10, 310, 110});
        cl.FixeReglage(PROP_ATTTYPECODEBARRE, QR);
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(u"12345"));
        cl.bEcritPropriete(PROP_CADRAGEH, CAny(nCadrage));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        for (int i = 0; i < 3; ++i) { // along the middle of each third
            int nSombres = 0;
            for (int x = 16; x < 106; ++x) nSombres += GetRValue(clPhoto.clEn(x + 100 * i, 60)) < 50;
            EXPECT_EQ(nSombres > 10, i == nCadrage) << nCadrage;
        }
    }
}

TEST(DessinVivant, EveryFigureOfAPaleSeriesIsPale)
{
    for (const int nType : {0, 1, 2, 5, 17, 23, 24, 25, 33, 36, 38}) { // 17: in relief
        int tabVifs[2] = {};                                           // pixels
        for (const bool bPale : {false, true}) {
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {std::nullopt});
            PoseSeries(clGraphe, {RGB(255, 0, 0)}, false, 0, bPale ? 60 : -1);
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a;b;c\n100;150;250");
            for (const COLORREF cl : CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({10, 10, 330, 250})) {
                const auto [nMini, nMaxi] = std::minmax({GetRValue(cl), GetGValue(cl), GetBValue(cl)});
                tabVifs[bPale] += nMaxi - nMini > 130;
            }
        }
        EXPECT_LT(4 * tabVifs[1], tabVifs[0]) << "type " << nType;
    }
}

constexpr int GRADUATIONS = 6; // numbers beside a chart, among its labels

TEST(DessinVivant, AChartShowsAllItsSeriesAndTheBarsBetweenItsBounds)
{
    struct CCompteur final : IVisiteurTexteDessine
    {
        std::map<int, int> tabNombres;
        void Visite(int nPartie, COLORREF, COLORREF) override { ++tabNombres[nPartie]; }
    } clCompteur;
    CMaquette clMaquette({640, 460});
    IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 630, 450});
    PoseSeries(clGraphe, std::vector<std::optional<COLORREF>>(15));
    clGraphe.FixeReglage(PROP_ATTTYPEGRAPHE, 1);
    clGraphe.FixeReglage(PROP_ATTORIGINEXMIN, 2.);
    clGraphe.FixeReglage(PROP_ATTORIGINEXMAX, 4.);
    CPasserelle().VisiteTextes(clGraphe, clCompteur);
    EXPECT_EQ(clCompteur.tabNombres[PARTIE_LEGENDE], 15);
    EXPECT_EQ(clCompteur.tabNombres[PARTIE_ETIQUETTES], 3 + GRADUATIONS);
}

TEST(DessinVivant, GraduationsAreRoundWhateverWasChosenOfAnAxis)
{
    struct CCompteur final : IVisiteurTexteDessine
    {
        int nNombres = -1; // without the name
        void Visite(int nPartie, COLORREF, COLORREF) override { nNombres += nPartie == PARTIE_ETIQUETTES; }
    };
    constexpr struct
    {
        int nReglage;
        double dValeur;
        int nNombres;
    } CAS[] = {{PROP_ATTORIGINEYMAX, 70, 4}, // up to 60
               {PROP_ATTORIGINEYMAX, 100, 6},
               {PROP_ATTORIGINEYMIN, -20, 5},
               {PROP_ATTORIGINEYMIN, 7, 3}, // from 20
               {PROP_ATTGRADUATIONY, 25, 4}};
    for (const auto& st : CAS) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, 1, {std::nullopt});
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n60");
        clGraphe.FixeReglage(st.nReglage, st.dValeur);
        CCompteur clCompteur;
        CPasserelle().VisiteTextes(clGraphe, clCompteur);
        EXPECT_EQ(clCompteur.nNombres, st.nNombres) << st.dValeur;
    }
}

TEST(DessinVivant, TheLastNumberBelowLyingBarsIsWhole)
{
    constexpr int COUCHES = 27;
    CMaquette clMaquette({340, 300});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COUCHES, {std::nullopt});
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n2000000");
    EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs({324, 15, 327, 245}), 1U) << "nothing is cut";
}

TEST(DessinVivant, NamesBelowAChartAreSlantedByThemselvesWhereTheyHaveNoRoomElse)
{
    enum
    {
        AUTOMATIQUE,
        HORIZONTALE,
        OBLIQUE
    };
    for (const auto& [pszNoms, nChoisie] :
         {std::pair{u"Pommes;Conférences;Mirabelles;Quetsches;Cerises", OBLIQUE},
          {u"Conférences;Mirabelles de Lorraine et leurs confitures;Quetsches", OBLIQUE},
          {u"Lyon;Metz;Nice", HORIZONTALE},
          {u"01/10/2026;02/10/2026;03/10/2026;04/10/2026;05/10/2026", HORIZONTALE}})
    {
        std::vector<COLORREF> tabPixels[3];
        for (const int n : {AUTOMATIQUE, HORIZONTALE, OBLIQUE}) {
            CMaquette clMaquette({340, 300});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, 1, {std::nullopt});
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(pszNoms));
            clGraphe.FixeReglage(PROP_ATTORIENTATIONGRADUATIONX, n);
            tabPixels[n] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({10, 10, 330, 250});
        }
        EXPECT_TRUE(tabPixels[AUTOMATIQUE] == tabPixels[nChoisie]) << s8Bits(pszNoms);
    }
}

// Names are cut before one is left out. Dates would all look alike then.
TEST(DessinVivant, DatesBelowAChartAreFewerRatherThanCut)
{
    struct CCompteur final : IVisiteurTexteDessine
    {
        int nEtiquettes = 0;
        void Visite(int nPartie, COLORREF, COLORREF) override { nEtiquettes += nPartie == PARTIE_ETIQUETTES; }
    };
    CMaquette clMaquette({340, 260});
    IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 330, 250});
    clGraphe.FixeReglage(PROP_ATTORIENTATIONGRADUATIONX, 1); // horizontal
    for (const auto& [pszNoms, nVus] :
         {std::pair{u"Mathématiques;Géographie;Histoire-géo;Anglais renforcé;Informatique", 5},
          {u"01/10/2026;02/10/2026;03/10/2026;04/10/2026;05/10/2026", 3}})
    {
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString(pszNoms));
        CCompteur clCompteur;
        CPasserelle().VisiteTextes(clGraphe, clCompteur);
        EXPECT_EQ(clCompteur.nEtiquettes, nVus + GRADUATIONS);
    }
    constexpr LONG SOUS_NOMBRE = 7;
    const CPhoto clPhoto(*clMaquette, 100);
    LONG y = 249;
    while (y > 0 && clPhoto.nCompte({200, y, 220, y + 1}, RGB(128, 128, 128)) < 20) --y;
    EXPECT_EQ(clPhoto.nCouleurs({50, y + 1, 250, y + SOUS_NOMBRE}), 1U) << "the first date leaves the lowest number";
    // Hundreds share less than a pixel each.
    PoseSeries(clGraphe, {std::nullopt});
    std::u16string sNoms = u"01/10/2026", sValeurs = u"1";
    for (int i = 0; i < 700; ++i) {
        sNoms += u";01/10/2026";
        sValeurs += u";1";
    }
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, CXYString((sNoms + u"\n" + sValeurs).c_str()));
    CCompteur clCompteur;
    CPasserelle().VisiteTextes(clGraphe, clCompteur);
    EXPECT_GT(clCompteur.nEtiquettes, 1 + GRADUATIONS);
    EXPECT_LT(clCompteur.nEtiquettes, 6 + GRADUATIONS);
    IObjetVivant& clEtroit = clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 240, 250});
    clEtroit.FixeReglage(REGLAGE_VALEURSSERIES, u"01/10/2026;02/10/2026;03/10/2026");
    CCompteur clSepares;
    CPasserelle().VisiteTextes(clEtroit, clSepares);
    EXPECT_EQ(clSepares.nEtiquettes, 2 + GRADUATIONS) << "they don't touch each other";
}

TEST(DessinVivant, ControlsOfALooperShowTheValueOfTheirRow)
{
    constexpr int HAUTEUR = 40;
    for (const int nType : {TYPE_JAUGE, TYPE_BASCULE, TYPE_INTERRUPTEUR, TYPE_CODEBARRE, TYPE_LISTE}) {
        CMaquette clMaquette({300, 200});
        IObjetVivant& clZone = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 280, 160});
        clZone.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(HAUTEUR));
        clZone.bEcritPropriete(PROP_VERTICAL, CAny(1));
        clZone.FixeReglage(PROP_ATTLARGEURCOL, 200);
        clZone.FixeReglage(PROP_ATTNBCOLONNE, 1);
        for (int i = 0; i < 3; ++i) clZone.pCreeDans(eListeVivante::ITEMS, -1);
        IObjetVivant& clChamp = clMaquette.clAjoute(nType, {10, 10, 110, 30}, u"", &clZone);
        IObjetVivant& clPorteur =
            nType == TYPE_INTERRUPTEUR ? CMaquette::clAjouteDans(clChamp, eListeVivante::OPTIONS, u"Oui") : clChamp;
        clPorteur.bEcritPropriete(PROP_VALEUR, CAny(u"1"));
        clChamp.bEcritPropriete(PROP_VALEURINITIALE, CAny(u"1")); // doesn't count any more
        if (nType != TYPE_LISTE)
            clPorteur.FixeReglage(REGLAGE_VALEURSRANGEES, CXYString(u"1\x1F"
                                                                    u"0\x1F"
                                                                    u"1\x1F"));
        for (const int nRangee : {1, 2, 0}) { // the last one stays its own
            if (nType != TYPE_LISTE) break;
            clChamp.Vide(eListeVivante::ITEMS);
            CMaquette::clAjouteDans(clChamp, eListeVivante::ITEMS, nRangee == 1 ? u"Autre ligne" : u"Ligne");
            OnStack<CKXBuffer> clBuffer;
            clChamp.Ecrit(clBuffer, ECRITVIVANT_CONTENU);
            CAny clContenu;
            clContenu.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
            if (nRangee) clChamp.FixeReglage(REGLAGE_CONTENURANGEE + nRangee, clContenu);
            clChamp.FixeReglage(REGLAGE_RANGEESCONTENU, u"0;1;2;");
        }
        const RECT rcClient = clMaquette->GetRectClient(), rcLigne = clZone.GetRectClient();
        const auto nEcarts = [&, clPhoto = CPhoto(*clMaquette, 100)](int nRangee) {
            int n = 0;
            for (int y = 0; y < HAUTEUR; ++y)
                for (int x = 10; x < 110; ++x) {
                    const POINT pt{rcClient.left + rcLigne.left + x, rcClient.top + rcLigne.top + y};
                    n += clPhoto.clEn(pt.x, pt.y) != clPhoto.clEn(pt.x, pt.y + nRangee * HAUTEUR);
                }
            return n;
        };
        EXPECT_GT(nEcarts(1), 0) << nType;
        EXPECT_LT(nEcarts(2), nEcarts(1)) << nType;
    }
}

TEST(DessinVivant, RowsOfTablesShowNumbersInTheMaskOfTheirColumnAndPasswordsAsDots)
{
    constexpr int NUMERIQUE = 1;
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(9, {0, 0, 300, 200});
    for (const int nContenu : {TYPE_SAISIE, TYPE_LIBELLE, TYPE_COMBO}) {
        IObjetVivant& clPrix = clColonne(clTable, u"", 100, nContenu, u"");
        CMaquette::clAjouteDans(clPrix, eListeVivante::ITEMS, u"1234567");
        SIZE taille{}, tailleMasque{};
        ASSERT_TRUE(clPrix.bGetTailleContenu(taille));
        IObjetVivant& clContenu = *clPrix.pGet(eListeVivante::CONTENU, 0);
        clContenu.bEcritPropriete(PROP_TYPESAISIE, CAny(NUMERIQUE));
        CMaquette::Texte(clContenu, PROP_MASQUESAISIE, u"999 999 999,99");
        ASSERT_TRUE(clPrix.bGetTailleContenu(tailleMasque));
        EXPECT_GT(tailleMasque.cx, taille.cx + 15) << nContenu;
    }

    SIZE tailles[2];
    for (int i = 0; i < 2; i++) {
        IObjetVivant& clMotDePasse = clColonne(clTable, u"", 100, 2, u"");
        CMaquette::clAjouteDans(clMotDePasse, eListeVivante::ITEMS, i ? u"WWWWWWWW" : u"iiiiiiii");
        clMotDePasse.pGet(eListeVivante::CONTENU, 0)->bEcritPropriete(PROP_MOTDEPASSE, CAny(1));
        ASSERT_TRUE(clMotDePasse.bGetTailleContenu(tailles[i]));
    }
    EXPECT_EQ(tailles[0], tailles[1]) << "dots";
}

TEST(DessinVivant, TheMarkOfTheCurrentRowStandsBesideItsTexts)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr int MARQUE = 14;
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(9, {0, 0, 300, 200});
    CMaquette::clAjouteDans(clColonne(clTable, u"", 200, 2, u""), eListeVivante::ITEMS, u"MMMM");
    clTable.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(ROUGE)));
    RECT rcLigne = rcZone(clTable, ZONE_LIGNE, 0);
    const auto nRouges = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(rcLigne, ROUGE); };
    const int nAvant = nRouges();
    EXPECT_GT(nAvant, 5);
    clAdopte(clTable.pGetApparence())->EcritAttribut(PARTIE_SELECTEURLIGNE, ATTRIBUT_FLECHESELECTEUR, 0, CAny(1));
    rcLigne.left += MARQUE;
    EXPECT_EQ(nRouges(), nAvant);
    clAdopte(clTable.pGetApparence())
        ->EcritAttribut(PARTIE_SELECTEURLIGNE, ATTRIBUT_COULEUR, 0, CAny(static_cast<int>(ROUGE)));
    rcLigne = {rcLigne.left - MARQUE, rcLigne.top, rcLigne.left, rcLigne.bottom};
    EXPECT_GT(nRouges(), 0);
}

TEST(DessinVivant, RowsOfTablesFollowTheirRecordsAndTheRulesOfTheirColumn)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0), BLANC = RGB(255, 255, 255);
    constexpr int CHAMP_VIDE = 2;
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(9, {0, 0, 300, 200});
    IObjetVivant& clPhoto = clColonne(clTable, u"", 100, 2, u"");
    for (const char16_t* psz : {u"", u"a.png"}) CMaquette::clAjouteDans(clPhoto, eListeVivante::ITEMS, psz);
    clPhoto.pGet(eListeVivante::CONTENU, 0)
        ->FixeReglage(
            PROP_ATTMISEENFORMECONDITIONNEL,
            clEcritMisesEnForme({{{{false, CHAMP_VIDE}}, {{true, PROP_COULEURFOND, CAny(static_cast<int>(ROUGE))}}}}));
    const RECT rcLigne = rcZone(clTable, ZONE_LIGNE, 0);
    const auto tabFonds = [&] {
        const CPhoto clPhotoTable(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        std::vector<COLORREF> tab;
        for (int i = 0; i < 4; i++)
            tab.push_back(clPhotoTable.clEn(rcLigne.left + 80, rcLigne.top + i * rcLigne.nHauteur() + 4));
        return tab;
    };
    std::vector<COLORREF> tab = tabFonds();
    EXPECT_EQ(tab[0], ROUGE);
    EXPECT_NE(tab[1], ROUGE);
    EXPECT_EQ(tab[3], BLANC) << "no record is there";
    clAdopte(clTable.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES, 0, CAny(1));
    tab = tabFonds();
    EXPECT_NE(tab[3], BLANC) << "empty rows are wanted, too";
    EXPECT_NE(tab[3], ROUGE);
    clPhoto.pGet(eListeVivante::CONTENU, 0)
        ->FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL,
                      clEcritMisesEnForme({{{{true, PROP_VALEUR, CAny(u"b"), OPERATEUR_INFERIEUR}},
                                            {{true, PROP_COULEURFOND, CAny(static_cast<int>(ROUGE))}}}}));
    tab = tabFonds();
    EXPECT_NE(tab[0], ROUGE) << "what is empty comes before nothing";
    EXPECT_EQ(tab[1], ROUGE);

    // Dates are compared as such: typed ones with those of records, in whatever form the column keeps them.
    constexpr int DATE = 2;
    IObjetVivant& clContenu = *clPhoto.pGet(eListeVivante::CONTENU, 0);
    clContenu.bEcritPropriete(PROP_TYPESAISIE, CAny(DATE));
    CMaquette::Texte(clContenu, PROP_FORMATMEMORISE, u"JJMMAAAA");
    CMaquette::Texte(*clPhoto.pGet(eListeVivante::ITEMS, 0), PROP_LIBELLE, u"20250108000000000");
    CMaquette::Texte(*clPhoto.pGet(eListeVivante::ITEMS, 1), PROP_LIBELLE, u"31122024");
    for (const auto& [nOperateur, nLigne] : {std::pair{OPERATEUR_SUPERIEUR, 0}, {OPERATEUR_EGAL, 1}}) {
        clContenu.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL,
                              clEcritMisesEnForme({{{{true, PROP_VALEUR, CAny(u"31/12/2024"), nOperateur}},
                                                    {{true, PROP_COULEURFOND, CAny(static_cast<int>(ROUGE))}}}}));
        tab = tabFonds();
        for (const int i : {0, 1}) EXPECT_EQ(tab[static_cast<std::size_t>(i)] == ROUGE, i == nLigne) << nOperateur;
    }
}

TEST(DessinVivant, WhatARuleGivesAControlIsSeenAsIfItHadIt)
{
    constexpr RECT PLACE{10, 10, 210, 40};
    constexpr int CHAMP_VIDE = 2, GRISE = 4;
    const struct
    {
        int nRegle, nPropriete;
        CAny clValeur;
    } CAS[] = {{PROP_ETAT, PROP_ETATINITIAL, CAny(GRISE)},
               {PROP_VISIBLE, PROP_VISIBLE, CAny(0)},
               {PROP_LIBELLE, PROP_LIBELLE, CAny(u"A payer")},
               {PROP_OPACITE, PROP_OPACITE, CAny(30)}};
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, PLACE);
        CMaquette::Texte(cl, PROP_LIBELLE, u"Solde");
        const auto tabVu = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(PLACE); };
        const std::vector<COLORREF> tabSans = tabVu();
        cl.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL,
                       clEcritMisesEnForme({{{{false, CHAMP_VIDE}}, {{true, st.nRegle, st.clValeur}}}}));
        const std::vector<COLORREF> tabRegle = tabVu();
        cl.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL, CAny());
        cl.bEcritPropriete(st.nPropriete, st.clValeur);
        EXPECT_TRUE(tabRegle == tabVu() && tabRegle != tabSans) << st.nRegle;
    }
}

TEST(DessinVivant, TheArrowOfAComboIsSeenOnADarkButton)
{
    constexpr RECT PLACE{10, 10, 140, 40};
    CMaquette clMaquette;
    const auto clLooks = clAdopte(clMaquette.clAjoute(TYPE_COMBO, PLACE).pGetApparence());
    for (const COLORREF clFond : {RGB(0, 0, 128), RGB(0, 0, 0)}) {
        clLooks->EcritAttribut(PARTIE_BOUTON, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(clFond)));
        const std::vector<COLORREF> tab = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({125, 20, 138, 30});
        EXPECT_TRUE(std::ranges::any_of(tab, [](COLORREF c) { return GetRValue(c) > 150; })) << clFond;
    }
}

TEST(DessinVivant, TheStarOfAFieldIsSeenOnADarkGround)
{
    constexpr int CHAMP_VIDE = 2, ETOILE_A_DROITE = 1;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, {10, 10, 140, 40});
    cl.bEcritPropriete(PROP_COULEURFOND, CAny(0x202020));
    cl.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL,
                   clEcritMisesEnForme({{{{false, CHAMP_VIDE}}, {{false, ETOILE_A_DROITE}}}}));
    const std::vector<COLORREF> tab = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({125, 12, 138, 38});
    EXPECT_TRUE(std::ranges::any_of(tab, [](COLORREF c) { return GetRValue(c) > 150 && GetGValue(c) > 60; }));
}

TEST(DessinVivant, TotalsOfAPivotTableStayInSightWhenTheyAreToldTo)
{
    constexpr RECT PLACE{0, 0, 400, 160};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEOLAP, PLACE);
    cl.pCreeDans(eListeVivante::MESURES, -1);
    for (const int nAxe : {AXE_COLONNES, AXE_LIGNES}) {
        IObjetVivant& clDimension = *cl.pCreeDans(eListeVivante::DIMENSIONS, -1);
        clDimension.FixeReglage(REGLAGE_AXE, nAxe);
        clDimension.FixeReglage(REGLAGE_MEMBRES, u"1\n2\n3\n4\n5\n6\n7\n8\n9");
    }
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_TITRECOLONNE, ATTRIBUT_COULEURFOND, 0, CAny(255));
    const auto nTitresEtTotaux = [&](bool bVisibles) {
        cl.FixeReglage(PROP_ATTTOTALTOUJOURSVISIBLE, bVisibles);
        return CPhoto(*clMaquette, 100).nCompte(PLACE, 255);
    };
    for (const int nPosition : {TOTAUX_A_DROITE, TOTAUX_EN_BAS}) {
        cl.FixeReglage(PROP_ATTPOSITIONTOTAUX, nPosition);
        EXPECT_GT(nTitresEtTotaux(true), nTitresEtTotaux(false) + 1000) << nPosition;
    }
}

TEST(DessinVivant, TotalsOfAPivotTableAreCalledAsItsMeasureSaysWhereverThatStands)
{
    constexpr RECT PLACE{0, 0, 400, 160};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEOLAP, PLACE);
    IObjetVivant& clMesure = *cl.pCreeDans(eListeVivante::MESURES, -1);
    for (const int nAxe : {AXE_COLONNES, AXE_LIGNES})
        cl.pCreeDans(eListeVivante::DIMENSIONS, -1)->FixeReglage(REGLAGE_AXE, nAxe);
    cl.FixeReglage(PROP_ATTPOSITIONTOTAUX, TOTAUX_A_DROITE | TOTAUX_EN_BAS);
    for (const bool bCoteACote : {false, true})
        for (const int nLibelle : {PROP_ATTLIBTOTALLIGNE, PROP_ATTLIBTOTALCOLONNE}) {
            cl.FixeReglage(PROP_ATTVALEURSCOTEACOTE, bCoteACote);
            clMesure.FixeReglage(nLibelle, CAny());
            const auto tabAvant = CPhoto(*clMaquette, 100).tabEn(PLACE);
            clMesure.FixeReglage(nLibelle, u"En tout");
            EXPECT_NE(CPhoto(*clMaquette, 100).tabEn(PLACE), tabAvant) << bCoteACote << nLibelle;
        }
}

TEST(DessinVivant, ValuesOfPivotTablesFollowTheirRules)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    CMaquette clMaquette;
    IObjetVivant& clMesure =
        *clMaquette.clAjoute(TYPE_TABLEOLAP, {10, 10, 400, 200}).pCreeDans(eListeVivante::MESURES, -1);
    for (const bool bTient : {false, true}) {
        clMesure.FixeReglage(
            PROP_ATTMISEENFORMECONDITIONNEL,
            clEcritMisesEnForme({{{{true, PROP_VALEUR, CAny(0), bTient ? OPERATEUR_SUPERIEUR : OPERATEUR_INFERIEUR}},
                                  {{true, PROP_COULEURFOND, CAny(static_cast<int>(ROUGE))}}}}));
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte({10, 10, 400, 200}, ROUGE) > 500, bTient);
    }
    clMesure.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL, CAny());
    const auto nFond = [&](const char16_t* pszValeur) {
        clMesure.FixeReglage(REGLAGE_VALEURSMESURE, pszValeur);
        return CPhoto(*clMaquette, 100).nCompte({10, 10, 400, 200}, RGB(255, 255, 255));
    };
    EXPECT_LT(nFond(u"0"), nFond(u" "));
    const int nSansMasque = nFond(u"2.5");
    clMesure.bEcritPropriete(PROP_MASQUEAFFICHAGE, CAny(u"MoneySystemMask$"));
    EXPECT_LT(nFond(u"2.5"), nSansMasque) << "2,50 €";
    clMesure.FixeReglage(PROP_ATTMISEABLANC, 1);
    EXPECT_EQ(nFond(u"0"), nFond(u" "));
}

TEST(DessinVivant, RulesCompareDatesAndTimesAsPeopleWriteThem)
{
    constexpr int NUMERIQUE = 1, DATE = 2, HEURE = 3, DUREE = 5;
    constexpr struct
    {
        int nType;
        const char16_t *pszFormat, *pszValeur, *pszAutre;
        bool bApres;
    } CAS[] = {{DUREE, u"", u"100:00:00", u"24:00:00", true},
               {NUMERIQUE, u"", u"5", u"-1", true},
               {DATE, u"AAAAMMJJ", u"20261230", u"25/12/2026", true},
               {DATE, u"AAAAMMJJ", u"20261230", u"05/01/2027", false},
               {DATE, u"AAAAMMJJHHmmSSCCC", u"20261230080000000", u"30/12/2026", true},
               {HEURE, u"HHMMSSCC", u"10000000", u"9:30", true}};
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(2, {0, 0, 300, 40});
        cl.bEcritPropriete(PROP_TYPESAISIE, CAny(st.nType));
        CMaquette::Texte(cl, PROP_FORMATMEMORISE, st.pszFormat);
        CMaquette::Texte(cl, PROP_VALEUR, st.pszValeur);
        cl.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL,
                       clEcritMisesEnForme({{{{true, PROP_VALEUR, CAny(st.pszAutre), OPERATEUR_SUPERIEUR}},
                                             {{true, PROP_COULEURFOND, CAny(static_cast<int>(ROUGE))}}}}));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.clEn(250, 20) == ROUGE, st.bApres) << s8Bits(st.pszAutre);
    }
}

TEST(DessinVivant, LinesThatHelpToEditAreGoneWhileAWindowRuns)
{
    for (const int nType : {TYPE_SUPERCHAMP, TYPE_LAYOUT}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 110, 60});
        const auto clBord = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(10, 30); };
        const COLORREF clEdite = clBord();
        cl.FixeReglage(REGLAGE_ENCOURS, 1);
        EXPECT_NE(clBord(), clEdite) << nType;
    }
}

TEST(DessinVivant, WhatKeysChangeShowsThatItHasTheFocus)
{
    constexpr int AVEC_FOCUS = 3;
    constexpr RECT PLACE{10, 10, 210, 150};
    for (const int nType :
         {TYPE_SAISIE, TYPE_BASCULE, TYPE_POTAR, TYPE_SPIN, TYPE_ARBRE, TYPE_CALENDRIER, TYPE_ZONEREPETEE})
    {
        CMaquette clMaquette;
        clMaquette->FixeReglage(REGLAGE_ENCOURS, 1);
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        const auto nBleus = [&] { return CPhoto(*clMaquette, 100).nCompte(PLACE, RGB(0, 90, 158)); };
        const int nAuRepos = nBleus();
        cl.FixeEtatDessin(AVEC_FOCUS);
        EXPECT_GT(nBleus(), nAuRepos) << nType;
        constexpr stPLACESTYLE TEXTE{PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE};
        for (const stPLACESTYLE& st : {TEXTE, stPlaceDuStyle(TEXTE)})
            clAdopte(cl.pGetApparence())->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(int{RGB(90, 50, 21)}));
        EXPECT_GT(nBleus(), nAuRepos) << nType << ": a style of the project";
        clMaquette->FixeReglage(PROP_ATTGABARIT, u"250 Terre");
        EXPECT_EQ(nBleus(), nAuRepos) << nType;
    }

    // Black around a pale field would look like the ground of a dark window, or of a dark band.
    for (const bool bBande : {false, true}) {
        CMaquette clMaquette;
        clMaquette->FixeReglage(REGLAGE_ENCOURS, 1);
        IObjetVivant& clFond = bBande ? clMaquette.clAjoute(TYPE_LIBELLE, {0, 0, 300, 200}, u"") : *clMaquette;
        clFond.bEcritPropriete(PROP_COULEURFOND, CAny(int{RGB(20, 40, 60)}));
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, PLACE);
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(int{RGB(255, 251, 234)}));
        cl.FixeEtatDessin(AVEC_FOCUS);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte(PLACE, RGB(255, 255, 255)), PLACE.nHauteur()) << bBande;
    }
    for (const int nType : {TYPE_ONGLET, TYPE_RUBAN, TYPE_BOITEAOUTILS}) { // at the open header
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, u"Volet");
        const auto tabPoints = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(PLACE); };
        const std::vector<COLORREF> tabAuRepos = tabPoints();
        cl.FixeEtatDessin(AVEC_FOCUS);
        EXPECT_NE(tabPoints(), tabAuRepos) << nType;
    }
}

TEST(DessinVivant, TheFocusOfButtonsIsSeenOnGreysAndPictures)
{
    constexpr int AVEC_FOCUS = 3, BORD = 3;
    constexpr RECT PLACE{10, 10, 110, 50}, LISERET{PLACE.left, PLACE.top + BORD, PLACE.right, PLACE.top + BORD + 1};
    for (const std::u16string& sImage : {std::u16string(), sImageRouge("focus.png", {8, 8})}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, PLACE);
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURFOND, 0, CAny(int{RGB(128, 128, 128)}));
        cl.bEcritPropriete(PROP_IMAGEFOND, CAny(sImage.c_str()));
        cl.FixeEtatDessin(AVEC_FOCUS);
        EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(LISERET, 0), 40) << sImage.size();
    }
}

TEST(DessinVivant, WhatDoesntFitIsReachedWhileAWindowRuns)
{
    constexpr struct
    {
        int nType, nZone, nIndice;
    } CONTROLES[] = {{9, ZONE_LIGNE, 0}, {30, ZONE_LIGNE, 0}, {7, ZONE_PASITEM, -1}, {27, ZONE_PASITEM, -1}};
    for (const auto& st : CONTROLES) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(st.nType, {0, 0, 300, 120});
        IObjetVivant& clItems = st.nType == 9 ? clColonne(cl, u"A", 296, 2, u"") : cl;
        for (int i = 0; i < 20; i++) CMaquette::clAjouteDans(clItems, eListeVivante::ITEMS, u"x");
        cl.FixeReglage(REGLAGE_ENCOURS, 1);
        RECT rc;
        EXPECT_TRUE(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc)) << st.nType;
        EXPECT_FALSE(cl.bGetRectZone(ZONE_ASCENSEURH, -1, rc)) << st.nType << ": columns make room for the bar";
        const LONG yAvant = rcZone(cl, st.nZone, st.nIndice).top;
        cl.FixeReglage(REGLAGE_DEFILEMENTV, 10);
        EXPECT_EQ(rcZone(cl, st.nZone, st.nIndice).top, yAvant - 10) << st.nType;
        cl.FixeReglage(REGLAGE_ENCOURS, 0);
        EXPECT_EQ(rcZone(cl, st.nZone, st.nIndice).top, yAvant) << st.nType << ": it is edited at its beginning";
    }
}

TEST(DessinVivant, TheEndOfALongTextScrollsIntoItsField)
{
    constexpr const char16_t* TEXTES[] = {u"i\ni\ni\ni\ni\ni\ni\ni\nMMMMM",
                                          u"{\\rtf1 i\\par i\\par i\\par i\\par i\\par i\\par i\\par MMMMM}"};
    for (const bool bRiche : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, {0, 0, 300, 80});
        cl.bEcritPropriete(PROP_MULTILIGNE, CAny(1));
        cl.bEcritPropriete(PROP_RICHEDIT, CAny(bRiche));
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(TEXTES[bRiche]));
        RECT rc = rcZone(cl, ZONE_VUE);
        rc.left += 20; // behind the letters above
        const auto bFin = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs(rc) > 1; };
        EXPECT_FALSE(bFin());
        cl.FixeReglage(REGLAGE_DEFILEMENTV, 1000);
        EXPECT_TRUE(bFin()) << bRiche;
    }
}

TEST(DessinVivant, NoRowOfATableIsLostBelowTheBarOfItsColumns)
{
    constexpr int RANGEES = 4;
    for (LONG nHaut = 90; nHaut < 160; nHaut += 5) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 300, nHaut});
        IObjetVivant& clLarge = clColonne(cl, u"A", 600, TYPE_SAISIE, u"");
        for (int i = 0; i < RANGEES; i++) CMaquette::clAjouteDans(clLarge, eListeVivante::ITEMS, u"x");
        cl.FixeReglage(REGLAGE_ENCOURS, 1);
        const RECT rcLigne = rcZone(cl, ZONE_LIGNE, 0);
        const LONG yFin = rcLigne.top + RANGEES * rcLigne.nHauteur();
        RECT rc;
        EXPECT_EQ(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc), yFin > rcZone(cl, ZONE_ASCENSEURH, -1).top) << nHaut;
    }
}

TEST(DessinVivant, RowsGrowWithTheirTextsUpToAHeight)
{
    constexpr int USUELLE = 20, MAX = 50;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 300, 130});
    IObjetVivant& clNotes = clColonne(cl, u"Notes", 60, TYPE_SAISIE, u"");
    clNotes.FixeReglage(PROP_ATTRETOURLIGNEAUTO, 1);
    cl.FixeReglage(PROP_ATTHAUTEURLIGNESANSMARGE, USUELLE);
    cl.FixeReglage(REGLAGE_ENCOURS, 1);
    IObjetVivant& clPremiere = CMaquette::clAjouteDans(clNotes, eListeVivante::ITEMS, u"x");
    for (int i = 0; i < 3; i++) CMaquette::clAjouteDans(clNotes, eListeVivante::ITEMS, u"x");
    const auto nHauteur = [&] { return rcZone(cl, ZONE_LIGNE, 0).nHauteur(); };
    const LONG nAvant = nHauteur();
    clPremiere.bEcritPropriete(PROP_LIBELLE, clTexte(u"one two three four five six seven eight"));
    EXPECT_EQ(nHauteur(), nAvant);
    RECT rc;
    EXPECT_FALSE(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc));
    cl.bEcritPropriete(PROP_HAUTEURLIGNEMAX, CAny(MAX));
    EXPECT_EQ(nHauteur(), nAvant + MAX - USUELLE);
    EXPECT_TRUE(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc)) << "the others move down";
    clPremiere.bEcritPropriete(PROP_LIBELLE, clTexte(u"one two"));
    EXPECT_EQ(nHauteur(), nAvant) << "as wide as the column";

    clNotes.pGet(eListeVivante::CONTENU, 0)->bEcritPropriete(PROP_FORMATHTML, CAny(1));
    clNotes.FixeReglage(PROP_ATTRETOURLIGNEAUTO, 0);
    clPremiere.bEcritPropriete(PROP_LIBELLE, clTexte(u"<p>x</p><p>x</p><p>x</p>"));
    EXPECT_EQ(nHauteur(), nAvant + MAX - USUELLE) << "as a page is laid out";

    clPremiere.bEcritPropriete(PROP_LIBELLE, clTexte(u"x"));
    IObjetVivant& clChamps = *clColonne(cl, u"Champs", 60, TYPE_SUPERCHAMP, u"").pGet(eListeVivante::CONTENU, 0);
    IObjetVivant& clLibelle = clMaquette.clAjoute(TYPE_LIBELLE, {0, 0, 60, 20}, u"", &clChamps);
    CMaquette::clAjouteDans(clLibelle, eListeVivante::ITEMS, u"one two three four five six seven eight");
    EXPECT_EQ(nHauteur(), nAvant + MAX - USUELLE) << "also of controls in a column";
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    clLibelle.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(ROUGE)));
    EXPECT_EQ(
        CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(90, rcZone(cl, ZONE_LIGNE, 0).top + MAX - USUELLE + 10),
        ROUGE);
}

TEST(DessinVivant, RowsOfALooperGrowWithTheirTextsAndMoveWhatIsBelowThem)
{
    constexpr int USUELLE = 60, MAX = 90, NB = 4;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 300, 280});
    cl.bEcritPropriete(PROP_VERTICAL, CAny(1));
    cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(USUELLE));
    cl.FixeReglage(PROP_ATTNBCOLONNE, 1);
    cl.FixeReglage(REGLAGE_ENCOURS, 1);
    IObjetVivant& clNotes = clMaquette.clAjoute(TYPE_LIBELLE, {0, 0, 60, 20}, u"", &cl);
    IObjetVivant& clBas = clMaquette.clAjoute(TYPE_LIBELLE, {0, 30, 60, 50}, u"", &cl);
    for (int i = 0; i < NB; i++) {
        CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        CMaquette::clAjouteDans(clNotes, eListeVivante::ITEMS, i == 1 ? u"one two three four five six seven" : u"x");
    }
    const CObjetVivant& clZone = *CObjetVivant::pDepuis(&cl);
    const auto nRangee = [&](LONG y) {
        return pGetRangeeSousPoint(clZone, {20, y}).value_or(stRANGEESOUSPOINT{-1}).nRangee;
    };
    EXPECT_EQ(nRangee(2 * USUELLE + 10), 2);
    cl.bEcritPropriete(PROP_HAUTEURLIGNEMAX, CAny(MAX));
    EXPECT_EQ(nRangee(2 * USUELLE + 10), 1);
    EXPECT_EQ(nRangee(USUELLE + MAX + 10), 2);
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    clBas.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(ROUGE)));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    for (const auto& [y, bRouge] :
         {std::pair(40, true), {USUELLE + 40, false}, {MAX + 40, true}, {USUELLE + MAX + 40, true}})
        EXPECT_EQ(clPhoto.clEn(30, y) == ROUGE, bRouge) << y;

    cl.FixeReglage(REGLAGE_ENCOURS, 0);
    EXPECT_EQ(nRangee(USUELLE + MAX + 10), 2) << "the editor shows it, too";
    clNotes.pGet(eListeVivante::ITEMS, 0)->bEcritPropriete(PROP_LIBELLE, clTexte(u"one two three four five six seven"));
    EXPECT_EQ(nRangee(USUELLE + 10), 1) << "controls that are edited stay where they are";
    cl.FixeReglage(REGLAGE_ENCOURS, 1);
    const CObjetVivant& clVu = *CObjetVivant::pDepuis(&clBas);
    EXPECT_EQ(GetRectVu(clVu).top, clVu.GetRect().top + MAX - USUELLE);
    cl.FixeReglage(REGLAGE_ENCOURS, 0);
    clNotes.FixeTaille({280, 20});
    EXPECT_EQ(nRangee(2 * USUELLE + 10), 2) << "wide enough for a single line";
}

TEST(DessinVivant, PicturesOfAGalleryStandCloseTogetherInLinesOrColumns)
{
    constexpr int EN_COLONNES = 1, EN_LIGNES = 2, LARGEUR = 100, HAUTEUR = 60;
    const std::u16string sLargeur = sImageRouge("large.png", {LARGEUR, HAUTEUR}),
                         sHauteur = sImageRouge("haute.png", {HAUTEUR / 2, HAUTEUR});
    constexpr struct
    {
        int nMode, nRangee;
        POINT ptDedans; // at the far end of a picture
    } CAS[] = {{EN_LIGNES, 1, {LARGEUR + 25, 10}},
               {EN_LIGNES, 2, {LARGEUR + 55, 10}},
               {EN_LIGNES, 3, {LARGEUR + 155, 10}},
               {EN_COLONNES, 1, {LARGEUR + 20, 2 * LARGEUR - 10}},
               {EN_COLONNES, 3, {20, 2 * HAUTEUR - 10}}};
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 340, 280});
        cl.FixeReglage(PROP_ATTMODEAFFICHAGEZR, st.nMode);
        cl.FixeReglage(PROP_ATTMODEANCRAGECOLZR, 1);
        cl.FixeReglage(PROP_ATTLARGEURCOL, LARGEUR);
        cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(HAUTEUR));
        IObjetVivant& clImage = clMaquette.clAjoute(TYPE_IMAGE, {0, 0, LARGEUR, HAUTEUR}, u"", &cl);
        for (const std::u16string& s : {sLargeur, sHauteur, sHauteur, sLargeur}) {
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
            CMaquette::clAjouteDans(clImage, eListeVivante::ITEMS, s.c_str());
        }
        const auto pst = pGetRangeeSousPoint(*CObjetVivant::pDepuis(&cl), st.ptDedans);
        EXPECT_EQ(pst.value_or(stRANGEESOUSPOINT{-1}).nRangee, st.nRangee) << st.nMode;
        EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(st.ptDedans.x, st.ptDedans.y), RGB(255, 0, 0))
            << st.nMode << ' ' << st.nRangee;
    }
}

TEST(DessinVivant, WhatLiesAcrossAPictureOfAGalleryFollowsItsWidth)
{
    constexpr int EN_LIGNES = 2, LARGEUR = 100;
    constexpr struct
    {
        int nType;
        RECT rc;
        LONG nGauche, nDroite; // in a cell of half the width
    } CAS[] = {{TYPE_IMAGE, {4, 0, 4 + LARGEUR, 60}, 4, 4 + LARGEUR / 2},
               {TYPE_LIBELLE, {14, 60, 94, 80}, 9, 49},
               {TYPE_BOUTON, {88, 0, 104, 16}, 38, 54},
               {TYPE_LIBELLE, {110, 0, 180, 20}, 60, 130}};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 340, 280});
    cl.FixeReglage(PROP_ATTMODEAFFICHAGEZR, EN_LIGNES);
    cl.FixeReglage(PROP_ATTMODEANCRAGECOLZR, 1);
    for (const auto& st : CAS) clMaquette.clAjoute(st.nType, st.rc, u"", &cl);
    for (std::size_t i = 0; const RECT& rc : tabGetPlaces(*CObjetVivant::pDepuis(&cl), eListeVivante::CHAMPS, -50)) {
        EXPECT_EQ(std::pair(rc.left, rc.right), std::pair(CAS[i].nGauche, CAS[i].nDroite)) << i;
        ++i;
    }
}

TEST(DessinVivant, TitlesAndRowsOfTablesHaveTheHeightsOfTheirLooks)
{
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(9, {0, 0, 300, 200});
    clColonne(clTable, u"A", 100, 2, u"x");
    const auto clApparence = clAdopte(clTable.pGetApparence());
    CAny clValeur;
    ASSERT_TRUE(clApparence->bLitAttribut(13, 58, 0, clValeur)) << "the theme's height, though nobody set one";
    EXPECT_EQ(rcZone(clTable, ZONE_TITRECOLONNE, 0).bottom, clTable.GetRectClient().top + clValeur.nVersEntier());

    clApparence->EcritAttribut(13, 58, 0, CAny(50));
    clTable.FixeReglage(10589, 30);
    const RECT rcSeparateur = rcZone(clTable, ZONE_SEPARATEURLIGNE);
    EXPECT_EQ(ptMilieu(rcSeparateur).y, clTable.GetRectClient().top + 50 + 30 + 2 + 1) << "margins and line count too";
    LOGFONTW stPolice{};
    stPolice.lfHeight = -60;
    clAdopte(clApparence->pGetTexte(PARTIE_ELEMENT))->FixePolice(stPolice);
    clTable.FixeReglage(PROP_ATTHAUTEURLIGNESANSMARGE, 16);
    EXPECT_GT(rcZone(clTable, ZONE_SEPARATEURLIGNE).top, rcSeparateur.top + 20) << "a larger font isn't cut";
    EXPECT_FALSE(clApparence->bLitAttribut(13, 61, 0, clValeur));

    IObjetVivant& clImages = clMaquette.clAjoute(TYPE_LISTEIMAGE, {0, 0, 300, 200});
    clImages.bEcritPropriete(PROP_MODELISTVIEW, CAny(1));
    clImages.FixeReglage(PROP_ATTNBLIGNELISTVIEW, 1);
    CMaquette::clAjouteDans(clImages, eListeVivante::ITEMS, u"Nom");
    const LONG nHauteur = rcZone(clImages, ZONE_ITEM, 0).nHauteur();
    clAdopte(clAdopte(clImages.pGetApparence())->pGetTexte(PARTIE_CELLULE))->FixePolice(stPolice);
    EXPECT_GT(rcZone(clImages, ZONE_ITEM, 0).nHauteur(), nHauteur + 20) << "nor below a picture";
}

// ---- Looks ----------------------------------------------------------------------------------------------------------

TEST(DessinVivant, TheInnerFrameFollowsItsMargins)
{
    CMaquette clMaquette;
    IObjetVivant& clSaisie = clMaquette.clAjoute(2, {50, 60, 250, 84}, u"Nom");
    const auto clApparence = clAdopte(clSaisie.pGetApparence());
    const auto clLibelle = clAdopte(clApparence->pGetObjetLibelle());
    const RECT rcChamp{50, 60, 250, 84};
    EXPECT_EQ(clLibelle->GetRectCorps(rcChamp), (RECT{112, 62, 250, 82}));
    RECT rcMarges;
    clLibelle->GetMarges(rcMarges);
    rcMarges.left += 15;
    rcMarges.right += 30;
    clLibelle->FixeMarges(rcMarges);
    EXPECT_EQ(clLibelle->GetRectCorps(rcChamp), (RECT{127, 62, 220, 82}));
    EXPECT_EQ(rcZone(clSaisie, ZONE_LIBELLE).right, 75) << "the caption gets the room";
}

TEST(DessinVivant, OnlyAParentOfOtherWindowsHasTheColourChosenForIt)
{
    CMaquette cl;
    const COLORREF clAvant = CPhoto(*cl, 100).clEn(300, 300);
    cl->FixeReglage(PROP_ATTGENREMDI, 1);
    EXPECT_EQ(CPhoto(*cl, 100).clEn(300, 300), clAvant); // none is
    cl->FixeReglage(PROP_ATTCOULEURFONDBARRE, int{RGB(255, 0, 0)});
    EXPECT_EQ(CPhoto(*cl, 100).clEn(300, 300), RGB(255, 0, 0));
    cl->FixeReglage(PROP_ATTGENREMDI, 0);
    EXPECT_EQ(CPhoto(*cl, 100).clEn(300, 300), clAvant);
}

TEST(DessinVivant, TheFrameOfAChartTakesInACaptionThatStandsInside)
{
    for (const int nType : {TYPE_GRAPHE, TYPE_ORGANIGRAMME})
        for (const bool bDedans : {false, true}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 300, 250});
            cl.bEcritPropriete(5, clTexte(u"Ventes"));
            const auto clLooks = clAdopte(cl.pGetApparence());
            clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_LIBELLEAFFICHE, 0, CAny(1));
            clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE, 0,
                                   CAny(int{bDedans ? LIBELLE_DANSCADRE : LIBELLE_DESSUS}));
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            EXPECT_EQ(clPhoto.clEn(200, 0) != clPhoto.clEn(200, 400), bDedans) << nType;
        }
}

TEST(DessinVivant, TheLineOfARoundFrameStopsBesideACaptionAcrossIt)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LISTE, {0, 0, 300, 250});
    cl.bEcritPropriete(5, clTexte(u"Ventes mensuelles"));
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE, 0, CAny(int{LIBELLE_ACHEVAL}));
    const auto clCadre = clAdopte(clLooks->pGetCadre(PARTIE_CADREEXTERNE));
    clCadre->FixeTypeCadre(TYPECADRE_ARRONDI);
    clCadre->FixeArrondi(24, 24);
    clCadre->FixeCouleursCadre(ROUGE, ROUGE);
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    EXPECT_EQ(clPhoto.nCompte({20, 0, 60, 16}, ROUGE), 0);
    EXPECT_GT(clPhoto.nCompte({200, 0, 240, 16}, ROUGE), 20);
    clCadre->FixeCouleurFond(RGB(255, 255, 128));
    EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({0, 0, 150, 16}, 0), 0);
}

TEST(DessinVivant, HeadersStandOnASquareCornerOfARoundFrame)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const int nType : {TYPE_ONGLET, TYPE_RUBAN}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 300, 250});
        CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, u"Adresse");
        const auto clCadre = clAdopte(clAdopte(cl.pGetApparence())->pGetCadre(PARTIE_CADREINTERNE));
        clCadre->FixeTypeCadre(TYPECADRE_ARRONDI);
        clCadre->FixeArrondi(24, 24);
        clCadre->FixeCouleursCadre(ROUGE, ROUGE);
        EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 35, 11, 55}, ROUGE), 19) << nType;
    }
}

TEST(DessinVivant, OptionsAreHigherForTheGapAboveTheirSecondTexts)
{
    constexpr int ECART = 8;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_SELECTEUR, {10, 10, 200, 200});
    CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"Poche").bEcritPropriete(PROP_SOUSLIBELLE, CAny(u"Souple"));
    const LONG nAvant = rcZone(cl, ZONE_OPTION, 0).nHauteur();
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_SOUSLIBELLE, ATTRIBUT_MARGEHAUT, 0, CAny(ECART));
    EXPECT_EQ(rcZone(cl, ZONE_OPTION, 0).nHauteur(), nAvant + ECART);
}

TEST(DessinVivant, ABoxOrASwitchInTheSystemsColourHasThatOfItsGround)
{
    constexpr COLORREF FACE_SYSTEME = 0xF2000000, JAUNE = RGB(255, 255, 0), ROUGE = RGB(255, 0, 0);
    for (const int nType : {TYPE_INTERRUPTEUR, TYPE_BASCULE}) {
        CMaquette clMaquette;
        clAdopte(clAdopte(clMaquette->pGetApparence())->pGetCadreLibelle())->FixeCouleurFond(JAUNE);
        const auto clCadre =
            clAdopte(clAdopte(clMaquette.clAjoute(nType, {0, 0, 100, 60}).pGetApparence())->pGetCadreLibelle());
        for (const auto& [clFond, clVue] : {std::pair{FACE_SYSTEME, JAUNE}, std::pair{ROUGE, ROUGE}}) {
            clCadre->FixeCouleurFond(clFond);
            EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(80, 45), clVue) << nType;
        }
    }
}

// Without appointments there are samples, one for each of the first two series.
TEST(DessinVivant, AppointmentsTasksAndTilesHaveTheColoursOfTheirSeries)
{
    constexpr int AGENDA = 76, PLANNING = 80, COULEURS_DES_LOOKS = 3;
    constexpr COLORREF COULEURS[] = {RGB(12, 200, 34), RGB(200, 12, 190)};
    for (const int nType : {AGENDA, PLANNING, TYPE_TIMELINE, TYPE_GANTT, TYPE_TREEMAP}) {
        SCOPED_TRACE(nType);
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 700, 500});
        for (int i = 0; i < 2 && nType != AGENDA && nType != TYPE_GANTT; ++i)
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Salle").FixeReglage(REGLAGE_POIDSITEM, 1);
        const auto Contient = [&](COLORREF clCouleur) {
            const CPhoto clPhoto(*clMaquette, 100);
            for (int y = 10; y < 500; y += 2)
                for (int x = 10; x < 700; x += 2)
                    if (clPhoto.clEn(x, y) == clCouleur) return true;
            return false;
        };
        for (const COLORREF clCouleur : COULEURS) EXPECT_FALSE(Contient(clCouleur));
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_MODECOULEURSERIES, 0, CAny(COULEURS_DES_LOOKS));
        EXPECT_TRUE(Contient(COULEURS_SERIES_DEFAUT[1])); // where the looks have no list
        CAny clCouleurs;
        clCouleurs.FixeBuffer(COULEURS, sizeof COULEURS);
        clLooks->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_COULEURSSERIES, 0, clCouleurs);
        for (const COLORREF clCouleur : COULEURS) EXPECT_TRUE(Contient(clCouleur));
    }
}

// Those that the dialog of series colours shows as the usual ones.
TEST(DessinVivant, AChartHasTheUsualColoursOfSeries)
{
    CMaquette clMaquette;
    clMaquette.clAjoute(TYPE_GRAPHE, {10, 10, 330, 230});
    const CPhoto clPhoto(*clMaquette, 100);
    std::set<COLORREF> tabVues;
    for (int y = 10; y < 230; ++y)
        for (int x = 10; x < 330; ++x) tabVues.insert(clPhoto.clEn(x, y));
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(tabVues.contains(COULEURS_SERIES_DEFAUT[i])) << i;
}

TEST(DessinVivant, ABackgroundChosenForTheWholeIsSeenBehindDaysAndHours)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const int nType : {TYPE_CALENDRIER, TYPE_AGENDA, TYPE_PLANNING, TYPE_TIMELINE, TYPE_GANTT})
        for (const bool bLooks : {false, true}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 700, 500});
            const CAny clRouge(static_cast<int>(ROUGE));
            cl.FixeReglage(PROP_ATTNBJOURSELONTAILLE, 1); // today alone has a colour of its own
            if (bLooks)
                clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, clRouge);
            else
                cl.bEcritPropriete(PROP_COULEURFOND, clRouge);
            const CPhoto clPhoto(*clMaquette, 100);
            int nRouges = 0;
            for (int i = 0; i < 100; ++i) nRouges += clPhoto.clEn(110 + i % 10 * 55, 150 + i / 10 * 30) == ROUGE;
            EXPECT_GT(nRouges, 40) << nType << " " << bLooks;
        }
}

TEST(DessinVivant, FreeDaysHaveTheColourOfADarkStyleUnlessItIsThatOfWorkingDays)
{
    constexpr COLORREF NUIT = RGB(40, 40, 46), REPOS = RGB(58, 58, 72), PAREIL = RGB(43, 43, 50);
    for (const COLORREF clLibres : {REPOS, PAREIL}) {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(TYPE_GANTT, {10, 10, 700, 500}).pGetApparence());
        for (const auto& [nPartie, clFond] : {std::pair{PARTIE_LIGNEIMPAIRE, NUIT}, {PARTIE_DIMANCHE, clLibres}})
            for (const stPLACESTYLE& st : {stPLACESTYLE{nPartie, ATTRIBUT_COULEURFOND}, stPlaceFondDuStyle(nPartie)})
                clLooks->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(static_cast<int>(clFond)));
        const CPhoto clPhoto(*clMaquette, 100);
        EXPECT_EQ(clPhoto.nCompte({10, 150, 700, 400}, clLibres) > 0, clLibres == REPOS);
        EXPECT_EQ(clPhoto.nCompte({10, 150, 700, 400}, clVersLeGris(NUIT)) > 0, clLibres == PAREIL);
    }
}

TEST(DessinVivant, ThePaleTodayOfAStyleGivesWayOnADarkGroundThatWasChosen)
{
    constexpr COLORREF NUIT = RGB(0, 0, 60), CREME = RGB(255, 245, 220), PALE = RGB(222, 240, 247);
    for (const COLORREF clFond : {NUIT, CREME})
        for (const bool bDuStyle : {false, true}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_GANTT, {10, 10, 700, 500});
            const auto clLooks = clAdopte(cl.pGetApparence());
            const CAny clPale(static_cast<int>(PALE));
            clLooks->EcritAttribut(PARTIE_AUJOURDHUI, ATTRIBUT_COULEURFOND, 0, clPale);
            const stPLACESTYLE stNote = stPlaceFondDuStyle(PARTIE_AUJOURDHUI);
            if (bDuStyle) clLooks->EcritAttribut(stNote.nPartie, stNote.nAttribut, 0, clPale);
            cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
            const bool bReste = clFond == CREME || !bDuStyle;
            EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte({10, 150, 700, 400}, PALE) > 0, bReste) << bDuStyle;
        }
}

TEST(DessinVivant, WhereOnlyTodayIsShownTheStyleDoesNotMarkIt)
{
    constexpr COLORREF PALE = RGB(222, 240, 247);
    for (const int nJours : {PLANNING_JOUR, PLANNING_SEMAINE7})
        for (const bool bDuStyle : {false, true}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {10, 10, 700, 500});
            cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, nJours);
            const auto clLooks = clAdopte(cl.pGetApparence());
            const stPLACESTYLE stNote = stPlaceFondDuStyle(PARTIE_AUJOURDHUI);
            clLooks->EcritAttribut(PARTIE_AUJOURDHUI, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(PALE)));
            if (bDuStyle) clLooks->EcritAttribut(stNote.nPartie, stNote.nAttribut, 0, CAny(static_cast<int>(PALE)));
            EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte({10, 150, 700, 400}, PALE) > 0,
                      nJours != PLANNING_JOUR || !bDuStyle)
                << nJours << bDuStyle;
        }
}

// Pixels that are red, or the smooth edge of something red.
static int nCompteRouges(const CMaquette& clMaquette, const RECT& rc, DWORD dwOptions = DESSINEVIVANT_SANSCADRE)
{
    const CPhoto clPhoto(*clMaquette, 100, dwOptions);
    int n = 0;
    for (LONG y = rc.top; y < rc.bottom; ++y)
        for (LONG x = rc.left; x < rc.right; ++x)
            n += GetRValue(clPhoto.clEn(x, y)) - GetGValue(clPhoto.clEn(x, y)) > 80;
    return n;
}

TEST(DessinVivant, AppointmentsAtTheSameTimeStandSideBySide)
{
    constexpr RECT PLACE{10, 10, 700, 500};
    constexpr int DIX_HEURES = 10 * 3'600'000;
    for (const int nType : {TYPE_AGENDA, TYPE_PLANNING})
        for (const bool bSuperposes : {false, true}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
            cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250303090000000");
            cl.FixeReglage(PROP_ATTMODESUPERPOSEVENEMENT, bSuperposes);
            clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(255));
            IObjetVivant& clParent =
                nType == TYPE_PLANNING ? CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Salle") : cl;
            for (const bool bRouge : {true, false}) { // the second one would cover it
                IObjetVivant& clItem = CMaquette::clAjouteDans(clParent, eListeVivante::ITEMS, u"");
                clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"20250303090000000");
                clItem.FixeReglage(REGLAGE_DUREETACHE, DIX_HEURES);
                clItem.FixeReglage(REGLAGE_ITEMCHOISI, bRouge);
            }
            EXPECT_EQ(nCompteRouges(clMaquette, PLACE) < 100, bSuperposes) << nType;
        }
}

TEST(DessinVivant, AShortAppointmentLiesOnTheLongOneThatItMayCover)
{
    constexpr RECT PLACE{10, 10, 700, 500};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, PLACE);
    cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250303090000000");
    cl.FixeReglage(PROP_ATTMODESUPERPOSEVENEMENT, 1);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(255));
    for (const int nHeures : {2, 8}) {
        IObjetVivant& clItem = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"20250303090000000");
        clItem.FixeReglage(REGLAGE_DUREETACHE, nHeures * 3'600'000);
        clItem.FixeReglage(REGLAGE_ITEMCHOISI, nHeures == 2);
    }
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 1000);
}

TEST(DessinVivant, TitlesOfDaysHaveTheColourThatWasChosenForTheirSort)
{
    constexpr RECT PLACE{10, 10, 700, 500};
    for (const auto& [nType, bColonnes] :
         {std::pair{TYPE_AGENDA, false}, {TYPE_PLANNING, false}, {TYPE_PLANNING, true}}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
        cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250301090000000"); // a Saturday
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_SAMEDI, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 5) << nType << bColonnes;
    }
}

TEST(DessinVivant, OnlyWhatMayBeBlankShowsAHint)
{
    constexpr RECT PLACE{10, 10, 190, 34};
    constexpr int TEXTE = 0, NUMERIQUE = 1, DATE = 2;
    for (const int nType : {TEXTE, NUMERIQUE, DATE})
        for (const bool bBlanc : {false, true}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, PLACE);
            cl.bEcritPropriete(PROP_TYPESAISIE, CAny(nType));
            cl.FixeReglage(PROP_ATTMISEABLANC, bBlanc);
            CMaquette::Texte(cl, PROP_TEXTECONSEIL, u"MMMMMM");
            const auto clLooks = clAdopte(cl.pGetApparence());
            clLooks->EcritAttribut(PARTIE_CONSEIL, ATTRIBUT_CONSEILPERSO, 0, CAny(1));
            clLooks->EcritAttribut(PARTIE_CONSEIL, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
            EXPECT_EQ(nCompteRouges(clMaquette, PLACE) > 100, nType == TEXTE || bBlanc) << nType;
        }
}

TEST(DessinVivant, WordsWithLooksOfTheirOwnCastTheirShadowToo)
{
    constexpr RECT PLACE{10, 10, 300, 60};
    for (const char16_t* pszTexte : {u"Total", u"{\\rtf1{\\colortbl;\\red0\\green0\\blue200;}{\\b\\cf1 Total}}"}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_LIBELLE, PLACE);
        cl.bEcritPropriete(PROP_RICHEDIT, CAny(1));
        cl.bEcritPropriete(PROP_LIBELLE, CAny(pszTexte));
        const auto clApparence = clAdopte(cl.pGetApparence());
        clApparence->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEUROMBRE, 0, CAny(255));
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
        clApparence->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_TYPEOMBRE, 0, CAny(1));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 5);
    }
}

TEST(DessinVivant, WordsWithAColourOfTheirOwnAreReadOnAnyGround)
{
    constexpr RECT PLACE{10, 10, 300, 60};
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(32, 36, 42), JAUNE = RGB(255, 255, 0);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LIBELLE, PLACE);
    cl.bEcritPropriete(PROP_RICHEDIT, CAny(1));
    const auto clPhoto = [&](const char16_t* pszCouleur, COLORREF clFond) {
        cl.bEcritPropriete(PROP_LIBELLE,
                           CAny(sChaineFormatee(u"{\\rtf1{\\colortbl;%s;}{\\b\\cf1 Total}}", pszCouleur)));
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
        return CPhoto(*clMaquette, 100);
    };
    for (const auto& [pszCouleur, clFond] :
         {std::pair{u"\\blue139", BLANC}, {u"\\blue139", NUIT}, {u"\\red255\\green255\\blue255", BLANC}})
        EXPECT_GT(std::ranges::count_if(clPhoto(pszCouleur, clFond).tabEn(PLACE),
                                        [&](COLORREF c) { return nEcartGris(c, clFond) > ECART_LISIBLE; }),
                  20)
            << clFond;
    EXPECT_GT(clPhoto(u"\\red255\\green255", BLANC).nCompte(PLACE, JAUNE), 0) << "chosen so";
}

TEST(DessinVivant, ActiveAddressesOfATextLookLikeLinks)
{
    constexpr RECT PLACE{10, 10, 300, 80};
    constexpr std::pair<const char16_t*, bool> CAS[] = {
        {u"Voir www.exemple.fr.", true}, {u"De moi@exemple.fr\nà vous", true}, {u"Rien & <b>personne</b>", false}};
    for (const auto& [pszTexte, bLien] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, PLACE);
        cl.bEcritPropriete(PROP_MULTILIGNE, CAny(1));
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(pszTexte));
        const std::vector<COLORREF> tabAvant = CPhoto(*clMaquette, 100).tabEn(PLACE);
        cl.bEcritPropriete(PROP_LIENAUTOMATIQUE, CAny(1));
        EXPECT_EQ(CPhoto(*clMaquette, 100).tabEn(PLACE) != tabAvant, bLien);
    }
}

TEST(DessinVivant, DaysOverAGanttColumnHaveTheColourThatWasChosenForThemOrForAll)
{
    constexpr RECT PLACE{10, 10, 500, 300};
    for (const int nPartie : {PARTIE_JOURSSEMAINE, PARTIE_DEFAUT}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, PLACE);
        clColonne(cl, u"Gantt", 400, TYPE_GANTT, u"");
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
        clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 5);
    }
}

TEST(DessinVivant, TitlesOfAnAgendaOnlyTakeAColourThatWasChosenForAllAgainstTheStyle)
{
    constexpr int ROUGE = 255, VERT = 0x208020;
    for (const bool bDuStyle : {false, true}) {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(TYPE_AGENDA, {10, 10, 500, 300}).pGetApparence());
        const auto Donne = [&](int nPartie, int nCouleur, bool bNote) {
            const stPLACESTYLE st{nPartie, ATTRIBUT_COULEURTEXTE}, stNote = stPlaceDuStyle(st);
            clLooks->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(nCouleur));
            if (bNote) clLooks->EcritAttribut(stNote.nPartie, stNote.nAttribut, 0, CAny(nCouleur));
        };
        Donne(PARTIE_DEFAUT, ROUGE, bDuStyle);
        Donne(PARTIE_JOURSSEMAINE, VERT, true);
        EXPECT_EQ(nCompteRouges(clMaquette, {60, 10, 500, 30}) > 0, !bDuStyle);
    }
}

TEST(DessinVivant, NamesOfTasksHaveTheColourThatWasChosenForTheirTableAgainstTheStyle)
{
    constexpr RECT PLACE{10, 10, 500, 300};
    constexpr stPLACESTYLE TEXTE{PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE};
    for (const bool bDuStyle : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, PLACE);
        clColonne(cl, u"Gantt", 400, TYPE_GANTT, u"");
        const auto clLooks = clAdopte(cl.pGetApparence());
        for (const stPLACESTYLE& st : {TEXTE, stPlaceDuStyle(TEXTE)})
            if (bDuStyle || st.nPartie == TEXTE.nPartie)
                clLooks->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(0x404040));
        cl.bEcritPropriete(PROP_COULEUR, CAny(255));
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE) > 0, bDuStyle);
    }
}

TEST(DessinVivant, FreeDaysInAGanttColumnSuitTheGroundOfItsTable)
{
    constexpr COLORREF NUIT = RGB(32, 48, 64), PECHE = RGB(255, 224, 192), BLANC = RGB(255, 255, 255),
                       PALE = RGB(222, 240, 247);
    for (const COLORREF clFond : {NUIT, PECHE, BLANC}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 500, 300});
        clColonne(cl, u"Gantt", 400, TYPE_GANTT, u"");
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_DIMANCHE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(PALE)));
        const stPLACESTYLE stNote = stPlaceFondDuStyle(PARTIE_DIMANCHE);
        clLooks->EcritAttribut(stNote.nPartie, stNote.nAttribut, 0, CAny(static_cast<int>(PALE)));
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte({10, 100, 500, 300}, PALE) > 0, clFond == BLANC);
    }
}

TEST(DessinVivant, APageHasTheGroundThatItChooses)
{
    for (const char16_t* pszFond : {u" bgcolor=red", u" style=\"background-color:#f00\""}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_HTML, {10, 10, 110, 60});
        cl.bEcritPropriete(PROP_VALEUR, CAny((u"<html><body" + std::u16string(pszFond) + u">G</body></html>").c_str()));
        EXPECT_EQ(CPhoto(*clMaquette, 100).clEn(105, 55), RGB(255, 0, 0));
    }
}

TEST(DessinVivant, ATextWithoutTagsIsAPageToo)
{
    const auto nBlancs = [](const char16_t* psz, const char16_t* pszRubrique = u"") {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_HTML, {10, 10, 210, 110});
        cl.bEcritPropriete(PROP_VALEUR, CAny(psz));
        cl.bEcritPropriete(PROP_LIENOB, CAny(pszRubrique));
        return CPhoto(*clMaquette, 100).nCompte({10, 10, 210, 110}, RGB(255, 255, 255));
    };
    EXPECT_EQ(nBlancs(u"Sec, citron"), nBlancs(u"<p>Sec, citron</p>"));
    EXPECT_NE(nBlancs(u"example.org"), nBlancs(u"<p>example.org</p>")) << "an address is only named";
    EXPECT_EQ(nBlancs(u"", u"Vin.Notes"), nBlancs(u"<p></p>"));
}

TEST(DessinVivant, LargeTitlesOfTheDaysOfAGanttChartAreSeen)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_GANTT, {10, 10, 410, 310});
    cl.bEcritPropriete(PROP_MASQUETITREDATE, CAny(u"MMMM AAAA|L|J"));
    const auto clLooks = clAdopte(cl.pGetApparence());
    const auto clTexte = clAdopte(clLooks->pGetTexte(PARTIE_JOURSSEMAINE));
    LOGFONTW stPolice;
    clTexte->GetPolice(stPolice);
    stPolice.lfHeight = -27;
    clTexte->FixePolice(stPolice);
    clLooks->EcritAttribut(PARTIE_JOURSSEMAINE, ATTRIBUT_SURCHARGES, 0, CAny(int{SURCHARGE_TAILLEPOLICE}));
    clLooks->EcritAttribut(PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    EXPECT_GT(nCompteRouges(clMaquette, {10, 10, 410, 310}), 300);
}

TEST(DessinVivant, FreeDaysLookTheSameInWhiteRowsAndInPaleOnesBesideThem)
{
    const auto nLibres = [](COLORREF clFond) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_GANTT, {10, 10, 410, 310});
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
        CAny clLibre;
        clAdopte(cl.pGetApparence())->bLitAttribut(PARTIE_DIMANCHE, ATTRIBUT_COULEURFOND, 0, clLibre);
        return CPhoto(*clMaquette, 100).nCompte({10, 100, 410, 300}, clLibre.nVersEntierNonSigne());
    };
    EXPECT_GT(nLibres(RGB(255, 255, 255)), 0);
    EXPECT_EQ(nLibres(RGB(247, 248, 252)), nLibres(RGB(255, 255, 255)));
    EXPECT_EQ(nLibres(RGB(255, 240, 192)), 0) << "a tint of the chosen ground";
}

TEST(DessinVivant, HalfAYearOfAPlanningStandsBesideTheNamesOfItsMonths)
{
    constexpr int MOIS = 6, JOURS = 181;
    for (const bool bColonnes : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 800, 800});
        cl.FixeReglage(REGLAGE_JOURDEPART, u"20250101000000000");
        cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_JOURSLIBRES);
        cl.FixeReglage(PROP_ATTNBJOURSPLANNINGLIBRE, JOURS);
        cl.FixeReglage(PROP_ATTDIMZONEJOURSMIN, 2);
        cl.bEcritPropriete(PROP_MASQUETITREDATE, CAny(u"J"));
        for (const int nPartie : {PARTIE_ENTETEMOIS, PARTIE_JOURSSEMAINE})
            clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        RECT rc, rcVue;
        EXPECT_FALSE(cl.bGetRectZone(bColonnes ? ZONE_ASCENSEURV : ZONE_ASCENSEURH, -1, rc));
        ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcVue));
        const RECT rcNoms =
            bColonnes ? RECT{0, rcVue.top, rcVue.left, rcVue.bottom} : RECT{rcVue.left, 0, rcVue.right, rcVue.top};
        const int nRouges = nCompteRouges(clMaquette, rcNoms);
        EXPECT_TRUE(nRouges > MOIS * 30 && nRouges < MOIS * 250) << bColonnes << ": " << nRouges; // not of each day
    }
}

TEST(DessinVivant, HoursOffWorkAreATintOfTheGroundThatWasChosen)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 400, 300});
    cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303000000000");
    cl.FixeReglage(PROP_ATTAVECHEURE, 1);
    cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(RGB(255, 255, 0))));
    RECT rc;
    ASSERT_TRUE(cl.bGetRectZone(ZONE_PREMIERJOUR, -1, rc));
    const COLORREF clPoint = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(rc.left + 2, rc.bottom - 5);
    EXPECT_TRUE(GetRValue(clPoint) > 200 && GetBValue(clPoint) < 100) << std::hex << clPoint;
    EXPECT_NE(clPoint, RGB(255, 255, 0));
}

TEST(DessinVivant, WeeksAboveAPlanningHaveTheirColourAndDaysTheirs)
{
    constexpr LONG LIGNE = 18, HAUT = 10;
    constexpr std::array<std::pair<int, std::array<bool, 4>>, 3> CAS = {
        {{PARTIE_ENTETEMOIS, {true}},
         {PARTIE_ENTETESEMAINE, {false, true}},
         {PARTIE_JOURSSEMAINE, {false, false, true, true}}}};
    for (const auto& [nPartie, tabLignes] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, HAUT, 500, 300});
        cl.bEcritPropriete(PROP_MASQUETITREDATE, CAny(u"MMMM AAAA|L|J"));
        cl.FixeReglage(PROP_ATTAVECNUMEROSEMAINE, 1);
        clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        for (LONG i = 0; i < 4; ++i)
            EXPECT_EQ(nCompteRouges(clMaquette, {0, HAUT + i * LIGNE, 500, HAUT + (i + 1) * LIGNE}) > 0, tabLignes[i])
                << nPartie << " " << i;
    }
}

TEST(DessinVivant, DaysShowTheGradientThatWasChosenForThem)
{
    constexpr RECT PLACE{10, 10, 700, 500};
    constexpr COLORREF ROUGE = RGB(255, 0, 0), BLEU = RGB(0, 0, 255);
    constexpr std::tuple<int, int, RECT> CAS[] = {
        {TYPE_AGENDA, PARTIE_SAMEDI, PLACE},
        {TYPE_PLANNING, PARTIE_SAMEDI, PLACE},
        {TYPE_PLANNING, PARTIE_DEFAUT, PLACE},
        {TYPE_PLANNING, PARTIE_HORSBORNES, PLACE},
        {TYPE_CALENDRIER, PARTIE_LIGNEIMPAIRE, {620, 100, 690, 480}}}; // Sundays
    for (const auto& [nType, nPartie, rc] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250301090000000"); // a Saturday
        cl.FixeReglage(PROP_ATTMODEAFFAGENDA, AGENDA_SEMAINE);
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, PLANNING_SEMAINE7);
        cl.FixeReglage(PROP_ATTAVECHEURE, 1);
        const auto clLooks = clAdopte(cl.pGetApparence());
        EcritDegradeCadre(*clAdopte(clLooks->pGetCadre(nPartie)), {.cl1 = ROUGE,
                                                                   .cl2 = BLEU,
                                                                   .clEtape1 = ROUGE,
                                                                   .clEtape2 = BLEU,
                                                                   .nAngle = 90,
                                                                   .nGenre = 4,
                                                                   .nPositionEtape1 = 45,
                                                                   .nPositionEtape2 = 55});
        clLooks->EcritAttribut(nPartie, ATTRIBUT_AVECDEGRADE, 0, CAny(1));
        EXPECT_GT(CPhoto(*clMaquette, 100).nCompte(rc, ROUGE), 500) << nType << " " << nPartie;
    }
}

TEST(DessinVivant, HoursOutsideOfWorkShowTheirOwnColourOrThatOfTheDay)
{
    constexpr POINT A_MIDI{350, 260}, LE_SOIR{350, 485};
    constexpr COLORREF ROUGE = RGB(255, 0, 0), VERT = RGB(0, 255, 0);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {10, 10, 700, 500});
    cl.FixeReglage(PROP_ATTMODEAFFAGENDA, 1);
    cl.FixeReglage(PROP_ATTNBJOURAFFICHAGEAGENDA, 1);
    CMaquette::Texte(cl, PROP_HEUREOUVRABLEFIN, u"1600");
    cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250301090000000"); // a Saturday
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_SAMEDI, ATTRIBUT_COULEURFOND, 0, CAny(int{ROUGE}));
    const auto clEn = [&](POINT pt) { return CPhoto(*clMaquette, 100).clEn(pt.x, pt.y); };
    EXPECT_EQ(clEn(A_MIDI), ROUGE);
    EXPECT_EQ(clEn(LE_SOIR), ROUGE);
    clLooks->EcritAttribut(PARTIE_HORSBORNES, ATTRIBUT_COULEURFOND, 0, CAny(int{VERT}));
    EXPECT_EQ(clEn(A_MIDI), ROUGE);
    EXPECT_EQ(clEn(LE_SOIR), VERT);
}

TEST(DessinVivant, EveryDayOfANarrowMonthHasAHeading)
{
    constexpr int UN_MOIS = 2;
    for (const int nLargeur : {700, 180, 120}) {
        CMaquette clMaquette({700, 200});
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, nLargeur, 200});
        cl.FixeReglage(PROP_ATTMODEAFFAGENDA, UN_MOIS);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        for (int i = 0; i < 7; ++i)
            EXPECT_GT(nCompteRouges(clMaquette, {nLargeur * i / 7, 0, nLargeur * (i + 1) / 7, 30}), 0)
                << nLargeur << ' ' << i;
    }
}

TEST(DessinVivant, ALongTextBelowACalendarIsShortened)
{
    CMaquette clMaquette({200, 300});
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_CALENDRIER, {0, 0, 180, 220});
    cl.FixeReglage(PROP_ATTBOUTONAUJOURDHUI, 1);
    const auto tabBas = [&](const char16_t* psz) {
        CMaquette::Texte(cl, PROP_ATTLIBELLEAUJORDHUI, psz);
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({0, 0, 180, 220});
    };
    EXPECT_NE(tabBas(u"Revenir à la date d'aujourd'hui, le jeudi"), tabBas(u" "));
}

TEST(DessinVivant, ACalendarOpensAtItsInitialDate)
{
    const auto tabVu = [](int nId) {
        CMaquette clMaquette({200, 300});
        CMaquette::Texte(clMaquette.clAjoute(TYPE_CALENDRIER, {0, 0, 180, 220}), nId, u"20300515");
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({0, 0, 180, 220});
    };
    EXPECT_EQ(tabVu(PROP_VALEURINITIALE), tabVu(PROP_VALEUR));
}

TEST(DessinVivant, DaysAboveTheColumnsOfAPlanningAreNamedAsItsMaskSays)
{
    constexpr RECT PLACE{10, 10, 700, 500};
    const auto tabVu = [=](const char16_t* pszMasque) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, PLACE);
        cl.FixeReglage(PROP_ATTMODEAFFPLANNING, 1);
        CMaquette::Texte(cl, PROP_MASQUETITREDATE, pszMasque);
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(PLACE);
    };
    EXPECT_NE(tabVu(u"JJ/MM/AAAA"), tabVu(u""));
}

TEST(DessinVivant, DaysHaveTheLinesOfTheirStyleAndWeeksTheirNumbers)
{
    constexpr RECT PLACE{10, 10, 700, 500};
    for (const int nType : {TYPE_AGENDA, TYPE_PLANNING}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, 2); // a week
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_DEFAUT, ATTRIBUT_COULEUR, 0, CAny(255));
        const int nFins = nCompteRouges(clMaquette, PLACE);
        clLooks->EcritAttribut(PARTIE_DEFAUT, ATTRIBUT_EPAISSEURTRAIT, 0, CAny(5));
        EXPECT_GT(nFins, 100) << nType;
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 2 * nFins) << nType;
        constexpr RECT ENTRE_DEUX_HEURES{120, 90, 690, 94};
        EXPECT_GT(nCompteRouges(clMaquette, ENTRE_DEUX_HEURES), 0) << nType;
        clLooks->EcritAttribut(PARTIE_DEFAUT, ATTRIBUT_EPAISSEURTRAIT, 0, CAny(0));
        for (const int nPartie :
             {PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE, PARTIE_SAMEDI, PARTIE_DIMANCHE, PARTIE_AUJOURDHUI})
            clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(0xFFFFFF));
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCouleurs(ENTRE_DEUX_HEURES), 1U) << nType << ": no lines at all";
    }
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, PLACE);
    cl.FixeReglage(PROP_ATTMODEAFFAGENDA, AGENDA_MOIS);
    constexpr RECT LUNDIS_GAUCHE{12, 50, 50, 498};
    cl.bEcritPropriete(PROP_COULEUR, CAny(255));
    for (const int nCadrage : {int{CADRAGE_DROITE}, 0}) { // of the numbers
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_JOURSMODEMOIS, ATTRIBUT_ALIGNEMENTH, 0, CAny(nCadrage));
        EXPECT_EQ(nCompteRouges(clMaquette, LUNDIS_GAUCHE) > 0, !nCadrage);
    }
    cl.bEcritPropriete(PROP_COULEUR, CAny());
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_ENTETESEMAINE, ATTRIBUT_COULEURFOND, 0, CAny(255));
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
    cl.FixeReglage(PROP_ATTAVECNUMEROSEMAINE, 1);
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 5000);
}

TEST(DessinVivant, HoursHaveTheTextColourOfTheWholeAgenda)
{
    CMaquette clMaquette;
    constexpr RECT HEURES{12, 60, 52, 300};
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {10, 10, 410, 310});
    cl.bEcritPropriete(PROP_COULEUR, CAny(255));
    EXPECT_GT(nCompteRouges(clMaquette, HEURES), 50);
    const auto clLooks = clAdopte(cl.pGetApparence()); // those of a template, on whose ground it would be lost
    clLooks->EcritAttribut(PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(RGB(90, 90, 90))));
    for (const int nPartie : {PARTIE_DEFAUT, PARTIE_PLAGEHORAIRE}) {
        clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(RGB(0, 255, 255))));
        EXPECT_EQ(nCompteRouges(clMaquette, HEURES), 0) << nPartie;
    }
}

TEST(DessinVivant, ColoursThatATemplateGaveToTitlesGiveWayToOneThatIsChosenForAll)
{
    constexpr RECT NOMS{2, 60, 98, 300};
    constexpr stPLACESTYLE RESSOURCES{PARTIE_RESSOURCES, ATTRIBUT_COULEURTEXTE};
    constexpr int SOMBRE = 0x403020;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 410, 310});
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Atelier");
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    clLooks->EcritAttribut(RESSOURCES.nPartie, RESSOURCES.nAttribut, 0, CAny(SOMBRE));
    EXPECT_EQ(nCompteRouges(clMaquette, NOMS), 0) << "chosen by hand";
    const stPLACESTYLE stNotee = stPlaceDuStyle(RESSOURCES);
    clLooks->EcritAttribut(stNotee.nPartie, stNotee.nAttribut, 0, CAny(SOMBRE));
    EXPECT_GT(nCompteRouges(clMaquette, NOMS), 0);
}

TEST(DessinVivant, PartsOfTimeControlsTakeTheColoursThatAreChosenForThem)
{
    constexpr int ROSE = RGB(255, 153, 153);
    constexpr struct
    {
        int nType, nPartie, nAttribut;
        RECT rc;
        int bColonnes = 0; // for the resources
    } CAS[] = {{TYPE_AGENDA, PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE, {0, 0, 500, 400}},
               {TYPE_AGENDA, PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE, {0, 60, 40, 400}}, // the hours, too
               {TYPE_PLANNING, PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE, {0, 0, 500, 400}},
               // Bands with the days, and the hours at the left
               {TYPE_PLANNING, PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURFOND, {100, 0, 500, 400}, 1},
               {TYPE_PLANNING, PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEURFOND, {0, 0, 30, 400}, 1},
               // Lines between the hours
               {TYPE_AGENDA, PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEUR, {100, 60, 500, 400}},
               {TYPE_PLANNING, PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEUR, {100, 0, 500, 100}},
               {TYPE_PLANNING, PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEUR, {100, 60, 500, 400}, 1},
               {TYPE_TIMELINE, PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEUR, {100, 0, 500, 24}}};
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(st.nType, {0, 0, 500, 400});
        for (const int nId : {PROP_ATTMODEAFFPLANNING, PROP_ATTMODENBJOURSPLANNING}) cl.FixeReglage(nId, st.bColonnes);
        cl.FixeReglage(PROP_ATTAVECHEURE, 1);
        const auto nRoses = [&] {
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            int n = 0;
            for (const COLORREF clPixel : clPhoto.tabEn(st.rc)) n += GetRValue(clPixel) > GetGValue(clPixel) + 50;
            return n;
        };
        const int nAvant = nRoses();
        clAdopte(cl.pGetApparence())->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(int{ROSE}));
        EXPECT_GT(nRoses(), nAvant + 20) << st.nType << " " << st.nPartie;
    }
}

TEST(DessinVivant, TheRulerOfATimeLineCountsHours)
{
    constexpr RECT REGLE{150, 0, 600, 24};
    const auto Texte = [&](const CAny& clMasque) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TIMELINE, {0, 0, 600, 200});
        cl.bEcritPropriete(PROP_ATTMASQUETITREHEURE, clMasque);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        return std::pair(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(REGLE),
                         nCompteRouges(clMaquette, REGLE));
    };
    const auto stHeures = Texte(CAny(u"HH:MM:SS"));
    EXPECT_GT(stHeures.second, 0) << "every second mark has room for it";
    EXPECT_EQ(stHeures, Texte(CAny(u"00:MM:SS")));
}

TEST(DessinVivant, TheGroundOfALinkIsThatOfItsEnds)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LIENGRAPHIQUE, {0, 0, 100, 100});
    cl.bEcritPropriete(PROP_TAILLEEXTREMITES, CAny(20));
    EXPECT_EQ(nCompteRouges(clMaquette, {0, 0, 100, 100}), 0);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, CAny(255));
    EXPECT_GT(nCompteRouges(clMaquette, {0, 0, 100, 100}), 50);
}

TEST(DessinVivant, TodayHasItsFrameWhereverItIsShown)
{
    constexpr std::tuple<int, int, int> CAS[] = {{TYPE_AGENDA, PROP_ATTMODEAFFAGENDA, AGENDA_SEMAINE},
                                                 {TYPE_AGENDA, PROP_ATTMODEAFFAGENDA, AGENDA_MOIS},
                                                 {TYPE_PLANNING, PROP_ATTMODEAFFPLANNING, 0},
                                                 {TYPE_PLANNING, PROP_ATTMODEAFFPLANNING, 1},
                                                 {TYPE_GANTT, PROP_ATTMODEAFFPLANNING, 0}};
    for (const auto& [nType, nReglage, nMode] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 500, 400});
        cl.FixeReglage(nReglage, nMode);
        cl.FixeReglage(PROP_ATTNBJOURAFFICHAGEAGENDA, 7);
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_AUJOURDHUI, ATTRIBUT_COULEUR, 0, CAny(255));
        const auto tabPoints = [&](int nCadre) {
            clLooks->EcritAttribut(PARTIE_AUJOURDHUI, ATTRIBUT_TYPECADRE, 0, CAny(nCadre));
            return CPhoto(*clMaquette, 100).tabEn({0, 0, 500, 400});
        };
        const auto tabSimple = tabPoints(TYPECADRE_SIMPLE);
        EXPECT_GT(nCompteRouges(clMaquette, {0, 0, 500, 400}), 60) << nType << " " << nMode;
        EXPECT_TRUE(tabPoints(TYPECADRE_DEGRADE) == tabSimple) << "no shade hides the hours";
    }
}

TEST(DessinVivant, LargeLettersOfDaysAreSeenWhole)
{
    constexpr RECT PLACE{0, 0, 500, 400};
    const auto nRouges = [&](bool bMois, int nCadrageV, bool bRendezVous) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, PLACE);
        cl.FixeReglage(PROP_ATTMODEAFFAGENDA, bMois ? AGENDA_MOIS : AGENDA_SEMAINE);
        cl.FixeReglage(PROP_ATTNBJOURAFFICHAGEAGENDA, 7);
        cl.FixeReglage(REGLAGE_DATEMONTREE, u"20250303000000000");
        const auto clLooks = clAdopte(cl.pGetApparence());
        const auto clTexte = clAdopte(clLooks->pGetTexte(PARTIE_SAMEDI));
        LOGFONTW stPolice;
        clTexte->GetPolice(stPolice);
        stPolice.lfHeight *= 2;
        clTexte->FixePolice(stPolice);
        clLooks->EcritAttribut(PARTIE_SAMEDI, ATTRIBUT_SURCHARGES, 0, CAny(int{SURCHARGE_TAILLEPOLICE}));
        clLooks->EcritAttribut(PARTIE_SAMEDI, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        clLooks->EcritAttribut(PARTIE_JOURSMODEMOIS, ATTRIBUT_ALIGNEMENTV, 0, CAny(nCadrageV));
        IObjetVivant& clItem = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        clItem.FixeReglage(REGLAGE_DEBUTTACHE, bRendezVous ? u"20250308090000000" : u"20240308090000000");
        clItem.FixeReglage(REGLAGE_DUREETACHE, 3'600'000);
        return nCompteRouges(clMaquette, PLACE);
    };
    EXPECT_GT(nRouges(false, 0, false), 20) << "the title of a narrow day";
    for (const int nCadrageV : {CADRAGE_HAUT, CADRAGE_CENTRE, CADRAGE_BAS}) // numbers, beside an appointment
        EXPECT_EQ(nRouges(true, nCadrageV, true), nRouges(true, nCadrageV, false)) << nCadrageV;
}

TEST(DessinVivant, HoursStandOnTheirLinesWhenTheyAreToldTo)
{
    constexpr LONG MARGE = 40, AUTOUR = 2;
    for (const auto& [nType, bColonnes] : {std::pair{TYPE_AGENDA, 1}, {TYPE_PLANNING, 0}, {TYPE_PLANNING, 1}}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 500, 400});
        cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
        cl.FixeReglage(PROP_ATTAVECHEURE, 1);
        for (const auto& [nId, pszHeure] :
             {std::pair{PROP_ATTHEUREMINVISIBLE, u"0800"}, {PROP_ATTHEUREMAXVISIBLE, u"1600"}})
            cl.FixeReglage(nId, pszHeure);
        RECT rcJour;
        ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcJour));
        const auto [x, y] = ptMilieu(rcJour); // noon
        const RECT rcTrait =
            bColonnes ? RECT{0, y - AUTOUR, MARGE, y + AUTOUR} : RECT{x - AUTOUR, 0, x + AUTOUR, rcJour.top};
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        EXPECT_EQ(nCompteRouges(clMaquette, rcTrait), 0) << nType;
        clLooks->EcritAttribut(PARTIE_PLAGEHORAIRE, ATTRIBUT_TEXTESURTRAIT, 0, CAny(1));
        EXPECT_GT(nCompteRouges(clMaquette, rcTrait), 0) << nType;
    }
}

TEST(DessinVivant, TheRedOfNewCalendarsGivesWayToLightTexts)
{
    constexpr RECT PLACE{10, 10, 300, 300};
    for (const auto& [clDimanche, bReste] : {std::pair{RGB(196, 43, 28), false}, {RGB(255, 90, 80), true}}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CALENDRIER, PLACE);
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_DIMANCHE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(clDimanche)));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 0);
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(0)); // texts are white on it by themselves
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE) > 0, bReste);
    }
}

TEST(DessinVivant, LowControlsLeaveOutWeeksAndHoursRatherThanCutThem)
{
    struct CCompteur final : IVisiteurTexteDessine
    {
        void Visite(int, COLORREF, COLORREF) override { ++n; }
        int n = 0;
    };
    const auto nTextes = [](int nType, LONG nHauteur) {
        CMaquette clMaquette;
        CCompteur clCompteur;
        CPasserelle().VisiteTextes(clMaquette.clAjoute(nType, {10, 10, 192, 10 + nHauteur}), clCompteur);
        return clCompteur.n;
    };
    EXPECT_EQ(nTextes(TYPE_CALENDRIER, 200) - nTextes(TYPE_CALENDRIER, 110), 1) << "the button for today goes first";
    EXPECT_EQ(nTextes(TYPE_CALENDRIER, 110) - nTextes(TYPE_CALENDRIER, 85), 3 * 7);
    EXPECT_GE(nTextes(TYPE_AGENDA, 200) - nTextes(TYPE_AGENDA, 90), 6); // each second hour stays
}

TEST(DessinVivant, ABlurredShadowHasTheShapeOfWhatIsSeen)
{
    constexpr COLORREF JAUNE = RGB(255, 255, 0);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LIBELLE, {10, 10, 310, 110}, u"Nom");
    const auto nCouleurs = [&](const RECT& rc) {
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs(rc);
    };
    constexpr RECT TEXTE{10, 10, 60, 40}, COIN{290, 90, 310, 110};
    const std::size_t nSans = nCouleurs(TEXTE);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_NIVEAUFLOU, 0, CAny(7));
    EXPECT_GT(nCouleurs(TEXTE), nSans);
    EXPECT_EQ(nCouleurs(COIN), 1U) << "there is nothing that casts one";
    cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(JAUNE)));
    EXPECT_GT(nCouleurs(COIN), 4U);

    constexpr int NIVEAUX[] = {0, 3, 5, 7, 9};
    std::set<std::vector<COLORREF>> tabDessins;
    for (const int nNiveau : NIVEAUX) {
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_NIVEAUFLOU, 0, CAny(nNiveau));
        tabDessins.insert(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(COIN));
    }
    EXPECT_EQ(tabDessins.size(), std::size(NIVEAUX)) << "each level is another one";
}

TEST(DessinVivant, ScrollBarsAreAsWideAsTheirLooksSay)
{
    constexpr int LARGE = 30;
    for (const int nType : {TYPE_PLANNING, TYPE_TIMELINE, TYPE_TABLEUR}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 310, 110});
        for (int i = 0; i < 20; i++) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"x");
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_ASCENSEUR, ATTRIBUT_LARGEUR, 0, CAny(LARGE));
        EXPECT_EQ(rcZone(cl, ZONE_ASCENSEURV, -1).nLargeur(), LARGE) << nType;
    }
}

TEST(DessinVivant, TheTrackOfAScrollBarLetsItsFrameThrough)
{
    constexpr COLORREF BLEU = RGB(0, 0, 255);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ASCENSEUR, {10, 10, 310, 30});
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, CAny(int{BLEU}));
    EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 310, 30}, BLEU), 2000);
}

TEST(DessinVivant, WithoutArrowsTheThumbReachesTheEndsOfItsBar)
{
    for (const bool bFleches : {true, false}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_LISTE, {10, 10, 310, 110});
        for (int i = 0; i < 20; i++) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"x");
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_ASCENSEUR, ATTRIBUT_AVECFLECHES, 0, CAny(int{bFleches}));
        const auto rcBarre = [&] { return rcZone(cl, ZONE_ASCENSEURV, -1); };
        const auto rcCurseur = [&] { return rcZone(cl, ZONE_ASCENSEURV, ASCENSEUR_CURSEUR); };
        EXPECT_EQ(rcCurseur().top == rcBarre().top, !bFleches);
        cl.FixeReglage(REGLAGE_DEFILEMENTV, 10000);
        EXPECT_EQ(rcCurseur().bottom == rcBarre().bottom, !bFleches);
    }
}

TEST(DessinVivant, TheThumbOfASpreadsheetFollowsTheMouse)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEUR, {10, 10, 410, 410});
    const auto ptCurseur = [&] {
        RECT rc{};
        EXPECT_TRUE(cl.bGetRectZone(ZONE_ASCENSEURV, ASCENSEUR_CURSEUR, rc));
        return POINT{(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
    };
    for (const int nGlisse : {100, -40, -60}) {
        const POINT pt = ptCurseur();
        const auto pclCurseur = CCurseurTableur::pPrend(cl, pt);
        ASSERT_TRUE(pclCurseur);
        pclCurseur->Va({pt.x, pt.y + nGlisse});
        EXPECT_NEAR(ptCurseur().y, pt.y + nGlisse, 2);
        pclCurseur->Lache();
    }
    EXPECT_LT(cl.nReglage(REGLAGE_DEFILEMENTV), 100);
}

TEST(DessinVivant, AnImageWithoutAFileShowsTheGroundOfItsFrame)
{
    constexpr RECT PLACE{10, 10, 300, 200};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_IMAGE, PLACE);
    cl.FixeReglage(PROP_ATTAFFICHEMIRE_ED, 1);
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, CAny(255));
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 500);
}

TEST(DessinVivant, AnImageNamesTheFileThatIsMissing)
{
    constexpr RECT PLACE{10, 10, 300, 200};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_IMAGE, PLACE);
    cl.FixeReglage(PROP_ATTAFFICHEMIRE_ED, 1);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
    cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(u"absente.png"));
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 20);
}

TEST(DessinVivant, RowsAndScalesHaveRoomForLargeLetters)
{
    constexpr int HAUT = 40;
    constexpr std::tuple<int, int, int, int> CAS[] = {{TYPE_LISTE, PARTIE_SELECTION, ZONE_PASITEM, -1},
                                                      {TYPE_LISTEIMAGE, PARTIE_SELECTION, ZONE_PASITEM, -1},
                                                      {TYPE_ARBRE, PARTIE_SELECTION, ZONE_PASITEM, -1},
                                                      {TYPE_TABLE, PARTIE_SELECTION, ZONE_LIGNE, 0},
                                                      {TYPE_TABLE, PARTIE_ELEMENT, ZONE_COLONNE, 0},
                                                      {TYPE_TABLE, PARTIE_TITRECOLONNE, ZONE_COLONNE, 0},
                                                      {TYPE_TABLEUR, PARTIE_SELECTION, ZONE_LIGNE, 0},
                                                      {TYPE_TABLEUR, PARTIE_ELEMENT, ZONE_LIGNE, 0},
                                                      {TYPE_TABLEUR, PARTIE_TITRECOLONNE, ZONE_LIGNE, 0},
                                                      {TYPE_PLANNING, PARTIE_DEFAUT, ZONE_BANDEAU, -1},
                                                      {TYPE_GANTT, PARTIE_DEFAUT, ZONE_BANDEAU, -1},
                                                      {TYPE_PANNEAUDOCKABLE, PARTIE_TITREPANNEAU, ZONE_LIBELLE, -1}};
    for (const auto& [nType, nPartie, nZone, nIndice] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 410, 410});
        if (nZone == ZONE_COLONNE) clColonne(cl, u"Nom", 20, TYPE_SAISIE, u""); // it lies
        const auto clTexte = clAdopte(clAdopte(cl.pGetApparence())->pGetTexte(nPartie));
        LOGFONTW stPolice;
        clTexte->GetPolice(stPolice);
        stPolice.lfHeight = -HAUT;
        clTexte->FixePolice(stPolice);
        RECT rc{};
        EXPECT_TRUE(cl.bGetRectZone(nZone, nIndice, rc) && rc.nHauteur() > HAUT) << nType << " " << nPartie;
    }
}

TEST(DessinVivant, ColoursOfAControlAreSeenInItsRowsAndTitles)
{
    constexpr RECT PLACE{10, 10, 400, 300};
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr int MOITIE = 390 * 290 / 2, PRESQUE_TOUT = 390 * 290 * 9 / 10, QUELQUES = 5;
    constexpr int DATES[] = {TYPE_CALENDRIER, TYPE_AGENDA, TYPE_PLANNING, TYPE_GANTT};
    const std::tuple<int, int, int> CAS[] = {
        {TYPE_TABLE, PROP_COULEURFOND, MOITIE},       {TYPE_TABLEHIERARCHIQUE, PROP_COULEURFOND, MOITIE},
        {TYPE_ZONEREPETEE, PROP_COULEURFOND, MOITIE}, {TYPE_CARROUSEL, PROP_COULEURFOND, MOITIE},
        {TYPE_CALENDRIER, PROP_COULEUR, QUELQUES},    {TYPE_AGENDA, PROP_COULEUR, QUELQUES},
        {TYPE_PLANNING, PROP_COULEUR, QUELQUES},      {TYPE_GANTT, PROP_COULEUR, QUELQUES},
        {TYPE_LISTEIMAGE, PROP_COULEUR, QUELQUES},    {TYPE_CALENDRIER, PROP_COULEURFOND, PRESQUE_TOUT},
        {TYPE_ONGLET, PROP_COULEUR, QUELQUES},        {TYPE_RUBAN, PROP_COULEUR, QUELQUES},
        {TYPE_BOITEAOUTILS, PROP_COULEUR, QUELQUES}};
    for (const auto& [nType, nPropriete, nMin] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        if (nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE)
            CMaquette::clAjouteDans(cl, eListeVivante::COLONNES, u"Nom");
        if (nType == TYPE_LISTEIMAGE) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Nom");
        if (nType == TYPE_ONGLET || nType == TYPE_RUBAN || nType == TYPE_BOITEAOUTILS)
            for (const char16_t* psz : {u"Nom", u"Adresse"}) CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, psz);
        const int nAvant = nCompteRouges(clMaquette, PLACE);
        cl.bEcritPropriete(nPropriete, CAny(static_cast<int>(ROUGE)));
        const int nApres = nCompteRouges(clMaquette, PLACE);
        EXPECT_GT(nApres, nAvant + nMin) << nType;
        if (nPropriete != PROP_COULEUR || !std::ranges::count(DATES, nType)) continue;
        for (const int nPartie :
             {PARTIE_DEFAUT, PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE, PARTIE_JOURSSEMAINE}) // a template
            clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(1));
        EXPECT_GE(nCompteRouges(clMaquette, PLACE), nApres) << nType;
    }
}

TEST(DessinVivant, AHeaderWithAColourOfItsOwnKeepsItWhenThePanesGetOne)
{
    constexpr RECT PLACE{10, 10, 400, 300};
    constexpr int ROUGE = RGB(255, 0, 0), SOMBRE = RGB(48, 56, 64);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ONGLET, PLACE);
    CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, u"Nom");
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND, 0, CAny(RGB(240, 240, 240)));
    clLooks->EcritAttribut(PARTIE_VOLETACTIF, ATTRIBUT_COULEURFOND, 0, CAny(ROUGE));
    const int nEntete = nCompteRouges(clMaquette, PLACE);
    EXPECT_GT(nEntete, 0);
    cl.bEcritPropriete(PROP_COULEURFOND, CAny(SOMBRE));
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), nEntete);
    const stPLACESTYLE stNote = stPlaceFondDuStyle(PARTIE_VOLETACTIF);
    clLooks->EcritAttribut(stNote.nPartie, stNote.nAttribut, 0, CAny(ROUGE)); // nobody chose it
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
    clLooks->EcritAttribut(stNote.nPartie, stNote.nAttribut, 0, {});
    cl.bEcritPropriete(PROP_COULEUR, CAny(ROUGE)); // texts would be lost on it
    EXPECT_LT(nCompteRouges(clMaquette, PLACE), nEntete);
}

TEST(DessinVivant, OptionsOfAMenuHaveTheirOwnColours)
{
    for (const int nPropriete : {PROP_COULEUR, PROP_COULEURFOND}) {
        CMaquette clMaquette;
        const auto clMenu = clAdopte(CPasserelle::clGet().pDonneObjet(GENREVIVANT_MENU));
        IObjetVivant& clOption = CMaquette::clAjouteDans(*clMenu, eListeVivante::ITEMS, u"Edition");
        clMaquette->FixeMenu(clMenu.pclGet());
        const RECT rc = rcZone(*clMaquette, HTMENU, 0);
        EXPECT_EQ(nCompteRouges(clMaquette, rc, 0), 0);
        clOption.bEcritPropriete(nPropriete, CAny(255));
        EXPECT_GT(nCompteRouges(clMaquette, rc, 0), 20) << nPropriete;
        if (nPropriete == PROP_COULEUR) continue;
        clOption.bEcritPropriete(PROP_COULEURFOND, CAny(0x400000));
        const CPhoto clPhoto(*clMaquette, 100, 0);
        int nBlancs = 0;
        for (LONG y = rc.top; y < rc.bottom; ++y)
            for (LONG x = rc.left; x < rc.right; ++x) nBlancs += GetRValue(clPhoto.clEn(x, y)) > 200;
        EXPECT_GT(nBlancs, 20) << "black can't be read there";
    }
}

TEST(DessinVivant, BoundsAreToldWhereTheOptionAsksForThem)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, {10, 50, 190, 74});
    cl.bEcritPropriete(PROP_TYPESAISIE, CAny(1));
    cl.FixeReglage(PROP_ATTMISEABLANC, 1);
    const auto sDit = [&](const char16_t* pszMini, const char16_t* pszMaxi) {
        cl.bEcritPropriete(PROP_BORNEMIN, CAny(pszMini));
        cl.bEcritPropriete(PROP_BORNEMAX, CAny(pszMaxi));
        return sAvecBornes(*CObjetVivant::pDepuis(&cl), u"Âge", PROP_ATTAFFBORNEBULLE);
    };
    EXPECT_EQ(sDit(u"10", u"20"), u"Âge");
    cl.FixeReglage(PROP_ATTAFFBORNEBULLE, 1);
    EXPECT_EQ(sDit(u"0", u"20"), u"Âge (0 … 20,00)");
    EXPECT_EQ(sDit(u"10", u"0"), u"Âge (≥ 10,00)") << "no upper bound";
    EXPECT_EQ(sDit(u"", u""), u"Âge");
}

TEST(DessinVivant, AnOptionOfTheMenuBarHasRoomForItsPicture)
{
    CMaquette clMaquette;
    const auto clMenu = clAdopte(CPasserelle::clGet().pDonneObjet(GENREVIVANT_MENU));
    IObjetVivant& clOption = CMaquette::clAjouteDans(*clMenu, eListeVivante::ITEMS, u"Edition");
    clMaquette->FixeMenu(clMenu.pclGet());
    const LONG nAvant = rcZone(*clMaquette, HTMENU, 0).nLargeur();
    clOption.bEcritPropriete(PROP_IMAGE, CAny(sLarge(sFichierProjet("/data/catalogue/home.png")).c_str()));
    const RECT rc = rcZone(*clMaquette, HTMENU, 0);
    EXPECT_GE(rc.nLargeur(), nAvant + 16);
    const CPhoto clPhoto(*clMaquette, 100, 0);
    int nPeints = 0;
    for (LONG y = rc.top; y < rc.bottom; ++y)
        for (LONG x = rc.left; x < rc.left + 20; ++x) nPeints += clPhoto.clEn(x, y) != clPhoto.clEn(rc.left, rc.top);
    EXPECT_GT(nPeints, 20);

    clMaquette->FixeReglage(REGLAGE_PLACEMENU, 2);
    clMaquette->FixePlateforme(2);
    EXPECT_EQ(rcZone(*clMaquette, HTMENU, 0).nLargeur(), rc.nLargeur()) << "on a phone from then on";
}

TEST(DessinVivant, WhatLiesBehindATransparentControlIsSeen)
{
    constexpr RECT PLACE{10, 10, 400, 300};
    constexpr int TRANSPARENT_CHOISI = static_cast<int>(0xFF000000), MOITIE = 390 * 290 / 2;
    for (const int nType : {TYPE_ARBRE, TYPE_TABLE, TYPE_ZONEREPETEE, TYPE_LISTEIMAGE, TYPE_GRAPHE, TYPE_CODEBARRE,
                            TYPE_CALENDRIER, TYPE_CUBE, TYPE_MULTIMEDIA})
    {
        CMaquette clMaquette;
        clMaquette.clAjoute(TYPE_LIBELLE, PLACE).bEcritPropriete(PROP_COULEURFOND, CAny(255));
        clMaquette.clAjoute(nType, PLACE).bEcritPropriete(PROP_COULEURFOND, CAny(TRANSPARENT_CHOISI));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), MOITIE) << nType;
    }
}

TEST(DessinVivant, APaleLineIsSeenOnEveryGround)
{
    constexpr int VUE = 15;
    constexpr COLORREF PALE = RGB(224, 227, 231);
    for (int n = 0; n < 256; ++n) EXPECT_GE(nEcartGris(clTraitSur(PALE, RGB(n, n, n)), RGB(n, n, n)), VUE) << n;
}

TEST(DessinVivant, LinksBetweenTasksAreSeenOnADarkGround)
{
    CMaquette clMaquette;
    clMaquette.clAjoute(TYPE_GANTT, {0, 0, 300, 200}).bEcritPropriete(PROP_COULEURFOND, CAny(0x404A2F));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    EXPECT_GT(clPhoto.nCompte({10, 60, 290, 190}, RGB(255, 255, 255)), 10);
    EXPECT_GT(clPhoto.nCompte({10, 60, 290, 190}, 0), 10) << "the words on the light bars";
}

TEST(DessinVivant, WhatIsInARoundFrameStaysInsideItsCorners)
{
    constexpr RECT PLACE{10, 10, 210, 210}, COIN{10, 200, 20, 210};
    for (const int nType : {TYPE_LISTE, TYPE_TABLE, TYPE_ZONEREPETEE, TYPE_CALENDRIER, TYPE_SELECTEUR}) {
        CMaquette clMaquette;
        constexpr COLORREF VERT = RGB(0, 128, 0);
        clMaquette.clAjoute(TYPE_LISTE, {0, 0, 220, 220}).bEcritPropriete(PROP_COULEURFOND, CAny(int{VERT}));
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        if (nType == TYPE_ZONEREPETEE) { // its second row covers the corner
            clMaquette.clAjoute(TYPE_LIBELLE, {0, 0, 80, 20}, u"", &cl);
            cl.bEcritPropriete(PROP_VERTICAL, CAny(1));
            cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(100));
            for (int i = 0; i < 2; ++i) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        }
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(255));
        EXPECT_GT(nCompteRouges(clMaquette, COIN), 50) << nType;
        const auto clApparence = clAdopte(cl.pGetApparence());
        for (const int nPartie : {PARTIE_CADREEXTERNE, PARTIE_CADREINTERNE}) {
            const auto clCadre = clAdopte(clApparence->pGetCadre(nPartie));
            clCadre->FixeTypeCadre(TYPECADRE_ARRONDI);
            clCadre->FixeArrondi(80, 80);
            if (nType == TYPE_CALENDRIER) continue;
            EXPECT_LT(nCompteRouges(clMaquette, COIN), 10) << nType << ", " << nPartie;
        }
        EXPECT_LT(nCompteRouges(clMaquette, COIN), 10) << nType;
        EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(COIN, VERT), 50) << "what lies behind";
        for (const int nCadre : {TYPECADRE_DEGRADE, TYPECADRE_ARRONDIRELIEF}) { // they shade their background
            clAdopte(clApparence->pGetCadre(PARTIE_CADREEXTERNE))->FixeTypeCadre(nCadre);
            EXPECT_GT(nCompteRouges(clMaquette, PLACE), 200 * 200 / 2) << nType << ", " << nCadre;
        }
    }
    for (const int nType : {TYPE_JAUGE, TYPE_BOITEAOUTILS}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(100));
        if (nType == TYPE_BOITEAOUTILS) CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, u"Volet");
        const auto clCadre = clAdopte(clAdopte(cl.pGetApparence())->pGetCadre(PARTIE_CADREINTERNE));
        clCadre->FixeTypeCadre(TYPECADRE_ARRONDI);
        clCadre->FixeArrondi(80, 80);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_NE(clPhoto.clEn(110, 110), clPhoto.clEn(5, 5));
        EXPECT_EQ(clPhoto.clEn(12, 12), clPhoto.clEn(5, 5)) << "bars and titles don't leave it, either: " << nType;
    }
}

TEST(DessinVivant, NeitherTheButtonNorTheFocusOfAControlLeavesItsRoundFrame)
{
    constexpr int AVEC_FOCUS = 3;
    for (const auto& [nType, nPartie] : {std::pair{TYPE_COMBO, PARTIE_CADREINTERNE},
                                         {TYPE_CALENDRIER, PARTIE_CADREEXTERNE},
                                         {TYPE_INTERRUPTEUR, PARTIE_CADREEXTERNE}})
    {
        CMaquette clMaquette;
        clMaquette->FixeReglage(REGLAGE_ENCOURS, 1);
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 210, 50});
        const auto clApparence = clAdopte(cl.pGetApparence());
        const auto tabCoin = [&] {
            return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({206, 10, 210, 16});
        };
        const auto clCadre = clAdopte(clApparence->pGetCadre(nPartie));
        clCadre->FixeTypeCadre(TYPECADRE_ARRONDI);
        clCadre->FixeArrondi(36, 36);
        const std::vector<COLORREF> tabAvant = tabCoin();
        clApparence->EcritAttribut(PARTIE_BOUTON, ATTRIBUT_COULEURFOND, 0, CAny(255));
        EXPECT_EQ(tabCoin(), tabAvant) << nType;
        cl.FixeEtatDessin(AVEC_FOCUS);
        EXPECT_EQ(tabCoin(), tabAvant) << nType << ": the focus";
    }
}

TEST(DessinVivant, OnAChosenBackgroundTextsCanBeReadUnlessTheirColourWasChosen)
{
    constexpr RECT PLACE{10, 10, 210, 34};
    constexpr const char16_t* TEXTE = u"MMMMMMMMMMMM";
    constexpr COLORREF SOMBRE = RGB(20, 20, 60);
    constexpr int CLAIR = 150;
    const auto nClairs = [](const CMaquette& clMaquette) { // within its first line
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        int n = 0;
        for (LONG y = 16; y < 28; ++y)
            for (LONG x = 80; x < 150; ++x) n += GetRValue(clPhoto.clEn(x, y)) > CLAIR;
        return n;
    };
    for (const int nType :
         {TYPE_LIBELLE, TYPE_BOUTON, TYPE_SAISIE, TYPE_INTERRUPTEUR, TYPE_SELECTEUR, TYPE_LISTE, TYPE_ARBRE})
    {
        CMaquette clMaquette;
        IObjetVivant& cl =
            clMaquette.clAjoute(nType, PLACE, nType == TYPE_LIBELLE || nType == TYPE_BOUTON ? TEXTE : u"");
        cl.bEcritPropriete(PROP_VALEUR, CAny(TEXTE));
        if (nType == TYPE_INTERRUPTEUR || nType == TYPE_SELECTEUR)
            CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, TEXTE);
        if (nType == TYPE_LISTE || nType == TYPE_ARBRE) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, TEXTE);
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(SOMBRE)));
        EXPECT_GT(nClairs(clMaquette), 20) << nType;
        cl.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(RGB(60, 0, 0))));
        EXPECT_EQ(nClairs(clMaquette), 0) << nType;
        const auto stTexte = stPlaceCouleurPropre(nType, true);
        if (!stTexte) continue;
        const stPLACESTYLE stNotee = stPlaceDuStyle(*stTexte);
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(stNotee.nPartie, stNotee.nAttribut, 0, CAny(static_cast<int>(RGB(60, 0, 0))));
        EXPECT_GT(nClairs(clMaquette), 20) << nType << ": the colour is that of its style";
    }
    CMaquette clRegle;
    IObjetVivant& cl = clRegle.clAjoute(TYPE_SAISIE, PLACE);
    cl.bEcritPropriete(PROP_VALEUR, CAny(TEXTE));
    for (const COLORREF clFond : {COLORREF{SOMBRE}, RGB(255, 0, 0)}) {
        cl.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL,
                       clEcritMisesEnForme({{{{true, PROP_VALEUR, CAny(TEXTE), OPERATEUR_EGAL}},
                                             {{true, PROP_COULEURFOND, CAny(static_cast<int>(clFond))}}}}));
        EXPECT_GT(nClairs(clRegle), 20) << "a rule gave the background " << clFond;
    }
}

TEST(DessinVivant, AutomaticTextsHaveTheColourOfTheirWindow)
{
    constexpr RECT PLACE{10, 10, 210, 40};
    for (const bool bDemandee : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_LIBELLE, PLACE, u"Automatique");
        if (bDemandee) cl.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(COULEUR_AUTOMATIQUE)));
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
        clMaquette->bEcritPropriete(PROP_COULEURTEXTEAUTOMATIQUE, CAny(255));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 20);
        clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(RGB(32, 48, 80))));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 20) << "it was chosen for that";
        cl.bEcritPropriete(PROP_COULEUR, CAny(0));
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0) << "black was chosen";
    }
}

TEST(DessinVivant, APhotoStandsUprightUnlessItIsWantedAsItWasTaken)
{
    constexpr char A_DROITE[] = "\xFF\xE1\0\x22"
                                "Exif\0\0MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0\x06\0\0\0\0\0";
    const std::string sFichier = testing::TempDir() + "photo.jpg";
    const std::vector<DWORD> tabPixels(40 * 20, 0xFFFF0000);
    const auto clImage = clAdopte(clAdopte(pGetServicePeintureVivant())->pclCreeImage());
    ASSERT_TRUE(clImage->ChargePixels(tabPixels.data(), {40, 20}));
    ASSERT_TRUE(clImage->bSauve(sLarge(sFichier).c_str(), FORMATIMAGE_JPEG));
    std::ifstream clFlux(sFichier, std::ios::binary);
    std::string sOctets{std::istreambuf_iterator<char>(clFlux), {}};
    std::ofstream(sFichier, std::ios::binary) << sOctets.insert(2, A_DROITE, sizeof A_DROITE);
    for (const bool bRedresse : {true, false}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_IMAGE, {10, 10, 110, 110});
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(sLarge(sFichier).c_str()));
        if (!bRedresse) cl.FixeReglage(PROP_ATTORIENTATIONIMGEXIF, CAny(0));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(GetGValue(clPhoto.clEn(60, 15)) < 50, bRedresse) << "above its middle";
        EXPECT_EQ(GetGValue(clPhoto.clEn(15, 60)) < 50, !bRedresse) << "beside it";
    }
}

TEST(DessinVivant, WhatALikenessHidesIsSeenOnceTheWindowRuns)
{
    constexpr RECT PLACE{10, 10, 210, 160};
    const std::u16string sFichier = sImageRouge("grande.png", {400, 100});
    const struct
    {
        int nType, nId;
        CAny clValeur;
    } CAS[] = {{TYPE_CUBE, PROP_VALEURINITIALE, CAny(sFichier.c_str())},
               {TYPE_CARTE, PROP_IMAGE, CAny(sFichier.c_str())},
               {TYPE_WEBCAM, PROP_COULEURFOND, CAny(255)}};
    const auto bVu = [](int nId, int nEnCours) { return nEnCours || nId == PROP_COULEURFOND; };
    for (const auto& st : CAS)
        for (const int nEnCours : {0, 1}) {
            CMaquette clMaquette;
            clMaquette->FixeReglage(REGLAGE_ENCOURS, nEnCours);
            clMaquette.clAjoute(st.nType, PLACE).bEcritPropriete(st.nId, st.clValeur);
            EXPECT_EQ(nCompteRouges(clMaquette, PLACE) > 100, bVu(st.nId, nEnCours)) << st.nType;
        }

    const DWORD tabOptions[10] = {1}; // in its real size
    CAny clOptions;
    clOptions.FixeBuffer(tabOptions, sizeof tabOptions);
    for (const int nAvec : {0, 1}) {
        CMaquette clMaquette;
        clMaquette->FixeReglage(REGLAGE_ENCOURS, 1);
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_IMAGE, PLACE);
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(sFichier.c_str()));
        cl.FixeReglage(PROP_ATTOPTIONIMAGE, clOptions);
        cl.FixeReglage(PROP_ATTASCZOOMAUTO, nAvec);
        RECT rc;
        EXPECT_EQ(cl.bGetRectZone(ZONE_ASCENSEURH, -1, rc), nAvec == 1);
        EXPECT_FALSE(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc));
    }
}

TEST(DessinVivant, AWindowKeepsItsGripBetweenItsScrollBars)
{
    CMaquette clMaquette({300, 200});
    clMaquette.clAjoute(TYPE_BOUTON, {400, 300, 500, 330}, u"Loin");
    for (const int nId : {int{REGLAGE_ENCOURS}, int{PROP_ATTASCENSEURAUTO}}) clMaquette->FixeReglage(nId, 1);
    const SIZE taille = clMaquette->GetRectClient().GetTaille();
    const auto nFond = [&] {
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        return clPhoto.nCompte({taille.cx - 12, taille.cy - 12, taille.cx, taille.cy},
                               clPhoto.clEn(taille.cx - 1, taille.cy - 12));
    };
    clMaquette->FixeReglage(PROP_ATTGRIP, 0);
    const int nSans = nFond();
    clMaquette->FixeReglage(PROP_ATTGRIP, 1);
    EXPECT_LT(nFond(), nSans);
}

TEST(DessinVivant, ARatingShowsHowManyNotesAreGiven)
{
    constexpr RECT PLACE{10, 10, 210, 50};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_NOTATION, PLACE);
    cl.bEcritPropriete(PROP_BORNEMAX, CAny(5));
    EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({0, 0, 220, 60}, RGB(255, 255, 255)), 0)
        << "stars that aren't given are outlines";
    cl.bEcritPropriete(PROP_IMAGE, CAny(sImageRouge("rouge.png", {20, 20}).c_str()));
    for (const int nNotes : {0, 2, 5}) {
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(nNotes));
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE), nNotes * 20 * 20);
    }
    cl.bEcritPropriete(PROP_IMAGE, CAny(sLarge(sFichierProjet("/data/catalogue/heart.png")).c_str()));
    const auto nEncre = [&](int nNotes) {
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(nNotes));
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({0, 0, 220, 60}, RGB(59, 70, 86));
    };
    EXPECT_GT(nEncre(5), 1000);
    EXPECT_EQ(5 * nEncre(2), 2 * nEncre(5)) << "one made for buttons is pale where it isn't given";
}

TEST(DessinVivant, ASignHasTheColourOfTheWordsWhereThoseAreSeenBetter)
{
    const std::u16string sFichier = sLarge(testing::TempDir() + "signe.png");
    const std::vector<DWORD> tabPixels(16 * 16, 0xFF434C5C);
    const auto clImage = clAdopte(clAdopte(pGetServicePeintureVivant())->pclCreeImage());
    ASSERT_TRUE(clImage->ChargePixels(tabPixels.data(), {16, 16}));
    ASSERT_TRUE(clImage->bSauve(sFichier.c_str(), FORMATIMAGE_PNG));
    constexpr COLORREF BLANC = RGB(255, 255, 255);
    constexpr std::pair<COLORREF, bool> FONDS[] = {
        {RGB(15, 108, 189), true}, {RGB(240, 64, 64), true}, {RGB(224, 128, 0), true}, {RGB(208, 208, 208), false}};
    for (const auto& [clFond, bBlanc] : FONDS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, {10, 10, 110, 50}, u"-");
        cl.bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
        cl.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(BLANC)));
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.nCompte({10, 10, 110, 50}, BLANC) >= 16 * 16, bBlanc) << std::hex << clFond;
    }
}

TEST(DessinVivant, AHintCanBeReadOnDarkGroundsAndIsPalerThanAValue)
{
    const auto nPlusClair = [](int nTexte) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, {10, 10, 290, 40});
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(int{RGB(93, 42, 12)}));
        CMaquette::Texte(cl, nTexte, u"MMMM");
        int n = 0;
        for (const COLORREF c : CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({76, 14, 250, 36}))
            n = std::max(n, int{GetGValue(c)});
        return n;
    };
    EXPECT_GT(nPlusClair(PROP_TEXTECONSEIL), 150);
    EXPECT_GT(nPlusClair(PROP_VALEUR), nPlusClair(PROP_TEXTECONSEIL) + 50);
}

TEST(DessinVivant, ACaptionInPlaceOfTheHintIsReadInAnEmptyField)
{
    for (const int nType : {TYPE_SAISIE, TYPE_COMBO}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 40}, u"MMMM");
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_LIBELLEENCONSEIL, 0, CAny(1));
        const auto nCouleurs = [&] {
            return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs({76, 14, 250, 36});
        };
        const std::size_t nVide = nCouleurs();
        EXPECT_GT(nVide, 1u) << nType;
        cl.bEcritPropriete(PROP_VALEUR, CAny(u"29/06/2018"));
        EXPECT_EQ(nCouleurs(), nVide) << "nor does the sample of a design cover it";
        if (nType != TYPE_COMBO) continue;
        CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        cl.bEcritPropriete(PROP_VALEUR, CAny(1));
        EXPECT_EQ(nCouleurs(), nVide) << "nor the first row";
        CMaquette::Texte(cl, PROP_LIENOB, u"Client.Ville");
        EXPECT_EQ(nCouleurs(), 1u) << "the row that its record chooses does";
    }
}

TEST(DessinVivant, PicturesKeepToTheirPlace)
{
    constexpr RECT PHOTO{10, 10, 110, 110}, COIN{10, 10, 20, 20}, CURSEUR{60, 150, 260, 200}, AVANT{0, 150, 60, 200};
    const std::u16string sFichier = sImageRouge("rouge.png", {40, 40});
    {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 400, 300}).pGetApparence());
        for (const int nPartie : {PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE})
            for (const stPLACESTYLE& st : {stPLACESTYLE{nPartie, ATTRIBUT_COULEURFOND}, stPlaceFondDuStyle(nPartie)})
                clLooks->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(0xF0F0F0));
        clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_IMAGECADRE, 0, CAny(sFichier.c_str()));
        EXPECT_GT(nCompteRouges(clMaquette, {60, 60, 380, 280}), 10000) << "behind rows that a style coloured";
    }
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_IMAGE, PHOTO);
    cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(sFichier.c_str()));
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, 0, CAny(TYPECADRE_ROND));
    clMaquette.clAjoute(TYPE_POTAR, CURSEUR).bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    EXPECT_EQ(nCompteRouges(clMaquette, COIN), 0);
    EXPECT_GT(nCompteRouges(clMaquette, PHOTO), 7000);
    EXPECT_EQ(nCompteRouges(clMaquette, AVANT), 0);
    EXPECT_GT(nCompteRouges(clMaquette, CURSEUR), 1000);
    constexpr RECT LISTE{300, 110, 500, 200};
    IObjetVivant& clListe = clMaquette.clAjoute(TYPE_LISTEIMAGE, LISTE);
    clListe.Vide(eListeVivante::ITEMS);
    CMaquette::clAjouteDans(clListe, eListeVivante::ITEMS, u"Chaise");
    EXPECT_EQ(nCompteRouges(clMaquette, LISTE), 0);
    clListe.FixeReglage(PROP_ATTIMAGEDEFAUT, sFichier.c_str());
    EXPECT_GT(nCompteRouges(clMaquette, LISTE), 500) << "for rows without a picture";
    constexpr RECT TABLE{10, 210, 210, 310};
    clMaquette.clAjoute(TYPE_TABLE, TABLE).bEcritPropriete(PROP_IMAGEFOND, CAny(sFichier.c_str()));
    EXPECT_GT(nCompteRouges(clMaquette, TABLE), 200 * 100 / 2) << "behind the rows";
    constexpr RECT TITRES{300, 210, 500, 310};
    IObjetVivant& clTitres = clMaquette.clAjoute(TYPE_TABLE, TITRES);
    clColonne(clTitres, u"Nom", 200, TYPE_SAISIE, u"");
    EXPECT_EQ(nCompteRouges(clMaquette, TITRES), 0);
    clAdopte(clTitres.pGetApparence())
        ->EcritAttribut(PARTIE_TITRECOLONNE, ATTRIBUT_IMAGEPICTOTITRE, 0, CAny(sFichier.c_str()));
    EXPECT_GT(nCompteRouges(clMaquette, TITRES), 20) << "in place of the magnifier, also of a column without search";
    constexpr RECT BOUTON{300, 10, 380, 60};
    IObjetVivant& clBouton = clMaquette.clAjoute(TYPE_BOUTON, BOUTON, u"Valider");
    clBouton.bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    clBouton.bEcritPropriete(PROP_COULEURFOND, CAny(0x8C4610)); // a blue that is as dark
    EXPECT_GT(nCompteRouges(clMaquette, BOUTON), 16 * 16 - 1);
    EXPECT_LT(nCompteRouges(clMaquette, BOUTON), 32 * 32) << "its words have their room";
    constexpr RECT CASES{300, 70, 400, 94};
    IObjetVivant& clCases = clMaquette.clAjoute(TYPE_INTERRUPTEUR, CASES);
    clCases.bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    clCases.FixeReglage(PROP_ATTLARGEURIMAGE, 40);
    for (int i = 0; i < 2; ++i) CMaquette::clAjouteDans(clCases, eListeVivante::OPTIONS, u"");
    EXPECT_GT(nCompteRouges(clMaquette, CASES), 0);
    EXPECT_LE(nCompteRouges(clMaquette, CASES), 2 * 12 * 12) << "one below the other";
    constexpr RECT OPTIONS{420, 10, 520, 90};
    IObjetVivant& clSelecteur = clMaquette.clAjoute(TYPE_SELECTEUR, OPTIONS);
    CMaquette::clAjouteDans(clSelecteur, eListeVivante::OPTIONS, u"")
        .bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    clSelecteur.FixeReglage(PROP_ATTLOOKVISTA, 1);
    clSelecteur.FixeReglage(PROP_ATTLARGEURIMAGE, 40);
    const int nEntiere = nCompteRouges(clMaquette, OPTIONS);
    clSelecteur.FixeReglage(PROP_ATTIMAGEETAT, 5);
    EXPECT_GT(nEntiere, 0);
    EXPECT_EQ(nCompteRouges(clMaquette, OPTIONS), nEntiere) << "a single picture beside others with states";
    constexpr RECT JAUGE{300, 100, 500, 140};
    IObjetVivant& clJauge = clMaquette.clAjoute(TYPE_JAUGE, JAUGE);
    clJauge.bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    const int nPleins = nCompteRouges(clMaquette, JAUGE);
    stDECOR9IMAGE stSansCentre = DECOR9IMAGE_DEFAUT;
    stSansCentre.tabZones[4] = 0;
    CAny clDecor;
    clDecor.FixeBuffer(&stSansCentre, sizeof stSansCentre);
    clJauge.FixeReglage(PROP_ATTOPTION9IMAGES_IMAGE, clDecor);
    clJauge.FixeReglage(PROP_ATTMODE9IMAGES_IMAGE, CAny(1));
    EXPECT_GT(nPleins, 2 * nCompteRouges(clMaquette, JAUGE)) << "only the sides of what is filled";
    constexpr RECT GRAPHE{300, 150, 500, 250};
    IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, GRAPHE);
    clGraphe.bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    const int nFond = nCompteRouges(clMaquette, GRAPHE);
    clGraphe.FixeReglage(PROP_ATTOPTION9IMAGES, clDecor);
    clGraphe.FixeReglage(PROP_ATTMODE9IMAGES, CAny(1));
    EXPECT_GT(nFond, 2 * nCompteRouges(clMaquette, GRAPHE)) << "the same of its background";
    CMaquette clMere;
    (*clMere).bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    EXPECT_EQ(nCompteRouges(clMere, PHOTO), 100 * 100) << "stretched behind an MDI parent";
    constexpr std::array<int, 10> DANSLECOIN{1};
    CAny clOptions;
    clOptions.FixeBuffer(DANSLECOIN.data(), sizeof DANSLECOIN);
    (*clMere).FixeReglage(PROP_ATTOPTIONIMAGEMDI, clOptions);
    EXPECT_EQ(nCompteRouges(clMere, PHOTO), 30 * 30);
    for (const int nType : {TYPE_LISTE, TYPE_ARBRE, TYPE_TABLE, TYPE_ZONEREPETEE, TYPE_IMAGE}) {
        CMaquette clAutre;
        clAdopte(clAutre.clAjoute(nType, TABLE).pGetApparence())
            ->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_IMAGECADRE, 0, CAny(sFichier.c_str()));
        const int nRouges = nCompteRouges(clAutre, TABLE);
        EXPECT_GT(nRouges, 200 * 100 / 2) << nType << ": behind what the frame holds";
        EXPECT_TRUE(nType == TYPE_IMAGE || nRouges < 200 * 100 - 300) << nType << ": it doesn't cover that";
    }
}

TEST(DessinVivant, ADashedSideOfAFrameLeavesTheOthersEmpty)
{
    constexpr RECT PLACE{10, 10, 210, 110};
    stCADREPERSO stBas;
    for (STTraitCadre& st : stBas.tabTraits) st.dEpaisseur = 0;
    stBas.tabTraits[COTECADRE_BAS] = {.nType = TRAIT_TIRETS, .dEpaisseur = 4, .cl = 255};
    CAny clBas;
    clBas.FixeBuffer(&stBas, sizeof stBas);
    CMaquette clMaquette;
    const auto clLooks = clAdopte(clMaquette.clAjoute(TYPE_LIBELLE, PLACE).pGetApparence());
    clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, 0, CAny(TYPECADRE_PERSO));
    clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_CADREPERSO, 0, clBas);
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 200 * 4 / 3);
    EXPECT_EQ(nCompteRouges(clMaquette, {10, 10, 210, 105}), 0);
}

TEST(DessinVivant, TheBackgroundOfTheFrameIsThatOfTheControl)
{
    constexpr RECT PLACE{10, 10, 300, 200};
    const CAny clRouge(static_cast<int>(RGB(255, 0, 0))), clBlanc(static_cast<int>(RGB(255, 255, 255)));
    for (const int nType : {TYPE_CODEBARRE, TYPE_CARROUSEL, TYPE_JAUGEINFINIE, TYPE_GRAPHE, TYPE_LISTE, TYPE_ARBRE,
                            TYPE_TABLE, TYPE_ZONEREPETEE})
    {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(nType, PLACE).pGetApparence());
        clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, clRouge);
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 290 * 190 / 2) << nType;
        if (nType != TYPE_LISTE && nType != TYPE_TABLE) continue;
        clLooks->EcritAttribut(PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND, 0, clBlanc);
        EXPECT_LT(nCompteRouges(clMaquette, PLACE), 290 * 190 / 4) << "the rows have one of their own";
    }
    CMaquette clCadran;
    IObjetVivant& clJauge = clCadran.clAjoute(TYPE_JAUGE, PLACE);
    clJauge.bEcritPropriete(PROP_TYPEJAUGE, CAny(1));
    clAdopte(clJauge.pGetApparence())->EcritAttribut(PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND, 0, clRouge);
    EXPECT_GT(nCompteRouges(clCadran, PLACE), 100 * 100) << "the dial";
    clJauge.bEcritPropriete(PROP_COULEURFOND, CAny(255));
    EXPECT_GT(nCompteRouges(clCadran, PLACE), 100 * 100);
    EXPECT_EQ(nCompteRouges(clCadran, {PLACE.left, PLACE.top, PLACE.left + 50, PLACE.top + 20}), 0) << "beside it";
    for (const int nType : {TYPE_LISTE, TYPE_ARBRE, TYPE_TABLE, TYPE_ZONEREPETEE}) {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(nType, PLACE).pGetApparence());
        EcritDegradeCadre(*clAdopte(clLooks->pGetCadre(PARTIE_CADREEXTERNE)),
                          {.cl1 = RGB(255, 0, 0), .cl2 = RGB(255, 0, 0), .nGenre = 2});
        clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_AVECDEGRADE, 0, CAny(1));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 290 * 190 / 2) << nType << ": a gradient";
    }
}

TEST(DessinVivant, APlainFrameHasTheColourThatWasChosenForIt)
{
    constexpr RECT PLACE{10, 10, 300, 200};
    for (const int nType : {TYPE_CARROUSEL, TYPE_CARTE, TYPE_CODEBARRE, TYPE_CUBE, TYPE_MULTIMEDIA, TYPE_PLANNING}) {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(nType, PLACE).pGetApparence());
        const int nAvant = nCompteRouges(clMaquette, PLACE);
        clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEUR, 0, CAny(255));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), nAvant + 2 * 200) << nType;
    }
}

TEST(DessinVivant, NumbersAroundADialStayInsideItsControl)
{
    constexpr int CADRAN = 1, NOMBRES_DEHORS = 0x30001;
    CMaquette clMaquette({320, 320});
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_JAUGE, {100, 100, 220, 220});
    cl.bEcritPropriete(PROP_TYPEJAUGE, CAny(CADRAN));
    cl.bEcritPropriete(PROP_BORNEMAX, CAny(100));
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_GRADUATION, ATTRIBUT_STYLEGRADUATION, 0, CAny(NOMBRES_DEHORS));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    for (const RECT& rc : {RECT{60, 60, 260, 100}, {60, 100, 100, 220}, {220, 100, 260, 220}})
        EXPECT_EQ(clPhoto.nCouleurs(rc), 1U) << rc.left;
    EXPECT_GT(clPhoto.nCouleurs({100, 100, 220, 112}), 2U) << "above the dial";
}

TEST(DessinVivant, TheMarkOfARotarySliderHasItsFrame)
{
    constexpr RECT PLACE{10, 10, 200, 200};
    CMaquette clMaquette;
    const auto clLooks = clAdopte(clMaquette.clAjoute(TYPE_POTARROT, PLACE).pGetApparence());
    clLooks->EcritAttribut(PARTIE_CURSEUR, ATTRIBUT_TYPECADRE, 0, CAny(int{TYPECADRE_SIMPLE}));
    clLooks->EcritAttribut(PARTIE_CURSEUR, ATTRIBUT_COULEUR, 0, CAny(255));
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 20);
}

TEST(DessinVivant, ThePercentageOfAGaugeIsOneChoice)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_JAUGE, {10, 10, 300, 40});
    const auto clLooks = clAdopte(cl.pGetApparence());
    for (const int n : {1, 0, 1}) {
        cl.FixeReglage(PROP_ATTJAUGEPOURCENTAGE, CAny(n));
        EXPECT_EQ(nLitStyle(*clLooks, {PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE}), n);
    }
    clLooks->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE, 0, CAny(0));
    EXPECT_EQ(cl.nReglage(PROP_ATTJAUGEPOURCENTAGE), 0);

    constexpr RECT TABLE{10, 50, 300, 200};
    IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, TABLE);
    clAdopte(clTable.pGetApparence())
        ->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(RGB(255, 0, 0))));
    IObjetVivant& clAvance = clColonne(clTable, u"", 100, TYPE_JAUGE, u"");
    CMaquette::clAjouteDans(clAvance, eListeVivante::ITEMS, u"0");
    EXPECT_EQ(nCompteRouges(clMaquette, TABLE), 0);
    clAvance.pGet(eListeVivante::CONTENU, 0)->FixeReglage(PROP_ATTJAUGEPOURCENTAGE, CAny(1));
    EXPECT_GT(nCompteRouges(clMaquette, TABLE), 5) << "in a column";
    clTable.FixeReglage(PROP_ATTHAUTEURLIGNESANSMARGE, CAny(100));
    EXPECT_LT(CPhoto(*clMaquette, 100).nCompte(TABLE, RGB(226, 229, 233)), 100 * 30) << "as high as its text";
}

TEST(DessinVivant, ABarInAColumnGrowsFromZeroToBothSides)
{
    constexpr RECT TABLE{10, 10, 300, 200};
    for (const auto& [pszValeur, bNegative] : {std::pair{u"-7", true}, {u"5", false}}) {
        CMaquette clMaquette;
        IObjetVivant& clColonneJauge = clColonne(clMaquette.clAjoute(TYPE_TABLE, TABLE), u"", 100, TYPE_JAUGE, u"");
        CMaquette::clAjouteDans(clColonneJauge, eListeVivante::ITEMS, pszValeur);
        IObjetVivant& clBarre = *clColonneJauge.pGet(eListeVivante::CONTENU, 0);
        clBarre.FixeReglage(PROP_BORNEMIN, CAny(-20));
        clBarre.FixeReglage(PROP_BORNEMAX, CAny(40));
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte(TABLE, RGB(214, 84, 72)) > 0, bNegative);
    }
}

TEST(DessinVivant, MarksAndBarsInAColumnHaveTheirPicturesAndAreGreyedWithTheirTable)
{
    constexpr RECT TABLE{10, 10, 300, 200};
    constexpr std::pair<int, int> IMAGES[] = {
        {TYPE_NOTATION, PROP_IMAGE}, {TYPE_JAUGE, PROP_IMAGE}, {TYPE_JAUGE, PROP_IMAGEFOND}};
    for (const auto& [nType, nImage] : IMAGES) {
        CMaquette clMaquette;
        IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, TABLE);
        IObjetVivant& cl = clColonne(clTable, u"", 100, nType, u"");
        CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"2");
        IObjetVivant& clContenu = *cl.pGet(eListeVivante::CONTENU, 0);
        clContenu.bEcritPropriete(PROP_BORNEMAX, CAny(5));
        const auto nGris = [&] { return CPhoto(*clMaquette, 100).nCompte(TABLE, RGB(170, 170, 170)); };
        const int nAvant = nGris();
        clTable.bEcritPropriete(PROP_ETATINITIAL, CAny(4));
        EXPECT_GT(nGris(), nAvant + 20) << nType;
        clTable.bEcritPropriete(PROP_ETATINITIAL, CAny(0));
        EXPECT_EQ(nCompteRouges(clMaquette, TABLE), 0) << nType;
        clContenu.bEcritPropriete(nImage, CAny(sImageRouge("rouge.png", {10, 10}).c_str()));
        EXPECT_GE(nCompteRouges(clMaquette, TABLE), 2 * 10 * 10) << nType;
    }
}

TEST(DessinVivant, WhatAGaugeLeavesEmptyInAColumnIsDarkInADarkOneAndGoesWithTheStyle)
{
    constexpr RECT TABLE{10, 10, 300, 200};
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, TABLE);
    IObjetVivant& clColonneJauge = clColonne(clTable, u"", 100, TYPE_JAUGE, u"");
    for (int i = 0; i < 3; ++i) CMaquette::clAjouteDans(clColonneJauge, eListeVivante::ITEMS, u"0");
    const auto nPales = [&](COLORREF clFond) {
        clColonneJauge.pGet(eListeVivante::CONTENU, 0)
            ->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
        return CPhoto(*clMaquette, 100).nCompte(TABLE, RGB(226, 229, 233));
    };
    const int nClairs = nPales(RGB(255, 255, 255));
    EXPECT_LT(nPales(RGB(30, 32, 40)), nClairs / 2) << "but for the selected row";
    clAdopte(clTable.pGetApparence())
        ->EcritAttribut(PARTIE_AVANCEMENT, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(RGB(180, 83, 9))));
    nPales(RGB(255, 255, 255));
    EXPECT_GT(CPhoto(*clMaquette, 100).nCompte(TABLE, RGB(240, 221, 206)), nClairs / 2);
}

TEST(DessinVivant, InAChosenRowOfTheirColourBarsAreLighterThanWhatTheyLeaveEmpty)
{
    CMaquette clMaquette({300, 300});
    IObjetVivant &clTable = clMaquette.clAjoute(TYPE_TABLE, {0, 120, 280, 280}),
                 &clZone = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 280, 100}),
                 &clJauge = clMaquette.clAjoute(TYPE_JAUGE, {10, 10, 110, 30}, u"", &clZone);
    CMaquette::clAjouteDans(clColonne(clTable, u"", 100, TYPE_JAUGE, u""), eListeVivante::ITEMS, u"50")
        .FixeReglage(REGLAGE_ITEMCHOISI, 1);
    CMaquette::clAjouteDans(clZone, eListeVivante::ITEMS, u"").FixeReglage(REGLAGE_ITEMCHOISI, 1);
    clJauge.bEcritPropriete(PROP_VALEUR, CAny(u"50"));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    for (const LONG y : {LONG{20}, 120 + ptMilieu(rcZone(clTable, ZONE_LIGNE, 0)).y})
        EXPECT_GT(nGris(clPhoto.clEn(30, y)), nGris(clPhoto.clEn(90, y)) + ECART_LISIBLE) << y;
}

TEST(DessinVivant, SignsCanBeToldFromTheirChosenRow)
{
    constexpr RECT SIGNE{10, 10, 30, 30};
    constexpr COLORREF BANDE = RGB(190, 30, 60);
    CMaquette clMaquette;
    IObjetVivant &cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 280, 100}),
                 &clImage = clMaquette.clAjoute(TYPE_IMAGE, SIGNE, u"", &cl);
    clImage.bEcritPropriete(PROP_IMAGE, CAny(sImageRouge("rouge.png", {20, 20}).c_str()));
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"").FixeReglage(REGLAGE_ITEMCHOISI, 1);
    clAdopte(cl.pGetApparence())
        ->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(BANDE)));
    EXPECT_GE(dContraste(CPhoto(*clMaquette, 100).clEn(20, 20), BANDE), BIEN_LUE);
}

TEST(DessinVivant, APercentageInInvertedColoursLeavesTheBarAsItIs)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_JAUGE, {0, 0, 200, 40});
    cl.bEcritPropriete(PROP_VALEUR, CAny(60));
    cl.FixeReglage(PROP_ATTSYMETRIQUE, CAny(1));
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_COULEURJAUGE, 0, CAny(static_cast<int>(RGB(255, 0, 0))));
    for (const int n : {ATTRIBUT_AVECPOURCENTAGE, ATTRIBUT_POURCENTAGEINVERSE})
        clLooks->EcritAttribut(PARTIE_JAUGE, n, 0, CAny(1));
    EXPECT_EQ(nCompteRouges(clMaquette, {0, 0, 36, 40}), 0);
    for (const LONG x : {44, 104}) EXPECT_GT(nCompteRouges(clMaquette, {x, 0, x + 50, 40}), 10 * 30);
    EXPECT_EQ(nCompteRouges(clMaquette, {164, 0, 200, 40}), 0) << "it grows to both sides";
}

TEST(DessinVivant, APercentageCanBeReadOnTheBarAndBesideIt)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_JAUGE, {0, 0, 200, 40});
    cl.bEcritPropriete(PROP_VALEUR, CAny(50));
    const auto clLooks = clAdopte(cl.pGetApparence());
    for (const int n : {ATTRIBUT_COULEURJAUGE, ATTRIBUT_COULEURTEXTE})
        clLooks->EcritAttribut(PARTIE_JAUGE, n, 0, CAny(static_cast<int>(RGB(255, 0, 0))));
    constexpr RECT BARRE{0, 0, 98, 40}, VIDE{102, 0, 200, 40};
    const int nSansTexte = nCompteRouges(clMaquette, BARRE);
    EXPECT_EQ(nCompteRouges(clMaquette, VIDE), 0);
    clLooks->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE, 0, CAny(1));
    EXPECT_LT(nCompteRouges(clMaquette, BARRE), nSansTexte);
    EXPECT_GT(nCompteRouges(clMaquette, VIDE), 0);
}

TEST(DessinVivant, APercentageLiesBelowTheNumbersOfItsDial)
{
    constexpr int CIRCULAIRE = 1;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_JAUGE, {0, 0, 100, 100});
    cl.bEcritPropriete(PROP_TYPEJAUGE, CAny(CIRCULAIRE));
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE, 0, CAny(1));
    clLooks->EcritAttribut(PARTIE_JAUGE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(RGB(255, 0, 0))));
    EXPECT_EQ(nCompteRouges(clMaquette, {0, 0, 100, 76}), 0);
    EXPECT_GT(nCompteRouges(clMaquette, {0, 76, 100, 98}), 0);
}

TEST(DessinVivant, ColumnsThatCanBeSortedShowItOnDarkTitlesToo)
{
    constexpr RECT TITRE{100, 2, 300, 20};
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 300, 100});
    clAdopte(clTable.pGetApparence())
        ->EcritAttribut(PARTIE_TITRECOLONNE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(RGB(128, 0, 0))));
    IObjetVivant& cl = clColonne(clTable, u"", 300, TYPE_SAISIE, u"");
    const auto nClairs = [&] {
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        int n = 0;
        for (LONG x = TITRE.left; x < TITRE.right; ++x)
            for (LONG y = TITRE.top; y < TITRE.bottom; ++y) n += GetGValue(clPhoto.clEn(x, y)) > 80;
        return n;
    };
    const int nSans = nClairs();
    cl.bEcritPropriete(PROP_TRIABLE, CAny(1));
    EXPECT_GT(nClairs(), nSans);
}

TEST(DessinVivant, ColumnTitlesHaveTheFrameAndTheMarginsThatWereChosen)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 300, 100});
    clColonne(clTable, u"M", 100, TYPE_SAISIE, u"");
    clColonne(clTable, u"", 100, TYPE_SAISIE, u"");
    const auto clApparence = clAdopte(clTable.pGetApparence());
    const auto clCadre = clAdopte(clApparence->pGetCadre(PARTIE_TITRECOLONNE));
    clCadre->FixeTypeCadre(TYPECADRE_LIGNES);
    clApparence->EcritAttribut(PARTIE_TITRECOLONNE, ATTRIBUT_COULEUR, 0, CAny(static_cast<int>(ROUGE)));
    const RECT rc = rcZone(clTable, ZONE_BANDEAU);
    const auto nRouges = [&] {
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({rc.left, rc.top, rc.right, rc.bottom}, ROUGE);
    };
    EXPECT_GE(nRouges(), rc.nLargeur() - 2) << "no other line lies on it";

    const RECT rcGauche{rc.left, rc.top + 1, rc.left + 30, rc.bottom - 1};
    EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs(rcGauche), 1);
    clAdopte(clApparence->pGetLibelle(PARTIE_TITRECOLONNE))->FixeMarges({30, 0, 0, 0});
    EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs(rcGauche), 1);
}

TEST(DessinVivant, AColumnTitleHasTheLinesThatThereIsRoomFor)
{
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 300, 100});
    clTable.FixeReglage(PROP_ATTTITRECOLMULTI, 1);
    clColonne(clTable, u"MMMM MMMM MMMM MMMM MMMM MMMM", 100, TYPE_SAISIE, u"");
    const auto clApparence = clAdopte(clTable.pGetApparence());
    for (const int nLignes : {1, 2}) {
        clApparence->EcritAttribut(PARTIE_TITRECOLONNE, ATTRIBUT_HAUTEUR, 0, CAny(20 * nLignes));
        const RECT rc = rcZone(clTable, ZONE_TITRECOLONNE, 0);
        const LONG y = (rc.top + rc.bottom) / 2;
        const int nCouleurs =
            CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs({rc.left, y - 1, rc.left + 15, y + 1});
        EXPECT_EQ(nCouleurs > 1, nLignes == 1) << "two of them have a gap between them";
    }
}

TEST(DessinVivant, WhatStandsInAGreyedControlIsGreyed)
{
    constexpr RECT PLACE{10, 10, 300, 200};
    constexpr int GRISE = 4;
    CMaquette clMaquette;
    IObjetVivant& clDehors = clMaquette.clAjoute(TYPE_SUPERCHAMP, PLACE);
    IObjetVivant& clDedans = clMaquette.clAjoute(TYPE_SUPERCHAMP, PLACE, u"", &clDehors);
    clMaquette.clAjoute(TYPE_LIBELLE, {10, 10, 200, 40}, u"Nom du client", &clDedans)
        .bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(RGB(255, 0, 0))));
    clMaquette.clAjoute(TYPE_LIBELLE, {10, 50, 200, 80}, u"{\\rtf1{\\colortbl;\\red255;}{\\cf1 Adresse}}", &clDedans)
        .bEcritPropriete(PROP_RICHEDIT, CAny(1));
    for (const RECT& rc : {RECT{10, 10, 210, 50}, {10, 60, 210, 100}})
        EXPECT_GT(nCompteRouges(clMaquette, rc), 20) << rc.top;
    clDehors.bEcritPropriete(PROP_ETATINITIAL, CAny(GRISE));
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
}

TEST(DessinVivant, ColouredPartsOfGreyedControlsArePale)
{
    constexpr RECT PLACE{10, 10, 200, 100};
    constexpr int GRISE = 4;
    constexpr std::pair<int, int> CAS[] = {{TYPE_COMBO, PARTIE_BOUTON},
                                           {TYPE_INTERRUPTEUR, PARTIE_CADRECOCHE},
                                           {TYPE_POTARROT, PARTIE_SUPPORT},
                                           {TYPE_IMAGE, PARTIE_CADREEXTERNE}};
    for (const auto& [nType, nPartie] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        if (nType == TYPE_INTERRUPTEUR) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"Oui");
        clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(255));
        EXPECT_GT(CPhoto(*clMaquette, 100).nCompte(PLACE, 255), 20) << nType;
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(GRISE));
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte(PLACE, 255), 0) << nType;
    }
}

TEST(DessinVivant, GreyedTitlesAndChosenRowsStayDarkInADarkControl)
{
    constexpr int GRISE = 4, SOMBRE = RGB(30, 60, 89), CLAIR = 120;
    for (const auto& [nType, nZone] : {std::pair{TYPE_TABLE, ZONE_TITRECOLONNE}, {TYPE_LISTE, ZONE_ITEM}}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 210, 110});
        if (nType == TYPE_TABLE)
            clColonne(cl, u"", 100, TYPE_SAISIE, u"");
        else
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"").FixeReglage(REGLAGE_ITEMCHOISI, 1);
        for (const int nPartie : {PARTIE_CADREINTERNE, PARTIE_TITRECOLONNE})
            clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(SOMBRE));
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(GRISE));
        const RECT rc = rcZone(cl, nZone, 0);
        const COLORREF clVu =
            CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(10 + rc.left + 20, 10 + (rc.top + rc.bottom) / 2);
        EXPECT_LT(nGris(clVu), CLAIR) << nType;
    }
}

TEST(DessinVivant, AHiddenBandIsSeenWhereSeveralRowsCanBeChosen)
{
    constexpr int SIMPLE = 3, MULTIPLE = 4;
    static constexpr struct
    {
        int nType, nReglage, nValeur;
        bool bVu;
    } CAS[] = {{TYPE_LISTE, PROP_ATTMULTISELECTION, 0, false},
               {TYPE_LISTE, PROP_ATTMULTISELECTION, 1, true},
               {TYPE_TABLE, PROP_ATTMODESAISIE, SIMPLE, false},
               {TYPE_TABLE, PROP_ATTMODESAISIE, MULTIPLE, true}};
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(st.nType, {10, 10, 210, 110});
        IObjetVivant& clLignes = st.nType == TYPE_TABLE ? clColonne(cl, u"", 100, TYPE_SAISIE, u"") : cl;
        CMaquette::clAjouteDans(clLignes, eListeVivante::ITEMS, u"").FixeReglage(REGLAGE_ITEMCHOISI, 1);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(255));
        cl.FixeReglage(PROP_ATTSANSBANDEAUSELECTION, 1);
        cl.FixeReglage(st.nReglage, st.nValeur);
        EXPECT_EQ(nCompteRouges(clMaquette, {10, 10, 210, 110}) > 0, st.bVu) << st.nType << " " << st.nValeur;
    }
}

TEST(DessinVivant, LikenessesLookGreyedTooOnTheGroundThatTheyHave)
{
    constexpr RECT PLACE{10, 10, 200, 100};
    constexpr int GRISE = 4;
    for (const int nType : {TYPE_FORME, TYPE_CODEBARRE, TYPE_CARTE, TYPE_MULTIMEDIA, TYPE_LECTEURPDF}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        const auto tabActif = CPhoto(*clMaquette, 100).tabEn(PLACE);
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(GRISE));
        const CPhoto clPhoto(*clMaquette, 100);
        EXPECT_NE(clPhoto.tabEn(PLACE), tabActif) << nType;
        const bool bFondBlanc = nType == TYPE_CODEBARRE || nType == TYPE_MULTIMEDIA;
        EXPECT_TRUE(!bFondBlanc || clPhoto.clEn(13, 96) == RGB(255, 255, 255)) << nType;
    }
}

TEST(DessinVivant, TheIndentOfATreeMovesSignsAndBoxesTooAndNothingIsTickedButInItsSample)
{
    constexpr RECT PLACE{10, 10, 210, 110};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ARBRE, PLACE);
    CMaquette::clAjouteDans(CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"A"), eListeVivante::ITEMS, u"B");
    cl.FixeReglage(PROP_ATTAVECCOCHE, 1);
    const auto xSigne = [&] {
        RECT rc{};
        EXPECT_TRUE(cl.bGetRectZone(ZONE_BOUTON, 0, rc));
        return rc.left;
    };
    const LONG xAvant = xSigne();
    cl.bEcritPropriete(PROP_RETRAITGAUCHE, CAny(20));
    EXPECT_EQ(xSigne(), xAvant + 20);
    const auto tabEdition = CPhoto(*clMaquette, 100).tabEn(PLACE);
    cl.FixeReglage(REGLAGE_ENCOURS, 1);
    EXPECT_EQ(CPhoto(*clMaquette, 100).tabEn(PLACE), tabEdition);
}

TEST(DessinVivant, PicturesOfBranchesStandBehindTheSignThatUnfoldsThem)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEHIERARCHIQUE, {10, 10, 290, 210});
    IObjetVivant& clN = clColonne(cl, u"N", 250, TYPE_SAISIE, u"");
    for (int i = 0; i < 2; ++i) CMaquette::clAjouteDans(clN, eListeVivante::ITEMS, u"");
    cl.FixeReglage(REGLAGE_NIVEAUXLIGNES, u"01");
    cl.FixeReglage(REGLAGE_ENCOURS, 1);
    RECT rc;
    ASSERT_TRUE(cl.bGetRectZone(ZONE_BOUTON, 0, rc));
    OffsetRect(&rc, 10, 10);
    const auto tabPixels = [&](LONG nDecalage) {
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        std::vector<COLORREF> tab;
        for (LONG y = rc.top; y < rc.bottom; ++y)
            for (LONG x = rc.left; x < rc.right; ++x) tab.push_back(clPhoto.clEn(x + nDecalage, y));
        return tab;
    };
    const auto tabSigne = tabPixels(0), tabDerriere = tabPixels(rc.nLargeur());
    for (const int nAttribut : {ATTRIBUT_IMAGEDEROULEE, ATTRIBUT_IMAGEENROULEE})
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_DIVERS, nAttribut, 0,
                            CAny(sLarge(sFichierProjet("/data/catalogue/home.png")).c_str()));
    EXPECT_EQ(tabPixels(0), tabSigne);
    EXPECT_NE(tabPixels(rc.nLargeur()), tabDerriere);
}

TEST(DessinVivant, BarCodesTurnWithTheirDigitsBesideWhichTheLongerBarsReachDown)
{
    constexpr RECT PLACE{10, 10, 210, 210};
    constexpr int BANDE = 14, BORD = 8;
    const auto nSombres = [&](int nOptions, int nCote) { // along one edge: bottom, left, top, right
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CODEBARRE, PLACE);
        cl.bEcritPropriete(PROP_VALEURINITIALE, clTexte(u"3760123456789"));
        cl.FixeReglage(PROP_ATTOPTIONCODEBARRE, nOptions);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        int n = 0;
        for (int i = 0; i < BANDE; ++i)
            for (LONG j = PLACE.left + BORD; j < PLACE.right - BORD; ++j) {
                const LONG nPres = PLACE.left + BORD + i, nLoin = PLACE.right - BORD - i;
                const POINT tab[] = {{j, nLoin}, {nPres, j}, {j, nPres}, {nLoin, j}};
                n += GetRValue(clPhoto.clEn(tab[nCote].x, tab[nCote].y)) < 128;
            }
        return n;
    };
    for (int i = 0; i < 4; ++i) {
        const int nTour = (i & 1 ? CODEBARRE_QUART : 0) | (i & 2 ? CODEBARRE_DEMI : 0) | CODEBARRE_VALEUR;
        const int nChiffres = nSombres(nTour, i);
        EXPECT_LT(nChiffres, nSombres(nTour, (i + 2) % 4) / 2) << i;
        EXPECT_GT(nChiffres, 50) << i;
        EXPECT_GT(nSombres(nTour | CODEBARRE_GARDES, i), nChiffres + 50) << i;
    }
}

TEST(DessinVivant, TheFirstDigitOfABookStandsBeforeTheBars)
{
    constexpr int EAN13 = 3;
    const auto xPremiere = [](int nOptions) { // bar, above the digits
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CODEBARRE, {10, 10, 290, 100});
        cl.bEcritPropriete(PROP_VALEURINITIALE, clTexte(u"9782070408504"));
        cl.FixeReglage(PROP_ATTTYPECODEBARRE, EAN13);
        cl.FixeReglage(PROP_ATTOPTIONCODEBARRE, nOptions);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        LONG x = 13;
        while (x < 290 && GetRValue(clPhoto.clEn(x, 40)) > 128) ++x;
        return x;
    };
    EXPECT_GE(xPremiere(CODEBARRE_VALEUR | CODEBARRE_GARDES), xPremiere(CODEBARRE_VALEUR) + 8);
    EXPECT_EQ(xPremiere(CODEBARRE_GARDES), xPremiere(CODEBARRE_VALEUR));
}

TEST(DessinVivant, EachKindOfSquareCodeIsKnownByItsMarks)
{
    constexpr RECT PLACE{10, 10, 200, 150};
    std::set<std::vector<bool>> tabImages;
    constexpr int GENRES[] = {21, 22, 23, 24, 25};
    for (const int nGenre : GENRES) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CODEBARRE, PLACE);
        cl.bEcritPropriete(PROP_VALEURINITIALE, clTexte(u"12345"));
        cl.FixeReglage(PROP_ATTTYPECODEBARRE, nGenre);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        std::vector<bool> tab;
        for (LONG y = PLACE.top; y < PLACE.bottom; ++y)
            for (LONG x = PLACE.left; x < PLACE.right; ++x) tab.push_back(GetRValue(clPhoto.clEn(x, y)) < 128);
        tabImages.insert(tab);
    }
    EXPECT_EQ(tabImages.size(), std::size(GENRES));
}

TEST(DessinVivant, TheSwitchOfPhonesHasTheColoursOfItsBox)
{
    constexpr std::tuple<int, int, bool> CAS[] = {{PARTIE_COCHE, ATTRIBUT_COULEUR, true},
                                                  {PARTIE_CADRECOCHE, ATTRIBUT_COULEUR, false},
                                                  {PARTIE_CADRECOCHE, ATTRIBUT_COULEURFOND, true}};
    for (const auto& [nPartie, nAttribut, bCoche] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_INTERRUPTEUR, {0, 0, 100, 60});
        CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"").bEcritPropriete(PROP_VALEUR, CAny(int{bCoche}));
        cl.bEcritPropriete(PROP_ATTCHAMPNATIF, CAny(1));
        EXPECT_EQ(nCompteRouges(clMaquette, {0, 0, 100, 60}), 0);
        clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, nAttribut, 0, CAny(static_cast<int>(RGB(255, 0, 0))));
        EXPECT_GT(nCompteRouges(clMaquette, {0, 0, 100, 60}), 50) << nPartie << " " << nAttribut;
    }
}

// What comes to the same is written alike: times have 60 minutes, and a date that was added to another is none.
TEST(DessinVivant, ResultsBelowAColumnAreOfItsKind)
{
    constexpr int NOMBRE = 1, DATE = 2, HEURE = 3, SOMME = 1, MOYENNE = 2, MINIMUM = 8;
    const struct
    {
        int nType;
        const char16_t *pszFormat, *pszMasque;
        int nCalcul;
        std::vector<const char16_t*> tabA, tabB;
        const char16_t* pszMasqueB = pszMasque;
    } CAS[] = {{HEURE, u"HHMM", u"HH:MM", SOMME, {u"0730", u"0840"}, {u"0810", u"0800"}},
               {HEURE, u"HHMM", u"HH:MM", MINIMUM, {u"0730", u"0840"}, {u"0900", u"0730"}},
               {DATE, u"AAAAMMJJ", u"JJ/MM/AAAA", SOMME, {u"20250102", u"20250103"}, {u"20260102", u"20260109"}},
               {NOMBRE, u"", u"9 999 €", MOYENNE, {u"1000", u"1001"}, {u"1000", u"1001"}, u"9 999,99 €"},
               {NOMBRE, u"", u"9 999 €", MOYENNE, {u"10.2", u"11.2"}, {u"11", u"11"}}}; // shown in whole euros
    for (const auto& st : CAS) {
        const auto tabPixels = [&](const std::vector<const char16_t*>& tabValeurs, const char16_t* pszMasque) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 100});
            IObjetVivant& clN = clColonne(cl, u"N", 250, TYPE_SAISIE, u"");
            IObjetVivant& clContenu = *clN.pGet(eListeVivante::CONTENU, 0);
            clContenu.bEcritPropriete(PROP_TYPESAISIE, CAny(st.nType));
            clContenu.bEcritPropriete(PROP_FORMATMEMORISE, CAny(st.pszFormat));
            clContenu.bEcritPropriete(PROP_MASQUESAISIE, CAny(u"9 999,99 €"));
            clN.bEcritPropriete(PROP_MASQUEAFFICHAGE, CAny(pszMasque));
            clN.FixeReglage(PROP_ATTTYPECALCUL, st.nCalcul);
            cl.FixeReglage(PROP_ATTMODEAFFCALCUL, 2);
            for (const char16_t* psz : tabValeurs) CMaquette::clAjouteDans(clN, eListeVivante::ITEMS, psz);
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            return clPhoto.tabEn({12, 82, 280, 96});
        };
        EXPECT_EQ(tabPixels(st.tabA, st.pszMasque), tabPixels(st.tabB, st.pszMasqueB)) << st.nType << " " << st.nCalcul;
    }
}

TEST(DessinVivant, ResultsAreAlignedAsTheNumbersAbove)
{
    for (const auto& [nCadrage, xEncre] : {std::pair{0, 12}, {1, 110}, {2, 210}}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 100});
        IObjetVivant& clN = clColonne(cl, u"N", 250, TYPE_SAISIE, u"");
        clN.pGet(eListeVivante::CONTENU, 0)->bEcritPropriete(PROP_CADRAGEH, CAny(nCadrage));
        clN.FixeReglage(PROP_ATTTYPECALCUL, 1);
        cl.FixeReglage(PROP_ATTMODEAFFCALCUL, 2);
        CMaquette::clAjouteDans(clN, eListeVivante::ITEMS, u"12");
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        for (const int x : {12, 110, 210}) {
            const auto tab = clPhoto.tabEn({x, 84, x + 45, 96});
            EXPECT_EQ(std::ranges::count(tab, tab[0]) != std::ssize(tab), x == xEncre) << nCadrage << " " << x;
        }
    }
}

// Whatever the height of the rows and the width of the first column.
TEST(DessinVivant, ResultsTakeTheHeightOfATextAndTheirCaptionsAllFreeCells)
{
    const auto tabPixels = [](int nPremiere, int nMode, const RECT& rc) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 190});
        clColonne(cl, u"", nPremiere, TYPE_SAISIE, u"");
        clColonne(cl, u"", 150 - nPremiere, TYPE_SAISIE, u"");
        clColonne(cl, u"N", 100, TYPE_SAISIE, u"").FixeReglage(PROP_ATTTYPECALCUL, 1);
        cl.FixeReglage(PROP_ATTHAUTEURLIGNESANSMARGE, 80);
        cl.FixeReglage(PROP_ATTLIBCALCULSOMME, u"Somme");
        cl.FixeReglage(PROP_ATTMODEAFFCALCUL, nMode);
        const CPhoto clPhoto(*clMaquette, 190, DESSINEVIVANT_SANSCADRE);
        return clPhoto.tabEn(rc);
    };
    constexpr RECT TOTAL{12, 170, 280, 188}, AU_DESSUS{12, 120, 280, 150};
    EXPECT_EQ(tabPixels(20, 2, TOTAL), tabPixels(130, 2, TOTAL));
    EXPECT_EQ(tabPixels(20, 2, AU_DESSUS), tabPixels(20, 0, AU_DESSUS));
}

TEST(DessinVivant, AColumnCountsTheRecordsOfItsLevel)
{
    constexpr int COMPTEUR = 4;
    const auto tabPixels = [](const char16_t* pszNiveaux, const std::vector<const char16_t*>& tabValeurs) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEHIERARCHIQUE, {10, 10, 290, 190});
        IObjetVivant& clN = clColonne(cl, u"N", 250, TYPE_SAISIE, u"");
        clN.FixeReglage(PROP_ATTTYPECALCUL, COMPTEUR);
        cl.FixeReglage(PROP_ATTMODEAFFCALCUL, 2);
        cl.FixeReglage(REGLAGE_NIVEAUXLIGNES, pszNiveaux);
        for (const char16_t* psz : tabValeurs) CMaquette::clAjouteDans(clN, eListeVivante::ITEMS, psz);
        const CPhoto clPhoto(*clMaquette, 190, DESSINEVIVANT_SANSCADRE);
        return clPhoto.tabEn({12, 172, 280, 188});
    };
    EXPECT_EQ(tabPixels(u"011", {u"", u"5", u"6"}), tabPixels(u"00", {u"5", u"6"}));
    EXPECT_EQ(tabPixels(u"01", {u"5", u"6"}), tabPixels(u"00", {u"5", u""})) << "a record without a value is one";
    EXPECT_NE(tabPixels(u"00", {u"5", u"6"}), tabPixels(u"0", {u"5"}));
}

TEST(DessinVivant, ResultsFollowTheLastRecordOrStandBelowTheTable)
{
    const auto tabPixels = [](int nMode, bool bEnCours) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 190});
        IObjetVivant& clN = clColonne(cl, u"N", 250, TYPE_SAISIE, u"");
        clN.FixeReglage(PROP_ATTTYPECALCUL, 1);
        for (const char16_t* psz : {u"1", u"2"}) CMaquette::clAjouteDans(clN, eListeVivante::ITEMS, psz);
        cl.FixeReglage(PROP_ATTMODEAFFCALCUL, nMode);
        cl.FixeReglage(REGLAGE_ENCOURS, bEnCours);
        RECT rcLigne;
        EXPECT_TRUE(cl.bGetRectZone(ZONE_LIGNE, 0, rcLigne));
        const LONG nHaut = rcLigne.nHauteur(),
                   yFin = 10 + (nMode == 1 ? rcLigne.bottom + 2 * nHaut : cl.GetRectClient().bottom);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        return clPhoto.tabEn({12, yFin - nHaut + 3, 250, yFin - 3});
    };
    EXPECT_EQ(tabPixels(1, false), tabPixels(2, false));
    EXPECT_EQ(tabPixels(1, true), tabPixels(2, true));
}

TEST(DessinVivant, ResultsLieOverTheBreaksBelowThem)
{
    const auto tabPixels = [](const char16_t* pszGroupes) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 100});
        IObjetVivant& clN = clColonne(cl, u"N", 250, TYPE_SAISIE, u"");
        clN.FixeReglage(PROP_ATTTYPECALCUL, 1);
        for (const char16_t* psz : {u"1", u"2", u"3", u"4"}) CMaquette::clAjouteDans(clN, eListeVivante::ITEMS, psz);
        for (const char16_t* psz : {u"HAUT", u"BAS"})
            CMaquette::clAjouteDans(cl, eListeVivante::RUPTURES, psz).FixeReglage(PROP_ATTHAUTEURRUPTURE, 30);
        cl.FixeReglage(PROP_ATTMODEAFFCALCUL, 2);
        cl.FixeReglage(REGLAGE_ENCOURS, 1);
        cl.FixeReglage(REGLAGE_GROUPESLIGNES, CXYString(pszGroupes));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        return clPhoto.tabEn({12, 84, 250, 96});
    };
    EXPECT_EQ(tabPixels(u"0000"), tabPixels(u"0111"));
}

TEST(DessinVivant, LinesBetweenColumnsEndWithTheLastGroup)
{
    for (const bool bVides : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 190});
        CMaquette::clAjouteDans(clColonne(cl, u"N", 100, TYPE_SAISIE, u""), eListeVivante::ITEMS, u"1");
        for (const char16_t* psz : {u"HAUT", u"BAS"}) CMaquette::clAjouteDans(cl, eListeVivante::RUPTURES, psz);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES, 0, CAny(int{bVides}));
        const std::vector<COLORREF> tab = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({80, 170, 140, 171});
        EXPECT_EQ(std::ranges::count(tab, tab.front()) < std::ssize(tab), bVides);
    }
}

TEST(DessinVivant, TheHeaderOfAGroupCanStayInSightUntilItEnds)
{
    constexpr LONG HAUTE = 30;
    for (const int nType : {TYPE_TABLE, TYPE_ZONEREPETEE}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 210});
        IObjetVivant& clLignes = nType == TYPE_TABLE ? clColonne(cl, u"N", 250, TYPE_SAISIE, u"") : cl;
        clLignes.Vide(eListeVivante::ITEMS);
        for (int i = 0; i <= 40; ++i) CMaquette::clAjouteDans(clLignes, eListeVivante::ITEMS, u"1");
        for (const char16_t* psz : {u"HAUT", u"BAS"})
            CMaquette::clAjouteDans(cl, eListeVivante::RUPTURES, psz).FixeReglage(PROP_ATTHAUTEURRUPTURE, int{HAUTE});
        IObjetVivant& clHaut = *cl.pGet(eListeVivante::RUPTURES, 0);
        EXPECT_TRUE(clHaut.bEcritPropriete(PROP_COULEURFOND, CAny(255)));
        cl.FixeReglage(REGLAGE_ENCOURS, 1);
        cl.FixeReglage(REGLAGE_GROUPESLIGNES,
                       CXYString(((u"0" + std::u16string(19, u'1')) + (u"0" + std::u16string(20, u'1'))).c_str()));
        RECT rcLigne;
        ASSERT_TRUE(cl.bGetRectZone(ZONE_LIGNE, 0, rcLigne));
        const RECT rcHaut{20, 10 + rcLigne.top - HAUTE, 120, 10 + rcLigne.top};
        const int nTous = nCompteRouges(clMaquette, rcHaut);
        EXPECT_GT(nTous, 100 * HAUTE / 2) << nType;
        cl.FixeReglage(REGLAGE_DEFILEMENTV, 100);
        EXPECT_EQ(nCompteRouges(clMaquette, rcHaut), 0) << nType;
        clHaut.FixeReglage(PROP_ATTHAUTRUPTURETOUJOURSVISIBLE, 1);
        EXPECT_EQ(nCompteRouges(clMaquette, rcHaut), nTous) << nType;
        cl.FixeReglage(REGLAGE_DEFILEMENTV, static_cast<int>(20 * rcLigne.nHauteur() + HAUTE - 5));
        const int nPousse = nCompteRouges(clMaquette, rcHaut);
        EXPECT_TRUE(nPousse > 0 && nPousse < nTous) << nType << ": its footer pushes it out";
    }
}

TEST(DessinVivant, EachGroupOfALooperFillsItsColumns)
{
    constexpr LONG HAUT = 30, RUPTURES = 20;
    using CPlaces = std::map<int, std::pair<LONG, LONG>>; // of the records: column, and distance down
    constexpr LONG y = HAUT + RUPTURES;
    const std::tuple<bool, const char16_t*, CPlaces> CAS[] = {
        {true, u"00111", {{0, {0, 0}}, {1, {0, y}}, {2, {1, y}}, {3, {0, y + HAUT}}, {4, {1, y + HAUT}}}},
        {true, u"01010", {{0, {0, 0}}, {1, {1, 0}}, {2, {0, y}}, {3, {1, y}}, {4, {0, 2 * y}}}},
        {false, u"00111", {{0, {0, 0}}}}, // only one row of the first group, while it is edited
        {false, u"01111", {{0, {0, 0}}, {1, {1, 0}}}}};
    for (const auto& [bEnCours, pszGroupes, tabVoulues] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 210, 290});
        cl.bEcritPropriete(PROP_VERTICAL, CAny(1));
        cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(int{HAUT}));
        cl.FixeReglage(PROP_ATTNBCOLONNE, 2);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURH, 0, CAny(0));
        for (int i = 0; i < 5; ++i) cl.pCreeDans(eListeVivante::ITEMS, -1);
        for (int i = 0; i < 2; ++i)
            cl.pCreeDans(eListeVivante::RUPTURES, -1)->FixeReglage(PROP_ATTHAUTEURRUPTURE, int{RUPTURES} / 2);
        cl.FixeReglage(REGLAGE_ENCOURS, int{bEnCours});
        cl.FixeReglage(REGLAGE_GROUPESLIGNES, CXYString(pszGroupes));
        CPlaces tabPlaces;
        for (const LONG x : {50, 150})
            for (LONG yPoint = 0; yPoint < 290; yPoint += 5)
                if (const auto pst = pGetRangeeSousPoint(*CObjetVivant::pDepuis(&cl), {x, yPoint}))
                    tabPlaces[pst->nRangee] = {pst->ptEcart.x > 50, pst->ptEcart.y};
        EXPECT_EQ(tabPlaces, tabVoulues) << bEnCours << s8Bits(pszGroupes);
    }
}

TEST(DessinVivant, TextsOnDarkGroundsCanBeRead)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), BLEU = RGB(0, 0, 120);
    constexpr int GRISE = 4, SOMME = 1, CLAIR = 150;
    constexpr std::tuple<int, int, bool, RECT> CAS[] = {
        {TYPE_BOUTON, PARTIE_LIBELLE, true, {20, 20, 280, 90}},
        {TYPE_TABLE, PARTIE_TITRECOLONNE, true, {12, 28, 100, 44}},    // the title
        {TYPE_TABLE, PARTIE_TITRECOLONNE, false, {12, 82, 100, 96}},   // the sum
        {TYPE_TABLEUR, PARTIE_CADREINTERNE, false, {14, 34, 60, 48}}}; // the name of the chosen cell
    for (const auto& [nType, nPartie, bGrise, rc] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 100}, u"MMMM");
        if (nType == TYPE_TABLE) {
            clColonne(cl, u"MMMM", 200, TYPE_SAISIE, u"");
            clColonne(cl, u"N", 50, TYPE_SAISIE, u"").FixeReglage(PROP_ATTTYPECALCUL, SOMME);
        }
        cl.FixeReglage(PROP_ATTMODEAFFCALCUL, 2);
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(bGrise ? GRISE : 0));
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(BLEU)));
        clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(BLANC)));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        int nClairs = 0, nSombres = 0;
        for (LONG y = rc.top; y < rc.bottom; ++y)
            for (LONG x = rc.left; x < rc.right; ++x) (GetRValue(clPhoto.clEn(x, y)) > CLAIR ? nClairs : nSombres)++;
        EXPECT_EQ(clPhoto.clEn(rc.left, rc.top) == BLEU, !bGrise) << nType << ": greyed, the ground is pale";
        EXPECT_GT(nClairs, 20) << nType << bGrise;
        EXPECT_GT(nSombres, nClairs) << nType << bGrise;
    }
}

TEST(DessinVivant, TokensOfADarkFieldCanBeRead)
{
    constexpr RECT PLACE{10, 10, 290, 40};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, PLACE);
    cl.bEcritPropriete(PROP_JETONACTIF, CAny(1));
    cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(u"MMMM"));
    clAdopte(cl.pGetApparence())
        ->EcritAttribut(PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(RGB(0, 0, 60))));
    EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(PLACE, 0), 0);
}

// Of what stands at 10, 10.
static COLORREF clLettresVues(const CPhoto& clPhoto, COLORREF clFond)
{
    COLORREF clVu = clFond;
    for (int i = 0; i < 30 * 14; ++i)
        clVu = std::max(clVu, clPhoto.clEn(10 + i % 30, 10 + i / 30),
                        [&](COLORREF a, COLORREF b) { return dContraste(a, clFond) < dContraste(b, clFond); });
    return clVu;
}

TEST(DessinVivant, CaptionsWithoutAChosenColourAreSeenOnADarkWindow)
{
    constexpr COLORREF NUIT = RGB(0, 0, 60), BRUN = RGB(60, 0, 0), ROUGE = RGB(200, 0, 0), MARINE = RGB(0, 0, 128),
                       GRIS = RGB(96, 96, 96);
    constexpr std::tuple<COLORREF, bool, bool> CAS[] = {
        {COULEUR_AUCUNE, false, true}, {BRUN, false, false}, {BRUN, true, true}, {ROUGE, true, true},
        {MARINE, false, false},        {MARINE, true, true}, {0, false, false},  {0, true, true}};
    for (const int nType : {TYPE_LIBELLE, TYPE_SAISIE, TYPE_INTERRUPTEUR, TYPE_TABLE})
        for (const auto& [clTexte, bParStyle, bLisible] : CAS) {
            CMaquette clMaquette;
            const bool bColore = clTexte && clTexte != COULEUR_AUCUNE;
            const COLORREF clFond = bColore ? NUIT : GRIS;
            clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
            IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 100}, u"MMMM");
            const auto clLooks = clAdopte(cl.pGetApparence());
            const CAny clChoisie(static_cast<int>(clTexte));
            if (clTexte != COULEUR_AUCUNE) clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE, 0, clChoisie);
            const stPLACESTYLE stNotee = stPlaceDuStyle({PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE});
            if (bParStyle) clLooks->EcritAttribut(stNotee.nPartie, stNotee.nAttribut, 0, clChoisie);
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            const COLORREF clVu = clLettresVues(clPhoto, clFond);
            EXPECT_EQ(dContraste(clVu, clFond) > 4.5, bLisible) << nType << " " << clTexte;
            EXPECT_TRUE(!bParStyle || bVive(clVu) == bVive(clTexte)) << "red stays red";
        }
}

TEST(DessinVivant, AccentsOfAStyleCanBeReadOnCardsOfAnyColour)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(16, 20, 42), CIEL = RGB(127, 184, 255),
                       PERLE = RGB(221, 226, 242), BRUN = RGB(138, 63, 7), ORANGE = RGB(255, 165, 0);
    // A pale one is meant so on a white window.
    constexpr std::tuple<COLORREF, COLORREF, bool> CAS[] = {
        {NUIT, CIEL, true}, {NUIT, PERLE, true}, {BLANC, BRUN, true}, {BLANC, ORANGE, false}};
    for (const auto& [clFenetre, clTexte, bSurBlanc] : CAS)
        for (const COLORREF clFond : {BLANC, RGB(58, 143, 196), RGB(39, 174, 96), RGB(230, 126, 34), NUIT}) {
            CMaquette clMaquette;
            clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFenetre)));
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_LIBELLE, {10, 10, 290, 100}, u"MMMM");
            cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
            const stPLACESTYLE stTexte{PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE};
            for (const stPLACESTYLE& st : {stTexte, stPlaceDuStyle(stTexte)})
                clAdopte(cl.pGetApparence())
                    ->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(static_cast<int>(clTexte)));
            const COLORREF clVu = clLettresVues(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE), clFond);
            const bool bLisible = bSurBlanc || clFond != BLANC;
            EXPECT_TRUE(bLisible ? dContraste(clVu, clFond) >= 4 : clVu == clTexte) << clTexte << " " << clFond;
        }
}

TEST(DessinVivant, AChosenCaptionKeepsItsColourOnAFrameOfNearlyTheSameLightness)
{
    constexpr COLORREF ORANGE = RGB(255, 150, 0), CREME = RGB(255, 245, 220);
    for (const int nType : {TYPE_SAISIE, TYPE_TABLE, TYPE_LISTE, TYPE_ARBRE}) {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(nType, {10, 10, 290, 100}, u"MMMM").pGetApparence());
        clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(ORANGE)));
        clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(CREME)));
        EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 60, 40}, ORANGE), 0) << nType;
    }
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ORGANIGRAMME, {10, 10, 290, 100});
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM");
    clAdopte(cl.pGetApparence())
        ->EcritAttribut(PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(ORANGE)));
    EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 290, 100}, ORANGE), 0);
}

TEST(DessinVivant, TextsAreSeenOnTheDarkGroundOfTheirControl)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(0, 0, 60);
    for (const int nType : {TYPE_GRAPHE, TYPE_LISTEIMAGE, TYPE_CARROUSEL, TYPE_SPIN}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 190}, u"");
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(NUIT)));
        if (nType == TYPE_GRAPHE)
            cl.bEcritPropriete(PROP_TITRE, CAny(u"MMMM"));
        else if (nType != TYPE_SPIN)
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM");
        const CPhoto clPhoto(*clMaquette, 200, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte({12, 12, 270, 188}, BLANC), 5) << nType;
    }
}

TEST(DessinVivant, WordsSuitTheGroundBelowThemWhateverElseTheirControlCovers)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(0, 0, 60), GRIS = RGB(200, 200, 200);
    constexpr LONG BORD = 140, TOUT = 300;
    constexpr std::pair<int, LONG> CAS[] = {{TYPE_LIBELLE, BORD}, {TYPE_SELECTEUR, BORD}, {TYPE_SAISIE, BORD},
                                            {TYPE_LISTE, BORD},   {TYPE_ARBRE, BORD},     {TYPE_TABLE, TOUT},
                                            {TYPE_BOUTON, TOUT},  {TYPE_FORME, TOUT},     {TYPE_POSTIT, TOUT}};
    for (const auto& [nType, nSombre] : CAS) {
        CMaquette clMaquette;
        clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(GRIS)));
        clMaquette.clAjoute(TYPE_LIBELLE, {0, 0, nSombre, 100}, u"")
            .bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(NUIT)));
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 90},
                                               nType == TYPE_LIBELLE || nType == TYPE_BOUTON ? u"MMMM" : u"");
        if (nType != TYPE_LIBELLE) cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(COULEUR_TRANSPARENT)));
        if (nType == TYPE_SELECTEUR) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"MMMM");
        if (nType == TYPE_LISTE || nType == TYPE_ARBRE) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM");
        if (nType == TYPE_SAISIE || nType == TYPE_POSTIT) cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(u"MMMM"));
        if (nType == TYPE_BOUTON) // without the system's face
            clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_OBJET, ATTRIBUT_THEME, 0, CAny(0));
        if (nType == TYPE_TABLE) clColonne(cl, u"", 200, TYPE_SAISIE, u"MMMM");
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte({12, 12, 270, 88}, BLANC), 0) << nType;
        EXPECT_EQ(clPhoto.nCompte({12, 12, 270, 88}, 0), 0) << nType;
    }
}

TEST(DessinVivant, AChosenOptionCanBeReadOnADarkBand)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(0, 0, 60);
    for (const bool bBandeau : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SELECTEUR, {10, 10, 190, 50}, u"");
        CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"MMMM");
        cl.FixeReglage(PROP_ATTLOOKVISTA, bBandeau);
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_BANDEAU, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(NUIT)));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.nCompte({26, 10, 90, 50}, BLANC) > 0, bBandeau);
    }
}

TEST(DessinVivant, ATickAtTheRightStandsApartFromTheNextColumn)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_SELECTEUR, {10, 10, 190, 50}, u"");
    for (const char16_t* psz : {u"Oui", u"Non"}) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, psz);
    cl.FixeReglage(PROP_ATTNBCOLONNE, 2);
    const auto nEcart = [&] { return rcZone(cl, ZONE_OPTION, 1).left - rcZone(cl, ZONE_OPTION, 0).right; };
    EXPECT_EQ(nEcart(), 0);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADRECOCHE, ATTRIBUT_COCHEADROITE, 0, CAny(1));
    EXPECT_GT(nEcart(), 5);
}

TEST(DessinVivant, CellsKeepTheIndentOfTheirTableBesideThatOfTheirColumn)
{
    const auto nDebut = [](int nTable, int nColonne) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 200, 100});
        IObjetVivant& clUne = clColonne(cl, u"", 190, TYPE_SAISIE, u"MMMM");
        cl.bEcritPropriete(PROP_RETRAITGAUCHE, CAny(nTable));
        clUne.bEcritPropriete(PROP_RETRAITGAUCHE, CAny(nColonne));
        const RECT rc = rcZone(cl, ZONE_LIGNE, 0);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        LONG x = 3;
        while (x < 150 && !clPhoto.nCompte({x, rc.top + 2, x + 1, rc.bottom - 2}, 0)) ++x;
        return x;
    };
    const LONG nSans = nDebut(0, 0);
    EXPECT_EQ(nDebut(30, 0), nSans + 30);
    EXPECT_EQ(nDebut(30, 10), nSans + 40);
}

TEST(DessinVivant, WordsInTheFrameOfAChosenPictureCanBeRead)
{
    constexpr LONG IMAGE = 20;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LISTEIMAGE, {0, 0, 190, 150}, u"");
    cl.bEcritPropriete(PROP_MODELISTVIEW, CAny(1));
    for (const auto& [nReglage, n] :
         {std::pair{PROP_ATTNBLIGNELISTVIEW, 2L}, {PROP_ATTHAUTEURIMAGE, IMAGE}, {PROP_ATTBORDUREVERTICALE, 0L}})
        cl.FixeReglage(nReglage, static_cast<int>(n));
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MM\r\nMM").FixeReglage(REGLAGE_ITEMCHOISI, 1);
    clAdopte(cl.pGetApparence())
        ->EcritAttribut(PARTIE_CELLULE, ATTRIBUT_POSITIONLIBELLE, 0, CAny(int{LIBELLE_ACHEVAL}));
    const RECT rc = rcZone(cl, ZONE_ITEM, 0);
    const LONG y = rc.top + IMAGE, nLigne = (rc.bottom - y) / 2;
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    EXPECT_EQ(clPhoto.nCompte({rc.left, y, rc.right, y + nLigne}, 0), 0);
    EXPECT_GT(clPhoto.nCompte({rc.left, y + nLigne, rc.right, rc.bottom}, 0), 0);
}

TEST(DessinVivant, BelowAPictureALongWordLeavesTheNextLineToTheOthers)
{
    constexpr LONG IMAGE = 60;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LISTEIMAGE, {0, 0, 190, 190}, u"");
    cl.bEcritPropriete(PROP_MODELISTVIEW, CAny(1));
    for (const int nReglage : {PROP_ATTLARGEURIMAGE, PROP_ATTHAUTEURIMAGE}) cl.FixeReglage(nReglage, int{IMAGE});
    cl.FixeReglage(PROP_ATTNBLIGNELISTVIEW, 2);
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMMMMMMMMMMMM MMM");
    const RECT rc = rcZone(cl, ZONE_ITEM, 0);
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    EXPECT_GT(clPhoto.nCompte({rc.left, (rc.top + IMAGE + rc.bottom) / 2 + 2, rc.right, rc.bottom}, 0), 0);
}

TEST(DessinVivant, PicturesOfOptionsTakeTheWidthThatTheyWereGiven)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const int nLarge : {30, 80}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SELECTEUR, {10, 10, 190, 50}, u"");
        CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"MMMM");
        cl.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(ROUGE)));
        cl.FixeReglage(PROP_ATTLOOKVISTA, 1);
        cl.FixeReglage(PROP_ATTLARGEURIMAGE, nLarge);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.nCompte({10, 10, 10 + nLarge, 50}, ROUGE), 0) << nLarge;
        EXPECT_GT(clPhoto.nCompte({10 + nLarge, 10, 40 + nLarge, 50}, ROUGE), 0) << nLarge;
    }
}

TEST(DessinVivant, OptionsAreAsHighAsTheirPicturesAreShown)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_SELECTEUR, {0, 0, 200, 200}, u"");
    cl.bEcritPropriete(PROP_IMAGE, CAny(sImageRouge("coche.png", {60, 60}).c_str()));
    for (int i = 0; i < 2; ++i) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"M");
    cl.FixeReglage(PROP_ATTLARGEURIMAGE, 60);
    const LONG nEntiere = rcZone(cl, ZONE_OPTION, 0).nHauteur();
    cl.FixeReglage(PROP_ATTLARGEURIMAGE, 30);
    EXPECT_EQ(rcZone(cl, ZONE_OPTION, 0).nHauteur(), nEntiere - 30);
}

TEST(DessinVivant, ADarkButtonCanBeReadInEachOfItsStates)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(0, 0, 60);
    for (int nEtat = 0; nEtat < static_cast<int>(std::size(PARTIES_BOUTON)); ++nEtat) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, {10, 10, 150, 50}, u"MMMM");
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIES_BOUTON[nEtat], ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(NUIT)));
        cl.FixeEtatDessin(nEtat);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte({20, 20, 140, 40}, BLANC), 5) << nEtat;
    }
}

TEST(DessinVivant, AButtonHasTheLettersThatItHasAtRestInEachOfItsStates)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(0, 0, 60), BRUN = RGB(138, 63, 7);
    struct
    {
        COLORREF clTexte;
        bool bDuStyle;
        COLORREF clFond, clVue;
        bool bImage = false; // a red one, on that ground
    } constexpr CAS[] = {{BLANC, false, RGB(0, 255, 0), BLANC},
                         {BRUN, true, NUIT, BLANC},
                         {BRUN, false, NUIT, BRUN},
                         {BRUN, true, BLANC, BLANC, true},
                         {BRUN, false, BLANC, BRUN, true}};
    const std::u16string sImage = sImageRouge("bouton.png", {140, 40});
    for (const auto& st : CAS)
        for (int nEtat = 0; nEtat < static_cast<int>(std::size(PARTIES_BOUTON)); ++nEtat) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, {10, 10, 150, 50}, u"MMMM");
            cl.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(st.clTexte)));
            cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(st.clFond)));
            if (st.bImage) cl.bEcritPropriete(PROP_IMAGEFOND, CAny(sImage.c_str()));
            const stPLACESTYLE stNotee = stPlaceDuStyle({PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE});
            if (st.bDuStyle)
                clAdopte(cl.pGetApparence())
                    ->EcritAttribut(stNotee.nPartie, stNotee.nAttribut, 0, CAny(static_cast<int>(st.clTexte)));
            cl.FixeEtatDessin(nEtat);
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            EXPECT_GT(clPhoto.nCompte({20, 20, 140, 40}, st.clVue), 5)
                << st.clTexte << " " << st.clFond << " " << nEtat;
        }
}

TEST(DessinVivant, TheRailThatAStyleGaveASliderIsSeenOnAGroundOfItsColour)
{
    constexpr COLORREF NUIT = RGB(31, 58, 95), PROCHE = RGB(42, 48, 97);
    for (const auto& [nType, nPartie] :
         {std::pair{TYPE_POTAR, PARTIE_SUPPORT}, {TYPE_RANGESLIDER, PARTIE_FONDASCENSEUR}})
        for (const bool bDuStyle : {false, true}) {
            CMaquette clMaquette;
            clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(NUIT)));
            const auto clLooks = clAdopte(clMaquette.clAjoute(nType, {10, 10, 210, 30}, u"").pGetApparence());
            const stPLACESTYLE stFond{nPartie, ATTRIBUT_COULEURFOND};
            for (const stPLACESTYLE& st : {stFond, bDuStyle ? stPlaceFondDuStyle(nPartie) : stFond})
                clLooks->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(static_cast<int>(PROCHE)));
            const COLORREF clRail = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(190, 20);
            EXPECT_EQ(clRail == PROCHE, !bDuStyle) << nType;
            EXPECT_EQ(nEcartGris(clRail, NUIT) > 20, bDuStyle) << nType;
        }
}

TEST(DessinVivant, AButtonWithOneGroundForAllItsStatesAnswersTheMouse)
{
    constexpr COLORREF VERT = RGB(46, 125, 50);
    struct
    {
        COLORREF clFond;
        const char16_t* pszLibelle = u"M";
        COLORREF clSurvol = COULEUR_AUCUNE; // chosen for that state alone
        bool bLien = false;                 // whose letters answer
    } constexpr CAS[] = {{VERT},
                         {0},
                         {RGB(255, 255, 255)},
                         {COULEUR_TRANSPARENT},
                         {COULEUR_TRANSPARENT, u""},
                         {COULEUR_TRANSPARENT, u"M", COULEUR_AUCUNE, true},
                         {VERT, u"M", RGB(1, 2, 3)}};
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, {10, 10, 150, 50}, st.pszLibelle);
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(st.clFond)));
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->FixeSuitTheme(false); // it answers by itself
        const bool bPropre = st.clSurvol <= 0xFFFFFF, bVu = !st.bLien && !CXYString(st.pszLibelle).bEstVide();
        if (bPropre)
            clLooks->EcritAttribut(PARTIE_BOUTONSURVOL, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(st.clSurvol)));
        for (const int nPartie : {PARTIE_BOUTONSURVOL, PARTIE_BOUTONENFONCE})
            if (st.bLien) clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(VERT)));
        std::vector<COLORREF> tab;
        for (int nEtat = 0; nEtat < static_cast<int>(std::size(PARTIES_BOUTON)); ++nEtat) {
            cl.FixeEtatDessin(nEtat);
            tab.push_back(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(20, 20));
        }
        EXPECT_EQ(tab[1] != tab[0], bVu) << st.clFond;
        EXPECT_EQ(tab[2] != tab[0] && tab[2] != tab[1], bVu) << st.clFond;
        EXPECT_EQ(tab[3], tab[0]) << "the focus has a frame for it";
        EXPECT_EQ(tab[1] == st.clSurvol, bPropre);
    }
}

TEST(DessinVivant, WhiteWordsOfAStyleStayOnVividGroundsAndGiveWayOnPaleOnes)
{
    constexpr std::pair<COLORREF, bool> FONDS[] = {
        {RGB(255, 170, 0), true}, {RGB(255, 240, 120), false}, {RGB(0, 255, 0), false}, {RGB(192, 192, 192), false}};
    constexpr COLORREF BLANC = RGB(255, 255, 255);
    constexpr std::pair<int, int> CAS[] = {{TYPE_BOUTON, PARTIE_LIBELLE}, {TYPE_GANTT, PARTIE_RENDEZVOUS}};
    for (const auto& [nType, nPartie] : CAS)
        for (const auto& [clFond, bBlanc] : FONDS) {
            CMaquette clMaquette;
            const auto clLooks = clAdopte(clMaquette.clAjoute(nType, {10, 10, 290, 190}, u"MMMM").pGetApparence());
            const stPLACESTYLE stTexte{nPartie, ATTRIBUT_COULEURTEXTE};
            for (const stPLACESTYLE& st : {stTexte, stPlaceDuStyle(stTexte)})
                clLooks->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(static_cast<int>(BLANC)));
            clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(clFond)));
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            int nMots = 0; // white, with the ground around them
            for (LONG y = 12; y < 188; ++y)
                for (LONG x = 16; x < 284; ++x)
                    nMots += clPhoto.clEn(x, y) == BLANC && clPhoto.clEn(x - 2, y) == clFond &&
                             clPhoto.clEn(x + 4, y) == clFond;
            EXPECT_EQ(nMots > 0, bBlanc) << nType << " " << clFond;
        }
}

TEST(DessinVivant, TodayHasTheLettersOfItsOwnPlateInACalendarOfAnotherColour)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), VIOLET = RGB(107, 91, 214), NUIT = RGB(16, 20, 42);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_CALENDRIER, {0, 0, 180, 220});
    cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(BLANC)));
    const auto clLooks = clAdopte(cl.pGetApparence());
    constexpr stPLACESTYLE TEXTE{PARTIE_AUJOURDHUI, ATTRIBUT_COULEURTEXTE};
    constexpr std::pair<stPLACESTYLE, COLORREF> LOOKS[] = {{TEXTE, BLANC},
                                                           {stPlaceDuStyle(TEXTE), BLANC},
                                                           {{PARTIE_AUJOURDHUI, ATTRIBUT_COULEURFOND}, VIOLET},
                                                           {stPlaceFondDuStyle(PARTIE_AUJOURDHUI), VIOLET},
                                                           {{PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEURFOND}, NUIT}};
    for (const auto& [st, clSienne] : LOOKS)
        clLooks->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(static_cast<int>(clSienne)));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    int nMots = 0; // white, between two pieces of the plate
    for (LONG y = 0; y < 220; ++y)
        for (LONG x = 8; x < 172; ++x)
            nMots +=
                clPhoto.clEn(x, y) == BLANC && clPhoto.clEn(x - 8, y) == VIOLET && clPhoto.clEn(x + 8, y) == VIOLET;
    EXPECT_GT(nMots, 0);
}

TEST(DessinVivant, TheSundaysOfADarkStyleAreReadOnAPaleGroundAndStayRed)
{
    constexpr stPLACESTYLE TEXTE{PARTIE_DIMANCHE, ATTRIBUT_COULEURTEXTE};
    constexpr std::pair<stPLACESTYLE, COLORREF> LOOKS[] = {{TEXTE, RGB(255, 122, 122)},
                                                           {stPlaceDuStyle(TEXTE), RGB(255, 122, 122)},
                                                           {{PARTIE_DEFAUT, ATTRIBUT_COULEURFOND}, RGB(16, 20, 42)}};
    for (const COLORREF clFond : {RGB(255, 255, 255), RGB(245, 230, 200)}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CALENDRIER, {0, 0, 180, 220});
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
        const auto clLooks = clAdopte(cl.pGetApparence());
        for (const auto& [st, clSienne] : LOOKS)
            clLooks->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(static_cast<int>(clSienne)));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        int nRouges = 0;
        for (LONG i = 0; i < 180 * 220; ++i) {
            const COLORREF clVue = clPhoto.clEn(i % 180, i / 180);
            nRouges += bVive(clVue) && GetRValue(clVue) > GetBValue(clVue) && dContraste(clVue, clFond) >= 4;
        }
        EXPECT_GT(nRouges, 0) << clFond;
    }
}

TEST(DessinVivant, DarkTitlesAndRowsCanBeReadUnlessTheirColourWasChosen)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(0, 0, 60), BRUN = RGB(90, 50, 10);
    enum
    {
        SANS,
        PAR_STYLE,
        CHOISIE
    };
    constexpr std::tuple<int, int, int> CAS[] = {{TYPE_TABLE, PARTIE_TITRECOLONNE, ATTRIBUT_COULEURTEXTE},
                                                 {TYPE_TABLE, PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEUR},
                                                 {TYPE_ONGLET, PARTIE_VOLETACTIF, ATTRIBUT_COULEURTEXTE},
                                                 {TYPE_BOITEAOUTILS, PARTIE_VOLETACTIF, ATTRIBUT_COULEURTEXTE}};
    for (const auto& [nType, nPartie, nTexte] : CAS)
        for (const int nCouleur : {SANS, PAR_STYLE, CHOISIE}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 190});
            if (nType == TYPE_TABLE)
                clColonne(cl, u"MMMM", 200, TYPE_SAISIE, u"MMMM");
            else
                CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, u"MMMM");
            const auto clLooks = clAdopte(cl.pGetApparence());
            clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(NUIT)));
            const CAny clBrun(static_cast<int>(BRUN));
            const stPLACESTYLE stNotee = stPlaceDuStyle({nPartie, nTexte});
            if (nCouleur != SANS) clLooks->EcritAttribut(nPartie, nTexte, 0, clBrun);
            if (nCouleur == PAR_STYLE) clLooks->EcritAttribut(stNotee.nPartie, stNotee.nAttribut, 0, clBrun);
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            int nBlancs = 0, nBruns = 0;
            for (LONG y = 12; y < 188; ++y)
                for (LONG x = 14; x < 100; ++x) {
                    nBlancs += clPhoto.clEn(x, y) == BLANC && clPhoto.clEn(x - 2, y) == NUIT;
                    nBruns += clPhoto.clEn(x, y) == BRUN;
                }
            EXPECT_EQ(nBlancs > 0, nCouleur != CHOISIE) << nType << " " << nPartie << " " << nCouleur;
            EXPECT_EQ(nBruns > 0, nCouleur == CHOISIE) << nType << " " << nPartie << " " << nCouleur;
        }
}

TEST(DessinVivant, RowsWithoutAColourOfTheirOwnShowThatOfTheirFrame)
{
    constexpr COLORREF NUIT = RGB(0, 0, 60), BRUN = RGB(120, 60, 0);
    constexpr POINT PREMIERE{150, 45};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 190});
    clColonne(cl, u"MM", 200, TYPE_SAISIE, u"MM");
    const auto clLooks = clAdopte(cl.pGetApparence());
    for (const auto& [nPartie, clFond] : {std::pair(PARTIE_CADREINTERNE, NUIT), {PARTIE_LIGNEIMPAIRE, BRUN}}) {
        clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(clFond)));
        EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(PREMIERE.x, PREMIERE.y), clFond);
    }
}

TEST(DessinVivant, TheGroundChosenForTheOuterFrameIsSeenInPlaceOfThoseOfAStyle)
{
    constexpr int NUIT = RGB(0, 0, 60), PALE = RGB(250, 245, 240), CHOISIE = RGB(120, 60, 0);
    for (const int nType : {TYPE_TABLE, TYPE_LISTE}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 190});
        if (nType == TYPE_TABLE) clColonne(cl, u"MM", 200, TYPE_SAISIE, u"MM");
        const auto clLooks = clAdopte(cl.pGetApparence());
        const auto clFond = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(240, 44); };
        const auto Ecrit = [&](const stPLACESTYLE& st, int n) {
            clLooks->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(n));
        };
        for (const int nPartie : {PARTIE_CADREINTERNE, PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE}) {
            Ecrit({nPartie, ATTRIBUT_COULEURFOND}, PALE);
            Ecrit(stPlaceFondDuStyle(nPartie), PALE);
        }
        Ecrit({PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND}, NUIT);
        EXPECT_EQ(clFond(), static_cast<COLORREF>(NUIT)) << nType;
        Ecrit(stPlaceFondDuStyle(PARTIE_CADREEXTERNE), NUIT);
        EXPECT_EQ(clFond(), static_cast<COLORREF>(PALE)) << nType << ": the style gave both";
        Ecrit({PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND}, CHOISIE);
        EXPECT_EQ(clFond(), static_cast<COLORREF>(CHOISIE)) << nType << ": the inner frame, too";
        Ecrit(stPlaceFondDuStyle(PARTIE_CADREEXTERNE), PALE);
        for (const int nPartie : {PARTIE_CADREINTERNE, PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE})
            Ecrit({nPartie, ATTRIBUT_COULEURFOND}, CHOISIE);
        EXPECT_EQ(clFond(), static_cast<COLORREF>(CHOISIE)) << nType;
    }
}

TEST(DessinVivant, TheGroundChosenForAllDaysIsSeenInPlaceOfThatOfAStyle)
{
    constexpr COLORREF PALE = RGB(250, 245, 240), CHOISIE = RGB(255, 230, 90);
    for (const int nType : {TYPE_AGENDA, TYPE_GANTT}) {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(nType, {0, 0, 400, 300}).pGetApparence());
        const auto nVus = [&](const stPLACESTYLE& st, COLORREF cl) {
            clLooks->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(static_cast<int>(cl)));
            return CPhoto(*clMaquette, 100).nCompte({0, 0, 400, 300}, CHOISIE);
        };
        for (const int nPartie : {PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE})
            for (const stPLACESTYLE& st : {{nPartie, ATTRIBUT_COULEURFOND}, stPlaceFondDuStyle(nPartie)})
                nVus(st, PALE);
        const int nChoisis = nVus({PARTIE_DEFAUT, ATTRIBUT_COULEURFOND}, CHOISIE);
        EXPECT_GT(nChoisis, 10'000) << nType;
        EXPECT_LT(nVus(stPlaceFondDuStyle(PARTIE_DEFAUT), CHOISIE), nChoisis) << nType << ": the style gave both";
    }
}

TEST(DessinVivant, GreyedFieldsAndTicksSuitTheirGround)
{
    constexpr COLORREF SOMBRE = RGB(40, 40, 48);
    constexpr int GRISE = 4, CLAIR = 150;
    const auto nClairs = [](const CMaquette& clMaquette, LONG x) { // in 12 x 12 points from there
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        int n = 0;
        for (int i = 0; i < 12 * 12; ++i) n += GetRValue(clPhoto.clEn(x + i % 12, 14 + i / 12)) > CLAIR;
        return n;
    };
    for (const int nType : {TYPE_SAISIE, TYPE_COMBO})
        for (const COLORREF clFond : {SOMBRE, RGB(255, 255, 0)}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 110, 34});
            cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
            cl.bEcritPropriete(PROP_ETATINITIAL, CAny(GRISE));
            EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(84, 16), clVersLeGris(clFond)) << nType;
        }

    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_INTERRUPTEUR, {10, 10, 110, 34});
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_CADRECOCHE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(SOMBRE)));
    clLooks->EcritAttribut(PARTIE_CADRECOCHE, ATTRIBUT_COULEUR, 0, CAny(static_cast<int>(SOMBRE)));
    IObjetVivant& clOption = CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"");
    clOption.bEcritPropriete(PROP_VALEUR, CAny(0));
    const int nVide = nClairs(clMaquette, 11);
    clOption.bEcritPropriete(PROP_VALEUR, CAny(1));
    EXPECT_GT(nClairs(clMaquette, 11), nVide + 5) << "the tick is seen";
    clOption.bEcritPropriete(PROP_VALEUR, CAny(0));
    const stPLACESTYLE stNote = stPlaceFondDuStyle(PARTIE_CADRECOCHE);
    clLooks->EcritAttribut(stNote.nPartie, stNote.nAttribut, 0, CAny(static_cast<int>(SOMBRE)));
    const int nCreuse = nClairs(clMaquette, 11);
    EXPECT_GT(nCreuse, nVide + 50) << "that of a dark style is hollow on a pale ground";
    clLooks->EcritAttribut(PARTIE_CADRECOCHE, ATTRIBUT_COULEUR, 0, CAny(int{RGB(240, 240, 240)}));
    EXPECT_EQ(nClairs(clMaquette, 11), nCreuse) << "and its frame seen";
}

TEST(DessinVivant, ABoundComboWithoutRowsShowsNoNumber)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_COMBO, {10, 10, 210, 34});
    CMaquette::Texte(cl, PROP_LIENOB, u"Client.Ville");
    CMaquette::Texte(cl, PROP_VALEUR, u"1");
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    for (LONG x = 76; x < 120; ++x) EXPECT_EQ(clPhoto.clEn(x, 22), clPhoto.clEn(140, 22)) << x;
}

TEST(DessinVivant, AGreyedTextIsSeenOnGreysAndStrongColours)
{
    constexpr int GRISE = 4;
    constexpr double LUE = 1.75;
    for (const auto& [nType, clChoisi] :
         {std::pair(TYPE_BOUTON, RGB(64, 64, 64)), {TYPE_LIBELLE, RGB(255, 0, 0)}, {TYPE_LIBELLE, RGB(255, 152, 0)}})
    {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 110, 50}, u"MMMMMMMM");
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(GRISE));
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clChoisi)));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        const COLORREF clFond = clPhoto.clEn(100, 40);
        EXPECT_GT(std::ranges::count_if(clPhoto.tabEn({20, 12, 90, 48}),
                                        [=](COLORREF c) { return dContraste(c, clFond) > LUE; }),
                  20)
            << nType << " " << clChoisi;
    }
}

TEST(DessinVivant, TextsThatNobodyColouredCanBeReadOnTheGroundOfTheOuterFrame)
{
    constexpr COLORREF NOIR = 0, ENCRE = RGB(1, 1, 1), BLEU = RGB(0, 64, 128), JAUNE = RGB(255, 255, 200),
                       VERT = RGB(0, 200, 0);
    enum
    {
        SANS,
        PAR_STYLE,
        CHOISIE
    };
    constexpr std::pair<COLORREF, int> CAS[] = {
        {BLEU, SANS}, {BLEU, PAR_STYLE}, {BLEU, CHOISIE}, {JAUNE, SANS}, {VERT, SANS}};
    for (const int nType : {TYPE_GRAPHE, TYPE_CALENDRIER})
        for (const auto& [clFond, nCouleur] : CAS) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 210, 210}, u"Ventes");
            const auto clLooks = clAdopte(cl.pGetApparence());
            clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(clFond)));
            const CAny clEncre(static_cast<int>(ENCRE));
            for (const int nPartie : {PARTIE_ETIQUETTES, PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE}) {
                const stPLACESTYLE stNotee = stPlaceDuStyle({nPartie, ATTRIBUT_COULEURTEXTE});
                if (nCouleur != SANS) clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, clEncre);
                if (nCouleur == PAR_STYLE) clLooks->EcritAttribut(stNotee.nPartie, stNotee.nAttribut, 0, clEncre);
            }
            const CPhoto clPhoto(*clMaquette, 220, DESSINEVIVANT_SANSCADRE);
            const RECT rcTextes{15, 100, 205, 205};
            EXPECT_EQ(clPhoto.nCompte(rcTextes, nCouleur == SANS ? NOIR : ENCRE) > 0,
                      nCouleur == CHOISIE || clFond != BLEU)
                << nType << ' ' << clFond << ' ' << nCouleur;
        }
}

TEST(DessinVivant, TextsCanBeReadOnTheDarkGradientOfTheOuterFrame)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(20, 20, 60), CIEL = RGB(60, 60, 140);
    constexpr std::pair<int, RECT> CAS[] = {{TYPE_BOUTON, {12, 12, 208, 208}},   {TYPE_LIBELLE, {12, 12, 208, 208}},
                                            {TYPE_GRAPHE, {12, 40, 208, 208}},   {TYPE_CARROUSEL, {12, 30, 208, 208}},
                                            {TYPE_ARBRE, {12, 30, 208, 208}},    {TYPE_CALENDRIER, {12, 100, 180, 180}},
                                            {TYPE_CODEBARRE, {12, 30, 208, 208}}};
    for (const auto& [nType, rc] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 210, 210}, u"MMMM");
        if (nType == TYPE_CARROUSEL || nType == TYPE_ARBRE) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM");
        if (nType == TYPE_CODEBARRE) cl.bEcritPropriete(PROP_VALEURINITIALE, clTexte(u"12345"));
        const auto clLooks = clAdopte(cl.pGetApparence());
        EcritDegradeCadre(*clAdopte(clLooks->pGetCadre(PARTIE_CADREEXTERNE)),
                          {.cl1 = CIEL, .cl2 = NUIT, .nAngle = 90, .nGenre = 2});
        clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_AVECDEGRADE, 0, CAny(1));
        const CPhoto clPhoto(*clMaquette, 220, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte(rc, BLANC), 20) << nType;
        EXPECT_EQ(clPhoto.nCompte(rc, 0), 0) << nType;
    }
}

TEST(DessinVivant, ASignThatNobodyColouredHasTheColourOfTheWordsThatCanBeRead)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), ORANGE = RGB(255, 150, 0), NUIT = RGB(0, 0, 128);
    constexpr std::tuple<COLORREF, COLORREF, bool> FONDS[] = {{RGB(14, 116, 144), BLANC, true},
                                                              {RGB(255, 255, 200), BLANC, false},
                                                              {ORANGE, BLANC, true},
                                                              {ORANGE, 0, true}, // not the blue of its other states
                                                              {RGB(120, 144, 156), 0, true},
                                                              {NUIT, BLANC, true},
                                                              {COULEUR_AUCUNE, BLANC, true}};
    for (const int nType : {TYPE_BOUTON, TYPE_ONGLET})
        for (const auto& [clFond, clMots, bSuit] : FONDS)
            for (const int nEtat : {0, 1}) { // at rest and below the mouse
                CMaquette clMaquette;
                clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(NUIT))); // behind what has none
                IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 60, 60});
                const int nPartie = nType == TYPE_BOUTON ? PARTIE_LIBELLE : PARTIE_VOLETACTIF;
                IObjetVivant& clPorteur =
                    nType == TYPE_BOUTON ? cl : CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, u"");
                clPorteur.bEcritPropriete(PROP_IMAGE, CAny(sLarge(sFichierProjet("/data/catalogue/home.png")).c_str()));
                cl.bEcritPropriete(PROP_IMAGE_ETAT, CAny(5));
                const auto clLooks = clAdopte(cl.pGetApparence());
                clLooks->FixeSuitTheme(false); // whose buttons have a ground
                clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(clFond)));
                clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(clMots)));
                cl.FixeEtatDessin(nEtat);
                const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
                EXPECT_EQ(clPhoto.nCompte({12, 12, 52, 32}, clMots) > 20, bSuit) << nType << " " << clFond;
            }
}

TEST(DessinVivant, ASignAnswersInTheBlueOfTheSystemWhereItsButtonHasNoLooks)
{
    for (const bool bAspect : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, {10, 10, 60, 60});
        cl.bEcritPropriete(PROP_IMAGE, CAny(sLarge(sFichierProjet("/data/catalogue/home.png")).c_str()));
        cl.bEcritPropriete(PROP_IMAGE_ETAT, CAny(5));
        clAdopte(cl.pGetApparence())->FixeSuitTheme(!bAspect);
        cl.FixeEtatDessin(3); // with the focus
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.nCompte({10, 10, 60, 60}, RGB(15, 108, 189)) > 20, !bAspect);
    }
}

TEST(DessinVivant, TheSignOfAnOptionHasTheColourOfItsWordsOnADarkWindow)
{
    constexpr int SANS_BANDEAU = 2;
    for (const int nType : {TYPE_SELECTEUR, TYPE_INTERRUPTEUR}) {
        CMaquette clMaquette;
        clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(int{RGB(0, 0, 128)}));
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 210, 50});
        cl.FixeReglage(PROP_ATTLOOKVISTA, 1);
        cl.FixeReglage(PROP_ATTBANDEAUOPTION, SANS_BANDEAU);
        CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"")
            .bEcritPropriete(PROP_IMAGE, CAny(sLarge(sFichierProjet("/data/catalogue/home.png")).c_str()));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte({10, 10, 210, 50}, RGB(255, 255, 255)), 20) << nType;
    }
}

TEST(DessinVivant, ASignWithoutWordsIsSeenOnADarkWindowAndPaleWhereItIsGreyed)
{
    constexpr RECT PLACE{10, 10, 210, 50};
    const std::int32_t tabAnimation[] = {0, 0, 0, 0, 0, 5, 1}; // an image control shows one of the five states
    CAny clAnimation;
    clAnimation.FixeBuffer(tabAnimation, sizeof tabAnimation);
    for (const auto& [nType, nImage] : {std::pair{TYPE_NOTATION, PROP_IMAGE}, {TYPE_IMAGE, PROP_VALEURINITIALE}}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        cl.bEcritPropriete(nImage, CAny(sLarge(sFichierProjet("/data/catalogue/heart.png")).c_str()));
        if (nType == TYPE_NOTATION) cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(5));
        cl.FixeReglage(PROP_ATTANIMPARAM, clAnimation);
        const auto nVus = [&](COLORREF clSigne) {
            return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(PLACE, clSigne);
        };
        constexpr COLORREF ENCRE = RGB(59, 70, 86);
        EXPECT_GT(nVus(ENCRE), 100) << nType;
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(int{CObjetVivant::GRISE}));
        EXPECT_EQ(nVus(ENCRE), 0) << nType;
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(0));
        clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(int{RGB(27, 42, 58)}));
        EXPECT_GT(nVus(RGB(255, 255, 255)), 100) << nType;
    }
}

TEST(DessinVivant, ThePictureOfAPaneStandsBesideItsWordsUnlessItIsApart)
{
    constexpr int A_GAUCHE = 2;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ONGLET, {0, 0, 280, 200});
    for (const char16_t* psz : {u"i", u"MMMMMMMMMMMM"}) CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, psz);
    cl.pGet(eListeVivante::VOLETS, 0)
        ->bEcritPropriete(PROP_IMAGE, CAny(sLarge(sFichierProjet("/data/catalogue/home.png")).c_str()));
    cl.FixeReglage(PROP_ATTPOSVOLET, A_GAUCHE);
    RECT rcBord = rcZone(cl, ZONE_VOLET, 0);
    rcBord = {rcBord.left + 4, rcBord.top + 4, rcBord.left + 24, rcBord.bottom - 4};
    for (const bool bAPart : {false, true}) {
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_IMAGEINDEPENDANTE, 0, CAny(int{bAPart}));
        EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs(rcBord) > 1, bAPart);
    }
    // Nor does it lie on words that are cut off.
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_IMAGEINDEPENDANTE, 0, CAny(0));
    cl.FixeReglage(PROP_ATTPOSVOLET, 0);
    cl.pGet(eListeVivante::VOLETS, 0)->bEcritPropriete(PROP_LIBELLE, CAny(u"MMMMMMMMMMMMMM MMMMMMMMMMMMMM"));
    EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs({8, 4, 28, 18}), 1);
}

TEST(DessinVivant, EachPositionOfASwitchHasAColourForTheTextOfTheOther)
{
    constexpr int DEUX_DEHORS = 4;
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const bool bOui : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BASCULE, {0, 0, 200, 40});
        cl.FixeReglage(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE, DEUX_DEHORS);
        for (int i = 0; i < 2; ++i) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"MMMM");
        cl.bEcritPropriete(PROP_VALEUR, CAny(bOui ? 1 : 0));
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_EXTERNEOUI, ATTRIBUT_COULEURTEXTE2, 0, CAny(static_cast<int>(ROUGE)));
        const CPhoto clPhoto(*clMaquette, 300, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.nCompte(rcZone(cl, ZONE_TEXTEOPTION, 0), ROUGE) > 0, bOui);
        EXPECT_EQ(clPhoto.nCompte(rcZone(cl, ZONE_TEXTEOPTION, 1), ROUGE), 0);
    }
}

TEST(DessinVivant, AFilmHasAButtonForTheWholeScreenOnlyWhereThatIsChosen)
{
    constexpr int STANDARD = 1, AVEC_ECRAN = 2;
    for (const int nBoutons : {STANDARD, AVEC_ECRAN}) {
        CMaquette clMaquette;
        clMaquette.clAjoute(TYPE_MULTIMEDIA, {0, 0, 200, 120}).FixeReglage(PROP_ATTMODEBTNVIDEO, CAny(nBoutons));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.nCompte({180, 100, 198, 119}, RGB(255, 255, 255)) > 0, nBoutons == AVEC_ECRAN);
        EXPECT_GT(clPhoto.nCompte({60, 100, 90, 119}, RGB(255, 255, 255)), 0) << "the arrows";
    }
}

TEST(DessinVivant, ThePictureOfAGreyedPaneIsGreyed)
{
    for (const int nType : {TYPE_ONGLET, TYPE_BOITEAOUTILS, TYPE_RUBAN}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 200, 200});
        for (const int nEtat : {0, 0, 4}) {
            IObjetVivant& clVolet = CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, u"");
            clVolet.bEcritPropriete(PROP_IMAGE, CAny(sLarge(sFichierProjet("/data/catalogue/home.png")).c_str()));
            clVolet.bEcritPropriete(PROP_ETATINITIAL, CAny(nEtat));
        }
        const CPhoto clPhoto(*clMaquette, 200, DESSINEVIVANT_SANSCADRE);
        const auto nPlusSombre = [&](int nVolet) {
            const RECT rc = rcZone(cl, ZONE_VOLET, nVolet);
            int n = 255;
            for (LONG y = rc.top; y < rc.bottom; ++y)
                for (LONG x = rc.left; x < rc.left + 28; ++x) n = std::min(n, nGris(clPhoto.clEn(x, y)));
            return n;
        };
        EXPECT_LT(nPlusSombre(1), 90) << nType;
        EXPECT_GT(nPlusSombre(2), 120) << nType;
    }
}

// In white on a dark bar, a coloured icon only where the bar asks for it.
TEST(DessinVivant, AViewBelowAPhonesWindowHasItsIconOverItsCaption)
{
    constexpr int IOS = 4;
    const std::u16string sCloche = sLarge(sFichierProjet("/data/catalogue/bell.png")),
                         sRouge = sImageRouge("rouge.png", {24, 24});
    for (const auto& [sIcone, bMonochrome] : {std::pair(sCloche, false), {sRouge, true}, {sRouge, false}}) {
        CMaquette clMaquette({300, 400});
        clMaquette->FixePlateforme(IOS);
        clMaquette->FixeReglage(PROP_ATTACTIONBAR, true);
        IObjetVivant& clBarre = *clMaquette->pGetActionBar();
        const auto clLooks = clAdopte(clBarre.pGetApparence());
        clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(RGB(150, 20, 60))));
        clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(RGB(255, 255, 255))));
        clBarre.FixeReglage(PROP_ATTICONEMENUMONOCHROME, bMonochrome);
        IObjetVivant& clVue = CMaquette::clAjouteDans(clBarre, eListeVivante::ITEMS, u"Accueil");
        clVue.bEcritPropriete(PROP_IMAGE_ETAT, CAny(sIcone == sCloche ? 5 : 1));
        clVue.FixeReglage(PROP_ATTICONE, CAny(sIcone.c_str()));
        clBarre.bEcritPropriete(PROP_VALEUR, CAny(0)); // none is the current one
        const CPhoto clPhoto(*clMaquette, 100);
        const auto nClairs = [&](int yHaut, int yBas) {
            int n = 0;
            for (int y = yHaut; y < yBas; ++y)
                for (int x = 0; x < 300; ++x) n += GetGValue(clPhoto.clEn(x, y)) > 200;
            return n;
        };
        EXPECT_EQ(nClairs(352, 382) > 100, bMonochrome || sIcone == sCloche);
        EXPECT_GT(nClairs(384, 400), 10);
        clPhoto.Garde(bMonochrome ? "vue" : "vue-couleur");

        constexpr COLORREF VERT = RGB(0, 255, 0);
        clBarre.FixeReglage(PROP_ATTCOULEUROPTIONACTIVE, CAny(static_cast<int>(VERT)));
        for (const int nCourante : {0, 1}) {
            clBarre.bEcritPropriete(PROP_VALEUR, CAny(nCourante));
            EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte({0, 352, 300, 382}, VERT) > 0, nCourante != 0);
        }
        CMaquette::clAjouteDans(clBarre, eListeVivante::ITEMS, u"Panier"); // pale beside the current one, but read
        const CPhoto clDeux(*clMaquette, 100);
        int nLisibles = 0;
        for (int y = 352; y < 400; ++y)
            for (int x = 160; x < 300; ++x) nLisibles += GetGValue(clDeux.clEn(x, y)) > 140;
        EXPECT_GT(nLisibles, 10);
    }
}

TEST(DessinVivant, SignsOfABarAreAsLargeAsItsScreenIsDense)
{
    constexpr int IOS = 4, COULISSANTE = 3;
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    const auto nRouges = [](int nPourcentage) {
        CMaquette clMaquette({300, 400});
        clMaquette->FixePlateforme(IOS);
        clMaquette->FixeReglage(REGLAGE_POURCENTAGE, CAny(nPourcentage));
        clMaquette->FixeReglage(PROP_ATTACTIONBAR, true);
        IObjetVivant& clBarre = *clMaquette->pGetActionBar();
        clAdopte(clBarre.pGetApparence())
            ->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(ROUGE)));
        clBarre.bEcritPropriete(PROP_COULEURFOND, CAny(int{RGB(0, 120, 215)})); // a chosen colour stays on any ground
        clBarre.FixeReglage(PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE, true);
        clBarre.FixeReglage(PROP_ATTACTIONICONEACTIONBAR, CAny(COULISSANTE));
        return CPhoto(*clMaquette, 100).nCompte({0, 0, nPourcentage * 36 / 100, 96}, ROUGE);
    };
    EXPECT_GT(nRouges(100), 0);
    EXPECT_EQ(nRouges(200), 4 * nRouges(100));
}

TEST(DessinVivant, WhiteWordsThatATemplateGaveABarTurnBlackOnAPaleGround)
{
    constexpr int ANDROID = 2;
    constexpr COLORREF BLANC = RGB(255, 255, 255), ROUGE = RGB(255, 0, 0), CORAIL = RGB(217, 56, 94);
    constexpr struct
    {
        COLORREF clTexte, clFond, clVue;
    } CAS[] = {{BLANC, CORAIL, BLANC}, {BLANC, BLANC, 0}, {BLANC, RGB(255, 255, 0), 0}, {ROUGE, CORAIL, ROUGE}};
    for (const auto& st : CAS) {
        SCOPED_TRACE(st.clFond);
        CMaquette clMaquette({300, 400});
        clMaquette->FixePlateforme(ANDROID);
        clMaquette->FixeReglage(PROP_ATTACTIONBAR, true);
        clMaquette->bEcritPropriete(PROP_TITRE, CAny(u"Location"));
        IObjetVivant& clBarre = *clMaquette->pGetActionBar();
        clBarre.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(st.clTexte)));
        clBarre.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(st.clFond)));
        EXPECT_GT(CPhoto(*clMaquette, 100).nCompte({0, 0, 200, 46}, st.clVue), 10);
    }
}

TEST(DessinVivant, TheLeftButtonOfABarIsWhatItsSystemMakesOfIt)
{
    constexpr int ANDROID = 2, IOS = 4, ANGLAIS = 2;
    const auto nLargeur = [](int nPlateforme, int nAction, const char16_t* pszLibelle, int nLangue = 0) {
        CMaquette clMaquette({300, 400});
        clMaquette->FixePlateforme(nPlateforme);
        clMaquette->FixeReglage(PROP_ATTACTIONBAR, true);
        IObjetVivant& clBarre = *clMaquette->pGetActionBar();
        clBarre.FixeReglage(PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE, true);
        clBarre.FixeReglage(PROP_ATTACTIONICONEACTIONBAR, nAction);
        clBarre.FixeReglage(PROP_ATTLIBELLE_BTNACTIONBAR_GAUCHE, pszLibelle);
        clBarre.FixeReglage(REGLAGE_LANGUEDATES, nLangue);
        return rcZone(clBarre, ZONE_BOUTON, 0).nLargeur();
    };
    const char16_t* pszLong = u"Toutes les stations";
    for (const int nAction : {0, int{BOUTBARRE_RETOUR}, int{BOUTBARRE_FENETREGAUCHE}}) {
        SCOPED_TRACE(nAction);
        const LONG nIcone = nLargeur(ANDROID, nAction, u"");
        EXPECT_GT(nIcone, 24) << "without anything chosen it is seen, too";
        EXPECT_EQ(nLargeur(ANDROID, nAction, pszLong), nIcone);
        EXPECT_EQ(nLargeur(IOS, nAction, pszLong) > nLargeur(IOS, nAction, u""), nAction != BOUTBARRE_RETOUR);
    }
    EXPECT_LT(nLargeur(IOS, BOUTBARRE_RETOUR, u"", ANGLAIS), nLargeur(IOS, BOUTBARRE_RETOUR, u"")) << "Back";
}

TEST(DessinVivant, LettersBesideRowsLeadToTheFirstThatBeginsWithThem)
{
    constexpr int ANDROID = 2;
    const auto Remplit = [](IObjetVivant& cl) {
        for (const char16_t* psz : {u"Aubert", u"bois", u"Étage", u"Eau", u"Main", u"Sac", u"Thé"})
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, psz);
    };
    for (const int nType : {TYPE_LISTE, TYPE_TABLE, TYPE_ZONEREPETEE}) {
        SCOPED_TRACE(nType);
        CMaquette clMaquette;
        clMaquette->FixePlateforme(ANDROID);
        IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 200, 260});
        if (nType != TYPE_TABLE) Remplit(cl);
        if (nType != TYPE_LISTE) {
            IObjetVivant& clNom = nType == TYPE_TABLE ? CMaquette::clAjouteDans(cl, eListeVivante::COLONNES, u"Nom")
                                                      : clMaquette.clAjoute(TYPE_LIBELLE, {0, 0, 80, 20}, u"", &cl);
            clNom.bEcritPropriete(PROP_NOM, CAny(u"Nom"));
            Remplit(clNom);
        }
        cl.bEcritPropriete(PROP_VERTICAL, CAny(1));
        cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(30));
        for (const int nId : {int{REGLAGE_ENCOURS}, PROP_ATTSCROLLRAPIDE, PROP_ATTINDEXATIONALPHABETHIQUE})
            cl.FixeReglage(nId, 1);
        cl.FixeReglage(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR, CAny(u"Nom"));

        const CObjetVivant& clVivant = *CObjetVivant::pDepuis(&cl);
        const RECT rc = rcZone(cl, ZONE_ASCENSEURV);
        EXPECT_LE(rcZone(cl, ZONE_VUE).right, rc.left);
        const std::vector<LONG>& tabRangees = clVivant.stGetDisposition().tabRangees;
        ASSERT_EQ(tabRangees.size(), 7U);
        EXPECT_LT(tabRangees[1], tabRangees[2]);
        const std::pair<char16_t, std::size_t> CAS[] = {{u'A', 0}, {u'B', 1}, {u'C', 2},
                                                        {u'E', 2}, {u'N', 5}, {u'Z', 6}};
        for (const auto& [cLettre, nRangee] : CAS) {
            const LONG y = rc.top + (2 * (cLettre - u'A') + 1) * rc.nHauteur() / 52;
            EXPECT_EQ(nGetPositionLettre(clVivant, {rc.left + 1, y}), tabRangees[nRangee]) << int{cLettre};
            EXPECT_EQ(nGetPositionLettre(clVivant, {rc.left - 1, y}), -1);
        }
    }
}

TEST(DessinVivant, DaysOfANarrowAgendaKeepATitle)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const LONG nLargeur : {500, 260, 180}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, nLargeur, 300});
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(ROUGE)));
        constexpr LONG MARGE = 48, JOURS = 5;
        const LONG nJour = (nLargeur - MARGE) / JOURS;
        for (LONG x = MARGE; x + nJour <= nLargeur; x += nJour)
            EXPECT_GT(nCompteRouges(clMaquette, {x, 0, x + nJour, 60}), 0) << nLargeur << " " << x;
    }
}

TEST(DessinVivant, AWeekBeginsOnTheDayThatWasChosen)
{
    constexpr int MARDI = 2;
    const struct
    {
        int nType, nReglage, nValeur;
        const char16_t* pszDebut; // of the week that shows Monday, the 3rd, or of the next one
    } CAS[] = {{TYPE_AGENDA, PROP_ATTNBJOURAFFICHAGEAGENDA, 5, u"20250304"},
               {TYPE_AGENDA, PROP_ATTNBJOURAFFICHAGEAGENDA, 7, u"20250225"},
               {TYPE_PLANNING, PROP_ATTMODENBJOURSPLANNING, 1, u"20250304"},
               {TYPE_PLANNING, PROP_ATTMODENBJOURSPLANNING, 2, u"20250225"}};
    for (const auto& st : CAS) {
        SCOPED_TRACE(testing::Message() << st.nType << " " << st.nValeur);
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(st.nType, {0, 0, 700, 200});
        cl.FixeReglage(st.nReglage, st.nValeur);
        const auto nEcarts = [&](int nPremier) {
            cl.FixeReglage(PROP_ATTDIMANCHEPREMIER, nPremier);
            cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303090000000");
            const CPhoto clLundi(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            cl.FixeReglage(PROP_ATTDIMANCHEPREMIER, MARDI);
            cl.FixeReglage(REGLAGE_JOURDEPART, st.pszDebut);
            const CPhoto clMardi(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            int n = 0;
            for (int i = 0; i < 700 * 60; ++i) n += clLundi.clEn(i % 700, i / 700) != clMardi.clEn(i % 700, i / 700);
            return n;
        };
        EXPECT_EQ(nEcarts(MARDI), 0);
        EXPECT_GT(nEcarts(0), 20);
    }
}

TEST(DessinVivant, NewYearsDayIsInTheFirstWeek)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_AGENDA, {0, 0, 700, 200});
    cl.FixeReglage(PROP_ATTAVECNUMEROSEMAINE, 1);
    const auto tabCoin = [&](const char16_t* pszLundi) { // where the number of the week stands
        cl.FixeReglage(REGLAGE_JOURDEPART, pszLundi);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        std::vector<COLORREF> tab;
        for (int i = 0; i < 45 * 24; ++i) tab.push_back(clPhoto.clEn(i % 45, i / 45));
        return tab;
    };
    EXPECT_EQ(tabCoin(u"20261228090000000"), tabCoin(u"20240101090000000"));
    EXPECT_NE(tabCoin(u"20261228090000000"), tabCoin(u"20261221090000000"));
    cl.FixeReglage(PROP_ATTSEMAINEISO8601, 1);
    const auto tabLundi = tabCoin(u"20270104090000000");
    cl.FixeReglage(PROP_ATTDIMANCHEPREMIER, 1);
    EXPECT_EQ(tabCoin(u"20270103090000000"), tabLundi) << "by the standard, also where weeks begin on Sundays";
}

TEST(DessinVivant, TheDaysOfAPlanningInColumnsAreNamedBesideItsAppointments)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, {0, 0, 400, 300});
    cl.FixeReglage(PROP_ATTMODEAFFPLANNING, 1);
    cl.FixeReglage(PROP_ATTHAUTEURRUPTUREJOURS, 18);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    const LONG x = rcZone(cl, ZONE_GRILLE).left;
    EXPECT_GT(nCompteRouges(clMaquette, {0, 0, x, 300}), 0);
    EXPECT_EQ(nCompteRouges(clMaquette, {x, 0, 400, 300}), 0);
}

TEST(DessinVivant, AppointmentsAtTheSameTimeAreAllSeen)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr LONG LARGEUR = 700, HAUTEUR = 500;
    constexpr int SEMAINE = 1, MOIS = 2;
    const struct
    {
        int nType, nReglage, nMode;
        bool bCoteACote;
    } CAS[] = {{TYPE_AGENDA, PROP_ATTMODEAFFAGENDA, SEMAINE, true},
               {TYPE_AGENDA, PROP_ATTMODEAFFAGENDA, MOIS, false},
               {TYPE_PLANNING, PROP_ATTMODEAFFPLANNING, 0, false},
               {TYPE_PLANNING, PROP_ATTMODEAFFPLANNING, 1, true}};
    for (const auto& st : CAS)
        for (const int nNb : {1, 2}) {
            SCOPED_TRACE(testing::Message() << st.nType << " " << st.nMode << " " << nNb);
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(st.nType, {0, 0, LARGEUR, HAUTEUR});
            cl.FixeReglage(st.nReglage, st.nMode);
            cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303090000000");
            clAdopte(cl.pGetApparence())
                ->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(ROUGE)));
            IObjetVivant& clParent =
                st.nType == TYPE_AGENDA ? cl : CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Atelier");
            for (int i = 0; i < nNb; ++i) {
                IObjetVivant& clItem = CMaquette::clAjouteDans(clParent, eListeVivante::ITEMS, u"");
                clItem.FixeReglage(REGLAGE_DEBUTTACHE, u"20250303090000000");
                clItem.FixeReglage(REGLAGE_DUREETACHE, 5 * 3'600'000);
            }
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            int nVus = 0; // on the line that meets most of them
            for (LONG i = 0; i < (st.bCoteACote ? HAUTEUR : LARGEUR); ++i) {
                int n = 0;
                bool bAvant = false;
                for (LONG j = 0; j < (st.bCoteACote ? LARGEUR : HAUTEUR); ++j) {
                    const bool bRouge = clPhoto.clEn(st.bCoteACote ? j : i, st.bCoteACote ? i : j) == ROUGE;
                    n += bRouge && !bAvant;
                    bAvant = bRouge;
                }
                nVus = std::max(nVus, n);
            }
            EXPECT_EQ(nVus, nNb);
        }
}

TEST(DessinVivant, APyramidWritesTheValuesOfAllItsSeries)
{
    constexpr int HISTOCOMPARATIF = 40;
    constexpr COLORREF PALE = RGB(255, 240, 220);
    int nAvant = 0;
    for (const std::size_t nSeries : {1, 2, 3}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe =
            clPoseGraphe(clMaquette, HISTOCOMPARATIF, std::vector<std::optional<COLORREF>>(nSeries, PALE));
        clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999");
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n92\n40\n75");
        clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        const int nRouges = nCompteRouges(clMaquette, {10, 10, 330, 250});
        EXPECT_GT(nRouges, nAvant) << nSeries;
        nAvant = nRouges;
    }
}

TEST(DessinVivant, ValuesSideBySideAreAllSeenWithAGapBetweenThem)
{
    constexpr int BARRES = 1, COURBE = 2, COUCHES = 27, BULLES = 32;
    constexpr LONG ECART = 4; // more than between the digits of one
    for (const auto& [nType, nRelief] :
         {std::pair{BARRES, 0}, {BARRES, 50}, {COURBE, 0}, {COURBE, 50}, {COUCHES, 0}, {COUCHES, 50}, {BULLES, 0}})
    {
        SCOPED_TRACE(testing::Message() << nType << ", " << nRelief);
        const int nSeries = nType == COURBE ? 1 : 2; // values of two equal ones stand above and below the line
        int tabEncre[2] = {};
        LONG tabLargeurs[2] = {};
        for (const bool bToutes : {false, true}) {
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(
                clMaquette, nType, std::vector<std::optional<COLORREF>>(bToutes ? nSeries : 1, RGB(230, 240, 255)));
            clGraphe.FixeReglage(PROP_ATTPROFONDEUR, nRelief);
            clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
            clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999");
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, bToutes ? u"a;b;c;d\n99;99;99;99\n99;99;99;99" : u"a\n99");
            clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            LONG nDebut = 0, nFin = 0;
            for (LONG x = 10; x < 330; ++x)
                for (LONG y = 10; y < 250; ++y) {
                    const int nRouge = GetRValue(clPhoto.clEn(x, y)) - GetGValue(clPhoto.clEn(x, y));
                    if (nRouge <= 0) continue;
                    tabEncre[bToutes] += nRouge;
                    if (x > nFin + ECART) nDebut = x;
                    nFin = x;
                    tabLargeurs[bToutes] = std::max(tabLargeurs[bToutes], nFin - nDebut);
                }
        }
        EXPECT_NEAR(tabEncre[1], 4 * nSeries * tabEncre[0], tabEncre[0] / 2);
        EXPECT_NEAR(tabLargeurs[1], tabLargeurs[0], 2);
    }
}

TEST(DessinVivant, AValueBelowALineInReliefStandsBelowItsPoint)
{
    constexpr int COURBE = 2;
    constexpr COLORREF BLEU = RGB(0, 0, 255);
    CMaquette clMaquette({340, 300});
    IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {BLEU});
    clGraphe.FixeReglage(PROP_ATTPROFONDEUR, 50);
    clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999");
    clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n-8");
    clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    double dPoint = 0, dValeur = 0; // how far to the right
    int nPoint = 0, nValeur = 0;
    for (int y = 11; y < 249; ++y)
        for (int x = 11; x < 329; ++x) {
            const COLORREF cl = clPhoto.clEn(x, y);
            const bool bPoint = GetBValue(cl) > GetRValue(cl) + 80, bValeur = GetRValue(cl) > GetBValue(cl) + 80;
            nPoint += bPoint;
            nValeur += bValeur;
            dPoint += bPoint * x;
            dValeur += bValeur * x;
        }
    EXPECT_NEAR(dValeur / nValeur, dPoint / nPoint, 4);
}

TEST(DessinVivant, ASeriesOfBubblesHasThemInAnyChart)
{
    constexpr int COURBE = 2, NUAGE = 5, BULLES = 32;
    std::size_t tabCouleurs[2];
    for (const int nType : {NUAGE, BULLES}) {
        CMaquette clMaquette({340, 300});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {std::nullopt});
        CSeriesGraphe clSeries;
        stSERIE& st =
            clSeries.m_tabSeries.emplace_back(clAdopte(pGetComposantGrapheVivant())->pCreeSerie())->stGetReglages();
        st.nTypeSource = SOURCESERIE_FICHIER;
        st.nType = nType;
        CAny clValeur;
        clSeries.EcritSeries(clValeur);
        clGraphe.FixeReglage(PROP_ATTSERIES, clValeur);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n99");
        const RECT rc = rcZone(clGraphe, ZONE_TRACE);
        const POINT pt = ptMilieu(rc);
        tabCouleurs[nType == BULLES] =
            CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs({pt.x, rc.top + 10, pt.x + 40, rc.top + 20});
    }
    EXPECT_GT(tabCouleurs[1], tabCouleurs[0]);
}

TEST(DessinVivant, TheLargestBubbleLeavesTheTitleFree)
{
    constexpr int BARRES = 1, BULLES = 32;
    std::vector<COLORREF> tabTitres[2];
    for (const int nType : {BARRES, BULLES}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {RGB(0, 0, 255)});
        clGraphe.bEcritPropriete(PROP_TITRE, CAny(u"Ventes"));
        clGraphe.FixeReglage(PROP_ATTECHELLEBULLE, 200);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n99");
        RECT rc = rcZone(clGraphe, ZONE_TITREGRAPHE);
        OffsetRect(&rc, 10, 10);
        tabTitres[nType == BULLES] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(rc);
    }
    EXPECT_TRUE(tabTitres[0] == tabTitres[1]);
}

TEST(DessinVivant, ValuesStandWhereNoLineCrossesThem)
{
    constexpr int COURBE = 2;
    constexpr COLORREF BLEU = RGB(0, 0, 255);
    for (const char16_t* pszValeurs : {u"a;b;c\n60;5;70", u"a;b;c\n60;62;64\n65;65;65"}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, COURBE, {BLEU, BLEU});
        clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999,99");
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, pszValeurs);
        clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        int nLettres = 0, nBarrees = 0;
        for (int y = 11; y < 249; y++)
            for (int x = 11; x < 329; x++) {
                if (GetRValue(clPhoto.clEn(x, y)) - GetBValue(clPhoto.clEn(x, y)) < 80) continue;
                nLettres++;
                nBarrees += clPhoto.bPasse(x, y, BLEU);
            }
        EXPECT_GT(nLettres, 20);
        EXPECT_EQ(nBarrees, 0) << s8Bits(pszValeurs);
    }
}

// Two long names stand on both sides of the points, which are as far out as they can be.
TEST(DessinVivant, NamesAroundARadarLeaveItsPointsFree)
{
    constexpr int RADAR = 25;
    constexpr COLORREF BLEU = RGB(0, 0, 255);
    int tabBleus[2];
    for (const bool bNoms : {false, true}) {
        CMaquette clMaquette({340, 260});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, RADAR, {BLEU});
        clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
        clGraphe.FixeReglage(PROP_ATTTAILLEPOINTS, 12);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES,
                             bNoms ? u"i;WWWWWW;i;WWWWWW\n0;10;0;10" : u"i;iiiiii;i;iiiiii\n0;10;0;10");
        tabBleus[bNoms] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 330, 250}, BLEU);
    }
    EXPECT_GT(tabBleus[0], 100);
    EXPECT_NEAR(tabBleus[1], tabBleus[0], 60);
}

TEST(DessinVivant, LabelsAroundAPieMakeRoomForEachOther)
{
    int tabRouges[2] = {};
    for (const bool bChevauchent : {false, true}) {
        CMaquette clMaquette({340, 300});
        IObjetVivant& clGraphe = clPoseGraphe(clMaquette, 0, {std::nullopt});
        clGraphe.FixeTaille({200, 160});
        clGraphe.FixeReglage(PROP_ATTETIQUETTES, 1);
        clGraphe.FixeReglage(PROP_ATTETIQUETTESSECTEUREXTERIEURES, 1);
        clGraphe.FixeReglage(PROP_ATTAUTORISECHEVAUCHEMENTETIQUETTES, bChevauchent);
        clGraphe.FixeReglage(REGLAGE_VALEURSSERIES, u"a\n12;15;9;14;16;17;12;8;15;17;19;23");
        clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        tabRouges[bChevauchent] = nCompteRouges(clMaquette, {10, 10, 210, 170});
    }
    EXPECT_NEAR(tabRouges[0], tabRouges[1], 20) << "none is left out";
}

TEST(DessinVivant, TheLowestBarHasItsValueBesideIt)
{
    constexpr int BARRES = 1, COUCHES = 27;
    for (const int nType : {BARRES, COUCHES}) {
        int tabRouges[2];
        for (const bool bPerte : {false, true}) {
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {RGB(255, 240, 220)});
            clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999,99 €");
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES,
                                 bPerte ? u"a;b;c;d;e;f;g;h\n38;;;;;;;-9" : u"a;b;c;d;e;f;g;h\n38;;;;;;;");
            clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
            tabRouges[bPerte] = nCompteRouges(clMaquette, {10, 10, 330, 250});
        }
        EXPECT_GT(tabRouges[1], tabRouges[0] + 20) << nType;
    }
}

TEST(DessinVivant, NarrowBarsHaveAllTheirValues)
{
    constexpr int BARRES = 1, HISTOEMPILE = 9;
    constexpr COLORREF PALE = RGB(255, 240, 220);
    for (const int nType : {BARRES, HISTOEMPILE}) {
        int tabRouges[2];
        for (const bool bDouze : {false, true}) {
            CMaquette clMaquette({340, 260});
            IObjetVivant& clGraphe = clPoseGraphe(clMaquette, nType, {PALE});
            clGraphe.FixeReglage(PROP_ATTFORMATVALEURS, u"999 999");
            clGraphe.FixeReglage(REGLAGE_VALEURSSERIES,
                                 bDouze ? u"a\n888;888;888;888;888;888;888;888;888;888;888;888" : u"a\n888;888;888");
            clAdopte(clGraphe.pGetApparence())->EcritAttribut(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
            tabRouges[bDouze] = nCompteRouges(clMaquette, {10, 10, 330, 250});
        }
        EXPECT_GT(tabRouges[1], 3 * tabRouges[0]) << nType;
    }
}

TEST(DessinVivant, AnHourInANarrowDayHasItsTitleBesideIt)
{
    constexpr RECT PLACE{0, 0, 500, 500};
    for (const bool bColonnes : {false, true})
        for (const char16_t* pszDebut : {u"20250303090000000", u"20250307220000000"}) { // nothing follows the last day
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_PLANNING, PLACE);
            cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
            cl.FixeReglage(PROP_ATTMODENBJOURSPLANNING, 1);
            cl.FixeReglage(REGLAGE_JOURDEPART, u"20250303090000000");
            clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
            IObjetVivant& clItem = CMaquette::clAjouteDans(CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u""),
                                                           eListeVivante::ITEMS, u"Devis");
            clItem.FixeReglage(REGLAGE_DEBUTTACHE, pszDebut);
            clItem.FixeReglage(REGLAGE_DUREETACHE, 3'600'000);
            EXPECT_GT(nCompteRouges(clMaquette, PLACE), 20) << bColonnes << " " << s8Bits(pszDebut);
        }
}

TEST(DessinVivant, ResourcesAndHoursThatDontFitAreScrolledTo)
{
    constexpr LONG HAUTEUR = 200;
    for (const auto& [nType, bColonnes] :
         {std::pair{TYPE_PLANNING, false}, {TYPE_PLANNING, true}, {TYPE_TIMELINE, false}, {TYPE_AGENDA, false}})
        for (const bool bTrop : {false, true}) {
            SCOPED_TRACE(nType + bColonnes);
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 400, HAUTEUR});
            cl.FixeReglage(PROP_ATTHAUTEURHEUREFIXE, bTrop);
            cl.FixeReglage(PROP_ATTMODEAFFPLANNING, bColonnes);
            cl.FixeReglage(PROP_ATTDIMZONERESSOURCEMIN, 40);
            for (int i = 0; i < (bTrop ? 12 : 1) && nType != TYPE_AGENDA; ++i)
                CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, i == 11 ? u"WWWWWWWW" : u"");
            RECT rcBarre, rcVue;
            EXPECT_EQ(cl.bGetRectZone(bColonnes ? ZONE_ASCENSEURH : ZONE_ASCENSEURV, -1, rcBarre), bTrop);
            ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcVue));
            RECT rcCouverte;
            EXPECT_FALSE(bTrop && IntersectRect(&rcCouverte, &rcVue, &rcBarre)) << "the last day";
            const CPhoto clAvant(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            cl.FixeReglage(bColonnes ? REGLAGE_DEFILEMENTH : REGLAGE_DEFILEMENTV, 10'000); // to the end
            const CPhoto clApres(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            int nEcarts = 0, nEcartsEntete = 0; // the headers of the days stay
            for (LONG y = 0; y < HAUTEUR; ++y)
                for (LONG x = 0; x < rcVue.right; ++x)
                    ((bColonnes ? x < rcVue.left : y < rcVue.top) ? nEcartsEntete : nEcarts) +=
                        clAvant.clEn(x, y) != clApres.clEn(x, y);
            EXPECT_EQ(nEcarts > 20, bTrop);
            EXPECT_EQ(nEcartsEntete, 0);
        }
}

TEST(DessinVivant, PeopleWhoDontFitIntoAnOrganisationChartAreScrolledTo)
{
    constexpr int EQUIPE = 5;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ORGANIGRAMME, {0, 0, 300, 250});
    IObjetVivant& clRacine = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Directrice");
    for (int i = 0; i < EQUIPE; ++i) CMaquette::clAjouteDans(clRacine, eListeVivante::ITEMS, u"Vendeur");
    for (const bool bFin : {false, true}) {
        cl.FixeReglage(REGLAGE_DEFILEMENTH, bFin ? 10'000 : 0);
        RECT rcVue, rcRacine, rcDernier;
        ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcVue));
        ASSERT_TRUE(cl.bGetRectZone(ZONE_ITEM, 0, rcRacine));
        ASSERT_TRUE(cl.bGetRectZone(ZONE_ITEM, EQUIPE, rcDernier));
        EXPECT_EQ(rcRacine.left >= rcVue.left, !bFin);
        EXPECT_EQ(rcDernier.right <= rcVue.right, bFin);
    }
    RECT rcBarre;
    ASSERT_TRUE(cl.bGetRectZone(ZONE_ASCENSEURH, -1, rcBarre));
    EXPECT_LT(rcBarre.bottom, 250) << "the frame is seen around its bars";
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Associé").FixeReglage(REGLAGE_COULEURITEM, 0x03C801);
    RECT rcVue, rcAssocie;
    ASSERT_TRUE(cl.bGetRectZone(ZONE_VUE, -1, rcVue));
    ASSERT_TRUE(cl.bGetRectZone(ZONE_ITEM, EQUIPE + 1, rcAssocie)) << "who reports to nobody, either";
    const RECT rcDessus{rcAssocie.left + 10, rcAssocie.top, rcAssocie.right - 10, rcAssocie.bottom};
    EXPECT_LE(rcAssocie.right, rcVue.right);
    const CPhoto clPhoto(*clMaquette, 250, DESSINEVIVANT_SANSCADRE);
    EXPECT_GT(clPhoto.nCompte(rcDessus, RGB(0, 0, 0)), 5);
    EXPECT_GT(clPhoto.nCompte(rcDessus, RGB(1, 200, 3)), 100) << "a colour of its own";
}

TEST(DessinVivant, TextsOfItemsStandAtTheHeightThatTheirStyleSays)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    LOGFONTW stPolice{};
    for (const auto& [nType, nTaille] : {std::pair(TYPE_TREEMAP, 30), std::pair(TYPE_ORGANIGRAMME, 12)}) {
        stPolice.lfHeight = -nTaille;
        LONG yAvant = 0;
        for (const int nV : {CADRAGE_HAUT, CADRAGE_CENTRE, CADRAGE_BAS}) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 200, 190});
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM").FixeReglage(REGLAGE_POIDSITEM, 1);
            const auto clLooks = clAdopte(cl.pGetApparence());
            clLooks->EcritAttribut(PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(ROUGE)));
            clLooks->EcritAttribut(PARTIE_ELEMENT, ATTRIBUT_ALIGNEMENTV, 0, CAny(nV));
            clAdopte(clLooks->pGetTexte(PARTIE_ELEMENT))->FixePolice(stPolice);
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            const auto bRouge = [&](LONG yLigne) { return clPhoto.nCompte({10, yLigne, 200, yLigne + 1}, ROUGE) > 0; };
            LONG y = 10, yFin = 190;
            while (y < yFin && !bRouge(y)) ++y;
            while (yFin > y && !bRouge(yFin - 1)) --yFin;
            EXPECT_GT(y, yAvant) << nType << " " << nV;
            EXPECT_GT(yFin - y, nTaille / 2) << "large letters aren't cut";
            yAvant = y;
        }
    }
}

TEST(DessinVivant, AnEmptyItemOfARecordLeavesItsFieldEmpty)
{
    for (const bool bEnregistrement : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, {10, 10, 200, 34});
        cl.bEcritPropriete(PROP_MASQUESAISIE, CAny(u"999,9 %"));
        cl.bEcritPropriete(PROP_VALEUR, CAny(u"999,9"));
        if (bEnregistrement) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"");
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.nCompte({14, 14, 196, 30}, 0) == 0, bEnregistrement);
    }
}

TEST(DessinVivant, ATreeMapWithAMaskShowsItsValues)
{
    int tabNoirs[2] = {};
    for (const bool bMasque : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TREEMAP, {10, 10, 200, 190});
        CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"A").FixeReglage(REGLAGE_POIDSITEM, 1250);
        if (bMasque) cl.bEcritPropriete(PROP_MASQUESAISIE, CAny(u"9 999,99 €"));
        tabNoirs[bMasque] = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({12, 12, 198, 188}, 0);
    }
    EXPECT_GT(tabNoirs[1], 3 * tabNoirs[0]);
}

TEST(DessinVivant, ALooperGoesOnWithEmptyRowsWhereItsStyleWantsThem)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    for (const bool bVides : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {10, 10, 200, 190});
        cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(30));
        const auto clLooks = clAdopte(cl.pGetApparence());
        for (const int nPartie : {PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE})
            clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(ROUGE)));
        clLooks->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES, 0, CAny(int{bVides}));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.clEn(50, 20), ROUGE);
        EXPECT_EQ(clPhoto.clEn(50, 180) == ROUGE, bVides);
    }
}

// What lies on another ground keeps its own.
TEST(DessinVivant, TextsOfAChosenRowTakeTheColourAndTheTypeOfItsStyle)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr int HAUTEUR = 40;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 300, 200});
    cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(HAUTEUR));
    cl.bEcritPropriete(PROP_VERTICAL, CAny(1));
    clMaquette.clAjoute(TYPE_LIBELLE, {10, 10, 110, 30}, u"MMMM", &cl);
    clMaquette.clAjoute(TYPE_SAISIE, {130, 10, 230, 30}, u"", &cl).bEcritPropriete(PROP_VALEURINITIALE, CAny(u"MMMM"));
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(ROUGE)));
    IObjetVivant* const tab[] = {cl.pCreeDans(eListeVivante::ITEMS, -1), cl.pCreeDans(eListeVivante::ITEMS, -1)};
    for (int i = 0; i < 2; ++i) {
        tab[i]->FixeReglage(REGLAGE_ITEMCHOISI, 1);
        tab[1 - i]->FixeReglage(REGLAGE_ITEMCHOISI, 0);
        int tabRouges[2];
        for (const bool bGras : {false, true}) {
            LOGFONTW stPolice;
            const auto clTexte = clAdopte(clLooks->pGetTexte(PARTIE_SELECTION));
            clTexte->GetPolice(stPolice);
            stPolice.lfWeight = bGras ? FW_BOLD : FW_NORMAL;
            clTexte->FixePolice(stPolice);
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            tabRouges[bGras] = clPhoto.nCompte({0, i * HAUTEUR, 125, (i + 1) * HAUTEUR}, ROUGE);
            EXPECT_EQ(clPhoto.nCompte({0, 0, 300, 200}, ROUGE), tabRouges[bGras]);
        }
        EXPECT_GT(tabRouges[false], 0);
        EXPECT_GT(tabRouges[true], tabRouges[false]);
    }
}

TEST(DessinVivant, WhatHasTheColourOfAChosenRowIsOutlinedThere)
{
    constexpr RECT PLACE{10, 5, 110, 35};
    for (const auto& [nAutour, nType] : {std::pair{TYPE_ZONEREPETEE, TYPE_BASCULE},
                                         {TYPE_ZONEREPETEE, TYPE_POTAR},
                                         {TYPE_ZONEREPETEE, TYPE_BOUTON},
                                         {TYPE_TABLE, TYPE_BASCULE}})
    {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nAutour, {0, 0, 300, 200});
        cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(40));
        IObjetVivant& clRangees = nAutour == TYPE_TABLE ? clColonne(cl, u"", 200, TYPE_SUPERCHAMP, u"") : cl;
        clRangees.pCreeDans(eListeVivante::ITEMS, -1)->FixeReglage(REGLAGE_ITEMCHOISI, 1);
        IObjetVivant* const pclContenu = clRangees.pGet(eListeVivante::CONTENU, 0);
        IObjetVivant& clChamp = clMaquette.clAjoute(nType, PLACE, u"", pclContenu ? pclContenu : &cl);
        clChamp.bEcritPropriete(PROP_VALEUR, CAny(100)); // the knob is at the right
        const auto clLooks = clAdopte(clChamp.pGetApparence());
        const LONG y = rcZone(cl, ZONE_LIGNE, 0).top;
        const CAny clBande = CAny(static_cast<int>(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(5, y + 20)));
        if (nType == TYPE_BOUTON)
            for (const int n : {ATTRIBUT_COULEUR, ATTRIBUT_COULEURFOND})
                clLooks->EcritAttribut(PARTIE_LIBELLE, n, 0, clBande);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte({PLACE.left, y + PLACE.top, 25, y + PLACE.bottom}, RGB(255, 255, 255)), 5) << nType;
    }
}

TEST(DessinVivant, GreysOfAStyleAreTheSameInAllDarkRowsOfALooper)
{
    constexpr int HAUTEUR = 40, NUIT = RGB(34, 38, 46), ARDOISE = RGB(44, 48, 58), GRIS = RGB(130, 135, 145);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ZONEREPETEE, {0, 0, 300, 200});
    cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(HAUTEUR));
    cl.bEcritPropriete(PROP_VERTICAL, CAny(1));
    const auto clLignes = clAdopte(cl.pGetApparence());
    for (const auto& [nPartie, nFond] : {std::pair(PARTIE_LIGNEIMPAIRE, NUIT), {PARTIE_LIGNEPAIRE, ARDOISE}})
        clLignes->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(nFond));
    const auto clTexte = clAdopte(clMaquette.clAjoute(TYPE_LIBELLE, {10, 10, 110, 30}, u"MMMM", &cl).pGetApparence());
    const stPLACESTYLE stTexte = *stPlaceCouleurPropre(TYPE_LIBELLE, true);
    for (const stPLACESTYLE& st : {stTexte, stPlaceDuStyle(stTexte)})
        clTexte->EcritAttribut(st.nPartie, st.nAttribut, 0, CAny(GRIS));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    for (const int nRangee : {0, 1})
        EXPECT_GT(clPhoto.nCompte({0, nRangee * HAUTEUR, 125, (nRangee + 1) * HAUTEUR}, RGB(255, 255, 255)), 0);
}

// Whoever chose them saw the first row.
TEST(DessinVivant, ColoursOfTextsGiveWayInRowsWhereTheyWouldBeLost)
{
    constexpr COLORREF BLEU = RGB(0, 0, 255), NUIT = RGB(0, 0, 60), JAUNE = RGB(255, 255, 0);
    enum
    {
        ORDINAIRE,
        PAIRE,
        CHOISIE,
        NB_LIGNES
    };
    for (const int nType : {TYPE_TABLE, TYPE_ZONEREPETEE, TYPE_ARBRE}) {
        SCOPED_TRACE(nType);
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 300, 200});
        cl.bEcritPropriete(PROP_VERTICAL, CAny(1));
        cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(40));
        IObjetVivant& clColonneSeule = nType == TYPE_TABLE ? clColonne(cl, u"", 200, TYPE_SAISIE, u"") : cl;
        IObjetVivant& clTexte = nType == TYPE_TABLE ? *clColonneSeule.pGet(eListeVivante::CONTENU, 0)
                                : nType == TYPE_ZONEREPETEE
                                    ? clMaquette.clAjoute(TYPE_LIBELLE, {5, 5, 90, 30}, u"MM", &cl)
                                    : cl;
        clTexte.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(BLEU)));
        for (int i = 0; i < NB_LIGNES; ++i)
            CMaquette::clAjouteDans(clColonneSeule, eListeVivante::ITEMS, u"MM")
                .FixeReglage(REGLAGE_ITEMCHOISI, i == CHOISIE);
        const auto clLooks = clAdopte(cl.pGetApparence());
        for (const int nPartie : {PARTIE_LIGNEPAIRE, PARTIE_SELECTION})
            clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(NUIT)));
        const auto rcLigne = [&](int i) {
            if (nType == TYPE_ARBRE) return rcZone(cl, ZONE_ITEM, i);
            const RECT rc = rcZone(cl, ZONE_LIGNE, 0);
            const LONG y = i * (rc.nHauteur() + 1);
            return RECT{rc.left, rc.top + y, rc.right, rc.bottom + y};
        };
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        for (int i = 0; i < NB_LIGNES; ++i) {
            EXPECT_EQ(clPhoto.nCompte(rcLigne(i), BLEU) > 0, i == ORDINAIRE) << i;
            EXPECT_EQ(clPhoto.nCompte(rcLigne(i), NUIT) > 0, i != ORDINAIRE) << i;
        }
        clLooks->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(RGB(0, 120, 215))));
        EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(rcLigne(CHOISIE), BLEU), 0) << "on blue";
        clLooks->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(NUIT)));
        // Where they are as pale on the first row, somebody wants them so.
        constexpr COLORREF PALE = RGB(240, 240, 250), GRIS = RGB(192, 192, 192);
        clLooks->EcritAttribut(PARTIE_LIGNEPAIRE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(PALE)));
        for (const COLORREF clPale : {GRIS, JAUNE}) {
            clTexte.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(clPale)));
            EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(rcLigne(PAIRE), clPale), 0) << clPale;
        }
        clLooks->EcritAttribut(PARTIE_LIGNEPAIRE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(NUIT)));
        if (nType != TYPE_TABLE) continue;
        clTexte.bEcritPropriete(PROP_COULEUR, CAny(0));
        clTexte.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(JAUNE)));
        const CPhoto clJaune(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        for (int i = 0; i < NB_LIGNES; ++i) {
            EXPECT_EQ(clJaune.nCompte(rcLigne(i), JAUNE) > 0, i != CHOISIE) << i;
            EXPECT_EQ(clJaune.nCompte(rcLigne(i), 0) > 0, i != CHOISIE) << "black on yellow " << i;
        }
        clTexte.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(COULEUR_AUCUNE)));
        clTexte.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(BLEU)));
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(NUIT)));
        EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(rcLigne(ORDINAIRE), BLEU), 0) << "chosen";
    }
}

TEST(DessinVivant, ColoursOfRareLooksAreSeen)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr RECT PLACE{10, 10, 400, 300};
    constexpr int CHANDELIER = 6;
    constexpr std::tuple<int, std::pair<int, int>, stPLACESTYLE> CAS[] = {
        {TYPE_SELECTEUR, {PROP_ATTLOOKVISTA, 1}, {PARTIE_TEXTESAISIE, ATTRIBUT_COULEURSELECTIONIMAGE}},
        {TYPE_GRAPHE, {PROP_ATTTYPEGRAPHE, CHANDELIER}, {PARTIE_DIVERS, ATTRIBUT_COULEURHAUSSE}},
        {TYPE_TABLEUR, {PROP_MULTIFEUILLE, 1}, {PARTIE_DIVERS, ATTRIBUT_COULEURFEUILLES}},
        {TYPE_TABLEUR, {REGLAGE_PLAGECHOISIE, 1 | 1 << 16}, {PARTIE_SELECTION, ATTRIBUT_COULEURFOND2}}};
    for (const auto& [nType, stReglage, stPlace] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        if (nType == TYPE_SELECTEUR) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"MMMM");
        cl.FixeReglage(stReglage.first, stReglage.second);
        cl.bEcritPropriete(stReglage.first, CAny(stReglage.second));
        const auto nRouges = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(PLACE, ROUGE); };
        EXPECT_EQ(nRouges(), 0);
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(stPlace.nPartie, stPlace.nAttribut, 0, CAny(static_cast<int>(ROUGE)));
        EXPECT_GT(nRouges(), 5) << nType << " " << stPlace.nAttribut;
    }
}

TEST(DessinVivant, HeadersOfTheChosenCellHaveTheirOwnLooks)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr RECT PLACE{10, 10, 400, 300};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEUR, PLACE);
    clAdopte(cl.pGetApparence())
        ->EcritAttribut(PARTIE_ENTETESELECTION, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(ROUGE)));
    cl.FixeReglage(REGLAGE_CELLULECHOISIE, 1 | 2 << 16);
    for (const auto& [nZone, nChoisie] : {std::pair{ZONE_TITRECOLONNE, 1}, std::pair{ZONE_LIGNE, 2}})
        for (int i = 0; i < 4; ++i) {
            RECT rc;
            ASSERT_TRUE(cl.bGetRectZone(nZone, i, rc));
            OffsetRect(&rc, PLACE.left, PLACE.top);
            EXPECT_EQ(nCompteRouges(clMaquette, rc) > 100, i == nChoisie) << nZone << " " << i;
        }
}

TEST(DessinVivant, ARangeSliderShowsNoScrollBarWhileItsStyleIsEdited)
{
    constexpr int ROUGE = 255, AVEC_ASCENSEUR = 4;
    constexpr RECT PLACE{10, 10, 210, 50};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_RANGESLIDER, PLACE);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CURSEURASCENSEUR, ATTRIBUT_COULEURFOND, 0, CAny(ROUGE));
    const int nRouges = nCompteRouges(clMaquette, PLACE);
    EXPECT_GT(nRouges, 0);
    cl.FixeEtatDessin(AVEC_ASCENSEUR);
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), nRouges);
}

// As while the window runs.
TEST(DessinVivant, RowsBelowTheMouseLookDifferentOnlyOnceThatIsChosen)
{
    constexpr int ROUGE = 255, SURVOLE = 1;
    constexpr RECT PLACE{10, 10, 210, 150};
    for (const int nType : {TYPE_TABLE, TYPE_ZONEREPETEE, TYPE_ARBRE}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        if (nType == TYPE_ARBRE) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM");
        const COLORREF clPropose = CApparence::clDe(cl)->stGetCadre(PARTIE_SURVOL).clFond;
        cl.FixeEtatDessin(SURVOLE);
        EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(PLACE, clPropose), 0) << nType;
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(ROUGE));
        const COLORREF clTeinte = CApparence::clDe(cl)->stGetCadre(PARTIE_SURVOL).clFond;
        EXPECT_GT(GetRValue(clTeinte), GetBValue(clTeinte)) << "goes with what is chosen";
        clLooks->EcritAttribut(PARTIE_SURVOL, ATTRIBUT_COULEURFOND, 0, CAny(ROUGE));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 100) << nType;
    }
}

TEST(DessinVivant, ChosenCellsHaveTheFrameThatWasChosenAndFiguresThatCanBeRead)
{
    constexpr int ROUGE = 255, PALE = RGB(255, 255, 200), CHOISI = 2;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEUR, {0, 0, 400, 300});
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM");
    cl.FixeEtatDessin(CHOISI);
    const RECT rcTitre = rcZone(cl, ZONE_TITRECOLONNE, 0), rcLigne = rcZone(cl, ZONE_LIGNE, 0),
               rc{rcTitre.left, rcLigne.top, rcTitre.right, rcLigne.bottom};
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(PALE));
    EXPECT_EQ(nCompteRouges(clMaquette, rc), 0);
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    EXPECT_GT(clPhoto.nCompte(rc, 0), 5);
    EXPECT_GT(nEcartGris(clPhoto.clEn(rc.left, ptMilieu(rc).y), PALE), ECART_VISIBLE) << "framed on any ground";
    clLooks->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEUR, 0, CAny(ROUGE));
    clLooks->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_TYPECADRE, 0, CAny(int{TYPECADRE_SIMPLE}));
    EXPECT_GT(nCompteRouges(clMaquette, rc), 20);
}

TEST(DessinVivant, TheRibbonOfASpreadsheetIsAFormOfItsToolbar)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEUR, {0, 0, 400, 300});
    const auto nHauteur = [&](bool bBarre, bool bRuban) {
        cl.bEcritPropriete(PROP_BARREOUTILSVISIBLE, CAny(int{bBarre}));
        cl.FixeReglage(PROP_ATTAVECRUBAN, bRuban);
        return rcZone(cl, ZONE_BANDEAU, 1).top;
    };
    EXPECT_EQ(nHauteur(false, true), nHauteur(false, false));
    EXPECT_GT(nHauteur(true, true), nHauteur(true, false));
}

TEST(DessinVivant, WhatASpreadsheetSaysByItselfIsInItsLanguage)
{
    constexpr int ANGLAIS = 2;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEUR, {0, 0, 400, 300});
    cl.bEcritPropriete(PROP_MULTIFEUILLE, CAny(1));
    cl.bEcritPropriete(PROP_BARREOUTILSVISIBLE, CAny(1));
    cl.FixeReglage(REGLAGE_FEUILLES, u"Feuille1\nVentes");
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"=RIEN()");
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"=1/0");
    const auto rcCellule = [&](int nRangee) {
        const RECT rcTitre = rcZone(cl, ZONE_TITRECOLONNE, 0), rcLigne = rcZone(cl, ZONE_LIGNE, nRangee);
        return RECT{rcTitre.left, rcLigne.top, rcTitre.right, rcLigne.bottom};
    };
    const std::pair<RECT, bool> CAS[] = {{rcZone(cl, ZONE_BANDEAU, 0), true},
                                         {rcZone(cl, ZONE_VOLET, 0), true},
                                         {rcZone(cl, ZONE_VOLET, 1), false}, // somebody named it
                                         {rcCellule(0), true},
                                         {rcCellule(1), false}};
    const CPhoto clFrancais(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    cl.FixeReglage(REGLAGE_LANGUEDATES, ANGLAIS);
    const CPhoto clAnglais(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    for (std::size_t i = 0; const auto& [rc, bAutre] : CAS)
        EXPECT_EQ(clFrancais.tabEn(rc) != clAnglais.tabEn(rc), bAutre) << i++;
}

TEST(DessinVivant, TitlesStayAsTheyAreWhenTheirColourChanges)
{
    constexpr COLORREF PRESQUE_NOIR = RGB(1, 1, 1);
    constexpr std::pair<int, int> TITRES[] = {{TYPE_BOITEAOUTILS, PARTIE_VOLETACTIF},
                                              {TYPE_BOITEAOUTILS, PARTIE_VOLETINACTIF},
                                              {TYPE_RUBAN, PARTIE_VOLETACTIF},
                                              {TYPE_RUBAN, PARTIE_VOLETINACTIF},
                                              {TYPE_CALENDRIER, PARTIE_MOIS}};
    for (const auto& [nType, nPartie] : TITRES) {
        CMaquette clMaquette({300, 200});
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 190});
        for (const char16_t* psz : {u"Un", u"Deux"})
            if (nType != TYPE_CALENDRIER) CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, psz);
        const CPhoto clAvant(*clMaquette, 100);
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(PRESQUE_NOIR)));
        const CPhoto clApres(*clMaquette, 100);
        int nEcarts = 0;
        for (int i = 0; i < 300 * 200; ++i)
            nEcarts +=
                std::abs(GetRValue(clAvant.clEn(i % 300, i / 300)) - GetRValue(clApres.clEn(i % 300, i / 300))) > 1;
        EXPECT_EQ(nEcarts, 0) << nType << " " << nPartie;
    }
}

TEST(DessinVivant, DatesAboveDaysStandWhereTheirLooksSay)
{
    constexpr int AGENDA = 76, PLANNING = 80, A_GAUCHE = 0;
    constexpr std::pair<int, int> CAS[] = {
        {AGENDA, PARTIE_JOURSSEMAINE}, {PLANNING, PARTIE_JOURSSEMAINE}, {TYPE_GANTT, PARTIE_ENTETEMOIS}};
    for (const auto& [nType, nPartie] : CAS) {
        CMaquette clMaquette({800, 200});
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 700, 150});
        const auto tabHaut = [&] {
            const CPhoto clPhoto(*clMaquette, 100);
            return clPhoto.tabEn({10, 10, 700, 80});
        };
        const std::vector<COLORREF> tabAvant = tabHaut();
        clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_ALIGNEMENTH, 0, CAny(A_GAUCHE));
        EXPECT_TRUE(tabHaut() != tabAvant) << nType;
    }
}

TEST(DessinVivant, TheFontOfChosenRowsIsThatOfTheOthersUntilItIsChosen)
{
    constexpr std::tuple<int, int, int> CAS[] = {{TYPE_LISTE, PARTIE_SELECTION, PARTIE_ELEMENT},
                                                 {TYPE_TREEMAP, PARTIE_GROUPESELECTION, PARTIE_GROUPE},
                                                 {TYPE_TABLEUR, PARTIE_ENTETESELECTION, PARTIE_TITRECOLONNE}};
    for (const auto& [nType, nChoisie, nPartie] : CAS) {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(nType, {0, 0, 100, 100}).pGetApparence());
        const auto clChoisie = clAdopte(clLooks->pGetTexte(nChoisie));
        for (const int nTaille : {-30, -20}) {
            LOGFONTW stPolice{}, stLue;
            stPolice.lfHeight = nTaille;
            clAdopte(clLooks->pGetTexte(nPartie))->FixePolice(stPolice);
            clChoisie->GetPolice(stLue);
            EXPECT_EQ(stLue.lfHeight, nTaille);
            clChoisie->FixePolice(stLue); // as a dialog does that changes nothing
        }
    }
}

TEST(DessinVivant, ChosenAppointmentsAndTasksHaveLettersAsLargeAsTheOthers)
{
    constexpr int CHOISI = 2;
    constexpr COLORREF CL_CHOISI = RGB(15, 108, 190);
    for (const int nType : {TYPE_AGENDA, TYPE_TABLE}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 700, 400});
        if (nType == TYPE_TABLE) clColonne(cl, u"Gantt", 500, TYPE_GANTT, u"");
        cl.FixeEtatDessin(CHOISI); // the first one
        const auto nAutourDesLettres = [&] { return CPhoto(*clMaquette, 100).nCompte({0, 0, 700, 400}, CL_CHOISI); };
        const int nAvant = nAutourDesLettres();
        const auto clLooks = clAdopte(cl.pGetApparence());
        LOGFONTW stPolice{};
        stPolice.lfHeight = -20;
        clAdopte(clLooks->pGetTexte(PARTIE_RENDEZVOUS))->FixePolice(stPolice);
        clLooks->EcritAttribut(PARTIE_RENDEZVOUS, ATTRIBUT_SURCHARGES, 0, CAny(int{SURCHARGE_TAILLEPOLICE}));
        EXPECT_LT(nAutourDesLettres(), nAvant - 20) << nType;
    }
}

TEST(DessinVivant, LooksAreReadAsTheyWereWritten)
{
    CMaquette clMaquette;
    IObjetVivant& clBouton = clMaquette.clAjoute(4, {0, 0, 80, 24}, u"OK");
    const auto clApparence = clAdopte(clBouton.pGetApparence());
    const auto Octets = [&] {
        OnStack<CKXBuffer> clBuffer;
        clApparence->Ecrit(clBuffer);
        return std::string(reinterpret_cast<const char*>(clBuffer.pGetDonnees()), clBuffer.nGetTailleActuelle());
    };
    EXPECT_TRUE(Octets().empty()) << "the theme's looks are not stored";

    const auto clCadre = clAdopte(clApparence->pGetCadreLibelle());
    const auto clTexteStyle = clAdopte(clCadre->pGetTexte());
    COLORREF cl1, cl2, clFond;
    clCadre->GetCouleurs(cl1, cl2, clFond);
    const int nType = clCadre->nGetTypeCadre();
    const COLORREF clTexte = clTexteStyle->nGetCouleurTexte();
    clCadre->FixeTypeCadre(2);
    clCadre->FixeCouleurFond(RGB(200, 10, 20));
    clTexteStyle->FixeCouleurTexte(RGB(1, 2, 3));
    LOGFONTW stPolice;
    clTexteStyle->GetPolice(stPolice);
    stPolice.lfWeight = 700;
    clTexteStyle->FixePolice(stPolice);
    EXPECT_EQ(
        CPhoto(*clMaquette, 100).clEn(clMaquette->GetMargesCadre().left + 3, clMaquette->GetMargesCadre().top + 3),
        RGB(200, 10, 20));

    // Another object takes them over; damaged ones change nothing.
    const std::string sOctets = Octets();
    IObjetVivant& clAutre = clMaquette.clAjoute(4, {100, 0, 180, 24}, u"OK");
    const auto clCopie = clAdopte(clAutre.pGetApparence());
    OnStack<CKXBuffer> clBuffer;
    clBuffer.AttacheMemoire(sOctets.data(), static_cast<DWORD>(sOctets.size()));
    clCopie->Lit(clBuffer);
    LOGFONTW stCopie;
    clAdopte(clCopie->pGetTexte(1))->GetPolice(stCopie);
    EXPECT_EQ(stCopie.lfWeight, 700);
    for (std::size_t n = 1; n < sOctets.size(); n++) {
        OnStack<CKXBuffer> clCoupe;
        clCoupe.AttacheMemoire(sOctets.data(), static_cast<DWORD>(n));
        EXPECT_THROW(clCopie->Lit(clCoupe), CXError) << n;
    }
    BYTE tabValeurCoupee[] = {1, 0, 0, 0, 5, 0, 0, 0, 2, 0, 0, 0, 8, 0}; // one attribute, which is only a type
    OnStack<CKXBuffer> clCoupe;
    clCoupe.AttacheMemoire(tabValeurCoupee, sizeof(tabValeurCoupee));
    EXPECT_THROW(clCopie->Lit(clCoupe), CXError);
    EXPECT_EQ(clAdopte(clCopie->pGetTexte(1))->nGetCouleurTexte(), RGB(1, 2, 3));

    // Colours and kind put back, as after a highlight, leave nothing behind.
    clCadre->FixeTypeCadre(nType);
    clCadre->FixeCouleurFond(clFond);
    clTexteStyle->FixeCouleurTexte(clTexte);
    stPolice.lfWeight = 400;
    clTexteStyle->FixePolice(stPolice);
    EXPECT_TRUE(Octets().empty());
}

TEST(DessinVivant, AnImageEditorWhosePictureWasTakenAwayIsEmpty)
{
    CMaquette clMaquette({200, 160});
    CAny clSansImage;
    clSansImage.AffecteMemoImage(nullptr);
    const RECT rc{20, 20, 180, 140};
    clMaquette.clAjoute(TYPE_EDITEURIMAGE, rc).bEcritPropriete(PROP_VALEUR, clSansImage);
    EXPECT_GT(CPhoto(*clMaquette, 100).nCouleurs(rc), 1); // its tools
}

TEST(DessinVivant, DocumentsLieOnTheGroundThatTheirLooksGiveThem)
{
    constexpr COLORREF VERT = RGB(0, 128, 0), BLEU = RGB(0, 0, 128);
    for (const int nType : {TYPE_EDITEURIMAGE, TYPE_DOCUMENTTEXTE, TYPE_LECTEURPDF}) {
        CMaquette clMaquette;
        clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(BLEU)));
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 210, 110});
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(VERT)));
        cl.bEcritPropriete(PROP_BARREOUTILSVISIBLE, CAny(1));
        cl.FixeReglage(PROP_ATTAPPLIQUEGABARITSURRUBAN, 1);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.clEn(14, 100), VERT) << nType;
        EXPECT_EQ(clPhoto.clEn(200, 14), BLEU) << nType << ": its tools stand on that of the window";
    }
}

TEST(DessinVivant, EveryOtherTypeIsABoxOfItsKind)
{
    CMaquette clMaquette({1000, 1000});
    int n = 0;
    for (const auto& [nType, st] : tabGetTypesVivants())
        if (nType != GENREVIVANT_FENETRE && st.taille.cx > 1) {
            const POINT pt{8 + n % 8 * 122, 8 + n / 8 * 100};
            clMaquette.clAjoute(nType, {pt.x, pt.y, pt.x + 114, pt.y + 92});
            n++;
        }
    const CPhoto clPhoto(*clMaquette, 100);
    clPhoto.Garde("types");
    const RECT rcCadre = clMaquette->GetMargesCadre();
    for (int i = 0; i < clMaquette->nGetNbEnfants(); i++) {
        const stDESCENFANTVIVANT st = clMaquette->stGetEnfant(i);
        const POINT pt{rcCadre.left + st.pclObjet->GetPosition().x, rcCadre.top + st.pclObjet->GetPosition().y};
        const bool bVide = std::ranges::count(std::array{3, 5, 6, 111}, st.nType); // nothing to show yet
        EXPECT_EQ(clPhoto.nCouleurs({pt.x, pt.y, pt.x + 114, pt.y + 92}) > 1, !bVide) << st.nType;
    }
}
