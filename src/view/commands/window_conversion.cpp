#include "view/commands/window_conversion.h"

#include "base/files/binary_file_header.h"
#include "base/files/file_system_operations.h"
#include "base/files/memory_streams.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_factory.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "elements/window/window_supports.h"
#include "features/templates/applying_template_window.h"
#include "modifications/common/selected_elements.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "module/services/window_kinds.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/code/naming.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_manager.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

namespace {
constexpr DWORD GABARIT_ENTIER =
    APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_FENETRE | APPLIQUE_DECOR | APPLIQUE_RETIREDECOR;
constexpr int OUVERTURE_FENETRE = 34, OUVERTURE_SUPPORT = 14; // events that stand for each other

// 0 for kinds that aren't converted.
int nGetTypeCible(CObjetFenetre& clObjet)
{
    const int nType = clObjet.nGetType();
    return nType == FENETRE_NORMALE ? FENETRE_INTERNE : nType == FENETRE_INTERNE ? FENETRE_NORMALE : 0;
}

// With the prefix of the other kind, and free.
CXYString sChoisitNom(CObjetFenetre& clObjet)
{
    CXYString sBase = clObjet.sGetNom();
    if (auto* pclNommage = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE))
        sBase = pclNommage->sAjoutePrefixe(NOMMAGE_ELEMENT, nGetTypeCible(clObjet),
                                           pclNommage->sRetirePrefixe(NOMMAGE_ELEMENT, clObjet.nGetType(), sBase));
    const auto bPris = [&](const CXYString& sNom) {
        return (clObjet.pGetProjet() && clObjet.pGetProjet()->nGetTypeElement(sNom)) ||
               pGetManipParType(FENETRE_NORMALE)->pGetObjetOuvert(sNom) ||
               pGetManipParType(FENETRE_INTERNE)->pGetObjetOuvert(sNom);
    };
    CXYString sNom = sBase;
    for (int n = 1; bPris(sNom); ++n) sNom = sChaineFormatee(u"%s%d", sBase.sGetChaine(), n);
    return sNom;
}

// Beside the window's own file. Empty where the user is to be asked: outside the project, or when the file exists.
CXYString sChoisitCheminConversion(CDocFenetre& clDoc, const CXYString& sNom)
{
    const CXYString sActuel = clDoc.pGetObjetFenetre()->sGetCheminFichier();
    if (sActuel.bEstVide() || !clDoc.bEstDansProjet()) return {};
    CCheminLong clChemin(sActuel);
    clChemin.ChangeNomFichier(sChaineFormatee(u"%s%s", sNom.sGetChaine(), ::pGetExtension(sActuel)));
    return bFichierExiste(clChemin) ? CXYString() : CXYString(clChemin.pszGetTexte());
}

// ---- The tree -------------------------------------------------------------------------------------------------------

// Two events that come to one keep the code of both.
void TransfereCodeEvenements(const CEBase& clSource, const CEBase& clCible, int nDe, int nVers)
{
    constexpr int NB_EVENEMENTS = 512;
    ICodeObjet* pclCode = clSource.pGetObjetFenetre()->pGetObjetCode();
    const CXYString sSource = clSource.NomComplet(), sCible = clCible.NomComplet();
    for (int n = 0; pclCode && n < NB_EVENEMENTS; ++n) {
        CXYString sCode, sDeja;
        if (!pclCode->bGetCode(sSource, n, sCode)) continue;
        const int nCible = n == nDe ? nVers : n;
        if (pclCode->bGetCode(sCible, nCible, sDeja) && !sDeja.bEstVide()) sDeja.nAjoute(u"\r\n");
        pclCode->FixeCode(sCible, nCible, sDeja += sCode);
        pclCode->bSupprimeCode(sSource, n);
    }
}

void DeplaceEnfants(CEBase& clSource, CEBase& clCible)
{
    CListeElementsBase tabEnfants;
    for (int i = 0; CEBase* pcl = clSource.pGetEnfantBase(i); ++i)
        if (pcl != &clCible) tabEnfants.push_back(pcl);
    for (CEBase* pcl : tabEnfants) clSource.pGetObjetFenetre()->ChangeParentElement(pcl, &clCible, -1);
}

void ConvertitEnFenetreInterne(CObjetFenetre& clObjet)
{
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    const RECT rc = clFenetre.GetRectLocal();
    CEBase& clSupport = *CreeEChampSelonType(CESupportFenetreInterne::TYPE, &clFenetre, nullptr, true);
    clSupport.FixeNom(clObjet.sGetNom());
    clSupport.CopieProprietesDe(clFenetre);
    clSupport.bEcritProp(PROP_PLAN, 0);
    clFenetre.AjouteElement(&clSupport);
    clObjet.AjouteElementRecursif(&clSupport);
    clSupport.ModifieRect(rc);
    DeplaceEnfants(clFenetre, clSupport);
    TransfereCodeEvenements(clFenetre, clSupport, OUVERTURE_FENETRE, OUVERTURE_SUPPORT);
}

void ConvertitEnFenetre(CObjetFenetre& clObjet)
{
    constexpr DWORD DRAPEAU_INTERNE = 0x100;
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    std::unique_ptr<CEBase> pclSupport;
    for (int i = 0; CEBase* pcl = clFenetre.pGetEnfantBase(i); ++i)
        if (!pclSupport && pcl->pCastCESupportFenetreInterne()) pclSupport.reset(pcl);
    if (!pclSupport) return;
    clFenetre.CopieProprietesDe(*pclSupport);
    DeplaceEnfants(*pclSupport, clFenetre);
    TransfereCodeEvenements(*pclSupport, clFenetre, OUVERTURE_SUPPORT, OUVERTURE_FENETRE);
    clObjet.RetireElementRecursif(pclSupport.get());
    clFenetre.RetireEnfant(pclSupport.get());
    clFenetre.nModifieDrapeaux(0, DRAPEAU_INTERNE);
    clFenetre.pGetFenetreVivante()->FixeModeSupport(false);
}

CTReference<CObjetFenetre> pSignale(const CXError& clErreur)
{
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
    return nullptr;
}

// Through a file in memory, whose header is made to tell the other kind. A source that nobody else holds is gone
// before the copy comes, which may then have its name.
CTReference<CObjetFenetre> pCopie(int nType, const CXYString& sNom, CTReference<CObjetFenetre> clSource)
{
    const auto clBuffer = clCreeCompte<CKXBuffer>();
    const auto clFlux = clCreeCompte<CMemoryStreamKXBuff>(clBuffer.pclGet());
    clFlux->nOuvre(u"", GENERIC_READ | GENERIC_WRITE, 0, CREATE_ALWAYS, 0);
    if (!clSource->bEcritDansFlux(*clFlux)) return pSignale(clSource->clGetErreur());
    IProjetHote* pclProjet = clSource->pGetProjet();
    clSource = nullptr;

    stENTETEBINAIRE stEntete;
    BYTE tabEntete[stENTETEBINAIRE::dwTAILLE];
    stEntete.Lit(clBuffer->pGetDonnees());
    stEntete.dwType = nType;
    stEntete.Ecrit(tabEntete);
    clBuffer->Deplace(0);
    clBuffer->Ecrit(tabEntete, sizeof tabEntete);

    CManipObjetKX& clManip = *pGetManipParType(nType);
    const CTReference<CObjetFenetre> clCopie(
        static_cast<CObjetFenetre*>(clManip.pCreeObjetDepuisBuffer(sNom, pclProjet).pclGet()));
    if (!clCopie || !clManip.bLitObjet(*clCopie, *clFlux)) return pSignale(clManip.GetErreur());
    return clCopie;
}

// The work is done on a copy that is a plain window, which may hold any tree.
CTReference<CObjetFenetre> pConvertitContenu(CObjetFenetre& clSource, const CXYString& sNom)
{
    CTReference<CObjetFenetre> clObjet = pCopie(FENETRE_NORMALE, sNom, CTReference<CObjetFenetre>(&clSource));
    if (!clObjet) return nullptr;
    clObjet->Renomme(sNom);
    clObjet->NouvelleIdentite(nullptr, true);
    if (nGetTypeCible(clSource) == FENETRE_NORMALE) {
        ConvertitEnFenetre(*clObjet);
        return clObjet;
    }
    ConvertitEnFenetreInterne(*clObjet);
    return pCopie(FENETRE_INTERNE, sNom, std::move(clObjet));
}

// ---- What only one kind has -----------------------------------------------------------------------------------------

void Ecrit(CDocFenetre& clDoc, std::initializer_list<int> tabProprietes, const CAny& clValeur)
{
    for (const int nId : tabProprietes)
        clDoc.bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(nId, clValeur, 0), nullptr);
}

// The inside keeps its size.
void FinaliseConversion(CDocFenetre& clDoc, SIZE tailleInterieur)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    if (clDoc.pGetObjetFenetre()->nGetType() == FENETRE_NORMALE) {
        Ecrit(clDoc, {PROP_ATTBARREDETITRE, PROP_ATTMENUSYSTEME, PROP_ATTICONEREDUCTION, PROP_ATTICONEAGRAND}, CAny(1));
        CNomEdition clGabarit = CNomEdition::clDepuisTexte(clFenetre.sLitProp(PROP_ATTGABARIT));
        if (clGabarit.sNom.bEstVide()) clGabarit = clGetGabaritProjet();
        if (clGabarit.sNom.bEstVide())
            Ecrit(clDoc, {PROP_ATTTYPECADRE}, CAny(0));
        else if (pGetGabaritManager()->bExisteGabarit(clGabarit))
            clDoc.bExecuteFoncUtil(pCreeFoncGabarit(*clDoc.pGetObjetFenetre(), clGabarit, GABARIT_ENTIER), nullptr);
        clFenetre.MajMargesCadre();
        const SIZE taille = clFenetre.GetTailleFenetre(),
                   tailleClient = clFenetre.pGetFenetreVivante()->GetTailleClient();
        clFenetre.ModifieTaille(
            {taille.cx - tailleClient.cx + tailleInterieur.cx, taille.cy - tailleClient.cy + tailleInterieur.cy},
            false);
    } else {
        Ecrit(clDoc, {PROP_ATTACTIONBAR, PROP_BARREDEMESSAGE}, CAny(0));
        for (const int nId : {PROP_ATTMODEOUVREDESKTOP, PROP_ATTMODEOUVREMOBILE}) clFenetre.bEcritProp(nId, CAny());
        for (CEOptionMenu* pclMenu = clFenetre.pGetElementMenu(); pclMenu && clDoc.SupprimeOptionMenu(*pclMenu, 0);) {
        }
        clDoc.pGetObjetFenetre()->pGetElementPrincipal()->ModifieTaille(tailleInterieur, false);
    }
    clDoc.clGetContremaitre().VideHistorique();
    clDoc.UpdateAllViews(nullptr);
}
} // namespace

CDocFenetre* OnEnregistrerCommeFenetreInterne(CDocFenetre& clDoc)
{
    CObjetFenetre& clSource = *clDoc.pGetObjetFenetre();
    auto* pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(nGetTypeCible(clSource)));
    if (!pclModele) return nullptr;
    const CXYString sNom = sChoisitNom(clSource), sChemin = sChoisitCheminConversion(clDoc, sNom);
    clDoc.CopieReglesDuCadre();
    const CTReference<CObjetFenetre> clObjet = pConvertitContenu(clSource, sNom);
    CDocFenetre* pclDoc = clObjet ? pclModele->pOuvreDocument(OUVERTURE_NOM, sNom) : nullptr;
    if (!pclDoc) return nullptr;
    const RECT rc = clSource.pGetElementPrincipal()->GetRectLocal();
    FinaliseConversion(*pclDoc, rc.GetTaille());
    if (!pclDoc->DoSave(sChemin.bEstVide() ? nullptr : sChemin.sGetChaine(), TRUE)) {
        pclDoc->OnCloseDocument();
        return nullptr;
    }
    clDoc.OnCloseDocument();
    return pclDoc;
}

void OnUpdateEnregistrerCommeFenetreInterne(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    constexpr UINT VERS_FENETRE = 13821, VERS_INTERNE = 13822;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    const int nCible = nGetTypeCible(clObjet);
    if (nCible) clEtat.SetText(sTexteRessource(nCible == FENETRE_INTERNE ? VERS_INTERNE : VERS_FENETRE));
    clEtat.Enable(nCible && !clObjet.pGetFenetre()->pGetModele() &&
                  (nCible == FENETRE_NORMALE || !clObjet.pGetFenetre()->clGetAgencements().bAAgencements()));
}
