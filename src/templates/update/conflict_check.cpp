/*
 * Tells whether a template's elements can enter a window without clashing with names there, and
 * whether a control model uses the window's units. bVerifie first indexes the window by name, the
 * existing layer by template identifier and the template by identifier. Then each element is
 * translated to the scope it would have in the window, and the elements of the same name there are
 * tested. The check's arguments and indexes are kept in members that the helpers read, so these
 * make sense only during one call.
 */
#include "templates/update/conflict_check.h"

#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "elements/names/name_scope.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/templates/template_update_feature.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"

#include <ranges>

CVerifApplicationTemplate::CVerifApplicationTemplate(CObjetFenetre& clModele, const CXYString& sModele)
    : m_clModele(clModele), m_sModele(sModele.bEstVide() ? clModele.sGetNom() : sModele)
{
}

bool CVerifApplicationTemplate::bVerifie(CObjetFenetre& clCible, DWORD dwOptions, CXError* pclErreur, CEBase& clRacine,
                                         const CTemplateBase* pclCalque)
{
    m_pclCible = &clCible;
    m_dwOptions = dwOptions;
    m_pclErreur = pclErreur;
    m_pclRacine = &clRacine;
    m_pclCalque = pclCalque;
    if (pclErreur) pclErreur->Reinitialise();
    m_tabCibles.clear();
    m_tabOriginaux.clear();
    m_tabParNom.clear();
    // The root and sub-elements are left out, so their names can't cause a conflict.
    for (int i = 0; CEBase* pcl = clCible.pGetElement(i); ++i)
        if (pcl != &clRacine && !pcl->bTesteEtat(ETAT_SOUSELEMENT))
            m_tabParNom.emplace(nHacheNomLogique(pcl->sGetNom()), pcl);
    // Leads from a template element to what stands for it in the window; entries whose element is
    // gone are skipped.
    if (pclCalque)
        for (const stElementHerite& st : pclCalque->tabGetEntrees())
            if (st.pclElement) m_tabCibles.emplace(st.qwIdentifiant, st.pclElement);
    for (int i = 0; CEBase* pcl = m_clModele.pGetElement(i); ++i)
        m_tabOriginaux.emplace(qwIdentifiantModele(*pcl), pcl);

    bool bAucun = bVerifieUnites();
    // The call stands before the && so that every element is checked and reported, even after a
    // first conflict.
    for (int i = 0; CEBase* pcl = m_clModele.pGetElement(i); ++i)
        if (pcl != m_clModele.pGetElementPrincipal() && !pcl->bTesteEtat(ETAT_SOUSELEMENT))
            bAucun = bVerifieElement(*pcl) && bAucun;
    return bAucun;
}

bool CVerifApplicationTemplate::bVerifieUnites()
{
    // Only control models are held to the window's units; other templates pass.
    if (m_clModele.nGetType() != FENETRE_MODELECHAMPS ||
        m_clModele.pGetFenetre()->nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME) ==
            m_pclCible->pGetFenetre()->nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME))
        return true;
    Signale(u"- Ce modèle de champ n'utilise pas les mêmes unités de tailles et positions que la fenêtre.");
    return false;
}

bool CVerifApplicationTemplate::bVerifieElement(CEBase& clElement)
{
    // Each window has an action bar of its own.
    if (const CEActionBar* pclBarre = m_clModele.pGetFenetre()->pGetActionBar();
        pclBarre && (&clElement == pclBarre || clElement.bEstDescendantDe(pclBarre)))
        return true;
    // Context menus have names that the whole window shares; options of the main menu get free ones.
    const bool bMenu = clElement.pCastCEOptionMenu();
    // What remains of the menus after this are the roots of context menus.
    if (bMenu && ((m_dwOptions & MAJMODELE_GARDEMENUS) || clElement.pCastCEOptionMenu()->bEstOption() ||
                  &clElement == m_clModele.pGetFenetre()->pGetElementMenuPrincipal()))
        return true;
    // No scope means that the element's container is new to the window, so no name there can
    // clash.
    const CEBase* pclPortee = bMenu ? nullptr : pGetPortee(clElement);
    if (!bMenu && !pclPortee) return true;
    // Different names can share a hash, hence the comparison of the names themselves below.
    const auto [itDebut, itFin] = m_tabParNom.equal_range(nHacheNomLogique(clElement.sGetNom()));
    for (CEBase* pcl : std::ranges::subrange(itDebut, itFin) | std::views::values) {
        if (bMenu != (pcl->pCastCEOptionMenu() != nullptr) || (!bMenu && pPorteeDuNom(*pcl) != pclPortee) ||
            nCompareNomLogique(pcl->sGetNom(), clElement.sGetNom()) != 0 || !bConflit(*pcl, clElement))
            continue;
        Signale(sChaineFormatee(u"- Conflit de nom avec le champ '%s'", clElement.sGetNom().sGetChaine()));
        // One line for each element is enough; further homonyms aren't looked at.
        return false;
    }
    return true;
}

// The layer's entry comes first; only without one does the template's main element lead to the
// root.
CEBase* CVerifApplicationTemplate::pGetCible(const CEBase& clElement) const
{
    const auto it = m_tabCibles.find(qwIdentifiantModele(clElement));
    if (it != m_tabCibles.end()) return it->second;
    return &clElement == m_clModele.pGetElementPrincipal() ? m_pclRacine : nullptr;
}

CEBase* CVerifApplicationTemplate::pGetPortee(CEBase& clElement) const
{
    // A control that the window moved elsewhere must be unique where it is now, not where the
    // template has it.
    if (CEBase* pclCible = pGetCible(clElement); pclCible && bADeplace(pclCible))
        return static_cast<CEBase*>(pPorteeDuNom(*pclCible));
    auto* pclPortee = static_cast<CEBase*>(pPorteeDuNom(clElement));
    // The outermost scope of the template becomes the window's root. Any other one is translated,
    // and gives null when it has no counterpart yet.
    return pclPortee->pGetParent() ? pGetCible(*pclPortee) : m_pclRacine;
}

bool CVerifApplicationTemplate::bConflit(const CEBase& clHomonyme, const CEBase& clElement) const
{
    const CTemplateBase* pclCalque = clHomonyme.pGetTemplate();
    // The window's own frame gives way to the template's.
    if ((!m_pclCalque || !pclCalque) && (m_dwOptions & MAJMODELE_PRINCIPAL) && bEstElementSpecial(clHomonyme) &&
        bEstElementSpecial(clElement))
        return false;
    if (m_pclCalque && bRevient(clHomonyme, clElement)) return false;
    // A homonym from outside this layer is a conflict, except for a menu when its layer comes from
    // a template of the same name.
    if (!pclCalque || pclCalque != m_pclCalque) // instances of one template share its menus
        return !(clElement.pCastCEOptionMenu() && pclCalque &&
                 nCompareNomLogique(pclCalque->sGetNom(), m_sModele) == 0);

    // From here on the homonym belongs to the layer being updated. Without an entry, or with a
    // zero identifier, it is no obstacle.
    const stElementHerite* pst = m_pclCalque->pChercheEntreeElement(&clHomonyme);
    if (!pst || !pst->qwIdentifiant) return false;
    const auto it = m_tabOriginaux.find(pst->qwIdentifiant);
    if (it == m_tabOriginaux.end()) return clHomonyme.bHeriteDeGabarit(); // then it stays
    // Two template elements may share a name in different containers. They clash only if the
    // window moved the homonym away from its place; if its original is this very element, or now
    // has another name, there is no conflict.
    return it->second != &clElement && nCompareNomLogique(it->second->sGetNom(), clElement.sGetNom()) == 0 &&
           bADeplace(&clHomonyme);
}

bool CVerifApplicationTemplate::bADeplace(const CEBase* pclElement) const
{
    // Without a layer nothing counts as moved, nor do internal elements or those that aren't
    // controls.
    const stElementHerite* pst = m_pclCalque ? m_pclCalque->pChercheEntreeElement(pclElement) : nullptr;
    if (!pst || !pclElement->bEstChamp() || pclElement->bEstInterne()) return false;
    const stElementHerite* pstParent = m_pclCalque->pChercheEntreeElement(pclElement->pGetParentBase());
    // A recorded parent 7 with a current parent of identifier 9 means moved. If the current parent
    // isn't in the layer, only the root with a recorded parent of 0 counts as unmoved.
    return pstParent ? pstParent->qwIdentifiant != pst->qwParent
                     : pclElement->pGetParent() != m_pclRacine || pst->qwParent != 0;
}

void CVerifApplicationTemplate::Signale(const CXYString& sLigne)
{
    constexpr int ERREUR_CONFLITS = 3550031;
    // Without an error object, only the return values tell of the problem.
    if (!m_pclErreur) return;
    // The heading with both names is set once; later problems just add their lines.
    if (!m_pclErreur->bErreur())
        m_pclErreur->nFixeErreurDef(gstErrorDef, ERREUR_CONFLITS, m_pclCible->sGetNom().sGetChaine(),
                                    m_sModele.sGetChaine());
    m_pclErreur->AjouteLigneMessage(sLigne);
}
