/*
 * Sets up three controls that show foreign content: ActiveX, .NET and HTML. Static objects hand
 * each type number and its creating function to the element factory, so nothing else here refers
 * to the classes by name. The .NET and HTML controls pass preview values through
 * bMontreOuDemandeExemple, whereas the ActiveX one leaves them to CEChamp.
 */
#include "elements/controls/embedded/activex_dotnet_html.h"

#include "elements/base/element_factory.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/property_ids.h"

namespace {
const CTypeFabrique s_clAx(CEChampAx::TYPE, pNouvelElement<CEChampAx>);
const CTypeFabrique s_clDotNet(CEChampDotNet20::TYPE, pNouvelElement<CEChampDotNet20>);
const CTypeFabrique s_clHtml(CEChampHtml::TYPE, pNouvelElement<CEChampHtml>);
} // namespace

// ---- ActiveX --------------------------------------------------------------------------------------------------------

CEChampAx::CEChampAx(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEChamp(pclParent, pclVivant)
{
    // Called by the concrete class, because virtual calls made during a base constructor would not
    // reach the overrides below.
    Construit();
}

void CEChampAx::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    if (bNouveau) bModifieEtat(ETAT_CALQUE_4, true);
}

void CEChampAx::CompleteDeclaration(stDECLARATIONELEMENT& stElement) const
{
    CEChamp::CompleteDeclaration(stElement);
    // Set after the base call, so that the base can't overwrite it.
    stElement.sComposant = sLitProp(PROP_VALEURINITIALE);
}

CStyleElement* CEChampAx::pCreeElementStyle(int nIndice)
{
    return pCreePartieStyle(*this, {&PARTIE_CADREETENDU, 1}, nIndice);
}

// ---- .NET -----------------------------------------------------------------------------------------------------------

CEChampDotNet20::CEChampDotNet20(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampSubstitut(pclParent, pclVivant, u"SubClassDotNet.png")
{
    Construit();
}

// ---- HTML -----------------------------------------------------------------------------------------------------------

CEChampHtml::CEChampHtml(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEChampIncorpore(pclParent, pclVivant)
{
    Construit();
}

// A new one shows its caption.
void CEChampHtml::InitialiseChamp(bool bNouveau)
{
    // Goes straight to CEChamp: the version in CEChampIncorpore would hide the caption of a new
    // control.
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
}

void CEChampHtml::FixeValeurApercu(const CAny& clValeur)
{
    // When a sample is asked for, empty text is written instead.
    if (bMontreOuDemandeExemple(clValeur)) bEcritPropBase(PROP_VALEUR, CAny(u""));
}
