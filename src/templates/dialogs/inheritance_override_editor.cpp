#include "templates/dialogs/inheritance_override_editor.h"

#include "autres/commun_editeur/undo/single_step.h"
#include "checks/compare/compared_values.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/names/name_scope.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/override_cancel.h"
#include "features/templates/override_record_cancel.h"
#include "features/templates/template_update_feature.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_layers.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t* TABLE = u"TableSurcharge";

// A part without a name of its own is told by its place.
CXYString sGetNomAffiche(const CEBase& clElement)
{
    if (!bEstElementExclu(clElement) || !clElement.bTesteEtat(ETAT_SOUSELEMENT)) return sNomPropre(clElement);
    const CXYString sType = sTexteRessource(static_cast<UINT>(clElement.nGetIdNomType()));
    return sChaineFormatee(u"%s.%s[%d]", clElement.pGetParent()->sGetNom().sGetChaine(), sType.sGetChaine(),
                           clElement.nIndiceDansParent() + 1);
}

// As the element has it now.
CXYString sGetValeur(const CEBase& clElement, const CHeritageElem& clItem)
{
    CAny clValeur;
    CXYString sValeur;
    if (clItem.nGetPropriete() == PROP_STYLE) return sValeur;
    const stPROPCONNUE* pst = clItem.nGetGenre() == 0 ? pGetProprieteConnue(clItem.nGetPropriete()) : nullptr;
    if (pst && clElement.LitPropAgencement(pst->nId, clItem.nGetAgencement(), clValeur))
        return sTexteValeurComparee(*pst, clElement.nGetTypeElement(), clValeur);
    if (clItem.LitValeurCourante(clValeur)) clValeur.nLitChaineW(&sValeur);
    return sValeur;
}
} // namespace

CFEditHeritage::CFEditHeritage(CDocFenetre& clDoc, HWND hParent, const CEBase* pclSelection, CEBase* pclSeul)
    : CKXDialogPilot(u"EditeHeritageEx", hParent),
      m_clDoc(clDoc),
      m_pclSelection(pclSelection),
      m_pclSeul(pclSeul && pclSeul->bHeriteDeGabarit() ? &clGetProprietaire(*pclSeul) : nullptr)
{
}

CFEditHeritage::tACTIONS CFEditHeritage::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"SUPPRIME", &CFEditHeritage::OnSupprime}});
    return s_cl;
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

void CFEditHeritage::nInitDialogue()
{
    // An element that no template brought is listed with all that the window's own did.
    const CTemplateBase* pclSeul = m_pclSeul ? pGetTemplateSuivi(*m_pclSeul) : nullptr;
    if (m_pclSeul && !pclSeul) {
        m_pclSeul = nullptr;
        pclSeul = pGetTemplatePorte(*m_clDoc.pGetElementRacine());
    }
    for (int i = 0; const CTemplateBase* pcl = m_clDoc.pGetObjetFenetre()->pGetTemplate(i); ++i)
        if (!pclSeul || pclSeul == pcl) ListeTemplate(*pcl);
    if (!m_clDoc.bEstModifiable()) DesactiveChamp(u"GR_DROITTKQ");
    CKXDialogPilot::nInitDialogue();
}

void CFEditHeritage::AjouteLigne(const stLIGNE& st, const CXYString& sLibelle, const CXYString& sValeur)
{
    constexpr int FOND_MODELE = 0xD8D8D8, FOND_ELEMENT = 0xF3E6DA;
    const CXYString tabColonnes[] = {sLibelle, sValeur};
    const int nLigne = nTableAjouteLigne(TABLE, tabColonnes);
    m_tabLignes.push_back(st);
    if (st.pclItem) return;
    EcritPropChampInd(TABLE, nLigne, PROP_COULEURFOND, st.pclElement ? FOND_ELEMENT : FOND_MODELE);
    EcritPropChampInd(TABLE, nLigne, PROP_GRAS, true);
    if (st.pclElement && st.pclElement == m_pclSelection) nTableSelectionne(TABLE, nLigne);
}

void CFEditHeritage::ListeTemplate(const CTemplateBase& clTemplate)
{
    constexpr int SEPARATION = 0x7B7B7B;
    if (!m_tabLignes.empty())
        for (const int nCouleur : {SEPARATION, 0}) {
            const CXYString tabColonnes[] = {CXYString(), CXYString()};
            const int nLigne = nTableAjouteLigne(TABLE, tabColonnes);
            if (nCouleur) EcritPropChampInd(TABLE, nLigne, PROP_COULEURFOND, nCouleur);
            m_tabLignes.push_back({});
        }
    AjouteLigne({}, clTemplate.sGetLibelle());
    if (clTemplate.bPrincipal() && clTemplate.pGetRacine()) ListeElement(*clTemplate.pGetRacine());
    for (CEBase* pcl : clTemplate.tabGetMembres()) ListeElement(*pcl);
}

void CFEditHeritage::ListeElement(CEBase& clElement)
{
    constexpr UINT COMPLETE = 14408;
    const CHeritage* pclHeritage = clElement.pGetLienModele();
    if (!pclHeritage || (m_pclSeul && &clGetProprietaire(clElement) != m_pclSeul)) return;
    CXYString sComplete;
    if (clElement.bACalque()) ChargeChaineDansXYString(COMPLETE, sComplete);
    AjouteLigne({&clElement}, sChaineFormatee(u"    %s", sGetNomAffiche(clElement).sGetChaine()), sComplete);
    for (const auto& clItem : tabGetItems(*pclHeritage))
        AjouteLigne({&clElement, clItem.pclGet()},
                    sChaineFormatee(u"        %s %s", clItem->sLibelle().sGetChaine(),
                                    clItem->sLibelleAgencement().sGetChaine()),
                    sGetValeur(clElement, *clItem));
}

// The title of a control takes all its rows along, and its parts'. That of a root or a part stays, without its rows.
void CFEditHeritage::OnSupprime()
{
    const int nPremiere = nTableSelection(TABLE, 1);
    std::vector<stLIGNE> tabChoisies;
    for (int n = 1, nLigne; (nLigne = nTableSelection(TABLE, n)) >= 1; ++n)
        tabChoisies.push_back(m_tabLignes.at(nLigne - 1));
    nTableDeselectionne(TABLE);
    for (int n = static_cast<int>(m_tabLignes.size()); n >= 1; --n) {
        const stLIGNE st = m_tabLignes[n - 1];
        const auto bEmporte = [&](const stLIGNE& stChoisie) {
            if (stChoisie.pclItem) return stChoisie.pclItem == st.pclItem;
            if (!st.pclElement || !stChoisie.pclElement) return false;
            return (st.pclItem && st.pclElement == stChoisie.pclElement) ||
                   (stChoisie.pclElement->bACalque() && &clGetProprietaire(*st.pclElement) == stChoisie.pclElement);
        };
        if (std::ranges::none_of(tabChoisies, bEmporte)) continue;
        m_tabRetirees.push_back(st);
        m_tabLignes.erase(m_tabLignes.begin() + n - 1);
        nTableSupprime(TABLE, n);
    }
    if (!m_tabLignes.empty())
        nTableSelectionne(TABLE, nPremiere >= 1 && nPremiere <= std::ssize(m_tabLignes) ? nPremiere : 1);
}

void CFEditHeritage::Valide()
{
    CListeElementsBase tabEntiers;
    for (const stLIGNE& st : m_tabRetirees)
        if (!st.pclItem && !bEstElementExclu(*st.pclElement)) tabEntiers.push_back(st.pclElement);
    std::vector<std::pair<CEBase*, CFoncAnnuleSurchargeElem::CItems>> tabPartiels;
    for (const stLIGNE& st : m_tabRetirees) {
        if (!st.pclItem || std::ranges::count(tabEntiers, &clGetProprietaire(*st.pclElement))) continue;
        if (tabPartiels.empty() || tabPartiels.back().first != st.pclElement)
            tabPartiels.push_back({st.pclElement, {}});
        tabPartiels.back().second.emplace_back(st.pclItem);
    }

    std::vector<std::unique_ptr<CFoncUtil>> tabChangements;
    for (const auto& [pclElement, tabItems] : tabPartiels)
        tabChangements.push_back(std::make_unique<CFoncAnnuleSurchargeElem>(*pclElement->pGetLienModele(), tabItems));
    for (CEBase* pcl : tabEntiers) tabChangements.push_back(std::make_unique<CFoncAnnuleSurchargeChamp>(*pcl));
    // In a narrow layout the template's places would be cut off on their way.
    CAgencementEdManager& clManager = m_clDoc.pGetElementRacine()->clGetAgencements();
    const std::uint64_t qwMontre = clManager.qwGetCourant();
    clManager.bSelectionneAgencement(qwGetAgencementSuivi(m_clDoc));
    const eEXECUTION eFait = eExecuteEnUnPas(m_clDoc, nullptr, std::move(tabChangements));
    clManager.bSelectionneAgencement(qwMontre);
    if (eFait == eEXECUTION::FAIT)
        CKXDialogPilot::Valide();
    else
        Annule();
}
