/*
 * Keeps the user's list of generated templates in an XML file, finds the folders that the program
 * brings, and makes a new template from the product's parameter file. The host's product code
 * decides which names these paths take. bCreeGabaritDepuisProduit reads the product's parameters,
 * copies their sources and writes the new parameters; the caller's own change only once all of
 * this has worked. It leaves the list itself alone.
 */
#include "templates/generation/template_folders.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/whole_files.h"
#include "base/files/xml_output.h"
#include "base/host/host_services.h"
#include "base/text/interface_language.h"
#include "module/services/module_state.h"
#include "platform/host/interface/project/project.h"
#include "platform/windows/shell.h"
#include "templates/generation/generated_folder.h"
#include "templates/generation/parameter_file.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <strings.h>

namespace {
// Reading and writing share these names: if one changes, the lists already saved lose that
// element.
constexpr const char *ELEMENT_LISTE = "ListeGabarits", *ELEMENT_GABARIT = "Gabarit";
constexpr const char *ELEMENT_VERSION = "Version", *ELEMENT_NOM = "Nom", *ELEMENT_CHEMIN = "CheminKMG";

struct stDOSSIERSPRODUIT
{
    int nProduit;
    const char16_t *pszNom, *pszCourt;
};
constexpr stDOSSIERSPRODUIT PRODUITS[] = {{0, u"Korvex", u"KX"}, {6, u"Korvex Mobile", u"ZT"}, {30, u"Selvar", u"YR"}};

// A product outside the table counts as 0: it takes the first long name, with an empty short one.
stDOSSIERSPRODUIT stGetProduit()
{
    const auto* pst = std::ranges::find(PRODUITS, int{CodeProduitHote}, &stDOSSIERSPRODUIT::nProduit);
    return pst == std::end(PRODUITS) ? stDOSSIERSPRODUIT{0, PRODUITS[0].pszNom, u""} : *pst;
}

CXYString sDossierHote(const char16_t* pszNom)
{
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    char16_t sz[nTAILLE_CHEMIN] = {};
    return pclContexte && pclContexte->bGetRepertoire(pszNom, sz, nTAILLE_CHEMIN) ? CXYString(sz) : CXYString();
}

// Below the templates of the product.
CXYString sCheminPatterns(const char16_t* pszFrancais, const char16_t* pszAnglais)
{
    CXYString sDossier = sDossierHote(u"Patterns");
    if (sDossier.bEstVide()) return {};
    AjouteAntislashFinal(sDossier);
    const bool bFrancais = nExtraitNombreChaineRessource() == 0;
    // For product 6 the master is Gabarits\ZT\Maitre\Projet_Maitre.sty in French and
    // Templates\ZT\Master\Projet_Maitre.sty otherwise. The format puts no separator after the
    // first part, hence the one added above.
    return sChaineFormatee(u"%s%s\\%s\\%s", sDossier, bFrancais ? u"Gabarits" : u"Templates", stGetProduit().pszCourt,
                           bFrancais ? pszFrancais : pszAnglais);
}

bool bFichierSource(const char16_t* pszChemin)
{
    static constexpr const char16_t* EXTENSIONS[] = {u".bmp", u".gif", u".jpg",  u".jpeg", u".png", u".ico", u".cur",
                                                     u".svg", u".tif", u".tiff", u".ini",  u".kxt", u".kte"};
    const char16_t* pszExtension = pGetExtension(pszChemin);
    return std::ranges::any_of(EXTENSIONS, [&](const char16_t* psz) { return _wcsicmp(psz, pszExtension) == 0; });
}

// Every file that can be copied is; the error tells of the others. The user's own stay, and he may have chosen the
// folder that they come from, or one inside it: they are listed before the first is copied.
bool bCopieSources(const CXYString& sSource, const CXYString& sDestination, CXError& clErreur)
{
    const std::size_t nRacine = std::u16string_view(sSource.sGetChaine()).size();
    bool bTout = true;
    for (const CXYString& s : tabGetFichiers(sSource, u"*", true)) {
        const char16_t* psz = s.sGetChaine();
        // The destination may lie inside the source: what it already holds must not be copied into
        // it a second time.
        if (!bFichierSource(psz) || bCheminDansRepertoire(sDestination, s)) continue;
        CCheminLong clCible(sDestination);
        clCible.AjouteChemin(psz + nRacine + (psz[nRacine] == u'\\'));
        CCheminLong clDossier;
        clDossier.AffecteRepertoire(clCible);
        // bTout stands last so that the copy is still tried after an earlier failure. A file that
        // is already there counts as a success and isn't replaced.
        bTout = bCreeRepertoire(clDossier, &clErreur) &&
                (bFichierExiste(clCible) || bCopieFichier(clCible, psz, &clErreur)) && bTout;
    }
    return bTout;
}
} // namespace

// ---- The list -------------------------------------------------------------------------------------------------------

CXYString sVersionCourte(const stPARAMETRESGENERATION& st)
{
    // "250" gives "25"; a shorter text stays whole.
    constexpr int CHIFFRES = 2;
    return std::u16string(st.sVersionProduit.sGetChaine()).substr(0, CHIFFRES).c_str();
}

CXYString sCheminListeGabarits()
{
    char16_t sz[MAX_PATH] = {};
    // TRUE has the system create the folder if it is missing. The function needs a buffer of at
    // least MAX_PATH characters.
    if (!SHGetSpecialFolderPathW(nullptr, sz, CSIDL_LOCAL_APPDATA, TRUE)) return {};
    CCheminLong clChemin(sz);
    clChemin.AjouteChemin(u"Norvane");
    clChemin.AjouteChemin(stGetProduit().pszNom);
    bCreeRepertoire(clChemin, nullptr);
    clChemin.AjouteChemin(u"GenGabarits.prj");
    return clChemin.pszGetTexte();
}

std::vector<stGABARITGENERE> tabLitListeGabarits()
{
    std::vector<stGABARITGENERE> tab;
    IGestionnaireXML* pclXML = pGetComposantXML();
    _CXErrorModule355 clErreur;
    const CTReference<IDocumentXML> clDocument =
        pclXML ? pclXML->pChargeDocument(sCheminListeGabarits(), clErreur) : nullptr;
    // A list that is missing or can't be read counts as empty: the error stays in this function.
    if (!clDocument) return tab;
    const auto clRacine = clDocument->pGetRacine();
    for (int i = 0; const auto clGabarit = clRacine->pGetEnfant(i); ++i) {
        if (strcasecmp(clGabarit->pszGetNom(), ELEMENT_GABARIT) != 0) continue;
        stGABARITGENERE st;
        const std::pair<const char*, CXYString*> tabTextes[] = {
            {ELEMENT_VERSION, &st.sVersion}, {ELEMENT_NOM, &st.sNom}, {ELEMENT_CHEMIN, &st.sParametres}};
        for (int j = 0; const auto cl = clGabarit->pGetEnfant(j); ++j)
            for (const auto& [pszElement, ps] : tabTextes)
                if (strcasecmp(cl->pszGetNom(), pszElement) == 0) *ps = cl->sGetTexte();
        // The parameter file identifies a template: of two entries with the same one, the first
        // wins. Entries whose file is gone are left out, so they vanish for good when the result
        // is saved.
        const bool bConnu = std::ranges::any_of(
            tab, [&](const auto& stAutre) { return bMemeChemin(stAutre.sParametres, st.sParametres); });
        if (!bConnu && bFichierExiste(st.sParametres)) tab.push_back(std::move(st));
    }
    return tab;
}

// Writes the list anew from tab, without merging: an entry that tab lacks is lost.
bool bEcritListeGabarits(const std::vector<stGABARITGENERE>& tab, CXError& clErreur)
{
    IGestionnaireXML* pclXML = pGetComposantXML();
    const CTReference<IDocumentXML> clDocument = pclXML ? pclXML->pNouveauDocument() : nullptr;
    if (!clDocument) return false;
    const auto clRacine = clDocument->pCreeRacine(ELEMENT_LISTE);
    clRacine->FixeAttribut("Version", "1");
    for (const stGABARITGENERE& st : tab) {
        const auto clGabarit = clRacine->pAjouteEnfant(ELEMENT_GABARIT);
        clGabarit->AjouteEnfantTexte(ELEMENT_VERSION, st.sVersion);
        clGabarit->AjouteEnfantTexte(ELEMENT_NOM, st.sNom);
        clGabarit->AjouteEnfantTexte(ELEMENT_CHEMIN, st.sParametres);
    }
    return SauveDocumentXML(*clDocument, sCheminListeGabarits(), &clErreur);
}

void SupprimeThumbsDb(const CXYString& sDossier)
{
    CParseDir clParcours;
    char16_t sz[nTAILLE_CHEMIN];
    // sz receives each path found and is used before the next search overwrites it. A file that
    // resists deletion doesn't stop the loop.
    for (int n = clParcours.nPremier(sDossier, u"Thumbs.db", true, sz, nTAILLE_CHEMIN, false); n;
         n = clParcours.nSuivant(sz, nTAILLE_CHEMIN))
        bSupprimeFichierForce(sz, nullptr);
}

// ---- What the program brings ----------------------------------------------------------------------------------------

CXYString sCheminMaitreParDefaut()
{
    return sCheminPatterns(u"Maitre\\Projet_Maitre.sty", u"Master\\Projet_Maitre.sty");
}

CXYString sCheminParametresProduit() { return sCheminPatterns(u"Source\\My Project.kmg", u"Source\\My Project.kmg"); }

CXYString sRepertoireSourcesLivrees() { return sCheminPatterns(u"", u""); }

// Tries it for real, with an empty file that is removed at once. The silent mode lasts until the
// return, as a refusal is an expected answer here.
static bool bPeutEcrireDans(const CXYString& sDossier)
{
    const CModeErreurSilencieux clSilence;
    const CXYString sEssai = sCheminDans(sDossier, u"~essai.tmp");
    return bEcritFichierEntier(sEssai, {}, nullptr) && bSupprimeFichier(sEssai, nullptr);
}

CXYString sRepertoireGabaritsProduit()
{
    CXYString sTemplates = sDossierHote(u"Templates");
    AjouteAntislashFinal(sTemplates);
    const char16_t* pszProduit = CodeProduitHote == 6 ? u"ZT" : u"KX";
    const CXYString sLivres = sColle({sTemplates, pszProduit});
    // Without a project there is no other place, so the program's folder is returned untested.
    // With a project in C:\P and no right to write, the result is C:\P\Gabarits\KX, or ZT for
    // product 6.
    IProjetHote* pclProjet = pGetProjetCourant();
    // Where the program is installed for everybody, those of the project have their own folder.
    return !pclProjet || bPeutEcrireDans(sLivres)
               ? sLivres
               : sCheminDans(sCheminDans(pclProjet->sGetRepertoire(), u"Gabarits"), pszProduit);
}

bool bCreeGabaritDepuisProduit(stPARAMETRESGENERATION& st, const CXYString& sNom, const CXYString& sSource,
                               HWND hParent, CXError& clErreur)
{
    const CXYString sReference = sCheminParametresProduit();
    // All the work is done on a copy, so that st is intact after any failure.
    stPARAMETRESGENERATION stNouveau = st;
    if (!bFichierExiste(sReference) || !bLitParametres(sReference, stNouveau, hParent, {})) return false;

    // Must be taken before sSource is replaced below: the files to copy come from there.
    const CXYString sDossierReference = stNouveau.sSource;
    stNouveau.ReinitialiseParametres();
    stNouveau.sNom = stNouveau.sPrefixe = sNom;
    char16_t szSource[nTAILLE_CHEMIN]; // in full: the list remembers it
    stNouveau.sSource = bGetCheminComplet(sSource, nTAILLE_CHEMIN, szSource) ? szSource : sSource.sGetChaine();
    RetireAntislashFinal(stNouveau.sSource);
    // The new template must not carry on the master and the identifier read from the product's
    // file.
    stNouveau.sMaitre = nullptr;
    stNouveau.sIdentifiant = nullptr;
    stNouveau.sVersionProduit = u"250";
    stNouveau.sCible = u"Produit";
    stNouveau.sDestinationSaisie = sRepertoireGabaritsProduit();
    // For a template named Blue, internal mode gives a folder "250 Blue", the others just "Blue".
    stNouveau.sDestination = sChaineFormatee(
        u"%s\\%s%s", stNouveau.sDestinationSaisie,
        g_bModeInterne ? sChaineFormatee(u"%s ", stNouveau.sVersionProduit) : CXYString(), stNouveau.sNom);

    // The order counts: the folder must exist before the copy, and the parameters are written only
    // if every source is in place. What was copied before a failure stays on the disk, and a new
    // attempt in the same folder keeps it.
    if (!bCreeRepertoire(stNouveau.sSource, &clErreur) ||
        !bCopieSources(sDossierReference, stNouveau.sSource, clErreur) || !bEcritParametres(stNouveau, false, clErreur))
        return false;
    st = std::move(stNouveau);
    return true;
}
