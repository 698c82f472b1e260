// The style sheets of templates, and the styles in them.

#include "base/text/interface_language.h"
#include "module/interface/window_editor_interface.h"

#include "base/containers/name_tables.h"
#include "base/drawing/gradient_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "elements/base/control_element.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "features/templates/applying_template_window.h"
#include "features/templates/template_update_feature.h"
#include "module/interface/templates_for_host.h"
#include "module/interface/window_synchronisation.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "styles/refresh/look_refresher.h"
#include "styles/values/style_access.h"
#include "templates/model/default_look.h"
#include "templates/model/rad_pattern_zones.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_manager.h"
#include "templates/model/window_rad_information.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/window_view.h"
#include "wizards/generation/window_generation.h"

#include <algorithm>

CTReference<CGabaritFile> CEditeurFenetreInterf::pCreeFichierGabarit(const CXYString& sChemin)
{
    CTReference<CGabaritFile> clFeuille = clCreeCompte<CGabaritFile>(sChemin);
    // The manager looks sheets up by their identifier, so a new sheet needs its own before styles
    // in it can be referred to. Nothing is written to disk here.
    clFeuille->NouvelIdentifiant();
    return clFeuille;
}

bool CEditeurFenetreInterf::bChargeStyle(CGabaritFile& clFeuille) { return clFeuille.bCharge(); }

bool CEditeurFenetreInterf::bChargeFichierStyleGabarit(CXYString& sChemin)
{
    // The extension is changed on a copy. The caller's path is replaced only once the manager has
    // read the sheet: "Blue.xyz" becomes "Blue.sty" on success and stays as it was on failure.
    CCheminLong clFeuille(sChemin);
    clFeuille.ChangeExtension(u".sty");
    if (!pGetGabaritManager()->pGetFeuilleLue(clFeuille.pszGetTexte())) return false;
    sChemin = clFeuille.pszGetTexte();
    return true;
}

// Returns the identifier of the new style, or 0 when the element is not a field. The sheet is
// changed in memory only; saving it is left to the caller.
DWORD CEditeurFenetreInterf::nAjouteChampAuGabarit(CGabaritFile& clFeuille, CObjetFenetre& clObjet, CEBase& clElement,
                                                   const CXYString& sNom, bool bPrefere)
{
    auto* pclChamp = clElement.pCastCEChamp();
    if (!pclChamp) return 0;
    const SIZE taille = clElement.GetTailleDefaut(clElement.pGetPlateformeElement());
    // The element itself is moved to the origin and given its default size, so that the style does
    // not record whatever place and size it had. The caller's element stays changed afterwards.
    clElement.ModifieRect({0, 0, taille.cx, taille.cy});
    // Must run before PrendChamp, which takes the field as it stands at that moment.
    RecalculeTailleElement(clObjet, &clElement);

    CGabaritChamp clStyle;
    clStyle.PrendChamp(*pclChamp, clFeuille.GetRepertoireFichier());
    clStyle.sNom = sNom;
    clStyle.bPrefere = bPrefere;
    // The style is moved into the sheet, so the identifier is read from the entry that AjouteChamp
    // returns and not from clStyle.
    return clFeuille.AjouteChamp(std::move(clStyle)).dwIdentifiant;
}

bool CEditeurFenetreInterf::bGetNomGabaritDuStyle(ULONGLONG ullStyle, DWORD dwGabarit, CXYString& sNom,
                                                  CXYString* psLibelle)
{
    const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(ullStyle);
    // Both the sheet and the style in it may be missing. In either case the result is false and
    // the output strings keep their contents.
    const CGabaritChamp* pclStyle = clFeuille ? clFeuille->pGetGabaritParIdentifiant(dwGabarit) : nullptr;
    if (!pclStyle) return false;
    // The other name replaces the name only for a caller that cannot receive both. For a style "A"
    // with the other name "B", a call without psLibelle gives "B" if the language number is not 0,
    // while a call with it gives "A" and puts "B" in psLibelle.
    const bool bTraduit = !psLibelle && nExtraitNombreChaineRessource() && !pclStyle->sAutreNom.bEstVide();
    sNom = bTraduit ? pclStyle->sAutreNom : pclStyle->sNom;
    if (psLibelle) *psLibelle = pclStyle->sAutreNom;
    return true;
}

bool CEditeurFenetreInterf::bAppliqueModeleChampParNom(CObjetFenetre& clObjet, CEBase& clElement,
                                                       const CXYString& sModele)
{
    // The display is refreshed only after the style was applied; a failure leaves it alone.
    if (!bAppliqueGabaritParNom(clElement, sModele)) return false;
    MontreChangement(clObjet);
    return true;
}

// ---- The windows of templates ---------------------------------------------------------------------------------------

CTReference<IImagePeinture> CEditeurFenetreInterf::AppliqueGabarit(CObjetFenetre& clObjet, const CXYString& sGabarit,
                                                                   int nFormat, bool bTout)
{
    // nFormat packs two numbers. The low word is read as signed and the high word as unsigned, so
    // 0x0002FFFF gives -1 and 2. Without the cast to short the first would arrive as 65535.
    return pImageSousGabarit(clObjet, CNomEdition::clDepuisTexte(sGabarit), static_cast<short>(LOWORD(nFormat)),
                             HIWORD(nFormat), APPLIQUE_TOUT | (bTout ? APPLIQUE_ARBRE : APPLIQUE_NEUFS));
}

namespace {
// Who reads a closed window holds its file for reading only; a change of it needs more.
class CEcritureTemporaire
{
public:
    // Write access is taken only if the object does not hold it yet, and m_bPrise remembers
    // whether this instance got it. An access that was held before is thus never released by the
    // destructor.
    explicit CEcritureTemporaire(CObjetFenetre& clObjet)
        : m_clObjet(&clObjet), m_bPrise(!clObjet.bDetientEcriture() && clObjet.nRelitFichier(true, m_bChange))
    {
    }
    // A copy would release the same access a second time.
    CEcritureTemporaire(const CEcritureTemporaire&) = delete;
    CEcritureTemporaire& operator=(const CEcritureTemporaire&) = delete;
    ~CEcritureTemporaire()
    {
        if (m_bPrise) m_clObjet->bLibereFichier();
    }

private:
    // The counted reference keeps the object alive until the destructor has released the file.
    const CTReference<CObjetFenetre> m_clObjet;
    bool m_bChange = false; // the file, since it was read: it was read again then
    // Must stay declared after m_bChange. Members are initialised in the order of their
    // declaration, and the call that sets this one also writes to m_bChange, so the flag has to be
    // initialised before it.
    const bool m_bPrise;
};

// A window that was opened for a change takes it in the layout that runs. The message boxes of a project have one
// layout for each edition.
void ChoisitAgencement(CDocFenetre& clDoc, const CNomEdition& clGabarit)
{
    CAgencementEdManager& clAgencements = clDoc.pGetElementRacine()->clGetAgencements();
    // A window without layouts has nothing to choose.
    if (!clAgencements.bAAgencements()) return;
    const CXYString sNom = clDoc.pGetObjetFenetre()->sGetNom();
    const auto bNomme = [&](const char16_t* psz) { return nCompareNomLogique(sNom, psz) == 0; };
    // Other windows only have their current layout checked. The two message boxes go on to the
    // choice by edition below.
    if (!bNomme(u"KorvexDialogBox") && !bNomme(u"KorvexMobileDialogBox")) {
        clAgencements.VerifieAgencementCourant(false);
        return;
    }
    // The mobile edition takes the layout at index 1, every other edition the one at index 0. If
    // that layout does not exist the current one stays selected.
    const bool bMobile = clGabarit.nEditionEffective() == CNomEdition::MOBILE;
    if (const CAgencementEd* pcl = clAgencements.pGetAgencement(bMobile ? 1 : 0))
        clAgencements.bSelectionneAgencement(pcl->qwGetIdentifiant());
}
} // namespace

// An open window takes the change in its document and stays open, with saving left to whoever
// works on it. A closed one is opened, changed, saved and closed again, and then the result is
// true only if the save succeeded, too.
bool CEditeurFenetreInterf::AppliqueGabaritAnnulable(CObjetFenetre& clObjet, const CXYString& sGabarit, int nFormat,
                                                     DWORD dwOptions)
{
    const CNomEdition clGabarit = CNomEdition::clDepuisTexte(sGabarit);
    CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    // An unknown template is refused before any file is taken or any document opened.
    if (!pclModele || !pGetGabaritManager()->bExisteGabarit(clGabarit)) return false;
    CDocFenetre* pclDoc = pGetDocument(clObjet.sGetNom());
    // Must be noted before the document is opened below, as pclDoc is set in both cases
    // afterwards.
    const bool bOuvert = pclDoc;
    // Taken before the document opens and, being a local object, released on every way out, after
    // the document has been closed.
    const CEcritureTemporaire clEcriture(clObjet);
    if (!pclDoc) pclDoc = pclModele->pOuvreDocument(OUVERTURE_NOM, clObjet.sGetNom(), 0, false);
    if (!pclDoc) return false;
    // Running the command or saving may destroy the document. This object is held by its own
    // reference, so it can still be asked whether pclDoc may be used.
    const CTReference<CCheckDeleteThis> clGarde = pclDoc->pGetCheckDeleteThis();
    if (!bOuvert) ChoisitAgencement(*pclDoc, clGabarit);
    const bool bFait =
        pclDoc->bExecuteFoncUtil(std::make_unique<CFoncFenetreAppliqueGabarit>(
                                     clGabarit, static_cast<short>(LOWORD(nFormat)), HIWORD(nFormat), dwOptions),
                                 nullptr) == eEXECUTION::FAIT;
    if (bOuvert || !clGarde->bVivant()) return bFait;
    const bool bEcrit = bFait && pclDoc->DoFileSave(); // else closing it would lose the change
    // Asked again, because the save lies between this and the earlier test.
    if (clGarde->bVivant()) pclDoc->OnCloseDocument();
    return bEcrit;
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pCreeObjetDepuisGabarit(const CXYString& sNom,
                                                                          const CXYString& sGabarit, int nFormat,
                                                                          IPlateforme* pclPlateforme)
{
    CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    // Here nFormat is passed on whole, not split into its two words as in AppliqueGabarit.
    return pclModele
               ? pclModele->pCreeObjetDepuisGabarit(sNom, CNomEdition::clDepuisTexte(sGabarit), nFormat, pclPlateforme)
               : nullptr;
}

// The :: here and in pGetApercuGeneration picks the free function, which gets this editor as its
// first argument; a plain call would find the method.
bool CEditeurFenetreInterf::bGenereFenetre(const stPLANFENETRE& st) { return ::bGenereFenetre(*this, st); }

CTReference<IImagePeinture> CEditeurFenetreInterf::pGetApercuGeneration(const stPLANFENETRE& st)
{
    return ::pGetApercuGeneration(*this, st);
}

std::optional<CGabarit> CEditeurFenetreInterf::pGetGabaritModele(const CXYString& sGabarit, int nFormat)
{
    const CXYString sChemin = pGetGabaritManager()->GetCheminFenetreGabarit(
        CNomEdition::clDepuisTexte(sGabarit), static_cast<short>(LOWORD(nFormat)), HIWORD(nFormat));
    // The path can be built for a template window that does not exist on disk, so the file is
    // checked before it is opened.
    if (sChemin.bEstVide() || !bFichierExiste(sChemin)) return std::nullopt;
    CManipObjetFenetre clManip(FENETRE_NORMALE);
    const CTReference<CObjetKX> clOuvert = clManip.pOuvreObjetChemin(sChemin, nullptr, false);
    const CTReference<CObjetFenetre> clModele(static_cast<CObjetFenetre*>(clOuvert.pclGet()));
    _CXErrorModule355 clErreur;
    // An object that was opened is not necessarily loaded, and its template information can be
    // read only after loading. A window without such information is not a template, and the result
    // is empty.
    if (!clModele || !clModele->bChargeSiNecessaire(clErreur) || !clModele->pGetGabaritInfo()) return std::nullopt;
    // The zones are held in a local object, so the size added below goes into the result only.
    CGabarit clGabarit = clModele->pGetGabaritInfo()->pGetZonesSauvees();
    const RECT rc = clModele->pGetFenetre()->GetRectLocal();
    // The right and bottom edges serve as width and height, which holds because a local rectangle
    // starts at 0, 0.
    clGabarit.tailleFenetre = {rc.right, rc.bottom};
    return clGabarit;
}

// ---- Up to date -----------------------------------------------------------------------------------------------------

bool CEditeurFenetreInterf::bSurDocument(CObjetFenetre& clObjet, const std::function<bool(CDocFenetre&)>& fn)
{
    // The common frame of the updates: fn gets the document of the window, which is opened if need
    // be and then saved and closed again. fn must say whether it succeeded; its changes are kept
    // in an open document but saved here only for one that was closed.
    CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    CDocFenetre* pclDoc = pGetDocument(clObjet);
    const bool bOuvert = pclDoc != nullptr;
    const CEcritureTemporaire clEcriture(clObjet);
    if (!bOuvert && pclModele) pclDoc = pclModele->pOuvreDocument(OUVERTURE_NOM, clObjet.sGetNom(), 0, false);
    if (!pclDoc) return false;
    const CTReference<CCheckDeleteThis> clGarde = pclDoc->pGetCheckDeleteThis();
    // fn does not run at all on a document that may not be changed.
    bool bFait = pclDoc->bEstModifiable() && fn(*pclDoc);
    if (bOuvert || !clGarde->bVivant()) return bFait;
    // A success without any change needs no save and remains a success. If the save fails the
    // whole operation fails.
    if (bFait && pclDoc->IsModified()) bFait = pclDoc->DoFileSave();
    // By now the changes are saved or given up, so the document is closed as an unmodified one.
    pclDoc->SetModifiedFlag(FALSE);
    pclDoc->OnCloseDocument();
    return bFait;
}

CContextReactualisationTemplate* CEditeurFenetreInterf::pCreeContexteReactualisation()
{
    // The reference is detached, so the caller owns the context and has to release it.
    return clCreeCompte<CContextReactualisationTemplate>().pclDetache();
}

bool CEditeurFenetreInterf::nReactualiseDepuisModeles(CObjetFenetre& clObjet, CContextReactualisationTemplate*)
{
    // The templates are listed inside the function, from the object of the document that is to be
    // updated, once that document is open.
    return bSurDocument(
        clObjet, [&](CDocFenetre& clDoc) { return bMajModeles(clDoc, tabGetTemplates(*clDoc.pGetObjetFenetre())); });
}

bool CEditeurFenetreInterf::ReactualiseFenetreDepuisModeles(CObjetFenetre& clObjet)
{
    // The context has no influence on the update, so null will do.
    return nReactualiseDepuisModeles(clObjet, nullptr);
}

namespace {
// True when no window refused.
bool bReactualise(const STReacAspectParam& stParam)
{
    // A window has refused when its sEchec holds a text. If no window was concerned the result is
    // true.
    CReacAspect clReactualisation(stParam);
    clReactualisation.Reactualise();
    clReactualisation.MontreRapport(false);
    return std::ranges::all_of(clReactualisation.tabGetFenetres(),
                               [](const CReacAspect::STFenetre& st) { return st.sEchec.bEstVide(); });
}
} // namespace

bool CEditeurFenetreInterf::ReactualiseModeles()
{
    // The windows are refreshed only if the project's sheet could be read again; otherwise they
    // would be given the old styles once more.
    return pGetGabaritManager()->bRechargeFeuilleStyleProjet() &&
           bReactualise({.bDocumentsOuverts = true, .bJauge = true, .nMode = REAC_STYLEPROJETSEUL});
}

bool CEditeurFenetreInterf::ReactualiseStylesFenetres()
{
    // Limited to the window type of this editor's manipulator.
    return bReactualise({.bJauge = true, .nTypeFenetre = m_clManip.nGetType()});
}

bool CEditeurFenetreInterf::ReactualiseStylesObjet(CObjetFenetre& clObjet)
{
    return bReactualise({.pObjetFenetre = &clObjet});
}

bool CEditeurFenetreInterf::ReactualiseDocumentsListe(CListeSynModification& clListe, bool bOuvertesSeules)
{
    CDocFenTemplate* pcl = pGetDocTemplateFenetre();
    // The list is worked through only if a document template for windows exists; otherwise the
    // result is false.
    return pcl && SynchroniseFenetresProjet(*pcl, clListe, bOuvertesSeules);
}

int CEditeurFenetreInterf::ReactualiseObjetsListe(CListeSynModification& clListe)
{
    CDocFenTemplate* pcl = pGetDocTemplateFenetre();
    // Without a document template no window is synchronised and the result is 0.
    return pcl ? SynchroniseFenetresAnalyse(*pcl, clListe) : 0;
}

void CEditeurFenetreInterf::RechargeDocumentsListe(CListeSynModification& clListe)
{
    if (CDocFenTemplate* pcl = pGetDocTemplateFenetre()) FermeFenetresElements(*pcl, clListe);
}

// ---- Values of properties -------------------------------------------------------------------------------------------

bool CEditeurFenetreInterf::bGetTexteValeurPropriete(const CAny& clValeur, int nId, const CEBase& clElement,
                                                     CXYString& sTexte)
{
    // An unknown property gives false and leaves sTexte alone. For a known one the result is true,
    // even if the text is empty.
    if (!pGetProprieteConnue(nId)) return false;
    const auto tabChoix = pListeChoixPropriete(clElement.nGetTypeElement(), nId);
    const int nValeur = clValeur.nVersEntier();
    // The label of a matching choice comes first, then the value's own text, then its number. A 7
    // that matches no choice and cannot be read as text gives "7", while a -1 outside the choices
    // gives an empty text. nLitChaineW fills sTexte as part of the test, so no branch is needed
    // for a value that is text.
    const auto it = std::ranges::find(tabChoix, nValeur, &stCHOIXPROPRIETE::nValeur);
    if (it != tabChoix.end())
        sTexte = it->sLibelle.c_str();
    else if (clValeur.nLitChaineW(&sTexte) >= ANY_ERREUR || nValeur == -1)
        sTexte = nValeur == -1 ? CXYString() : sChaineFormatee(u"%d", nValeur);
    return true;
}

// Seen from the property this reads: the value is fetched and written to the caller's stDegrade,
// which stays untouched when the result is false.
bool CEditeurFenetreInterf::EcritCouleurDegradee(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                                 stDESCDEGRADE& stDegrade)
{
    CAny clValeur;
    if (!LitProprieteVariant(&clObjet, pclElement, nId, clValeur)) return false;
    const CSimpleBuffer clOctets = clOctetsValeur(clValeur);
    // The bytes are taken over as a record, so a value of any other size is refused rather than
    // misread.
    if (clOctets.nGetTaille() != sizeof(stVALEURDEGRADEE)) return false;
    stDegrade = stRecordValeur<stVALEURDEGRADEE>(clValeur);
    return true;
}

bool CEditeurFenetreInterf::LitCouleurDegradee(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                               const stDESCDEGRADE& stDegrade)
{
    // Stores the full record, not just the description, so that the value has the size
    // EcritCouleurDegradee insists on.
    return EcritProprieteVariant(clObjet, pclElement, nId, clValeurRecord(stVALEURDEGRADEE{stDegrade, true}));
}
