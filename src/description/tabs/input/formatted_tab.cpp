/*
 * Keeps a control's input type, its masks and its memorised format in step. The tab's properties
 * are the shared state: stGetInfo reads the type from them, the sub-type chooser and both mask
 * controllers receive a copy, and the fields are filled from that. A choice by the user goes the
 * other way, through OnSousTypeSaisie, which writes the properties before it refreshes the masks.
 * The type must therefore be stored before MajInfoMasques runs, and MajInfoMasques must run before
 * a mask is loaded.
 */
#include "description/tabs/input/formatted_tab.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/tables/automatic_calculation_dialog.h"
#include "elements/base/element.h"
#include "elements/controls/input/edit_control_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"

namespace {

constexpr const char16_t* PRECIS = u"NUMERIQUEPRECIS";
constexpr const char16_t *MASQUE = u"MASQUESAISIE", *AFFICHAGE = u"MASQUEAFFICHAGE";
constexpr const char16_t* MULTILANGUE =
    u"Valeur multi-langue. \nUtiliser le bouton d'édition des masques multi-langues pour éditer chaque langue.";

// At most one leading mark is skipped, and the x must be lower case: 0xFFFF and 0xff answer true,
// while 0XFF, a lone 0x and an empty mask answer false.
bool bEstHexadecimal(std::u16string_view sMasque)
{
    if (sMasque.starts_with(MARQUE_MASQUE)) sMasque.remove_prefix(1);
    return sMasque.starts_with(u"0xF") || sMasque.starts_with(u"0xf");
}

} // namespace

CFOngletFormat::CFOngletFormat(const stCREATIONONGLET& stCreation,
                               std::unique_ptr<CChampSousTypeSaisieBase> pclSousType)
    : CFOngletChamp(stCreation),
      m_pclSousType(std::move(pclSousType)),
      m_clMasqueSaisie(MASQUE, m_clModifieur, this, m_pclElement->nGetTypeElement(), &clGetChamps()),
      m_clMasqueAffichage(AFFICHAGE, m_clModifieur, this, m_pclElement->nGetTypeElement(), &clGetChamps())
{
    // The lambda keeps a bare pointer to this tab; that holds because the controller is a member
    // and dies with it.
    m_clMasqueAffichage.m_clGestion.FixePropriete(PROP_MASQUEAFFICHAGE);
    m_clMasqueSaisie.m_pfnChoix = [this](const CXYString& sFormat) { OnMasqueChoisi(sFormat); };
}

CKXDialog::tACTIONS CFOngletFormat::pGetTableActions()
{
    // The static table is built on the first call, from the base's entries plus three more.
    static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                               {{u"OnSousTypeSaisie", &CFOngletFormat::OnSousTypeSaisie},
                                {u"OnInitPopup", &CFOngletFormat::OnInitPopup},
                                {u"OnAttBinCalculeAuto", &CFOngletFormat::OnCalculeAuto}});
    return s_cl;
}

void CFOngletFormat::nInitDialogue()
{
    CFOngletChamp::nInitDialogue();
    // Controls without an input type stop here, with no masks loaded and no update procedures
    // added. ApresApplication and RecupereSaisiesSpecifiques repeat this test.
    if (!bAvecChampPropriete(PROP_TYPESAISIE)) return;
    // Seeds the size that returns when the user leaves text and comes back. A control that opens
    // with another type starts from 0.
    if (nGetPropriete(PROP_TYPESAISIE) == SAISIE_TEXTE) m_nTailleTexte = m_pclElement->nLitProp(PROP_TAILLE);
    m_pclSousType->InitialiseSousTypes(pGetFiltreFonc(), m_pclElement->nGetTypeElement(), m_pclElement);
    m_clMasqueSaisie.m_clGestion.CopieProprieteCode();
    AfficheMasquesEtFormat();
    if (m_bModeGabaritChamp) ActiveDesactiveChampSiExiste(u"CBX_SOUSTYPESAISIE", false); // a style has only looks
    AjouteMajUI<&CFOngletFormat::MajEtatPrecis>(PRECIS);
    AjouteMajUI<&CFOngletFormat::MajEtatMasqueAffichage>(u"GR_FF_MASQUEAFFICHAGE");
    AjouteMajUI<&CFOngletFormat::MajEtatComboMasque>(MASQUE);
}

bool CFOngletFormat::ApresApplication(bool bApplique)
{
    const bool bSucces = CFOngletChamp::ApresApplication(bApplique);
    if (bApplique && bAvecChampPropriete(PROP_TYPESAISIE)) {
        AfficheMasquesEtFormat();
        MetAJourUIChamp();
    }
    return bSucces;
}

int CFOngletFormat::nVerifieNomElement(CEBase& clElement, CXYString* psNom)
{
    // Mask texts are read from the element itself, whereas the type is the one the tab holds. A
    // refusal keeps the dialog open before the base makes its own check.
    const auto sStockee = [this](int nId) { return m_pclElement->sLitProp(nId); };
    if (!bPrendMasques(*this, nGetPropriete(PROP_TYPESAISIE), sStockee)) return DIALOGUE_RESTE;
    return CFOngletChamp::nVerifieNomElement(clElement, psNom);
}

void CFOngletFormat::AfficheSousType()
{
    // The chooser selects from its own m_stInfo, so this copy has to come first; the line for
    // PRECIS then relies on it too.
    m_pclSousType->m_stInfo = stGetInfo();
    m_pclSousType->SelectionneSousType();
    if (bChampExiste(PRECIS)) EcritValeurChampEntier(PRECIS, m_pclSousType->m_stInfo.nTypeSaisie == SAISIE_MONETAIRE);
}

void CFOngletFormat::AfficheMasquesEtFormat()
{
    AfficheSousType();
    MajInfoMasques();
    if (bChampExiste(MASQUE)) m_clMasqueSaisie.Charge();
    if (bChampExiste(AFFICHAGE)) m_clMasqueAffichage.Charge();
    AfficheFormatMemorise(sGetPropriete(PROP_FORMATMEMORISE), m_pclSousType->m_stInfo.nTypeSaisie);
}

void CFOngletFormat::MajInfoMasques()
{
    // Both controllers start from the same information; only the second is then marked as being
    // for display, so the marking must follow the copy.
    m_clMasqueSaisie.m_stInfo = m_clMasqueAffichage.m_stInfo = stGetInfo();
    m_clMasqueAffichage.m_stInfo.MarqueInfoMasqueAffichage();
}

stInfoTypeSaisie CFOngletFormat::stGetInfo()
{
    stInfoTypeSaisie st;
    st.nTypeSaisie = nGetPropriete(PROP_TYPESAISIE);
    return st;
}

void CFOngletFormat::RecupereSaisiesSpecifiques()
{
    // The base collects first, so that the memorised format read from its combo box is the value
    // that remains.
    CFOngletChamp::RecupereSaisiesSpecifiques();
    if (bAvecChampPropriete(PROP_TYPESAISIE) && bChampExiste(COMBO_FORMATMEMORISE))
        SetProprieteTexte(PROP_FORMATMEMORISE, sLitFormatMemorise(nGetPropriete(PROP_TYPESAISIE)));
}

// ---- Another sub-type -----------------------------------------------------------------------------------------------

void CFOngletFormat::EcritInfo(const stInfoTypeSaisie& stInfo)
{
    SetProprieteEntier(PROP_TYPESAISIE, stInfo.nTypeSaisie);
}

void CFOngletFormat::OnSousTypeSaisie()
{
    const CBasculeProprieteChamp clSansDessin(MAFENETRE);
    const CFOngletAutoAllUpdateUI clMaj(*this);
    // The PRECIS box takes part in the choice: AfficheSousType ticks it for currency, and its
    // state is handed back here. A tab without that box passes false.
    m_pclSousType->LitSelection(bChampExiste(PRECIS) && nLitValeurChamp(PRECIS));
    const stInfoTypeSaisie stInfo = m_pclSousType->m_stInfo;
    const bool bTexte = stInfo.nTypeSaisie == SAISIE_TEXTE;
    const int nAvant = nGetPropriete(PROP_TYPESAISIE);
    EcritInfo(stInfo);
    // A text of size 30 that becomes a number stores 30 in m_nTailleTexte and gets size 0; going
    // back to text restores 30. An unchanged type leaves the size alone.
    if (nAvant != stInfo.nTypeSaisie && bAvecChampPropriete(PROP_TAILLE)) {
        if (nAvant == SAISIE_TEXTE) m_nTailleTexte = nGetPropriete(PROP_TAILLE);
        SetProprieteEntier(PROP_TAILLE, bTexte ? m_nTailleTexte : 0);
    }
    if (!bTexte && nGetProprieteConvertie(PROP_ATTSAISIEASSISTE)) SetProprieteEntier(PROP_ATTSAISIEASSISTE, 0);
    ApresChangementType(stInfo);
    // Centring is kept whatever the type. Any other alignment follows it: left for text, right for
    // the rest.
    if (nGetPropriete(PROP_CADRAGEH) != CADRAGE_CENTRE)
        SetProprieteEntier(PROP_CADRAGEH, bTexte ? CADRAGE_GAUCHE : CADRAGE_DROITE);

    // EcritInfo has already run, so this picks up the new type, which ChangeTypeSaisie needs on
    // the next line.
    MajInfoMasques();
    const CXYString sFormat = m_clMasqueSaisie.m_clGestion.ChangeTypeSaisie(*m_pclElement, m_clMasqueSaisie.m_stInfo);
    if (bChampExiste(AFFICHAGE)) {
        // The old display mask belonged to the previous type; it is emptied before the controller
        // loads its field again.
        SetProprieteTexte(PROP_MASQUEAFFICHAGE, {});
        m_clMasqueAffichage.Charge();
    }
    ChargeFormatMemorise(stInfo.nTypeSaisie, sFormat);
}

// A total of durations is a duration.
void CFOngletFormat::OnCalculeAuto()
{
    CGestionBoutonCalculeAuto clGestion(*this);
    if (!clGestion.bEdite() || !bAvecChampPropriete(PROP_TYPESAISIE)) return;
    const int nResultat = clGestion.nGetTypeResultat();
    // A negative result type changes nothing, nor does a control that is already numeric.
    if (nResultat < 0 || stGetInfo().bTypeNumerique()) return;
    stInfoTypeSaisie stInfo;
    stInfo.nTypeSaisie = nResultat;
    if (stInfo.nTypeSaisie == nGetPropriete(PROP_TYPESAISIE)) return;
    m_pclSousType->m_stInfo = stInfo;
    // OnSousTypeSaisie reads its type from the chooser, so the result type is selected there
    // first, as if the user had picked it.
    m_pclSousType->SelectionneSousType();
    OnSousTypeSaisie();
    const CXYString sMasque = clGestion.sGetMasqueResultat();
    if (sMasque.bEstVide()) return;
    // Written last, because the change of type above goes through the input mask as well.
    SetProprieteTexte(PROP_MASQUESAISIE, sMasque);
    if (bChampExiste(MASQUE)) m_clMasqueSaisie.Charge();
}

// Dates, times and durations are best memorised as some of their masks show them.
void CFOngletFormat::OnMasqueChoisi(const CXYString& sFormat)
{
    const CFOngletAutoAllUpdateUI clMaj(*this);
    const stInfoTypeSaisie stInfo = stGetInfo();
    // An empty format leaves the memorised formats as they are, but the hook for derived tabs runs
    // all the same.
    if (!sFormat.bEstVide()) ChargeFormatMemorise(stInfo.nTypeSaisie, sFormat);
    OnMasqueSaisieChoisi(stInfo);
}

// ---- Update procedures ----------------------------------------------------------------------------------------------

void CFOngletFormat::MajEtatPrecis(CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eCHOIX;
    const int nType = nGetPropriete(PROP_TYPESAISIE);
    clCommande.m_eVisible = nType == SAISIE_NUMERIQUE || nType == SAISIE_MONETAIRE ? OUI : NON;
}

void CFOngletFormat::MajEtatComboMasque(CKXDialUICmd& clCommande)
{
    if (!m_clMasqueSaisie.m_clGestion.bParLangue()) return;
    clCommande.m_eEtat = CKXDialUICmd::eETAT::INACTIF;
    clCommande.m_sRaison = MULTILANGUE;
}

// Numbers in base 16 are shown as they are typed.
void CFOngletFormat::MajEtatMasqueAffichage(CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eCHOIX;
    const stInfoTypeSaisie stInfo = stGetInfo();
    clCommande.m_eVisible = stInfo.bTypeNonTexte() ? OUI : NON;
    // Visibility is already decided at this point; with one mask per language, the activation is
    // left untouched.
    if (m_clMasqueAffichage.m_clGestion.bParLangue()) return;
    // A date enables the group, a number with mask 0xFF disables it, and a text has it hidden.
    DefinitEtatActivation(
        clCommande, stInfo.bTypeNonTexte() &&
                        !(stInfo.bTypeNumerique() && bEstHexadecimal(sGetPropriete(PROP_MASQUESAISIE).sGetChaine())));
}
