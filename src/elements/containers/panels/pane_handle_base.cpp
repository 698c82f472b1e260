/*
 * Carries out what controls with a draggable header setting have in common, driven by the table
 * that the derived class passes in. A drag is limited by ContraintPoignee, turned into a number by
 * nGetValeurPoignee and becomes a change of the property named in the table; writing that property
 * places the control again. The same table names the properties kept through a change of style and
 * those stored with the looks. Writing and reading follow one order of fields, so the two have to
 * be changed together.
 */
#include "elements/containers/panels/pane_handle_base.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/part_frames.h"
#include "elements/looks/control_pictures.h"
#include "modifications/properties/control_property_change.h"
#include "objects/window/dependency_folder.h"
#include "platform/live/interface/property_ids.h"

// The table is kept by reference, not copied, so it has to outlive the control. The ribbon passes
// a static one.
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
    // Done only after the base class has accepted the value, so that the control is styled from
    // the new one.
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
    // A buffer that ends behind the base class's part is accepted, and the properties of the table
    // then keep their values.
    if (clBuffer.nGetReste() > 0) RestaureProprietes(clBuffer, m_stGenre.tabConservees);
}

// ---- The frame ------------------------------------------------------------------------------------------------------

std::unique_ptr<CCadreTracker> CEChampVoletsAPoignee::pCreeCadre(int)
{
    return pCreeCadrePartie(GetRectPoignee(), m_stGenre.nStylePoignee, m_stGenre.dwOptionsPoignee);
}

std::unique_ptr<CFoncUtil> CEChampVoletsAPoignee::pCreeModifCadre(int, const RECT& rc)
{
    const int nValeur = nGetValeurPoignee(rc);
    // No change is made when the frame ends where the property already puts it, so a drag that
    // returns to its start leaves nothing to undo.
    if (nValeur == nLitProp(m_stGenre.nProprietePoignee)) return nullptr;
    return pCreeModifPropChamp(*this, m_stGenre.nProprietePoignee, CAny(nValeur), 0);
}

void CEChampVoletsAPoignee::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    // A tracker that is one of the inner frames has an index from 0 up and gets the limits of the
    // handle. Others, such as the control's own frame, go to the base class.
    if (nIndiceCadre(pclTracker) >= 0)
        ContraintPoignee(rc);
    else
        CEChampAvecVolet::ContraintRectTracker(pclTracker, rc, nPoignee);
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
    // Read into a local variable because the reserved block needs the version even when the caller
    // passes no pointer. The caller's variable is set only on success.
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
    // The format goes ahead of the fields it describes, since the reader decides by it which of
    // them follow. A field added behind needs a higher format in the table.
    clBuffer.pEcritOctet(m_stGenre.nFormat);
    clBuffer.EcritXYString(sCheminPasse(sLitProp(PROP_IMAGE), sRepertoire));
    for (const int nId : m_stGenre.tabNombres) clBuffer.EcritEntier(nLitProp(nId));
}

CEChamp::eLECTURE CEChampVoletsAPoignee::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sSource,
                                                          const CXYString& sCible, DWORD dwOptions)
{
    const eLECTURE eResultat = nLitBlocChamp(clBuffer, dwOptions);
    // Ends before the format byte when the block belongs to another type, or when only the block
    // was asked for.
    if (eResultat == LECTURE_AUTRETYPE || (dwOptions & LECTURE_BLOCSEUL)) return eResultat;
    const BYTE nFormat = clBuffer.nLitOctet();
    // A higher format than this type knows may hold fields that can't be interpreted, so it is
    // refused before they are read. An equal or lower one is passed on, for the derived class to
    // read just what it contains.
    if (nFormat > m_stGenre.nFormat) return LECTURE_PLUSRECENT;
    LitDonneesFormat(clBuffer, nFormat, sSource, sCible);
    return eResultat;
}

bool CEChampVoletsAPoignee::bLitImageEntetes(CKXBuffer& clBuffer, const CXYString& sSource, const CXYString& sCible)
{
    CXYString sImage;
    if (!clBuffer.bLitXYString(sImage)) throw CErreurLectureBuffer();
    if (!sCible.bEstVide()) AjouteSousChemin(sImage, sSource, sCible);
    // Written even when the path is empty, so that looks without a picture also replace the one
    // that was there.
    bEcritProp(PROP_IMAGE, sImage.sGetChaine());
    return !sImage.bEstVide();
}
