/*
 * Lets the user pick a keyboard shortcut: the key list starts on the current one, a companion
 * field follows the chosen key, and acceptance stores the new value for the caller to read.
 */
#include "dialogs/window/call_letter_dialog.h"

#include "dialogs/runtime/named_control_access.h"

CFLettreAppel::CFLettreAppel(int nRaccourci, bool bMobile, HWND hParent)
    : CKXDialogPilot(u"Raccourci", hParent),
      m_nRaccourci(nRaccourci),
      m_clTouches(u"TOUCHE", CListeRaccourciClavier::TOUTES_TOUCHES | (bMobile ? CListeRaccourciClavier::MOBILE : 0))
{
}

CFLettreAppel::tACTIONS CFLettreAppel::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"TOUCHE", &CFLettreAppel::MajToucheAvec},
                                                                    {u"SELTOUCHE", &CFLettreAppel::MajToucheAvec}});
    return s_cl;
}

void CFLettreAppel::nInitDialogue()
{
    m_clTouches.RemplitListeTouchesIcones();
    m_clTouches.AfficheRaccourci(m_nRaccourci);
    // Comes after the shortcut is shown, since it reads the key back from the list.
    MajToucheAvec();
    CKXDialogPilot::nInitDialogue();
}

void CFLettreAppel::MajToucheAvec()
{
    const int nTouche = m_clTouches.nLitRaccourci() & RACCOURCI_TOUCHE;
    // Zero means that no key is chosen; neither that nor RACCOURCI_LIBELLE leaves TOUCHEAVEC
    // enabled.
    ActiveDesactiveChamp(u"TOUCHEAVEC", nTouche != 0 && nTouche != RACCOURCI_LIBELLE);
}

void CFLettreAppel::Valide()
{
    const int nRaccourci = m_clTouches.nLitRaccourci();
    if (nRaccourci == m_nRaccourci) return Annule();
    m_nRaccourci = nRaccourci;
    CKXDialogPilot::Valide();
}
