/*
 * Moves the nine-image decor record between style blocks, drawing parameters and a readable
 * description. Reading falls back on a default record, so callers get a usable one whatever the
 * block holds.
 */
#include "base/drawing/nine_image_record.h"

#include "base/drawing/block_records.h"
#include "base/drawing/drawing_description_records.h"
#include "module/services/resource_strings.h"

#include <algorithm>

void LitDecor9Image(const IBlocStyle& clObjet, stDECOR9IMAGE& stDecor)
{
    // A failed read replaces the whole record, so nothing half read or left from before remains.
    if (!bLitBlocStyle(clObjet, stDecor)) stDecor = DECOR9IMAGE_DEFAUT;
}

void EcritDecor9Image(const stDECOR9IMAGE& stDecor, IBlocStyle& clObjet) { EcritBlocStyle(clObjet, stDecor); }

bool bCopieDecor9ImageDepuisObjet(const IBlocStyle* pclSource, stDECOR9IMAGE& stDecor)
{
    // Without a source the record is left untouched. True means only that there was a source: the
    // record may still be the default one.
    if (pclSource) LitDecor9Image(*pclSource, stDecor);
    return pclSource != nullptr;
}

void CopieDecor9ImageVersDessin(const stDECOR9IMAGE& st, stPARAM9IMAGES& stDessin)
{
    std::ranges::copy(st.tabZones, stDessin.tabZonesVisibles.begin());
    // Margins go in the order left, top, right, bottom here, but left, right, top, bottom in the
    // text of sDecritDecor9Image.
    stDessin.FixeMarges(st.rcMarges.left, st.rcMarges.top, st.rcMarges.right, st.rcMarges.bottom);
    stDessin.nModeLargeur = st.nModeLargeur;
    stDessin.nModeHauteur = st.nModeHauteur;
    stDessin.nModeCentre = st.nModeCentre;
}

CXYString sDecritDecor9Image(const stDECOR9IMAGE& st)
{
    constexpr UINT TEXTE_DECOR = 40377, TEXTE_ETIRE = 3339, TEXTE_REPETE = 3340;
    // Mode 0 is described as stretched, any other value as repeated.
    const auto sMode = [](int nMode) { return sTexteRessource(nMode ? TEXTE_REPETE : TEXTE_ETIRE); };
    const auto psz = [&](int nZone) { return st.tabZones[nZone] ? u"X" : u"  "; };
    const RECT& rc = st.rcMarges;
    CXYString sTexte;
    // The arguments must keep the order that the resource text expects, with the height mode
    // before the width mode.
    bFormateRessourceXY(TEXTE_DECOR, sTexte, rc.left, rc.right, rc.top, rc.bottom, sMode(st.nModeHauteur),
                        sMode(st.nModeLargeur), sMode(st.nModeCentre), psz(0), psz(1), psz(2), psz(3), psz(4), psz(5),
                        psz(6), psz(7), psz(8));
    return sTexte;
}
