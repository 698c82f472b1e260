#pragma once

#include "autres/commun_editeur/automation/automation_pilot.h"

class CDocFenTemplate;

// Runs scripts in the window editor: makes and opens windows, and works through all those of the project.
class CPilotageFenetre : public CPiloteEditeur
{
public:
    // Windows come before internal windows.
    CPilotageFenetre(const CListeFoncUtil& clFonctionnalites, const std::vector<CDocKXTemplate*>& tabModeles);

    CDocFenTemplate& clGetModele(int nIndice) const; // the first one outside
    CDocFenTemplate* pGetModeleParType(int nType) const;

    std::span<const STCommandePilote> pGetTableCommandes() override;
    std::span<const STTestPilote> pGetTableTests() override;

private:
    std::vector<CDocFenTemplate*> m_tabModelesFenetre;
};
