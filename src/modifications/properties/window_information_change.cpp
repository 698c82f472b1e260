#include "modifications/properties/window_information_change.h"

#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"

namespace {
const CDeclareFoncUtil<CModifObjetFenetreFenetre> s_clDeclaration(u"InformationFenetre");
} // namespace

int nModeEmplacementObjet(const CObjetKX& clObjet)
{
    const int nMode = static_cast<int>(clObjet.nModeStockage());
    return nMode == EMPLACEMENT_TEXTE && !clObjet.bFormeConforme() ? EMPLACEMENT_TEXTE_DEMANDE : nMode;
}

bool CModifObjetFenetreFenetre::bExecute(CDocument* pclDoc, CView*)
{
    const CObjetFenetre& clObjet = *static_cast<CDocEdite*>(pclDoc)->pGetObjetFenetre();
    switch (m_eInformation) {
    case DESCRIPTION:
        m_clAncienne.AffecteChaine(clObjet.sGetTexte());
        break;
    case CODE_INTEGRE:
        m_clAncienne.AffecteBooleen(clObjet.bGetInformation());
        break;
    case EMPLACEMENT:
        m_clAncienne.AffecteEntier(nModeEmplacementObjet(clObjet));
        break;
    }
    return bEcrit(*pclDoc, m_clNouvelle);
}

bool CModifObjetFenetreFenetre::bEcrit(CDocument& clDoc, const CAny& clValeur) const
{
    CObjetFenetre& clObjet = *static_cast<CDocEdite&>(clDoc).pGetObjetFenetre();
    CXYString sTexte;
    switch (m_eInformation) {
    case DESCRIPTION:
        clValeur.nLitChaineW(&sTexte);
        clObjet.FixeTexte(sTexte);
        break;
    case CODE_INTEGRE:
        clObjet.FixeInformation(clValeur.nVersEntier() != 0);
        break;
    case EMPLACEMENT: {
        const int nMode = clValeur.nVersEntier();
        clObjet.nFixeIndicateur(nMode < EMPLACEMENT_PROJET || nMode > EMPLACEMENT_TEXTE_DEMANDE
                                    ? EMPLACEMENT_PROJET
                                    : std::min(nMode, EMPLACEMENT_TEXTE));
        break;
    }
    }
    clObjet.FixeModifie(true);
    return true;
}

bool CModifObjetFenetreFenetre::bGetParametres(CXYString& sTexte)
{
    sTexte.Vide();
    return true;
}

bool CModifObjetFenetreFenetre::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView*)
{
    if (clParametres.nGetNbParametre() != 1) return false;
    m_clNouvelle.AffecteChaine(clParametres.sGetParametre(0));
    m_eInformation = DESCRIPTION;
    return true;
}

std::unique_ptr<CFoncUtil> CModifObjetFenetreFenetre::pCreeCopieRejeu(CDocument*, CView*)
{
    return std::make_unique<CModifObjetFenetreFenetre>(m_clNouvelle, m_eInformation);
}

eREJEU CModifObjetFenetreFenetre::nPrepareRejeu(CDocument*, CView* pclVue, CReplayFoncUtil&)
{
    return tabGetSelection(pclVue).empty() ? REJEU_GARDE : REJEU_RETIRE;
}

bool CModifObjetFenetreFenetre::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView*,
                                               CReplayFoncUtil&)
{
    CEBase* pclFenetre = static_cast<CDocEdite*>(pclDoc)->pGetElementRacine();
    return bConcerneElements(clSelection, {&pclFenetre, 1});
}
