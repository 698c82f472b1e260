#pragma once
// The vocabulary of windows, for the host's code editor and documentation: types of controls, their properties, and the
// events for which there can be code.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <memory>
#include <vector>

class CInfoPropriete;

class IListeTypeElement : public IInterfaceAddRefRelease
{
public:
    struct stENTREE
    {
        int nCode;
        CXYString sLibelle;
        CXYString sDescription{}; // of properties, if they have one
    };

    virtual int nGetVersion() { return 1; }
    virtual std::vector<stENTREE> nListeTypes() = 0; // only types that stand for themselves
    virtual std::vector<stENTREE> nListeProprietes() = 0;
    // How many, -1 for a type that the editor doesn't know.
    virtual int nListeProprietesType(int nType, std::vector<stENTREE>& tabProprietes) = 0;
    virtual std::unique_ptr<CInfoPropriete> pGetInfoPropriete(int nPropriete, int nType = -1) = 0; // null: no such one
    virtual std::vector<stENTREE> nListeEvenements() = 0; // "%1" in them stands for the name of the control
    virtual std::vector<stENTREE> nListeEvenementsType(int nType) = 0;

protected:
    ~IListeTypeElement() override = default;
};

class CListeTypeElement final : public CImplAddRefRelease<IListeTypeElement>
{
public:
    std::vector<stENTREE> nListeTypes() override;
    std::vector<stENTREE> nListeProprietes() override;
    int nListeProprietesType(int nType, std::vector<stENTREE>& tabProprietes) override;
    std::unique_ptr<CInfoPropriete> pGetInfoPropriete(int nPropriete, int nType) override;
    std::vector<stENTREE> nListeEvenements() override;
    std::vector<stENTREE> nListeEvenementsType(int nType) override;
};
