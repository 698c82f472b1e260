#pragma once
// What the create-a-control commands create: one row of data/creation.tsv for each pair of commands.

#include "platform/windows/types.h"

class CEBase;
class CElementSelectionArrayEx;
class CFenPlateformeBase;
class CObjetFenetre;

// Rows with something special about them.
enum eVARIANTECREATION : int
{
    CREATION_GANTT = 14, // based on a table
    CREATION_BALAYAGE = 15,
    CREATION_DYNAMIQUE = 16,
    CREATION_GALERIE = 20,
};

struct stLIGNECREATION
{
    int nType;
    int nSousType; // -1 without
    SIZE taille;   // filled in copies only
    int nVariante;
    bool bSeparateurVertical;
    int nIdNom; // string: "Bouton"
    UINT nCommandeMenu;
    UINT nCommandeOutil;
};

// By either command; -1 for any other. Rows are told by their index from there on.
int nChercheCommandeCreation(UINT nCommande, bool* pbMenu = nullptr);
const stLIGNECREATION* pGetLigneCreation(int nIndice); // null outside
UINT nGetCommandeMenuCreation(int nIndice);            // 0 outside
int nGetTypeCreation(int nIndice);                     // -1 outside
int nGetVarianteCreation(int nIndice);                 // 0 outside
// With the default size for the platform; without one, for the edition of the product.
bool bCopieLigneCreation(int nIndice, stLIGNECREATION& stLigne, const CFenPlateformeBase* pclPlateforme);
SIZE GetTailleDefautTypeCreation(int nType, int nSousType, const CFenPlateformeBase* pclPlateforme);
// A new edit is as high as a line where the platform wants it; others keep that height.
LONG nGetHauteurCreation(const CEBase& clChamp, LONG nHauteur);

// A value that a ribbon button leaves for the creation command that it sends next. Taking it, even for another command,
// forgets it.
void MemoriseChoixCreation(UINT nCommande, int nValeur);
bool bPrendChoixCreation(UINT nCommande, int& nValeur);

// Makes what CREATION_GALERIE stands for, by its command; set by who has the catalogue of galleries. False when that
// has none.
using PFNGALERIE = bool (*)(CObjetFenetre& clObjet, UINT nCommande);
PFNGALERIE& pfnGetCreationGalerie();

// How controls that were just made or dropped are to be aligned; 0: not at all. The array keeps those that are.
DWORD nGetModeAlignementCreation(CElementSelectionArrayEx& tabElements, const CObjetFenetre& clObjet);
bool bTypeAvecAlignementCreation(int nType, const CObjetFenetre& clObjet);
