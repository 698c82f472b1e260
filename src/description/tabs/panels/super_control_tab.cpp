/*
 * Lets the user change which fields belong to a supercontrol, and manage its procedures. Field
 * changes are only gathered in m_tabAjoutes and m_tabEnleves and shown in the tree;
 * bAppliqueModifsSpecifiques later turns them into modifications of the window. Procedures take
 * the other path: they are created and deleted at once, through the declaration code of the
 * window. Opening another field or a procedure's code first deals with the pending changes.
 */
#include "description/tabs/panels/super_control_tab.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "description/framework/part_names.h"
#include "description/framework/sub_element_editing.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/base/element_types.h"
#include "modifications/controls/container_association.h"
#include "module/services/text_ids.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/code/part_procedures.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

constexpr const char16_t *BOUTONS = u"GR_TVCHAMP", *PROCEDURES = u"LISTEPROCEDURE", *BOUTONS_PROCEDURE = u"GR_LSTPROC",
                         *ENLEVE = u"BTN_EnleveChamp", *DECRIT = u"BTN_DecritChamp";
const CClasseOnglet<CFOngletSuperChamp> s_clClasse{TYPE_SUPERCHAMP};
} // namespace

// ---- The tree -------------------------------------------------------------------------------------------------------

void CFOngletSuperChamp::InitialiseArbre()
{
    if (!m_pclDocument || m_bModeGabaritChamp) return;
    m_clArbre.Initialise(*m_pclElement, [](const CEBase& cl) { return cl.bEstChamp(); });
    RemplitArbre();
}

// The tree shows the pending state, so this must run after each change to either list. The buttons
// are updated last because they depend on the selection in the refilled tree.
void CFOngletSuperChamp::RemplitArbre()
{
    m_clArbre.FixeListeChoisie(m_tabAjoutes);
    m_clArbre.FixeChampsEnleves(m_tabEnleves);
    m_clArbre.Remplit();
    MajBoutons();
}

bool CFOngletSuperChamp::bPeutDecrire(const CEBase& clChamp) const { return !clChamp.pGetTemplate(); }

// What a template gave can't be taken out.
void CFOngletSuperChamp::MajBoutons()
{
    const CEBase* pclChamp = m_clArbre.pGetElementSelectionne();
    const bool bAutre = pclChamp && pclChamp != m_pclElement;
    const bool bEnleve = bAutre && !pclChamp->pGetTemplate(), bDecrit = bAutre && bPeutDecrire(*pclChamp);
    // The group is enabled as a whole first, and then the one action that isn't allowed is
    // disabled; the other order would enable it again. A field that can be taken out but not
    // described leaves only DECRIT disabled.
    if (bEnleve || bDecrit)
        ActiveChamp(BOUTONS);
    else
        DesactiveChamp(BOUTONS);
    if (bEnleve != bDecrit) DesactiveChamp(bEnleve ? DECRIT : ENLEVE);
}

void CFOngletSuperChamp::OnEditeChamp()
{
    CEBase* pclChamp = m_clArbre.pGetElementSelectionne();
    if (!pclChamp || pclChamp == m_pclElement || !bPeutDecrire(*pclChamp) || !bRecupereSaisie()) return;
    const int nEtat = nVerifieApplication();
    if (nEtat == DIALOGUE_RESTE) return;
    // Yes applies the changes and stops here if that fails, No goes on without them, and Cancel
    // stays in the dialogue.
    if (nEtat == DIALOGUE_VALIDE) {
        const int nReponse = nMessageHote(pHandleFenetre(), TEXTE_APPLIQUERAVANT, MB_YESNOCANCEL | MB_ICONQUESTION);
        if (nReponse == IDCANCEL || (nReponse == IDYES && !nApplique())) return;
    }
    // The field to describe next is noted before this dialogue is cancelled. Changes accepted with
    // Yes are already applied by then.
    m_pclElementSuivant = pclChamp;
    Annule();
}

void CFOngletSuperChamp::OnAjouteChamp()
{
    constexpr UINT IDS_ENLEVES = 6495;
    if (!m_pclDocument) return;
    CListeChamps tabExclus{m_pclElement};
    tabExclus.insert(tabExclus.end(), m_tabAjoutes.begin(), m_tabAjoutes.end());
    CFSelecteurChamp clSelecteur(*pGetObjetFenetre(), true, pHandleFenetre());
    // Fields waiting to be taken out are passed apart from the excluded ones, with a text of their
    // own, so that they can be chosen again.
    clSelecteur.FixeExclusions(tabExclus, m_tabEnleves, IDS_ENLEVES);
    if (clSelecteur.nOuvreModal() != DIALOGUE_VALIDE) return;
    CEBase& clChamp = *clSelecteur.pGetChoisi();
    // A container that holds the supercontrol is refused, since it would end up inside its own
    // descendant.
    if (!clChamp.bEstChamp() || bEstFondFenetre(clChamp.nGetTypeElement()) || m_pclElement->bEstDescendantDe(&clChamp))
        return;
    // A field that is still a descendant can only have a pending removal, so choosing it cancels
    // that removal and adds nothing.
    if (clChamp.bEstDescendantDe(m_pclElement))
        std::erase(m_tabEnleves, &clChamp);
    else {
        // Fields inside the chosen one come along with it. If B was added and then its container P
        // is chosen, the list keeps only P.
        std::erase_if(m_tabAjoutes, [&](const CEBase* pcl) { return pcl->bEstDescendantDe(&clChamp); });
        m_tabAjoutes.push_back(&clChamp);
    }
    RemplitArbre();
}

void CFOngletSuperChamp::OnEnleveChamp()
{
    constexpr UINT IDS_HOMONYME = 6496;
    CEBase* pclChamp = m_clArbre.pGetElementSelectionne();
    if (!pclChamp || !pclChamp->bEstChamp() || pclChamp == m_pclElement || pclChamp->pGetTemplate()) return;
    // A field from outside the supercontrol is only a pending addition, so dropping it from the
    // list is enough.
    if (!pclChamp->bEstDescendantDe(m_pclElement))
        std::erase(m_tabAjoutes, pclChamp);
    else {
        // On applying, the field moves to the supercontrol's parent, so its name must not belong
        // to another element there. Finding the field itself is no conflict.
        const CElementSelection* pclAutre =
            m_pclElement->pGetParent()->pChercheElementParNom(pclChamp->sGetNom(), true, true);
        if (pclAutre && pclAutre != pclChamp) {
            nMessageHote(pHandleFenetre(), IDS_HOMONYME, MB_OK | MB_ICONEXCLAMATION);
            return;
        }
        // Marked fields inside this one are dropped from the list, which leaves a single entry for
        // the whole container.
        std::erase_if(m_tabEnleves, [&](const CEBase* pcl) { return pcl->bEstDescendantDe(pclChamp); });
        m_tabEnleves.push_back(pclChamp);
    }
    RemplitArbre();
}

// ---- Procedures -----------------------------------------------------------------------------------------------------

IProceduresPartie* CFOngletSuperChamp::pGetProcedures()
{
    // Null without a document, or when the declaration code doesn't offer this interface; callers
    // must test for it.
    return m_pclDocument ? dynamic_cast<IProceduresPartie*>(pGetObjetFenetre()->pGetCodeDeclaration()) : nullptr;
}

void CFOngletSuperChamp::RemplitProcedures()
{
    nListeVide(PROCEDURES);
    if (IProceduresPartie* pclProcedures = pGetProcedures())
        for (const CXYString& sNom : pclProcedures->tabGetProcedures(m_pclElement->NomComplet()))
            AjouteElementListeTexteValeurChaine(PROCEDURES, sNom, nullptr, sNom);
    MajBoutonsProcedure();
}

void CFOngletSuperChamp::MajBoutonsProcedure()
{
    if (nListeSelectionN(PROCEDURES, 1) > 0)
        ActiveChamp(BOUTONS_PROCEDURE);
    else
        DesactiveChamp(BOUTONS_PROCEDURE);
}

void CFOngletSuperChamp::OnEditeProcedure()
{
    if (nListeSelectionN(PROCEDURES, 1) <= 0) return;
    // The procedure's name is read before applying, but the supercontrol's only afterwards. For a
    // supercontrol SC and a procedure Check, the result is SC.PROCEDURE.Check.
    const CXYString sProcedure = sListeValeurSelectionnee(PROCEDURES);
    if (bAppliqueEtEditeCode({})) // the supercontrol has its new name then
        m_sCodeAEditer = sChaineFormatee(u"%s.PROCEDURE.%s", m_pclElement->NomComplet(), sProcedure);
}

void CFOngletSuperChamp::OnAjouteProcedure()
{
    IProceduresPartie* pclProcedures = bModifiable() ? pGetProcedures() : nullptr;
    const CXYString sNom = pclProcedures ? pclProcedures->sCreeProcedure(m_pclElement->NomComplet()) : CXYString();
    // The name is empty when the dialogue can't modify, when there is no procedures interface, or
    // when no procedure was created.
    if (sNom.bEstVide()) return;
    RemplitProcedures();
    nListeSelectionne(PROCEDURES, nListeCherche(PROCEDURES, sNom));
    // RemplitProcedures set the buttons before the new row was selected, so they are updated
    // again.
    MajBoutonsProcedure();
}

void CFOngletSuperChamp::OnEnleveProcedure()
{
    const CXYString sNom = nListeSelectionN(PROCEDURES, 1) > 0 ? sListeValeurSelectionnee(PROCEDURES) : CXYString();
    IProceduresPartie* pclProcedures = bModifiable() ? pGetProcedures() : nullptr;
    // The question comes last in the test, so it is only asked when a procedure is selected and
    // can be deleted.
    if (sNom.bEstVide() || !pclProcedures ||
        MessageBoxW(pHandleFenetre(), sChaineFormatee(u"Supprimer la procédure '%s' et son code ?", sNom).sGetChaine(),
                    sLitPropChaineChamp(MAFENETRE, PROP_TITRE), MB_YESNO | MB_ICONEXCLAMATION) != IDYES)
        return;
    if (pclProcedures->bSupprimeProcedure(m_pclElement->NomComplet(), sNom)) RemplitProcedures();
}

// ---- Applying -------------------------------------------------------------------------------------------------------

bool CFOngletSuperChamp::bAppliqueModifsSpecifiques()
{
    // Fields taken out go to the supercontrol's parent, one modification each. This runs before
    // the additions, so that the names they free can be used by incoming fields.
    for (CEBase* pcl : m_tabEnleves)
        if (!bExecuteModification(
                std::make_unique<CFoncAssoParent>(CListeElementsBase{pcl}, m_pclElement->pGetParentBase(), false)))
            return false;
    m_tabEnleves.clear();

    // Tells whether a name is already used inside the supercontrol. If a field Name was just taken
    // out, another field Name can come in without a clash.
    const auto bPris = [this](const CXYString& s) { return m_pclElement->pChercheElementParNom(s, true) != nullptr; };
    if (!bRenommeEntrants(*this, m_tabAjoutes, bPris)) return false;
    // The additions move together in one modification, and none is run for an empty list. The list
    // is cleared only after success.
    if (!m_tabAjoutes.empty() &&
        !bExecuteModification(std::make_unique<CFoncAssoParent>(
            CListeElementsBase(m_tabAjoutes.begin(), m_tabAjoutes.end()), m_pclElement, false)))
        return false;
    m_tabAjoutes.clear();
    return true;
}
