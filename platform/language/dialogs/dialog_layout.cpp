#include "platform/language/dialogs/dialog_layout.h"

#include "platform/language/dialogs/dialog_window.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr int MARGE = 8, ECART = 6, LARGEUR = 360, LARGEUR_MIN = 240, COLONNES = 3, LARGEUR_TITRE = 130,
              HAUTEUR_MAX = 600;
constexpr int HAUTEUR_TITRE = 18, HAUTEUR_ONGLET = 28, LARGEUR_BOUTON = 80;

bool bBouton(const CChampDialogue& cl)
{
    return cl.stGetGenre().eChamp == enCHAMP::Bouton && !cl.stGetGenre().bTitreDevant;
}
} // namespace

HFONT hPoliceDialogue()
{
    static const HFONT s_hPolice = [] {
        NONCLIENTMETRICSW st{};
        st.cbSize = sizeof st;
        SystemParametersInfoW(SPI_GETNONCLIENTMETRICS, sizeof st, &st, 0);
        return CreateFontIndirectW(&st.lfMessageFont);
    }();
    return s_hPolice;
}

SIZE tailleTexteDialogue(const std::u16string& s, int nLargeur)
{
    const HDC hDC = GetDC(nullptr);
    const HGDIOBJ hAvant = SelectObject(hDC, hPoliceDialogue());
    RECT rc{0, 0, nLargeur, 0};
    DrawTextW(hDC, s.c_str(), static_cast<int>(s.size()), &rc,
              DT_CALCRECT | DT_NOPREFIX | (nLargeur ? DT_WORDBREAK : 0));
    SelectObject(hDC, hAvant);
    ReleaseDC(nullptr, hDC);
    return {rc.right - rc.left, rc.bottom - rc.top};
}

CPlaceurDialogue::CPlaceurDialogue(CVueDialogue& clVue, CFenetreDialogue& clFenetre)
    : m_clVue(clVue), m_clFenetre(clFenetre)
{
    for (const auto& pcl : clFenetre.tabGetChamps()) {
        if (pcl->pclGetTable()) continue; // a column has the place of its table
        const stDESCCHAMP& st = pcl->stGetDescription();
        const auto* pclOnglet = dynamic_cast<CChampDialogue*>(clFenetre.pclChercheIci(sCle(st.sOnglet)));
        const bool bVolet = pclOnglet && pclOnglet != pcl.get();
        m_tabContenus[{bVolet ? pclOnglet : pcl->pclGetParent(), bVolet ? st.nVolet : 0}].push_back(pcl.get());
    }
}

const CPlaceurDialogue::tLISTE& CPlaceurDialogue::tabContenu(const CChampDialogue* pclAutour, int nVolet) const
{
    static const tLISTE s_tabVide;
    const auto it = m_tabContenus.find({pclAutour, nVolet});
    return it == m_tabContenus.end() ? s_tabVide : it->second;
}

bool CPlaceurDialogue::bGrandit(const CChampDialogue& cl)
{
    switch (cl.stGetGenre().eChamp) {
    case enCHAMP::Liste:
    case enCHAMP::Table:
    case enCHAMP::Arbre:
    case enCHAMP::Onglet:
        return cl.bVisible();
    case enCHAMP::Saisie:
        return cl.bVisible() && (cl.stGetDescription().uOptions & CHAMP_MULTILIGNE);
    default:
        return cl.bVisible() && cl.pclGetInterne();
    }
}

SIZE CPlaceurDialogue::Place(SIZE tailleVoulue)
{
    m_bLibre = tailleVoulue.cx <= 0;
    const tLISTE& tab = tabContenu(nullptr, 0);
    const bool bOnglet = std::any_of(tab.begin(), tab.end(), [](const CChampDialogue* pcl) { return bGrandit(*pcl); });
    const SIZE taille =
        PlaceEtGrandit(tab, {MARGE, MARGE}, {tailleVoulue.cx - 2 * MARGE, tailleVoulue.cy - 2 * MARGE}, !bOnglet);
    AligneBoutons(tab, MARGE + taille.cx);
    return {taille.cx + 2 * MARGE, taille.cy + 2 * MARGE};
}

// The buttons that end a window stand on the right.
void CPlaceurDialogue::AligneBoutons(const tLISTE& tab, int nDroite)
{
    const auto itFin = std::find_if(tab.rbegin(), tab.rend(), [](const CChampDialogue* pcl) { return !bBouton(*pcl); });
    const auto pfnRect = [&](const CChampDialogue* pcl) -> RECT& { return m_clVue.m_tabChamps[pcl].rc; };
    std::map<LONG, LONG> tabFins; // of each line
    for (auto it = tab.rbegin(); it != itFin; ++it)
        if ((*it)->bVisible()) tabFins[pfnRect(*it).top] = std::max(tabFins[pfnRect(*it).top], pfnRect(*it).right);
    for (auto it = tab.rbegin(); it != itFin; ++it)
        if (const auto itLigne = tabFins.find(pfnRect(*it).top); itLigne != tabFins.end())
            OffsetRect(&pfnRect(*it), nDroite - itLigne->second, 0);
}

// What is left of the height goes to the last control that can use it.
SIZE CPlaceurDialogue::PlaceEtGrandit(const tLISTE& tab, POINT pt, SIZE tailleVoulue, bool bScinde)
{
    const SIZE taille = PlaceListe(tab, pt, tailleVoulue, bScinde, nullptr, 0);
    const auto it = std::find_if(tab.rbegin(), tab.rend(), [](const CChampDialogue* pcl) { return bGrandit(*pcl); });
    const int nReste = tailleVoulue.cy - taille.cy;
    if (nReste <= 0 || it == tab.rend()) return taille;
    return PlaceListe(tab, pt, tailleVoulue, bScinde, *it, nReste);
}

SIZE CPlaceurDialogue::PlaceListe(const tLISTE& tab, POINT pt, SIZE tailleVoulue, bool bScinde,
                                  CChampDialogue* pclGrandit, int nEnPlus)
{
    int nLargeur = tailleVoulue.cx > 0 ? std::max<int>(LARGEUR_MIN, tailleVoulue.cx) : LARGEUR;
    int nHauteurMax = 0;
    if (bScinde) {
        const int nHauteur = PlaceListe(tab, pt, {nLargeur, 0}, false, nullptr, 0).cy;
        const int nPossibles = m_bLibre ? COLONNES : std::clamp(nLargeur / LARGEUR_MIN, 1, COLONNES);
        const int nColonnes = std::clamp((nHauteur + HAUTEUR_MAX - 1) / HAUTEUR_MAX, 1, nPossibles);
        if (!m_bLibre) nLargeur = (nLargeur - (nColonnes - 1) * 2 * MARGE) / nColonnes;
        nHauteurMax = std::max(HAUTEUR_MAX, nHauteur / nColonnes + HAUTEUR_TITRE);
        bScinde = nColonnes > 1;
    }
    int nLargeurPrise = nLargeur, nBas = 0;
    stCURSEUR stCommun;
    std::map<int, stCURSEUR> tabPlans; // each goes on where the common controls ended
    const auto Suit = [](const stCURSEUR& a, const stCURSEUR& b) {
        return std::pair(a.nColonne, a.y + a.nLigne) < std::pair(b.nColonne, b.y + b.nLigne);
    };

    for (CChampDialogue* pcl : tab) {
        const int nPlan = pcl->nGetPropriete(PROP_PLAN, 0);
        if (!nPlan && !tabPlans.empty()) {
            for (const auto& [n, st] : tabPlans) stCommun = std::max(stCommun, st, Suit);
            tabPlans.clear();
        }
        stCURSEUR& st = nPlan ? tabPlans.try_emplace(nPlan, stCommun).first->second : stCommun;

        const int nLargeurBouton = bBouton(*pcl) ? PlaceChamp(*pcl, pt, nLargeur, 0).cx : 0;
        const bool bMemeLigne = nLargeurBouton && st.nLigne && st.xLigne + nLargeurBouton <= nLargeur;
        if (!bMemeLigne) {
            st.y += st.nLigne;
            st.nLigne = st.xLigne = 0;
        }
        const POINT ptChamp{pt.x + st.nColonne * (nLargeur + 2 * MARGE) + st.xLigne, pt.y + st.y};
        SIZE taille = PlaceChamp(*pcl, ptChamp, nLargeur, pcl == pclGrandit ? nEnPlus : 0);
        if (!pcl->bVisible()) continue; // has a place, and takes none
        if (bScinde && st.y && st.y + taille.cy > nHauteurMax && !bMemeLigne) {
            st = {st.nColonne + 1, 0, 0, 0};
            taille = PlaceChamp(*pcl, {pt.x + st.nColonne * (nLargeur + 2 * MARGE), pt.y}, nLargeur, 0);
        }
        if (nLargeurBouton) {
            st.xLigne += taille.cx + ECART;
            st.nLigne = std::max<int>(st.nLigne, taille.cy + ECART);
        } else {
            st.y += taille.cy + (taille.cy ? ECART : 0);
        }
        nLargeurPrise =
            std::max<int>(nLargeurPrise, st.nColonne * (nLargeur + 2 * MARGE) + std::max<int>(taille.cx, nLargeur));
        nBas = std::max(nBas, st.y + st.nLigne);
    }
    return {nLargeurPrise, std::max(nBas - ECART, 0)};
}

SIZE CPlaceurDialogue::PlaceOnglet(CChampDialogue& cl, POINT pt, int nLargeur, int nEnPlus)
{
    const int nLargeurColonne = nLargeur - 2 * MARGE;
    SIZE taille{nLargeurColonne, 0};
    const int nVolets = cl.clGetLignes().nNombre();
    const POINT ptContenu{pt.x + MARGE, pt.y + HAUTEUR_ONGLET + MARGE};
    for (int i = 1; i <= nVolets; ++i) {
        const SIZE tailleVolet = PlaceListe(tabContenu(&cl, i), ptContenu, {nLargeurColonne, 0}, true, nullptr, 0);
        taille = {std::max(taille.cx, tailleVolet.cx), std::max(taille.cy, tailleVolet.cy)};
    }
    taille.cy += nEnPlus;
    for (int i = 1; i <= nVolets; ++i)
        PlaceEtGrandit(tabContenu(&cl, i), ptContenu, {nLargeurColonne, taille.cy}, true);
    const SIZE tailleTout{taille.cx + 2 * MARGE, taille.cy + HAUTEUR_ONGLET + 2 * MARGE};
    m_clVue.m_tabChamps[&cl].rc = {pt.x, pt.y, pt.x + tailleTout.cx, pt.y + tailleTout.cy};
    return tailleTout;
}

SIZE CPlaceurDialogue::PlaceChamp(CChampDialogue& cl, POINT pt, int nLargeur, int nEnPlus)
{
    CVueDialogue::stCHAMPVU& st = m_clVue.m_tabChamps[&cl];
    SIZE taille;
    if (cl.stGetGenre().eChamp == enCHAMP::Onglet) {
        taille = PlaceOnglet(cl, pt, nLargeur, nEnPlus);
    } else if (cl.stGetGenre().eChamp == enCHAMP::Groupe && cl.stGetGenre().bContient) {
        const int nHaut = cl.sTitre().empty() ? 0 : HAUTEUR_TITRE;
        const int nBord = nHaut ? MARGE : 0; // a group without a caption has no frame
        const tLISTE& tab = tabContenu(&cl, 0);
        taille = tab.empty()
                     ? SIZE{nLargeur, 0}
                     : PlaceListe(tab, {pt.x + nBord, pt.y + nHaut}, {nLargeur - 2 * nBord, 0}, false, nullptr, 0);
        if (!tab.empty()) taille = {taille.cx + 2 * nBord, taille.cy + nHaut + nBord};
        st.rc = {pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy};
    } else {
        taille = PlaceSimple(cl, pt, nLargeur, nEnPlus);
    }
    // A place that the program has set holds, and takes no room among the others.
    const auto& [x, y, nHauteur, nLargeurForcee] = st.tabForcees;
    if (x) OffsetRect(&st.rc, *x - st.rc.left, 0);
    if (y) OffsetRect(&st.rc, 0, *y - st.rc.top);
    if (nHauteur) st.rc.bottom = st.rc.top + *nHauteur;
    if (nLargeurForcee) st.rc.right = st.rc.left + *nLargeurForcee;
    return taille;
}

SIZE CPlaceurDialogue::PlaceSimple(CChampDialogue& cl, POINT pt, int nLargeur, int nEnPlus)
{
    CVueDialogue::stCHAMPVU& st = m_clVue.m_tabChamps[&cl];
    const stGENRECHAMP& stGenre = cl.stGetGenre();
    const std::u16string sTitre = cl.sTitre();
    const int nOptions = cl.pclGetLignes() ? cl.pclGetLignes()->nNombre() : 0;
    int nHauteur = cl.nGetPropriete(PROP_HAUTEUR, stGenre.nHauteur);
    if (cl.stGetDescription().uOptions & CHAMP_MULTILIGNE) nHauteur = std::max(nHauteur, 60);

    st.rcTitre = {};
    if (CFenetreDialogue* pclInterne = cl.pclGetInterne()) {
        const SIZE taille = pclInterne->clGetVue().taillePlacee({nLargeur, 0});
        st.rc = {pt.x, pt.y, pt.x + std::max<int>(taille.cx, nLargeur), pt.y + taille.cy + nEnPlus};
        return {st.rc.right - st.rc.left, st.rc.bottom - st.rc.top};
    }
    if (bBouton(cl)) {
        const int nTexte = tailleTexteDialogue(sTitre).cx + 24;
        st.rc = {pt.x, pt.y, pt.x + std::min(std::max(nTexte, LARGEUR_BOUTON), nLargeur), pt.y + nHauteur};
        return {st.rc.right - st.rc.left, nHauteur};
    }
    if (stGenre.eChamp == enCHAMP::Case || stGenre.eChamp == enCHAMP::Radio)
        nHauteur = stGenre.nHauteur * std::max(nOptions, 1);
    if (stGenre.eChamp == enCHAMP::Libelle && !stGenre.bTitreDevant) {
        const std::u16string sTexte = stLitLigne(sTexteDe(cl.clLit(PROP_VALEUR, 0))).sTexte;
        nHauteur = std::max<int>(nHauteur, tailleTexteDialogue(sTexte, nLargeur).cy);
    }

    int x = pt.x, y = pt.y;
    const bool bOptions = nOptions > 1 || stGenre.eChamp == enCHAMP::Radio;
    const bool bTitre =
        !sTitre.empty() && stGenre.eChamp != enCHAMP::Libelle && (stGenre.eChamp != enCHAMP::Case || bOptions);
    if (bTitre && (stGenre.bTitreDevant || bOptions) && stGenre.eChamp != enCHAMP::Liste) {
        const int nTitre = tailleTexteDialogue(sTitre, LARGEUR_TITRE - ECART).cy;
        st.rcTitre = {x, y + std::max(0, (std::min(nHauteur, 24) - nTitre) / 2), x + LARGEUR_TITRE - ECART,
                      y + std::max(nTitre, nHauteur)};
        nHauteur = std::max(nHauteur, nTitre);
        x += LARGEUR_TITRE;
    } else if (bTitre) {
        st.rcTitre = {x, y, x + nLargeur, y + HAUTEUR_TITRE};
        y += HAUTEUR_TITRE;
    }
    const int nLargeurPropre = cl.nGetPropriete(PROP_LARGEUR, 0);
    const int nDroite = nLargeurPropre > 0 ? x + nLargeurPropre : pt.x + nLargeur;
    st.rc = {x, y, nDroite, y + nHauteur + nEnPlus};
    return {nDroite - pt.x, st.rc.bottom - pt.y};
}
