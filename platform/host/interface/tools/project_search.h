#pragma once
// Searching the texts of a project. Editors hand every text of an element to the host, with its place; the host says
// which it looks for, and gets the ways to that place and to another text there.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <memory>
#include <span>

struct STInfoExplorateur;

constexpr DWORD RECHERCHE_SANSLANGUES = 0x8; // no files of single languages

struct stDEMANDERECHERCHE
{
    CXYString sTexte;
    bool bCasse = false, bMotEntier = false;
    DWORD dwOptions = 0;
};

// What a text is to its element.
enum eGENRETEXTE : int
{
    GENRETEXTE_SIMPLE = 0x4,   // a name or a plain property
    GENRETEXTE_LANGUE = 0x8,   // in one language
    GENRETEXTE_FICHIER = 0x10, // a file that the element uses
    GENRETEXTE_LIAISON = 0x20,
};

class IActionOnClicRecherche : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() { return 2; }
    virtual bool bClique(bool bOuvre) = 0; // shows the element
};

struct stPLAGETEXTE
{
    int nDebut, nFin;
};

class IActionOnRemplacer : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() { return 2; }
    // False when the element is no longer there. An open window can undo them.
    virtual bool bRemplacePlage(stPLAGETEXTE stPlage, const CXYString& sPar) = 0;
    virtual bool bRemplaceTout(const CXYString& sTexte) = 0;
    // Around several: what isn't open in an editor is read once, and saved at the end.
    virtual void Ouvre(bool bDocument) = 0;
    virtual bool Ferme() = 0; // false when it couldn't be saved
};

// The text that is offered right now.
class IElementRecherche
{
public:
    virtual int nGetVersion() { return 5; }
    virtual CXYString sGetTexte() = 0;
    virtual int nGetGenre() = 0;
    virtual int nGetLangue() = 0;    // 0 without
    virtual int nGetPropriete() = 0; // 0 for the name of the element itself
    virtual CXYString sGetNomElement() = 0;
    virtual CXYString sGetEmplacement() = 0; // "FEN_Client, champ BTN_Valider, Libellé (Français)"
    virtual void RemplitInfo(STInfoExplorateur& stInfo) = 0;
    virtual CTReference<IActionOnClicRecherche> pCreeActionClic() = 0;
    virtual CTReference<IActionOnRemplacer> pCreeActionRemplacer() = 0; // null when it can't be replaced here

protected:
    virtual ~IElementRecherche() = default;
};

class IReceveurRecherche
{
public:
    virtual void Soumet(IElementRecherche& clElement, const stDEMANDERECHERCHE& stDemande) = 0;

protected:
    virtual ~IReceveurRecherche() = default;
};

class IEdObjetClientRecherche : public IInterfaceAddRefRelease
{
};

class IClientRechercheTexte : public IInterfaceAddRefRelease
{
public:
    // Null when it can't be read.
    virtual CTReference<IEdObjetClientRecherche> pOuvreObjet(const STInfoExplorateur& stInfo) = 0;
    virtual void RechercheObjet(IEdObjetClientRecherche& clObjet, const stDEMANDERECHERCHE& stDemande) = 0;
};

// Service 79 is this, too.
class IRechercheProjetHote
{
public:
    virtual void EnregistreClient(CTReference<IClientRechercheTexte> clClient, std::span<const int> tabTypes) = 0;
    virtual IReceveurRecherche* pGetReceveur() = 0; // of the search that runs; null without

protected:
    virtual ~IRechercheProjetHote() = default;
};
