#pragma once
// Reads and writes the looks of the controls of one type by style identifier. It keeps nothing: every call is handed
// the element, or its looks.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"
#include "styles/values/style_property_identifiers.h"

#include <span>
#include <vector>

class CAny;
class CEBase;
class IApparence;
class ICadre;
class ILibelle;
class IStyleAscenseur;
class ITexteStyle;

// One row of data/style_objects.tsv.
struct stCLASSESTYLEOBJ
{
    int nType = 0;
    std::vector<DWORD> tabIdentifiants;               // with their ways of access
    std::vector<DWORD> tabInertes;                    // listed, but neither read nor written
    std::vector<std::pair<int, UINT>> tabNomsParties; // of the parts that the type calls otherwise
};

class CEStyleObjBase : public CKXUnknown
{
public:
    explicit CEStyleObjBase(const stCLASSESTYLEOBJ& stClasse) : m_stClasse(stClasse) {}

    // ---- The identifiers of the type. Everywhere below they may be given without their way of access.
    int nGetNbProprietes() const { return static_cast<int>(m_stClasse.tabIdentifiants.size()); }
    std::span<const DWORD> pGetListeProprietes() const { return m_stClasse.tabIdentifiants; }
    DWORD nChercheIdentifiant(DWORD dwIdentifiant) const; // as it is listed, 0 when it isn't
    DWORD nConvertitIdentifiant(int nPropriete) const;    // the look behind a property of the element, or 0

    // ---- Values. False, and nothing changes, for a look that the type lacks.
    bool bLitPropriete(DWORD dwIdentifiant, CAny& clValeur, const CEBase& clElement) const;
    bool bEcritPropriete(DWORD dwIdentifiant, const CAny& clValeur, CEBase& clElement) const;
    // Access to looks alone, such as those of a preview; properties of the element can't be reached.
    bool bLitProprieteSelonGenre(DWORD dwIdentifiant, CAny& clValeur, IApparence& clSource) const;
    bool bEcritProprieteSelonGenre(DWORD dwIdentifiant, const CAny& clValeur, IApparence& clCible) const;

    // ---- Names
    UINT nGetIdNomPartie(DWORD dwIdentifiant) const; // 0 for a part without name
    // "Cadre externe (Survol)", the separator and "Couleur"; without a separator only the last.
    bool bConstruitNomPropriete(CXYString& sNom, DWORD dwIdentifiant, const char16_t* pszSeparateur) const;

    // ---- Parts. Null, or false, for one that the type lacks.
    IApparence* pGetPartiePropriete(const CEBase& clElement) const; // borrowed
    CTReference<ICadre> pGetCadrePourIdentifiant(DWORD dwIdentifiant, const CEBase& clElement) const;

    bool bPrefixeNomPropriete(CXYString& sNom, DWORD dwIdentifiant) const;

protected:
    // ---- A part has the descriptions by which the type's identifiers reach it.
    virtual CTReference<ICadre> pGetCadre(DWORD dwIdentifiant, IApparence& clSource) const;
    CTReference<ILibelle> pGetCadreLibelle(DWORD dwIdentifiant, IApparence& clSource) const;
    CTReference<ITexteStyle> pGetPolice(DWORD dwIdentifiant, IApparence& clSource) const;
    CTReference<IStyleAscenseur> pGetAscenseur(DWORD dwIdentifiant, IApparence& clSource) const;
    CTReference<ILibelle> pGetStyleSpecifique(DWORD dwIdentifiant, IApparence& clSource) const;
    // The style object of a part of the control, which works on the same looks.
    virtual CTReference<CEStyleObjBase> pGetStyleObjSousElement(DWORD) const { return nullptr; }

    // ---- One pair for each way of access. The first one takes the attribute at its place.
    virtual bool bLitProprieteChamp(DWORD dw, CAny& clValeur, IApparence& clSource) const;
    virtual bool bEcritProprieteChamp(DWORD dw, const CAny& clValeur, IApparence& clCible) const;
    static bool bLitProprieteCadre(DWORD dw, CAny& clValeur, ICadre& clCadre);
    virtual bool bEcritProprieteCadre(DWORD dw, const CAny& clValeur, ICadre& clCadre, IApparence& clCible) const;
    static bool bLitProprietePolice(DWORD dw, CAny& clValeur, const ITexteStyle& clTexte);
    virtual bool bEcritProprietePolice(DWORD dw, const CAny& clValeur, ITexteStyle& clTexte, IApparence& clCible) const;
    virtual bool bLitProprieteCadreLibelle(DWORD dw, CAny& clValeur, ILibelle& clLibelle) const;
    virtual bool bEcritProprieteCadreLibelle(DWORD dw, const CAny& clValeur, ILibelle& clLibelle,
                                             IApparence& clCible) const;

    virtual UINT nGetIdNomPropriete(DWORD dwIdentifiant) const; // 0 without one

private:
    bool bAtteint(DWORD dwIdentifiant, eACCESSTYLE eAcces) const;
    DWORD dwChercheActif(DWORD dwIdentifiant) const;
    bool bCompleteNomPropriete(CXYString& sNom, DWORD dwIdentifiant) const;
    static bool bLitProprieteAscenseur(DWORD dw, CAny& clValeur, IStyleAscenseur& clAscenseur);
    bool bEcritProprieteAscenseur(DWORD dw, const CAny& clValeur, IStyleAscenseur& clAsc, IApparence& clCible) const;
    bool bLitProprieteStyleSpecifique(DWORD dw, CAny& clValeur, ILibelle& clStyle, IApparence& clSource) const;
    bool bEcritProprieteStyleSpecifique(DWORD dw, const CAny& clValeur, ILibelle& clStyle, IApparence& clCible) const;

    const stCLASSESTYLEOBJ& m_stClasse;
};
