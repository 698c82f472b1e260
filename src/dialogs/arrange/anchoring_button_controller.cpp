/*
 * Shows an anchoring as a picture and a text, and opens a popup from its button to change it. The
 * owner is called back to supply the values before they are displayed or edited, and again once
 * the user has validated a change. During that second call it can merge the change into its own
 * bits and rates. When an element with a parent is set, the button also gets a warning picture if
 * the anchoring would run into other controls.
 */
#include "dialogs/arrange/anchoring_button_controller.h"

#include "dialogs/arrange/anchoring_dialogs.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"

namespace {
constexpr const char16_t *BOUTON = u"BTN_ANCRAGE", *IMAGE = u"IMG_ANCRAGE", *LIBELLE = u"LIB_ANCRAGE";
}

CFDCBtnAncrage::CFDCBtnAncrage(IKXDialChamp* pclParent) : CKXDialChamp(BOUTON, pclParent) {}

CFDCBtnAncrage::~CFDCBtnAncrage() = default;

CKXDialChamp::tACTIONS CFDCBtnAncrage::pGetTableActions()
{
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"ancrage", &CFDCBtnAncrage::OnAncrage, &CKXDialChamp::bConcerneContexte}});
    return s_cl;
}

bool CFDCBtnAncrage::bActif() { return bChampExiste(BOUTON); }

void CFDCBtnAncrage::FixeAncrage(int nBits, const CTaux& tabTaux)
{
    m_nBits = nBits;
    m_tabTaux = tabTaux;
    // With an empty mask and no new bits, nAppliqueChangement returns its argument unchanged.
    m_nNouveauxBits = m_nMasque = 0;
}

void CFDCBtnAncrage::FixeElement(CEBase* pclElement)
{
    // The analysis belongs to one element, so another element discards it; the same one keeps it.
    if (std::exchange(m_pclElement, pclElement) != pclElement) m_pclAnalyse.reset();
}

void CFDCBtnAncrage::FixeOption(int nAuContenu, bool bSansLargeur)
{
    m_nAuContenu = nAuContenu;
    m_bSansLargeur = bSansLargeur;
}

void CFDCBtnAncrage::GetTaux(CTaux& tabTaux) const
{
    for (std::size_t i = 0; i < tabTaux.size(); ++i)
        if (m_tabTaux[i] != -1) tabTaux[i] = m_tabTaux[i];
}

void CFDCBtnAncrage::MajAffichage()
{
    constexpr UINT IDS_ANCRAGE = 2704;
    m_clRemplit.Appelle(this);
    const stDESCANCRAGE st = stDecritAncrage(m_nBits, m_tabTaux, m_nAuContenu);
    EcritValeurChamp(IMAGE, sImageElement(IMAGES_ANCRAGE, st.nImage));
    const CXYString sTexte =
        sChaineFormatee(u"%s :\r\n%s", sTexteRessource(IDS_ANCRAGE), sTexteRessource(st.nIdLibelle));
    EcritValeurChamp(LIBELLE, sTexte);
    EcritPropChamp(LIBELLE, PROP_BULLE, sTexte);
    SignaleConflits();
}

// The neighbours are looked at anew each time: they may go while the description is open.
void CFDCBtnAncrage::SignaleConflits()
{
    // Negative bits mean that several controls differ, which leaves no single anchoring to try.
    if (!m_pclElement || !m_pclElement->pGetParent() || m_nBits < 0) return;
    if (!m_pclAnalyse) m_pclAnalyse = std::make_unique<CAncrageAuto>();
    m_pclAnalyse->bCalcule(m_pclElement);
    const bool bConflit = m_pclAnalyse->bEssaie({m_nBits, m_tabTaux[0], m_tabTaux[1], m_tabTaux[2], m_tabTaux[3]});
    EcritPropChamp(BOUTON, PROP_IMAGE, bConflit ? u"INFOANCRAGE.GIF" : u"");
}

void CFDCBtnAncrage::OnAncrage()
{
    constexpr int SOUS_LE_BOUTON = 9;
    m_clRemplit.Appelle(this);
    CFPopupAncrage clPopup(m_nBits, m_tabTaux, pGetFenetre());
    if (m_pclElement && m_pclElement->pGetParent()) clPopup.FixeElementExamine(*m_pclElement);
    if (m_nAuContenu != -1) clPopup.FixeAncrageAuContenu(m_nAuContenu, m_bSansLargeur);
    if (clPopup.nOuvrePopupRelatif(SOUS_LE_BOUTON, BOUTON) != DIALOGUE_VALIDE) return;

    // These two describe the change only while the owner is told. If the owner has bits 8 and the
    // popup gives new bits 4 under mask 4, nAppliqueChangement returns 12, and the sides outside
    // the mask stay as they were.
    clPopup.GetChangement(m_nNouveauxBits, m_nMasque);
    m_nBits = clPopup.nGetAncrage();
    m_tabTaux = clPopup.tabGetTaux();
    m_nAuContenu = clPopup.nGetAuContenu();
    m_clChange.Appelle(this);
    // Cleared after the callback and before the display, which asks the owner for its values again
    // and so shows what it really kept.
    m_nNouveauxBits = m_nMasque = 0;
    MajAffichage();
}
