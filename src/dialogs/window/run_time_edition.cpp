/*
 * Edits the permissions a window grants at run time, kept as one integer: a mask of bits, or one
 * of the values DEFAUT_PROJET and SANS_DROIT. CFDCOptionPersoEditionAExec turns a mask into ticked
 * boxes and back by means of s_tabDroits, and serves both dialogs. CFDCProp_FENEDITIONMODE keeps
 * the value in a tab's property and opens CFEditionAExec on it. That dialog in turn opens
 * CFPopupEditionAExec, which shows the default without letting it be changed.
 */
#include "dialogs/window/run_time_edition.h"

#include "base/host/host_services.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/project/run_time_edition.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

constexpr int DROITS_USUELS = EDITIONAEXEC_USUELLE, SANS_DROIT = EDITIONAEXEC_RIEN,
              DEFAUT_PROJET = static_cast<int>(EDITIONAEXEC_DEFAUT);

// The project's own default counts if the project implements IEditionAExecProjet and has version
// 31 or later. Without a project the cast gives null, and the version isn't asked for. That case,
// an older project and a default of 0 all end in the usual permissions.
int nGetDroitsProjet()
{
    constexpr int VERSION_PROJET = 31;
    IProjetHote* pclProjet = pGetProjetCourant();
    auto* pclEdition = dynamic_cast<IEditionAExecProjet*>(pclProjet);
    const DWORD dwDroits =
        pclEdition && pclProjet->nGetVersion() >= VERSION_PROJET ? pclEdition->dwGetEditionDefaut() : 0;
    return dwDroits ? static_cast<int>(dwDroits) : DROITS_USUELS;
}

// The groups on which the buttons that tick or untick several boxes at once act.
enum eGROUPE : int
{
    CHAMPS,
    LIENS,
    POSTITS
};
constexpr const char16_t *SELECTION = u"INT_ChampSelection", *PLUSIEURS = u"INT_ChampSelectionMultiple",
                         *POSTIT_AJOUT = u"INT_PostItAjouter", *POSTIT_TEXTE = u"INT_PostItModifTexte";
// Ties each permission bit to its box and group. Affiche and nLit both go through this table, so a
// bit without a row is neither shown nor kept: nLit builds its mask from 0.
constexpr struct
{
    int nBit;
    const char16_t* pszCase;
    int nGroupe;
} s_tabDroits[] = {{4, SELECTION, CHAMPS},
                   {2048, PLUSIEURS, CHAMPS},
                   {8, u"INT_ChampDeplacement", CHAMPS},
                   {16, u"INT_ChampRedim", CHAMPS},
                   {32, u"INT_ChampVisible", CHAMPS},
                   {512, u"INT_ChampBulle", CHAMPS},
                   {64, u"INT_FilAjouter", LIENS},
                   {1024, u"INT_FilModifierLiaison", LIENS},
                   {128, POSTIT_AJOUT, POSTITS},
                   {256, POSTIT_TEXTE, POSTITS},
                   {16384, u"INT_PostItEnrouler", POSTITS},
                   {32768, u"INT_PostItEnroulerAutomatique", POSTITS}};

constexpr const char16_t *MODE = u"SEL_Mode", *OPTIONS = u"FenInt_OptionPerso", *COCHE = u"INT_EditionAExec",
                         *BOUTON = u"Btn_EditionUser";
// Numbered from 1 like the choices of SEL_Mode; RIEN also serves as the index of the choice whose
// caption is replaced for the host.
enum eMODE : int
{
    DEFAUT = 1,
    RIEN,
    PERSONNALISE
};

} // namespace

// ---- The boxes ------------------------------------------------------------------------------------------------------

CFDCOptionPersoEditionAExec::tACTIONS CFDCOptionPersoEditionAExec::pGetTableActions()
{
    using C = CFDCOptionPersoEditionAExec;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(), {{u"OnChangePostItAdd", &C::OnPostIt},
                                                                  {u"OnChangeSelection", &C::OnSelection},
                                                                  {u"OnChangeNeedSelection", &C::OnBesoinSelection},
                                                                  {u"OnTousChamp", &C::OnGroupe<CHAMPS, true>},
                                                                  {u"OnAucunChamp", &C::OnGroupe<CHAMPS, false>},
                                                                  {u"OnTousFil", &C::OnGroupe<LIENS, true>},
                                                                  {u"OnAucunFil", &C::OnGroupe<LIENS, false>},
                                                                  {u"OnTousPostIt", &C::OnGroupe<POSTITS, true>},
                                                                  {u"OnAucunPostIt", &C::OnGroupe<POSTITS, false>}});
    return s_cl;
}

void CFDCOptionPersoEditionAExec::Affiche(int nDroits)
{
    // A mask of 12, which is 4 + 8, ticks INT_ChampSelection and INT_ChampDeplacement and unticks
    // the others.
    for (const auto& st : s_tabDroits) EcritValeurChampEntier(st.pszCase, (nDroits & st.nBit) != 0);
    // Ticking the selection automatically is allowed only if its box starts unticked. OnSelection
    // ends that until the next Affiche.
    m_bSelectionAuto = !nLitValeurChamp(SELECTION);
    MajSelection();
}

void CFDCOptionPersoEditionAExec::Active(bool bActive)
{
    ActiveDesactiveChamp(OPTIONS, bActive);
    // Activating the whole internal window says nothing of the box for several controls, so its
    // state is set again from the selection box.
    if (bActive) MajSelection();
}

int CFDCOptionPersoEditionAExec::nLit() const
{
    int nDroits = 0;
    for (const auto& st : s_tabDroits)
        if (nLitValeurChamp(st.pszCase)) nDroits |= st.nBit;
    return nDroits;
}

void CFDCOptionPersoEditionAExec::MajSelection() const
{
    // Selecting several controls makes sense only when selecting is permitted. Methods that may
    // change the selection box call this afterwards.
    ActiveDesactiveChamp(PLUSIEURS, nLitValeurChamp(SELECTION) != 0);
}

template <int nGroupe, bool bCoche>
void CFDCOptionPersoEditionAExec::OnGroupe()
{
    for (const auto& st : s_tabDroits)
        if (st.nGroupe == nGroupe) EcritValeurChampEntier(st.pszCase, bCoche);
    // The loop may have changed the selection box, as it belongs to CHAMPS.
    MajSelection();
}

void CFDCOptionPersoEditionAExec::OnPostIt()
{
    // Permission to add a note brings permission to edit its text. Unticking the first leaves the
    // second as it is.
    if (nLitValeurChamp(POSTIT_AJOUT)) EcritValeurChampEntier(POSTIT_TEXTE, 1);
    MajSelection();
}

void CFDCOptionPersoEditionAExec::OnSelection()
{
    m_bSelectionAuto = false;
    MajSelection();
}

void CFDCOptionPersoEditionAExec::OnBesoinSelection()
{
    // Does nothing once the user has set the selection box, when the option was unticked rather
    // than ticked, or when the selection is already permitted.
    if (!m_bSelectionAuto || !nLitValeurChamp(MOIMEME) || nLitValeurChamp(SELECTION)) return;
    EcritValeurChampEntier(SELECTION, 1);
    MajSelection();
}

// ---- The dialog -----------------------------------------------------------------------------------------------------

CFEditionAExec::CFEditionAExec(int nDroits, bool bPourHote, HWND hParent)
    : CKXDialogPilot(u"EditionAExec", hParent), m_nDroits(nDroits), m_bPourHote(bPourHote), m_clOptions(&clGetChamps())
{
}

CKXDialog::tACTIONS CFEditionAExec::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"RET", &CFEditionAExec::Valide},
                                                                    {u"ESC", &CFEditionAExec::Annule},
                                                                    {u"OnChangeMode", &CFEditionAExec::OnMode},
                                                                    {u"OnParDefaut", &CFEditionAExec::OnParDefaut}});
    return s_cl;
}

void CFEditionAExec::nInitDialogue()
{
    // Valide does the reverse: the two special values have a mode each, and any other value is a
    // custom mask.
    const int nMode = m_nDroits == DEFAUT_PROJET ? DEFAUT : m_nDroits == SANS_DROIT ? RIEN : PERSONNALISE;
    EcritValeurChampEntier(MODE, nMode);
    // The special modes have no mask to show, so the boxes start from the usual permissions, ready
    // for a change to the custom mode.
    m_clOptions.Affiche(nMode == PERSONNALISE ? m_nDroits : DROITS_USUELS);
    if (m_bPourHote) EcritPropChampInd(MODE, RIEN, PROP_LIBELLE, sLitPropChaineChamp(u"LIB_ParDefaut", PROP_LIBELLE));
    // Applies the mode just written, which leaves the boxes inactive unless it is PERSONNALISE.
    OnMode();
    CKXDialogPilot::nInitDialogue();
}

void CFEditionAExec::OnMode() { m_clOptions.Active(nLitValeurChamp(MODE) == PERSONNALISE); }

void CFEditionAExec::OnParDefaut() { CFPopupEditionAExec(m_bPourHote, pHandleFenetre()).nOuvrePopup(); }

void CFEditionAExec::Valide()
{
    const int nMode = nLitValeurChamp(MODE);
    // m_nDroits changes only here, so after a cancelled dialog nGetDroits still returns the value
    // given to the constructor.
    m_nDroits = nMode == DEFAUT ? DEFAUT_PROJET : nMode == RIEN ? SANS_DROIT : m_clOptions.nLit();
    CKXDialogPilot::Valide();
}

CFPopupEditionAExec::CFPopupEditionAExec(bool bUsuelle, HWND hParent)
    : CKXDialogPilot(u"PopupDefautEditionAExec", hParent), m_bUsuelle(bUsuelle), m_clOptions(&clGetChamps())
{
}

void CFPopupEditionAExec::nInitDialogue()
{
    constexpr int PLAN_CASES = 1, PLAN_SANSCASES = 2;
    const int nDroits = m_bUsuelle ? DROITS_USUELS : nGetDroitsProjet();
    // A project whose default is itself DEFAUT_PROJET has no mask to show: the window takes the
    // plane without boxes and the filling is skipped.
    ChangePlanFenetre(nDroits == DEFAUT_PROJET ? PLAN_SANSCASES : PLAN_CASES);
    if (nDroits == DEFAUT_PROJET) return CKXDialogPilot::nInitDialogue();
    m_clOptions.Affiche(nDroits);
    MasqueChamp(u"GR_BTNTOUSAUCUN");
    FixeEtatChamp1(u"GR_PARAMPERSO");
    const CXYString sImage = sLitPropChaineChamp(u"INT_PourLectureSeul",
                                                 PROP_IMAGE); // of boxes that can only be read; empty: they are greyed
    for (const auto& st : s_tabDroits) EcritPropChamp(st.pszCase, PROP_IMAGE, sImage);
    CKXDialogPilot::nInitDialogue();
}

// ---- In a description -----------------------------------------------------------------------------------------------

CFDCProp_FENEDITIONMODE::tACTIONS CFDCProp_FENEDITIONMODE::pGetTableActions()
{
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnEditionUser_Int", &CFDCProp_FENEDITIONMODE::OnCoche},
                                {u"OnEditionUser", &CFDCProp_FENEDITIONMODE::OnEdite}});
    return s_cl;
}

void CFDCProp_FENEDITIONMODE::Remplit()
{
    if (!bChampExiste(COCHE)) return;
    // The box is ticked when the window has a setting of its own, be it a mask or SANS_DROIT.
    const bool bPermise = m_clOnglet.nGetPropriete(PROP_FENEDITIONMODE) != DEFAUT_PROJET;
    EcritValeurChampEntier(COCHE, bPermise);
    // The cast to void gives both arms of the conditional the same type.
    bPermise ? m_clOnglet.ActiveChamp(BOUTON) : void(DesactiveChamp(BOUTON));
}

void CFDCProp_FENEDITIONMODE::OnCoche()
{
    // Kept because the property is overwritten before the dialog opens: bEdite starts from the
    // property, and a freshly ticked box should open on SANS_DROIT. Cancelling puts this value
    // back. Unticking goes straight to DEFAUT_PROJET, without a dialog.
    const int nAvant = m_clOnglet.nGetPropriete(PROP_FENEDITIONMODE);
    const bool bCoche = nLitValeurChamp(COCHE) != 0;
    m_clOnglet.SetProprieteEntier(PROP_FENEDITIONMODE, bCoche ? SANS_DROIT : DEFAUT_PROJET);
    if (bCoche && !bEdite()) m_clOnglet.SetProprieteEntier(PROP_FENEDITIONMODE, nAvant);
    // Brings the box and the button back in line with the property, above all after a cancelled
    // dialog, when the box is still ticked.
    Remplit();
}

bool CFDCProp_FENEDITIONMODE::bEdite()
{
    CFEditionAExec clDialogue(m_clOnglet.nGetPropriete(PROP_FENEDITIONMODE), false, m_clOnglet.pHandleFenetre());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return false;
    m_clOnglet.SetProprieteEntier(PROP_FENEDITIONMODE, clDialogue.nGetDroits());
    // The default can be chosen in the dialog too; the box then becomes unticked and the button
    // inactive.
    Remplit();
    return true;
}
