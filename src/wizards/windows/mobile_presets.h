#pragma once
// What the wizard for Windows Mobile offers on each kind of device, and the bars that new windows get there.

#include "platform/windows/types.h"

#include <memory>

class CFAssFenetrePocket;
class CFenPlateformeMobile;
class CObjetFenetre;

class CAssFenetreMobile_Base
{
public:
    explicit CAssFenetreMobile_Base(const CFenPlateformeMobile& clRegles) : m_clRegles(clRegles) {}
    CAssFenetreMobile_Base(const CAssFenetreMobile_Base&) = delete;
    CAssFenetreMobile_Base& operator=(const CAssFenetreMobile_Base&) = delete;
    virtual ~CAssFenetreMobile_Base() = default;

    void FixeAssistant(CFAssFenetrePocket& cl) { m_pclAssistant = &cl; }
    virtual const char16_t* sGetNomFenetreAssistant() const = 0;

    // ---- Around the opening of the wizard, and whenever its choices change
    virtual void AvantInit() {}
    virtual void ApresInit() {}
    virtual void MajImageMaximisee() = 0; // the picture of a window that fills the screen

    virtual int nGetLargeurDefaut() const { return 180; } // of a window that doesn't fill the screen
    virtual int nGetHauteurDefaut() const { return 130; }

    // ---- What can be chosen
    virtual bool bOptionBarreTitre() const { return true; }
    virtual bool bOptionDeplaceClient() const { return true; }
    virtual bool bOptionTypeCadre() const { return true; }
    virtual bool bOptionRedimensionnable() const { return true; }
    virtual bool bOptionBoutonsFenetre() const { return true; }
    virtual bool bOptionBarreSuperieure() const { return true; }
    virtual bool bOptionOnglet() const { return false; }
    virtual bool bOptionBarreAction() const { return false; }

    // ---- What the new window gets. The rectangle is what is free inside; it begins below the bar afterwards.
    virtual void CreeMenuComplementaire(CObjetFenetre&) {}
    virtual void CreeBarreSuperieure(bool bVoulue, CObjetFenetre& clObjet, RECT& rcLibre);
    virtual void CreeBarreAction(bool /*bVoulue*/, CObjetFenetre&, const RECT& /*rcLibre*/) {}

protected:
    const CFenPlateformeMobile& m_clRegles;
    CFAssFenetrePocket* m_pclAssistant = nullptr;
};

// Null for platforms that have another wizard.
std::unique_ptr<CAssFenetreMobile_Base> pCreeAssFenetreMobile(const CFenPlateformeMobile& clRegles);
