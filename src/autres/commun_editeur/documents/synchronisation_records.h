#pragma once
// An element that others depend on has changed: a record for each consequence, with what can be done about it. The user
// chooses, then the records are applied.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

class CDocument;
class CFoncUtil;
class CListeSynModification;

// A change of one element of the project, with the changes that it calls for in others, which may call for more.
class ISynModification
{
public:
    virtual ISynModification* pGetModification(int nIndice) = 0; // a change that it calls for, lent; null past the end
    virtual DWORD nGetTypeCible() const = 0;                     // the kind of document that it changes
    virtual bool bAssocieDocument(CDocument& clDoc) = 0;         // false when that hasn't its element
    virtual std::unique_ptr<CFoncUtil> pCreeFonc() = 0;          // null when there is nothing to do

protected:
    virtual ~ISynModification() = default;
};

class IListeSynModification
{
public:
    virtual ISynModification* pGetModification(int nIndice) = 0; // lent; null past the last

protected:
    virtual ~IListeSynModification() = default;
};

// What a record may offer; others belong to other editors.
enum eACTIONSYN : int
{
    ACTIONSYN_AUCUNE = 0,
    ACTIONSYN_REQUETE = 6, // the query follows
    ACTIONSYN_SUPPRIMECHAMP = 7,
    ACTIONSYN_MAJCHAMP = 8,
    ACTIONSYN_MAJINFOSPARTAGEES = 9,
    ACTIONSYN_CHANGETYPE = 10,
    ACTIONSYN_MAJPROPRIETE = 11,
    ACTIONSYN_SUPPRIMELIEN = 12,
    ACTIONSYN_DETACHE = 13, // from the shared information
    ACTIONSYN_SUPPRIMECHAMPTYPE = 14,
};
constexpr int NB_CATEGORIESSYN = 7;

class CSynModification : public ISynModification, public CKXUnknown
{
public:
    // The actions must outlive the record.
    CSynModification(CDocument* pclSource, std::span<const int> tabActions, int nDefaut);

    // ---- Records that follow from this one, by the category of the action that they belong to
    void AjouteModification(int nCategorie, CTReference<CSynModification> clModification);
    CSynModification* pGetModification(int nIndice) override; // of its own category
    std::span<const CTReference<CSynModification>> tabGetModifications(int nCategorie) const;
    void VideModifications();
    CSynModification* pGetParent() const { return m_pclParent; } // null for one that stands in a list

    // ---- Actions
    virtual int nGetCategorie() const; // of the chosen one
    bool bCategorieConcernee(int nCategorie) const { return m_tabConcernees.at(nCategorie); }
    int nGetActionProposee(int nIndice) const; // -1 past the last
    int nGetActionDefaut() const { return m_nDefaut; }
    int nGetAction() const { return m_nAction; }
    void ChoisitAction(int nAction) { m_nAction = nAction; }
    virtual UINT nGetIdLibelleAction(int nAction) const; // 0 without a text
    static bool bGetIndicateurAction(int nAction);
    static int nGetCategorieAction(int nAction);

    // ---- What has changed
    virtual CXYString sGetNomPorteur() const { return {}; } // the window, the file
    virtual CXYString sGetNomElement() const { return {}; } // inside it
    CXYString sGetNomComplet() const;
    CXYString sGetNomCompletCategorie2() const; // empty while another category is chosen
    const CXYString& pszGetChemin() const { return m_sChemin; }
    void ChercheParNom(const CXYString& sNom, CListeSynModification& clTrouvees) const; // among all that follow
    void CollecteChemins(std::vector<CXYString>& tabChemins) const;                     // each path once

    // ---- How it is applied; nothing for a change that only calls for others
    DWORD nGetTypeCible() const override { return 0; }
    bool bAssocieDocument(CDocument&) override { return false; }
    std::unique_ptr<CFoncUtil> pCreeFonc() override;

private:
    std::array<std::vector<CTReference<CSynModification>>, NB_CATEGORIESSYN> m_tabModifications;
    std::array<bool, NB_CATEGORIESSYN> m_tabConcernees{};
    CSynModification* m_pclParent = nullptr;
    const std::span<const int> m_tabActions;
    const int m_nDefaut;
    int m_nAction;
    CXYString m_sChemin; // of the changed document; empty when it was never saved
};

class CListeSynModification : public IListeSynModification, public CKXUnknown
{
public:
    int nGetNb() const { return static_cast<int>(m_tab.size()); }
    CSynModification* pGetModification(int nIndice) override;
    void Ajoute(CTReference<CSynModification> cl) { m_tab.push_back(std::move(cl)); }
    void Reserve(int n) { m_tab.reserve(m_tab.size() + n); }

    // Changes of the element, or of what holds it; with those that follow from them, unless told not to. Null without.
    CTReference<CListeSynModification> pFiltreParNom(const CXYString& sNom, bool bSansSuites) const;
    bool bAModificationsInduites() const; // a change calls for others
    bool bToutesCategorie6() const;
    void CollecteChemins(std::vector<CXYString>& tabChemins) const;
    void GardeSiCheminsDans(std::span<const CXYString> tabChemins); // a record without path stays

    // Of several changes, only what they mean for one element of the project may be asked.
    struct stELEMENT
    {
        DWORD dwType; // the kind of document
        CXYString sNom;
    };
    void Designe(const stELEMENT& stElement) { m_stDesigne = stElement; }
    const stELEMENT* pGetDesigne() const { return m_stDesigne && nGetNb() > 1 ? &*m_stDesigne : nullptr; }

    int nGetValeur() const { return m_nValeur; } // the owner's
    void FixeValeur(int nValeur) { m_nValeur = nValeur; }

private:
    std::vector<CTReference<CSynModification>> m_tab;
    std::optional<stELEMENT> m_stDesigne;
    int m_nValeur = 0;
};
