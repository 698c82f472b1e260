/*
 * Decides whether the host product may edit a platform, rates how close one platform is to
 * another, and passes a window's platform code and display percentage to its live object. The
 * functions share no state and can be called in any order; of them, only the editing rule depends
 * on the running product, through CodeProduitHote.
 */
#include "wizards/platform/platform_rules.h"

#include "base/ui/host_services.h"
#include "platform/host/interface/plateforme.h"
#include "platform/live/interface/objet_vivant.h"
#include "platform/live/interface/reglages.h"

#include <cstdlib>

namespace {
constexpr BYTE PRODUIT_MOBILE = 6;
} // namespace

// Windows of every platform follow the desktop's rules.
CTReference<CFenPlateformeBase> pCreeFenPlateforme(IPlateforme*) { return nullptr; }

bool bPlateformeEditable(IPlateforme* pclPlateforme)
{
    if (!pclPlateforme) return false;
    const bool bMobile = CodeProduitHote == PRODUIT_MOBILE;
    switch (pclPlateforme->nGetCode()) {
    case PLATEFORME_BUREAU:
        return !bMobile;
    case PLATEFORME_WINRT:
        return true;
    case PLATEFORME_WINDOWSMOBILE:
    case PLATEFORME_ANDROID:
    case PLATEFORME_IOS:
    case PLATEFORME_MONTRE:
    case PLATEFORME_WIDGETIOS:
        return bMobile;
    // A code that has no case above is refused, so a new platform stays uneditable until it is
    // listed here.
    default:
        return false;
    }
}

// The higher the score, the closer the candidate. Two Android platforms of 400x800 and 480x800
// with the same model but another device give 200000 - 80 + 50000 + 20000 = 269920.
int nScoreProximitePlateforme(IPlateforme* pclCandidat, IPlateforme* pclReference, bool* pbExact)
{
    constexpr int DEPART = 200000, MEME_CODE = 50000, MEME_APPAREIL = 10000, MEME_MODELE = 20000, MEME_DENSITE = 20000;
    // Cleared before the null test, so that a caller reads a defined value on every path.
    if (pbExact) *pbExact = false;
    if (!pclCandidat || !pclReference) return 0;
    if (pclCandidat->nGetIdentifiant() == pclReference->nGetIdentifiant()) {
        if (pbExact) *pbExact = true;
        return INT_MAX;
    }
    const SIZE a = pclCandidat->GetTaille(), b = pclReference->GetTaille();
    int nScore = DEPART - std::abs(a.cx - b.cx) - std::abs(a.cy - b.cy);
    if (pclCandidat->nGetCode() != pclReference->nGetCode()) return nScore;
    nScore += MEME_CODE;
    if (pclCandidat->nGetAppareil() == pclReference->nGetAppareil()) nScore += MEME_APPAREIL;
    if (pclCandidat->nGetModele() == pclReference->nGetModele()) nScore += MEME_MODELE;
    const bool bMemeDensite = pclCandidat->bDoubleDensite() == pclReference->bDoubleDensite();
    if (pclCandidat->nGetCode() == PLATEFORME_WINDOWSMOBILE && bMemeDensite) nScore += MEME_DENSITE;
    return nScore;
}

void CFenPlateformeBase::AppliqueAObjet(IObjetVivant* pclVivant) const
{
    if (!pclVivant) return;
    pclVivant->FixeReglage(REGLAGE_PLATEFORME, nGetCodePlateforme());
    pclVivant->FixeReglage(REGLAGE_POURCENTAGE, nGetPourcentageAffichage());
}
