// The description of a tab control: its panes, and what the program may add to a dynamic one while it runs.

#include "base/host/host_services.h"
#include "description/framework/pane_tab_base.h"
#include "dialogs/controls/internal_window_combo_controller.h"
#include "dialogs/pictures/image_popups.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "styles/parts/animation_part.h"

namespace {

// Shows the panes of a tab control as rows of a table and keeps that table in step with the pane
// records. The base class owns the records and the current index; the overrides here mirror each
// insertion, deletion and update into the table, where rows count from 1 and records from 0.
// Switching between dynamic and static changes the least number of panes and can delete all panes
// or add two. The state methods derive what is enabled from the current properties and from the
// choice in front of the number of panes in a line.
constexpr const char16_t *TABLE = u"TABLE_VOLET", *VISIBLE = u"COL_Visible", *LIBELLE = u"COL_LibVolet",
                         *DETAIL = u"CFI_DetailVolet", *CHOIX_NOMBRE = u"ATTNBVOLETLIGNE_SEL";
constexpr int SANS_NOMBRE = 1, NOMBRE_FIXE = 2; // the choice before the number of panes in a line
constexpr int PLAN_DETAIL = 1, PLAN_VIDE = 2;

class CFOngletOnglet final : public CFOngletAvecVolet
{
public:
    explicit CFOngletOnglet(const stCREATIONONGLET& stCreation);

private:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void RecupereSaisiesSpecifiques() override;
    // Without the controls that lie on it.
    UINT nGetOptionsApercu() override { return CFOngletAvecVolet::nGetOptionsApercu() & ~PRF_CHILDREN; }

    // The list of animations begins with those of the side on which the headers are.
    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override
    {
        constexpr int CATEGORIE_VERTICAL = 4, CATEGORIE_HORIZONTAL = 5, EN_BAS = 1;
        // Positions 0 and 1 take the horizontal category, higher ones the vertical one. The cast
        // gives null for another kind of style element, which then goes to the base class
        // unchanged.
        if (auto* pclAnimation = dynamic_cast<CStyleElementAnimation*>(pclNouveau))
            pclAnimation->clGetListe().SelectionneCategorie(
                nGetPropriete(PROP_ATTPOSVOLET) <= EN_BAS ? CATEGORIE_HORIZONTAL : CATEGORIE_VERTICAL);
        return CFOngletAvecVolet::bChangeStyleElement(pclAncien, pclNouveau);
    }

    // ---- Dynamic tabs
    bool bDynamique() { return nGetProprieteConvertie(PROP_ONGLETDYNAMIQUE) != 0; }
    // A number of panes in a line can be chosen only for a static tab whose button mode is 0; both
    // state methods for that number rest on this test.
    bool bNombreLibre() { return !bDynamique() && nGetPropriete(PROP_ATTMODEBOUTONONGLET) == 0; }
    void OnChangeDynamique();
    void SupprimeVoletsStatiques();
    void MajEtatSiDynamique(CKXDialUICmd& clCommande) { DefinitEtatActivation(clCommande, bDynamique()); }
    void MajEtatSiStatique(CKXDialUICmd& clCommande) { DefinitEtatActivation(clCommande, !bDynamique()); }
    void MajEtatChoixNombre(CKXDialUICmd& clCommande) { DefinitEtatActivation(clCommande, bNombreLibre()); }
    void MajEtatNombre(CKXDialUICmd& clCommande)
    {
        // The number itself needs one condition more than the choice before it: a fixed number
        // must have been chosen.
        DefinitEtatActivation(clCommande, bNombreLibre() && nLitValeurChamp(CHOIX_NOMBRE) != SANS_NOMBRE);
    }

    // At first all that there are.
    void OnChoixNombre()
    {
        // A fixed number starts as the count of rows, so 4 panes give 4, but only while the
        // property is 0. Going back to the other choice doesn't clear the property here, so an
        // earlier number returns if the user changes their mind before the input is collected.
        if (nLitValeurChamp(CHOIX_NOMBRE) != SANS_NOMBRE && !nGetPropriete(PROP_ATTNBVOLETLIGNE))
            SetProprieteEntier(PROP_ATTNBVOLETLIGNE, nTableNombre(TABLE));
        OnMajTout();
    }

    // ---- The list of panes: row n is record n - 1
    void RemplitListe() override;
    void SelectionneDansListe(int nIndice) override { nTableSelectionne(TABLE, nIndice + 1); }
    void OnInfoInseree(CInfoPourSubElement& clInfo, int nPosition) override;
    void OnInfoSupprimee(int nIndice, CInfoPourSubElement&) override { nTableSupprime(TABLE, nIndice + 1); }
    void OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo) override { RemplitLigne(nIndice + 1, clInfo); }
    void RemplitLigne(int nLigne, const CInfoPourSubElement& clInfo);
    void AvantAffichageInfo() override { EcritPlanChamp(DETAIL, PLAN_DETAIL); }
    void AfficheAucun() override { EcritPlanChamp(DETAIL, PLAN_VIDE); }
    void MajListe() override
    {
        // The current index counts from 0, so index 2 of 5 panes shows as 3/5.
        EcritPropChamp(u"LIB_NbVolet", PROP_LIBELLE, sChaineFormatee(u"%d/%d", m_nCourant + 1, nGetNbInfos()));
    }
    void OnClicVolet();
    void OnUpdateLigne();

    CFDCPopupImageOnglet m_clImagesVolets;
    CFDCPopupImagePlusMoinsOnglet m_clImagesDefilement;
    CFDCPopupImageBtnOngletDynamique m_clImagesNouveauFermer;
    CFDCComboAttFenetreInterne m_clFenetreNouveau;
    // Read once from a field of the dialog and written into the row of each pane that isn't
    // visible; stays empty in template mode.
    CXYString m_sImageInvisible;
};

CFOngletOnglet::CFOngletOnglet(const stCREATIONONGLET& stCreation)
    : CFOngletAvecVolet(stCreation),
      m_clImagesVolets(u"BTN_IMAGEVOLET", &clGetChamps(), *this),
      m_clImagesDefilement(u"BTN_IMAGEBTNPM", &clGetChamps(), *this),
      m_clImagesNouveauFermer(u"BTN_IMAGEBTNNEWCLOSE", &clGetChamps(), *this),
      m_clFenetreNouveau(pszGetNomChampPropriete(PROP_FENETRESINOUVEAU), PROP_FENETRESINOUVEAU, &clGetChamps(),
                         [this](CFDCComboAttFenetreInterne&) { Valide(); })
{
    constexpr int ETATS_MAX = 5;
    constexpr SIZE TAILLE_IMAGE{16, 16};
    // Without options for the image of the pane, neither the limit on states nor the size is set.
    if (CSaisieImageFDCOptionBase* pclOptions = pGetOptionsSaisieImage(m_pclImageVolet)) {
        pclOptions->FixeNbEtatsChamp(pszGetNomChampPropriete(PROP_IMAGE_ETAT), ETATS_MAX);
        pclOptions->m_szTaille = TAILLE_IMAGE;
    }
}

CKXDialog::tACTIONS CFOngletOnglet::pGetTableActions()
{
    using C = CFOngletOnglet;
    static const CActions s_cl(CFOngletAvecVolet::pGetTableActions(), {{u"OnClicSelecteurVolet", &C::OnClicVolet},
                                                                       {u"OnUpdateLigneSelecteur", &C::OnUpdateLigne},
                                                                       {u"OnOngleMDI", &C::OnChangeDynamique},
                                                                       {u"SNB", &C::OnChoixNombre}});
    return s_cl;
}

void CFOngletOnglet::nInitDialogue()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // Both values are set before the base class initialises, so whatever it does with rows or with
    // the minimum already finds them. The minimum comes from the element: 0 panes for a dynamic
    // tab, 1 for a static one.
    if (!m_bModeGabaritChamp) {
        m_sImageInvisible = sLitValeurChamp(u"IMG_INVISIBLE");
        m_nMinimum = m_pclElement->nLitProp(PROP_ONGLETDYNAMIQUE) ? 0 : 1;
    }
    CFOngletAvecVolet::nInitDialogue();
    // The choice isn't a property: it is derived from the number, where 0 means that none is
    // fixed. RecupereSaisiesSpecifiques does the reverse.
    EcritValeurChampEntier(CHOIX_NOMBRE, m_pclElement->nLitProp(PROP_ATTNBVOLETLIGNE) ? NOMBRE_FIXE : SANS_NOMBRE);
    if (m_bModeGabaritChamp) return;

    MajListe();
    m_clFenetreNouveau.clGetCombo().RemplitCombo(m_clModifieur, m_pclDocument, *m_pclElement);
    using C = CFOngletOnglet;
    // These settings have a meaning only for a dynamic tab, so their fields follow that property
    // while the dialog is open.
    for (const int nId : {PROP_AVECBOUTONNOUVEAU, PROP_AVECBOUTONFERMETURE, PROP_VOLETDETACHABLE,
                          PROP_MEMORISERLACONFIGURATION, PROP_FENETRESINOUVEAU, PROP_LIBELLESINOUVEAU})
        AjouteMajUI<&C::MajEtatSiDynamique>(pszGetNomChampPropriete(nId));
    AjouteMajUI<&C::MajEtatSiStatique>(pszGetNomChampPropriete(PROP_ATTMODEBOUTONONGLET));
    AjouteMajUI<&C::MajEtatChoixNombre>(CHOIX_NOMBRE);
    AjouteMajUI<&C::MajEtatNombre>(pszGetNomChampPropriete(PROP_ATTNBVOLETLIGNE));
}

void CFOngletOnglet::RecupereSaisiesSpecifiques()
{
    CFOngletAvecVolet::RecupereSaisiesSpecifiques();
    // Comes after the base class has collected its input, so that a number still standing in the
    // field can't win over the choice of having none.
    if (nLitValeurChamp(CHOIX_NOMBRE) == SANS_NOMBRE) SetProprieteEntier(PROP_ATTNBVOLETLIGNE, 0);
}

// ---- Dynamic tabs ---------------------------------------------------------------------------------------------------

// The program fills a dynamic tab, which may then begin without any pane; a static one can't.
void CFOngletOnglet::OnChangeDynamique()
{
    constexpr UINT IDS_VOLETSAJOUTES = 24982;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    const int nMinimum = bDynamique() ? 0 : 1;
    // Stores the new minimum and compares the old one in a single step. If they are equal the kind
    // of tab hasn't changed, and no question or new pane must follow.
    if (std::exchange(m_nMinimum, nMinimum) == nMinimum) return;
    if (bDynamique()) {
        // The tab stays dynamic even if the user refuses the deletion; the panes are then simply
        // kept.
        if (nGetNbInfos()) SupprimeVoletsStatiques();
    } else if (!nGetNbInfos()) {
        // A static tab can't stay empty, so it gets two panes and the user is told. If panes are
        // left from before, none are added.
        Nouveau();
        Nouveau();
        nMessageEphemere(sTexteRessource(IDS_VOLETSAJOUTES), 0, 0);
    }
}

void CFOngletOnglet::SupprimeVoletsStatiques()
{
    constexpr UINT IDS_SUPPRIMER = 24981;
    constexpr int UN = 0, PLUSIEURS = 1;
    CString sQuestion;
    // One pane takes section 0 of the text and three panes take section 1, with the count filled
    // in. No is the default button, and any answer but Yes keeps the panes. After Yes the loop
    // ends only when no record is left, so Supprime has to remove one each time; OnChangeDynamique
    // has already lowered the minimum to 0.
    bFormateSectionRessource(nGetNbInfos() == 1 ? UN : PLUSIEURS, IDS_SUPPRIMER, sQuestion, nGetNbInfos());
    if (MessageBoxW(pHandleFenetre(), sQuestion.GetString(), sLitPropChaineChamp(MAFENETRE, PROP_TITRE),
                    MB_YESNO | MB_ICONQUESTION | MB_DEFBUTTON2) != IDYES)
        return;
    while (nGetNbInfos()) Supprime();
}

// ---- The list of panes ----------------------------------------------------------------------------------------------

void CFOngletOnglet::RemplitListe()
{
    nTableVide(TABLE);
    for (const auto& pclInfo : m_tabInfos) {
        // The row is added empty and then filled by its number, which is the count of rows just
        // after the addition.
        nTableAjoute(TABLE, u"");
        RemplitLigne(nTableNombre(TABLE), *pclInfo);
    }
}

void CFOngletOnglet::OnInfoInseree(CInfoPourSubElement& clInfo, int nPosition)
{
    // With 3 rows, position 1 goes to row 2, while -1 or 3 goes to row 4, at the end.
    const int nLigne = nPosition < 0 || nPosition >= nTableNombre(TABLE) ? nTableNombre(TABLE) + 1 : nPosition + 1;
    nTableInsere(TABLE, u"", nLigne);
    RemplitLigne(nLigne, clInfo);
}

void CFOngletOnglet::RemplitLigne(int nLigne, const CInfoPourSubElement& clInfo)
{
    constexpr UINT IDS_SANSLIBELLE = 43119;
    if (nLigne > nTableNombre(TABLE)) return; // the list isn't filled yet
    // A record without this value counts as visible; only a stored 0 hides the pane.
    const bool bVisible = !clInfo.bAValeur(CLE_VISIBLE) || clInfo.nGetEntier(CLE_VISIBLE);
    CXYString sLibelle = sGetLibelleVolet(clInfo);
    // A pane without a label shows a replacement text in brackets, so that its row can still be
    // recognised. Only the table gets this text, not the record.
    if (sLibelle.bEstVide()) sLibelle = sChaineFormatee(u"\x1BPI+(%s)\x1BPI-", sTexteRessource(IDS_SANSLIBELLE));
    EcritValeurChampInd(VISIBLE, nLigne, bVisible ? u"" : m_sImageInvisible.sGetChaine());
    EcritValeurChampInd(LIBELLE, nLigne, sLibelle);
}

void CFOngletOnglet::OnClicVolet()
{
    // A row below 1 means that no row is selected, and the current pane then stays. The label
    // field is given the input in either case.
    if (const int nLigne = nTableSelection(TABLE, 1); nLigne >= 1) SelectionneInfo(nLigne - 1);
    nChampReprendSaisie(u"LIBELLE_VOLET");
}

void CFOngletOnglet::OnUpdateLigne()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    ValideCourant();
}

// One class describes both element types, the tab control and its panes.
const CClasseOnglet<CFOngletOnglet> s_clClasse{TYPE_ONGLET, TYPE_VOLET};

} // namespace
