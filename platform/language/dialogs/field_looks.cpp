/*
 * Carries the properties, values and descriptions of controls over to what their windows show.
 * ActualiseAspect is the way in for one control: it sets tooltip, hint, alignment and colours,
 * then hands over to the painter for that kind of control. Pictures and texts with marks are
 * painted into a bitmap that the window receives, while plain texts are left to the window itself.
 * For lists and tables, the functions returned by pfnAspectCellules and pfnAspectTextes work out a
 * cell's looks when they are called.
 */
#include "platform/language/dialogs/field_looks.h"

#include "base/host/host_services.h"
#include "platform/host/interface/application/colours.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/language/dialogs/pictures.h"
#include "platform/language/dialogs/row_marks.h"
#include "platform/language/runtime/rich_text.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/gdi.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/user.h"
#include "platform/windows/user/window.h"

#include <algorithm>
#include <QApplication>
#include <QPainter>

namespace {
constexpr int HAUTEUR_LIGNE = 20;

// The margins go off both sides: a client area of 100 by 20 with margins 6 and 5 leaves 88 by 10.
// At least 1 by 1 remains, since a QImage without a size cannot be painted on.
SIZE tailleClient(HWND hWnd, int nMargeH = 0, int nMargeV = 0)
{
    RECT rc{};
    GetClientRect(hWnd, &rc);
    return {std::max<int>(1, rc.right - 2 * nMargeH), std::max<int>(1, rc.bottom - 2 * nMargeV)};
}

// The marks that give a text the font which the properties of its control, row or cell ask for.
std::u16string sMarquesPolice(const std::function<tVALEUR(int)>& pfnPropriete)
{
    // Bold with size 12 gives the marks PG+ and PT12T, each after an escape character. Nothing
    // asked for gives an empty text, which callers can put before their own.
    std::u16string s;
    if (nEntierDe(pfnPropriete(PROP_GRAS))) s += u"\033PG+";
    if (nEntierDe(pfnPropriete(PROP_BARRE))) s += u"\033PB+";
    if (const tVALEUR cl = pfnPropriete(PROP_TAILLEPOLICE); dReelDe(cl) > 0) s += u"\033PT" + sTexteDe(cl) + u"T";
    return s;
}

// Half the side border is taken at top and bottom: with 4, an area of 100 by 24 leaves an image of
// 92 by 20. pfnDessine runs before the return, so it may capture locals by reference. The painter
// must end before the image is handed on.
void FixeDessin(HWND hWnd, const std::function<void(QPainter&, const RECT&)>& pfnDessine, int nBord = 0)
{
    const SIZE taille = tailleClient(hWnd, nBord, nBord / 2);
    QImage image(taille.cx, taille.cy, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter peintre(&image);
    peintre.setFont(QApplication::font());
    pfnDessine(peintre, Rect(image.rect()));
    peintre.end();
    bFixeImageChamp(hWnd, CBitmapChamp(image));
}

void ActualiseImage(CChampDialogue& cl, HWND hWnd)
{
    const tVALEUR clValeur = cl.clLit(VALEUR_CHAMP, 0);
    const std::u16string sIcone = cl.stGetDescription().sGetMot(u"icon");
    const COLORREF nFond = nCouleurDe(clProprieteVue(cl, PROP_COULEURFOND, 0));
    const tVALEUR clOpacite = clProprieteVue(cl, PROP_OPACITE, 0);
    const bool bEtiree = cl.stGetDescription().bMot(u"stretch");
    FixeDessin(hWnd, [&](QPainter& peintre, const RECT& rc) {
        if (nFond != CLR_INVALID) peintre.fillRect(Rect(rc), clDepuisCOLORREF(nFond));
        DessineImage(peintre, imageDeValeur(clProprieteVue(cl, PROP_IMAGEFOND, 0)), rc);
        // Set after the background colour and picture, so it fades only what is drawn from here
        // on: the value as a picture, else its marks, else the icon.
        if (!bSansValeur(clOpacite)) peintre.setOpacity(nEntierDe(clOpacite) / 100.0);
        const QImage image = imageDeValeur(clValeur);
        if (!image.isNull() && bEtiree) return peintre.drawImage(Rect(rc), image);
        if (!image.isNull()) return DessineImage(peintre, image, rc);
        if (bMarquesVisibles(sTexteDe(clValeur))) return DessineMarques(peintre, rc, sTexteDe(clValeur));
        DessineImage(peintre, imageIcone(sIcone, std::min(rc.right, rc.bottom)), rc);
    });
}

// A plain label stays a text, which breaks into lines.
void ActualiseLibelle(CChampDialogue& cl, HWND hWnd)
{
    // The icon's mark comes first, then those of the font, which thus apply to the text behind
    // them.
    const std::u16string sIcone = cl.stGetDescription().sGetMot(u"icon");
    const std::u16string s = (sIcone.empty() ? u"" : u"\033BN" + sIcone + u"[]") +
                             sMarquesPolice([&](int n) { return clProprieteVue(cl, n, 0); }) +
                             sTexteDe(cl.clLit(VALEUR_CHAMP, 0));
    if (!bMarquesVisibles(s)) return;
    const COLORREF nCouleur = nCouleurDe(clProprieteVue(cl, PROP_COULEUR, 0));
    FixeDessin(hWnd, [&](QPainter& peintre, const RECT& rc) {
        // Painted text does not get the window's own colour, and without this the pen would stay
        // at the painter's default, black.
        peintre.setPen(clDepuisCOLORREF(nCouleur == CLR_INVALID ? GetSysColor(COLOR_BTNTEXT) : nCouleur));
        DessineMarques(peintre, rc, s, uAlignementDe(cl));
    });
}

void ActualiseBouton(CChampDialogue& cl, HWND hWnd, int nLigne)
{
    if (bGenre(cl, u"colour")) {
        const tVALEUR clCouleur = nLigne ? cl.clLit(VALEUR_CHAMP, nLigne) : cl.clLit(PROP_COULEURFOND, 0);
        return void(bFixeImageChamp(hWnd, clNuancier(nCouleurDe(clCouleur), tailleClient(hWnd, 6, 5))));
    }
    // In order of preference: the first of these that yields a picture is used. A caption counts
    // only if it contains an escape character, so that a plain one is not taken for a picture.
    const tVALEUR tabImages[] = {clProprieteVue(cl, PROP_IMAGE, nLigne), clProprieteVue(cl, PROP_IMAGEFOND, nLigne),
                                 cl.sTitre().find(u'\033') == std::u16string::npos ? u"" : cl.sTitre(),
                                 cl.stGetDescription().sGetMot(u"icon")};
    const int nEtats = std::max(1, nEntier32De(clProprieteVue(cl, PROP_IMAGE_ETAT, nLigne)));
    const SIZE taille = tailleClient(hWnd, 2, 2);
    for (const tVALEUR& clImage : tabImages) {
        QImage image = imageDeValeur(clImage);
        if (image.isNull()) continue;
        // Only the first candidate can be a strip with one picture per state; its leftmost part is
        // cut out. A strip 64 wide for 4 states gives a picture 16 wide.
        if (&clImage == tabImages) image = image.copy(0, 0, std::max(1, image.width() / nEtats), image.height());
        if (image.width() > taille.cx || image.height() > taille.cy)
            image = image.scaled(taille.cx, taille.cy, Qt::KeepAspectRatio, Qt::SmoothTransformation);
        return void(bFixeImageChamp(hWnd, CBitmapChamp(image)));
    }
    if (const std::u16string s = sTexteDe(cl.clLit(VALEUR_CHAMP, nLigne)); bMarquesVisibles(s)) {
        constexpr int BORD = 4;
        return FixeDessin(
            hWnd, [&](QPainter& peintre, const RECT& rc) { DessineMarques(peintre, rc, s); }, BORD);
    }
    // Takes away the picture of an earlier call when there is nothing left to show.
    bFixeImageChamp(hWnd, nullptr);
}

// ---- Accessories of edits -----------------------------------------------------------------------

struct stOUTILRICHE
{
    enATTRIBUTRICHE eAttribut;
    const char16_t *pszIcone, *pszBulle;
};
constexpr stOUTILRICHE s_tabOutilsRiches[] = {
    {enATTRIBUTRICHE::Gras, u"format-bold", u"Gras"},
    {enATTRIBUTRICHE::Italique, u"format-italic", u"Italique"},
    {enATTRIBUTRICHE::Souligne, u"format-underline", u"Souligné"},
    {enATTRIBUTRICHE::Couleur, u"palette", u"Couleur du texte"},
};

// The place in this list is the number by which CliqueAccessoire finds a button again, so the
// order must be the same at drawing and at the click: the complement's buttons, then the rich text
// tools.
std::vector<CComplementChamp::stBOUTON> tabBoutons(CChampDialogue& cl, HWND hWnd)
{
    std::vector<CComplementChamp::stBOUTON> tab;
    if (cl.m_pclComplement) tab = cl.m_pclComplement->tabGetBoutons();
    if (uOptionsChamp(hWnd) & CHAMP_RICHE)
        for (const stOUTILRICHE& st : s_tabOutilsRiches)
            tab.push_back(
                {.clImage = st.pszIcone, .sBulle = st.pszBulle, .bActif = cl.bActif(), .pfnClic = [hWnd, &st] {
                     bChangeAttributRiche(hWnd, st.eAttribut);
                 }});
    return tab;
}

void ActualiseAccessoires(CChampDialogue& cl, HWND hWnd)
{
    constexpr int BORD = 4;
    // Holds on to the bitmaps until bFixeAccessoires has been called with the entries made from
    // them.
    std::vector<CBitmapChamp> tabImages;
    std::vector<stACCESSOIRECHAMP> tab;
    const SIZE taille = tailleClient(hWnd, 0, BORD);
    for (const CComplementChamp::stBOUTON& st : tabBoutons(cl, hWnd)) {
        tabImages.push_back(st.bVignette ? clVignette(st.clImage, {taille.cy, taille.cy})
                                         : clBitmapDeValeur(st.clImage, taille));
        tab.push_back({tabImages.back(), st.sBulle, st.bDevant, st.bActif});
    }
    bFixeAccessoires(hWnd, tab);
}

// ---- Cells --------------------------------------------------------------------------------------

// Of a branch: for the state that it is in, else the other one.
std::u16string sImageDeBranche(const stLIGNEMAGASIN& st)
{
    // A row without descendants counts as closed, even if it is not folded. A bare name such as
    // "folder" is wrapped as an icon mark, while a text that starts with an escape character is
    // taken as it is.
    const bool bOuverte = !st.bPliee && st.nDescendants;
    for (const int n : {bOuverte ? PROP_IMAGEDEPLIEE : PROP_IMAGEPLIEE, bOuverte ? PROP_IMAGEPLIEE : PROP_IMAGEDEPLIEE})
        if (const auto it = st.tabProprietes.find(n); it != st.tabProprietes.end()) {
            const std::u16string s = sTexteDe(it->second);
            if (!s.empty()) return s[0] == u'\033' ? s : u"\033BN" + s + u"[]";
        }
    return {};
}

// The result is empty for a column that is neither picture nor swatch, which sends stAspectCellule
// on to the text. The cell's value or colour is captured by copy because the drawing happens
// later.
std::function<void(QPainter&, const RECT&)> pfnDessinDeColonne(const CChampDialogue& clColonne,
                                                               const tVALEUR& clCellule)
{
    const stDESCCHAMP& st = clColonne.stGetDescription();
    if (st.bMot(u"picture"))
        return [clCellule](QPainter& peintre, const RECT& rc) { DessineImage(peintre, imageDeValeur(clCellule), rc); };
    if (!st.bMot(u"swatch")) return {};
    return [nCouleur = nCouleurDe(clCellule)](QPainter& peintre, const RECT& rc) {
        if (nCouleur == CLR_INVALID) return;
        peintre.setPen(Qt::darkGray);
        peintre.setBrush(clDepuisCOLORREF(nCouleur));
        // The outline adds a pixel to the width and height given to drawRect. In a cell 20 high,
        // the box covers 14 rows and leaves 3 free above and below.
        peintre.drawRect(Rect(rc).adjusted(0, 3, -1, -4));
    };
}
} // namespace

COLORREF nCouleurDe(const tVALEUR& clValeur)
{
    // Zero is black and thus a colour; text, negative numbers and those above 0xFFFFFF give
    // CLR_INVALID, which the callers here read as no colour set.
    const std::int64_t n = bNombreDe(clValeur) ? nEntierDe(clValeur) : -1;
    return n < 0 || n > 0xFFFFFF ? CLR_INVALID : static_cast<COLORREF>(n);
}

UINT uAlignementDe(const CChampDialogue& cl)
{
    constexpr UINT ALIGNEMENTS[] = {DT_LEFT, DT_CENTER, DT_RIGHT};
    constexpr int DROITE = 2;
    // Reading from right to left only changes the default; an alignment set on the control wins.
    // Values out of range are held to the nearest end, so 5 means right.
    const int nUsuel = cl.nGetPropriete(PROP_SENSLECTURE, 0) == DROITE ? DROITE : 0;
    return ALIGNEMENTS[std::clamp(cl.nGetPropriete(PROP_CADRAGEH, nUsuel), 0, 2)];
}

bool bGenre(const CChampDialogue& cl, std::u16string_view sMot) { return sMot == cl.stGetGenre().pszMot; }

tVALEUR clProprieteVue(CChampDialogue& cl, int nPropriete, int nLigne)
{
    // Row 0 stands for the control itself. A row's own property goes before the control's, and one
    // set nowhere comes back as a default tVALEUR.
    const tVALEUR* pcl = nLigne ? cl.pclGetProprieteLigne(nPropriete, nLigne) : nullptr;
    if (!pcl) pcl = cl.pclGetPropriete(nPropriete);
    return pcl ? *pcl : tVALEUR();
}

std::u16string sTexteCellule(CChampDialogue& clColonne, const tVALEUR& clCellule)
{
    // A column with a list of choices holds the number of an entry, and the cell shows that
    // entry's text, or nothing if no entry has the number. Outside a table the rows are the
    // control's own content, not choices.
    const CMagasinLignes* pclChoix = clColonne.pclGetTable() ? clColonne.pclGetLignes() : nullptr;
    if (pclChoix && pclChoix->nNombre() && bNombreDe(clCellule)) {
        const stLIGNEMAGASIN* pst = pclChoix->pstLigne(nEntier32De(clCellule));
        return pst ? pst->sTexte() : u"";
    }
    return sTexteSimple(sTexteLu(clCellule));
}

UINT uOptionsVoulues(const CChampDialogue& cl)
{
    const stDESCCHAMP& st = cl.stGetDescription();
    // The description gives the starting options, and the present state overrides single bits. A
    // bit is cleared before it is set again, so that multiselection or several lines can also be
    // switched off at run time.
    if (cl.stGetGenre().eChamp != enCHAMP::Saisie) {
        const CMagasinLignes* pclLignes = cl.pclGetLignes();
        const bool bPlusieurs = pclLignes && pclLignes->bMultiselection();
        return (st.uOptions & ~CHAMP_MULTISELECTION) | (bPlusieurs ? UINT{CHAMP_MULTISELECTION} : 0);
    }
    const bool bMultiligne = cl.nGetPropriete(PROP_MULTILIGNE, (st.uOptions & CHAMP_MULTILIGNE) != 0);
    return (st.uOptions & ~CHAMP_MULTILIGNE) | (bMultiligne ? UINT{CHAMP_MULTILIGNE} : 0) |
           (cl.nGetPropriete(PROP_RICHEDIT, st.bMot(u"rich")) ? UINT{CHAMP_RICHE} : 0);
}

HWND hCreeSurface(HWND hParent, const RECT& rc)
{
    // The static's initialiser registers the window class once, at the first call; later calls
    // reuse the name.
    static const char16_t* const s_pszClasse = [] {
        WNDCLASSW wc{};
        wc.style = CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW;
        wc.lpfnWndProc = DefWindowProcW;
        wc.lpszClassName = u"SURFACEDIALOGUE";
        wc.hbrBackground = GetSysColorBrush(COLOR_BTNFACE);
        wc.hCursor = LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW));
        RegisterClassW(&wc);
        return wc.lpszClassName;
    }();
    return CreateWindowExW(0, s_pszClasse, nullptr, WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, rc.left, rc.top,
                           rc.nLargeur(), rc.nHauteur(), hParent, nullptr, nullptr, nullptr);
}

COLORREF nCouleurMarque(const CChampDialogue& cl)
{
    constexpr int ABSENT = 1, PARTIEL = 2, ROLE_ABSENT = 97, ROLE_PARTIEL = 98;
    const int nMarque = cl.nGetPropriete(PROP_MARQUECIBLES, 0);
    // Other values do not ask the host at all, and without a colour service the mark has no colour
    // either.
    IServiceCouleurHote* pclCouleurs = nMarque == ABSENT || nMarque == PARTIEL ? pGetServiceCouleurHote() : nullptr;
    return pclCouleurs ? pclCouleurs->nGetCouleur(nMarque == ABSENT ? ROLE_ABSENT : ROLE_PARTIEL) : CLR_INVALID;
}

namespace {
// A field that bears its own caption shows the mark there.
COLORREF nCouleurTexte(const CChampDialogue& cl, const tVALEUR& clCouleur)
{
    constexpr enCHAMP AVEC_LIBELLE[] = {enCHAMP::Case, enCHAMP::Radio, enCHAMP::Bouton, enCHAMP::Libelle};
    const COLORREF nMarque =
        std::ranges::count(AVEC_LIBELLE, cl.stGetGenre().eChamp) ? nCouleurMarque(cl) : CLR_INVALID;
    return nMarque == CLR_INVALID ? nCouleurDe(clCouleur) : nMarque;
}

// What can be copied but not changed is as grey as the dialog.
COLORREF nCouleurFond(const CChampDialogue& cl, const tVALEUR& clCouleur)
{
    // A colour set on the control goes before the grey of a field that cannot be edited.
    const COLORREF nFond = nCouleurDe(clCouleur);
    const bool bLecture = cl.stGetGenre().eChamp == enCHAMP::Saisie &&
                          (cl.nGetEtat() == ETAT_INACTIF || (cl.stGetDescription().uOptions & CHAMP_LECTURE));
    return nFond == CLR_INVALID && bLecture ? GetSysColor(COLOR_BTNFACE) : nFond;
}
} // namespace

void ActualiseAspect(CChampDialogue& cl, HWND hWnd, int nLigne)
{
    if (!bEstChamp(hWnd)) return;
    const auto clPropriete = [&](int n) { return clProprieteVue(cl, n, nLigne); };
    bFixeBulleChamp(hWnd, stLitLigne(sTexteDe(clPropriete(PROP_BULLE))).sTexte.c_str());
    if (const tVALEUR clIndice = clPropriete(PROP_TEXTECONSEIL); !bSansValeur(clIndice))
        bFixeIndiceChamp(hWnd, sTexteDe(clIndice).c_str());
    // Left alone unless the control itself has one of the two properties, so that the window's
    // usual alignment stays.
    if (cl.pclGetPropriete(PROP_CADRAGEH) || cl.pclGetPropriete(PROP_SENSLECTURE))
        bFixeAlignementChamp(hWnd, uAlignementDe(cl));
    // The background colour of a colour button is its value, which ActualiseBouton shows as a
    // swatch.
    if (!bGenre(cl, u"colour"))
        bFixeCouleursChamp(hWnd, nCouleurTexte(cl, clPropriete(PROP_COULEUR)),
                           nCouleurFond(cl, clPropriete(PROP_COULEURFOND)));
    switch (cl.stGetGenre().eChamp) {
    case enCHAMP::Libelle:
        return ActualiseLibelle(cl, hWnd);
    case enCHAMP::Image:
        return ActualiseImage(cl, hWnd);
    case enCHAMP::Bouton:
    case enCHAMP::Case:
        return ActualiseBouton(cl, hWnd, nLigne);
    case enCHAMP::Saisie:
        return ActualiseAccessoires(cl, hWnd);
    default:
        return;
    }
}

void CliqueAccessoire(CChampDialogue& cl, HWND hWnd, int nAccessoire)
{
    const auto pclComplement = cl.m_pclComplement; // the control's window may be closed meanwhile
    // Built anew at the click, so the number is checked against the list as it is now. The local
    // list also keeps the clicked function alive while it runs, whatever happens to the control.
    const auto tab = tabBoutons(cl, hWnd);
    if (nAccessoire >= 0 && nAccessoire < std::ssize(tab) && tab[nAccessoire].bActif) tab[nAccessoire].pfnClic();
}

namespace {
stASPECTCELLULE stAspectCellule(CChampDialogue& cl, int nLigne, int nColonne)
{
    const stLIGNEMAGASIN* pst = cl.clGetLignes().pstLigne(nLigne);
    if (!pst) return {};
    CChampDialogue* pclColonne = nColonne < std::ssize(cl.tabGetFils()) ? cl.tabGetFils()[nColonne] : nullptr;
    // The nearest setting wins: that of the cell, then that of the row, then that of the whole
    // column. nColonne may lie beyond the described columns; then pclColonne is null and only the
    // row is asked.
    const auto clPropriete = [&](int n) {
        const tVALEUR* pcl = pclColonne ? pclColonne->pclGetProprieteLigne(n, nLigne) : nullptr;
        // What a combo in a table has by number belongs to the table's row, not to an entry.
        if (!pcl && !cl.pclGetTable()) pcl = cl.pclGetProprieteLigne(n, nLigne);
        if (!pcl && pclColonne) pcl = pclColonne->pclGetPropriete(n);
        return pcl ? *pcl : tVALEUR();
    };
    const int nEtat = nEntier32De(clPropriete(PROP_ETAT));
    stASPECTCELLULE st{nCouleurDe(clPropriete(PROP_COULEUR)),
                       nCouleurDe(clPropriete(PROP_COULEURFOND)),
                       nEntier32De(clPropriete(PROP_HAUTEURVIVANTE)),
                       nEtat == ETAT_GRISE,
                       nEtat == ETAT_INACTIF,
                       stLitLigne(sTexteDe(clPropriete(PROP_BULLE))).sTexte,
                       {}};
    // A height of its own comes first, then the control's row height. If both are missing, a text
    // with marks sets it further down: marks 24 high give 26, and those 10 high give the minimum
    // of 20.
    if (st.nHauteur <= 0) st.nHauteur = cl.nGetPropriete(PROP_HAUTEURLIGNE, 0);
    if (const CChampDialogue* pclSaisie = pclColonne ? pclGetColonneSaisie(*pclColonne) : nullptr)
        st.clSaisie = sTexteLu(pst->clCellule(pclSaisie->nGetColonne()));
    if (pclColonne) st.pfnDessine = pfnDessinDeColonne(*pclColonne, pst->clCellule(nColonne));
    if (st.pfnDessine) return st;

    const bool bCase = pclColonne && (pclColonne->stGetDescription().uOptions & CHAMP_CASES);
    const auto& tabColonnes = cl.tabGetFils();
    // The branch picture belongs in the first column that shows: if column 0 is hidden and column
    // 1 is not, column 1 gets it and column 2 does not. Without a described column the range is
    // empty and the test holds.
    const bool bPremiere = std::none_of(tabColonnes.begin(), tabColonnes.begin() + (pclColonne ? nColonne : 0),
                                        [](const CChampDialogue* pcl) { return pcl->bVisible(); });
    const std::u16string s = (bPremiere ? sImageDeBranche(*pst) : u"") + sMarquesPolice(clPropriete) +
                             (bCase ? u"" : sTexteCellule(pclColonne ? *pclColonne : cl, pst->clCellule(nColonne)));
    if (!bMarquesVisibles(s)) return st;
    st.bLecture |= s.starts_with(u"\033C"); // a placed text is a label
    const UINT uAlignement = pclColonne ? uAlignementDe(*pclColonne) : DT_LEFT;
    st.pfnDessine = [s, uAlignement](QPainter& peintre, const RECT& rc) {
        DessineMarques(peintre, rc, s, uAlignement);
    };
    if (st.nHauteur <= 0) st.nHauteur = std::max<int>(HAUTEUR_LIGNE, tailleMarques(s).cy + 2);
    return st;
}
} // namespace

PFNASPECTCELLULE pfnAspectCellules(CChampDialogue& cl)
{
    // Callers count rows from 0 and the row store from 1. The function may outlive the control, so
    // it holds a bare pointer and looks it up among the living elements before following it.
    return [pcl = &cl](int nLigne, int nColonne) {
        return CElementDialogue::bVivant(pcl) ? stAspectCellule(*pcl, nLigne + 1, nColonne) : stASPECTCELLULE();
    };
}

PFNASPECTCELLULE pfnAspectTextes(std::vector<std::u16string> tabLignes)
{
    // Owns its lines and counts them from 0, without the shift of pfnAspectCellules. A line
    // without visible marks, or a row out of range, gets the default looks.
    return [tab = std::move(tabLignes)](int nLigne, int) {
        stASPECTCELLULE st;
        if (nLigne >= 0 && nLigne < std::ssize(tab) && bMarquesVisibles(tab[nLigne]))
            st.pfnDessine = [s = tab[nLigne]](QPainter& peintre, const RECT& rc) { DessineMarques(peintre, rc, s); };
        return st;
    };
}
