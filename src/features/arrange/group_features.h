#pragma once
// Named groups of controls. The window lists their names; each control lists those of its own, parted by commas.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/values/variant_value.h"
#include "modifications/common/selected_elements.h"

#include <optional>

class CDocEdite;
class CObjetFenetre;

std::vector<CXYString> tabGetGroupesFenetre(const CObjetFenetre& clObjet);
bool bChercheGroupeDansListe(const CXYString& sListe, const CXYString& sGroupe); // case and accents don't count
bool bElementsDuGroupe(CObjetFenetre& clObjet, const CXYString& sGroupe, CListeElementsBase& tabElements); // appends

// The functions that take a document tell the host. Only renaming touches the controls.
void AjouteGroupe(CDocEdite& clDoc, const CXYString& sNom);
void SupprimeGroupe(CDocEdite& clDoc, const CXYString& sNom);
void RenommeGroupe(CDocEdite& clDoc, const CXYString& sAncien, const CXYString& sNouveau);
bool RenommeGroupe(CObjetFenetre& clObjet, const CXYString& sAncien, const CXYString& sNouveau); // nobody is told

// The groups of a window while they are edited, and whether some controls belong to each.
class CGroupeArrayState
{
public:
    enum eETAT
    {
        AUCUN,
        TOUS,
        CERTAINS
    };
    struct STGroupe
    {
        CXYString sNom;        // empty for a new group
        CXYString sNouveauNom; // empty for a deleted one
        eETAT nEtatInitial = AUCUN, nEtat = AUCUN;
    };

    void InitDepuisFenetre(const CObjetFenetre& clObjet);
    void AjouteListe(const CXYString& sListe, bool bPremier);    // of one more control
    int nCherche(const CXYString& sNom, bool bNouveauNom) const; // -1 when absent
    bool bModifie() const;                                       // some membership is
    bool bAppliqueAListe(CXYString& sListe) const;               // true when that changes it

    std::vector<STGroupe> m_tabGroupes;
};

// Deletes, renames and creates groups, in that order.
class CFoncGroupe final : public CFoncUtil
{
public:
    CFoncGroupe() = default; // for the automation
    explicit CFoncGroupe(const CGroupeArrayState& clEtat);

    bool bExecute(CDocument* pclDoc, CView*) override;
    bool bAnnule(CDocument* pclDoc, CView*) override;

    unsigned nGetTexteDescription() override { return 4371; } // "modification des groupes de la fenêtre"
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView*) override;

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument*, CView*) override;
    eREJEU nAjusteRejeu(CDocument* pclDoc, CView*) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView*, CReplayFoncUtil&) override;

private:
    CGroupeArrayState m_clEtat;
    std::vector<CXYString> m_tabGroupesAvant;
    std::vector<std::pair<CEBase*, CAny>> m_tabListesAvant; // of the controls that have groups
};

// A change of the groups that some controls belong to; done again, it takes the selection.
class CFoncAppartenanceGroupes : public CTFoncSelection<CGroupeFoncUtil>
{
public:
    bool bExecute(CDocument* pclDoc, CView* pclVue) final;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) final;
    bool bRefait(CDocument* pclDoc, CView* pclVue) final;
    bool bComparableRejeu() override { return false; }

protected:
    explicit CFoncAppartenanceGroupes(CListeElementsBase tabChamps) : CTFoncSelection(std::move(tabChamps)) {}
    virtual void Prepare(CObjetFenetre& clObjet) = 0;
    virtual CXYString sNouvelleListe(const CXYString& sListe) const = 0;

private:
    bool bMontre(CDocument& clDoc, bool bFait) const;
};

// The controls join a group, or leave it when they all are in it.
class CBasculeGroupe final : public CFoncAppartenanceGroupes
{
public:
    CBasculeGroupe(CListeElementsBase tabChamps, const CXYString& sGroupe)
        : CFoncAppartenanceGroupes(std::move(tabChamps)), m_sGroupe(sGroupe)
    {
    }

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"BasculeGroupe"; }
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument*, CView*) override;
    eREJEU nAjusteRejeu(CDocument* pclDoc, CView* pclVue) override;

private:
    void Prepare(CObjetFenetre&) override;
    CXYString sNouvelleListe(const CXYString& sListe) const override;

    const CXYString m_sGroupe;
    std::optional<bool> m_bAjoute; // decided at the first execution
};

// The controls belong to the groups as a state says.
class CModifGroupeChamp final : public CFoncAppartenanceGroupes
{
public:
    CModifGroupeChamp(CListeElementsBase tabChamps, CGroupeArrayState clEtat)
        : CFoncAppartenanceGroupes(std::move(tabChamps)), m_clEtat(std::move(clEtat))
    {
    }

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"ModifGroupeChamp"; }
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument*, CView*) override;

private:
    void Prepare(CObjetFenetre& clObjet) override;
    CXYString sNouvelleListe(const CXYString& sListe) const override;

    const CGroupeArrayState m_clEtat;
    CGroupeArrayState m_clEtatFenetre; // without the groups that the window lacks
};
