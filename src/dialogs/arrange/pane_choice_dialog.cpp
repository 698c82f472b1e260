/*
 * Offers the panes of suitable controls as a tree table and associates the selected controls with
 * those chosen. The constructor finds the panes that the selection is on now and the controls that
 * can receive it; nInitDialogue turns these into rows and selects the current panes. Valide
 * replaces the current panes with the chosen ones, or cancels if they are the same.
 * AppliqueAssociation belongs after a successful Valide, since it reads the panes from the same
 * member.
 */
#include "dialogs/arrange/pane_choice_dialog.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_type_table.h"
#include "elements/window/window_element.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/pane_association.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t* TABLE = u"TABLEHELEMENT";
} // namespace

// The selection must not be empty, as its first element sets the panes that the others are
// compared with. m_nType has to be initialised before m_clVolets, because clGetVolets reads it.
CFVersOngletMulti::CFVersOngletMulti(bool bOnglet, CObjetFenetre& clObjet, const CListeElementsBase& tabSelection,
                                     HWND hParent)
    : CKXDialogPilot(u"VersOngletMulti", hParent),
      m_nType(bOnglet ? TYPE_ONGLET : TYPE_BOITEAOUTILS),
      m_bPlusieurs(bOnglet && !clObjet.pGetFenetre()->bPlateformeMobile()),
      m_clVolets(clGetVolets(*tabSelection.front()))
{
    m_bMemesVolets =
        std::ranges::all_of(tabSelection, [&](const CEBase* pcl) { return clGetVolets(*pcl).bEgal(m_clVolets); });
    // With differing panes there is no common state to show, so the table opens with no row
    // selected.
    if (!m_bMemesVolets) m_clVolets = {};
    for (int i = 0; i < clObjet.nGetNbElements(); ++i) {
        CEBase* pclChamp = clObjet.pGetElement(i);
        // Leaves out a control that is selected itself or lies inside a selected one, which would
        // otherwise end up within itself.
        const auto bContient = [&](const CEBase* pcl) { return pcl == pclChamp || pclChamp->bEstDescendantDe(pcl); };
        if (pclChamp->nGetTypeElement() == m_nType && std::ranges::none_of(tabSelection, bContient))
            m_tabChamps.push_back(pclChamp);
    }
}

// Of the nearest control of the type that the element lies in.
CDecodeurPropVolet CFVersOngletMulti::clGetVolets(const CEBase& clElement) const
{
    CDecodeurPropVolet clVolets;
    for (const CEBase* pcl = &clElement; const CEBase* pclVolet = pcl->pGetParentBase(); pcl = pclVolet)
        if (pclVolet->pCastCEVoletBase() && pclVolet->pGetParentBase()->nGetTypeElement() == m_nType) {
            // Decodes the ancestor directly on the pane, not the element asked about: for a button
            // in a group on a pane, the group is read. Without such a pane the result stays empty.
            clVolets.Decode(*pcl);
            break;
        }
    return clVolets;
}

int CFVersOngletMulti::nAjouteLigne(const CXYString& sTexte, const CEBase* pclImage, int nParent, CEBase* pclVolet)
{
    const int nLigne = nTableAjouteFils(TABLE, nParent, std::array{sTexte});
    const CXYString sImage = pclImage ? sImageTypeChamp(pclImage->nGetTypeElement()) : CXYString();
    EcritPropChampInd(TABLE, nLigne, PROP_IMAGEPLIEE, sImage);
    EcritPropChampInd(TABLE, nLigne, PROP_IMAGEDEPLIEE, sImage);
    // Keeps row n at index n - 1, which holds only while rows are added from top to bottom.
    m_tabLignes.push_back(pclVolet);
    return nLigne;
}

void CFVersOngletMulti::nInitDialogue()
{
    EcritValeurChamp(u"RADTITRE", sLitValeurChamp(m_nType == TYPE_ONGLET ? u"LIB_TITRE_ONGLET" : u"LIB_TITRE_SIDEBAR"));
    EcritPropChamp(TABLE, PROP_MULTISELECTION, m_bPlusieurs);
    // Row 1 stands for no pane, and its null entry makes Valide skip it.
    nAjouteLigne(sTexteRessource(TEXTE_AUCUNCHOIX), nullptr, 0, nullptr);
    for (const CEBase* pclChamp : m_tabChamps) {
        const int nParent = nAjouteLigne(pclChamp->NomRelatif(pclChamp->pGetFenetre()), pclChamp, 0, nullptr);
        for (int i = 0; CEBase* pclVolet = pclChamp->pGetEnfantBase(i); ++i) {
            CXYString sTexte;
            sTexte.nFormate(u"%d - %s", i + 1, pclVolet->sLitProp(PROP_LIBELLE).sGetChaine());
            nAjouteLigne(sTexte, pclVolet, nParent, pclVolet);
        }
    }
    nTableDeselectionne(TABLE);
    // A pane without a row here is passed over; one found at index 2 selects row 3.
    for (int i = 0; i < m_clVolets.nGetNb(); ++i)
        if (const auto it = std::ranges::find(m_tabLignes, m_clVolets.pGetVolet(i)); it != m_tabLignes.end())
            nTableSelectionne(TABLE, static_cast<int>(it - m_tabLignes.begin()) + 1);
    if (m_bMemesVolets && m_clVolets.nGetNb() == 0) nTableSelectionne(TABLE, 1);
    nExecuteProcedure(u"UpdateLastSel");
    CKXDialogPilot::nInitDialogue();
}

void CFVersOngletMulti::Valide()
{
    CDecodeurPropVolet clChoisis;
    for (int i = 1, nLigne; (nLigne = nTableSelection(TABLE, i)) >= 1; ++i)
        if (CEBase* pclVolet = m_tabLignes.at(nLigne - 1)) clChoisis.AjouteVoletDe(pclVolet);
    // When the panes differed at the start, any choice counts as a change, even an empty one.
    if (m_bMemesVolets && clChoisis.bEgal(m_clVolets)) return Annule();
    m_clVolets = clChoisis;
    CKXDialogPilot::Valide();
}

void CFVersOngletMulti::AppliqueAssociation(CDocFenetre& clDoc, const CListeElementsBase& tabSelection) const
{
    // Where several panes are allowed, even a single chosen one takes this way. Otherwise, or with
    // none chosen, the controls get a plain parent.
    if (m_bPlusieurs && m_clVolets.nGetNb() > 0)
        clDoc.bExecuteFoncUtil(std::make_unique<CFoncAssoVoletMulti>(tabSelection, m_clVolets), nullptr);
    else
        clDoc.bExecuteFoncUtil(std::make_unique<CFoncAssoParent>(tabSelection, m_clVolets.pGetVolet(0)), nullptr);
}
