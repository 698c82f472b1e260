// Values of tables, and what they show of them. Most are settings of the live control, one to one.
#include "base/text/multilingual_string_lists.h"
#include "elements/base/element_state.h"
#include "elements/containers/tables/column_header_texts.h"
#include "elements/containers/tables/live_data_service.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/looks/calendar_part_tables.h"
#include "elements/looks/style_element_factory.h"
#include "elements/properties/anchoring_values.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/table_cells.h"

#include <algorithm>

IServiceDonneesReelles* g_pclServiceDonneesReelles = nullptr;

namespace {
// Properties and the strings of their first texts.
constexpr std::pair<int, unsigned> TEXTES_CALCULS[] = {{PROP_ATTLIBCALCULSOMME, 17065},
                                                       {PROP_ATTLIBCALCULMOY, 17066},
                                                       {PROP_ATTLIBCALCULCPT, 17067},
                                                       {PROP_ATTLIBCALCULMIN, 41606},
                                                       {PROP_ATTLIBCALCULMAX, 41607}};

constexpr int CONSERVEES[] = {PROP_ATTTITRECOLMULTI, PROP_IMAGE_ETAT, PROP_RETRAITGAUCHE};
} // namespace

// ---- A new table ----------------------------------------------------------------------------------------------------

stMETRIQUESLIGNE GetMetriquesLigneDefaut(const CEBase& clElement)
{
    return clElement.bPlateformeMobile() ? stMETRIQUESLIGNE{21, {3, 3, 3, 3}} : stMETRIQUESLIGNE{16, {5, 1, 3, 1}};
}

void CEChampTableBase::InitialiseNouvelElement()
{
    constexpr int LOUPE_DEFAUT = 0x7CEC;
    const std::pair<int, int> tabValeurs[] = {
        {PROP_ATTENTREEINTERNE, 1},
        {PROP_ATTFILTREBASE, 1},
        {PROP_ATTTITRECOLMULTI, 1},
        {PROP_ATTSAUVECONFIGCOLONNE, 1},
        {PROP_ATTDEPLACEMENTPIXEL, 1},
        {PROP_ATTSCROLLAUDOIGT, bPlateformeMobile()},
        {PROP_ATTMEMEINSTANCEPARLIGNEZR, 0},
        {PROP_MODELOUPE, LOUPE_DEFAUT},
        {PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER},
        {PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER},
        {PROP_AUTOEXTENSION, ANCRAGE_LARGEURETHAUTEUR},
        {PROP_ATTSAISIECASCADE, 0},
    };
    for (const auto& [nId, nValeur] : tabValeurs) bEcritProp(nId, nValeur);
    for (const auto& [nId, nTexte] : TEXTES_CALCULS)
        bEcritProp(nId, CTStringPL::CTStringPLRessource(nTexte).sGetTexteLangueRepli(nGetAgencementCourant()));
    InitialiseMargesTable(*this);
}

void InitialiseMargesTable(CEBase& clElement)
{
    const stMETRIQUESLIGNE st = GetMetriquesLigneDefaut(clElement);
    clElement.bEcritProp(PROP_ATTMARGEGENERIQUEGAUCHE, st.rcMarges.left);
    clElement.bEcritProp(PROP_ATTMARGEGENERIQUEDROITE, st.rcMarges.right);
    clElement.bEcritProp(PROP_ATTMARGEGENERIQUEHAUT, st.rcMarges.top);
    clElement.bEcritProp(PROP_ATTMARGEGENERIQUEBAS, st.rcMarges.bottom);
    clElement.bEcritProp(PROP_ATTHAUTEURLIGNESANSMARGE, st.nHauteur);
}

void CEChampTableBase::InitialiseTextesNouvelElement()
{
    for (const auto& [nId, nTexte] : TEXTES_CALCULS) {
        const CTStringPL clTextes = CTStringPL::CTStringPLRessource(nTexte);
        for (int i = 0; i < nGetNbAgencements(); ++i) {
            const int nLangue = nGetNumeroAgencement(i);
            const char16_t* pszTexte = clTextes.sGetTexteLangueRepli(nLangue);
            if (*pszTexte) bEcritPropAgencement(nId, {nLangue, CAny(pszTexte)});
        }
    }
}

// ---- Reading and writing --------------------------------------------------------------------------------------------

bool CEChampTableBase::LitPropEtendue(int nId, CAny& clValeur) const
{
    constexpr int PREMIER_MODE = 3; // numbers below are older ones of the same modes
    if (!CEChamp::LitPropEtendue(nId, clValeur)) return false;
    switch (nId) {
    case PROP_ATTMODESAISIE:
        if (const int n = clValeur.nVersEntier(); n < PREMIER_MODE) clValeur.AffecteEntier(n + PREMIER_MODE);
        break;
    case PROP_ATTMENUCONTEXTUEL:
        if (clValeur.sVersTexte().bEstVide() && !nLitProp(PROP_ATTMENUDEFAUTTABLE))
            clValeur.AffecteChaine(SANS_MENU_CONTEXTUEL);
        break;
    case PROP_ATTSURENTETE:
        if (clValeur.bEstVide()) CGrilleSurEntete().EcritGrilleSurEnteteValeur(clValeur);
        break;
    case PROP_ATTSURENTETES: // without texts of their own in this language, the cells show those that they have
        if (clValeur.bEstVide()) {
            const auto pclCellules = clGetTableVivante().pGetObjetCellules();
            (pclCellules ? ConstruitGrilleTextesTable(*pclCellules) : CGrilleTextes())
                .EcritGrilleTextesValeur(clValeur);
        }
        break;
    default:
        break;
    }
    return true;
}

// Headers that can't be read leave those that are there.
bool CEChampTableBase::bEcritPropType(int nId, const CAny& clValeur)
{
    switch (nId) {
    case PROP_ATTCOLONNEVARIABLE:
        return CEChamp::bEcritPropType(nId, CAny(std::clamp(clValeur.nVersEntier(), 0, nGetNbColonnes())));
    case PROP_ATTMODEAFFCALCUL: {
        const int n = clValeur.nVersEntier();
        const bool bEcrite = CEChamp::bEcritPropType(nId, CAny(n == 0 || n == 2 ? n : 1));
        RafraichitContenuInitial(); // results need all records
        return bEcrite;
    }
    case PROP_ATTMENUCONTEXTUEL: {
        const bool bSans = clValeur.sVersTexte() == SANS_MENU_CONTEXTUEL;
        CEChamp::bEcritPropType(PROP_ATTMENUDEFAUTTABLE, CAny(bSans ? 0 : 1));
        return CEChamp::bEcritPropType(nId, bSans ? CAny() : clValeur);
    }
    case PROP_ATTSURENTETE: {
        CGrilleSurEntete cl;
        return !cl.bLitGrilleSurEnteteValeur(clValeur) ||
               CEChamp::bEcritPropType(nId, cl.bGrilleUtilisee() ? clValeur : CAny());
    }
    case PROP_ATTSURENTETES: {
        CGrilleTextes cl;
        if (!cl.bLitGrilleTextesValeur(clValeur)) return true;
        const auto pclCellules = clGetTableVivante().pGetObjetCellules();
        if (!pclCellules || !cl.nGetLignes()) return CEChamp::bEcritPropType(nId, cl.nGetLignes() ? clValeur : CAny());
        AppliqueGrilleTextesTable(*pclCellules, cl);
        return true;
    }
    default:
        return CEChamp::bEcritPropType(nId, clValeur);
    }
}

bool CEChampTableBase::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    switch (nId) {
    case PROP_ATTENROULEAUTORUPTURE:
        for (CEBase* pclFils : m_tabFils)
            if (pclFils->pCastCERuptureZone()) pclFils->MajEtatCommandesElement();
        break;
    case PROP_ATTSOURCEREMPLISSAGE:
        MajEtatCommandesElement();
        break;
    case PROP_VERTICAL: // the handles of the columns change sides
        for (CEBase* pclFils : m_tabFils)
            if (pclFils->pGetTracker()) pclFils->CreeTracker();
        [[fallthrough]];
    case PROP_LIBELLE:
    case PROP_ATTMODEASCHORIZ:
    case PROP_ATTMODEASCVERT:
    case PROP_ATTMARGEGENERIQUEHAUT:
    case PROP_ATTMARGEGENERIQUEBAS:
    case PROP_ATTMARGEGENERIQUEGAUCHE:
    case PROP_ATTMARGEGENERIQUEDROITE:
    case PROP_ATTHAUTEURLIGNESANSMARGE:
        RepositionneEnfants();
        break;
    case PROP_ATTSURENTETE: { // each language has its texts of the cells
        CGrilleSurEntete clGrille;
        clGrille.bLitGrilleSurEnteteValeur(LitPropValeur(nId));
        EcritTextesLangues(*this, clGrille);
        RepositionneEnfants();
        break;
    }
    default:
        break;
    }
    return true;
}

void CEChampTableBase::RemplitEtatElement(stEtatElement& stEtat) const
{
    CEChamp::RemplitEtatElement(stEtat);
    stEtat.tabValeurs.emplace_back(!sLitProp(PROP_ATTIMAGESTYLECADRE1).bEstVide());
}

void CEChampTableBase::SauveProprietesConservees(CKXBuffer& clBuffer) const
{
    CEChamp::SauveProprietesConservees(clBuffer);
    SauveProprietes(clBuffer, CONSERVEES);
}

void CEChampTableBase::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CEChamp::RestaureProprietesConservees(clBuffer);
    RestaureProprietes(clBuffer, CONSERVEES);
}

// ---- Sample content -------------------------------------------------------------------------------------------------

namespace {
// The columns show the data that the table is bound to; false, and they show none, when there aren't any.
bool bMontreDonnees(CEChampTableBase& clTable)
{
    const std::vector<CEColonneDeTable*> tabColonnes = clTable.tabGetColonnes();
    std::vector<CEBase*> tabElements{&clTable};
    tabElements.insert(tabElements.end(), tabColonnes.begin(), tabColonnes.end());
    bool bDonnees = false;
    const auto Remplit = [&] {
        std::vector<IServiceDonneesReelles::CTextes> tabDonnees;
        bDonnees = g_pclServiceDonneesReelles && clTable.nLitProp(PROP_ATTSOURCEREMPLISSAGE) &&
                   g_pclServiceDonneesReelles->bLitDonnees(tabElements, tabDonnees);
        if (!bDonnees) tabDonnees.clear();
        tabDonnees.resize(tabColonnes.size());
        for (std::size_t i = 0; i < tabColonnes.size(); ++i) {
            IObjetVivant& clVivante = *tabColonnes[i]->pGetObjetAssocie();
            clVivante.Vide(eListeVivante::ITEMS);
            for (const CXYString& s : tabDonnees[i])
                clVivante.pCreeDans(eListeVivante::ITEMS, -1)->bEcritPropriete(PROP_LIBELLE, CAny(s.sGetChaine()));
        }
    };
    if (g_pclServiceDonneesReelles)
        g_pclServiceDonneesReelles->PourRangees(clTable, Remplit);
    else
        Remplit();
    return bDonnees;
}
} // namespace

void CEChampTableBase::RemplitContenuExemple(const CAny&)
{
    if (nGetNbColonnes() == 0) return;
    bMontreDonnees(*this);
    for (CEColonneDeTable* pclColonne : tabGetColonnes()) pclColonne->RemplitCellule();
    RafraichitChamps(this);
    ReappliqueStyle();
    AppliquePosition(false);
}

void CEChampTableBase::AjusteColonnesAuContenu()
{
    bMontreDonnees(*this);
    for (CEColonneDeTable* pclColonne : tabGetColonnes()) pclColonne->AjusteAuContenu();
}

// ---- Style parts ----------------------------------------------------------------------------------------------------

CStyleElement* CEChampTableBase::pCreeElementStyleGantt(CEBase& clElement, int nNumero)
{
    constexpr const char16_t *SANS_CADRE = u"CSECalendrierSansCadre_ColGantt",
                             *SANS_COULEUR = u"CSECalendrierSansCadreSansCouleur_ColGantt",
                             *SANS_POLICE = u"CSECalendrierSansPoliceSansCadreSansCouleur_ColGantt";
    constexpr auto st = [](const char16_t* pszClasse, int nIdentifiant, int nGenre = 0, DWORD dwOptions = 0) {
        return stSurBureau(stPartieParGenre(pszClasse, nIdentifiant, nGenre, 0, dwOptions));
    };
    static constexpr stPARTIESTYLE PARTIES[] = {
        st(SANS_CADRE, 39, 1, 0x20000),
        st(SANS_COULEUR, 118, 3),
        st(SANS_COULEUR, 113, 7),
        st(u"CStyleElementCalendrierLibelle_ColGantt", 47, 9),
        st(SANS_POLICE, 146, 5),
        st(SANS_POLICE, 44, 6),
        st(SANS_COULEUR, 114, 10),
        st(SANS_COULEUR, 51, 13),
        st(SANS_COULEUR, 162, 23),
        st(SANS_COULEUR, 163, 24),
        st(u"CSEEvenementAvecOmbreEtPosTache_ColGantt", 143),
        st(u"CSECalendrierCadreSansCouleurFond_ColGantt", 144, 17),
        st(u"CStyleElementModeCouleurSerie_ColGantt", 169),
        st(u"CStyleElementCadreAvancement_ColGantt", 145),
        st(SANS_CADRE, 120, 18),
        st(u"CStyleElementCouleurEpaisseurFlecheGantt_ColGantt", 142),
    };
    return pCreePartieStyle(clElement, PARTIES, nNumero);
}

CStyleElement* CEChampTableBase::pCreeElementStyle(int nIndice)
{
    int nNb = 0;
    CStyleElement* pclPartie = pCreeElementStyleTable(nIndice, nNb);
    return nIndice >= nNb && bTableAvecColonneGantt(*this) ? pCreeElementStyleGantt(*this, nIndice - nNb) : pclPartie;
}
