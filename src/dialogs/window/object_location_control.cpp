/*
 * Shows an object's file and its binary or text form, then turns the form read back into a
 * location mode. RemplitEmplacement has to run before LitEmplacement, which compares the choice
 * with the one recorded there.
 */
#include "dialogs/window/object_location_control.h"

#include "dialogs/runtime/named_control_access.h"
#include "modifications/properties/window_information_change.h"
#include "objects/files/object_files.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/project/project.h"
#include "platform/windows/file.h"

namespace {
constexpr const char16_t *FICHIER = u"SAI_NomPhysique", *MODE = u"ModeFichier";
constexpr int CHOIX_BINAIRE = 1, CHOIX_TEXTE = 2;
} // namespace

bool CFDCEmplacementObjet::bActif() { return bChampExiste(sGetNom()); }

void CFDCEmplacementObjet::RemplitEmplacement(CObjetKX& clObjet)
{
    if (!bChampExiste(FICHIER)) return;
    const CXYString sFichier = sAvecCheminsReels(clObjet.sGetNomElement().sGetChaine()).c_str();
    EcritValeurChamp(FICHIER, sFichier);
    EcritPropChamp(FICHIER, PROP_BULLE, sFichier);
    m_nMode = nModeEmplacementObjet(clObjet);
    m_nChoix = eGetForme(clObjet) == FORME_TEXTE ? CHOIX_TEXTE : CHOIX_BINAIRE;
    EcritValeurChampEntier(MODE, m_nChoix);
    constexpr int AVEC_CHOIX = 21; // before that version, projects have one form for all
    IProjetHote* pclProjet = clObjet.pGetProjet();
    // Without a project the choice is shown; with one, version 21 shows it and version 20 hides
    // it.
    AfficheMasqueChampSiExiste(MODE, !pclProjet || pclProjet->nGetVersion() >= AVEC_CHOIX);
}

// An element whose form the project decides keeps it so until another form is chosen.
void CFDCEmplacementObjet::LitEmplacement()
{
    if (!bChampExiste(MODE)) return;
    const int nChoix = nLitValeurChamp(MODE);
    // With binary shown as 1, reading 2 sets EMPLACEMENT_TEXTE_DEMANDE, while reading 1 leaves
    // m_nMode as it was.
    m_bModifie = nChoix != m_nChoix;
    if (m_bModifie) m_nMode = nChoix == CHOIX_TEXTE ? EMPLACEMENT_TEXTE_DEMANDE : EMPLACEMENT_BINAIRE;
}
