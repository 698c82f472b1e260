#include "platform/language/dialogs/dialog_driver.h"

#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/language/dialogs/property_controls.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/desk.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
[[noreturn]] void Echoue(const std::u16string& sFenetre, const std::u16string& sChamp, const char* pszCause)
{
    bureau::Echoue("dialog \"" + s8Bits(sFenetre) + "\", control \"" + s8Bits(sChamp) + "\" " + pszCause);
}

CVisiteDialogues* g_pclVisite = nullptr;

// Where people type, rather than choose.
bool bPrendTexte(const CChampDialogue& cl)
{
    const UINT uOptions = cl.stGetDescription().uOptions;
    const enCHAMP e = cl.stGetGenre().eChamp;
    return (e == enCHAMP::Saisie && !(uOptions & CHAMP_LECTURE)) || (e == enCHAMP::Combo && (uOptions & CHAMP_SAISIE));
}

bool bPorteValeur(const CChampDialogue& cl)
{
    const enCHAMP e = cl.stGetGenre().eChamp;
    if (e == enCHAMP::Onglet || e == enCHAMP::Jauge || e == enCHAMP::Image) return false;
    return cl.stGetGenre().eValeur != eVALEURCHAMP::Texte || bPrendTexte(cl) ||
           (cl.stGetDescription().uOptions & CHAMP_BASCULE);
}

void ListeChamps(const CFenetreDialogue& clFenetre, std::size_t nPrefixe, std::vector<stCHAMPPILOTE>& tab)
{
    for (const auto& pcl : clFenetre.tabGetChamps()) {
        const stDESCCHAMP& stDesc = pcl->stGetDescription();
        if (pcl->pclGetTable() || stDesc.bAnonyme()) continue;
        stCHAMPPILOTE st;
        st.sNom = pcl->sNomComplet().substr(nPrefixe);
        st.sGenre = pcl->stGetGenre().pszMot;
        if (const stPROPRIETEDECRITE* pst = pstProprieteDecrite(stDesc.sNom)) st.nPropriete = pst->nId;
        for (const CChampDialogue* p = pcl.get(); p; p = p->pclGetAutour()) {
            const stDESCCHAMP& stAutour = p->stGetDescription();
            if (stAutour.nVolet) st.sOnglet = stAutour.sOnglet, st.nVolet = stAutour.nVolet;
            if (!st.nPlan) st.nPlan = p->nGetPropriete(PROP_PLAN, 0);
            st.bCache |= stAutour.tabProprietes.contains(PROP_VISIBLE);
            if (st.sRequis.empty()) st.sRequis = stAutour.sGetMot(u"needs");
            if (st.sNonVerifie.empty()) st.sNonVerifie = stAutour.sGetMot(u"unchecked");
        }
        st.bReste = stDesc.bMot(u"rest");
        st.bValeur = bPorteValeur(*pcl);
        st.bClic = stDesc.tabActions.contains(EVT_CLIC) || !stDesc.sPopup.empty();
        tab.push_back(std::move(st));
        if (pcl->pclGetInterne()) ListeChamps(*pcl->pclGetInterne(), nPrefixe, tab);
    }
}

bool bLigneOfferte(CChampDialogue& cl, int n)
{
    return nEntierDe(cl.clLit(PROP_VISIBLE, n)) && nEntierDe(cl.clLit(PROP_ETAT, n)) == ETAT_ACTIF;
}

// The next one that can be chosen, 0 for none.
int nAutreLigne(CChampDialogue& cl, int nCourante)
{
    const int nNombre = cl.clGetLignes().nNombre();
    for (int i = 1; i <= nNombre; ++i)
        if (const int n = (std::max(nCourante, 0) + i - 1) % nNombre + 1; n != nCourante && bLigneOfferte(cl, n))
            return n;
    return 0;
}

std::u16string sNombre(std::int64_t n) { return sTexteDe(n); }

std::optional<std::u16string> sAutreValeur(CChampDialogue& cl)
{
    constexpr int ORANGE = 0x2080F0, BLEU = 0xC06020;
    const stDESCCHAMP& stDesc = cl.stGetDescription();
    const tVALEUR clValeur = cl.clLit(VALEUR_CHAMP, 0);
    const std::int64_t n = nEntierDe(clValeur);
    // A list may lack the row that its file names.
    const std::u16string sVoulue = stDesc.sGetMot(u"other");
    const bool bLigne = cl.stGetGenre().eValeur == eVALEURCHAMP::Liste && !bPrendTexte(cl) && bNombreDe(sVoulue);
    const bool bDeja = bPrendTexte(cl) && bNombreDe(sVoulue) && n == nEntierDe(sVoulue);
    if (stDesc.bMot(u"other") && !bDeja && (!bLigne || cl.clGetLignes().pstLigne(static_cast<int>(nEntierDe(sVoulue)))))
        return sVoulue;
    if (stDesc.uOptions & CHAMP_BASCULE) return sNombre(!cl.nGetPropriete(PROP_ENFONCE, 0));
    switch (cl.stGetGenre().eValeur) {
    case eVALEURCHAMP::Couleur:
        return sNombre(n == ORANGE ? BLEU : ORANGE);
    case eVALEURCHAMP::Nombre:
        return sNombre(n < cl.nGetPropriete(PROP_BORNEMAX, 100) ? n + 1 : n - 1);
    case eVALEURCHAMP::Option:
    case eVALEURCHAMP::Liste:
    case eVALEURCHAMP::Ligne:
    case eVALEURCHAMP::Branche: {
        const bool bOption = cl.stGetGenre().eValeur == eVALEURCHAMP::Option;
        const int nLigne = nAutreLigne(cl, bOption ? static_cast<int>(n) : cl.clGetLignes().nCourante());
        if (nLigne && bPrendTexte(cl)) return stLitLigne(cl.clGetLignes().pstLigne(nLigne)->sTexte()).sTexte;
        if (nLigne) return sNombre(nLigne);
        break;
    }
    default:
        break;
    }
    if (!bPrendTexte(cl)) return {};
    if (stDesc.bNombre || bNombreDe(clValeur))
        return sNombre(n > 0 && n == cl.nGetPropriete(PROP_BORNEMAX, 100) ? n - 1 : n + 1);
    return sTexteDe(clValeur) + u"x";
}
} // namespace

CFenetrePilotee::CFenetrePilotee(CFenetreDialogue& clFenetre)
    : m_pclFenetre(clFenetre.shared_from_this()), m_sNom(clFenetre.sNom())
{
}

// Names are looked up from the window, whatever event is handled at the moment.
CElementDialogue* CFenetrePilotee::pclCherche(const std::u16string& sChamp) const
{
    if (!bOuverte()) bureau::Echoue("the dialog \"" + s8Bits(m_sNom) + "\" is closed");
    return CExecuteur::clGet().stCherche(sChamp, m_pclFenetre.get()).pcl;
}

CElementDialogue& CFenetrePilotee::clElement(const std::u16string& sChamp) const
{
    if (CElementDialogue* pcl = pclCherche(sChamp)) return *pcl;
    Echoue(m_sNom, sChamp, "isn't there");
}

CChampDialogue& CFenetrePilotee::clChamp(const std::u16string& sChamp) const
{
    if (auto* pcl = dynamic_cast<CChampDialogue*>(&clElement(sChamp))) return *pcl;
    Echoue(m_sNom, sChamp, "is no control");
}

// What a person couldn't do fails.
CChampDialogue& CFenetrePilotee::clUtilisable(const std::u16string& sChamp) const
{
    CChampDialogue& cl = clChamp(sChamp);
    if (!cl.bVisible()) Echoue(m_sNom, sChamp, "is hidden");
    const CChampDialogue* pclMenu = cl.pclGetParent();
    const bool bContextuel = pclMenu && pclMenu->stGetGenre().eChamp == enCHAMP::Bouton && !pclMenu->bVisible();
    if (!cl.bAffiche() && !bContextuel) Echoue(m_sNom, sChamp, "isn't on the plane or pane in front");
    if (!cl.bActif()) Echoue(m_sNom, sChamp, "is greyed");
    return cl;
}

int CFenetrePilotee::nLigneUtilisable(CChampDialogue& cl, int nLigne) const
{
    if (!cl.clGetLignes().pstLigne(nLigne)) Echoue(m_sNom, cl.sNom(), "has no such row or option");
    if (nEntierDe(cl.clLit(PROP_ETAT, nLigne)) != ETAT_ACTIF)
        Echoue(m_sNom, cl.sNom(), "has that row or option greyed");
    if (!nEntierDe(cl.clLit(PROP_VISIBLE, nLigne))) Echoue(m_sNom, cl.sNom(), "has that row or option hidden");
    return nLigne;
}

std::u16string CFenetrePilotee::sNom() const { return m_sNom; }
bool CFenetrePilotee::bOuverte() const { return m_pclFenetre->bOuverte(); }
int CFenetrePilotee::nPlan() const { return m_pclFenetre->nGetPlan(); }
bool CFenetrePilotee::bExiste(const std::u16string& sChamp) const { return pclCherche(sChamp) != nullptr; }
bool CFenetrePilotee::bVisible(const std::u16string& sChamp) const { return clChamp(sChamp).bAffiche(); }
bool CFenetrePilotee::bActif(const std::u16string& sChamp) const { return clChamp(sChamp).bActif(); }

std::u16string CFenetrePilotee::sTexte(const std::u16string& sChamp) const
{
    CElementDialogue& cl = clElement(sChamp);
    const bool bChamp = dynamic_cast<CChampDialogue*>(&cl) != nullptr;
    return sTexteDe(cl.clLit(bChamp ? PROP_TEXTEAFFICHE : VALEUR_CHAMP, 0));
}

std::u16string CFenetrePilotee::sLibelle(const std::u16string& sChamp) const
{
    return sTexteDe(clElement(sChamp).clLit(PROP_LIBELLE, 0));
}

int CFenetrePilotee::nValeur(const std::u16string& sChamp) const
{
    return nEntier32De(clElement(sChamp).clLit(VALEUR_CHAMP, 0));
}

int CFenetrePilotee::nLignes(const std::u16string& sChamp) const { return clChamp(sChamp).clGetLignes().nNombre(); }

std::u16string CFenetrePilotee::sCellule(const std::u16string& sChamp, int nLigne, int nColonne) const
{
    gestes::AfficheLignes(clChamp(sChamp));
    const stLIGNEMAGASIN* pst = clChamp(sChamp).clGetLignes().pstLigne(nLigne);
    if (!pst) Echoue(m_sNom, sChamp, "has no such row");
    return stLitLigne(sTexteDe(pst->clCellule(nColonne - 1))).sTexte;
}

std::u16string CFenetrePilotee::sValeur(const std::u16string& sChamp) const
{
    CChampDialogue& cl = clChamp(sChamp);
    const eVALEURCHAMP eValeur = cl.stGetGenre().eValeur;
    if (cl.stGetDescription().uOptions & CHAMP_BASCULE) return sNombre(cl.nGetPropriete(PROP_ENFONCE, 0) != 0);
    const bool bTable = eValeur == eVALEURCHAMP::Ligne && cl.stGetGenre().bContient;
    if (eValeur != eVALEURCHAMP::Cases && !bTable) return sTexteDe(cl.clLit(PROP_TEXTEAFFICHE, 0));
    std::u16string s;
    for (int i = 1; i <= cl.clGetLignes().nNombre(); ++i)
        s += (i > 1 ? u"|" : u"") + stLitLigne(sTexteDe(cl.clLit(VALEUR_CHAMP, i))).sTexte;
    return s;
}

std::vector<stCHAMPPILOTE> CFenetrePilotee::tabChamps() const
{
    std::vector<stCHAMPPILOTE> tab;
    ListeChamps(*m_pclFenetre, m_pclFenetre->sNomComplet().size() + 1, tab);
    return tab;
}

std::vector<int> CFenetrePilotee::tabVolets(const std::u16string& sOnglet) const
{
    CChampDialogue& cl = clChamp(sOnglet);
    std::vector<int> tab;
    for (int i = 1; i <= cl.clGetLignes().nNombre(); ++i)
        if (bLigneOfferte(cl, i)) tab.push_back(i);
    return tab;
}

std::vector<std::u16string> CFenetrePilotee::tabAbsents() const
{
    return {m_pclFenetre->m_tabDemandesVaines.begin(), m_pclFenetre->m_tabDemandesVaines.end()};
}

std::vector<std::u16string> CFenetrePilotee::tabCellulesSaisies(const std::u16string& sChamp) const
{
    std::vector<std::u16string> tab;
    for (const CChampDialogue* pcl : clChamp(sChamp).tabGetFils()) {
        const bool bCellule = pcl->stGetGenre().eValeur == eVALEURCHAMP::Cellule;
        const bool bSaisie = bCellule ? pcl->stGetDescription().uOptions & CHAMP_SAISIE : bPorteValeur(*pcl);
        if (pcl->pclGetTable() && bSaisie && pcl->bVisible() && pcl->bActif()) tab.push_back(pcl->sNom());
    }
    return tab;
}

bool CFenetrePilotee::bCapture(const std::string& sFichier)
{
    CVueDialogue& clVue = m_pclFenetre->clGetVue();
    clVue.SignaleEtats();
    clVue.Actualise();
    return bOuverte() && bureau::bCapture(clVue.hGetFenetre(), sFichier.c_str());
}

bool CFenetrePilotee::bCaptureVolets(const std::string& sPrefixe)
{
    const auto& tab = m_pclFenetre->tabGetChamps();
    const auto it = std::ranges::find_if(
        tab, [](const auto& pcl) { return pcl->stGetGenre().eChamp == enCHAMP::Onglet && pcl->bAffiche(); });
    if (it == tab.end()) return bCapture(sPrefixe + ".png");
    const std::u16string sOnglet = (*it)->sNom();
    const int nAvant = nValeur(sOnglet);
    bool bFait = true;
    for (const int nVolet : tabVolets(sOnglet)) {
        if (nVolet != nValeur(sOnglet)) gestes::Choisit(clChamp(sOnglet), nVolet);
        bFait &= bCapture(sPrefixe + "-" + std::to_string(nVolet) + ".png");
    }
    if (nAvant != nValeur(sOnglet)) gestes::Choisit(clChamp(sOnglet), nAvant);
    return bFait;
}

bool CFenetrePilotee::bMontre(const std::u16string& sChamp)
{
    gestes::Montre(clChamp(sChamp));
    return bVisible(sChamp);
}

// needs="INT_A=1,COMBO_B=2", of the control and of the groups around it. A name without a value is clicked.
bool CFenetrePilotee::bPrepare(const std::u16string& sChamp)
{
    std::vector<std::u16string> tabRequis;
    for (const CChampDialogue* pcl = &clChamp(sChamp); pcl; pcl = pcl->pclGetAutour())
        if (pcl->stGetDescription().bMot(u"needs")) {
            const auto tab = tabDecoupe(pcl->stGetDescription().sGetMot(u"needs"), u',');
            tabRequis.insert(tabRequis.begin(), tab.begin(), tab.end());
        }
    for (const std::u16string& s : tabRequis) {
        const std::size_t nEgal = s.find(u'=');
        const auto stRequis = CExecuteur::clGet().stCherche(s.substr(0, nEgal), &clChamp(sChamp).clGetFenetre());
        auto* pcl = dynamic_cast<CChampDialogue*>(stRequis.pcl);
        if (!pcl) Echoue(m_sNom, sChamp, ("needs \"" + s8Bits(s) + "\", which isn't there").c_str());
        if (pcl == &clChamp(sChamp)) continue;
        if (!bPrepare(pcl->sNomComplet())) return false;
        if (nEgal == s.npos)
            gestes::Clique(*pcl);
        else
            Donne(*pcl, s.substr(nEgal + 1), stRequis.nIndice);
    }
    return bMontre(sChamp) && bActif(sChamp);
}

void CFenetrePilotee::Donne(CChampDialogue& cl, const std::u16string& sValeur, int nOption)
{
    const std::u16string sChamp = cl.sNomComplet();
    const eVALEURCHAMP eValeur = cl.stGetGenre().eValeur;
    const int n = nEntier32De(sValeur);
    if (cl.stGetDescription().uOptions & CHAMP_BASCULE) {
        if ((cl.nGetPropriete(PROP_ENFONCE, 0) != 0) != (n != 0)) Clique(sChamp);
    } else if (eValeur == eVALEURCHAMP::Cases) {
        Coche(sChamp, n != 0, std::max(nOption, 1));
    } else if (eValeur == eVALEURCHAMP::Nombre || eValeur == eVALEURCHAMP::Couleur) {
        Regle(sChamp, n);
    } else if (bPrendTexte(cl)) {
        Saisit(sChamp, sValeur);
    } else if (bNombreDe(sValeur)) {
        Choisit(sChamp, n);
    } else {
        Choisit(sChamp, sValeur);
    }
}

bool CFenetrePilotee::bChangeValeur(const std::u16string& sChamp)
{
    CChampDialogue& cl = clUtilisable(sChamp);
    if (!bPorteValeur(cl)) return false;
    if (cl.stGetGenre().eValeur == eVALEURCHAMP::Cases) {
        const int nOption = nAutreLigne(cl, 0);
        if (nOption) Coche(sChamp, nEntierDe(cl.clLit(VALEUR_CHAMP, nOption)) != 1, nOption);
        return nOption != 0;
    }
    // In a table, the first cell that can be edited.
    for (const CChampDialogue* pcl : cl.tabGetFils()) {
        const UINT uOptions = pcl->stGetDescription().uOptions;
        if (!(uOptions & CHAMP_SAISIE) || !pcl->bActif() || !pcl->bVisible() || !cl.clGetLignes().nNombre()) continue;
        const std::u16string s = sCellule(sChamp, 1, pcl->nGetColonne() + 1);
        const std::u16string sAutre = uOptions & CHAMP_CASES ? sNombre(!nEntierDe(s))
                                      : bNombreDe(s)         ? sNombre(nEntierDe(s) + 1)
                                                             : s + u"x";
        EcritCellule(sChamp, 1, pcl->nGetColonne() + 1,
                     cl.stGetDescription().bMot(u"other") ? cl.stGetDescription().sGetMot(u"other") : sAutre);
        return true;
    }
    const std::optional<std::u16string> sAutre = sAutreValeur(cl);
    if (sAutre) Donne(cl, *sAutre);
    return sAutre.has_value();
}

void CFenetrePilotee::Saisit(const std::u16string& sChamp, const std::u16string& sTexte)
{
    CChampDialogue& cl = clUtilisable(sChamp);
    if (!bPrendTexte(cl)) Echoue(m_sNom, sChamp, "takes no text");
    gestes::Saisit(cl, sTexte);
}

void CFenetrePilotee::Choisit(const std::u16string& sChamp, int nLigne)
{
    CChampDialogue& cl = clUtilisable(sChamp);
    nLigneUtilisable(cl, nLigne);
    const eVALEURCHAMP eValeur = cl.stGetGenre().eValeur;
    if (eValeur == eVALEURCHAMP::Option || eValeur == eVALEURCHAMP::Liste)
        gestes::Choisit(cl, nLigne);
    else
        gestes::SelectionneLignes(cl, {nLigne}, nLigne);
}

void CFenetrePilotee::Choisit(const std::u16string& sChamp, const std::u16string& sTexte)
{
    const CMagasinLignes& cl = clChamp(sChamp).clGetLignes();
    for (int i = 1; i <= cl.nNombre(); ++i)
        if (stLitLigne(cl.pstLigne(i)->sTexte()).sTexte == sTexte || sCheminDeLigne(cl, i) == sTexte)
            return Choisit(sChamp, i);
    Echoue(m_sNom, sChamp, ("has no row \"" + s8Bits(sTexte) + "\"").c_str());
}

void CFenetrePilotee::Deplie(const std::u16string& sChamp, const std::u16string& sTexte)
{
    CChampDialogue& cl = clUtilisable(sChamp);
    for (int i = 1; i <= cl.clGetLignes().nNombre(); ++i)
        if (stLitLigne(cl.clGetLignes().pstLigne(i)->sTexte()).sTexte == sTexte ||
            sCheminDeLigne(cl.clGetLignes(), i) == sTexte)
            return gestes::Plie(cl, i, false);
    Echoue(m_sNom, sChamp, ("has no branch \"" + s8Bits(sTexte) + "\"").c_str());
}

void CFenetrePilotee::Coche(const std::u16string& sChamp, bool bCoche, int nOption)
{
    CChampDialogue& cl = clUtilisable(sChamp);
    if (cl.stGetGenre().eValeur != eVALEURCHAMP::Cases) Echoue(m_sNom, sChamp, "is no check box");
    gestes::Coche(cl, nLigneUtilisable(cl, nOption), bCoche);
}

void CFenetrePilotee::EcritCellule(const std::u16string& sChamp, int nLigne, int nColonne, const std::u16string& sTexte)
{
    CChampDialogue& cl = clUtilisable(sChamp);
    nLigneUtilisable(cl, nLigne);
    if (nColonne < 1 || nColonne > static_cast<int>(cl.tabGetFils().size()))
        Echoue(m_sNom, sChamp, "has no such column");
    CChampDialogue& clColonne = *cl.tabGetFils()[nColonne - 1];
    const bool bChampDeLigne = clColonne.stGetGenre().eValeur != eVALEURCHAMP::Cellule; // of a looper
    if (bChampDeLigne && clColonne.bActif()) return gestes::ModifieDansLigne(clColonne, nLigne, sTexte);
    if (!(clColonne.stGetDescription().uOptions & CHAMP_SAISIE) || !clColonne.bActif())
        Echoue(m_sNom, clColonne.sNom(), "can't be edited");
    gestes::EcritCellule(clColonne, nLigne, sTexte);
}

void CFenetrePilotee::CliqueCellule(const std::u16string& sChamp, int nLigne, int nColonne)
{
    CChampDialogue& cl = clUtilisable(sChamp);
    nLigneUtilisable(cl, nLigne);
    if (nColonne < 1 || nColonne > std::ssize(cl.tabGetFils()) ||
        !cl.tabGetFils()[nColonne - 1]->stGetDescription().tabActions.contains(EVT_CLIC))
        Echoue(m_sNom, sChamp, "has no such column to click");
    CChampDialogue& clColonne = *cl.tabGetFils()[nColonne - 1];
    if (!clColonne.bVisible()) Echoue(m_sNom, clColonne.sNom(), "is hidden");
    if (!cl.clGetLignes().pstLigne(nLigne)->bSelection) gestes::SelectionneLignes(cl, {nLigne}, nLigne);
    if (bOuverte()) gestes::CliqueCellule(clColonne, nLigne);
}

void CFenetrePilotee::ModifieDansLigne(const std::u16string& sChamp, int nLigne, const std::u16string& sValeur)
{
    CChampDialogue& cl = clUtilisable(sChamp);
    if (!cl.pclGetTable()) Echoue(m_sNom, sChamp, "stands in no looper");
    gestes::ModifieDansLigne(cl, nLigneUtilisable(*cl.pclGetTable(), nLigne), sValeur);
}

void CFenetrePilotee::Regle(const std::u16string& sChamp, int nValeur) { gestes::Regle(clUtilisable(sChamp), nValeur); }
void CFenetrePilotee::Clique(const std::u16string& sChamp) { gestes::Clique(clUtilisable(sChamp)); }

void CFenetrePilotee::DoubleClique(const std::u16string& sChamp, int nLigne)
{
    CChampDialogue& cl = clUtilisable(sChamp);
    gestes::DoubleClique(cl, nLigneUtilisable(cl, nLigne));
}

void CFenetrePilotee::Action(const std::u16string& sAction)
{
    if (!bOuverte()) bureau::Echoue("the dialog \"" + s8Bits(m_sNom) + "\" is closed");
    if (!CExecuteur::clGet().bAction(*m_pclFenetre, sAction))
        bureau::Echoue("nobody listens to the dialog \"" + s8Bits(m_sNom) + "\"");
}

void CFenetrePilotee::Ferme()
{
    if (bOuverte()) CExecuteur::clGet().FermeParPersonne(*m_pclFenetre);
}

void AttendDialogue(const std::u16string& sNom, std::function<void(CFenetrePilotee&)> pfn)
{
    bureau::Repond(bureau::enQUESTION::Fenetre, [=](const bureau::stQUESTION& stQuestion) {
        auto& clFenetre = *static_cast<CFenetreDialogue*>(stQuestion.pObjet);
        if (!sNom.empty() && sCle(clFenetre.sNom()) != sCle(sNom) &&
            sCle(clFenetre.stGetDescription().sNom) != sCle(sNom))
            bureau::Echoue("expected the dialog \"" + s8Bits(sNom) + "\", got \"" + s8Bits(stQuestion.sQui) + "\"");
        CFenetrePilotee cl(clFenetre);
        pfn(cl);
        return bureau::stREPONSE{};
    });
}

CFenetrePilotee clDialogueOuvert(const std::u16string& sNom)
{
    CFenetreDialogue* pcl = CExecuteur::clGet().pclFenetreOuverte(sNom);
    if (!pcl) bureau::Echoue("the dialog \"" + s8Bits(sNom) + "\" isn't open");
    return CFenetrePilotee(*pcl);
}

CDialoguesTolerants::CDialoguesTolerants() { CExecuteur::clGet().Tolere(true); }
CDialoguesTolerants::~CDialoguesTolerants() { CExecuteur::clGet().Tolere(false); }

CVisiteDialogues::CVisiteDialogues(std::function<void(CFenetrePilotee&)> pfn)
    : m_pfn(std::move(pfn)), m_pclAvant(std::exchange(g_pclVisite, this))
{
}

CVisiteDialogues::~CVisiteDialogues() { g_pclVisite = m_pclAvant; }

bool CVisiteDialogues::bVisite(CFenetreDialogue& cl)
{
    if (!g_pclVisite) return false;
    g_pclVisite->m_tabVisites.push_back(cl.sNom());
    CFenetrePilotee clPilotee(cl);
    if (g_pclVisite->m_pfn) g_pclVisite->m_pfn(clPilotee);
    return true;
}
