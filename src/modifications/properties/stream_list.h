#pragma once
// The streams of a window come, go and change their names.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"
#include "modifications/common/selected_elements.h"
#include "platform/host/interface/code/object_code.h"

class CDocEdite;
class CObjetFenetre;

// Without an old name a stream is made, without a new one it is deleted.
struct STActionFlux
{
    CXYString sAncien, sNouveau;
};

// Deletions come first, then new names, then new streams.
class CFoncFlux final : public CFoncUtil
{
public:
    explicit CFoncFlux(std::vector<STActionFlux> tabActions) : m_tabActions(std::move(tabActions)) {}
    CFoncFlux(const CXYString& sAncien, const CXYString& sNouveau) : m_tabActions{{sAncien, sNouveau}} {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView*) override { return bAppliqueActions(*pclDoc); }
    unsigned nGetTexteDescription() override { return 10623; } // "Modification des flux de la fenêtre"
    const char16_t* pszGetNomCommande() override { return u"ModifieFlux"; }

private:
    struct stSUPPRIME
    {
        CXYString sNom;
        int nIndice = -1;
        CTReference<ICodeDetache> clCode{};
    };
    bool bAppliqueActions(CDocument& clDoc);
    static void AjouteFlux(CDocEdite& clDoc, const stSUPPRIME& stFlux);
    static stSUPPRIME SupprimeFlux(CDocEdite& clDoc, const CXYString& sNom);
    static void RenommeFlux(CDocEdite& clDoc, const CXYString& sAncien, const CXYString& sNouveau);

    const std::vector<STActionFlux> m_tabActions;
    std::vector<stSUPPRIME> m_tabSupprimes; // until it is undone
};

// Renames the stream in the controls that name it.
void RenommeFluxElements(CObjetFenetre& clObjet, const CXYString& sAncien, const CXYString& sNouveau);

// The changes run through the document. Controls other than conferences are left alone.
void DonneFluxParDefaut(CDocEdite& clDoc, CEBase& clChamp); // a stream of another conference, of the window, or new
void CreeFluxManquants(CDocEdite& clDoc, CEBase& clChamp);  // streams that a pasted control names
void SupprimeFluxAbandonnes(CDocEdite& clDoc, const CListeElementsBase& tabPartis); // streams that nobody else names
