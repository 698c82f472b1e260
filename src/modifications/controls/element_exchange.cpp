#include "modifications/controls/element_exchange.h"

#include "base/containers/name_tables.h"
#include "elements/base/code_node.h"
#include "elements/base/element.h"
#include "elements/selection/view_hints.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/code/object_code.h"

#include <algorithm>

namespace {
bool bContient(const CEBase& clParent, const CXYString& sNom)
{
    for (int i = 0; i < clParent.nGetNbEnfants(); ++i) {
        const CEBase& clEnfant = *clParent.pGetEnfantBase(i);
        if (nCompareNomLogique(clEnfant.NomComplet(), sNom) == 0 || bContient(clEnfant, sNom)) return true;
    }
    return false;
}
} // namespace

CFoncEchangeElement::CFoncEchangeElement(CEBase& clPresent, std::unique_ptr<CEBase> pclAutre)
    : m_pclPresent(&clPresent), m_pclAutre(std::move(pclAutre))
{
}

CFoncEchangeElement::~CFoncEchangeElement() = default;

// The code came with the identifiers of what lay in the other element.
void CFoncEchangeElement::DeclareContenu(const CEBase& clParent)
{
    for (int i = 0; i < clParent.nGetNbEnfants(); ++i) {
        CEBase& clEnfant = *clParent.pGetEnfantBase(i);
        const auto it = std::ranges::find_if(m_tabSansPlace, [sNom = clEnfant.NomComplet()](const stPARTIE& st) {
            return nCompareNomLogique(st.sNom, sNom) == 0;
        });
        clEnfant.pGetObjetFenetre()->DeclareElement(clEnfant,
                                                    it == m_tabSansPlace.end() ? nullptr : it->clCode.pclGet());
        if (it != m_tabSansPlace.end()) m_tabSansPlace.erase(it);
        DeclareContenu(clEnfant);
    }
}

// Breaks, panes and the like may have no successor. Left in the window, their code would go to the next that takes
// their name, and be lost with it.
void CFoncEchangeElement::MetDeCote(const CEBase& clParent, const CEBase& clNouveau)
{
    for (int i = 0; i < clParent.nGetNbEnfants(); ++i) {
        const CEBase& clPartie = *clParent.pGetEnfantBase(i);
        const CXYString sNom = clPartie.NomComplet();
        if (bANoeudCode(clPartie) && !bContient(clNouveau, sNom))
            if (CTReference<ICodeDetache> clCode = clNouveau.pGetObjetFenetre()->pGetObjetCode()->RetireNoeud(sNom))
                m_tabSansPlace.push_back({sNom, std::move(clCode)});
        MetDeCote(clPartie, clNouveau);
    }
}

bool CFoncEchangeElement::bExecute(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CEBase &clAncien = *m_pclPresent, &clNouveau = *m_pclAutre.release();
    m_pclPresent = &clNouveau;
    m_pclAutre.reset(&clAncien);
    CTReference<ICodeDetache> clCode;
    int nIndice = -1;
    clDoc.bRetireElement(clAncien, &clCode, &nIndice);
    clAncien.DetruitFenetre();
    Transmet(clAncien, clNouveau);
    if (clAncien.bEstGroupe()) clNouveau.FusionneGroupe(clAncien.QuitteGroupe());
    if (!clDoc.bInsereElement(clNouveau, clCode.pclGet(), nIndice)) return false;
    if (clCode) {
        DeclareContenu(clNouveau);
        MetDeCote(clAncien, clNouveau);
    }
    Montre(clDoc, clNouveau);
    return true;
}

void CFoncEchangeElement::sGetDescription(CXYString& sTexte) { sTexte.Vide(); }

void CFoncEchangeElement::Montre(CDocEdite& clDoc, CEBase&) { clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS); }
