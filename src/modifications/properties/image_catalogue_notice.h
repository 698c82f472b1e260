#pragma once
// Tells the host's catalogue of pictures which control would take one.

class CDocFenetre;
class CEChamp;

void NotifieCatalogue(CEChamp* pclChamp, CDocFenetre& clDoc); // null: none
