#pragma once
// "Projet > Déplacer ou copier...": a window goes to another folder or project, with the files that it needs there.

#include "base/text/shared_text.h"

#include <string>
#include <vector>

class CApplicationHote;
class CXError;

constexpr UINT ID_HOTE_DEPLACE = 0xE274; // of the menu "Projet"

struct stDEPLACEMENT
{
    std::u16string sElement{}; // of the open project
    std::u16string sProjet{};  // folder of the project that it goes to; empty: its own
    std::u16string sDossier{}; // in that one; empty: the project's own folder
    std::u16string sNom{};     // of a copy; empty: that of the element
    bool bCopie = false;
};

struct stFICHIERDEPLACE
{
    std::u16string sSource, sCible;
    std::u16string sElement{};  // the one that it is in its project; empty for any other file
    int nType = 0;              // of that
    bool bReste = false;        // others need the file, too: only a copy goes
    bool bTests = false;        // of the element, which they name
    bool bAutreVersion = false; // the one that is there already was changed since, here or there
};

// An element whose file is in the folder of another project now; what else is known of it follows.
struct stPORTEE
{
    const std::u16string &sDossier, &sElement, &sAutreDossier, &sNouveauNom;
    bool bCopie; // nothing goes from here
};

// What would go where, the element itself first. Empty, and the error filled, when it can't be.
std::vector<stFICHIERDEPLACE> tabPrevoitDeplacement(CApplicationHote& clHote, const stDEPLACEMENT& st,
                                                    CXError& clErreur);
// Until everything is at its new place, the project and its files stay as they are; when that fails, what was made is
// removed again.
bool bDeplaceElement(CApplicationHote& clHote, const stDEPLACEMENT& st, CXError& clErreur);

bool bSeDeplace(int nType); // models stay where their windows know them

// The dialog. The element is the one proposed; may be empty.
void DemandeDeplacement(CApplicationHote& clHote, const std::u16string& sElement = {});
