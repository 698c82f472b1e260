#pragma once
// Accessors of bindings that are one text, and the parts that other accessors are made of.

#include "binding/model/binding_accessors.h"
#include "binding/model/binding_text_parts.h"

// Whether the text names one of these, or something below it; without names: anything.
bool bCiteUnDe(const CPropManipLiaisonFichierTexte& clTexte, std::span<const CXYString> tabNoms);

bool bRenommeTexte(CPropManipLiaisonFichierTexte& clTexte, const CXYString& sAncien, const CXYString& sNouveau);

class CGetSetPropLiaisonFichier_ChaineBase : public CGetSetPropLiaisonFichier, public CPropManipLiaisonFichierTexte
{
public:
    using CGetSetPropLiaisonFichier::CGetSetPropLiaisonFichier;

    bool bGetIdentifiantSuivant(int& nCurseur, std::u16string& sNom, bool bSansIndice,
                                bool* pbDernier = nullptr) override;
    bool bRenomme(const CXYString& sAncien, const CXYString& sNouveau, CAny& clValeur) override;
    bool bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur) override;

protected:
    void Reinitialise() override;
    bool bLit() override;
    virtual bool bAnalyse() = 0; // finds the names in the text
    bool bPrendTexte(std::u16string_view s);
    void Ajoute(std::u16string_view sIdentifiant, std::u16string_view sMorceau, int nGenre);
};

class CGetSetPropLiaisonFichier_Fichier final : public CGetSetPropLiaisonFichier_ChaineBase
{
public:
    using CGetSetPropLiaisonFichier_ChaineBase::CGetSetPropLiaisonFichier_ChaineBase;

protected:
    bool bAnalyse() override;
};

class CGetSetPropLiaisonFichier_Rubrique : public CGetSetPropLiaisonFichier_ChaineBase
{
public:
    using CGetSetPropLiaisonFichier_ChaineBase::CGetSetPropLiaisonFichier_ChaineBase;

protected:
    void Reinitialise() override;
    bool bAnalyse() override;
    void AjouteRubrique(std::u16string_view s);

private:
    std::u16string m_sFichier; // the browsed one, once it was needed
};

class CGetSetPropLiaisonFichier_RubMultiple final : public CGetSetPropLiaisonFichier_Rubrique
{
public:
    using CGetSetPropLiaisonFichier_Rubrique::CGetSetPropLiaisonFichier_Rubrique;
    bool bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur) override; // other names stay

protected:
    bool bAnalyse() override;
};

class CGetSetPropLiaisonFichier_LienOB : public CGetSetPropLiaisonFichier_ChaineBase
{
public:
    using CGetSetPropLiaisonFichier_ChaineBase::CGetSetPropLiaisonFichier_ChaineBase;
    bool bGetIdentifiantSuivant(int& nCurseur, std::u16string& sNom, bool bSansIndice,
                                bool* pbDernier = nullptr) override;

protected:
    bool bAnalyse() override;
    void AjouteLien(std::u16string_view sLien); // a part of the text
};

// Further properties, each with a link of its own.
class CGetSetPropLiaisonFichier_LiensProprietes final : public CGetSetPropLiaisonFichier_LienOB
{
public:
    using CGetSetPropLiaisonFichier_LienOB::CGetSetPropLiaisonFichier_LienOB;
    bool bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur) override; // other names stay

protected:
    bool bAnalyse() override;
};

// A link that another value holds.
class CGetSetPropLiaisonFichier_LienOBInterne final : public CGetSetPropLiaisonFichier_LienOB
{
public:
    CGetSetPropLiaisonFichier_LienOBInterne() : CGetSetPropLiaisonFichier_LienOB(-1, nullptr) {}
    bool bPrend(const CXYString& sLien) { return bPrendTexte(sLien.sGetChaine()); }
};

class CGetSetPropLiaisonFichier_LiaisonsDetailLigne final : public CGetSetPropLiaisonFichier_Rubrique
{
public:
    using CGetSetPropLiaisonFichier_Rubrique::CGetSetPropLiaisonFichier_Rubrique;

protected:
    bool bAnalyse() override;
};

// Of values that are more than a text; null for other properties.
CTReference<CGetSetPropLiaisonFichier> pCreeGetSetAttributLiaison(int nPropriete, CEBase* pclElement);
