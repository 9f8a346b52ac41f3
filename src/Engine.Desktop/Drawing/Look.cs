namespace Roadmirth.Engine.Desktop;

/// Variants of a shader; each name becomes a word that it can ask for. Buckets are drawn in this order.
[Flags]
enum Look
{
    None = 0,
    /// What is drawn: props that stand around, parts of models, otherwise pieces of scenery.
    Prop = 1 << 0, Part = 1 << 1, Ground = 1 << 2, Soil = 1 << 3, Road = 1 << 4,
    /// Bodies whose faces can't be told apart.
    Smooth = 1 << 5,
    /// Some moving lamp reaches it.
    Lamped = 1 << 7,
    /// One level of detail gives way to the next: one sees through it.
    Fading = 1 << 8,
    /// Beyond the reach of shadows, or in a cab without sun: each pixel saves looking for them.
    Unshaded = 1 << 9,
    /// Roads mirror; yards in their puddles alone.
    Wet = 1 << 10,
    Glass = 1 << 11,
    /// In the cab.
    Inside = 1 << 12,
    /// The sky with its stars. Without a graphics card also plants by night: by day they are spared what moon and lamps show of them.
    Night = 1 << 13,
    /// For strong computers: finer surfaces; light that a later step turns into a picture.
    Fine = 1 << 14, Hdr = 1 << 15,
    Occlusion = 1 << 16, Bloom = 1 << 17,
    /// In a garage, where lamps light what is inside; its own walls, or the driver's own truck, seen from his seat; a floor that mirrors.
    Hall = 1 << 18, Own = 1 << 19, Polished = 1 << 20,
    /// Soil with bare rock in it, or beyond the ground's map.
    Rock = 1 << 21,
    /// Fades since it makes way, not for another level of detail.
    Thin = 1 << 22,
    /// Things of rock; of what stands around, also those with boards or tiles. Only strong computers tell them from others.
    Hewn = 1 << 23,
    /// A sky that closes before rain. Only strong computers tell it from others.
    Closed = 1 << 24,
    /// What the driver sees of his own truck: varnish, paint and chrome there mirror the last picture. Only on strong computers.
    Enamel = 1 << 25,
    /// The level of detail that goes: one sees only what reaches beyond the new one.
    Going = 1 << 26,
    /// A wood from afar, whose smooth crowns only look leafy. Only on weak computers, which see it from nearby.
    Leafy = 1 << 27,
}
