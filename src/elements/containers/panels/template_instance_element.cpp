/*
 * Ties a control to the template it shows: the element holds a reference to the template, and the
 * template has the element as its root. FixeModele keeps both directions in step, and the
 * destructor goes through it too. When the element is declared in a group, the template is written
 * into the element's entry; ReprendModeles reads it back from there and then cuts the inherited
 * links of controls that ended up without a layer.
 */
#include "elements/containers/panels/template_instance_element.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/growable_buffer.h"
#include "elements/base/element_factory.h"
#include "elements/looks/style_element_factory.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/windows/user.h"
#include "templates/model/template_layers.h"

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementCadreImage", 0, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementCouleurTexteAutoConteneur_Superchamp"},
};
const CTypeFabrique s_clType(CEChampModeleChamps::TYPE, pNouvelElement<CEChampModeleChamps>, PARTIES);
} // namespace

CEChampModeleChamps::CEChampModeleChamps(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant)
{
    Construit();
}

// Clears the template's root, which would otherwise still point to this element if others keep the
// template alive.
CEChampModeleChamps::~CEChampModeleChamps() { CEChampModeleChamps::FixeModele(nullptr); }

void CEChampModeleChamps::InitialiseChamp(bool bNouveau)
{
    constexpr int LIBELLE_A_GAUCHE = 4;
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    nSetEtat(dwGetEtat() | ETAT_SUIVI_PARENT | ETAT_CONTENEUR_SIGNALE | ETAT_GROUPANT | ETAT_RACINE | ETAT_DUNBLOC |
             ETAT_CONTENEUR_OPAQUE);
    // What follows are defaults for a new element and must not be forced on one that is read.
    if (!bNouveau) return;
    pGetObjetLibelle()->FixeAffiche(false);
    pGetObjetLibelle()->FixeModePosition(LIBELLE_A_GAUCHE);
    bModifieEtat(ETAT_CALQUE_4, true);
}

// Controls that are there take the place of those that were read.
void CEChampModeleChamps::ReconstruitSousElements()
{
    if (nGetNbFils() > 0) pGetChampVivant()->Vide(eListeVivante::CHAMPS);
    for (const CEBase* pclFils : m_tabFils)
        pGetChampVivant()->Insere(eListeVivante::CHAMPS, -1, pclFils->pGetObjetAssocie());
}

// Measures from the top left of the body, not of the children, so the margin before them counts:
// with the body at 10 and children from 30 to 110, cx is 100. If the children's rectangle is empty
// the sizes are 0 and the result is false.
bool CEChampModeleChamps::bGetTailleContenu(int& cx, int& cy) const
{
    const RECT rcEnfants = GetRectEnfants(), rcCorps = pGetObjetLibelle()->GetRectCorps(GetRect());
    cx = cy = 0;
    if (IsRectEmpty(&rcEnfants)) return false;
    cx = rcEnfants.right - rcCorps.left;
    cy = rcEnfants.bottom - rcCorps.top;
    return true;
}

// ---- Its template ---------------------------------------------------------------------------------------------------

CElementCalque* CEChampModeleChamps::pGetModele() const { return m_clModele.pclGet(); }

void CEChampModeleChamps::FixeModele(CElementCalque* pclModele)
{
    // The old template lets go of its root before the reference is replaced, as that may be the
    // last one. A null pointer or another type of layer leaves the element without a template.
    if (m_clModele) m_clModele->FixeRacine(nullptr);
    m_clModele = CTReference<CTemplateChampFenetre>(dynamic_cast<CTemplateChampFenetre*>(pclModele));
    if (m_clModele) m_clModele->FixeRacine(this);
}

bool CEChampModeleChamps::bGetSousElementDeclare(stSOUSELEMENTDECLARE& st, int nIndice, int nPropriete) const
{
    constexpr int GENRE_MODELE = 31;
    if (!m_clModele || nIndice != 0 || nPropriete != -1) return false;
    st = {GENRE_MODELE, static_cast<int>(m_clModele->dwGetVersion()), m_clModele->sGetNom(),
          m_clModele->nGetIdentifiant()};
    return true;
}

// ---- Storage --------------------------------------------------------------------------------------------------------

int CEChampModeleChamps::nDeclareElement(IKXGroup& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi,
                                         IContexteCode* pclContexte)
{
    const int nEntree = CEChamp::nDeclareElement(clGroupe, bFichiers, bCode, hSuivi, pclContexte);
    OnStack<CKXBufferMark> clBuffer;
    // Needs a valid entry to attach the data to. Without a template the entry lacks this item, and
    // ReprendModeles passes over it.
    if (nEntree >= 0 && m_clModele && m_clModele->bEcritCalque(clBuffer, this, CALQUE_CLESLOCALES))
        clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_MODELE, clBuffer.pGetDonnees(), clBuffer.nGetTaille());
    return nEntree;
}

// Instances inside the element have entries among those of its files.
void ReprendModeles(CEBase& clElement, const IKXGroup& clGroupe, int nEntree)
{
    for (int i = nEntree; i < clGroupe.nGetNbEntrees(); ++i) {
        // The element's own entry may be of any kind; after it, the first one that isn't a file
        // ends the run.
        if (i > nEntree && clGroupe.nGetGenreEntree(i) != ENTREEGROUPE_FICHIER) break;
        CSimpleBuffer clDonnees;
        if (!clGroupe.bLitDonnee(i, DONNEEGROUPE_MODELE, clDonnees)) continue;
        auto* pclInstance = dynamic_cast<CEChampModeleChamps*>(
            i == nEntree ? &clElement : clElement.pChercheElementParChemin(clGroupe.sGetNomEntree(i)));
        OnStack<CKXBufferMarkOwnerMemory> clBuffer(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
        if (!pclInstance || !bLitModeleInstance(*pclInstance, clBuffer)) continue;
        CTemplateBase& clModele = *pGetTemplatePorte(*pclInstance);
        clModele.RenouvelleIdentifiant();
        // Counts down, since a removal shifts the children behind it.
        for (int n = clModele.nGetNbEnfants() - 1; n >= 0; --n) // what lay outside is the original's
            if (CElementSelection* pcl = clModele.pGetEnfant(n); !pcl->bEstDescendantDe(pclInstance))
                clModele.RetireEnfant(pcl);
    }
    // Comes after the templates have been read back, since a control that has a layer by now keeps
    // its inherited flag and its link.
    for (CEBase* pcl : tabGetArbre(clElement))
        if (!pcl->bACalque() && (pcl->clGetInfo().dwDrapeaux & DRAPEAU_HERITE)) {
            pcl->nModifieDrapeaux(0, DRAPEAU_HERITE);
            pcl->LibereLienModele();
        }
}
