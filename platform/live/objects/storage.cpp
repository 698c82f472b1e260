#include "platform/live/objects/storage.h"

#include "platform/live/interface/looper_display.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/row_contents.h"
#include "platform/live/interface/settings.h"
#include "platform/live/objects/appearance.h"
#include "platform/live/objects/drawn_row.h"
#include "platform/live/objects/gateway_impl.h"

#include <algorithm>
#include <new>

namespace {
constexpr DWORD VERSION = 2, NIVEAU = 1, COLONNES_GALERIE = 2;
constexpr std::size_t PROFONDEURMAX = 64;

constexpr int MODULE_OBJETS = 250;
constexpr int ERREUR_LECTURE = 2500001;
constexpr stDEFERREUR s_tabErreurs[] = {
    {ERREUR_LECTURE, 0, 0, ERREUR_FATALE, u"Impossible de lire la description de %1 : %2."}};
constexpr stTABLEERREUR s_stErreurs{s_tabErreurs, 1, MODULE_OBJETS, u"KX250OBJ", u"25.0.173.102"};

constexpr int NBLISTES = static_cast<int>(eListeVivante::NB);
constexpr unsigned LISTES = (1u << NBLISTES) - 1;

// Types whose descriptions can stand for each other.
constexpr int s_tabFamilles[][3] = {{12, 13, 0}, {14, 70, 0},   {9, 35, 0},   {5, 6, 132},
                                    {43, 40, 0}, {50, 51, 133}, {57, 63, 89}, {31, 95, 0}};

bool bMemeFamille(int nA, int nB)
{
    return nA == nB || std::ranges::any_of(s_tabFamilles, [=](const auto& tab) {
               return std::ranges::find(tab, nA) != std::end(tab) && std::ranges::find(tab, nB) != std::end(tab);
           });
}

bool bEstVolet(int nType) { return nType == TYPE_VOLET || nType == TYPE_VOLETBOITEAOUTILS || nType == TYPE_VOLETRUBAN; }

// The lists that an object stores. Sample items are made again by whoever filled them.
unsigned dwListesEcrites(const CObjetVivant& clObjet, std::uint32_t dwOptions)
{
    if (dwOptions & ECRITVIVANT_APPARENCE) return 0;
    if (dwOptions & ECRITVIVANT_CONTENU)
        return (dwOptions & ECRITVIVANT_SANSLIGNES ? 0 : 1u << static_cast<int>(eListeVivante::ITEMS)) |
               1u << static_cast<int>(eListeVivante::COLONNES) | 1u << static_cast<int>(eListeVivante::OPTIONS);
    unsigned dw = LISTES;
    const bool bVide = (dwOptions & ECRITVIVANT_SANSVOLETS) && bEstVolet(clObjet.nGetType());
    if (!(dwOptions & ECRITVIVANT_GROUPANT) || bVide) dw &= ~(1u << static_cast<int>(eListeVivante::CHAMPS));
    const bool bExemples = clObjet.stGetType().nGetContenu(eListeVivante::ITEMS) == GENREVIVANT_ITEM;
    if (bExemples && !(dwOptions & ECRITVIVANT_EXEMPLES)) dw &= ~(1u << static_cast<int>(eListeVivante::ITEMS));
    return dw;
}
} // namespace

// ---- Writing --------------------------------------------------------------------------------------------------------

void EcritValeursVivantes(CKXBuffer& clBuffer, const CValeursTriees<CAny>& tabValeurs)
{
    clBuffer.EcritEntier(static_cast<int>(tabValeurs.size()));
    for (const auto& [nId, clValeur] : tabValeurs) {
        const CBlocVivant clBloc(clBuffer, nId);
        clValeur.EcritDansBuffer(clBuffer);
    }
}

class CRedacteurVivant
{
public:
    static void Ecrit(CKXBuffer& clBuffer, const CObjetVivant& cl, std::uint32_t dwOptions)
    {
        const CBlocVivant clObjet(clBuffer, cl.nGetType());
        const unsigned dwListes = dwListesEcrites(cl, dwOptions);
        const bool bValeurs = !(dwOptions & ECRITVIVANT_APPARENCE);
        clBuffer.EcritEntier(dwListes | CONTENU_APPARENCE | (bValeurs ? CONTENU_VALEURS : 0));
        clBuffer.EcritXYString(cl.m_sNom);
        if (bValeurs) EcritValeurs(clBuffer, cl, dwOptions);
        const bool bContenu = dwOptions & ECRITVIVANT_CONTENU;
        if (cl.m_pclApparence && !bContenu) EcritApparence(clBuffer, *cl.m_pclApparence);
        for (int i = 0; i < NBLISTES; i++) {
            const auto& tab = cl.tabGet(static_cast<eListeVivante>(i));
            if (tab.empty() || !(dwListes & 1u << i)) continue;
            const CBlocVivant clBloc(clBuffer, BLOC_LISTE + i);
            clBuffer.EcritEntier(static_cast<int>(tab.size()));
            const bool bItems = bContenu && i == static_cast<int>(eListeVivante::ITEMS);
            for (const auto& clEnfant : tab) Ecrit(clBuffer, *clEnfant, bItems ? ECRITVIVANT_EXEMPLES : dwOptions);
        }
        if (bValeurs) cl.EcritSupplement(clBuffer, dwOptions);
    }

private:
    static void EcritValeurs(CKXBuffer& clBuffer, const CObjetVivant& cl, std::uint32_t dwOptions)
    {
        const CBlocVivant clBloc(clBuffer, BLOC_VALEURS);
        clBuffer.Ecrit(&cl.m_qwIdentifiant, sizeof(cl.m_qwIdentifiant));
        clBuffer.Ecrit(&cl.m_qwSuivi, sizeof(cl.m_qwSuivi));
        clBuffer.EcritXYString(cl.m_sNomGabarit);
        clBuffer.pEcritPaireEntiers(cl.m_ptPosition.x, cl.m_ptPosition.y);
        clBuffer.pEcritPaireEntiers(cl.m_taille.cx, cl.m_taille.cy);
        // What a control shows while it is edited is a sample too; what it starts with is the initial value. A pane
        // stays the current one.
        const bool bAvecExemples = dwOptions & ECRITVIVANT_EXEMPLES;
        const bool bExemple = !bAvecExemples && !cl.stGetType().bListeExiste(eListeVivante::VOLETS);
        if (dwOptions & ECRITVIVANT_CONTENU) {
            CValeursTriees<CAny> tabContenu;
            for (const int nId : VALEURS_CONTENU)
                if (const auto it = cl.m_tabValeurs.find(nId); it != cl.m_tabValeurs.end())
                    tabContenu.emplace(nId, CAny(it->second));
            return EcritValeursVivantes(clBuffer, tabContenu);
        }
        const bool bPassagers = cl.m_tabValeurs.lower_bound(REGLAGE_PREMIERPASSAGER) != cl.m_tabValeurs.end();
        if (!bPassagers && (!bExemple || !cl.m_tabValeurs.contains(PROP_VALEUR)))
            return EcritValeursVivantes(clBuffer, cl.m_tabValeurs);
        CValeursTriees<CAny> tabValeurs = cl.m_tabValeurs;
        tabValeurs.RetireSi([&](const auto& st) {
            return (st.first >= REGLAGE_PREMIERPASSAGER && !(bAvecExemples && st.first >= REGLAGE_PREMIEREXEMPLE)) ||
                   (bExemple && st.first == PROP_VALEUR);
        });
        EcritValeursVivantes(clBuffer, tabValeurs);
    }
    static void EcritApparence(CKXBuffer& clBuffer, const IApparence& clApparence)
    {
        OnStack<CKXBuffer> clDonnees;
        clApparence.Ecrit(clDonnees);
        if (!clDonnees.nGetTailleActuelle()) return;
        const CBlocVivant clBloc(clBuffer, BLOC_APPARENCE);
        clBuffer.Ecrit(clDonnees.pGetDonnees(), clDonnees.nGetTailleActuelle());
    }
};

void EcritObjetVivant(CKXBuffer& clBuffer, const CObjetVivant& clObjet, std::uint32_t dwOptions)
{
    CRedacteurVivant::Ecrit(clBuffer, clObjet, dwOptions);
}

void CObjetVivant::Ecrit(CKXBuffer& clBuffer, std::uint32_t dwOptions) const
{
    clBuffer.EcritEnteteBloc(VERSION, NIVEAU);
    EcritObjetVivant(clBuffer, *this, dwOptions);
}

// ---- Reading --------------------------------------------------------------------------------------------------------

CLecteurVivant::CLecteurVivant(CKXBuffer& clBuffer) : m_clBuffer(clBuffer)
{
    if (clBuffer.bFormeStockee() && !clBuffer.ChargeSuite()) Erreur(u"données illisibles");
    m_nFin = clBuffer.nGetTailleActuelle();
}

void CLecteurVivant::VerifieEntete()
{
    const int nCode = m_clBuffer.nLitEnteteBloc(NIVEAU, NIVEAU, &m_nVersion);
    if (nCode) Erreur(nCode == -1 ? u"version plus récente" : u"données d'un autre format");
}

void CLecteurVivant::Erreur(const char16_t* pszRaison) const
{
    CXYString sChemin;
    for (const CXYString& sNom : m_tabChemin) {
        if (sChemin.nGetLongueur()) sChemin.nAjoute(u".");
        sChemin.nAjoute(sNom);
    }
    if (m_tabChemin.empty()) sChemin = u"la fenêtre";
    ErreurLectureVivant(sChemin, pszRaison, static_cast<int>(m_clBuffer.nGetPosition()));
}

void ErreurLectureVivant(const char16_t* pszObjet, const char16_t* pszRaison, int nPosition)
{
    CXError clErreur(MODULE_OBJETS, CXError());
    clErreur.nFixeErreurDef(s_stErreurs, ERREUR_LECTURE, pszObjet, pszRaison);
    clErreur.AjouteDebug(u"Position : %d", nPosition);
    throw clErreur;
}

CLecteurVivant::CEtendue::CEtendue(CLecteurVivant& clLecteur) : m_clLecteur(clLecteur), m_nFinAvant(clLecteur.m_nFin)
{
    const auto nTaille = static_cast<DWORD>(clLecteur.nLitEntier());
    if (nTaille < sizeof(DWORD)) clLecteur.Erreur(u"taille impossible");
    clLecteur.Exige(nTaille - sizeof(DWORD));
    clLecteur.m_nFin = clLecteur.m_clBuffer.nGetPosition() + nTaille - sizeof(DWORD);
}

CLecteurVivant::CEtendue::~CEtendue()
{
    m_clLecteur.m_clBuffer.SePositionne(m_clLecteur.m_nFin);
    m_clLecteur.m_nFin = m_nFinAvant;
}

void CLecteurVivant::Exige(DWORD nTaille) const
{
    if (nTaille > m_nFin - m_clBuffer.nGetPosition()) Erreur(u"données coupées");
}

void CLecteurVivant::VerifieFin() const
{
    if (m_clBuffer.nGetPosition() != m_nFin) Erreur(u"taille qui ne correspond pas au contenu");
}

int CLecteurVivant::nLitEntier()
{
    Exige(sizeof(int));
    return m_clBuffer.LitEntier();
}

std::uint64_t CLecteurVivant::qwLitIdentifiant()
{
    std::uint64_t qw;
    Exige(sizeof(qw));
    m_clBuffer.nLit(&qw, sizeof(qw));
    return qw;
}

CXYString CLecteurVivant::sLitTexte()
{
    CXYString s;
    const bool bMarque = m_clBuffer.nLitTexte(nullptr, -1, FORMATTEXTE_MARQUE) > 0;
    if (!bMarque || !m_clBuffer.bLitXYString(s) || m_clBuffer.nGetPosition() > m_nFin) Erreur(u"texte illisible");
    return s;
}

int CLecteurVivant::nLitNombre(DWORD nTailleMin)
{
    const auto n = static_cast<DWORD>(nLitEntier());
    if (n > (m_nFin - m_clBuffer.nGetPosition()) / nTailleMin) Erreur(u"nombre impossible");
    return static_cast<int>(n);
}

CValeursTriees<CAny> CLecteurVivant::tabLitValeurs()
{
    constexpr DWORD TAILLEMIN = 10; // number, size and type word
    const int nNb = nLitNombre(TAILLEMIN);
    std::vector<CValeursTriees<CAny>::value_type> tabLues;
    tabLues.reserve(static_cast<std::size_t>(nNb));
    for (int i = 0; i < nNb; i++) {
        const int nId = nLitEntier();
        const CEtendue clEtendue(*this);
        Exige(sizeof(WORD));
        CAny clValeur;
        try {
            clValeur.nLitDepuisBuffer(m_clBuffer);
        } catch (const CErreurLectureBuffer&) {
            Erreur(sChaineFormatee(u"propriété %d coupée", nId));
        }
        VerifieFin();
        if (clValeur.bEstVide()) Erreur(sChaineFormatee(u"propriété %d inconnue", nId));
        const stPROPRIETEVIVANTE* pst = clValeur.nGetType() == TYPEANY_PSTRW ? pstGetProprieteVivante(nId) : nullptr;
        if (pst) clValeur = pst->clNormalise(clValeur);
        tabLues.emplace_back(nId, std::move(clValeur));
    }
    CValeursTriees<CAny> tab(std::move(tabLues));
    const auto itDouble = std::ranges::adjacent_find(tab, {}, [](const auto& st) { return st.first; });
    if (itDouble != tab.end()) Erreur(sChaineFormatee(u"propriété %d en double", itDouble->first));
    return tab;
}

CTReference<CObjetVivant> CLecteurVivant::clLitObjet(int nTypeAttendu)
{
    unsigned dwContenu;
    return clLitObjet(nTypeAttendu, dwContenu);
}

CTReference<CObjetVivant> CLecteurVivant::clLitObjet(int nTypeAttendu, unsigned& dwContenu)
{
    const int nTypeLu = nLitEntier();
    const int nType = nTypeAttendu ? nTypeAttendu : nTypeLu;
    if (!bMemeFamille(nTypeLu, nType) || !pstGetTypeVivant(nType))
        Erreur(sChaineFormatee(u"type %d inattendu", nTypeLu));
    if (m_tabChemin.size() >= PROFONDEURMAX) Erreur(u"trop de niveaux");

    const CEtendue clEtendue(*this);
    dwContenu = static_cast<unsigned>(nLitEntier());
    const CXYString sNom = sLitTexte();
    m_tabChemin.push_back(sNom.nGetLongueur() ? sNom : CXYString(pstGetTypeVivant(nType)->sLibelle.c_str()));
    auto clObjet = CTReference<CObjetVivant>::Adopte(CPasserelle::pCree(nType));
    clObjet->m_nEtat = 0;
    clObjet->m_sNom = sNom;
    LitBlocs([&](int nGenre) {
        if (nGenre == BLOC_VALEURS)
            LitValeurs(*clObjet, nTypeLu);
        else if (nGenre == BLOC_APPARENCE)
            LitApparence(*clObjet);
        else if (nGenre >= BLOC_LISTE && nGenre < BLOC_LISTE + NBLISTES)
            LitListe(*clObjet, nGenre - BLOC_LISTE);
        else
            return clObjet->bLitSupplement(nGenre, *this);
        return true;
    });
    for (const int nId : COULEURS_PROPRES) // former files have them beside the looks
        if (const auto it = clObjet->m_tabValeurs.find(nId);
            it != clObjet->m_tabValeurs.end() && clObjet->bEcritCellule(nId, CAny(it->second)))
            clObjet->FixeReglage(REGLAGE_COULEURREPRISE + nId, 1);
    auto& tabValeurs = clObjet->m_tabValeurs;
    if (clObjet->nGetType() == TYPE_IMAGE && (tabValeurs.contains(PROP_CADRAGEH) || tabValeurs.contains(PROP_CADRAGEV)))
        for (const int nId : {PROP_CADRAGEH, PROP_CADRAGEV}) { // and the place of a picture beside its options
            const auto it = tabValeurs.find(nId);
            const CAny clPlace = it == tabValeurs.end() ? CAny(0) : CAny(it->second);
            tabValeurs.erase(nId);
            clObjet->bEcritCellule(nId, clPlace);
        }
    if (const auto it = clObjet->m_tabValeurs.find(PROP_ATTJAUGEPOURCENTAGE); it != clObjet->m_tabValeurs.end())
        clObjet->FixeReglage(PROP_ATTJAUGEPOURCENTAGE, CAny(it->second)); // now a part of the looks, too
    if (m_nVersion < COLONNES_GALERIE && clObjet->nReglage(PROP_ATTMODEAFFICHAGEZR) == AFFICHAGE_GALERIELIGNES &&
        clObjet->nReglage(PROP_ATTNBCOLONNE) < 2)
        clObjet->FixeReglage(PROP_ATTMODEANCRAGECOLZR,
                             int{ANCRAGE_AUTANTQUEPOSSIBLE}); // a single column meant as many as fit
    clObjet->m_nEtat = 1;
    m_tabChemin.pop_back();
    return clObjet;
}

void CLecteurVivant::LitValeurs(CObjetVivant& clObjet, int nTypeLu)
{
    clObjet.m_qwIdentifiant = qwLitIdentifiant();
    clObjet.m_qwSuivi = qwLitIdentifiant();
    clObjet.m_sNomGabarit = sLitTexte();
    clObjet.m_ptPosition.x = nLitEntier();
    clObjet.m_ptPosition.y = nLitEntier();
    clObjet.m_taille.cx = nLitEntier();
    clObjet.m_taille.cy = nLitEntier();
    if (clObjet.m_taille.cx < 0 || clObjet.m_taille.cy < 0) Erreur(u"taille négative");
    for (const LONG n : {clObjet.m_ptPosition.x, clObjet.m_ptPosition.y, clObjet.m_taille.cx, clObjet.m_taille.cy})
        if (n < -MESUREVIVANTE_MAX || n > MESUREVIVANTE_MAX) Erreur(u"position impossible");
    clObjet.m_tabValeurs = tabLitValeurs();
    const int nType = clObjet.nGetType();
    if (nType == nTypeLu) return;
    clObjet.m_tabValeurs.RetireSi([&](const auto& stValeur) {
        const stPROPRIETEVIVANTE* pst = pstGetProprieteVivante(stValeur.first);
        return pst && !pst->bExistePour(nType);
    });
    // What was never set isn't stored, and the two types may begin with different values.
    for (const auto& [nId, st] : tabGetProprietesVivantes())
        if (!clObjet.m_tabValeurs.contains(nId) && st.bExistePour(nTypeLu) && st.bExistePour(nType))
            clObjet.FixeReglage(nId, st.GetDefaut(nTypeLu));
}

void CLecteurVivant::LitApparence(CObjetVivant& clObjet)
{
    const DWORD nTaille = m_nFin - m_clBuffer.nGetPosition();
    OnStack<CKXBuffer> clDonnees;
    clDonnees.AttacheMemoire(m_clBuffer.pGetDonnees() + m_clBuffer.nGetPosition(), nTaille);
    m_clBuffer.SePositionne(m_nFin);
    const auto clApparence = CTReference<IApparence>::Adopte(clObjet.pGetApparence());
    try {
        if (clApparence) clApparence->Lit(clDonnees);
    } catch (const CXError& clErreur) {
        Erreur(clErreur.sGetMessage());
    }
}

void CLecteurVivant::LitListe(CObjetVivant& clObjet, int nListe)
{
    constexpr DWORD TAILLEMIN = 13; // type, size, content and an empty name
    auto& tab = clObjet.tabPrend(static_cast<eListeVivante>(nListe));
    const int nType = std::max(clObjet.stGetType().tabListes[static_cast<std::size_t>(nListe)], 0);
    for (int i = nLitNombre(TAILLEMIN); i > 0; i--) {
        tab.push_back(clLitObjet(nType));
        CObjetVivant& clEnfant = *tab.back();
        clEnfant.m_pclParent = &clObjet;
        clEnfant.m_eListe = static_cast<eListeVivante>(nListe);
        clEnfant.m_nOrdre = static_cast<int>(tab.size());
    }
}

void CObjetVivant::Reprend(CObjetVivant& clLu, unsigned dwContenu)
{
    if ((dwContenu & CONTENU_APPARENCE) && (m_pclApparence || clLu.m_pclApparence))
        CApparence::clDe(*this)->Reprend(std::move(*CApparence::clDe(clLu)));
    if (dwContenu & CONTENU_VALEURS) {
        m_qwIdentifiant = clLu.m_qwIdentifiant;
        m_qwSuivi = clLu.m_qwSuivi;
        m_sNom = clLu.m_sNom;
        m_sNomGabarit = clLu.m_sNomGabarit;
        m_ptPosition = clLu.m_ptPosition;
        m_taille = clLu.m_taille;
        m_tabValeurs = std::move(clLu.m_tabValeurs);
    }
    for (int i = 0; i < NBLISTES; i++) {
        if (!(dwContenu & 1u << i)) continue;
        const auto eListe = static_cast<eListeVivante>(i);
        if (tabGet(eListe).empty() && clLu.tabGet(eListe).empty()) continue;
        auto& tab = tabPrend(eListe);
        for (const auto& clObjet : tab) clObjet->m_pclParent = nullptr;
        tab = std::exchange(clLu.tabPrend(eListe), {});
        for (const auto& clObjet : tab) clObjet->m_pclParent = this;
    }
}

void CObjetVivant::Lit(CKXBuffer& clBuffer)
{
    CLecteurVivant clLecteur(clBuffer);
    const DWORD nDebut = clBuffer.nGetPosition();
    try {
        clLecteur.VerifieEntete();
        unsigned dwContenu;
        const auto clLu = clLecteur.clLitObjet(nGetType(), dwContenu);
        Reprend(*clLu, dwContenu);
    } catch (const CXError&) {
        clBuffer.SePositionne(nDebut);
        throw;
    } catch (const std::bad_alloc&) {
        clBuffer.SePositionne(nDebut);
        clLecteur.Erreur(u"mémoire insuffisante");
    }
    OnNomChange();
    OnChange();
    PlaceFenetre();
}
