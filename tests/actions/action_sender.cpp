/*
 * Lists the events that the controls of an open dialog answer, and sends them as a user's gestures
 * would. tabEnvois walks through the dialog and its internal windows and returns pairs of name and
 * event; bEnvoie looks the control up again by that name, checks that it can be reached, then
 * picks a gesture, a changed value or the bare event. Names are kept instead of pointers, since a
 * control may be replaced between two sends.
 */
#include "tests/actions/action_sender.h"

#include "platform/language/dialogs/dialog_window.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/language/runtime/executor.h"
#include "platform/windows/desk.h"

namespace {
// Only an exact match counts: an action that holds more than one of these words is still listed.
bool bFerme(const std::u16string& sActions) { return sActions == u"RET" || sActions == u"ESC" || sActions == u"APP"; }

CFenetreDialogue* pclFenetre(const CFenetrePilotee& cl)
{
    return cl.bOuverte() ? CExecuteur::clGet().pclFenetreOuverte(cl.sNom()) : nullptr;
}

CChampDialogue* pclChamp(const CFenetrePilotee& cl, const std::u16string& sChamp)
{
    CFenetreDialogue* pcl = pclFenetre(cl);
    return pcl ? dynamic_cast<CChampDialogue*>(CExecuteur::clGet().stCherche(sChamp, pcl).pcl) : nullptr;
}

void Liste(CFenetreDialogue& cl, std::size_t nPrefixe, std::vector<stENVOI>& tab)
{
    for (const auto& pcl : cl.tabGetChamps()) {
        if (pcl->stGetDescription().bAnonyme()) continue;
        const std::u16string sNom = pcl->sNomComplet().substr(nPrefixe);
        const stDESCCHAMP& stDesc = pcl->stGetDescription();
        // A popup menu opens on a click even without code for it. The second test avoids a
        // duplicate, as the loop below adds a click that has an action.
        if (!stDesc.sPopup.empty() && !stDesc.tabActions.contains(EVT_CLIC)) tab.push_back({sNom, EVT_CLIC});
        for (const auto& [nEvenement, sActions] : stDesc.tabActions)
            if (nEvenement != EVT_INIT && nEvenement != EVT_FERMETURE && !bFerme(sActions))
                tab.push_back({sNom, nEvenement});
        if (pcl->stGetGenre().eChamp == enCHAMP::Saisie) tab.push_back({sNom, BOUTONS_DU_CHAMP});
        if (pcl->pclGetInterne()) Liste(*pcl->pclGetInterne(), nPrefixe, tab);
    }
}

bool bCliqueAccessoires(CFenetrePilotee& cl, const std::u16string& sChamp)
{
    // Control and buttons are fetched anew in each round, because a click may change them. With
    // two buttons, rounds 0 and 1 click and round 2 returns true; with none, round 0 returns
    // false.
    for (std::size_t i = 0;; ++i) {
        CChampDialogue* pcl = pclChamp(cl, sChamp);
        if (!pcl || !pcl->m_pclComplement || !cl.bPrepare(sChamp)) return i > 0;
        const auto pclComplement = pcl->m_pclComplement;
        const auto tab = pclComplement->tabGetBoutons();
        if (i >= tab.size()) return i > 0;
        if (tab[i].bActif) tab[i].pfnClic();
        bureau::Travaille();
    }
}
} // namespace

std::vector<stENVOI> tabEnvois(const CFenetrePilotee& cl)
{
    std::vector<stENVOI> tab;
    // The added 1 skips the separator after the window's name: for FEN_A, 5 + 1 = 6 characters are
    // dropped from each full name.
    if (CFenetreDialogue* pcl = pclFenetre(cl)) Liste(*pcl, pcl->sNomComplet().size() + 1, tab);
    return tab;
}

bool bEnvoie(CFenetrePilotee& cl, const stENVOI& st)
{
    CChampDialogue* pcl = pclChamp(cl, st.sChamp);
    if (!pcl) return false;
    if (st.nEvenement == BOUTONS_DU_CHAMP) return bCliqueAccessoires(cl, st.sChamp);

    // An option of a menu shows with it; a cell, with its table.
    CChampDialogue* pclTable = pcl->pclGetTable();
    CChampDialogue& clPorteur = pclTable ? *pclTable : *pcl;
    const bool bOption = pcl->stGetGenre().nType == pstGenreDuMot(u"option")->nType;
    if (!bOption && !cl.bPrepare(clPorteur.sNomComplet())) return false;
    if (!pcl->bVisible() || !pcl->bActif()) return false;
    CMagasinLignes* pclLignes = clPorteur.pclGetLignes();
    const bool bLignes = pclLignes && pclLignes->nNombre();
    if (pcl->stGetGenre().eChamp == enCHAMP::Onglet && cl.tabVolets(st.sChamp).size() < 2) return false;
    // Selecting the first row can run code of the dialog, so the control is looked up again and
    // nothing is sent if another one has taken its place.
    if (bLignes && !pclLignes->nCourante()) {
        gestes::SelectionneLignes(clPorteur, {1}, 1);
        if (pclChamp(cl, st.sChamp) != pcl) return false;
    }
    if (st.nEvenement == EVT_CLIC && pclTable) {
        if (bLignes) gestes::CliqueCellule(*pcl, 1);
    } else if (st.nEvenement == EVT_CLIC && !pcl->stGetDescription().sPopup.empty()) {
        gestes::Clique(*pcl);
    } else if (st.nEvenement != EVT_MODIFICATION || pclTable || bOption || !cl.bChangeValeur(st.sChamp)) {
        // For a modification outside tables and menus, bChangeValeur is tried first and the bare
        // event is sent only if it returns false.
        CExecuteur::clGet().Evenement(*pcl, st.nEvenement);
    }
    bureau::Travaille();
    return true;
}

void Accepte(CFenetrePilotee& cl)
{
    CFenetreDialogue* pclDialogue = pclFenetre(cl);
    if (!pclDialogue) return;
    for (const auto& pcl : pclDialogue->tabGetChamps()) {
        const auto& tab = pcl->stGetDescription().tabActions;
        const auto it = tab.find(EVT_CLIC);
        if (it != tab.end() && it->second == u"RET" && pcl->bAffiche() && pcl->bActif()) return gestes::Clique(*pcl);
    }
}
