#include "binding/model/binding_accessors.h"

#include "base/containers/name_tables.h"
#include "binding/model/automatic_calculation.h"
#include "binding/model/binding_names.h"
#include "binding/model/binding_source.h"
#include "binding/model/binding_text_parts.h"
#include "binding/model/complex_binding_attributes.h"
#include "binding/model/detail_line_link.h"
#include "binding/model/pivot_hierarchy.h"
#include "elements/base/element.h"
#include "elements/properties/property_ids.h"

#include <algorithm>
#include <functional>

namespace {
using CTexte = CPropManipLiaisonFichierTexte;

// The pieces are views of the text itself.
void Ajoute(CTexte& clTexte, std::u16string_view sIdentifiant, std::u16string_view sMorceau, int nGenre)
{
    const auto nDebut = sMorceau.data() - clTexte.sGetTexte().data();
    clTexte.AjoutePartie(sIdentifiant, static_cast<int>(nDebut), static_cast<int>(sMorceau.size()), nGenre);
}

void AnalyseFichier(CTexte& clTexte, const CEBase&)
{
    Ajoute(clTexte, clTexte.sGetTexte(), clTexte.sGetTexte(), CTexte::GENRE_FICHIER);
}

// A bare item is one of the browsed file.
void AjouteRubrique(CTexte& clTexte, const CEBase& clElement, std::u16string_view s)
{
    if (SepareCheminLiaison(s).eSeparateur) return Ajoute(clTexte, s, s, CTexte::GENRE_ENTIER);
    const std::u16string sFichier = clElement.sLitProp(PROP_FICHIERPARCOURU).sGetChaine();
    if (!bCommenceParDeuxPoints(sFichier))
        Ajoute(clTexte, sFichier + u'.' + std::u16string(s), s, CTexte::GENRE_RUBRIQUE);
}

void AnalyseRubrique(CTexte& clTexte, const CEBase& clElement)
{
    const std::u16string_view s = clTexte.sGetTexte();
    AjouteRubrique(clTexte, clElement, s.substr(s.starts_with(u'-')));
}

void AnalyseRubriques(CTexte& clTexte, const CEBase& clElement)
{
    for (const std::u16string_view s : tabDecoupe(clTexte.sGetTexte(), u'|')) AjouteRubrique(clTexte, clElement, s);
}

// What is bound; then, behind tabs, the links that lead to it, each as "file.key.item".
void AnalyseLien(CTexte& clTexte, const CEBase&)
{
    const std::u16string_view sTout = clTexte.sGetTexte();
    const auto tabChamps = bCommenceParDeuxPoints(sTout) ? std::vector{sTout} : tabDecoupe(sTout, u'\t');
    Ajoute(clTexte, tabChamps.front(), tabChamps.front(), CTexte::GENRE_ENTIER);
    for (const std::u16string_view sLien : std::span(tabChamps).subspan(1)) {
        const auto tab = tabDecoupe(sLien, u'.');
        const std::u16string_view sCle = tab.size() < 3 ? sLien : sLien.substr(0, tab[0].size() + 1 + tab[1].size());
        Ajoute(clTexte, sCle, sCle, CTexte::GENRE_ENTIER);
        if (tab.size() < 3) continue;
        const std::u16string_view sRubrique = sLien.substr(sCle.size() + 1);
        Ajoute(clTexte, std::u16string(tab[0]) + u'.' + std::u16string(sRubrique), sRubrique, CTexte::GENRE_RUBRIQUE);
    }
}

// Two items with the same value, then those that are shown, which belong to the second one's file.
void AnalyseDetailLigne(CTexte& clTexte, const CEBase& clElement)
{
    const std::u16string_view sTout = clTexte.sGetTexte();
    if (sTout == LIAISON_DETAIL_AUTO) return;
    const std::size_t nFin = std::min(sTout.find(u':'), sTout.size());
    const auto tabLien = tabDecoupe(sTout.substr(0, nFin), u'\t');
    if (tabLien.size() > 1) AjouteRubrique(clTexte, clElement, tabLien.front());
    Ajoute(clTexte, tabLien.back(), tabLien.back(), CTexte::GENRE_ENTIER);
    if (nFin == sTout.size()) return;
    const std::u16string sFichier(SepareCheminLiaison(tabLien.back()).sTete);
    for (const std::u16string_view s : tabDecoupe(sTout.substr(nFin + 1), u','))
        Ajoute(clTexte, sFichier + u'.' + std::u16string(s), s, CTexte::GENRE_RUBRIQUE);
}

constexpr struct
{
    int nPropriete;
    void (*pfnAnalyse)(CTexte&, const CEBase&);
} LIAISONS[] = {{PROP_LIENOB, AnalyseLien},
                {PROP_FICHIERPARCOURU, AnalyseFichier},
                {PROP_RUBRIQUEPARCOURUE, AnalyseRubrique},
                {PROP_RUBRIQUEAFFICHEE, AnalyseRubriques},
                {PROP_RUBRIQUEMEMORISEE, AnalyseRubrique},
                {PROP_RUBRIQUEAFFICHEEIMAGE, AnalyseRubriques},
                {PROP_LIAISONSDETAILLIGNE, AnalyseDetailLigne}};

// ---- Changing what names something ---------------------------------------------------------------------------------

using CChangements = std::vector<std::pair<int, CAny>>;
using CChange = std::function<bool(CTexte&)>; // false when the text stays as it is; an empty one binds nothing

// The item or the procedure of a part of a pivot table, and the parameters of that. Without its name it is empty; a
// parameter can be missing alone.
void ChangeSource(CEBase& clElement, int nPropriete, const CChange& fChange, CChangements& tab)
{
    CAttSourceRubVarProcGenerique clSource;
    if (!clElement.bProprieteExiste(nPropriete) || !clSource.bDepuisAny(clElement.LitPropValeur(nPropriete))) return;
    CTexte clTexte;
    clTexte.SetTexte(clSource.m_sNom.sGetChaine());
    Ajoute(clTexte, sGetNomQualifieLiaison(clSource.m_sNom, clSource.m_sSource).sGetChaine(), clTexte.sGetTexte(),
           CTexte::GENRE_RUBRIQUE);
    bool bChange = fChange(clTexte);
    if (bChange && clTexte.sGetTexte().empty())
        clSource.Vide();
    else
        clSource.m_sNom = clTexte.sGetTexte().c_str();
    for (CXYString& sParametre : clSource.m_tabParametres) {
        clTexte.SetTexte(sParametre.sGetChaine());
        AnalyseLien(clTexte, clElement);
        bChange |= fChange(clTexte);
        sParametre = clTexte.sGetTexte().c_str();
    }
    CAny clValeur;
    if (bChange && clSource.bVersAny(clValeur)) tab.emplace_back(nPropriete, clValeur);
}

void ChangeChainage(CEBase& clElement, const CChange& fChange, CChangements& tab)
{
    CAttChainageHierachieOlap clChainage;
    if (!clElement.bProprieteExiste(PROP_ATTLIAISONSTCD) ||
        !clChainage.bDepuisAny(clElement.LitPropValeur(PROP_ATTLIAISONSTCD)))
        return;
    bool bChange = false;
    for (auto& stLien : clChainage.m_tabLiens) bChange |= fChange(stLien.clTexte);
    CAny clValeur;
    if (bChange && clChainage.bVersAny(clValeur)) tab.emplace_back(PROP_ATTLIAISONSTCD, clValeur);
}

// Of a control that shows whole records.
void ChangeRoles(CEBase& clElement, const CChange& fChange, CChangements& tab)
{
    CAttBindingComplexeGenerique cl;
    if (!clElement.bProprieteExiste(PROP_ATTBINDINGCOMPLEXE) ||
        !cl.bDepuisAny(clElement.LitPropValeur(PROP_ATTBINDINGCOMPLEXE)))
        return;
    bool bChange = false;
    int nRole = 0;
    CAny clValeur;
    CTexte clTexte;
    for (int i = 0; cl.bGetValeurIndice(i, &nRole, &clValeur); ++i) {
        CXYString s;
        if (clValeur.nLitChaineW(&s) != ANY_OK || s.bEstVide()) continue;
        clTexte.SetTexte(s.sGetChaine());
        AnalyseLien(clTexte, clElement);
        if (fChange(clTexte)) bChange |= cl.bFixeValeur(nRole, CAny(clTexte.sGetTexte().c_str()));
    }
    if (!bChange) return;
    cl.bVersAny(clValeur);
    tab.emplace_back(PROP_ATTBINDINGCOMPLEXE, clValeur);
}

// A break can calculate over an item; other calculations name nothing of the data.
bool bLitCalcul(CEBase& clElement, stAttBinCalculeAuto& st, CTexte& clTexte)
{
    if (!clElement.bProprieteExiste(PROP_ATTBINCALCULEAUTO) ||
        !st.bDepuisAny(clElement.LitPropValeur(PROP_ATTBINCALCULEAUTO)) ||
        st.nSource != stAttBinCalculeAuto::SOURCE_RUBRIQUE || st.sColonne.bEstVide())
        return false;
    clTexte.SetTexte(st.sColonne.sGetChaine());
    AnalyseLien(clTexte, clElement);
    return true;
}

void ChangeCalcul(CEBase& clElement, const CChange& fChange, CChangements& tab)
{
    stAttBinCalculeAuto st;
    CTexte clTexte;
    if (!bLitCalcul(clElement, st, clTexte) || !fChange(clTexte)) return;
    if (clTexte.sGetTexte().empty())
        st = {};
    else
        st.sColonne = clTexte.sGetTexte().c_str();
    CAny clValeur;
    st.VersAny(clValeur);
    tab.emplace_back(PROP_ATTBINCALCULEAUTO, clValeur);
}

constexpr int SOURCES_OLAP[] = {PROP_ATTPROCAFFICHAGEDIMENSIONOLAP, PROP_ATTPROCFILTREDIMENSIONOLAP,
                                PROP_ATTRUBRIQUEMESUREOLAP};

CChangements tabChangeLiaisons(CEBase& clElement, const CChange& fChange)
{
    CChangements tab;
    CTexte clTexte;
    for (const auto& [nPropriete, pfnAnalyse] : LIAISONS) {
        clTexte.SetTexte(clElement.sLitProp(nPropriete).sGetChaine());
        if (clTexte.sGetTexte().empty()) continue;
        pfnAnalyse(clTexte, clElement);
        if (fChange(clTexte)) tab.emplace_back(nPropriete, CAny(clTexte.sGetTexte().c_str()));
    }
    for (const int nPropriete : SOURCES_OLAP) ChangeSource(clElement, nPropriete, fChange, tab);
    ChangeChainage(clElement, fChange, tab);
    ChangeRoles(clElement, fChange, tab);
    ChangeCalcul(clElement, fChange, tab);
    return tab;
}

// The name itself, or something below it; case and accents don't count, as when it is looked up.
bool bDesigne(const std::u16string& sIdentifiant, const CXYString& sNom)
{
    const std::u16string s = SupprimeIndices(sIdentifiant);
    const std::size_t n = sNom.nGetLongueur();
    return s.size() >= n && bMemeNom(s.substr(0, n).c_str(), sNom) && (s.size() == n || s[n] == u'.' || s[n] == u':');
}
} // namespace

std::vector<std::pair<int, CAny>> tabSupprimeLiaisons(CEBase& clElement, std::span<const CXYString> tabNoms)
{
    return tabChangeLiaisons(clElement, [&](CTexte& cl) {
        const bool bCite = std::ranges::any_of(cl.tabGetParties(), [&](const CTexte::STPartPropTexte& st) {
            return std::ranges::any_of(tabNoms, [&](const CXYString& s) { return bDesigne(st.sIdentifiant, s); });
        });
        if (bCite) cl.SetTexte(u"");
        return bCite;
    });
}

std::vector<std::pair<int, CAny>> tabRenommeLiaisons(CEBase& clElement, const CXYString& sAncien,
                                                     const CXYString& sNouveau)
{
    const std::u16string sDe = sAncien.sGetChaine(), sVers = sNouveau.sGetChaine();
    return tabChangeLiaisons(clElement, [&](CTexte& cl) { return cl.bRenomme(sDe, sVers); });
}

bool bRenommeDansLiaisons(CEBase& clElement, const CXYString& sAncien, const CXYString& sNouveau)
{
    bool bChange = false;
    for (const auto& [nPropriete, clValeur] : tabRenommeLiaisons(clElement, sAncien, sNouveau))
        bChange |= clElement.bEcritProp(nPropriete, clValeur);
    return bChange;
}

std::vector<stLIAISONELEMENT> tabGetLiaisonsElement(CEBase& clElement)
{
    std::vector<stLIAISONELEMENT> tab;
    CTexte clTexte;
    const auto Releve = [&](std::span<const CTexte::STPartPropTexte> tabParties) {
        for (const auto& st : tabParties) tab.back().tabNoms.push_back(st.sIdentifiant);
    };
    for (const auto& [nPropriete, pfnAnalyse] : LIAISONS) {
        clTexte.SetTexte(clElement.sLitProp(nPropriete).sGetChaine());
        if (clTexte.sGetTexte().empty()) continue;
        pfnAnalyse(clTexte, clElement);
        tab.push_back({nPropriete, {}});
        Releve(clTexte.tabGetParties());
    }
    if (CAttBindingComplexeGenerique cl; clElement.bProprieteExiste(PROP_ATTBINDINGCOMPLEXE) &&
                                         cl.bDepuisAny(clElement.LitPropValeur(PROP_ATTBINDINGCOMPLEXE)))
    {
        tab.push_back({PROP_ATTBINDINGCOMPLEXE, {}});
        int nRole = 0;
        CAny clValeur;
        for (int i = 0; cl.bGetValeurIndice(i, &nRole, &clValeur); ++i)
            if (CXYString s; clValeur.nLitChaineW(&s) == ANY_OK) tab.back().tabNoms.emplace_back(s.sGetChaine());
    }
    for (const int nPropriete : SOURCES_OLAP) {
        CAttSourceRubVarProcGenerique clSource;
        if (!clElement.bProprieteExiste(nPropriete) || !clSource.bDepuisAny(clElement.LitPropValeur(nPropriete)))
            continue;
        tab.push_back({nPropriete, {sGetNomQualifieLiaison(clSource.m_sNom, clSource.m_sSource).sGetChaine()}});
        for (const CXYString& sParametre : clSource.m_tabParametres) {
            clTexte.SetTexte(sParametre.sGetChaine());
            AnalyseLien(clTexte, clElement);
            Releve(clTexte.tabGetParties());
        }
    }
    if (CAttChainageHierachieOlap cl;
        clElement.bProprieteExiste(PROP_ATTLIAISONSTCD) && cl.bDepuisAny(clElement.LitPropValeur(PROP_ATTLIAISONSTCD)))
    {
        tab.push_back({PROP_ATTLIAISONSTCD, {}});
        for (const auto& stLien : cl.m_tabLiens) Releve(stLien.clTexte.tabGetParties());
    }
    if (stAttBinCalculeAuto st; bLitCalcul(clElement, st, clTexte)) {
        tab.push_back({PROP_ATTBINCALCULEAUTO, {}});
        Releve(clTexte.tabGetParties());
    }
    return tab;
}
