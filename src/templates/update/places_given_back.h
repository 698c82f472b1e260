#pragma once
// What the window has for itself remembers how far it made room for what its template put there. Once some of that is
// gone or elsewhere, it goes back by as much, and makes room anew for what is still there. What the window has got
// since goes along with its row, or with what stands above it.
//
// When a template takes back what it had changed, all is as it was before, but for what the developer has moved since.

#include "templates/model/template_layers.h"

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <unordered_set>
#include <utility>
#include <vector>

class CRangsCommuns;

class CPlacesRendues
{
public:
    // Before an update: of the window, or of that control in it, for which all of the window made room.
    CPlacesRendues(CEBase& clCible, const CTemplateBase& clPrecedent);
    bool bReprend(const CTemplateBase& clNouveau); // false where nothing was taken back, or something is in the way
    // With that function rows follow those of the template. What only stands below these, and lists that become lower
    // for it, make room.
    void Suivent(const CRangsCommuns& clRangs, const std::function<void()>& fSuivent);
    // With that function, which is told whether some went back before, they make room in the shown layout. True where
    // they did. They do so in the others, too, unless something of the template's is in the way there.
    bool bCedent(const std::function<void(bool)>& fCedent, SIZE tailleModele);
    void Note(CTemplateBase& clNouveau) const;             // after it
    std::unordered_set<std::uint64_t> tabGetACote() const; // what stands aside from where it would be

private:
    using CCle = std::pair<std::uint64_t, std::uint64_t>; // layout and element; 0: the window
    using CPlaces = std::map<CCle, CCotes>;               // or how far away from there
    enum eQUI
    {
        MODELE,
        PROPRE, // the template doesn't place it, or the shown layout has a place for it
        DEDANS  // another control that follows a template, and goes with that
    };
    eQUI eGetQui(const CEBase& cl) const;
    CPlaces tabLit(eQUI eQui = PROPRE) const;
    std::uint64_t qwIci() const; // the current layout
    CPlaces tabLitIci() const;   // the window's own there
    void Decale(std::vector<stPLACEPROPRE>& tabPlaces,
                const CPlaces& tabIci) const; // of another template, by this update
    CPlaces tabLitTout() const;               // also what the template has, where a layout may have moved it
    // How far they go back, who are there now.
    CPlaces tabGetRetour(const std::vector<stPLACEPROPRE>& tabPlaces, const CPlaces& tabIci) const;
    using CPaire = std::pair<std::uint64_t, std::uint64_t>; // one of the window's own and one of its template
    struct stGENE                                           // the second one lies between here and there, or across one
    {
        CPaire cle;
        RECT rc, rcIci, rcLa;
        bool bDessus; // the first one lies on it, as on a panel
    };
    std::vector<stGENE> tabGetGenes(const CPlaces& tabRetour) const; // in the shown layout
    using CCauses = std::map<CPaire, CCotes>;
    CCauses tabGetCauses() const; // what lies there if they go back now, and how far away from there
    bool bCausePartie() const;    // or elsewhere
    stCEDES stGetCedes(const CPlaces& tabIci) const;
    // In sight, and not across others where they weren't.
    bool bLibres(const CPlaces& tabAvant, const CPlaces& tabApres) const;
    // None passes what the template has between there and here, or lies across it.
    bool bResteEnOrdre(const CPlaces& tabAvant) const;
    void Place(const CPlaces& tab) const; // in each layout
    // In the current one. With auMoins the window stays as large as that, if it was, and as what is in sight needs.
    void PlaceIci(const CPlaces& tab, std::optional<SIZE> auMoins) const;
    std::size_t nGetRetour(const CTemplateBase& clNouveau) const; // to before that change; one too many: to none

    CEBase &m_clCible, &m_clRacine;
    const SIZE m_taille;            // of the first one
    const std::uint64_t m_qwMontre; // the layout in which the update is made
    const std::uint64_t m_qwModele;
    const std::vector<stCHANGEMENTMODELE> m_tabChangements;
    const CPlaces m_tab;
    const stCEDES m_stCedes;
    CPlaces m_tabRetour; // of those that made room
    const CCauses m_tabCauses;
    CPlaces m_tabSans;                  // where they would be without having made room
    CPlaces m_tabPousses;               // how far from there, since rows followed the template
    std::set<std::uint64_t> m_tabGenes; // of the template, for which they did so
    bool m_bRepris = false;
    CPlaces m_tabReprise; // then: where all is again
};

// Once the other layouts have made room for it, too.
void NotePlacesFinales(CEBase& clRacine, CTemplateBase& cl);
