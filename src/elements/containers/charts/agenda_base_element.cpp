#include "elements/containers/charts/agenda_base_element.h"

#include "base/buffers/buffer_variants.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <climits>

namespace {
// Settings of the whole family, one to one, whether the type lists them or not. Sorted.
constexpr int REGLAGES[] = {10193, 10271, 10272, 10291, 10327, 10352, 10353, 10354,
                            10358, 10359, 10392, 10415, 10416, 10417, 10464, 10514};
} // namespace

void CEChampAgendaBase::InitialiseChamp(bool bNouveau)
{
    CEChampACadres::InitialiseChamp(bNouveau);
    if (bNouveau) AncreEnLargeurEtHauteur();
}

// Weeks have the numbers of French calendars.
void CEChampAgendaBase::InitialiseNouvelElement()
{
    EcritValeurs({{PROP_ATTFAASUPPRDANSLASOURCE, 1}, {PROP_ATTSEMAINEISO8601, 1}});
}

// ---- Properties -----------------------------------------------------------------------------------------------------
// The live control knows whether a click does not edit, and -1 for the height that it chooses itself.

bool CEChampAgendaBase::LitPropEtendue(int nId, CAny& clValeur) const
{
    const IObjetVivant* pclVivant = pGetChampVivant();
    if (!pclVivant) return CEChampACadres::LitPropEtendue(nId, clValeur);
    if (nId == PROP_ATTEDITINPLACEAJOUTEVENT)
        clValeur.AffecteBooleen(!pclVivant->nReglage(nId));
    else if (nId == PROP_ATTHAUTEURZONEJOURNEEENTIERE)
        clValeur.AffecteEntier(std::min(pclVivant->nReglage(nId), INT_MAX - 1) + 1);
    else if (nId == PROP_ATTBINDINGCOMPLEXE)
        LitLiaisonComplexe(*pclVivant, clValeur);
    else if (std::ranges::binary_search(REGLAGES, nId))
        pclVivant->LitReglage(nId, clValeur);
    else
        return CEChampACadres::LitPropEtendue(nId, clValeur);
    return true;
}

bool CEChampAgendaBase::bEcritPropType(int nId, const CAny& clValeur)
{
    IObjetVivant* pclVivant = pGetChampVivant();
    if (!pclVivant) return false;
    if (nId == PROP_ATTEDITINPLACEAJOUTEVENT)
        pclVivant->FixeReglage(nId, clValeur.nVersEntier() ? 0 : 1);
    else if (nId == PROP_ATTHAUTEURZONEJOURNEEENTIERE)
        pclVivant->FixeReglage(nId, std::max(clValeur.nVersEntier(), INT_MIN + 1) - 1);
    else if (nId == PROP_ATTBINDINGCOMPLEXE)
        return EcritLiaisonComplexe(*pclVivant, clValeur);
    else if (std::ranges::binary_search(REGLAGES, nId))
        pclVivant->FixeReglage(nId, clValeur);
    else
        return CEChampACadres::bEcritPropType(nId, clValeur);
    return true;
}

bool CEChampAgendaBase::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampACadres::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_ATTSOURCEREMPLISSAGE) MajEtatCommandesElement();
    return true;
}

// ---- Storage: beside the block of the type one of the family, which formats before 12 lack -------------------------

bool CEChampAgendaBase::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChampACadres::bToBuffer(clBuffer, dwOptions)) return false;
    EcritBlocReserve(clBuffer);
    return true;
}

bool CEChampAgendaBase::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    constexpr BYTE VERSION_AVEC_BLOC = 12;
    WORD wVersion = 0;
    if (!CEChampACadres::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    if (LOBYTE(wVersion) >= VERSION_AVEC_BLOC) SauteBlocReserve(clBuffer, wVersion);
    if (pwVersion) *pwVersion = wVersion;
    return true;
}

// ---- Time scales ----------------------------------------------------------------------------------------------------

int CEChampPlanningTimelineBase::nGetModeAffichagePlanning() const
{
    return bPlateformeMobile() ? RESSOURCES_EN_LIGNES : nLitProp(PROP_ATTMODEAFFPLANNING);
}

bool CEChampPlanningTimelineBase::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!CEChampAgendaBase::LitPropEtendue(nId, clValeur)) return false;
    if (nId == PROP_ATTDIMZONEJOURSMIN)
        clValeur.AffecteEntier(static_cast<int>(std::clamp<double>(dLitReel(clValeur), INT_MIN, INT_MAX)));
    return true;
}

bool CEChampPlanningTimelineBase::bEcritPropType(int nId, const CAny& clValeur)
{
    return CEChampAgendaBase::bEcritPropType(nId,
                                             nId == PROP_ATTDIMZONEJOURSMIN ? CAny(clValeur.nVersEntier()) : clValeur);
}

void CEChampPlanningTimelineBase::EcritMasqueEchelle()
{
    constexpr UINT MASQUE = 20834;
    bEcritPropTousAgencements(PROP_MASQUETITREDATE, CAny(sTexteRessource(MASQUE).sGetChaine()));
}
