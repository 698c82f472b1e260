/*
 * Proposes a valid, free name for an element and stays open until the name typed in its place
 * passes the same test.
 */
#include "dialogs/window/name_conflict_dialog.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/names/name_scope.h"
#include "module/services/resource_strings.h"
#include "objects/window/element_object_base.h"

namespace {
constexpr int MODE_NOM = NOM_RECHERCHE | NOM_DEPUIS_MARQUE;
}

CFConflitNom::CFConflitNom(CObjetKXElt& clObjet, CElementSelection& clElement, const CXYString& sNom, UINT nIdMessage,
                           HWND hParent)
    : CKXDialogPilot(u"ConflitNom", hParent),
      m_clObjet(clObjet),
      m_clElement(clElement),
      m_sNomElement(sNom),
      m_nIdMessage(nIdMessage)
{
}

// An element's own name is free for it.
bool CFConflitNom::bLibre(const CXYString& sNom) const
{
    CElementSelection* pclPortee = pPorteeDuNom(m_clElement);
    // A false from bAppliqueNomElement counts as free. The search goes first, so that the
    // element's own name passes before that call can object to it.
    return pclPortee->pChercheElementParNom(sNom, true, true) == &m_clElement ||
           !m_clObjet.bAppliqueNomElement(pclPortee, sNom, MODE_NOM);
}

void CFConflitNom::nInitDialogue()
{
    CXYString sLibre = sNomElementValide(m_sNomElement);
    // When no valid name comes out of the wanted one, the element's present name is the starting
    // point; a unique name is computed if that is taken.
    if (sLibre.bEstVide()) sLibre = m_clElement.sGetNom();
    if (!bLibre(sLibre)) m_clObjet.CalculeNomUnique(pPorteeDuNom(m_clElement), sLibre, MODE_NOM);
    EcritValeurChamp(u"LIBMESSAGE", sTexteRessource(m_nIdMessage));
    EcritValeurChamp(u"NOMLOGIQUE", m_sNomElement);
    EcritValeurChamp(u"NOUVNOMLOGIQUE", sLibre);
    CKXDialogPilot::nInitDialogue();
}

void CFConflitNom::Valide()
{
    const CXYString sNom = sLitValeurChamp(u"NOUVNOMLOGIQUE");
    // A refused or taken name leaves m_sNomElement unchanged and the dialog open, since the base
    // Valide isn't reached.
    if (nRefusNomElement(sNom) || !bLibre(sNom)) return;
    m_sNomElement = sNom;
    CKXDialogPilot::Valide();
}
