#pragma once
// The columns of a table move, go and come.

#include "base/containers/reference_counting.h"
#include "elements/properties/property_languages.h"
#include "modifications/common/change_for_each.h"
#include "modifications/common/saved_values.h"
#include "platform/host/interface/code/object_code.h"

#include <span>

class CDocEdite;
class CEBase;
class CEChampTableBase;
class CEColonneDeTable;

// For scripts: the column that a parameter names, or the selected one, or one of the selected table. Null without.
CEColonneDeTable* pGetColonnePilote(IPiloteCommande& clParametres, int nParametre, CView* pclVue);
// For changes that are done again: one of the selected elements, if that is a column.
eCIBLE ePrendColonne(int nCible, CView* pclVue, CEColonneDeTable*& pclColonne);

// In the table, with a name of its own as its title; the document doesn't know it yet. Null for a content that the
// table can't show.
CEColonneDeTable* pCreeColonneNommee(CEChampTableBase& clTable, int nPosition, CXYString sNom, int nTypeContenu);

// What a table changes by itself with its columns, and can't always change back: its headers, the columns that it
// and its breaks name.
class CSuitesColonnes
{
public:
    void Memorise(CEBase& clTable);
    void Restaure(CEBase& clTable) const;

private:
    CAny m_clAncree, m_clArbre, m_clSurEntetes, m_clTextes;
    std::vector<stANYMULTI> m_tabTextes;
    std::vector<int> m_tabRuptures;
};

// A column with its code, while it is out of its table.
class CColonneRetiree
{
public:
    CColonneRetiree();
    ~CColonneRetiree();
    bool bRetire(CDocEdite& clDoc, CEColonneDeTable& clColonne);
    void Remet(CDocEdite& clDoc); // puts the column back where it was
    void Oublie();

private:
    std::unique_ptr<CEColonneDeTable> m_pclColonne;
    CTReference<ICodeDetache> m_clCode;
    int m_nPosition = -1;
};

// Moves a column one place to the right, or to the left. At the edge it stays, and that is no failure.
class CFoncColonneDeplace final : public CFoncUtil, public CMultiFoncUtilItem
{
public:
    CFoncColonneDeplace() = default; // for the automation
    CFoncColonneDeplace(CEBase& clColonne, bool bDroite);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;
    bool bRienAFaire(CDocument* pclDoc, CView* pclVue) override;

private:
    CEColonneDeTable* m_pclColonne = nullptr;
    bool m_bDroite = false;
    int m_nAvant = -1; // the column's position before
    CSuitesColonnes m_clSuites;
};

class CFoncColonneSupprime final : public CFoncUtil
{
public:
    CFoncColonneSupprime() = default; // for the automation
    // The only column of a table goes only if that is allowed.
    explicit CFoncColonneSupprime(CEBase& clColonne, bool bDerniere = false);
    // Deletes the first column, and the others of the selection after it.
    explicit CFoncColonneSupprime(std::span<CEBase* const> tabColonnes);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void OublieAnnulation() override { m_clRetiree.Oublie(); }

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    CEColonneDeTable* m_pclColonne = nullptr;
    CColonneRetiree m_clRetiree;
    CSuitesColonnes m_clSuites;
    CValeursSauvees m_clCitants;           // what named the column
    std::unique_ptr<CFoncUtil> m_pclPlace; // the anchored columns take over its room
    std::vector<CEBase*> m_tabSelection;   // selected once the column is back
    bool m_bDerniere = false;
};

class CFoncColonneInsere final : public CFoncUtil, public CMultiFoncUtilItem
{
public:
    static constexpr int CONTENU_SAISIE = 2;

    CFoncColonneInsere() = default; // for the automation
    // The content is a control type; the sub-type is for edits. Without a name the column gets one of its own.
    CFoncColonneInsere(CEBase& clTable, int nPosition, int nTypeContenu = CONTENU_SAISIE, int nSousType = -1,
                       const CXYString& sNom = {});

    CEBase* pGetColonne() const; // null before it is made

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void OublieRefaire() override { m_clRetiree.Oublie(); }

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;

private:
    void InitialiseContenu();

    int m_nTypeContenu = CONTENU_SAISIE;
    int m_nSousType = -1;
    CXYString m_sNom;
    CEChampTableBase* m_pclTable = nullptr;
    int m_nPosition = -1;
    CEColonneDeTable* m_pclColonne = nullptr;
    CColonneRetiree m_clRetiree;
    CSuitesColonnes m_clSuites;
    CSuitesColonnes m_clSuitesApres;       // whoever has a column inserted may go on to anchor it
    std::unique_ptr<CFoncUtil> m_pclPlace; // the room that the anchored columns make for the column
};
