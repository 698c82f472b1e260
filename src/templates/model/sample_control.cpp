#include "templates/model/sample_control.h"

#include "elements/base/element_factory.h"
#include "elements/containers/panels/multi_line_zone_element.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/containers/tables/spreadsheet_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/selector_base.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"

void RemplitChampExemple(CEBase& clElement)
{
    constexpr int JAUGE_ENTAMEE = 30;
    switch (const int nType = clElement.nGetTypeElement()) {
    case TYPE_ONGLET:
    case TYPE_BOITEAOUTILS:
    case TYPE_RUBAN:
        if (clElement.nGetNbEnfants() == 0) clElement.pCastCEChampAvecVolet()->CreeVoletsDefaut(0);
        clElement.bEcritProp(PROP_VALEUR, 1);
        break;
    case TYPE_TABLE:
    case TYPE_TABLEHIERARCHIQUE:
        dynamic_cast<CEChampTableBase&>(clElement)
            .pAjouteNouvelleColonne(0, sTexteRessource(TEXTE_MOTCOLONNE), TYPE_SAISIE)
            ->bEcritProp(PROP_TITRE, sTexteRessource(TEXTE_MOTCOLONNE));
        break;
    case TYPE_INTERRUPTEUR:
    case TYPE_SELECTEUR:
        dynamic_cast<CEChampSelecteurInterrupteurBase&>(clElement).CreeOptionsNumerotees(
            nType == TYPE_SELECTEUR ? 2 : 1, 0);
        break;
    case TYPE_ZONEMULTILIGNE:
        dynamic_cast<CEChampZoneMultiligne&>(clElement).AjouteLignes(1);
        break;
    case TYPE_TABLEOLAP:
        dynamic_cast<CEChampTableOLAP&>(clElement).CreeExemple();
        break;
    case TYPE_TABLEUR:
        clElement.bEcritProp(PROP_BARREOUTILSVISIBLE, 0);
        clElement.bEcritProp(PROP_ATTAVECRUBAN, 0);
        break;
    case TYPE_JAUGE:
        clElement.bEcritProp(PROP_VALEURINITIALE, JAUGE_ENTAMEE);
        break;
    case TYPE_BASCULE:
        clElement.bEcritProp(PROP_VALEURINITIALE, 1);
        break;
    }
}

std::unique_ptr<CEChamp> pCreeChampApercu(int nType, const CEBase* pclModele)
{
    std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(nType, nullptr, nullptr, false));
    if (!pclElement || !pclElement->pCastCEChamp()) return nullptr;
    std::unique_ptr<CEChamp> pclChamp(pclElement.release()->pCastCEChamp());
    RemplitChampExemple(*pclChamp);
    if (CAny clSorte; pclModele && pclModele->LitPropElement(PROP_ATTCHAMPNATIF, clSorte))
        pclChamp->bEcritProp(PROP_ATTCHAMPNATIF, clSorte);
    pclChamp->RafraichitContenuInitial();
    if (auto* pclTableur = dynamic_cast<CEChampTableur*>(pclChamp.get())) pclTableur->RemplitExempleTableur();
    return pclChamp;
}
