#pragma once

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <memory>
#include <vector>

class CEBarreMessage;
class CECaseBarre;
class CDocEdite;
class CObjetFenetre;
class ICodeDetache;

// A cell with a name of its own, as wide as the window leaves room. It isn't in the bar yet.
std::unique_ptr<CECaseBarre> pCreeCaseDefaut(CObjetFenetre& clObjet, CEBarreMessage& clBarre);
void AjusteCaseUnique(CObjetFenetre& clObjet); // a cell that is alone gets the width of the window

// Cells of the message bar come, go and change places.
class CFoncBarreMessage final : public CFoncUtil
{
public:
    static constexpr int NOUVELLE = -1;
    // The cells afterwards, each by its present index or NOUVELLE; those that aren't given go. The new ones get these
    // names, in their order, or names of their own.
    explicit CFoncBarreMessage(std::vector<int> tabIndices, std::vector<CXYString> tabNoms = {});
    ~CFoncBarreMessage() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bAnnule(pclDoc, pclVue); }

    unsigned nGetTexteDescription() override { return 10143; } // "modification de la barre de message"
    const char16_t* pszGetNomCommande() override { return u"ModifieBarreMessage"; }

private:
    struct stHORS;
    void Entre(CDocEdite& clDoc, CECaseBarre& clCase, int nPosition);

    std::unique_ptr<CECaseBarre> pCreeCase(CObjetFenetre& clObjet, CEBarreMessage& clBarre,
                                           std::size_t nNouvelle) const;

    std::vector<int> m_tabIndices;
    std::vector<CXYString> m_tabNoms;
    std::vector<CECaseBarre*> m_tabSuivantes; // what the bar holds after the next step
    std::vector<stHORS> m_tabHors;
};
