/*
 * Asks the host's naming service for prefixes and labels, looking it up at each call, and leaves a
 * name as it is when there is no such service. Names of new parts go through the same prefixing as
 * those of controls.
 */
#include "elements/names/naming_rules.h"

#include "base/host/host_services.h"
#include "elements/base/element.h"
#include "elements/window/menu_option_elements.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/naming.h"

CXYString sNomSelonCharte(int nType, const CXYString& sNom)
{
    auto* pclNommage = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    return pclNommage && pclNommage->bReglesActives() ? pclNommage->sAjoutePrefixe(NOMMAGE_CHAMP, nType, sNom) : sNom;
}

CXYString sNomDePartie(const CEBase& clChamp, int nType, UINT nTexte)
{
    const CObjetFenetre* pclObjet = clChamp.pGetObjetFenetre();
    // The underscore is added after the prefix, so it ends the whole name.
    CXYString sNom = sNomSelonCharte(nType, sTexteRessource(nTexte));
    if (pclObjet && pclObjet->bEstModele()) sNom += u"_";
    return sNom;
}

CXYString sLibelleSelonNom(int nType, const CXYString& sNom)
{
    auto* pclNommage = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    // The prefix goes before the label is made. Unlike for prefixing, the rules needn't be active.
    return pclNommage ? pclNommage->sGetLibelle(pclNommage->sRetirePrefixe(NOMMAGE_CHAMP, nType, sNom)) : sNom;
}

CXYString sGetPrefixeNom(const CEBase& clElement)
{
    CXYString sPrefixe;
    // A prefix from the resources wins; that of the element's type serves when the text can't be
    // loaded.
    if (ChargeChaineDansXYString(static_cast<UINT>(clElement.nGetIdPrefixeNom()), sPrefixe)) return sPrefixe;
    return clElement.stGetType().sPrefixe.c_str();
}

int nGetTypeNommage(const CEBase& clElement)
{
    const CEOptionMenu* pclOption = clElement.pCastCEOptionMenu();
    // An option without a parent option keeps its own type.
    return pclOption && pclOption->pGetOptionMenuParent() ? NOMMAGE_OPTIONMENU : clElement.nGetTypeElement();
}
