// The own code of the windows that stay open beside the edited one.

#include "platform/language/runtime/executor.h"
#include "platform/language/windows/picker_windows.h"

namespace {
// Shows what is hidden, and hides it again.
tVALEUR clBasculeOptions(const CAppelLangage&)
{
    CElementDialogue& cl = *CExecuteur::clGet().stTrouve(u"GR_Options").pcl;
    return cl.Ecrit(PROP_VISIBLE, 0, nEntierDe(cl.clLit(PROP_VISIBLE, 0)) == 0), tVALEUR();
}

// The row that the last click in the thumbnails was on.
tVALEUR clNoteLigne(const CAppelLangage&)
{
    CExecuteur& cl = CExecuteur::clGet();
    const int nLigne = dynamic_cast<CChampDialogue&>(*cl.stTrouve(u"ZRVignette").pcl).clGetLignes().nCourante();
    return cl.stTrouve(u"nIndZR").pcl->Ecrit(PROP_VALEUR, 0, std::int64_t{nLigne}), tVALEUR();
}
} // namespace

void DeclareProceduresVolets(CExecuteur& cl)
{
    cl.DeclareProcedure(u"PanelVisuDevice.MontreOptions", clBasculeOptions);
    cl.DeclareProcedure(u"SupportVignetteMultivue.NoteLigne", clNoteLigne);
}
