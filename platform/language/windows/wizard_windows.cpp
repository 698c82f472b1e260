// The own code of the windows that create controls.

#include "platform/language/runtime/executor.h"
#include "platform/language/windows/picker_windows.h"
#include "platform/live/interface/property_ids.h"

namespace {
CElementDialogue* pCherche(const char16_t* psz) { return CExecuteur::clGet().stCherche(psz).pcl; }
int nLit(const char16_t* psz)
{
    CElementDialogue* pcl = pCherche(psz);
    return pcl ? nEntier32De(pcl->clLit(VALEUR_CHAMP, 0)) : 0;
}
void Active(const char16_t* psz, bool bActif)
{
    if (CElementDialogue* pcl = pCherche(psz)) pcl->Ecrit(PROP_ETAT, 0, std::int64_t{bActif ? ETAT_ACTIF : ETAT_GRISE});
}

// How a source is read only concerns those that are files; how much of it, only those that are read at once.
tVALEUR clMajChampAssocie(const CAppelLangage&)
{
    constexpr const char16_t *SOURCE = u"SELTYPEMEMOIRE", *LECTURE = u"ATTSOURCEREMPLISSAGE_EX";
    constexpr int FICHIER = 2, REQUETE = 3, EN_MEMOIRE = 1;
    if (!pCherche(SOURCE)) return {};
    const bool bFichier = nLit(SOURCE) == FICHIER || nLit(SOURCE) == REQUETE;
    Active(LECTURE, bFichier);
    Active(u"ATTSRCFICMEMNBENRMAX_", bFichier && nLit(LECTURE) == EN_MEMOIRE);
    return {};
}
} // namespace

void DeclareProceduresAssistants(CExecuteur& cl) { cl.DeclareProcedure(u"MajChampAssocie", clMajChampAssocie); }
