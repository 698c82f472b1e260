#include "view/document/propagation_records.h"

#include "base/containers/name_tables.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/binding_paths.h"
#include "binding/model/complex_binding_attributes.h"
#include "binding/model/item_control_types.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/properties/property_ids.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/tables/columns.h"
#include "module/services/resource_strings.h"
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

// The properties by which controls are bound, and that can be emptied.
constexpr int LIAISONS[] = {PROP_LIENOB,
                            PROP_FICHIERPARCOURU,
                            PROP_RUBRIQUEPARCOURUE,
                            PROP_RUBRIQUEAFFICHEE,
                            PROP_RUBRIQUEMEMORISEE,
                            PROP_ATTBINDINGCOMPLEXE,
                            PROP_RUBRIQUEAFFICHEEIMAGE,
                            PROP_ATTRUBRIQUEMESUREOLAP};

// Changes that belong together: done and undone as one.
class CFoncLiaisons final : public CFoncUtil
{
public:
    explicit CFoncLiaisons(std::vector<std::unique_ptr<CFoncUtil>> tab) : m_tab(std::move(tab)) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override
    {
        for (const auto& pcl : m_tab)
            if (!pcl->bExecute(pclDoc, pclVue)) return false;
        return true;
    }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override
    {
        for (auto it = m_tab.rbegin(); it != m_tab.rend(); ++it)
            if (!(*it)->bAnnule(pclDoc, pclVue)) return false;
        return true;
    }
    bool bRefait(CDocument* pclDoc, CView* pclVue) override
    {
        for (const auto& pcl : m_tab)
            if (!pcl->bRefait(pclDoc, pclVue)) return false;
        return true;
    }
    void sGetDescription(CXYString& sTexte) override { m_tab.front()->sGetDescription(sTexte); }
    unsigned nGetTailleObjet() override { return sizeof *this; }
    const char16_t* pszGetNomCommande() override { return u"SynchroniseLiaisons"; }

private:
    const std::vector<std::unique_ptr<CFoncUtil>> m_tab;
};

std::unique_ptr<CFoncUtil> pAssemble(std::vector<std::unique_ptr<CFoncUtil>> tab)
{
    if (tab.empty()) return nullptr;
    if (tab.size() == 1) return std::move(tab.front());
    return std::make_unique<CFoncLiaisons>(std::move(tab));
}
} // namespace

// ---- The change -----------------------------------------------------------------------------------------------------

CModificationAnalyse::CModificationAnalyse(eGENRE eGenre, const CXYString& sAncien, const CXYString& sNouveau,
                                           int nAncienType, int nNouveauType)
    : CSynModification(nullptr, {}, ACTIONSYN_AUCUNE),
      m_eGenre(eGenre),
      m_sAncien(sAncien),
      m_sNouveau(sNouveau),
      m_nAncienType(nAncienType),
      m_nNouveauType(nNouveauType)
{
}

bool CModificationAnalyse::bConcerne(const CXYString& sLiaison) const
{
    const std::u16string s = SupprimeIndices(sLiaison.sGetChaine()), sAncien = m_sAncien.sGetChaine();
    if (s.size() < sAncien.size() || !bMemeNom(s.substr(0, sAncien.size()).c_str(), sAncien.c_str())) return false;
    return s.size() == sAncien.size() || s[sAncien.size()] == u'.' || s[sAncien.size()] == u':';
}

// ---- Records of a control -------------------------------------------------------------------------------------------

CSynFenPageCommun::CSynFenPageCommun(CDocFenetre& clDoc, CEBase& clElement, int nPropriete,
                                     CModificationAnalyse& clSource, std::span<const int> tabActions, int nDefaut)
    : CSynModification(&clDoc, tabActions, nDefaut),
      m_sFenetre(clDoc.pGetObjetFenetre()->sGetNom()),
      m_sNom(clElement.NomRelatif(clDoc.pGetElementRacine())),
      m_dwTypeFenetre(clDoc.nGetTypeElement()),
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

CXYString CSynFenPageCommun::sDescription() const
{
    const stPROPCONNUE* pst = pGetProprieteConnue(m_nPropriete);
    CXYString s;
    if (pst) ChargeChaineDansXYString(pst->nIdLibelle, s);
    return s;
}

bool CSynFenPageCommun::bAssocieDocument(CDocument& clDoc)
{
    const auto& clFenetre = *static_cast<CDocFenetre&>(clDoc).pGetObjetFenetre();
    m_pclElement = bMemeNom(clFenetre.sGetNom(), m_sFenetre) ? clFenetre.pChercheElementParNom(m_sNom) : nullptr;
    return m_pclElement;
}

// The binding is emptied; of a control that is bound role by role, only the roles that name what has changed.
std::unique_ptr<CFoncUtil> CSynFenPageCommun::pCreeFonc()
{
    if (nGetAction() != ACTIONSYN_SUPPRIMELIEN || !m_pclElement || !std::ranges::count(LIAISONS, m_nPropriete))
        return nullptr;
    if (m_nPropriete != PROP_ATTBINDINGCOMPLEXE) return pCreeModifPropChamp(*m_pclElement, m_nPropriete, CAny(u""), 0);
    CAttBindingComplexeGenerique clLiaison;
    if (!clLiaison.bDepuisAny(m_pclElement->LitPropValeur(m_nPropriete))) return nullptr;
    bool bChange = false;
    int nIdentifiant = 0;
    CAny clValeur;
    for (int i = 0; clLiaison.bGetValeurIndice(i, &nIdentifiant, &clValeur); ++i) {
        CXYString sNom;
        clValeur.nLitChaineW(&sNom);
        if (!sNom.bEstVide() && m_clSource.bConcerne(sNom)) bChange |= clLiaison.bFixeValeur(nIdentifiant, CAny(u""));
    }
    clLiaison.bVersAny(clValeur);
    return bChange ? pCreeModifPropChamp(*m_pclElement, m_nPropriete, clValeur, 0) : nullptr;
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
    std::vector<std::unique_ptr<CFoncUtil>> tab;
    for (const auto& [nPropriete, clValeur] :
         tabRenommeLiaisons(*m_pclElement, m_clSource.sGetAncien(), m_clSource.sGetNouveau()))
        if (nPropriete == m_nPropriete) tab.push_back(pCreeModifPropChamp(*m_pclElement, nPropriete, clValeur, 0));
    return pAssemble(std::move(tab));
}

// ---- Which records a change calls for -------------------------------------------------------------------------------

bool bSynchroniseLiaisonsElement(CDocFenetre& clDoc, CEBase& clElement, CListeSynModification& clListe)
{
    const int nType = clElement.nGetTypeElement();
    bool bConcerne = false;
    for (const auto& [nPropriete, tabNoms] : tabGetLiaisonsElement(clElement))
        for (int i = 0; i < clListe.nGetNb(); ++i) {
            auto* pclModif = dynamic_cast<CModificationAnalyse*>(clListe.pGetModification(i));
            const auto bTouche = [&](const std::u16string& s) {
                return !s.empty() && !bCommenceParDeuxPoints(s) && pclModif->bConcerne(CXYString(s.c_str()));
            };
            if (!pclModif || !std::ranges::any_of(tabNoms, bTouche)) continue;
            CTReference<CSynModification> clFiche;
            switch (pclModif->eGetGenre()) {
            case CModificationAnalyse::SUPPRESSION:
                if ((nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE) && nPropriete == PROP_RUBRIQUEAFFICHEE)
                    continue; // the columns tell
                clFiche = clCreeCompte<CSynModSuppression>(clDoc, clElement, nPropriete, *pclModif);
                break;
            case CModificationAnalyse::RENOMMAGE:
                clFiche = clCreeCompte<CSynModRenommageViaPropLiaison>(clDoc, clElement, nPropriete, *pclModif);
                break;
            case CModificationAnalyse::MODIFICATION: {
                const CEColonneDeTable* pclColonne = clElement.pCastCEColonneDeTable();
                const int nChamp = pclColonne ? pclColonne->nGetTypeContenu() : nType;
                const bool bAccepte = bTypeChampCompatible(pclModif->nGetNouveauType(), nChamp);
                if (pclModif->nGetNouveauType() == pclModif->nGetAncienType() || bAccepte) continue;
                clFiche = clCreeCompte<CSynModType>(clDoc, clElement, nPropriete, *pclModif);
                break;
            }
            default:
                continue;
            }
            pclModif->AjouteModification(pclModif->eGetGenre(), std::move(clFiche));
            bConcerne = true;
        }
    return bConcerne;
}

bool bSynchroniseModificationsAnalyse(CDocFenetre& clDoc, CListeSynModification& clListe)
{
    bool bConcerne = false;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    for (int i = 0; i < clObjet.nGetNbElements(); ++i)
        bConcerne |= bSynchroniseLiaisonsElement(clDoc, *clObjet.pGetElement(i), clListe);
    return bConcerne;
}
