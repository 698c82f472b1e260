// Translated texts that come back.

#include "module/interface/window_translation.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "base/containers/name_tables.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "base/values/column_header_grid.h"
#include "binding/model/binding_paths.h"
#include "elements/base/caption_width.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/property_modifier.h"
#include "elements/window/plane_names.h"
#include "elements/window/window_element.h"
#include "features/arrange/group_features.h"
#include "modifications/clipboard/pasted_code.h"
#include "modifications/tables/column_widths.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/module_state.h"
#include "module/services/window_kinds.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"

#include <algorithm>

namespace {
constexpr const char16_t* CLE_CALENDRIER = u"<SupportCalendrier>";
constexpr int IMAGES[] = {PROP_IMAGE, PROP_IMAGEFOND, PROP_ATTIMAGEGRIP, PROP_ATTICONE, PROP_ATTIMAGEDEFAUT};

// Fields count from 0: with "/" as separator, field 0 of "2/1/Sales" is "2" and field 2 is
// "Sales".
CXYString sChampDe(const CXYString& sTexte, int n, const char16_t* pszSeparateur)
{
    CXYString sChamp;
    sTexte.bChamp(n, pszSeparateur, sChamp);
    return sChamp;
}

// Reads the texts of a property in its languages into a fresh list, so that a list taken before a
// write can be compared with one taken after it.
CTStringPL clTousTextes(const CEBase& clElement, int nPropriete)
{
    CTStringPL clTextes;
    clElement.LitPropTousAgencementsTexte(nPropriete, clTextes);
    return clTextes;
}

int nProprieteLiaison(int nPseudo)
{
    switch (nPseudo) {
    case TRADUIT_LIAISON:
        return PROP_LIENOB;
    case TRADUIT_FICHIERPARCOURU:
        return PROP_FICHIERPARCOURU;
    case TRADUIT_RUBRIQUEAFFICHEE:
        return PROP_RUBRIQUEAFFICHEE;
    case TRADUIT_RUBRIQUEMEMORISEE:
        return PROP_RUBRIQUEMEMORISEE;
    // ReintegreTexte lets nothing through but TRADUIT_LIAISON to TRADUIT_RUBRIQUEIMAGE. A number
    // added to that range needs a case of its own, or its text would go to
    // PROP_RUBRIQUEAFFICHEEIMAGE.
    default:
        return PROP_RUBRIQUEAFFICHEEIMAGE;
    }
}
} // namespace

// Opens a session, applies the host's texts one by one, then does the queued renames. The answer
// is true whatever became of the single texts; GetModifie tells whether something changed.
bool CObjetForTraductionFen::bReintegreTextes(const CXYString&, int nLangue, ITraductionHote& clHote)
{
    InitialiseSession(&clHote, nLangue);
    // Must be read before the first text is applied. If the window was unmodified, a write that
    // marks it counts as a change below; if it was modified already, its mark proves nothing and
    // m_bModifie depends on what the methods report themselves.
    const bool bDejaModifie = m_clObjet->bGetModifie(); // by the user, who will save it or not
    CXYString sTexte, sSource;
    // The source language goes back to 0 before each call, so that a text for which the host sets
    // none isn't checked against the language of the text before it.
    for (int nLangueSource = 0; clHote.bTexteTraduitSuivant(nLangue, sTexte, nLangueSource, sSource, m_stInfo);
         nLangueSource = 0)
        ReintegreTexte(sTexte, nLangueSource, sSource);
    // Comes before ChangeSi, so that a window modified by a rename is counted too.
    AppliqueRenommages();
    ChangeSi(!bDejaModifie && m_clObjet->bGetModifie());
    InitialiseSession(nullptr, 0);
    return true;
}

// Sends one text to the method for its kind, and the order matters: the window's parts are asked
// first, then the names of the window itself, and what is left must belong to an element. A text
// whose key finds no element is dropped.
void CObjetForTraductionFen::ReintegreTexte(const CXYString& sTexte, int nLangueSource, const CXYString& sSource)
{
    if (bool bChange = false; m_clObjet->bReintegreTraductionParties(m_stInfo, sTexte, bChange))
        return ChangeSi(bChange);
    const bool bReference = m_stInfo.nGenre == GENRETRADUCTION_REFERENCE;
    if (m_stInfo.nGenre == GENRETRADUCTION_HOTE || (bReference && !gbTradAvecReferences)) return;
    // These are told apart by the property number alone. A number that isn't one of theirs gives
    // false, and the text goes on to the elements.
    if (gbTradAvecReferences && bReintegreReferenceObjet(sTexte)) return;
    CEBase* pclElement = pChercheElementTraduction(m_stInfo);
    if (!pclElement) return;
    // A range test: the numbers of bindings must lie between these two constants, and no other
    // number may.
    if (m_stInfo.nPropriete >= TRADUIT_LIAISON && m_stInfo.nPropriete <= TRADUIT_RUBRIQUEIMAGE)
        return ReintegreLiaisonVariable(*pclElement, sTexte);
    if (m_stInfo.nPropriete == TRADUIT_SERIES) return ReintegreSeriesGraphe(*pclElement, sTexte);
    // One number carries the cell, row in the low word and column in the high word: 0x00020003 is
    // row 3, column 2.
    if (m_stInfo.nPropriete == TRADUIT_CELLULE)
        return ReintegreCelluleTable(*pclElement, sTexte, LOWORD(m_stInfo.nParam), HIWORD(m_stInfo.nParam));
    ReintegreValeurPropriete(*pclElement, sTexte, nLangueSource, sSource);
}

// Resolves a key. An empty one, or one that starts with "#" and isn't a name, is the window;
// "LIST:2" is child 2 of LIST; "EDIT:" with CLE_CALENDRIER behind it is the calendar of EDIT;
// "EDIT#2" is EDIT itself, the number being left to the caller. Null means that there is no such
// element.
CEBase* CObjetForTraductionFen::pChercheElementTraduction(const stInfoTraduction& stInfo) const
{
    const CXYString& sCle = stInfo.sCle;
    if (sCle.bEstVide()) return m_clObjet->pGetFenetre();
    const int nSuffixe = sCle.nCherche(u":");
    if (nSuffixe >= 0) {
        stInfoTraduction stPorteur = stInfo; // which may be a member of an array
        stPorteur.sCle = sCle.Gauche(nSuffixe);
        // The part before the colon is resolved by the same rules, with the rest of the
        // description unchanged.
        CEBase* pclElement = pChercheElementTraduction(stPorteur);
        const CXYString sSuffixe = sCle.Milieu(nSuffixe + 1);
        if (!pclElement) return nullptr;
        if (!(sSuffixe == CLE_CALENDRIER)) {
            const int n = _wtoi(sSuffixe);
            // Children count from 0: with three of them, 0 to 2 are found and 3 gives null.
            return n >= 0 && n < pclElement->nGetNbEnfants() ? pclElement->pGetEnfantBase(n) : nullptr;
        }
        CEChampSaisie* pclSaisie = pclElement->pCastCEChampSaisie();
        if (!pclSaisie) return nullptr;
        if (CESupportCalendrier* pclCalendrier = pclSaisie->pGetCalendrier()) return pclCalendrier;
        // Without a calendar so far, the edit control is asked for the one used in editing and
        // then told to transfer it. That is why pGetCalendrier is asked again afterwards; its
        // answer may still be null.
        pclSaisie->pGetCalendrierEdition();
        pclSaisie->TransfereCalendrierAutonome();
        return pclSaisie->pGetCalendrier();
    }
    const int nNumero = sCle.nCherche(u"#");
    // The whole key is tried as a name before it is cut at "#", so an element really named
    // "EDIT#2" wins over EDIT.
    CEBase* pclElement = m_clObjet->pChercheElementParNom(sCle, true);
    if (pclElement || nNumero < 0) return pclElement;
    return nNumero == 0 ? m_clObjet->pGetFenetre() : m_clObjet->pChercheElementParNom(sCle.Gauche(nNumero), true);
}

// ---- Values ---------------------------------------------------------------------------------------------------------

// What a template brings changes there, unless the window keeps a value of its own.
bool CObjetForTraductionFen::bProtegeParGabarit(const CEBase& clElement, int nPropriete) const
{
    const CHeritage* pclHeritage = clElement.pGetLienModele();
    // With a link to a template, a property is protected if it is kept by language and isn't
    // overridden; one that isn't kept by language stays open. Without a link, bACalque decides
    // alone.
    const bool bProtege = pclHeritage ? clElement.nIndicePropAgencement(nPropriete) >= 0 &&
                                            !pclHeritage->bEstSurcharge(nPropriete, AGENCEMENT_TOUS)
                                      : clElement.bACalque();
    // Uses the host without a test, so this method may be called during an exchange only.
    if (bProtege) m_pclHote->SignaleTexteModele(m_stInfo);
    return bProtege;
}

// Handles a text that replaces the value of a property. Names are queued, protected properties are
// refused, outdated translations are dropped, and the rest is written in the language of the
// exchange or, for shared images, in all languages.
void CObjetForTraductionFen::ReintegreValeurPropriete(CEBase& clElement, const CXYString& sTexte, int nLangueSource,
                                                      const CXYString& sSource)
{
    const int nId = m_stInfo.nPropriete;
    const bool bReference = m_stInfo.nGenre == GENRETRADUCTION_REFERENCE;
    if (nId == PROP_NOM) {
        // The window, sub-elements and elements with a layer keep their names here.
        const bool bFixe = clElement.nGetTypeElement() == TYPE_FENETRE || clElement.bTesteEtat(ETAT_SOUSELEMENT) ||
                           clElement.bACalque();
        if (clElement.bACalque()) m_pclHote->SignaleTexteModele(m_stInfo);
        // Blank and unchanged names are left out. The queue holds a plain pointer, so the element
        // must live until AppliqueRenommages has run.
        if (bReference && !bFixe && !sTexte.bEstVideOuBlanc() && !(clElement.sGetNom() == sTexte))
            m_tabRenommages.push_back({&clElement, sTexte});
        return;
    }
    if (bProtegeParGabarit(clElement, nId)) return;
    const bool bParLangue = clElement.nIndicePropAgencement(nId) >= 0;
    if (!bReference) {
        // A text that all languages share isn't there to be replaced by its translation.
        if (!bParLangue && nLangueSource != m_nLangue) return;
        CAny clSource;
        const auto sLu = [&](const CXYString& s) { return GetTexteALire(clElement, nId, s).first; };
        // The translation was made from sSource. If the source language now reads differently, say
        // "Save all" where "Save" was sent, the translation is outdated and dropped. Just the part
        // that people read is compared, so a new shortcut doesn't spoil it. Source language 0
        // skips the test.
        if (nLangueSource != 0 && (!clElement.LitPropAgencement(nId, nLangueSource, clSource) ||
                                   !(sLu(clSource.sVersTexte()) == sLu(sSource))))
            return;
    }

    CAny clActuel;
    clElement.LitPropAgencement(nId, m_nLangue, clActuel);
    // The readable part comes from the host and the rest from the current value: a menu option
    // that gets a new caption keeps the shortcut it has in this language.
    CXYString sNouveau = GetTexteALire(clElement, nId, sTexte).first;
    sNouveau += GetTexteALire(clElement, nId, clActuel.sVersTexte()).second;
    const bool bVerifie = gbTradVerifieMSG && bParLangue;
    // Must be taken before the write, as it is the state to compare with.
    CTStringPL clAvant = bVerifie ? clTousTextes(clElement, nId) : CTStringPL();
    // An initial value is an image in elements of type TYPE_IMAGE alone; elsewhere it is ordinary
    // text.
    const bool bImage = (nId == PROP_VALEURINITIALE && clElement.nGetTypeElement() == TYPE_IMAGE) ||
                        std::ranges::count(IMAGES, nId) > 0;
    // An image that is the same in all languages stays shared, so its new name goes to all of
    // them. If they differ already, bEcritTexteToutesLangues writes nothing and just the current
    // language changes.
    if (!bReference || !bImage || !bEcritTexteToutesLangues(clElement, nId, sNouveau))
        EcritTexteLangue(clElement, nId, m_nLangue, sNouveau);
    if (!bVerifie) return;
    // Makes the same change in the earlier list. It must then equal the texts read back; a
    // difference means that the write touched another language or didn't store the text as given.
    clAvant.ModifieTexteLangue(sNouveau, m_nLangue);
    if (clAvant.bDifferent(clTousTextes(clElement, nId)))
        MessageBoxW(hGetDernierePopupActive(),
                    sChaineFormatee(u"ALERT : Pb de reintegration MSG\r\nChamp : %s  Prop : %d",
                                    clElement.sGetNom().sGetChaine(), nId),
                    u"MSG", MB_OK);
}

void CObjetForTraductionFen::EcritTexteLangue(CEBase& clElement, int nPropriete, int nLangue, const CXYString& sTexte)
{
    // An element linked to a template also records that this language of the property is now its
    // own.
    if (CHeritage* pclHeritage = clElement.pGetLienModele()) pclHeritage->bAjouteSurchargeProp(nPropriete, nLangue);
    bEcritValeurLangue(clElement, nPropriete, nLangue, CAny(sTexte.sGetChaine()));
}

bool CObjetForTraductionFen::bEcritValeurLangue(CEBase& clElement, int nPropriete, int nLangue, const CAny& clValeur)
{
    CAny clAvant;
    // An equal value isn't written again, but still counts as a change if the language was just
    // added.
    if (clElement.LitPropAgencement(nPropriete, nLangue, clAvant) && bValeursEgales(clAvant, clValeur))
        return ChangeSi(m_bLangueAjoutee), true;
    m_bModifie = true;
    return clElement.bEcritPropAgencement(nPropriete, {nLangue, clValeur});
}

// False, and nothing is written, when the languages differ already.
bool CObjetForTraductionFen::bEcritTexteToutesLangues(CEBase& clElement, int nPropriete, const CXYString& sTexte)
{
    // Tested once before the loop, since the first write already makes the languages differ.
    if (!clTousTextes(clElement, nPropriete).bTextesIdentiques()) return false;
    // The loop runs over positions; nGetNumeroAgencement turns each into the number that the write
    // expects.
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i)
        EcritTexteLangue(clElement, nPropriete, clElement.nGetNumeroAgencement(i), sTexte);
    return true;
}

// Changes one of the names in ":variable.member".
void CObjetForTraductionFen::ReintegreLiaisonVariable(CEBase& clElement, const CXYString& sTexte)
{
    const int nId = nProprieteLiaison(m_stInfo.nPropriete);
    const int nNumero = m_stInfo.sCle.nCherche(u"#");
    // The key ends with the number of the name, counted from 1. Without "#" it is 0, and the text
    // is ignored below.
    const int nPartie = nNumero < 0 ? 0 : _wtoi(m_stInfo.sCle.Milieu(nNumero + 1));
    const CXYString sLien = clElement.sLitProp(nId);
    if (nPartie < 1 || bProtegeParGabarit(clElement, nId) || !bCommenceParDeuxPoints(sLien.sGetChaine())) return;
    int nDebut = 0, nLongueur = 0;
    const CXYString sNoms = sLien.Milieu(1);
    if (!sNoms.bPositionChamp(nPartie - 1, u".", nDebut, nLongueur)) return;
    // Positions were measured without the leading colon, hence the 1. With ":Client.Name", part 2
    // and the text "Title", nDebut is 7 and nLongueur 4: ":Client." is kept, "Title" is added, and
    // nothing follows, which gives ":Client.Title".
    CXYString sNouveau = sLien.Gauche(1 + nDebut);
    sNouveau += sTexte;
    sNouveau += sNoms.Milieu(nDebut + nLongueur);
    bEcritValeurLangue(clElement, nId, m_nLangue, CAny(sNouveau.sGetChaine()));
}

// Lines "series/text number/text"; series -1 are the labels.
void CObjetForTraductionFen::ReintegreSeriesGraphe(CEBase& clGraphe, const CXYString& sTexte)
{
    const CTReference<IObjetGraphe> clComposant = pGetComposantGraphe();
    CAny clValeur;
    CSeriesGraphe clSeries;
    // Without the chart component, or with a value that it can't read, the chart is left as it is.
    if (!clComposant || !clGraphe.LitPropAgencement(PROP_ATTSERIES, m_nLangue, clValeur) ||
        !clSeries.LitSeries(*clComposant, clValeur))
        return;
    bool bChange = false;
    CXYString sLigne;
    for (int i = 0; sTexte.bChamp(i, u"\n", sLigne); ++i) {
        const int nSerie = _wtoi(sChampDe(sLigne, 0, u"/")), k = _wtoi(sChampDe(sLigne, 1, u"/"));
        // A series that doesn't exist ends the reading, while a line with a bad text number or
        // without a third field is merely skipped.
        if (nSerie < -1 || nSerie >= std::ssize(clSeries.m_tabSeries)) break;
        ISerie* pclSerie = nSerie < 0 ? clSeries.m_pEtiquettes.pclGet() : clSeries.m_tabSeries[nSerie].pclGet();
        int nDebut = 0, nLongueur = 0;
        if (!pclSerie || k < 1 || k > 4 || !sLigne.bPositionChamp(2, u"/", nDebut, nLongueur)) continue;
        CXYString sNouveau = sLigne.Milieu(nDebut); // a slash in it is its own
        // Lines are cut at the line feed, so the carriage return of a Windows line end would
        // otherwise stay in the name.
        sNouveau.Remplace(u"\r", u"");
        stSERIE& st = pclSerie->stGetReglages();
        // Text 1 is the name and texts 2 to 4 are sources 0 to 2: "0/3/Total" sets tabSources[1]
        // of the first series.
        CXYString& sCible = k == 1 ? st.sNom : st.tabSources[k - 2];
        bChange |= !(sCible == sNouveau);
        sCible = sNouveau;
    }
    if (!bChange) return;
    clSeries.EcritSeries(clValeur);
    clGraphe.bEcritProp(PROP_ATTSERIES, clValeur);
    m_bModifie = true;
}

// Reads the whole grid of headers in the language of the exchange, changes one cell and writes the
// grid back. A cell outside the grid, or one that has this text already, leaves the table
// untouched.
void CObjetForTraductionFen::ReintegreCelluleTable(CEBase& clTable, const CXYString& sTexte, int nLigne, int nColonne)
{
    CAny clValeur;
    CGrilleTextes clGrille;
    if (!clTable.LitPropAgencement(PROP_ATTSURENTETES, m_nLangue, clValeur) ||
        !clGrille.bLitGrilleTextesValeur(clValeur) || !clGrille.bDansGrille(nLigne, nColonne) ||
        sTexte == clGrille.sGetTexte(nLigne, nColonne))
        return;
    clGrille.FixeTexteGrille(nLigne, nColonne, sTexte);
    clGrille.EcritGrilleTextesValeur(clValeur);
    clTable.bEcritPropAgencement(PROP_ATTSURENTETES, {m_nLangue, clValeur});
    m_bModifie = true;
}

// ---- Names ----------------------------------------------------------------------------------------------------------

void CObjetForTraductionFen::SignaleRenommage(const CXYString& sAncien, const CXYString& sNouveau,
                                              ULONGLONG ullIdentifiant) const
{
    if (!g_pclComposante17) return;
    STInfoExplorateur stElement;
    m_clObjet->RemplitInfoExplorateur(stElement);
    // Set after RemplitInfoExplorateur, so that the old name is sent whatever that call put there.
    // The new name travels in stInfo.
    stElement.pszNom = sAncien;
    stInfoNotification stInfo;
    stInfo.pszNom = sNouveau;
    stInfo.nIdentifiant = ullIdentifiant;
    g_pclComposante17->Diffuse(-1, EVENEMENT_RUBRIQUE, stElement, SOUSCODE_RENOMMAGE, &stInfo);
}

// The editor renames, with code and references. A window that is shown also tells of it by itself.
void CObjetForTraductionFen::AppliqueRenommages()
{
    CEditeurFenetreInterf* pclEditeur = pGetEditeurParType(m_clObjet->nGetType());
    const bool bMontree = pclEditeur && pclEditeur->bFenetreOuverte(m_clObjet->sGetNom());
    for (const stRENOMMAGE& st : m_tabRenommages) {
        constexpr int TAILLE_NOM = 256;
        char16_t szNom[TAILLE_NOM];
        // The wanted name goes through a check into szNom; if that comes out empty, the element
        // keeps its name.
        nVerifieNom(szNom, TAILLE_NOM, st.sNom, -1, false);
        // Both names must be read before the rename, as the links below are searched for them.
        const CXYString sAncien = st.pclElement->NomComplet(), sCourt = st.pclElement->sGetNom();
        if (!pclEditeur || !*szNom || !pclEditeur->bRenommeChampUnique(*m_clObjet, *st.pclElement, szNom)) continue;
        // Read back from the element, because the name it has now is what counts, not the one
        // asked for. If it is still the old one, nothing is reported.
        const CXYString sNouveau = st.pclElement->sGetNom();
        if (sNouveau == sCourt) continue;
        m_bModifie = true;
        if (bMontree) continue;
        const auto sVariable = [](const CXYString& s) { return sChaineFormatee(u":%s", s.sGetChaine()); };
        // Links may use the full name or the short one, so both forms are replaced.
        m_clObjet->RenommeDansLiaisons(sVariable(sAncien), sVariable(st.pclElement->NomComplet()));
        m_clObjet->RenommeDansLiaisons(sVariable(sCourt), sVariable(sNouveau));
        if (st.pclElement->bACodeType()) SignaleRenommage(sAncien, sNouveau, st.pclElement->nGetIdentifiantObjet());
    }
    // The pointers in the queue mustn't outlive the exchange.
    m_tabRenommages.clear();
}

// True means that the text belonged to the window itself, even if it changed nothing or was
// refused; false leaves it to the elements.
bool CObjetForTraductionFen::bReintegreReferenceObjet(const CXYString& sTexte)
{
    const CXYString& sCle = m_stInfo.sCle;
    switch (m_stInfo.nPropriete) {
    case TRADUIT_DESCRIPTION:
        if (!(m_clObjet->sGetTexte() == sTexte)) m_clObjet->FixeTexte(sTexte), m_bModifie = true;
        return true;
    case TRADUIT_GROUPES:
        return RenommeGroupes(sTexte), true;
    case TRADUIT_PARTIE:
        // The reference keeps the part alive while it is renamed.
        if (const CTReference<IPartieNommee> clPartie = m_clObjet->pGetPartieAvecReference(sCle))
            if (!(sCle == sTexte)) ChangeSi(m_clObjet->RenommePartie(clPartie.pclGet(), sTexte));
        return true;
    case TRADUIT_MODELE:
        return RenommeModeles(sCle, sTexte), true;
    case TRADUIT_PROCEDURE:
        return RenommeProcedure(sCle, sTexte), true;
    case TRADUIT_PLAN: {
        CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
        const int nPlan = _wtoi(sCle);
        // Planes count from 1. A key that isn't a number reads as 0 and is ignored.
        if (nPlan < 1 || clFenetre.sGetNomPlan(nPlan) == sTexte) return true;
        clFenetre.FixeNomPlan(nPlan, sTexte);
        SynchronisePlansHote(clFenetre);
        m_bModifie = true;
        return true;
    }
    default:
        return false;
    }
}

// sNoms holds one name for each group, in their order. Two groups can't get the same.
void CObjetForTraductionFen::RenommeGroupes(const CXYString& sNoms)
{
    // Taken once, so that position i keeps matching the names in sNoms while groups are renamed.
    const std::vector<CXYString> tabAnciens = tabGetGroupesFenetre(*m_clObjet);
    for (int i = 0; i < std::ssize(tabAnciens); ++i) {
        const CXYString sNouveau = sChampDe(sNoms, i, u",");
        // Read again in each round, because earlier rounds change the names. With groups A and B
        // and the text "B,C", A can't become B, which still exists, then B becomes C: the result
        // is A and C. An unchanged name is found here too and skipped.
        const std::vector<CXYString> tabActuels = tabGetGroupesFenetre(*m_clObjet);
        const auto bMeme = [&](const CXYString& s) { return bMemeNom(s, sNouveau); };
        if (sNouveau.bEstVideOuBlanc() || std::ranges::any_of(tabActuels, bMeme)) continue;
        RenommeGroupe(*m_clObjet, tabAnciens[i], sNouveau);
        m_bModifie = true;
        SignaleRenommage(sChaineFormatee(u"%s.%s", m_clObjet->sGetNom().sGetChaine(), tabAnciens[i].sGetChaine()),
                         sNouveau, 0);
    }
}

// The file must be there under its new name: without it the window would lose its template.
void CObjetForTraductionFen::RenommeModeles(const CXYString& sAncien, const CXYString& sNouveau)
{
    if (sAncien == sNouveau) return;
    // Doesn't stop at the first match, since several templates of the window may bear the same
    // name.
    for (int i = 0; i < m_clObjet->nGetNbTemplates(); ++i) {
        CTemplateBase& clModele = *m_clObjet->pGetTemplate(i);
        if (!bMemeNom(clModele.sGetNom(), sAncien)) continue;
        const CXYString sChemin = clModele.sGetCheminTemplate();
        CCheminLong clNouveau;
        // The new path is the old folder, the new name and the old extension.
        clNouveau.AffecteRepertoire(sChemin);
        clNouveau.AjouteChemin(sNouveau);
        clNouveau.Ajoute(pGetExtension(sChemin));
        if (!bFichierExiste(clNouveau)) continue;
        clModele.FixeNom(sNouveau);
        clModele.FixeCheminTemplate(clNouveau.pszGetTexte());
        m_bModifie = true;
        const CEBase* pclConteneur = clModele.pGetRacine();
        SignaleRenommage(
            sChaineFormatee(u"%s.%s", (pclConteneur ? pclConteneur->NomComplet() : m_clObjet->sGetNom()).sGetChaine(),
                            sAncien.sGetChaine()),
            sNouveau, clModele.nGetIdentifiant());
    }
}

void CObjetForTraductionFen::RenommeProcedure(const CXYString& sAncien, const CXYString& sNouveau)
{
    // A negative answer of pChercheProcedure means that the window has no such procedure.
    if (sAncien == sNouveau || m_clObjet->pChercheProcedure(sAncien) < 0 || sNouveau.bEstVideOuBlanc()) return;
    const auto sDans = [&](const CXYString& s) {
        return sChaineFormatee(u"%s.%s", m_clObjet->sGetNom().sGetChaine(), s.sGetChaine());
    };
    // The window object comes first: if it refuses the name, code, links and listeners stay as
    // they are.
    if (!m_clObjet->RenommeProcedure(sAncien, sNouveau)) return;
    m_bModifie = true;
    if (m_clObjet->bAEnregistrementCode()) m_clObjet->pGetObjetCode()->RenommeNoeud(sDans(sAncien), sDans(sNouveau));
    // The window's code calls it by its name, and controls may be bound to what it answers.
    for (const auto& [sAvant, sApres] : {std::pair(sAncien, sNouveau), {sDans(sAncien), sDans(sNouveau)}})
        m_clObjet->RenommeDansLiaisons(sChaineFormatee(u":%s", sAvant.sGetChaine()),
                                       sChaineFormatee(u":%s", sApres.sGetChaine()));
    // The function gives the new name for a match and null for names to leave alone. It points
    // into sNouveau, which must stay alive during the call.
    RenommeDansCode(*m_clObjet->pGetFenetre(),
                    [&](const CXYString& s) { return bMemeNom(s, sAncien) ? &sNouveau : nullptr; });
    SignaleRenommage(sDans(sAncien), sNouveau, 0);
}
