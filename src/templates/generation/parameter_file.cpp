/*
 * Saves the settings of a template as an XML document and reads them back. Tables pair element and
 * attribute names with members of stPARAMETRESGENERATION, and the writer Remplit and the reader
 * stLECTEUR go through the same tables, so a new row is both saved and loaded. Reading fills a
 * copy: root attributes come first, because the version decides whether and how the rest is read,
 * then LitElement hands the children of each known element to a method of their own. The copy
 * replaces the caller's settings only after its names and folder have been checked. bLitParametres
 * adds loading, messages and the source folder.
 */
#include "templates/generation/parameter_file.h"

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/xml_output.h"
#include "base/host/host_services.h"
#include "base/text/text_coding.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/application/component_manager.h"

#include <algorithm>
#include <charconv>
#include <string_view>
#include <strings.h>

namespace {
constexpr UINT TEXTE_ILLISIBLE = 16462, TEXTE_VERSION = 16264, TEXTE_PASUNFICHIER = 15989, TEXTE_AUTREPRODUIT = 18026;
// Reading refuses a greater major number but takes any minor one: with 1.3 here, a 1.9 file is
// read and a 2.0 file is refused.
constexpr int VERSION_MAJEURE = 1, VERSION_MINEURE = 3;
constexpr int VERSION_POLICESNUMEROTEES = 1; // the last minor one
constexpr int NB_SERIES_MAXI = 1000;

bool bNom(const IElementXML& cl, const char* psz) { return strcasecmp(cl.pszGetNom(), psz) == 0; }

// The leading digits count, with their sign.
std::int64_t llEntier(std::string_view s)
{
    // For a text of blanks only, the search gives npos, and min keeps the cut within the text.
    s.remove_prefix(std::min(s.find_first_not_of(" \t\r\n"), s.size()));
    // from_chars takes a minus sign but no plus sign.
    if (s.starts_with('+')) s.remove_prefix(1);
    std::int64_t ll = 0;
    // The result code isn't looked at: "12px" gives 12, while a text without leading digits, or a
    // number beyond 64 bits, leaves the 0 set above.
    std::from_chars(s.data(), s.data() + s.size(), ll);
    return ll;
}
// Going through 64 bits lets a colour written as an unsigned number survive: 4294967295 becomes
// -1, which casts back to the COLORREF 0xFFFFFFFF.
int nEntier(std::string_view s) { return static_cast<int>(llEntier(s)); }
int nEntier(const IElementXML& cl) { return nEntier(sUTF8DepuisXYString(cl.sGetTexte()).sGetChaine()); }

// Null for an attribute that is absent or empty: settings then stay.
const char* pszAttribut(const IElementXML& cl, const char* pszNom)
{
    const char* psz = cl.pszGetAttribut(pszNom);
    return psz && *psz ? psz : nullptr;
}

template <class F>
void PourEnfants(const IElementXML& clElement, const F& f)
{
    // Indices run from 0 until pGetEnfant gives null.
    for (int i = 0; const auto cl = clElement.pGetEnfant(i); ++i) f(*cl);
}

struct stINDICATEURCOULEURS
{
    const char* pszAttribut;
    // A pointer to member, so that one loop can set or get each flag in whichever settings object
    // it is given.
    bool stPARAMETRESGENERATION::*pb;
};
constexpr stINDICATEURCOULEURS INDICATEURS[] = {
    {"PatchMenu", &stPARAMETRESGENERATION::bPatchMenu},
    {"JaugeInverseVideo", &stPARAMETRESGENERATION::bJaugeInverseVideo},
    {"AscenseurAvecFleche", &stPARAMETRESGENERATION::bAscenseurAvecFleche},
    {"PatchStyleSurcharge", &stPARAMETRESGENERATION::bPatchStyleSurcharge},
    {"ActionBarCouleurPoliceIcone", &stPARAMETRESGENERATION::bActionBarCouleurPoliceIcone},
};

struct stTEXTEPARAMETRE
{
    const char* pszElement;
    CXYString stPARAMETRESGENERATION::*ps;
};
// These become child elements of Generation, while the rows of IDENTITE become attributes of the
// root, which are read before any element.
constexpr stTEXTEPARAMETRE TEXTES[] = {
    {"Cible", &stPARAMETRESGENERATION::sCible},
    {"VersionProduit", &stPARAMETRESGENERATION::sVersionProduit},
    {"Prefixe", &stPARAMETRESGENERATION::sPrefixe},
    {"Destination", &stPARAMETRESGENERATION::sDestinationSaisie},
};
constexpr stTEXTEPARAMETRE IDENTITE[] = {
    {"Nom", &stPARAMETRESGENERATION::sNom},
    {"ID", &stPARAMETRESGENERATION::sIdentifiant},
    {"Version", &stPARAMETRESGENERATION::sVersion},
};

struct stDECALAGE
{
    const char* pszElement;
    int stPARAMETRESGENERATION::*pn;
};
constexpr stDECALAGE DECALAGES[] = {
    {"Teinte", &stPARAMETRESGENERATION::nTeinte},
    {"Saturation", &stPARAMETRESGENERATION::nSaturation},
    {"Luminance", &stPARAMETRESGENERATION::nLuminance},
};

struct stPOLICE
{
    const char* pszElement;
    stPOLICEGENERATION stPARAMETRESGENERATION::*pst;
};
constexpr stPOLICE POLICES[] = {
    {"PoliceGenerale", &stPARAMETRESGENERATION::stGenerale},
    {"PoliceAnnotation", &stPARAMETRESGENERATION::stAnnotation},
    {"PoliceLight", &stPARAMETRESGENERATION::stLegere},
};

// ---- Writing --------------------------------------------------------------------------------------------------------

void FixeAttribut(IElementXML& cl, const char* pszNom, int n) { cl.FixeAttribut(pszNom, std::to_string(n).c_str()); }
void FixeAttribut(IElementXML& cl, const char* pszNom, const CXYString& s)
{
    cl.FixeAttribut(pszNom, sUTF8DepuisXYString(s).sGetChaine());
}
void AjouteEntier(IElementXML& cl, const char* pszNom, int n)
{
    cl.AjouteEnfantTexte(pszNom, sChaineFormatee(u"%d", n));
}

// Serialises the value to bytes and gives them as text, which LitValeurActionBarIOS7 turns back
// into a value.
CXYString sValeurBase64(const CAny& clValeur)
{
    OnStack<CKXBuffer> clTampon;
    clValeur.EcritDansBuffer(clTampon);
    char* pszTexte = nullptr;
    int nLongueur = 0;
    EncodeBase64(clTampon.pGetDonnees(), static_cast<int>(clTampon.nGetTaille()), pszTexte, nLongueur);
    const CXYString s = sXYStringDepuisUTF8Longueur(pszTexte, nLongueur);
    // EncodeBase64 hands over the memory of its text, so it is released here, once s has been
    // built from it.
    LibereMemoire(pszTexte);
    return s;
}

// st.sVersion must be set before the call, since it goes out with the other identity attributes.
void Remplit(IElementXML& clRacine, const stPARAMETRESGENERATION& st, bool bMaitre)
{
    for (const stTEXTEPARAMETRE& stTexte : IDENTITE) FixeAttribut(clRacine, stTexte.pszElement, st.*stTexte.ps);

    const auto clGeneration = clRacine.pAjouteEnfant("Generation");
    FixeAttribut(*clGeneration, "ProduitCible", CodeProduitHote);
    for (const stTEXTEPARAMETRE& stTexte : TEXTES) clGeneration->AjouteEnfantTexte(stTexte.pszElement, st.*stTexte.ps);
    AjouteEntier(*clGeneration, "ModeGeneration", st.nMode);

    const auto clSources = clRacine.pAjouteEnfant("Sources");
    // Sources is added even when it stays empty. Without Maitre in the file, the reader keeps the
    // value that the reset gave.
    if (bMaitre) clSources->AjouteEnfantTexte("Maitre", st.sMaitre);

    const auto clTSL = clRacine.pAjouteEnfant("TSL");
    // The flag goes out as the integer 1 or 0; the reader turns it on for a number above 0.
    FixeAttribut(*clTSL, "Appliquer", st.bAppliqueTSL);
    for (const stDECALAGE& stDecalage : DECALAGES) AjouteEntier(*clTSL, stDecalage.pszElement, st.*stDecalage.pn);

    const auto clCouleurs = clRacine.pAjouteEnfant("Couleurs");
    FixeAttribut(*clCouleurs, "Palette", st.sPalette);
    for (const stINDICATEURCOULEURS& stIndicateur : INDICATEURS)
        FixeAttribut(*clCouleurs, stIndicateur.pszAttribut, st.*stIndicateur.pb);
    // Colours go out as signed numbers: 0xFF000000 is written as -16777216, and nEntier brings the
    // same bits back.
    for (int i = 0; i < NB_MARQUEURSCOULEUR; ++i)
        AjouteEntier(*clCouleurs, TabMarqueursCouleur[i].pszCle, static_cast<int>(st.tabCouleurs[i]));

    clRacine.AjouteEnfantTexte("ActionBarIOS7", sValeurBase64(st.clActionBarIOS7));

    if (!st.tabCouleursSerie.empty()) {
        const auto clSeries = clRacine.pAjouteEnfant("CouleursSerie");
        // The names count from 1, so index 0 becomes Serie_1; the reader subtracts the 1 again.
        for (int i = 0; i < std::ssize(st.tabCouleursSerie); ++i)
            AjouteEntier(*clSeries, ("Serie_" + std::to_string(i + 1)).c_str(),
                         static_cast<int>(st.tabCouleursSerie[i]));
    }

    const auto clEffets = clRacine.pAjouteEnfant("Effets");
    for (const auto& clCategorie : st.tabEffets) clCategorie->Ecrit(clEffets.pclGet());

    const auto clPolices = clRacine.pAjouteEnfant("Police");
    for (const auto& [pszElement, pst] : POLICES) {
        clPolices->AjouteEnfantTexte(pszElement, (st.*pst).sNom);
        // The element just added is looked up by its name to receive the attribute.
        FixeAttribut(*clPolices->pChercheEnfant(pszElement), "Charset", (st.*pst).nJeu);
    }
}

// ---- Reading --------------------------------------------------------------------------------------------------------

struct stLECTEUR
{
    // Refers to the working copy made by eLitDocumentParametres, so a half-read file never reaches
    // the caller's settings.
    stPARAMETRESGENERATION& st;
    const PFNNOMPOLICE& pfnNom;

    // False for a text that isn't two numbers.
    bool bVersion(int& nMajeure, int& nMineure) const
    {
        const std::string s = sUTF8DepuisXYString(st.sVersion).sGetChaine();
        const std::size_t n = s.find('.');
        // For "1.3" the digits stop at the dot and give 1, and the text after the dot gives 3.
        // Without a dot the minor number is 0.
        nMajeure = nEntier(s);
        nMineure = n < s.size() ? nEntier(std::string_view(s).substr(n + 1)) : 0;
        return n + 1 < s.size() && n > 0;
    }

    // Called once for each child of its element, like the other group methods. Names that no test
    // knows are passed over, so a file of a later minor version may hold more elements.
    void LitParametresGeneration(const IElementXML& cl)
    {
        for (const stTEXTEPARAMETRE& stTexte : TEXTES)
            if (bNom(cl, stTexte.pszElement)) st.*stTexte.ps = cl.sGetTexte();
        if (bNom(cl, "ModeGeneration")) st.nMode = nEntier(cl);
        // If a file holds both elements, the later one in it wins.
        if (bNom(cl, "Android")) st.nMode = nEntier(cl) ? GENERATION_ANDROID : GENERATION_STANDARD; // first versions
    }
    void LitParametresSources(const IElementXML& cl)
    {
        if (bNom(cl, "Maitre")) st.sMaitre = cl.sGetTexte();
    }
    void LitParametresTSL(const IElementXML& cl)
    {
        for (const stDECALAGE& stDecalage : DECALAGES)
            if (bNom(cl, stDecalage.pszElement)) st.*stDecalage.pn = nEntier(cl);
    }
    void LitParametresCouleurs(const IElementXML& cl)
    {
        for (int i = 0; i < NB_MARQUEURSCOULEUR; ++i)
            if (bNom(cl, TabMarqueursCouleur[i].pszCle)) st.tabCouleurs[i] = static_cast<COLORREF>(nEntier(cl));
    }
    void LitParametresCouleursSerie(const IElementXML& cl)
    {
        // Unlike the names compared with bNom, this prefix must match in case.
        constexpr std::string_view DEBUT = "Serie_";
        const std::string_view sNom = cl.pszGetNom();
        // The number stays in 64 bits until its range is checked: cast to int, 4294967297 would
        // wrap to 1 and overwrite the first colour.
        const std::int64_t n = sNom.starts_with(DEBUT) ? llEntier(sNom.substr(DEBUT.size())) : 0;
        // The upper limit keeps a huge number in a name from growing the list to that size.
        if (n < 1 || n > NB_SERIES_MAXI) return;
        const auto clCouleur = static_cast<COLORREF>(nEntier(cl));
        // The elements may come in any order. If Serie_3 comes first, the list grows to three
        // entries of its colour, and Serie_1 and Serie_2 replace theirs once they are read.
        if (std::ssize(st.tabCouleursSerie) < n) st.tabCouleursSerie.resize(n, clCouleur);
        st.tabCouleursSerie[n - 1] = clCouleur;
    }
    void LitParametresEffets(const IElementXML& cl)
    {
        // The test keeps an unknown name from indexing tabEffets, so CATEGORIEEFFET_INCONNUE must
        // not fall below NB_CATEGORIESEFFET.
        if (const int n = nIndiceCategorieEffet(cl.pszGetNom()); n < NB_CATEGORIESEFFET) st.tabEffets[n]->Lit(cl);
    }
    void LitParametresPolices(const IElementXML& cl)
    {
        int nMajeure = 0, nMineure = 0;
        // A version that bVersion refuses counts as 0.0, so its fonts are taken as numbers.
        if (!bVersion(nMajeure, nMineure)) nMajeure = nMineure = 0;
        for (const auto& [pszElement, pst] : POLICES) {
            if (!bNom(cl, pszElement)) continue;
            stPOLICEGENERATION& stPolice = st.*pst;
            const char* pszJeu = pszAttribut(cl, "Charset");
            stPolice.nJeu = pszJeu ? nEntier(pszJeu) : 0;
            const CXYString sTexte = cl.sGetTexte();
            // Without a text the font keeps the name that the reset gave, though its Charset has
            // already been replaced.
            if (sTexte.bEstVide()) return;
            stPolice.sNom = sTexte;
            // In a 1.3 file the text is the font's name and stays. In a 1.1 file the minor number
            // isn't above 1, so a text such as "3" goes on to be looked up as a number.
            if (nMajeure > VERSION_MAJEURE || nMineure > VERSION_POLICESNUMEROTEES) return;
            const int n = nEntier(cl);
            // A number below 1, or a caller without a lookup function, gives an empty name.
            stPolice.sNom = n >= 1 && pfnNom ? pfnNom(n) : CXYString();
        }
    }
    void LitValeurActionBarIOS7(const IElementXML& clElement)
    {
        const CXYStringA sTexte = sUTF8DepuisXYString(clElement.sGetTexte());
        unsigned char* pOctets = nullptr;
        int n = 0;
        DecodeBase64(sTexte.sGetChaine(), sTexte.nGetLongueur(), pOctets, n);
        try {
            OnStack<CKXBufferOwnerMemory> clTampon(pOctets, static_cast<DWORD>(n));
            // A text that decodes to no bytes leaves the value from the reset.
            if (n > 0) st.clActionBarIOS7.nLitDepuisBuffer(clTampon);
        } catch (const CErreurLectureBuffer&) {
            // A read that broke off may have left part of a value. It is emptied, and the rest of
            // the file is still read.
            st.clActionBarIOS7 = CAny();
        }
        LibereMemoire(pOctets);
    }

    // Takes one child of the root: its own attributes first, then its children through the method
    // that GROUPES names for it.
    void LitElement(const IElementXML& cl)
    {
        struct stGROUPE
        {
            const char* pszElement;
            void (stLECTEUR::*pfnEnfant)(const IElementXML&);
        };
        constexpr stGROUPE GROUPES[] = {
            {"Generation", &stLECTEUR::LitParametresGeneration},
            {"Sources", &stLECTEUR::LitParametresSources},
            {"TSL", &stLECTEUR::LitParametresTSL},
            {"Couleurs", &stLECTEUR::LitParametresCouleurs},
            {"Effets", &stLECTEUR::LitParametresEffets},
            {"Police", &stLECTEUR::LitParametresPolices},
            {"CouleursSerie", &stLECTEUR::LitParametresCouleursSerie},
        };
        if (bNom(cl, "ActionBarIOS7")) LitValeurActionBarIOS7(cl);
        // Cleared before the children are read, so that the length of the list comes from the file
        // alone.
        if (bNom(cl, "CouleursSerie")) st.tabCouleursSerie.clear();
        if (bNom(cl, "TSL")) {
            const char* psz = pszAttribut(cl, "Appliquer");
            // A missing attribute turns this off, whereas the flags of Couleurs keep their value
            // when theirs is missing.
            st.bAppliqueTSL = psz && nEntier(psz) > 0;
        }
        if (bNom(cl, "Couleurs")) {
            if (const char* psz = pszAttribut(cl, "Palette")) st.sPalette = sXYStringDepuisUTF8(psz);
            // Only the first character counts: "0" is off, and "1" or "true" is on.
            for (const stINDICATEURCOULEURS& stIndicateur : INDICATEURS)
                if (const char* psz = pszAttribut(cl, stIndicateur.pszAttribut)) st.*stIndicateur.pb = *psz != '0';
        }
        for (const stGROUPE& stGroupe : GROUPES)
            if (bNom(cl, stGroupe.pszElement))
                PourEnfants(cl, [&](const IElementXML& clEnfant) { (this->*stGroupe.pfnEnfant)(clEnfant); });
    }
};

// Folders are the user's own choice, but written in full.
bool bDossierDirect(const CXYString& sDossier)
{
    std::u16string s = sDossier.sGetChaine();
    // One separator, and one more at each end, let a single search find a ".." step anywhere:
    // "a/.." becomes "\a\..\" and is refused, while "a..b" passes.
    std::ranges::replace(s, u'/', u'\\');
    return (u"\\" + s + u"\\").find(u"\\..\\") == s.npos;
}

} // namespace

IGestionnaireXML* pGetComposantXML()
{
    auto* pcl = nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_COMPOSANTES);
    return pcl ? pcl->pInterroge<IGestionnaireXML>(COMPOSANT_XML, VERSION_XML, nullptr) : nullptr;
}

// An empty name passes, so callers that need one must test for it. Separators, wildcards, control
// characters and names of only dots and spaces, such as "..", are refused.
bool bEstNomDeFichier(const CXYString& sNom)
{
    constexpr int LONGUEUR_MAXI = 100;
    const std::u16string_view s = sNom.sGetChaine();
    return s.size() <= LONGUEUR_MAXI && s.find_first_of(u"\\/:*?\"<>|") == s.npos &&
           std::ranges::none_of(s, [](char16_t c) { return c < u' '; }) &&
           (s.empty() || s.find_first_not_of(u". ") != s.npos);
}

int nIndiceCategorieEffet(const char* pszNom)
{
    const auto it =
        std::ranges::find_if(TabCategoriesEffet, [&](const char* psz) { return strcasecmp(psz, pszNom) == 0; });
    return it == TabCategoriesEffet.end() ? CATEGORIEEFFET_INCONNUE : static_cast<int>(it - TabCategoriesEffet.begin());
}

// Depends on sSource and sNom, so both must be set before the settings are written.
CXYString sCheminParametres(const stPARAMETRESGENERATION& st)
{
    CCheminLong clChemin;
    clChemin.Compose(st.sSource, st.sNom, EXTENSION_PARAMETRES);
    return clChemin.pszGetTexte();
}

// Changes st too: its version becomes the one written here, whatever file the settings came from.
bool bEcritParametres(stPARAMETRESGENERATION& st, bool bMaitre, CXError& clErreur)
{
    IGestionnaireXML* pclXML = pGetComposantXML();
    const CTReference<IDocumentXML> clDocument = pclXML ? pclXML->pNouveauDocument() : nullptr;
    if (!clDocument) {
        clErreur.nFixeErreur(ERREUR_NON_FATALE);
        return false;
    }
    // Must come before Remplit, which writes the version. Its minor number has to stay above
    // VERSION_POLICESNUMEROTEES, or the font names written would be read back as numbers.
    st.sVersion = sChaineFormatee(u"%d.%d", VERSION_MAJEURE, VERSION_MINEURE);
    Remplit(*clDocument->pCreeRacine("Gabarit"), st, bMaitre);
    return SauveDocumentXML(*clDocument, sCheminParametres(st), &clErreur);
}

eLECTUREPARAMETRES eLitDocumentParametres(IDocumentXML& clDocument, stPARAMETRESGENERATION& st,
                                          const PFNNOMPOLICE& pfnNom)
{
    stPARAMETRESGENERATION stLus = st;
    // The reset runs on the copy, so the caller's settings are still whole if the file is refused.
    stLus.ReinitialiseParametres();
    stLECTEUR clLecteur{stLus, pfnNom};
    const auto clRacine = clDocument.pGetRacine();
    // Read before the elements, since LitParametresPolices needs the version. An absent or empty
    // attribute doesn't touch the copy.
    for (const stTEXTEPARAMETRE& stTexte : IDENTITE)
        if (const char* psz = pszAttribut(*clRacine, stTexte.pszElement)) stLus.*stTexte.ps = sXYStringDepuisUTF8(psz);
    int nMajeure = 0, nMineure = 0;
    clLecteur.bVersion(nMajeure, nMineure);
    if (stLus.sVersion.bEstVide() || nMajeure > VERSION_MAJEURE) return eLECTUREPARAMETRES::VERSION;
    PourEnfants(*clRacine, [&](const IElementXML& cl) { clLecteur.LitElement(cl); });
    // Checked after the elements, because the prefix, the product version and the destination come
    // from them.
    if (!bEstNomDeFichier(stLus.sNom) || !bEstNomDeFichier(stLus.sPrefixe) ||
        !bEstNomDeFichier(stLus.sVersionProduit) || !bDossierDirect(stLus.sDestinationSaisie))
        return eLECTUREPARAMETRES::INCORRECT;
    // The one place where the caller's settings change.
    st = std::move(stLus);
    return eLECTUREPARAMETRES::LUS;
}

bool bLitParametres(const CXYString& sChemin, stPARAMETRESGENERATION& st, HWND hParent, const PFNNOMPOLICE& pfnNom)
{
    IGestionnaireXML* pclXML = pGetComposantXML();
    _CXErrorModule355 clErreur;
    const CTReference<IDocumentXML> clDocument = pclXML ? pclXML->pChargeDocument(sChemin, clErreur) : nullptr;
    if (!clDocument) {
        nMessageHote(hParent, TEXTE_ILLISIBLE, MB_OK | MB_ICONERROR, clErreur.sGetMessage());
        return false;
    }
    switch (eLitDocumentParametres(*clDocument, st, pfnNom)) {
    case eLECTUREPARAMETRES::VERSION:
        nMessageHote(hParent, TEXTE_VERSION, MB_OK | MB_ICONERROR);
        return false;
    case eLECTUREPARAMETRES::INCORRECT:
        nMessageHote(hParent, TEXTE_ILLISIBLE, MB_OK | MB_ICONERROR, sTexteRessource(TEXTE_CARACTERESINTERDITS));
        return false;
    case eLECTUREPARAMETRES::LUS:
        break;
    }
    CCheminLong clDossier;
    clDossier.AffecteRepertoire(sChemin);
    // Remplit doesn't write the source folder, so it is taken from where the file lies now; a file
    // moved with its folder still leads to the right place.
    st.sSource = clDossier.pszGetTexte();
    return true;
}

bool bEstFichierParametres(const char16_t* pszChemin)
{
    return _wcsicmp(pGetExtension(pszChemin), EXTENSION_PARAMETRES) == 0;
}

bool bVerifieFichierParametres(const CXYString& sChemin, HWND hParent)
{
    if (sChemin.bEstVide() || !bFichierExiste(sChemin)) {
        nMessageHote(hParent, TEXTE_PASUNFICHIER, MB_OK | MB_ICONERROR, sChemin);
        return false;
    }
    // Only a file with the right extension is opened. Any other one passes here, as does one that
    // can't be loaded.
    IGestionnaireXML* pclXML = bEstFichierParametres(sChemin) ? pGetComposantXML() : nullptr;
    _CXErrorModule355 clErreur;
    const CTReference<IDocumentXML> clDocument = pclXML ? pclXML->pChargeDocument(sChemin, clErreur) : nullptr;
    const auto clGeneration = clDocument ? clDocument->pGetRacine()->pChercheEnfant("Generation") : nullptr;
    const char* pszProduit = clGeneration ? pszAttribut(*clGeneration, "ProduitCible") : nullptr;
    // 0 stands for an absent attribute as well as for a written 0 or a text without digits, and is
    // accepted below.
    const int nProduit = pszProduit ? nEntier(pszProduit) : 0;
    if (nProduit == 0 || nProduit == CodeProduitHote) return true; // what can't be read is told when it is
    nMessageHote(hParent, TEXTE_AUTREPRODUIT, MB_OK | MB_ICONERROR, sChemin, pGetApplicationHote()->sGetNomProduit());
    return false;
}
