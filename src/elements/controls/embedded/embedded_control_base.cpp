/*
 * Holds what embedded controls share: caption, anchoring, file lists, preview content and size
 * calculation. A preview value arrives in FixeValeurApercu, and derived classes use
 * bMontreOuDemandeExemple to learn whether to supply a sample, often through MontreRessource.
 * Creating a preview window sends the initial value down the same path. CEChampSubstitut adds a
 * picture that is attached once the window exists and released before it goes.
 */
#include "elements/controls/embedded/embedded_control_base.h"

#include "elements/looks/control_pictures.h"
#include "elements/properties/anchoring_values.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/core.h"
#include "platform/windows/kernel.h"

void CEChampIncorpore::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    // The caption object has to be taken first, and it may still be null. Only new controls have
    // it hidden; others keep their setting.
    if (bNouveau && pGetObjetLibelle()) pGetObjetLibelle()->FixeAffiche(false);
}

CStyleElement* CEChampIncorpore::pCreeElementStyle(int nIndice)
{
    static constexpr stPARTIESTYLE PARTIES[] = {PARTIE_LIBELLEINCORPORE, PARTIE_CADREINCORPORE};
    return pCreePartieStyle(*this, PARTIES, nIndice);
}

void CEChampIncorpore::AncreEnLargeurEtHauteur()
{
    bEcritPropBase(PROP_TAUXANCRAGELARGEUR, CAny(TAUX_ENTIER));
    bEcritPropBase(PROP_TAUXANCRAGEHAUTEUR, CAny(TAUX_ENTIER));
    bEcritPropBase(PROP_AUTOEXTENSION, CAny(ANCRAGE_LARGEURETHAUTEUR));
}

int CEChampIncorpore::nListeAvecFichier(int nPropriete, int nLangue, CListeDepMulti& tabFichiers) const
{
    // The lister appends to tabFichiers and the base then adds its own, so the count returned
    // covers both.
    const int nNb = nListeTextesAgencements(tabFichiers, nPropriete, nLangue);
    return nNb + CEChamp::nListeProprietesFichiers(nLangue, tabFichiers);
}

// ---- What it shows --------------------------------------------------------------------------------------------------

void CEChampIncorpore::RemplitContenuExemple(const CAny&) { FixeValeurApercu(LitPropValeur(PROP_VALEURINITIALE)); }

bool CEChampIncorpore::bEstLie() const { return !sLitProp(PROP_LIENOB).bEstVide(); }

// True asks the caller to supply a sample; false means that nothing more is to be done. A bound
// control returns false without showing the value. With a window, empty text gives true, and so
// does a value that isn't text, since sTexte then stays empty. Text such as "a.pdf", or any value
// while there is no window, goes to CEChamp and gives false.
bool CEChampIncorpore::bMontreOuDemandeExemple(const CAny& clValeur)
{
    if (bEstLie()) return false;
    CXYString sTexte;
    if (clValeur.nGetType() == TYPEANY_DSTRW || clValeur.nGetType() == TYPEANY_PSTRW) clValeur.nLitChaineW(&sTexte);
    if (sTexte.bEstVide() && bFenetreExiste()) return true;
    CEChamp::FixeValeurApercu(clValeur);
    return false;
}

void CEChampIncorpore::MontreRessource(int nRessource)
{
    constexpr char16_t GENRE[] = u"RT_RCBINARY";
    // The module found here must also serve for loading and for the size, as a resource handle is
    // valid only together with its module.
    const HMODULE hModule = AfxFindResourceHandle(MAKEINTRESOURCEW(nRessource), GENRE);
    const HRSRC hRessource = FindResourceW(hModule, MAKEINTRESOURCEW(nRessource), GENRE);
    const void* pOctets = hRessource ? LockResource(LoadResource(hModule, hRessource)) : nullptr;
    // If the resource is missing, the value stays as it was. Locked resource memory belongs to the
    // module and needs no release.
    if (!pOctets) return;
    CAny clDocument;
    clDocument.FixeBuffer(pOctets, static_cast<int>(SizeofResource(hModule, hRessource)));
    bEcritPropBase(PROP_VALEUR, clDocument);
}

// ---- Sizes ----------------------------------------------------------------------------------------------------------

void CEChampIncorpore::AjouteBords(SIZE tailleContenu, int& cx, int& cy) const
{
    // The border is the control's size less that of its body. With a control of 200 x 150, a body
    // of 180 x 120 and content of 160 x 100, the result is 180 x 130. Without a caption object the
    // body is the whole control and nothing is added.
    const RECT rc = GetRect(), rcCorps = pGetObjetLibelle() ? pGetObjetLibelle()->GetRectCorps(rc) : rc;
    cx = tailleContenu.cx + rc.nLargeur() - rcCorps.nLargeur();
    cy = tailleContenu.cy + rc.nHauteur() - rcCorps.nHauteur();
}

bool CEChampIncorpore::bGetTailleAvecImage(int nPropriete, int& cx, int& cy) const
{
    SIZE taille;
    // If the picture can't be measured, cx and cy are left untouched.
    if (!bGetTailleImage(sCheminImage(*this, sLitProp(nPropriete)), taille)) return false;
    AjouteBords(taille, cx, cy);
    return true;
}

// The content takes in caption and frame already.
bool CEChampIncorpore::bGetTailleAjustee(SIZE& taille, RECT& rc, bool) const
{
    return CEChamp::bGetTailleAjustee(taille, rc, false);
}

// The picture of a window shows what the window does.
bool CEChampIncorpore::bCreeFenetreApercu(HWND hwndParent)
{
    if (!CEChamp::bCreeFenetreApercu(hwndParent)) return false;
    FixeValeurApercu(LitPropValeur(PROP_VALEURINITIALE));
    return true;
}

// ---- Picture --------------------------------------------------------------------------------------------------------

bool CEChampSubstitut::bCreeFenetre(HWND hwndParent)
{
    if (!CEChampIncorpore::bCreeFenetre(hwndParent)) return false;
    // Attached only after the window has been created; a failure above returns before this step.
    AttacheSubstitut();
    return true;
}

bool CEChampSubstitut::bCreeFenetreApercu(HWND hwndParent)
{
    if (!CEChampIncorpore::bCreeFenetreApercu(hwndParent)) return false;
    AttacheSubstitut();
    return true;
}

void CEChampSubstitut::DetruitFenetre()
{
    // Painting ends while the window still exists; the base call then destroys it.
    TerminePeinture();
    CEChampIncorpore::DetruitFenetre();
}
