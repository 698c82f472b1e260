// The rules that the looks of combos and list views have of their own.

#include "styles/objects/style_object_factory.h"
#include "styles/values/style_access.h"

namespace {

// A caption across the frame comes in two looks here, which share one stored position and differ
// only in their margins. Reading turns LIBELLE_ACHEVAL with 4 above and below into -3, and writing
// -3 stores that position with those margins, so both directions must change together.
class CEStyleObjChampCombo final : public CEStyleObjBase
{
    using CEStyleObjBase::CEStyleObjBase;

    // Old windows have their caption across the frame, with more room above and below.
    static constexpr int ACHEVAL_COMPATIBLE = -3, MARGE_COMPATIBLE = 4, MARGE = 2;
    static bool bMargesCompatibles(const RECT& rc)
    {
        return rc.top == MARGE_COMPATIBLE && rc.bottom == MARGE_COMPATIBLE;
    }

    bool bLitProprieteCadreLibelle(DWORD dw, CAny& clValeur, ILibelle& clLibelle) const override
    {
        if (!CEStyleObjBase::bLitProprieteCadreLibelle(dw, clValeur, clLibelle)) return false;
        if (nAttributStyle(dw) != ATTRIBUT_POSITIONLIBELLE || clValeur.nVersEntier() != LIBELLE_ACHEVAL) return true;
        RECT rcMarges;
        clLibelle.GetMarges(rcMarges);
        // Both margins must be 4: with 4 above and 6 below, the value stays LIBELLE_ACHEVAL.
        if (bMargesCompatibles(rcMarges)) clValeur.AffecteEntier(ACHEVAL_COMPATIBLE);
        return true;
    }

    bool bEcritProprieteCadreLibelle(DWORD dw, const CAny& clValeur, ILibelle& clLibelle,
                                     IApparence& clCible) const override
    {
        if (!CEStyleObjBase::bEcritProprieteCadreLibelle(dw, clValeur, clLibelle, clCible)) return false;
        if (nAttributStyle(dw) != ATTRIBUT_POSITIONLIBELLE) return true;
        RECT rcMarges;
        clLibelle.GetMarges(rcMarges);
        if (clValeur.nVersEntier() == ACHEVAL_COMPATIBLE) {
            // The base method was handed -3 as it came. The caption has to hold the real position,
            // since -3 exists only in values.
            clLibelle.FixePositionLibelle(LIBELLE_ACHEVAL);
            rcMarges.top = rcMarges.bottom = MARGE_COMPATIBLE;
        } else if (bMargesCompatibles(rcMarges))
            rcMarges.top = rcMarges.bottom = MARGE;
        // Left and right go back as they were read. Leaving the -3 look turns margins of 4 and 4
        // into 2 and 2, else the next read of LIBELLE_ACHEVAL would give -3 again.
        clLibelle.FixeMarges(rcMarges);
        return true;
    }
};

// A selected cell has the colours of a selected row.
class CEStyleObjChampListView final : public CEStyleObjBase
{
    using CEStyleObjBase::CEStyleObjBase;

    bool bEcritProprietePolice(DWORD dw, const CAny& clValeur, ITexteStyle& clTexte, IApparence& clCible) const override
    {
        if (!CEStyleObjBase::bEcritProprietePolice(dw, clValeur, clTexte, clCible)) return false;
        // The copy goes straight to the cell's place in the looks, and only once the write to the
        // row has succeeded.
        for (const int nAttribut : {ATTRIBUT_COULEURTEXTE, ATTRIBUT_COULEURFOND})
            if (dwSansAcces(dw) == dwIdentifiantStyle(PARTIE_SELECTION, nAttribut))
                EcritStyle(clCible, {PARTIE_CELLULESELECTION, nAttribut}, clValeur);
        return true;
    }
};

const CClasseStyleObj s_clCombo({"CEStyleObjChampCombo", "CEStyleObjChampComboTable"},
                                pNouveauStyleObj<CEStyleObjChampCombo>);
const CClasseStyleObj s_clListView({"CEStyleObjChampListView"}, pNouveauStyleObj<CEStyleObjChampListView>);

} // namespace
