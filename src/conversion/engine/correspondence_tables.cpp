/*
 * Turns the rows of conversion.tsv into typed vectors in which each row carries a callable rule.
 * The first call of an accessor runs tabLit, which picks the rows of one table and looks up each
 * rule's name in REGLES; later calls return the same vector. An unknown rule or a wrong index
 * throws from that first call, and as the static is then not initialised, the next call tries
 * again.
 */
#include "conversion/engine/correspondence_tables.h"

#include "base/files/data_table.h"

#include <stdexcept>

namespace {
template <int (IMutConversion::*PFN)(stMutageneContexte&)>
int nDemande(IMutConversion& clQuestions, stMutageneContexte& st)
{
    // The method is a template argument, so each rule is a plain function of one common signature.
    // The call still dispatches virtually to the editor's own override.
    return (clQuestions.*PFN)(st);
}
template <int REPONSE>
int nConstante(IMutConversion&, stMutageneContexte&)
{
    return REPONSE;
}

int nTesteTexte(IMutConversion&, stMutageneContexte& st)
{
    CXYString sTexte;
    if (st.pValeurSource) st.pValeurSource->nLitChaineW(&sTexte);
    // A missing source value leaves the text empty and so gives the same answer as an empty text.
    return sTexte.bEstVide() ? MUT_VIDE : MUT_OUI;
}

// REGLE makes the rule's name from the method's own spelling, so renaming a method means changing
// conversion.tsv too. A new method can be named there only once it has its line here.
constexpr struct
{
    std::string_view sNom;
    PFNREGLEMUTAGENE pfn;
} REGLES[] = {
    {"", nConstante<MUT_OUI>},
    {"non", nConstante<MUT_NON>},
    {"3", nConstante<MUT_ENREGISTREMENT>},
    {"texte", nTesteTexte},
#define REGLE(nom)                                                                                                     \
    {                                                                                                                  \
#nom, nDemande < &IMutConversion::nom>                                                                         \
    }
    REGLE(nQuestionElement),
    REGLE(nToujoursOui5),
    REGLE(nEstLieOuSaisieTypee),
    REGLE(nEstSaisieTypee),
    REGLE(nEstSaisieRTF),
    REGLE(nToujoursOui13),
    REGLE(nSaufCodeBarreSortant),
    REGLE(nPrepareSaisieRTF),
    REGLE(nConvertitBooleenSeuil),
    REGLE(nTesteCliquable),
    REGLE(nRendCliquable),
    REGLE(nEstImage),
    REGLE(nRendNonCliquable),
    REGLE(nConvertitBooleen),
    REGLE(nTesteType79),
    REGLE(nRendRTF),
    REGLE(nEstOptionMenuSansDrapeau),
    REGLE(nEstOptionMenuAvecSousOptions),
    REGLE(nEstOptionMenuFeuille),
    REGLE(nHauteurSansBarreTitre),
#undef REGLE
};

PFNREGLEMUTAGENE pfnRegle(std::string_view sNom)
{
    for (const auto& st : REGLES)
        if (st.sNom == sNom) return st.pfn;
    // Throwing instead of returning null means that each row handed out has a rule that can be
    // called.
    throw std::runtime_error("conversion.tsv: " + std::string(sNom));
}

template <class T>
std::vector<T> tabLit(std::string_view sTable)
{
    // A static in a function template exists once per T, so the data is loaded once for each row
    // type and not once for all.
    static const CTableDonnees s_clDonnees("conversion.tsv");
    std::vector<T> tab;
    for (int i = 0; i < s_clDonnees.nGetNbLignes(); ++i) {
        if (s_clDonnees.sGet(i, "table") != sTable) continue;
        // The rows of a table must be numbered from 0 without a gap, in file order: its third row
        // must carry 2. A duplicate or swapped row throws, and the message gives the position that
        // was expected.
        if (s_clDonnees.nGet(i, "indice") != static_cast<int>(tab.size()))
            throw std::runtime_error("conversion.tsv: " + std::string(sTable) + " " + std::to_string(tab.size()));
        T& st = tab.emplace_back();
        st.nCle = s_clDonnees.nGet(i, "cle");
        st.pfnRegle = pfnRegle(s_clDonnees.sGet(i, "regle"));
    }
    return tab;
}
} // namespace

const std::vector<stMutageneTypeChamp>& tabGetTypesMutation()
{
    // Static because TTableauStaticRef keeps a mere reference to the vector and counts no
    // references; the rows must therefore never move or go away. The same holds for the accessors
    // below.
    static const auto s_tab = tabLit<stMutageneTypeChamp>("types");
    return s_tab;
}
const std::vector<stMutagenePropAtt>& tabGetProprietesMutation()
{
    static const auto s_tab = tabLit<stMutagenePropAtt>("proprietes");
    return s_tab;
}
const std::vector<stMutagenePCode>& tabGetCodesMutation()
{
    static const auto s_tab = tabLit<stMutagenePCode>("codes");
    return s_tab;
}
const std::vector<stMutageneStyleCategorie>& tabGetPartiesMutation()
{
    static const auto s_tab = tabLit<stMutageneStyleCategorie>("parties");
    return s_tab;
}
const std::vector<stMutageneStyleAtt>& tabGetAttributsMutation()
{
    static const auto s_tab = tabLit<stMutageneStyleAtt>("attributs");
    return s_tab;
}
