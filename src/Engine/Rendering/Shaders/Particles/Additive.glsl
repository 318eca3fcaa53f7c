#include "Sprites/Default"
#pragma blend SourceAlpha One
