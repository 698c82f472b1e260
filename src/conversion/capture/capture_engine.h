#pragma once
// Turns windows of another program into controls of a window that is edited.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "conversion/capture/window_class_table.h"
#include "platform/live/interface/image_component.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

class CAny;
class CEBase;
class CEFenetre;
class CObjetFenetre;

// A captured window.
struct _stCHAMP_ASPIRE
{
    HWND hFenetre = nullptr;
    RECT rcClient{}; // in the client area of the window that it was found in
    RECT rcImage{};  // in the picture of that window
    std::u16string sTexte, sClasse;
    DWORD dwStyle = 0, dwStyleEtendu = 0;
    CTReference<IImagePeinture> clImage; // of the whole window
    const _stMODELE_CHAMP* pstModele = nullptr;
    CEBase* pclElement = nullptr;
    const std::vector<std::u16string>* ptabVolets = nullptr; // captions of all pages, for a tab control
};

class CMoteurAspirateur
{
public:
    CMoteurAspirateur() { ChargeModelesChamps(); }
    virtual ~CMoteurAspirateur() { LibereModelesChamps(); }
    CMoteurAspirateur(const CMoteurAspirateur&) = delete;
    CMoteurAspirateur& operator=(const CMoteurAspirateur&) = delete;

    // With its name, place and looks; it isn't in the window yet. Null for what makes no control of its own: the bars
    // have put their buttons into the window by then.
    std::unique_ptr<CEBase> pCreeChamp(const _stCHAMP_ASPIRE& st, const _stCHAMP_ASPIRE* pstPrecedent,
                                       CEFenetre& clFenetre, CObjetFenetre& clObjet, bool bIgnoreInconnus);

private:
    struct stCONTEXTE
    {
        const _stCHAMP_ASPIRE& stChamp;
        CEFenetre& clFenetre;
        CObjetFenetre& clObjet;
    };
    void CompleteChamp(const stCONTEXTE& st, CEBase* pclElement);
    static void CompleteSaisie(const _stCHAMP_ASPIRE& st, CEBase& clElement);
    static void CompleteLibelle(const _stCHAMP_ASPIRE& st, CEBase& clElement);
    static void CompleteBouton(const stCONTEXTE& st, CEBase& clElement);
    static void CompleteOption(CEBase& clElement);
    static void CompleteListe(const _stCHAMP_ASPIRE& st, CEBase& clElement);
    static void CompleteTable(const stCONTEXTE& st, CEBase& clElement);
    static void CompleteCombo(const _stCHAMP_ASPIRE& st, CEBase& clElement);
    static void CompleteOnglet(const _stCHAMP_ASPIRE& st, CEBase& clElement);
    static void DecoupeBarre(const stCONTEXTE& st);
    static void CreeBoutonBarre(const stCONTEXTE& st, int nDebut, int nFin);
};

void CalculeValeurSource(CAny& clValeur, const stSOURCEPROPRIETE& stSource, const _stCHAMP_ASPIRE& stChamp);

// The buttons of a bar, from left to right: columns that have something to show, gaps between them. A button as long
// as three times the bar's height is none.
struct stBOUTONBARRE
{
    int nDebut, nFin; // the end isn't in it
    bool operator==(const stBOUTONBARRE&) const = default;
};
std::vector<stBOUTONBARRE> DetecteBoutonsBarre(const std::vector<bool>& tabColonnes, int nHauteur);
// Whether a column with so many marked points is a part of a button: neither empty nor a rule.
bool bColonneContenu(int nMarques, int nHauteur);
