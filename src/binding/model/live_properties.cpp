// Captions, colours and other properties that follow items of the records.
#include "binding/model/automatic_calculation.h"
#include "binding/model/live_data.h"
#include "binding/model/live_values.h"
#include "binding/model/property_links.h"
#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"

#include <cstdlib>

namespace {
// Empty for what the property can't take: then the control keeps its own.
CAny clValeurPropriete(int nPropriete, const CXYString& sValeur, const CTexteRubrique& clTexte)
{
    int nCouleur = 0;
    double d = 0;
    switch (nPropriete) {
    case PROP_LIBELLE:
    case PROP_TITRE:
    case PROP_BULLE:
    case PROP_MESSAGE:
    case PROP_TEXTECONSEIL:
    case PROP_CONTENU:
    case PROP_MASQUEAFFICHAGE:
        return CAny(sAffichable(clTexte(sValeur)).sGetChaine());
    case PROP_IMAGE:
    case PROP_IMAGEFOND:
        return CAny(sFichierValeur(sValeur).sGetChaine());
    case PROP_COULEUR:
    case PROP_COULEURFOND:
        return bLitCouleurValeur(sValeur, nCouleur) ? CAny(nCouleur) : CAny();
    default:
        return bLitQuantite(sValeur, d) && std::abs(d) < 1e6 ? CAny(static_cast<int>(d)) : CAny();
    }
}
} // namespace

// Rows of tables and loopers share their controls, which keep what they have themselves.
std::vector<std::pair<int, CAny>> CLiveDataFenPageKXFen::tabGetProprietesLiees(CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    if (pclParent && pGetConteneurCalcul(*pclParent)) return {};
    std::vector<std::pair<int, CAny>> tab;
    for (const stLIENPROPRIETE& stLien : tabLitLiensProprietes(clElement.sLitProp(PROP_LIENSPROPRIETES))) {
        const stLIE st = stGetLie(stLien.sLien);
        const CLignes tabLignes = tabGetLignesDe(clElement, nullptr, st);
        if (tabLignes.empty()) continue;
        const CTexteRubrique clTexte(clElement, pGetRubrique(clElement, st).pclGet(), false);
        const CAny clValeur = clValeurPropriete(stLien.nPropriete, tabLignes[0][0], clTexte);
        if (!clValeur.bEstVide()) tab.emplace_back(stLien.nPropriete, clValeur);
    }
    return tab;
}
