/*
 * Gives document controls their anchoring, their style parts and their preview content. The word
 * processor lets bMontreOuDemandeExemple decide: text that isn't empty is shown as it is, and a
 * built-in sample is loaded only when that call returns true. The image editor, once it has a
 * window, goes round that decision and loads a picture file, unless it holds an image already.
 */
#include "elements/controls/embedded/document_editors.h"

#include "base/buffers/buffer_variants.h"
#include "base/values/image_memo.h"
#include "elements/base/element_factory.h"
#include "platform/live/interface/property_ids.h"

namespace {
const CTypeFabrique s_clTexte(CEChampDocumentTexte::TYPE, pNouvelElement<CEChampDocumentTexte>);
const CTypeFabrique s_clImage(CEChampEditeurImage::TYPE, pNouvelElement<CEChampEditeurImage>);

} // namespace

void CEChampDocument::InitialiseNouvelElement()
{
    AncreEnLargeurEtHauteur();
    bEcritPropBase(PROP_ATTAPPLIQUEGABARITSURRUBAN, CAny(0));
}

int CEChampDocument::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    // Adds the files named by the initial value to those that CEChamp lists, and returns the sum
    // of both counts.
    return nListeAvecFichier(PROP_VALEURINITIALE, nLangue, tabFichiers);
}

CStyleElement* CEChampDocument::pCreeElementStyle(int nIndice)
{
    static constexpr stPARTIESTYLE PARTIES[] = {PARTIE_CADREINCORPORE,
                                                {u"CStyleElementCouleurFondZoneSaisie", 2},
                                                {u"CStyleElementAscenseurDocumentTexte", 29, true}};
    return pCreePartieStyle(*this, PARTIES, nIndice);
}

// ---- Word processor -------------------------------------------------------------------------------------------------

CEChampDocumentTexte::CEChampDocumentTexte(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampEditeurDocument(pclParent, pclVivant)
{
    Construit();
}

void CEChampDocumentTexte::FixeValeurApercu(const CAny& clValeur)
{
    constexpr int EXEMPLE = 41670;
    // A bound control gets false here, so the sample never covers its data.
    if (bMontreOuDemandeExemple(clValeur)) MontreRessource(EXEMPLE);
}

// ---- Image editor ---------------------------------------------------------------------------------------------------

CEChampEditeurImage::CEChampEditeurImage(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampEditeurDocument(pclParent, pclVivant)
{
    Construit();
}

void CEChampEditeurImage::InitialiseChamp(bool bNouveau)
{
    CEChampEditeurDocument::InitialiseChamp(bNouveau);
    bEcritPropBase(PROP_REGLAGEEDITEUR, CAny(0));
}

void CEChampEditeurImage::FixeValeurApercu(const CAny& clValeur)
{
    // Without a window the value takes the inherited path and no picture is loaded.
    if (!bFenetreExiste()) return CEChampEditeurDocument::FixeValeurApercu(clValeur);
    CXYBuffer clOctets;
    // An image already in place is kept, so repeated calls don't read the file again. If the file
    // can't be read, the value stays unchanged.
    if (LitPropValeur(PROP_VALEUR).nGetType() == TYPEANY_MEMOIMG ||
        !bLitFichierProduit(u"ImgDefault_480.png", clOctets))
        return;
    const auto clMemo = clCreeCompte<CKSMemoImage>();
    clMemo->FixeImage(clOctets);
    CAny clImage;
    clImage.AffecteMemoImage(clMemo.pclGet());
    bEcritPropBase(PROP_REGLAGEEDITEUR, CAny(0));
    bEcritPropBase(PROP_VALEUR, clImage);
}

CStyleElement* CEChampEditeurImage::pCreeElementStyle(int nIndice)
{
    static constexpr stPARTIESTYLE PARTIES[] = {PARTIE_CADREINCORPORE,
                                                {u"CStyleElementAscenseurEditeurImage", 29, true}};
    return pCreePartieStyle(*this, PARTIES, nIndice);
}
