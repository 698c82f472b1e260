/*
 * Holds the calculation that a control in a break shows, stores it as a property value and finds
 * its source. VersAny and bDepuisAny wrap Ecrit and Lit, which must agree on the order of the
 * fields. The source is kept as a name, not as a pointer, and is looked up again in the nearest
 * table or looper on each request, so it may turn out to be gone.
 */
#include "binding/model/automatic_calculation.h"

#include "base/buffers/buffer_variants.h"
#include "base/containers/name_tables.h"
#include "base/text/text_helpers.h"
#include "elements/base/element.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/type_codes.h"

namespace {
// Written in front of the sized block; Lit reads past it without looking at the value.
constexpr DWORD VERSION = 1;
}

void stAttBinCalculeAuto::Fixe(int nNouveau, int nSourceNouvelle, const CXYString& sNouvelle)
{
    // All three or nothing: a calculation 1 with source 1 and an empty name is stored as 0, 0 and
    // an empty name, so no half of it is left behind.
    const bool bComplet = nNouveau && nSourceNouvelle && !sNouvelle.bEstVide();
    nCalcul = bComplet ? nNouveau : CALCUL_AUCUN;
    nSource = bComplet ? nSourceNouvelle : SOURCE_AUCUNE;
    sColonne = bComplet ? sNouvelle : CXYString();
}

bool stAttBinCalculeAuto::operator==(const stAttBinCalculeAuto& st) const
{
    return nCalcul == st.nCalcul && nSource == st.nSource && bMemeNom(sColonne, st.sColonne);
}

// Version; sized: calculation, source, column.
void stAttBinCalculeAuto::Ecrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(VERSION);
    // The position of the size is remembered, because the size is known only once the fields are
    // written.
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(nCalcul).EcritEntier(nSource).EcritXYString(sColonne);
    clBuffer.nFinBlocTaille(nBloc);
}

void stAttBinCalculeAuto::Lit(CKXBuffer& clBuffer)
{
    clBuffer.LitEntier<DWORD>();
    // The end of the block is taken from its size, and reading goes on from there at the end.
    // Fields added behind the column would thus be skipped by this code, and what follows the
    // block is still found.
    const DWORD nFin = clBuffer.nLitTailleBloc();
    clBuffer.LitEntier(nCalcul).LitEntier(nSource);
    clBuffer.bLitXYString(sColonne);
    clBuffer.SePositionne(nFin);
}

void stAttBinCalculeAuto::VersAny(CAny& clValeur) const
{
    OnStack<CKXBuffer> clBuffer;
    Ecrit(clBuffer);
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
}

bool stAttBinCalculeAuto::bDepuisAny(const CAny& clValeur)
{
    *this = {};
    CXYBuffer clOctets;
    // An empty value, a null one and one without bytes all mean that there is no calculation; the
    // record was reset above, so the caller finds none in it.
    if (clValeur.bEstVide() || clValeur.bEstNul() || clValeur.nLitBinaire(&clOctets) != ANY_OK ||
        !clOctets.nGetLongueur())
        return false;
    OnStack<CKXBufferOwnerMemory> clBuffer(clOctets.pGetDonnees(), clOctets.nGetLongueur());
    // Lit fills the members one after the other, so a value cut short may leave some of them set
    // when it throws. They are reset again before the failure is reported.
    try {
        Lit(clBuffer);
    } catch (const CErreurLectureBuffer&) {
        *this = {};
        return false;
    }
    return true;
}

CXYString stAttBinCalculeAuto::sGetDescription() const
{
    constexpr UINT DESCRIPTIONS = 21129; // a line for each calculation
    CXYString sLignes;
    // The name goes into the text for all the lines at once; the right line is picked afterwards.
    bFormateRessourceXY(DESCRIPTIONS, sLignes, (bEstValide() ? sColonne : CXYString()).sGetChaine());
    std::u16string_view s = sLignes.sGetChaine();
    // Drops one line for each step of nCalcul, so 2 leaves the third line in front. Without a
    // valid calculation the first line is used, and if there are too few lines the last one stays.
    for (int i = bEstValide() ? nCalcul : 0; i > 0 && s.find(u'\n') != s.npos; --i) s.remove_prefix(s.find(u'\n') + 1);
    s = s.substr(0, s.find_first_of(u"\r\n"));
    return std::u16string(s).c_str();
}

const CEBase* pGetConteneurCalcul(const CEBase& clElement)
{
    for (const CEBase* pcl = &clElement; pcl; pcl = pcl->pGetParentBase()) {
        const int nType = pcl->nGetTypeElement();
        if (nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE || nType == TYPE_ZONEREPETEE) return pcl;
    }
    return nullptr;
}

bool stAttBinCalculeAuto::bGetNomCompletColonne(const CEBase& clChamp, CXYString& sNom, CXYString* psConteneur) const
{
    // An item of the project's data has no place in a table or looper. On failure neither output
    // is touched.
    if (nSource != SOURCE_COLONNE && nSource != SOURCE_CHAMP) return false;
    const CEBase* pclConteneur = pGetConteneurCalcul(clChamp);
    if (!pclConteneur) return false;
    const CXYString sConteneur = pclConteneur->NomComplet();
    if (psConteneur) *psConteneur = sConteneur;
    // Only puts the name together, without checking that such a column exists; pGetSource does the
    // search.
    sNom = sChaineFormatee(u"%s.%s", sConteneur.sGetChaine(), sColonne.sGetChaine());
    return true;
}

const CEBase* stAttBinCalculeAuto::pGetSource(const CEBase& clChamp) const
{
    const CEBase* pclConteneur = bEstValide() ? pGetConteneurCalcul(clChamp) : nullptr;
    // Goes through the children depth first and takes the first match. Names are compared relative
    // to the container, the form in which sColonne is kept. The lambda gets itself as an argument,
    // since it can't call itself by its own name.
    const auto pCherche = [&](auto&& fCherche, const CEBase& cl) -> const CEBase* {
        for (int i = 0; const CEBase* pcl = cl.pGetEnfantBase(i); ++i) {
            if (bMemeNom(pcl->NomRelatif(pclConteneur), sColonne)) return pcl;
            if (const CEBase* pclDedans = fCherche(fCherche, *pcl)) return pclDedans;
        }
        return nullptr;
    };
    return pclConteneur ? pCherche(pCherche, *pclConteneur) : nullptr;
}
