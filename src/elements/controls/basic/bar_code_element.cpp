#include "elements/controls/basic/bar_code_element.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/element_factory.h"
#include "platform/live/interface/bar_code.h"
#include "platform/live/interface/property_ids.h"

namespace {
const CTypeFabrique s_clType(CEChampCodeBarre::TYPE, pNouvelElement<CEChampCodeBarre>);

constexpr int OPTIONS_TOUTES = CODEBARRE_CLE | CODEBARRE_ETENDU | CODEBARRE_GARDES | CODEBARRE_VALEUR;
constexpr int SANS_VALEUR = 0x2000;
} // namespace

CEChampCodeBarre::CEChampCodeBarre(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampIncorpore(pclParent, pclVivant)
{
    Construit();
}

void CEChampCodeBarre::AppliqueDefauts(int nGenre)
{
    const stGENRECODEBARRE* pst = stGENRECODEBARRE::pstGet(nGenre);
    if (!pst) return;
    bEcritProp(PROP_ATTTYPECODEBARRE, nGenre);
    bEcritPropTousAgencements(PROP_VALEURINITIALE, CAny(pst->pszExemple));
    bEcritProp(PROP_ATTSOUSTYPEENCODAGECODEBARRE, 0);
    int nOptions = nLitProp(PROP_ATTOPTIONCODEBARRE);
    for (std::size_t i = 0; i < std::size(OPTIONS_CODEBARRE); ++i)
        if (const int n = pst->nGetDefaut(i); n >= 0)
            nOptions = n ? nOptions | OPTIONS_CODEBARRE[i] : nOptions & ~OPTIONS_CODEBARRE[i];
    bEcritProp(PROP_ATTOPTIONCODEBARRE, nOptions);
}

void CEChampCodeBarre::FixeValeurApercu(const CAny& clValeur)
{
    if (bEstLie() && !sLitProp(PROP_VALEUR).bEstVide()) return; // shows the data that it is bound to
    const CXYString sTexte = clValeur.sVersTexte();
    const auto* pst = sTexte.bEstVide() ? stGENRECODEBARRE::pstGet(nLitProp(PROP_ATTTYPECODEBARRE)) : nullptr;
    CEChampIncorpore::FixeValeurApercu(pst ? CAny(pst->pszExemple) : clValeur);
}

// ---- Properties -----------------------------------------------------------------------------------------------------

int CEChampCodeBarre::nGetMotOptions() const
{
    return pGetChampVivant() ? pGetChampVivant()->nReglage(PROP_ATTOPTIONCODEBARRE) : 0;
}

void CEChampCodeBarre::ModifieMotOptions(int nBits, int nMasque)
{
    if (pGetChampVivant())
        pGetChampVivant()->FixeReglage(PROP_ATTOPTIONCODEBARRE, (nGetMotOptions() & ~nMasque) | nBits);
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
        ModifieMotOptions((n & OPTIONS_TOUTES) | (n & CODEBARRE_VALEUR ? 0 : SANS_VALEUR),
                          OPTIONS_TOUTES | SANS_VALEUR);
    else
        ModifieMotOptions((n == 90 || n == 270 ? CODEBARRE_QUART : 0) | (n == 180 || n == 270 ? CODEBARRE_DEMI : 0),
                          CODEBARRE_QUART | CODEBARRE_DEMI);
    return true;
}

bool CEChampCodeBarre::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampIncorpore::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_ATTTYPECODEBARRE || nId == PROP_ATTSOUSTYPEENCODAGECODEBARRE) {
        bEcritPropBase(PROP_VALEUR, CAny()); // the value may be the sample of another type
        RafraichitContenuInitial();
    }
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
