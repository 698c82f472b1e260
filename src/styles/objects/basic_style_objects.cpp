// The rules that the looks of buttons, scroll bars, pictures, static texts and gauges have of their own.

#include "base/buffers/serialisation_buffer.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/button_free_positions.h"
#include "styles/values/style_access.h"

namespace {

// Free positions travel as one value that holds a pair, so they have their own way in and out. The
// other attributes go to the base class, unless bHorsService refuses them.
class CEStyleObjChampBouton final : public CEStyleObjBase
{
    using CEStyleObjBase::CEStyleObjBase;

    // The picture has no alignments while it follows the text.
    static bool bHorsService(DWORD dw, const IApparence& clLooks)
    {
        // True means refused, for reading and writing alike. With ATTRIBUT_IMAGEINDEPENDANTE at 0
        // both alignments are refused; once it is non-zero they reach the base class.
        const int nAttribut = nAttributStyle(dw);
        return (nAttribut == ATTRIBUT_ALIGNEMENTIMAGEH || nAttribut == ATTRIBUT_ALIGNEMENTIMAGEV) &&
               !nLitStyle(clLooks, {PARTIE_DIVERS, ATTRIBUT_IMAGEINDEPENDANTE});
    }

    bool bLitProprieteChamp(DWORD dw, CAny& clValeur, IApparence& clSource) const override
    {
        if (nAttributStyle(dw) != ATTRIBUT_POSITIONSLIBRES)
            return !bHorsService(dw, clSource) && CEStyleObjBase::bLitProprieteChamp(dw, clValeur, clSource);
        clValeur = stLitPositionsLibres(clSource, nPartieStyle(dw)).clVersValeur();
        return true;
    }

    bool bEcritProprieteChamp(DWORD dw, const CAny& clValeur, IApparence& clCible) const override
    {
        if (nAttributStyle(dw) != ATTRIBUT_POSITIONSLIBRES)
            return !bHorsService(dw, clCible) && CEStyleObjBase::bEcritProprieteChamp(dw, clValeur, clCible);
        stPairePositionLibre stPositions;
        // The value is decoded into a local pair before the looks are touched, so a read error
        // returns false with clCible unchanged.
        try {
            stPositions.bDepuisValeur(clValeur);
        } catch (const CErreurLectureBuffer&) {
            return false;
        }
        EcritPositionsLibres(clCible, nPartieStyle(dw), stPositions);
        return true;
    }
};

// The two buttons of a scroll bar look alike.
class CEStyleObjChampAscenseurBase final : public CEStyleObjBase
{
    using CEStyleObjBase::CEStyleObjBase;

    bool bEcritProprieteCadre(DWORD dw, const CAny& clValeur, ICadre& clCadre, IApparence& clCible) const override
    {
        if (!CEStyleObjBase::bEcritProprieteCadre(dw, clValeur, clCadre, clCible)) return false;
        // Runs only when part and state together equal the bare part, then repeats the write on
        // the frame of index 1. The call names the base class because the override, given the same
        // dw, would call itself without end.
        if (nPartieEtEtatStyle(dw) == PARTIE_BOUTONSASCENSEUR)
            CEStyleObjBase::bEcritProprieteCadre(dw, clValeur, *clLibelleStyle(clCible, PARTIE_BOUTONSASCENSEUR, 1),
                                                 clCible);
        return true;
    }
};

// A blurred shadow exists from level 1 on; without one its other values are the theme's.
class CEStyleObjChampImage final : public CEStyleObjBase
{
    using CEStyleObjBase::CEStyleObjBase;

    bool bEcritProprieteChamp(DWORD dw, const CAny& clValeur, IApparence& clCible) const override
    {
        if (!CEStyleObjBase::bEcritProprieteChamp(dw, clValeur, clCible)) return false;
        // Read after the write, since the write may be the one that sets the level to 0. Any other
        // property written while the level is 0 removes the blur values too.
        if (!nLitStyle(clCible, {PARTIE_DIVERS, ATTRIBUT_NIVEAUFLOU})) SupprimeFlou(clCible);
        return true;
    }
};

class CEStyleObjChampJauge final : public CEStyleObjBase
{
    using CEStyleObjBase::CEStyleObjBase;

    bool bLitProprieteChamp(DWORD dw, CAny& clValeur, IApparence& clSource) const override
    {
        if (!CEStyleObjBase::bLitProprieteChamp(dw, clValeur, clSource)) return false;
        const int nAttribut = nAttributStyle(dw);
        // The conversions change the kind of the value for the caller, after a successful read. A
        // position passes through an integer, so 12 comes out as the real 12.0.
        if (nAttribut == ATTRIBUT_POSITIONX || nAttribut == ATTRIBUT_POSITIONY)
            clValeur.AffecteReel(clValeur.nVersEntier());
        if (nAttribut == ATTRIBUT_STYLEGRADUATION) clValeur.AffecteEntierNonSigne(clValeur.nVersEntierNonSigne());
        if (nAttribut == ATTRIBUT_MODEDEGRADE) clValeur.AffecteBooleen(clValeur.nVersEntier());
        return true;
    }
};

const CClasseStyleObj s_clBouton({"CEStyleObjChampBouton"}, pNouveauStyleObj<CEStyleObjChampBouton>);
// These objects register their classes while static data is being initialised, and their order
// relative to other source files isn't fixed. The range slider shares the rule of the twin
// buttons.
const CClasseStyleObj s_clAscenseur({"CEStyleObjChampAscenseur", "CEStyleObjChampRangeSlider"},
                                    pNouveauStyleObj<CEStyleObjChampAscenseurBase>);
// Static texts share the rule on blurred shadows.
const CClasseStyleObj s_clImage({"CEStyleObjChampImage", "CEStyleObjChampLibelle"},
                                pNouveauStyleObj<CEStyleObjChampImage>);
const CClasseStyleObj s_clJauge({"CEStyleObjChampJauge"}, pNouveauStyleObj<CEStyleObjChampJauge>);

} // namespace
