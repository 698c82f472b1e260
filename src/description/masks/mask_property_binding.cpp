/*
 * Connects the mask properties of a described control, which may hold a different mask for each
 * language, with the combo and the code control that show them. Charge reads the property, notes
 * whether the mask varies by language or is the project's, and shows it with matching decorations,
 * a summary and the help labels. The refresh methods rely on those two notes, so Charge, or a
 * change of input type, must come before them. A choice goes the other way: the selection is
 * written to the code control, then help and summary are rebuilt from the modifier. The last
 * function checks changed masks and formats before they are accepted.
 */
#include "description/masks/mask_property_binding.h"

#include "base/host/host_services.h"
#include "binding/model/item_defaults.h"
#include "description/framework/buffered_properties.h"
#include "description/framework/refused_field.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/controls/multilingual_mask_dialog.h"
#include "dialogs/fields/bubble_tags.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_modifier.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/project/language_masks.h"
#include "platform/live/interface/property_ids.h"

namespace {
constexpr UINT TEXTE_PARLANGUE = 11762, TEXTE_DEFINIPROJET = 13750, TEXTE_MASQUEPROJET = 12227, TEXTE_SYSTEME = 12241;

std::u16string sTexteDe(const CAny& clValeur)
{
    CXYString s;
    if (!clValeur.bEstVide()) clValeur.nLitChaineW(&s);
    return s.sGetChaine();
}

// Says what a mask left to the project amounts to in one language. Without project masks it gives
// a general text; for a type that has none, such as text, nothing.
std::u16string sTexteMasqueProjet(int nTypeSaisie, int nLangue)
{
    const std::optional<stMASQUESLANGUE> st = stGetMasquesProjet(nLangue);
    if (!st) return sTexteRessource(TEXTE_MASQUEPROJET).sGetChaine();
    std::u16string s;
    switch (nTypeSaisie) {
    case SAISIE_NUMERIQUE:
    case SAISIE_MONETAIRE:
        s = st->sNombre;
        break;
    case SAISIE_MONETAIREEURO:
        s = st->sMonnaie;
        break;
    case SAISIE_DATE:
    case SAISIE_HEURE:
        // The project may have several date or time masks; the first one stands for them. An empty
        // list leaves s empty and so ends in the system text below.
        if (const auto& tab = nTypeSaisie == SAISIE_DATE ? st->tabDates : st->tabHeures; !tab.empty()) s = tab.front();
        break;
    case SAISIE_DUREE:
        s = st->sDuree;
        break;
    default:
        return s;
    }
    // Reached just for the types handled above: the project has masks for this language, but this
    // one is empty.
    return s.empty() ? sTexteRessource(TEXTE_SYSTEME).sGetChaine() : s;
}

// The order decides: no mask for HTML or another text option, then the picker masks for edit
// controls where the platform offers wheels, then the mask of the linked item, and last the
// catalogue's default. The result has no mark; the caller adds it where needed.
std::u16string sMasqueDefaut(const CEBase& clElement, const stInfoTypeSaisie& stInfo, const CXYString& sLiaison)
{
    const int nType = stInfo.nTypeSaisie;
    if (nType == SAISIE_TEXTE && (stInfo.bAutreOptionTexte || stInfo.bHTML)) return {};
    const CFenPlateformeBase* pclRegles = clElement.pGetPlateformeElement();
    if (clElement.nGetTypeElement() == TYPE_SAISIE && pclRegles && pclRegles->bProposeRouleaux()) {
        if (nType == SAISIE_DATE) return u"UseDatePickerDateMask";
        if (nType == SAISIE_HEURE) return u"UseDatePickerTimeMask";
        if (nType == SAISIE_DUREE) return u"UseDatePickerDurationMask";
    }
    const CXYString sLie = sMasqueLie(clElement, nType, sLiaison);
    return sLie.bEstVide() ? sTexteDe(clMasqueDefaut(nType, stInfo.bEuro)) : std::u16string(sLie);
}
} // namespace

std::vector<stANYMULTI> tabLitCodesMasque(CProprieteModifieur& clModifieur, int nId)
{
    std::vector<stANYMULTI> tabCodes;
    // The shared description of the property is copied so that its converter can be removed for
    // this reading alone; the codes then come back as stored. The id must be a known one, as the
    // pointer is not tested.
    stPROPCONNUE stProp = *pGetProprieteConnue(nId);
    stProp.pfnConvertit = nullptr;
    clModifieur.bLitValeurs(stProp, -1, tabCodes, false);
    return tabCodes;
}

void EcritCodesMasque(CProprieteModifieur& clModifieur, int nId, const std::vector<stANYMULTI>& tabCodes)
{
    // An empty list writes nothing, so the present masks stay instead of being erased.
    if (!tabCodes.empty()) clModifieur.EcritValeursControle(*pGetProprieteConnue(nId), CONTROLE_TEXTEML, tabCodes);
}

CGestionMasqueSaisie::CGestionMasqueSaisie(CProprieteModifieur& clModifieur)
    : m_clModifieur(clModifieur), m_clMasques(&clModifieur), m_nIdPropriete(PROP_MASQUESAISIE)
{
}

// Property and code control change together, since masks are read by the one and written through
// the other. An unknown id changes neither, and the combo keeps its name in both cases.
void CGestionMasqueSaisie::FixePropriete(int nId)
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    if (!pst) return;
    m_nIdPropriete = nId;
    m_clMasques.m_sControleCode = pst->sControle;
}

CAny CGestionMasqueSaisie::clLitMasque(int nType, int nLangue) const
{
    CAny clMasque;
    m_clModifieur.bLitValeurPropriete(m_nIdPropriete, nType, clMasque, false, nLangue);
    return clMasque;
}

// ---- Showing --------------------------------------------------------------------------------------------------------

void CGestionMasqueSaisie::AfficheDecore(const stInfoTypeSaisie& stInfo, int nType)
{
    // A flag is put before a mask that differs between languages, and the project's sign after one
    // left to the project. m_bMasqueSysteme must be up to date by then.
    m_clMasques.AfficheValeurElement(stInfo, clLitMasque(nType, CProprieteModifieur::LANGUE_COURANTE),
                                     bCommun(nType) ? u"" : sDrapeauLangue(m_clModifieur.nGetLangue()),
                                     m_bMasqueSysteme ? sDecorationProjet() : u"");
}

void CGestionMasqueSaisie::Charge(const stInfoTypeSaisie& stInfo, int nType, const char16_t* pszMasque)
{
    // Both notes are set before anything is shown, because AfficheDecore and the later refreshes
    // read them.
    m_bParLangue = !bCommun(nType);
    m_bMasqueSysteme = bEstMasqueSysteme(sTexteDe(clLitMasque(nType, CProprieteModifieur::LANGUE_COURANTE)), false);
    // While the languages have different masks, the combo shows just the current one and is
    // locked; they are changed in the multilingual dialog.
    ActiveInactiveChamp(m_clMasques.m_sCombo.c_str(), !m_bParLangue && m_clModifieur.bModifiable());
    AfficheDecore(stInfo, nType);
    MajResume(m_clModifieur, stInfo, nType);
    AfficheAides(stInfo, nType, pszMasque);
}

void CGestionMasqueSaisie::RafraichitMarque(const stInfoTypeSaisie& stInfo, int nType)
{
    if (m_bMasqueSysteme || m_bParLangue) AfficheDecore(stInfo, nType);
}

// Shows the mask without its decorations, and RafraichitMarque puts them back. When neither note
// is set there is nothing to remove, and both do nothing.
void CGestionMasqueSaisie::RafraichitLangue(const stInfoTypeSaisie& stInfo, int nType)
{
    if (m_bMasqueSysteme || m_bParLangue)
        m_clMasques.AfficheValeurElement(stInfo, clLitMasque(nType, CProprieteModifieur::LANGUE_COURANTE));
}

// The tip of the combo lists the mask of each language.
void CGestionMasqueSaisie::MajResume(CProprieteModifieur& clModifieur, const stInfoTypeSaisie& stInfo, int) const
{
    constexpr int MAX_LIGNES = 9;
    std::u16string sResume;
    int nLignes = 0;
    for (const stANYMULTI& st : tabLitCodesMasque(clModifieur, m_nIdPropriete)) {
        if (nLignes > 0) sResume += u"\r\n";
        // With twelve languages, nine are listed and the tenth line is "...", which ends the loop.
        if (++nLignes > MAX_LIGNES) {
            sResume += u"...";
            break;
        }
        if (const char16_t* pszLangue = pszCodeCourtLangue(st.nLangue)) sResume += pszLangue;
        const std::u16string sCode = sTexteDe(st.clValeur);
        std::u16string sMasque;
        // A mask left to the project is followed by what it stands for in that language, so that
        // the reader need not open the project.
        if (bEstMasqueSysteme(sCode, true)) {
            sResume += sTexteRessource(TEXTE_DEFINIPROJET).sGetChaine();
            sMasque = sTexteMasqueProjet(stInfo.nTypeSaisie, st.nLangue);
        } else
            m_clMasques.nChercheLigne(stInfo, sCode, sMasque);
        sResume += (sResume.empty() ? u"" : u": ") + sMasque;
    }
    MetAJourTexteElementRuntime(m_clMasques.m_sCombo.c_str(), u"40_ValeurML", sResume.c_str(),
                                sTexteRessource(TEXTE_PARLANGUE));
}

// Some characters of numeric masks have a meaning, which a label explains, whether they are for typing or for showing.
void CGestionMasqueSaisie::AfficheAides(const stInfoTypeSaisie& stInfo, int nType, const char16_t* pszMasque)
{
    static constexpr std::pair<char16_t, const char16_t*> s_tabAides[] = {
        {u'%', u"LIB_POURCENTPOURCENT"}, {u'$', u"LIB_DOLLARSDOLLARS"}, {u'-', u"LIB_TIRETTIRET"}};
    std::u16string sMasque;
    for (const int nId : {PROP_MASQUESAISIE, PROP_MASQUEAFFICHAGE}) {
        // For other types and for the euro the loop stops at once. The empty text then makes the
        // loop below hide each help, including one left from an earlier type.
        if (!stInfo.bTypeNumerique() || stInfo.bEuro) break;
        CAny clMasque;
        m_clModifieur.bLitValeurPropriete(nId, nType, clMasque, false, CProprieteModifieur::LANGUE_COURANTE);
        // The caller's text replaces the stored mask of the property being edited, so the help can
        // follow a mask that is not stored yet. Null or empty means the stored one.
        const std::u16string s = nId == m_nIdPropriete && pszMasque && *pszMasque ? pszMasque : sTexteDe(clMasque);
        if (!bEstMasqueSysteme(s, false)) sMasque += s;
    }
    // The order of the table is the priority. For "$-9", the first help is hidden, the second is
    // shown and empties the text, and the third is therefore hidden although the mask has a dash.
    for (const auto& [c, pszAide] : s_tabAides) {
        const bool bPresent = sMasque.find(c) != sMasque.npos;
        AfficheMasqueChampSiExiste(pszAide, bPresent);
        if (bPresent) sMasque.clear(); // only one help is shown at a time
    }
}

// ---- Changing -------------------------------------------------------------------------------------------------------

CXYString CGestionMasqueSaisie::AppliqueChoix(const stInfoTypeSaisie& stInfo, int nType, CProprieteModifieur* pclSecond)
{
    // The selection goes to the code control first, since the copy from the second modifier, the
    // help and the summary that follow all read masks.
    const stValeurRetour stChoix = m_clMasques.AppliqueSelection(stInfo);
    m_bMasqueSysteme = bEstMasqueSysteme(stChoix.sMasque, true);
    // With a second modifier, its masks for all languages are copied to the first one as raw
    // codes, so both hold the same.
    if (pclSecond) EcritCodesMasque(m_clModifieur, m_nIdPropriete, tabLitCodesMasque(*pclSecond, m_nIdPropriete));
    AfficheAides(stInfo, nType);
    MajResume(pclSecond ? *pclSecond : m_clModifieur, stInfo, nType);
    return stChoix.sFormatRetour.c_str();
}

CXYString CGestionMasqueSaisie::ChangeTypeSaisie(const CEBase& clElement, const stInfoTypeSaisie& stInfo)
{
    const int nType = clElement.nGetTypeElement();
    const std::u16string sMasque = sMasqueDefaut(clElement, stInfo, m_clModifieur.sLitTexte(PROP_LIENOB, nType));
    // For numbers, dates, times and durations, each language gets its own copy of the default
    // mask, mark included. They are written before Charge, which reads them back.
    if (stInfo.bTypeNonTexte()) {
        std::vector<stANYMULTI> tabCodes;
        for (const int nLangue : m_clModifieur.tabGetNumerosLangues())
            tabCodes.push_back({nLangue, CAny((MARQUE_MASQUE + sMasque).c_str())});
        EcritCodesMasque(m_clModifieur, m_nIdPropriete, tabCodes);
        Charge(stInfo, nType);
    } else {
        // Charge is not called for text, so its notes are reset by hand. Left from the previous
        // type, they would make the next refresh add a flag or a project sign.
        m_bParLangue = m_bMasqueSysteme = false;
        m_clMasques.InitialiseCombo(stInfo, sMasque);
        AfficheAides(stInfo, nType);
    }
    return sFormatMemoriseDefaut(stInfo.nTypeSaisie);
}

CXYString CGestionMasqueSaisie::ChangeTypeSaisieColonne(CInfoChampBuff& clColonne, const stInfoTypeSaisie& stInfo,
                                                        const CEBase& clElement)
{
    constexpr int TYPESAISIE = 6, MASQUE = 8, FORMAT = 13; // slots of a column
    clColonne.SetValeur(TYPESAISIE, CAny(stInfo.nTypeSaisie));
    // The mask has to be changed before it is copied into the column's buffer below, because
    // LitChamp takes it from the modifier.
    const CXYString sFormat = ChangeTypeSaisie(clElement, stInfo);
    clColonne.LitChamp(MASQUE, m_clModifieur, PROP_MASQUESAISIE, TYPE_COLONNE);
    clColonne.SetValeur(FORMAT, CAny(sFormat.sGetChaine()));
    return sFormat;
}

void CGestionMasqueSaisie::OuvreMasqueMultilangue(const stInfoTypeSaisie& stInfo, HWND hParent, int nType,
                                                  CProprieteModifieur& clModifieur)
{
    // The decorations are removed while the dialog is open. Cancelling puts them back; accepting
    // reloads the whole display.
    RafraichitLangue(stInfo, nType);
    CFMasqueMultilangueFen clDialogue(stInfo, m_nIdPropriete, clModifieur, hParent);
    clDialogue.ChargeValeurs(clModifieur);
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return RafraichitMarque(stInfo, nType);
    clDialogue.EnregistreValeurs(clModifieur);
    // Charge reads m_clModifieur, so the masks must reach it too when the dialog worked on another
    // modifier. The addresses are compared to avoid saving twice.
    if (&clModifieur != &m_clModifieur) clDialogue.EnregistreValeurs(m_clModifieur);
    Charge(stInfo, nType);
}

bool bPrendMasques(IFOngletBase& clOnglet, int nTypeSaisie, const std::function<CXYString(int nId)>& fStockee)
{
    const auto bPrend = [&](const char16_t* pszCombo, int nId, const CXYString& sMasque) {
        // A value equal to the stored one is accepted without a check, so an old mask that the
        // rules now refuse does not block other changes.
        const UINT nRefus = sMasque == fStockee(nId) ? 0 : nRefusMasque(nTypeSaisie, sMasque.sGetChaine());
        if (nRefus) RefuseChamp(clOnglet.pHandleFenetre(), pszCombo, nRefus);
        return !nRefus;
    };
    constexpr std::pair<int, const char16_t*> MASQUES[] = {{PROP_MASQUESAISIE, u"MASQUESAISIE"},
                                                           {PROP_MASQUEAFFICHAGE, u"MASQUEAFFICHAGE"}};
    // The tests go from left to right: the field must exist before its value is asked for, and a
    // number is passed over. The first refusal ends the check, so one field at a time is reported.
    for (const auto& [nId, pszCombo] : MASQUES)
        if (CAny clMasque; // text masks are numbers
            clOnglet.bChampExiste(pszCombo) && clOnglet.bGetValeurPropriete(nId, clMasque) &&
            bEstValeurTexte(clMasque) && !bPrend(pszCombo, nId, clMasque.sVersTexte()))
            return false;
    // The format is checked last, and not at all when the field is absent or the type has no
    // memorised formats.
    return !clOnglet.bChampExiste(COMBO_FORMATMEMORISE) || tabGetFormatsMemorises(nTypeSaisie).empty() ||
           bPrend(COMBO_FORMATMEMORISE, PROP_FORMATMEMORISE, sLitFormatMemorise(nTypeSaisie));
}
