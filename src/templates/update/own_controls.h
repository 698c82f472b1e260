#pragma once
// What a window has of its own, moved or keeps of its template, lies on nothing that an update brings or moves: it
// makes room (`giving_way`). In the same way, what follows the template makes room for what the window made larger in
// its place. What lay on a container or side panel of the template stays on it.

#include "platform/windows/types.h"
#include "templates/update/frames_around.h"
#include "templates/update/shared_rows.h"

#include <cstdint>
#include <functional>
#include <unordered_map>
#include <unordered_set>
#include <utility>

class CEBase;
class CVoisinsSuivis;

class CChampsPropres
{
public:
    // Before the update of that window or instance, in the layout in which it is made. The function tells what stays
    // the window's. What only stands there because it made room lies on nothing as it was meant to.
    CChampsPropres(const CEBase& clRacine, const std::function<bool(const CEBase&)>& bPropre,
                   const std::unordered_set<std::uint64_t>& tabACote);
    void RestentPoses() const; // after it, on containers of the template
    // When rows and neighbours have followed those of the template.
    void Cedent(const CDescentes& tabDescentes, const CVoisinsSuivis& clVoisins);

private:
    // Who gives way to those before it: what the window made larger where the template has it, or for what it has
    // there, what follows the template, and the window's own, with what it moved.
    enum eRANG
    {
        AGRANDI,
        SUIVI,
        PROPRE
    };
    static eRANG eLitRang(CEBase& cl);
    eRANG eGetRang(const CEBase& cl) const;
    bool bEmmene(const CEBase& cl) const;
    template <class P, class F>
    void PourChaqueConteneur(const P& bPeutPorter, const F& f) const;
    template <class F>
    void PourChaqueRang(const std::vector<CEBase*>& tab, const F& f) const;

    const CEBase& m_clRacine;
    const LONG m_nLargeur;
    LONG m_nLibre = -1; // below an instance; negative for one that reaches beyond its container
    std::unordered_map<const CEBase*, LONG> m_tabPropres;  // and where they began
    std::unordered_map<std::uint64_t, eRANG> m_tabRangs;   // before the update; what is new follows
    std::unordered_map<std::uint64_t, RECT> m_tabDeplaces; // where what the window moved stood then
    CPoses m_tabPoses;                                     // what lay on what
    CCadres m_clCadres;
    std::unordered_map<std::uint64_t, RECT> m_tabDedans; // the room in those containers
    // The room above each, by what identifies it through the update. 0: it lies on another one, as it was meant to, and
    // only gives way to what comes there.
    std::unordered_map<std::uint64_t, LONG> m_tabEcarts;
    std::unordered_set<std::uint64_t> m_tabRangBas; // what stood in the lowest row of each container
};
