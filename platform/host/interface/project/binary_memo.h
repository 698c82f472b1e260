#pragma once

// What a binary memo of the database holds.
enum eGENREMEMO
{
    GENREMEMO_IMAGE = 1,
    GENREMEMO_SON = 2,
    GENREMEMO_DOCUMENT = 3, // of another program
    GENREMEMO_AUTRE = 4,
};

// An item (IRubriqueGenerique) may implement it. Those that don't hold pictures.
class IMemoBinaire
{
public:
    virtual int nGetGenreMemo() = 0; // eGENREMEMO

protected:
    virtual ~IMemoBinaire() = default;
};
