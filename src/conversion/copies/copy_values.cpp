#include "conversion/copies/copy_engine.h"

#include "elements/base/control_element.h"
#include "elements/properties/anchoring_values.h"
#include "elements/properties/property_languages.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

namespace {
bool bGeometrie(int nPropriete)
{
    return nPropriete == PROP_XINITIAL || nPropriete == PROP_YINITIAL || nPropriete == PROP_LARGEURINITIALE ||
           nPropriete == PROP_HAUTEURINITIALE;
}

// Somebody gave it another value than new elements have.
bool bReglee(const CEBase& cl, int nId, const CEBase* pclReference)
{
    return pclReference && pclReference != &cl && cl.bProprieteExiste(nId) &&
           !cl.LitPropValeur(nId).bEgal(pclReference->LitPropValeur(nId));
}
} // namespace

void CMoteurConversion::CopieGeometrie(CEBase& clDe, CEBase& clVers)
{
    if (!clDe.bEstChamp() || !clVers.bEstChamp()) return;
    const SIZE taille = clDe.GetTaille();
    if (clVers.GetTaille().cx != taille.cx || clVers.GetTaille().cy != taille.cy) clVers.ModifieTaille(taille, false);
}

// The tables hold what all editors know. An element of the same type takes the rest as it is.
void CMoteurConversion::CopieReste(CEBase& clDe, CEBase& clVers, const CEBase* pclReference)
{
    constexpr int NON_COPIEES[] = {PROP_NOM, 65,           PROP_ORDRE,         PROP_ZORDER,
                                   80,       PROP_NOMHOTE, PROP_VOLETSASSOCIES}; // names and orders
    const int nType = clVers.nGetTypeElement();
    if (clDe.nGetTypeElement() != nType || !pclReference) return;
    const IObjetLibelle* pclLibelle = clDe.pCastCEChamp() ? clDe.pCastCEChamp()->pGetObjetLibelle() : nullptr;
    IObjetLibelle* pclNouveau = clVers.pCastCEChamp() ? clVers.pCastCEChamp()->pGetObjetLibelle() : nullptr;
    if (pclLibelle && pclNouveau && pclLibelle->bAffiche() && !pclNouveau->bAffiche()) { // new ones may hide theirs
        pclNouveau->FixeAffiche(true);
        pclNouveau->FixeModePosition(pclLibelle->nGetModePosition());
    }
    for (const std::span<const int> tabIds : {clDe.pGetListePropHote(), clDe.pGetListePropType()})
        for (const int nId : tabIds) {
            // Other editors know colours as looks only.
            const bool bAilleurs =
                std::ranges::count(COULEURS_PROPRES, nId) ? bCouleurDesLooks(nId, nType) : m_tabCommunes.contains(nId);
            if (std::ranges::count(NON_COPIEES, nId) || bAilleurs || !m_clCatalogue.bPropriete(nType, nId) ||
                !m_clCatalogue.bConnue(nId) || pclReference->LitPropValeur(nId).bEgal(clDe.LitPropValeur(nId)))
                continue;
            clVers.CopiePropAgencementDe(clDe, nId, nId);
        }
}

void CMoteurConversion::CopieProprietes(CEBase& clDe, CEBase& clVers, CEBase* pclReference)
{
    const bool bFenetre = clDe.pCastCEFenetre();
    const int nType = clVers.nGetTypeElement();
    std::set<int> tabFaites;
    std::u16string sPerdues;
    const auto& clTable = *m_clEditeur.pGetTablePropAtt();
    for (int i = 0; i < clTable.nGetNb(); ++i) {
        const stMutagenePropAtt& stLigne = clTable.GetElement(i);
        const int nId = stLigne.nCle;
        if (nId == -1 || tabFaites.contains(nId)) continue;
        if (bFenetre && bGeometrie(nId) && m_tailleEcran.cx > 0) continue; // the screen's
        if (m_clCatalogue.bPropriete(nType, nId) && CopiePropriete(clDe, clVers, stLigne, pclReference)) {
            tabFaites.insert(nId);
        } else if (m_clEditeur.bCodeAttributGere(i) && bReglee(clDe, nId, pclReference))
        { // a value that was chosen will be missed
            CXYString sNom;
            m_clEditeur.sGetNomPropriete(sNom, nId);
            sPerdues += (sPerdues.empty() ? u"" : u", ") + std::u16string(sNom.sGetChaine());
            tabFaites.insert(nId);
        }
    }
    if (!sPerdues.empty()) Signale(eREMARQUECONVERSION::ReglagesPerdus, clDe, sPerdues);
}

bool CMoteurConversion::CopiePropriete(CEBase& clDe, CEBase& clVers, const stMutagenePropAtt& stLigne,
                                       CEBase* pclReference)
{
    const int nId = stLigne.nCle;
    IMutConversion& clQuestions = *m_clEditeur.pGetConversion();
    CAny clValeur;
    std::vector<stANYMULTI> tabValeurs;
    const bool bLangues =
        m_clEditeur.bProprieteParAgencement(&clDe, nId) && m_clEditeur.bProprieteParAgencement(&clVers, nId);
    if (bLangues ? !m_clEditeur.bLitValeursAgencements(m_clSource, &clDe, nId, tabValeurs) || tabValeurs.empty()
                 : !m_clEditeur.bLitPropriete(&m_clSource, &clDe, nId, clValeur))
        return false;
    if (bLangues) clValeur = tabValeurs.front().clValeur;

    stMutageneContexte st;
    st.pValeurSource = &clValeur;
    st.nTypeSource = clDe.nGetTypeElement();
    st.nTypeCible = clVers.nGetTypeElement();
    st.bDepuisFenetre = true;
    st.pElementFenetre = &clDe;
    const int nDonne = stLigne.pfnRegle(clQuestions, st);
    if (nDonne == MUT_NON || nDonne == MUT_VIDE) return false;
    CAny clGenerique = nDonne == MUT_VALEUR ? st.valResultat : clValeur;

    stMutageneContexte stRecu = st;
    stRecu.pValeurSource = &clGenerique;
    stRecu.valResultat = CAny();
    stRecu.bDepuisFenetre = false;
    stRecu.pElementFenetre = &clVers;
    const int nPris = stLigne.pfnRegle(clQuestions, stRecu);
    if (nPris == MUT_NON || nPris == MUT_VIDE) return false;
    if (nPris == MUT_VALEUR) clGenerique = stRecu.valResultat;

    if (bLangues) return m_clEditeur.bEcritValeursAgencements(m_clCible, &clVers, nId, tabValeurs);
    if (pclReference && pclReference != &clDe && !bGeometrie(nId)) {
        CAny clUsuelle; // the copy's type has usual values of its own
        if (m_clEditeur.bLitPropriete(&*m_clReference, pclReference, nId, clUsuelle) && clUsuelle.bEgal(clValeur))
            return true;
    }
    CAny clActuelle;
    if (m_clEditeur.bLitPropriete(&m_clCible, &clVers, nId, clActuelle) && clActuelle.bEgal(clGenerique)) return true;
    if (!m_clEditeur.bEcritPropriete(&m_clCible, &clVers, nId, clGenerique)) return false;
    if (nDonne == MUT_VALEUR && nPris != MUT_VALEUR) RetablitReste(clVers, stLigne, clGenerique);
    return true;
}

// What the question leaves out of a value, such as the height of a title bar, is the new element's to add.
void CMoteurConversion::RetablitReste(CEBase& clVers, const stMutagenePropAtt& stLigne, const CAny& clVoulue)
{
    stMutageneContexte st;
    CAny clValeur;
    m_clEditeur.bLitPropriete(&m_clCible, &clVers, stLigne.nCle, clValeur);
    st.pValeurSource = &clValeur;
    st.nTypeSource = clVers.nGetTypeElement();
    st.bDepuisFenetre = true;
    st.pElementFenetre = &clVers;
    int nVoulue = 0, nDite = 0;
    if (stLigne.pfnRegle(*m_clEditeur.pGetConversion(), st) != MUT_VALEUR || clVoulue.nGetEntier(&nVoulue) != ANY_OK ||
        st.valResultat.nGetType() != TYPEANY_I4 || st.valResultat.nGetEntier(&nDite) != ANY_OK || nDite == nVoulue)
        return;
    m_clEditeur.bEcritPropriete(&m_clCible, &clVers, stLigne.nCle, CAny(nVoulue + nVoulue - nDite));
}

// Rates are kept: controls that share the height go on sharing it. What a splitter pushed there, which this one lacks,
// follows the window.
void CMoteurConversion::CopieAncrage(CEBase& clDe, CEBase& clVers)
{
    constexpr int SUIT = 2;
    const auto clAncrage =
        clDe.bEstChamp() && clVers.bEstChamp() ? m_clEditeur.pGetMutAncrage(m_clSource, &clDe) : nullptr;
    if (!clAncrage) return;
    const bool bSansSplitter = !m_clCatalogue.bType(TYPE_SPLITTER);
    const stANCRAGE stDe = stANCRAGE::stLit(clDe);
    stANCRAGE st = stDe;
    st.nBits &= ANCRAGE_DROITE | ANCRAGE_BAS;
    const auto Etire = [&](int nBit, bool bPousse, int nGenre, int& nTaux) {
        if (!bPousse && nGenre != SUIT) return;
        st.nBits |= nBit;
        if (!(stDe.nBits & nBit)) nTaux = TAUX_ENTIER;
    };
    Etire(ANCRAGE_LARGEUR, bSansSplitter && clAncrage->bInfluenceSplitterVertical(),
          clAncrage->nGetEtirementHorizontal(), st.nTauxLargeur);
    Etire(ANCRAGE_HAUTEUR, bSansSplitter && clAncrage->bInfluenceSplitterHorizontal(),
          clAncrage->nGetEtirementVertical(), st.nTauxHauteur);
    st.Ecrit(clVers);
}
