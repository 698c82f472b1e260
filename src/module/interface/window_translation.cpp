// Texts that go to the translators.

#include "module/interface/window_translation.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "base/values/column_header_grid.h"
#include "binding/model/binding_paths.h"
#include "checks/compile/control_compiler.h"
#include "elements/containers/charts/chart_control_element.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/names/name_scope.h"
#include "elements/properties/image_property_ids.h"
#include "elements/properties/mask_catalogue.h"
#include "elements/properties/property_modifier.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/plane_names.h"
#include "elements/window/window_element.h"
#include "features/arrange/group_features.h"
#include "module/documentation/window_picture.h"
#include "objects/window/window_object.h"
#include "objects/window/window_outputs.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_layers.h"

#include <algorithm>

// Set by AnnonceTraduction and read during the exports. The first adds references to the texts;
// the second sends references and no texts, whatever the first says.
bool gbTradAvecReferences = false, gbTradReferencesSeules = false, gbTradVerifieMSG = false;

// Initialised for its side effect: the creation hook is set when the module's statics are. The
// hook gives back a raw new object, which whoever receives it has to release.
static const bool s_bDeclare = [] {
    g_pfnCreeObjetTraduction = [](CObjetFenetre& clObjet) -> IObjetForTraduction* {
        return new CObjetForTraductionFen(clObjet);
    };
    return true;
}();

namespace {
// What may be different in each language, and isn't read by people.
constexpr int REFERENCES[] = {PROP_NOM,
                              PROP_ATTMENUCONTEXTUEL,
                              PROP_CLICDROIT,
                              PROP_DOUBLECLIC,
                              PROP_ATTNOMCOLRETOUR,
                              PROP_IMAGE,
                              PROP_IMAGEFOND,
                              PROP_ATTIMAGEGRIP,
                              PROP_ATTICONE,
                              PROP_ATTIMAGEDEFAUT,
                              PROP_NUMEROAIDE,
                              PROP_ATTFENETREINTERNE,
                              PROP_FENETRESINOUVEAU,
                              PROP_ATTFISWIPEMENUGAUCHE,
                              PROP_ATTFISWIPEMENUDROITE,
                              PROP_ATTFIBALAYAGELIGNEGAUCHE,
                              PROP_ATTFIBALAYAGELIGNEDROITE,
                              PROP_ATTFIPULLTOREFRESH,
                              PROP_ATTFIAJOUTELEMSUPPL,
                              PROP_ATTFIETATCHARGEMENT,
                              PROP_FENETREDETAILLIGNE,
                              PROP_ATTFISOURCERUBAN,
                              PROP_ATTCHAMPASSOCIE,
                              PROP_ATTFENETREPOPUP,
                              PROP_VALEURRENVOYEE};
// Properties that aren't listed go out as GENRETRADUCTION_LIBELLE, and rich text takes precedence
// over the kind given here.
constexpr std::pair<int, int> GENRES[] = {{PROP_LIBELLE, GENRETRADUCTION_LIBELLE},
                                          {PROP_TITRE, GENRETRADUCTION_LIBELLE},
                                          {PROP_CONTENUINITIAL, GENRETRADUCTION_CONTENU},
                                          {PROP_VALEURINITIALE, GENRETRADUCTION_CONTENU},
                                          {PROP_BULLE, GENRETRADUCTION_BULLE},
                                          {PROP_MESSAGE, GENRETRADUCTION_MESSAGE},
                                          {PROP_NOTE, GENRETRADUCTION_NOTE},
                                          {PROP_TITRENOTE, GENRETRADUCTION_TITRENOTE}};
// With a kind of value that depends on the type of the element.
constexpr int TEXTES_SELONTYPE[] = {PROP_TITRE,           PROP_TEXTECONSEIL, PROP_ATTTITREFENAIDE,
                                    PROP_ATTTEXTEFENAIDE, PROP_LIBELLE,      PROP_CONTENUINITIAL};
// Consulted for PROP_VALEURINITIALE alone: for these types the initial value isn't text to
// translate, though their other properties may be.
constexpr int VALEUR_PAS_UN_TEXTE[] = {TYPE_IMAGE,      TYPE_HTML,          TYPE_GRAPHE,    TYPE_CUBE,
                                       TYPE_MULTIMEDIA, TYPE_DOCUMENTTEXTE, TYPE_LECTEURPDF};

template <class T>
bool bParmi(const T& tab, int n)
{
    return std::ranges::count(tab, n) > 0;
}

// Pictures and names may differ with the language, too, but go only to those who ask for references.
bool bProprieteTraduisible(const stPROPCONNUE& stProp, int nType)
{
    // This test comes first because names and pictures can be of a multilingual kind too, and
    // would otherwise pass as texts.
    if (bParmi(REFERENCES, stProp.nId) || bParmi(PROPRIETES_IMAGES, stProp.nId)) return false;
    if (stProp.eGenre != CONTROLE_SELONTYPE) return bGenreMultilangue(stProp.eGenre);
    // A kind that depends on the element has to be multilingual for this type, and the property
    // has to be a known text as well. So PROP_VALEURINITIALE of a TYPE_IMAGE is refused, whatever
    // its kind.
    return bGenreMultilangue(eGetGenreControle(stProp, nType)) &&
           (bParmi(TEXTES_SELONTYPE, stProp.nId) ||
            (stProp.nId == PROP_VALEURINITIALE && !bParmi(VALEUR_PAS_UN_TEXTE, nType)));
}
} // namespace

void AnnonceTraduction(int nNotice, int nParametre)
{
    // The end notice clears both reference flags, so that a later export without an announcement
    // sends plain texts. gbTradVerifieMSG keeps its value at the end.
    const bool bFin = nNotice == NOTICE_TRADUCTIONFIN;
    gbTradAvecReferences = !bFin && nParametre & TRADUCTION_AVECREFERENCES;
    gbTradReferencesSeules = !bFin && nParametre & TRADUCTION_REFERENCESSEULES;
    int nVerifie = 0;
    IContexteThread* pclReglages = bFin ? nullptr : pGetContexteThreadCourant();
    // nVerifie starts at 0, so without a thread context the check is off.
    if (pclReglages) pclReglages->bLitEntierSection(u"XVerifieMSG", &nVerifie, nullptr);
    if (!bFin) gbTradVerifieMSG = nVerifie != 0;
}

// Parts that have no name of their own are told by their place in their parent; members of an array by their index.
CXYString sCleTraduction(const CObjetFenetre& clObjet, const CEBase& clElement)
{
    // The window itself has the empty key, which is also what m_stInfo holds when bExporteTextes
    // sends it first.
    if (&clElement == clObjet.pGetFenetre()) return {};
    CXYString sCle = sNomDistinct(clElement, clObjet.pGetFenetre());
    // A sub-element whose distinct name is "Menu" and whose place is 2 gets "Menu:2".
    if (clElement.bTesteEtat(ETAT_SOUSELEMENT)) sCle.nAjouteFormate(u":%d", clElement.nIndiceDansParent());
    return sCle;
}

std::pair<CXYString, CXYString> GetTexteALire(const CEBase& clElement, int nPropriete, const CXYString& sTexte)
{
    // Only the caption of a menu option is cut in two; other texts come back whole, with an empty
    // second part.
    const bool bOption = nPropriete == PROP_LIBELLE && clElement.nGetTypeElement() == CEOptionMenu::TYPE;
    return bOption ? DecoupeLibelleOption(sTexte) : std::pair(sTexte, CXYString());
}

CObjetForTraductionFen::CObjetForTraductionFen(CObjetFenetre& clObjet) : m_clObjet(&clObjet) {}
CObjetForTraductionFen::~CObjetForTraductionFen() = default;

IEdObjet* CObjetForTraductionFen::pGetObjetEd()
{
    // The reference is counted before the interface is handed out, so the caller has one to give
    // back.
    m_clObjet->nAddRef();
    return m_clObjet->pGetIEdObjet();
}

bool CObjetForTraductionFen::bAjouteLangue(int nLangue)
{
    // The answer is true even if no language was added; what really happened is kept in
    // m_bLangueAjoutee.
    m_bLangueAjoutee = m_clObjet->bAjouteLangueEtHeritage(nLangue);
    return true;
}

// Called at both ends of an export. The call with a null host at the end drops the pointer, which
// is only good while the host's call lasts, and empties m_stInfo so that no key or parameter leaks
// into the next session.
void CObjetForTraductionFen::InitialiseSession(ITraductionHote* pclHote, int nLangue)
{
    m_tabRenommages.clear();
    m_stInfo = {};
    m_pclHote = pclHote;
    m_nLangue = nLangue;
}

bool CObjetForTraductionFen::bExporteTextes(const CXYString& sNomObjet, int nLangue, ITraductionHote& clHote)
{
    bRazModifie();
    InitialiseSession(&clHote, nLangue);
    m_stInfo.sNomObjet = sNomObjet;
    m_stInfo.nTypeObjet = m_clObjet->nGetType();
    ExporteElement(*m_clObjet->pGetFenetre());
    // The window's own names go out only in a session of references alone; with texts and
    // references together they are left out, and only the parts are asked, further down.
    if (gbTradReferencesSeules) ExporteReferencesObjet();
    for (int i = 0; i < m_clObjet->nGetNbElements(); ++i) {
        CEBase& clElement = *m_clObjet->pGetElement(i);
        // Kept in a local because the calendar, below, needs the field's key again to build its
        // own.
        const CXYString sCle = sCleTraduction(*m_clObjet, clElement);
        m_stInfo.sCle = sCle;
        ExporteElement(clElement);
        CEChampSaisie* pclSaisie = clElement.pCastCEChampSaisie();
        // The calendar goes out only when the field shows its button. For a field with the key
        // "Date" it gets the key "Date:<SupportCalendrier>".
        if (!pclSaisie || !pclSaisie->nLitProp(PROP_BOUTONCALENDRIER)) continue;
        if (const CESupportCalendrier* pclCalendrier = pclSaisie->pGetCalendrier()) {
            m_stInfo.sCle = sChaineFormatee(u"%s:%s", sCle.sGetChaine(), u"<SupportCalendrier>");
            ExporteElement(*pclCalendrier);
        }
    }
    if (gbTradAvecReferences) m_clObjet->ExporteTraductionParties(clHote);
    InitialiseSession(nullptr, 0);
    return true;
}

// Fills in the kind and the property only. The key and nParam go to the host as they stand in
// m_stInfo, so callers set them before and put them back after.
void CObjetForTraductionFen::EmetTexte(int nPropriete, int nGenre, const CXYString& sTexte)
{
    m_stInfo.nGenre = nGenre;
    m_stInfo.nPropriete = nPropriete;
    m_pclHote->RecoitTexte(m_nLangue, sTexte, m_stInfo);
}

// Overwrites the current key and doesn't restore it: a caller that still has something to send for
// the same element must save it first.
void CObjetForTraductionFen::EmetReference(int nPropriete, const CXYString& sCle, const CXYString& sTexte)
{
    m_stInfo.sCle = sCle;
    EmetTexte(nPropriete, GENRETRADUCTION_REFERENCE, sTexte);
}

void CObjetForTraductionFen::ExporteElement(const CEBase& clElement)
{
    // The properties come before the references, and both run under the key that bExporteTextes
    // has set for this element.
    if (!gbTradReferencesSeules)
        for (const int nId : tabGetProprietesElement(clElement)) ExportePropriete(clElement, nId);
    if (gbTradAvecReferences || gbTradReferencesSeules) ExporteReferences(clElement);
}

void CObjetForTraductionFen::ExportePropriete(const CEBase& clElement, int nPropriete)
{
    // Column header cells are a grid in a single value, so they are sent cell by cell rather than
    // as one text.
    if (nPropriete == PROP_ATTSURENTETES) return ExporteCellulesTable(clElement);
    const stPROPCONNUE* pst = pGetProprieteConnue(nPropriete);
    // Input masks are left to ExporteMasqueSaisie, which sends them as references. A negative
    // index means that the element has no such property.
    if (nPropriete == PROP_MASQUESAISIE || clElement.nIndicePropAgencement(nPropriete) < 0)
        return; // no text to translate
    const int nType = clElement.nGetTypeElement();
    const bool bSansTexte = (nType == TYPE_LIBELLE && clElement.nLitProp(PROP_TYPESAISIE)) || // a date or a number
                            (nType == CEOptionMenu::TYPE && clElement.nLitProp(PROP_ATTMENUSEPARATEUR));
    if (nPropriete == PROP_LIBELLE && (bSansTexte || bLibelleCache(clElement))) return;
    // The caption of the "new" entry is of no use when no window is named to open for it.
    if (nPropriete == PROP_LIBELLESINOUVEAU && clElement.sLitProp(PROP_FENETRESINOUVEAU).bEstVide()) return;
    // pst is null for an unknown property, so this test has to come before any use of it.
    if (!pst || !bProprieteTraduisible(*pst, nType)) return;
    const auto it = std::ranges::find(GENRES, nPropriete, &std::pair<int, int>::first);
    int nGenre = it == std::end(GENRES) ? int{GENRETRADUCTION_LIBELLE} : it->second;
    // The rich edit setting changes the kind of the caption and the initial value only; other
    // properties of the same element keep theirs.
    if ((nPropriete == PROP_LIBELLE || nPropriete == PROP_VALEURINITIALE) && clElement.nLitProp(PROP_RICHEDIT))
        nGenre = GENRETRADUCTION_RTF;
    ExporteValeurPropriete(clElement, nPropriete, nGenre);
}

void CObjetForTraductionFen::ExporteValeurPropriete(const CEBase& clElement, int nPropriete, int nGenre)
{
    CAny clValeur;
    // Nothing is sent when no value can be read for the session's language.
    if (!clElement.LitPropAgencement(nPropriete, m_nLangue, clValeur)) return;
    const CXYString sTexte = GetTexteALire(clElement, nPropriete, clValeur.sVersTexte()).first;
    // The text itself is looked at too: RTF content goes out as RTF even if the caller asked for
    // another kind, references included.
    EmetTexte(nPropriete, bEstTexteRTF(sTexte) ? int{GENRETRADUCTION_RTF} : nGenre, sTexte);
    if (nGenre != GENRETRADUCTION_REFERENCE) bProtegeParGabarit(clElement, nPropriete);
}

void CObjetForTraductionFen::ExporteReferences(const CEBase& clElement)
{
    // Each reference is read in the session's language, and one that has no value there is passed
    // over.
    const auto Exporte = [&](int nId) { ExporteValeurPropriete(clElement, nId, GENRETRADUCTION_REFERENCE); };
    for (const int nId : REFERENCES) Exporte(nId);
    const CXYString sLien = clElement.sLitProp(PROP_LIENOB), sFichier = clElement.sLitProp(PROP_FICHIERPARCOURU);
    // A binding is sent as a reference only when it names a query or a variable; one to anything
    // else isn't sent. The three other file properties follow what the browsed file is.
    if (bEstLiaisonRequete(sLien.sGetChaine())) Exporte(PROP_LIENOB);
    if (bEstLiaisonRequete(sFichier.sGetChaine()))
        for (const int nId :
             {PROP_FICHIERPARCOURU, PROP_RUBRIQUEPARCOURUE, PROP_RUBRIQUEAFFICHEE, PROP_RUBRIQUEMEMORISEE})
            Exporte(nId);
    if (bCommenceParDeuxPoints(sLien.sGetChaine())) ExporteLiaisonVariable(clElement, PROP_LIENOB);
    if (bCommenceParDeuxPoints(sFichier.sGetChaine()))
        for (const int nId : {PROP_FICHIERPARCOURU, PROP_RUBRIQUEAFFICHEE, PROP_RUBRIQUEMEMORISEE})
            ExporteLiaisonVariable(clElement, nId);
    // This value is refused as a text by VALEUR_PAS_UN_TEXTE, so it goes out here, as a reference.
    if (clElement.nGetTypeElement() == TYPE_IMAGE) Exporte(PROP_VALEURINITIALE);
    if (clElement.nGetTypeElement() == TYPE_GRAPHE) ExporteSeriesGraphe(clElement);
    ExporteMasqueSaisie(clElement);
    if (clElement.clGetSurchargesStyle().GetGabarit().dwA == 0)
        for (const int nId : PROPRIETES_IMAGES) Exporte(nId);
}

// ":variable.member": each name by itself.
void CObjetForTraductionFen::ExporteLiaisonVariable(const CEBase& clElement, int nPropriete)
{
    // Each name is sent under a pseudo-property that tells which binding it comes from. Whatever
    // isn't one of the first three is taken for PROP_RUBRIQUEMEMORISEE, so a new property needs
    // its own case here.
    const int nPseudo = nPropriete == PROP_LIENOB             ? TRADUIT_LIAISON
                        : nPropriete == PROP_FICHIERPARCOURU  ? TRADUIT_FICHIERPARCOURU
                        : nPropriete == PROP_RUBRIQUEAFFICHEE ? TRADUIT_RUBRIQUEAFFICHEE
                                                              : TRADUIT_RUBRIQUEMEMORISEE;
    CAny clValeur;
    if (!clElement.LitPropAgencement(nPropriete, m_nLangue, clValeur)) return;
    const CXYString sLien = clValeur.sVersTexte(), sCle = m_stInfo.sCle;
    // Tested again because the caller looked at the browsed file only, while the displayed or
    // stored item may not start with a colon, and because this value is the one of the session's
    // language.
    if (!bCommenceParDeuxPoints(sLien.sGetChaine())) return;
    const CXYString sNoms = sLien.Milieu(1);
    CXYString sNom;
    // With the key "Liste", ":Client.Nom" gives "Client" under "Liste#1" and "Nom" under
    // "Liste#2".
    for (int i = 0; sNoms.bChamp(i, u".", sNom); ++i)
        EmetReference(nPseudo, sChaineFormatee(u"%s%s%d", sCle.sGetChaine(), u"#", i + 1), sNom);
    // EmetReference has replaced the key, and the element's remaining references still need it.
    m_stInfo.sCle = sCle;
}

void CObjetForTraductionFen::ExporteSeriesGraphe(const CEBase& clGraphe)
{
    const CTReference<IObjetGraphe> clComposant = pGetComposantGraphe();
    CAny clValeur;
    CSeriesGraphe clSeries;
    // Without the chart component, a value in this language or readable series, the chart sends
    // nothing.
    if (!clComposant || !clGraphe.LitPropAgencement(PROP_ATTSERIES, m_nLangue, clValeur) ||
        !clSeries.LitSeries(*clComposant, clValeur))
        return;
    const auto Exporte = [&](int nSerie, ISerie& clSerie) {
        const stSERIE& st = clSerie.stGetReglages();
        const CXYString* tabTextes[] = {&st.sNom, &st.tabSources[0], &st.tabSources[1], &st.tabSources[2]};
        // Text 1 is the name of the series and 2 to 4 are its sources. The first series has
        // parameters 101 to 104 and the third 301 to 304; its name goes out as "2/1/" followed by
        // the name. Empty texts are sent too.
        for (int k = 1; k <= 4; ++k) {
            m_stInfo.nParam = (nSerie + 1) * 100 + k;
            EmetTexte(TRADUIT_SERIES, GENRETRADUCTION_REFERENCE,
                      sChaineFormatee(u"%d/%d/%s", nSerie, k, tabTextes[k - 1]->sGetChaine()));
        }
    };
    for (std::size_t i = 0; i < clSeries.m_tabSeries.size(); ++i)
        Exporte(static_cast<int>(i), *clSeries.m_tabSeries[i]);
    // The labels pass as series -1, which gives parameters 1 to 4, below those of the first real
    // series.
    if (clSeries.m_pEtiquettes) Exporte(-1, *clSeries.m_pEtiquettes);
    // Put back to 0 because EmetTexte passes nParam on with whatever is sent next.
    m_stInfo.nParam = 0;
}

void CObjetForTraductionFen::ExporteCellulesTable(const CEBase& clTable)
{
    CAny clValeur;
    CGrilleTextes clGrille;
    if (!clTable.LitPropAgencement(PROP_ATTSURENTETES, m_nLangue, clValeur) ||
        !clGrille.bLitGrilleTextesValeur(clValeur))
        return;
    for (int nLigne = 0; nLigne < clGrille.nGetLignes(); ++nLigne)
        for (int nColonne = 0; nColonne < clGrille.nGetColonnes(); ++nColonne) {
            const char16_t* pszTexte = clGrille.sGetTexte(nLigne, nColonne);
            if (!*pszTexte) continue;
            // The column is in the upper 16 bits and the row in the lower ones: column 1, row 2
            // gives 65538. The mask keeps a large row from spilling into the column.
            m_stInfo.nParam = nColonne << 16 | (nLigne & 0xFFFF);
            EmetTexte(TRADUIT_CELLULE, GENRETRADUCTION_LIBELLE, pszTexte);
            bProtegeParGabarit(clTable, PROP_ATTSURENTETES);
        }
    m_stInfo.nParam = 0;
}

// Only masks that the user wrote: those of the system follow the language by themselves.
void CObjetForTraductionFen::ExporteMasqueSaisie(const CEBase& clElement)
{
    constexpr int TYPES_MASQUES[] = {0, 2, 3, 5}; // text, date, time, duration
    CAny clMasque;
    if (!clElement.LitPropAgencement(PROP_MASQUESAISIE, m_nLangue, clMasque)) return;
    // A mask can also be held as something other than a string; only one held as a string can be
    // the user's own text.
    const bool bTexte = clMasque.nGetType() == TYPEANY_DSTRW || clMasque.nGetType() == TYPEANY_PSTRW;
    if (bTexte && !bEstMasqueSysteme(clMasque.sVersTexte().sGetChaine(), true) &&
        bParmi(TYPES_MASQUES, clElement.nLitProp(PROP_TYPESAISIE)))
        ExporteValeurPropriete(clElement, PROP_MASQUESAISIE, GENRETRADUCTION_REFERENCE);
}

// ---- Names that belong to the window itself -------------------------------------------------------------------------

void CObjetForTraductionFen::ExporteReferencesObjet()
{
    CObjetFenetre& clObjet = *m_clObjet;
    EmetReference(TRADUIT_DESCRIPTION, {}, clObjet.sGetTexte());
    // The groups go out as one text, joined by commas, such as "A,B"; it is sent even when there
    // are none.
    CXYString sGroupes;
    for (const CXYString& sGroupe : tabGetGroupesFenetre(clObjet)) {
        if (!sGroupes.bEstVide()) sGroupes.nAjoute(u",");
        sGroupes += sGroupe;
    }
    EmetReference(TRADUIT_GROUPES, {}, sGroupes);
    CXYString sNom;
    // A name without a part behind it is skipped. The others are sent under their own name, then
    // the part sends its texts to the host itself.
    for (int i = 0; clObjet.bGetNomIndice(i, sNom); ++i)
        if (const CTReference<IPartieNommee> clPartie = clObjet.pGetPartieAvecReference(sNom)) {
            EmetReference(TRADUIT_PARTIE, sNom, sNom);
            clPartie->ExporteTraduction(*m_pclHote);
        }
    // A template may be used several times in the window, but its name goes out once. Names are
    // compared with bMemeNom, as elsewhere, not character by character.
    std::vector<CXYString> tabModeles;
    for (int i = 0; i < clObjet.nGetNbTemplates(); ++i) {
        sNom = clObjet.pGetTemplate(i)->sGetNom();
        if (std::ranges::any_of(tabModeles, [&](const CXYString& s) { return bMemeNom(s, sNom); })) continue;
        tabModeles.push_back(sNom);
        EmetReference(TRADUIT_MODELE, sNom, sNom);
    }
    for (int i = 0; i < clObjet.nGetNbProcedures(); ++i) {
        sNom = clObjet.sGetNomProcedure(i);
        EmetReference(TRADUIT_PROCEDURE, sNom, sNom);
    }
    // Planes are keyed by their number, so plane 3 has the key "3" whatever its name is; those
    // without a name are left out.
    const CListePlansNommes clPlans = RemplitListePlansFenetre(*clObjet.pGetFenetre());
    for (const stPLANNOMME& st : clPlans.tabGet())
        if (!st.sNom.bEstVide()) EmetReference(TRADUIT_PLAN, sChaineFormatee(u"%d", st.nNumero), st.sNom);
    // Gives back the empty key, since EmetReference left the last name or number in it.
    m_stInfo.sCle = CXYString();
}

// ---- Pictures -------------------------------------------------------------------------------------------------------

CGenereHCObjetFenetre& CObjetForTraductionFen::clGetGenerateur()
{
    // Made at the first request and then kept, so that finding an element's place and drawing the
    // picture go through the same generator.
    if (!m_clGenerateur)
        m_clGenerateur = CTReference<CGenereHCObjetFenetre>::Adopte(
            static_cast<CGenereHCObjetFenetre*>(m_clObjet->pCreeGenerateurHC()));
    return *m_clGenerateur;
}

bool CObjetForTraductionFen::bGenereHCElement(const stInfoTraduction& stInfo, CXYString& sPremierPlan, RECT& rc)
{
    CEBase* pclElement = pChercheElementTraduction(stInfo);
    // When no element answers to the key, the result is false, no generator is made, and
    // sPremierPlan and rc stay as they were.
    return pclElement && clGetGenerateur().bGetInfoChamp(*pclElement, sPremierPlan, &rc);
}

bool CObjetForTraductionFen::bGenereHC(const CXYString& sPremierPlan, const CXYString& sFichier, POINT& ptOrigine)
{
    return clGetGenerateur().bGenereImage(sPremierPlan, sFichier, ptOrigine);
}
