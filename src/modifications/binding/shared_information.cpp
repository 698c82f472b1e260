#include "modifications/binding/shared_information.h"

#include "base/host/host_services.h"
#include "binding/model/binding_paths.h"
#include "elements/containers/tables/table_column_element.h"
#include "objects/window/element_creation.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <vector>

namespace {
// The properties that an item tells something about.
constexpr int DECRITES[] = {PROP_LIBELLE, PROP_TYPESAISIE,  PROP_MASQUESAISIE, PROP_FORMATMEMORISE,
                            PROP_TAILLE,  PROP_PROPUNICODE, PROP_BULLE};

} // namespace

std::unique_ptr<CEBase> pCreeElementInfoPartagee(IAnalyseGenerique& clAnalyse, IRubriqueGenerique& clRubrique,
                                                 int nType, CEBase* pclParent)
{
    auto* pclBase = nAppelleApplicationHote<IInfosPartageesHote>(SERVICE_ENVIRONNEMENT);
    const auto pclFiche = pclBase ? pclBase->pOuvreFiche(clAnalyse, clRubrique) : nullptr;
    if (!pclFiche || !pclFiche->bLit()) return nullptr;
    auto pcl = pCreeElementDepuisDescriptionType(*pclFiche, nType, pclParent, nullptr);
    if (!pcl) return nullptr;
    // The caption can be changed in the analysis alone.
    const CXYString sLibelle = clRubrique.sGetLibelle();
    if (CEBase& cl = clPorteurLibelle(*pcl); !sLibelle.bEstVide() && !(cl.sLitProp(PROP_LIBELLE) == sLibelle))
        cl.bEcritPropTousAgencements(PROP_LIBELLE, CAny(sLibelle.sGetChaine()));
    return pcl;
}

stInfosPartagees stGetInfosPartagees(IAnalyseGenerique& clAnalyse, const CXYString& sRubrique, const CEBase& clElement)
{
    const std::u16string s = SupprimeIndices(sRubrique.sGetChaine());
    const stCHEMINLIAISON st = SepareCheminLiaison(s);
    const auto clFichier = clAnalyse.pGetFichier(CXYString(std::u16string(st.sTete).c_str()));
    const auto clRubrique = clFichier ? clFichier->pGetRubrique(CXYString(std::u16string(st.sReste).c_str())) : nullptr;
    if (!clRubrique) return {};
    const CEColonneDeTable* pclColonne = clElement.pCastCEColonneDeTable();
    const int nType = pclColonne ? pclColonne->nGetTypeContenu() : clElement.nGetTypeElement();
    if (auto pcl = pCreeElementInfoPartagee(clAnalyse, *clRubrique, nType, nullptr)) {
        // Where nobody chose a colour, controls keep that of their style.
        const auto pclNeuf = pCreeElementPourRubrique(*clRubrique, nType, nullptr);
        std::vector<int> tabNeuves;
        for (const int nPropriete : {PROP_COULEUR, PROP_COULEURFOND})
            if (pclNeuf && pcl->LitPropValeur(nPropriete).bEgal(pclNeuf->LitPropValeur(nPropriete)))
                tabNeuves.push_back(nPropriete);
        return {std::move(pcl), [=](int nPropriete) { return !std::ranges::count(tabNeuves, nPropriete); }};
    }

    auto pcl = pCreeElementPourRubrique(*clRubrique, nType, nullptr);
    if (!pcl) return {};
    if (const CXYString sMasque = clRubrique->sGetFormat(); !sMasque.bEstVide())
        pcl->bEcritPropTousAgencements(PROP_MASQUESAISIE, CAny(sMasque.sGetChaine()));
    if (const CTStringPL clNote = clRubrique->clGetNote(); !clNote.bEstVide())
        pcl->bEcritPropTousAgencementsTexte(PROP_BULLE, clNote);
    return {std::move(pcl), [](int nPropriete) { return std::ranges::count(DECRITES, nPropriete) > 0; }};
}
