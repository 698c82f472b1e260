#pragma once
// The pages and controls of the window "AssGenereGabarit".

#include "dialogs/runtime/named_control_access.h"

namespace controlesgeneration {

constexpr int PRODUIT_BUREAU = 0, PRODUIT_MOBILE = 6, PRODUIT_WEB = 30;

enum ePLANGENERATION
{
    PLAN_OUVERTURE = 0, // of the window
    PLAN_SOURCES = 2,
    PLAN_GABARIT = 3,
    PLAN_EDITEUR = 8, // colours of the editor's own windows
    PLAN_TSL = 9,     // shifts of the pictures' colours
    PLAN_EFFETS = 10,
    PLAN_FUSION = 12,
    PLAN_COULEURSWEB = 13,
    PLAN_MENUSWEB = 15,
    PLAN_ACTIONBAR = 16,
    PLAN_BANDEAU = 17, // the action bar of sites
    PLAN_DEPART = 21,
    PLAN_NOUVEAU = 22,
    PLAN_FINNOUVEAU = 23,
    PLAN_POLICES = 24,
    PLAN_COULEURS = 25,
    PLAN_CHAMPS = 26,
    PLAN_ASCENSEURS = 27,
    PLAN_MENUS = 28,
    PLAN_ETATS = 29,
    PLAN_FIN = 30,
    PLAN_EXISTANTS = 31,
};

constexpr const char16_t* DEPART = u"SEL_ChoixDepart";
constexpr int DEPART_EXISTANT = 2, DEPART_FUSION = 3;

constexpr const char16_t *GABARITS = u"TABLE_GabaritsExistants", *COL_VERSION = u"COL_Version",
                         *COL_NOM = u"COL_NomGabarit", *COL_CHEMIN = u"COL_CheminKMG",
                         *FICHIER = u"SAI_CheminGabaritChargement";
constexpr const char16_t *NOUVEAU_NOM = u"SAI_NomGabarit", *NOUVEAUX_SOURCES = u"SAI_CheminSources";

constexpr const char16_t *SOURCES = u"SC_RepSource.SAI_REP", *MAITRE = u"SC_GabaritMaitre.SAI_FIC",
                         *FUSION_MAITRE = u"SC_GabaritMaitreFusion.SAI_FIC",
                         *FUSION_PARAMETRES = u"SC_GabaritRefFusion.SAI_FIC", *DESTINATION = u"SC_RepDest.SAI_REP";
constexpr const char16_t *NOM = u"NomGabarit", *PREFIXE = u"SAI_Prefixe", *MODE = u"COMBO_ModeGeneration",
                         *CIBLE = u"COMBO_GabaritCible", *VERSION = u"COMBO_VersionProduit";
constexpr int CIBLE_UTILISATEUR = 1, CIBLE_PRODUIT = 2;

constexpr const char16_t *TEINTE = u"SAI_Teinte", *SATURATION = u"SAI_Saturation", *LUMINANCE = u"SAI_Luminance",
                         *APPLIQUE_TSL = u"INT_AppliquerTSL", *CATEGORIE = u"COMBO_CategorieEffet",
                         *ANCIENNE_CATEGORIE = u"SAI_OldCategorie";
constexpr const char16_t *MENUS = u"INT_PatchMenu", *ICONES = u"INT_ActionBarCouleurPoliceIcone",
                         *COULEUR_SYSTEME = u"COULEURTEXTESYSTEME", *FLECHES = u"INT_AscenseurAvecFleche",
                         *INVERSE = u"INT_InverseVideo", *SURCHARGE = u"INT_PatchCouleurFeuilleSurcharge";

constexpr int MARQUEUR_TEXTE_GRIS = 41;

// A cell carries its colour three times: to be seen, to be read back, and as a tip.
void EcritCelluleCouleur(const char16_t* pszChamp, COLORREF cl);
COLORREF nLitCelluleCouleur(const char16_t* pszChamp);
bool bCelluleMarqueur(const char16_t* pszChamp); // of the template's colours; those of effects look the same

} // namespace controlesgeneration
