// Live windows and what belongs to their frame: caption, menu bar, action bar, message bar.
#include "platform/live/drawing/type_routines.h"

#include "base/text/dates_and_colours.h"
#include "base/text/local_dates.h"
#include "platform/host/interface/project/platform.h"
#include "platform/language/dialogs/pictures.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/scrolled_contents.h"
#include "platform/live/interface/action_bar.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/phone_menu_bar.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/live/objects/masks.h"

#include <algorithm>
#include <array>
#include <ctime>

COLORREF CFenetreVivante::clGetFondBarreMenu() const
{
    if (m_clMenu && !nReglage(REGLAGE_PLACEMENU))
        if (const auto clApparence = CApparence::clDe(*m_clMenu); clApparence->bModifiee(PARTIE_MENU))
            return clApparence->stGetCadre(PARTIE_MENU).clFond;
    return CApparence::clDe(*this)->stGetCadre(PARTIE_MENU).clFond;
}

namespace {
constexpr int BORD = 1, TITRE = 30, TITREPOPUP = 22, LARGEURBOUTONTITRE = 46, ACTIONBAR = 48;
constexpr int CADRE_AUCUN = 2, CADRE_PALETTE = 3, TITREPALETTE = 20, LARGEURBOUTONPALETTE = 24;
constexpr int MARGEOPTION = 6; // at both sides of an option of the menu bar; on devices it is a part of the option
constexpr COLORREF CL_BORD = RGB(122, 128, 136), CL_GLYPHE = RGB(60, 60, 60), CL_FILET = RGB(215, 218, 222);

const CFenetreVivante& clFenetre(const CObjetVivant& cl) { return static_cast<const CFenetreVivante&>(cl); }

constexpr int CODE_ANDROID = 2, CODE_IOS = 4, BARREVUES = 50, BARREOUTILS = 44; // of mobile devices

// The bar lies over the controls, which are seen through it.
bool bSurChamps(const CObjetVivant& clBarre) { return clBarre.nReglage(PROP_ATTACTIONBARSURCHAMPS) != 0; }

// What lies below a window with an action bar: its views, else on iOS the options that the bar doesn't take.
std::vector<const CObjetVivant*> tabGetBarreBas(const CFenetreVivante& cl)
{
    std::vector<const CObjetVivant*> tab;
    const bool bIOS = cl.nGetPlateforme() == CODE_IOS;
    if ((!bIOS && cl.nGetPlateforme() != CODE_ANDROID) || !cl.bAvecActionBar()) return tab;
    const CObjetVivant& clBarre = *CObjetVivant::pDepuis(cl.pGetActionBar());
    if (!clBarre.nReglage(PROP_ATTAFFICHERVUEDANSACTIONBARCOMPAT))
        for (const auto& clVue : clBarre.tabGet(eListeVivante::ITEMS)) tab.push_back(clVue.pclGet());
    const CObjetVivant* pclMenu = tab.empty() && bIOS ? CObjetVivant::pDepuis(cl.pGetMenu()) : nullptr;
    for (int i = 0; pclMenu && i < pclMenu->nNb(eListeVivante::ITEMS); ++i)
        if (const auto& clOption = pclMenu->tabGet(eListeVivante::ITEMS)[static_cast<std::size_t>(i)];
            clOption->bVisible() && !clOption->nReglage(PROP_ATTOPTIONDANSACTIONBAR))
            tab.push_back(clOption.pclGet());
    return tab;
}

// Takes a strip of the inside away, from its top or its bottom.
RECT rcPrendHaut(RECT& rc, LONG n)
{
    const LONG yBas = std::min(rc.bottom, rc.top + n);
    return {rc.left, std::exchange(rc.top, yBas), rc.right, yBas};
}
RECT rcPrendBas(RECT& rc, LONG n)
{
    const LONG yHaut = std::max(rc.top, rc.bottom - n);
    return {rc.left, yHaut, rc.right, std::exchange(rc.bottom, yHaut)};
}

// The title bar of a palette is narrow, and has no icon.
void DisposeTitre(const stMESURE& st, RECT& rcFenetre)
{
    const bool bPalette = st.cl.nReglage(PROP_ATTTYPECADRE) == CADRE_PALETTE;
    const LONG nIcone = bPalette ? 0 : TITRE, nBouton = bPalette ? LARGEURBOUTONPALETTE : LARGEURBOUTONTITRE;
    const RECT rc = rcPrendHaut(rcFenetre, bPalette ? TITREPALETTE : TITRE);
    st.AjouteZone(HTCAPTION, -1, rc);
    if (!st.cl.nReglage(PROP_ATTMENUSYSTEME)) return;
    if (nIcone) st.AjouteZone(HTSYSMENU, -1, {rc.left, rc.top, std::min(rc.right, rc.left + nIcone), rc.bottom});
    LONG x = rc.right;
    const auto Bouton = [&](int nZone) {
        if (x - nBouton < rc.left + nIcone) return;
        st.AjouteZone(nZone, -1, {x - nBouton, rc.top, x, rc.bottom});
        x -= nBouton;
    };
    Bouton(HTCLOSE);
    if (st.cl.nReglage(PROP_ATTICONEAGRAND)) Bouton(HTMAXBUTTON);
    if (st.cl.nReglage(PROP_ATTICONEREDUCTION)) Bouton(HTMINBUTTON);
    if (st.cl.nReglage(PROP_ATTBTNAIDECTX)) Bouton(HTHELP);
}

// Options side by side, on further lines where they don't fit; the last one stays on its line. Phones have one line.
void DisposeMenu(const stMESURE& st, const CObjetVivant& clMenu, RECT& rcClient)
{
    struct stOPTION
    {
        int nIndice;
        RECT rc;
    };
    std::vector<stOPTION> tab;
    const int nPlace = st.cl.nReglage(REGLAGE_PLACEMENU);
    LONG x = rcClient.left, y = rcClient.top, nLigne = 0;
    const auto& tabOptions = clMenu.tabGet(eListeVivante::ITEMS);
    for (int i = 0; i < clMenu.nNb(eListeVivante::ITEMS); i++) {
        const CObjetVivant& clOption = *tabOptions[static_cast<std::size_t>(i)];
        if (clOption.nReglage(PROP_ATTMENUSEPARATEUR) || !clOption.bVisible()) continue;
        const SIZE taille = clOption.stGetDisposition().tailleContenu;
        const LONG nLarge = taille.cx + (clFenetre(st.cl).nGetPlateforme() ? 0 : 2 * MARGEOPTION);
        if (!nPlace && x > rcClient.left && x + nLarge > rcClient.right && i + 1 < clMenu.nNb(eListeVivante::ITEMS)) {
            x = rcClient.left;
            y += std::exchange(nLigne, 0);
        }
        nLigne = std::max(nLigne, taille.cy + 2);
        tab.push_back({i, {x, y, x + nLarge, y + taille.cy + 2}});
        x += nLarge;
    }
    constexpr LONG MENUVIDE = 22;
    const LONG yHaut = rcClient.top, nHauteur = nLigne ? y + nLigne - yHaut : MENUVIDE;
    const RECT rcMenu = nPlace == 2 ? rcPrendBas(rcClient, nHauteur) : rcPrendHaut(rcClient, nHauteur);
    st.AjouteZone(HTMENU, -1, rcMenu);
    for (stOPTION& stOption : tab) {
        OffsetRect(&stOption.rc, 0, rcMenu.top - yHaut);
        st.AjouteZone(HTMENU, stOption.nIndice, stOption.rc);
    }
}

void DessineGlypheTitre(const stDESSIN& st, int nZone, const RECT& rc)
{
    st.clToile.Peint(rcCentre(rc, {12, 12}), [nZone](QPainter& clPeintre, const QRect&) {
        clPeintre.setPen(QPen(clDepuisCOLORREF(CL_GLYPHE), 1));
        clPeintre.setRenderHint(QPainter::Antialiasing, nZone == HTCLOSE);
        if (nZone == HTCLOSE) {
            clPeintre.drawLine(QPointF(1.5, 1.5), QPointF(10.5, 10.5));
            clPeintre.drawLine(QPointF(10.5, 1.5), QPointF(1.5, 10.5));
        } else if (nZone == HTMAXBUTTON) {
            clPeintre.drawRect(QRectF(1.5, 1.5, 9, 9));
        } else if (nZone == HTHELP) {
            QFont clPolice = clPeintre.font();
            clPolice.setPixelSize(14);
            clPeintre.setFont(clPolice);
            clPeintre.drawText(QRectF(-2, -2, 16, 16), Qt::AlignCenter, QString(u'?'));
        } else {
            clPeintre.drawLine(QPointF(1.5, 6.5), QPointF(10.5, 6.5));
        }
    });
}

void DessineTitre(const stDESSIN& st, const RECT& rc)
{
    st.clToile.Remplit(rc, RGB(255, 255, 255));
    LONG xDroite = rc.right;
    for (const int nZone : {HTCLOSE, HTMAXBUTTON, HTMINBUTTON, HTHELP})
        if (const RECT* prc = st.pGetZone(nZone)) {
            DessineGlypheTitre(st, nZone, *prc);
            xDroite = prc->left;
        }
    LONG xTexte = rc.left + 10;
    if (const RECT* prc = st.pGetZone(HTSYSMENU)) {
        const RECT rcIcone = rcCentre(*prc, {16, 16});
        if (!bDessineImage(st, rcIcone, st.cl.sReglage(PROP_ATTICONE), 0, IMAGE_REDUITE)) {
            st.clToile.Contour(rcGonfle(rcIcone, -1, -2), RGB(0, 90, 158));
            st.clToile.Remplit({rcIcone.left + 1, rcIcone.top + 2, rcIcone.right - 1, rcIcone.top + 6},
                               RGB(0, 90, 158));
        }
        xTexte = prc->right;
    }
    stTEXTESTYLE stTexte = st.clApparence.stGetTexte(PARTIE_LIBELLE);
    stTexte.nH = 0;
    stTexte.nV = 1;
    st.clToile.Texte({xTexte, rc.top, xDroite - 4, rc.bottom}, st.cl.sProp(PROP_TITRE), stTexte,
                     CToile::SANSLETTREAPPEL);
}

void DessineMenu(const stDESSIN& st, const RECT& rc, const CObjetVivant& clMenu)
{
    const CDecoupe clDecoupe(st.clToile.hGet(), rc); // the last option may be too long
    const COLORREF clFond = clFenetre(st.cl).clGetFondBarreMenu();
    const int nPlace = st.cl.nReglage(REGLAGE_PLACEMENU);
    st.clToile.Remplit(rc, clFond == COULEUR_AUCUNE && nPlace ? clBarreMenuSysteme(nPlace) : clFond);
    for (int i = 0; i < clMenu.nNb(eListeVivante::ITEMS); i++)
        if (const RECT* prc = st.pGetZone(HTMENU, i))
            DessineVivant(*clMenu.tabGet(eListeVivante::ITEMS)[static_cast<std::size_t>(i)], st.clToile.hGet(), *prc,
                          false);
}
} // namespace

// ---- Window ---------------------------------------------------------------------------------------------------------

// Scroll bars lie inside the window, over its controls, as soon as those need more room than it has. Phones only scroll
// down.
static void DisposeAscenseurs(const stMESURE& st)
{
    if (!st.cl.nReglage(REGLAGE_ENCOURS) || !st.cl.nReglage(PROP_ATTASCENSEURAUTO)) return;
    const bool bTelephone = clFenetre(st.cl).nGetPlateforme();
    RECT rcVue = st.st.rcClient;
    SIZE taille{};
    for (const auto& cl : st.cl.tabGet(eListeVivante::CHAMPS)) {
        if (!cl->bVisible()) continue;
        const POINT pt = cl->GetPosition();
        const SIZE tailleChamp = cl->GetTaille();
        taille = {std::max(taille.cx, bTelephone ? 0 : pt.x + tailleChamp.cx),
                  std::max(taille.cy, pt.y + tailleChamp.cy)};
    }
    if (taille.cx > rcVue.nLargeur() || taille.cy > rcVue.nHauteur()) ptPlaceContenu(st, rcVue, taille);
}

static void DisposeFenetre(const stMESURE& st)
{
    const CFenetreVivante& cl = clFenetre(st.cl);
    if (cl.bModeSupport()) {
        if (!cl.nGetPlateforme()) DisposeAscenseurs(st);
        return;
    }
    RECT& rc = st.st.rcClient;
    const auto Place = [&](const IObjetVivant* pclBarre, const RECT& rcBarre) {
        st.st.tabPlaces.push_back({CObjetVivant::pDepuis(pclBarre), 0, rcBarre});
    };
    if (cl.nGetPlateforme()) { // the system of a mobile device shows no frame around a window that fills the screen
        constexpr int POPUP = 4;
        if (cl.nGetPlateforme() == PLATEFORME_WINDOWSMOBILE && cl.nReglage(PROP_ATTMODEOUVREMOBILE) >= POPUP &&
            cl.nReglage(PROP_ATTBARREDETITRE))
            st.AjouteZone(HTCAPTION, -1, rcPrendHaut(rc, TITREPOPUP));
        const CObjetVivant* pclMenu = cl.nReglage(REGLAGE_PLACEMENU) ? CObjetVivant::pDepuis(cl.pGetMenu()) : nullptr;
        if (pclMenu && !cl.bAvecActionBar()) DisposeMenu(st, *pclMenu, rc);
        if (!cl.bAvecActionBar()) return DisposeAscenseurs(st);
        RECT rcBarre = rcPrendHaut(rc, st.clApparence.nDense(ACTIONBAR));
        if (bSurChamps(*CObjetVivant::pDepuis(cl.pGetActionBar()))) rc.top = rcBarre.top;
        OffsetRect(&rcBarre, 0, cl.nReglage(REGLAGE_BARREAUDESSUS));
        st.AjouteZone(HTCAPTION, -1, rcBarre);
        if (const auto tab = tabGetBarreBas(cl); !tab.empty()) {
            const int nHauteur = cl.nGetPlateforme() == CODE_ANDROID          ? ACTIONBAR
                                 : tab.front()->nGetType() == TYPE_OPTIONMENU ? BARREOUTILS
                                                                              : BARREVUES;
            st.AjouteZone(ZONE_OPTIONBARRE, -1, rcPrendBas(rc, st.clApparence.nDense(nHauteur)));
        }
        Place(cl.pGetActionBar(), rcBarre);
        return DisposeAscenseurs(st);
    }
    if (cl.nReglage(PROP_ATTTYPECADRE) != CADRE_AUCUN) rc = rcGonfle(rc, -BORD, -BORD);
    if (cl.nReglage(PROP_ATTBARREDETITRE)) DisposeTitre(st, rc);
    if (const CObjetVivant* pclMenu = CObjetVivant::pDepuis(cl.pGetMenu())) DisposeMenu(st, *pclMenu, rc);
    if (cl.bAvecBarreMessage()) {
        LOGFONTW stPolice;
        st.clApparence.LitPolice(PARTIE_LIBELLE, 0, stPolice);
        Place(cl.pGetBarreMessage(), rcPrendBas(rc, TailleTexte(stPolice, u"Ag").cy + 7));
    }
    DisposeAscenseurs(st);
}

namespace {
// Of the background: a record and whether it is in use.
std::optional<stDESCDEGRADE> stGetDegrade(const CObjetVivant& cl)
{
    stVALEURDEGRADEE st;
    CAny clValeur;
    cl.LitReglage(PROP_ATTFONDDEGARDEFEN, clValeur);
    return bLitOctets(clValeur, &st, sizeof st) && st.bPresent ? std::optional<stDESCDEGRADE>(st) : std::nullopt;
}

// By which the mouse sizes the window: a picture or dots in its lower right corner, unless the background shows it.
void DessineGrip(const stDESSIN& st, const CFenetreVivante& cl)
{
    constexpr LONG COTE = 16, PAS = 4, POINT = 2, POINTS = 3;
    if (cl.nGetPlateforme() || !cl.nReglage(PROP_ATTGRIP) || cl.nReglage(PROP_ATTGRIPDANSIMAGE)) return;
    const LONG x = st.taille.cx, y = st.taille.cy;
    if (bDessineImage(st, {x - COTE, y - COTE, x, y}, cl.sReglage(PROP_ATTIMAGEGRIP), 0, IMAGE_REDUITE)) return;
    for (LONG i = 1; i <= POINTS; ++i)
        for (LONG j = 1; i + j <= POINTS + 1; ++j)
            st.clToile.Remplit({x - i * PAS, y - j * PAS, x - i * PAS + POINT, y - j * PAS + POINT}, CL_BORD);
}
} // namespace

void DessineGripFenetre(const stDESSIN& st)
{
    if (!clFenetre(st.cl).bAvecBarreMessage()) DessineGrip(st, clFenetre(st.cl));
}

// An internal window without a colour of its own, whose controls lie on a transparent ground.
static bool bInterneTransparente(const CObjetVivant& cl)
{
    const auto clPropre = static_cast<COLORREF>(cl.nProp(PROP_COULEURFOND));
    return clFenetre(cl).bModeSupport() && (clPropre == COULEUR_NON_FIXEE || clPropre == COULEUR_TRANSPARENT) &&
           std::ranges::any_of(cl.tabGet(eListeVivante::CHAMPS), [](const auto& clEnfant) {
               return clEnfant->nGetType() == TYPE_SUPPORTFENETRE &&
                      static_cast<COLORREF>(clEnfant->nProp(PROP_COULEURFOND)) == COULEUR_TRANSPARENT;
           });
}

static void DessineFenetre(const stDESSIN& st)
{
    const RECT rc{0, 0, st.taille.cx, st.taille.cy};
    stCADRESTYLE stFond = st.stGetCadre(PARTIE_LIBELLE);
    const auto clMere = static_cast<COLORREF>(clFenetre(st.cl).nReglage(PROP_ATTCOULEURFONDBARRE));
    if (constexpr int MERE = 1; clFenetre(st.cl).nReglage(PROP_ATTGENREMDI) != MERE)
        stFond.stDegrade = stGetDegrade(st.cl);
    else if (clMere != COULEUR_NON_FIXEE)
        stFond.clFond = clMere;
    const CXYString sFond = st.cl.sProp(PROP_IMAGEFOND);
    // Cut out along its picture, it shows the ground of its view around that.
    if (st.cl.nReglage(REGLAGE_ENCOURS) && st.cl.nReglage(PROP_ATTDETOURE) && !clFenetre(st.cl).bModeSupport() &&
        !clImageObjet(st.cl, sFond).isNull())
    {
        stFond.stDegrade.reset();
        stFond.clFond = GetSysColor(COLOR_APPWORKSPACE);
    }
    if (stFond.stDegrade)
        st.clToile.Peint(rc, [&](QPainter& clPeintre, const QRect& rcPeint) {
            clPeintre.fillRect(rcPeint, clGetFondCadre(stFond, rcPeint));
        });
    else if (!bInterneTransparente(st.cl))
        st.clToile.Remplit(rc, stFond.clFond);
    if (bTexteNonVide(sFond))
        DessineImageFond(st, rc, sFond);
    else
        bDessineImage(st, rc, st.cl.sProp(PROP_IMAGE), PROP_ATTOPTIONIMAGEMDI, IMAGE_ETIREE); // an MDI parent's
    DessineGripFenetre(st);

    const CFenetreVivante::stGRILLE& stGrille = clFenetre(st.cl).stGetGrille();
    if (!stGrille.bAffichee || stGrille.nPasX < 2 || stGrille.nPasY < 2) return;
    st.clToile.Points(rc, {stGrille.nPasX, stGrille.nPasY}, stGrille.cl);
}

namespace {
LONG nCoteIconeBarre(const CApparence& clApparence) { return clApparence.nDense(24); }

// The number of one of the pictures that phones offer; -1 for none.
int nGetPictogramme(const CObjetVivant& clBouton)
{
    CAny clValeur;
    int n = -1;
    clBouton.LitReglage(PROP_ATTPICTOPREDEFINIMOBILE, clValeur);
    return clValeur.nGetEntier(&n) == ANY_OK && !clValeur.bEstVide() ? n : -1;
}

// Among the options of its menu, or the views of its bar.
int nGetIndice(const CObjetVivant& cl)
{
    const auto& tab = cl.pGetParentVivant()->tabGet(eListeVivante::ITEMS);
    return static_cast<int>(std::ranges::find(tab, &cl, [](const auto& p) { return p.pclGet(); }) - tab.begin());
}

// The icons of a bar may all have the colour of its words.
QImage clIconeBarre(const stDESSIN& st, const QImage& clImage, COLORREF clTexte)
{
    return st.cl.nReglage(PROP_ATTICONEMENUMONOCHROME) ? clSilhouette(clImage, clTexte) : clImage;
}

// The icon of a view may have a second state, for the current one; the others are pale, unless they have a colour.
// Below the window its caption stands under it.
void DessineBoutonBarre(const stDESSIN& st, RECT rc, const CXYString& sImage, const CObjetVivant& clBouton)
{
    const bool bVue = clBouton.nGetType() == TYPE_BOUTONACTIONBAR;
    const CXYString sLibelle = clBouton.sProp(PROP_LIBELLE);
    const int nCourante = bVue ? st.cl.nProp(PROP_VALEUR) : 0;
    const bool bCourante = nCourante && nCourante == nGetIndice(clBouton) + 1;
    const COLORREF clVue = nResoutCouleur(
        static_cast<COLORREF>(st.cl.nReglage(bCourante ? PROP_ATTCOULEUROPTIONACTIVE : PROP_ATTCOULEUROPTIONINACTIVE)));
    const bool bColoree = bVue && clVue <= 0xFFFFFF;
    stTEXTESTYLE stTexte = st.stGetTexteSur(rc, PARTIE_LIBELLE);
    if (bColoree)
        stTexte.clTexte = clVue, stTexte.bAutomatique = false;
    else if (nCourante && !bCourante)
        stTexte.clTexte = clVers(stTexte.clTexte, clGetFondPeint(st.clToile.hGet(), rc), 40);
    stTexte.nH = CADRAGE_CENTRE;
    const LONG nCote = nCoteIconeBarre(st.clApparence);
    QImage clImage = clImageObjet(st.cl, sImage);
    if (!clImage.isNull()) {
        clImage = clEtatImage(clImage, bCourante, bVue ? clBouton.nProp(PROP_IMAGE_ETAT) : 1);
        clImage = bColoree ? clSilhouette(clImage, clVue) : clIconeBarre(st, clImage, stTexte.clTexte);
    } else if (const int nPicto = nGetPictogramme(clBouton); nPicto >= 0)
        clImage = imagePictogrammeMobile(nPicto, nCote, stTexte.clTexte);
    if (!clImage.isNull()) {
        const bool bDessous = bVue && rc.top >= st.taille.cy && bTexteNonVide(sLibelle);
        const LONG nLibelle = bDessous ? rc.nHauteur() / 3 : 0;
        const RECT rcIcone = rcCentre({rc.left, rc.top, rc.right, rc.bottom - nLibelle}, {nCote, nCote});
        DessineEtatImage(st, rcIcone, clImage, 0, IMAGE_REDUITE, 0, 1);
        if (!bDessous) return;
        rc.top = rc.bottom - nLibelle - 2;
        stTexte.stPolice.lfHeight = -nLibelle * 2 / 3;
    }
    st.clToile.Texte(rc, sLibelle, stTexte);
}

// A part of the action bar that lies below the window.
void DessineBarreBas(const CFenetreVivante& cl, HDC hdc, const RECT& rc)
{
    const CObjetVivant& clBarre = *CObjetVivant::pDepuis(cl.pGetActionBar());
    const auto clApparence = CApparence::clDe(clBarre);
    const stDESSIN st{clBarre, *clApparence, clBarre.GetTaille(), clBarre.stGetDisposition(), CToile(hdc), true};
    st.clToile.Remplit(rc, st.stGetCadre(PARTIE_LIBELLE).clFond);
    st.clToile.Remplit({rc.left, rc.top, rc.right, rc.top + 1}, CL_FILET);
    const auto tab = tabGetBarreBas(cl);
    const LONG nLarge = rc.nLargeur() / static_cast<LONG>(tab.size());
    for (LONG i = 0; i < std::ssize(tab); ++i) {
        const CObjetVivant& clBouton = *tab[static_cast<std::size_t>(i)];
        const CXYString sImage = clBouton.sProp(PROP_IMAGE);
        DessineBoutonBarre(st, {rc.left + i * nLarge, rc.top, rc.left + (i + 1) * nLarge, rc.bottom},
                           bTexteNonVide(sImage) ? sImage : clBouton.sReglage(PROP_ATTICONE), clBouton);
    }
}
} // namespace

void DessineCadreVivant(const CObjetVivant& clObjet, HDC hdc, const RECT& rc)
{
    if (!clObjet.pCastFenetreConst() || bVide(rc)) return;
    const CFenetreVivante& cl = clFenetre(clObjet);
    const stDISPOSITION& stDisposition = cl.stGetDisposition();
    const SIZE taille = rc.GetTaille();
    const auto clApparence = CApparence::clDe(cl);
    const CRepere clRepere(hdc, rc, false);
    const stDESSIN st{cl, *clApparence, taille, stDisposition, CToile(hdc), true};
    if (stDisposition.rcClient.left) st.clToile.Contour({0, 0, taille.cx, taille.cy}, CL_BORD, BORD);
    if (const RECT* prc = st.pGetZone(HTCAPTION); prc && !cl.bAvecActionBar()) DessineTitre(st, *prc);
    if (const RECT* prc = st.pGetZone(HTMENU)) DessineMenu(st, *prc, *CObjetVivant::pDepuis(cl.pGetMenu()));
    for (const stPLACEDISPOSEE& stPlace : stDisposition.tabPlaces)
        if (!bSurChamps(*stPlace.pclObjet)) DessineVivant(*stPlace.pclObjet, hdc, stPlace.rc, true);
    if (const RECT* prc = st.pGetZone(ZONE_OPTIONBARRE)) DessineBarreBas(cl, hdc, *prc);
    st.clToile.RepasseContour({0, 0, taille.cx, taille.cy});
}

void DessineBarreSurChamps(const stDESSIN& st)
{
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces)
        if (bSurChamps(*stPlace.pclObjet)) DessineVivant(*stPlace.pclObjet, st.clToile.hGet(), stPlace.rc, true);
}

// ---- Menu options ---------------------------------------------------------------------------------------------------

namespace {
constexpr int GOUTTIERE = 26; // for check marks and pictures, before the texts of a drop-down
constexpr SIZE IMAGEOPTION{16, 16};

bool bDansBarre(const CObjetVivant& clOption)
{
    const CObjetVivant* pclMenu = clOption.pGetParentVivant();
    const CObjetVivant* pclParent = pclMenu ? pclMenu->pGetParentVivant() : nullptr;
    return pclParent && pclParent->pCastFenetreConst() && pclParent->pCastFenetreConst()->pGetMenu() == pclMenu &&
           !clFenetre(*pclParent).bAvecActionBar(); // which drops it
}

// In the bar, a picture takes room of its own.
LONG nPlaceImage(const CObjetVivant& clOption)
{
    return bDansBarre(clOption) && !clOption.sProp(PROP_IMAGE).bEstVide() ? IMAGEOPTION.cx + MARGEOPTION : 0;
}

// A drop-down shows the keys behind the tab of a caption at its right end.
std::pair<CXYString, CXYString> GetLibelleEtTouches(const CObjetVivant& clOption)
{
    const std::u16string s = clOption.sProp(PROP_LIBELLE).sGetChaine();
    const std::size_t n = bDansBarre(clOption) ? s.npos : s.find(u'\t');
    if (n == s.npos) return {s.c_str(), {}};
    return {s.substr(0, n).c_str(), s.substr(n + 1).c_str()};
}
} // namespace

static void DisposeOptionMenu(const stMESURE& st)
{
    if (st.cl.nReglage(PROP_ATTMENUSEPARATEUR)) {
        st.st.tailleContenu = {GOUTTIERE, 7};
        return;
    }
    const auto [sLibelle, sTouches] = GetLibelleEtTouches(st.cl);
    SIZE taille{};
    for (const int nPartie : bDansBarre(st.cl) ? std::array{PARTIE_MENU, PARTIE_MENUSELECTION}
                                               : std::array{PARTIE_ELEMENT, PARTIE_SELECTION})
    {
        LOGFONTW stPolice;
        st.clApparence.LitPolice(nPartie, 0, stPolice);
        SIZE tailleTexte = TailleTexte(stPolice, bTexteNonVide(sLibelle) ? sLibelle : u"Ag");
        if (bTexteNonVide(sTouches)) tailleTexte.cx += GOUTTIERE + TailleTexte(stPolice, sTouches).cx;
        taille = {std::max(taille.cx, tailleTexte.cx), std::max(taille.cy, tailleTexte.cy)};
    }
    const CFenetreVivante* pclFenetre = st.cl.pGetFenetreVivante();
    const bool bMobile = pclFenetre && pclFenetre->nGetPlateforme(), bBarre = bDansBarre(st.cl);
    const LONG nMarge = !bBarre   ? GOUTTIERE
                        : bMobile ? MARGEOPTION
                                  : 0,
               nDoigt = bMobile && !bBarre ? st.clApparence.nDense(40) : 0;
    st.st.tailleContenu = {taille.cx + nPlaceImage(st.cl) + 2 * nMarge, std::max(taille.cy + 5, nDoigt)};
}

static void DessineOptionMenu(const stDESSIN& st)
{
    const RECT rc{0, 0, st.taille.cx, st.taille.cy};
    const bool bBarre = bDansBarre(st.cl);
    if (st.cl.nReglage(PROP_ATTMENUSEPARATEUR)) {
        const LONG y = rc.bottom / 2;
        const COLORREF clFond = st.clApparence.stGetCadre(bBarre ? PARTIE_MENU : PARTIE_ELEMENT).clFond;
        if (!bBarre) st.clToile.Remplit(rc, clFond);
        return st.clToile.Remplit({bBarre ? 0 : GOUTTIERE, y, rc.right, y + 1}, clTraitSur(CL_FILET, clFond));
    }
    const bool bChoisie = st.cl.nGetEtatDessin() > 0;
    const int nPartie =
        bBarre ? (bChoisie ? PARTIE_MENUSELECTION : PARTIE_MENU) : (bChoisie ? PARTIE_SELECTION : PARTIE_ELEMENT);
    COLORREF clFond = bChoisie || !bBarre ? st.clApparence.stGetCadre(nPartie).clFond : COULEUR_AUCUNE;
    if (!bChoisie) clFond = st.nGetCouleurPropre(PROP_COULEURFOND, clFond);
    st.clToile.Remplit(rc, clFond);
    stTEXTESTYLE stTexte = st.stGetTexteSur(rc, nPartie, !bChoisie); // own colours would hide the choice
    stTexte.nH = bBarre ? 1 : 0;
    const LONG nImage = nPlaceImage(st.cl);
    const RECT rcTexte{bBarre ? nImage : GOUTTIERE, 0, rc.right, rc.bottom};
    const auto [sLibelle, sTouches] = GetLibelleEtTouches(st.cl);
    st.clToile.Texte(rcTexte, sLibelle, stTexte, st.nOptionsTexte());
    const RECT rcMarque{bBarre ? MARGEOPTION : 0, 0, bBarre ? nImage : GOUTTIERE, rc.bottom};
    const RECT rcImage = rcCentre(rcMarque, IMAGEOPTION);
    const bool bImage = bDessinePicto(st, rcImage, st.cl.sProp(PROP_IMAGE), 0, st.nGetEtatImage(false));
    if (bBarre) return;
    if (st.cl.nReglage(PROP_ATTMENUCOCHE)) // a picture stands in a frame in place of the mark
        bImage ? st.clToile.Contour(rcGonfle(rcImage, 2, 2), stTexte.clTexte) : st.Coche(rcMarque, stTexte.clTexte);
    stTexte.nH = CADRAGE_DROITE;
    st.clToile.Texte({rcTexte.left, 0, rc.right - GOUTTIERE / 2, rc.bottom}, sTouches, stTexte, st.nOptionsTexte());
    if (st.cl.nNb(eListeVivante::ITEMS) || st.cl.nReglage(REGLAGE_SOUSMENU))
        st.Fleche({rc.right - GOUTTIERE / 2, 0, rc.right, rc.bottom}, SENS_DROITE, stTexte.clChoisie());
}

// ---- Bars of a window -----------------------------------------------------------------------------------------------

namespace {
constexpr int MARGECASE = 4;

// What a cell of the message bar shows before the program writes there: its own text, or what it is for.
CXYString sTexteCase(const CObjetVivant& cl)
{
    enum
    {
        DATEHEURE = 1,
        TOUCHES
    };
    for (const int nId : {PROP_VALEURINITIALE, PROP_LIBELLE})
        if (const CXYString sTexte = cl.sProp(nId); bTexteNonVide(sTexte)) return sTexte;
    const int nType = cl.nReglage(PROP_ATTTYPECASE);
    if (nType == TOUCHES) return u"MAJ  NUM";
    if (nType != DATEHEURE) return {};
    return sFormateDateLocale(std::time(nullptr), u"%d/%m/%y %H:%M");
}

LONG nLargeurCase(const CObjetVivant& clCase, LONG nHauteur)
{
    constexpr int LARGEURCASE = 100, CONTENU = 1;
    const CXYString sTexte = sTexteCase(clCase);
    const bool bImage = !clCase.sProp(PROP_IMAGE).bEstVide();
    if (clCase.nReglage(PROP_ATTTYPELARGEUR) != CONTENU || !(bImage || bTexteNonVide(sTexte))) {
        const LONG n = clCase.GetTaillePropre().cx;
        return n > 0 ? n : LARGEURCASE;
    }
    LOGFONTW stPolice;
    CApparence::clDe(clCase)->LitPolice(PARTIE_LIBELLE, 0, stPolice);
    const LONG nTexte = bTexteNonVide(sTexte) ? TailleTexte(stPolice, sTexte).cx + MARGECASE : 0;
    return 2 * MARGECASE + nTexte + (bImage ? nHauteur : 0);
}
} // namespace

static void DisposeBarreMessage(const stMESURE& st)
{
    if (!st.taille.cy) return; // not shown: the cells keep the places that they were given
    constexpr int RESTE = 2;
    const auto& tabCases = st.cl.tabGet(eListeVivante::ITEMS);
    const auto nLarge = [&](const CObjetVivant& clCase) {
        return clCase.bVisible() ? nLargeurCase(clCase, st.taille.cy) : 0;
    };
    // The cells that take what is left share it.
    const auto bElastique = [](const CObjetVivant& clCase) {
        return clCase.bVisible() && clCase.nReglage(PROP_ATTTYPELARGEUR) == RESTE;
    };
    LONG nFixes = 0;
    int nElastiques = 0;
    for (const auto& clCase : tabCases) {
        nElastiques += bElastique(*clCase);
        nFixes += bElastique(*clCase) ? 0 : nLarge(*clCase);
    }
    LONG x = 0, nLibre = std::max<LONG>(0, st.taille.cx - nFixes);
    for (int i = 0; i < st.cl.nNb(eListeVivante::ITEMS); i++) {
        const CObjetVivant& clCase = *tabCases[static_cast<std::size_t>(i)];
        LONG n = nLarge(clCase);
        if (bElastique(clCase)) {
            n = nLibre / nElastiques--;
            nLibre -= n;
        }
        st.st.tabPlaces.push_back({&clCase, i, {x, 0, x + n, st.taille.cy}});
        st.AjouteZone(ZONE_ITEM, i, {x, 0, x + n, st.taille.cy});
        x += n;
    }
}

// On a dark or tinted window a bar without looks of its own suits that; none on others.
static COLORREF clFondSelonFenetre(const stDESSIN& st, const CObjetVivant& clBarre)
{
    constexpr int GRIS = 4, PLUSSOMBRE = 105;
    const bool bPropre = st.clApparence.bCadreModifie(PARTIE_LIBELLE, 0) ||
                         nResoutCouleur(static_cast<COLORREF>(st.cl.nProp(PROP_COULEURFOND))) <= 0xFFFFFF;
    const COLORREF clFenetre = nFondAutour(clBarre);
    if (bPropre || nTexteSur(clFenetre)) return bPropre ? COULEUR_AUCUNE : clVersLeGris(clFenetre);
    const QColor cl = clDepuisCOLORREF(clFenetre), clSombre = cl.darker(PLUSSOMBRE);
    return cl.hsvSaturation() > GRIS ? RGB(clSombre.red(), clSombre.green(), clSombre.blue()) : COULEUR_AUCUNE;
}

static void DessineBarreMessage(const stDESSIN& st)
{
    COLORREF clFond = clFondSelonFenetre(st, st.cl);
    if (clFond == COULEUR_AUCUNE) clFond = st.stGetCadre(PARTIE_LIBELLE).clFond;
    st.clToile.Remplit({0, 0, st.taille.cx, st.taille.cy}, clFond);
    st.clToile.Remplit({0, 0, st.taille.cx, 1}, clTraitSur(CL_FILET, clFond));
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces)
        DessineVivant(*stPlace.pclObjet, st.clToile.hGet(), stPlace.rc, true);
    if (const CFenetreVivante* pclFenetre = st.cl.pGetFenetreVivante()) DessineGrip(st, *pclFenetre);
}

static void DessineCaseBarre(const stDESSIN& st)
{
    const RECT rc{0, 0, st.taille.cx, st.taille.cy};
    const CObjetVivant* pclBarre = st.cl.pGetParentVivant();
    const COLORREF clBarre = pclBarre ? clFondSelonFenetre(st, *pclBarre) : COULEUR_AUCUNE;
    const bool bSuit = clBarre != COULEUR_AUCUNE;
    if (!bSuit) st.clToile.Cadre(rc, st.stGetCadre(PARTIE_LIBELLE));
    if (st.clApparence.bCadreModifie(PARTIE_CADREEXTERNE, 0)) st.clToile.Cadre(rc, st.stGetCadre(PARTIE_CADREEXTERNE));
    st.clToile.Remplit({rc.right - 1, 3, rc.right, rc.bottom - 3}, bSuit ? clTraitSur(CL_FILET, clBarre) : CL_FILET);
    const CXYString sTexte = sTexteCase(st.cl), sImage = st.cl.sProp(PROP_IMAGE);
    RECT rcTexte{MARGECASE, 0, rc.right - MARGECASE, rc.bottom};
    const RECT rcImage{rcTexte.left, 2, bTexteNonVide(sTexte) ? rcTexte.left + rc.bottom - 4 : rcTexte.right,
                       rc.bottom - 2};
    stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_LIBELLE);
    if (bSuit) stTexte.clTexte = clLisibleSur(stTexte, clBarre);
    if (bDessinePicto(st, rcImage, sImage, PROP_ATTOPTIONIMAGE, st.nGetEtatImage()))
        rcTexte.left = rcImage.right + MARGECASE;
    st.clToile.Texte(rcTexte, sTexte, stTexte, st.nOptionsTexte());
}

namespace {
const CObjetVivant* pGetMenuFenetre(const CObjetVivant& clBarre)
{
    const CFenetreVivante* pclFenetre = clBarre.pGetFenetreVivante();
    return pclFenetre ? CObjetVivant::pDepuis(pclFenetre->pGetMenu()) : nullptr;
}

// The buttons at both ends of an action bar.
struct stBOUTONBOUT
{
    int nVisible, nAction, nIcone, nLibelle;
};
constexpr stBOUTONBOUT BOUT_GAUCHE{PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE, PROP_ATTACTIONICONEACTIONBAR,
                                   PROP_ATTICONE_BTNACTIONBAR_GAUCHE, PROP_ATTLIBELLE_BTNACTIONBAR_GAUCHE},
    BOUT_DROITE{PROP_ATTVISIBLE_BTNACTIONBAR_DROITE, PROP_ATTACTIONICONEACTIONBAR_DROITE,
                PROP_ATTICONE_BTNACTIONBAR_DROITE, PROP_ATTLIBELLE_BTNACTIONBAR_DROITE};

enum ePIECEBOUT
{
    PIECE_RETOUR,
    PIECE_MENU,
    PIECE_ICONE,
    PIECE_LIBELLE
};

CXYString sLibelleBout(const CObjetVivant& cl, const stBOUTONBOUT& st)
{
    if (cl.nReglage(st.nAction) != BOUTBARRE_RETOUR) return cl.sReglage(st.nLibelle);
    return CXYString(bParleFrancais(cl) ? u"Retour" : u"Back");
}

// The function is told each piece, where it begins, from the end of the bar on, and its width; the answer is the room
// of all.
template <class F>
LONG nParcourtBout(const CObjetVivant& cl, const CApparence& clApparence, const stBOUTONBOUT& st, F&& fPiece)
{
    if (!cl.nReglage(st.nVisible)) return 0;
    const LONG nMarge = clApparence.nDense(8), nCote = nCoteIconeBarre(clApparence);
    LONG n = nMarge;
    const auto Piece = [&](ePIECEBOUT ePiece, LONG nLarge) {
        fPiece(ePiece, n, nLarge);
        n += nLarge + nMarge;
    };
    const CFenetreVivante* pclFenetre = cl.pGetFenetreVivante();
    const int nAction = cl.nReglage(st.nAction);
    const CXYString sLibelle = sLibelleBout(cl, st);
    const stBOUTBARRE stMontre =
        stGetBoutBarre(&st == &BOUT_GAUCHE && !(pclFenetre && pclFenetre->nGetPlateforme() == PLATEFORME_IOS), nAction,
                       bTexteNonVide(sLibelle), !clImageObjet(cl, cl.sReglage(st.nIcone)).isNull());
    if (stMontre.bSigne && nAction == BOUTBARRE_RETOUR)
        Piece(PIECE_RETOUR, nCote / 2);
    else if (stMontre.bSigne)
        Piece(PIECE_MENU, nCote);
    if (stMontre.bLibelle)
        Piece(PIECE_LIBELLE, TailleTexte(clApparence.stGetTexte(PARTIE_LIBELLE).stPolice, sLibelle).cx + 2);
    if (stMontre.bIcone) Piece(PIECE_ICONE, nCote);
    return n;
}

LONG nLargeurBout(const CObjetVivant& cl, const CApparence& clApparence, const stBOUTONBOUT& st)
{
    return nParcourtBout(cl, clApparence, st, [](ePIECEBOUT, LONG, LONG) {});
}

LONG nFinOptions(const CObjetVivant& cl, const CApparence& clApparence, LONG nLargeur)
{
    return nLargeur - nLargeurBout(cl, clApparence, BOUT_DROITE);
}

LONG nDessineBout(const stDESSIN& st, const stBOUTONBOUT& stBouton)
{
    const LONG nBout = nLargeurBout(st.cl, st.clApparence, stBouton);
    if (!nBout) return 0;
    const LONG xBout = &stBouton == &BOUT_GAUCHE ? 0 : st.taille.cx - nBout, nCote = nCoteIconeBarre(st.clApparence);
    const stTEXTESTYLE stTexte = st.stGetTexteSur({xBout, 0, xBout + nBout, st.taille.cy}, PARTIE_LIBELLE);
    return nParcourtBout(st.cl, st.clApparence, stBouton, [&](ePIECEBOUT ePiece, LONG n, LONG nLarge) {
        const LONG x = &stBouton == &BOUT_GAUCHE ? n : st.taille.cx - n - nLarge;
        const RECT rc{x, 0, x + nLarge, st.taille.cy};
        if (ePiece == PIECE_RETOUR) return st.Fleche(rc, SENS_GAUCHE, stTexte.clChoisie());
        if (ePiece == PIECE_LIBELLE) return st.clToile.Texte(rc, sLibelleBout(st.cl, stBouton), stTexte);
        if (ePiece == PIECE_ICONE) {
            const QImage clIcone = clImageObjet(st.cl, st.cl.sReglage(stBouton.nIcone));
            return DessineEtatImage(st, rcCentre(rc, {nCote, nCote}),
                                    clIcone.isNull() ? imageIcone(u"application", nCote, stTexte.clTexte)
                                                     : clIconeBarre(st, clIcone, stTexte.clTexte),
                                    0, IMAGE_REDUITE, 0, 1);
        }
        for (const int y : {-6, 0, 6}) // three lines, one over the other
            st.clToile.Remplit(
                rcDecale(rcCentre(rc, {nCote * 3 / 4, st.clApparence.nDense(2)}), 0, st.clApparence.nDense(y)),
                stTexte.clTexte);
    });
}

// At the right end: the button of the menu, then the options that stand beside it, by their picture or their text.
LONG nDisposeOptionsBarre(const stMESURE& st, const CObjetVivant& clMenu, bool bSuite)
{
    const LONG nMarge = st.clApparence.nDense(8);
    const auto& tabOptions = clMenu.tabGet(eListeVivante::ITEMS);
    LONG x = nFinOptions(st.cl, st.clApparence, st.taille.cx);
    const auto Prend = [&](int nZone, int nIndice, LONG nLargeur) {
        st.AjouteZone(nZone, nIndice, {x - nLargeur, 0, x, st.taille.cy});
        x -= nLargeur;
    };
    const auto bDansMenu = [](const auto& cl) { return !cl->nReglage(PROP_ATTOPTIONDANSACTIONBAR); };
    if (const auto it = std::ranges::find_if(tabOptions, bDansMenu); bSuite && it != tabOptions.end())
        Prend(ZONE_SUITEMENU, static_cast<int>(it - tabOptions.begin()), st.taille.cy / 2);
    LOGFONTW stPolice;
    st.clApparence.LitPolice(PARTIE_LIBELLE, 0, stPolice);
    for (int i = clMenu.nNb(eListeVivante::ITEMS); i-- > 0;) {
        const CObjetVivant& clOption = *tabOptions[static_cast<std::size_t>(i)];
        if (bDansMenu(&clOption) || !clOption.bVisible()) continue;
        const bool bImage = bTexteNonVide(clOption.sProp(PROP_IMAGE)) || nGetPictogramme(clOption) >= 0;
        const LONG nTexte = bImage ? 0 : TailleTexte(stPolice, clOption.sProp(PROP_LIBELLE)).cx;
        Prend(ZONE_OPTIONBARRE, i, std::max(st.taille.cy, nTexte + 2 * nMarge));
    }
    return x;
}

// Three dots, one over the other.
void DessinePoints(const stDESSIN& st, const RECT& rc, COLORREF cl)
{
    const LONG nCote = st.clApparence.nDense(4), nPas = st.clApparence.nDense(7);
    for (int i = -1; i <= 1; ++i) st.clToile.Remplit(rcDecale(rcCentre(rc, {nCote, nCote}), 0, i * nPas), cl);
}
} // namespace

// The buttons of its views are each as wide as the bar is high. Below the window they share its width. Those at its
// ends count from the left.
static void DisposeActionBar(const stMESURE& st)
{
    const LONG xDroite = nFinOptions(st.cl, st.clApparence, st.taille.cx);
    if (const LONG n = nLargeurBout(st.cl, st.clApparence, BOUT_GAUCHE))
        st.AjouteZone(ZONE_BOUTON, 0, {0, 0, n, st.taille.cy});
    if (xDroite < st.taille.cx) st.AjouteZone(ZONE_BOUTON, 1, {xDroite, 0, st.taille.cx, st.taille.cy});
    const CObjetVivant* pclMenu = pGetMenuFenetre(st.cl);
    const CFenetreVivante* pclFenetre = st.cl.pGetFenetreVivante();
    const auto tabBas = pclFenetre ? tabGetBarreBas(*pclFenetre) : std::vector<const CObjetVivant*>();
    RECT rcBas{};
    const bool bBas = !tabBas.empty() && pclFenetre->bGetRectZone(ZONE_OPTIONBARRE, -1, rcBas);
    const bool bVuesEnBas = bBas && tabBas[0]->pGetParentVivant() == &st.cl;
    LONG x = pclMenu ? nDisposeOptionsBarre(st, *pclMenu, !bBas || bVuesEnBas) : xDroite;
    const LONG nLarge = bBas ? rcBas.nLargeur() / static_cast<LONG>(tabBas.size()) : 0;
    for (int i = 0; bBas && i < std::ssize(tabBas); ++i) {
        const CObjetVivant* pcl = tabBas[static_cast<std::size_t>(i)];
        const RECT rc{rcBas.left + i * nLarge, rcBas.top, rcBas.left + (i + 1) * nLarge, rcBas.bottom};
        if (bVuesEnBas) st.st.tabPlaces.push_back({pcl, i, rc});
        st.AjouteZone(bVuesEnBas ? ZONE_ITEM : ZONE_OPTIONBARRE, nGetIndice(*pcl), rc);
    }
    if (bVuesEnBas) return;
    for (int i = st.cl.nNb(eListeVivante::ITEMS) - 1; i >= 0; i--) {
        const RECT rc{x - st.taille.cy, 0, x, st.taille.cy};
        st.st.tabPlaces.push_back({st.cl.tabGet(eListeVivante::ITEMS)[static_cast<std::size_t>(i)].pclGet(), i, rc});
        st.AjouteZone(ZONE_ITEM, i, rc);
        x = rc.left;
    }
}

// A line ends a white bar.
static void DessineFondBarre(const stDESSIN& st)
{
    const RECT rc{0, 0, st.taille.cx, st.taille.cy};
    const COLORREF clFond = st.stGetCadre(PARTIE_LIBELLE).clFond;
    if (!bSurChamps(st.cl)) {
        st.clToile.Remplit(rc, clFond);
        if (clFond == RGB(255, 255, 255)) st.clToile.Remplit({0, rc.bottom - 1, rc.right, rc.bottom}, CL_FILET);
    }
    const CXYString sImage = st.cl.sProp(PROP_IMAGEFOND);
    const QImage clImage = bTexteNonVide(sImage) ? clImageObjet(st.cl, sImage) : QImage();
    CAny clDecor;
    st.cl.LitReglage(PROP_ATTOPTION9IMAGES, clDecor);
    if (!clImage.isNull() && !clDecor.bEstVide()) return st.clToile.NeufImages(rc, clImage, stGetDecor(st.cl));
    if (!clImage.isNull()) DessineEtatImage(st, rc, clImage, 0, IMAGE_ETIREE, 0, 1);
}

// The title stands in the middle where the system wants it so, and there is room for it.
static void DessineActionBar(const stDESSIN& st)
{
    DessineFondBarre(st);
    const LONG xGauche = nDessineBout(st, BOUT_GAUCHE);
    LONG xDroite = st.taille.cx - nDessineBout(st, BOUT_DROITE);
    const auto Bouton = [&](const RECT& rc, const CXYString& sImage, const CObjetVivant& clBouton) {
        if (rc.top >= st.taille.cy) return; // below the window, which draws it
        xDroite = std::min(xDroite, rc.left);
        DessineBoutonBarre(st, rc, sImage, clBouton);
    };
    if (const CObjetVivant* pclMenu = pGetMenuFenetre(st.cl))
        for (int i = 0; i < pclMenu->nNb(eListeVivante::ITEMS); ++i) {
            const CObjetVivant& clOption = *pclMenu->tabGet(eListeVivante::ITEMS)[static_cast<std::size_t>(i)];
            if (const RECT* prc = st.pGetZone(ZONE_OPTIONBARRE, i)) Bouton(*prc, clOption.sProp(PROP_IMAGE), clOption);
            if (const RECT* prc = st.pGetZone(ZONE_SUITEMENU, i)) {
                xDroite = std::min(xDroite, prc->left);
                DessinePoints(st, *prc, st.stGetTexteSur(*prc, PARTIE_LIBELLE).clTexte);
            }
        }
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces)
        Bouton(stPlace.rc, stPlace.pclObjet->sReglage(PROP_ATTICONE), *stPlace.pclObjet);

    if (st.cl.nReglage(PROP_ATTRECHERCHEDSACTIONBAR)) {
        const RECT rc{xDroite - st.taille.cy, 0, xDroite, st.taille.cy};
        const LONG nCote = nCoteIconeBarre(st.clApparence);
        st.Loupe(rcCentre(rc, {nCote, nCote}), st.stGetTexteSur(rc, PARTIE_LIBELLE).clTexte);
        xDroite = rc.left;
    }

    const CFenetreVivante* pclFenetre = st.cl.pGetFenetreVivante();
    stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_LIBELLE);
    stTexte.stPolice.lfHeight = -st.clApparence.nDense(18);
    const CXYString sTitre = pclFenetre ? pclFenetre->sProp(PROP_TITRE) : CXYString();
    const LONG nLarge = TailleTexte(stTexte.stPolice, sTitre).cx;
    RECT rcTitre{std::max(xGauche, st.clApparence.nDense(16)), 0, xDroite, st.taille.cy};
    if (pclFenetre && pclFenetre->nGetPlateforme() == PLATEFORME_IOS) {
        const LONG nCote = std::max(rcTitre.left, st.taille.cx - xDroite);
        stTexte.nH = CADRAGE_CENTRE;
        if (nLarge <= st.taille.cx - 2 * nCote) rcTitre = {nCote, 0, st.taille.cx - nCote, st.taille.cy};
    }
    const LONG nMots = std::min(nLarge, rcTitre.nLargeur());
    const RECT rcMots = stTexte.nH == CADRAGE_CENTRE ? rcCentre(rcTitre, {nMots, st.taille.cy})
                                                     : RECT{rcTitre.left, 0, rcTitre.left + nMots, st.taille.cy};
    stTexte.clTexte = st.stGetTexteSur(rcMots, PARTIE_LIBELLE).clTexte;
    st.clToile.Texte(rcTitre, sTitre, stTexte, CToile::SANSLETTREAPPEL);
}

static const stINSCRIPTION s_stTypes{
    {TYPE_FENETRE, DisposeFenetre, DessineFenetre},
    {TYPE_OPTIONMENU, DisposeOptionMenu, DessineOptionMenu},
    {TYPE_CASE, nullptr, DessineCaseBarre},
    {TYPE_ACTIONBAR, DisposeActionBar, DessineActionBar},
    {TYPE_BARREMESSAGE, DisposeBarreMessage, DessineBarreMessage},
};
