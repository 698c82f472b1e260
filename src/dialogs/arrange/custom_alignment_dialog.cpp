#include "dialogs/arrange/custom_alignment_dialog.h"

#include "autres/commun_editeur/undo/macro_group.h"
#include "autres/commun_editeur/undo/single_step.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/alignment/alignment_engine.h"
#include "features/arrange/alignment_feature.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

namespace {
// A row of a combo, and the text by which the settings remember it.
struct stCHOIX
{
    const char16_t* pszCode;
    DWORD dwOperations;
};
constexpr stCHOIX s_tabHorizontaux[] = {
    {u"LE", ALIGNE_GAUCHE},   {u"RE", ALIGNE_DROITE},   {u"LI", ALIGNE_GAUCHEINTERNE}, {u"RI", ALIGNE_DROITEINTERNE},
    {u"LEI", ALIGNE_GAUCHES}, {u"REI", ALIGNE_DROITES}, {u"CCH", ALIGNE_MILIEUX}};
constexpr stCHOIX s_tabVerticaux[] = {{u"H", ALIGNE_HAUT}, {u"B", ALIGNE_BAS}, {u"C", ALIGNE_MILIEUY}};
constexpr stCHOIX s_tabReferences[] = {{u"", 0}, {u"D", 0}, {u"G", 0}, {u"H", 0}}; // by REFERENCE_ value
constexpr int SENS_HORIZONTAL = 1, SENS_VERTICAL = 2;
constexpr const char16_t* SECTION = u"KXFEN";

CXYString sLitReglage(const char16_t* pszCle)
{
    char16_t szValeur[8] = {};
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    return pclContexte && pclContexte->bLitChaineSection(pszCle, szValeur, std::ssize(szValeur), SECTION) ? szValeur
                                                                                                          : u"";
}

void EcritReglage(const char16_t* pszCle, const char16_t* pszValeur)
{
    if (IContexteThread* pclContexte = pGetContexteThreadCourant())
        pclContexte->EcritChaineSection(pszCle, pszValeur, SECTION);
}

void ChoisitLigne(const char16_t* pszCombo, std::span<const stCHOIX> tabChoix, const CXYString& sCode)
{
    for (int i = 0; i < std::ssize(tabChoix); ++i)
        if (nCompareChaineSansCasse(tabChoix[i].pszCode, sCode) == 0) nListeSelectionne(pszCombo, i + 1);
}

stCHOIX stLitLigne(const char16_t* pszCombo, std::span<const stCHOIX> tabChoix)
{
    const int nLigne = nListeSelectionN(pszCombo, 1);
    return nLigne >= 1 && nLigne <= std::ssize(tabChoix) ? tabChoix[nLigne - 1] : stCHOIX{u"", 0};
}
} // namespace

CAlgoPerso::CAlgoPerso(HWND hParent, CVueFenetre& clVue, std::vector<CEBase*> tabSelection)
    : CKXDialogPilot(u"AlgPerso", hParent), m_clVue(clVue), m_tabSelection(std::move(tabSelection))
{
}

CKXDialog::tACTIONS CAlgoPerso::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"SENS", &CAlgoPerso::MontreSens}});
    return s_cl;
}

void CAlgoPerso::nInitDialogue()
{
    nListeSelectionne(u"COMBO_REF", REFERENCE_PREMIER);
    ChoisitLigne(u"COMBO_REF", s_tabReferences, sLitReglage(u"CHAMPREF").Gauche(1));
    const CXYString sHorizontal = sLitReglage(u"HORI"), sTaille = sLitReglage(u"TAILLE");
    EcritValeurChampEntier(u"SELECT_ALG", sHorizontal.bEstVide() ? SENS_VERTICAL : SENS_HORIZONTAL);
    for (const char16_t* psz : {u"COMBO_ALG_H", u"COMBO_ALG_V"})
        nListeSelectionne(psz, nListeNombre(psz)); // no alignment
    ChoisitLigne(u"COMBO_ALG_H", s_tabHorizontaux, sHorizontal);
    ChoisitLigne(u"COMBO_ALG_V", s_tabVerticaux, sLitReglage(u"VERTI").Gauche(1));
    MontreSens();
    EcritValeurChampEntier(u"INTERR_ESP", nLitOptionModule(u"ESP", 1) != 0);
    EcritValeurChampIndEntier(u"INTERR_TAILLE", 1, sTaille.Gauche(1) == u"L" || sTaille == u"HL");
    EcritValeurChampIndEntier(u"INTERR_TAILLE", 2, sTaille.Gauche(1) == u"H");
    CKXDialogPilot::nInitDialogue();
}

void CAlgoPerso::MontreSens()
{
    const bool bHorizontal = nLitValeurChamp(u"SELECT_ALG") == SENS_HORIZONTAL;
    AfficheMasqueChamp(u"COMBO_ALG_H", bHorizontal);
    AfficheMasqueChamp(u"COMBO_ALG_V", !bHorizontal);
}

// The alignment sees the new sizes, and the spacing the new places.
void CAlgoPerso::Valide()
{
    constexpr UINT TEXTE = 3573;
    const bool bLargeur = nLitValeurChampInd(u"INTERR_TAILLE", 1), bHauteur = nLitValeurChampInd(u"INTERR_TAILLE", 2);
    const bool bHorizontal = nLitValeurChamp(u"SELECT_ALG") == SENS_HORIZONTAL,
               bEspace = nLitValeurChamp(u"INTERR_ESP");
    const stCHOIX stAligne =
        bHorizontal ? stLitLigne(u"COMBO_ALG_H", s_tabHorizontaux) : stLitLigne(u"COMBO_ALG_V", s_tabVerticaux);
    const int nReference = std::max(nListeSelectionN(u"COMBO_REF", 1), REFERENCE_PREMIER);
    EcritReglage(u"TAILLE", bHauteur ? (bLargeur ? u"HL" : u"H") : bLargeur ? u"L" : u"");
    EcritReglage(u"HORI", bHorizontal ? stAligne.pszCode : u"");
    EcritReglage(u"VERTI", bHorizontal ? u"" : stAligne.pszCode);
    EcritOptionModule(u"ESP", bEspace);

    CListeFoncs tabFoncs;
    for (const DWORD dwOperations :
         {(bLargeur ? ALIGNE_LARGEUR : 0) | (bHauteur ? ALIGNE_HAUTEUR : 0), stAligne.dwOperations,
          !bEspace      ? 0
          : bHorizontal ? ALIGNE_ESPACEV
                        : ALIGNE_ESPACEH})
        if (dwOperations)
            tabFoncs.push_back(std::make_unique<CFoncAlign>(dwOperations, nReference, m_tabSelection, false));
    const CGroupeDeMacro clMacro(*m_clVue.pGetDocFenetre(), sTexteRessource(TEXTE));
    if (eExecuteEnUnPas(*m_clVue.pGetDocFenetre(), &m_clVue, std::move(tabFoncs), sTexteRessource(TEXTE)) ==
        eEXECUTION::FAIT)
        CKXDialogPilot::Valide();
    else
        Annule();
}
