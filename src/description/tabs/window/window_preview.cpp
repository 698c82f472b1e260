/*
 * Keeps a live duplicate of a window and lets a static control show it as a picture. The
 * constructor copies the window, applies its platform and lifts its size limits; later property
 * changes go straight into the duplicate. The static control receives this object in Montre and
 * reaches the duplicate through the IObjetApercu methods, so it has to go first.
 */
#include "description/tabs/window/window_preview.h"

#include "elements/window/window_element.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"

#include <utility>

namespace {
constexpr UINT TOUT = PRF_NONCLIENT | PRF_CLIENT | PRF_ERASEBKGND | PRF_CHILDREN;
} // namespace

// The copy is as large as the window, whatever limits that has.
CApercuFenetre::CApercuFenetre(const CEFenetre& clFenetre)
    : m_pclVivante(CTReference<IFenetreVivante>::Adopte(g_pclPasserelle->pDonneFenetre())),
      m_clStatique(TOUT, ZOOM_AUTOMATIQUE)
{
    clFenetre.pGetFenetreVivante()->CopieVers(*m_pclVivante);
    if (const CFenPlateformeBase* pclPlateforme = clFenetre.pGetPlateforme()) {
        m_pclVivante->FixePlateforme(pclPlateforme->nGetCodePlateforme());
        pclPlateforme->AppliqueAObjet(m_pclVivante.pclGet());
    }
    constexpr int SANS_LIMITE = 20000;
    for (const auto& [nId, nValeur] : {std::pair(PROP_LARGEURMIN, 0),
                                       {PROP_HAUTEURMIN, 0},
                                       {PROP_LARGEURMAX, SANS_LIMITE},
                                       {PROP_HAUTEURMAX, SANS_LIMITE}})
        m_pclVivante->bEcritPropriete(nId, CAny(nValeur));
    // Comes after the limits are lifted, or a copied minimum or maximum could still hold the size
    // back.
    m_pclVivante->FixeTaille(clFenetre.GetTailleFenetre());
    m_dedans = m_pclVivante->GetTailleClient();
    m_clStatique.FixeFond(GetSysColor(COLOR_APPWORKSPACE));
}

CApercuFenetre::~CApercuFenetre()
{
    // The control holds a pointer to this object, so it is destroyed while m_pclVivante can still
    // answer it. Without a call to Montre it has no window.
    if (m_clStatique.m_hWnd) m_clStatique.DestroyWindow();
    m_pclVivante->DetruitFenetre();
}

void CApercuFenetre::Montre(HWND hZone)
{
    if (hZone && !m_clStatique.m_hWnd) m_clStatique.bCree(this, nullptr, CWnd::FromHandle(hZone));
}

void CApercuFenetre::EcritPropriete(int nId, const CAny& clValeur)
{
    if (nId <= PROP_DERNIERE_VIVANTE)
        m_pclVivante->bEcritPropriete(nId, clValeur);
    else
        m_pclVivante->FixeReglage(nId, clValeur);
}

void CApercuFenetre::Etire(SIZE taille)
{
    m_pclVivante->FixeTaille(taille);
    const SIZE dedans = m_pclVivante->GetTailleClient();
    // Puts the client area back to the size its controls were laid out for, and stores the new
    // one. From 400 wide to 500, the layout below then starts at 400 and moves anchored controls
    // by the difference.
    m_pclVivante->FixeTailleClient(std::exchange(m_dedans, dedans));
    IAgencementsVivants& clAgencements = *m_pclVivante->pGetAgencements();
    const auto clEtire = CTReference<IAgencementVivant>::Adopte(clAgencements.pCree());
    clEtire->FixeTaille(dedans);
    clEtire->Applique();
    // The layout served this one stretch; removing the last entry keeps calls from piling them up.
    clAgencements.Retire(clAgencements.nGetNb() - 1);
}

HWND CApercuFenetre::hGetFenetre() { return m_pclVivante->hGetFenetre(); }

// Only its picture is shown: the window itself stays out of sight.
bool CApercuFenetre::bAttache(HWND hHote, bool)
{
    if (!m_pclVivante->bCreeFenetre(hHote, true)) return false;
    ShowWindow(m_pclVivante->hGetFenetre(), SW_HIDE);
    return true;
}

void CApercuFenetre::Redimensionne(int nLargeur, int nHauteur) { m_pclVivante->FixeTaille({nLargeur, nHauteur}); }
SIZE CApercuFenetre::GetTaille() { return m_pclVivante->GetTaille(); }
