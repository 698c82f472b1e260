#pragma once
// What a window holds when it becomes too narrow for that, and what the containers in it do.

#include "platform/windows/types.h"

#include <optional>
#include <span>
#include <utility>
#include <vector>

class CEBase;

enum class eSENS
{
    SEUL,
    RANG,
    COLONNE
};
struct stBOUTONS
{
    std::vector<std::pair<CEBase*, RECT>> tab;
    eSENS eSens; // before
};

// Rows that don't fit any more are broken, as lines of a text are. What follows the height of the window shares it from
// then on, and pushes what lies below it.
class CRangsRetrecis
{
public:
    explicit CRangsRetrecis(CEBase& clConteneur); // before it becomes narrower, and no lower
    CRangsRetrecis(CEBase& clConteneur, const std::vector<CEBase*>& tabElements); // only these of what it holds
    void MetAEchelle(int nDe, int nVers);                 // for a layout whose texts are drawn at another percentage
    void Encadre(const RECT& rcAvant, const RECT& rcIci); // they have only this part of it, before and now
    bool bSerres(); // whether controls have slid over others, are out of sight or can't be read any more
    std::vector<CEBase*> tabGetElements() const;
    LONG nRange(); // answers how far down the container has to reach for them
    // Where it would put the buttons of each row or column of them, also those in other containers. The first line is
    // at 0. Nothing moves.
    std::vector<stBOUTONS> tabGetBoutons() const;

private:
    struct stPLACE
    {
        CEBase* pcl;
        RECT rc;                     // before, then where it goes
        int nAncrage, nTauxDroite;   // the latter 0 for one that doesn't follow the right side
        std::size_t nACote, nEnPile; // what belongs together has one number
        bool bBouton;                // alone or among others, not beside a field
        bool bPanneau;               // a side panel, or on it
        bool bPartage = false;       // scrolls beside one that follows the height: below it, both do
        bool bBrise = false, bCede = false, bADroite = false; // another row, less width, at the end of it
    };
    using CRang = std::span<stPLACE>;

    // Of what lies on a frame, or in a column.
    CRangsRetrecis(const CRangsRetrecis& clAutour, CRang rang, const RECT& rcAvant, const RECT& rcIci);

    static void ChercheBoutons(CRang rang, std::vector<CRang>& tabBoutons, bool bPartie);
    void RangeBoutons(CRang rang) const;
    static LONG nDecale(CRang rang, LONG dx, LONG dy);
    static void Elargit(CRang rang, LONG xFin);
    static void DecaleBoutons(CRang rang, const RECT& rcAvant, LONG nPlus);
    static void Aligne(CRang rangBrise, CRang rangDessous);
    static bool bSepare(const stPLACE& st);
    static LONG nPartage(CRang rang, const RECT& rcZone, LONG y);
    bool bSeGenent(const stPLACE& st, const RECT& rc, const stPLACE& stAutre, const RECT& rcAutre) const;
    bool bLisibles(CRang rang) const;
    bool bTient(CRang rang) const;
    static CRang rangSansPanneaux(CRang tous);
    void NoteInterligne(CRang rang);
    void NoteMarges();
    RECT rcGetCadre() const;
    RECT rcGetZone(const RECT& rc) const;
    static std::vector<CRang> tabReunit(std::vector<CRang> tabColonnes, bool bAttaches);
    LONG nPose(CRang rang, LONG y) const;
    std::optional<RECT> rcGetColonneBoutons(CRang rang) const;
    LONG nPoseACote(CRang rang, const RECT& rcFond, LONG y) const;
    LONG nPoseSuite(CRang tous) const;
    LONG nPoseRangs(std::span<const CRang> tabRangs, LONG y) const;
    static LONG nGetLargeurMoindre(CRang rang);
    LONG nGetEcart(CRang rang, CRang rangSuivant) const;
    std::size_t nGetGroupe(std::span<const CRang> tabColonnes, std::size_t nNb, LONG nPlace) const;
    LONG nPoseColonnes(std::span<const CRang> tabColonnes, LONG y) const;
    LONG nPoseLigne(std::span<const CRang> tabColonnes, const RECT& rcZone, LONG y) const;
    void AncreCotes(const stPLACE& st) const;
    LONG nGetEtiree(const stPLACE& stIci) const;
    void RangeDedans();
    void Grandit(const CEBase& clChamp, LONG nPlus);
    void PartageHauteur();

    CEBase& m_clConteneur;
    std::optional<RECT> m_rcCadre;
    RECT m_rcAvant;
    SIZE m_ecart;       // between controls, at least
    LONG m_nInterligne; // lines of a broken row lie as far apart as most rows around them
    RECT m_rcMarges;    // the widest at its left and right
    std::vector<stPLACE> m_tab;
    std::vector<CRangsRetrecis> m_tabDedans; // of each container, or of each of its panes
};
