#pragma once

#include "platform/windows/types.h"

#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

// The desk of those who drive the program without a person: pictures, injected input, steps that
// run while the program waits, and answers to what it would ask somebody.
namespace bureau {

// Thrown out of the pump, or out of the question, when a person would have been needed. The text
// says who waits for what. Kept for sBilan too, should somebody catch it on the way.
class CEchec : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// Fails that way, for those who answer questions or wait by themselves.
[[noreturn]] void Echoue(const std::string& sQuoi);
// Keeps it for sBilan, once, and goes on.
void NoteFaute(const std::string& sQuoi);

// From here on nothing waits for a person or for real time: the clock is set by hand, a loop with
// nothing to do runs the next step, else moves the clock to the next timer, else fails.
void Commence();
bool bEnCours();

// Ends that, forgets steps and answers, destroys the windows that are left. Answers what went
// wrong or was never used, one line each; empty when all is well.
std::string sBilan();

// ---- Steps ------------------------------------------------------------------------------------

// Run in order, one each time that a message loop, however deep, has nothing else to do.
void Etape(std::function<void()> pfn);
int nEtapes();

// Dispatches until nothing is left to do, steps included. The clock stands still unless told how
// far it may go.
void Travaille(int nMillisecondes = 0);

// A program's own way to handle one message that waits (false: it was a quit message), and its work
// when none does. Travaille then does as that program's loop would.
void FixePompe(std::function<bool()> pfnMessage, std::function<void()> pfnOisif);

// ---- Questions and answers --------------------------------------------------------------------

enum class enQUESTION
{
    Message, // message box: a button, IDOK and so on
    Menu,    // popup menu: a command, 0 when closed without one
    Fichier, // file dialog: full paths, none when cancelled
    Glisser, // drag and drop: an effect, and the screen point where it ends
    Fenetre, // dialog of the program itself
    Couleur, // colour dialog: the colour, -1 when cancelled
};

struct stQUESTION
{
    enQUESTION eGenre;
    std::u16string sQui;    // who asks: window, title or function
    std::u16string sQuoi;   // what: the text, the menu's items, the filter
    HWND hWnd = nullptr;    // owner
    void* pObjet = nullptr; // what the asker wants to show to the script: HMENU, dialog
};

struct stREPONSE
{
    int nResultat = 0;
    std::vector<std::u16string> tabTextes;
    POINT pt = {};
};

using PFNREPONSE = std::function<stREPONSE(const stQUESTION&)>;

// One queue for all kinds: questions must come in the order of their answers.
void Repond(enQUESTION eGenre, PFNREPONSE pfn);
void RepondMessage(int nBouton, std::u16string sAttendu = {}); // a piece of the expected text
void RepondMenu(UINT nCommande);                               // fails when the command isn't there or is greyed
void RepondFichier(std::vector<std::u16string> tabChemins);
void RepondGlisser(DWORD dwEffet, POINT pt);

// For those who ask. False: nobody drives the program, ask the person. Throws CEchec when the next
// answer is missing or of another kind.
bool bDemande(const stQUESTION& question, stREPONSE& reponse);
// Whether the next answer is for that kind, for those who can do without.
bool bReponsePrete(enQUESTION eGenre);

// ---- Input ------------------------------------------------------------------------------------

enum class enSOURIS
{
    Appuie,
    Bouge,
    Relache,
    Double,
    Roule, // the keys' high word holds the turn, 120 a notch
};

// Straight into the queue, as if it came from the screen. Points are client coordinates of the
// window; uTouches are MK_ values: the button (left unless told), Shift, Ctrl, Alt.
void Souris(HWND hWnd, enSOURIS eAction, int x, int y, UINT uTouches = 0);
void Clique(HWND hWnd, int x, int y, UINT uTouches = 0);
void Glisse(HWND hWnd, POINT ptDebut, POINT ptFin, UINT uTouches = 0);
void Touche(int nVk, bool bEnfonce);
bool bTouche(const char* pszTouche); // "Ctrl+Z", "F5", "Shift+Tab"; false: unknown
void Frappe(const char16_t* pszTexte);

// The whole road through the windowing system: for fields, whose input it handles itself.
void SourisEcran(HWND hWnd, enSOURIS eAction, int x, int y, UINT uTouches = 0);
void CliqueEcran(HWND hWnd, int x, int y, UINT uTouches = 0);
bool bToucheEcran(HWND hWnd, const char* pszTouche);
void FrappeEcran(HWND hWnd, const char16_t* pszTexte);

// ---- Pictures ---------------------------------------------------------------------------------

bool bCapture(HWND hWnd, const char* pszFichier); // PNG, with frame and fields; null: the whole desktop
COLORREF nPixel(HWND hWnd, int x, int y);         // client coordinates; CLR_INVALID outside

} // namespace bureau
