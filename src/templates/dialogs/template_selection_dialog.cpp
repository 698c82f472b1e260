#include "templates/dialogs/template_selection_dialog.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/support_window.h"
#include "elements/window/window_element.h"
#include "objects/files/files_by_path.h"
#include "objects/window/window_object.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"
#include "templates/model/template_source.h"

namespace {
constexpr const char16_t *LISTE = u"LISTETEMPLATE", *APERCU = u"IMG_TEMPLATE";

// As the model is now: the picture that was saved with it may be missing, or older.
CTReference<CKXBuffer> pDessineModele(const CXYString& sModele, int nType)
{
    CXError clErreur;
    const CTReference<CObjetFenetre> clModele = sModele.bEstVide() ? nullptr : pOuvreModele(sModele, nType, clErreur);
    CEFenetre* pclFenetre = clModele ? clModele->pGetFenetre() : nullptr;
    CXAutoCreateSCSupport clSupport(pclFenetre); // for a window that nobody sees
    if (pclFenetre && !pclFenetre->bFenetreExiste()) clSupport.bCree();
    const HGLOBAL hImage = clModele ? clModele->hCreeVignette(GetSysColor(COLOR_3DFACE)) : nullptr;
    if (!hImage) return nullptr;
    auto clImage = clCreeCompte<CKXBuffer>();
    const bool bImage = bEcritBMP(*clImage, GlobalLock(hImage), GlobalSize(hImage));
    GlobalUnlock(hImage);
    GlobalFree(hImage);
    return bImage ? clImage : nullptr;
}
} // namespace

CFSelTemplate::tACTIONS CFSelTemplate::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"SEL", &CFSelTemplate::OnSelection}});
    return s_cl;
}

void CFSelTemplate::nInitDialogue()
{
    nListeSupprime(LISTE);
    bool bOuverts = false;
    for (const CXYString& sNom : tabGetModelesProjet(m_nType)) {
        if (nCompareNomLogique(sNom, m_clObjet.sGetNom()) == 0) continue;
        const bool bOuvert = bModeleEnEdition(sNom, m_nType); // an open model may be half-way through a change
        if (!bOuvert) nListeAjoute(LISTE, sNom);
        bOuverts |= bOuvert;
    }
    AfficheMasqueChamp(u"LIB_Ouverts", bOuverts);
    const bool bPropose = nLitPropEntierChamp(LISTE, PROP_NOMBRE) > 0;
    if (bPropose) EcritValeurChampEntier(LISTE, 1);
    const bool bVide = !bPropose && !bOuverts, bDeChamps = m_nType == FENETRE_MODELECHAMPS;
    AfficheMasqueChamp(u"LIB_Vide", bVide && bDeChamps);
    AfficheMasqueChamp(u"LIB_VideFenetres", bVide && !bDeChamps);
    OnSelection();
    CKXDialogPilot::nInitDialogue();
}

void CFSelTemplate::OnSelection()
{
    const CXYString sNom = sListeValeurSelectionnee(LISTE);
    ActiveDesactiveChamp(u"BTN_OK", !sNom.bEstVide());
    if (const auto clImage = pDessineModele(sNom, m_nType))
        EcritValeurChampTypee(APERCU, clImage->pGetDonnees(), static_cast<int>(clImage->nGetTaille()));
    else
        EcritValeurChamp(APERCU, u"");
}

void CFSelTemplate::Valide()
{
    m_sModele = sListeValeurSelectionnee(LISTE);
    if (m_sModele.bEstVide())
        Annule();
    else if (bAccepteModele(m_clObjet, m_sModele))
        CKXDialogPilot::Valide();
}
