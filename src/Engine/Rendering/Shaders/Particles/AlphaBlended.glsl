#include "Sprites/Default"
