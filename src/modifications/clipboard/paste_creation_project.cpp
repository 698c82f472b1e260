// What the project's other editors drag out: files and items of its data, variables, elements and help pages.

#include "modifications/clipboard/paste_creation.h"

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "binding/model/analysis_clipboard.h"
#include "binding/model/binding_names.h"
#include "binding/model/item_control_types.h"
#include "binding/model/live_values.h"
#include "binding/model/members_filler.h"
#include "binding/model/shared_information.h"
#include "editing/alignment/alignment_engine.h"
#include "elements/containers/panels/template_instance_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "elements/window/window_element.h"
#include "modifications/clipboard/paste_content.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/default_event_code.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/code/naming.h"
#include "platform/host/interface/project/database.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <array>
#include <cstring>

namespace {
constexpr int ERREUR_ANALYSE = 3550021, ERREUR_EXPLORATEUR = 3550024, ERREUR_AUTREANALYSE = 3550025;

std::vector<BYTE> tabCopieBloc(HGLOBAL hBloc)
{
    const auto* pBloc = static_cast<const BYTE*>(GlobalLock(hBloc));
    std::vector<BYTE> tab(pBloc, pBloc + (pBloc ? GlobalSize(hBloc) : 0));
    if (pBloc) GlobalUnlock(hBloc);
    return tab;
}

// A field of a block: up to the final zero, or to the field's end.
CXYString sLitChampTexte(const std::vector<BYTE>& tab, std::size_t nDebut, std::size_t nCaracteres)
{
    std::u16string sTexte(std::min(nCaracteres, (tab.size() - std::min(nDebut, tab.size())) / sizeof(char16_t)), u'\0');
    if (!sTexte.empty()) std::memcpy(sTexte.data(), tab.data() + nDebut, sTexte.size() * sizeof(char16_t));
    return sTexte.c_str();
}

DWORD dwLitChamp(const std::vector<BYTE>& tab, std::size_t nDebut)
{
    DWORD dwValeur = 0;
    if (nDebut + sizeof dwValeur <= tab.size()) std::memcpy(&dwValeur, tab.data() + nDebut, sizeof dwValeur);
    return dwValeur;
}

// Or an array of such.
bool bEstSimple(IElementGenerique& clMembre)
{
    const auto clType = clMembre.pGetType();
    return clType && bTypeLangageSimple(clType->nGetType());
}
} // namespace

// Several controls that came together have their captions in one column, with the fields that stand there.
void CFoncColleDataObjetCreation::AligneColles(CDocEdite& clDoc) const
{
    CElementSelectionArrayEx tabElements;
    CListeElementsBase tabVenus;
    for (const stCOLLE& st : m_tabColles) {
        tabElements.Add(st.pclElement);
        tabVenus.push_back(st.pclElement);
    }
    if (tabVenus.size() > 1)
        CAligneFen().Aligne(tabElements, ALIGNE_GAUCHES, REFERENCE_LIBELLE, *clDoc.pGetElementRacine());
}

CXYString CFoncColleDataObjetCreation::sNomSelonRegles(int nType, const CXYString& sNom)
{
    return sNomSelonCharte(nType, sNomElementValide(sNom)); // items may be called anything
}

bool CFoncColleDataObjetCreation::bColleLie(CDocEdite& clDoc, const stLIE& st)
{
    if (CEChampTableBase* pclTable = clGetConteneur(clDoc).pCastCEChampTableBase())
        return bColleColonneLiee(clDoc, *pclTable, st);
    // Controls of an item may have a description in common.
    IAnalyseGenerique* pclAnalyse = st.clRubrique ? clDoc.pGetDescriptionDonnees() : nullptr;
    if (auto pclPartage =
            pclAnalyse ? pCreeElementInfoPartagee(*pclAnalyse, *st.clRubrique, -1, &clGetConteneur(clDoc)) : nullptr)
    {
        pclPartage->FixeNom(sNomSelonRegles(pclPartage->nGetTypeElement(), st.sNom));
        pclPartage->bEcritProp(PROP_LIENOB, st.sLiaison.sGetChaine());
        return bPlaceEtInsere(clDoc, std::move(pclPartage), false);
    }
    constexpr int LIBELLE = 3; // the rows of a looper on a mobile platform only show their values
    CEBase& clConteneur = clGetConteneur(clDoc);
    const bool bAffiche =
        st.tabTypes.front() == TYPE_SAISIE && pCastCEChampZoneRepete(&clConteneur) && clConteneur.bPlateformeMobile();
    auto pclChamp = pCreeChamp(clDoc, bAffiche ? LIBELLE : st.tabTypes.front());
    if (!pclChamp || !pclChamp->bProprieteExiste(PROP_LIENOB)) pclChamp = pCreeChamp(clDoc, TYPE_SAISIE);
    if (!pclChamp) return false;
    pclChamp->FixeNom(sNomSelonRegles(pclChamp->nGetTypeElement(), st.sNom));
    pclChamp->bEcritPropTousAgencements(PROP_LIBELLE, CAny(st.sLibelle.sGetChaine()));
    if (st.stRubrique) {
        AppliqueDescriptionRubrique(*st.stRubrique, *pclChamp);
        pclChamp->nModifieDrapeaux(DRAPEAU_FABRIQUE, 0); // the control follows the item
    }
    pclChamp->bEcritProp(PROP_LIENOB, st.sLiaison.sGetChaine());
    return bPlaceEtInsere(clDoc, std::move(pclChamp));
}

// ---- The project's data ---------------------------------------------------------------------------------------------

auto CFoncColleDataObjetCreation::stGetLie(IFichierGenerique& clFichier, IRubriqueGenerique& clRubrique) -> stLIE
{
    const stDescriptionRubrique stRubrique = RemplitDepuisRubrique(clRubrique);
    stLIE st{{nTypeChampDefaut(clRubrique)},
             clRubrique.sGetNom(),
             stRubrique.sLibelle,
             sLiaisonRubrique(clFichier.sGetNom(), clRubrique),
             stRubrique.nDimension > 1,
             stRubrique,
             CTReference<IRubriqueGenerique>(&clRubrique)};
    std::ranges::copy(pGetTypesChampsCompatibles(clRubrique), std::back_inserter(st.tabTypes));
    return st;
}

bool CFoncColleDataObjetCreation::bColleFichier(CDocEdite& clDoc, IFichierGenerique& clFichier)
{
    if (bEstTableOlap(clDoc)) return bRemplitTableOlap(clDoc, std::array{clFichier.sGetNom()});
    std::vector<stLIE> tabRubriques;
    for (WORD i = 0; i < clFichier.nGetNbRubriques(); ++i)
        if (const auto clRubrique = clFichier.pGetRubrique(i); !clRubrique->bCleComposee())
            tabRubriques.push_back(stGetLie(clFichier, *clRubrique));
    return bCreeTableSource(clDoc, clFichier.sGetNom(), CREATION_FICHIER, tabRubriques);
}

bool CFoncColleDataObjetCreation::bColleAnalyse(CDocEdite& clDoc)
{
    COleAnalyseRead clElements;
    if (!bLitAnalyse(clElements, clDoc)) return false;
    IAnalyseGenerique* pclAnalyse = clDoc.pGetDescriptionDonnees();
    bool bAutreAnalyse = false;
    const bool bTableOlap = bEstTableOlap(clDoc);
    std::vector<CXYString> tabCalcules; // items that an OLAP table computes, all in one go
    for (const COleAnalyse& clElement : clElements) {
        const bool bExterne = clElement.nGenre == ANALYSE_FICHIEREXTERNE || clElement.nGenre == ANALYSE_RUBRIQUEEXTERNE;
        const bool bRubrique = clElement.nGenre == ANALYSE_RUBRIQUE || clElement.nGenre == ANALYSE_RUBRIQUEEXTERNE;
        if (!bExterne && !bRubrique && clElement.nGenre != ANALYSE_FICHIER) continue;
        const CXYString sAnalyse = pclAnalyse ? pclAnalyse->sGetNom() : CXYString();
        if (!bExterne && (!pclAnalyse || (!sAnalyse.bEstVide() && !(sAnalyse == clElement.sAnalyse)))) {
            bAutreAnalyse = true;
            continue;
        }
        const auto clFichier =
            bExterne ? pGetSource(nullptr, clElement.sSource) : pGetSource(pclAnalyse, clElement.sFichier);
        if (!clFichier) continue;
        const auto clRubrique = bRubrique ? clFichier->pGetRubrique(clElement.sRubrique) : nullptr;
        if (bRubrique && !clRubrique) continue;
        if (bTableOlap) {
            tabCalcules.push_back(clRubrique ? sLiaisonRubrique(clFichier->sGetNom(), *clRubrique)
                                             : clFichier->sGetNom());
            continue;
        }
        if (CEBase& clZone = clGetConteneur(clDoc);
            clRubrique && (pCastCEChampZoneRepete(&clZone) || clZone.pCastCEChampTableBase()) &&
            clZone.sLitProp(PROP_FICHIERPARCOURU).bEstVide())
            ParcourtFichier(clDoc, clZone, *clFichier); // first: columns are only bound to the source
        if (clRubrique ? !bColleLie(clDoc, stGetLie(*clFichier, *clRubrique)) : !bColleFichier(clDoc, *clFichier)) {
            if (!m_bRenonce) clDoc.clGetErreur().nFixeErreurDef(gstErrorDef, ERREUR_ANALYSE);
            return false;
        }
    }
    if (!tabCalcules.empty()) return bRemplitTableOlap(clDoc, tabCalcules);
    if (!bAColle() && bAutreAnalyse) clDoc.clGetErreur().nFixeErreurDef(gstErrorDef, ERREUR_AUTREANALYSE);
    AligneColles(clDoc);
    return bAColle();
}

// ---- Variables ------------------------------------------------------------------------------------------------------

bool CFoncColleDataObjetCreation::bColleVariables(CDocEdite& clDoc)
{
    auto* pclProjet = clDoc.pGetProjet();
    auto* pclNavigateur = pclProjet ? pclProjet->pGetNavigateur() : nullptr;
    if (!pclNavigateur) return false;
    CMembresRemplisseur clMembres(*pclNavigateur, clDoc.pGetObjetFenetre()->sGetNom());
    bool bColle = true;
    for (const stVariableDeposee& stVariable : m_tabVariables) {
        std::u16string sChemin = stVariable.sNom.sGetChaine();
        std::ranges::replace(sChemin, u':', u'.');
        const auto clMembre = clMembres.pGetMembreQualifie(sChemin.c_str());
        const std::size_t nDernier = sChemin.rfind(u'.');
        const std::u16string sPrefixe = nDernier == sChemin.npos ? u"" : sChemin.substr(0, nDernier + 1);
        bColle = bColle && clMembre && bColleMembre(clDoc, *clMembre, sPrefixe.c_str());
    }
    if (!bColle && !m_bRenonce) clDoc.clGetErreur().nFixeErreurDef(gstErrorDef, ERREUR_EXPLORATEUR);
    AligneColles(clDoc);
    return bColle && bAColle();
}

// A single value stands for itself, a structure for each of its members that is one.
auto CFoncColleDataObjetCreation::tabGetLies(IElementGenerique& clMembre, const CXYString& sLiaison)
    -> std::vector<stLIE>
{
    std::vector<stLIE> tabLies;
    const auto Ajoute = [&](IElementGenerique& clSimple, const CXYString& sChemin) {
        const int nType = nTypeChampDefautVariable(clSimple.pGetType()->nGetType(), false);
        tabLies.push_back({{nType, TYPE_SAISIE}, clSimple.sGetNom(), clSimple.sGetNom(), sChemin});
    };
    if (bEstSimple(clMembre))
        Ajoute(clMembre, sLiaison);
    else
        for (const auto& clEnfant : clMembre.tabGetEnfants(ELEMENTS_VARIABLES))
            if (bEstSimple(*clEnfant) && !clEnfant->bTableau())
                Ajoute(*clEnfant, sChaineFormatee(u"%s.%s", sLiaison.sGetChaine(), clEnfant->sGetNom().sGetChaine()));
    return tabLies;
}

bool CFoncColleDataObjetCreation::bColleMembre(CDocEdite& clDoc, IElementGenerique& clMembre, const CXYString& sPrefixe)
{
    const CXYString sLiaison = sChaineFormatee(u":%s%s", sPrefixe.sGetChaine(), clMembre.sGetNom().sGetChaine());
    const std::vector<stLIE> tabLies = tabGetLies(clMembre, sLiaison);
    if (clMembre.bTableau())
        return bCreeTableSource(clDoc, sLiaison,
                                bEstSimple(clMembre) ? CREATION_TABLEAUSIMPLE : CREATION_TABLEAUSTRUCTURES, tabLies);
    return !tabLies.empty() && std::ranges::all_of(tabLies, [&](const stLIE& st) { return bColleLie(clDoc, st); });
}

// ---- Elements of the project ----------------------------------------------------------------------------------------

bool CFoncColleDataObjetCreation::bColleBouton(CDocEdite& clDoc, std::unique_ptr<CEBase> pclBouton,
                                               const CXYString& sLibelle, const CXYString& sCode)
{
    const CEBase& clBouton = *pclBouton;
    pclBouton->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sLibelle.sGetChaine()));
    if (!bPlaceEtInsere(clDoc, std::move(pclBouton))) return false;
    EcritCodeEvenement(clDoc, clBouton, EVENEMENT_CLIC, sCode);
    return true;
}

bool CFoncColleDataObjetCreation::bColleObjetsExplorateur(CDocEdite& clDoc)
{
    constexpr std::size_t TAILLE_OBJET = 1552, NOM = 4, CHEMIN = 516, PREFIXE = 1038, MAX_NOM = 256, MAX_CHEMIN = 261,
                          MAX_PREFIXE = 257;
    constexpr UINT OUVRE = 6822, OUVRE_MOBILE = 40262;
    constexpr DWORD FENETRES[] = {2, 258}, INTERNES[] = {8, 259}, MODELES[] = {20, 261}, FICHIER = 5;
    const std::vector<BYTE> tab = tabCopieBloc(m_stMedium.hGlobal);
    const std::size_t nNb = std::min<std::size_t>(dwLitChamp(tab, 0), tab.size() / TAILLE_OBJET);
    for (std::size_t i = 0; i < nNb; ++i) {
        const std::size_t nDebut = sizeof(DWORD) + i * TAILLE_OBJET;
        const DWORD dwType = dwLitChamp(tab, nDebut);
        const CXYString sNom = sLitChampTexte(tab, nDebut + NOM, MAX_NOM);
        if (sNom.bEstVide()) continue;
        if (std::ranges::count(FENETRES, dwType)) {
            CXYString sCode;
            const bool bMobile = clDoc.bPlateformeMobileDocument();
            bFormateRessourceXY(bMobile ? OUVRE_MOBILE : OUVRE, sCode, sNomDansCode(sNom).sGetChaine());
            sCode.nAjoute(u"\r\n ");
            if (auto pclBouton = pCreeChamp(clDoc, TYPE_BOUTON)) bColleBouton(clDoc, std::move(pclBouton), sNom, sCode);
        } else if (std::ranges::count(INTERNES, dwType)) {
            const CXYString sPrefixe = sLitChampTexte(tab, nDebut + PREFIXE, MAX_PREFIXE);
            auto pclInterne = pCreeChamp(clDoc, TYPE_FENETREINTERNE);
            if (!pclInterne) continue;
            const CXYString sInterne =
                sPrefixe.bEstVide() ? sNom : sChaineFormatee(u"%s.%s", sPrefixe.sGetChaine(), sNom.sGetChaine());
            pclInterne->bEcritProp(PROP_ATTFENETREINTERNE, sInterne.sGetChaine());
            bPlaceEtInsere(clDoc, std::move(pclInterne));
        } else if (std::ranges::count(MODELES, dwType)) {
            const CXYString sChemin = sLitChampTexte(tab, nDebut + CHEMIN, MAX_CHEMIN);
            bColleModeleChamps(clDoc, sChemin.bEstVide() ? sNom : sChemin);
        } else if (IAnalyseGenerique* pclAnalyse = dwType == FICHIER ? clDoc.pGetDescriptionDonnees() : nullptr) {
            if (const auto clFichier = pclAnalyse->pGetFichier(sNom)) bColleFichier(clDoc, *clFichier);
        }
    }
    return bAColle();
}

// The new control takes the size of its template.
bool CFoncColleDataObjetCreation::bColleModeleChamps(CDocEdite& clDoc, const CXYString& sModele)
{
    const stCREATIONCHAMP st{.nType = CEChampModeleChamps::TYPE,
                             .taille = stGetTypeElement(CEChampModeleChamps::TYPE).tabTaille[0],
                             .nGenre = GENRE_INSTANCEMODELE,
                             .clDonnee = sModele};
    CEBase* pclInstance = static_cast<CDocFenetre&>(clDoc).bCreeChamp(&clGetConteneur(clDoc), st, m_ptColle);
    if (!pclInstance) return false;
    m_tabColonnes.push_back(pclInstance);
    m_ptColle.y += pclInstance->GetTaille().cy + stGetEspacement(pclInstance->bPlateformeMobile()).nEcartY;
    return true;
}

bool CFoncColleDataObjetCreation::bCollePageAide(CDocEdite& clDoc)
{
    constexpr std::size_t LIBELLE = 4, MAX_LIBELLE = 256, NOM = 516;
    constexpr int BOUTON_AIDE = 4;
    constexpr UINT OUVRE_PAGE = 12529;
    const std::vector<BYTE> tab = tabCopieBloc(m_stMedium.hGlobal);
    auto pclBouton = tab.size() > NOM ? pCreeChamp(clDoc, TYPE_BOUTON) : nullptr;
    if (!pclBouton) return false;
    pclBouton->bEcritProp(PROP_ATTTYPEBOUTON, BOUTON_AIDE);
    pclBouton->bEcritProp(PROP_ATTVALEURACTION, static_cast<int>(dwLitChamp(tab, 0)));
    CXYString sCode;
    bFormateRessourceXY(OUVRE_PAGE, sCode, sTexteDansCode(sLitChampTexte(tab, NOM, tab.size())).sGetChaine());
    return bColleBouton(clDoc, std::move(pclBouton), sLitChampTexte(tab, LIBELLE, MAX_LIBELLE), sCode);
}
