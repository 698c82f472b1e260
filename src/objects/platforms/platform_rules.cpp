#include "objects/platforms/platform_rules.h"

#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "objects/platforms/window_platforms.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <cstdlib>

namespace {
constexpr BYTE PRODUIT_MOBILE = 6;

constexpr struct stFAMILLE
{
    int nPlateforme, nFamille;
    DWORD dwCibles;
    bool bAgencements;
} s_tabFamilles[] = {{PLATEFORME_BUREAU, 1, 0x211B, true},  {PLATEFORME_WINDOWSMOBILE, 1, 4, false},
                     {PLATEFORME_ANDROID, 2, 0x40, true},   {PLATEFORME_IOS, 4, 0x80, true},
                     {PLATEFORME_MONTRE, 4, 0x4000, false}, {PLATEFORME_WIDGETIOS, 4, 0x8000, false},
                     {PLATEFORME_WINRT, 5, 0x20, true}};

const stFAMILLE& stGetFamille(int nPlateforme)
{
    const auto it = std::ranges::find(s_tabFamilles, nPlateforme, &stFAMILLE::nPlateforme);
    return it == std::end(s_tabFamilles) ? s_tabFamilles[0] : *it;
}

class CFenPlateformeDesktop : public CFenPlateformeBase
{
public:
    using CFenPlateformeBase::CFenPlateformeBase;

    int nGetCodePlateforme() const override { return 0; }
    bool bEstMobile() const override { return false; }
    int nGetPourcentageAffichage() const override { return clGetDescription().bDoubleDensite() ? 200 : 100; }
    int nGetIndiceTailleDefaut() const override { return 0; }
    void AjusteTailleNouveauChamp(int, SIZE&) const override {}
    RECT GetRectClient(const CEFenetre& clFenetre) const override
    {
        const SIZE taille = clFenetre.pGetFenetreVivante() ? clFenetre.pGetFenetreVivante()->GetTailleClient() : SIZE{};
        return {0, 0, taille.cx, taille.cy};
    }
};
} // namespace

CFenPlateformeBase::CFenPlateformeBase(IPlateforme& clDescription) : m_clDescription(&clDescription) {}
CFenPlateformeBase::~CFenPlateformeBase() = default;

int CFenPlateformeBase::nGetFamillePlateforme() const { return stGetFamille(m_clDescription->nGetCode()).nFamille; }
DWORD CFenPlateformeBase::nGetMasqueCible() const { return stGetFamille(m_clDescription->nGetCode()).dwCibles; }
bool bGereAgencements(int nPlateforme) { return stGetFamille(nPlateforme).bAgencements; }

// What can't be repeated on a phone or tablet; two platforms have no lists in rows either.
bool CFenPlateformeBase::bTypeAccepteDansZoneRepetee(int nType) const
{
    constexpr int REFUSES[] = {TYPE_HTML,     TYPE_ZONEREPETEE, TYPE_MULTIMEDIA,
                               TYPE_PLANNING, TYPE_PUBLICITE,   TYPE_ZONEMULTILIGNE};
    constexpr int REFUSES_ANDROID_IOS[] = {TYPE_LISTE, TYPE_TABLE, TYPE_TABLEHIERARCHIQUE};
    if (!bEstMobile()) return true;
    const int nPlateforme = m_clDescription->nGetCode();
    const bool bSansListes = nPlateforme == PLATEFORME_ANDROID || nPlateforme == PLATEFORME_IOS;
    return !std::ranges::count(REFUSES, nType) && !(bSansListes && std::ranges::count(REFUSES_ANDROID_IOS, nType));
}

// Windows of every platform follow the desktop's rules.
CTReference<CFenPlateformeBase> pCreeFenPlateforme(IPlateforme* pclPlateforme)
{
    return pclPlateforme ? clCreeCompte<CFenPlateformeDesktop>(*pclPlateforme) : nullptr;
}

ICataloguePlateformes* pGetCataloguePlateformes()
{
    auto* pclHote = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    return pclHote ? pclHote->pGetCataloguePlateformes() : nullptr;
}

int nGetCodePlateformeProjet()
{
    const CTReference<IPlateforme> clPlateforme = pGetPlateformeDefaut();
    return clPlateforme ? clPlateforme->nGetCode() : PLATEFORME_BUREAU;
}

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
    default:
        return false;
    }
}

int nScoreProximitePlateforme(IPlateforme* pclCandidat, IPlateforme* pclReference, bool* pbExact)
{
    constexpr int DEPART = 200000, MEME_CODE = 50000, MEME_APPAREIL = 10000, MEME_MODELE = 20000, MEME_DENSITE = 20000;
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
