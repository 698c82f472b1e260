#pragma once
// Who has to be brought up to date when templates changed: the elements that use them, those that use these, and so on.

#include "base/text/shared_text.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

// An element, as the user of one template.
struct STTemplateAReac
{
    CXYString sNom;
    int nType = 0;
    CXYString sModele = {};      // through which it was reached; empty for a root
    CXYString sUtilisateur = {}; // who holds its file
    bool bBloque = false;        // somebody else does
    bool bAReactualiser = false;
};

struct CTreeMajNode
{
    CTreeMajNode* pclParent; // null for a template that changed
    STTemplateAReac* pst;    // shared by the nodes of one element under one template
    std::vector<std::unique_ptr<CTreeMajNode>> tabEnfants = {};
};

class CTreeMaj
{
public:
    // Tells the elements that use a template, with their kinds and holders.
    using FUTILISATEURS = std::function<std::vector<STTemplateAReac>(const CXYString& sModele)>;
    struct stRACINE
    {
        STTemplateAReac stModele;
        std::vector<STTemplateAReac> tabUtilisateurs; // elements concerned; below them all are
    };

    CTreeMaj(const std::vector<stRACINE>& tabRacines, const FUTILISATEURS& fUtilisateurs);

    const std::vector<std::unique_ptr<CTreeMajNode>>& tabGetRacines() const { return m_tabRacines; }
    void SelectionneTout(bool bCoche); // never what is held by somebody else
    int nNbSelectionnes() const;
    // Ticked elements, each template before whatever uses it.
    std::vector<const STTemplateAReac*> RemplitListeOrdonnee() const;

private:
    void Developpe(CTreeMajNode& clNoeud, const std::vector<STTemplateAReac>& tab, const FUTILISATEURS& fUtilisateurs);

    std::vector<std::unique_ptr<CTreeMajNode>> m_tabRacines;
    std::vector<STTemplateAReac> m_tabModeles;
    std::map<std::u16string, STTemplateAReac> m_tabElements;
};
