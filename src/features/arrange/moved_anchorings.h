#pragma once
// Controls are anchored for the place where they were put: below one that grows with the window, so that they stay
// clear of it. Where they move elsewhere, or a splitter comes or goes, the anchoring that nobody chose follows.

#include "autres/commun_editeur/undo/command_objects.h"
#include "platform/live/interface/property_ids.h"

#include <span>
#include <vector>

class CDocFenetre;
class CEBase;

class CAncragesAuto
{
public:
    CAncragesAuto() = default;
    // Of those that are about to move, and of others that don't grow but keep clear of them, or are parted by them.
    explicit CAncragesAuto(std::span<CEBase* const> tabElements, bool bAvecVoisins = true);
    // Of the frames among those that are about to get another size, and may then be around others.
    static CAncragesAuto clDesCadres(std::span<CEBase* const> tabElements);

    struct stAUTO
    {
        CEBase* pclElement;
        int nBits;               // of the directions in which it is as the editor made it
        const CEBase* pclParent; // before; null for what comes from the clipboard
        bool bGarde = false;     // unless it runs into others now
    };
    const std::vector<stAUTO>& tabGet() const { return m_tab; }
    void Ajoute(stAUTO st);

    void Suit(CDocFenetre& clDoc); // where they are now: a part of the change that runs
    // The same for one that keeps it itself. Null when all stay as they are.
    std::unique_ptr<CFoncUtil> pSuit(CDocFenetre& clDoc);

private:
    void AjouteAutos(const std::vector<CEBase*>& tabElements);

    std::vector<stAUTO> m_tab;
    std::size_t m_nVoisins = 0;       // the first ones stay where they are, and make way
    int m_nPropriete = PROP_XINITIAL; // which tells whether they change in one layout only
};
