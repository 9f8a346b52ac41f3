// Asphalt, concrete, polished floors.

// How much of a colour the night takes. Between two pools of light it is night.
float dimmed(Corner c) { return High.w * (1.0 - (isFine ? c.lamp * c.lamp : c.lamp)); }

// They stay slate: violet light would paint them.
vec3 greyByNight(Corner c) { return c.paint * tint(isFine ? vec3(0.90, 0.93, 0.78) : vec3(1.00, 0.92, 0.71), dimmed(c)); }

// How flat one looks at a corner.
float bare(Corner c) { return 1.0 - abs(c.to.y); }

// From afar asphalt mirrors the sky a little.
float sheen(Corner c) {
    float low = bare(c) * bare(c);
    return (0.34 - 0.20 * late()) * low * low * (1.0 - c.fog);
}
