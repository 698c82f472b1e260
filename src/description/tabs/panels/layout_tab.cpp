// The description of a layout: its cells, each with a picture of what it holds, and how they are arranged.

#include "base/buffers/growable_buffer.h"
#include "base/host/host_services.h"
#include "description/framework/control_tab_base.h"
#include "description/framework/sub_element_editing.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/panels/layout_control_element.h"
#include "elements/looks/transparent_drawing.h"
#include "modifications/common/selected_elements.h"
#include "modifications/parts/layout_cells.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "view/editview/commands/window_view_commands.h"

#include <algorithm>
#include <limits>

namespace {

// The tab edits a list of records, one for a cell, beside the properties of the layout itself.
// Hooks called by the record editor keep a repeated zone in step: row n shows record n - 1, with a
// picture drawn from the real cell or from the one it was copied from. The number of the anchored
// cell is a property of the layout, so inserting, removing and swapping records have to adjust it.
// A change of direction sets the layout's thickness and the cells' lengths anew. On applying, the
// records become a list of wanted cells and a list of removed ones.
constexpr const char16_t *LISTE = u"ZR_LIGNE", *IMAGE = u"ATT_IMAGELIGNE", *DETAIL = u"FI_DescriptionCellule",
                         *DIMENSION = u"CFI_DimensionCellule", *TOUT_ESPACE = u"INT_OCCUPERTOUTESPACE";
constexpr int PLAN_CELLULE = 1, PLAN_VIDE = 2;
constexpr int SANS_MAXIMUM = std::numeric_limits<int>::max(); // shown as an empty field
// The keys run from 0 without a gap, and NB_CLES gives the record its size; a new key must come
// before it and raise it.
constexpr int CLE_VISIBLE = 0, CLE_LARGEUR = 1, CLE_HAUTEUR = 2, CLE_LARGEURMAX = 3, CLE_HAUTEURMAX = 4, NB_CLES = 5;

// The record of a cell. One that exists already has its source, a copy has the cell it was made
// from, and a new one has neither and therefore no picture.
struct CInfoCelluleLayout : CInfoPourSubElement
{
    CInfoCelluleLayout() : CInfoPourSubElement(NB_CLES) {}
    CEBase* m_pclCopiee = nullptr; // the cell that a new one is a copy of; it may be gone

    CEBase* pGetCelluleMontree() const { return m_pclSource ? m_pclSource : m_pclCopiee; }
};

// The part of the layout that the cell takes, on nothing.
CTReference<IImagePeinture> pDessineCellule(CEBase& clLayout, const CEBase& clCellule)
{
    // The picture has the size of the cell, and the origin is moved so that the cell's corner
    // falls on 0, 0. For a layout at 10, 10 and a cell at 60, 10 the layout is drawn from -50, 0,
    // so that its first 50 pixels fall outside.
    const RECT rc = clCellule.GetRect();
    return pDessineTransparent(rc.GetTaille(), [&](HDC hDC) {
        CDC& clDC = *CDC::FromHandle(hDC);
        const auto Dessine = [&](CEBase& cl) {
            const POINT pt = cl.GetPosition();
            clDC.SetViewportOrg(pt.x - rc.left, pt.y - rc.top);
            cl.Dessine(&clDC, 1);
        };
        Dessine(clLayout);
        // The children come after the layout, since they lie on top of it. The walk ends at the
        // first null child.
        for (int i = 0; CEBase* pcl = clCellule.pGetEnfantBase(i); ++i) Dessine(*pcl);
        // The origin is put back before the device context returns to its owner; the CDC is a mere
        // wrapper and does not own the handle.
        clDC.SetViewportOrg(0, 0);
    });
}

// A row is as high as the picture of its cell, once that fits across.
int nHauteurImage(SIZE tailleCellule)
{
    constexpr LONG LARGEUR = 180, HAUTEUR_MINI = 72;
    const LONG cx = std::max<LONG>(tailleCellule.cx, 1);
    // A cell of 360 by 200 is halved to fit 180 across, which gives a row of 100. One of 100 by 40
    // is not enlarged, but its row still gets the least height of 72.
    return static_cast<int>(std::max(HAUTEUR_MINI, cx > LARGEUR ? tailleCellule.cy * LARGEUR / cx : tailleCellule.cy));
}

class CFOngletLayout final : public CFOngletChamp, public CFOngletPourSubElement
{
public:
    explicit CFOngletLayout(const stCREATIONONGLET& stCreation);

private:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    bool bCollecteProprietes() override;
    int nGetNbModifsSpecifiques() override { return m_bModeGabaritChamp ? 0 : nCalculeModifications(); }
    bool bAppliqueModifsSpecifiques() override { return bApplique(); }
    bool ApresApplication(bool bApplique) override;
    void MajBoutonsSpecifiques() override;

    // This is the direction as the tab holds it now, which may differ from that of the element
    // until the change is applied.
    bool bVerticale() { return nGetPropriete(PROP_DISPOSITION) != 0; }
    void OnModifDisposition();
    void TourneCellules();

    // ---- Cells
    int nGetTypeSousElement() override { return TYPE_CELLULELAYOUT; }
    tPROPSOUSELEMENTS pGetTableProprietes() override;
    std::unique_ptr<CFoncUtil> pCreeModificationStructure() override;
    // Records are made here as CInfoCelluleLayout, which is what the casts in the other methods
    // rely on.
    std::unique_ptr<CInfoPourSubElement> pCreeInfo(CEBase*) override { return std::make_unique<CInfoCelluleLayout>(); }
    void InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int nPosition, int nArgument) override;
    bool bCopieInfo(CInfoPourSubElement& clNouvelle, const CInfoPourSubElement& clSource) override;
    void OnInfoAffichee(CInfoPourSubElement& clInfo) override;
    void AvantSauvegardeInfo(int nIndice, CInfoPourSubElement& clInfo) override;
    void VideSansMaximum(const CInfoPourSubElement& clInfo);
    const CEBase* pGetCelluleMontree(const CInfoPourSubElement& clInfo) const; // null when the cell is gone
    void AvantAffichageInfo() override { EcritPlanChamp(DETAIL, PLAN_CELLULE); }
    void AfficheAucun() override { EcritPlanChamp(DETAIL, PLAN_VIDE); }

    // ---- The list: row n is record n - 1
    void RemplitListe() override;
    void RemplitLigne(int nLigne, const CInfoCelluleLayout& clInfo);
    void SelectionneDansListe(int nIndice) override { nZoneRepeteeSelectionne(LISTE, nIndice + 1); }
    void OnInfoInseree(CInfoPourSubElement&, int nPosition) override;
    void OnInfoSupprimee(int nIndice, CInfoPourSubElement&) override;
    void OnInfosEchangees(int nIndice, int nAutre) override;
    void OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo) override;

    // ---- The cell that takes the room that is left: its number from 1, 0 for none
    int nGetAncree() { return nGetPropriete(PROP_ATTNUMCELLULEANCREE); }
    void FixeAncree(int nNumero) { SetProprieteEntier(PROP_ATTNUMCELLULEANCREE, nNumero); }

    void OnSelection() { SelectionneInfo(nZoneRepeteeSelection(LISTE, 1) - 1); }
    void OnNouveau() { Nouveau(); }
    void OnSupprime() { Supprime(); }
    void OnDuplique() { Copie(); }
    void OnMonte() { Remonte(); }
    void OnDescend() { Descend(); }
    void OnModifCellule() { ValideCourant(); }
    void OnAncre();
    void MajEtatDuplique(CKXDialUICmd& clCommande) { DefinitEtatActivation(clCommande, pGetInfoCourante() != nullptr); }
};

stCREATIONONGLET stPourLeLayout(const stCREATIONONGLET& st)
{
    // Whether the tab is opened on a cell or on the layout, it describes the layout. This is done
    // on the creation data because the base needs the right element when it is built.
    CEBase& clElement =
        st.clElement.nGetTypeElement() == TYPE_CELLULELAYOUT ? *st.clElement.pGetParentBase() : st.clElement;
    return {st.pclDocument, clElement, st.hParent, st.sFenetre, st.bInfosPartagees};
}

CFOngletLayout::CFOngletLayout(const stCREATIONONGLET& stCreation)
    : CFOngletChamp(stPourLeLayout(stCreation)), CFOngletPourSubElement(static_cast<IFOngletBase&>(*this), 0)
{
}

CKXDialog::tACTIONS CFOngletLayout::pGetTableActions()
{
    using C = CFOngletLayout;
    static const CActions s_cl(CFOngletChamp::pGetTableActions(), {{u"OnSelSub", &C::OnSelection},
                                                                   {u"OnNew", &C::OnNouveau},
                                                                   {u"OnDelete", &C::OnSupprime},
                                                                   {u"OnDupliquer", &C::OnDuplique},
                                                                   {u"DP-", &C::OnMonte},
                                                                   {u"DP+", &C::OnDescend},
                                                                   {u"OnLigneAncree", &C::OnAncre},
                                                                   {u"OnUpdateLigne", &C::OnModifCellule},
                                                                   {u"onModifDisposition", &C::OnModifDisposition}});
    return s_cl;
}

void CFOngletLayout::nInitDialogue()
{
    // The cells are drawn as they will be, not as they are while their sizes are edited.
    if (m_pclElement->bModeEditionInterne())
        SendMessageW(hGetFenetrePrincipale(), WM_COMMAND, ID_EDITION_SPECIFIQUE, 0);
    CFOngletChamp::nInitDialogue();
    // With a control template the cells are not read, and the list and its buttons stay unused.
    if (m_bModeGabaritChamp) return;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    AjouteMajUI<&CFOngletPourSubElement::MajEtatSupprime>(u"BTN_SUPPRIME");
    AjouteMajUI<&CFOngletPourSubElement::MajEtatDescend>(u"DPPlus");
    AjouteMajUI<&CFOngletPourSubElement::MajEtatRemonte>(u"DPMoins");
    AjouteMajUI<&CFOngletLayout::MajEtatDuplique>(u"BTN_Dupliquer");
    m_nCourant = 0;
    Remplit();
}

bool CFOngletLayout::ApresApplication(bool bApplique)
{
    if (!CFOngletChamp::ApresApplication(bApplique)) return false;
    // The records are read again so that copies and new cells get the real cells as their sources.
    // Without a successful application they keep what was typed.
    if (bApplique && !m_bModeGabaritChamp) Recharge();
    return true;
}

// ---- Arrangement ----------------------------------------------------------------------------------------------------

// Both ends of a row and of a column have their own names.
void CFOngletLayout::MajBoutonsSpecifiques()
{
    constexpr UINT IDS_ENHAUT = 6700, IDS_ENBAS = 6701, IDS_AGAUCHE = 6702, IDS_ADROITE = 6703;
    // The names can be changed only if the window has the field. OnModifDisposition calls this as
    // well, as the names depend on the direction.
    if (m_bModeGabaritChamp || !bAvecChampPropriete(PROP_ATTDISPOSITIONALIGNE)) return;
    m_clModifieur.FixeLibelleChoix(PROP_ATTDISPOSITIONALIGNE, 0,
                                   sTexteRessource(bVerticale() ? IDS_ENHAUT : IDS_AGAUCHE));
    m_clModifieur.FixeLibelleChoix(PROP_ATTDISPOSITIONALIGNE, 1,
                                   sTexteRessource(bVerticale() ? IDS_ENBAS : IDS_ADROITE));
}

// Turned round, the layout is as thick as its largest cell; turned back, as it was.
void CFOngletLayout::OnModifDisposition()
{
    // Measures across the direction: the width for a column, the height for a row. It asks for the
    // direction at each call, so it already goes by the new one.
    const auto nEtendue = [this](const CEBase& cl) {
        const SIZE taille = cl.GetTaille();
        return static_cast<int>(bVerticale() ? taille.cx : taille.cy);
    };
    // The direction in the tab is compared with that of the element, so turning twice counts as
    // not having turned.
    const bool bCommeAvant = bVerticale() == (m_pclElement->nLitProp(PROP_DISPOSITION) != 0);
    int nEpaisseur = bCommeAvant ? nEtendue(*m_pclElement) : 0;
    // Turning a row whose cells are 45, 120 and 80 wide into a column makes the layout 120 wide.
    // When turned back, the loop is skipped and the element's own thickness is used.
    for (int i = 0; !bCommeAvant && i < m_pclElement->nGetNbEnfants(); ++i)
        nEpaisseur = std::max(nEpaisseur, nEtendue(*m_pclElement->pGetEnfantBase(i)));
    // A thickness of 0, as for a layout without cells, leaves the property alone.
    if (nEpaisseur) SetProprieteEntier(bVerticale() ? PROP_LARGEURINITIALE : PROP_HAUTEURINITIALE, nEpaisseur);
    if (!bCommeAvant) TourneCellules();
    EcritPlanChamp(DIMENSION, bVerticale() ? 1 : 2);
    MajBoutonsSpecifiques();
}

// Turning makes the layout as large as its cells need it: sizes that were typed come after it.
bool CFOngletLayout::bCollecteProprietes()
{
    const bool bChange = CFOngletChamp::bCollecteProprietes();
    // The index is found before either list is moved, and it serves both, because a property and
    // its value stand at the same index. If the direction has not changed, the index equals the
    // length and nothing is moved.
    const auto n = std::ranges::find(m_tabProprietesModifiees, PROP_DISPOSITION) - m_tabProprietesModifiees.begin();
    const auto Avance = [n](auto& tab) {
        // Brings entry n to the front and keeps the order of the others: A, B, direction, C
        // becomes direction, A, B, C. Both lists must be turned alike, or values would go to the
        // wrong properties.
        if (n < std::ssize(tab)) std::rotate(tab.begin(), tab.begin() + n, tab.begin() + n + 1);
    };
    Avance(m_tabProprietesModifiees);
    Avance(m_tabValeursModifiees);
    return bChange;
}

// Shows the cells as long as they will be once the layout has turned.
void CFOngletLayout::TourneCellules()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // What is typed in the fields goes into the record first; AfficheInfo below would otherwise
    // write over it.
    SauveCourant();
    // The length of a cell runs along the direction, so it is the height in a column and the width
    // in a row.
    const int nCle = bVerticale() ? CLE_HAUTEUR : CLE_LARGEUR;
    for (const auto& pclInfo : m_tabInfos) {
        // A new cell has no element to ask and keeps the length in its record.
        if (const auto* pclCellule = static_cast<const CECelluleLayout*>(pGetCelluleMontree(*pclInfo)))
            pclInfo->SetValeur(nCle, CAny(pclCellule->nGetEtendueTournee(bVerticale())));
    }
    if (CInfoPourSubElement* pclInfo = pGetInfoCourante()) AfficheInfo(*pclInfo);
}

// ---- Cells ----------------------------------------------------------------------------------------------------------

const CEBase* CFOngletLayout::pGetCelluleMontree(const CInfoPourSubElement& clInfo) const
{
    // The stored pointer may be out of date, so it is looked up among the children of the layout
    // and the child found is used, not the pointer.
    return m_pclElement->pGetEnfantBase(
        m_pclElement->nIndiceEnfant(static_cast<const CInfoCelluleLayout&>(clInfo).pGetCelluleMontree()));
}

tPROPSOUSELEMENTS CFOngletLayout::pGetTableProprietes()
{
    static constexpr stPROPSOUSELEMENT s_tab[] = {{CLE_VISIBLE, PROP_VISIBLEINITIAL, u"VISIBLEINITIAL_CELLULE"},
                                                  {CLE_LARGEUR, PROP_LARGEURINITIALE, u"LARGEURINITIALE_CELLULE"},
                                                  {CLE_HAUTEUR, PROP_HAUTEURINITIALE, u"HAUTEURINITIALE_CELLULE"},
                                                  {CLE_LARGEURMAX, PROP_LARGEURMAX, u"LARGEURMAX_CELLULE"},
                                                  {CLE_HAUTEURMAX, PROP_HAUTEURMAX, u"HAUTEURMAX_CELLULE"}};
    return s_tab;
}

std::unique_ptr<CFoncUtil> CFOngletLayout::pCreeModificationStructure()
{
    // A wanted cell is given by the index of its source and that of the cell it copies. The second
    // is asked again at this moment, as indices may have shifted since the copy was made. The
    // counter i walks the records in the order of the sources.
    std::vector<CDescriptionCelluleLayout> tabVoulues;
    for (int i = 0; const int nSource : tabGetIndicesSource())
        tabVoulues.push_back({nSource, m_pclElement->nIndiceEnfant(
                                           static_cast<const CInfoCelluleLayout&>(*m_tabInfos[i++]).m_pclCopiee)});
    return std::make_unique<CFoncChampLayout>(static_cast<CEChampLayout&>(*m_pclElement), std::move(tabVoulues),
                                              tabGetIndicesSupprimes());
}

void CFOngletLayout::InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int, int)
{
    // A new cell starts visible, 45 by 45, and without a maximum.
    constexpr int ETENDUE = 45;
    clInfo.SetValeur(CLE_VISIBLE, CAny(1));
    clInfo.SetValeur(CLE_LARGEUR, CAny(ETENDUE));
    clInfo.SetValeur(CLE_HAUTEUR, CAny(ETENDUE));
    clInfo.SetValeur(CLE_LARGEURMAX, CAny(SANS_MAXIMUM));
    clInfo.SetValeur(CLE_HAUTEURMAX, CAny(SANS_MAXIMUM));
}

bool CFOngletLayout::bCopieInfo(CInfoPourSubElement& clNouvelle, const CInfoPourSubElement& clSource)
{
    clNouvelle.CopieValeurs(clSource);
    // A copy of a copy refers to the same real cell as the first one, so a record never depends on
    // another record.
    static_cast<CInfoCelluleLayout&>(clNouvelle).m_pclCopiee =
        static_cast<const CInfoCelluleLayout&>(clSource).pGetCelluleMontree();
    return true;
}

void CFOngletLayout::VideSansMaximum(const CInfoPourSubElement& clInfo)
{
    // The fields have just been given the number that stands for no maximum, and it is replaced by
    // an empty text. The record keeps the number.
    for (const stPROPSOUSELEMENT& st : pGetTableProprietes())
        if (clInfo.nGetEntier(st.nCle) == SANS_MAXIMUM) EcritValeurChamp(st.pszChamp, u"");
}

void CFOngletLayout::OnInfoAffichee(CInfoPourSubElement& clInfo)
{
    VideSansMaximum(clInfo);
    // The box is ticked for the anchored cell alone. The test for more than 0 keeps the value for
    // none from matching a record that is not in the list, should its index be -1.
    EcritValeurChampEntier(TOUT_ESPACE, nGetAncree() > 0 && nGetAncree() == nIndiceInfo(&clInfo) + 1);
    EcritPlanChamp(DIMENSION, bVerticale() ? 1 : 2);
}

void CFOngletLayout::AvantSauvegardeInfo(int, CInfoPourSubElement&)
{
    // The reverse of VideSansMaximum: an empty field is given the number for no maximum before the
    // record reads it. OnInfoMiseAJour empties the field again afterwards.
    for (const char16_t* pszChamp : {u"LARGEURMAX_CELLULE", u"HAUTEURMAX_CELLULE"})
        if (sLitValeurChamp(pszChamp).bEstVide()) EcritValeurChampEntier(pszChamp, SANS_MAXIMUM);
}

void CFOngletLayout::OnAncre()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // The former number is kept, because two rows change: the one that gets the anchor and the one
    // that loses it.
    const int nAvant = nGetAncree();
    // The box unticked means no anchored cell, which is 0; otherwise the number is the index of
    // the current record plus 1.
    FixeAncree(nLitValeurChamp(TOUT_ESPACE) ? m_nCourant + 1 : 0);
    ValideCourant();
    ActualiseInfo(nAvant - 1);
}

// ---- The list -------------------------------------------------------------------------------------------------------

void CFOngletLayout::RemplitListe()
{
    const CBasculeProprieteChamp clSansDessin(LISTE);
    nZoneRepeteeVide(LISTE);
    for (const auto& pcl : m_tabInfos) {
        // The row is added empty and then filled under its number, which is the count of rows at
        // that moment.
        nZoneRepeteeAjoute(LISTE, u"");
        RemplitLigne(nZoneRepeteeNombre(LISTE), static_cast<const CInfoCelluleLayout&>(*pcl));
    }
}

void CFOngletLayout::RemplitLigne(int nLigne, const CInfoCelluleLayout& clInfo)
{
    const CEBase* pclCellule = pGetCelluleMontree(clInfo);
    EcritValeurChampInd(u"ATT_LIBINDICE", nLigne, sChaineFormatee(u"[%d]", nLigne));
    // Copies and existing cells count as empty by the real cell's children; a new one has no cell
    // and is marked as empty too.
    EcritValeurChampInd(u"ATT_LIBINFOSUP", nLigne, pclCellule && pclCellule->nGetNbEnfants() ? u"" : u"(Vierge)");
    EcritValeurChampInd(u"ATT_LIGNEVISIBLE", nLigne, clInfo.nGetEntier(CLE_VISIBLE) ? u"" : u"eye-off");
    EcritValeurChampInd(u"ATT_ANCREVISIBLE", nLigne, nGetAncree() == nLigne ? u"arrow-expand-all" : u"");
    // The picture is drawn once for a row, as later updates of the values find it there and stop.
    // When the order or number of rows changes, RemplitListe empties the zone and so has the
    // pictures drawn anew.
    if (!pclCellule || !sLitValeurChampInd(IMAGE, nLigne).bEstVide()) return;
    EcritValeurChampInd(u"ATT_HAUTEURLIGNE", nLigne, sChaineFormatee(u"%d", nHauteurImage(pclCellule->GetTaille())));
    const auto pclImage = pDessineCellule(*m_pclElement, *pclCellule);
    // Without a picture, or when it cannot be exported, the row stays without one, and the next
    // update tries again.
    if (CSimpleBuffer clOctets; pclImage && pclImage->bExporte(clOctets))
        EcritValeurChampIndTypee(IMAGE, nLigne, clOctets.pGetDonnees(), static_cast<int>(clOctets.nGetTaille()));
}

void CFOngletLayout::OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo)
{
    // The fields show the current record, so those are emptied for it and not for another one
    // whose row is being refreshed.
    if (nIndice == m_nCourant) VideSansMaximum(clInfo);
    if (nIndice < nZoneRepeteeNombre(LISTE)) RemplitLigne(nIndice + 1, static_cast<const CInfoCelluleLayout&>(clInfo));
}

void CFOngletLayout::OnInfoInseree(CInfoPourSubElement&, int nPosition)
{
    // The anchored number counts from 1 and the position from 0. Inserting at position 1 turns an
    // anchor of 3 into 4 and leaves one of 1. A negative position moves nothing.
    if (nPosition >= 0 && nGetAncree() > nPosition) FixeAncree(nGetAncree() + 1);
    RemplitListe();
}

void CFOngletLayout::OnInfoSupprimee(int nIndice, CInfoPourSubElement&)
{
    const int nAncree = nGetAncree();
    // Removing index 1 clears an anchor of 2, turns 3 into 2 and leaves 1 as it is.
    if (nAncree > nIndice) FixeAncree(nAncree == nIndice + 1 ? 0 : nAncree - 1);
    RemplitListe();
}

void CFOngletLayout::OnInfosEchangees(int nIndice, int nAutre)
{
    const int nAncree = nGetAncree();
    // The sum of both numbers less the anchored one gives the other. Swapping indices 1 and 2
    // concerns the numbers 2 and 3, whose sum is 5: an anchor of 2 becomes 3, and 3 becomes 2. The
    // anchor thus stays with its cell.
    if (nAncree == nIndice + 1 || nAncree == nAutre + 1) FixeAncree(nIndice + nAutre + 2 - nAncree);
    RemplitListe();
}

// Both types lead to the same class, as stPourLeLayout goes from a cell to its layout.
const CClasseOnglet<CFOngletLayout> s_clClasse{TYPE_LAYOUT, TYPE_CELLULELAYOUT};

} // namespace
