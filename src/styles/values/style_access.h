#pragma once
// Reading and writing looks by their place. Every place has a value, of its attribute's sort: what was written, else
// the theme's, else a neutral one. Writing back what was read leaves the stored looks as they were.

#include "base/buffers/growable_buffer.h"
#include "base/drawing/gradient_records.h"
#include "base/drawing/nine_image_record.h"
#include "base/values/variant_value.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/style_places.h"

#include <cstring>

CAny clLitStyle(const IApparence& clSource, stPLACESTYLE stPlace);
void EcritStyle(IApparence& clCible, stPLACESTYLE stPlace, const CAny& clValeur); // converted to the attribute's sort

// Integers, flags and colours.
int nLitStyle(const IApparence& clSource, stPLACESTYLE stPlace);
inline COLORREF clLitCouleurStyle(const IApparence& cl, stPLACESTYLE st)
{
    return static_cast<COLORREF>(nLitStyle(cl, st));
}
void EcritStyle(IApparence& clCible, stPLACESTYLE stPlace, int nValeur);
inline void EcritCouleurStyle(IApparence& cl, stPLACESTYLE st, COLORREF clCouleur)
{
    EcritStyle(cl, st, static_cast<int>(clCouleur));
}

void CopieLooks(const IApparence& clSource, IApparence& clCible); // the looks of all parts

// ---- Values

CAny clConvertitValeurStyle(int nAttribut, const CAny& clValeur); // to its sort; an empty one becomes the neutral one
bool bMemeValeurStyle(const CAny& clA, const CAny& clB);          // of one sort
CAny clValeurBooleenne(bool bValeur);
CAny clValeurCouleur(COLORREF cl);
CAny clValeurOctets(const void* pOctets, std::size_t nTaille);
CSimpleBuffer clOctetsValeur(const CAny& clValeur); // empty for what holds no bytes

// The record that a value holds; what the value lacks of it is zero.
template <class T>
T stRecordValeur(const CAny& clValeur)
{
    T st{};
    if (const CSimpleBuffer cl = clOctetsValeur(clValeur); !cl.bEstVide())
        std::memcpy(static_cast<void*>(&st), cl.pGetDonnees(), std::min<std::size_t>(cl.nGetTaille(), sizeof st));
    return st;
}
template <class T>
CAny clValeurRecord(const T& st)
{
    return clValeurOctets(&st, sizeof st);
}

// ---- Descriptions

inline CTReference<ILibelle> clLibelleStyle(IApparence& cl, int nPartie, int nEtat = 0)
{
    return CTReference<ILibelle>::Adopte(cl.pGetLibelle(nPartie, nEtat));
}
inline CTReference<ITexteStyle> clTexteStyle(IApparence& cl, int nPartie)
{
    return CTReference<ITexteStyle>::Adopte(cl.pGetTexte(nPartie));
}
inline CTReference<ITexteStyle> clTexteStyle(ILibelle& cl) { return CTReference<ITexteStyle>::Adopte(cl.pGetTexte()); }

struct stCOULEURSCADRE
{
    COLORREF cl1 = COULEUR_NON_FIXEE, cl2 = COULEUR_NON_FIXEE, clFond = COULEUR_NON_FIXEE;
};
stCOULEURSCADRE stLitCouleursCadre(const ICadre& clCadre);

stDECOR9IMAGE stLitDecorCadre(ICadre& clCadre);
void EcritDecorCadre(ICadre& clCadre, const stDECOR9IMAGE& stDecor);
stDESCDEGRADE stLitDegradeCadre(ICadre& clCadre);
void EcritDegradeCadre(ICadre& clCadre, const stDESCDEGRADE& stDegrade);
CSimpleBuffer clLitCadrePerso(ICadre& clCadre); // empty for the default one
void EcritCadrePersoDans(ICadre& clCadre, const CSimpleBuffer& clDonnees);
void TeinteCadrePerso(ICadre& clCadre, COLORREF cl); // all its lines

void OteLibelle(IApparence& clCible);   // with its room
void SupprimeFlou(IApparence& clCible); // with its luminosity and offsets
