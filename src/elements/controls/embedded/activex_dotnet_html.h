/*
 * Declares controls for ActiveX, .NET and HTML content, each known to the element factory by its
 * TYPE. They differ mainly in their base: CEChampAx builds on the plain control, CEChampDotNet20
 * on the one with a substitute picture, and CEChampHtml on the embedded one, whose caption and
 * preview handling it adapts.
 */
#pragma once
// Controls around a component that others made.

#include "elements/controls/embedded/embedded_control_base.h"

// The initial value names the component.
class CEChampAx : public CEChamp
{
public:
    static constexpr int TYPE = 17;

    explicit CEChampAx(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void CompleteDeclaration(stDECLARATIONELEMENT& stElement) const override;
    CStyleElement* pCreeElementStyle(int nIndice) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
};

class CEChampDotNet20 : public CEChampSubstitut
{
public:
    static constexpr int TYPE = 81;

    explicit CEChampDotNet20(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    // The result is dropped: true means that the base has passed nothing on, and the value stays
    // as it is.
    void FixeValeurApercu(const CAny& clValeur) override { bMontreOuDemandeExemple(clValeur); } // there is no sample
};

class CEChampHtml : public CEChampIncorpore
{
public:
    static constexpr int TYPE = 23;

    explicit CEChampHtml(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void InitialiseNouvelElement() override { AncreEnLargeurEtHauteur(); }
    void FixeValeurApercu(const CAny& clValeur) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
};
