/*
 * Ties a live layout, which holds size, orientation, targets and the controls' values, to a
 * platform and to the window being edited. InitialiseDepuisFenetre and MemoriseDepuisFenetre take
 * the window's state into the live layout, and Applique puts it back into the window, scaling when
 * the text percentage changes. Whenever the platform changes through bSetPlateforme, the live
 * layout is told. Thumbnails and previews are drawn from this state. The storage methods handle
 * only the identifier, the platform and the thumbnail's height, not the values.
 */
#include "objects/layouts/layout.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/drawing/painting_service_access.h"
#include "base/files/file_object.h"
#include "elements/looks/style_edition_provider.h"
#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/platforms/length_scaling.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "platform/host/interface/project/platform_catalogue.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"

namespace {
// A word follows the platform from version 2 on and a thumbnail height from version 3 on, but the
// height is only used from version 4 on.
constexpr DWORD VERSION = 4, VERSION_MIN = 1, AVEC_MOT = 2, AVEC_HAUTEUR = 3, HAUTEUR_UTILISABLE = 4;

SIZE GetTailleClient(const CEFenetre& clFenetre)
{
    const RECT rc = clFenetre.GetRectLocal();
    return rc.GetTaille();
}

// Gives null when there is no painting service or no surface. The drawing context goes back to the
// surface before the picture is taken from it.
template <class F>
CTReference<IImagePeinture> pDessineImage(SIZE taille, const F& fDessine)
{
    const auto clService = pGetServicePeinture();
    const auto clSurface = CTReference<ISurfacePeinture>::Adopte(clService ? clService->pCreeSurface(taille) : nullptr);
    if (!clSurface) return nullptr;
    const HDC hdc = clSurface->hPrendDC();
    fDessine(hdc);
    clSurface->RendDC(hdc);
    return CTReference<IImagePeinture>::Adopte(clSurface->pGetImage());
}
} // namespace

CAgencementEd::CAgencementEd(CAgencementEdManager& clManager, CTReference<IAgencementVivant> clExec,
                             CFenPlateformeBase* pclPlateforme)
    : m_qwIdentifiant(nGenereIdentifiant()),
      m_clPlateforme(pclPlateforme),
      m_clExec(std::move(clExec)),
      m_clManager(clManager)
{
    // Needs both the platform and the live layout, so it comes once the members are set. Without a
    // platform the live layout is given a null description.
    SynchronisePlateforme();
}

CAgencementEd::~CAgencementEd() = default;

int CAgencementEd::nGetOrientation() const { return m_clExec->nGetOrientation(); }

int CAgencementEd::nGetIndice() const
{
    int nIndice;
    m_clManager.pChercheAgencement(m_qwIdentifiant, &nIndice);
    return nIndice;
}

void CAgencementEd::GetLibelle(CXYString& sTexte) const
{
    IPlateforme* pclDescription = pGetDescription();
    // Without a platform the caller's text stays as it was.
    if (!pclDescription) return;
    const int nOrientation = nGetOrientation(), nClasse = nGetClasseAppareil(*pclDescription);
    CXYString sOrientation, sNom = pclDescription->sGetNom();
    // An orientation that is neither portrait nor landscape gets the label of the free one.
    nLibelleOrientation(nOrientation == ORIENTATION_PORTRAIT || nOrientation == ORIENTATION_PAYSAGE ? nOrientation
                                                                                                    : ORIENTATION_LIBRE,
                        &sOrientation);
    if (bEstGenerique()) {
        CXYString sClasse = sNom;
        nCodeProfilMultiOS(nClasse, &sClasse);
        AjouteCibles(sNom, sClasse, m_clExec->dwGetMasqueCible());
    }
    SIZE taille = pclDescription->GetTaille();
    // The description's size is turned for landscape: 1080 by 1920 is shown as 1920x1080. Devices
    // without a screen get no size at all.
    if (nOrientation == ORIENTATION_PAYSAGE) std::swap(taille.cx, taille.cy);
    if (nClasse == APPAREIL_SANSECRAN)
        sTexte.nFormate(u"%s - %s", sOrientation, sNom);
    else
        sTexte.nFormate(u"%dx%d - %s - %s", taille.cx, taille.cy, sOrientation, sNom);
}

// ---- Platform -------------------------------------------------------------------------------------------------------

IPlateforme* CAgencementEd::pGetDescription() const
{
    return m_clPlateforme ? &m_clPlateforme->clGetDescription() : nullptr;
}

bool CAgencementEd::bSetPlateforme(CFenPlateformeBase* pclPlateforme)
{
    // False covers two cases, no platform given and the same one as now, and in both nothing is
    // synchronised. Callers that need more have to tell them apart.
    if (!pclPlateforme || pclPlateforme == pGetPlateforme()) return false;
    m_clPlateforme = CTReference(pclPlateforme);
    SynchronisePlateforme();
    return true;
}

void CAgencementEd::SynchronisePlateforme() { SynchronisePlateformeExec(*m_clExec, pGetDescription()); }

int CAgencementEd::nGetPourcentage() const
{
    return nGetPourcentageTextes(&m_clManager.clGetFenetre(), pGetPlateforme());
}

bool CAgencementEd::bEstGenerique() const { return !bUneSeuleCible(m_clExec->dwGetMasqueCible()); }

bool CAgencementEd::bEstValide() const
{
    // Only a layout for a single target with a platform can be invalid, namely when that platform
    // can't be edited.
    return bEstGenerique() || !m_clPlateforme || bPlateformeEditable(pGetDescription());
}

int CAgencementEd::nGetFamille() const
{
    constexpr int WINDOWS = 1, TOUTES = 7;
    return bEstGenerique() ? TOUTES : m_clPlateforme ? m_clPlateforme->nGetFamillePlateforme() : WINDOWS;
}

bool CAgencementEd::bCibleMasque(DWORD dwCiblesGeneration) const
{
    // A generic layout matches whatever targets are asked for. Otherwise one bit in common is
    // enough, and without a platform there is no match.
    return bEstGenerique() || (m_clPlateforme && (m_clPlateforme->nGetMasqueCible() & dwCiblesGeneration));
}

// ---- From the window and back to it ---------------------------------------------------------------------------------

void CAgencementEd::InitialiseDepuisFenetre(CEFenetre& clFenetre)
{
    // A false answer may just mean that the window has the platform already set here, so the
    // default one is taken only if there is still none.
    if (!bSetPlateforme(clFenetre.pGetPlateforme()) && !m_clPlateforme)
        bSetPlateforme(pCreeFenPlateforme(pGetPlateformeDefaut().pclGet()).pclGet());
    m_clExec->FixeTaille(GetTailleClient(clFenetre));
    m_clExec->FixeOrientation(nOrientationFenetre(clFenetre));
    m_clExec->FixeMasqueCible(nMasqueDePlateforme(m_clPlateforme ? pGetDescription()->nGetCode() : PLATEFORME_BUREAU));
    // Empty values are passed over, so the layout gets no value of its own for them.
    for (const auto& [pclElement, nId] : m_clManager.tabGetDissociees(clFenetre))
        if (CAny clValeur; bLitValeurAgencement(*pclElement, nId, clValeur) && !clValeur.bEstVide())
            m_clExec->FixeValeur(pclElement->pGetObjetAssocie(), nId, clValeur);
}

// The identifier stays this layout's own, so that the manager can still tell the two apart. The
// platform object is shared, not duplicated.
void CAgencementEd::CopieDe(const CAgencementEd& clAutre)
{
    m_clPlateforme = clAutre.m_clPlateforme;
    m_clExec->CopieDe(*clAutre.m_clExec);
}

// Values come here as they are written. Those that changed by another road, such as a look, are caught up with now.
void CAgencementEd::MemoriseDepuisFenetre(CEFenetre& clFenetre)
{
    m_clExec->FixeTaille(GetTailleClient(clFenetre));
    // bSetPlateforme synchronises when the platform changes; the explicit call covers the case
    // where it is the same or missing.
    if (!bSetPlateforme(clFenetre.pGetPlateforme())) SynchronisePlateforme();
    // The window shows the values of the current layout only; taking them for another one would
    // overwrite its own with foreign values.
    if (m_clManager.pGetCourant() == this) m_clManager.MemoriseValeurs(clFenetre);
}

// nPourcentageAvant is the text percentage under which the window stands when this is called. It
// divides below when the two differ, so it must not be 0.
void CAgencementEd::Applique(CEFenetre& clFenetre, int nPourcentageAvant)
{
    const int nPourcentage = nGetPourcentage();
    // Read before the platform is set, because the frame of another system may change the client
    // area.
    SIZE taille = GetTailleClient(clFenetre);
    if (m_clPlateforme) clFenetre.SetPlateforme(pGetPlateforme());
    if (nPourcentage != nPourcentageAvant) {
        // The live layouts are scaled together with the size: going from 100 to 150 percent, a
        // width of 800 becomes 1200.
        clFenetre.pGetFenetreVivante()->pGetAgencements()->MetAEchelle(nPourcentageAvant, nPourcentage);
        taille = {MulDiv(taille.cx, nPourcentage, nPourcentageAvant),
                  MulDiv(taille.cy, nPourcentage, nPourcentageAvant)};
    }
    // Controls follow the room that they have, whatever bars another system shows around it.
    if (GetTailleClient(clFenetre) != taille) clFenetre.pGetFenetreVivante()->FixeTailleClient(taille);
    const auto tabDissociees = m_clManager.tabGetDissociees(clFenetre);
    {
        // Collects the controls whose style may change before the values are applied; the block
        // ends its life right after that, ahead of the calls to ReappliqueStyle.
        CInfoStyleEdition2StyleObjConteneur clStyles;
        for (const auto& [pclElement, nId] : tabDissociees)
            if (nId == PROP_STYLE) clStyles.Ajoute(*pclElement);
        m_clExec->Applique();
    }
    // These steps read what the live layout has just set, so they can't move above Applique.
    for (const auto& [pclElement, nId] : tabDissociees) {
        if (nId == PROP_STYLE) pclElement->ReappliqueStyle();
        if (nId != PROP_VISIBLEINITIAL) continue;
        pclElement->ReappliqueProprietes();
        MajEtatVisibilite(*pclElement);
    }
    // Positions come last, once size, values and visibility are those of the layout.
    clFenetre.AppliquePosition(false);
    clFenetre.RecalculePosition();
}

// Tells how far the window is from this layout: 100 for another width, 100 for another height, 1
// for each value that differs. It stops as soon as nLimite is passed, so a result above the limit
// only means too far. With a limit of 50 and another width, it returns 100 without looking at the
// height or the values.
int CAgencementEd::nDistance(CEFenetre& clFenetre, int nLimite) const
{
    constexpr int AUTRE_COTE = 100;
    const SIZE taille = m_clExec->GetTaille(), tailleFenetre = GetTailleClient(clFenetre);
    int nDistance = taille.cx != tailleFenetre.cx ? AUTRE_COTE : 0;
    if (nDistance <= nLimite && taille.cy != tailleFenetre.cy) nDistance += AUTRE_COTE;
    if (nDistance > nLimite) return nDistance;
    for (const auto& [pclElement, nId] : m_clManager.tabGetDissociees(clFenetre)) {
        CAny clGardee, clActuelle;
        // The increment stands last, so only a value that the layout has, that can be read from
        // the window and that differs is counted.
        if (bLitSurcharge(*m_clExec, *pclElement, nId, clGardee) &&
            bLitValeurAgencement(*pclElement, nId, clActuelle) && !clGardee.bEgal(clActuelle) && ++nDistance > nLimite)
            break;
    }
    return nDistance;
}

// ---- Its own values -------------------------------------------------------------------------------------------------

void CAgencementEd::SetSurcharge(CEBase& clElement, int nId, const CAny& clValeur)
{
    m_clExec->FixeValeur(clElement.pGetObjetAssocie(), nId, clValeur);
    // A style doesn't stay in this layout alone: the others adopt it, each with its own percentage
    // beside this one's, as they may draw texts at another scale.
    if (nId == PROP_STYLE) PropageStyle(clElement, clValeur);
}

void CAgencementEd::PropageStyle(CEBase& clElement, const CAny& clStyle)
{
    if (!bProprieteAgencable(clElement, PROP_STYLE)) return;
    for (const auto& clAutre : m_clManager.tabGetAgencements())
        if (clAutre.pclGet() != this)
            clAutre->m_clExec->AdopteStyle(*clElement.pGetObjetAssocie(), clStyle, nGetPourcentage(),
                                           clAutre->nGetPourcentage());
}

// ---- Pictures -------------------------------------------------------------------------------------------------------

IImagePeinture* CAgencementEd::pCreeVignette(CEFenetre& clFenetre)
{
    // Lives until the end of the method, so the window is measured and drawn while it is switched
    // to this layout.
    const CAgencementTemporaire clBascule(clFenetre, m_qwIdentifiant);
    m_clVignette = pDessineImage(clFenetre.GetTailleFenetre(),
                                 [&](HDC hdc) { clFenetre.DessineDans(CDC::FromHandle(hdc), {}, 0); });
    return pGetVignette();
}

// The live layout draws a copy of the window: nothing here has to change for it.
CTReference<IImagePeinture> CAgencementEd::pCreeApercu(CEFenetre& clFenetre, const CFenPlateformeBase& clPlateforme,
                                                       bool bPaysage, SIZE tailleDefaut)
{
    // The current layout may lag behind the window, and the picture is drawn from the live layout,
    // not from the window.
    if (m_clManager.pGetCourant() == this) MemoriseDepuisFenetre(clFenetre);
    SIZE taille = clPlateforme.clGetDescription().GetTaille();
    // A platform without a size takes the default as it is, with neither turning nor frame
    // margins.
    if (taille.cx == 0 || taille.cy == 0)
        taille = tailleDefaut;
    else {
        // Turns the size when its longer side doesn't match the wanted orientation; then the
        // frame's margins are taken off, leaving at least 1 in each direction.
        if ((taille.cx > taille.cy) != bPaysage) std::swap(taille.cx, taille.cy);
        const RECT rc = GetMargesCadreFenetre(&clPlateforme, clFenetre);
        taille = {std::max<LONG>(taille.cx - rc.left - rc.right, 1), std::max<LONG>(taille.cy - rc.top - rc.bottom, 1)};
    }
    const int nDe = nGetPourcentageTextes(&clFenetre, &clPlateforme), nVers = nGetPourcentage();
    // With 100 percent on the target platform and 200 here, a width of 360 is drawn as 720.
    taille = {MulDiv(taille.cx, nVers, nDe), MulDiv(taille.cy, nVers, nDe)}; // as large as its texts are drawn
    // Kept because synchronising with the other platform changes the live layout's device. It is
    // put back once the picture is drawn, so that the preview leaves no trace.
    const stECRANVIVANT stEcran = m_clExec->stGetAppareil();
    SynchronisePlateformeExec(*m_clExec, &clPlateforme.clGetDescription());
    auto clImage = pDessineImage(taille, [&](HDC hdc) { m_clExec->Dessine(hdc, taille); });
    m_clExec->FixeAppareil(stEcran);
    return clImage;
}

// ---- Storage --------------------------------------------------------------------------------------------------------

bool CAgencementEd::bToBuffer(CKXBuffer& clBuffer) const
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEnteteBloc(VERSION, VERSION_MIN);
    EcritEntier64(clBuffer, m_qwIdentifiant);

    OnStack<CKXBuffer> clDescription;
    ICataloguePlateformes* pclCatalogue = pGetCataloguePlateformes();
    // Without a platform or catalogue the description stays empty, but its length, 0, is still
    // written, so the reader finds the same fields.
    if (m_clPlateforme && pclCatalogue) pclCatalogue->Ecrit(*pGetDescription(), clDescription);
    const DWORD nInterieur = clBuffer.nDebutBlocTaille(), nLongueur = clDescription.nGetTailleActuelle();
    clBuffer.EcritEntier(nLongueur).Ecrit(clDescription.pGetDonnees(), nLongueur);
    clBuffer.nFinBlocTaille(nInterieur);

    // The 1 fills the word that bFromBuffer reads and drops; the height follows it.
    clBuffer.pEcritPaireEntiers(1, m_nHauteurVignette);
    clBuffer.nFinBlocTaille(nBloc);
    return true;
}

bool CAgencementEd::bFromBuffer(CKXBuffer& clBuffer)
{
    // The end of the block is read first, so that the reader can go there at last, whatever a
    // later version has added.
    const DWORD nFin = nLitBlocEntier(clBuffer);
    DWORD nVersion;
    if (clBuffer.nLitEnteteBloc(VERSION, VERSION_MIN, &nVersion) != 0) return false;
    const std::uint64_t qwIdentifiant = qwLitEntier64(clBuffer);
    // An identifier of 0, or one that another layout of the manager has already, is ignored and
    // the generated one stays. This keeps identifiers unique when the same content is read twice.
    if (qwIdentifiant && !m_clManager.pChercheAgencement(qwIdentifiant)) m_qwIdentifiant = qwIdentifiant;

    const DWORD nFinInterieur = nLitBlocEntier(clBuffer), nLongueur = clBuffer.LitEntier<DWORD>();
    // Has to come before the view below, which is built straight on the buffer's memory with the
    // length that was read.
    clBuffer.VerifieLecture(nLongueur);
    if (ICataloguePlateformes* pclCatalogue = pGetCataloguePlateformes(); pclCatalogue && nLongueur) {
        OnStack<CKXBufferOwnerMemory> clDescription(clBuffer.pGetDonnees() + clBuffer.nGetPosition(), nLongueur);
        bSetPlateforme(pCreeFenPlateforme(pclCatalogue->pLit(clDescription).pclGet()).pclGet());
    }
    // The view has its own position, so the description, read or not, is skipped here.
    clBuffer.SePositionne(nFinInterieur);

    if (nVersion >= AVEC_MOT) clBuffer.LitEntier<DWORD>();
    if (nVersion >= AVEC_HAUTEUR) clBuffer.LitEntier(m_nHauteurVignette);
    // The height of version 3 has to be read to keep the position right, but is then replaced by
    // the default one.
    if (nVersion >= AVEC_HAUTEUR && nVersion < HAUTEUR_UTILISABLE) m_nHauteurVignette = TAILLE_VIGNETTE;
    clBuffer.SePositionne(nFin);
    return true;
}
