#include "conversion/copies/copy_engine.h"

#include "base/host/host_services.h"
#include "elements/base/control_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/window/action_bar_element.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"

// Parts that the new container has from the start are taken first; those that are left go.
void CMoteurConversion::ConvertitFils(CEBase& clDe, CEBase& clVers)
{
    std::vector<CEBase*> tabInitiaux;
    for (int i = 0; i < m_clEditeur.nGetNbFils(&clVers); ++i) tabInitiaux.push_back(m_clEditeur.pGetFils(&clVers, i));
    std::vector<CEBase*> tabFils; // captions that are taken off come and go meanwhile
    for (int i = 0; i < m_clEditeur.nGetNbFils(&clDe); ++i) tabFils.push_back(m_clEditeur.pGetFils(&clDe, i));
    for (CEBase* pcl : tabFils) {
        if (pcl->pCastCEOptionSelecteur() || pcl->pCastCEOptionInterrupteur()) continue; // told with their control
        SIZE taille{};
        if (m_tailleEcran.cx > 0 && m_clEditeur.bGetTailleElementStyle(pcl, PARTIE_CADREEXTERNE, taille) &&
            taille.cx > m_tailleEcran.cx)
        {
            const auto clLibelle = m_clEditeur.pGetMutChampAvecLibelle(m_clSource, pcl);
            if (clLibelle && clLibelle->bLibelleVisible() && clLibelle->nGetPlacementLibelle() == 0 &&
                !pcl->bEstConteneur() && clLibelle->bDetacheLibelle())
            {
                for (int i = 0; i < clLibelle->nGetNbElementsResultat(); ++i)
                    Convertit(*clLibelle->pGetElementResultat(i), clVers, tabInitiaux, i == 0);
                continue;
            }
        }
        Convertit(*pcl, clVers, tabInitiaux, false);
    }
    for (CEBase* pcl : tabInitiaux)
        if (pcl) RetireInitial(clVers, *pcl);
}

void CMoteurConversion::RetireInitial(CEBase& clParent, CEBase& cl)
{
    if (cl.pCastCEOptionSelecteur() || cl.pCastCEOptionInterrupteur()) return;
    m_clEditeur.LibereCacheStyle();
    if (clParent.nGetNbEnfants() > 1 || !clParent.pCastCEChampAvecVolet())
        m_clFenetres.RetireElement(*m_clCible.pGetObjetFenetre(), cl);
}

CEBase* CMoteurConversion::Convertit(CEBase& cl, CEBase& clParent, std::vector<CEBase*>& tabInitiaux, bool bSeul)
{
    const int nCle = m_clEditeur.nGetTypeMutation(&cl);
    const auto it = std::ranges::find_if(tabInitiaux,
                                         [&](CEBase* pcl) { return pcl && m_clEditeur.nGetTypeMutation(pcl) == nCle; });
    CEBase* pcl = nullptr;
    bool bEntier = false;
    if (it != tabInitiaux.end()) {
        pcl = std::exchange(*it, nullptr);
    } else {
        const int nGenre = nReconnait(cl);
        if (nGenre == GENRE_TABLEOLAP && m_clCatalogue.bType(cl.nGetTypeElement())) {
            pcl = pCopieEntier(cl, clParent); // headers of a pivot table only make sense together
            bEntier = pcl != nullptr;
        }
        if (!pcl) pcl = pCree(cl, clParent, nGenre);
        if (!pcl && cl.nGetTypeElement() == TYPE_SAISIE && (pcl = pCreeLibelles(cl, clParent, tabInitiaux))) {
            Signale(eREMARQUECONVERSION::Remplace, cl);
            Nomme(cl, *pcl);
            if (!bSeul) m_tabFaits.emplace_back(&cl, pcl);
            return pcl;
        }
        if (!pcl && cl.bEstChamp()) {
            pcl = pCreeImage(cl, clParent);
            Signale(pcl ? eREMARQUECONVERSION::Image : eREMARQUECONVERSION::Perdu, cl);
            bEntier = pcl != nullptr;
        }
        if (!pcl && !cl.bEstChamp()) Signale(eREMARQUECONVERSION::Perdu, cl);
    }
    if (!pcl) return nullptr;
    Nomme(cl, *pcl);
    if (!bSeul) m_tabFaits.emplace_back(&cl, pcl);
    if (!bEntier) {
        const std::unique_ptr<CEChamp> pclStyle = pSuitStyle(cl, *pcl);
        CopieReste(cl, *pcl, pGetReference(nCle));
        CopieProprietes(cl, *pcl, pGetReference(nCle));
        CopieLooks(cl, *pcl, pclStyle ? pclStyle.get() : pGetReference(nCle));
        CopieAnimation(cl, *pcl);
        CopieBouton(cl, *pcl);
        CopieLigne(cl, *pcl);
        CopieVolets(cl, *pcl);
    } else {
        pcl->ModifieRect(cl.GetRect());
        pcl->CopiePropAgencementDe(cl, PROP_PLAN, PROP_PLAN);
    }
    if (!bEntier) ConvertitFils(cl, *pcl);
    if (!bEntier && cl.bEstConteneur()) CopieGeometrie(cl, *pcl);                  // which its parts may have changed
    for (const int nId : {PROP_ORDRE, PROP_ATTCOLONNEVARIABLE, PROP_ATTCOLONNETV}) // which new columns take away
        if (const int n = cl.nLitProp(nId); n > 0) pcl->bEcritProp(nId, n);
    return pcl;
}

CEBase* CMoteurConversion::pCopieEntier(CEBase& cl, CEBase& clParent)
{
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    const auto pclGroupe = pclGroupes ? pclGroupes->pCreeGroupe() : nullptr;
    int nType = 0;
    if (!pclGroupe) return nullptr;
    m_clEditeur.EcritElementDansBuffer(cl, *pclGroupe);
    CEBase* pcl = m_clEditeur.pCreeElementDepuisBuffer(*pclGroupe, m_clCible, nType);
    if (pcl && pcl->pGetParentBase() != &clParent)
        m_clFenetres.bDeplaceElementDansConteneur(*m_clCible.pGetObjetFenetre(), clParent, *pcl);
    return pcl;
}

// The copies of an array's members are one, too.
bool CMoteurConversion::bRejointTableau(CEBase& clDe, CEBase& clVers)
{
    const CEChampSaisie* pclDe = clDe.pCastCEChampSaisie();
    CEChampSaisie* pclVers = clVers.pCastCEChampSaisie();
    if (!pclDe || !pclVers || pclDe->nGetIndice() == 0) return false;
    const std::vector<CEChampSaisie*> tabMembres = pclDe->tabGetMembres();
    const auto it = std::ranges::find_if(m_tabFaits, [&](const auto& st) {
        return std::ranges::count(tabMembres, st.first) && st.second->pCastCEChampSaisie();
    });
    if (it == m_tabFaits.end())
        m_clEditeur.Renomme(m_clCible, pclVers, pclDe->sGetNom());
    else
        m_clCible.pGetObjetFenetre()->RetireDeclarationElement(*pclVers); // the first one has it for all
    pclVers->IntegreTableau(it == m_tabFaits.end() ? nullptr : it->second->pCastCEChampSaisie(), pclDe->nGetIndice());
    return true;
}

// What became something else gets the prefix of that.
void CMoteurConversion::Nomme(CEBase& clDe, CEBase& clVers)
{
    if (bRejointTableau(clDe, clVers)) return;
    if (clDe.nGetTypeElement() == clVers.nGetTypeElement())
        m_clEditeur.Renomme(m_clCible, &clVers, m_clEditeur.sGetNom(&clDe));
    else
        m_clEditeur.RenommeAvecPrefixe(m_clCible, &clVers, m_clEditeur.sGetNomSansPrefixe(&clDe));
}

// A new element of that kind on the side of the source: what differs from it was somebody's choice.
CEBase* CMoteurConversion::pGetReference(int nCle)
{
    if (!m_clReference || HIWORD(nCle)) return nullptr;
    const auto [it, bNouveau] = m_tabReferences.try_emplace(nCle, nullptr);
    if (bNouveau) it->second = m_clEditeur.pCreeElementSelonType(nCle, *m_clReference, nullptr);
    return it->second;
}

// The message bar and the action bar belong to the window, and aren't among its controls.
void CMoteurConversion::ConvertitBarres(CEFenetre& clDe, CEFenetre& clVers)
{
    const auto Convertit = [&](CEBase* pclBarre, CEBase* pclNouvelle) {
        if (!pclBarre || !pclNouvelle) return;
        CopieProprietes(*pclBarre, *pclNouvelle, nullptr);
        ConvertitFils(*pclBarre, *pclNouvelle);
    };
    if (clDe.nLitProp(PROP_BARREDEMESSAGE)) {
        m_clFenetres.ModifieBarreMessage(*m_clCible.pGetObjetFenetre(), true);
        Convertit(clDe.pGetElementBarreMessage(), clVers.pGetElementBarreMessage());
    }
    if (clDe.bAvecActionBar() && clVers.bAvecActionBar()) // watches have none
        Convertit(clDe.pGetActionBar(), clVers.pGetActionBar());
}

void CMoteurConversion::ConvertitMenus()
{
    bool bSansMenu = false;
    CObjetFenetre& clObjet = *m_clCible.pGetObjetFenetre();
    if (CEBase* pclMenu = m_clEditeur.pGetMenuFenetre(m_clSource, bSansMenu)) {
        if (!m_clFenetres.pGetMenuFenetre(clObjet)) { // the first option makes it
            CEBase* pclPremiere = m_clFenetres.pAjouteOptionSousMenu(clObjet, nullptr, {}, -1, {});
            if (pclPremiere) m_clFenetres.SupprimeOptionMenu(clObjet, *pclPremiere);
        }
        if (CEBase* pclVers = m_clFenetres.pGetMenuFenetre(clObjet)) ConvertitOptions(*pclMenu, *pclVers);
    }
    CEBase* pclMenu = nullptr;
    for (int i = 0; m_clEditeur.bElementListeSuivant(m_clSource, pclMenu, i);) {
        CEBase* pclVers = nullptr;
        int nVers = i - 1;
        if (!m_clEditeur.bElementListeSuivant(m_clCible, pclVers, nVers))
            pclVers = m_clEditeur.pCreeElementSelonType(m_clEditeur.nGetTypeMutation(pclMenu), m_clCible,
                                                        m_clEditeur.nGetInfoConteneur(&m_clCible));
        if (!pclVers) continue;
        Nomme(*pclMenu, *pclVers);
        ConvertitOptions(*pclMenu, *pclVers);
    }
}

void CMoteurConversion::ConvertitOptions(CEBase& clDe, CEBase& clVers)
{
    for (int i = 0; i < m_clEditeur.nGetNbFils(&clDe); ++i) {
        CEBase& cl = *m_clEditeur.pGetFils(&clDe, i);
        CEBase* pcl = i < m_clEditeur.nGetNbFils(&clVers)
                          ? m_clEditeur.pGetFils(&clVers, i)
                          : m_clEditeur.pCreeElementSelonType(m_clEditeur.nGetTypeMutation(&cl), m_clCible, &clVers);
        if (!pcl) continue;
        m_tabFaits.emplace_back(&cl, pcl);
        CopieProprietes(cl, *pcl, nullptr);
        Nomme(cl, *pcl);
        ConvertitOptions(cl, *pcl);
    }
}
