#pragma once

#include "platform/windows/types.h"

#include <functional>

class IEdObjet;
struct STInfoExplorateur;

// What happened to an element or to the project.
enum eEVENEMENTHOTE : ULONGLONG
{
    EVENEMENT_DECLARE = 2,
    EVENEMENT_FERME = 4,
    EVENEMENT_RETIRE = 8,
    EVENEMENT_MODIFIE = 0x10,
    EVENEMENT_RUBRIQUE = 0x20, // something inside the element was renamed
    EVENEMENT_ABANDON = 0x80,  // the element's changes are dropped
    EVENEMENT_PROJETOUVERT = 0x3000,
    EVENEMENT_PROJETFERME = 0x4000,
    EVENEMENT_PROJETMODIFIE = 0x8000,
    EVENEMENT_DONNEES = 0x20000, // what its database holds
    EVENEMENT_ANNONCE = 0x80000000,
    EVENEMENT_ENVIRONNEMENT = 0x100000000, // the sub-code tells what changed
};
constexpr DWORD SOUSCODE_RENOMMAGE = 0x19, SOUSCODE_APPARENCE = 62, SOUSCODE_POLICES = 63;

// Events that go to those who follow their class, by sub-code.
constexpr int CLASSE_ETAT = 1, CLASSE_PROJET = 2, CLASSE_DONNEES = 4;
constexpr DWORD ETAT_DEBUTGENERATION = 19, ETAT_FINGENERATION = 20; // a template's files are written in between
constexpr DWORD EVENEMENTPROJET_CONFIGURATIONS = 0x30, // another configuration is current, or some have changed
    EVENEMENTPROJET_ELEMENT = 0x31,                    // an element belongs to others
    EVENEMENTPROJET_FERME = 0x33, EVENEMENTPROJET_RECHARGE = 0x34;

// An element that tells the host of itself.
struct stANNONCEELEMENT
{
    DWORD dwTaille = 36;
    DWORD dwEmpreinte = 0; // of its file
    DWORD dwIndicateurs = 0x10;
    const char16_t* pszNom = nullptr;
};

struct stEVENEMENTHOTE
{
    ULONGLONG ullCode = 0;
    const STInfoExplorateur* pstElement = nullptr; // null for what concerns the whole project
    DWORD dwSousCode = 0;
    const void* pDonnees = nullptr; // belong to the sub-code
    IEdObjet* pclObjet = nullptr;   // the element itself, when it is open
    int nClasse = 0;                // in place of a code
};

// The host's service 17: the project explorer and those who follow what happens to the project's elements.
class IServiceNotificationHote
{
public:
    virtual int nGetVersion() = 0;

    // To everybody (target -1 or 0), at once.
    virtual void Diffuse(int nCible, ULONGLONG ullCode, const STInfoExplorateur& stElement, DWORD dwSousCode,
                         const void* pDonnees) = 0;
    virtual void DiffuseEvenement(const stEVENEMENTHOTE& stEvenement) = 0;

    using PFNABONNE = std::function<void(const stEVENEMENTHOTE& stEvenement)>;
    // Calls for every event whose code has a bit of the mask, until the subscription is taken back.
    virtual int nAbonne(PFNABONNE pfn, ULONGLONG ullMasque) = 0;
    // Calls for every event of a class, likewise.
    virtual int nAbonneClasse(PFNABONNE /*pfn*/, int /*nClasse*/) { return 0; }
    virtual void Desabonne(int nAbonnement) = 0;

    virtual bool bDroitModification(const STInfoExplorateur& stElement) = 0; // of the current user

protected:
    virtual ~IServiceNotificationHote() = default;
};
