#pragma once
// What a control drops: a calendar, a list of images or a table that is a part of that control, around a live object
// that the control holds. It has no caption, no name and no place of its own.

#include "elements/containers/tables/table_control_element.h"
#include "elements/controls/input/calendar_control_element.h"
#include "elements/controls/input/list_view_element.h"

#include <type_traits>

template <class BASE>
class CTSupportInclus : public BASE
{
public:
    CTSupportInclus(CEBase& clHote, IObjetVivant& clVivant) : BASE(&clHote, &clVivant)
    {
        this->bModifieEtat(ETAT_SOUSELEMENT, true);
        this->CopieAgencementsDe(clHote);
        this->CopieValeursTousAgencements(*this);
    }

    void ModifieRect(const RECT& rc) override
    {
        this->pGetChampVivant()->FixeTaille(rc.GetTaille());
        CEBaseCommun::ModifieRect(rc);
    }
    void AppliquePosition(bool) override { BASE::AppliquePosition(false); }
    // The support hangs below its control.
    void ContraintRectTracker(CCadreTracker*, RECT& rc, int) const override
    {
        const RECT rcHote = this->pGetParent()->GetRect();
        rc.bottom = std::max(rc.bottom, rcHote.bottom);
        rc.right = std::max(rc.right, rcHote.left + 2);
    }
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override // whatever the style says
    {
        constexpr int SANS_CADRE = 1;
        BASE::RestaureProprietesConservees(clBuffer);
        this->pGetObjetLibelle()->FixeAffiche(false);
        if constexpr (!std::is_same_v<BASE, CEChampCalendrier>)
            CTReference<ILibelle>::Adopte(this->pGetObjetChamp()->pGetCadreLibelle())->FixeTypeCadre(SANS_CADRE);
    }
};

class CESupportCalendrier final : public CTSupportInclus<CEChampCalendrier>
{
public:
    using CTSupportInclus::CTSupportInclus;
    const char16_t* pszGetNomClasse() const override { return u"CESupportCalendrier"; }
    using CEChampCalendrier::pCastCESupportCalendrier;
    CESupportCalendrier* pCastCESupportCalendrier() override { return this; }

    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override; // the control reads on behind the calendar
};

class CESupportListView final : public CTSupportInclus<CEChampListView>
{
public:
    using CTSupportInclus::CTSupportInclus;
    const char16_t* pszGetNomClasse() const override { return u"CESupportListView"; }
};

class CESupportTable final : public CTSupportInclus<CEChampTable>
{
public:
    using CTSupportInclus::CTSupportInclus;
    const char16_t* pszGetNomClasse() const override { return u"CESupportTable"; }
    using CEChampTable::pCastCESupportTable;
    CESupportTable* pCastCESupportTable() override { return this; }

    using CEChampTable::ReconstruitSousElements;
    bool LitPropBase(int nId, CAny& clValeur) const override;
    bool bEcritPropBase(int nId, const CAny& clValeur) override;
    void DeclareElementSeul(ICollecteurDeclaration&, const CXYString&) override {} // the combo stands for its table
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;
};

CEBase* pGetDeroule(CEBase& clElement); // null for a control that drops none of these
