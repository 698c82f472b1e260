#include "dialogs/controls/picture_animation_dialog.h"

#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"

#include <algorithm>

namespace {

constexpr const char16_t *ZONE = u"ZR_Anim", *LIBELLE = u"Att_LibEtat", *NUMERO = u"Att_IndexObj",
                         *ANIME = u"ATT_IntEtatActif", *ETAPES = u"ATT_NbEtape", *DUREE = u"ATT_DureeTotale",
                         *BOUCLE = u"ATT_EnBoucle", *SENS = u"ATT_AllerRetour";
constexpr int ALLER = 1, ALLER_RETOUR = 2;

// In the order of the rows; each may take over what another state does.
constexpr struct
{
    int nEtat;
    UINT nIdNom;
    const char16_t* pszOption;
} ETATS[] = {{1, 3570, u"Opt_VersRepos"}, {2, 3572, u"Opt_VersEnfonce"}, {5, 3571, u"Opt_VersSurvol"}};

CAttParamAnimPictoBouton_1Etat stLitLigne(int nLigne)
{
    const auto n = [=](const char16_t* psz) { return static_cast<DWORD>(nLitValeurChampInd(psz, nLigne)); };
    return {n(NUMERO), n(ETAPES), n(SENS) > ALLER, n(BOUCLE), n(DUREE)};
}

int nLigneEtat(int nEtat)
{
    for (int i = 1; i <= nZoneRepeteeNombre(ZONE); ++i)
        if (nLitValeurChampInd(NUMERO, i) == nEtat) return i;
    return 0;
}

} // namespace

CFOptionParamAnimPictoBouton::CFOptionParamAnimPictoBouton(const CParamAnimPictoBouton& clAnimation, bool bModifiable,
                                                           HWND hParent)
    : CKXDialogPilot(u"OptionParamAnimPictoBouton", hParent), m_clAnimation(clAnimation), m_bModifiable(bModifiable)
{
}

CKXDialog::tACTIONS CFOptionParamAnimPictoBouton::pGetTableActions()
{
    using C = CFOptionParamAnimPictoBouton;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnActiveAnimEtat", &C::OnActiveAnimEtat},
                                {u"OnUpdateMenu", &C::OnUpdateMenu},
                                {u"OnReporterVersRepos", &C::ReporteVersEtat<1>},
                                {u"OnReporterVersEnfonce", &C::ReporteVersEtat<2>},
                                {u"OnReporterVersSurvole", &C::ReporteVersEtat<5>}});
    return s_cl;
}

void CFOptionParamAnimPictoBouton::nInitDialogue()
{
    for (const auto& st : ETATS) {
        nZoneRepeteeAjouteLigne(ZONE, std::array{sTexteRessource(st.nIdNom), sChaineFormatee(u"%d", st.nEtat)});
        RemplitLigne(nZoneRepeteeNombre(ZONE), *m_clAnimation.pGetEtat(st.nEtat));
    }
    m_bModifiable ? ActiveChamp(ZONE) : FixeEtatChamp1(ZONE);
    CKXDialogPilot::nInitDialogue();
}

void CFOptionParamAnimPictoBouton::RemplitLigne(int nLigne, const CEtat& st) const
{
    nZoneRepeteeSelectionne(ZONE, nLigne);
    EcritValeurChampIndEntier(ETAPES, nLigne, static_cast<int>(st.dwEtapes));
    EcritValeurChampIndEntier(ANIME, nLigne, st.bAnime());
    EcritValeurChampIndEntier(DUREE, nLigne, static_cast<int>(st.dwDuree));
    EcritValeurChampIndEntier(BOUCLE, nLigne, st.dwBoucle != 0);
    EcritValeurChampIndEntier(SENS, nLigne, st.dwAllerRetour ? ALLER_RETOUR : ALLER);
    GriseLigne(nLigne, st.bAnime());
}

void CFOptionParamAnimPictoBouton::GriseLigne(int nLigne, bool bAnime) const
{
    const int nEtat = !bAnime ? ETATCHAMP_GRISE : m_bModifiable ? ETATCHAMP_ACTIF : ETATCHAMP_INACTIF;
    for (const char16_t* psz : {u"SAI_NbEtape", u"SAI_DureeTotale", u"INT_EnBoucle", u"COMBO_Sens"})
        EcritPropChampInd(psz, nLigne, PROP_ETAT, nEtat);
}

void CFOptionParamAnimPictoBouton::OnActiveAnimEtat()
{
    const int nLigne = nZoneRepeteeSelection(ZONE, 1);
    if (nLigne <= 0) return;
    const bool bAnime = nLitValeurChampInd(ANIME, nLigne) != 0;
    if (bAnime && nLitValeurChampInd(ETAPES, nLigne) <= 1) EcritValeurChampIndEntier(ETAPES, nLigne, 2);
    GriseLigne(nLigne, bAnime);
}

void CFOptionParamAnimPictoBouton::OnUpdateMenu()
{
    const int nLigne = nZoneRepeteeSelection(ZONE, 1);
    const int nCourant = nLigne > 0 ? nLitValeurChampInd(NUMERO, nLigne) : 0;
    for (const auto& st : ETATS) {
        AfficheMasqueChamp(st.pszOption, st.nEtat != nCourant);
        ActiveDesactiveChamp(st.pszOption, m_bModifiable && nCourant && st.nEtat != nCourant);
    }
}

template <int nEtat>
void CFOptionParamAnimPictoBouton::ReporteVersEtat()
{
    const int nLigne = nZoneRepeteeSelection(ZONE, 1), nCible = nLigneEtat(nEtat);
    if (nLigne > 0 && nCible > 0 && m_bModifiable) RemplitLigne(nCible, stLitLigne(nLigne));
}

// A state that doesn't move keeps the duration and the direction that it had.
void CFOptionParamAnimPictoBouton::Valide()
{
    for (int i = 1; i <= nZoneRepeteeNombre(ZONE); ++i) {
        const CEtat st = stLitLigne(i);
        CEtat& stPropre = *m_clAnimation.pGetEtat(st.dwEtat);
        if (nLitValeurChampInd(ANIME, i) && st.bAnime())
            stPropre = st;
        else
            stPropre.dwEtapes = 1;
    }
    CKXDialogPilot::Valide();
}
