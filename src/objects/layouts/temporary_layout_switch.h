#pragma once

#include "platform/live/interface/anchored_places.h"
#include "platform/windows/types.h"

#include <cstdint>
#include <functional>
#include <utility>
#include <vector>

class CEBase;
class CEFenetre;

// Has a window in other layouts for as long as it lives, unseen; then the former one is back. Switches may nest.
class CAgencementTemporaire
{
public:
    CAgencementTemporaire(CEFenetre& clFenetre, std::uint64_t qwAgencement); // nothing for 0, and for the current one
    explicit CAgencementTemporaire(CEFenetre& clFenetre);                    // the caller selects
    ~CAgencementTemporaire();
    CAgencementTemporaire(const CAgencementTemporaire&) = delete;
    CAgencementTemporaire& operator=(const CAgencementTemporaire&) = delete;

private:
    void Prepare();
    void NoteAncres(const CEBase& clParent);

    CEFenetre& m_clFenetre;
    std::uint64_t m_qwAvant = 0;
    bool m_bPrepare = false, m_bAffichageCoupe = false, m_bCachee = false, m_bVerrou = false;
    std::vector<std::pair<CEBase*, RECT>> m_tabAncres;
    CAncresVivantes m_clAncres; // what rounding had taken from them
};

// In each layout of the window, unseen; with 0 where it has none. The shown one comes first.
void DansChaqueAgencement(CEFenetre& clFenetre, const std::function<void(std::uint64_t qwAgencement)>& f);
void DansAutresAgencements(CEFenetre& clFenetre, const std::function<void(std::uint64_t qwAgencement)>& f);
