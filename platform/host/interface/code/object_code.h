#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

class CKXBuffer;

// Something may have to be saved with the code of an element.
constexpr DWORD CODE_MODIFIE = 0x700;

// A node that was taken out, with those below it and all their code.
class ICodeDetache : public IInterfaceAddRefRelease
{
};

// The code of one project element. Names of its parts are full ones: those of the containers first, joined by ".".
class ICodeObjet : public IInterfaceAddRefRelease
{
public:
    virtual bool bGetCode(const CXYString& sPartie, int nEvenement, CXYString& sCode) = 0; // false without code
    virtual void FixeCode(const CXYString& sPartie, int nEvenement, const CXYString& sCode) = 0;
    virtual bool bSupprimeCode(const CXYString& sPartie, int nEvenement) = 0;

    // With code that was taken out, what lies below comes back too.
    virtual void DeclareNoeud(const CXYString& sPartie, ULONGLONG ullIdentifiant, ICodeDetache* pclCode = nullptr) = 0;
    virtual CTReference<ICodeDetache> RetireNoeud(const CXYString& sPartie) = 0; // lost unless somebody keeps it
    virtual void RenommeNoeud(const CXYString& sAncien, const CXYString& sNouveau) = 0;
    virtual bool bNoeudExiste(const CXYString& sPartie) = 0;
    virtual bool bGetIdentifiantNoeud(const CXYString& sPartie, ULONGLONG& ullIdentifiant) = 0; // false without a node
    virtual CXYString sChercheNoeud(ULONGLONG ullIdentifiant) = 0; // the node's full name; empty without

    virtual void Renomme(const CXYString& sNom) = 0; // the element itself
    virtual void Rafraichit() = 0;
    virtual DWORD dwGetIndicateurs() = 0; // bits of CODE_MODIFIE
    virtual void FixeModifie(bool bModifie) = 0;

    // How the element's file keeps it. An empty buffer stands for no code.
    virtual bool bLit(CKXBuffer& clCode) = 0;
    virtual void Ecrit(CKXBuffer& clCode) = 0;
};
