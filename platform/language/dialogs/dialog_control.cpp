#include "platform/language/dialogs/dialog_control.h"

#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/dialog_window.h"
#include "platform/language/dialogs/row_grid.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/text.h"

#include <algorithm>

namespace {
bool bTableau(const CChampDialogue& cl)
{
    return cl.stGetGenre().bContient && cl.stGetGenre().eValeur == eVALEURCHAMP::Ligne;
}
bool bAvecLignes(eVALEURCHAMP e)
{
    return e == eVALEURCHAMP::Cases || e == eVALEURCHAMP::Option || e == eVALEURCHAMP::Ligne ||
           e == eVALEURCHAMP::Liste || e == eVALEURCHAMP::Branche;
}
bool bGroupe(const CChampDialogue& cl) { return cl.stGetGenre().bContient && !bTableau(cl); }

bool bCaseSeule(CChampDialogue& cl)
{
    return cl.stGetGenre().eValeur == eVALEURCHAMP::Cases && !cl.pclGetTable() && cl.clGetLignes().nNombre() == 1;
}

// Values of the properties that nobody has written yet.
tVALEUR clDefaut(int nPropriete)
{
    switch (nPropriete) {
    case PROP_VISIBLE:
    case PROP_AFFICHAGEACTIF:
        return true;
    case PROP_OPACITE:
        return std::int64_t{100};
    case PROP_BORNEMAX:
        return std::int64_t{100};
    case PROP_COULEURFOND:
    case PROP_COULEUR:
        return std::int64_t{-1};
    default:
        return std::u16string(); // 0 as a number
    }
}

constexpr char16_t ESC = 27;
} // namespace

CChampDialogue::CChampDialogue(CFenetreDialogue& clFenetre, const stDESCCHAMP& stDesc, CChampDialogue* pclParent)
    : m_clFenetre(clFenetre), m_stDesc(stDesc), m_sNom(stDesc.sNom), m_pclParent(pclParent)
{
    for (const auto& [nPropriete, clValeur] : stDesc.tabProprietes)
        (nPropriete == VALEUR_CHAMP ? m_clValeur : m_tabProprietes[nPropriete]) = clValeur;
    if (pclParent) {
        m_pclTable = bTableau(*pclParent) ? pclParent : pclParent->m_pclTable;
        CChampDialogue& clPorteur = m_pclTable ? *m_pclTable : *pclParent;
        if (m_pclTable) m_nColonne = static_cast<int>(clPorteur.m_tabFils.size());
        clPorteur.m_tabFils.push_back(this);
    }
    if (m_pclTable ? !stDesc.tabLignes.empty() : bAvecLignes(stGetGenre().eValeur)) InitialiseLignes();
    if (const std::optional<SIZE> taille = CGrilleLignes::tailleAjustee(*this)) {
        m_tabProprietes[PROP_LARGEURVIVANTE] = std::int64_t{taille->cx};
        m_tabProprietes[PROP_HAUTEURVIVANTE] = std::int64_t{taille->cy};
    }
}

CChampDialogue::~CChampDialogue() = default;

std::u16string CChampDialogue::sNomComplet() const
{
    const CElementDialogue& clAutour = m_pclTable ? static_cast<const CElementDialogue&>(*m_pclTable)
                                                  : static_cast<const CElementDialogue&>(m_clFenetre);
    const bool bDansCopie = m_stDesc.bDansCopie() && !m_pclTable;
    return clAutour.sNomComplet() + u"." + (bDansCopie ? m_stDesc.sCopie + u"." : u"") + m_sNom;
}

CFenetreDialogue& CChampDialogue::clGetContexte() { return m_pclInterne ? *m_pclInterne : m_clFenetre; }

void CChampDialogue::FixeInterne(std::shared_ptr<CFenetreDialogue> pclInterne)
{
    m_pclInterne = std::move(pclInterne);
    m_clFenetre.clGetVue().SignaleChamp(*this);
}

// ---- Rows ---------------------------------------------------------------------------------------

CMagasinLignes* CChampDialogue::pclGetLignes() const { return m_pclLignes.get(); }

// A column has rows of its own when it is shown as a combo.
CMagasinLignes& CChampDialogue::clGetLignes()
{
    const bool bCombo = m_pclTable != nullptr;
    if (!m_pclLignes && !bCombo) throw CErreurLangage(KSE_ERREUR_ARGUMENT, s8Bits(m_sNom) + " has no rows");
    if (!m_pclLignes) InitialiseLignes();
    return *m_pclLignes;
}

void CChampDialogue::SignaleLignes()
{
    const std::optional<SIZE> taille = CGrilleLignes::tailleAjustee(*this);
    if (taille && taille->cy != nGetPropriete(PROP_HAUTEURVIVANTE, 0))
        Ecrit(PROP_HAUTEURVIVANTE, 0, std::int64_t{taille->cy});
    m_clFenetre.clGetVue().SignaleChamp(*this);
}

// "for=SAI_NOM" gives an attribute the value of that control, "for=SAI_NOM:21" one of its properties; with the looper's
// own name, one of the row.
CChampDialogue* CChampDialogue::pclGetAttribut(int nPropriete)
{
    if (nPropriete == PROP_LIBELLE && stGetGenre().eChamp == enCHAMP::Libelle) nPropriete = VALEUR_CHAMP;
    for (CChampDialogue* pcl : (m_pclTable ? m_pclTable : this)->m_tabFils) {
        if (pcl == this || pcl->stGetGenre().eValeur != eVALEURCHAMP::Cellule || !pcl->m_stDesc.bMot(u"for")) continue;
        const auto tab = tabDecoupe(pcl->m_stDesc.sGetMot(u"for"), u':');
        if ((tab.size() > 1 ? nEntier32De(tab[1]) : VALEUR_CHAMP) == nPropriete && sCle(tab[0]) == sCle(m_sNom))
            return pcl;
    }
    return nullptr;
}

const tVALEUR* CChampDialogue::pclGetProprieteLigne(int nPropriete, int nLigne)
{
    const CMagasinLignes* pclLignes = m_pclTable ? m_pclTable->pclGetLignes() : pclGetLignes();
    const stLIGNEMAGASIN* pst = pclLignes ? pclLignes->pstLigne(nLigne) : nullptr;
    if (!pst) return nullptr;
    if (const CChampDialogue* pclAttribut = pclGetAttribut(nPropriete)) {
        const tVALEUR& clCellule = pst->clCellule(pclAttribut->m_nColonne);
        return sTexteDe(clCellule).empty() ? nullptr : &clCellule;
    }
    const auto it = pst->tabProprietes.find(m_pclTable ? nCleCellule(m_nColonne, nPropriete) : nPropriete);
    return it == pst->tabProprietes.end() ? nullptr : &it->second;
}

void CChampDialogue::InitialiseLignes()
{
    if (!m_pclLignes) {
        m_pclLignes = std::make_unique<CMagasinLignes>((m_stDesc.uOptions & CHAMP_MULTISELECTION) != 0);
        m_pclLignes->FixeObservateur([this] { SignaleLignes(); });
    }
    m_pclLignes->Vide();
    for (const std::u16string& sLigne : m_stDesc.tabLignes) {
        std::vector<tVALEUR> tabCellules;
        for (std::u16string& s : tabDecoupe(sLigne, bTableau(*this) ? u'\t' : u'\0'))
            tabCellules.emplace_back(std::move(s));
        m_pclLignes->nInsere(std::move(tabCellules));
    }
    if (stGetGenre().eValeur == eVALEURCHAMP::Cases && m_stDesc.tabLignes.empty())
        m_pclLignes->nInsere({m_stDesc.sLibelle});
    const bool bVolet = stGetGenre().eChamp == enCHAMP::Onglet && bSansValeur(m_clValeur);
    if (bVolet) m_clValeur = std::int64_t{1};
}

void CChampDialogue::SelectionneLigne(int nLigne)
{
    m_sSaisieRefusee.reset();
    CMagasinLignes& cl = clGetLignes();
    if (!cl.bSelectionne(nLigne)) cl.Deselectionne(0);
    const stLIGNEMAGASIN* pst = cl.pstLigne(nLigne);
    if (m_stDesc.uOptions & CHAMP_SAISIE) m_clValeur = pst ? stLitLigne(pst->sTexte()).sTexte : std::u16string();
}

int CChampDialogue::nLigneVoulue(int nIndice)
{
    CMagasinLignes* pclLignes = m_pclTable ? m_pclTable->pclGetLignes() : pclGetLignes();
    const int nCourante = !pclLignes ? 0 : pclLignes->m_nAffichee ? pclLignes->m_nAffichee : pclLignes->nCourante();
    const int n = nIndice ? nIndice : nCourante;
    if (!pclLignes || !pclLignes->pstLigne(n))
        throw CErreurLangage(KSE_ERREUR_CHAMP, s8Bits(m_sNom) + " has no row " + std::to_string(n));
    return n;
}

stLIGNEMAGASIN& CChampDialogue::stLigneVoulue(int nIndice)
{
    const int n = nLigneVoulue(nIndice);
    return *(m_pclTable ? m_pclTable : this)->m_pclLignes->pstLigne(n);
}

// ---- Value --------------------------------------------------------------------------------------

tVALEUR CChampDialogue::clLitValeur(int nIndice)
{
    if (m_pclTable) {
        if (CChampDialogue* pclAttribut = pclGetAttribut(VALEUR_CHAMP)) return pclAttribut->clLitValeur(nIndice);
        const CMagasinLignes& clLignes = *m_pclTable->m_pclLignes;
        if (!nIndice && !clLignes.nCourante() && !clLignes.m_nAffichee) return {};
        const tVALEUR& clCellule = stLigneVoulue(nIndice).clCellule(m_nColonne);
        return bSansValeur(clCellule) ? tVALEUR(std::u16string()) : clCellule;
    }
    const eVALEURCHAMP eValeur = stGetGenre().eValeur;
    if (eValeur == eVALEURCHAMP::Cases) {
        const auto& tab = stLigneVoulue(std::max(nIndice, 1)).tabProprietes;
        const auto it = tab.find(VALEUR_CHAMP);
        return it == tab.end() ? std::int64_t{0} : it->second;
    }
    if (nIndice) {
        std::u16string s;
        for (const tVALEUR& clCellule : stLigneVoulue(nIndice).tabCellules)
            s += (s.empty() ? u"" : u"\t") + sTexteDe(clCellule);
        return s;
    }
    switch (eValeur) {
    case eVALEURCHAMP::Option:
        return bSansValeur(m_clValeur) ? tVALEUR(std::int64_t{-1}) : m_clValeur;
    case eVALEURCHAMP::Liste:
        if (m_stDesc.uOptions & CHAMP_SAISIE) return sTexteDe(m_clValeur);
        [[fallthrough]];
    case eVALEURCHAMP::Ligne: {
        const int n = m_pclLignes->m_nAffichee ? m_pclLignes->m_nAffichee : m_pclLignes->nCourante();
        return std::int64_t{n ? n : -1};
    }
    case eVALEURCHAMP::Branche:
        return sCheminDeLigne(*m_pclLignes, m_pclLignes->nCourante());
    case eVALEURCHAMP::Nombre:
        return clBorne(m_clValeur);
    case eVALEURCHAMP::Couleur:
        return clLit(PROP_COULEURFOND, 0);
    default:
        break;
    }
    if (m_stDesc.bNombre && sTexteDe(m_clValeur).empty())
        return m_stDesc.bMot(u"empty") ? tVALEUR(nEntierDe(m_stDesc.sGetMot(u"empty"))) : tVALEUR();
    const bool bLibelle = stGetGenre().eChamp == enCHAMP::Libelle && !stGetGenre().bTitreDevant;
    if (bSansValeur(m_clValeur)) return bLibelle ? m_stDesc.sLibelle : std::u16string();
    return m_clValeur;
}

tVALEUR CChampDialogue::clBorne(const tVALEUR& clValeur) const
{
    const auto clLimite = [&](int nPropriete) {
        const tVALEUR* pcl = pclGetPropriete(nPropriete);
        return pcl ? *pcl : clDefaut(nPropriete);
    };
    const tVALEUR clMini = clLimite(PROP_BORNEMIN), clMaxi = clLimite(PROP_BORNEMAX);
    if (dReelDe(clValeur) < dReelDe(clMini)) return std::int64_t{nEntierDe(clMini)};
    if (dReelDe(clValeur) > dReelDe(clMaxi)) return std::int64_t{nEntierDe(clMaxi)};
    return bSansValeur(clValeur) ? tVALEUR(std::int64_t{0}) : clValeur;
}

// The value of a check box: -1, neither ticked nor not, only where three states were asked for.
tVALEUR CChampDialogue::clCase(const tVALEUR& clValeur, const stLIGNEMAGASIN& stOption) const
{
    const std::int64_t n = nEntierDe(clValeur);
    const auto it = stOption.tabProprietes.find(PROP_TROISETAT);
    const bool bTrois = (m_stDesc.uOptions & CHAMP_TROISETATS) || nGetPropriete(PROP_TROISETAT, 0) ||
                        (it != stOption.tabProprietes.end() && nEntierDe(it->second));
    return std::int64_t{n == -1 && bTrois ? -1 : n != 0};
}

void CChampDialogue::ChoisitLigne(const tVALEUR& clValeur)
{
    const bool bTapee = stGetGenre().eValeur == eVALEURCHAMP::Liste && (m_stDesc.uOptions & CHAMP_SAISIE);
    const bool bNumero = !bTapee && !std::holds_alternative<std::u16string>(clValeur);
    int nLigne = bNumero ? nEntier32De(clValeur) : m_pclLignes->nFilsDeNom(0, sTexteDe(clValeur));
    // Rows that only differ by their marks are told apart by their whole text.
    const bool bMarques = !bNumero && sTexteDe(clValeur).find(u'\033') != std::u16string::npos;
    for (int i = bMarques ? m_pclLignes->nNombre() : 0; i > 0; --i)
        if (m_pclLignes->pstLigne(i)->sTexte() == sTexteDe(clValeur)) nLigne = i;
    if (!nLigne && !bTapee && bNombreDe(clValeur)) nLigne = nEntier32De(clValeur);
    if (bTapee) m_clValeur = sTexteLu(clValeur);
    m_pclLignes->Deselectionne(0);
    m_pclLignes->bSelectionne(nLigne);
}

void CChampDialogue::EcritValeur(int nIndice, tVALEUR clValeur)
{
    m_sSaisieRefusee.reset();
    if (m_pclTable) {
        const CChampDialogue* pclAttribut = pclGetAttribut(VALEUR_CHAMP);
        m_pclTable->m_pclLignes->FixeCellule(nLigneVoulue(nIndice), (pclAttribut ? pclAttribut : this)->m_nColonne,
                                             std::move(clValeur));
        return;
    }
    switch (stGetGenre().eValeur) {
    case eVALEURCHAMP::Cases: {
        stLIGNEMAGASIN& stOption = stLigneVoulue(std::max(nIndice, 1));
        stOption.tabProprietes[VALEUR_CHAMP] = clCase(clValeur, stOption);
        return m_pclLignes->SignaleLigne(std::max(nIndice, 1));
    }
    case eVALEURCHAMP::Option: {
        if (nIndice) return m_pclLignes->FixeCellule(nLigneVoulue(nIndice), 0, std::move(clValeur));
        const std::int64_t n = nEntierDe(clValeur);
        const bool bOption = n >= 1 && n <= std::max(m_pclLignes->nNombre(), 1);
        // A tab control always shows a pane.
        const bool bOnglet = stGetGenre().eChamp == enCHAMP::Onglet;
        if (bOption || !bOnglet) m_clValeur = bOption ? n : std::int64_t{-1};
        if (bOnglet) m_clFenetre.clGetVue().SignaleTout(); // other controls are seen
        return;
    }
    case eVALEURCHAMP::Liste:
    case eVALEURCHAMP::Ligne:
        if (!nIndice) return ChoisitLigne(clValeur);
        if (!bTableau(*this)) return m_pclLignes->FixeCellule(nLigneVoulue(nIndice), 0, std::move(clValeur));
        {
            int nColonne = 0;
            for (std::u16string& s : tabDecoupe(sTexteDe(clValeur), u'\t'))
                m_pclLignes->FixeCellule(nLigneVoulue(nIndice), nColonne++, std::move(s));
        }
        return;
    case eVALEURCHAMP::Branche:
        m_pclLignes->Deselectionne(0);
        m_pclLignes->bSelectionne(nLigneDuChemin(*m_pclLignes, sTexteDe(clValeur)));
        return;
    case eVALEURCHAMP::Couleur:
        m_tabProprietes[PROP_COULEURFOND] = std::move(clValeur);
        return;
    default:
        m_clValeur = std::move(clValeur);
    }
}

tVALEUR CChampDialogue::clLitEntree(int nIndice, int nEntree)
{
    if (m_pclTable && m_pclLignes) {
        const stLIGNEMAGASIN* pst = m_pclLignes->pstLigne(nEntree);
        if (!pst) throw CErreurLangage(KSE_ERREUR_CHAMP, s8Bits(m_sNom) + " has no entry " + std::to_string(nEntree));
        return stLitLigne(pst->sTexte()).sValeur();
    }
    if (bTableau(*this)) return stLigneVoulue(nIndice).clCellule(nEntree - 1);
    const auto tab = tabDecoupe(sTexteDe(clLitValeur(nIndice)), u'\t');
    return nEntree >= 1 && nEntree <= static_cast<int>(tab.size()) ? tab[nEntree - 1] : std::u16string();
}

// ---- Properties ---------------------------------------------------------------------------------

const tVALEUR* CChampDialogue::pclGetPropriete(int nPropriete) const
{
    const auto it = m_tabProprietes.find(nPropriete);
    return it == m_tabProprietes.end() ? nullptr : &it->second;
}

int CChampDialogue::nGetPropriete(int nPropriete, int nDefaut) const
{
    const tVALEUR* pcl = pclGetPropriete(nPropriete);
    return pcl ? nEntier32De(*pcl) : nDefaut;
}

std::u16string CChampDialogue::sTitreEcrit() const
{
    const tVALEUR* pcl = pclGetPropriete(stGetGenre().eValeur == eVALEURCHAMP::Cellule ? PROP_TITRE : PROP_LIBELLE);
    return pcl ? sTexteDe(*pcl) : m_stDesc.sLibelle;
}

// Captions in front of a field have no colon, whatever the program writes there.
std::u16string CChampDialogue::sTitre() const
{
    std::u16string s = sTitreEcrit();
    if (stGetGenre().bTitreDevant && s.ends_with(u':')) s.erase(s.find_last_not_of(u" :") + 1);
    return s;
}

// Of the value, or of the row or option that is chosen.
std::u16string CChampDialogue::sTexteAffiche()
{
    const eVALEURCHAMP eValeur = stGetGenre().eValeur;
    const bool bTapee = m_stDesc.uOptions & CHAMP_SAISIE;
    if (m_pclTable || !m_pclLignes || bTapee || eValeur == eVALEURCHAMP::Cases)
        return stLitLigne(sTexteDe(clLitValeur(0))).sTexte;
    const int nLigne = eValeur == eVALEURCHAMP::Option ? nEntier32De(m_clValeur) : m_pclLignes->nCourante();
    const stLIGNEMAGASIN* pst = m_pclLignes->pstLigne(nLigne);
    return pst ? stLitLigne(pst->sTexte()).sTexte : std::u16string();
}

tVALEUR CChampDialogue::clLitLigne(int nPropriete, int nIndice)
{
    const stLIGNEMAGASIN& st = stLigneVoulue(nIndice);
    const std::u16string sTexte = sTexteDe(st.clCellule(std::max(m_nColonne, 0)));
    const bool bVolet = nPropriete == PROP_VISIBLE && stGetGenre().nType == TYPE_ONGLET;
    if (bVolet && m_clFenetre.bVoletVide(*this, nLigneVoulue(nIndice))) return std::int64_t{0};
    if (const tVALEUR* pcl = pclGetProprieteLigne(nPropriete, nLigneVoulue(nIndice))) return *pcl;
    switch (nPropriete) {
    case PROP_HAUTEURVIVANTE: {
        constexpr int HAUTEUR_LIGNE = 20;
        return std::int64_t{(m_pclTable ? m_pclTable : this)->nGetPropriete(PROP_HAUTEURLIGNE, HAUTEUR_LIGNE)};
    }
    case PROP_VALEUR:
        return stLitLigne(sTexte).sValeur();
    case PROP_TEXTEAFFICHE:
        return stLitLigne(sTexte).sTexte;
    case PROP_LIBELLE:
        return sTexte;
    default:
        return clDefaut(nPropriete);
    }
}

// What only the field or the rows can tell.
std::optional<tVALEUR> CChampDialogue::clLitSpeciale(int nPropriete)
{
    if (nPropriete == PROP_MULTILIGNE && !pclGetPropriete(nPropriete))
        return (m_stDesc.uOptions & CHAMP_MULTILIGNE) != 0;
    if (nPropriete == PROP_LARGEURVIVANTE && m_pclTable) { // the user may have dragged its title
        const int nLargeur = nLargeurColonne(m_clFenetre.clGetVue().hGetChamp(*m_pclTable), m_nColonne);
        if (nLargeur > 0) return std::int64_t{nLargeur};
    }
    if ((nPropriete == PROP_LARGEURVIVANTE || nPropriete == PROP_HAUTEURVIVANTE) && m_pclTable) {
        const CChampDialogue* pclMontre = this; // an attribute is as large as the control that shows it
        for (const CChampDialogue* pcl : m_pclTable->m_tabFils)
            if (m_stDesc.bMot(u"for") && sCle(m_stDesc.sGetMot(u"for")) == sCle(pcl->m_sNom)) pclMontre = pcl;
        if (const tVALEUR* pcl = pclMontre->pclGetPropriete(nPropriete)) return *pcl;
    }
    if (nPropriete == PROP_CONTENU && m_pclLignes) {
        std::u16string s;
        for (int i = 1; i <= m_pclLignes->nNombre(); ++i)
            s += (i > 1 ? u"\r\n" : u"") + m_pclLignes->pstLigne(i)->sTexte();
        return s;
    }
    if (nPropriete != PROP_CURSEURTEXTE && nPropriete != PROP_LONGUEURSELECTION) return {};
    int nDebut = 0, nFin = 0;
    if (!bLitSelectionTexte(m_clFenetre.clGetVue().hGetChamp(*this), nDebut, nFin)) return {};
    return std::int64_t{nPropriete == PROP_CURSEURTEXTE ? nDebut + 1 : nFin - nDebut};
}

bool CChampDialogue::bEcritSpeciale(int nPropriete, const tVALEUR& clValeur)
{
    if (nPropriete == PROP_CONTENU && (m_pclLignes || m_pclTable)) {
        clGetLignes().Vide();
        for (std::u16string& s : tabDecoupe(sTexteDe(clValeur), u'\n')) {
            if (s.ends_with(u'\r')) s.pop_back();
            if (!s.empty()) m_pclLignes->nInsere({std::move(s)});
        }
        return true;
    }
    if (nPropriete != PROP_CURSEURTEXTE && nPropriete != PROP_LONGUEURSELECTION) return false;
    const HWND hWnd = m_clFenetre.clGetVue().hGetChamp(*this);
    const int n = nEntier32De(clValeur);
    int nDebut = 0, nFin = 0;
    if (!bLitSelectionTexte(hWnd, nDebut, nFin)) return false;
    return nPropriete == PROP_CURSEURTEXTE ? bSelectionneTexte(hWnd, n - 1, n - 1)
                                           : bSelectionneTexte(hWnd, nDebut, nDebut + n);
}

tVALEUR CChampDialogue::clLit(int nPropriete, int nIndice)
{
    if (nPropriete == VALEUR_CHAMP) return clLitValeur(nIndice);
    if (nIndice && nPropriete == PROP_VALEUR && m_pclTable && stGetGenre().eChamp == enCHAMP::Combo)
        return clLitEntree(0, nIndice); // of the list that all rows share
    if (nIndice) return clLitLigne(nPropriete, nIndice);
    if (const auto clSpeciale = clLitSpeciale(nPropriete)) return *clSpeciale;
    const bool bTexteSeul = stGetGenre().eChamp == enCHAMP::Libelle && !m_pclTable && !stGetGenre().bTitreDevant;
    switch (nPropriete) {
    case PROP_NOM:
        return m_sNom;
    case PROP_NOMHOTE:
        return sNomComplet();
    case PROP_TYPE:
        return std::int64_t{nGetPropriete(PROP_TYPE, stGetGenre().nType)};
    case PROP_NOMBRE:
        return std::int64_t{m_pclLignes ? m_pclLignes->nNombre() : 0};
    case PROP_NBCOLONNEVIVANT:
        return static_cast<std::int64_t>(m_tabFils.size());
    case PROP_PLAN:
        if (m_pclInterne) return m_pclInterne->clLit(nPropriete, 0);
        if (m_stDesc.bMot(u"planes")) return std::int64_t{m_nPlan};
        break;
    case PROP_TIROIROUVERT:
        return bTiroirOuvert();
    case PROP_LIBELLE:
        if (bCaseSeule(*this)) return clLitLigne(nPropriete, 1);
        return bTexteSeul ? clLitValeur(0) : tVALEUR(sTitreEcrit());
    case PROP_TITRE:
        return sTitreEcrit();
    case PROP_VALEUR: // the text typed; a row is asked for by its number
        if (m_stDesc.uOptions & CHAMP_SAISIE) return sTexteDe(m_clValeur);
        return m_pclLignes ? tVALEUR(std::int64_t{0}) : clLitValeur(0);
    case PROP_TEXTEAFFICHE:
        return sTexteAffiche();
    default:
        if (const auto clPlace = m_clFenetre.clGetVue().clLitPlace(*this, nPropriete)) return std::int64_t{*clPlace};
    }
    const tVALEUR* pcl = pclGetPropriete(nPropriete);
    return pcl ? *pcl : clDefaut(nPropriete);
}

void CChampDialogue::EcritLigne(int nPropriete, int nIndice, tVALEUR clValeur)
{
    const int nLigne = nLigneVoulue(nIndice);
    CMagasinLignes& clLignes = *(m_pclTable ? m_pclTable : this)->m_pclLignes;
    if (const CChampDialogue* pclAttribut = pclGetAttribut(nPropriete))
        return clLignes.FixeCellule(nLigne, pclAttribut->m_nColonne, std::move(clValeur));
    if (nPropriete == PROP_LIBELLE && m_pclTable && stGetGenre().eValeur == eVALEURCHAMP::Texte &&
        stGetGenre().eChamp == enCHAMP::Libelle)
        return EcritValeur(nLigne, std::move(clValeur));
    if (nPropriete == PROP_LIBELLE && !m_pclTable) return clLignes.FixeCellule(nLigne, 0, std::move(clValeur));
    clLignes.pstLigne(nLigne)->tabProprietes[m_pclTable ? nCleCellule(m_nColonne, nPropriete) : nPropriete] =
        std::move(clValeur);
    clLignes.SignaleLigne(nLigne);
}

void CChampDialogue::Ecrit(int nPropriete, int nIndice, tVALEUR clValeur)
{
    const bool bTexteSeul = stGetGenre().eChamp == enCHAMP::Libelle && !m_pclTable && !stGetGenre().bTitreDevant;
    if (nPropriete == VALEUR_CHAMP || (nPropriete == PROP_LIBELLE && bTexteSeul)) {
        EcritValeur(nIndice, std::move(clValeur));
    } else if (nIndice) {
        EcritLigne(nPropriete, nIndice, std::move(clValeur));
    } else if (bEcritSpeciale(nPropriete, clValeur)) {
        return;
    } else if (nPropriete == PROP_PLAN && m_pclInterne) {
        m_pclInterne->Ecrit(nPropriete, 0, std::move(clValeur));
    } else if (nPropriete == PROP_PLAN && m_stDesc.bMot(u"planes")) {
        m_nPlan = nEntier32De(clValeur);
        m_clFenetre.clGetVue().SignaleTout();
    } else if (nPropriete == PROP_MULTISELECTION && m_pclLignes) {
        m_pclLignes->FixeMultiselection(nEntierDe(clValeur) != 0);
        m_clFenetre.clGetVue().SignaleTout();
    } else if (nPropriete == PROP_LIBELLE && bCaseSeule(*this)) {
        EcritLigne(nPropriete, 1, std::move(clValeur));
    } else {
        // What is done to a group is done to each of its controls.
        const bool bMenu = stGetGenre().eChamp == enCHAMP::Bouton; // hidden, it still opens at a right click
        if (bGroupe(*this) && (nPropriete == PROP_ETAT || (nPropriete == PROP_VISIBLE && !bMenu)))
            for (CChampDialogue* pclFils : m_tabFils) pclFils->Ecrit(nPropriete, 0, clValeur);
        const bool bMeme = nPropriete == PROP_VISIBLE && bVisible() == (nEntierDe(clValeur) != 0);
        m_tabProprietes[nPropriete] = std::move(clValeur);
        if (!bMeme) m_clFenetre.clGetVue().SignalePropriete(*this, nPropriete);
    }
    m_clFenetre.clGetVue().SignaleChamp(*this);
}

// ---- What a person sees -------------------------------------------------------------------------

bool CChampDialogue::bVisible() const { return nGetPropriete(PROP_VISIBLE, 1) != 0; }
int CChampDialogue::nGetEtat() const { return nGetPropriete(PROP_ETAT, ETAT_ACTIF); }

CChampDialogue* CChampDialogue::pclGetAutour() const
{
    if (CChampDialogue* pclOnglet = pclGetOnglet()) return pclOnglet;
    return m_pclParent ? m_pclParent : m_clFenetre.m_pclPorteur;
}

bool CChampDialogue::bTiroirOuvert() const
{
    return !(m_stDesc.uPlace & PLACE_TIROIR) || nGetPropriete(PROP_TIROIROUVERT, 1) != 0;
}

int CChampDialogue::nPlanAutour() const
{
    if (!m_pclParent) return m_clFenetre.nGetPlan();
    return m_pclParent->m_stDesc.bMot(u"planes") ? m_pclParent->m_nPlan : m_pclParent->nPlanAutour();
}

bool CChampDialogue::bSurPlan(int nPlan) const
{
    const tVALEUR* pclPlans = pclGetPropriete(PROP_PLAN);
    if (!pclPlans) return true;
    const std::vector<std::u16string> tab = tabDecoupe(sTexteDe(*pclPlans), u',');
    return std::ranges::all_of(tab, [](const auto& s) { return nEntier32De(s) == 0; }) ||
           std::ranges::any_of(tab, [&](const auto& s) { return nEntier32De(s) == nPlan; });
}

bool CChampDialogue::bPlaceMontree() const
{
    if (pclGetPropriete(PROP_PLAN) && !bSurPlan(nPlanAutour())) return false;
    if (const CChampDialogue* pclOnglet = pclGetOnglet())
        if (nEntierDe(pclOnglet->m_clValeur) != m_stDesc.nVolet || !pclOnglet->bVisible() ||
            !pclOnglet->bPlaceMontree())
            return false;
    return !m_pclParent || (m_pclParent->bTiroirOuvert() && m_pclParent->bPlaceMontree());
}

bool CChampDialogue::bAffiche() const
{
    if (!bVisible() || !bPlaceMontree() || (m_pclTable && !m_pclTable->bAffiche())) return false;
    const CChampDialogue* pclPorteur = m_clFenetre.m_pclPorteur;
    return !pclPorteur || pclPorteur->bAffiche();
}

bool CChampDialogue::bActif() const
{
    if (nGetEtat() != ETAT_ACTIF) return false;
    const CChampDialogue* pcl = m_pclTable ? m_pclTable : pclGetAutour();
    while (pcl && bGroupe(*pcl)) pcl = pcl->pclGetAutour(); // the state of a group is that of its members already
    return !pcl || pcl->bActif();
}

// ---- Paths of trees -----------------------------------------------------------------------------

int nLigneDuChemin(const CMagasinLignes& clLignes, const std::u16string& sChemin, int nParent)
{
    int nLigne = nParent;
    if (sChemin.empty() && !nParent) return 0;
    for (const std::u16string& sBrut : tabDecoupe(sChemin, u'\t')) {
        const std::size_t nMarque = sBrut.find(u"\x1BI"),
                          nFin = nMarque == sBrut.npos ? nMarque : sBrut.find(ESC, nMarque + 2);
        if (nFin != sBrut.npos && nFin > nMarque + 2) // folders have no identifier
            nLigne = clLignes.nFilsDIdentifiant(nLigne, sBrut.substr(nMarque + 2, nFin - nMarque - 2));
        else
            nLigne = clLignes.nFilsDeNom(nLigne, stLitLigne(sBrut.substr(0, nMarque)).sTexte);
        if (!nLigne) return 0;
    }
    return nLigne;
}

std::u16string sCheminDeLigne(const CMagasinLignes& clLignes, int nLigne, bool bIdentifiants)
{
    std::u16string sChemin;
    for (const stLIGNEMAGASIN* pst = clLignes.pstLigne(nLigne); pst; pst = pst->pstParent) {
        std::u16string s = stLitLigne(pst->sTexte()).sTexte;
        if (bIdentifiants) s += u"\x1BI" + pst->sIdentifiant + u"\x1BI";
        sChemin = sChemin.empty() ? s : s + u"\t" + sChemin;
    }
    return sChemin;
}
