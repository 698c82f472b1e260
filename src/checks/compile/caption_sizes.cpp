// Whether people can read the captions of a control, in every language of the project.

#include "base/buffers/buffer_variants.h"
#include "checks/compile/control_compiler.h"
#include "checks/compile/window_compiler.h"
#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr int TOLERANCE = 2; // pixels that nobody misses

bool bDeborde(SIZE taille, SIZE place, int nTolerance = 0)
{
    return taille.cx > place.cx + nTolerance || taille.cy > place.cy + nTolerance;
}

// ---- The caption of the control itself ------------------------------------------------------------------------------

LOGFONTW stPolice(IApparence& clApparence, int nPartie)
{
    LOGFONTW st{};
    if (const auto clTexte = CTReference<ITexteStyle>::Adopte(clApparence.pGetTexte(nPartie))) clTexte->GetPolice(st);
    return st;
}

void VerifieLibelleChamp(CCompileChampFenBase& cl)
{
    constexpr int TYPES[] = {TYPE_SAISIE, TYPE_LIBELLE, TYPE_INTERRUPTEUR, TYPE_SELECTEUR,   TYPE_LISTE,
                             TYPE_TABLE,  TYPE_JAUGE,   TYPE_COMBO,        TYPE_ZONEREPETEE, TYPE_TABLEHIERARCHIQUE};
    CEChamp* pclChamp = cl.clGetElement().pCastCEChamp();
    if (!pclChamp || !std::ranges::binary_search(TYPES, cl.nGetType())) return;
    const bool bLibelle = cl.nGetType() == TYPE_LIBELLE;
    const IObjetLibelle* pclLibelle = pclChamp->pGetObjetLibelle();
    if (!pclLibelle || !pclLibelle->bAffiche() || bAncreAuContenu(*pclChamp)) return;
    if (bLibelle && (pclChamp->nLitProp(PROP_RICHEDIT) || pclChamp->nLitProp(PROP_ELLIPSE))) return;
    if (pclChamp->nLitProp(PROP_ANIMATIONINITIAL) || !cl.bDansZoneFenetre()) return;

    SIZE place = pclChamp->GetRect().GetTaille();
    if (pclChamp->bACadreInterne()) {
        if (!pclChamp->pCastCEChampCadreInt()) return;
        if (pclLibelle->nGetModePosition() == LIBELLE_GAUCHE)
            place.cx = pclChamp->GetRectInterne().left - pclChamp->GetRect().left;
    }
    for (const stTAILLETEXTE& st : tabGetTaillesDans(*pclChamp, place)) {
        if (!cl.bLangueVerifiee(st.nLangue)) continue;
        if (place.cx && place.cx < st.taille.cx)
            cl.AjouteErreur(ERRIHM_LARGEUR_LIBELLE, st.nLangue);
        else if (st.taille.cy > place.cy + TOLERANCE)
            cl.AjouteErreur(ERRIHM_HAUTEUR_LIBELLE, st.nLangue);
    }
}

void VerifieLibelleBouton(CCompileChampFenBase& cl)
{
    const CEChamp* pclBouton = cl.nGetType() == TYPE_BOUTON ? cl.clGetElement().pCastCEChamp() : nullptr;
    if (!pclBouton || !cl.bDansZoneFenetre() || pclBouton->nLitProp(PROP_ELLIPSE)) return;
    SIZE place = pclBouton->GetRect().GetTaille();
    if (RECT rc; pclBouton->bGetRectZone(ZONE_LIBELLE, -1, rc)) place = rc.GetTaille(); // where it is drawn
    int nDerniere = -1;
    for (const stTAILLETEXTE& st : tabGetTaillesDans(*pclBouton, place)) { // some buttons have a text for each state
        if (st.nLangue == nDerniere || !cl.bLangueVerifiee(st.nLangue)) continue;
        const bool bLargeur = place.cx && st.taille.cx > place.cx + TOLERANCE;
        if (!bLargeur && st.taille.cy <= place.cy + TOLERANCE) continue;
        cl.AjouteErreur(bLargeur ? ERRIHM_LARGEUR_LIBELLE : ERRIHM_HAUTEUR_LIBELLE, st.nLangue);
        nDerniere = st.nLangue;
    }
}

// ---- Texts inside the control ---------------------------------------------------------------------------------------

// Languages may lay out a control differently. This one shows them, and the edited control stays as it is.
class CCopiePlateforme
{
public:
    CCopiePlateforme(const CEBase& clElement, eListeVivante eParties) : m_clElement(clElement), m_eParties(eParties)
    {
        const IObjetVivant* pclVivant = clElement.pGetObjetAssocie();
        if (!pclVivant || !g_pclPasserelle) return;
        m_clCopie = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(clElement.nGetTypeElement()));
        if (!m_clCopie) return;
        OnStack<CKXBuffer> clDonnees;
        pclVivant->Ecrit(clDonnees, ECRITVIVANT_SANSVOLETS);
        clDonnees.Deplace(0);
        m_clCopie->Lit(clDonnees);
        m_clCopie->FixeTaille(pclVivant->GetTaille());
        if (const CFenPlateformeBase* pclRegles = clElement.pGetPlateformeElement())
            pclRegles->AppliqueAObjet(m_clCopie.pclGet());
        m_clApparence = CTReference<IApparence>::Adopte(m_clCopie->pGetApparence());
    }
    explicit operator bool() const { return bool(m_clApparence); }
    IObjetVivant* operator->() const { return m_clCopie.pclGet(); }
    IApparence& clGetApparence() const { return *m_clApparence; }
    IObjetVivant* pGetPartie(int nIndice) const { return m_clCopie->pGet(m_eParties, nIndice); }

    void FixeLangue(int nLangue)
    {
        Ecrit(m_clElement, *m_clCopie.pclGet(), nLangue);
        int nPartie = 0;
        for (int i = 0; const CEBase* pclEnfant = m_clElement.pGetEnfantBase(i); ++i)
            if (IObjetVivant* pclPartie = pclEnfant->bTesteEtat(ETAT_SOUSELEMENT) ? pGetPartie(nPartie++) : nullptr)
                Ecrit(*pclEnfant, *pclPartie, nLangue);
    }
    CXYString sTexte(int nPartie, int nPropriete) const
    {
        CAny clValeur;
        CXYString s;
        if (const IObjetVivant* pcl = pGetPartie(nPartie); pcl && pcl->bLitPropriete(nPropriete, clValeur))
            clValeur.nLitChaineW(&s);
        return s;
    }

private:
    static void Ecrit(const CEBase& clElement, IObjetVivant& clVivant, int nLangue)
    {
        for (int i = 0, nId; (nId = clElement.nIdPropAgencement(i)) >= 0; ++i) {
            CAny clValeur;
            if (!clElement.LitPropAgencement(nId, nLangue, clValeur)) continue;
            if (nId <= PROP_DERNIERE_VIVANTE)
                clVivant.bEcritPropriete(nId, clValeur);
            else
                clVivant.FixeReglage(nId, clValeur);
        }
    }

    const CEBase& m_clElement;
    const eListeVivante m_eParties;
    CTReference<IObjetVivant> m_clCopie;
    CTReference<IApparence> m_clApparence;
};

// Asks for each language whether something doesn't fit; one error tells it.
template <class F>
void VerifieLangues(CCompileChampFenBase& cl, CCopiePlateforme& clCopie, DWORD nCode, F&& bTropGrand)
{
    const CEBase& clElement = cl.clGetElement();
    for (int i = 0; clCopie && i < clElement.nGetNbAgencements(); ++i) {
        const int nLangue = clElement.nGetNumeroAgencement(i);
        if (!cl.bLangueVerifiee(nLangue)) continue;
        clCopie.FixeLangue(nLangue);
        if (bTropGrand()) cl.AjouteErreur(nCode, nLangue);
    }
}

void VerifieVoletsOnglet(CCompileChampFenBase& cl)
{
    if (cl.nGetType() != TYPE_ONGLET || !cl.bDansZoneFenetre()) return;
    if (cl.clGetElement().nLitProp(PROP_ATTMODEBOUTONONGLET)) return;
    CCopiePlateforme clCopie(cl.clGetElement(), eListeVivante::VOLETS);
    VerifieLangues(cl, clCopie, ERRIHM_ONGLET_LIBELLETRONQUE, [&] {
        const LOGFONTW st = stPolice(clCopie.clGetApparence(), PARTIE_VOLETACTIF);
        for (int i = 0; clCopie.pGetPartie(i); ++i) {
            RECT rc;
            const CXYString sLibelle = clCopie.sTexte(i, PROP_LIBELLE);
            if (!sLibelle.bEstVide() && clCopie->bGetRectZone(ZONE_VOLET, i, rc) &&
                bDeborde(TailleTexteChamp(st, sLibelle), rc.GetTaille(), TOLERANCE))
                return true;
        }
        return false;
    });
}

void VerifieVoletsBoiteAOutils(CCompileChampFenBase& cl)
{
    CEChamp* pclBoite = cl.nGetType() == TYPE_BOITEAOUTILS ? cl.clGetElement().pCastCEChamp() : nullptr;
    if (!pclBoite || !pclBoite->pGetObjetChamp() || !cl.bDansZoneFenetre()) return;
    const LOGFONTW tabPolices[] = {stPolice(*pclBoite->pGetObjetChamp(), PARTIE_VOLETINACTIF),
                                   stPolice(*pclBoite->pGetObjetChamp(), PARTIE_VOLETACTIF)};
    for (int i = 0; const CEBase* pclVolet = pclBoite->pGetEnfantBase(i); ++i) {
        RECT rc;
        CTStringPL clTextes;
        if (!pclVolet->nLitProp(PROP_VISIBLEINITIAL) || !cl.bLitPropMultilangue(*pclVolet, PROP_LIBELLE, clTextes) ||
            !pclBoite->bGetRectZone(ZONE_VOLET, i, rc))
            continue;
        for (int n = 0; n < clTextes.nGetNb(); ++n) {
            const CTStringML& clTexte = clTextes.clGetElement(n);
            const auto bTropGrand = [&](const LOGFONTW& st) {
                return bDeborde(TailleTexteChamp(st, clTexte.m_clTexte.pszGetChaine()), rc.GetTaille());
            };
            if (!clTexte.m_clTexte.bEstVide() && std::ranges::any_of(tabPolices, bTropGrand))
                cl.AjouteErreur(ERRIHM_BOITEAOUTILS_LIBELLETRONQUE, clTexte.m_nLangue);
        }
    }
}

void VerifieTitreColonne(CCompileChampFenBase& cl)
{
    const CEBase& clColonne = cl.clGetElement();
    const CEColonneDeTable* pclColonne = clColonne.pCastCEColonneDeTable();
    const CEChampTableBase* pclTable = pclColonne ? pclColonne->pGetTable() : nullptr;
    if (!pclTable || !clColonne.nLitProp(PROP_VISIBLEINITIAL) || !clColonne.sLitProp(PROP_LIENOB).bEstVide()) return;
    if (pclTable->nLitProp(PROP_ANGLETITRE) || !cl.bDansZoneFenetre()) return;
    RECT rc;
    CTStringPL clTextes;
    if (!pclTable->bGetRectZone(ZONE_TITRECOLONNE, pclTable->nIndiceColonne(&clColonne), rc) || rc.nLargeur() <= 0 ||
        rc.nHauteur() <= 0 || !cl.bLitPropMultilangue(clColonne, PROP_TITRE, clTextes))
        return;
    const LOGFONTW st = stPolice(*pclTable->pGetObjetChamp(), PARTIE_TITRECOLONNE);
    const bool bLignes = pclTable->nLitProp(PROP_ATTTITRECOLMULTI);
    for (int i = 0; i < clTextes.nGetNb(); ++i) {
        const CTStringML& clTexte = clTextes.clGetElement(i);
        const CXYString sTitre = clTexte.m_clTexte.pszGetChaine();
        if (sTitre.bEstVide() || TailleTexteChamp(st, sTitre).cx <= rc.nLargeur()) continue;
        // A title that has no room for its lines is shown in one.
        if (!bLignes || bDeborde(TailleTexteChamp(st, sTitre, rc.nLargeur()), rc.GetTaille()))
            cl.AjouteErreur(ERRIHM_COLONNE_TITRETRONQUE, clTexte.m_nLangue);
    }
}

void VerifieTextesOptions(CCompileChampFenBase& cl)
{
    if (cl.nGetType() != TYPE_INTERRUPTEUR && cl.nGetType() != TYPE_SELECTEUR) return;
    const CEBase& clChamp = cl.clGetElement();
    if (!cl.bDansZoneFenetre() || bAncreAuContenu(clChamp) || clChamp.nLitProp(PROP_ATTOPTIONRTF)) return;
    const bool bLignes = clChamp.nLitProp(PROP_ATTOPTIONMULTILIGNE);
    CCopiePlateforme clCopie(clChamp, eListeVivante::OPTIONS);
    const auto bTropGrand = [&](int nOption, int nPropriete, int nZone, int nPartie) {
        const CXYString sTexte = clCopie.sTexte(nOption, nPropriete);
        RECT rc, rcVisible;
        if (sTexte.bEstVide() || !clCopie->bGetRectZone(nZone, nOption, rc)) return false;
        const SIZE taille = clCopie->GetTaille();
        const RECT rcChamp{0, 0, taille.cx, taille.cy};
        ::IntersectRect(&rcVisible, &rc, &rcChamp);
        return bDeborde(
            TailleTexteChamp(stPolice(clCopie.clGetApparence(), nPartie), sTexte, bLignes ? rc.nLargeur() : 0),
            (nZone == ZONE_SOUSLIBELLE ? rcVisible : rc).GetTaille());
    };
    VerifieLangues(cl, clCopie, ERRIHM_OPTION_LIBELLETRONQUE, [&] {
        for (int i = 0; clCopie.pGetPartie(i); ++i)
            if (bTropGrand(i, PROP_LIBELLE, ZONE_TEXTEOPTION, PARTIE_TEXTESAISIE) ||
                bTropGrand(i, PROP_SOUSLIBELLE, ZONE_SOUSLIBELLE, PARTIE_SOUSLIBELLE))
                return true;
        return false;
    });
}

void VerifieTextesBascule(CCompileChampFenBase& cl)
{
    if (cl.nGetType() != TYPE_BASCULE || !cl.bDansZoneFenetre()) return;
    const int nMode = cl.clGetElement().nLitProp(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE);
    const bool bDedans = nMode == 0 || nMode == 1;
    CCopiePlateforme clCopie(cl.clGetElement(), eListeVivante::OPTIONS);
    const auto bTropGrand = [&](int nOption) {
        constexpr int MARGE_DEDANS = 3;
        RECT rc;
        const CXYString sTexte = clCopie.sTexte(nOption, PROP_LIBELLE);
        if (sTexte.bEstVide() || !clCopie->bGetRectZone(ZONE_TEXTEOPTION, nOption, rc)) return false;
        if (bDedans) rc.right -= MARGE_DEDANS;
        const int nPartie = (bDedans ? PARTIE_INTERNENON : PARTIE_EXTERNENON) + nOption;
        return bDeborde(TailleTexteChamp(stPolice(clCopie.clGetApparence(), nPartie), sTexte), rc.GetTaille());
    };
    VerifieLangues(cl, clCopie, ERRIHM_BASCULE_LIBELLETRONQUE, [&] {
        for (const int nValeur : {0, 1}) { // the knob leaves another place
            for (const int nPropriete : {PROP_VALEUR, PROP_VALEURINITIALE})
                clCopie->bEcritPropriete(nPropriete, CAny(nValeur));
            if (bTropGrand(0) || bTropGrand(1)) return true;
        }
        return false;
    });
}

const CVerifChamp s_clTailles(enVERIFCHAMP::TaillesLibelles, [](CCompileChampFenBase& cl) {
    for (const CVerifChamp::PFN pfn :
         {VerifieLibelleChamp, VerifieVoletsOnglet, VerifieVoletsBoiteAOutils, VerifieTitreColonne,
          VerifieTextesOptions, VerifieLibelleBouton, VerifieTextesBascule})
        pfn(cl);
});
} // namespace
