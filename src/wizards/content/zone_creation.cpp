#include "wizards/content/zone_creation.h"

#include "elements/base/reserved_block_control.h"
#include "elements/containers/panels/multi_line_zone_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/controls/input/selector_base.h"
#include "elements/looks/style_values.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_ZONE = 22185, TEXTE_LIBELLE = 1161, TEXTE_SOUSLIBELLE = 22182, TEXTE_COCHE = 22181,
               TEXTE_VIGNETTE = 22183, TEXTE_PUCE = 22184, TEXTE_INTERRUPTEUR = 2596, TEXTE_SUPERCHAMP = 6482,
               TEXTE_MODIFICATION = 22028;
constexpr UINT CODE_COCHE_ZR = 22075, CODE_COCHES_ZML = 22192, CODE_COCHE_ZML = 22193;
constexpr DWORD STYLE_TAILLEPOLICE = 0x1002, STYLE_GRAS = 0x1003, STYLE_COULEURTEXTE = 0x100A,
                STYLE_POSITIONLIBELLE = 0x102B, STYLE_CADRE = 0x2015;
constexpr DWORD IMAGE_CENTREE = 0x20000A, IMAGE_REMPLIE = 0x200008;
constexpr int ELLIPSE_FIN = 0x8000, MOITIE = 500;
constexpr RECT RC_DEPART{0, 0, 30, 100};
constexpr int VALEUR = 1, VISIBLE = 73; // properties that attributes give

struct stPROPRIETE
{
    int nId, nValeur;
};
void Ecrit(CEBase& clElement, std::initializer_list<stPROPRIETE> tab)
{
    for (const auto& st : tab) clElement.bEcritProp(st.nId, st.nValeur);
}

CXYString sTexte(UINT nId, const char16_t* pszSuite = u"")
{
    CXYString s = sTexteRessource(nId);
    s.nAjoute(pszSuite);
    return s;
}

CXYString sNomAttribut(UINT nId) { return sChaineFormatee(u"Att%s", sTexte(nId).sGetChaine()); }
} // namespace

// ---- What differs between systems -----------------------------------------------------------------------------------

void CIZoneContenuWin32Creation::AppliqueStyleTexte(CEBase& clElement) const
{
    SurchargeStyleSiDifferent(clElement, STYLE_GRAS, CAny(1));
}

// In grey, unless the style has a colour of its own.
void CIZoneContenuWin32Creation::AppliqueStyleSousTexte(CEBase& clElement) const
{
    constexpr int GRIS = 0x808080;
    SurchargeStyleSiDifferent(clElement, STYLE_GRAS, CAny(0));
    CAny clCouleur;
    if (!bLitProprieteStyleChamp(clElement, STYLE_COULEURTEXTE, clCouleur)) return;
    const DWORD dw = clCouleur.nVersEntierNonSigne();
    if (dw == 0 || dw == COULEUR_TEXTESYSTEME) SurchargeStyleSiDifferent(clElement, STYLE_COULEURTEXTE, CAny(GRIS));
}

// In the sizes that the platform's other texts have.
void CIZoneContenuIOSCreation::AppliqueStyleTexte(CEBase& clElement) const
{
    SurchargeStyleSiDifferent(clElement, STYLE_GRAS, CAny(1));
}
void CIZoneContenuIOSCreation::AppliqueStyleSousTexte(CEBase& clElement) const
{
    SurchargeStyleSiDifferent(clElement, STYLE_GRAS, CAny(0));
}

std::unique_ptr<CIZoneContenuBaseCreation> pCreeCreationZoneContenu(CIZoneContenuIOSPlacement_EChamp& clPlacement,
                                                                    const CFenPlateformeBase* pclRegles)
{
    if (pclRegles && pclRegles->bParmi(REGLES_ANDROID))
        return std::make_unique<CIZoneContenuAndroidCreation>(clPlacement);
    if (pclRegles ? pclRegles->bEstMobile() : bEditionMobile())
        return std::make_unique<CIZoneContenuIOSCreation>(clPlacement);
    return std::make_unique<CIZoneContenuWin32Creation>(clPlacement);
}

// ---- Zones ----------------------------------------------------------------------------------------------------------

int CIZoneContenuBaseCreation::nEchelle(int nLongueur) const
{
    return nAppliqueEchellePlateforme(clGetFenetre().pGetPlateforme(), nLongueur);
}

CEBase* CIZoneContenuBaseCreation::pCreeZoneContenu(const RECT& rc, const STDescriptionZoneContenu& st)
{
    m_st = st;
    m_pclAttributCoche = m_pclImageCoche = nullptr;
    const bool bLignes = st.nTypeChamp == TYPE_ZONEMULTILIGNE;
    if (!bLignes && st.nTypeChamp != TYPE_ZONEREPETEE) return nullptr;
    const CModification clModification(*this, TEXTE_MODIFICATION);
    if (!clModification.bOuverte()) return nullptr;
    return bLignes ? pCreeZoneMultiligne(rc) : pCreeZoneRepetee(rc);
}

CEBase* CIZoneContenuBaseCreation::pCreeZoneRepetee(const RECT& rc)
{
    constexpr int LIGNE_GRILLE = 79, LIGNE_VIGNETTE = 55, LIGNE = 45, SELECTION_MULTIPLE = 4, SELECTION_SIMPLE = 3;
    std::unique_ptr<CEBase> pclZone =
        pCreeChamp(clGetConteneur(), TYPE_ZONEREPETEE, sTexte(TEXTE_ZONE), u"ZR_SansFond_SansLib", rc);
    if (!pclZone) return nullptr;
    const bool bGrille = m_st.bDescriptionGrille();
    Ecrit(*pclZone,
          {{PROP_HAUTEURLIGNE, nEchelle(bGrille          ? LIGNE_GRILLE
                                        : m_st.nVignette ? LIGNE_VIGNETTE
                                                         : LIGNE)},
           {PROP_ATTMODESAISIE, m_st.bAvecOption(OPTIONZONE_MULTISELECTION) ? SELECTION_MULTIPLE : SELECTION_SIMPLE},
           {PROP_AUTOEXTENSION, ANCRAGE_LARGEURETHAUTEUR},
           {PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER},
           {PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER},
           {PROP_ATTSANSBANDEAUSELECTION, 1}});
    CEBase* pcl = pAjouteElement(std::move(pclZone), clGetConteneur());
    if (!pcl) return nullptr;
    m_clPlacement.EnregistrePartie(pcl, PARTIEZONE_LIGNE);
    CreeContenuLigne(*pcl);
    m_clPlacement.Mesure(m_st); // while a row is as wide as the list
    pcl->bEcritProp(PROP_ATTMODEANCRAGECOLZR, bGrille);
    m_clPlacement.PlaceContenu(m_st);
    AjouteCodeCoche(*pcl);
    return pcl;
}

CEBase* CIZoneContenuBaseCreation::pCreeZoneMultiligne(RECT rc)
{
    constexpr int MARGE = 9, MARGE_HAUT = 10, SANS_LIBELLE = -1;
    if (!m_bRectComplet) rc = {rc.left + MARGE, rc.top + MARGE_HAUT, rc.right - MARGE, rc.bottom};
    std::unique_ptr<CEBase> pclZone =
        pCreeChamp(clGetConteneur(), TYPE_ZONEMULTILIGNE, sTexte(TEXTE_ZONE), u"ZM_Simple_sanslibelle", rc);
    CEChampZoneMultiligne* pclLignes = pCastCEChampZoneMultiligne(pclZone.get());
    if (!pclLignes) return nullptr;
    if (pclLignes->nGetNbEnfants() == 0) pclLignes->AjouteLignes(1);
    Ecrit(*pclZone, {{PROP_ATTNUMLIGNEDYNAMIQUE, 1},
                     {PROP_AUTOEXTENSION, ANCRAGE_LARGEUR},
                     {PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER}});
    SurchargeStyleSiDifferent(*pclZone, STYLE_POSITIONLIBELLE, CAny(SANS_LIBELLE));
    CEBase* pcl = pAjouteElement(std::move(pclZone), clGetConteneur());
    if (!pcl) return nullptr;
    CEBase& clLigne = *pcl->pGetEnfantBase(0);
    m_clPlacement.EnregistrePartie(&clLigne, PARTIEZONE_LIGNE);
    CreeContenuLigne(clLigne);
    m_clPlacement.PlaceContenu(m_st);
    pcl->AppliquePosition(true);
    if (m_pclImageCoche) const_cast<CEBase*>(m_pclImageCoche)->bEcritProp(PROP_VISIBLEINITIAL, 0);
    AjouteCodeCoche(*pcl);
    return pcl;
}

// The rows show what is selected.
void CIZoneContenuBaseCreation::AjouteCodeCoche(const CEBase& clZone) const
{
    const bool bLignes = m_st.nTypeChamp == TYPE_ZONEMULTILIGNE;
    const CEBase* pclMontre = bLignes ? m_pclImageCoche : m_pclAttributCoche;
    if (!m_st.bAvecOption(OPTIONZONE_COCHE) || !pclMontre) return;
    const UINT nCode = !bLignes                                      ? CODE_COCHE_ZR
                       : m_st.bAvecOption(OPTIONZONE_MULTISELECTION) ? CODE_COCHES_ZML
                                                                     : CODE_COCHE_ZML;
    CXYString sCode;
    if (bFormateRessourceXY(nCode, sCode, pclMontre->sGetNom().sGetChaine()))
        DefinitCodeEvenement(sCode, clZone, EVENEMENT_SELECTION);
}

namespace {
// The extent that the layout gave becomes a change of the document, which undoes it with the rest.
void RendAnnulable(CDocEdite& clDoc, CEBase& clConteneur, int nPropriete, int nAvant)
{
    const int nApres = clConteneur.nLitProp(nPropriete);
    if (nApres == nAvant) return;
    clConteneur.bEcritProp(nPropriete, nAvant);
    clDoc.bExecuteFoncUtil(pCreeModifPropChamp(clConteneur, nPropriete, CAny(nApres), 0), nullptr);
}
} // namespace

bool CIZoneContenuBaseCreation::bRegenereContenu(CEBase& clConteneur, const STDescriptionZoneContenu& st)
{
    m_st = st;
    m_pclAttributCoche = m_pclImageCoche = nullptr;
    const CModification clModification(*this, TEXTE_MODIFICATION);
    if (!clModification.bOuverte()) return false;
    CListeElementsBase tabAnciens;
    for (int i = 0; CEBase* pcl = clConteneur.pGetEnfantBase(i); ++i) tabAnciens.push_back(pcl);
    if (!tabAnciens.empty() && pGetDocument() &&
        pGetDocument()->bExecuteFoncUtil(std::make_unique<CSuppChamp>(std::move(tabAnciens)), nullptr) !=
            eEXECUTION::FAIT)
        return false;
    const bool bZone = clConteneur.nGetTypeElement() == TYPE_ZONEREPETEE;
    const int nPropriete = bZone ? PROP_HAUTEURLIGNE : PROP_HAUTEURINITIALE, nAvant = clConteneur.nLitProp(nPropriete);
    m_clPlacement.EnregistrePartie(&clConteneur, PARTIEZONE_LIGNE);
    CreeContenuLigne(clConteneur);
    m_clPlacement.PlaceContenu(st);
    if (pGetDocument()) RendAnnulable(*pGetDocument(), clConteneur, nPropriete, nAvant);
    return true;
}

CEBase* CIZoneContenuBaseCreation::pCreeSuperChampEnglobant(const RECT& rc, CEBase& clElement)
{
    std::unique_ptr<CEBase> pclSuper = pCreeChamp(clGetConteneur(), TYPE_SUPERCHAMP, sTexte(TEXTE_SUPERCHAMP), {}, rc);
    if (!pclSuper) return nullptr;
    Ecrit(*pclSuper, {{PROP_AUTOEXTENSION, ANCRAGE_LARGEURETHAUTEUR},
                      {PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER},
                      {PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER}});
    CEBase* pcl = pAjouteElement(std::move(pclSuper), clGetConteneur());
    if (!pcl) return nullptr;
    const POINT pt = clElement.GetPosition();
    if (CDocEdite* pclDoc = pGetDocument())
        pclDoc->bExecuteFoncUtil(std::make_unique<CFoncAssoParent>(CListeElementsBase{&clElement}, pcl), nullptr);
    else
        clGetObjet().ChangeParentElement(&clElement, pcl, -1);
    if (clElement.GetPosition() != pt) clElement.Deplace(pt);
    return pcl;
}

// ---- The controls of a row ------------------------------------------------------------------------------------------

void CIZoneContenuBaseCreation::CreeContenuLigne(CEBase& clConteneur)
{
    const auto Enregistre = [&](ePARTIEZONE ePartie, CEBase* pcl, UINT nIdAttribut = 0, int nPropriete = VALEUR) {
        m_clPlacement.EnregistrePartie(pcl, ePartie);
        return nIdAttribut ? pCreeAttributZoneRepetee(clConteneur, sNomAttribut(nIdAttribut), pcl, nPropriete)
                           : nullptr;
    };
    Enregistre(PARTIEZONE_TEXTE, pCreeLibelleTexte(clConteneur), TEXTE_LIBELLE);
    Enregistre(PARTIEZONE_SOUSTEXTE, pCreeLibelleSousTexte(clConteneur), TEXTE_SOUSLIBELLE);
    CEBase* pclCoche = pCreeImageCoche(clConteneur);
    m_pclImageCoche = pclCoche;
    m_pclAttributCoche = Enregistre(PARTIEZONE_COCHE, pclCoche, TEXTE_COCHE, VISIBLE);
    Enregistre(PARTIEZONE_VIGNETTE, pCreeImageVignette(clConteneur), TEXTE_VIGNETTE);
    Enregistre(PARTIEZONE_LIBELLEGRILLE, pCreeLibelleGrille(clConteneur), TEXTE_LIBELLE);
    Enregistre(PARTIEZONE_PUCE, pCreePuce(clConteneur));
}

CEBase* CIZoneContenuBaseCreation::pAjouteLibelle(CEBase& clConteneur, std::unique_ptr<CEBase> pclLibelle) const
{
    constexpr UINT TEXTE_PAR_LANGUE = 17012;
    EcritTexteParLangue(*pclLibelle, PROP_LIBELLE, TEXTE_PAR_LANGUE);
    CEBase* pcl = pAjouteElement(std::move(pclLibelle), clConteneur);
    if (pcl) AjusteAuContenu(*pcl); // the window tells how large its texts are
    return pcl;
}

CEBase* CIZoneContenuBaseCreation::pCreeLibelleTexte(CEBase& clConteneur) const
{
    if (!m_st.bAvecOption(OPTIONZONE_TEXTE)) return nullptr;
    auto pcl = pCreeChamp(clConteneur, TYPE_LIBELLE, sTexte(TEXTE_LIBELLE, u"1"), u"LIB_Simple_Gras", RC_DEPART);
    if (!pcl) return nullptr;
    AppliqueStyleTexte(*pcl);
    Ecrit(*pcl, {{PROP_ELLIPSE, ELLIPSE_FIN},
                 {PROP_AUTOEXTENSION, ANCRAGE_LARGEUR},
                 {PROP_TAUXANCRAGELARGEUR, m_st.nModeSousTexte == SOUSTEXTE_DROITE ? MOITIE : TAUX_ENTIER}});
    return pAjouteLibelle(clConteneur, std::move(pcl));
}

CEBase* CIZoneContenuBaseCreation::pCreeLibelleSousTexte(CEBase& clConteneur) const
{
    if (m_st.nModeSousTexte == SOUSTEXTE_AUCUN) return nullptr;
    auto pcl = pCreeChamp(clConteneur, TYPE_LIBELLE, sTexte(TEXTE_SOUSLIBELLE, u"1"), u"LIB_Gris", RC_DEPART);
    if (!pcl) return nullptr;
    AppliqueStyleSousTexte(*pcl);
    pcl->bEcritProp(PROP_ELLIPSE, m_st.nModeSousTexte == SOUSTEXTE_LIGNES ? 0 : ELLIPSE_FIN);
    if (m_st.nModeSousTexte == SOUSTEXTE_DROITE)
        Ecrit(*pcl, {{PROP_CADRAGEH, CADRAGE_DROITE},
                     {PROP_AUTOEXTENSION, ANCRAGE_LARGEUR | ANCRAGE_DROITE},
                     {PROP_TAUXANCRAGELARGEUR, MOITIE},
                     {PROP_TAUXANCRAGEDROITE, MOITIE}});
    else
        Ecrit(*pcl, {{PROP_AUTOEXTENSION, ANCRAGE_LARGEURETHAUTEUR},
                     {PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER},
                     {PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER}});
    return pAjouteLibelle(clConteneur, std::move(pcl));
}

std::unique_ptr<CEBase> CIZoneContenuBaseCreation::pCreeImage(CEBase& clConteneur, UINT nIdNom,
                                                              const char16_t* pszFichier) const
{
    constexpr int SANS_CADRE = 1;
    auto pcl = pCreeChamp(clConteneur, TYPE_IMAGE, sTexte(nIdNom), u"IMG_Simple", RC_DEPART);
    if (!pcl) return nullptr;
    SurchargeStyleSiDifferent(*pcl, STYLE_CADRE, CAny(SANS_CADRE));
    FixeOptionImage(*pcl, pszFichier ? IMAGE_CENTREE : IMAGE_REMPLIE);
    pcl->bEcritProp(PROP_ATTCLICABLE, 0);
    if (!pszFichier) return pcl;
    pcl->bEcritPropTousAgencements(PROP_VALEURINITIALE, CAny(sExtraitFichierExemple(pszFichier)));
    AjusteAuContenu(*pcl);
    const SIZE taille = pcl->GetTaille();
    pcl->ModifieTaille({nEchelle(taille.cx), nEchelle(taille.cy)}, false);
    return pcl;
}

CEBase* CIZoneContenuBaseCreation::pCreeImageCoche(CEBase& clConteneur) const
{
    if (!m_st.bAvecOption(OPTIONZONE_COCHE)) return nullptr;
    auto pcl = pCreeImage(clConteneur, TEXTE_COCHE, u"iOS_ZR_Check.png");
    if (!pcl) return nullptr;
    pcl->bEcritProp(PROP_VISIBLEINITIAL, 0);
    if (m_st.nModePuce == PUCE_AUCUNE) // the tick stands at the right then
        Ecrit(*pcl, {{PROP_AUTOEXTENSION, ANCRAGE_DROITE | ANCRAGE_HAUTEUR},
                     {PROP_TAUXANCRAGEDROITE, TAUX_ENTIER},
                     {PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER}});
    return pAjouteElement(std::move(pcl), clConteneur);
}

CEBase* CIZoneContenuBaseCreation::pCreeImageVignette(CEBase& clConteneur) const
{
    if (!m_st.nVignette) return nullptr;
    auto pcl = pCreeImage(clConteneur, TEXTE_VIGNETTE, nullptr);
    if (!pcl) return nullptr;
    // A square in the row; that of a line is only known when it is laid out.
    constexpr int BORD = 2;
    const RECT rcLigne = clConteneur.GetRectInterne();
    const LONG nCote = std::max<LONG>(rcLigne.nHauteur() - 2 * BORD, 0);
    pcl->ModifieRect(
        {rcLigne.left + BORD, rcLigne.top + BORD, rcLigne.left + BORD + nCote, rcLigne.top + BORD + nCote});
    Ecrit(*pcl, {{PROP_ATTCHARGEMENTTACHEFOND, 1}, {PROP_ATTORIENTATIONIMGEXIF, 1}});
    if (m_st.bDescriptionGrille())
        Ecrit(*pcl, {{PROP_AUTOEXTENSION, ANCRAGE_LARGEURETHAUTEUR},
                     {PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER},
                     {PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER}});
    else if (m_st.nTypeChamp == TYPE_ZONEMULTILIGNE)
        Ecrit(*pcl, {{PROP_AUTOEXTENSION, ANCRAGE_BAS}, {PROP_TAUXANCRAGEBAS, MOITIE}});
    else
        Ecrit(*pcl, {{PROP_AUTOEXTENSION, ANCRAGE_HAUTEUR}, {PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER}});
    return pAjouteElement(std::move(pcl), clConteneur);
}

CEBase* CIZoneContenuBaseCreation::pCreeLibelleGrille(CEBase& clConteneur) const
{
    constexpr int TAILLE_MIN = -7, PLUS_PETIT = 2;
    if (!m_st.bDescriptionGrille() || !m_st.nModeLibelleGrille) return nullptr;
    auto pcl = pCreeChamp(clConteneur, TYPE_LIBELLE, sTexte(TEXTE_SOUSLIBELLE), u"LIB_Simple", RC_DEPART);
    if (!pcl) return nullptr;
    CAny clTaille;
    const int nTaille =
        bLitProprieteStyleChamp(*pcl, STYLE_TAILLEPOLICE, clTaille) ? clTaille.nVersEntier() : TAILLE_MIN;
    SurchargeStyleSiDifferent(*pcl, STYLE_TAILLEPOLICE, CAny(std::max(nTaille + PLUS_PETIT, TAILLE_MIN)));
    Ecrit(*pcl, {{PROP_ELLIPSE, ELLIPSE_FIN}, {PROP_CADRAGEH, CADRAGE_CENTRE}, {PROP_CADRAGEV, CADRAGE_CENTRE}});
    if (m_st.nModeLibelleGrille == 1)
        Ecrit(*pcl, {{PROP_AUTOEXTENSION, ANCRAGE_LARGEUR | ANCRAGE_BAS},
                     {PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER},
                     {PROP_TAUXANCRAGEBAS, TAUX_ENTIER}});
    return pAjouteLibelle(clConteneur, std::move(pcl));
}

CEBase* CIZoneContenuBaseCreation::pCreePuce(CEBase& clConteneur) const
{
    if (m_st.nModePuce == PUCE_INTERRUPTEUR) return pCreeInterrupteurPuce(clConteneur);
    if (m_st.nModePuce != PUCE_FLECHE && m_st.nModePuce != PUCE_DETAIL) return nullptr;
    const bool bDetail = m_st.nModePuce == PUCE_DETAIL;
    auto pcl = pCreeImage(clConteneur, TEXTE_PUCE, bDetail ? u"IOS_Disclosure_Puce_64_1.png" : u"iOS_ZR_Arrow.png");
    if (!pcl) return nullptr;
    const SIZE taille = pcl->GetTaille(); // the pictures are those of dense screens
    pcl->ModifieTaille({taille.cx / 2, taille.cy / 2}, false);
    Ecrit(*pcl, {{PROP_ATTCLICABLE, bDetail},
                 {PROP_AUTOEXTENSION, ANCRAGE_DROITE | ANCRAGE_HAUTEUR},
                 {PROP_TAUXANCRAGEDROITE, TAUX_ENTIER},
                 {PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER}});
    return pAjouteElement(std::move(pcl), clConteneur);
}

CEBase* CIZoneContenuBaseCreation::pCreeInterrupteurPuce(CEBase& clConteneur) const
{
    auto pcl = pCreeChamp(clConteneur, TYPE_INTERRUPTEUR, sTexte(TEXTE_INTERRUPTEUR), {}, {0, 0, 50, 50});
    if (!pcl) return nullptr;
    if (auto* pclOptions = pcl->pCastCEChampSelecteurInterrupteurBase())
        for (int i = 0; i < pcl->nGetNbAgencements(); ++i)
            pclOptions->RemplitOptionsDepuisTexte(u" ", pcl->nGetNumeroAgencement(i), true);
    pcl->bEcritPropTousAgencements(PROP_LIBELLE, CAny(u""));
    pcl->bEcritProp(PROP_ATTCHAMPNATIF, 1);
    AjusteAuContenu(*pcl);
    Ecrit(*pcl, {{PROP_AUTOEXTENSION, ANCRAGE_DROITE | ANCRAGE_BAS},
                 {PROP_TAUXANCRAGEDROITE, TAUX_ENTIER},
                 {PROP_TAUXANCRAGEBAS, MOITIE}});
    return pAjouteElement(std::move(pcl), clConteneur);
}
