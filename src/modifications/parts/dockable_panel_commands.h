#pragma once
// Dockable panels go elsewhere in their window, or among the tabs of their group.

#include "modifications/common/change_for_each.h"

#include <optional>

class CDocEdite;
class CEChampPanneauDockable;
class CEFenetre;

// Keeps what the user has just done with the mouse. With the area that the panels left free before, the window and its
// controls make room, so that this area stays as large as it was.
class CFoncConfigPanneauDockable final : public CGroupeFoncUtil
{
public:
    CFoncConfigPanneauDockable(const CXYString& sAvant, const RECT* prcAvant, CEChampPanneauDockable& clPanneau);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override; // false when nothing changed
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override { sTexte = u"Changement de configuration des panneaux"; }
    const char16_t* pszGetNomCommande() override { return u"ConfigPanneauDockable"; }

private:
    void CalculeDecalage(CDocEdite& clDoc, const RECT& rcAvant, const RECT& rc);
    void GardeDedans(const CEFenetre& clFenetre);
    void Defile(CView* pclVue, int nSens) const;
    static bool bAppliqueConfiguration(CDocEdite& clDoc, const CXYString& sTexte);
    static void RafraichitFenetreEditee(CDocEdite& clDoc);

    CEChampPanneauDockable& m_clPanneau;
    CXYString m_sAvant, m_sApres;
    std::optional<RECT> m_rcAvant;
    SIZE m_defilement{};
};

// The tab that the group of a panel shows, by one place. At the edge it fails.
class CFoncVoletPanneauDockableDeplace final : public CFoncUtil, public CMultiFoncUtilItem
{
public:
    CFoncVoletPanneauDockableDeplace(CEChampPanneauDockable* pclPanneau, bool bVersFin);

    bool bExecute(CDocument* pclDoc, CView*) override { return bDeplace(*pclDoc, m_bVersFin); }
    bool bAnnule(CDocument* pclDoc, CView*) override { return bDeplace(*pclDoc, !m_bVersFin); }
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"DeplaceVoletPanneau"; }
    bool bGetParametres(CXYString& sTexte) override;

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;
    bool bRienAFaire(CDocument*, CView*) override { return !bPossible(m_bVersFin); }

private:
    bool bPossible(bool bVersFin) const;
    bool bDeplace(CDocument& clDoc, bool bVersFin);

    CEChampPanneauDockable* m_pclPanneau; // the one that moves, whichever is shown later
    const bool m_bVersFin;
};
