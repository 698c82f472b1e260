#include "dialogs/controls/small_choice_dialogs.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/controls/input/indexed_edit_support.h"
#include "modifications/controls/deleting_controls.h"
#include "view/document/window_document.h"

namespace {
constexpr const char16_t *LISTE = u"LISTECHAMPINDICE", *TABLE = u"TABLE_ChoixMultiple";
} // namespace

// ---- Supports of arrays ---------------------------------------------------------------------------------------------

CFChampIndice::tACTIONS CFChampIndice::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"SUP", &CFChampIndice::OnSupprime}});
    return s_cl;
}

void CFChampIndice::nInitDialogue()
{
    bRemplitListe();
    CKXDialogPilot::nInitDialogue();
}

bool CFChampIndice::bRemplitListe()
{
    nListeVide(LISTE);
    for (int i = 0; const CEBase* pcl = m_clDoc.pGetObjetFenetre()->pGetElement(i); ++i)
        if (pcl->nGetTypeElement() == CESupportChampIndice::TYPE) AjouteElementListeValeur(LISTE, pcl->sGetNom(), i);
    if (nListeNombre(LISTE) == 0) return false;
    nListeSelectionne(LISTE, 1);
    return true;
}

// Deletes the control by its place among the elements: the members of its array bear the same name.
void CFChampIndice::OnSupprime()
{
    const CXYString sIndice = sListeValeurSelectionnee(LISTE);
    if (sIndice.bEstVide()) return;
    CEBase* pclSupport = m_clDoc.pGetObjetFenetre()->pGetElement(_wtoi(sIndice));
    if (m_clDoc.bExecuteFoncUtil(std::make_unique<CSuppChamp>(*pclSupport), nullptr) == eEXECUTION::PERDU ||
        !bRemplitListe())
        Valide();
}

// ---- Internal windows -----------------------------------------------------------------------------------------------

CFChoixFI::CFChoixFI(const CDocFenetre* pclDoc, HWND hParent, bool bPlusieurs)
    : CKXDialogPilot(u"FChoixFI", hParent), m_bPlusieurs(bPlusieurs)
{
    m_clFenetres.AjouteFenetresProjet(pclDoc ? pclDoc->pGetObjetFenetre()->pGetProjet() : nullptr);
    m_clFenetres.AjouteFenetresComposants();
    if (pclDoc) m_clFenetres.RetireLibelle(pclDoc->pGetObjetFenetre()->sGetNom());
}

CFChoixFI::tACTIONS CFChoixFI::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnAffichePopupListeBrowseFenetreInterne", &CFChoixFI::OnAffiche},
                                {u"OnAfficheLigneBFI", &CFChoixFI::OnAfficheLigne},
                                {u"OnFiltreBFI", &CFChoixFI::OnFiltre}});
    return s_cl;
}

void CFChoixFI::nInitDialogue()
{
    m_tabChoisies.clear();
    EcritProp156BrowseFI(m_bPlusieurs);
    m_clListe.Remplit();
    const bool bVide = m_clFenetres.tabGetEntrees().empty();
    ActiveDesactiveChamp(u"BTN_OK", !bVide);
    AfficheMasqueChamp(u"LIB_Vide", bVide);
    nChampRedispose(MAFENETRE);
    CKXDialogPilot::nInitDialogue();
}

void CFChoixFI::Valide()
{
    m_tabChoisies = LitSelectionBrowseFI();
    m_tabChoisies.empty() ? Annule() : CKXDialogPilot::Valide();
}

// ---- States ---------------------------------------------------------------------------------------------------------

CFChoixMultipleEtatChamp::tACTIONS CFChoixMultipleEtatChamp::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnChangeCoche", &CFChoixMultipleEtatChamp::OnChangeCoche}});
    return s_cl;
}

void CFChoixMultipleEtatChamp::nInitDialogue()
{
    constexpr UINT NOMS[NB_ETATS] = {3570, 3572, 43658, 40622, 3571};
    nTableVide(TABLE);
    for (int nEtat = 1; nEtat <= NB_ETATS; ++nEtat)
        nTableAjoute(TABLE,
                     sChaineFormatee(u"%d\t%s\t%d", bEtatDansMasque(nEtat, m_nMasque) ? 1 : 0,
                                     sTexteRessource(NOMS[nEtat - 1]).sGetChaine(), AjouteEtatAuMasque(0, nEtat)));
    OnChangeCoche();
    CKXDialogPilot::nInitDialogue();
}

int CFChoixMultipleEtatChamp::nGetMasqueCoche()
{
    int nMasque = 0;
    for (int nLigne = 1; nLigne <= NB_ETATS; ++nLigne)
        if (nLitValeurChampInd(u"COL_INT", nLigne)) nMasque |= nLitValeurChampInd(u"COL_Valeur", nLigne);
    return nMasque;
}

void CFChoixMultipleEtatChamp::OnChangeCoche() { ActiveDesactiveChamp(u"BTN_OK", nGetMasqueCoche() != 0); }

void CFChoixMultipleEtatChamp::Valide()
{
    const int nMasque = nGetMasqueCoche();
    if (nMasque == 0) return;
    std::exchange(m_nMasque, nMasque) == nMasque ? Annule() : CKXDialogPilot::Valide();
}
