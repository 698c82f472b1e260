#include "elements/controls/basic/bar_code_element.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/element_factory.h"
#include "elements/properties/property_ids.h"
#include "platform/live/interface/bar_code.h"

#include <algorithm>

namespace {
const CTypeFabrique s_clType(CEChampCodeBarre::TYPE, pNouvelElement<CEChampCodeBarre>);

constexpr int OPTIONS[] = {0x10000000, 0x40000000, 0x20000000, 0x200000};
constexpr int OPTIONS_TOUTES = OPTIONS[0] | OPTIONS[1] | OPTIONS[2] | OPTIONS[3];
constexpr int SANS_PREMIERE_OPTION = 0x2000;

struct stGENRE
{
    int nGenre;
    int tabOptions[std::size(OPTIONS)]; // of a new code: 1 set, 0 cleared, -1 as they are
    const char16_t* pszExemple;
};
constexpr stGENRE GENRES[] = {
    {1, {1, 0, 0, -1}, u"01234567890"},  {2, {1, 0, 0, -1}, u"01234500005"},   {20, {-1, 0, 0, -1}, u"0123456789"},
    {3, {1, 0, 0, -1}, u"012345678901"}, {4, {1, 0, 0, -1}, u"0123456"},       {5, {-1, 0, 0, -1}, u"0123456789"},
    {6, {-1, -1, -1, 0}, u"01234"},      {10, {-1, -1, -1, 0}, u"0123456789"}, {14, {-1, 0, 0, 0}, u"01234"},
    {15, {-1, 0, -1, 0}, u"1234567890"}, {17, {-1, 0, -1, 0}, u"A0123456-A"},  {19, {-1, 0, 0, 0}, u"12345678"},
    {21, {-1, 0, 0, -1}, u"0123456789"}, {22, {-1, 0, 0, -1}, u"0123456789"},  {23, {-1, 0, 0, -1}, u"0123456789"},
    {24, {-1, 0, 0, -1}, u"0123456789"}, {25, {-1, 0, 0, -1}, u"0123456789"},
};

const stGENRE* pstGetGenre(int nGenre)
{
    const auto* pst = std::ranges::find(GENRES, nGenre, &stGENRE::nGenre);
    return pst == std::end(GENRES) ? nullptr : pst;
}
} // namespace

CEChampCodeBarre::CEChampCodeBarre(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampIncorpore(pclParent, pclVivant)
{
    Construit();
}

void CEChampCodeBarre::AppliqueDefauts(int nGenre)
{
    const stGENRE* pst = pstGetGenre(nGenre);
    if (!pst) return;
    bEcritProp(PROP_ATTTYPECODEBARRE, nGenre);
    bEcritPropTousAgencements(PROP_VALEURINITIALE, CAny(pst->pszExemple));
    bEcritProp(PROP_ATTSOUSTYPEENCODAGECODEBARRE, 0);
    int nOptions = nLitProp(PROP_ATTOPTIONCODEBARRE);
    for (std::size_t i = 0; i < std::size(OPTIONS); ++i)
        if (pst->tabOptions[i] >= 0) nOptions = pst->tabOptions[i] ? nOptions | OPTIONS[i] : nOptions & ~OPTIONS[i];
    bEcritProp(PROP_ATTOPTIONCODEBARRE, nOptions);
}

void CEChampCodeBarre::FixeValeurApercu(const CAny& clValeur)
{
    if (bEstLie()) return;
    CXYString sTexte;
    clValeur.nLitChaineW(&sTexte);
    const stGENRE* pst = sTexte.bEstVide() ? pstGetGenre(nLitProp(PROP_ATTTYPECODEBARRE)) : nullptr;
    CEChampIncorpore::FixeValeurApercu(pst ? CAny(pst->pszExemple) : clValeur);
}

// ---- Properties -----------------------------------------------------------------------------------------------------

int CEChampCodeBarre::nGetMotOptions() const
{
    return pGetChampVivant() ? pGetChampVivant()->nReglage(CODEBARRE_OPTIONS) : 0;
}

void CEChampCodeBarre::ModifieMotOptions(int nBits, int nMasque)
{
    if (pGetChampVivant()) pGetChampVivant()->FixeReglage(CODEBARRE_OPTIONS, (nGetMotOptions() & ~nMasque) | nBits);
}

bool CEChampCodeBarre::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId == PROP_ATTOPTIONCODEBARRE)
        clValeur.AffecteEntier(nGetMotOptions() & OPTIONS_TOUTES);
    else if (nId == PROP_ATTORIENTATION)
        clValeur.AffecteEntier(nGetAngleCodeBarre(nGetMotOptions()));
    else
        return CEChampIncorpore::LitPropEtendue(nId, clValeur);
    return true;
}

bool CEChampCodeBarre::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId != PROP_ATTOPTIONCODEBARRE && nId != PROP_ATTORIENTATION)
        return CEChampIncorpore::bEcritPropType(nId, clValeur);
    const int n = clValeur.bEstVide() ? 0 : clValeur.nVersEntier();
    if (nId == PROP_ATTOPTIONCODEBARRE)
        ModifieMotOptions((n & OPTIONS_TOUTES) | (n & OPTIONS[0] ? 0 : SANS_PREMIERE_OPTION),
                          OPTIONS_TOUTES | SANS_PREMIERE_OPTION);
    else
        ModifieMotOptions((n == 90 || n == 270 ? CODEBARRE_QUART : 0) | (n == 180 || n == 270 ? CODEBARRE_DEMI : 0),
                          CODEBARRE_QUART | CODEBARRE_DEMI);
    return true;
}

bool CEChampCodeBarre::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampIncorpore::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_ATTTYPECODEBARRE || nId == PROP_ATTSOUSTYPEENCODAGECODEBARRE) RafraichitContenuInitial();
    return true;
}

// ---- Looks: behind those of the control, both alignments ------------------------------------------------------------

void CEChampCodeBarre::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    CEChampIncorpore::bEcritDonneesChamp(clBuffer, sRepertoire);
    clBuffer.pEcritPaireEntiers(nLitProp(PROP_CADRAGEH), nLitProp(PROP_CADRAGEV));
}

CEChamp::eLECTURE CEChampCodeBarre::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sSource,
                                                     const CXYString& sCible, DWORD dwOptions)
{
    const eLECTURE eResultat = CEChampIncorpore::nLitDonneesChamp(clBuffer, sSource, sCible, dwOptions);
    if ((dwOptions & LECTURE_BLOCSEUL) || (eResultat != LECTURE_OK && eResultat != LECTURE_REFUSE)) return eResultat;
    for (const int nId : {PROP_CADRAGEH, PROP_CADRAGEV}) bEcritProp(nId, clBuffer.LitEntier());
    return eResultat;
}
