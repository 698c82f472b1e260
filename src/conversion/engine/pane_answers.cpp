/*
 * Answers questions about controls with panes: alignments, the side where the panes are, and
 * pictures cut down to the frames that are needed. CMutageneFen chooses the answering class by
 * element type. The base class then asks its derived class for the picture name, the grid and two
 * states, loads the picture and assembles the two frames. Tab controls take these from style
 * values, ribbons and side bars from properties. The answers keep plain references to their
 * elements, which must outlive them.
 */
#include "conversion/engine/pane_answers.h"

#include "base/drawing/painting_service_access.h"
#include "conversion/engine/window_engine.h"
#include "elements/base/element.h"
#include "elements/looks/control_pictures.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/style_access.h"

namespace {
constexpr int RUBAN = 87;
constexpr DWORD TAILLE_REELLE = 1;

// Null for an empty name, which is tested before the painting service is even fetched, and null
// without that service.
CTReference<IImagePeinture> pCharge(const CEBase& cl, const CXYString& sImage)
{
    const CTReference<IServicePeinture> clService = sImage.bEstVide() ? nullptr : pGetServicePeinture();
    return clService
               ? CTReference<IImagePeinture>::Adopte(clService->pCreeImageFichier(sCheminImage(cl, sImage), nullptr))
               : nullptr;
}

// Frames of the first row, side by side. Null for a picture that is too small to have them.
CTReference<IImagePeinture> pAssemble(const IImagePeinture& clImage, SIZE taille,
                                      std::initializer_list<int> tabColonnes)
{
    const CTReference<IServicePeinture> clService = pGetServicePeinture();
    const int nNb = static_cast<int>(tabColonnes.size());
    const auto clSurface =
        clService ? CTReference<ISurfacePeinture>::Adopte(clService->pCreeSurface({taille.cx * nNb, taille.cy}))
                  : nullptr;
    if (!clSurface) return nullptr;
    LONG x = 0;
    for (const int nColonne : tabColonnes) {
        // With frames 16 wide and columns 0 and 3, the cuts start at 0 and 48 while the copies
        // land at 0 and 16.
        const LONG xSource = nColonne * taille.cx;
        const auto clCase =
            CTReference<IImagePeinture>::Adopte(clImage.pCoupe({xSource, 0, xSource + taille.cx, taille.cy}));
        if (clCase) clSurface->DessineImage(*clCase, {x, 0, x + taille.cx, taille.cy}, TAILLE_REELLE);
        // Advances even when a frame couldn't be cut, so that the following ones keep their
        // places.
        x += taille.cx;
    }
    return CTReference<IImagePeinture>::Adopte(clSurface->pGetImage());
}

// The default replaces only a property that isn't found. A stored 0 or negative number comes back
// as it is, so callers that divide by the result must check it.
int nLitDefaut(const CEBase& cl, int nPropriete, int nDefaut)
{
    bool bTrouve = false;
    const int n = cl.nLitProp(nPropriete, &bTrouve);
    return bTrouve ? n : nDefaut;
}
} // namespace

CMutOngletImplFenBase::CMutOngletImplFenBase(const CEBase& clChamp)
    : m_clChamp(clChamp), m_clStyle(CreeStyleObjChamp(clChamp.nGetTypeElement()))
{
}

// Empty without a style object or when the look can't be read, which lets each caller choose its
// own default.
std::optional<int> CMutOngletImplFenBase::nLitStyle(int nPartie, int nAttribut) const
{
    CAny clValeur;
    if (!m_clStyle || !m_clStyle->bLitPropriete(dwIdentifiantStyle(nPartie, nAttribut), clValeur, m_clChamp)) return {};
    return clValeur.nVersEntier();
}

// Only 1 and 2 pass; a missing look and every other number become 0.
int CMutOngletImplFenBase::nGetAlignement(int nPartie, int nAttribut) const
{
    const int n = nLitStyle(nPartie, nAttribut).value_or(0);
    return n == 1 || n == 2 ? n : 0;
}

int CMutOngletImplFenBase::nGetAlignHVoletActif() { return nGetAlignement(PARTIE_VOLETACTIF, ATTRIBUT_ALIGNEMENTH); }
int CMutOngletImplFenBase::nGetAlignVVoletActif() { return nGetAlignement(PARTIE_VOLETACTIF, ATTRIBUT_ALIGNEMENTV); }
int CMutOngletImplFenBase::nGetAlignHVoletInactif()
{
    return nGetAlignement(PARTIE_VOLETINACTIF, ATTRIBUT_ALIGNEMENTH);
}
int CMutOngletImplFenBase::nGetAlignVVoletInactif()
{
    return nGetAlignement(PARTIE_VOLETINACTIF, ATTRIBUT_ALIGNEMENTV);
}

CTReference<IImagePeinture> CMutOngletImplFenBase::pCreeImageVolets()
{
    CXYString sImage;
    int nLignes = 1, nColonnes = 2, nA = 0, nB = 0;
    GetImageEtEtapes(&sImage, &nLignes, &nColonnes);
    // The counts come from stored values and are divisors below, so zero and negative numbers are
    // replaced first.
    if (nLignes <= 0) nLignes = 1;
    if (nColonnes <= 0) nColonnes = 2;
    const auto clImage = pCharge(m_clChamp, sImage);
    if (!clImage) return nullptr;
    GetEtatsImage(&nA, &nB);
    // A picture that consists of exactly the two wanted frames is handed back whole, without a new
    // surface.
    if (nColonnes == 2 && nLignes == 1 && nA == 0 && nB == 1) return clImage;
    // A picture of 160 by 40 with 5 columns and 2 rows has frames of 32 by 20. States 0 and 1 then
    // give a picture of 64 by 20, taken from the first row.
    return pAssemble(*clImage, {clImage->nGetLargeur() / nColonnes, clImage->nGetHauteur() / nLignes}, {nA, nB});
}

// ---- Tabs -----------------------------------------------------------------------------------------------------------

void CMutOngletImplFen_ChampOnglet::GetPositionVolets(int& nPosition)
{
    // The property numbers the sides in another order than the answer: 1 becomes 3, 2 becomes 1
    // and 3 becomes 2. Numbers outside the table give 0.
    constexpr int POSITIONS[] = {0, 3, 1, 2};
    const int n = m_clChamp.nLitProp(PROP_ATTPOSVOLET);
    nPosition = n >= 0 && n < std::ssize(POSITIONS) ? POSITIONS[n] : 0;
}

// Each output may be null, and psImage keeps its content when the look can't be read.
void CMutOngletImplFen_ChampOnglet::GetImageEtEtapes(CXYString* psImage, int* pnLignes, int* pnColonnes)
{
    constexpr int TROIS_BOUTONS = 1;
    if (pnLignes) *pnLignes = nLitStyle(PARTIE_IMAGESVOLETS, ATTRIBUT_NBETAPES).value_or(1);
    if (pnColonnes) *pnColonnes = 2;
    if (!psImage) return;
    const int nPosition = m_clChamp.nLitProp(PROP_ATTPOSVOLET);
    int nAttribut = nPosition == 1   ? ATTRIBUT_IMAGEVOLETBAS
                    : nPosition == 2 ? ATTRIBUT_IMAGEVOLETGAUCHE
                    : nPosition == 3 ? ATTRIBUT_IMAGEVOLETDROITE
                                     : ATTRIBUT_IMAGEVOLETHAUT;
    // This mode has two looks instead of four: position 0 takes the one for the top, while 1, 2
    // and 3 share the one for the bottom.
    if (m_clChamp.nLitProp(PROP_ATTMODEBOUTONONGLET) == TROIS_BOUTONS)
        nAttribut = nPosition == 0 || nPosition > 3 ? ATTRIBUT_IMAGEBOUTONSHAUT : ATTRIBUT_IMAGEBOUTONSBAS;
    CAny clValeur;
    if (m_clStyle && m_clStyle->bLitPropriete(dwIdentifiantStyle(PARTIE_IMAGESVOLETS, nAttribut), clValeur, m_clChamp))
        clValeur.nLitChaineW(psImage);
}

// These are the two columns that GetImageEtEtapes announces, so a picture with a single row is
// returned uncut by pCreeImageVolets.
void CMutOngletImplFen_ChampOnglet::GetEtatsImage(int* pnA, int* pnB)
{
    if (pnA) *pnA = 0;
    if (pnB) *pnB = 1;
}

// ---- Ribbons and side bars ------------------------------------------------------------------------------------------

void CMutOngletImplFen_ChampRubanOuSideBar::GetImageEtEtapes(CXYString* psImage, int* pnLignes, int* pnColonnes)
{
    if (psImage) *psImage = m_clChamp.sLitProp(PROP_IMAGE);
    if (pnLignes) *pnLignes = nLitDefaut(m_clChamp, PROP_ATTNBETAPEANIMATION, 1);
    if (pnColonnes) *pnColonnes = nLitDefaut(m_clChamp, PROP_IMAGE_ETAT, 5);
}

void CMutOngletImplFen_ChampRubanOuSideBar::GetEtatsImage(int* pnA, int* pnB)
{
    int nColonnes = 0;
    GetImageEtEtapes(nullptr, nullptr, &nColonnes);
    // nSeconde is 1 if there is a second column, else 0. With 5 columns a TYPE_BOITEAOUTILS gets
    // the states 1 and 0 and a RUBAN 0 and 1; with one column both get 0 and 0, which keeps the
    // cut inside the picture.
    const int nType = m_clChamp.nGetTypeElement(), nSeconde = nColonnes > 1;
    if (pnA) *pnA = nType == TYPE_BOITEAOUTILS ? nSeconde : 0;
    if (pnB) *pnB = nType == RUBAN ? nSeconde : 0;
}

// ---- Panes ----------------------------------------------------------------------------------------------------------

CTReference<IImagePeinture> CMutVoletImplFen::pCreeImageVolet()
{
    constexpr int ETATS = 5;
    const CEBase* pclChamp = m_clVolet.pGetParentBase();
    // The number of states belongs to the parent control, not to the pane. A parent that isn't a
    // control with panes, or none at all, means 5.
    int nEtats = pclChamp && pclChamp->pCastCEChampAvecVolet() ? nLitDefaut(*pclChamp, PROP_IMAGE_ETAT, ETATS) : ETATS;
    if (nEtats <= 0) nEtats = ETATS;
    const auto clImage = pCharge(m_clVolet, m_clVolet.sLitProp(PROP_IMAGE));
    if (!clImage || nEtats == 1) return clImage;
    // Only the first state is kept, at full height: 100 by 20 with 5 states gives 20 by 20.
    return pAssemble(*clImage, {clImage->nGetLargeur() / nEtats, clImage->nGetHauteur()}, {0});
}

void CMutVoletImplFen::GetNomImageVolet(CXYString& sImage) { sImage = m_clVolet.sLitProp(PROP_IMAGE); }

bool CMutVoletImplFen::bGetCadreInterneParent(stCadreMutation& stCadre)
{
    const auto* pclParent = static_cast<CEBase*>(m_clVolet.pGetParentReel());
    const CEStyleObjBase* pclStyle = pclParent ? m_clEditeur.pGetStyleObjet(pclParent) : nullptr;
    // The frame is filled only if the parent's style object knows this look; otherwise stCadre
    // stays as it was.
    if (!pclStyle || !pclStyle->nChercheIdentifiant(dwIdentifiantStyle(PARTIE_CADREINTERNE, ATTRIBUT_TYPECADRE)))
        return false;
    m_clEditeur.RemplitCadre(*pclParent, PARTIE_CADREINTERNE, stCadre);
    return true;
}

CTReference<IMutOnglet> CMutageneFen::pGetMutOnglet(CEBase* pcl)
{
    if (!pcl || !pcl->pCastCEChamp()) return nullptr;
    switch (pcl->nGetTypeElement()) {
    case TYPE_ONGLET:
        return clCreeCompte<CMutOngletImplFen_ChampOnglet>(*pcl);
    // Both types share one class, which tells them apart again in GetEtatsImage.
    case TYPE_BOITEAOUTILS:
    case RUBAN:
        return clCreeCompte<CMutOngletImplFen_ChampRubanOuSideBar>(*pcl);
    default:
        return nullptr;
    }
}

CTReference<IMutVolet> CMutageneFen::pGetMutVolet(CEBase* pcl)
{
    // The answer keeps a reference to this object for styles and frames, so it must not outlive
    // it.
    return pcl && pcl->pCastCEVoletBase() ? clCreeCompte<CMutVoletImplFen>(*pcl, *this) : nullptr;
}
