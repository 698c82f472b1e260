#pragma once
// Input masks and memorised formats of typed values, from data/masques.tsv and data/formats_memorises.tsv. Types are
// those of the property PROP_TYPESAISIE. An element stores a number for a text mask and a text for all other types;
// lists and dialogs put MARQUE_MASQUE in front of such a text, which makes its "code".

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "platform/live/interface/property_ids.h"

#include <span>
#include <string>
#include <utility>
#include <vector>

class CEBaseCommun;

constexpr char16_t MARQUE_MASQUE = u'¤';
constexpr int TAILLE_LIBRE = -1, TAILLE_IMPOSEE = -2; // by the mask

// What sets a mask apart.
enum eOPTIONMASQUE : int
{
    MASQUE_TECHNIQUE = 0x2, // files, addresses, identity numbers
    MASQUE_TEXTERESTREINT = 0x4,
    MASQUE_SANSJOUR = 0x10,
    MASQUE_SIGNE = 0x20,
    MASQUE_POURCENTAGE = 0x40,
    MASQUE_DATERESTREINTE = 0x80,
    MASQUE_HORSFRANCAIS = 0x100, // by the language of the editor
    MASQUE_FRANCAIS = 0x200,
    MASQUE_AVECHEURE = 0x400,
    MASQUE_TITREMOIS = 0x800,
    MASQUE_PROJET = 0x1000, // stands for what the project defines
    MASQUE_DATEHEURE = 0x2000,
    MASQUE_MOBILE = 0x4000,
    MASQUE_HORSMOBILE = 0x8000,
    MASQUE_ROULEAU = 0x10000,
    MASQUE_DUREERELATIVE = 0x20000,
    MASQUE_HEXA = 0x40000,
    MASQUE_DECIMALES = 0x80000,
};

// An entry of a list of masks. Also known as CMasqueTypeSaisie::stValeurRetour.
struct stValeurRetour
{
    std::u16string sLibelle; // tells the entries of a list apart
    std::u16string sMasque;  // the code
    std::u16string sExemple{}, sLibelleCourt{}, sDescription{}, sCategorie{};
    std::u16string sFormatRetour{}; // how a date of this mask is best memorised
    std::u16string sAffichage{};    // the label with its decorations, once it is offered
    int nTaille = TAILLE_LIBRE;
    int nOptions = 0;
    int nImage = 0; // of IMAGES_MASQUES; 0: none
};
using CListeMasques = std::vector<stValeurRetour>;
constexpr int IMAGES_MASQUES = 3;

// Masks of numbers come with the project's separators. Empty for a type without masks.
CListeMasques tabGetMasques(int nTypeSaisie, bool bEuro);
// For lists of one's own. With bLocalise, "." and "," of the mask become the project's separators.
void AjouteMasque(CListeMasques& tabMasques, std::u16string_view sLibelle, std::u16string_view sMasque,
                  bool bLocalise = false, int nOptions = 0);
int nOptionsMasqueTexte(int nMasque); // 0 for an unknown one
bool bEstMasqueSysteme(std::u16string_view sMasque, bool bAvecMarque);
// An edit control of plain text, without a technical mask.
bool bEstSaisieSimple(const CEBaseCommun& clElement);

// Changes both separators at once, so that they may swap. A separator 0 is left out.
std::u16string sChangeSeparateurs(std::u16string_view s, char16_t cMilliers, char16_t cDecimal, char16_t cVersMilliers,
                                  char16_t cVersDecimal);
// Changes separators only in the digits of a mask and what stands between them.
std::u16string sChangeNoyau(const std::u16string& s, char16_t cMilliers, char16_t cDecimal, char16_t cVersMilliers,
                            char16_t cVersDecimal);

// Pictures beside the text of a row.
std::u16string sDecorationSysteme();
std::u16string sDecorationProjet(); // behind it
std::u16string sDrapeauLangue(int nLangue);

// A value that fits the mask. Numbers come without grouping and with "." before the decimals; the separators are those
// that the mask is written with. False when there is none.
bool bExempleMasque(int nTypeSaisie, const CAny& clMasque, char16_t cMilliers, char16_t cDecimal, CXYString& sExemple);
CAny clMasqueDefaut(int nTypeSaisie, bool bEuro);
// The properties that begin anew with a type: mask, format, alignment and currencies.
std::vector<std::pair<int, CAny>> tabSuiteTypeSaisie(int nTypeSaisie, bool bEuro);
// And those that go with one line or several: these wrap, and have their scroll bar, but on phones.
std::vector<std::pair<int, int>> tabSuiteMultiligne(bool bMultiligne, bool bMobile);

// ---- Memorised formats, of dates, times and durations only

// What people read who typed a date, time or duration that there isn't as a value of a control; 0 for one that there
// is, and for other types of input. The form is that in which the control keeps it: it may also be typed as people
// write it.
UINT nRefusInstant(int nTypeSaisie, const CXYString& sFormatMemorise, const CXYString& sValeur);
// A date is no bound of a number: those of the values that the new type of an input control can't have are taken away.
constexpr int VALEURS_DU_TYPE[] = {PROP_VALEURINITIALE, PROP_BORNEMIN, PROP_BORNEMAX};
// A date or time as a control keeps it where people may type less: "09:30" for "9:30". Other values stay as they are.
CAny clInstantComplet(const CEBaseCommun& clElement, int nId, const CAny& clValeur);
// The instant where another format is memorised. One that the format has no place for stays as it is.
CXYString sInstantDansFormat(int nTypeSaisie, const CXYString& sFormat, const CXYString& sNouveau,
                             const CXYString& sValeur);
bool bResteAvecType(int nTypeSaisie, const CXYString& sValeur);
// The message for a first value and bounds that contradict one another; 0 without.
UINT nRefusBornesInstant(int nTypeSaisie, const CXYString& sFormatMemorise, const CXYString& sInitiale,
                         const CXYString& sMini, const CXYString& sMaxi);
// The message for a plain text that is longer than what may be typed (0: any length), and for a typed mask that would
// show nothing of a number, date or time, or is one of a date or time where texts are typed.
constexpr UINT MASQUE_DUNAUTRETYPE = 92074;
UINT nRefusLongueur(const CXYString& sValeur, int nTaille);
UINT nRefusMasque(int nTypeSaisie, std::u16string_view sMasque);

struct stFORMATMEMORISE
{
    std::u16string sFormat; // empty: as it was typed
    std::u16string sExemple;
};
std::span<const stFORMATMEMORISE> tabGetFormatsMemorises(int nTypeSaisie);
bool bExempleFormatMemorise(int nTypeSaisie, const CXYString& sFormat, CXYString& sExemple);
const char16_t* sFormatMemoriseDefaut(int nTypeSaisie); // empty for types without one
