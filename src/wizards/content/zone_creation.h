#pragma once
// Makes loopers and multi-line zones with the controls of a row, as each system draws its lists.

#include "modifications/controls/control_creation_helper.h"
#include "wizards/content/content_row_placement.h"

class CFenPlateformeBase;

class CIZoneContenuBaseCreation : public CHelperChampCreation
{
public:
    explicit CIZoneContenuBaseCreation(CIZoneContenuIOSPlacement_EChamp& clPlacement) : m_clPlacement(clPlacement) {}
    virtual ~CIZoneContenuBaseCreation() = default;

    // A multi-line zone keeps clear of the edges of the rectangle unless it is to fill it. Null when nothing was made.
    CEBase* pCreeZoneContenu(const RECT& rc, const STDescriptionZoneContenu& st);
    void FixeRectComplet(bool bComplet) { m_bRectComplet = bComplet; }
    // The looper, or the line, gets other controls. False, and it keeps those that it has, when they can't go.
    bool bRegenereContenu(CEBase& clConteneur, const STDescriptionZoneContenu& st);
    // The element moves into a new super-control there, and stays where it is seen.
    CEBase* pCreeSuperChampEnglobant(const RECT& rc, CEBase& clElement);

protected:
    virtual void AppliqueStyleTexte(CEBase& clElement) const = 0;
    virtual void AppliqueStyleSousTexte(CEBase& clElement) const = 0;

private:
    int nEchelle(int nLongueur) const; // texts of dense screens are larger, too
    CEBase* pCreeZoneRepetee(const RECT& rc);
    CEBase* pCreeZoneMultiligne(RECT rc);
    void AjouteCodeCoche(const CEBase& clZone) const;

    void CreeContenuLigne(CEBase& clConteneur);
    CEBase* pAjouteLibelle(CEBase& clConteneur, std::unique_ptr<CEBase> pclLibelle) const;
    CEBase* pCreeLibelleTexte(CEBase& clConteneur) const;
    CEBase* pCreeLibelleSousTexte(CEBase& clConteneur) const;
    CEBase* pCreeImageCoche(CEBase& clConteneur) const;
    CEBase* pCreeImageVignette(CEBase& clConteneur) const;
    CEBase* pCreeLibelleGrille(CEBase& clConteneur) const;
    CEBase* pCreePuce(CEBase& clConteneur) const;
    CEBase* pCreeInterrupteurPuce(CEBase& clConteneur) const;
    std::unique_ptr<CEBase> pCreeImage(CEBase& clConteneur, UINT nIdNom, const char16_t* pszFichier) const;

    CIZoneContenuIOSPlacement_EChamp& m_clPlacement;
    STDescriptionZoneContenu m_st;
    bool m_bRectComplet = false;
    const CEBase *m_pclAttributCoche = nullptr, *m_pclImageCoche = nullptr; // of what is being made
};

class CIZoneContenuWin32Creation final : public CIZoneContenuBaseCreation
{
public:
    using CIZoneContenuBaseCreation::CIZoneContenuBaseCreation;

private:
    void AppliqueStyleTexte(CEBase& clElement) const override;
    void AppliqueStyleSousTexte(CEBase& clElement) const override;
};

class CIZoneContenuIOSCreation : public CIZoneContenuBaseCreation
{
public:
    using CIZoneContenuBaseCreation::CIZoneContenuBaseCreation;

private:
    void AppliqueStyleTexte(CEBase& clElement) const override;
    void AppliqueStyleSousTexte(CEBase& clElement) const override;
};

class CIZoneContenuAndroidCreation final : public CIZoneContenuIOSCreation
{
public:
    using CIZoneContenuIOSCreation::CIZoneContenuIOSCreation;
};

// Without rules the edition decides.
std::unique_ptr<CIZoneContenuBaseCreation> pCreeCreationZoneContenu(CIZoneContenuIOSPlacement_EChamp& clPlacement,
                                                                    const CFenPlateformeBase* pclRegles);
