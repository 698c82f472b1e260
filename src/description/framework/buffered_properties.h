#pragma once
// The property values of something that a description edits apart from its element, or before it has one: a column, a
// menu option, a pane. Its owner decides which property each slot holds.

#include "binding/model/break_sources.h"
#include "elements/properties/property_languages.h"

#include <variant>

class CEBase;
class CProprieteModifieur;

// A slot is empty, or holds one value, or a value for each language ("Agencement"). An index outside throws.
class CInfoChampBuff
{
public:
    using CValeurs = std::vector<stANYMULTI>;

    explicit CInfoChampBuff(int nNb) : m_tabSlots(nNb) {}
    virtual ~CInfoChampBuff() = default;

    // What a slot doesn't hold is a null value, or an empty list.
    const CAny& pGetValeur(int nIndice) const;
    const CAny& pGetValeurAgencement(int nIndice, int nLangue) const; // a single value serves all languages
    const CValeurs& pGetValeursAgencements(int nIndice) const;
    bool bAValeur(int nIndice) const;
    bool bParAgencement(int nIndice) const { return std::holds_alternative<CValeurs>(stGetSlot(nIndice)); }
    int nGetEntier(int nIndice) const; // 0 without a value
    CXYString sGetTexte(int nIndice, int nLangue = 0) const;

    void SetValeur(int nIndice, const CAny& clValeur) { stGetSlot(nIndice) = clValeur; }
    void SetValeursAgencements(int nIndice, CValeurs tabValeurs) { stGetSlot(nIndice) = std::move(tabValeurs); }
    void VideSlot(int nIndice);
    void VideValeurs() { m_tabSlots.assign(m_tabSlots.size(), {}); }
    void CopieValeurs(const CInfoChampBuff& clSource);
    void CopieValeur(int nIndice, const CInfoChampBuff& clSource) { stGetSlot(nIndice) = clSource.stGetSlot(nIndice); }

    // ---- A slot as a property of elements of a type. Without a control's name, the property's own is meant.
    void LitElement(int nIndice, const CProprieteModifieur& clModifieur, int nId, const CEBaseCommun& clElement);
    void EcritChamp(int nIndice, CProprieteModifieur& clModifieur, int nId, int nType,
                    const char16_t* pszChamp = nullptr);
    // An undetermined control leaves the slot as it is.
    void LitChamp(int nIndice, CProprieteModifieur& clModifieur, int nId, int nType,
                  const char16_t* pszChamp = nullptr);
    void ListeDifferences(int nIndice, int nId, const CEBaseCommun& clElement, std::vector<int>& tabIds,
                          CValeurs& tabValeurs) const;

    CEBase* m_pclSource = nullptr; // the part that it was read from; null for a new one. See described_parts.h

private:
    using stINFOBUFF = std::variant<std::monostate, CAny, CValeurs>;

    const stINFOBUFF& stGetSlot(int nIndice) const;
    stINFOBUFF& stGetSlot(int nIndice) { return const_cast<stINFOBUFF&>(std::as_const(*this).stGetSlot(nIndice)); }
    CValeurs tabGetValeurs(int nIndice) const; // a single one under language 0
    void FixeValeurs(int nIndice, CValeurs tabValeurs);

    std::vector<stINFOBUFF> m_tabSlots;
};

// The values of a table column: a slot for each control of its page.
class CInfoColonne : public CInfoChampBuff
{
public:
    static constexpr int NB_VALEURS = 281;
    static constexpr int VALEUR_NOM = 0, VALEUR_TYPEOBJET = 4, VALEUR_SOUSTYPE = 5, VALEUR_COLONNESFIXES = 38,
                         VALEUR_LIAISON = 69, VALEUR_EURO = 87;

    explicit CInfoColonne(int nNb = NB_VALEURS);

    int nGetNumeroSerie() const { return m_nNumeroSerie; } // tells columns apart, wherever they move
    CXYString sGetNom() const { return sGetTexte(VALEUR_NOM); }
    void FixeNom(const CXYString& sNom) { SetValeur(VALEUR_NOM, CAny(sNom.sGetChaine())); }
    int nGetTypeObjet() const { return nGetEntier(VALEUR_TYPEOBJET); }
    int nGetSousType() const { return nGetEntier(VALEUR_SOUSTYPE); }
    CInfoChampPourRupture stGetPourRupture() const { return {sGetNom(), sGetTexte(VALEUR_LIAISON)}; }

    int m_nTypeElement = -1;     // the content that the column has in the table
    bool m_bChargee = false;     // all slots are filled, rather than the few that are always needed
    bool m_bHeritee = false;     // from a template: the column can't be deleted
    bool m_bNeuve = false;       // neither in the table nor the copy of one: nobody has chosen its width
    bool m_bIndicee = false;     // several columns have this name
    int m_nReferenceIndice = -1; // the column is to share the name of the one with that serial number
    // What the page has no place for, by property: of a copy, and what the description of its Gantt chart has changed.
    using CHorsPage = std::vector<std::pair<int, CValeurs>>;
    CHorsPage m_tabHorsPage;

private:
    int m_nNumeroSerie;
};
