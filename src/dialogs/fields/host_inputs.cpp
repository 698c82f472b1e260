/*
 * Asks the host application for the service behind a control, then has that service create an
 * input object or look up an existing one. Created objects go into a holder tied to the parent
 * controller, which initialises them later; looked-up ones come back as plain references. A
 * missing name or service gives an empty holder or null, so callers must test the result.
 */
#include "dialogs/fields/host_inputs.h"

#include "base/host/host_services.h"

namespace {
// The name is tested before the host is called, so a control that a dialog leaves out costs no
// request.
template <class I>
I* pServicePour(const char16_t* pszChamp, int nService)
{
    return pszChamp && *pszChamp ? nAppelleApplicationHote<I>(nService) : nullptr;
}
} // namespace

CPtrSaisieMultilangue pCreeSaisieMultilangue(const char16_t* pszChamp, IKXDialChamp& clParent)
{
    auto* pclService = pServicePour<IServiceSaisieMultilangue>(pszChamp, SERVICE_SAISIEMULTILANGUE);
    return {pclService ? pclService->pCree(pszChamp) : nullptr, clParent};
}

CPtrObjetChampHote pCreeObjetChampHote(const char16_t* pszChamp, IKXDialChamp& clParent,
                                       const CTReference<CSaisieImageFDCOptionBase>& pclOptions)
{
    auto* pclService = pServicePour<IServiceSaisieImage>(pszChamp, SERVICE_SAISIEIMAGE);
    return {pclService ? pclService->pCree(pszChamp, pclOptions.pclGet()) : nullptr, clParent};
}

CSaisieImageFDCOptionBase* pGetOptionsSaisieImage(const CPtrObjetChampHote& pclSaisie)
{
    // Null too when the options are of another class.
    return pclSaisie ? dynamic_cast<CSaisieImageFDCOptionBase*>(pclSaisie->pGetOptions()) : nullptr;
}

CTReference<ISaisieMultilangue> pChercheSaisieMultilangue(const char16_t* pszChamp)
{
    auto* pclService = pServicePour<IServiceSaisieMultilangue>(pszChamp, SERVICE_SAISIEMULTILANGUE);
    return pclService ? pclService->pCherche(pszChamp) : nullptr;
}

CTReference<IFDCSaisieImage> pChercheSaisieImage(const char16_t* pszChamp)
{
    auto* pclService = pServicePour<IServiceSaisieImage>(pszChamp, SERVICE_SAISIEIMAGE);
    return pclService ? pclService->pCherche(pszChamp) : nullptr;
}
