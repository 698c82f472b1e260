#include "templates/model/standard_templates.h"

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "module/services/module_steps.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <utility>

namespace {
CTReference<CGabaritFile> s_tabGabarits[2];
bool s_tabCherches[2]; // every new control asks: a file that isn't installed is looked for once

const CEtapeModule s_clFin(eETAPEMODULE::FinModeles, [](CEditFenetre&) {
    LibereGabaritsStandard();
    return true;
});

CTReference<CGabaritFile> clCharge(const char16_t* pszNom)
{
    char16_t szRepertoire[nTAILLE_CHEMIN];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    if (!pclContexte || !pclContexte->bGetRepertoire(u"Data", szRepertoire, nTAILLE_CHEMIN)) return nullptr;
    for (const char16_t* pszExtension : {u"sty", u"gab"}) {
        const CXYString sChemin = sChaineFormatee(u"%s\\%s.%s", szRepertoire, pszNom, pszExtension);
        if (bFichierExiste(sChemin)) return pGetGabaritManager()->pGetFeuilleLue(sChemin);
    }
    return nullptr;
}
} // namespace

CGabaritFile* pGetGabaritStandard(int nGenre)
{
    if (nGenre != GABARIT_STANDARD && nGenre != GABARIT_STANDARDMOBILE) return nullptr;
    CTReference<CGabaritFile>& clGabarit = s_tabGabarits[nGenre];
    if (!std::exchange(s_tabCherches[nGenre], true))
        clGabarit = clCharge(nGenre == GABARIT_STANDARD ? u"Standard" : u"StandardCE");
    return clGabarit.pclGet();
}

bool bEstGabaritStandard(const CGabaritFile* pclGabarit)
{
    return pclGabarit && (pclGabarit == s_tabGabarits[0].pclGet() || pclGabarit == s_tabGabarits[1].pclGet());
}

void LibereGabaritsStandard()
{
    for (CTReference<CGabaritFile>& clGabarit : s_tabGabarits) clGabarit = nullptr;
    std::ranges::fill(s_tabCherches, false);
}
