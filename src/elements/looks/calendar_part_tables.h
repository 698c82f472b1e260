#pragma once
// The style parts that calendars and time scales have in common.

#include "elements/looks/style_element_factory.h"

constexpr const char16_t *STYLECALENDRIER_LIBELLE = u"CStyleElementCalendrierLibelle",
                         *STYLECALENDRIER_SEMAINES = u"CStyleElementEnteteSemaines",
                         *STYLECALENDRIER_BOUTONS = u"CStyleElementCalendrierLibelleBtnSuiv",
                         *STYLECALENDRIER_SANSCADRE = u"CSECalendrierSansCadre",
                         *STYLECALENDRIER_SANSCOULEUR = u"CSECalendrierSansCadreSansCouleur",
                         *STYLECALENDRIER_SANSPOLICE = u"CSECalendrierSansPoliceSansCadreSansCouleur",
                         *STYLECALENDRIER_EPAISSEUR = u"CSECalendrierSansCadre_EpaisseurJours",
                         *STYLECALENDRIER_HEURES = u"CSECalendrierSansCadre_CentrerHeure",
                         *STYLECALENDRIER_JOURS = u"CStyleElementLibJoursSemaine_Hauteur",
                         *STYLECALENDRIER_EVENEMENT = u"CSEEvenementAvecOmbre",
                         *STYLECALENDRIER_CHOISI = u"CSECalendrierCadreSansCouleurFond",
                         *STYLE_COULEURSERIES = u"CStyleElementModeCouleurSerie";

// A part that people know by a label of the shared table. Its kind says what it is to the live control: days of one
// sort, a header, one of the fonts of a chart.
constexpr stPARTIESTYLE stPartieParGenre(const char16_t* pszClasse, int nIdentifiant, int nGenre, int nPlan = 0,
                                         DWORD dwOptions = 0)
{
    return {.pszClasse = pszClasse,
            .nNumero = nPlan,
            .nEtat = nGenre,
            .dwOptions = dwOptions,
            .nIdentifiant = nIdentifiant};
}

constexpr stPARTIESTYLE stSurBureau(stPARTIESTYLE st)
{
    st.bBureau = true;
    return st;
}
