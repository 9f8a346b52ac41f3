// What a corner of the land is made of: see Fabric.
const int Bark = 1, Leaf = 2, Bough = 8, Stone = 14, Tiles = 15, Plaster = 16, Boards = 17, Tuft = 18, Crown = 21, Crop = 22, Turf = 23, Masonry = 24;
const float Blocks = 15.3;              // of cut stone
const vec2 corners[15] = vec2[](        // of triangles, in the picture of leaves
    vec2(0.25, 0.49), vec2(0.01, 0.01), vec2(0.49, 0.01), vec2(0.75, 0.49), vec2(0.51, 0.01), vec2(0.99, 0.01),
    vec2(0.002, 0.51), vec2(0.49, 0.735), vec2(0.002, 0.99), vec2(0.51, 0.51), vec2(0.99, 0.51), vec2(0.75, 0.99),
    vec2(0.50, 0.015), vec2(0.262, 0.48), vec2(0.738, 0.48));

// Most things have no rock in them, and need none of what it takes.
#ifdef HEWN
bool isStone(int kind) { return kind == Stone; }
#else
bool isStone(int kind) { return false; }
#endif

int ofProp(float share) {
    int kind = int(255.5 - share * 255.0);
#ifdef WALLED
    return kind > Crown ? 0 : kind;
#else
    return kind > Crown || kind >= Stone && kind < Tuft ? 0 : kind;         // what cuts out leaves would leave nothing of a stone
#endif
}
bool isTuft(int kind) { return kind >= Tuft && kind < Crown; }
bool isLeaf(int kind) { return kind >= Leaf && kind < Stone || isTuft(kind); }
bool isBunch(int kind) { return kind >= Leaf && kind < Bough; }
bool isFir(int kind) { return kind >= Bough && kind < Stone; }
// Round crowns of leaves, as bunches or without a gap.
bool isFoliage(int kind) { return kind == Crown || isBunch(kind); }
bool isTree(int kind) { return isFoliage(kind) || isFir(kind); }
// Needles and blades of grass.
bool isBlade(int kind) { return isFir(kind) || isTuft(kind); }
// What stands up into a low sun: blades, ears, great blocks.
bool isRough(int kind) { return kind >= Tuft && kind != Crown; }
// Bark, wood, metal, blossoms.
bool isSmooth(int kind) { return kind < Leaf; }
// Of a bunch. Without a graphics card a remainder is slow.
int cornerOf(int kind) { return kind < Leaf + 3 ? kind - Leaf : kind - Leaf - 3; }
vec2 inLeaves(int kind) { return corners[clamp(kind < Stone ? kind - Leaf : kind - Tuft + 12, 0, 14)]; }
