#pragma once

#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/language/interface/typed_numbers.h"

// Chooses the panes on which a field stands.
inline void MontreChamp(const char16_t* pszChamp) { nAppelleKSE(0, KSE_FONCTION_MONTRECHAMP, 1, pszChamp); }

// Says why a field isn't taken, with the field in view, where typing then goes on.
template <class... A>
void RefuseChamp(HWND hFenetre, const char16_t* pszChamp, UINT nIdMessage, const A&... a)
{
    MontreChamp(pszChamp);
    nMessageHote(hFenetre, nIdMessage, MB_OK | MB_ICONEXCLAMATION, a...);
    nChampReprendSaisie(pszChamp);
}

inline void RefuseChamp(HWND hFenetre, const char16_t* pszChamp, const std::u16string& sRefus, const char16_t* pszTitre)
{
    MontreChamp(pszChamp);
    MessageBoxW(hFenetre, sRefus.c_str(), pszTitre, MB_OK | MB_ICONEXCLAMATION);
    nChampReprendSaisie(pszChamp);
}
