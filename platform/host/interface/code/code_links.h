#pragma once
// How the host's code editor, and all who work on elements by their names, reach those of an editor module. There is
// one link for each kind of elements.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>

class CKXBuffer;
class CSimpleBuffer;
class CXError;
class IEdObjet;
class IElementRequetes;
class IProjetHote;
struct STInfoExplorateur;

enum eCOMMANDECODE
{
    COMMANDECODE_TESTE = 0,        // runs the element
    COMMANDECODE_MONTRE = 1,       // "element" or "element.part": its document comes to the front, and selects the part
    COMMANDECODE_DECRIT = 2,       // as COMMANDECODE_MONTRE, and the user describes the part
    COMMANDECODE_RECHARGE = 5,     // the element's file has changed
    COMMANDECODE_LECTURE = 7,      // the document is for reading from now on
    COMMANDECODE_ECRITURE = 8,     // and may be changed again
    COMMANDECODE_METAJOUR = 9,     // the document begins again with what the file holds
    COMMANDECODE_SELECTIONNE = 10, // as COMMANDECODE_MONTRE, where the document is
    COMMANDECODE_PERIME = 11,      // only asked for: another program has changed the file
    COMMANDECODE_EXTRAIT = 12,     // from source control
    COMMANDECODE_REINTEGRE = 13,
    COMMANDECODE_ELEMENT = 16, // whether the project has it
    COMMANDECODE_VERIFIE = 20, // whether each part has its code
    COMMANDECODE_NOMME = 21,   // the name by which the project knows it
    COMMANDECODE_FERME = 22,   // the element's file
    COMMANDECODE_ROUVRE = 23,
};

// Names are those of elements that are open, but where something is opened. Without such an element the answer is
// false, 0 or null.
class ICode2KXx
{
public:
    virtual int nGetVersion() = 0;
    virtual int nGetTypeElements() = 0;
    // Whose elements are opened; null for the current one.
    virtual void FixeProjet(IProjetHote* pclProjet) = 0;
    virtual IProjetHote* pGetProjet() = 0;
    virtual void GetDerniereErreur(CXError& clErreur) = 0;

    // ---- Opening and closing. Each opening holds the element until it is closed.
    virtual bool bOuvreObjet(const CXYString& sNom, const CXYString& sChemin, bool bEcriture) = 0;
    // A working copy of the file.
    virtual bool bOuvreObjetEx(const CXYString& sNom, const CXYString& sChemin, bool bEcriture,
                               const CXYString& sCopie) = 0;
    virtual bool bFermeObjet(const CXYString& sNom) = 0;
    virtual int
    nFermeObjetEtat(const CXYString& sNom) = 0; // what the user wants with its changes: IDYES, IDNO, IDCANCEL
    virtual IEdObjet* pChercheObjetOuvert(const CXYString& sNom) = 0;   // lent
    virtual IEdObjet* pGetObjetEd(const CXYString& sNom) = 0;           // with a reference
    virtual IProjetHote* pGetInterfaceObjet(const CXYString& sNom) = 0; // the project that it belongs to; lent
    virtual CTReference<IElementRequetes> pGetObjetHote(const CXYString& sNom) = 0; // as that one keeps it
    virtual bool bRemplitInfoExplorateur(const CXYString& sNom, STInfoExplorateur& stInfo) = 0;
    // Opened for the time of it, and read through: whether it can be.
    virtual bool bLitObjet(const STInfoExplorateur& stInfo, bool bEcriture) = 0;

    // ---- Its file
    virtual bool bEcritObjet(const CXYString& sNom) = 0;
    // Saves as the user does: failures are kept, and listeners told. One that is never written is saved when forced.
    virtual bool bSauveObjet(const CXYString& sNom, bool bForce) = 0;
    virtual bool bEnregistreObjet(const CXYString& sNom) = 0; // for a test run, beside the last save
    virtual bool bReecritObjet(const CXYString& sNom) = 0;    // opens it for that
    virtual bool bLibereFichier(const CXYString& sNom) = 0;   // others may write the file
    // To be written again. It is read again when it changed meanwhile, unless that is left to the caller.
    virtual bool bRecharge(const CXYString& sNom, bool bRelit, bool& bChange) = 0;
    virtual bool bGetEtatLecture(const CXYString& sNom, bool& bModifiable, bool& bLectureSeule) = 0;
    virtual bool bGetEtatAcces(const CXYString& sNom, WORD& wDroits, bool& bLectureSeule) = 0; // DROIT_*

    // ---- Parts that the code editor keeps in the file: the code, and a text
    virtual int nGetTaillePartie(const CXYString& sNom) = 0;
    virtual bool nEcritPartie(const CXYString& sNom, const CSimpleBuffer& clCode) = 0;
    virtual bool bFixePartie(const CXYString& sNom, const CKXBuffer& clCode) = 0; // with the way in which it is stored
    // As much of the text as there is room for. Its whole length; -1 without.
    virtual int nLitTexte(const CXYString& sNom, std::span<char16_t> tabTexte) = 0;
    virtual int nEcritTexte(const CXYString& sNom, const CXYString& sTexte) = 0;

    // ---- Documents
    virtual bool bDocumentOuvert(const CXYString& sNom) = 0;
    virtual bool bSauveDocument(const CXYString& sNom) = 0;
    virtual bool bSauveDocumentSous(const CXYString& sNom) = 0; // the user chooses the name

    virtual bool bCommandePossible(int nCommande, const CXYString& sNom) = 0;
    virtual bool bExecuteCommande(int nCommande, const CXYString& sNom, CXError* pclErreur = nullptr) = 0;

protected:
    virtual ~ICode2KXx() = default;
};

// Where editors leave their links. They take them back before they go.
constexpr int SERVICE_LIENSCODE = 103;
class IRegistreLiensHote
{
public:
    virtual void DeclareLien(int nType, ICode2KXx* pclLien) = 0; // null: none any more

protected:
    virtual ~IRegistreLiensHote() = default;
};
