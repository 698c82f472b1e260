#include "features/templates/dictionary_updates.h"

#include "base/errors/error_records.h"
#include "base/text/text_helpers.h"
#include "elements/window/window_element.h"
#include "modifications/controls/element_exchange.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/window_property_change.h"
#include "objects/project/object_manipulator.h"
#include "objects/window/edited_document.h"
#include "objects/window/element_creation.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_layers.h"

#include <algorithm>
#include <cstring>

namespace {
// What has an option of its own, or is the element's place among others; each with its running twin.
constexpr int s_tabExclues[] = {
    PROP_NOM, PROP_NOMCOMPLET, PROP_NOMHOTE, 8, 9, 10, 11, 20, 21, 30, 31, 32, 33, 44, 65, 76, 77, 80, 263};

constexpr WORD SANS_ENTREE = 0xFFFF;

void Copie(CDocEdite& clDoc, CEBase& clCible, const CEBase& clSource, int nId)
{
    CAny clValeur, clAvant;
    if (!clSource.LitPropElement(nId, clValeur) || !clCible.LitPropElement(nId, clAvant) || clValeur.bEgal(clAvant))
        return;
    if (&clCible == clDoc.pGetElementRacine())
        clDoc.bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(nId, clValeur, clDoc.nGetLangueCourante()), nullptr);
    else
        clDoc.bExecuteFoncUtil(pCreeModifPropChamp(clCible, nId, clValeur, 0), nullptr);
}

void CopieTout(CDocEdite& clDoc, CEBase& clCible, const CEBase& clSource)
{
    for (const std::span<const int> tabIds : {clSource.pGetListePropHote(), clSource.pGetListePropType()})
        for (const int nId : tabIds)
            if (std::ranges::count(s_tabExclues, nId) == 0) Copie(clDoc, clCible, clSource, nId);
}

bool bMemeEntree(const stIDENTIFIANTSUIVI& a, const stIDENTIFIANTSUIVI& b)
{
    return b.wSequence != SANS_ENTREE && !std::memcmp(&a.stDate, &b.stDate, sizeof a.stDate) && a.w1 == b.w1 &&
           a.w2 == b.w2;
}
} // namespace

CFoncMajDico2Objet::CFoncMajDico2Objet(CEBase& clElement, std::unique_ptr<IKXGroup> pclEntree,
                                       const stIDENTIFIANTSUIVI& stIdentite, std::vector<unsigned char> tabOptions)
    : m_clElement(clElement),
      m_pclEntree(std::move(pclEntree)),
      m_stIdentite(stIdentite),
      m_tabOptions(std::move(tabOptions))
{
}

CFoncMajDico2Objet::~CFoncMajDico2Objet() = default;

void CFoncMajDico2Objet::Reprend(CDocEdite& clDoc, CEBase& clCible, const CEBase& clSource) const
{
    const auto CopieSi = [&](eOPTIONDICO eOption, std::initializer_list<int> tabIds) {
        if (std::ranges::count(m_tabOptions, eOption) == 0) return;
        for (const int nId : tabIds) Copie(clDoc, clCible, clSource, nId);
    };
    if (std::ranges::count(m_tabOptions, DICO_TOUT)) CopieTout(clDoc, clCible, clSource);
    CopieSi(DICO_TAILLE, {PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE});
    CopieSi(DICO_POSITION, {PROP_XINITIAL, PROP_YINITIAL});
    if (&clCible != clDoc.pGetElementRacine()) CopieSi(DICO_LIAISON, {PROP_LIENOB});
    if (std::ranges::count(m_tabOptions, DICO_REPLACE)) clCible.AppliquePosition(true);
    if (std::ranges::count(m_tabOptions, DICO_TOUT)) clCible.RafraichitContenuInitial();
}

// The entry itself takes the place of a container, with all that lies in it.
bool CFoncMajDico2Objet::bRemplace(CDocEdite& clDoc, std::unique_ptr<CEBase> pclEntree)
{
    CEBase& clNouveau = *pclEntree;
    clNouveau.FixeParent(m_clElement.pGetParentBase());
    const auto Garde = [&](std::initializer_list<int> tabIds) {
        for (const int nId : tabIds) clNouveau.CopiePropAgencementDe(m_clElement, nId, nId);
    };
    const auto bDemande = [&](eOPTIONDICO eOption) { return std::ranges::count(m_tabOptions, eOption) != 0; };
    const SIZE taille = (bDemande(DICO_TAILLE) ? clNouveau : m_clElement).GetTaille();
    const POINT pt = (bDemande(DICO_POSITION) ? clNouveau : m_clElement).GetPosition();
    Garde({PROP_COULEUR, PROP_COULEURFOND, PROP_ORDRE});
    if (!bDemande(DICO_LIAISON)) Garde({PROP_LIENOB});
    clNouveau.FixeNom(m_clElement.sGetNom());
    clNouveau.ModifieRect({pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy});
    clNouveau.pGetObjetAssocie()->FixeIdentifiant(m_clElement.nGetIdentifiantObjet());
    clNouveau.FixeIdentifiantUnique(m_clElement.qwGetIdentifiantUnique());
    clNouveau.stGetIdentifiantSuivi() = m_stIdentite;
    clNouveau.CopieSurchargesAgencement(m_clElement);

    // Controls elsewhere in the window keep their names.
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    for (CEBase* pcl : tabGetArbre(clNouveau)) {
        const CEBase* pclHomonyme = pcl != &clNouveau ? clObjet.pChercheElementParNom(pcl->sGetNom()) : nullptr;
        if (pclHomonyme && !pclHomonyme->bEstDescendantDe(&m_clElement))
            clObjet.NommeElementUnique(*pcl, pcl->sGetNom());
    }
    return clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncEchangeElement>(m_clElement, std::move(pclEntree)),
                                              nullptr);
}

bool CFoncMajDico2Objet::bMetAJour(CDocEdite& clDoc)
{
    std::unique_ptr<CEBase> pclEntree = pCreeElementDepuisBuffer(*m_pclEntree, 0, nullptr, clDoc.pGetListeLangues());
    if (!pclEntree || pclEntree->nGetTypeElement() != m_clElement.nGetTypeElement()) return false;
    pclEntree->nSelectionneAgencement(clDoc.nGetLangueCourante());
    if (std::ranges::count(m_tabOptions, DICO_TOUT) && m_clElement.bEstConteneur() &&
        m_clElement.nGetNbEnfants() + pclEntree->nGetNbEnfants() > 0)
        return bRemplace(clDoc, std::move(pclEntree));
    Reprend(clDoc, m_clElement, *pclEntree);
    return true;
}

bool CFoncMajDico2Objet::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (std::ranges::any_of(m_tabOptions, [](unsigned char n) { return n > DICO_LIAISON; }) ||
        !bMetAJour(static_cast<CDocEdite&>(*pclDoc)))
        return false;
    m_pclEntree.reset();
    std::swap(m_clElement.stGetIdentifiantSuivi(), m_stIdentite);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncMajDico2Objet::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    std::swap(m_clElement.stGetIdentifiantSuivi(), m_stIdentite);
    return CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
}

bool CFoncMajDico2Objet::bRefait(CDocument* pclDoc, CView* pclVue)
{
    std::swap(m_clElement.stGetIdentifiantSuivi(), m_stIdentite);
    return CGroupeFoncUtil::bRefait(pclDoc, pclVue);
}

void CFoncMajDico2Objet::sGetDescription(CXYString& sTexte)
{
    sTexte =
        sChaineFormatee(u"mise à jour de '%s' depuis le dictionnaire (abonnement)", m_clElement.sGetNom().sGetChaine());
}

bool CFoncMajDico2Fenetre::bMetAJour(CDocEdite& clDoc)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    const std::unique_ptr<CObjetKX> pclLu = clDoc.pGetManipObjet()->pCreeObjet(nullptr);
    auto& clEntree = static_cast<CObjetFenetre&>(*pclLu);
    if (clEntree.nLitPaquet(*m_pclEntree, 0, clDoc.clGetErreur()) < 0) return false;
    clEntree.SelectionneLangueTous(clDoc.nGetLangueCourante());
    Reprend(clDoc, m_clElement, *clEntree.pGetFenetre());
    for (int i = 0; CEBase* pclSource = clEntree.pGetElement(i); ++i) {
        if (pclSource->stGetIdentifiantSuivi().wSequence == SANS_ENTREE) continue;
        for (int n = 0; CEBase* pclCible = clObjet.pGetElement(n); ++n) {
            if (!bMemeEntree(pclSource->stGetIdentifiantSuivi(), pclCible->stGetIdentifiantSuivi()) ||
                pclCible->bAIdentifiantSuivi() || pclCible->nGetTypeElement() != pclSource->nGetTypeElement())
                continue;
            CopieTout(clDoc, *pclCible, *pclSource);
            for (const int nId :
                 {PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE, PROP_XINITIAL, PROP_YINITIAL, PROP_LIENOB})
                Copie(clDoc, *pclCible, *pclSource, nId); // no option stands for place, size and link
            pclCible->RafraichitContenuInitial();
            const CEBase* pclHomonyme = clObjet.pChercheElementParNom(pclSource->sGetNom());
            if (!pclHomonyme || pclHomonyme == pclCible) Copie(clDoc, *pclCible, *pclSource, PROP_NOM);
            break;
        }
    }
    clDoc.SignaleModification(m_clElement, SUIVI_AUTRE);
    return true;
}

void CFoncMajDico2Fenetre::sGetDescription(CXYString& sTexte)
{
    sTexte = u"mise à jour de la fenêtre depuis le dictionnaire (abonnement)";
}
