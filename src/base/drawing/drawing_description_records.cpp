#include "base/drawing/drawing_description_records.h"

#include "base/buffers/serialisation_buffer.h"

namespace {

constexpr DWORD VERSION_DECOR = 1;

// The stored words, in their order.
template <class D, class F>
void PourChaqueMot(D& stDecor, F f)
{
    for (auto* pnMot : {&stDecor.nMargeGauche, &stDecor.nMargeDroite, &stDecor.nMargeHaut, &stDecor.nMargeBas,
                        &stDecor.nModeLargeur, &stDecor.nModeHauteur, &stDecor.nModeCentre})
        f(*pnMot);
    for (auto& nVisible : stDecor.tabZonesVisibles) f(nVisible);
}

} // namespace

void stDecor9Image::FixeMarges(DWORD nGauche, DWORD nHaut, DWORD nDroite, DWORD nBas)
{
    nMargeGauche = nGauche;
    nMargeDroite = nDroite;
    nMargeHaut = nHaut;
    nMargeBas = nBas;
}

void EcritDecor9ImageBuffer(CKXBuffer& clBuffer, const stDecor9Image& stDecor)
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(VERSION_DECOR);
    PourChaqueMot(stDecor, [&](DWORD nMot) { clBuffer.EcritEntier(nMot); });
    clBuffer.nFinBlocTaille(nBloc);
}

void LitDecor9ImageBuffer(CKXBuffer& clBuffer, stDecor9Image& stDecor)
{
    const DWORD nFin = clBuffer.nLitTailleBloc();
    clBuffer.LitEntier<DWORD>(); // later versions only add words at the end
    stDecor9Image stLu = stDecor;
    PourChaqueMot(stLu, [&](DWORD& nMot) { clBuffer.LitEntier(nMot); });
    clBuffer.SePositionne(nFin);
    stDecor = stLu;
}
