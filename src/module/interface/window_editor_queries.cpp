// What other modules ask of controls and of the editor itself.

#include "module/interface/window_editor_interface.h"

#include "base/drawing/lightness.h"
#include "base/text/dates_and_colours.h"
#include "base/text/text_helpers.h"
#include "checks/search/element_type_catalogue.h"
#include "elements/base/control_element.h"
#include "elements/base/control_type_table.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "module/interface/plane_header_interfaces.h"
#include "module/services/module_state.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "styles/values/style_access.h"
#include "templates/model/default_look.h"
#include "templates/model/style_sheet_file.h"
#include "view/document/window_document_factory.h"

#include <algorithm>

namespace {
// Null means either that the element is of another type or that it has no live object, so a caller
// needs only one test for both.
const IObjetVivant* pGetVivant(const CEBase& clElement, std::initializer_list<int> tabTypes)
{
    return std::ranges::count(tabTypes, clElement.nGetTypeElement()) ? clElement.pGetObjetAssocie() : nullptr;
}
} // namespace

// ---- Controls -------------------------------------------------------------------------------------------------------

int CEditeurFenetreInterf::nGetLuminositeFond(CObjetFenetre& clObjet)
{
    // The answer is 0 when no background colour can be told, 1 for a light one and 2 for a dark
    // one. The limit itself counts as light: a grey of 0x80 gives 2, a grey of 0x81 gives 1.
    constexpr int CLAIR = 1, SOMBRE = 2, LUMINANCE_CLAIRE = 0x81;
    const CGabaritFile* pclFeuille = pGetGabaritFenetre(*clObjet.pGetFenetre());
    if (!pclFeuille) return 0;
    const CAny& clValeur = pclFeuille->clGetValeur(PROP_COULEURFOND);
    // A sheet that leaves the colour open gives 0. Without this test its value would be converted
    // to 0, which is black as a COLORREF, and the window would be called dark.
    if (clValeur.bEstVide() || clValeur.bEstNul()) return 0;
    bool bResolue = false;
    const COLORREF cl =
        nResoutCouleurDefaut(static_cast<COLORREF>(clValeur.nVersEntier()), COULEUR_NON_FIXEE, &bResolue);
    // The colour returned is used only when the resolver reports that it settled it.
    if (!bResolue) return 0;
    return nGris(cl) < LUMINANCE_CLAIRE ? SOMBRE : CLAIR;
}

// Without an element the state goes to the live window itself. An element takes it only when it is
// a field, so for other elements the result is false and nothing is changed.
bool CEditeurFenetreInterf::bAppliqueAuControle(int nEtat, CObjetFenetre& clObjet, CEBase* pclElement)
{
    IObjetVivant* pclVivant = !pclElement               ? clObjet.pGetFenetre()->pGetFenetreVivante()
                              : pclElement->bEstChamp() ? pclElement->pGetObjetAssocie()
                                                        : nullptr;
    if (!pclVivant) return false;
    pclVivant->FixeEtat(nEtat);
    return true;
}

// A null element stands for the window. The result 0 is ambiguous: it is the value read, or the
// sign that there is no live object to read from.
int CEditeurFenetreInterf::nGetValeurObjetAssocie(CObjetFenetre& clObjet, CEBase* pclElement)
{
    const IObjetVivant* pclVivant = (pclElement ? *pclElement : *clObjet.pGetFenetre()).pGetObjetAssocie();
    return pclVivant ? nLitEntierVivant(*pclVivant, PROP_VALEUR) : 0;
}

// The boolean comes back as 1 or 0, and 0 also covers a field without an appearance object.
int CEditeurFenetreInterf::nGetValeurObjetChamp(const CEBase& clElement)
{
    const IApparence* pclApparence = clElement.pGetObjetChamp();
    return pclApparence && pclApparence->bSuitTheme();
}

// What the number means depends on the type: the horizontal alignment for a label, the first
// number of the options for an image or a chart. A label without a live object goes on to the
// second search, whose list does not hold its type, and so ends at 0 as well.
int CEditeurFenetreInterf::nLitValeurControle(const CEBase& clElement)
{
    if (const IObjetVivant* pclLibelle = pGetVivant(clElement, {TYPE_LIBELLE}))
        return nLitEntierVivant(*pclLibelle, PROP_CADRAGEH);
    const IObjetVivant* pclVivant = pGetVivant(clElement, {TYPE_IMAGE, TYPE_GRAPHE});
    if (!pclVivant) return 0;
    CAny clOptions; // its first number is the mode
    pclVivant->LitReglage(PROP_ATTOPTIONIMAGE, clOptions);
    return stRecordValeur<int>(clOptions);
}

// Elements other than buttons, and buttons without a live object, give 0.
int CEditeurFenetreInterf::nGetValeurBouton(const CEBase& clElement)
{
    const IObjetVivant* pclBouton = pGetVivant(clElement, {TYPE_BOUTON});
    return pclBouton ? pclBouton->nReglage(PROP_ATTTYPEBOUTON) : 0;
}

bool CEditeurFenetreInterf::bTesteLibelle(const CEBase& clElement)
{
    // The type is tested first, so the text is read for labels only.
    return clElement.nGetTypeElement() == TYPE_LIBELLE && bEstTexteRTF(clElement.sLitProp(PROP_LIBELLE));
}

bool CEditeurFenetreInterf::bFixeValeurTable(CEBase& clTable, int nLigne)
{
    // The cast serves only as a test that the element is a table. The value itself goes to the
    // live object, and the result is that of the write.
    IObjetVivant* pclTable = clTable.pCastCEChampTableBase() ? clTable.pGetObjetAssocie() : nullptr;
    return pclTable && pclTable->bEcritPropriete(PROP_VALEUR, CAny(nLigne));
}

// The grid is built in a local variable and moved into the manipulator, which therefore works on
// what was read here. Elements that are not tables give null.
CTReference<IManipSurEnteteColonne> CEditeurFenetreInterf::pCreeManipEnteteColonne(CEBase& clTable)
{
    const CEChampTableBase* pclTable = clTable.pCastCEChampTableBase();
    if (!pclTable) return nullptr;
    CGrilleSurEntete clGrille;
    // A saved grid counts only if it can be read and is in use. Otherwise a plain one is made from
    // the columns, so the caller gets a filled manipulator in both cases.
    if (!clGrille.bLitGrilleSurEnteteValeur(pclTable->LitPropValeur(PROP_ATTSURENTETE)) || !clGrille.bGrilleUtilisee())
    {
        const auto tabColonnes = pclTable->tabGetColonnes();
        // An attempt to read may have filled the grid, and one that is read but not in use is
        // full, so it starts again from an empty one.
        clGrille = {};
        // One row with a cell for each column: three columns give cells (0, 0) to (0, 2), each
        // taking the titles of its column in all layouts. The loop indexes both lists with the
        // same number, so their sizes must agree.
        clGrille.InitGrilleSurEntete(1, std::vector<int>(tabColonnes.size()));
        for (int i = 0; i < clGrille.nGetColonnes(); ++i)
            tabColonnes[i]->LitPropTousAgencementsTexte(PROP_LIBELLE, clGrille.GetCellule(0, i).clTextes);
    }
    return clCreeCompte<CImplIManipSurEnteteColonne>(std::move(clGrille));
}

CEBase* CEditeurFenetreInterf::pGetElementLieSaisie(CEBase& clSaisie)
{
    // Only input fields can have a linked calendar, so any other element gives null.
    CEChampSaisie* pclSaisie = clSaisie.pCastCEChampSaisie();
    return pclSaisie ? pclSaisie->pGetCalendrier() : nullptr;
}

bool CEditeurFenetreInterf::bAProprietesAffichage(const CEBase& clElement, bool bLie)
{
    constexpr DWORD DRAPEAU_GENERE = 0x2, DRAPEAUX = DRAPEAU_GENERE | DRAPEAU_COLLE | DRAPEAU_FABRIQUE;
    // One of the three flags is enough. With bLie the element must also have a link, that is, a
    // PROP_LIENOB that is not empty.
    return (clElement.clGetInfo().dwDrapeaux & DRAPEAUX) && (!bLie || !clElement.sLitProp(PROP_LIENOB).bEstVide());
}

// ---- Windows --------------------------------------------------------------------------------------------------------

int CEditeurFenetreInterf::nGetValeurMobile(CObjetFenetre& clObjet)
{
    // The height of the action bar, or 0 unless the window has one and its title bar property is
    // set.
    const CEFenetre& clFenetre = *clObjet.pGetFenetre();
    const CEActionBar* pclBarre = clFenetre.bAvecActionBar() ? clFenetre.pGetActionBar() : nullptr;
    return pclBarre && clFenetre.nLitProp(PROP_ATTBARREDETITRE) ? pclBarre->GetTaille().cy : 0;
}

// The height is written only when an object is returned, so a caller that reads it after a null
// must have set it beforehand. A null pnHauteur is accepted.
CTReference<IObjetVivant> CEditeurFenetreInterf::pGetObjetAnnexeFenetre(CObjetFenetre& clObjet, int* pnHauteur)
{
    const CEBarreMessage* pclBarre = clObjet.pGetFenetre()->pGetBarreMessage();
    if (!pclBarre || !clObjet.pGetFenetre()->nLitProp(PROP_BARREDEMESSAGE)) return nullptr;
    if (pnHauteur) *pnHauteur = pclBarre->GetTaille().cy;
    return CTReference<IObjetVivant>(clObjet.pGetFenetre()->pGetFenetreVivante()->pGetBarreMessage());
}

CTReference<IEditeurFenetre::IEnumerePlanFenetre> CEditeurFenetreInterf::pGetEnumerePlans(CObjetFenetre& clObjet)
{
    const auto clPlans = clCreeCompte<CImplIEnumerePlanFenetre>();
    const IFenetreVivante* pclVivante = clObjet.pGetFenetre()->pGetFenetreVivante();
    // Plane numbers may have gaps, so the count of names ends the loop, not the plane number. With
    // names on planes 1 and 4, it tries 1, 2, 3 and 4, adds two entries and stops. The count must
    // match the names that can be found, since a number without a name does not lower it. Without
    // a live window the list is empty, not null.
    for (int nPlan = 1, nReste = pclVivante ? pclVivante->nGetNbNomsPlan() : 0; nReste > 0; ++nPlan)
        if (const CXYString sNom = pclVivante->sGetNomPlan(nPlan); !sNom.bEstVide()) {
            clPlans->Ajoute(nPlan, sNom);
            --nReste;
        }
    return clPlans;
}

// ---- The editor -----------------------------------------------------------------------------------------------------

CTReference<IListeTypeElement> CEditeurFenetreInterf::pCreeListeTypeElement()
{
    return clCreeCompte<CListeTypeElement>();
}

int CEditeurFenetreInterf::nGetIdInfoType(int nType) { return stGetTypeElement(nType).nTypeObjetHote; }
// The :: is needed: without it the method would call itself without end instead of the free
// function of the same name.
int CEditeurFenetreInterf::nInfoPropTypeChamp(int nType) { return ::nInfoPropTypeChamp(nType); }

ULONGLONG CEditeurFenetreInterf::nGetValeur64(const CGabaritFile& clFeuille) { return clFeuille.qwGetIdentifiant(); }

int CEditeurFenetreInterf::nGetValeurModele()
{
    CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    // Without a document template for windows there is no colour table to read, and the result is
    // 0.
    return pclModele ? static_cast<int>(pclModele->tabGetCouleursType()[COULEURTYPE_FOND]) : 0;
}

int CEditeurFenetreInterf::nGetValeurPlateformeProjet()
{
    const CTReference<CFenPlateformeBase> clRegles = pCreeFenPlateformeCourante();
    // Missing platform rules count as a yes, so the result is 0 only when rules exist and refuse.
    return !clRegles || clRegles->bRegleSaufAndroid();
}

WORD CEditeurFenetreInterf::nGetValeurRuntimeObjets()
{
    // _wtoi stops at the first character that is not a digit, so a version such as "12.3" gives
    // 12. Without a gateway the result is 0.
    return g_pclPasserelle ? static_cast<WORD>(_wtoi(g_pclPasserelle->sGetVersion())) : 0;
}

// The context keeps what it is told only until it is given back.
int CEditeurFenetreInterf::nAppelleObjetsRuntime(ULONGLONG ullEvenement, ULONGLONG ullProjet,
                                                 const CXYString& sRepertoire)
{
    // The context is borrowed from the gateway. If none is lent there is nothing to give back,
    // hence the plain return below.
    IObjetVivant* pclContexte = g_pclPasserelle ? g_pclPasserelle->pDonneObjet(GENREVIVANT_CONTEXTE) : nullptr;
    if (!pclContexte) return 0;
    pclContexte->FixeSuivi(ullEvenement);
    pclContexte->FixeIdentifiant(ullProjet);
    pclContexte->FixeNom(sRepertoire);
    // Giving it back must come last, and the pointer must not be used after it.
    g_pclPasserelle->ReprendObjet(pclContexte);
    return 1;
}
