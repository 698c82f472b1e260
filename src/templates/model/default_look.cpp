#include "templates/model/default_look.h"

#include "elements/base/control_element.h"
#include "elements/window/window_element.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <tuple>

bool bAppliqueStyleGabarit(CEChamp& clChamp, const CGabaritFile& clFeuille, const CGabaritChamp& clStyle)
{
    if (!clStyle.bDonneAChamp(clChamp, clFeuille.GetRepertoireFichier(), CEChamp::LECTURE_GARDETAILLE)) return false;
    clChamp.clGetSurchargesStyle().FixeGabarit(clFeuille.qwGetIdentifiant(), clStyle.dwIdentifiant, clStyle.sNom);
    clChamp.clGetSurchargesStyle().MiseAJourBlocInfo(clChamp.clGetInfo());
    return true;
}

void AppliqueGabaritDefaut(CEBase& clElement, int nGenre)
{
    auto* pclChamp = dynamic_cast<CEChamp*>(&clElement);
    const CEFenetre* pclFenetre = clElement.pGetFenetre();
    if (!pclChamp || !pclFenetre) return;
    const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(pclFenetre->qwGetIdentifiantGabarit());
    if (!clFeuille || clFeuille->tabGetChamps().empty()) return;

    // Else the plain style of its type; among several, the one that the template prefers.
    const int nType = clElement.nGetTypeElement(), nGenreType = CEBaseCommun::nCodeTypePourType(nType);
    if (nGenre == 0) nGenre = clElement.nCodeTypeCorrespondant(true);
    const CGabaritChamp& clStyle = *std::ranges::max_element(clFeuille->tabGetChamps(), {}, [&](const auto& cl) {
        return std::tuple(cl.nType == nType, cl.nTypeRAD == nGenre, cl.nTypeRAD == nGenreType, cl.bPrefere);
    });
    if (clStyle.nType == nType && (clStyle.nTypeRAD == nGenre || clStyle.nTypeRAD == nGenreType))
        bAppliqueStyleGabarit(*pclChamp, *clFeuille, clStyle);
}
