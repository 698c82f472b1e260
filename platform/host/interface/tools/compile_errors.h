#pragma once
// What compiling elements finds: the errors, the editor's manager of them, and the host's list.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>

class CKXBuffer;
class ICplErreur;
class IEdObjet;
class IGestionErreur;

constexpr int SERVICE_ACTIONSERREUR = 29; // IActionsErreurHote
constexpr int SERVICE_ERREURS = 51;       // IListeErreursHote
constexpr int SERVICE_OBJETSOUVERTS = 66; // IObjetsOuvertsHote

// What an error must equal to be the same one. Null texts are empty ones.
struct stCLEERREURCPL
{
    DWORD nCode = 0;
    int nLangue = 0;
    const char16_t* pszTexte1 = nullptr;
    const char16_t* pszTexte2 = nullptr;
    int nNombre = 0;
    const char16_t* pszMessage = nullptr;
};

// A correction that an error offers.
class CActionErreur : public CKXUnknown
{
public:
    virtual bool bStockable() const = 0; // whether it is kept with a stored error
    virtual CXYString sGetLibelle() const = 0;
    virtual int nGetType() const = 0; // 0: only the editor can make it again
    virtual void Ecrit(CKXBuffer& clBuffer) const = 0;
    virtual bool bExecute(ICplErreur& clErreur) = 0; // false when there is nothing to correct any more
};

// Questions by which the host leaves errors out.
class IFiltreErreur
{
public:
    virtual bool bEstAccesBase() = 0; // only tells that a control reads the database itself

protected:
    virtual ~IFiltreErreur() = default;
};

class ICplErreur : public IInterfaceAddRefRelease
{
public:
    virtual int nGetNature() = 0;      // 8: a compile error
    virtual int nGetTypeEditeur() = 0; // of the manager that it belongs to
    virtual IGestionErreur* pGetGestionErreur() = 0;
    virtual IFiltreErreur* pGetFiltres() = 0; // null without

    virtual DWORD nGetCode() = 0;
    virtual int nGetFamilleErreur() = 0; // from 1, the gravest, to 6
    virtual CXYString sGetMessage() = 0;
    virtual CXYString sGetNomSource() = 0;           // the full name of the element that it is about
    virtual CXYString sGetSecondTexte() = 0;         // what that element is
    virtual CXYString sGetNomElementReference() = 0; // of a second element; empty without
    virtual int nGetLangue() = 0;                    // 0: it concerns none
    virtual RECT GetPosition() { return {}; }

    virtual ULONGLONG ullGetContexte() = 0; // the element whose compilation found it
    virtual void FixeContexte(ULONGLONG ullElement) = 0;
    // The project element that it lies in, with a reference; null when it is gone.
    virtual IEdObjet* pGetObjet() = 0;

    virtual bool bEstDesactivee() = 0;
    virtual void FixeDesactivee(bool bDesactivee) = 0;
    virtual bool bDesactive() = 0;    // the element's later compilations don't report it again
    virtual void AtteintErreur() = 0; // shows its place to the user

    virtual int nGetNbActions() = 0;
    virtual CXYString sGetLibelleAction(int nIndice) = 0;
    virtual bool bExecuteAction(int nIndice) = 0;

    // The host tells errors apart by keys, such as those of the configurations that were compiled; -1 stands for all.
    virtual void AjouteFiltre(int nCle, DWORD dwMarques) = 0;
    virtual bool bRetireFiltre(int nCle, DWORD dwMarques) = 0; // true when no key is left
    virtual bool bAFiltre(int nCle) = 0;
    virtual CXYString sDecritFiltres() = 0;

    virtual void Ecrit(CKXBuffer& clBuffer) = 0;
    // The list wants to know when all others have given the error back.
    virtual void FixeSuivi(bool bSuivi) = 0;
};

// The errors of one editor.
class IGestionErreur
{
public:
    virtual int nGetNature() = 0;                                        // 3: an error manager
    virtual int nGetTypeEditeur() = 0;                                   // 2 the window editor
    virtual CTReference<ICplErreur> pLitErreur(CKXBuffer& clBuffer) = 0; // null for what can't be read
    virtual void EcritErreur(CKXBuffer& clBuffer, ICplErreur& clErreur) = 0;
    virtual bool bEgaleCle(ICplErreur& clErreur, const stCLEERREURCPL& stCle) = 0;
    virtual CTReference<ICplErreur> pCreeErreurVide(const stCLEERREURCPL& stCle) = 0;
    // Switches errors of this editor off; all must lie in one project element.
    virtual bool bDesactiveErreurs(std::span<const CTReference<ICplErreur>> tabErreurs) = 0;
    virtual bool bFixeActif(bool bActif) = 0; // whether the host's list has them; gives the former answer
    virtual void CompleteErreur(ICplErreur& clErreur) = 0;
    virtual void NotifieObjetModifie(IEdObjet& clObjet) = 0; // the errors switched off there aren't the same any more

protected:
    virtual ~IGestionErreur() = default;
};

// Errors that the user switched off in one project element.
class IListeErreurDesactive
{
public:
    virtual std::span<const CTReference<ICplErreur>> pGetListe() = 0;
    virtual void Supprime(const ICplErreur* pclErreur) = 0; // null: all of them
    virtual void Rafraichit() = 0;                          // once the list has changed

protected:
    virtual ~IListeErreurDesactive() = default;
};

// The host's list of errors. There is an entry for each element that was compiled.
class IListeErreursHote
{
public:
    virtual void DeclareGestion(IGestionErreur& clGestion) = 0;
    // The entry of the element, for another compilation; a former one may be given. 0: the list takes nothing.
    virtual int nOuvreEntree(int nPrecedente, ULONGLONG ullElement, DWORD dwGenre, DWORD dwSousGenre,
                             ULONGLONG ullObjet) = 0;
    virtual CTReference<ICplErreur> pCreeErreur(IGestionErreur& clGestion, int nEntree,
                                                const stCLEERREURCPL& stCle) = 0; // an equal one that it has, or a new
    virtual void AjouteErreur(ICplErreur& clErreur) = 0;                          // to the entry that was opened last
    virtual void FermeEntree(int nEntree, int nCle, DWORD dwMarques) = 0; // what wasn't found again loses the key
    virtual void ErreurRelachee(ICplErreur& clErreur) = 0;                // see ICplErreur::FixeSuivi

protected:
    virtual ~IListeErreursHote() = default;
};

// Project elements by their identifiers, open or not. Each comes with a reference; null without.
class IObjetsOuvertsHote
{
public:
    virtual IEdObjet* pGetObjetCourant() = 0; // the one that is being compiled, else the active document's
    virtual IEdObjet* pGetObjet(ULONGLONG ullIdentifiant) = 0;

protected:
    virtual ~IObjetsOuvertsHote() = default;
};

// Makes corrections.
class IActionsErreurHote
{
public:
    // The element is bound to what has another name now: ":variable", "file", "file.item".
    virtual CTReference<CActionErreur> pCreeRemplacementNom(const CXYString& sAncien, const CXYString& sNouveau) = 0;
    // The correction of a stored error; null for a kind that the host doesn't know.
    virtual CTReference<CActionErreur> pCreeAction(ICplErreur& clErreur, int nType, CKXBuffer& clBuffer) = 0;

protected:
    virtual ~IActionsErreurHote() = default;
};
