#pragma once
// Controls that show a whole document, with a ribbon of their own in the program.

#include "elements/base/reserved_block.h"
#include "elements/controls/embedded/embedded_control_base.h"

class CEChampDocument : public CEChampIncorpore
{
public:
    void InitialiseNouvelElement() override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    CStyleElement* pCreeElementStyle(int nIndice) override;

protected:
    using CEChampIncorpore::CEChampIncorpore;
};

// Controls in which the document can be changed. Their buffer ends with one more empty block.
class CEChampEditeurDocument : public CTAvecBlocReserve<CEChampDocument>
{
public:
protected:
    using CTAvecBlocReserve::CTAvecBlocReserve;
};

// A word processor; without a document it shows a sample.
class CEChampDocumentTexte : public CEChampEditeurDocument
{
public:
    static constexpr int TYPE = 120;

    explicit CEChampDocumentTexte(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void FixeValeurApercu(const CAny& clValeur) override;
};

// Once it has a window it shows a picture of the product's, whatever its value.
class CEChampEditeurImage : public CEChampEditeurDocument
{
public:
    static constexpr int TYPE = 124;

    explicit CEChampEditeurImage(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void RemplitContenuExemple(const CAny&) override { FixeValeurApercu(CAny(u"")); }
    void FixeValeurApercu(const CAny& clValeur) override;
    CStyleElement* pCreeElementStyle(int nIndice) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
};
