#pragma once
// A window or an instance that follows a template has room for what it holds: it keeps its size where the template's
// would be too small for what it has of its own, and becomes larger where its own would hide some of what is new there,
// or has changed its place: as large as the template for what follows the size of that. What was out of sight before
// the update may be so after it.

#include "platform/windows/types.h"

#include <deque>
#include <optional>
#include <vector>

class CEBase;
class CTemplateBase;
class CVoisinsSuivis;
class IObjetVivant;
struct CMajChampElem;

class CTailleNecessaire
{
public:
    // Before the update.
    CTailleNecessaire(const CEBase& clRacine, const CEBase& clRacineModele, const std::deque<CMajChampElem>& tabElems,
                      const CTemplateBase* pclPrecedent, const CVoisinsSuivis& clVoisins);
    SIZE GetAuMoins(SIZE taille) const;
    static SIZE GetPourTous(const CEBase& clRacine); // that all need which it holds in the current layout
    // How large it is until all have their places, and by how much it becomes smaller then, if nothing needs that room.
    void NotePlus(SIZE taille, SIZE plus);
    void GardePlusQue(LONG nHauteur) { m_nModele = nHauteur; } // to which it had grown before
    // After it: what it doesn't need once all have their places; with bRetour, as some went back, also that height.
    void Rend(CEBase& clRacine, CTemplateBase& clNouveau, bool bRetour) const;

private:
    struct stBESOIN // what is smaller than the first takes the second
    {
        SIZE necessaire, taille;
    };
    static stBESOIN stGetBesoin(const CEBase& clRacine, const std::vector<const IObjetVivant*>& tab);

    std::vector<stBESOIN> m_tabBesoins;
    SIZE m_plus{}, m_voulue{};     // by how much the window was to be smaller, and how large
    std::optional<LONG> m_nModele; // as low as its template
};
