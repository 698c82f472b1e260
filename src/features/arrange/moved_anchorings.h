#pragma once
// The editor anchors new controls for the place where they were put: below one that grows with the window, so that they
// stay clear of it. It does so again where they are moved or sized, and where they would run into something now, until
// somebody chooses an anchoring.

#include "autres/commun_editeur/undo/command_objects.h"
#include "platform/windows/types.h"

#include <optional>
#include <span>
#include <vector>

class CDocFenetre;
class CEBase;

class CAncragesAuto
{
public:
    CAncragesAuto() = default;
    // Of those that are about to have another place or size, and of those around them that don't grow. With a splitter
    // all around it are anchored anew.
    explicit CAncragesAuto(std::span<CEBase* const> tabElements);
    // Of those that a splitter is about to part, or parts no longer.
    static CAncragesAuto clSepares(std::span<CEBase* const> tabElements);

    struct stAUTO
    {
        CEBase* pclElement;
        const CEBase* pclParent = nullptr; // before
        std::optional<RECT> rc = {};       // before; without, it is anchored anew in both directions
    };
    void Ajoute(const stAUTO& st) { m_tab.push_back(st); }

    void Suit(CDocFenetre& clDoc); // where they are now: a part of the change that runs
    // The same for one that keeps it itself. Null when all stay as they are.
    std::unique_ptr<CFoncUtil> pSuit(CDocFenetre& clDoc);

private:
    void AjouteTous(std::vector<CEBase*> tabElements, bool bSelonPlace);

    std::vector<stAUTO> m_tab;
};
