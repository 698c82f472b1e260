#pragma once
// The kinds of windows that the module edits, and what the module has for each of them while it is loaded.

#include "platform/windows/types.h"

#include <array>

class CDocKXTemplate;
class CEditeurFenetreInterf;
class CManipObjetFenetre;

// Always in this order.
enum eGENREFENETRE
{
    GENRE_FENETRE,
    GENRE_FENETREINTERNE,
    GENRE_MODELE,
    GENRE_MODELECHAMPS,
    NB_GENREFENETRE
};

struct stGENREFENETRE
{
    int nType;        // by which host and modules know the kind
    int nTypeFichier; // in the header of its files
    UINT nRessource;  // of its document template
    UINT nPrefixe;    // text that names of new ones begin with
};
extern const std::array<stGENREFENETRE, NB_GENREFENETRE> g_tabGenreFenetre;

// Both numbers of a kind are accepted, here and wherever a kind is looked up.
int nGenreDeType(int nType);                   // -1 for what is no window
int nTypeFichierDeType(int nType);             // other numbers stay as they are
int nTypeDeFichier(const char16_t* pszChemin); // by the file's header; 0 when it can't be read
bool bEstTypeFichierFenetre(int nType);

// Null for other types, and while the module isn't loaded.
CManipObjetFenetre* pGetManipParType(int nType);
CDocKXTemplate* pGetDocTemplateParType(int nType);
CEditeurFenetreInterf* pGetEditeurParType(int nType);
