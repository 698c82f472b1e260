// The description of a dashboard: how its cells are laid out, and the list of its widgets. Every change is tried on a
// hidden dashboard first, so that the list and its details always tell where each widget will stand.

#include "base/text/text_helpers.h"
#include "description/framework/control_tab_base.h"
#include "description/framework/sub_element_editing.h"
#include "dialogs/controls/internal_window_combo_controller.h"
#include "dialogs/controls/small_choice_dialogs.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/panels/dashboard_control_element.h"
#include "elements/containers/panels/dashboard_placement.h"
#include "elements/containers/panels/dashboard_widget_element.h"
#include "elements/controls/embedded/internal_window_painter.h"
#include "elements/looks/style_element_base.h"
#include "elements/selection/view_hints.h"
#include "modifications/parts/dashboard_widgets.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <utility>

namespace {

// The code keeps three things in step: the records of the widgets, the rows of a table and a
// hidden dashboard that works out the places. A setting of the dashboard comes in through
// OnReglage, an edit of one widget through OnChangeInfo, and a new or removed widget through
// OnInfoInseree or OnInfoSupprimee. These paths end in ReprendPlacement, which copies the places
// back to the records and shows the current one again. The address of a record is its key on the
// hidden dashboard, so a record has to stay where it is in memory. On applying,
// pCreeModificationStructure turns the records into the wanted list of widgets.
constexpr const char16_t *TABLE = u"TABLE_WIDGET", *DETAIL = u"FI_DescriptionWidget";
constexpr const char16_t *FENETRE = u"ATTFENETREINTERNE_WIDGET", *LIBELLE = u"LIBELLE_WIDGET";

// The keys under which a record keeps its values. Their order is free of that in PROPRIETES,
// because a row there names its key: VALEUR_X is 5 though it stands in the fourth row.
enum eVALEURWIDGET
{
    VALEUR_FENETRE,
    VALEUR_LIBELLE,
    VALEUR_VISIBLE,
    VALEUR_HAUTEUR,
    VALEUR_LARGEUR,
    VALEUR_X,
    VALEUR_Y
};
// Ties the key of a value to the widget's property and to the field that shows it. A value that is
// to be edited needs a key, a row here and a start value in InitialiseNouvelleInfo.
constexpr stPROPSOUSELEMENT PROPRIETES[] = {{VALEUR_FENETRE, PROP_ATTFENETREINTERNE, FENETRE},
                                            {VALEUR_LIBELLE, PROP_LIBELLE, LIBELLE},
                                            {VALEUR_VISIBLE, PROP_VISIBLEINITIAL, u"VISIBLEINITIAL_WIDGET"},
                                            {VALEUR_X, PROP_XINITIAL, u"XINITIAL_WIDGET"},
                                            {VALEUR_Y, PROP_YINITIAL, u"YINITIAL_WIDGET"},
                                            {VALEUR_HAUTEUR, PROP_HAUTEURINITIALE, u"HAUTEURINITIALE_WIDGET"},
                                            {VALEUR_LARGEUR, PROP_LARGEURINITIALE, u"LARGEURINITIALE_WIDGET"}};

// The numbers are those of PROP_ATTMODEAFFTDB, and some tests below compare with a plain 0 for
// MODE_NOMBREFIXE, so the order must stay.
enum eMODEAFFICHAGE
{
    MODE_NOMBREFIXE,
    MODE_COLONNESVARIABLES,
    MODE_LARGEURVARIABLE
};

// True for parts that are only seen while the widgets are arranged.
bool bPartieEdition(const CStyleElement* pclPartie)
{
    constexpr int TEXTE_WIDGET = 140, CADRE_WIDGET = 141;
    return pclPartie && (pclPartie->nGetIdentifiant() == TEXTE_WIDGET || pclPartie->nGetIdentifiant() == CADRE_WIDGET);
}

// A record without the value counts as visible; a widget is hidden when the value is there and is
// 0.
bool bWidgetVisible(const CInfoPourSubElement& clInfo)
{
    return !clInfo.bAValeur(VALEUR_VISIBLE) || clInfo.nGetEntier(VALEUR_VISIBLE);
}

// Places and sizes of widgets are counted in cells, not in pixels.
POINT ptGetCellule(const CInfoPourSubElement& cl) { return {cl.nGetEntier(VALEUR_X), cl.nGetEntier(VALEUR_Y)}; }
SIZE GetTaille(const CInfoPourSubElement& cl) { return {cl.nGetEntier(VALEUR_LARGEUR), cl.nGetEntier(VALEUR_HAUTEUR)}; }

// It is a tab and also the editor of the widgets: the second base is given the tab itself and
// works through the overrides below. Its records are in m_tabInfos, and m_nCourant is the index of
// the one whose details are shown.
class CFOngletTableauDeBord final : public CFOngletChamp, public CFOngletPourSubElement
{
public:
    explicit CFOngletTableauDeBord(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          CFOngletPourSubElement(*this, 0),
          m_clFenetre(FENETRE, PROP_ATTFENETREINTERNE, &clGetChamps(), [this](auto&) { Valide(); }),
          m_pclLibelle(pCreeSaisieMultilangue(LIBELLE, clGetChamps()))
    {
    }

private:
    tACTIONS pGetTableActions() override;

    // ---- Tab
    void nInitDialogue() override;
    void CreeCopieTravail() override;
    int nGetProprieteInitiale() override { return PROP_NOM; }
    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override;
    // With a control template nInitDialogue stops before the widgets are read, so there is nothing
    // of theirs to count.
    int nGetNbModifsSpecifiques() override { return m_bModeGabaritChamp ? 0 : nCalculeModifications(); }
    bool bAppliqueModifsSpecifiques() override;
    bool ApresApplication(bool bApplique) override;

    // ---- Widgets
    int nGetTypeSousElement() override { return CEWidgetTDB::TYPE; }
    tPROPSOUSELEMENTS pGetTableProprietes() override { return PROPRIETES; }
    std::unique_ptr<CFoncUtil> pCreeModificationStructure() override;
    void InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int nPosition, int nArgument) override;
    void AvantAffichageInfo() override { EcritPlanChamp(DETAIL, 1); }
    void AfficheAucun() override { EcritPlanChamp(DETAIL, 2); }
    void RemplitListe() override;
    // Rows of the table are numbered from 1 and records from 0, so record 0 is row 1; OnSelWidget
    // makes the opposite step.
    void SelectionneDansListe(int nIndice) override { nTableSelectionne(TABLE, nIndice + 1); }
    void OnInfoInseree(CInfoPourSubElement& clInfo, int nPosition) override;
    void OnInfoSupprimee(int nIndice, CInfoPourSubElement& clInfo) override;
    void OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo) override;

    CXYString sGetLigne(int nIndice, const CInfoPourSubElement& clInfo);
    void AjouteAuPlacement(const CInfoPourSubElement& clInfo);
    void RenumeroteListe();

    // ---- Placement
    void InitialisePlacement();
    void ReprendPlacement();
    // Makes one action out of a rule: the rule hands a setting to the hidden dashboard, then the
    // records take over what came of it. A rule used without the second step, as in
    // InitialisePlacement, leaves the records as they are.
    template <auto pfnRegle>
    void OnReglage()
    {
        const CFOngletAutoAllUpdateUI clPortee(*this);
        (this->*pfnRegle)();
        ReprendPlacement();
    }
    CAny clValeur(int nId);
    void RegleTaille();
    void RegleColonnes() { m_clPlacement.FixeNbColonnes(clValeur(PROP_ATTNBCOLONNE)); }
    void RegleCompacte() { m_clPlacement.FixeCompacte(CAny(nGetProprieteConvertie(PROP_COMPACTEOPTION))); }
    void RegleMode();
    void RegleElements()
    {
        m_clPlacement.FixeTailleElements(clValeur(PROP_LARGEURELEMENT), clValeur(PROP_HAUTEURELEMENT));
    }
    void RegleMarges() { m_clPlacement.FixeMarges(clValeur(PROP_MARGELARGEUR), clValeur(PROP_MARGEHAUTEUR)); }

    // ---- Columns and their width, each from the other; 0 or less without an answer
    int nGetLargeurUtile();
    int nGetLargeurElement();
    int nGetNbColonnes();
    // The two conversions write the field of the other property. Convertit drops a result of 0 or
    // less, so they need no test of their own.
    void OnNb2LargeurElement() { Convertit(PROP_LARGEURELEMENT, nGetLargeurElement()); }
    void OnLargeurElement2Nb() { Convertit(PROP_ATTNBCOLONNE, nGetNbColonnes()); }
    void Convertit(int nId, int nValeur);

    // ---- Actions and update procedures
    void OnAjouteWidget();
    void OnSupprimeWidget() { Supprime(); }
    void OnSelWidget() { SelectionneInfo(nLitValeurChamp(TABLE) - 1); }
    // This saves the fields into the record and leaves the hidden dashboard alone; a change of
    // place, size or visibility has to go through OnChangeInfo instead.
    void OnUpdateLigne() { SauveCourant(); }
    void OnChangeInfo();
    void MajEtatColonnes(CKXDialUICmd& clCommande);
    void MajEtatLargeur(CKXDialUICmd& clCommande);
    void MajEtatNb2Largeur(CKXDialUICmd& clCommande);
    void MajEtatLargeur2Nb(CKXDialUICmd& clCommande);

    CFDCComboAttFenetreInterne m_clFenetre;
    const CPtrSaisieMultilangue m_pclLibelle;
    // The hidden dashboard. It knows a widget by the address of its record, which is how
    // ReprendPlacement finds the record again.
    CTDBPlacement m_clPlacement;
    // The mode that was last handed to the hidden dashboard. With -1, the first call of RegleMode
    // sees no change from a fixed number and leaves the width of the columns alone.
    int m_nMode = -1;
    // What the table shows in the row of a hidden widget, read once from a field of the window.
    CXYString m_sImageInvisible;
    CXYString m_sFenetreNouvelle; // the window that the next widget shows
};

CFOngletTableauDeBord::tACTIONS CFOngletTableauDeBord::pGetTableActions()
{
    using C = CFOngletTableauDeBord;
    // The table is built at the first call, from the actions of the base and those below. It holds
    // pointers to methods and none to a tab, so one table serves all tabs of this class.
    static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                               {{u"MHL", &C::OnReglage<&C::RegleTaille>},
                                {u"OnChangeCompactOption", &C::OnReglage<&C::RegleCompacte>},
                                {u"OnChangeNbColonne", &C::OnReglage<&C::RegleColonnes>},
                                {u"OnModifModeAffTDB", &C::OnReglage<&C::RegleMode>},
                                {u"OnModifLargeurHauteurWidget", &C::OnReglage<&C::RegleElements>},
                                {u"OnModifLargeurHauteurMarge", &C::OnReglage<&C::RegleMarges>},
                                {u"OnNb2LargeurElement", &C::OnNb2LargeurElement},
                                {u"OnLargeurElement2Nb", &C::OnLargeurElement2Nb},
                                {u"OnAjouteWidget", &C::OnAjouteWidget},
                                {u"OnSupprimeWidget", &C::OnSupprimeWidget},
                                {u"OnSelWidget", &C::OnSelWidget},
                                {u"OnUpdateLigne", &C::OnUpdateLigne},
                                {u"OnChangeInfoWidgetForceCalcule", &C::OnChangeInfo}});
    return s_cl;
}

// ---- Tab ------------------------------------------------------------------------------------------------------------

void CFOngletTableauDeBord::nInitDialogue()
{
    // The view and this tab would both arrange the widgets.
    CVueFenetre* pclVue = m_pclDocument ? m_pclDocument->pGetVueFenetre() : nullptr;
    // SendMessage returns once the command has been handled, so the set-up below starts after the
    // view has dealt with it.
    if (pclVue && m_pclElement->bModeEditionInterne()) pclVue->SendMessage(WM_COMMAND, ID_EDITION_SPECIFIQUE);

    CFOngletChamp::nInitDialogue();
    if (m_bModeGabaritChamp) return;
    const CFOngletAutoAllUpdateUI clPortee(*this, true);
    using C = CFOngletTableauDeBord;
    // Read before Remplit, since sGetLigne puts it into the rows of hidden widgets.
    m_sImageInvisible = sLitValeurChamp(u"IMG_INVISIBLE");
    m_clFenetre.clGetCombo().RemplitCombo(m_clModifieur, m_pclDocument, *m_pclElement);
    // The hidden dashboard must exist and know its settings before Remplit, because RemplitListe
    // empties it and adds the widgets to it.
    InitialisePlacement();
    AjouteMajUI<&C::MajEtatColonnes>(pszGetNomChampPropriete(PROP_ATTNBCOLONNE));
    AjouteMajUI<&C::MajEtatColonnes>(u"GR_FF_ATTNBCOLONNE");
    AjouteMajUI<&C::MajEtatLargeur>(pszGetNomChampPropriete(PROP_LARGEURELEMENT));
    AjouteMajUI<&C::MajEtatLargeur>(u"GR_FF_LARGEURELEMENT");
    AjouteMajUI<&C::MajEtatNb2Largeur>(u"BTN_NB2LARGEURELEMENT");
    AjouteMajUI<&C::MajEtatLargeur2Nb>(u"BTN_LARGEURELEMENT2NBCEL");
    AjouteMajUI<&C::MajEtatSupprime>(u"BTN_SupprimeWidget");
    // The first widget is made the current one before the records are read.
    m_nCourant = 0;
    Remplit();
}

// The looks of widgets need one to be seen on.
void CFOngletTableauDeBord::CreeCopieTravail()
{
    CFOngletChamp::CreeCopieTravail();
    // A preview that already has widgets keeps them, and without a runtime control there is
    // nothing to add one to. Otherwise one widget is made at cell 1, 1, two cells wide and one
    // high.
    if (!m_pclChampRuntime || m_pclChampRuntime->nNb(eListeVivante::WIDGETS)) return;
    IObjetVivant* pclWidget = m_pclChampRuntime->pCreeDans(eListeVivante::WIDGETS, -1);
    pclWidget->bEcritPropriete(PROP_LIBELLE, CAny(u"Widget"));
    for (const auto& [nId, nCellules] :
         {std::pair(PROP_XINITIAL, 1), {PROP_YINITIAL, 1}, {PROP_LARGEURINITIALE, 2}, {PROP_HAUTEURINITIALE, 1}})
        pclWidget->bEcritPropriete(nId, CAny(nCellules));
}

// The preview arranges its widgets while such a part is styled.
bool CFOngletTableauDeBord::bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau)
{
    // The base changes the part first, and its answer is passed on when the mode of the preview
    // need not change.
    const bool bFait = CFOngletChamp::bChangeStyleElement(pclAncien, pclNouveau);
    const bool bEdition = bPartieEdition(pclNouveau);
    // Going from one of the editing parts to the other changes nothing, and neither does going
    // between two ordinary ones. Without a former part the mode is set in any case, so that the
    // preview starts in a known one. A null new part counts as ordinary and ends the arranging.
    if (!m_pclCopieTravail || (pclAncien && bEdition == bPartieEdition(pclAncien))) return bFait;
    m_pclCopieTravail->FixeModeEditionInterne(bEdition);
    return true;
}

bool CFOngletTableauDeBord::bAppliqueModifsSpecifiques()
{
    // When the widgets could not be applied the views are not told, and the failure goes back to
    // the caller.
    if (!bApplique()) return false;
    if (m_pclDocument) {
        CIndicationElements clIndication(m_pclElement);
        m_pclDocument->UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
    }
    return true;
}

bool CFOngletTableauDeBord::ApresApplication(bool bApplique)
{
    if (!CFOngletChamp::ApresApplication(bApplique)) return false;
    // The records are read again after a successful application, since their source indices spoke
    // of the widgets as they were before it. With a control template no records were read.
    if (bApplique && !m_bModeGabaritChamp) Recharge();
    return true;
}

// ---- Placement ------------------------------------------------------------------------------------------------------

CAny CFOngletTableauDeBord::clValeur(int nId) { return CAny(nGetPropriete(nId)); }

void CFOngletTableauDeBord::RegleTaille()
{
    m_clPlacement.FixeTaille(nGetPropriete(PROP_LARGEURINITIALE), nGetPropriete(PROP_HAUTEURINITIALE));
}

// Columns that shared the width keep it when it is told for each.
void CFOngletTableauDeBord::RegleMode()
{
    // The new mode is stored and the former one kept for the test below, which asks whether a
    // fixed number of columns is being left.
    const int nAvant = std::exchange(m_nMode, nGetPropriete(PROP_ATTMODEAFFTDB));
    // The width grows but never shrinks here. With 4 columns, margins of 8 and 440 pixels to
    // share, a column had (440 - 5 * 8) / 4 = 100 pixels: a stored width of 80 becomes 100, while
    // one of 120 stays.
    if (const int nLargeur = nGetLargeurElement();
        nAvant == MODE_NOMBREFIXE && m_nMode != nAvant && nLargeur > nGetPropriete(PROP_LARGEURELEMENT))
        Convertit(PROP_LARGEURELEMENT, nLargeur);
    m_clPlacement.FixeModeAffichage(CAny(m_nMode));
}

void CFOngletTableauDeBord::InitialisePlacement()
{
    // The hidden dashboard is made first, as the rules below write into it. The widgets come
    // later, from RemplitListe.
    m_clPlacement.Cree();
    RegleColonnes();
    RegleCompacte();
    RegleTaille();
    RegleElements();
    RegleMarges();
    RegleMode();
}

void CFOngletTableauDeBord::AjouteAuPlacement(const CInfoPourSubElement& clInfo)
{
    // The last argument is the key. ReprendPlacement, OnChangeInfo and OnInfoSupprimee name the
    // widget by the same address.
    m_clPlacement.AjouteWidget(bWidgetVisible(clInfo), ptGetCellule(clInfo), GetTaille(clInfo),
                               clInfo.sGetTexte(VALEUR_FENETRE), &clInfo);
}

// The records take the places that the hidden dashboard gives, and the details show them.
void CFOngletTableauDeBord::ReprendPlacement()
{
    POINT pt;
    SIZE taille;
    int nWidget = 0;
    // The hidden dashboard has to settle its widgets before their places are read.
    m_clPlacement.Reprend();
    // The walk ends at a null key. For each widget the record with the same address is looked up,
    // and values that already agree are not written again. Placing one widget may move others,
    // which is why the walk covers them all and not just the one that changed.
    while (const void* pCle = m_clPlacement.pParcourtWidgets(nWidget, &pt, &taille))
        for (const auto& pclInfo : m_tabInfos)
            if (pclInfo.get() == pCle)
                for (const auto& [nValeur, n] : {std::pair(VALEUR_X, pt.x),
                                                 {VALEUR_Y, pt.y},
                                                 {VALEUR_LARGEUR, taille.cx},
                                                 {VALEUR_HAUTEUR, taille.cy}})
                    if (pclInfo->nGetEntier(nValeur) != n) pclInfo->SetValeur(nValeur, CAny(static_cast<int>(n)));
    // The details come last, when the records hold their new places. OnInfoSupprimee relies on
    // nothing being shown when there is no current record.
    if (CInfoPourSubElement* pclInfo = pGetInfoCourante()) AfficheInfo(*pclInfo);
}

// The width inside the dashboard's frame. The label object of the preview is given a rectangle as
// wide as the dashboard and returns its body; the height is just a filler, as the width alone is
// used.
int CFOngletTableauDeBord::nGetLargeurUtile()
{
    constexpr int HAUTEUR = 100;
    // With a width of 0 and margins that are not negative, both conversions give 0 or less, which
    // their callers take as no answer.
    if (!m_pclCopieTravail) return 0;
    const RECT rc =
        m_pclCopieTravail->pGetObjetLibelle()->GetRectCorps({0, 0, nGetPropriete(PROP_LARGEURINITIALE), HAUTEUR});
    return rc.nLargeur();
}

int CFOngletTableauDeBord::nGetLargeurElement()
{
    // There is one margin more than there are columns, as both edges have one. The sums are made
    // in 64 bits so that the product cannot overflow an int. The division drops the rest: 441
    // pixels with 4 columns and margins of 8 give 100, and one pixel is left over.
    const std::int64_t n = nGetPropriete(PROP_ATTNBCOLONNE), nMarge = nGetPropriete(PROP_MARGELARGEUR);
    return n <= 0 ? -1 : static_cast<int>((nGetLargeurUtile() - (n + 1) * nMarge) / n);
}

int CFOngletTableauDeBord::nGetNbColonnes()
{
    // The first column needs its own width and two margins, a further one its width and one
    // margin. With 440 pixels, columns of 100 and margins of 8 that is (440 - 16 - 100) / 108 + 1
    // = 4; with 439 pixels it is 3.
    const std::int64_t nElement = nGetPropriete(PROP_LARGEURELEMENT), nMarge = nGetPropriete(PROP_MARGELARGEUR);
    // Keeps the division below from a divisor of 0 and from a negative step.
    if (nElement + nMarge <= 0) return -1;
    return static_cast<int>((nGetLargeurUtile() - 2 * nMarge - nElement) / (nElement + nMarge) + 1);
}

void CFOngletTableauDeBord::Convertit(int nId, int nValeur)
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // No answer from the conversion leaves the property as it was.
    if (nValeur <= 0) return;
    SetProprieteEntier(nId, nValeur);
    // The change treatment of the field is run by hand after the value is written, so that what
    // hangs on a change of this field happens here too.
    nExecuteProcedureEx(pszGetNomChampPropriete(nId), TRAITEMENT_MODIFICATION);
}

void CFOngletTableauDeBord::MajEtatColonnes(CKXDialUICmd& clCommande)
{
    // The number of columns cannot be typed in the mode where it varies. The default of 0 leaves
    // the field active, while the two buttons below take 1 as their default, which turns them off.
    DefinitEtatActivation(clCommande, nGetProprieteDefaut(PROP_ATTMODEAFFTDB, 0) != MODE_COLONNESVARIABLES);
}

void CFOngletTableauDeBord::MajEtatLargeur(CKXDialUICmd& clCommande)
{
    DefinitEtatActivation(clCommande, nGetProprieteDefaut(PROP_ATTMODEAFFTDB, 0) != MODE_LARGEURVARIABLE);
}

void CFOngletTableauDeBord::MajEtatNb2Largeur(CKXDialUICmd& clCommande)
{
    // The button is active with a fixed number of columns and when pressing it would change
    // something: the conversion has an answer and it differs from the width that is stored.
    const int n = nGetLargeurElement();
    DefinitEtatActivation(clCommande, pGetObjetFenetre() && nGetProprieteDefaut(PROP_ATTMODEAFFTDB, 1) == 0 && n > 0 &&
                                          n != nGetPropriete(PROP_LARGEURELEMENT));
}

void CFOngletTableauDeBord::MajEtatLargeur2Nb(CKXDialUICmd& clCommande)
{
    // The same test the other way round: the number of columns that the width gives must be
    // positive and differ from the stored one.
    const int n = nGetNbColonnes();
    DefinitEtatActivation(clCommande, pGetObjetFenetre() && nGetProprieteDefaut(PROP_ATTMODEAFFTDB, 1) == 0 && n > 0 &&
                                          n != nGetPropriete(PROP_ATTNBCOLONNE));
}

// ---- List of the widgets --------------------------------------------------------------------------------------------

CXYString CFOngletTableauDeBord::sGetLigne(int nIndice, const CInfoPourSubElement& clInfo)
{
    // The label is shown in the language the tab is working in, and is left out when it is empty
    // there.
    const int nLangue = m_clModifieur.nGetLangue();
    CXYString sNom = clInfo.sGetTexte(VALEUR_FENETRE);
    if (sNom.bEstVide()) sNom = sTexteRessource(TEXTE_AUCUNCHOIX);
    if (const CXYString sLibelle = clInfo.sGetTexte(VALEUR_LIBELLE, nLangue); !sLibelle.bEstVide())
        sNom = sChaineFormatee(u"%s - (%s) %s", sNom, m_clModifieur.clGetLangues().pszGetNomLangue(nLangue), sLibelle);
    // One text holds the columns of the row, parted by tabs: number from 1, picture, name and the
    // address of the record. The picture is empty for a visible widget. The order must match the
    // columns of the table in the window.
    return sChaineFormatee(u"%d\t%s\t%s\t%s", nIndice + 1, bWidgetVisible(clInfo) ? CXYString() : m_sImageInvisible,
                           sNom, sFormatePointeur(&clInfo));
}

void CFOngletTableauDeBord::RemplitListe()
{
    const CBasculeProprieteChamp clSansDessin(TABLE);
    nTableVide(TABLE);
    // The hidden dashboard is emptied along with the table and filled from the same records in the
    // same order, so no key of a former record stays in it.
    m_clPlacement.Vide();
    for (int i = 0; i < nGetNbInfos(); ++i) {
        nTableAjoute(TABLE, sGetLigne(i, *pGetInfo(i)));
        AjouteAuPlacement(*pGetInfo(i));
    }
}

void CFOngletTableauDeBord::RenumeroteListe()
{
    // Rows are rewritten as a whole because they carry their number: once the first of three
    // widgets is removed, the rows of the other two must change from 2 and 3 to 1 and 2.
    for (int i = 0; i < nGetNbInfos(); ++i) EcritValeurChampInd(TABLE, i + 1, sGetLigne(i, *pGetInfo(i)));
}

void CFOngletTableauDeBord::OnInfoInseree(CInfoPourSubElement& clInfo, int)
{
    // The index is asked of the record itself, and the position passed by the caller is not used.
    const int nIndice = nIndiceInfo(&clInfo);
    nTableInsere(TABLE, sGetLigne(nIndice, clInfo), nIndice + 1);
    // The record has to be on the hidden dashboard before ReprendPlacement, which gives it its
    // final place and moves the others if need be. The rows are rewritten after that.
    AjouteAuPlacement(clInfo);
    ReprendPlacement();
    RenumeroteListe();
}

void CFOngletTableauDeBord::OnInfoSupprimee(int nIndice, CInfoPourSubElement& clInfo)
{
    nTableSupprime(TABLE, nIndice + 1);
    // The address of the removed record serves once more as the key, to take its widget off before
    // the others are placed again.
    m_clPlacement.SupprimeWidget(&clInfo);
    m_nCourant = -1; // the widget's details are gone
    ReprendPlacement();
    // The index is put back after the others have been placed, so it now stands for the record
    // that followed the removed one, if there is one.
    m_nCourant = nIndice;
    RenumeroteListe();
}

void CFOngletTableauDeBord::OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo)
{
    // A record may be reported before its row exists; it is then passed over, as its text is made
    // when the row is added.
    if (nIndice < nTableNombre(TABLE)) EcritValeurChampInd(TABLE, nIndice + 1, sGetLigne(nIndice, clInfo));
}

std::unique_ptr<CFoncUtil> CFOngletTableauDeBord::pCreeModificationStructure()
{
    // The indices of the sources come in the order of the records, and i walks the records beside
    // them. A widget that existed is named by its old index, a new one (negative index) by its
    // window. Sources 2, -1, 0 thus mean old widget 2, a new one, then old widget 0, with old
    // widget 1 left out.
    CListeParties tabWidgets;
    for (int i = 0; const int nSource : tabGetIndicesSource()) {
        const CXYString sFenetre = m_tabInfos[i++]->sGetTexte(VALEUR_FENETRE);
        tabWidgets.push_back(nSource < 0 ? CPartieVoulue(sFenetre) : CPartieVoulue(nSource));
    }
    return std::make_unique<CFoncTableauDeBord>(static_cast<CEChampTableauDeBord&>(*m_pclElement),
                                                std::move(tabWidgets));
}

// A new widget has as many cells as its window needs, at the first place that is free for them. Columns that share the
// width are wider than they have to be.
void CFOngletTableauDeBord::InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int, int)
{
    const bool bPartage = nGetProprieteDefaut(PROP_ATTMODEAFFTDB, 0) == 0;
    // Counts the steps of one element and its margin, rounded up. With elements of 100 and margins
    // of 8, a window of 300 gives (300 + 107) / 108 = 3 cells. A window no larger than one element
    // takes 1, and so does a step of 0 or less, by which nothing could be divided.
    const auto nCellules = [this](LONG nFenetre, int nElement, int nIdMarge) {
        const int nPas = nElement + nGetPropriete(nIdMarge);
        return nFenetre > nElement && nPas > 0 ? static_cast<int>((nFenetre + nPas - 1) / nPas) : 1;
    };
    // One cell by one is what stays when no window is named or its rectangle cannot be had.
    SIZE taille{1, 1};
    if (RECT rc; !m_sFenetreNouvelle.bEstVide() && CFIPainter::bGetRectFenetreInterne(m_sFenetreNouvelle, rc))
        taille = {nCellules(rc.nLargeur(),
                            std::max(nGetPropriete(PROP_LARGEURELEMENT), bPartage ? nGetLargeurElement() : 0),
                            PROP_MARGELARGEUR),
                  nCellules(rc.nHauteur(), nGetPropriete(PROP_HAUTEURELEMENT), PROP_MARGEHAUTEUR)};

    POINT pt{1, 1};
    // The widget is put on the hidden dashboard for a moment, to learn where it lands. The record
    // is not known there yet, so the address of the local size is its key. If it is not found
    // again, the place stays at cell 1, 1.
    m_clPlacement.AjouteWidget(true, {}, taille, m_sFenetreNouvelle, &taille);
    int nDernier = m_clPlacement.nChercheCouple(&taille);
    if (nDernier >= 0) m_clPlacement.pParcourtWidgets(nDernier, &pt, nullptr);
    // It must go again, because its key dies with this method and OnInfoInseree adds the widget
    // under the address of its record.
    m_clPlacement.SupprimeWidget(&taille);

    // The label is written for each language of the tab, so that none is left without one.
    CInfoChampBuff::CValeurs tabLibelles;
    for (const int nLangue : m_clModifieur.tabGetNumerosLangues())
        tabLibelles.push_back({nLangue, CAny(sChaineFormatee(u"Widget %s", m_sFenetreNouvelle).sGetChaine())});
    clInfo.SetValeursAgencements(VALEUR_LIBELLE, std::move(tabLibelles));
    clInfo.SetValeur(VALEUR_FENETRE, CAny(m_sFenetreNouvelle.sGetChaine()));
    for (const auto& [nValeur, n] : {std::pair(VALEUR_X, pt.x),
                                     {VALEUR_Y, pt.y},
                                     {VALEUR_LARGEUR, taille.cx},
                                     {VALEUR_HAUTEUR, taille.cy},
                                     {VALEUR_VISIBLE, 1}})
        clInfo.SetValeur(nValeur, CAny(static_cast<int>(n)));
}

// ---- Actions --------------------------------------------------------------------------------------------------------

void CFOngletTableauDeBord::OnAjouteWidget()
{
    CFChoixFI clChoix(m_pclDocument, pHandleFenetre());
    // Nothing is added when the choice is cancelled.
    if (clChoix.nOuvreModal() != DIALOGUE_VALIDE) return;
    for (const CXYString& sFenetre : clChoix.tabGetChoisies()) {
        // The member must be set before Nouveau, as InitialiseNouvelleInfo learns the window from
        // it and not from an argument. Widgets are added one by one, so a later one is placed with
        // the earlier ones already there.
        m_sFenetreNouvelle = sFenetre;
        Nouveau();
    }
}

void CFOngletTableauDeBord::OnChangeInfo()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // The fields go into the record first, since the hidden dashboard is told what the record
    // holds. ReprendPlacement then corrects the record where the dashboard decided otherwise.
    SauveCourant();
    const CInfoPourSubElement* pclInfo = pGetInfoCourante();
    if (!pclInfo) return;
    m_clPlacement.FixeVisibleWidget(pclInfo, bWidgetVisible(*pclInfo));
    m_clPlacement.FixePositionWidget(pclInfo, ptGetCellule(*pclInfo));
    m_clPlacement.FixeTailleWidget(pclInfo, GetTaille(*pclInfo));
    ReprendPlacement();
}

// A widget is described with its dashboard.
std::unique_ptr<CFOngletBase> pNouveauPourWidget(const stCREATIONONGLET& st)
{
    // The element in the creation data is replaced by its parent, which must exist as it is
    // dereferenced; the remaining data shown here is passed on.
    return std::make_unique<CFOngletTableauDeBord>(
        stCREATIONONGLET{st.pclDocument, *st.clElement.pGetParentBase(), st.hParent, st.sFenetre});
}

const CClasseOnglet<CFOngletTableauDeBord> s_clClasse{CEChampTableauDeBord::TYPE};
// The variable is there for its initialisation, which declares the function for the type of a
// widget. A widget needs this way in because the tab must be built on the parent.
const PFNNOUVELONGLET s_pfnWidget = pfnDeclareOnglet(CEWidgetTDB::TYPE, &pNouveauPourWidget);

} // namespace
