#pragma once
// The styles of a sheet that suit a type of control, with the pictures made of them: lists that show them again need
// neither read the sheet nor draw.

#include "base/files/file_system_operations.h"
#include "modifications/common/selected_elements.h"
#include "styles/refresh/style_preview.h"

class CCacheStyle;
class CFoncUtil;

// Where a style comes from.
enum eORIGINESTYLE
{
    ORIGINE_AUCUNE = 0,
    ORIGINE_GABARIT = 1,
    ORIGINE_PROJET = 2,
    ORIGINE_STANDARD = 3,
    ORIGINE_DISSOCIE = 4
};

// What a row of a style list stands for.
class CCacheStyleItem : public CKXUnknown
{
public:
    virtual CXYString sGetNomOrigine() const = 0;
    virtual CXYString sGetNomStyle() const = 0;
    virtual COLORREF nGetCouleur() const = 0;
    virtual int nGetOrigine() const = 0;
    virtual CCacheStyle* pGetCache() const { return nullptr; }
    virtual bool bGetIdentite(std::uint64_t& qwFeuille, DWORD& dwStyle) const = 0; // 0 and 0 for no style
    bool bMemeStyle(std::uint64_t qwFeuille, DWORD dwStyle) const;

    // How many looks the selected control has against the style.
    virtual void FixeCompteur(int) {}
    virtual int nGetCompteur() const { return 0; }
    bool bCompteurPositif() const { return nGetCompteur() > 0; }

    // The bytes of a picture, empty when there is none. On any thread; PrendApercu keeps them on the interface's.
    virtual std::vector<BYTE> tabPrepareApercu(CApercuStyle& clApercu, SIZE taille) const = 0;
    void PrendApercu(const std::vector<BYTE>& tabOctets);
    const CAny& clGetApercu() const { return m_clApercu; }

    virtual std::unique_ptr<CFoncUtil> pCreeFonc(const CListeElementsBase& tabChamps) const = 0;

private:
    CAny m_clApercu;
};

class CCacheStyleItemGabarit final : public CCacheStyleItem
{
public:
    CCacheStyleItemGabarit(CCacheStyle& clCache, const CGabaritChamp& clStyle);

    CXYString sGetNomOrigine() const override;
    CXYString sGetNomStyle() const override { return m_sNom; }
    COLORREF nGetCouleur() const override;
    int nGetOrigine() const override;
    CCacheStyle* pGetCache() const override { return &m_clCache; }
    bool bGetIdentite(std::uint64_t& qwFeuille, DWORD& dwStyle) const override;
    void FixeCompteur(int n) override { m_nCompteur = n; }
    int nGetCompteur() const override { return m_nCompteur; }
    std::vector<BYTE> tabPrepareApercu(CApercuStyle& clApercu, SIZE taille) const override;
    std::unique_ptr<CFoncUtil> pCreeFonc(const CListeElementsBase& tabChamps) const override;

private:
    CCacheStyle& m_clCache; // which owns the item
    const stSTYLEFIGE m_stStyle;
    const DWORD m_dwStyle;
    const CXYString m_sNom;
    int m_nCompteur = 0;
};

// The styles of a sheet for a type of control. The list is never refreshed: when the sheet got or lost styles, was
// saved or moved since, a new list takes its place.
class CCacheStyle : public CKXUnknown
{
public:
    CCacheStyle(CGabaritFile& clFeuille, int nType, bool bMode);

    bool bCorrespond(const CGabaritFile& clFeuille, int nType, bool bMode) const;
    bool bPerime() const;
    CGabaritFile& clGetFeuille() const { return *m_clFeuille; }
    int nGetOrigine() const { return m_nOrigine; }
    COLORREF nGetCouleurOrigine() const;
    const CXYString& sGetNomOrigine() const { return m_sNomOrigine; }
    const std::vector<CTReference<CCacheStyleItem>>& tabGetItems() const { return m_tabItems; }

    DWORD m_dwDernierUsage = 0; // in milliseconds

private:
    int nCalculeOrigine() const;
    CXYString sCalculeNom() const;

    const CTReference<CGabaritFile> m_clFeuille;
    const int m_nType;
    const bool m_bMode;
    const CXYString m_sChemin;
    stDATEFICHIER m_stDate; // of the sheet's file, as it was read
    const std::size_t m_nNbStyles;
    const int m_nOrigine;
    const CXYString m_sNomOrigine;
    std::vector<CTReference<CCacheStyleItem>> m_tabItems;
};
