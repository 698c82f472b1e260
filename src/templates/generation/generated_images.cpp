/*
 * Finds the pictures that elements and windows refer to, writes them into the destination under
 * names carrying the template's prefix, and points the elements at the results. A reference goes
 * through bChercheImageSource to get a source path, then through sProduitImage to make the file,
 * then through EcritProprieteImage to store the new path. The generation state carries the caches
 * from one call to the next: folder listings, resolved references, sizes, files already made and
 * checksums of drawings. They fill on first use and nothing here empties them, so the source
 * folder and the master must be set before the first search. A picture that isn't found is only
 * noted in clManquantes, whereas one that sProduitImage can't write goes to AbandonneFichier.
 */
#include "templates/generation/generated_images.h"

#include "base/containers/crc32.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/files/streams.h"
#include "base/files/whole_files.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "base/ui/progress_gauge.h"
#include "elements/base/control_element.h"
#include "elements/looks/control_pictures.h"
#include "elements/properties/image_property_ids.h"
#include "module/services/module_state.h"
#include "objects/window/dependency_folder.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "styles/objects/button_image_description.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/style_attribute_vocabulary.h"
#include "templates/generation/generated_folder.h"
#include "templates/generation/state_strips.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {
constexpr int PRODUIT_WEB = 30;
// Densities of one picture; a picture is replaced by others of its own family only.
constexpr const char16_t* DENSITES[][5] = {{u"@dpi1x", u"@dpi1_5x", u"@dpi2x", u"@dpi3x", u"@dpi4x"},
                                           {u"@dpi160", u"@dpi240", u"@dpi320", u"@dpi480", u"@dpi640"}};

// Takes a whole path or a bare extension such as ".png", and ignores case. The extensions to
// compare with must have their dot.
bool bExtension(const char16_t* pszChemin, std::initializer_list<const char16_t*> tabExtensions)
{
    const char16_t* pszExtension = pGetExtension(pszChemin);
    return std::ranges::any_of(tabExtensions, [&](const char16_t* psz) { return _wcsicmp(pszExtension, psz) == 0; });
}

CXYString sNomSansExtension(const CXYString& sChemin)
{
    CCheminLong cl(sChemin);
    cl.GardeNomSansExtension();
    return cl.pszGetTexte();
}

// The size test comes first because the subtraction would wrap round for a text shorter than the
// ending. The part compared runs to the end of the text, so its terminator serves _wcsicmp as
// well.
bool bFinitPar(const CXYString& sTexte, const char16_t* pszFin)
{
    const std::u16string_view s(sTexte.sGetChaine()), sFin(pszFin);
    return s.size() >= sFin.size() && _wcsicmp(s.substr(s.size() - sFin.size()).data(), pszFin) == 0;
}

// The picture, and for mobile devices those that show it on finer screens.
std::vector<CXYString> tabGetDensites(const CXYString& sImage)
{
    // The picture itself must stay first: callers store the path made from the first entry in the
    // element and only produce the others.
    std::vector<CXYString> tab{sImage};
    if (!g_bModeMobile) return tab;
    const CXYString sNom = sNomSansExtension(sImage);
    for (const auto& tabFamille : DENSITES) {
        const auto* ppsz = std::ranges::find_if(tabFamille, [&](const char16_t* psz) { return bFinitPar(sNom, psz); });
        if (ppsz == std::end(tabFamille)) continue;
        const CXYString sBase = sNom.Gauche(sNom.nGetLongueur() - static_cast<int>(wcslen(*ppsz)));
        for (const char16_t* psz : tabFamille) {
            CCheminLong clAutre(sImage);
            clAutre.ChangeNomFichier(sColle({sBase, psz, pGetExtension(sImage)}));
            // Comparing the pointers is enough to leave out the picture's own density, since both
            // come from the same row of the table.
            if (psz != *ppsz && bFichierExiste(clAutre)) tab.emplace_back(clAutre.pszGetTexte());
        }
    }
    return tab;
}
} // namespace

// ---- Names ----------------------------------------------------------------------------------------------------------

void NommeFichierGenere(const stETATGENERATION& st, const CXYString& sChemin, const CXYString& sNom,
                        CXYString* psChemin, CXYString* psNom)
{
    // With neither path nor name the answers keep what they held. With prefix "Blue", the path
    // "C:\T\ok.png" gives the path "C:\T\Blue_ok.png" and the name "Blue_ok.png". The web product
    // gets the bare name "ok.png", but its path has the prefix all the same.
    if (sChemin.bEstVide() && sNom.bEstVide()) return;
    const CXYString sFichier = sNom.bEstVide() ? CXYString(pGetNomFichier(sChemin)) : sNom;
    const CXYString sAvecPrefixe = sColle({st.stParametres.sPrefixe, u"_", sFichier});
    if (psNom) *psNom = CodeProduitHote == PRODUIT_WEB ? sFichier : sAvecPrefixe;
    if (!psChemin) return;
    // A call by name alone leaves the path empty. The path given is still read after this, so it
    // must not be the same object as the answer.
    psChemin->Vide();
    if (!sNom.bEstVide()) return;
    CCheminLong clChemin(sChemin);
    clChemin.ChangeNomFichier(sAvecPrefixe);
    *psChemin = clChemin.pszGetTexte();
}

bool bEstExtensionImage(const char16_t* pszExtension)
{
    return bExtension(pszExtension, {u".svg", u".jpg", u".jpeg", u".png", u".gif", u".bmp", u".cur"});
}

// Other extensions, .svg and .cur among them, give FORMATIMAGE_EXTENSION.
int nFormatImageSelonExtension(const CXYString& sChemin)
{
    if (bExtension(sChemin, {u".png"})) return FORMATIMAGE_PNG;
    if (bExtension(sChemin, {u".bmp"})) return FORMATIMAGE_BMP;
    if (bExtension(sChemin, {u".jpg", u".jpeg"})) return FORMATIMAGE_JPEG;
    return bExtension(sChemin, {u".gif"}) ? FORMATIMAGE_GIF : FORMATIMAGE_EXTENSION;
}

// "Pict_" anywhere in the file name, not only at its start, exempts a picture from recolouring.
bool bAppliqueTSLImage(const stETATGENERATION& st, const CXYString& sChemin)
{
    return st.stParametres.bAppliqueTSL && CXYString(pGetNomFichier(sChemin)).nCherche(u"Pict_") < 0 &&
           !bExtension(sChemin, {u".svg", u".cur"});
}

void AjouteDependanceListee(stETATGENERATION& st, const CXYString& sOu, const CXYString& sElement,
                            const CXYString& sImage)
{
    st.clListees.AjouteTriplet(sOu, sElement, pGetNomFichier(sImage));
}

// ---- Sources --------------------------------------------------------------------------------------------------------

namespace {
// By their names without extension; the first of a name counts.
TABLECHEMINS<CXYString> tabListeImages(const CXYString& sRepertoire)
{
    constexpr const char16_t* CACHE_SOURCES = u"cache.gestion de sources";
    TABLECHEMINS<CXYString> tab;
    // Subfolders are searched too, and try_emplace keeps the first path of a name. So ok.png and
    // sub\ok.gif share the key "ok", and the one listed later can't be found.
    for (const CXYString& s : tabGetFichiers(sRepertoire, u"*", true))
        if (s.nCherche(CACHE_SOURCES) < 0 && bEstExtensionImage(pGetExtension(s)))
            tab.try_emplace(sNomSansExtension(s).sGetChaine(), s);
    return tab;
}

bool bChercheFichierImage(stETATGENERATION& st, const CXYString& sNom, CXYString& sTrouve)
{
    // Both listings are added even when they hold no picture, so the folders are read once for the
    // whole run. Their order gives the source folder precedence over that of the master.
    if (st.tabImages.empty())
        for (const CXYString& s : {st.stParametres.sSource, sGetRepertoire(st.stParametres.sMaitre)})
            st.tabImages.push_back(tabListeImages(s));
    for (const TABLECHEMINS<CXYString>& tab : st.tabImages)
        if (const auto it = tab.find(sNom.sGetChaine()); it != tab.end()) {
            sTrouve = it->second;
            return true;
        }
    return false;
}

bool bChercheSelonDensite(stETATGENERATION& st, const CXYString& sNom, CXYString& sTrouvee)
{
    // Names with a density come before the plain one: "ok" is looked for as ok@dpi1x, then through
    // both rows up to ok@dpi640, and last as ok. Each name is tried in both folders before the
    // next, so ok@dpi1x beside the master wins over a plain ok in the source folder.
    for (const auto& tabFamille : DENSITES)
        for (const char16_t* psz : tabFamille)
            if (bChercheFichierImage(st, sColle({sNom, psz}), sTrouvee)) return true;
    return bChercheFichierImage(st, sNom, sTrouvee);
}

bool bImageVide(stETATGENERATION& st, const CXYString& sImage)
{
    const auto [it, bNouvelle] = st.tabTailles.try_emplace(sImage.sGetChaine());
    // A size that can't be read is taken out again, so that it isn't mistaken for a known one.
    // Such a picture counts as not empty and is measured again at the next question.
    if (bNouvelle && !bGetTailleImage(sImage, it->second)) st.tabTailles.erase(it);
    return st.tabTailles.contains(sImage.sGetChaine()) && st.tabTailles[sImage.sGetChaine()] == SIZE{1, 1};
}
} // namespace

bool bChercheImageSource(stETATGENERATION& st, const CXYString& sReference, CXYString& sTrouvee)
{
    sTrouvee.Vide();
    const CXYString sNom = sNomSansExtension(sReference);
    if (sNom.bEstVide()) return false;
    // The key is the reference as written, though only its name without folder and extension is
    // searched for. The entry has three states: no value for a picture not found, an empty path
    // for one of a single pixel, and otherwise the path of the source. Misses are thus remembered
    // too.
    const auto [it, bNouvelle] = st.tabSources.try_emplace(sReference.sGetChaine());
    if (bNouvelle && bChercheSelonDensite(st, sNom, sTrouvee))
        it->second = bImageVide(st, sTrouvee) ? u"" : sTrouvee.sGetChaine();
    if (!it->second) {
        if (!bNouvelle) sTrouvee = sReference; // what the report of missing pictures shows the second time
        return false;
    }
    // Read back from the table even after a fresh search, because that search left the real path
    // of a one-pixel picture here, where the caller expects an empty one.
    sTrouvee = it->second->c_str();
    return true;
}

// ---- Making them ----------------------------------------------------------------------------------------------------

namespace {
CTReference<IImagePeinture> pChargeImage(const CXYString& sChemin)
{
    // Gives a null reference when there is no painting service, so callers test the result before
    // use.
    const auto clService = pGetServicePeinture();
    return CTReference<IImagePeinture>::Adopte(clService ? clService->pCreeImageFichier(sChemin, nullptr) : nullptr);
}

bool bAppliqueTSL(const stETATGENERATION& st, IImagePeinture& clImage)
{
    constexpr int FILTRE_TSL = 2;
    const auto clFiltre = CTReference<IFiltreImage>::Adopte(clImage.GetFiltre(FILTRE_TSL));
    const stPARAMETRESGENERATION& stParametres = st.stParametres;
    return clFiltre && clFiltre->AppliqueTSL(stParametres.nTeinte, stParametres.nSaturation, stParametres.nLuminance);
}
} // namespace

// Only the folder directly around the picture counts, under its French or English name and in any
// case: "5 states\ok.png" gives IMAGE_5ETATS, "5 states\old\ok.png" gives IMAGE_SIMPLE. Drawings
// and cursors have one state wherever they lie.
eTYPEIMAGE nTypeImageSelonRepertoire(const CXYString& sChemin)
{
    constexpr std::pair<const char16_t*, eTYPEIMAGE> DOSSIERS[] = {
        {u"1 etat", IMAGE_UNETAT},   {u"1 state", IMAGE_UNETAT},          {u"5 etats", IMAGE_5ETATS},
        {u"5 states", IMAGE_5ETATS}, {u"5 etats_anim", IMAGE_5ETATSANIM}, {u"5 states_anim", IMAGE_5ETATSANIM},
        {u"Special", IMAGE_SPECIALE}};
    if (!bEstExtensionImage(pGetExtension(sChemin))) return IMAGE_SIMPLE;
    if (bExtension(sChemin, {u".svg", u".cur"})) return IMAGE_UNETAT;
    CXYString sDossier = sGetRepertoire(sChemin);
    // With its final separator the folder would have an empty last name and match nothing.
    RetireAntislashFinal(sDossier);
    for (const auto& [pszDossier, eType] : DOSSIERS)
        if (_wcsicmp(pGetNomFichier(sDossier), pszDossier) == 0) return eType;
    return IMAGE_SIMPLE;
}

CTReference<IImagePeinture> pConvertitImage32Bits(const IImagePeinture& clImage)
{
    return CTReference<IImagePeinture>::Adopte(clImage.pConvertit(32));
}

bool bSauveImage(const IImagePeinture& clImage, const CXYString& sChemin)
{
    // The destination's extension decides the format. A refused .bmp makes bGenereImage fall back
    // on a plain copy, so a bitmap due for recolouring arrives in its old colours.
    const int nFormat = nFormatImageSelonExtension(sChemin);
    return nFormat != FORMATIMAGE_BMP && clImage.bSauve(sChemin, nFormat); // a bitmap would lose the transparency
}

bool bCopieImageTSL(const stETATGENERATION& st, const CXYString& sSource, const CXYString& sDestination, bool bRecolore)
{
    const CModeErreurSilencieux clSilence;
    auto clImage = bRecolore ? pChargeImage(sSource) : nullptr;
    if (clImage) clImage = pConvertitImage32Bits(*clImage);
    // Once the colours are changed, a failed save is returned as a failure. The plain copy below
    // is for pictures that aren't to be recoloured, or that can't be loaded, converted or
    // filtered.
    if (clImage && bAppliqueTSL(st, *clImage)) return bSauveImage(*clImage, sDestination);
    return bCopieOrdinaire(sSource, sDestination);
}

bool bGenereImageEtats(const stETATGENERATION& st, const CXYString& sSource, const CXYString& sDestination,
                       eTYPEIMAGE eType, bool bRecolore)
{
    const auto clImage = pChargeImage(sSource);
    if (!clImage) return false;
    const CTReference<CCategorieEffet> clCategorie = pGetCategorieEffet(st, eType, sSource);
    tIMAGE clEtats;
    // Only these three types build a strip of states. With another type clEtats stays null and the
    // call fails without writing a file.
    if (eType == IMAGE_5ETATS) clEtats = pCreeImage5Etats(clImage, clCategorie.pclGet());
    if (eType == IMAGE_5ETATSANIM) clEtats = pCreeImage5EtatsAnim(clImage, clCategorie.pclGet());
    if (eType == IMAGE_SPECIALE) clEtats = pCreeImageSpeciale(clImage, sSource, clCategorie.pclGet());
    if (!clEtats) return false;
    // The colours change after the states are built, so the whole strip gets them. The result
    // isn't tested: a strip that the filter fails on is still saved.
    if (bRecolore) bAppliqueTSL(st, *clEtats);
    return bSauveImage(*clEtats, sDestination);
}

bool bGenereImage(stETATGENERATION& st, const CXYString& sSource, CXYString& sDestination, bool& bDoublon)
{
    bDoublon = false;
    const bool bRecolore = bAppliqueTSLImage(st, sSource);
    const eTYPEIMAGE eType = nTypeImageSelonRepertoire(sSource);
    // The comparison relies on the order of eTYPEIMAGE, where the types with several states come
    // last. A picture with a description of its own gets neither states nor new colours: it is
    // copied as it is, even from a "5 states" folder.
    const bool bEtats = eType >= IMAGE_5ETATS && !bLitDescriptionImage(sSource, nullptr);
    const bool bFaite =
        bEtats ? bGenereImageEtats(st, sSource, sDestination, eType, bRecolore)
               : bCopieImageTSL(st, sSource, sDestination, bRecolore && !bLitDescriptionImage(sSource, nullptr));
    // Controls will name the file in any case: better the picture as it was than none.
    if (!bFaite && !bCopieOrdinaire(sSource, sDestination)) return false;
    // The file must be written by now, since its content is what gets compared. The caller's path
    // may change here.
    bDoublon = bDedoublonneSVG(st, sDestination);
    return true;
}

bool bDedoublonneSVG(stETATGENERATION& st, CXYString& sChemin)
{
    CXYBuffer clOctets;
    if (!bExtension(sChemin, {u".svg"}) || !bLitFichierDansBuffer(clOctets, sChemin)) return false;
    // The checksum only proposes a candidate: different contents can share one, so bMemeContenu
    // decides. If Blue_a.svg was made first and Blue_b.svg has the same content, the latter is
    // deleted and the caller gets the path of Blue_a.svg. A drawing that merely shares the
    // checksum is kept, and the first one stays in the table.
    const auto [it, bNouveau] =
        st.tabSvg.try_emplace(nCalculeCRC32(clOctets.pGetDonnees(), clOctets.nGetLongueur()), sChemin.sGetChaine());
    const CXYString sPremier(it->second.c_str());
    // Making the same path twice must not count as a duplicate, or the only file would be deleted.
    if (bNouveau || bMemeChemin(sPremier, sChemin) || !bMemeContenu(sPremier, sChemin)) return false;
    bSupprimeFichierForce(sChemin, nullptr);
    sChemin = sPremier;
    return true;
}

void GenereImagesAutres(stETATGENERATION& st)
{
    constexpr UINT TEXTE_IMAGES = 17961;
    std::vector<CXYString> tabFichiers = tabGetFichiers(sCheminDans(st.stParametres.sSource, u"Autres"), u"*", true);
    // The English folder is read only when the French one yields no file; the two are never
    // combined.
    if (tabFichiers.empty()) tabFichiers = tabGetFichiers(sCheminDans(st.stParametres.sSource, u"Others"), u"*", true);
    if (tabFichiers.empty()) return;
    CJaugeProgression clJauge(st.hParent, TEXTE_IMAGES, static_cast<int>(tabFichiers.size()));
    for (const CXYString& s : tabFichiers) {
        clJauge.FixeEtape(pGetNomFichier(s));
        const CXYString sNom = sColle({st.stParametres.sPrefixe, u"_", pGetNomFichier(s)});
        // These pictures get five states whatever their subfolder. One that can't be loaded or
        // saved is left out of the destination list, without the plain copy that bGenereImage
        // would try.
        if (bGenereImageEtats(st, s, sCheminDestination(st, sNom), IMAGE_5ETATS, bAppliqueTSLImage(st, s)))
            st.tabFichiersGeneres.push_back(sNom);
        clJauge.Avance();
    }
}

// ---- In elements ----------------------------------------------------------------------------------------------------

bool bEstProprieteImage(int nPropriete) { return std::ranges::count(PROPRIETES_IMAGES, nPropriete) > 0; }

void EcritProprieteImage(const stETATGENERATION& st, CEBase& clElement, const stDEPMULTI& stImage,
                         const CXYString& sAncienne)
{
    // Only an emptied picture property of a control needs the search through the style. In other
    // cases clStyle stays null, the loop doesn't run and the value is simply written.
    const bool bEfface =
        stImage.sValeur.bEstVide() && clElement.pCastCEChamp() && bEstProprieteImage(stImage.nIdPropriete);
    const auto clStyle = bEfface ? CreeStyleObjChamp(clElement.nGetTypeElement()) : nullptr;
    for (int i = 0; clStyle && i < clStyle->nGetNbProprietes(); ++i) {
        const DWORD dw = dwSansAcces(clStyle->pGetListeProprietes()[i]);
        CAny clValeur;
        CXYString sImage;
        if (!bAttributImage(dw) || !clStyle->bLitPropriete(dw, clValeur, clElement)) continue;
        clValeur.nLitChaineW(&sImage);
        // Several attributes may show the same picture, so the loop goes on after a match. It runs
        // before the new value is written, as it recognises them by the old path.
        if (_wcsicmp(sImage, sAncienne) != 0) continue;
        clStyle->bEcritPropriete(dw, CAny(CXYString()), clElement);
        const int nAttribut = nAttributStyle(dw);
        if (nAttribut != ATTRIBUT_IMAGECADRE && nAttribut != ATTRIBUT_IMAGEASCV && nAttribut != ATTRIBUT_IMAGEASCH)
            continue;
        // These three attributes also need a frame type that does without the picture. It is set
        // for the same part and state as the attribute just emptied.
        const int nCadre = st.stParametres.nMode == GENERATION_SYSTEME ? TYPECADRE_SIMPLE : TYPECADRE_AUCUN;
        clStyle->bEcritPropriete(dwIdentifiantStyle(nPartieStyle(dw), ATTRIBUT_TYPECADRE, nEtatStyle(dw)), CAny(nCadre),
                                 clElement);
    }
    clElement.bEcritValeurPropAgencement(stImage);
}

namespace {
// The file in the destination; it is made unless this run already did.
CXYString sProduitImage(stETATGENERATION& st, const CXYString& sSource)
{
    CXYString sNom, sDestination;
    NommeFichierGenere(st, {}, pGetNomFichier(sSource), nullptr, &sNom);
    sDestination = sCheminDestination(st, sNom);
    // The key is the destination path, so two sources with the same file name share one file, made
    // from the first.
    if (st.tabProduits.contains(sDestination.sGetChaine())) return sDestination;
    bool bDoublon;
    if (!bGenereImage(st, sSource, sDestination, bDoublon)) {
        // A source that has vanished since the folders were listed doesn't end the run; one that
        // is there but can't be written out does. The intended path is returned either way.
        if (bFichierExiste(sSource)) AbandonneFichier(st, sDestination);
        return sDestination;
    }
    st.tabProduits.emplace(sDestination.sGetChaine(), true);
    // A duplicate isn't listed, as its own file is gone and the path now names the earlier one.
    if (!bDoublon) st.tabFichiersGeneres.emplace_back(pGetNomFichier(sDestination));
    return sDestination;
}
} // namespace

void TraiteImagesElement(stETATGENERATION& st, CEBase& clElement)
{
    CListeDepMulti tabImages;
    clElement.nListeProprietesFichiers(0, tabImages);
    for (stDEPMULTI& stImage : tabImages) {
        if (stImage.sValeur.bEstVide()) continue;
        const CXYString sAncienne = stImage.sValeur, sNom = clElement.sGetNom();
        AjouteDependanceListee(st, {}, sNom, sAncienne);
        CXYString sSource;
        if (!bChercheImageSource(st, sAncienne, sSource)) {
            // The element keeps its old path, since the property isn't written for a missing
            // picture.
            st.clManquantes.AjouteTriplet(sSource, sNom, pGetNomFichier(sAncienne));
            continue;
        }
        // Stays empty for a one-pixel picture, which makes EcritProprieteImage clear the property
        // and the frames that showed it.
        stImage.sValeur.Vide();
        if (!sSource.bEstVide()) {
            // The file is made in the initialiser, so every density is produced even though only
            // the first path is stored.
            for (const CXYString& s : tabGetDensites(sSource))
                if (const CXYString sProduite = sProduitImage(st, s); stImage.sValeur.bEstVide())
                    stImage.sValeur = sProduite;
            if (stDescriptionImageBouton stDescription; bLitDescriptionImage(sSource, &stDescription))
                stDescription.AppliqueAElement(clElement, stImage.nIdPropriete);
        }
        EcritProprieteImage(st, clElement, stImage, sAncienne);
    }
}

void RenommeImagesElement(stETATGENERATION& st, CEBase& clElement, const CXYString& sDossier, const CXYString& sSource)
{
    CListeDepMulti tabImages;
    clElement.nListeProprietesFichiers(0, tabImages);
    for (stDEPMULTI& stImage : tabImages) {
        if (stImage.sValeur.bEstVide()) continue;
        const CXYString sAncienne = stImage.sValeur;
        AjouteDependanceListee(st, sSource, clElement.sGetNom(), sAncienne);
        // True means that the value is to be written, even when it is empty; on false the element
        // is left as it was.
        if (bGenereImageFenetre(st, stImage, sDossier, sSource, clElement.sGetNom()))
            EcritProprieteImage(st, clElement, stImage, sAncienne);
    }
}

void RenommeImagesArbre(stETATGENERATION& st, CEBase& clElement, const CXYString& sDossier, const CXYString& sSource)
{
    RenommeImagesElement(st, clElement, sDossier, sSource);
    // The first null child ends the walk, and an element's own pictures are done before those of
    // its children.
    for (int i = 0; CEBase* pclEnfant = clElement.pGetEnfantBase(i); ++i)
        RenommeImagesArbre(st, *pclEnfant, sDossier, sSource);
}

bool bReprendImageDestination(const stETATGENERATION& st, const stDEPMULTI& stImage, const CXYString& sDossier)
{
    // Serves windows that already name a generated picture: "Blue_ok.png" has no source, as that
    // is called ok.png, but it may stand in the destination. The value in stImage isn't changed,
    // and a file already in the window's folder is kept.
    const char16_t* pszNom = pGetNomFichier(stImage.sValeur);
    const CXYString sFaite = sCheminDestination(st, pszNom), sCible = sCheminDans(sDossier, pszNom);
    if (!bFichierExiste(sFaite)) return false;
    return bFichierExiste(sCible) || bCopieOrdinaire(sFaite, sCible);
}

bool bGenereImageFenetre(stETATGENERATION& st, stDEPMULTI& stImage, const CXYString& sDossier, const CXYString& sSource,
                         const CXYString& sElement)
{
    if (stImage.sValeur.bEstVide()) return false;
    CXYString sTrouvee;
    if (!bChercheImageSource(st, stImage.sValeur, sTrouvee)) {
        if (bReprendImageDestination(st, stImage, sDossier)) return true;
        st.clManquantes.AjouteTriplet(sSource, sElement, pGetNomFichier(stImage.sValeur));
        return false;
    }
    stImage.sValeur.Vide();
    // Success with an empty value: the caller then clears the property instead of keeping the old
    // path.
    if (sTrouvee.bEstVide()) return true;
    for (const CXYString& s : tabGetDensites(sTrouvee)) {
        const CXYString sFaite = sProduitImage(st, s), sCible = sCheminDans(sDossier, pGetNomFichier(sFaite));
        // The window may lie in the destination itself, where the file would be copied onto
        // itself. A file that is already in the window's folder isn't replaced.
        if (!bMemeChemin(sFaite, sCible) && !bFichierExiste(sCible)) bCopieOrdinaire(sFaite, sCible);
        // The first density is the source that was found, so the window names that one; the others
        // only lie beside it.
        if (stImage.sValeur.bEstVide()) stImage.sValeur = sCible;
    }
    return true;
}
