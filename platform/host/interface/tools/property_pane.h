#pragma once
// The pane in which the host shows the properties of what is selected. An editor lists them into it; what the user
// changes comes back through the editor's client.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "platform/windows/types.h"

#include <vector>

// What another tool of the host wants of some controls of the edited window.
struct stREQUETEDISTANTE
{
    std::vector<CXYString> tabNoms; // whole names; none: the selection
    CXYString sPropriete;           // as scripts name it
    CAny clValeur;                  // to write, or the present one when the user is to choose
};

// Texts of the module, by their numbers.
struct stTITREPANNEAU
{
    UINT nCategorie, nLibelle, nDescription;
};

// One property to change, as the pane shows it.
class IElementPanneau
{
public:
    virtual int nGetIdLibelle() = 0; // 0 for one that was named by a text
    virtual CXYString sGetNom() = 0; // of such a one
    virtual CAny clGetValeur() = 0;  // the row of a choice; else a number or a text

protected:
    virtual ~IElementPanneau() = default;
};

// How a value is typed or chosen, beyond plain texts and numbers.
enum eSAISIEPANNEAU : int
{
    SAISIEPANNEAU_FICHIER = -2,
    SAISIEPANNEAU_LIGNES = -7, // a text of several lines
    SAISIEPANNEAU_IMAGE = -8,
    SAISIEPANNEAU_LIAISON = -9,
    SAISIEPANNEAU_PROCEDURE = -10,
    SAISIEPANNEAU_COULEUR = 142,
    SAISIEPANNEAU_COULEURSTYLE = 143,
};

class IPanneauProprietes
{
public:
    virtual int nGetVersion() = 0; // from 2 on it has numbers of a special kind, from 3 on texts of all, from 4 on 143
    virtual void AjouteEntierLecture(const stTITREPANNEAU& st, int nValeur) = 0;
    virtual void AjouteTexteLecture(const stTITREPANNEAU& st, const CXYString& sValeur) = 0;
    virtual void AjouteTexteNomme(UINT nCategorie, const CXYString& sNom, const CXYString& sValeur) = 0;
    virtual void AjouteEntierNomme(UINT nCategorie, const CXYString& sNom, int nValeur) = 0;
    virtual void AjouteEntier(const stTITREPANNEAU& st, int nValeur) = 0;
    virtual void AjouteTexte(const stTITREPANNEAU& st, const CXYString& sValeur) = 0;
    virtual void AjouteTexteSpecial(const stTITREPANNEAU& st, const CXYString& sValeur, int nSaisie) = 0;
    virtual void AjouteNombre(const stTITREPANNEAU& st, int nValeur, int nSaisie) = 0;
    virtual void AjouteChoix(const stTITREPANNEAU& st, const std::vector<CXYString>& tabChoix, int nRang) = 0;

protected:
    virtual ~IPanneauProprietes() = default;
};

// One element for the pane.
class IModifieurClient_InfoChamp : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual CXYString sGetNomQualifie() = 0;
    virtual void* pGetElement() = 0;
    virtual int nGetIcone() = 0; // in the strip of the types; -1: none
    virtual CXYString sGetLibelle() = 0;
};

// What is edited, for the pane.
class IModifieurClient_Objet : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual bool bValide() = 0; // the view is there, and in use
    virtual HWND hGetVue() = 0;
    virtual CTReference<IModifieurClient_InfoChamp> pGetInfoChamp() = 0; // of the current element; null without
    virtual int nGetNbElements() = 0;                                    // whose properties are listed
    virtual int nSelectionne(const std::vector<CXYString>& tabNoms) = 0;
    virtual int nEcritPropriete(const stREQUETEDISTANTE& stRequete) = 0;
    virtual bool bChoisitCouleur(const stREQUETEDISTANTE& stRequete, CAny& clValeur) = 0; // false when given up
    virtual bool bChoisitImage(const stREQUETEDISTANTE& stRequete, CAny& clValeur) = 0;

    // The properties of all that is selected, and one of them back in all: one undoable change.
    virtual void ListeProprietes(IPanneauProprietes& clPanneau) = 0;
    virtual bool bPrendElement(IElementPanneau& clElement) = 0;
};

// The application, when it has such a pane.
class IPanneauProprietesHote
{
public:
    virtual bool bPanneauProprietesOuvert() = 0;
    virtual void FixeClientProprietes(CTReference<IModifieurClient_Objet> clClient) = 0; // null: nothing is edited
    virtual void ProprietesChangees() = 0;             // properties are listed again at the next idle turn
    virtual void MontrePropriete(UINT nIdLibelle) = 0; // chooses its row, if the pane is open

protected:
    virtual ~IPanneauProprietesHote() = default;
};
