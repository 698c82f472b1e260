/*
 * Shares out access letters among the controls of a dialog and acts on the key when one is
 * pressed. Partage gathers the candidates in m_tab through Ajoute, inner windows included, and
 * then gives out letters in rounds, so that no key serves two of them. nPosition tells where in a
 * caption the letter lies, sAvecLettre marks such a place, and bTouche goes from the key back to
 * the control. The last steps see only what m_tab held at the last Partage, so it has to run again
 * when captions or visible controls change.
 */
#include "platform/language/dialogs/access_keys.h"

#include "platform/language/dialogs/control_sizes.h"
#include "platform/language/dialogs/dialog_layout.h"
#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/dialog_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/dialog_focus.h"
#include "platform/windows/user.h"
#include "platform/windows/user/window.h"

#include <algorithm>
#include <set>

namespace {
// The key that types it; none for a letter with an accent.
char16_t cTouche(char16_t c)
{
    // Capitals and digits equal their virtual key codes, which is why bTouche can compare the
    // result with the key it gets.
    if (c >= u'a' && c <= u'z') return static_cast<char16_t>(c - u'a' + u'A');
    return (c >= u'A' && c <= u'Z') || (c >= u'0' && c <= u'9') ? c : u'\0';
}

// How many values nRang can give. In "Nom d'image" N has rank 0, the d after the space and the i
// after the apostrophe have 1, the others 2.
constexpr int NB_RANGS = 3;
// 0 for the first letter, 1 for those that begin a word, 2 for the others.
int nRang(const std::u16string& s, std::size_t n) { return n == 0 ? 0 : s[n - 1] == u' ' || s[n - 1] == u'\'' ? 1 : 2; }

// Enter and Escape press these.
bool bBoutonFinal(const CChampDialogue& cl)
{
    const auto& tab = cl.stGetDescription().tabActions;
    const auto it = tab.find(EVT_CLIC);
    return it != tab.end() && (it->second == u"RET" || it->second == u"ESC");
}

// Whether a control takes the keyboard; of a row, whether one of its controls does.
bool bPrendClavier(const CChampDialogue& cl)
{
    const enCHAMP e = cl.stGetGenre().eChamp;
    if (e == enCHAMP::Groupe)
        return std::ranges::any_of(cl.tabGetFils(), [](const auto* pcl) { return bPrendClavier(*pcl); });
    return e != enCHAMP::Libelle && e != enCHAMP::Image && e != enCHAMP::Jauge;
}

// What the caption of a row leads to.
CChampDialogue* pclPremierChamp(CChampDialogue& cl)
{
    // A single control answers for itself, if it can be used now; a row is searched in depth, in
    // the order of its children. Null if nothing in it can take the focus.
    if (cl.stGetGenre().eChamp != enCHAMP::Groupe)
        return bPrendClavier(cl) && cl.bAffiche() && cl.bActif() ? &cl : nullptr;
    for (CChampDialogue* pcl : cl.tabGetFils())
        if (CChampDialogue* pclTrouve = pclPremierChamp(*pcl)) return pclTrouve;
    return nullptr;
}

bool bDansPied(const CChampDialogue& cl)
{
    // The footer is known by the outermost parent, so a control nested in rows has to climb all
    // the way.
    const CChampDialogue* pcl = &cl;
    while (pcl->pclGetParent()) pcl = pcl->pclGetParent();
    return bEstPied(*pcl);
}
} // namespace

std::u16string sAvecLettre(const std::u16string& sLibelle, int nPosition)
{
    std::u16string s;
    for (int i = 0; i < std::ssize(sLibelle); ++i) {
        // An ampersand of the caption is doubled, so that it is shown and marks nothing: "R&D"
        // with position 0 becomes "&R&&D". A negative position marks no letter.
        if (i == nPosition || sLibelle[i] == u'&') s += u'&';
        s += sLibelle[i];
    }
    return s;
}

void CLettresAcces::Ajoute(CFenetreDialogue& clFenetre)
{
    for (const auto& pcl : clFenetre.tabGetChamps()) {
        // The field that holds an inner window gets no letter itself; the controls in it do, and
        // stand in the list at its place.
        if (pcl->pclGetInterne()) Ajoute(*pcl->pclGetInterne());
        const CChampDialogue* pclParent = pcl->pclGetParent();
        const bool bOptionMenu = pclParent && pclParent->stGetGenre().eChamp == enCHAMP::Bouton;
        if (pcl->pclGetInterne() || pcl->pclGetTable() || bOptionMenu || !pcl->bAffiche()) continue;
        const enCHAMP e = pcl->stGetGenre().eChamp;
        if (e == enCHAMP::Case || e == enCHAMP::Radio) {
            // Each visible option has its own entry, numbered from 1. Option 0 stands for a
            // control as a whole.
            for (int i = 1; i <= pcl->clGetLignes().nNombre(); ++i)
                if (nEntierDe(pcl->clLit(PROP_VISIBLE, i)))
                    m_tab.push_back({pcl.get(), i, stLitLigne(sTexteDe(pcl->clLit(PROP_LIBELLE, i))).sTexte});
            continue;
        }
        const bool bBouton = e == enCHAMP::Bouton && !pcl->stGetGenre().bTitreDevant;
        const RECT& rcTitre = clFenetre.clGetVue().stGetVu(*pcl).rcTitre;
        const std::u16string sLibelle = stLitLigne(pcl->sTitre()).sTexte;
        const bool bResume = sLibelle.find(u'\n') != sLibelle.npos; // what was chosen there, no name
        // Buttons need a caption that is a name, and none if Enter or Escape presses them already.
        // Other controls, and buttons with their title in front, need a title that takes up room
        // and something that takes the keyboard.
        if (bBouton ? !bBoutonFinal(*pcl) && !bResume : !IsRectEmpty(&rcTitre) && bPrendClavier(*pcl))
            m_tab.push_back({pcl.get(), 0, sLibelle, bDansPied(*pcl)});
    }
}

void CLettresAcces::Partage(CFenetreDialogue& clRacine)
{
    m_tab.clear();
    Ajoute(clRacine);
    std::set<char16_t> tabPrises;
    // Rounds 0 to 2 serve the footer, 3 to 5 the rest, by rank. If "Aide" in the footer takes A in
    // round 0, "Adresse" finds it taken in round 3 and gets D in round 5. The insertion comes last
    // in the condition, so that a letter is reserved only when it is given out.
    for (int nTour = 0; nTour < 2 * NB_RANGS; ++nTour)
        for (stACCES& st : m_tab)
            for (std::size_t i = 0; i < st.sLibelle.size() && st.nPosition < 0; ++i)
                if (const char16_t c = cTouche(st.sLibelle[i]);
                    c && nRang(st.sLibelle, i) + (st.bPied ? 0 : NB_RANGS) == nTour && tabPrises.insert(c).second)
                    st.nPosition = static_cast<int>(i);
}

int CLettresAcces::nPosition(const CChampDialogue& cl, int nOption) const
{
    const auto it =
        std::ranges::find_if(m_tab, [&](const stACCES& st) { return st.pcl == &cl && st.nOption == nOption; });
    // Negative as well for an entry whose letters were all taken.
    return it == m_tab.end() ? -1 : it->nPosition;
}

// Buttons and boxes are pressed, other fields get the focus.
bool CLettresAcces::bTouche(WPARAM nTouche) const
{
    const auto it = std::ranges::find_if(m_tab, [&](const stACCES& st) {
        return st.nPosition >= 0 && cTouche(st.sLibelle[st.nPosition]) == static_cast<char16_t>(nTouche);
    });
    if (it == m_tab.end()) return false;
    // The list may outlive its controls, so the pointer is tested before it is used.
    CChampDialogue* pcl = CElementDialogue::bVivant(it->pcl) ? pclPremierChamp(*it->pcl) : nullptr;
    // The letter belongs to this dialog even if its control can't be used now, so the key counts
    // as handled.
    if (!pcl) return true;
    const HWND hChamp = pcl->clGetFenetre().clGetVue().hGetChamp(*pcl, it->nOption);
    const enCHAMP e = pcl->stGetGenre().eChamp;
    DonneFocusChamp(hChamp);
    // A field reached through the caption of its row only gets the focus; it is pressed only if
    // the letter is its own. The click is posted, so what it sets off runs after this method has
    // returned.
    if (pcl == it->pcl && (e == enCHAMP::Bouton || e == enCHAMP::Case || e == enCHAMP::Radio))
        PostMessageW(hChamp, BM_CLICK, 0, 0);
    return true;
}
