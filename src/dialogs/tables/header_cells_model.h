#pragma once
// The header cells above a table's columns while they are edited. Lines count from the bottom: 0 lies on the titles.

#include "base/text/shared_text.h"
#include "base/values/column_header_grid.h"
#include "base/values/variant_value.h"

#include <array>
#include <memory>

class CListeLangue;

struct CFColSurEntete
{
    CXYString sNom;
    CTStringPL clTitre;
    bool bVisible = true;
    int nLargeur = 0; // in the table
};

// A header cell. The positions that share it form the rectangle of its extent.
struct CFDataSurEntete
{
    CTStringPL clTitre;
    std::vector<BYTE> tabStyle;
    int nColonne1 = 0, nLigne1 = 0, nColonne2 = 0, nLigne2 = 0; // with the last column and the last row
};

enum eZONECELLULE
{
    ZONECELLULE_AUCUNE = -1,
    ZONECELLULE_HAUT,
    ZONECELLULE_BAS,
    ZONECELLULE_GAUCHE,
    ZONECELLULE_DROITE,
    ZONECELLULE_INTERIEUR
};

enum class eBordSurEntete
{
    EXTERIEUR,
    MEMECELLULE,
    AUTRECELLULE
};

// What a click on an edge would do, or why it does nothing.
enum class eMarqueSurEntete
{
    AUCUNE,
    COUPE,
    FUSIONNE,
    REFUSE,
    GENE // an edge of the neighbour that keeps the two cells from being merged
};

struct CFCelluleSurEntete
{
    std::shared_ptr<CFDataSurEntete> pclContenu;
    std::array<eMarqueSurEntete, 4> tabMarques{};
};

class CModeleSurEntete
{
public:
    // Columns and languages outlive the model.
    CModeleSurEntete(std::vector<CFColSurEntete>& tabColonnes, const CListeLangue& clLangues)
        : m_tabColonnes(tabColonnes), m_clLangues(clLangues)
    {
    }

    // From the grid, or a line with the titles when it is empty.
    void Construit(const CGrilleSurEntete& clGrille);
    void EcritDansGrille(CGrilleSurEntete& clGrille) const;
    bool bASurEntete() const; // more than the titles themselves

    int nGetNbColonnes() const { return static_cast<int>(m_tabColonnes.size()); }
    int nGetNbLignes() const { return static_cast<int>(m_tabLignes.size()); }
    const CFColSurEntete& clGetColonne(int nColonne) const { return m_tabColonnes[nColonne]; }
    const CFCelluleSurEntete& clGetCellule(int nColonne, int nLigne) const { return m_tabLignes[nLigne][nColonne]; }
    CFDataSurEntete& clGetContenu(int nColonne, int nLigne) { return *m_tabLignes[nLigne][nColonne].pclContenu; }
    eBordSurEntete eGetBord(int nColonne, int nLigne, int nCote) const;

    void AjouteLigne(int nSous); // above that line; -1: below all
    void SupprimeLigne(int nLigne);
    void FixeTitre(int nColonne, int nLigne, const CTStringPL& clTitre);

    // Marks the edges that a click there concerns, and forgets the former marks.
    eMarqueSurEntete eAnalyseSurvol(int nColonne, int nLigne, eZONECELLULE eZone);
    bool bCoupeOuFusionne(int nColonne, int nLigne, eZONECELLULE eZone);

private:
    using CPtrContenu = std::shared_ptr<CFDataSurEntete>;
    using CLigne = std::vector<CFCelluleSurEntete>;

    CPtrContenu pCreeContenu(bool bSansNom) const;
    void Charge(const CGrilleSurEntete& clGrille);
    void CalculeEtendues();
    void PrendTitresColonnes();
    CFCelluleSurEntete* pGetVoisine(int nColonne, int nLigne, int nCote);
    void Marque(int nColonne, int nLigne, int nCote, eMarqueSurEntete eMarque);
    void Coupe(int nColonne, int nLigne, eZONECELLULE eZone);
    bool bTitreDeColonne(const CFDataSurEntete& cl) const { return !cl.nLigne1 && cl.nColonne1 == cl.nColonne2; }

    std::vector<CFColSurEntete>& m_tabColonnes;
    const CListeLangue& m_clLangues;
    std::vector<CLigne> m_tabLignes;
};
