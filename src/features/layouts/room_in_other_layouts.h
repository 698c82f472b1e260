#pragma once

#include "features/layouts/layout_property_overrides.h"
#include "features/layouts/room_given_back.h"

#include <functional>
#include <memory>

class CAgencementEdManager;
class CDocFenetre;
class CPlacesAvant;

// By the keys under which layouts keep values: an update makes controls anew, which stand for the former ones.
using CConteneurs = std::unordered_map<std::uint64_t, std::uint64_t>;
CConteneurs tabGetConteneurs(const CDocFenetre& clDoc); // of each control that layouts have at places of their own
// What is in another container than before, or new. What lies in a copy is as in its original.
std::vector<CEBase*> tabGetVenus(const CDocFenetre& clDoc, const CConteneurs& tabAvant, bool bCopies);

struct stGRANDI // a control that became higher in another layout, or lower
{
    CEBase* pcl;
    SIZE plus; // how much narrower its panes are, and how much higher it is
    std::uint64_t qwAgencement;
};
using CGrandis = std::vector<stGRANDI>;

// What comes into a container in one layout lies inside it in the others, too, as far as they have room. What became
// higher doesn't cover there what lies below it, and a label that became wider goes on in the next line.
class CPlaceAilleurs
{
public:
    explicit CPlaceAilleurs(std::uint64_t qwSeul = 0) : m_qwSeul(qwSeul) {} // in that layout only
    // From the layout that is shown. False if nothing had to be done.
    bool bRamene(CEFenetre& clFenetre, const std::vector<CEBase*>& tabVenus, const CConteneurs& tabAvant, bool bCopies,
                 const CGrandis& tabGrandis = {}, CPlacesAvant* pclAvant = nullptr);
    // Where some of what came is hidden or deleted since, what had made room goes back, and makes it for the rest only.
    static std::vector<CPlaceAilleurs> tabRend(CEFenetre& clFenetre);
    // Where these became lower again, or their panes wider, what had made room comes back.
    static std::vector<CPlaceAilleurs> tabRemonte(CEFenetre& clFenetre, const CGrandis& tabMoindres);
    // As if they came now, one after the other. What they have of their own in the other layouts stays.
    void Replace(CEFenetre& clFenetre, const CArrivees& tabArrivees) const;
    void Annule(CEFenetre& clFenetre); // places are shared again, or those that the change gives back
    void Refait(CEFenetre& clFenetre);

private:
    using CHauteurs = std::vector<std::pair<CEBase*, LONG>>; // of controls

    void DansReference(CEFenetre& clFenetre, const std::function<void()>& fFait) const;
    bool bConcerne(const CAgencementEd& clAgencement) const;
    // What layouts remember, see room_given_back.h: not where somebody has arranged them since.
    void OublieArrangees(CEFenetre& clFenetre) const;
    void NoteCedees(CAgencementEdManager& clManager, const CListeElementsBase& tabVenus, const CGrandis& tabGrandis,
                    const CValeursPropres& tabAvant) const;
    bool bRend(CEFenetre& clFenetre, const CElementsParCle& tabElements);
    bool bRemonte(CEFenetre& clFenetre, const CGrandis& tabMoindres);
    void EchangeHauteurs(CEFenetre& clFenetre);
    void Agrandit(CEFenetre& clFenetre, const std::vector<CEBase*>& tabVenus);
    bool bAgrandit(CEFenetre& clFenetre, LONG yFin, LONG nMarge, const CHauteurs& tabHauteurs,
                   const std::vector<CEBase*>& tabPanneaux);
    bool bAgranditA(const CAgencementEd& clAgencement, LONG nHauteur);

    // What the layouts have of their own: the places of some, size and anchoring of others.
    static CValeursPropres tabLit(CEFenetre& clFenetre, const CListeElementsBase& tabPlaces,
                                  const CListeElementsBase& tabTailles);
    static CListeSubAgencement tabRetrouve(const CEFenetre& clFenetre, const CValeursPropres& tabValeurs);

    std::uint64_t m_qwSeul, m_qwReference = 0;
    std::map<std::uint64_t, LONG> m_tabHauteurs; // to set next, of layouts that became higher
    CValeursPropres m_tabApres, m_tabAvant;
    std::shared_ptr<const CPlacesCedees> m_pclCedees; // to set next
};
