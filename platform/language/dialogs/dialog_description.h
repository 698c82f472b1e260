#pragma once

#include "platform/language/dialogs/control_kinds.h"
#include "platform/language/dialogs/description_lines.h"
#include "platform/language/runtime/values.h"

#include <map>
#include <memory>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

// Dialog windows are described by text files, one a window; data/dialogues/README.md tells how they are written.

// How a group lays out what it holds.
enum class eDISPOSITION
{
    Groupe, // as the lines around it, or as a section when it has a title
    Pile,
    Ligne,
    Colonnes,
    Grille,
    Toile, // where x= and y= say
    Pied,
    Espace,
    Trait,
};

// What a line asks of the layout.
enum : UINT
{
    PLACE_RETRAIT = 0x1,
    PLACE_LARGE = 0x2,
    PLACE_GRANDIT = 0x4,
    PLACE_FIXE = 0x8,
    PLACE_HORIZONTAL = 0x10,
    PLACE_LIBRE = 0x20,
    PLACE_DEFILE = 0x40,
    PLACE_TIROIR = 0x80,
    PLACE_NU = 0x100,      // a tab control without strip and frame
    PLACE_FINAL = 0x200,   // one of the buttons that end a file without a footer
    PLACE_DESSOUS = 0x400, // fills the window behind the others
};

struct stDESCTOUCHE
{
    int nTouche;         // VK_
    UINT uModificateurs; // FCONTROL, FSHIFT, FALT
    std::u16string sActions;
};

struct stDESCCHAMP
{
    const stGENRECHAMP* pstGenre = nullptr;
    std::u16string sNom, sLibelle;
    std::u16string sOnglet; // the tab control that shows it on one of its panes
    int nVolet = 0;
    std::u16string sFenetre;                  // the window that an internal window shows at first
    std::u16string sPopup;                    // window that a click opens beside the control
    std::vector<std::u16string> tabGroupes;   // further groups that it belongs to
    std::vector<std::u16string> tabLignes;    // first rows, options or panes
    std::map<int, tVALEUR> tabProprietes;     // first values, by number
    std::map<int, std::u16string> tabActions; // sent by event
    UINT uOptions = 0;                        // of its field
    bool bNombre = false;                     // an edit for numbers, whose empty text is none at all
    bool bEntier = false;                     // and for whole ones only
    std::vector<stDESCCHAMP> tabFils;

    eDISPOSITION eDisposition = eDISPOSITION::Groupe;
    UINT uPlace = 0;
    std::vector<int> tabVoletsCaches;
    std::vector<stDESCTOUCHE> tabTouches;
    std::map<std::u16string, std::u16string, std::less<>> tabMots; // keys and flags that bMotLibre knows
    std::u16string sCopie;                                         // the copy of a control that it is, or is inside

    bool bMot(std::u16string_view sMot) const { return tabMots.contains(sMot); }
    std::u16string sGetMot(std::u16string_view sMot) const; // empty without it
    int nGetMot(std::u16string_view sMot, int nDefaut) const;
    bool bDansCopie() const { return !sCopie.empty() && sCopie != sNom; }
    bool bAnonyme() const { return sNom.starts_with(u'#'); }
};

struct stDESCVARIABLE
{
    std::u16string sNom;
    tVALEUR clValeur; // the type stays that of the first value
};

struct stDESCFENETRE
{
    std::u16string sNom, sTitre;
    std::vector<stDESCCHAMP> tabChamps;
    std::vector<stDESCVARIABLE> tabVariables;
    std::map<UINT, std::u16string> tabMessages; // actions sent on window messages
    std::map<int, std::u16string> tabActions;   // and on events of the window itself
    int nLargeur = 0, nHauteur = 0;             // 0: as its controls need
    int nDuree = 0;                             // milliseconds after which it closes by itself
    int nMarge = -1;                            // around its controls; -1: the usual one
    int nCadre = 0;                             // only a frame of that width is seen, and what it surrounds; 0: all
    bool bAccompagne = false;                   // the window stands beside another, which stays the current one
    bool bNue = false;                          // without a frame
    bool bEtirable = false;                     // a popup whose edges can be dragged
    bool bFlottante = false;                    // and over all others, where it takes neither keyboard nor mouse
    std::vector<stDESCTOUCHE> tabTouches;
    std::vector<std::pair<int, std::u16string>> tabTimers; // milliseconds, actions
    std::set<std::u16string> tabAbsents;                   // keys, or patterns, of what it lacks on purpose

    bool bAbsent(const std::u16string& sNom) const;
};

// Says file, line and cause.
class CErreurDescription : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

using CDescriptionPtr = std::shared_ptr<const stDESCFENETRE>;

// Reads one window; included files stand in its folder or below.
CDescriptionPtr pLitDescription(const std::string& sFichier);
CDescriptionPtr pLitDescriptionTexte(const std::string& sTexte); // a text that includes nothing

// The library of windows: a folder and those below it. A window's file is read when it is first opened.
class CCatalogueDialogues
{
public:
    bool bOuvre(const std::string& sDossier);               // false without such a folder; the one opened before stays
    CDescriptionPtr pGet(const std::u16string& sNom) const; // null for none; throws CErreurDescription
    bool bExiste(const std::u16string& sNom) const;
    std::vector<std::u16string> tabGetNoms() const; // with the aliases

private:
    struct stFENETRE
    {
        std::u16string sNom;
        std::string sFichier, sAutreFichier; // a second one of that name is a mistake
        CDescriptionPtr pstLue;
    };
    void Ajoute(const std::u16string& sNom, const std::string& sFichier) const;
    void LitAlias() const;

    mutable CFichiersDialogues m_clFichiers;
    mutable std::map<std::u16string, stFENETRE> m_tabFenetres; // by key
    mutable bool m_bAliasLus = false;
};
