/*
 * Measures the controls of a window as a tree of rows and columns, and changes their places, sizes
 * and caption alignment through that tree. A leaf wraps one control and copies its type and
 * rectangles; a node shares ownership of its children and derives its own figures from theirs, so
 * a call on a node runs down to the leaves. Leaves pass changes to the document and update their
 * copies of place and size only once it reports them done, after which nodes rebuild their
 * rectangles. Since the tree holds copies, Rafraichit has to run when the controls have changed by
 * another route.
 */
#include "checks/analysis/harmonisation_tree.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/buffers/buffer_variants.h"
#include "base/drawing/rectangles.h"
#include "base/drawing/saved_dc.h"
#include "elements/base/element.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/properties/control_style_change.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
bool bFait(CDocFenetre& clDoc, std::unique_ptr<CFoncUtil> pclFonc)
{
    // A null change counts as not done, so callers can pass on what a control created without
    // testing it, and touch their copies only on true.
    return pclFonc && clDoc.bExecuteFoncUtil(std::move(pclFonc), nullptr) == eEXECUTION::FAIT;
}

CTReference<ITexteStyle> clGetTexteLibelle(const CEBase& clChamp)
{
    // The reference is empty when the control has no appearance or no caption part, so it has to
    // be tested before use.
    IApparence* pclApparence = clChamp.pGetObjetChamp();
    return CTReference<ITexteStyle>::Adopte(pclApparence ? pclApparence->pGetTexte(PARTIE_LIBELLE) : nullptr);
}
} // namespace

int nRecouvrement(int nDebut, int nFin, int nAutreDebut, int nAutreFin)
{
    // The result is relative to the first stretch, so swapping the two can change it. For 0 to 100
    // against 60 to 200, the common part is 40 long and the result is 41. Stretches that only
    // touch give 1, full cover gives 101, and 0 is left for stretches that are apart or a first
    // one without length.
    const int nPremier = std::max(nDebut, nAutreDebut), nDernier = std::min(nFin, nAutreFin);
    if (nPremier > nDernier || nFin == nDebut) return 0;
    return static_cast<int>(100LL * (nDernier - nPremier) / (nFin - nDebut)) + 1;
}

void DessineCadreSuggestion(CDC& clDC, RECT rc)
{
    constexpr int ECART = 2;
    constexpr COLORREF BLEU = RGB(0, 0, 255);
    CPen clTrait(PS_SOLID, 2, BLEU);
    // Declared after the pen so that it is destroyed before it: the drawing context lets go of the
    // pen before the pen is deleted.
    const CEtatDC clEtat(&clDC);
    clDC.SelectObject(&clTrait);
    clDC.SelectStockObject(NULL_BRUSH);
    InflateRect(&rc, ECART, ECART);
    DessineRectangle(&clDC, rc);
}

void stMESURE::Ajoute(int nValeur, int nNb)
{
    // The first value replaces whatever was there, which lets a refresh reuse the measure without
    // clearing it.
    if (nNb == 1) return Fixe(nValeur);
    nMax = std::max(nMax, nValeur);
    nMin = std::min(nMin, nValeur);
    // The former average is weighted by the nNb - 1 values behind it, in 64 bits so that the
    // product can't overflow. Each step drops the fraction: 10, 11, 12 gives 10, then 10, then 10,
    // though the true average is 11.
    nMoyenne = static_cast<int>((static_cast<long long>(nMoyenne) * (nNb - 1) + nValeur) / nNb);
}

// ---- Any element ----------------------------------------------------------------------------------------------------

const RECT& CHarmoElement::GetRectExterieur() const { return m_pclCadre ? m_pclCadre->GetRectExterieur() : m_rc; }

bool CHarmoElement::bEstLibelle() const { return m_nType == TYPE_LIBELLE; }
bool CHarmoElement::bLargeurEgale(int nLargeur) const { return m_rc.nLargeur() == nLargeur; }
bool CHarmoElement::bHauteurEgale(int nHauteur) const { return m_rc.nHauteur() == nHauteur; }

bool CHarmoElement::bContientRect(const CHarmoElement& clAutre) const
{
    // Compares this element's own rectangle, without its frame, with the other's outer one. Shared
    // edges count as contained.
    const RECT& rc = clAutre.GetRectExterieur();
    return m_rc.left <= rc.left && m_rc.top <= rc.top && m_rc.right >= rc.right && m_rc.bottom >= rc.bottom;
}

void CHarmoElement::FixeRect(const RECT& rc)
{
    // The centre is derived here, so the rectangle must not be changed by any other way.
    m_rc = rc;
    m_ptCentre = {rc.left + rc.nLargeur() / 2, rc.top + rc.nHauteur() / 2};
}

void CHarmoElement::Deplace(CDocFenetre& clDoc, int dx, int dy)
{
    // Moves only the copy of the rectangle; the frame, being a control itself, makes its own
    // change in the document.
    RECT rc = m_rc;
    OffsetRect(&rc, dx, dy);
    FixeRect(rc);
    if (m_pclCadre) m_pclCadre->Deplace(clDoc, dx, dy);
}

// The frame may have moved with what it frames.
void CHarmoElement::Rafraichit()
{
    if (m_pclCadre) m_pclCadre->Rafraichit();
}

void CHarmoElement::Dessine(CDC& clDC) const { DessineCadreSuggestion(clDC, GetRectExterieur()); }

void CHarmoElement::AjouteEncadrement(CHarmoFeuille& clLibelle)
{
    // Keeping duplicates out matters to bMemesEncadrements, which compares sizes before looking up
    // members.
    if (!std::ranges::count(m_tabEncadrements, &clLibelle)) m_tabEncadrements.push_back(&clLibelle);
}

bool CHarmoElement::bMemesEncadrements(const CHarmoElement& clAutre) const
{
    // Order doesn't matter: with no duplicates, equal sizes and every label found in the other
    // list mean the same set.
    return m_tabEncadrements.size() == clAutre.m_tabEncadrements.size() &&
           std::ranges::all_of(m_tabEncadrements, [&](const auto* pcl) {
               return std::ranges::count(clAutre.m_tabEncadrements, pcl) != 0;
           });
}

// ---- One control ----------------------------------------------------------------------------------------------------

CHarmoFeuille::CHarmoFeuille(CEBase& clChamp) : m_clChamp(clChamp) { Rafraichit(); }

CXYString CHarmoFeuille::sGetNom() const { return m_clChamp.sGetNom(); }

void CHarmoFeuille::Rafraichit()
{
    CHarmoElement::Rafraichit();
    m_nType = m_clChamp.nGetTypeElement();
    FixeRect(m_clChamp.GetRect());
    m_stLargeur.Fixe(GetRect().nLargeur());
    m_stHauteur.Fixe(GetRect().nHauteur());
    const RECT rcSaisie = m_clChamp.GetRectInterne();
    // The caption's width is the distance from the control's left edge to its input part, so a
    // caption placed above doesn't count.
    m_nLargeurLibelle = rcSaisie.left - GetRect().left;
    m_stSaisie.Fixe(rcSaisie.nLargeur());
}

void CHarmoFeuille::Deplace(CDocFenetre& clDoc, int dx, int dy)
{
    if (!dx && !dy) return;
    RECT rc = m_clChamp.GetRect();
    OffsetRect(&rc, dx, dy);
    // The copy and the frame follow only when the document has moved the control; a refusal leaves
    // them where they were.
    if (bFait(clDoc, m_clChamp.pCreeModifPosTaille(rc, true))) CHarmoElement::Deplace(clDoc, dx, dy);
}

// The control has the last word on its size.
void CHarmoFeuille::FixeTaille(CDocFenetre& clDoc, const RECT& rc)
{
    RECT rcCorrige = rc;
    m_clChamp.CorrigeRect(rcCorrige);
    // Compared after the correction, so a size that the control brings back to its present one
    // creates no change.
    if (rcCorrige == m_clChamp.GetRect()) return;
    if (bFait(clDoc, m_clChamp.pCreeModifPosTaille(rcCorrige, true))) Rafraichit();
}

void CHarmoFeuille::FixeLargeur(CDocFenetre& clDoc, int nLargeur)
{
    RECT rc = m_clChamp.GetRect();
    rc.right = rc.left + nLargeur;
    FixeTaille(clDoc, rc);
}

void CHarmoFeuille::FixeHauteur(CDocFenetre& clDoc, int nHauteur)
{
    RECT rc = m_clChamp.GetRect();
    rc.bottom = rc.top + nHauteur;
    FixeTaille(clDoc, rc);
}

void CHarmoFeuille::FixeLargeursLibelleEtSaisie(CDocFenetre& clDoc, int nLibelle, int nSaisie)
{
    RECT rc = m_clChamp.GetRect(), rcSaisie = m_clChamp.GetRectInterne();
    // Both parts are laid out from the control's left edge, and the input part ends at its right
    // edge. With left at 10, a caption of 80 and an input of 120, the input runs from 90 to 210
    // and the control becomes 200 wide.
    rcSaisie.left = rc.left + nLibelle;
    rcSaisie.right = rc.right = rcSaisie.left + nSaisie;
    m_clChamp.CorrigeRect(rc);
    if (rc == m_clChamp.GetRect() && rcSaisie == m_clChamp.GetRectInterne()) return;
    if (bFait(clDoc, pCreeChangePosTailleChamp(m_clChamp, rc, &rcSaisie, CHANGETAILLE_AGENCEMENTS))) Rafraichit();
}

bool CHarmoFeuille::bLitAttributsLibelle(stCADRAGELIBELLE& st) const
{
    if (!bEstLibelle()) return false;
    const auto clTexte = clGetTexteLibelle(m_clChamp);
    if (!clTexte) return false;
    st = {clTexte->nGetAlignementV(), clTexte->nGetAlignementH()};
    return true;
}

// The new looks are made on the control, which gives them back to the change that can be undone.
void CHarmoFeuille::EcritAttributsLibelle(CDocFenetre& clDoc, const stCADRAGELIBELLE& st)
{
    stCADRAGELIBELLE stAvant;
    CSimpleBuffer clAvant, clApres;
    // Reading first also proves that the control is a label with a caption text, which the direct
    // use of that text below relies on.
    if (!bLitAttributsLibelle(stAvant) || stAvant == st) return;
    if (!m_clChamp.bAppliqueDonneesChamp(nullptr, false, &clAvant)) return;
    clGetTexteLibelle(m_clChamp)->FixeAlignement(st.nVertical, st.nHorizontal);
    const bool bLu = m_clChamp.bAppliqueDonneesChamp(nullptr, false, &clApres);
    // The former looks are put back before bLu is examined, so a failed reading of the new ones
    // doesn't leave the control altered.
    if (!m_clChamp.bAppliqueDonneesChamp(&clAvant, false, nullptr) || !bLu) return;
    bFait(clDoc, std::make_unique<CModifStyleChamp>(m_clChamp, clApres, true));
}

// ---- A row or a column ----------------------------------------------------------------------------------------------

void CHarmoNoeud::PrendType(const CHarmoElement& clEnfant, bool bPremier)
{
    // Once mixed, the type stays mixed until the first child is taken again, as a later type
    // either differs from TYPE_MELANGE or is equal to it.
    if (bPremier)
        m_nType = clEnfant.nGetType();
    else if (clEnfant.nGetType() != m_nType)
        m_nType = TYPE_MELANGE;
}

void CHarmoNoeud::Ajoute(std::shared_ptr<CHarmoElement> pclEnfant)
{
    // These references are taken before the pointer is moved from; they stay good because the
    // object itself doesn't move.
    const CHarmoElement& cl = *pclEnfant;
    const RECT &rcAvant = GetRect(), &rcEnfant = cl.GetRectExterieur();
    m_tabEnfants.push_back(std::move(pclEnfant));
    const int nNb = nGetNbEnfants();
    RECT rc;
    // UnionRect ignores an empty rectangle, so the zero one of a new node doesn't stretch the
    // result to the window's corner.
    UnionRect(&rc, &rcAvant, &rcEnfant);
    FixeRect(rc);
    PrendType(cl, nNb == 1);
    m_stLargeur.Ajoute(rcEnfant.nLargeur(), nNb);
    m_stHauteur.Ajoute(rcEnfant.nHauteur(), nNb);
    m_nLargeurLibelle = nNb == 1 ? cl.nGetLargeurLibelle() : std::max(m_nLargeurLibelle, cl.nGetLargeurLibelle());
    m_stSaisie.Ajoute(cl.stGetSaisie().nMax, nNb);
}

void CHarmoNoeud::RecalculeRect()
{
    RECT rc{};
    for (const auto& pcl : m_tabEnfants) UnionRect(&rc, &rc, &pcl->GetRectExterieur());
    FixeRect(rc);
}

void CHarmoNoeud::Rafraichit()
{
    CHarmoElement::Rafraichit();
    // Without children there is nothing to measure, and the averages below would divide by zero.
    if (m_tabEnfants.empty()) return;
    const int nNb = nGetNbEnfants();
    long long nLargeurs = 0, nHauteurs = 0, nSaisies = 0;
    m_nLargeurLibelle = 0;
    for (int i = 0; i < nNb; ++i) {
        CHarmoElement& cl = *m_tabEnfants[i];
        cl.Rafraichit();
        const RECT& rc = cl.GetRectExterieur();
        PrendType(cl, i == 0);
        m_stLargeur.Ajoute(rc.nLargeur(), i + 1);
        m_stHauteur.Ajoute(rc.nHauteur(), i + 1);
        // A nested row or column counts as one value here, that of its widest input part.
        m_stSaisie.Ajoute(cl.stGetSaisie().nMax, i + 1);
        m_nLargeurLibelle = i ? std::max(m_nLargeurLibelle, cl.nGetLargeurLibelle()) : cl.nGetLargeurLibelle();
        nLargeurs += rc.nLargeur();
        nHauteurs += rc.nHauteur();
        nSaisies += cl.stGetSaisie().nMax;
    }
    // Replaces the running averages, which lose a fraction at each step, with ones rounded down
    // just once from the sums.
    m_stLargeur.nMoyenne = static_cast<int>(nLargeurs / nNb);
    m_stHauteur.nMoyenne = static_cast<int>(nHauteurs / nNb);
    m_stSaisie.nMoyenne = static_cast<int>(nSaisies / nNb);
    RecalculeRect();
}

std::vector<CHarmoElement*> CHarmoNoeud::tabGetEnfantsOrdonnes(bool bHorizontal) const
{
    std::vector<CHarmoElement*> tab;
    for (const auto& pcl : m_tabEnfants) tab.push_back(pcl.get());
    // Sorts plain pointers and leaves the children's own order alone; the node still owns them.
    // Across, elements at (10, 40) and (10, 20) come out with the second first, as their left
    // edges tie and the top decides.
    std::ranges::stable_sort(tab, {}, [=](const CHarmoElement* pcl) {
        const RECT& rc = pcl->GetRectExterieur();
        return bHorizontal ? std::pair(rc.left, rc.top) : std::pair(rc.top, rc.left);
    });
    return tab;
}

int CHarmoNoeud::nGetMaxEnfantsDesEnfants() const
{
    int nMax = 0;
    for (const auto& pcl : m_tabEnfants) nMax = std::max(nMax, pcl->nGetNbEnfants());
    return nMax;
}

bool CHarmoNoeud::bLargeurEgale(int nLargeur) const
{
    // Nested nodes pass the question on, so it is the leaves that are compared, not the total
    // width of a row. A node without children answers true.
    return std::ranges::all_of(m_tabEnfants, [=](const auto& pcl) { return pcl->bLargeurEgale(nLargeur); });
}

bool CHarmoNoeud::bHauteurEgale(int nHauteur) const
{
    return std::ranges::all_of(m_tabEnfants, [=](const auto& pcl) { return pcl->bHauteurEgale(nHauteur); });
}

CXYString CHarmoNoeud::sGetNom() const
{
    CXYString sNoms;
    for (const auto& pcl : m_tabEnfants) {
        if (pcl != m_tabEnfants.front()) sNoms.nAjoute(u",");
        sNoms += pcl->sGetNom();
    }
    return sNoms;
}

bool CHarmoNoeud::bLitAttributsLibelle(stCADRAGELIBELLE& st) const
{
    // The first child fills st, and the others must match it. When one differs, st has already
    // been written, so it means something only on true.
    if (m_tabEnfants.empty() || !m_tabEnfants.front()->bLitAttributsLibelle(st)) return false;
    return std::ranges::all_of(m_tabEnfants, [&](const auto& pcl) {
        stCADRAGELIBELLE stAutre;
        return pcl->bLitAttributsLibelle(stAutre) && stAutre == st;
    });
}

void CHarmoNoeud::EcritAttributsLibelle(CDocFenetre& clDoc, const stCADRAGELIBELLE& st)
{
    for (const auto& pcl : m_tabEnfants) pcl->EcritAttributsLibelle(clDoc, st);
}

void CHarmoNoeud::Deplace(CDocFenetre& clDoc, int dx, int dy)
{
    for (const auto& pcl : m_tabEnfants) pcl->Deplace(clDoc, dx, dy);
    if (CHarmoFeuille* pclCadre = pGetCadre()) pclCadre->Deplace(clDoc, dx, dy);
    // Rebuilt from the children instead of shifted by dx and dy, because some of them may have
    // been refused their move.
    RecalculeRect();
}

void CHarmoNoeud::FixeLargeur(CDocFenetre& clDoc, int nLargeur)
{
    for (const auto& pcl : m_tabEnfants) pcl->FixeLargeur(clDoc, nLargeur);
    RecalculeRect();
    // The measure takes the width asked for, while the rectangle comes from what the controls
    // accepted; Rafraichit reads the real widths back.
    m_stLargeur.Fixe(nLargeur);
}

void CHarmoNoeud::FixeHauteur(CDocFenetre& clDoc, int nHauteur)
{
    for (const auto& pcl : m_tabEnfants) pcl->FixeHauteur(clDoc, nHauteur);
    RecalculeRect();
    m_stHauteur.Fixe(nHauteur);
}

void CHarmoNoeud::FixeLargeursLibelleEtSaisie(CDocFenetre& clDoc, int nLibelle, int nSaisie)
{
    // Giving the children the same caption width lines up their input parts when their left edges
    // are already aligned.
    for (const auto& pcl : m_tabEnfants) pcl->FixeLargeursLibelleEtSaisie(clDoc, nLibelle, nSaisie);
    RecalculeRect();
    m_nLargeurLibelle = nLibelle;
    m_stSaisie.Fixe(nSaisie);
    m_stLargeur.Fixe(nLibelle + nSaisie);
}
