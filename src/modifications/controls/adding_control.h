#pragma once
// A control joins a window: a new one, or one that the caller made.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"
#include "features/arrange/tab_order_commands.h"
#include "modifications/parts/layout_cell_commands.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/windows/types.h"

#include <span>
#include <variant>

class CDocEdite;
class CEBase;
class CEFenetre;
class CFAssCreation;
class IFichierGenerique;
class IVueFenetre;

// What is made beside the plain control. Kinds that need a list of controls work on them.
enum eGENRECREATION : int
{
    GENRE_SELONPARENT = 0, // one of the other kinds, by parent and type
    GENRE_SIMPLE = 1,
    GENRE_IMPRESSION = 2, // a button that prints the control of that name, or of that rank in the window, from 1
    GENRE_CADRE = 3,      // around controls, which go into it
    GENRE_ZONE = 4,       // likewise, with a margin
    GENRE_PLACEDANSBARRE = 5,
    GENRE_COPIEINDICEE = 6, // of another control, with its texts and looks
    GENRE_AVECCODE = 7,     // of a text of the module: its number, and in the high word that of the event
    GENRE_SANSANCRAGE = 8,
    GENRE_VERSFENETREINTERNE = 9, // made of controls
    GENRE_LISTE = 10,             // made of buttons and images
    GENRE_INSTANCEMODELE = 11,    // an instance of a control template
    GENRE_NOUVEAUMODELE = 12,     // made of controls
    GENRE_REMPLACEMENT = 13,      // takes the place of another control
    GENRE_GANTT = 14,             // a table with a chart in its second column
    GENRE_BALAYAGE = 15,          // a window support that a finger turns over
    GENRE_ONGLETDYNAMIQUE = 16,   // only for tabs that can
    GENRE_LIEN = 17,              // joins two controls
    GENRE_LAYOUT = 18,            // made of controls
    GENRE_CADREDECALE = 19,       // as GENRE_CADRE, with a title, and moved aside
    GENRE_PANNEAU = 21,           // docked by the user
    GENRE_ASSISTANT = 22,
    GENRE_BARREOUTIL = 23,
    GENRE_TIROIR = 24, // with the button that rolls it up
};

// An integer, a control, a list of controls, or a name: the kind says which.
using CDonneeCreation = std::variant<int, CEBase*, std::vector<CEBase*>, CXYString>;

struct stCREATIONCHAMP
{
    int nType = -1;
    int nSousType = -1;
    SIZE taille{};
    int nGenre = GENRE_SELONPARENT;
    CDonneeCreation clDonnee = 0;
};

// Everything that the control brings, a first column or a button beside it, goes with it in one step.
class CAjouteChamp : public CGroupeFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    CAjouteChamp(); // for the automation
    // A parent of null is the window. Unless told not to, the control goes where grid and guides want it.
    CAjouteChamp(const stCREATIONCHAMP& st, CEBase* pclParent, POINT pt, bool bMagnetise = true);
    CAjouteChamp(std::unique_ptr<CEBase> pclElement, const stCREATIONCHAMP& st, CEBase* pclParent, POINT pt,
                 bool bMagnetise = true);
    ~CAjouteChamp() override;

    // How large a control of that size gets: an edit is as high as a line, a ribbon as wide as the window.
    static SIZE GetTaillePose(CDocEdite& clDoc, const stCREATIONCHAMP& st);

    CEBase* pGetElement() const { return m_pclElement; } // null before it is made
    void FixeNom(const CXYString& sNom) { m_sNom = sNom; }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void OublieRefaire() override;

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    bool bChoisitParent(CDocEdite& clDoc);
    void ChoisitGenre();
    std::unique_ptr<CEBase> pCopieSource() const; // not in any window yet; null when it can't be made
    bool bCreeElement(CDocEdite& clDoc, CView* pclVue);
    void AppliqueSousType();
    void EcritLibelle(CDocEdite& clDoc);
    void PrendAspect();
    void PlaceElement(IVueFenetre* pclVue);
    bool bOuvreAssistant(CDocEdite& clDoc);
    bool bInsere(CDocEdite& clDoc);
    void AjusteLibelle();
    void Complete(CDocEdite& clDoc);
    void Declare(CDocEdite& clDoc);
    void Ancre();

    // What the kind adds, before the control is in the window and after; false gives the addition up.
    bool bPrepareGenre(CDocEdite& clDoc);
    bool bAgitSelonGenre(CDocEdite& clDoc);
    void PlaceDansBarre();
    bool bEntoure(CDocEdite& clDoc, int nMarge, int nMargeHaut);
    void EntoureAilleurs(CDocEdite& clDoc, const CListeElementsBase& tabElements);
    bool bCreeEtat(CDocEdite& clDoc);
    void EcritImpression(CDocEdite& clDoc);
    bool bCreeZone(CDocEdite& clDoc);
    bool bCreeCadreDecale(CDocEdite& clDoc);
    void Deplace(CDocEdite& clDoc, int dx, int dy);
    void EcarteDuMilieu(CDocEdite& clDoc);
    bool bCreeDisposition(CDocEdite& clDoc);
    bool bPlacePanneau(CDocEdite& clDoc);
    bool bConvertitEnListe(CDocEdite& clDoc);
    bool bCreeFenetreInterne(CDocEdite& clDoc);
    CXYString sGetModele() const;
    bool bAppliqueModeleChamps(CDocEdite& clDoc, const CXYString& sModele);
    bool bCreeModeleChamps(CDocEdite& clDoc);
    bool bRemplace(CDocEdite& clDoc);
    void CreeColonnesGantt(CDocEdite& clDoc);
    bool bLie();
    void CreeBoutonTiroir(CDocEdite& clDoc);

    // What a new control is filled with, before it is in the window and after.
    void RemplitAvantInsertion(CDocEdite& clDoc);
    void RemplitContenu(CDocEdite& clDoc);
    void TientSurEcran(CDocEdite& clDoc);
    void CreePremiereColonne(CDocEdite& clDoc);
    void CreeBoutonCalcule(CDocEdite& clDoc);
    void AncreBarreOutil(CDocEdite& clDoc);
    void AjusteTaille();
    SIZE GetTailleBouton() const;
    CXYString sGetChampImprime(const CDocEdite& clDoc) const;
    // A button beside the control or in it, with its code.
    CEBase* pAjouteBouton(CDocEdite& clDoc, CEBase* pclParent, const RECT& rc, UINT nLibelle, UINT nCode,
                          const CXYString& sNom = {});

    CEBase* m_pclParent = nullptr;
    stCREATIONCHAMP m_st;
    RECT m_rc{};
    CXYString m_sNom;
    bool m_bMagnetise = true;
    bool m_bCreeIci = true;
    CXYString m_sSource;              // of an indexed copy, by the name that it had before it got an index
    bool m_bAssistantDemande = false; // the kind asks for the wizard
    bool m_bRendPlace = true;         // undo and redo leave the control where it was made
    int m_nPlan = 0;
    CEBase* m_pclElement = nullptr;
    std::unique_ptr<CEBase> m_pclHors; // the control, while it isn't in the window
    CTReference<ICodeDetache> m_clCode;
    int m_nIndice = -1;
    std::unique_ptr<CFAssCreation> m_pclAssistant; // until the control is in the window
    CXYString m_sEtat;                             // the report that a print button prints
    CCelluleAccueil m_clCellule;
    CMajOrdreNavAuto m_clOrdre;
};

// The plane on which a new control of that parent is shown; without a view, the window's.
int nGetPlanCreation(const CDocEdite& clDoc, const IVueFenetre* pclVue, const CEBase& clParent);

// "ajout bouton 'BTN_1'"
void DecritAjout(const CEBase& clElement, CXYString& sTexte);
// A looper or a table goes through that file. In steps of the change that runs.
void ParcourtFichier(CDocEdite& clDoc, CEBase& clZone, IFichierGenerique& clFichier);
