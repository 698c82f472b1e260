#pragma once
// The small windows that follow a drag and tell its place, size and distance. One drag at most shows them.

#include "base/ui/deferred_procedures.h"
#include "platform/windows/types.h"

#include <memory>
#include <string_view>
#include <vector>

class CFBullePositionTracker;

// Points of a rectangle, as handles are numbered: 0 to 3 the corners from the top left one clockwise, 4 to 7 the
// middles of the sides from the top one clockwise, anything else its centre.
POINT ptAncreRect(const RECT& rc, int nPoint);
int nPointOppose(int nPoint);
// The corner of a window that stands beside that point of a rectangle, outside or inside it.
constexpr int MARGE_BULLE = 20;
POINT ptFenetreAuPoint(const RECT& rc, int nPoint, SIZE taille, bool bDedans, int nMarge = MARGE_BULLE);

// Of a bubble that follows a move.
constexpr DWORD BULLE_DOUBLE = 0x1;    // a bubble at each end of a diagonal,
constexpr DWORD BULLE_DEPUISBAS = 0x2; // the diagonal that begins at the bottom left
constexpr DWORD BULLE_DECALAGE = 0x4;  // the bubble tells the distance from the start, too

class CBullePourTracker
{
public:
    // On the screen, in pixels of the edited window, and what has changed since the start. False: none could be opened.
    static bool AfficheDeplacement(const RECT& rcEcran, const RECT& rc, SIZE tailleDecalage,
                                   DWORD dwOptions = BULLE_DECALAGE);
    static bool AfficheRedim(int nPoignee, const RECT& rcEcran, const RECT& rc, SIZE tailleDecalage, int nOptions);
    static void Cache();
    static bool bGereTouche(UINT nTouche); // true: the key was for the bubble
    // Handles keys of the bubble that were pressed since the last call. Without acting they are only forgotten.
    static bool bScruteClavier(bool bAgit);
    // For several controls that move together: the diagonal whose corners belong to some of them.
    static DWORD nChoisitDiagonale(const std::vector<RECT>& tabRects);

    CBullePourTracker();
    CBullePourTracker(const CBullePourTracker&) = delete;
    CBullePourTracker& operator=(const CBullePourTracker&) = delete;
    virtual ~CBullePourTracker();

    virtual void Replace() = 0; // at once, for the rectangle as it stands
    virtual bool bPourDeplacement() const = 0;
    virtual void Affiche(POINT pt) = 0;
    virtual bool bTraiteTouche(UINT /*nTouche*/) { return false; }
    virtual std::string_view pszGetTouches() const { return {}; }

    void Demarre(POINT pt);
    void Reveille();
    void ChangeOpacite();

protected:
    CFBullePositionTracker* pOuvre(const char16_t* pszNom, POINT pt); // null when it can't be opened

    // What is told, and where. False: the texts are those that are shown already.
    struct stSUIVI
    {
        RECT rcEcran{};
        RECT rc{1, 1, -1, -1};
        SIZE tailleDecalage{-1, -1};
    };
    bool bNote(const RECT& rcEcran, const RECT& rc, SIZE tailleDecalage);
    stSUIVI m_st;

private:
    void Reduit();

    std::vector<std::unique_ptr<CFBullePositionTracker>> m_tabBulles;
    CProcDiffere m_clReduit; // when no key comes
};

// Beside what is moved. Key B takes it to the next corner, E out of the rectangle or into it.
class CBullePourTracker_Deplace : public CBullePourTracker
{
public:
    explicit CBullePourTracker_Deplace(DWORD dwOptions) : m_dwOptions(dwOptions) {}

    void MetAJour(const RECT& rcEcran, const RECT& rc, SIZE tailleDecalage);
    void Replace() override { PlaceBulles(false); }
    bool bPourDeplacement() const override { return true; }
    void Affiche(POINT pt) override;
    bool bTraiteTouche(UINT nTouche) override;
    std::string_view pszGetTouches() const override { return "BE"; }

private:
    void EcritTextes();
    bool bDedansPossible() const;
    void PlaceBulles(bool bAnime);
    void CoinSuivant();

    const DWORD m_dwOptions;
    CFBullePositionTracker *m_pclPremiere = nullptr, *m_pclSeconde = nullptr;
    int m_nPoint = 0; // of the first one; the second stands at the opposite corner
    bool m_bDehors = false;
};

// Beside the handle that is dragged. Key B takes it elsewhere, also for later drags.
class CBullePourTracker_Redim : public CBullePourTracker
{
public:
    void FixeOptions(int nOptions) { m_nOptions = nOptions; }
    void MetAJour(int nPoignee, const RECT& rcEcran, const RECT& rc, SIZE tailleDecalage);
    void Replace() override { PlaceBulle(false); }
    bool bPourDeplacement() const override { return false; }
    void Affiche(POINT pt) override;
    bool bTraiteTouche(UINT nTouche) override;
    std::string_view pszGetTouches() const override { return "B"; }

private:
    void PremierAffichage();
    void PlaceBulle(bool bAnime);
    bool bAssezLarge() const;
    bool bAssezHaut() const;

    int m_nOptions = 0; // 1: below the rectangle, where it would stand outside at the handle
    CFBullePositionTracker* m_pclBulle = nullptr;
    int m_nPoignee = -1;
    bool m_bGriseX = false, m_bGriseY = false; // numbers that the handle can't change
};
