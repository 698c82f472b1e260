/*
 * Edits the streams of a window and their links to its stream controls, working on m_tabFlux and
 * m_tabChamps so that the document stays unchanged until recording. The constructor loads both
 * lists, and m_nCourant is the index of the stream shown, or -1. Moving to another stream first
 * saves the shown one from the controls through SauveFluxCourant, then fills them again.
 * bEnregistre turns the differences from the window into commands and runs them as one
 * modification. OnCode does the same and then leaves the stream's full name in m_sCode.
 */
#include "dialogs/window/streams_dialog.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/controls/embedded/embedded_content_elements.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "elements/window/window_element.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/stream_list.h"
#include "objects/window/window_streams.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <ranges>

namespace {

constexpr const char16_t *FLUX = u"FLUX", *CHAMPS = u"TABLECHAMP", *ASSOCIE = u"TABLECHAMP.ASSOCIE",
                         *AFFICHE_ENVOI = u"TABLECHAMP.AFFENVOI", *AFFICHE_RECEPTION = u"TABLECHAMP.AFFRECEP",
                         *IMAGE = u"TABLECHAMP.IMAGE", *NOM = u"SAI_NOMFLUX";
// The order matters: the setting at index i here is kept at index i of a stream's tabReglages.
constexpr int REGLAGES[] = {PROP_FLUXENVOI, PROP_FLUXRECEPTION, PROP_FLUXADRESSE, PROP_FLUXIDENT, PROP_DETECTIONFLUX};
// These values are stored as they are in PROP_FLUXAFFICHAGE.
enum eAFFICHAGE : int
{
    AUCUN,
    RECU,
    ENVOYE
};
constexpr UINT TEXTE_FLUX = 10622, TEXTE_DISSOCIE = 10638, TEXTE_SANSFLUX = 10640, TEXTE_MODIFICATION = 10623;

const char16_t* pszImage(int nAffichage)
{
    return nAffichage == ENVOYE ? u"flux-picto-Venvoi.gif" : nAffichage == RECU ? u"flux-picto-Vrecept.gif" : u"";
}

} // namespace

CFOptionStream::CFOptionStream(CDocFenetre& clDoc, const CEBase* pclOuvreur, HWND hParent)
    : CKXDialogPilot(u"OptionStream", hParent),
      m_clDoc(clDoc),
      m_clModifieur(clDoc.nGetLangueCourante(), clDoc.pGetListeLangues())
{
    ChargeFlux(pclOuvreur);
}

CKXDialog::tACTIONS CFOptionStream::pGetTableActions()
{
    using C = CFOptionStream;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"RET", &C::Valide},
                                                                    {u"ESC", &C::Annule},
                                                                    {u"COD", &C::OnCode},
                                                                    {u"FLUX", &C::OnFlux},
                                                                    {u"AJOUTE", &C::OnAjoute},
                                                                    {u"RENOMME", &C::OnRenomme},
                                                                    {u"ENVOI", &C::OnSensEnvoi},
                                                                    {u"RECEP", &C::OnSensReception},
                                                                    {u"ASSO", &C::OnAssociation},
                                                                    {u"MODEAFF", &C::OnAffichage}});
    return s_cl;
}

// The first control of a stream has its settings.
void CFOptionStream::ChargeFlux(const CEBase* pclOuvreur)
{
    CObjetFenetre& clObjet = *m_clDoc.pGetObjetFenetre();
    // Gives the index in m_tabFlux, or -1, comparing names with bMemeNom as the rest of the dialog
    // does.
    const auto nFlux = [&](const CXYString& sNom) {
        const auto it = std::ranges::find_if(m_tabFlux, [&](const auto& st) { return bMemeNom(st.sNom, sNom); });
        return it == m_tabFlux.end() ? -1 : static_cast<int>(it - m_tabFlux.begin());
    };
    // A null element marks the end of the window's elements.
    for (int i = 0; CEBase* pclChamp = clObjet.pGetElement(i); ++i) {
        if (pclChamp->nGetTypeElement() != CEChampStream::TYPE) continue;
        const CXYString sNommes = pclChamp->sLitProp(PROP_ATTFLUX);
        m_tabChamps.push_back({pclChamp, pclChamp->nLitProp(PROP_FLUXAFFICHAGE), sNommes});
        for (const CXYString& sNom : tabDecoupeFlux(sNommes)) {
            // A stream already in the list was met on an earlier control, whose settings stand.
            if (nFlux(sNom) < 0) {
                stFLUXOPTION st{sNom, sNom, true, true};
                std::ranges::transform(REGLAGES, st.tabReglages.begin(),
                                       [&](int nId) { return pclChamp->LitPropValeur(nId); });
                st.tabInitiaux = st.tabReglages;
                m_tabFlux.push_back(std::move(st));
            }
            // The dialog opens on the first stream of the control it was called from. The stream
            // has to be in m_tabFlux by now, or nFlux would give -1.
            if (pclChamp == pclOuvreur && m_nCourant < 0) m_nCourant = nFlux(sNom);
        }
    }
    // Adds the streams that no control names; there is no control to read their settings from.
    for (const CXYString& sNom : tabGetFlux(clObjet))
        if (nFlux(sNom) < 0) m_tabFlux.push_back({sNom, sNom, true});
    if (m_nCourant < 0 && !m_tabFlux.empty()) m_nCourant = 0;
}

void CFOptionStream::nInitDialogue()
{
    for (const int nId : REGLAGES) m_clModifieur.RemplitChoixPropriete(nId, CEChampStream::TYPE, true);
    const int nPremier = std::exchange(m_nCourant, -1); // nothing is shown yet that could be saved
    RemplitListe();
    // List rows count from 1, so index 0 is row 1. OnFlux then reads this row, and as m_nCourant
    // is still -1 it saves nothing.
    if (nPremier >= 0) nListeSelectionne(FLUX, nPremier + 1);
    OnFlux();
    CKXDialogPilot::nInitDialogue();
}

void CFOptionStream::RemplitListe()
{
    // The rows follow the order of m_tabFlux, on which OnFlux relies to get an index from a row.
    nListeVide(FLUX);
    for (std::size_t i = 0; i < m_tabFlux.size(); ++i)
        AjouteElementListeValeur(FLUX, m_tabFlux[i].sNom, static_cast<int>(i));
    if (m_nCourant < 0) return;
    nListeSelectionne(FLUX, m_nCourant + 1);
    EcritValeurChamp(NOM, m_tabFlux[m_nCourant].sNom);
}

// ---- The stream that is shown ---------------------------------------------------------------------------------------

void CFOptionStream::OnFlux()
{
    const int nLigne = nListeSelectionN(FLUX, 1);
    if (m_tabFlux.empty() || nLigne < 1 || nLigne > std::ssize(m_tabFlux)) return;
    // Has to come before m_nCourant changes: the controls still show the former stream, and their
    // contents would otherwise be stored under the new one.
    SauveFluxCourant();
    m_nCourant = nLigne - 1;
    EcritValeurChamp(NOM, m_tabFlux[m_nCourant].sNom);
    // A new stream begins with the settings that are shown.
    if (const stFLUXOPTION& st = m_tabFlux[m_nCourant]; st.bRegle)
        for (int i = 0; i < NB_REGLAGES; ++i)
            m_clModifieur.AfficheValeurPropriete(REGLAGES[i], CEChampStream::TYPE, st.tabReglages[i]);
    OnSensEnvoi();
    OnSensReception();
    RemplitChamps();
}

void CFOptionStream::RemplitChamps()
{
    // One row for each entry of m_tabChamps, in the same order, because SauveFluxCourant reads row
    // i + 1 for entry i. The values between tabs follow the order of the table's columns.
    nTableVide(CHAMPS);
    for (const stFLUXCHAMP& st : m_tabChamps) {
        const bool bAssocie = nChercheFlux(tabDecoupeFlux(st.sFlux), m_tabFlux[m_nCourant].sNom) >= 0;
        nTableAjoute(CHAMPS, sChaineFormatee(u"%d\t%s\t%d\t%d\t%s", bAssocie, sNomDistinct(*st.pclChamp),
                                             st.nAffichage == ENVOYE, st.nAffichage == RECU, pszImage(st.nAffichage)));
    }
}

void CFOptionStream::SauveFluxCourant()
{
    if (m_nCourant < 0) return;
    stFLUXOPTION& stFlux = m_tabFlux[m_nCourant];
    // From now on the stream has settings, so OnFlux shows them again and tabGetChangements
    // compares them with the window.
    stFlux.bRegle = true;
    for (int i = 0; i < NB_REGLAGES; ++i)
        m_clModifieur.bLitValeurPropriete(REGLAGES[i], CEChampStream::TYPE, stFlux.tabReglages[i]);
    for (int i = 0; i < std::ssize(m_tabChamps); ++i) {
        stFLUXCHAMP& st = m_tabChamps[i];
        const int nLigne = i + 1;
        CListeFlux tabNommes = tabDecoupeFlux(st.sFlux);
        const int nIndice = nChercheFlux(tabNommes, stFlux.sNom);
        const bool bAssocie = nLitValeurChampInd(ASSOCIE, nLigne) != 0;
        // A control newly ticked takes this stream in place of those it had: one that named A and
        // B and is ticked for C then names C alone.
        if (bAssocie && nIndice < 0) st.sFlux = stFlux.sNom;
        // Unticking removes this stream and keeps the others. The list may become empty, which
        // bEnregistre refuses.
        if (!bAssocie && nIndice >= 0) {
            tabNommes.erase(tabNommes.begin() + nIndice);
            st.sFlux = sJointFlux(tabNommes);
        }
        // A control that isn't ticked keeps its display. If both boxes are ticked, sending wins,
        // as in OnAffichage.
        if (bAssocie)
            st.nAffichage = nLitValeurChampInd(AFFICHE_ENVOI, nLigne)       ? ENVOYE
                            : nLitValeurChampInd(AFFICHE_RECEPTION, nLigne) ? RECU
                                                                            : AUCUN;
    }
}

// ---- Names ----------------------------------------------------------------------------------------------------------

// The window still has the streams that were renamed here, under their former names.
bool CFOptionStream::bNomPris(const CXYString& sNom) const
{
    const CObjetFenetre& clObjet = *m_clDoc.pGetObjetFenetre();
    const auto bSien = [&](const stFLUXOPTION& st) {
        return bMemeNom(st.sNom, sNom) || bMemeNom(st.sNomInitial, sNom);
    };
    // Streams share their names with the window's elements, so those are searched too.
    return std::ranges::any_of(m_tabFlux, bSien) || clObjet.pChercheElementParNom(sNom) != nullptr;
}

void CFOptionStream::OnAjoute()
{
    std::u16string sBase = sNomSelonCharte(TYPE_FLUX, sTexteRessource(TEXTE_FLUX)).sGetChaine();
    int nNumero = 1;
    // Splits a trailing number off the base name: "S7" gives "S" and 7, so S7 is tried first, then
    // S8. Without final digits the count starts at 1 and the base stays whole.
    if (const std::size_t n = sBase.find_last_not_of(u"0123456789") + 1; n < sBase.size()) {
        nNumero = _wtoi(sBase.c_str() + n);
        sBase.resize(n);
    }
    CXYString sNom;
    do sNom = sChaineFormatee(u"%s%d", sBase.c_str(), nNumero++);
    while (bNomPris(sNom));
    m_tabFlux.push_back({sNom});
    // Rebuilding the list selects the former stream again. The new one, in the last row, is then
    // selected and shown through OnFlux, which first saves the former.
    RemplitListe();
    nListeSelectionne(FLUX, static_cast<int>(m_tabFlux.size()));
    OnFlux();
}

// A name in other letters is no other name. A name that is taken changes nothing.
void CFOptionStream::OnRenomme()
{
    if (m_nCourant < 0) return;
    const CXYString sNom = sLitValeurChamp(NOM), sAncien = m_tabFlux[m_nCourant].sNom;
    // bNomPris also reports the stream's own present and initial names, so they are let through
    // here: a stream renamed from A to B may become A again.
    const bool bLeSien = bMemeNom(sNom, sAncien) || bMemeNom(sNom, m_tabFlux[m_nCourant].sNomInitial);
    if (!sNom.bEstVide() && !(sNom == sAncien) && (bLeSien || !bNomPris(sNom))) {
        // Must run under the old name. After the renaming, a ticked control wouldn't seem to have
        // this stream yet, and SauveFluxCourant would replace its whole list by the new name.
        SauveFluxCourant();
        m_tabFlux[m_nCourant].sNom = sNom;
        for (stFLUXCHAMP& st : m_tabChamps) {
            CListeFlux tabNommes = tabDecoupeFlux(st.sFlux);
            if (const int n = nChercheFlux(tabNommes, sAncien); n >= 0) {
                // The name is replaced in its place, so the control's other streams and their
                // order are kept.
                tabNommes[n] = sNom;
                st.sFlux = sJointFlux(tabNommes);
            }
        }
    }
    // Also runs when the name was refused, which puts the name in force back in the field.
    RemplitListe();
}

// ---- Icons and controls ---------------------------------------------------------------------------------------------

namespace {
void MontreSens(int nId, const char16_t* pszSon, const char16_t* pszVideo)
{
    // The property's description tells which control of the dialog holds it; without one the
    // pictures stay as they are.
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    if (!pst) return;
    // Choice 1 of that control governs the first picture and choice 2 the second, so both can be
    // visible at once.
    AfficheMasqueChamp(pszSon, nLitValeurChampInd(pst->sControle.c_str(), 1) == 1);
    AfficheMasqueChamp(pszVideo, nLitValeurChampInd(pst->sControle.c_str(), 2) == 1);
}
} // namespace

void CFOptionStream::OnSensEnvoi() { MontreSens(PROP_FLUXENVOI, u"IMG_SON_ENVOI", u"IMG_VIDEO_ENVOI"); }
void CFOptionStream::OnSensReception() { MontreSens(PROP_FLUXRECEPTION, u"IMG_SON_RECEP", u"IMG_VIDEO_RECEP"); }

void CFOptionStream::OnAssociation()
{
    const int nLigne = nTableSelection(CHAMPS, 1);
    // Only tells the user what unticking means: the box stays unticked whatever the answer.
    if (nLigne >= 1 && !nLitValeurChampInd(ASSOCIE, nLigne)) nMessageHote(pHandleFenetre(), TEXTE_DISSOCIE, MB_OK);
}

void CFOptionStream::OnAffichage()
{
    const int nLigne = nTableSelection(CHAMPS, 1);
    if (nLigne < 1) return;
    // Changes the picture in the row alone; the display itself is read from the boxes by
    // SauveFluxCourant.
    EcritValeurChampInd(IMAGE, nLigne,
                        pszImage(nLitValeurChampInd(AFFICHE_ENVOI, nLigne)       ? ENVOYE
                                 : nLitValeurChampInd(AFFICHE_RECEPTION, nLigne) ? RECU
                                                                                 : AUCUN));
}

// ---- Recording ------------------------------------------------------------------------------------------------------

std::vector<std::unique_ptr<CFoncUtil>> CFOptionStream::tabGetChangements() const
{
    std::vector<std::unique_ptr<CFoncUtil>> tab;
    std::vector<STActionFlux> tabActions;
    // The comparison is exact, unlike bMemeNom, so a change of capitals alone is recorded too.
    for (const stFLUXOPTION& st : m_tabFlux)
        if (!st.bExistant || !(st.sNom == st.sNomInitial)) tabActions.push_back({st.sNomInitial, st.sNom});
    // New and renamed streams go first, because the changes to controls that follow refer to them
    // by their new names.
    if (!tabActions.empty()) tab.push_back(std::make_unique<CFoncFlux>(std::move(tabActions)));

    const auto Modifie = [&](CEBase& clChamp, int nId, const CAny& clValeur) {
        tab.push_back(pCreeModifPropChamp(clChamp, nId, clValeur, 0));
    };
    for (const stFLUXCHAMP& st : m_tabChamps) {
        // The control still has the value of the window, so comparing with it leaves out what
        // wasn't changed.
        if (st.pclChamp->nLitProp(PROP_FLUXAFFICHAGE) != st.nAffichage)
            Modifie(*st.pclChamp, PROP_FLUXAFFICHAGE, CAny(st.nAffichage));
        if (!(st.pclChamp->sLitProp(PROP_ATTFLUX) == st.sFlux))
            Modifie(*st.pclChamp, PROP_ATTFLUX, CAny(st.sFlux.sGetChaine()));
    }
    for (const stFLUXOPTION& st : m_tabFlux) {
        // The first control in window order that names the stream, found as ChargeFlux does when
        // it loads the settings.
        const auto it = std::ranges::find_if(m_tabChamps, [&](const stFLUXCHAMP& stChamp) {
            return nChercheFlux(tabDecoupeFlux(stChamp.sFlux), st.sNom) >= 0;
        });
        if (it == m_tabChamps.end()) {
            // A stream of the window that no control names any more is passed with an empty second
            // name. It goes under sNom, not sNomInitial, because its renaming stands earlier in
            // the list.
            if (st.bExistant) tab.push_back(std::make_unique<CFoncFlux>(st.sNom, CXYString()));
            continue;
        }
        // Another control may have become the stream's first one, which has the settings.
        for (int i = 0; st.bRegle && i < NB_REGLAGES; ++i)
            if (!bValeursEgales(st.tabReglages[i], it->pclChamp->LitPropValeur(REGLAGES[i])))
                Modifie(*it->pclChamp, REGLAGES[i], st.tabReglages[i]);
    }
    return tab;
}

bool CFOptionStream::bEnregistre()
{
    // Empties the code of an earlier attempt, so that a failed recording leaves none.
    m_sCode.Vide();
    // The shown stream is still in the controls alone; without this its last edits would be
    // missing from the checks and the changes below.
    SauveFluxCourant();
    // Each stream control must have a stream. The message names the first that has none, and the
    // dialog stays open.
    const auto it = std::ranges::find_if(m_tabChamps, [](const stFLUXCHAMP& st) { return st.sFlux.bEstVide(); });
    if (it != m_tabChamps.end()) {
        nMessageHote(pHandleFenetre(), TEXTE_SANSFLUX, MB_OK, it->pclChamp->sGetNom());
        return false;
    }
    std::vector<std::unique_ptr<CFoncUtil>> tabChangements = tabGetChangements();
    // With nothing to record the dialog closes as cancelled, yet the answer is true, so OnCode can
    // still give the name of an unchanged stream.
    if (tabChangements.empty()) return nFermeAvecResultat(DIALOGUE_ANNULE), true;
    CContremaitre& clContremaitre = m_clDoc.clGetContremaitre();
    // The modification is opened only if the document may be changed; on failure nothing has been
    // run and the dialog stays open.
    if (clContremaitre.eVerifieModifiable() != eEXECUTION::FAIT ||
        clContremaitre.DebutModification(sTexteRessource(TEXTE_MODIFICATION)) != eEXECUTION::FAIT)
        return false;
    // Runs the changes in list order and stops at the first that fails. Each command is moved out,
    // so the list can't be run again.
    const bool bFait = std::ranges::all_of(tabChangements, [&](std::unique_ptr<CFoncUtil>& pcl) {
        return m_clDoc.bExecuteFoncUtil(std::move(pcl), nullptr) == eEXECUTION::FAIT;
    });
    // Closes the modification after a failure as well, since it was opened above.
    clContremaitre.bFinModification();
    if (!bFait) return false;
    nFermeAvecResultat(DIALOGUE_VALIDE);
    return true;
}

void CFOptionStream::Valide() { bEnregistre(); }

void CFOptionStream::OnCode()
{
    const CXYString sFlux = m_nCourant < 0 ? CXYString() : m_tabFlux[m_nCourant].sNom;
    // The full name is asked for after recording, because the window doesn't know a stream added
    // or renamed here before that.
    if (bEnregistre() && !sFlux.bEstVide()) m_sCode = sNomCompletFlux(*m_clDoc.pGetObjetFenetre(), sFlux);
}
