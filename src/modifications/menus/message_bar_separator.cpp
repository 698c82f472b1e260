#include "modifications/menus/message_bar_separator.h"

#include "base/buffers/buffer_variants.h"
#include "editing/trackers/frame_tracker.h"
#include "editing/trackers/separator_trackers.h"
#include "elements/selection/view_hints.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
const CDeclareFoncUtil<CDeplaceSeparateurCaseBarre> s_clDeclaration(u"DeplaceSeparateurCaseBarre");

constexpr int LARGEUR_MIN = 8, LARGEUR_MAX = 32000;
constexpr int LARGEUR_FIXE = 0, LARGEUR_RESTANTE = 2; // how a cell gets its width

std::vector<BYTE> tabSauveCases(const CEBarreMessage& clBarre)
{
    OnStack<CKXBuffer> clBuffer;
    for (int i = 0; const CEBase* pclCase = clBarre.pGetEnfantBase(i); ++i)
        pclCase->pGetObjetAssocie()->Ecrit(clBuffer);
    return {clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle()};
}

void RestaureCases(CEBarreMessage& clBarre, const std::vector<BYTE>& tabEtat)
{
    OnStack<CKXBufferOwnerMemory> clBuffer(tabEtat.data(), static_cast<DWORD>(tabEtat.size()));
    for (int i = 0; const CEBase* pclCase = clBarre.pGetEnfantBase(i); ++i) pclCase->pGetObjetAssocie()->Lit(clBuffer);
    clBarre.ReappliqueStyle();
}

bool bSeuleRestante(const CEBarreMessage& clBarre, int nCase)
{
    for (int i = 0; const CEBase* pclCase = clBarre.pGetEnfantBase(i); ++i)
        if ((pclCase->nLitProp(PROP_ATTTYPELARGEUR) == LARGEUR_RESTANTE) != (i == nCase)) return false;
    return true;
}

// A cell that takes what is left goes on doing so only where the next one gives way.
void DeplaceSeparateur(CEBarreMessage& clBarre, int nCase, int nLargeur, bool bSuivanteAbsorbe)
{
    std::vector<int> tabAvant;
    for (int i = 0; const CEBase* pclCase = clBarre.pGetEnfantBase(i); ++i) tabAvant.push_back(pclCase->GetTaille().cx);
    const std::vector<int> tabApres = RecalculeLargeursCases(tabAvant, nCase, nLargeur, bSuivanteAbsorbe);
    if (!bSuivanteAbsorbe || !bSeuleRestante(clBarre, nCase))
        clBarre.pGetEnfantBase(nCase)->bEcritProp(PROP_ATTTYPELARGEUR, LARGEUR_FIXE);
    for (int i = 0; i < std::ssize(tabApres); ++i)
        if (i == nCase || tabApres[i] != tabAvant[i])
            clBarre.pGetEnfantBase(i)->bEcritProp(PROP_LARGEURINITIALE, tabApres[i]);
}

bool bMontre(CDocument* pclDoc, CEBarreMessage& clBarre)
{
    clBarre.AppliquePosition(false);
    CIndicationRect clIndication(clBarre.GetRect());
    pclDoc->UpdateAllViews(nullptr, MAJ_RECT, &clIndication);
    return true;
}

CEBarreMessage* pGetBarre(CDocument* pclDoc)
{
    return static_cast<CDocEdite*>(pclDoc)->pGetElementRacine()->pGetBarreMessage();
}

// With Shift or Alt the next cell absorbs the difference; for the one cell that takes what is left, without them.
class CSepCaseBarreTracker final : public CSepTrackerBase
{
public:
    CSepCaseBarreTracker(CEBarreMessage& clBarre, int nCase)
        : CSepTrackerBase(clBarre, true), m_clBarre(clBarre), m_nCase(nCase), m_tabEtat(tabSauveCases(clBarre))
    {
    }
    bool bSuivanteAbsorbe() const { return m_bAbsorbe; }

private:
    RECT GetRectSeparateur() const override { return m_clBarre.GetRectCase(m_nCase); }
    void FinSuivi() override { RestaureCases(m_clBarre, m_tabEtat); }
    void Montre(int nTaille) override
    {
        FinSuivi();
        m_bAbsorbe = bSeuleRestante(m_clBarre, m_nCase) == !(dwGetTouchesSuivi() & (SUIVI_MAJ | SUIVI_ALT));
        DeplaceSeparateur(m_clBarre, m_nCase, nTaille, m_bAbsorbe);
    }

    CEBarreMessage& m_clBarre;
    const int m_nCase;
    const std::vector<BYTE> m_tabEtat;
    bool m_bAbsorbe = false;
};
} // namespace

std::vector<int> RecalculeLargeursCases(std::vector<int> tabLargeurs, int nCase, int nLargeur, bool bSuivanteAbsorbe)
{
    int x = std::clamp(nLargeur, -LARGEUR_MAX, LARGEUR_MAX);
    if (x >= LARGEUR_MIN && bSuivanteAbsorbe && nCase + 1 < std::ssize(tabLargeurs))
        tabLargeurs[nCase + 1] = std::max(LARGEUR_MIN, tabLargeurs[nCase + 1] - (x - tabLargeurs[nCase]));
    tabLargeurs[nCase] = std::max(LARGEUR_MIN, x);
    for (int i = nCase - 1; i >= 0 && x < LARGEUR_MIN; --i) {
        x += tabLargeurs[i] - LARGEUR_MIN;
        tabLargeurs[i] = std::max(LARGEUR_MIN, x);
    }
    return tabLargeurs;
}

CDeplaceSeparateurCaseBarre::CDeplaceSeparateurCaseBarre(int nCase, int nLargeur, bool bSuivanteAbsorbe)
    : m_nCase(nCase), m_nLargeur(nLargeur), m_bSuivanteAbsorbe(bSuivanteAbsorbe)
{
}

bool CDeplaceSeparateurCaseBarre::bExecute(CDocument* pclDoc, CView*)
{
    CEBarreMessage* pclBarre = pGetBarre(pclDoc);
    if (!pclBarre || !pclBarre->pGetEnfantBase(m_nCase)) return false;
    m_tabEtat = tabSauveCases(*pclBarre);
    DeplaceSeparateur(*pclBarre, m_nCase, m_nLargeur, m_bSuivanteAbsorbe);
    return bMontre(pclDoc, *pclBarre);
}

bool CDeplaceSeparateurCaseBarre::bAnnule(CDocument* pclDoc, CView*)
{
    CEBarreMessage& clBarre = *pGetBarre(pclDoc);
    RestaureCases(clBarre, std::exchange(m_tabEtat, tabSauveCases(clBarre)));
    return bMontre(pclDoc, clBarre);
}

// A third one, when the next cell absorbs the difference.
bool CDeplaceSeparateurCaseBarre::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(m_bSuivanteAbsorbe ? u"%d,%d,1" : u"%d,%d", m_nCase, m_nLargeur);
    return true;
}

bool CDeplaceSeparateurCaseBarre::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView*)
{
    const int nNb = clParametres.nGetNbParametre();
    if (nNb < 2 || nNb > 3) return false;
    m_nCase = clParametres.nGetParametreEntier(0);
    m_nLargeur = clParametres.nGetParametreEntier(1);
    m_bSuivanteAbsorbe = nNb == 3 && clParametres.nGetParametreEntier(2);
    return true;
}

// ---- The mouse ------------------------------------------------------------------------------------------------------

// The edge of the window is no such line.
int nSeparateurCaseSousPoint(const CEFenetre& clFenetre, POINT pt)
{
    constexpr int PORTEE = 3;
    const CEBarreMessage* pclBarre = clFenetre.pGetBarreMessage();
    if (!pclBarre || !pclBarre->bPointDans(pt)) return -1;
    for (int i = pclBarre->nGetNbEnfants() - 1; i >= 0; --i)
        if (const LONG x = pclBarre->pGetEnfant(i)->GetRect().right;
            std::abs(pt.x - x) <= PORTEE && x < pclBarre->GetRect().right)
            return i;
    return -1;
}

std::unique_ptr<CFoncUtil> pSuitSeparateurCase(CEFenetre& clFenetre, CWnd* pclCalque, POINT pt)
{
    const int nCase = nSeparateurCaseSousPoint(clFenetre, pt);
    CSepCaseBarreTracker clTracker(*clFenetre.pGetBarreMessage(), nCase);
    if (!clTracker.bSuit(pclCalque, pt)) return nullptr;
    return std::make_unique<CDeplaceSeparateurCaseBarre>(nCase, clTracker.nGetTaille(), clTracker.bSuivanteAbsorbe());
}
