/*
 * Translates between the sub-type chosen in a list and the descriptor of an input, which is a type
 * with several flags. InitialiseSousTypes comes first, as it stores the filter, the type and the
 * element that the rows depend on. RemplitSousTypes then fills the combo box or the popup, with
 * each row coloured by the filter's answer. SelectionneSousType shows the current descriptor in
 * the combo box, and LitSelection turns the chosen row back into one.
 */
#include "description/masks/input_sub_types.h"

#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/controls/input/edit_control_element.h"
#include "module/services/module_state.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"

// One row of the list. nSousType is also the stored value of the row, by which it is found and
// read back.
struct CChampSousTypeSaisieBase::stSOUSTYPE
{
    int nSousType;
    int nImage;
    const char16_t* pszLibelle;
    const char16_t* pszDescription;
    int nPropriete = 0; // the property that a target must have, besides several lines where the sub-type has them
};

namespace {
constexpr const char16_t *COMBO = u"CBX_SOUSTYPESAISIE", *ZONE = u"ZR_SousTypeSaisie";
constexpr int IMAGES_SOUSTYPES = 24, NB_IMAGES = 16;
} // namespace

// Sets the type and the flags from the sub-type alone. The two parameters add what a sub-type
// can't tell: which of the two numeric types is meant, and whether tokens take several lines.
void CChampSousTypeSaisieBase::DescripteurDeSousType(int nSousType, stInfoTypeSaisie& stInfo, bool bSecondNumerique,
                                                     bool bJetonsMultiligne)
{
    // A second code for text on several lines. It is accepted here, but the way back gives
    // SOUSTYPE_MULTILIGNE.
    constexpr int SOUSTYPE_MULTILIGNE2 = 4;
    switch (nSousType) {
    case SOUSTYPE_NUMERIQUE:
        // SAISIE_MONETAIRE belongs to the numeric sub-type; the currency sub-types use
        // SAISIE_MONETAIREEURO.
        stInfo.nTypeSaisie = bSecondNumerique ? SAISIE_MONETAIRE : SAISIE_NUMERIQUE;
        break;
    case SOUSTYPE_MONETAIRE:
    case SOUSTYPE_EURO:
        // Both currency sub-types share this type and differ only by bEuro, set below.
        stInfo.nTypeSaisie = SAISIE_MONETAIREEURO;
        break;
    case SOUSTYPE_DATE:
        stInfo.nTypeSaisie = SAISIE_DATE;
        break;
    case SOUSTYPE_HEURE:
        stInfo.nTypeSaisie = SAISIE_HEURE;
        break;
    case SOUSTYPE_DUREE:
        stInfo.nTypeSaisie = SAISIE_DUREE;
        break;
    default:
        // Covers plain, RTF, HTML, password and token texts, which the flags tell apart, and also
        // unknown codes.
        stInfo.nTypeSaisie = SAISIE_TEXTE;
    }
    stInfo.bEuro = nSousType == SOUSTYPE_EURO;
    stInfo.bMotDePasse = nSousType == SOUSTYPE_MOTDEPASSE;
    stInfo.bAutreOptionTexte = false;
    stInfo.bRTF = nSousType == SOUSTYPE_RTFMONOLIGNE || nSousType == SOUSTYPE_RTF;
    stInfo.bHTML = nSousType == SOUSTYPE_HTMLMONOLIGNE || nSousType == SOUSTYPE_HTML;
    stInfo.bJetons = nSousType == SOUSTYPE_JETONS;
    stInfo.bMultiligne = nSousType == SOUSTYPE_MULTILIGNE || nSousType == SOUSTYPE_MULTILIGNE2 ||
                         nSousType == SOUSTYPE_RTF || nSousType == SOUSTYPE_HTML ||
                         (stInfo.bJetons && bJetonsMultiligne);
}

// The way back from a descriptor. Both numeric types give the same sub-type, so the caller has to
// remember which one it was.
int CChampSousTypeSaisieBase::nSousTypeDeDescripteur(const stInfoTypeSaisie& stInfo) const
{
    switch (stInfo.nTypeSaisie) {
    case SAISIE_NUMERIQUE:
    case SAISIE_MONETAIRE:
        return SOUSTYPE_NUMERIQUE;
    case SAISIE_DATE:
        return SOUSTYPE_DATE;
    case SAISIE_HEURE:
        return SOUSTYPE_HEURE;
    case SAISIE_MONETAIREEURO:
        // Where the euro sub-type isn't offered, the plain currency one stands in for it, so that
        // a row can still be found.
        return stInfo.bEuro && bSousTypeDisponible(SOUSTYPE_EURO) ? SOUSTYPE_EURO : SOUSTYPE_MONETAIRE;
    case SAISIE_DUREE:
        return SOUSTYPE_DUREE;
    default:
        // The order decides when several flags are set: password before tokens, tokens before
        // several lines, HTML before RTF.
        if (stInfo.bMotDePasse) return SOUSTYPE_MOTDEPASSE;
        if (stInfo.bJetons) return SOUSTYPE_JETONS;
        if (stInfo.bMultiligne) return stInfo.bHTML ? SOUSTYPE_HTML : stInfo.bRTF ? SOUSTYPE_RTF : SOUSTYPE_MULTILIGNE;
        return stInfo.bHTML ? SOUSTYPE_HTMLMONOLIGNE : stInfo.bRTF ? SOUSTYPE_RTFMONOLIGNE : SOUSTYPE_TEXTE;
    }
}

// Goes to the sub-type and back, which drops flags that don't belong together: a password text
// marked as HTML loses bHTML. Both conditions are worked out before the call, so they still see
// the old descriptor.
void CChampSousTypeSaisieBase::NormaliseDescripteur(stInfoTypeSaisie& stInfo) const
{
    DescripteurDeSousType(nSousTypeDeDescripteur(stInfo), stInfo, stInfo.nTypeSaisie == SAISIE_MONETAIRE,
                          stInfo.bMultiligne);
}

void CChampSousTypeSaisieBase::InitialiseSousTypes(IFilterFoncEd* pclFiltre, int nType, const CEBaseCommun* pclElement)
{
    m_bPresent = bChampExiste(COMBO);
    m_pclFiltre = pclFiltre;
    m_nType = nType;
    // These pointers are kept but not owned, so the filter and the element have to outlive their
    // use here. The element may be null.
    m_pclElement = pclElement;
    if (m_bPresent) nImageDeclareBande(IMAGES_SOUSTYPES, sLitValeurChamp(u"IMG_SousTypeSaisie"), NB_IMAGES);
    // Comes last, because the rows use the fields and the pictures prepared above.
    RemplitSousTypes(false);
}

stFFReponse CChampSousTypeSaisieBase::stReponseFiltre(const stSOUSTYPE& st) const
{
    constexpr int FONCTION_TYPESAISIE = 11;
    stInfoTypeSaisie stInfo;
    // With both flags false, numbers are asked about as SAISIE_NUMERIQUE and tokens as a single
    // line.
    DescripteurDeSousType(st.nSousType, stInfo, false, false);
    CFilterFoncGenContextFen clContexte;
    stFFReponse stReponse =
        m_pclFiltre->GetValueFeatureDispo(FONCTION_TYPESAISIE, m_nType, CAny(stInfo.nTypeSaisie), &clContexte);
    // 0 means that there is nothing to ask. SOUSTYPE_RTF combines three answers: the type,
    // PROP_RICHEDIT and, except for TYPE_LIBELLE, PROP_MULTILIGNE.
    for (const int nPropriete : {st.nPropriete, stInfo.bMultiligne && m_nType != TYPE_LIBELLE ? PROP_MULTILIGNE : 0})
        if (nPropriete)
            stReponse = CombineReponses(m_pclFiltre->GetPropAttDispo(nPropriete, m_nType, &clContexte), stReponse);
    return stReponse;
}

void CChampSousTypeSaisieBase::RemplitSousTypes(bool bZone) const
{
    // The rows appear in the order of this table, less those that aren't available.
    static constexpr stSOUSTYPE s_tabSousTypes[] = {
        {SOUSTYPE_TEXTE, 1, u"Texte", u"Texte simple sur une seule ligne"},
        {SOUSTYPE_MULTILIGNE, 2, u"Texte multiligne", u"Texte simple sur plusieurs lignes"},
        {SOUSTYPE_RTFMONOLIGNE, 14, u"RTF monoligne", u"Texte RTF sur une seule ligne", PROP_RICHEDIT},
        {SOUSTYPE_RTF, 15, u"RTF", u"Texte RTF sur plusieurs lignes", PROP_RICHEDIT},
        {SOUSTYPE_HTMLMONOLIGNE, 12, u"HTML monoligne", u"Texte HTML sur une seule ligne", PROP_FORMATHTML},
        {SOUSTYPE_HTML, 13, u"HTML", u"Texte HTML sur plusieurs lignes", PROP_FORMATHTML},
        {SOUSTYPE_MOTDEPASSE, 3, u"Mot de passe", u"Texte simple avec affichage masqué", PROP_MOTDEPASSE},
        {SOUSTYPE_NUMERIQUE, 4, u"Numérique", u"Entier, réel, numérique de haute précision"},
        {SOUSTYPE_MONETAIRE, 5, u"Monétaire", u"Adapté pour l'affichage des devises"},
        {SOUSTYPE_EURO, 6, u"Monétaire + Euro", u"Monétaire + champ avec conversion Euro", PROP_ATTEURO},
        {SOUSTYPE_DATE, 7, u"Date", u"Date et date heure"},
        {SOUSTYPE_HEURE, 8, u"Heure", u""},
        {SOUSTYPE_DUREE, 9, u"Durée", u""},
        {SOUSTYPE_JETONS, 16, u"Jetons de texte", u"Valeurs multiples", PROP_JETONACTIF},
    };
    if (!m_bPresent) return;
    bZone ? nZoneRepeteeVide(ZONE) : nListeVide(COMBO);
    // Counts the rows added, not those of the table, so that after a skipped sub-type the colour
    // still goes to the right row.
    int nLigne = 0;
    for (const stSOUSTYPE& st : s_tabSousTypes) {
        if (!bSousTypeDisponible(st.nSousType)) continue;
        if (bZone)
            nZoneRepeteeAjoute(ZONE, sChaineFormatee(u"%s\t%s\t%s\t%d\t0",
                                                     sImageElement(IMAGES_SOUSTYPES, st.nImage).sGetChaine(),
                                                     st.pszLibelle, st.pszDescription, st.nSousType));
        else
            AjouteElementListeImageValeur(COMBO, st.pszLibelle, IMAGES_SOUSTYPES, st.nImage, st.nSousType);
        ++nLigne;
        // Without a filter, or with the type -1, the rows stay uncoloured.
        if (m_pclFiltre && m_nType != -1) nColoreChampFiltre(stReponseFiltre(st), bZone ? ZONE : COMBO, nLigne, !bZone);
        // Needs the row to be there already, since it works on the last one.
        CompleteLigne(bZone, st.nSousType);
    }
}

void CChampSousTypeSaisieBase::SelectionneSousType() const
{
    // -1 stands for a missing combo box. A sub-type without a row leaves the selection as it is.
    if (const int nLigne = m_bPresent ? nListeCherche(COMBO, nSousTypeDeDescripteur(m_stInfo)) : -1; nLigne > 0)
        nListeSelectionne(COMBO, nLigne);
}

void CChampSousTypeSaisieBase::LitSelection(bool bSecondNumerique)
{
    if (!m_bPresent) return;
    const int nSousType = CAny(sListeValeurSelectionnee(COMBO).sGetChaine()).nVersEntier();
    // The current bMultiligne is passed by value, so it is read before the descriptor is
    // overwritten. Going from text on several lines to tokens therefore gives tokens on several
    // lines.
    DescripteurDeSousType(nSousType, m_stInfo, bSecondNumerique, m_stInfo.bMultiligne);
}

bool CChampSousTypeSaisie::bSousTypeDisponible(int nSousType) const
{
    // Outside mobile mode each sub-type is available; in mobile mode the two HTML ones aren't.
    return !g_bModeMobile || (nSousType != SOUSTYPE_HTMLMONOLIGNE && nSousType != SOUSTYPE_HTML);
}

// The popup only lists these to a control that has them already.
void CChampSousTypeSaisie::CompleteLigne(bool bZone, int nSousType) const
{
    constexpr int REPETES[] = {TYPE_ZONEREPETEE, TYPE_COLONNE};
    // HTML on several lines is rare only inside a repeated zone or a column; without an element it
    // counts as usual.
    const bool bRare = nSousType == SOUSTYPE_RTFMONOLIGNE || nSousType == SOUSTYPE_HTMLMONOLIGNE ||
                       (nSousType == SOUSTYPE_HTML && m_pclElement && m_pclElement->bAncetreDeType(REPETES));
    if (!bZone || !bRare) return;
    // The row was just added at the end, so the count is its number.
    const int nLigne = nZoneRepeteeNombre(ZONE);
    EcritValeurChampIndEntier(u"ATTSupprimeSiNonSel", nLigne, 1);
    // The current sub-type stays visible even if it is rare, so that the control's own choice can
    // be seen.
    if (nSousType != nSousTypeDeDescripteur(m_stInfo)) MasqueChampInd(ZONE, nLigne);
}
