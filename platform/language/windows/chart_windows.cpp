// The own code of the description of charts: what was chosen goes to the variables that its actions read.

#include "platform/language/runtime/executor.h"
#include "platform/language/windows/picker_windows.h"
#include "platform/live/interface/property_ids.h"

namespace {

int nLigne(const char16_t* pszTable)
{
    // The cast to a reference throws if the named element is not a field with rows.
    return dynamic_cast<CChampDialogue&>(*CExecuteur::clGet().stTrouve(pszTable).pcl).clGetLignes().nCourante();
}

void Ecrit(const char16_t* pszVariable, int nValeur)
{
    CExecuteur::clGet().stTrouve(pszVariable).pcl->Ecrit(VALEUR_CHAMP, 0, std::int64_t{nValeur});
}

// Rows count from 1 and chart types from 0, so the first row writes 0.
tVALEUR clChoisitType(const CAppelLangage&) { return Ecrit(u"gnTypeGraphe", nLigne(u"TYPEGRAPHE") - 1), tVALEUR(); }

tVALEUR clChoisitSourceSerie(const CAppelLangage&)
{
    // The column is read at the current row of its table, so the value stored there counts, not
    // the row's number.
    const tVALEUR cl = CExecuteur::clGet().stTrouve(u"SERIES.SerieType").pcl->clLit(VALEUR_CHAMP, nLigne(u"SERIES"));
    return Ecrit(u"gnSerieType", nEntier32De(cl)), tVALEUR();
}

tVALEUR clChoisitSourceEtiquettes(const CAppelLangage&)
{
    // Here the row number itself is the value, written to the same variable as for a series.
    return Ecrit(u"gnSerieType", nLigne(u"ETIQUETTES_SOURCE")), tVALEUR();
}

} // namespace

void DeclareProceduresGraphe(CExecuteur& cl)
{
    cl.DeclareProcedure(u"OngletGraphe.ChoisitType", clChoisitType);
    cl.DeclareProcedure(u"OngletGraphe.ChoisitSourceSerie", clChoisitSourceSerie);
    cl.DeclareProcedure(u"OngletGraphe.ChoisitSourceEtiquettes", clChoisitSourceEtiquettes);
}
