#include "elements/base/framed_zones_control.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "elements/base/part_frames.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>

CEChampACadres::CEChampACadres(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampReserve(pclParent, pclVivant)
{
}

CEChampACadres::~CEChampACadres() = default;

void CEChampACadres::InitialiseChamp(bool bNouveau)
{
    CEChampReserve::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
}

RECT CEChampACadres::GetRectCorps() const
{
    return pGetObjetLibelle() ? pGetObjetLibelle()->GetRectCorps(GetRect()) : GetRect();
}

void CEChampACadres::EcritValeurs(std::initializer_list<std::pair<int, int>> tabValeurs)
{
    for (const auto& [nId, nValeur] : tabValeurs) bEcritProp(nId, nValeur);
}

void CEChampACadres::AncreEnLargeurEtHauteur()
{
    constexpr int LARGEUR_ET_HAUTEUR = 10, TOUT = 1000;
    bEcritPropBase(PROP_TAUXANCRAGELARGEUR, CAny(TOUT));
    bEcritPropBase(PROP_TAUXANCRAGEHAUTEUR, CAny(TOUT));
    bEcritPropBase(PROP_AUTOEXTENSION, CAny(LARGEUR_ET_HAUTEUR));
}

// ---- The frames -----------------------------------------------------------------------------------------------------

std::unique_ptr<CCadreTracker> CEChampACadres::pCreeCadre() const
{
    return std::make_unique<CCadreTracker>(GetRect(), CRectTracker::dottedLine | CRectTracker::resizeInside);
}

std::unique_ptr<CFoncUtil> CEChampACadres::pCreeModifCadre(int, const RECT&) { return nullptr; }

void CEChampACadres::CreeTracker()
{
    CEChampReserve::CreeTracker();
    m_tabCadres.resize(nGetNbCadres());
    std::ranges::generate(m_tabCadres, [this] { return pCreeCadre(); });
}

void CEChampACadres::DetruitTracker()
{
    CEChampReserve::DetruitTracker();
    m_tabCadres.clear();
}

CCadreTracker* CEChampACadres::pGetCadre(int nCadre) const
{
    if (nCadre >= std::ssize(m_tabCadres)) return nullptr;
    CCadreTracker* pclCadre = m_tabCadres[nCadre].get();
    if (pclCadre->bEnSuivi()) return pclCadre;
    const stCADRE st = stGetCadre(nCadre);
    if (!st.dwOptions) return nullptr;
    pclCadre->FixeRect(st.rc);
    pclCadre->FixeTailleMax(st.tailleMax);
    pclCadre->nModifieDrapeauxEtat(st.dwOptions, ~0U);
    return pclCadre;
}

int CEChampACadres::nIndiceCadre(const CCadreTracker* pclTracker) const
{
    const auto it = std::ranges::find(m_tabCadres, pclTracker, &std::unique_ptr<CCadreTracker>::get);
    return it == m_tabCadres.end() ? -1 : static_cast<int>(it - m_tabCadres.begin());
}

void CEChampACadres::DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    CEChampReserve::DessineTracker(pclDC, nAspect, nZoom, nDPI);
    for (int i = nGetNbCadres() - 1; i >= 0; --i) DessineCadrePartie(pGetCadre(i), pclDC, nAspect, nZoom, nDPI);
}

bool CEChampACadres::bGetRectTracker(RECT& rc, int nZoom) const
{
    if (!CEChampReserve::bGetRectTracker(rc, nZoom)) return false;
    for (int i = 0; i < nGetNbCadres(); ++i)
        if (CCadreTracker* pclCadre = pGetCadre(i)) {
            pclCadre->FixeZoom(nZoom);
            const RECT rcCadre = pclCadre->GetRectVrai();
            UnionRect(&rc, &rc, &rcCadre);
        }
    return true;
}

void CEChampACadres::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    CEChampReserve::CreeRegionTracker(clRegion, pclSource, pclCible, nZoom);
    for (int i = 0; i < nGetNbCadres(); ++i)
        AjouteRegionCadrePartie(pGetCadre(i), clRegion, pclSource, pclCible, nZoom);
}

bool CEChampACadres::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom)
{
    if (CEChampReserve::bPositionneCurseur(pclCalque, nZoneTouchee, ptOrigine, nZoom)) return true;
    for (int i = 0; i < nGetNbCadres(); ++i)
        if (bCurseurCadrePartie(pGetCadre(i), pclCalque, nZoneTouchee, ptOrigine, nZoom)) return true;
    return false;
}

int CEChampACadres::nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom)
{
    if (CEChampReserve::nTestePoigneeElement(pclCalque, pt, nOption, nZoom)) return true;
    for (int i = 0; i < nGetNbCadres(); ++i)
        if (bSurCadrePartie(pGetCadre(i), pt, nZoom)) return true;
    return false;
}

bool CEChampACadres::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                  std::unique_ptr<CFoncUtil>& pclModif)
{
    if (CEChampReserve::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif)) return true;
    for (int i = 0; i < nGetNbCadres(); ++i) {
        CCadreTracker* pclCadre = pGetCadre(i);
        const eSUIVICADRE eSuivi = eSuitCadrePartie(pclCadre, pclCalque, pt, nOptions, nZoom, *this);
        if (eSuivi == SUIVI_CHANGE) pclModif = pCreeModifCadre(i, RECT(pclCadre->GetRect()));
        if (eSuivi != SUIVI_AILLEURS) return true;
    }
    return false;
}
