#pragma once
// Tells the host's catalogue of pictures which control would take one.

class CDocEdite;
class CEChamp;

void NotifieCatalogue(CEChamp* pclChamp, CDocEdite& clDoc); // null: none
