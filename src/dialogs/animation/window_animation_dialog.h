#pragma once
// How a window opens and closes: chosen in a dialog, and told in words. An animation is one number, and a duration in
// hundredths of a second.

#include "dialogs/animation/animation_player.h"
#include "dialogs/runtime/dialog_pilot.h"

#include <array>

class CObjetFenetre;

struct stANIMATIONFENETRE
{
    int nType = ANIMATION_AUCUNE;
    int nDuree = 0;
};

// On several lines, parted by CR LF.
CXYString sDecritAnimationFenetre(int nType, int nDuree);

class CFParamAnimationFenetre : public CKXDialogPilot
{
public:
    using CAnimations = std::array<stANIMATIONFENETRE, 2>; // opening, closing

    CFParamAnimationFenetre(CObjetFenetre& clObjet, const CAnimations& tabAnimations, HWND hParent, bool bOuverture);

    const CAnimations& tabGetAnimations() const { return m_tabAnimations; }
    void Valide() override;
    void Annule() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void RemplitListes();
    void AfficheCote(int nCote);
    void LitCote(int nCote);
    int nLitChoix() const;
    void Actualise();
    void OnMaj();
    void OnChangeCote();
    void OnApercu();
    void OnAvance() { m_clImage.Avance(); }
    void OnDanger();
    void MemoriseOption();
    void Anime(const stANIMATIONFENETRE& st) const; // the dialog itself, when the user likes that
    static int nCoteAffiche();

    CAnimations m_tabAnimations;
    std::array<int, 2> m_tabMemorises; // the last choices, kept while a side isn't animated
    const bool m_bOuverture;
    bool m_bAnimeDescriptions = true;
    CImageAnimee m_clImage;
    CXError m_clErreur;
};
