#pragma once
// What users change in running windows, and the files that keep it: "WINDOW.kxmodif", one table for a run.
//
//   kxmodif     1              20261231235959     the version of the file, and when the run began
//   fenetre     FEN_Client     5                  its language; the changes that follow are those of this window
//   position    FEN_Client.BTN_OK   4   ""   10 20            type, why it only holds for this run, and the new place
//   rectangle   FEN_Client.SAI_Nom  2   ""   0 0 40 0         how much each side moved
//   propriete   FEN_Client.BTN_OK   4   ""   5 texte Valider  as the language numbers it; "entier" and "reel" too
//   champ       FEN_Client.BTN_1    4   ""   4 0A1B...        type and description of a new control
//   etat        FEN_Client.ONG_D    16  ""   1 texte of+      only for the next run: the pane in front, from 0, and
//                                                             which are open, closed, and added; or else whether a
//                                                             drawer is folded, how far a splitter moved, or where
//                                                             the widgets of a dashboard stand

#include "base/values/variant_value.h"
#include "platform/live/interface/run_time_changes.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

constexpr const char16_t* EXTENSION_MODIFEXEC = u".kxmodif";
constexpr int MODIFEXEC_ETAT = MODIFEXEC_CREATION + 1; // the editor takes none over

struct stMODIFEXEC
{
    int nGenre = MODIFEXEC_POSITION;
    CXYString sNom{};
    int nType = 0;
    CXYString sRaison{};             // empty: it can be kept
    std::array<int, 4> tabNombres{}; // place, sides, number of the property, type of the new control, state
    CAny clValeur{};
    std::string sContenu{}; // bytes of the new control
};

struct stFENETREEXEC
{
    CXYString sNom;
    int nLangue = 0;
    std::vector<stMODIFEXEC> tabModifs;
};

struct stMODIFICATIONSEXEC
{
    std::u16string sDebut;
    std::vector<stFENETREEXEC> tabFenetres;
};

// All or nothing: a damaged file says nothing.
bool bAnalyseModificationsExec(std::string_view sContenu, stMODIFICATIONSEXEC& st);
bool bEcritModificationsExec(const char16_t* pszChemin, const stMODIFICATIONSEXEC& st, CXError& clErreur);

class CModificationsExec : public IModificationsExec
{
public:
    void ParcourtExecution(const CXYString& sDebut, const CXYString& sRepertoire, IVisiteurModifFenE3& clVisiteur,
                           CXError& clErreur) override;
    void ParcourtFichier(const CXYString& sChemin, IVisiteurModifFenE3& clVisiteur, CXError& clErreur) override;
    CTReference<IListeModifE3> pGetFenetre(const CXYString& sFenetre, const CXYString& sDebut,
                                           const CXYString& sRepertoire, CXError& clErreur) override;
};
