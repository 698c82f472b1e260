#pragma once
// What a window keeps beside its elements: its description, whether its code is integrated, and how its file is
// written.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/values/variant_value.h"

class CObjetKX;

// How the file of an element is written: as the project decides, binary, or text. A file that isn't text yet, though it
// is to be, tells 3.
constexpr int EMPLACEMENT_PROJET = 0, EMPLACEMENT_BINAIRE = 1, EMPLACEMENT_TEXTE = 2, EMPLACEMENT_TEXTE_DEMANDE = 3;
int nModeEmplacementObjet(const CObjetKX& clObjet);

class CModifObjetFenetreFenetre final : public CFoncUtil
{
public:
    enum eINFORMATION : int
    {
        DESCRIPTION,
        CODE_INTEGRE,
        EMPLACEMENT
    };

    CModifObjetFenetreFenetre() = default; // for the automation
    CModifObjetFenetreFenetre(const CAny& clValeur, eINFORMATION eInformation)
        : m_clNouvelle(clValeur), m_eInformation(eInformation)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView*) override { return bEcrit(*pclDoc, m_clAncienne); }
    bool bRefait(CDocument* pclDoc, CView*) override { return bEcrit(*pclDoc, m_clNouvelle); }

    unsigned nGetTexteDescription() override { return 2506; } // "modification de la fenêtre"
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    // Done again on another window, while nothing is selected in it.
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    eREJEU nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil& clRejoueur) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;

private:
    bool bEcrit(CDocument& clDoc, const CAny& clValeur) const;

    CAny m_clNouvelle, m_clAncienne;
    eINFORMATION m_eInformation = DESCRIPTION;
};
