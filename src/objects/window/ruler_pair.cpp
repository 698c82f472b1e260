/*
 * Joins two rulers into the pair of a window and hands each coordinate of a point or rectangle to
 * the ruler of its axis. Snapping works only while the pair is shown. A stored record holds the
 * version, the shown flag, the colour and then the horizontal and the vertical ruler; reading
 * fills a separate pair that replaces this one at the end, so a failure halfway changes nothing.
 */
#include "objects/window/ruler_pair.h"

#include "base/buffers/serialisation_buffer.h"
#include "elements/selection/selection_base.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/frame.h"

#include <algorithm>

namespace {
constexpr DWORD VERSION = 4, VERSION_COULEUR = 3; // before, the colour that was stored didn't count
} // namespace

void CRegle::RecalculeDepuisElement(const CElementSelection& clElement, int nZoom)
{
    RECT rc;
    if (!clElement.bGetRectClient(rc)) rc = clElement.GetRectLocal();
    m_clBarreH.FixeEtendue(rc.nLargeur(), nZoom);
    m_clBarreV.FixeEtendue(rc.nHauteur(), nZoom);
}

void CRegle::GetRectMarges(RECT& rc) const
{
    rc = {m_clBarreH.nGetMargeZoom(true), m_clBarreV.nGetMargeZoom(true), m_clBarreH.nGetMargeZoom(false),
          m_clBarreV.nGetMargeZoom(false)};
}

void CRegle::DecaleGuides(POINT ptDelta)
{
    m_clBarreH.DecaleGuides(ptDelta.x);
    m_clBarreV.DecaleGuides(ptDelta.y);
}

bool CRegle::bAimanteRect(const RECT& rc, RECT& rcSortie) const
{
    rcSortie = rc;
    if (!m_bAffichee) return false;
    const bool bH = m_clBarreH.bAimanteSegment(rcSortie.left, rcSortie.right);
    // The vertical ruler stands left of the || so that it is asked even when the horizontal one
    // has already snapped.
    return m_clBarreV.bAimanteSegment(rcSortie.top, rcSortie.bottom) || bH;
}

bool CRegle::bAimantePoint(POINT pt, POINT& ptSortie) const
{
    ptSortie = pt;
    if (!m_bAffichee) return false;
    const bool bH = m_clBarreH.bAimanteValeur(ptSortie.x);
    return m_clBarreV.bAimanteValeur(ptSortie.y) || bH;
}

void CRegle::Ecrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(VERSION).pEcritOctet(m_bAffichee);
    clBuffer.pEcritOctet(GetRValue(m_clGuides)).pEcritOctet(GetGValue(m_clGuides)).pEcritOctet(GetBValue(m_clGuides));
    m_clBarreH.Ecrit(clBuffer);
    m_clBarreV.Ecrit(clBuffer);
}

void CRegle::Lit(CKXBuffer& clBuffer)
{
    const DWORD dwVersion = clBuffer.LitEntier<DWORD>();
    if (dwVersion == 0 || dwVersion > 0xFFFF) return;

    CRegle clLue;
    clLue.m_bAffichee = clBuffer.nLitOctet() != 0;
    // Separate declarations keep the reads in stored order; as arguments of one call their order
    // would not be fixed.
    const BYTE nRouge = clBuffer.nLitOctet(), nVert = clBuffer.nLitOctet(), nBleu = clBuffer.nLitOctet();
    // The three bytes are read in every version, as the rulers come right behind them; older
    // records keep the default colour.
    if (dwVersion >= VERSION_COULEUR) clLue.m_clGuides = RGB(nRouge, nVert, nBleu);
    clLue.m_clBarreH.Lit(clBuffer, static_cast<int>(dwVersion));
    clLue.m_clBarreV.Lit(clBuffer, static_cast<int>(dwVersion));
    *this = clLue;
}

std::vector<ICadreAvecRegles*> tabGetCadresAvecRegles(const CDocument& clDoc)
{
    std::vector<ICadreAvecRegles*> tabCadres;
    for (POSITION pos = clDoc.GetFirstViewPosition(); pos;) {
        auto* pclCadre = dynamic_cast<ICadreAvecRegles*>(clDoc.GetNextView(pos)->GetParentFrame());
        // Several views may share one frame, which is listed once.
        if (pclCadre && std::ranges::find(tabCadres, pclCadre) == tabCadres.end()) tabCadres.push_back(pclCadre);
    }
    return tabCadres;
}
