#pragma once
// The window of a test run: what was saved of it, as the editor of its kind reads it, on the device that was chosen.

#include "platform/host/running/run_time_edition.h"
#include "platform/host/running/running_windows.h"

#include <memory>

class CTestsHote;
class IAgencementsVivants;
class IPlateforme;

class CDocTest final : public CDocExecution
{
    DECLARE_DYNCREATE(CDocTest)
public:
    BOOL OnOpenDocument(LPCWSTR lpszPathName) override;
    void OnCloseDocument() override;
    BOOL SaveModified() override { return TRUE; }
    CEditionExecution* pGetEdition() const { return m_pclEdition.get(); }
    void GardeModifications() const; // into the file of the run
    const CTReference<CObjetFenetre>& clGetSource() const { return m_clSource; }

    bool bExecute(const IObjetVivant& cl, int nEvenement);     // false for code that a run doesn't know
    void SuitChoix(POINT pt);                                  // the looper there ticks the rows that are chosen
    void FixeAppareil(IPlateforme& clAppareil, DWORD dwTenue); // before it is opened
    CTestsHote* m_pclTests = nullptr;

private:
    CTReference<IFenetreVivante> clLit(const char16_t* pszChemin, int& nLangue, CXError& clErreur) override;
    void PrendPlateforme();
    int nChoisitAgencement(const IAgencementsVivants& clAgencements) const; // the layout that suits the device
    void PrendAppareil();
    void Initialise(const IObjetVivant& clConteneur);
    void CocheRangees(IObjetVivant& clListe);
    SIZE GetTailleUtile() const;
    CXYString sGetFichier() const;

    CTReference<CObjetFenetre> m_clSource; // null: a file that the editor doesn't know
    CTReference<IPlateforme> m_clAppareil; // null: as large as the window says
    SIZE m_tailleAppareil{};
    std::unique_ptr<CEditionExecution> m_pclEdition;
    std::u16string m_sDebut;
};
