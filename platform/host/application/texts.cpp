/*
 * Loads a numbered text from the module's resources, fills in its arguments and makes its words
 * agree with the numbers.
 */
#include "platform/host/application/texts.h"

#include "base/text/plurals.h"
#include "platform/windows/kernel.h"

std::u16string sTexteHoteListe(UINT nId, CListeArguments clArguments)
{
    static const HMODULE s_hModule = [] {
        const HMODULE h = DeclareModule({.pszNom = u"atelier.dll", .bCharge = true});
        DeclareChaines(h, "atelier.tsv");
        return h;
    }();
    // With a size of 0, LoadStringW copies nothing and points pszModele at the resource itself.
    const char16_t* pszModele = nullptr;
    if (!LoadStringW(s_hModule, nId, reinterpret_cast<LPWSTR>(&pszModele), 0)) return {};
    std::u16string sTexte;
    if (clArguments.empty() || !bFormateMessage(sTexte, pszModele, clArguments)) sTexte = pszModele;
    AccordeAvecNombres(sTexte);
    return sTexte;
}
