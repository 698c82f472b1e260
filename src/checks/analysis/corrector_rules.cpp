/*
 * Checks groups of controls for uneven sizes, alignment, spacing and margins, and corrects them.
 * For a rule, bRespecte comes first and returns true both when nothing is wrong and when the rule
 * does not concern the current element; size rules also keep the measures that Decrit and Applique
 * use. Decrit fills the suggestion for the dialog, LitChoix takes the chosen option from it, and
 * Applique changes the controls through the document. Several rules take a direction, so that one
 * class serves both axes; the corrector supplies the current element, the pass and the standard
 * gaps.
 */
#include "checks/analysis/corrector_rules.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "elements/window/window_element.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/geometry/window_resize.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
// A direction across the window: the same rules hold for widths and heights, rows and columns.
struct stSENS
{
    bool bHorizontal;
    int nDebut(const RECT& rc) const { return bHorizontal ? rc.left : rc.top; }
    int nFin(const RECT& rc) const { return bHorizontal ? rc.right : rc.bottom; }
    int nTaille(const RECT& rc) const { return nFin(rc) - nDebut(rc); }
    int nCentre(const CHarmoElement& cl) const { return bHorizontal ? cl.GetCentre().x : cl.GetCentre().y; }
    void Deplace(CHarmoElement& cl, CDocFenetre& clDoc, int n) const
    {
        cl.Deplace(clDoc, bHorizontal ? n : 0, bHorizontal ? 0 : n);
    }
    bool bTailleEgale(const CHarmoElement& cl, int n) const
    {
        return bHorizontal ? cl.bLargeurEgale(n) : cl.bHauteurEgale(n);
    }
    const stMESURE& stGetTailles(const CHarmoElement& cl) const
    {
        return bHorizontal ? cl.stGetLargeur() : cl.stGetHauteur();
    }
    void FixeTaille(CHarmoElement& cl, CDocFenetre& clDoc, int n) const
    {
        bHorizontal ? cl.FixeLargeur(clDoc, n) : cl.FixeHauteur(clDoc, n);
    }
};
constexpr stSENS LARGEUR{true}, HAUTEUR{false};

// Of a new control like those of the group.
SIZE GetTailleStandard(const CHarmoElement& clGroupe)
{
    // The first control stands for the whole group, so this suits groups of one type, which
    // CRglTailleStd checks before it calls.
    const CEBase& clChamp = clGroupe.clGetPremierChamp();
    SIZE taille = clChamp.GetTailleDefaut();
    AppliqueEchellePlateformeTaille(clChamp.pGetPlateformeElement(), taille);
    // Comes after the scaling because it takes the scaled height.
    taille.cy = nGetHauteurCreation(clChamp, taille.cy);
    return taille;
}

// ---- Sizes, while the groups are small ------------------------------------------------------------------------------

class CRegleTaille : public CRegleIHM
{
public:
    CRegleTaille(const CCorrecteurIHM& cl, stSENS stSens) : CRegleIHM(cl), m_stSens(stSens) {}

protected:
    bool bPremieresPasses() const { return m_clCorrecteur.nGetPasse() <= 2 && !m_clCorrecteur.bNiveauFinal(); }
    // In the second pass only elements that stood alone until then: the others are even already, or were left uneven.
    bool bPlusieurs() const
    {
        // With fewer than two children there is nothing to compare. In pass 2 a group whose
        // children hold 1 element each is looked at, but one whose children hold 1 and 3 is left
        // out.
        return clElement().nGetNbEnfants() >= 2 &&
               (m_clCorrecteur.nGetPasse() != 2 || clElement().nGetMaxEnfantsDesEnfants() == 1);
    }

    const stSENS m_stSens;
};

// Buttons, and the height of edit controls: CRglLStd and CRglHStd.
class CRglTailleStd final : public CRegleTaille
{
public:
    using CRegleTaille::CRegleTaille;
    bool bRespecte() override
    {
        const int nType = clElement().nGetType();
        // True here means no suggestion. Buttons are checked in both directions, edit controls in
        // height alone.
        if (!bPremieresPasses() || (nType != TYPE_BOUTON && (m_stSens.bHorizontal || nType != TYPE_SAISIE)))
            return true;
        // A button alone in its column may have neighbours in its row.
        if (m_stSens.bHorizontal && m_clCorrecteur.nGetPasse() == 1 && clElement().nGetNbEnfants() == 1) return true;
        const SIZE taille = GetTailleStandard(clElement());
        // Kept for Decrit and Applique, which rely on bRespecte having got this far.
        m_nStandard = m_stSens.bHorizontal ? taille.cx : taille.cy;
        return m_stSens.bTailleEgale(clElement(), m_nStandard);
    }
    void Decrit(stSUGGESTION& st) const override
    {
        constexpr UINT NORMALISE_LARGEUR = 4126, NORMALISE_HAUTEUR = 4127;
        st.nPlan = SUGGESTION_TEXTE;
        bFormateRessourceXY(m_stSens.bHorizontal ? NORMALISE_LARGEUR : NORMALISE_HAUTEUR, st.sTexte, m_nStandard);
    }
    void Applique(CDocFenetre& clDoc) override { m_stSens.FixeTaille(clElement(), clDoc, m_nStandard); }

private:
    int m_nStandard = 0;
};

// Gives all elements one of the sizes that they have, or another.
class CRegleUniforme : public CRegleTaille
{
public:
    CRegleUniforme(const CCorrecteurIHM& cl, stSENS stSens, UINT nTexte) : CRegleTaille(cl, stSens), m_nTexte(nTexte) {}
    void LitChoix(const stSUGGESTION& st) override
    {
        // In the order of the radio buttons. With sizes from 80 to 120 and a mean of 96, option 2
        // gives 80; option 4 gives the value from the field. An option outside 1 to 4 gives 0, and
        // Applique then changes nothing.
        const int tabTailles[] = {m_stMesure.nMax, m_stMesure.nMin, m_stMesure.nMoyenne, st.nValeur};
        m_nTaille = st.nOption >= 1 && st.nOption <= 4 ? tabTailles[st.nOption - 1] : 0;
    }

protected:
    void DecritTailles(stSUGGESTION& st, int nPlus) const
    {
        // Option 1, the largest size, is selected at first. nPlus enters the displayed sizes
        // alone: options 1 to 3 are applied from m_stMesure without it.
        st = {{}, SUGGESTION_TAILLE, 1, m_stMesure.nMax + nPlus, m_stMesure.nMin + nPlus, m_stMesure.nMoyenne + nPlus};
        ChargeChaineDansXYString(m_nTexte, st.sTexte);
    }

    const UINT m_nTexte;
    stMESURE m_stMesure;
    int m_nTaille = 0; // 0: none was chosen
};

// CRglLUnif and CRglHUnif.
class CRglTailleUnif final : public CRegleUniforme
{
public:
    using CRegleUniforme::CRegleUniforme;
    bool bRespecte() override
    {
        const int nType = clElement().nGetType();
        // Widths of edit controls count without their captions.
        if (!bPremieresPasses() || nType == TYPE_MELANGE || (m_stSens.bHorizontal && nType == TYPE_SAISIE) ||
            !bPlusieurs())
            return true;
        m_stMesure = m_stSens.stGetTailles(clElement());
        return m_stMesure.nMax == m_stMesure.nMin;
    }
    void Decrit(stSUGGESTION& st) const override { DecritTailles(st, 0); }
    void Applique(CDocFenetre& clDoc) override
    {
        if (m_nTaille > 0) m_stSens.FixeTaille(clElement(), clDoc, m_nTaille);
    }
};

// Takes over the edit controls that CRglTailleUnif skips for widths. It compares the input parts
// without their captions, shows sizes with the caption width added, and sets caption and input
// widths together. Inputs of 100 and 120 beside captions of 60 are offered as 160 and 180.
class CRglLIntUnif final : public CRegleUniforme
{
public:
    using CRegleUniforme::CRegleUniforme;
    bool bRespecte() override
    {
        if (!bPremieresPasses() || clElement().nGetType() != TYPE_SAISIE || !bPlusieurs()) return true;
        m_stMesure = clElement().stGetSaisie();
        return m_stMesure.nMax == m_stMesure.nMin;
    }
    void Decrit(stSUGGESTION& st) const override { DecritTailles(st, clElement().nGetLargeurLibelle()); }
    void Applique(CDocFenetre& clDoc) override
    {
        if (m_nTaille > 0) clElement().FixeLargeursLibelleEtSaisie(clDoc, clElement().nGetLargeurLibelle(), m_nTaille);
    }
};

// ---- Alignment ------------------------------------------------------------------------------------------------------

class CRegleChoix : public CRegleIHM
{
public:
    using CRegleIHM::CRegleIHM;
    // Options count from 1 and choices from 0. An option of 0 becomes -1, for which the Applique
    // methods change nothing.
    void LitChoix(const stSUGGESTION& st) override { m_nChoix = st.nOption - 1; }

protected:
    static constexpr int DEBUT = 0, CENTRE = 1, FIN = 2;
    static void Remplit(stSUGGESTION& st, int nPlan, int nOption, UINT nTexte)
    {
        // Replaces the whole structure, so values of the suggestion shown before don't stay; a
        // rule that has a value of its own must set it after this call.
        st = {{}, nPlan, nOption};
        ChargeChaineDansXYString(nTexte, st.sTexte);
    }
    bool bGroupe() const { return !m_clCorrecteur.bNiveauFinal() && clElement().nGetNbEnfants() >= 2; }

    int m_nChoix = 0;
};

class CRglCadre final : public CRegleChoix
{
public:
    using CRegleChoix::CRegleChoix;
    bool bRespecte() override
    {
        if (!bGroupe()) return true;
        // One common edge or centre is enough: children with equal left edges and different widths
        // pass.
        return std::ranges::any_of(std::initializer_list<int>{DEBUT, CENTRE, FIN}, [this](int nBord) {
            return std::ranges::all_of(clElement().tabGetEnfants(),
                                       [=, this](const auto& pcl) { return nGetEcart(*pcl, nBord) == 0; });
        });
    }
    void Decrit(stSUGGESTION& st) const override
    {
        constexpr UINT CADRE_H = 4131, CADRE_V = 4132;
        // Columns start with the centre selected, option 2, and rows with the top edge, option 1.
        m_clCorrecteur.bColonnes() ? Remplit(st, SUGGESTION_CADRAGEH, 2, CADRE_H)
                                   : Remplit(st, SUGGESTION_CADRAGEV, 1, CADRE_V);
    }
    void Applique(CDocFenetre& clDoc) override
    {
        if (m_nChoix < DEBUT || m_nChoix > FIN) return;
        // The group's rectangle is the reference for the gaps, so it is recalculated after the
        // last move and not between moves.
        for (const auto& pcl : clElement().tabGetEnfants()) stGetSens().Deplace(*pcl, clDoc, nGetEcart(*pcl, m_nChoix));
        clElement().RecalculeRect();
    }

private:
    stSENS stGetSens() const { return {m_clCorrecteur.bColonnes()}; }
    // From the element's place to the one where it would be aligned.
    int nGetEcart(const CHarmoElement& cl, int nBord) const
    {
        const stSENS stSens = stGetSens();
        const RECT &rc = clElement().GetRect(), &rcEnfant = cl.GetRectExterieur();
        if (nBord == DEBUT) return stSens.nDebut(rc) - stSens.nDebut(rcEnfant);
        if (nBord == FIN) return stSens.nFin(rc) - stSens.nFin(rcEnfant);
        // The two halves are rounded separately, in the test and in the move alike. For a group at
        // 10, 101 wide, and a child at 20, 41 wide, the gap is 10 + 50 - 20 - 20 = 20.
        return stSens.nDebut(rc) + stSens.nTaille(rc) / 2 - stSens.nDebut(rcEnfant) - stSens.nTaille(rcEnfant) / 2;
    }
};

class CRglCadreLib final : public CRegleChoix
{
public:
    using CRegleChoix::CRegleChoix;
    bool bRespecte() override
    {
        stCADRAGELIBELLE st;
        // Concerns columns of captions. bLitAttributsLibelle returns false when the captions
        // differ, and that alone makes the rule fail.
        return !m_clCorrecteur.bColonnes() || !bGroupe() || !clElement().bEstLibelle() ||
               clElement().bLitAttributsLibelle(st);
    }
    void Decrit(stSUGGESTION& st) const override
    {
        constexpr UINT CADRAGE_LIBELLES = 4138;
        Remplit(st, SUGGESTION_CADRAGEH, 1, CADRAGE_LIBELLES);
    }
    void Applique(CDocFenetre& clDoc) override
    {
        if (m_nChoix < DEBUT || m_nChoix > FIN) return;
        stCADRAGELIBELLE st;
        clElement().bLitAttributsLibelle(st); // the first one's, as they differ
        // Replaces one attribute and leaves the others as read from the first caption, so those
        // are written to the group too. The choices 0, 1 and 2 are used directly as its values.
        st.nHorizontal = m_nChoix;
        clElement().EcritAttributsLibelle(clDoc, st);
    }
};

// ---- Spacing: CRglEspUnifH and CRglEspUnifV -------------------------------------------------------------------------

class CRglEspUnif final : public CRegleChoix
{
public:
    CRglEspUnif(const CCorrecteurIHM& cl, stSENS stSens) : CRegleChoix(cl), m_stSens(stSens) {}
    bool bRespecte() override
    {
        // Elements of a column follow one another downwards, so a column is checked for vertical
        // gaps and a row for horizontal ones.
        if (m_clCorrecteur.bColonnes() == m_stSens.bHorizontal || !bGroupe()) return true;
        const auto tab = clElement().tabGetEnfantsOrdonnes(m_stSens.bHorizontal);
        return std::ranges::adjacent_find(tab, [this](const CHarmoElement* pcl, const CHarmoElement* pclSuivant) {
                   return m_stSens.nDebut(pclSuivant->GetRectExterieur()) - m_stSens.nFin(pcl->GetRectExterieur()) !=
                          nGetStandard();
               }) == tab.end();
    }
    void Decrit(stSUGGESTION& st) const override
    {
        constexpr UINT ESPACE_H = 4133, ESPACE_V = 4134;
        Remplit(st, SUGGESTION_ESPACE, 1, m_stSens.bHorizontal ? ESPACE_H : ESPACE_V);
        st.nValeur = nGetStandard();
    }
    void LitChoix(const stSUGGESTION& st) override
    {
        CRegleChoix::LitChoix(st);
        m_nPerso = st.nValeur;
    }
    void Applique(CDocFenetre& clDoc) override
    {
        const int tabEspaces[] = {nGetStandard(), 0, m_nPerso};
        if (m_nChoix < 0 || m_nChoix >= std::ssize(tabEspaces)) return;
        const auto tab = clElement().tabGetEnfantsOrdonnes(m_stSens.bHorizontal);
        // The first element stays in place, and the order matters: a gap is measured from a
        // neighbour that already has its final place. If one ends at 50, the space is 8 and the
        // next begins at 70, that one moves by 50 + 8 - 70 = -12.
        for (std::size_t i = 1; i < tab.size(); ++i)
            m_stSens.Deplace(*tab[i], clDoc,
                             m_stSens.nFin(tab[i - 1]->GetRectExterieur()) + tabEspaces[m_nChoix] -
                                 m_stSens.nDebut(tab[i]->GetRectExterieur()));
        clElement().RecalculeRect();
    }

private:
    int nGetStandard() const
    {
        return m_stSens.bHorizontal ? m_clCorrecteur.stGetEcarts().nHorizontal : m_clCorrecteur.stGetEcarts().nVertical;
    }

    const stSENS m_stSens;
    int m_nPerso = 0;
};

// ---- The label around a group ---------------------------------------------------------------------------------------

class CRglEncadre final : public CRegleIHM
{
public:
    using CRegleIHM::CRegleIHM;
    bool bRespecte() override
    {
        const CHarmoFeuille* pclCadre = clElement().pGetCadre();
        return m_clCorrecteur.bNiveauFinal() || !pclCadre || pclCadre->GetRectExterieur() == GetRectVoulu();
    }
    void Decrit(stSUGGESTION& st) const override
    {
        constexpr UINT AJUSTE_ENCADREMENT = 4137;
        st.nPlan = SUGGESTION_TEXTE;
        ChargeChaineDansXYString(AJUSTE_ENCADREMENT, st.sTexte);
    }
    void Applique(CDocFenetre& clDoc) override
    {
        // A frame exists here because bRespecte returns true without one.
        CHarmoFeuille& clCadre = *clElement().pGetCadre();
        const RECT rc = GetRectVoulu(), rcAvant = clCadre.GetRectExterieur();
        clCadre.Deplace(clDoc, rc.left - rcAvant.left, rc.top - rcAvant.top);
        clCadre.FixeLargeur(clDoc, rc.nLargeur());
        clCadre.FixeHauteur(clDoc, rc.nHauteur());
    }

private:
    RECT GetRectVoulu() const
    {
        constexpr int ECART = 6;
        RECT rc = clElement().GetRect();
        // Adds the gap on all four sides: 100,50 to 200,90 becomes 94,44 to 206,96.
        InflateRect(&rc, ECART, ECART);
        return rc;
    }
};

// ---- Everything in its window: CRglCadrGenH and CRglCadrGenV --------------------------------------------------------

class CRglCadrGen final : public CRegleChoix
{
public:
    CRglCadrGen(const CCorrecteurIHM& cl, stSENS stSens) : CRegleChoix(cl), m_stSens(stSens) {}
    bool bRespecte() override
    {
        // Concerns the content of the window as a whole, so a run on a selection skips it.
        if (!m_clCorrecteur.bNiveauFinal() || m_clCorrecteur.bSelection()) return true;
        const RECT& rc = clElement().GetRectExterieur();
        // The left or top margin is wanted on the opposite side too: with a margin of 10 and a
        // client width of 400, the content must reach from 10 to 390.
        return m_stSens.nDebut(rc) == nGetMarge() && m_stSens.nFin(rc) == nGetTailleClient() - nGetMarge();
    }
    void Decrit(stSUGGESTION& st) const override
    {
        constexpr UINT PLACE_H = 4135, PLACE_V = 4136;
        Remplit(st, SUGGESTION_PLACE, 1, m_stSens.bHorizontal ? PLACE_H : PLACE_V);
    }
    void Applique(CDocFenetre& clDoc) override
    {
        // Choices 0 and 1, thus options 1 and 2; other choices change nothing.
        constexpr int AJUSTEFENETRE = 0, CENTRECONTENU = 1;
        CHarmoNoeud& cl = clElement();
        if (m_nChoix == CENTRECONTENU) m_stSens.Deplace(cl, clDoc, nGetTailleClient() / 2 - m_stSens.nCentre(cl));
        if (m_nChoix != AJUSTEFENETRE) return;
        m_stSens.Deplace(cl, clDoc, nGetMarge() - m_stSens.nDebut(cl.GetRectExterieur()));
        SIZE taille = m_clCorrecteur.clGetFenetre().GetTailleFenetre();
        // What the client area lacks to hold the content and both margins. With a margin of 10, a
        // client width of 400 and content of 300, it is 20 - 400 + 300 = -80, so the window
        // shrinks. The difference is added to the outer size, which keeps the borders out of the
        // sum.
        const int nPlus = 2 * nGetMarge() - nGetTailleClient() + m_stSens.nTaille(cl.GetRectExterieur());
        // The size is right already, so no resize command goes to the document.
        if (!nPlus) return;
        (m_stSens.bHorizontal ? taille.cx : taille.cy) += nPlus;
        clDoc.bExecuteFoncUtil(std::make_unique<CChangeTailleFenetre>(taille, 0), nullptr);
    }

private:
    int nGetMarge() const
    {
        return m_stSens.bHorizontal ? m_clCorrecteur.stGetEcarts().nMargeGauche
                                    : m_clCorrecteur.stGetEcarts().nMargeHaut;
    }
    int nGetTailleClient() const
    {
        RECT rc{};
        m_clCorrecteur.clGetFenetre().bGetRectClient(rc);
        return m_stSens.nTaille(rc);
    }

    const stSENS m_stSens;
};
} // namespace

std::vector<std::unique_ptr<CRegleIHM>> tabCreeReglesIHM(const CCorrecteurIHM& cl)
{
    constexpr UINT UNIFORMISE_SAISIE = 4128, UNIFORMISE_LARGEUR = 4129, UNIFORMISE_HAUTEUR = 4130;
    std::vector<std::unique_ptr<CRegleIHM>> tab;
    // Sizes come before alignment and spacing, since they change the rectangles that those
    // measure. The rules go on using the corrector that they are built with and must not outlive
    // it.
    tab.push_back(std::make_unique<CRglTailleStd>(cl, LARGEUR));
    tab.push_back(std::make_unique<CRglTailleStd>(cl, HAUTEUR));
    tab.push_back(std::make_unique<CRglLIntUnif>(cl, LARGEUR, UNIFORMISE_SAISIE));
    tab.push_back(std::make_unique<CRglTailleUnif>(cl, LARGEUR, UNIFORMISE_LARGEUR));
    tab.push_back(std::make_unique<CRglTailleUnif>(cl, HAUTEUR, UNIFORMISE_HAUTEUR));
    tab.push_back(std::make_unique<CRglCadre>(cl));
    tab.push_back(std::make_unique<CRglCadreLib>(cl));
    tab.push_back(std::make_unique<CRglEspUnif>(cl, LARGEUR));
    tab.push_back(std::make_unique<CRglEspUnif>(cl, HAUTEUR));
    tab.push_back(std::make_unique<CRglEncadre>(cl));
    tab.push_back(std::make_unique<CRglCadrGen>(cl, LARGEUR));
    tab.push_back(std::make_unique<CRglCadrGen>(cl, HAUTEUR));
    return tab;
}
