/*
 * Describes a control made of panes, such that opening a pane opens the tab of its control. The
 * panes are edited as a list of records, loaded by Remplit and Recharge, and reach the element
 * only when the tab is applied, where their order and number become a modification of their own.
 * The preview gets the panes from these records, and m_tabApercu remembers what it was last given
 * so that a difference can be noticed.
 */
#include "description/framework/pane_tab_base.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "modifications/parts/panes.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr UINT IDS_VOLET = 3885;

// Replaces the element by the nearest one, itself or a parent, that has panes; the other settings
// are kept. The climb has no other end, so the element must be such a control or lie inside one.
stCREATIONONGLET stPourSonChamp(const stCREATIONONGLET& st)
{
    CEBase* pclChamp = &st.clElement;
    while (!pclChamp->pCastCEChampAvecVolet()) pclChamp = pclChamp->pGetParentBase();
    return {st.pclDocument, *pclChamp, st.hParent, st.sFenetre, st.bInfosPartagees};
}
} // namespace

CFOngletAvecVolet::CFOngletAvecVolet(const stCREATIONONGLET& stCreation)
    : CFOngletChamp(stPourSonChamp(stCreation)),
      CFOngletPourSubElement(static_cast<IFOngletBase&>(*this), 1),
      m_pclImageVolet(pCreeObjetChampHote(u"IMAGE_VOLET_", clGetChamps(), CFOngletBase::pCreeSaisieImage())),
      m_pclLibelleVolet(pCreeSaisieMultilangue(u"LIBELLE_VOLET", clGetChamps())),
      m_pclBulleVolet(pCreeSaisieMultilangue(u"BULLE_VOLET", clGetChamps()))
{
}

CKXDialog::tACTIONS CFOngletAvecVolet::pGetTableActions()
{
    using C = CFOngletAvecVolet;
    // Built once from the inherited actions and those of the panes; the texts are the names by
    // which the actions are called.
    static const CActions s_cl(CFOngletChamp::pGetTableActions(), {
                                                                      {u"NEW", &C::OnNouveau},
                                                                      {u"INS", &C::OnInsere},
                                                                      {u"DEL", &C::SupprimeSousElement},
                                                                      {u"DP-", &C::RemonteSousElement},
                                                                      {u"DP+", &C::DescendSousElement},
                                                                  });
    return s_cl;
}

// A new pane is named at once.
void CFOngletAvecVolet::OnNouveau()
{
    Nouveau();
    nChampReprendSaisie(u"LIBELLE_VOLET");
}

void CFOngletAvecVolet::OnInsere()
{
    Insere();
    nChampReprendSaisie(u"LIBELLE_VOLET");
}

void CFOngletAvecVolet::nInitDialogue()
{
    CFOngletChamp::nInitDialogue();
    // A control template has no list of panes here, so neither the buttons nor the records are set
    // up.
    if (m_bModeGabaritChamp) return;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    AjouteMajUI<&CFOngletAvecVolet::MajEtatSupprimeSousElement>(u"Supprimer");
    AjouteMajUI<&CFOngletAvecVolet::MajEtatDescendSousElement>(u"DPPlus");
    AjouteMajUI<&CFOngletAvecVolet::MajEtatRemonteSousElement>(u"DPMoins");
    AjouteMajUI<&CFOngletAvecVolet::MajVoletInitial>(pszGetNomChampPropriete(PROP_VALEURINITIALE));
    const CEVoletBase* pclVolet = m_pclElement->pCastCEChampAvecVolet()->pGetVoletCourant(); // the one that is seen
    // Without a current pane, or with a negative index, the first record is chosen. It must be set
    // before Remplit.
    m_nCourant = pclVolet ? std::max(0, pclVolet->nIndiceDansParent()) : 0;
    Remplit();
}

// The first pane that users see is one of the list.
void CFOngletAvecVolet::MajVoletInitial(CKXDialUICmd&)
{
    // The upper bound follows the number of panes but never falls below 1: three panes give 3, an
    // empty list gives 1.
    EcritPropChamp(pszGetNomChampPropriete(PROP_VALEURINITIALE), PROP_BORNEMAX, std::max(nGetNbInfos(), 1));
}

bool CFOngletAvecVolet::ApresApplication(bool bApplique)
{
    if (bApplique && !m_bModeGabaritChamp) Recharge(); // first, as the preview takes them from the element
    return CFOngletChamp::ApresApplication(bApplique);
}

// ---- The preview ----------------------------------------------------------------------------------------------------

CPartiesApercu CFOngletAvecVolet::tabGetVoletsApercu()
{
    CPartiesApercu tab;
    for (const int nSource : tabGetIndicesSource()) {
        // The size of the result is also the position of the record, as each pass adds one part.
        // With sources {2, 0}, record 0 goes with source 2 and record 1 with source 0; the two
        // lists must keep the same order and length.
        const CInfoPourSubElement& clInfo = *m_tabInfos[tab.size()];
        tab.push_back({nSource,
                       {{PROP_LIBELLE, sGetLibelleVolet(clInfo)},
                        {PROP_IMAGE, clInfo.sGetTexte(CLE_IMAGE, m_clModifieur.nGetLangue())}}});
    }
    return tab;
}

void CFOngletAvecVolet::AfficheVoletStyle()
{
    if (!m_bModeGabaritChamp) {
        // Saved before the comparison, so that the pane being edited is compared with its latest
        // input.
        SauveCourant();
        // Applies only when the panes differ from those that PrepareApercu last gave to the
        // preview.
        if (tabGetVoletsApercu() != m_tabApercu) AppliqueEtRafraichit();
    }
    CFOngletChamp::AfficheVoletStyle();
}

void CFOngletAvecVolet::PrepareApercu(IObjetVivant& clVivant)
{
    m_tabApercu = tabGetVoletsApercu();
    if (!m_tabApercu.empty()) RangeParties(clVivant, eListeVivante::VOLETS, m_tabApercu); // else they aren't read yet
}

// ---- The panes and their records ------------------------------------------------------------------------------------

int CFOngletAvecVolet::nGetTypeSousElement() { return m_pclElement->pCastCEChampAvecVolet()->nGetTypeVolet(); }

tPROPSOUSELEMENTS CFOngletAvecVolet::pGetTableProprietes()
{
    // Each row ties a key of the record to a property of the pane and to the field that edits it.
    // The field names must match those given to the constructor's helpers, including the final
    // underscore of the image.
    static constexpr stPROPSOUSELEMENT s_tab[] = {{CLE_LIBELLE, PROP_LIBELLE, u"LIBELLE_VOLET"},
                                                  {CLE_IMAGE, PROP_IMAGE, u"IMAGE_VOLET_"},
                                                  {CLE_ETAT, PROP_ETATINITIAL, u"ETATINITIAL_VOLET"},
                                                  {CLE_VISIBLE, PROP_VISIBLEINITIAL, u"VISIBLEINITIAL_VOLET"},
                                                  {CLE_BULLE, PROP_BULLE, u"BULLE_VOLET"}};
    return s_tab;
}

std::unique_ptr<CFoncUtil> CFOngletAvecVolet::pCreeModificationStructure()
{
    // The source indices tell the modification which existing pane each record comes from, in the
    // new order.
    return std::make_unique<CFoncVoletBase>(*m_pclElement->pCastCEChampAvecVolet(), tabGetIndicesSource());
}

void CFOngletAvecVolet::InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int nPosition, int)
{
    // Positions start at 0 and labels at 1, so position 2 gets the resource text followed by 3.
    // The same label is written for all languages.
    FixeTexteLangues(clInfo, CLE_LIBELLE, sChaineFormatee(u"%s %d", sTexteRessource(IDS_VOLET), nPosition + 1));
    FixeTexteLangues(clInfo, CLE_IMAGE, {});
    FixeTexteLangues(clInfo, CLE_BULLE, {});
    clInfo.SetValeur(CLE_ETAT, CAny(0));
    clInfo.SetValeur(CLE_VISIBLE, CAny(1));
}

void CFOngletAvecVolet::FixeTexteLangues(CInfoPourSubElement& clInfo, int nCle, const CXYString& sTexte) const
{
    // One value is stored for each language that the modifier lists, so no language is left
    // without an entry.
    CInfoChampBuff::CValeurs tabValeurs;
    for (const int nLangue : m_clModifieur.tabGetNumerosLangues())
        tabValeurs.push_back({nLangue, CAny(sTexte.sGetChaine())});
    clInfo.SetValeursAgencements(nCle, std::move(tabValeurs));
}

CXYString CFOngletAvecVolet::sGetLibelleVolet(const CInfoPourSubElement& clInfo) const
{
    CXYString sTexte = clInfo.sGetTexte(CLE_LIBELLE, m_clModifieur.nGetLangue());
    // Falls back to the first language with a label: if the current one is empty and the next ones
    // hold "" and "Home", the result is "Home". Once a text is found the remaining passes change
    // nothing; with no label at all it stays empty.
    for (const stANYMULTI& st : clInfo.pGetValeursAgencements(CLE_LIBELLE))
        if (sTexte.bEstVide()) sTexte = clInfo.sGetTexte(CLE_LIBELLE, st.nLangue);
    return sTexte;
}
