/*
 * Edits how a window uses its pattern: which one it follows, the zones, and for each control its
 * kind, anchoring and zone. The handlers write to working copies held by the dialog, and the
 * window itself stays as it is until the changes are applied. nVerifieAvantApplication compares
 * the copies with the window to tell whether anything changed, and bAppliqueModifications then
 * turns each difference into a modification, all within one group. Zones must be filled before
 * controls, as a control's line shows the name of its zone.
 */
#include "description/tabs/window/template_description_tab.h"

#include "description/tabs/window/zone_anchoring.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/window_rad_information.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t *CHAMPS = u"TABLECHAMP", *ANCRAGE = u"ATTANCRAGEGABARIT", *TYPE = u"ATTTYPERAD",
                         *ZONE = u"ATTZONEGABARIT", *IGNORE = u"INT_IGNORERAD";
constexpr UINT TEXTE_STANDARD = 4663, TEXTE_MODIFICATION = 4669;

// Captions have kinds of their own.
std::span<const stCHOIXPROPRIETE> tabGetTypes(const CEBase& clElement)
{
    // An empty result means that the element has no kinds to choose from. OnSelectionChamp then
    // shows the standard entry alone and disables the list.
    switch (const int nType = clElement.nGetTypeElement()) {
    case TYPE_LIBELLE:
        return pListeChoixPropriete(nType, PROP_ATTTYPELIBELLEGABARIT);
    case TYPE_BOUTON:
        return pListeChoixPropriete(nType, PROP_ATTTYPERAD);
    default:
        return {};
    }
}

void Selectionne(const char16_t* pszListe, int nValeur)
{
    // Lines count from 1. A value that isn't in the list selects the first line, so the list isn't
    // left without a selection by a value it doesn't know.
    const int nLigne = nListeCherche(pszListe, nValeur);
    nListeSelectionne(pszListe, std::max(nLigne, 1));
}

// The value is kept as text with the line; a text that isn't a number gives 0.
int nValeurChoisie(const char16_t* pszListe) { return _wtoi(sListeValeurSelectionnee(pszListe)); }
} // namespace

// The window must have its pattern information, as the pointer is used without a test. m_clDepart
// is built from m_clInfo, so m_clInfo has to be declared first in the class, whatever the order
// written here.
CFDescriptionGabarit::CFDescriptionGabarit(CDocFenetre& clDoc, HWND hParent, int nZone)
    : CFOngletBase({&clDoc, *clDoc.pGetElementRacine(), hParent, u"DESCRIPTIONGABARIT"}),
      m_clInfo(*clDoc.pGetObjetFenetre()->pGetGabaritInfo()),
      m_nZoneVoulue(nZone),
      m_clDepart(m_clInfo.pGetZonesSauvees())
{
}

CKXDialog::tACTIONS CFDescriptionGabarit::pGetTableActions()
{
    using C = CFDescriptionGabarit;
    static const CActions s_cl(CFOngletBase::pGetTableActions(), {{u"RET", &C::Valide},
                                                                  {u"ESC", &C::Annule},
                                                                  {u"BAS", &C::OnSelectionChamp},
                                                                  {u"ANC", &C::OnAncrageChamp},
                                                                  {u"TYP", &C::OnTypeRADChamp},
                                                                  {u"ZON", &C::OnZoneChamp},
                                                                  {u"RAD", &C::OnModele},
                                                                  {u"VOLETCHANGE", &C::OnVolet},
                                                                  {u"SELZONE", &C::OnSelectionZone},
                                                                  {u"AJOUT", &C::OnAjouteZone},
                                                                  {u"SUPPRIME", &C::OnSupprimeZone},
                                                                  {u"DESC", &C::OnDescription},
                                                                  {u"ANCRAGEZONE", &C::OnAncrageZone},
                                                                  {u"ANCRAGEZONE_M", &C::OnAncrageZoneMiseEnPage},
                                                                  {u"SELMISEENPAGE", &C::OnSelectionMiseEnPage}});
    return s_cl;
}

void CFDescriptionGabarit::nInitDialogue()
{
    m_clModeles.Remplit();
    m_clModeles.Selectionne(m_clDepart.nIdentifiant, m_clDepart.nVariante);
    RemplitAncrages(ANCRAGE);
    // The pattern is selected before this step and the zones follow it. The controls come last,
    // since tabDecritChamp looks up their zones in m_tabZones.
    AdapteAuModele();
    RemplitZones();
    RemplitChamps();
    CFOngletBase::nInitDialogue();
    // A negative number asks for no particular zone, and the dialog opens as usual.
    if (m_nZoneVoulue < 0) return;
    constexpr int VOLET_ZONES = 2;
    EcritValeurChampEntier(u"ONGLGAB", VOLET_ZONES);
    nTableSelectionne(u"TABLEZONE", m_nZoneVoulue + 1);
    OnSelectionZone();
}

void CFDescriptionGabarit::OnDescription()
{
    // Set before the check, because a successful one can already end the dialog. It is taken back
    // when the dialog stays open, or a later plain validation would still carry the request.
    m_bDecritFenetre = true;
    if (nValideEtVerifie() == DIALOGUE_RESTE) m_bDecritFenetre = false;
}

// ---- Controls -------------------------------------------------------------------------------------------------------

CFDescriptionGabarit::stCHAMP CFDescriptionGabarit::stDe(CEBase& clElement)
{
    // Used both to fill the working copy and, later, to read the element afresh for comparison, so
    // both sides come from the same properties.
    return {&clElement, clElement.nLitProp(PROP_ATTTYPERAD), clElement.nLitProp(PROP_ATTANCRAGEGABARIT),
            clElement.nLitProp(PROP_ATTZONEGABARIT)};
}

void CFDescriptionGabarit::RemplitChamps()
{
    m_tabChamps.clear();
    // The loop ends at the first null element. The copies keep plain pointers, so the elements
    // must outlive them.
    for (int i = 0; CEBase* pcl = pGetObjetFenetre()->pGetElement(i); ++i)
        if (pcl->bEstChamp()) m_tabChamps.push_back(stDe(*pcl));
    MontreChamps();
}

void CFDescriptionGabarit::MontreChamps()
{
    // Read before the table is emptied, so that the user's line can be selected again; without
    // one, the first line is taken.
    const int nLigne = nTableSelection(CHAMPS, 1);
    nTableVide(CHAMPS);
    for (const stCHAMP& st : m_tabChamps) {
        const auto [sType, sAncrage, sZone] = tabDecritChamp(st);
        nTableAjouteLigne(CHAMPS, std::array{st.pclElement->sGetNom(), sType, sAncrage, sZone});
    }
    if (!m_tabChamps.empty()) nTableSelectionne(CHAMPS, std::max(nLigne, 1));
    OnSelectionChamp();
}

// Kind, anchoring and zone.
std::array<CXYString, 3> CFDescriptionGabarit::tabDecritChamp(const stCHAMP& st) const
{
    const auto tabTypes = tabGetTypes(*st.pclElement);
    const auto itType = std::ranges::find(tabTypes, st.nType, &stCHOIXPROPRIETE::nValeur);
    CXYString sZone = sTexteRessource(TEXTE_AUCUNECHOISIE);
    for (const stDESCZONE& stZone : m_tabZones) {
        // A control without a zone, or whose zone was deleted in the dialog, keeps the text for no
        // choice.
        if (st.nZone < 0 || stZone.eOperation == CFoncModifZoneGabarit::SUPPRIMEE) continue;
        if (st.nZone == stZone.nNumero)
            sZone = stZone.nNumeroLie < 0 ? stZone.sNom : sChaineFormatee(u"%s (1)", stZone.sNom);
        else if (st.nZone == stZone.nNumeroLie)
            sZone = sChaineFormatee(u"%s (2)", stZone.sNom);
    }
    return {itType == tabTypes.end() ? sTexteRessource(TEXTE_STANDARD) : CXYString(itType->sLibelle.c_str()),
            sTexteRessource(nTexteAncrageGabarit(st.nAncrage)), sZone};
}

CFDescriptionGabarit::stCHAMP* CFDescriptionGabarit::pGetChampChoisi()
{
    const int nLigne = nTableSelection(CHAMPS, 1);
    return nLigne >= 1 && nLigne <= std::ssize(m_tabChamps) ? &m_tabChamps[nLigne - 1] : nullptr;
}

void CFDescriptionGabarit::OnSelectionChamp()
{
    const stCHAMP* pst = pGetChampChoisi();
    for (const char16_t* psz : {ANCRAGE, IGNORE, ZONE, TYPE}) ActiveDesactiveChamp(psz, pst && bModifiable());
    if (!pst) return;
    // One number carries both the anchoring and the ignore bit. The bit is taken off to find the
    // line in the list and shown in its own field; OnAncrageChamp puts the two together again.
    Selectionne(ANCRAGE, pst->nAncrage & ~ANCRAGE_IGNORE);
    EcritValeurChampEntier(IGNORE, (pst->nAncrage & ANCRAGE_IGNORE) != 0);
    Selectionne(ZONE, pst->nZone);
    nListeVide(TYPE);
    const auto tabTypes = tabGetTypes(*pst->pclElement);
    for (const stCHOIXPROPRIETE& st : tabTypes) AjouteElementListeValeur(TYPE, st.sLibelle.c_str(), st.nValeur);
    if (tabTypes.empty()) AjouteElementListeResValeur(TYPE, TEXTE_STANDARD, 0);
    // After the loop above, which enabled this list with the others. A single standard entry
    // leaves nothing to choose.
    if (tabTypes.empty()) DesactiveChamp(TYPE);
    Selectionne(TYPE, pst->nType);
}

void CFDescriptionGabarit::EcritLigneChamp()
{
    constexpr const char16_t* COLONNES[] = {u"COL_TYPE", u"COL_ANCRAGE", u"COL_ZONE"};
    // The chosen control is used without a test, so callers must have found one first. The columns
    // above are in the order in which tabDecritChamp returns its texts.
    const auto tabTextes = tabDecritChamp(*pGetChampChoisi());
    for (std::size_t i = 0; i < tabTextes.size(); ++i)
        EcritValeurChampInd(COLONNES[i], nTableSelection(CHAMPS, 1), tabTextes[i]);
}

void CFDescriptionGabarit::OnAncrageChamp()
{
    stCHAMP* pst = pGetChampChoisi();
    if (!pst) return;
    pst->nAncrage = nValeurChoisie(ANCRAGE) | (nLitValeurChamp(IGNORE) ? ANCRAGE_IGNORE : 0);
    EcritLigneChamp();
}

void CFDescriptionGabarit::OnTypeRADChamp()
{
    stCHAMP* pst = pGetChampChoisi();
    if (!pst) return;
    pst->nType = nValeurChoisie(TYPE);
    EcritLigneChamp();
}

void CFDescriptionGabarit::OnZoneChamp()
{
    stCHAMP* pst = pGetChampChoisi();
    if (!pst) return;
    pst->nZone = nValeurChoisie(ZONE);
    EcritLigneChamp();
}

// ---- Applying -------------------------------------------------------------------------------------------------------

int CFDescriptionGabarit::nVerifieAvantApplication(bool)
{
    // Brings what is in the fields into the working copies before they are compared.
    LitSaisie();
    bool bChange =
        m_clDepart.nIdentifiant != m_clInfo.nGetIdentifiant() || m_clDepart.nVariante != m_clInfo.nGetVariante();
    for (int i = 0; i < std::ssize(m_tabZones); ++i) bChange |= bZoneChangee(i);
    for (const stCHAMP& st : m_tabChamps) {
        const stCHAMP stAvant = stDe(*st.pclElement);
        bChange |= st.nType != stAvant.nType || st.nAncrage != stAvant.nAncrage || st.nZone != stAvant.nZone;
    }
    return bChange ? DIALOGUE_VALIDE : DIALOGUE_ANNULE;
}

// A new pattern comes first: the numbers of its zones are those of the dialog. Deletions come last, from the end, so
// that the places of the others hold.
bool CFDescriptionGabarit::bAppliqueModifications()
{
    CContremaitre& clUndo = m_pclDocument->clGetContremaitre();
    // Both refusals come before the first modification, so the window is unchanged when they
    // return false.
    if (clUndo.eVerifieModifiable() != eEXECUTION::FAIT) return false;
    if (clUndo.DebutModification(sTexteRessource(TEXTE_MODIFICATION)) != eEXECUTION::FAIT) return false;

    bool bFait = true;
    if (m_clDepart.nIdentifiant != m_clInfo.nGetIdentifiant() || m_clDepart.nVariante != m_clInfo.nGetVariante())
        bFait = bExecuteModification(
            std::make_unique<CChangeModeEditionGabarit>(true, m_clDepart.nIdentifiant, m_clDepart.nVariante));
    // If the new pattern couldn't be set, no zone is touched, as the zone numbers in the dialog
    // belong to that pattern.
    const int nNb = bFait ? static_cast<int>(m_tabZones.size()) : 0;
    const auto Modifie = [&](int i) {
        // The result is combined without stopping, so one failure makes the whole false while the
        // remaining changes are still tried.
        bFait &= bExecuteModification(std::make_unique<CFoncModifZoneGabarit>(i, m_tabZones[i]));
    };
    for (int i = 0; i < nNb; ++i) {
        if (!bZoneChangee(i) || m_tabZones[i].eOperation == CFoncModifZoneGabarit::SUPPRIMEE) continue;
        // A zone edited in the dialog may still be marked as unchanged and gets its operation
        // here. Other marks, such as that of an added zone, are kept.
        if (m_tabZones[i].eOperation == CFoncModifZoneGabarit::INCHANGEE)
            m_tabZones[i].eOperation = CFoncModifZoneGabarit::MODIFIEE;
        Modifie(i);
    }
    // With zones 1 and 3 to delete, 3 goes first and 1 is still in its place; the other way round,
    // the old zone 3 would have moved to 2.
    for (int i = nNb - 1; i >= 0; --i)
        if (bZoneChangee(i) && m_tabZones[i].eOperation == CFoncModifZoneGabarit::SUPPRIMEE) Modifie(i);
    for (const stCHAMP& st : m_tabChamps) {
        const stCHAMP stAvant = stDe(*st.pclElement);
        if (st.nType != stAvant.nType || st.nAncrage != stAvant.nAncrage || st.nZone != stAvant.nZone)
            bFait &= bExecuteModification(
                std::make_unique<CFoncModifInfoBaseGabarit>(*st.pclElement, st.nType, st.nAncrage, st.nZone));
    }
    // Reached after failures too, so that the group opened above is closed in every case.
    clUndo.bFinModification();
    return bFait;
}
