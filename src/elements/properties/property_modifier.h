#pragma once
// Takes property values from an element to the controls of a description window, and back. It only reads elements: what
// the user changed is collected, and whoever runs the window makes modifications of it.

#include "base/containers/reference_counting.h"
#include "base/text/language_catalogue_numbers.h"
#include "elements/properties/property_languages.h"
#include "elements/properties/description_controls.h"
#include "elements/properties/property_records.h"

class IFilterFoncEd;

class CProprieteModifieur
{
public:
    // Without languages, the one told is the only one; 0 for none.
    explicit CProprieteModifieur(int nLangue = 0, const CListeLangue* pclLangues = nullptr);
    CProprieteModifieur(const CProprieteModifieur&) = delete;
    CProprieteModifieur& operator=(const CProprieteModifieur&) = delete;
    virtual ~CProprieteModifieur();

    // ---- Settings
    void FixeLangue(int nLangue, const CListeLangue* pclLangues); // borrowed
    int nGetLangue() const { return m_nLangue; }
    const CListeLangue& clGetLangues() const { return m_pclLangues ? *m_pclLangues : m_clLangueSeule; }
    void FixeControles(IControlesDescription* pclControles) { m_pclControles = pclControles; } // not the running dialog
    void FixeFiltre(IFilterFoncEd* pclFiltre);                                                 // of the edited window
    IFilterFoncEd* pGetFiltre() const { return m_clFiltre.pclGet(); }
    DWORD dwGetDrapeauxFiltre() const { return m_dwDrapeauxFiltre; }
    void AjouteDrapeauxFiltre(DWORD dw) { m_dwDrapeauxFiltre |= dw; }
    void FixeRestreint(bool bRestreint) { m_bRestreint = bRestreint; } // hides what isn't exchanged in such windows
    void FixeModifiable(bool bModifiable) { m_bModifiable = bModifiable; }
    bool bModifiable() const { return m_bModifiable; }
    enum ePLATEFORME
    {
        PLATEFORME_PRODUIT,
        PLATEFORME_BUREAU,
        PLATEFORME_MOBILE
    };
    void FixePlateforme(ePLATEFORME ePlateforme) { m_ePlateforme = ePlateforme; }
    // Null for a property that the platform doesn't have.
    const stPROPCONNUE* pGetProprieteDisponible(int nId) const;

    // Names of the buttons and menu options of the window, as they were when the modifier was made: values to choose
    // from. Whoever edits the window keeps the shared lists.
    using CListeNoms = std::vector<CXYString>;
    static CListeNoms& tabNomsBoutons();
    static CListeNoms& tabNomsMenus();
    const CListeNoms& tabGetBoutons() const { return m_tabBoutons; }
    const CListeNoms& tabGetMenus() const { return m_tabMenus; }

    // ---- Controls. A control that isn't there is passed over; one that the restricted window doesn't exchange hides.
    virtual void EcritValeursControle(const stPROPCONNUE& stProp, eGENRECONTROLE eGenre,
                                      const std::vector<stANYMULTI>& tabValeurs);
    virtual void EcritValeurControle(const stPROPCONNUE& stProp, eGENRECONTROLE eGenre, const CAny& clValeur,
                                     int nLangue);
    // A null value stands for nothing chosen, or for different values. With bVideEstNul an empty text is null, too.
    // Language 0: the one value of all languages; TOUTES_LANGUES: their packed form.
    static constexpr int TOUTES_LANGUES = -2;
    virtual void LitValeurControle(const stPROPCONNUE& stProp, eGENRECONTROLE eGenre, CAny& clValeur, int nLangue,
                                   bool bVideEstNul);
    virtual bool bControleExiste(const char16_t* pszNom) const;

protected:
    virtual void EcritTexte(const char16_t* pszNom, const CAny& clValeur);

private:
    bool bControlePret(const stPROPCONNUE& stProp, eGENRECONTROLE eGenre);
    void EcritEntier(const char16_t* pszNom, int nPropriete, int nValeur);
    void EcritListe(const char16_t* pszNom, const CAny& clValeur, bool bTexte, bool bAjoute);
    void EcritListeParTexte(const char16_t* pszNom, const CAny& clValeur);
    void EcritSelecteur(const char16_t* pszNom, const CAny& clValeur, bool bInverse);
    void EcritInterrupteur(const char16_t* pszNom, const CAny& clValeur, bool bBits);
    void EcritAvecSens(const char16_t* pszNom, const CAny& clValeur, bool bListe);
    void EcritSaisieMultilangue(const char16_t* pszNom, const std::vector<stANYMULTI>& tabValeurs);
    void EcritTextes(const char16_t* pszNom, eGENRECONTROLE eGenre, const std::vector<stANYMULTI>& tabValeurs);

    void LitEntier(const char16_t* pszNom, int nPropriete, CAny& clValeur);
    void LitTexte(const char16_t* pszNom, CAny& clValeur, bool bVideEstNul);
    void LitListe(const char16_t* pszNom, eGENRECONTROLE eGenre, CAny& clValeur, bool bVideEstNul);
    void LitOptions(const char16_t* pszNom, CAny& clValeur);
    void LitSaisieMultilangue(const char16_t* pszNom, CAny& clValeur, int nLangue, bool bVideEstNul);
    void LitTextes(const char16_t* pszNom, eGENRECONTROLE eGenre, CAny& clValeur, int nLangue, bool bVideEstNul);
    bool bSensDescendant(const char16_t* pszNom);

    CListeNoms m_tabBoutons, m_tabMenus;
    IControlesDescription* m_pclControles = &clGetControlesDialogue();
    int m_nLangue = 0;
    const CListeLangue* m_pclLangues = nullptr;
    CListeLangue m_clLangueSeule;
    CTReference<IFilterFoncEd> m_clFiltre;
    DWORD m_dwDrapeauxFiltre = 0;
    bool m_bRestreint = false;
    bool m_bModifiable = true;
    ePLATEFORME m_ePlateforme = PLATEFORME_PRODUIT;
};
