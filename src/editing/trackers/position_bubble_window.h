#pragma once

#include "base/ui/animation_timer.h"
#include "base/ui/deferred_procedures.h"
#include "dialogs/runtime/dialog_window_base.h"

class CBullePourTracker;

// Lines of a bubble.
constexpr DWORD LIGNE_POSITION = 0x1, LIGNE_TAILLE = 0x2, LIGNE_DECALAGE = 0x4;

// A small window beside what the mouse drags: up to three lines, and below them the keys, which go when it shrinks.
class CFBullePositionTracker : public CKXDialog
{
public:
    CFBullePositionTracker(CBullePourTracker& clProprietaire, const CXYString& sNom);

    bool bOuvre(); // the bubble isn't seen yet
    void Place(POINT pt);
    void Affiche();
    bool bAffichee() const { return m_bAffichee; }
    void FixeOpacite(int nPourcent);
    void MasqueLignes(DWORD dwLignes);
    void EcritLigne(int nLigne, const CXYString& sTexte);
    void AjusteLargeur();
    SIZE tailleGet() const { return m_taille; }
    const CXYString& sGetCouleurNormale() const { return m_sCouleurNormale; } // behind a number in another one

    // The more windows share an animation, the faster it goes: by the divisor.
    void Glisse(POINT pt, bool bAnime, int nDiviseur);
    void Reduit(int nDiviseur);
    void Restaure();

protected:
    void nInitDialogue() override;

private:
    void AnimeHauteur(int nHauteur, int nDiviseur);
    void FixeHauteur(int nHauteur);
    void Avance();

    CBullePourTracker& m_clProprietaire;
    DWORD m_dwLignes = LIGNE_POSITION | LIGNE_TAILLE | LIGNE_DECALAGE;
    bool m_bAffichee = false;
    SIZE m_taille{};
    int m_nMargeTexte = 0, m_nLargeurMin = 0, m_nHauteurPleine = 0;
    CXYString m_sCouleurNormale;
    CXYString m_tabTextes[3]; // without their colours

    struct stGLISSEMENT : STAnimation
    {
        POINT ptDebut{}, ptFin{};
    };
    struct stHAUTEUR : STAnimation
    {
        int nDebut = 0, nFin = 0;
    };
    stGLISSEMENT m_stGlissement;
    stHAUTEUR m_stHauteur;
    bool m_bGlisse = false, m_bChangeHauteur = false;
    CProcDiffere m_clEtape; // the next step of both
};
