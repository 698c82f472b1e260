#pragma once
// Several frames that are changed as one: the first answers for all, and the others take every change over from it.

#include "platform/live/interface/appearance.h"

#include <span>
#include <vector>

class CICadreMultiple : public CImplAddRefRelease<ICadre>
{
public:
    explicit CICadreMultiple(ICadre& clPrincipal) : m_clPrincipal(&clPrincipal) {}

    int AddRef() override;
    int Release() override;

    int nGetTypeCadre() const override { return m_clPrincipal->nGetTypeCadre(); }
    int nGetEpaisseur() const override { return m_clPrincipal->nGetEpaisseur(); }
    void GetCouleurs(COLORREF& cl1, COLORREF& cl2, COLORREF& clFond) const override
    {
        m_clPrincipal->GetCouleurs(cl1, cl2, clFond);
    }
    CXYString sGetImage() const override { return m_clPrincipal->sGetImage(); }
    int nGetNbEtatsImage() const override { return m_clPrincipal->nGetNbEtatsImage(); }
    bool bADegrade() const override { return m_clPrincipal->bADegrade(); }
    int nGetTypeTrait() const override { return m_clPrincipal->nGetTypeTrait(); }
    double dGetArrondiHauteur() const override { return m_clPrincipal->dGetArrondiHauteur(); }
    double dGetArrondiLargeur() const override { return m_clPrincipal->dGetArrondiLargeur(); }

    void FixeTypeCadre(int nType) override { Change(&ICadre::FixeTypeCadre, nType); }
    void FixeEpaisseur(int nEpaisseur) override { Change(&ICadre::FixeEpaisseur, nEpaisseur); }
    void FixeCouleurFond(COLORREF clFond) override { Change(&ICadre::FixeCouleurFond, clFond); }
    void FixeCouleursCadre(COLORREF cl1, COLORREF cl2) override { Change(&ICadre::FixeCouleursCadre, cl1, cl2); }
    void FixeImage(const CXYString& sImage) override { Change(&ICadre::FixeImage, sImage); }
    void FixeNbEtatsImage(int n) override { Change(&ICadre::FixeNbEtatsImage, n); }
    void FixeAvecDegrade(bool bDegrade) override { Change(&ICadre::FixeAvecDegrade, bDegrade); }
    void FixeTypeTrait(int nType) override { Change(&ICadre::FixeTypeTrait, nType); }
    void FixeArrondi(double dHauteur, double dLargeur) override { Change(&ICadre::FixeArrondi, dHauteur, dLargeur); }
    void CopieCadre(const ICadre& clSource) override { Change(&ICadre::CopieCadre, clSource); }

    // What the caller writes into these reaches the other frames with the next change, or the next reference that is
    // taken or given back.
    IBlocStyle* pGetDecor9Image() override { return clPrete().pGetDecor9Image(); }
    IBlocStyle* pGetDegrade() override { return clPrete().pGetDegrade(); }
    IBlocStyle* pGetCadrePerso() override { return clPrete().pGetCadrePerso(); }

protected:
    virtual void CopieVersAutres(const ICadre& /*clPrincipal*/) {}

private:
    template <class F, class... A>
    void Change(F pfnChange, const A&... arguments)
    {
        (*m_clPrincipal.*pfnChange)(arguments...);
        Copie();
    }
    void Copie();
    ICadre& clPrete();

    CTReference<ICadre> m_clPrincipal;
    bool m_bACopier = false;
};

class CICadreMultipleTab final : public CICadreMultiple
{
public:
    explicit CICadreMultipleTab(std::span<const CTReference<ICadre>> tabCadres); // at least one

private:
    void CopieVersAutres(const ICadre& clPrincipal) override;

    std::vector<CTReference<ICadre>> m_tabAutres;
};

// The frames of those parts of the looks, in all their states.
CTReference<ICadre> clCreeCadreMultiple(IApparence& clApparence, std::span<const int> tabParties);
