#pragma once
// What reading and writing a project-element file share.

#include "platform/windows/types.h"

constexpr DWORD dwVERSION_BLOC = 0x00140000; // 20.0, of the versions written here

constexpr UINT nMSG_VERSION = 25958, nMSG_VERSION_MINEURE = 25959, nMSG_ECRITURE = 28009, nMSG_ENTETE = 28010,
               nMSG_PARTIE = 28239, nMSG_CHAINE = 28240, nMSG_VERSION_ABSENTE = 28428;

constexpr const char16_t* pszOCTETS = u"##(CEltProjetFile)-Octet attendu=<%u>, octet lu=<%u>##";

constexpr int nELEMENT = 6; // bytes of an item in its part's directory, and before it
