#pragma once
// Small things that the editors of windows, pages and reports have in common.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>
#include <vector>

class CDocument;
class CDocumentObjetKX;
class CObjetKX;
class CEBase;
class CObjetFenetre;
class CVueFenetre;
class IEdObjet;
class IProjetHote;

struct stINFOLISTEDETAIL
{
    CEBase* pclElement = nullptr;
    int nPropriete = -1; // that binds it
    CXYString sNom{};
};

class IEditeurFenPageEtatCommun
{
public:
    virtual int nGetVersionCommune() = 0;
    virtual IEdObjet* pGetPartieCommune(CObjetFenetre* pclObjet) = 0; // as the host sees it; null for null
    // Adds each file, item and variable that the element is bound to, once for each property. How many.
    virtual int TraiteNomsLogiquesLiaisons(CEBase* pclElement, std::vector<stINFOLISTEDETAIL>& tabNoms) = 0;

protected:
    virtual ~IEditeurFenPageEtatCommun() = default;
};

class CEditeurFenPageEtatCommun : public IEditeurFenPageEtatCommun
{
public:
    int nGetVersionCommune() override { return 2; }
    IEdObjet* pGetPartieCommune(CObjetFenetre* pclObjet) override;
    int TraiteNomsLogiquesLiaisons(CEBase* pclElement, std::vector<stINFOLISTEDETAIL>& tabNoms) override;
};

// Of the element, else of the document's, else the current one; null without any.
IProjetHote* pGetProjetElement(CDocumentObjetKX* pclDoc, CObjetKX* pclObjet);
// Windows of the project that use an element, as the host knows them: nothing while it is still looking.
void ListeFenetresDependantes(std::vector<CXYString>& tabFenetres, const CXYString& sElement);
// "window" or "window.element"; with an index, a part of that element. Null for a name that stands for nothing.
CEBase* pGetElementQualifie(CObjetFenetre* pclObjet, const CXYString& sNomQualifie, int nIndice = -1);
CEBase* pChercheElementParIdentifiant(CEBase& clElement, std::uint64_t qwIdentifiant); // itself, or below it

void NormaliseEspaces(CXYString& sTexte); // words apart by one space each, without punctuation

bool bContientTypeParmi(IProjetHote& clProjet, std::span<const int> tabTypes);
bool bProjetContientTypes(IProjetHote* pclProjet);         // windows or models of any kind; false without a project

// The language, or the one among the element's that replaces it best; 0 for none.
int nCleAgencementLangue(const CEBase& clElement, int nLangue);
// Leaves out of the rectangle the gaps that belong between the element and its container.
void RetireMargesPositionAuto(CEBase& clElement, RECT& rc);
