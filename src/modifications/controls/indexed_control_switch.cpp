#include "modifications/controls/indexed_control_switch.h"

#include "elements/controls/input/edit_control_element.h"
#include "modifications/common/selected_elements.h"
#include "objects/layouts/saved_layout_values.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
void FixeIdentifiant(CEBase& clElement, ULONGLONG ullIdentifiant)
{
    if (IObjetVivant* pclVivant = clElement.pGetObjetAssocie()) pclVivant->FixeIdentifiant(ullIdentifiant);
    clElement.pGetObjetFenetre()->DeclareElement(clElement); // the window's code knows the element by its identifier
}
} // namespace

void RejointTableau(CDocEdite& clDoc, CEBase& clElement, const CXYString& sNomEntree, CMembresVenus& tabVenus)
{
    const int nCrochet = sNomEntree.nCherche(u"[");
    const stMEMBREVENU st{clElement.pCastCEChampSaisie(),
                          nCrochet < 0 ? 0 : _wtoi(sNomEntree.sGetChaine() + nCrochet + 1)};
    if (!st.pclSaisie || st.nIndice <= 0) return;
    const CXYString sNom = sNomEntree.Gauche(nCrochet);
    auto* pclHomonyme = static_cast<CEBase*>(clElement.pGetParent()->pChercheElementParNom(sNom, false));
    CEChampSaisie* pclMembre = pclHomonyme ? pclHomonyme->pCastCEChampSaisie() : nullptr;
    const bool bRetour = pclMembre && pclMembre->nGetIndice() > 0 &&
                         !std::ranges::count(pclMembre->tabGetMembres(), st.nIndice, &CEChampSaisie::nGetIndice);
    const stMEMBREVENU stPremier =
        bRetour ? stMEMBREVENU{pclMembre} : tabVenus.try_emplace(sNom.sGetChaine(), st).first->second;
    if (stPremier.pclSaisie == st.pclSaisie ||
        !clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CModifChampIndice>(clElement, true, stPremier.pclSaisie),
                                            nullptr))
        return;
    for (const stMEMBREVENU& stMembre : {st, stPremier})
        if (stMembre.nIndice) stMembre.pclSaisie->bEcritProp(PROP_ATTINDICE, stMembre.nIndice);
}

CModifChampIndice::CModifChampIndice(CEBase& clElement, bool bIndice, CEBase* pclAssocie)
    : m_clElement(clElement),
      m_bIndice(bIndice),
      m_pclAssocie(bIndice && pclAssocie ? pclAssocie->pCastCEChampSaisie() : nullptr)
{
}

bool CModifChampIndice::bExecute(CDocument* pclDoc, CView*)
{
    const CEChampSaisie* pclSaisie = m_clElement.pCastCEChampSaisie();
    if (!pclSaisie || (pclSaisie->nGetIndice() > 0) == m_bIndice) return false;
    m_sNom = m_clElement.sGetNom();
    if (m_bIndice) {
        if (m_pclAssocie && m_pclAssocie->pGetParentReel() != m_clElement.pGetParentReel()) return false;
        m_ullIdentifiant = m_clElement.nGetIdentifiantObjet();
        m_bAssocieAussi = m_pclAssocie && m_pclAssocie->nGetIndice() == 0;
    } else {
        m_ullTableau = m_clElement.nGetIdentifiantObjet();
        CObjetFenetre& clObjet = *static_cast<CDocFenetre*>(pclDoc)->pGetObjetFenetre();
        clObjet.CalculeNomUnique(&m_clElement, m_sNom, NOM_RECHERCHE | NOM_DEPUIS_MARQUE);
    }
    return bBascule(pclDoc, m_bIndice);
}

bool CModifChampIndice::bAnnule(CDocument* pclDoc, CView*) { return bBascule(pclDoc, !m_bIndice); }
bool CModifChampIndice::bRefait(CDocument* pclDoc, CView*) { return bBascule(pclDoc, m_bIndice); }

bool CModifChampIndice::bBascule(CDocument* pclDoc, bool bIndice)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    // The layouts know members of an array and other controls by different keys.
    const auto clValeurs = CAgencementSaveSurcharge::pCree(m_clElement);
    if (bIndice)
        Indice(clDoc);
    else
        Desindice(clDoc);
    if (clValeurs) clValeurs->nRestaure(m_clElement);
    clDoc.UpdateAllViews(nullptr);
    return true;
}

void CModifChampIndice::Indice(CDocFenetre& clDoc)
{
    if (m_bAssocieAussi) clDoc.bAjouteAuGroupeIndice(*m_pclAssocie, m_nIndiceAssocie, nullptr);
    m_clCode = nullptr;
    clDoc.bAjouteAuGroupeIndice(*m_clElement.pCastCEChampSaisie(), m_nIndice, m_pclAssocie, &m_clCode);
    if (m_ullTableau) FixeIdentifiant(m_clElement, m_ullTableau);
}

void CModifChampIndice::Desindice(CDocFenetre& clDoc)
{
    CEChampSaisie& clSaisie = *m_clElement.pCastCEChampSaisie();
    CEChampSaisie* pclSuivant = nullptr;
    clDoc.bRetireDuGroupeIndice(clSaisie, m_sNom, pclSuivant, m_nIndice, m_clCode.pclGet());
    m_clCode = nullptr;
    if (!m_pclAssocie && pclSuivant != &clSaisie) m_pclAssocie = pclSuivant;
    // Leaving an array gives a new identifier, but only once.
    if (m_ullIdentifiant)
        FixeIdentifiant(clSaisie, m_ullIdentifiant);
    else
        m_ullIdentifiant = clSaisie.nGetIdentifiantObjet();
    if (!m_bAssocieAussi) return;
    const ULONGLONG ullIdentifiant = m_pclAssocie->nGetIdentifiantObjet();
    clDoc.bRetireDuGroupeIndice(*m_pclAssocie, m_pclAssocie->sGetNom(), pclSuivant, m_nIndiceAssocie);
    FixeIdentifiant(*m_pclAssocie, ullIdentifiant);
}

void CModifChampIndice::sGetDescription(CXYString& sTexte) { DecritElement(7231, m_clElement, sTexte); }
