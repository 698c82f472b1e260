/*
 * Converts hierarchies between the list of levels in memory, a text with one tab-separated part
 * for each link, and a versioned binary value. The text carries files, keys and items but no
 * procedures or filters; the binary form carries them all. Sources are also translated to and from
 * the binding's own objects, where a procedure's name starts with a colon. The table of date parts
 * sets the order of a date's levels and the bits of the masks, so code that loops over either
 * depends on it.
 */
#include "elements/containers/tables/olap_hierarchy.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/values/variant_value.h"
#include "binding/model/binding_paths.h"
#include "binding/model/binding_source.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"

#include <algorithm>

// ---- Parts of dates -------------------------------------------------------------------------------------------------

namespace {
// The order, from the day to the year, is that of a date's levels in a hierarchy. The bits double
// the other way, from 0x10 for the year to 0x400 for the day, which lets a mask be walked by
// shifting.
constexpr struct stPARTIEDATE
{
    int nPartie;
    // The resource string with the part's name.
    UINT nNom;
    int nBit;
} PARTIES[NB_PARTIESDATE] = {{PARTIEDATE_JOUR, 23315, 0x400},      {PARTIEDATE_SEMAINE, 23939, 0x200},
                             {PARTIEDATE_QUINZAINE, 23314, 0x100}, {PARTIEDATE_MOIS, 23313, 0x80},
                             {PARTIEDATE_TRIMESTRE, 23312, 0x40},  {PARTIEDATE_SEMESTRE, 23311, 0x20},
                             {PARTIEDATE_ANNEE, 23310, 0x10}};

const stPARTIEDATE* pstGetPartie(int nPartie)
{
    const stPARTIEDATE* pst = std::ranges::find(PARTIES, nPartie, &stPARTIEDATE::nPartie);
    return pst == std::end(PARTIES) ? nullptr : pst;
}

// A view into a larger text doesn't end with a null character, so the piece is copied before it is
// passed on as a C string.
CXYString sCopie(std::u16string_view s) { return std::u16string(s).c_str(); }
} // namespace

CXYString sGetNomTypeDate(int nPartie)
{
    const stPARTIEDATE* pst = pstGetPartie(nPartie);
    return pst ? sTexteRessource(pst->nNom) : CXYString();
}

int nGetBitTypeDate(int nPartie)
{
    const stPARTIEDATE* pst = pstGetPartie(nPartie);
    return pst ? pst->nBit : 0;
}

// A position outside the table gives PARTIEDATE_AUCUNE.
int nGetTypeDatePosition(int nPosition)
{
    return nPosition >= 0 && nPosition < NB_PARTIESDATE ? PARTIES[nPosition].nPartie : PARTIEDATE_AUCUNE;
}

// ---- Sources --------------------------------------------------------------------------------------------------------

void stPROCEDUREOLAP::Lit(CAttSourceRubVarProcBase& clSource) const
{
    // Emptied even when there is no procedure: stSOURCEOLAP::Lit then sees an empty source and
    // turns to the item.
    clSource.Vide();
    if (sNom.bEstVide()) return;
    clSource.m_eGenre = CAttSourceRubVarProcBase::PROCEDURE;
    clSource.m_sNom = u":";
    clSource.m_sNom += sNom;
    clSource.m_tabParametres = tabParametres;
}

void stPROCEDUREOLAP::Ecrit(const CAttSourceRubVarProcBase& clSource)
{
    *this = {};
    // Any other kind of source leaves the procedure cleared, so an old one doesn't remain beside a
    // new item.
    if (clSource.m_eGenre != CAttSourceRubVarProcBase::PROCEDURE) return;
    sNom = sCopie(pszSansDeuxPoints(clSource.m_sNom.sGetChaine()));
    if (!sNom.bEstVide()) tabParametres = clSource.m_tabParametres;
}

void stSOURCEOLAP::Lit(CAttSourceRubVarProcBase& clSource, const CXYString& sFichier) const
{
    // A procedure wins over an item. The item is stored without its file, which is why the caller
    // supplies it.
    stProcedure.Lit(clSource);
    if (!clSource.bEstVide() || sRubrique.bEstVide()) return;
    clSource.m_eGenre = CAttSourceRubVarProcBase::RUBRIQUE;
    clSource.m_sNom = sRubrique;
    clSource.m_sSource = sFichier;
}

void stSOURCEOLAP::Ecrit(const CAttSourceRubVarProcBase& clSource)
{
    stProcedure.Ecrit(clSource);
    sRubrique = clSource.m_eGenre == CAttSourceRubVarProcBase::RUBRIQUE ? clSource.m_sNom : CXYString();
    if (clSource.m_eGenre != CAttSourceRubVarProcBase::PROCEDURE || clSource.m_tabParametres.empty()) return;
    const std::u16string_view sPremier = clSource.m_tabParametres.front().sGetChaine();
    // A procedure's first parameter names the item it works on: "Client.Nom" gives "Nom". Without
    // a point, rfind gives npos, and adding 1 wraps to 0, so the whole text is kept.
    sRubrique = sCopie(sPremier.substr(sPremier.rfind(u'.') + 1));
}

// ---- Hierarchies ----------------------------------------------------------------------------------------------------

bool CHierarchieOlap::bCharge(const CXYString& sTexte)
{
    enum
    {
        FICHIER,
        RUBRIQUE,
        SUIVANTE,
        PRECEDENTE,
        AFFICHEE,
        NB_CHAMPS
    };
    constexpr std::u16string_view DATE = u":14";
    // Levels are gathered here first, so a refused text leaves m_tabNiveaux untouched.
    std::vector<stNIVEAUOLAP> tabNiveaux;
    for (const std::u16string_view sLiaison : tabDecoupe(sTexte.sGetChaine(), u'\t')) {
        auto tab = tabDecoupe(sLiaison, bCommenceParDeuxPoints(sLiaison) ? u';' : u'.');
        // Empty fields are allowed except for the file, but their separators must be there.
        if (tab.size() != NB_CHAMPS || tab[FICHIER].empty()) return false;
        const bool bDate = tab[RUBRIQUE].ends_with(DATE);
        if (bDate) tab[RUBRIQUE].remove_suffix(DATE.size());
        // The text has the next key before the previous one; the level takes them in the opposite
        // order.
        stNIVEAUOLAP st{sCopie(tab[FICHIER]), sCopie(tab[PRECEDENTE]), sCopie(tab[SUIVANTE])};
        // An empty last field means that the item itself is displayed.
        st.stAffichage.sRubrique = sCopie(tab[tab[AFFICHEE].empty() ? RUBRIQUE : AFFICHEE]);
        // "Commande.Jour:14.IDClient.IDCommande.Jour" makes seven levels, from the day to the
        // year, with the same file, keys and item. Without the ending it makes one.
        for (int i = 0; i < (bDate ? NB_PARTIESDATE : 1); ++i) {
            if (bDate) st.nPartieDate = nGetTypeDatePosition(i);
            tabNiveaux.push_back(st);
        }
    }
    m_tabNiveaux = std::move(tabNiveaux);
    return true;
}

stNIVEAUOLAP* CHierarchieOlap::pGetNiveau(int nNiveau)
{
    // The pointer is into m_tabNiveaux, so a later bCharge makes it invalid.
    return nNiveau >= 0 && nNiveau < nGetNbNiveaux() ? &m_tabNiveaux[nNiveau] : nullptr;
}

stNIVEAUOLAP* CHierarchieOlap::pGetDebutLiaison(int nNiveau)
{
    // Walks back to the level that begins the link. If none does, the index reaches -1 and the
    // result is null.
    stNIVEAUOLAP* pst = pGetNiveau(nNiveau);
    while (pst && !pst->bCommenceLiaison()) pst = pGetNiveau(--nNiveau);
    return pst;
}

// ---- Stored form ----------------------------------------------------------------------------------------------------
// Header; the number of hierarchies; for each the number of its levels, and each of those in a sized block.

namespace {
// Written in the header and required again by tabLitHierarchies.
constexpr DWORD VERSION = 1;

// The order of the fields must match Lit below. The block's size is filled in at the end, from the
// position kept in nBloc.
void Ecrit(CKXBuffer& clBuffer, const stNIVEAUOLAP& st)
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(st.nPartieDate);
    for (const CXYString* ps : {&st.sFichier, &st.sClePrecedente, &st.sCleSuivante, &st.stAffichage.sRubrique})
        clBuffer.EcritXYString(*ps);
    for (const stPROCEDUREOLAP* pst : {&st.stAffichage.stProcedure, &st.stFiltre}) {
        clBuffer.EcritXYString(pst->sNom);
        clBuffer.EcritEntier(static_cast<DWORD>(pst->tabParametres.size()));
        for (const CXYString& s : pst->tabParametres) clBuffer.EcritXYString(s);
    }
    clBuffer.nFinBlocTaille(nBloc);
}

void Lit(CKXBuffer& clBuffer, stNIVEAUOLAP& st)
{
    const auto LitTexte = [&](CXYString& s) {
        // Turns a failed read into the exception that tabLitHierarchies catches, so the loops need
        // no checks of their own.
        if (!clBuffer.bLitXYString(s)) throw CErreurLectureBuffer();
    };
    const DWORD nFin = nLitBlocEntier(clBuffer);
    clBuffer.LitEntier(st.nPartieDate);
    for (CXYString* ps : {&st.sFichier, &st.sClePrecedente, &st.sCleSuivante, &st.stAffichage.sRubrique}) LitTexte(*ps);
    for (stPROCEDUREOLAP* pst : {&st.stAffichage.stProcedure, &st.stFiltre}) {
        LitTexte(pst->sNom);
        for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n) LitTexte(pst->tabParametres.emplace_back());
    }
    // Moves to the end given by the block's size, past anything in it that was not read.
    clBuffer.SePositionne(nFin);
}
} // namespace

CAny clEcritHierarchies(const CHierarchiesOlap& tabHierarchies)
{
    CAny clValeur;
    // An empty list gives an empty value, with no header; reading that gives an empty list again.
    if (tabHierarchies.empty()) return clValeur;
    OnStack<CKXBuffer> clBuffer;
    clBuffer.EcritEnteteBloc(VERSION, 0);
    clBuffer.EcritEntier(static_cast<DWORD>(tabHierarchies.size()));
    for (const CHierarchieOlap& cl : tabHierarchies) {
        clBuffer.EcritEntier(cl.nGetNbNiveaux());
        for (const stNIVEAUOLAP& st : cl.m_tabNiveaux) Ecrit(clBuffer, st);
    }
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
    return clValeur;
}

CHierarchiesOlap tabLitHierarchies(const CAny& clValeur)
try {
    CXYBuffer clDonnees;
    if (clValeur.nLitBinaire(&clDonnees) != ANY_OK || clDonnees.bEstVide()) return {};
    OnStack<CKXBufferOwnerMemory> clBuffer(clDonnees.pGetDonnees(), static_cast<DWORD>(clDonnees.nGetLongueur()));
    // A header that doesn't match is treated like no data.
    if (clBuffer.nLitEnteteBloc(VERSION, 0) != 0) return {};
    CHierarchiesOlap tabHierarchies;
    for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n) {
        std::vector<stNIVEAUOLAP>& tabNiveaux = tabHierarchies.emplace_back().m_tabNiveaux;
        for (DWORD i = clBuffer.LitEntier<DWORD>(); i > 0; --i) Lit(clBuffer, tabNiveaux.emplace_back());
    }
    return tabHierarchies;
} catch (const CErreurLectureBuffer&) {
    // Hierarchies read before the error are dropped, so the caller gets the whole list or an empty
    // one.
    return {};
}
