/*
 * Shows the findings of an audit in a table and collects what the user wants done with them. A
 * click only marks the finding and redraws its row; bApplique later hands all marks to the audit
 * item, which holds the findings and is shared by every step here. COL_INDICE ties a row to a
 * place in that list, so the table has to be refilled once the list or the choice of findings
 * shown changes. The Apply button mirrors whether marks are pending, and closing relies on it to
 * decide whether to ask.
 */
#include "checks/dialogs/audit_results_dialog.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/ui/progress_gauge.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_type_table.h"
#include "elements/base/element.h"
#include "elements/base/project_element_images.h"
#include "modifications/common/selected_elements.h"
#include "module/services/text_ids.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/type_codes.h"
#include "styles/refresh/look_refresher.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <numeric>

namespace {
constexpr const char16_t *TABLE = u"Table", *COL_LIEU = u"ColLocalisation", *COL_INDICE = u"ColIndRef",
                         *COL_ACTION = u"ColAction", *COL_DESACTIVE = u"ColDesactivation", *CHOIX = u"SEL_Active",
                         *APPLIQUE = u"BTN_AppliqueModifs", *IMAGE_BOUTONS = u"IMG_BtnTable",
                         *LIGNE_CLIQUEE = u"gnLigneClique";
constexpr int IMAGES_BOUTONS = 78;
constexpr int CHOIX_ACTIFS = 1, CHOIX_DESACTIVES = 2, SANS_ELEMENT = -1;
constexpr UINT TEXTE_IGNORER = 15225, TEXTE_REACTIVER = 19693;

// A button drawn in its cell: the picture of its state, and the label over it.
CXYString sBoutonDeuxEtats(UINT nLibelle, bool bEnfonce)
{
    // The literals are broken after \x1B where the next letter is B, C or F: a hexadecimal escape
    // takes in every hex digit that follows, so joining the pieces would change the character.
    // Before X, Y and T no break is needed.
    return sChaineFormatee(u"\x1B"
                           u"CCV(\x1E\x1B"
                           u"B%d[%d]\x1E)\x1BX0\x1BY0\x1BT%s\x1B"
                           u"FT\x1B"
                           u"CCV(\x1E%s\x1E)",
                           IMAGES_BOUTONS, bEnfonce ? 2 : 1, bEnfonce ? u"W" : u"N",
                           sTexteRessource(nLibelle).sGetChaine());
}
} // namespace

CFAuditStatiqueFenBase::CFAuditStatiqueFenBase(CInfoAuditStatiqueFenBase& clControle, const CXYString& sFenetre)
    : CKXDialogPilot(sFenetre, hGetFenetrePrincipale()), m_clControle(&clControle)
{
}

void CFAuditStatiqueFenBase::nFinDialogue()
{
    // The base ends first, then the check is told through m_clControle, which is still a member of
    // this object.
    CKXDialogPilot::nFinDialogue();
    m_clControle->FinDialogueResultats();
    // Has to stay last: no member may be touched afterwards. The dialog must therefore be created
    // with new, and nobody may keep using it once it has ended.
    delete this;
}

enFINAUDIT eDemandeFinAudit()
{
    constexpr UINT QUESTION = 19512;
    // MajBoutonApplique enables this button only while changes are pending, so its state answers
    // that without access to the audit item.
    if (!bChampActif(APPLIQUE)) return enFINAUDIT::Ferme;
    switch (nAfficheMessageResIcone(3, ICONE_QUESTION, QUESTION)) {
    case 1:
        return enFINAUDIT::Applique;
    case 2:
        return enFINAUDIT::Abandonne;
    case 3:
        return enFINAUDIT::Reste;
    default:
        return enFINAUDIT::Ferme;
    }
}

void MontreElementAudit(const CElemAuditStatiqueBase& clElement)
{
    CDocFenTemplate* pclModele = pGetModeleFenetres(clElement.nGetTypeObjet());
    CDocFenetre* pclDoc = pclModele ? pclModele->pOuvreDocument(OUVERTURE_NOM, clElement.sGetNomObjet()) : nullptr;
    CVueFenetre* pclVue = pclDoc ? pclDoc->pGetVueFenetre() : nullptr;
    CEBase* pclChamp = pclVue ? clElement.pChercheElement(*pclDoc->pGetObjetFenetre()) : nullptr;
    // Each step above passes null on, so a failed lookup ends here quietly. A finding about the
    // window itself stops here too, with its document already open.
    if (!pclChamp || pclChamp->nGetTypeElement() == TYPE_FENETRE) return;
    pclVue->AmeneAuPremierPlan(*pclChamp);
    SelectionneElement(pclVue, *pclChamp);
    pclVue->AssureVisible(pclChamp);
}

CXYString sImageTypeObjet(int nTypeObjet)
{
    constexpr int IMAGES_OBJETS = 2;
    return sImageElement(IMAGES_OBJETS, nGetImageTypeObjet(nTypeObjet));
}

std::vector<int> tabGetSelectionTable(const char16_t* pszTable)
{
    std::vector<int> tab;
    // Selections are numbered from 1, and the first result that isn't positive ends the list.
    for (int n = 1, nLigne; (nLigne = nTableSelection(pszTable, n)) > 0; ++n) tab.push_back(nLigne);
    return tab;
}

// ---- Findings that can be switched off ------------------------------------------------------------------------------

CFAuditStatiqueDesactiveBase::CFAuditStatiqueDesactiveBase(CInfoAuditStatiqueFenBase& clControle,
                                                           const CXYString& sFenetre)
    : CFAuditStatiqueFenBase(clControle, sFenetre)
{
}

CKXDialog::tACTIONS CFAuditStatiqueDesactiveBase::pGetTableActions()
{
    using C = CFAuditStatiqueDesactiveBase;
    // Static, so the table is built at the first call and shared by all instances. ESC leads to
    // the virtual Annule, and so to the override of a derived dialog.
    static const CActions s_cl(CFAuditStatiqueFenBase::pGetTableActions(),
                               {{u"ESC", &C::Annule},
                                {u"OnDblClicFaute", &C::OnDoubleClic},
                                {u"AppliqueModif", &C::AppliqueModifs},
                                {u"OnCliqueBtnAction", &C::OnCliqueAction},
                                {u"OnCliqueBtnDesactive", &C::OnCliqueDesactive},
                                {u"ChangeTypeAffiche", &C::ChangeTypeAffichage},
                                {u"OnTousAmelioration", &C::OnTousAmelioration},
                                {u"OnAucunAmelioration", &C::OnAucunAmelioration},
                                {u"OnTousActivationDesactivation", &C::OnTousDesactivation},
                                {u"OnAucunActivationDesactivation", &C::OnAucunDesactivation}});
    return s_cl;
}

void CFAuditStatiqueDesactiveBase::nInitDialogue()
{
    // Declared before the table is filled, because the button cells refer to this strip by its
    // number.
    nImageDeclareBande(IMAGES_BOUTONS, sLitValeurChamp(IMAGE_BOUTONS), 2);
    if (!nGetLibelleAction()) MasqueChamp(COL_ACTION);
    LitContexteFenetre();
    MajBoutonApplique();
    ChangeTypeAffichage();
    // The base is initialised last, after the table has its first rows.
    CFAuditStatiqueFenBase::nInitDialogue();
    // Everything is switched off: that is what there is to see.
    if (clGetItem().nGetTypeDesactivation() == -1 || !m_bActifs || nTableNombre(TABLE) > 0) return;
    // The field has to be written first: ChangeTypeAffichage reads it back to set m_bActifs.
    EcritValeurChampEntier(CHOIX, CHOIX_DESACTIVES);
    ChangeTypeAffichage();
}

void CFAuditStatiqueDesactiveBase::ChangeTypeAffichage()
{
    // Where findings can't be switched off, the choice isn't read and m_bActifs keeps its initial
    // true.
    if (clGetItem().nGetTypeDesactivation() != -1) m_bActifs = nLitValeurChamp(CHOIX) == CHOIX_ACTIFS;
    RemplitTable();
}

bool CFAuditStatiqueDesactiveBase::bEstAffiche(const CElemAuditStatiqueBase& clElement) const
{
    // The inequality serves both views: with m_bActifs true a finding passes if it isn't switched
    // off, with false if it is.
    return clElement.bEstValide() && clElement.bEstDesactive(false) != m_bActifs && bAccepteElement(clElement);
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

CElemAuditStatiqueBase* CFAuditStatiqueDesactiveBase::pGetElement(int nLigne) const
{
    const int nElement = nLigne > 0 ? nLitValeurChampInd(COL_INDICE, nLigne) : SANS_ELEMENT;
    const auto& tab = clGetItem().tabGetElements();
    // Row numbers start at 1 and list places at 0. SANS_ELEMENT, a row number of 0 and a place
    // beyond the list all end in null, which callers use to skip the row.
    return nElement >= 0 && nElement < std::ssize(tab) ? tab[nElement].pclGet() : nullptr;
}

int CFAuditStatiqueDesactiveBase::nAjouteObjet(const CElemAuditStatiqueBase& clElement)
{
    nTableAjoute(TABLE, u"");
    // The new row is the last one, so the count is its number.
    const int nLigne = nTableNombre(TABLE);
    const CXYString sImage = sImageTypeObjet(clElement.nGetTypeObjet());
    EcritPropChampInd(TABLE, nLigne, PROP_IMAGEPLIEE, sImage);
    EcritPropChampInd(TABLE, nLigne, PROP_IMAGEDEPLIEE, sImage);
    EcritValeurChampInd(COL_LIEU, nLigne, clElement.sGetNomObjet());
    // Marks the row as a mere group until AttribueElement gives it a finding.
    EcritValeurChampIndEntier(COL_INDICE, nLigne, SANS_ELEMENT);
    return nLigne;
}

void CFAuditStatiqueDesactiveBase::AttribueElement(int nLigne, int nElement)
{
    // nElement must be a place in the current list; PourElementsAffiches supplies such places.
    EcritValeurChampIndEntier(COL_INDICE, nLigne, nElement);
    EcritCellules(nLigne, *clGetItem().tabGetElements()[nElement]);
}

void CFAuditStatiqueDesactiveBase::EcritCellules(int nLigne, const CElemAuditStatiqueBase& clElement) const
{
    if (nGetLibelleAction())
        EcritValeurChampInd(COL_ACTION, nLigne, sBoutonDeuxEtats(nGetLibelleAction(), clElement.bActionDemandee()));
    // The label names what the button does in the current view, ignore or reactivate, and the
    // button looks pressed while a change is pending.
    EcritValeurChampInd(COL_DESACTIVE, nLigne,
                        sBoutonDeuxEtats(m_bActifs ? TEXTE_IGNORER : TEXTE_REACTIVER,
                                         clElement.eGetChange() != CElemAuditStatiqueBase::CHANGE_AUCUN));
}

std::vector<int> CFAuditStatiqueDesactiveBase::tabGetToutesLignes() const
{
    std::vector<int> tab(nTableNombre(TABLE));
    // Rows count from 1, so three rows give 1, 2, 3. Group rows are included; the methods that
    // take the list skip them.
    std::iota(tab.begin(), tab.end(), 1);
    return tab;
}

// All selected rows, when the button that was clicked is in one of them; else that one becomes the selection.
std::vector<int> CFAuditStatiqueDesactiveBase::tabGetLignesCliquees() const
{
    const int nLigne = nLitValeurChamp(LIGNE_CLIQUEE);
    std::vector<int> tab = tabGetSelectionTable(TABLE);
    // With rows 2 and 3 selected, a click in 3 returns both, while a click in 5 selects and
    // returns 5 alone. Without a clicked row the selection is returned unchanged.
    if (nLigne <= 0 || std::ranges::count(tab, nLigne)) return tab;
    nTableDeselectionne(TABLE);
    nTableSelectionne(TABLE, nLigne);
    return {nLigne};
}

// ---- Corrections and switches: one excludes the other ---------------------------------------------------------------

void CFAuditStatiqueDesactiveBase::MarqueAction(CElemAuditStatiqueBase& clElement, bool bDemande)
{
    // Virtual, and both methods below go through it, so an override sees each correction they
    // request or withdraw.
    bDemande ? clElement.DemandeAction() : clElement.AbandonneAction();
}

void CFAuditStatiqueDesactiveBase::FixeActionLignes(const std::vector<int>& tabLignes, bool bDemande)
{
    for (const int nLigne : tabLignes) {
        CElemAuditStatiqueBase* pcl = pGetElement(nLigne);
        if (!pcl) continue;
        if (pcl->bActionDemandee() != bDemande) MarqueAction(*pcl, bDemande);
        // Reads the state again instead of relying on bDemande: an override of MarqueAction may
        // leave the request unmade, and the pending switch then has to survive.
        if (pcl->bActionDemandee()) pcl->OublieChange();
        EcritCellules(nLigne, *pcl);
    }
    MajBoutonApplique();
}

void CFAuditStatiqueDesactiveBase::FixeDesactivationLignes(const std::vector<int>& tabLignes, bool bDemande)
{
    for (const int nLigne : tabLignes) {
        CElemAuditStatiqueBase* pcl = pGetElement(nLigne);
        if (!pcl) continue;
        if (bDemande && pcl->bActionDemandee()) MarqueAction(*pcl, false);
        // bDemande means pressed, and what that does depends on the view. Among active findings
        // pressing switches off and releasing reactivates; among the switched-off ones it is the
        // reverse. Releasing thus asks for the state the finding is listed under.
        if (bDemande == m_bActifs)
            pcl->DemandeDesactivation();
        else
            pcl->DemandeReactivation();
        EcritCellules(nLigne, *pcl);
    }
    MajBoutonApplique();
}

void CFAuditStatiqueDesactiveBase::OnCliqueAction()
{
    const CElemAuditStatiqueBase* pcl = pGetElement(nLitValeurChamp(LIGNE_CLIQUEE));
    // The clicked row decides for all: its opposite state is applied to each selected row, so a
    // mixed selection ends up uniform. A click in a group row does nothing.
    if (pcl) FixeActionLignes(tabGetLignesCliquees(), !pcl->bActionDemandee());
}

void CFAuditStatiqueDesactiveBase::OnCliqueDesactive()
{
    const CElemAuditStatiqueBase* pcl = pGetElement(nLitValeurChamp(LIGNE_CLIQUEE));
    if (pcl) FixeDesactivationLignes(tabGetLignesCliquees(), pcl->eGetChange() == CElemAuditStatiqueBase::CHANGE_AUCUN);
}

void CFAuditStatiqueDesactiveBase::MajBoutonApplique() const
{
    // Has to follow every change of marks, since eDemandeFinAudit takes a disabled button to mean
    // that nothing is pending.
    ActiveDesactiveChamp(APPLIQUE, clGetItem().bModificationsEnAttente());
}

void CFAuditStatiqueDesactiveBase::OnDoubleClic()
{
    if (const CElemAuditStatiqueBase* pcl = pGetElement(nTableSelection(TABLE, 1))) AfficheElement(*pcl);
}

// ---- Applying -------------------------------------------------------------------------------------------------------

bool CFAuditStatiqueDesactiveBase::bApplique()
{
    const bool bTout = clGetItem().bAppliqueModifications();
    RemplitTable(); // what somebody else has stays, with what was asked for it
    // Once the last switched-off finding has gone, the view returns to the active ones instead of
    // staying empty.
    if (!m_bActifs && nTableNombre(TABLE) == 0) {
        EcritValeurChampEntier(CHOIX, CHOIX_ACTIFS);
        ChangeTypeAffichage();
    }
    MajBoutonApplique();
    return bTout;
}

void CFAuditStatiqueDesactiveBase::AppliqueModifs()
{
    // Closes only if everything was applied and no active finding is left to show. The base method
    // is called directly, which avoids the question in Annule.
    if (bApplique() && m_bActifs && nTableNombre(TABLE) == 0) CFAuditStatiqueFenBase::Annule();
}

// What couldn't be applied stays to be seen.
void CFAuditStatiqueDesactiveBase::Annule()
{
    const enFINAUDIT eFin = eDemandeFinAudit();
    // bApplique runs only for the answer that asks for it; if it reports a remainder, the dialog
    // stays open with the refilled table.
    if (eFin == enFINAUDIT::Reste || (eFin == enFINAUDIT::Applique && !bApplique())) return;
    if (eFin != enFINAUDIT::Ferme) clGetItem().AnnuleModifications();
    CFAuditStatiqueFenBase::Annule();
}

// ---- Windows above their controls -----------------------------------------------------------------------------------

namespace {
// Behind the name of the window; some kinds have one more name in front.
CXYString sGetLieu(const CElemAuditStatiqueBase& clElement)
{
    constexpr int AVEC_SUPPORT[] = {FENETRE_INTERNE, FENETRE_MODELECHAMPS, 65542, 65543};
    std::u16string sNom = clElement.sGetNomComplet().sGetChaine();
    // Cuts up to and including the first dot, so "A.B.C" becomes "B.C", and "C" for the kinds in
    // AVEC_SUPPORT. Without a dot, npos + 1 wraps to 0 and nothing is erased.
    sNom.erase(0, sNom.find(u'.') + 1);
    if (std::ranges::count(AVEC_SUPPORT, clElement.nGetTypeObjet())) sNom.erase(0, sNom.find(u'.') + 1);
    return sNom.c_str();
}
} // namespace

void CFAuditStatiqueDesactiveFenChampBase::RemplitTable()
{
    // Emptied first because rows are only ever appended below.
    nTableVide(TABLE);
    CJaugeProgression clJauge(m_hWnd, TEXTE_PREPARATIONAUDIT, static_cast<int>(clGetItem().tabGetElements().size()));
    CXYString sObjet;
    int nLigneObjet = 0;
    PourElementsAffiches([&](const CElemAuditStatiqueBase& cl, int nElement) {
        clJauge.FixeEtape(cl.sGetNomComplet());
        // Compares with the preceding shown finding only, so the findings of one window have to be
        // neighbours in the list; otherwise that window would get a second row. An nLigneObjet of
        // 0 means no window row exists yet.
        if (!nLigneObjet || !bMemeNom(sObjet, cl.sGetNomObjet())) {
            sObjet = cl.sGetNomObjet();
            nLigneObjet = nAjouteObjet(cl);
        }
        // A finding about the window itself takes over the group row, which then answers to clicks
        // like any other.
        if (cl.nGetTypeElement() == TYPE_FENETRE)
            AttribueElement(nLigneObjet, nElement);
        else {
            // Controls go under the latest window row: a window with two findings on controls
            // takes rows 1 to 3, and the next window starts at 4.
            const int nLigne = nTableAjouteFils(TABLE, nLigneObjet, sGetLieu(cl));
            const CXYString sImage = sImageTypeChamp(cl.nGetTypeElement());
            EcritPropChampInd(TABLE, nLigne, PROP_IMAGEPLIEE, sImage);
            EcritPropChampInd(TABLE, nLigne, PROP_IMAGEDEPLIEE, sImage);
            AttribueElement(nLigne, nElement);
        }
        clJauge.Avance();
    });
    clJauge.Termine();
}
