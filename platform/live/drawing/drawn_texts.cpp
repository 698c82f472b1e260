#include "platform/live/drawing/drawn_texts.h"

#include "base/drawing/nested_rectangles.h"
#include "base/values/plane_numbers.h"
#include "platform/live/drawing/canvas.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <array>

namespace {
constexpr COLORREF FOND_INCONNU = RGB(254, 1, 253);          // nobody paints with it
thread_local IVisiteurTexteDessine* t_pclVisiteur = nullptr; // what other threads draw isn't meant

// The grounds that a drawing asked for, in order; a second one gets the same answers.
struct stFONDSVUS
{
    std::vector<COLORREF> tab;
    std::size_t nSuivant = 0;
    bool bConnus = false;
};
thread_local stFONDSVUS* t_pstFonds = nullptr;

// What is seen through an object that has no background.
COLORREF clGetFondDerriere(const CObjetVivant& cl)
{
    for (const CObjetVivant* pcl = cl.pGetParentVivant(); pcl; pcl = pcl->pGetParentVivant()) {
        if (bTexteNonVide(pcl->sProp(PROP_IMAGEFOND))) return FOND_INCONNU;
        if (const auto* pclFenetre = dynamic_cast<const CFenetreVivante*>(pcl);
            pclFenetre && cl.nGetType() == GENREVIVANT_MENU)
            return pclFenetre->clGetFondBarreMenu();
    }
    return nFondAutour(cl);
}

// What lies under a control, such as a coloured band, as far as both are seen together.
void DessineDessous(const CObjetVivant& cl, HDC hdc)
{
    const CObjetVivant* pclParent = cl.pGetParentVivant();
    if (!pclParent) return;
    const auto& tab = pclParent->tabGet(eListeVivante::CHAMPS);
    const auto itFin = std::ranges::find(tab, &cl, [](const auto& clChamp) { return &*clChamp; });
    if (itFin == tab.end()) return;
    IVisiteurTexteDessine* const pclVisiteur = std::exchange(t_pclVisiteur, nullptr);
    const auto tabPlans = [](const CObjetVivant& clDe) {
        CAny clPlans;
        clDe.bLitPropriete(PROP_PLAN, clPlans);
        return tabLitPlans(clPlans);
    };
    const RECT rc = cl.GetRect();
    for (auto it = tab.begin(); it != itFin; ++it)
        if (const RECT rcAutre = (*it)->GetRect();
            bSeCroisent(rc, rcAutre) && bPlansCommuns(tabPlans(cl), tabPlans(**it)))
            DessineVivant(**it, hdc, rcDecale(rcAutre, -rc.left, -rc.top), true);
    t_pclVisiteur = pclVisiteur;
}
} // namespace

void DessineACote(const CObjetVivant& cl, SIZE taille)
{
    const HDC hdcEcran = GetDC(nullptr), hdc = CreateCompatibleDC(hdcEcran);
    const HBITMAP hImage = CreateCompatibleBitmap(hdcEcran, taille.cx, taille.cy);
    const HGDIOBJ hAvant = SelectObject(hdc, hImage);
    const RECT rc{0, 0, taille.cx, taille.cy};
    CToile(hdc).Remplit(rc, clGetFondDerriere(cl));
    if (t_pclVisiteur) DessineDessous(cl, hdc); // else it is searched for items of its own
    DessineVivant(cl, hdc, rc, false);
    SelectObject(hdc, hAvant);
    DeleteObject(hImage);
    DeleteDC(hdc);
    ReleaseDC(nullptr, hdcEcran);
}

void VisiteTextesDessines(CObjetVivant& cl, IVisiteurTexteDessine& clVisiteur)
{
    constexpr int AU_REPOS = 0, CHOISIE = 1;
    SIZE taille = cl.GetTaille();
    if (cl.nGetType() == GENREVIVANT_MENU) cl.bGetTailleContenu(taille);
    if (taille.cx <= 0 || taille.cy <= 0) return;
    IVisiteurTexteDessine* const pclAvant = std::exchange(t_pclVisiteur, &clVisiteur);
    const int nEtat = cl.nGetEtatDessin();
    cl.FixeEtatDessin(AU_REPOS);
    DessineACote(cl, taille);
    if (cl.nGetType() == GENREVIVANT_MENU) {
        cl.FixeEtatDessin(CHOISIE);
        DessineACote(cl, taille);
    }
    cl.FixeEtatDessin(nEtat);
    t_pclVisiteur = pclAvant;
}

bool bTextesVisites() { return t_pclVisiteur; }

void DessineMemesTextes(const std::function<void()>& fPremiere, const std::function<void()>& fSeconde)
{
    stFONDSVUS stFonds, *const pstAvant = std::exchange(t_pstFonds, &stFonds);
    fPremiere();
    stFonds.bConnus = true;
    fSeconde();
    t_pstFonds = pstAvant;
}

constexpr int COLONNES = 7, LIGNES = 3;

// What most of some points show, from the middle on: of the many colours of a gradient, the first counts. Points that
// aren't painted now have none.
static COLORREF clLitFondPeint(HDC hdc, const RECT& rc)
{
    constexpr int POINTS = COLONNES * LIGNES;
    RECT rcVu;
    GetClipBox(hdc, &rcVu);
    rcVu = rcCommun(rc, rcVu);
    std::array<COLORREF, POINTS> tab;
    for (int i = 0, nPremiers = 0; i < POINTS; i++) {
        const int nColonne = (i + COLONNES / 2) % COLONNES, nLigne = (i / COLONNES + LIGNES / 2) % LIGNES;
        tab[i] = GetPixel(hdc, rcVu.left + rcVu.nLargeur() * (nColonne * 2 + 1) / (2 * COLONNES),
                          rcVu.top + rcVu.nHauteur() * (nLigne * 2 + 1) / (2 * LIGNES));
        nPremiers += tab[i] == tab[0];
        if (nPremiers > POINTS / 2 && tab[0] != CLR_INVALID) return tab[0];
    }
    return *std::ranges::max_element(tab, {},
                                     [&](COLORREF cl) { return cl == CLR_INVALID ? 0 : std::ranges::count(tab, cl); });
}

COLORREF clGetFondPeint(HDC hdc, const RECT& rc)
{
    if (!t_pstFonds) return clLitFondPeint(hdc, rc);
    stFONDSVUS& st = *t_pstFonds;
    if (!st.bConnus) st.tab.push_back(clLitFondPeint(hdc, rc));
    return st.nSuivant < st.tab.size() ? st.tab[st.bConnus ? st.nSuivant++ : st.tab.size() - 1]
                                       : clLitFondPeint(hdc, rc);
}

void SignaleTexteDessine(HDC hdc, const RECT& rc, int nPartie, COLORREF clTexte)
{
    if (!t_pclVisiteur || !nPartie) return;
    const COLORREF clFond = clGetFondPeint(hdc, rc);
    if (clFond != FOND_INCONNU && clFond != CLR_INVALID) t_pclVisiteur->Visite(nPartie, clTexte, clFond);
}
