#include "elements/containers/panels/pane_handle_base.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/part_frames.h"
#include "elements/looks/control_pictures.h"
#include "modifications/properties/control_property_change.h"
#include "objects/window/dependency_folder.h"
#include "platform/live/interface/property_ids.h"

CEChampVoletsAPoignee::CEChampVoletsAPoignee(CElementSelection* pclParent, IObjetVivant* pclVivant,
                                             const stGENRE& stGenre)
    : CEChampAvecVolet(pclParent, pclVivant), m_stGenre(stGenre)
{
}

CEChampVoletsAPoignee::~CEChampVoletsAPoignee() = default;

// ---- Values ---------------------------------------------------------------------------------------------------------

bool CEChampVoletsAPoignee::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampAvecVolet::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_IMAGE || nId == PROP_ATTNBETAPEANIMATION || nId == PROP_ATTIMAGE3IMAGES) ReappliqueStyle();
    if (nId == m_stGenre.nProprietePoignee) AppliquePosition(false);
    return true;
}

void CEChampVoletsAPoignee::SauveProprietesConservees(CKXBuffer& clBuffer) const
{
    CEChampAvecVolet::SauveProprietesConservees(clBuffer);
    SauveProprietes(clBuffer, m_stGenre.tabConservees);
}

void CEChampVoletsAPoignee::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CEChampAvecVolet::RestaureProprietesConservees(clBuffer);
    if (clBuffer.nGetReste() > 0) RestaureProprietes(clBuffer, m_stGenre.tabConservees);
}

// ---- The frame ------------------------------------------------------------------------------------------------------

void CEChampVoletsAPoignee::PlacePoignee()
{
    if (m_pclPoignee) m_pclPoignee->FixeRect(GetRectPoignee());
}

void CEChampVoletsAPoignee::ModifieRect(const RECT& rc)
{
    CEChampAvecVolet::ModifieRect(rc);
    PlacePoignee();
}

void CEChampVoletsAPoignee::AppliquePosition(bool bTransmet)
{
    CEChampAvecVolet::AppliquePosition(bTransmet);
    PlacePoignee();
}

void CEChampVoletsAPoignee::ReappliqueStyle()
{
    CEChampAvecVolet::ReappliqueStyle();
    PlacePoignee();
}

void CEChampVoletsAPoignee::CreeTracker()
{
    CEChampAvecVolet::CreeTracker();
    m_pclPoignee = pCreeCadrePartie(GetRectPoignee(), m_stGenre.nStylePoignee, m_stGenre.dwOptionsPoignee);
}

void CEChampVoletsAPoignee::DetruitTracker()
{
    CEChampAvecVolet::DetruitTracker();
    m_pclPoignee.reset();
}

void CEChampVoletsAPoignee::DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    CEChampAvecVolet::DessineTracker(pclDC, nAspect, nZoom, nDPI);
    DessineCadrePartie(m_pclPoignee.get(), pclDC, nAspect, nZoom, nDPI);
}

void CEChampVoletsAPoignee::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    CEChampAvecVolet::CreeRegionTracker(clRegion, pclSource, pclCible, nZoom);
    AjouteRegionCadrePartie(m_pclPoignee.get(), clRegion, pclSource, pclCible, nZoom);
}

bool CEChampVoletsAPoignee::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptDecalage, int nZoom)
{
    return CEChampAvecVolet::bPositionneCurseur(pclCalque, nZoneTouchee, ptDecalage, nZoom) ||
           bCurseurCadrePartie(m_pclPoignee.get(), pclCalque, nZoneTouchee, ptDecalage, nZoom);
}

int CEChampVoletsAPoignee::nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom)
{
    return CEChampAvecVolet::nTestePoigneeElement(pclCalque, pt, nOption, nZoom) ||
           bSurCadrePartie(m_pclPoignee.get(), pt, nZoom);
}

void CEChampVoletsAPoignee::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    if (pclTracker && pclTracker == m_pclPoignee.get())
        ContraintPoignee(rc);
    else
        CEChampAvecVolet::ContraintRectTracker(pclTracker, rc, nPoignee);
}

bool CEChampVoletsAPoignee::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                         std::unique_ptr<CFoncUtil>& pclModif)
{
    if (CEChampAvecVolet::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif)) return true;
    const eSUIVICADRE eSuivi = eSuitCadrePartie(m_pclPoignee.get(), pclCalque, pt, nOptions, nZoom, *this);
    if (eSuivi != SUIVI_CHANGE) return eSuivi != SUIVI_AILLEURS;
    const int nValeur = nGetValeurPoignee(m_pclPoignee->GetRect());
    if (nValeur != nLitProp(m_stGenre.nProprietePoignee))
        pclModif = pCreeModifPropChamp(*this, m_stGenre.nProprietePoignee, CAny(nValeur), 0);
    PlacePoignee(); // until the change is made, if it is
    return true;
}

// ---- Storage --------------------------------------------------------------------------------------------------------
// Behind the common buffer: the number of the current pane, and an empty block.

bool CEChampVoletsAPoignee::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChampAvecVolet::bToBuffer(clBuffer, dwOptions)) return false;
    EcritVoletCourant(clBuffer);
    return true;
}

bool CEChampVoletsAPoignee::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    WORD wVersion = 0;
    if (!CEChampAvecVolet::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    FixeVoletLu(clBuffer.LitEntier());
    SauteBlocReserve(clBuffer, wVersion);
    if (pwVersion) *pwVersion = wVersion;
    return true;
}

void CEChampVoletsAPoignee::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    EcritBlocChamp(clBuffer);
    clBuffer.pEcritOctet(m_stGenre.nFormat);
    clBuffer.EcritXYString(sCheminPasse(sLitProp(PROP_IMAGE), sRepertoire));
    for (const int nId : m_stGenre.tabNombres) clBuffer.EcritEntier(nLitProp(nId));
}

CEChamp::eLECTURE CEChampVoletsAPoignee::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sSource,
                                                          const CXYString& sCible, DWORD dwOptions)
{
    const eLECTURE eResultat = nLitBlocChamp(clBuffer, dwOptions);
    if (eResultat == LECTURE_AUTRETYPE || (dwOptions & LECTURE_BLOCSEUL)) return eResultat;
    const BYTE nFormat = clBuffer.nLitOctet();
    if (nFormat > m_stGenre.nFormat) return LECTURE_PLUSRECENT;
    LitDonneesFormat(clBuffer, nFormat, sSource, sCible);
    return eResultat;
}

bool CEChampVoletsAPoignee::bLitImageEntetes(CKXBuffer& clBuffer, const CXYString& sSource, const CXYString& sCible)
{
    CXYString sImage;
    if (!clBuffer.bLitXYString(sImage)) throw CErreurLectureBuffer();
    if (!sCible.bEstVide()) AjouteSousChemin(sImage, sSource, sCible);
    bEcritProp(PROP_IMAGE, sImage.sGetChaine());
    return !sImage.bEstVide();
}
