/*
 * Reads the patterns from modeles.tsv at the first request and keeps them for the later ones. The
 * order of the lines matters: a "modele" line opens a pattern, and the "zone" lines after it are
 * added to the last one opened. A zone has one place for each variant of its pattern, so the
 * pattern's number of variants decides how many columns its zones need. Lines that are too short
 * or of another kind are passed over.
 */
#include "platform/host/window_patterns.h"

#include "platform/host/tab_separated_file.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <utility>

namespace {
// Stops at the first character that isn't part of a number: "12,40" gives 12, a text without one
// gives 0. stAnalysePlace relies on that to read up to the comma.
int nEntier(const std::u16string& s) { return static_cast<int>(wcstol(s.c_str(), nullptr, 10)); }

// "left,top,right,bottom,anchoring"
stZONEMODELE::stPLACE stAnalysePlace(const std::u16string& s)
{
    // Numbers that are missing stay 0: "10,20,110" gives bottom 0 and anchoring 0. What follows a
    // fifth one is ignored.
    int tab[5] = {};
    std::size_t nDebut = 0;
    for (int& n : tab) {
        n = nEntier(s.substr(nDebut));
        const std::size_t nVirgule = s.find(u',', nDebut);
        if (nVirgule == s.npos) break;
        nDebut = nVirgule + 1;
    }
    return {{tab[0], tab[1], tab[2], tab[3]}, tab[4]};
}

stZONEMODELE stAnalyseZone(const CLigneTableau& tab, int nNbVariantes)
{
    enum
    {
        // Column 0 holds the kind of line, so these start at 1. PLACES comes to 11 and must stay
        // equal to COLONNES_ZONE, by which the caller tests the length.
        NOM = 1, GENRE, SECONDAIRE, LIBELLE, FICHIER, TYPEFICHIER, ASSOCIEE, GROUPE, REPETEE, RECHERCHE, PLACES
    };
    constexpr int BOUTONS = 3, BOUTONS_RECHERCHE = 6;
    stZONEMODELE st;
    st.sNom = tab[NOM].c_str();
    st.nType = nEntier(tab[GENRE]);
    st.bBoutonsRecherche = st.nType == BOUTONS_RECHERCHE;
    // Search buttons become ordinary buttons with a flag, so nType has one value for both.
    if (st.bBoutonsRecherche) st.nType = BOUTONS;
    st.bSecondaire = nEntier(tab[SECONDAIRE]) != 0;
    st.sLibelle = tab[LIBELLE].c_str();
    st.nFichier = nEntier(tab[FICHIER]);
    st.nTypeFichier = nEntier(tab[TYPEFICHIER]);
    st.sZoneAssociee = tab[ASSOCIEE].c_str();
    st.sGroupe = tab[GROUPE].c_str();
    st.sZoneRepetee = tab[REPETEE].c_str();
    st.bRechercheRapide = nEntier(tab[RECHERCHE]) != 0;
    // The caller has made sure of these columns: two variants read 11 and 12, and the line needs
    // 13.
    for (int i = 0; i < nNbVariantes; ++i) st.tabVariantes.push_back(stAnalysePlace(tab[PLACES + i]));
    return st;
}
} // namespace

const std::vector<stMODELERAD>& CModelesHote::tabGetModeles()
{
    enum
    {
        IDENTIFIANT = 1, VARIANTES, FICHIERS, NOM, NB_COLONNES
    };
    constexpr std::size_t COLONNES_ZONE = 11; // before the places
    constexpr int IDENTIFIANT_MAX = 0x7FFF, VARIANTES_MAX = 3;
    // The flag is set before the read, so a file that can't be read isn't tried again and the list
    // stays empty.
    if (std::exchange(m_bLus, true)) return m_tabModeles;
    std::vector<CLigneTableau> tabLignes;
    bLitTableau((sCheminSysteme(sDossierDonnees()) + u"\\modeles.tsv").c_str(), tabLignes);
    for (const CLigneTableau& tab : tabLignes) {
        if (tab[0] == u"modele" && tab.size() >= NB_COLONNES) {
            stMODELERAD st;
            st.nIdentifiant = std::clamp(nEntier(tab[IDENTIFIANT]), 1, IDENTIFIANT_MAX);
            st.sNom = tab[NOM].c_str();
            // Held within 1 to 3: 0 or an unreadable number gives 1, and 5 gives 3. The zones that
            // follow are measured by this value, not by the one in the file.
            st.nNbVariantes = std::clamp(nEntier(tab[VARIANTES]), 1, VARIANTES_MAX);
            st.nNbFichiers = nEntier(tab[FICHIERS]);
            m_tabModeles.push_back(std::move(st));
        } else if (tab[0] == u"zone" && !m_tabModeles.empty() &&
                   tab.size() >= COLONNES_ZONE + m_tabModeles.back().nNbVariantes)
            m_tabModeles.back().tabZones.push_back(stAnalyseZone(tab, m_tabModeles.back().nNbVariantes));
    }
    return m_tabModeles;
}
