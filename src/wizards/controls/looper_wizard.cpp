// A new looper: its source, and what each of its rows shows. Every item or member that is chosen becomes a control of
// the row.

#include "binding/model/item_control_types.h"
#include "binding/model/item_defaults.h"
#include "binding/tree/binding_manager.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/alignment/alignment_engine.h"
#include "elements/base/caption_width.h"
#include "elements/base/surroundings.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/controls/input/selector_base.h"
#include "elements/names/naming_rules.h"
#include "elements/properties/anchoring_values.h"
#include "features/arrange/alignment_feature.h"
#include "modifications/controls/adding_built_element.h"
#include "modifications/controls/control_creation_helper.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "view/document/window_document.h"
#include "wizards/base/creation_wizard.h"
#include "wizards/controls/table_data_columns.h"
#include "wizards/pages/table_page.h"

#include <algorithm>

namespace {
constexpr int TEXTE_UNICODE = 16, MEMO_UNICODE = 110; // types of the language

// The choices are read from the dialog into m_tabRubriques first, and turned into controls once
// the looper stands in its window. Files and variables take different ways to make the controls,
// then share pAjoute and AjusteZone.
class CFAssZoneRepete final : public CFAssCreation
{
public:
    static constexpr const char16_t* FENETRE = u"AssZoneRepete";
    using CFAssCreation::CFAssCreation;

protected:
    int MajNavigationPage(int nPage, bool bAvant) override;
    bool bTerminerAutorise(int nPage) override
    {
        // On the page of the source, the wizard can end only if there is neither a template nor an
        // element of data to choose from. The page of the variable never ends it.
        return nPage == PAGE_SOURCE ? !bModeleDisponible() && !bExisteElementDonnees() : nPage != PAGE_VARIABLE;
    }
    bool bLitChoixComplementaires() override;
    bool bCreationComplementaire() override;

private:
    using CChamps = std::vector<CEBase*>;

    CFImpOngletContenuAssistantTable* pGetContenuTable() const
    {
        // Null when the content of the dialog isn't that of a table; the callers check for it.
        return dynamic_cast<CFImpOngletContenuAssistantTable*>(pGetContenu());
    }
    int nPageVoisine(int nPage, bool bAvant);
    int nPageAvantOptions();
    CEBase* pAjoute(const CHelperChampCreation& clAide, std::unique_ptr<CEBase> pclChamp) const;
    bool bCreeChampsRubriques(const CHelperChampCreation& clAide, CGestionElementLiaison& clGestion) const;
    bool bCreeChampsMembres(const CHelperChampCreation& clAide, CGestionElementLiaison& clGestion) const;
    void AjusteZone() const;

    // Empty means that the looper is made without controls.
    std::vector<CXYString> m_tabRubriques; // items, or members of an array
};
const CClasseCreation<CFAssZoneRepete> s_clClasse{CEChampZoneRepete::TYPE};

// ---- Pages ----------------------------------------------------------------------------------------------------------

int CFAssZoneRepete::nPageAvantOptions()
{
    // Loopers go from the displayed members straight to the options, so the page that the base
    // class puts before the memorised member is the one to go back to.
    if (m_bVariable) return CFAssCreation::MajNavigationPage(PAGE_VARIABLE_MEMORISEE, false);
    if (!bModeleDisponible()) return PAGE_SOURCE;
    if (bSansSource())
        return !bPageLien() ? PAGE_SOURCE : nLitValeurChamp(u"ON_LIENOB") == 1 ? PAGE_LIEN_RUBRIQUE : PAGE_LIEN;
    return bPageRubriques() ? PAGE_PARCOURUE : PAGE_AFFICHEE;
}

// The page of options is only for loopers that read a file.
int CFAssZoneRepete::MajNavigationPage(int nPage, bool bAvant)
{
    // nPageVoisine answers as if the options were always wanted, and their page is replaced here.
    // From PAGE_VARIABLE_AFFICHEE it gives PAGE_OPTIONS, which becomes PAGE_FIN because a variable
    // is the source.
    const int nVoisine = nPageVoisine(nPage, bAvant);
    return bAvant && nVoisine == PAGE_OPTIONS && (m_bVariable || bSansSource()) ? int{PAGE_FIN} : nVoisine;
}

int CFAssZoneRepete::nPageVoisine(int nPage, bool bAvant)
{
    switch (nPage) {
    case PAGE_AFFICHEE:
        if (!bAvant) break;
        // Without a ticked column there would be nothing to put in the rows, so the wizard doesn't
        // move on.
        if (!pGetContenuTable() || pGetContenuTable()->nColonnesCochees() == 0) return PAGE_RESTE;
        return bPageRubriques() ? PAGE_PARCOURUE : PAGE_OPTIONS;
    case PAGE_PARCOURUE:
        if (bAvant) return PAGE_OPTIONS;
        break;
    case PAGE_OPTIONS:
        return bAvant ? int{PAGE_FIN} : nPageAvantOptions();
    case PAGE_VARIABLE: {
        const int n = CFAssCreation::MajNavigationPage(nPage, bAvant);
        // Any page but that of the displayed members is replaced by the options, which
        // MajNavigationPage then turns into the end.
        return bAvant && n != PAGE_VARIABLE_AFFICHEE ? int{PAGE_OPTIONS} : n;
    }
    case PAGE_VARIABLE_AFFICHEE:
        return bAvant ? PAGE_OPTIONS : PAGE_VARIABLE;
    }
    return CFAssCreation::MajNavigationPage(nPage, bAvant);
}

bool CFAssZoneRepete::bLitChoixComplementaires()
{
    // Emptied first, so that a second pass doesn't add to the first, and the early return below
    // leaves no old choices.
    m_tabRubriques.clear();
    CFImpOngletContenuAssistantTable* pclContenu = pGetContenuTable();
    // Having no source is a valid choice and returns true with an empty list. With a source, an
    // empty list gives false at the end.
    if (!pclContenu || (!m_bVariable && (bSansSource() || sGetPropriete(PROP_FICHIERPARCOURU).bEstVide()))) return true;
    m_bVariable ? pclContenu->GetColonnesVariables(m_tabRubriques) : pclContenu->GetColonnesCochees(m_tabRubriques);
    return !m_tabRubriques.empty();
}

// ---- The looper in its window ---------------------------------------------------------------------------------------

bool CFAssZoneRepete::bCreationComplementaire()
{
    auto* pclGestion = dynamic_cast<CGestionElementLiaison*>(pGetGestionElementLiaison());
    // Nothing to add isn't a failure: the looper stays as it was made.
    if (m_tabRubriques.empty() || !m_pclDocument || !pclGestion) return true;
    CHelperChampCreation clAide;
    clAide.Initialise(*pGetObjetFenetre(), m_pclDocument, 0);
    if (m_bVariable ? !bCreeChampsMembres(clAide, *pclGestion) : !bCreeChampsRubriques(clAide, *pclGestion))
        return false;
    EcritCodeParcours(*m_pclDocument, *m_pclElement);
    // Comes last, as it measures the controls that were added above.
    AjusteZone();
    return true;
}

CEBase* CFAssZoneRepete::pAjoute(const CHelperChampCreation& clAide, std::unique_ptr<CEBase> pclChamp) const
{
    CEBase* pcl = clAide.pAjouteElement(std::move(pclChamp), *m_pclElement);
    if (!pcl) return pcl;
    // Labels are fitted to the screen and nothing more. The other controls take the size of their
    // content, and fields then make room for their caption.
    if (pcl->nGetTypeElement() == TYPE_LIBELLE) return TientSurEcran(*pcl), pcl;
    CHelperChampCreation::AjusteAuContenu(*pcl);
    if (CEChamp* pclChamp = pcl->pCastCEChamp()) AjusteAuLibelle(*pclChamp, true);
    return pcl;
}

bool CFAssZoneRepete::bCreeChampsRubriques(const CHelperChampCreation& clAide, CGestionElementLiaison& clGestion) const
{
    constexpr int LECTURE_SEULE = 1;
    CChamps tabChamps;
    for (const CXYString& sChemin : m_tabRubriques) {
        const stRUBRIQUELIEE st(clGestion, sChemin);
        // An item that can't be found, or that no accepted control can show, is left out and the
        // others go on. Only a control that can't be added ends the loop with false.
        if (!st) continue;
        std::unique_ptr<CEBase> pclChamp = st.pCreeModele(*m_pclDocument, *m_pclElement);
        // The control of the template is used only if the looper accepts it as a child. Otherwise
        // one is built from the item.
        const bool bModele = pclChamp && m_pclElement->bAccepteEnfant(*pclChamp);
        if (!bModele) {
            int nType = st.nGetType([this](int n) { return m_pclElement->bAccepteEnfantType(n); });
            if (nType == TYPE_SAISIE && bMobile()) nType = TYPE_LIBELLE; // rows on phones only show values
            if (nType < 0) continue;
            pclChamp = clAide.pCreeChamp(*m_pclElement, nType, {}, {}, {});
            if (!pclChamp) continue;
            AppliqueDescriptionRubrique(RemplitDepuisRubrique(*st.clRubrique), *pclChamp);
            pclChamp->nModifieDrapeaux(DRAPEAU_FABRIQUE, 0); // the control follows the item
        }
        pclChamp->FixeNom(sNomSelonCharte(pclChamp->nGetTypeElement(), st.sGetNom()));
        // A control from a template keeps its size, while a built one takes the default size of
        // the platform. The position is 0, 0 in both cases: DisposeChampsLigne places the controls
        // later.
        const SIZE taille =
            bModele ? pclChamp->GetTaille() : pclChamp->GetTailleDefaut(m_pclElement->pGetPlateformeElement());
        pclChamp->ModifieRect({0, 0, taille.cx, taille.cy});
        pclChamp->bEcritProp(PROP_LIENOB, sChemin.sGetChaine());
        // The row shows values, so controls are read-only. They follow its width at first;
        // AjusteZone takes that back from those that end far to the left.
        for (const auto& [nId, n] : {std::pair<int, int>(PROP_ETATINITIAL, LECTURE_SEULE),
                                     {PROP_AUTOEXTENSION, ANCRAGE_LARGEUR},
                                     {PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER}})
            pclChamp->bEcritProp(nId, n);
        CEBase* pcl = pAjoute(clAide, std::move(pclChamp));
        if (!pcl) return false;
        tabChamps.push_back(pcl);
    }
    // Aligning needs at least two controls.
    if (tabChamps.size() > 1)
        m_pclDocument->bExecuteFoncUtilSansContexte(
            std::make_unique<CFoncAlign>(ALIGNE_GAUCHES, REFERENCE_LIBELLE, tabChamps, true), nullptr);
    return true;
}

bool CFAssZoneRepete::bCreeChampsMembres(const CHelperChampCreation& clAide, CGestionElementLiaison& clGestion) const
{
    const CXYString sSource = m_pclElement->sLitProp(PROP_FICHIERPARCOURU);
    for (const CXYString& sChemin : m_tabRubriques) {
        const CPtrElementLiaison clMembre = clGestion.pChercheElement(sChemin);
        if (!clMembre) continue;
        // For a member that is itself an array, the type of its elements chooses the control.
        const int nTypeLangage = clMembre->bEstTableau() ? clMembre->nGetTypeElement() : clMembre->nGetType();
        const int nType = nTypeChampColonne(nTypeLangage);
        CXYString sLibelle, sNom;
        CalculeNomLibelleRubrique(sChemin, sSource, sLibelle, sNom);
        std::unique_ptr<CEBase> pclChamp = clAide.pCreeChamp(*m_pclElement, nType, {}, {}, {});
        if (!pclChamp) continue;
        if (nType == TYPE_SAISIE) {
            const int nSaisie = nTypeSaisieColonne(nTypeLangage);
            pclChamp->bEcritProp(PROP_TYPESAISIE, nSaisie);
            // Unicode is set only for input of type 0 that holds one of the two Unicode types;
            // other inputs keep their default.
            if (nSaisie == 0 && (nTypeLangage == TEXTE_UNICODE || nTypeLangage == MEMO_UNICODE))
                pclChamp->bEcritProp(PROP_PROPUNICODE, 1);
        }
        // A box says what it stands for beside itself.
        if (auto* pclCases = pclChamp->pCastCEChampSelecteurInterrupteurBase()) {
            pclCases->RemplitOptionsDepuisTexte(sLibelle, 0, true);
            // The text has moved into the option. Without this, the caption written below would
            // show it a second time.
            sLibelle.Vide();
        }
        pclChamp->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sLibelle.sGetChaine()));
        pclChamp->FixeNom(sNomSelonCharte(nType, sNom));
        const SIZE taille = pclChamp->GetTailleDefaut(m_pclElement->pGetPlateformeElement());
        pclChamp->ModifieRect({0, 0, taille.cx, taille.cy});
        // Read-only, as for the items of a file.
        pclChamp->bEcritProp(PROP_ETATINITIAL, 1);
        pclChamp->bEcritProp(PROP_LIENOB, sChemin.sGetChaine());
        if (!pAjoute(clAide, std::move(pclChamp))) return false;
    }
    return true;
}

// Fields that are nearly as wide end together.
void AligneFins(const CEBase& clZone)
{
    constexpr LONG PROCHE = 20;
    std::vector<CEBase*> tabSaisies;
    for (int i = 0; CEBase* pcl = clZone.pGetEnfantBase(i); ++i)
        if (pcl->nGetTypeElement() == TYPE_SAISIE) tabSaisies.push_back(pcl);
    // From the furthest right edge to the nearest, so that the first field of a group sets the
    // edge for the rest and fields only get wider.
    std::ranges::sort(tabSaisies, std::greater(), [](const CEBase* pcl) { return pcl->GetRect().right; });
    LONG xFin = 0;
    for (CEBase* pcl : tabSaisies) {
        RECT rc = pcl->GetRect();
        // Compared with the edge of the group, not with the field before. Edges 200, 185 and 170
        // give 200, 200 and 170: the last is 30 away from 200 and starts a new group. The test for
        // 0 starts the first one.
        if (xFin - rc.right > PROCHE || !xFin) xFin = rc.right;
        if (std::exchange(rc.right, xFin) != xFin) pcl->ModifieRect(rc);
    }
}

// The row holds its controls, and the looper its rows.
void CFAssZoneRepete::AjusteZone() const
{
    constexpr LONG MARGE = 10, ASCENSEUR = 18, LISIBLE = 180;
    CEChampZoneRepete& clZone = *pCastCEChampZoneRepete(m_pclElement);
    // The controls still stand at 0, 0, so they must be laid out before anything is measured.
    clZone.DisposeChampsLigne();
    const RECT rcLigne = clZone.GetRectInterne();
    // Controls that would take the looper out of what it stands in, or over what stands beside it, fit the row instead,
    // down to half of their width or what can be read. Beside them is room for a scroll bar, which higher rows may
    // bring.
    const LONG nBord = std::max(clZone.GetRect().right - rcLigne.right, ASCENSEUR) + MARGE;
    // Taken once, before the looper grows, and used for both the width and the height.
    const std::vector<RECT> tabAutour = tabGetAutour(clZone);
    const LONG xMax = nGetFinADroite(clZone.GetRect(), tabAutour, clZone.pGetParentBase()->GetRect().right) - nBord;
    RECT rc{};
    for (int i = 0; CEBase* pcl = clZone.pGetEnfantBase(i); ++i) {
        if (!pcl->bEstChamp()) continue;
        RECT rcChamp = pcl->GetRect();
        // xMax is the furthest that the looper could let a control reach, but a control beyond it
        // shrinks to the present width. With the looper ending at 400 and an edge of 28, a field
        // from 300 to 500 would end at 372; half of its width is 100, so it ends at 400.
        if (rcChamp.right > xMax && !bMobile()) {
            rcChamp.right =
                std::max(clZone.GetRect().right - nBord, rcChamp.left + std::min(rcChamp.nLargeur() / 2, LISIBLE));
            pcl->ModifieRect(rcChamp);
        }
        // rc starts empty, and UnionRect ignores an empty rectangle, so the first control alone
        // sets it.
        UnionRect(&rc, &rc, &rcChamp);
    }
    // Fields only move out to the edge of another field, so rc still holds them.
    AligneFins(clZone);
    // The row never gets narrower than it is. With controls up to 320 and the row starting at 5,
    // it needs 325; a row of 200 then widens by 125, and the looper with it.
    const LONG cx = std::max(rc.right - rcLigne.left + MARGE, rcLigne.nLargeur()),
               cy = std::max<LONG>(rc.bottom - rcLigne.top + MARGE, 2 * MARGE);
    RECT rcZone = clZone.GetRect();
    rcZone.right += cx - rcLigne.nLargeur();
    // Measured with the new width, as a wider looper may have other controls below it.
    const LONG yMax = nGetFinDessous(rcZone, tabAutour, clZone.pGetParentBase()->GetRect().bottom) - MARGE;
    const LONG yVoulu = rcZone.bottom + std::max<LONG>(cy - rcLigne.nHauteur(), 0); // else it scrolls
    // Grows by what the row lacks, as far as the room below allows. Ending at 300, with a row of
    // 24 that needs 60, it wants 336, and stops at 320 if yMax is 320. It never shrinks, and one
    // whole row always fits, even past yMax.
    rcZone.bottom = std::max({std::min(yVoulu, yMax), rcZone.bottom, rcLigne.top + cy});
    clZone.ModifieRect(rcZone);
    clZone.ModifieRectInterne({rcLigne.left, rcLigne.top, rcLigne.left + cx, rcLigne.top + cy});
    // The inside is read again, as it may have come out narrower than asked for. Controls up to
    // 320 with an inside that ends at 322 lack 8 of the margin, and the looper widens by 8.
    if (const LONG nManque = rc.right + MARGE - clZone.GetRectInterne().right; nManque > 0) {
        rcZone.right += nManque;
        clZone.ModifieRect(rcZone);
    }
    // On a screen texts have its width. In a window, what ends in the first two thirds of the row doesn't follow it:
    // all can be seen until the row is as narrow as that.
    for (int i = 0; CEBase* pcl = clZone.pGetEnfantBase(i); ++i) {
        RECT rcChamp = pcl->GetRect();
        if (!bMobile()) {
            // Multiplied out to stay with integers. In a row of 300, a control that ends at 190
            // gives 570 against 600 and loses its anchor; one that ends at 200 keeps it.
            if (3 * (rcChamp.right - rcLigne.left) < 2 * cx)
                pcl->bEcritPropTousAgencements(PROP_AUTOEXTENSION, CAny(0));
        } else if (pcl->nGetTypeElement() == TYPE_LIBELLE) {
            // Labels are only widened, up to the margin of the row; one that already goes further
            // keeps its width.
            rcChamp.right = std::max(rcChamp.right, rcLigne.left + cx - MARGE);
            pcl->ModifieRect(rcChamp);
        }
    }
}
} // namespace
