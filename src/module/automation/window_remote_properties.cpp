// How the properties of windows and controls travel to a remote client and back.
#include "module/automation/window_remote_commands.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/containers/json_text_writer.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/values/json_values.h"
#include "base/values/multilingual_value.h"
#include "elements/base/element.h"
#include "elements/properties/property_converters.h"
#include "elements/selection/view_hints.h"
#include "features/templates/control_override_feature.h"
#include "modifications/properties/window_property_change.h"
#include "module/automation/remote_fields.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"

#include <algorithm>

// ---- Kinds of properties --------------------------------------------------------------------------------------------

namespace {
enum eTYPEDISTANT : unsigned
{
    TYPEDISTANT_AUCUN = 0,
    TYPEDISTANT_SAISIE = 1,
    TYPEDISTANT_TEXTELANGUES = 2,
    TYPEDISTANT_FENETREINTERNE = 7,
    TYPEDISTANT_LIAISON = 8,
    TYPEDISTANT_CHEMIN = 9,
    TYPEDISTANT_CHEMINLANGUES = 10,
    TYPEDISTANT_COULEUR = 11,
    TYPEDISTANT_NOM = 12,
};

unsigned nTypeSelonControle(eGENRECONTROLE eGenre)
{
    switch (eGenre) {
    case CONTROLE_TEXTENOMBRE:
    case CONTROLE_TEXTE:
    case CONTROLE_ENTIER:
    case CONTROLE_TEXTEDELISTE:
    case CONTROLE_RANGOUTEXTE:
    case CONTROLE_LISTESAISIE:
        return TYPEDISTANT_SAISIE;
    case CONTROLE_TABLEML:
    case CONTROLE_TEXTEML:
    case CONTROLE_TABLEML2:
    case CONTROLE_TEXTEMLHOTE:
        return TYPEDISTANT_TEXTELANGUES;
    case CONTROLE_RANG:
    case CONTROLE_ENTIERDELISTE:
    case CONTROLE_BITS:
        return 3;
    case CONTROLE_SELECTEUR2:
    case CONTROLE_INTERRUPTEUR:
    case CONTROLE_BOUTON:
        return 4;
    case CONTROLE_REEL:
        return 5;
    case CONTROLE_SELECTEUR:
        return 6;
    default:
        return TYPEDISTANT_AUCUN;
    }
}

constexpr int PROPS_CHEMIN[] = {PROP_IMAGE, PROP_IMAGEFOND, 145, 146, 171}; // pictures, all of them
constexpr int PROPS_COULEUR[] = {PROP_COULEUR, PROP_COULEURFOND, 175, 288};

// Written, they change how the element looks.
constexpr int PROPS_ASPECT[] = {PROP_VALEUR,         PROP_LIBELLE, PROP_COULEUR,   PROP_COULEURFOND, PROP_ETATINITIAL,
                                PROP_VALEURINITIALE, PROP_IMAGE,   PROP_IMAGEFOND, PROP_ELLIPSE};
constexpr int PROPS_RECT[] = {PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE};

CXYString sDossierProjet()
{
    IProjetHote* pclProjet = pGetProjetCourant();
    CXYString sDossier = pclProjet ? pclProjet->sGetRepertoire() : CXYString();
    AjouteAntislashFinal(sDossier);
    return sDossier;
}

bool bMonte(const CXYString& sChemin)
{
    CXYString s = sChemin, sPartie;
    s.Remplace(u"/", u"\\");
    for (int i = 0; s.bChamp(i, u"\\", sPartie); ++i)
        if (sPartie == u"..") return true;
    return false;
}

CXYString sTexte(const CAny& clValeur)
{
    CXYString s;
    bLitTexteCAny(s, clValeur);
    return s;
}

// True also for files that aren't told from the project's folder.
bool bNommeFichier(const CEBase& clElement, int nId)
{
    CListeDepMulti tab;
    clElement.nListeProprietesFichiers(0, tab);
    return std::ranges::any_of(tab, [=](const stDEPMULTI& st) { return st.nIdPropriete == nId; });
}

bool bParLangue(const CEBase& clElement, int nId)
{
    return clElement.nIndicePropAgencement(nId) >= 0 && clElement.nGetNbAgencements() > 0;
}
} // namespace

bool CCloudCmdKXFen::bProprieteChemin(int nType, int nId) const
{
    return std::ranges::count(PROPS_CHEMIN, nId) || (nId == PROP_VALEURINITIALE && nType == TYPE_IMAGE);
}
bool CCloudCmdKXFen::bProprieteType11(int, int nId) const { return std::ranges::count(PROPS_COULEUR, nId) != 0; }
bool CCloudCmdKXFen::bProprieteNom(int, int nId) const { return nId == PROP_NOM; }

unsigned CCloudCmdKXFen::nGetTypeCloudPropriete(const stPROPCONNUE& stProp, int nType) const
{
    if (stProp.nId == PROP_LIENOB) return TYPEDISTANT_LIAISON;
    if (stProp.nId == PROP_ATTFENETREINTERNE) return TYPEDISTANT_FENETREINTERNE;
    const unsigned n = nTypeSelonControle(eGetGenreControle(stProp, nType));
    if (bProprieteChemin(nType, stProp.nId))
        return n == TYPEDISTANT_SAISIE         ? TYPEDISTANT_CHEMIN
               : n == TYPEDISTANT_TEXTELANGUES ? TYPEDISTANT_CHEMINLANGUES
                                               : n;
    if (bProprieteType11(nType, stProp.nId)) return TYPEDISTANT_COULEUR;
    return bProprieteNom(nType, stProp.nId) ? TYPEDISTANT_NOM : n;
}

void CCloudCmdKXFen::ListeProprietes(const stCIBLEDISTANTE& stCible, std::vector<stDESCRIPTEURPROPRIETE>& tab)
{
    const CEBase& clElement = *stCible.pclElement;
    const int nType = clElement.nGetTypeElement();
    for (const std::span<const int> tabIds : {clElement.pGetListePropHote(), clElement.pGetListePropType()})
        for (const int nId : tabIds) {
            const stPROPCONNUE* pst = pGetProprieteConnue(nId);
            const unsigned nTypeDistant = pst ? nGetTypeCloudPropriete(*pst, nType) : TYPEDISTANT_AUCUN;
            if (nTypeDistant == TYPEDISTANT_AUCUN) continue;
            const CXYString sLibelle = sTexteRessource(pst->nIdLibelle);
            tab.push_back({sNomPropriete(nId, true), nTypeDistant, sLibelle, nGetComboDistant(nType, nId)});
        }
}

int CCloudCmdKXFen::nGetIdPropriete(const CXYString& sNom)
{
    const int nId = nGetIdPseudoPropriete(sNom);
    return nId >= 0 ? nId : nIdProprieteParNom(sNom);
}

bool CCloudCmdKXFen::bGetNomPropriete(int nId, CXYString& sNom)
{
    if (!bGetNomPseudoPropriete(nId, sNom)) sNom = sNomPropriete(nId, true);
    return true;
}

// ---- Paths: those of the project's files leave its folder out -------------------------------------------------------

void CCloudCmdKXFen::RendCheminRelatif(const CEBase& clElement, int nId, CAny& clValeur) const
{
    if (!bProprieteChemin(clElement.nGetTypeElement(), nId) || !bEstValeurTexte(clValeur)) return;
    const CXYString sDossier = sDossierProjet(), sChemin = sTexte(clValeur);
    const bool bDedans = !sDossier.bEstVide() && sChemin.bCommenceParSouple(sDossier);
    clValeur.AffecteChaine(bDedans ? sChemin.sGetChaine() + sDossier.nGetLongueur() : sChemin.sGetChaine());
}

// False for a file that isn't the project's, unless the element has it already.
bool CCloudCmdKXFen::bRendCheminComplet(const CEBase& clElement, int nId, const CAny& clAncienne, CAny& clValeur) const
{
    const bool bChemin = bProprieteChemin(clElement.nGetTypeElement(), nId);
    if (!bEstValeurTexte(clValeur) || (!bChemin && !bNommeFichier(clElement, nId))) return true;
    const CXYString sChemin = sTexte(clValeur), sDossier = sDossierProjet();
    if (sChemin.bEstVide() || sChemin == sTexte(clAncienne)) return true;
    if (sDossier.bEstVide() || bMonte(sChemin)) return false;
    const char16_t cDebut = sChemin.sGetChaine()[0];
    if (cDebut == u'\\' || cDebut == u'/' || sChemin.nCherche(u":") >= 0)
        return bCheminDansRepertoire(sDossier, sChemin);
    if (bChemin) clValeur.AffecteChaine((std::u16string(sDossier.sGetChaine()) + sChemin.sGetChaine()).c_str());
    return true;
}

// ---- Reading --------------------------------------------------------------------------------------------------------

eLECTUREDISTANTE CCloudCmdKXFen::nLitPropriete(const stCIBLEDISTANTE& stCible, int nId, const CXYString& sNom,
                                               CRedacteurJSON& clRedacteur)
{
    if (nLitPseudoPropriete(stCible, nId, sNom, clRedacteur)) return LECTURE_ECRITE;
    const CEBase& clElement = *stCible.pclElement;
    if (bParLangue(clElement, nId)) {
        CTabAnyML clValeurs;
        if (!clElement.LitPropTousAgencementsML(nId, clValeurs) || clValeurs.nGetNb() == 0) return LECTURE_RIEN;
        for (int i = 0; i < clValeurs.nGetNb(); ++i)
            RendCheminRelatif(clElement, nId, clValeurs.clGetElement(i).m_clValeur);
        bEcritValeursAgencementJSON(clRedacteur, sNom, clValeurs);
        return LECTURE_ECRITE;
    }
    CAny clValeur, clMontree;
    if (!clElement.LitPropElement(nId, clValeur)) return LECTURE_RIEN;
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    if (pst && bConvertitVersPane(clElement.nGetTypeElement(), *pst, clValeur, clMontree) && !clMontree.bEstVide() &&
        !clMontree.bEstNul() && sTexte(clMontree) != sTexte(clValeur)) // a number stays one
        clValeur = clMontree;
    RendCheminRelatif(clElement, nId, clValeur);
    bEcritValeurJSON(clRedacteur, sNom, clValeur);
    return LECTURE_ECRITE;
}

// ---- Writing --------------------------------------------------------------------------------------------------------

namespace {
constexpr int TAILLE_NOM = 256;

// False for what the property can't take: a text for a number, a place behind the last choice.
bool bVersStocke(const CEBase& clElement, int nId, CAny& clValeur)
{
    const int nType = clElement.nGetTypeElement();
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    const stPROPLANGAGE* pstLangage = pEntreeTableProprietes(nId);
    const bool bNombre = (pstLangage && pstLangage->bEntier) || (pst && nGenrePane(*pst, nType) == PANE_OUINON);
    if (CAny clNombre = clValeur; bNombre && clNombre.nConvertit(TYPEANY_I4) >= ANY_ERREUR) return false;
    if (!pst) return true;
    CAny clStocke;
    const bool bConverti = bConvertitPaneVersStocke(nType, *pst, clValeur, clStocke);
    if (bConverti && !clStocke.bEstVide() && !clStocke.bEstNul())
        clValeur = clStocke;
    else if (nGenrePane(*pst, nType) == PANE_CHOIX)
        return false;
    return true;
}
} // namespace

// The change isn't one of the user's steps: he can't undo it.
bool CCloudCmdKXFen::bModifie(const stCIBLEDISTANTE& stCible, int nId, CAny clValeur, int nLangue) const
{
    CAny clAncienne;
    CEBase& clElement = *stCible.pclElement;
    if (!(nLangue ? clElement.LitPropAgencement(nId, nLangue, clAncienne)
                  : clElement.LitPropElement(nId, clAncienne)) ||
        !bRendCheminComplet(clElement, nId, clAncienne, clValeur))
        return false;
    SurchargeSiHerite(clElement);
    const CExecutionImbriquee clImbriquee(stCible.pclDoc);
    const auto pclModif = pCreeModifProp(clElement, nId, clValeur, nLangue);
    if (!pclModif || !pclModif->bExecute(stCible.pclDoc, nullptr)) return false;
    pclModif->OublieAnnulation();
    stCible.pclDoc->SetModifiedFlag();
    return true;
}

eECRITUREDISTANTE CCloudCmdKXFen::nEcritPropriete(const stCIBLEDISTANTE& stCible, int nId, const INoeudJSON& clNoeud,
                                                  ICloudNotifModificationPropriete& clNotif)
{
    CEBase& clElement = *stCible.pclElement;
    if (nId == PSEUDO_RECT_ELEMENT) {
        stRECTDISTANT stRect;
        RECT rc;
        const bool bLu = bLitRectangle(clNoeud, stRect) && stRect.bVersRect(rc);
        return bLu && m_clEditeur.bModifieRectElement(stCible, rc, clNotif) ? ECRITURE_FAITE : ECRITURE_ECHECPSEUDO;
    }
    if (!stCible.pclDoc->bEstModifiable() ||
        stCible.pclDoc->clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT)
        return ECRITURE_ECHEC;
    if (bParLangue(clElement, nId)) {
        CTabAnyML clValeurs;
        bRemplitMultilingueDepuisJSON(clValeurs, clNoeud);
        if (clValeurs.nGetNb() == 0) return ECRITURE_ECHEC;
        for (int i = 0; i < clValeurs.nGetNb(); ++i) {
            const CAnyML& cl = clValeurs.clGetElement(i);
            if (!clElement.bAgencementExiste(cl.m_nLangue) || !bModifie(stCible, nId, cl.m_clValeur, cl.m_nLangue))
                return ECRITURE_ECHEC;
        }
    } else {
        CAny clValeur;
        if (!bLitValeurJSON(&clNoeud, clValeur)) return ECRITURE_ECHEC;
        if (nId == PROP_NOM) {
            char16_t szNom[TAILLE_NOM];
            if (!nVerifieNom(szNom, TAILLE_NOM, sTexte(clValeur), -1, false)) return ECRITURE_ECHEC;
            clValeur.AffecteChaine(szNom);
        } else if (!bVersStocke(clElement, nId, clValeur))
            return ECRITURE_ECHEC;
        if (!bModifie(stCible, nId, clValeur, 0)) return ECRITURE_ECHEC;
    }
    stCible.pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_POSITION);

    std::vector<int> tabSuites;
    if (std::ranges::count(PROPS_RECT, nId)) tabSuites = {PSEUDO_RECT_ELEMENT, PSEUDO_INDICE_IMAGE};
    if (std::ranges::count(PROPS_ASPECT, nId)) tabSuites = {PSEUDO_INDICE_IMAGE};
    if (nId == PROP_NOM) tabSuites = {PROP_NOM};
    if (!tabSuites.empty())
        clNotif.Ajoute(clElement.NomComplet(), static_cast<int>(stCible.pclDoc->nGetTypeElement()), tabSuites);
    return ECRITURE_FAITE;
}
