#pragma once
// After an update, some controls of a container make room for others that they would cover. As far as it takes, and in
// this order:
// 1. Buttons that stand in a row of others go aside in it.
// 2. What is covered goes below that, with its row and what lies below it. Lists and tabs become lower for it, as far
//    as what they hold stays whole. What would come below a list that it stood above rather goes aside in its line, or
//    becomes shorter there.
// 3. Where there is no room below, the list above becomes lower, or what is covered goes aside: in its line, or
//    anywhere in a container that can't grow.
// 4. The foot of the container goes down, and that becomes higher, with the window whose height it follows. The rows of
//    a looper do so, too.

#include "platform/windows/types.h"
#include "templates/update/container_neighbours.h"
#include "templates/update/shared_rows.h"

#include <cstdint>
#include <unordered_map>
#include <unordered_set>
#include <vector>

class CEBase;
class CVoisinsSuivis;

struct stAVANT // the update, by what identifies controls through it
{
    const CPoses& tabPoses;
    // The room above each. 0: it lies on another one, as it was meant to, and only gives way to what comes there.
    const std::unordered_map<std::uint64_t, LONG>& tabEcarts;
    const std::unordered_set<std::uint64_t>& tabRangBas; // what stood in the lowest row of each container
    const CDescentes& tabDescentes;                      // how far they have followed rows of the template since then
    const CVoisinsSuivis& clVoisins;
};
// Answers what became higher for that, and has to find room around it; null: nothing did.
CEBase* pFontPlace(CEBase& clConteneur, std::vector<CEBase*> tabCedent, std::vector<CEBase*> tabAutres,
                   const stAVANT& stAvant);
// The same when it is too low for an instance that the update made higher.
CEBase* pContient(CEBase& clConteneur, const CEBase& cl, LONG nMarge);
