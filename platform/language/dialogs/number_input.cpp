#include "platform/language/dialogs/number_input.h"

#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/dialog_window.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
// A number, or the names of fields that show it. One that is hidden may still show that of something else. With a flag,
// only those count that somebody has typed into; it tells whether there are any. Without others only the number counts.
std::optional<double> dBorne(const CChampDialogue& cl, int nPropriete, bool* pbSaisie = nullptr, bool bAutres = true)
{
    const tVALEUR* pcl = cl.pclGetPropriete(nPropriete);
    if (!pcl || bNombreDe(*pcl)) return pcl ? std::optional(dReelDe(*pcl)) : std::nullopt;
    const eBORNE eBorne = nPropriete == PROP_BORNEMAX ? eBORNE::Maxi : eBORNE::Mini;
    return dBorneStricte(sTexteDe(*pcl), eBorne, [&](const std::u16string& sChamp) -> std::optional<double> {
        auto* pclAutre =
            bAutres ? dynamic_cast<CChampDialogue*>(cl.clGetFenetre().pclChercheIci(sCle(sChamp))) : nullptr;
        if (!pclAutre || !nEntierDe(pclAutre->clLit(PROP_VISIBLE, 0))) return {};
        if (pbSaisie && !pclAutre->m_bNombreSaisi) return {};
        if (pbSaisie) *pbSaisie = true;
        const tVALEUR clAutre = pclAutre->clLit(VALEUR_CHAMP, 0);
        const bool bSansLimite = eBorne == eBORNE::Maxi && dReelDe(clAutre) <= 0;
        return bNombreDe(clAutre) && !bSansLimite ? std::optional(dReelDe(clAutre)) : std::nullopt;
    });
}

bool bUneLigne(const CChampDialogue& cl, const std::u16string& sTexte) // a combo can offer words, too
{
    CMagasinLignes* pclLignes = cl.pclGetLignes();
    for (int i = 1; pclLignes && i <= pclLignes->nNombre(); ++i)
        if (stLitLigne(pclLignes->pstLigne(i)->sTexte()).sTexte == sTexte) return true;
    return false;
}

bool bPrendUn(const stBORNESNOMBRE& st, const tVALEUR& clNombre)
{
    const bool bManque = st.cSeparateur == u';' && sTexteDe(clNombre).empty(); // a value that isn't known
    return bManque || (bNombreDe(clNombre) && st.bPrend(dReelDe(clNombre)));
}

// Of several values, the first that isn't taken.
std::optional<std::u16string> sPremierRefuse(const stBORNESNOMBRE& st, const std::u16string& sTexte)
{
    const auto tab = tabDecoupe(sTexte, st.cSeparateur);
    const auto it = std::ranges::find_if(tab, [&](const std::u16string& s) { return !bPrendUn(st, s); });
    return it == tab.end() ? std::nullopt : std::optional(*it);
}

bool bAccepte(const CChampDialogue& cl, const stBORNESNOMBRE& st, const tVALEUR& clValeur)
{
    if (bUneLigne(cl, sTexteDe(clValeur))) return true;
    if (const std::u16string s = sTexteDe(clValeur); !s.empty())
        return st.cSeparateur ? !sPremierRefuse(st, s) : bPrendUn(st, clValeur);
    // What has only to follow another field may be without a value, and what counts from 0. A place may not, nor what
    // a slider shows.
    const std::optional<double> dMini = dBorne(cl, PROP_BORNEMIN, nullptr, false);
    return !dMini || (*dMini == 0 && !cl.clGetFenetre().bAMiroir(cl)) || !cl.m_clAvantSaisie ||
           sTexteDe(*cl.m_clAvantSaisie).empty();
}
} // namespace

namespace {
// numberon="7,8": a number while one of these planes is in front, and only then. With "NAME:" before them, they are
// those of another group.
bool bPourNombre(const CChampDialogue& cl)
{
    const stDESCCHAMP& st = cl.stGetDescription();
    const std::u16string sPlans = st.sGetMot(u"numberon");
    if (sPlans.empty()) return st.bNombre || cl.pclGetPropriete(PROP_BORNEMIN) || cl.pclGetPropriete(PROP_BORNEMAX);
    const std::size_t nNom = sPlans.find(u':');
    CElementDialogue* pclGroupe =
        nNom == std::u16string::npos ? nullptr : cl.clGetFenetre().pclChercheIci(sCle(sPlans.substr(0, nNom)));
    const int nPlan = pclGroupe ? static_cast<int>(nEntierDe(pclGroupe->clLit(PROP_PLAN, 0))) : cl.nPlanAutour();
    const auto tab = tabDecoupe(sPlans.substr(nNom + 1), u',');
    return std::ranges::any_of(tab, [&](const auto& s) { return nEntier32De(s) == nPlan; });
}
} // namespace

std::optional<stBORNESNOMBRE> clBornesDe(const CChampDialogue& cl)
{
    const enCHAMP e = cl.stGetGenre().eChamp;
    const bool bComboSaisie = e == enCHAMP::Combo && (cl.stGetDescription().uOptions & CHAMP_SAISIE);
    if (!(e == enCHAMP::Saisie || bComboSaisie) || !bPourNombre(cl)) return {};
    const stDESCCHAMP& st = cl.stGetDescription();
    const char16_t cSeparateur = !st.bMot(u"several") ? 0 : st.sGetMot(u"several") == u";" ? u';' : u',';
    return stBORNESNOMBRE{dBorne(cl, PROP_BORNEMIN), dBorne(cl, PROP_BORNEMAX), cSeparateur == u',' || st.bEntier,
                          cSeparateur};
}

void CommenceSaisie(CChampDialogue& cl)
{
    if (!clBornesDe(cl)) return;
    cl.m_bNombreSaisi = true;
    if (!cl.m_clAvantSaisie) cl.m_clAvantSaisie = cl.clLit(VALEUR_CHAMP, cl.m_nLigneSaisie);
}

std::u16string sCommeNombre(const CChampDialogue& cl, const std::u16string& sTexte)
{
    const auto stBornes = clBornesDe(cl);
    // Between whole numbers that stand for several things a space may be a forgotten comma.
    if (!stBornes || stBornes->cSeparateur == u',' || bUneLigne(cl, sTexte)) return sTexte;
    std::u16string sNombre = sTexte;
    if (const std::u16string sUnite = cl.stGetDescription().sGetMot(u"unit"); sNombre.ends_with(sUnite))
        sNombre.resize(sNombre.size() - sUnite.size());
    sNombre = sSansEspaces(sNombre);
    const bool bSeul = !stBornes->cSeparateur;
    const auto bPrend = [=](const std::u16string& s) { return (s.empty() && !bSeul) || bNombreDe(s); };
    return std::ranges::all_of(tabDecoupe(sNombre, stBornes->cSeparateur), bPrend) ? sNombre : sTexte;
}

bool bPrendSaisie(CChampDialogue& cl, const std::u16string& sTexte)
{
    const auto stBornes = clBornesDe(cl);
    if (!stBornes) return true;
    CommenceSaisie(cl);
    if (bAccepte(cl, *stBornes, sTexte)) return true;
    cl.m_sSaisieRefusee = sTexte;
    return false;
}

void OublieSaisie(CChampDialogue& cl)
{
    cl.m_clAvantSaisie.reset();
    cl.m_sSaisieRefusee.reset();
}

namespace {
// What only other fields leave out is kept as it was typed: they may be filled next.
bool bAttendAutres(const CChampDialogue& cl, stBORNESNOMBRE st)
{
    st.dMini = dBorne(cl, PROP_BORNEMIN, nullptr, false);
    st.dMaxi = dBorne(cl, PROP_BORNEMAX, nullptr, false);
    return cl.m_sSaisieRefusee && !cl.m_nLigneSaisie && bAccepte(cl, st, *cl.m_sSaisieRefusee);
}

void PrendEnAttente(CFenetreDialogue& clFenetre)
{
    for (const auto& pcl : clFenetre.tabGetChamps()) {
        if (pcl->pclGetInterne()) PrendEnAttente(*pcl->pclGetInterne());
        const auto stBornes = pcl->m_sSaisieRefusee && !pcl->m_nLigneSaisie ? clBornesDe(*pcl) : std::nullopt;
        if (stBornes && bAccepte(*pcl, *stBornes, *pcl->m_sSaisieRefusee))
            gestes::Saisit(*pcl, std::u16string(*pcl->m_sSaisieRefusee));
    }
}

// The caption of a field; that of what it stands in for one that only has a letter, such as the "x" between two sizes.
std::u16string sTitrePour(const CChampDialogue& cl)
{
    for (const CChampDialogue* pcl = &cl; pcl; pcl = pcl->pclGetParent())
        if (const std::u16string s = stLitLigne(pcl->sTitre()).sTexte; s.size() > 1) return s;
    return sTexteDe(cl.clGetFenetre().clGetRacine().clLit(PROP_TITRE, 0));
}
} // namespace

bool bRefuseNombre(CChampDialogue& cl, bool bToutes)
{
    CChampDialogue* pclTable = cl.pclGetTable();
    if (pclTable && cl.m_nLigneSaisie && !pclTable->clGetLignes().pstLigne(cl.m_nLigneSaisie))
        return OublieSaisie(cl), false; // the row typed in is gone
    const auto stBornes = clBornesDe(cl);
    if (!stBornes || !(cl.m_clAvantSaisie || bToutes) || (!bToutes && bAttendAutres(cl, *stBornes))) return false;
    const tVALEUR clValeur = cl.clLit(VALEUR_CHAMP, cl.m_nLigneSaisie);
    stBORNESNOMBRE st = *stBornes;
    bool bCompte = cl.m_clAvantSaisie && sTexteDe(clValeur) != sTexteDe(*cl.m_clAvantSaisie);
    if (!bCompte && bToutes) { // what was stored stays within bounds that were typed since
        st.dMini = dBorne(cl, PROP_BORNEMIN, &bCompte);
        st.dMaxi = dBorne(cl, PROP_BORNEMAX, &bCompte);
    }
    const bool bRefuse = cl.m_sSaisieRefusee || (bCompte && !bAccepte(cl, st, clValeur));
    if (!bRefuse || !cl.bVisible() || !cl.bActif()) return false;

    gestes::Montre(cl);
    CFenetreDialogue& clFenetre = cl.clGetFenetre();
    CFenetreDialogue& clRacine = clFenetre.clGetRacine();
    std::u16string sRefus = stBornes->sRefus(dReelDe(cl.m_sSaisieRefusee ? tVALEUR(*cl.m_sSaisieRefusee) : clValeur));
    const bool bPlusieurs = stBornes->cSeparateur && cl.m_sSaisieRefusee;
    if (const auto s = bPlusieurs ? sPremierRefuse(*stBornes, *cl.m_sSaisieRefusee) : std::nullopt; s && !s->empty())
        sRefus = u"« " + *s + u" » ne convient pas. " + sRefus;
    const auto pclVivante = clFenetre.weak_from_this().lock();
    MessageBoxW(clRacine.clGetVue().hGetFenetre(), sRefus.c_str(), sTitrePour(cl).c_str(), MB_OK | MB_ICONEXCLAMATION);
    if (!pclVivante || !pclVivante->bOuverte() || !CElementDialogue::bVivant(&cl)) return true;
    if (!bPlusieurs) gestes::Retablit(cl); // a list is long to type: it stays, to be mended
    clRacine.clGetVue().Actualise();
    if (pclVivante->bOuverte() && CElementDialogue::bVivant(&cl)) clFenetre.clGetVue().FixeFocus(cl);
    return true;
}

bool bRefuseNombres(CFenetreDialogue& clFenetre)
{
    PrendEnAttente(clFenetre);
    return std::ranges::any_of(clFenetre.tabGetChamps(), [](const auto& pcl) {
        return pcl->pclGetInterne() ? bRefuseNombres(*pcl->pclGetInterne()) : bRefuseNombre(*pcl, true);
    });
}
