// Captions, colours and other properties that follow items of the records.
#include "binding/model/automatic_calculation.h"
#include "binding/model/live_data.h"
#include "binding/model/live_values.h"
#include "binding/model/property_links.h"
#include "elements/base/element.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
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

// In its setting; 0 for what can't differ from row to row.
int nGetReglageRangees(int nPropriete)
{
    switch (nPropriete) {
    case PROP_COULEUR:
        return REGLAGE_COULEURSRANGEES;
    case PROP_COULEURFOND:
        return REGLAGE_FONDSRANGEES;
    case PROP_VISIBLE:
        return REGLAGE_VISIBLESRANGEES;
    case PROP_ETAT:
        return REGLAGE_ETATSRANGEES;
    default:
        return std::ranges::count(PROPRIETES_RANGEES, nPropriete) ? REGLAGE_PROPRIETERANGEES + nPropriete : 0;
    }
}

// What a property takes in each row, of the control itself where that can't be; colours, visibility and states by their
// digits.
std::u16string sRangee(const CEBase& clElement, int nPropriete, const CAny& cl)
{
    if (nGetReglageRangees(nPropriete) >= REGLAGE_PROPRIETERANGEES)
        return std::u16string((cl.bEstVide() ? clElement.LitPropValeur(nPropriete) : cl).sVersTexte().sGetChaine()) +
               SEPARATEUR_RANGEES;
    return cl.bEstVide() ? std::u16string(CHIFFRES_PROPRIETERANGEE, u'-')
                         : sChaineFormatee(u"%0*X", CHIFFRES_PROPRIETERANGEE, cl.nVersEntier() & 0xFFFFFF).sGetChaine();
}
} // namespace

// Rows of tables and loopers share their controls: the setting tells what is different there.
std::vector<std::pair<int, CAny>> CLiveDataFenPageKXFen::tabGetProprietesLiees(CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    const CEBase* pclConteneur = pclParent ? pGetConteneurCalcul(*pclParent) : nullptr;
    if (pclConteneur && pclConteneur->nGetTypeElement() == TYPE_TABLEHIERARCHIQUE) return {};
    std::vector<std::pair<int, CAny>> tab;
    for (const stLIENPROPRIETE& stLien : tabLitLiensProprietes(clElement.sLitProp(PROP_LIENSPROPRIETES))) {
        const int nId = pclConteneur ? nGetReglageRangees(stLien.nPropriete) : stLien.nPropriete;
        const stLIE st = stGetLie(stLien.sLien);
        const CLignes tabLignes = nId ? tabGetLignesDe(clElement, pclConteneur, st) : CLignes();
        if (tabLignes.empty()) continue;
        const CTexteRubrique clTexte(clElement, pGetRubrique(clElement, st).pclGet(), false);
        const auto clValeur = [&](std::size_t i) {
            return clValeurPropriete(stLien.nPropriete, tabLignes[i][0], clTexte);
        };
        std::u16string sRangees;
        for (std::size_t i = 0; pclConteneur && i < tabLignes.size(); ++i)
            sRangees += sRangee(clElement, stLien.nPropriete, clValeur(i));
        if (const CAny cl = pclConteneur ? CAny(sRangees.c_str()) : clValeur(0); !cl.bEstVide())
            tab.emplace_back(nId, cl);
    }
    return tab;
}

// While the window is designed: what the records hide or grey is still edited there.
void CLiveDataFenPageKXFen::MontreCouleursLiees(CEBase& clElement)
{
    IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    constexpr int COULEURS[] = {REGLAGE_COULEURSRANGEES, REGLAGE_FONDSRANGEES};
    for (const int nId : COULEURS)
        if (!clVivant.sReglage(nId).bEstVide()) clVivant.FixeReglage(nId, CAny());
    for (const auto& [nId, clValeur] : tabGetProprietesLiees(clElement))
        if (std::ranges::count(COULEURS, nId)) clVivant.FixeReglage(nId, clValeur);
}
