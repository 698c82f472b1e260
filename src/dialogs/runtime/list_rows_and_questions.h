#pragma once
// Rows of the lists in dialogs, questions to the user, and files and pictures as the values of controls.

#include "base/text/shared_text.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"
#include "platform/windows/text.h"

#include <array>
#include <functional>
#include <span>

class IImagePeinture;
class IXStream;

// ---- Rows: an image, a text, and a value that the user doesn't see -------------------------------------------------

CXYString sImageElement(int nListe, int nIndice);        // from a numbered list of images
CXYString sImageElementNommee(const char16_t* pszImage); // or by its name
CXYString sValeurCachee(int nValeur);                    // read back with nListeCherche and sListeValeurSelectionnee
CXYString sValeurCachee(const void* pValeur);
CXYString sValeurCachee(const char16_t* pszValeur);
// Image, text and value may be empty.
CXYString sElementListe(const CXYString& sImage, const CXYString& sTexte, const CXYString& sValeur);

// "Res" takes the number of a text, "Image" an image, "Valeur" a hidden number, "ValeurChaine" a hidden text.
int AjouteElementListeRes(const char16_t* pszListe, UINT nId);
int AjouteElementListeResValeur(const char16_t* pszListe, UINT nId, int nValeur);
int AjouteElementListeResValeurChaine(const char16_t* pszListe, UINT nId, const char16_t* pszValeur);
int AjouteElementListeResImage(const char16_t* pszListe, UINT nId, int nListeImages, int nImage);
int AjouteElementListeResImageValeur(const char16_t* pszListe, UINT nId, int nListeImages, int nImage, int nValeur);
int AjouteElementListeResImageFixeValeurChaine(const char16_t* pszListe, UINT nId, int nImage,
                                               const char16_t* pszValeur);
int AjouteElementListeResImageNommeeValeurChaine(const char16_t* pszListe, UINT nId, const char16_t* pszImage,
                                                 const char16_t* pszValeur);
int AjouteElementListeValeur(const char16_t* pszListe, const char16_t* pszTexte, int nValeur);
int AjouteElementListeValeurPointeur(const char16_t* pszListe, const char16_t* pszTexte, const void* pValeur);
int AjouteElementListeImage(const char16_t* pszListe, const char16_t* pszTexte, int nListeImages, int nImage);
int AjouteElementListeImageValeur(const char16_t* pszListe, const char16_t* pszTexte, int nListeImages, int nImage,
                                  int nValeur);
// The image: null, a name, or what sImageElement gives.
int AjouteElementListeTexteValeurChaine(const char16_t* pszListe, const char16_t* pszTexte, const char16_t* pszImage,
                                        const char16_t* pszValeur);
int InsereElementListeValeur(const char16_t* pszListe, int nPosition, const char16_t* pszTexte, int nValeur);
int InsereElementListeTexteValeurChaine(const char16_t* pszListe, int nPosition, const char16_t* pszTexte,
                                        const char16_t* pszImage, const char16_t* pszValeur);

// ---- Questions -----------------------------------------------------------------------------------------------------

constexpr int ICONE_QUESTION = 32, ICONE_ATTENTION = 48;

// Two to five buttons; the answer counts from 1. A script may answer in place of the user.
int nQuestion(const char16_t* pszTitre, const char16_t* pszMessage, std::span<const CXYString> tabBoutons, int nIcone);

inline int nQuestion2Boutons(const char16_t* pszTitre, const char16_t* pszMessage, const char16_t* pszBouton1,
                             const char16_t* pszBouton2, int nIcone)
{
    return nQuestion(pszTitre, pszMessage, std::array<CXYString, 2>{pszBouton1, pszBouton2}, nIcone);
}
inline int nQuestion3Boutons(const char16_t* pszTitre, const char16_t* pszMessage, const char16_t* pszBouton1,
                             const char16_t* pszBouton2, const char16_t* pszBouton3, int nIcone)
{
    return nQuestion(pszTitre, pszMessage, std::array<CXYString, 3>{pszBouton1, pszBouton2, pszBouton3}, nIcone);
}

// The question is one text of the module: the title on the first line, a line for each button, and the message. An
// empty title is the program's. Answers 1 for any other number of buttons.
int nAfficheQuestionRes(int nBoutons, int nIcone, UINT nId, CListeArguments clArguments);
template <class... A>
int nAfficheMessageResIcone(int nBoutons, int nIcone, UINT nId, const A&... a)
{
    return nAfficheQuestionRes(nBoutons, nIcone, nId, Arguments(a...));
}
template <class... A>
int nAfficheMessageRes(int nBoutons, UINT nId, const A&... a)
{
    return nAfficheQuestionRes(nBoutons, 0, nId, Arguments(a...));
}

// Whether the user asked not to see a message of the module again.
bool bLitCocheNPA(UINT nIdMessage);
void EcritCocheNPA(UINT nIdMessage);

// ---- Values --------------------------------------------------------------------------------------------------------

// The content of a file, or what is written into the stream, becomes the value of the control, or of that row of it
// (-1: the control). False, and the control stays as it is, when there is none.
bool ChargeFichierDansChamp(const char16_t* pszChamp, int nIndice, const char16_t* pszChemin);
bool AfficheExportDansChamp(const char16_t* pszChamp, int nIndice, const std::function<bool(IXStream&)>& fExporte);
// An image, in the size of the control that shows it.
bool AfficheImageExportDansChamp(const char16_t* pszChamp, int nIndice, const IImagePeinture& clImage);

// A control isn't drawn while it is filled.
class CBasculeProprieteChamp
{
public:
    explicit CBasculeProprieteChamp(const char16_t* pszChamp);
    CBasculeProprieteChamp(const CBasculeProprieteChamp&) = delete;
    CBasculeProprieteChamp& operator=(const CBasculeProprieteChamp&) = delete;
    ~CBasculeProprieteChamp();

private:
    CXYString m_sChamp;
    bool m_bRetablit;
};
