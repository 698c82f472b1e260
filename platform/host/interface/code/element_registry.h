#pragma once

#include "base/text/shared_text.h"

struct STInfoExplorateur;

constexpr int FERMETURE_REFUSEE = 2;

// What the host's code editor (service 3) knows of the elements that are open. An element is told by its kind and name.
class IRegistreElementsHote
{
public:
    virtual int nGetVersion() = 0;

    // Asked first, then told for good. FERMETURE_REFUSEE keeps the document open.
    virtual int nFermeture(int nType, const CXYString& sNom, bool bDefinitive) = 0;
    virtual void Oublie(int nType, const CXYString& sNom) = 0; // and the element's unsaved code
    virtual void Renomme(int nType, const CXYString& sAncien, const CXYString& sNouveau) = 0;
    virtual void Enregistre(int nType, const CXYString& sNom) = 0;
    virtual void FenetreActive(int nType, const CXYString& sNom, bool bActive) = 0;
    virtual void ModeOuverture(const STInfoExplorateur& stElement, bool bLectureSeule) = 0;
    virtual void AjouteIndicateurs(const STInfoExplorateur& stElement, DWORD& dwIndicateurs) = 0; // of CODE_MODIFIE
    virtual int nFixeModeEnregistrement(int nMode) = 0; // gives the former one

    virtual void Declare(const STInfoExplorateur& /*stElement*/, bool /*bApresEnregistrement*/) {} // the project has it
    virtual void Reouvre(int /*nType*/, const CXYString& /*sNom*/) {} // closed, and about to be opened again

    // The languages in which the project has the element. A host that keeps no account of them has them all.
    virtual bool bLangueDeclaree(int /*nType*/, const CXYString& /*sNom*/, int /*nLangue*/) { return true; }
    virtual void DeclareLangue(int /*nType*/, const CXYString& /*sNom*/, int /*nLangue*/) {}

protected:
    virtual ~IRegistreElementsHote() = default;
};
