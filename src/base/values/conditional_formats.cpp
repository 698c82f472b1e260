/*
 * Stores lists of rules as a versioned binary value, reads them back, and decides when two terms
 * or rules count as the same. The writer and the reader mirror each other: version, number of
 * rules, then for each rule its conditions and its actions, each list led by its count. A change
 * on one side therefore needs the same change on the other. The comparisons build on one another,
 * from kind and code, through the operator, to the value.
 */
#include "base/values/conditional_formats.h"

#include "base/buffers/serialisation_buffer.h"

#include <algorithm>

namespace {
constexpr int VERSION_REGLES = 1;

bool bMemeTest(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB)
{
    // The operator counts only for properties: two predefined terms with the same code match even
    // when their nOperateur differs.
    return bActionsIdentiques(stA, stB) && (!stA.bPropriete || stA.nOperateur == stB.nOperateur);
}

// Each condition or action takes at least four bytes, so a count that is too large ends with the content.
CTermes tabLitTermes(CKXBuffer& cl)
{
    CTermes tab;
    // A negative count gives an empty list, as zero does.
    for (int n = cl.LitEntier<int>(); n > 0; --n) {
        stTERMEMISEENFORME& st = tab.emplace_back();
        st.bPropriete = cl.LitEntier<int>() != 0;
        cl.LitEntier(st.nCode).LitEntier(st.nOperateur);
        st.clValeur.nLitDepuisBuffer(cl);
    }
    return tab;
}

void EcritTermes(CKXBuffer& cl, const CTermes& tab)
{
    cl.EcritEntier(static_cast<int>(tab.size()));
    for (const stTERMEMISEENFORME& st : tab) {
        cl.EcritEntier(int{st.bPropriete}).EcritEntier(st.nCode).EcritEntier(st.nOperateur);
        st.clValeur.EcritDansBuffer(cl);
    }
}
} // namespace

bool CMiseEnForme::bMemeCondition(const CMiseEnForme& clAutre) const
{
    // A permutation needs equal lengths and pairs each condition with its own partner, so {A, A,
    // B} is not the same as {A, B, B}.
    return std::ranges::is_permutation(tabConditions, clAutre.tabConditions, [](const auto& stA, const auto& stB) {
        return bMemeTest(stA, stB) && (!stA.bPropriete || stA.clValeur.bEgal(stB.clValeur));
    });
}

CListeMiseEnForme tabLitMisesEnForme(const CAny& clValeur)
{
    CXYBuffer clOctets;
    if (clValeur.bEstNul() || clValeur.nLitBinaire(&clOctets) != ANY_OK) return {};
    OnStack<CKXBuffer> cl;
    cl.Remplace(clOctets.pGetDonnees(), clOctets.nGetLongueur());
    try {
        CListeMiseEnForme tabRegles;
        // Content of another version is not interpreted at all; it reads as no rules.
        if (cl.LitEntier<int>() != VERSION_REGLES) return {};
        // Braces evaluate their parts from left to right, so the conditions are read before the
        // actions, as they were written. Two arguments of an ordinary function call would have no
        // fixed order.
        for (int n = cl.LitEntier<int>(); n > 0; --n) tabRegles.push_back({tabLitTermes(cl), tabLitTermes(cl)});
        return tabRegles;
    } catch (const CErreurLectureBuffer&) {
        // The rules read so far are dropped with the rest, so a caller gets the whole list or
        // none.
        return {};
    }
}

CAny clEcritMisesEnForme(const CListeMiseEnForme& tabRegles)
{
    OnStack<CKXBuffer> cl;
    cl.EcritEntier(VERSION_REGLES).EcritEntier(static_cast<int>(tabRegles.size()));
    for (const CMiseEnForme& clRegle : tabRegles) {
        EcritTermes(cl, clRegle.tabConditions);
        EcritTermes(cl, clRegle.tabActions);
    }
    CAny clValeur;
    clValeur.FixeBuffer(cl.pGetDonnees(), static_cast<int>(cl.nGetTailleActuelle()));
    return clValeur;
}

// ---- Sameness -------------------------------------------------------------------------------------------------------

bool bActionsIdentiques(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB)
{
    return stA.bPropriete == stB.bPropriete && stA.nCode == stB.nCode;
}

// Only these two tests make sense twice, with different values.
bool bConditionsIdentiques(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB)
{
    // "Different from 3" and "different from 5" can stand in one rule, while "equal to 3" and
    // "equal to 5" on the same property count as identical.
    const bool bRepetable = stA.nOperateur == OPERATEUR_DIFFERENT || stA.nOperateur == OPERATEUR_CONTIENT;
    return bMemeTest(stA, stB) && (!bRepetable || stA.clValeur.bEgal(stB.clValeur));
}
