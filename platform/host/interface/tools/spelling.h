#pragma once
// The host's spelling engine.

#include "base/text/shared_text.h"

#include <memory>
#include <utility>

constexpr const char16_t* COMPOSANT_ORTHOGRAPHE = u"CorrecteurOrthographique"; // IFabriqueOrtho, of service 42
constexpr int VERSION_ORTHOGRAPHE = 19;

// Where an engine reads the text. A control tells it also what is selected and where that is; the answers here are
// those of a text that nobody sees.
class ISourceCorrecteurOrtho
{
public:
    virtual bool bDisponible() { return true; }
    virtual const char16_t* pszGetTexte(CXYString& sTexte, int nPartie) = 0; // never null
    virtual void GetDebut(int& nDebut) { nDebut = 0; }
    virtual void Remplace(int /*nDebut*/, int /*nLongueur*/, const char16_t* /*pszTexte*/) {}
    virtual void Montre(int /*nPosition*/) {}
    virtual void GetSelection(int /*nPartie*/, std::pair<int, int>& stSelection) { stSelection = {}; }
    virtual int nGetHauteurLigne(int /*nPosition*/) { return 16; }
    virtual void Redessine(int /*nPartie*/) {}
    virtual void GetZone(RECT& rc) { rc = {}; }
    virtual HWND hGetFenetre(int /*nPartie*/) { return nullptr; }

protected:
    virtual ~ISourceCorrecteurOrtho() = default;
};

class IErreurOrtho
{
public:
    virtual ~IErreurOrtho() = default;
    virtual int nGetDebut() = 0; // in the text that was checked
    virtual int nGetLongueur() = 0;
};

class IMoteurOrtho
{
public:
    virtual ~IMoteurOrtho() = default;
    virtual void AttacheSource(ISourceCorrecteurOrtho& clSource) = 0;                // lent, for the engine's life
    virtual void FixeLangue(const char16_t* pszPays, const char16_t* pszLangue) = 0; // "FR", "fr"
    virtual void Verifie() = 0;
    virtual int nGetNbErreurs() = 0;
    virtual std::unique_ptr<IErreurOrtho> pGetErreur(int nIndice) = 0;
};

class IFabriqueOrtho
{
public:
    virtual std::unique_ptr<IMoteurOrtho> pCreeMoteur() = 0;

protected:
    virtual ~IFabriqueOrtho() = default;
};
