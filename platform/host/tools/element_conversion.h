#pragma once
// Elements of the project that are made of others: who knows how, and a copy for another of its configurations.

#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/tools/results.h"
#include "platform/host/interface/tools/window_conversion.h"

#include <map>

class CApplicationHote;

// Service 101.
class CRegistreConversion : public IObjetHote, public IRegistreMutagene
{
public:
    void Enregistre(int nGenre, IMutageneEditeur& clEditeur) override
    {
        m_tab[nGenre] = CTReference<IMutageneEditeur>(&clEditeur);
    }
    IMutageneEditeur* pGet(int nGenre) const; // null without
    void Vide() { m_tab.clear(); }

private:
    std::map<int, CTReference<IMutageneEditeur>> m_tab;
};
CRegistreConversion& clGetRegistreConversion();

struct stCONVERSION
{
    CXYString sSource;      // an element of the project
    CXYString sNom;         // of the copy
    int nConfiguration = 0; // of the project, whose device the copy is made for
};

// The copy joins the project and that configuration. What it lacks is told in the list. False: there is none, and the
// source and the project are as they were.
bool bConvertitElement(CApplicationHote& clHote, const stCONVERSION& st, std::vector<stRESULTAT>& tabRemarques);
