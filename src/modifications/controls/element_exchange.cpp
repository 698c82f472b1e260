#include "modifications/controls/element_exchange.h"

#include "elements/base/element.h"
#include "elements/base/view_hints.h"
#include "view/document/window_document.h"

namespace {
// The code came with the identifiers of what lay in the other element.
void DeclareContenu(const CEBase& clParent)
{
    for (int i = 0; i < clParent.nGetNbEnfants(); ++i) {
        CEBase& clEnfant = *clParent.pGetEnfantBase(i);
        clEnfant.pGetObjetFenetre()->DeclareElement(clEnfant);
        DeclareContenu(clEnfant);
    }
}
} // namespace

CFoncEchangeElement::CFoncEchangeElement(CEBase& clPresent, std::unique_ptr<CEBase> pclAutre)
    : m_pclPresent(&clPresent), m_pclAutre(std::move(pclAutre))
{
}

CFoncEchangeElement::~CFoncEchangeElement() = default;

bool CFoncEchangeElement::bExecute(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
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
    if (clCode) DeclareContenu(clNouveau);
    Montre(clDoc, clNouveau);
    return true;
}

void CFoncEchangeElement::sGetDescription(CXYString& sTexte) { sTexte.Vide(); }

void CFoncEchangeElement::Montre(CDocFenetre& clDoc, CEBase&) { clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS); }
