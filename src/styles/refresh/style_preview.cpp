/*
 * Makes small pictures of styles by dressing a sample control in them and drawing it scaled down.
 * A style is first frozen into stSTYLEFIGE, which no longer needs the sheet; Habille gives it to
 * the control and chooses a size, and DessineSurFond shrinks and centres the result in the room
 * there is. CApercuStyle uses one control for picture after picture, so it can serve only one
 * drawing at a time. CCelluleApercuStyle does the same work for a list row in a thread function.
 */
#include "styles/refresh/style_preview.h"

#include "base/drawing/saved_dc.h"
#include "base/text/interface_language.h"
#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"
#include "elements/looks/transparent_drawing.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/default_look.h"
#include "templates/model/sample_control.h"
#include "templates/model/template_palette.h"

#include <algorithm>

namespace {
// A marker and no factor: GetTailleMax turns it into a size without limit.
constexpr int ENTIER = 0;

// How many times as large as their room they are drawn, and then shrunk: enough of them has to be seen.
int nFois(int nType)
{
    static constexpr std::pair<int, int> s_tabFois[] = {{TYPE_CALENDRIER, ENTIER},
                                                        {TYPE_AGENDA, ENTIER},
                                                        {TYPE_PLANNING, ENTIER},
                                                        {TYPE_ORGANIGRAMME, ENTIER},
                                                        {TYPE_TIMELINE, ENTIER},
                                                        {TYPE_GRAPHE, ENTIER},
                                                        {TYPE_GANTT, 3},
                                                        {TYPE_TABLEUR, 3},
                                                        {TYPE_TABLEOLAP, 3},
                                                        {TYPE_LISTEIMAGE, 3},
                                                        {TYPE_POTARROT, 3},
                                                        {TYPE_TABLE, 2},
                                                        {TYPE_TABLEHIERARCHIQUE, 2},
                                                        {TYPE_LISTE, 2},
                                                        {TYPE_ARBRE, 2},
                                                        {TYPE_TREEMAP, 2},
                                                        {TYPE_ONGLET, 2},
                                                        {TYPE_BOITEAOUTILS, 2}};
    const auto it = std::ranges::find(s_tabFois, nType, &std::pair<int, int>::first);
    // Types that aren't in the table are drawn at their own scale.
    return it == std::end(s_tabFois) ? 1 : it->second;
}

SIZE GetTailleMax(int nType, SIZE taille)
{
    constexpr int MARGES = 8;
    const int n = nFois(nType);
    // The margins come off before the multiplication. A room of 108 by 58 allows a table, with
    // factor 2, a size of 200 by 100, and a control with factor 1 a size of 100 by 50, which
    // leaves 4 free on each side.
    return n == ENTIER ? SIZE{INT_MAX, INT_MAX} : SIZE{n * (taille.cx - MARGES), n * (taille.cy - MARGES)};
}

void Habille(CEChamp& clApercu, const stSTYLEFIGE& st, const CXYString& sLibelle, SIZE tailleMax)
{
    constexpr int MARGE = 16, PLUS_GRAND = 2000, CORPS_MIN = 50;
    // Looks and caption have to be in place before anything is measured, since the content's size
    // depends on them.
    st.bDonneAChamp(clApercu);
    clApercu.bEcritProp(PROP_LIBELLE, sLibelle);
    // The style's own size, cut to what is allowed. For types drawn whole only PLUS_GRAND limits
    // it: a planning 3000 wide becomes 2000 wide.
    SIZE taille{std::min({st.clStyle.taille.cx, tailleMax.cx, PLUS_GRAND}),
                std::min({st.clStyle.taille.cy, tailleMax.cy, PLUS_GRAND})};
    // Only controls with factor 1 grow to show their content. With 100 by 50 allowed, a style of
    // 60 by 20 and a content of 70 by 24 give 86 by 24. The width stops at the maximum but the
    // height doesn't; the zoom makes up for that.
    if (int cx = 0, cy = 0; nFois(clApercu.nGetTypeElement()) == 1 && clApercu.bGetTailleContenu(cx, cy) && cx > 0)
        taille = {std::max(taille.cx, std::min(cx + MARGE, tailleMax.cx)), std::max(taille.cy, cy)};
    clApercu.ModifieRect({0, 0, taille.cx, taille.cy});
    // A caption beside the control is shown whole: the picture is drawn smaller instead.
    if (!clApercu.bACadreInterne()) return;
    AjusteAuLibelle(clApercu, true);
    const RECT rc = clApercu.GetRect(), rcCorps = clApercu.GetRectInterne();
    // Keeps at least 50 for the body beside the caption: if 30 is left, the whole control gets 20
    // wider. This may exceed the maximum, and the drawing is then shrunk further.
    if (const LONG nManque = CORPS_MIN - rcCorps.nLargeur(); nManque > 0)
        clApercu.ModifieRect({0, 0, rc.right + nManque, rc.bottom});
}
} // namespace

// ---- Looks that stay as they are ------------------------------------------------------------------------------------

stSTYLEFIGE::stSTYLEFIGE(const CGabaritFile* pclFeuille, const CGabaritChamp& clStyleFige)
    : bFeuille(pclFeuille != nullptr)
{
    // Only these four are copied, so the frozen style can't be asked for its name or identifier.
    clStyle.nType = clStyleFige.nType;
    clStyle.taille = clStyleFige.taille;
    clStyle.dwOptions = clStyleFige.dwOptions;
    clStyle.tabElement = clStyleFige.tabElement;
    // Without a sheet the folders and series colours stay empty, and bDonneAChamp leaves them out.
    if (!pclFeuille) return;
    sRepertoire = pclFeuille->GetRepertoireFichier();
    sRepertoireEnregistre = pclFeuille->sGetRepertoireEnregistre();
    tabCouleursSerie.assign(pclFeuille->tabGetCouleursSerie().begin(), pclFeuille->tabGetCouleursSerie().end());
}

bool stSTYLEFIGE::bDonneAChamp(CEChamp& clChamp) const
{
    // A control of another type is left untouched. Past this point ReappliqueStyle runs even if
    // the looks couldn't be read.
    if (!clChamp.bTypeCompatible(clStyle.nType)) return false;
    const DWORD dwStyleSeul = clStyle.dwOptions & CGabaritChamp::OPTION_STYLESEUL ? GABARIT_STYLESEUL : 0;
    const bool bLu = clStyle.bDonneAChamp(clChamp, sRepertoire, GABARIT_APERCU | dwStyleSeul);
    if (bLu && bFeuille) {
        // Takes both the folder recorded in the sheet and the one it is in now, which differ once
        // a sheet has been moved.
        bSuitRepertoireFeuille(clChamp, sRepertoireEnregistre, sRepertoire);
        EcritCouleursSerie(clChamp, tabCouleursSerie);
    }
    clChamp.ReappliqueStyle();
    return bLu;
}

CXYString sGetNomAffichageStyle(const CGabaritFile* pclFeuille, const CGabaritChamp& clStyle)
{
    // The other name is shown only for a sheet that bLivree accepts. A null sheet is allowed and
    // gives sNom.
    const bool bTraduit =
        pclFeuille && !clStyle.sAutreNom.bEstVide() && nExtraitNombreChaineRessource() != 0 && pclFeuille->bLivree();
    return bTraduit ? clStyle.sAutreNom : clStyle.sNom;
}

// ---- One control ----------------------------------------------------------------------------------------------------

void AppliqueStyleAElement(CEChamp& clApercu, const CGabaritFile* pclFeuille, const CGabaritChamp& clStyle,
                           SIZE tailleMax)
{
    // Here tailleMax is taken as it comes, without the factor for the type that
    // CApercuStyle::pDessine applies.
    Habille(clApercu, {pclFeuille, clStyle}, sTexteRessource(clApercu.nGetIdNomType()), tailleMax);
}

static void DessineSurFond(CEChamp& clApercu, HDC hDC, SIZE taille)
{
    CDC* pclDC = CDC::FromHandle(hDC);
    const CEtatDC clEtat(pclDC);
    const SIZE tailleChamp = clApercu.GetTaille();
    // Also keeps the divisions below from dividing by zero.
    if (tailleChamp.cx <= 0 || tailleChamp.cy <= 0) return;
    // A whole percentage, the smaller of the two ratios, and never an enlargement. A control of
    // 200 by 100 in a room of 108 by 58 gives 54 and 58, so 54. The lower bound keeps a huge
    // control from ending up at 0.
    const int nZoom = std::clamp(std::min(100 * taille.cx / tailleChamp.cx, 100 * taille.cy / tailleChamp.cy), 1, 100);
    pclDC->SetMapMode(MM_ISOTROPIC);
    // In this mapping mode the window extent has to be set before the viewport extent. 100 units
    // then cover nZoom pixels.
    pclDC->SetWindowExt(100, 100);
    pclDC->SetViewportExt(nZoom, nZoom);
    // Centres the shrunken control: in the example above it takes 108 by 54, which puts the origin
    // at 0, 2.
    pclDC->SetViewportOrg((taille.cx - tailleChamp.cx * nZoom / 100) / 2,
                          (taille.cy - tailleChamp.cy * nZoom / 100) / 2);
    clApercu.Dessine(pclDC, 0);
}

void DessineApercuStyle(CEChamp& clApercu, HDC hDC, SIZE taille, COLORREF clFond)
{
    // Filled before the zoom is set, so the rectangle is in the caller's units and covers the
    // whole room.
    CDC::FromHandle(hDC)->FillSolidRect(0, 0, taille.cx, taille.cy, clFond);
    DessineSurFond(clApercu, hDC, taille);
}

// The sample control may be null; the caption is then empty and pDessine returns no picture.
CApercuStyle::CApercuStyle(int nType, const CEBase* pclModele)
    : m_nType(nType),
      m_pclChamp(pCreeChampApercu(nType, pclModele)),
      m_sLibelle(m_pclChamp ? sTexteRessource(m_pclChamp->nGetIdNomType()) : CXYString())
{
}

CApercuStyle::~CApercuStyle() = default;

std::unique_ptr<CApercuStyle> CApercuStyle::pCreeSemblable() const
{
    // The new object makes a control of its own on the model of this one, so both can draw at the
    // same time.
    return std::make_unique<CApercuStyle>(m_nType, m_pclChamp.get());
}

CTReference<IImagePeinture> CApercuStyle::pDessine(const stSTYLEFIGE& st, SIZE taille)
{
    if (!m_pclChamp) return nullptr;
    Habille(*m_pclChamp, st, m_sLibelle, GetTailleMax(m_nType, taille));
    // No background is filled here, unlike in DessineApercuStyle.
    return pDessineTransparent(taille, [&](HDC hDC) { DessineSurFond(*m_pclChamp, hDC, taille); });
}

// ---- Rows of a list -------------------------------------------------------------------------------------------------

CCelluleApercuStyle::CCelluleApercuStyle(CApercuStyle& clApercu, stSTYLEFIGE st, SIZE taille)
    : m_clApercu(clApercu), m_stStyle(std::move(st)), m_taille(taille)
{
    m_pfnPrepareThread = [](CChampThread&, CChampThreadCell& clCellule) {
        auto& cl = static_cast<CCelluleApercuStyle&>(clCellule);
        // A null image isn't stored: the any would then hold a value, and the failure would pass
        // for a success.
        if (auto clImage = cl.m_clApercu.pDessine(cl.m_stStyle, cl.m_taille)) cl.m_clResultat = std::move(clImage);
        return cl.m_clResultat.has_value();
    };
}

IImagePeinture* CCelluleApercuStyle::pGetImage() const
{
    // The result is read only once the cell is finished, as the thread function may still be
    // writing it before. The pointer returned belongs to the cell.
    const auto* pcl = eGetEtat() == FINIE ? std::any_cast<CTReference<IImagePeinture>>(&m_clResultat) : nullptr;
    return pcl ? pcl->pclGet() : nullptr;
}
