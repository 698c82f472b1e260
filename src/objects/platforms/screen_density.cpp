/*
 * Presents a device in the other of two pixel densities, with its identity and names passed
 * through and its pixel measures doubled or halved. pGetADensite compares the density of the
 * device with that of the window's platform and wraps the device only where they differ; otherwise
 * the caller gets the device itself. The wrapper holds a counted reference and asks the device
 * again at each call, so it keeps no measures of its own.
 */
#include "objects/platforms/screen_density.h"

#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/project/platform.h"

namespace {
class CAppareilAutreDensite final : public CImplAddRefRelease<IPlateforme>
{
public:
    explicit CAppareilAutreDensite(IPlateforme& clAppareil) : m_clAppareil(&clAppareil) {}

    int nGetCode() override { return m_clAppareil->nGetCode(); }
    int nGetModele() override { return m_clAppareil->nGetModele(); }
    int nGetAppareil() override { return m_clAppareil->nGetAppareil(); }
    ULONGLONG nGetIdentifiant() override { return m_clAppareil->nGetIdentifiant(); }
    CXYString sGetNom() override { return m_clAppareil->sGetNom(); }
    CXYString sGetHabillage() override { return m_clAppareil->sGetHabillage(); }
    SIZE GetTaille() override
    {
        const SIZE taille = m_clAppareil->GetTaille();
        return {n(taille.cx), n(taille.cy)};
    }
    // Passed on unscaled, unlike GetTaille.
    SIZE GetTailleAffichage() override { return m_clAppareil->GetTailleAffichage(); }
    int nGetPointsParPouce() override { return n(m_clAppareil->nGetPointsParPouce()); }
    // Reports the opposite density, so that pGetADensite returns a wrapper as it is when the same
    // window asks again.
    bool bDoubleDensite() override { return !m_clAppareil->bDoubleDensite(); }
    int nGetHauteurMenu() override { return n(m_clAppareil->nGetHauteurMenu()); }
    bool bMenuEnHaut() override { return m_clAppareil->bMenuEnHaut(); }
    int nGetHauteurBarre(int nBarre, const stBARRESECRAN& st) override
    {
        return n(m_clAppareil->nGetHauteurBarre(nBarre, st));
    }
    int nGetLargeurAscenseur() override { return n(m_clAppareil->nGetLargeurAscenseur()); }
    int nGetHauteurReservee() override { return n(m_clAppareil->nGetHauteurReservee()); }

private:
    // A double-density device of 640 by 960 gives 320 by 480, and the reverse for a single one.
    // Halving drops the remainder: 75 gives 37.
    int n(LONG nPixels) const { return static_cast<int>(m_clAppareil->bDoubleDensite() ? nPixels / 2 : nPixels * 2); }

    const CTReference<IPlateforme> m_clAppareil;
};
} // namespace

CTReference<IPlateforme> pGetADensite(IPlateforme& clAppareil, const CFenPlateformeBase* pclFenetre)
{
    // No window counts as single density, so a double-density device is then halved.
    const bool bDouble = pclFenetre && pclFenetre->clGetDescription().bDoubleDensite();
    if (clAppareil.bDoubleDensite() == bDouble) return CTReference(&clAppareil);
    return clCreeCompte<CAppareilAutreDensite>(clAppareil);
}
