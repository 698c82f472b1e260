#pragma once
// Takes property values from an element to the controls of a description window, and back. It only reads elements: what
// the user changed is collected, and whoever runs the window makes modifications of it.

#include "base/containers/reference_counting.h"
#include "base/text/language_catalogue_numbers.h"
#include "elements/properties/description_controls.h"
#include "elements/properties/property_languages.h"
#include "elements/properties/property_records.h"

#include <optional>

class CEBaseCommun;
class IFilterFoncEd;

// All properties of an element, those of the language first. A column has those of its content, too.
std::vector<int> tabGetProprietesElement(const CEBaseCommun& clElement);
// Properties that people read: without those that another one says better, under the same name.
std::vector<int> tabGetProprietesLues(const CEBaseCommun& clElement);
bool bElementAPropriete(const CEBaseCommun& clElement, int nId);
// An empty value equals the empty text.
bool bValeursEgales(const CAny& clA, const CAny& clB);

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
    void FixePlateformeMobile(bool bMobile) { m_bMobile = bMobile; } // else that of the product
    // Null for a property that the platform doesn't have.
    const stPROPCONNUE* pGetProprieteDisponible(int nId) const;

    // Names of the buttons and menu options of the window, as they were when the modifier was made: values to choose
    // from. Whoever edits the window keeps the shared lists.
    using CListeNoms = std::vector<CXYString>;
    static CListeNoms& tabNomsBoutons();
    static CListeNoms& tabNomsMenus();
    const CListeNoms& tabGetBoutons() const { return m_tabBoutons; }
    const CListeNoms& tabGetMenus() const { return m_tabMenus; }

    void AjouteNomMenu(const CXYString& sNom) { m_tabMenus.push_back(sNom); }
    std::vector<int> tabGetNumerosLangues() const; // only 0 without any

    // In all that follows, nType is the type of the described element, -1 for several. A property that the platform or
    // the window lacks is passed over.

    // ---- Preparing the controls. Without bForce, a list that has rows keeps them.
    void RemplitChoixPropriete(int nId, int nType, bool bForce);
    void RemplitChoixElement(const CEBaseCommun& clElement, bool bForce);
    void FixeLibelleChoix(int nId, int nValeur, const CXYString& sLibelle); // of one row of a filled list
    void AfficheAidePropriete(int nId, int nType);
    void AfficheAidesElement(const CEBaseCommun& clElement);

    // ---- Showing stored values
    void AffichePropriete(int nId, int nType, const CEBaseCommun& clElement);
    void AfficheProprietesElement(const CEBaseCommun& clElement);
    void AfficheValeurPropriete(int nId, int nType, const CAny& clValeur); // in the modifier's language
    void AfficheValeursPropriete(int nId, int nType, const std::vector<stANYMULTI>& tabValeurs);
    void SetProprieteEntier(int nId, int nType, int nValeur) { AfficheValeurPropriete(nId, nType, CAny(nValeur)); }
    void SetProprieteTexte(int nId, int nType, const char16_t* psz) { AfficheValeurPropriete(nId, nType, CAny(psz)); }

    // ---- Reading them back. False, and the value untouched, when the control is undetermined.
    static constexpr int LANGUE_COURANTE = -1;
    bool bLitValeurPropriete(int nId, int nType, CAny& clValeur, bool bVideEstNul = false,
                             int nLangue = LANGUE_COURANTE);
    // A value for each language, or the only one under language 0.
    bool bLitValeursPropriete(int nId, int nType, std::vector<stANYMULTI>& tabValeurs, bool bVideEstNul = false);
    int nLitEntier(int nId, int nType) { return nLitEntierDefaut(nId, nType, 0); }
    int nLitEntierDefaut(int nId, int nType, int nDefaut);
    bool nLitBooleen(int nId, int nType) { return nLitEntier(nId, nType) != 0; }
    CXYString sLitTexte(int nId, int nType) { return sLitTexteLangue(nId, nType, LANGUE_COURANTE); }
    CXYString sLitTexteLangue(int nId, int nType, int nLangue);

    // ---- The same by a record. A copy with another control's name shows a property of a sub-element there.
    std::optional<stPROPCONNUE> stGetProprieteDans(int nId, const char16_t* pszControle) const;
    void RemplitChoix(const stPROPCONNUE& stProp, int nType, bool bForce);
    void AfficheValeur(const stPROPCONNUE& stProp, int nType, const CAny& clValeur);
    void AfficheValeurs(const stPROPCONNUE& stProp, int nType, const std::vector<stANYMULTI>& tabValeurs);
    bool bLitValeur(const stPROPCONNUE& stProp, int nType, CAny& clValeur, bool bVideEstNul, int nLangue);
    bool bLitValeurs(const stPROPCONNUE& stProp, int nType, std::vector<stANYMULTI>& tabValeurs, bool bVideEstNul);
    // What the element has: for each language, or under language 0.
    std::vector<stANYMULTI> tabLitValeursElement(const stPROPCONNUE& stProp, int nType,
                                                 const CEBaseCommun& clElement) const;

    // ---- Collecting what differs from the element: both arrays grow in step, by one entry for each language.
    void CollecteModificationsPropriete(int nId, int nType, const CEBaseCommun& clElement, std::vector<int>& tabIds,
                                        std::vector<stANYMULTI>& tabValeurs, bool bVideEstNul = false);
    void CollecteModificationsElement(const CEBaseCommun& clElement, std::vector<int>& tabIds,
                                      std::vector<stANYMULTI>& tabValeurs);
    // Of values that the caller has.
    static void CollecteModificationsValeur(int nId, const CEBaseCommun& clElement, const CAny& clValeur,
                                            std::vector<int>& tabIds, std::vector<stANYMULTI>& tabValeurs);
    static void CollecteModificationsValeurs(int nId, const CEBaseCommun& clElement,
                                             const std::vector<stANYMULTI>& tabLues, std::vector<int>& tabIds,
                                             std::vector<stANYMULTI>& tabValeurs);

    // ---- Several elements. Values that differ are shown as undetermined, and yield no change while they stay so.
    using CSelection = std::span<CEBaseCommun* const>;
    void RemplitChoixTousControles();
    void AfficheSelectionMultiple(CSelection tabSelection, std::vector<int>& tabCommunes); // gives them sorted
    static bool bValeurCommune(CSelection tabSelection, const CAny& clValeur, int nId, int nLangue);
    void AfficheControlesCommuns(std::span<const int> tabCommunes);
    static bool bProprieteCommune(int nId, std::span<const int> tabCommunes);
    void CollecteModificationsSelection(CSelection tabSelection, int nReference, std::span<const int> tabCommunes,
                                        std::vector<int>& tabIds, std::vector<stANYMULTI>& tabValeurs);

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
    bool bVersAffiche(const stPROPCONNUE& stProp, int nType, const CAny& clStocke, CAny& clAffiche) const;
    bool bVersStocke(const stPROPCONNUE& stProp, int nType, const CAny& clAffiche, CAny& clStocke) const;
    void FixeEtat(const stPROPCONNUE& stProp, int nEtat);
    void MarqueSelonFiltre(const stPROPCONNUE& stProp, int nType, const CEBaseCommun& clElement);
    void AfficheProprieteCommune(const stPROPCONNUE& stProp, CSelection tabSelection);

    bool bLanguesDansSaisie(const char16_t* pszNom, eGENRECONTROLE eGenre);
    void EcritTexteLangue(const stPROPCONNUE& stProp, eGENRECONTROLE eGenre, const CAny& clValeur, int nLangue);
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
    std::optional<bool> m_bMobile;
};
