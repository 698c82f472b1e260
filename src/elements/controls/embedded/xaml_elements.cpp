#include "elements/controls/embedded/xaml_elements.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_factory.h"
#include "elements/base/element_state.h"
#include "elements/controls/input/drop_down_supports.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"

#include <ranges>
#include <string>

namespace {
const CTypeFabrique s_clXaml(CEChampXaml::TYPE, pNouvelElement<CEChampXaml>);
const CTypeFabrique s_clCarrousel(CEChampXamlCarrousel::TYPE, pNouvelElement<CEChampXamlCarrousel>);
const CTypeFabrique s_clCube(CEChampXamlCube::TYPE, pNouvelElement<CEChampXamlCube>);

constexpr int CHAMP_LIBELLE = 0, CHAMP_IMAGE = 1;

std::vector<CXYString> tabDecoupe(const CXYString& sTexte, char16_t cSeparateur)
{
    std::vector<CXYString> tab;
    for (const auto sPartie : std::views::split(std::u16string_view(sTexte), cSeparateur))
        tab.emplace_back(sPartie.data(), static_cast<int>(sPartie.size()));
    return tab;
}

std::vector<CXYString> tabGetLignes(CXYString sContenu)
{
    sContenu.Remplace(u"\r\n", u"\n");
    return tabDecoupe(sContenu, u'\n');
}

CXYString sJoint(const std::vector<CXYString>& tabParties, const char16_t* pszSeparateur)
{
    CXYString sTexte;
    for (const CXYString& sPartie : tabParties) {
        if (&sPartie != tabParties.data()) sTexte.nAjoute(pszSeparateur);
        sTexte += sPartie;
    }
    return sTexte;
}

CXYString& sGetOuAjoute(std::vector<CXYString>& tab, int nIndice)
{
    if (std::ssize(tab) <= nIndice) tab.resize(nIndice + 1);
    return tab[nIndice];
}

CXYString sGetChamp(const CXYString& sLigne, int nChamp)
{
    CXYString sChamp;
    sLigne.bChamp(nChamp, u"\t", sChamp);
    return sChamp;
}
} // namespace

// ---- Document -------------------------------------------------------------------------------------------------------

CEChampXaml::CEChampXaml(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampSubstitut(pclParent, pclVivant, u"SubClassXAML.png")
{
    Construit();
}

void CEChampXaml::FixeValeurApercu(const CAny& clValeur)
{
    constexpr UINT EXEMPLE = 14257;
    if (bMontreOuDemandeExemple(clValeur)) bEcritPropBase(PROP_VALEUR, CAny(sTexteRessource(EXEMPLE).sGetChaine()));
}

// ---- Carousel -------------------------------------------------------------------------------------------------------

CEChampXamlCarrousel::CEChampXamlCarrousel(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampIncorpore(pclParent, pclVivant)
{
    Construit();
}

CEChampXamlCarrousel::~CEChampXamlCarrousel() = default;

CESupportListView* CEChampXamlCarrousel::pGetSupportListView()
{
    if (m_pclListView) return m_pclListView.get();
    IObjetVivant& clVivant = *pGetChampVivant();
    if (!clVivant.nNb(eListeVivante::CONTENU))
        clVivant.Insere(
            eListeVivante::CONTENU, 0,
            CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(CESupportListView::TYPE)).pclGet());
    m_pclListView = std::make_unique<CESupportListView>(*this, *clVivant.pGet(eListeVivante::CONTENU, 0));
    return m_pclListView.get();
}

// What was read has another list.
void CEChampXamlCarrousel::ReconstruitSousElements()
{
    m_pclListView.reset();
    CEChampIncorpore::ReconstruitSousElements();
}

void CEChampXamlCarrousel::InitialiseChamp(bool bNouveau)
{
    constexpr int SANS_LETTRE = 65535;
    CEChampIncorpore::InitialiseChamp(bNouveau);
    if (!bNouveau) return;
    bEcritPropBase(PROP_ATTLETTREAPPEL, CAny(SANS_LETTRE));
    bEcritPropBase(PROP_ATTCHAMPNATIFDOTNET, CAny(1));
}

bool CEChampXamlCarrousel::bCreeFenetre(HWND hwndParent)
{
    if (!CEChampIncorpore::bCreeFenetre(hwndParent)) return false;
    bEcritPropBase(PROP_ANIMATION, CAny(0)); // nothing turns while a window is edited
    return true;
}

bool CEChampXamlCarrousel::bEcritPropElement(int nId, const CAny& clValeur)
{
    // What is no number stands for the value of a new one.
    const bool bDefaut =
        (nId == PROP_ATTCHAMPNATIFDOTNET || nId == PROP_ATTSTOPANIMSIPASFOCUS) && clValeur.nVersEntier() == -1;
    if (!CEChampIncorpore::bEcritPropElement(nId, bDefaut ? CAny(int{nId == PROP_ATTCHAMPNATIFDOTNET}) : clValeur))
        return false;
    if (nId == PROP_VERTICAL) RafraichitContenuInitial();
    return true;
}

void CEChampXamlCarrousel::AjouteItem(const CXYString& sLibelle, const CAny& clImage)
{
    IObjetVivant* pclItem = pGetChampVivant()->pCreeDans(eListeVivante::ITEMS, -1);
    pclItem->bEcritPropriete(PROP_LIBELLE, CAny(sLibelle.sGetChaine()));
    pclItem->bEcritPropriete(PROP_VALEUR, clImage); // the image's file, or its bytes
}

void CEChampXamlCarrousel::RemplitContenuExemple(const CAny& clContenu)
{
    constexpr UINT ELEMENT = 2600;
    constexpr const char16_t* EXEMPLES[] = {u"Un.gif", u"Deux.gif", u"Trois.gif"};
    if (!pGetChampVivant()) return;
    CXYString sContenu = clContenu.sVersTexte();
    pGetChampVivant()->Vide(eListeVivante::ITEMS);
    for (const CXYString& sLigne : tabGetLignes(sContenu))
        AjouteItem(sGetChamp(sLigne, CHAMP_LIBELLE), CAny(sGetChamp(sLigne, CHAMP_IMAGE).sGetChaine()));
    for (int i = 0; sContenu.bEstVide() && i < std::ssize(EXEMPLES); ++i) {
        CAny clImage;
        if (CXYBuffer clOctets; bLitFichierProduit(EXEMPLES[i], clOctets))
            clImage.FixeBuffer(clOctets.pGetDonnees(), clOctets.nGetLongueur());
        AjouteItem(sChaineFormatee(sTexteRessource(ELEMENT), i + 1), clImage);
    }
    CEChampIncorpore::RemplitContenuExemple(clContenu);
}

void CEChampXamlCarrousel::FixeValeurApercu(const CAny& clValeur)
{
    if (!bEstLie()) CEChampIncorpore::FixeValeurApercu(clValeur);
}

bool CEChampXamlCarrousel::bGetTailleContenu(int& cx, int& cy) const
{
    return bGetTailleAvecImage(PROP_IMAGEFOND, cx, cy);
}

int CEChampXamlCarrousel::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    const std::size_t nAvant = tabFichiers.size();
    nListeTextesAgencements(tabFichiers, PROP_IMAGEFOND, nLangue);
    CListeDepMulti tabContenus;
    nListeTextesAgencements(tabContenus, PROP_CONTENUINITIAL, nLangue);
    for (const stDEPMULTI& stContenu : tabContenus) {
        const std::vector<CXYString> tabLignes = tabGetLignes(stContenu.sValeur);
        for (int i = 0; i < std::ssize(tabLignes); ++i)
            if (const CXYString sImage = sGetChamp(tabLignes[i], CHAMP_IMAGE); !sImage.bEstVide())
                tabFichiers.push_back({stContenu.nLangue, PROP_CONTENUINITIAL, sImage, ModifieImageContenu, i});
    }
    ListeFichiersListe(nLangue, tabFichiers);
    CEChampIncorpore::nListeProprietesFichiers(nLangue, tabFichiers);
    return static_cast<int>(tabFichiers.size() - nAvant);
}

void CEChampXamlCarrousel::ListeFichiersListe(int nLangue, CListeDepMulti& tabFichiers) const
{
    if (!pGetChampVivant()->nNb(eListeVivante::CONTENU)) return;
    const std::size_t nPremier = tabFichiers.size();
    const_cast<CEChampXamlCarrousel*>(this)->pGetSupportListView()->nListeProprietesFichiers(nLangue, tabFichiers);
    for (std::size_t i = nPremier; i < tabFichiers.size(); ++i)
        tabFichiers[i].pfnApplique = [](CEBaseCommun& clElement, const stDEPMULTI& stValeur) {
            stDEPMULTI stListe = stValeur;
            stListe.pfnApplique = nullptr;
            auto* pclCarrousel = dynamic_cast<CEChampXamlCarrousel*>(&clElement);
            return pclCarrousel && pclCarrousel->pGetSupportListView()->bEcritValeurPropAgencement(stListe);
        };
}

void CEChampXamlCarrousel::ModifieChampContenu(CXYString& sContenu, int nLigne, int nChamp, const CXYString& sValeur)
{
    std::vector<CXYString> tabLignes = tabGetLignes(sContenu);
    CXYString& sLigne = sGetOuAjoute(tabLignes, nLigne);
    std::vector<CXYString> tabChamps = tabDecoupe(sLigne, u'\t');
    sGetOuAjoute(tabChamps, nChamp) = sValeur;
    sLigne = sJoint(tabChamps, u"\t");
    sContenu = sJoint(tabLignes, u"\n");
}

bool CEChampXamlCarrousel::ModifieImageContenu(CEBaseCommun& clElement, const stDEPMULTI& stImage)
{
    CAny clContenu;
    clElement.LitPropAgencement(PROP_CONTENUINITIAL, stImage.nLangue, clContenu);
    CXYString sContenu = clContenu.sVersTexte();
    ModifieChampContenu(sContenu, stImage.nIndice, CHAMP_IMAGE, stImage.sValeur);
    return clElement.bEcritPropAgencement(PROP_CONTENUINITIAL, {stImage.nLangue, CAny(sContenu.sGetChaine())});
}

CStyleElement* CEChampXamlCarrousel::pCreeElementStyle(int nIndice)
{
    static constexpr stPARTIESTYLE PARTIES[] = {PARTIE_LIBELLEINCORPORE, PARTIE_CADREETENDU};
    return pCreePartieStyle(*this, PARTIES, nIndice);
}

bool CEChampXamlCarrousel::bConstruitTexteInfo(stINFOCATALOGUE& stInfo) const
{
    stInfo = {};
    stInfo.nProprieteImage = PROP_IMAGEFOND;
    return CEChampIncorpore::bConstruitTexteInfo(stInfo);
}

// ---- Cube -----------------------------------------------------------------------------------------------------------

CEChampXamlCube::CEChampXamlCube(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampSubstitut(pclParent, pclVivant, u"SubClassCube.png")
{
    Construit();
}

bool CEChampXamlCube::bGetTailleContenu(int& cx, int& cy) const
{
    return bGetTailleAvecImage(PROP_VALEURINITIALE, cx, cy);
}

int CEChampXamlCube::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    return nListeAvecFichier(PROP_VALEURINITIALE, nLangue, tabFichiers);
}
