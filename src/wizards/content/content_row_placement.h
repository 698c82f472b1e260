#pragma once
// Lays out the row of a list: check mark, thumbnail, texts and accessory side by side, or a picture with its caption.

#include "base/text/shared_text.h"
#include "wizards/content/content_row_description.h"

#include <array>

class CEBase;

enum ePARTIEZONE
{
    PARTIEZONE_LIGNE, // the looper, or the line of a multi-line zone
    PARTIEZONE_TEXTE,
    PARTIEZONE_SOUSTEXTE,
    PARTIEZONE_VIGNETTE,
    PARTIEZONE_COCHE,
    PARTIEZONE_PUCE,
    PARTIEZONE_LIBELLEGRILLE,
    NB_PARTIESZONE
};
using CPartiesZone = std::array<CEBase*, NB_PARTIESZONE>; // null: absent

// Rectangles count from the corner of the row.
class CIZoneContenuIOSPlacement
{
public:
    virtual ~CIZoneContenuIOSPlacement() = default;

    void Mesure(const STDescriptionZoneContenu& st); // the first time; the sizes are kept
    void PlaceContenu(const STDescriptionZoneContenu& st);

protected:
    virtual void Initialise(const STDescriptionZoneContenu& st) = 0;
    virtual SIZE GetTailleInitiale() const = 0;
    virtual SIZE GetTailleZone() const = 0;
    virtual void FixeTailleZone(SIZE taille) = 0;
    virtual void PlacePartie(ePARTIEZONE ePartie, const RECT& rc) = 0;
    virtual SIZE GetTaillePartie(ePARTIEZONE ePartie) const = 0;
    virtual void AffichePartie(ePARTIEZONE ePartie, bool bVisible) = 0;
    virtual void PreparePuce(const STDescriptionZoneContenu&) {}
    virtual void AligneSousTexte(const STDescriptionZoneContenu&) {}

private:
    struct stCOCHE
    {
        RECT rc{};
        bool bADroite = true;
    };

    void PlaceOuMasquePartie(ePARTIEZONE ePartie, const RECT& rc); // an empty rectangle hides it
    void FixeTailleLigne(const STDescriptionZoneContenu& st);
    stCOCHE CalculeRectCoche(const STDescriptionZoneContenu& st) const;
    RECT CalculeRectVignette(const STDescriptionZoneContenu& st, const stCOCHE& stCoche) const;
    RECT CalculeRectPuce(const STDescriptionZoneContenu& st);
    RECT CalculeRectTextes(const STDescriptionZoneContenu& st, const stCOCHE& stCoche, const RECT& rcVignette,
                           const RECT& rcPuce) const;
    void PlaceTextes(const STDescriptionZoneContenu& st, const RECT& rcTextes);

    bool m_bInitialise = false;
};

// Controls of an edited window. Their row is laid out as on a screen of single density, then enlarged.
class CIZoneContenuIOSPlacement_EChamp final : public CIZoneContenuIOSPlacement
{
public:
    void EnregistrePartie(CEBase* pclElement, ePARTIEZONE ePartie) { m_tabParties.at(ePartie) = pclElement; }
    const CPartiesZone& tabGetParties() const { return m_tabParties; }

private:
    void Initialise(const STDescriptionZoneContenu& st) override;
    SIZE GetTailleInitiale() const override { return m_tailleInitiale; }
    SIZE GetTailleZone() const override;
    void FixeTailleZone(SIZE taille) override;
    void PlacePartie(ePARTIEZONE ePartie, const RECT& rc) override;
    SIZE GetTaillePartie(ePARTIEZONE ePartie) const override { return m_tabTailles[ePartie]; }
    void AffichePartie(ePARTIEZONE ePartie, bool bVisible) override;
    RECT GetRectLigne() const;
    SIZE GetTailleSimple(SIZE taille) const;

    int m_nPourcentage = 100; // of the platform
    CPartiesZone m_tabParties{};
    std::array<SIZE, NB_PARTIESZONE> m_tabTailles{};
    SIZE m_tailleInitiale{};
};

// The example in a dialog: a surface, and a control for each part.
class CIZoneContenuIOSPlacement_Exemple final : public CIZoneContenuIOSPlacement
{
public:
    explicit CIZoneContenuIOSPlacement_Exemple(const CXYString& sZone = {});

private:
    void Initialise(const STDescriptionZoneContenu& st) override;
    SIZE GetTailleInitiale() const override { return m_tailleInitiale; }
    SIZE GetTailleZone() const override;
    void FixeTailleZone(SIZE taille) override;
    void PlacePartie(ePARTIEZONE ePartie, const RECT& rc) override;
    SIZE GetTaillePartie(ePARTIEZONE ePartie) const override;
    void AffichePartie(ePARTIEZONE ePartie, bool bVisible) override;
    void PreparePuce(const STDescriptionZoneContenu& st) override;
    void AligneSousTexte(const STDescriptionZoneContenu& st) override;

    const CXYString m_sZone;
    SIZE m_tailleInitiale{};
};
