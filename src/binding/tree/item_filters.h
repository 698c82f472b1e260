#pragma once
// Which items and names a control accepts. A filter is one rule; a group asks all of its filters, and the first refusal
// decides.

#include "binding/tree/binding_manager.h"

#include <utility>

class CELFilterElem : public CKXUnknown
{
public:
    // Whether the element is shown, whether it can be chosen, and whether its children are shown.
    virtual bool bAccepteElement(CGestionElementLiaison&, CGIElementLiaison&) { return true; }
    virtual bool bAccepteNom(CGestionElementLiaison&, const CXYString& /*sNom*/) { return true; }
    virtual bool bAccepteDeveloppement(CGestionElementLiaison&, CGIElementLiaison&) { return true; }
};

using CPtrFiltreLiaison = CTReference<CELFilterElem>;

// ---- Rules ----------------------------------------------------------------------------------------------------------

// Names are judged by the item that they lead to; one that leads nowhere is accepted.
class CFiltreParElement : public CELFilterElem
{
public:
    bool bAccepteNom(CGestionElementLiaison& clGestion, const CXYString& sNom) override;

protected:
    virtual bool bAccepteTrouve(CGIElementLiaison&, bool /*bIndice*/) { return true; } // after the rule for items
};

class CELFilterElem_SansCleComposee : public CFiltreParElement
{
public:
    bool bAccepteElement(CGestionElementLiaison&, CGIElementLiaison& clElement) override
    {
        return !clElement.bEstCleComposee();
    }
};

// A single value: an element of an array, not the array.
class CELFilterElem_LienOBTypeSimple : public CELFilterElem_SansCleComposee
{
protected:
    bool bAccepteTrouve(CGIElementLiaison& clElement, bool bIndice) override;
};

class CELFilterElem_LienOBTypeSimpleEtCleCompose : public CELFilterElem_LienOBTypeSimple
{
public:
    bool bAccepteElement(CGestionElementLiaison&, CGIElementLiaison&) override { return true; }
};

// For controls that have a content beside their value.
class CELFilterElem_LienOBChampAvecContenu : public CELFilterElem_SansCleComposee
{
protected:
    bool bAccepteTrouve(CGIElementLiaison& clElement, bool bIndice) override;
};

class CELFilterElem_LienOBTypeSimpleOuTableauTypeSimple : public CELFilterElem_SansCleComposee
{
protected:
    bool bAccepteTrouve(CGIElementLiaison& clElement, bool bIndice) override;
};

class CELFilterElem_TableauUniquement : public CFiltreParElement
{
public:
    bool bAccepteElement(CGestionElementLiaison&, CGIElementLiaison& clElement) override;
    bool bAccepteDeveloppement(CGestionElementLiaison&, CGIElementLiaison& clElement) override
    {
        return !clElement.bEstSourceDonnees();
    }

protected:
    bool bAccepteTrouve(CGIElementLiaison& clElement, bool bIndice) override;
};

// What an image can show, and what a document can.
class CELFilterElem_ChaineOuMemoImg : public CFiltreParElement
{
public:
    bool bAccepteElement(CGestionElementLiaison&, CGIElementLiaison& clElement) override;

protected:
    bool bAccepteTrouve(CGIElementLiaison& clElement, bool) override;
};
class CELFilterElem_ChaineOuMemoBin : public CFiltreParElement
{
public:
    bool bAccepteElement(CGestionElementLiaison&, CGIElementLiaison& clElement) override;

protected:
    bool bAccepteTrouve(CGIElementLiaison& clElement, bool) override;
};

// Data only: nothing that the code declares.
class CELFilterElem_NoBinding : public CELFilterElem
{
public:
    bool bAccepteElement(CGestionElementLiaison&, CGIElementLiaison& clElement) override
    {
        return !clElement.bEstElementGenerique();
    }
    bool bAccepteNom(CGestionElementLiaison&, const CXYString& sNom) override
    {
        return !bCommenceParDeuxPoints(sNom.sGetChaine());
    }
};

class CELFilterElem_RubCleUniquement : public CELFilterElem_NoBinding
{
public:
    bool bAccepteElement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement) override;
    bool bAccepteNom(CGestionElementLiaison& clGestion, const CXYString& sNom) override;

protected:
    virtual bool bAccepteCle(WORD wCle) { return wCle != CLE_AUCUNE; }
};

class CELFilterElem_RubCleSansCleUnique : public CELFilterElem_RubCleUniquement
{
public:
    bool bAccepteElement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement) override;

protected:
    bool bAccepteCle(WORD wCle) override { return wCle != CLE_AUCUNE && wCle != CLE_UNIQUE; }
};

// A rule for data, and another for what the code declares; without a rule all of it is accepted.
class CELFilterElem_RubOrBinding : public CELFilterElem
{
public:
    void FixeFiltresElement(CPtrFiltreLiaison clRubriques, CPtrFiltreLiaison clVariables)
    {
        m_clElementRubrique = std::move(clRubriques);
        m_clElementVariable = std::move(clVariables);
    }
    void FixeFiltresNom(CPtrFiltreLiaison clRubriques, CPtrFiltreLiaison clVariables)
    {
        m_clNomRubrique = std::move(clRubriques);
        m_clNomVariable = std::move(clVariables);
    }
    bool bAccepteElement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement) override;
    bool bAccepteNom(CGestionElementLiaison& clGestion, const CXYString& sNom) override;

private:
    CPtrFiltreLiaison m_clElementRubrique, m_clElementVariable, m_clNomRubrique, m_clNomVariable;
};

// ---- Groups ---------------------------------------------------------------------------------------------------------

class CELFilterGroupe
{
public:
    CELFilterGroupe() = default;
    CELFilterGroupe(const CELFilterGroupe&) = delete;
    CELFilterGroupe& operator=(const CELFilterGroupe&) = delete;
    virtual ~CELFilterGroupe() = default;

    // The first list is asked about items, the second about names. The current filter is the one that its owner
    // wants to find again.
    void AjouteFiltre(CPtrFiltreLiaison clFiltre, bool bCourant) { m_stElements.Ajoute(*this, clFiltre, bCourant); }
    void AjouteFiltreListe2(CPtrFiltreLiaison clFiltre, bool bCourant) { m_stNoms.Ajoute(*this, clFiltre, bCourant); }
    void AjouteFiltreDeuxListes(const CPtrFiltreLiaison& clFiltre, bool bCourant)
    {
        AjouteFiltre(clFiltre, bCourant);
        AjouteFiltreListe2(clFiltre, bCourant);
    }
    void VideFiltres() { m_stElements.Vide(*this); }
    void VideFiltresListe2() { m_stNoms.Vide(*this); }
    CELFilterElem* pGetFiltreCourant() const { return m_stElements.pclCourant; }
    bool bAvecFiltresNom() const { return !m_stNoms.tab.empty(); }

    bool bAccepteElement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement) const;
    bool bAccepteDeveloppement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement) const;
    bool bAccepteNom(CGestionElementLiaison& clGestion, const CXYString& sNom) const; // an empty one always

protected:
    virtual void FiltresModifies() {}

private:
    struct stLISTE
    {
        std::vector<CPtrFiltreLiaison> tab;
        CELFilterElem* pclCourant = nullptr;

        void Ajoute(CELFilterGroupe& clGroupe, const CPtrFiltreLiaison& clFiltre, bool bCourant);
        void Vide(CELFilterGroupe& clGroupe);
    };
    stLISTE m_stElements, m_stNoms;
};

// A list of names that are known beforehand, such as the present binding: these must exist and pass the filters of the
// group. Everything else is asked of the group alone.
class CELFilterElem_CheckBase : public CELFilterElem, public CELFilterGroupe
{
public:
    void DefinitNom(const CXYString& sNom); // alone; none for an empty one
    void AjouteNom(const CXYString& sNom) { m_tabNoms.push_back({sNom}); }
    void AjouteNoms(const std::vector<CXYString>& tabNoms);
    void ReinitialiseEtats();

    bool bAccepteElement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement) override
    {
        return CELFilterGroupe::bAccepteElement(clGestion, clElement);
    }
    bool bAccepteNom(CGestionElementLiaison& clGestion, const CXYString& sNom) override;
    bool bAccepteDeveloppement(CGestionElementLiaison&, CGIElementLiaison&) override { return true; }

protected:
    void FiltresModifies() override { ReinitialiseEtats(); }

private:
    enum eETAT
    {
        INCONNU,
        REFUSE, // also while the element is being judged: a rule that asks again gets an answer
        ACCEPTE
    };
    struct stNOM
    {
        CXYString sNom;
        eETAT eEtat = INCONNU;
    };
    bool bEvalue(CGestionElementLiaison& clGestion, const CXYString& sNom) const;

    std::vector<stNOM> m_tabNoms;
};

// Adds such a list to a group, with a rule of its own if one is given.
void AjouteFiltreCaseACocher(CELFilterGroupe& clGroupe, const CPtrFiltreLiaison& clFiltre);
