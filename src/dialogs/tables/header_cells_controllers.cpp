/*
 * Provides the scrolling surface on which header cells are drawn, and the pane that splits, merges
 * and titles those cells. The surface paints in content coordinates, shifted by m_nDefilement. In
 * the pane, stTestePosition turns a point into a button or a zone of a cell; hovering asks
 * m_clModele what a click would do there, and clicking does it. Changes to the model end in
 * OnModifie, which resizes the content and calls m_tabSurModification. Recharge has to come first,
 * since it fills m_tabX, the column edges that drawing and hit tests read.
 */
#include "dialogs/tables/header_cells_controllers.h"

#include "dialogs/controls/multilingual_text_editor.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_types.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

constexpr UINT TEXTE_TITRESURENTETE = 23526;
constexpr int HAUTEURLIGNE = 26, HAUTEURCOLONNE = 24;
// The gutter is 2 * 16 + 14 = 46 wide. The remove buttons take x from 4 to 20 and the add buttons
// from 24 to 40, so neither reaches the cells, which start at 46.
constexpr int BOUTON = 16, MARGE = 10, GOUTTIERE = 2 * BOUTON + 14; // where the lines' buttons stand
constexpr int PROCHE = 5;                                           // pixels from an edge
constexpr COLORREF CL_CELLULE = RGB(246, 247, 249), CL_GRIS = RGB(200, 200, 200), CL_BORD = RGB(30, 30, 30),
                   CL_STYLE = RGB(255, 128, 0);

LOGFONTW stPolice(int nGraisse, bool bSouligne, bool bItalique = false)
{
    LOGFONTW st{};
    // A negative height asks for the height of the characters rather than of the whole text cell.
    st.lfHeight = -12;
    st.lfWeight = nGraisse;
    st.lfUnderline = bSouligne;
    st.lfItalic = bItalique;
    // Nine units are the eight characters of the name and its final zero.
    std::copy_n(u"Segoe UI", 9, st.lfFaceName);
    return st;
}

// A negative n shrinks the rectangle, which is how the drawing code leaves a margin around its
// texts.
RECT rcAgrandi(const RECT& rc, int n) { return {rc.left - n, rc.top - n, rc.right + n, rc.bottom + n}; }

void TexteCentre(CDC& clDC, CFont& clPolice, RECT rc, const char16_t* pszTexte)
{
    CFont* pclAvant = clDC.SelectObject(&clPolice);
    // DT_NOPREFIX keeps an & in a title as it is instead of underlining the next letter.
    clDC.DrawText(pszTexte, -1, &rc, DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_END_ELLIPSIS | DT_NOPREFIX);
    clDC.SelectObject(pclAvant);
}

} // namespace

// ---- The surface ---------------------------------------------------------------------------------------------------

void CFDCSurfaceSurEntete::OnApresInitChamps()
{
    const CGardeContexteChamp clGarde(*this);
    CWndSubMereEditInPlace& cl = m_clSurface;
    cl.Relache();
    // The handlers are registered before Prend takes the surface, so they are in place from its
    // first messages.
    cl.Ajoute(cl.m_tabPaint, this, &CFDCSurfaceSurEntete::OnPaint);
    cl.Ajoute(cl.m_tabSize, this, &CFDCSurfaceSurEntete::OnSize);
    cl.Ajoute(cl.m_tabMouseMove, this, &CFDCSurfaceSurEntete::OnMouseMove);
    cl.Ajoute(cl.m_tabLButtonUp, this, &CFDCSurfaceSurEntete::OnLButtonUp);
    cl.Prend(m_pszSurface);
    Dimensionne(m_tailleContenu); // the size was known before the surface was there
}

// The scroll bar only shows when there is something to scroll.
void CFDCSurfaceSurEntete::Dimensionne(SIZE tailleContenu)
{
    m_tailleContenu = tailleContenu;
    // Without a window only the size is remembered; OnApresInitChamps calls again once the surface
    // exists.
    if (!m_clSurface.GetSafeHwnd()) return;
    const CGardeContexteChamp clGarde(*this);
    if (nLitPropEntierChamp(m_pszSurface, PROP_HAUTEURMIN) != tailleContenu.cy)
        EcritPropChamp(m_pszSurface, PROP_HAUTEURMIN, static_cast<int>(tailleContenu.cy));
    RECT rc{};
    m_clSurface.GetClientRect(&rc);
    // A content of 900 in a view of 600 can scroll by 300. An offset of 450 left from a larger
    // content is cut to 300, so the view does not stay beyond the end.
    const int nMaximum = std::max<int>(0, tailleContenu.cx - rc.right);
    m_nDefilement = std::min(m_nDefilement, nMaximum);
    EcritPropChamp(m_pszAscenseur, PROP_BORNEMIN, 0);
    EcritPropChamp(m_pszAscenseur, PROP_BORNEMAX, nMaximum);
    // The step is the share of the range that the view covers: 300 * 600 / 900 = 200. Both maxima
    // keep it at 1 or more and keep an empty content from dividing by zero.
    EcritPropChamp(m_pszAscenseur, PROP_PAS,
                   std::max(1, MulDiv(nMaximum, rc.right, std::max<int>(1, tailleContenu.cx))));
    EcritValeurChampEntier(m_pszAscenseur, m_nDefilement);
    AfficheMasqueChamp(m_pszAscenseur, nMaximum > 0);
    Redessine();
}

void CFDCSurfaceSurEntete::OnDefile()
{
    m_nDefilement = nLitValeurChamp(m_pszAscenseur);
    Redessine();
}

void CFDCSurfaceSurEntete::OnPaint(CWndSubMereEditInPlace::STCallbackPaint& st)
{
    // Dessine can then ignore scrolling and work in content coordinates. The old origin is put
    // back for whatever uses the context next.
    const POINT ptAvant = st.clDC.OffsetViewportOrg(-m_nDefilement, 0);
    Dessine(st.clDC);
    st.clDC.SetViewportOrg(ptAvant);
}

// ---- Which columns the cells span ----------------------------------------------------------------------------------

CFDCSurEnteteColonne::CFDCSurEnteteColonne(IKXDialChamp* pclParent, std::vector<CFColSurEntete>& tabColonnes,
                                           CGrilleSurEntete& clGrille, const CListeLangue& clLangues, int nLangue)
    : CFDCSurfaceSurEntete(u"CFISurEnteteColonne", pclParent, u"IMG_SupportSurEntete", u"ASC_Colonnes"),
      m_tabColonnes(tabColonnes),
      m_clGrille(clGrille),
      m_clLangues(clLangues),
      m_nLangue(nLangue),
      m_clModele(tabColonnes, clLangues)
{
    // The bold underlined font marks the title under the mouse, the italic one the hidden columns.
    // They are created once and reused at each paint.
    const LOGFONTW stNormale = stPolice(400, false), stSurvol = stPolice(700, true),
                   stColonne = stPolice(400, false, true);
    m_clPolice.CreateFontIndirect(&stNormale);
    m_clPoliceSurvol.CreateFontIndirect(&stSurvol);
    m_clPoliceColonne.CreateFontIndirect(&stColonne);
}

CKXDialChamp::tACTIONS CFDCSurEnteteColonne::pGetTableActions()
{
    using C = CFDCSurEnteteColonne;
    static const CActions s_cl(CFDCSurfaceSurEntete::pGetTableActions(),
                               {{u"OnSortieSurvolSurEntete", &C::OnSortie, &C::bConcerneContexte},
                                {u"OnHScrollTable", &C::OnDefile, &C::bConcerneContexte}});
    return s_cl;
}

void CFDCSurEnteteColonne::Recharge()
{
    constexpr int LARGEURMINI = 120;
    m_clModele.Construit(m_clGrille);
    m_stSurvol = {};
    // m_tabX has one entry more than there are columns: column c runs from m_tabX[c] to m_tabX[c +
    // 1], and the last entry is the right edge of all.
    m_tabX = {GOUTTIERE};
    // The screen's context is enough to measure with, so this does not need the surface's window.
    CClientDC clDC(nullptr);
    CFont* pclAvant = clDC.SelectObject(&m_clPolice);
    for (const CFColSurEntete& cl : m_tabColonnes) {
        const int nTexte = clDC.GetTextExtent(cl.sNom, cl.sNom.nGetLongueur()).cx;
        // The text width is rounded down to tens and 20 is added: 143 gives 10 * (14 + 2) = 160,
        // while 80 gives 100 and is raised to 120.
        m_tabX.push_back(m_tabX.back() + std::max(LARGEURMINI, 10 * (nTexte / 10 + 2)));
    }
    clDC.SelectObject(pclAvant);
    OnModifie();
}

void CFDCSurEnteteColonne::OnModifie()
{
    // An analysis for no zone replaces the marks of the last hover, which described the cells
    // before the change. The hovered place is forgotten as well, because its line may be gone and
    // DessineTitres would still look it up.
    m_clModele.eAnalyseSurvol(0, 0, ZONECELLULE_AUCUNE);
    m_stSurvol = {};
    // Three lines give a height of 20 + 3 * 26 + 24 = 122, the column names included.
    Dimensionne({m_tabX.back() + MARGE, 2 * MARGE + m_clModele.nGetNbLignes() * HAUTEURLIGNE + HAUTEURCOLONNE});
    nAppelleCallBacks(m_tabSurModification);
}

RECT CFDCSurEnteteColonne::rcCellule(int nColonne1, int nLigne1, int nColonne2, int nLigne2) const
{
    const int n = m_clModele.nGetNbLignes();
    return {m_tabX[nColonne1], MARGE + (n - 1 - nLigne2) * HAUTEURLIGNE, m_tabX[nColonne2 + 1],
            MARGE + (n - nLigne1) * HAUTEURLIGNE};
}

// What adds a line stands on its future place: the edge above a line, or below all.
RECT CFDCSurEnteteColonne::rcBouton(int nLigne, bool bAjoute) const
{
    const int yHaut = MARGE + (m_clModele.nGetNbLignes() - 1 - nLigne) * HAUTEURLIGNE;
    const int x = bAjoute ? BOUTON + 8 : 4, y = yHaut + (bAjoute ? 0 : HAUTEURLIGNE / 2) - BOUTON / 2;
    return {x, y, x + BOUTON, y + BOUTON};
}

CFDCSurEnteteColonne::stENDROIT CFDCSurEnteteColonne::stTestePosition(POINT pt) const
{
    // Starts at -1 for the add button below all lines, which has no remove button beside it. The
    // last remaining line cannot be removed.
    for (int l = -1; l < m_clModele.nGetNbLignes(); ++l) {
        const RECT rcAjoute = rcBouton(l, true), rcSupprime = rcBouton(l, false);
        if (PtInRect(&rcAjoute, pt)) return {.nLigne = l, .bAjoute = true};
        if (l >= 0 && m_clModele.nGetNbLignes() > 1 && PtInRect(&rcSupprime, pt))
            return {.nLigne = l, .bSupprime = true};
    }
    for (int l = 0; l < m_clModele.nGetNbLignes(); ++l)
        for (int c = 0; c < m_clModele.nGetNbColonnes(); ++c) {
            // Each square of the grid is tested on its own, even inside a merged cell, so that the
            // inner edges can be pointed at too.
            const RECT rc = rcCellule(c, l, c, l);
            if (!PtInRect(&rc, pt)) continue;
            // Top and bottom are tested before left and right, so a corner counts as a horizontal
            // edge. For a square from y = 62 to 88, the top zone covers 62 to 66 and the bottom
            // zone 84 to 87.
            return {c, l,
                    pt.y < rc.top + PROCHE      ? ZONECELLULE_HAUT
                    : pt.y > rc.bottom - PROCHE ? ZONECELLULE_BAS
                    : pt.x < rc.left + PROCHE   ? ZONECELLULE_GAUCHE
                    : pt.x > rc.right - PROCHE  ? ZONECELLULE_DROITE
                                                : ZONECELLULE_INTERIEUR};
        }
    return {};
}

void CFDCSurEnteteColonne::FixeCurseur(eMarqueSurEntete eMarque) const
{
    using enum eMarqueSurEntete;
    // Merging across a top or bottom edge shows the vertical arrows, across a side edge the
    // horizontal ones. Buttons come before any mark, and the text cursor appears only when the
    // model marks nothing.
    const bool bVertical = m_stSurvol.eZone == ZONECELLULE_HAUT || m_stSurvol.eZone == ZONECELLULE_BAS;
    const auto pszCurseur = m_stSurvol.bAjoute || m_stSurvol.bSupprime  ? IDC_HAND
                            : eMarque == COUPE                          ? IDC_CROSS
                            : eMarque == FUSIONNE                       ? (bVertical ? IDC_SIZENS : IDC_SIZEWE)
                            : eMarque == REFUSE                         ? IDC_NO
                            : m_stSurvol.eZone == ZONECELLULE_INTERIEUR ? IDC_IBEAM
                                                                        : IDC_ARROW;
    ::SetCursor(::LoadCursorW(nullptr, MAKEINTRESOURCEW(pszCurseur)));
}

void CFDCSurEnteteColonne::Survole(POINT pt)
{
    const stENDROIT st = stTestePosition(pt);
    const bool bChange = !(st == m_stSurvol);
    m_stSurvol = st;
    // Over a button or outside the cells the column or line may be -1, so both are raised to 0 to
    // name a real cell. The cursor is set at each move, but a repaint is only needed when the
    // place changes.
    FixeCurseur(m_clModele.eAnalyseSurvol(std::max(0, st.nColonne), std::max(0, st.nLigne), st.eZone));
    if (bChange) Redessine();
}

void CFDCSurEnteteColonne::Clique(POINT pt)
{
    // The place is worked out again from the click itself, without relying on the last hover.
    // EditeTitre calls OnModifie on its own if the title is accepted, hence the direct return.
    // bCoupeOuFusionne makes the change while it is being tested, and when it answers false there
    // is nothing to announce.
    const stENDROIT st = stTestePosition(pt);
    if (st.bAjoute)
        m_clModele.AjouteLigne(st.nLigne);
    else if (st.bSupprime)
        m_clModele.SupprimeLigne(st.nLigne);
    else if (st.eZone == ZONECELLULE_INTERIEUR)
        return EditeTitre(st.nColonne, st.nLigne);
    else if (st.eZone == ZONECELLULE_AUCUNE || !m_clModele.bCoupeOuFusionne(st.nColonne, st.nLigne, st.eZone))
        return;
    OnModifie();
}

void CFDCSurEnteteColonne::EditeTitre(int nColonne, int nLigne)
{
    CFEditeMultilangue clEditeur(TYPE_TABLE, PROP_LIBELLE, m_nLangue, &m_clLangues,
                                 sTexteRessource(TEXTE_TITRESURENTETE), pGetFenetre());
    // Any square of a merged cell leads to the title of the whole cell. The model changes only
    // after the editor is accepted.
    clEditeur.FixeTextes(m_clModele.clGetContenu(nColonne, nLigne).clTitre);
    if (clEditeur.nOuvreModal() != DIALOGUE_VALIDE) return;
    CTStringPL clTitre;
    clEditeur.GetTextes(clTitre);
    m_clModele.FixeTitre(nColonne, nLigne, clTitre);
    OnModifie();
}

// ---- Drawing

void CFDCSurEnteteColonne::Dessine(CDC& clDC)
{
    // The backgrounds come first because they would cover the borders. The titles come before the
    // column names, since DessineColonnes changes the text colour set here.
    clDC.SetBkMode(TRANSPARENT);
    clDC.SetTextColor(CL_BORD);
    DessineFonds(clDC);
    for (int l = 0; l < m_clModele.nGetNbLignes(); ++l)
        for (int c = 0; c < m_clModele.nGetNbColonnes(); ++c) DessineBords(clDC, c, l);
    DessineTitres(clDC);
    DessineColonnes(clDC);
    DessineBoutons(clDC);
}

// Calls f once for each cell: the squares of a merged cell share one content, and only the one at
// its first column and line passes the test. A cell over columns 1 and 2 is handled at c = 1 and
// skipped at c = 2.
template <class F>
void CFDCSurEnteteColonne::PourChaqueCellule(F&& f)
{
    for (int l = 0; l < m_clModele.nGetNbLignes(); ++l)
        for (int c = 0; c < m_clModele.nGetNbColonnes(); ++c)
            if (CFDataSurEntete& cl = m_clModele.clGetContenu(c, l); cl.nColonne1 == c && cl.nLigne1 == l)
                f(cl, rcCellule(c, l, cl.nColonne2, cl.nLigne2));
}

// A cell with looks of its own has a marked corner.
void CFDCSurEnteteColonne::DessineFonds(CDC& clDC)
{
    constexpr int COIN = 6, ECART = 4;
    PourChaqueCellule([&](const CFDataSurEntete& cl, const RECT& rc) {
        clDC.FillSolidRect(&rc, CL_CELLULE);
        if (!cl.tabStyle.empty()) clDC.FillSolidRect(rc.left + ECART, rc.top + ECART, COIN, COIN, CL_STYLE);
    });
}

void CFDCSurEnteteColonne::DessineTitres(CDC& clDC)
{
    // The hovered cell is recognised by the address of its content, so the title reacts from any
    // square of a merged cell. A negative column means that no cell is hovered.
    const CFDataSurEntete* pclSurvole =
        m_stSurvol.nColonne < 0 ? nullptr : &m_clModele.clGetContenu(m_stSurvol.nColonne, m_stSurvol.nLigne);
    PourChaqueCellule([&](const CFDataSurEntete& cl, const RECT& rc) {
        TexteCentre(clDC, &cl == pclSurvole ? m_clPoliceSurvol : m_clPolice, rcAgrandi(rc, -PROCHE),
                    cl.clTitre.sGetTexteLangue(m_nLangue));
    });
}

void CFDCSurEnteteColonne::DessineBords(CDC& clDC, int nColonne, int nLigne) const
{
    // Both tables are indexed by the values of their enums and must keep the same order. A side
    // without a mark takes its pen from s_tabBords.
    static constexpr struct
    {
        UINT nTrait;
        COLORREF cl;
    } s_tabBords[] = {{PS_SOLID, 0}, {PS_DOT, CL_GRIS}, {PS_SOLID, CL_BORD}},
      s_tabMarques[] = {{},
                        {PS_SOLID, RGB(0, 255, 0)},
                        {PS_DOT, RGB(0, 255, 0)},
                        {PS_SOLID, RGB(255, 0, 0)},
                        {PS_DOT, RGB(255, 128, 0)}};
    const RECT rc = rcCellule(nColonne, nLigne, nColonne, nLigne);
    // The sides are numbered like the zones, with the two horizontal ones first; bH relies on
    // that.
    for (int nCote = 0; nCote < 4; ++nCote) {
        const eBordSurEntete eBord = m_clModele.eGetBord(nColonne, nLigne, nCote);
        const eMarqueSurEntete eMarque = m_clModele.clGetCellule(nColonne, nLigne).tabMarques[nCote];
        const bool bMarque = eMarque != eMarqueSurEntete::AUCUNE, bH = nCote <= ZONECELLULE_BAS;
        const auto& st = bMarque ? s_tabMarques[static_cast<int>(eMarque)] : s_tabBords[static_cast<int>(eBord)];
        // A line inside a merged cell stops 2 pixels short at both ends, so it does not touch the
        // real borders.
        const int nRetrait = !bMarque && eBord == eBordSurEntete::MEMECELLULE ? 2 : 0;
        CPen clPlume(st.nTrait, 1, st.cl);
        CPen* pclAvant = clDC.SelectObject(&clPlume);
        // bMarque counts as 0 or 1: a plain border is drawn once, a mark three times, at -1, 0 and
        // 1. Side by side these make a thick line, because a dotted pen only works with a width of
        // 1.
        for (int n = -bMarque; n <= bMarque; ++n) {
            const int x = (nCote == ZONECELLULE_DROITE ? rc.right : rc.left) + (bH ? nRetrait : n);
            const int y = (nCote == ZONECELLULE_BAS ? rc.bottom : rc.top) + (bH ? n : nRetrait);
            clDC.MoveTo(x, y);
            clDC.LineTo(bH ? rc.right - nRetrait : x, bH ? y : rc.bottom - nRetrait);
        }
        // The pen is destroyed at the end of each pass, so it must be out of the context by then.
        clDC.SelectObject(pclAvant);
    }
}

// The names of the columns, in grey those that the table hides.
void CFDCSurEnteteColonne::DessineColonnes(CDC& clDC) const
{
    const int y = MARGE + m_clModele.nGetNbLignes() * HAUTEURLIGNE + 1;
    for (int c = 0; c < m_clModele.nGetNbColonnes(); ++c) {
        const RECT rc{m_tabX[c], y, m_tabX[c + 1], y + HAUTEURCOLONNE};
        const CFColSurEntete& cl = m_clModele.clGetColonne(c);
        clDC.FillSolidRect(&rc, RGB(255, 255, 255));
        clDC.FillSolidRect(rc.right - 1, rc.top, 1, HAUTEURCOLONNE, CL_GRIS);
        clDC.SetTextColor(cl.bVisible ? CL_BORD : RGB(150, 150, 150));
        // The cast is needed because this method is const while TexteCentre takes a font that is
        // not; the font is only selected, not changed. The text keeps a margin of 3 pixels.
        TexteCentre(clDC, const_cast<CFont&>(cl.bVisible ? m_clPolice : m_clPoliceColonne), rcAgrandi(rc, -PROCHE + 2),
                    cl.sNom);
    }
}

void CFDCSurEnteteColonne::DessineBoutons(CDC& clDC) const
{
    constexpr int BRANCHE = 4;
    for (int l = -1; l < m_clModele.nGetNbLignes(); ++l)
        for (const bool bAjoute : {true, false}) {
            if (!bAjoute && l < 0) continue;
            // Follows the same rule as stTestePosition: with a single line the remove button is
            // grey and does not react.
            const bool bActif = bAjoute || m_clModele.nGetNbLignes() > 1;
            const bool bSurvol = m_stSurvol.nLigne == l && (bAjoute ? m_stSurvol.bAjoute : m_stSurvol.bSupprime);
            const RECT rc = rcBouton(l, bAjoute);
            const int x = (rc.left + rc.right) / 2, y = (rc.top + rc.bottom) / 2;
            if (bSurvol) clDC.FillSolidRect(&rc, RGB(220, 232, 245));
            CPen clPlume(PS_SOLID, 2, !bActif ? CL_GRIS : bAjoute ? RGB(16, 124, 16) : RGB(196, 43, 28));
            CPen* pclAvant = clDC.SelectObject(&clPlume);
            // The same two strokes draw both signs. With d = 0 they are horizontal and vertical
            // and form a plus; with d = 4 they run from corner to corner and form a cross.
            const int d = bAjoute ? 0 : BRANCHE;
            clDC.MoveTo(x - BRANCHE, y - d);
            clDC.LineTo(x + BRANCHE, y + d);
            clDC.MoveTo(x - d, y + BRANCHE);
            clDC.LineTo(x + d, y - BRANCHE);
            clDC.SelectObject(pclAvant);
        }
}
