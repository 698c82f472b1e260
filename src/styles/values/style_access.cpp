/*
 * Reads and writes the attributes of a look, and the data blocks of its frames, in one settled
 * form per kind of value. clLitStyle passes what it reads through clConvertitValeurStyle, and
 * EcritStyle does the same with what it writes, so the two can be compared. Both attributes and
 * blocks avoid storing a value that reading would give anyway. The objects that the pGet calls
 * return are adopted, so their references are released here.
 */
#include "styles/values/style_access.h"

#include "base/buffers/buffer_variants.h"
#include "base/drawing/custom_frame_record.h"

#include <span>

namespace {
// Stands both for a frame block without data and for an empty decor attribute, so the two read
// alike.
constexpr stDECOR9IMAGE DECOR_DEFAUT{{1, 1, 1, 1, 1, 1, 1, 1, 1}, {4, 4, 4, 4}};

// A block that was never written stands for the default record, which is therefore never stored.
template <class T>
T stLitBloc(IBlocStyle* pclBloc, const T& stDefaut)
{
    CSimpleBuffer cl;
    CTReference<IBlocStyle>::Adopte(pclBloc)->Lit(cl);
    // A block too short for the record counts as unwritten; in a longer one the bytes after the
    // record are ignored.
    return cl.nGetTaille() < sizeof(T) ? stDefaut : stRecordValeur<T>(clValeurOctets(cl.pGetDonnees(), sizeof(T)));
}

template <class T>
void EcritBloc(IBlocStyle* pclBloc, const T& st, const T& stDefaut)
{
    // Compares raw bytes, padding included, so T must be plain data. Equal fields with different
    // padding would merely store the default in full.
    const bool bDefaut = std::memcmp(&st, &stDefaut, sizeof st) == 0;
    CTReference<IBlocStyle>::Adopte(pclBloc)->Ecrit(bDefaut ? CSimpleBuffer() : CSimpleBuffer(&st, sizeof st));
}
} // namespace

void CopieLooks(const IApparence& clSource, IApparence& clCible)
{
    OnStack<CKXBuffer> clLooks;
    clSource.Ecrit(clLooks);
    // Writing leaves the position at the end; without going back, the target would start reading
    // there.
    clLooks.Deplace(0);
    clCible.Lit(clLooks);
}

CAny clConvertitValeurStyle(int nAttribut, const CAny& cl)
{
    CAny clValeur;
    // Gives each value the type of its attribute, and an empty one a definite value, so that
    // callers needn't tell "not set" from "zero".
    switch (eGetGenreAttribut(nAttribut)) {
    case eGenreAttribut::ENTIER:
        return CAny(cl.bEstVide() ? 0 : cl.nVersEntier());
    case eGenreAttribut::BOOLEEN:
        return clValeurBooleenne(!cl.bEstVide() && cl.nVersEntier());
    case eGenreAttribut::COULEUR:
        // An empty colour can't become 0, as that is black.
        return clValeurCouleur(cl.bEstVide() ? COULEUR_AUCUNE : cl.nVersEntierNonSigne());
    case eGenreAttribut::REEL:
        clValeur = cl;
        // The conversion changes clValeur in place, so it works on the copy and the caller's value
        // stays as it was. If it fails, the result is 0.
        if (cl.bEstVide() || cl.bEstNul() || clValeur.nConvertit(TYPEANY_R8) >= ANY_ERREUR) clValeur.AffecteReel(0);
        break;
    case eGenreAttribut::TEXTE: {
        CXYString sTexte = cl.sVersTexte();
        clValeur.AffecteChaine(sTexte);
        break;
    }
    case eGenreAttribut::OCTETS: {
        const CSimpleBuffer clOctets = clOctetsValeur(cl);
        // Empty bytes would be no usable record, so decors get the default one and margins four
        // zeros. Other byte attributes may stay empty.
        if (clOctets.bEstVide() && (nAttribut == ATTRIBUT_DECOR9IMAGE || nAttribut == ATTRIBUT_DECORIMAGE))
            return clValeurRecord(DECOR_DEFAUT);
        if (clOctets.bEstVide() && (nAttribut == ATTRIBUT_MARGES || nAttribut == ATTRIBUT_MARGESPICTOS))
            return clValeurRecord(RECT{});
        return clValeurOctets(clOctets.pGetDonnees(), clOctets.nGetTaille());
    }
    }
    return clValeur;
}

bool bMemeValeurStyle(const CAny& clA, const CAny& clB)
{
    CXYString sA, sB;
    // Text is compared only if both values give one. Otherwise binary values are compared by
    // length and content, and the rest is left to bEgal.
    if (clA.nGetTexteXY(&sA) == ANY_OK && clB.nGetTexteXY(&sB) == ANY_OK) return sA == sB;
    if (clA.nGetType() != TYPEANY_BIN) return clA.bEgal(clB);
    const CSimpleBuffer a = clOctetsValeur(clA), b = clOctetsValeur(clB);
    return std::ranges::equal(std::span(a.pGetDonnees(), a.nGetTaille()), std::span(b.pGetDonnees(), b.nGetTaille()));
}

CAny clLitStyle(const IApparence& clSource, stPLACESTYLE st)
{
    CAny clValeur;
    // The result isn't checked: if the value stays empty, the conversion below supplies the zero
    // or default of its kind.
    clSource.bLitAttribut(st.nPartie, st.nAttribut, st.nEtat, clValeur);
    return clConvertitValeurStyle(st.nAttribut, clValeur);
}

void EcritStyle(IApparence& clCible, stPLACESTYLE st, const CAny& clValeur)
{
    const CAny clNouvelle = clConvertitValeurStyle(st.nAttribut, clValeur);
    // Equal in effect means nothing to do, so the look isn't touched.
    if (bMemeValeurStyle(clNouvelle, clLitStyle(clCible, st))) return;
    // The look's own value is cleared first, to see what it gives without one. If that is already
    // the wanted value, nothing is stored. Setting 0 where a cleared attribute reads 0 ends here;
    // setting 3 there goes on to the second write.
    clCible.EcritAttribut(st.nPartie, st.nAttribut, st.nEtat, CAny());
    if (!bMemeValeurStyle(clNouvelle, clLitStyle(clCible, st)))
        clCible.EcritAttribut(st.nPartie, st.nAttribut, st.nEtat, clNouvelle);
}

int nLitStyle(const IApparence& clSource, stPLACESTYLE st)
{
    // Stays 0 if the value can't be read as a number.
    int nValeur = 0;
    clLitStyle(clSource, st).nLitNumerique(&nValeur);
    return nValeur;
}

void EcritStyle(IApparence& clCible, stPLACESTYLE st, int nValeur)
{
    const bool bCouleur = eGetGenreAttribut(st.nAttribut) == eGenreAttribut::COULEUR;
    // A colour must go in as an unsigned value, the form that clConvertitValeurStyle also gives
    // it.
    EcritStyle(clCible, st, bCouleur ? clValeurCouleur(static_cast<COLORREF>(nValeur)) : CAny(nValeur));
}

CAny clValeurBooleenne(bool bValeur)
{
    CAny clValeur;
    clValeur.AffecteBooleen(bValeur);
    return clValeur;
}

CAny clValeurCouleur(COLORREF cl)
{
    CAny clValeur;
    clValeur.AffecteEntierNonSigne(cl);
    return clValeur;
}

CAny clValeurOctets(const void* pOctets, std::size_t nTaille)
{
    CAny clValeur;
    clValeur.FixeBuffer(pOctets, static_cast<int>(nTaille));
    return clValeur;
}

CSimpleBuffer clOctetsValeur(const CAny& clValeur)
{
    CXYBuffer clOctets;
    clValeur.nLitBinaire(&clOctets);
    return {clOctets.pGetDonnees(), static_cast<DWORD>(clOctets.nGetLongueur())};
}

stCOULEURSCADRE stLitCouleursCadre(const ICadre& clCadre)
{
    stCOULEURSCADRE st;
    clCadre.GetCouleurs(st.cl1, st.cl2, st.clFond);
    return st;
}

stDECOR9IMAGE stLitDecorCadre(ICadre& clCadre) { return stLitBloc(clCadre.pGetDecor9Image(), DECOR_DEFAUT); }
void EcritDecorCadre(ICadre& cl, const stDECOR9IMAGE& st) { EcritBloc(cl.pGetDecor9Image(), st, DECOR_DEFAUT); }
// The default must be the same in both gradient functions: EcritBloc stores nothing for it, and
// stLitBloc puts it back.
stDESCDEGRADE stLitDegradeCadre(ICadre& clCadre) { return stLitBloc(clCadre.pGetDegrade(), stDESCDEGRADE{}); }
void EcritDegradeCadre(ICadre& cl, const stDESCDEGRADE& st) { EcritBloc(cl.pGetDegrade(), st, stDESCDEGRADE{}); }

CSimpleBuffer clLitCadrePerso(ICadre& clCadre)
{
    CSimpleBuffer clDonnees;
    CTReference<IBlocStyle>::Adopte(clCadre.pGetCadrePerso())->Lit(clDonnees);
    return clDonnees;
}

void EcritCadrePersoDans(ICadre& clCadre, const CSimpleBuffer& clDonnees)
{
    CTReference<IBlocStyle>::Adopte(clCadre.pGetCadrePerso())->Ecrit(clDonnees);
}

void TeinteCadrePerso(ICadre& clCadre, COLORREF cl)
{
    const CSimpleBuffer clDonnees = clLitCadrePerso(clCadre);
    stCADREPERSO st;
    // A frame without a full record has no lines to colour, so it is left alone and none is made
    // up for it.
    if (clDonnees.nGetTaille() < sizeof st) return;
    // Copying the bytes avoids any demand on how the buffer is aligned.
    std::memcpy(&st, clDonnees.pGetDonnees(), sizeof st);
    for (STTraitCadre& stTrait : st.tabTraits) stTrait.cl = cl;
    // Exactly one record is written back, so bytes that followed it in the old block are dropped.
    EcritCadrePersoDans(clCadre, {&st, sizeof st});
}

void OteLibelle(IApparence& clCible)
{
    const auto clLibelle = CTReference<IObjetLibelle>::Adopte(clCible.pGetObjetLibelle());
    // Hiding comes with clearing the sizes, margins and left addition, so no measure of the old
    // label remains in the look.
    clLibelle->FixeAffiche(false);
    clLibelle->FixeTailles(0, 0);
    clLibelle->FixeMarges({});
    clLibelle->FixeAjoutGauche(0);
}

void SupprimeFlou(IApparence& clCible)
{
    // Relies on the blur attributes having consecutive numbers; one inserted between these two
    // would be cleared as well. An empty value removes the look's own setting instead of storing a
    // 0.
    for (int nAttribut = ATTRIBUT_NIVEAUFLOU; nAttribut <= ATTRIBUT_DECALAGEFLOUV; nAttribut++)
        clCible.EcritAttribut(PARTIE_DIVERS, nAttribut, 0, CAny());
}
