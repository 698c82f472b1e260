// The description of a time line, whose axis counts seconds, milliseconds or microseconds.

#include "description/tabs/charts/time_grid_tab.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <array>

namespace {

// The values must follow each other, as subtracting SECONDES gives the row of MASQUES.
enum eZOOM
{
    SECONDES = 6,
    MILLISECONDES,
    MICROSECONDES
};

// Titles of the axis, by zoom. Any other zoom has those of seconds.
constexpr std::initializer_list<const char16_t*> MASQUES[] = {
    {u"MM:SS", u"SS", u"SS s"},
    {u"SS:CCC", u"SS s CCC", u"CCC", u"CCC ms", u"CC cs"},
    {u"99 999", u"99 999 µs", u"9 999", u"9 999 µs", u"999", u"999 µs", u"99", u"99 µs"}};

// Adds to the agenda tab a mask for the hours that depends on the zoom, units after the durations,
// and a preview made of tracks.
class CFOngletTimeLine final : public CFOngletAgendaBase
{
public:
    explicit CFOngletTimeLine(const stCREATIONONGLET& stCreation)
        : CFOngletAgendaBase(stCreation),
          m_clMasqueHeure(u"ATTMASQUETITREHEURE", m_clModifieur, this, TYPE_TIMELINE, &clGetChamps())
    {
        m_clMasqueHeure.m_clGestion.FixePropriete(PROP_ATTMASQUETITREHEURE);
        // The lists are built once. AfficheMasqueHeure later hands out a pointer to one of them,
        // so they have to live as long as the tab.
        for (std::size_t i = 0; i < std::size(MASQUES); ++i)
            for (const char16_t* psz : MASQUES[i]) AjouteMasque(m_tabMasques[i], psz, psz);
    }

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletAgendaBase::pGetTableActions(),
                                   {{u"OnChangeModeZoomTimeLine", &CFOngletTimeLine::OnChangeZoom}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        using C = CFOngletTimeLine;
        const CFOngletAutoAllUpdateUI clPortee(*this, true);
        // Comes before the base initialisation, which fills this same combo.
        if (!m_bModeGabaritChamp)
            m_clFenetreInterne.clGetCombo().AjouteDessinSimplifie(sLitValeurChamp(u"IMG_FI_DESSINSIMPLIFIE"));
        CFOngletAgendaBase::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        AfficheMasqueHeure();
        MajApercuRessources();
        // Runs the modification code of these controls once on opening, when the user hasn't
        // changed anything yet.
        for (const int nId : {PROP_ATTDIMZONEJOURSMIN, PROP_ATTDIMZONERESSOURCEMIN, PROP_ATTAVECANCRAGERESSOURCE})
            nExecuteProcedureEx(pszGetNomChampPropriete(nId), TRAITEMENT_MODIFICATION);
        AjouteMajUI<&C::MajEtatLargeurRessources>(pszGetNomChampPropriete(PROP_ATTLARGEURZONERESINITIALE));
        // The base class has already registered this procedure for the duration. It is virtual, so
        // that registration reaches the override below as well.
        for (const int nId : {PROP_GRANULARITEDEPLACEMENT, PROP_FINETENDUEVISIBLE, PROP_FINETENDUETOTALE})
            AjouteMajUI<&C::MajEtatGranulariteDuree>(pszGetNomChampPropriete(nId));
        AjouteMajUI<&C::MajEtatChangementRessource>(pszGetNomChampPropriete(PROP_ATTAUTORISECHANGEMENTRESSOURCEUSER));
        AjouteMajUI<&C::MajEtatReglette>(pszGetNomChampPropriete(PROP_REGLETTEMODIFIABLE));
    }

    // ---- Zoom
    int nGetZoom() { return nGetPropriete(PROP_ATTMODEZOOMTIMELINE); }

    void AfficheMasqueHeure()
    {
        const int nZoom = nGetZoom();
        // Microseconds use numeric masks, the other zooms masks of hours.
        FixeMasqueTitre(m_clMasqueHeure.m_stInfo, nZoom == MICROSECONDES ? SAISIE_NUMERIQUE : SAISIE_HEURE,
                        MASQUE_TITREMOIS);
        // Milliseconds give 7 - 6 = 1 and microseconds 8 - 6 = 2. Any other value takes row 0,
        // which keeps the index within the array.
        m_clMasqueHeure.m_stInfo.ptabMasques =
            &m_tabMasques[nZoom == MILLISECONDES || nZoom == MICROSECONDES ? nZoom - SECONDES : 0];
        // Loaded last, once the type and the list of masks are in place.
        m_clMasqueHeure.Charge();
    }

    // No mask fits two units.
    void OnChangeZoom()
    {
        const CFOngletAutoAllUpdateUI clPortee(*this);
        MajApercuRessources();
        // The old mask is cleared before the new list is loaded, so a mask of seconds doesn't stay
        // on an axis of microseconds.
        SetProprieteTexte(PROP_ATTMASQUETITREHEURE, u"");
        AfficheMasqueHeure();
    }

    // ---- Update procedures
    // Durations are followed by the unit of the axis.
    void MajEtatGranulariteDuree(CKXDialUICmd&) override
    {
        const int nZoom = nGetZoom();
        const char16_t* pszUnite = nZoom == SECONDES ? u"s" : nZoom == MILLISECONDES ? u"ms" : u"µs";
        const CXYString sMasque = sChaineFormatee(u"999.999.999.999.999 %s", pszUnite);
        // Each call refreshes the four controls and their unit labels, whichever of them asked for
        // the update, so they can't show different units.
        for (const int nId :
             {PROP_GRANULARITEDEPLACEMENT, PROP_GRANULARITEDUREE, PROP_FINETENDUEVISIBLE, PROP_FINETENDUETOTALE})
            EcritPropChamp(pszGetNomChampPropriete(nId), PROP_MASQUEAFFICHAGE, sMasque);
        for (const char16_t* psz : {u"UNITE_GRANULARITEDEPLACEMENT", u"UNITE_GRANULARITEDUREE",
                                    u"UNITE_FINETENDUEVISIBLE", u"UNITE_FINETENDUETOTALE"})
            EcritValeurChamp(psz, pszUnite);
    }
    void MajEtatLargeurRessources(CKXDialUICmd& clCommande)
    {
        DefinitEtatActivation(clCommande, !nGetProprieteConvertie(PROP_ATTLARGEURZONERESAUTO));
    }
    void MajEtatReglette(CKXDialUICmd& clCommande)
    {
        DefinitEtatActivation(clCommande, nGetProprieteConvertie(PROP_REGLETTEVISIBLE),
                              u"La réglette n'est pas visible.");
    }

    // ---- Preview: two tracks, the first of which has the events
    static CXYString sPiste(int nPiste)
    {
        constexpr UINT PISTE = 23055;
        CXYString s;
        bFormateRessourceXY(PISTE, s, nPiste);
        return s;
    }

    void MajApercuRessources()
    {
        constexpr int PART = 75;
        // A runtime control 200 high gives 150. MulDiv multiplies in 64 bits and rounds to the
        // nearest, and without a runtime control nothing is set.
        if (m_pclChampRuntime)
            m_pclChampRuntime->FixeReglage(PROP_ATTDIMZONERESSOURCEMIN,
                                           MulDiv(m_pclChampRuntime->GetTaille().cy, PART, 100));
    }

    void CreeCopieTravail() override
    {
        // Calls the version above the agenda's on purpose of order: the tracks have to exist
        // before ReinitialiseApercu, which puts the events in the first one.
        CFOngletPartiesJours::CreeCopieTravail();
        if (!m_pclChampRuntime) return;
        // Clears the items already there, so the copy ends up with these two tracks only.
        m_pclChampRuntime->Vide(eListeVivante::ITEMS);
        for (const int nPiste : {1, 2})
            m_pclChampRuntime->pCreeDans(eListeVivante::ITEMS, -1)
                ->bEcritPropriete(PROP_LIBELLE, CAny(sPiste(nPiste).sGetChaine()));
        MajApercuRessources();
        // Called even when no part is chosen, unlike in the agenda's version.
        ReinitialiseApercu();
    }
    // Relies on ReinitialiseApercu having found a runtime control, since that is the grid here.
    // The tracks themselves survive a reset, which empties only the first one's items.
    IObjetVivant* pGetLigneApercu() override { return m_pclChampRuntime->pGet(eListeVivante::ITEMS, 0); }

    // The first five units, whatever the time of day.
    void AjouteRendezVousApercu(const CXYString&, const CXYString& sDebut, const CXYString&) override
    {
        // Keeps the YYYYMMDD part of the start. The title, the time of day and the end given by
        // the caller are ignored, so the 11:00 sample becomes 0 to 5000 milliseconds.
        const CXYString sJour = sDebut.Gauche(8);
        CFOngletAgendaBase::AjouteRendezVousApercu({}, sChaineFormatee(u"%s000000000", sJour),
                                                   sChaineFormatee(u"%s000005000", sJour));
    }

    void PrepareApercu(int nPartie) override
    {
        // The other parts keep the base samples, whose appointments still come through the
        // override above.
        if (nPartie != PARTIE_SELECTION) return CFOngletAgendaBase::PrepareApercu(nPartie);
        FixePlageApercu(sAujourdhui(u"000000000"), sAujourdhui(u"000002000")); // two units
    }

    std::span<const int> tabGetPartiesAvecPosition() const override
    {
        // Replaces the base list instead of extending it, so the month days and the week header
        // aren't among these parts.
        static constexpr int PARTIES[] = {PARTIE_LIBELLE, PARTIE_JOURSSEMAINE, PARTIE_RESSOURCES};
        return PARTIES;
    }

    CMasqueSaisieDialChamp m_clMasqueHeure;
    std::array<CListeMasques, std::size(MASQUES)> m_tabMasques;
};

const CClasseOnglet<CFOngletTimeLine> s_clClasse{TYPE_TIMELINE};

} // namespace
