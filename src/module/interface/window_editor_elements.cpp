// Elements that are there: found, read, written, measured and drawn.

#include "module/interface/window_editor_interface.h"

#include "base/containers/name_tables.h"
#include "base/drawing/nine_image_record.h"
#include "base/values/plane_numbers.h"
#include "binding/model/element_references.h"
#include "editing/alignment/alignment_engine.h"
#include "elements/base/control_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/basic/shape_element.h"
#include "elements/looks/style_element_base.h"
#include "elements/names/name_scope.h"
#include "elements/selection/view_hints.h"
#include "elements/window/layer_element.h"
#include "elements/window/support_window.h"
#include "elements/window/window_element.h"
#include "features/arrange/drawing_order_command.h"
#include "features/arrange/tab_order_commands.h"
#include "module/interface/control_interfaces.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/disabled_error_list.h"
#include "objects/window/editable_elements.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/gdi.h"
#include "styles/objects/style_object_interface.h"
#include "templates/model/default_look.h"
#include "view/document/window_document.h"

#include <cstring>
#include <set>

namespace {
// Shared by the test in bRenommeElement and the search in bRenommeChampUnique, so that both judge
// a name in the same way.
constexpr int MODE_NOM = NOM_RECHERCHE | NOM_DEPUIS_MARQUE;

// Sets the convention of this interface: a null element stands for the window itself. The object
// must have a window, since the pointer is dereferenced unchecked.
CEBase& clElementOuFenetre(const CObjetFenetre& clObjet, CEBase* pclElement)
{
    return pclElement ? *pclElement : *clObjet.pGetFenetre();
}

// Whose property is read. A window finds its template before it is asked for that.
const CEBase* pElementOuFenetre(const CObjetFenetre* pclObjet, const CEBase* pclElement, int nPropriete)
{
    // Both may be null here; the result is then null and the readers report that nothing was
    // found.
    const CEBase* pcl = pclElement || !pclObjet ? pclElement : pclObjet->pGetFenetre();
    // The result is dropped on purpose: the call is made for its effect on the window, before the
    // property is read.
    if (pcl && nPropriete == PROP_ATTGABARIT && pcl->nGetTypeElement() == TYPE_FENETRE) pGetGabaritFenetre(*pcl);
    return pcl;
}

int nGetSousType(const IObjetVivant& clVivant)
{
    return clVivant.nGetType() == TYPE_SAISIE ? nLitEntierVivant(clVivant, PROP_TYPESAISIE) : 0;
}

const CElementCalque* pGetCalqueOuModele(const CEBase& clElement)
{
    // An element with a layer, or one that is not a control, answers with its layer; a control
    // without a layer answers with its template. Either can be null, so callers test the result.
    return clElement.bACalque() || !clElement.bEstChamp() ? clElement.pGetCalque() : clElement.pGetModele();
}
} // namespace

// ---- Finding ---------------------------------------------------------------------------------------------------

int CEditeurFenetreInterf::nGetNbElements(CObjetFenetre& clObjet) { return clObjet.nGetNbElements(); }
CEBase* CEditeurFenetreInterf::pGetElement(CObjetFenetre& clObjet, int nIndice) { return clObjet.pGetElement(nIndice); }

// A null parent gives the children of the window.
CEBase* CEditeurFenetreInterf::pGetEnfant(CObjetFenetre& clObjet, int nIndice, CEBase* pclParent)
{
    return clElementOuFenetre(clObjet, pclParent).pGetEnfantBase(nIndice);
}

CEBase* CEditeurFenetreInterf::pGetParent(CObjetFenetre& clObjet, const CEBase& clElement)
{
    CEBase* pclParent = clElement.pGetParentBase();
    // The window is reported as null, which matches pGetEnfant, where a null parent stands for it.
    // A climb through parents therefore ends here.
    return pclParent == clObjet.pGetFenetre() ? nullptr : pclParent;
}

CEBase* CEditeurFenetreInterf::pGetRacineNonFenetre(CObjetFenetre& clObjet)
{
    CEBase* pclRacine = clObjet.pGetElementPrincipal();
    // Null means that the main element is the window itself, so a caller learns from it whether
    // the object has another kind of root.
    return pclRacine == clObjet.pGetFenetre() ? nullptr : pclRacine;
}

CEBase* CEditeurFenetreInterf::pChercheElementParNom(CObjetFenetre& clObjet, const CXYString& sNom, bool bQualifie)
{
    return clObjet.pChercheElementParNom(sNom, bQualifie);
}

CXYString CEditeurFenetreInterf::sGetNomCompletElement(const CEBase& clElement) { return clElement.NomComplet(); }

CXYString CEditeurFenetreInterf::sGetNomElementOuFenetre(CObjetFenetre& clObjet, const CEBase* pclElement)
{
    // The window's name is taken from the object that holds it, not from the window element.
    return pclElement ? pclElement->NomComplet() : clObjet.sGetNom();
}

ULONGLONG CEditeurFenetreInterf::nGetIdentifiantObjet(CObjetFenetre& clObjet, CEBase* pclElement)
{
    return clElementOuFenetre(clObjet, pclElement).nGetIdentifiantObjet();
}

// Gives -1 for no element. The subtype is worked out when the caller passes a place for it, and is
// 0 for types that have none.
int CEditeurFenetreInterf::nGetTypeChamp(const CEBase* pclElement, int* pnSousType)
{
    const int nType = pclElement ? pclElement->nGetTypeElement() : -1;
    if (!pnSousType) return nType;
    *pnSousType = nType == TYPE_SAISIE ? pclElement->nLitProp(PROP_TYPESAISIE) : 0;
    // For a column, the low word is the type of the control inside and the high word that
    // control's own subtype: type 2 with subtype 3 would give 0x00030002. A column without a
    // control keeps the 0 set just before.
    if (const IObjetVivant* pclControle = nType == TYPE_COLONNE ? pGetControleColonne(*pclElement) : nullptr)
        *pnSousType = MAKELONG(pclControle->nGetType(), nGetSousType(*pclControle));
    return nType;
}

CXYString CEditeurFenetreInterf::sGetNomTypeChamp(int nType)
{
    CXYString sNom;
    // A type without a text identifier gives an empty name.
    if (const int nTexte = nGetIdNomTypeChamp(nType)) ChargeChaineDansXYString(nTexte, sNom);
    return sNom;
}

void CEditeurFenetreInterf::DeclareElementSeul(ICollecteurDeclaration& clCollecteur, CEBase& clElement,
                                               const stDECLARATIONELEMENT* pstDescription)
{
    // A description from the caller takes the place of the one that the element would give of
    // itself.
    if (pstDescription)
        clCollecteur.Declare(clElement.NomComplet(), *pstDescription);
    else
        clElement.DeclareElementSeulDefaut(clCollecteur);
}

std::unique_ptr<IChampFenetre> CEditeurFenetreInterf::pCreeInterfaceChamp(CObjetFenetre& clObjet, CEBase* pclElement)
{
    // The element is lent by reference and stays with its window, whereas
    // pCreeInterfaceChampDepuisBuffer hands over a control of its own.
    return pCreeChampFenetreInterf(clElementOuFenetre(clObjet, pclElement));
}

std::unique_ptr<IColonneFenetre> CEditeurFenetreInterf::pCreeInterfaceColonne(CEBase& clColonne)
{
    return clColonne.nGetTypeElement() == TYPE_COLONNE ? pCreeColonneFenetreInterf(clColonne) : nullptr;
}

// ---- Reading properties ----------------------------------------------------------------------------------------

bool CEditeurFenetreInterf::LitProprieteVariant(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, CAny& clValeur)
{
    const CEBase* pcl = pElementOuFenetre(pclObjet, pclElement, nId);
    CAny clLue;
    // The value is read into a local first, so clValeur keeps what it had when there is no element
    // or the read fails.
    if (!pcl || !pcl->LitPropElement(nId, clLue)) return false;
    clValeur = clLue;
    return true;
}

bool CEditeurFenetreInterf::LitProprieteAgencement(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, int nLangue,
                                                   CAny& clValeur)
{
    const CEBase* pcl = pElementOuFenetre(pclObjet, pclElement, nId);
    return pcl && pcl->LitPropAgencement(nId, nLangue, clValeur);
}

bool CEditeurFenetreInterf::LitProprieteTousAgencementsTexte(CObjetFenetre* pclObjet, CEBase* pclElement, int nId,
                                                             CTStringPL& clTextes)
{
    const CEBase* pcl = pElementOuFenetre(pclObjet, pclElement, nId);
    return pcl && pcl->LitPropTousAgencementsTexte(nId, clTextes);
}

bool CEditeurFenetreInterf::bLitProprieteEntier(const CEBase& clElement, int nId, int& nValeur)
{
    return bLitEntierElement(clElement, nId, nValeur);
}

bool CEditeurFenetreInterf::bLitProprieteTexte(const CEBase& clElement, int nId, CXYString& sTexte)
{
    return bLitTexteElement(clElement, nId, sTexte);
}

// Reads a record stored as raw bytes. stDecor is written after the last test, so it is unchanged
// whenever the result is false.
bool CEditeurFenetreInterf::bLitDescriptionBinaire(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                                   stDECOR9IMAGE& stDecor)
{
    CAny clValeur;
    CXYBuffer clOctets;
    if (!LitProprieteVariant(&clObjet, pclElement, nId, clValeur) || clValeur.nGetType() != TYPEANY_BIN) return false;
    clValeur.nLitBinaire(&clOctets);
    // The length must match exactly: the copy below takes sizeof stDecor bytes and would run past
    // the end of a shorter buffer.
    if (clOctets.nGetLongueur() != sizeof stDecor) return false;
    std::memcpy(&stDecor, clOctets.pGetDonnees(), sizeof stDecor);
    return true;
}

bool CEditeurFenetreInterf::nLitProprieteElement(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, int& nValeur)
{
    // Stays false when there is no element to ask. nValeur is assigned whatever the read found, so
    // it has a meaning only when the result is true.
    bool bTrouve = false;
    if (const CEBase* pcl = pElementOuFenetre(pclObjet, pclElement, nId)) nValeur = pcl->nLitProp(nId, &bTrouve);
    return bTrouve;
}

bool CEditeurFenetreInterf::sLitProprieteElement(CObjetFenetre* pclObjet, CEBase* pclElement, int nId,
                                                 CXYString& sTexte)
{
    // The same rule holds here: sTexte counts only when the result is true.
    bool bTrouve = false;
    if (const CEBase* pcl = pElementOuFenetre(pclObjet, pclElement, nId)) sTexte = pcl->sLitProp(nId, &bTrouve);
    return bTrouve;
}

// ---- Writing properties ----------------------------------------------------------------------------------------

bool CEditeurFenetreInterf::EcritProprieteEntier(CObjetFenetre& clObjet, CEBase* pclElement, int nId, int nValeur)
{
    // A frozen property is left alone and still counts as success, so true does not prove that the
    // value was written.
    if (clElementOuFenetre(clObjet, pclElement).bProprieteFigee(nId)) return true;
    // The window takes the value as it is; the cases below, and the placing after them, concern
    // elements inside it.
    if (!pclElement) return clObjet.pGetFenetre()->bEcritProp(nId, nValeur);
    // Altitude and order have their own functions and return from here, so they skip both the
    // plain write and the placing that follows.
    if (nId == PROP_ZORDER) return bChangeAltitude(*pclElement, nValeur);
    if (nId == PROP_ORDRE) return bEchangeOrdre(*pclElement, nValeur);
    if (!pclElement->bEcritProp(nId, nValeur)) return false;
    // The property may be one that bears on the element's place, so the position is applied again
    // after a successful write.
    pclElement->AppliquePosition(true);
    return true;
}

bool CEditeurFenetreInterf::EcritProprieteTexte(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                                const CXYString& sTexte)
{
    // The two image properties of the window are written to all its layouts; on an element they
    // take the ordinary path.
    const bool bImageFenetre = !pclElement && (nId == PROP_IMAGE || nId == PROP_IMAGEFOND);
    if (bImageFenetre || nId == PROP_NOM)
        return EcritProprieteTexteTousAgencementsObjet(clObjet, pclElement, nId, sTexte);
    return EcritProprieteVariant(clObjet, pclElement, nId, CAny(sTexte));
}

bool CEditeurFenetreInterf::EcritProprieteVariant(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                                  const CAny& clValeur)
{
    CEBase& clElement = clElementOuFenetre(clObjet, pclElement);
    // The order of the test matters: a frozen property ends it with true before anything is
    // written.
    return clElement.bProprieteFigee(nId) || clElement.bEcritProp(nId, clValeur);
}

bool CEditeurFenetreInterf::EcritProprieteTexteTousAgencementsObjet(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                                                    const CXYString& sTexte)
{
    CEBase& clElement = clElementOuFenetre(clObjet, pclElement);
    if (clElement.bProprieteFigee(nId)) return true;
    if (nId != PROP_NOM) return clElement.bEcritPropTousAgencements(nId, CAny(sTexte));
    // The original pointer is passed, not clElement; bRenomme treats null and the window element
    // alike.
    return bRenomme(clObjet, pclElement, sTexte);
}

bool CEditeurFenetreInterf::EcritProprieteValeurTousAgencements(CEBase& clElement, int nId, int nValeur)
{
    // Neither this method nor its text counterpart asks bProprieteFigee itself, unlike the writers
    // that take the window object.
    return bEcritSelonLangues(clElement, nId, CAny(nValeur));
}

bool CEditeurFenetreInterf::EcritProprieteTexteTousAgencements(CEBase& clElement, int nId, const CXYString& sTexte)
{
    return bEcritSelonLangues(clElement, nId, CAny(sTexte));
}

bool CEditeurFenetreInterf::bEcritProprieteEntier(CEBase& clElement, int nId, int nValeur)
{
    // A bare write: altitude and order get no special path, and the position is not applied again
    // as in EcritProprieteEntier.
    return clElement.bEcritProp(nId, nValeur);
}

bool CEditeurFenetreInterf::bEcritProprieteTexte(CEBase& clElement, int nId, const CXYString& sTexte)
{
    return clElement.bEcritProp(nId, sTexte);
}

// ---- Names -----------------------------------------------------------------------------------------------------

// False when the name stays: the project has refused it, or the element is that of a template.
bool CEditeurFenetreInterf::bRenomme(CObjetFenetre& clObjet, CEBase* pclElement, const CXYString& sNom)
{
    // Null when the window is not open in a document; the object is then renamed directly, with
    // every dependent place updated below.
    CDocFenetre* pclDoc = pGetDocument(clObjet);
    if (!pclElement || pclElement == clObjet.pGetFenetre()) {
        pclDoc ? pclDoc->RenommeElement(sNom) : clObjet.Renomme(sNom);
        // The window's name is read back and compared, since the request may have been refused.
        // The call is qualified to get the name as CObjetKX gives it.
        return clObjet.CObjetKX::sGetNom() == sNom;
    }
    // An element with a layer is not renamed here; the answer is true when it already bears the
    // name.
    if (pclElement->bACalque()) return pclElement->sGetNom() == sNom;
    // With a document, the renaming is left entirely to it, and the steps below must not run as
    // well.
    if (pclDoc) {
        pclDoc->RenommeElement(*pclElement, sNom);
        return true;
    }
    // The full name is saved before FixeNom, because the error list and the code node are still
    // known by it.
    const CXYString sAncien = pclElement->NomComplet();
    // Neither call is given the old name. The element still bears it while they run, so both must
    // come before FixeNom.
    RenommeReferences(clObjet, *pclElement, sNom);
    RenommeDansCode(clObjet, *pclElement, sNom);
    pclElement->FixeNom(sNom);
    // This comes after FixeNom: the list gets the old full name and an element that already has
    // the new one.
    clObjet.pGetErreursDesactivees()->RenommeElement(*pclElement, sAncien);
    // The node is renamed when the element's type has code and the object has a code record;
    // otherwise the code object is not asked for.
    if (pclElement->bACodeType() && clObjet.bAEnregistrementCode())
        clObjet.pGetObjetCode()->RenommeNoeud(sAncien, pclElement->NomComplet());
    return true;
}

bool CEditeurFenetreInterf::bRenommeElement(CObjetFenetre& clObjet, CEBase& clElement, const CXYString& sNom)
{
    // An element of another window is refused before anything is compared or changed.
    if (!clObjet.bContientElement(&clElement)) return false;
    // The very same name is success with no work done, even for an element whose name could not be
    // changed.
    if (clElement.sGetNom() == sNom) return true;
    const bool bSienne = nCompareNomLogique(clElement.sGetNom(), sNom) == 0; // only its case changes
    // Refused for an inherited element that has a layer or a template, and when the lookup in the
    // name's scope returns true. The lookup is skipped for a change of case, such as "Total" to
    // "TOTAL", where the element would meet its own name.
    if ((clElement.bHeriteDeGabarit() && (clElement.bACalque() || clElement.pGetModele())) ||
        (!bSienne && clObjet.bAppliqueNomElement(pPorteeDuNom(clElement), sNom, MODE_NOM)))
        return false;
    return bRenomme(clObjet, &clElement, sNom);
}

// Where bRenommeElement refuses a name, this one looks for a free one. The name given can thus
// differ from sNom, and a caller that needs it must read it back.
bool CEditeurFenetreInterf::bRenommeChampUnique(CObjetFenetre& clObjet, CEBase& clElement, const CXYString& sNom)
{
    CXYString sUnique = sNom;
    // The search is skipped when the element already bears the name, as it could find the element
    // itself and change the name for nothing.
    if (nCompareNomLogique(clElement.sGetNom(), sNom) != 0)
        clObjet.CalculeNomUnique(clElement.pGetParent(), sUnique, MODE_NOM);
    return bRenomme(clObjet, &clElement, sUnique);
}

// ---- Templates -------------------------------------------------------------------------------------------------

CXYString CEditeurFenetreInterf::sGetNomCalqueOuModele(const CEBase& clElement)
{
    const CElementCalque* pclCalque = pGetCalqueOuModele(clElement);
    return pclCalque ? pclCalque->sGetNom() : CXYString();
}

CEBase* CEditeurFenetreInterf::pGetSupportCalqueOuModele(CEBase& clElement, CXYString* psNomComplet)
{
    const CElementCalque* pclCalque = pGetCalqueOuModele(clElement);
    // Climbs from the element itself to the nearest one whose template is the layer or template
    // found. Without one, the climb does not start; if it passes the root without a match, the
    // result is null too.
    CEBase* pclSupport = pclCalque ? &clElement : nullptr;
    while (pclSupport && pclSupport->pGetModele() != pclCalque) pclSupport = pclSupport->pGetParentBase();
    // The name is written on success alone; otherwise the caller's string is unchanged.
    if (pclSupport && psNomComplet) *psNomComplet = pclSupport->NomComplet();
    return pclSupport;
}

CTReference<IEStyleObj> CEditeurFenetreInterf::pGetStyleObjet(CEBase& clElement)
{
    return pCreeStyleObjInterf(&clElement);
}

CTReference<IStyleElement> CEditeurFenetreInterf::pGetElementStyle(CEBase& clChamp, int nPartie)
{
    // An element that is not a control has no style parts here and gives an empty reference.
    return CTReference<IStyleElement>(clChamp.bEstChamp() ? clChamp.pCreeElementStyle(nPartie) : nullptr);
}

CListeSurchargeStyle* CEditeurFenetreInterf::pGetSurcharge(CEBase& clElement)
{
    // Overrides have a sense against a template, so an element that inherits from none gives null.
    // The pointer is to the element's own list and must not outlive it.
    return clElement.bHeriteDeGabarit() ? &clElement.clGetSurchargesStyle() : nullptr;
}

void CEditeurFenetreInterf::EcritSurcharge(CObjetFenetre& clObjet, CEBase* pclElement, int nId, const CAny& clValeur)
{
    CEBase& clElement = clElementOuFenetre(clObjet, pclElement);
    // Nothing tells the caller that a frozen property was skipped.
    if (clElement.bProprieteFigee(nId)) return;
    const auto clSurcharge = clCreeCompte<CStyleSurchargeElem>();
    clSurcharge->FixeIndice(nId, clValeur);
    CListeSurchargeStyle& clListe = clElement.clGetSurchargesStyle();
    // When the list refuses the new override, one for this property is taken to be there already,
    // and its value is replaced. The search result is dereferenced unchecked and relies on that.
    if (!clListe.bAjouteSurcharge(*clSurcharge)) clListe.pChercheSurcharge(*clSurcharge)->FixeValeur(clValeur);
}

void CEditeurFenetreInterf::GetValeursElement(const CEBase& clElement, ULONGLONG* pullStyle, DWORD* pdwGabarit)
{
    const CListeSurchargeStyle::stGABARIT& stGabarit = clElement.clGetSurchargesStyle().GetGabarit();
    // Either output may be null when the caller needs just the other.
    if (pullStyle) *pullStyle = stGabarit.qwStyle;
    if (pdwGabarit) *pdwGabarit = stGabarit.dwA;
}

void CEditeurFenetreInterf::ModifieEtatSelection(CEBase& clElement, bool bVerrouille)
{
    // Sets or clears the locked state; it does not select the element.
    clElement.bModifieEtat(ETAT_VERROUILLE, bVerrouille);
}

IAgencementEdManager* CEditeurFenetreInterf::pGetInterfaceFenetre(CObjetFenetre& clObjet)
{
    const CEFenetre& clFenetre = *clObjet.pGetFenetre();
    // Null for a window without layouts. The manager belongs to the window and lasts no longer
    // than it.
    return bFenetreAvecAgencements(clFenetre) ? &clFenetre.clGetAgencements() : nullptr;
}

// ---- Geometry --------------------------------------------------------------------------------------------------

SIZE CEditeurFenetreInterf::GetTailleFenetre(CObjetFenetre& clObjet)
{
    // The local rectangle is measured without the margins of the frame, which GetBordsFenetre
    // gives apart.
    const RECT rc = clObjet.pGetFenetre()->GetRectLocal();
    return rc.GetTaille();
}

RECT CEditeurFenetreInterf::GetBordsFenetre(CObjetFenetre& clObjet) { return clObjet.pGetFenetre()->GetMargesCadre(); }

void CEditeurFenetreInterf::RedimensionneFenetre(CObjetFenetre& clObjet, SIZE taille)
{
    ModifieTailleElement(clObjet, nullptr, taille);
}

RECT CEditeurFenetreInterf::GetRectElement(CObjetFenetre& clObjet, CEBase* pclElement)
{
    return clElementOuFenetre(clObjet, pclElement).GetRect();
}

RECT CEditeurFenetreInterf::DecaleRectangle(CObjetFenetre& clObjet, CEBase* pclElement)
{
    // An element with an inner frame answers with that frame, any other with its whole rectangle.
    if (pclElement) return pclElement->bACadreInterne() ? pclElement->GetRectInterne() : pclElement->GetRect();
    const RECT rcBords = GetBordsFenetre(clObjet);
    const SIZE taille = GetTailleFenetre(clObjet);
    // The window's inside starts after its margins: with 8 on the left, 30 at the top and a size
    // of 400 by 300, the result is {8, 30, 408, 330}.
    return {rcBords.left, rcBords.top, rcBords.left + taille.cx, rcBords.top + taille.cy};
}

RECT CEditeurFenetreInterf::GetRectColonne(CObjetFenetre& clObjet, CEBase& clColonne)
{
    if (clColonne.nGetTypeElement() != TYPE_COLONNE) return {};
    // Not used by name, but it must live until the rectangle has been read: it gives the window a
    // support when none exists, and takes it away on return.
    const auto pclSupport = pCreeSupportAuto(clObjet);
    return clColonne.GetRect();
}

bool CEditeurFenetreInterf::bGetRectContenu(const CEBase& clElement, RECT& rc)
{
    // The rectangle is filled in either case; the result tells whether the element really has an
    // outer frame.
    rc = clElement.GetRectExterne();
    return clElement.bACadreExterne();
}

bool CEditeurFenetreInterf::bFixeRectContenu(CEBase& clElement, const RECT& rc)
{
    clElement.ModifieRectExterne(rc);
    // As in bGetRectContenu, the result tells whether there is an outer frame, not whether the
    // rectangle changed.
    return clElement.bACadreExterne();
}

bool CEditeurFenetreInterf::bGetGeometrieLibelle(CEBase& clChamp, stLIBELLECHAMP& stLibelle)
{
    const CEChamp* pclChamp = clChamp.pCastCEChamp();
    stGEOMETRIELIBELLE st;
    // The tests run in this order so that the cast is checked before it is used and the label's
    // rectangle is asked for last.
    if (!pclChamp || !pclChamp->bSauveGeometrieLibelle(st) || !pclChamp->bGetRectLibelle(stLibelle.rcLibelle))
        return false;
    // The body is what the label object leaves of the control's whole rectangle.
    stLibelle.rcCorps = pclChamp->pGetObjetLibelle()->GetRectCorps(pclChamp->GetRect());
    stLibelle.nPosition = st.nPosition;
    stLibelle.nTaille = st.n1;
    stLibelle.nDecalage = st.n2;
    return true;
}

bool CEditeurFenetreInterf::bGetExtremitesForme(const CEBase& clForme, POINT* pptDebut, POINT* pptFin)
{
    const auto* pclForme = dynamic_cast<const CEForme*>(&clForme);
    // An element that is not a shape fails the cast, and both points stay as they were.
    return pclForme && pclForme->bGetExtremitesLigne(pptDebut, pptFin);
}

IElementEditableDansProduitCourant* CEditeurFenetreInterf::pCreeElementEditableDansProduitCourant()
{
    // Each call makes a new object, and the raw pointer passes to the caller.
    return new CElementEditableDansProduitCourant;
}

namespace {
// While a mobile window is measured it lies as its current layout does.
class COrientationAgencement
{
public:
    explicit COrientationAgencement(const CEBase& clElement) : m_pclFenetre(clElement.pGetFenetre())
    {
        // The type is tested first, so the window pointer is not used for other elements. They and
        // windows of other platforms leave the guard idle.
        if (clElement.nGetTypeElement() != TYPE_FENETRE || !m_pclFenetre->bPlateformeMobile()) return;
        const IAgencementEd* pclCourant = m_pclFenetre->clGetAgencements().pGetAgencementCourant();
        bool bTrouvee = false;
        m_nAvant = m_pclFenetre->nLitProp(PROP_ATTORIENTATIONFENMOBILE, &bTrouvee);
        // Set when there is a current layout, the property was found, the two orientations differ
        // and the write succeeded. With 1 stored and a layout at 2, the window is written 2 and
        // gets its 1 back at the end.
        m_bChangee = pclCourant && bTrouvee && pclCourant->nGetOrientation() != m_nAvant &&
                     m_pclFenetre->bEcritProp(PROP_ATTORIENTATIONFENMOBILE, pclCourant->nGetOrientation());
    }
    // A copy would put the orientation back a second time.
    COrientationAgencement(const COrientationAgencement&) = delete;
    COrientationAgencement& operator=(const COrientationAgencement&) = delete;
    ~COrientationAgencement()
    {
        // Without a change there is nothing to restore, and the pointer is not touched.
        if (m_bChangee) m_pclFenetre->bEcritProp(PROP_ATTORIENTATIONFENMOBILE, m_nAvant);
    }

private:
    CEFenetre* const m_pclFenetre;
    int m_nAvant = 0;
    bool m_bChangee = false;
};
} // namespace

bool CEditeurFenetreInterf::bCalculeTailleElement(CObjetFenetre& clObjet, CEBase* pclElement, SIZE& taille,
                                                  bool bAvecLibelle)
{
    const CEBase& clElement = clElementOuFenetre(clObjet, pclElement);
    // Must stay in place until the fitted size has been computed; it puts the orientation back on
    // every way out.
    const COrientationAgencement clOrientation(clElement);
    RECT rc;
    if (!clElement.bGetTailleAjustee(taille, rc, bAvecLibelle)) return false;
    if (!clElement.pCastCEFenetre()) return true;
    const RECT rcBords = GetBordsFenetre(clObjet);
    // A window's size is given with its frame: an inside of 400 by 300 with margins of 8, 30, 8
    // and 8 becomes 416 by 338. Other elements returned earlier, with the size as computed.
    taille.cx += rcBords.left + rcBords.right;
    taille.cy += rcBords.top + rcBords.bottom;
    return true;
}

void CEditeurFenetreInterf::RecalculeTailleElement(CObjetFenetre& clObjet, CEBase* pclElement)
{
    // When a size can be computed, ModifieTailleElement does the rest and shows the change itself.
    if (SIZE taille{}; bCalculeTailleElement(clObjet, pclElement, taille))
        return ModifieTailleElement(clObjet, pclElement, taille);
    // An element without a size of its own takes the place that its container and its anchors leave it.
    CEBase& clElement = clElementOuFenetre(clObjet, pclElement);
    clElement.AppliquePosition(true);
    // An image column has its cell filled again, after its place has been applied.
    if (CEColonneDeTable* pclColonne = clElement.pCastCEColonneDeTable();
        pclColonne && pclColonne->nGetTypeContenu() == CONTENU_IMAGE)
        pclColonne->RemplitCellule();
    MontreChangement(clObjet);
}

void CEditeurFenetreInterf::ModifieTailleElement(CObjetFenetre& clObjet, CEBase* pclElement, SIZE taille)
{
    CEBase& clElement = clElementOuFenetre(clObjet, pclElement);
    // Changing the size of an element with children needs the window's support, held until the
    // function ends. Without children, or when the window already exists, the pointer is null, and
    // that is no error.
    const auto pclSupport = clElement.nGetNbEnfants() > 0 ? pCreeSupportAuto(clObjet) : nullptr;
    clElement.ModifieTaille(taille, true);
    // The position is worked out again from the new size, so it has to follow the change.
    clElement.RecalculePosition();
    MontreChangement(clObjet);
}

void CEditeurFenetreInterf::AligneChamps(CObjetFenetre& clObjet, CEBase* pclReference,
                                         std::span<CEBase* const> tabElements, DWORD dwOperations)
{
    CElementSelectionArrayEx tabAlignes;
    // The reference goes in first because REFERENCE_PREMIER points at the first element of the
    // list.
    if (pclReference) tabAlignes.Add(pclReference);
    // The reference may also be among the elements; it is skipped here so that it is not in the
    // list twice.
    for (CEBase* pclElement : tabElements)
        if (pclElement != pclReference) tabAlignes.Add(pclElement);
    if (tabAlignes.GetSize() == 0) return;
    // Without a reference element, the alignment goes by REFERENCE_LIBELLE instead.
    CAligneFen().Aligne(tabAlignes, dwOperations, pclReference ? REFERENCE_PREMIER : REFERENCE_LIBELLE,
                        *clObjet.pGetFenetre());
    MontreChangement(clObjet);
}

void CEditeurFenetreInterf::AppliqueOrdreNavigationAuto(CObjetFenetre& clObjet)
{
    CTabOrderAuto clOrdre;
    clOrdre.Initialise(clObjet.pGetFenetre(), nGetSensTabOrder());
    // An order that cannot be computed is not applied, and the document is marked as changed when
    // both steps succeed.
    if (clOrdre.bCalcule(clObjet) && clOrdre.bApplique(true)) MontreChangement(clObjet);
}

void CEditeurFenetreInterf::MontreChangement(const CObjetFenetre& clObjet)
{
    CDocFenetre* pclDoc = pGetDocument(clObjet);
    // A window that is not open in a document has no views to refresh and no flag to set.
    if (!pclDoc) return;
    pclDoc->SetModifiedFlag(TRUE);
    // Null as the sender makes MFC notify all the views, the one at the origin of the change
    // included.
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_POSITION | MAJ_MENU | MAJ_CADREMENU);
}

// ---- Drawing ---------------------------------------------------------------------------------------------------

void CEditeurFenetreInterf::Dessine(CObjetFenetre& clObjet, HWND hwndParent, HDC hdc, POINT pt)
{
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    // Remembers whether the preview window is made here, so that a window that existed before the
    // call is not destroyed at the end.
    const bool bProvisoire = !clFenetre.bFenetreExiste();
    if (bProvisoire) clObjet.CreeFenetreApercu(hwndParent);
    const int nEtat = SaveDC(hdc);
    clFenetre.DessineDans(CDC::FromHandle(hdc), pt, 0);
    // The caller's context is given back as it came, before the preview goes, so nothing selected
    // while drawing is left in it.
    RestoreDC(hdc, nEtat);
    if (bProvisoire) clObjet.DetruitFenetreApercu();
}

bool CEditeurFenetreInterf::bDessineChampDansDC(CEBase& clElement, HDC hdc)
{
    // The live control draws itself, so the window must exist already; unlike Dessine, this makes
    // no temporary one.
    if (!clElement.bEstChamp() || !clElement.bFenetreExiste()) return false;
    const SIZE taille = clElement.GetTaille();
    // The rectangle starts at 0, 0 whatever the control's place in its window; a caller who wants
    // it elsewhere moves the origin of the context.
    clElement.pGetObjetAssocie()->Dessine(hdc, {0, 0, taille.cx, taille.cy});
    return true;
}

void CEditeurFenetreInterf::NotifieControle(CEBase& clElement)
{
    // An element without a live object has nothing to notify.
    if (IObjetVivant* pclVivant = clElement.pGetObjetAssocie()) pclVivant->TermineLot();
}

std::unique_ptr<CXAutoCreateSCSupport> CEditeurFenetreInterf::pCreeSupportAuto(CObjetFenetre& clObjet, int nPlan)
{
    // Null means either that the window exists and needs no support, or that the support could not
    // be created. Callers keep the result for its lifetime alone, as its destruction ends the
    // support.
    if (clObjet.pGetFenetre()->bFenetreExiste()) return nullptr;
    auto pclSupport = std::make_unique<CXAutoCreateSCSupport>(clObjet.pGetFenetre());
    return pclSupport->bCree(nPlan) ? std::move(pclSupport) : nullptr;
}

// ---- Planes ----------------------------------------------------------------------------------------------------

std::vector<int> CEditeurFenetreInterf::ListePlansUtilises(CObjetFenetre& clObjet)
{
    // Plane 0 is listed even when nothing lies on it. The set drops duplicates and keeps the
    // numbers in rising order.
    std::set<int> tabPlans{0};
    // The first null element ends the walk.
    for (int i = 0; const CEBase* pclElement = clObjet.pGetElement(i); ++i) {
        if (pclElement->bEstInterne()) continue;
        // One element can lie on several planes: with one on 2 and another on 1 and 2, the result
        // is 0, 1, 2.
        for (const int nPlan : tabLitPlans(pclElement->LitPropValeur(PROP_PLAN))) tabPlans.insert(nPlan);
    }
    return {tabPlans.begin(), tabPlans.end()};
}
