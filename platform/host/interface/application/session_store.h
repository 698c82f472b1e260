#pragma once

#include "base/text/shared_text.h"

class IProjetHote;

// Where the host keeps what was open in a project: texts and numbers by section and key.
class IMagasinEnvironnement
{
public:
    virtual void SupprimeSection(const CXYString& sSection) = 0;
    virtual CXYString sLit(const CXYString& sSection, const CXYString& sCle) = 0; // empty for an unknown key
    virtual int nLitEntier(const CXYString& sSection, const CXYString& sCle, int nDefaut) = 0;
    virtual void Ecrit(const CXYString& sSection, const CXYString& sCle, const CXYString& sValeur) = 0;
    virtual void EcritEntier(const CXYString& sSection, const CXYString& sCle, int nValeur) = 0;

    virtual IProjetHote* pGetProjet() = 0;
    virtual bool bAccepteProjet(IProjetHote* pclProjet) = 0; // whether its documents are kept here

protected:
    virtual ~IMagasinEnvironnement() = default;
};
