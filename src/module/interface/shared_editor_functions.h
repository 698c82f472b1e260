#pragma once
// Small things that the editors of windows, pages and reports have in common.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>

class CDocument;
class CEBase;
class CObjetFenetre;
class CVueFenetre;
class IEdObjet;
class IProjetHote;

class IEditeurFenPageEtatCommun
{
public:
    virtual int nGetVersionCommune() = 0;
    virtual IEdObjet* pGetPartieCommune(CObjetFenetre* pclObjet) = 0; // as the host sees it; null for null

protected:
    virtual ~IEditeurFenPageEtatCommun() = default;
};

class CEditeurFenPageEtatCommun : public IEditeurFenPageEtatCommun
{
public:
    int nGetVersionCommune() override { return 2; }
    IEdObjet* pGetPartieCommune(CObjetFenetre* pclObjet) override;
};

void NormaliseEspaces(CXYString& sTexte); // words apart by one space each, without punctuation

// For the host's usage statistics, if it keeps any.
void SignaleCreationChamp(int nType); // -1: nothing

bool bContientTypeParmi(IProjetHote& clProjet, std::span<const int> tabTypes);
bool bProjetContientTypes(IProjetHote* pclProjet);         // windows or models of any kind; false without a project
CVueFenetre* pGetVueFenetreActive(const CDocument& clDoc); // in which the user works; null for another document

// Properties through which a control names an internal window; -1 past the last, the tenth.
int nProprieteFenetreInterne(int nIndice);
// The language, or the one among the element's that replaces it best; 0 for none.
int nCleAgencementLangue(const CEBase& clElement, int nLangue);
// Leaves out of the rectangle the gaps that belong between the element and its container.
void RetireMargesPositionAuto(CEBase& clElement, RECT& rc);
