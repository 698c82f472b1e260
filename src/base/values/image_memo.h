// The language's image memo: the bytes of an image with a few texts and numbers about it, which only the language
// runtime reads.
#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <array>

class CKSMemoImage : public CKXUnknown
{
public:
    // Null gives no text.
    virtual void FixeTexte1(const char16_t* pszTexte) { m_tabTextes[0] = pszTexte; }
    virtual void FixeTexte2(const char16_t* pszTexte) { m_tabTextes[1] = pszTexte; }
    virtual void FixeTexte3(const char16_t* pszTexte) { m_tabTextes[2] = pszTexte; }
    virtual void FixeNombre1(int nNombre) { m_tabNombres[0] = nNombre; }
    virtual void FixeNombre2(int nNombre) { m_tabNombres[1] = nNombre; }
    virtual void FixeNombre3(int nNombre) { m_tabNombres[2] = nNombre; }
    virtual void FixePaire(int nPremier, int nSecond) { m_tabPaire = {nPremier, nSecond}; }
    virtual void FixeTexte4(const char16_t* pszTexte) { m_tabTextes[3] = pszTexte; }
    virtual void FixeTexte5(const char16_t* pszTexte) { m_tabTextes[4] = pszTexte; }
    virtual void FixeImage(const CXYBuffer& clImage)
    {
        m_clImage = clImage;
        m_bImage = true;
    }
    virtual void FixeNombre4(int nNombre) { m_tabNombres[3] = nNombre; }
    virtual void FixeNombre5(int nNombre) { m_tabNombres[4] = nNombre; }

    // For the runtime, counted from 1.
    const CXYString& sGetTexte(int n) const { return m_tabTextes.at(static_cast<std::size_t>(n - 1)); }
    int nGetNombre(int n) const { return m_tabNombres.at(static_cast<std::size_t>(n - 1)); }
    const std::array<int, 2>& tabGetPaire() const { return m_tabPaire; }
    const CXYBuffer& clGetImage() const { return m_clImage; }
    bool bImageDonnee() const { return m_bImage; }

    // Objects that the runtime attaches.
    std::array<CTReference<IInterfaceAddRefRelease>, 2> m_tabObjets;

private:
    std::array<CXYString, 5> m_tabTextes;
    std::array<int, 5> m_tabNombres{};
    std::array<int, 2> m_tabPaire{-1, -1};
    CXYBuffer m_clImage;
    bool m_bImage = false;
};
