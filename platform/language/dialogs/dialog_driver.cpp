#include "platform/language/dialogs/dialog_driver.h"

#include "platform/language/runtime/executor.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/windows/desk.h"
#include "platform/windows/text.h"

namespace {
[[noreturn]] void Echoue(const std::u16string& sFenetre, const std::u16string& sChamp, const char* pszCause)
{
    bureau::Echoue("dialog \"" + s8Bits(sFenetre) + "\", control \"" + s8Bits(sChamp) + "\" " + pszCause);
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
    if (!cl.bAffiche()) Echoue(m_sNom, sChamp, "isn't on the plane or pane in front");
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
    return sTexteDe(cl.clLit(bChamp ? PROP_TEXTEAFFICHE : PROP_VALEUR, 0));
}

std::u16string CFenetrePilotee::sLibelle(const std::u16string& sChamp) const
{
    return sTexteDe(clElement(sChamp).clLit(PROP_LIBELLE, 0));
}

int CFenetrePilotee::nValeur(const std::u16string& sChamp) const
{
    return nEntier32De(clElement(sChamp).clLit(PROP_VALEUR, 0));
}

int CFenetrePilotee::nLignes(const std::u16string& sChamp) const { return clChamp(sChamp).clGetLignes().nNombre(); }

std::u16string CFenetrePilotee::sCellule(const std::u16string& sChamp, int nLigne, int nColonne) const
{
    gestes::AfficheLignes(clChamp(sChamp));
    const stLIGNEMAGASIN* pst = clChamp(sChamp).clGetLignes().pstLigne(nLigne);
    if (!pst) Echoue(m_sNom, sChamp, "has no such row");
    return stLitLigne(sTexteDe(pst->clCellule(nColonne - 1))).sTexte;
}

void CFenetrePilotee::Saisit(const std::u16string& sChamp, const std::u16string& sTexte)
{
    CChampDialogue& cl = clUtilisable(sChamp);
    const UINT uOptions = cl.stGetDescription().uOptions;
    const bool bSaisie = cl.stGetGenre().eChamp == enCHAMP::Saisie && !(uOptions & CHAMP_LECTURE);
    const bool bCombo = cl.stGetGenre().eChamp == enCHAMP::Combo && (uOptions & CHAMP_SAISIE);
    if (!bSaisie && !bCombo) Echoue(m_sNom, sChamp, "takes no text");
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
    if (!(clColonne.stGetDescription().uOptions & CHAMP_SAISIE) || !clColonne.bActif())
        Echoue(m_sNom, clColonne.sNom(), "can't be edited");
    gestes::EcritCellule(clColonne, nLigne, sTexte);
}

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
        if (sCle(clFenetre.sNom()) != sCle(sNom) && sCle(clFenetre.stGetDescription().sNom) != sCle(sNom))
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
