#pragma once

#include "platform/language/dialogs/control_kinds.h"
#include "platform/language/runtime/values.h"

#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

// Dialog windows are described by text files, one a window; data/dialogues/README.md tells how they are written.

struct stDESCCHAMP
{
    const stGENRECHAMP* pstGenre = nullptr;
    std::u16string sNom, sLibelle;
    std::u16string sOnglet; // the tab control that shows it on one of its panes
    int nVolet = 0;
    std::u16string sFenetre;                  // that an internal window shows at first
    std::u16string sPopup;                    // window that a click opens beside the control
    std::vector<std::u16string> tabGroupes;   // further groups that it belongs to
    std::vector<std::u16string> tabLignes;    // first rows, options or panes
    std::map<int, tVALEUR> tabProprietes;     // first values, by number
    std::map<int, std::u16string> tabActions; // sent by event
    UINT uOptions = 0;                        // of its field
    bool bNombre = false;                     // an edit whose empty text is no number at all
    std::vector<stDESCCHAMP> tabFils;
    std::map<std::u16string, std::u16string, std::less<>> tabMots; // keys and flags that bMotLibre knows

    bool bMot(std::u16string_view sMot) const { return tabMots.contains(sMot); }
    std::u16string sGetMot(std::u16string_view sMot) const { return bMot(sMot) ? tabMots.find(sMot)->second : u""; }
    int nGetMot(std::u16string_view sMot, int nDefaut) const
    {
        return bMot(sMot) ? nEntier32De(sGetMot(sMot)) : nDefaut;
    }
};

struct stDESCVARIABLE
{
    std::u16string sNom;
    tVALEUR clValeur; // its type stays that of the first value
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
};

// Says file, line and cause.
class CErreurDescription : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

using CDescriptionPtr = std::shared_ptr<const stDESCFENETRE>;

// Reads one window; included files stand in the same folder.
CDescriptionPtr pLitDescription(const std::string& sFichier);

// The library of windows: a folder and those in it. Files are read each time that their window is opened.
class CCatalogueDialogues
{
public:
    bool bOuvre(const std::string& sDossier);               // false without such a folder; the one opened before stays
    CDescriptionPtr pGet(const std::u16string& sNom) const; // null for none; throws CErreurDescription
    std::vector<std::u16string> tabGetNoms() const;

private:
    std::map<std::u16string, std::string> m_tabFichiers; // by key of the window's name
};
