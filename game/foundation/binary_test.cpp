#include "game/foundation/binary.h"

static_assert(Binary::SetBinaryValueWithFlag(0, 5, 0xf00000) == 5u << 20);
static_assert(Binary::SetBinaryValueWithFlag(~0u, 31, 0xc) == ~0u && Binary::SetBinaryValueWithFlag(0, 31, 0xc) == 0xc);
static_assert(Binary::GetValueWithFlag(0x80000000, 0x80000000) == 1 && Binary::GetValueWithFlag(7, 0) == 0);
