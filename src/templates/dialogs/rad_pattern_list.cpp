#include "templates/dialogs/rad_pattern_list.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "platform/host/interface/project/patterns.h"
#include "templates/model/rad_pattern_zones.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {
// The variant stands above the pattern's number.
constexpr int BITS_MODELE = 16, MASQUE_MODELE = 0xFFFF;

int nValeur(int nModele, int nVariante) { return nVariante << BITS_MODELE | (nModele & MASQUE_MODELE); }
} // namespace

void CComboModeleRAD::Remplit()
{
    const auto Ajoute = [&](const char16_t* pszNom, int nModele, int nNbVariantes, int nSeule) {
        if (nNbVariantes < 2) return void(AjouteElementListeValeur(m_sListe, pszNom, nValeur(nModele, nSeule)));
        for (int k = 1; k <= nNbVariantes; ++k)
            AjouteElementListeValeur(m_sListe, sChaineFormatee(u"%s (%c)", pszNom, cLettreVariante(k)),
                                     nValeur(nModele, k));
    };
    nListeVide(m_sListe);
    AjouteElementListeValeur(m_sListe, u"<Aucun>", CGabarit::AUCUN);
    int nPlusGrande = 1;
    for (const stMODELERAD& st : tabGetModelesRAD()) {
        Ajoute(st.sNom, st.nIdentifiant, st.nNbVariantes, 0);
        nPlusGrande = std::max(nPlusGrande, st.nNbVariantes);
    }
    Ajoute(u"Fenêtre vierge", CGabarit::VIERGE, nPlusGrande, 1);
}

void CComboModeleRAD::Selectionne(int nModele, int nVariante)
{
    int nLigne = nModele == CGabarit::AUCUN ? 1 : -1;
    for (const int n : {nVariante, 1, 0})
        if (nLigne <= 0) nLigne = nListeCherche(m_sListe, nValeur(nModele, n));
    if (nLigne > 0) nListeSelectionne(m_sListe, nLigne);
}

int CComboModeleRAD::nGetModeleChoisi() const
{
    return static_cast<short>(_wtoi(sListeValeurSelectionnee(m_sListe)) & MASQUE_MODELE);
}

int CComboModeleRAD::nGetVarianteChoisie() const
{
    return static_cast<short>(_wtoi(sListeValeurSelectionnee(m_sListe)) >> BITS_MODELE);
}
