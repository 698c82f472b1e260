// Columns: their content, their names, their place, their storage.
#include "elements/containers/tables/table_column_element.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"
#include "base/text/text_helpers.h"
#include "base/ui/zoom.h"
#include "elements/base/element_factory.h"
#include "elements/base/optional_events.h"
#include "elements/base/part_frames.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/controls/input/selector_base.h"
#include "elements/window/window_element.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/tables/column_widths.h"
#include "objects/layouts/layout_manager.h"
#include "platform/host/interface/code/code_events.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/table_cells.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
const CTypeFabrique s_clType(CEColonneDeTable::TYPE, pNouvelElement<CEColonneDeTable>);

// The content of a type that the editor has no class for: all its values are those of the live control.
class CEContenuColonne final : public CEChamp
{
public:
    CEContenuColonne(CEBase& clColonne, IObjetVivant* pclVivant, int nType)
        : CEChamp(&clColonne, pclVivant), m_nType(nType)
    {
        // By now m_nType is set and virtual calls reach this class, so nGetTypeElement answers
        // rightly if it is asked during the construction.
        Construit();
        CopieAgencementsDe(clColonne);
    }
    int nGetTypeElement() const override { return m_nType; }

private:
    const int m_nType;
};

// Makes content around the given live object, or around none for new content. The factory serves
// the types it can create, and the class above takes the others. The caller owns the result.
std::unique_ptr<CEChamp> pCreeContenu(CEBase& clColonne, IObjetVivant* pclVivant, int nType)
{
    if (!bTypeCreable(nType)) return std::make_unique<CEContenuColonne>(clColonne, pclVivant, nType);
    return std::unique_ptr<CEChamp>(CreeEChampSelonType(nType, &clColonne, pclVivant, false)->pCastCEChamp());
}

// A stored column may hold anything, or nothing.
bool bContenuPossible(const IObjetVivant* pclVivant)
{
    constexpr int TYPES[] = {CONTENU_SAISIE, CONTENU_LIBELLE, CONTENU_INTERRUPTEUR, CONTENU_IMAGE,    CONTENU_JAUGE,
                             CONTENU_COMBO,  CONTENU_HTML,    CONTENU_SUPERCHAMP,   CONTENU_NOTATION, CONTENU_GANTT};
    return pclVivant && std::ranges::count(TYPES, pclVivant->nGetType());
}

// "COL[2]" gives "COL"; a name without a bracket comes back whole.
CXYString sSansIndice(const CXYString& sNom)
{
    const int nCrochet = sNom.nCherche(u"[");
    return nCrochet < 0 ? sNom : sNom.Gauche(nCrochet);
}
} // namespace

CEColonneDeTable::CEColonneDeTable(CElementSelection* pclTable, IObjetVivant* pclVivante, int nTypeContenu)
    : CEPartieVivante(pclTable, pclVivante, TYPE)
{
    constexpr int LARGEUR = 100, LARGEUR_MOBILE = 80, HAUTEUR_COUCHEE = 40;
    InitialiseColonne(nTypeContenu);
    // An existing live column keeps its stored width. Only a new one goes on, to get its box and a
    // width to start with: 100, 80 on a mobile platform, or 40 as a height where the columns lie
    // on their side.
    if (pclVivante) return;
    if (nTypeContenu == CONTENU_INTERRUPTEUR) InitialiseCase();
    bEcritPropBase(PROP_LARGEURINITIALE, CAny(!bSensVertical()      ? HAUTEUR_COUCHEE
                                              : bPlateformeMobile() ? LARGEUR_MOBILE
                                                                    : LARGEUR));
}

// The members of an indexed group form a ring of plain pointers. A column has to leave it before
// it goes, or the member before it would point to freed memory.
CEColonneDeTable::~CEColonneDeTable() { bDetacheDuGroupeIndice(); }

// A live column without content gets a new one of that type.
void CEColonneDeTable::InitialiseColonne(int nTypeNouveau)
{
    IObjetVivant& clVivante = *pGetObjetAssocie();
    IObjetVivant* pclVivant = clVivante.pGet(eListeVivante::CONTENU, 0);
    // Content of a type that no column can have counts as none; it is removed from the live list
    // below.
    if (!bContenuPossible(pclVivant)) pclVivant = nullptr;
    if (!m_pclContenu) m_pclContenu = pCreeContenu(*this, pclVivant, pclVivant ? pclVivant->nGetType() : nTypeNouveau);
    // True for new content, and for content that RattacheColonne has put in place: its live object
    // then replaces whatever the list held. Content made around the stored object leaves the list
    // alone.
    if (m_pclContenu->pGetChampVivant() != pclVivant) {
        clVivante.Vide(eListeVivante::CONTENU);
        clVivante.Insere(eListeVivante::CONTENU, 0, m_pclContenu->pGetChampVivant());
    }
    m_pclContenu->FixeParent(this);
    m_pclContenu->bModifieEtat(ETAT_SOUSELEMENT, true);
    nSetEtat(dwGetEtat() | ETAT_INTERNE | ETAT_CACHE);
    bModifieEtat(ETAT_CONTENEUR_SIGNALE, bEstConteneur());
    // The children are kept by the content, but the column stands as their parent, in line with
    // pGetEnfant and its fellows.
    for (int i = 0; i < nGetNbEnfants(); ++i) pGetEnfant(i)->FixeParent(this);

    const CXYString sNom = clVivante.sGetNom();
    const std::u16string_view s = sNom.sGetChaine();
    const std::size_t nCrochet = s.rfind(u'[');
    bDetacheDuGroupeIndice();
    // The index comes from the name: "COL[3]" gives 3, while a name without a bracket, or with a
    // negative or unreadable number, gives 0. The view s needs sNom to stay alive until here.
    m_nIndice = nCrochet == s.npos ? 0 : std::max(0, _wtoi(s.data() + nCrochet + 1));
    if (nLitProp(PROP_ORDRE) != -1) bEcritPropBase(PROP_ORDRE, CAny(0));
}

// A new column of boxes has a single one, without a text, in the middle of its cell.
void CEColonneDeTable::InitialiseCase()
{
    CEChampSelecteurInterrupteurBase* pclCases = m_pclContenu->pCastCEChampSelecteurInterrupteurBase();
    if (!pclCases) return;
    // Options that are already there are kept, so a second call adds none.
    if (pclCases->nGetNbEnfants() == 0) pclCases->CreeOptionsDefaut(nGetAgencementCourant());
    if (CEBase* pclOption = pclCases->pGetEnfantBase(0)) pclOption->bEcritPropTousAgencements(PROP_LIBELLE, CAny(u""));
    for (const int nId : {PROP_CADRAGEH, PROP_CADRAGEV}) pclCases->bEcritPropTousAgencements(nId, CAny(CADRAGE_CENTRE));
}

// Binds the column to a live object and to other content, and hands the former content to the
// caller, who then owns it. With a null pclContenu, InitialiseColonne makes the content from what
// the live column holds. The caller may pass the live object that the column already has.
std::unique_ptr<CEChamp> CEColonneDeTable::RattacheColonne(IObjetVivant& clVivante, std::unique_ptr<CEChamp> pclContenu)
{
    // Has to come before InitialiseColonne, which makes content only while m_pclContenu is null.
    std::unique_ptr<CEChamp> pclAvant = std::exchange(m_pclContenu, std::move(pclContenu));
    pclAvant->FixeParent(nullptr);
    pclAvant->bModifieEtat(ETAT_SOUSELEMENT, false);
    AdopteVivant(&clVivante);
    InitialiseColonne(CONTENU_SAISIE);
    // InitialiseColonne took the column out of its group, so it is looked for again. That search
    // goes through the columns of the table, hence the test that this one is among them.
    if (pGetTable() && pGetTable()->nIndiceColonne(this) >= 0) RetrouveGroupeIndice();
    AppliquePosition(false);
    return pclAvant;
}

// Makes content of the new type, copies to it what the old one had and exchanges the two. The old
// content is returned whole, so a caller can put it back through RattacheColonne.
std::unique_ptr<CEChamp> CEColonneDeTable::pChangeTypeContenu(int nType)
{
    std::unique_ptr<CEChamp> pclContenu = pCreeContenu(*this, nullptr, nType);
    // The new type's own values for these two are noted before the copy, which may overwrite them,
    // and written back after it: those of the old type needn't suit the new one.
    const CAny clType = pclContenu->LitPropValeur(PROP_TYPESAISIE),
               clMasque = pclContenu->LitPropValeur(PROP_MASQUESAISIE);
    pclContenu->CopieProprietesDe(*m_pclContenu);
    for (const int nId : {PROP_COULEUR, PROP_COULEURFOND}) pclContenu->CopiePropAgencementDe(*m_pclContenu, nId, nId);
    pclContenu->bEcritPropBase(PROP_TYPESAISIE, clType);
    pclContenu->bEcritPropTousAgencements(PROP_MASQUESAISIE, clMasque);
    std::unique_ptr<CEChamp> pclAvant = RattacheColonne(*pGetObjetAssocie(), std::move(pclContenu));
    ReappliquePropAgencement(PROP_MASQUESAISIE); // the column kept it while its content had none
    // InitialiseCase works on m_pclContenu, so it has to wait until the new content is in place.
    if (nType == CONTENU_INTERRUPTEUR) InitialiseCase();
    return pclAvant;
}

CEChampTableBase* CEColonneDeTable::pGetTable() const
{
    return pGetParentBase() ? pGetParentBase()->pCastCEChampTableBase() : nullptr;
}

// A column without a table counts as upright, so its size is taken as a width and not as a height.
bool CEColonneDeTable::bSensVertical() const { return !pGetTable() || pGetTable()->bSensVertical(); }

int CEColonneDeTable::nRetraitGaucheColonne(int nTypeContenu, const RECT& rcMarges)
{
    return nTypeContenu == CONTENU_IMAGE && rcMarges.top == 0 && rcMarges.bottom == 0 ? 4 : 0;
}

// ---- Children -------------------------------------------------------------------------------------------------------

CElementSelection* CEColonneDeTable::pGetEnfant(int nIndice) const
{
    // A column that is no container has 0 children, so each index from 0 on gives null. A negative
    // index isn't caught here.
    return nIndice < nGetNbEnfants() ? m_pclContenu->pGetEnfant(nIndice) : nullptr;
}

// While the content is made, there is none.
int CEColonneDeTable::nGetNbEnfants() const
{
    return m_pclContenu && bEstConteneur() ? m_pclContenu->nGetNbEnfants() : 0;
}

// This call and the three below pass on to the content, which keeps the children. A column that is
// no container adds nothing and answers -1.
int CEColonneDeTable::nIndiceEnfant(const CElementSelection* pclEnfant) const
{
    return bEstConteneur() ? m_pclContenu->nIndiceEnfant(pclEnfant) : -1;
}

void CEColonneDeTable::AjouteEnfant(CElementSelection* pclEnfant, int nIndice)
{
    if (bEstConteneur()) m_pclContenu->AjouteEnfant(pclEnfant, nIndice);
}

int CEColonneDeTable::RetireEnfant(CElementSelection* pclEnfant)
{
    return bEstConteneur() ? m_pclContenu->RetireEnfant(pclEnfant) : -1;
}

int CEColonneDeTable::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    return bEstConteneur() ? m_pclContenu->DeplaceEnfant(pclEnfant, nIndice) : -1;
}

bool CEColonneDeTable::bAccepteEnfantType(int nType) const
{
    return bEstConteneur() && bAccepteChampDansTable(pGetParentBase(), nType);
}

IObjetVivant* CEColonneDeTable::pGetInterfaceConteneur() const
{
    return bEstConteneur() ? m_pclContenu->pGetChampVivant() : nullptr;
}

HWND CEColonneDeTable::pGetHwnd(const CEBase*) const { return bEstConteneur() ? m_pclContenu->pGetHwnd() : nullptr; }

bool CEColonneDeTable::bCreeFenetre(HWND hwndParent)
{
    ReappliqueProprietes();
    return CEPartieVivante::bCreeFenetre(hwndParent) && (!bEstConteneur() || m_pclContenu->bCreeFenetre(hwndParent));
}

void CEColonneDeTable::DetruitFenetre()
{
    // The content goes first, the reverse of the order in which bCreeFenetre makes the windows.
    m_pclContenu->DetruitFenetre();
    CEPartieVivante::DetruitFenetre();
}

// ---- Names and indexed groups ---------------------------------------------------------------------------------------

CXYString CEColonneDeTable::sGetNomBase() const
{
    // The bracket is cut only where it gave an index. With index 0 it is a part of the name and
    // stays.
    return m_nIndice > 0 ? sSansIndice(sGetNomChemin()) : sGetNomChemin();
}

void CEColonneDeTable::Numerote(const CXYString& sBase, int nIndice)
{
    constexpr int LONGUEUR_MAX = 255;
    const CXYString sIndice = sChaineFormatee(u"[%d]", nIndice);
    // If the name gets too long, the base is cut and never the index: "[12]" takes 4 characters,
    // which leaves 251 for the base. Members with different indexes thus keep different names.
    CXYString sNom = sBase.Gauche(std::min(sBase.nGetLongueur(), LONGUEUR_MAX - sIndice.nGetLongueur()));
    m_nIndice = nIndice;
    // The base class is called by name, because this class's FixeNom calls Numerote for a column
    // with an index, and the two would go round without end.
    CEPartieVivante::FixeNom(sNom += sIndice);
}

// For an indexed column the name is the base for its whole group, given without a bracket: "QTE"
// set on one of two members makes "QTE[1]" and "QTE[2]". Each keeps its own index.
void CEColonneDeTable::FixeNom(const CXYString& sNom)
{
    if (m_nIndice == 0) return CEPartieVivante::FixeNom(sNom);
    Numerote(sNom, m_nIndice);
    // The ring ends where it began. The test for null serves a column that has an index but is in
    // no ring.
    for (CEColonneDeTable* pcl = m_pclSuivante; pcl && pcl != this; pcl = pcl->m_pclSuivante)
        pcl->Numerote(sNom, pcl->m_nIndice);
}

// Behind that member; without one, as the first of a group of its own.
void CEColonneDeTable::EntreDansGroupe(CEColonneDeTable* pclMembre)
{
    m_bPremiere = !pclMembre;
    // A lone member points to itself, while null means no group. Entering behind A in the ring A,
    // B gives A, this, B. The column must have left its former ring before, or that one would be
    // broken.
    m_pclSuivante = pclMembre ? std::exchange(pclMembre->m_pclSuivante, this) : this;
}

// Joins the group of pclPremiere, or begins a new one when that is null. An index of -1 asks for
// the lowest free one; a given index is taken as it is, without a look at those in use.
void CEColonneDeTable::RejoindreGroupeIndice(CEColonneDeTable* pclPremiere, int nIndice)
{
    const CXYString sBase = (pclPremiere ? pclPremiere : this)->sGetNomBase();
    bDetacheDuGroupeIndice();
    // A column that is in no group yet first begins one by itself. No index is taken there, so it
    // gets 1, and the column that joins it finds 2.
    if (pclPremiere && !pclPremiere->m_pclSuivante) pclPremiere->RejoindreGroupeIndice(nullptr, -1);
    EntreDansGroupe(pclPremiere);
    if (nIndice == -1) {
        std::vector<int> tabPris;
        for (const CEColonneDeTable* pcl = m_pclSuivante; pcl != this; pcl = pcl->m_pclSuivante)
            tabPris.push_back(pcl->m_nIndice);
        // With 1, 2 and 4 taken, this stops at 3.
        for (nIndice = 1; std::ranges::count(tabPris, nIndice);) ++nIndice;
    }
    Numerote(sBase, nIndice);
    // The newcomer takes over the identifier that the group shares. A column that begins a group
    // keeps its own.
    if (pclPremiere) pGetObjetAssocie()->FixeIdentifiant(pclPremiere->nGetIdentifiantObjet());
}

// Gives the column a name of its own outside the group. It returns the member that came next, and
// the former index in nIndice, which together say where the column stood. The result is the column
// itself if it was alone in its ring, and null if it was in none.
CEColonneDeTable* CEColonneDeTable::QuitterGroupeIndice(const CXYString& sNom, int& nIndice)
{
    CEColonneDeTable* pclSuivante = m_pclSuivante;
    bDetacheDuGroupeIndice();
    // The index has to be 0 before FixeNom, which would otherwise add it to the new name. As the
    // ring has been left too, no other member is renamed.
    nIndice = std::exchange(m_nIndice, 0);
    FixeNom(sNom);
    MajIdentifiant(true);
    return pclSuivante;
}

// Takes the column out of the ring and joins its neighbours. Pointer and flag are cleared in each
// case; the result is false if there was no other member. The index and the name stay as they are.
bool CEColonneDeTable::bDetacheDuGroupeIndice()
{
    CEColonneDeTable* pclSuivante = std::exchange(m_pclSuivante, nullptr);
    const bool bPremiere = std::exchange(m_bPremiere, false);
    if (!pclSuivante || pclSuivante == this) return false;
    // The ring is linked one way only, so the member before is found by going all the way round.
    // When B leaves A, B, C, the walk starts at C, stops at A and links A to C.
    CEColonneDeTable* pclAvant = pclSuivante;
    while (pclAvant->m_pclSuivante != this) pclAvant = pclAvant->m_pclSuivante;
    pclAvant->m_pclSuivante = pclSuivante;
    // If the first member leaves, the next one takes its role, so the group keeps a first.
    pclSuivante->m_bPremiere |= bPremiere;
    return true;
}

// Puts an input column with an index back into the ring that its name points to, or begins one if
// no other member is there. The column must stand in a table, as RattacheColonne tests before the
// call.
void CEColonneDeTable::RetrouveGroupeIndice()
{
    if (m_nIndice == 0 || m_pclSuivante || nGetTypeContenu() != CONTENU_SAISIE) return;
    CEColonneDeTable* pclMembre = nullptr;
    // The last match wins, so columns attached in the order of the table also follow each other in
    // that order in the ring. The column can't find itself, since its own pointer is still null.
    // Case and accents don't count.
    for (CEColonneDeTable* pcl : pGetTable()->tabGetColonnes())
        if (pcl->m_pclSuivante &&
            nCompareChaine(pcl->sGetNomBase(), sGetNomBase(), COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0)
            pclMembre = pcl;
    EntreDansGroupe(pclMembre);
}

// A group has one identifier.
void CEColonneDeTable::MajIdentifiant(bool bRecursif)
{
    // The content is renewed for each member, but the column's own identifier only through the
    // main one, which then copies it to the rest of the ring.
    m_pclContenu->MajIdentifiant(bRecursif);
    if (!bEstElementPrincipal()) return;
    CEPartieVivante::MajIdentifiant(false);
    for (const CEColonneDeTable* pcl = m_pclSuivante; pcl && pcl != this; pcl = pcl->m_pclSuivante)
        pcl->pGetObjetAssocie()->FixeIdentifiant(nGetIdentifiantObjet());
}

void CEColonneDeTable::DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    DeclareElementSeul(clCollecteur, sPrefixe);
    // The children are declared for each column, even where the column itself is left out because
    // another member stands for its group.
    for (int i = 0; i < nGetNbEnfants(); ++i) pGetEnfantBase(i)->DeclareElement(clCollecteur, sNomDeclare(sPrefixe));
}

void CEColonneDeTable::DeclareElementSeul(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    if (bEstElementPrincipal()) CEPartieVivante::DeclareElementSeul(clCollecteur, sPrefixe);
}

void CEColonneDeTable::CompleteDeclaration(stDECLARATIONELEMENT& stElement) const
{
    stElement.nTypeObjetHote = m_nIndice > 0 ? TYPE_SUPPORTINDICE : TYPE;
    stElement.wDrapeaux = DECLARATION_PARTIETABLE;
}

void CEColonneDeTable::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    clContexte.TransmetPaire(*this, GENREPARTIE_COLONNE);
    clContexte.TransmetPaire2(*this, GENREPARTIE_COLONNE, nGetTypeContenu());
    CEPartieVivante::MajEtatCommandes(clContexte);
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

namespace {
// The combo whose open table the column is seen in; null outside one.
CEChampComboTable* pGetComboOuverte(const CEChampTableBase* pclTable)
{
    if (!pclTable || !pclTable->bTesteEtat(ETAT_SOUSELEMENT)) return nullptr;
    auto* pclCombo = dynamic_cast<CEChampComboTable*>(pclTable->pGetParent());
    return pclCombo && pclCombo->bListeOuverte() ? pclCombo : nullptr;
}
} // namespace

// The place comes from the first that knows it: the open combo, the zone of the live table, or
// else the table as a whole. The extent is then replaced by the stored width, so the result may
// reach beyond the table: a left edge of 120 and a width of 100 give 220 on the right.
RECT CEColonneDeTable::GetRect() const
{
    RECT rc;
    const CEChampTableBase* pclTable = pGetTable();
    const CEChampComboTable* pclCombo = pGetComboOuverte(pclTable);
    if (pclTable && !(pclCombo && pclCombo->bGetRectColonne(*this, rc)) &&
        !pclTable->bGetRectZone(ZONE_COLONNE, pclTable->nIndiceColonne(this), rc))
        rc = pclTable->GetRect();
    if (bSensVertical())
        rc.right = rc.left + nGetLargeur();
    else
        rc.bottom = rc.top + nGetLargeur();
    return rc;
}

static std::uint64_t qwGetAgencement(const CEBase& cl) { return cl.pGetFenetre()->clGetAgencements().qwGetCourant(); }

int CEColonneDeTable::nGetLargeurDebout() const
{
    // Widths are kept for each layout separately; 0 says that GardeLargeurDebout has kept none for
    // the current one.
    const auto it = m_tabLargeursDebout.find(qwGetAgencement(*this));
    return it == m_tabLargeursDebout.end() ? 0 : it->second;
}

void CEColonneDeTable::GardeLargeurDebout(int nLargeur) { m_tabLargeursDebout[qwGetAgencement(*this)] = nLargeur; }

bool CEColonneDeTable::EcritLargeur(int nLargeur)
{
    // An unchanged width counts as a success, without a write or a notice to the window.
    if (nLargeur == nGetLargeur()) return true;
    if (!bEcritPropBase(PROP_LARGEURINITIALE, CAny(nLargeur))) return false;
    // Passes on the width as it reads after the write, in case it isn't the one that was asked
    // for.
    SignaleModifPropFenetre(PROP_LARGEURINITIALE, CAny(nGetLargeur()));
    return true;
}

// The columns behind it move.
void CEColonneDeTable::ModifieRect(const RECT& rc)
{
    // Only the size of rc counts. Its corner is ignored, which is why AjusteAuContenu can pass one
    // at 0, 0.
    EcritLargeur(bSensVertical() ? rc.nLargeur() : rc.nHauteur());
    RepositionneTable();
}

void CEColonneDeTable::RepositionneTable()
{
    CEChampTableBase* pclTable = pGetTable();
    // A column that its table doesn't list yet, or that has no table, is positioned alone.
    pclTable && pclTable->nIndiceColonne(this) >= 0 ? pclTable->AppliquePosition(false) : AppliquePosition(false);
}

void CEColonneDeTable::AppliquePosition(bool bTransmet)
{
    if (pGetTracker()) CEPartieVivante::AppliquePosition(bTransmet);
    for (int i = 0; i < nGetNbEnfants(); ++i) pGetEnfantBase(i)->AppliquePosition(false);
    // Without a separator on view, the second frame stays where it was.
    if (RECT rc; m_pclTrackerJour && bGetRectJour(rc)) m_pclTrackerJour->FixeRect(rc);
}

bool CEColonneDeTable::bGetRectClient(RECT& rc, int) const
{
    if (!bEstConteneur() || !pGetTable()) return false;
    const RECT rcColonne = GetRect(), rcLigne = pGetTable()->GetRectCorps();
    // True even if the two don't meet; rc is then empty, and a caller that needs an area has to
    // test for that, as ptPremiereLigne does.
    IntersectRect(&rc, &rcColonne, &rcLigne);
    return true;
}

POINT CEColonneDeTable::ptPremiereLigne(POINT pt) const
{
    RECT rc;
    if (!bGetRectClient(rc) || IsRectEmpty(&rc)) return pt;
    const auto Ramene = [&](LONG& n, LONG nDebut, LONG nFin) {
        // Brings a point in a later row back to the same place in the first. With a row from 20 to
        // 50 and 2 pixels under it, the step is 32, so 90 becomes 20 + 70 % 32 = 26. A point in
        // the gap lands on the last pixel, 49, and one before the row on 20.
        const LONG nPas = nFin - nDebut + pGetTable()->nGetPixelSousCorps();
        n = std::min(nDebut + std::max<LONG>(n - nDebut, 0) % nPas, nFin - 1);
    };
    bSensVertical() ? Ramene(pt.y, rc.top, rc.bottom) : Ramene(pt.x, rc.left, rc.right);
    return pt;
}

bool CEColonneDeTable::bPointDans(POINT pt) const
{
    return CEPartieVivante::bPointDans(pt) && !(pGetTable() && pGetTable()->bPointSurRupture(pt));
}

bool CEColonneDeTable::bGetTailleCellule(int& cx, int& cy) const
{
    if (!pGetTable() || !m_pclContenu->bGetTailleContenu(cx, cy)) return false;
    const bool bDonnees = bSensVertical() && pGetObjetAssocie()->nNb(eListeVivante::ITEMS);
    // For input on one line in a column with items, the width of the content says nothing about
    // the data. At 0 it leaves the choice to the texts that bGetTailleAjustee measures in the live
    // column.
    if (bDonnees && nGetTypeContenu() == CONTENU_SAISIE && !nLitProp(PROP_MULTILIGNE)) cx = 0;
    if (nGetTypeContenu() == CONTENU_IMAGE) cx = std::max(cx, COTE_IMAGE);
    // A size of 0 is accepted only where there are items. The test stands before the margins are
    // added, as they would make empty content look as if it had a size.
    if (!bDonnees && (bSensVertical() ? cx : cy) <= 0) return false;
    const auto nMarge = [this](int nId) { return pGetTable()->nLitProp(nId); };
    cx += nMarge(PROP_ATTMARGEGENERIQUEGAUCHE) + nMarge(PROP_ATTMARGEGENERIQUEDROITE);
    cy += nMarge(PROP_ATTMARGEGENERIQUEHAUT) + nMarge(PROP_ATTMARGEGENERIQUEBAS);
    return true;
}

bool CEColonneDeTable::bGetTailleAjustee(SIZE& taille, RECT& rc, bool) const
{
    constexpr LONG MARGE = 10; // beside the title
    int cx, cy;
    if (!bGetTailleCellule(cx, cy)) return false;
    SIZE tailleTextes{};
    pGetObjetAssocie()->bGetTailleContenu(tailleTextes);
    rc = GetRect();
    // The wider of cell and texts decides: a cell of 60 and texts of 85 give 95 with the margin.
    // Where the columns lie on their side, only the height of the cell counts.
    if (bSensVertical())
        rc.right = rc.left + std::max<LONG>(cx, tailleTextes.cx + MARGE);
    else
        rc.bottom = rc.top + cy;
    taille = rc.GetTaille();
    return true;
}

void CEColonneDeTable::AjusteAuContenu()
{
    SIZE taille;
    if (RECT rc; bGetTailleAjustee(taille, rc, false)) ModifieRect({0, 0, taille.cx, taille.cy});
}

bool CEColonneDeTable::bGetRectJour(RECT& rc) const
{
    RECT rcSeparateur;
    // On failure rc is left as it was, which CreeTracker relies on.
    if (!pGetTable() ||
        !pGetTable()->bGetRectZone(ZONE_SEPARATEURJOUR, pGetTable()->nIndiceColonne(this), rcSeparateur))
        return false;
    rc = GetRect();
    // The edge lies in the middle of the separator: from 200 to 206, that is 203.
    rc.right = (rcSeparateur.left + rcSeparateur.right) / 2;
    return true;
}

void CEColonneDeTable::DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const
{
    const CEChampTableBase* pclTable = pGetTable();
    // Titles that the live control draws itself are left out, or they would appear twice.
    if (!pclTable || nGetTypeContenu() == CONTENU_GANTT || pclTable->bTitresDessinesParLive()) return;
    stLIBELLEDESSIN st{.pclElement = this, .rc = {}, .nPropriete = PROP_TITRE};
    if (pclTable->bGetRectZone(ZONE_TITRECOLONNE, pclTable->nIndiceColonne(this), st.rc)) tabLibelles.push_back(st);
}

// ---- Frames ---------------------------------------------------------------------------------------------------------

void CEColonneDeTable::CreeTracker()
{
    constexpr int TAILLE_POIGNEE = 10;
    constexpr DWORD POIGNEE_DROITE = 0x201;
    constexpr COLORREF ORANGE = 0x3264FF;
    CEPartieVivante::CreeTracker();
    if (nGetTypeContenu() != CONTENU_GANTT) return;
    RECT rc = GetRect();
    // The result isn't needed: without a separator, rc still holds the rectangle of the whole
    // column, and the frame starts with that.
    bGetRectJour(rc);
    m_pclTrackerJour = pCreeCadrePartie(rc, CRectTracker::dottedLine | CRectTracker::resizeInside,
                                        TRACKER_COTES_ACTIFS | POIGNEE_DROITE, false);
    m_pclTrackerJour->FixeTaillePoignee(TAILLE_POIGNEE);
    m_pclTrackerJour->FixeDonneesGraphiques(clCreeCompte<CCadreTrackerGraphicData>(ORANGE, ORANGE));
}

void CEColonneDeTable::DetruitTracker()
{
    CEPartieVivante::DetruitTracker();
    m_pclTrackerJour.reset();
}

// Handles on the two edges that it shares with its neighbours.
DWORD CEColonneDeTable::dwGetEtatTracker() const
{
    return bSensVertical() ? TRACKER_AIMANT_DROITE | 0xA01 : TRACKER_AIMANT_BAS | 0x501;
}

void CEColonneDeTable::DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    // The clipping set below must not reach what is drawn afterwards, so the state of the device
    // context is saved here and restored at the end.
    const int nEtat = pclDC->SaveDC();
    if (CEChampComboTable* pclCombo = pGetComboOuverte(pGetTable()))
        pclCombo->DessineTracker(pclDC, nAspect, nZoom, nDPI);
    else if (pGetTable() && pGetTracker()) { // the column may go on beyond its table
        RECT rc = pGetTable()->GetRect();
        ZoomRect(rc, nZoom);
        // Widened after the zoom, so this margin isn't scaled with it. Without it, the part of the
        // frame that lies outside the table's edge would be cut off.
        const int nBord = std::max(pGetTracker()->nGetMargeCadre(), 0);
        InflateRect(&rc, nBord, nBord);
        pclDC->IntersectClipRect(&rc);
    }
    CEPartieVivante::DessineTracker(pclDC, nAspect, nZoom, nDPI);
    DessineCadrePartie(m_pclTrackerJour.get(), pclDC, nAspect, nZoom, nDPI);
    pclDC->RestoreDC(nEtat);
}

void CEColonneDeTable::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    CEPartieVivante::CreeRegionTracker(clRegion, pclSource, pclCible, nZoom);
    // The region takes in the same parts that DessineTracker draws: the column's frame, the second
    // frame and the open combo.
    AjouteRegionCadrePartie(m_pclTrackerJour.get(), clRegion, pclSource, pclCible, nZoom);
    if (const CEChampComboTable* pclCombo = pGetComboOuverte(pGetTable()))
        pclCombo->CreeRegionTable(clRegion, pclSource, pclCible, nZoom);
}

bool CEColonneDeTable::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom)
{
    if (CEPartieVivante::bPositionneCurseur(pclCalque, nZoneTouchee, ptOrigine, nZoom)) return true;
    if (m_pclTrackerJour) m_pclTrackerJour->FixeZoom(nZoom);
    return m_pclTrackerJour && m_pclTrackerJour->bFixeCurseur(pclCalque, nZoneTouchee, ptOrigine);
}

int CEColonneDeTable::nTestePoigneeElement(CWnd*, POINT pt, int, int nZoom)
{
    return bSurCadrePartie(pGetTracker(), pt, nZoom) || bSurCadrePartie(m_pclTrackerJour.get(), pt, nZoom);
}

// The near edge takes from the column before, the far one from the room behind the last column.
void CEColonneDeTable::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    const CEChampTableBase* pclTable = pGetTable();
    // The second frame has limits of its own; these are for the column's frame alone.
    if (pclTracker != pGetTracker() || !pclTable) return;
    const CEColonneDeTable* pclAvant = pclTable->pGetColonneVisibleAvant(*this);
    const RECT rcPropre = GetRect(), rcAvant = pclAvant ? pclAvant->GetRect() : rcPropre;
    int dx, dy;
    pclTable->bGetTailleContenu(dx, dy);
    // The edge can go back as far as the start of the visible column before, which then has no
    // width left. Without such a column it stays where it is.
    if (nPoignee == CRectTracker::hitLeft) rc.left = pclAvant ? std::max(rc.left, rcAvant.left) : rcPropre.left;
    if (nPoignee == CRectTracker::hitTop) rc.top = pclAvant ? std::max(rc.top, rcAvant.top) : rcPropre.top;
    // A negative dx is read as free room: with the edge at 200, a dx of -30 lets it go to 230,
    // while a dx of 0 or more holds it at 200.
    if (nPoignee == CRectTracker::hitRight) rc.right = std::min(rc.right, rcPropre.right - std::min(dx, 0));
    if (nPoignee == CRectTracker::hitBottom) rc.bottom = std::min(rc.bottom, rcPropre.bottom - std::min(dy, 0));
}

// Offers the press to the column's frame, then to the second frame, then to the table of an open
// combo; the first that takes it ends the search. True therefore doesn't mean that there is a
// change: pclModif is set by this method only when the second frame was really moved.
bool CEColonneDeTable::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                    std::unique_ptr<CFoncUtil>& pclModif)
{
    if (CEPartieVivante::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif)) return true;
    const eSUIVICADRE eSuivi = eSuitCadrePartie(m_pclTrackerJour.get(), pclCalque, pt, nOptions, nZoom, *this);
    if (eSuivi == SUIVI_CHANGE) {
        const RECT rc = m_pclTrackerJour->GetRect();
        pclModif = pCreeModifPropChamp(*this, PROP_ATTDIMZONEJOURSMIN, CAny(rc.nLargeur()), 0);
    }
    if (eSuivi != SUIVI_AILLEURS) return true;
    CEChampComboTable* pclCombo = pGetComboOuverte(pGetTable());
    return pclCombo && pclCombo->bClicTable(pclCalque, pt, nOptions, nZoom, pclModif);
}

std::unique_ptr<CFoncUtil> CEColonneDeTable::pCreeModifPosTaille(const RECT& rc, bool)
{
    return std::make_unique<CChangeTailleColonne>(*this, rc);
}

int CEColonneDeTable::nGetCurseur(POINT pt) const { return pGetTable() ? pGetTable()->nGetCurseur(pt) : 0; }

// What lies inside the table is the table's affair, so this call and the next go there. Without a
// table there is nothing to hit.
bool CEColonneDeTable::bPointSurPartieInterne(POINT pt) const
{
    return pGetTable() && pGetTable()->bPointSurPartieInterne(pt);
}

bool CEColonneDeTable::bGereClicInterne(CWnd* pclCalque, POINT pt, UINT nTouches, int nZoom, bool bGauche,
                                        std::unique_ptr<CFoncUtil>& pclModif)
{
    return pGetTable() && pGetTable()->bGereClicInterne(pclCalque, pt, nTouches, nZoom, bGauche, pclModif);
}

// ---- Storage --------------------------------------------------------------------------------------------------------
// Behind the common part, sized: the width in the description (from revision 1 on) and, for input, the calendar, sized
// and empty without one (from revision 2 on). Formats before 11 lack all of it.

namespace {
// Only for content of type CONTENU_SAISIE, as the cast isn't tested here; both callers check the
// type first. The result is null if the input has no calendar.
CESupportCalendrier* pGetCalendrier(CEChamp& clContenu) { return clContenu.pCastCEChampSaisie()->pGetCalendrier(); }
} // namespace

bool CEColonneDeTable::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEPartieVivante::bToBuffer(clBuffer, dwOptions)) return false;
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(m_nLargeurEdition);
    if (nGetTypeContenu() == CONTENU_SAISIE) {
        // The block is opened even without a calendar, so that a reader finds its size in either
        // case and stays in step.
        const DWORD nCalendrier = clBuffer.nDebutBlocTaille();
        CESupportCalendrier* pclCalendrier = pGetCalendrier(*m_pclContenu);
        if (pclCalendrier && !pclCalendrier->bToBuffer(clBuffer, dwOptions)) return false;
        clBuffer.nFinBlocTaille(nCalendrier);
    }
    clBuffer.nFinBlocTaille(nBloc);
    return true;
}

bool CEColonneDeTable::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    constexpr BYTE VERSION_AVEC_BLOCS = 11;
    // Read into a variable of its own, as the version is needed below even if the caller passes no
    // pwVersion. The low byte is the format and the high byte the revision: 0x020B is format 11,
    // revision 2, and has both the width and the calendar.
    WORD wVersion = 0;
    if (!CEPartieVivante::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    if (pwVersion) *pwVersion = wVersion;
    // Set back before the early return, or a column read from an older format would keep the width
    // it had before.
    m_nLargeurEdition = 0;
    if (LOBYTE(wVersion) < VERSION_AVEC_BLOCS) return true;
    const DWORD nFin = nLitBlocEntier(clBuffer);
    if (HIBYTE(wVersion) >= 1) clBuffer.LitEntier(m_nLargeurEdition);
    if (HIBYTE(wVersion) >= 2 && nGetTypeContenu() == CONTENU_SAISIE) {
        const DWORD nFinCalendrier = nLitBlocEntier(clBuffer);
        CESupportCalendrier* pclCalendrier = pGetCalendrier(*m_pclContenu);
        // An empty block ends where it begins, so the position is already at its end and the
        // calendar is left alone.
        if (pclCalendrier && clBuffer.nGetPosition() < nFinCalendrier &&
            !pclCalendrier->bFromBuffer(clBuffer, dwOptions, clErreur, nullptr))
            return false;
    }
    // Goes to the end of the block whatever has been read of it, so that what follows is found
    // even if the block holds more than is known here.
    clBuffer.SePositionne(nFin);
    return true;
}

int CEColonneDeTable::nDeclareElement(IKXGroup& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi,
                                      IContexteCode* pclContexte)
{
    const int nEntree = CEPartieVivante::nDeclareElement(clGroupe, bFichiers, bCode, hSuivi, pclContexte);
    if (nEntree < 0) return nEntree;
    // The entry also gets the whole live column, from which nRelitElementDeclare can build it
    // anew. A negative entry is a failure and has been returned before.
    OnStack<CKXBuffer> clVivante;
    pGetObjetAssocie()->Ecrit(clVivante, ECRITVIVANT_GROUPANT);
    clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_VIVANT, clVivante.pGetDonnees(), clVivante.nGetTaille());
    return nEntree;
}

// A copy belongs to no group until it joins one.
int CEColonneDeTable::nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur)
{
    CSimpleBuffer clDonnees;
    if (clGroupe.bLitDonnee(nEntree, DONNEEGROUPE_VIVANT, clDonnees)) {
        OnStack<CKXBufferOwnerMemory> clVivante(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
        try {
            // An exception must not leave this method: it is turned into a non-fatal error and a
            // result of -1, and the column isn't attached again.
            pGetObjetAssocie()->Lit(clVivante);
        } catch (const CXError&) {
            clErreur.nFixeErreur(ERREUR_NON_FATALE);
            return -1;
        }
        // Has to come before RattacheColonne, which reads the index from the name: "COL[2]"
        // becomes "COL" and so gets index 0. A column that is still in a ring keeps its name and
        // finds its group again there.
        if (!m_pclSuivante) CEPartieVivante::FixeNom(sSansIndice(sGetNomChemin()));
        // The column is bound again to the live object it already has, so the temporary reference
        // holds that object until the call is over. With null as content, new content is made from
        // what has just been read; the old one is returned and destroyed here.
        RattacheColonne(*CTReference<IObjetVivant>(pGetObjetAssocie()), nullptr);
    }
    return CEPartieVivante::nRelitElementDeclare(clGroupe, nEntree, clErreur);
}
