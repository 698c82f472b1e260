// What a wizard proposes: names and captions after the data that a control shows, columns after its items, and code for
// the parameters of a query.

#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "binding/model/binding_paths.h"
#include "binding/tree/binding_manager.h"
#include "description/framework/tab_items.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/names/name_scope.h"
#include "modifications/controls/default_event_code.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/naming.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "wizards/base/creation_wizard.h"
#include "wizards/base/wizard_content.h"

#include <algorithm>

namespace {
bool bCommencePar(std::u16string_view s, std::u16string_view sDebut)
{
    return s.size() >= sDebut.size() && bMemeNom(sTexteVue(s.substr(0, sDebut.size())), sTexteVue(sDebut));
}

// "Client$FEN_A" is that query of FEN_A, and "Client_2$FEN_A" the second one of that name.
std::u16string sSansFenetre(std::u16string s)
{
    const std::size_t nFenetre = s.find(u'$', 1);
    if (nFenetre == s.npos) return s;
    s.resize(nFenetre);
    const std::size_t nNumero = s.rfind(u'_');
    if (nNumero != s.npos && nNumero > 0 && _wtoi(s.c_str() + nNumero + 1) > 0) s.resize(nNumero);
    return s;
}

// "gtabLignes" says "Lignes": the letters before tell programmers the type.
std::u16string_view sSansType(std::u16string_view s)
{
    constexpr std::u16string_view TYPES[] = {u"tab", u"st", u"cl", u"s", u"n", u"m", u"r", u"b", u"d", u"h"};
    std::u16string_view sReste = s;
    if (sReste.starts_with(u'g')) sReste.remove_prefix(1);
    const auto* psz = std::ranges::find_if(TYPES, [&](auto sType) {
        return sReste.starts_with(sType) && sReste.size() > sType.size() && iswupper(sReste[sType.size()]);
    });
    return psz == std::end(TYPES) ? s : sReste.substr(psz->size());
}

void Remplace(std::u16string& s, std::u16string_view sAvant, std::u16string_view sApres)
{
    for (std::size_t n = 0; (n = s.find(sAvant, n)) != s.npos; n += sApres.size()) s.replace(n, sAvant.size(), sApres);
}

// Of the data, as a control can be called. What says of a query that it is one goes.
CXYString sNomPossible(const std::u16string& sElement, bool bRequete)
{
    constexpr UINT REQUETE = 2225;
    char16_t szNom[257];
    nVerifieNom(szNom, 256, sElement.c_str(), static_cast<int>(sElement.size()), false);
    std::u16string_view sNom = szNom;
    const CXYString sPrefixe = bRequete ? sTexteRessource(REQUETE) : CXYString();
    const auto nPrefixe = static_cast<std::size_t>(sPrefixe.nGetLongueur());
    if (!bRequete || sNom.size() <= nPrefixe || !bCommencePar(sNom, sPrefixe.sGetChaine())) return sTexteVue(sNom);
    sNom.remove_prefix(nPrefixe);
    sNom.remove_prefix(std::min(sNom.find_first_not_of(u"_ "), sNom.size()));
    return sTexteVue(sNom.empty() ? sElement : sNom);
}

CXYString sNomSelonRubrique(const CEBase& clElement, const CXYString& sRubrique, const CXYString& sUsuel)
{
    auto* pclService = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    if (pclService && pclService->bReglesActives())
        if (const CXYString s = pclService->sAjoutePrefixe(NOMMAGE_CHAMP, clElement.nGetTypeElement(), sRubrique);
            !(s == sRubrique))
            return s;
    // In the code the item's name alone would hide the file of that name.
    const bool bSepare = std::u16string_view(sUsuel.sGetChaine()).ends_with(u'_');
    return sChaineFormatee(bSepare ? u"%s%s" : u"%s_%s", sUsuel, sRubrique);
}

CXYString sLibelleDe(const CXYString& sType, const CXYString& sSource)
{
    constexpr UINT LIBELLE_SOURCE = 9462;
    if (sSource.bEstVide() || sType.bEstVide()) return sSource.bEstVide() ? sType : sSource;
    CXYString sLibelle;
    bFormateRessourceXY(LIBELLE_SOURCE, sLibelle, sType, sSource);
    return sLibelle;
}
} // namespace

// ---- The bound item -------------------------------------------------------------------------------------------------

CTReference<CGIElementLiaison> CFAssCreation::pGetElementLie()
{
    constexpr int VARIABLE = 3;
    IContenuAssistant* pclContenu = pGetContenu();
    const int nSource = nGetSource();
    if (!pclContenu || nSource < 1 || nSource > VARIABLE) return nullptr;
    return nSource == VARIABLE ? pclContenu->pGetElementVariable() : pclContenu->pGetElementFichier();
}

CTReference<CGIElementLiaison> CFAssCreation::pChercheLiaison(const CXYString& sChemin) const
{
    auto* pclGestion = dynamic_cast<CGestionElementLiaison*>(pGetGestionElementLiaison());
    return pclGestion && !sChemin.bEstVide() ? pclGestion->pChercheElement(sChemin) : nullptr;
}

bool CFAssCreation::bRequeteParametreeLiee()
{
    if (bSansSource()) return false;
    const CPtrElementLiaison clSource = pChercheLiaison(sGetPropriete(PROP_FICHIERPARCOURU));
    return clSource && clSource->bEstRequete() && clSource->nGetNbParametresRequete() > 0;
}

// ---- Name and caption -----------------------------------------------------------------------------------------------

bool CFAssCreation::bLibellePropose(const CAny& cl) const
{
    return std::ranges::any_of(m_tabLibellesProposes, [&](const stANYMULTI& st) { return st.clValeur.bEgal(cl); });
}

// What the user typed stays. What was proposed follows the data when he goes back and takes other ones.
void CFAssCreation::ProposeNomLibelle()
{
    if (m_bEnPlace) return; // the element has a name and a caption
    CObjetFenetre& clObjet = *pGetObjetFenetre();
    const bool bDeja = !m_sNouveauNom.bEstVide(), bChampLibelle = ::bChampExiste(pszGetNomChampPropriete(PROP_LIBELLE));
    const bool bNom = !bDeja || sGetPropriete(PROP_NOM) == m_sNouveauNom;
    const bool bLibelle = !bDeja || (bChampLibelle && bLibellePropose(CAny(sGetPropriete(PROP_LIBELLE).sGetChaine())));
    const bool bTape = m_bLibelleOnglet && !bDeja && bChampLibelle;
    const CXYString sAffiche = bTape ? sGetPropriete(PROP_LIBELLE) : CXYString();
    CXYString sSource;
    const CXYString sDonne = m_pclElement->sGetNom(); // by a script, which goes on to use it
    CXYString sNom;
    clObjet.NomParDefaut(*m_pclElement, sNom, true);

    // A query that the window keeps is named after the window, which tells nobody anything.
    if (const CPtrElementLiaison clElement = pGetElementLie();
        clElement && !bEstLiaisonRequete(clElement->pszGetNom().sGetChaine()))
    {
        const std::u16string sElement =
            sSansFenetre(SupprimeIndices(pszSansDeuxPoints(clElement->pszGetNom().sGetChaine())));
        sSource = clElement->pszGetLibelleDescriptif();
        if (sSource.bEstVide()) sSource = sTexteVue(m_bVariable ? sSansType(sElement) : sElement);

        sNom = sNomSelonRubrique(*m_pclElement, sNomPossible(sElement, clElement->bEstRequete()), sNom);
    } else
        sNom.nAjoute(u"1");
    if (!sDonne.bEstVide()) sNom = sDonne;
    clObjet.CalculeNomUnique(pPorteeDuNom(*m_pclElement), sNom, NOM_RECHERCHE | NOM_DEPUIS_MARQUE);
    std::vector<stANYMULTI> tabTextes;
    for (const int nLangue : pGetModifieur()->tabGetNumerosLangues()) {
        CXYString sLibelle = sAffiche; // a new control has that of its type, in each language
        if (CAny cl; m_bLibelleOnglet && (sLibelle.bEstVide() || sLibelle == m_pclElement->sLitProp(PROP_LIBELLE)) &&
                     m_pclElement->LitPropAgencement(PROP_LIBELLE, nLangue, cl))
            cl.nLitChaineW(&sLibelle);
        tabTextes.push_back({nLangue, CAny(sLibelleDe(sLibelle, sSource).sGetChaine())});
    }
    const auto bMemes = [](const stANYMULTI& a, const stANYMULTI& b) { return a.clValeur.bEgal(b.clValeur); };
    if (bLibelle && !std::ranges::equal(tabTextes, m_tabLibellesProposes, bMemes)) {
        m_tabLibellesProposes = tabTextes;
        pGetModifieur()->AfficheValeursPropriete(PROP_LIBELLE, m_pclElement->nGetTypeElement(), tabTextes);
    }
    if (!bNom) return;
    m_sNouveauNom = sNom; // until the user accepts one
    SetProprieteTexte(PROP_NOM, sNom);
}

// What the user typed in one language replaces what was proposed in the others, too.
void CFAssCreation::EtendLibelle()
{
    std::vector<CAny*> tabProposes;
    const CAny* pclTape = nullptr;
    for (std::size_t i = 0; i < m_tabProprietesModifiees.size(); ++i)
        if (CAny& cl = m_tabValeursModifiees[i].clValeur; m_tabProprietesModifiees[i] == PROP_LIBELLE)
            bLibellePropose(cl) ? tabProposes.push_back(&cl) : void(pclTape = &cl);
    for (CAny* pcl : tabProposes)
        if (pclTape) *pcl = *pclTape;
}

// ---- Code -----------------------------------------------------------------------------------------------------------

void CFAssCreation::GenereCodeInitRequete()
{
    constexpr UINT ENTETE = 5468, AFFECTATION = 12181, VALEUR = 12182;
    constexpr std::u16string_view FIN_LIGNE = u"\r\n";
    const CPtrElementLiaison clSource = pChercheLiaison(m_pclElement->sLitProp(PROP_FICHIERPARCOURU));
    const CTReference<IFichierGenerique> clRequete = clSource ? clSource->pGetIRequete() : nullptr;
    if (!clRequete || !clRequete->nGetNbParametres() || !m_pclDocument) return;

    CXYString sPartie;
    bFormateRessourceXY(ENTETE, sPartie, sNomDansCode(clSource->pszGetNom()));
    std::u16string sCode = sPartie.sGetChaine();
    Remplace(sCode, FIN_LIGNE, u"\n");
    Remplace(sCode, u"\n", FIN_LIGNE);
    sCode += FIN_LIGNE;
    for (WORD i = 0; i < clRequete->nGetNbParametres(); ++i) {
        const CXYString sParametre = sNomDansCode(clRequete->sGetNomParametre(i));
        CXYString sDefaut, sValeur;
        const bool bDefaut = clRequete->bGetDefautParametre(i, sDefaut);
        if (bDefaut)
            sValeur = sChaineFormatee(u"\"%s\"", sTexteDansCode(sDefaut));
        else
            bFormateRessourceXY(VALEUR, sValeur, sParametre);
        bFormateRessourceXY(AFFECTATION, sPartie, sParametre, sValeur);
        if (!bDefaut) sCode += u"//";
        sCode += sPartie.sGetChaine();
        sCode += FIN_LIGNE;
    }
    EcritCodeEvenement(*m_pclDocument, *m_pclElement, EVENEMENT_INITIALISATION, sCode.c_str());
}

// ---- Columns --------------------------------------------------------------------------------------------------------

int CFAssCreation::nTypeChampColonne(int nTypeDonnee)
{
    constexpr int BOOLEEN = 1, TABLEAU = 34;
    return nTypeDonnee == BOOLEEN ? TYPE_INTERRUPTEUR : nTypeDonnee == TABLEAU ? TYPE_COMBO : TYPE_SAISIE;
}

int CFAssCreation::nTypeSaisieColonne(int nTypeDonnee)
{
    constexpr int TEXTE = 0, NOMBRE = 1, DATE = 2, HEURE = 3, DUREE = 5, AUCUNE = -1;
    const int nType = nTypeDonnee & 0xFF;
    if (nType >= 2 && nType <= 15) return NOMBRE;
    switch (nType) {
    case 24:
    case 26:
        return DATE;
    case 25:
        return HEURE;
    case 27:
        return DUREE;
    case 128: // images and other bytes
    case 129:
        return AUCUNE;
    default:
        return TEXTE;
    }
}

void CFAssCreation::CalculeNomLibelleRubrique(const CXYString& sNomComplet, const CXYString& sPrefixe,
                                              CXYString& sLibelle, CXYString& sNom)
{
    std::u16string_view s = pszSansDeuxPoints(sNomComplet.sGetChaine());
    const std::u16string_view sDebut = pszSansDeuxPoints(sPrefixe.sGetChaine());
    if (!sDebut.empty() && bCommencePar(s, sDebut)) {
        const std::u16string_view sReste = s.substr(sDebut.size());
        if (sReste.size() > 1 && (sReste[0] == u'.' || sReste[0] == u':')) s = sReste.substr(1); // else the array's own
    }
    const std::u16string sTexte = SupprimeIndices(pszSansDeuxPoints(s));
    std::u16string sN = sTexte;
    Remplace(sN, u"..", u".");
    std::ranges::replace_if(
        sN, [](char16_t c) { return c == u'.' || c == u':'; }, u'_');
    sNom = sN.c_str();

    const stCHEMINLIAISON stDernier = DecoupeDernier(sTexte);
    std::u16string sL(
        sSansType(stDernier.eSeparateur == SEPARATEUR_PROPRIETE ? stDernier.sTete : std::u16string_view(sTexte)));
    Remplace(sL, u"..", u".");
    std::ranges::replace_if(
        sL, [](char16_t c) { return c == u'.' || c == u':'; }, u' ');
    CString sPremiere(std::u16string_view(sL).substr(0, 1));
    sPremiere.MakeUpper();
    sLibelle = sL.c_str();
    if (!sL.empty()) sLibelle = sChaineFormatee(u"%s%s", sPremiere.GetString(), sL.c_str() + 1);
}
