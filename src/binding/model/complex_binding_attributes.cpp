/*
 * Keeps pairs of role and value and moves them between the live control's settings, a buffer and a
 * variant value. Values are set through bFixeValeur, which replaces the entry of a role or appends
 * one, so a role occurs once at most. Loading adds to what is there and doesn't clear it.
 * EcritDepuisPropriete relies on this: it loads the control's texts, lays the given value over
 * them and writes the result back.
 */
#include "binding/model/complex_binding_attributes.h"

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "binding/model/binding_paths.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/time_controls.h"

#include <algorithm>

namespace {
// 0 title, 1 identifier, 2 background, 3 start, 4 end, 5 content, 6 author, 7 place, 8 guest, 9 category,
// 10 importance, 11 note, 12 picture, 13 tooltip, 100 resource or track, 101 whole day.
constexpr int AGENDA[] = {0, 3, 4, 101, 1, 5, 6, 7, 8, 9, 10, 11, 12, 2, 13};
// The order matters: LitDepuisChamp goes through the table, so the entries of a new object, and
// with them the stored form, follow it.
constexpr int PLANNING[] = {0, 100, 3, 4, 101, 1, 5, 6, 7, 8, 9, 10, 11, 12, 2, 13};
constexpr int TIMELINE[] = {0, 100, 3, 4, 1, 5, 6, 9, 10, 11, 12, 2, 13};
constexpr int ORGANIGRAMME[] = {0, 1, 5, 11, 12, 2, 13};
} // namespace

// The base keeps a span and no copy, so the table must outlive the object; these tables last as
// long as the program.
CAttBindingComplexe_Agenda::CAttBindingComplexe_Agenda() : CAttBindingComplexeBase(AGENDA) {}
CAttBindingComplexe_Planning::CAttBindingComplexe_Planning() : CAttBindingComplexeBase(PLANNING) {}
CAttBindingComplexe_Timeline::CAttBindingComplexe_Timeline() : CAttBindingComplexeBase(TIMELINE) {}
CAttBindingComplexe_Organigramme::CAttBindingComplexe_Organigramme() : CAttBindingComplexeBase(ORGANIGRAMME) {}

int CAttBindingComplexeBase::nCherche(int nIdentifiant, bool bCree)
{
    const auto it = std::ranges::find(m_tabEntrees, nIdentifiant, &_stATTBINDINGCPLX::nIdentifiant);
    // At the end of the list this is its size, which is just the index of the entry appended
    // below: with three entries it is 3. An index also stays good when the vector moves its
    // memory, as an iterator wouldn't.
    const int nIndice = static_cast<int>(it - m_tabEntrees.begin());
    if (it != m_tabEntrees.end()) return nIndice;
    // An empty table of roles allows all of them; otherwise a role outside it isn't added.
    if (!bCree || !(m_tabIdentifiants.empty() || std::ranges::count(m_tabIdentifiants, nIdentifiant))) return -1;
    m_tabEntrees.push_back({nIdentifiant, CAny(u"")});
    return nIndice;
}

bool CAttBindingComplexeBase::bFixeValeur(int nIdentifiant, const CAny& clValeur)
{
    const int nIndice = nCherche(nIdentifiant, true);
    // A role that isn't allowed is dropped here, and the false result is the only sign of it.
    if (nIndice >= 0) m_tabEntrees[nIndice].clValeur = clValeur;
    return nIndice >= 0;
}

bool CAttBindingComplexeBase::bGetValeur(int nIdentifiant, CAny& clValeur)
{
    // Set before the search, so that the caller has an empty text even when the result is false. A
    // role that isn't found gives -1, which bGetValeurIndice refuses.
    clValeur = u"";
    return bGetValeurIndice(nCherche(nIdentifiant, false), nullptr, &clValeur);
}

bool CAttBindingComplexeBase::bGetValeurIndice(int nIndice, int* pnIdentifiant, CAny* pclValeur) const
{
    if (nIndice < 0 || nIndice >= std::ssize(m_tabEntrees)) return false;
    if (pnIdentifiant) *pnIdentifiant = m_tabEntrees[nIndice].nIdentifiant;
    if (pclValeur) *pclValeur = m_tabEntrees[nIndice].clValeur;
    return true;
}

bool CAttBindingComplexeBase::bEstRenseigne() const
{
    // Having entries isn't enough: LitDepuisChamp makes one for each allowed role, with an empty
    // text where nothing is bound.
    return std::ranges::any_of(m_tabEntrees, [](const auto& st) { return !st.clValeur.sVersTexte().bEstVide(); });
}

// ---- Stored form ----------------------------------------------------------------------------------------------------

void CAttBindingComplexeBase::bEcritBuffer(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(static_cast<int>(m_tabEntrees.size()));
    for (const auto& [nIdentifiant, clValeur] : m_tabEntrees) {
        clBuffer.EcritEntier(nIdentifiant);
        clValeur.EcritDansBuffer(clBuffer);
    }
}

void CAttBindingComplexeBase::bLitBuffer(CKXBuffer& clBuffer)
{
    // A count of zero or less reads nothing. Entries already there stay unless the buffer names
    // their role.
    for (int n = clBuffer.LitEntier(); n > 0; --n) {
        const int nIdentifiant = clBuffer.LitEntier();
        CAny clValeur;
        // The value is read before the role is checked, because the next entry begins right after
        // it.
        clValeur.nLitDepuisBuffer(clBuffer);
        bFixeValeur(nIdentifiant, clValeur);
    }
}

void CAttBindingComplexeBase::bVersAny(CAny& clValeur) const
{
    OnStack<CKXBuffer> clBuffer;
    bEcritBuffer(clBuffer);
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
}

bool CAttBindingComplexeBase::bDepuisAny(const CAny& clValeur)
{
    CXYBuffer clOctets;
    // Entries are left as they were when there are no bytes.
    if (clValeur.nLitBinaire(&clOctets) != ANY_OK || clOctets.nGetLongueur() == 0) return false;
    OnStack<CKXBufferOwnerMemory> clBuffer(clOctets.pGetDonnees(), static_cast<DWORD>(clOctets.nGetLongueur()));
    bLitBuffer(clBuffer);
    return true;
}

// ---- The live control -----------------------------------------------------------------------------------------------

void CAttBindingComplexeBase::LitDepuisChamp(const IObjetVivant& clVivant)
{
    // Each role has its own setting, numbered from REGLAGE_SOUSLIAISON: role 3 is that number plus
    // 3.
    for (const int nIdentifiant : m_tabIdentifiants)
        bFixeValeur(nIdentifiant, CAny(clVivant.sReglage(REGLAGE_SOUSLIAISON + nIdentifiant).sGetChaine()));
}

// The control has a tab between a file and its item; what begins with a colon names a variable.
void CAttBindingComplexeBase::EcritVersChamp(IObjetVivant& clVivant) const
{
    // An object that allows all roles belongs to no control, so it writes nothing.
    if (m_tabIdentifiants.empty()) return;
    for (const auto& [nIdentifiant, clValeur] : m_tabEntrees) {
        CXYString s = clValeur.sVersTexte();
        // "ORDERS:DATE" is written with a tab in place of the colon, while ":Total" stays as it
        // is. LitDepuisChamp doesn't turn tabs back, and a text that has a tab and no colon passes
        // through here unchanged.
        if (!bCommenceParDeuxPoints(s.sGetChaine())) s.Remplace(u":", u"\t");
        if (s.bEstVide())
            clVivant.FixeReglage(REGLAGE_SOUSLIAISON + nIdentifiant, CAny());
        else
            clVivant.FixeReglage(REGLAGE_SOUSLIAISON + nIdentifiant, s);
    }
}

void CAttBindingComplexeBase::LitPourPropriete(const IObjetVivant& clVivant, CAny& clValeur)
{
    LitDepuisChamp(clVivant);
    bVersAny(clValeur);
}

bool CAttBindingComplexeBase::EcritDepuisPropriete(IObjetVivant& clVivant, const CAny& clValeur)
try {
    // The control is read first, so that roles missing from the value are written back with the
    // texts they had.
    LitDepuisChamp(clVivant);
    // This throws if the bytes end too soon, which happens before the control is written. This
    // object may then hold some of the new values, but the control still has its old ones.
    bDepuisAny(clValeur);
    EcritVersChamp(clVivant);
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}
