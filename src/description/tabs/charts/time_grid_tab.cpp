/*
 * Handles what the tabs of time-based controls share: lists of hours, the title mask, checks on
 * the hours, enabling of dependent options, and a preview built around the chosen visual part. The
 * preview goes through ReinitialiseApercu, which wipes the former part's content, then has
 * PrepareApercu add the sample dates, range or appointment. The sample dates come from m_dhApercu,
 * which is set back to today before each rebuild because some parts move it. Derived tabs change
 * the result by overriding the line that holds appointments or the preparation itself.
 */
#include "description/tabs/charts/time_grid_tab.h"

#include "base/text/interface_language.h"
#include "description/framework/refused_field.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/style_element_base.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_pane.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr int MINUTES_JOUR = 1440;
constexpr int SAMEDI = 6, DIMANCHE = 0;
constexpr int HEURES[] = {PROP_ATTHEUREMINVISIBLE, PROP_ATTHEUREMAXVISIBLE, PROP_HEUREOUVRABLEDEBUT,
                          PROP_HEUREOUVRABLEFIN};
} // namespace

void ListeHeuresDe(const CEBase& clElement)
{
    if (clElement.nGetTypeElement() == TYPE_TIMELINE) return; // shows none
    for (const int nId : HEURES) {
        const char16_t* pszListe = pszGetNomChampPropriete(nId);
        // The tabs don't all have the four lists, nor the elements the four properties.
        if (!bChampExiste(pszListe) || !clElement.bProprieteExiste(nId)) continue;
        const CXYString sHeure = clElement.sLitProp(nId);
        CAny clMontree;
        // An hour that is empty or can't be converted adds no row.
        if (sHeure.bEstVide() || !ConvertitHeure(CAny(sHeure), clMontree, false, 0)) continue;
        const CXYString sMontree = clMontree.sVersTexte();
        // Searching for the shown text first avoids a second row for an hour that the list already
        // has. The new row carries the stored form too, between the two marks, beside the text
        // that is shown.
        if (nListeCherche(pszListe, sMontree) <= 0)
            nListeAjoute(pszListe, sChaineFormatee(u"%s\x1BK%s\x1BK", sMontree, sHeure));
    }
}

void FixeMasqueTitre(stInfoTypeSaisie& stInfo, int nTypeSaisie, int nGenre)
{
    stInfo.nTypeSaisie = nTypeSaisie;
    stInfo.nExclusions = nGenre;
    // The options are assigned, not added to those in place, so earlier ones are lost.
    stInfo.nOptionsListe = stInfo.SANS_MASQUESPROJET | stInfo.LIGNE_SPECIALE;
}

CFOngletAgendaBase::CFOngletAgendaBase(const stCREATIONONGLET& stCreation)
    : CFOngletPartiesJours(stCreation),
      m_clFenetreInterne(pszGetNomChampPropriete(PROP_ATTFENETREINTERNE), PROP_ATTFENETREINTERNE, &clGetChamps(),
                         [this](CFDCComboAttFenetreInterne&) { Valide(); }),
      m_clMasqueDate(u"MASQUETITREDATE", m_clModifieur, this, m_pclElement->nGetTypeElement(), &clGetChamps())
{
    // The property and the kind of mask are settled here, well before nInitDialogue calls Charge.
    m_clMasqueDate.m_clGestion.FixePropriete(PROP_MASQUETITREDATE);
    FixeMasqueTitre(m_clMasqueDate.m_stInfo, SAISIE_DATE, MASQUE_TITREMOIS);
    m_dhApercu.FixeDateCourante();
}

void CFOngletAgendaBase::nInitDialogue()
{
    const CFOngletAutoAllUpdateUI clPortee(*this, true);
    // The default window is set before RemplitCombo fills the combo further down.
    if (!m_bModeGabaritChamp) m_clFenetreInterne.clGetCombo().FixeFenetrePredefinie(pszGetFenetreInterneDefaut());
    // Done ahead of the base initialisation, so the lists are already complete when that runs.
    ListeHeuresDe(*m_pclElement);
    CFOngletPartiesJours::nInitDialogue();
    // In template mode the tab stops here: no combo content, no mask and none of the update
    // procedures below.
    if (m_bModeGabaritChamp) return;
    m_clFenetreInterne.clGetCombo().RemplitCombo(m_clModifieur, m_pclDocument, *m_pclElement);
    if (bChampExiste(m_clMasqueDate.sGetNom())) m_clMasqueDate.Charge();
    // Only windows that were made before it existed have it off. Ctrl shows it all the same.
    const char16_t* pszSuppression = pszGetNomChampPropriete(PROP_ATTFAASUPPRDANSLASOURCE);
    // The high bit of GetKeyState says that the key is down.
    if (bChampExiste(pszSuppression) && !(GetKeyState(VK_CONTROL) & 0x8000) &&
        nGetProprieteConvertie(PROP_ATTFAASUPPRDANSLASOURCE))
        MasqueChamp(pszSuppression);
    AjouteMajUI<&CFOngletAgendaBase::MajEtatGranulariteDuree>(pszGetNomChampPropriete(PROP_GRANULARITEDUREE));
    if (bAvecChampPropriete(PROP_ATTAVECMOISSELONMASQUE))
        AjouteMajUI<&CFOngletAgendaBase::MajEtatMois>(pszGetNomChampPropriete(PROP_ATTAVECMOISSELONMASQUE));
    // Both week options depend on the week number being shown, so they share one update procedure.
    if (bAvecChampPropriete(PROP_ATTAVECNUMEROSEMAINE))
        for (const int nId : {PROP_ATTMASQUENUMEROSEMAINE, PROP_ATTSEMAINEISO8601})
            AjouteMajUI<&CFOngletAgendaBase::MajEtatOptionSemaine>(pszGetNomChampPropriete(nId));
    bAfficheVoletContenu(true, m_bInfosPartagees);
}

int CFOngletAgendaBase::nVerifieNomElement(CEBase& clElement, CXYString* psNom)
{
    for (const int nId : HEURES) {
        // Only hours that the user changed are checked. An hour already stored in the element
        // can't block the dialog by itself, even if the rule would refuse it.
        if (!bAvecChampPropriete(nId) || sGetPropriete(nId) == m_pclElement->sLitProp(nId)) continue;
        // The check reads the other hours through the tab, so it compares values as they are
        // typed, not as the element still holds them.
        const std::u16string sRefus =
            sRefusHeures(m_pclElement->nGetTypeElement(), nId, [&](int n) { return sGetPropriete(n); });
        if (sRefus.empty()) continue;
        RefuseChamp(pHandleFenetre(), pszGetNomChampPropriete(nId), sRefus, m_pclElement->sGetNom());
        // The first refusal ends the check and keeps the dialog open. The base class only gets its
        // turn once the hours pass.
        return DIALOGUE_RESTE;
    }
    return CFOngletPartiesJours::nVerifieNomElement(clElement, psNom);
}

// Codes 4, 9 and 10 are the editions in English.
bool CFOngletAgendaBase::bLangueAnglaise() const
{
    constexpr int ANGLAISES[] = {4, 9, 10};
    return std::ranges::count(ANGLAISES, nGetLangueInterface()) != 0;
}

CXYString CFOngletAgendaBase::pszGetFenetreInterneDefaut()
{
    // The name depends on two things, the language and the mobile variant, which makes four cases.
    if (bLangueAnglaise()) return m_bVarianteMobile ? u"IW_KorvexMobileViewAPT" : u"IW_KorvexViewAPT";
    return m_bVarianteMobile ? u"FI_KorvexMobileVueRDV" : u"FI_KorvexVueRDV";
}

void CFOngletAgendaBase::MasqueContenuSansSource()
{
    constexpr int VOLET_CONTENU = 5;
    // Hidden only in the mobile variant and only while the filling source is 0.
    if (m_bVarianteMobile && nGetPropriete(PROP_ATTSOURCEREMPLISSAGE) == 0) MasqueChampInd(u"ONGINFO", VOLET_CONTENU);
}

// ---- Update procedures ----------------------------------------------------------------------------------------------

// Appointments that move by whole days last whole days.
void CFOngletAgendaBase::MajEtatGranulariteDuree(CKXDialUICmd& clCommande)
{
    // Both values are in minutes. A move of 2880 sets the duration to 2880 and disables its
    // control, while a move of 60 leaves the duration alone and enables it.
    const int nDeplacement = nGetPropriete(PROP_GRANULARITEDEPLACEMENT);
    if (nDeplacement >= MINUTES_JOUR) SetProprieteEntier(PROP_GRANULARITEDUREE, nDeplacement);
    DefinitEtatActivation(clCommande, nDeplacement < MINUTES_JOUR);
}

void CFOngletAgendaBase::MajEtatHauteurJourneeEntiere(CKXDialUICmd& clCommande)
{
    DefinitEtatActivation(clCommande, nGetProprieteConvertie(PROP_ATTJOURNEEENTIERE));
}

void CFOngletAgendaBase::MajEtatMois(CKXDialUICmd& clCommande)
{
    const std::u16string sMasque = sGetPropriete(PROP_MASQUETITREDATE).sGetChaine();
    // Either case of the letter counts, wherever it stands in the mask. A mask such as "DD MMM"
    // therefore disables the option, with the text below as the reason.
    const bool bDansMasque = sMasque.find_first_of(u"mM") != sMasque.npos;
    DefinitEtatActivation(clCommande, !bDansMasque, u"Le masque des jours montre déjà le mois.");
}

void CFOngletAgendaBase::MajEtatOptionSemaine(CKXDialUICmd& clCommande)
{
    DefinitEtatActivation(clCommande, nGetProprieteConvertie(PROP_ATTAVECNUMEROSEMAINE));
}

void CFOngletAgendaBase::MajEtatChangementRessource(CKXDialUICmd& clCommande)
{
    constexpr UINT NON_DEPLACABLE = 22867;
    DefinitEtatActivation(clCommande, nGetProprieteConvertie(PROP_ATTDEPLACEEVENEMENTUSER), NON_DEPLACABLE);
}

// ---- Preview --------------------------------------------------------------------------------------------------------

std::span<const int> CFOngletAgendaBase::tabGetPartiesAvecPosition() const
{
    // Static, because the returned span only points to the array and must outlive the call.
    static constexpr int PARTIES[] = {PARTIE_LIBELLE, PARTIE_JOURSSEMAINE, PARTIE_JOURSMODEMOIS, PARTIE_ENTETESEMAINE};
    return PARTIES;
}

void CFOngletAgendaBase::FixeDateApercu(const CXYString& sDate)
{
    // Needs a grid. ReinitialiseApercu tests for one before it gets here.
    pGetGrilleApercu()->FixeReglage(REGLAGE_DATEMONTREE, sDate);
}

void CFOngletAgendaBase::FixePlageApercu(const CXYString& sDebut, const CXYString& sFin)
{
    pGetGrilleApercu()->FixeReglage(REGLAGE_DEBUTCHOISI, sDebut);
    pGetGrilleApercu()->FixeReglage(REGLAGE_FINCHOISI, sFin);
}

void CFOngletAgendaBase::AjouteRendezVousApercu(const CXYString& sTitre, const CXYString& sDebut, const CXYString& sFin)
{
    IObjetVivant* pclLigne = pGetLigneApercu();
    // Without a line to hold it, the appointment is dropped silently.
    if (!pclLigne) return;
    stDateHeure stDebut, stFin;
    stDebut.LitDateHeureTexte(sDebut.sGetChaine());
    stFin.LitDateHeureTexte(sFin.sGetChaine());
    IObjetVivant& clItem = *pclLigne->pCreeDans(eListeVivante::ITEMS, -1);
    clItem.bEcritPropriete(PROP_LIBELLE, CAny(sTitre.sGetChaine()));
    clItem.FixeReglage(REGLAGE_DEBUTTACHE, sDebut);
    // The length is stored in milliseconds: 11:00 to 16:00 gives 18,000,000. As an int it can hold
    // a little under 25 days.
    clItem.FixeReglage(REGLAGE_DUREETACHE,
                       static_cast<int>(stFin.nGetMillisecondesUnix() - stDebut.nGetMillisecondesUnix()));
}

CXYString CFOngletAgendaBase::sAujourdhui(const char16_t* pszHeure) const
{
    // Eight characters for the date and one for the terminator, which the initialisation to zero
    // provides. The nine digits of the time are appended to it, and an empty time gives the date
    // alone, as the holidays need.
    char16_t szDate[9] = {};
    m_dhApercu.DateEnTexteCourt(szDate, 8);
    return sChaineFormatee(u"%s%s", szDate, pszHeure);
}

void CFOngletAgendaBase::AfficheDateApercu() { FixeDateApercu(sAujourdhui(u"000000000")); }

// The next one, as the week ends on Sunday.
void CFOngletAgendaBase::AvanceAuJourSemaine(int nJour)
{
    // Starts again from today each time, so that calls in a row don't add up.
    m_dhApercu.FixeDateCourante();
    // On a Wednesday, day 3, Saturday is 6 - 3 = 3 days ahead and Sunday 7 - 3 = 4. Counting
    // Sunday as 7 keeps it after today instead of three days back. On a Saturday, asking for
    // Saturday moves nothing.
    m_dhApercu.bAjouteJours((nJour == DIMANCHE ? 7 : nJour) - m_dhApercu.nJourSemaine());
}

void CFOngletAgendaBase::AjouteRendezVousExemple()
{
    AjouteRendezVousApercu(u"RDV", sAujourdhui(u"110000000"), sAujourdhui(u"160000000"));
}

// Some parts only exist where an option is ticked: the preview shows them all the same.
void CFOngletAgendaBase::MontrePartieApercu(int nPartie)
{
    if (m_pclElement->nGetTypeElement() == TYPE_TIMELINE) return;
    const auto Montre = [&](int nOption, bool bPartie) {
        // An option that the part doesn't call for goes back to the tab's value, with the
        // element's as the default. That undoes what an earlier part had forced on.
        pGetGrilleApercu()->FixeReglage(nOption,
                                        bPartie || nGetProprieteDefaut(nOption, m_pclElement->nLitProp(nOption)));
    };
    Montre(PROP_ATTAVECHEURE, nPartie == PARTIE_PLAGEHORAIRE || nPartie == PARTIE_HORSBORNES);
    Montre(PROP_ATTAVECNUMEROSEMAINE, nPartie == PARTIE_ENTETESEMAINE);
    Montre(PROP_ATTAVECBOUTONCHANGEPERIODE, nPartie == PARTIE_SUIVANTPRECEDENT);
}

void CFOngletAgendaBase::ReinitialiseApercu()
{
    // Also protects the calls below, which use the grid without testing it.
    if (!pGetGrilleApercu()) return;
    // A new grid has samples of its own: they only show what belongs to no part of it, such as the colours of series.
    pGetGrilleApercu()->FixeReglage(REGLAGE_ENCOURS, m_nPartieApercu >= 0);
    // Parts such as Saturday leave the date moved, so it returns to today before anything is
    // shown.
    m_dhApercu.FixeDateCourante();
    AfficheDateApercu();
    FixePlageApercu({}, {});
    pGetGrilleApercu()->FixeReglage(REGLAGE_JOURSFERIES, CXYString());
    // Emptied before PrepareApercu, otherwise sample appointments would pile up at each change of
    // part.
    if (IObjetVivant* pclLigne = pGetLigneApercu()) pclLigne->Vide(eListeVivante::ITEMS);
    // The part is -1 when none is chosen, which falls in the default case and adds nothing.
    PrepareApercu(m_nPartieApercu);
    MontrePartieApercu(m_nPartieApercu);
    AfficheModePourPartie(m_nPartieApercu);
}

void CFOngletAgendaBase::PrepareApercu(int nPartie)
{
    switch (nPartie) {
    case PARTIE_SAMEDI:
    case PARTIE_DIMANCHE:
        // The date stays moved after this, until the next reset.
        AvanceAuJourSemaine(nPartie == PARTIE_SAMEDI ? SAMEDI : DIMANCHE);
        AfficheDateApercu();
        break;
    case PARTIE_FERIE: {
        // Builds a list separated by spaces: today, then Saturday and Sunday. On Wednesday the 5th
        // it holds the 5th, the 8th and the 9th, so the part shows on today's date too.
        std::u16string sJours = sAujourdhui(u"").sGetChaine();
        for (const int nJour : {SAMEDI, DIMANCHE}) {
            AvanceAuJourSemaine(nJour);
            sJours += std::u16string(u" ") + sAujourdhui(u"").sGetChaine();
        }
        // The loop left the date on Sunday.
        m_dhApercu.FixeDateCourante();
        pGetGrilleApercu()->FixeReglage(REGLAGE_JOURSFERIES, CXYString(sJours.c_str()));
        break;
    }
    case PARTIE_SELECTION:
        // From 10:00 to 16:30 today.
        FixePlageApercu(sAujourdhui(u"100000000"), sAujourdhui(u"163000000"));
        break;
    case PARTIE_RENDEZVOUS:
    case PARTIE_RENDEZVOUSSELECTION:
        AjouteRendezVousExemple();
        // The line was emptied just before, so item 0 is the sample that was added above.
        if (IObjetVivant* pclLigne = pGetLigneApercu(); pclLigne && nPartie == PARTIE_RENDEZVOUSSELECTION)
            if (IObjetVivant* pclRendezVous = pclLigne->pGet(eListeVivante::ITEMS, 0))
                pclRendezVous->FixeReglage(REGLAGE_ITEMCHOISI, 1);
        break;
    default:
        break;
    }
}

// The appointments of the preview aren't part of what the control keeps.
void CFOngletAgendaBase::CreeCopieTravail()
{
    // The base class renews the working copy first, and the samples are then put back. With no
    // part chosen, nothing is added.
    CFOngletPartiesJours::CreeCopieTravail();
    if (m_nPartieApercu >= 0) ReinitialiseApercu();
}

bool CFOngletAgendaBase::bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau)
{
    // Set before the reset, which reads it to know what to show. The base class's own result is
    // ignored.
    m_nPartieApercu = nGetPartie(pclNouveau);
    ReinitialiseApercu();
    CFOngletPartiesJours::bChangeStyleElement(pclAncien, pclNouveau);
    return true;
}
