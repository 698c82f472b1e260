#include "platform/live/drawing/drawn_items.h"

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/tables/records.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/drawn_row.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <utility>

std::unique_ptr<IFenetreItems> (*g_pfnOuvreFenetreItems)(const IObjetVivant&, const CXYString&) = nullptr;

namespace {
struct stRECHERCHE
{
    const CObjetVivant& cl;
    POINT pt;
    const IObjetVivant* pclItem = nullptr; // what was drawn last lies on top
};
thread_local stRECHERCHE* t_pstRecherche = nullptr;
thread_local const CTextesRangee* t_pclRangee = nullptr;

bool bMontreChoisi(const CObjetVivant& cl, const IObjetVivant* pclItem, bool bPremier)
{
    constexpr int CHOISI = 2;
    return (bPremier && cl.nGetEtatDessin() == CHOISI) ||
           (pclItem && pclItem->nReglage(REGLAGE_ITEMCHOISI) && bMarqueChoisis(cl));
}
} // namespace

eCHOIX eGetChoix(const CObjetVivant& cl)
{
    constexpr int NB_MODES = 3; // stored from 0 or from 3 on
    switch (cl.nGetType()) {
    case TYPE_TABLE:
    case TYPE_TABLEHIERARCHIQUE:
    case TYPE_ZONEREPETEE:
        return static_cast<eCHOIX>(cl.nReglage(PROP_ATTMODESAISIE) % NB_MODES);
    case TYPE_LISTE:
    case TYPE_LISTEIMAGE:
    case TYPE_ARBRE:
        return cl.nReglage(PROP_ATTMULTISELECTION) ? PLUSIEURS_CHOIX : UN_CHOIX;
    case TYPE_TREEMAP:
        return cl.nReglage(PROP_ATTAVECSELECTION) ? UN_CHOIX : SANS_CHOIX;
    case TYPE_ORGANIGRAMME:
    case TYPE_AGENDA:
    case TYPE_PLANNING:
    case TYPE_TIMELINE:
    case TYPE_GANTT:
    case TYPE_ZONEMULTILIGNE: // of the lines that allow it
        return UN_CHOIX;
    default:
        return SANS_CHOIX;
    }
}

bool bMarqueChoisis(const CObjetVivant& cl)
{
    return !cl.nReglage(PROP_ATTSANSBANDEAUSELECTION) ||
           (eGetChoix(cl) == PLUSIEURS_CHOIX && cl.nGetType() != TYPE_ZONEREPETEE);
}

bool bItemChoisi(const CObjetVivant& cl, HDC hdc, const RECT& rc, const IObjetVivant* pclItem, bool bPremier)
{
    if (stRECHERCHE* pst = t_pstRecherche;
        pst && &pst->cl == &cl && PtInRect(&rc, pst->pt) && PtVisible(hdc, pst->pt.x, pst->pt.y))
        pst->pclItem = pclItem;
    return bMontreChoisi(cl, pclItem, bPremier);
}

bool bAvecSurvol(const CObjetVivant& cl)
{
    const auto clApparence = CApparence::clDe(cl);
    constexpr int PARTIES[] = {PARTIE_SURVOL, PARTIE_CELLULESURVOL, PARTIE_ENTETESURVOL};
    return clApparence && std::ranges::any_of(PARTIES, [&](int nPartie) { return clApparence->bModifiee(nPartie); });
}

bool bItemSurvole(const CObjetVivant& cl, const IObjetVivant* pclItem, bool bPremier)
{
    return cl.nReglage(REGLAGE_ENCOURS) ? pclItem && pclItem->nReglage(REGLAGE_ITEMSURVOLE)
                                        : bPremier && cl.nGetEtatDessin() == ETATDESSIN_SURVOL && bAvecSurvol(cl);
}

RECT rcApresImage(const stDESSIN& st, const RECT& rc, const CObjetVivant& clItem, bool bEnHaut)
{
    constexpr LONG BORD = 3, COTE_MIN = 8;
    const CXYString sImage = clItem.sReglage(REGLAGE_ITEMIMAGE);
    const QImage clImage = clImageObjet(st.cl, sImage); // an icon takes no more than its own size
    const LONG nPropre = std::max(clImage.width() / nEtatsSigne(clImage, 0, 1), clImage.height()),
               nCote = std::min({rc.nHauteur() - 2 * BORD, rc.nLargeur() / 3, LONG{st.clApparence.nDense(nPropre)}});
    const RECT rcImage{rc.left + BORD, rc.top + BORD, rc.left + BORD + nCote,
                       bEnHaut ? rc.top + BORD + nCote : rc.bottom - BORD};
    const bool bImage = nCote >= COTE_MIN && bDessineImage(st, rcImage, sImage, 0, IMAGE_REDUITE);
    return {bImage ? rcImage.right : rc.left, rc.top, rc.right, rc.bottom};
}

std::unique_ptr<IFenetreItems> pOuvreFenetreItems(const CObjetVivant& cl)
{
    const CXYString sNom = cl.sReglage(PROP_ATTFENETREINTERNE);
    if (cl.nGetType() == TYPE_AGENDA && cl.nReglage(PROP_ATTMODEAFFAGENDA) == AGENDA_MOIS &&
        !cl.nReglage(PROP_ATTDESSINFIENMODEMOIS))
        return nullptr;
    return g_pfnOuvreFenetreItems && !sNom.bEstVide() ? g_pfnOuvreFenetreItems(cl, sNom) : nullptr;
}

void DessineParFenetre(IFenetreItems& clFenetre, const CToile& clToile, const RECT& rc, bool bChoisi,
                       const IObjetVivant* pclItem, std::span<const CXYString> tabTextes)
{
    constexpr COLORREF CL_CHOISI = RGB(15, 108, 189);
    if (bVide(rc)) return;
    {
        const CRepere clRepere(clToile.hGet(), rc, true);
        clFenetre.Dessine(clToile.hGet(), rc.GetTaille(), pclItem, tabTextes);
    }
    for (LONG n = 0; bChoisi && n < 2; ++n) clToile.Contour(rcGonfle(rc, -n, -n), CL_CHOISI);
}

IObjetVivant* pGetItemSousPoint(const CObjetVivant& cl, POINT pt)
{
    stRECHERCHE st{cl, pt}, *const pstAvant = std::exchange(t_pstRecherche, &st);
    DessineACote(cl, cl.GetTaille());
    t_pstRecherche = pstAvant;
    return const_cast<IObjetVivant*>(st.pclItem);
}

CTextesRangee::CTextesRangee(const stDESSIN& st, POINT ptRangee) : m_pclAvant(t_pclRangee)
{
    if (st.cl.nGetType() != TYPE_ZONEREPETEE) return;
    const int nRangee = nGetRangeeDessinee();
    const SIZE taille = st.st.rcClient.GetTaille();
    Commence(st, {ptRangee.x, ptRangee.y, ptRangee.x + taille.cx, ptRangee.y + taille.cy}, st.stGetLigne(0).clFond,
             bMontreChoisi(st.cl, pGetItemLigne(st.cl, nRangee), !nRangee));
}

CTextesRangee::CTextesRangee(const stDESSIN& stTable, const RECT& rcCellule, COLORREF clFondPremiere, bool bChoisie)
    : m_pclAvant(t_pclRangee)
{
    Commence(stTable, rcCellule, clFondPremiere, bChoisie);
}

void CTextesRangee::Commence(const stDESSIN& st, const RECT& rc, COLORREF clFondPremiere, bool bChoisie)
{
    m_clFond = clGetFondPeint(st.clToile.hGet(), rc);
    m_clFondPremiere = clFondPremiere;
    m_bChoisie = bChoisie;
    if (!m_bChoisie && (m_clFond == m_clFondPremiere || m_clFond != st.stGetLigne(1).clFond)) return;
    m_stTexte = st.clApparence.stGetTexte(PARTIE_SELECTION);
    if (!m_bChoisie || st.clApparence.bAutomatique({PARTIE_SELECTION, ATTRIBUT_COULEURTEXTE}))
        m_stTexte.clTexte = COULEUR_AUCUNE;
    t_pclRangee = this;
}

CTextesRangee::~CTextesRangee() { t_pclRangee = m_pclAvant; }

stTEXTESTYLE CTextesRangee::stGetTexte(HDC hdc, const RECT& rc, const CXYString& sTexte, stTEXTESTYLE st)
{
    if (!t_pclRangee || clGetFondPeint(hdc, rcMots(rc, sTexte, st)) != t_pclRangee->m_clFond) return st;
    const stTEXTESTYLE& stChoisi = t_pclRangee->m_stTexte;
    st.clTexte = stChoisi.clTexte <= 0xFFFFFF ? stChoisi.clTexte : clLisibleSur(st, t_pclRangee->m_clFond);
    if (!t_pclRangee->m_bChoisie) return st;
    const auto bTient = [&] { return TailleTexte(st.stPolice, sTexte).cx <= rc.nLargeur(); };
    const bool bTenait = bTient();
    const LONG nGraisse =
        std::exchange(st.stPolice.lfWeight, std::max(st.stPolice.lfWeight, stChoisi.stPolice.lfWeight));
    if (bTenait && !bTient()) st.stPolice.lfWeight = nGraisse; // a caption that just fits stays whole
    st.stPolice.lfItalic |= stChoisi.stPolice.lfItalic;
    st.stPolice.lfUnderline |= stChoisi.stPolice.lfUnderline;
    st.stPolice.lfStrikeOut |= stChoisi.stPolice.lfStrikeOut;
    return st;
}

bool CTextesRangee::bCache(COLORREF cl)
{
    constexpr int PROCHE = 40;
    if (!t_pclRangee || !t_pclRangee->m_bChoisie || cl > 0xFFFFFF) return false;
    const COLORREF clBande = t_pclRangee->m_clFond;
    const auto bProche = [](int a, int b) { return std::abs(a - b) < PROCHE; };
    return bProche(GetRValue(cl), GetRValue(clBande)) && bProche(GetGValue(cl), GetGValue(clBande)) &&
           bProche(GetBValue(cl), GetBValue(clBande));
}

stCADRESTYLE CTextesRangee::stGetCadre(stCADRESTYLE st)
{
    if (st.stDegrade || st.stPerso || !st.sImage.bEstVide() || !bCache(st.clFond)) return st;
    if (nGetEpaisseurCadre(st) && st.cl1 <= 0xFFFFFF && !bCache(st.cl1)) return st;
    if (st.nType == TYPECADRE_AUCUN) st.nType = TYPECADRE_SIMPLE;
    st.nEpaisseur = std::max(st.nEpaisseur, 1);
    st.cl1 = st.cl2 = nTexteSur(t_pclRangee->m_clFond);
    return st;
}

void CTextesRangee::AccordeBarre(stCADRESTYLE& stPleine, stCADRESTYLE& stVide)
{
    if (!bCache(stPleine.clFond)) return;
    // Any lighter, a full one would look like the empty ones in other rows.
    stPleine.clFond = clVers(stPleine.clFond, RGB(255, 255, 255), 50);
    stVide.clFond = clAuTravers(CL_JAUGEGRISE, t_pclRangee->m_clFond);
    stPleine.stDegrade = stVide.stDegrade = {};
}
