/*
 * Makes the strip of states that a control shows out of a single picture. For special pictures, a
 * fragment of the file's name picks a row of SPECIALES, which gives both the effect, in
 * pGetCategorieEffet, and the function that pCreeImageSpeciale calls. The longer of these
 * functions cut the picture into parts, have states made for some of them and join the results in
 * a fixed order.
 */
#include "templates/generation/state_strips.h"

#include "base/files/paths.h"
#include "base/host/host_services.h"

#include "module/services/module_state.h"

#include <algorithm>
#include <string_view>

namespace {
// pCreeImage5EtatsAnim hands over both rows, starts first, so they go in pairs and must keep the
// same length: 1 to 1, 5 to 2, 3 to 3, 1 to 4, 1 to 5.
constexpr int ETATS_BOUTON[] = {1, 2, 3, 4, 5}, ETATS_BOUTON_DEPART[] = {1, 5, 3, 1, 1};

// ---- Kinds of controls ----------------------------------------------------------------------------------------------

tIMAGE pCoupe(const tIMAGE& clImage, int x, int y, int nLargeur, int nHauteur)
{
    return tIMAGE::Adopte(clImage->pCoupe({x, y, x + nLargeur, y + nHauteur}));
}
// Cuts one state out of pictures that lie side by side.
tIMAGE pCoupeEtat(const tIMAGE& clEtats, int nEtat, int nNbEtats)
{
    // nEtat is the place in the strip, from 0, not a state's number. A remainder is dropped: 103
    // pixels for 5 states give 20 each and leave out the last 3 columns.
    const int nLargeur = clEtats->nGetLargeur() / nNbEtats;
    return pCoupe(clEtats, nEtat * nLargeur, 0, nLargeur, clEtats->nGetHauteur());
}

// The parts of a scroll bar: two buttons, the track and the thumb, and below them the three small ones.
constexpr int ETATS_ASCENSEUR[] = {1, 2, 5, 3}, PISTE = 1, NB_PARTIES_ASCENSEUR = 7, PREMIERE_PETITE = 4;
using PARTIESASCENSEUR = std::array<tIMAGE, NB_PARTIES_ASCENSEUR>;

bool bFaitEtatsAscenseur(PARTIESASCENSEUR& tabParties, const CManagerImageEffet& clEffets)
{
    for (int i = 0; i < NB_PARTIES_ASCENSEUR; ++i) {
        if (tabParties[i] && i != PISTE) tabParties[i] = clEffets.pGenereEtats(*tabParties[i], ETATS_ASCENSEUR);
        // Catches a part that couldn't be cut as well as one without states. The array may then be
        // half changed, but both callers give it up.
        if (!tabParties[i]) return false;
    }
    return true;
}

tIMAGE pCreeImageScrollV(const tIMAGE& clImage, CCategorieEffet* pclCategorie)
{
    // The height counts 8 units: button 1, track 2, thumb 2, button 1, and 2 for three squares of
    // two thirds of a unit. At 144 pixels u is 18 and t 12: the parts start at 0, 18, 54 and 90,
    // the squares at 108, 120 and 132.
    const int w = clImage->nGetLargeur(), u = clImage->nGetHauteur() / 8, t = 2 * u / 3;
    PARTIESASCENSEUR tab{pCoupe(clImage, 0, 0, w, u),
                         pCoupe(clImage, 0, u, w, 2 * u),
                         pCoupe(clImage, 0, 3 * u, w, 2 * u),
                         pCoupe(clImage, 0, 5 * u, w, u),
                         pCoupe(clImage, 0, 6 * u, t, t),
                         pCoupe(clImage, 0, 6 * u + t, t, t),
                         pCoupe(clImage, 0, 6 * u + 2 * t, t, t)};
    return bFaitEtatsAscenseur(tab, CManagerImageEffet(pclCategorie)) ? CManagerImageEffet::pAssembleVertical(tab)
                                                                      : nullptr;
}

tIMAGE pCreeImageScrollH(const tIMAGE& clImage, CCategorieEffet* pclCategorie)
{
    // Here the width counts 6 units and the squares lie under the bar, which takes a height of 3
    // units in all. At 108 pixels u is 18 and t 12: the parts start at x 0, 18, 54 and 90, the
    // squares at y 18, 30 and 42.
    const int u = clImage->nGetLargeur() / 6, t = 2 * u / 3;
    PARTIESASCENSEUR tab{pCoupe(clImage, 0, 0, u, u),         pCoupe(clImage, u, 0, 2 * u, u),
                         pCoupe(clImage, 3 * u, 0, 2 * u, u), pCoupe(clImage, 5 * u, 0, u, u),
                         pCoupe(clImage, 0, u, t, t),         pCoupe(clImage, 0, u + t, t, t),
                         pCoupe(clImage, 0, u + 2 * t, t, t)};
    if (!bFaitEtatsAscenseur(tab, CManagerImageEffet(pclCategorie))) return nullptr;
    // The whole bar in one state after the other.
    constexpr int NB_ETATS = std::size(ETATS_ASCENSEUR);
    // The strips hold one part in all its states, so they are cut up again to rebuild whole bars.
    // The track has no states and is repeated as it is. Four states of four parts give 16
    // pictures.
    std::vector<tIMAGE> tabBarres;
    for (int nEtat = 0; nEtat < NB_ETATS; ++nEtat)
        for (int i = 0; i < PREMIERE_PETITE; ++i)
            tabBarres.push_back(i == PISTE ? tab[i] : pCoupeEtat(tab[i], nEtat, NB_ETATS));
    std::vector<tIMAGE> tabLignes{CManagerImageEffet::pAssembleHorizontal(tabBarres)};
    tabLignes.insert(tabLignes.end(), tab.begin() + PREMIERE_PETITE, tab.end());
    return CManagerImageEffet::pAssembleVertical(tabLignes);
}

// Three marks side by side become twelve, and fade from one row to the other.
tIMAGE pCreeImageCoche(const tIMAGE& clImage, CCategorieEffet* pclCategorie)
{
    constexpr int ETATS[] = {3, 4};
    const int u = clImage->nGetLargeur() / 3;
    tIMAGE c[3], a[3], b[3];
    for (int i = 0; i < 3; ++i) {
        c[i] = pCoupe(clImage, i * u, 0, u, clImage->nGetHauteur());
        const tIMAGE clEtats = c[i] ? CManagerImageEffet(pclCategorie).pGenereEtats(*c[i], ETATS) : nullptr;
        if (!clEtats) return nullptr;
        a[i] = pCoupeEtat(clEtats, 0, 2);
        b[i] = pCoupeEtat(clEtats, 1, 2);
    }
    // Each mark has four columns, which go from the first row to the second. The first mark stays,
    // becomes the second mark, stays in state 3, and goes to state 4. In their own second columns,
    // the second mark becomes the first and the third becomes the second.
    const tIMAGE tabDepart[] = {c[0], c[0], a[0], c[0], c[1], c[1], a[1], c[1], c[2], c[2], a[2], c[2]},
                 tabArrivee[] = {c[0], c[1], a[0], b[0], c[1], c[0], a[1], b[1], c[2], c[1], a[2], b[2]};
    return CManagerImageEffet::pGenereTransition(CManagerImageEffet::pAssembleHorizontal(tabDepart),
                                                 CManagerImageEffet::pAssembleHorizontal(tabArrivee));
}

tIMAGE pCreeImageCombo(const tIMAGE& clImage, CCategorieEffet* pclCategorie)
{
    // Only the left half gets states. At 40 pixels h is 20 and the strip 100 wide: its first three
    // cells are kept, the untouched right half replaces the fourth, and the cell at 80 closes the
    // row.
    const int h = clImage->nGetLargeur() / 2, nHauteur = clImage->nGetHauteur();
    const tIMAGE clGauche = pCoupe(clImage, 0, 0, h, nHauteur), clDroite = pCoupe(clImage, h, 0, h, nHauteur);
    const tIMAGE clEtats = clGauche ? CManagerImageEffet(pclCategorie).pGenereEtats(*clGauche, ETATS_BOUTON) : nullptr;
    if (!clEtats) return nullptr;
    const tIMAGE tab[] = {pCoupe(clEtats, 0, 0, 3 * h, nHauteur), clDroite, pCoupe(clEtats, 4 * h, 0, h, nHauteur)};
    return CManagerImageEffet::pAssembleHorizontal(tab);
}

tIMAGE pCreeImageCurseur(const tIMAGE& clImage, CCategorieEffet* pclCategorie)
{
    constexpr int ETATS[] = {1, 5};
    return CManagerImageEffet(pclCategorie).pGenereEtats(*clImage, ETATS);
}

tIMAGE pCreeImagePictDetail(const tIMAGE& clImage, CCategorieEffet* pclCategorie)
{
    constexpr int ETATS[] = {1, 2};
    return CManagerImageEffet(pclCategorie).pGenereEtats(*clImage, ETATS);
}

// The small pictures of a column's title, in a picture of 11 by 53 pixels.
tIMAGE pCreeImageColPict(const tIMAGE& clImage, CCategorieEffet* pclCategorie)
{
    constexpr int ETATS[] = {1, 5, 2}, FILTRE_SYMETRIE = 1, HORIZONTALE = 2;
    const CManagerImageEffet clEffets(pclCategorie);
    // The rows are 9, 9, 11, 14 and 10 pixels high, 53 in all. The second is cut twice because the
    // mirror changes its picture in place, and the unturned one must stand beside it.
    const tIMAGE clTri = pCoupe(clImage, 0, 9, 11, 9), clTriInverse = pCoupe(clImage, 0, 9, 11, 9),
                 clLoupe = pCoupe(clImage, 0, 18, 11, 11), clFiltre = pCoupe(clImage, 0, 43, 11, 10);
    const auto clMiroir =
        CTReference<IFiltreImage>::Adopte(clTriInverse ? clTriInverse->GetFiltre(FILTRE_SYMETRIE) : nullptr);
    if (!clMiroir || !clMiroir->AppliqueSymetrie(HORIZONTALE) || !clLoupe || !clFiltre) return nullptr;
    const tIMAGE tabTris[] = {clTri, clTriInverse};
    const tIMAGE tab[] = {pCoupe(clImage, 0, 0, 8, 9), CManagerImageEffet::pAssembleHorizontal(tabTris),
                          clEffets.pGenereEtats(*clLoupe, ETATS), pCoupe(clImage, 0, 29, 10, 14),
                          clEffets.pGenereEtats(*clFiltre, ETATS)};
    return CManagerImageEffet::pAssembleVertical(tab);
}

tIMAGE pCreeImageBureau(const tIMAGE& clImage, CCategorieEffet* pclCategorie)
{
    constexpr int PRODUIT_BUREAU = 0;
    return CodeProduitHote == PRODUIT_BUREAU ? pCreeImage5Etats(clImage, pclCategorie) : clImage;
}

// Scroll bars lie across the way that their pictures are cut: each takes the effects of the other.
constexpr int SANS_CATEGORIE = -1;
// The search minds the case and goes from top to bottom, so the order decides: a name with both
// Box and Combo counts as Box.
constexpr struct stSPECIALE
{
    const char16_t* pszFragment; // of the file's name; the first one that it holds counts
    int nCategorie;
    tIMAGE (*pfnCree)(const tIMAGE& clImage, CCategorieEffet* pclCategorie); // null: as it is
} SPECIALES[] = {{u"Scroll_V", CATEGORIE_ASCENSEURH, pCreeImageScrollV},
                 {u"Scroll_H", CATEGORIE_ASCENSEURV, pCreeImageScrollH},
                 {u"Box", CATEGORIE_INTSEL, pCreeImageCoche},
                 {u"Radio", CATEGORIE_INTSEL, pCreeImageCoche},
                 {u"Combo", CATEGORIE_COMBO, pCreeImageCombo},
                 {u"Cursor", CATEGORIE_CURSEUR, pCreeImageCurseur},
                 {u"Edt", CATEGORIE_SAISIE, pCreeImageBureau},
                 {u"ColTitle", CATEGORIE_TITRECOLONNE, pCreeImageBureau},
                 {u"Btn_Tool", CATEGORIE_OUTIL, pCreeImageBureau},
                 {u"Pict_Detail", CATEGORIE_DETAIL, pCreeImagePictDetail},
                 {u"ColPict", CATEGORIE_PICTOCOLONNE, pCreeImageColPict},
                 {u"Spin", SANS_CATEGORIE, nullptr}};
// Found by its place: Spin must stay the last row, or pGetCategorieEffet compares with another
// kind.
constexpr const stSPECIALE* SPIN = std::end(SPECIALES) - 1;

// Null for a name without any.
const stSPECIALE* nTypeImageSpeciale(const char16_t* pszTexte)
{
    const std::u16string_view sTexte(pszTexte);
    const auto* p = std::ranges::find_if(
        SPECIALES, [&](const stSPECIALE& st) { return sTexte.find(st.pszFragment) != std::u16string_view::npos; });
    return p == std::end(SPECIALES) ? nullptr : p;
}
} // namespace

// The type decides first and the name refines it. Five states take CATEGORIE_PICTO, or
// CATEGORIE_BOUTON for a Spin; animated ones take CATEGORIE_BOUTON, or CATEGORIE_MEDIA for a media
// button in internal mode; a special picture takes the category of its row.
CTReference<CCategorieEffet> pGetCategorieEffet(const stETATGENERATION& st, eTYPEIMAGE eType, const CXYString& sSource)
{
    const stSPECIALE* pstSpeciale = nTypeImageSpeciale(sSource);
    int nCategorie = SANS_CATEGORIE;
    if (eType == IMAGE_5ETATS) nCategorie = pstSpeciale == SPIN ? CATEGORIE_BOUTON : CATEGORIE_PICTO;
    if (eType == IMAGE_5ETATSANIM)
        nCategorie = g_bModeInterne && sSource.nCherche(u"Btn_Media_") >= 0 ? CATEGORIE_MEDIA : CATEGORIE_BOUTON;
    if (eType == IMAGE_SPECIALE && pstSpeciale) nCategorie = pstSpeciale->nCategorie;
    // Must come before the table is read, as -1 would index ahead of its start. Special pictures
    // with an unknown name, or of the Spin kind, end here too.
    if (nCategorie == SANS_CATEGORIE) return nullptr;
    return st.stParametres.tabEffets[nCategorie];
}

tIMAGE pCreeImage5Etats(const tIMAGE& clImage, CCategorieEffet* pclCategorie)
{
    return clImage ? CManagerImageEffet(pclCategorie).pGenereEtats(*clImage, ETATS_BOUTON) : nullptr;
}

tIMAGE pCreeImage5EtatsAnim(const tIMAGE& clImage, CCategorieEffet* pclCategorie)
{
    return clImage
               ? CManagerImageEffet(pclCategorie).pGenereEtatsTransition(*clImage, ETATS_BOUTON_DEPART, ETATS_BOUTON)
               : nullptr;
}

tIMAGE pCreeImageSpeciale(const tIMAGE& clImage, const CXYString& sFichier, CCategorieEffet* pclCategorie)
{
    const stSPECIALE* pst = nTypeImageSpeciale(pGetNomFichier(sFichier));
    // A null picture, a name without a known fragment and a Spin, which has no function, all come
    // back unchanged, before any conversion.
    if (!clImage || !pst || !pst->pfnCree) return clImage;
    return pst->pfnCree(pConvertitImage32Bits(*clImage), pclCategorie);
}
