// What the host's status line tells of the view, and what the user types there.
#include "view/editview/window_view_status.h"

#include "autres/commun_editeur/undo/macro_group.h"
#include "autres/commun_editeur/undo/single_step.h"
#include "base/host/host_services.h"
#include "elements/names/name_scope.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/typed_status.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/editview/commands/view_commands.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <limits>
#include <string>
#include <string_view>

namespace {
constexpr std::u16string_view BLANCS = u" \t\r\n";

// False, and the text stays, where no number begins.
bool bLitEntier(std::u16string_view& sTexte, int& nValeur)
{
    std::u16string_view s = sTexte;
    // For a text of blanks alone, the search yields npos. Clamping it to the size keeps
    // remove_prefix within the view.
    s.remove_prefix(std::min(s.find_first_not_of(BLANCS), s.size()));
    const bool bNegatif = s.starts_with(u'-');
    if (bNegatif || s.starts_with(u'+')) s.remove_prefix(1);
    long long n = 0;
    std::size_t nChiffres = 0;
    // The cap at 2^40 keeps n far from overflowing however many digits are typed, while the loop
    // still consumes them all.
    for (; nChiffres < s.size() && s[nChiffres] >= u'0' && s[nChiffres] <= u'9'; ++nChiffres)
        n = std::min<long long>(n * 10 + (s[nChiffres] - u'0'), 1LL << 40);
    if (!nChiffres) return false;
    // The text advances before the range check, so a first number that is too large doesn't hide
    // the second: "99999999999;50" still yields 50 to nLitDeuxEntiers.
    sTexte = s.substr(nChiffres);
    // The test precedes the sign, so the range is symmetric and -2147483648 is refused as well.
    if (n > std::numeric_limits<int>::max()) return false;
    nValeur = static_cast<int>(bNegatif ? -n : n);
    return true;
}

// A name that is taken, or that the window doesn't accept, changes nothing.
void Renomme(CVueFenetre& clVue, const CXYString& sSaisi)
{
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    if (tabSelection.size() != 1 || sSaisi == tabSelection.front()->sGetNom()) return;
    CEBase& clElement = *tabSelection.front();
    const CXYString sNom = sNomElementValide(sSaisi);
    CElementSelection* pclPortee = pPorteeDuNom(clElement);
    if (sNom.bEstVide() || !pclPortee) return;
    // Finding the element itself is no conflict: the change goes ahead without bAppliqueNomElement
    // being asked.
    const CElementSelection* pclAutre = pclPortee->pChercheElementParNom(sNom, true, true);
    if (pclAutre ? pclAutre != &clElement
                 : clVue.pGetObjetFenetre()->bAppliqueNomElement(pclPortee, sNom, NOM_RECHERCHE | NOM_DEPUIS_MARQUE))
        return;
    clVue.pGetDocFenetre()->bExecuteFoncUtil(pCreeModifPropChamp(clElement, PROP_NOM, CAny(sNom), 0), &clVue);
}

void Deplace(CVueFenetre& clVue, const CXYString& sSaisi)
{
    int x = 0, y = 0;
    const int nLus = nLitDeuxEntiers(sSaisi, x, y);
    // A coordinate that wasn't typed stays 0 and goes without its absolute flag. "120" passes x =
    // 120 with DEPLACE_XABSOLU and y = 0 without DEPLACE_YABSOLU; ";40" does the reverse.
    if (nLus)
        clVue.DeplaceSelectionClavier(
            x, y, DEPLACE_AGENCEMENTS | (nLus & 1 ? DEPLACE_XABSOLU : 0) | (nLus & 2 ? DEPLACE_YABSOLU : 0));
}

// Of all that is selected; without a selection, of what is edited. What is anchored in a container follows.
void Retaille(CVueFenetre& clVue, const CXYString& sSaisi)
{
    CDocFenetre& clDoc = *clVue.pGetDocFenetre();
    if (clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return;
    SIZE taille{};
    int nLargeur = 0, nHauteur = 0;
    const int nLus = nLitDeuxEntiers(sSaisi, nLargeur, nHauteur);
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    if (!nLus) return;
    // A lone container, or the current element when nothing is selected, gets a resize operation
    // of its own. Several elements, or a single one that is no container, get property changes
    // further down.
    if (tabSelection.empty() || (tabSelection.size() == 1 && tabSelection.front()->bEstConteneur())) {
        CEBase& clElement = tabSelection.empty() ? *clVue.pGetElementCourant() : *tabSelection.front();
        const bool bFenetre = &clElement == clVue.pGetElementFenetre();
        const RECT rc = bFenetre ? clVue.pGetElementFenetre()->LitRectFenetre() : clElement.GetRect();
        // The dimension that wasn't typed comes from the present rectangle: at 200 by 100, "300"
        // gives 300 by 100 and ";50" gives 200 by 50. The window's rectangle is read with
        // LitRectFenetre, any other element's with GetRect.
        taille = {nLus & 1 ? nLargeur : rc.nLargeur(), nLus & 2 ? nHauteur : rc.nHauteur()};
        if (bFenetre)
            clDoc.bExecuteFoncUtil(std::make_unique<CChangeTailleFenetre>(taille, TAILLEFENETRE_ANCRE), &clVue);
        else
            clDoc.bExecuteFoncUtil(std::make_unique<CChangePosTailleChamp>(
                                       clElement, RECT{rc.left, rc.top, rc.left + taille.cx, rc.top + taille.cy},
                                       CHANGETAILLE_CONTENU | CHANGETAILLE_AGENCEMENTS),
                                   &clVue);
        return;
    }
    // At most one entry for each typed dimension, each covering the whole selection. The list is
    // then executed as a single step.
    CListeFoncs tabFoncs;
    const auto Change = [&](int nPropriete, int nValeur) {
        tabFoncs.push_back(
            pCreeModifPropChampMulti(tabSelection, nPropriete, CAny(nValeur), clDoc.nGetLangueCourante()));
    };
    if (nLus & 1) Change(PROP_LARGEURINITIALE, nLargeur);
    if (nLus & 2) Change(PROP_HAUTEURINITIALE, nHauteur);
    // Must stay a named local: the group is open until the function returns, and so spans both the
    // execution and the update of the views.
    const CGroupeDeMacro clMacro(clDoc, {});
    // Every result but PERDU refreshes the views. The null sender makes UpdateAllViews include
    // this view too.
    if (eExecuteEnUnPas(clDoc, &clVue, std::move(tabFoncs), {}) != eEXECUTION::PERDU)
        clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
}

// Gives 0 when no number can be read, and ignores what follows the digits: "150%" gives 150.
int nValeurEntiere(const CXYString& sSaisi)
{
    int n = 0;
    std::u16string_view s = sSaisi.sGetChaine();
    bLitEntier(s, n);
    return n;
}

struct stCOMMANDE
{
    UINT nId;
    void (*pfnExecute)(CVueFenetre&, const CXYString& sSaisi);
};
// The ids here both register the commands and let PrendSaisie find the function to run, so a new
// input field needs just a row.
constexpr stCOMMANDE s_tabCommandes[] = {
    {ID_STATUT_NOM, Renomme},
    {ID_STATUT_POSITION, Deplace},
    {ID_STATUT_TAILLE, Retaille},
    {ID_STATUT_ZOOM, [](CVueFenetre& clVue, const CXYString& s) { clVue.FixeZoom(nValeurEntiere(s)); }},
    {ID_STATUT_PLAN, [](CVueFenetre& clVue, const CXYString& s) { clVue.FixePlan(nValeurEntiere(s), true); }},
};
} // namespace

// Exactly one character is dropped between the numbers, then blanks are skipped. "120, 40" returns
// 3, but "120 , 40" returns 1 because the comma is still in the way. In "10-5" the minus is the
// separator, so the second number is 5.
int nLitDeuxEntiers(const CXYString& sTexte, int& nPremier, int& nSecond)
{
    std::u16string_view s = sTexte.sGetChaine();
    int nLus = bLitEntier(s, nPremier) ? 1 : 0;
    // remove_prefix on an empty view would be undefined, so a lone number ends here.
    if (s.empty()) return nLus;
    s.remove_prefix(1);
    if (bLitEntier(s, nSecond)) nLus |= 2;
    return nLus;
}

namespace {
void PrendSaisie(CVueFenetre& clVue, UINT nId)
{
    // Taken before the command runs, because the command may destroy the view. Afterwards the
    // guard is asked before clVue is touched again.
    const CTReference<CCheckDeleteThis> clGarde = clVue.pGetCheckDeleteThis();
    if (auto* pclStatut = dynamic_cast<IStatutSaisi*>(AfxGetMainWnd()))
        std::ranges::find(s_tabCommandes, nId, &stCOMMANDE::nId)->pfnExecute(clVue, pclStatut->sGetValeurStatut(nId));
    // Typing took the focus to the status line; a view that still exists takes it back, even when
    // no command was run.
    if (clGarde->bVivant()) clVue.SetFocus();
}

// STATUT_REPOS only displays, so it is registered apart with no function to execute. It has no row
// in the table, and PrendSaisie dereferences what it finds there.
const CCommandesVue s_clCommandes{CommandesDe<PrendSaisie, &CVueFenetre::OnUpdateIndicateur>(s_tabCommandes),
                                  Commande<nullptr, &CVueFenetre::OnUpdateIndicateur>(STATUT_REPOS)};
} // namespace

void CVueFenetre::OnUpdateIndicateur(CCmdUI* pCmdUI)
{
    constexpr UINT TEXTE_POSITION = 6853, TEXTE_TAILLE = 8116, TEXTE_LIEN = 7637;
    // The target is asked for only once the handle layer and the window element exist. Without a
    // target the indicator is left as it was.
    const CEBase* pclElement = m_pclCalquePoignee && pGetElementFenetre() ? pGetCible() : nullptr;
    if (!pclElement) return;
    const bool bFenetre = pclElement == pGetElementFenetre(), bFixe = pclElement->bTesteEtat(ETAT_FIXE_PAR_MODELE);
    const RECT rc = bFenetre ? pGetElementFenetre()->LitRectFenetre() : pclElement->GetRect();
    const int nNb = nGetNbSelection();
    bool bPossible = pGetDocFenetre()->bEstModifiable();
    CXYString sTexte;
    switch (pCmdUI->m_nID) {
    case ID_STATUT_NOM:
        // With several elements selected, the target's name follows "* "; with none, the
        // document's title is shown. Only a single selection can be renamed, as Renomme requires.
        sTexte = nNb > 1 ? u"* " : u"";
        sTexte += nNb ? pclElement->sGetNom() : CXYString(GetDocument()->GetTitle());
        bPossible = bPossible && nNb == 1;
        break;
    case STATUT_REPOS:
        // The link appears for exactly one selected element outside template mode; otherwise the
        // text stays empty.
        if (CXYString sLien = pclElement->sLitProp(PROP_LIENOB); nNb == 1 && !bModeGabarit() && !sLien.bEstVide()) {
            sLien.Remplace(u"\t", u":");
            bFormateRessourceXY(TEXTE_LIEN, sTexte, sLien.sGetChaine());
        }
        break;
    case ID_STATUT_POSITION:
        bFormateRessourceXY(TEXTE_POSITION, sTexte, rc.left, rc.top);
        bPossible = bPossible && nNb && !bFixe && !bModeGabarit();
        break;
    case ID_STATUT_TAILLE:
        bFormateRessourceXY(TEXTE_TAILLE, sTexte, rc.nLargeur(), rc.nHauteur());
        // Size, unlike position, can be typed without a selection, since Retaille then takes the
        // current element. ETAT_FIXE_PAR_MODELE blocks it only in that case.
        bPossible = bPossible && (nNb || !bFixe);
        break;
    default:
        sTexte.nFormate(u"%d", pCmdUI->m_nID == ID_STATUT_ZOOM ? m_nZoom : m_nPlan);
        // Zoom and plan can be set even when the document can't be modified.
        bPossible = true;
    }
    pCmdUI->Enable(bPossible);
    pCmdUI->SetText(sTexte);
}
