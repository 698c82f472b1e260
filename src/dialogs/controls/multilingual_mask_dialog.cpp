#include "dialogs/controls/multilingual_mask_dialog.h"

#include "base/text/language_catalogue_numbers.h"
#include "description/masks/mask_property_binding.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/properties/property_modifier.h"
#include "module/services/resource_strings.h"

namespace {
constexpr const char16_t *TABLE = u"TABLE_", *CODE = u"COLCHAINE", *MASQUE = u"COLMASQUE", *COMBO = u"COLCOMBO";
}

CFMasqueMultilangue::CFMasqueMultilangue(const stInfoTypeSaisie& stInfo, CProprieteModifieur& clModifieur, HWND hParent)
    : CKXDialogPilot(u"MASQUEMULTI", hParent), m_stInfo(stInfo), m_clMasques(&clModifieur)
{
}

CFMasqueMultilangue::tACTIONS CFMasqueMultilangue::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnEnterColCombo", &CFMasqueMultilangue::OnEnterColCombo},
                                {u"OnSelectColCombo", &CFMasqueMultilangue::OnChoixColCombo}});
    return s_cl;
}

void CFMasqueMultilangue::nInitDialogue()
{
    if (m_nIdTitre) EcritPropChamp(MAFENETRE, PROP_TITRE, sTexteRessource(m_nIdTitre));
    for (const stANYMULTI& st : m_tabCodes) {
        CListeLangue clLangue;
        const bool bConnue = clLangue.nAjouteLangue(st.nLangue) >= 0;
        const std::u16string sLangue =
            bConnue ? sDrapeauLangue(st.nLangue) + clLangue.pszGetNomLangue(st.nLangue) : u"";
        const CXYString sCode = st.clValeur.sVersTexte();
        const int nLigne = nTableAjouteLigne(TABLE, std::array<CXYString, 2>{sLangue.c_str(), sCode});
        m_clMasques.RemplitColonneCombo(m_stInfo, sCode.sGetChaine(), nLigne);
    }
    if (!m_tabCodes.empty()) nTableSelectionne(TABLE, 1);
    OnEnterColCombo();
    CKXDialogPilot::nInitDialogue();
}

void CFMasqueMultilangue::OnEnterColCombo()
{
    const int nLigne = nLitValeurChamp(TABLE);
    if (nLigne < 1) return;
    m_clMasques.RemplitColonneComboLangue(m_stInfo, m_tabCodes.at(nLigne - 1).nLangue);
    EcritValeurChamp(COMBO, sLitValeurChampInd(MASQUE, nLigne));
}

// A row that nobody touches keeps its code exactly.
void CFMasqueMultilangue::OnChoixColCombo()
{
    const int nLigne = nLitValeurChamp(TABLE);
    if (nLigne < 1) return;
    const std::u16string sTexte = sLitValeurChamp(COMBO).sGetChaine();
    EcritValeurChampInd(MASQUE, nLigne, sTexte.c_str());
    EcritValeurChampInd(CODE, nLigne,
                        m_clMasques.MasqueDeLigne(m_stInfo, m_clMasques.nLigneDuTexte(sTexte), sTexte).sMasque.c_str());
}

void CFMasqueMultilangue::Valide()
{
    int nLigne = 0;
    for (stANYMULTI& st : m_tabCodes) st.clValeur.AffecteChaine(sLitValeurChampInd(CODE, ++nLigne));
    CKXDialogPilot::Valide();
}

void CFMasqueMultilangueFen::ChargeValeurs(CProprieteModifieur& clModifieur)
{
    m_tabCodes = tabLitCodesMasque(clModifieur, m_nIdPropriete);
}

void CFMasqueMultilangueFen::EnregistreValeurs(CProprieteModifieur& clModifieur) const
{
    EcritCodesMasque(clModifieur, m_nIdPropriete, m_tabCodes);
}
