/*
 * Reads the .ini file beside an image and carries what it says into a button. bLitDescriptionImage
 * finds the file and has LitFichier fill the record, where -1 or COULEUR_ABSENTE marks what the
 * file leaves out. AppliqueAElement later tests for these marks before it writes states,
 * stretching, colours, transparency and margins, so that the control keeps its own values for
 * them. A value goes in as a style where the control's type has one, else as a plain property.
 */
#include "styles/objects/button_image_description.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/text/text_coding.h"
#include "base/values/variant_value.h"
#include "elements/base/element.h"
#include "platform/live/interface/picture_stretching.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/file.h"
#include "styles/objects/style_object_base.h"
#include "styles/objects/style_object_factory.h"

#include <cstring>
#include <span>

namespace {
constexpr const char16_t *IMAGE = u"IMAGE", *COULEURS = u"COULEURS", *NEUFIMAGES = u"9IMAGES";

struct stMOT
{
    const char16_t* pszMot;
    int nValeur;
};
constexpr stMOT s_tabEtirements[] = {{u"Aucun", ETIREMENT_AUCUN},
                                     {u"Largeur", ETIREMENT_LARGEUR},
                                     {u"LargeurHauteur", ETIREMENT_TOUT},
                                     {u"9images", ETIREMENT_9IMAGES}};
constexpr stMOT s_tabTransparences[] = {{u"SelonImage", stDescriptionImageBouton::TRANSPARENCE_SELONIMAGE},
                                        {u"Magenta", stDescriptionImageBouton::TRANSPARENCE_MAGENTA},
                                        {u"PixelHautGauche", stDescriptionImageBouton::TRANSPARENCE_PIXELHAUTGAUCHE}};
constexpr stMOT s_tabRemplissages[] = {{u"Etire", 0}, {u"Repete", 1}};

class CFichierDescription
{
public:
    // The Windows profile functions look for a bare file name in the Windows directory, so the
    // name needs its path.
    explicit CFichierDescription(const CXYString& sFichier) : m_sFichier(sFichier) {}

    int nEntier(const char16_t* pszSection, const char16_t* pszCle) const
    {
        // The function returns an unsigned number, so the default comes back as 0xFFFFFFFF and the
        // cast makes it -1 again.
        return static_cast<int>(GetPrivateProfileIntW(pszSection, pszCle, -1, m_sFichier));
    }
    CXYString sTexte(const char16_t* pszSection, const char16_t* pszCle, const char16_t* pszDefaut = u"") const
    {
        // Longer values are cut to 1023 characters and the closing zero.
        char16_t sz[1024] = u"";
        GetPrivateProfileStringW(pszSection, pszCle, pszDefaut, sz, std::size(sz), m_sFichier);
        return CXYString(sz);
    }
    int nMot(const char16_t* pszSection, const char16_t* pszCle, std::span<const stMOT> tabMots) const
    {
        const CXYString s = sTexte(pszSection, pszCle);
        for (const stMOT& st : tabMots)
            if (s.bEgalSouple(st.pszMot)) return st.nValeur;
        // An unknown word gives the same -1 as a missing key.
        return -1;
    }
    // "#RRGGBB" or a number; a text that is cut short counts as absent.
    DWORD dwCouleur(const char16_t* pszCle) const
    {
        const std::u16string s = sTexte(COULEURS, pszCle).sGetChaine();
        if (s.empty()) return stDescriptionImageBouton::COULEUR_ABSENTE;
        // Read as decimal: "255" gives 255, which as a COLORREF is pure red. A text that doesn't
        // start with a number gives 0, thus black and not absent.
        if (s.front() != u'#') return static_cast<DWORD>(_wtoi(s.c_str()));
        COLORREF cl = stDescriptionImageBouton::COULEUR_ABSENTE;
        // Seven characters are the "#" and six digits; whatever follows them is ignored.
        bLitCouleurHexa(std::u16string_view(s).substr(0, 7), cl);
        return cl;
    }

private:
    const CXYString m_sFichier;
};

// A look of the image, where the type has it as a style, else the property that stands for it.
void EcritAspect(const CEStyleObjBase& clStyle, CEBase& clElement, int nImage, DWORD dwAspect, int nPropriete,
                 const CAny& clValeur)
{
    // The mask keeps the upper bits of the image's identifier and the aspect fills the low twelve:
    // a base of 0x2300A with aspect 0x1A gives 0x2301A.
    constexpr DWORD PARTIE = 0xFFF000;
    const DWORD dwBase = clStyle.nConvertitIdentifiant(nImage), dwIdentifiant = (dwBase & PARTIE) | dwAspect;
    // A base of 0 means that the image has no style identifier. Without this test the aspect alone
    // would be looked up as if it were one.
    if (dwBase && clStyle.nChercheIdentifiant(dwIdentifiant))
        clStyle.bEcritPropriete(dwIdentifiant, clValeur, clElement);
    else
        clElement.bEcritProp(nPropriete, clValeur);
}
} // namespace

void stDescriptionImageBouton::LitFichier(const CXYString& sFichier)
{
    const CFichierDescription cl(sFichier);
    nNbEtats = cl.nEntier(IMAGE, u"NBETATS");
    nNbEtapesAnim = cl.nEntier(IMAGE, u"NBETAPESANIM");
    nEtirement = cl.nMot(IMAGE, u"MODEETIREMENT", s_tabEtirements);
    nTransparence = cl.nMot(IMAGE, u"MODETRANSPARENCE", s_tabTransparences);
    dwLibelleRepos = cl.dwCouleur(u"LIBELLE_REPOS");
    dwLibelleSurvol = cl.dwCouleur(u"LIBELLE_SURVOL");
    dwLibelleEnfonce = cl.dwCouleur(u"LIBELLE_ENFONCE");
    dwLibelleFocus = cl.dwCouleur(u"LIBELLE_FOCUS");
    // A missing margin becomes -1, and a single one is enough for AppliqueAElement to leave out
    // the whole nine-part record.
    st9Images.nGauche = cl.nEntier(NEUFIMAGES, u"MARGE_GAUCHE");
    st9Images.nHaut = cl.nEntier(NEUFIMAGES, u"MARGE_HAUT");
    st9Images.nDroite = cl.nEntier(NEUFIMAGES, u"MARGE_DROITE");
    st9Images.nBas = cl.nEntier(NEUFIMAGES, u"MARGE_BAS");
    st9Images.nModeCentre = cl.nMot(NEUFIMAGES, u"MODE_CENTRE", s_tabRemplissages);
    st9Images.nModeLargeur = cl.nMot(NEUFIMAGES, u"MODE_LARGEUR", s_tabRemplissages);
    st9Images.nModeHauteur = cl.nMot(NEUFIMAGES, u"MODE_HAUTEUR", s_tabRemplissages);
    const std::u16string sVisibles = cl.sTexte(NEUFIMAGES, u"ZONES_VISIBLES", u"111111111").sGetChaine();
    // The text counts only if it has exactly nine characters; otherwise the zones stay as they
    // were. "111101111" hides the zone of index 4, and any character but 0 means visible.
    for (std::size_t i = 0; i < sVisibles.size() && sVisibles.size() == st9Images.tabVisibles.size(); i++)
        st9Images.tabVisibles[i] = sVisibles[i] != u'0';
}

void stDescriptionImageBouton::AppliqueAElement(CEBase& clElement, int nPropriete) const
{
    constexpr DWORD ASPECT_ETATS = 0x1A, ASPECT_9IMAGES = 0x19;
    // The four share the low twelve bits 0x00A, the label colour, and differ in the bits above.
    constexpr DWORD LIBELLE = 0x100A, LIBELLE_ENFONCE = 0x2300A, LIBELLE_SURVOL = 0x2200A, LIBELLE_FOCUS = 0x4800A;
    const bool bFond = nPropriete == PROP_IMAGEFOND;
    const auto clStyle = CreeStyleObjChamp(clElement.nGetTypeElement());
    // Without a style object for the type nothing at all is written, not even the plain
    // properties.
    if (!clStyle) return;
    if (nNbEtapesAnim >= 0) clElement.bEcritProp(PROP_ATTNBETAPEANIMATION, CAny(nNbEtapesAnim));
    // Zero is a valid number of animation steps above, but not of states, which need at least 1.
    if (nNbEtats >= 1)
        EcritAspect(*clStyle, clElement, nPropriete, ASPECT_ETATS, bFond ? PROP_IMAGEFOND_ETAT : PROP_IMAGE_ETAT,
                    CAny(nNbEtats));
    if (nEtirement >= 0) clElement.bEcritProp(PROP_ATTMODEETIREMENTIMAGE, CAny(nEtirement));
    for (const auto& [dwAspect, dwCouleur] : {std::pair(LIBELLE, dwLibelleRepos),
                                              {LIBELLE_ENFONCE, dwLibelleEnfonce},
                                              {LIBELLE_SURVOL, dwLibelleSurvol},
                                              {LIBELLE_FOCUS, dwLibelleFocus}})
    {
        if (dwCouleur == COULEUR_ABSENTE) continue;
        CAny clCouleur;
        clCouleur.AffecteEntierNonSigne(dwCouleur);
        clStyle->bEcritPropriete(dwAspect, clCouleur, clElement);
    }
    if (const int nOptions = bFond ? PROP_ATTOPTIONIMAGEFOND : PROP_ATTOPTIONIMAGE; nTransparence >= 1) {
        // The second number of the record that tells how the image is shown.
        std::array<int, 10> tabOptions{};
        CAny clValeur;
        CXYBuffer clOctets;
        // The record is read, changed in one number and written back, so that the other nine keep
        // their values. One that can't be read or holds fewer than ten numbers is left alone.
        if (clElement.LitPropElement(nOptions, clValeur) && clValeur.nLitBinaire(&clOctets) == 0 &&
            clOctets.nGetLongueur() >= static_cast<int>(sizeof tabOptions))
        {
            std::memcpy(tabOptions.data(), clOctets.pGetDonnees(), sizeof tabOptions);
            tabOptions[1] = nTransparence;
            clValeur.FixeBuffer(tabOptions.data(), sizeof tabOptions);
            clElement.bEcritProp(nOptions, clValeur);
        }
    }
    const st9IMAGES& st = st9Images;
    // Margins of 0 are accepted. With 4, 4, 4 and a missing bottom margin, nothing is written.
    if (st.nGauche < 0 || st.nHaut < 0 || st.nDroite < 0 || st.nBas < 0) return;
    CAny clDecor;
    // The bytes go in as they lie in memory, 16 integers or 64 bytes, so the order of the fields
    // in st9IMAGES is part of the stored form.
    clDecor.FixeBuffer(&st, sizeof st);
    EcritAspect(*clStyle, clElement, nPropriete, ASPECT_9IMAGES, PROP_ATTOPTION9IMAGES, clDecor);
}

bool bLitDescriptionImage(const CXYString& sImage, stDescriptionImageBouton* pstDescription)
{
    CCheminLong clChemin(sImage);
    // "button.png" leads to "button.ini" in the same directory.
    clChemin.ChangeExtension(u".ini");
    const CXYString sFichier(clChemin.pszGetTexte());
    // Tested first because the profile functions give their defaults for a file that doesn't
    // exist, which would overwrite the record with absent values.
    if (!bFichierExiste(sFichier)) return false;
    if (pstDescription) pstDescription->LitFichier(sFichier);
    return true;
}
