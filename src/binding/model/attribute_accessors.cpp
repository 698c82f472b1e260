// Accessors of bindings that are records: the roles of a control that shows whole records, the calculation of a break,
// the sources of a pivot table and the files that it goes through.
#include "binding/model/automatic_calculation.h"
#include "binding/model/binding_names.h"
#include "binding/model/binding_paths.h"
#include "binding/model/binding_source.h"
#include "binding/model/complex_binding_attributes.h"
#include "binding/model/pivot_hierarchy.h"
#include "binding/model/text_accessors.h"
#include "elements/base/element.h"
#include "elements/containers/charts/chart_series.h"
#include "platform/live/interface/property_ids.h"

namespace {
using CTexte = CPropManipLiaisonFichierTexte;
using CPtrLien = CTReference<CGetSetPropLiaisonFichier_LienOBInterne>;

// Several texts are gone through by one cursor: the high word counts them, the low one the names in each.
constexpr int nCurseurTexte(int nTexte, int nNom = 0) { return nTexte << 16 | nNom; }

// Gives the next name out of several texts and moves the cursor past it. nPremier is the number
// that the first text of the span has in the high word. With nPremier 0 and texts of two names and
// one name, the cursor goes 0, 1, 65536, 131072; there the index 2 is outside the span and the
// walk ends. A failing call leaves the cursor as it was.
bool bSuivantParmi(std::span<const CPtrLien> tabLiens, int& nCurseur, int nPremier, std::u16string& sNom,
                   bool bSansIndice)
{
    // The low word counts only within the text where the walk resumes. The loop sets it back to 0
    // for each text after that, so a text without names is passed over.
    int nDans = nCurseur & 0xFFFF;
    for (int i = (nCurseur >> 16) - nPremier; i >= 0 && i < std::ssize(tabLiens); ++i, nDans = 0) {
        if (!tabLiens[i]->bGetIdentifiantSuivant(nDans, sNom, bSansIndice)) continue;
        // After the last name of a text the cursor already stands at the start of the next one, so
        // the low word doesn't stay at the end of a finished text.
        const bool bDernier = nDans >= std::ssize(tabLiens[i]->tabGetParties());
        nCurseur = bDernier ? nCurseurTexte(nPremier + i + 1) : nCurseurTexte(nPremier + i, nDans);
        return true;
    }
    return false;
}

// The answer has to be kept before the text is emptied, because bCiteUnDe is false for an empty
// text. With no names at all, a text that isn't empty counts as cited; callers that don't want
// this test the list first.
bool bVideSiCite(CTexte& clTexte, std::span<const CXYString> tabNoms)
{
    const bool bCite = bCiteUnDe(clTexte, tabNoms);
    if (bCite) clTexte.SetTexte(u"");
    return bCite;
}

// One link for each role that holds a readable one. The record as it was read stays in m_clTampon,
// and changes are put back into it role by role, so roles without a readable link go back with the
// others.
class CGetSetPropLiaisonFichier_AttBindingComplexe final : public CGetSetPropLiaisonFichier
{
public:
    using CGetSetPropLiaisonFichier::CGetSetPropLiaisonFichier;

    bool bGetIdentifiantSuivant(int& nCurseur, std::u16string& sNom, bool bSansIndice, bool* pbDernier) override
    {
        if (pbDernier) *pbDernier = false;
        return bSuivantParmi(m_tabLiens, nCurseur, 0, sNom, bSansIndice);
    }
    bool bRenomme(const CXYString& sAncien, const CXYString& sNouveau, CAny& clValeur) override
    {
        return bChange(clValeur, [&](CTexte& cl) { return bRenommeTexte(cl, sAncien, sNouveau); });
    }
    // An empty list changes nothing here. Without the test bVideSiCite would empty every role, as
    // bCiteUnDe takes an empty list for a match.
    bool bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur) override
    {
        return !tabNoms.empty() && bChange(clValeur, [&](CTexte& cl) { return bVideSiCite(cl, tabNoms); });
    }

protected:
    void Reinitialise() override
    {
        m_clTampon.Vide();
        m_tabLiens.clear();
        m_tabRoles.clear();
    }
    bool bLit() override
    {
        CAny clValeur;
        if (!pGetElement()->LitPropElement(nGetPropriete(), clValeur) || !m_clTampon.bDepuisAny(clValeur)) return false;
        int nRole = 0;
        // i is the position in the record and nRole the role found there; the two can differ, so
        // the role is kept for writing back. Values that are no text or no link are skipped in
        // both lists at once, which keeps m_tabLiens and m_tabRoles the same length.
        for (int i = 0; m_clTampon.bGetValeurIndice(i, &nRole, &clValeur); ++i) {
            CXYString s;
            const auto cl = clCreeCompte<CGetSetPropLiaisonFichier_LienOBInterne>();
            if (clValeur.nLitChaineW(&s) != ANY_OK || !cl->bPrend(s)) continue;
            m_tabLiens.push_back(cl);
            m_tabRoles.push_back(nRole);
        }
        // A record without a single link counts as not loaded, so pGetGetSetPropLiaison gives no
        // accessor for it.
        return !m_tabLiens.empty();
    }

private:
    // Roles that don't change keep their texts as they are.
    template <class F>
    bool bChange(CAny& clValeur, const F& fChange)
    {
        // The property is read again before each change, so the result starts from the element's
        // present value and not from names gone through earlier.
        if (!bCharge()) return false;
        bool bChange = false;
        for (std::size_t i = 0; i < m_tabLiens.size(); ++i)
            if (fChange(*m_tabLiens[i]))
                bChange |= m_clTampon.bFixeValeur(m_tabRoles[i], CAny(m_tabLiens[i]->sGetTexte().c_str()));
        // clValeur is filled only when the record took at least one new text; otherwise the
        // caller's value stays as it was.
        if (bChange) m_clTampon.bVersAny(clValeur);
        return bChange;
    }

    CAttBindingComplexeGenerique m_clTampon;
    std::vector<CPtrLien> m_tabLiens;
    std::vector<int> m_tabRoles; // of each link
};

// Only calculations over an item name something of the data.
class CGetSetPropLiaisonFichier_AttBinCalculeAuto final : public CGetSetPropLiaisonFichier
{
public:
    using CGetSetPropLiaisonFichier::CGetSetPropLiaisonFichier;

    bool bGetIdentifiantSuivant(int& nCurseur, std::u16string& sNom, bool bSansIndice, bool* pbDernier) override
    {
        // m_clSource is null until a load succeeds, and no name is given then.
        return m_clSource && m_clSource->bGetIdentifiantSuivant(nCurseur, sNom, bSansIndice, pbDernier);
    }
    bool bRenomme(const CXYString& sAncien, const CXYString& sNouveau, CAny& clValeur) override
    {
        // The link alone is renamed; the kind of calculation and of source are written back as
        // read. The column has to be copied from the link before VersAny stores the record.
        if (!bCharge() || !bRenommeTexte(*m_clSource, sAncien, sNouveau)) return false;
        m_stCalcul.sColonne = m_clSource->sGetTexte().c_str();
        m_stCalcul.VersAny(clValeur);
        return true;
    }
    bool bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur) override
    {
        // A calculation can't do without its source, so a cited item takes all of it away: a
        // default record, which means no calculation, is written.
        if (!bCharge() || !bCiteUnDe(*m_clSource, tabNoms)) return false;
        stAttBinCalculeAuto().VersAny(clValeur);
        return true;
    }

protected:
    void Reinitialise() override
    {
        m_stCalcul = {};
        m_clSource = nullptr;
    }
    bool bLit() override
    {
        CAny clValeur;
        // A source that is a column or a control of the window makes the load fail, so that such a
        // name is never compared with the names of files and items.
        if (!pGetElement()->LitPropElement(nGetPropriete(), clValeur) || !m_stCalcul.bDepuisAny(clValeur) ||
            m_stCalcul.nSource != stAttBinCalculeAuto::SOURCE_RUBRIQUE)
            return false;
        m_clSource = clCreeCompte<CGetSetPropLiaisonFichier_LienOBInterne>();
        if (m_clSource->bPrend(m_stCalcul.sColonne)) return true;
        // A link that can't be taken is dropped again, since bGetIdentifiantSuivant uses any link
        // that isn't null.
        m_clSource = nullptr;
        return false;
    }

private:
    stAttBinCalculeAuto m_stCalcul;
    CPtrLien m_clSource;
};

// The item or the procedure of a part of a pivot table, and the parameters of that. Without its name it is empty; a
// parameter can be missing alone.
class CGetSetPropLiaisonFichier_AttSourceRubVarProcBase final : public CGetSetPropLiaisonFichier
{
public:
    using CGetSetPropLiaisonFichier::CGetSetPropLiaisonFichier;

    bool bGetIdentifiantSuivant(int& nCurseur, std::u16string& sNom, bool bSansIndice, bool* pbDernier) override
    {
        if (pbDernier) *pbDernier = false;
        if (m_clNom.sGetTexte().empty()) return false;
        // Text 0 is the name of the item or procedure, and the parameters follow as texts 1, 2 and
        // so on; hence the 1 passed as nPremier. A cursor of 0 gives the name and becomes 65536,
        // which bSuivantParmi reads as the first parameter.
        if (nCurseur != 0) return bSuivantParmi(m_tabParametres, nCurseur, 1, sNom, bSansIndice);
        sNom = m_clNom.tabGetParties().front().sIdentifiant;
        if (bSansIndice) sNom = SupprimeIndices(sNom);
        nCurseur = nCurseurTexte(1);
        return true;
    }
    bool bRenomme(const CXYString& sAncien, const CXYString& sNouveau, CAny& clValeur) override
    {
        if (!bCharge()) return false;
        // The name and each parameter are tried separately, because one renaming can touch several
        // of them. Only texts that really changed are copied into the record, and clValeur is
        // written once at the end.
        bool bChange = bRenommeTexte(m_clNom, sAncien, sNouveau);
        if (bChange) m_clSource.m_sNom = m_clNom.sGetTexte().c_str();
        for (std::size_t i = 0; i < m_tabParametres.size(); ++i) {
            if (!bRenommeTexte(*m_tabParametres[i], sAncien, sNouveau)) continue;
            m_clSource.m_tabParametres[i] = m_tabParametres[i]->sGetTexte().c_str();
            bChange = true;
        }
        return bChange && m_clSource.bVersAny(clValeur);
    }
    bool bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur) override
    {
        if (!bCharge()) return false;
        // The name comes first, as the whole record is emptied with it. The loop then takes its
        // bound from the record, not from m_tabParametres, so it visits just the parameters that
        // the record still has. An empty list of names cites the name as well and so clears
        // everything.
        bool bChange = bCiteUnDe(m_clNom, tabNoms);
        if (bChange) m_clSource.Vide();
        for (std::size_t i = 0; i < m_clSource.m_tabParametres.size(); ++i) {
            if (!bCiteUnDe(*m_tabParametres[i], tabNoms)) continue;
            m_clSource.m_tabParametres[i] = u"";
            bChange = true;
        }
        return bChange && m_clSource.bVersAny(clValeur);
    }

protected:
    void Reinitialise() override
    {
        m_clSource.Vide();
        m_clNom.SetTexte(u"");
        m_tabParametres.clear();
    }
    bool bLit() override
    {
        CAny clValeur;
        if (!pGetElement()->LitPropElement(nGetPropriete(), clValeur) || !m_clSource.bDepuisAny(clValeur) ||
            m_clSource.bEstVide())
            return false;
        // The text stays as it is stored, while its one part, which spans it all, carries the name
        // qualified by the record's source. Names are compared with the qualified form, and the
        // record gets back the text.
        m_clNom.SetTexte(m_clSource.m_sNom.sGetChaine());
        m_clNom.AjoutePartie(sGetNomQualifieLiaison(m_clSource.m_sNom, m_clSource.m_sSource).sGetChaine(), 0,
                             m_clSource.m_sNom.nGetLongueur(), CTexte::GENRE_RUBRIQUE);
        // The result of bPrend is ignored on purpose: index i must mean the same parameter here
        // and in m_clSource, because bRenomme and bSupprime use it for both lists.
        for (const CXYString& s : m_clSource.m_tabParametres) // an empty one keeps its place
            m_tabParametres.emplace_back(clCreeCompte<CGetSetPropLiaisonFichier_LienOBInterne>())->bPrend(s);
        return true;
    }

private:
    CAttSourceRubVarProcGenerique m_clSource;
    CTexte m_clNom;
    std::vector<CPtrLien> m_tabParametres;
};

// The links of a pivot table's chain of files, one name for each link. The texts are changed
// inside m_clChainage itself, so nothing has to be copied back before it is written.
class CGetSetPropLiaisonFichier_AttChainageHierachieOlap final : public CGetSetPropLiaisonFichier
{
public:
    using CGetSetPropLiaisonFichier::CGetSetPropLiaisonFichier;

    bool bGetIdentifiantSuivant(int& nCurseur, std::u16string& sNom, bool bSansIndice, bool* pbDernier) override
    {
        // The cursor is a plain index into the links here, without the two words used for several
        // texts.
        if (nCurseur < 0 || nCurseur >= std::ssize(m_clChainage.m_tabLiens)) return false;
        sNom = m_clChainage.pszGetIdentifiantLien(nCurseur++);
        if (bSansIndice) sNom = SupprimeIndices(sNom);
        if (pbDernier) *pbDernier = false;
        return true;
    }
    bool bRenomme(const CXYString& sAncien, const CXYString& sNouveau, CAny& clValeur) override
    {
        return bChange(clValeur, [&](CTexte& cl) { return bRenommeTexte(cl, sAncien, sNouveau); });
    }
    bool bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur) override
    {
        // As for the roles of a complex binding, an empty list of names leaves the chain alone
        // instead of emptying each of its links.
        return !tabNoms.empty() && bChange(clValeur, [&](CTexte& cl) { return bVideSiCite(cl, tabNoms); });
    }

protected:
    void Reinitialise() override { m_clChainage.VideChainage(); }
    bool bLit() override
    {
        CAny clValeur;
        return pGetElement()->LitPropElement(nGetPropriete(), clValeur) && m_clChainage.bDepuisAny(clValeur) &&
               !m_clChainage.bEstVide();
    }

private:
    template <class F>
    bool bChange(CAny& clValeur, const F& fChange)
    {
        if (!bCharge()) return false;
        bool bChange = false;
        // The compound assignment calls fChange for each link, even after one has changed. A
        // logical "or" with the earlier result in front would stop at the first.
        for (auto& stLien : m_clChainage.m_tabLiens) bChange |= fChange(stLien.clTexte);
        return bChange && m_clChainage.bVersAny(clValeur);
    }

    CAttChainageHierachieOlap m_clChainage;
};

// Where the series of a chart, and the labels of its categories, lie: a file, an item, and the one that orders them, or
// a list or a column of the window, which other bindings name like a variable.
class CGetSetPropLiaisonFichier_Series final : public CGetSetPropLiaisonFichier
{
public:
    using CGetSetPropLiaisonFichier::CGetSetPropLiaisonFichier;

    bool bGetIdentifiantSuivant(int& nCurseur, std::u16string& sNom, bool, bool* pbDernier) override
    {
        // Series come first and the labels of the categories last, in the order in which bLit
        // collected them. Each source has exactly one part, so one index is enough.
        if (nCurseur < 0 || nCurseur >= std::ssize(m_tabSources)) return false;
        sNom = m_tabSources[nCurseur++].clTexte.tabGetParties().front().sIdentifiant;
        if (pbDernier) *pbDernier = false;
        return true;
    }
    bool bRenomme(const CXYString& sAncien, const CXYString& sNouveau, CAny& clValeur) override
    {
        return bChange(clValeur, [&](CTexte& cl) { return bRenommeTexte(cl, sAncien, sNouveau); });
    }
    bool bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur) override
    {
        // There is no test for an empty list here: without names every source that was read is
        // emptied.
        return bChange(clValeur, [&](CTexte& cl) { return bVideSiCite(cl, tabNoms); });
    }

protected:
    // Both members go together. The sources point to names inside the series, so none of them may
    // be used once m_clSeries has been replaced.
    void Reinitialise() override
    {
        m_clSeries = {};
        m_tabSources.clear();
    }
    // What can't be read whole can't be written either.
    bool bLit() override
    {
        CAny clValeur;
        // Series can only be read with the component of the chart, so an element without one has
        // no names to give.
        const auto clGraphe = pGetComposantGraphe();
        if (!clGraphe || !pGetElement()->LitPropElement(nGetPropriete(), clValeur) ||
            !m_clSeries.LitSeries(*clGraphe, clValeur))
            return false;
        for (const auto& clSerie : m_clSeries.m_tabSeries) AjouteSources(*clSerie);
        if (m_clSeries.m_pEtiquettes) AjouteSources(*m_clSeries.m_pEtiquettes);
        return !m_tabSources.empty();
    }

private:
    // Collects the names of one series along with the place where each is stored. The settings are
    // taken by reference, since bChange later writes through those pointers; a copy would be gone
    // when this method returns.
    void AjouteSources(ISerie& clSerie)
    {
        stSERIE& st = clSerie.stGetReglages();
        if ((st.nTypeSource == SOURCESERIE_COLONNE || st.nTypeSource == SOURCESERIE_LISTE) &&
            !st.tabSources[0].bEstVide()) {
            // For a column or a list only the first source counts. The colon makes it look like a
            // variable, which keeps it apart from a file of the same name: LISTE1 becomes
            // ":LISTE1", with one part of length 7. bChange takes the colon off again.
            const CXYString sChamp = sChaineFormatee(u":%s", st.tabSources[0]);
            CTexte clTexte;
            clTexte.SetTexte(sChamp.sGetChaine());
            clTexte.AjoutePartie(sChamp.sGetChaine(), 0, sChamp.nGetLongueur(), CTexte::GENRE_ENTIER);
            m_tabSources.push_back({&st.tabSources[0], std::move(clTexte)});
        }
        if (st.nTypeSource != SOURCESERIE_FICHIER) return;
        for (CXYString& s : st.tabSources) {
            // Empty slots have no name to give, and a name that already starts with a colon is no
            // file or item.
            if (s.bEstVide() || bCommenceParDeuxPoints(s.sGetChaine())) continue;
            // Compares addresses, not texts: the first slot holds the file, and an item that is
            // called like the file must not be taken for it.
            const bool bFichier = &s == &st.tabSources[0];
            CTexte clTexte;
            clTexte.SetTexte(s.sGetChaine());
            // The part covers the stored text, but its identifier is qualified by the file when it
            // is an item. An item written bare is RUBRIQUE, so just the item is in the text; one
            // that is written with its file is ENTIER.
            clTexte.AjoutePartie((bFichier ? s : sGetNomQualifieLiaison(s, st.tabSources[0])).sGetChaine(), 0,
                                 s.nGetLongueur(),
                                 bFichier             ? CTexte::GENRE_FICHIER
                                 : bEstNomQualifie(s) ? CTexte::GENRE_ENTIER
                                                      : CTexte::GENRE_RUBRIQUE);
            m_tabSources.push_back({&s, std::move(clTexte)});
        }
    }
    template <class F>
    bool bChange(CAny& clValeur, const F& fChange)
    {
        if (!bCharge()) return false;
        bool bChange = false;
        // A changed text goes straight into the settings of its series, which is where EcritSeries
        // finds it. A removed source becomes an empty name, while the series itself stays.
        for (stSOURCE& st : m_tabSources) {
            if (!fChange(st.clTexte)) continue;
            *st.psNom = std::u16string(pszSansDeuxPoints(st.clTexte.sGetTexte())).c_str();
            bChange = true;
        }
        if (bChange) m_clSeries.EcritSeries(clValeur);
        return bChange;
    }

    // One name of a series and the text that stands for it while it is compared and renamed. The
    // pointer owns nothing and is valid as long as m_clSeries keeps that series.
    struct stSOURCE
    {
        CXYString* psNom; // of a series
        CTexte clTexte;
    };
    CSeriesGraphe m_clSeries;
    std::vector<stSOURCE> m_tabSources;
};
} // namespace

// The accessor comes back unloaded, so bCharge has to succeed before its names are used. Null
// means that the property is none of these records; pCreeGetSetPropLiaisonFichier asks here last
// and passes that null on.
CTReference<CGetSetPropLiaisonFichier> pCreeGetSetAttributLiaison(int nPropriete, CEBase* pclElement)
{
    switch (nPropriete) {
    case PROP_ATTBINDINGCOMPLEXE:
        return clCreeCompte<CGetSetPropLiaisonFichier_AttBindingComplexe>(nPropriete, pclElement);
    case PROP_ATTBINCALCULEAUTO:
        return clCreeCompte<CGetSetPropLiaisonFichier_AttBinCalculeAuto>(nPropriete, pclElement);
    case PROP_ATTRUBRIQUEMESUREOLAP:
    case PROP_ATTPROCAFFICHAGEDIMENSIONOLAP:
    case PROP_ATTPROCFILTREDIMENSIONOLAP:
        return clCreeCompte<CGetSetPropLiaisonFichier_AttSourceRubVarProcBase>(nPropriete, pclElement);
    case PROP_ATTLIAISONSTCD:
        return clCreeCompte<CGetSetPropLiaisonFichier_AttChainageHierachieOlap>(nPropriete, pclElement);
    case PROP_ATTSERIES:
        return clCreeCompte<CGetSetPropLiaisonFichier_Series>(nPropriete, pclElement);
    default:
        return nullptr;
    }
}
