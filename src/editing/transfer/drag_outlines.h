#pragma once
// What a drag tells before its data are read: the outlines of what would land.

#include "base/text/shared_text.h"
#include "platform/mfc/collections.h"
#include "platform/windows/types.h"

#include <vector>

class CElementSelection;
class CObjetFenetre;
class COleDataObject;
class IKXGroup;

class CRectArray32Ex : public CArray<RECT, const RECT&>
{
public:
    RECT GetRectEnglobant() const; // empty without a rectangle
    void Decale(int dx, int dy);
};

// Rectangles of a window, of controls, or of one that is about to be made, around the point by which they are held. A
// window's own comes first; names and types belong to the others.
class CInfoRapide : public CRectArray32Ex
{
public:
    CInfoRapide(const CObjetFenetre& clObjet, const RECT& rcFenetre, POINT ptPrise);
    CInfoRapide(const std::vector<CElementSelection*>& tabElements, POINT ptPrise);
    CInfoRapide(SIZE taille, POINT ptPrise, int nType, bool bDocumentSourceSeulement);
    explicit CInfoRapide(COleDataObject& clDonnees); // empty when it has none, or damaged ones
    // For a group that came without: the controls in it, around the middle of the first one. What is no control has an
    // empty rectangle at the end.
    explicit CInfoRapide(const IKXGroup& clGroupe);

    // Into the block given, or into a new one without. False: it is too small.
    bool bEcritDansGlobal(HGLOBAL& hBloc) const;

    void MetAEchelle(int nDe, int nVers);
    // Turned a quarter around their centres, or back.
    void FixeOrientation(bool bPivote);

    bool bFenetre() const { return m_bFenetre; }
    bool bDocumentSourceSeulement() const { return m_bDocumentSourceSeulement; }
    const CXYString& sGetNomFenetre() const { return m_sNomFenetre; }      // of a whole window
    const std::vector<CXYString>& tabGetNoms() const { return m_tabNoms; } // below the window
    const std::vector<int>& tabGetTypes() const { return m_tabTypes; }     // -1 unknown

private:
    void AjouteElement(const CElementSelection& clElement, const CXYString& sNom, POINT ptPrise);
    bool bLit(const void* pDonnees, DWORD nTaille);

    bool m_bFenetre = false;
    bool m_bDocumentSourceSeulement = false; // nobody else takes them
    CXYString m_sNomFenetre;
    std::vector<CXYString> m_tabNoms;
    std::vector<int> m_tabTypes;
    bool m_bPivote = false;
};

// Locks the block given, or a new one without. Null when it is too small.
void* pOuvreGlobal(HGLOBAL& hBloc, std::size_t nTaille);
// Copies bytes into the block given, or into a new one without. False, and nothing copied, when it is too small.
bool bCopieDansGlobal(HGLOBAL& hBloc, const void* pDonnees, std::size_t nTaille);
// The bytes of a block that a data object has for a format, empty without; the block is freed.
std::vector<BYTE> tabLitDonnees(COleDataObject& clDonnees, CLIPFORMAT cfFormat);
// How large texts are where the controls come from, in percent; the last for data that don't tell.
int nLitPourcentageTextes(COleDataObject& clDonnees, int nSinon);
