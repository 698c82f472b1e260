// The description of a multi-line zone: the list of its lines, each with its picture, and which of them is the dynamic
// one.

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "description/framework/control_tab_base.h"
#include "description/framework/sub_element_editing.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/panels/multi_line_zone_element.h"
#include "elements/selection/view_hints.h"
#include "modifications/parts/multi_line_zone.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "wizards/content/line_wizard.h"

#include <algorithm>

namespace {

// Edits the lines of a zone through records, one for each line, and makes the zone follow them
// when the tab is applied. nInitDialogue fills the records and the list, and the handlers then
// add, copy, move and remove records. When applying, the structure goes first, because contents
// are generated into a line found by the index of its record; the records are then reloaded. The
// dynamic line is kept as a number of the zone, not in its record, so insertions, removals and
// swaps have to renumber it.
constexpr const char16_t *ZONE = u"ZR_LIGNE", *IMAGELIGNE = u"IMG_DESSINLIGNE", *HAUTEUR = u"HAUTEURINITIALE_LIGNE",
                         *DYNAMIQUE = u"INT_LIGNEDYNAMIQUE";
constexpr int SELECTION_COMMELECHAMP = -1;

enum eVALEURLIGNE
{
    VALEUR_VISIBLE = 0,
    VALEUR_HAUTEUR = 2,
    VALEUR_SELECTION = 3
};
constexpr stPROPSOUSELEMENT PROPRIETES[] = {
    {VALEUR_VISIBLE, PROP_VISIBLEINITIAL, u"VISIBLEINITIAL_LIGNE"},
    {VALEUR_HAUTEUR, PROP_HAUTEURINITIALE, HAUTEUR},
    {VALEUR_SELECTION, PROP_ATTMODESELECTIONLIGNEZML, u"ATTMODESELECTIONLIGNEZML"}};

// A kind in m_stContenu takes precedence over any existing line: the row shows that kind, a copy
// takes the kind instead of a model, and applying generates it, even for a line that the zone
// already has.
class CInfoLigneZoneML final : public CInfoPourSubElement
{
public:
    // The keys serve as places in the record, so its size is the highest key plus one, here 4. A
    // key added above VALEUR_SELECTION needs this size to grow with it.
    CInfoLigneZoneML() : CInfoPourSubElement(VALEUR_SELECTION + 1) {}
    // A line of the zone is its own model; a copy leads back to the line it was made from. Null
    // when the record has neither.
    CEBase* pGetModele() const { return m_pclSource ? m_pclSource : m_pclCopiee; }

    CEBase* m_pclCopiee = nullptr;                 // the line whose controls a new one gets; it may be gone
    CFAssLigneZoneMultiligne::stLIGNE m_stContenu; // still to be made, when it has a kind
};

class CFOngletZoneMultiligne final : public CFOngletChamp, public CFOngletPourSubElement
{
public:
    explicit CFOngletZoneMultiligne(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation), CFOngletPourSubElement(*this, 1)
    {
    }

private:
    tACTIONS pGetTableActions() override;

    // ---- Tab
    void nInitDialogue() override;
    int nGetProprieteInitiale() override { return PROP_NOM; }
    int nGetNbModifsSpecifiques() override;
    bool bAppliqueModifsSpecifiques() override;
    bool ApresApplication(bool bApplique) override;

    // ---- Lines
    int nGetTypeSousElement() override { return CELigneZoneMultiligne::TYPE; }
    tPROPSOUSELEMENTS pGetTableProprietes() override { return PROPRIETES; }
    std::unique_ptr<CFoncUtil> pCreeModificationStructure() override;
    std::unique_ptr<CInfoPourSubElement> pCreeInfo(CEBase*) override { return std::make_unique<CInfoLigneZoneML>(); }
    void InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int nPosition, int nArgument) override;
    bool bCopieInfo(CInfoPourSubElement& clNouvelle, const CInfoPourSubElement& clSource) override;
    void OnInfoAffichee(CInfoPourSubElement& clInfo) override;
    void RemplitListe() override;
    // Rows count from 1 and records from 0, hence the shifts by one throughout the class.
    void SelectionneDansListe(int nIndice) override { nZoneRepeteeSelectionne(ZONE, nIndice + 1); }
    void OnInfoInseree(CInfoPourSubElement& clInfo, int nPosition) override;
    void OnInfoSupprimee(int nIndice, CInfoPourSubElement& clInfo) override;
    void OnInfosEchangees(int nIndice, int nAutre) override;
    void OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo) override;
    void AfficheLigne(int nIndice, const CInfoPourSubElement& clInfo);
    void AfficheContenu(int nLigne, const CEBase* pclLigne);

    // ---- The dynamic line counts from 1; 0 for none
    int nGetLigneDynamique() { return nGetPropriete(PROP_ATTNUMLIGNEDYNAMIQUE); }
    void FixeLigneDynamique(int nLigne);
    void OnLigneDynamique();

    void OnSelSub() { SelectionneInfo(nZoneRepeteeSelection(ZONE, 1) - 1); }
    void OnNew();
    void OnDelete() { Supprime(); }
    void OnDupliquer() { Copie(); }
    void OnMonte() { Remonte(); }
    void OnDescend() { Descend(); }
    void OnUpdateLigne() { SauveCourant(); }
    void OnModifLigne();
    bool bChoisitContenu(CFAssLigneZoneMultiligne::stLIGNE& stLigne); // false when the user gives up
    bool bGenereContenu(int nIndice, const STDescriptionZoneContenu& st);
    void MajEtatDuplique(CKXDialUICmd& clCommande);
    // The height is shown but stays disabled, whatever line is current.
    void MajEtatHauteur(CKXDialUICmd& clCommande) { DefinitEtatActivation(clCommande, false); }

    // Serves as the smallest height of a row's picture.
    int m_nHauteurImage = 0;                        // in the rows of the list
    // Carries the choice made in OnNew to InitialiseNouvelleInfo, whose parameters have no room
    // for it.
    CFAssLigneZoneMultiligne::stLIGNE m_stNouvelle; // what the line that is being added is to show
};

CFOngletZoneMultiligne::tACTIONS CFOngletZoneMultiligne::pGetTableActions()
{
    using C = CFOngletZoneMultiligne;
    // Built at the first call and shared by all tabs of this class, so it can hold nothing that
    // belongs to one of them.
    static const CActions s_cl(CFOngletChamp::pGetTableActions(), {{u"OnSelSub", &C::OnSelSub},
                                                                   {u"OnNew", &C::OnNew},
                                                                   {u"OnDelete", &C::OnDelete},
                                                                   {u"OnDupliquer", &C::OnDupliquer},
                                                                   {u"DP-", &C::OnMonte},
                                                                   {u"DP+", &C::OnDescend},
                                                                   {u"OnUpdateLigne", &C::OnUpdateLigne},
                                                                   {u"OnModifLigne", &C::OnModifLigne},
                                                                   {u"OnLigneDynamique", &C::OnLigneDynamique}});
    return s_cl;
}

// ---- Tab ------------------------------------------------------------------------------------------------------------

void CFOngletZoneMultiligne::nInitDialogue()
{
    CFOngletChamp::nInitDialogue();
    // A control template has no lines to describe; the methods that count and reload test the same
    // flag.
    if (m_bModeGabaritChamp) return;
    const CFOngletAutoAllUpdateUI clPortee(*this, true);
    using C = CFOngletZoneMultiligne;
    AjouteMajUI<&C::MajEtatSupprime>(u"BTN_SUPPRIME");
    AjouteMajUI<&C::MajEtatDescend>(u"DPPlus");
    AjouteMajUI<&C::MajEtatRemonte>(u"DPMoins");
    AjouteMajUI<&C::MajEtatDuplique>(u"BTN_Dupliquer");
    AjouteMajUI<&C::MajEtatHauteur>(pszGetNomChampPropriete(PROP_HAUTEURINITIALE)); // the height of all lines together
    // Read before Remplit, since filling the rows compares each line with this height and then
    // changes the height of single rows.
    m_nHauteurImage = nLitPropEntierChamp(IMAGELIGNE, PROP_HAUTEURVIVANTE);
    m_nCourant = 0;
    Remplit();
}

void CFOngletZoneMultiligne::MajEtatDuplique(CKXDialUICmd& clCommande)
{
    // Without a current line the button is hidden, not just disabled.
    const bool bLigne = pGetInfoCourante() != nullptr;
    DefinitEtatActivation(clCommande, bLigne);
    clCommande.m_eVisible = bLigne ? CKXDialUICmd::eCHOIX::OUI : CKXDialUICmd::eCHOIX::NON;
}

int CFOngletZoneMultiligne::nGetNbModifsSpecifiques()
{
    if (m_bModeGabaritChamp) return 0;
    // Contents still to be generated count as one change each, on top of the differences. A line
    // that only got new contents would otherwise leave nothing to apply. With 2 other changes and
    // one such line the result is 3.
    return nCalculeModifications() + static_cast<int>(std::ranges::count_if(m_tabInfos, [](const auto& pclInfo) {
               return static_cast<const CInfoLigneZoneML&>(*pclInfo).m_stContenu.nGenre != 0;
           }));
}

// nIndice is the place of the line among the children of the zone. It equals the index of the
// record only once the structure has been applied.
bool CFOngletZoneMultiligne::bGenereContenu(int nIndice, const STDescriptionZoneContenu& st)
{
    CEBase* pclLigne = m_pclElement->pGetEnfantBase(nIndice);
    if (!pclLigne || !m_pclDocument) return false;
    CIZoneContenuIOSPlacement_EChamp clPlacement;
    const auto pclCreation = pCreeCreationZoneContenu(clPlacement, m_pclElement->pGetPlateformeElement());
    pclCreation->Initialise(*m_pclDocument->pGetObjetFenetre(), m_pclDocument, 0);
    return pclCreation->bRegenereContenu(*pclLigne, st);
}

bool CFOngletZoneMultiligne::bAppliqueModifsSpecifiques()
{
    // Comes first because it makes the added lines exist and puts the others in order; generating
    // before it would fill the wrong child or find none.
    if (!bApplique()) return false;
    for (int i = 0; i < nGetNbInfos(); ++i)
        if (auto& st = static_cast<CInfoLigneZoneML&>(*pGetInfo(i)).m_stContenu; st.nGenre) {
            if (!bGenereContenu(i, st.stDescription)) return false;
            // Cleared line by line, so that after a failure further down a new attempt takes up
            // only the lines that are still waiting.
            st.nGenre = 0;
        }
    // The views are told once, after the last line, and not for each line generated.
    if (m_pclDocument) {
        CIndicationElements clIndication(m_pclElement);
        m_pclDocument->UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
    }
    return true;
}

bool CFOngletZoneMultiligne::ApresApplication(bool bApplique)
{
    if (!CFOngletChamp::ApresApplication(bApplique)) return false;
    // The records are read again from the zone, since those that were added before applying still
    // have no source line.
    if (bApplique && !m_bModeGabaritChamp) Recharge();
    return true;
}

// ---- Contents -------------------------------------------------------------------------------------------------------

bool CFOngletZoneMultiligne::bChoisitContenu(CFAssLigneZoneMultiligne::stLIGNE& stLigne)
{
    if (!m_pclDocument) return false;
    // The assistant starts from the choice already in stLigne, and that is only replaced when the
    // dialogue is validated. Giving up leaves the caller's choice as it was.
    CFAssLigneZoneMultiligne clAssistant(*m_pclDocument, stLigne, pHandleFenetre());
    if (clAssistant.nOuvreModal() != DIALOGUE_VALIDE) return false;
    stLigne = clAssistant.stGetLigne();
    return true;
}

void CFOngletZoneMultiligne::OnNew()
{
    if (bChoisitContenu(m_stNouvelle)) Nouveau();
    // Emptied after giving up as well as after adding, so that a line made later doesn't start
    // with this choice.
    m_stNouvelle = {};
}

void CFOngletZoneMultiligne::OnModifLigne()
{
    auto* pclInfo = static_cast<CInfoLigneZoneML*>(pGetInfoCourante());
    if (!pclInfo || !bChoisitContenu(pclInfo->m_stContenu)) return;
    // With new contents the line goes back to the line height of the zone. The control is written
    // before SauveCourant, which takes the values of the record from the controls.
    EcritValeurChampEntier(HAUTEUR, nGetPropriete(PROP_HAUTEURLIGNE));
    SauveCourant();
    // Saving the values doesn't change the picture, so the whole row is shown again.
    AfficheLigne(m_nCourant, *pclInfo);
}

// ---- Records --------------------------------------------------------------------------------------------------------

std::unique_ptr<CFoncUtil> CFOngletZoneMultiligne::pCreeModificationStructure()
{
    // The copied line is looked up among the present children at this moment, because indices
    // noted when it was copied could have shifted since.
    std::vector<CDescriptionLigneZML> tabVoulues;
    // The source indices come in the order of the records, so i advances with them.
    for (int i = 0; const int nSource : tabGetIndicesSource())
        tabVoulues.push_back(
            {nSource, m_pclElement->nIndiceEnfant(static_cast<const CInfoLigneZoneML&>(*m_tabInfos[i++]).m_pclCopiee)});
    return std::make_unique<CFoncZoneMultiligne>(static_cast<CEChampZoneMultiligne&>(*m_pclElement),
                                                 std::move(tabVoulues), tabGetIndicesSupprimes());
}

void CFOngletZoneMultiligne::InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int, int)
{
    // A new line starts visible, with the line height of the zone, and with the contents chosen in
    // OnNew, if there are some.
    clInfo.SetValeur(VALEUR_VISIBLE, CAny(1));
    clInfo.SetValeur(VALEUR_HAUTEUR, CAny(nGetPropriete(PROP_HAUTEURLIGNE)));
    clInfo.SetValeur(VALEUR_SELECTION, CAny(SELECTION_COMMELECHAMP));
    static_cast<CInfoLigneZoneML&>(clInfo).m_stContenu = m_stNouvelle;
}

// The controls come from a line that the zone has; one that was only added here has none.
bool CFOngletZoneMultiligne::bCopieInfo(CInfoPourSubElement& clNouvelle, const CInfoPourSubElement& clSource)
{
    const auto& clLigne = static_cast<const CInfoLigneZoneML&>(clSource);
    auto& clCopie = static_cast<CInfoLigneZoneML&>(clNouvelle);
    clNouvelle.CopieValeurs(clSource);
    clCopie.m_stContenu = clLigne.m_stContenu;
    // Contents still to be generated need no model: the copy will have its own generated from the
    // same description.
    if (clLigne.m_stContenu.nGenre) return true;
    // Takes the model of the source, not the source itself, so a copy of a copy still points to a
    // line of the zone. If line A was duplicated as B, which isn't applied yet, duplicating B
    // gives a record that copies A. With no model the copy is refused.
    clCopie.m_pclCopiee = clLigne.pGetModele();
    return clCopie.m_pclCopiee != nullptr;
}

// ---- The list -------------------------------------------------------------------------------------------------------

// A line that is higher than the picture of the rows makes its row higher.
void CFOngletZoneMultiligne::AfficheContenu(int nLigne, const CEBase* pclLigne)
{
    constexpr UINT IDS_LIGNEVIERGE = 22161;
    // A missing line and a line without children are both labelled as blank.
    const bool bVierge = !pclLigne || pclLigne->nGetNbEnfants() == 0;
    const CXYString sSup = bVierge ? sTexteRessource(IDS_LIGNEVIERGE) : CXYString();
    EcritValeurChampInd(u"ATT_LIBINFOSUP", nLigne, sSup);
    // The label and its visibility are written in both cases, so that a row shown again doesn't
    // keep an earlier label.
    EcritValeurChampIndEntier(u"ATT_LIBINFOSUPVISIBLE", nLigne, bVierge);
    CAny clImage;
    // ImageElement isn't const, hence the cast. Without a picture the row keeps its height.
    if (!pclLigne || !const_cast<CEBase*>(pclLigne)->ImageElement(clImage)) return;
    EcritValeurChampIndType7(u"ATT_IMAGELIGNE", nLigne, clImage);
    // With a picture height of 40 in the rows, a line of 65 gives 65 and a line of 25 gives 40.
    EcritPropChampInd(IMAGELIGNE, nLigne, PROP_HAUTEURVIVANTE,
                      std::max<int>(m_nHauteurImage, pclLigne->GetTaille().cy));
}

void CFOngletZoneMultiligne::AfficheLigne(int nIndice, const CInfoPourSubElement& clInfo)
{
    const int nLigne = nIndice + 1;
    const auto& clLigne = static_cast<const CInfoLigneZoneML&>(clInfo);
    // The kind is also the number of the text resource that names it, so it serves for the picture
    // and for the label.
    if (const UINT nGenre = clLigne.m_stContenu.nGenre) {
        EcritValeurChampInd(u"ATT_IMAGELIGNE", nLigne,
                            CFAssLigneZoneMultiligne::sGetImage(nGenre, m_pclElement->pGetPlateformeElement()));
        EcritValeurChampInd(u"ATT_LIBINFOSUP", nLigne, sTexteRessource(nGenre));
        EcritValeurChampIndEntier(u"ATT_LIBINFOSUPVISIBLE", nLigne, 1);
    } else
        AfficheContenu(nLigne, m_pclElement->pGetEnfantBase(m_pclElement->nIndiceEnfant(clLigne.pGetModele())));
    // The other attributes of the row don't depend on where the contents come from.
    OnInfoMiseAJour(nIndice, const_cast<CInfoPourSubElement&>(clInfo));
}

void CFOngletZoneMultiligne::OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo)
{
    const int nLigne = nIndice + 1;
    // A record can be updated while the list has no row for it yet; there is nothing to write
    // then.
    if (nLigne > nZoneRepeteeNombre(ZONE)) return;
    // A record without this value counts as visible.
    const bool bVisible = !clInfo.bAValeur(VALEUR_VISIBLE) || clInfo.nGetEntier(VALEUR_VISIBLE);
    EcritValeurChampIndEntier(u"ATT_DYNAMIQUE", nLigne, nGetLigneDynamique() == nLigne);
    // The attribute receives the negated value: 1 stands for a line that is hidden at first.
    EcritValeurChampIndEntier(u"ATT_LIGNEVISIBLE", nLigne, !bVisible);
    // The row carries the address of its record as text, so it must be rewritten when another
    // record takes its place.
    EcritValeurChampInd(u"ATT_PTR", nLigne, sFormatePointeur(&clInfo));
}

void CFOngletZoneMultiligne::RemplitListe()
{
    // Lasts until the end of the method, so that the list isn't drawn again for each row.
    const CBasculeProprieteChamp clSansDessin(ZONE);
    nZoneRepeteeVide(ZONE);
    for (int i = 0; i < nGetNbInfos(); ++i) {
        nZoneRepeteeAjoute(ZONE, u"");
        AfficheLigne(i, *pGetInfo(i));
    }
}

void CFOngletZoneMultiligne::OnInfoInseree(CInfoPourSubElement& clInfo, int)
{
    // The place is taken from the record itself, which has to be among the records by now.
    const int nIndice = nIndiceInfo(&clInfo), nDynamique = nGetLigneDynamique();
    nZoneRepeteeInsere(ZONE, u"", nIndice + 1);
    // The number counts from 1 and the index from 0, so "greater" means that the dynamic line
    // stood at the insertion place or below it. With number 3, inserting at index 2 gives 4, while
    // inserting at index 3 leaves 3. Zero, for none, stays zero. This precedes AfficheLigne, which
    // reads the number.
    if (nDynamique > nIndice) SetProprieteEntier(PROP_ATTNUMLIGNEDYNAMIQUE, nDynamique + 1);
    AfficheLigne(nIndice, clInfo);
}

void CFOngletZoneMultiligne::OnInfoSupprimee(int nIndice, CInfoPourSubElement&)
{
    const int nLigne = nIndice + 1, nDynamique = nGetLigneDynamique();
    nZoneRepeteeSupprime(ZONE, nLigne);
    // With number 3, removing row 3 gives 0, so no other line inherits the role; removing row 2
    // gives 2, and removing row 4 changes nothing.
    if (nDynamique >= nLigne) SetProprieteEntier(PROP_ATTNUMLIGNEDYNAMIQUE, nDynamique == nLigne ? 0 : nDynamique - 1);
}

void CFOngletZoneMultiligne::OnInfosEchangees(int nIndice, int nAutre)
{
    // The number follows the line and not the place: if it is 2 and the records at indices 1 and 2
    // are exchanged, it becomes 3.
    const int nDynamique = nGetLigneDynamique();
    if (nDynamique == nIndice + 1)
        SetProprieteEntier(PROP_ATTNUMLIGNEDYNAMIQUE, nAutre + 1);
    else if (nDynamique == nAutre + 1)
        SetProprieteEntier(PROP_ATTNUMLIGNEDYNAMIQUE, nIndice + 1);
    // Filled only after the number is right, since each row shows whether it is the dynamic one.
    RemplitListe();
}

// ---- The dynamic line -----------------------------------------------------------------------------------------------

void CFOngletZoneMultiligne::OnInfoAffichee(CInfoPourSubElement& clInfo)
{
    EcritValeurChampEntier(DYNAMIQUE, nGetLigneDynamique() == nIndiceInfo(&clInfo) + 1);
}

void CFOngletZoneMultiligne::FixeLigneDynamique(int nLigne)
{
    // The old number is noted before it is overwritten, because the row that loses its mark must
    // be written again too.
    const int nAvant = nGetLigneDynamique();
    SetProprieteEntier(PROP_ATTNUMLIGNEDYNAMIQUE, nLigne);
    SauveCourant();
    // With no dynamic line before, the index is -1 and the test expects no record for it.
    if (CInfoPourSubElement* pclInfo = pGetInfo(nAvant - 1)) OnInfoMiseAJour(nAvant - 1, *pclInfo);
}

void CFOngletZoneMultiligne::OnLigneDynamique() { FixeLigneDynamique(nLitValeurChamp(DYNAMIQUE) ? m_nCourant + 1 : 0); }

// A line is described with its zone.
std::unique_ptr<CFOngletBase> pNouveauPourLigne(const stCREATIONONGLET& st)
{
    // The tab is made for the parent zone, which must exist. The line that was asked for isn't
    // passed on, so the tab opens at the first line.
    return std::make_unique<CFOngletZoneMultiligne>(
        stCREATIONONGLET{st.pclDocument, *st.clElement.pGetParentBase(), st.hParent, st.sFenetre});
}

// The zone's type creates the tab directly; the type of a line goes through the function that
// replaces the element by its parent.
const CClasseOnglet<CFOngletZoneMultiligne> s_clClasse{CEChampZoneMultiligne::TYPE};
const PFNNOUVELONGLET s_pfnLigne = pfnDeclareOnglet(CELigneZoneMultiligne::TYPE, &pNouveauPourLigne);

} // namespace
