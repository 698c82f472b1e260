#pragma once

#include "elements/base/element.h"

#include <utility>

// Elements that are rebuilt from stored data keep what they show.
class CSansContenuInitial
{
public:
    CSansContenuInitial() : m_bAvant(std::exchange(CEBase::s_bRafraichitContenu, false)) {}
    CSansContenuInitial(const CSansContenuInitial&) = delete;
    CSansContenuInitial& operator=(const CSansContenuInitial&) = delete;
    ~CSansContenuInitial() { CEBase::s_bRafraichitContenu = m_bAvant; }

private:
    const bool m_bAvant;
};
