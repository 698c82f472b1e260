#include "styles/parts/part_positions.h"

#include "elements/looks/style_element_base.h"
#include "platform/live/interface/style_places.h"

namespace {
constexpr UINT A_GAUCHE = 3122, AU_CENTRE = 3177, A_DROITE = 3176, EN_HAUT = 3174, EN_BAS = 3175;
constexpr UINT HAUT_GAUCHE = 3898, HAUT_DROITE = 42797, BAS_GAUCHE = 42798, BAS_DROITE = 42799;

constexpr stENTREEVALEUR SANS_LIBELLE{.nCode = LIBELLE_AUCUN, .nIdTexte = 3147, .nImage = 1};

constexpr stENTREEVALEUR st(int nCode, UINT nIdTexte, int nH, int nV, int nImage, bool bAffichee = true)
{
    return {nCode, nIdTexte, true, nH, nV, bAffichee, nImage};
}
constexpr stENTREEVALEUR stSansAlignement(int nCode, UINT nIdTexte, int nImage)
{
    return {.nCode = nCode, .nIdTexte = nIdTexte, .nImage = nImage};
}

constexpr stENTREEVALEUR ELEMENT[] = {
    SANS_LIBELLE,
    st(LIBELLE_DANSCADRE, A_GAUCHE, CADRAGE_GAUCHE, CADRAGE_CENTRE, 8),
    st(LIBELLE_DANSCADRE, AU_CENTRE, CADRAGE_CENTRE, CADRAGE_CENTRE, 9),
    st(LIBELLE_DANSCADRE, A_DROITE, CADRAGE_DROITE, CADRAGE_CENTRE, 10),
    st(LIBELLE_DANSCADRE, 72206, CADRAGE_GAUCHE, CADRAGE_HAUT, 20),
    st(LIBELLE_DANSCADRE, 72207, CADRAGE_CENTRE, CADRAGE_HAUT, 21),
    st(LIBELLE_DANSCADRE, 72208, CADRAGE_DROITE, CADRAGE_HAUT, 22),
    st(LIBELLE_DANSCADRE, 72209, CADRAGE_GAUCHE, CADRAGE_BAS, 11),
    st(LIBELLE_DANSCADRE, 72210, CADRAGE_CENTRE, CADRAGE_BAS, 12),
    st(LIBELLE_DANSCADRE, 72211, CADRAGE_DROITE, CADRAGE_BAS, 13),
};

// Positions that are out of use are only offered where a control still has them.
constexpr stENTREEVALEUR CELLULE[] = {
    SANS_LIBELLE,
    st(LIBELLE_DESSUS, 72212, CADRAGE_GAUCHE, CADRAGE_BAS, 5),
    st(LIBELLE_DESSUS, 72213, CADRAGE_CENTRE, CADRAGE_BAS, 6),
    st(LIBELLE_DESSUS, 72214, CADRAGE_DROITE, CADRAGE_BAS, 7),
    st(LIBELLE_DANSCADRE, 72209, CADRAGE_GAUCHE, CADRAGE_BAS, 11),
    st(LIBELLE_DANSCADRE, 72210, CADRAGE_CENTRE, CADRAGE_BAS, 12),
    st(LIBELLE_DANSCADRE, 72211, CADRAGE_DROITE, CADRAGE_BAS, 13),
    st(LIBELLE_ACHEVAL, 72218, CADRAGE_GAUCHE, CADRAGE_BAS, 17, false),
    st(LIBELLE_ACHEVAL, 72219, CADRAGE_CENTRE, CADRAGE_BAS, 18),
    st(LIBELLE_ACHEVAL, 72220, CADRAGE_DROITE, CADRAGE_BAS, 19, false),
    st(LIBELLE_DESSUS, 72215, CADRAGE_GAUCHE, CADRAGE_HAUT, 2, false),
    st(LIBELLE_DESSUS, 72216, CADRAGE_CENTRE, CADRAGE_HAUT, 3, false),
    st(LIBELLE_DESSUS, 72217, CADRAGE_DROITE, CADRAGE_HAUT, 4, false),
    st(LIBELLE_DANSCADRE, 72206, CADRAGE_GAUCHE, CADRAGE_HAUT, 20, false),
    st(LIBELLE_DANSCADRE, 72207, CADRAGE_CENTRE, CADRAGE_HAUT, 21, false),
    st(LIBELLE_DANSCADRE, 72208, CADRAGE_DROITE, CADRAGE_HAUT, 22, false),
    st(LIBELLE_ACHEVAL, 72221, CADRAGE_GAUCHE, CADRAGE_HAUT, 14, false),
    st(LIBELLE_ACHEVAL, 72222, CADRAGE_CENTRE, CADRAGE_HAUT, 15, false),
    st(LIBELLE_ACHEVAL, 72223, CADRAGE_DROITE, CADRAGE_HAUT, 16, false),
};

constexpr stENTREEVALEUR VOLET[] = {
    st(0, HAUT_GAUCHE, CADRAGE_GAUCHE, CADRAGE_HAUT, 20), st(0, EN_HAUT, CADRAGE_CENTRE, CADRAGE_HAUT, 21),
    st(0, EN_BAS, CADRAGE_CENTRE, CADRAGE_BAS, 12),       st(0, A_GAUCHE, CADRAGE_GAUCHE, CADRAGE_CENTRE, 8),
    st(0, A_DROITE, CADRAGE_DROITE, CADRAGE_CENTRE, 10),  st(0, AU_CENTRE, CADRAGE_CENTRE, CADRAGE_CENTRE, 9),
};

constexpr stENTREEVALEUR TITRE[] = {
    SANS_LIBELLE,
    st(LIBELLE_DANSCADRE, AU_CENTRE, CADRAGE_CENTRE, CADRAGE_CENTRE, 9),
    st(LIBELLE_DANSCADRE, A_GAUCHE, CADRAGE_GAUCHE, CADRAGE_CENTRE, 8),
    st(LIBELLE_DANSCADRE, A_DROITE, CADRAGE_DROITE, CADRAGE_CENTRE, 10),
};

constexpr stENTREEVALEUR WIDGET[] = {SANS_LIBELLE, st(LIBELLE_DANSCADRE, 3119, CADRAGE_GAUCHE, CADRAGE_HAUT, 20)};
constexpr stENTREEVALEUR OPTION[] = {st(0, EN_HAUT, CADRAGE_GAUCHE, CADRAGE_HAUT, 20),
                                     st(0, AU_CENTRE, CADRAGE_GAUCHE, CADRAGE_CENTRE, 8),
                                     st(0, EN_BAS, CADRAGE_GAUCHE, CADRAGE_BAS, 11)};

constexpr stENTREEVALEUR JOUR[] = {SANS_LIBELLE, st(0, A_GAUCHE, CADRAGE_GAUCHE, CADRAGE_CENTRE, 8),
                                   st(0, AU_CENTRE, CADRAGE_CENTRE, CADRAGE_CENTRE, 9),
                                   st(0, A_DROITE, CADRAGE_DROITE, CADRAGE_CENTRE, 10)};
constexpr stENTREEVALEUR JOUR_DU_MOIS[] = {
    st(0, HAUT_GAUCHE, CADRAGE_GAUCHE, CADRAGE_HAUT, 20), st(0, EN_HAUT, CADRAGE_CENTRE, CADRAGE_HAUT, 21),
    st(0, HAUT_DROITE, CADRAGE_DROITE, CADRAGE_HAUT, 22), st(0, A_GAUCHE, CADRAGE_GAUCHE, CADRAGE_CENTRE, 8),
    st(0, AU_CENTRE, CADRAGE_CENTRE, CADRAGE_CENTRE, 9),  st(0, A_DROITE, CADRAGE_DROITE, CADRAGE_CENTRE, 10),
    st(0, BAS_GAUCHE, CADRAGE_GAUCHE, CADRAGE_BAS, 11),   st(0, EN_BAS, CADRAGE_CENTRE, CADRAGE_BAS, 12),
    st(0, BAS_DROITE, CADRAGE_DROITE, CADRAGE_BAS, 13),
};

// The caption may take the place of the hint text.
constexpr stENTREEVALEUR EN_CONSEIL{
    .nCode = LIBELLE_DANSCADRE, .nIdTexte = 76124, .bAlignement = true, .nImage = 20, .nDernier = 1};
constexpr stENTREEVALEUR SAISIE[] = {
    SANS_LIBELLE,
    st(LIBELLE_DESSUS, 3117, CADRAGE_GAUCHE, CADRAGE_HAUT, 2),
    st(LIBELLE_ACHEVAL, 3118, CADRAGE_GAUCHE, CADRAGE_HAUT, 14),
    st(LIBELLE_DANSCADRE, 3119, CADRAGE_GAUCHE, CADRAGE_HAUT, 20),
    st(LIBELLE_GAUCHE, A_GAUCHE, CADRAGE_GAUCHE, CADRAGE_HAUT, 28),
    st(LIBELLE_GAUCHE, AU_CENTRE, CADRAGE_GAUCHE, CADRAGE_CENTRE, 29),
    EN_CONSEIL,
    {.nCode = LIBELLE_AUCUN_ANCIEN, .nIdTexte = 76174, .bAffichee = false, .nImage = 1},
    {.nCode = LIBELLE_ACHEVAL_ANCIEN, .nIdTexte = 76175, .bAffichee = false, .nImage = 27},
};
constexpr stENTREEVALEUR COMBO[] = {
    SANS_LIBELLE,
    stSansAlignement(LIBELLE_DESSUS, 3117, 2),
    st(LIBELLE_ACHEVAL, 3118, CADRAGE_GAUCHE, CADRAGE_HAUT, 14),
    stSansAlignement(LIBELLE_DANSCADRE, 3119, 20),
    st(LIBELLE_GAUCHE, A_GAUCHE, CADRAGE_GAUCHE, CADRAGE_HAUT, 28),
    st(LIBELLE_GAUCHE, AU_CENTRE, CADRAGE_GAUCHE, CADRAGE_CENTRE, 29),
    EN_CONSEIL,
    st(LIBELLE_ACHEVAL_ANCIEN, 76175, CADRAGE_GAUCHE, CADRAGE_HAUT, 14, false),
};
} // namespace

std::span<const stENTREEVALEUR> tabPositionsElement(bool) { return ELEMENT; }
std::span<const stENTREEVALEUR> tabPositionsContenu(bool) { return std::span(ELEMENT).subspan(1); }
std::span<const stENTREEVALEUR> tabPositionsCellule(bool) { return CELLULE; }
std::span<const stENTREEVALEUR> tabPositionsVolet(bool) { return VOLET; }
std::span<const stENTREEVALEUR> tabPositionsVoletBoite(bool) { return std::span(VOLET).subspan(1); }
std::span<const stENTREEVALEUR> tabPositionsLigneCentree(bool) { return std::span(ELEMENT).subspan(1, 3); }
std::span<const stENTREEVALEUR> tabPositionsTitre(bool) { return TITRE; }
std::span<const stENTREEVALEUR> tabPositionsTitrePanneau(bool) { return std::span(TITRE).first(3); }
std::span<const stENTREEVALEUR> tabPositionsConseil(bool) { return std::span(JOUR).subspan(1); }
std::span<const stENTREEVALEUR> tabPositionsWidget(bool) { return WIDGET; }
std::span<const stENTREEVALEUR> tabPositionsOption(bool) { return OPTION; }
std::span<const stENTREEVALEUR> tabPositionsJour(bool) { return std::span(JOUR).subspan(1); }
std::span<const stENTREEVALEUR> tabPositionsJourOuSans(bool) { return JOUR; }
std::span<const stENTREEVALEUR> tabPositionsJourDuMois(bool) { return JOUR_DU_MOIS; }
std::span<const stENTREEVALEUR> tabPositionsSaisie(bool) { return SAISIE; }
std::span<const stENTREEVALEUR> tabPositionsCombo(bool) { return COMBO; }
