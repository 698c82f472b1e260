#pragma once

#include "platform/windows/types.h"

#include <cstdint>
#include <map>
#include <unordered_map>
#include <utility>
#include <vector>

class CAgencementEd;
class CDocFenetre;
class CEBase;
class CEFenetre;
class CPlacesAvant;

// By the keys under which layouts keep values: an update makes controls anew, which stand for the former ones.
using CConteneurs = std::unordered_map<std::uint64_t, std::uint64_t>;
CConteneurs tabGetConteneurs(const CDocFenetre& clDoc); // of each control that layouts have at places of their own
// What is in another container than before, or new. What lies in a copy is as in its original.
std::vector<CEBase*> tabGetVenus(const CDocFenetre& clDoc, const CConteneurs& tabAvant, bool bCopies);

struct stGRANDI // a control that became higher
{
    CEBase* pcl;
    LONG nPlus;
    std::uint64_t qwAgencement = 0; // where it did; 0 for all layouts
};
using CGrandis = std::vector<stGRANDI>;

// Multi-line zones are as high as their lines, in all layouts alike.
using CHauteursZones = std::unordered_map<std::uint64_t, LONG>;
CHauteursZones tabGetZones(const CDocFenetre& clDoc);
CGrandis tabGetGrandies(const CDocFenetre& clDoc, const CHauteursZones& tabAvant);

// What comes into a container in one layout lies inside it in the others, too, as far as they have room. What became
// higher doesn't cover there what lies below it, and a label that became wider goes on in the next line.
class CPlaceAilleurs
{
public:
    CPlaceAilleurs();
    ~CPlaceAilleurs();
    void Ramene(CEFenetre& clFenetre, const std::vector<CEBase*>& tabVenus, const CConteneurs& tabAvant, bool bCopies,
                const CGrandis& tabGrandis = {}, CPlacesAvant* pclAvant = nullptr);
    void Annule(CEFenetre& clFenetre); // places are shared again, or those that the change gives back
    void Refait(CEFenetre& clFenetre);
    void Reprend(CPlaceAilleurs& clSuivante); // of a later change

private:
    using CHauteurs = std::vector<std::pair<CEBase*, LONG>>; // of controls

    void EchangeHauteurs(CEFenetre& clFenetre);
    void Agrandit(CEFenetre& clFenetre, const std::vector<CEBase*>& tabVenus);
    bool bAgrandit(CEFenetre& clFenetre, LONG yFin, LONG nMarge, const CHauteurs& tabHauteurs);
    bool bAgranditA(const CAgencementEd& clAgencement, LONG nHauteur);

    std::map<std::uint64_t, LONG> m_tabHauteurs; // to set next, of layouts that became higher
    struct stGARDEE;
    std::vector<stGARDEE> m_tabApres, m_tabAvant;
};
