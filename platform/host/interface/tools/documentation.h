#pragma once
// The documentation of a project: editors describe what they can write as a tree, the host chooses in it and lays out
// what they write (service 24).

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <memory>
#include <vector>

class CTStringPL;
class IImagePeinture;
class IProjetHote;

// Content that the host has itself.
enum eCONTENUDOSSIER
{
    CONTENUDOSSIER_CODE = 1, // of the element
    CONTENUDOSSIER_CODECHAMPS = 2,
    CONTENUDOSSIER_PROCEDURES = 3,
    CONTENUDOSSIER_MESSAGES = 5,
    CONTENUDOSSIER_NOTES = 6,
    CONTENUDOSSIER_REGLES = 7,
};

// Widths are percentages of the page; columns are numbered as they were added, without gaps. Rows end by themselves.
class ITableDossier
{
public:
    virtual ~ITableDossier() = default;
    enum eALIGNEMENT
    {
        TEXTE,
        NOMBRE,
        LIBELLE, // names what stands beside it
    };
    virtual void AjouteColonne(const CXYString& sTitre, double dLargeur, eALIGNEMENT eAlignement = TEXTE) = 0;
    virtual void AjouteEspace(double dLargeur) = 0;
    virtual void DebutLigne() = 0;
    virtual void FixeTexte(int nColonne, const CXYString& sTexte) = 0;
    virtual void FixeTextes(int nColonne, const CTStringPL& clTextes) = 0; // one for each language
    virtual void FixeImage(int nColonne, const CXYString& sImage) = 0;     // by its name, as rows of lists have theirs
    virtual void TitreLignes(const CXYString& sTitre) = 0;                 // above those that follow
};

// Lines at several levels, such as the options of a menu.
class IListeDossier
{
public:
    virtual ~IListeDossier() = default;
    virtual void Ligne(int nNiveau, const CXYString& sTexte) = 0;
};

// Tables and lists are written when they are released; an empty one leaves nothing.
class IEcritureDossier
{
public:
    virtual int nGetVersion() = 0;
    virtual void Titre(int nNiveau, const CXYString& sTexte) = 0; // 1 or 2
    virtual void Paragraphe(const CXYString& sTexte) = 0;
    virtual void Legende(const CXYString& sTexte) = 0; // of the next table
    virtual void Image(const IImagePeinture& clImage, const CXYString& sLegende) = 0;
    virtual void Espace(double dHauteur) = 0;
    virtual void Separateur() = 0;
    virtual std::unique_ptr<ITableDossier> pCreeTable() = 0;
    virtual std::unique_ptr<IListeDossier> pCreeListe() = 0;

    // Of an element, by its kind and name.
    virtual bool bAContenu(eCONTENUDOSSIER eContenu, int nType, const CXYString& sNom, int nOption) = 0;
    virtual void EcritContenu(eCONTENUDOSSIER eContenu, int nType, const CXYString& sNom, int nOption) = 0;

    virtual bool bArretDemande() = 0; // by the user; from version 4 on

protected:
    virtual ~IEcritureDossier() = default;
};

struct stOBJETDOSSIER
{
    CXYString sNom;
    int nImage = -1;
};

// Which elements the host wants; without one, those of the current project.
class IFiltreDossier
{
public:
    virtual IProjetHote* pGetProjet() = 0; // null: the current one
    virtual bool bAccepte(const CXYString& sNom, int nType) = 0;

protected:
    virtual ~IFiltreDossier() = default;
};

// A node of the description. The root stands for kinds of elements, the node below it for one element at a time:
// prepare it, then ask each section below that whether it has something (bPrepare), and let it write.
class IDossierDesc : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual DWORD nGetCategories() = 0;
    virtual int nGetValeurType() = 0; // the kind of elements; 0xFFFFFF: any
    virtual bool bInitialise() = 0;
    virtual bool bGetNom(CXYString& sNom) = 0; // name and title: false when empty
    virtual bool bGetTitre(CXYString& sTitre) = 0;

    virtual int nGetNbFils() = 0;
    virtual IDossierDesc* pGetFils(int nIndice) = 0; // throws std::invalid_argument outside; so do options
    virtual IDossierDesc* pGetParent() = 0;
    virtual IDossierDesc* pGetRacine() = 0;

    // Switches that the user sees below the node.
    virtual int nGetNbOptions() = 0;
    virtual DWORD nGetOption(int nIndice, CXYString* psLibelle, CXYString* psCle) = 0;
    virtual void FixeOption(int nIndice, DWORD dwValeur) = 0;
    virtual bool bEstSelectionne() = 0;
    virtual bool FixeSelection(bool bSelection) = 0;

    virtual bool bGereType(int nType) = 0;
    virtual bool bListeObjets(std::vector<stOBJETDOSSIER>& tabObjets, IFiltreDossier* pclFiltre) = 0;
    virtual bool bPrepare(const CXYString& sObjet, IFiltreDossier* pclFiltre) = 0;
    virtual void Ecrit(IEcritureDossier& clEcriture) = 0;
    virtual void Termine() = 0;
    virtual int nGetImage() = 0;
};

// The documentation of one window at a time. Editors give it by that code.
constexpr int CODE_DOSSIERFENETRE = 29;
class IDossierFenetre
{
public:
    struct stPLAN
    {
        int nNumero = -1; // -1: the window has no planes
        CXYString sNom;
    };

    virtual int nGetVersion() = 0;
    virtual bool bOuvre(const CXYString& sNom) = 0;
    virtual void Ferme() = 0;
    virtual bool bAInfoGenerales() const = 0; // false while none is open, as all of these
    virtual void ImprimeInfoGenerales(IEcritureDossier& clEcriture) = 0;
    virtual bool bAMenus() const = 0;
    virtual void ImprimeMenus(IEcritureDossier& clEcriture) = 0;
    virtual std::vector<stPLAN> ListePlans() const = 0;
    virtual bool bAChamps() const = 0;
    virtual void ImprimeListeChamps(IEcritureDossier& clEcriture) = 0; // a table for each kind, container by container
    virtual void ImprimeImage(IEcritureDossier& clEcriture, const stPLAN& stPlan) = 0; // one for each pane of the tabs
    virtual void ImprimeDetailChamps(IEcritureDossier& clEcriture) = 0;
    // Properties without a value are told, too: here, and by all descriptions.
    virtual void FixeOptionProprietes(bool bSansValeur) = 0;

protected:
    virtual ~IDossierFenetre() = default;
};

// What editors find beside IDocumentationHote.
class IDossierHote
{
public:
    virtual IEcritureDossier* pGetEcriture() = 0; // null while nothing is written
    virtual void DeclareDescription(IDossierDesc& clRacine, DWORD dwMasque) = 0;
    virtual void RetireDescription(IDossierDesc& clRacine) = 0;

protected:
    virtual ~IDossierHote() = default;
};
