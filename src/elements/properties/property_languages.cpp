// Values of an element's properties in the languages of its project. The live object holds those of the current
// language only; here are the copies of all.

#include "elements/properties/property_languages.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/host/host_services.h"
#include "elements/base/shared_element_base.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"

#include <algorithm>

namespace {
// Caption, tooltip, note, status message, title of the note, title and text of the help window.
constexpr int s_tabCommunes[] = {5, 4, 7, 3, 59, 10098, 10099};
// Also the position of the first property of the class: 0 to 6 are common, 7 and up belong to
// pListePropAgencementClasse.
constexpr int NB_COMMUNES = std::size(s_tabCommunes);
constexpr int MAX_LANGUES = 64; // in a stored element

// Only the two wide string types count here; nListeTextesAgencements adds the narrow ones itself
// for single rows.
bool bEstTexte(const CAny& clValeur)
{
    return clValeur.nGetType() == TYPEANY_DSTRW || clValeur.nGetType() == TYPEANY_PSTRW;
}

// A first value that only one language has is that of the others, too.
bool bSertATous(int nId) { return nId == PROP_VALEURINITIALE; }
} // namespace

// ---- Positions ------------------------------------------------------------------------------------------------------

int CEBaseCommun::nIdPropTexte(int nCode)
{
    // 5 and 3 are common properties; 66 is not, so it has a position only if the class lists it.
    switch (nCode) {
    case CODETEXTE_LIBELLE:
        return 5;
    case CODETEXTE_CONTENU:
        return 66;
    case CODETEXTE_MESSAGE:
        return 3;
    default:
        return -1;
    }
}

// Also the size that a new language's tabValeurs gets, so the list of the class must keep its
// length while languages exist.
int CEBaseCommun::nNbPropAgencement() const
{
    return NB_COMMUNES + static_cast<int>(pListePropAgencementClasse().size());
}

// Gives the index into tabValeurs, the same for each language: identifier 7 stands third in
// s_tabCommunes and gives 2, the first one of the class gives 7. The common table is searched
// first. -1 means that the property has no copies by language, and callers then use the live value
// alone.
int CEBaseCommun::nIndicePropAgencement(int nId) const
{
    if (const auto it = std::ranges::find(s_tabCommunes, nId); it != std::end(s_tabCommunes))
        return static_cast<int>(it - std::begin(s_tabCommunes));
    const std::span<const int> tabPropres = pListePropAgencementClasse();
    const auto it = std::ranges::find(tabPropres, nId);
    return it == tabPropres.end() ? -1 : NB_COMMUNES + static_cast<int>(it - tabPropres.begin());
}

// The inverse of nIndicePropAgencement; both must count the common properties first. A position
// outside the two lists gives -1.
int CEBaseCommun::nIdPropAgencement(int nIndice) const
{
    if (nIndice < NB_COMMUNES) return nIndice < 0 ? -1 : s_tabCommunes[nIndice];
    const std::span<const int> tabPropres = pListePropAgencementClasse();
    return nIndice - NB_COMMUNES < std::ssize(tabPropres) ? tabPropres[nIndice - NB_COMMUNES] : -1;
}

int CEBaseCommun::nIndiceAgencement(int nLangue) const
{
    const auto it = std::ranges::find(m_tabAgencements, nLangue, &stTABVALEURMULTI::nLangue);
    return it == m_tabAgencements.end() ? -1 : static_cast<int>(it - m_tabAgencements.begin());
}

// Null while the element has no language, when m_nAgencementCourant is -1. The pointer leads into
// m_tabAgencements, so adding or removing a language makes it invalid.
const CEBaseCommun::stTABVALEURMULTI* CEBaseCommun::pstCourant() const
{
    return m_nAgencementCourant < 0 ? nullptr : &m_tabAgencements[m_nAgencementCourant];
}

// 0 stands for an element without languages; elsewhere 0 as an argument means the current
// language.
int CEBaseCommun::nGetAgencementCourant() const { return pstCourant() ? pstCourant()->nLangue : 0; }

// ---- Languages of the element ---------------------------------------------------------------------------------------

// Languages stand in the project's order, also in windows from elsewhere: the first is its main one.
void CEBaseCommun::AjouteAgencement(int nLangue, bool bCopieCourant)
{
    IProjetHote* const pclProjet = pGetProjetCourant();
    const std::vector<int> tabLangues = pclProjet ? pclProjet->tabGetLangues() : std::vector<int>();
    // A language that the project doesn't know ranks after all of its own, as find then gives the
    // end. Without a project all rank 0 and new ones go last.
    const auto nRang = [&](int n) { return std::ranges::find(tabLangues, n) - tabLangues.begin(); };
    stTABVALEURMULTI stNouveau{nLangue, {}};
    // Without a copy, the values start empty, which AppliqueAgencementCourant takes as nothing to
    // write.
    if (bCopieCourant && pstCourant())
        stNouveau.tabValeurs = pstCourant()->tabValeurs;
    else
        stNouveau.tabValeurs.resize(nNbPropAgencement());
    const auto it =
        std::ranges::find_if(m_tabAgencements, [&](const auto& st) { return nRang(st.nLangue) > nRang(nLangue); });
    // The index must follow the current language when something is inserted at or before it: with
    // 1 current, an insertion at 0 makes it 2. For a first language 0 <= -1 fails, and the max
    // below turns -1 into 0.
    if (it - m_tabAgencements.begin() <= m_nAgencementCourant) ++m_nAgencementCourant;
    m_tabAgencements.insert(it, std::move(stNouveau));
    m_nAgencementCourant = std::max(m_nAgencementCourant, 0);
}

void CEBaseCommun::SupprimeAgencement(int nLangue)
{
    const int nIndice = nIndiceAgencement(nLangue);
    if (nIndice < 0) return;
    m_tabAgencements.erase(m_tabAgencements.begin() + nIndice);
    // A language behind the current one moves nothing. One before it only shifts the index; the
    // live values are still those of the same language, so nothing is written.
    if (nIndice > m_nAgencementCourant) return;
    if (nIndice < m_nAgencementCourant) {
        --m_nAgencementCourant;
        return;
    }
    // The language after it takes its place, or the one before.
    m_nAgencementCourant = std::min(nIndice, nGetNbAgencements() - 1);
    AppliqueAgencementCourant();
}

int CEBaseCommun::nSelectionneAgencement(int nLangue)
{
    const int nAvant = nGetAgencementCourant();
    const int nIndice = nIndiceAgencement(nLangue);
    // The live object is rewritten only on a real change. The date setting below is passed on in
    // any case, even for a language that the element doesn't hold.
    if (nIndice >= 0 && nIndice != m_nAgencementCourant) {
        m_nAgencementCourant = nIndice;
        AppliqueAgencementCourant();
    }
    NotifieAgencementCourant(nLangue);
    return nAvant;
}

// Writes the copies of the current language to the live object. Empty copies are skipped, so the
// live value stays. An element of type -1 has its common properties left out, here as in the other
// loops over positions.
void CEBaseCommun::AppliqueAgencementCourant()
{
    if (!pstCourant()) return;
    const std::vector<CAny> tabValeurs = pstCourant()->tabValeurs; // writing may come back here
    for (int i = nGetTypeElement() == -1 ? NB_COMMUNES : 0; i < static_cast<int>(tabValeurs.size()); ++i)
        if (!tabValeurs[i].bEstVide()) bEcritPropBase(nIdPropAgencement(i), tabValeurs[i]);
}

// Shows this element's values of one language on another element, without changing the current
// language here. Unlike AppliqueAgencementCourant it also clears texts whose copy is empty, or the
// target would go on showing those of the language before. An initial value is exempt, since one
// language's value serves the others.
void CEBaseCommun::AppliqueAgencementA(CEBaseCommun& clCible, int nLangue) const
{
    const int nIndice = nIndiceAgencement(nLangue);
    if (nIndice < 0) return;
    const std::vector<CAny> tabValeurs = m_tabAgencements[nIndice].tabValeurs;
    for (int i = nGetTypeElement() == -1 ? NB_COMMUNES : 0; i < static_cast<int>(tabValeurs.size()); ++i) {
        const int nId = nIdPropAgencement(i);
        CAny clVivante;
        if (!tabValeurs[i].bEstVide())
            clCible.bEcritPropBase(nId, tabValeurs[i]);
        else if (!bSertATous(nId) && clCible.LitPropElement(nId, clVivante) && bEstTexte(clVivante))
            clCible.bEcritPropBase(nId, CAny(u"")); // a text that this language lacks
    }
}

// Takes the live values of the source by identifier, following the positions of this element. What
// the source can't read becomes empty, so that no older copy remains.
void CEBaseCommun::RemplitValeursAgencement(const CEBaseCommun& clSource, stTABVALEURMULTI& stAgencement) const
{
    auto& tabValeurs = stAgencement.tabValeurs;
    for (int i = nGetTypeElement() == -1 ? NB_COMMUNES : 0; i < static_cast<int>(tabValeurs.size()); ++i)
        if (!clSource.LitPropElement(nIdPropAgencement(i), tabValeurs[i])) tabValeurs[i].Vide();
}

void CEBaseCommun::CopieValeursTousAgencements(const CEBaseCommun& clSource)
{
    for (stTABVALEURMULTI& stAgencement : m_tabAgencements) RemplitValeursAgencement(clSource, stAgencement);
}

void CEBaseCommun::CopieValeursAgencement(const CEBaseCommun& clSource, int nLangue)
{
    // 0 means the current language. With none, the index is -1 and nothing is copied.
    const int nIndice = nLangue == 0 ? m_nAgencementCourant : nIndiceAgencement(nLangue);
    if (nIndice >= 0) RemplitValeursAgencement(clSource, m_tabAgencements[nIndice]);
}

// Makes the live values of the element its copies, for the current language or for all, which
// overwrites differing texts when bTous is set. Children do the same from their own live values.
void CEBaseCommun::InitialiseValeursAgencement(bool bRecursif, bool bTous)
{
    if (bTous)
        CopieValeursTousAgencements(*this);
    else
        CopieValeursAgencement(*this, 0);
    for (int i = 0; bRecursif && i < nGetNbEnfants(); ++i)
        pGetEnfantCommun(i)->InitialiseValeursAgencement(true, bTous);
}

// Gives this element and its children the languages of the source, not its values: added ones
// start empty, and languages held here already are kept.
void CEBaseCommun::CopieAgencementsDe(const CEBaseCommun& clSource)
{
    // Without this, the source's current language would be 0, the search below would give -1, and
    // an element with languages would lose its current one.
    if (clSource.m_tabAgencements.empty()) return;
    for (const stTABVALEURMULTI& stAgencement : clSource.m_tabAgencements)
        if (!bAgencementExiste(stAgencement.nLangue)) AjouteAgencement(stAgencement.nLangue, false);
    m_nAgencementCourant = nIndiceAgencement(clSource.nGetAgencementCourant());
    NotifieAgencementCourant(nGetAgencementCourant());
    for (int i = 0; i < nGetNbEnfants(); ++i) pGetEnfantCommun(i)->CopieAgencementsDe(clSource);
}

void CEBaseCommun::NotifieAgencementCourant(int nLangue)
{
    constexpr int FRANCAIS = 1; // without
    // 0 leaves the setting alone; French is passed as an empty value, other languages as their
    // number.
    if (nLangue && pGetObjetAssocie())
        pGetObjetAssocie()->FixeReglage(REGLAGE_LANGUEDATES, nLangue == FRANCAIS ? CAny() : CAny(nLangue));
}

// ---- Writing --------------------------------------------------------------------------------------------------------

// Keeps the copy of the language told. Answers whether the value is also the live one.
bool CEBaseCommun::bMemorisePourLangue(int nId, const stANYMULTI& stValeur)
{
    const bool bCourante = stValeur.nLangue == 0 || stValeur.nLangue == nGetAgencementCourant();
    const int nAgencement = bCourante ? m_nAgencementCourant : nIndiceAgencement(stValeur.nLangue);
    const int nPosition = nIndicePropAgencement(nId);
    // A property without copies has only its live value, so it goes there whatever language was
    // named.
    if (nPosition < 0) return true;
    // An element without languages takes the value live too. If it has some but not the one named,
    // the value is dropped.
    if (nAgencement < 0) return bCourante || m_tabAgencements.empty(); // the value's language is gone
    m_tabAgencements[nAgencement].tabValeurs[nPosition] = stValeur.clValeur;
    // An initial value given for another language goes live as long as the current language has
    // none of its own.
    return bCourante || (bSertATous(nId) && pstCourant()->tabValeurs[nPosition].bEstVide());
}

// A value that is only kept as a copy counts as a success; otherwise the live object decides.
bool CEBaseCommun::bEcritPropAgencement(int nId, const stANYMULTI& stValeur)
{
    return !bMemorisePourLangue(nId, stValeur) || bEcritPropElement(nId, stValeur.clValeur);
}

bool CEBaseCommun::bEcritProp(int nId, const CAny& clValeur) { return bEcritPropAgencement(nId, {0, clValeur}); }

bool CEBaseCommun::bEcritPropTousAgencements(int nId, const CAny& clValeur)
{
    // The copies are filled directly, and only the last call writes the live object, once.
    const int nPosition = nIndicePropAgencement(nId);
    if (nPosition >= 0)
        for (stTABVALEURMULTI& stAgencement : m_tabAgencements) stAgencement.tabValeurs[nPosition] = clValeur;
    return bEcritProp(nId, clValeur);
}

// Whether one of the values reached the live object.
bool CEBaseCommun::bEcritPropLangues(int nId, const std::vector<stANYMULTI>& tabValeurs)
{
    bool bAtteint = false;
    // The live object is written only for values that bMemorisePourLangue lets through. A list
    // that fills just the copies of other languages gives false, unlike bEcritPropAgencement.
    for (const stANYMULTI& stValeur : tabValeurs)
        if (bMemorisePourLangue(nId, stValeur)) bAtteint |= bEcritPropElement(nId, stValeur.clValeur);
    return bAtteint;
}

bool CEBaseCommun::bEcritMasqueTousAgencements(const std::vector<stANYMULTI>& tabMasques)
{
    return bEcritPropLangues(PROP_MASQUESAISIE, tabMasques);
}

bool CEBaseCommun::bEcritValeurPropAgencement(const stDEPMULTI& stValeur)
{
    // A value with its own function is handed over whole; the others are written as text.
    if (stValeur.pfnApplique) return stValeur.pfnApplique(*this, stValeur);
    return bEcritPropAgencement(stValeur.nIdPropriete, {stValeur.nLangue, CAny(stValeur.sValeur.sGetChaine())});
}

void CEBaseCommun::ReappliquePropAgencement(int nId)
{
    const int nPosition = nIndicePropAgencement(nId);
    if (nPosition < 0 || !pstCourant()) return;
    // Taken by value, since writing may change the copies. It goes straight to the live object, as
    // the copy already holds it.
    const CAny clValeur = pstCourant()->tabValeurs[nPosition];
    if (!clValeur.bEstVide()) bEcritPropElement(nId, clValeur);
}

// Gives the bare copies, empty ones included and without the live value that LitPropAgencement
// would fill in, so that FixeCopies can put them back as they were.
std::vector<stANYMULTI> CEBaseCommun::tabGetCopies(int nId) const
{
    std::vector<stANYMULTI> tabCopies;
    if (const int nPosition = nIndicePropAgencement(nId); nPosition >= 0)
        for (const stTABVALEURMULTI& st : m_tabAgencements) tabCopies.push_back({st.nLangue, st.tabValeurs[nPosition]});
    return tabCopies;
}

// Changes the copies only, not the live object. Languages no longer held are passed over.
void CEBaseCommun::FixeCopies(int nId, const std::vector<stANYMULTI>& tabCopies)
{
    const int nPosition = nIndicePropAgencement(nId);
    for (const stANYMULTI& st : tabCopies)
        if (const int nAgencement = nIndiceAgencement(st.nLangue); nAgencement >= 0 && nPosition >= 0)
            m_tabAgencements[nAgencement].tabValeurs[nPosition] = st.clValeur;
}

void CEBaseCommun::CopiePropAgencementDe(CEBaseCommun& clSource, int nIdSource, int nId)
{
    // These two properties are copied only between elements of the same type.
    if ((nId == PROP_ATTTYPERAD || nId == PROP_ATTTYPELIBELLEGABARIT) &&
        nGetTypeElement() != clSource.nGetTypeElement())
        return;

    CAny clValeur;
    // With no copies on one side there is a single value to carry over: the source's live one,
    // written as the current language's.
    if (nIndicePropAgencement(nId) < 0 || clSource.m_tabAgencements.empty()) {
        if (clSource.LitPropAgencement(nIdSource, 0, clValeur)) bEcritProp(nId, clValeur);
        return;
    }
    // Otherwise each language is copied by its number, as positions may differ between the
    // elements. Empty values are passed over, so the target keeps its own; other languages than
    // its current one normally change just the copy.
    for (int i = 0; i < clSource.nGetNbAgencements(); ++i) {
        const int nLangue = clSource.nGetNumeroAgencement(i);
        if (bAgencementExiste(nLangue) && clSource.LitPropAgencement(nIdSource, nLangue, clValeur) &&
            !clValeur.bEstVide())
            bEcritPropAgencement(nId, {nLangue, clValeur});
    }
}

// ---- Reading --------------------------------------------------------------------------------------------------------

bool CEBaseCommun::LitPropAgencement(int nId, int nLangue, CAny& clValeur) const
{
    // The live read comes first: it tells whether the element has the property at all, and gives
    // the value for language 0, for an unknown language and for a property without copies.
    if (!LitPropElement(nId, clValeur)) return false;
    const bool bCourante = nLangue == nGetAgencementCourant();
    const int nAgencement = bCourante ? m_nAgencementCourant : nIndiceAgencement(nLangue);
    const int nPosition = nIndicePropAgencement(nId);
    if (nLangue == 0 || nAgencement < 0 || nPosition < 0) return true;

    const CAny& clCopie = m_tabAgencements[nAgencement].tabValeurs[nPosition];
    // An empty copy of the current language gives way to the live value. For another language it
    // stays empty, since the live value belongs to the current one.
    if (!clCopie.bEstVide() || !bCourante) clValeur = clCopie;
    return true;
}

// An element without languages gives true and an empty list.
bool CEBaseCommun::LitPropTousAgencements(int nId, std::vector<stANYMULTI>& tabValeurs) const
{
    tabValeurs.clear();
    for (const stTABVALEURMULTI& stAgencement : m_tabAgencements) {
        CAny clValeur;
        if (!LitPropAgencement(nId, stAgencement.nLangue, clValeur)) return false;
        tabValeurs.push_back({stAgencement.nLangue, clValeur});
    }
    return true;
}

// Adds rows to tabValeurs without clearing it, and returns how many. Without languages there is
// one row numbered 0, even when joined texts were asked for.
int CEBaseCommun::nListeTextesAgencements(CListeDepMulti& tabValeurs, int nId, int nLangue) const
{
    const auto Ajoute = [&](int nNumero) {
        CAny clValeur;
        LitPropAgencement(nId, nNumero, clValeur);
        const int nType = clValeur.nGetType();
        CXYString sTexte;
        // A value that isn't text still gets its row, with an empty text.
        if (bEstTexte(clValeur) || nType == TYPEANY_PSTRA || nType == TYPEANY_DSTRA) clValeur.nLitChaineW(&sTexte);
        tabValeurs.push_back({nNumero, nId, sTexte});
        return 1;
    };
    if (m_tabAgencements.empty()) return Ajoute(0);
    if (nLangue == LANGUES_JOINTES) {
        CXYString sTous;
        for (const stTABVALEURMULTI& stAgencement : m_tabAgencements) {
            // The separator goes before each language but the first, so empty texts keep their
            // place: "a", "" and "b" give "a**b".
            if (&stAgencement != &m_tabAgencements.front()) sTous.nAjoute(u"*");
            CAny clValeur;
            CXYString sTexte;
            LitPropAgencement(nId, stAgencement.nLangue, clValeur);
            if (bEstTexte(clValeur)) clValeur.nLitChaineW(&sTexte);
            sTous += sTexte;
        }
        tabValeurs.push_back({LANGUES_JOINTES, nId, sTous});
        return 1;
    }
    if (nLangue != 0) return Ajoute(nLangue);
    for (const stTABVALEURMULTI& stAgencement : m_tabAgencements) Ajoute(stAgencement.nLangue);
    return nGetNbAgencements();
}

// ---- Stored form ----------------------------------------------------------------------------------------------------
// The languages' numbers; then, for the common properties and for those of the class: their number, and for each its
// identifier and its value in every language.

void CEBaseCommun::bEcritAgencements(CKXBuffer& clBuffer) const
{
    // The number of languages is not written here; bLitAgencements gets it as nNb and must be
    // given the same one.
    for (const stTABVALEURMULTI& stAgencement : m_tabAgencements) clBuffer.EcritEntier(stAgencement.nLangue);
    const int nNb = nNbPropAgencement();
    for (int i = 0; i < nNb; ++i) {
        if (i == 0) clBuffer.EcritEntier(NB_COMMUNES);
        if (i == NB_COMMUNES) clBuffer.EcritEntier(nNb - NB_COMMUNES);
        clBuffer.EcritEntier(nIdPropAgencement(i));
        for (const stTABVALEURMULTI& stAgencement : m_tabAgencements) {
            // A copy, so that the conversion leaves the element's own value alone.
            CAny clValeur = stAgencement.tabValeurs[i];
            if (clValeur.nGetType() == TYPEANY_PSTRW) clValeur.nConvertit(TYPEANY_DSTRW); // as the live object has it
            clValeur.EcritDansBuffer(clBuffer);
        }
    }
    // A class without properties of its own never reaches position 7 in the loop, yet the reader
    // expects a second count.
    if (nNb == NB_COMMUNES) clBuffer.EcritEntier(0);
}

bool CEBaseCommun::bLitAgencements(CKXBuffer& clBuffer, int nNb)
{
    // Checked before the count sizes anything: 64 is accepted, 65 refused with the element
    // unchanged.
    if (nNb < 0 || nNb > MAX_LANGUES) return false;
    std::vector<int> tabLangues(nNb);
    for (int& nLangue : tabLangues) clBuffer.LitEntier(nLangue);

    struct stLUE
    {
        int nId, nLangue;
        CAny clValeur{};
    };
    std::vector<stLUE> tabLues;
    tabLues.reserve(nNbPropAgencement() * nNb);
    // First the common list, then that of the class. Values are kept with their identifiers, not
    // positions, so the lists may have changed since they were stored; unknown identifiers are
    // read all the same to reach what follows.
    for (int nListe = 0; nListe < 2; ++nListe)
        for (int n = clBuffer.LitEntier(); n > 0; --n) {
            const int nId = clBuffer.LitEntier();
            for (const int nLangue : tabLangues) tabLues.emplace_back(nId, nLangue).clValeur.nLitDepuisBuffer(clBuffer);
        }

    // All is there: now the element may change. Languages that it doesn't hold are dropped.
    if (m_tabAgencements.empty())
        for (const int nLangue : tabLangues) AjouteAgencement(nLangue, false);
    // Properties missing from the stored data thus get the live value as their copy. This must
    // come before the loop, which puts the values read over it. The live object itself isn't
    // written here.
    CopieValeursTousAgencements(*this);
    for (stLUE& stLue : tabLues) {
        const int nPosition = nIndicePropAgencement(stLue.nId), nAgencement = nIndiceAgencement(stLue.nLangue);
        if (nPosition >= 0 && nAgencement >= 0)
            m_tabAgencements[nAgencement].tabValeurs[nPosition] = std::move(stLue.clValeur);
    }
    return true;
}
