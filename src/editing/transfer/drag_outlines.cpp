/*
 * Builds the outlines that a drag shows, packs them into a block of global memory and unpacks them
 * again on the receiving side. Coordinates are relative to the point of hold, which becomes the
 * origin. Names and types run in step with each other; a whole window puts one more rectangle in
 * front, its own, which has no entry in those two lists. bEcritDansGlobal and bLit mirror each
 * other field by field, so a change to one needs the same change in the other. The block helpers
 * serve both directions: writers fill a given block or a new one, readers copy the bytes out and
 * free the block.
 */
#include "editing/transfer/drag_outlines.h"

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "elements/base/element.h"
#include "elements/base/element_types.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "module/services/static_registrations.h"
#include "objects/platforms/length_scaling.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/mfc/ole.h"
#include "platform/windows/kernel.h"

#include <cstring>

// ---- Rectangles -----------------------------------------------------------------------------------------------------

RECT CRectArray32Ex::GetRectEnglobant() const
{
    RECT rc{};
    if (IsEmpty()) return rc;
    rc = GetAt(0);
    // UnionRect leaves out a rectangle without area, so the empty ones that pad a group's outlines
    // don't pull the result towards the origin.
    for (int i = 1; i < GetSize(); ++i) UnionRect(&rc, &rc, &GetAt(i));
    return rc;
}

void CRectArray32Ex::Decale(int dx, int dy)
{
    for (int i = 0; i < GetSize(); ++i) OffsetRect(&GetAt(i), dx, dy);
}

// ---- Blocks of memory -----------------------------------------------------------------------------------------------

void* pOuvreGlobal(HGLOBAL& hBloc, std::size_t nTaille)
{
    // A new handle goes back to the caller through hBloc. A given block is never enlarged, only
    // refused when it is short. After a non-null result the caller has to unlock the block, as
    // bCopieDansGlobal does.
    if (!hBloc)
        hBloc = GlobalAlloc(GMEM_MOVEABLE, nTaille);
    else if (GlobalSize(hBloc) < nTaille)
        return nullptr;
    return GlobalLock(hBloc);
}

bool bCopieDansGlobal(HGLOBAL& hBloc, const void* pDonnees, std::size_t nTaille)
{
    void* pBloc = pOuvreGlobal(hBloc, nTaille);
    if (!pBloc) return false;
    std::memcpy(pBloc, pDonnees, nTaille);
    GlobalUnlock(hBloc);
    return true;
}

std::vector<BYTE> tabLitDonnees(COleDataObject& clDonnees, CLIPFORMAT cfFormat)
{
    const HGLOBAL hBloc = clDonnees.GetGlobalData(cfFormat);
    if (!hBloc) return {};
    const auto* pBloc = static_cast<const BYTE*>(GlobalLock(hBloc));
    // GlobalSize may exceed the size asked for at allocation, so the vector can end in surplus
    // bytes; readers therefore test for at least what they need. A failed lock gives an empty
    // range.
    std::vector<BYTE> tab(pBloc, pBloc + (pBloc ? GlobalSize(hBloc) : 0));
    GlobalUnlock(hBloc);
    GlobalFree(hBloc);
    return tab;
}

int nLitPourcentageTextes(COleDataObject& clDonnees, int nSinon)
{
    constexpr int MAXIMUM = 1000;
    int nPourcentage = 0;
    if (const std::vector<BYTE> tab = tabLitDonnees(clDonnees, g_cfFenetreEchelle); tab.size() >= sizeof nPourcentage)
        std::memcpy(&nPourcentage, tab.data(), sizeof nPourcentage);
    // Zero also stands for missing or short data, so these end in nSinon just like negative values
    // and those above the maximum: 150 is returned as it is, 1001 is not.
    return nPourcentage > 0 && nPourcentage <= MAXIMUM ? nPourcentage : nSinon;
}

// ---- Quick information ----------------------------------------------------------------------------------------------

void CInfoRapide::AjouteElement(const CElementSelection& clElement, const CXYString& sNom, POINT ptPrise)
{
    RECT rc = clElement.GetRect();
    // An element with its left edge at 120, held at 130, gets the left edge -10.
    OffsetRect(&rc, -ptPrise.x, -ptPrise.y);
    Add(rc);
    m_tabNoms.push_back(sNom);
    m_tabTypes.push_back(clElement.nGetType());
}

CInfoRapide::CInfoRapide(const CObjetFenetre& clObjet, const RECT& rcFenetre, POINT ptPrise)
    : m_bFenetre(true), m_sNomFenetre(clObjet.sGetNom())
{
    RECT rc = rcFenetre;
    OffsetRect(&rc, -ptPrise.x, -ptPrise.y);
    Add(rc);
    // The window's own rectangle is in already, so element i has the rectangle i + 1, but the name
    // and the type i.
    for (int i = 0; const CEBase* pclElement = clObjet.pGetElement(i); ++i)
        AjouteElement(*pclElement, sNomDistinct(*pclElement, clObjet.pGetFenetre()), ptPrise);
}

CInfoRapide::CInfoRapide(const std::vector<CElementSelection*>& tabElements, POINT ptPrise)
{
    for (const CElementSelection* pclElement : tabElements) {
        const CXYString sNom = sNomDistinct(*pclElement);
        // With the point at index 3, the name is taken from index 4 on.
        const int nPoint = sNom.nCherche(u"."); // behind the window's name
        AjouteElement(*pclElement, sNom.Milieu(nPoint + 1), ptPrise);
    }
}

CInfoRapide::CInfoRapide(SIZE taille, POINT ptPrise, int nType, bool bDocumentSourceSeulement)
    : m_bDocumentSourceSeulement(bDocumentSourceSeulement), m_tabNoms(1), m_tabTypes{nType}
{
    // A size of 100 by 20 held at (50, 10) gives {-50, -10, 50, 10}. The single empty name keeps
    // the names in step with the one type.
    Add({-ptPrise.x, -ptPrise.y, taille.cx - ptPrise.x, taille.cy - ptPrise.y});
}

CInfoRapide::CInfoRapide(COleDataObject& clDonnees)
{
    const std::vector<BYTE> tab = tabLitDonnees(clDonnees, g_cfFenetreInfoRapide);
    // bLit fills the lists as it reads, so damaged data can leave a part of them behind, which is
    // dropped below.
    if (tab.empty() || bLit(tab.data(), static_cast<DWORD>(tab.size()))) return;
    RemoveAll();
    m_tabNoms.clear();
    m_tabTypes.clear();
}

CInfoRapide::CInfoRapide(const IKXGroup& clGroupe)
{
    struct stPLACE
    {
        RECT rc{};
        int nType = -1;
    };
    for (int i = 0; i < clGroupe.nGetNbEntrees(); ++i) {
        if (clGroupe.nGetGenreEntree(i) != ENTREEGROUPE_ELEMENT) continue;
        // The entry's type is only a default: data of exactly 20 bytes, a rectangle and a type,
        // replace it. Other sizes from 16 bytes on supply the rectangle alone, and shorter data
        // leave it empty.
        stPLACE st{.nType = nTypeChampDepuisTypeObjet(clGroupe.wGetTypeEntree(i))};
        CSimpleBuffer clPlace;
        if (clGroupe.bLitDonnee(i, DONNEEGROUPE_NOMBRE, clPlace) && clPlace.nGetTaille() >= sizeof st.rc)
            std::memcpy(&st, clPlace.pGetDonnees(), clPlace.nGetTaille() == sizeof st ? sizeof st : sizeof st.rc);
        Add(st.rc);
        m_tabNoms.push_back(clGroupe.sGetNomEntree(i));
        m_tabTypes.push_back(st.nType);
    }
    if (!IsEmpty()) {
        // A first rectangle {10, 10, 110, 30} shifts everything by (-60, -20) and ends as {-50,
        // -10, 50, 10}. The padding comes after the shift, so that it stays at zero.
        const RECT rc = GetAt(0);
        Decale(-(rc.nLargeur() / 2 + rc.left), -(rc.nHauteur() / 2 + rc.top));
    }
    while (GetSize() < clGroupe.nGetNbEntrees()) Add({});
}

bool CInfoRapide::bLit(const void* pDonnees, DWORD nTaille)
try {
    CKXBuffer clBuffer;
    clBuffer.AttacheMemoire(pDonnees, nTaille);
    clBuffer.FixeFormatTexte(FORMATTEXTE_MARQUE);
    m_bFenetre = clBuffer.LitEntier() != 0;
    m_bDocumentSourceSeulement = clBuffer.LitEntier() != 0;
    const auto nNombre = clBuffer.LitEntier<DWORD>();
    // Checked before anything is added, so that a damaged count can't make the lists grow without
    // bound: with 40 bytes left, 2 rectangles fit and 3 are refused. A window without a rectangle
    // is refused because the subtraction for the names would wrap around.
    if (nNombre > clBuffer.nGetReste() / sizeof(RECT) || (m_bFenetre && nNombre == 0)) return false;
    for (DWORD i = 0; i < nNombre; ++i) {
        RECT rc;
        clBuffer.LitEntier(rc.left).LitEntier(rc.top).LitEntier(rc.right).LitEntier(rc.bottom);
        Add(rc);
    }
    if (m_bFenetre && !clBuffer.bLitXYString(m_sNomFenetre)) return false;
    // The count includes the window's own rectangle: 3 rectangles of a window mean 2 names, 3 of
    // controls mean 3.
    m_tabNoms.resize(nNombre - m_bFenetre);
    for (CXYString& sNom : m_tabNoms)
        if (!clBuffer.bLitXYString(sNom)) return false;
    m_tabTypes.resize(m_tabNoms.size());
    for (int& nType : m_tabTypes) clBuffer.LitEntier(nType);
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}

bool CInfoRapide::bEcritDansGlobal(HGLOBAL& hBloc) const
{
    CKXBuffer clBuffer;
    clBuffer.EcritEntier(int{m_bFenetre}).EcritEntier(int{m_bDocumentSourceSeulement}).EcritEntier(GetSize());
    for (int i = 0; i < GetSize(); ++i) {
        const RECT& rc = GetAt(i);
        clBuffer.EcritEntier(rc.left).EcritEntier(rc.top).EcritEntier(rc.right).EcritEntier(rc.bottom);
    }
    if (m_bFenetre) clBuffer.EcritXYString(m_sNomFenetre);
    for (const CXYString& sNom : m_tabNoms) clBuffer.EcritXYString(sNom);
    for (const int nType : m_tabTypes) clBuffer.EcritEntier(nType);
    return bCopieDansGlobal(hBloc, clBuffer.pGetDonnees(), clBuffer.nGetTailleActuelle());
}

void CInfoRapide::MetAEchelle(int nDe, int nVers)
{
    // Overwrites the rectangles, so nDe has to be the scale that they have now, not the one they
    // were made with.
    for (int i = 0; i < GetSize(); ++i) GetAt(i) = rcAEchelle(GetAt(i), nDe, nVers);
}

void CInfoRapide::FixeOrientation(bool bPivote)
{
    // Asking again for the present orientation must change nothing, since each pass below swaps
    // width and height.
    if (bPivote == std::exchange(m_bPivote, bPivote)) return;
    for (int i = 0; i < GetSize(); ++i) {
        RECT& rc = GetAt(i);
        const int cx = rc.nLargeur(), cy = rc.nHauteur();
        // {0, 0, 100, 20} becomes {40, -40, 60, 60}, and a second turn gives the first rectangle
        // back. Halving each side on its own makes this exact for odd sizes, too.
        const POINT pt{rc.left + cx / 2 - cy / 2, rc.top + cy / 2 - cx / 2};
        rc = {pt.x, pt.y, pt.x + cy, pt.y + cx};
    }
}
