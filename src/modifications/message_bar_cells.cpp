#include "modifications/message_bar_cells.h"

#include "elements/base/message_bar_element.h"
#include "elements/base/property_ids.h"
#include "module/resource_strings.h"
#include "objects/window_object.h"

std::unique_ptr<CECaseBarre> pCreeCaseDefaut(CObjetFenetre& clObjet, CEBarreMessage& clBarre)
{
    constexpr UINT MOT_CASE = 10452;
    constexpr int LARGEUR_RESTANTE = 2, TAUX_ENTIER = 1000;
    CXYString sNom;
    ChargeChaineDansXYString(MOT_CASE, sNom);
    sNom.nAjoute(u"1");
    clObjet.CalculeNomUnique(&clBarre, sNom, NOM_RECHERCHE | NOM_DEPUIS_MARQUE);

    std::unique_ptr<CECaseBarre> pclCase = clBarre.pCreeCase(sNom);
    pclCase->bEcritProp(PROP_ATTTYPELARGEUR, LARGEUR_RESTANTE);
    pclCase->bEcritProp(PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER);
    pclCase->bEcritProp(PROP_VISIBLEINITIAL, 1);
    return pclCase;
}
