#include "elements/containers/panels/drawer_control_element.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/element_factory.h"
#include "elements/base/part_frames.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/looks/style_element_factory.h"
#include "modifications/geometry/frame_sizes.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {{u"CStyleElementCadreImage", 0, false, 0, 0xB0C78, u"PositionLibelle"}};
const CTypeFabrique s_clType(CEChampTiroir::TYPE, pNouvelElement<CEChampTiroir>, PARTIES);
} // namespace

CEChampTiroir::CEChampTiroir(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant)
{
    Construit();
}

CEChampTiroir::~CEChampTiroir() = default;

void CEChampTiroir::InitialiseChamp(bool bNouveau)
{
    constexpr int HAUTEUR_FERME = 50;
    CEChamp::InitialiseChamp(bNouveau);
    nSetEtat(dwGetEtat() | ETAT_CONTENEUR_SIGNALE | ETAT_CONTENEUR_DECOUPE);
    PrendObjetLibelle();
    if (!bNouveau) return;
    CacheLibelle(*this);
    pGetChampVivant()->FixeReglage(REGLAGE_AUTREHAUTEUR, HAUTEUR_FERME);
    bModifieEtat(ETAT_CALQUE_4, true);
}

// ---- Open and closed ------------------------------------------------------------------------------------------------

bool CEChampTiroir::bOuvert() const { return !pGetChampVivant()->nReglage(REGLAGE_TIROIRFERME); }

void CEChampTiroir::Ouvre(bool bOuvre)
{
    if (bOuvre != bOuvert()) ModifieTaille({GetTaille().cx, nBasculeTiroir(*pGetChampVivant())}, false);
}

void CEChampTiroir::FixeValeurApercu(const CAny& clValeur)
{
    Ouvre(clValeur.nVersEntier() != 0);
    CEChamp::FixeValeurApercu(clValeur);
}

CElementSelection* CEChampTiroir::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    const RECT rcTiroir = GetRect();
    while (CElementSelection* pclEnfant = pEnfantSuivantSurPlan(*this, stPosition))
        if (RECT rc = pclEnfant->GetRect(); IntersectRect(&rc, &rc, &rcTiroir)) return pclEnfant;
    return nullptr;
}

// ---- The band -------------------------------------------------------------------------------------------------------

RECT CEChampTiroir::GetRectInterne() const
{
    RECT rc = GetRect();
    if (bOuvert()) rc.bottom = rc.top + pGetChampVivant()->nReglage(REGLAGE_AUTREHAUTEUR);
    return rc;
}

void CEChampTiroir::ModifieRectInterne(const RECT& rc)
{
    if (bOuvert()) pGetChampVivant()->FixeReglage(REGLAGE_AUTREHAUTEUR, std::max<int>(1, rc.nHauteur()));
    AppliquePosition(false);
}

std::unique_ptr<CCadreTracker> CEChampTiroir::pCreeCadre(int)
{
    return pCreeCadrePartie({}, CRectTracker::dottedLine | CRectTracker::resizeInside, 0);
}

CEChamp::stCADRE CEChampTiroir::stGetCadre(int) const
{
    constexpr DWORD POIGNEE_BAS = 0x401;
    return {GetRectInterne(), bOuvert() ? POIGNEE_BAS : 0};
}

std::unique_ptr<CFoncUtil> CEChampTiroir::pCreeModifCadre(int, const RECT& rc)
{
    return pCreeChangeTailleInterne(*this, rc);
}

void CEChampTiroir::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    if (nIndiceCadre(pclTracker) < 0) return CEChamp::ContraintRectTracker(pclTracker, rc, nPoignee);
    rc.top = std::max(rc.top, GetRect().top);
    rc.bottom = std::min(rc.bottom, GetRect().bottom);
}

void SortDeBande(const CElementSelection& clConteneur, LONG y, RECT& rcPlace)
{
    const auto* pclTiroir = dynamic_cast<const CEChampTiroir*>(&clConteneur);
    const LONG yBande = pclTiroir ? pclTiroir->GetRectInterne().bottom : y;
    if (yBande < y && yBande < rcPlace.bottom) rcPlace.top = std::max(rcPlace.top, yBande);
}
