// What users changed in a running window becomes changes of the edited one.

#include "base/buffers/buffer_variants.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/element_factory.h"
#include "elements/properties/following_values.h"
#include "elements/window/window_element.h"
#include "features/arrange/tab_order_commands.h"
#include "features/templates/control_override_feature.h"
#include "modifications/controls/adding_built_element.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/style_attribute_change.h"
#include "module/services/editor_options.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/runtime_link.h"
#include "platform/host/interface/tools/multilingual_input.h"
#include "platform/host/interface/tools/test_run.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/language_properties.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "view/document/test_run_changes.h"
#include "view/document/window_document.h"

#include <cmath>

namespace {
constexpr DWORD MASQUE_ATTRIBUT = 0xFFF, PARTIE = 0x1000;

// Of the language's properties
constexpr std::pair<int, DWORD> s_tabLooks[] = {{0x76, 0x1001}, {0x78, 0x1002}, {0x73, 0x1003}, {0x77, 0x1004},
                                                {0x74, 0x1005}, {0x70, 0x1006}, {0x14, 0x100A}, {0x15, 0x2029}};

// A size in points, as fonts have it.
CAny clHauteurPolice(const CAny& clPoints)
{
    constexpr double TAILLE_USUELLE = 8.25;
    constexpr double TAILLE_MAX = 1000;
    CAny clReel = clPoints;
    double dPoints = 0;
    if (clReel.nConvertit(TYPEANY_R8) >= ANY_ERREUR || clReel.nLitReel(&dPoints) >= ANY_ERREUR ||
        !(std::abs(dPoints) < TAILLE_MAX))
        dPoints = TAILLE_USUELLE;
    return CAny(static_cast<int>(dPoints * -96 / 72));
}

// Texts of this language are those of all; 0: each has its own.
int nGetLangueCommune()
{
    auto* pclService = nAppelleApplicationHote<ILangueCommune>(SERVICE_SAISIEMULTILANGUE);
    return pclService ? pclService->nGetLangueCommune() : 0;
}
} // namespace

std::vector<DWORD> nTraduitProprieteStyle(int nPropriete, int nTypeChamp)
{
    constexpr DWORD s_tabEtatsBouton[] = {0x22000, 0x23000, 0x48000}; // hovered, pressed, with the focus
    std::vector<DWORD> tab;
    for (const auto& [nId, dwAttribut] : s_tabLooks) {
        if (nId != nPropriete) continue;
        tab.push_back(dwAttribut);
        if (nTypeChamp == TYPE_BOUTON && (dwAttribut & ~MASQUE_ATTRIBUT) == PARTIE)
            for (const DWORD dwEtat : s_tabEtatsBouton) tab.push_back(dwEtat + (dwAttribut & MASQUE_ATTRIBUT));
    }
    return tab;
}

bool CRecupModifGoFenVisiteurFonc::bExecute(std::unique_ptr<CFoncUtil> pclFonc)
{
    return m_clDoc.bExecuteFoncUtil(std::move(pclFonc), nullptr) == eEXECUTION::FAIT;
}

bool CRecupModifGoFenVisiteurFonc::bAppliqueModifications()
{
    m_clModifs.Trie();
    CContremaitre& clContremaitre = m_clDoc.clGetContremaitre();
    if (clContremaitre.DebutModification(u"Modification à l'Execution") != eEXECUTION::FAIT) return false;
    bool bChange = false;
    const auto tabModifs = m_clModifs.tabGetModifs(); // names change on the way
    for (const CTReference<CInfoIModifE3>& cl : tabModifs)
        if (m_clModifs.bOptionActive(cl->nGenre) && cl->sRaison.bEstVide()) bChange |= bApplique(*cl);
    if (bChange && m_clDoc.pGetElementRacine()->nLitProp(PROP_ATTORDREAUTO))
        bExecute(std::make_unique<CModifTabOrderAuto>(*m_clDoc.pGetElementRacine(), nGetSensTabOrder()));
    clContremaitre.bFinModification();
    m_clDoc.UpdateAllViews(nullptr);
    return bChange;
}

bool CRecupModifGoFenVisiteurFonc::bApplique(const CInfoIModifE3& cl)
{
    switch (cl.nGenre) {
    case MODIFEXEC_POSITION:
        return bPosition(cl);
    case MODIFEXEC_RECTANGLE:
        return bRectangle(cl);
    case MODIFEXEC_PROPRIETE:
        return bPropriete(cl);
    default:
        return bCreation(cl);
    }
}

// ---- The element ----------------------------------------------------------------------------------------------------

CEBase* CRecupModifGoFenVisiteurFonc::pChercheElement(const CXYString& sNom) const
{
    CEBase* pclRacine = m_clDoc.pGetElementRacine();
    const int nPoint = sNom.nCherche(u".");
    const CXYString sReste = nPoint < 0 ? CXYString() : CXYString(sNom.sGetChaine() + nPoint + 1);
    if (sReste.bEstVide()) return pclRacine;
    if (CEBase* pcl = m_clDoc.pGetObjetFenetre()->pChercheElementParNom(sReste, true)) return pcl;
    CElementSelection* pclTrouve = pclRacine;
    CXYString sPartie;
    for (int i = 0; pclTrouve && sReste.bChamp(i, u".", sPartie); ++i)
        pclTrouve = pclTrouve->pChercheElementParNom(sPartie, false);
    return pclTrouve ? static_cast<CEBase*>(pclTrouve) : nullptr;
}

// ---- Places ---------------------------------------------------------------------------------------------------------

bool CRecupModifGoFenVisiteurFonc::bPlace(CEBase& clElement, const RECT& rc)
{
    const RECT rcAvant = clElement.GetRect();
    if (rc == rcAvant || rc.right <= rc.left || rc.bottom <= rc.top) return false;
    SurchargeSiHerite(m_clDoc, clElement);
    const bool bTaille = rc.GetTaille() != rcAvant.GetTaille();
    return bExecute(std::make_unique<CChangePosTailleChamp>(
        clElement, rc, CHANGETAILLE_AGENCEMENTS | (bTaille ? CHANGETAILLE_CONTENU : 0)));
}

bool CRecupModifGoFenVisiteurFonc::bPosition(const CInfoIModifE3& cl)
{
    CEBase* pclElement = pChercheElement(cl.sNom);
    if (!pclElement || !pclElement->bEstChamp()) return false; // where a window was on the screen doesn't matter
    RECT rc = pclElement->GetRect();
    OffsetRect(&rc, cl.pt.x - rc.left, cl.pt.y - rc.top);
    return bPlace(*pclElement, rc);
}

bool CRecupModifGoFenVisiteurFonc::bRectangle(const CInfoIModifE3& cl)
{
    CEBase* pclElement = pChercheElement(cl.sNom);
    if (!pclElement || !pclElement->bEstChamp()) return false;
    RECT rc = pclElement->GetRect();
    rc = {rc.left + cl.rc.left, rc.top + cl.rc.top, rc.right + cl.rc.right, rc.bottom + cl.rc.bottom};
    return bPlace(*pclElement, rc);
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CRecupModifGoFenVisiteurFonc::bStyle(CEBase& clElement, DWORD dwAttribut, const CAny& clValeur)
{
    constexpr DWORD TAILLE_CARACTERES = 2;
    SurchargeSiHerite(m_clDoc, clElement);
    return bExecute(std::make_unique<CModifAttStyle>(
        clElement, dwAttribut,
        (dwAttribut & MASQUE_ATTRIBUT) == TAILLE_CARACTERES ? clHauteurPolice(clValeur) : clValeur));
}

bool CRecupModifGoFenVisiteurFonc::bPropriete(const CInfoIModifE3& cl)
{
    CEBase* pclElement = pChercheElement(cl.sNom);
    if (!pclElement) return false;
    bool bChange = false;
    const std::vector<DWORD> tabLooks = nTraduitProprieteStyle(cl.nPropriete, pclElement->nGetTypeElement());
    for (const DWORD dwAttribut : tabLooks) bChange |= bStyle(*pclElement, dwAttribut, cl.clValeur);
    if (!tabLooks.empty()) return bChange;

    // A name is no property that users see, and everything else speaks of it.
    const int nId = nIdProprieteEditeur(cl.nPropriete);
    bool bTrouve = false;
    pclElement->LitPropValeur(nId, &bTrouve);
    if (!bTrouve || nId == PROP_NOM) return false;
    std::vector<int> tabLangues{0};
    if (pclElement->nIndicePropAgencement(nId) >= 0) {
        CTStringPL clTextes;
        if (!pclElement->LitPropTousAgencementsTexte(nId, clTextes)) return false;
        const int nLangue = pclElement->bAgencementExiste(m_clModifs.nGetAgencement()) ? m_clModifs.nGetAgencement()
                                                                                       : m_clDoc.nGetLangueCourante();
        const bool bToutes = nLangue && nGetLangueCommune() == nLangue;
        tabLangues = bToutes ? tabGetLangues(*pclElement, nId) : std::vector{nLangue};
    }
    SurchargeSiHerite(m_clDoc, *pclElement);
    for (const int nLangue : tabLangues)
        bChange |= bExecute(pCreeModifPropChamp(*pclElement, nId, cl.clValeur, nLangue));
    return bChange;
}

// ---- New controls ---------------------------------------------------------------------------------------------------

namespace {
// Null for content that isn't such a control's.
std::unique_ptr<CEBase> pCreeChamp(int nType, const CSimpleBuffer& clContenu, CEBase& clParent)
try {
    const auto clVivant =
        CTReference<IObjetVivant>::Adopte(bTypeCreable(nType) ? g_pclPasserelle->pDonneObjet(nType) : nullptr);
    if (!clVivant) return nullptr;
    OnStack<CKXBufferOwnerMemory> clLu(clContenu.pGetDonnees(), clContenu.nGetTaille());
    clVivant->Lit(clLu);
    return std::unique_ptr<CEBase>(CreeEChampSelonType(nType, &clParent, clVivant.pclGet(), false));
} catch (const CXError&) {
    return nullptr;
} catch (const CErreurLectureBuffer&) {
    return nullptr;
}
} // namespace

bool CRecupModifGoFenVisiteurFonc::bCreation(const CInfoIModifE3& cl)
{
    const char16_t* pszPoint = wcsrchr(cl.sNom, u'.');
    CEBase* pclParent =
        pszPoint ? pChercheElement(cl.sNom.Gauche(static_cast<int>(pszPoint - cl.sNom.sGetChaine()))) : nullptr;
    if (!pclParent || !pclParent->bAccepteEnfantType(cl.nTypeCree)) pclParent = m_clDoc.pGetElementRacine();
    std::unique_ptr<CEBase> pclElement =
        m_clDoc.bTypeChampDisponible(cl.nTypeCree) ? pCreeChamp(cl.nTypeCree, cl.clContenu, *pclParent) : nullptr;
    if (!pclElement) return false;
    CEBase* pclNouveau = pclElement.get();
    pclNouveau->FixeNom({}); // the new control gets a name that is free
    pclNouveau->RenouvelleIdentite(true);
    if (!bExecute(std::make_unique<CAjouteChampSimple>(pclParent, std::move(pclElement)))) return false;
    m_clModifs.RenommeElement(CXYString(cl.sNom), pclNouveau->NomComplet());
    return true;
}
