#include "elements/controls/basic/button_picture_animation.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/values/variant_value.h"
#include "module/services/resource_strings.h"

#include <algorithm>

constexpr DWORD VERSION_ANIMATION = 1;

CAttParamAnimPictoBouton_1Etat* CParamAnimPictoBouton::pGetEtat(DWORD dwEtat)
{
    const auto it = std::ranges::find(m_tabEtats, dwEtat, &CAttParamAnimPictoBouton_1Etat::dwEtat);
    return it == m_tabEtats.end() ? nullptr : &*it;
}

bool CParamAnimPictoBouton::bAnime() const
{
    return std::ranges::any_of(m_tabEtats, &CAttParamAnimPictoBouton_1Etat::bAnime);
}

// Version, then sized: number of states, and for each, sized: state, version, sized: its four values.
CAny CParamAnimPictoBouton::clVersValeur() const
{
    OnStack<CKXBuffer> clBuffer;
    clBuffer.EcritEntier(VERSION_ANIMATION);
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(static_cast<DWORD>(m_tabEtats.size()));
    for (const CAttParamAnimPictoBouton_1Etat& st : m_tabEtats) {
        const DWORD nEtat = clBuffer.nDebutBlocTaille();
        clBuffer.EcritEntier(st.dwEtat).EcritEntier(VERSION_ANIMATION);
        const DWORD nValeurs = clBuffer.nDebutBlocTaille();
        clBuffer.EcritEntier(st.dwEtapes).EcritEntier(st.dwAllerRetour).EcritEntier(st.dwBoucle);
        clBuffer.EcritEntier(st.dwDuree);
        clBuffer.nFinBlocTaille(nValeurs);
        clBuffer.nFinBlocTaille(nEtat);
    }
    clBuffer.nFinBlocTaille(nBloc);
    CAny clValeur;
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
    return clValeur;
}

bool CParamAnimPictoBouton::bDepuisValeur(const CAny& clValeur)
{
    CXYBuffer clDonnees;
    if (clValeur.nLitBinaire(&clDonnees) != ANY_OK || clDonnees.bEstVide()) return false;
    OnStack<CKXBufferOwnerMemory> clBuffer(clDonnees.pGetDonnees(), static_cast<DWORD>(clDonnees.nGetLongueur()));
    CParamAnimPictoBouton clLu;
    clBuffer.LitEntier<DWORD>();
    const DWORD nFin = nLitBlocEntier(clBuffer);
    for (DWORD nReste = clBuffer.LitEntier<DWORD>(); nReste > 0 && clBuffer.nGetPosition() < nFin; --nReste) {
        const DWORD nFinEtat = nLitBlocEntier(clBuffer);
        if (CAttParamAnimPictoBouton_1Etat* pst = clLu.pGetEtat(clBuffer.LitEntier<DWORD>())) {
            clBuffer.LitEntier<DWORD>();
            nLitBlocEntier(clBuffer);
            clBuffer.LitEntier(pst->dwEtapes).LitEntier(pst->dwAllerRetour).LitEntier(pst->dwBoucle);
            clBuffer.LitEntier(pst->dwDuree);
        }
        clBuffer.SePositionne(nFinEtat);
    }
    *this = clLu;
    return true;
}

CXYString CParamAnimPictoBouton::sGetResume() const
{
    constexpr UINT TEXTE_ETAT_ANIME = 59113, TEXTE_SANS_ANIMATION = 42125, TEXTE_VRAI = 2640, TEXTE_FAUX = 2641;
    constexpr UINT s_tabNomsEtats[] = {3570, 3572, 3571}; // at rest, pressed, hovered
    const auto sBooleen = [](bool b) { return sTexteRessource(b ? TEXTE_VRAI : TEXTE_FAUX); };
    CXYString sResume, sEtat;
    for (std::size_t i = 0; i < m_tabEtats.size(); ++i) {
        const CAttParamAnimPictoBouton_1Etat& st = m_tabEtats[i];
        if (!st.bAnime()) continue;
        bFormateRessourceXY(TEXTE_ETAT_ANIME, sEtat, sTexteRessource(s_tabNomsEtats[i]), sBooleen(true), st.dwEtapes,
                            sBooleen(st.dwAllerRetour), sBooleen(st.dwBoucle), st.dwDuree);
        sResume.nAjouteFormate(u"%s%s", sResume.bEstVide() ? u"" : u"\r\n\r\n", sEtat);
    }
    return sResume.bEstVide() ? sTexteRessource(TEXTE_SANS_ANIMATION) : sResume;
}
