#pragma once
// Texts that several files show, by their numbers in data/strings.tsv. Those of a single file are named there.

#include "platform/windows/types.h"

constexpr UINT LIBELLES_CALCULER = 90009;             // in each language: Calculer
constexpr UINT LIBELLES_ENROULER = 90007;             // in each language: Enrouler/Dérouler
constexpr UINT LIBELLES_MENU = 17045;                 // in each language: Menu
constexpr UINT TEXTE_APPLIQUERAVANT = 6508;           // Voulez-vous appliquer les modifications en cours ?
constexpr UINT TEXTE_APPLIQUERAVANTCODE = 4332;       // Voulez-vous appliquer les modifications en cours avant...
constexpr UINT TEXTE_AUCUNCHOIX = 2734;               // <Aucun>
constexpr UINT TEXTE_AUCUNECHOISIE = 25168;           // <Aucune>
constexpr UINT TEXTE_AUCUNEVALEUR = 2693;             // <Aucun>
constexpr UINT TEXTE_CARACTERESINTERDITS = 4787;      // Ce nom contient des caractères invalides
constexpr UINT TEXTE_COULEURCADRE = 6850;             // Couleur cadre :
constexpr UINT TEXTE_COULEURFOND = 6848;              // Couleur fond :
constexpr UINT TEXTE_COULEURPOLICE = 6847;            // Couleur police :
constexpr UINT TEXTE_DESCRIPTIONIMAGE = 7107;         // Description de l'image
constexpr UINT TEXTE_ECHECSAUVEGARDE = 3884;          // Une erreur est survenue lors de la sauvegarde de la...
constexpr UINT TEXTE_ELEMENTCOURANT = 16969;          // <Elément courant>
constexpr UINT TEXTE_INCONNU = 11177;                 // <Inconnu>
constexpr UINT TEXTE_INDISPONIBLE = 11034;            // Cette fonctionnalité n'est pas disponible dans cette...
constexpr UINT TEXTE_LIGNEINCONNUE = 92071;           // Aucune ligne de la liste n'est « %1 ». Indiquez le texte...
constexpr UINT TEXTE_MODELEVIERGE = 5900;             // Vierge
constexpr UINT TEXTE_MODIFICATIONAGENCEMENTS = 90177; // Modification des agencements
constexpr UINT TEXTE_MODIFICATIONDE = 3124;           // modification de '%1'
constexpr UINT TEXTE_MOTCOLONNE = 3856;               // Colonne
constexpr UINT TEXTE_MOTGABARIT = 4575;               // Gabarit
constexpr UINT TEXTE_MOTLIBELLE = 3090;               // Libellé
constexpr UINT TEXTE_MOTSYSTEME = 3093;               // Système
constexpr UINT TEXTE_NOMENCONFLIT = 4786;             // Ce nom rentre en conflit avec celui d'un autre champ...
constexpr UINT TEXTE_NOMREFUSE = 3858;                // Impossible d'utiliser '%1' pour cette colonne.\nCe nom...
constexpr UINT TEXTE_NONTROUVE = 20802;               // (non trouvé)
constexpr UINT TEXTE_PREPARATIONAUDIT = 18782;        // Initialisation des informations d'audit
constexpr UINT TEXTE_RACINEABSENTE = 44058;           // La propriété racine <%1!s!> n'existe pas.
constexpr UINT TEXTE_REGROUPEMENT = 21707;            // Regroupement
constexpr UINT TEXTE_SANSACCESDIRECT = 21070;         // Le mode de remplissage du champ est 'Fichier de...
constexpr UINT TEXTE_SUPPRESSIONSELECTION = 1082;     // suppression de la sélection
