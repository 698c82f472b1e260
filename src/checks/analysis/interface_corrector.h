#pragma once
// Finds what is uneven in the layout of a window, one group of controls after the other, from neighbours to the whole,
// and proposes to even it out.

#include "base/text/shared_text.h"
#include "checks/analysis/harmonisation_tree.h"

#include <optional>

class CDocFenetre;
class CEFenetre;
class CRegleIHM;
class CVueFenetre;
enum class eEXECUTION;

// Between controls, and between them and the sides of the window.
struct stECARTSSTANDARD
{
    int nHorizontal, nVertical, nMargeHaut, nMargeGauche;
};
extern const stECARTSSTANDARD stEcartsStandard[2]; // of desktop and of mobile windows

// What the user is offered: a text, and a choice that depends on the plane.
enum ePLANSUGGESTION
{
    SUGGESTION_TAILLE = 1, // largest, smallest, mean, or another
    SUGGESTION_CADRAGEH = 2,
    SUGGESTION_CADRAGEV = 3,
    SUGGESTION_ESPACE = 4, // standard, none, or another
    SUGGESTION_PLACE = 5,  // the window fits its content, or the content is centred
    SUGGESTION_TEXTE = 6
};
struct stSUGGESTION
{
    CXYString sTexte;
    int nPlan = SUGGESTION_TEXTE;
    int nOption = 1; // counts from 1
    int nValeur = 0, nMin = 0, nMoyenne = 0;
};

class CCorrecteurIHM
{
public:
    CCorrecteurIHM();
    ~CCorrecteurIHM();
    CCorrecteurIHM(const CCorrecteurIHM&) = delete;
    CCorrecteurIHM& operator=(const CCorrecteurIHM&) = delete;

    // Corrects the selected controls, else all of the window. Returns once the user is done.
    void Lance(CVueFenetre& clVue, CEFenetre& clFenetre);
    // Begins a correction in steps, for callers without a view or a user: false when there is nothing to look at.
    bool bPrepare(CDocFenetre& clDoc, CEFenetre& clFenetre, const std::vector<CEBase*>& tabSelection);

    bool bSuggestionSuivante(); // false: no suggestion is left
    void DecritRegle(stSUGGESTION& stSuggestion);
    eEXECUTION eAppliqueRegle(const stSUGGESTION& stChoix); // as one step for undo; PERDU: touch nothing any more
    void Ignore() { EmpileHistorique(false); }
    // Back to the suggestion before, undoing what was done about it. False: touch nothing any more.
    bool bRetablit();
    bool bPeutRetablir() const { return !m_tabHistorique.empty(); }
    void DessineSuggestion(CDC& clDC) const;

    // ---- For the rules
    CHarmoNoeud& clGetCourant() const; // a row or a column
    int nGetPasse() const { return m_nPasse; }
    bool bColonnes() const { return m_bColonnes; }
    bool bNiveauFinal() const { return m_eEtat == ETAT_FINAL; }
    bool bSelection() const { return m_bSelection; }
    CEFenetre& clGetFenetre() const { return *m_pclFenetre; }
    const stECARTSSTANDARD& stGetEcarts() const { return *m_pstEcarts; }
    const CElementsHarmo& tabGetNiveau() const { return m_tabNiveau; }
    bool bNiveauSuivant(); // gathers the elements once more; false after the last level

private:
    enum eETAT
    {
        ETAT_REGROUPE,
        ETAT_SANSEFFET, // the last pass gathered nothing
        ETAT_FINAL
    };
    struct stPOSITION
    {
        int nPasse = 0;
        int nElement = 0;
        int nRegle = -1;
        bool bColonnes = true;
        eETAT eEtat = ETAT_REGROUPE;
    };
    struct stETAPE
    {
        stPOSITION stPosition;
        bool bApplique;
        std::shared_ptr<const CElementsHarmo> clNiveau; // shared by the steps of one level
    };

    // Answers that hold for all further controls of a kind; 0 while the user is asked each time.
    struct stREPONSES
    {
        int nInvisible = 0, nDehors = 0;
        bool bAnnule() const;
    };
    bool bAccepteElement(const CEBase& clElement, stREPONSES& stReponses) const;
    bool bCollecte(const std::vector<CEBase*>& tabElements); // false when the user gives up
    bool bContientOnglet() const;
    void ExtraitEncadrements();
    void AttacheEncadrements();
    void Regroupe();
    void CreeRacine();
    stPOSITION stGetPosition() const;
    void EmpileHistorique(bool bApplique);
    void Vide();

    CElementsHarmo m_tabNiveau;
    std::shared_ptr<const CElementsHarmo> m_clCopieNiveau; // as the history has it; null until a step needs it
    std::vector<std::shared_ptr<CHarmoFeuille>> m_tabEncadrements;
    CDocFenetre* m_pclDoc = nullptr;
    CEFenetre* m_pclFenetre = nullptr;
    const stECARTSSTANDARD* m_pstEcarts = stEcartsStandard;
    int m_nPasse = 0, m_nElement = 0, m_nRegle = -1;
    bool m_bColonnes = true;
    eETAT m_eEtat = ETAT_REGROUPE;
    bool m_bSelection = false;
    std::vector<std::unique_ptr<CRegleIHM>> m_tabRegles;
    std::vector<stETAPE> m_tabHistorique;
};
