#include "styles/dialogs/ribbon_style_popup.h"

#include "dialogs/runtime/named_control_access.h"

#include <algorithm>

namespace {
constexpr const char16_t *ZONE = u"ZRListeStyle", *RUPTURE = u"HautRuptureZrListeStyle";
constexpr int HAUTEUR_MINI = 10;
int s_nHauteurRetenue = -1; // from one opening to the next
} // namespace

CFPopupListeStyleRuban::CFPopupListeStyleRuban(CFDCZRListeStyle& clAppelante,
                                               CFDCSelCouleurListeStyleRuban& clFondAppelant, HWND hParent)
    : CKXDialogPilot(u"PopupListeStyleRuban", hParent), m_clAppelante(clAppelante), m_clFondAppelant(clFondAppelant)
{
}

CKXDialog::tACTIONS CFPopupListeStyleRuban::pGetTableActions()
{
    using C = CFPopupListeStyleRuban;
    static const stACTIONDIALOGUE s_tab[] = {{u"ESC", &C::Annule}, {u"RET", &C::Valide}, {u"OUT", &C::OnSortieSouris}};
    return s_tab;
}

// As wide as the gallery; as high as its rows, at most three of them, or as the user left it.
void CFPopupListeStyleRuban::Dimensionne(int nSelection)
{
    constexpr int MARGE = 15, NB_RANGEES = 3;
    int nLargeurAppelante;
    {
        const CGardeContexteChamp clGarde(m_clAppelante);
        nLargeurAppelante = nLitPropEntierChamp(ZONE, PROP_LARGEURVIVANTE);
    }
    const int nLargeur = nLitPropEntierChamp(MAFENETRE, PROP_LARGEURVIVANTE) + MARGE + nLargeurAppelante -
                         nLitPropEntierChamp(ZONE, PROP_LARGEURVIVANTE);
    EcritPropChamp(MAFENETRE, PROP_LARGEURVIVANTE, nLargeur);
    EcritPropChamp(MAFENETRE, PROP_LARGEURMIN, nLargeur);
    if (s_nHauteurRetenue > HAUTEUR_MINI)
        return void(EcritPropChamp(MAFENETRE, PROP_HAUTEURVIVANTE, s_nHauteurRetenue));

    const int nTour =
                  nLitPropEntierChamp(MAFENETRE, PROP_HAUTEURVIVANTE) - nLitPropEntierChamp(ZONE, PROP_HAUTEURVIVANTE),
              nRangee = nLitPropEntierChamp(ZONE, PROP_HAUTEURLIGNE) + 2;
    const int nParRangee = std::max(1, nLitPropEntierChamp(ZONE, PROP_LARGEURVIVANTE) /
                                           std::max(1, nLitPropEntierChamp(u"ImgStyle", PROP_LARGEURVIVANTE)));
    const int nRangees = std::clamp((m_clListe.nGetNb() + nParRangee - 1) / nParRangee, 1, NB_RANGEES);
    m_nHauteur = nTour + nRangees * nRangee + (nSelection > 0 ? nLitPropEntierChamp(RUPTURE, PROP_HAUTEURVIVANTE) : 0);
    EcritPropChamp(MAFENETRE, PROP_HAUTEURVIVANTE, m_nHauteur);
}

void CFPopupListeStyleRuban::nInitDialogue()
{
    m_clListe.CopieDepuis(m_clAppelante);
    m_clFond.CopieDepuis(m_clFondAppelant);
    const int nSelection = m_clAppelante.nLigneSelectionnee(), nAffichee = m_clAppelante.nLigneAffichee();
    Dimensionne(nSelection);
    nChampDonneFocus(ZONE);
    if (const int nVue = nSelection > 0 ? nSelection : nAffichee; nVue > 0) m_clListe.MontreLigne(nVue);
    nZoneRepeteeDeselectionne(ZONE);
    if (nSelection > 0) nZoneRepeteeSelectionne(ZONE, nSelection);
    CKXDialogPilot::nInitDialogue();
}

void CFPopupListeStyleRuban::OnSortieSouris()
{
    if (!m_bFini) Annule();
}

void CFPopupListeStyleRuban::Valide()
{
    const CCacheStyleItem *pclChoisi = m_clListe.pGetItemCourant(), *pclAvant = m_clAppelante.pGetItemCourant();
    std::uint64_t qwFeuille = 0;
    DWORD dwStyle = 0;
    if (pclChoisi && pclChoisi->bGetIdentite(qwFeuille, dwStyle)) {
        if (pclAvant && pclAvant->bMemeStyle(qwFeuille, dwStyle)) return Annule();
        m_clAppelante.bSelectionneCle(qwFeuille, dwStyle, true);
    }
    CKXDialogPilot::Valide();
}

void CFPopupListeStyleRuban::nFinDialogue()
{
    if (!std::exchange(m_bFini, true)) {
        const int nHauteur = nLitPropEntierChamp(MAFENETRE, PROP_HAUTEURVIVANTE);
        if (nHauteur != m_nHauteur) s_nHauteurRetenue = nHauteur;
        m_clFond.TransmetModeFond(m_clFondAppelant);
        m_clListe.RelanceCellules(m_clAppelante);
    }
    CKXDialogPilot::nFinDialogue();
}
