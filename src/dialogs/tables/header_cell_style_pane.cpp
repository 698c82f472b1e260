/*
 * Shows a live copy of the table with its header cells and lets the user restyle the one clicked.
 * AfficheStyle builds the copy, measures the cells in it and resets the choice; after that the
 * mouse moves m_nSurvolee and m_nChoisie, indexes into m_tabCellules where -1 means none. Handlers
 * that change a style go through Modifie, which decodes the cell's bytes, changes them, stores
 * them in the shared grid and refreshes the copy. The other way round, MontreChoisie loads the
 * controls from the stored style.
 */
#include "base/buffers/buffer_variants.h"
#include "dialogs/frames/live_control_copy.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/tables/header_cells_controllers.h"
#include "elements/containers/tables/table_element_base.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"

#include <algorithm>

namespace {

constexpr int MARGE = 8; // around the table
constexpr const char16_t *POSITIONTEXTE = u"POSITIONLIBELLE3COL", *PLANS = u"GR_PlansStyle",
                         *COLLER = u"BTN_CollerStyle";
enum
{
    PLAN_SANSCELLULE = 1,
    PLAN_CELLULE = 2
};

// The row number is the value of the list entry, so filling the list, showing a style and reading
// the choice all depend on this order. Row 0 stands for no alignment of its own.
constexpr struct
{
    UINT nIdTexte;
    int nImage;
    int nH; // -1: as all titles
} s_tabPositions[] = {{16424, 1, -1}, {3177, 9, 1}, {3122, 8, 0}, {3176, 10, 2}};

// These two values count as no colour, and a handler then drops the matching flag. Plain black, 0,
// is a real colour and passes.
bool bDefinie(COLORREF cl) { return cl != 0xFF000000 && cl != 0xFFFFFFFF; }

} // namespace

CFDCStyleSurEnteteColonne::CFDCStyleSurEnteteColonne(IKXDialChamp* pclParent,
                                                     const std::vector<CFColSurEntete>& tabColonnes,
                                                     CGrilleSurEntete& clGrille, CEChampTableBase& clTable, int nLangue)
    : CFDCSurfaceSurEntete(u"CFIStyleSurEnteteColonne", pclParent, u"IMG_SupportStyleSurEntete", u"ASCImage"),
      m_tabColonnes(tabColonnes),
      m_clGrille(clGrille),
      m_clTable(clTable),
      m_nLangue(nLangue),
      m_clFond(u"COULEURFOND", this, 343),
      m_clTexte(u"COULEURPOLICE", this, 87),
      m_clCouleurCadre(u"Couleur_cadre", this, 95)
{
    using C = CFDCStyleSurEnteteColonne;
    // P is deduced from the handler, so the same helper links controls whose callbacks take
    // different parameter types.
    const auto Relie = [this]<class P>(auto& tab, void (C::*pfn)(P)) {
        tab.push_back(clCreeCompte<CImplSimpleCallBack_1Param<C, P>>(this, pfn));
    };
    Relie(m_clPolice.m_tabSurModification, &C::OnPolice);
    Relie(m_clFond.m_tabSurChoix, &C::OnFond);
    Relie(m_clTexte.m_tabSurChoix, &C::OnTexte);
    Relie(m_clCouleurCadre.m_tabSurChoix, &C::OnCouleurCadre);
    Relie(m_clCadre.m_tabSurSelection, &C::OnTypeCadre);
    m_clCadre.m_clFiltreListe.Fixe(
        clCreeCompte<CImplSimpleCallBack_1Param<C, CFDCComboCadre::tTYPES&>>(this, &C::OnFiltreCadres).pclGet());
    using STValeur = CFDCComboCadre::STValeurBtnCadre;
    m_clCadre.m_clValeursPopup.Fixe(
        clCreeCompte<CImplSimpleCallBack_1Param<C, STValeur&>>(this, &C::OnValeursCadre).pclGet());
    m_clCadre.m_clRemplitPopup.Fixe(
        clCreeCompte<CImplSimpleCallBackRet_1Param<C, STValeur&, int>>(this, &C::nRemplitPopupCadre).pclGet());
}

CFDCStyleSurEnteteColonne::~CFDCStyleSurEnteteColonne() = default;

CKXDialChamp::tACTIONS CFDCStyleSurEnteteColonne::pGetTableActions()
{
    using C = CFDCStyleSurEnteteColonne;
    constexpr auto SI = &CKXDialChamp::bConcerneContexte;
    static const CActions s_cl(CFDCSurfaceSurEntete::pGetTableActions(),
                               {{u"OnSortieSurvolSurEntete", &C::OnSortie, SI},
                                {u"OnHScrollStyleSurEntete", &C::OnDefile, SI},
                                {u"OnChangePositionLibelle", &C::OnPositionLibelle, SI},
                                {u"OnParDefaut", &C::OnParDefaut, SI},
                                {u"OnCopierStyle", &C::OnCopier, SI},
                                {u"OnCollerStyle", &C::OnColler, SI}});
    return s_cl;
}

void CFDCStyleSurEnteteColonne::OnApresInitChamps()
{
    constexpr int IMAGES_POSITIONS = 63;
    CFDCSurfaceSurEntete::OnApresInitChamps();
    m_clCadre.RemplitCombo();
    const CGardeContexteChamp clGarde(*this);
    nListeVide(POSITIONTEXTE);
    // The value i stored with each entry is what OnPositionLibelle reads back as a row of
    // s_tabPositions.
    for (int i = 0; i < std::ssize(s_tabPositions); ++i)
        AjouteElementListeResImageValeur(POSITIONTEXTE, s_tabPositions[i].nIdTexte, IMAGES_POSITIONS,
                                         s_tabPositions[i].nImage, i);
}

void CFDCStyleSurEnteteColonne::AfficheStyle()
{
    // The order matters: the indexes are reset before the cells they point to are rebuilt, and the
    // cells are measured in the copy that PrepareTable has just made. A style copied earlier is
    // forgotten too.
    m_tabCopie.reset();
    m_nSurvolee = m_nChoisie = -1;
    PrepareTable();
    CalculeCellules();
    MontreChoisie();
}

// ---- The table -----------------------------------------------------------------------------------------------------

// A copy with the columns as they are now, just large enough for all of them and some rows.
void CFDCStyleSurEnteteColonne::PrepareTable()
{
    using enum eListeVivante;
    constexpr int RANGEES = 60;
    m_pclApercu = std::make_unique<CCopieVivante>(m_clTable);
    // The copy may have more or fewer columns than the list. Extra ones go from the end, so with 5
    // columns for a list of 3, indexes 4 and 3 are removed; the loop below creates those that are
    // lacking.
    IObjetVivant& cl = m_pclApercu->clGetObjet();
    while (cl.nNb(COLONNES) > std::ssize(m_tabColonnes)) cl.Retire(COLONNES, cl.pGet(COLONNES, cl.nNb(COLONNES) - 1));
    int nTotal = 0;
    for (int i = 0; i < std::ssize(m_tabColonnes); ++i) {
        IObjetVivant* pclColonne = i < cl.nNb(COLONNES) ? cl.pGet(COLONNES, i) : cl.pCreeDans(COLONNES, -1);
        const CFColSurEntete& clColonne = m_tabColonnes[i];
        pclColonne->bEcritPropriete(PROP_TITRE, CAny(clColonne.clTitre.sGetTexteLangue(m_nLangue)));
        pclColonne->bEcritPropriete(PROP_VISIBLE, CAny(clColonne.bVisible));
        pclColonne->FixeTaille({clColonne.nLargeur, pclColonne->GetTaille().cy});
        // Hidden columns are still written to the copy, to keep the indexes aligned with the list,
        // but take no room in the total.
        if (clColonne.bVisible) nTotal += clColonne.nLargeur;
    }
    CAny clTextes;
    m_clGrille.clGetTextesLangue(m_nLangue).EcritGrilleTextesValeur(clTextes);
    cl.FixeReglage(PROP_ATTSURENTETES, clTextes);
    CAny clGrille;
    m_clGrille.EcritGrilleSurEnteteValeur(clGrille);
    cl.FixeReglage(PROP_ATTSURENTETE, clGrille);

    // Measured once the columns and the header cells are written. dx and dy are what the table
    // needs around its view: a table 500 wide with a view of 480 gives dx = 20, so columns
    // totalling 360 need a table of 380.
    RECT rcVue{}, rcBandeau{};
    cl.bGetRectZone(ZONE_VUE, -1, rcVue);
    cl.bGetRectZone(ZONE_BANDEAU, -1, rcBandeau);
    const SIZE taille = cl.GetTaille();
    const int dx = taille.cx - rcVue.nLargeur(), dy = taille.cy - rcVue.nHauteur();
    // In the vertical layout the columns add up along the width, with 60 pixels of rows under the
    // band. Otherwise they add up along the height, and the rows get 120 pixels beside the band.
    if (m_clTable.bSensVertical())
        cl.FixeTaille({nTotal + dx, rcBandeau.nHauteur() + RANGEES + dy});
    else
        cl.FixeTaille({rcBandeau.nLargeur() + 2 * RANGEES + dx, nTotal + dy});
    const SIZE tailleTable = cl.GetTaille();
    // The margin counts on both sides, so a table 380 wide makes a content of 396.
    Dimensionne({tailleTable.cx + 2 * MARGE, tailleTable.cy + 2 * MARGE});
}

void CFDCStyleSurEnteteColonne::CalculeCellules()
{
    const IObjetVivant& cl = m_pclApercu->clGetObjet();
    m_tabCellules.clear();
    for (int c = 0; c < m_clGrille.nGetColonnes(); ++c)
        for (int l = 0; l < m_clGrille.nGetLignes(); ++l) {
            const stCelluleSurEntete& st = m_clGrille.GetCellule(l, c);
            // A cell that spans several lines or columns is measured from its first and last ones.
            // The column span is cut at the grid's edge: column 2 with a span of 3 in a grid of 4
            // ends at min(5, 4) - 1 = 3. Cells covered by another, or without a zone in the copy,
            // are left out.
            RECT rcDe{}, rcA{}, rcPremiere{}, rcDerniere{}; // columns, rows
            if (st.bCouverte() || !cl.bGetRectZone(ZONE_BANDEAU, l, rcPremiere) ||
                !cl.bGetRectZone(ZONE_BANDEAU, l + st.nLignes - 1, rcDerniere) ||
                !cl.bGetRectZone(ZONE_COLONNE, c, rcDe) ||
                !cl.bGetRectZone(ZONE_COLONNE, std::min(c + st.nColonnes, m_clGrille.nGetColonnes()) - 1, rcA))
                continue;
            // Columns give the horizontal extent in the vertical layout and the vertical extent in
            // the other, so the two pairs of rectangles swap roles.
            const RECT rc = m_clTable.bSensVertical() ? RECT{rcDe.left, rcPremiere.top, rcA.right, rcDerniere.bottom}
                                                      : RECT{rcPremiere.left, rcDe.top, rcDerniere.right, rcA.bottom};
            // An empty rectangle is not kept, so such a cell can be neither hovered nor chosen.
            if (rc.right > rc.left && rc.bottom > rc.top) m_tabCellules.push_back({rc, c, l});
        }
}

void CFDCStyleSurEnteteColonne::Dessine(CDC& clDC)
{
    if (!m_pclApercu) return;
    // The copy draws on the raw handle from an explicit origin, so the scrolling that OnPaint put
    // into the viewport is added here: scrolled by 100 from a viewport at 0, it starts at x = -92.
    // The frames below go through clDC, which applies the shift by itself.
    POINT ptOrigine = clDC.GetViewportOrg();
    m_pclApercu->Dessine(clDC.GetSafeHdc(), {ptOrigine.x + MARGE, ptOrigine.y + MARGE});
    const auto Cadre = [&](int nCellule, int nAutour, COLORREF cl1, COLORREF cl2) {
        const RECT& rc = m_tabCellules[nCellule].rc;
        const RECT rcCadre{rc.left + MARGE - nAutour, rc.top + MARGE - nAutour, rc.right + MARGE + nAutour,
                           rc.bottom + MARGE + nAutour};
        clDC.Draw3dRect(&rcCadre, cl1, cl2);
    };
    constexpr COLORREF CL_CHOISIE = 0xFF9933, CL_CLAIRE = 0xFFFD97;
    // Four frames one pixel thick, each one pixel further out than the last, make a thick border
    // with a light line at the third.
    if (m_nChoisie >= 0)
        for (int n = 0; n < 4; ++n)
            Cadre(m_nChoisie, n, n == 2 ? CL_CLAIRE : CL_CHOISIE, n == 2 ? CL_CLAIRE : CL_CHOISIE);
    // The hover frame lies one pixel inside the cell, so it stays visible when the hovered cell is
    // also the chosen one.
    if (m_nSurvolee >= 0) Cadre(m_nSurvolee, -1, 0xC8C8C8, 0x323232);
}

int CFDCStyleSurEnteteColonne::nCelluleSous(POINT pt) const
{
    // The point must be in the coordinates that Dessine uses, scrolling included; only the margin
    // is removed here. PtInRect leaves out the right and bottom edges, so two cells that share an
    // edge never both match.
    const POINT ptTable{pt.x - MARGE, pt.y - MARGE};
    const auto it = std::ranges::find_if(m_tabCellules, [&](const stDIM& st) { return PtInRect(&st.rc, ptTable); });
    return it == m_tabCellules.end() ? -1 : static_cast<int>(it - m_tabCellules.begin());
}

void CFDCStyleSurEnteteColonne::Survole(POINT pt)
{
    // The exchange stores the new cell and gives back the old one, so moving within a cell causes
    // no repaint.
    if (const int n = nCelluleSous(pt); std::exchange(m_nSurvolee, n) != n) Redessine();
}

// A second click leaves the cell.
void CFDCStyleSurEnteteColonne::Clique(POINT pt)
{
    const int n = nCelluleSous(pt);
    if (n < 0 && m_nChoisie < 0) return;
    // A click beside the cells gives n = -1 and so also leaves the chosen cell; when none was
    // chosen, the test above has already returned.
    m_nChoisie = n == m_nChoisie ? -1 : n;
    MontreChoisie();
}

// ---- The style of the chosen cell ----------------------------------------------------------------------------------

std::vector<BYTE>& CFDCStyleSurEnteteColonne::tabStyleChoisi()
{
    // Needs a chosen cell, which the callers check first. The result refers to the bytes in the
    // grid itself, so assigning to it changes the grid.
    const stDIM& st = m_tabCellules[m_nChoisie];
    return m_clGrille.GetCellule(st.nLigne, st.nColonne).tabStyle;
}

// Without a chosen cell nothing happens, so the handlers need no test of their own. The whole
// style is decoded and encoded again around the change, which keeps the parts that the handler
// leaves alone.
template <class F>
void CFDCStyleSurEnteteColonne::Modifie(F&& fModifie)
{
    if (m_nChoisie < 0) return;
    stSTYLESURENTETE st = stSTYLESURENTETE::Lit(tabStyleChoisi());
    fModifie(st);
    tabStyleChoisi() = st.tabEcrit();
    CAny clGrille;
    m_clGrille.EcritGrilleSurEnteteValeur(clGrille);
    m_pclApercu->clGetObjet().FixeReglage(PROP_ATTSURENTETE, clGrille);
    Redessine();
}

LOGFONTW CFDCStyleSurEnteteColonne::stPoliceTitres() const
{
    // The font of the column titles in the copy is the starting point for a cell that fixes only
    // some parts of its font.
    LOGFONTW st{};
    CTReference<ITexteStyle>::Adopte(m_pclApercu->clGetApparence().pGetTexte(PARTIE_TITRECOLONNE))->GetPolice(st);
    return st;
}

void CFDCStyleSurEnteteColonne::MontreChoisie()
{
    {
        // The guard ends with this block, before AfficheStyleCellule sets up its own.
        const CGardeContexteChamp clGarde(*this);
        EcritPlanChamp(PLANS, m_nChoisie < 0 ? PLAN_SANSCELLULE : PLAN_CELLULE);
        ActiveDesactiveChamp(COLLER, m_tabCopie.has_value());
    }
    if (m_nChoisie >= 0) AfficheStyleCellule(stSTYLESURENTETE::Lit(tabStyleChoisi()));
    Redessine();
}

void CFDCStyleSurEnteteColonne::AfficheStyleCellule(const stSTYLESURENTETE& st)
{
    // What the cell does not fix is shown as unset: COULEUR_SANS for a colour, -1 for the frame
    // type, the first entry for the alignment. The font shows the titles' font with the cell's own
    // parts applied over it.
    const auto bFixe = [&](DWORD dw) { return (st.dwFixes & dw) != 0; };
    LOGFONTW stPolice = stPoliceTitres();
    st.AppliquePolice(stPolice);
    {
        // The font controls belong to m_clPolice, so they are loaded under its context, and that
        // guard is closed before this pane's own is taken.
        const CGardeContexteChamp clPolice(m_clPolice);
        m_clPolice.ChargePolice(stPolice, static_cast<int>(st.dwFixes & stSTYLESURENTETE::FIXE_POLICE));
    }
    const CGardeContexteChamp clGarde(*this);
    m_clTexte.clGetOption().SelectionneCouleur(bFixe(stSTYLESURENTETE::FIXE_TEXTE) ? st.clTexte : COULEUR_SANS);
    if (bFixe(stSTYLESURENTETE::FIXE_FOND) && st.bDegrade)
        m_clFond.clGetOption().SelectionneDegrade(st.stDegrade);
    else
        m_clFond.clGetOption().SelectionneCouleur(bFixe(stSTYLESURENTETE::FIXE_FOND) ? st.clFond : COULEUR_SANS);
    if (bFixe(stSTYLESURENTETE::FIXE_COULEURCADRE))
        m_clCouleurCadre.clGetOption().SelectionneDoubleCouleur(st.clCadre1, st.clCadre2);
    else
        m_clCouleurCadre.clGetOption().SelectionneCouleur(COULEUR_SANS);
    m_clCadre.SelectionneType(bFixe(stSTYLESURENTETE::FIXE_TYPECADRE) ? st.nTypeCadre : -1);
    // The loop starts at 1 because row 0 is the fallback. With an alignment nH of 0 the match is
    // row 2, selected as entry 3 since the list counts from 1.
    int nPosition = 0;
    for (int i = 1; i < std::ssize(s_tabPositions); ++i)
        if (bFixe(stSTYLESURENTETE::FIXE_ALIGNEMENT) && s_tabPositions[i].nH == st.nH) nPosition = i;
    nListeSelectionne(POSITIONTEXTE, nPosition + 1);
}

void CFDCStyleSurEnteteColonne::OnPolice(CFDCChampPoliceSurcharge*)
{
    Modifie([&](stSTYLESURENTETE& st) {
        const CGardeContexteChamp clGarde(m_clPolice);
        m_clPolice.GetLogFont(st.stPolice);
        // All font flags are cleared before the current ones are added, otherwise a part that the
        // user has released would stay fixed. The mask keeps the other bits of the state out of
        // the style's flags.
        st.Fixe(stSTYLESURENTETE::FIXE_POLICE, false);
        st.dwFixes |= static_cast<DWORD>(m_clPolice.nGetEtatSurcharge()) & stSTYLESURENTETE::FIXE_POLICE;
    });
}

void CFDCStyleSurEnteteColonne::OnFond(CKXDialComboCouleur*)
{
    Modifie([&](stSTYLESURENTETE& st) {
        const COptionCouleurEx& cl = m_clFond.clGetOption();
        // A gradient alone is enough to fix the background, whatever the plain colour says. With
        // neither a gradient nor a defined colour the flag falls and the cell has no background of
        // its own.
        st.bDegrade = cl.bGetDegradeSelectionne(st.stDegrade);
        st.clFond = cl.nGetCouleurSelectionneeNormalisee();
        st.Fixe(stSTYLESURENTETE::FIXE_FOND, st.bDegrade || bDefinie(st.clFond));
    });
}

void CFDCStyleSurEnteteColonne::OnTexte(CKXDialComboCouleur*)
{
    Modifie([&](stSTYLESURENTETE& st) {
        st.clTexte = m_clTexte.clGetOption().nGetCouleurSelectionneeNormalisee();
        st.Fixe(stSTYLESURENTETE::FIXE_TEXTE, bDefinie(st.clTexte));
    });
}

void CFDCStyleSurEnteteColonne::OnCouleurCadre(CKXDialComboCouleur*)
{
    Modifie([&](stSTYLESURENTETE& st) {
        m_clCouleurCadre.clGetOption().GetCouleurSelectionnee(st.clCadre1);
        m_clCouleurCadre.clGetOption().GetCouleur2Selectionnee(st.clCadre2);
        // One flag covers both colours of the frame, so either of them being defined sets it.
        st.Fixe(stSTYLESURENTETE::FIXE_COULEURCADRE, bDefinie(st.clCadre1) || bDefinie(st.clCadre2));
    });
}

void CFDCStyleSurEnteteColonne::OnFiltreCadres(CFDCComboCadre::tTYPES& tab)
{
    // The usual types are kept first on a mobile platform; the removals below then apply to every
    // platform.
    if (m_clTable.bPlateformeMobile()) CFDCComboCadre::GardeTypesUsuels(tab);
    CFDCComboCadre::RetireTypesSelection(tab);
    std::erase_if(tab, [](const CFDCComboCadre::STTypeCadreStyle& st) {
        return st.nType == TYPECADRE_IMAGE || st.nType == 30 || st.nType == 31;
    });
}

void CFDCStyleSurEnteteColonne::OnTypeCadre(CFDCComboCadre*)
{
    constexpr double ARRONDI = 5;
    Modifie([&](stSTYLESURENTETE& st) {
        st.nTypeCadre = m_clCadre.nGetTypeCadre();
        // A rounded frame without a radius would look square, so it gets 5 in both directions. A
        // width already above 0 is kept: a cell with 12 stays at 12.
        if (bCadreArrondi(st.nTypeCadre) && st.dArrondiLargeur <= 0) st.dArrondiLargeur = st.dArrondiHauteur = ARRONDI;
        st.Fixe(stSTYLESURENTETE::FIXE_TYPECADRE, st.nTypeCadre > 0);
    });
}

int CFDCStyleSurEnteteColonne::nRemplitPopupCadre(CFDCComboCadre::STValeurBtnCadre& st)
{
    // Without a chosen cell the popup keeps the values it came with; the answer is 1 in both
    // cases.
    if (m_nChoisie < 0) return 1;
    const stSTYLESURENTETE stStyle = stSTYLESURENTETE::Lit(tabStyleChoisi());
    st.dArrondiLargeur = stStyle.dArrondiLargeur;
    st.dArrondiHauteur = stStyle.dArrondiHauteur;
    return 1;
}

void CFDCStyleSurEnteteColonne::OnValeursCadre(CFDCComboCadre::STValeurBtnCadre& st)
{
    // Only the radii change here: the frame type and its flag are left to OnTypeCadre.
    Modifie([&](stSTYLESURENTETE& stStyle) {
        stStyle.dArrondiLargeur = st.dArrondiLargeur;
        stStyle.dArrondiHauteur = st.dArrondiHauteur;
    });
}

void CFDCStyleSurEnteteColonne::OnPositionLibelle()
{
    // _wtoi gives 0 for a text that is not a number, which is the entry without alignment.
    const int nPosition = _wtoi(sListeValeurSelectionnee(POSITIONTEXTE));
    if (nPosition < 0 || nPosition >= std::ssize(s_tabPositions)) return;
    Modifie([&](stSTYLESURENTETE& st) {
        const int nH = s_tabPositions[nPosition].nH;
        st.Fixe(stSTYLESURENTETE::FIXE_ALIGNEMENT, nH >= 0);
        // Going back to the first entry drops the flag but leaves the old values in place, where
        // AfficheStyleCellule ignores them.
        if (nH >= 0) st.nH = nH, st.nV = 1;
    });
}

void CFDCStyleSurEnteteColonne::OnParDefaut()
{
    // A fresh style replaces the whole one. The controls still show the old values after that,
    // hence the reload by MontreChoisie.
    Modifie([](stSTYLESURENTETE& st) { st = {}; });
    MontreChoisie();
}

void CFDCStyleSurEnteteColonne::OnCopier()
{
    if (m_nChoisie < 0) return;
    // The encoded bytes are copied, so later changes to the source cell do not reach them. The
    // paste button is enabled here because MontreChoisie does not run after a copy.
    m_tabCopie = tabStyleChoisi();
    ActiveChamp(COLLER);
}

void CFDCStyleSurEnteteColonne::OnColler()
{
    if (!m_tabCopie) return;
    // The copied style replaces the cell's style entirely, flags included, and stays available for
    // pasting into further cells.
    Modifie([&](stSTYLESURENTETE& st) { st = stSTYLESURENTETE::Lit(*m_tabCopie); });
    MontreChoisie();
}
