/*
 * Lists the controls of a window with the sheet and style that they follow, and gathers changes to
 * make together. Each row carries the index of its element in the window object, and that index,
 * not the row number, is the key of m_tabActions. The buttons merely record actions; Valide turns
 * them into undoable functions, puts these in one group and runs it along with the pending updates
 * of the styles. Annule drops the actions but still hands over those updates.
 */
#include "styles/dialogs/used_styles_dialog.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/templates/template_style_commands.h"
#include "modifications/common/stack_group.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/window_object.h"
#include "styles/dialogs/style_chooser.h"
#include "styles/dialogs/style_operations.h"
#include "styles/refresh/style_preview.h"
#include "templates/model/template_manager.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
constexpr const char16_t *TABLE = u"TABLECHAMP", *ACTION = u"ACTION", *INDICE = u"NBASE", *INTROUVABLE = u"NETAT";

std::vector<int> tabGetLignesChoisies()
{
    // Ranks start at 1 and the first result that isn't positive ends the loop, so no selection
    // gives an empty list. With rows 3 and 5 selected, two calls give the rows and the third
    // stops.
    std::vector<int> tabLignes;
    for (int n = 1, nLigne; (nLigne = nTableSelection(TABLE, n)) > 0; ++n) tabLignes.push_back(nLigne);
    return tabLignes;
}
} // namespace

CFEditeStyleFenetre::tACTIONS CFEditeStyleFenetre::pGetTableActions()
{
    using C = CFEditeStyleFenetre;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"SEL", &C::OnSelection},
                                                                    {u"DISSOCIER", &C::OnDissocier},
                                                                    {u"MODIF", &C::OnModifier},
                                                                    {u"RECHECHER", &C::OnRechercher},
                                                                    {u"ANNULER", &C::OnAnnulerAction},
                                                                    {u"VOIR", &C::OnVoir}});
    return s_cl;
}

CGabaritFile* CFEditeStyleFenetre::pGetFeuilleStyle(std::uint64_t qwIdentifiant)
{
    // try_emplace puts in a null entry first, and the manager is asked only when the entry is new.
    // A sheet that isn't found stays null in the map and isn't looked up again.
    const auto [it, bNouvelle] = m_tabFeuilles.try_emplace(qwIdentifiant);
    if (bNouvelle) it->second = pGetGabaritManager()->pGetStyleParIdentifiant(qwIdentifiant);
    return it->second.pclGet();
}

CEBase& CFEditeStyleFenetre::clGetElement(int nLigne) const
{
    // Goes through the index stored in the row, so the sorting of the table doesn't matter. The
    // row must exist, as the element is dereferenced unchecked.
    return *m_clDoc.pGetObjetFenetre()->pGetElement(nLitValeurChampInd(INDICE, nLigne));
}

// A control lacking a sheet or a style number is shown as dissociated and not flagged. A sheet
// that isn't found gives an empty style text, and a found sheet without the style gives its own
// name beside the unknown text; both are flagged. pclStyle is set only when sheet and style are
// both found.
CFEditeStyleFenetre::stSUIVI CFEditeStyleFenetre::stGetSuivi(const CEBase& clChamp)
{
    constexpr UINT TEXTE_DISSOCIE = 6278;
    const CListeSurchargeStyle::stGABARIT& st = clChamp.clGetSurchargesStyle().GetGabarit();
    if (!st.qwStyle || !st.dwA) return {sTexteRessource(TEXTE_DISSOCIE), {}, nullptr, false};
    const CGabaritFile* pclFeuille = pGetFeuilleStyle(st.qwStyle);
    if (!pclFeuille) return {{}, sTexteRessource(TEXTE_INCONNU), nullptr, true};
    const CGabaritChamp* pclStyle = pclFeuille->pGetGabaritParIdentifiant(st.dwA);
    return {pclStyle ? sGetNomAffichageStyle(pclFeuille, *pclStyle) : sTexteRessource(TEXTE_INCONNU),
            sGetNomAffichageFeuille(*pclFeuille), pclStyle, !pclStyle};
}

void CFEditeStyleFenetre::AjouteLigne(const CEBase& clChamp, int nIndice)
{
    // A COLORREF has blue in its high byte, so this is red 240, green 50, blue 50.
    constexpr COLORREF AUTRE_TYPE = 0x3232F0;
    const stSUIVI st = stGetSuivi(clChamp);
    const auto sNombre = [](int n) { return sChaineFormatee(u"%d", n); };
    // The texts must follow the order of the table's columns. The last two are the element's index
    // and the flag as 0 or 1, which later handlers read back from the row.
    const int nLigne =
        nTableAjouteLigne(TABLE, std::array{sTexteRessource(clChamp.nGetIdNomType()), clChamp.sGetNom(), st.sStyle,
                                            st.sFeuille, sNombre(clChamp.clGetSurchargesStyle().nGetNb()), CXYString(),
                                            sNombre(nIndice), sNombre(st.bIntrouvable)});
    if (st.pclStyle && st.pclStyle->nType != clChamp.nGetTypeElement() && bModeInterne())
        EcritPropChampInd(TABLE, nLigne, PROP_COULEURFOND, static_cast<int>(AUTRE_TYPE));
}

void CFEditeStyleFenetre::nInitDialogue()
{
    CObjetFenetre& clObjet = *m_clDoc.pGetObjetFenetre();
    std::vector<std::tuple<std::u16string, std::u16string, int>> tabOrdre; // by sheet, then by style
    // The walk ends at the first index without an element. Skipped elements still count: if 1
    // isn't a control, those at 0 and 2 keep the indices 0 and 2.
    for (int i = 0; const CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (pcl->pCastCEChamp() && pcl->pGetFenetre() == m_clDoc.pGetElementRacine()) {
            const stSUIVI st = stGetSuivi(*pcl);
            tabOrdre.emplace_back(st.sFeuille.sGetChaine(), st.sStyle.sGetChaine(), i);
        }
    // Dissociated controls have an empty sheet text and so come first. Equal texts fall back on
    // the index, which keeps the order of the elements.
    std::ranges::sort(tabOrdre);
    for (const auto& [sFeuille, sStyle, nIndice] : tabOrdre) AjouteLigne(*clObjet.pGetElement(nIndice), nIndice);
    CKXDialogPilot::nInitDialogue();
    OnSelection();
}

void CFEditeStyleFenetre::OnSelection()
{
    const std::vector<int> tab = tabGetLignesChoisies();
    // Reads tab[0], which is fine because all_of doesn't call it for an empty list.
    const auto bMemeType = [&](int n) {
        return clGetElement(n).nGetTypeElement() == clGetElement(tab[0]).nGetTypeElement();
    };
    const auto bAssocie = [&](int n) { return clGetElement(n).clGetSurchargesStyle().GetGabarit().dwA != 0; };
    const auto bIntrouvable = [](int n) { return nLitValeurChampInd(INTROUVABLE, n) != 0; };
    ActiveDesactiveChamp(u"BTN_MODIFIER", !tab.empty() && std::ranges::all_of(tab, bMemeType));
    // With no row selected this button and the next stay enabled; their handlers then loop over
    // nothing.
    ActiveDesactiveChamp(u"BTN_DISSOCIER", tab.empty() || std::ranges::any_of(tab, bAssocie));
    ActiveDesactiveChamp(u"BTN_RECHERCHER", tab.empty() || std::ranges::any_of(tab, bIntrouvable));
}

void CFEditeStyleFenetre::FixeAction(const stACTION& stAction, UINT nTexte)
{
    for (const int nLigne : tabGetLignesChoisies()) {
        // A later action on the same control replaces the earlier one.
        m_tabActions[nLitValeurChampInd(INDICE, nLigne)] = stAction;
        EcritValeurChampInd(ACTION, nLigne, sTexteRessource(nTexte));
    }
}

void CFEditeStyleFenetre::OnDissocier()
{
    constexpr UINT TEXTE_ADISSOCIER = 11178;
    // The zeros are an action of their own, which pCreeChangement reads as dissociation; a control
    // without an entry is left alone.
    FixeAction({}, TEXTE_ADISSOCIER);
}

void CFEditeStyleFenetre::OnModifier()
{
    constexpr UINT TEXTE_CHANGERSTYLE = 11179;
    std::vector<CEBase*> tabChamps;
    for (const int nLigne : tabGetLignesChoisies()) tabChamps.push_back(&clGetElement(nLigne));
    if (tabChamps.empty()) return;
    CFSelStyle clChoix(tabChamps, pGetGabaritFenetre(*tabChamps.front()), pHandleFenetre());
    const bool bValide = clChoix.nOuvreModal() == DIALOGUE_VALIDE;
    const CPlanSelStyle& clPlan = clChoix.clGetPlan();
    // Taken before the result is looked at, so style updates made in the chooser are kept even
    // when it is cancelled. They add up over several openings.
    std::ranges::move(clChoix.tabPrendMajs(), std::back_inserter(m_tabMajs));
    if (!bValide) return;

    // The looks of one of the controls stand for the style that it follows.
    const CGabaritChamp& clStyle = *clPlan.pGetGabaritChampSelectionne();
    const CListeSurchargeStyle::stGABARIT& stSuivi = clStyle.clSurcharges.GetGabarit();
    // A style picked from a sheet is recorded by its own numbers. Without a sheet, the numbers of
    // the style followed by the chosen looks are used, and if there are none no action is
    // recorded.
    if (clPlan.pGetFichierSelectionne())
        FixeAction({clStyle.qwFeuille, clStyle.dwIdentifiant}, TEXTE_CHANGERSTYLE);
    else if (stSuivi.dwA)
        FixeAction({stSuivi.qwStyle, stSuivi.dwA}, TEXTE_CHANGERSTYLE);
}

void CFEditeStyleFenetre::OnRechercher()
{
    for (const int nLigne : tabGetLignesChoisies()) EcritValeurChampInd(ACTION, nLigne, u"Nouveau gabarit");
}

void CFEditeStyleFenetre::OnAnnulerAction()
{
    for (const int nLigne : tabGetLignesChoisies()) {
        // Removing the entry, rather than storing zeros, is what leaves the control with its
        // present style.
        m_tabActions.erase(nLitValeurChampInd(INDICE, nLigne));
        EcritValeurChampInd(ACTION, nLigne, u"");
    }
}

void CFEditeStyleFenetre::OnVoir()
{
    if (const int nLigne = nTableSelection(TABLE, 1); nLigne > 0)
        SelectionneElement(m_clDoc.pGetVueFenetre(), clGetElement(nLigne));
}

// Null when nothing would change, and for a style that is gone.
std::unique_ptr<CFoncUtil> CFEditeStyleFenetre::pCreeChangement(CEBase& clChamp, const stACTION& st)
{
    if (clChamp.clGetSurchargesStyle().bSuit(st.qwFeuille, st.dwStyle)) return nullptr;
    // Must come before the lookup: a dissociation has sheet 0, which would otherwise be sought and
    // cached, and would end as null instead of a change.
    if (st.dwStyle == 0) return std::make_unique<CFoncDissocieGabaritChamp>(clChamp);
    CGabaritFile* pclFeuille = pGetFeuilleStyle(st.qwFeuille);
    const CGabaritChamp* pclStyle = pclFeuille ? pclFeuille->pGetGabaritParIdentifiant(st.dwStyle) : nullptr;
    return pclStyle ? std::make_unique<CFoncChangeGabaritChamp>(clChamp, *pclFeuille, *pclStyle) : nullptr;
}

void CFEditeStyleFenetre::Valide()
{
    constexpr UINT TEXTE_MODIFICATIONS = 11180;
    std::unique_ptr<CPileFoncUtilGrpUpdate> pclGroupe;
    for (const auto& [nIndice, stAction] : m_tabActions) {
        auto pclChangement = pCreeChangement(*m_clDoc.pGetObjetFenetre()->pGetElement(nIndice), stAction);
        if (!pclChangement) continue;
        // Made at the first real change, so when every action turns out to change nothing the
        // group stays null and no empty step is built.
        if (!pclGroupe)
            pclGroupe = std::make_unique<CPileFoncUtilGrpUpdate>(sTexteRessource(TEXTE_MODIFICATIONS), MAJ_ELEMENTS);
        pclGroupe->Empile(std::move(pclChangement));
    }
    ExecuteAvecMajs(m_clDoc, std::move(m_tabMajs), std::move(pclGroupe));
    CKXDialogPilot::Valide();
}

void CFEditeStyleFenetre::Annule()
{
    ExecuteAvecMajs(m_clDoc, std::move(m_tabMajs), nullptr);
    CKXDialogPilot::Annule();
}
