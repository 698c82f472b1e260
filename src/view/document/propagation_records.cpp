#include "view/document/propagation_records.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/item_control_types.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "modifications/binding/binding_changes.h"
#include "modifications/binding/control_synchronisation.h"
#include "modifications/binding/query_changes.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/tables/columns.h"
#include "module/services/resource_strings.h"
#include "objects/window/kept_queries.h"
#include "platform/host/interface/project/queries.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr int ACTIONS_SUPPRESSION[] = {ACTIONSYN_AUCUNE, ACTIONSYN_SUPPRIMELIEN, ACTIONSYN_SUPPRIMECHAMP};
constexpr int ACTIONS_TYPE[] = {ACTIONSYN_AUCUNE, ACTIONSYN_SUPPRIMELIEN, ACTIONSYN_CHANGETYPE,
                                ACTIONSYN_SUPPRIMECHAMP};
constexpr int ACTIONS_RENOMMAGE[] = {ACTIONSYN_AUCUNE, ACTIONSYN_SUPPRIMELIEN, ACTIONSYN_MAJPROPRIETE};

constexpr std::pair<int, UINT> LIBELLES[] = {
    {ACTIONSYN_SUPPRIMECHAMP, 28317}, {ACTIONSYN_MAJCHAMP, 28318},     {ACTIONSYN_MAJINFOSPARTAGEES, 28319},
    {ACTIONSYN_CHANGETYPE, 28320},    {ACTIONSYN_MAJPROPRIETE, 28321}, {ACTIONSYN_SUPPRIMELIEN, 28322},
    {ACTIONSYN_DETACHE, 28323}};

constexpr int ACTIONS_MODIFICATION[] = {ACTIONSYN_AUCUNE, ACTIONSYN_SUPPRIMELIEN, ACTIONSYN_MAJCHAMP};
constexpr int ACTIONS_INFOS[] = {ACTIONSYN_AUCUNE, ACTIONSYN_SUPPRIMELIEN, ACTIONSYN_MAJINFOSPARTAGEES,
                                 ACTIONSYN_DETACHE};
constexpr int ACTIONS_REQUETE[] = {ACTIONSYN_REQUETE};
} // namespace

// ---- Records of a window --------------------------------------------------------------------------------------------

CSynFenetre::CSynFenetre(CDocFenetre& clDoc, std::span<const int> tabActions, int nDefaut)
    : CSynModification(&clDoc, tabActions, nDefaut),
      m_sFenetre(clDoc.pGetObjetFenetre()->sGetNom()),
      m_dwTypeFenetre(clDoc.nGetTypeElement())
{
}

bool CSynFenetre::bFenetre(CDocFenetre& clDoc) const
{
    return bMemeNom(clDoc.pGetObjetFenetre()->sGetNom(), m_sFenetre);
}

CSynchroRenommeRequeteIntegre::CSynchroRenommeRequeteIntegre(CDocFenetre& clDoc, const CXYString& sRequete,
                                                             CTReference<IPartieNommee> clNouvelle)
    : CSynFenetre(clDoc, ACTIONS_REQUETE, ACTIONSYN_REQUETE), m_sRequete(sRequete), m_clNouvelle(std::move(clNouvelle))
{
}

UINT CSynchroRenommeRequeteIntegre::nGetIdLibelleAction(int nAction) const
{
    constexpr UINT TEXTE_MAJPROPRIETE = 28321;
    return nAction == ACTIONSYN_REQUETE ? TEXTE_MAJPROPRIETE : CSynFenetre::nGetIdLibelleAction(nAction);
}

bool CSynchroRenommeRequeteIntegre::bAssocieDocument(CDocument& clDoc)
{
    auto& clDocFenetre = static_cast<CDocFenetre&>(clDoc);
    m_pclDoc = bFenetre(clDocFenetre) ? &clDocFenetre : nullptr;
    return m_pclDoc;
}

std::unique_ptr<CFoncUtil> CSynchroRenommeRequeteIntegre::pCreeFonc()
{
    if (nGetAction() != ACTIONSYN_REQUETE || !m_pclDoc) return nullptr;
    return pCreeRemplaceRequete(*m_pclDoc->pGetObjetFenetre(), m_clNouvelle);
}

// ---- Records of a control -------------------------------------------------------------------------------------------

CSynFenPageCommun::CSynFenPageCommun(CDocFenetre& clDoc, CEBase& clElement, int nPropriete,
                                     CModificationAnalyse& clSource, std::span<const int> tabActions, int nDefaut)
    : CSynFenetre(clDoc, tabActions, nDefaut),
      m_sNom(sNomDistinct(clElement, clDoc.pGetElementRacine())),
      m_nType(clElement.nGetTypeElement()),
      m_nPropriete(nPropriete),
      m_clSource(clSource)
{
}

UINT CSynFenPageCommun::nGetIdLibelleAction(int nAction) const
{
    const auto* p = std::ranges::find(LIBELLES, nAction, &std::pair<int, UINT>::first);
    return p == std::end(LIBELLES) ? CSynModification::nGetIdLibelleAction(nAction) : p->second;
}

CXYString CSynFenPageCommun::sDescription() const { return sLibelleLiaison(m_nPropriete); }

bool CSynFenPageCommun::bAssocieDocument(CDocument& clDoc)
{
    auto& clDocFenetre = static_cast<CDocFenetre&>(clDoc);
    m_pclElement = bFenetre(clDocFenetre) ? clDocFenetre.pGetObjetFenetre()->pChercheElementParNom(m_sNom) : nullptr;
    return m_pclElement;
}

// Of a binding that is made of several, only those go that name what has changed.
std::unique_ptr<CFoncUtil> CSynFenPageCommun::pCreeFonc()
{
    if (nGetAction() != ACTIONSYN_SUPPRIMELIEN || !m_pclElement) return nullptr;
    const auto cl = pGetGetSetPropLiaison(m_nPropriete, m_pclElement);
    return cl ? pCreeModifSupprime(*cl, m_clSource.sGetAncien()) : nullptr;
}

std::unique_ptr<CFoncUtil> CSynFenPageCommun::pCreeSuppression() const
{
    if (!m_pclElement) return nullptr;
    if (m_nType == TYPE_COLONNE) return std::make_unique<CFoncColonneSupprime>(*m_pclElement);
    return std::make_unique<CSuppChamp>(*m_pclElement);
}

CSynModSuppression::CSynModSuppression(CDocFenetre& clDoc, CEBase& clElement, int nPropriete,
                                       CModificationAnalyse& clSource)
    : CSynFenPageCommun(clDoc, clElement, nPropriete, clSource, ACTIONS_SUPPRESSION, ACTIONSYN_SUPPRIMELIEN)
{
}

std::unique_ptr<CFoncUtil> CSynModSuppression::pCreeFonc()
{
    return nGetAction() == ACTIONSYN_SUPPRIMECHAMP ? pCreeSuppression() : CSynFenPageCommun::pCreeFonc();
}

CSynModType::CSynModType(CDocFenetre& clDoc, CEBase& clElement, int nPropriete, CModificationAnalyse& clSource)
    : CSynFenPageCommun(clDoc, clElement, nPropriete, clSource, ACTIONS_TYPE, ACTIONSYN_AUCUNE)
{
}

std::unique_ptr<CFoncUtil> CSynModType::pCreeFonc()
{
    const bool bSupprime = nGetAction() == ACTIONSYN_SUPPRIMECHAMP || nGetAction() == ACTIONSYN_SUPPRIMECHAMPTYPE;
    return bSupprime ? pCreeSuppression() : CSynFenPageCommun::pCreeFonc();
}

CSynModRenommageViaPropLiaison::CSynModRenommageViaPropLiaison(CDocFenetre& clDoc, CEBase& clElement, int nPropriete,
                                                               CModificationAnalyse& clSource)
    : CSynFenPageCommun(clDoc, clElement, nPropriete, clSource, ACTIONS_RENOMMAGE, ACTIONSYN_MAJPROPRIETE)
{
}

std::unique_ptr<CFoncUtil> CSynModRenommageViaPropLiaison::pCreeFonc()
{
    if (nGetAction() != ACTIONSYN_MAJPROPRIETE || !m_pclElement) return CSynFenPageCommun::pCreeFonc();
    const auto cl = pGetGetSetPropLiaison(m_nPropriete, m_pclElement);
    return cl ? pCreeModifRenomme(*cl, m_clSource.sGetAncien(), m_clSource.sGetNouveau()) : nullptr;
}

CSynModModification::CSynModModification(CDocFenetre& clDoc, CEBase& clElement, int nPropriete,
                                         CModificationAnalyse& clSource)
    : CSynFenPageCommun(clDoc, clElement, nPropriete, clSource, ACTIONS_MODIFICATION, ACTIONSYN_MAJCHAMP)
{
}

std::unique_ptr<CFoncUtil> CSynModModification::pCreeFonc()
{
    if (nGetAction() != ACTIONSYN_MAJCHAMP || !m_pclElement) return CSynFenPageCommun::pCreeFonc();
    return std::make_unique<CFoncReacChamp>(*m_pclElement, m_clSource.stGetAncienne(), m_clSource.stGetNouvelle(),
                                            false);
}

CSynModInfoRad::CSynModInfoRad(CDocFenetre& clDoc, CEBase& clElement, int nPropriete, CModificationAnalyse& clSource)
    : CSynFenPageCommun(clDoc, clElement, nPropriete, clSource, ACTIONS_INFOS, ACTIONSYN_MAJINFOSPARTAGEES)
{
}

bool CSynModInfoRad::bAssocieDocument(CDocument& clDoc)
{
    m_pclDoc = static_cast<CDocFenetre*>(&clDoc);
    return CSynFenPageCommun::bAssocieDocument(clDoc);
}

std::unique_ptr<CFoncUtil> CSynModInfoRad::pCreeFonc()
{
    if (!m_pclElement) return nullptr;
    if (nGetAction() == ACTIONSYN_DETACHE) return std::make_unique<CFoncSuppReacRAD>(*m_pclElement);
    if (nGetAction() != ACTIONSYN_MAJINFOSPARTAGEES) return CSynFenPageCommun::pCreeFonc();
    return std::make_unique<CFoncReacRADChamp>(
        *m_pclElement, m_clSource.clGetPartageeAvant(),
        CDescriptionPartagee(m_pclDoc->pGetDescriptionDonnees(), m_clSource.sGetAncien()));
}

// ---- Which records a change calls for -------------------------------------------------------------------------------

namespace {
// What the element shows, not only what leads to it: only that gives a control its type and its description.
bool bMontre(CGetSetPropLiaisonFichier& clLiaison, const CModificationAnalyse& clModif)
{
    std::u16string sNom;
    for (int n = 0;;) {
        bool bDernier = false;
        if (!clLiaison.bGetIdentifiantSuivant(n, sNom, true, &bDernier)) return false;
        if (bDernier && clModif.bConcerne(sNom.c_str())) return true;
    }
}

bool bCite(CGetSetPropLiaisonFichier& clLiaison, const CModificationAnalyse& clModif)
{
    std::u16string sNom;
    for (int n = 0; clLiaison.bGetIdentifiantSuivant(n, sNom, true);)
        if (!sNom.empty() && clModif.bConcerne(sNom.c_str())) return true;
    return false;
}

struct stLIE
{
    CDocFenetre& clDoc;
    CEBase& clElement;
    int nPropriete;
    CModificationAnalyse& clModif;

    template <class FICHE>
    void Attache() const
    {
        clModif.AjouteModification(clModif.eGetGenre(), clCreeCompte<FICHE>(clDoc, clElement, nPropriete, clModif));
    }
};

bool bAttache(const stLIE& st, CGetSetPropLiaisonFichier& clLiaison)
{
    const int nType = st.clElement.nGetTypeElement();
    switch (st.clModif.eGetGenre()) {
    case CModificationAnalyse::SUPPRESSION:
        if ((nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE) && st.nPropriete == PROP_RUBRIQUEAFFICHEE)
            return false; // the columns tell
        st.Attache<CSynModSuppression>();
        return true;
    case CModificationAnalyse::RENOMMAGE:
        st.Attache<CSynModRenommageViaPropLiaison>();
        return true;
    case CModificationAnalyse::MODIFICATION: {
        if (!bMontre(clLiaison, st.clModif)) return false;
        const CEColonneDeTable* pclColonne = st.clElement.pCastCEColonneDeTable();
        const int nChamp = pclColonne ? pclColonne->nGetTypeContenu() : nType;
        const stDescriptionRubrique &stAvant = st.clModif.stGetAncienne(), &stApres = st.clModif.stGetNouvelle();
        if ((stAvant.nType != stApres.nType || stAvant.nGenreMemo != stApres.nGenreMemo) &&
            !bTypeChampCompatible(stApres.nType, nChamp, stApres.nGenreMemo))
            st.Attache<CSynModType>();
        st.Attache<CSynModModification>();
        return true;
    }
    case CModificationAnalyse::INFOSPARTAGEES:
        if (!bSuitInfosPartagees(st.clElement) || !bMontre(clLiaison, st.clModif)) return false;
        st.Attache<CSynModInfoRad>();
        return true;
    }
    return false;
}

bool bSynchroniseRequetes(CDocFenetre& clDoc, CListeSynModification& clListe)
{
    auto* pclService = nAppelleApplicationHote<IServiceRequetesHote>(SERVICE_REQUETES);
    bool bConcerne = false;
    if (!pclService) return false;
    TransmetAuxRequetesIntegrees(*clDoc.pGetObjetFenetre(), [&](IPartieNommee& clRequete) {
        for (int n = 0; n < clListe.nGetNb(); ++n) {
            auto* pclModif = dynamic_cast<CModificationAnalyse*>(clListe.pGetModification(n));
            if (!pclModif || pclModif->eGetGenre() != CModificationAnalyse::RENOMMAGE) continue;
            IServiceRequetesHote::CRenommages tabColonnes;
            auto clNouvelle =
                pclService->pRenomme(clRequete, pclModif->sGetAncien(), pclModif->sGetNouveau(), tabColonnes);
            for (const auto& [sAncien, sNouveau] : tabColonnes)
                clListe.Ajoute(pCreeRenommageColonne(clRequete.sGetNom(), sAncien, sNouveau));
            if (!clNouvelle) continue;
            pclModif->AjouteModification(pclModif->eGetGenre(), clCreeCompte<CSynchroRenommeRequeteIntegre>(
                                                                    clDoc, clRequete.sGetNom(), std::move(clNouvelle)));
            bConcerne = true;
        }
    });
    return bConcerne;
}
} // namespace

bool bSynchroniseLiaisonsElement(CDocFenetre& clDoc, CEBase& clElement, CListeSynModification& clListe)
{
    bool bConcerne = false;
    int nCurseur = 0;
    while (const auto clLiaison = nAttributLiaisonSuivant(nCurseur, &clElement))
        for (int i = 0; i < clListe.nGetNb(); ++i)
            if (auto* pclModif = dynamic_cast<CModificationAnalyse*>(clListe.pGetModification(i));
                pclModif && bCite(*clLiaison, *pclModif))
                bConcerne |= bAttache({clDoc, clElement, clLiaison->nGetPropriete(), *pclModif}, *clLiaison);
    return bConcerne;
}

bool bSynchroniseModificationsAnalyse(CDocFenetre& clDoc, CListeSynModification& clListe)
{
    bool bConcerne = bSynchroniseRequetes(clDoc, clListe);
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    for (int i = 0; i < clObjet.nGetNbElements(); ++i)
        bConcerne |= bSynchroniseLiaisonsElement(clDoc, *clObjet.pGetElement(i), clListe);
    return bConcerne;
}
