#include "platform/language/dialogs/dialog_layout.h"

#include "platform/language/dialogs/dialog_window.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <map>

// What is laid out with what, and how wide it would like to be.

using eGENRE = stNOEUD::eGENRE;
using eTITRE = stTAILLECHAMP::eTITRE;

namespace {
constexpr int TITRE_MAXI = 230; // longer captions break into lines
constexpr int RETRAIT = 20, ECART_CHAMPS = 14, BORDS_ONGLET = 26;

using tCHAMPS = std::vector<CChampDialogue*>;
using tNOEUDS = std::vector<stNOEUD>;

int nLargeurTitre(const CChampDialogue& cl) { return tailleTexteDialogue(stLitLigne(cl.sTitre()).sTexte).cx; }
bool bBouton(const stNOEUD& st) { return st.eGenre == eGENRE::Champ && bEstBouton(*st.pcl) && !st.stTaille.bEtire; }

bool bDitFin(const stNOEUD& st)
{
    if (!st.pcl) return false;
    const stDESCCHAMP& stDesc = st.pcl->stGetDescription();
    const auto it = stDesc.tabActions.find(EVT_CLIC);
    return (stDesc.uOptions & CHAMP_DEFAUT) ||
           (it != stDesc.tabActions.end() && (it->second == u"RET" || it->second == u"ESC"));
}

stNOEUD stNoeud(eGENRE eGenre, CChampDialogue* pcl = nullptr)
{
    stNOEUD st;
    st.eGenre = eGenre;
    st.pcl = pcl;
    st.stTaille.bEtire = st.stTaille.bGrandit = eGenre == eGENRE::Espace;
    return st;
}

// ---- Widths, from those of the children ---------------------------------------------------------

// Rows that follow each other have their later fields below each other, too.
void AligneLignes(tNOEUDS& tab)
{
    std::map<std::pair<std::size_t, std::size_t>, std::pair<int, int>> tabMaxi; // by count and rank
    const auto bAlignee = [](const stNOEUD& st) {
        return st.eGenre == eGENRE::Ligne && st.tabFils.size() > 1 && st.tabFils.back().nChamp;
    };
    for (const stNOEUD& st : tab)
        for (std::size_t i = 0; bAlignee(st) && i < st.tabFils.size(); ++i) {
            auto& [nTitre, nChamp] = tabMaxi[{st.tabFils.size(), i}];
            nTitre = std::max(nTitre, st.tabFils[i].nTitre);
            nChamp = std::max(nChamp, st.tabFils[i].nChamp);
        }
    for (stNOEUD& st : tab)
        for (std::size_t i = 0; bAlignee(st) && i < st.tabFils.size(); ++i) {
            stNOEUD& stFils = st.tabFils[i];
            if (!stFils.nChamp) continue;
            const auto [nTitre, nChamp] = tabMaxi[{st.tabFils.size(), i}];
            const bool bDansColonne = i == 0 && !(st.pcl && !st.pcl->sTitre().empty());
            const int nAjout = nChamp - stFils.nChamp + (bDansColonne ? 0 : nTitre - stFils.nTitre);
            (st.nChamp ? st.nChamp : st.nPlein) += nAjout;
            stFils.nChamp = nChamp;
            if (!bDansColonne) stFils.nTitre = nTitre;
        }
}

void MesurePile(stNOEUD& st, int nRetrait = 0)
{
    AligneLignes(st.tabFils);
    for (const stNOEUD& stFils : st.tabFils) {
        const int n = nRetrait + stFils.nRetrait;
        if (stFils.nChamp) st.nTitre = std::max(st.nTitre, stFils.nTitre + n);
        st.nChamp = std::max(st.nChamp, stFils.nChamp);
        st.nPlein = std::max(st.nPlein, stFils.nPlein + n);
        st.stTaille.bGrandit |= stFils.stTaille.bGrandit && stFils.bDevant;
        st.stTaille.bEtire |= !bBouton(stFils) && stFils.eGenre != eGENRE::Espace && stFils.eGenre != eGENRE::Trait;
    }
}

void MesureCotes(stNOEUD& st)
{
    int nLargeur = 0;
    for (std::size_t i = 0; i < st.tabFils.size(); ++i) {
        const stNOEUD& stFils = st.tabFils[i];
        nLargeur += stFils.nLargeur() + nEcartEntre(st, i);
        st.stTaille.bGrandit |= stFils.stTaille.bGrandit && stFils.eGenre != eGENRE::Espace;
        st.stTaille.bEtire |= stFils.stTaille.bEtire;
    }
    const bool bLigne = st.eGenre == eGENRE::Ligne;
    if (bLigne && st.pcl && !st.pcl->sTitre().empty()) {
        st.nTitre = std::min(nLargeurTitre(*st.pcl), TITRE_MAXI) + ECART_TITRE;
        st.nChamp = nLargeur;
    } else if (bLigne && !st.tabFils.empty() && st.tabFils[0].nChamp) {
        st.nTitre = st.tabFils[0].nTitre;
        st.nChamp = nLargeur - st.nTitre;
    } else {
        st.nPlein = nLargeur;
    }
}

void MesureGrille(stNOEUD& st)
{
    const int nColonnes = std::max(1, st.pcl->stGetDescription().nGetMot(u"columns", 2));
    for (const stNOEUD& stFils : st.tabFils) st.nTitre = std::max(st.nTitre, stFils.nTitre);
    for (const stNOEUD& stFils : st.tabFils) st.nPlein = std::max(st.nPlein, stFils.nLargeur(st.nTitre));
    st.nPlein = nColonnes * (st.nPlein + ECART_DIALOGUE) - ECART_DIALOGUE;
    st.stTaille.bEtire = true;
}

// Captions in the node don't line up with those around it.
void Isole(stNOEUD& st, int nBords)
{
    st.nPlein = st.nLargeur() + nBords;
    st.nChamp = 0;
}

// What the line, and then the program, say about the size.
void AppliqueTailles(stNOEUD& st, const std::optional<int> (&tabForcees)[4])
{
    const CChampDialogue& cl = *st.pcl;
    const stDESCCHAMP& stDesc = cl.stGetDescription();
    stTAILLECHAMP& stTaille = st.stTaille;
    const int nLargeur = cl.nGetPropriete(PROP_LARGEURVIVANTE, 0), nHauteur = cl.nGetPropriete(PROP_HAUTEURVIVANTE, -1);
    if (nLargeur > 0) stTaille.taille.cx = nLargeur, stTaille.bEtire = false;
    if (nHauteur >= 0) stTaille.taille.cy = nHauteur;
    if (stDesc.uPlace & PLACE_GRANDIT) {
        const bool bUneLigne = st.eGenre == eGENRE::Champ && stTaille.taille.cy <= 2 * HAUTEUR_LIGNE_DIALOGUE - 8;
        stTaille.bEtire = true;
        stTaille.bGrandit |= !bUneLigne;
    }
    if ((stDesc.uPlace & PLACE_FIXE) && !std::exchange(stTaille.bGrandit, false)) stTaille.bEtire = false;
    if (tabForcees[PROP_HAUTEURVIVANTE - PROP_XVIVANT]) stTaille.bGrandit = stTaille.bCoupe = false;
    if (tabForcees[PROP_LARGEURVIVANTE - PROP_XVIVANT]) stTaille.bEtire = false;
    stTaille.taille = {nBorne(cl, stTaille.taille.cx, PROP_LARGEURMIN, PROP_LARGEURMAX),
                       nBorne(cl, stTaille.taille.cy, PROP_HAUTEURMIN, PROP_HAUTEURMAX)};

    st.nPoids = stDesc.nGetMot(u"weight", 1);
    if (stDesc.bMot(u"weight")) stTaille.bEtire = st.nPoids > 0;
    if (stDesc.uPlace & PLACE_RETRAIT) st.nRetrait = RETRAIT;
    st.bLibre = (stDesc.uPlace & PLACE_LIBRE) || (tabForcees[0] && tabForcees[1]);
    if (st.eGenre == eGENRE::Champ) return;
    if (nLargeur > 0) st.nChamp = 0, st.nPlein = 0;
    st.nPlein = std::max<int>(st.nPlein, stTaille.taille.cx);
}

// ---- The tree -----------------------------------------------------------------------------------

class CConstructeur
{
public:
    CConstructeur(CFenetreDialogue& clFenetre, ePORTEE ePortee) : m_clFenetre(clFenetre), m_ePortee(ePortee)
    {
        for (const auto& pcl : clFenetre.tabGetChamps()) {
            if (pcl->pclGetTable()) continue; // a column has the place of its table
            const CChampDialogue* pclOnglet = pcl->pclGetOnglet();
            const stZONE::tCLE cle{pclOnglet ? pclOnglet : pcl->pclGetParent(),
                                   pclOnglet ? pcl->stGetDescription().nVolet : 0};
            m_tabContenus[cle].push_back(pcl.get());
        }
    }

    tNOEUDS tabRacines()
    {
        tCHAMPS tabCorps, tabFinaux;
        tNOEUDS tab(1);
        for (CChampDialogue* pcl : m_tabContenus[{}]) {
            if (!bEstPied(*pcl))
                tabCorps.push_back(pcl);
            else if (pcl->stGetDescription().uPlace & PLACE_FINAL)
                tabFinaux.push_back(pcl);
            else
                Ajoute(*pcl, tab);
        }
        if (!tabFinaux.empty()) tab.push_back(stPied(nullptr, tabFinaux));
        std::erase_if(tab, [](const stNOEUD& st) { return st.bCache; });
        tab[0] =
            stPile(m_clFenetre.eGetGenre() == eOUVERTURE::Interne ? eGENRE::Pile : eGENRE::Defile, nullptr, tabCorps);
        return tab;
    }

private:
    // Untitled groups leave their controls to the list around them.
    void Ajoute(CChampDialogue& cl, tNOEUDS& tab)
    {
        const stDESCCHAMP& stDesc = cl.stGetDescription();
        const bool bGroupe = cl.stGetGenre().eChamp == enCHAMP::Groupe && cl.stGetGenre().bContient;
        const bool bSeul = !bGroupe || stDesc.tabFils.empty();
        const bool bCache = bSeul && !cl.bVisible() && !m_bToutMontre;
        if (bCache && m_ePortee != ePORTEE::Tout) return;
        if (bGroupe && !cl.bVisible() && m_ePortee == ePORTEE::Tout && !m_bToutMontre) {
            const std::size_t nAvant = tab.size();
            AjouteGroupe(cl, tab);
            if (std::any_of(tab.begin() + static_cast<std::ptrdiff_t>(nAvant), tab.end(), bPrendPlace)) return;
            tab.resize(nAvant); // a hidden model has the size that its copies will have
            m_bToutMontre = true;
            tab.push_back(stGroupe(cl));
            m_bToutMontre = false;
            tab.back().bCache = true;
        } else if (bGroupe) {
            AjouteGroupe(cl, tab);
        } else {
            tab.push_back(stChamp(cl));
            tab.back().bCache |= bCache;
        }
    }

    static bool bPrendPlace(const stNOEUD& st) { return !st.bCache; }

    void AjouteGroupe(CChampDialogue& cl, tNOEUDS& tab)
    {
        const stDESCCHAMP& stDesc = cl.stGetDescription();
        const auto& tabForcees = m_clFenetre.clGetVue().stGetVu(cl).tabForcees;
        const bool bTransparent = stDesc.eDisposition == eDISPOSITION::Groupe && cl.sTitre().empty() &&
                                  !stDesc.uPlace && stDesc.tabMots.empty() && !cl.pclGetPropriete(PROP_PLAN) &&
                                  !tabForcees[0] && !tabForcees[1] && !cl.pclGetPropriete(PROP_LARGEURVIVANTE) &&
                                  !cl.pclGetPropriete(PROP_HAUTEURVIVANTE);
        if (!bTransparent) return tab.push_back(stGroupe(cl));
        const std::size_t nAvant = tab.size();
        for (CChampDialogue* pcl : m_tabContenus[{&cl, 0}]) Ajoute(*pcl, tab);
        for (std::size_t i = nAvant; i < tab.size(); ++i) tab[i].tabGroupes.push_back(&cl);
    }

    stNOEUD stChamp(CChampDialogue& cl)
    {
        if (cl.pclGetInterne()) return stTermine(stInterne(cl));
        if (cl.stGetGenre().eChamp == enCHAMP::Onglet) return stTermine(stOnglet(cl));
        stNOEUD st = stNoeud(eGENRE::Champ, &cl);
        st.stTaille = stTailleChamp(cl);
        st = stTermine(std::move(st));
        if (const std::u16string sUnite = cl.stGetDescription().sGetMot(u"unit"); !sUnite.empty())
            st.nUnite = tailleTexteDialogue(sUnite).cx + ECART_DIALOGUE;
        const int nLargeur = static_cast<int>(st.stTaille.taille.cx) + st.nUnite;
        if (st.stTaille.eTitre == eTITRE::Devant) {
            st.nTitre = std::min(nLargeurTitre(cl), TITRE_MAXI) + ECART_TITRE;
            st.nChamp = std::max(nLargeur, 1);
        } else {
            st.nPlein = std::max(nLargeur, st.stTaille.eTitre == eTITRE::Dessus ? nLargeurTitre(cl) : 0);
        }
        st.bCache = !st.stTaille.taille.cy && !st.stTaille.bGrandit;
        return st;
    }

    stNOEUD stTermine(stNOEUD st)
    {
        AppliqueTailles(st, m_clFenetre.clGetVue().stGetVu(*st.pcl).tabForcees);
        return st;
    }

    stNOEUD stInterne(CChampDialogue& cl)
    {
        // Only the plane in front of an internal window has room kept for it.
        CConstructeur clDedans(*cl.pclGetInterne(), m_ePortee);
        clDedans.m_bUnPlan = true;
        clDedans.m_bToutMontre = m_bToutMontre;
        tNOEUDS tab = clDedans.tabRacines();
        stNOEUD st = std::move(tab[0]);
        std::move(tab.begin() + 1, tab.end(), std::back_inserter(st.tabFils));
        st.eGenre = eGENRE::Interne;
        st.pcl = &cl;
        MesurePile(st, nMargeDialogue(*cl.pclGetInterne()));
        st.nPlein = std::max(st.nPlein, cl.pclGetInterne()->stGetDescription().nLargeur);
        st.stTaille.taille.cy = cl.pclGetInterne()->stGetDescription().nHauteur;
        st.bCache = st.tabFils.empty() && !st.stTaille.taille.cy && !cl.pclGetPropriete(PROP_HAUTEURVIVANTE);
        return st;
    }

    stNOEUD stOnglet(CChampDialogue& cl)
    {
        stNOEUD st = stNoeud(eGENRE::Onglet, &cl);
        const bool bNu = cl.stGetDescription().uPlace & PLACE_NU;
        const int nCourant = nEntier32De(cl.clLit(VALEUR_CHAMP, 0));
        int nBande = 4;
        for (int i = 1; i <= cl.clGetLignes().nNombre(); ++i) {
            const bool bVisible = nEntierDe(cl.clLit(PROP_VISIBLE, i)) != 0;
            if (bVisible && !bNu)
                nBande += tailleTexteDialogue(stLitLigne(sTexteDe(cl.clLit(PROP_LIBELLE, i))).sTexte).cx + BORDS_ONGLET;
            const tCHAMPS& tab = m_tabContenus[{&cl, i}];
            st.stTaille.bGrandit |= !tab.empty();
            const bool bVoulu = m_ePortee == ePORTEE::Tout || (m_ePortee == ePORTEE::Volets && bVisible);
            if (tab.empty() || (i != nCourant && !bVoulu)) continue;
            stNOEUD stVolet = stPile(eGENRE::Defile, nullptr, tab);
            stVolet.cleZone = {&cl, i};
            st.nPlein = std::max(st.nPlein, stVolet.nLargeur() + (bNu ? 0 : 2 * MARGE_DIALOGUE + 2));
            st.tabFils.push_back(std::move(stVolet));
        }
        st.nPlein = std::max(st.nPlein, nBande);
        st.stTaille.bEtire = true;
        return st;
    }

    stNOEUD stGroupe(CChampDialogue& cl)
    {
        stNOEUD st = stSelonDisposition(cl, m_tabContenus[{&cl, 0}]);
        const bool bGarni = !st.tabFils.empty() || std::ranges::any_of(st.tabHorsFlux, bPrendPlace);
        const bool bSeul = st.eGenre == eGENRE::Espace || st.eGenre == eGENRE::Trait;
        const bool bReserve = cl.bVisible() && (cl.pclGetPropriete(PROP_HAUTEURVIVANTE) || st.eGenre == eGENRE::Defile);
        st.bCache = !bGarni && !bSeul && !bReserve;
        if (st.eGenre == eGENRE::Section && !cl.bTiroirOuvert()) st.stTaille.bGrandit = false;
        return stTermine(std::move(st));
    }

    stNOEUD stSelonDisposition(CChampDialogue& cl, const tCHAMPS& tab)
    {
        const stDESCCHAMP& stDesc = cl.stGetDescription();
        switch (stDesc.eDisposition) {
        case eDISPOSITION::Espace:
            return stNoeud(eGENRE::Espace, &cl);
        case eDISPOSITION::Trait:
            return stNoeud(eGENRE::Trait, &cl);
        case eDISPOSITION::Pied:
            return stPied(&cl, tab);
        case eDISPOSITION::Ligne:
        case eDISPOSITION::Colonnes: {
            stNOEUD st =
                stCoteACote(stDesc.eDisposition == eDISPOSITION::Ligne ? eGENRE::Ligne : eGENRE::Colonnes, &cl, tab);
            return MesureCotes(st), st;
        }
        case eDISPOSITION::Grille: {
            stNOEUD st = stCoteACote(eGENRE::Grille, &cl, tab);
            return MesureGrille(st), st;
        }
        case eDISPOSITION::Toile:
            return stCoteACote(eGENRE::Toile, &cl, tab);
        default:
            break;
        }
        if (!(stDesc.uPlace & PLACE_DEFILE))
            return stPile(cl.sTitre().empty() ? eGENRE::Pile : eGENRE::Section, &cl, tab);
        stNOEUD st = stPile(eGENRE::Defile, &cl, tab);
        st.cleZone = {&cl, 0};
        st.stTaille.bGrandit = st.stTaille.bEtire = true;
        return Isole(st, 0), st;
    }

    tNOEUDS tabNoeuds(const tCHAMPS& tabChamps, stNOEUD& stAutour)
    {
        tNOEUDS tab, tabDansFlux;
        for (CChampDialogue* pcl : tabChamps) Ajoute(*pcl, tab);
        for (stNOEUD& st : tab) {
            if (stAutour.eGenre == eGENRE::Ligne && bTexteVide(st)) st.bCache = !st.pcl->bVisible() && !m_bToutMontre;
            if (st.bCache && m_ePortee != ePORTEE::Tout) continue;
            (st.bCache || st.bLibre ? stAutour.tabHorsFlux : tabDansFlux).push_back(std::move(st));
        }
        return tabDansFlux;
    }

    // In a row, a text that takes the room of the others keeps it while it is empty: they don't move when it comes.
    static bool bTexteVide(const stNOEUD& st)
    {
        return st.eGenre == eGENRE::Champ && (st.pcl->stGetDescription().uPlace & PLACE_GRANDIT) &&
               !st.stTaille.taille.cy && !st.stTaille.bGrandit;
    }

    // Side by side, what stands on another plane is as good as hidden.
    stNOEUD stCoteACote(eGENRE eGenre, CChampDialogue* pcl, const tCHAMPS& tabChamps)
    {
        stNOEUD st = stNoeud(eGenre, pcl);
        for (stNOEUD& stFils : tabNoeuds(tabChamps, st)) {
            stFils.bCache = !stFils.pcl->bSurPlan(stFils.pcl->nPlanAutour());
            if (eGenre == eGENRE::Colonnes && !stFils.stTaille.bEtire) stFils.nPoids = 0;
            (stFils.bCache ? st.tabHorsFlux : st.tabFils).push_back(std::move(stFils));
        }
        if (std::ranges::all_of(st.tabFils, bTexteVide)) // then the row needs no room either
            for (stNOEUD& stFils : std::exchange(st.tabFils, {})) {
                stFils.bCache = true;
                st.tabHorsFlux.push_back(std::move(stFils));
            }
        return st;
    }

    stNOEUD stPied(CChampDialogue* pcl, const tCHAMPS& tabChamps)
    {
        stNOEUD st = stCoteACote(eGENRE::Ligne, pcl, tabChamps);
        st.bPied = true;
        if (!st.tabFils.empty() && std::ranges::count(st.tabFils, eGENRE::Espace, &stNOEUD::eGenre) == 0) {
            const auto it = pcl ? st.tabFils.end() : std::ranges::find_if(st.tabFils, bDitFin);
            st.tabFils.insert(it == st.tabFils.end() ? st.tabFils.begin() : it, stNoeud(eGENRE::Espace));
        }
        return MesureCotes(st), st;
    }

    stNOEUD stPile(eGENRE eGenre, CChampDialogue* pcl, const tCHAMPS& tabChamps)
    {
        stNOEUD st = stNoeud(eGenre, pcl);
        const bool bFlux = !pcl || pcl->stGetDescription().eDisposition != eDISPOSITION::Pile;
        st.tabFils = tabSuperposePlans(tabNoeuds(tabChamps, st), bFlux, st);
        if (bFlux) st.tabFils = tabReunitBoutons(std::move(st.tabFils));
        MesurePile(st, eGenre == eGENRE::Section ? RETRAIT_SECTION : 0);
        if (eGenre == eGENRE::Section) {
            st.nPlein = std::max(st.nPlein, nLargeurTitreDialogue(pcl->sTitre()) + RETRAIT);
            st.stTaille.bEtire = true;
        }
        if (!st.stTaille.bEtire) // buttons alone are equally wide
            for (stNOEUD& stFils : st.tabFils) stFils.stTaille.bEtire = true;
        return st;
    }

    static tNOEUDS tabReunitBoutons(tNOEUDS tab)
    {
        constexpr int LARGEUR_MAXI = 520; // more of them take a second line
        tNOEUDS tabSortie;
        for (stNOEUD& st : tab) {
            if (!bBouton(st)) {
                tabSortie.push_back(std::move(st));
                continue;
            }
            if (tabSortie.empty() || tabSortie.back().eGenre != eGENRE::Flux) {
                tabSortie.push_back(stNoeud(eGENRE::Flux));
                tabSortie.back().nRetrait = st.nRetrait;
            }
            stNOEUD& stFlux = tabSortie.back();
            stFlux.nPlein = std::min(stFlux.nPlein + st.nPlein + (stFlux.nPlein ? ECART_DIALOGUE : 0), LARGEUR_MAXI);
            stFlux.tabFils.push_back(std::move(st));
        }
        return tabSortie;
    }

    static std::vector<int> tabPlans(const stNOEUD& st)
    {
        std::vector<int> tab;
        if (const tVALEUR* pcl = st.pcl->pclGetPropriete(PROP_PLAN))
            for (const std::u16string& s : tabDecoupe(sTexteDe(*pcl), u','))
                if (nEntier32De(s)) tab.push_back(nEntier32De(s));
        return tab;
    }

    // Each run of controls that have planes becomes one pile a plane.
    tNOEUDS tabSuperposePlans(tNOEUDS tab, bool bFlux, stNOEUD& stAutour) const
    {
        tNOEUDS tabSortie;
        for (std::size_t i = 0; i < tab.size();) {
            if (tabPlans(tab[i]).empty()) {
                tabSortie.push_back(std::move(tab[i++]));
                continue;
            }
            const int nCourant = tab[i].pcl->nPlanAutour();
            const bool bTous = m_ePortee == ePORTEE::Volets && !m_bUnPlan;
            std::map<int, tNOEUDS> tabParPlan;
            for (; i < tab.size() && !tabPlans(tab[i]).empty(); ++i)
                for (const int nPlan : tabPlans(tab[i]))
                    if (nPlan == nCourant || bTous || (m_ePortee == ePORTEE::Tout && !tab[i].pcl->bSurPlan(nCourant)))
                        tabParPlan[nPlan].push_back(tab[i]);
            stNOEUD stPlans = stNoeud(eGENRE::Plans);
            for (auto& [nPlan, tabPlan] : tabParPlan) {
                stNOEUD stPlan = stNoeud(eGENRE::Pile);
                stPlan.tabFils = bFlux ? tabReunitBoutons(std::move(tabPlan)) : std::move(tabPlan);
                stPlan.bDevant = nPlan == nCourant;
                stPlan.bCache = !stPlan.bDevant;
                MesurePile(stPlan);
                (stPlan.bDevant || bTous ? stPlans.tabFils : stAutour.tabHorsFlux).push_back(std::move(stPlan));
            }
            MesurePile(stPlans);
            if (!stPlans.tabFils.empty()) tabSortie.push_back(std::move(stPlans));
        }
        return tabSortie;
    }

    CFenetreDialogue& m_clFenetre;
    ePORTEE m_ePortee;
    bool m_bToutMontre = false, m_bUnPlan = false;
    std::map<stZONE::tCLE, tCHAMPS> m_tabContenus; // by what is around, and pane
};
} // namespace

int nEcartEntre(const stNOEUD& stLigne, std::size_t nSuivant)
{
    if (nSuivant == 0) return 0;
    const stNOEUD &stAvant = stLigne.tabFils[nSuivant - 1], &stApres = stLigne.tabFils[nSuivant];
    if (stLigne.eGenre == eGENRE::Colonnes)
        return stAvant.stTaille.bEtire && stApres.stTaille.bEtire ? ECART_COLONNES : ECART_DIALOGUE + 2;
    if (stAvant.eGenre == eGENRE::Espace) return 0;
    const bool bCase = stApres.pcl && stApres.pcl->stGetGenre().eValeur == eVALEURCHAMP::Cases;
    return stApres.nChamp || bCase ? ECART_CHAMPS : ECART_DIALOGUE;
}

std::vector<stNOEUD> tabConstruitNoeuds(CFenetreDialogue& clFenetre, ePORTEE ePortee)
{
    return CConstructeur(clFenetre, ePortee).tabRacines();
}
