#include "elements/looks/copied_looks.h"

#include "base/buffers/checked_fields.h"
#include "elements/base/element.h"
#include "elements/looks/control_pictures.h"
#include "objects/window/dependency_folder.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

void EcritTaillePassee(CKXBuffer& clBuffer, const CEBase& clElement)
{
    clBuffer.EcritEntier(clElement.nLitProp(PROP_HAUTEURINITIALE))
        .EcritEntier(clElement.nLitProp(PROP_LARGEURINITIALE));
}

SIZE LitTaillePassee(CKXBuffer& clBuffer)
{
    const int nHauteur = clBuffer.LitEntier();
    return {clBuffer.LitEntier(), nHauteur};
}

void AppliqueTaillePassee(CEBase& clElement, SIZE taille)
{
    clElement.bEcritProp(PROP_HAUTEURINITIALE, taille.cy);
    clElement.bEcritProp(PROP_LARGEURINITIALE, taille.cx);
}

void EcritImagePassee(CKXBuffer& clBuffer, const CEBase& clElement, int nPropriete, const CXYString& sRepertoire)
{
    clBuffer.EcritXYString(sCheminPasse(clElement.sLitProp(nPropriete), sRepertoire));
}

CXYString sLitImagePassee(CKXBuffer& clBuffer, const CXYString& sRepertoireSource, const CXYString& sRepertoireCible)
{
    CXYString sImage;
    if (!clBuffer.bLitXYString(sImage)) throw CErreurLectureBuffer();
    if (!sImage.bEstVide()) AjouteSousChemin(sImage, sRepertoireSource, sRepertoireCible);
    return sImage;
}

void EcritOctetsPasses(CKXBuffer& clBuffer, const CAny& clValeur, DWORD nTaille)
{
    CXYBuffer clOctets;
    clValeur.nLitBinaire(&clOctets);
    const std::vector<BYTE> tabVide(nTaille);
    clBuffer.Ecrit(clOctets.nGetLongueur() == static_cast<int>(nTaille) ? clOctets.pGetDonnees() : tabVide.data(),
                   nTaille);
}

CAny clLitOctetsPasses(CKXBuffer& clBuffer, DWORD nTaille)
{
    std::vector<BYTE> tab(nTaille);
    if (!clBuffer.nLit(tab.data(), nTaille)) throw CErreurLectureBuffer();
    CAny clValeur;
    if (std::ranges::any_of(tab, [](BYTE n) { return n != 0; }))
        clValeur.FixeBuffer(tab.data(), static_cast<int>(nTaille));
    return clValeur;
}
