/*
 * Works on the ribbon of an edited window: finds it, moves panes into it from stored windows,
 * walks its controls, and reads or changes their look and state. Objects come in as references or
 * are found by a message to their window. Properties go through one gate object, fetched at first
 * need, so methods call pGetObjGate before they touch m_pclObjGate. ParcourtVolet opens a
 * short-lived cache of visibility, which bEstVisibleAvecParents fills when the visitor asks.
 */
#include "view/ribbon/ribbon_manipulator.h"

#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/values/variant_value.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/application/component_manager.h"
#include "platform/host/interface/application/display_scaling.h"
#include "platform/language/interface/engine.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr int ETATS_IMAGE = 5, PETIT_BOUTON = 48; // pixels high at most

IObjetLangage::CRef clDepuisFenetre(HWND hFenetre)
{
    // A handle that is no window ends here. A window that doesn't know the message normally
    // answers 0, and the cast keeps null as null, so callers just test the result.
    if (!::IsWindow(hFenetre)) return nullptr;
    auto* pcl = reinterpret_cast<IPorteurVivant*>(::SendMessageW(hFenetre, WM_VIVANT_PORTEUR, 0, 0));
    auto* pclPorteur = dynamic_cast<IPorteurLangage*>(pcl);
    return pclPorteur ? pclPorteur->clPrendObjetLangage() : nullptr;
}

bool bVolet(int nType)
{
    return nType == GENREOBJET_VOLETONGLET || nType == GENREOBJET_VOLETBOITE || nType == GENREOBJET_VOLETRUBAN;
}
} // namespace

// ---- Components -----------------------------------------------------------------------------------------------------

IPasserelleLangage* CManipRubanEditeur::pGetObjGate()
{
    // Once the gate is held, pcl stays null and the manager isn't asked again. A failed query
    // leaves the member null, so the next call tries again.
    auto* pcl = m_pclObjGate ? nullptr : nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_COMPOSANTES);
    _CXErrorModule355 clErreur;
    if (pcl) m_pclObjGate = pcl->pInterroge<IPasserelleLangage>(u"ObjGate", 1, &clErreur);
    return m_pclObjGate;
}

IManipRubanEditeur::CObjet CManipRubanEditeur::clChargeFenetreVMData(int nElement)
{
    auto* pcl = nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_COMPOSANTES);
    _CXErrorModule355 clErreur;
    auto* pclDonnees = pcl ? pcl->pInterroge<IBibliothequeDonnees>(u"VMData", 1, &clErreur) : nullptr;
    CXYBuffer clOctets;
    // pGetObjGate comes first because it fills m_pclObjGate, which the lines below use directly.
    // nLitElement gives 0 for success.
    if (!pGetObjGate() || !pclDonnees || pclDonnees->nLitElement(nElement, clOctets) != 0) return nullptr;
    const CObjet clFenetre = m_pclObjGate->clCree(GENREOBJET_FENETRE);
    const bool bLue = clFenetre && m_pclObjGate->bCharge(*clFenetre, clOctets.pGetDonnees(), clOctets.nGetLongueur());
    return bLue ? clFenetre : nullptr;
}

IManipRubanEditeur::CObjet CManipRubanEditeur::clChercheRuban(const IObjetLangage& clFenetre)
{
    for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i)
        if (const CObjet clEnfant = clFenetre.clGetEnfant(i); clEnfant->nGetType() == GENREOBJET_RUBAN) return clEnfant;
    return nullptr;
}

// ---- Panes ----------------------------------------------------------------------------------------------------------

IManipRubanEditeur::CObjet CManipRubanEditeur::clGetRubanDeFenetre(HWND hFenetre)
{
    const CObjet clObjet = clDepuisFenetre(hFenetre);
    return clObjet && clObjet->nGetType() == GENREOBJET_RUBAN ? clObjet : nullptr;
}

int CManipRubanEditeur::nInsereVoletsVMData(IObjetLangage* pclRuban, int nPosition, int nElement)
{
    const CObjet clFenetre = pclRuban ? clChargeFenetreVMData(nElement) : nullptr;
    if (!clFenetre) return 0;
    int nDeplaces = 0;
    if (const CObjet clSource = clChercheRuban(*clFenetre))
        while (const CObjet clVolet = clSource->clGetVolet(0)) {
            // Taking out pane 0 brings the next one to 0, so the loop ends when the source is
            // empty. With nPosition 2 and three panes, they land at 2, 3 and 4 in their old order,
            // and the result is 3.
            clSource->RetireVolet(0);
            pclRuban->InsereVolet(nPosition + nDeplaces++, *clVolet);
        }
    // Only after the panes have moved out: the loaded window is a temporary holder and goes with
    // what is left in it.
    m_pclObjGate->Libere(*clFenetre);
    return nDeplaces;
}

int CManipRubanEditeur::nInsereVoletVMData(IObjetLangage* pclRuban, int nPosition, int nElement, int nVolet)
{
    const CObjet clFenetre = pclRuban ? clChargeFenetreVMData(nElement) : nullptr;
    if (!clFenetre) return -1;
    const CObjet clSource = clChercheRuban(*clFenetre);
    int nPlace = -1;
    if (const CObjet clVolet = clSource ? clSource->clGetVolet(nVolet) : nullptr) {
        const int nAvant = pclRuban->nGetNbVolets();
        // A position outside the existing panes means the end: with 4 panes, -1 and 9 both give 4,
        // while 2 stays 2.
        const int nVoulue = nPosition >= 0 && nPosition < nAvant ? nPosition : nAvant;
        clSource->RetireVolet(nVolet);
        pclRuban->InsereVolet(nVoulue, *clVolet);
        // The place counts only if the ribbon really grew; otherwise the caller gets -1.
        if (pclRuban->nGetNbVolets() > nAvant) nPlace = nVoulue;
    }
    m_pclObjGate->Libere(*clFenetre);
    return nPlace;
}

void CManipRubanEditeur::ParcourtVolet(IObjetLangage* pclRuban, int nVolet, PFNPARCOURS pfn, void* pUtilisateur,
                                       bool bInitialise)
{
    const CObjet clVolet = pclRuban ? pclRuban->clGetVolet(nVolet) : nullptr;
    if (!clVolet) return;
    m_bParcourt = true;
    // The ribbon itself is entered as visible, so a hidden ribbon doesn't make its controls count
    // as hidden while pfn asks about them. Parents above it are still asked.
    m_tabVisibles = {{pclRuban->nGetIdentifiant(), true}};
    IApplicationHote* pclHote = pGetApplicationHote();
    IInterfaceApplication* pclEchelle = pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
    const int nAffichage = pclEchelle ? pclEchelle->nGetValeurAffichage(pclRuban->hGetProprietaire()) : 0;
    const auto Visite = [&](IObjetLangage& clObjet) {
        CXYString sNom;
        // An object without a host name is passed over, both for pfn and for the initial look. The
        // children of a nameless group are still visited.
        if (!bGetNomObjet(sNom, clObjet.nGetIdentifiant())) return;
        pfn(pUtilisateur, sNom, clObjet.nGetType(), clObjet);
        if (bInitialise) AppliqueAspectInitial(clObjet, nAffichage);
    };
    for (int i = 0; i < clVolet->nGetNbGroupes(); ++i) {
        const CObjet clGroupe = clVolet->clGetGroupe(i);
        Visite(*clGroupe);
        for (int j = 0; j < clGroupe->nGetNbEnfants(); ++j) Visite(*clGroupe->clGetEnfant(j));
    }
    // The answers hold for this walk only; kept longer, they would hide later changes of
    // visibility.
    m_tabVisibles.clear();
    m_bParcourt = false;
}

// High buttons have their picture above their caption, the others beside it.
void CManipRubanEditeur::AppliqueAspectInitial(IObjetLangage& clObjet, int nAffichage)
{
    constexpr int FORME_HAUTE = 100, FORME_BASSE = 10, HAUTEUR_DEFAUT = 20, FLECHE_DESSOUS = 1;
    constexpr COLORREF CL_FLECHE = 0x858585;
    // Buttons get a form by their height. Ribbon groups get a number of image states, but only
    // when nAppelObjGate answers nonzero, which also means that m_pclObjGate is set.
    if (clObjet.nGetType() == GENREOBJET_BOUTON) {
        CAny clHauteur;
        const bool bLue = bLitPropriete(clObjet, PROP_HAUTEURINITIALE, clHauteur) && !clHauteur.bEstNul();
        const int nHauteur = bLue ? clHauteur.nVersEntier() : HAUTEUR_DEFAUT;
        IInterfaceApplication* pclEchelle = pGetApplicationHote()->pGetInterfaceApplication();
        const int nLimite = pclEchelle ? pclEchelle->nMetAEchelle(nAffichage, PETIT_BOUTON) : PETIT_BOUTON;
        stSTYLEBOUTON st = clObjet.stGetStyle();
        // Strictly above: without scaling, a button of 48 stays low and one of 49 becomes high.
        // The high form sets the arrow values too; the low one changes only nForme and keeps the
        // rest.
        if (nHauteur > nLimite)
            st = {FORME_HAUTE, CL_FLECHE, FLECHE_DESSOUS};
        else
            st.nForme = FORME_BASSE;
        clObjet.FixeStyle(st);
        clObjet.Redispose();
    } else if (clObjet.nGetType() == GENREOBJET_GROUPERUBAN && nAppelObjGate(GENREOBJET_GROUPERUBAN, PROP_IMAGE_ETAT))
        m_pclObjGate->EcritPropriete(clObjet.nGetIdentifiant(), PROP_IMAGE_ETAT, ETATS_IMAGE);
}

// ---- Questions ------------------------------------------------------------------------------------------------------

int CManipRubanEditeur::nAppelObjGate(int nType, int nPropriete)
{
    return pGetObjGate() ? m_pclObjGate->nProprieteDuType(nType, nPropriete, 1, 0, 0) : 0;
}

bool CManipRubanEditeur::bLitPropriete(IObjetLangage& clObjet, int nPropriete, CAny& clValeur)
{
    if (!pGetObjGate()) return false;
    try {
        // The gate reports failure by throwing CXError; here that becomes false, so one unreadable
        // property doesn't end a walk.
        m_pclObjGate->LitPropriete(clObjet.nGetIdentifiant(), nPropriete, clValeur);
        return true;
    } catch (const CXError&) {
        return false;
    }
}

bool CManipRubanEditeur::bGetNomObjet(CXYString& sNom, std::uintptr_t nIdentifiant)
{
    if (!pGetObjGate()) return false;
    CAny clNom;
    try {
        m_pclObjGate->LitPropriete(nIdentifiant, PROP_NOMHOTE, clNom);
    } catch (const CXError&) {
        return false;
    }
    const CXYString sLu = clNom.sVersTexte();
    if (sLu.bEstVide()) return false;
    sNom = sLu;
    return true;
}

bool CManipRubanEditeur::bGetNomObjetFenetre(CXYString& sNom, HWND hFenetre, int* pnType)
{
    const CObjet clObjet = clDepuisFenetre(hFenetre);
    if (!clObjet || clObjet->sGetNom().bEstVide()) return false;
    // Set before the host name is read, so the type can be filled in even when the result is
    // false.
    if (pnType) *pnType = clObjet->nGetType();
    return bGetNomObjet(sNom, clObjet->nGetIdentifiant());
}

// What can't be asked counts as visible.
bool CManipRubanEditeur::bEstVisibleAvecParents(IObjetLangage& clObjet)
{
    for (CObjet cl(&clObjet); cl && cl->nGetType() != GENREOBJET_FENETRE; cl = cl->clGetParent()) {
        const std::uintptr_t nIdentifiant = cl->nGetIdentifiant();
        bool bVisible = true;
        if (const auto it = m_tabVisibles.find(nIdentifiant); it != m_tabVisibles.end()) {
            bVisible = it->second;
        } else {
            CAny clValeur;
            if (bLitPropriete(*cl, PROP_VISIBLE, clValeur)) bVisible = clValeur.nVersEntier() != 0;
            // Each entry is the object's own visibility, not combined with its parents', so
            // siblings share the entry of their group: for ten buttons in one group, the group is
            // asked once. Outside a walk nothing is kept and each call reads afresh.
            if (m_bParcourt) m_tabVisibles[nIdentifiant] = bVisible;
        }
        if (!bVisible) return false;
    }
    return true;
}

int CManipRubanEditeur::nGetEtatBouton(IObjetLangage& clObjet)
{
    return clObjet.nGetType() == GENREOBJET_BOUTON ? clObjet.nGetEtat() : 0;
}

int CManipRubanEditeur::nGetEtatSelonType(IObjetLangage& clObjet)
{
    switch (clObjet.nGetType()) {
    case GENREOBJET_GROUPERUBAN:
        return clObjet.nGetEtat();
    case GENREOBJET_IMAGE:
        return clObjet.nGetEtatImage();
    default:
        // A button gives 1 whatever its state, the remaining types 0.
        return clObjet.nGetType() == GENREOBJET_BOUTON;
    }
}

bool CManipRubanEditeur::bLitLibelle(IObjetLangage& clObjet, CAny& clValeur)
{
    // For a check box, the text of its option goes before the caption property; only an empty one
    // falls back to it.
    const CXYString sOption = clObjet.nGetType() == GENREOBJET_CASE ? clObjet.sGetOption() : CXYString();
    if (sOption.bEstVide()) return bLitPropriete(clObjet, PROP_LIBELLE, clValeur);
    clValeur.AffecteChaine(sOption);
    return true;
}

// ---- Changes --------------------------------------------------------------------------------------------------------

void CManipRubanEditeur::TransmetValeurFenetre(IObjetLangage& clObjet, int nValeur)
{
    if (const CObjet clFenetre = clObjet.clGetFenetre()) clFenetre->PrendValeur(nValeur);
}

int CManipRubanEditeur::nFixeEtatImage(IObjetLangage& clObjet, int nEtat)
{
    const int nAvant = clObjet.nGetEtatImage();
    // A negative state changes nothing and so only asks; an equal one isn't set again. The caller
    // gets the former state and can put it back later.
    if (nEtat >= 0 && nEtat != nAvant) clObjet.FixeEtatImage(nEtat);
    return nAvant;
}

void CManipRubanEditeur::FixeValeurStyleBouton(const CXYString& sChamp, int nValeur)
{
    const CObjet clObjet = clDepuisFenetre(pHandleChamp(sChamp));
    if (!clObjet || clObjet->nGetType() != GENREOBJET_BOUTON) return;
    stSTYLEBOUTON st = clObjet->stGetStyle();
    st.nForme = nValeur;
    clObjet->FixeStyle(st);
}

// The control of that name comes before those that only have one of the keywords.
bool CManipRubanEditeur::bMontreChampRuban(HWND hFenetre, const CXYString& sNom, const CXYString& sMotsCles)
{
    const CObjet clRacine = clDepuisFenetre(hFenetre);
    if (!clRacine) return false;
    // Commas on both sides make whole keywords match: in ",file,edit," the group edit is found as
    // ",edit,", but dit is not. An empty list stays empty, which turns the keyword search off.
    const std::u16string sListe = sMotsCles.bEstVide() ? u"" : u"," + std::u16string(sMotsCles.sGetChaine()) + u",";
    std::vector<CObjet> tab;
    const auto Examine = [&](const CObjet& clEnfant) {
        // Goes in front of the keyword matches already found. If several have the name, the last
        // one met is tried first.
        if (bMemeNom(clEnfant->sGetNom(), sNom)) return void(tab.insert(tab.begin(), clEnfant));
        CAny clMots;
        if (sListe.empty() || !bLitPropriete(*clEnfant, PROP_GROUPE, clMots)) return;
        const CXYString sLus = clMots.sVersTexte();
        const std::u16string sMots = sLus.sGetChaine();
        if (!sMots.empty() && sListe.find(u"," + sMots + u",") != sListe.npos) tab.push_back(clEnfant);
    };
    for (int i = 0; i < clRacine->nGetNbEnfants(); ++i) Examine(clRacine->clGetEnfant(i));
    for (int i = 0; i < clRacine->nGetNbVolets(); ++i) {
        const CObjet clVolet = clRacine->clGetVolet(i);
        for (int j = 0; j < clVolet->nGetNbGroupes(); ++j) {
            const CObjet clGroupe = clVolet->clGetGroupe(j);
            Examine(clGroupe);
            for (int k = 0; k < clGroupe->nGetNbEnfants(); ++k) Examine(clGroupe->clGetEnfant(k));
        }
    }
    // Stops at the first candidate that bAfficheObjet accepts; one that lies in no pane leaves the
    // turn to the next.
    return std::ranges::any_of(tab, [&](const CObjet& cl) { return bAfficheObjet(cl); });
}

// Brings the panes around it to the front, the outermost first.
bool CManipRubanEditeur::bAfficheObjet(CObjet clObjet)
{
    constexpr int TRAITEMENT_CHANGEMENT = 17;
    std::vector<std::pair<CXYString, int>> tabVolets;
    for (CObjet cl = clObjet; cl && cl->nGetType() != GENREOBJET_FENETRE; cl = cl->clGetParent()) {
        const CObjet clPorteur = bVolet(cl->nGetType()) ? cl->clGetParent() : nullptr;
        for (int i = 0; clPorteur && i < clPorteur->nGetNbVolets(); ++i) {
            CXYString sNom;
            if (clPorteur->clGetVolet(i)->nGetIdentifiant() != cl->nGetIdentifiant()) continue;
            // The holder's value counts panes from 1: the pane at i = 2 is noted as 3.
            if (bGetNomObjet(sNom, clPorteur->nGetIdentifiant())) tabVolets.emplace_back(sNom, i + 1);
        }
    }
    if (tabVolets.empty()) return false;
    std::ranges::reverse(tabVolets);
    for (const auto& [sNom, nVolet] : tabVolets) {
        const bool bPossible = nLitPropEntierChampInd(sNom, nVolet, PROP_VISIBLE) &&
                               nLitPropEntierChampInd(sNom, nVolet, PROP_ETAT) == ETATCHAMP_ACTIF;
        // A hidden or inactive pane is skipped, but those further in are still tried. The result
        // stays true: it says that the control lies in a pane with a named holder, not that every
        // pane came to the front.
        if (!bPossible) continue;
        EcritValeurChampEntier(sNom, nVolet);
        nExecuteProcedureEx(sNom, TRAITEMENT_CHANGEMENT);
    }
    CXYString sNom;
    if (bGetNomObjet(sNom, clObjet->nGetIdentifiant())) nChampQuitteCellule(sNom);
    return true;
}

bool CManipRubanEditeur::bDefileListe(HWND hFenetre, int nSens, int nPosition)
{
    constexpr int TYPES[] = {GENREOBJET_LISTE,     GENREOBJET_TABLE,          GENREOBJET_TABLEHIERARCHIQUE,
                             GENREOBJET_TABLEOLAP, GENREOBJET_FENETREINTERNE, GENREOBJET_SUPERCHAMP};
    const CObjet clObjet = clDepuisFenetre(hFenetre);
    if (!clObjet || !std::ranges::count(TYPES, clObjet->nGetType())) return false;
    const HWND hAscenseur = clObjet->hGetAscenseur(nSens);
    if (!hAscenseur) return false;
    ::SetScrollPos(hAscenseur, SB_CTL, nPosition, FALSE);
    // The object is given the whole position; the message below carries only 16 bits of it, so
    // 70000 would arrive there as 4464.
    clObjet->NotePosition(nSens, nPosition);
    ::SendMessageW(hFenetre, nSens ? WM_VSCROLL : WM_HSCROLL, MAKEWPARAM(SB_THUMBPOSITION, nPosition), 0);
    return true;
}
