#include "modifications/controls/combo_kind_change.h"

#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/base/element_types.h"
#include "elements/base/view_hints.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/looks/style_state.h"
#include "elements/properties/property_ids.h"
#include "modifications/controls/element_exchange.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/partial_style_copy.h"
#include "modifications/tables/columns.h"
#include "module/services/resource_strings.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

class CFoncEchangeCombo final : public CFoncEchangeElement
{
public:
    using CFoncEchangeElement::CFoncEchangeElement;

private:
    void Montre(CDocFenetre& clDoc, CEBase& clNouveau) override
    {
        CIndicationElements clIndication(&clNouveau);
        clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
    }
};

} // namespace

std::unique_ptr<CEBase> pCreeComboSemblable(CEBase& clSource, int nType, bool bListeImage)
{
    std::unique_ptr<CEBase> pcl(CreeEChampSelonType(nType, clSource.pGetParentBase(), nullptr, true));
    if (!pcl) return nullptr;
    pcl->CopieProprietesDe(clSource);
    if (CEChampCombo* pclListe = pcl->pCastCEChampCombo()) {
        pclListe->pGetObjetAssocie()->FixeReglage(PROP_ATTCOMBOLISTEIMAGE, int{bListeImage});
        pclListe->pGetSupportListView(); // is made with it, rather than when it is first looked at
    }
    for (const int nId : {PROP_COULEURFOND, PROP_ORDRE}) pcl->CopiePropAgencementDe(clSource, nId, nId);
    pcl->FixeNom(clSource.sGetNom());
    pcl->ModifieRect(clSource.GetRect());
    pcl->ModifieRectInterne(clSource.GetRectInterne());
    pcl->pGetObjetAssocie()->FixeIdentifiant(clSource.nGetIdentifiantObjet());
    pcl->stGetIdentifiantSuivi() = clSource.stGetIdentifiantSuivi();
    pcl->CopieSurchargesAgencement(clSource);
    return pcl;
}

CFoncTransforme::CFoncTransforme(CEBase& clCombo, int nType, bool bListeImage)
    : m_pclSource(&clCombo), m_sNom(clCombo.sGetNom()), m_nType(nType), m_bListeImage(bListeImage)
{
}

bool CFoncTransforme::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    const auto bFait = [&](std::unique_ptr<CFoncUtil> pcl) {
        return clDoc.bExecuteFoncUtilSansContexte(std::move(pcl), nullptr);
    };
    std::unique_ptr<CEBase> pclNouveau = pCreeComboSemblable(*m_pclSource, m_nType, m_bListeImage);
    if (!pclNouveau) return false;
    if (m_pclSource->nGetTypeElement() == CEChampComboTable::TYPE) // the columns leave with their code
        for (int i = m_pclSource->nGetNbEnfants(); i-- > 0;)
            if (!bFait(std::make_unique<CFoncColonneSupprime>(*m_pclSource->pGetEnfantBase(i), true))) return false;

    CEBase& clNouveau = *pclNouveau;
    if (!bFait(std::make_unique<CFoncEchangeCombo>(*m_pclSource, std::move(pclNouveau)))) return false;
    if (CEChamp* pclChamp = m_pclSource->pCastCEChamp(); pclChamp && pclChamp->pGetObjetChamp())
        bFait(std::make_unique<CCopiePartielStyleChamp>(*pclChamp->pGetObjetChamp(), clNouveau,
                                                        tabCreePartiesStyle(*pclChamp)));
    if (m_nType == CEChampComboTable::TYPE && !bCreeColonne(clDoc, clNouveau)) return false;
    clNouveau.AppliquePosition(true);
    clNouveau.RafraichitContenuInitial();
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

// The list becomes the only column.
bool CFoncTransforme::bCreeColonne(CDocFenetre& clDoc, CEBase& clCombo) const
{
    CEBase& clTable = static_cast<CEChampComboTable&>(clCombo).clGetTable();
    auto pclInsertion = std::make_unique<CFoncColonneInsere>(clTable, 0);
    const CFoncColonneInsere& clInsertion = *pclInsertion;
    if (!clDoc.bExecuteFoncUtilSansContexte(std::move(pclInsertion), nullptr)) return false;
    CEBase& clColonne = *clInsertion.pGetColonne();
    RECT rc{};
    clTable.bGetRectClient(rc);
    clColonne.bEcritProp(PROP_LARGEURINITIALE, std::max<int>(1, rc.right - rc.left));
    const CXYString sFichier = m_pclSource->sLitProp(PROP_FICHIERPARCOURU),
                    sRubrique = m_pclSource->sLitProp(PROP_RUBRIQUEAFFICHEE);
    if (!sFichier.bEstVide() && !sRubrique.bEstVide())
        clColonne.bEcritProp(PROP_LIENOB, sChaineFormatee(u"%s.%s", sFichier, sRubrique));
    clCombo.bEcritProp(PROP_ATTNOMCOLRETOUR, clColonne.sGetNom());
    return true;
}

void CFoncTransforme::sGetDescription(CXYString& sTexte)
{
    constexpr UINT TRANSFORMATION = 6505;
    CXYString sType;
    ChargeChaineDansXYString(static_cast<UINT>(nGetIdNomTypeChamp(m_nType)), sType);
    CTString sMinuscules(sType);
    sMinuscules.Minuscules();
    bFormateRessourceXY(TRANSFORMATION, sTexte, sMinuscules.pszGetChaine(), m_sNom.sGetChaine());
}
