#include "modifications/controls/report_creation.h"

#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/window/window_element.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/tools/report_editor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

namespace {
// A control's columns, or the controls that a looper repeats, from the left, with what its attributes bind them to.
std::vector<stCHAMPIMPRIME::stCOLONNE> tabGetColonnes(const CEBase& clElement)
{
    std::vector<stCHAMPIMPRIME::stCOLONNE> tab;
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) {
        const CEBase& clEnfant = *clElement.pGetEnfantBase(i);
        if (clEnfant.nGetTypeElement() == CEAttributZone::TYPE) continue;
        const int nTitre = clEnfant.nGetTypeElement() == TYPE_COLONNE ? PROP_TITRE : PROP_LIBELLE;
        stCHAMPIMPRIME::stCOLONNE st{clEnfant.sLitProp(nTitre), static_cast<int>(clEnfant.GetTaille().cx),
                                     clEnfant.sLitProp(PROP_LIENOB)};
        if (st.sTitre.bEstVide()) st.sTitre = clEnfant.sGetNom();
        for (int j = 0; st.sLiaison.bEstVide() && j < clElement.nGetNbEnfants(); ++j) {
            const CEBase& clAttribut = *clElement.pGetEnfantBase(j);
            if (clAttribut.nGetTypeElement() == CEAttributZone::TYPE &&
                clAttribut.sLitProp(PROP_ATTCHAMPASSOCIE) == clEnfant.sGetNom())
                st.sLiaison = clAttribut.sLitProp(PROP_LIENOB);
        }
        tab.push_back(std::move(st));
    }
    return tab;
}
} // namespace

CXYString sCreeEtatSurChamp(CDocEdite& clDoc, const CEBase& clElement)
{
    auto* pclEtats = nAppelleApplicationHote<IServiceEtatsHote>(SERVICE_ETATS);
    if (!pclEtats) return {};
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    const stCHAMPIMPRIME st{.sFenetre = clObjet.sGetNom(),
                            .sChamp = clElement.sGetNom(),
                            .tabColonnes = tabGetColonnes(clElement),
                            .clTexte = nResoutCouleurDefaut(clElement.nLitProp(PROP_COULEUR), 0),
                            .clFond = nResoutCouleurDefaut(clElement.nLitProp(PROP_COULEURFOND), 0xFFFFFF),
                            .sImage = clElement.sLitProp(PROP_IMAGEFOND)};
    return pclEtats->sCreeEtatSurChamp(clObjet.nGetType(), st, clDoc.bEstDansProjet());
}
