#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <memory>
#include <vector>

class CAny;
class CTStringPL;

constexpr int SERVICE_ETATS = 8;
constexpr int TYPEELEMENT_ETAT = 3;

// A control as a report prints it.
struct stCHAMPIMPRIME
{
    struct stCOLONNE
    {
        CXYString sTitre;
        int nLargeur = 0;
        CXYString sLiaison; // "file.item"; empty without
    };
    CXYString sFenetre, sChamp;
    std::vector<stCOLONNE> tabColonnes;
    COLORREF clTexte = 0, clFond = 0xFFFFFF;
    CXYString sImage; // behind it; may be empty
};

// Stored properties of a report and of what it prints.
constexpr int PROPETAT_COULEURTEXTE = 10000, PROPETAT_COULEURFOND = 10003, PROPETAT_IMAGE = 10013, PROPETAT_NOM = 10022;

// What is printed in one place of a report. Reading is false for a property that it lacks.
class IElementEtat
{
public:
    virtual ~IElementEtat() = default;
    virtual bool bLitProprieteElementEtat(int nId, CAny& clValeur) const = 0;
    virtual void EcritProprieteElementEtat(int nId, const CAny& clValeur) = 0;
    virtual bool bLitTexteMultilingueElementEtat(int nId, CTStringPL& clTextes) const = 0;
    virtual void EcritTexteMultilingueElementEtat(int nId, const CTStringPL& clTextes) = 0;
};

// A report that is being changed; it closes when this goes.
class IEtatOuvert
{
public:
    virtual ~IEtatOuvert() = default;
    virtual void EcritProprieteEtat(int nId, const CAny& clValeur) = 0;
    virtual void FixeRepertoireImagesEtat(const CXYString& sDossier) = 0; // pictures are told from there
    // What the report writes, and what it shows behind. Borrowed; null past the end.
    virtual IElementEtat* pGetElementEtat(int nIndice) = 0;
    virtual IElementEtat* pGetElementEtatListe2(int nIndice) = 0;
    virtual bool bEnregistreEtat() = 0;
};

class IOutilEtatHote
{
public:
    virtual ~IOutilEtatHote() = default;
    virtual bool bTraiteFichierEtat(const CXYString& sEtat) = 0; // gives it the form that this host writes
    virtual bool bCreeApercuEtat(const CXYString& sEtat, const CXYString& sImage) = 0; // of its first page
};

// The reports of a host that has some.
class IServiceEtatsHote
{
public:
    // Null for a file that is no report, and for a host that can't change them.
    virtual std::unique_ptr<IEtatOuvert> pOuvreEtat(const CXYString& /*sChemin*/) { return nullptr; }
    virtual std::unique_ptr<IOutilEtatHote> pCreeOutilEtat() { return nullptr; }
    // Makes a report that prints the control, and tells its name; empty when there is none.
    virtual CXYString sCreeEtatSurChamp(int nTypeFenetre, const stCHAMPIMPRIME& stChamp, bool bDansProjet) = 0;

protected:
    virtual ~IServiceEtatsHote() = default;
};
