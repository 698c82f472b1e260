#pragma once
// Elements change their place in the drawing order of their parent: the first child lies behind all others.

#include "modifications/common/selected_elements.h"

enum eORDREDESSIN : int
{
    ORDRE_DEVANT = 0,
    ORDRE_DERRIERE = 1,
    ORDRE_RECULE = 2, // behind the next one that it overlaps
    ORDRE_AVANCE = 3,
    ORDRE_LISTE = 4, // as they are listed, from the first place on
    ORDRE_INDICE = 5,
    ORDRE_ECHANGE = 6 // the first two change places
};

class CFoncZOrder final : public CTFoncSelection<CFoncUtil>
{
public:
    CFoncZOrder() = default; // for the automation
    CFoncZOrder(CListeElementsBase tabElements, eORDREDESSIN eMode)
        : CTFoncSelection(std::move(tabElements)), m_nMode(eMode)
    {
    }
    CFoncZOrder(CEBase& clElement, int nIndice)
        : CTFoncSelection(CListeElementsBase{&clElement}), m_nMode(ORDRE_INDICE), m_nIndice(nIndice)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    bool bEnregistrable() override { return !m_tabDeplaces.empty(); } // false: all stood there already

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;

private:
    struct stDEPLACE
    {
        CEBase* pclElement;
        int nIndice; // the element's place before the last change
    };

    bool bVersDevant() const { return m_nMode == ORDRE_DEVANT || m_nMode == ORDRE_AVANCE; }
    CListeElementsBase tabDansOrdre() const;
    int nGetCible(const CEBase& clElement, int nRang, int nBord) const;
    int nGetVoisin(const CEBase& clElement, int nPas) const;
    void Deplace(CEBase& clElement, int nIndice);
    void DeplaceTous();
    void EchangeDeux();
    static void Place(stDEPLACE& st);
    void Montre(CDocument* pclDoc);

    std::vector<stDEPLACE> m_tabDeplaces;
    int m_nMode = ORDRE_DEVANT;
    int m_nIndice = 0;
};

// Elements as they are drawn, whatever holds them: the first lies behind the others.
CListeElementsBase tabSelonDessin(std::span<CEBase* const> tabElements);
bool bChangeAltitude(CEBase& clElement, int nAltitude); // from 0, among its brothers; nothing is recorded
