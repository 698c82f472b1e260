// The description of check boxes and radio buttons. Their options are edited as a list, whichever of them was
// described: applying makes the control's options those of the list, then sets what differs of each.

#include "base/host/host_services.h"
#include "description/framework/control_preview.h"
#include "description/framework/control_tab_base.h"
#include "description/tabs/input/selector_option_list.h"
#include "dialogs/fields/language_selector.h"
#include "dialogs/fields/multilingual_table.h"
#include "dialogs/pictures/image_options_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/selector_base.h"
#include "elements/looks/style_element_base.h"
#include "modifications/common/selected_elements.h"
#include "modifications/parts/selector_options.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_marks.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <ranges>

namespace {

using CInfo = CInfoOptionSelInt;
// Links a value of an option with the property of its element and, for those edited on the help
// pane, with the field there. Reading, counting differences and applying all go through this
// table; OnOptionAide handles just the entries that name a field.
constexpr stPROPSOUSELEMENT PROPRIETES[] = {{CInfo::LIBELLE, PROP_LIBELLE, u""},
                                            {CInfo::SOUSLIBELLE, PROP_SOUSLIBELLE, u""},
                                            {CInfo::IMAGE, PROP_IMAGE, u""},
                                            {CInfo::BULLE, PROP_BULLE, u"BULLE_OPTION"},
                                            {CInfo::HAUTEUR, PROP_ATTHAUTEUROPTION, u""},
                                            {CInfo::NUMEROAIDE, PROP_NUMEROAIDE, u"ATTNUMHELP_OPTION"},
                                            {CInfo::VALEURRENVOYEE, PROP_VALEURRENVOYEE, u""}};
constexpr const char16_t *ZONE_MODES = u"ZRModeAffichage", *LISTE_MODES = u"LISTEMODESELEX",
                         *LIEN_MODE = u"ZRModeAffichage.ATTGLIEN";
constexpr const char16_t *TABLE_AIDE = u"TABLEOPTION", *MODE_AIDE = u"SEL_MODE_AIDE";
constexpr DWORD PARTIES_IMAGE = 25; // of the dialog with an image's options

// What a display mode gives to the options: an image of their own, and a second line of text.
struct stMODE
{
    bool bVista, bSousLibelle;
};
constexpr stMODE MODES[] = {{false, false}, {false, true}, {true, false}, {true, true}}; // numbered from 1
// The modes in the order of their rows in the zone; the combo lists them by number instead.
constexpr int ORDRE_MODES[] = {1, 3, 2, 4};

// Turns a mode into its row of the zone: mode 3 is in row 2, mode 2 in row 3. An unknown mode
// gives 5, past the last row.
int nLigneMode(int nMode) { return static_cast<int>(std::ranges::find(ORDRE_MODES, nMode) - ORDRE_MODES) + 1; }

// Holds the options as copies that are edited freely, while the element keeps its own until
// applying. The list control shows the copies; before this class reads, moves or applies them, it
// saves the rows concerned with SauveLignes or SauveOption.
class CFOngletInterrupteur final : public CFOngletChamp
{
public:
    explicit CFOngletInterrupteur(const stCREATIONONGLET& stCreation);

    void AideSurDialogue(int nNumero) override
    {
        m_bSelecteur ? AideSurTheme(u"OngletSelecteur", nNumero) : CFOngletChamp::AideSurDialogue(nNumero);
    }
    // The list of options is asked first; the base translates when the request isn't about a text
    // of an option.
    void Traduit() override
    {
        if (!m_clOptions.bTraduitSaisieCourante(pHandleFenetre())) CFOngletChamp::Traduit();
    }
    void AfficheVoletContenu(bool) override {} // this pane holds the options

private:
    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction) override;
    bool bAvecFichierParcouru() override { return true; }

    // ---- Tab
    void nInitDialogue() override;
    void EcritLibelleApercu(bool bReel) override;
    void AfficheVoletStyle() override;
    // The state of these two fields depends on the current style element, so it is worked out
    // again once the base has changed that element.
    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override
    {
        const bool bChange = CFOngletChamp::bChangeStyleElement(pclAncien, pclNouveau);
        for (const char16_t* psz : {u"STYLECOCHE", u"CouleurPolice"}) MetAJourUIChamp(psz);
        return bChange;
    }
    void PrepareApercu(IObjetVivant& clVivant) override;
    CPartiesApercu tabGetOptionsApercu() const;
    std::span<const int> pGetProprietesTousAgencements() override
    {
        static constexpr int s_tab[] = {PROP_IMAGE, PROP_ATTIMAGEETAT, PROP_ATTLOOKVISTA};
        return s_tab;
    }
    void OnVolet5() override { m_clOptions.RafraichitHauteurs(); }
    void OnVoletAutre(int nVolet, bool bAvecContenu) override;
    void RecupereSaisiesSpecifiques() override;
    int nGetNbModifsSpecifiques() override;
    bool bAppliqueModifsSpecifiques() override;
    bool ApresApplication(bool bApplique) override;
    void AppliqueFiltres();
    void MajEtatStyleCoche(CKXDialUICmd& clCommande);
    void MajEtatFormeCoche(CKXDialUICmd& clCommande);
    void MajValeurInitiale(CKXDialUICmd& clCommande);
    // With a single option there is nothing to move, and OnSupprime refuses to delete the last
    // one.
    void MajEtatPlusieurs(CKXDialUICmd& clCommande) { DefinitEtatActivation(clCommande, bModifiable() && nNb() > 1); }

    // The cast relies on m_pclElement being the check box or radio button. For a tab opened on an
    // option, pNouveauPourOption passes the parent to keep this true.
    CEChampSelecteurInterrupteurBase& clChamp() const
    {
        return static_cast<CEChampSelecteurInterrupteurBase&>(*m_pclElement);
    }
    int nTypeOption() const { return m_bSelecteur ? CEOptionSelecteur::TYPE : CEOptionInterrupteur::TYPE; }
    int nNb() const { return static_cast<int>(m_tabOptions.size()); }

    // ---- List of the options; positions count from 0, rows from 1
    void RemplitOptions();
    std::unique_ptr<CInfo> pLitOption(const CEBase& clOption) const;
    void SuitOptions();
    std::unique_ptr<CInfo> pNouvelleOption(int nPosition);
    template <class F>
    void ChangeOptions(const F& fChange);
    void InsereOption(std::unique_ptr<CInfo> pclOption, int nPosition);
    void DeplaceOption(int nLigne, int nVers);
    bool bStructureModifiee() const;
    CInfo clAAppliquer(const CInfo& clOption) const;
    // Rows count from 1 and both ends are included. A first row after the last one does nothing,
    // as when an option is added at the end.
    void SauveLignes(int nPremiere, int nDerniere)
    {
        for (int i = nPremiere; i <= nDerniere; ++i) m_clOptions.SauveOption(i);
    }
    void AfficheLignes(int nPremiere, int nDerniere)
    {
        for (int i = nPremiere; i <= nDerniere; ++i) m_clOptions.AfficheOption(i);
    }
    void OnAjoute() { InsereOption(pNouvelleOption(nNb()), nNb()); }
    void OnInsere();
    void OnDuplique();
    void OnSupprime();
    void OnPremiere() { DeplaceOption(m_clOptions.nLigneCourante(), 1); }
    // From the first row this asks for row 0, and OnDescend asks for one past the end from the
    // last; DeplaceOption ignores both.
    void OnMonte() { DeplaceOption(m_clOptions.nLigneCourante(), m_clOptions.nLigneCourante() - 1); }
    void OnDescend() { DeplaceOption(m_clOptions.nLigneCourante(), m_clOptions.nLigneCourante() + 1); }
    void OnDerniere() { DeplaceOption(m_clOptions.nLigneCourante(), nNb()); }
    void OnLangue();

    // ---- Images
    void OnOptionImage() { bEditeOptionsImage(TEXTE_DESCRIPTIONIMAGE, PROP_ATTOPTIONIMAGE, PARTIES_IMAGE); }
    void OnImagesLangues();
    void OnCatalogueOption();
    // The image field leads to the catalogue just when the options have images of their own.
    void OnCatalogueDepuisImage()
    {
        if (nGetPropriete(PROP_ATTLOOKVISTA)) OnCatalogueOption();
    }

    // ---- Display
    void RemplitModes();
    void AppliqueMode(int nMode);
    void OnListeMode();
    void OnZoneMode();
    void OnFormat();
    void OnHauteurAuto() { m_clOptions.SetHauteurOption(bModifiable() && !nGetPropriete(PROP_ATTHAUTEUROPTIONAUTO)); }
    void OnClicHauteur();
    void OnValeurRenvoyee();

    // ---- Help of each option
    void RemplitAide();
    void OnOptionAide();
    void OnModeAide() { ChangePlanFenetre(nLitValeurChamp(MODE_AIDE) == 1 ? 3 : 4); }

    const bool m_bSelecteur; // radio buttons
    // The one owner of the options. m_clOptions keeps a pointer to this vector, and
    // m_pclOptionAide one to an option in it. Each option has its own allocation, so inserting or
    // moving others doesn't invalidate that second pointer; deleting the option does.
    CFIOptionSelInt::COptions m_tabOptions;
    // Links the options with the child elements they were read from, and tells which were removed
    // when applying.
    CPartiesDecrites m_clParties;
    CFISelecteurLangue m_clSelecteurLangue;
    CFIOptionSelInt m_clOptions;
    const CPtrSaisieMultilangue m_pclBulleOption;
    const CPtrObjetChampHote m_pclImage;
    CPartiesApercu m_tabApercu; // the options that the preview shows
    // The first decides whether clAAppliquer keeps the sub-captions. The second remembers that the
    // question about returned values has already come up in this tab.
    bool m_bSousLibelle = false, m_bValeurRenvoyeeDemandee = false;
    CInfo* m_pclOptionAide = nullptr; // the option whose help is shown
};

// Changes the object it receives and gives the same one back, so that it can be used within the
// constructor's initialiser list.
CTReference<CSaisieImageFDCOptionBase> pPourCoche(const CTReference<CSaisieImageFDCOptionBase>& pclOptions)
{
    constexpr unsigned GENRE_COCHE = 28;
    pclOptions->RemplaceParValeurUnique(GENRE_COCHE);
    return pclOptions;
}

// The list control is built from m_bSelecteur, which therefore has to stay declared before it in
// the class.
CFOngletInterrupteur::CFOngletInterrupteur(const stCREATIONONGLET& stCreation)
    : CFOngletChamp(stCreation),
      m_bSelecteur(stCreation.clElement.nGetTypeElement() == TYPE_SELECTEUR),
      m_clOptions(m_bSelecteur, clGetChamps()),
      m_pclBulleOption(pCreeSaisieMultilangue(u"BULLE_OPTION", clGetChamps())),
      m_pclImage(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(),
                                     pPourCoche(CFOngletBase::pCreeSaisieImage())))
{
}

CFOngletInterrupteur::tACTIONS CFOngletInterrupteur::pGetTableActions()
{
    using C = CFOngletInterrupteur;
    static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                               {{u"CHANGEOPTION", &C::OnOptionAide},
                                {u"MODIFOPTION", &C::OnOptionAide},
                                {u"CHANGEMODEAIDE", &C::OnModeAide},
                                {u"OnAddOptSel", &C::OnAjoute},
                                {u"OnDupOptSel", &C::OnDuplique},
                                {u"OnInsOptSel", &C::OnInsere},
                                {u"OnDelOptSel", &C::OnSupprime},
                                {u"OnFirstOptSel", &C::OnPremiere},
                                {u"OnUpOptSel", &C::OnMonte},
                                {u"OnDownOptSel", &C::OnDescend},
                                {u"OnLastOptSel", &C::OnDerniere},
                                {u"OnSLSelection", &C::OnLangue},
                                {u"OnRTF", &C::OnFormat},
                                {u"OnMultiligne", &C::OnFormat},
                                {u"OnHauteurOptionAuto", &C::OnHauteurAuto},
                                {u"OnClicHauteurAuto", &C::OnClicHauteur},
                                {u"OnChangeComboMode", &C::OnListeMode},
                                {u"OnChangeZRMode", &C::OnZoneMode},
                                {u"OptionImage", &C::OnOptionImage},
                                {u"__OnEditMultiOption", &C::OnImagesLangues},
                                {u"__OnCatalogueOption", &C::OnCatalogueOption},
                                {u"__OnCatalogueOptionFromImage", &C::OnCatalogueDepuisImage},
                                {u"__OnMessageValeurRenvoyee", &C::OnValeurRenvoyee}});
    return s_cl;
}

// The language selector gets the action first. Once it has handled one, the rows must follow the
// language that is now selected.
bool CFOngletInterrupteur::bTraiteActionSpecifique(const char16_t* pszAction)
{
    if (!m_clSelecteurLangue.bTraiteActionLangue(pszAction)) return CFOngletChamp::bTraiteActionSpecifique(pszAction);
    OnLangue();
    return true;
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CFOngletInterrupteur::nInitDialogue()
{
    using C = CFOngletInterrupteur;
    const CFOngletAutoAllUpdateUI clPortee(*this, true);
    AjouteMajUI<&C::MajEtatFormeCoche>(u"STYLECOCHE");
    AjouteMajUI<&C::MajEtatStyleCoche>(u"CouleurPolice");
    // When a template is described there are no options to edit. The two handlers above serve the
    // style fields and are needed there too; everything after this line works on the options.
    if (m_bModeGabaritChamp) return CFOngletChamp::nInitDialogue();
    AjouteMajUI<&C::MajValeurInitiale>(pszGetNomChampPropriete(PROP_VALEURINITIALE));
    for (const char16_t* psz : {u"BTN_SUPPRIMEOPTSEL", u"BTN_PREMIEREOPTSEL", u"BTN_MONTEOPTSEL", u"BTN_DESCENDOPTSEL",
                                u"BTN_DERNIEREOPTSEL"})
        AjouteMajUI<&C::MajEtatPlusieurs>(psz);

    if (m_bSelecteur && bChampExiste(u"LIB_TitreSelecteur"))
        EcritPropChamp(MAFENETRE, PROP_TITRE, sLitValeurChamp(u"LIB_TitreSelecteur"));
    AfficheMasqueChamp(u"GP_INTERRUPTEUR", !m_bSelecteur);
    AfficheMasqueChamp(u"GP_SELECTEUR", m_bSelecteur);
    m_clSelecteurLangue.RemplitLangues(m_clModifieur.clGetLangues(), m_clModifieur.nGetLangue());
    AfficheMasqueChamp(u"CFI_SelLangue", m_clModifieur.clGetLangues().nGetNb() > 1);
    RemplitOptions();
    // The list has no options attached yet, so this sets up the caption field and its flags
    // without converting a text. The options are read from an element that already has this
    // format.
    m_clOptions.FixeFormatTexte(m_pclElement->nLitProp(PROP_ATTOPTIONMULTILIGNE),
                                m_pclElement->nLitProp(PROP_ATTOPTIONRTF));
    m_clOptions.SetHauteurOption(bModifiable() && !m_pclElement->nLitProp(PROP_ATTHAUTEUROPTIONAUTO));
    CFOngletChamp::nInitDialogue();

    // True when at least one option has a text for this value in at least one language, not just
    // in the current one.
    const auto bUneOptionA = [this](auto nCle) {
        return std::ranges::any_of(m_tabOptions, [=](const auto& pcl) {
            return std::ranges::any_of(pcl->pGetValeursAgencements(nCle), [&](const stANYMULTI& st) {
                return !pcl->sGetTexte(nCle, st.nLangue).bEstVide();
            });
        });
    };
    // Sub-captions are used if an option has one. The mode chosen below depends on it, and a mode
    // without them would make clAAppliquer empty them when applying.
    m_bSousLibelle = bUneOptionA(CInfo::SOUSLIBELLE);
    if (bUneOptionA(CInfo::BULLE)) EcritValeurChampEntier(MODE_AIDE, 2); // else it would look lost
    if (nZoneRepeteeNombre(ZONE_MODES) == 0) RemplitModes();
    // The mode follows from two yes or no answers: 1 for neither, 2 for sub-captions, 3 for
    // images, and 1 + 2 + 1 = 4 for both.
    nListeSelectionne(LISTE_MODES, 1 + 2 * (nGetPropriete(PROP_ATTLOOKVISTA) != 0) + m_bSousLibelle);
    OnListeMode();
    OnFormat();
    // The directory comes before Initialise, which fills the rows and loads their images with it.
    // Mode and format are set by now as well, so the rows are built in their final form.
    m_clOptions.FixeRepertoireImages(sGetRepertoireImagesDefaut());
    m_clOptions.Initialise(m_tabOptions, m_clModifieur.nGetLangue(), m_clModifieur.clGetLangues());
    // For check boxes the column is hidden, and SauveOption then leaves the returned values alone.
    m_clOptions.SetValeurRenvoyee(m_bSelecteur);
    AppliqueFiltres();
}

// Applies the filter to the help fields of an option, asking with the type of the option and not
// that of the control. Without a filter nothing is restricted.
void CFOngletInterrupteur::AppliqueFiltres()
{
    IFilterFoncEd* pclFiltre = pGetFiltreFonc();
    if (!pclFiltre) return;
    nAppliqueEtatFiltre(u"BULLE_OPTION", stFiltrePropChamp(*pclFiltre, PROP_BULLE, nTypeOption(), pGetObjetFenetre()));
    if (!m_bVarianteMobile)
        nAppliqueEtatFiltre(u"ATTNUMHELP_OPTION",
                            stFiltrePropChamp(*pclFiltre, PROP_NUMEROAIDE, nTypeOption(), pGetObjetFenetre()));
}

// Describes the options as applying would leave them, in the current language: the place of the
// element each came from, negative when it isn't among the children, and three of its properties.
// Being plain values, two such lists can be compared to see whether the preview is out of date.
CPartiesApercu CFOngletInterrupteur::tabGetOptionsApercu() const
{
    CPartiesApercu tab;
    const CListeElementsBase tabElements = tabGetEnfants(*m_pclElement);
    for (const auto& pcl : m_tabOptions) {
        const CInfo clOption = clAAppliquer(*pcl);
        tab.push_back({nPlacePartie(tabElements, pcl->m_pclSource), {}});
        // These keys must stay in PROPRIETES, because the result of the search is dereferenced
        // without a test.
        for (const int nCle : {CInfo::LIBELLE, CInfo::SOUSLIBELLE, CInfo::IMAGE})
            tab.back().tabValeurs.emplace_back(std::ranges::find(PROPRIETES, nCle, &stPROPSOUSELEMENT::nCle)->nId,
                                               clOption.sGetTexte(nCle, m_clModifieur.nGetLangue()));
    }
    return tab;
}

void CFOngletInterrupteur::AfficheVoletStyle()
{
    if (!m_bModeGabaritChamp) {
        // Typed text counts only once the rows are saved. The result is then compared with what
        // the preview was last prepared with, and it is refreshed just when something differs.
        SauveLignes(1, nNb());
        if (tabGetOptionsApercu() != m_tabApercu) AppliqueEtRafraichit();
    }
    CFOngletChamp::AfficheVoletStyle();
}

void CFOngletInterrupteur::PrepareApercu(IObjetVivant& clVivant)
{
    m_tabApercu = tabGetOptionsApercu();
    if (!m_tabApercu.empty()) RangeParties(clVivant, eListeVivante::OPTIONS, m_tabApercu); // else they aren't read yet
}

void CFOngletInterrupteur::EcritLibelleApercu(bool bReel)
{
    CFOngletChamp::EcritLibelleApercu(bReel);
    m_pclCopieTravail->FixeValeurApercu(CAny(1)); // an option is seen chosen
}

// An image replaces the mark.
void CFOngletInterrupteur::MajEtatStyleCoche(CKXDialUICmd& clCommande)
{
    constexpr int PARTIE_COCHE = 12;
    if (m_pclStyleElementCourant && m_pclStyleElementCourant->nGetIdentifiant() == PARTIE_COCHE &&
        !sGetPropriete(PROP_IMAGE).bEstVide())
        clCommande.m_eEtat = CKXDialUICmd::eETAT::INACTIF;
}

// A native box is drawn as a switch, which has the colour of the mark but not its shape.
void CFOngletInterrupteur::MajEtatFormeCoche(CKXDialUICmd& clCommande)
{
    constexpr UINT IDS_CHAMPNATIF = 23910;
    MajEtatStyleCoche(clCommande);
    if (m_pclElement->nLitProp(PROP_ATTCHAMPNATIF)) DefinitEtatActivation(clCommande, false, IDS_CHAMPNATIF);
}

// The option that is chosen first is one of the list, or none. The first box may have a third state, -1.
void CFOngletInterrupteur::MajValeurInitiale(CKXDialUICmd&)
{
    const char16_t* pszChamp = pszGetNomChampPropriete(PROP_VALEURINITIALE);
    // With three options, a radio button accepts 0 to 3 and a check box -1 to 3. The upper limit
    // follows the list as options come and go.
    EcritPropChamp(pszChamp, PROP_BORNEMIN, m_bSelecteur ? 0 : -1);
    EcritPropChamp(pszChamp, PROP_BORNEMAX, nNb());
}

void CFOngletInterrupteur::OnVoletAutre(int nVolet, bool bAvecContenu)
{
    constexpr int AIDE = 7;
    CFOngletChamp::OnVoletAutre(nVolet, bAvecContenu);
    if (nVolet != AIDE || m_bModeGabaritChamp) return;
    // The help table shows the captions from the options, so those still being typed must be saved
    // before it is filled.
    SauveLignes(1, nNb());
    RemplitAide();
    OnModeAide();
}

// ---- Options --------------------------------------------------------------------------------------------------------

void CFOngletInterrupteur::RemplitOptions()
{
    m_tabOptions.clear();
    const CListeElementsBase tabElements = tabGetEnfants(*m_pclElement);
    for (const CEBase* pcl : tabElements) m_tabOptions.push_back(pLitOption(*pcl));
    m_clParties.Associe(m_tabOptions, tabElements);
}

std::unique_ptr<CInfo> CFOngletInterrupteur::pLitOption(const CEBase& clOption) const
{
    auto pcl = std::make_unique<CInfo>();
    pcl->LitSousElement(PROPRIETES, m_clModifieur, clOption);
    return pcl;
}

std::unique_ptr<CInfo> CFOngletInterrupteur::pNouvelleOption(int nPosition)
{
    auto pclOption = std::make_unique<CInfo>();
    // Positions count from 0 and captions from 1: position 2 gives the number 3.
    const CXYString sLibelle = sChaineFormatee(u"%s %d", sTexteRessource(IDS_MOT_OPTION), nPosition + 1);
    for (const int nLangue : m_clModifieur.tabGetNumerosLangues()) {
        pclOption->FixeTexteLangue(CInfo::LIBELLE, nLangue, sLibelle);
        // SauveOption stores an image only in languages that already have an entry, so the new
        // option gets an empty one in each of them.
        for (const int nValeur : {CInfo::SOUSLIBELLE, CInfo::IMAGE, CInfo::BULLE})
            pclOption->FixeTexteLangue(nValeur, nLangue, {});
    }
    pclOption->SetValeur(CInfo::HAUTEUR, CAny(0));
    pclOption->SetValeur(CInfo::NUMEROAIDE, CAny(0));
    pclOption->SetValeur(CInfo::VALEURRENVOYEE, CAny(u""));
    return pclOption;
}

// The number of the option that is chosen first follows it. One that went leaves its place to another radio button, and
// no box ticked.
template <class F>
void CFOngletInterrupteur::ChangeOptions(const F& fChange)
{
    // The chosen option is remembered by its address, since its number may change. If option 2 of
    // three is chosen and one is inserted before it, the value becomes 3. If it is deleted, a
    // radio button keeps 2, now the next option, and a check box gets 0. Values 0 and -1 name no
    // option and stay.
    const int n = nGetPropriete(PROP_VALEURINITIALE);
    const CInfo* pclChoisie = n > 0 && n <= nNb() ? m_tabOptions[n - 1].get() : nullptr;
    fChange();
    if (!pclChoisie) return;
    // After a deletion pclChoisie no longer points to a live option: it may be compared, not
    // dereferenced.
    const auto it = std::ranges::find(m_tabOptions, pclChoisie, &std::unique_ptr<CInfo>::get);
    const int nSans = m_bSelecteur ? std::min(n, nNb()) : 0;
    SetProprieteEntier(PROP_VALEURINITIALE, it == m_tabOptions.end() ? nSans : int(it - m_tabOptions.begin()) + 1);
}

// Inserting at position 1 of three options saves rows 2 and 3, then shows rows 2 to 4, the last
// being added on the way. Saving after the insertion would write the text of the old row 2 into
// the new option.
void CFOngletInterrupteur::InsereOption(std::unique_ptr<CInfo> pclOption, int nPosition)
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    SauveLignes(nPosition + 1, nNb());
    ChangeOptions([&] { m_tabOptions.insert(m_tabOptions.begin() + nPosition, std::move(pclOption)); });
    AfficheLignes(nPosition + 1, nNb());
    m_clOptions.SelectionneOption(nPosition + 1);
}

void CFOngletInterrupteur::OnInsere()
{
    // Row n is position n - 1, so the new option takes the place of the selected row, which moves
    // down.
    if (const int nLigne = m_clOptions.nLigneCourante()) InsereOption(pNouvelleOption(nLigne), nLigne - 1);
}

void CFOngletInterrupteur::OnDuplique()
{
    const int nLigne = m_clOptions.nLigneCourante();
    if (!nLigne) return;
    // The copy is made from the option, so what was just typed in its row is saved first.
    m_clOptions.SauveOption(nLigne);
    auto pclCopie = std::make_unique<CInfo>();
    pclCopie->CopieValeurs(*m_tabOptions[nLigne - 1]);
    // The returned value is reset rather than copied, so the duplicate doesn't silently return the
    // same as its model.
    pclCopie->SetValeur(CInfo::VALEURRENVOYEE, CAny(u""));
    // Position nLigne is the row just after the one duplicated.
    InsereOption(std::move(pclCopie), nLigne);
}

void CFOngletInterrupteur::OnSupprime()
{
    const int nLigne = m_clOptions.nLigneCourante();
    // At least one option always stays.
    if (!nLigne || nNb() < 2) return;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    SauveLignes(nLigne, nNb());
    // The help pane would otherwise store its fields into a destroyed option at the next call of
    // OnOptionAide.
    if (m_pclOptionAide == m_tabOptions[nLigne - 1].get()) m_pclOptionAide = nullptr;
    ChangeOptions([&] { m_tabOptions.erase(m_tabOptions.begin() + nLigne - 1); });
    m_clOptions.SupprimeLigne(nLigne);
    AfficheLignes(nLigne, nNb());
}

// Does nothing without a selected row, for a target outside the list or for the row itself, so the
// callers needn't check these cases.
void CFOngletInterrupteur::DeplaceOption(int nLigne, int nVers)
{
    if (!nLigne || nVers < 1 || nVers > nNb() || nVers == nLigne) return;
    const auto [nPremiere, nDerniere] = std::minmax(nLigne, nVers);
    // Only the rows between the two places change owner, so saving and showing again are limited
    // to them.
    SauveLignes(nPremiere, nDerniere);
    const auto it = m_tabOptions.begin() + nPremiere - 1, itFin = m_tabOptions.begin() + nDerniere;
    // Turns the range by one place. In A B C D, moving row 4 to 2 brings the last of the range to
    // its front, A D B C; moving row 2 to 4 sends the first to its end, A C D B.
    ChangeOptions([&] { std::rotate(it, nVers < nLigne ? itFin - 1 : it + 1, itFin); });
    AfficheLignes(nPremiere, nDerniere);
    m_clOptions.SelectionneOption(nVers);
}

void CFOngletInterrupteur::OnLangue()
{
    const int nLangue = m_clSelecteurLangue.nLangueSelectionnee();
    if (!nLangue) return;
    // The rows still hold texts of the former language, and must be saved before the list switches
    // to the new one.
    SauveLignes(1, nNb());
    m_clOptions.nChangeLangue(nLangue);
}

// ---- Applying -------------------------------------------------------------------------------------------------------

void CFOngletInterrupteur::RecupereSaisiesSpecifiques()
{
    CFOngletChamp::RecupereSaisiesSpecifiques();
    if (m_bModeGabaritChamp) return;
    SauveLignes(1, nNb());
    // Called to store the help fields into the option shown there; it then shows the same option
    // again if the table selection hasn't moved.
    OnOptionAide();
}

// Compares the elements that the options came from with the children, in order. An added, a
// deleted and a moved option all make a difference; a changed text doesn't.
bool CFOngletInterrupteur::bStructureModifiee() const
{
    const CListeElementsBase tabElements = tabGetEnfants(*m_pclElement);
    return !std::ranges::equal(m_tabOptions, tabElements, {}, [](const auto& pcl) { return pcl->m_pclSource; });
}

// Options that came in the window meanwhile join the list.
void CFOngletInterrupteur::SuitOptions()
{
    const int nAvant = nNb();
    m_clParties.Suit(m_tabOptions, tabGetEnfants(*m_pclElement), [this](int nPlace, const CEBase& clOption) {
        m_tabOptions.insert(m_tabOptions.begin() + nPlace, pLitOption(clOption));
    });
    // A newcomer may land between existing options and shift those after it, so all rows are shown
    // again.
    if (nNb() > nAvant) AfficheLignes(1, nNb());
}

// Sub-captions go when they aren't shown any more.
CInfo CFOngletInterrupteur::clAAppliquer(const CInfo& clOption) const
{
    CInfo clCopie;
    clCopie.CopieValeurs(clOption);
    if (!m_bSousLibelle)
        for (const stANYMULTI& st : clOption.pGetValeursAgencements(CInfo::SOUSLIBELLE))
            clCopie.FixeTexteLangue(CInfo::SOUSLIBELLE, st.nLangue, {});
    return clCopie;
}

int CFOngletInterrupteur::nGetNbModifsSpecifiques()
{
    if (m_bModeGabaritChamp) return 0;
    SuitOptions();
    const CListeElementsBase tabElements = tabGetEnfants(*m_pclElement);
    int nModifs = 0;
    for (const auto& pclOption : m_tabOptions) {
        // Stops once more than one change is found, so a result above 1 means "several" and isn't
        // an exact count.
        if (nModifs > 1) break;
        // An option whose element isn't among the children counts as one change. The test also
        // protects the other branch, which dereferences that element.
        nModifs += nPlacePartie(tabElements, pclOption->m_pclSource) < 0
                       ? 1
                       : clAAppliquer(*pclOption).nCompteDifferences(PROPRIETES, *pclOption->m_pclSource);
    }
    return nModifs + bStructureModifiee();
}

// Works in two steps: first the structure, so that the element has the same options in the same
// order, then the values of each. Either step gives up with false as soon as a modification is
// refused.
bool CFOngletInterrupteur::bAppliqueModifsSpecifiques()
{
    if (m_bModeGabaritChamp) return true;
    if (bStructureModifiee()) {
        const CListeElementsBase tabElements = tabGetEnfants(*m_pclElement);
        // For each wanted option, the present place of its element. With children A B C and the
        // list C, new, A, this gives 2, a negative number and 0; B is passed on among the deleted
        // ones.
        std::vector<int> tabVoulues;
        for (const auto& pcl : m_tabOptions) tabVoulues.push_back(nPlacePartie(tabElements, pcl->m_pclSource));
        if (!bExecuteModification(
                std::make_unique<CFoncOptionSelInt>(clChamp(), tabVoulues, m_clParties.tabGetSupprimees())))
            return false;
    }
    // Child i now matches option i, so elements are taken by position. The source noted in an
    // option wouldn't do, as a new one has no child of its own to point to.
    for (int i = 0; i < nNb(); ++i)
        if (!clAAppliquer(*m_tabOptions[i]).bAppliqueDifferences(PROPRIETES, *m_pclElement->pGetEnfantBase(i), *this))
            return false;
    return true;
}

bool CFOngletInterrupteur::ApresApplication(bool bApplique)
{
    if (!bApplique || m_bModeGabaritChamp) return CFOngletChamp::ApresApplication(bApplique);
    // Noted before Initialise, which empties the rows and fills them again.
    const int nLigne = m_clOptions.nLigneCourante(), nLangue = m_clSelecteurLangue.nLangueSelectionnee();
    // The options are read again so that the ones just created are tied to their new elements;
    // otherwise they would count as new at the next application.
    RemplitOptions();
    m_clOptions.Initialise(m_tabOptions, nLangue ? nLangue : m_clModifieur.nGetLangue(), m_clModifieur.clGetLangues());
    if (nLigne) nZoneRepeteeSelectionne(u"ZROption", std::min(nLigne, nNb()));
    // It still points to an option that RemplitOptions destroyed. RemplitAide begins by storing
    // fields into that option, so the pointer must be null before the call.
    m_pclOptionAide = nullptr;
    RemplitAide();
    return CFOngletChamp::ApresApplication(bApplique); // the preview takes the options from the element
}

// ---- Images ---------------------------------------------------------------------------------------------------------

void CFOngletInterrupteur::OnImagesLangues()
{
    const int nLigne = m_clOptions.nLigneCourante();
    if (!nLigne) return;
    // The dialog is filled from the option, so a path typed in the row must be in it first. The
    // dialog works on its own values, and a cancel changes none of the images.
    m_clOptions.SauveOption(nLigne);
    CInfo& clOption = *m_tabOptions[nLigne - 1];
    CFOptionAffImage clDialogue(PROP_ATTOPTIONIMAGE, PROP_IMAGE, CEOptionSelecteur::TYPE, &m_clModifieur,
                                pHandleFenetre(), PARTIES_IMAGE);
    clDialogue.m_sRepertoire = sGetRepertoireImagesDefaut();
    clDialogue.m_bModifiable = bModifiable();
    clDialogue.FixeValeursMulti(clOption.pGetValeursAgencements(CInfo::IMAGE));
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    std::vector<stANYMULTI> tabValeurs;
    clDialogue.GetValeursMulti(tabValeurs);
    clOption.SetValeursAgencements(CInfo::IMAGE, std::move(tabValeurs));
    m_clOptions.AfficheOption(nLigne);
}

void CFOngletInterrupteur::OnCatalogueOption()
{
    const int nLigne = m_clOptions.nLigneCourante();
    const auto pclCatalogue = pCreeServiceApplicationHote<ICatalogueImagesHote>(FABRIQUE_CATALOGUEIMAGES);
    // Without a selected row or a catalogue service there is nothing to choose for.
    if (!nLigne || !pclCatalogue) return;
    ICatalogueImagesHote::stCHOIX st{.sRepertoire = sGetRepertoireImagesDefaut(), .sImage = {}};
    constexpr int TAILLE_DEFAUT = 64;
    st.nNbEtats = nGetPropriete(PROP_ATTIMAGEETAT);
    st.nTaille = nGetPropriete(PROP_ATTLARGEURIMAGE);
    // A width of zero or less can't be used as a size to ask for, so 64 is taken.
    if (st.nTaille <= 0) st.nTaille = TAILLE_DEFAUT;
    if (!pclCatalogue->bChoisit(pHandleFenetre(), st)) return;
    if (!st.sImage.bEstVide()) m_clOptions.FixeImageLigne(st.sImage, nLigne);
    // The number of states is a property of the control and not of the option, so the choice made
    // for one image holds for all of them. It is written even when no image came back.
    SetProprieteEntier(PROP_ATTIMAGEETAT, st.nNbEtats);
}

// ---- Display --------------------------------------------------------------------------------------------------------

void CFOngletInterrupteur::RemplitModes()
{
    constexpr UINT TEXTE_MODES = 16718;
    constexpr int IMAGES_MODES = 26;
    std::vector<CXYString> tabTextes; // a title and its description for each mode
    const CXYString sTexte = sTexteRessource(TEXTE_MODES);
    for (const auto clLigne : std::views::split(std::u16string_view(sTexte.sGetChaine()), u'\n'))
        tabTextes.emplace_back(clLigne.data(), static_cast<int>(clLigne.size()));
    nZoneRepeteeVide(ZONE_MODES);
    // Rows follow ORDRE_MODES and so carry their mode number at the end, since the row number
    // doesn't tell it.
    for (const int nMode : ORDRE_MODES)
        nZoneRepeteeAjoute(ZONE_MODES, sChaineFormatee(u"%s\t%s\t%d", sImageElement(IMAGES_MODES, nMode),
                                                       tabTextes.at(nMode - 1), nMode));
    if (nListeNombre(LISTE_MODES) == 0)
        for (int i = 0; i < std::ssize(MODES); ++i)
            AjouteElementListeValeur(LISTE_MODES, tabTextes[i].Gauche(tabTextes[i].nCherche(u"\t")), i + 1);

    IFilterFoncEd* pclFiltre = pGetFiltreFonc();
    if (!pclFiltre) return;
    const stFFReponse stImages =
        stFiltrePropChamp(*pclFiltre, PROP_ATTLOOKVISTA, m_pclElement->nGetTypeElement(), pGetObjetFenetre());
    const stFFReponse stSousLibelles =
        stFiltrePropChamp(*pclFiltre, PROP_SOUSLIBELLE, nTypeOption(), pGetObjetFenetre());
    // A mode is restricted by what it uses: images, sub-captions, both answers combined, or
    // nothing for mode 1. The same mode has two places, so mode 3 is marked in row 2 of the zone
    // and in entry 3 of the combo.
    for (int i = 0; i < std::ssize(MODES); ++i) {
        const stFFReponse st = MODES[i].bVista && MODES[i].bSousLibelle ? CombineReponses(stImages, stSousLibelles)
                               : MODES[i].bVista                        ? stImages
                               : MODES[i].bSousLibelle                  ? stSousLibelles
                                                                        : stFFReponse();
        nColoreChampFiltre(st, ZONE_MODES, nLigneMode(i + 1), false);
        nColoreChampFiltre(st, LISTE_MODES, i + 1, false);
    }
}

// The combo and the zone show the same choice; whichever one is used moves the other, then the
// mode is applied.
void CFOngletInterrupteur::OnListeMode()
{
    const int nMode = nLitValeurChamp(LISTE_MODES);
    nZoneRepeteeSelectionne(ZONE_MODES, nLigneMode(nMode));
    AppliqueMode(nMode);
}

void CFOngletInterrupteur::OnZoneMode()
{
    const int nLigne = nZoneRepeteeSelection(ZONE_MODES, 1);
    if (nLigne < 1) return;
    // The mode is read from the row, because the rows aren't in the order of the numbers.
    const int nMode = nLitValeurChampInd(LIEN_MODE, nLigne);
    nListeSelectionne(LISTE_MODES, nMode);
    AppliqueMode(nMode);
    MajProprietesApercu();
}

// Brings the property, the list of options and the dependent fields into line with the mode. A
// number outside 1 to 4 is treated as mode 1.
void CFOngletInterrupteur::AppliqueMode(int nMode)
{
    const stMODE& st = MODES[nMode >= 1 && nMode <= std::ssize(MODES) ? nMode - 1 : 0];
    // Compared as yes or no, so another nonzero value than 1 already counts as set and isn't
    // overwritten.
    if ((nGetPropriete(PROP_ATTLOOKVISTA) != 0) != st.bVista) SetProprieteEntier(PROP_ATTLOOKVISTA, st.bVista);
    m_bSousLibelle = st.bSousLibelle;
    // Without images of their own, the options show the picture of the control kind rather than
    // none.
    m_clOptions.SetModeImage(st.bVista ? CFIOptionSelInt::IMAGE_OPTION : CFIOptionSelInt::IMAGE_TYPE);
    m_clOptions.SetSousOption(st.bSousLibelle);
    const char16_t* pszTroisEtats = pszGetNomChampPropriete(PROP_TROISETAT);
    AfficheMasqueChamp(u"ImgPuceVista", st.bVista);
    AfficheMasqueChamp(u"GR_MODEVISTAVISIBLE", st.bVista);
    st.bVista ? ActiveChamp(u"GR_MODEVISTAGRISE") : void(DesactiveChamp(u"GR_MODEVISTAGRISE"));
    // The third state is offered only without option images. The casts are there because both
    // branches of such an expression must be void.
    st.bVista ? void(DesactiveChamp(pszTroisEtats)) : ActiveChamp(pszTroisEtats);
}

// Rich captions have their own lines.
void CFOngletInterrupteur::OnFormat()
{
    // The mobile variant never gets rich captions, whatever the property says.
    const bool bRTF = !m_bVarianteMobile && nGetPropriete(PROP_ATTOPTIONRTF);
    for (const int nId : {PROP_ATTOPTIONMULTILIGNE, PROP_ATTCOLONNEPROP})
        bRTF ? void(DesactiveChamp(pszGetNomChampPropriete(nId))) : ActiveChamp(pszGetNomChampPropriete(nId));
    // Once the options are attached, this also converts the captions already typed, and saves
    // their rows on the way.
    m_clOptions.FixeFormatTexte(nGetPropriete(PROP_ATTOPTIONMULTILIGNE), bRTF);
}

// The height can't be typed while it is automatic. A click on it then offers to give up the
// automatic height, and a yes changes the property and opens the field; the question isn't asked
// when the control can't be modified.
void CFOngletInterrupteur::OnClicHauteur()
{
    constexpr UINT TEXTE_HAUTEURAUTO = 17538;
    if (!bModifiable() || !nGetPropriete(PROP_ATTHAUTEUROPTIONAUTO) ||
        nMessageHote(pHandleFenetre(), TEXTE_HAUTEURAUTO, MB_YESNO | MB_ICONQUESTION) != IDYES)
        return;
    SetProprieteEntier(PROP_ATTHAUTEUROPTIONAUTO, 0);
    m_clOptions.SetHauteurOption(true);
}

// While somebody types the first of them.
void CFOngletInterrupteur::OnValeurRenvoyee()
{
    constexpr UINT TEXTE_VALEURRENVOYEE = 16461;
    // The flag is set at the first call whatever the answer, so a refusal isn't followed by the
    // same question at the next key.
    if (std::exchange(m_bValeurRenvoyeeDemandee, true)) return;
    if (!nGetPropriete(PROP_ATTVALEURPAROPTION) && nAfficheMessageRes(2, TEXTE_VALEURRENVOYEE) == 1)
        SetProprieteEntier(PROP_ATTVALEURPAROPTION, 1);
}

// ---- Help -----------------------------------------------------------------------------------------------------------

void CFOngletInterrupteur::RemplitAide()
{
    OnOptionAide();
    m_pclOptionAide = nullptr;
    nTableVide(TABLE_AIDE);
    for (const auto& pcl : m_tabOptions)
        nTableAjoute(TABLE_AIDE, sTexteSimple(pcl->sGetTexte(CInfo::LIBELLE, m_clModifieur.nGetLangue())));
    nTableSelectionne(TABLE_AIDE, 1);
    OnOptionAide();
}

// What was typed belongs to the option that was shown.
void CFOngletInterrupteur::OnOptionAide()
{
    if (nTableNombre(TABLE_AIDE) == 0) return;
    // Runs f on the values that have a field in this window, leaving out the help number for the
    // mobile variant. It dereferences m_pclOptionAide, so both calls test the pointer first.
    const auto PourChaqueAide = [this](const auto& f) {
        for (const stPROPSOUSELEMENT& st : PROPRIETES)
            if (*st.pszChamp && bChampExiste(st.pszChamp) && !(m_bVarianteMobile && st.nCle == CInfo::NUMEROAIDE))
                f(*m_pclOptionAide, st);
    };
    if (m_pclOptionAide)
        PourChaqueAide([this](CInfo& cl, const stPROPSOUSELEMENT& st) {
            cl.LitChamp(st.nCle, m_clModifieur, st.nId, nTypeOption(), st.pszChamp);
        });
    const int nLigne = nTableSelection(TABLE_AIDE, 1);
    // Table row n is option n - 1; no selection, or a row past the end of the list, leaves no
    // option shown.
    m_pclOptionAide = nLigne >= 1 && nLigne <= nNb() ? m_tabOptions[nLigne - 1].get() : nullptr;
    if (m_pclOptionAide)
        PourChaqueAide([this](CInfo& cl, const stPROPSOUSELEMENT& st) {
            cl.EcritChamp(st.nCle, m_clModifieur, st.nId, nTypeOption(), st.pszChamp);
        });
}

// An option is described with its control.
std::unique_ptr<CFOngletBase> pNouveauPourOption(const stCREATIONONGLET& st)
{
    return std::make_unique<CFOngletInterrupteur>(
        stCREATIONONGLET{st.pclDocument, *st.clElement.pGetParentBase(), st.hParent, st.sFenetre});
}

// These constants matter for what their initialisation does: it declares the tab for the two
// control types, and pNouveauPourOption for their two option types.
const CClasseOnglet<CFOngletInterrupteur> s_clClasse{TYPE_INTERRUPTEUR, TYPE_SELECTEUR};
const PFNNOUVELONGLET s_pfnOption = pfnDeclareOnglet(CEOptionInterrupteur::TYPE, &pNouveauPourOption),
                      s_pfnOptionRadio = pfnDeclareOnglet(CEOptionSelecteur::TYPE, &pNouveauPourOption);

} // namespace
