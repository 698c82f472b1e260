// Controls whose content only runs in the program: a likeness of each.
#include "platform/live/drawing/type_routines.h"

#include "base/text/dates_and_colours.h"
#include "base/values/image_memo.h"
#include "platform/host/interface/tools/embedded_components.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/images/films.h"
#include "platform/live/images/images.h"
#include "platform/live/interface/bar_code.h"
#include "platform/live/interface/only_frame.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/masks.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <numeric>
#include <QXmlStreamReader>
#include <random>
#include <ranges>
#include <span>

namespace {
constexpr COLORREF CL_BLANC = RGB(255, 255, 255), CL_TRAIT = RGB(190, 195, 203), CL_BARRE = RGB(238, 240, 244);
constexpr COLORREF CL_SIGNE = RGB(112, 122, 138), CL_BUREAU = RGB(205, 210, 218);
constexpr LONG BARRE = 22;

CXYString sValeur(const CObjetVivant& cl)
{
    CAny clValeur;
    CXYString sTexte;
    if (cl.bLitPropriete(PROP_VALEUR, clValeur) && clValeur.nGetType() != TYPEANY_BIN) clValeur.nLitChaineW(&sTexte);
    return sTexte.bEstVide() ? cl.sProp(PROP_VALEURINITIALE) : sTexte;
}

// The running value, or else the first one: the name of a file, its bytes, or a memo.
QImage clImageValeur(const CObjetVivant& cl, const CObjetVivant& clChamp)
{
    CAny clValeur;
    CXYBuffer clOctets;
    cl.bLitPropriete(PROP_VALEUR, clValeur);
    if (clValeur.nGetType() == TYPEANY_BIN)
        clValeur.nLitBinaire(&clOctets);
    else if (CKXUnknown* pclMemo = nullptr;
             clValeur.nGetType() == TYPEANY_MEMOIMG && clValeur.Interne().nGetValeur(&pclMemo) == ANY_OK && pclMemo)
        clOctets = static_cast<CKSMemoImage*>(pclMemo)->clGetImage();
    else
        return clImageObjet(clChamp, sValeur(cl));
    return clImageDonnees(clOctets.pGetDonnees(), static_cast<std::size_t>(clOctets.nGetLongueur()),
                          bRedressePhotos(clChamp));
}

void TexteCentre(const stDESSIN& st, const RECT& rc, const CXYString& sTexte, COLORREF cl,
                 int nOptions = CToile::PLUSIEURSLIGNES, int nAngle = 0)
{
    stTEXTESTYLE stTexte = st.clApparence.stGetTexte(PARTIE_TEXTESAISIE);
    stTexte.nH = stTexte.nV = 1;
    stTexte.stPolice.lfEscapement = -10 * nAngle;
    stTexte.clTexte = cl;
    st.clToile.Texte(rc, sTexte, stTexte, nOptions | CToile::SANSLETTREAPPEL);
}

// White, unless the control has a background, or its frame, which is painted already.
void RemplitFond(const stDESSIN& st) { st.clToile.Remplit(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE).clFond); }

// A thin line shows the place of a control for which nobody chose a kind of frame, unless that also surrounds the
// caption.
void Borde(const stDESSIN& st)
{
    if (st.clApparence.bCadreAutourCorps() && st.clApparence.bSuitTheme() &&
        st.clApparence.clLit(PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE).bEstVide())
        st.clToile.Contour(st.st.rcCorps, st.clApparence.clLitCouleur(PARTIE_CADREEXTERNE, ATTRIBUT_COULEUR, CL_TRAIT));
}

// Answers what the bar leaves.
RECT rcDessineBarre(const stDESSIN& st, COLORREF clFond, LONG nHaut = BARRE, COLORREF clBarre = CL_BARRE)
{
    const RECT& rc = st.st.rcCorps;
    const LONG y = std::min(rc.bottom, rc.top + nHaut);
    st.clToile.Remplit(rc, clFond);
    st.clToile.Remplit({rc.left, rc.top, rc.right, y}, clBarre);
    st.clToile.Remplit({rc.left, y - 1, rc.right, y}, CL_TRAIT);
    return {rc.left, y, rc.right, rc.bottom};
}

// ---- What the editor paints, or a name ------------------------------------------------------------------------------

void DessineSubstitut(const stDESSIN& st)
{
    const RECT& rc = st.st.rcCorps;
    bool bPeint = false;
    const auto Peint = [&] {
        st.clToile.Remplit(rc, CL_BLANC);
        bPeint = bPeintContenu(st, st.cl, rc);
    };
    st.cl.nGetType() == TYPE_CARTE ? Peint() : PeintSurSonFond(st, rc, Peint); // a map has its own ground
    if (!bPeint) TexteCentre(st, rcGonfle(rc, -4, -2), st.cl.stGetType().sLibelle.c_str(), CL_SIGNE);
    Borde(st);
}

// Over what can be made larger, where the control asks for them.
void DessineBoutonsZoom(const stDESSIN& st)
{
    const CApparence& clLooks = st.clApparence;
    const LONG nCote = clLooks.nDense(22), nMarge = clLooks.nDense(8);
    const RECT& rc = st.st.rcCorps;
    if (!st.cl.nReglage(PROP_ATTBTNZOOM) || rc.nHauteur() < 3 * nCote || rc.nLargeur() < 2 * nCote) return;
    const POINT pt{rc.right - nMarge, rc.bottom - nMarge - nCote}; // where the upper one ends
    RECT rcBouton{pt.x - nCote, pt.y - nCote, pt.x, pt.y};
    for (const bool bPlus : {true, false}) {
        st.clToile.Remplit(rcBouton, CL_BLANC);
        st.clToile.Contour(rcBouton, CL_SIGNE);
        if (bPlus)
            st.Croix(rcBouton, CL_SIGNE, true);
        else
            st.clToile.Remplit(rcCentre(rcBouton, {clLooks.nDense(10), clLooks.nDense(1)}), CL_SIGNE);
        rcBouton = rcDecale(rcBouton, 0, nCote - 1);
    }
}

// What is chosen for markers stands on a disc, over the marker of the likeness.
void DessineCarte(const stDESSIN& st)
{
    constexpr double LARGEUR = 320, HAUTEUR = 240, Y_MARQUEUR = 107, RAYON = 38; // of the likeness, which is cropped
    DessineSubstitut(st);
    const RECT& rc = st.st.rcCorps;
    const QImage clImage = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGE));
    if (!clImage.isNull()) {
        const CDecoupe clDecoupe(st.clToile.hGet(), rc);
        const double dZoom = std::max(rc.nLargeur() / LARGEUR, rc.nHauteur() / HAUTEUR);
        const auto nCote = static_cast<LONG>(2 * RAYON * dZoom);
        const RECT rcDisque =
            rcDecale(rcCentre(rc, {nCote, nCote}), 0, std::lround((Y_MARQUEUR - HAUTEUR / 2) * dZoom));
        stCADRESTYLE stDisque;
        stDisque.nType = TYPECADRE_ARRONDI;
        stDisque.cl1 = stDisque.cl2 = CL_SIGNE;
        stDisque.clFond = CL_BLANC;
        stDisque.arrondi = {nCote, nCote};
        st.clToile.Cadre(rcDisque, stDisque);
        DessineEtatImage(st, rcGonfle(rcDisque, -nCote / 6, -nCote / 6), clImage, 0, IMAGE_REDUITE, 0,
                         nEtatsSigne(clImage, 0, 1));
    }
    DessineBoutonsZoom(st);
}

// Once it runs, its picture is seen on three faces.
void DessineCube(const stDESSIN& st)
{
    const QImage clImage = bFenetreEnCours(st.cl) ? clImageObjet(st.cl, st.cl.sProp(PROP_VALEURINITIALE)) : QImage();
    if (clImage.isNull()) return DessineSubstitut(st);
    RemplitFond(st);
    st.clToile.Peint(st.st.rcCorps, [&](QPainter& clPeintre, const QRect& rcQt) {
        constexpr int CENTRE = 6,
                      FACES[][4] = {{0, 1, CENTRE, 5}, {5, CENTRE, 3, 4}, {CENTRE, 1, 2, 3}}; // corners of the faces
        constexpr int OMBRES[] = {0, 30, 70};
        const double dRayon = std::min(rcQt.width(), rcQt.height()) * 0.45;
        clPeintre.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
        clPeintre.translate(QRectF(rcQt).center());
        const QTransform clAvant = clPeintre.transform();
        for (std::size_t i = 0; i < std::size(FACES); ++i) {
            QPolygonF clFace;
            for (const int n : FACES[i])
                clFace << (n == CENTRE ? QPointF()
                                       : QLineF::fromPolar(dRayon, 90 - 60 * n).p2()); // clockwise from the top
            QTransform clProjection;
            QTransform::squareToQuad(clFace, clProjection);
            clPeintre.setTransform(clProjection * clAvant);
            clPeintre.drawImage(QRectF(0, 0, 1, 1), clImage);
            clPeintre.fillRect(QRectF(0, 0, 1, 1), QColor(0, 0, 0, OMBRES[i]));
        }
    });
    Borde(st);
}

// Hatched, with the name of the component that it holds.
void DessineComposant(const stDESSIN& st)
{
    const RECT& rc = st.st.rcCorps;
    st.clToile.Remplit(rc, CL_BLANC);
    st.clToile.Peint(rc, [](QPainter& clPeintre, const QRect& rcQt) {
        clPeintre.fillRect(rcQt, QBrush(clDepuisCOLORREF(CL_BUREAU), Qt::BDiagPattern));
    });
    st.clToile.Remplit(rcGonfle(rc, -6, -6), CL_BLANC);
    const CXYString sIdentifiant = sValeur(st.cl), sNom = sGetNomActiveX(sIdentifiant),
                    sComposant = sNom.bEstVide() ? sIdentifiant : sNom;
    const bool bNom = !sComposant.bEstVide() && *sComposant.sGetChaine() != u'{'; // identifiers tell nobody anything
    TexteCentre(st, rcGonfle(rc, -7, -7), bNom ? sComposant : CXYString(st.cl.stGetType().sLibelle.c_str()), CL_SIGNE);
    Borde(st);
}

void DessinePublicite(const stDESSIN& st)
{
    const RECT& rc = st.st.rcCorps;
    st.clToile.Remplit(rc, RGB(255, 236, 200));
    st.clToile.Contour(rcGonfle(rc, -3, -3), RGB(240, 170, 70));
    TexteCentre(st, rc, sChaineFormatee(u"%s %d × %d", st.cl.stGetType().sLibelle.c_str(), st.taille.cx, st.taille.cy),
                RGB(160, 92, 10));
    Borde(st);
}

// ---- Media player ---------------------------------------------------------------------------------------------------

void DisposeMedia(const stMESURE& st) { st.st.tailleContenu = TailleFilm(sCheminImageObjet(st.cl, sValeur(st.cl))); }

void DessineMedia(const stDESSIN& st)
{
    const RECT& rc = st.st.rcCorps;
    if (st.cl.pGetPeintre() || !st.st.tailleContenu.cx)
        DessineSubstitut(st);
    else {
        const std::u16string sFichier = sValeur(st.cl).sGetChaine();
        st.clToile.Remplit(rc, RGB(24, 26, 30));
        TexteCentre(st, rc, sFichier.substr(sFichier.find_last_of(u"/\\") + 1).c_str(), CL_BLANC, 0);
    }
    constexpr COLORREF CL_BOUTONS = RGB(58, 62, 70);
    const int nBoutons = st.cl.nReglage(PROP_ATTMODEBTNVIDEO);
    if (!nBoutons || rc.nHauteur() < 2 * BARRE) return;
    const RECT rcBarre{rc.left, rc.bottom - BARRE, rc.right, rc.bottom}, rcLecture = rcCentre(rcBarre, {BARRE, BARRE});
    const CDecoupe clDecoupe(st.clToile.hGet(), rcBarre);
    st.clToile.Remplit(rcBarre, CL_BOUTONS);
    st.Fleche(rcLecture, SENS_DROITE, CL_BLANC);
    for (int i = 0; i < 4; i++) // two double arrows
        st.Fleche(rcDecale(rcLecture, (i < 2 ? -1 : 1) * (BARRE + i % 2 * 5), 0), i < 2 ? SENS_GAUCHE : SENS_DROITE,
                  CL_BLANC);
    if (nBoutons < 2) return;
    const RECT rcEcran = rcCentre({rc.right - BARRE, rcBarre.top, rc.right, rc.bottom}, {12, 10});
    st.clToile.Contour(rcEcran, CL_BLANC);
    for (const RECT& rcTrou : {rcGonfle(rcEcran, -4, 0), rcGonfle(rcEcran, 0, -3)}) // leaves the corners of the screen
        st.clToile.Remplit(rcTrou, CL_BOUTONS);
}

// ---- Documents ------------------------------------------------------------------------------------------------------

// The internal window that runs there; else the first buttons of the tools, and the name of the control's type. Nothing
// where they are hidden.
RECT rcDessineOutils(const stDESSIN& st)
{
    constexpr LONG OUTIL = 10, NB_OUTILS = 3, ECART = 5;
    const COLORREF clBureau = st.clApparence.clLitCouleur(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, CL_BUREAU);
    if (!st.cl.nProp(PROP_BARREOUTILSVISIBLE)) {
        st.clToile.Remplit(st.st.rcCorps, clBureau);
        return st.st.rcCorps;
    }
    const bool bGabarit = st.cl.nReglage(PROP_ATTAPPLIQUEGABARITSURRUBAN); // which gives the window its ground
    const COLORREF clBarre = bGabarit ? nFondAutour(st.cl) : CL_BARRE, clSigne = clLisibleSur(CL_SIGNE, clBarre);
    const RECT rcReste = rcDessineBarre(st, clBureau, nGetHauteurRuban(st.cl, BARRE), clBarre);
    RECT rc{rcReste.left, st.st.rcCorps.top, rcReste.right, rcReste.top};
    if (bPeintContenu(st, st.cl, rc)) return rcReste;
    rc = rcGonfle(rc, -ECART, 0);
    for (int i = 0; i < NB_OUTILS; i++, rc.left += OUTIL + ECART)
        st.clToile.Contour(rcCentre({rc.left, rc.top, rc.left + OUTIL, rc.bottom}, {OUTIL, OUTIL}), clSigne);
    TexteCentre(st, rc, st.cl.stGetType().sLibelle.c_str(), clSigne, 0);
    return rcReste;
}

// A page with grey lines stands for any document.
void DessineDocument(const stDESSIN& st)
{
    constexpr LONG MARGE = 14, INTERLIGNE = 9, LONGUEURS[] = {100, 94, 98, 60, 0}; // of a paragraph's lines, in percent
    const CDecoupe clDecoupe(st.clToile.hGet(), st.st.rcCorps);
    const RECT rcBureau = rcDessineOutils(st);
    const LONG nCote = std::max(MARGE, rcBureau.nLargeur() / 8);
    const RECT rcPage{rcBureau.left + nCote, rcBureau.top + MARGE, rcBureau.right - nCote, rcBureau.bottom};
    if (CAny clValeur; st.cl.bLitPropriete(PROP_VALEUR, clValeur) && !clValeur.bEstVide()) {
        st.clToile.Remplit(rcPage, st.clApparence.stGetCadre(PARTIE_CADREINTERNE).clFond);
        const RECT rc = rcGonfle(rcPage, -MARGE, -MARGE);
        st.clToile.Remplit({rc.left, rc.top, rc.left + rc.nLargeur() / 2, rc.top + 6}, CL_SIGNE);
        for (LONG i = 0, y = rc.top + 2 * INTERLIGNE; y < rcPage.bottom; i++, y += INTERLIGNE)
            st.clToile.Remplit(
                {rc.left, y, rc.left + rc.nLargeur() * LONGUEURS[i % std::ssize(LONGUEURS)] / 100, y + 3}, CL_BUREAU);
    }
    Borde(st);
}

void DessineEditeurImage(const stDESSIN& st)
{
    const CDecoupe clDecoupe(st.clToile.hGet(), st.st.rcCorps);
    const RECT rc = rcGonfle(rcDessineOutils(st), -8, -8);
    if (const QImage clImage = clImageValeur(st.cl, st.cl); !clImage.isNull())
        DessineEtatImage(st, rc, clImage, 0, IMAGE_REDUITE, 0, 1);
    Borde(st);
}

// A page is shown, an address only named: that has no spaces. An empty text of the database is an empty page.
void DessineHTML(const stDESSIN& st)
{
    const CDecoupe clDecoupe(st.clToile.hGet(), st.st.rcCorps);
    const CXYString sPage = sValeur(st.cl);
    stTEXTESTYLE stTexte = st.clApparence.stGetTexte(PARTIE_TEXTESAISIE);
    const bool bPageVide = !bTexteNonVide(sPage) && bTexteNonVide(st.cl.sProp(PROP_LIENOB));
    if (bPageVide || sPage.nCherche(u"<") >= 0 || sPage.nCherche(u" ") >= 0) {
        const COLORREF clFond = st.clApparence.clLitCouleur(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, CL_BLANC);
        st.clToile.Remplit(st.st.rcCorps, clGetFondPage(sPage, clFond));
        const RECT rcPage = rcGonfle(st.st.rcCorps, -4, -4);
        stTexte = st.stGetTexteSur(rcPage, PARTIE_TEXTESAISIE);
        stTexte.nV = 0;
        st.clToile.Texte(rcPage, sPage, stTexte, CToile::PLUSIEURSLIGNES | CToile::HTML);
    } else {
        const RECT rcPage = rcDessineBarre(st, CL_BLANC);
        const RECT rcAdresse{rcPage.left + BARRE, st.st.rcCorps.top + 3, rcPage.right - 4, rcPage.top - 4};
        st.Fleche({rcPage.left, rcAdresse.top, rcAdresse.left, rcAdresse.bottom}, SENS_GAUCHE, CL_SIGNE);
        st.clToile.Remplit(rcAdresse, CL_BLANC);
        st.clToile.Texte(rcGonfle(rcAdresse, -3, 0), sPage, stTexte, CToile::SANSLETTREAPPEL);
        TexteCentre(st, rcPage, u"</>", CL_SIGNE);
    }
    DessineBoutonsZoom(st);
    Borde(st);
}

// Of a XAML document, its first border and its texts.
void DessineXaml(const stDESSIN& st)
{
    stCADRESTYLE stCadre;
    QStringList tabTextes;
    for (QXmlStreamReader clXaml(QString::fromUtf16(sValeur(st.cl).sGetChaine())); !clXaml.atEnd();) {
        if (clXaml.readNext() == QXmlStreamReader::Characters && !clXaml.isWhitespace())
            tabTextes << clXaml.text().trimmed().toString();
        if (!clXaml.isStartElement()) continue;
        const QXmlStreamAttributes tab = clXaml.attributes();
        if (tab.hasAttribute("Text")) tabTextes << tab.value("Text").toString();
        if (clXaml.name() != u"Border" || stCadre.nType == TYPECADRE_ARRONDI) continue;
        const auto nCouleur = [&](const char* pszNom) {
            const QColor cl(tab.value(pszNom).toString());
            return cl.isValid() ? RGB(cl.red(), cl.green(), cl.blue()) : COULEUR_AUCUNE;
        };
        const int nDiametre = 2 * std::clamp(tab.value("CornerRadius").toInt(), 0, 500);
        stCadre.nType = TYPECADRE_ARRONDI;
        stCadre.nEpaisseur = std::clamp(tab.value("BorderThickness").toInt(), 0, 100);
        stCadre.cl1 = stCadre.cl2 = nCouleur("BorderBrush");
        stCadre.clFond = nCouleur("Background");
        stCadre.arrondi = {nDiametre, nDiametre};
    }
    if (tabTextes.isEmpty()) return DessineSubstitut(st);
    st.clToile.Cadre(st.st.rcCorps, stCadre);
    TexteCentre(st, rcGonfle(st.st.rcCorps, -8, -4), tabTextes.join('\n').toStdU16String().c_str(), 0);
}

// ---- Carousel -------------------------------------------------------------------------------------------------------

struct stITEMCARROUSEL
{
    CXYString sLibelle;
    RECT rcImage, rcLibelle;
};

// From the front to the back. Words for which what stands before them leaves no room are left out.
void EcritLibelles(const stDESSIN& st, std::span<const stITEMCARROUSEL> tabItems, const stTEXTESTYLE& stTexte)
{
    constexpr LONG ECART = 6; // of words side by side
    std::vector<RECT> tabPris;
    for (const stITEMCARROUSEL& stItem : tabItems | std::views::reverse) {
        const LONG nLarge = TailleTexte(stTexte.stPolice, stItem.sLibelle, 0, false).cx;
        const RECT rcMots =
            rcCentre(stItem.rcLibelle, {std::min(nLarge, stItem.rcLibelle.nLargeur()), stItem.rcLibelle.nHauteur()});
        if (std::ranges::all_of(tabPris, [&](const RECT& rc) { return bVide(rcCommun(rc, rcMots)); })) {
            st.clToile.Texte(stItem.rcLibelle, stItem.sLibelle, stTexte, st.nOptionsTexte(CToile::SANSLETTREAPPEL));
            tabPris.push_back(rcGonfle(rcMots, ECART, 0));
        }
        tabPris.push_back(stItem.rcImage);
    }
}

// The first item stands in front; those behind are smaller, and drawn first.
void DessineCarrousel(const stDESSIN& st)
{
    const LONG nLibelle = st.clApparence.nDense(16);
    const RECT& rc = st.st.rcCorps;
    const CDecoupe clDecoupe(st.clToile.hGet(), rc);
    if (!bDessineImage(st, rc, st.cl.sProp(PROP_IMAGEFOND), 0, IMAGE_ETIREE)) RemplitFond(st);
    stTEXTESTYLE stTexte = st.stGetTexteSur(rc, PARTIE_LIBELLE);
    stTexte.nH = stTexte.nV = 1;
    const auto& tabItems = st.cl.tabGet(eListeVivante::ITEMS);
    const auto dAngle = [&](std::size_t i) { return 2 * std::numbers::pi * i / tabItems.size(); };
    std::vector<std::size_t> tabOrdre(tabItems.size());
    std::iota(tabOrdre.begin(), tabOrdre.end(), 0);
    std::ranges::stable_sort(tabOrdre, {}, [&](std::size_t i) { return std::cos(dAngle(i)); });
    std::vector<stITEMCARROUSEL> tabPlaces;
    for (const std::size_t i : tabOrdre) {
        const double dDevant = std::cos(dAngle(i));
        const auto nCote = static_cast<LONG>(std::min(rc.nLargeur(), rc.nHauteur()) * (0.3 + 0.08 * dDevant));
        // Along the ring, and towards who looks at it.
        const double dLong = 0.34 * std::sin(dAngle(i)), dProfond = 0.2 * dDevant;
        const bool bDebout = st.cl.nProp(PROP_VERTICAL);
        const RECT rcImage =
            rcDecale(rcCentre(rc, {nCote, nCote}), static_cast<LONG>(rc.nLargeur() * (bDebout ? dProfond : dLong)),
                     static_cast<LONG>(rc.nHauteur() * (bDebout ? dLong : dProfond)) - nLibelle / 2);
        const QImage clImage = clImageValeur(*tabItems[i], st.cl);
        const QSize tailleVue =
            clImage.isNull() ? QSize(nCote, nCote) : clImage.size().scaled(nCote, nCote, Qt::KeepAspectRatio);
        if (!clImage.isNull())
            DessineEtatImage(st, rcImage, clImage, 0, IMAGE_PROPORTION, 0, 1);
        else
            st.clToile.Remplit(rcImage, CL_BUREAU);
        tabPlaces.push_back(
            {tabItems[i]->sProp(PROP_LIBELLE),
             rcCentre(rcImage, {tailleVue.width(), tailleVue.height()}),
             {rcImage.left - nLibelle, rcImage.bottom, rcImage.right + nLibelle, rcImage.bottom + nLibelle}});
    }
    EcritLibelles(st, tabPlaces, stTexte);
    Borde(st);
}

// ---- Bar code: modules that follow from its text, which no scanner reads --------------------------------------------

// Whether a module belongs to the bars at both ends and in the middle, which may be longer.
constexpr int GARDE = 3;
bool bGarde(int x, int nModules) { return std::min(x, nModules - 1 - x) < GARDE || std::abs(x - nModules / 2) < GARDE; }

QImage clBarres(std::mt19937& clSuite, int nCaracteres)
{
    constexpr int PAR_CARACTERE = 7, EN_GARDE = 11;
    QImage clCode(nCaracteres * PAR_CARACTERE + EN_GARDE, 1, QImage::Format_RGB32);
    for (int x = 0; x < clCode.width(); x++) {
        const int nMilieu = clCode.width() / 2;
        const bool bBarre = !bGarde(x, clCode.width())      ? clSuite() % 2
                            : std::abs(x - nMilieu) < GARDE ? std::abs(x - nMilieu) == 1
                                                            : std::min(x, clCode.width() - 1 - x) != 1;
        clCode.setPixelColor(x, 0, bBarre ? Qt::black : Qt::white);
    }
    return clCode;
}

enum eCODE2D
{
    PDF417 = 21,
    DATAMATRIX,
    QRCODE,
    AZTEC,
    MAXICODE
};

// What scanners know a code by: 1 for a dark module, 0 for a light one, -1 for one that holds data.
int nRepere(int nGenre, QSize taille, int x, int y)
{
    constexpr int REPERE = 3; // from the middle of a QR code's squares to their edge
    const int nFin = taille.width() - 1, nMilieu = nFin / 2;
    const auto nDistance = [=](int x0, int y0) { return std::max(std::abs(x - x0), std::abs(y - y0)); };
    switch (nGenre) {
    case PDF417: {
        const int nDuBord = std::min(x, nFin - x);
        return nDuBord < 7 ? 1 : nDuBord < 10 ? nDuBord == 8 : -1;
    }
    case DATAMATRIX:
        return !x || y == nFin ? 1 : !y ? x % 2 == 0 : x == nFin ? y % 2 : -1;
    case AZTEC:
        return nDistance(nMilieu, nMilieu) < 6 ? nDistance(nMilieu, nMilieu) % 2 == 0 : -1;
    case MAXICODE: {
        const long n = std::lround(std::hypot(x - nMilieu, y - nMilieu));
        return n < 6 ? n % 2 : -1;
    }
    default: {
        const int nLoin = nFin - REPERE;
        const int n = std::min({nDistance(REPERE, REPERE), nDistance(nLoin, REPERE), nDistance(REPERE, nLoin)});
        return n <= REPERE + 1 ? n != 2 && n != REPERE + 1 : -1;
    }
    }
}

QImage clDamier(std::mt19937& clSuite, int nGenre)
{
    QImage clCode(nGenre == PDF417 ? QSize(70, 12) : QSize(21, 21), QImage::Format_RGB32);
    for (int i = 0; i < clCode.width() * clCode.height(); i++) {
        const QPoint pt(i % clCode.width(), i / clCode.width());
        const int n = nRepere(nGenre, clCode.size(), pt.x(), pt.y());
        clCode.setPixelColor(pt, (n < 0 ? clSuite() % 2 : n) ? Qt::black : Qt::white);
    }
    return clCode;
}

// Between longer guard bars stand as many digits on each side of the middle; others before and behind all bars.
std::array<std::u16string, 4> tabGetChiffres(int nGenre, std::u16string_view s)
{
    const auto* pst = stGENRECODEBARRE::pstGet(nGenre);
    const std::size_t nAvant = pst ? pst->nAvant : 0, nLongueur = pst && pst->nLongueur ? pst->nLongueur : s.size(),
                      nMoitie = (nLongueur + 1 - nAvant) / 2;
    const auto sPrend = [&](std::size_t n) {
        const std::u16string sPris(s.substr(0, n));
        s.remove_prefix(sPris.size());
        return sPris;
    };
    return {sPrend(nAvant), sPrend(nMoitie), sPrend(nMoitie), sPrend(s.npos)};
}

void DessineCodeBarre(const stDESSIN& st)
{
    constexpr int MARGE = 6, TEXTE = 16, CHIFFRE = 10, LONGUEUR_MAX = 80;
    RECT rc = rcGonfle(st.st.rcCorps, -MARGE, -MARGE);
    RemplitFond(st);
    const COLORREF clTrait = st.stGetTexteSur(rc, PARTIE_TEXTESAISIE).clTexte;
    Borde(st);
    const std::u16string sTexte = sValeur(st.cl).sGetChaine();
    if (sTexte.empty()) return;
    std::mt19937 clSuite(std::hash<std::u16string>()(sTexte));
    const int nGenre = st.cl.nReglage(PROP_ATTTYPECODEBARRE);
    const bool bDamier = nGenre >= PDF417;
    QImage clCode = bDamier ? clDamier(clSuite, nGenre) : clBarres(clSuite, std::min<int>(sTexte.size(), LONGUEUR_MAX));
    clCode.convertTo(QImage::Format_ARGB32);
    for (int i = 0; i < clCode.width() * clCode.height(); i++) {
        const QPoint pt(i % clCode.width(), i / clCode.width());
        clCode.setPixelColor(pt, clCode.pixelColor(pt) == Qt::black ? clDepuisCOLORREF(clTrait) : Qt::transparent);
    }
    const int nOptions = st.cl.nReglage(PROP_ATTOPTIONCODEBARRE), nAngle = nGetAngleCodeBarre(nOptions);
    const auto Dessine = [&](const RECT& rcOu) {
        st.clToile.Peint(rcOu, [&](QPainter& clPeintre, const QRect& rcQt) {
            clPeintre.setRenderHint(QPainter::SmoothPixmapTransform, false);
            clPeintre.drawImage(rcQt, clCode.transformed(QTransform().rotate(nAngle)));
        });
    };
    constexpr int COTES[] = {CCote::BAS, CCote::GAUCHE, CCote::HAUT, CCote::DROITE}; // of the digits: all turns
    const CCote clCote(COTES[nAngle / 90], rc);
    const LONG nLong = clCote.nLongueur();
    if (const LONG nCote = std::min(rc.nLargeur(), rc.nHauteur()); bDamier && nGenre != PDF417)
        rc = rcAligne(rc, {nCote, nCote}, st.cl.nProp(PROP_CADRAGEH), st.cl.nProp(PROP_CADRAGEV));
    const bool bPlace = !bDamier && clCote.nProfondeur() > 2 * TEXTE;
    const bool bValeur = bPlace && (nOptions & CODEBARRE_VALEUR), bGardes = bPlace && (nOptions & CODEBARRE_GARDES);
    const LONG nBas = bValeur ? TEXTE : bGardes ? TEXTE / 2 : 0;
    std::array<std::u16string, 4> tabChiffres{u"", bValeur ? sTexte : u""};
    if (bValeur && bGardes) tabChiffres = tabGetChiffres(nGenre, sTexte);
    const LONG nDebut = tabChiffres[0].empty() ? 0 : CHIFFRE, nFin = nLong - (tabChiffres[3].empty() ? 0 : CHIFFRE),
               tabBornes[] = {0, nDebut, tabChiffres[2].empty() ? nFin : (nDebut + nFin) / 2, nFin, nLong};
    const auto rcLu = [&](LONG nDe, LONG nA, LONG nPres, LONG nLoin) { // as far from where its text begins
        return nAngle >= 180 ? clCote.rc(nLong - nA, nLong - nDe, nPres, nLoin) : clCote.rc(nDe, nA, nPres, nLoin);
    };
    if (nBas) rc = rcLu(nDebut, nFin, nBas, clCote.nProfondeur());
    Dessine(rc);
    for (std::size_t i = 0; i < tabChiffres.size(); ++i)
        TexteCentre(st, rcLu(tabBornes[i], tabBornes[i + 1], -2, TEXTE - 2), tabChiffres[i].c_str(), clTrait, 0,
                    nAngle);
    if (!bGardes) return;
    for (int x = 0; x < clCode.width(); ++x) // beside the digits, only the guard bars reach down
        if (!bGarde(x, clCode.width())) clCode.setPixelColor(x, 0, Qt::transparent);
    Dessine(rcLu(nDebut, nFin, nBas - TEXTE / 2, nBas));
}

// ---- Note -----------------------------------------------------------------------------------------------------------

void DessineNote(const stDESSIN& st)
{
    constexpr int COIN = 16;
    const RECT& rc = st.st.rcCorps;
    const COLORREF clFond = st.stGetCadre(PARTIE_LIBELLE).clFond;
    const QColor clPapier = clFond <= 0xFFFFFF ? clDepuisCOLORREF(clFond) : QColor(Qt::transparent);
    st.clToile.Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) {
        const int w = rcQt.width(), h = rcQt.height(), n = std::min({COIN, w / 2, h / 2});
        const QPoint tabFeuille[] = {{0, 0}, {w, 0}, {w, h - n}, {w - n, h}, {0, h}};
        const QPoint tabCoin[] = {{w, h - n}, {w - n, h}, {w - n, h - n}};
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.setPen(Qt::NoPen);
        clPeintre.setBrush(clPapier);
        clPeintre.drawPolygon(tabFeuille, std::size(tabFeuille));
        clPeintre.setBrush(clPapier.darker(125));
        clPeintre.drawPolygon(tabCoin, std::size(tabCoin));
    });
    const RECT rcTexte = rcGonfle(rc, -8, -8);
    st.clToile.Texte(rcTexte, st.cl.sProp(PROP_VALEURINITIALE), st.stGetTexteSur(rcTexte, PARTIE_LIBELLE),
                     st.nOptionsTexte(CToile::PLUSIEURSLIGNES | CToile::SANSLETTREAPPEL | CToile::RTF));
    constexpr LONG PLACE = 60, MARGE = 6, LIGNE = 18;
    if (rc.nHauteur() <= PLACE) return;
    const LONG yBas = rc.bottom - MARGE, nHaut = st.nGetLigne(PARTIE_AUJOURDHUI, LIGNE);
    const RECT rcDate{rc.left + 8, yBas - nHaut, rc.right - COIN - 4, yBas};
    st.clToile.Texte(rcDate, pszAujourdhui(st.cl), st.stGetTexteSur(rcDate, PARTIE_AUJOURDHUI, false),
                     st.nOptionsTexte(CToile::SANSLETTREAPPEL));
}

const stINSCRIPTION s_stTypes{
    {TYPE_OLE, nullptr, DessineComposant},
    {TYPE_ACTIVEX, nullptr, DessineComposant},
    {TYPE_HTML, nullptr, DessineHTML},
    {TYPE_WEBCAM, nullptr, DessineSubstitut},
    {TYPE_CONFERENCE, nullptr, DessineSubstitut},
    {TYPE_CODEBARRE, nullptr, DessineCodeBarre},
    {TYPE_XAML, nullptr, DessineXaml},
    {TYPE_CARROUSEL, nullptr, DessineCarrousel},
    {TYPE_CUBE, nullptr, DessineCube},
    {TYPE_MULTIMEDIA, DisposeMedia, DessineMedia},
    {TYPE_DOTNET, nullptr, DessineSubstitut},
    {TYPE_CARTE, nullptr, DessineCarte},
    {TYPE_PUBLICITE, nullptr, DessinePublicite},
    {TYPE_POSTIT, nullptr, DessineNote},
    {TYPE_DOCUMENTTEXTE, nullptr, DessineDocument},
    {TYPE_LECTEURPDF, nullptr, DessineDocument},
    {TYPE_EDITEURIMAGE, nullptr, DessineEditeurImage},
};
} // namespace
